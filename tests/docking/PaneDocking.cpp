// Tabs dragged from pane to pane.
#include "PaneFixture.h"
#include "Records.h"

#include "kernel/Modules.h"

// Trees are written as text: h(...) has its parts side by side, v(...) one above the other,
// letters without a space between them are tabs of one pane, and brackets mark the tab in front.
class DockingTest : public PaneTest
{
protected:
    static int MarkerWindows() // that are seen
    {
        int count = 0;
        for (HWND window = ::GetTopWindow(nullptr); window; window = ::GetNextWindow(window, GW_HWNDNEXT)) {
            char name[32];
            GetClassName(window, name, sizeof name);
            // A window counts by its class name's beginning. A longer name is cut to the buffer,
            // which leaves that beginning whole.
            count += IsWindowVisible(window) && std::string(name).starts_with("MarkerWnd");
        }
        return count;
    }
    void ShowMarkers(const DockingMarkers::Params& params)
    {
        ASSERT_TRUE(panes->SetDockMarkers(MarkersLayoutA(), params, 50));
    }
    // In the middle of a marker that is shown over the page's pane.
    CPoint MarkerPoint(char page, DOCKMARKER marker) const
    {
        const MarkersLayoutA layout;
        // Must follow the order of the DOCKMARKER values, which start at 1 for the left one, since
        // the marker less one is the index below.
        const DockingMarkers::MarkerPane* all[] = {&layout.left, &layout.top, &layout.right, &layout.bottom,
                                                   &layout.center};
        CRect pane;
        TabsOf(page).GetWindowRect(pane);
        // The whole layout is centred on the pane: between 100 and 500 a layout 120 wide starts at
        // 240. The marker's own position and the middle of its area are then added.
        const CPoint corner((pane.left + pane.right - layout.width) / 2, (pane.top + pane.bottom - layout.height) / 2);
        return corner + all[marker - 1]->pos + all[marker - 1]->area.CenterPoint();
    }
};

TEST_F(DockingTest, ATabGoesWhereItIsDropped)
{
    const struct
    {
        const char* before;
        char tab, target;
        // The place of the drop as a share of the target page, so 0.1, 0.5 is near its left edge
        // at half height.
        double x, y;
        // A line that is left with a single part goes as well: taking c out of "h(a v(b c))"
        // leaves b directly in the outer line.
        const char* after;
    } cases[] = {
        {"h(ab c)", 'b', 'c', 0.5, 0.5, "h(a [b]c)"},     // into its tabs, as the first
        {"h(ab c)", 'b', 'c', 0.1, 0.5, "h(a b c)"},      // beside it
        {"h(ab c)", 'b', 'c', 0.9, 0.5, "h(a c b)"},      //
        {"h(ab c)", 'b', 'c', 0.5, 0.1, "h(a v(b c))"},   //
        {"h(ab c)", 'b', 'c', 0.5, 0.9, "h(a v(c b))"},   //
        {"[a]b", 'b', 'a', 0.9, 0.5, "h(a b)"},           // out of its own pane
        {"h(a b)", 'a', 'b', 0.5, 0.5, "[a]b"},           // an emptied pane goes
        {"h(a b)", 'a', 'b', 0.5, 0.9, "v(b a)"},         //
        {"h(a v(b c))", 'c', 'a', 0.1, 0.5, "h(c a b)"},  //
        {"h(a b c)", 'b', 'b', 0.9, 0.5, "h(a b c)"},     // a pane is not dropped onto itself
        {"h(a b c)", 'b', 'c', 0.1, 0.5, "h(a b c)"},     //
        {"v(h(a b) c)", 'c', 'b', 0.5, 0.5, "h(a [c]b)"}, //
    };
    // Each case runs twice, dropping first on the page itself and then on the marker for the same
    // side. Both ways must lead to the same tree.
    for (const bool markers : {false, true})
        for (const auto& each : cases) {
            SCOPED_TRACE(std::string(each.before) + " " + each.tab + " to " + each.target
                         + (markers ? " with markers" : ""));
            Begin();
            Build(each.before);
            CPoint to = PagePoint(each.target, each.x, each.y);
            if (markers) {
                ShowMarkers({0, false, 0});
                to = MarkerPoint(each.target, each.x < 0.5   ? DOCKMARKER_PANE_LEFT
                                              : each.x > 0.5 ? DOCKMARKER_PANE_RIGHT
                                              : each.y < 0.5 ? DOCKMARKER_PANE_TOP
                                              : each.y > 0.5 ? DOCKMARKER_PANE_BOTTOM
                                                             : DOCKMARKER_PANE_CENTER);
            }
            DragTab(each.tab, to);
            EXPECT_EQ(Tree(), each.after);
            EXPECT_EQ(Focused(),
                      std::string(1, std::string(each.before) == "h(a b c)" && each.target == 'b' ? 'b' : each.tab));
            EXPECT_TRUE(Page(each.tab).IsWindowVisible());
            EXPECT_EQ(MarkerWindows(), 0);
            // What the drop left on the screen must equal a full repaint, or some part was not
            // drawn anew.
            const auto left = Picture(*panes).pixels;
            host.RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_ERASE | RDW_ALLCHILDREN | RDW_UPDATENOW);
            EXPECT_EQ(Picture(*panes).pixels, left);
        }
}

