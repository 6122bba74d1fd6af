/*
 * Tests a combo box that drops down a tree, with items named by slash-separated paths and optional
 * check boxes. The fixture puts it between two buttons on a parent that writes each notification
 * into a string as a word. Tests send mouse and keyboard input, then compare that string, the
 * marks and the field. Reading the string empties it, so leftovers must be taken out before the
 * next step is judged.
 */
#include "testing/Testing.h"

#include "controls/combotree/ComboTree.h"

namespace {
constexpr UINT kDblClick = WM_USER + 18, kChecked = WM_USER + 19;
// WM_COMMAND has room for the low word only: 70000 - 65536 = 4464 is what arrives, so the parent
// compares low words.
constexpr int kCombo = 70000; // ids go beyond 16 bits

// Notes the codes that it is told.
struct Parent : CDialog
{
    std::string told;
    // Runs inside the notification, after its word is noted, so a test can act while the combo is
    // still in the middle of its work.
    std::function<void(UINT)> meanwhile;
    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
    {
        static const std::map<UINT, const char*> names {{CBN_SELCHANGE, "select "},
                                                        {CBN_DBLCLK, "double "},
                                                        {CBN_KILLFOCUS, "leave "},
                                                        {CBN_DROPDOWN, "open "},
                                                        {CBN_SELENDOK, "ok "},
                                                        {CBN_SELENDCANCEL, "cancel "},
                                                        {ComboTree::CheckNotification, "check "}};
        if (message == kDblClick || message == kChecked)
            told += message == kChecked ? "posted-check " : "posted-double ";
        // A menu command has no window in lParam. Without that check the menu case below, which
        // sends id 9, would depend on the ids being different.
        if (message == WM_COMMAND && lParam && LOWORD(wParam) == LOWORD(kCombo)) {
            // at() throws for a code that is not in the table, so an unexpected notification
            // cannot pass unnoticed.
            told += names.at(HIWORD(wParam));
            if (meanwhile)
                meanwhile(HIWORD(wParam));
        }
        return CWnd::WindowProc(message, wParam, lParam);
    }
};

class ComboTreeTest : public DesktopTest
{
protected:
    ComboTreeTest()
    {
        // WS_EX_CONTROLPARENT lets keyboard navigation step into the children of this window,
        // which the Tab test needs.
        parent.CreateEx(WS_EX_CONTROLPARENT, AfxRegisterWndClass(0), "", WS_CHILD | WS_VISIBLE, CRect(0, 0, 600, 500),
                        &host, 1);
        before.Create("", WS_CHILD | WS_VISIBLE | WS_TABSTOP, CRect(300, 10, 400, 30), &parent, 2);
        // Made between the two buttons because the order of creation is the order in which Tab
        // visits them.
        Make(TRUE);
        after.Create("", WS_CHILD | WS_VISIBLE | WS_TABSTOP, CRect(300, 40, 400, 60), &parent, 3);
        Pump();
    }
    void Make(BOOL boxes)
    {
        combo = std::make_unique<ComboTree>();
        // Has to come before Create: once the window exists, SetHasCheckboxes refuses a change, as
        // a test below expects.
        combo->SetHasCheckboxes(boxes);
        combo->Create(CRect(10, 10, 210, 32), 200, 160, &parent, kCombo);
        combo->RegisterLListTreeDblClkMsg(parent, kDblClick, 0, 0);
        combo->RegisterListTreeCheckMsg(parent, kChecked, 0, 0);
        // Missing levels are added on the way, so these four paths make six items: 沪深, 金融, 银行, 券商,
        // 能源 and 港股.
        for (const char* path : {"沪深/金融/银行", "沪深/金融/券商", "沪深/能源", "港股"})
            combo->AddString(path);
        // Items must be on view, or ClickItem would have no label rectangle to aim at.
        combo->ExpandBranch(Item("沪深"));
    }
    HTREEITEM Item(const char* path) { return combo->FindString(path, nullptr); }
    // Expects exactly one word, so whatever was told earlier has to be taken with Told() before
    // this is called.
    void Open()
    {
        Click(combo->GetDropDownButton());
        EXPECT_TRUE(combo->GetDroppedState());
        EXPECT_EQ(GetFocus(), combo->GetEdit().m_hWnd);
        EXPECT_EQ(Told(), "open ");
    }
    // A left of 5 lands on the text, while -8 lands on the check box in front of it.
    void ClickItem(const char* path, int left = 5, bool twice = false) // of the label's left edge
    {
        CRect label;
        combo->GetTree().GetItemRect(Item(path), label, TRUE);
        if (twice)
            DoubleClick(combo->GetTree(), label.left + left, label.CenterPoint().y);
        else
            Click(combo->GetTree(), label.left + left, label.CenterPoint().y);
    }
    // A mark an item, in their order.
    std::string Checks()
    {
        std::string checks;
        // The state image index sits in bits 12 to 15 and picks the mark: 0 no box, 1 clear, 2
        // checked, 3 checked in part. A state of 0x2000 gives index 2 and so 'x'.
        for (HTREEITEM item = combo->GetTree().GetRootItem(); item; item = combo->GetNextItem(item))
            checks += "-.xo"[combo->GetTree().GetItemState(item, TVIS_STATEIMAGEMASK) >> 12];
        return checks;
    }
    std::string Told() { return std::exchange(parent.told, {}); }

