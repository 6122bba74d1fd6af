/*
 * Checks that a list and the histogram below it stay in step in both directions. The fixture fills
 * 40 rows with a code and a rising number; choosing a cell in the list must mark its column in the
 * diagram, and clicking a column must move the focus to its row. The chosen column is found by its
 * colour, so messages have to be pumped after changes to the list before the picture is read.
 */
#include "testing/Testing.h"

#include "diagrams/HistogramList.h"

namespace {

class HistogramListTest : public DesktopTest
{
protected:
    HistogramListTest()
    {
        Open();
        sg_head name, value;
        strcpy(name.title, "代码");
        strcpy(value.title, "净|利&润");
        name.width = value.width = 100;
        value.value_type = VALUE_DOUBLE;
        value.format = SHOW_GROUPED;
        value.decimals = 1;
        List().InsertHead(&name);
        List().InsertHead(&value);
        for (int row = 0; row < kRows; ++row) {
            CString code;
            code.Format("6000%02d", row);
            List().SetCellData({{}, code}, 0, row);
            // The numbers rise from 0 to 39 * 10000.5 = 390019.5 without a tie, so sorting has a
            // single result.
            List().SetCellData({{.fraction = row * 10000.5}}, 1, row);
        }
        sheet.GetHistogram()->SetSelectedColumnCol(kChosen, kChosen);
        Pump();
    }
    ~HistogramListTest() override { sheet.DestroyWindow(); }

    void Open() { sheet.Create(&host, CRect(0, 0, 400, 500), WS_CHILD | WS_VISIBLE, 1); }
    VList& List() { return *sheet.GetList(); }
    void Choose(int row, int col) // as a person does
    {
        CRect cell;
        List().GetCellRect(row, col, cell);
        Click(List(), cell.left + 5, cell.CenterPoint().y);
    }
    // The number of the chosen column from the right; -1: none.
    int Chosen()
    {
        const CRect plot = sheet.GetHistogram()->GetHistogramRect();
        // The division drops a remainder, which stays empty at the right: a plot 330 wide would
        // give a pitch of 8 and leave 10 pixels. Clicks on the rightmost column have to step over
        // that strip.
        const int pitch = plot.Width() / kRows;
        for (int i = 0; i < kRows; ++i)
            if (Count(sheet.GetHistogram(), CRect(CPoint(plot.left + i * pitch, plot.top), CSize(pitch, plot.Height())),
                      kChosen))
                return kRows - 1 - i;
        return -1;
    }

    static constexpr int kRows = 40;
    static constexpr COLORREF kChosen = RGB(0, 0, 255);
    ZAMHistogramList sheet;
};

}

TEST_F(HistogramListTest, ACellShowsItsColumnBelow)
{
    // The number serves as a row offset here: the data rows of the grid begin below that many head
    // rows.
    const int heads = List().GetFixColNum();
    EXPECT_EQ(Chosen(), -1);
    Choose(heads + 5, 1);
    EXPECT_EQ(Chosen(), 5);
    Choose(heads + 7, 0); // a column of numbers, too
    EXPECT_EQ(Chosen(), 7);
}

TEST_F(HistogramListTest, TheColumnsFollowTheListAndStillLeadToTheirRows)
{
    const int heads = List().GetFixColNum();
    Choose(heads + 5, 1);
    List().SortItems(1, FALSE); // the greatest is the first now
    Pump();
    const CRect plot = sheet.GetHistogram()->GetHistogramRect();
    // Clicks near the bottom to choose the column at x, then looks for the chosen colour in the
    // upper half of the plot, which a low column does not reach.
    const auto isTall = [&](int x) {
        Click(sheet.GetHistogram(), x, plot.bottom - 3);
        return Count(sheet.GetHistogram(), CRect(x - 2, plot.top, x + 3, plot.CenterPoint().y), kChosen) > 0;
    };
    EXPECT_TRUE(isTall(plot.left + plot.Width() / kRows * kRows - 3));
    EXPECT_EQ(List().GetFocusCell(), CCellID(heads, 1));
    EXPECT_FALSE(isTall(plot.left + 2));
    // Row 0 is still the row that was filled first, wherever sorting has put it. Its 0 was the
    // smallest value and so stands last, at the far left of the diagram; now it is the greatest.
    List().SetCellData({{.fraction = 1e6}}, 1, 0); // stands last
    Pump();
    EXPECT_TRUE(isTall(plot.left + 2));
}

TEST_F(HistogramListTest, AColumnBelowLeadsToItsRow)
{
    const int heads = List().GetFixColNum();
    Choose(heads + 1, 1);
    const CRect plot = sheet.GetHistogram()->GetHistogramRect();
    Click(sheet.GetHistogram(), plot.left + 2, plot.bottom - 3); // the last item
    EXPECT_EQ(Chosen(), kRows - 1);
    EXPECT_EQ(List().GetFocusCell(), CCellID(heads + kRows - 1, 1));
    EXPECT_TRUE(List().IsCellVisible(heads + kRows - 1, 1));
    EXPECT_EQ(::GetFocus(), List().m_hWnd);

    // With the column of names chosen, a click on the first item at the right must leave the focus
    // in the last row.
    Choose(heads + kRows - 1, 0);
    Click(sheet.GetHistogram(), plot.right - plot.Width() % kRows - 3, plot.bottom - 3);
    EXPECT_EQ(List().GetFocusCell(), CCellID(heads + kRows - 1, 0)); // names have no rows to lead to
}

TEST_F(HistogramListTest, ShowsWhatTheListHasNow)
{
    Choose(List().GetFixColNum() + 5, 1);
    // The rows and the chosen column must outlive the window, as nothing is filled or chosen again
    // before the click.
    sheet.DestroyWindow();
    Open();
    Pump();
    const CRect plot = sheet.GetHistogram()->GetHistogramRect();
    Click(sheet.GetHistogram(), plot.left + 2, plot.bottom - 3);
    EXPECT_EQ(List().GetFocusCell(), CCellID(List().GetFixColNum() + kRows - 1, 1)) << "in the new window, too";

    List().Clean();
    Pump();
    EXPECT_EQ(Count(sheet.GetHistogram(), CRect(0, 0, 400, 20), 0), 0) << "no title without its column";
}
