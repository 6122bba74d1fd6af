/*
 * Runs an open menu as a message loop of its own. While Goes agrees, TakeNext fetches a message
 * and Handle passes pointer, keys and the menu's timers to the methods that select, open and
 * choose; the rest is dispatched as usual. m_open is a stack of pop-ups, each opened from the one
 * before, and m_keyed is the level in which the keys act. Notices to the owner can call back in
 * here, so GiveUp only marks the end and hides the windows, and the loop destroys them later. The
 * TrackPopupMenu functions deliver the chosen command after the loop.
 */
#include "user/MenuTracking.h"

#include "user/Queue.h"

#include <algorithm>

namespace user {
namespace {

// The first opens the sub-menu under a resting pointer, the second goes on scrolling while the
// pointer stays on an arrow.
constexpr UINT_PTR kRest = 1, kScroll = 2; // timers of a menu's window
constexpr UINT kScrollPeriod = 50;
constexpr int kScrollStep = 19;

// Along one axis: where it wants to be, or on the other side of [low, high].
LONG fit(LONG at, LONG length, LONG low, LONG high, LONG room)
{
    if (at + length > room)
        at = low - length;
    else if (at < 0)
        at = high;
    // What is longer than the room starts at 0; the inner max keeps the upper bound from falling
    // below the lower one.
    return std::clamp(at, 0, std::max(0, room - length));
}

// Its first item stands beside the one that opens it; the frames overlap.
POINT placeBeside(SIZE size, const RECT& menu, const RECT& item)
{
    const SIZE screen = kernel::Facts().screen;
    const int frame = kernel::Facts().dialogFrame;
    // Sideways the menu may change to the other side, up and down it is only pushed back onto the
    // screen. With a frame of 3, a screen 400 wide and a menu from 200 to 300, a sub-menu of 150
    // would end at 297 + 150 = 447, so it opens at 203 - 150 = 53.
    return {fit(menu.right - frame, size.cx, menu.left + frame, menu.right - frame, screen.cx),
            std::clamp(item.top - frame, 0, std::max(0, screen.cy - size.cy))};
}

}

POINT PlaceMenu(SIZE size, POINT at, const RECT& beside, UINT align)
{
    const SIZE screen = kernel::Facts().screen;
    // Left and top alignment are zero among the flags and need no case: the point is then the
    // corner itself.
    if (align & TPM_CENTERALIGN)
        at.x -= size.cx / 2;
    else if (align & TPM_RIGHTALIGN)
        at.x -= size.cx;
    if (align & TPM_VCENTERALIGN)
        at.y -= size.cy / 2;
    else if (align & TPM_BOTTOMALIGN)
        at.y -= size.cy;
    return {fit(at.x, size.cx, beside.left, beside.right, screen.cx),
            fit(at.y, size.cy, beside.top, beside.bottom, screen.cy)};
}

MenuTracker* MenuTracker::s_current;

// Trackers form a stack through m_outer, so they must be destroyed in the reverse order of their
// making.
MenuTracker::MenuTracker(HWND owner, UINT flags, bool isSystem)
    : m_owner(owner), m_outer(std::exchange(s_current, this)), m_flags(flags), m_isSystem(isSystem),
      m_cursor(SetCursor(LoadCursor(nullptr, IDC_ARROW))), m_hidesKeys(!kernel::Facts().keyboardCues)
{
    // OnMove compares with this, so a first message from the same spot does not select anything.
    GetCursorPos(&m_pointer);
}

MenuTracker::~MenuTracker()
{
    s_current = m_outer;
    SetCursor(m_cursor);
}

// One that is over but still winding up does not count, so the owner can open another menu in
// answer to its last notices.
MenuTracker* MenuTracker::Current() { return s_current && !s_current->m_over ? s_current : nullptr; }

bool MenuTracker::Run(HMENU menu, const Placing& place)
{
    Tell(WM_ENTERMENULOOP, TRUE, 0);
    // Comes before Open, so that the owner can still change the items before they are measured.
    Tell(WM_INITMENU, reinterpret_cast<WPARAM>(menu), 0);
    const bool opened = Open(menu, kNoItem, place);
    // Runs even when nothing was opened: unless a derived class has more to show, Goes then fails
    // at once and only the clearing up is left.
    Loop();
    Tell(WM_EXITMENULOOP, TRUE, 0);
    return opened;
}

void MenuTracker::Loop()
{
    while (Goes())
        TakeNext();
    // The loop may also end by a lost capture or a dead owner; from here on Current no longer
    // reports this tracker.
    m_over = true;
    CloseFrom(0);
    LetGo();
    // No menu and flags of 0xFFFF tell the owner that the menu is closed.
    Tell(WM_MENUSELECT, MAKEWPARAM(0, 0xFFFF), 0);
}

// Whoever had the pointer may let go of it in answer to losing it: then it is taken once more.
void MenuTracker::Hold(HWND captor)
{
    m_captor = captor;
    SetCapture(captor);
    SetCapture(captor);
}

void MenuTracker::LetGo()
{
    // Another window may have taken the pointer by now, and it keeps it.
    if (m_captor && GetCapture() == m_captor)
        ReleaseCapture();
}

void MenuTracker::Repaint() const
{
    for (const auto& each : m_open)
        InvalidateRect(each->Handle(), nullptr, TRUE);
}

// May be called from within a notice, while methods further up still use the pop-ups. They are
// therefore hidden here and destroyed by Loop.
void MenuTracker::GiveUp()
{
    m_over = true;
    for (const auto& each : m_open)
        each->Hide();
    LetGo();
}

bool MenuTracker::Goes()
{
    // A pop-up whose window has died takes along those opened from it. If all live, this closes
    // nothing.
    const auto dead = std::find_if(m_open.begin(), m_open.end(), [](const auto& each) { return !each->Lives(); });
    CloseFrom(static_cast<size_t>(dead - m_open.begin()));
    return !m_over && (IsOpen() || HasMore()) && IsWindow(m_owner) && GetCapture() == m_captor;
}

void MenuTracker::TakeNext()
{
    MSG message;
    // Only looks at first, so that a message which ends the menu can stay in the queue.
    if (!PeekMessage(&message, nullptr, 0, 0, PM_NOREMOVE)) {
        WaitMessage();
        return;
    }
    const bool press =
        message.message == WM_LBUTTONDOWN || message.message == WM_RBUTTONDOWN || message.message == WM_MBUTTONDOWN;
    // Both stay for whoever comes next: the loop outside, and the window that is pressed.
    if (message.message == WM_QUIT || (press && LevelAt(message.pt) < 0 && !IsMine(message.pt))) {
        m_over = true;
        return;
    }
    // Fetches by kind, which fills the message anew; if none of that kind is left, nothing
    // happens.
    if (PeekMessage(&message, nullptr, message.message, message.message, PM_REMOVE) && !Handle(message))
        DispatchMessage(&message);
}

bool MenuTracker::Handle(const MSG& m)
{
    // Pointer and key messages are used up here even when they mean nothing to the menu, so the
    // windows below do not get them.
    if (m.message >= WM_MOUSEFIRST && m.message <= WM_MOUSELAST) {
        OnPointer(m);
        return true;
    }
    if (m.message >= WM_KEYFIRST && m.message <= WM_KEYLAST) {
        if (m.message == WM_KEYDOWN || m.message == WM_SYSKEYDOWN)
            OnKey(m);
        else if (m.message == WM_CHAR || m.message == WM_SYSCHAR)
            OnCharacter(static_cast<char>(m.wParam));
        return true;
    }
    // Other windows may use the same timer numbers, so the window must be one of the pop-ups too.
    if (m.message == WM_TIMER && (m.wParam == kRest || m.wParam == kScroll))
        for (size_t level = 0; level < m_open.size(); ++level)
            if (m_open[level]->Handle() == m.hwnd) {
                OnTimer(level, m.wParam);
                return true;
            }
    return false;
}

// --- what the owner hears ---

LRESULT MenuTracker::Tell(UINT message, WPARAM wParam, LPARAM lParam) const
{
    return m_flags & TPM_NONOTIFY ? 0 : SendMessage(m_owner, message, wParam, lParam);
}

void MenuTracker::TellSelected(HMENU menu, int index) const
{
    UINT what = 0, flags = 0;
    if (const MenuItem* item = FindMenuItem(menu, index)) {
        // An item with a sub-menu is named by its position, any other by its id. Without an item
        // both words stay 0.
        what = item->sub ? static_cast<UINT>(index) : item->id;
        flags = (item->type & (MF_BITMAP | MF_OWNERDRAW)) | item->state | MF_HILITE | (item->sub ? MF_POPUP : 0)
                | (m_byKey ? 0 : MF_MOUSESELECT) | (m_isSystem ? MF_SYSMENU : 0);
    }
    Tell(WM_MENUSELECT, MAKEWPARAM(what, flags), reinterpret_cast<LPARAM>(menu));
}

// --- opening, selecting, choosing ---

bool MenuTracker::Open(HMENU menu, int opener, const Placing& place)
{
    m_open.push_back(std::make_unique<MenuWindow>(m_owner, opener, m_hidesKeys));
    // The reference stays good when m_open grows, since the vector holds pointers.
    MenuWindow& window = *m_open.back();
    // The first pop-up gets the pointer unless Hold was called before; later ones leave it there,
    // as Goes ends the loop when the capture moves.
    if (!m_captor)
        Hold(window.Handle());
    Tell(WM_INITMENUPOPUP, reinterpret_cast<WPARAM>(menu), MAKELPARAM(std::max(opener, 0), m_isSystem));
    // The owner may have ended the menu in answer to the notice. It is asked again below, since
    // measuring calls the owner as well.
    if (!m_over)
        window.Fill(menu);
    // An empty menu is not shown and counts as a failure.
    const bool shows = !m_over && window.Lives() && window.Count();
    if (shows)
        window.ShowAt(place(window.Size()));
    else
        CloseFrom(m_open.size() - 1);
    return shows;
}

int MenuTracker::OpenerIn(size_t level) const
{
    return level + 1 < m_open.size() ? m_open[level + 1]->Opener() : kNoItem;
}

bool MenuTracker::OpenSub(size_t level, int index)
{
    const MenuWindow& menu = *m_open[level];
    // An open sub-menu is left as it is, neither closed nor filled again. Any other one is closed,
    // even if the item then opens nothing.
    if (index != kNoItem && index == OpenerIn(level))
        return true;
    CloseFrom(level + 1);
    const MenuItem* item = menu.Item(index);
    if (!item || !item->sub || !item->IsEnabled())
        return false;
    // The place is worked out only once the sub-menu is filled, as its size is not known before.
    if (!Open(item->sub, index, [&](SIZE size) {
            RECT window {};
            GetWindowRect(menu.Handle(), &window);
            return placeBeside(size, window, menu.OnScreen(index));
        }))
        return false;
    m_keyed = level + 1;
    return true;
}

void MenuTracker::CloseFrom(size_t level)
{
    // From the end, so that a sub-menu goes before the one that opened it.
    while (m_open.size() > level)
        m_open.pop_back();
    // With three open and the keys in level 2, CloseFrom(1) puts them into level 0. The max keeps
    // an empty stack at 0 instead of wrapping round.
    m_keyed = std::min(m_keyed, std::max<size_t>(m_open.size(), 1) - 1);
}

void MenuTracker::Select(size_t level, int item)
{
    MenuWindow& menu = *m_open[level];
    if (menu.Selected() == item)
        return;
    menu.Select(item);
    TellSelected(menu.Menu(), item);
}

void MenuTracker::GoTo(int item)
{
    MenuWindow& menu = *m_open[m_keyed];
    CloseFrom(m_keyed + 1);
    // Otherwise a rest that the pointer began could open the sub-menu of an item the keys have
    // just reached.
    KillTimer(menu.Handle(), kRest);
    menu.Reveal(item);
    Select(m_keyed, item);
}

void MenuTracker::Choose(const MenuItem* item)
{
    if (!item || !item->IsEnabled() || item->sub || item->type & MF_SEPARATOR)
        return;
    // Only noted here; the command goes out after the loop has closed the pop-ups.
    m_chosen = item->id;
    m_over = true;
}

// --- the pointer ---

int MenuTracker::LevelAt(POINT screen) const
{
    // From the last one back, since a sub-menu overlaps the menu that opened it.
    int level = static_cast<int>(m_open.size()) - 1;
    while (level >= 0 && !m_open[static_cast<size_t>(level)]->Covers(screen))
        --level;
    return level;
}

void MenuTracker::OnPointer(const MSG& m)
{
    // Presses and releases count as moves too, so the selection is up to date before the button is
    // looked at.
    OnMove(m.pt);
    const int at = LevelAt(m.pt);
    if (at < 0) {
        PointerBeside(m);
        return;
    }
    const auto level = static_cast<size_t>(at);
    if (m.message == WM_MOUSEWHEEL) {
        OnWheel(level, static_cast<short>(HIWORD(m.wParam)));
        return;
    }
    const int item = m_open[level]->ItemAt(m.pt);
    const bool right = m.message == WM_RBUTTONDOWN || m.message == WM_RBUTTONUP;
    if (right && !(m_flags & TPM_RIGHTBUTTON))
        return;
    if (m.message == WM_LBUTTONDOWN || m.message == WM_RBUTTONDOWN) {
        m_pressed = true;
        Select(level, item);
        // A press opens the sub-menu at once, without the rest.
        OpenSub(level, item);
    } else if ((m.message == WM_LBUTTONUP || m.message == WM_RBUTTONUP) && std::exchange(m_pressed, false)) {
        // Takes the item under the pointer at the release, so one can press on one item and let go
        // on another. A release without a press noted before chooses nothing.
        Choose(m_open[level]->Item(item));
    }
}

// Other items come under the pointer.
void MenuTracker::OnWheel(size_t level, int turn)
{
    // One notch away from the user is 120 and gives -120 * 3 * 19 / 120 = -57 pixels, towards the
    // first item.
    if (!m_open[level]->Scroll(-turn * 3 * kScrollStep / WHEEL_DELTA))
        return;
    CloseFrom(level + 1);
    Select(level, m_open[level]->ItemAt(m_pointer));
}

void MenuTracker::OnMove(POINT screen)
{
    if (m_pointer == screen) // else a resting pointer would take back what the keys selected
        return;
    m_pointer = screen;
    const int at = LevelAt(screen);
    if (at < 0 && m_byKey && !IsMine(screen)) // so would one that is pushed aside
        return;
    m_byKey = false;
    for (int level = 0; level < static_cast<int>(m_open.size()); ++level)
        if (level != at)
            Select(static_cast<size_t>(level), OpenerIn(static_cast<size_t>(level))); // the way here stays lit
    if (at < 0)
        return;
    const auto level = static_cast<size_t>(at);
    const MenuWindow& menu = *m_open[level];
    if (menu.ArrowAt(screen))
        SetTimer(menu.Handle(), kScroll, kScrollPeriod, nullptr);
    const int item = menu.ItemAt(screen);
    // Each new item starts the rest anew, as SetTimer replaces a timer of the same number. Moves
    // within one item let it run on.
    if (item != menu.Selected())
        SetTimer(menu.Handle(), kRest, static_cast<UINT>(kernel::Facts().hoverTime), nullptr);
    m_keyed = level + (item != kNoItem && item == OpenerIn(level)); // letters are the sub-menu's that one points at
    Select(level, item);
}

void MenuTracker::OnTimer(size_t level, UINT_PTR timer)
{
    MenuWindow& menu = *m_open[level];
    const int direction = menu.ArrowAt(m_pointer);
    // Repeats as long as the pointer is on an arrow; the first tick after it has left ends the
    // timer.
    if (timer == kScroll && direction) {
        menu.Scroll(direction * kScrollStep);
        return;
    }
    KillTimer(menu.Handle(), timer);
    // Until now a sub-menu stays open while the pointer crosses other items. If the pointer
    // reaches it in time, OnMove selects its opener again and OpenSub finds it open.
    if (timer == kRest)
        OpenSub(level, menu.Selected());
}

bool HasOpenMenu() { return MenuTracker::Current(); }

void RepaintMenus()
{
    if (const MenuTracker* tracker = MenuTracker::Current())
        tracker->Repaint();
}

void EndMenus()
{
    if (MenuTracker* tracker = MenuTracker::Current())
        tracker->GiveUp();
}

void EndMenusOf(HWND owner)
{
    if (const MenuTracker* tracker = MenuTracker::Current(); tracker && tracker->Owner() == owner)
        EndMenus();
}
}

