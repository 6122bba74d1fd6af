/*
 * Folds and unfolds groups of rows by setting row heights to 0 and back. Whether a group is open,
 * and how many rows it has, lies in the header cell's extra memory; the heights of hidden rows lie
 * in one map of the sheet, which the groups share. Clicks and the space bar lead to
 * ExpandOrContract, which toggles one group and then lays the grid out anew; ToggleAll does so for
 * a whole column with one layout at the end. Calls into the grid may run the host's code, so
 * SheetTypeThere is asked again after them before members are used.
 */
#include "sheet/cells/ExpandType.h"

#include "drawing/Selected.h"
#include "sheet/SheetCellArea.h"
#include "sheet/SheetThere.h"
#include "sheet/SheetState.h"
#include "sheet/cells/CellParts.h"

namespace {
constexpr long kRightClicked = 0, kToggling = 16; // what the grid hears
}

CUGExpandType::CUGExpandType()
{
    // The size is the mark by which GetCellData and IsExpanded know their own block, so it must
    // not change unnoticed.
    static_assert(sizeof(CellData) == 8);
    SetTextEditMode(0);
    m_captionFont.CreateFont(13, 0, 0, 0, FW_BOLD, 0, 0, 0, 0, 0, 0, 0, 0, "Tahoma");
}

const UGID* CUGExpandType::GetUGID()
{
    static const UGID id {0x03ED578E, 0xBE0C, 0x11DA, {0xB0, 0x12, 0xB6, 0x22, 0xA1, 0xEF, 0x54, 0x92}};
    return &id;
}

// --- a group ---
CUGExpandType::CellData* CUGExpandType::GetCellData(int col, long row, CUGCell& cell)
{
    m_ctrl->GetCell(col, row, &cell);
    // A header without extra memory gets a block with the defaults, open and without a row count,
    // and is stored at once. Toggle and SetNumberOfRows later write through the pointer without
    // another SetCell, so they count on the stored cell sharing this block.
    if (!cell.GetExtraMemPtr()) {
        if (void* const memory = cell.AllocExtraMem(sizeof(CellData)))
            new (memory) CellData;
        m_ctrl->SetCell(col, row, &cell);
    }
    const bool isOwn = cell.GetExtraMemSize() == sizeof(CellData);
    return isOwn ? static_cast<CellData*>(cell.GetExtraMemPtr()) : nullptr;
}

bool CUGExpandType::IsExpanded(CUGCell& cell)
{
    const auto data = static_cast<const CellData*>(cell.GetExtraMemPtr());
    // A header without a block of its own counts as open, as a new CellData does. Nothing is
    // allocated here, so drawing may ask.
    return !data || cell.GetExtraMemSize() != sizeof(CellData) || data->isExpanded;
}

void CUGExpandType::SetNumberOfRows(int col, int row, int count)
{
    CUGCell cell;
    if (CellData* const group = GetCellData(col, row, cell))
        group->numberOfRows = count;
}

// Compared by object: a cell with another type object does not end a group.
bool CUGExpandType::IsHeader(int col, long row) { return m_ctrl->GetCellType(col, row) == this; }

void CUGExpandType::ExpandOrContract(int col, long row)
{
    const SheetTypeThere there(this);
    Toggle(col, row);
    if (there)
        ShowRows();
}

// How far the view scrolls has changed, too.
void CUGExpandType::ShowRows()
{
    const SheetTypeThere there(this);
    CUGCtrl& grid = *m_ctrl;
    grid.AdjustComponentSizes();
    if (there)
        grid.RedrawAll();
}

void CUGExpandType::Toggle(int col, long row)
{
    // With one height for all rows, a single row cannot be made 0 high.
    if (m_ctrl->Sheet().m_uniformRowHeight)
        return;
    const SheetTypeThere there(this);
    CUGCell cell;
    CellData* const group = GetCellData(col, row, cell);
    // The grid is told the state before the change, and 0 from it leaves the group as it is. The
    // second look at `there` comes after that call, before the block is written.
    if (!there || !group || !OnCellTypeNotify(m_ID, col, row, kToggling, group->isExpanded) || !there)
        return;
    const bool shows = !group->isExpanded;
    group->isExpanded = shows;
    const long count = group->numberOfRows > 0 ? group->numberOfRows : LONG_MAX;
    std::map<long, int>& heights = m_ctrl->Sheet().m_hiddenRowHeights;
    // Rows that came between have moved hidden ones on.
    const auto belongs = [&](long r) { return r - row <= count || (shows && heights.contains(r)); };
    // With the header in row 4 and a count of 3, rows 5, 6 and 7 belong. On opening, the run goes
    // on through row 8 and beyond while those rows still have a kept height. The next header ends
    // it in either case.
    for (long r = row + 1; there && r < m_ctrl->GetNumberRows() && belongs(r); ++r) {
        if (IsHeader(col, r) || !there)
            break;
        int height = m_ctrl->GetRowHeight(r);
        if (shows) {
            // Taken out of the map and not just read, so that the next hiding records the height
            // the row has then.
            const auto known = heights.extract(r); // none: the row came meanwhile, and shows
            height = known ? known.mapped() : height;
        } else {
            // A row of 20 is kept as 20. If a second group hides it too, its height is 0 by now
            // and the entry stays at 20; writing the 0 would lose the real height. A row that was
            // 0 high with no entry is kept as 0 and comes back so.
            if (height || !heights.contains(r)) // or another group hides it already
                heights[r] = height;
            height = 0;
        }
        // The height goes by address, so what the host leaves in it is what the row gets.
        m_ctrl->OnRowSizing(r, &height);
        if (there)
            m_ctrl->SetRowHeight(r, height);
    }
}

