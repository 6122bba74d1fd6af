// What an extended grid does where its host does not say otherwise.
#include "ZAMCommon.h"

#include "sheet/SheetControl.h"

int CUGCtrl::OnHint(int col, long row, int, CString* string)
{
    string->Format("Col:%d Row:%ld", col, row);
    return 1;
}

// Cells without a text come last; flag 2 turns the order round.
int CUGCtrl::OnSortEvaluate(CUGCell* cell1, CUGCell* cell2, int flags)
{
    if (!cell1 || !cell2)
        return !cell1 - !cell2;
    if (flags & 2)
        std::swap(cell1, cell2);
    const short type = cell1->GetDataType();
    if (type == ugdNumber || type == ugdBool || type == ugdCurrency) {
        const double first = cell1->GetNumber(), second = cell2->GetNumber();
        return (first > second) - (first < second);
    }
    const LPCSTR first = cell1->GetText(), second = cell2->GetText();
    if (!first || !second)
        return !first - !second;
    const int order = strcmp(first, second);
    return (order > 0) - (order < 0);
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
