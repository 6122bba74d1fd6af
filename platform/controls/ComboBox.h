// The combo box: a selection field with an arrow, and a list that it opens below (DropList.h).
//
// With CBS_DROPDOWN the field is a real edit child, number 1001; with CBS_DROPDOWNLIST the box draws the selected
// item itself. The window is as high as its field; the height that it is given is room for the open list. What
// happens in both children comes back as WM_COMMAND and is told to the parent in the combo box's own codes.
#pragma once

#include "controls/Standard.h"

namespace controls {

class ComboBox : public StandardControl
{
public:
    using StandardControl::StandardControl;

private:
    LRESULT Handle(UINT message, WPARAM, LPARAM) override;
    Answer OnWindow(UINT message, WPARAM, LPARAM);
    Answer OnField(UINT message, WPARAM, LPARAM);
    Answer OnItems(UINT message, WPARAM, LPARAM);
    Answer OnInput(UINT message, WPARAM, LPARAM);
    Answer OnItemDrawing(UINT message, WPARAM, LPARAM); // the children's, passed on as the box's own
    void OnList(UINT code);
    void OnEdit(UINT code);

    bool Create(const CREATESTRUCT&);
    bool CreateList(HINSTANCE);
    bool CreateEdit(HINSTANCE, LPCSTR text);

    // --- geometry, in client points ---
    RECT Field() const;
    RECT Arrow() const;
    RECT Dropped() const; // the open list, on the screen
    int ListHeight(int room, int most) const;
    int ClosedHeight() const;
    void UpdateFieldHeight();
    void Resize() const;
    void LayOut() const;

    // --- the list ---
    LRESULT ToList(UINT message, WPARAM wParam = 0, LPARAM lParam = 0) const
    {
        return SendMessage(m_list, message, wParam, lParam);
    }
    int SelectedItem() const { return static_cast<int>(ToList(LB_GETCURSEL)); }
    int ItemInField() const; // not the one under the pointer in the open list
    std::string ItemText(int item) const;
    bool IsOpen() const { return m_open; }
    void Open();
    void PlaceList() const;
    void Close(bool accepted);
    void ShowSelected(); // in the field
    void FollowTyping();
    int ItemOfText() const; // that has the field's text; -1: none does
    int TypedItem() const;  // that begins with it
    // None of the items, be it typed or set: only a click or an arrow key puts one in its place.
    bool HasOwnText() const { return m_edit && GetWindowTextLength(m_edit) > 0 && ItemOfText() < 0; }
    void ShowMatch();
    bool PassesToList(int key) const;
    LRESULT KeyToList(WPARAM key, LPARAM details);

    void SetFocused(bool);
    bool IsOwnerDrawn() const { return Has(CBS_OWNERDRAWFIXED | CBS_OWNERDRAWVARIABLE); }
    void Paint(HDC) const override;
    void PaintItem(HDC) const;
    void LetOwnerDraw(HDC) const;
    int MeasuredHeight() const;

    HWND m_list = nullptr, m_edit = nullptr;
    DWORD m_bars = 0; // the scroll bars that the list gets in the box's place
    int m_fieldHeight = 0;
    bool m_fieldHeightSet = false; // by the owner: fonts no longer change it
    int m_room = 0;                // height with the open list
    int m_leastWidth = 0;          // of the open list
    int m_told = -1;               // the selection that the owner knows of
    bool m_open = false, m_focused = false, m_arrowDown = false;
    bool m_quiet = false;   // the field's text changes by program
    bool m_isTyped = false; // it is the person's, not the program's or the list's
};
}
