// The windows that show the menus: their frames, and what happens to them.
#include "tests/menus/MenuFixture.h"

#include "controls/ColorStatic.h"

using Data = CNewMenuHook::CMenuHookData;

TEST_F(MenuTest, TheWindowGetsItsFrameAndGivesItBack)
{
    menu.AppendMenuA(MF_STRING, 1, "买入");
    COLORREF below = 0;
    Track({[&] {
        const HWND window = Popup();
        const Data* const data = CNewMenuHook::GetHookData(window);
        ASSERT_TRUE(data);
        EXPECT_EQ(data->m_hMenu, menu.m_hMenu);
        // The system's border is taken off, as the hook draws the frame and the shade itself.
        EXPECT_FALSE(GetWindowLong(window, GWL_STYLE) & WS_BORDER);
        CRect place;
        GetWindowRect(window, place);
        // A point in the strip of shade at the right. The shade begins lower than the window, so 1
        // below the top is still page, while 14 below it the white is darker by 90.
        const CPoint shade(place.right - 3, place.top + 14);
        EXPECT_EQ(Pixel({}, shade.x, place.top + 1), RGB(255, 255, 255)) << "the page shows beside the shade's start";
        below = Pixel({}, shade.x, shade.y).value;
        EXPECT_EQ(Colour(below), ColorDarker(90, RGB(255, 255, 255)));
        Close();
    }});
    EXPECT_EQ(Pixel({}, 130, 110), RGB(255, 255, 255)) << "nothing is left on the screen";

    // One that is none of ours stays as it is, and is forgotten: the next menu is known again.
    CMenu plain;
    plain.CreatePopupMenu();
    plain.AppendMenu(MF_STRING, 2, "卖出");
    Track({[] {
              EXPECT_FALSE(CNewMenuHook::GetHookData(Popup()));
              Close();
          }},
          &plain);
    EXPECT_FALSE(CNewMenuHook::s_hLastPopupMenu);
    Track({[] {
        EXPECT_TRUE(CNewMenuHook::GetHookData(Popup()));
        Close();
    }});
}

TEST_F(MenuTest, TheShadeLiesOverWhatTheHostHasJustChanged)
{
    CColorStatic page;
    page.Create("", WS_CHILD | WS_VISIBLE, CRect(0, 0, 800, 600), &owner);
    Pump();
    page.SetBkColor(RGB(100, 200, 100)); // paints when nothing else is to do
    // No Pump here: the page's new colour is still to be painted when the menu opens, and the
    // shade has to be mixed with it and not with the old one.
    menu.AppendMenuA(MF_STRING, 1, "买入");
    Track({[&] {
        CRect place;
        GetWindowRect(Popup(), place);
        EXPECT_EQ(Pixel({}, place.right - 3, place.top + 1), RGB(100, 200, 100));
        EXPECT_EQ(Pixel({}, place.right - 3, place.top + 14), ColorDarker(90, RGB(100, 200, 100)));
        Close();
    }});
}

TEST_F(MenuTest, TranslucencyStaysWhateverTheSystemDoes)
{
    menu.AppendMenuA(MF_STRING, 1, "买入");
    CNewMenu::SetAlpha(128);
    const auto isLayered = [] { return (GetWindowLong(Popup(), GWL_EXSTYLE) & WS_EX_LAYERED) != 0; };
    Track({[=] {
               EXPECT_TRUE(isLayered());
               // Plays the system's part and takes the style away while the menu is open; the 50
               // ms give the hook's timer the chance to put it back.
               SetWindowLong(Popup(), GWL_EXSTYLE, GetWindowLong(Popup(), GWL_EXSTYLE) & ~WS_EX_LAYERED);
               Advance(50);
           },
           [=] {
               EXPECT_TRUE(isLayered());
               EXPECT_FALSE(CNewMenuHook::GetHookData(Popup())->m_dwState & Data::TimerRuns) << "once is enough";
               Close();
           }});
}

