// Whatever a grid tells, its host may empty it, or close the page, at that very moment.
#include "GridFixture.h"

#include "grid/GridCellCheck.h"
#include "grid/GridCellCombo.h"
#include "grid/GridCellDateTime.h"
#include "grid/GridCustomScrollFrame.h"

namespace {

// Puts a grid on a host page and lets the host end things at a chosen moment: the grid is emptied,
// or the page's window is destroyed, or the page object deletes itself, inside the very notice the
// grid is sending. Each action is repeated on a new page, with the end one notice later, until the
// action has run out of notices. The later tests do the same from a frame that is being resized
// and from the callback by which a virtual grid asks for its cells. Static pointers tell the
// actions and loops whether there is still a grid.
enum class End { GridIsEmptied, PageIsClosed, PageIsDeleted };

// Parent window and direct listener of its grid at once, so WM_NOTIFY and the interface calls are
// counted together in Hear. The grid is a member: deleting the page destroys the grid object too,
// while DestroyWindow takes away the windows and leaves both objects alive.
class GridPage : public CWnd, public IGridNotifyMsg
{
public:
    TestGrid grid;
    // Starts out of reach, so that the notices sent while OpenPage builds the grid do not end
    // anything. AtEachNotice puts in the real count afterwards.
    int noticesLeft = INT_MAX;
    End end {};
    // Null exactly while there is no page object. A page that is merely closed still counts as
    // open.
    static inline GridPage* open = nullptr;

    GridPage() { open = this; }
    // The window is destroyed here, while the grid member and this class's overrides still exist.
    // Left to the base destructor, it would happen after the grid object was gone.
    ~GridPage() override
    {
        DestroyWindow();
        open = nullptr;
    }
    void LButtonClkNotify(CGridCtrl*, int, int) override { Hear(); }
    void LButtonDblClkNotify(CGridCtrl*, const CString&, int, int) override { Hear(); }
    void ManualResizeColNotify(CGridCtrl*, int, int) override { Hear(); }
    void SelectChangedNotify(CGridCtrl*, int, int) override { Hear(); }
    void CheckCellClicked(CGridCtrl*) override { Hear(); }
    void ComboCellSelChange(CGridCtrl*, int, int, const std::string&) override { Hear(); }
    void CellEndEdit(CGridCtrl*, const std::string&, int, int, const std::string&) override { Hear(); }

private:
    // Nothing of the page may be touched after Hear, which may have deleted it; the answer is
    // therefore a constant.
    BOOL OnNotify(WPARAM, LPARAM, LRESULT*) override { return Hear(), TRUE; }
    void Hear()
    {
        // With 3 left, two notices pass and the third brings the end. Later ones count on to -1
        // and below, so the notices that the end itself causes do not start it again.
        if (--noticesLeft)
            return;
        switch (end) {
        case End::GridIsEmptied: grid.DeleteAllItems(); break;
        case End::PageIsClosed: DestroyWindow(); break;
        // From here on `this` is dead: the switch is left and the function returns without reading
        // a member.
        case End::PageIsDeleted: delete this; break;
        }
    }
};
}

class EndingTest : public GridTest
{
protected:
    // Destroys the fixture's owner window and with it the child grid, so that neither covers the
    // place at 0,0 where this file's own pages and grids are put.
    EndingTest() { owner.DestroyWindow(); }

    // Points are the host's, which are the grid's too: cells are 50 x 20.
    static void ClickCell(int row, int col) { Click({}, 50 * col + 25, 20 * row + 10); }
    // Cell 5,4 gives the point 225,110. The point is worked out without asking a grid, so it can
    // still be clicked when the grid has gone.
    static void DoubleClickCell(int row, int col) { DoubleClick({}, 50 * col + 25, 20 * row + 10); }
    // For changes made by calls instead of by input. An earlier step of the same action may have
    // deleted the page, and then there is nothing to change; a closed page still has its grid
    // object, which is changed without a window.
    template <class Change> static void Host(Change change) // as long as there is a grid
    {
        if (GridPage::open)
            change(GridPage::open->grid);
        Pump();
    }

