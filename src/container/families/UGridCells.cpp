// What concerns single cells of extended grids.
#include "container/families/UGridFamily.h"

#include "sheet/SheetControl.h"

namespace {

// A host's numbers count the bits.
short Bit(int first, int number, int count) { return number < 0 || number >= count ? 0 : first << number; }

short Alignment(VS_UGCT_ALIGN across, VS_UGCT_VALIGN down)
{
    return Bit(0x01, across, 3) | Bit(0x08, down, 3); // left, right, centre; top, bottom, centre
}

}

// --- one property at a time ---

bool UGridFamily::UGrid_QuickSetText(int id, int col, int row, const std::string& text)
{
    return Do(id, &CUGCtrl::QuickSetText, col, row, text.c_str());
}

bool UGridFamily::UGrid_QuickSetNumber(int id, int col, int row, double value)
{
    return Do(id, &CUGCtrl::QuickSetNumber, col, row, value);
}

bool UGridFamily::UGrid_QuickSetMask(int id, int col, int row, const std::string& mask)
{
    return Do(id, &CUGCtrl::QuickSetMask, col, row, mask.c_str());
}

bool UGridFamily::UGrid_QuickSetLabelText(int id, int col, int row, const std::string& text)
{
    return Do(id, &CUGCtrl::QuickSetLabelText, col, row, text.c_str());
}

bool UGridFamily::UGrid_QuickSetFont(int id, int col, long row, int font)
{
    return WithUGrid(id, [&](CUGCtrl& grid) { return grid.QuickSetFont(col, row, font) != 1; });
}

bool UGridFamily::UGrid_QuickSetTextColor(int id, int col, int row, COLORREF colour)
{
    return Do(id, &CUGCtrl::QuickSetTextColor, col, row, colour);
}

bool UGridFamily::UGrid_QuickSetBackColor(int id, int col, int row, COLORREF colour)
{
    return Do(id, &CUGCtrl::QuickSetBackColor, col, row, colour);
}

bool UGridFamily::UGrid_QuickSetHTextColor(int id, int col, int row, COLORREF colour)
{
    return Do(id, &CUGCtrl::QuickSetHTextColor, col, row, colour);
}

bool UGridFamily::UGrid_QuickSetHBackColor(int id, int col, int row, COLORREF colour)
{
    return Do(id, &CUGCtrl::QuickSetHBackColor, col, row, colour);
}

bool UGridFamily::UGrid_QuickSetAlignment(int id, int col, int row, VS_UGCT_ALIGN across, VS_UGCT_VALIGN down)
{
    return Do(id, &CUGCtrl::QuickSetAlignment, col, row, Alignment(across, down));
}

bool UGridFamily::UGrid_QuickSetBorder(int id, int col, int row, VS_UGCT_BDR border)
{
    return Do(id, &CUGCtrl::QuickSetBorder, col, row, Bit(1, border, 14));
}

bool UGridFamily::UGrid_QuickSetBitmap(int id, int col, long row, int index)
{
    return WithUGrid(id, [&](CUGCtrl& grid) { grid.QuickSetBitmap(col, row, index); });
}

bool UGridFamily::UGrid_QuickGetText(int id, int col, int row, std::string& text)
{
    return WithUGrid(id, [&](CUGCtrl& grid) {
        const LPCSTR shown = grid.QuickGetText(col, row);
        text = shown ? shown : "";
    });
}

// --- whole cells ---

template <class Change> bool UGridFamily::ChangeCell(int id, int col, long row, Change change) const
{
    return WithUGrid(id, [&](CUGCtrl& grid) {
        CUGCell cell;
        if (grid.GetCell(col, row, &cell) == 1)
            return false;
        change(cell);
        return grid.SetCell(col, row, &cell) != 1;
    });
}

template <class Change> bool UGridFamily::ChangeAnyCell(int id, int col, long row, Change change) const
{
    return WithUGrid(id, [&](CUGCtrl& grid) {
        CUGCell cell;
        grid.GetCell(col, row, &cell);
        change(cell);
        grid.SetCell(col, row, &cell);
    });
}

bool UGridFamily::UGrid_QuickSetParam(int id, int col, long row, long param)
{
    return ChangeCell(id, col, row, Pass(&CUGCell::SetParam, param));
}

long UGridFamily::UGrid_QuickGetParam(int id, int col, long row)
{
    return WithUGrid(
        id,
        [&](CUGCtrl& grid) {
            CUGCell cell;
            grid.GetCell(col, row, &cell);
            return cell.GetParam();
        },
        0L);
}

bool UGridFamily::UGrid_ClearAll(int id, int col, long row)
{
    return ChangeCell(id, col, row, Pass(&CUGCell::ClearAll));
}

bool UGridFamily::UGrid_DeleteCell(int id, int col, long row) { return Do(id, &CUGCtrl::DeleteCell, col, row); }

bool UGridFamily::UGrid_DuplicateCell(int id, int destCol, long destRow, int srcCol, long srcRow)
{
    return Do(id, &CUGCtrl::DuplicateCell, destCol, destRow, srcCol, srcRow);
}

