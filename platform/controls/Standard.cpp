/*
 * Carries a press from button down to its end and holds helpers for text, colours, scrolling and
 * typing. BeginDrag takes the mouse and starts a timer; while m_dragging is set, Handle passes
 * moves to OnDrag and timer ticks to OnHeld. Letting go and losing the capture both end in
 * EndDrag, which stops the timer and tells the control through OnDragEnd.
 */
#include "controls/Standard.h"

#include "user/SystemTimers.h"

namespace controls {

// Comes to the control as a message, so that the control may end in it.
constexpr UINT_PTR kHeldTimer = 0x48454C44;
static void ring(HWND window) { SendMessage(window, WM_TIMER, kHeldTimer, 0); }

LRESULT StandardControl::Handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_SETFONT:
        // A null font brings back the control's own one; if that is null too, Font() falls back to
        // the system's.
        m_font = wParam ? reinterpret_cast<HFONT>(wParam) : m_ownFont;
        if (lParam)
            Repaint();
        return 0;
    case WM_GETFONT: return reinterpret_cast<LRESULT>(m_font);
    case WM_MOUSEMOVE:
        if (m_dragging)
            OnDrag(PointOf(lParam));
        return 0;
    case WM_LBUTTONUP:
        if (m_dragging)
            EndDrag(PointOf(lParam), true);
        return 0;
    case WM_CAPTURECHANGED:
        if (m_dragging)
            EndDrag({}, false);
        return 0;
    case WM_TIMER: {
        if (wParam != kHeldTimer)
            return Control::Handle(message, wParam, lParam);
        POINT pointer;
        GetCursorPos(&pointer);
        ScreenToClient(m_window, &pointer);
        if (m_dragging)
            OnHeld(pointer);
        return 0;
    }
    default: return Control::Handle(message, wParam, lParam);
    }
}

void StandardControl::BeginDrag(int interval, int firstDelay)
{
    SetCapture(m_window);
    user::SetSystemTimer(m_window, &ring, interval, firstDelay);
    // The flag is set last, so a loss of capture reported during SetCapture does not count as the
    // end of this press.
    m_dragging = true;
}

void StandardControl::OnHeld(POINT pointer)
{
    const RECT client = Client();
    if (!PtInRect(&client, pointer))
        OnDrag(pointer);
}

void StandardControl::EndDrag(POINT point, bool letGo)
{
    // Cleared first, because ReleaseCapture sends WM_CAPTURECHANGED at once, which would otherwise
    // enter EndDrag a second time.
    m_dragging = false;
    user::KillSystemTimer(m_window, &ring);
    if (letGo)
        ReleaseCapture();
    if (Lives())
        OnDragEnd(point, letGo);
}

bool StandardControl::Command(UINT code) const
{
    if (Lives())
        SendMessage(Owner(), WM_COMMAND, MAKEWPARAM(GetDlgCtrlID(m_window), code), reinterpret_cast<LPARAM>(m_window));
    return Lives();
}

HBRUSH StandardControl::Colours(HDC dc, UINT message) const
{
    const HWND parent = Owner();
    const auto ask = [&](auto procedure) {
        return reinterpret_cast<HBRUSH>(
            procedure(parent, message, reinterpret_cast<WPARAM>(dc), reinterpret_cast<LPARAM>(m_window)));
    };
    // A parent that returns no brush gets the default colours, set in the context by DefWindowProc
    // together with its brush.
    const HBRUSH brush = ask(SendMessage);
    return brush ? brush : ask(DefWindowProc);
}

int StandardControl::ScrolledPosition(int bar, int code, int from, int line, int page) const
{
    // The thumb's position is fetched here because the message carries only 16 bits of it. Results
    // are not bounded: a line up from 0 gives -line, so the caller has to limit them.
    SCROLLINFO info {sizeof info, SIF_RANGE | SIF_TRACKPOS};
    GetScrollInfo(m_window, bar, &info);
    switch (code) {
    case SB_LINEUP: return from - line;
    case SB_LINEDOWN: return from + line;
    case SB_PAGEUP: return from - page;
    case SB_PAGEDOWN: return from + page;
    case SB_TOP: return info.nMin;
    case SB_BOTTOM: return info.nMax;
    case SB_THUMBTRACK:
    case SB_THUMBPOSITION: return info.nTrackPos;
    default: return from;
    }
}

std::string StandardControl::Text() const
{
    std::string text(GetWindowTextLength(m_window) + 1, '\0');
    text.resize(GetWindowText(m_window, text.data(), static_cast<int>(text.size())));
    return text;
}

std::string TypedCharacter::Take(WPARAM character)
{
    const char byte = static_cast<char>(character);
    if (m_lead) {
        // The first byte is used up whatever follows. In code page 936, D6 then D0 gives one
        // character of two bytes, while D6 then 20 drops the D6 and gives a blank.
        const char lead = std::exchange(m_lead, '\0');
        if (static_cast<BYTE>(byte) >= 0x40)
            return {lead, byte};
    }
    if (IsDBCSLeadByte(static_cast<BYTE>(byte))) {
        m_lead = byte;
        return {};
    }
    return {byte};
}

std::string TypedBeginning::With(const std::string& typed)
{
    constexpr DWORD kPause = 1000; // milliseconds after which a search begins anew
    const DWORD now = GetTickCount();
    // The unsigned difference stays right when the tick count wraps. The joined text is only
    // returned; the next call builds on it only if the caller hands it to Keep.
    if (now - std::exchange(m_typedAt, now) > kPause)
        m_text.clear();
    return m_text + typed;
}
}