    void OpenPage()
    {
        // The constructor enters the page in GridPage::open, which is the only pointer kept. It is
        // freed either by itself, in Hear, or by AtEachNotice.
        auto* page = new GridPage;
        // At 0,0 of the host, as the grid is at 0,0 of the page, so that one set of points serves
        // for all three.
        page->Create(nullptr, nullptr, WS_CHILD | WS_VISIBLE, CRect(0, 0, 320, 220), &host, 1);
        TestGrid& grid = page->grid;
        grid.Create(CRect(0, 0, 316, 216), page, 2, WS_CHILD | WS_VISIBLE);
        grid.SetRedraw(FALSE);
        grid.SetRowCount(12);
        grid.SetColumnCount(7);
        grid.SetFixedRowCount(1);
        grid.SetFixedColumnCount(1);
        for (int row = 0; row < 12; ++row)
            grid.SetRowHeight(row, 20);
        for (int col = 0; col < 7; ++col)
            grid.SetColumnWidth(col, 50);
        // Column 3 is the one that the sorting cases use and that the edits at 3,3 write to; its
        // cells hold their row numbers, so row 5 shows "5".
        for (int row = 0; row < 12; ++row)
            grid.SetItemTextFmt(row, 3, "%d", row);
        // The special cells all lie in row 2: check box in column 2, list in column 4, date in
        // column 5. The cases find them by these places.
        grid.SetCellType(2, 2, RUNTIME_CLASS(CGridCellCheck));
        grid.SetCellType(2, 4, RUNTIME_CLASS(CGridCellCombo));
        CStringArray options;
        options.Add("a");
        // The unchecked cast holds only because the type of 2,4 was set three lines earlier.
        static_cast<CGridCellCombo*>(grid.GetCell(2, 4))->SetOptions(options);
        grid.SetCellType(2, 5, RUNTIME_CLASS(CGridCellDateTime));
        grid.SetGridNotifyMsg(page);
        grid.SetHeaderSort(TRUE);
        grid.EnableDragAndDrop(TRUE);
        grid.SetRedraw(TRUE, TRUE);
        grid.SetFocus();
        // Cases that begin with typing edit this cell, and "a click on the focus cell" counts on
        // it too.
        grid.SetFocusCell(3, 3);
        // Handles whatever the setup has posted before the countdown begins, so that it is not
        // counted as part of the action.
        Pump();
    }

    // Does it again and again, and ends the page one notice later each time. Answers how many there were.
    int AtEachNotice(const std::function<void()>& does)
    {
        // Every count is tried with all three ends, each on a new page. If an action sends 5
        // notices, counts 1 to 5 are all used up; count 6 is left at 1, which shows that the
        // action ran through undisturbed, and the answer is 6 - 1 = 5.
        for (int notice = 1;; ++notice)
            for (const End end : {End::GridIsEmptied, End::PageIsClosed, End::PageIsDeleted}) {
                OpenPage();
                GridPage::open->noticesLeft = notice;
                GridPage::open->end = end;
                does();
                // Still part of the action: notices that arrive through posted messages are
                // counted as well.
                Pump();
                // A page that deleted itself has left `open` null, and one that was emptied or
                // closed has a count of zero or less. Only a page that never reached its end
                // passes both checks.
                const bool all = GridPage::open && GridPage::open->noticesLeft > 0;
                // Does nothing if the page has deleted itself already; otherwise it frees the page
                // and removes its window before the next one opens.
                delete GridPage::open;
                Press(VK_ESCAPE); // of a drag
                if (all)
                    return notice - 1;
            }
    }
};