    Parent parent;
    CButton before, after;
    // Declared last and so destroyed first, while the parent that it notifies still exists.
    std::unique_ptr<ComboTree> combo;
};
}

TEST_F(ComboTreeTest, PathsNameItems)
{
    EXPECT_EQ(combo->AddString("沪深/金融"), nullptr) << "there already";
    EXPECT_EQ(Item("沪深/"), Item("沪深"));
    // In turn: nothing at all, an empty first level, part of a name, a level left out, and a level
    // below a leaf.
    for (const char* none : {"", "/沪深", "沪", "沪深/银行", "沪深/金融/银行/工商"})
        EXPECT_EQ(Item(none), nullptr) << none;
    EXPECT_STREQ(combo->GetTreePath(Item("沪深/金融/券商")), "沪深/金融/券商");
    const HTREEITEM added = combo->AddString("美股/科技");
    EXPECT_EQ(combo->GetTree().GetParentItem(Item("美股")), nullptr);
    EXPECT_EQ(added, combo->GetLastItem(nullptr));

    // Whoever changes the tree, paths follow.
    CTreeCtrl& tree = combo->GetTree();
    tree.SetItemText(added, "医药");
    EXPECT_EQ(Item("美股/科技"), nullptr);
    EXPECT_EQ(Item("美股/医药"), added);
    // Of two items with one name the first is found, so the twin hides the older item until it is
    // deleted.
    const HTREEITEM twin = tree.InsertItem("港股", TVI_ROOT, TVI_FIRST);
    EXPECT_EQ(Item("港股"), twin);
    tree.DeleteItem(twin);
    EXPECT_NE(Item("港股"), nullptr);
    tree.DeleteItem(Item("美股"));
    EXPECT_EQ(Item("美股/医药"), nullptr);

    combo->DestroyWindow();
    combo->Create(CRect(10, 10, 210, 32), 200, 160, &parent, kCombo);
    combo->AddString("美股");
    EXPECT_EQ(Item("沪深"), nullptr) << "the earlier window's";
}

TEST_F(ComboTreeTest, TheFieldShowsWhatIsSelected)
{
    combo->SelectString("沪深/金融", nullptr);
    // A path that is not found clears the selection instead of keeping 金融.
    combo->SelectString("沪深/none", nullptr);
    EXPECT_EQ(combo->GetWindowTextA(), "");
    EXPECT_EQ(combo->GetCurrentTreePath(), "") << "not what was selected before";
    Told();
    Open();
    // Escape undoes what the user picked in the open list, but a selection made by the program in
    // the meantime has to stay.
    combo->SelectString("港股", nullptr); // the host, meanwhile
    Press(VK_ESCAPE);
    EXPECT_EQ(combo->GetWindowTextA(), "港股");
    EXPECT_EQ(combo->GetCurrentTreePath(), "港股");
}

