// The up-down control: a pair of arrows that moves a position, and shows it in a neighbour, its buddy.

#include "controls/Standard.h"

#include <algorithm>
#include <string>

namespace controls {
namespace {

// Keeps a position within a range, steps it from arrow presses or arrow keys, and mirrors it as
// text in a neighbouring window. A step reads the buddy's text first, asks the parent through
// UDN_DELTAPOS, stores and writes back the clamped result, then reports it as a scroll message.
// With UDS_ARROWKEYS the buddy is subclassed, and two window properties on it hold the owner and
// the procedure to go back to. Messages sent on the way can destroy the control, so Lives() is
// asked before it is used further.
constexpr int kFirstDelay = 500, kInterval = 50; // while an arrow is held
constexpr LPCSTR kBuddyProcedure = "UpDownBuddyProcedure", kBuddyOwner = "UpDownBuddyOwner";

class UpDown : public StandardControl
{
public:
    using StandardControl::StandardControl;

private:
    LRESULT Handle(UINT message, WPARAM, LPARAM) override;
    LRESULT HandleUpDownMessage(UINT message, WPARAM, LPARAM);

    // The first arrow (up, or left) and the second one.
    enum class Arrow { None, First, Second };
    RECT ArrowRect(Arrow) const;
    Arrow ArrowAt(POINT) const;
    void Press(POINT);
    void OnHeld(POINT) override;
    void OnDragEnd(POINT, bool letGo) override;
    void Step(Arrow);
    void Move(Arrow);
    void Paint(HDC) const override;

    // std::clamp needs the smaller bound first, but a range may run backwards, as the initial 100
    // to 0 does.
    int Clamped(int position) const { return std::clamp(position, std::min(m_low, m_high), std::max(m_low, m_high)); }
    int SetPosition(int position);
    void SetRange(int low, int high);
    int Acceleration() const;

    // the buddy
    HWND SetBuddy(HWND);
    void LeaveBuddy();
    void PlaceBeside();
    void WriteBuddy() const;
    bool ReadBuddy();
    static LRESULT CALLBACK BuddyProcedure(HWND, UINT, WPARAM, LPARAM);

    int m_low = 100, m_high = 0, m_position = 0; // so that "up" counts down until a range is set
    int m_base = 10;
    HWND m_buddy = nullptr;
    Arrow m_pressed = Arrow::None;
    DWORD m_pressedSince = 0;
};

LRESULT UpDown::Handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_CREATE:
        // The buddy is the window just before this one in z-order, so it must already exist when
        // the control is created.
        if (Has(UDS_AUTOBUDDY))
            SetBuddy(GetWindow(m_window, GW_HWNDPREV));
        return 0;
    case WM_DESTROY: LeaveBuddy(); return 0;
    case WM_STYLECHANGED: Repaint(); return 0;
    case WM_LBUTTONDOWN:
    // The class has CS_DBLCLKS, so the second of two quick presses arrives as a double click and
    // must step as well.
    case WM_LBUTTONDBLCLK: Press(PointOf(lParam)); return 0;
    case WM_KEYDOWN:
        if (Has(UDS_ARROWKEYS) && (wParam == VK_UP || wParam == VK_DOWN)) {
            Step(wParam == VK_UP ? Arrow::First : Arrow::Second);
            return 0;
        }
        return StandardControl::Handle(message, wParam, lParam);
    default:
        return message >= UDM_SETRANGE && message <= UDM_GETPOS32 ? HandleUpDownMessage(message, wParam, lParam)
                                                                  : StandardControl::Handle(message, wParam, lParam);
    }
}

