// Combo boxes. Still to come.
#pragma once

#include "container/families/SwitchFamily.h"

class ComboFamily : public SwitchFamily
{
public:
    bool Combo_AddWnd(int x, int y, int width, int height, int& id, bool dropList) override { return false; }
    int Combo_AddString(int id, const std::string& text) override { return -1; }
    int Combo_InsertString(int id, int index, const std::string& text) override { return -1; }
    bool Combo_DeleteString(int id, int index) override { return false; }
    bool Combo_ResetContent(int id) override { return false; }
    int Combo_FindString(int id, int startAfter, const std::string& text) override { return -1; }
    bool Combo_SelectString(int id, int startAfter, const std::string& text) override { return false; }
    bool Combo_EnableFocusMsg(int id, int enable) override { return false; }
    bool Combo_EnableEditChangeMsg(int id, int enable) override { return false; }
    int Combo_GetCurSel(int id) override { return -1; }
    bool Combo_SetCurSel(int id, int index) override { return false; }
    int Combo_GetCount(int id) override { return -1; }
    bool Combo_GetLBText(int id, int index, std::string& text) override { return false; }
    bool Combo_GetWindowText(int id, std::string& text) override { return false; }
    bool Combo_SetDroppedWidth(int id, int width) override { return false; }
    bool Combo_SetItemHeight(int id, int index, int height) override { return false; }
    bool Combo_SetFont(int id, int pointSizeTenths, const CString& faceName) override { return false; }

protected:
    ComboFamily();
    LRESULT OnComboSelChanged(WPARAM, LPARAM);
    LRESULT OnComboFocus(WPARAM, LPARAM);
    LRESULT OnComboEditChange(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()
};
