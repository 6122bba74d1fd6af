/*
 * Puts rows of page numbers on the page, hands the host's settings to the one with the given id
 * and tells the listener when another page number is chosen. Each setting is a member function of
 * CPagingCtrl, wrapped by Pass with its arguments and run by WithPaging.
 */
#include "container/families/PagingFamily.h"

#include "RegisteredMessages.h"
#include "controls/paging/PagingCtrl.h"

BEGIN_MESSAGE_MAP(PagingFamily, DateTimeFamily)
    ON_REGISTERED_MESSAGE(UM_PAGECTRLMSG, OnPagingIndexChanged)
END_MESSAGE_MAP()

PagingFamily::PagingFamily()
{
    // Goes through the page's interface, so an override of Paging_AddWnd is respected. The text is
    // dropped, since a pager takes none.
    Of(WT_Paging).add = [](IZAMContainer* page, int x, int y, int width, int height, int& id, const std::string&) {
        return page->Paging_AddWnd(x, y, width, height, id);
    };
    Of(WT_Paging).isTabStop = false;
    Of(WT_Paging).flush = [this](int id) { WithPaging(id, Pass(&CPagingCtrl::ResetState)); };
}

LRESULT PagingFamily::OnPagingIndexChanged(WPARAM page, LPARAM window)
{
    // The new page number comes in the message itself; only the id has to be found from the
    // window.
    return TellPostedOf(GetWndIDByHwnd(window), &CContainerListener::OnPagingIndexChanged, static_cast<int>(page));
}

bool PagingFamily::Paging_AddWnd(int x, int y, int width, int height, int& id)
{
    const auto make = [this](const CRect& rect, UINT control) {
        auto pager = std::make_unique<CPagingCtrl>();
        constexpr DWORD kStyle = WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN | WS_TABSTOP;
        // A pager whose window cannot be created is deleted with the unique_ptr, and Add gets
        // null.
        return pager->Create("", kStyle, rect, this, control) ? std::move(pager) : nullptr;
    };
    return Add<CPagingCtrl>(WT_Paging, x, y, width, height, id, make);
}

bool PagingFamily::Paging_SetTotalPageNum(int id, int total)
{
    return WithPaging(id, Pass(&CPagingCtrl::SetTotalPageNum, total));
}

bool PagingFamily::Paging_SetCurPageNo(int id, int page)
{
    return WithPaging(id, Pass(&CPagingCtrl::SetCurPageNo, page));
}

// The -1 also makes the answer an int. Without it the default would be bool, and page 7 would come
// back as 1.
int PagingFamily::Paging_GetCurPageNo(int id) { return WithPaging(id, Pass(&CPagingCtrl::GetCurPageNo), -1); }

bool PagingFamily::Paging_SetBkColor(int id, COLORREF colour)
{
    return WithPaging(id, Pass(&CPagingCtrl::SetBkColor, colour));
}

bool PagingFamily::Paging_SetTextColor(int id, COLORREF colour)
{
    return WithPaging(id, Pass(&CPagingCtrl::SetTextColor, colour));
}

bool PagingFamily::Paging_SetHotTextColor(int id, COLORREF colour)
{
    return WithPaging(id, Pass(&CPagingCtrl::SetHotTextColor, colour));
}

bool PagingFamily::Paging_EnableBoldHotText(int id, bool on)
{
    return WithPaging(id, Pass(&CPagingCtrl::EnableBoldHotText, on));
}

bool PagingFamily::Paging_EnableShowHandCursor(int id, bool on)
{
    return WithPaging(id, Pass(&CPagingCtrl::EnableShowHandCursor, on));
}

bool PagingFamily::Paging_SetMaxPagenumber(int id, int count)
{
    return WithPaging(id, Pass(&CPagingCtrl::SetMaxPagenumber, count));
}
