// How cells of the extended grid are read and written: defaults, the host, formats and styles, joins, moved columns.
#include "tests/sheet/SheetFixture.h"

// The numbers tell the layers apart: 1 comes from the column, 2 from the stored cell, 3 from the
// host, 5 from the format and 6 from the style. Each layer leaves one property behind that no
// later one touches.
TEST_F(SheetTest, EachLayerOverridesTheOneBefore)
{
    class Format : public CUGCellFormat
    {
        void ApplyDisplayFormat(CUGCell* cell) override { cell->SetHBackColor(5); }
    } format;
    CUGCell style;
    // A style passes on the properties whose flags are set. Cleared first, it carries the border
    // alone and leaves the other layers visible.
    style.SetPropertyFlags(0);
    style.SetBorder(6);

    CUGCell cell;
    cell.SetTextColor(1), cell.SetBackColor(1), cell.SetHTextColor(1), cell.SetHBackColor(1), cell.SetBorder(1);
    sheet.SetColDefault(2, &cell);
    sheet.QuickSetBackColor(2, 3, 2);
    sheet.getCell = [](int, long, CUGCell* shown) { shown->SetHTextColor(3); };
    // The object still holds the column's values. Without this they would be stored as the cell's
    // own by SetCell below.
    cell.SetPropertyFlags(0);
    sheet.GetCell(2, 3, &cell);
    cell.SetFormatClass(&format);
    cell.SetCellStyle(&style);
    sheet.SetCell(2, 3, &cell);

    sheet.GetCellIndirect(2, 3, &cell);
    EXPECT_EQ(cell.GetTextColor(), 1u);
    EXPECT_EQ(cell.GetBackColor(), 2u);
    EXPECT_EQ(cell.GetHTextColor(), 3u);
    EXPECT_EQ(cell.GetHBackColor(), 5u);
    EXPECT_EQ(cell.GetBorder(), 6);
    sheet.GetCell(2, 3, &cell);
    EXPECT_FALSE(cell.IsPropertySet(ugpTextColor)); // defaults are never stored
}

TEST_F(SheetTest, CellsOutsideTheGridAreRefusedAndHeadingsStartFromTheirOwnDefault)
{
    CUGCell cell;
    // The grid has 10 columns and 100 rows, so 9 and 99 are the last. With one heading row and one
    // heading column, -1 is a place that can be written and -2 is not.
    const struct
    {
        int col;
        long row;
        int stored;
    } places[] = {{9, 99, 0}, {10, 0, 1}, {0, 100, 1}, {-1, 5, 0}, {-2, 5, 1}, {3, -1, 0}, {3, -2, 1}, {-1, -1, 0}};
    for (const auto& place : places)
        EXPECT_EQ(sheet.SetCell(place.col, place.row, &cell), place.stored) << place.col << "," << place.row;
    // Column 10 is one past the last, so the range is refused, with another number than a single
    // cell gives.
    EXPECT_EQ(sheet.QuickSetRange(8, 0, 10, 4, &cell), 5);

    sheet.GetCellIndirect(4, -1, &cell);
    EXPECT_EQ(cell.GetBackColor(), GetSysColor(COLOR_BTNFACE));
    EXPECT_EQ(cell.GetXPStyle(), ugxpTopHeading);
    // With a second heading row, row -1 is no longer the top one and takes the plain heading
    // style.
    sheet.SetTH_NumberRows(2);
    sheet.GetCellIndirect(-1, 3, &cell);
    EXPECT_EQ(cell.GetXPStyle(), ugxpSideHeading);
    sheet.GetCellIndirect(4, -1, &cell);
    EXPECT_EQ(cell.GetXPStyle(), ugxpHeading);
}

TEST_F(SheetTest, AMovedColumnShowsItsDataAndTheHostHearsBothNumbers)
{
    EXPECT_EQ(sheet.MoveColPosition(0, 3, 1), 0); // 1, 2, 0, 3
    EXPECT_EQ(sheet.Text(0, 7), "1,7");
    EXPECT_EQ(sheet.Text(2, 7), "0,7");
    std::string asked;
    sheet.getCell = [&](int col, long row, CUGCell*) { asked = TestSheet::At(col, row); };
    sheet.notesCells = true;
    // Column 2 now shows the data of column 0. The notice of a write carries the shown number,
    // 2,8, while the request for data carries the data's own, 0,8.
    sheet.QuickSetText(2, 8, "new");
    sheet.QuickGetText(2, 8);
    EXPECT_EQ(sheet.Take(), "set 2,8");
    EXPECT_EQ(asked, "0,8");
}

TEST_F(SheetTest, FewerColumnsAndMoreAgainShowEachOneOnce)
{
    sheet.SetNumberCols(5);
    sheet.MoveColPosition(0, 5, 1); // 1, 2, 3, 4, 0
    const auto shown = [&] {
        std::string texts;
        for (int col = 0; col < sheet.GetNumberCols(); ++col)
            texts += sheet.Text(col, 7) + " ";
        return texts;
    };
    // Leaves 1, 2 and 3 in view. The hidden ones, 0 and 4, come back in rising order behind them,
    // and no number appears twice.
    sheet.SetNumberCols(3);
    sheet.SetNumberCols(5);
    EXPECT_EQ(shown(), "1,7 2,7 3,7 0,7 4,7 ");
    sheet.SetNumberCols(3);
    // Inserts a new column behind the last, which must come up empty and not with the data of
    // hidden column 0.
    sheet.InsertCol(3);
    EXPECT_EQ(shown(), "1,7 2,7 3,7 (none) ");
}

