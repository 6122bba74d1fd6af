// The settings of a page's grids: each operation is the grid's of the same name.
#include "container/families/GridFamily.h"

#include "grid/CellCompare.h"
#include "grid/GridCtrl.h"

bool GridFamily::Grid_SetGridBkColor(int id, COLORREF colour)
{
    return WithGrid(id, Pass(&CGridCtrl::SetGridBkColor, colour));
}

bool GridFamily::Grid_SetGridLines(int id, int lines) { return WithGrid(id, Pass(&CGridCtrl::SetGridLines, lines)); }

bool GridFamily::Grid_SetTextColor(int id, COLORREF colour)
{
    return WithGrid(id, Pass(&CGridCtrl::SetTextColor, colour));
}

bool GridFamily::Grid_SetTextBkColor(int id, COLORREF colour)
{
    return WithGrid(id, Pass(&CGridCtrl::SetTextBkColor, colour));
}

bool GridFamily::Grid_SetFixedTextColor(int id, COLORREF colour)
{
    return WithGrid(id, Pass(&CGridCtrl::SetFixedTextColor, colour));
}

bool GridFamily::Grid_SetFixedBkColor(int id, COLORREF colour)
{
    return WithGrid(id, Pass(&CGridCtrl::SetFixedBkColor, colour));
}

bool GridFamily::Grid_SetEditable(int id, bool on) { return WithGrid(id, Pass(&CGridCtrl::SetEditable, on)); }

bool GridFamily::Grid_SetSortedGoHead(int id, bool on) { return WithGrid(id, Pass(&CGridCtrl::SetSortedGoHead, on)); }

bool GridFamily::Grid_SetArrowDisplayType(int id, int type)
{
    return WithGrid(id, Pass(&CGridCtrl::SetArrowDisplayType, type));
}

bool GridFamily::Grid_SetArrowDisplayRow(int id, int row)
{
    return WithGrid(id, Pass(&CGridCtrl::SetArrowDisplayRow, row));
}

bool GridFamily::Grid_SetHeaderSort(int id, bool on) { return WithGrid(id, Pass(&CGridCtrl::SetHeaderSort, on)); }

bool GridFamily::Grid_SetNonSortColWidth(int id, int width)
{
    return WithGrid(id, Pass(&CGridCtrl::SetNonSortColWidth, width));
}

bool GridFamily::Grid_SetListMode(int id, bool on) { return WithGrid(id, Pass(&CGridCtrl::SetListMode, on)); }

bool GridFamily::Grid_SetSingleRowSelection(int id, bool on)
{
    return WithGrid(id, Pass(&CGridCtrl::SetSingleRowSelection, on));
}

bool GridFamily::Grid_SetSingleColSelection(int id, bool on)
{
    return WithGrid(id, Pass(&CGridCtrl::SetSingleColSelection, on));
}

bool GridFamily::Grid_EnableSelection(int id, bool on) { return WithGrid(id, Pass(&CGridCtrl::EnableSelection, on)); }

bool GridFamily::Grid_SetRowResize(int id, bool on) { return WithGrid(id, Pass(&CGridCtrl::SetRowResize, on)); }

bool GridFamily::Grid_SetColumnResize(int id, bool on) { return WithGrid(id, Pass(&CGridCtrl::SetColumnResize, on)); }

bool GridFamily::Grid_SetAutoSizeStyle(int id, int style)
{
    return WithGrid(id, Pass(&CGridCtrl::SetAutoSizeStyle, style));
}

bool GridFamily::Grid_SetCrossSelected(int id, bool on) { return WithGrid(id, Pass(&CGridCtrl::SetCrossSelected, on)); }

bool GridFamily::Grid_SelectColumn(int id, int column) { return WithGrid(id, Pass(&CGridCtrl::SelectColumn, column)); }

bool GridFamily::Grid_SelectRows(int id, int row)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        grid.SelectRows(row);
        grid.EnsureVisible(row, 0);
    });
}

bool GridFamily::Grid_SetGridLineColor(int id, COLORREF colour)
{
    return WithGrid(id, Pass(&CGridCtrl::SetAllLineColors, colour));
}

bool GridFamily::Grid_SetArrowColor(int id, COLORREF colour)
{
    return WithGrid(id, Pass(&CGridCtrl::SetArrowColor, colour));
}

bool GridFamily::Grid_SetRowCount(int id, int count) { return WithGrid(id, Pass(&CGridCtrl::SetRowCount, count)); }

bool GridFamily::Grid_SetColumnCount(int id, int count)
{
    return WithGrid(id, Pass(&CGridCtrl::SetColumnCount, count));
}

