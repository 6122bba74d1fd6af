/*
 * Turns raw pointer and key events into window messages. The functions in namespace input stamp
 * events and append them to one list; TakeInput, on the desktop's queue only, judges them in order
 * and delivers, skips, drops or feeds them to a press under way. Key state is kept twice: `now`
 * changes when an event enters, `keys` when it is taken out. Judging asks windows, which may
 * change the list, so events are known by serial and not by position.
 */
#include "user/Input.h"

#include "user/Clicks.h"
#include "user/Focus.h"
#include "user/InputState.h"
#include "user/Tree.h"

#include <algorithm>

namespace user {

InputState& TheInput()
{
    static auto* const state = new InputState;
    return *state;
}

bool HasInput() { return !TheInput().events.empty() && &ThisQueue() == Shared().desktop->queue; }

namespace {

void enter(InputEvent event)
{
    InputState& input = TheInput();
    // The position is stamped on entry, so a click keeps its place however late it is taken.
    event.at = input.pointer;
    event.time = GetTickCount();
    event.serial = ++input.serial;
    // Moves in a row collapse into the newest, which keeps a slow program from falling behind. The
    // replacement has a new serial, so removing the older move by serial leaves it alone.
    if (event.what == InputEvent::Move && !input.events.empty() && input.events.back().what == InputEvent::Move)
        input.events.back() = event;
    else
        input.events.push_back(event);
    WakeUp(*Shared().desktop->queue);
}

// The left and right keys of a pair also move the common one.
int commonKey(int key)
{
    switch (key) {
    case VK_LSHIFT:
    case VK_RSHIFT: return VK_SHIFT;
    case VK_LCONTROL:
    case VK_RCONTROL: return VK_CONTROL;
    case VK_LMENU:
    case VK_RMENU: return VK_MENU;
    }
    return key;
}

// Bit 0x80 says the key is down, bit 1 flips at each fresh press. From 0x00, press, release, press
// and release give 0x81, 0x01, 0x80 and 0x00. A repeated press flips nothing; this also covers a
// key that is its own common key and passes through the loop twice.
void turn(BYTE* keys, int key, bool down)
{
    for (int each : {key, commonKey(key)}) {
        if (down && !(keys[each] & 0x80))
            keys[each] ^= 1;
        keys[each] = static_cast<BYTE>((keys[each] & 1) | (down ? 0x80 : 0));
    }
}

// Its virtual key, the bit that tells of it in mouse messages, and how far its messages lie behind those of a move.
struct ButtonFacts
{
    int key;
    UINT held;
    UINT down, up, twice;
};

// The offsets fit client and non-client messages alike: 4 added to WM_MOUSEMOVE is WM_RBUTTONDOWN,
// and added to WM_NCMOUSEMOVE it is WM_NCRBUTTONDOWN. The rows must stand in the order of the
// values of input::Button.
const ButtonFacts& factsOf(input::Button button)
{
    static constexpr ButtonFacts kButtons[] {
        {VK_LBUTTON, MK_LBUTTON, 1, 2, 3}, {VK_RBUTTON, MK_RBUTTON, 4, 5, 6}, {VK_MBUTTON, MK_MBUTTON, 7, 8, 9}};
    return kButtons[static_cast<int>(button)];
}

// Runs as an event is taken, so that GetKeyState tells the state that belongs to the message in
// hand, even if the key has moved since.
void follow(const InputEvent& event)
{
    BYTE* const keys = TheInput().keys;
    switch (event.what) {
    case InputEvent::ButtonDown: turn(keys, factsOf(event.button).key, true); break;
    case InputEvent::ButtonUp: turn(keys, factsOf(event.button).key, false); break;
    case InputEvent::KeyDown: turn(keys, event.key, true); break;
    case InputEvent::KeyUp: turn(keys, event.key, false); break;
    default: break;
    }
}

// --- keys ---

UINT keyMessage(const InputEvent& event, bool toFocus)
{
    const BYTE* keys = TheInput().keys;
    const int key = commonKey(event.key);
    const bool down = event.what == InputEvent::KeyDown;
    const bool alt = keys[VK_MENU] & 0x80, control = keys[VK_CONTROL] & 0x80;
    // Without a focus window every key is a system key. Alt together with Control is not, since
    // that pair is how AltGr arrives.
    const bool system = !toFocus || key == VK_F10 || ((alt || key == VK_MENU) && !control);
    // Each release message is its press message plus one, which is what !down adds.
    return (system ? WM_SYSKEYDOWN : WM_KEYDOWN) + !down;
}

// Packs the lParam of a key message: a repeat count of 1, the scan code from bit 16, then single
// flags. With scan code 0x1E and no Alt, a first press gives 0x001E0001 and the release
// 0xC01E0001.
LPARAM keyDetails(const InputEvent& event, bool toFocus)
{
    const int key = event.key;
    const UINT scan = MapVirtualKey(static_cast<UINT>(key), 0);
    const bool up = event.what == InputEvent::KeyUp;
    // `keys` does not yet hold the event being judged, so a press of Alt itself has to be added by
    // hand.
    const bool alt = (TheInput().keys[VK_MENU] & 0x80 || (!up && commonKey(key) == VK_MENU)) && toFocus;
    const bool extended = (key >= VK_PRIOR && key <= VK_DOWN) || key == VK_INSERT || key == VK_DELETE
                          || key == VK_DIVIDE || key == VK_RCONTROL || key == VK_RMENU || key == VK_LWIN
                          || key == VK_RWIN || key == VK_APPS;
    return static_cast<LPARAM>(1u | scan << 16 | (extended ? 1u << 24 : 0) | (alt ? 1u << 29 : 0)
                               | (up || event.wasDown ? 1u << 30 : 0) | (up ? 1u << 31 : 0));
}

bool aimKey(const InputEvent& event, MSG& message)
{
    const State& state = Shared();
    // The active window stands in when nothing has the focus; without either the event is dropped.
    const HWND target = state.focus ? state.focus : state.active;
    if (!target)
        return false;
    message = {target, WM_CHAR, event.character, 1, event.time, event.at};
    if (event.what == InputEvent::Character)
        return true;
    message.message = keyMessage(event, state.focus);
    // The window gets the common key, such as VK_SHIFT for VK_LSHIFT, while the details are made
    // from the particular one.
    message.wParam = commonKey(event.key);
    message.lParam = keyDetails(event, state.focus) | (event.mute ? kMuteKey : 0);
    return true;
}

// --- the pointer ---

bool aimWheel(const InputEvent& event, MSG& message)
{
    const State& state = Shared();
    const HWND target = state.focus ? state.focus : state.active;
    // The wheel goes to the focus and not to the window under the pointer, and its position stays
    // in screen points.
    message = {target,     WM_MOUSEWHEEL, MAKEWPARAM(HeldKeys(), event.wheelDelta), MAKELPARAM(event.at.x, event.at.y),
               event.time, event.at};
    return target;
}

bool aimPointer(const InputEvent& event, const Aim& aim, MSG& message)
{
    const Window* w = Find(aim.window);
    if (!w)
        return false;
    const bool inside = aim.hit == HTCLIENT;
    const ButtonFacts& button = factsOf(event.button);
    UINT number = inside ? WM_MOUSEMOVE : WM_NCMOUSEMOVE;
    WPARAM held = HeldKeys();
    if (event.what == InputEvent::ButtonDown) {
        // Non-client areas always know double clicks; a client area only if its class asks for
        // them.
        const bool knowsTwice = !inside || w->type->look.style & CS_DBLCLKS;
        number += knowsTwice && EndsDoubleClick(event, aim.window) ? button.twice : button.down;
        // The button's own change is not yet in `keys`, so its bit is added for a press and taken
        // away for a release.
        held |= button.held;
    } else if (event.what == InputEvent::ButtonUp) {
        number += button.up;
        held &= ~WPARAM {button.held};
    }
    POINT at = event.at;
    if (inside)
        ScreenToClient(aim.window, &at);
    // Client messages carry held keys and client points, the others the hit code and screen
    // points.
    message = {aim.window, number,  inside ? held : static_cast<WPARAM>(aim.hit), MAKELPARAM(at.x, at.y),
               event.time, event.at};
    return true;
}

void tellParents(const MSG& message)
{
    POINT at = message.pt;
    // Climbs from the clicked child, telling each parent in that parent's own client points, until
    // a window is no child or wants no notice. The parent is looked up again after each call
    // because it may have been destroyed.
    for (Window* w = Find(message.hwnd); w && w->IsChild() && !(w->exStyle & WS_EX_NOPARENTNOTIFY);) {
        const HWND parent = w->parent->handle;
        at = message.pt;
        ScreenToClient(parent, &at);
        SendMessage(parent, WM_PARENTNOTIFY, message.message, MAKELPARAM(at.x, at.y));
        w = Find(parent);
    }
}

// Activation comes before the click, and may eat it.
bool activateByClick(const MSG& message, int hit)
{
    if (hit == HTCLIENT)
        tellParents(message);
    Window* w = Find(message.hwnd);
    if (!w)
        return false;
    const HWND top = TopLevel(*w).handle;
    const LRESULT answer =
        SendMessage(message.hwnd, WM_MOUSEACTIVATE, reinterpret_cast<WPARAM>(top), MAKELPARAM(hit, message.message));
    // The top-level window is looked up again, since it may have gone while the question was
    // answered.
    if (answer != MA_NOACTIVATE && answer != MA_NOACTIVATEANDEAT)
        if (Window* again = Find(top); again && !(again->exStyle & WS_EX_NOACTIVATE))
            Activate(*again, true);
    // The click goes on only if the answer did not eat it and the window survived being activated.
    return answer != MA_ACTIVATEANDEAT && answer != MA_NOACTIVATEANDEAT && IsWindow(message.hwnd);
}

void askForCursor(const Aim& aim, const MSG& message)
{
    SendMessage(aim.window, WM_SETCURSOR, reinterpret_cast<WPARAM>(aim.window), MAKELPARAM(aim.hit, message.message));
}

// What a window hears before the pointer message itself. False: the message is not for it.
bool introduce(const InputEvent& event, const Aim& aim, const MSG& message)
{
    ThisQueue().last = message; // whoever is asked now may look where the pointer is
    if (aim.hit == HTERROR) {   // disabled
        askForCursor(aim, message);
        return false;
    }
    // With the pointer captured nobody is activated or asked for a cursor.
    if (Shared().capture)
        return true;
    if (event.what == InputEvent::ButtonDown && !activateByClick(message, aim.hit))
        return false;
    askForCursor(aim, message);
    return IsWindow(aim.window);
}

// A press in progress takes the pointer's events itself, and some keys.
bool isForPress(const InputEvent& event)
{
    return !event.IsKey()
           || (event.what == InputEvent::KeyDown && (event.key == VK_ESCAPE || CurrentPress()->Takes(event.key)));
}

void feedPress(const InputEvent& event)
{
    if (event.IsPointer()) { // whoever hears of it may ask where the pointer is
        ThisQueue().last.pt = event.at;
        ThisQueue().last.time = event.time;
    }
    // Escape cancels the press and the left button's release completes it. Other buttons and the
    // wheel are swallowed without effect.
    if (event.IsKey())
        event.key == VK_ESCAPE ? EndPress(true) : CurrentPress()->Key(event.key);
    else if (event.what == InputEvent::Move)
        CurrentPress()->Move(event.at);
    else if (event.what == InputEvent::ButtonUp && event.button == input::Button::Left)
        EndPress(false);
}

HWND g_under; // the window that last heard of the pointer

// Another window may lie under the resting pointer, or have it back from a drag: it learns of the pointer.
void noticeNewWindowUnder()
{
    State& state = Shared();
    const InputState& input = TheInput();
    // Waiting events will show where the pointer is anyway, and a capture hides what lies under
    // it; the stale mark then stays for a later call.
    if (!state.pointerStale || !input.moved || state.capture || !input.events.empty())
        return;
    state.pointerStale = false;
    if (WindowAt(input.pointer) != g_under)
        enter({InputEvent::Move});
}

// What is to be done with an event.
enum class Verdict {
    Deliver,   // as the message made of it
    Leave,     // it is there for a caller who asks for such messages
    Drop,      // nobody is to have it
    Overlook,  // nor is anybody to know of it
    FeedPress, // the press under way has it
    Wait       // a window hears first that the pointer left it
};

Verdict judgePointer(const InputEvent& event, const Filter& filter, MSG& message)
{
    const Aim aim = AimAt(event.at);
    g_under = Shared().capture ? Shared().capture : WindowAt(event.at);
    // The event stays in the list and TakeInput gives up for now, so that the leave message can be
    // fetched first.
    if (TellLeaving(aim) && filter.Takes(WM_MOUSELEAVE))
        return Verdict::Wait;
    if (!aimPointer(event, aim, message))
        return Verdict::Drop;
    // Asked before introduce, so that no window is activated for a message the caller did not ask
    // for.
    if (!filter.Takes(message))
        return Verdict::Leave;
    if (IsLeftOver(event, aim.window))
        return Verdict::Overlook;
    // Also when it is only looked at: a message that was seen must be there to be taken.
    return event.introducedTo == aim.window || introduce(event, aim, message) ? Verdict::Deliver : Verdict::Drop;
}

// Windows are asked, so the queue may be another one afterwards.
Verdict judge(const InputEvent& event, const Filter& filter, MSG& message)
{
    if (CurrentPress() && isForPress(event))
        return Verdict::FeedPress;
    if (event.IsPointer())
        return judgePointer(event, filter, message);
    if (!(event.what == InputEvent::Wheel ? aimWheel(event, message) : aimKey(event, message)))
        return Verdict::Drop;
    return filter.Takes(message) ? Verdict::Deliver : Verdict::Leave;
}

void takeOut(const InputEvent& event)
{
    // By serial, because windows asked in the meantime may have shifted the list or already taken
    // this event.
    std::erase_if(TheInput().events, [&](auto& each) { return each.serial == event.serial; });
}

void noteIntroduction(const InputEvent& event, HWND window)
{
    // Remembered for events that were only looked at, so that taking them later does not activate
    // the window or ask for a cursor a second time.
    for (InputEvent& each : TheInput().events)
        if (each.serial == event.serial)
            each.introducedTo = window;
}
}

// Returns true with `message` filled for the first event that suits the filter. Without `remove` a
// deliverable event stays in the list; events to be dropped, overlooked or fed to a press go out
// either way.
bool TakeInput(MSG& message, const Filter& filter, bool remove)
{
    if (&ThisQueue() != Shared().desktop->queue)
        return false;
    noticeNewWindowUnder();
    const auto& events = TheInput().events;
    for (size_t i = 0; i < events.size();) {
        // A copy, because judging may change the list and leave a reference dangling.
        const InputEvent event = events[i];
        const Verdict verdict = judge(event, filter, message);
        if (verdict == Verdict::Wait)
            return false;
        const bool isUnwanted = event.ofKey && !TheInput().takesText; // as far as one can tell before it is taken
        // Text of a key that is not wanted yet is passed over when only looking, since
        // TranslateMessage may still ask for it.
        if (verdict == Verdict::Leave || (isUnwanted && !remove)) {
            ++i;
            continue;
        }
        if (verdict == Verdict::Deliver && !remove) {
            noteIntroduction(event, message.hwnd);
            return true;
        }
        // Taken out before anything acts on it, so that a nested message loop cannot meet it
        // again.
        takeOut(event);
        // A dropped event still changes the key state, as the key or button did move; an
        // overlooked one leaves no trace.
        if (verdict != Verdict::Overlook)
            follow(event);
        if (verdict == Verdict::Deliver && !isUnwanted) {
            if (event.what == InputEvent::ButtonDown)
                NoteClick(event, message.hwnd);
            if (event.mute)
                TheInput().takesText = false; // until TranslateMessage
            return true;
        }
        if (verdict == Verdict::FeedPress)
            feedPress(event);
        // The list has changed, so the search starts over, and events left earlier are judged
        // again.
        i = 0;
    }
    return false;
}

WPARAM HeldKeys()
{
    const BYTE* keys = TheInput().keys;
    const auto held = [&](int key, UINT flag) { return keys[key] & 0x80 ? flag : 0; };
    return held(VK_LBUTTON, MK_LBUTTON) | held(VK_RBUTTON, MK_RBUTTON) | held(VK_MBUTTON, MK_MBUTTON)
           | held(VK_SHIFT, MK_SHIFT) | held(VK_CONTROL, MK_CONTROL);
}

namespace input {

static void turnAndEnter(int key, InputEvent event)
{
    BYTE* const now = TheInput().now;
    // Must be read before the turn. A second PressKey without a release finds the key down, and
    // keyDetails then sets bit 30 to mark the repeat.
    event.wasDown = now[key] & 0x80;
    turn(now, key, event.what == InputEvent::ButtonDown || event.what == InputEvent::KeyDown);
    enter(event);
}

void MovePointer(POINT screen)
{
    InputState& state = TheInput();
    const RECT whole {0, 0, kernel::Facts().screen.cx, kernel::Facts().screen.cy};
    RECT cage;
    const bool isCaged = IntersectRect(&cage, &whole, &state.cage);
    if (!isCaged)
        cage = whole;
    // With a capture and no cage the pointer may go beyond the screen, so a drag can follow it
    // there. Otherwise it stays inside: on a screen 800 wide, x = 900 becomes 799. The inner max
    // keeps the bounds in order for clamp when the screen has no size.
    if (isCaged || !Shared().capture)
        screen = {std::clamp(screen.x, cage.left, std::max(cage.left, cage.right - 1)),
                  std::clamp(screen.y, cage.top, std::max(cage.top, cage.bottom - 1))};
    // The first move is entered even if it matches the initial position.
    if (state.moved && screen == state.pointer)
        return;
    state.pointer = screen;
    state.moved = true;
    enter({InputEvent::Move});
}

void LeaveScreen()
{
    constexpr POINT kNowhere {-1, -1};
    // Repeated calls enter nothing more, as the pointer is already nowhere.
    if (std::exchange(TheInput().pointer, kNowhere) == kNowhere)
        return;
    enter({InputEvent::Move});
}

void Press(Button button) { turnAndEnter(factsOf(button).key, {.what = InputEvent::ButtonDown, .button = button}); }
void Release(Button button) { turnAndEnter(factsOf(button).key, {.what = InputEvent::ButtonUp, .button = button}); }
void TurnWheel(int delta) { enter({.what = InputEvent::Wheel, .wheelDelta = delta}); }
void PressKey(int key, bool textFollows)
{
    // Keeps the index inside the key tables: 0x141 is treated as 0x41.
    key &= 0xFF;
    turnAndEnter(key, {.what = InputEvent::KeyDown, .key = key, .mute = textFollows});
}
void ReleaseKey(int key)
{
    key &= 0xFF;
    turnAndEnter(key, {.what = InputEvent::KeyUp, .key = key});
}

void Type(const char* text, bool ofKey)
{
    // Null and empty text enter nothing. The cast to BYTE keeps characters above 0x7F positive, so
    // 0xE9 arrives as 233.
    for (; text && *text; ++text)
        enter({.what = InputEvent::Character, .character = static_cast<BYTE>(*text), .ofKey = ofKey});
}
}
}

using namespace user;

// A held key makes the result negative and bit 0 carries the toggle: 0x81 gives 0xFF81, 0x01 gives
// 1. Keys outside the table count as up.
static SHORT stateOf(const BYTE* keys, int key)
{
    const BYTE state = key >= 0 && key < 256 ? keys[key] : 0;
    return static_cast<SHORT>((state & 0x80 ? 0xFF80 : 0) | (state & 1));
}

SHORT GetKeyState(int key) { return stateOf(TheInput().keys, key); }
// Reads the state at this moment, ahead of events still waiting, and reports only whether the key
// is down.
SHORT GetAsyncKeyState(int key) { return static_cast<SHORT>(stateOf(TheInput().now, key) & 0x8000); }

BOOL GetKeyboardState(BYTE* keys)
{
    if (!keys)
        return FALSE;
    // Copies the state as of the events taken so far; the caller's buffer must hold the whole
    // table.
    memcpy(keys, TheInput().keys, sizeof TheInput().keys);
    return TRUE;
}