LRESULT UpDown::HandleUpDownMessage(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case UDM_SETRANGE: // the upper limit in the low word
        SetRange(static_cast<short>(HIWORD(lParam)), static_cast<short>(LOWORD(lParam)));
        return 0;
    case UDM_GETRANGE: return MAKELONG(m_high, m_low);
    case UDM_SETRANGE32: SetRange(static_cast<int>(wParam), static_cast<int>(lParam)); return 0;
    case UDM_GETRANGE32:
        if (wParam)
            *reinterpret_cast<int*>(wParam) = m_low;
        if (lParam)
            *reinterpret_cast<int*>(lParam) = m_high;
        return 0;
    case UDM_SETPOS: return LOWORD(SetPosition(static_cast<short>(LOWORD(lParam))));
    case UDM_SETPOS32: return SetPosition(static_cast<int>(lParam));
    // The high word is nonzero when the buddy's text could not be used; the low word then holds
    // the last good position.
    case UDM_GETPOS: {
        const bool read = ReadBuddy();
        return MAKELONG(m_position, !read);
    }
    case UDM_GETPOS32: {
        const bool read = ReadBuddy();
        if (lParam)
            *reinterpret_cast<BOOL*>(lParam) = !read;
        return m_position;
    }
    case UDM_SETBUDDY: return reinterpret_cast<LRESULT>(SetBuddy(reinterpret_cast<HWND>(wParam)));
    case UDM_GETBUDDY: return reinterpret_cast<LRESULT>(m_buddy);
    // Answers the previous base, or 0 for a refused one. The buddy's text keeps its old form until
    // the next SetPosition.
    case UDM_SETBASE:
        if (wParam != 10 && wParam != 16)
            return 0;
        return std::exchange(m_base, static_cast<int>(wParam));
    default: return 0;
    }
}

// --- the arrows ---

RECT UpDown::ArrowRect(Arrow arrow) const
{
    // Both halves share the middle line. PtInRect leaves out the right and bottom edges, so a
    // point on that line belongs to the second arrow: a width of 17 gives 0 to 8 and 8 to 17.
    RECT area = Client();
    if (Has(UDS_HORZ))
        (arrow == Arrow::First ? area.right : area.left) = (area.left + area.right) / 2;
    else
        (arrow == Arrow::First ? area.bottom : area.top) = (area.top + area.bottom) / 2;
    return area;
}

UpDown::Arrow UpDown::ArrowAt(POINT at) const
{
    for (const Arrow arrow : {Arrow::First, Arrow::Second}) {
        const RECT area = ArrowRect(arrow);
        if (PtInRect(&area, at))
            return arrow;
    }
    return Arrow::None;
}

void UpDown::Press(POINT at)
{
    const Arrow arrow = ArrowAt(at);
    if (arrow == Arrow::None)
        return;
    if (m_buddy && GetFocus() != m_buddy)
        SetFocus(m_buddy);
    // Moving the focus runs handlers in other windows, and one of them may have destroyed this
    // control.
    if (!Lives())
        return;
    BeginDrag(kInterval, kFirstDelay);
    // Set before the first step, because Acceleration reads both fields.
    m_pressed = arrow;
    m_pressedSince = GetTickCount();
    Repaint();
    Step(arrow);
}

void UpDown::OnHeld(POINT pointer)
{
    // Sliding off the arrow pauses the stepping and coming back resumes it; the time held goes on
    // counting meanwhile.
    if (ArrowAt(pointer) == m_pressed)
        Step(m_pressed);
}

void UpDown::OnDragEnd(POINT, bool letGo)
{
    m_pressed = Arrow::None;
    Repaint();
    if (letGo)
        SendMessage(GetParent(m_window), Has(UDS_HORZ) ? WM_HSCROLL : WM_VSCROLL, MAKEWPARAM(SB_ENDSCROLL, m_position),
                    reinterpret_cast<LPARAM>(m_window));
}

// What is typed after a step replaces the number.
void UpDown::Step(Arrow arrow)
{
    Move(arrow);
    if (Lives() && m_buddy && GetFocus() == m_buddy && SendMessage(m_buddy, WM_GETDLGCODE, 0, 0) & DLGC_HASSETSEL)
        SendMessage(m_buddy, EM_SETSEL, 0, -1);
}