// What stood beside the destination gives its room away from it.
TEST_F(DockingTest, TheDestinationAndTheNewPaneKeepTheirSizes)
{
    Build("h(x s d)");
    DragTab('s', PagePoint('d', 0.1, 0.5));
    EXPECT_EQ(Tree(), "h(x s d)");
    // All three began with a third. The new pane halves d's third, so s and d have a sixth each,
    // and x gets the whole third that s left.
    EXPECT_DOUBLE_EQ(panes->GetPortion(PaneOf('x')), 2.0 / 3);
    EXPECT_DOUBLE_EQ(panes->GetPortion(PaneOf('s')), 1.0 / 6);
    Begin();
    Build("v(x s d)");
    DragTab('s', PagePoint('d', 0.5, 0.1));
    // One above the other, x gets two thirds of the room that s left: 1/3 + 2/9, or 5/9.
    EXPECT_DOUBLE_EQ(panes->GetPortion(PaneOf('x')), 1.0 / 3 + 1.0 / 3 * 2 / 3);
}

TEST_F(DockingTest, TheTabKeepsWhatItHadAndTheHostIsToldInOrder)
{
    Build("h(ab c)");
    _HTAB* const tab = panes->GetTabWithWindowID('b');
    // Needs more than 32 bits, so a move that shortened the value would be noticed.
    TabsOf('b').SetTabData(tab, 1LL << 40);
    TabsOf('b').SetTabTooltipText(tab, "about b");
    DragTab('b', PagePoint('c', 0.1, 0.5));
    // The tab is looked up again by its window, because the move makes a new tab and removes the
    // old one.
    EXPECT_EQ(TabsOf('b').GetTabData(panes->GetTabWithWindowID('b')), 1LL << 40);
    EXPECT_EQ(TabsOf('b').GetTabTooltipText(panes->GetTabWithWindowID('b')), "about b");
    // The new tab comes before the old one goes, and its notices have no name, as it has no text
    // yet. The end of the drag is told last.
    EXPECT_EQ(told.Take(),
              "pressed b, selected b, drag begins b, dragged b, pane came, tab comes , tab came , tab goes b, "
              "drag ends b");
    told.react = [&](const std::string& line) {
        if (line == "drag ends a") { // its pane and its tab control are gone, but can still be asked
            EXPECT_EQ(Tree(), "h([a]b c)");
        }
    };
    // After the first drag a is alone in its pane, so this drop empties the pane and removes it
    // too.
    DragTab('a', PagePoint('b', 0.5, 0.5));
    EXPECT_TRUE(told.Take().ends_with("tab goes a, pane goes, drag ends a"));
}

TEST_F(DockingTest, AFieldKeepsTheKeysWhenItsPageMoves)
{
    Build("h(a[b] c)");
    CEdit field;
    field.Create(WS_CHILD | WS_VISIBLE, CRect(0, 0, 50, 20), &Page('b'), 1);
    // The focus is in a child of the page and not on the page itself, so giving the focus back to
    // the page alone would lose the key typed below.
    field.SetFocus();
    DragTab('b', PagePoint('c', 0.1, 0.5));
    Type("7");
    CString text;
    field.GetWindowText(text);
    EXPECT_EQ(text, "7");
}

