// The order in which windows hear of what happens to them, and in which waiting messages come.
#include "tests/platform/PlainWindow.h"

#include "kernel/Clock.h"
#include "user/Waiting.h"

#include <thread>

namespace {

using MessagesTest = PlainTest;

// Drains the queue with no filter and lists the names in the order they come. Each message is
// dispatched as well, because a WM_PAINT stays due until its window is painted, and the loop would
// not end without that.
std::string TakeAll()
{
    std::string numbers;
    MSG message;
    while (PeekMessage(&message, nullptr, 0, 0, PM_REMOVE)) {
        numbers += NameOf(message.message) + " ";
        DispatchMessage(&message);
    }
    return numbers;
}

}

TEST_F(MessagesTest, AChildIsBornShownMovedAndDestroyedInOrder)
{
    MessageLog log;
    // The box is given as edges, so 10 to 110 and 20 to 100 make the size of 100x80 that WM_SIZE
    // reports.
    const HWND child = MakeChild({10, 20, 110, 100});
    EXPECT_EQ(log.Take(), "sent WM_NCCREATE\nsent WM_NCCALCSIZE\nsent WM_CREATE\nsent WM_SIZE 100x80\n"
                          "sent WM_MOVE 10,20\nsent WM_PARENTNOTIFY\nsent WM_SHOWWINDOW 1\nsent WM_WINDOWPOSCHANGING\n"
                          "sent WM_WINDOWPOSCHANGED");
    // The first paint is let through and the second Take throws away what it logged, so that the
    // next text holds the move alone.
    Pump();
    log.Take();

    // MoveWindow takes a width and a height where MakeChild takes edges. The left goes from 10 to
    // 30 and the width from 100 to 50, so both WM_MOVE and WM_SIZE follow.
    MoveWindow(child, 30, 20, 50, 80, TRUE);
    EXPECT_EQ(log.Take(),
              "sent WM_WINDOWPOSCHANGING\nsent WM_NCCALCSIZE\nsent WM_WINDOWPOSCHANGED\nsent WM_MOVE 30,20\n"
              "sent WM_SIZE 50x80");
    DestroyWindow(child);
    // The window leaves the screen before it hears WM_DESTROY; the parent is told first of all.
    EXPECT_EQ(log.Take(), "sent WM_PARENTNOTIFY\nsent WM_SHOWWINDOW 0\nsent WM_WINDOWPOSCHANGING\n"
                          "sent WM_WINDOWPOSCHANGED\nsent WM_DESTROY\nsent WM_NCDESTROY");
}

TEST_F(MessagesTest, ATopLevelWindowIsActivatedBeforeItsFirstSize)
{
    const HWND window = Make(WS_OVERLAPPEDWINDOW, nullptr, {10, 10, 310, 210});
    // The window is made without WS_VISIBLE, so the log can be attached before anything is shown
    // and holds nothing of the creation.
    MessageLog log(window);
    ShowWindow(window, SW_SHOW);
    // WM_SIZE and WM_MOVE speak of the client area. The window is 300x200 with its corner at
    // 10,10; the frame takes 4 on the left, right and bottom and 23 at the top, which leaves
    // 292x173 at 14,33.
    EXPECT_EQ(log.Take(),
              "sent WM_SHOWWINDOW 1\nsent WM_WINDOWPOSCHANGING\nsent WM_NCPAINT\nsent WM_WINDOWPOSCHANGING\n"
              "sent WM_NCACTIVATE 1\nsent WM_ACTIVATE 1\nsent WM_SETFOCUS\nsent WM_WINDOWPOSCHANGED\n"
              "sent WM_SIZE 292x173\nsent WM_MOVE 14,33");
}

