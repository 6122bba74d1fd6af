// What is selected in a sheet, and what of it has to be painted again.
#include "ModelFixture.h"

namespace {

// Checks which cells end up selected after clicks, drags, toggles and whole rows, and which of
// them are marked for painting. Clicks and block calls go to the selection itself; the tests read
// the result by listing the selected cells, the hinted cells and the changes reported to the
// owner. Cells are written as column and row, one digit each, which the shape of 6 by 10 keeps
// unambiguous.
struct SheetSelection : SheetWithoutGrid
{
    SheetSelection()
    {
        Shape(6, 10);
        selection.SelectMode(1);
    }
    std::string Selected()
    {
        std::string all;
        int col;
        long row;
        // The calls return 0 as long as they have a cell to give.
        for (int end = selection.EnumFirstSelected(&col, &row); !end; end = selection.EnumNextSelected(&col, &row))
            all += std::to_string(col) + std::to_string(row) + " ";
        return all;
    }
    std::string Hinted()
    {
        std::string all;
        for (long row = 0; row < 10; ++row)
            for (int col = 0; col < 6; ++col)
                if (hints.IsInvalid(col, row))
                    all += std::to_string(col) + std::to_string(row) + " ";
        // Cleared so that the next call shows just what was marked since this one.
        hints.ClearHints();
        return all;
    }
};

TEST_F(SheetSelection, ClicksAndDragsMakeBlocks)
{
    sheet->m_currentCol = 3;
    sheet->m_currentRow = 4;
    EXPECT_EQ(Selected(), "34 "); // without a block, the current cell
    selection.OnLClick(2, 1, 0);
    selection.OnMouseMove(1, 2, MK_LBUTTON);
    EXPECT_EQ(told, (std::vector<std::vector<long>> {{2, 1, 2, 1, 1}, {2, 1, 1, 2, 1}})); // the right column first
    EXPECT_EQ(Selected(), "11 21 12 22 ");
    EXPECT_EQ(Hinted(), "11 21 12 22 ");
    selection.OnMouseMove(2, 1, MK_LBUTTON); // back to where it began
    EXPECT_EQ(Selected(), "21 ");
    // One cell is left selected, but the three that were dropped must be painted again too, so all
    // four are marked.
    EXPECT_EQ(Hinted(), "11 21 12 22 ");

    selection.OnLClick(5, 9, MK_CONTROL);
    selection.OnLClick(4, 9, MK_SHIFT);
    EXPECT_EQ(Selected(), "21 49 59 ");
    // A right click on a selected cell keeps the selection; the one on 0,0 below falls outside and
    // replaces it.
    selection.OnRClick(4, 9, 0); // for a menu about all of them
    EXPECT_EQ(Selected(), "21 49 59 ");
    // Called only to clear the marks, so that those checked below come from the last click alone.
    Hinted();
    selection.OnRClick(0, 0, 0);
    EXPECT_EQ(Selected(), "00 ");
    EXPECT_NE(Hinted().find("49 59"), std::string::npos); // no longer highlighted
}

TEST_F(SheetSelection, BlocksTakeCellsOutAgain)
{
    selection.StartBlock(0, 0);
    selection.EndBlock(2, 0);
    selection.ToggleCell(1, 0);
    EXPECT_EQ(Selected(), "00 20 ");
    int block = -1;
    EXPECT_EQ(selection.IsSelected(1, 0, &block), 0);
    // Blocks count from 0: the row is block 0, and the toggled cell became block 1, which takes it
    // out.
    EXPECT_EQ(block, 1);
    selection.ToggleCell(1, 0);
    EXPECT_EQ(Selected(), "00 10 20 ");
    selection.ToggleCell(1, 0);
    selection.StartBlock(5, 5); // selects, whatever the toggled one did
    EXPECT_EQ(Selected(), "00 20 55 ");

    // With 16 added, a later block no longer takes a cell out of an earlier one, so 1,0 stays
    // selected after the toggle. Cell 5,5 is gone as well: the blocks made before the change of
    // mode do not last.
    selection.SelectMode(1 | 16); // the first block decides
    selection.StartBlock(0, 0);
    selection.EndBlock(2, 0);
    selection.ToggleCell(1, 0);
    EXPECT_EQ(Selected(), "00 10 20 ");
}

TEST_F(SheetSelection, WholeRowsAreReportedOnce)
{
    selection.SelectMode(2);
    selection.OnLClick(3, 7, 0);
    selection.OnLClick(5, 8, MK_SHIFT);
    selection.OnLClick(1, 2, MK_CONTROL);
    // Each row is listed once, by its column 0 and from the top down, whatever column was clicked
    // and in whatever order.
    EXPECT_EQ(Selected(), "02 07 08 ");
    EXPECT_TRUE(selection.IsSelected(5, 7));
    EXPECT_TRUE(selection.IsCellInRowSelected(2));
    EXPECT_FALSE(selection.IsCellInRowSelected(3));
    int left, right;
    long top, bottom;
    EXPECT_EQ(selection.EnumFirstBlock(&left, &top, &right, &bottom), 0);
    // Blocks, unlike cells, come in the order they were made: rows 7 to 8 first, then row 2.
    EXPECT_EQ(bottom, 8);
    EXPECT_EQ(selection.EnumNextBlock(&left, &top, &right, &bottom), 0);
    EXPECT_EQ(selection.EnumNextBlock(&left, &top, &right, &bottom), 1);
}

}
