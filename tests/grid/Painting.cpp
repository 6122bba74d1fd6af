// What a person sees of a grid.
#include "GridFixture.h"

#include "grid/GridCellCheck.h"

#include <random>

// Pump runs before the window is read, so a paint that an earlier change asked for is in the
// pixels. Without it a comparison would see the picture from before the change.
static std::vector<uint32_t> Pixels(CWnd& window)
{
    Pump();
    return Picture(window).pixels;
}

// Runs the same grid through eight looks. In each, thirty random changes are painted cell by cell
// as they come, and that picture must equal the one painted after the whole window is invalidated.
// Merged cells, a column of width zero and half transparent cells are included, since there one
// cell's paint depends on its neighbours.
TEST_F(GridTest, ACellRedrawnByItselfLooksAsInTheWholePicture)
{
    grid.SetFixedRowCount(2);
    grid.MergeFixedCells(0, 2, 0, 4, 0, 2);
    grid.MergeNonFixedColumn(3, 4);
    grid.SetColumnWidth(1, 0);
    grid.SetItemBkColour(5, 2, RGB(255, 230, 200));
    grid.SetItemFormat(6, 2, DT_RIGHT | DT_SINGLELINE | DT_VCENTER);
    grid.SetTextBkColor(RGB(230, 240, 230));
    for (int row = 2; row < 12; ++row)
        grid.GetCell(row, 5)->SetAlpha(50);
    // A fixed seed, so that every run draws the same changes and a failure comes back.
    std::mt19937 random(3);
    for (int look = 0; look < 8; ++look) {
        // look % 4 takes each of the values 0 to 3 twice. The settings below it are on in one look
        // alone: their condition is false again in the next, which also tests that they go without
        // a trace.
        grid.SetGridLines(look % 4);
        grid.SetFixRowGradientBK(look == 4, RGB(250, 250, 250), RGB(180, 190, 190), GRADIENT_VERTICAL);
        grid.SetFlateHead(look == 5);
        grid.SetGridFrameColor(look == 6, RGB(200, 0, 0));
        grid.SetFixedTopLeftColor(look == 7, RGB(0, 0, 200));
        look == 3 ? grid.SetAlternationNoFixedCellClr(RGB(240, 240, 255), RGB(255, 255, 255))
                  : grid.ClearAlternationNoFixedCellClr();
        grid.EnsureVisible(random() % 21, random() % 11);
        grid.Invalidate();
        Pump();
        for (int step = 0; step < 30; ++step) {
            const int row = random() % 12, col = random() % 8;
            switch (random() % 4) {
            case 0: grid.SetFocusCell(row, col); break;
            // row ends at 11 and col at 7, so the range reaches row 13 and column 8 at most and
            // stays within the 21 rows and 11 columns.
            case 1: grid.SetSelectedRange(row, col, row + 2, col + 1, random() % 2); break;
            case 2:
                grid.SetItemTextFmt(row, col, "%d", int(random() % 1000));
                grid.RedrawCell(row, col);
                break;
            // Unlike the case above, SetItem gets no RedrawCell after it: the new text has to
            // reach the window by SetItem's own doing.
            case 3: {
                GV_ITEM item;
                item.row = row, item.col = col;
                item.mask = GV_MASK_TEXT;
                item.text = "1.5";
                grid.SetItem(&item);
            }
            }
        }
        // Must be taken before the Invalidate below, which would paint over whatever a single
        // cell's paint had left wrong.
        const auto piecemeal = Pixels(grid);
        grid.Invalidate();
        const auto whole = Pixels(grid);
        // Equal pictures give no mismatch, so differs is then the number of pixels. Otherwise it
        // is the index of the first pixel that differs, counted line by line: with a width of 300,
        // index 650 is reported as 50,2.
        const auto differs = std::mismatch(piecemeal.begin(), piecemeal.end(), whole.begin()).first - piecemeal.begin();
        const int width = Picture(grid).width;
        ASSERT_EQ(differs, std::ssize(whole)) << "look " << look << " at " << differs % width << "," << differs / width;
    }
}

