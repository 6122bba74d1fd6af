#include "testing/Testing.h"

#include "windows/SubclassWnd.h"

namespace {

struct Hook : CSubclassWnd
{
    std::string name;
    std::string& heard;
    std::function<void()> onHeard = [] {};
    Hook(std::string n, std::string& log) : name(std::move(n)), heard(log) {}
    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
    {
        if (message == WM_APP) {
            heard += name;
            onHeard();
        }
        return CSubclassWnd::WindowProc(message, wParam, lParam);
    }
};

class SubclassWndTest : public DesktopTest
{
protected:
    SubclassWndTest()
    {
        window.Create("STATIC", "", WS_CHILD | WS_VISIBLE, CRect(0, 0, 50, 50), &host, 1);
        own = ProcedureOf(window.m_hWnd);
    }
    std::string Heard()
    {
        heard.clear();
        window.answered = 0;
        EXPECT_EQ(window.SendMessage(WM_APP), 7); // the window's own answer, whoever stands in front
        EXPECT_EQ(window.answered, 1);
        return heard;
    }

    struct Window : CWnd
    {
        int answered = 0;
        LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
        {
            return message == WM_APP ? ++answered, 7 : CWnd::WindowProc(message, wParam, lParam);
        }
    } window;
    WNDPROC own;
    std::string heard;
    Hook a {"a", heard}, b {"b", heard}, c {"c", heard};
};
}

TEST_F(SubclassWndTest, TheLastHookHearsFirstAndAnyMayLeave)
{
    for (Hook* hook : {&a, &b, &c})
        hook->HookWindow(&window);
    a.HookWindow(&window); // again: nothing changes
    EXPECT_EQ(Heard(), "cba");
    b.Unhook();
    EXPECT_EQ(Heard(), "ca");
    c.onHeard = [&] { c.Unhook(); }; // while it handles a message
    Heard();
    c.onHeard = [] {};
    EXPECT_EQ(Heard(), "a");
    a.HookWindow(&host);
    EXPECT_EQ(Heard(), "");
    EXPECT_EQ(ProcedureOf(window), own);
}

TEST_F(SubclassWndTest, HooksLeaveAWindowThatEnds)
{
    a.HookWindow(&window);
    b.HookWindow(&window);
    window.DestroyWindow();
    EXPECT_FALSE(a.IsHooked() || b.IsHooked());
}

static WNDPROC g_below;
static LRESULT CALLBACK Stranger(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    return CallWindowProc(g_below, window, message, wParam, lParam);
}

TEST_F(SubclassWndTest, LeavesAStrangerWhoCameLaterInHisPlace)
{
    a.HookWindow(&window);
    g_below = ReplaceProcedure(window, &Stranger);
    a.Unhook();
    EXPECT_EQ(Heard(), "");
    EXPECT_EQ(ProcedureOf(window), &Stranger);
    b.HookWindow(&window);
    EXPECT_EQ(Heard(), "b");
    window.DestroyWindow();
    EXPECT_FALSE(b.IsHooked());
}
