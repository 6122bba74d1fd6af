// A workbook: an extended grid with everything switched on, whose host hears every notice and changes sheets, rows,
// columns, headings and options at any time.
#include "tests/hostile/Hostile.h"

#include "sheet/SheetControl.h"

// Setup happens per sheet in OnSheetSetup; after that the overrides pass notices to Tell() or
// Asked(), through which the host may act in the middle of the grid's own work.
struct HostileWorkbook : CUGCtrl
{
    // Ends the window while the overrides can still be called and m_isSettingUp still exists.
    ~HostileWorkbook() override { DestroyWindow(); }

    // Reaches from two heading columns to one past the end: with 8 columns, -2 to 8. AnyRow() does
    // the same for rows, and with no rows it still gives -2 to 0.
    int AnyCol() { return Below(GetNumberCols() + 3) - 2; }
    long AnyRow() { return Below(static_cast<int>(GetNumberRows()) + 3) - 2; }

    void OnSheetSetup(int number) override
    {
        // The setters below can raise notices. Until the flag is cleared Tell() ignores them, so
        // the host cannot change the sheet between two steps.
        m_isSettingUp = true;
        // Sheets 0, 1 and 2 get columns 40, 50 and 60 wide, so that a change of sheet also changes
        // the layout.
        SetDefColWidth(40 + 10 * number);
        SetNumberCols(8, FALSE);
        SetNumberRows(30, FALSE);
        // Two heading rows, -1 and -2; the first join below needs row -2.
        SetTH_NumberRows(2);
        SetTH_Height(36);
        SetMultiSelectMode(Below(2));
        SetHighlightRow(Below(4) == 0);
        SetVScrollMode(Below(3));
        EnableColSwapping(TRUE);
        EnableMenu(TRUE);
        UseHints(TRUE);
        UseVScrollHints(Below(2));
        SetUserSizingMode(1 + Below(2));
        // Forty draws over cells and headings may hit the same place twice or fall just outside
        // the grid.
        for (int i = 0; i < 40; ++i)
            QuickSetText(AnyCol(), AnyRow(), Below(2) ? "600519" : "a text that runs on over the next cells");
        QuickSetMask(2, 2, "00-00");
        JoinCells(1, -2, 3, -2);
        // Columns 2 to 4 by rows 5 to 7, a block that scrolling, sorting and deleting can cut
        // through.
        JoinCells(2, 5, 4, 7);
        LockColumns(Below(3));
        LockRows(Below(3));
        m_isSettingUp = false;
    }

private:
    // Not from within the host's own steps: they count on the grid.
    void Tell()
    {
        if (!m_isSettingUp)
            Hear();
    }
    // Lets the host act first, then agrees about seven times in eight. The answer is drawn after
    // Tell() and uses no member, since the host may have changed a great deal by then.
    int Asked() { return Tell(), Below(8) != 0; }