TEST_F(DockingTest, NothingMovesUnlessTheHostWantsIt)
{
    struct : MultiPaneCtrlUserAbility
    {
        std::string asked;
        // Notes each side it is asked about as a digit and agrees to the top alone.
        bool CanDrop(MultiPaneCtrl*, _HTAB* tab, DOCKSIDE side, _HNODE* pane) override
        {
            EXPECT_TRUE(tab && pane);
            asked += std::to_string(side);
            return side == DOCKSIDE_TOP;
        }
    } onTopOnly;
    Build("h(ab c)");
    panes->SetAbilityManager(&onTopOnly);
    // The middle, left, right and bottom are all refused. The tree differs from the built one just
    // in b being in front, which pressing its tab does.
    for (const auto& [x, y] : {std::pair {0.5, 0.5}, {0.1, 0.5}, {0.9, 0.5}, {0.5, 0.9}})
        DragTab('b', PagePoint('c', x, y));
    EXPECT_EQ(Tree(), "h(a[b] c)");
    ShowMarkers({0, false, 0});
    onTopOnly.asked.clear();
    DragTab('b', MarkerPoint('c', DOCKMARKER_PANE_LEFT));
    // The digits in a row show that all five sides were asked about together, not just the one
    // under the pointer.
    EXPECT_NE(onTopOnly.asked.find("12345"), std::string::npos) << "the markers show at once which are of no use";
    EXPECT_EQ(Tree(), "h(a[b] c)");
    panes->DisableDockMarkers();
    DragTab('b', PagePoint('c', 0.5, 0.3)); // the middle is refused, and the side above it taken
    EXPECT_EQ(Tree(), "h(a v(b c))");

    panes->SetAbilityManager(nullptr);
    // With no manager left to object, the least size must refuse the next drop by itself.
    panes->SetMinSizeForDrop(CSize(70, 250));
    DragTab('b', PagePoint('c', 0.9, 0.5));
    panes->DragTabEnable(false);
    DragTab('b', PagePoint('a', 0.5, 0.5));
    EXPECT_EQ(Tree(), "h(a v(b c))");
    EXPECT_TRUE(told.Take().ends_with("drag ends b"));
}

TEST_F(DockingTest, AHostMayEndTheDragInsteadOfAnAnswer)
{
    struct : MultiPaneCtrlUserAbility
    {
        bool CanDrop(MultiPaneCtrl* panes, _HTAB* tab, DOCKSIDE, _HNODE*) override
        {
            // Ends the drag from within the question, and the agreement returned afterwards must
            // not bring the drop about. The last notice is then a cancelled drag.
            if (_HNODE* pane = panes->GetPane(tab))
                panes->GetTabCtrl(pane)->CancelDragging();
            return true;
        }
    } ends;
    Build("h(ab c)");
    ShowMarkers({0, false, 0});
    panes->SetAbilityManager(&ends);
    DragTab('b', PagePoint('c', 0.5, 0.5));
    EXPECT_EQ(MarkerWindows(), 0);
    EXPECT_TRUE(told.Take().ends_with("drag cancelled b"));
}

TEST_F(DockingTest, MarkersFadeInAndOut)
{
    Build("h(ab c)");
    ShowMarkers({40, true, 20});
    const CPoint from = TabPoint('b'), marker = MarkerPoint('c', DOCKMARKER_PANE_LEFT);
    const auto shade = [&] { return Pixel({}, marker.x, marker.y - 10).value; };
    const COLORREF before = shade();
    Hold({}, from.x, from.y);
    MoveTo({}, 310, 40);
    MoveTo({}, 320, 40);
    EXPECT_EQ(MarkerWindows(), 5);
    std::vector<COLORREF> shades = {shade()};
    EXPECT_EQ(shades.back(), before) << "they begin clear";
    // Five ticks give three new shades: the markers go from fully clear to 80, 60 and 40 percent
    // and stay there. With the first shade that makes four.
    for (int tick = 0; tick < 5; ++tick) {
        Advance(40);
        if (shade() != shades.back())
            shades.push_back(shade());
    }
    EXPECT_EQ(shades.size(), 4u) << "80, 60 and 40 percent";
    MoveTo({}, marker.x, marker.y);
    EXPECT_NE(shade(), shades.back()) << "the one under the pointer is solid";
    const Colour room = Pixel({}, 320, 200);
    MoveTo({}, 320, 41);
    EXPECT_NE(Pixel({}, 320, 200), room) << "the room that the tab would take was shown";
    MoveTo({}, 700, 500);
    // Leaving the panes starts the fading out, so the windows are still there until time advances.
    EXPECT_EQ(MarkerWindows(), 5);
    Advance(200);
    EXPECT_EQ(MarkerWindows(), 0);
    EXPECT_EQ(shade(), before);
    MoveTo({}, 320, 40);
    // Destroys the control with markers on the screen and the button still held. Their windows
    // must go with it.
    panes.reset(); // while they fade
    EXPECT_EQ(MarkerWindows(), 0);
}

