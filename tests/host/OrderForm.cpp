#include "testing/Testing.h"

#include "Page.h"

// A quick order in its dialog, with the keys alone: each Tab reaches the next field.
TEST_F(DesktopTest, TheQuickOrderIsFilledInByKeys)
{
    CWnd* page = Page::Find("OrderForm")->create(&host);
    page->MoveWindow(0, 0, 800, 600);
    page->ShowWindow(SW_SHOW);
    page->SetFocus();
    Pump();
    const auto expect = [](int id) {
        Meanwhile([id] {
            const HWND focus = GetFocus(), field = ::GetDlgItem(GetActiveWindow(), id);
            EXPECT_TRUE(focus && (focus == field || ::IsChild(field, focus))) << id;
        });
    };
    const auto press = [](int key) { Meanwhile([key] { Press(key); }); };
    expect(102);
    Meanwhile([] { Type("30"); });
    for (const int next : {IDOK, IDCANCEL, 101}) {
        press(VK_TAB);
        expect(next);
    }
    for (const int key : {VK_F4, VK_HOME, VK_RETURN}) // the last one is the list's, not the dialog's
        press(key);
    expect(101);
    press(VK_TAB);
    expect(102);
    press(VK_RETURN);
    Press(VK_F8);
    Meanwhile([] { Press(VK_SHIFT, VK_TAB); });
    expect(101);
    press(VK_ESCAPE); // its list is closed
    page->SetFocus();
    Press(VK_F8);
    EXPECT_EQ(GetActiveWindow(), host.m_hWnd);
    page->DestroyWindow();
}

TEST_F(DesktopTest, AQuickOrderIsForWhatWasTypedOrRefused)
{
    CWnd* page = Page::Find("OrderForm")->create(&host);
    page->MoveWindow(0, 0, 800, 600);
    page->ShowWindow(SW_SHOW);
    Pump();
    for (const char* count : {"0", "2000000"}) { // then "300", which is typed over it
        Meanwhile([count] { Type(count); });
        Meanwhile([] { Press(VK_RETURN); });
        Answer(IDOK); // the refusal
        Meanwhile([] { Type("300"); });
        Meanwhile([] {
            CString typed;
            CWnd::GetFocus()->GetWindowText(typed);
            EXPECT_EQ(typed, "300");
        });
        Meanwhile([] { Press(VK_RETURN); });
        page->SetFocus();
        Press(VK_F8);
        EXPECT_EQ(GetActiveWindow(), host.m_hWnd) << count;
    }
    page->DestroyWindow();
}