TEST_F(MessagesTest, CreationCanBeRefused)
{
    std::string seen;
    // Makes a handler that notes every message and refuses one. The number is captured by value,
    // since the parameter is gone once the handler is returned, while `seen` is shared by both
    // handlers. An empty answer leaves the message to the usual handling.
    const auto refuse = [&](UINT refused) {
        return [&, refused](HWND, UINT message, WPARAM, LPARAM) -> std::optional<LRESULT> {
            seen += NameOf(message) + " ";
            if (message != refused)
                return {};
            // The two messages refuse differently: WM_CREATE with -1, WM_NCCREATE with FALSE.
            return message == WM_CREATE ? -1 : FALSE;
        };
    };
    EXPECT_EQ(MakeChild({0, 0, 9, 9}, refuse(WM_NCCREATE)), nullptr);
    // A window refused this early hears no WM_DESTROY. One refused at WM_CREATE, as below, hears
    // both messages of the end.
    EXPECT_EQ(std::exchange(seen, ""), "WM_NCCREATE WM_NCDESTROY ");
    EXPECT_EQ(MakeChild({0, 0, 9, 9}, refuse(WM_CREATE)), nullptr);
    EXPECT_EQ(seen, "WM_NCCREATE WM_NCCALCSIZE WM_CREATE WM_DESTROY WM_NCDESTROY ");
    // Neither attempt may leave a half-made window among the children of the host.
    EXPECT_EQ(GetWindow(host, GW_CHILD), nullptr);
}

TEST_F(MessagesTest, EveryWindowHearsOfTheEndBeforeAnyGoes)
{
    const HWND outer = MakeChild({0, 0, 100, 100}), inner = MakeChild({0, 0, 50, 50}, {}, outer);
    // The pop-up asks for `outer` as its owner, but that is a child window, so the top-level
    // window above it becomes the owner.
    const HWND popup = Make(WS_POPUP, outer, {0, 0, 50, 50});
    ASSERT_EQ(GetWindow(popup, GW_OWNER), host.m_hWnd) << "a pop-up belongs to a top-level window";
    MessageLog log(outer, {WM_DESTROY, WM_NCDESTROY});
    log.Watch(outer, "outer").Watch(inner, "inner");
    DestroyWindow(outer);
    // WM_DESTROY goes from the parent down and WM_NCDESTROY from the children up. A parent can
    // therefore still reach its children while it handles WM_DESTROY.
    EXPECT_EQ(log.Take(),
              "outer: sent WM_DESTROY\ninner: sent WM_DESTROY\ninner: sent WM_NCDESTROY\nouter: sent WM_NCDESTROY");
    EXPECT_FALSE(IsWindow(inner));
    // It is owned by the host and not by `outer`, so it outlives `outer`.
    EXPECT_TRUE(IsWindow(popup));

    // Calls on a window that is gone are harmless.
    EXPECT_FALSE(SetWindowPos(inner, nullptr, 0, 0, 5, 5, 0));
    EXPECT_FALSE(InvalidateRect(inner, nullptr, TRUE));
    EXPECT_EQ(SendMessage(inner, WM_GETTEXTLENGTH, 0, 0), 0);
    EXPECT_EQ(GetDC(inner), nullptr);
    EXPECT_FALSE(DestroyWindow(inner));
}

TEST_F(MessagesTest, AWindowMayEndInsideAnyOfItsMessages)
{
    // Each round picks one message, and the window destroys itself from within it. The steps below
    // are there to bring about the messages of the list; in many rounds the window is gone before
    // they are through, and they must bear that.
    for (UINT last : {WM_CREATE, WM_SIZE, WM_SHOWWINDOW, WM_WINDOWPOSCHANGING, WM_WINDOWPOSCHANGED, WM_NCCALCSIZE,
                      WM_PAINT, WM_ERASEBKGND, WM_NCPAINT, WM_SETFOCUS, WM_ACTIVATE, WM_KILLFOCUS, WM_LBUTTONDOWN,
                      WM_MOUSEACTIVATE, WM_SETCURSOR, WM_NCHITTEST, WM_DESTROY}) {
        SCOPED_TRACE(NameOf(last));
        const HWND window = Make(WS_OVERLAPPEDWINDOW | WS_VISIBLE, host, {10, 10, 200, 200},
                                 [=](HWND w, UINT message, WPARAM, LPARAM) -> std::optional<LRESULT> {
                                     // In the round of WM_DESTROY this asks for the end of a
                                     // window that is already ending.
                                     if (message == last)
                                         DestroyWindow(w);
                                     return {};
                                 });
        Pump();
        // The point 60,60 lies inside the window, so the click brings hit testing, activation, the
        // cursor and the button message.
        Click({}, 60, 60);
        MoveWindow(window, 20, 20, 150, 150, TRUE);
        Pump();
        // Taking the focus away brings WM_KILLFOCUS while the window still lives, and it gives the
        // check of the focus below a fixed outcome.
        host.SetFocus();
        DestroyWindow(window);
        EXPECT_FALSE(IsWindow(window));
        EXPECT_EQ(GetFocus(), host.m_hWnd);
    }
}

