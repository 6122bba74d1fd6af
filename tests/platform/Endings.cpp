// Whoever hears of a control, or stands in front of it, may answer by ending it.
#include "tests/platform/PlainWindow.h"

#include "kernel/Handles.h"
#include "user/Trace.h"

namespace {

// The observer is a plain function without captures, so the test hands it the parent and the
// countdown through these two globals.
HWND g_parent;
int g_left; // messages until its first child ends

// Counts creations and the messages by which a control tells its parent something, and destroys
// the control at the chosen one. With g_left at zero it does nothing.
void EndInTime(const user::TracedMessage& m)
{
    const bool isTold = m.message == WM_CREATE || m.message == WM_PARENTNOTIFY || m.message == WM_COMMAND
                        || m.message == WM_NOTIFY || m.message == WM_DRAWITEM || m.message == WM_MEASUREITEM
                        || (m.message >= WM_CTLCOLORMSGBOX && m.message <= WM_CTLCOLORSTATIC);
    // The count reaches zero before the window is destroyed, so messages sent by the destruction
    // itself come back here without starting another one.
    if (isTold && g_left > 0 && --g_left == 0)
        DestroyWindow(GetWindow(g_parent, GW_CHILD));
}

// Counts each kind of handle separately, so that one lost in one kind is not balanced by one
// gained in another.
std::vector<int> Handles()
{
    std::vector<int> counts;
    for (int kind = 1; kind <= static_cast<int>(kernel::Kind::Other); ++kind)
        counts.push_back(kernel::Count(static_cast<kernel::Kind>(kind)));
    return counts;
}

class EndingsTest : public PlainTest
{
protected:
    HWND MakeControl(const char* type, DWORD style)
    {
        // The global is set before the control exists, because EndInTime finds the control through
        // it, possibly as early as its WM_CREATE.
        g_parent = MakeChild({0, 0, 300, 300});
        const HWND control = CreateWindowEx(0, type, "text", WS_CHILD | WS_VISIBLE | style, 10, 10, 100, 120, g_parent,
                                            nullptr, nullptr, nullptr);
        for (const char* text : {"one", "two", "三"}) {
            // A list box understands the first message and a combo box the second, so both are
            // sent whatever the type is.
            SendMessage(control, LB_ADDSTRING, 0, reinterpret_cast<LPARAM>(text));
            SendMessage(control, CB_ADDSTRING, 0, reinterpret_cast<LPARAM>(text));
        }
        return control;
    }

    // A little of everything that a person and the program do with a control.
    static void Use(HWND control)
    {
        // Any of these steps may find the control already destroyed, and the remaining ones still
        // run on the dead handle.
        Click(control, 5, 5);
        Drag(control, {5, 5}, {30, 60});
        DoubleClick(control, 92, 8);
        SetFocus(control);
        for (int key : {VK_DOWN, VK_F4, VK_DOWN, VK_RETURN, VK_SPACE, VK_DELETE})
            Press(key);
        Type("2三");
        SetWindowText(control, "two");
        // The button stays down while time passes, so that whatever repeats on a timer gets its
        // turn too.
        Hold(control, 95, 8);
        Advance(600);
        LetGo();
        // Disabling and hiding come last, since a disabled or hidden control would no longer
        // receive the input above.
        EnableWindow(control, FALSE);
        ShowWindow(control, SW_HIDE);
    }
};

}

TEST_F(EndingsTest, AControlMayEndInWhateverItTells)
{
    const struct
    {
        const char* type;
        DWORD style;
    } kinds[] {{"Button", BS_AUTOCHECKBOX | BS_NOTIFY},
               {"Button", BS_OWNERDRAW},
               {"Static", SS_NOTIFY},
               {"Edit", ES_AUTOHSCROLL},
               {"ListBox", LBS_NOTIFY | LBS_OWNERDRAWVARIABLE | LBS_HASSTRINGS | WS_VSCROLL},
               {"ComboBox", CBS_DROPDOWN | WS_VSCROLL},
               {"ComboBox", CBS_DROPDOWNLIST | CBS_OWNERDRAWFIXED | CBS_HASSTRINGS},
               {"ScrollBar", SBS_VERT},
               {UPDOWN_CLASS, 0},
               {MONTHCAL_CLASS, MCS_DAYSTATE},
               {DATETIMEPICK_CLASS, 0},
               {DATETIMEPICK_CLASS, DTS_UPDOWN}};
    const auto run = [this](const char* type, DWORD style, int last) {
        g_left = last;
        user::ObserveMessages(&EndInTime);
        Use(MakeControl(type, style));
        // The observer goes before the parent does, so that tearing down is not counted and cannot
        // trigger an ending.
        user::ObserveMessages(nullptr);
        DestroyWindow(g_parent);
        Pump();
    };
    for (const auto& kind : kinds) {
        run(kind.type, kind.style, 0); // what is made once and kept is there now
        const std::vector<int> before = Handles();
        // Ends the control at its first message, then its second, and so on. Once `last` exceeds
        // the number of messages, the countdown no longer reaches zero and the loop stops: with 12
        // messages, round 13 leaves g_left at 1.
        for (int last = 1; g_left == 0; ++last) {
            SCOPED_TRACE(std::string(kind.type) + ", message " + std::to_string(last));
            run(kind.type, kind.style, last);
            ASSERT_EQ(Handles(), before) << "something stays behind";
            ASSERT_EQ(GetCapture(), nullptr);
        }
    }
}

TEST_F(EndingsTest, ASubclassMayPassOnWhatComesTooLate)
{
    // The lambda below has to convert to a WNDPROC and so cannot capture; a static is within its
    // reach.
    static WNDPROC original;
    for (const char* type : {"Button", "Edit", "ListBox", "ComboBox", UPDOWN_CLASS, DATETIMEPICK_CLASS}) {
        SCOPED_TRACE(type);
        const HWND control = MakeControl(type, 0);
        // Destroys the window first and then passes the key on, so the control's own procedure
        // receives a message for a window that has already ended.
        const WNDPROC ending = [](HWND window, UINT message, WPARAM wParam, LPARAM lParam) -> LRESULT {
            if (message == WM_KEYDOWN)
                DestroyWindow(window);
            return CallWindowProc(original, window, message, wParam, lParam);
        };
        original = reinterpret_cast<WNDPROC>(SetWindowLong(control, GWL_WNDPROC, reinterpret_cast<LONG_PTR>(ending)));
        SendMessage(control, WM_KEYDOWN, VK_END, 1);
        EXPECT_FALSE(IsWindow(control));
        DestroyWindow(g_parent);
    }
}
