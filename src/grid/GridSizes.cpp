// Heights and widths: set, fitted to the content, to the window, and to texts that wrap.

#include "grid/GridCtrl.h"

// Keeps row heights and column widths in m_rowAxis and m_colAxis and works out new ones from the
// cells' content, the room of the window, or texts that wrap. Methods that change several lengths
// write them straight to an axis and call SizesChanged at the end, which repaints and sets the
// scroll bars. Where heights depend on widths, the widths come first and the wrapped rows follow.
// Measuring a cell or moving a scroll bar can run code of the host, so work stops once Remains or
// Steady says that the grid is gone or has changed.
int CGridCtrl::GetRowHeight(int row) const { return row >= 0 && row < GetRowCount() ? m_rowAxis.Length(row) : -1; }

int CGridCtrl::GetColumnWidth(int col) const { return col >= 0 && col < GetColumnCount() ? m_colAxis.Length(col) : -1; }

BOOL CGridCtrl::SetRowHeight(int row, int height)
{
    if (row < 0 || row >= GetRowCount() || height < 0)
        return FALSE;
    if (height != m_rowAxis.Length(row)) {
        m_rowAxis.SetLength(row, height);
        SizesChanged();
    }
    return TRUE;
}

BOOL CGridCtrl::SetColumnWidth(int col, int width)
{
    if (col < 0 || col >= GetColumnCount() || width < 0)
        return FALSE;
    // An equal width costs no repaint. A new one may break texts at other places, so rows are
    // wrapped again before the sizes are shown.
    if (width != m_colAxis.Length(col)) {
        m_colAxis.SetLength(col, width);
        AutoLineWrapByCol(col, nullptr);
        SizesChanged();
    }
    return TRUE;
}

void CGridCtrl::SizesChanged()
{
    Refresh();
    ResetScrollBars(); // last: bars that come or go may end an edit, and the host then the grid
}

// --- to the content ---

// The rows that a style of automatic sizing measures, without the last.
std::pair<int, int> CGridCtrl::MeasuredRows(UINT style) const
{
    // Bit 1 takes the fixed rows and bit 2 the others. Of 10 rows with 2 fixed, style 1 gives 0 to
    // 2, style 2 gives 2 to 10 and style 3 gives 0 to 10; 0 falls back on m_autoSizeStyle.
    if (!style)
        style = m_autoSizeStyle;
    return {style & 1 ? 0 : m_fixedRows, style & 2 ? GetRowCount() : m_fixedRows};
}

BOOL CGridCtrl::AutoSizeColumn(int col, UINT style, BOOL resetScroll)
{
    const Remains here(*this);
    if (!FitColumn(col, style) || !here)
        return FALSE;
    AutoLineWrapByCol(col, nullptr);
    // Without it the caller has to call SizesChanged itself.
    if (resetScroll)
        SizesChanged();
    return TRUE;
}

void CGridCtrl::AutoSizeColumns(UINT style)
{
    const Remains here(*this);
    for (int col = 0; here && col < GetColumnCount(); ++col)
        FitColumn(col, style);
    if (!here)
        return;
    // The column does not matter to this call, so once is enough for all of them.
    AutoLineWrapByCol(0, nullptr);
    SizesChanged();
}

BOOL CGridCtrl::FitColumn(int col, UINT style)
{
    constexpr int kWidest = 400;
    if (GetColumnWidth(col) < 1)
        return FALSE;
    const auto [first, end] = MeasuredRows(style);
    const CacheHint hint(*this, {first, col, end - 1, col});
    const Steady steady(*this);
    int width = 0;
    // Nothing beyond 400 is used, so the search ends there; a cell of 520 gives a width of 400.
    for (int row = first; steady && row < end && width < kWidest; ++row) {
        const GV_MERGE* merge = end - first > 1 ? MergeAt(row, col) : nullptr;
        if (merge && merge->range.GetRowSpan() == 1) // a heading over several columns widens none of them
            continue;
        if (CGridCellBase* cell = GetCell(row, col))
            width = std::max<int>(width, cell->GetCellExtent(nullptr).cx);
    }
    if (width && steady) // else there was nothing to measure
        m_colAxis.SetLength(col, std::min(width, kWidest));
    return TRUE;
}