// --- all groups ---
void CUGExpandType::ToggleAll(int col, bool isExpanded)
{
    const SheetTypeThere there(this);
    if (col < 0 || col >= m_ctrl->GetNumberCols())
        return;
    for (long row = 0; there && row < m_ctrl->GetNumberRows(); ++row) {
        if (!IsHeader(col, row) || !there)
            continue;
        CUGCell cell;
        m_ctrl->GetCell(col, row, &cell);
        // `isExpanded` is the state to be left, not the one wanted: true closes the groups that
        // are open, false opens the closed ones.
        if (IsExpanded(cell) == isExpanded)
            Toggle(col, row);
    }
    if (there)
        ShowRows();
}

void CUGExpandType::ResetCache()
{
    // The map serves all groups of the sheet. A row hidden at this moment has no kept height
    // afterwards, so opening its group starts from its present height, 0.
    if (m_ctrl)
        m_ctrl->Sheet().m_hiddenRowHeights.clear();
}

void CUGExpandType::ShowGroups(bool show)
{
    if (m_ctrl->Sheet().m_uniformRowHeight)
        return;
    const SheetTypeThere there(this);
    CUGCtrl& grid = *m_ctrl;
    std::map<long, int>& heights = grid.Sheet().m_hiddenRowHeights;
    for (int col = 0; there && col < grid.GetNumberCols(); ++col) {
        for (long row = 0; there && row < grid.GetNumberRows(); ++row) {
            if (!IsHeader(col, row) || !there)
                continue;
            // A header already hidden has height 0 and is not recorded, so hiding twice keeps the
            // real height. One of 18 is kept as 18, set to 0, and set to 18 again when shown.
            if (const int height = grid.GetRowHeight(row))
                heights[row] = height;
            grid.SetRowHeight(row, show ? heights[row] : 0);
        }
    }
    if (there)
        ShowRows();
}

// --- input ---
void CUGExpandType::OnSetFocus(int col, long row, CUGCell*)
{
    // The number of the press lets OnLClicked tell whether the click it gets is the one that
    // brought the focus here.
    m_arrival = {col, row, m_ctrl->CellArea().PressNumber()};
}

// The press that makes a header the current cell toggles it only on its box.
int CUGExpandType::OnLClicked(int col, long row, int updn, RECT* rect, POINT* point)
{
    if (!updn)
        return 0;
    const SheetTypeThere there(this);
    CUGCell cell;
    m_ctrl->GetCellIndirect(col, row, &cell);
    if (!there)
        return 1;
    // No device context comes with a click; this one only serves to measure the box.
    CDC memory;
    memory.CreateCompatibleDC(nullptr);
    const CRect inner = InnerOf(*this, *rect, cell);
    const bool isNew =
        m_arrival.col == col && m_arrival.row == row && m_arrival.press == m_ctrl->CellArea().PressNumber();
    // True when this press brought the focus and missed the box. The header is then just selected,
    // and OnDClicked may still toggle it.
    m_isOnlyCurrent = isNew && !GlyphOf(&memory, inner, IsExpanded(cell)).PtInRect(*point);
    if (!m_isOnlyCurrent)
        ExpandOrContract(col, row);
    return 1;
}

int CUGExpandType::OnDClicked(int col, long row, RECT*, POINT*)
{
    // If the first press toggled already, the double click must not toggle back. Clearing the flag
    // makes it good for one double click.
    if (std::exchange(m_isOnlyCurrent, false))
        ExpandOrContract(col, row);
    return 1;
}

int CUGExpandType::OnRClicked(int col, long row, int updn, RECT*, POINT* point)
{
    if (!updn)
        return 0;
    OnCellTypeNotify(m_ID, col, row, kRightClicked, reinterpret_cast<LPARAM>(point));
    return 1;
}

int CUGExpandType::OnKeyDown(int col, long row, UINT* vcKey)
{
    if (*vcKey != VK_SPACE)
        return 0;
    ExpandOrContract(col, row);
    return 1;
}

// --- looks ---
void CUGExpandType::GetBestSize(CDC* dc, CSize* size, CUGCell* cell)
{
    // DT_CALCRECT measures with the font selected in the context, so the cell's font must be in it
    // first.
    const Selected font(dc, cell->GetFont());
    const LPCSTR label = cell->GetLabelText();
    CRect place(0, 0, 0, 0);
    dc->DrawText(label ? label : "", -1, place, DT_CALCRECT | DT_NOPREFIX);
    // Only the width is set; the height stays as the caller had it.
    size->cx = place.Width() + 8 + dc->GetTextExtent("X", 1).cx;
}