// The state after an end is not examined: the action has to get through without crashing. The
// smallest counts guard the test itself, as an action that misses its target would send few
// notices and finish the loop early without having tried much.
TEST_F(EndingTest, APageMayCloseWithAnyNotice)
{
    // Points in the cases read as cells: 125,90 is column 2, row 4, as 125 / 50 = 2 and 90 / 20 =
    // 4. In "sizing", 200 is the divider after column 3; the drag moves it to 220, where the
    // double click then looks for it.
    struct Case
    {
        const char* what;
        // Run three times for each count, and the end may come between any two of its steps. It
        // therefore works through input or through Host and keeps no pointer to the grid.
        std::function<void()> does;
        int notices; // at least
    };
    // clang-format off
    const Case cases[] = {
        {"clicks", [] { ClickCell(5, 5), ClickCell(2, 2), Click({}, 310, 5); }, 10},
        {"a double click", [] { DoubleClickCell(5, 5); }, 6},
        {"a click on the focus cell", [] { ClickCell(3, 3); }, 2},
        {"the right button", [] { RightClick({}, 175, 110); }, 1},
        {"selecting with the mouse", [] { Drag({}, {125, 90}, {225, 130}); }, 4},
        {"keys", [] { Press(VK_DOWN), Press(VK_NEXT), Press(VK_RETURN), Press(VK_SHIFT, VK_RIGHT); }, 15},
        {"commands", [] { Press(VK_CONTROL, 'A'), Press(VK_CONTROL, 'C'), Press(VK_DELETE); }, 8},
        {"pasting", [] { ClickCell(6, 6), Press(VK_CONTROL, 'C'), Press(VK_CONTROL, 'V'), Press(VK_CONTROL, 'X'); }, 8},
        {"editing", [] { Type("7"), Press(VK_RETURN); }, 3},
        {"editing on", [] { Type("7"), Press(VK_TAB), Press(VK_DOWN), ClickCell(8, 4); }, 12},
        {"a list", [] { ClickCell(2, 4), Press(VK_F2), Press(VK_DOWN), Press(VK_RETURN); }, 8},
        {"a date", [] { ClickCell(2, 5), Press(VK_F2), Type("2025"), ClickCell(5, 5); }, 8},
        {"sorting", [] { ClickCell(0, 3), ClickCell(0, 3); }, 8},
        {"sizing", [] { Drag({}, {200, 10}, {220, 10}), DoubleClick({}, 220, 10); }, 3},
        {"dragging cells", [] { ClickCell(5, 5), Drag({}, {275, 110}, {125, 150}); }, 6},
        {"the wheel amid an edit", [] { Type("7"), Wheel({}, 175, 110, -1); }, 3},
        {"a scroll bar amid an edit", [] { Type("7"), Click({}, 308, 192); }, 3},
        {"rows that go amid an edit", [] { Type("7"), Host([](CGridCtrl& grid) { grid.DeleteRow(2); }); }, 3},
        {"rows that come amid an edit", [] { Type("7"), Host([](CGridCtrl& grid) { grid.InsertRow("", 2); }); }, 3},
        {"columns that go amid an edit", [] { Type("7"), Host([](CGridCtrl& grid) { grid.DeleteColumn(2); }); }, 3},
        {"columns that come amid an edit", [] { Type("7"), Host([](CGridCtrl& g) { g.InsertColumn("", 0, 2); }); }, 3},
        {"fewer rows amid an edit", [] { Type("7"), Host([](CGridCtrl& grid) { grid.SetRowCount(2); }); }, 3},
        {"more columns amid an edit", [] { Type("7"), Host([](CGridCtrl& grid) { grid.SetColumnCount(20); }); }, 3},
        {"more headings amid an edit", [] { Type("7"), Host([](CGridCtrl& grid) { grid.SetFixedRowCount(2); }); }, 3},
        {"other headings amid an edit", [] { Type("7"), Host([](CGridCtrl& g) { g.SetFixedColumnCount(2); }); }, 3},
        {"no rows amid an edit", [] { Type("7"), Host([](CGridCtrl& grid) { grid.DeleteNonFixedRows(); }); }, 3},
        {"nothing amid an edit", [] { Type("7"), Host([](CGridCtrl& grid) { grid.DeleteAllItems(); }); }, 3},
        {"sorting amid an edit", [] { Type("7"), Host([](CGridCtrl& grid) { grid.SortItems(3, TRUE); }); }, 3},
        {"sizes that hide the bars amid an edit", [] { Type("7"), Host([](CGridCtrl& g) { g.ExpandToFit(); }); }, 3},
        {"narrow columns amid an edit", [] { Type("7"), Host([](CGridCtrl& g) { g.AutoSizeColumns(); }); }, 3},
        {"all fitted amid an edit", [] { Type("7"), Host([](CGridCtrl& grid) { grid.AutoSize(); }); }, 3},
        {"filling amid an edit", [] { Type("7"), Host([](CGridCtrl& grid) { grid.AutoFill(); }); }, 3},
        {"reading a file amid an edit", [] { Type("7"), Host([](CGridCtrl& g) { g.Load("/dev/null"); }); }, 3},
        {"no cells of its own amid an edit", [] { Type("7"), Host([](CGridCtrl& g) { g.SetVirtualMode(TRUE); }); }, 3},
        {"another type amid an edit",
         [] { Type("7"), Host([](CGridCtrl& grid) { grid.SetCellType(3, 3, RUNTIME_CLASS(CGridCell)); }); }, 3},
    };
    // clang-format on
    Otherwise([] { MoveTo({}, 125, 150), LetGo(); }); // the cells that are dragged
    // A case costs three pages for each notice it sends and one more to find out that there are no
    // others.
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_GE(AtEachNotice(c.does), c.notices) << c.what;
    }
}