BOOL CGridCtrl::AutoSizeRow(int row, BOOL resetScroll)
{
    if (GetRowHeight(row) < 1)
        return FALSE;
    const CacheHint hint(*this, {row, 0, row, GetColumnCount()});
    const Steady steady(*this);
    int height = 0;
    for (int col = 0; steady && col < GetColumnCount(); ++col)
        if (CGridCellBase* cell = GetCell(row, col))
            height = std::max<int>(height, cell->GetCellExtent(nullptr).cy);
    if (!steady)
        return FALSE;
    if (height) // else there was nothing to measure
        m_rowAxis.SetLength(row, height);
    if (resetScroll)
        SizesChanged();
    return TRUE;
}

void CGridCtrl::AutoSizeRows()
{
    const Remains here(*this);
    for (int row = 0; here && row < GetRowCount(); ++row)
        AutoSizeRow(row, FALSE);
    if (here)
        SizesChanged();
}

// Widths and heights come from one pass, so that each cell is fetched and measured once. Unlike
// FitColumn it sets no upper limit to a width.
void CGridCtrl::AutoSize(UINT style)
{
    const auto [first, end] = MeasuredRows(style);
    {
        const CacheHint hint(*this, {first, 0, end - 1, GetColumnCount()});
        const Steady steady(*this);
        std::vector<int> widths(GetColumnCount());
        for (int row = first; steady && row < end; ++row) {
            if (m_rowAxis.IsHidden(row))
                continue;
            int height = 0;
            for (int col = 0; steady && col < GetColumnCount(); ++col) {
                CGridCellBase* cell = m_colAxis.IsHidden(col) ? nullptr : GetCell(row, col);
                const CSize size = cell ? cell->GetCellExtent(nullptr) : CSize();
                widths[col] = std::max<int>(widths[col], size.cx);
                height = std::max<int>(height, size.cy);
            }
            if (height && steady)
                m_rowAxis.SetLength(row, height);
        }
        if (!steady)
            return;
        // Widths wait until the last row is measured, for any row may hold the widest cell.
        for (int col = 0; col < GetColumnCount(); ++col)
            if (!m_colAxis.IsHidden(col) && widths[col])
                m_colAxis.SetLength(col, widths[col]);
    }
    SizesChanged();
}

CSize CGridCtrl::GetTextExtent(int row, int col, LPCSTR text)
{
    CGridCellBase* cell = GetCell(row, col);
    return cell ? cell->GetTextExtent(text) : CSize();
}

CSize CGridCtrl::GetCellTextExtent(int row, int col)
{
    CGridCellBase* cell = GetCell(row, col);
    return cell ? cell->GetTextExtent(cell->GetText()) : CSize();
}

// --- to the window ---

namespace {

// Shares a difference among the shown ones from `first` on, what does not divide by single pixels from the front.
// Each keeps a pixel at least. Answers what narrow ones could not give.
int Share(CellAxis& axis, int first, int difference)
{
    // Hidden ones do not grow, and when shrinking, those down to one pixel have nothing left to
    // give.
    const auto takesPart = [&](int item) { return axis.Length(item) > (difference < 0 ? 1 : 0); };
    int sharers = 0;
    for (int item = first; item < axis.Count(); ++item)
        sharers += takesPart(item);
    // Ends the loop in Fit even though some difference may remain.
    if (!sharers)
        return 0;

    // 10 among 3 gives 3 each and 1 left over, so 4, 3 and 3.
    const int each = difference / sharers, pixel = difference < 0 ? -1 : 1;
    int missing = 0, rest = std::abs(difference % sharers);
    for (int item = first; item < axis.Count(); ++item, --rest) {
        if (!takesPart(item))
            continue;
        const int length = axis.Length(item) + each + (rest > 0 ? pixel : 0);
        // Shrinking 20 and 3 by 10 takes 5 from each: 15 and -2. The second is kept at 1 and -3 is
        // missing, which Fit's next round takes from the first, giving 12 and 1.
        missing += std::min(0, length - 1);
        axis.SetLength(item, std::max(1, length));
    }
    return missing;
}

void Fit(CellAxis& axis, int first, int room)
{
    for (int difference = room - axis.Total(); difference;)
        difference = Share(axis, first, difference);
}
}

void CGridCtrl::ExpandColumnsToFit(BOOL expandFixed)
{
    const int first = expandFixed ? 0 : m_fixedCols;
    if (first >= GetColumnCount())
        return;
    const Remains here(*this);
    EnableScrollBars(SB_HORZ, FALSE);
    if (!here)
        return;
    // m_client is read after the bar is hidden, since its size can change with the bars.
    Fit(m_colAxis, first, m_client.cx);
    SizesChanged();
}

