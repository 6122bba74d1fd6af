// A grid whose owner writes down all that it is told, on both channels and in order.
#pragma once

#include "grid/GridCtrl.h"
#include "testing/Testing.h"

// Records what a grid tells its owner and builds the standard grid for the tests. WM_NOTIFY,
// WM_COMMAND and the direct interface calls are all written as lines to one log, so their order
// across the channels can be compared as a single string. GridTest makes one owner both parent
// window and direct listener of its grid, fills the grid, and empties the log before a test
// starts. Its helpers ask the grid for places and states at the time of the call and return them
// as short texts.
class GridOwner : public CWnd, public IGridNotifyMsg
{
public:
    // Reading empties the log, so each Take holds only what was told since the last one; an empty
    // string means that nothing was.
    std::string Take() { return std::exchange(m_log, {}); }
    // Line breaks stand only between lines, so a single line compares equal to its plain text.
    void Note(const std::string& line) { m_log += (m_log.empty() ? "" : "\n") + line; }
    bool hearsAll = false; // also keys, hints and requests for cells
    // What the owner does and answers when it is told something: `told` is the line that is written down.
    std::function<LRESULT(const std::string& told)> react = [](const std::string&) { return 0; };

    // Direct calls are logged in plain words and notices by their code names, so that a log shows
    // which channel spoke: "NM_CLICK 3,3" and "clicked 3,3" are the same click heard twice.
    void LButtonClkNotify(CGridCtrl*, int row, int col) override { Note("clicked" + At(row, col)); }
    void LButtonDblClkNotify(CGridCtrl*, const CString& text, int row, int col) override
    {
        Note("double-clicked" + At(row, col) + " " + LPCSTR(text));
    }
    void ManualResizeColNotify(CGridCtrl*, int col, int width) override
    {
        Note("column " + std::to_string(col) + " is " + std::to_string(width));
    }
    void SelectChangedNotify(CGridCtrl*, int row, int col) override { Note("selected" + At(row, col)); }
    void CheckCellClicked(CGridCtrl*) override { Note("checked"); }
    void ComboCellSelChange(CGridCtrl*, int row, int col, const std::string& text) override
    {
        Note("chose" + At(row, col) + " " + text);
    }
    void CellEndEdit(CGridCtrl*, const std::string& editor, int row, int col, const std::string& text) override
    {
        Note(editor + " ended" + At(row, col) + " " + text);
    }

protected:
    // Brings its own leading space: "clicked" + At(3, 4) is "clicked 3,4".
    static std::string At(int row, int col) { return " " + std::to_string(row) + "," + std::to_string(col); }
    BOOL OnCommand(WPARAM, LPARAM) override { return Note("WM_COMMAND"), TRUE; }
    BOOL OnNotify(WPARAM, LPARAM record, LRESULT* result) override
    {
        // These are written down in any case; every other code goes to Other, and only if hearsAll
        // is set.
        static const std::map<UINT, const char*> names = {
            {NM_CLICK, "NM_CLICK"},          {NM_DBLCLK, "NM_DBLCLK"},           {NM_RETURN, "NM_RETURN"},
            {NM_RCLICK, "NM_RCLICK"},        {GRIDN_SELCHANGING, "SELCHANGING"}, {GRIDN_SELCHANGED, "SELCHANGED"},
            {GRIDN_BEGINEDIT, "BEGINEDIT"},  {GRIDN_ENDEDIT, "ENDEDIT"},         {GRIDN_BEGINDRAG, "BEGINDRAG"},
            {GRIDN_HEADERSORT, "HEADERSORT"}};
        // The record is taken for a GV_NOTIFY before its kind is known. That is why only the code
        // in its header is read at first, and row and col only for codes in the table.
        const auto* notice = reinterpret_cast<GV_NOTIFY*>(record);
        const auto name = names.find(notice->hdr.code);
        const std::string told = name != names.end() ? name->second + At(notice->row, notice->col)
                                 : hearsAll          ? Other(record)
                                                     : "";
        if (!told.empty()) {
            // Noted before react runs, so whatever react causes stands later in the log. What
            // react returns is the answer to the grid; for a notice that is not noted, the result
            // is left as it was.
            Note(told);
            *result = react(told);
        }
        return TRUE;
    }
    // Puts the remaining kinds of record into words, each read as the structure that its code
    // stands for. A code it does not know gives an empty string, which OnNotify does not log.
    static std::string Other(LPARAM record)
    {
        switch (reinterpret_cast<NMHDR*>(record)->code) {
        case GRIDN_CACHEHINT: {
            const CCellRange& range = reinterpret_cast<GV_CACHERANGE*>(record)->range;
            return "CACHEHINT" + At(range.GetMinRow(), range.GetMinCol()) + " to"
                   + At(range.GetMaxRow(), range.GetMaxCol());
        }
        case GRIDN_GETDISPINFO: {
            GV_ITEM& item = reinterpret_cast<GV_DISPINFO*>(record)->item;
            // Answers the request as well as describing it; without hearsAll this is not reached
            // and the text is not filled in.
            item.text = "x";
            return "GETDISPINFO" + At(item.row, item.col);
        }
        case NM_KEYDOWN: return "KEYDOWN " + std::to_string(reinterpret_cast<GV_KEYNOTIFY*>(record)->key);
        case GRIDN_KEYUP: return "KEYUP " + std::to_string(reinterpret_cast<GV_KEYNOTIFY*>(record)->key);
        }
        return "";
    }

private:
    std::string m_log;
};

