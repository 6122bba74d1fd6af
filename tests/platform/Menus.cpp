/*
 * Checks menus and accelerator tables: finding and changing items, who owns a pop-up, who measures
 * owner-drawn items, and how keys become commands. Items are addressed by command, which also
 * searches the pop-ups below, or by position within one menu. Tests that need windows use the host
 * and the helpers of the plain window fixture, and read the messages that were sent from a
 * MessageLog.
 */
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
    // Goes before command 10 despite being added last. The order is now 9, 10, the separator and
    // the pop-up, which the positions below rely on.
    menu.InsertMenu(10, MF_BYCOMMAND, 9, "卖出");
    EXPECT_EQ(menu.GetMenuItemCount(), 4u);
    EXPECT_EQ(menu.GetMenuItemID(0), 9u);
    EXPECT_EQ(menu.GetMenuItemID(3), UINT_MAX);
    EXPECT_EQ(GetSubMenu(menu, 3), sub);
    EXPECT_EQ(menu.GetMenuState(2, MF_BYPOSITION), MF_SEPARATOR);
    // For a pop-up the low byte holds the flags and the next byte the number of its items, here
    // two.
    EXPECT_EQ(menu.GetMenuState(3, MF_BYPOSITION), MF_POPUP | 2u << 8);

    char text[32];
    // The length is in bytes: two for each of the two Chinese characters and four for "(&C)".
    EXPECT_EQ(menu.GetMenuString(20, text, sizeof text, MF_BYCOMMAND), 8) << "also in a pop-up below";
    EXPECT_STREQ(text, "撤单(&C)");
    // Like CheckMenuItem, returns the state before the change, or UINT_MAX where no item has the
    // command.
    EXPECT_EQ(menu.EnableMenuItem(21, MF_BYCOMMAND | MF_ENABLED), MF_GRAYED);
    EXPECT_EQ(menu.CheckMenuItem(20, MF_CHECKED), MF_UNCHECKED);
    EXPECT_EQ(GetMenuState(sub, 0, MF_BYPOSITION), MF_CHECKED);
    EXPECT_EQ(menu.CheckMenuItem(99, MF_CHECKED), UINT_MAX);
    // Checks 21 and clears the rest of the range from 20 to 21, so the mark set on 20 above goes
    // away.
    CheckMenuRadioItem(sub, 20, 21, 21, MF_BYCOMMAND);
    EXPECT_EQ(GetMenuState(sub, 20, MF_BYCOMMAND), 0u);
    EXPECT_EQ(GetMenuState(sub, 21, MF_BYCOMMAND), MF_CHECKED);

    // Takes the item out but leaves its pop-up alive, so it can be appended again. DeleteMenu
    // below destroys the pop-up with the item.
    EXPECT_TRUE(menu.RemoveMenu(3, MF_BYPOSITION));
    EXPECT_TRUE(IsMenu(sub));
    menu.AppendMenu(MF_POPUP, reinterpret_cast<UINT_PTR>(sub), "委托");
    EXPECT_TRUE(menu.DeleteMenu(3, MF_BYPOSITION));
    EXPECT_FALSE(IsMenu(sub));
}

TEST_F(MenusTest, ModifiedItemsKeepWhatTheOwnerDrawsThemWith)
{
    CMenu menu;
    menu.CreatePopupMenu();
    menu.AppendMenu(MF_STRING, 10, "买入(&B)");
    CBitmap dot;
    dot.CreateBitmap(13, 13, 1, 1, nullptr);
    menu.SetMenuItemBitmaps(10, MF_BYCOMMAND, nullptr, &dot);
    menu.SetDefaultItem(10);
    EXPECT_EQ(menu.GetDefaultItem(0), 10u);

    // With MF_OWNERDRAW the last argument is data for the owner and not a new text. The old text,
    // the check mark bitmap and the default mark must outlast the change; the present state is
    // passed along so that it is kept as well.
    menu.ModifyMenu(0, MF_BYPOSITION | MF_OWNERDRAW | menu.GetMenuState(0, MF_BYPOSITION), 10, "data");
    CString text;
    menu.GetMenuString(0, text, MF_BYPOSITION);
    EXPECT_EQ(text, "买入(&B)");
    MENUITEMINFO info {sizeof info, MIIM_CHECKMARKS};
    menu.GetMenuItemInfo(10, &info);
    EXPECT_EQ(info.hbmpChecked, HBITMAP(dot));
    EXPECT_EQ(menu.GetDefaultItem(0, TRUE), 0u);
}

