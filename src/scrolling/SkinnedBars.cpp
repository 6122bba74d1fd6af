// Putting a skin on and off, and the scroll-bar functions for a window that has one.
#include "scrolling/SkinnedBars.h"

#include "scrolling/SkinScrollBar.h"
#include "windows/SubclassWnd.h"

#include <new>

static constexpr UINT kAll = SIF_ALL | SIF_DISABLENOSCROLL; // a shown bar stays shown when the system takes over

BOOL SkinnedBars::PutOn(HWND window, HBITMAP skin)
{
    if (Of(window))
        return FALSE;
    if (!IsWindow(window) || !skin) {
        SetLastError(ERROR_INVALID_HANDLE);
        return FALSE;
    }
    void* memory = LocalAlloc(LPTR, sizeof(SkinnedBars));
    if (!memory)
        return FALSE;

    auto* bars = new (memory) SkinnedBars;
    bars->m_window = window;
    bars->m_skin = skin;
    for (const int bar : {SB_HORZ, SB_VERT}) {
        bars->m_info[bar] = {sizeof(SCROLLINFO), kAll, 0, 0, 0, 0, 0};
        if (bars->Shows(bar))
            ::GetScrollInfo(window, bar, &bars->m_info[bar]);
    }
    bars->m_leftBar = GetWindowLong(window, GWL_EXSTYLE) & WS_EX_LEFTSCROLLBAR;
    char name[256] = {};
    GetClassName(window, name, sizeof name);
    bars->m_richEdit = !lstrcmpi(name, "RichEdit20A") || !lstrcmpi(name, "RichEdit20W");

    if (!SetProp(window, kProperty, bars)) {
        LocalFree(memory);
        return FALSE;
    }
    bars->m_previous = ReplaceProcedure(window, &SkinSB_WndProc);
    RecalculateFrame(window);
    return TRUE;
}

SkinnedBars SkinnedBars::End()
{
    StopTracking();
    const SkinnedBars last = *this;
    ReplaceProcedure(m_window, m_previous);
    RemoveProp(m_window, kProperty);
    LocalFree(this);
    return last;
}

BOOL SkinnedBars::TakeOff(HWND window)
{
    SkinnedBars* bars = Of(window);
    if (!bars)
        return FALSE;
    const bool held = bars->m_pressed && GetCapture() == window;
    const SkinnedBars last = bars->End();
    for (const int bar : {SB_VERT, SB_HORZ}) {
        const bool shown = last.Shows(bar);
        ::SetScrollInfo(window, bar, &last.m_info[bar], TRUE);
        ::EnableScrollBar(window, bar, last.m_disabledArrows[bar]);
        if (!shown)
            ::ShowScrollBar(window, bar, FALSE); // an old range alone does not bring it back
    }
    if (held)
        ReleaseCapture();
    if (IsWindowVisible(window))
        RecalculateFrame(window);
    return TRUE;
}

static bool IsWindowBar(int bar) { return bar == SB_HORZ || bar == SB_VERT; }
static UINT Distance(const SCROLLINFO& info) { return static_cast<UINT>(info.nMax) - static_cast<UINT>(info.nMin); }

BOOL SkinnedBars::GetScrollInfo(int bar, SCROLLINFO* info)
{
    if (!info || info->cbSize != sizeof *info || !IsWindowBar(bar))
        return FALSE;
    const SCROLLINFO& own = m_info[bar];
    if (info->fMask & SIF_PAGE)
        info->nPage = own.nPage;
    if (info->fMask & SIF_POS)
        info->nPos = own.nPos;
    if (info->fMask & SIF_TRACKPOS)
        info->nTrackPos = own.nTrackPos;
    if (info->fMask & SIF_RANGE) {
        info->nMin = own.nMin;
        info->nMax = own.nMax;
    }
    return (info->fMask & SIF_ALL) != 0;
}

