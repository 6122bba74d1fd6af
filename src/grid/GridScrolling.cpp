// Scroll positions, scroll bars, and bringing cells into view.

#include "grid/GridCtrl.h"
#include "grid/GridDropTarget.h"

// --- positions: in the provider's bars when there is one, else in the window's own. Without a window there are none,
// and the provider may be gone ---

int CGridCtrl::GetScrollPos32(int bar, BOOL trackPos)
{
    if (!IsWindow(m_hWnd))
        return 0;
    if (m_scroll)
        return m_scroll->GetScrollPos32(bar, trackPos);
    SCROLLINFO info {sizeof info};
    if (!GetScrollInfo(bar, &info, trackPos ? SIF_TRACKPOS : SIF_POS))
        return 0;
    return trackPos ? info.nTrackPos : info.nPos;
}

BOOL CGridCtrl::SetScrollPos32(int bar, int pos, BOOL redraw)
{
    m_topLeft.row = -1;
    if (!IsWindow(m_hWnd))
        return FALSE;
    if (m_scroll)
        return m_scroll->SetScrollPos32(bar, pos, redraw);
    SCROLLINFO info {sizeof info, SIF_POS};
    info.nPos = pos;
    return SetScrollInfo(bar, &info, redraw);
}

// --- which bars there are, and how far they reach ---

// The view stays where it is.
void CGridCtrl::SetGridScroll(IGridScroll* scroll)
{
    if (scroll == m_scroll)
        return;
    const Remains here(*this);
    const int positions[] = {GetScrollPos32(SB_HORZ), GetScrollPos32(SB_VERT)};
    m_scroll = scroll;
    m_shownBars = 0;
    for (const int bar : {SB_HORZ, SB_VERT})
        if (!scroll && IsWindow(m_hWnd) && GetStyle() & (bar == SB_HORZ ? WS_HSCROLL : WS_VSCROLL))
            m_shownBars |= bar == SB_HORZ ? HorizontalBar : VerticalBar;
    ResetScrollBars();
    if (!here)
        return;
    for (const int bar : {SB_HORZ, SB_VERT})
        if (IsWindow(m_hWnd))
            SetScrollPos32(bar, positions[bar]);
    Refresh();
}

void CGridCtrl::EnableScrollBars(int bar, BOOL show)
{
    for (const int one : {SB_HORZ, SB_VERT}) {
        const int bit = one == SB_HORZ ? HorizontalBar : VerticalBar;
        if ((bar != one && bar != SB_BOTH) || !(m_shownBars & bit) == !show)
            continue;
        const Remains here(*this);
        m_shownBars ^= bit; // before the window hears of it and asks again
        if (m_scroll)
            m_scroll->EnableScrollBars(one, show);
        else
            ShowScrollBar(one, show);
        if (!here)
            return;
    }
}

// Showing a bar changes the window's size, which leads back here. So what is worked out does not depend on the bars
// that happen to be there.
void CGridCtrl::ResetScrollBars()
{
    m_topLeft.row = -1;
    if (!m_redraw || !IsWindow(m_hWnd))
        return;
    if (m_client.cx <= 0 || m_client.cy <= 0)
        return;
    const CSize bars = m_scroll
                           ? CSize(m_scroll->GetSystemMetrics(SM_CXVSCROLL), m_scroll->GetSystemMetrics(SM_CYHSCROLL))
                           : CSize(GetSystemMetrics(SM_CXVSCROLL), GetSystemMetrics(SM_CYHSCROLL));
    CSize room = m_client - CSize(GetFixedColumnWidth(), GetFixedRowHeight());
    if (!m_scroll)
        room += CSize(IsVisibleVScroll() ? bars.cx : 0, IsVisibleHScroll() ? bars.cy : 0);
    if (room.cx <= 0 || room.cy <= 0) {
        EnableScrollBars(SB_BOTH, FALSE);
        return;
    }

    const CSize content(m_colAxis.Total() - GetFixedColumnWidth(), m_rowAxis.Total() - GetFixedRowHeight());
    const CSize taken = m_scroll ? CSize() : bars; // a provider's bars lie beside the grid
    bool vertical = room.cy < content.cy;
    const bool horizontal = room.cx - (vertical ? taken.cx : 0) < content.cx;
    vertical = vertical || room.cy - (horizontal ? taken.cy : 0) < content.cy;
    room -= CSize(vertical ? bars.cx : 0, horizontal ? bars.cy : 0);

    m_maxScroll[SB_VERT] = vertical ? content.cy - 1 : 0;
    m_maxScroll[SB_HORZ] = horizontal ? content.cx - 1 : 0;
    const int shown = (vertical ? VerticalBar : 0) | (horizontal ? HorizontalBar : 0);
    if (m_shownBars != shown) {
        const Remains here(*this);
        EnableScrollBars(SB_VERT, vertical);
        if (here)
            EnableScrollBars(SB_HORZ, horizontal);
        if (!here)
            return;
    }
    SetScrollBar(SB_HORZ, room.cx, SIF_RANGE | SIF_PAGE);
    SetScrollBar(SB_VERT, room.cy, SIF_RANGE | SIF_PAGE | SIF_DISABLENOSCROLL);
    m_topLeft.row = -1;
}

