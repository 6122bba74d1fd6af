// Building the tree of panes and taking it apart.
#include "PaneFixture.h"

// Builds trees of panes, changes them node by node and compares the result with the notation of
// Tree(), the portions and the visible pages. The first tests cover growing, shrinking and walking
// the tree, and the refusal of nodes that do not fit a call. Others cover options, tooltips and
// the focus. The rest set `told.react` so that the host changes or deletes the control from inside
// one of its notifications; there the control must not go on with a node, tab or window that has
// gone meanwhile.
TEST_F(PaneTest, ATreeGrowsAndShrinks)
{
    using Space = std::vector<double>;
    const auto portions = [&] {
        Space all;
        for (int i = 0; i < panes->GetCount(nullptr); ++i)
            all.push_back(panes->GetPortion(panes->GetPane(nullptr, i)));
        return all;
    };
    EXPECT_TRUE(panes->IsSinglePaneWithTabs());
    // The root stays the root and becomes the line; the answer is the child that takes over its
    // place as a pane.
    _HNODE* const a = panes->ConvertToLine(panes->GetRoot(), false);
    _HNODE* const b = panes->Add(panes->GetRoot());
    panes->Add(panes->GetRoot());
    // Each added pane takes half of the last one: 1 becomes 0.5 and 0.5, then 0.5, 0.25 and 0.25.
    EXPECT_EQ(portions(), (Space {0.5, 0.25, 0.25}));
    // Only the 0.25 of `b` is halved, into 0.125 and 0.125.
    panes->Insert(b, SPACE_NEXT);
    EXPECT_EQ(portions(), (Space {0.5, 0.125, 0.125, 0.25}));
    panes->Insert(a, SPACE_BOTH);
    EXPECT_EQ(portions(), (Space {0.25, 0.25, 0.125, 0.125, 0.25}));
    // The freed 0.25 goes to neighbours of 0.25 and 0.125, so two thirds to the first and one
    // third to the second.
    panes->Delete(panes->GetPane(nullptr, 1), SPACE_BOTH);
    EXPECT_DOUBLE_EQ(portions()[0], 0.25 + 0.25 * 2 / 3) << "the neighbours share by their own sizes";
    EXPECT_DOUBLE_EQ(portions()[1], 0.125 + 0.25 / 3);
    // The pane of 0.125 leaves its room to the one after it, 0.25 + 0.125 = 0.375, which the next
    // deletion does not touch.
    panes->Delete(panes->GetPane(nullptr, 2), SPACE_NEXT);
    panes->Delete(panes->GetPane(nullptr, 0), SPACE_NEXT);
    EXPECT_EQ(portions().size(), 2u);
    EXPECT_DOUBLE_EQ(portions()[0] + portions()[1], 1);
    EXPECT_EQ(portions()[1], 0.375);
}

TEST_F(PaneTest, EmptiedPanesGoWithTheirLines)
{
    // 'x' is the pane that is emptied. A line left with one child is replaced by that child, at
    // the root as well. In the last case the child is a line in the same direction as the outer
    // one, and it stays a line of its own.
    const struct
    {
        const char *before, *after;
    } cases[] = {
        {"h(x a)", "a"},                         //
        {"h(x a b)", "h(a b)"},                  //
        {"h(a v(x b))", "h(a b)"},               //
        {"h(x v(a b))", "v(a b)"},               // the other line takes the place
        {"h(a v(b h(x c)))", "h(a v(b c))"},     //
        {"h(a v(x h(b c)) d)", "h(a h(b c) d)"}, //
    };
    for (const auto& each : cases) {
        Begin();
        Build(each.before);
        // Fetched while 'x' still has its tab; afterwards PaneOf('x') could not find the pane, so
        // it is looked up by its tab control.
        TabCtrl& tabs = TabsOf('x');
        tabs.Delete(tabs.GetTabWithWindowID('x'));
        panes->DeleteOptimizDown(panes->GetPane(&tabs));
        Update();
        EXPECT_EQ(Tree(), each.after) << each.before;
        // The page 'x' has lost its tab and must be hidden. The others stand alone in their panes,
        // so all of them up to the last letter show.
        EXPECT_EQ(Visible(), std::string(each.after).find('d') == std::string::npos
                                 ? std::string(each.after).find('c') == std::string::npos
                                       ? std::string(each.after).find('b') == std::string::npos ? "a" : "ab"
                                       : "abc"
                                 : "abcd");
    }
}

