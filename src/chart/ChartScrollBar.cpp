/*
 * Translates between positions of a Windows scroll bar and steps of its axis. `Refresh` takes
 * range and position from the axis; `Scroll` works out the new position from a message, sets the
 * bar and passes old and new position back to the axis. Both mirror the direction by
 * `IsScrollInverted`.
 */
#include "chart/ChartScrollBar.h"

#include "chart/ChartCtrl.h"

constexpr int kPage = 10; // steps: the bar covers what is shown

void CChartScrollBar::CreateScrollBar(const CRect& plot)
{
    const bool atStart = m_axis->GetPosition() == 0; // at the top or the left
    DWORD style = WS_CHILD | (m_axis->IsHorizontal() ? SBS_HORZ : SBS_VERT);
    if (m_axis->IsHorizontal())
        style |= atStart ? SBS_TOPALIGN : SBS_BOTTOMALIGN;
    else
        style |= atStart ? SBS_LEFTALIGN : SBS_RIGHTALIGN;
    if (!Create(style, CRect(plot.left + 1, plot.top + 1, plot.right, plot.bottom), m_axis->m_parent, 100))
        return;
    SCROLLINFO info {sizeof info, SIF_ALL, 1, 1, 1, 1, 0};
    SetScrollInfo(&info);
}

void CChartScrollBar::Refresh()
{
    if (!m_enabled || !m_hWnd)
        return;
    int steps = 1, current = 1;
    m_axis->GetScrollbarSteps(steps, current);
    // Windows stops the bar at maximum - page + 1. With 30 steps the range is 0 to 29, and
    // position 20 is the last.
    SCROLLINFO info {sizeof info, SIF_ALL, 0, steps - 1, kPage, IsScrollInverted() ? steps - 9 - current : current, 0};
    SetScrollInfo(&info);
}

void CChartScrollBar::SetAutoHide(bool hide)
{
    m_autoHide = hide;
    if (m_enabled && !hide)
        ShowWindow(SW_SHOW);
}

void CChartScrollBar::OnMouseEnter()
{
    if (m_enabled && m_autoHide)
        ShowWindow(SW_SHOW);
}

void CChartScrollBar::OnMouseLeave()
{
    if (m_enabled && m_autoHide)
        ShowWindow(SW_HIDE);
}

void CChartScrollBar::Scroll(UINT code, UINT position)
{
    SCROLLINFO info {sizeof info};
    GetScrollInfo(&info);
    const int before = info.nPos, last = info.nMax - 9;
    int now = before;
    switch (code) {
    case SB_LINEUP: now -= before > info.nMin; break;
    case SB_LINEDOWN: now += before < last; break;
    case SB_PAGEUP: now = before > info.nMin ? std::max(before - kPage, info.nMin) : before; break;
    case SB_PAGEDOWN: now = before < last ? std::min(before + kPage, info.nMax) : before; break;
    case SB_THUMBPOSITION:
    case SB_THUMBTRACK: // the message holds the lower half of a far position
        // Position 70000 arrives as 4464, its lower 16 bits; as these match the track position,
        // the full 70000 is taken.
        now = LOWORD(info.nTrackPos) == position ? info.nTrackPos : static_cast<int>(position);
        break;
    case SB_TOP: now = 0; break;
    case SB_BOTTOM: now = info.nMax; break;
    case SB_ENDSCROLL: return;
    }
    SetScrollPos(now);
    MoveAxisToPos(before, now);
}

// Vertical bars count downwards while values grow upwards, so a plain vertical axis is mirrored,
// and so is an inverted horizontal one.
bool CChartScrollBar::IsScrollInverted() const { return m_axis->IsHorizontal() == m_axis->IsInverted(); }

void CChartScrollBar::MoveAxisToPos(int previous, int current)
{
    m_axis->SetAxisToScrollStep(previous, current, IsScrollInverted());
}
