// What the pointer and the keys tell windows.
#include "tests/platform/PlainWindow.h"

#include "afxdtctl.h"
#include "kernel/Clock.h"

using InputTest = PlainTest;

TEST_F(InputTest, AClickActivatesAsksForACursorAndArrives)
{
    const HWND window = Make(WS_POPUP | WS_VISIBLE, nullptr, {900, 100, 1100, 300});
    const HWND child = MakeChild({10, 10, 110, 110}, {}, window);
    // Another window has to be active first, or the click would have nothing to change.
    host.SetForegroundWindow();
    // The pointer is in place before the log starts, so the click brings no WM_MOUSEMOVE with it.
    MoveTo(child, 5, 5);
    MessageLog log(child, {WM_MOUSEACTIVATE, WM_SETCURSOR, WM_LBUTTONDOWN, WM_LBUTTONUP, WM_MOUSEMOVE});
    log.Watch(child, "child").Watch(window, "window");
    Click(child, 5, 5);
    // The child is asked first, and the default handling of both questions passes them on to its
    // parent. The button messages go to the child alone.
    EXPECT_EQ(log.Take(), "child: sent WM_MOUSEACTIVATE\nwindow: sent WM_MOUSEACTIVATE\nchild: sent WM_SETCURSOR\n"
                          "window: sent WM_SETCURSOR\nchild: posted WM_LBUTTONDOWN 5,5\nchild: sent WM_SETCURSOR\n"
                          "window: sent WM_SETCURSOR\nchild: posted WM_LBUTTONUP 5,5");
    EXPECT_EQ(GetActiveWindow(), window);
    // In screen coordinates: 900 + 10 + 5 across and 100 + 10 + 5 down.
    EXPECT_EQ(GetMessagePos(), static_cast<DWORD>(MAKELONG(915, 115)));
}

TEST_F(InputTest, AWindowCanRefuseActivationAndEatTheClick)
{
    // Captured by reference, so the same window can give another answer to the second click.
    // Messages for which the handler returns nothing get their usual treatment.
    LRESULT answer = MA_NOACTIVATE;
    const HWND window = Make(WS_POPUP, nullptr, {100, 100, 300, 300},
                             [&](HWND, UINT message, WPARAM, LPARAM) -> std::optional<LRESULT> {
                                 return message == WM_MOUSEACTIVATE ? std::optional(answer) : std::nullopt;
                             });
    // Shown without being activated, so the host is still the active window when the click comes.
    ShowWindow(window, SW_SHOWNOACTIVATE);
    MessageLog log(window, {WM_LBUTTONDOWN});
    Click(window, 5, 5);
    EXPECT_EQ(log.Take(), "posted WM_LBUTTONDOWN 5,5");
    EXPECT_EQ(GetActiveWindow(), host.m_hWnd);
    answer = MA_ACTIVATEANDEAT;
    Click(window, 5, 5);
    // The opposite of the first answer: the window becomes active, but the press is swallowed.
    EXPECT_EQ(log.Take(), "");
    EXPECT_EQ(GetActiveWindow(), window);
}

TEST_F(InputTest, DoubleClicksNeedTimePlaceAndAClassThatWantsThem)
{
    // Two windows that differ in their class: double clicks are reported only to a class that asks
    // for them, and the one of single does not.
    const HWND plain = MakeChild({0, 0, 100, 100}),
               single = Make(WS_CHILD | WS_VISIBLE, host, {100, 0, 200, 100}, {}, 0, "redrawn");
    MessageLog log(plain, {WM_LBUTTONDOWN, WM_LBUTTONDBLCLK});
    log.Watch(single, "single");
    // Presses and releases at x, the given number of milliseconds after the press before.
    const auto press = [&](HWND window, int x, int after) {
        kernel::AdvanceClock(after);
        MoveTo(window, x, 5);
        user::input::Press(Button::Left);
        LetGo();
    };
    press(plain, 5, 1000);
    // 400 ms later and one pixel away still makes a double click. It uses up the pair, so the
    // third press, only 100 ms later, is a single one again.
    press(plain, 6, 400);
    press(plain, 6, 100);
    EXPECT_EQ(log.Take(), "posted WM_LBUTTONDOWN 5,5\nposted WM_LBUTTONDBLCLK 6,5\nposted WM_LBUTTONDOWN 6,5");
    // 501 ms is just too late, and then 14 pixels are too far although only 10 ms have passed.
    press(plain, 6, 501);
    press(plain, 20, 10);
    EXPECT_EQ(log.Take(), "posted WM_LBUTTONDOWN 6,5\nposted WM_LBUTTONDOWN 20,5");
    press(single, 5, 10);
    press(single, 5, 10);
    EXPECT_EQ(log.Take(), "single: posted WM_LBUTTONDOWN 5,5\nsingle: posted WM_LBUTTONDOWN 5,5");
}

