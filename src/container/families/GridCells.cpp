// What a host does with the cells of its grids: texts, looks, kinds, links and hidden strings.
#include "container/families/GridFamily.h"

#include "container/families/PointFont.h"
#include "grid/GridCtrl.h"
#include "grid/GridCellCheck.h"
#include "grid/GridCellCombo.h"
#include "grid/GridCellDateTime.h"
#include "grid/GridCellNumeric.h"
#include "grid/GridURLCell.h"
#include "quote/GridCellBars.h"

// A line is centred vertically and cut with an ellipsis, a paragraph wraps. Neither names a side,
// so both start out left. The alignment sits in two fields of an item, format and textAlign, and
// kAlignment names both so that they are set together.
static constexpr UINT kLineFormat = DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX | DT_END_ELLIPSIS,
                      kParagraphFormat = DT_WORDBREAK | DT_EDITCONTROL, kAlignment = GV_MASK_FORMAT | GV_MASK_ALIGN;

static UINT Aligned(UINT format, int align) // 1 centred, 2 right, others as it was
{
    // DT_LEFT is 0 and has no bit to set, so 0 can stand for "no change" here. The old side is
    // cleared first: a centred format with align 2 would otherwise carry both DT_CENTER and
    // DT_RIGHT.
    const UINT side = align == 1 ? DT_CENTER : align == 2 ? DT_RIGHT : 0;
    return side ? (format & ~(DT_CENTER | DT_RIGHT)) | side : format;
}

// The mask says which fields count, so a caller has to fill those it names; a named field left
// unfilled is set to its initial value, as Grid_SetMultiLineItem does with the tip.
static GV_ITEM ItemOf(int row, int col, UINT mask)
{
    GV_ITEM item;
    item.row = row, item.col = col;
    item.mask = mask;
    return item;
}

static GV_ITEM TextItem(int row, int col, COLORREF back, COLORREF colour, const std::string& text, int align,
                        UINT format)
{
    GV_ITEM item = ItemOf(row, col, GV_MASK_TEXT | GV_MASK_BKCLR | GV_MASK_FGCLR | GV_MASK_MARGIN | kAlignment);
    item.backColour = back, item.textColour = colour;
    item.text = text.c_str();
    item.format = Aligned(format, align);
    item.textAlign = align;
    // Text on the left stands 3 from the edge; for other values of align the margin is 1.
    item.margin = align == 0 ? 3 : 1;
    return item;
}

// --- texts ---

bool GridFamily::Grid_SetItem(int id, int row, int col, COLORREF back, COLORREF colour, const std::string& text,
                              int align)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        const GV_ITEM item = TextItem(row, col, back, colour, text, align, kLineFormat);
        return grid.SetItem(&item);
    });
}

// Differs from Grid_SetItem in two ways: the text wraps, and an earlier tip of the cell is removed
// instead of left standing.
bool GridFamily::Grid_SetMultiLineItem(int id, int row, int col, COLORREF back, COLORREF colour,
                                       const std::string& text, int align)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        GV_ITEM item = TextItem(row, col, back, colour, text, align, kParagraphFormat);
        item.mask |= GV_MASK_TIPTEXT; // to none
        return grid.SetItem(&item);
    });
}

bool GridFamily::Grid_SetItemText(int id, int row, int col, const std::string& text)
{
    return WithGrid(id, Pass(&CGridCtrl::SetItemText, row, col, text.c_str()));
}

bool GridFamily::Grid_SetItemText2(int id, int row, int col, const std::string& text, int align)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        if (!grid.SetItemText(row, col, text.c_str()))
            return FALSE;
        GV_ITEM item = ItemOf(row, col, kAlignment);
        // Starts from the format the cell has, so a wrapped cell stays wrapped and a single line
        // stays one. Grid_SetMultiLineItemText2 starts from the paragraph format instead and turns
        // either into wrapped text.
        item.format = Aligned(grid.GetItemFormat(row, col), align);
        item.textAlign = align;
        return grid.SetItem(&item);
    });
}

bool GridFamily::Grid_SetMultiLineItemText2(int id, int row, int col, const std::string& text, int align)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        if (!grid.SetItemText(row, col, text.c_str()))
            return FALSE;
        GV_ITEM item = ItemOf(row, col, kAlignment);
        item.format = Aligned(kParagraphFormat, align);
        item.textAlign = align;
        return grid.SetItem(&item);
    });
}

std::string GridFamily::Grid_GetItemText(int id, int row, int col)
{
    // The last argument is the answer when the id has no grid, so a caller can't tell that from an
    // empty cell.
    return WithGrid(
        id, [&](CGridCtrl& grid) { return std::string(grid.GetItemText(row, col)); }, std::string());
}

