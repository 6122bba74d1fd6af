// Combo boxes with a check box an item. Still to come.
#pragma once

#include "container/families/ComboFamily.h"

class CheckComboFamily : public ComboFamily
{
public:
    bool CheckCombo_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) override
    {
        return false;
    }
    bool CheckCombo_EnableUpDownMsg(int id, int enable) override { return false; }
    int CheckCombo_AddString(int id, const std::string& text) override { return -1; }
    int CheckCombo_GetCurSel(int id) override { return -1; }
    int CheckCombo_SetCurSel(int id, int index) override { return -1; }
    bool CheckCombo_ResetContent(int id) override { return false; }
    bool CheckCombo_GetLBText(int id, int index, std::string& text) override { return false; }
    bool CheckCombo_SetCheck(int id, int index, bool check) override { return false; }
    bool CheckCombo_GetCheck(int id, int index) override { return false; }
    int CheckCombo_GetCount(int id) override { return -1; }
    bool CheckCombo_CheckAll(int id, bool check) override { return false; }
    bool CheckCombo_SetItemHeight(int id, int index, int height) override { return false; }

protected:
    CheckComboFamily();
    LRESULT OnCheckComboItemClick(WPARAM, LPARAM);
    LRESULT OnCheckComboItemDown(WPARAM, LPARAM);
    LRESULT OnCheckComboItemUp(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()
};