TEST_F(SheetTest, JoinedCellsAnswerForEachOtherUntilRowsComeBetween)
{
    // The end column lies before the start column, which is refused.
    EXPECT_EQ(sheet.JoinCells(2, 3, 1, 4), 1);
    EXPECT_EQ(sheet.JoinCells(1, 1, 2, 3), 0);
    // GetJoinRange writes the upper left corner back into col and row, so they are taken by value
    // here. A result other than 0 means that the cell is not joined.
    const auto joined = [&](int col, long row) {
        int endCol;
        long endRow;
        return sheet.GetJoinRange(&col, &row, &endCol, &endRow)
                   ? "single"
                   : TestSheet::At(col, row) + " to " + TestSheet::At(endCol, endRow);
    };
    EXPECT_EQ(joined(2, 3), "1,1 to 2,3");
    EXPECT_EQ(joined(1, 1), "1,1 to 2,3");
    EXPECT_EQ(joined(3, 3), "single");

    // Falls between rows 1 and 3 of the join. It is dissolved as a whole, with no half left in the
    // rows above or below.
    sheet.InsertRow(2);
    for (long row = 1; row <= 4; ++row)
        EXPECT_EQ(joined(2, row), "single") << row;
    sheet.JoinCells(1, 1, 2, 3);
    // 2,3 belongs to the earlier join, which ends entirely when the new one takes this cell.
    sheet.JoinCells(2, 3, 3, 4); // takes a cell of it
    EXPECT_EQ(joined(1, 1), "single");
    EXPECT_EQ(joined(3, 4), "2,3 to 3,4");
    sheet.UnJoinCells(2, 3);
    EXPECT_EQ(joined(3, 4), "single");
    sheet.DeleteRow(2);
    EXPECT_EQ(joined(1, 1), "single");
    EXPECT_EQ(sheet.Text(2, 2), "2,2");

    sheet.JoinCells(4, 1, 7, 2);
    sheet.MoveColPosition(5, 7, TRUE); // two columns inside it change places
    for (int col = 4; col <= 7; ++col)
        EXPECT_EQ(joined(col, 1), "single") << col;
}

TEST_F(SheetTest, WhatTheGridDeletesIsNotDrawnWithAnyMore)
{
    // A second sheet is needed because the font is used on sheet 0 and removed while sheet 1 is
    // current: the removal has to reach both.
    sheet.SetNumberSheets(2);
    const int index = sheet.AddFont("Arial", -20, FW_BOLD);
    // The same font gets the same index and is counted, so it takes two removals to delete it.
    EXPECT_EQ(sheet.AddFont("Arial", -20, FW_BOLD), index);
    CUGCell cell;
    sheet.GetHeadingDefault(&cell);
    cell.SetFont(sheet.GetFont(index));
    sheet.SetHeadingDefault(&cell);
    sheet.SetDefFont(index);
    sheet.QuickSetFont(1, 1, index);
    sheet.SetSheetNumber(1);

    EXPECT_EQ(sheet.RemoveFont(index), 0); // added twice
    ASSERT_NE(sheet.GetFont(index), nullptr);
    EXPECT_EQ(sheet.RemoveFont(index), 0);
    EXPECT_EQ(sheet.GetFont(index), nullptr);
    sheet.SetSheetNumber(0);
    // Paints sheet 0 after the font has gone, while its cells, heading and default had all been
    // set to it.
    Pump();
    sheet.GetCellIndirect(1, 1, &cell);
    EXPECT_EQ(cell.GetFont(), nullptr);
    EXPECT_EQ(sheet.Sheet().m_defFont, nullptr);
    EXPECT_EQ(sheet.Sheet().m_headingDefault.GetFont(), nullptr);
}

TEST_F(SheetTest, ABitmapFileIsReadOrRefused)
{
    EXPECT_EQ(sheet.AddBitmap("missing.bmp"), -1);
    EXPECT_EQ(sheet.GetBitmap(0), nullptr);
}

TEST_F(SheetTest, TypesAndSourcesHaveNumbers)
{
    CUGCellType type;
    EXPECT_EQ(sheet.AddCellType(&type), 4);
    EXPECT_EQ(sheet.GetCellType(4), &type);
    // An unknown number falls back to type 0 instead of giving null.
    EXPECT_EQ(sheet.GetCellType(99), sheet.GetCellType(0));
    sheet.RemoveCellType(4);
    EXPECT_EQ(sheet.GetCellType(4), sheet.GetCellType(0));

    CUGDataSource sources[64];
    // Number 0 is in use from the start, so 63 more fill the numbers up to 63 and the next is
    // refused.
    for (int i = 0; i < 63; ++i)
        ASSERT_EQ(sheet.AddDataSource(&sources[i]), i + 1);
    EXPECT_EQ(sheet.AddDataSource(&sources[63]), -1);
    sheet.RemoveDataSource(5);
    // The gap at 5 is not enough while 63 is still in use. Once 63 has gone there is room again,
    // and then the lowest free number, 5, is given.
    EXPECT_EQ(sheet.AddDataSource(&sources[63]), -1);
    sheet.RemoveDataSource(63);
    EXPECT_EQ(sheet.AddDataSource(&sources[63]), 5);
    EXPECT_EQ(sheet.SetDefDataSource(0), 0);
    EXPECT_EQ(sheet.Text(1, 1), "1,1");
}
