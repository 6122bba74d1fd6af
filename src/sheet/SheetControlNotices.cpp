// What an extended grid does where its host does not say otherwise.
#include "sheet/SheetControl.h"

int CUGCtrl::OnHint(int col, long row, int, CString* string)
{
    string->Format("Col:%d Row:%ld", col, row);
    return 1;
}

// Flag 2 turns the order round.
int CUGCtrl::OnSortEvaluate(CUGCell* cell1, CUGCell* cell2, int flags)
{
    if (!cell1 || !cell2)
        return !cell1 - !cell2;
    return flags & 2 ? cell2->Compare(*cell1) : cell1->Compare(*cell2);
}

COLORREF CUGCtrl::OnGetDefBackColor(int section)
{
    return GetSysColor(section == CellSection ? COLOR_WINDOW : COLOR_BTNFACE);
}

void CUGCtrl::OnDrawFocusRect(CDC* dc, RECT* rect)
{
    const int col = GetCurrentCol();
    const long row = GetCurrentRow();
    if (GetCellType(col, row)->OnDrawFocusRect(dc, rect, col, row))
        return;
    --rect->right;
    --rect->bottom;
    dc->DrawFocusRect(rect);
}
