// What a window's own scroll bars and the scroll-bar control have in common: where the parts lie, how they
// look, and what a press on them does.
//
// The values behind all of them are kept by SetScrollInfo and its seven sisters, also those of a control
// (SB_CTL, its own handle), which thus only paints and reports presses:
//
//     case WM_PAINT: ... user::PaintScrollBar(dc, window, SB_CTL);
//     case WM_LBUTTONDOWN: case WM_LBUTTONDBLCLK: user::PressScrollBar(window, SB_CTL, screenPoint);
//
// WM_HSCROLL and WM_VSCROLL go to the window that owns the bar; a control's go to its parent.
#pragma once

#include "win/user.h"

namespace user {

enum class ScrollPart { None, LineUp, PageUp, Thumb, PageDown, LineDown };

// The parts along a bar, in the points in which `bar` is given.
class ScrollTrack
{
public:
    ScrollTrack(const RECT& bar, bool vertical, const SCROLLINFO& values, bool enabled);

    RECT Area(ScrollPart) const; // empty for a part that is not there
    ScrollPart HitTest(POINT) const;
    int PositionAt(int thumbStart) const; // the position that a thumb dragged there stands for

private:
    int Along(POINT p) const { return m_vertical ? p.y : p.x; }
    RECT Stretch(int from, int to) const;

    RECT m_bar;
    bool m_vertical;
    long long m_minimum, m_lastPosition;
    int m_start, m_end;              // of the bar
    int m_channel, m_channelEnd;     // between the arrows
    int m_thumb = 0, m_thumbEnd = 0; // equal: no thumb
};

// Paints a window's bar (the context is the window's whole area's) or a control (its client area's), the part
// under a press sunken.
void PaintScrollBar(HDC, HWND, int bar);

// The left button went down on the bar. Scrolls until it is let go.
void PressScrollBar(HWND, int bar, POINT screen);

UINT DisabledArrows(HWND, int bar);               // ESB_ bits
int DraggedPosition(HWND, int bar, int position); // the thumb's while it is dragged, else the given one
}