TEST_F(InputTest, WhatADoubleClickHasLeftOverPressesNothingElse)
{
    // happens runs when the upper window gets the message at. heardBelow is what may reach the
    // window underneath: a release, if the press itself closed the upper one, and otherwise
    // nothing, as the second click must not land there.
    const struct
    {
        const char* what;
        UINT at;
        std::function<void(HWND window, HWND below)> happens;
        const char* heardBelow;
    } cases[] {
        {"closes at the press", WM_LBUTTONDOWN, [](HWND window, HWND) { DestroyWindow(window); },
         "posted WM_LBUTTONUP 5,5"},
        {"closes at the release", WM_LBUTTONUP, [](HWND window, HWND) { DestroyWindow(window); }, ""},
        {"hides", WM_LBUTTONUP, [](HWND window, HWND) { ShowWindow(window, SW_HIDE); }, ""},
        {"opens another one", WM_LBUTTONUP,
         [](HWND, HWND below) { SetWindowPos(below, HWND_TOP, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE); }, ""},
        {"is used anew", WM_LBUTTONUP,
         [](HWND window, HWND) {
             // Shrunk to nothing and brought back, the window has the same handle and place but
             // counts as a new one, so the second click must not press it either.
             MoveWindow(window, 0, 0, 0, 0, TRUE);
             MoveWindow(window, 0, 0, 100, 100, TRUE);
         },
         ""},
    };
    POINT at {5, 5};
    // The clicks are given in screen coordinates, because the window they are aimed at may be gone
    // by the second one.
    host.ClientToScreen(&at);
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        const HWND below = MakeChild({0, 0, 100, 100});
        int presses = 0;
        const HWND window =
            MakeChild({0, 0, 100, 100}, [&](HWND self, UINT message, WPARAM, LPARAM) -> std::optional<LRESULT> {
                // Adds one for a single or a double press, so the check for 1 fails if the second
                // click gets through in either form.
                presses += message == WM_LBUTTONDOWN || message == WM_LBUTTONDBLCLK;
                if (message == each.at)
                    each.happens(self, below);
                return {};
            });
        SetWindowPos(window, HWND_TOP, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE);
        MessageLog log(below, {WM_LBUTTONDOWN, WM_LBUTTONDBLCLK, WM_LBUTTONUP});
        DoubleClick({}, at.x, at.y);
        EXPECT_EQ(presses, 1);
        EXPECT_EQ(log.Take(), each.heardBelow);
        // Another press straight after is still part of what is left over, so the button must not
        // count as down. The sign bit of the key state says whether it does.
        user::input::Press(Button::Left);
        Pump();
        EXPECT_GE(GetKeyState(VK_LBUTTON), 0) << "what moves now is no drag";
        LetGo();
        // The swallowing has to end: this later press must count again, or the pointer would stay
        // dead.
        Hold({}, at.x, at.y);
        EXPECT_LT(GetKeyState(VK_LBUTTON), 0);
        LetGo();
        DestroyWindow(window);
        DestroyWindow(below);
    }
}

