// What a host does with the cells of its grids: texts, looks, kinds, links and hidden strings.
#include "container/GridBridge.h"
#include "grid/GridCellCheck.h"
#include "grid/GridCellCombo.h"
#include "grid/GridCellDateTime.h"
#include "grid/GridCellNumeric.h"
#include "grid/GridURLCell.h"

// A cell's data holds the number of its link, from 1, or of its hidden string, from this.
static constexpr int kHiddenStrings = 100000;

// The line format cuts a long text off with dots and shows "&" as it is; the paragraph format
// wraps at words. Alignment is kept twice in an item, as DT bits in format and as a number in
// textAlign, so kAlignment names both and they are set together.
static constexpr UINT kLineFormat = DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX | DT_END_ELLIPSIS,
                      kParagraphFormat = DT_WORDBREAK | DT_EDITCONTROL, kAlignment = GV_MASK_FORMAT | GV_MASK_ALIGN;

static UINT Aligned(UINT format, int align) // 1 centred, 2 right, others as it was
{
    // A side of 0 means that the format stays. Otherwise both bits are cleared first, or a
    // right-aligned format that is given 1 would carry DT_RIGHT and DT_CENTER at once.
    const UINT side = align == 1 ? DT_CENTER : align == 2 ? DT_RIGHT : 0;
    return side ? (format & ~(DT_CENTER | DT_RIGHT)) | side : format;
}

// The mask tells the grid which members count, so a caller has to fill in what it names there.
static GV_ITEM ItemOf(int row, int col, UINT mask)
{
    GV_ITEM item;
    item.row = row, item.col = col;
    item.mask = mask;
    return item;
}

// Serves the single-line and the multi-line setter, which differ in the format they pass. The
// alignment starts from that constant and not from the cell, and neither constant has DT_CENTER or
// DT_RIGHT, so an align of 0 gives text at the left here.
static GV_ITEM TextItem(int row, int col, COLORREF back, COLORREF colour, const std::string& text, int align, UINT format)
{
    GV_ITEM item = ItemOf(row, col, GV_MASK_TEXT | GV_MASK_BKCLR | GV_MASK_FGCLR | GV_MASK_MARGIN | kAlignment);
    item.backColour = back, item.textColour = colour;
    item.text = text.c_str();
    item.format = Aligned(format, align);
    item.textAlign = align;
    item.margin = align == 0 ? 3 : 1;
    return item;
}

// The font is made only to let CreatePointFont turn tenths of a point into a logical height: 90
// stands for 9 points. The CFont frees it on return, and the record alone goes on to the grid.
static LOGFONT PointFont(int tenthsOfPoint, const std::string& face)
{
    CFont font;
    font.CreatePointFont(tenthsOfPoint, face.c_str());
    LOGFONT record {};
    font.GetLogFont(&record);
    return record;
}

// --- texts ---

bool CZAMContainer::Grid_SetItem(int id, int row, int col, COLORREF back, COLORREF colour, const std::string& text, int align)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        const GV_ITEM item = TextItem(row, col, back, colour, text, align, kLineFormat);
        return grid.SetItem(&item);
    });
}

bool CZAMContainer::Grid_SetMultiLineItem(int id, int row, int col, COLORREF back, COLORREF colour, const std::string& text, int align)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        GV_ITEM item = TextItem(row, col, back, colour, text, align, kParagraphFormat);
        item.mask |= GV_MASK_TIPTEXT; // to none
        return grid.SetItem(&item);
    });
}

bool CZAMContainer::Grid_SetItemText(int id, int row, int col, const std::string& text)
{
    return WithGrid(id, [&](CGridCtrl& grid) { return grid.SetItemText(row, col, text.c_str()); });
}

bool CZAMContainer::Grid_SetItemText2(int id, int row, int col, const std::string& text, int align)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        // FALSE rather than false, because the returns of a lambda must agree in type and SetItem
        // gives a BOOL.
        if (!grid.SetItemText(row, col, text.c_str()))
            return FALSE;
        GV_ITEM item = ItemOf(row, col, kAlignment);
        // Starts from the cell's own format, so wrapping and vertical placement survive a change
        // of text; Grid_SetMultiLineItemText2 imposes the paragraph format instead.
        item.format = Aligned(grid.GetItemFormat(row, col), align);
        item.textAlign = align;
        return grid.SetItem(&item);
    });
}

bool CZAMContainer::Grid_SetMultiLineItemText2(int id, int row, int col, const std::string& text, int align)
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

std::string CZAMContainer::Grid_GetItemText(int id, int row, int col)
{
    const CGridCtrl* grid = Grid_GetWnd(id);
    return grid ? std::string(grid->GetItemText(row, col)) : std::string();
}