bool GridFamily::Grid_SetFixedRowCount(int id, int count)
{
    return WithGrid(id, Pass(&CGridCtrl::SetFixedRowCount, count));
}

bool GridFamily::Grid_SetFixedColumnCount(int id, int count)
{
    return WithGrid(id, Pass(&CGridCtrl::SetFixedColumnCount, count));
}

bool GridFamily::Grid_AutoSize(int id, int style) { return WithGrid(id, Pass(&CGridCtrl::AutoSize, style)); }

bool GridFamily::Grid_AutoSizeColumns(int id, int style)
{
    return WithGrid(id, Pass(&CGridCtrl::AutoSizeColumns, style));
}

void GridFamily::Grid_InvalidateWnd(int id, bool erase) { WithGrid(id, Pass(&CGridCtrl::Invalidate, erase)); }

void GridFamily::Grid_SetFlateHead(int id, int flat) { WithGrid(id, Pass(&CGridCtrl::SetFlateHead, flat)); }

void GridFamily::Grid_SetFixCellBordLineColor(int id, COLORREF light, COLORREF dark)
{
    WithGrid(id, [&](CGridCtrl& grid) {
        grid.SetFixCellBordLightColor(light);
        grid.SetFixCellBordDarkColor(dark);
    });
}

void GridFamily::Grid_SetGridFrameColor(int id, BOOL draw, COLORREF colour)
{
    WithGrid(id, Pass(&CGridCtrl::SetGridFrameColor, draw, colour));
}

void GridFamily::Grid_SetFixedTopLeftColor(int id, BOOL draw, COLORREF colour)
{
    WithGrid(id, Pass(&CGridCtrl::SetFixedTopLeftColor, draw, colour));
}

bool GridFamily::Grid_SetSelColor(int id, COLORREF colour)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        for (const BOOL fixedRow : {FALSE, TRUE})
            for (const BOOL fixedCol : {FALSE, TRUE})
                grid.GetDefaultCell(fixedRow, fixedCol)->SetSelBkClr(colour);
    });
}

bool GridFamily::Grid_SetFixRowGradientBK(int id, bool use, COLORREF from, COLORREF to, int gradient)
{
    return WithGrid(id, Pass(&CGridCtrl::SetFixRowGradientBK, use, from, to, static_cast<EGradientType>(gradient)));
}

bool GridFamily::Grid_SetAlternationNoFixedCellClr(int id, COLORREF odd, COLORREF even)
{
    return WithGrid(id, Pass(&CGridCtrl::SetAlternationNoFixedCellClr, odd, even));
}

bool GridFamily::Grid_EnableSelectFixedColumn(int id) { return Grid_EnableSelectFixedColumn(id, true); }

bool GridFamily::Grid_EnableSelectFixedColumn(int id, bool enable)
{
    return WithGrid(
        id, [&](CGridCtrl& grid) { enable ? grid.EnableSelectFixedColumn() : grid.DisableSelectFixedColumn(); });
}

bool GridFamily::Grid_SetCrossSelectedRange(int id, int row, int col, bool post, bool repaint, bool select)
{
    return WithGrid(id, Pass(&CGridCtrl::SetCrossSelectedRange, CCellID(row, col), post, repaint, select));
}

bool GridFamily::Grid_SortItems(int id, int col, int ascending)
{
    return WithGrid(id, [&](CGridCtrl& grid) { return grid.SortItems(col, ascending, 0); });
}

bool GridFamily::Grid_SetColumnType(int id, int col, VSL_GridColType type)
{
    static constexpr GridCompare kCompare[] = {pfnCellIntCompare, pfnCellDoubleCompare, &CGridCtrl::pfnCellTextCompare,
                                               pfnCellDateCompare, pfnCellRatingCompare};
    return WithGrid(id, [&](CGridCtrl& grid) {
        if (col < 0 || col >= grid.GetColumnCount())
            return FALSE;
        if (type >= VSL_GRIDCOL_INT && type <= VSL_GRIDCOL_RATING) {
            grid.SetColCompareFunction(col, kCompare[type]);
            m_mapGridColType[id][col] = type;
        }
        return TRUE;
    });
}

VSL_GridColType GridFamily::Grid_GetColumnType(int id, int col) const
{
    const auto types = m_mapGridColType.find(id);
    if (types == m_mapGridColType.end())
        return VSL_GRIDCOL_TEXT;
    const auto type = types->second.find(col);
    return type != types->second.end() ? type->second : VSL_GRIDCOL_TEXT;
}
