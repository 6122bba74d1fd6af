// An extended grid whose host writes down the notices that a test names.
#pragma once

#include "sheet/SheetCellArea.h"
#include "sheet/SheetControl.h"
#include "sheet/SheetCorner.h"
#include "sheet/SheetHint.h"
#include "sheet/SheetScrollBars.h"
#include "sheet/SheetSideHeading.h"
#include "sheet/SheetState.h"
#include "sheet/SheetTabs.h"
#include "sheet/SheetTopHeading.h"
#include "testing/Testing.h"

// Lets a test stand in for the host of a grid: the virtual notices are passed to functions that
// the test may set, or written as lines into a log that it takes and compares. Moves are put to a
// function as a sentence such as "move 0,0 to 1,2", and its answer is the host's. The fixture
// below builds on this with a grid of known size and content, so tests can reckon places in pixels
// and read from a text where a cell came from.
class TestSheet : public CUGCtrl
{
public:
    // Hands over the log and empties it, so the next call tells only what came after.
    std::string Take() { return std::exchange(m_log, {}); }
    // Lines are joined by a line break with none at the end: two notes read "a\nb".
    void Note(const std::string& line) { m_log += (m_log.empty() ? "" : "\n") + line; }

    // What the host does in each place; nothing by default.
    std::function<void()> setup;
    std::function<void(int)> sheetSetup;
    std::function<void(int, long, CUGCell*)> getCell;
    // Asked for moves of the current cell and, with "view" in front, of the visible part. It must
    // hold a function at all times, as it is called without a test for empty; the other hooks may
    // be empty.
    std::function<int(const std::string&)> allows = [](const std::string&) { return 1; }; // "move 0,0 to 1,2"
    bool notesMoves = false, notesCells = false, notesSizes = false;

    // Tells a cell without text, "(none)", from one with an empty text. A std::string must not be
    // made from a null pointer.
    std::string Text(int col, long row)
    {
        const LPCSTR text = QuickGetText(col, row);
        return text ? text : "(none)";
    }
    std::string Current() { return At(GetCurrentCol(), GetCurrentRow()); }
    static std::string At(int col, long row) { return std::to_string(col) + "," + std::to_string(row); }

    using CUGCtrl::CalcTopRow, CUGCtrl::UseDefaultStateStorage;

protected:
    void OnSetup() override
    {
        if (setup)
            setup();
    }
    void OnSheetSetup(int sheet) override
    {
        if (sheetSetup)
            sheetSetup(sheet);
    }
    int OnCanMove(int oldCol, long oldRow, int newCol, long newRow) override
    {
        return allows("move " + At(oldCol, oldRow) + " to " + At(newCol, newRow));
    }
    int OnCanViewMove(int oldCol, long oldRow, int newCol, long newRow) override
    {
        return allows("view " + At(oldCol, oldRow) + " to " + At(newCol, newRow));
    }
    void OnRowChange(long from, long to) override { NoteMove("row", from, to); }
    void OnColChange(int from, int to) override { NoteMove("col", from, to); }
    void OnTopRowChange(long from, long to) override { NoteMove("top", from, to); }
    void OnLeftColChange(int from, int to) override { NoteMove("left", from, to); }
    void OnCellChange(int oldCol, int newCol, long oldRow, long newRow) override
    {
        if (notesMoves)
            Note("cell " + At(oldCol, oldRow) + " to " + At(newCol, newRow));
    }
    void OnGetCell(int col, long row, CUGCell* cell) override
    {
        if (getCell)
            getCell(col, row, cell);
    }
    void OnSetCell(int col, long row, CUGCell*) override
    {
        if (notesCells)
            Note("set " + At(col, row));
    }
    void OnColSized(int col, int* width) override
    {
        if (notesSizes)
            Note("column " + std::to_string(col) + " is " + std::to_string(*width));
    }

private:
    // Takes long so that it serves rows and columns alike.
    void NoteMove(const char* what, long from, long to)
    {
        if (notesMoves)
            Note(std::string(what) + " " + std::to_string(from) + " to " + std::to_string(to));
    }

    std::string m_log;
};

// 100 rows of 20 pixels and 10 columns of 50, headings 20 high and 40 wide; 10 rows and 6 columns show. Each cell holds
// its own place, as "3,4".
class SheetTest : public DesktopTest
{
protected:
    TestSheet sheet;

    SheetTest()
    {
        // The room for cells is 340 - 40 = 300 wide, six columns of 50, and 220 - 20 = 200 high,
        // ten rows of 20. The bars lie outside that.
        sheet.CreateGrid(WS_CHILD | WS_VISIBLE, CRect(0, 0, 340 + bar, 220 + bar), &host, 1);
        sheet.SetDefColWidth(50);
        sheet.SetNumberCols(10, FALSE);
        sheet.SetNumberRows(100, FALSE);
        for (long row = 0; row < 100; ++row)
            for (int col = 0; col < 10; ++col)
                sheet.QuickSetText(col, row, TestSheet::At(col, row).c_str());
        sheet.AdjustComponentSizes();
        sheet.SetFocus();
        Pump();
    }

    // Tests use it for the height of the lower bar as well. Being a member, it is set before the
    // constructor's body reads it.
    const int bar = GetSystemMetrics(SM_CXVSCROLL);

    // The rectangle is asked for anew at each call, so it follows changed sizes and moved columns.
    CPoint Middle(int col, long row) // in the cell area
    {
        CRect rect;
        sheet.GetCellRect(col, row, rect);
        return rect.CenterPoint();
    }
    void ClickCell(int col, long row)
    {
        const CPoint at = Middle(col, row);
        Click(sheet.CellArea(), at.x, at.y);
    }
};
