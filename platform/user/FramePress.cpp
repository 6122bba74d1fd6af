// Pressing captions, their buttons and sizing frames.
#include "user/Focus.h"
#include "user/Frame.h"
#include "user/InputState.h"
#include "user/LentContext.h"
#include "user/MenuBar.h"
#include "user/Placement.h"
#include "user/ScrollBarTrack.h"
#include "user/Tree.h"

#include <algorithm>

namespace user {
namespace {

// A caption button stays pushed while the pointer is on it and acts when it is let go there.
class ButtonPress : public Press
{
public:
    // Only the handle is kept, because the window may be destroyed while the button is held; isOn
    // and show look it up afresh and do nothing without it.
    ButtonPress(HWND window, int button) : m_window(window), m_button(button) { show(true); }
    void Move(POINT screen) override { show(isOn(screen)); }
    void End(POINT screen, bool cancelled) override
    {
        const bool act = !cancelled && isOn(screen);
        // The button is drawn released before the command goes out, since the command may close or
        // resize the window.
        show(false);
        if (act)
            SendMessage(m_window, WM_SYSCOMMAND, command(), MAKELPARAM(screen.x, screen.y));
    }

private:
    bool isOn(POINT screen) const
    {
        const Window* w = Find(m_window);
        if (!w)
            return false;
        // The pointer comes in screen points and the button lies in window points: with the
        // window's corner at (100, 50), a pointer at (290, 60) is tested as (190, 10).
        const POINT corner = OnScreen(*w);
        const RECT button = ButtonArea(*w, m_button);
        return PtInRect(&button, {screen.x - corner.x, screen.y - corner.y});
    }
    void show(bool pushed)
    {
        Window* w = Find(m_window);
        // The caption is repainted only when the look changes, not at every move of the pointer.
        if (!w || pushed == m_pushed)
            return;
        m_pushed = pushed;
        PaintCaption(*w, pushed ? m_button : HTNOWHERE);
    }
    UINT command() const
    {
        if (m_button == HTCLOSE)
            return SC_CLOSE;
        if (m_button == HTMINBUTTON)
            return IsIconic(m_window) ? SC_RESTORE : SC_MINIMIZE;
        return IsZoomed(m_window) ? SC_RESTORE : SC_MAXIMIZE;
    }