TEST_F(MenuTest, AMenuThatMovesIsDrawnOverWhatLiesThere)
{
    menu.AppendMenuA(MF_STRING, 1, "买入");
    Track({[] {
        const HWND window = Popup();
        // A move without a change of size is followed: the record of the place is renewed, and it
        // holds 299 for a window put at 300.
        SetWindowPos(window, nullptr, 300, 300, 0, 0, SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
        ASSERT_TRUE(CNewMenuHook::GetHookData(window));
        EXPECT_EQ(CNewMenuHook::GetHookData(window)->m_ptWindow, CPoint(300, 299));
        SetWindowPos(window, nullptr, 320, 320, 50, 50, SWP_NOZORDER | SWP_NOACTIVATE);
        EXPECT_FALSE(CNewMenuHook::GetHookData(window)) << "moved and sized at once, it is given up";
        Close();
    }});
}

TEST_F(MenuTest, AnOpenMenuShowsWhatTheHostChanges)
{
    CBitmap bitmap;
    Fill(bitmap, CSize(16, 16), RGB(200, 100, 0));
    menu.AppendMenuA(MF_STRING, 1, "买入");
    menu.AppendMenuA(MF_STRING, 2, "卖出");
    menu.SetMenuTitle("浦发银行", TITLE_GRADIENT);
    // The order counts: the item 1 is deleted last, since changes before it still need it.
    const std::function<void()> changes[] {[&] { menu.ModifyODMenu("加仓", 1); },
                                           [&] { menu.ModifyODMenu(nullptr, 2, &bitmap); },
                                           [&] { menu.SetMenuTitle("招商银行", TITLE_GRADIENT); },
                                           [&] { menu.SetMenuTitleColor(0, 0, RGB(9, 200, 9)); },
                                           [&] { menu.CheckMenuRadioItem(1, 2, 1, MF_BYCOMMAND); },
                                           [&] { menu.DeleteMenu(1, MF_BYCOMMAND); }};
    Track({[&] {
        for (const auto& change : changes) {
            const auto before = Picture(Popup());
            change();
            // Paints only what is marked as invalid, so a change that forgets to invalidate the
            // window leaves the old picture and fails.
            UpdateWindow(Popup());
            EXPECT_FALSE(Picture(Popup()).pixels == before.pixels) << &change - changes;
        }
        Close();
    }});
}

TEST_F(MenuTest, AMenuAsHighAsTheScreenShowsItsBorder)
{
    // 79 rows of 22 pixels come to 1738, meant to be more than the screen has; the border must
    // then still be on its row 0.
    for (UINT id = 1; id < 80; ++id)
        menu.AppendMenuA(MF_STRING, id, "合约");
    Track({[] {
        CRect place;
        GetWindowRect(Popup(), place);
        EXPECT_EQ(Pixel({}, place.left + 30, 0), ColorDarker(128, GetSysColor(COLOR_MENU)));
        Close();
    }});
}

TEST_F(MenuTest, ItPrintsAsItLooks)
{
    menu.AppendMenuA(MF_STRING | MF_CHECKED, 1, "买入");
    Track({[this] {
        CRect place;
        GetWindowRect(Popup(), place);
        CClientDC dc(&owner);
        // Puts the printed copy at 400, 300, clear of the menu at 100, 100, so that both can be
        // compared on the screen.
        dc.SetViewportOrg(400, 300);
        SendMessage(Popup(), WM_PRINT, reinterpret_cast<WPARAM>(dc.m_hDC), PRF_NONCLIENT | PRF_CLIENT | PRF_ERASEBKGND);
        int different = 0;
        // The last 4 rows and columns are left out, as the shade takes up the right and lower
        // edge.
        for (int y = 0; y < place.Height() - 4; ++y)
            for (int x = 0; x < place.Width() - 4; ++x)
                different += !(Pixel({}, place.left + x, place.top + y) == Pixel({}, 400 + x, 300 + y));
        EXPECT_EQ(different, 0);
        Close();
    }});
}

TEST_F(MenuTest, SettingsLastForABlock)
{
    menu.AppendMenuA(MF_STRING, 1, "买入");
    {
        // Its flags hold until the brace below ends its life; with NoBorder the window keeps the
        // system's WS_BORDER.
        const CNewMenuHelper helper(CNewMenuHook::NoBorder);
        Track({[] {
            EXPECT_TRUE(GetWindowLong(Popup(), GWL_STYLE) & WS_BORDER);
            Close();
        }});
    }
    EXPECT_EQ(CNewMenu::GetMenuDrawMode(), CNewMenu::STYLE_XP);
}

TEST_F(MenuTest, ADialogsSystemMenuCanBeDrawnToo)
{
    const CNewMenuHelper helper(CNewMenuHook::HandleDialogs | CNewMenuHook::DrawSystemMenus);
    // The steps are queued ahead, as MessageBox returns only when the box is closed: open its
    // system menu, look at it and close it, then press OK with Return.
    Meanwhile([] {
        CRect box;
        GetWindowRect(GetActiveWindow(), box);
        RightClick({}, box.left + 20, box.top + 10);
    });
    Meanwhile([] {
        ASSERT_TRUE(Popup());
        EXPECT_TRUE(CNewMenuHook::GetHookData(Popup()));
        CRect client;
        GetClientRect(Popup(), client);
        EXPECT_GT(Count(Popup(), {0, client.bottom - 19, 24, client.bottom}, GetSysColor(COLOR_MENUTEXT)), 10)
            << "the sign of closing";
        Close();
    });
    Meanwhile([] { Press(VK_RETURN); });
    EXPECT_EQ(MessageBox(host, "委托已提交", "提示", MB_OK), IDOK);
}

TEST_F(MenuTest, AMenuMayGoAtAnyTime)
{
    // The host ends the menu's object while it is open.
    auto* const other = new CNewMenu;
    other->CreatePopupMenu();
    other->AppendODPopupMenu("更多")->AppendMenuA(MF_STRING, 1, "买入");
    // Down and Right open the sub menu first, so two windows are on the screen when the object
    // goes.
    Track({[] { Press(VK_DOWN, VK_RIGHT); }, [=] { delete other; }}, other);
    EXPECT_FALSE(Popup());

    menu.AppendMenuA(MF_STRING, 1, "买入");
    // This time the owner goes and the menu's object stays. The fixture destroys the owner once
    // more, which does nothing without a window.
    Track({[] { Press(VK_DOWN); }, [this] { owner.DestroyWindow(); }});
    EXPECT_FALSE(Popup());

    // A window takes its menu along, and leaves the object.
    ::DestroyMenu(menu.m_hMenu);
    // With the handle gone each call has to refuse; as each answers FALSE, || goes on to the next
    // and all three are tried.
    EXPECT_FALSE(menu.SetMenuTitle("交易") || menu.AppendMenuA(MF_STRING, 2, "卖出") || menu.ModifyODMenu("卖出", 1));
}