// Pages are the host's: they outlive their panes.
TEST_F(PaneTest, PagesLiveOnHiddenWithoutTheirPanes)
{
    Build("h(ab v(c d))");
    // Takes away the whole inner line with both its panes. Unlike DeleteOptimizDown(), it leaves
    // the outer line standing with a single child.
    panes->Delete(panes->GetPane(nullptr, 1), SPACE_BOTH);
    Update();
    EXPECT_EQ(Tree(), "h([a]b)");
    EXPECT_EQ(Visible(), "a");
    EXPECT_EQ(Page('c').GetParent(), panes.get());
    // The page was only hidden, so it can be given a new tab, and ActivateTab() shows it without
    // an Update().
    AddTabs(PaneOf('a'), "c");
    panes->ActivateTab(PaneOf('a'), panes->GetTabWithWindowID('c'));
    EXPECT_EQ(Visible(), "c");
    panes->DeleteAll();
    EXPECT_EQ(Tree(), "-");
    EXPECT_EQ(Visible(), "");
    panes->DestroyWindow();
    EXPECT_EQ(Page('c').m_hWnd, nullptr) << "its windows end with it";
}

// A host may keep something for each pane.
TEST_F(PaneTest, EachPaneThatComesGoesAgain)
{
    int there = 1; // the root came before there was anybody to hear of it
    told.react = [&](const std::string& line) { there += (line == "pane came") - (line == "pane goes"); };
    Build("h(a v(b c))");
    panes->DestroyWindow();
    EXPECT_EQ(there, 0);
    // The notify manager is still set from Begin(), so this time the root is heard as it comes.
    panes->Create(&host, WS_CHILD, CRect(), 1);
    EXPECT_EQ(there, 1);
    panes.reset();
    EXPECT_EQ(there, 0);
}

TEST_F(PaneTest, NodesComeOneAfterTheOther)
{
    Build("h(a v(b c) d)");
    std::string order;
    std::vector<_HNODE*> nodes;
    // A parent comes before its children: 0 is the root, 1 'a', 2 the inner line, 3 'b', 4 'c', 5
    // 'd'. The indexes below rely on this.
    for (_HNODE* node = panes->GetFirst(); node; node = panes->GetNext(node)) {
        nodes.push_back(node);
        order += panes->IsLine(node) ? '+' : Tree(node)[0];
    }
    EXPECT_EQ(order, "+a+bcd");
    EXPECT_EQ(panes->GetLast(), nodes.back());
    for (size_t i = nodes.size(); i-- > 1;)
        EXPECT_EQ(panes->GetPrev(nodes[i]), nodes[i - 1]);
    EXPECT_EQ(panes->GetPrev(nodes[0]), nullptr);
    EXPECT_EQ(panes->GetParent(nodes[3]), nodes[2]);
    // 'd' ends up in front of 'a'; the nodes keep their handles.
    panes->Remove(nodes[1], nodes[5]);
    EXPECT_EQ(Tree(), "h(d a v(b c))");
    // A new line takes over all children of the root and becomes its only child.
    panes->InsertIntermediate(nodes[0], false);
    EXPECT_EQ(Tree(), "h(v(d a v(b c)))");
    // The children go back up, and the root takes on the direction of the line that held them, so
    // the 'h' has become a 'v'.
    panes->DeleteIntermediate(panes->GetFirstChild(nullptr));
    EXPECT_EQ(Tree(), "v(d a v(b c))");
}

TEST_F(PaneTest, NodesOfTheWrongKindAreRefused)
{
    Build("h(a b)");
    MultiPaneCtrl other;
    other.Create(&host, WS_CHILD, CRect(0, 0, 50, 50), 2);
    _HNODE* const pane = PaneOf('a');
    told.Take();
    // These calls need a line of this control: one node belongs to another control, the other is a
    // pane with tabs.
    for (_HNODE* node : {other.GetRoot(), pane}) {
        EXPECT_EQ(panes->Add(node), nullptr);
        EXPECT_EQ(panes->InsertIntermediate(node, true), nullptr);
        panes->DeleteIntermediate(node);
    }
    // These need a pane inside a line: the own root is a line and has no siblings.
    for (_HNODE* node : {other.GetRoot(), panes->GetRoot()}) {
        EXPECT_EQ(panes->ConvertToLine(node, true), nullptr);
        EXPECT_EQ(panes->Insert(node, SPACE_BOTH), nullptr);
        EXPECT_EQ(panes->AddTab(node, Page('a'), "a", -1), nullptr);
        EXPECT_EQ(panes->GetIndex(node), -1);
        EXPECT_EQ(panes->GetNextChild(node), nullptr);
        panes->Delete(node, SPACE_BOTH);
        panes->DeleteOptimizDown(node);
        panes->SetPortion(node, 0.1, SPACE_BOTH);
    }
    EXPECT_EQ(panes->GetPane(nullptr, 2), nullptr);
    EXPECT_EQ(Tree(), "h(a b)");
    // A refused call must not tell the host anything either.
    EXPECT_EQ(told.Take(), "");
}

