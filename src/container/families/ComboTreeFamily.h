// Combo boxes that drop a tree. Still to come.
#pragma once

#include "container/families/PictureBtnFamily.h"

class ComboTreeFamily : public PictureBtnFamily
{
public:
    bool ComboTree_AddWnd(int x, int y, int width, int height, int& id, bool checkBoxes) override { return false; }
    int ComboTree_AddString(int id, const std::string& text) override { return 0; }
    bool ComboTree_GetCurrentTreePath(int id, std::string& path) override { return false; }
    void ComboTree_ResetContent(int id) override {}
    bool ComboTree_SelectString(int id, const std::string& text) override { return false; }
    bool ComboTree_DeleteString(int id, const std::string& text) override { return false; }
    bool ComboTree_SetCheck(int id, const std::string& text, bool check) override { return false; }
    bool ComboTree_IsItemChecked(int id, const std::string& text) override { return false; }
    void ComboTree_DroppedSize(int id, int width, int height) override {}

protected:
    ComboTreeFamily();
    LRESULT OnComboTreeDblClk(WPARAM, LPARAM);
    LRESULT OnComboTreeCheck(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()
};