TEST_F(DockingTest, WithoutLayeredWindowsTheRoomIsShownByInverting)
{
    // Replaces the module by one without functions, so those for layered windows are not found and
    // SetDockMarkers has to return false.
    kernel::SetSystemModule("user32.dll", {});
    EXPECT_FALSE(panes->SetDockMarkers(MarkersLayoutA(), {}, 50));
    kernel::ResetSystemModules();
    Build("h(ab c)");
    const CPoint from = TabPoint('b'), left = PagePoint('c', 0.1, 0.5), middle = PagePoint('c', 0.5, 0.5);
    Hold({}, from.x, from.y);
    MoveTo({}, 100, 100);
    const auto before = Picture(*panes).pixels;
    MoveTo({}, left.x, left.y);
    const auto leftHalf = Picture(*panes).pixels;
    EXPECT_NE(leftHalf, before);
    // Inverting is undone by inverting again, which works just on unchanged pixels. Pages that
    // repaint in between would leave stripes behind if this were not heeded.
    Page('c').Invalidate();
    Page('a').Invalidate();
    MoveTo({}, middle.x, middle.y);
    EXPECT_NE(Picture(*panes).pixels, leftHalf);
    // Changing to markers in the middle of a drag must first take the inverted room away.
    ShowMarkers({0, false, 0}); // the host has got layered windows meanwhile
    Pump();
    EXPECT_EQ(Picture(*panes).pixels, before);
    Press(VK_ESCAPE);
    LetGo();
    EXPECT_EQ(Picture(*panes).pixels, before);
}

// Without memory for the new pane or tab, or when the host removes one at once, all is as it was.
TEST_F(DockingTest, AFailedDropChangesNothing)
{
    Build("h(ab v(c d))");
    FailNext(Fault::CreateWindow);
    DragTab('b', PagePoint('c', 0.1, 0.5));
    // Takes back a failure that was not used up, so that it cannot hit a later window.
    FailNext(Fault::CreateWindow, 0);
    EXPECT_EQ(Tree(), "h(a[b] v(c d))");
    EXPECT_EQ(Visible(), "bcd");

    // The tab just made is known by its empty text, since its name is set after the notice. It is
    // the first one in its pane, so looking at the first tabs is enough.
    const auto removeTab = [&] {
        for (_HNODE* pane = panes->GetFirst(); pane; pane = panes->GetNext(pane))
            if (TabCtrl* tabs = panes->GetTabCtrl(pane); tabs && tabs->GetTabText(tabs->GetTab(0)).IsEmpty())
                tabs->Delete(tabs->GetTab(0));
    };
    told.react = [&](const std::string& line) {
        if (line == "tab came ")
            removeTab();
    };
    DragTab('b', PagePoint('c', 0.1, 0.5));
    // The first drop made a pane of its own, while this one goes among the tabs of c. Both have to
    // be undone when the new tab vanishes.
    DragTab('b', PagePoint('c', 0.5, 0.5));
    EXPECT_EQ(Tree(), "h(a[b] v(c d))");
    EXPECT_EQ(Visible(), "bcd");
}