// The focus goes to column 2 and then to its neighbour 3, so the heading that loses the focus and
// the one that gains it have an edge in common. What was painted for the move must equal a full
// repaint.
TEST_F(GridTest, FlatHeadingsOfAVirtualGridFollowTheFocusToTheirSharedEdges)
{
    grid.SetVirtualMode(TRUE);
    grid.SetRowCount(9);
    grid.SetColumnCount(5);
    grid.SetFixedRowCount(1);
    grid.SetFlateHead(TRUE);
    Pump();
    for (const int col : {2, 3}) {
        grid.SetFocusCell(4, col);
        const auto followed = Pixels(grid);
        grid.Invalidate();
        EXPECT_EQ(Pixels(grid), followed) << col;
    }
}

TEST_F(GridTest, WhatTheHostChangesIsShown)
{
    CImageList images;
    images.Create(8, 8, ILC_COLOR24, 1, 1);
    CClientDC dc(&host);
    CBitmap picture;
    picture.CreateCompatibleBitmap(&dc, 8, 8);
    images.Add(&picture, RGB(1, 1, 1));
    grid.SetImageList(&images);
    LOGFONT large = *grid.GetItemFont(3, 2);
    large.lfHeight = -15;
    // Each entry is one call by a host, and nothing here invalidates the grid. A setter that
    // forgets to have its cell painted leaves the picture as it was and fails below. The changes
    // add up, so each is compared with the state the one before it left.
    const std::function<void()> changes[] = {
        [&] { grid.SetItemText(3, 2, "1.5"); },
        [&] { grid.SetItemImage(3, 2, 0); },
        [&] { grid.SetItemFormat(3, 2, DT_BOTTOM | DT_SINGLELINE); },
        [&] { grid.SetItemBkColour(3, 2, RGB(255, 230, 200)); },
        [&] { grid.SetItemFgColour(3, 2, RGB(200, 0, 0)); },
        [&] { grid.SetItemFont(3, 2, &large); },
        [&] { grid.SetItemState(3, 2, GV_STATE_SELECTED); },
        [&] { grid.SetItemState(3, 2, GV_STATE_MASKED); },
        [&] { grid.SetCellType(4, 2, RUNTIME_CLASS(CGridCellCheck)); },
        [&] { grid.SetAllLineColors(RGB(200, 0, 0)); },
        [&] { grid.SetTextColor(RGB(0, 0, 200)); },
        [&] { grid.SetFixedBkColor(RGB(200, 230, 255)); },
        [&] { grid.SetFixedRowCount(2), grid.GetDefaultCell(TRUE, FALSE)->SetFont(&large); },
    };
    for (const auto& change : changes) {
        const auto before = Pixels(grid);
        change();
        // The message is the index of the change in the array, as a std::function has no text of
        // its own to print.
        EXPECT_NE(Pixels(grid), before) << &change - changes;
    }
}

// An image lower than the row of 20 pixels is shown in full, a higher one not at all: size 19 must
// give 361 pixels of the mark, size 21 none. It holds with and without a text beside the image.
TEST_F(GridTest, AMarkIsShownWhereTheRowHasRoomForIt)
{
    constexpr COLORREF kMark = RGB(1, 2, 3);
    CClientDC screen(&host);
    CDC dc;
    dc.CreateCompatibleDC(&screen);
    for (const int size : {8, 14, 16, 19, 21}) { // in rows of 20
        CBitmap picture;
        picture.CreateCompatibleBitmap(&screen, size, size);
        dc.SelectObject(&picture);
        dc.FillSolidRect(0, 0, size, size, kMark);
        CImageList images;
        images.Create(size, size, ILC_COLOR24, 1, 1);
        // The mask colour does not occur in the picture, so no pixel of it becomes transparent and
        // size * size can be expected.
        images.Add(&picture, RGB(255, 0, 255));
        grid.SetImageList(&images);
        for (const char* text : {"", "7.5"}) {
            grid.SetItemText(3, 3, text);
            grid.SetItemImage(3, 3, 0);
            grid.Invalidate();
            Pump();
            EXPECT_EQ(Count(grid, CRect(150, 60, 200, 80), kMark), size < 20 ? size * size : 0) << size << text;
            // The same number over the whole window as in the cell alone means that no part of the
            // image lies outside its cell.
            EXPECT_EQ(Count(grid, CRect(0, 0, 300, 200), kMark), size < 20 ? size * size : 0) << size << text;
        }
        // The list ends with this pass of the loop, so the grid has to let go of it first.
        grid.SetImageList(nullptr);
    }
}

