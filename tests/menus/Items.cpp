// Building, changing and finding the items of a menu.
#include "tests/menus/MenuFixture.h"

TEST_F(MenuTest, PlainItemsJoinTheLookWhenItOpens)
{
    const HMENU plain = CreatePopupMenu();
    ::AppendMenu(plain, MF_STRING | MF_CHECKED, 20, "涨停");
    // The system's calls add plain items; these become owner-drawn when the menu opens, which is
    // why MF_OWNERDRAW is looked for only after Track.
    menu.AppendMenu(MF_STRING, 10, "买入(&B)\tF1");
    menu.AppendMenu(MF_SEPARATOR);
    menu.AppendMenu(MF_POPUP, reinterpret_cast<UINT_PTR>(plain), "提醒");
    EXPECT_EQ(Track({[] { Press('B'); }}), 10);
    EXPECT_TRUE(menu.GetMenuState(0, MF_BYPOSITION) & MF_OWNERDRAW);
    CString text;
    EXPECT_TRUE(menu.GetMenuText(10, text));
    EXPECT_EQ(text, "买入(&B)\tF1");

    CNewMenu loaded;
    const HMENU bar = CreateMenu();
    ::AppendMenu(bar, MF_POPUP, reinterpret_cast<UINT_PTR>(CreatePopupMenu()), "文件");
    EXPECT_TRUE(loaded.LoadMenuA(bar));
    EXPECT_FALSE(loaded.IsPopup());
    // Loading also makes objects for the sub menus; for a plain CMenu the downcast would answer
    // null.
    auto* const file = DYNAMIC_DOWNCAST(CNewMenu, loaded.GetSubMenu("文件"));
    ASSERT_TRUE(file);
    EXPECT_TRUE(file->IsPopup());
    EXPECT_EQ(file->GetParent(), bar);
    EXPECT_FALSE(loaded.LoadMenuA(static_cast<HMENU>(nullptr)));
}

TEST_F(MenuTest, ItemsChangeInSubMenusTooAndKeepTheirState)
{
    // The sub menu takes position 0, so the item 10 of the outer menu is at 1 while its namesake
    // in sub is at 0.
    CNewMenu& sub = *menu.AppendODPopupMenu("更多");
    menu.AppendMenuA(MF_STRING, 10, "买入");
    sub.AppendMenuA(MF_STRING, 10, "买入");
    sub.AppendMenuA(MF_STRING, 11, "卖出");
    sub.CheckMenuItem(10, MF_CHECKED);
    sub.EnableMenuItem(10, MF_GRAYED);
    EXPECT_TRUE(menu.ModifyODMenu("加仓", 10, -1));
    CString text;
    for (CNewMenu* each : {&menu, &sub}) {
        each->GetMenuText(each == &menu ? 1 : 0, text, MF_BYPOSITION);
        EXPECT_EQ(text, "加仓");
    }
    // Only the low byte is compared: MF_OWNERDRAW is 0x100 and would otherwise show. Checked is 8
    // and grayed 1, so 9 must survive the new text.
    EXPECT_EQ(sub.GetMenuState(10, MF_BYCOMMAND) & 0xFF, MF_CHECKED | MF_GRAYED);
    EXPECT_EQ(menu.GetMenuState(1, MF_BYPOSITION) & 0xFF, 0u);
    EXPECT_FALSE(menu.ModifyODMenu("没有", 99, -1));
    EXPECT_EQ(menu.GetMenuItemCount(), 2u);

    // Each keeps the record that it had.
    EXPECT_TRUE(menu.SetItemData(1, 7, TRUE));
    EXPECT_TRUE(sub.SetItemData(0, 8, TRUE));
    menu.ModifyODMenu("减仓", 10, -1);
    EXPECT_EQ(menu.GetItemData(1, TRUE), 7u);
    EXPECT_EQ(sub.GetItemData(0, TRUE), 8u);
    EXPECT_EQ(menu.GetItemData(5, TRUE), static_cast<DWORD_PTR>(-1));

    // 11 and later 12 exist in sub alone, so each of these calls has to go down from menu; the
    // insertion lands before 12, at position 1 of sub.
    EXPECT_TRUE(menu.SetMenuText(11, "清仓"));
    EXPECT_TRUE(menu.ModifyODMenu(11, MF_BYCOMMAND, 12, "撤单"));
    EXPECT_TRUE(menu.GetMenuText(12, text));
    EXPECT_EQ(text, "撤单");
    EXPECT_TRUE(menu.InsertODMenu(12, "改单", MF_BYCOMMAND, 13));
    EXPECT_EQ(sub.GetMenuItemID(1), 13u);
    int at;
    EXPECT_EQ(menu.FindMenuOption("改单", at), &sub);
    EXPECT_EQ(at, 1);
}