    int OnCanMove(int, long, int, long) override { return Asked(); }
    int OnCanViewMove(int, long, int, long) override { return Asked(); }
    void OnHitBottom(long rows, long, long) override
    {
        // Grows the sheet while it is being scrolled, about one time in ten. The limit is tested
        // before adding, so 59 rows can still become 64.
        if (rows < 60 && !Below(10))
            SetNumberRows(rows + 5);
    }
    int OnCanSizeCol(int) override { return Asked(); }
    void OnColSizing(int, int*) override { Tell(); }
    void OnColSized(int, int*) override { Tell(); }
    int OnCanSizeRow(long) override { return Asked(); }
    void OnRowSizing(long, int*) override { Tell(); }
    void OnRowSized(long, int*) override { Tell(); }
    int OnCanSizeTopHdg() override { return Asked(); }
    int OnCanSizeSideHdg() override { return Asked(); }
    int OnTopHdgSizing(int*) override { return Asked(); }
    int OnSideHdgSizing(int*) override { return Asked(); }
    int OnTopHdgSized(int*) override { return Asked(); }
    int OnSideHdgSized(int*) override { return Asked(); }
    void OnColChange(int, int) override { Tell(); }
    void OnRowChange(long, long) override { Tell(); }
    void OnCellChange(int, int, long, long) override { Tell(); }
    void OnLeftColChange(int, int) override { Tell(); }
    void OnTopRowChange(long, long) override { Tell(); }
    void OnViewMoved(int, long, long) override { Tell(); }
    void OnSelectionChanged(int, long, int, long, int) override { Tell(); }
    void OnLClicked(int, long, int, RECT*, POINT*, int) override { Tell(); }
    void OnRClicked(int, long, int, RECT*, POINT*, int) override { Tell(); }
    void OnDClicked(int, long, RECT*, POINT*, int) override
    {
        // Half of the double clicks open an editor, the others are only heard.
        if (Below(2))
            StartEdit();
        else
            Tell();
    }
    void OnTH_LClicked(int, long, int, RECT*, POINT*, int) override { Tell(); }
    void OnSH_LClicked(int, long, int, RECT*, POINT*, int) override { Tell(); }
    void OnCB_LClicked(int, RECT*, POINT*, int) override { Tell(); }
    void OnKeyDown(UINT*, int) override { Tell(); }
    void OnCharDown(UINT* key, int) override
    {
        // Printable characters open the editor with the character typed; control characters such
        // as Tab and Enter do not.
        if (*key >= ' ')
            StartEdit(static_cast<int>(*key));
    }
    void OnGetCell(int, long, CUGCell*) override
    {
        // Heard far more rarely than writes, about once in 2000 reads against once in ten.
        if (!Below(2000))
            Tell();
    }
    void OnSetCell(int, long, CUGCell*) override
    {
        if (!Below(10))
            Tell();
    }
    int OnEditStart(int, long, CWnd**) override { return Asked(); }
    // A refusal here or in the other edit notices can come at each stage, from start to finish.
    int OnEditVerify(int, long, CWnd*, UINT*) override { return Asked(); }
    int OnEditFinish(int, long, CWnd*, LPCSTR, BOOL) override { return Asked(); }
    int OnEditContinue(int, long, int*, long*) override { return Asked(); }
    int OnMenuStart(int, long, int) override { return Asked(); }
    void OnMenuCommand(int, long, int, int) override { Tell(); }
    // The text is set before Asked(), so nothing is written through the pointer after the host has
    // acted.
    int OnVScrollHint(long, CString* text) override { return *text = "row", Asked(); }
    int OnSortEvaluate(CUGCell* first, CUGCell* second, int flags) override
    {
        // About one comparison in fifty lets the host act while the sort is still running. The
        // order itself is left to the base class.
        if (!Below(50))
            Tell();
        return CUGCtrl::OnSortEvaluate(first, second, flags);
    }
    void OnTabSelected(int id) override
    {
        SetSheetNumber(id); // may end the grid
    }
    void OnSetFocus(int) override { Tell(); }
    void OnKillFocus(int) override { Tell(); }
    BOOL OnColSwapStart(int) override { return Asked(); }
    BOOL OnCanColSwap(int, int) override { return Asked(); }
    void OnColSwapped(int, int) override { Tell(); }

    bool m_isSettingUp = false;
};