TEST_F(PaneTest, AHostMayRemoveANewPaneAtOnce)
{
    Build("a[b]");
    told.react = [&](const std::string& line) {
        // The new child is deleted before ConvertToLine() has returned, so it answers null, and
        // the tabs stay with the root.
        if (line == "pane came")
            panes->Delete(panes->GetFirstChild(nullptr), SPACE_BOTH);
    };
    EXPECT_EQ(panes->ConvertToLine(nullptr, true), nullptr);
    EXPECT_EQ(Tree(), "a[b]");
    EXPECT_EQ(Visible(), "b");
}

TEST_F(PaneTest, WithoutAWindowForAPaneTheTreeStaysAsItWas)
{
    Build("h(a b)");
    // Makes the next window creation fail, runs the act and answers the text of the exception, or
    // "nothing" if none came.
    const auto fails = [&](auto act) {
        FailNext(Fault::CreateWindow);
        try {
            act();
        } catch (const std::bad_alloc& failure) {
            return std::string(failure.what());
        }
        return std::string("nothing");
    };
    EXPECT_EQ(fails([&] { panes->Add(nullptr); }), "bad allocation");
    EXPECT_EQ(fails([&] { panes->Insert(PaneOf('b'), SPACE_BOTH); }), "bad allocation");
    EXPECT_EQ(Tree(), "h(a b)");
    // The room for the new pane must not have been taken from 'b' already.
    EXPECT_EQ(panes->GetPortion(PaneOf('b')), 0.5);
    FailNext(Fault::CreateWindow, 2);
    MultiPaneCtrl another;
    EXPECT_FALSE(another.Create(&host, WS_CHILD, CRect(0, 0, 50, 50), 2));
    EXPECT_TRUE(another.Create(&host, WS_CHILD, CRect(0, 0, 50, 50), 2)) << "nothing was left behind";
}

TEST_F(PaneTest, OptionsReachEveryPane)
{
    Build("h(a b)");
    panes->SetTabLayout(TAB_LAYOUT_BOTTOM);
    panes->SetTabCloseButToolTipText("关闭");
    panes->SetFontRef(nullptr);
    // Added after the options were set, so it must get them from the control and not from the
    // calls above.
    _HNODE* const later = panes->Add(nullptr);
    AddTabs(later, "c");
    for (const char page : {'a', 'b', 'c'}) {
        EXPECT_EQ(TabsOf(page).GetLayout(), TAB_LAYOUT_BOTTOM);
        EXPECT_EQ(TabsOf(page).GetCloseButToolTipText(), "关闭");
        EXPECT_EQ(TabsOf(page).GetFont(), nullptr);
        EXPECT_EQ(TabsOf(page).GetSystemImageList(), panes->GetSystemImageList());
    }
    Update(); // texts are painted in the system's font
    // A style that has nothing for tabs: the tab controls must let go of the drawing of the style
    // before.
    struct : MultiPaneCtrlStyle_VS2003_base
    {
        ITabCtrlStyle* GetTabStyle() override { return nullptr; }
    } withoutTabs;
    panes->InstallStyle(&withoutTabs);
    for (const char page : {'a', 'b', 'c'})
        EXPECT_EQ(TabsOf(page).GetDrawManager(), nullptr) << "as in the panes to come";
}

// Its menu is the host's.
TEST_F(PaneTest, ATabTellsOfARightPressAndHasATip)
{
    Build("h(a bc)");
    TabsOf('c').SetTabTooltipText(panes->GetTabWithWindowID('c'), "all about c");
    const CPoint at = TabPoint('c');
    MoveTo({}, at.x, at.y);
    // The pointer rests on the tab long enough for its tip to appear. If it does not, `tip` stays
    // empty and the comparison shows it.
    Advance(2000);
    CString tip;
    if (TabsOf('c').GetToolTip()->IsWindowVisible())
        TabsOf('c').GetToolTip()->GetWindowText(tip);
    EXPECT_EQ(tip, "all about c");
    RightClick({}, at.x, at.y);
    // The right press neither selects the tab nor counts as an ordinary press.
    EXPECT_EQ(told.Take(), "right pressed c");
}

