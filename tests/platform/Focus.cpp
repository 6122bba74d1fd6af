// Who has the keyboard, and which window is the active one.
#include "tests/platform/PlainWindow.h"

using FocusTest = PlainTest;

TEST_F(FocusTest, TheLastOneToAskGetsTheFocus)
{
    // Still null when the first window's handler captures it by reference. It is filled in before
    // anything sets the focus.
    HWND second = nullptr;
    const HWND first = MakeChild({0, 0, 9, 9}, [&](HWND, UINT message, WPARAM, LPARAM) -> std::optional<LRESULT> {
        if (message == WM_SETFOCUS)
            SetFocus(second);
        return {};
    });
    std::string loser;
    second = MakeChild({0, 0, 9, 9});
    const HWND third =
        MakeChild({0, 0, 9, 9}, [&](HWND, UINT message, WPARAM wParam, LPARAM) -> std::optional<LRESULT> {
            // The wParam names the window that gains the focus. By the time the loser hears of it,
            // GetFocus already has to name the same one.
            if (message == WM_KILLFOCUS)
                loser = reinterpret_cast<HWND>(wParam) == first && GetFocus() == first ? "knows" : "lost";
            return {};
        });
    SetFocus(third);
    MessageLog log(first, {WM_SETFOCUS, WM_KILLFOCUS});
    log.Watch(first, "1").Watch(second, "2").Watch(third, "3");
    // The result is the window that had the focus before the call, even though the first window
    // has meanwhile passed it on to the second.
    EXPECT_EQ(SetFocus(first), third);
    EXPECT_EQ(log.Take(), "3: sent WM_KILLFOCUS\n1: sent WM_SETFOCUS\n1: sent WM_KILLFOCUS\n2: sent WM_SETFOCUS");
    EXPECT_EQ(GetFocus(), second);
    EXPECT_EQ(loser, "knows");
    // Giving the focus to its present owner sends no messages.
    EXPECT_EQ(SetFocus(second), second);
    EXPECT_EQ(log.Take(), "");
}

// A child that is hidden or destroyed leaves the focus to its parent. If the parent itself is
// hidden, the focus goes one level further up, to the host. A disabled child simply loses it, and
// nobody has it.
TEST_F(FocusTest, AFocusedChildThatGoesGivesTheFocusToItsParent)
{
    const HWND parent = MakeChild({0, 0, 90, 90});
    for (const char* how : {"hide", "destroy", "hide the parent", "disable"}) {
        SCOPED_TRACE(how);
        const std::string way = how;
        const HWND child = MakeChild({0, 0, 9, 9}, {}, parent);
        SetFocus(child);
        if (way == "hide")
            ShowWindow(child, SW_HIDE);
        else if (way == "destroy")
            DestroyWindow(child);
        else if (way == "disable")
            EnableWindow(child, FALSE);
        else
            ShowWindow(parent, SW_HIDE);
        EXPECT_EQ(GetFocus(), way == "disable" ? nullptr : way == "hide the parent" ? host.m_hWnd : parent);
        // Shows the parent again for the next round; where it was not hidden this changes nothing.
        ShowWindow(parent, SW_SHOW);
    }
    const HWND child = MakeChild({0, 0, 9, 9}, {}, parent);
    EnableWindow(parent, FALSE);
    EXPECT_EQ(SetFocus(child), nullptr) << "nothing inside a disabled window takes the focus";
    EXPECT_NE(GetFocus(), child);
}

TEST_F(FocusTest, ActivationTellsBothWindowsInOrder)
{
    // b is created hidden, so a is the active window to begin with.
    const HWND a = Make(WS_POPUP | WS_VISIBLE, nullptr, {0, 0, 90, 90}), b = Make(WS_POPUP, nullptr, {0, 0, 90, 90});
    const HWND inner = MakeChild({0, 0, 9, 9}, {}, b);
    ASSERT_EQ(GetActiveWindow(), a);
    ASSERT_EQ(GetFocus(), a);
    // SW_SHOWNA shows a window without activating it, which leaves the change to SetFocus below.
    ShowWindow(b, SW_SHOWNA);
    EXPECT_EQ(GetActiveWindow(), a);
    MessageLog log(a, {WM_NCACTIVATE, WM_ACTIVATE, WM_SETFOCUS, WM_KILLFOCUS});
    log.Watch(a, "a").Watch(b, "b").Watch(inner, "inner");
    // Focusing a child activates its top-level window first. a is told that it is inactive before
    // b is told that it is active, and b holds the focus for a moment before it passes to the
    // child.
    SetFocus(inner);
    EXPECT_EQ(log.Take(),
              "a: sent WM_NCACTIVATE 0\na: sent WM_ACTIVATE 0\nb: sent WM_NCACTIVATE 1\nb: sent WM_ACTIVATE 1\n"
              "a: sent WM_KILLFOCUS\nb: sent WM_SETFOCUS\nb: sent WM_KILLFOCUS\ninner: sent WM_SETFOCUS");
    EXPECT_EQ(GetForegroundWindow(), b);

    // With the active window gone, both activation and focus return to the one still visible.
    DestroyWindow(b);
    EXPECT_EQ(GetActiveWindow(), a);
    EXPECT_EQ(GetFocus(), a);
}

TEST_F(FocusTest, APopUpMayEndWhenAnotherWindowIsActivated)
{
    const HWND popup = Make(WS_POPUP | WS_VISIBLE, host, {0, 0, 90, 90},
                            [](HWND window, UINT message, WPARAM wParam, LPARAM) -> std::optional<LRESULT> {
                                // The popup destroys itself in the middle of the change of
                                // activation, so the rest of that change has to cope with a former
                                // window that no longer exists.
                                if (message == WM_ACTIVATE && LOWORD(wParam) == WA_INACTIVE)
                                    DestroyWindow(window);
                                return {};
                            });
    const HWND other = Make(WS_POPUP, nullptr, {200, 200, 290, 290});
    // Shown without activation, so that the click is what takes it away from the popup.
    ShowWindow(other, SW_SHOWNA);
    ASSERT_EQ(GetActiveWindow(), popup);
    Click(other);
    EXPECT_FALSE(IsWindow(popup));
    EXPECT_EQ(GetActiveWindow(), other);
    EXPECT_EQ(GetFocus(), other);
}

TEST_F(FocusTest, TurningToAnotherProgramAndBack)
{
    const HWND child = MakeChild({0, 0, 9, 9});
    SetFocus(child);
    MessageLog log(host, {WM_ACTIVATEAPP, WM_ACTIVATE});
    // Stands for the user turning to another program: no window here is then in the foreground or
    // has the focus.
    user::input::SwitchProgram(false);
    EXPECT_EQ(GetForegroundWindow(), nullptr);
    EXPECT_EQ(GetFocus(), nullptr);
    user::input::SwitchProgram(true);
    EXPECT_EQ(GetForegroundWindow(), host.m_hWnd);
    // On leaving, the window is told before the program; on coming back it is the other way round.
    EXPECT_EQ(log.Take(), "sent WM_ACTIVATE 0\nsent WM_ACTIVATEAPP\nsent WM_ACTIVATEAPP\nsent WM_ACTIVATE 1");
}
