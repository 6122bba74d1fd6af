/*
 * Goes through the live watches, innermost first, without stopping early: several may watch the
 * same cell.
 */
#include "grid/CellWatch.h"

CellWatch* CellWatch::s_last;

void CellWatch::Tell(const CGridCellBase& cell, bool ends)
{
    for (CellWatch* watch = s_last; watch; watch = watch->m_outer)
        if (watch->m_cell == &cell) {
            watch->m_hasItsText = false;
            if (ends)
                watch->m_cell = nullptr;
        }
}