bool GridFamily::Grid_SetItemTitleTip(int id, int row, int col, const std::string& title, const std::string& content)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        GV_ITEM item = ItemOf(row, col, GV_MASK_TIPTEXT);
        // Title and content travel as one string with the marker between them: "News" and "Open"
        // become "NewsCONTENT:Open". With empty content the tip stays empty and the cell loses the
        // one it had, even if a title was given.
        if (!content.empty())
            item.tipText = (title + "CONTENT:" + content).c_str();
        return grid.SetItem(&item);
    });
}

bool GridFamily::Grid_SetImage(int id, int row, int col, int image)
{
    return WithGrid(id, Pass(&CGridCtrl::SetItemImage, row, col, image));
}

// --- fonts ---

bool GridFamily::Grid_SetFixedRowFont(int id, int size, const std::string& face)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        const LOGFONT font = PointFont(size, face);
        // The two arguments are fixed row and fixed column. This is the default cell of the header
        // row without its corner, which Grid_SetNonFixedRowFont covers.
        grid.GetDefaultCell(TRUE, FALSE)->SetFont(&font);
    });
}

bool GridFamily::Grid_SetNonFixedRowFont(int id, int size, const std::string& face)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        // One font goes to three default cells: the ordinary cells, the fixed columns, and the
        // corner where fixed rows and columns meet.
        const LOGFONT font = PointFont(size, face);
        grid.GetDefaultCell(FALSE, FALSE)->SetFont(&font);
        grid.GetDefaultCell(FALSE, TRUE)->SetFont(&font);
        grid.GetDefaultCell(TRUE, TRUE)->SetFont(&font);
    });
}

bool GridFamily::Grid_SetCellFont(int id, int row, int col, int size, const std::string& face, bool bold, bool italic,
                                  bool underline)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        // The font is built anew, not taken from the cell, so a call with all three flags false
        // also ends an earlier bold, italic or underline.
        LOGFONT font = PointFont(size, face);
        font.lfWeight = bold ? FW_BOLD : FW_NORMAL;
        font.lfItalic = italic;
        font.lfUnderline = underline;
        return grid.SetItemFont(row, col, &font);
    });
}

static void Underline(CGridCtrl& grid, int row, int col)
{
    if (const LOGFONT* own = grid.GetItemFont(row, col); own && !own->lfUnderline) {
        // The grid's font is const and may be shared with other cells, so a copy is changed and
        // given to this cell. One that is underlined already is left alone.
        LOGFONT font = *own;
        font.lfUnderline = TRUE;
        grid.SetItemFont(row, col, &font);
    }
}

// --- kinds of cells ---

bool GridFamily::Grid_SetCellType(int id, int row, int col, int type)
{
    // The numbers are indexes into kClasses, so a new kind has to move Plain along with the table.
    enum { Link, Plain = 6 };
    static CRuntimeClass* const kClasses[] = {RUNTIME_CLASS(CGridURLCell),     RUNTIME_CLASS(CGridCellCheck),
                                              RUNTIME_CLASS(CGridCellCombo),   RUNTIME_CLASS(CGridCellDateTime),
                                              RUNTIME_CLASS(CGridCellNumeric), RUNTIME_CLASS(CGridCellPercent),
                                              RUNTIME_CLASS(CGridCell)};
    // Keeps the index inside the table: -1 becomes a link cell and 9 a plain one.
    type = std::clamp<int>(type, Link, Plain);
    return WithGrid(id, [&](CGridCtrl& grid) {
        if (type == Link)
            Underline(grid, row, col);
        grid.SetCellType(row, col, kClasses[type]);
        // Has to follow SetCellType, because the setting belongs to the cell object, and a changed
        // class means another object. The place may carry a link from before.
        LeaveToLink(id, row, col);
        return true;
    });
}

// The call's answer, for a cell of that class.
template <class T, class Call> bool GridFamily::WithCell(int id, int row, int col, Call call) const
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        // The cast gives null for a missing cell as well as for one of another class, and both
        // answer false without the call being made. The call must yield something that converts to
        // bool, hence the "return true" in those that have no answer of their own.
        auto cell = dynamic_cast<T*>(grid.GetCell(row, col));
        return cell && call(*cell);
    });
}

bool GridFamily::Grid_CellCheck_SetCheck(int id, int row, int col, bool check)
{
    return WithCell<CGridCellCheck>(id, row, col, Pass(&CGridCellCheck::SetCheck, check));
}

// The output is written for a check cell alone; on false it keeps the caller's value.
bool GridFamily::Grid_CellCheck_GetCheck(int id, int row, int col, bool& checked)
{
    return WithCell<CGridCellCheck>(id, row, col, [&](CGridCellCheck& cell) {
        checked = cell.GetCheck();
        return true;
    });
}

