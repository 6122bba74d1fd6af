// A menu's items. Private to user/.
#pragma once

#include "user/Window.h"

namespace user {

struct MenuItem
{
    UINT id = 0;
    UINT type = 0;  // MF_SEPARATOR, MF_OWNERDRAW, MF_BITMAP, MFT_RADIOCHECK and the breaks
    UINT state = 0; // MF_GRAYED, MF_DISABLED, MF_CHECKED, MF_HILITE, MF_DEFAULT
    HMENU sub = nullptr;
    std::string text;
    HBITMAP picture = nullptr, checked = nullptr, unchecked = nullptr;
    ULONG_PTR data = 0;
    bool IsEnabled() const { return !(state & (MF_GRAYED | MF_DISABLED)); }
};

struct Menu
{
    bool popup = false;
    std::vector<MenuItem> items;
    HBRUSH background = nullptr; // null: the system's
};

Menu* FindMenu(HMENU);
const MenuItem* FindMenuItem(HMENU, int index); // null: no such item
bool HasOpenMenu();
void RepaintMenus(); // the open ones, since an item's state changed
void EndMenus();     // hides open pop-ups at once: the person is needed elsewhere
void EndMenusOf(HWND owner);
}
