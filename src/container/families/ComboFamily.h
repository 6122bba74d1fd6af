// Combo boxes.
#pragma once

#include "container/families/SwitchFamily.h"

class CXComboBox;

class ComboFamily : public SwitchFamily
{
public:
    bool Combo_AddWnd(int x, int y, int width, int height, int& id, bool dropList) override;
    int Combo_AddString(int id, const std::string& text) override;
    int Combo_InsertString(int id, int index, const std::string& text) override;
    bool Combo_DeleteString(int id, int index) override;
    bool Combo_ResetContent(int id) override;
    int Combo_FindString(int id, int startAfter, const std::string& text) override;
    bool Combo_SelectString(int id, int startAfter, const std::string& text) override;
    bool Combo_EnableFocusMsg(int id, int enable) override;
    bool Combo_EnableEditChangeMsg(int id, int enable) override;
    int Combo_GetCurSel(int id) override;
    bool Combo_SetCurSel(int id, int index) override;
    int Combo_GetCount(int id) override;
    bool Combo_GetLBText(int id, int index, std::string& text) override;
    bool Combo_GetWindowText(int id, std::string& text) override;
    bool Combo_SetDroppedWidth(int id, int width) override;
    bool Combo_SetItemHeight(int id, int index, int height) override;
    bool Combo_SetFont(int id, int pointSizeTenths, const CString& faceName) override;

protected:
    ComboFamily();
    static void PlaceCombo(CComboBox&, const CRect& client, bool repaint);  // the height is the field's; none hides it
    static bool GetItemText(const CComboBox&, int item, std::string& text); // none for an item that does not exist
    LRESULT OnComboSelChanged(WPARAM, LPARAM);
    LRESULT OnComboFocus(WPARAM, LPARAM);
    LRESULT OnComboEditChange(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()

private:
    template <class Call, class Answer = bool> Answer WithCombo(int id, Call call, Answer otherwise = false) const
    {
        return With<CXComboBox>(id, WT_Combo, call, otherwise);
    }
};
