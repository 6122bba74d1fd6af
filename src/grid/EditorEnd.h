// How the editors over a cell end, whatever they look like.
#pragma once

#include "StdAfx.h"

// The keys that lead to another cell. An editor that needs them itself is left with Control held.
inline bool IsMoveKey(UINT key) { return (key >= VK_LEFT && key <= VK_DOWN) || key == VK_PRIOR || key == VK_NEXT; }
inline bool IsEndKey(UINT key) { return key == VK_TAB || key == VK_RETURN || key == VK_ESCAPE; }

// Editors that end when a key is let go: the key that opened one may still be down, and its release ends nothing.
class ReleasedKeys
{
public:
    explicit ReleasedKeys(UINT start) : m_held(IsEndKey(start) && GetKeyState(static_cast<int>(start)) < 0 ? start : 0)
    {
    }
    bool Ends(UINT released)
    {
        if (released != m_held)
            return IsEndKey(released);
        m_held = 0;
        return false;
    }

private:
    UINT m_held;
};

// Hands an editor's text and the key that ended it to the grid, and to whoever listens there. The editor may be gone
// afterwards.
void ReportEndOfEdit(const CWnd& editor, const char* kind, int row, int col, const CString& text, UINT key);