TEST_F(MessagesTest, WaitingMessagesComeByKind)
{
    const HWND child = MakeChild({0, 0, 100, 100});
    Pump();
    // The requests are made against the order in which they come out: the timer first, then the
    // paint, the key and the posted messages. Only the two posted ones keep their order, so the
    // result shows the ranking of the kinds. The clock moves 60 past a period of 50 to make the
    // timer due.
    SetTimer(child, 1, 50, nullptr);
    kernel::AdvanceClock(60);
    InvalidateRect(child, nullptr, FALSE);
    user::input::PressKey('A');
    PostMessage(child, WM_APP, 0, 0);
    PostMessage(child, WM_APP + 1, 0, 0);
    EXPECT_EQ(TakeAll(), "WM_APP+0 WM_APP+1 WM_KEYDOWN WM_PAINT WM_TIMER ");
}

TEST_F(MessagesTest, PeekingTakesOnlyWhatWasAskedFor)
{
    const HWND child = MakeChild({0, 0, 100, 100}), other = MakeChild({100, 0, 200, 100});
    Pump();
    // The wParam numbers the messages 1, 2 and 3, so that each check can tell which one it got.
    PostMessage(other, WM_APP, 1, 0);
    PostMessage(child, WM_APP, 2, 0);
    PostMessage(child, WM_APP + 5, 3, 0);
    MSG message {};
    // The filter passes over the older message of `other`. PM_NOREMOVE leaves number 2 waiting for
    // the later peek.
    EXPECT_TRUE(PeekMessage(&message, child, 0, 0, PM_NOREMOVE));
    EXPECT_EQ(message.wParam, 2u);
    // The range begins above WM_APP, so numbers 1 and 2 stay although they are older.
    EXPECT_TRUE(PeekMessage(&message, host, WM_APP + 1, WM_APP + 9, PM_REMOVE)) << "children count";
    EXPECT_EQ(message.wParam, 3u);
    EXPECT_FALSE(PeekMessage(&message, nullptr, WM_KEYFIRST, WM_KEYLAST, PM_REMOVE));
    DestroyWindow(other);
    // The destroyed window uncovered a part of the host. Painting it now keeps a WM_PAINT out of
    // the last peek, which expects an empty queue.
    UpdateWindow(host);
    EXPECT_TRUE(PeekMessage(&message, nullptr, 0, 0, PM_REMOVE));
    EXPECT_EQ(message.wParam, 2u) << "the messages of a window go with it";

    // The wish to quit waits behind posted messages, even behind number 9, which is posted after
    // it.
    PostQuitMessage(7);
    PostMessage(child, WM_APP, 9, 0);
    EXPECT_GT(GetMessage(&message, nullptr, 0, 0), 0) << "posted messages still come before the end";
    // Looking without removing leaves the quit message in place. GetMessage then takes it and
    // returns 0, and nothing is left for the last peek.
    EXPECT_TRUE(PeekMessage(&message, nullptr, 0, 0, PM_NOREMOVE));
    EXPECT_EQ(GetMessage(&message, nullptr, 0, 0), 0);
    EXPECT_EQ(message.wParam, 7u);
    EXPECT_FALSE(PeekMessage(&message, nullptr, 0, 0, PM_REMOVE));
}