// A virtual grid asks for each cell while it paints, measures, copies or looks what lies under the pointer.
TEST_F(EndingTest, AVirtualGridSurvivesWhatItsOwnerDoesWhenAskedForACell)
{
    // Static, so that the lambdas below need no captures; the one given to SetCallbackFunc has
    // none.
    static TestGrid* asking;
    // Zero means that requests are answered and nothing is changed.
    static int requestsLeft;
    static std::function<void()> change;
    // They shrink the grid, let it grow, change what is merged, remove the headings or empty it,
    // all while the grid is waiting for the text of one cell.
    const std::function<void()> changes[] = {
        [] { asking->SetRowCount(2); },
        [] { asking->SetColumnCount(2); },
        [] { asking->SetRowCount(40), asking->SetColumnCount(40); },
        [] { asking->UnMergeAllFixedCells(); },
        [] { asking->MergeFixedCells(0, 4, 0, 5, 0, 4), asking->MergeNonFixedColumn(4, 5); },
        [] { asking->SetFixedRowCount(0), asking->SetFixedColumnCount(0); },
        [] { asking->DeleteAllItems(); },
    };
    // The object that CopyTextFromGrid returns belongs to the caller, hence the delete.
    const std::function<void()> uses[] = {
        [] { asking->Invalidate(), Pump(); },
        [] { asking->AutoSize(3); },
        [] { asking->AutoSizeColumns(3); },
        [] { asking->AutoSizeRows(); },
        [] { asking->SetSelectedRange(1, 1, 5, 5), delete asking->CopyTextFromGrid(); },
        [] { asking->RedrawRow(2), asking->RedrawColumn(2); },
        [] { ClickCell(3, 3), DoubleClickCell(5, 4); },
    };
    // 7 uses, 7 changes and 4 moments make 196 grids. The change comes at the first or second
    // request, or well into the work at the 13th or 30th; a use that asks for fewer cells than
    // that runs through unchanged.
    for (const auto& use : uses)
        for (const auto& one : changes)
            for (const int request : {1, 2, 13, 30}) {
                TestGrid grid;
                asking = &grid;
                grid.Create(CRect(0, 0, 316, 216), &host, 2, WS_CHILD | WS_VISIBLE);
                grid.SetVirtualMode(TRUE);
                grid.SetRowCount(12);
                grid.SetColumnCount(7);
                grid.SetFixedRowCount(1);
                grid.SetFixedColumnCount(1);
                // Merged from the start, so that UnMergeAllFixedCells has something to undo.
                grid.MergeFixedCells(0, 1, 0, 3, 0, 1);
                grid.MergeNonFixedColumn(2, 3);
                // A use that asked too seldom leaves a remainder here, which would otherwise set
                // off the previous change during the first painting of this grid.
                requestsLeft = 0;
                grid.SetCallbackFunc(
                    [](tagGV_DISPINFO* request, LPARAM) {
                        request->item.text = "x";
                        // With 2 left, the first request makes it 1 and the second makes it 0 and
                        // runs the change. The count is already zero by then, so requests that the
                        // change itself causes do not run it again.
                        if (requestsLeft && !--requestsLeft)
                            change();
                        return 0;
                    },
                    0);
                // The first painting is done before the count is set, so that the counted requests
                // are those of the use.
                Pump();
                change = one;
                requestsLeft = request;
                use();
                Pump();
            }
}