TEST_F(InputTest, ADoubleClickInAListACalendarOrAQuestionPressesNothingBelow)
{
    // Lies beneath everything else in the host, so a click that falls through any of the popups is
    // heard here.
    const HWND below = MakeChild({0, 0, 800, 600});
    CComboBox box;
    box.Create(WS_CHILD | WS_VISIBLE | CBS_DROPDOWNLIST, CRect(10, 10, 200, 200), &host, 1);
    for (const char* share : {"600000", "600036", "601318"})
        box.AddString(share);
    CDateTimeCtrl date;
    date.Create(WS_CHILD | WS_VISIBLE, CRect(300, 10, 420, 32), &host, 2);
    // The controls were made after below, but are raised above it explicitly so that the clicks
    // reach them.
    for (CWnd* each : {static_cast<CWnd*>(&box), static_cast<CWnd*>(&date)})
        each->BringWindowToTop();
    MessageLog log(below, {WM_LBUTTONDOWN, WM_LBUTTONDBLCLK, WM_LBUTTONUP});
    const auto doubleClick = [](HWND popup) {
        CRect place;
        GetWindowRect(popup, place);
        ASSERT_TRUE(IsWindowVisible(popup));
        DoubleClick({}, place.CenterPoint().x, place.CenterPoint().y);
    };

    box.ShowDropDown(TRUE);
    doubleClick(FindWindow("ComboLBox", nullptr));
    EXPECT_FALSE(box.GetDroppedState());
    // The middle of a list of three rows is the second, index 1: the first click chose it and
    // closed the list.
    EXPECT_EQ(box.GetCurSel(), 1);
    Click(date, 110, 10);
    doubleClick(FindWindow(MONTHCAL_CLASS, nullptr));
    EXPECT_FALSE(FindWindow(MONTHCAL_CLASS, nullptr));
    // MessageBox returns only when it is answered, so the double click on its OK button is lined
    // up before the call.
    Meanwhile([&] { doubleClick(GetDlgItem(GetActiveWindow(), IDOK)); });
    host.MessageBox("委托已提交", "提示", MB_OK);
    Pump();
    EXPECT_EQ(log.Take(), "");
}

TEST_F(InputTest, TheCapturingWindowGetsThePointerWherever)
{
    const HWND a = MakeChild({100, 100, 200, 200}), b = MakeChild({0, 0, 100, 100});
    MessageLog log(a, {WM_MOUSEMOVE, WM_LBUTTONDOWN, WM_CAPTURECHANGED, WM_SETCURSOR});
    EXPECT_EQ(SetCapture(a), nullptr);
    MoveTo(b, 50, 40);
    // In the coordinates of a: the point (50, 40) of the host less its corner (100, 100). No
    // WM_SETCURSOR comes while the pointer is captured, though the log would show it.
    EXPECT_EQ(log.Take(), "posted WM_MOUSEMOVE -50,-60") << "points outside are negative";
    EXPECT_EQ(SetCapture(b), a);
    EXPECT_EQ(log.Take(), "sent WM_CAPTURECHANGED") << "at once";
    ReleaseCapture();
    MoveTo(a, 1, 1);
    EXPECT_EQ(log.Take(), "sent WM_SETCURSOR\nposted WM_MOUSEMOVE 1,1");
    SetCapture(a);
    DestroyWindow(a);
    // A destroyed window must not keep the capture, or the pointer would be lost to all the
    // others.
    EXPECT_EQ(GetCapture(), nullptr);
}

