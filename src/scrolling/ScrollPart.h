// The parts of a scroll bar, from its start to its end; on a horizontal one up is to the left.
#pragma once

#include "ZAMCommon.h"

enum class ScrollPart { None, LineUp, PageUp, Thumb, PageDown, LineDown };

// What WM_HSCROLL and WM_VSCROLL say of a press on an arrow or beside the thumb.
inline int ScrollCode(ScrollPart part)
{
    switch (part) {
    case ScrollPart::LineUp: return SB_LINEUP;
    case ScrollPart::PageUp: return SB_PAGEUP;
    case ScrollPart::PageDown: return SB_PAGEDOWN;
    case ScrollPart::LineDown: return SB_LINEDOWN;
    default: return SB_THUMBPOSITION;
    }
}