TEST_F(ComboTreeTest, BoxesAgreeWithThoseAboveAndBelow)
{
    // 沪深, 金融, 银行, 券商, 能源, 港股
    EXPECT_EQ(Checks(), "......");
    // One of two leaves is checked, so both levels above it are checked in part: "oox...".
    combo->SetCheck(Item("沪深/金融/银行"), TRUE);
    EXPECT_EQ(Checks(), "oox...");
    combo->SetCheck(Item("沪深/金融/券商"), TRUE);
    EXPECT_EQ(Checks(), "oxxx..");
    // 沪深 comes earlier but is checked only in part, because 能源 is clear, and so does not count.
    EXPECT_EQ(combo->GetFirstCheckedItem(), Item("沪深/金融"));
    combo->SetCheck(Item("沪深"), FALSE);
    EXPECT_EQ(Checks(), "......") << "also what was checked in part";
    combo->SetCheck(Item("沪深"), TRUE);
    EXPECT_EQ(Checks(), "xxxxx.");
    Told();
    combo->SetCheck(Item("沪深"), TRUE);
    EXPECT_EQ(Told(), "") << "as it was";

    // The new item starts clear and takes 沪深 from checked to partly checked. Deleting it leaves
    // only checked children, which makes 沪深 checked again.
    combo->AddString("沪深/地产");
    EXPECT_EQ(Checks(), "oxxxx..");
    combo->DeleteString(Item("沪深/地产"));
    EXPECT_EQ(Checks(), "xxxxx.");
    EXPECT_FALSE(combo->SetHasCheckboxes(FALSE));
}

TEST_F(ComboTreeTest, TakesAnItemOrLeavesItAsItWas)
{
    Open();
    ClickItem("沪深/能源");
    EXPECT_EQ(GetFocus(), combo->GetEdit().m_hWnd);
    EXPECT_EQ(Told(), "select ");
    // The parent has already heard "select ", yet cancelling brings back the state from before
    // opening, which was no selection.
    Press(VK_ESCAPE);
    EXPECT_EQ(Told(), "cancel ");
    EXPECT_EQ(combo->GetCurSel(), nullptr) << "nothing was selected";

    Open();
    ClickItem("沪深/能源");
    // 金融 is expanded, so the row above 能源 is 券商 and not 金融 itself.
    Press(VK_UP);
    Press(VK_RETURN);
    EXPECT_EQ(Told(), "select select ok ");
    EXPECT_STREQ(combo->GetWindowTextA(), "券商");
    EXPECT_FALSE(combo->GetTree().IsWindowVisible());

    Press(VK_MENU, VK_DOWN);
    EXPECT_TRUE(combo->GetDroppedState());
    Press(VK_MENU, VK_UP);
    EXPECT_FALSE(combo->GetDroppedState());
    Told();
    Open();
    // The first press selects and the second one confirms. The posted message comes last because
    // it waits in the queue while the others are sent directly.
    ClickItem("港股", 5, true);
    EXPECT_EQ(Told(), "select double ok posted-double ");
    EXPECT_STREQ(combo->GetWindowTextA(), "港股");
    // The field takes the focus but no typing; its text changes only with the selection.
    Type("9");
    EXPECT_STREQ(combo->GetWindowTextA(), "港股");
}

TEST_F(ComboTreeTest, AClickOnABoxIsToldTwiceAndSelectsNothing)
{
    Open();
    ClickItem("港股", -8);
    EXPECT_EQ(Told(), "check posted-check ");
    EXPECT_EQ(Checks(), ".....x");
    EXPECT_EQ(combo->GetCurSel(), nullptr);
    // Two quick presses toggle twice, so the mark ends as it began, and a double click on a box
    // does not confirm and close.
    ClickItem("港股", -8, true);
    EXPECT_EQ(Checks(), ".....x");
    EXPECT_TRUE(combo->GetDroppedState());
    ClickItem("港股");
    Told();
    // Space toggles the selected item, here 港股, and sends the notification, but the registered
    // message does not follow as it does after a click.
    Press(VK_SPACE);
    EXPECT_EQ(Told(), "check ");
    EXPECT_EQ(Checks(), "......");
}

TEST_F(ComboTreeTest, ClosesWhenSomethingElseHappens)
{
    CSpinButtonCtrl arrows;
    arrows.Create(WS_CHILD | WS_VISIBLE, CRect(500, 10, 516, 30), &parent, 4);
    // Each activity must close the open list and be told as a cancel, whether or not it takes the
    // focus from the field.
    const std::pair<const char*, std::function<void()>> activities[] = {
        {"a click beside it", [&] { Click(parent, 500, 400); }},
        {"another control", [&] { Click(after); }},
        {"the host moves the focus", [&] { after.SetFocus(); }},
        {"one that takes no focus", [&] { Click(arrows); }},
        {"the page moves", [&] { parent.MoveWindow(5, 5, 600, 500); }},
        {"the window moves", [&] { host.MoveWindow(5, 5, 800, 600); }},
        {"a menu", [&] { parent.SendMessage(WM_COMMAND, 9); }},
        {"another application", [&] { combo->GetTree().SendMessage(WM_ACTIVATEAPP, FALSE); }},
    };
    for (const auto& [name, happens] : activities) {
        // Opening again in each round also shows that the closing before it left the combo usable.
        Open();
        happens();
        Pump();
        EXPECT_EQ(Told(), "leave cancel ") << name;
        EXPECT_FALSE(combo->GetTree().IsWindowVisible()) << name;
    }
}