bool CZAMContainer::Grid_SetItemTitleTip(int id, int row, int col, const std::string& title, const std::string& content)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        GV_ITEM item = ItemOf(row, col, GV_MASK_TIPTEXT);
        // Title and content travel in one string with a marker between them: "Rate" and "per year"
        // become "RateCONTENT:per year". Without content the title is not used, and the cell gets
        // the untouched tipText of the item.
        if (!content.empty())
            item.tipText = (title + "CONTENT:" + content).c_str();
        return grid.SetItem(&item);
    });
}

bool CZAMContainer::Grid_SetImage(int id, int row, int col, int image)
{
    return WithGrid(id, [&](CGridCtrl& grid) { return grid.SetItemImage(row, col, image); });
}

// --- fonts ---

bool CZAMContainer::Grid_SetFixedRowFont(int id, int size, const std::string& face)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        const LOGFONT font = PointFont(size, face);
        grid.GetDefaultCell(TRUE, FALSE)->SetFont(&font);
    });
}

bool CZAMContainer::Grid_SetNonFixedRowFont(int id, int size, const std::string& face)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        // These are the default cells of the body, of the fixed columns and of the corner where
        // fixed rows and columns meet. The one for the rest of the fixed rows belongs to
        // Grid_SetFixedRowFont.
        const LOGFONT font = PointFont(size, face);
        grid.GetDefaultCell(FALSE, FALSE)->SetFont(&font);
        grid.GetDefaultCell(FALSE, TRUE)->SetFont(&font);
        grid.GetDefaultCell(TRUE, TRUE)->SetFont(&font);
    });
}

bool CZAMContainer::Grid_SetCellFont(int id, int row, int col, int size, const std::string& face, bool bold, bool italic, bool underline)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        LOGFONT font = PointFont(size, face);
        font.lfWeight = bold ? FW_BOLD : FW_NORMAL;
        font.lfItalic = italic;
        font.lfUnderline = underline;
        return grid.SetItemFont(row, col, &font);
    });
}

static void Underline(CGridCtrl& grid, int row, int col)
{
    // The grid's font is read through a pointer to const, so a copy is changed and given to this
    // cell alone. Without a font nothing happens.
    if (const LOGFONT* own = grid.GetItemFont(row, col)) {
        LOGFONT font = *own;
        font.lfUnderline = TRUE;
        grid.SetItemFont(row, col, &font);
    }
}

// --- kinds of cells ---

bool CZAMContainer::Grid_SetCellType(int id, int row, int col, int type)
{
    // The values are indexes into kClasses: Link is 0, Percent 5 and Plain 6. Whoever adds a kind
    // has to keep the names and the table in step.
    enum { Link, Percent = 5, Plain };
    static CRuntimeClass* const kClasses[] = {RUNTIME_CLASS(CGridURLCell),      RUNTIME_CLASS(CGridCellCheck),
                                              RUNTIME_CLASS(CGridCellCombo),    RUNTIME_CLASS(CGridCellDateTime),
                                              RUNTIME_CLASS(CGridCellNumeric),  nullptr, // percent bars are still to come
                                              RUNTIME_CLASS(CGridCell)};
    // Keeps the index inside the table: -3 is taken as Link, 9 as Plain.
    type = std::clamp<int>(type, Link, Plain);
    return WithGrid(id, [&](CGridCtrl& grid) {
        // Refused before the table is used, since its entry there is null.
        if (type == Percent)
            return false;
        if (type == Link)
            Underline(grid, row, col);
        grid.SetCellType(row, col, kClasses[type]);
        return true;
    });
}

bool CZAMContainer::Grid_CellCheck_SetCheck(int id, int row, int col, bool check)
{
    // Null for an unknown id, for a cell that the grid does not have and for a cell of another
    // class. The cell must therefore be a check cell already, which type 1 of Grid_SetCellType
    // makes it.
    auto cell = GridCell<CGridCellCheck>(id, row, col);
    return cell && cell->SetCheck(check);
}

bool CZAMContainer::Grid_CellCheck_GetCheck(int id, int row, int col, bool& checked)
{
    auto cell = GridCell<CGridCellCheck>(id, row, col);
    // When the cell is no check cell, checked keeps the value that the caller gave it.
    if (cell)
        checked = cell->GetCheck();
    return cell != nullptr;
}

bool CZAMContainer::Grid_CellPercent_SetVal(int, int, int, std::string, double, double) { return false; }
bool CZAMContainer::Grid_CellPercent_SetAttr(int, int, int, COLORREF, COLORREF, COLORREF, COLORREF, int) { return false; }

bool CZAMContainer::Grid_CellCombo_SetStyle(int id, int row, int col, int style)
{
    auto cell = GridCell<CGridCellCombo>(id, row, col);
    if (cell)
        cell->SetStyle(style);
    return cell != nullptr;
}