// Every cell is replaced by one that counts its Draw calls. After the first paint the counter is
// cleared, and then two values are set, one in view and one not: exactly one Draw may follow.
TEST_F(GridTest, ALiveValueRepaintsItsCellAlone)
{
    class Counting : public CGridCell
    {
    public:
        // A local class cannot have a static data member, so the counter lives in a static
        // function. All cells share it.
        static int& Drawn()
        {
            static int drawn;
            return drawn;
        }
        BOOL Draw(CDC* dc, int row, int col, CRect rect, BOOL erase) override
        {
            ++Drawn();
            return CGridCell::Draw(dc, row, col, rect, erase);
        }
    };
    // The class record is filled in by hand, since the framework's macros declare static members,
    // which a local class cannot have. SetCellType makes its cells from this record, and the base
    // class given here marks them as grid cells.
    static CRuntimeClass counting(
        "Counting", sizeof(Counting), 0xFFFF, []() -> CObject* { return new Counting; }, RUNTIME_CLASS(CGridCell));
    for (int row = 0; row < 21; ++row)
        for (int col = 0; col < 11; ++col)
            grid.SetCellType(row, col, &counting);
    grid.Invalidate();
    Pump();
    Counting::Drawn() = 0;
    GV_ITEM item;
    item.row = 3, item.col = 3;
    item.mask = GV_MASK_TEXT;
    item.text = "12.34";
    grid.SetItem(&item);
    // Row 20 begins at 20 * 20 = 400 pixels, below a window that is 200 high.
    item.row = 20; // out of view
    grid.SetItem(&item);
    Pump();
    EXPECT_EQ(Counting::Drawn(), 1);
}

TEST_F(GridTest, AFittedCellShowsItsTextWhole)
{
    // Counts the pixels in the text colour after giving the cell this size. A text that is cut
    // loses some of them, so equal counts mean that it is shown whole.
    const auto ink = [&](int width, int height) {
        grid.SetColumnWidth(3, width);
        grid.SetRowHeight(3, height);
        Pump();
        CRect rect;
        grid.GetCellRect(3, 3, rect);
        return Count(grid, rect, grid.GetTextColor());
    };
    grid.SetItemText(3, 3, "123456.78");
    grid.AutoSizeColumn(3);
    // The fitted width has to be read before ink runs, because ink sets the column to 150. The
    // order of the two declarations sees to that. The count in the roomy cell is the measure for
    // the fitted ones.
    const int width = grid.GetColumnWidth(3), whole = ink(150, 60);
    EXPECT_GT(whole, 50);
    for (const DWORD side : {DT_LEFT, DT_CENTER, DT_RIGHT}) {
        grid.SetItemFormat(3, 3, DT_SINGLELINE | side);
        grid.GetCell(3, 3)->SetTextAlign(0);
        EXPECT_EQ(ink(width, grid.GetDefCellHeight()), whole) << side;
        // Nine characters of 6 pixels, the margin on both sides and one pixel more: the smallest
        // width at which nothing may be cut.
        EXPECT_EQ(ink(9 * 6 + 2 * grid.GetDefCellMargin() + 1, grid.GetDefCellHeight()), whole) << side; // just enough
    }
}

// Units stand below units: else a short figure of a narrow column reads like a longer one.
TEST_F(GridTest, FiguresOfANarrowColumnEndBelowEachOther)
{
    // Walks from the right edge to the left, one column of pixels at a time, until one holds the
    // text colour. Two pixels are left out at the right, the top and the bottom to keep clear of
    // the cell's edges. A cell without ink gives its left edge.
    const auto end = [this](int row) { // the last column of pixels that has ink
        CRect cell;
        grid.GetCellRect(row, 2, cell);
        int x = cell.right - 2;
        while (x > cell.left && !Count(grid, CRect(x, cell.top + 2, x + 1, cell.bottom - 2), grid.GetTextColor()))
            --x;
        return x;
    };
    // Both texts end in the same figure, so their last inked columns must have the same x once
    // they are aligned to the right. The widths tried are 42 to 78 in steps of 6.
    for (const int row : {2, 3}) {
        grid.SetItemFormat(row, 2, DT_RIGHT | DT_SINGLELINE | DT_VCENTER);
        grid.GetCell(row, 2)->SetTextAlign(0);
        grid.SetItemText(row, 2, row == 2 ? "8" : "88888");
    }
    for (int width = 42; width < 80; width += 6) {
        grid.SetColumnWidth(2, width);
        Pump();
        EXPECT_EQ(end(2), end(3)) << width;
    }
}

