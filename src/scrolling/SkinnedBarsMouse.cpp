// What a skinned window's procedure does before the window's own.
#include "scrolling/SkinnedBars.h"

#include "windows/PointerWatch.h"

using enum ScrollPart;

static POINT Pointer(LPARAM position) { return {GET_X_LPARAM(position), GET_Y_LPARAM(position)}; }
static bool IsOnBar(WPARAM hitCode) { return hitCode == HTHSCROLL || hitCode == HTVSCROLL; }

static void SendScroll(HWND window, int bar, int code, int position = 0)
{
    SendMessage(window, bar == SB_VERT ? WM_VSCROLL : WM_HSCROLL, MAKEWPARAM(code, position), 0);
}

LRESULT SkinnedBars::Handle(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    SkinnedBars* bars = Of(window);
    switch (message) {
    case WM_STYLECHANGED:
        if (!bars->OnStyleChanged(wParam, lParam))
            return 0;
        break;
    case WM_NCCALCSIZE: return OnNcCalcSize(window, wParam, lParam);
    case WM_NCPAINT: return OnNcPaint(window, wParam, lParam);
    case WM_NCHITTEST: {
        const POINT p = Pointer(lParam);
        if (bars->Layout(SB_VERT).rect.PtInRect(p))
            return HTVSCROLL;
        if (bars->Layout(SB_HORZ).rect.PtInRect(p))
            return HTHSCROLL;
        if (bars->SizeBox().PtInRect(p))
            return HTGROWBOX;
        break;
    }
    case WM_NCMOUSEMOVE: {
        if (!bars->m_pressed)
            TellWhenPointerLeaves(window, TME_NONCLIENT);
        const BarPart part = IsOnBar(wParam) ? bars->PartAt(Pointer(lParam)) : BarPart {};
        bars->SetHot(part);
        if (IsOnBar(wParam) && !part)
            return 0;
        break;
    }
    case WM_NCLBUTTONDOWN:
        if (!IsOnBar(wParam))
            break;
        if (const BarPart part = bars->PartAt(Pointer(lParam)))
            Press(window, part, Pointer(lParam));
        return 0;
    case WM_NCLBUTTONDBLCLK: // scrolls no second time
    case WM_NCRBUTTONDBLCLK:
        if (IsOnBar(wParam))
            return 0;
        break;
    case WM_TIMER:
        if (OnTimer(window, wParam))
            return 0;
        break;
    case WM_MOUSEMOVE:
        if (!bars->m_pressed || !(wParam & MK_LBUTTON))
            break;
        Drag(window, Pointer(GetMessagePos()));
        return 0;
    case WM_LBUTTONUP:
        if (!bars->m_pressed)
            break;
        Release(window);
        return 0;
    case WM_NCMOUSELEAVE:
        if (!bars->m_pressed)
            bars->SetHot({});
        return 0;
    case WM_CAPTURECHANGED: // somebody else has the mouse now, a dialog that a scroll opened perhaps
    case WM_CANCELMODE: bars->StopTracking(); break;
    case WM_NCDESTROY: {
        const LRESULT result = CallPrevious(window, message, wParam, lParam);
        if (SkinnedBars* last = Of(window))
            last->End(); // the window has heard its last message
        return result;
    }
    }
    return CallPrevious(window, message, wParam, lParam);
}

LRESULT SkinnedBars::CallPrevious(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    SkinnedBars* bars = Of(window);
    return bars ? CallWindowProc(bars->m_previous, window, message, wParam, lParam) : 0;
}

// --- the frame ---

// The previous procedure sees a window without scroll bars, and so leaves no room for the system's.
LRESULT SkinnedBars::CallWithoutBars(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    const DWORD style = static_cast<DWORD>(GetWindowLong(window, GWL_STYLE));
    const DWORD shown = style & (WS_HSCROLL | WS_VSCROLL);
    if (!shown)
        return CallPrevious(window, message, wParam, lParam);
    Of(window)->m_styleInChange = true;
    SetWindowLong(window, GWL_STYLE, style & ~shown);
    const LRESULT result = CallPrevious(window, message, wParam, lParam);
    SetWindowLong(window, GWL_STYLE, GetWindowLong(window, GWL_STYLE) | shown);
    if (SkinnedBars* bars = Of(window))
        bars->m_styleInChange = false;
    return result;
}

LRESULT SkinnedBars::OnNcCalcSize(HWND window, WPARAM wParam, LPARAM lParam)
{
    const LRESULT result = CallWithoutBars(window, WM_NCCALCSIZE, wParam, lParam);
    const SkinnedBars* bars = Of(window);
    if (!bars)
        return result;
    RECT& client = *reinterpret_cast<RECT*>(lParam); // also the first member of NCCALCSIZE_PARAMS
    if (bars->Shows(SB_HORZ) && client.bottom - client.top > BarLayout::kThickness)
        client.bottom -= BarLayout::kThickness;
    if (bars->Shows(SB_VERT) && client.right - client.left > BarLayout::kThickness) {
        if (bars->m_leftBar)
            client.left += BarLayout::kThickness;
        else
            client.right -= BarLayout::kThickness;
    }
    return result;
}