using namespace user;

static BOOL track(HMENU menu, UINT flags, POINT at, const RECT& beside, HWND owner)
{
    const Window* w = FindOrFail(owner);
    // The loop reads the queue of the calling thread, so the owner must belong to it.
    if (!w || w->queue != &ThisQueue())
        return FALSE;
    if (!FindMenu(menu) || MenuTracker::Current()) {
        SetLastError(FindMenu(menu) ? 1446 : 1401);
        return FALSE;
    }
    MenuTracker tracker(owner, flags);
    const bool shown = tracker.Run(menu, [&](SIZE size) { return PlaceMenu(size, at, beside, flags); });
    const auto chosen = tracker.Chosen();
    // The caller gets the id, or 0 when nothing was chosen, and no WM_COMMAND is posted.
    if (flags & TPM_RETURNCMD)
        return static_cast<BOOL>(chosen.value_or(0));
    if (chosen && !(flags & TPM_NONOTIFY))
        PostMessage(owner, WM_COMMAND, *chosen, 0);
    return shown;
}

BOOL TrackPopupMenu(HMENU menu, UINT flags, int x, int y, int, HWND owner, const RECT*)
{
    return track(menu, flags, {x, y}, {x, y, x, y}, owner);
}

BOOL TrackPopupMenuEx(HMENU menu, UINT flags, int x, int y, HWND owner, const TPMPARAMS* more)
{
    const RECT line = more ? more->rcExclude : RECT {x, y, x, y};
    // Only the height of the excluded rectangle counts. If it reaches from 100 to 120 and a menu
    // at 120 finds no room below, the menu ends at 100.
    return track(menu, flags, {x, y}, {x, line.top, x, line.bottom}, owner);
}