TEST_F(InputTest, LeavingAndRestingAreToldOnce)
{
    const HWND child = Make(WS_CHILD | WS_VISIBLE | WS_VSCROLL, host, {0, 0, 100, 100});
    // A request is used up by the message it brings, so it has to be repeated before each one that
    // is expected.
    const auto track = [&](DWORD flags) {
        TRACKMOUSEEVENT event {sizeof event, flags, child, HOVER_DEFAULT};
        EXPECT_TRUE(TrackMouseEvent(&event));
    };
    MessageLog log(child, {WM_MOUSELEAVE, WM_NCMOUSELEAVE, WM_MOUSEHOVER});
    MoveTo(child, 10, 10);
    // The default time for resting is 400 ms. The move after 390 starts it again, so another 390
    // are not enough, and the 20 after them are.
    track(TME_LEAVE | TME_HOVER);
    Advance(390);
    MoveTo(child, 20, 10);
    Advance(390);
    EXPECT_EQ(log.Take(), "");
    Advance(20);
    EXPECT_EQ(log.Take(), "posted WM_MOUSEHOVER");
    // Going onto the scroll bar leaves the client area, though not the window. Leaving the bar is
    // a request of its own, with TME_NONCLIENT.
    MoveTo(child, 90, 50); // onto the scroll bar
    EXPECT_EQ(log.Take(), "posted WM_MOUSELEAVE");
    track(TME_LEAVE | TME_NONCLIENT);
    MoveTo({}, 500, 500);
    EXPECT_EQ(log.Take(), "posted WM_NCMOUSELEAVE");
    // Nothing was asked for this time, so coming and going is not told.
    MoveTo(child, 10, 10);
    MoveTo({}, 500, 500);
    EXPECT_EQ(log.Take(), "");
    track(TME_LEAVE);
    Pump();
    EXPECT_EQ(log.Take(), "posted WM_MOUSELEAVE") << "the pointer was not even there";

    MoveTo(child, 10, 10);
    track(TME_LEAVE);
    // The pointer stays where it is; a window put on top of the child takes the place under it,
    // which counts as leaving.
    const HWND cover = MakeChild({0, 0, 50, 50});
    SetWindowPos(cover, HWND_TOP, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE);
    Pump();
    EXPECT_EQ(log.Take(), "posted WM_MOUSELEAVE") << "something came between";
    DestroyWindow(cover);

    Hold(child, 10, 10);
    // While the child has the capture it gets the pointer everywhere, so leaving is told only
    // after the release.
    SetCapture(child);
    track(TME_LEAVE);
    MoveTo({}, 500, 500);
    EXPECT_EQ(log.Take(), "");
    ReleaseCapture();
    Pump();
    EXPECT_EQ(log.Take(), "posted WM_MOUSELEAVE") << "the drag out of it is over";
}

TEST_F(InputTest, TheWheelGoesToTheFocusAndUpFromThere)
{
    const HWND outer = MakeChild({0, 0, 100, 100}), inner = MakeChild({0, 0, 50, 50}, {}, outer);
    SetFocus(inner);
    MessageLog log(inner, {WM_MOUSEWHEEL});
    log.Watch(inner, "inner").Watch(outer, "outer");
    // The pointer is outside both windows, so only the focus can decide who gets the wheel. Two
    // notches back are 2 x -120. The inner window does not handle the message, and its default
    // procedure sends it to the parent.
    Wheel({}, 300, 300, -2);
    EXPECT_EQ(log.Take(), "inner: posted WM_MOUSEWHEEL -240\nouter: sent WM_MOUSEWHEEL -240");
}