// The parent may forbid or change it, then hears of the new position as of a scroll bar's.
void UpDown::Move(Arrow arrow)
{
    // Takes in a number typed since the last step; if it can't be used, the step starts from the
    // old position.
    ReadBuddy();
    const bool up = (arrow == Arrow::First) != Has(UDS_HORZ); // right is up
    // "Up" moves towards m_high, whichever way the range runs: with 0 to 100 it adds, with 100 to
    // 0 it subtracts.
    const int direction = up == (m_high >= m_low) ? 1 : -1;
    NMUPDOWN step {};
    step.iPos = m_position;
    step.iDelta = direction * Acceleration();
    // A nonzero answer from the parent cancels the step. It may also have changed iDelta, which is
    // why the target is worked out only after this.
    if (Notify(UDN_DELTAPOS, step) || !Lives())
        return;

    // Sixty-four bits, since the position plus a delta set by the parent may not fit an int.
    const int64_t wanted = static_cast<int64_t>(m_position) + step.iDelta;
    const int lowest = std::min(m_low, m_high), highest = std::max(m_low, m_high);
    int next = static_cast<int>(std::clamp<int64_t>(wanted, lowest, highest));
    // Wraps only from the limit itself. In 0 to 100 with steps of 5, 98 first stops at 100, and
    // the next step goes to 0.
    if (next != wanted && Has(UDS_WRAP) && m_position == next)
        next = wanted > highest ? lowest : highest;
    SetPosition(next);
    if (Lives())
        SendMessage(GetParent(m_window), Has(UDS_HORZ) ? WM_HSCROLL : WM_VSCROLL,
                    MAKEWPARAM(SB_THUMBPOSITION, m_position), reinterpret_cast<LPARAM>(m_window));
}

int UpDown::Acceleration() const
{
    if (m_pressed == Arrow::None)
        return 1;
    // The unsigned difference stays right when the tick count passes its maximum and starts again
    // at 0. Arrow keys do not get here unless an arrow is pressed too.
    const DWORD held = GetTickCount() - m_pressedSince;
    return held < 2000 ? 1 : held < 5000 ? 5 : 20;
}

void UpDown::Paint(HDC dc) const
{
    const bool across = Has(UDS_HORZ);
    for (const Arrow arrow : {Arrow::First, Arrow::Second}) {
        RECT area = ArrowRect(arrow);
        const UINT shape = arrow == Arrow::First ? (across ? DFCS_SCROLLLEFT : DFCS_SCROLLUP)
                                                 : (across ? DFCS_SCROLLRIGHT : DFCS_SCROLLDOWN);
        DrawFrameControl(dc, &area, DFC_SCROLL,
                         shape | (m_pressed == arrow ? DFCS_PUSHED : 0)
                             | (IsWindowEnabled(m_window) ? 0 : DFCS_INACTIVE));
    }
}

// --- position and range ---

int UpDown::SetPosition(int position)
{
    const int previous = std::exchange(m_position, Clamped(position));
    WriteBuddy();
    return previous;
}

void UpDown::SetRange(int low, int high)
{
    m_low = low, m_high = high;
    // A narrower range may pull the position in; this does not rewrite the buddy's text.
    m_position = Clamped(m_position);
}

// --- the buddy ---

HWND UpDown::SetBuddy(HWND buddy)
{
    const HWND previous = m_buddy;
    // The old buddy must get its own procedure back before m_buddy is replaced. A handle that is
    // no window leaves the control without a buddy.
    LeaveBuddy();
    if (!IsWindow(buddy))
        return previous;
    m_buddy = buddy;
    if (Has(UDS_ARROWKEYS)) {
        SetProp(buddy, kBuddyOwner, m_window);
        SetProp(
            buddy, kBuddyProcedure,
            reinterpret_cast<HANDLE>(SetWindowLong(buddy, GWL_WNDPROC, reinterpret_cast<LONG_PTR>(&BuddyProcedure))));
    }
    if (Has(UDS_ALIGNLEFT | UDS_ALIGNRIGHT))
        PlaceBeside();
    return previous;
}

void UpDown::LeaveBuddy()
{
    const HWND buddy = std::exchange(m_buddy, nullptr);
    // The owner property exists only on a subclassed buddy. If it is missing or names another
    // control, the procedure there is not ours to restore.
    if (!buddy || GetProp(buddy, kBuddyOwner) != m_window)
        return;
    SetWindowLong(buddy, GWL_WNDPROC, reinterpret_cast<LONG_PTR>(RemoveProp(buddy, kBuddyProcedure)));
    RemoveProp(buddy, kBuddyOwner);
}

