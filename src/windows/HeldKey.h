// A key that repeats while it is held: it moves on, but what it has chosen, ticked or opened once it leaves alone.
//
//     void TabBar::OnKeyDown(UINT key, UINT repeat, UINT flags)
//     {
//         if (key == VK_RETURN && !IsHeld(flags))
//             Choose(m_current);
//     }
#pragma once

#include "ZAMCommon.h"

inline bool IsHeld(UINT keyFlags) { return keyFlags & 0x4000; } // as OnKeyDown gets them: it was down before
