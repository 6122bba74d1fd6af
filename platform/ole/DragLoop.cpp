/*
 * Runs a drag as a nested message loop that returns when the data is dropped or the drag is given
 * up. Mouse, key and timer messages all lead to MoveTo, which finds the window under the pointer,
 * tells its target about entering, moving and leaving, and keeps the effect it answers. The cursor
 * shows that effect, and Drop later acts on it. Targets are looked up again by window before each
 * call, because their own code may remove them.
 */
#include "ole/DragLoop.h"

#include "ole/DragCursors.h"
#include "ole/DropTarget.h"

namespace ole {
namespace {

constexpr UINT_PTR kTimer = 1;
constexpr int kInterval = 100; // a resting pointer keeps asking its target, so that it can scroll

DWORD KeysDown()
{
    // GetKeyState is negative while the key is down.
    const auto down = [](int key, DWORD flag) { return GetKeyState(key) < 0 ? flag : 0; };
    return down(VK_LBUTTON, MK_LBUTTON) | down(VK_RBUTTON, MK_RBUTTON) | down(VK_SHIFT, MK_SHIFT)
           | down(VK_CONTROL, MK_CONTROL);
}

class DragLoop
{
public:
    DragLoop(COleDataObject& data, DROPEFFECT allowed) : m_data(data), m_allowed(allowed) {}
    DROPEFFECT Run(const RECT* start);

private:
    // The order counts: Run takes everything up to Dragging as still running.
    enum class State { Waiting, Dragging, Dropped, GivenUp };

    bool Handle(const MSG&); // false: not the drag's business
    void MoveTo(POINT screen);
    void Leave();
    DROPEFFECT Drop();
    DROPEFFECT Permitted(DROPEFFECT) const;
    void ShowCursor() const { SetCursor(DragCursor(m_effect)); }

    // The target may go, or be replaced, in any of its own answers.
    COleDropTarget* Target() const { return TargetOf(m_over); }
    CWnd* Window() const { return CWnd::FromHandle(m_over); }
    CPoint At() const
    {
        CPoint at = m_pointer;
        ::ScreenToClient(m_over, &at);
        return at;
    }