TEST_F(MenusTest, ABackgroundReachesSubMenusToo)
{
    const HMENU menu = CreatePopupMenu(), sub = CreatePopupMenu();
    AppendMenu(menu, MF_POPUP, reinterpret_cast<UINT_PTR>(sub), "委托");
    MENUINFO info {sizeof info, MIM_BACKGROUND | MIM_APPLYTOSUBMENUS};
    info.hbrBack = GetSysColorBrush(COLOR_INFOBK);
    EXPECT_TRUE(SetMenuInfo(menu, &info));
    // Cleared so that the brush compared below must come from the sub-menu.
    info.hbrBack = nullptr;
    EXPECT_TRUE(GetMenuInfo(sub, &info));
    EXPECT_EQ(info.hbrBack, GetSysColorBrush(COLOR_INFOBK));
    DestroyMenu(menu);
}

// Notes which menu is asked.
class MeasuredMenu : public CMenu
{
public:
    // Keeps a reference, so the vector must outlive the menu; the test declares it first for that
    // reason.
    explicit MeasuredMenu(std::vector<const CMenu*>& asked) : m_asked(asked) { CreatePopupMenu(); }
    void MeasureItem(LPMEASUREITEMSTRUCT) override
    {
        m_asked.push_back(this);
        // The tracked menu has to be known to the thread by the time items are measured, and is
        // forgotten again once tracking ends.
        EXPECT_TRUE(AfxGetThreadState()->m_hTrackingMenu);
    }

private:
    std::vector<const CMenu*>& m_asked;
};

TEST_F(MenusTest, TheMenuThatHoldsAnItemMeasuresIt)
{
    std::vector<const CMenu*> asked;
    MeasuredMenu outer(asked), inner(asked);
    outer.AppendMenu(MF_OWNERDRAW, 10);
    outer.AppendMenu(MF_OWNERDRAW | MF_POPUP, reinterpret_cast<UINT_PTR>(inner.m_hMenu));
    // Has the same command as an item of the outer menu, so a search by command alone could ask
    // the wrong menu.
    inner.AppendMenu(MF_OWNERDRAW, 10, "its own data");
    // Set up beforehand because TrackPopupMenu does not return until the menu closes. Up goes to
    // the last item, Right opens its pop-up, and the two Escapes close first the inner and then
    // the outer menu.
    Meanwhile([] {
        Press(VK_UP);
        Press(VK_RIGHT);
    });
    Meanwhile([] {
        Press(VK_ESCAPE);
        Press(VK_ESCAPE);
    });
    outer.TrackPopupMenu(0, 10, 10, &host);
    EXPECT_EQ(asked, (std::vector<const CMenu*> {&outer, &outer, &inner}));
    EXPECT_FALSE(AfxGetThreadState()->m_hTrackingMenu);
}

TEST_F(MenusTest, AcceleratorsTurnKeysIntoCommands)
{
    // Entries with FVIRTKEY answer to key messages and the modifiers held, so S needs Control. The
    // last one answers to the character q.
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
    ACCEL copied[2];
    // Without a target it returns the number of entries; with one it copies no more than there is
    // room for.
    EXPECT_EQ(CopyAcceleratorTable(table, nullptr, 0), 3);
    EXPECT_EQ(CopyAcceleratorTable(table, copied, 2), 2);
    EXPECT_EQ(copied[1].cmd, 101);

    // A command that the window's menu has greyed is so for its key too.
    const HWND window = Make(WS_POPUP, nullptr, {0, 0, 90, 90}, [](HWND w, UINT message, WPARAM, LPARAM) {
        // The item is greyed just when its pop-up is about to be shown, so the translation must
        // send this message before it looks at the state. The key then counts as handled, although
        // no command is sent.
        if (message == WM_INITMENUPOPUP)
            EnableMenuItem(GetMenu(w), 101, MF_GRAYED);
        return std::optional<LRESULT>();
    });
    const HMENU bar = CreateMenu(), trade = CreatePopupMenu();
    AppendMenu(trade, MF_STRING, 101, "撤单");
    AppendMenu(bar, MF_POPUP, reinterpret_cast<UINT_PTR>(trade), "交易");
    SetMenu(window, bar);
    MessageLog greyed(window, {WM_COMMAND});
    MSG key {window, WM_KEYDOWN, VK_F5, 0, 0, {}};
    EXPECT_TRUE(TranslateAccelerator(window, table, &key));
    EXPECT_EQ(greyed.Take(), "");

    // A frame's own keys work wherever the focus is in it.
    MessageLog frameLog(host, {WM_COMMAND});
    host.m_hAccelTable = table;
    // The focus is in the child, but the table belongs to the host, and the command goes there.
    SetFocus(child);
    Press(VK_F5);
    EXPECT_EQ(frameLog.Take(), "sent WM_COMMAND 101 code 1");
    // Detached first, so that the host does not keep the handle of a destroyed table.
    host.m_hAccelTable = nullptr;
    EXPECT_TRUE(DestroyAcceleratorTable(table));
}