TEST_F(InputTest, KeysCarryTheirStateAndTypeCharacters)
{
    std::string typed;
    const HWND child =
        MakeChild({0, 0, 9, 9}, [&](HWND, UINT message, WPARAM wParam, LPARAM lParam) -> std::optional<LRESULT> {
            if (message == WM_CHAR)
                typed += static_cast<char>(wParam);
            // Bit 30 of lParam says that the key was down already, so it marks a repeat; bit 24
            // marks an extended key such as the arrows. GetKeyState tells whether Shift was down
            // when this message was made.
            if (message == WM_KEYDOWN && wParam == VK_LEFT)
                typed += std::string("<") + (GetKeyState(VK_SHIFT) < 0 ? "S" : "") + (lParam & 1 << 30 ? "R" : "")
                         + (lParam & 1 << 24 ? "E" : "") + ">";
            return {};
        });
    SetFocus(child);
    ::Press('A');
    ::Press(VK_SHIFT, 'A');
    ::Press(VK_SHIFT, '1');
    ::Press(VK_CONTROL, 'C');
    ::Press(VK_RETURN);
    ::Press(VK_NUMPAD5);
    // Control and C type the character 3, and Enter a carriage return.
    EXPECT_EQ(std::exchange(typed, ""), "aA!\x03\r5");
    ::Press(VK_SHIFT, VK_LEFT);
    HoldKey(VK_LEFT);
    HoldKey(VK_LEFT);
    LetKeyGo(VK_LEFT);
    // The second hold without a release in between is the repeat, and only that one has the R.
    EXPECT_EQ(std::exchange(typed, ""), "<SE><E><RE>");
    Type("中a");
    EXPECT_EQ(typed, "中a") << "a double-byte character comes as its two bytes";

    // With Alt held the keys come as system messages. The ordinary ones are watched too, to show
    // that none of them comes as well.
    MessageLog log(child, {WM_SYSKEYDOWN, WM_SYSCHAR, WM_KEYDOWN, WM_CHAR});
    ::Press(VK_MENU, 'X');
    EXPECT_EQ(log.Take(), "posted WM_SYSKEYDOWN VK_MENU\nposted WM_SYSKEYDOWN X\nposted WM_SYSCHAR 120");
    char name[20];
    // GetKeyNameText wants the scan code where a key message has it, from bit 16 of lParam
    // upwards.
    GetKeyNameText(static_cast<LONG>(MapVirtualKey('K', 0) << 16), name, sizeof name);
    EXPECT_STREQ(name, "K");
}

TEST_F(InputTest, ThePointerCanBeCaged)
{
    const CRect cage(10, 10, 50, 50);
    ClipCursor(cage);
    MoveTo({}, 300, 20);
    CPoint at;
    GetCursorPos(&at);
    // The right edge is not part of the cage, so 300 is held back to 49, while 20 lies inside and
    // stays.
    EXPECT_EQ(at, CPoint(49, 20));
    ClipCursor(nullptr);
    MoveTo({}, 300, 20);
    GetCursorPos(&at);
    EXPECT_EQ(at, CPoint(300, 20));
}

TEST_F(InputTest, DraggingIsToldFromClicking)
{
    const HWND child = MakeChild({0, 0, 100, 100});
    // Two pixels are still a click; nine are beyond the threshold and make a drag.
    for (const int distance : {2, 9}) {
        Hold(child, 50, 50);
        // DragDetect waits in a loop of its own, so the move is lined up before the call. The
        // short one does not end the wait, so a release has to follow it.
        Meanwhile([=] { MoveTo({}, 50 + distance, 50); });
        if (distance == 2)
            Meanwhile([] { LetGo(); });
        EXPECT_EQ(DragDetect(child, {50, 50}), distance == 9);
        // After a drag the button is still down, and it must be up again for whatever comes next.
        user::input::Release(Button::Left);
        Pump();
    }
}

TEST_F(InputTest, ABlockedWindowHearsNothing)
{
    const HWND window = Make(WS_POPUP | WS_VISIBLE, nullptr, {900, 100, 1100, 300});
    // Owned by the window, not its child. That is how the click beside it finds the dialog to
    // bring forward.
    const HWND dialog = Make(WS_POPUP | WS_VISIBLE, window, {920, 120, 1000, 200});
    const HWND button = MakeChild({10, 10, 20, 20}, {}, dialog);
    EnableWindow(window, FALSE);
    EnableWindow(button, FALSE);
    host.SetForegroundWindow();
    MessageLog log(window, {WM_LBUTTONDOWN, WM_MOUSEACTIVATE});
    log.Watch(window, "window").Watch(button, "button").Watch(dialog, "dialog");
    // On the disabled window, but outside the dialog, which begins at (920, 120).
    Click({}, 910, 110);
    EXPECT_EQ(log.Take(), "");
    EXPECT_EQ(GetActiveWindow(), dialog) << "a click beside a dialog brings it forward";
    // The button lies at (10, 10) in the dialog, so its point (5, 5) arrives there as (15, 15).
    Click(button, 5, 5);
    EXPECT_EQ(log.Take(), "dialog: sent WM_MOUSEACTIVATE\ndialog: posted WM_LBUTTONDOWN 15,15")
        << "its parent gets what a disabled child does not";
}
