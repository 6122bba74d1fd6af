// Check boxes, radio buttons and buttons: three uses of one class.
#pragma once

#include "buttons/XButton.h"
#include "container/families/CheckComboFamily.h"

// Most methods here only fix the kind and hand the rest to a shared private helper, so a change to
// a helper reaches every kind that uses it. Radio_SetCheck, the group calls and the three that add
// windows do more. Plain buttons have neither a check state nor a transparent setting in this
// interface.
class ButtonFamily : public CheckComboFamily
{
public:
    // --- Check boxes ---
    bool Check_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) override;
    // False can mean unchecked or that the call did not reach a check box; the result does not
    // tell the two apart.
    bool Check_GetCheck(int id) override { return GetButtonCheck(id, WT_Check); }
    bool Check_SetCheck(int id, bool check) override { return SetButtonCheck(id, WT_Check, check); }
    bool Check_SetWindowText(int id, const std::string& text) override { return SetButtonText(id, WT_Check, text); }
    bool Check_SetTransparent(int id, bool transparent) override { return SetButtonClear(id, WT_Check, transparent); }
    bool Check_SetTextColor(int id, COLORREF colour) override { return SetButtonTextColour(id, WT_Check, colour); }
    bool Check_SetBkColor(int id, COLORREF colour) override { return SetButtonBackColour(id, WT_Check, colour); }

    // --- Radio buttons; those of a group may stand anywhere on the page, and one of them is checked ---
    bool Radio_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) override;
    // Groups are plain numbers chosen by the caller and need no creation. Use -1 to take a radio
    // out of its group.
    bool Radio_SetGroupID(int id, int group) override;
    int Radio_GetGroupID(int id) override; // -1: none; 0 for an unknown id
    // Not a plain forwarder like Check_SetCheck, because checking one radio has to uncheck the
    // rest of its group.
    bool Radio_SetCheck(int id, bool check) override;
    bool Radio_GetCheck(int id) override { return GetButtonCheck(id, WT_Radio); }
    bool Radio_SetWindowText(int id, const std::string& text) override { return SetButtonText(id, WT_Radio, text); }
    bool Radio_SetTransparent(int id, bool transparent) override { return SetButtonClear(id, WT_Radio, transparent); }
    bool Radio_SetTextColor(int id, COLORREF colour) override { return SetButtonTextColour(id, WT_Radio, colour); }
    bool Radio_SetBkColor(int id, COLORREF colour) override { return SetButtonBackColour(id, WT_Radio, colour); }

    // --- Buttons ---
    bool Button_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) override;
    bool Button_SetWindowText(int id, const std::string& text) override { return SetButtonText(id, WT_Button, text); }
    bool Button_SetTextColor(int id, COLORREF colour) override { return SetButtonTextColour(id, WT_Button, colour); }
    bool Button_SetBkColor(int id, COLORREF colour) override { return SetButtonBackColour(id, WT_Button, colour); }
    bool Button_Click(int id) override;

protected:
    ButtonFamily();
    // The first parameter carries the check state, the second the window handle. The result is -1
    // if the click is not passed on.
    LRESULT OnRadioClicked(WPARAM checked, LPARAM window); // told of radios that have a group
    LRESULT OnCheckClicked(WPARAM checked, LPARAM window);
    LRESULT OnButtonClicked(WPARAM, LPARAM window);
    DECLARE_MESSAGE_MAP()

private:
    bool AddButton(ZAM_WndType, XButtonType, DWORD style, const CRect& place, int& id, const std::string& text);
    // For check boxes and radios, the two kinds that have a check mark to clear.
    void FlushMarked(int id, ZAM_WndType);

    // The one way from an id to its CXButton for the setters. It is const because the family
    // itself stays unchanged, though the call may well change the button.
    template <class Call> bool WithButton(int id, ZAM_WndType kind, Call call) const
    {
        return With<CXButton>(id, kind, call);
    }
    bool GetButtonCheck(int id, ZAM_WndType) const;
    bool SetButtonCheck(int id, ZAM_WndType, bool check);
    bool SetButtonText(int id, ZAM_WndType, const std::string& text);
    bool SetButtonClear(int id, ZAM_WndType, bool transparent);
    bool SetButtonTextColour(int id, ZAM_WndType, COLORREF);
    bool SetButtonBackColour(int id, ZAM_WndType, COLORREF);

    // Radio id to group number. A radio that was never given a group has no entry, and a flushed
    // or forgotten one loses its entry.
    std::map<int, int> m_mapRadioGroup;
};