// As the checks have it, 1 draws the lines below the rows, 2 those beside the columns, 3 both and
// 0 none. A line is the last pixel of its cell: row 2 covers 40 to 59 and column 1 covers 50 to
// 99, hence 59 and 99. The edge at x = 0 shows the line colour with any setting but 0.
TEST_F(GridTest, LinesRunBetweenTheCellsThatScroll)
{
    const COLORREF line = RGB(0, 0, 200);
    grid.SetGridLineColor(line);
    for (int lines = 0; lines < 4; ++lines) {
        grid.SetGridLines(lines);
        Pump();
        EXPECT_EQ(Pixel(grid, 60, 59) == Colour(line), lines == 1 || lines == 3) << lines; // below row 2
        EXPECT_EQ(Pixel(grid, 99, 45) == Colour(line), lines >= 2) << lines;               // right of column 1
        EXPECT_EQ(Pixel(grid, 0, 45) == Colour(line), lines > 0) << lines;
    }
}

// Goes up the ranks one at a time: a cell's own colour covers that of the window, alternation
// covers the own colour, and selection covers alternation.
TEST_F(GridTest, SelectionFocusAndAlternationShowInThisOrder)
{
    const COLORREF selected = GetSysColor(COLOR_HIGHLIGHT), odd = RGB(230, 240, 250), even = RGB(250, 250, 240),
                   own = RGB(255, 200, 200);
    const auto back = [&](int row, int col) {
        Pump();
        const CPoint at = Middle(row, col);
        return Pixel(grid, at.x - 20, at.y + 7); // free of text
    };
    grid.SetItemBkColour(3, 3, own);
    grid.Invalidate();
    EXPECT_EQ(back(3, 3), Colour(own));
    EXPECT_EQ(back(3, 2), Colour(GetSysColor(COLOR_WINDOW)));
    grid.SetAlternationNoFixedCellClr(odd, even);
    grid.Invalidate();
    EXPECT_EQ(back(3, 3), Colour(odd));
    EXPECT_EQ(back(4, 3), Colour(even));
    grid.SetSelectedRange(3, 3, 3, 3);
    EXPECT_EQ(back(3, 3), Colour(selected));
    grid.GetCell(3, 3)->SetAlpha(50);
    grid.Invalidate();
    // The selection is mixed with the alternation colour, the one that would show without it, and
    // not with the cell's own colour or the window's.
    EXPECT_EQ(back(3, 3), Colour(zam_mix_color(selected, odd, 50)));
    // Alpha goes back to 100 first, or the line checked below would be a mixture too. In this mode
    // the ground keeps its alternation colour and the selection is only a line, at 78 in a row
    // that covers 60 to 79.
    grid.GetCell(3, 3)->SetAlpha(100);
    grid.SetSelUnderLine(TRUE);
    grid.Invalidate();
    EXPECT_EQ(back(3, 3), Colour(odd));
    EXPECT_EQ(Pixel(grid, 160, 78), Colour(selected)); // a line near its bottom
    CRect rect;
    grid.GetCellRect(3, 3, rect);
    EXPECT_GT(Count(grid, rect, grid.GetTextColor()), 5); // and the text can still be read
}

