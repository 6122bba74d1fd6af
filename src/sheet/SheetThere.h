// Whether an extended grid, or one of its cell types, is still there after a notice.
#pragma once

#include "sheet/SheetControl.h"
#include "windows/StillThere.h"

// As StillThere, but a grid that has no window yet counts as there.
class SheetThere
{
public:
    explicit SheetThere(const CWnd* grid) : m_hadWindow(grid->m_hWnd != nullptr), m_here(grid) {}
    explicit operator bool() const { return !m_hadWindow || m_here; }

private:
    bool m_hadWindow;
    StillThere m_here;
};

// Asked after whatever a host may hear of: once it is false, the type's object may not be touched.
class SheetTypeThere
{
public:
    explicit SheetTypeThere(const CUGCellType* type)
        : m_serial(type->m_serial), m_id(type->GetID()), m_grid(type->GetGridCtrl()), m_gridThere(m_grid)
    {
    }
    explicit operator bool() const { return m_gridThere && m_grid->GetCellType(m_id)->m_serial == m_serial; }

private:
    long m_serial;
    int m_id;
    CUGCtrl* m_grid;
    SheetThere m_gridThere;
};