bool CZAMContainer::Grid_CellCombo_AddItem(int id, int row, int col, const std::string& text)
{
    auto cell = GridCell<CGridCellCombo>(id, row, col);
    if (!cell)
        return false;
    // The list is set as a whole, so the present options are copied and the new one goes to the
    // end. Duplicates are not filtered, and filling a long list this way copies it again at each
    // call.
    CStringArray options;
    for (const CString& option : cell->GetOptions())
        options.Add(option);
    options.Add(text.c_str());
    cell->SetOptions(options);
    return true;
}

bool CZAMContainer::Grid_CellCombo_ResetContent(int id, int row, int col)
{
    auto cell = GridCell<CGridCellCombo>(id, row, col);
    if (cell)
        cell->SetOptions(CStringArray());
    return cell != nullptr;
}

// --- read-only cells ---

void CZAMContainer::SetReadOnly(CGridCtrl& grid, const CCellRange& cells, bool readOnly)
{
    // Both ends are included. A range whose minimum lies above its maximum does nothing: a grid of
    // 1 row that is fixed gives rows 1 to 0.
    for (int row = cells.GetMinRow(); row <= cells.GetMaxRow(); ++row) {
        for (int col = cells.GetMinCol(); col <= cells.GetMaxCol(); ++col) {
            // The bit is taken out first and put back on demand, so that the other states of the
            // cell, such as being selected, are kept.
            const UINT state = grid.GetItemState(row, col) & ~GV_STATE_READONLY;
            grid.SetItemState(row, col, readOnly ? state | GV_STATE_READONLY : state);
        }
    }
}

bool CZAMContainer::Grid_SetAllCellReadOnly(int id, bool readOnly)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        SetReadOnly(grid, {grid.GetFixedRowCount(), grid.GetFixedColumnCount(), grid.GetRowCount() - 1, grid.GetColumnCount() - 1}, readOnly);
    });
}

bool CZAMContainer::Grid_SetRowReadOnly(int id, int row, bool readOnly)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        SetReadOnly(grid, {row, grid.GetFixedColumnCount(), row, grid.GetColumnCount() - 1}, readOnly);
    });
}

bool CZAMContainer::Grid_SetColReadOnly(int id, int col, bool readOnly)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        SetReadOnly(grid, {grid.GetFixedRowCount(), col, grid.GetRowCount() - 1, col}, readOnly);
    });
}

bool CZAMContainer::Grid_SetCellReadOnly(int id, int row, int col, bool readOnly)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        SetReadOnly(grid, {row, col, row, col}, readOnly);
        // SetReadOnly reports nothing, so the answer is whether the grid has such a cell.
        return grid.IsValid(row, col);
    });
}

// --- links: cells hold their numbers, so a link that goes leaves its place empty ---

int CZAMContainer::GridLinkOf(const CGridCtrl& grid, int id, int row, int col) const
{
    const LPARAM number = grid.GetItemData(row, col);
    // Numbers start at 1, so 3 means m_vecGridLink[2] and 0 means no link. The number of a hidden
    // string lies above the size of the list and is turned away here too, as long as there are
    // fewer links than kHiddenStrings.
    if (number < 1 || number > static_cast<LPARAM>(m_vecGridLink.size()))
        return -1;
    const tagGridLink& link = m_vecGridLink[number - 1]; // by its column: sorting moves a link to another row
    // The id is compared as well, because Grid_DeleteLink blanks entries while a cell may still
    // hold their number.
    return link.id == id && link.col == col ? static_cast<int>(number - 1) : -1;
}

// A cell that was emptied takes up the link that its place had, unless sorting has moved that one away with its cell.
int CZAMContainer::FindGridLink(const CGridCtrl& grid, int id, int row, int col) const
{
    if (const int own = GridLinkOf(grid, id, row, col); own >= 0)
        return own;
    const auto found = std::find_if(m_vecGridLink.begin(), m_vecGridLink.end(), [&](const tagGridLink& link) {
        return link.id == id && link.row == row && link.col == col;
    });
    if (found == m_vecGridLink.end())
        return -1;
    const int link = static_cast<int>(found - m_vecGridLink.begin());
    // Say the link at index 2 was made in row 4 and sorting took its cell to row 9. Asked about
    // row 4, the search above finds it by place, but row 9 still holds its number 3, so row 4 has
    // no link.
    for (int other = 0; other < grid.GetRowCount(); ++other)
        if (GridLinkOf(grid, id, other, col) == link)
            return -1;
    return link;
}

bool CZAMContainer::Grid_SetItemUrl(int id, int row, int col, const std::string& url)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        int link = FindGridLink(grid, id, row, col);
        // A new link needs a text and an existing cell. A link that is already there may be given
        // an empty text; it then keeps its entry and its number.
        if (link < 0 && (url.empty() || !grid.IsValid(row, col)))
            return false;
        if (link < 0) {
            link = static_cast<int>(m_vecGridLink.size());
            m_vecGridLink.push_back({id, row, col, url});
        }
        m_vecGridLink[link].url = url;
        // Written for a known link too, since a cell that was emptied has lost its number. It
        // replaces the number of a hidden string, for both live in the cell's data.
        grid.SetItemData(row, col, link + 1);
        Underline(grid, row, col);
        return true;
    });
}

