/*
 * Shows one page at a time as a child window and scrolls it by moving that window. Show and a
 * change of size go to Arrange, which decides on the scroll bars; the bars, the wheel and
 * BringIntoSight work out a new position. All of them end in ScrollTo, which alone keeps m_at
 * within its limits and moves the page.
 */
#include "Stage.h"

#include <algorithm>

constexpr int kStep = 40;

BEGIN_MESSAGE_MAP(Stage, CWnd)
    ON_WM_SIZE()
    ON_WM_HSCROLL()
    ON_WM_VSCROLL()
    ON_WM_MOUSEWHEEL()
END_MESSAGE_MAP()

BOOL Stage::Create(CWnd* parent)
{
    return CWnd::Create(nullptr, "", WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN, CRect(), parent, 0);
}

void Stage::Show(CWnd* page, CSize least)
{
    m_page = page;
    m_least = least;
    m_at = {};
    Arrange();
}

// A bar shows itself when the page is larger than the room; the room changes with it.
void Stage::Arrange()
{
    CRect outer;
    // The outer size, as the client area shrinks with the bars. A bar that appears sends WM_SIZE
    // and leads back here, where the same size gives the same answer.
    GetWindowRect(outer);
    const int thickness = GetSystemMetrics(SM_CXVSCROLL);
    const bool wide = m_least.cx > outer.Width(), tall = m_least.cy > outer.Height();
    // One bar can call for the other: a page of 790 by 700 in 800 by 600 needs the upright bar,
    // and if that takes 17, the 783 left are too few for 790.
    const bool across = wide || (tall && m_least.cx > outer.Width() - thickness),
               down = tall || (wide && m_least.cy > outer.Height() - thickness);
    const auto set = [&](int bar, bool shown, int length, int room) {
        SCROLLINFO info {sizeof info, SIF_RANGE | SIF_PAGE};
        // The range includes its end, hence length - 1. A range of 0 with a page of 1 has nothing
        // to scroll, and Windows hides the bar.
        info.nMax = shown ? length - 1 : 0;
        info.nPage = shown ? std::max(1, room) : 1;
        SetScrollInfo(bar, &info);
    };
    set(SB_HORZ, across, m_least.cx, outer.Width() - (down ? thickness : 0));
    set(SB_VERT, down, m_least.cy, outer.Height() - (across ? thickness : 0));
    ScrollTo(m_at);
}

void Stage::ScrollTo(CPoint at)
{
    CRect room;
    GetClientRect(room);
    // Never smaller than the room, so the page fills it and the upper limits below are not
    // negative, as clamp needs. A page 900 wide in a room of 800 scrolls from 0 to 100.
    const CSize size(std::max(m_least.cx, room.right), std::max(m_least.cy, room.bottom));
    m_at.x = std::clamp<int>(at.x, 0, size.cx - room.right);
    m_at.y = std::clamp<int>(at.y, 0, size.cy - room.bottom);
    SetScrollPos(SB_HORZ, m_at.x);
    SetScrollPos(SB_VERT, m_at.y);
    if (!m_page)
        return;
    CRect before;
    m_page->GetWindowRect(before);
    const UINT anew = before.Size() == size ? 0 : SWP_NOCOPYBITS; // pictures and headings may move with its size
    m_page->SetWindowPos(nullptr, -m_at.x, -m_at.y, size.cx, size.cy, SWP_NOZORDER | SWP_NOACTIVATE | anew);
}

void Stage::Turn(int bar, UINT code)
{
    SCROLLINFO info {sizeof info, SIF_ALL};
    GetScrollInfo(bar, &info);
    int to = info.nPos;
    switch (code) {
    case SB_LINEUP: to -= kStep; break;
    case SB_LINEDOWN: to += kStep; break;
    case SB_PAGEUP: to -= info.nPage; break;
    case SB_PAGEDOWN: to += info.nPage; break;
    case SB_TOP: to = 0; break;
    // Farther than the page can go; ScrollTo cuts it back.
    case SB_BOTTOM: to = info.nMax; break;
    case SB_THUMBTRACK:
    // Taken from SCROLLINFO, as the message itself carries just 16 bits of the position.
    case SB_THUMBPOSITION: to = info.nTrackPos; break;
    default: return;
    }
    ScrollTo(bar == SB_HORZ ? CPoint(to, m_at.y) : CPoint(m_at.x, to));
}

BOOL Stage::OnMouseWheel(UINT, short turned, CPoint)
{
    ScrollTo({m_at.x, m_at.y - turned * kStep / WHEEL_DELTA});
    return TRUE;
}

// The smallest turn that shows all of a stretch; one longer than the room stays where any of it is seen.
static int towards(int at, int from, int to, int room)
{
    if (to - from > room)
        return to <= at || from >= at + room ? from : at;
    // With a room of 600, a control from 650 to 680 moves 0 to 80, while 100 stays, as it shows
    // already.
    return std::clamp(at, to - room, from);
}

void Stage::BringIntoSight(HWND control)
{
    if (!m_page || !::IsChild(m_page->m_hWnd, control))
        return;
    CRect place, room;
    ::GetWindowRect(control, place);
    // In the page's own coordinates, which scrolling does not change, so they compare with m_at.
    m_page->ScreenToClient(place);
    place.InflateRect(2, 2); // the frame of what Tab reached
    GetClientRect(room);
    const CPoint to(towards(m_at.x, place.left, place.right, room.right),
                    towards(m_at.y, place.top, place.bottom, room.bottom));
    if (to != m_at)
        ScrollTo(to);
}
