// The room of the panes, and moving the splitters between them.
#include "PaneFixture.h"

// Checks how the width of a line is divided among its panes and what a splitter drag does to that
// division. Most tests build a line, take the middle of a splitter from Splitter(), press, move
// and release there, and compare Edges() in pixels or Look() as a picture. Drags run in two modes:
// the static one moves the panes at release, the dynamic one with the mouse. Several tests change
// or delete panes in the middle of a drag, some of them from inside the WM_SIZE that the drag
// itself causes.
class SplitterTest : public PaneTest
{
protected:
    // Two numbers for each node: index 1 is where the first one ends and index 2 where the second
    // begins, with the splitter between them.
    std::vector<int> Edges() const // of the root's nodes, from left to right or top to bottom
    {
        std::vector<int> edges;
        const bool horizontal = panes->IsHorizontal(nullptr);
        for (int i = 0; i < panes->GetCount(nullptr); ++i) {
            const CRect rect = panes->GetRect(panes->GetPane(nullptr, i));
            edges.push_back(horizontal ? rect.left : rect.top);
            edges.push_back(horizontal ? rect.right : rect.bottom);
        }
        return edges;
    }
    // The splitter after the node with this index, in the control's own coordinates.
    CPoint Splitter(int index) const { return panes->GetSplitterRect(panes->GetPane(nullptr, index)).CenterPoint(); }
    auto Look() const { return Picture(*panes).pixels; }
};

TEST_F(SplitterTest, ALineSharesItsRoomOut)
{
    Build("h(a b c)");
    panes->SetPortion(PaneOf('c'), 0.0625, SPACE_PREVIOUS);
    panes->SetPortion(PaneOf('b'), 0.0625, SPACE_PREVIOUS); // 0.875 is left
    // Two splitters of 4 leave 200 of 208: 0.875 gives 175, and the next pane ends at 0.9375 * 200
    // = 187.5, rounded to 188, plus 4 is 192. With a minimum of 20 the two small panes get 20 each
    // and the first the remaining 160. In 68 there is room for 60, less than three times 40, so
    // each gets 20. In 6 there is no room at all: the panes are 0 wide, and the splitters keep
    // their 4 and run over the edge.
    const struct
    {
        int width, least;
        std::vector<int> edges;
    } cases[] = {
        {208, 10, {0, 175, 179, 192, 196, 208}},
        {208, 20, {0, 160, 164, 184, 188, 208}},
        {68, 40, {0, 20, 24, 44, 48, 68}},
        {6, 10, {0, 0, 4, 4, 8, 8}},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.width);
        panes->SetMinSize(CSize(each.least, each.least));
        panes->MoveWindow(0, 0, each.width, 100);
        panes->Update();
        EXPECT_EQ(Edges(), each.edges);
    }
}

TEST_F(SplitterTest, PortionsAreGivenAndTaken)
{
    Build("h(a b c)");
    const int percents[] = {20, 50, 30}, wrong[] = {20, 50, 31};
    panes->SetPortions(nullptr, percents);
    // These add up to 101, so the call is refused and the earlier 20, 50, 30 stay.
    panes->SetPortions(nullptr, wrong);
    // 0.2 + 0.5 = 0.7 would leave nothing for 'b', so this is refused as well, and so is the NaN.
    panes->SetPortion(PaneOf('a'), 0.7, SPACE_NEXT); // all that both have
    panes->SetPortion(PaneOf('b'), std::nan(""), SPACE_BOTH);
    EXPECT_EQ(panes->GetPortion(PaneOf('b')), 0.5);
    // The remaining 0.25 is shared by the neighbours in their old ratio of 20 to 30: 0.1 and 0.15.
    panes->SetPortion(PaneOf('b'), 0.75, SPACE_BOTH);
    EXPECT_DOUBLE_EQ(panes->GetPortion(PaneOf('a')), 0.1);
    EXPECT_DOUBLE_EQ(panes->GetPortion(PaneOf('c')), 0.15);
    // The border takes 1 on each side: 604 - 2 - 8 = 594, which is 198 for each pane.
    panes->ShowBorder(true);
    panes->SetEqualPaneSize();
    Update();
    EXPECT_EQ(Edges(), (std::vector {1, 199, 203, 401, 405, 603}));
}

