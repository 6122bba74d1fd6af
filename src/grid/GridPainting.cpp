// The whole paint, and single cells at once. Both give the same pixels.

#include "drawing/MemDC.h"
#include "drawing/StaleParts.h"
#include "grid/CellDrawing.h"
#include "grid/GridCtrl.h"

void CGridCtrl::OnPaint()
{
    const std::vector<CRect> parts = StaleParts(*this);
    const StillThere here(this); // its owner may end it when it is asked for colours or cells
    CPaintDC dc(this);
    if (!here || !m_redraw)
        return;
    const CacheHint hint(*this, m_virtual ? GetVisibleNonFixedCellRange() : CCellRange()); // one for all parts
    for (const CRect& part : parts)
        if (here)
            PaintPart(dc, part);
}

// Live values are painted at once, as RedrawCell does; only what spans rows could be seen to grow.
void CGridCtrl::PaintPart(CDC& dc, const CRect& part)
{
    const CellLane rows = RowLane();
    if (m_doubleBuffering && rows.At(part.top) != rows.At(part.bottom - 1)) {
        CMemDC picture(&dc, &part, FALSE);
        OnDraw(&picture);
        return;
    }
    const ContextScope scope(&dc, part);
    OnDraw(&dc);
}

void CGridCtrl::OnDraw(CDC* dc)
{
    CRect clip;
    if (!m_redraw || dc->GetClipBox(&clip) <= NULLREGION)
        return;
    const Remains here(*this);
    AutoLineWrap(dc); // before anything is painted: it may move the rows
    if (!here)
        return;
    const CCellRange view = GetVisibleNonFixedCellRange();
    const Steady steady(*this);
    const CacheHint hint(*this, view);
    if (steady)
        DrawArea(dc, clip, view);
    if (!steady)
        return;
    DrawOutline(dc);
    DrawSizingLine(dc, clip);
}

void CGridCtrl::DrawArea(CDC* dc, const CRect& clip, const CCellRange& view)
{
    const CellLane rows = RowLane(), cols = ColLane();
    const ContextScope keep(dc);
    DrawBackground(dc, clip, rows, cols);
    // Flat headings reach over the edges that they share with those before them.
    const int reach = m_flatHead ? 1 : 0;
    const CCellRange clipped(rows.At(clip.top), cols.At(clip.left), rows.At(clip.bottom - 1 + reach),
                             cols.At(clip.right - 1 + reach));
    const Steady steady(*this);
    for (const CCellRange& cells : CellsInView())
        if (steady)
            DrawCells(dc, cells.Intersect(clipped), rows, cols);
    if (steady)
        DrawMergedHeadings(dc, clip);
    if (steady && m_lines && view.IsValid())
        DrawLines(dc, clip, rows, cols, view.Intersect(clipped));
}

// --- cells ---

// The corner, the row headings, the column headings, and those that scroll.
std::array<CCellRange, 4> CGridCtrl::CellsInView()
{
    const CCellRange view = GetVisibleNonFixedCellRange();
    return {{{0, 0, m_fixedRows - 1, m_fixedCols - 1},
             {view.GetMinRow(), 0, view.GetMaxRow(), m_fixedCols - 1},
             {0, view.GetMinCol(), m_fixedRows - 1, view.GetMaxCol()},
             view}};
}

void CGridCtrl::DrawCells(CDC* dc, const CCellRange& cells, const CellLane& rows, const CellLane& cols)
{
    const Steady steady(*this);
    for (int row = cells.GetMinRow(); steady && row <= cells.GetMaxRow(); ++row) {
        if (m_rowAxis.IsHidden(row))
            continue;
        CRect rect;
        rect.top = rows.Start(row);
        rect.bottom = rect.top + m_rowAxis.Length(row) - 1;
        for (int col = cells.GetMinCol(); steady && col <= cells.GetMaxCol(); ++col) {
            if (MergeAt(row, col))
                continue;
            if (const CellMerges::Columns* merged = MergedColumnsAt(row, col)) {
                col = merged->last;
                DrawMergedColumns(dc, row, col);
                continue;
            }
            if (m_colAxis.IsHidden(col))
                continue;
            rect.left = cols.Start(col);
            rect.right = rect.left + m_colAxis.Length(col) - 1;
            DrawCell(dc, row, col, rect, FALSE);
        }
    }
}

BOOL CGridCtrl::DrawCell(CDC* dc, int row, int col, const CRect& rect, BOOL erase)
{
    CGridCellBase* cell = GetCell(row, col);
    if (!cell)
        return FALSE;
    cell->SetCoords(row, col);
    return cell->Draw(dc, row, col, rect, erase);
}

