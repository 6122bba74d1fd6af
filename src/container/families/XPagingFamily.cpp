#include "container/families/XPagingFamily.h"

#include "RegisteredMessages.h"
#include "controls/paging/XPagingCtrl.h"
#include "text/ChineseText.h"

BEGIN_MESSAGE_MAP(XPagingFamily, PagingFamily)
    ON_REGISTERED_MESSAGE(XPAGE_ITEMCLICKED, OnXPagingItemClicked)
END_MESSAGE_MAP()

XPagingFamily::XPagingFamily()
{
    Of(WT_XPaging).add = [](IZAMContainer* page, int x, int y, int width, int height, int& id, const std::string&) {
        return page->XPaging_AddWnd(x, y, width, height, id);
    };
    Of(WT_XPaging).hearsInside = true;
    Of(WT_XPaging).flush = [this](int id) {
        WithXPaging(id, [](CXPagingCtrl& pager) {
            pager.RestoreInitialState();
            pager.SetTextFont(90, _FFONT("宋体"));
        });
    };
}

LRESULT XPagingFamily::OnXPagingItemClicked(WPARAM page, LPARAM window)
{
    return TellPostedOf(GetWndIDByHwnd(window), &CContainerListener::OnXPagingItemClicked, static_cast<int>(page));
}

bool XPagingFamily::XPaging_AddWnd(int x, int y, int width, int height, int& id)
{
    const auto make = [this](const CRect& rect, UINT control) {
        auto pager = std::make_unique<CXPagingCtrl>();
        constexpr DWORD kStyle = WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN | WS_TABSTOP;
        return pager->Create(this, rect, kStyle, control) ? std::move(pager) : nullptr;
    };
    return Add<CXPagingCtrl>(WT_XPaging, x, y, width, height, id, make);
}

bool XPagingFamily::XPaging_SetTotalPageNum(int id, int total)
{
    return WithXPaging(id, Pass(&CXPagingCtrl::SetTotalPageNum, total));
}

bool XPagingFamily::XPaging_SetCurPageNo(int id, int page)
{
    return WithXPaging(id, [&](CXPagingCtrl& pager) { return pager.SetCurrentPageNo(page) != FALSE; });
}

int XPagingFamily::XPaging_GetCurPageNo(int id) { return WithXPaging(id, Pass(&CXPagingCtrl::GetCurrentPageNo), -1); }

bool XPagingFamily::XPaging_SetTextFont(int id, int size, const std::string& face)
{
    return WithXPaging(id, Pass(&CXPagingCtrl::SetTextFont, size, face));
}

bool XPagingFamily::XPaging_SetBkColor(int id, COLORREF colour)
{
    return WithXPaging(id, Pass(&CXPagingCtrl::SetBkColor, colour));
}

bool XPagingFamily::XPaging_SetTotalPageTextColor(int id, COLORREF colour)
{
    return WithXPaging(id, Pass(&CXPagingCtrl::SetTotalPageTextColor, colour));
}

bool XPagingFamily::XPaging_SetItemBorderColor(int id, COLORREF a, COLORREF b, COLORREF c)
{
    return WithXPaging(id, Pass(&CXPagingCtrl::SetItemBorderColor, a, b, c));
}

bool XPagingFamily::XPaging_SetItemBkColor(int id, COLORREF a, COLORREF b, COLORREF c)
{
    return WithXPaging(id, Pass(&CXPagingCtrl::SetItemBkColor, a, b, c));
}

bool XPagingFamily::XPaging_SetItemTextColor(int id, COLORREF a, COLORREF b, COLORREF c)
{
    return WithXPaging(id, Pass(&CXPagingCtrl::SetItemTextColor, a, b, c));
}

bool XPagingFamily::XPaging_SetMaxPageCount(int id, int count)
{
    return WithXPaging(id, Pass(&CXPagingCtrl::SetMaxPageCount, count));
}

bool XPagingFamily::XPaging_ClearPageInputInfo(int id)
{
    return WithXPaging(id, Pass(&CXPagingCtrl::ClearPageInputInfo));
}

bool XPagingFamily::XPaging_InvalidateWnd(int id, bool erase)
{
    return WithXPaging(id, Pass(&CXPagingCtrl::RedrawXPageCtrl, erase));
}

bool XPagingFamily::XPaging_GetReqSize(int id, int& width, int& height)
{
    return WithXPaging(id, [&](CXPagingCtrl& pager) {
        const CSize size = pager.GetReqSize();
        width = size.cx, height = size.cy;
    });
}