    HWND m_window;
    int m_button;
    bool m_pushed = false;
};

// Which sides of a window a press on its frame moves.
struct Sides
{
    bool left, top, right, bottom;
};

// A caption press moves all four sides by the same distance, which shifts the window without
// resizing it. A corner sets two sides, so HTTOPLEFT gives left and top.
Sides sidesOf(int hit)
{
    if (hit == HTCAPTION)
        return {true, true, true, true};
    const auto is = [=](int a, int b, int c) { return hit == a || hit == b || hit == c; };
    return {is(HTLEFT, HTTOPLEFT, HTBOTTOMLEFT), is(HTTOP, HTTOPLEFT, HTTOPRIGHT),
            is(HTRIGHT, HTTOPRIGHT, HTBOTTOMRIGHT), is(HTBOTTOM, HTBOTTOMLEFT, HTBOTTOMRIGHT)};
}

// Moves or sizes a window from the press until it is let go. With m_live the window follows each
// move; otherwise only the ghost does, and End places the window once. While the ghost is in use,
// exactly one is on the screen, at m_now, from the constructor until End.
class DragPress : public Press
{
public:
    DragPress(Window& w, int hit, POINT screen)
        : m_window(w.handle), m_hit(hit), m_from(screen), m_limits(LimitsOf(w)), m_live(kernel::Facts().dragFullWindows)
    {
        GetWindowRect(m_window, &m_start);
        m_now = m_start;
        SendMessage(m_window, WM_ENTERSIZEMOVE, 0, 0);
        drawGhost();
    }
    void Move(POINT screen) override
    {
        RECT r = moved(screen);
        const bool moving = m_hit == HTCAPTION;
        // The window may change `r` through the pointer before it is used. WM_SIZING names the
        // side by 1 to 8, so HTLEFT gives 1 and HTBOTTOMRIGHT gives 8.
        SendMessage(m_window, moving ? WM_MOVING : WM_SIZING, moving ? 0 : static_cast<WPARAM>(m_hit - HTLEFT + 1),
                    reinterpret_cast<LPARAM>(&r));
        if (EqualRect(&r, &m_now))
            return;
        // The old ghost must be wiped while m_now still holds its place; changing m_now first
        // would leave it on the screen.
        drawGhost();
        m_now = r;
        drawGhost();
        if (m_live)
            place(r);
    }
    void End(POINT, bool cancelled) override
    {
        drawGhost();
        // A live drag that was not cancelled is already in place. Cancelling puts the window back
        // to where it started.
        if (cancelled || !m_live)
            place(cancelled ? m_start : m_now);
        SendMessage(m_window, WM_EXITSIZEMOVE, 0, 0);
    }
    bool Takes(int key) const override { return key == VK_RETURN || (key >= VK_LEFT && key <= VK_DOWN); }
    void Key(int key) override
    {
        constexpr POINT kSteps[] {{-8, 0}, {0, -8}, {8, 0}, {0, 8}}; // Left, Up, Right, Down
        if (key == VK_RETURN) {
            EndPress(false);
            return;
        }
        // An arrow key shifts the starting point the other way, which counts as a pointer move of
        // 8 pixels: Right lowers m_from.x by 8, so dx grows by 8. Later pointer moves keep that
        // offset.
        m_from.x -= kSteps[key - VK_LEFT].x;
        m_from.y -= kSteps[key - VK_LEFT].y;
        Move(TheInput().pointer);
    }

private:
    RECT moved(POINT screen) const
    {
        // Reckoned from m_start and not from the last step, so clamped steps do not add up and a
        // pointer that returns restores the first size.
        const Sides sides = sidesOf(m_hit);
        const int dx = screen.x - m_from.x, dy = screen.y - m_from.y;
        RECT r {m_start.left + sides.left * dx, m_start.top + sides.top * dy, m_start.right + sides.right * dx,
                m_start.bottom + sides.bottom * dy};
        if (m_hit == HTCAPTION)
            return r;
        // The minimum wins if the limits contradict each other. The side opposite the dragged one
        // stays put: from 100 to 400 with a minimum of 120, pulling the left side by 250 leaves a
        // width of 50, which becomes 120, and left ends at 280.
        const int width = std::max(m_limits.ptMinTrackSize.x, std::min(m_limits.ptMaxTrackSize.x, r.right - r.left));
        const int height = std::max(m_limits.ptMinTrackSize.y, std::min(m_limits.ptMaxTrackSize.y, r.bottom - r.top));
        (sides.left ? r.left = r.right - width : r.right = r.left + width);
        (sides.top ? r.top = r.bottom - height : r.bottom = r.top + height);
        return r;
    }
    void place(RECT r) const
    {
        const Window* w = Find(m_window);
        if (!w)
            return;
        // The drag is reckoned in screen points, but SetWindowPos takes a child's place in its
        // parent's client points.
        MapWindowPoints(nullptr, w->parent->handle, reinterpret_cast<POINT*>(&r), 2);
        SetWindowPos(m_window, nullptr, r.left, r.top, r.right - r.left, r.bottom - r.top,
                     SWP_NOZORDER | SWP_NOACTIVATE);
    }
    // Where full windows are not dragged, an inverted frame is; drawn twice it is gone.
    void drawGhost() const
    {
        if (m_live)
            return;
        const LentContext dc(GetDC(nullptr));
        const int t = kernel::Facts().sizingFrame, width = m_now.right - m_now.left, height = m_now.bottom - m_now.top;
        PatBlt(dc, m_now.left, m_now.top, width, t, DSTINVERT);
        PatBlt(dc, m_now.left, m_now.bottom - t, width, t, DSTINVERT);
        // The upright strips leave out the corners, which would otherwise be inverted twice and
        // vanish: with t = 4 and height 100 they are 92 long.
        PatBlt(dc, m_now.left, m_now.top + t, t, height - 2 * t, DSTINVERT);
        PatBlt(dc, m_now.right - t, m_now.top + t, t, height - 2 * t, DSTINVERT);
    }