// With SetSelectedNoChangeTextClr a text keeps its colour on the selection, except where the two
// are too close to read: on the system's highlight red and green stay, while black and dark blue
// become the highlight's text colour. On a light selection black stays.
TEST_F(GridTest, ASelectedTextKeepsItsColourWhereItCanBeRead)
{
    CRect rect;
    grid.GetCellRect(3, 3, rect);
    grid.SetSelectedNoChangeTextClr(TRUE);
    grid.SetSelectedRange(3, 3, 3, 3);
    const COLORREF system = GetSysColor(COLOR_HIGHLIGHT), light = RGB(209, 225, 247), yellow = RGB(255, 204, 0);
    const COLORREF rise = RGB(208, 36, 36), fall = RGB(0, 128, 0), black = 0, dark = RGB(0, 0, 150),
                   white = GetSysColor(COLOR_HIGHLIGHTTEXT);
    const struct
    {
        COLORREF selection, text, shown;
    } cases[] = {{system, rise, rise},
                 {system, fall, fall},
                 {system, black, white},
                 {system, dark, white},
                 {light, rise, rise},
                 {light, black, black},
                 {yellow, RGB(0, 230, 0), RGB(0, 230, 0)}};
    for (const auto& c : cases) {
        grid.GetDefaultCell(FALSE, FALSE)->SetSelBkClr(c.selection);
        grid.SetItemFgColour(3, 3, c.text);
        Pump();
        EXPECT_GT(Count(grid, rect, c.shown), 5) << &c - cases;
    }
}

// The last of the merged columns gives the area its look, here column 8, although only 4 and 5 fit
// into the 300 pixels. So what changes in a cell out of view must still repaint the part of the
// area that is in view.
TEST_F(GridTest, MergedColumnsAreDrawnAsLongAsAnyOfThemIsInView)
{
    const COLORREF mark = RGB(0, 120, 60);
    grid.MergeNonFixedColumn(4, 8); // ends out of view
    for (int row = 1; row < 21; ++row)
        grid.SetItemBkColour(row, 8, mark);
    grid.Invalidate();
    Pump();
    EXPECT_EQ(Pixel(grid, 210, 45), Colour(mark));
    // 249 is the last pixel of column 4, where a grid line would stand if the columns were not
    // merged.
    EXPECT_EQ(Pixel(grid, 249, 45), Colour(mark)); // no line within

    GV_ITEM item; // and a live value shows in the part that can be seen
    item.row = 2, item.col = 8;
    item.mask = GV_MASK_BKCLR;
    item.backColour = RGB(200, 0, 0);
    grid.SetItem(&item);
    Pump();
    EXPECT_EQ(Pixel(grid, 210, 45), Colour(item.backColour));

    grid.SetSelectedRange(3, 4, 3, 8);
    Pump();
    EXPECT_EQ(Pixel(grid, 210, 65), Colour(grid.GetCell(3, 8)->GetSelBkClr()));

    grid.SendMessage(WM_HSCROLL, SB_RIGHT); // begins scrolled off
    Pump();
    EXPECT_EQ(Pixel(grid, 60, 45), Colour(item.backColour));

    // Columns 0 to 7 are left, so the merge of 4 to 8 has lost its last column. Column 7 must then
    // show its own colour.
    grid.SetColumnCount(8); // the cell that draws is gone: the others show themselves
    grid.SetItemBkColour(2, 7, mark);
    grid.EnsureVisible(2, 7);
    grid.Invalidate();
    Pump();
    const CPoint at = Middle(2, 7);
    EXPECT_EQ(Pixel(grid, at.x - 20, at.y + 7), Colour(mark));
}

TEST_F(GridTest, MergedHeadingsShowOneTextOverAll)
{
    const COLORREF mark = RGB(0, 120, 60);
    grid.SetItemBkColour(0, 2, mark);
    // The first four numbers are the corners of the area, the last two the cell shown in it. Thus
    // the colour of column 2 is expected at x = 240, in column 4.
    grid.MergeFixedCells(0, 2, 0, 4, 0, 2);
    grid.Invalidate();
    Pump();
    EXPECT_EQ(Pixel(grid, 240, 5), Colour(mark));
    EXPECT_EQ(grid.RedrawCell(0, 3), TRUE); // another draws
    grid.DeleteAllItems();
    Pump(); // the merge is kept, its cells are gone
    EXPECT_EQ(Count(grid, CRect(0, 0, 300, 200), mark), 0);
    // Three columns come back while the kept merge still ends at column 4. Nothing is compared
    // here: the paint has to get through it.
    grid.SetRowCount(3);
    grid.SetColumnCount(3);
    Pump();
}

