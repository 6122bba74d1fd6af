// Check boxes, radio buttons and buttons. Still to come.
#pragma once

#include "container/families/CheckComboFamily.h"

class ButtonFamily : public CheckComboFamily
{
public:
    // --- Check boxes ---
    bool Check_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) override { return false; }
    bool Check_GetCheck(int id) override { return false; }
    bool Check_SetCheck(int id, bool check) override { return false; }
    bool Check_SetWindowText(int id, const std::string& text) override { return false; }
    bool Check_SetTransparent(int id, bool transparent) override { return false; }
    bool Check_SetTextColor(int id, COLORREF colour) override { return false; }
    bool Check_SetBkColor(int id, COLORREF colour) override { return false; }

    // --- Radio buttons; those of a group may stand anywhere on the page ---
    bool Radio_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) override { return false; }
    bool Radio_SetGroupID(int id, int group) override { return false; }
    int Radio_GetGroupID(int id) override { return 0; }
    bool Radio_SetCheck(int id, bool check) override { return false; }
    bool Radio_GetCheck(int id) override { return false; }
    bool Radio_SetWindowText(int id, const std::string& text) override { return false; }
    bool Radio_SetTransparent(int id, bool transparent) override { return false; }
    bool Radio_SetTextColor(int id, COLORREF colour) override { return false; }
    bool Radio_SetBkColor(int id, COLORREF colour) override { return false; }

    // --- Buttons ---
    bool Button_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) override { return false; }
    bool Button_SetWindowText(int id, const std::string& text) override { return false; }
    bool Button_SetTextColor(int id, COLORREF colour) override { return false; }
    bool Button_SetBkColor(int id, COLORREF colour) override { return false; }
    bool Button_Click(int id) override { return false; }

protected:
    ButtonFamily();
    LRESULT OnRadioClicked(WPARAM, LPARAM);
    LRESULT OnCheckClicked(WPARAM, LPARAM);
    LRESULT OnButtonClicked(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()
};
