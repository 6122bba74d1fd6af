#include "container/families/ComboTreeFamily.h"

BEGIN_MESSAGE_MAP(ComboTreeFamily, PictureBtnFamily)
    ON_MESSAGE(kComboTreeDblClicked, OnComboTreeDblClk)
    ON_MESSAGE(kComboTreeChecked, OnComboTreeCheck)
END_MESSAGE_MAP()

ComboTreeFamily::ComboTreeFamily()
{
    Of(WT_ComboTree).add = [](IZAMContainer* page, int x, int y, int width, int height, int& id, const std::string&) {
        return page->ComboTree_AddWnd(x, y, width, height, id, true);
    };
    Of(WT_ComboTree).goesWithPage = true;
}

LRESULT ComboTreeFamily::OnComboTreeDblClk(WPARAM wParam, LPARAM)
{
    const int id = static_cast<int>(wParam);
    std::string path;
    return ComboTree_GetCurrentTreePath(id, path) ? TellOf(id, &CContainerListener::OnComboTreeDblClk, path) : 0;
}

LRESULT ComboTreeFamily::OnComboTreeCheck(WPARAM, LPARAM) { return -1; }
