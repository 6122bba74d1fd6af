#include "testing/Testing.h"

#include "host/Page.h"

// A quick order in its dialog, with the keys alone: each Tab reaches the next field.
TEST_F(DesktopTest, TheQuickOrderIsFilledInByKeys)
{
    CWnd* page = Page::Find("OrderForm")->create(&host);
    page->MoveWindow(0, 0, 800, 600);
    page->ShowWindow(SW_SHOW);
    page->SetFocus();
    Pump();
    Meanwhile([] {
        CWnd* dialog = CWnd::GetActiveWindow();
        const auto at = [&](int id) {
            const HWND focus = GetFocus(), field = ::GetDlgItem(*dialog, id);
            return focus == field || ::IsChild(field, focus);
        };
        EXPECT_TRUE(at(102));
        ::SendMessage(GetFocus(), EM_SETSEL, 0, -1);
        Type("100000");
        for (const int next : {103, 104, IDOK, IDCANCEL, 101, 102}) {
            Press(VK_TAB);
            EXPECT_TRUE(at(next)) << next;
        }
        Press(VK_SHIFT, VK_TAB);
        EXPECT_TRUE(at(101));
        Press(VK_MENU, VK_DOWN);
        Press(VK_HOME);
        Press(VK_RETURN);
        EXPECT_TRUE(dialog->IsWindowVisible()) << "the key was the tree's";
        SavePicture("/tmp/boxes-dialog.png");
        Press(VK_TAB);
        Press(VK_RETURN);
    });
    Press(VK_F8);
    EXPECT_EQ(CWnd::GetActiveWindow(), &host);
    SavePicture("/tmp/boxes-said.png");
    page->DestroyWindow();
}
