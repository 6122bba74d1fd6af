// Columns that take the width of their content, or that of the window.
#include "sheet/SheetControl.h"

#include "sheet/SheetCellArea.h"
#include "sheet/SheetThere.h"
#include "sheet/SheetState.h"

#include <numeric>

namespace {
// Measures columns by their content, or stretches them to fill the cells' window, and sets the
// result through SetColWidth. BestFit takes the widest answer of BestWidth over the sampled rows
// and changes no width until all are measured. FitToWindow scales the widths that the columns
// already have.
constexpr int kWithHeadings = 1; // a flag of BestFit
constexpr int kNarrowest = 3;
constexpr int kWidestWithoutView = 300;
}

// Negative columns are those of the side heading. Heading rows count towards rowsToSample; with 0
// or less the sampling runs to the last row, since the counter starts at 1.
int CUGCtrl::BestFit(int startCol, int endCol, int rowsToSample, int flags)
{
    if (startCol < -m_sheet->NumberSideCols())
        return 1;
    if (endCol >= m_sheet->m_numberCols)
        return 2;
    if (endCol < startCol)
        return 3;

    const SheetThere there(this);
    std::vector<int> widths(endCol - startCol + 1, kNarrowest);
    long row = flags & kWithHeadings ? -m_sheet->NumberTopRows() : 0;
    for (int sampled = 0; row < m_sheet->m_numberRows; ++row) {
        // Behind the locked rows the sampling goes on with those in view: with 2 locked rows and
        // top row 50 it takes 0, 1, 50, 51 and so on.
        if (row == m_sheet->m_numLockRows)
            row = m_sheet->m_topRow;
        // The jump may have led past the end, which the loop's own condition has not tested.
        if (row >= m_sheet->m_numberRows)
            break;
        for (int col = startCol; col <= endCol; ++col) {
            const int width = BestWidth(col, row);
            if (!there)
                return 0;
            widths[col - startCol] = std::max(widths[col - startCol], width);
        }
        if (++sampled == rowsToSample)
            break;
    }

    CRect view;
    m_cellArea->GetClientRect(view);
    const int widest = view.Width() > 0 ? view.Width() - m_sheet->m_vScrollWidth : kWidestWithoutView;
    for (int col = startCol; col <= endCol && there; ++col) {
        const int width = widths[col - startCol];
        // In a view of 500 with a bar of 16, the widest is 484: content of 600 gets 484, content
        // of 100 gets 102.
        SetColWidth(col, width > widest ? widest : width + 2);
    }
    if (!there)
        return 0;
    if (startCol < 0) {
        const auto& side = m_sheet->m_sideColWidths;
        SetSH_Width(std::accumulate(side.begin(), side.end(), 0));
    }
    if (there)
        AdjustComponentSizes();
    return 0;
}

// That a cell asks for; 0 for a part of a join.
int CUGCtrl::BestWidth(int col, long row)
{
    const SheetThere there(this);
    CUGCell cell;
    GetCellIndirect(col, row, &cell);
    if (!there || cell.IsPropertySet(ugpJoin))
        return 0;
    int width = 0, height = 0;
    GetColWidth(col, &width);
    GetRowHeight(row, &height);
    // The cell type is handed the present size and writes its wish over it.
    CSize size(width, height);
    CClientDC dc(this);
    TypeOf(cell)->GetBestSize(&dc, &size, &cell);
    return size.cx;
}

int CUGCtrl::FitToWindow(int startCol, int endCol)
{
    if (startCol < 0 || endCol < startCol || endCol >= m_sheet->m_numberCols)
        return 1;
    const SheetThere there(this);
    // The host may switch sheets meanwhile; the paint mode has to go back to the sheet that it
    // came from, if that still exists.
    CUGGridInfo* const sheet = m_sheet;
    const int paintMode = sheet->m_paintMode;
    // AdjustComponentSizes moves the parts only in paint mode.
    if (!paintMode)
        SetPaintMode(1); // so that the cells' window has its size
    if (!there)
        return 0;

    CRect view;
    m_cellArea->GetClientRect(view);
    int room = view.Width(), total = 0;
    for (int col = startCol; col <= endCol; ++col)
        total += GetColWidth(col);
    // Columns of 50, 50 and 100 in a room of 300 give 1.5, so 75, 75 and the rest, 150.
    const float ratio = total > 0 ? static_cast<float>(room) / total : 0;
    const int equal = room / (endCol - startCol + 1); // for columns that had no width
    for (int col = startCol; col < endCol && there; ++col) {
        const int width = total > 0 ? static_cast<int>(GetColWidth(col) * ratio) : equal;
        SetColWidth(col, width);
        room -= width;
    }
    // The last column takes what is left, so fractions cut off before leave no gap: three empty
    // columns in 100 get 33, 33 and 34.
    if (there)
        SetColWidth(endCol, room);
    if (!there)
        return 0;
    if (HasSheet(sheet))
        sheet->m_paintMode = paintMode;
    Update();
    return 0;
}