// Takes its place from the buddy's own.
void UpDown::PlaceBeside()
{
    RECT room;
    GetWindowRect(m_buddy, &room);
    // Two points, so the whole rectangle goes from screen to parent coordinates, which MoveWindow
    // expects of a child.
    MapWindowPoints(nullptr, GetParent(m_window), reinterpret_cast<POINT*>(&room), 2);
    const int width = GetSystemMetrics(SM_CXVSCROLL), height = Height(room);
    // Taken before the buddy's edge moves. On the right, a buddy from 10 to 110 and a width of 17
    // put the control at 93, and the buddy then ends there.
    const int x = Has(UDS_ALIGNLEFT) ? room.left : room.right - width;
    (Has(UDS_ALIGNLEFT) ? room.left : room.right) += Has(UDS_ALIGNLEFT) ? width : -width;
    MoveWindow(m_buddy, room.left, room.top, Width(room), height, TRUE);
    if (Lives())
        MoveWindow(m_window, x, room.top, width, height, TRUE);
}

void UpDown::WriteBuddy() const
{
    if (!m_buddy || !Has(UDS_SETBUDDYINT))
        return;
    char text[24];
    _snprintf(text, sizeof text, m_base == 16 ? "0x%04X" : "%d", m_position);
    std::string shown = text;
    // Commas go in from the right: 1234567 gets one at 4, then at 1. The bound is 1 for a negative
    // number, so -123456 becomes -123,456 with no comma after the sign.
    if (m_base == 10 && !Has(UDS_NOTHOUSANDS))
        for (int at = static_cast<int>(shown.size()) - 3; at > (m_position < 0); at -= 3)
            shown.insert(at, 1, ',');
    char current[24] = "";
    GetWindowText(m_buddy, current, sizeof current);
    // Setting equal text would still send the buddy a needless change.
    if (shown != current)
        SetWindowText(m_buddy, shown.c_str());
}

// What was typed there counts, as long as it is a number of the range.
bool UpDown::ReadBuddy()
{
    // With no text to read, the stored position counts as good.
    if (!m_buddy || !Has(UDS_SETBUDDYINT))
        return true;
    char text[32] = "";
    GetWindowText(m_buddy, text, sizeof text);
    std::string digits = text;
    std::erase(digits, ',');
    char* end = nullptr;
    const long value = strtol(digits.c_str(), &end, m_base);
    // Empty text must be refused by itself, as strtol would make it 0 with nothing left over. A
    // number outside the range is refused, not clamped, and m_position stays as it was.
    if (digits.empty() || *end || value != Clamped(static_cast<int>(value)))
        return false;
    m_position = static_cast<int>(value);
    return true;
}

LRESULT CALLBACK UpDown::BuddyProcedure(HWND buddy, UINT message, WPARAM wParam, LPARAM lParam)
{
    const auto original = reinterpret_cast<WNDPROC>(GetProp(buddy, kBuddyProcedure));
    const auto owner = static_cast<HWND>(GetProp(buddy, kBuddyOwner));
    // Sent to the control, whose WM_KEYDOWN case makes the step, so the buddy's own procedure does
    // not see these keys.
    if (message == WM_KEYDOWN && (wParam == VK_UP || wParam == VK_DOWN))
        return SendMessage(owner, message, wParam, lParam);
    // The last message a window gets. The original procedure was fetched above, before the
    // properties go, and still receives this message below.
    if (message == WM_NCDESTROY) {
        RemoveProp(buddy, kBuddyProcedure);
        RemoveProp(buddy, kBuddyOwner);
        SetWindowLong(buddy, GWL_WNDPROC, reinterpret_cast<LONG_PTR>(original));
    }
    return CallWindowProc(original, buddy, message, wParam, lParam);
}

// Registered during static initialisation. The redraw styles repaint the whole control on
// resizing, since both arrows depend on its full size.
[[maybe_unused]] const ATOM g_class = Control::RegisterAs<UpDown>(UPDOWN_CLASS, CS_HREDRAW | CS_VREDRAW | CS_DBLCLKS);
}
}