// What is asked for goes into the bar's own record; a new range or page also puts the page and the position,
// old or new, back within it.
SkinnedBars::Change SkinnedBars::Store(int bar, const SCROLLINFO& asked)
{
    SCROLLINFO& own = m_info[bar];
    const SCROLLINFO before = own;
    bool fitPage = asked.fMask & SIF_PAGE, fitPosition = asked.fMask & SIF_POS;
    if (asked.fMask & SIF_RANGE) {
        own.nMin = asked.nMin;
        own.nMax = std::max(asked.nMin, asked.nMax);
        if (own.nMin != before.nMin || own.nMax != before.nMax)
            fitPage = fitPosition = true;
    }
    if (fitPage) {
        own.nPage = asked.fMask & SIF_PAGE ? asked.nPage : before.nPage;
        if (own.nPage > Distance(own))
            own.nPage = Distance(own) + 1;
        fitPosition |= own.nPage != before.nPage;
    }
    if (fitPosition) {
        const int last = own.nMax - static_cast<int>(own.nPage ? own.nPage - 1 : 0);
        own.nPos = std::clamp(asked.fMask & SIF_POS ? asked.nPos : before.nPos, own.nMin, std::max(own.nMin, last));
    }
    if (asked.fMask & SIF_TRACKPOS)
        own.nTrackPos = asked.nTrackPos;

    Change change;
    change.any = memcmp(&own, &before, sizeof own) != 0;
    change.position = asked.fMask & SIF_POS ? before.nPos : own.nPos;
    change.show = Shows(bar);
    if (asked.fMask & (SIF_RANGE | SIF_PAGE))
        change.show = own.nPage <= Distance(own);
    if (asked.fMask & SIF_RANGE && own.nMin == own.nMax)
        change.show = false;
    return change;
}

int SkinnedBars::SetScrollInfo(int which, const SCROLLINFO* info, BOOL redraw)
{
    if (which == SB_CTL)
        return 0;
    const int bar = which == SB_VERT ? SB_VERT : SB_HORZ;
    const bool wasShown = Shows(bar), mayStay = info->fMask & SIF_DISABLENOSCROLL;
    if (!wasShown && !(info->fMask & SIF_RANGE))
        return 0;

    const Change change = Store(bar, *info);
    const int position = m_info[bar].nPos;
    if (wasShown && mayStay) {
        const bool scrolls = m_info[bar].nPage <= Distance(m_info[bar]);
        EnableScrollBar(bar, scrolls ? ESB_ENABLE_BOTH : ESB_DISABLE_BOTH);
    } else if ((change.any || mayStay) && change.show != wasShown) {
        ShowBars(m_window, bar, change.show); // may end this object
        return mayStay ? position : change.position;
    }
    Refresh(bar, change.any, redraw);
    return position;
}

int SkinnedBars::GetScrollPos(int bar) { return IsWindowBar(bar) ? m_info[bar].nPos : 0; }

int SkinnedBars::SetScrollPos(int bar, int position, BOOL redraw)
{
    if (!IsWindowBar(bar))
        return 0;
    const int before = std::exchange(m_info[bar].nPos, position);
    Refresh(bar, position != before, redraw);
    return before;
}

BOOL SkinnedBars::GetScrollRange(int bar, int* minimum, int* maximum)
{
    if (!minimum || !maximum || !IsWindowBar(bar))
        return FALSE;
    *minimum = m_info[bar].nMin;
    *maximum = m_info[bar].nMax;
    return TRUE;
}

BOOL SkinnedBars::SetScrollRange(int bar, int minimum, int maximum, BOOL redraw)
{
    if (!IsWindowBar(bar))
        return FALSE;
    m_info[bar].nMin = minimum;
    m_info[bar].nMax = maximum;
    if (!minimum && !maximum)
        ShowBars(m_window, bar, FALSE); // may end this object
    else
        Refresh(bar, true, redraw);
    return TRUE;
}

BOOL SkinnedBars::EnableScrollBar(UINT which, UINT arrows)
{
    if (which == SB_CTL)
        return FALSE;
    bool changed = false;
    for (const int bar : {SB_HORZ, SB_VERT}) {
        if (which != SB_BOTH && which != static_cast<UINT>(bar))
            continue;
        const UINT flags = arrows ? m_disabledArrows[bar] | arrows : 0; // they add up until all is enabled
        if (std::exchange(m_disabledArrows[bar], flags) == flags)
            continue;
        changed = true;
        PaintBar(bar);
    }
    return changed;
}

BOOL SkinnedBars::ShowBars(HWND window, int bar, BOOL show)
{
    if (bar == SB_CTL) {
        ShowWindow(window, show ? SW_SHOW : SW_HIDE);
        return TRUE;
    }
    const DWORD bits = bar == SB_BOTH ? WS_HSCROLL | WS_VSCROLL : StyleOf(bar);
    const DWORD style = static_cast<DWORD>(GetWindowLong(window, GWL_STYLE));
    const DWORD wanted = show ? style | bits : style & ~bits;
    if (wanted != style) {
        SetWindowLong(window, GWL_STYLE, wanted);
        RecalculateFrame(window);
    }
    return TRUE;
}

void SkinnedBars::RecalculateFrame(HWND window)
{
    SetWindowPos(window, nullptr, 0, 0, 0, 0,
                 SWP_NOSIZE | SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE | SWP_FRAMECHANGED);
}
