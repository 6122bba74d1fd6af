// Dialogs from templates: those of resources, and those that the system builds itself.
#pragma once

#include "kernel/ResourceText.h"

namespace user {

// What a quarter of the width and an eighth of the height of a character take, times four and eight. Each font has
// its fixed measure here, so a dialog is as large on every machine.
SIZE DialogUnit(const std::string& font, int points);
constexpr SIZE kPixels = {4, 8}; // for templates whose places are pixels

// Makes the window and its controls, lets `procedure` see WM_INITDIALOG, and shows it if it is to be visible.
HWND OpenDialog(const kernel::DialogTemplate&, SIZE unit, HINSTANCE, HWND parent, DLGPROC, LPARAM parameter);

// The focus went to another control: the default button's look follows it.
void FollowFocus(HWND dialog);

// Shows a dialog and runs messages until EndDialog; its owner sleeps meanwhile. Answers what EndDialog was given,
// or -1 when the window went without.
INT_PTR RunDialog(HWND dialog);
}
