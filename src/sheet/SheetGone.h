// Whether an extended grid has gone during a notice. A grid that has no window yet counts as there.
#pragma once

#include "windows/StillThere.h"

class SheetGone
{
public:
    explicit SheetGone(const CWnd* grid) : m_hadWindow(grid->m_hWnd != nullptr), m_here(grid) {}
    explicit operator bool() const { return m_hadWindow && !m_here; }

private:
    bool m_hadWindow;
    StillThere m_here;
};