// Reaches what derived grids reach.
class TestGrid : public CGridCtrl
{
public:
    using CGridCtrl::CGridCtrl;
    using CGridCtrl::CreateDragImage, CGridCtrl::EndEditing, CGridCtrl::MouseOverColumnResizeArea, CGridCtrl::m_anchor,
        CGridCtrl::m_selected, CGridCtrl::m_rows;
};

// 21 rows of 20 pixels and 11 columns of 50, one of each fixed, in a window that shows 10 rows and 6 columns. Each cell
// holds its own place, as "3,4".
class GridTest : public DesktopTest
{
protected:
    // Declared before the grid and so destroyed after it: the grid never outlives the owner it
    // points to.
    GridOwner owner;
    TestGrid grid;

    GridTest()
    {
        owner.Create(nullptr, nullptr, WS_CHILD | WS_VISIBLE, CRect(0, 0, 700, 500), &host, 1);
        // The scroll bars are added to 300 x 200, so that 6 columns of 50 and 10 rows of 20 remain
        // when both bars show.
        Open(grid, CRect(0, 0, 300 + GetSystemMetrics(SM_CXVSCROLL), 200 + GetSystemMetrics(SM_CYHSCROLL)));
        Pump();
        // Drops what the setup caused, so that a test's first Take begins with its own first act.
        owner.Take();
    }

    // Takes the grid as an argument, so that a test can set up another one in the same way.
    void Open(TestGrid& which, const CRect& rect)
    {
        which.Create(rect, &owner, 2, WS_CHILD | WS_VISIBLE);
        which.EnableTitleTips(FALSE);
        which.SetRowCount(21);
        which.SetColumnCount(11);
        which.SetFixedRowCount(1);
        which.SetFixedColumnCount(1);
        for (int row = 0; row < 21; ++row)
            which.SetRowHeight(row, 20);
        for (int col = 0; col < 11; ++col)
            which.SetColumnWidth(col, 50);
        for (int row = 0; row < 21; ++row)
            for (int col = 0; col < 11; ++col)
                which.SetItemTextFmt(row, col, "%d,%d", row, col);
        // Connected only after the filling, which therefore causes no direct calls.
        which.SetGridNotifyMsg(&owner);
        which.SetModified(FALSE);
    }

    // In the grid's own points, and about 175,70 for cell 3,3 while nothing is scrolled. The test
    // fails here if the grid has no rectangle for the cell.
    CPoint Middle(int row, int col) // of a cell
    {
        CRect rect;
        EXPECT_TRUE(grid.GetCellRect(row, col, rect)) << row << "," << col;
        return rect.CenterPoint();
    }
    // The place is looked up at each click, so it stays right after scrolling and sizing.
    void ClickCell(int row, int col)
    {
        const CPoint at = Middle(row, col);
        Click(grid, at.x, at.y);
    }
    // Found by its control id among the grid's children; null if no edit is open.
    CWnd* Editor() const { return grid.GetDlgItem(GRID_EDITOR_ID); }
    std::string Shown() const // in the open editor
    {
        CString text;
        // Keeps "no editor" apart from an editor that is open and empty.
        if (!Editor())
            return "(none)";
        Editor()->GetWindowText(text);
        return LPCSTR(text);
    }
    std::string Focus() const
    {
        return std::to_string(grid.GetFocusCell().row) + "," + std::to_string(grid.GetFocusCell().col);
    }
    std::string Selected() const // its bounds: "2,3 to 4,5"
    {
        // Only the outer bounds: cells left out by a click with Control do not show here, so such
        // tests also ask for the count.
        const CCellRange range = grid.GetSelectedCellRange();
        const auto at = [](int row, int col) { return std::to_string(row) + "," + std::to_string(col); };
        return grid.GetSelectedCount()
                   ? at(range.GetMinRow(), range.GetMinCol()) + " to " + at(range.GetMaxRow(), range.GetMaxCol())
                   : "nothing";
    }
    std::string Text(int row, int col) const { return LPCSTR(grid.GetItemText(row, col)); }
};