LRESULT SkinnedBars::OnNcPaint(HWND window, WPARAM wParam, LPARAM lParam)
{
    if (!IsWindowVisible(window))
        return 0;
    const LRESULT result = CallWithoutBars(window, WM_NCPAINT, wParam, lParam);
    if (const SkinnedBars* bars = Of(window)) {
        bars->PaintBar(SB_VERT);
        bars->PaintBar(SB_HORZ);
        bars->PaintSizeBox();
    }
    return result;
}

// Whether the window's own procedure hears of the change.
bool SkinnedBars::OnStyleChanged(WPARAM which, LPARAM styles)
{
    if (m_styleInChange)
        return false;
    if (static_cast<int>(which) != GWL_EXSTYLE)
        return true;
    const bool left = reinterpret_cast<const STYLESTRUCT*>(styles)->styleNew & WS_EX_LEFTSCROLLBAR;
    if (std::exchange(m_leftBar, left) != left)
        RecalculateFrame(m_window);
    return true;
}

// --- the mouse ---

// The press is complete before the window hears of it: whatever it does then can end it.
void SkinnedBars::Press(HWND window, BarPart part, POINT p)
{
    SkinnedBars* bars = Of(window);
    const BarLayout layout = bars->Layout(part.bar);
    bars->m_pressed = part;
    bars->m_hot = part;
    bars->m_trackPosition = bars->m_info[part.bar].nTrackPos = bars->m_info[part.bar].nPos;
    bars->m_gripOffset = layout.Along(p) - layout.thumb;
    bars->PaintPart(part);
    SetCapture(window);
    if (part.part == Thumb)
        return;
    bars->m_repeat.Start(window);
    SendScroll(window, part.bar, ScrollCode(part.part));
}

bool SkinnedBars::OnTimer(HWND window, UINT_PTR timer)
{
    SkinnedBars* bars = Of(window);
    if (!bars->m_repeat.IsDue(timer))
        return bars->m_repeat.Owns(timer);
    const BarPart pressed = bars->m_pressed;
    if (!pressed || bars->HasReached(Pointer(GetMessagePos())))
        bars->m_repeat.Stop();
    else if (bars->m_hot == pressed) // else the pointer is off it for a while
        SendScroll(window, pressed.bar, ScrollCode(pressed.part));
    return true;
}

// Whether paging has brought the thumb to the pointer.
bool SkinnedBars::HasReached(POINT p) const
{
    const BarLayout layout = Layout(m_pressed.bar);
    if (m_hot != m_pressed)
        return false;
    if (m_pressed.part == PageUp)
        return layout.thumb <= layout.Along(p);
    return m_pressed.part == PageDown && layout.ThumbEnd() >= layout.Along(p);
}

void SkinnedBars::Drag(HWND window, POINT p)
{
    SkinnedBars* bars = Of(window);
    if (bars->m_pressed.part == Thumb)
        return DragThumb(window, p);
    bars->SetHot(bars->PartAt(p) == bars->m_pressed ? bars->m_pressed : BarPart {});
}

void SkinnedBars::DragThumb(HWND window, POINT p)
{
    SkinnedBars* bars = Of(window);
    const int bar = bars->m_pressed.bar;
    const BarLayout layout = bars->Layout(bar);
    if (!layout.Travel())
        return;
    SCROLLINFO& info = bars->m_info[bar];
    const int offset = std::clamp(layout.Along(p) - bars->m_gripOffset - layout.ChannelStart(), 0, layout.Travel());
    const int steps = bars->Range(bar) - static_cast<int>(info.nPage);
    const int position = info.nMin + MulDiv(offset, steps, layout.Travel());
    if (position == bars->m_trackPosition)
        return;
    bars->m_trackPosition = info.nTrackPos = position;
    SendScroll(window, bar, bars->m_richEdit ? SB_THUMBPOSITION : SB_THUMBTRACK, position);
}

void SkinnedBars::Release(HWND window)
{
    SkinnedBars* bars = Of(window);
    const BarPart released = bars->m_pressed;
    const int position = bars->m_trackPosition;
    bars->StopTracking();
    ReleaseCapture();
    if (released.part == Thumb)
        SendScroll(window, released.bar, SB_THUMBPOSITION, position);
    SendScroll(window, released.bar, SB_ENDSCROLL);
    bars = Of(window);
    if (!bars || bars->m_pressed)
        return;
    bars->SetHot(bars->PartAt(Pointer(GetMessagePos())));
    if (bars->m_hot)
        TellWhenPointerLeaves(window, TME_NONCLIENT);
}

void SkinnedBars::StopTracking()
{
    if (!m_pressed)
        return;
    m_repeat.Stop();
    const int bar = m_pressed.bar;
    m_pressed = m_hot = {};
    m_trackPosition = m_gripOffset = 0;
    PaintBar(bar);
}