TEST_F(MessagesTest, TimersRunWithAndWithoutAProcedure)
{
    // A timer procedure is a plain function pointer and cannot capture, so the notes are static.
    // They are cleared in case the test runs more than once.
    static std::string rings;
    rings.clear();
    const HWND child = MakeChild({0, 0, 9, 9}, [](HWND, UINT message, WPARAM id, LPARAM) -> std::optional<LRESULT> {
        if (message == WM_TIMER)
            rings += std::to_string(id) + " ";
        return {};
    });
    SetTimer(child, 1, 100, nullptr);
    SetTimer(child, 2, 30, nullptr);
    // Without a window the system chooses the number, and the procedure gets it back as `id`. It
    // stops its own timer at the first ring, so "free" is heard once.
    const UINT_PTR free = SetTimer(nullptr, 0, 70, [](HWND, UINT, UINT_PTR id, DWORD) {
        rings += "free ";
        KillTimer(nullptr, id);
    });
    EXPECT_NE(free, 0u);
    Advance(100);
    // Timer 2 rings at 30, 60 and 90, the free one at 70 and timer 1 at 100.
    EXPECT_EQ(std::exchange(rings, ""), "2 2 free 2 1 ");
    SetTimer(child, 2, 500, nullptr); // starts anew
    EXPECT_TRUE(KillTimer(child, 1));
    EXPECT_FALSE(KillTimer(child, 1));
    // The new period of 500 replaces the old 30, and counting begins again: silence up to 490, a
    // ring at 500.
    Advance(490);
    EXPECT_EQ(rings, "");
    Advance(10);
    EXPECT_EQ(rings, "2 ");
}

TEST_F(MessagesTest, OtherThreadsSendAndPost)
{
    std::string seen;
    const auto own = std::this_thread::get_id();
    const HWND child =
        MakeChild({0, 0, 9, 9}, [&](HWND, UINT message, WPARAM wParam, LPARAM) -> std::optional<LRESULT> {
            // Messages below WM_APP go their usual way, so only those of the other thread are
            // noted.
            if (message < WM_APP)
                return {};
            // Sent or posted, a message is handled on the thread that made the window.
            EXPECT_EQ(std::this_thread::get_id(), own);
            seen += std::to_string(wParam) + " ";
            return static_cast<LRESULT>(wParam * 2);
        });
    user::SetWaiter(nullptr); // nobody but the other thread does anything
    // Written by the other thread and read only after the join.
    LRESULT answer = 0;
    std::thread other([&] {
        PostMessage(child, WM_APP, 1, 0);
        answer = SendMessage(child, WM_APP, 21, 0);
        PostMessage(child, WM_APP, 3, 0);
        PostMessage(child, WM_APP + 1, 0, 0);
    });
    MSG message {};
    // GetMessage also runs sent messages while it waits, without returning them; that is how the
    // SendMessage of the other thread gets its answer. WM_APP + 1 is posted last, so everything
    // else is done when the loop ends.
    while (message.message != WM_APP + 1 && GetMessage(&message, child, 0, 0) > 0)
        DispatchMessage(&message);
    other.join();
    EXPECT_EQ(answer, 42);
    // The sent 21 may overtake the posted 1. The 3 cannot, since it is posted after SendMessage
    // has returned.
    EXPECT_TRUE(seen == "1 21 3 0 " || seen == "21 1 3 0 ") << seen << ": sent is not posted";
}

TEST_F(MessagesTest, RegisteredMessagesAreKnownByName)
{
    const UINT first = RegisterWindowMessage("BUTTON_CLICKED");
    // Registered numbers begin at 0xC000, above the range that starts at WM_APP.
    EXPECT_GE(first, 0xC000u);
    EXPECT_EQ(RegisterWindowMessage("BUTTON_CLICKED"), first);
    EXPECT_NE(RegisterWindowMessage("BUTTON_CLICKED_TWO"), first);
}

// --- procedures swapped while they run ---

static WNDPROC g_below[2];
static std::string g_path;
// One function for each N, so that each layer has its own address and its own slot for the
// procedure it replaced. For WM_APP it notes its number and passes the message down; wParam names
// the layer that is to take itself out, and 9 names none.
template <int N> static LRESULT CALLBACK layer(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    if (message != WM_APP)
        return CallWindowProc(g_below[N], window, message, wParam, lParam);
    g_path += std::to_string(N);
    if (wParam == N) // takes itself out in the midst of the message
        SetWindowLong(window, GWL_WNDPROC, reinterpret_cast<LONG_PTR>(g_below[N]));
    // The slot stays filled after the layer has taken itself out, so the running message still
    // reaches the layers below.
    return CallWindowProc(g_below[N], window, message, wParam, lParam);
}