TEST_F(EndingTest, AFrameMayGoWithTheEditThatItsNewSizeEnds)
{
    // Deletes the grid and its frame when an edit ends. The edit is ended by a call on that same
    // frame, so the frame is deleted while its own method is still running.
    struct Page : IGridNotifyMsg
    {
        IGridCustomScrollFrame* frame = nullptr;
        CGridCtrl* grid = nullptr;
        void LButtonClkNotify(CGridCtrl*, int, int) override {}
        void LButtonDblClkNotify(CGridCtrl*, const CString&, int, int) override {}
        void ManualResizeColNotify(CGridCtrl*, int, int) override {}
        void SelectChangedNotify(CGridCtrl*, int, int) override {}
        void CheckCellClicked(CGridCtrl*) override {}
        void ComboCellSelChange(CGridCtrl*, int, int, const std::string&) override {}
        void CellEndEdit(CGridCtrl*, const std::string&, int, int, const std::string&) override
        {
            // Each member is cleared before its object is deleted, so a call that comes in during
            // the deletion finds null and not the old pointer. The grid goes first, being a child
            // window of the frame.
            DeleteGrid(std::exchange(grid, nullptr));
            DeleteGridCustomScrollFrame(std::exchange(frame, nullptr));
        }
    } page;
    const std::function<void(GridCustomScrollFrame&)> changes[] = {
        [](GridCustomScrollFrame& frame) { frame.ReSize(CRect(0, 0, 250, 150)); },
        [](GridCustomScrollFrame& frame) { frame.SetUseGridScroll(true); },
    };
    for (const auto& change : changes) {
        page.frame = CreateGridCustomScrollFrame(&host, CRect(0, 0, 316, 216), WS_CHILD | WS_VISIBLE, 1);
        auto& frame = *dynamic_cast<GridCustomScrollFrame*>(page.frame);
        // Made with new because CellEndEdit passes it to DeleteGrid.
        page.grid = new CGridCtrl(30, 30);
        page.grid->Create(CRect(0, 0, 299, 199), &frame, 2, WS_CHILD | WS_VISIBLE);
        page.frame->SetChildGridCtrl(page.grid);
        page.grid->SetGridNotifyMsg(&page);
        page.grid->SetFocus();
        page.grid->SetFocusCell(1, 1);
        // Opens the editor; without an open edit the change would end nothing and the page would
        // delete nothing.
        Type("7");
        // The reference `frame` is dead after this call, so the check below looks at the page
        // alone.
        change(frame);
        // Null shows that CellEndEdit ran before the change returned. The number printed on
        // failure is the place in the list: 0 for ReSize, 1 for SetUseGridScroll.
        EXPECT_FALSE(page.grid) << &change - changes;
        Pump();
    }
}