// At the end of the drag, or at once; not below the minimum; and Escape, another button or a new size takes it back.
TEST_F(SplitterTest, ASplitterMovesItsTwoNeighbours)
{
    for (const SPLITTER_DRAGGING mode : {SPLITTER_DRAGGING_STATIC, SPLITTER_DRAGGING_DYNAMIC}) {
        SCOPED_TRACE(mode);
        const bool atOnce = mode == SPLITTER_DRAGGING_DYNAMIC;
        Begin();
        Build("h(a b v(c d))");
        panes->SetSplitterDraggingMode(mode);
        const std::vector<int> start = Edges();
        const CPoint at = Splitter(0);
        const auto before = Look();

        Hold(*panes, at.x, at.y);
        MoveTo(*panes, at.x + 50, at.y + 30);
        // Starts as true, so the check below proves that the call wrote to it. The bar between
        // panes side by side is upright.
        bool horizontal = true;
        EXPECT_TRUE(panes->IsSplitterDragging(&horizontal) && !horizontal);
        EXPECT_EQ(Edges()[1], start[1] + (atOnce ? 50 : 0));
        // The picture changes in both modes, although in the static one the edges have not moved
        // yet.
        EXPECT_NE(Look(), before);
        for (const auto& cancel :
             {std::function<void()>([] { Press(VK_ESCAPE); }),
              {[&] { RightClick(*panes, 5, 5); }},
              {[&] { panes->CancelDragging(); }},
              {[&] { host.SetCapture(); }},
              {[&] { panes->InstallStyle(&panes->m_VS2008_bars_blue); }},
              {[&] { panes->Add(nullptr), panes->Delete(panes->GetPane(nullptr, 3), SPACE_BOTH); }}}) {
            cancel();
            Pump();
            EXPECT_FALSE(panes->IsSplitterDragging());
            EXPECT_EQ(Edges(), start);
            EXPECT_EQ(Look(), before);
            // One of the cancels gives the capture to the host; it is freed here, and the button
            // let go, before the next drag begins.
            ReleaseCapture();
            LetGo();
            Advance(1000);
            // Each round ends with a new drag, so the next cancel has something to cancel, and
            // after the last one the LetGo() below completes the drag.
            Hold(*panes, at.x, at.y);
            MoveTo(*panes, at.x + 50, at.y + 30);
        }
        LetGo();
        // Only the two edges beside the splitter move; the 30 downwards count for nothing.
        EXPECT_EQ(Edges(), (std::vector {start[0], start[1] + 50, start[2] + 50, start[3], start[4], start[5]}));
        EXPECT_EQ(CWnd::GetCapture(), nullptr);
        const auto moved = Look();
        panes->Update();
        Pump();
        EXPECT_EQ(Look(), moved) << "nothing is left of the drag";

        const CPoint now = Splitter(0);
        // Far beyond the right neighbour, which stops at 10 wide, the minimum in force here.
        Drag(*panes, now, CPoint(now.x + 1000, now.y));
        EXPECT_EQ(Edges()[3] - Edges()[2], 10);
        // Time passes, so that the next press is not counted together with the one of the drag.
        Advance(1000);
        const CPoint end = Splitter(0);
        // A double click shares the room of both neighbours equally, which is how Build() had left
        // them.
        DoubleClick(*panes, end.x, end.y);
        EXPECT_EQ(Edges(), start);

        panes->ActiveSplitter(PaneOf('a'), false);
        Drag(*panes, at, CPoint(at.x + 50, at.y));
        EXPECT_EQ(Edges(), start);
        EXPECT_EQ(GetCursor(), LoadCursor(nullptr, IDC_ARROW));
    }
}

// Whatever ends a drag moves its panes back, and their pages hear it.
TEST_F(SplitterTest, TheHostMayDeleteAnythingAsADragEnds)
{
    // Calls that end a drag by themselves. Each is tried with each of the acts below, 21 pairs in
    // all.
    const std::function<void()> ends[] = {[&] { panes->Delete(PaneOf('c'), SPACE_BOTH); },
                                          [&] { panes->Add(nullptr); },
                                          [&] { panes->SetPortion(PaneOf('c'), 0.2, SPACE_BOTH); },
                                          [&] { panes->SetMinSize(CSize(20, 20)); },
                                          [&] { panes->ShowBorder(true); },
                                          [&] { panes->SetDrawManager(nullptr); },
                                          [&] { panes->SetSplitterDraggingMode(SPLITTER_DRAGGING_STATIC); }};
    const std::function<void()> acts[] = {[&] {
                                              panes->Delete(PaneOf('c'), SPACE_BOTH);
                                              AddTabs(panes->Add(nullptr), "d"); // where the other one stood
                                          },
                                          [&] { panes->DeleteAll(); }, [&] { panes.reset(); }};
    for (const auto& end : ends)
        for (const auto& act : acts) {
            // The previous `react` refers to a `done` that is gone, and Begin() destroys pages and
            // panes that may still report.
            told.react = [](const std::string&) {};
            Begin();
            Build("h(a b c)");
            panes->SetSplitterDraggingMode(SPLITTER_DRAGGING_DYNAMIC);
            const CPoint at = Splitter(0);
            Hold(*panes, at.x, at.y);
            MoveTo(*panes, at.x + 20, at.y);
            bool done = false;
            told.react = [&](const std::string& line) {
                // The flag is set before act() runs, because the act can cause further WM_SIZE
                // messages and must not start again within itself.
                if (line == "page hears WM_SIZE" && !std::exchange(done, true))
                    act();
            };
            end();
            EXPECT_TRUE(done);
            // `panes` is asked first, as PaneOf() needs it. Either everything is gone, or 'd'
            // stands: the interrupted call must not take the new pane for the one it was working
            // on.
            EXPECT_TRUE(!panes || !PaneOf('a') || PaneOf('d')) << "a new pane stays";
            LetGo();
        }
}