void CGridCtrl::DrawMergedHeadings(CDC* dc, const CRect& clip)
{
    const Steady steady(*this);
    const CCellRange view = GetVisibleNonFixedCellRange();
    std::vector<const GV_MERGE*> inView;
    const auto add = [&](const GV_MERGE& merge) { return inView.push_back(&merge), true; };
    m_merges.EachIn(0, m_fixedRows - 1, add);
    m_merges.EachIn(std::max(m_fixedRows, view.GetMinRow()), view.GetMaxRow(), add);
    std::sort(inView.begin(), inView.end()); // as they were merged
    std::vector<GV_MERGE> merges;            // a virtual grid's owner may change them
    for (const GV_MERGE* merge : inView)
        merges.push_back(*merge);
    for (const GV_MERGE& merge : merges) {
        CRect rect;
        if (steady && MergeAt(merge.cell.row, merge.cell.col) && GetShownRect(merge.cell.row, merge.cell.col, rect)
            && !(CRect(rect.left - 1, rect.top - 1, rect.right + 1, rect.bottom + 1) & clip).IsRectEmpty())
            DrawCell(dc, merge.cell.row, merge.cell.col, rect, FALSE);
    }
}

// The last of the columns draws them all, with its own lines: those of the grid leave them out.
void CGridCtrl::DrawMergedColumns(CDC* dc, int row, int last)
{
    CRect rect;
    if (!GetShownRect(row, last, rect))
        return;
    const Steady steady(*this);
    DrawCell(dc, row, last, rect, FALSE);
    if (steady)
        DrawCellLines(dc, rect);
}

// --- background, lines and outlines ---

void CGridCtrl::EraseBkgnd(CDC* dc)
{
    CRect clip;
    const ContextScope keep(dc);
    if (dc->GetClipBox(&clip) > NULLREGION)
        DrawBackground(dc, clip, RowLane(), ColLane());
}

void CGridCtrl::DrawBackground(CDC* dc, const CRect& clip, const CellLane& rows, const CellLane& cols)
{
    const int width = cols.FixedLength(), height = rows.FixedLength(), right = cols.End(), bottom = rows.End();
    const auto heading = [&](const CRect& area, const CGridDefaultCell& standard) {
        if ((area & clip).IsRectEmpty())
            return;
        if (m_gradient)
            CGradient::DrawGradient(dc, area, m_gradientFrom, m_gradientTo, m_gradientType);
        else
            Fill(dc, area, standard.GetBackClr());
    };
    heading({0, 0, width, height}, m_defaults[1][1]);
    heading({0, height, width, bottom}, m_defaults[0][1]);
    heading({width, 0, right, height}, m_defaults[1][0]);

    const auto plain = [&](const CRect& area, COLORREF colour) {
        if (!(area & clip).IsRectEmpty())
            Fill(dc, area & clip, colour);
    };
    plain({width, height, right, bottom}, m_defaults[0][0].GetBackClr());
    plain({right, 0, m_client.cx, m_client.cy}, m_backColour);
    plain({0, bottom, right, m_client.cy}, m_backColour);
}

// Around all, and between those cells that scroll; headings have borders of their own.
void CGridCtrl::DrawLines(CDC* dc, const CRect& clip, const CellLane& rows, const CellLane& cols,
                          const CCellRange& cells)
{
    const int right = cols.End(), bottom = rows.End();
    if (clip.left <= 0)
        VerticalLine(dc, 0, 0, bottom, m_lineColour);
    if (clip.top <= 0)
        HorizontalLine(dc, 0, right, 0, m_lineColour);
    if (m_lines & 2)
        for (int col = cells.GetMinCol(); col <= cells.GetMaxCol(); ++col)
            if (!m_colAxis.IsHidden(col) && !MergedColumnsAt(m_fixedRows, col))
                VerticalLine(dc, cols.Start(col + 1) - 1, rows.FixedLength(), bottom, m_lineColour);
    if (m_lines & 1)
        for (int row = cells.GetMinRow(); row <= cells.GetMaxRow(); ++row)
            if (!m_rowAxis.IsHidden(row))
                HorizontalLine(dc, cols.FixedLength(), right, rows.Start(row + 1) - 1, m_lineColour);
}

void CGridCtrl::DrawCellLines(CDC* dc, const CRect& rect)
{
    if (m_lines & 1)
        HorizontalLine(dc, rect.left, rect.right + 1, rect.bottom, m_lineColour);
    if (m_lines & 2)
        VerticalLine(dc, rect.right, rect.top, rect.bottom + 1, m_lineColour);
}

// What a cell at the grid's edge covers of the lines around all.
void CGridCtrl::DrawOuterLines(CDC* dc, const CRect& rect)
{
    if (m_lines && rect.left == 0)
        VerticalLine(dc, 0, rect.top, rect.bottom + 1, m_lineColour);
    if (m_lines && rect.top == 0)
        HorizontalLine(dc, rect.left, rect.right + 1, 0, m_lineColour);
    if (rect.left == 0 || rect.top == 0)
        DrawOutline(dc);
}

void CGridCtrl::DrawOutline(CDC* dc)
{
    if (m_drawFrame)
        OnDrawGridFrame(dc);
    else if (m_drawTopLeft)
        OnDrawFixedTopLeft(dc);
}