TEST_F(MessagesTest, SubclassingChainsAndComesApartInAnyOrder)
{
    const HWND child = MakeChild({0, 0, 9, 9});
    const auto swap = [&](WNDPROC to) {
        return reinterpret_cast<WNDPROC>(SetWindowLong(child, GWL_WNDPROC, reinterpret_cast<LONG_PTR>(to)));
    };
    // The slot is filled after the swap has returned, so no message may reach the window in
    // between.
    const WNDPROC own = g_below[0] = swap(&layer<0>);
    g_below[1] = swap(&layer<1>);
    SendMessage(child, WM_APP, 9, 0);
    SendMessage(child, WM_APP, 1, 0);
    SendMessage(child, WM_APP, 0, 0);
    SendMessage(child, WM_APP, 9, 0);
    // The four messages give "10", "10", "0" and "". Layer 1 leaves during the second and layer 0
    // during the third, and the last finds neither.
    EXPECT_EQ(std::exchange(g_path, ""), "10100");
    EXPECT_EQ(swap(&layer<1>), own);
    // The slot still names layer 0, which has left the chain; without this line the message would
    // run through it again.
    g_below[1] = own;
    SendMessage(child, WM_APP, 9, 0);
    EXPECT_EQ(g_path, "1");
}

TEST_F(MessagesTest, HooksSeeFocusChangesAndKeysOfTheirThread)
{
    // Hook procedures cannot capture, so the notes and both handles are static. The handles are
    // needed inside to pass a call on.
    static std::string seen;
    static HHOOK calls, keys;
    seen.clear();
    calls = SetWindowsHookEx(
        WH_CALLWNDPROC,
        [](int code, WPARAM wParam, LPARAM lParam) {
            const auto& call = *reinterpret_cast<const CWPSTRUCT*>(lParam);
            if (call.message == WM_SETFOCUS || call.message == WM_KILLFOCUS)
                seen += NameOf(call.message) + " ";
            return CallNextHookEx(calls, code, wParam, lParam);
        },
        nullptr, GetCurrentThreadId());
    keys = SetWindowsHookEx(
        WH_KEYBOARD,
        [](int code, WPARAM key, LPARAM details) -> LRESULT {
            if (code == HC_ACTION)
                seen += std::string(1, static_cast<char>(key)) + (details & 0x80000000 ? "^ " : " ");
            // Any answer but zero swallows the key. The rest goes to the next hook.
            return key == 'X' || CallNextHookEx(keys, code, key, details);
        },
        nullptr, GetCurrentThreadId());
    const HWND child = MakeChild({0, 0, 9, 9});
    MessageLog log(child, {WM_KEYDOWN});
    SetFocus(child);
    ::Press('A');
    ::Press('X');
    EXPECT_EQ(std::exchange(seen, ""), "WM_KILLFOCUS WM_SETFOCUS A A^ ");
    EXPECT_EQ(log.Take(), "posted WM_KEYDOWN A") << "a hook can swallow a key";
    EXPECT_TRUE(UnhookWindowsHookEx(calls));
    EXPECT_TRUE(UnhookWindowsHookEx(keys));
    // A handle can be unhooked once.
    EXPECT_FALSE(UnhookWindowsHookEx(keys));
    ::Press('B');
    EXPECT_EQ(seen, "");
}

TEST_F(MessagesTest, PropertiesAndNumbersStayWithTheWindow)
{
    const HWND child = MakeChild({0, 0, 9, 9});
    int value = 0;
    EXPECT_EQ(GetProp(child, "OldMenuProc"), nullptr);
    EXPECT_TRUE(SetProp(child, "OldMenuProc", &value));
    EXPECT_TRUE(SetProp(child, "PROP_SkinSB", &value));
    EXPECT_EQ(GetProp(child, "OldMenuProc"), &value);
    EXPECT_EQ(RemoveProp(child, "OldMenuProc"), &value);
    EXPECT_EQ(GetProp(child, "OldMenuProc"), nullptr);
    SetWindowLong(child, GWL_ID, 15001);
    // GWL_ID and GetDlgCtrlID reach the same number.
    EXPECT_EQ(GetDlgCtrlID(child), 15001);

    // WM_NCCALCSIZE is in the list so that it would show if the frame were reckoned anew.
    MessageLog log(child, {WM_STYLECHANGING, WM_STYLECHANGED, WM_NCCALCSIZE});
    SetWindowLong(child, GWL_STYLE, GetWindowLong(child, GWL_STYLE) | WS_BORDER);
    EXPECT_EQ(log.Take(), "sent WM_STYLECHANGING\nsent WM_STYLECHANGED") << "a style alone changes no frame";
}