TEST_F(SplitterTest, WhatTheHostSetsDuringADragStays)
{
    for (const SPLITTER_DRAGGING mode : {SPLITTER_DRAGGING_STATIC, SPLITTER_DRAGGING_DYNAMIC}) {
        Begin();
        Build("h(a b c)");
        panes->SetSplitterDraggingMode(mode);
        const CPoint at = Splitter(0);
        Hold(*panes, at.x, at.y);
        MoveTo(*panes, at.x + 20, at.y);
        const int percents[] = {20, 30, 50};
        // This ends the drag, so the later move and release change nothing: 596 * 0.2 = 119.2 and
        // 596 * 0.5 + 4 = 302 are the first two right edges.
        panes->SetPortions(nullptr, percents);
        panes->Update();
        MoveTo(*panes, at.x + 30, at.y);
        LetGo();
        EXPECT_EQ(Edges(), (std::vector {0, 119, 123, 302, 306, 604}));
    }
}

TEST_F(SplitterTest, APageMayTakeAPaneAwayAsItGetsNarrow)
{
    Build("h(a b c)");
    bool taken = false;
    told.react = [&](const std::string& line) {
        if (line == "page hears WM_SIZE" && !std::exchange(taken, true)) {
            // Runs inside the resizing that the drag started, so the control finds fewer panes
            // when it goes on.
            panes->Delete(PaneOf('c'), SPACE_BOTH);
            panes->Update();
        }
    };
    const CPoint at = Splitter(0);
    Drag(*panes, at, CPoint(at.x - 80, at.y));
    const auto left = Look();
    Update();
    // A further update must find nothing left to repaint.
    EXPECT_EQ(Look(), left);
    told.react = [](const std::string&) {};
}

TEST_F(SplitterTest, WherePeopleLeaveItTheSplitterStays)
{
    Build("h(a b c)");
    // 2 percent of 596 is about 12, so the last pane is shown wider than its portion says. A drag
    // has to start from the widths on the screen and turn them into portions, or the next Update()
    // would shift the splitter.
    const int percents[] = {60, 38, 2};
    panes->SetPortions(nullptr, percents);
    panes->SetMinSize(CSize(90, 60)); // the last one is brought up to it
    Update();
    const CPoint at = Splitter(0);
    Drag(*panes, at, CPoint(140, at.y));
    const std::vector<int> left = Edges();
    // The middle of the splitter goes to 140, and the pane ends half a splitter before it, at
    // about 138.
    EXPECT_NEAR(left[1], 140, 2);
    Update();
    EXPECT_EQ(Edges(), left);
}

// A live value that is painted under the inverted bar would leave a stripe.
TEST_F(SplitterTest, ValuesThatChangeDuringADragLeaveNoStripes)
{
    Build("h(a b)");
    const CPoint at = Splitter(0);
    Hold(*panes, at.x, at.y);
    for (int x = at.x; x < at.x + 60; x += 7) {
        MoveTo(*panes, x, at.y);
        Page('a').Invalidate();
        Page('b').Invalidate();
        Pump();
    }
    LetGo();
    const auto moved = Look();
    // Everything is painted anew; a pixel the drag had left wrong would now differ from the
    // picture taken before.
    host.RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_ERASE | RDW_ALLCHILDREN | RDW_UPDATENOW);
    EXPECT_EQ(Look(), moved);
}

// A host that has removed a pane may lay out later.
TEST_F(SplitterTest, TheSplitterOfARemovedPaneDoesNotMove)
{
    Build("h(a b)");
    const CPoint at = Splitter(0);
    // No Update() follows yet, so the mouse goes where the splitter was last laid out.
    panes->Delete(PaneOf('b'), SPACE_BOTH);
    Drag(*panes, at, CPoint(at.x + 50, at.y));
    DoubleClick(*panes, at.x, at.y);
    Update();
    EXPECT_EQ(Edges(), (std::vector {0, kWidth}));
}

TEST_F(SplitterTest, PanesWithoutAnyRoomKeepTheirPortions)
{
    Build("h(a b c)");
    panes->SetMinSize(CSize(0, 0));
    const int percents[] = {0, 0, 100};
    // 'a' and 'b' together have 0, so there is nothing to share out by ratio. A division by that
    // sum would give NaN, and the comparison with 0 below would fail.
    panes->SetPortions(nullptr, percents);
    Update();
    const CPoint at = Splitter(0);
    DoubleClick(*panes, at.x, at.y);
    Drag(*panes, at, CPoint(at.x + 20, at.y));
    EXPECT_EQ(panes->GetPortion(PaneOf('a')), 0);
    EXPECT_EQ(Edges(), (std::vector {0, 0, 4, 4, 8, kWidth}));
}
