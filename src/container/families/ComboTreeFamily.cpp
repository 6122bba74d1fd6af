#include "container/families/ComboTreeFamily.h"

#include "controls/combotree/ComboTree.h"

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
    Of(WT_ComboTree).keepsWheel = true;
    Of(WT_ComboTree).hearsInside = true;
    Of(WT_ComboTree).flush = [this](int id) {
        WithComboTree(id, [](ComboTree& tree) {
            tree.ShowDropDown(FALSE);
            tree.ResetContent();
        });
    };
}

LRESULT ComboTreeFamily::OnComboTreeDblClk(WPARAM wParam, LPARAM)
{
    const int id = static_cast<int>(wParam);
    std::string path;
    return ComboTree_GetCurrentTreePath(id, path) ? TellPostedOf(id, &CContainerListener::OnComboTreeDblClk, path) : 0;
}

LRESULT ComboTreeFamily::OnComboTreeCheck(WPARAM wParam, LPARAM lParam)
{
    const int id = static_cast<int>(wParam);
    const auto item = reinterpret_cast<HTREEITEM>(lParam);
    const ComboTree* tree = Window<ComboTree>(id, WT_ComboTree);
    if (!tree || !tree->GetHasCheckboxes())
        return -1;
    const std::string path(tree->GetTreePath(item));
    return TellPostedOf(id, &CContainerListener::OnComboTreeCheck, path, tree->IsItemChecked(item) != FALSE);
}

bool ComboTreeFamily::ComboTree_AddWnd(int x, int y, int width, int height, int& id, bool checkBoxes)
{
    constexpr int kDropped = 200;
    const auto make = [=, this](const CRect& rect, UINT control) {
        auto tree = std::make_unique<ComboTree>();
        tree->SetHasCheckboxes(checkBoxes);
        return tree->Create(rect, width, kDropped, this, control) ? std::move(tree) : nullptr;
    };
    const auto fits = [=](ComboTree& tree) { return (tree.GetHasCheckboxes() != FALSE) == checkBoxes; };
    ComboTree* tree = Add<ComboTree>(WT_ComboTree, x, y, width, height, id, make, fits);
    if (!tree)
        return false;
    ComboTree_DroppedSize(id, width, kDropped);
    tree->RegisterLListTreeDblClkMsg(m_hWnd, kComboTreeDblClicked, id, 0);
    tree->RegisterListTreeCheckMsg(m_hWnd, kComboTreeChecked, id, 0);
    return true;
}

int ComboTreeFamily::ComboTree_AddString(int id, const std::string& text)
{
    return WithComboTree(id, [&](ComboTree& tree) { return tree.AddString(text.c_str()) != nullptr; });
}

bool ComboTreeFamily::ComboTree_GetCurrentTreePath(int id, std::string& path)
{
    return WithComboTree(id, [&](ComboTree& tree) { path = tree.GetCurrentTreePath(); });
}

void ComboTreeFamily::ComboTree_ResetContent(int id) { WithComboTree(id, Pass(&ComboTree::ResetContent)); }

bool ComboTreeFamily::ComboTree_SelectString(int id, const std::string& text)
{
    return WithComboTree(id, [&](ComboTree& tree) { return tree.SelectString(text.c_str(), nullptr) != nullptr; });
}

bool ComboTreeFamily::ComboTree_DeleteString(int id, const std::string& text)
{
    return WithComboTree(id, [&](ComboTree& tree) {
        const HTREEITEM item = tree.FindString(text.c_str(), nullptr);
        return item && tree.DeleteString(item) == 0;
    });
}

bool ComboTreeFamily::ComboTree_SetCheck(int id, const std::string& text, bool check)
{
    return WithComboTree(
        id, [&](ComboTree& tree) { return tree.SetCheck(tree.FindString(text.c_str(), nullptr), check) != FALSE; });
}

bool ComboTreeFamily::ComboTree_IsItemChecked(int id, const std::string& text)
{
    return WithComboTree(
        id, [&](ComboTree& tree) { return tree.IsItemChecked(tree.FindString(text.c_str(), nullptr)) != FALSE; });
}

void ComboTreeFamily::ComboTree_DroppedSize(int id, int width, int height)
{
    WithComboTree(id, [&](ComboTree& tree) {
        tree.SetDroppedWidth(width);
        tree.SetDroppedHeight(height);
    });
}
