// Cells that show a bar.
#include "testing/Testing.h"

#include "grid/GridCtrl.h"
#include "quote/GridCellBars.h"

// Tests turn the single cell of a grid into a bar cell and judge the drawn result, by counting a
// colour along one line or by comparing whole pictures.
class Bars : public DesktopTest
{
protected:
    CGridCtrl grid {1, 1, 0, 0};
    void SetUp() override
    {
        grid.Create(CRect(0, 0, 300, 100), &host, 1, WS_CHILD | WS_VISIBLE);
        grid.SetColumnWidth(0, 103);
        grid.SetRowHeight(0, 30);
    }
    template <class T> T& Make(CRuntimeClass* type)
    {
        // T must be the class that type describes, because the static_cast checks nothing.
        grid.SetCellType(0, 0, type);
        return static_cast<T&>(*grid.GetCell(0, 0));
    }
    // The strip is one pixel high, so the count for a solid bar is its width.
    int Wide(COLORREF colour, int y) { return Count(grid, CRect(0, y, 103, y + 1), colour); }
};

TEST_F(Bars, AShareIsABarWithItsText)
{
    auto& cell = Make<CGridCellPercent>(RUNTIME_CLASS(CGridCellPercent));
    cell.SetPercentAttr(0x000000, 0xF0F0F0, 0x0000FF, 0x0000FF, GRADIENT_HORIZONTAL);
    const struct
    {
        // The bar is capped: 90 of 10 gives 101 of the column's 103 pixels. A negative total still
        // gives a bar, while 0 of 0 and NAN give none.
        double total, shown;
        int width;
    } cases[] = {{200, 100, 50}, {51, 31, 61}, {-250.7, 99.9, 39}, {10, 90, 101}, {0, 0, 0}, {NAN, INFINITY, 0}};
    for (const auto& c : cases) {
        cell.SetPercentVal("", c.total, c.shown);
        grid.Invalidate();
        Pump();
        EXPECT_EQ(Wide(0x0000FF, 3), c.width) << c.shown << " of " << c.total;
    }
}

TEST_F(Bars, TheTextOverAShareIsTheLatestAndCanBeCopied)
{
    Make<CGridCellPercent>(RUNTIME_CLASS(CGridCellPercent));
    grid.SetItemText(0, 0, "35%");
    Pump();
    const auto before = Picture(grid);
    grid.SetItemText(0, 0, "88%");
    Pump();
    EXPECT_NE(Picture(grid).pixels, before.pixels);

    grid.SetItemText(0, 0, "");
    for (const char* text : {"35%", "88%"}) {
        Make<CGridCellPercent>(RUNTIME_CLASS(CGridCellPercent)).SetPercentVal(text, 100, 50);
        EXPECT_EQ(grid.GetItemText(0, 0), text);
    }
    auto& cell = Make<CGridCellPercent>(RUNTIME_CLASS(CGridCellPercent));
    grid.SetItemText(0, 0, "30%");
    // The latest text wins whichever call brings it: 45% replaces 30% here, and 60% replaces 45%
    // below.
    cell.SetPercentVal("45%", 100, 45);
    EXPECT_EQ(grid.GetItemText(0, 0), "45%");
    const auto shown = [&] {
        grid.Invalidate();
        Pump();
        return Picture(grid).pixels;
    };
    const auto first = shown();
    grid.SetItemText(0, 0, "60%");
    EXPECT_EQ(grid.GetItemText(0, 0), "60%");
    EXPECT_NE(shown(), first);
    cell.SetPercentVal("", 100, 45); // leaves the text
    EXPECT_EQ(grid.GetItemText(0, 0), "60%");
}

TEST_F(Bars, AMoveIsAGainOrALoss)
{
    auto& cell = Make<GridCellScaleCol>(RUNTIME_CLASS(GridCellScaleCol));
    cell.SetOrgNum(40);
    cell.SetCurNum(70);
    grid.Invalidate();
    Pump();
    EXPECT_EQ(Wide(0x1111D5, 15), 39);
    EXPECT_EQ(Wide(0xD500D5, 15), 29);
    EXPECT_STREQ(cell.GetText(), "30");
    cell.SetCurNum(10);
    grid.Invalidate();
    Pump();
    // The solid part for 10 counts 9, as 40 counted 39 above; the missing 30 adds just its two
    // outline pixels on this line.
    EXPECT_EQ(Wide(0x00D500, 15), 9 + 2) << "the loss is hollow";
    EXPECT_STREQ(cell.GetText(), "-30");
}