    COleDataObject& m_data;
    DROPEFFECT m_allowed, m_effect = DROPEFFECT_NONE;
    HWND m_over = nullptr; // whose target has been entered
    POINT m_pointer {};
    RECT m_start {}; // where the pointer waits before it drags
    UINT m_dropMessage = WM_LBUTTONUP;
    State m_state = State::Dragging;
};

DROPEFFECT DragLoop::Run(const RECT* start)
{
    const DWORD keys = KeysDown();
    // Without a held button no release would ever come to end the drag.
    if (!(keys & (MK_LBUTTON | MK_RBUTTON)))
        return DROPEFFECT_NONE;
    // The button that began the drag ends it; with both down it is the left one.
    m_dropMessage = keys & MK_LBUTTON ? WM_LBUTTONUP : WM_RBUTTONUP;
    if (start && !IsRectEmpty(start)) {
        m_start = *start;
        m_state = State::Waiting;
    }

    // An invisible window takes the capture, so mouse messages come to this loop wherever the
    // pointer is, and its timer can be told from others.
    const HWND captor = CreateWindowEx(0, "STATIC", "", 0, 0, 0, 0, 0, HWND_MESSAGE, nullptr, nullptr, nullptr);
    const HCURSOR cursor = GetCursor();
    SetCapture(captor);
    SetTimer(captor, kTimer, kInterval, nullptr);
    POINT pointer;
    GetCursorPos(&pointer);
    // Enters the window already under the pointer, without waiting for the first move.
    MoveTo(pointer);

    MSG message;
    while (m_state == State::Waiting || m_state == State::Dragging) {
        if (!GetMessage(&message, nullptr, 0, 0)) {
            // The quit message has been consumed here, so it is posted again for the loop outside.
            PostQuitMessage(static_cast<int>(message.wParam));
            m_state = State::GivenUp;
        } else if (message.hwnd == captor && message.message == WM_TIMER) {
            MoveTo(m_pointer);
        } else if (!Handle(message)) {
            TranslateMessage(&message);
            DispatchMessage(&message);
        }
        if (GetCapture() != captor && m_state <= State::Dragging)
            m_state = State::GivenUp; // something else needs the pointer now
    }

    // The drop happens while the capture is still held; any other end only tells the target that
    // the pointer has left.
    const DROPEFFECT result = m_state == State::Dropped ? Drop() : (Leave(), DROPEFFECT_NONE);
    // If something else has taken the capture, it must keep it.
    if (GetCapture() == captor)
        ReleaseCapture();
    DestroyWindow(captor);
    SetCursor(cursor);
    return result;
}

bool DragLoop::Handle(const MSG& message)
{
    switch (message.message) {
    case WM_MOUSEMOVE: MoveTo(message.pt); return true;
    case WM_LBUTTONUP:
    case WM_RBUTTONUP:
        if (message.message == m_dropMessage) {
            MoveTo(message.pt);
            // MoveTo has just had its chance to start the drag. If the state is still Waiting, the
            // pointer never left the start rectangle: that was a click, not a drag.
            m_state = m_state == State::Dragging ? State::Dropped : State::GivenUp;
        }
        return true;
    // Pressing any further button calls the drag off.
    case WM_LBUTTONDOWN:
    case WM_RBUTTONDOWN:
    case WM_MBUTTONDOWN: m_state = State::GivenUp; return true;
    case WM_KEYDOWN:
    case WM_KEYUP:
    case WM_SYSKEYDOWN:
    case WM_SYSKEYUP:
        if (message.wParam == VK_ESCAPE)
            m_state = State::GivenUp;
        else
            MoveTo(m_pointer); // Ctrl chooses between copying and moving
        return true;
    default: return false;
    }
}

void DragLoop::MoveTo(POINT screen)
{
    m_pointer = screen;
    if (m_state == State::Waiting) {
        // No target hears of the drag until the pointer leaves the rectangle.
        if (PtInRect(&m_start, screen))
            return;
        m_state = State::Dragging;
    }
    const HWND over = FindTargetWindow(screen);
    const bool enters = over != m_over;
    if (enters) {
        // Must come before the assignment: Leave speaks to the old window's target and then clears
        // m_over.
        Leave();
        m_over = over;
    }
    DROPEFFECT wanted = DROPEFFECT_NONE;
    if (Target())
        wanted = Target()->OnDragScroll(Window(), KeysDown(), At());
    if (Target() && !(wanted & DROPEFFECT_SCROLL))
        wanted = enters ? Target()->OnDragEnter(Window(), &m_data, KeysDown(), At())
                        : Target()->OnDragOver(Window(), &m_data, KeysDown(), At());
    // Kept for Drop, which passes it to the target and does nothing when it is none.
    m_effect = Permitted(wanted);
    ShowCursor();
}

void DragLoop::Leave()
{
    if (Target())
        Target()->OnDragLeave(Window());
    // Cleared even without a target, so that coming back to the same window counts as entering
    // again.
    m_over = nullptr;
}

DROPEFFECT DragLoop::Drop()
{
    // A refused drop still has to end the target's visit, so it hears OnDragLeave in place of a
    // drop.
    if (m_effect == DROPEFFECT_NONE || !Target())
        return Leave(), DROPEFFECT_NONE;
    DROPEFFECT done = Target()->OnDropEx(Window(), &m_data, m_effect, m_allowed, At());
    // Minus one means that OnDropEx leaves the work to the simpler OnDrop, whose yes or no becomes
    // the effect or none.
    if (done == static_cast<DROPEFFECT>(-1))
        done = Target() && Target()->OnDrop(Window(), &m_data, m_effect, At()) ? m_effect : DROPEFFECT_NONE;
    return Permitted(done);
}

// Whoever wants to move what may only be copied gets a copy.
DROPEFFECT DragLoop::Permitted(DROPEFFECT wanted) const
{
    wanted &= ~DROPEFFECT_SCROLL;
    // With only copying allowed, a wish to move gives a copy; with only moving allowed, a wish to
    // copy gives none.
    if (wanted & m_allowed)
        return wanted & m_allowed;
    return wanted & DROPEFFECT_MOVE ? m_allowed & DROPEFFECT_COPY : DROPEFFECT_NONE;
}
}

// Returns when the drag is over, with the effect that was carried out, or none.
DROPEFFECT Drag(COleDataObject& data, DROPEFFECT allowed, const RECT* start)
{
    return DragLoop(data, allowed).Run(start);
}
}
