/*
 * Checks how a grid is written to a text file and filled from one, down to the bytes. Loading
 * tests put bytes into a scratch folder, load them into the fixture's grid and read the cells back
 * as one string; saving tests go the other way and compare the file. Failures are brought about on
 * purpose, with the answer to the message set before the call. The last test leaves files aside
 * and fills a window with empty cells.
 */
#include "GridFixture.h"

#include "testing/ScratchFolder.h"

namespace {

class GridFileTest : public GridTest
{
protected:
    ScratchFolder folder;
    // Built from folder, which must therefore be declared first.
    const CString path = folder / "grid.txt";

    std::string Loaded(const std::string& bytes, char separator = ',')
    {
        folder.Write("grid.txt", bytes);
        EXPECT_TRUE(grid.Load(path, separator));
        std::string texts;
        for (int row = 0; row < grid.GetRowCount(); ++row)
            for (int col = 0; col < grid.GetColumnCount(); ++col)
                texts += Text(row, col) + (col + 1 < grid.GetColumnCount() ? "|" : "/");
        return texts;
    }
};

TEST_F(GridFileTest, SavesALineForARow)
{
    grid.SetRowCount(2);
    grid.SetColumnCount(2);
    EXPECT_TRUE(grid.Save(path, ';'));
    EXPECT_EQ(folder.Read("grid.txt"), "0,0;0,1\r\n1,0;1,1\r\n");
    grid.SetItemState(1, 1, GV_STATE_MASKED);
    EXPECT_TRUE(grid.Save(path, ';'));
    EXPECT_EQ(folder.Read("grid.txt"), "0,0;0,1\r\n1,0;******\r\n");

    grid.SetRowCount(1);
    // The comma for thousands would split the field, so it is left out.
    grid.SetItemText(0, 0, "-1,234.50");
    grid.SetItemText(0, 1, "10,5");
    EXPECT_TRUE(grid.Save(path, ','));
    EXPECT_EQ(folder.Read("grid.txt"), "-1234.50,10,5\r\n") << "it comes back as one figure";
}

TEST_F(GridFileTest, LoadsInPlaceOfWhatThereWas)
{
    EXPECT_EQ(Loaded("a,b,c\r\nd,e,f\r\n"), "a|b|c/d|e|f/");
    EXPECT_EQ(grid.GetFixedRowCount() + grid.GetFixedColumnCount(), 0);
    // The first line sets three columns: the 4 is dropped, short lines are filled up with empty
    // cells, and a blank line is a row.
    EXPECT_EQ(Loaded("a,,c\n1,2,3,4\n5\n\n6,7,"), "a||c/1|2|3/5||/||/6|7|/");
    EXPECT_EQ(Loaded("a,b,"), "a|b|/");
    EXPECT_EQ(Loaded("\x81|x|y", '|'), "\x81|x|y/") << "half a character is no separator";
    EXPECT_EQ(Loaded("a,b\nc", 0), "a,b/c/") << "without a separator a line is a field";
    EXPECT_EQ(Loaded(""), "");
    const std::string longText(1500, 'x');
    EXPECT_EQ(Loaded("a,b\n" + longText + "," + longText), "a|b/" + longText + "|" + longText + "/");
}

TEST_F(GridFileTest, SaysWhatWentWrong)
{
    Answer(IDOK);
    EXPECT_FALSE(grid.Load(folder / "none.txt"));
    EXPECT_NE(Asked().text.find("none.txt"), std::string::npos);
    Answer(IDOK);
    EXPECT_FALSE(grid.Save(folder / "none/grid.txt"));
    EXPECT_EQ(Text(20, 10), "20,10");

    folder.Write("grid.txt", "old");
    // The second step fails, after the file was opened; the old contents must survive that.
    FailNext(Fault::File, 2); // it opens, and then
    Answer(IDOK);
    EXPECT_FALSE(grid.Save(path));
    EXPECT_EQ(Asked().text, "Unable to save grid list");
    EXPECT_EQ(folder.Read("grid.txt"), "old");
    FailNext(Fault::File, 2); // it opens, and then
    Answer(IDOK);
    EXPECT_FALSE(grid.Load(path));
    EXPECT_EQ(Asked().text, "Unable to load grid data");

    folder.Write("short.txt", std::string(5'000, ',') + std::string(5'000, '\n')); // 25,000,000 cells
    Answer(IDOK);
    EXPECT_FALSE(grid.Load(folder / "short.txt"));
}

TEST_F(GridFileTest, FillsItsWindowWithEmptyCells)
{
    grid.DeleteAllItems();
    grid.SetDefCellWidth(60);
    grid.SetDefCellHeight(30);
    grid.MoveWindow(0, 0, 200, 100);
    grid.AutoFill();
    // 200 / 60 and 100 / 30 leave a remainder, so a fourth column and row are needed: 240 by 120,
    // then brought down to 200 by 100.
    EXPECT_EQ(CSize(grid.GetColumnCount(), grid.GetRowCount()), CSize(4, 4));
    EXPECT_EQ(CSize(grid.GetVirtualWidth(), grid.GetVirtualHeight()), CSize(200, 100));
}
}