// Asked for a cell, a virtual grid's owner may also end it.
TEST_F(EndingTest, AVirtualGridMayEndWhenItIsAskedForACell)
{
    // Null once the callback has deleted the grid; the loop reads from this whether the round
    // reached its request.
    static CGridCtrl* asking;
    static int requests;
    const CRect place(0, 0, 316, 216);
    Otherwise([] { Press(VK_RETURN); }); // it says that a file is not complete
    // Points on dividers follow from the sizes set below: 150,10 lies after column 2 in the
    // heading row, as 3 * 50 = 150, and 25,60 lies below row 2 in the heading column, as 3 * 20 =
    // 60.
    const std::pair<const char*, std::function<void()>> uses[] = {
        {"painting", [] { asking->Invalidate(), Pump(); }},
        {"fitting", [] { asking->AutoSize(3); }},
        {"fitting columns", [] { asking->AutoSizeColumns(3); }},
        {"fitting rows", [] { asking->AutoSizeRows(); }},
        {"fitting a column", [] { asking->AutoSizeColumn(3, 3); }},
        {"copying", [] { asking->SetSelectedRange(1, 1, 5, 5), asking->OnEditCopy(); }},
        {"rows at once", [] { asking->RedrawRow(2); }},
        {"a click", [] { ClickCell(3, 3); }},
        {"a double click", [] { DoubleClickCell(3, 3); }},
        {"a double click on a divider", [] { DoubleClick({}, 150, 10); }},
        {"a double click on a row's divider", [] { DoubleClick({}, 25, 60); }},
        {"the pointer over it", [] { MoveTo({}, 120, 90), MoveTo({}, 180, 130); }},
        {"a heading", [] { ClickCell(0, 3), RightClick({}, 25, 90); }},
        {"selecting",
         [] {
             Drag({}, {125, 90}, {225, 130});
         }},
        {"keys", [] { ClickCell(3, 3), Press(VK_DOWN), Press(VK_SHIFT, VK_RIGHT), Press(VK_F2), Type("x"); }},
        {"keys of the clipboard", [] { ClickCell(3, 3), Press(VK_CONTROL, 'C'), Press(VK_CONTROL, 'V'); }},
        {"looking for a cell",
         [] {
             CCellID from(1, 1);
             asking->GetNextItem(from, GV_NEXT_ALL | GV_NEXT_MODIFIED);
         }},
        {"a file", [] { asking->Save("/dev/null"); }},
    };
    // Requests 1 to 12 are tried one by one, then every seventh: 19, 26 and so on. The first round
    // that leaves the grid alive asked for fewer cells than `request`, so later requests cannot be
    // reached and the use is finished.
    for (const auto& [what, use] : uses)
        for (int request = 1, ended = 1; ended; request += request < 12 ? 1 : 7) {
            SCOPED_TRACE(std::string(what) + ", request " + std::to_string(request));
            // On the heap, since the callback ends it with delete.
            asking = new CGridCtrl;
            asking->Create(place, &host, 2, WS_CHILD | WS_VISIBLE);
            asking->SetVirtualMode(TRUE);
            asking->SetRowCount(12);
            asking->SetColumnCount(7);
            asking->SetFixedRowCount(1);
            asking->SetFixedColumnCount(1);
            // Sizes are set outright, because ClickCell and the other points count on 50 x 20.
            for (int row = 0; row < 12; ++row)
                asking->SetRowHeight(row, 20);
            for (int col = 0; col < 7; ++col)
                asking->SetColumnWidth(col, 50);
            asking->MergeFixedCells(0, 4, 0, 5, 0, 4);
            // Off until the grid is set up and painted, so that it cannot be deleted before the
            // use begins.
            requests = 0;
            asking->SetCallbackFunc(
                [](tagGV_DISPINFO* request, LPARAM) {
                    request->item.text = "x";
                    // The pointer is cleared first, then the grid is deleted inside its own
                    // request. Neither the request nor the grid is touched afterwards; the text
                    // was filled in before.
                    if (requests && !--requests)
                        delete std::exchange(asking, nullptr);
                    return 0;
                },
                0);
            asking->SetFocus();
            Pump();
            requests = request;
            use();
            Pump();
            ended = !asking;
            // A remainder must not stay while the grid is deleted: a request during the deletion
            // could count it down and delete the same grid a second time.
            requests = 0;
            // Null if the callback has ended the grid, and then without effect.
            delete asking;
            Advance(1000); // no double click with the next
        }
}