bool GridFamily::Grid_CellPercent_SetVal(int id, int row, int col, std::string text, double total, double shown)
{
    return WithCell<CGridCellPercent>(id, row, col, [&](CGridCellPercent& cell) {
        cell.SetPercentVal(text, total, shown);
        // The cell was changed directly and not through the grid, so the grid is told to draw it
        // again.
        cell.GetGrid()->RedrawCell(row, col);
        return true;
    });
}

bool GridFamily::Grid_CellPercent_SetAttr(int id, int row, int col, COLORREF text, COLORREF back, COLORREF barFrom,
                                          COLORREF barTo, int gradient)
{
    return WithCell<CGridCellPercent>(id, row, col, [&](CGridCellPercent& cell) {
        // Limits the host's number before the cast: 7 becomes 3 and -2 becomes 0.
        cell.SetPercentAttr(text, back, barFrom, barTo, static_cast<EGradientType>(std::clamp(gradient, 0, 3)));
        cell.GetGrid()->RedrawCell(row, col);
        return true;
    });
}

bool GridFamily::Grid_CellCombo_SetStyle(int id, int row, int col, int style)
{
    return WithCell<CGridCellCombo>(id, row, col, [&](CGridCellCombo& cell) {
        cell.SetStyle(style);
        return true;
    });
}

bool GridFamily::Grid_CellCombo_AddItem(int id, int row, int col, const std::string& text)
{
    return WithCell<CGridCellCombo>(id, row, col, [&](CGridCellCombo& cell) {
        // SetOptions takes a whole list, so the present options are copied, the new one is put at
        // the end and all are set again. Repeats are kept. Adding 100 options to an empty cell
        // copies 4950 old ones on the way, as 0 + 1 + ... + 99.
        CStringArray options;
        for (const CString& option : cell.GetOptions())
            options.Add(option);
        options.Add(text.c_str());
        cell.SetOptions(options);
        return true;
    });
}

bool GridFamily::Grid_CellCombo_ResetContent(int id, int row, int col)
{
    return WithCell<CGridCellCombo>(id, row, col, [](CGridCellCombo& cell) {
        cell.SetOptions(CStringArray());
        return true;
    });
}

// --- read-only cells ---

void GridFamily::SetReadOnly(CGridCtrl& grid, const CCellRange& cells, bool readOnly)
{
    // Both ends belong to the range, which is why the callers pass the counts less one.
    for (int row = cells.GetMinRow(); row <= cells.GetMaxRow(); ++row) {
        for (int col = cells.GetMinCol(); col <= cells.GetMaxCol(); ++col) {
            // Works on the one bit, so the cell keeps its other states, such as being selected.
            const UINT state = grid.GetItemState(row, col) & ~GV_STATE_READONLY;
            grid.SetItemState(row, col, readOnly ? state | GV_STATE_READONLY : state);
        }
    }
}

bool GridFamily::Grid_SetAllCellReadOnly(int id, bool readOnly)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        // Starts behind the fixed rows and columns: with 5 rows, one of them fixed, rows 1 to 4
        // are changed. The headers keep their state.
        SetReadOnly(
            grid,
            {grid.GetFixedRowCount(), grid.GetFixedColumnCount(), grid.GetRowCount() - 1, grid.GetColumnCount() - 1},
            readOnly);
    });
}

bool GridFamily::Grid_SetRowReadOnly(int id, int row, bool readOnly)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        SetReadOnly(grid, {row, grid.GetFixedColumnCount(), row, grid.GetColumnCount() - 1}, readOnly);
    });
}

bool GridFamily::Grid_SetColReadOnly(int id, int col, bool readOnly)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        SetReadOnly(grid, {grid.GetFixedRowCount(), col, grid.GetRowCount() - 1, col}, readOnly);
    });
}

bool GridFamily::Grid_SetCellReadOnly(int id, int row, int col, bool readOnly)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        SetReadOnly(grid, {row, col, row, col}, readOnly);
        // SetReadOnly has no answer of its own, so the host learns here whether the grid has such
        // a cell.
        return grid.IsValid(row, col);
    });
}

// --- links and hidden strings: a cell carries one of them ---

bool GridFamily::Grid_SetItemUrl(int id, int row, int col, const std::string& url)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        // Makes the grid's notes on first use. This happens inside WithGrid, so an id without a
        // grid leaves no entry behind.
        CellNotes& notes = m_notes[id];
        // Removing a link that is not there is refused here. Otherwise an empty address would go
        // on to Set for a cell that may carry a hidden string instead.
        if (url.empty() && !notes.Find(grid, row, col, CellNotes::Link))
            return false;
        if (!notes.Set(grid, row, col, CellNotes::Link, url))
            return false;
        Underline(grid, row, col);
        LeaveToLink(id, row, col);
        return true;
    });
}

