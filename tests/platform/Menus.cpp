#include "tests/platform/PlainWindow.h"

using MenusTest = PlainTest;

TEST_F(MenusTest, ItemsAreFoundByCommandAndPlace)
{
    CMenu menu;
    menu.CreatePopupMenu();
    const HMENU sub = CreatePopupMenu();
    AppendMenu(sub, MF_STRING, 20, "撤单(&C)");
    AppendMenu(sub, MF_STRING | MF_GRAYED, 21, "改单");
    menu.AppendMenu(MF_STRING, 10, "买入");
    menu.AppendMenu(MF_SEPARATOR);
    menu.AppendMenu(MF_POPUP, reinterpret_cast<UINT_PTR>(sub), "委托");
    menu.InsertMenu(10, MF_BYCOMMAND, 9, "卖出");
    EXPECT_EQ(menu.GetMenuItemCount(), 4u);
    EXPECT_EQ(menu.GetMenuItemID(0), 9u);
    EXPECT_EQ(menu.GetMenuItemID(3), UINT_MAX);
    EXPECT_EQ(GetSubMenu(menu, 3), sub);
    EXPECT_EQ(menu.GetMenuState(2, MF_BYPOSITION), MF_SEPARATOR);
    EXPECT_EQ(menu.GetMenuState(3, MF_BYPOSITION), MF_POPUP | 2u << 8);

    char text[32];
    EXPECT_EQ(menu.GetMenuString(20, text, sizeof text, MF_BYCOMMAND), 8) << "also in a pop-up below";
    EXPECT_STREQ(text, "撤单(&C)");
    EXPECT_EQ(menu.EnableMenuItem(21, MF_BYCOMMAND | MF_ENABLED), MF_GRAYED);
    EXPECT_EQ(menu.CheckMenuItem(20, MF_CHECKED), MF_UNCHECKED);
    EXPECT_EQ(GetMenuState(sub, 0, MF_BYPOSITION), MF_CHECKED);
    EXPECT_EQ(menu.CheckMenuItem(99, MF_CHECKED), UINT_MAX);
    CheckMenuRadioItem(sub, 20, 21, 21, MF_BYCOMMAND);
    EXPECT_EQ(GetMenuState(sub, 20, MF_BYCOMMAND), 0u);
    EXPECT_EQ(GetMenuState(sub, 21, MF_BYCOMMAND), MF_CHECKED);

    EXPECT_TRUE(menu.RemoveMenu(3, MF_BYPOSITION));
    EXPECT_TRUE(IsMenu(sub));
    menu.AppendMenu(MF_POPUP, reinterpret_cast<UINT_PTR>(sub), "委托");
    EXPECT_TRUE(menu.DeleteMenu(3, MF_BYPOSITION));
    EXPECT_FALSE(IsMenu(sub));
}

TEST_F(MenusTest, AcceleratorsTurnKeysIntoCommands)
{
    const ACCEL keys[] {{FVIRTKEY | FCONTROL, 'S', 100}, {FVIRTKEY, VK_F5, 101}, {0, 'q', 102}};
    const HACCEL table = CreateAcceleratorTable(keys, 3);
    const HWND child = MakeChild({0, 0, 9, 9});
    MessageLog log(child, {WM_COMMAND});
    const auto press = [&](UINT message, WPARAM key) {
        MSG m {child, message, key, 0, 0, {}};
        return TranslateAccelerator(child, table, &m);
    };
    EXPECT_FALSE(press(WM_KEYDOWN, 'S'));
    HoldKey(VK_CONTROL);
    EXPECT_TRUE(press(WM_KEYDOWN, 'S'));
    LetKeyGo(VK_CONTROL);
    EXPECT_TRUE(press(WM_KEYDOWN, VK_F5));
    EXPECT_TRUE(press(WM_CHAR, 'q'));
    EXPECT_EQ(log.Take(), "sent WM_COMMAND 100 code 1\nsent WM_COMMAND 101 code 1\nsent WM_COMMAND 102 code 1");
    EXPECT_TRUE(DestroyAcceleratorTable(table));
}