bool UGridFamily::UGrid_QuickSetRange(int id, int startCol, long startRow, int endCol, long endRow, int cellCol,
                                      long cellRow)
{
    return WithUGrid(id, [&](CUGCtrl& grid) {
        CUGCell cell;
        return grid.GetCell(cellCol, cellRow, &cell) != 1
               && grid.QuickSetRange(startCol, startRow, endCol, endRow, &cell) == 0;
    });
}

// --- their types ---

bool UGridFamily::UGrid_QuickSetCellType(int id, int col, int row, long index)
{
    return Do(id, &CUGCtrl::QuickSetCellType, col, row, index);
}

bool UGridFamily::UGrid_Cell_SetType(int id, int col, long row, int index)
{
    return Do(id, &CUGCtrl::QuickSetCellType, col, row, index);
}

VS_UGCT UGridFamily::UGrid_Cell_GetType(int id, int col, long row)
{
    return WithUGrid(
        id,
        [&](CUGCtrl& grid) {
            CUGCell cell;
            grid.GetCell(col, row, &cell);
            return cell.GetCellType();
        },
        -1);
}

// --- options of their types; arguments that set a bit leave those set before ---

bool UGridFamily::UGrid_QuickSetCellTypeEx(int id, int col, int row, long value)
{
    return Do(id, &CUGCtrl::QuickSetCellTypeEx, col, row, value);
}

long UGridFamily::UGrid_Cell_GetTypeEx(int id, int col, long row)
{
    return WithUGrid(
        id,
        [&](CUGCtrl& grid) {
            CUGCell cell;
            grid.GetCell(col, row, &cell);
            return cell.GetCellTypeEx();
        },
        -1L);
}

bool UGridFamily::ChangeTypeEx(int id, int col, long row, long set, long clear) const
{
    return ChangeAnyCell(id, col, row,
                         [&](CUGCell& cell) { cell.SetCellTypeEx((cell.GetCellTypeEx() & ~clear) | set); });
}

bool UGridFamily::UGrid_Cell_Common_SetTypeEx(int id, int col, long row, VS_UGCT_COMMON lines, VS_UGCT_ALIGN across,
                                              VS_UGCT_VALIGN down, bool showsLabel)
{
    return ChangeTypeEx(id, col, row, Bit(1, lines - 1, 3) | (showsLabel ? 8 : 0), 8)
           && Do(id, &CUGCtrl::QuickSetAlignment, col, row, Alignment(across, down));
}

bool UGridFamily::UGrid_Cell_DropList_SetTypeEx(int id, int col, long row, bool on)
{
    return ChangeTypeEx(id, col, row, on ? 0x200 : 0, 0x200);
}

bool UGridFamily::UGrid_Cell_Check_SetTypeEx(int id, int col, long row, VS_UGCT_CHECK look, bool first, bool second,
                                             bool third, bool fourth)
{
    const long flags = (first ? 0x800 : 0) | (second ? 0x1000 : 0) | (third ? 0x2000 : 0) | (fourth ? 0x4000 : 0);
    return ChangeTypeEx(id, col, row, Bit(0x100, look - 2, 3) | flags, 0x7800);
}

bool UGridFamily::UGrid_Cell_Button_SetTypeEx(int id, int col, long row, bool on)
{
    return ChangeTypeEx(id, col, row, on ? 0 : 0x10, 0x10);
}

bool UGridFamily::UGrid_Cell_Arrow_SetTypeEx(int id, int col, long row, VS_UGCT_ARROW arrow)
{
    return ChangeTypeEx(id, col, row, Bit(0x10, arrow, 4));
}

bool UGridFamily::UGrid_Cell_Sort_SetTypeEx(int id, int col, long row, bool down)
{
    return ChangeTypeEx(id, col, row, down ? 0x20 : 0x10);
}

bool UGridFamily::UGrid_Cell_Progress_SetTypeEx(int id, int col, long row, bool on)
{
    return ChangeTypeEx(id, col, row, on ? 2 : 0, 2);
}

bool UGridFamily::UGrid_Cell_PieData_SetTypeEx(int id, int col, long row, bool on)
{
    return ChangeTypeEx(id, col, row, on ? 0xC0 : 0x40);
}

bool UGridFamily::UGrid_Cell_PieChart_SetTypeEx(int id, int col, long row, bool on)
{
    return ChangeTypeEx(id, col, row, on ? 0x10 : 0, 0x10);
}

bool UGridFamily::UGrid_Cell_MultiFont_AddText(int id, int col, long row, const std::string& text,
                                               const std::string& face, int height, int weight, COLORREF colour)
{
    return ChangeAnyCell(id, col, row, [&](CUGCell& cell) {
        CString piece;
        piece.Format("<:F,%s,%d,%d> <:C,%d,%d,%d>%s", face.c_str(), height, weight, GetRValue(colour),
                     GetGValue(colour), GetBValue(colour), text.c_str());
        CString before = cell.GetText();
        if (before.Right(1) == ">") // an empty piece came last: directly behind its command, the next one would be text
            before += ' ';
        cell.SetText(before + piece);
    });
}