// Both panes have the page then, and it is hidden while it changes its parent.
TEST_F(DockingTest, AHostMayLayOutWhileAPageMoves)
{
    for (const char* notice : {"tab came ", "page hears WM_KILLFOCUS"}) {
        SCOPED_TRACE(notice);
        Begin();
        Build("h(ab v(c d))");
        DragTab('b', PagePoint('c', 0.1, 0.5));
        told.react = [&](const std::string& line) {
            if (line == notice) {
                // Lays everything out in another size and then in the old one, so the pages are
                // placed twice in the middle of the move and the pictures still compare.
                panes->MoveWindow(0, 0, 500, 300);
                panes->MoveWindow(0, 0, kWidth, kHeight);
            }
        };
        DragTab('b', PagePoint('c', 0.5, 0.5));
        // The function above refers to this round's notice and must not be called once the round
        // is over.
        told.react = [](const std::string&) {};
        const auto left = Picture(*panes).pixels;
        host.RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_ERASE | RDW_ALLCHILDREN | RDW_UPDATENOW);
        EXPECT_EQ(Picture(*panes).pixels, left);
    }
}

// Whatever it is told, the host may delete a tab, a pane, all panes or the control.
TEST_F(DockingTest, AHostMayDeleteAnythingInsideAnyNotice)
{
    const char* const notices[] = {"pressed b",
                                   "selected b",
                                   "drag begins b",
                                   "dragged b",
                                   "pane came",
                                   "tab comes ",
                                   "tab came ",
                                   "tab goes b",
                                   "drag ends b",
                                   "close b",
                                   "menu b",
                                   "drag ends c",
                                   "pane goes",
                                   "tab goes c",
                                   "drag cancelled b",
                                   "tab came b",
                                   "page hears WM_KILLFOCUS",
                                   "page hears WM_SHOWWINDOW",
                                   "page hears WM_SIZE"};
    const auto deletePane = [&](char page) {
        if (_HNODE* pane = PaneOf(page))
            panes->DeleteOptimizDown(pane);
    };
    // Each act looks up what it deletes at the moment it runs, as the pane or tab may have gone by
    // then.
    const std::function<void()> acts[] = {[&] {
                                              if (_HNODE* pane = PaneOf('b'))
                                                  panes->GetTabCtrl(pane)->Delete(panes->GetTabWithWindowID('b'));
                                          },
                                          [&] { deletePane('b'); },
                                          [&] { deletePane('d'); },
                                          [&] { panes->DeleteAll(); },
                                          [&] { panes->DestroyWindow(); },
                                          [&] { panes.reset(); }};
    // 19 notices with 6 acts make 114 rounds, each with a newly built tree.
    for (const char* notice : notices)
        for (size_t act = 0; act < std::size(acts); ++act) {
            SCOPED_TRACE(notice + std::to_string(act));
            // The last round's function refers to variables that are gone, so it is replaced
            // before Begin and Build can cause a notice.
            told.react = [](const std::string&) {};
            Begin();
            Build("h(ab v(c d))");
            MultiPaneCtrl::Tabs known;
            panes->SaveTabs(&known);
            bool done = false;
            told.react = [&](const std::string& line) {
                // The flag is set before the act runs, because deleting causes notices of its own
                // and the act would otherwise start again inside itself.
                if (line == notice && !std::exchange(done, true))
                    acts[act]();
            };
            // Asked before each stage, since the act may have removed the page, the window or the
            // whole control in an earlier one.
            const auto there = [&](char page) { return panes && panes->m_hWnd && PaneOf(page); };
            if (there('b'))
                panes->ActivateTab(PaneOf('b'));
            if (there('b') && there('c'))
                DragTab('b', PagePoint('c', 0.1, 0.5));
            if (there('c') && there('d'))
                DragTab('c', PagePoint('d', 0.5, 0.5));
            if (there('b')) {
                const CPoint at = TabPoint('b');
                // Begins a drag and gives it up with Escape, which brings the notice of a
                // cancelled drag.
                Hold({}, at.x, at.y);
                MoveTo({}, 20, 300);
                Press(VK_ESCAPE);
                LetGo();
            }
            for (const auto button : {&TabCtrl::GetCloseButtonRect, &TabCtrl::GetMenuButtonRect})
                if (there('b')) {
                    TabCtrl& tabs = TabsOf('b');
                    const CPoint at = CRect((tabs.*button)()).CenterPoint();
                    Click(tabs, at.x, at.y);
                }
            if (there('b'))
                LoadFrom({0, 2, 1, 'a', 'b'},
                         [&](CArchive* archive) { return panes->LoadStateAndUpdate(archive, &known, false); });
            // Fails if the notice never came, so an entry in the list cannot pass without having
            // been tried.
            EXPECT_TRUE(done);
            // Even if the control was deleted during a drag, the mouse must not stay captured.
            EXPECT_EQ(CWnd::GetCapture(), nullptr);
        }
}

