// A report list on the host's frame, and what a person reads in it.
#pragma once

#include "reports/VList.h"
#include "testing/Testing.h"

// Builds heads and cells in one expression and gives each test a fresh list of 600 by 400 on the
// host's window. Tests put heads in with AddHeads, then values with Fill, and read the grid back
// as text through Row and Shown, where "." stands for an empty cell. ClickHead goes the way of a
// person, through the rectangle the list reports for the cell.
inline sg_head Head(const char* title, int kind = VALUE_INT, int format = 0, int decimals = 0)
{
    sg_head head;
    strcpy(head.title, title);
    head.value_type = kind;
    head.format = format;
    head.decimals = decimals;
    head.width = 60;
    return head;
}
inline sg_cell Int(int value) { return {{.whole = value}}; }
inline sg_cell Double(double value) { return {{.fraction = value}}; }
inline sg_cell Text(const char* text) { return {{}, text}; }

class ReportTest : public DesktopTest
{
protected:
    // The using declaration makes GetCellRangeRect public for the tests.
    struct List : VList
    {
        using VList::GetCellRangeRect;
        using VList::VList;
    };
    std::unique_ptr<List> list = std::make_unique<List>();

    ReportTest() { list->Create(CRect(0, 0, 600, 400), &host, 1, WS_CHILD | WS_VISIBLE); }

    // Takes the heads by value because InsertHead wants a pointer to a head it may change.
    void AddHeads(std::vector<sg_head> heads)
    {
        for (sg_head& head : heads)
            list->InsertHead(&head);
    }
    // A column of whole numbers for each list; -1 leaves the cell out.
    void Fill(const std::vector<std::vector<int>>& columns)
    {
        // The inner index is the record's number, counted from 0 without the head lines: {{1, 2},
        // {3, 4}} shows as "1 3" above "2 4". An empty inner list still uses up its column number.
        for (size_t col = 0; col < columns.size(); ++col)
            for (size_t row = 0; row < columns[col].size(); ++row)
                if (columns[col][row] != -1)
                    list->SetCellData(Int(columns[col][row]), static_cast<int>(col), static_cast<int>(row));
    }
    std::string Row(int row) const
    {
        std::string text;
        for (int col = 0; col < list->GetColumnCount(); ++col)
            text += (col ? " " : "")
                    + (list->GetItemText(row, col).IsEmpty() ? "." : std::string(list->GetItemText(row, col)));
        return text;
    }
    std::string Shown() const // rows one below the other
    {
        std::string text;
        for (int row = 0; row < list->GetRowCount(); ++row)
            text += (row ? "\n" : "") + Row(row);
        return text;
    }
    CRect CellRect(int row, int col)
    {
        CRect rect;
        EXPECT_TRUE(list->GetCellRect(row, col, rect));
        return rect;
    }
    void ClickHead(int col, int row = 0)
    {
        Click(*list, CellRect(row, col).CenterPoint().x, CellRect(row, col).CenterPoint().y);
    }
};
