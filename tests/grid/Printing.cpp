/*
 * Prints a grid to a simulated printer and checks what landed on which page. Each test sets up the
 * grid, answers the print dialog in advance and then reads the recorded document, where every text
 * is kept with its page and place. The record is that of the last printed document, so a call that
 * prints nothing leaves the earlier one to be read. The tests cover how rows and columns spread
 * over pages, repeated headings, merging, alignment and colours, and also cancelling, failure and
 * a grid that is deleted while it prints.
 */
#include "GridFixture.h"

namespace {

class GridPrintTest : public GridTest
{
protected:
    GridPrintTest()
    {
        Printer() = {true, {600, 800}, 100, true, "", true};
        host.SetWindowText("报价");
    }
    ~GridPrintTest() override { Printer() = {}; }

    const gdi::PrintedDocument& Print()
    {
        // The answer is given before Print, which asks the person and returns only when the job is
        // over.
        Answer(IDOK);
        grid.Print();
        return LastPrinted();
    }
    // On which pages a text stands: "1 3 "
    static std::string PagesWith(const char* text)
    {
        std::string pages;
        // Pages count from 1 and each is followed by a space. A text that is nowhere gives an
        // empty string.
        for (size_t page = 0; page < LastPrinted().pages.size(); ++page)
            if (LastPrinted().pages[page].Has(text))
                pages += std::to_string(page + 1) + " ";
        return pages;
    }
};

TEST_F(GridPrintTest, EveryRowIsPrintedOnceUnderTheHeadings)
{
    grid.SetRowCount(60);
    // These are the rows added by the larger count. They get a text of the same form as the
    // others, which the search below relies on.
    for (int row = 21; row < 60; ++row)
        grid.SetItemTextFmt(row, 1, "%d,1", row);
    const gdi::PrintedDocument& document = Print();
    ASSERT_EQ(document.pages.size(), 2u);
    EXPECT_TRUE(document.isEnded);
    EXPECT_EQ(document.name, "报价");
    // One page gives a string of two characters such as "2 ", so a size of 2 means that the row
    // stands on a single page.
    for (int row = 1; row < 60; ++row)
        EXPECT_EQ(PagesWith((std::to_string(row) + ",1").c_str()).size(), 2u) << row;
    for (const char* repeated : {"报价", "0,0", "0,10"})
        EXPECT_EQ(PagesWith(repeated), "1 2 ") << repeated;
    EXPECT_EQ(PagesWith("Page 2 of 2"), "2 ");
    for (const gdi::PrintedPage& page : document.pages) { // in their column, one right below the other
        // Gives the point (0, 0) for a text that is not on this page. The loop below uses it to
        // pass over the rows of the other page.
        const auto place = [&](const std::string& text) {
            const auto found = std::ranges::find(page.texts, text, &gdi::PrintedText::text);
            return found == page.texts.end() ? CPoint() : CPoint(found->place);
        };
        // Starts at the heading and moves down with each row found, so every row is measured
        // against the one above it on the same page. That also holds for the first row of page 2,
        // which follows the repeated heading.
        CPoint above = place("0,1");
        for (int row = 1; row < 60; ++row)
            if (const CPoint at = place(std::to_string(row) + ",1"); at != CPoint()) {
                EXPECT_NEAR(at.x, above.x, 6) << row;
                EXPECT_NEAR(at.y, above.y + 19, 3) << row;
                above = at;
            }
        EXPECT_GT(place("Page " + std::to_string(&page - document.pages.data() + 1) + " of 2").y, above.y + 10);
    }
}

TEST_F(GridPrintTest, FiguresStandOnPaperWhereTheyStandOnTheScreen)
{
    constexpr UINT sides[] = {DT_LEFT, DT_CENTER, DT_RIGHT};
    for (int col = 1; col <= 3; ++col) {
        grid.SetColumnWidth(col, 120);
        for (int row = 1; row <= 3; ++row) {
            grid.SetItemText(row, col, "7.5");
            grid.GetCell(row, col)->SetTextAlign(sides[col - 1]);
        }
        // Row 3 has the same three alignments as row 1 but also DT_RIGHT in its format, and the
        // checks expect the format to win: its first two figures move to the right, the third
        // stays.
        grid.SetItemFormat(3, col, DT_RIGHT | DT_SINGLELINE); // which holds on paper
    }
    const auto printed = [&](int row) { // from left to right
        std::vector<int> places;
        for (const gdi::PrintedText& text : LastPrinted().pages.at(0).texts)
            if (text.text == "7.5")
                places.push_back(text.place.x);
        // The nine figures are recorded row by row, three to a row: row 1 has the indices 0 to 2,
        // row 3 has 6 to 8.
        return std::vector {places.at(3 * row - 3), places.at(3 * row - 2), places.at(3 * row - 1)};
    };
    Print();
    const std::vector<int> plain = printed(1), right = printed(3);
    EXPECT_EQ(plain[2] - plain[1], right[2] - right[1] + (right[1] - plain[1]));
    EXPECT_GT(right[0], plain[0] + 30);
    EXPECT_GT(right[1], plain[1] + 15);
    EXPECT_EQ(right[2], plain[2]);
}

TEST_F(GridPrintTest, WhatIsLargerThanAPageIsCutAtItsEdge)
{
    grid.EnableWysiwygPrinting(); // a page is 432 x 576 pixels of the screen
    grid.SetRowCount(6);
    grid.SetColumnCount(5);
    grid.SetRowHeight(2, 3000);
    grid.SetColumnWidth(3, 3000);
    Print();
    // Row 2 and column 3 are each larger than a page and take one for themselves. That makes three
    // bands of rows by three of columns, numbered across first: 1,3 is on page 2, and 2,1 opens
    // the second band on page 4. Headings come again in each band they belong to.
    EXPECT_EQ(LastPrinted().pages.size(), 9u);
    const std::pair<const char*, const char*> places[] = {{"1,1", "1 "},     {"1,3", "2 "},    {"1,4", "3 "},
                                                          {"2,1", "4 "},     {"2,3", "5 "},    {"5,4", "9 "},
                                                          {"0,3", "2 5 8 "}, {"2,0", "4 5 6 "}};
    for (const auto& [text, pages] : places)
        EXPECT_EQ(PagesWith(text), pages) << text;
}

// Of a merged area only the cell it names is printed, and of merged columns the last. A heading
// with an ampersand becomes two texts.
TEST_F(GridPrintTest, WhatIsMergedIsPrintedOnceAndTitlesBreakAsOnTheScreen)
{
    grid.MergeFixedCells(0, 1, 0, 3, 0, 2);
    grid.MergeFixedCells(2, 0, 3, 0, 3, 0);
    grid.MergeNonFixedColumn(4, 5);
    grid.SetColumnWidth(1, 0);
    grid.SetItemText(0, 6, "涨跌&幅度");
    Print();
    for (const char* shown : {"0,2", "3,0", "1,5", "涨跌", "幅度"})
        EXPECT_EQ(PagesWith(shown), "1 ") << shown;
    for (const char* covered : {"0,1", "0,3", "2,0", "1,4"})
        EXPECT_EQ(PagesWith(covered), "") << covered;
}

TEST_F(GridPrintTest, TextsForADarkGroundAreReadOnPaper)
{
    grid.SetTextBkColor(0x000000);
    grid.SetTextColor(0xFFFFFF);
    const gdi::PrintedPage& page = Print().pages.at(0);
    const auto text = std::ranges::find(page.texts, "2,2", &gdi::PrintedText::text);
    ASSERT_NE(text, page.texts.end());
    int ink = 0;
    // Looks at 12 by 5 pixels just above the recorded place of the text. White letters on white
    // paper would leave them all white.
    for (int x = 0; x < 12; ++x)
        for (int y = 1; y < 6; ++y)
            ink += page.At(text->place.x + x, text->place.y - y) != 0xFFFFFF;
    EXPECT_GT(ink, 5);
}

TEST_F(GridPrintTest, HeadingsAloneAreAPageWithoutAFooter)
{
    grid.SetRowCount(1);
    Print();
    EXPECT_EQ(PagesWith("0,1"), "1 ");
    EXPECT_EQ(PagesWith("Page 1 of 1"), "");
}

TEST_F(GridPrintTest, PrintsNothingUnlessThePersonAndThePrinterAgree)
{
    Print();
    const size_t pages = LastPrinted().pages.size();
    Answer(IDCANCEL);
    grid.Print();
    Answer(IDOK);
    TestGrid(5, 5).Print(); // it has no window
    EXPECT_EQ(LastPrinted().pages.size(), pages);
    EXPECT_TRUE(LastPrinted().isEnded);

    // The record now has to be that of a job broken off, and the person must have been told.
    FailNext(Fault::PrinterPage);
    Answer(IDOK);
    EXPECT_TRUE(Print().isAborted);
    EXPECT_NE(Asked().text.find("没有打印"), std::string::npos);
}

TEST_F(GridPrintTest, AVirtualGridMayEndWhenItIsAskedForWhatItPrints)
{
    // Static, because a lambda handed over as a plain function cannot capture anything.
    static CGridCtrl* asking;
    static int requests;
    for (const int last : {1, 5, 8, 30}) { // a row's heading, one above the columns, a cell
        asking = new CGridCtrl;
        asking->Create(CRect(0, 300, 300, 400), &owner, 3, WS_CHILD);
        asking->SetVirtualMode(TRUE);
        asking->SetRowCount(5);
        asking->SetColumnCount(6);
        asking->SetFixedRowCount(1);
        asking->SetFixedColumnCount(1);
        asking->SetCallbackFunc(
            [](tagGV_DISPINFO*, LPARAM) {
                // Deletes the grid at the request whose number was put into requests. The pointer
                // is cleared before the delete runs, so nothing finds the grid through it any
                // more.
                if (!--requests)
                    delete std::exchange(asking, nullptr);
                return 0;
            },
            0);
        // Set only after the grid is complete. Until then the counter is zero or below, so a
        // request made during the setup cannot bring it to zero and end the grid too early.
        requests = last;
        Answer(IDOK);
        asking->Print();
        EXPECT_FALSE(asking) << last;
    }
}

TEST_F(GridPrintTest, MarginsBelowZeroKeepTheirValue)
{
    grid.SetPrintMarginInfo(0, -1, 7, -1, -1, 5, -1);
    int m[7];
    grid.GetPrintMarginInfo(m[0], m[1], m[2], m[3], m[4], m[5], m[6]);
    // Where -1 was passed the value from before is still there, here 2, 4, 1 and 1. Zero is a
    // value like any other and is taken.
    EXPECT_EQ(std::vector<int>(m, m + 7), (std::vector<int> {0, 2, 7, 4, 1, 5, 1}));
}
}