// Panes do without them; hosts have them for tool bars.
TEST_F(DockingTest, MarkersStandAtTheEdgesOfAFrame)
{
    DockingMarkers::LayoutFrame layout {MarkersLayoutA()};
    const CRect area = layout.left.area;
    // All four take the same area, so one offset from the frame's edge serves to hit each of them
    // below.
    layout.frameLeft = {layout.left.resID, area};
    layout.frameTop = {layout.top.resID, area};
    layout.frameRight = {layout.right.resID, area};
    layout.frameBottom = {layout.bottom.resID, area};
    DockingMarkers markers;
    ASSERT_TRUE(markers.Create(layout, {}, 50));
    const CRect frame(100, 100, 700, 500);
    markers.ShowFrameMarkers(&frame);
    EXPECT_EQ(MarkerWindows(), 4);
    const CPoint inside = area.CenterPoint() + CPoint(12, 12), middle = frame.CenterPoint();
    EXPECT_EQ(markers.RelayMouseMove({frame.left + inside.x, middle.y}, true, true), DOCKMARKER_FRAME_LEFT);
    EXPECT_EQ(markers.RelayMouseMove({middle.x, frame.top + inside.y}, true, true), DOCKMARKER_FRAME_TOP);
    // Measured back from the far edge: an offset of 30 would mean 130 at the left and 670 at the
    // right of this frame.
    EXPECT_EQ(markers.RelayMouseMove({frame.right - inside.x, middle.y}, true, true), DOCKMARKER_FRAME_RIGHT);
    EXPECT_EQ(markers.RelayMouseMove({middle.x, frame.bottom - inside.y}, true, true), DOCKMARKER_FRAME_BOTTOM);
    EXPECT_EQ(markers.RelayMouseMove(middle, true, true), DOCKMARKER_NONE);
    markers.HideFrameMarkers();
    EXPECT_EQ(MarkerWindows(), 0);
}

TEST_F(DockingTest, WhatTheHostRemovesDuringADragIsHidden)
{
    Build("h(ab c)");
    const CPoint from = TabPoint('b');
    Hold({}, from.x, from.y);
    MoveTo({}, from.x, from.y + 100);
    // Removes the pane of the dragged tab, and a with it, while the button is down. Letting go
    // must neither dock the tab nor show its page again.
    panes->Delete(PaneOf('b'), SPACE_BOTH);
    panes->Update();
    LetGo();
    EXPECT_EQ(Visible(), "c");
    // Delete leaves the line standing with its one remaining part.
    EXPECT_EQ(Tree(), "h(c)");
}

// A pane that the host divides while it is being made is no place for the tab.
TEST_F(DockingTest, APaneThatIsDividedAtOnceRefusesTheDrop)
{
    for (const double x : {0.1, 0.5}) {
        Begin();
        Build("h(ab v(c d))");
        told.react = [&](const std::string& line) {
            // The pane just made is the one whose tab control has no tabs yet.
            for (_HNODE* pane = panes->GetFirst(); pane && line == "pane came"; pane = panes->GetNext(pane))
                if (TabCtrl* tabs = panes->GetTabCtrl(pane); tabs && !tabs->GetCount()) {
                    panes->ConvertToLine(pane, true);
                    // The pane has become a line, so the walk must not go on from it.
                    break;
                }
        };
        // At 0.1 the new pane goes to the left of c, across the direction of its line. At 0.5 it
        // goes above c, along that line.
        DragTab('b', PagePoint('c', x, x == 0.5 ? 0.1 : 0.5));
        told.react = [](const std::string&) {};
        // The divided pane must be gone as well, and b back in front of its old tabs.
        EXPECT_EQ(Tree(), "h(a[b] v(c d))");
        EXPECT_EQ(Visible(), "bcd");
    }
}