TEST_F(PaneTest, AWindowMadeAnewLooksAsTheOneBefore)
{
    // Set on the first window and not repeated for the second, so the control itself has to
    // remember them.
    panes->SetDefaultCursors();
    ASSERT_TRUE(panes->SetDockMarkers(MarkersLayoutA(), {}, 50));
    panes->DestroyWindow();
    panes->Create(&host, WS_CHILD | WS_VISIBLE, CRect(0, 0, kWidth, kHeight), 1);
    HCURSOR overTab;
    panes->GetCursors(&overTab, nullptr, nullptr, nullptr, nullptr);
    EXPECT_TRUE(overTab && overTab == panes->GetTabCtrl(nullptr)->GetCursor());
    EXPECT_TRUE(panes->IsDockMarkersEnable());
}

TEST_F(PaneTest, TheFocusComesBackToThePageThatHadIt)
{
    panes->WatchActivityCtrl(true);
    Build("h(a bc)");
    panes->ActivateTab(PaneOf('c'), panes->GetTabWithWindowID('c'));
    EXPECT_EQ(Focused(), "c");
    EXPECT_TRUE(panes->IsActive() && TabsOf('c').IsActive() && !TabsOf('a').IsActive());
    host.SetFocus();
    EXPECT_FALSE(panes->IsActive());
    panes->SetFocus();
    EXPECT_EQ(Focused(), "c");
    host.SetFocus();
    // 'c', which had the focus last, is hidden by this, so the focus cannot go back to it.
    TabsOf('b').SetSel(panes->GetTabWithWindowID('b'));
    panes->SetFocus();
    EXPECT_EQ(Focused(), "a") << "keys never go to a hidden page";

    // A disabled tab cannot be activated, so the focus stays where it was.
    TabsOf('c').Disable(panes->GetTabWithWindowID('c'), true);
    panes->ActivateTab(PaneOf('c'), panes->GetTabWithWindowID('c'));
    EXPECT_EQ(Focused(), "a");
    host.ShowWindow(SW_HIDE); // the terminal shows another page meanwhile
    // IsWindowVisible() is false for all pages under a hidden host, so it cannot decide here
    // whether 'b' may have the focus.
    panes->ActivateTab(PaneOf('b'));
    EXPECT_EQ(Focused(), "b");
}

// Its pages live on, too.
TEST_F(PaneTest, APaneThatIsDividedAsItGoesStillGoes)
{
    Build("h(a b)");
    bool divided = false;
    told.react = [&](const std::string& line) {
        // The pane is turned into a line while it is being deleted; the new child has to go with
        // it.
        if (line == "pane goes" && !std::exchange(divided, true))
            panes->ConvertToLine(PaneOf('b'), false);
    };
    panes->Delete(PaneOf('b'), SPACE_BOTH);
    Update();
    EXPECT_EQ(Tree(), "h(a)");
    EXPECT_TRUE(Page('b').m_hWnd);
}

TEST_F(PaneTest, TheControlMayBeDeletedWhileItsWindowEnds)
{
    Build("h(ab v(c d))");
    told.react = [&](const std::string& line) {
        // `panes` is deleted inside its own DestroyWindow(), with 'a' and 'b' gone and 'd' still
        // there. After the notification the control may not touch its members any more.
        if (line == "tab goes c")
            panes.reset();
    };
    panes->DestroyWindow();
    EXPECT_EQ(panes, nullptr);
    // No window of the control is left below the host.
    EXPECT_EQ(::GetWindow(host, GW_CHILD), nullptr);
}

TEST_F(PaneTest, TheControlMayBeDeletedWithTabsThatCameIntoAGoingPane)
{
    Build("a");
    // Each tab that goes brings another into the same pane, 'a' then 'b' then 'c', so the control
    // cannot count its tabs once at the start. The last one deletes the control itself.
    told.react = [&](const std::string& line) {
        if (line == "tab goes a")
            AddTabs(panes->GetRoot(), "b");
        else if (line == "tab goes b")
            AddTabs(panes->GetRoot(), "c");
        else if (line == "tab goes c")
            panes.reset();
    };
    panes->DestroyWindow();
    EXPECT_EQ(panes, nullptr);
}

TEST_F(PaneTest, AnUpdateWhileATabGoesDoesNotSelectIt)
{
    Build("h(ab c)");
    told.react = [&](const std::string& line) {
        // The tab is still on its way out as Update() looks for one to show, and must not be
        // chosen.
        if (line.starts_with("tab goes"))
            panes->Update();
    };
    TabCtrl& tabs = TabsOf('a');
    for (const char letter : {'b', 'a'}) {
        tabs.Delete(panes->GetTabWithWindowID(letter));
        // After 'b' this is 'a'; after 'a' there is no tab, and both sides are null.
        EXPECT_EQ(tabs.GetSel(), tabs.GetTab(0));
    }
    EXPECT_EQ(Visible(), "c");
}