void CGridCtrl::SetScrollBar(int bar, int page, UINT mask)
{
    SCROLLINFO info {sizeof info, mask};
    info.nMax = m_maxScroll[bar];
    info.nPage = info.nMax ? std::max(0, page) : 0;
    if (m_scroll)
        m_scroll->ResetScrollBars(bar, info);
    else
        SetScrollInfo(bar, &info, TRUE);
}

void CGridCtrl::OnSize(UINT type, int cx, int cy)
{
    m_client = CSize(cx, cy);
    if (m_sizing || !IsWindow(m_hWnd))
        return;
    if (!m_dropTarget)
        m_dropTarget = std::make_unique<CGridDropTarget>();
    m_dropTarget->Register(this);
    m_sizing = true;
    if (!FinishEdit())
        return;
    CWnd::OnSize(type, cx, cy);
    ResetScrollBars();
    m_sizing = false;
}

// --- scrolling ---

// A provider's bar turns the page itself before it tells: the grid follows, as it does a dragged thumb.
static UINT CodeOf(UINT code, bool isProvidersBar)
{
    return isProvidersBar && (code == SB_PAGEUP || code == SB_PAGEDOWN) ? SB_THUMBTRACK : code;
}

void CGridCtrl::OnHScroll(UINT code, UINT, CScrollBar* sender) { Scroll(SB_HORZ, CodeOf(code, m_scroll && sender)); }

void CGridCtrl::OnVScroll(UINT code, UINT, CScrollBar* sender) { Scroll(SB_VERT, CodeOf(code, m_scroll && sender)); }

void CGridCtrl::Scroll(int bar, UINT code)
{
    if (!FinishEdit())
        return;
    HideTitleTip();
    const CellLane lane = bar == SB_VERT ? RowLane() : ColLane();
    const int position = GetScrollPos32(bar), furthest = m_maxScroll[bar];
    const int page = std::max(0, lane.room - lane.FixedLength()); // the fixed ones may fill the window
    const auto startOf = [&](int item) { return lane.axis.Between(lane.fixed, item); };

    int target = position;
    switch (code) {
    case SB_LINEUP:
        if (lane.first > lane.fixed)
            target = startOf(std::max(lane.fixed, lane.axis.ShownBefore(lane.first)));
        break;
    case SB_LINEDOWN: // behind the first that shows
        if (position < furthest)
            target = startOf(std::min(lane.axis.ShownAfter(lane.first - 1), lane.axis.Count() - 1) + 1);
        break;
    case SB_PAGEUP: target = std::max(0, position - page); break;
    case SB_PAGEDOWN: target = std::min(std::max(furthest, position), position + page); break;
    case SB_THUMBPOSITION:
    case SB_THUMBTRACK: target = GetScrollPos32(bar, TRUE); break;
    case SB_TOP: target = 0; break;
    case SB_BOTTOM: target = std::max(furthest, position); break;
    default: return;
    }
    MoveTo(bar, target);
}

// What changes nothing in view repaints nothing.
void CGridCtrl::MoveTo(int bar, int position)
{
    const CCellID before = GetTopleftNonFixedCell();
    if (position != GetScrollPos32(bar) || m_scroll) // whose bar may have moved already
        SetScrollPos32(bar, position);
    if (GetTopleftNonFixedCell() != before)
        MovePixels(bar == SB_VERT, before);
}

