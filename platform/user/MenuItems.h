// How large the plain items of a pop-up are, and how they look. Private to user/.
#pragma once

#include "user/Menus.h"

namespace user {

constexpr int kCheckSide = 13; // of ticks, dots and arrows

HFONT MenuFont(bool bold);
HBRUSH MenuBrush(HMENU); // of its own, or the system's

struct PlainSize
{
    int text = 0, shortcut = 0, height = 0;
};
PlainSize MeasurePlain(const MenuItem&);
int PlainWidth(int text, int shortcut); // of an item that shows both
int ShortcutLeft(int text);             // behind texts of this width

struct ItemLook
{
    bool selected = false;
    bool hidesKeys = false; // mnemonics are not underlined
    int shortcut = 0;       // from the item's left edge
};
void PaintPlain(HDC, const MenuItem&, const RECT& place, HBRUSH background, const ItemLook&);

// The sign of a sub-menu, on top of an item: black or white, whatever reads better on what lies there.
void PaintSubmenuArrow(HDC, const RECT& item, bool enabled);
void PaintMenuSign(HDC, char marlett, const RECT& cell, COLORREF);
}
