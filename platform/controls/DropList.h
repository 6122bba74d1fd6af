// The open list of a combo box: a window of its own on the desktop, which takes the mouse while it shows. The
// focus stays with the combo box, which passes keys on to it and hears of everything through WM_COMMAND.
#pragma once

#include "controls/ListBox.h"

namespace controls {

class DropList : public ListBox
{
public:
    using ListBox::ListBox;

    // Codes to the combo box beside LBN_SELCHANGE, which tells that a key moved the selection.
    enum Code : UINT {
        Clicked = 0x100, // an item
        Accepted,        // the selected item, by the Return key
        Dismissed,
        LetGo // the button whose press opened the list
    };

private:
    LRESULT Handle(UINT message, WPARAM, LPARAM) override;
    HWND Owner() const override { return m_combo; }
    bool ShowsFocus() const override { return IsWindowVisible(m_window); }
    void OnKey(int key) override;
    void TellSelection() override;

    void OnMove(POINT, bool isPressed);
    void OnPress(POINT);
    void OnRelease(POINT);
    void Hover(int item);

    HWND m_combo = nullptr;
    std::optional<int> m_chosen; // the selection, while the pointer lends it to the items that it passes
    bool m_pressed = false;      // inside
    bool m_opening = false;      // the press that opened the list still holds
};
}
