#include "sheet/SheetMemory.h"
#include "sheet/SheetOwner.h"
#include "sheet/SheetState.h"

namespace {

constexpr int kPart = 1, kNoCase = 2, kBackwards = 4, kAllCols = 8;

bool matches(CString shown, const CString& text, int flags)
{
    if (shown.IsEmpty())
        return false;
    if (!(flags & kPart))
        return (flags & kNoCase ? shown.CompareNoCase(text) : shown.Compare(text)) == 0;
    if (flags & kNoCase)
        shown.MakeUpper();
    return shown.Find(text) >= 0;
}

}

int CUGMem::FindFirst(CString* text, int* col, long* row, long flags)
{
    if (flags & kAllCols) {
        *col = -1;
        *row = 0;
    } else {
        *row = -1;
    }
    return FindNext(text, col, row, static_cast<int>(flags));
}

// Reads the sheet once around, row by row, and the cell where it began last. The host is asked what they show, and may
// end the grid and this source with it, or change rows.
int CUGMem::FindNext(CString* text, int* col, long* row, int flags)
{
    if (flags & kNoCase)
        text->MakeUpper();
    const long long rows = ListedRows(), cols = flags & kAllCols ? ListedCols() : 1;
    const long long count = rows * cols;
    if (count <= 0)
        return 1;

    // Cells are counted as they are read. It begins next to a cell, or where the sheet's edge is nearest.
    const std::weak_ptr<long> here = m_order;
    const long before = *m_order;
    const bool back = flags & kBackwards;
    const long long beforeFirst = back ? 0 : -1;
    long long at = *row < 0 ? beforeFirst : count + beforeFirst;
    if (*row >= 0 && *row < rows)
        at = *row * cols + std::clamp(flags & kAllCols ? *col : 0LL, beforeFirst, cols + beforeFirst);

    for (long long seen = 0; seen < count; ++seen) {
        at = back ? (at > 0 ? at : count) - 1 : at + 1 < count ? at + 1 : 0;
        const int atCol = flags & kAllCols ? static_cast<int>(at % cols) : *col;
        const SheetStoredCell* const cell = Find(atCol, at / cols);
        if (!cell || !cell->IsThere())
            continue;
        const CString shown = m_owner ? m_owner->ShownText(atCol, at / cols) : cell->Text();
        if (here.expired() || *m_order != before)
            return 1;
        if (matches(shown, *text, flags)) {
            *col = atCol;
            *row = at / cols;
            return 0;
        }
    }
    return 1;
}
