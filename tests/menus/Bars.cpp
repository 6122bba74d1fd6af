// Themed menu bars.
#include "tests/menus/MenuFixture.h"

class MenuFrame : public MenuOwner
{
public:
    CNewMenu bar;
    // The fixture holds the frame as a member, so nothing may delete the object when its window
    // goes; the empty body keeps the base's clean-up away.
    void PostNcDestroy() override {}
};

class MenuBarTest : public MenuTest
{
protected:
    MenuFrame frame;
    MenuBarTest()
    {
        const HMENU file = CreatePopupMenu(), view = CreatePopupMenu(), all = CreateMenu();
        ::AppendMenu(file, MF_STRING, 1, "退出(&X)");
        ::AppendMenu(view, MF_STRING, 2, "分时(&F)");
        ::AppendMenu(view, MF_STRING | MF_CHECKED, 3, "日线(&D)");
        ::AppendMenu(all, MF_POPUP, reinterpret_cast<UINT_PTR>(file), "文件(&F)");
        ::AppendMenu(all, MF_POPUP, reinterpret_cast<UINT_PTR>(view), "视图(&V)");
        frame.CreateEx(0, AfxRegisterWndClass(0, nullptr, GetSysColorBrush(COLOR_WINDOW)), "走势图",
                       WS_OVERLAPPEDWINDOW | WS_VISIBLE, 100, 100, 400, 300, nullptr, nullptr);
        frame.bar.LoadMenuA(all);
        frame.SetMenu(&frame.bar);
        Pump();
    }
    ~MenuBarTest() override
    {
        // DestroyWindow would destroy an attached menu too, and the handle belongs to frame.bar,
        // so it has to be taken off first.
        frame.SetMenu(nullptr);
        frame.DestroyWindow();
    }
};

TEST_F(MenuBarTest, AnOpenItemAndItsMenuAreOne)
{
    const COLORREF border = ColorDarker(128, GetSysColor(COLOR_MENU));
    MoveTo({}, 170, 133);
    EXPECT_EQ(Pixel({}, 165, 126), XpSelectionColor()) << "under the pointer";
    // Queued before Hold, as the menu's loop does not come back until the menu is closed.
    Meanwhile([] { LetGo(); });
    Meanwhile([=] {
        CRect menu;
        GetWindowRect(Popup(), menu);
        EXPECT_EQ(Pixel({}, menu.left, 130), border);
        // The upper border is drawn 60 pixels along but missing at 20, where the popup joins its
        // open item.
        EXPECT_EQ(Pixel({}, menu.left + 60, menu.top), border);
        EXPECT_FALSE(Pixel({}, menu.left + 20, menu.top) == border) << "no line between them";
        EXPECT_FALSE(Pixel({}, 165, 126) == XpSelectionColor());
        // The first Escape closes the popup, the second leaves the bar.
        Close();
        Close();
    });
    Hold({}, 170, 133);
    MoveTo({}, 171, 133);
    EXPECT_EQ(Pixel({}, 165, 126), XpSelectionColor()) << "nothing is open any more";
}

TEST_F(MenuBarTest, LettersOpenItAndChoose)
{
    MessageLog log(frame, {WM_COMMAND});
    Meanwhile([] { Press('D'); });
    // Alt+V opens the second popup and waits there, so the D that chooses 3 had to be queued
    // first.
    Press(VK_MENU, 'V');
    EXPECT_EQ(log.Take(), "posted WM_COMMAND 3 code 0");
}

TEST_F(MenuBarTest, AnItemsLightLeavesNothingBehind)
{
    const auto shown = [this] { // the bar and what lies below it
        CWindowDC dc(&frame);
        std::vector<COLORREF> pixels;
        for (int y = 20; y < 50; ++y)
            for (int x = 0; x < 150; ++x)
                pixels.push_back(dc.GetPixel(x, y));
        return pixels;
    };
    for (const UINT look : {CNewMenu::STYLE_CLASSIC, CNewMenu::STYLE_XP, CNewMenu::STYLE_SPECIAL, CNewMenu::STYLE_ICY,
                            CNewMenu::STYLE_2003, CNewMenu::STYLE_XP_2003}) {
        CNewMenu::SetMenuDrawMode(look);
        frame.DrawMenuBar();
        // 600, 500 lies outside the frame, which spans 100 to 500 by 100 to 400, so this picture
        // has no lit item.
        MoveTo({}, 600, 500);
        const auto before = shown();
        MoveTo({}, 170, 133);
        EXPECT_FALSE(shown() == before) << look;
        MoveTo({}, 600, 500);
        EXPECT_TRUE(shown() == before) << look;
    }
}