TEST_F(MenuTest, RemovedSubMenusLiveOnAndDeletedOnesDoNot)
{
    CNewMenu* const kept = menu.AppendODPopupMenu("一");
    const HMENU deleted = menu.AppendODPopupMenu("二")->m_hMenu;
    menu.AppendMenuA(0, 0, nullptr);
    menu.AppendMenuA(MF_STRING, 10, "三");
    menu.AppendMenuA(0, 0, nullptr);
    EXPECT_TRUE(menu.GetMenuState(2, MF_BYPOSITION) & MF_SEPARATOR) << "an id of 0";
    // The answer is the position where the text was found. The lines at 2 and 4 go, the item
    // itself stays, and 一, 二 and 三 are left.
    EXPECT_EQ(menu.RemoveMenu("三", CNewMenu::SEPARATORS_AROUND), 3);
    EXPECT_EQ(menu.GetMenuItemCount(), 3u);
    EXPECT_TRUE(menu.DeleteMenu(1, MF_BYPOSITION));
    EXPECT_FALSE(IsMenu(deleted));
    // RemoveMenu only detaches: the sub menu's object is the caller's from here on and is deleted
    // below.
    EXPECT_TRUE(menu.RemoveMenu(0, MF_BYPOSITION));
    EXPECT_TRUE(IsMenu(kept->m_hMenu));
    EXPECT_EQ(Track({Close}), 0);
    EXPECT_TRUE(menu.GetMenuPosition("三") == 0);
    delete kept;

    // Also when the system's call has put an item before it that is not drawn yet.
    menu.InsertMenu(0, MF_BYPOSITION | MF_STRING, 11, "四");
    // The plain item at 0 has to be counted in the search, or the position would be wrong and 四
    // would go instead of 三.
    EXPECT_EQ(menu.RemoveMenu("三", CNewMenu::ITEM_ONLY), 1);
    EXPECT_EQ(menu.GetMenuItemID(0), 11u);
}