static const Joins workbook("workbook", [](Page& page) {
    auto& book = page.Add<HostileWorkbook>();
    // One sheet for each of the three tabs added below.
    book.SetNumberSheets(3);
    book.CreateGrid(kShown, kPlace, &page, kControl);
    // The tab's id is the number of its sheet: OnTabSelected passes it straight to SetSheetNumber.
    for (int i = 0; i < 3; ++i)
        book.AddTab("sheet", i);
    book.SetTabWidth(120);
    for (int id : {1000, 1001})
        book.AddMenuItem(id, "item");
    // Comes after the tabs and their width, so that the layout takes them into account.
    book.AdjustComponentSizes();
    page.May([&] { book.SetNumberSheets(1 + Below(4)); });
    // Draws 0 to 3 although there may be just one sheet, so the number may name none.
    page.May([&] { book.SetSheetNumber(Below(4), Below(2)); });
    // From 0 to 39 rows; zero leaves only headings for the other actions to work on.
    page.May([&] { book.SetNumberRows(Below(40)); });
    page.May([&] { book.SetNumberCols(Below(12)); });
    // One to three heading rows and columns, so the -2 from AnyRow() or AnyCol() may name a
    // heading that is not there.
    page.May([&] { book.SetTH_NumberRows(1 + Below(3)), book.SetSH_NumberCols(1 + Below(3)); });
    page.May([&] { book.InsertRow(book.AnyRow()); });
    page.May([&] { book.DeleteRow(book.AnyRow()); });
    page.May([&] { book.InsertCol(book.AnyCol()); });
    page.May([&] { book.DeleteCol(book.AnyCol()); });
    page.May([&] { book.MoveColPosition(book.AnyCol(), book.AnyCol(), Below(2)); });
    // All four numbers are drawn separately, so the end may lie before the start: a first column
    // of 5 can meet a last one of 0.
    page.May([&] { book.JoinCells(book.AnyCol(), book.AnyRow(), book.AnyCol() + 2, book.AnyRow() + 2); });
    page.May([&] { book.UnJoinCells(book.AnyCol(), book.AnyRow()); });
    page.May([&] { book.LockColumns(Below(3)), book.LockRows(Below(3)); });
    page.May([&] { book.SortBy(book.AnyCol(), 2 * Below(2)); });
    // Starts with a typed character or with none, on headings and past the end as well.
    page.May([&] { book.StartEdit(book.AnyCol(), book.AnyRow(), Below(2) ? 'x' : 0); });
    // The corners are independent, so the range may run backwards.
    page.May([&] { book.SelectRange(book.AnyCol(), book.AnyRow(), book.AnyCol(), book.AnyRow()); });
    page.May([&] { Below(2) ? book.CopySelected(Below(2)) : book.Paste(); });
    page.May([&] { book.GotoCell(book.AnyCol(), book.AnyRow()); });
    // With no columns left the last one is -1, which lies before the first.
    page.May([&] { book.BestFit(0, book.GetNumberCols() - 1, Below(5), 1); });
    page.May([&] { book.FitToWindow(0, book.GetNumberCols() - 1); });
    page.May([&] { Below(2) ? book.FindDialog() : book.ReplaceDialog(); });
    page.May([&] {
        CString text = "600519";
        int col = 0;
        long row = 0;
        // Draws each combination of the four lowest flag bits. Text and position are locals, so
        // each search starts afresh from column 0, row 0.
        book.FindFirst(&text, &col, &row, Below(16));
    });
    // Heights from -10 to -13; in Windows a negative height measures the characters rather than
    // the whole line.
    page.May([&] { book.SetDefFont(book.AddFont("Arial", -10 - Below(4), 400)); });
    page.May([&] { book.ClearAllFonts(); });
    page.May([&] { book.SetGridLayout(Below(2)); });
    page.May([&] { book.SetDoubleBufferMode(Below(2)); });
    page.May([&] { book.SetPaintMode(Below(3)); });
    // Row heights from 1 to 30, down to rows too low to show any text.
    page.May([&] { book.SetUniformRowHeight(Below(2)), book.SetDefRowHeight(1 + Below(30)); });
    // The id to delete may not exist, and the new one may repeat a tab's id or name a sheet that
    // is not there.
    page.May([&] { book.DeleteTab(Below(4)), book.InsertTab(0, "new", Below(4)); });
    page.May([&] { book.ResetAll(Below(2)); });
    page.May([&] { book.EmptyCells(); });
});
