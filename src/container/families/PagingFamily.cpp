#include "container/families/PagingFamily.h"

#include "RegisteredMessages.h"

BEGIN_MESSAGE_MAP(PagingFamily, DateTimeFamily)
    ON_REGISTERED_MESSAGE(UM_PAGECTRLMSG, OnPagingIndexChanged)
END_MESSAGE_MAP()

PagingFamily::PagingFamily()
{
    Of(WT_Paging).add = [](IZAMContainer* page, int x, int y, int width, int height, int& id, const std::string&) {
        return page->Paging_AddWnd(x, y, width, height, id);
    };
}

LRESULT PagingFamily::OnPagingIndexChanged(WPARAM page, LPARAM window)
{
    return TellOf(GetWndIDByHwnd(window), &CContainerListener::OnPagingIndexChanged, static_cast<int>(page));
}