// What stays in view moves, and only the rest is painted.
void CGridCtrl::MovePixels(bool vertical, const CCellID& before)
{
    if (!m_redraw)
        return;
    const CellLane lane = vertical ? RowLane() : ColLane();
    const int start = std::max(1, lane.FixedLength()); // the first pixel of all belongs to the line around them
    const int by = lane.Start(vertical ? before.row : before.col) - lane.FixedLength();
    const auto stretch = [&](int from, int to) {
        return vertical ? CRect(0, from, m_client.cx, to) : CRect(from, 0, to, m_client.cy);
    };
    if (!LooksAlikeAnywhere(vertical) || std::abs(by) >= lane.room - start) {
        InvalidateRect(stretch(start - 1, lane.room));
        return;
    }
    const CRect moved = stretch(start, lane.room);
    const CSize distance(vertical ? 0 : by, vertical ? by : 0);
    ScrollWindow(distance.cx, distance.cy, &moved, &moved);
    // Flat headings share edges: the first with the fixed cells, and the last, old or new, with who comes behind it.
    const int last = by < 0 ? lane.room + by : lane.End();
    if (m_flatHead || !lane.FixedLength())
        InvalidateRect(stretch(start - 1, start));
    if (m_flatHead)
        InvalidateRect(stretch(last - 1, last));

    const CCellRange view = GetVisibleNonFixedCellRange();
    for (int row = vertical ? view.GetMinRow() : 0; !m_virtual && row <= view.GetMaxRow(); ++row)
        for (int col = vertical ? 0 : view.GetMinCol(); col <= view.GetMaxCol(); ++col)
            if (CGridCellBase* cell = GetCell(row, col))
                cell->OnScrolled(distance);
}

// Whether what scrolls is painted the same wherever it stands.
bool CGridCtrl::LooksAlikeAnywhere(bool vertical) const
{
    const bool hasHeadings = vertical ? m_fixedCols > 0 : m_fixedRows > 0;
    const bool merges = std::ranges::any_of(m_merges.AllFixed(), [&](const GV_MERGE& merge) {
        return vertical ? merge.range.GetMaxRow() >= m_fixedRows : merge.range.GetMaxCol() >= m_fixedCols;
    });
    return !merges && !(m_gradient && hasHeadings) && (vertical || !m_merges.HasColumns()) && !m_drawFrame
           && m_sizingLine.IsRectEmpty();
}

void CGridCtrl::EnsureVisible(int row, int col)
{
    if (!m_redraw || !IsWindow(m_hWnd) || !IsValid(row, col))
        return;
    const StillThere here(this);
    const HWND focus = ::GetFocus();
    BringIntoView(SB_HORZ, col); // ends an edit: the host may take away cells
    if (here && IsValid(row, col))
        BringIntoView(SB_VERT, row);
    if (focus != ::GetFocus() && IsWindow(focus))
        ::SetFocus(focus);
}

// Scrolls no further than a row or column needs to be seen whole. The way there is one step, and its last line a
// message, so whoever watches the grid's scrolling hears of it.
void CGridCtrl::BringIntoView(int bar, int item)
{
    const CellLane lane = bar == SB_VERT ? RowLane() : ColLane();
    const int room = lane.room - lane.FixedLength();
    if (item < lane.fixed || room <= 0)
        return;
    const int neededFirst = std::min(item, lane.axis.FirstFrom(lane.axis.Start(item + 1) - room));
    const int first = item < lane.first ? item : std::max(lane.first, neededFirst);
    if (lane.axis.Start(first) == lane.axis.Start(lane.first)) // at most hidden ones lie between
        return;
    const bool onwards = first > lane.first;
    const int lineBefore = onwards ? std::max(lane.first, lane.axis.ShownBefore(first)) : lane.axis.ShownAfter(first);
    if (lineBefore != lane.first)
        MoveTo(bar, lane.axis.Between(lane.fixed, lineBefore));
    SendMessage(bar == SB_VERT ? WM_VSCROLL : WM_HSCROLL, onwards ? SB_LINEDOWN : SB_LINEUP);
}

// --- the pointer and the wheel ---

BOOL CGridCtrl::OnSetCursor(CWnd* window, UINT hitTest, UINT message)
{
    if (hitTest != HTCLIENT)
        return CWnd::OnSetCursor(window, hitTest, message);
    switch (m_mouseMode) {
    case OverRowDivider: SetCursor(LoadCursor(nullptr, IDC_SIZENS)); return TRUE;
    case OverColDivider: SetCursor(LoadCursor(nullptr, IDC_SIZEWE)); return TRUE;
    case Dragging: return TRUE;
    }
    if (!m_virtual) {
        const DWORD position = GetMessagePos();
        CPoint point(GET_X_LPARAM(position), GET_Y_LPARAM(position));
        ScreenToClient(&point);
        const CCellID at = GetCellFromPt(point);
        if (CGridCellBase* cell = GetCell(at.row, at.col))
            return cell->OnSetCursor();
    }
    SetCursor(LoadCursor(nullptr, IDC_ARROW));
    return TRUE;
}

int CGridCtrl::GetWheelScrollLines()
{
    UINT lines;
    return SystemParametersInfo(SPI_GETWHEELSCROLLLINES, 0, &lines, 0) ? static_cast<int>(lines) : 3;
}