TEST_F(ComboTreeTest, TabMovesByOneWindow)
{
    Open();
    Press(VK_TAB);
    EXPECT_EQ(GetFocus(), after.m_hWnd);
    EXPECT_FALSE(combo->GetDroppedState());
    combo->GetEdit().SetFocus();
    // Going back must leave the whole combo in one step, without a stop at one of its inner
    // windows.
    Press(VK_SHIFT, VK_TAB);
    EXPECT_EQ(GetFocus(), before.m_hWnd);
}

TEST_F(ComboTreeTest, OpensWhereTheScreenHasRoom)
{
    // The field now covers 1210 to 1410 across and starts at 810. The tree, 160 high, stands above
    // it, from 650 to 810. At a width of 300 it would reach 1510, so it keeps its right edge at
    // 1410 and grows to the left, to 1110.
    host.MoveWindow(1200, 800, 800, 600);
    Pump();
    Open();
    CRect tree;
    combo->GetTree().GetWindowRect(tree);
    EXPECT_EQ(tree, CRect(1210, 650, 1410, 810));
    combo->SetDroppedWidth(300);
    combo->GetTree().GetWindowRect(tree);
    EXPECT_EQ(tree, CRect(1110, 650, 1410, 810));
    host.MoveWindow(0, 590, 800, 600);
    // Above the field, whose top is at 600, there is no room for 700, so the height is cut to 600
    // and the tree begins at the top of the screen.
    combo->SetDroppedHeight(700);
    // Moving the host has closed the list, and those words would upset the check in Open.
    Told();
    Open();
    combo->GetTree().GetWindowRect(tree);
    EXPECT_EQ(tree, CRect(10, 0, 310, 600)) << "its upper items can be reached too";
}

TEST_F(ComboTreeTest, ATipShowsWhatIsCutOff)
{
    const char* name = "上海浦东发展银行股份有限公司二零二四年度报告全文";
    combo->AddString(name);
    Open();
    CRect label;
    combo->GetTree().GetItemRect(Item(name), label, TRUE);
    // Looks for the tip by its background colour; the threshold keeps a few stray pixels from
    // counting as a tip.
    const auto shows = [&] { return Count({}, {10, 32, 500, 200}, GetSysColor(COLOR_INFOBK)) > 500; };
    MoveTo(combo->GetTree(), label.left + 5, label.CenterPoint().y);
    EXPECT_FALSE(shows());
    Advance(250);
    EXPECT_TRUE(shows());
    MoveTo(parent, 500, 400);
    Advance(250);
    EXPECT_FALSE(shows());
}

TEST_F(ComboTreeTest, MayBeDeletedByWhoeverHearsOfIt)
{
    // One round per code. The steps together raise all seven, and the combo is deleted at the
    // first occurrence of the chosen one; the later steps are then skipped because the pointer is
    // null.
    for (const UINT last : {UINT(CBN_DROPDOWN), UINT(CBN_SELCHANGE), UINT(CBN_DBLCLK), UINT(CBN_SELENDOK),
                            UINT(CBN_KILLFOCUS), UINT(CBN_SELENDCANCEL), ComboTree::CheckNotification}) {
        parent.meanwhile = [&](UINT code) {
            if (code == last)
                combo.reset();
        };
        Click(combo->GetDropDownButton());
        if (combo)
            ClickItem("港股", -8);
        if (combo)
            ClickItem("港股", 5, true);
        // The double click has confirmed and closed the list, so it is opened once more for the
        // click beside it, which raises the leave and cancel codes.
        if (combo)
            Click(combo->GetDropDownButton());
        if (combo)
            Click(parent, 500, 400);
        EXPECT_EQ(combo, nullptr) << last;
        // The function refers to the loop variable, which ends with this round, so it is dropped
        // before the next combo is made.
        parent.meanwhile = nullptr;
        Make(TRUE);
    }
}