void CGridCtrl::OnDrawGridFrame(CDC* dc)
{
    const CellLane rows = RowLane(), cols = ColLane();
    const int bottom = rows.Start(std::max(rows.first, rows.Last() + 1)),
              right = cols.Start(std::max(cols.first, cols.Last() + 1));
    const ContextScope keep(dc);
    Frame(dc, {0, 0, right + 1, bottom + 1}, m_frameColour);
}

// Along the headings: the whole left side when there are fixed columns, the whole top when there are fixed rows.
void CGridCtrl::OnDrawFixedTopLeft(CDC* dc)
{
    const CellLane rows = RowLane(), cols = ColLane();
    const ContextScope keep(dc);
    VerticalLine(dc, 0, 0, m_fixedCols ? rows.End() : rows.FixedLength(), m_topLeftColour);
    HorizontalLine(dc, 0, m_fixedRows ? cols.End() : cols.FixedLength(), 0, m_topLeftColour);
}

void CGridCtrl::SetGridLines(int lines)
{
    m_lines = lines;
    Refresh();
}

// --- at once ---

BOOL CGridCtrl::RedrawCell(int row, int col, CDC* dc)
{
    CRect rect;
    if (!m_redraw || !GetShownRect(row, col, rect))
        return FALSE;
    const GV_MERGE* merge = MergeAt(row, col);
    const CellMerges::Columns* merged = MergedColumnsAt(row, col);
    if ((merge && merge->cell != CCellID(row, col)) || (merged && merged->last != col))
        return TRUE; // another cell of the merge draws

    // Whoever is asked for cells may end a virtual grid: it asks while it paints.
    if (m_virtual) {
        InvalidateRect(SharedArea(row, col, rect));
        return TRUE;
    }
    if (dc)
        return RedrawCellIn(dc, row, col, rect);
    CClientDC own(this);
    return RedrawCellIn(&own, row, col, rect);
}

// What changes with a cell's looks: headings that share theirs reach into those before them.
CRect CGridCtrl::SharedArea(int row, int col, const CRect& rect) const
{
    const CRect area = Covered(rect);
    if (!IsCellFixed(row, col) || !(m_gradient || m_flatHead))
        return area;
    return {std::max<int>(0, area.left - 1), std::max<int>(0, area.top - 1), area.right, area.bottom};
}

BOOL CGridCtrl::RedrawCellIn(CDC* dc, int row, int col, const CRect& rect)
{
    const bool fixed = IsCellFixed(row, col);
    const CRect area = SharedArea(row, col, rect);
    if (fixed && (m_gradient || m_flatHead)) {
        const ContextScope scope(dc, area);
        DrawArea(dc, area, GetVisibleNonFixedCellRange());
        DrawOutline(dc);
        DrawSizingLine(dc, area);
        return TRUE;
    }
    const ContextScope keep(dc);
    Fill(dc, area, GetDefaultCell(row < m_fixedRows, col < m_fixedCols)->GetBackClr());
    const BOOL drawn = DrawCell(dc, row, col, rect, FALSE);
    if (!fixed)
        DrawCellLines(dc, rect);
    DrawOuterLines(dc, rect);
    DrawSizingLine(dc, area);
    return drawn;
}

BOOL CGridCtrl::RedrawRow(int row)
{
    CClientDC dc(this);
    BOOL all = TRUE;
    for (int col = 0; col < GetColumnCount(); ++col)
        all &= RedrawCell(row, col, &dc);
    return all;
}

BOOL CGridCtrl::RedrawColumn(int col)
{
    CClientDC dc(this);
    BOOL all = TRUE;
    for (int row = 0; row < GetRowCount(); ++row)
        all &= RedrawCell(row, col, &dc);
    return all;
}

void CGridCtrl::Refresh()
{
    if (m_redraw && IsWindow(m_hWnd))
        Invalidate();
}

void CGridCtrl::SetRedraw(BOOL allow, BOOL resetScrollBars)
{
    const bool again = allow && !m_redraw;
    m_redraw = allow;
    if (again)
        Refresh();
    if (resetScrollBars)
        ResetScrollBars();
}

// --- the system's colours: those that the host left alone follow ---

void CGridCtrl::OnSysColorChange()
{
    CWnd::OnSysColorChange();
    FollowSystemColours();
}

void CGridCtrl::OnSettingChange(UINT flags, LPCSTR section)
{
    CWnd::OnSettingChange(flags, section);
    FollowSystemColours();
    m_wheelLines = GetWheelScrollLines();
}

void CGridCtrl::FollowSystemColours()
{
    const SystemColours now;
    ChangeDefaults([&](CGridDefaultCell& cell) {
        if (cell.GetTextClr() == m_system.windowText)
            cell.SetTextClr(now.windowText);
        if (cell.GetBackClr() == m_system.window)
            cell.SetBackClr(now.window);
    });
    if (m_backColour == m_system.shadow)
        m_backColour = now.shadow;
    m_system = now;
}