TEST_F(MenuTest, ATitleStandsAboveOrBesideTheItems)
{
    EXPECT_FALSE(menu.SetMenuTitleColor(0, 0, 0));
    EXPECT_FALSE(menu.SetMenuTitle("浦发", TITLE_VERTICAL | TITLE_GRADIENT)) << "no items yet, but it is there";
    // The second colour ends up at the top and the third at the bottom of a vertical title, as the
    // pixels at y = 2 and y = 41 show.
    EXPECT_TRUE(menu.SetMenuTitleColor(RGB(1, 2, 3), RGB(9, 9, 200), RGB(200, 9, 9)));
    menu.AppendMenuA(MF_STRING, 10, "买入");
    menu.AppendMenuA(MF_STRING, 11, "卖出");
    Track({[] {
        CRect client;
        GetClientRect(Popup(), client);
        EXPECT_EQ(client.Height(), 44) << "as high as the items alone";
        EXPECT_GT(GetRValue(Pixel(Popup(), 2, 41).value), 180) << "the gradient runs upwards";
        EXPECT_GT(GetBValue(Pixel(Popup(), 2, 2).value), 180);
        Close();
    }});
    EXPECT_TRUE(menu.SetMenuTitle("浦发", TITLE_GRADIENT));
    // A vertical title makes the first item after it start a new column; the change to a
    // horizontal one has to take that break away again.
    EXPECT_FALSE(menu.GetMenuState(1, MF_BYPOSITION) & MF_MENUBREAK);
    EXPECT_EQ(menu.GetMenuItemCount(), 3u) << "one title";
    EXPECT_TRUE(menu.RemoveMenuTitle());
    EXPECT_FALSE(menu.RemoveMenuTitle());
    EXPECT_EQ(menu.GetMenuItemID(0), 10u);

    // A plain item that comes to begin the column keeps its text.
    menu.SetMenuTitle("浦发", TITLE_VERTICAL);
    menu.InsertMenu(1, MF_STRING | MF_BYPOSITION, 12, "撤单");
    menu.AppendMenuA(MF_STRING, 13, "查询");
    menu.DeleteMenu(13, MF_BYCOMMAND);
    // Called directly, as opening the menu would do, to bring plain items into the look.
    menu.OnInitMenuPopup();
    CString text;
    menu.GetMenuText(12, text);
    EXPECT_STREQ(text, "撤单");
}

TEST_F(MenuTest, ALoadedMenuTakesThePlaceOfTheOneBefore)
{
    const HMENU before = CreateMenu(), now = CreateMenu();
    CNewMenu bar;
    // The same handle comes twice in a row: the second load must not destroy the menu that it is
    // about to take.
    for (const HMENU each : {before, now, now})
        EXPECT_TRUE(bar.LoadMenuA(each));
    EXPECT_EQ(CNewMenu::ObjectOf(before), nullptr);
    EXPECT_EQ(CNewMenu::ObjectOf(now), &bar);
}

TEST_F(MenuTest, LettersFindTheirItems)
{
    menu.AppendMenuA(MF_STRING, 10, "S&&P 500");
    menu.AppendMenuA(MF_STRING, 11, "Stop");
    menu.AppendMenuA(MF_STRING, 12, "&Price");
    // The low word is the position, the high word 2 tells the system to execute the item. For S
    // the answer is 0: && is a plain ampersand, and a first letter without a mark is no shortcut.
    EXPECT_EQ(CNewMenu::FindKeyboardShortcut('p', 0, &menu), MAKELONG(2, 2));
    EXPECT_EQ(CNewMenu::FindKeyboardShortcut('S', 0, &menu), 0);
    EXPECT_EQ(Track({[] { Press('P'); }}), 12);
    menu.SetMenuTitle("S&P 500", TITLE_GRADIENT);
    EXPECT_EQ(Track({[] { Press('P'); }}), 12) << "a title cannot be chosen";
}

TEST_F(MenuTest, TextsShowTheKeysOfTheirCommands)
{
    const ACCEL keys[] {
        {FVIRTKEY | FCONTROL, 'O', 10}, {FVIRTKEY | FCONTROL | FSHIFT, VK_F12, 10}, {FVIRTKEY | FALT, VK_DELETE, 11}};
    const HACCEL table = CreateAcceleratorTable(keys, 3);
    CNewMenuItemData item;
    item.SetString("打开");
    item.m_nID = 10;
    EXPECT_EQ(item.GetString(table), "打开\tCtrl+O, Ctrl+Shift+F12");
    EXPECT_EQ(item.GetString(nullptr), "打开");
    item.m_nID = 11;
    EXPECT_EQ(item.GetString(table), "打开\tAlt+Delete");
    item.SetString("打开\tF3");
    // Keys written in the text win over the table, and without a table they are cut off as well.
    EXPECT_EQ(item.GetString(table), "打开\tF3") << "its own";
    EXPECT_EQ(item.GetString(nullptr), "打开");
    host.m_hAccelTable = table;
    item.SetString("打开");
    EXPECT_EQ(item.GetString(reinterpret_cast<HACCEL>(-1)), "打开\tAlt+Delete") << "the main frame's";
    // The host must not keep a table that the next line destroys.
    host.m_hAccelTable = nullptr;
    DestroyAcceleratorTable(table);
}