bool CZAMContainer::Grid_GetItemUrl(int id, int row, int col, std::string& url) const
{
    const CGridCtrl* grid = Grid_GetWnd(id);
    const int link = grid ? FindGridLink(*grid, id, row, col) : -1;
    url = link < 0 ? std::string() : m_vecGridLink[link].url;
    return link >= 0;
}

void CZAMContainer::Grid_DeleteLink(const int& id)
{
    // Blanked and not erased: erasing would shift the later entries, and cells of other grids
    // would then point to the wrong link. New links are appended, so blank entries are not taken
    // up again.
    for (tagGridLink& link : m_vecGridLink)
        if (link.id == id)
            link = {-1, -1, -1, {}};
}

void CZAMContainer::OpenGridLink(CGridCtrl* grid, int row, int col)
{
    // Asks for the number in the cell itself and not for a link that merely belongs to this place,
    // as FindGridLink would.
    const int link = GridLinkOf(*grid, GetWndIDByHwnd(grid->m_hWnd), row, col);
    if (link >= 0)
        OpenUrl(m_vecGridLink[link].url.c_str());
}

// --- hidden strings ---

bool CZAMContainer::Grid_SetHideStr(int id, int row, int col, const std::string& text)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        // The number is that of the entry about to be appended: with 4 strings in the list the
        // cell gets 100004. The string is added only after the grid has accepted the number, so a
        // refused cell leaves no entry behind. Setting a cell again appends another string, and
        // the former one stays in the list.
        if (!grid.SetItemData(row, col, kHiddenStrings + static_cast<LPARAM>(m_vecGridHideStr.size())))
            return false;
        m_vecGridHideStr.push_back(text);
        return true;
    });
}

std::string CZAMContainer::Grid_GetHideStr(int id, int row, int col)
{
    const CGridCtrl* grid = Grid_GetWnd(id);
    const LPARAM number = grid ? grid->GetItemData(row, col) - kHiddenStrings : 0;
    return number > 0 && number < static_cast<LPARAM>(m_vecGridHideStr.size()) ? m_vecGridHideStr[number] : std::string();
}

// --- focus, selection and places ---

bool CZAMContainer::Grid_IsCellSelected(int id, int row, int col)
{
    return WithGrid(id, [&](CGridCtrl& grid) { return grid.IsCellSelected(row, col); });
}

bool CZAMContainer::Grid_SetFocusCell(int id, int row, int col)
{
    return WithGrid(id, [&](CGridCtrl& grid) { grid.SetFocusCell(row, col); });
}

bool CZAMContainer::Grid_GetFocusCell(int id, int& row, int& col)
{
    // Set before the grid is looked up, so an unknown id gives -1 for both along with false.
    row = col = -1;
    return WithGrid(id, [&](CGridCtrl& grid) {
        const CCellID cell = grid.GetFocusCell();
        row = cell.row, col = cell.col;
    });
}

bool CZAMContainer::Grid_GetCellFromPt(int id, int x, int y, int& row, int& col)
{
    row = col = -1;
    return WithGrid(id, [&](CGridCtrl& grid) {
        // TRUE includes the fixed cells in the search. The answer is true for any grid, even when
        // the point meets no cell, so a caller has to look at row and col.
        const CCellID cell = grid.GetCellFromPt(CPoint(x, y), TRUE);
        row = cell.row, col = cell.col;
    });
}

// From the first to the last cell of which anything is in view.
bool CZAMContainer::Grid_GetVisibleNonFixed(int id, int& firstRow, int& firstCol, int& lastRow, int& lastCol)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        // Set inside the call, so an unknown id leaves the four values alone. A grid with no body
        // cell in view gives true and -1 for all.
        firstRow = firstCol = lastRow = lastCol = -1;
        CCellRange view = grid.GetVisibleNonFixedCellRange();
        if (!view.IsValid() || !grid.IsCellVisible(view.GetMinRow(), view.GetMinCol()))
            return;
        firstRow = view.GetMinRow(), firstCol = view.GetMinCol();
        lastRow = firstRow, lastCol = firstCol;
        // Walks down the first column and then along the first row until a cell is out of view: if
        // rows 1 to 9 can be seen and row 10 cannot, lastRow is 9. The walk relies on
        // IsCellVisible being false beyond the last row and column.
        while (grid.IsCellVisible(lastRow + 1, firstCol))
            ++lastRow;
        while (grid.IsCellVisible(firstRow, lastCol + 1))
            ++lastCol;
    });
}
