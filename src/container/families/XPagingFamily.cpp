#include "container/families/XPagingFamily.h"

#include "RegisteredMessages.h"

BEGIN_MESSAGE_MAP(XPagingFamily, PagingFamily)
    ON_REGISTERED_MESSAGE(XPAGE_ITEMCLICKED, OnXPagingItemClicked)
END_MESSAGE_MAP()

XPagingFamily::XPagingFamily()
{
    Of(WT_XPaging).add = [](IZAMContainer* page, int x, int y, int width, int height, int& id, const std::string&) {
        return page->XPaging_AddWnd(x, y, width, height, id);
    };
}

LRESULT XPagingFamily::OnXPagingItemClicked(WPARAM page, LPARAM window)
{
    return TellOf(GetWndIDByHwnd(window), &CContainerListener::OnXPagingItemClicked, static_cast<int>(page));
}