// Both merges begin at column 2 and end at 6. Three fixed columns put the border of the scrolling
// part inside that span, no fixed row leaves row 0 without headings, and five columns end before
// 6. In each case the picture must be the same as before the merges were asked for.
TEST_F(GridTest, MergesThatTheGridOutgrewLeaveItsCellsPlain)
{
    const std::function<void()> changes[] = {[&] { grid.SetFixedColumnCount(3); }, [&] { grid.SetFixedRowCount(0); },
                                             [&] { grid.SetColumnCount(5); }};
    for (const auto& change : changes) {
        change();
        Pump();
        const auto plain = Picture(grid);
        // The counts go back before merging, so that the merges are asked for on a grid that has
        // room for them. Only then does the change take the room away.
        grid.SetFixedRowCount(1), grid.SetFixedColumnCount(1);
        grid.SetColumnCount(11);
        grid.MergeFixedCells(0, 2, 0, 6, 0, 6);
        grid.MergeNonFixedColumn(2, 6);
        change();
        Pump();
        EXPECT_TRUE(Picture(grid).pixels == plain.pixels) << &change - changes;
        grid.SetFixedRowCount(1), grid.SetFixedColumnCount(1);
    }
}

// Eight rows of 20 take 160 of the 200 pixels and need no scroll bar. Painting makes the wrapped
// rows higher, which brings the bar in the middle of the work. The coloured cells beside them
// would show it if a row had been left painted at its old height.
TEST_F(GridTest, TheFirstPictureOfWrappedRowsIsTheLast)
{
    grid.SetRowCount(8); // the growing rows need a scroll bar, which appears while they are painted
    grid.SetColumnCount(5);
    EXPECT_FALSE(grid.IsVisibleVScroll());
    for (int row = 2; row < 6; ++row) {
        grid.SetItemFormat(row, 2, DT_WORDBREAK);
        grid.SetItemText(row, 2, "a text that takes several lines");
        grid.SetItemBkColour(row, 3, RGB(200, 220, 255));
    }
    grid.Invalidate();
    const auto first = Pixels(grid);
    // Checked only after Pixels, because the rows grow while they are painted and not when the
    // text is set.
    EXPECT_GT(grid.GetRowHeight(2), 20);
    EXPECT_TRUE(grid.IsVisibleVScroll());
    grid.Invalidate();
    EXPECT_EQ(first, Pixels(grid));
}

// Compares how many black pixels the text has lying and turned. Cells are fitted to the turned
// text, so a missing stroke at any side lowers the number.
TEST_F(GridTest, AnUprightTitleStandsWholeInItsCell)
{
    const auto ink = [&] {
        Pump();
        CRect cell;
        grid.GetCellRect(0, 2, cell);
        return Count(grid, cell, 0x000000);
    };
    // Without the focus mark and with grey borders, black in the cell comes from the letters
    // alone.
    grid.SetTrackFocusCell(FALSE);
    grid.SetFixCellBordDarkColor(0x808080);
    grid.SetColumnWidth(2, 120);
    grid.SetItemText(0, 2, "HHHHHHHHHH");
    const int lying = ink();
    LOGFONT font = *grid.GetItemFont(0, 2);
    for (const int turned : {900, -900}) {
        // The angles are in tenths of a degree, so 900 is a quarter turn. Both fields get the same
        // value, as GDI expects in its default mode.
        font.lfEscapement = font.lfOrientation = turned;
        grid.SetItemFont(0, 2, &font);
        grid.AutoSizeRow(0);
        grid.AutoSizeColumn(2, 1);
        EXPECT_EQ(ink(), lying) << turned;
    }
}

