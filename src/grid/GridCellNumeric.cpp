/*
 * Opens the text editor for digits only, hiding them if the cell is masked.
 */
#include "grid/GridCellNumeric.h"

IMPLEMENT_DYNCREATE(CGridCellNumeric, CGridCell)

BOOL CGridCellNumeric::Edit(int row, int col, CRect rect, CPoint, UINT id, UINT start)
{
    return EditText(row, col, rect, ES_NUMBER | (GetState() & GV_STATE_MASKED ? ES_PASSWORD : 0), id, start);
}