// A cell that opens the address in its text leaves a click to the link that it carries, or both would open.
void GridFamily::LeaveToLink(int id, int row, int col)
{
    std::string url;
    // The answer can be ignored, since the address comes back empty when there is no link, and
    // that decides below. Whatever changes a cell's class or its note has to call this method
    // afterwards; a cell that is no CGridURLCell is passed over by WithCell.
    Grid_GetItemUrl(id, row, col, url);
    WithCell<CGridURLCell>(id, row, col, [&](CGridURLCell& cell) {
        cell.SetAutoLaunchUrl(url.empty());
        return true;
    });
}

bool GridFamily::Grid_GetItemUrl(int id, int row, int col, std::string& url) const
{
    const std::string* link = FindNote(id, row, col, CellNotes::Link);
    // Overwritten in both cases, so an address from an earlier call can't be mistaken for this
    // cell's.
    url = link ? *link : std::string();
    return link;
}

bool GridFamily::Grid_SetHideStr(int id, int row, int col, const std::string& text)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        // The answer is kept until LeaveToLink has run. As the string takes the link's place, a
        // cell that opens its own text gets its clicks back.
        const bool hidden = m_notes[id].Set(grid, row, col, CellNotes::HiddenString, text);
        LeaveToLink(id, row, col); // which it carries no more
        return hidden;
    });
}

std::string GridFamily::Grid_GetHideStr(int id, int row, int col)
{
    const std::string* text = FindNote(id, row, col, CellNotes::HiddenString);
    // "" stands for no grid, no such note and an empty string alike.
    return text ? *text : std::string();
}

const std::string* GridFamily::FindNote(int id, int row, int col, CellNotes::Kind kind) const
{
    const CGridCtrl* grid = Grid_GetWnd(id);
    // find and not [], which would add an entry and can't be used in a const method. The pointer
    // leads into the notes themselves and may not outlive a change of them, so the callers copy
    // the text at once.
    const auto notes = m_notes.find(id);
    return grid && notes != m_notes.end() ? notes->second.Find(*grid, row, col, kind) : nullptr;
}

// --- focus, selection and places ---

bool GridFamily::Grid_IsCellSelected(int id, int row, int col)
{
    return WithGrid(id, [&](CGridCtrl& grid) { return grid.IsCellSelected(row, col); });
}

bool GridFamily::Grid_SetFocusCell(int id, int row, int col)
{
    return WithGrid(id, [&](CGridCtrl& grid) { grid.SetFocusCell(row, col); });
}

bool GridFamily::Grid_GetFocusCell(int id, int& row, int& col)
{
    // Set ahead of the lookup, so that both are -1 also when the id has no grid.
    row = col = -1;
    return WithGrid(id, [&](CGridCtrl& grid) {
        const CCellID cell = grid.GetFocusCell();
        row = cell.row, col = cell.col;
    });
}

bool GridFamily::Grid_GetCellFromPt(int id, int x, int y, int& row, int& col)
{
    row = col = -1;
    return WithGrid(id, [&](CGridCtrl& grid) {
        // TRUE lets a point on a fixed row or column find its cell too.
        const CCellID cell = grid.GetCellFromPt(CPoint(x, y), TRUE);
        row = cell.row, col = cell.col;
    });
}

// From the first to the last cell of which anything is in view.
bool GridFamily::Grid_GetVisibleNonFixed(int id, int& firstRow, int& firstCol, int& lastRow, int& lastCol)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        // Set inside the call, so without a grid the four keep the caller's values, unlike those
        // of Grid_GetFocusCell.
        firstRow = firstCol = lastRow = lastCol = -1;
        CCellRange view = grid.GetVisibleNonFixedCellRange();
        // A valid range may still hold nothing in view, for instance when the window is too small.
        // The four then stay -1.
        if (!view.IsValid() || !grid.IsCellVisible(view.GetMinRow(), view.GetMinCol()))
            return;
        firstRow = view.GetMinRow(), firstCol = view.GetMinCol();
        lastRow = firstRow, lastCol = firstCol;
        // Steps down the first column in view, and then along the first row, until a cell is out
        // of view. With row 3 on top and row 5 cut by the lower edge, rows 4 and 5 pass, row 6
        // does not, and lastRow is 5. A row past the last is not visible either, which ends the
        // walk in a short grid.
        while (grid.IsCellVisible(lastRow + 1, firstCol))
            ++lastRow;
        while (grid.IsCellVisible(firstRow, lastCol + 1))
            ++lastCol;
    });
}
