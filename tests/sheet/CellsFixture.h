// An extended grid of 6 columns and 12 rows whose cells have types, and which writes down what these tell it.
#pragma once

#include "tests/sheet/SheetFixture.h"

class CellSheet : public TestSheet
{
public:
    // What the host does when it is told: the code and its value. 0 refuses.
    std::function<int(long, long)> told = [](long, long) { return 1; };

protected:
    void OnDClicked(int col, long row, RECT*, POINT*, int processed) override // most hosts edit the cell then
    {
        if (!processed)
            Note("double click on " + At(col, row));
    }
    int OnCellTypeNotify(long, int col, long row, long code, long param) override
    {
        const bool isPointer = param > 0xFFFF || param < -0xFFFF;
        Note(std::to_string(code) + " at " + At(col, row)
             + (isPointer || !param ? "" : " is " + std::to_string(param)));
        return told(code, param);
    }
};

class CellsTest : public DesktopTest
{
protected:
    CellSheet sheet;

    CellsTest()
    {
        sheet.CreateGrid(WS_CHILD | WS_VISIBLE, CRect(0, 0, 640, 264), &host, 1);
        sheet.SetDefColWidth(100);
        sheet.SetNumberCols(6, FALSE);
        sheet.SetNumberRows(12, FALSE);
        sheet.AdjustComponentSizes();
        sheet.SetFocus();
        Pump();
    }

    // Cells of a type that is the test's.
    long Add(CUGCellType& type, int col, long row)
    {
        const long index = sheet.AddCellType(&type);
        sheet.QuickSetCellType(col, row, index);
        return index;
    }
    CRect RectOf(int col, long row)
    {
        CRect rect;
        sheet.GetCellRect(col, row, rect);
        return rect;
    }
    CPoint Middle(int col, long row) { return RectOf(col, row).CenterPoint(); }
    CPoint Button(int col, long row) { return {RectOf(col, row).right - 8, Middle(col, row).y}; }

    // --- in the cell area ---
    void Click(CPoint at) { levers::Click(sheet.CellArea(), at.x, at.y); }
    void Hold(CPoint at) { levers::Hold(sheet.CellArea(), at.x, at.y); }
    void MoveTo(CPoint at) { levers::MoveTo(sheet.CellArea(), at.x, at.y); }
    int Count(const CRect& area, COLORREF colour) { return levers::Count(sheet.CellArea(), area, colour); }
};