    HWND m_window;
    int m_hit;
    POINT m_from;
    MINMAXINFO m_limits;
    bool m_live;
    RECT m_start {}, m_now {};
};

void drag(Window& w, int hit, POINT screen)
{
    // Maximized windows neither move nor size, and a minimized one can only be moved.
    if (w.state != ShowState::Normal && !(w.IsMinimized() && hit == HTCAPTION))
        return;
    const HWND window = w.handle;
    if (!w.IsChild())
        Activate(w, true);
    // Activation sends messages that may destroy the window, so `w` is not used after it and the
    // handle is looked up again.
    if (Window* again = Find(window))
        BeginPress(window, std::make_shared<DragPress>(*again, hit, screen));
}

// Zero means that the double click has no command of its own, and DefaultFramePress then treats it
// as a plain press. That is so for the caption of a normal window without a maximize box.
UINT doubleClickCommand(const Window& w, int hit)
{
    if (hit == HTSYSMENU)
        return SC_CLOSE;
    if (hit != HTCAPTION || (w.state == ShowState::Normal && !(w.style & WS_MAXIMIZEBOX)))
        return 0;
    return w.state == ShowState::Normal ? SC_MAXIMIZE : SC_RESTORE;
}

// Goes by the same styles as paintButtons, so a button drawn inactive cannot be pressed; keep the
// two in step.
bool isEnabled(const Window& w, int button)
{
    if (button == HTCLOSE)
        return !(w.type->look.style & CS_NOCLOSE);
    return w.style & (button == HTMINBUTTON ? WS_MINIMIZEBOX : WS_MAXIMIZEBOX);
}

// The system menu hangs below its icon, or opens where the caption was pressed.
void openMenu(Window& w, int hit, POINT screen)
{
    if (hit == HTMENU) {
        OpenMenuBar(w, screen);
        return;
    }
    const RECT caption = CaptionArea(w);
    const POINT corner = OnScreen(w);
    OpenSystemMenu(w, hit == HTSYSMENU ? POINT {corner.x + caption.left, corner.y + caption.bottom} : screen);
}

}

// Most presses become a WM_SYSCOMMAND sent to the window itself, so its procedure can act on the
// command or refuse it before DefaultSystemCommand sees it. Scroll bars and caption buttons start
// their press directly.
LRESULT DefaultFramePress(Window& w, int hit, POINT screen, bool twice)
{
    const LPARAM at = MAKELPARAM(screen.x, screen.y);
    if (const UINT command = twice ? doubleClickCommand(w, hit) : 0)
        return SendMessage(w.handle, WM_SYSCOMMAND, command, at);
    switch (hit) {
    // The low four bits of a system command are free for a detail, here the hit code; it tells
    // DefaultSystemCommand that the mouse chose the command at a known point.
    case HTCAPTION: return SendMessage(w.handle, WM_SYSCOMMAND, SC_MOVE | HTCAPTION, at);
    case HTVSCROLL: PressScrollBar(w.handle, SB_VERT, screen); return 0;
    case HTHSCROLL: PressScrollBar(w.handle, SB_HORZ, screen); return 0;
    case HTCLOSE:
    case HTMINBUTTON:
    case HTMAXBUTTON:
        if (isEnabled(w, hit))
            BeginPress(w.handle, std::make_shared<ButtonPress>(w.handle, hit));
        return 0;
    case HTMENU:
    case HTSYSMENU: return SendMessage(w.handle, WM_SYSCOMMAND, SC_MOUSEMENU | static_cast<UINT>(hit), at);
    // The size box acts as the bottom right corner and goes on to the style test below.
    case HTSIZE: hit = HTBOTTOMRIGHT; break;
    }
    if (hit >= HTLEFT && hit <= HTBOTTOMRIGHT && w.style & WS_THICKFRAME)
        SendMessage(w.handle, WM_SYSCOMMAND, SC_SIZE | static_cast<UINT>(hit - HTLEFT + 1), at);
    return 0;
}

LRESULT DefaultSystemCommand(Window& w, UINT command, POINT screen)
{
    const UINT detail = command & 0xF;
    const POINT from = detail ? screen : TheInput().pointer; // chosen in the system menu it follows the free pointer
    switch (command & 0xFFF0) {
    case SC_MOVE: drag(w, HTCAPTION, from); break;
    // Detail 1 to 8 names the side as DefaultFramePress packed it: 8 gives HTLEFT + 7, which is
    // HTBOTTOMRIGHT. Zero means the command came without a side, and the bottom right corner is
    // used.
    case SC_SIZE: drag(w, detail ? HTLEFT + static_cast<int>(detail) - 1 : HTBOTTOMRIGHT, from); break;
    case SC_MINIMIZE: ShowWindow(w.handle, SW_MINIMIZE); break;
    case SC_MAXIMIZE: ShowWindow(w.handle, SW_SHOWMAXIMIZED); break;
    case SC_RESTORE: ShowWindow(w.handle, SW_RESTORE); break;
    case SC_CLOSE: SendMessage(w.handle, WM_CLOSE, 0, 0); break;
    case SC_MOUSEMENU: openMenu(w, static_cast<int>(detail), screen); break;
    case SC_KEYMENU: // a letter comes in place of a point
        if (screen.x == ' ')
            openMenu(w, HTSYSMENU, screen);
        else
            OpenMenuBar(w, static_cast<char>(screen.x));
        break;
    }
    return 0;
}
}
