// Where tabs and buttons stand, and which page is seen.
#include "TabFixture.h"

// Checks the geometry of the tab strip in exact pixels, and then which page is visible and holds
// the keyboard focus as tabs are selected, disabled, deleted or given other pages. The numbers
// follow from the fixture: a control of 300 by 200 pixels at the host's origin and characters 6
// pixels wide, so a tab is as wide as its text plus 10. Most changes to the strip are followed by
// Update before anything is measured, whereas MoveWindow brings a new layout by itself.
TEST_F(TabTest, TabsThatDoNotFitAreNarrowedByTheirExcess)
{
    tabs->MoveWindow(0, 0, 164 + 48, 100);             // border, padding and buttons take 48
    Add({"aa", "bbbbbbbbbb", "cccccccccccccccccccc"}); // 22, 70 and 130 wide: 59 too much
    // The numbers below hold for this width alone. The last tab ends one pixel before the area
    // does, so 163 pixels are shared: 22 + 70 + 130 - 163 = 59.
    ASSERT_EQ(CRect(tabs->GetTabsArea()).Width(), 164);
    // The average is 54, so the excesses are 16 and 76; the second loses 59 * 16 / 92 = 10.3.
    EXPECT_EQ(Edges(), (std::vector {4, 26, 86, 167}));
    tabs->MoveWindow(0, 0, 400, 100);
    EXPECT_EQ(Edges(), (std::vector {4, 26, 96, 226})) << "they remember how wide they would like to be";
    // The area is now 352 wide; without its last pixel that makes 351 / 3 = 117 for each tab.
    tabs->EqualTabsSize(true);
    Update();
    EXPECT_EQ(Edges(), (std::vector {4, 121, 238, 355}));
}

TEST_F(TabTest, ButtonsStandAtTheRightEndOfTheTabs)
{
    tabs->SetBehavior(TAB_BEHAVIOR_SCROLL);
    Add({"a"});
    const int top = 2 + (18 - 14) / 2; // tabs are 12 + 6 high
    const auto at = [&](int x) { return CRect(CPoint(x, top), CSize(14, 14)); };
    // From the right: close and menu stand 2 pixels apart, the scroll buttons touch each other,
    // and gaps of 8 separate them from the menu button and from the tabs, which end at 220.
    EXPECT_EQ(CRect(tabs->GetCloseButtonRect()), at(280));
    EXPECT_EQ(CRect(tabs->GetMenuButtonRect()), at(264));
    EXPECT_EQ(CRect(tabs->GetScrollRightRect()), at(242));
    EXPECT_EQ(CRect(tabs->GetScrollLeftRect()), at(228));
    EXPECT_EQ(CRect(tabs->GetTabsArea()), CRect(4, 2, 220, 20));
    tabs->SetLayout(TAB_LAYOUT_BOTTOM);
    tabs->SetBehavior(TAB_BEHAVIOR_SCALE);
    tabs->ShowCloseButton(false);
    Update();
    // The strip is mirrored: 2 to 20 from the top becomes 180 to 198 in a height of 200, and the
    // page ends 22 pixels above the bottom.
    EXPECT_EQ(CRect(tabs->GetTabsArea()), CRect(4, 180, 274, 198));
    EXPECT_EQ(CRect(tabs->GetWindowsArea()), CRect(1, 1, 299, 178));
    // A button that is not shown has an empty rectangle.
    EXPECT_TRUE(CRect(tabs->GetCloseButtonRect()).IsRectEmpty());
    EXPECT_TRUE(CRect(tabs->GetScrollLeftRect()).IsRectEmpty());

    // With one tab the whole strip gives way, and the page grows down to the border of one pixel.
    tabs->HideSingleTab(true);
    Update();
    EXPECT_EQ(CRect(tabs->GetWindowsArea()), CRect(1, 1, 299, 199));
    EXPECT_TRUE(CRect(tabs->GetCtrlArea()).IsRectEmpty());
    EXPECT_EQ(Visible(), "a");
}

TEST_F(TabTest, ATabThatHasJustComeIsScrolledIntoView)
{
    tabs->SetBehavior(TAB_BEHAVIOR_SCROLL);
    // Each of these is 11 * 6 + 10 = 76 wide, so six of them fill 456 pixels and push the last tab
    // out of a strip of 216.
    for (int i = 0; i < 6; ++i)
        Add({"a long text"});
    Add({"last"});
    bool partially;
    ASSERT_FALSE(tabs->IsTabVisible(Tab("last"), &partially));
    tabs->EnsureVisible(Tab("last"));
    Update();
    EXPECT_TRUE(tabs->IsTabVisible(Tab("last"), &partially) && !partially);
    tabs->ScrollToBegin();
    Update();

    pages.push_back(std::make_unique<CWnd>());
    _HTAB* const fresh = tabs->Add(nullptr, "fresh", -1);
    tabs->EnsureVisible(fresh); // before any layout has seen it, and while there is no room
    // The wish to see the tab has to outlast a layout without any room.
    tabs->MoveWindow(0, 0, 0, 0);
    tabs->MoveWindow(0, 0, 300, 100);
    EXPECT_TRUE(tabs->IsTabVisible(fresh, &partially) && !partially);
}

