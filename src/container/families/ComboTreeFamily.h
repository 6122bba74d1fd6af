// Combo boxes that drop a tree.
#pragma once

#include "container/families/PictureBtnFamily.h"

class ComboTree;

class ComboTreeFamily : public PictureBtnFamily
{
public:
    bool ComboTree_AddWnd(int x, int y, int width, int height, int& id, bool checkBoxes) override;
    int ComboTree_AddString(int id, const std::string& text) override;
    bool ComboTree_GetCurrentTreePath(int id, std::string& path) override;
    void ComboTree_ResetContent(int id) override;
    bool ComboTree_SelectString(int id, const std::string& text) override;
    bool ComboTree_DeleteString(int id, const std::string& text) override;
    bool ComboTree_SetCheck(int id, const std::string& text, bool check) override;
    bool ComboTree_IsItemChecked(int id, const std::string& text) override;
    void ComboTree_DroppedSize(int id, int width, int height) override;

protected:
    ComboTreeFamily();
    LRESULT OnComboTreeDblClk(WPARAM, LPARAM);
    LRESULT OnComboTreeCheck(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()

private:
    template <class Call, class Answer = bool> Answer WithComboTree(int id, Call call, Answer otherwise = false) const
    {
        return With<ComboTree>(id, WT_ComboTree, call, otherwise);
    }
};
