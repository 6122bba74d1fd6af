/*
 * Ties a cell type to its grid: a new type gets the next serial, passes its notices on to the
 * grid, and has the grid forget it when it is destroyed. It also decides whose text may run on.
 */
#include "sheet/SheetCellType.h"

#include "sheet/SheetControl.h"

static long s_lastSerial = 0;

CUGCellType::CUGCellType() : m_serial(++s_lastSerial) {}

CUGCellType::~CUGCellType()
{
    // Stays null for a type that no grid has taken.
    if (m_ctrl)
        m_ctrl->ForgetCellType(this);
}

LPCSTR CUGCellType::GetName() { return "Normal Cell Type (default)"; }

const UGID* CUGCellType::GetUGID()
{
    static const UGID id {0x78A705C1, 0xF3E9, 0x11D0, {0x9C, 0x7B, 0x00, 0x80, 0xC8, 0x3F, 0x71, 0x2F}};
    return &id;
}

int CUGCellType::OnCellTypeNotify(long id, int col, long row, long msg, long param)
{
    return m_ctrl->OnCellTypeNotify(id, col, row, msg, param);
}

// A cell that is merely left-aligned by default does not run on.
int CUGCellType::CanOverLap(CUGCell* cell)
{
    if (cell->GetCellTypeEx() != 0 || cell->IsPropertySet(ugpJoin) || !cell->IsPropertySet(ugpAlignment))
        return 0;
    // A cell that qualifies still depends on the type's own m_canOverLap.
    return cell->GetAlignment() & ugaLeft ? m_canOverLap : 0;
}