TEST_F(TabTest, TheSelectedPageIsSeenAndHasTheKeys)
{
    Add({"a", "b", "c"});
    EXPECT_EQ(Visible(), "a");
    tabs->SetFocus();
    // The control hands the focus on to the page of the selected tab.
    EXPECT_EQ(CWnd::GetFocus(), pages[0].get());
    CRect place;
    pages[0]->GetWindowRect(place);
    // Screen coordinates are compared with the control's own, which agree as long as the control
    // stands in the corner of the screen.
    EXPECT_EQ(place, CRect(tabs->GetWindowsArea()));

    // The steps build on each other. "b" stays disabled from the second one on, which is why "a"
    // is selected when "c" goes, and "c" when "a" goes.
    const struct
    {
        const char* what;
        std::function<void()> act;
        const char* order;
    } steps[] = {
        {"another is selected", [&] { tabs->SetSel(Tab("b")); }, "a [b] c"},
        {"it is disabled", [&] { tabs->Disable(Tab("b"), true), tabs->Update(true); }, "a b [c]"},
        {"a disabled one is asked for", [&] { tabs->SetSel(Tab("b")); }, "a b [c]"},
        {"the last one goes", [&] { tabs->Delete(Tab("c")); }, "[a] b"},
        {"it comes back", [&] { tabs->Add(*pages[2], "c", -1); }, "[a] b c"},
        {"the first one goes", [&] { tabs->Delete(Tab("a")); }, "b [c]"},
    };
    for (const auto& step : steps) {
        SCOPED_TRACE(step.what);
        step.act();
        EXPECT_EQ(Order(), step.order);
        // The texts are single letters, so the one behind the bracket names the page, and its
        // distance from 'a' is the index in `pages`.
        const size_t selected = Order().find('[') + 1;
        EXPECT_EQ(Visible(), Order().substr(selected, 1));
        EXPECT_EQ(CWnd::GetFocus(), pages[Visible()[0] - 'a'].get()) << "keys never go to a hidden page";
    }
    tabs->DeleteAll();
    EXPECT_EQ(Visible(), "");
    EXPECT_EQ(CWnd::GetFocus(), tabs.get());
}

TEST_F(TabTest, AClickOnItsTabLeavesTheFieldOfAPageTheKeys)
{
    Add({"a", "b"});
    CEdit field;
    field.Create(WS_CHILD | WS_VISIBLE, CRect(0, 0, 50, 20), pages[0].get(), 1);
    field.SetFocus();
    // This tab is selected already, so the focus stays on the field inside its page; the next
    // click changes the page and moves the focus.
    ClickTab("a");
    EXPECT_EQ(CWnd::GetFocus(), &field);
    ClickTab("b");
    EXPECT_EQ(CWnd::GetFocus(), pages[1].get());
}

TEST_F(TabTest, APageThatWasGivenAwayStaysVisible)
{
    Add({"a", "b"});
    // The page is no longer a child of the control, so deleting its tab must not hide it. "b" is
    // seen too, because it becomes selected.
    pages[0]->SetParent(&host);
    tabs->Delete(Tab("a"));
    EXPECT_EQ(Visible(), "ab");
}

TEST_F(TabTest, ATabMayGetAnotherPageAndTabsMayShareOne)
{
    Add({"a", "b", "c"});
    tabs->SetFocus();
    tabs->SetTabWnd(Tab("a"), *pages[2]);
    Update();
    EXPECT_EQ(Visible(), "c");
    EXPECT_EQ(CWnd::GetFocus(), pages[2].get());
    // The old and the new tab have the same page. Hiding the old one's page after showing the new
    // one's would leave nothing to see.
    tabs->SetSel(Tab("c"));
    EXPECT_EQ(Visible(), "c");
    tabs->Delete(Tab("a"));
    EXPECT_EQ(Visible(), "c");
}

TEST_F(TabTest, HandlesOfOthersAreRefused)
{
    Add({"a", "b"});
    TabCtrl other;
    other.Create(&host, WS_CHILD, CRect(0, 0, 9, 9), 2);
    // This handle is valid, but in another control. It and null must change nothing here and give
    // null, an empty text or -1.
    _HTAB* const stranger = other.Add(nullptr, "stranger", 3);
    for (_HTAB* tab : {stranger, static_cast<_HTAB*>(nullptr)}) {
        tabs->Delete(tab);
        tabs->SetSel(tab);
        tabs->RemoveBefore(tab, Tab("b"));
        tabs->RemoveAfter(Tab("a"), tab);
        tabs->SetTabText(tab, "x");
        tabs->EnsureVisible(tab);
        tabs->CopyTab(tab, tabs.get(), Tab("a"));
        EXPECT_EQ(tabs->Insert(tab, nullptr, "x", 0), nullptr);
        EXPECT_EQ(tabs->GetTabText(tab), "");
        EXPECT_EQ(tabs->GetIndex(tab), -1);
    }
    EXPECT_EQ(Order(), "[a] b");
    EXPECT_EQ(other.GetTabText(stranger), "stranger");
}

TEST_F(TabTest, APageThatEndedLeavesNoHole)
{
    Add({"a"});
    pages[0]->DestroyWindow();
    Update();
    // The area of the page, 298 wide and from 22 to 199 high, has to be filled with the window
    // colour down to the last pixel.
    EXPECT_EQ(Count(*tabs, tabs->GetWindowsArea(), GetSysColor(COLOR_WINDOW)), 298 * (199 - 22));
}
