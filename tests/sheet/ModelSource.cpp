// The source that keeps a sheet's cells in memory.
#include "ModelFixture.h"

namespace {

using SheetMemory = SheetWithoutGrid;

// Checks the memory source: what it stores, how rows and columns move with their headings, and how
// it searches and sorts. Tests fill it through the fixture and read it back as short strings.
// Sorting asks the owner to compare, which ends in the function a test has put into compare, so
// the last sorting tests can misbehave from inside it. Most calls return 0 when they did their
// work and 1 when there was nothing to do.
int byText(CUGCell* first, CUGCell* second, int flags)
{
    // Flag 2 asks for the reverse order. Exchanging the cells turns the sign and leaves equal ones
    // equal.
    if (flags & 2)
        std::swap(first, second);
    // The tilde comes after the letters in ASCII, so a cell without text goes last, or first in
    // reverse.
    return strcmp(first->GetText() ? first->GetText() : "~", second->GetText() ? second->GetText() : "~");
}

TEST_F(SheetMemory, KeepsWhatIsSetAndNothingElse)
{
    CUGCell cell;
    // Otherwise the starting flags would be stored too, and the text colour among them would cover
    // the default set below.
    cell.SetPropertyFlags(0);
    cell.SetText("a text that is longer than most");
    cell.SetBackColor(RGB(1, 2, 3));
    cell.SetParam(-7);
    cell.SetJoinInfo(1, 2, 3);
    cell.SetLabelText("a\nb");
    cells.SetCell(2, 3, &cell);

    CUGCell shown;
    shown.SetTextColor(RGB(7, 7, 7)); // a default below
    EXPECT_EQ(cells.GetCell(2, 3, &shown), 0);
    EXPECT_STREQ(shown.GetText(), "a text that is longer than most");
    EXPECT_EQ(shown.GetBackColor(), RGB(1, 2, 3));
    // The stored cell has no text colour, so reading it leaves the one that was there before.
    EXPECT_EQ(shown.GetTextColor(), RGB(7, 7, 7));
    EXPECT_EQ(shown.GetParam(), -7);
    EXPECT_STREQ(shown.GetLabelText(), "a\nb");
    int origin, joinCols;
    long joinRows;
    EXPECT_EQ(shown.GetJoinInfo(&origin, &joinCols, &joinRows), 0);
    EXPECT_EQ(joinRows, 3);

    // Writing row 3 makes four rows, and the count stays at four even after the only cell is
    // deleted.
    EXPECT_EQ(cells.GetNumRows(), 4);
    EXPECT_EQ(cells.GetCell(1, 3, &shown), 1);
    EXPECT_EQ(cells.GetCell(5, 3, &shown), 1);
    EXPECT_EQ(cells.DeleteCell(5, 3), 1);
    EXPECT_EQ(cells.DeleteCell(2, 3), 0);
    EXPECT_EQ(At(2, 3), "-");
    EXPECT_EQ(cells.GetNumRows(), 4);
}

TEST_F(SheetMemory, RowsAndColumnsTakeTheirHeadingsAlong)
{
    Shape(3, 3);
    // An empty source refuses both, so the rows must be filled before anything can be inserted.
    EXPECT_EQ(cells.InsertRow(0), 1); // nothing is kept yet
    EXPECT_EQ(cells.InsertCol(0), 1);
    for (long row = 0; row < 3; ++row) {
        for (int col = 0; col < 3; ++col)
            Put(col, row, std::string({char('a' + col), char('0' + row)}).c_str());
        Put(-1, row, std::to_string(row).c_str());
    }
    for (int col = 0; col < 3; ++col)
        Put(col, -1, std::string(1, 'A' + col).c_str());
    Put(-1, -1, "corner");

    // The rows kept are 0 to 2, so 3 is already too far.
    EXPECT_EQ(cells.InsertRow(3), 1);
    EXPECT_EQ(cells.InsertRow(1), 0);
    EXPECT_EQ(Column(1), "b0 - b1 b2 ");
    EXPECT_EQ(At(-1, 1), "-");
    EXPECT_EQ(At(-1, 2), "1");
    EXPECT_EQ(cells.DeleteRow(0), 0);
    // Deleting a row that does not exist counts as done, unlike inserting one.
    EXPECT_EQ(cells.DeleteRow(99), 0);
    EXPECT_EQ(At(-1, 1), "1");

    EXPECT_EQ(cells.InsertCol(1), 0);
    EXPECT_EQ(At(1, 1), "-");
    EXPECT_EQ(At(2, 1), "b1");
    EXPECT_EQ(At(2, -1), "B");
    EXPECT_EQ(sheet->m_columns[0].translation, 0);
    // What was source column 1 is now column 2, and the grid column follows it, so the grid goes
    // on showing b and not the new empty column.
    EXPECT_EQ(sheet->m_columns[1].translation, 2);
    EXPECT_EQ(cells.DeleteCol(0), 0);
    EXPECT_EQ(At(1, -1), "B");
    EXPECT_EQ(At(1, 1), "b1");
    // The insertion had moved it from 2 to 3; deleting a column before it brings it back.
    EXPECT_EQ(sheet->m_columns[2].translation, 2);

    cells.EmptyCells();
    // Emptying takes the rows of cells but leaves the headings over the columns and the corner.
    EXPECT_EQ(cells.GetNumRows(), 0);
    EXPECT_EQ(At(1, -1), "B");
    EXPECT_EQ(At(-1, -1), "corner");
}

// Another source's columns keep showing what they showed.
TEST_F(SheetMemory, ShiftsOnlyItsOwnColumns)
{
    CUGDataSource other;
    Shape(2, 1);
    // Needed because an empty source refuses to insert a column.
    Put(1, 0, "x");
    sheet->m_columns[1].dataSource = &other;
    cells.InsertCol(0);
    EXPECT_EQ(sheet->m_columns[0].translation, 1);
    EXPECT_EQ(sheet->m_columns[1].translation, 1);
}

TEST_F(SheetMemory, FindsInReadingOrderAndBack)
{
    Shape(3, 5); // the last two rows were never written
    Put(1, 0, "Bond");
    Put(0, 1, "bond fund");
    Put(2, 2, "BOND");
    // A side heading with the very word, which none of the searches below may return.
    Put(-1, 1, "bond");
    CUGCell number;
    number.SetNumber(1234);
    cells.SetCell(0, 2, &number);

    // As the results show, 8 searches all columns, 4 goes backwards, 2 ignores case and 1 accepts
    // a part of the text.
    const auto find = [&](LPCSTR what, int flags) {
        std::string found;
        CString text = what;
        int col = 0;
        long row = 0;
        int end = cells.FindFirst(&text, &col, &row, flags);
        // The search goes round to the start again and would not end while there is a match, so
        // four finds are enough.
        for (int i = 0; !end && i < 4; ++i, end = cells.FindNext(&text, &col, &row, flags))
            found += std::to_string(col) + std::to_string(row) + " ";
        return found;
    };
    EXPECT_EQ(find("bond", 8 | 2 | 1), "10 01 22 10 ");
    EXPECT_EQ(find("bond", 8 | 4 | 2 | 1), "22 01 10 22 ");
    EXPECT_EQ(find("bond", 8 | 2), "10 22 10 22 ");
    EXPECT_EQ(find("bond", 8 | 1), "01 01 01 01 ");
    EXPECT_EQ(find("bond", 2 | 1), "01 01 01 01 "); // in column 0
    // The number is found by the text it is shown with, separator included.
    EXPECT_EQ(find("1,234", 0), "02 02 02 02 ");
    EXPECT_EQ(find("bond", 0), "");

    CString text = "股票a"; // the caller sees how it was compared
    int col = 2;
    long row = 4;
    EXPECT_EQ(cells.FindNext(&text, &col, &row, 2), 1);
    EXPECT_EQ(text, "股票A");
    // A search without a match leaves the position where it was.
    EXPECT_EQ(row, 4);
}

TEST_F(SheetMemory, SortsWholeRowsAndKeepsEqualOnesInOrder)
{
    const char* const names[] = {"b", "a", "b", "a", "", "c"};
    Shape(2, 6);
    for (long row = 0; row < 6; ++row) {
        // Row 4 gets no cell in column 0, which the comparison treats as a missing text.
        if (*names[row])
            Put(0, row, names[row]);
        Put(1, row, std::to_string(row).c_str());
        Put(-1, row, std::to_string(row).c_str());
    }
    compare = byText;
    EXPECT_EQ(cells.SortBy(0, 0), 0);
    EXPECT_EQ(Column(1), "1 3 0 2 5 4 ");
    EXPECT_EQ(At(-1, 2), "0");
    EXPECT_EQ(cells.SortBy(0, 2), 0);
    // This starts from the order just made: the row without a text, then c, b, b, a, a. Rows 0 and
    // 2 keep their order, as do 1 and 3.
    EXPECT_EQ(Column(1), "4 5 0 2 1 3 ");
    int cols[] = {0, 1};
    EXPECT_EQ(cells.SortBy(1, 4, cols, 2, 0), 0); // the first and the last row stay
    EXPECT_EQ(Column(1), "4 1 0 2 5 3 ");
    // A single row leaves nothing to sort, which is reported as 1.
    EXPECT_EQ(cells.SortBy(3, 3, cols, 2, 0), 1);
}

TEST_F(SheetMemory, LosesNoRowToAComparisonThatMakesNoSense)
{
    Shape(1, 500);
    for (long row = 0; row < 500; ++row)
        Put(0, row, std::to_string(row).c_str());
    unsigned chance = 1;
    // Answers -1, 0 or 1 without regard to the cells. The fixed start makes each run the same, and
    // the unsigned sum may wrap.
    compare = [&](CUGCell*, CUGCell*, int) { return int((chance = chance * 1103515245 + 12345) >> 16) % 3 - 1; };
    EXPECT_EQ(cells.SortBy(0, 0), 0);
    std::vector<bool> seen(500);
    for (long row = 0; row < 500; ++row)
        seen[std::stoi(At(0, row))] = true;
    // There are 500 rows and 500 different numbers among them, so none was lost and none is there
    // twice.
    EXPECT_EQ(std::count(seen.begin(), seen.end(), true), 500);
}

TEST_F(SheetMemory, SurvivesAHostThatActsWhileItCompares)
{
    Shape(1, 9);
    for (long row = 0; row < 9; ++row)
        Put(0, row, std::to_string(9 - row).c_str());
    compare = [&](CUGCell* first, CUGCell* second, int flags) {
        // True for the first comparison only, since the deletion leaves eight rows.
        if (cells.GetNumRows() == 9)
            cells.DeleteRow(0);
        return byText(first, second, flags);
    };
    EXPECT_EQ(cells.SortBy(0, 0), 1);
    // The sort gives up: the row deleted meanwhile stays deleted, and the others keep their order.
    EXPECT_EQ(Column(0), "8 7 6 5 4 3 2 1 ");
    // Destroys the source in the middle of its own sort, which must then return without touching
    // its members. The reference to the cells is dead afterwards, so this has to be the last step.
    compare = [&](CUGCell*, CUGCell*, int) { return sheet.reset(), -1; };
    EXPECT_EQ(cells.SortBy(0, 0), 1);
}

TEST_F(SheetMemory, KnowsTheTextThatRunsOnFromTheLeft)
{
    CUGCell number;
    number.SetNumber(5);
    cells.SetCell(1, 0, &number);
    Put(3, 0, "gone");
    Put(3, 0, "");
    int col = 6;
    EXPECT_EQ(cells.GetPrevNonBlankCol(&col, 0), 0);
    EXPECT_EQ(col, 1); // a number that was never shown, past a cell whose text was taken out
    // The search begins to the left of the given column, so from column 1 nothing is left to find.
    EXPECT_EQ(cells.GetPrevNonBlankCol(&col, 0), 1);
    EXPECT_EQ(cells.GetPrevNonBlankCol(&col, 1), 1);
}

}
