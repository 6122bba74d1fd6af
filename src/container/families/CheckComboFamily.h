// Combo boxes with a check box an item.
#pragma once

#include "container/families/ComboFamily.h"

class CCheckComboBox;

class CheckComboFamily : public ComboFamily
{
public:
    bool CheckCombo_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) override;
    bool CheckCombo_EnableUpDownMsg(int id, int enable) override;
    int CheckCombo_AddString(int id, const std::string& text) override;
    int CheckCombo_GetCurSel(int id) override;
    int CheckCombo_SetCurSel(int id, int index) override;
    bool CheckCombo_ResetContent(int id) override;
    bool CheckCombo_GetLBText(int id, int index, std::string& text) override;
    bool CheckCombo_SetCheck(int id, int index, bool check) override;
    bool CheckCombo_GetCheck(int id, int index) override;
    int CheckCombo_GetCount(int id) override;
    bool CheckCombo_CheckAll(int id, bool check) override;
    bool CheckCombo_SetItemHeight(int id, int index, int height) override;

protected:
    CheckComboFamily();
    LRESULT OnCheckComboItemClick(WPARAM, LPARAM);
    LRESULT OnCheckComboItemDown(WPARAM, LPARAM);
    LRESULT OnCheckComboItemUp(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()

private:
    template <class Call, class Answer = bool> Answer WithCheckCombo(int id, Call call, Answer otherwise = false) const
    {
        return With<CCheckComboBox>(id, WT_CheckCombo, call, otherwise);
    }
};
