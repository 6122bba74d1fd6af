#include "container/families/ListTreeFamily.h"

BEGIN_MESSAGE_MAP(ListTreeFamily, ComboTreeFamily)
    ON_MESSAGE(kListTreeDblClicked, OnListTreeButtonDbl)
    ON_MESSAGE(kListTreeClicked, OnListTreeButtonClk)
END_MESSAGE_MAP()

ListTreeFamily::ListTreeFamily()
{
    Of(WT_ListTree).add = [](IZAMContainer* page, int x, int y, int width, int height, int& id, const std::string&) {
        return page->ListTree_AddWnd(x, y, width, height, id, 0);
    };
    Of(WT_ListTree).goesWithPage = true;
}

LRESULT ListTreeFamily::OnListTreeButtonDbl(WPARAM, LPARAM) { return -1; }
LRESULT ListTreeFamily::OnListTreeButtonClk(WPARAM, LPARAM) { return -1; }