// Nobody is told that it opens, so nothing can wait for that.
TEST_F(MenuTest, AMenuWithoutNoticesIsTheSame)
{
    menu.SetMenuTitle("浦发", TITLE_VERTICAL | TITLE_GRADIENT);
    menu.AppendMenuA(MF_STRING, 11, "卖出全部持仓(&S)");
    menu.InsertMenuA(1, MF_BYPOSITION | MF_STRING, 10, "买入(&B)");
    menu.SetDefaultItem(11);
    const auto track = [this](UINT flags, char letter) {
        CSize size;
        Meanwhile([&] {
            CRect client;
            GetClientRect(Popup(), client);
            size = client.Size();
            Press(letter);
        });
        EXPECT_EQ(menu.TrackPopupMenu(TPM_RETURNCMD | flags, 100, 100, &owner), letter == 'S' ? 11 : 10);
        return size;
    };
    // The silent menu is opened first, so no earlier opening can have measured the items for it.
    const CSize silent = track(TPM_NONOTIFY, 'S');
    EXPECT_EQ(silent, track(0, 'B'));
    EXPECT_EQ(silent.cy, 44) << "one column of two items beside the title";
    menu.RemoveMenu(1, MF_BYPOSITION);
    EXPECT_EQ(track(TPM_NONOTIFY, 'S').cy, 22);
}

TEST_F(MenuTest, ABitmapItemGetsAText)
{
    CBitmap bitmap;
    Fill(bitmap, CSize(60, 16), RGB(200, 100, 0));
    menu.AppendMenuA(MF_BITMAP, 10, reinterpret_cast<LPCSTR>(bitmap.m_hObject));
    menu.AppendMenu(MF_BITMAP, 11, reinterpret_cast<LPCSTR>(bitmap.m_hObject));
    const auto orange = [] { return Count(Popup(), {0, 0, 90, 40}, RGB(200, 100, 0)); };
    Track({[&] {
        // Two bitmaps of 60 x 16, the themed item's and the plain one's, at their full size: 1920
        // pixels.
        EXPECT_EQ(orange(), 2 * 60 * 16);
        Close();
    }});
    EXPECT_TRUE(menu.ModifyODMenu(nullptr, 10));
    EXPECT_TRUE(menu.GetMenuState(10, MF_BYCOMMAND) & MF_BITMAP) << "without a text it stays";
    EXPECT_TRUE(menu.ModifyODMenu("买入", 10));
    EXPECT_TRUE(menu.ModifyODMenu("卖出", 11));
    CString text;
    EXPECT_TRUE(menu.GetMenuText(10, text));
    EXPECT_EQ(text, "买入");
    Track({[&] {
        EXPECT_EQ(orange(), 0);
        EXPECT_GT(Count(Popup(), {24, 0, 60, 22}, GetSysColor(COLOR_MENUTEXT)), 10);
        Close();
    }});
}

TEST_F(MenuTest, PositionsAreOfItemsAndNotOfSubMenusAlone)
{
    menu.AppendODPopupMenu("更多");
    int at;
    // With sub menus alone the search by position answers -1, though FindMenuOption finds the
    // text; with one command beside it the same sub menu is at 0.
    EXPECT_EQ(menu.GetMenuPosition("更多"), -1);
    EXPECT_EQ(menu.FindMenuOption("更多", at), &menu);
    menu.AppendMenuA(MF_STRING, 10, "买入");
    EXPECT_EQ(menu.GetMenuPosition("更多"), 0);
}