TEST_F(GridTest, HeadingsSplitAtTheAmpersandAndShowTheOrder)
{
    const auto ink = [&](const CRect& area) { // how much differs from an empty heading
        Pump();
        return area.Width() * area.Height() - Count(grid, area, grid.GetFixedBkColor());
    };
    grid.SetTrackFocusCell(FALSE);
    grid.SetRowHeight(0, 40);
    for (int col = 1; col < 6; ++col)
        grid.SetItemText(0, col, "");
    grid.SetItemText(0, 2, "WW&");
    grid.Invalidate();
    // The heading is 40 high, so 2 to 19 is its upper half and 22 to 37 its lower one. The text
    // before the ampersand belongs in the upper half, the text after it in the lower.
    EXPECT_GT(ink({105, 2, 145, 19}), 0);
    EXPECT_EQ(ink({105, 22, 145, 37}), 0);
    grid.SetItemText(0, 2, "&WW");
    grid.Invalidate();
    EXPECT_EQ(ink({105, 2, 145, 19}), 0);
    EXPECT_GT(ink({105, 22, 145, 37}), 0);

    grid.SetItemText(0, 2, "WW&WW");
    grid.SetRowHeight(0, 60);
    const int whole = ink({102, 2, 145, 57});
    grid.AutoSizeRow(0);
    EXPECT_LT(grid.GetRowHeight(0), 45);
    // The fitted row is lower than 45 but must hold as much ink as the one of 60, so neither line
    // is cut. The 3 pixels keep the bottom edge out, as 57 does above.
    EXPECT_EQ(ink({102, 2, 145, grid.GetRowHeight(0) - 3}), whole);
    grid.SetRowHeight(0, 40);

    grid.SetItemText(0, 2, "");
    EXPECT_EQ(ink({152, 2, 197, 37}), 0);
    // Column 3 covers 150 to 199 and its heading is empty, so any ink there is the mark of the
    // order. It must go again with -1.
    grid.SetSortColumn(3);
    EXPECT_GT(ink({152, 2, 197, 37}), 5);
    grid.SetSortColumn(-1);
    EXPECT_EQ(ink({152, 2, 197, 37}), 0);
}

TEST_F(GridTest, AMaskedCellShowsStarsWhateverItHolds)
{
    // The two texts have six and four characters. Equal pictures therefore mean that the stars do
    // not give away the length either.
    const auto shown = [&](LPCSTR text) {
        grid.SetItemText(3, 3, text);
        grid.SetItemState(3, 3, GV_STATE_MASKED);
        grid.Invalidate();
        return Pixels(grid);
    };
    EXPECT_EQ(shown("secret"), shown("4711"));
    EXPECT_STREQ(grid.GetCell(3, 3)->GetTipText(), "");
}

TEST_F(GridTest, ColoursOfTheSystemAreFollowedWhereTheHostChoseNone)
{
    grid.GetDefaultCell(FALSE, FALSE)->SetTextClr(RGB(1, 2, 3));
    const auto old = kernel::Facts();
    // Two colours of the system change here. The text colour was chosen by the host and must
    // survive the message, while the ground and the headings' text have to follow.
    kernel::Facts().colours[COLOR_WINDOW] = RGB(10, 20, 30);
    kernel::Facts().colours[COLOR_WINDOWTEXT] = RGB(200, 210, 220);
    grid.SendMessage(WM_SYSCOLORCHANGE);
    EXPECT_EQ(Colour(grid.GetTextBkColor()), Colour(RGB(10, 20, 30)));
    EXPECT_EQ(Colour(grid.GetTextColor()), Colour(RGB(1, 2, 3)));
    EXPECT_EQ(Colour(grid.GetFixedTextColor()), Colour(RGB(200, 210, 220)));
    // The checks above are EXPECT and not ASSERT, so this line is reached even if one fails and
    // the old colours return.
    kernel::Facts() = old;
}

// Neither a paint already due, nor RedrawCell, nor Refresh may touch the window while redraw is
// off. The text set meanwhile has to appear when it is turned on again, without another call.
TEST_F(GridTest, NothingIsPaintedWhileRedrawIsOff)
{
    const auto before = Pixels(grid);
    grid.Invalidate(); // the paint is still to come
    grid.SetRedraw(FALSE);
    grid.SetItemText(2, 2, "new");
    EXPECT_FALSE(grid.RedrawCell(2, 2));
    grid.Refresh();
    EXPECT_EQ(before, Pixels(grid));
    grid.SetRedraw(TRUE);
    EXPECT_NE(before, Pixels(grid));
}