void CGridCtrl::ExpandRowsToFit(BOOL expandFixed)
{
    const int first = expandFixed ? 0 : m_fixedRows;
    if (first >= GetRowCount())
        return;
    const Remains here(*this);
    EnableScrollBars(SB_VERT, FALSE);
    if (!here)
        return;
    Fit(m_rowAxis, first, m_client.cy);
    SizesChanged();
}

void CGridCtrl::ExpandToFit(BOOL expandFixed)
{
    const Remains here(*this);
    ExpandColumnsToFit(expandFixed); // the rows may free or take the room of a scroll bar
    if (here)
        ExpandRowsToFit(expandFixed);
    if (here)
        ExpandColumnsToFit(expandFixed);
}

void CGridCtrl::ExpandLastColumn()
{
    // With 500 pixels of window and 430 of columns, the last shown column grows by 70. Column 0 is
    // never widened.
    const int last = m_colAxis.ShownBefore(GetColumnCount()), room = m_client.cx - m_colAxis.Total();
    if (last <= 0 || room <= 0) // hiding a bar that is needed would not end when a host expands with every WM_SIZE
        return;
    const Remains here(*this);
    EnableScrollBars(SB_HORZ, FALSE);
    if (!here)
        return;
    m_colAxis.SetLength(last, m_colAxis.Length(last) + room);
    SizesChanged();
}

// --- to texts that wrap ---

namespace {

// How high a row must be for a text that wraps within a column, from the extents of its lines; 0 for other texts.
int WrappedHeight(const CGridCellBase& cell, int columnWidth)
{
    // In a column of 108 with margin 4 the room is 100. A line of 250 by 15 counts as 250 / 100 +
    // 1 = 3 lines of 15 + 5, so 60 - 5 + 4 + 8 = 67. A line exactly as wide as the room counts as
    // two.
    const int margin = cell.GetMargin(), room = columnWidth - 2 * margin;
    const std::vector<CSize>& lines = cell.LineExtents();
    if (room <= 0 || lines.empty() || !cell.Wraps())
        return 0;
    // Takes back the gap of 5 that follows the last line.
    int height = -5;
    for (const CSize& line : lines)
        height += (line.cx / room + 1) * (line.cy + 5);
    return height + 4 + 2 * margin;
}
}

void CGridCtrl::MeasureWrappedTexts()
{
    for (auto row = m_rows.begin(); m_wrapping && row != m_rows.end(); ++row)
        for (CGridCellBase* cell : *row)
            if (cell && cell->Wraps())
                cell->MeasureLines();
}

// Hidden rows stay hidden, and rows without such texts as they are.
bool CGridCtrl::WrapRow(int row)
{
    if (m_rowAxis.IsHidden(row))
        return false;
    const Steady steady(*this);
    int height = 0;
    for (int col = 0; steady && col < GetColumnCount(); ++col)
        if (const CGridCellBase* cell = GetCell(row, col))
            height = std::max(height, WrappedHeight(*cell, m_colAxis.Length(col)));
    // An equal height answers false, which keeps AutoLineWrap from a needless repaint.
    if (!steady || !height || height == m_rowAxis.Length(row))
        return false;
    m_rowAxis.SetLength(row, height);
    return true;
}

void CGridCtrl::AutoLineWrap(CDC*)
{
    if (!m_wrapping)
        return;
    const Steady steady(*this);
    bool changed = false;
    const CCellRange view = GetVisibleNonFixedCellRange();
    for (int row = view.GetMinRow(); steady && row <= view.GetMaxRow(); ++row)
        changed |= WrapRow(row);
    if (changed && steady)
        SizesChanged();
}

void CGridCtrl::AutoLineWrapByCol(int, CDC*)
{
    const Steady steady(*this);
    // The column is not looked at, because a row is as high as its tallest wrapped text in any
    // column. Showing the new heights is left to the caller.
    for (int row = 0; steady && m_wrapping && row < GetRowCount(); ++row)
        WrapRow(row);
}

void CGridCtrl::AutoLineWrapByCell(int row, int col, CDC*)
{
    const CGridCellBase* cell = m_wrapping && !m_rowAxis.IsHidden(row) ? GetCell(row, col) : nullptr;
    const int height = cell ? WrappedHeight(*cell, m_colAxis.Length(col)) : 0;
    // Only ever makes the row higher, as another cell in it may need the present height.
    if (height > m_rowAxis.Length(row)) {
        m_rowAxis.SetLength(row, height);
        SizesChanged();
    }
}
