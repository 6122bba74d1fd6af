// Controls inside a window that notes what they tell it.
#pragma once

#include "testing/Testing.h"

#include <map>

// Base for tests of single controls. Make creates a control in parent, gives it the font and
// forgets what was told during creation, so Told returns just the notifications since then, as
// names in their order of arrival, and empties the record. The control's WM_COMMAND goes to
// Parent, which notes it before it runs the test's own hook.
class ControlTest : public DesktopTest
{
protected:
    class Parent : public CWnd
    {
    public:
        std::function<void(const std::string& code)> onCommand; // called before anything else happens
        std::string told;                                       // the codes by name, in their order
        std::function<void()> onMenu;                           // takes the menu that a control would have

    protected:
        BOOL OnCommand(WPARAM wParam, LPARAM lParam) override
        {
            const std::string code = NameOf(HIWORD(wParam), reinterpret_cast<HWND>(lParam));
            // Noted before the hook runs, so codes that the hook itself causes come after the one
            // that it answers.
            told += (told.empty() ? "" : " ") + code;
            if (onCommand)
                onCommand(code);
            return CWnd::OnCommand(wParam, lParam);
        }
        LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
        {
            if (message != WM_CONTEXTMENU || !onMenu)
                return CWnd::WindowProc(message, wParam, lParam);
            onMenu();
            return 0;
        }

    private:
        // The class has to pick the table because the numbers overlap: 4 is LBN_SETFOCUS for a
        // list box and CBN_KILLFOCUS for a combo box. A class or code that is not listed comes
        // back as its number, so a combo box's CBN_DBLCLK reads "2".
        static std::string NameOf(int code, HWND control)
        {
            // clang-format off
            static const std::map<std::string, std::map<int, const char*>> names = {
                {"Edit", {{EN_SETFOCUS, "SETFOCUS"}, {EN_KILLFOCUS, "KILLFOCUS"}, {EN_CHANGE, "CHANGE"},
                {EN_UPDATE, "UPDATE"},
                          {EN_MAXTEXT, "MAXTEXT"}, {EN_VSCROLL, "VSCROLL"}}},
                {"ListBox", {{LBN_SELCHANGE, "SELCHANGE"}, {LBN_DBLCLK, "DBLCLK"}, {LBN_SETFOCUS, "SETFOCUS"},
                             {LBN_KILLFOCUS, "KILLFOCUS"}}},
                {"ComboBox", {{CBN_SELCHANGE, "SELCHANGE"}, {CBN_SETFOCUS, "SETFOCUS"}, {CBN_KILLFOCUS, "KILLFOCUS"},
                              {CBN_EDITCHANGE, "EDITCHANGE"}, {CBN_EDITUPDATE, "EDITUPDATE"},
                              {CBN_DROPDOWN, "DROPDOWN"},
                              {CBN_CLOSEUP, "CLOSEUP"}, {CBN_SELENDOK, "SELENDOK"},
                              {CBN_SELENDCANCEL, "SELENDCANCEL"}}},
                {"Button", {{BN_CLICKED, "CLICKED"}, {BN_DOUBLECLICKED, "DOUBLECLICKED"}, {BN_SETFOCUS, "SETFOCUS"},
                            {BN_KILLFOCUS, "KILLFOCUS"}}},
                {"Static", {{STN_CLICKED, "CLICKED"}, {STN_DBLCLK, "DBLCLK"}}},
            };
            // clang-format on
            char type[32] = "";
            GetClassName(control, type, sizeof type);
            const auto codes = names.find(type);
            if (codes == names.end() || !codes->second.count(code))
                return std::to_string(code);
            return codes->second.at(code);
        }
    };
    Parent parent;

    ControlTest()
    {
        parent.Create(nullptr, "", WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN, CRect(0, 0, 800, 600), &host, 1);
        font.CreatePointFont(90, "宋体");
        Pump();
    }
    // The window goes while font still exists, as members are destroyed only after this body.
    ~ControlTest() override { parent.DestroyWindow(); }

    // A failed creation ends only this function, so the test body goes on after it.
    template <class Control> void Make(Control& control, DWORD style, const CRect& place, UINT id = 7)
    {
        ASSERT_TRUE(control.Create(style | WS_CHILD | WS_VISIBLE, place, &parent, id));
        control.SetFont(&font);
        // Delivers what creation has queued, so that clearing afterwards catches it too.
        Pump();
        parent.told.clear();
    }

    std::string Told() { return std::exchange(parent.told, {}); }

    static CString TextOf(const CWnd& window)
    {
        CString text;
        window.GetWindowText(text);
        return text;
    }

    CFont font; // 12 pixels high, narrow characters 6 wide and double-byte ones 12
};
