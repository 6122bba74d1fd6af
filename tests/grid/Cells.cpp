// The parts that a grid is made of: ranges, lengths, sets of cells, and cells by themselves.
#include "GridFixture.h"

#include <random>

TEST(CellRange, OverlapsAndHolds)
{
    const CCellRange range(0, 0, 4, 4);
    EXPECT_TRUE(range.InRange(4, 4));
    EXPECT_FALSE(range.InRange(5, 0));
    // Both corners belong to a range, so the common part reaches to row 4 and column 4 inclusive.
    EXPECT_TRUE(range.Intersect({3, 2, 9, 9}) == CCellRange(3, 2, 4, 4));
    // Ranges that do not meet give an invalid range, which callers have to test for.
    EXPECT_FALSE(range.Intersect({5, 5, 9, 9}).IsValid());
    EXPECT_FALSE(CCellRange(2, 3, 1, 5).IsValid());
    EXPECT_FALSE(CCellRange().IsValid());
    EXPECT_FALSE(CCellID().IsValid());
    EXPECT_FALSE(CCellID(0, -1).IsValid());
}

// Makes the same random change to the axis and to a plain vector, then compares each answer with
// one found by walking over the vector.
TEST(CellAxis, AnswersAsAWalkOverAllItemsWould)
{
    // A fixed seed, so a failure comes back at the same step.
    std::mt19937 random(7);
    // Gives 0 to n - 1, so n must not be 0.
    const auto upTo = [&](int n) { return static_cast<int>(random() % n); };
    std::vector<int> lengths;
    CellAxis axis;
    for (int step = 0; step < 3000; ++step) {
        // About a third of the lengths are 0, which stands for hidden items.
        const int count = axis.Count(), length = upTo(3) ? upTo(30) : 0;
        // An empty axis can only be inserted into, as the other branches need an item or a count
        // above 0.
        switch (count ? upTo(6) : 0) {
        case 0: {
            // One more than the last index, so that appending is tried too.
            const int at = upTo(count + 1);
            lengths.insert(lengths.begin() + at, length);
            axis.Insert(at, length);
            break;
        }
        case 1: {
            const int at = upTo(count);
            lengths.erase(lengths.begin() + at);
            axis.Remove(at);
            break;
        }
        case 2:
            // Shrinks to half at the least and may grow: 10 items become 5 to 19. Only the added
            // ones get the new length.
            lengths.resize(count / 2 + upTo(count + 5), length);
            axis.Resize(static_cast<int>(lengths.size()), length);
            break;
        default: {
            const int at = upTo(count);
            lengths[at] = length;
            axis.SetLength(at, length);
        }
        }

        // One entry more than there are items. Lengths 5, 0, 3 give 0, 5, 5, 8, and the last is
        // the total.
        std::vector<int> starts {0};
        for (const int one : lengths)
            starts.push_back(starts.back() + one);
        // Goes up to 9 past the end, where both lookups must answer with the count.
        const int n = axis.Count(), distance = upTo(starts.back() + 10);
        ASSERT_EQ(axis.Total(), starts.back());
        const int item = upTo(n + 1);
        ASSERT_EQ(axis.Start(item), starts[item]);
        // The first item that ends beyond the distance. With 5, 0, 3 and distance 5 that is item
        // 2, as the hidden item 1 ends at 5 and is passed over.
        const auto at = std::find_if(starts.begin() + 1, starts.end(), [&](int end) { return end > distance; });
        ASSERT_EQ(axis.At(distance), std::min<int>(n, at - starts.begin() - 1));
        // The first item that starts at the distance or later. In the same example that is item 1,
        // hidden or not.
        const auto from = std::find_if(starts.begin(), starts.end(), [&](int start) { return start >= distance; });
        ASSERT_EQ(axis.FirstFrom(distance), std::min<int>(n, from - starts.begin()));
        if (item < n) {
            // Hidden neighbours are skipped. With none left the answers are the count and -1.
            int after = item + 1, before = item - 1;
            while (after < n && !lengths[after])
                ++after;
            while (before >= 0 && !lengths[before])
                --before;
            ASSERT_EQ(axis.ShownAfter(item), after);
            ASSERT_EQ(axis.ShownBefore(item), before);
        }
    }
}

// Keeps a std::set of pairs beside the CellSet and compares them cell by cell after each step.
TEST(CellSet, AnswersAsABitForEveryCellWould)
{
    constexpr int rows = 9, cols = 70;
    std::mt19937 random(7);
    const auto upTo = [&](int n) { return static_cast<int>(random() % n); };
    std::set<std::pair<int, int>> cells;
    CellSet set;
    for (int step = 0; step < 2000; ++step) {
        CCellRange range(upTo(rows), upTo(cols), 0, 0);
        range.SetMaxRow(range.GetMinRow() + upTo(rows - range.GetMinRow()));
        // Half of the ranges are one to three columns wide and may pass the last column by two,
        // which is why the check below runs to cols + 3.
        range.SetMaxCol(range.GetMinCol() + (upTo(2) ? upTo(3) : upTo(cols - range.GetMinCol())));
        const bool in = upTo(2), trims = !upTo(10);
        // Trim takes counts, not last indexes: cells at that row or column and beyond are dropped.
        if (trims)
            set.Trim(range.GetMaxRow(), range.GetMaxCol());
        else
            set.Set(range, in);
        for (int row = 0; row < rows + 1; ++row)
            for (int col = 0; col < cols + 3; ++col) {
                // The condition splits at the question mark: a trim drops what lies outside, and
                // otherwise clearing drops what lies in the range.
                if (trims ? row >= range.GetMaxRow() || col >= range.GetMaxCol() : !in && range.InRange(row, col))
                    cells.erase({row, col});
                else if (!trims && range.InRange(row, col))
                    cells.insert({row, col});
                ASSERT_EQ(set.Has(row, col), cells.contains({row, col})) << step << ": " << row << "," << col;
            }
        // Pairs sort by row and then by column, so ForEach must visit the cells in that order.
        auto next = cells.begin();
        // Starts inside out, so that the first cell sets all four sides. Rows only ascend, so the
        // latest row is also the greatest.
        CCellRange bounds(rows, cols, -1, -1);
        set.ForEach([&](CCellID cell) {
            ASSERT_EQ(std::pair(cell.row, cell.col), *next++);
            bounds.Set(std::min(bounds.GetMinRow(), cell.row), std::min(bounds.GetMinCol(), cell.col), cell.row,
                       std::max(bounds.GetMaxCol(), cell.col));
        });
        ASSERT_EQ(set.Count(), std::ssize(cells));
        ASSERT_EQ(set.IsEmpty(), cells.empty());
        ASSERT_TRUE(set.Bounds() == (cells.empty() ? CCellRange() : bounds));
    }
}

TEST(MixedColours, FollowThePercentage)
{
    const COLORREF red = RGB(255, 0, 0), blue = RGB(0, 0, 255);
    // The percentage is the share of the first colour: 255 * 50 / 100 is 127 after cutting. Values
    // outside 0 to 100 count as the nearest end.
    EXPECT_EQ(Colour(zam_mix_color(red, blue, 50)), Colour(RGB(127, 0, 127)));
    EXPECT_EQ(Colour(zam_mix_color(red, blue, 101)), Colour(red));
    EXPECT_EQ(Colour(zam_mix_color(red, blue, -1)), Colour(blue));
}

// Sets one plain cell beside the default cell that it falls back on.
class CellTest : public GridTest
{
protected:
    CGridCellBase& cell = *grid.GetCell(2, 2);
    CGridCellBase& standard = *grid.GetDefaultCell(FALSE, FALSE);
};

TEST_F(CellTest, TakesFromTheDefaultCellWhatItDoesNotSay)
{
    standard.SetMargin(7);
    EXPECT_EQ(cell.GetMargin(), 7u);
    cell.SetMargin(2);
    EXPECT_EQ(cell.GetMargin(), 2u);

    standard.SetFormat(DT_RIGHT);
    EXPECT_EQ(cell.GetFormat(), DT_SINGLELINE | DT_NOPREFIX); // as it was when the cell was made
    // Gives up the cell's own format, so the change to the default shows only from here on.
    cell.SetFormat(CGridCell::UseDefault);
    EXPECT_EQ(cell.GetFormat(), DT_RIGHT);

    LOGFONT bold = *cell.GetFont();
    bold.lfWeight = FW_BOLD;
    cell.SetFont(&bold);
    EXPECT_FALSE(cell.IsDefaultFont());
    EXPECT_NE(cell.GetFontObject(), standard.GetFontObject());
    // The comma first gives another cell an equal font, then fetches its object: equal
    // descriptions share one font object.
    EXPECT_EQ(cell.GetFontObject(), (grid.SetItemFont(3, 3, &bold), grid.GetCell(3, 3)->GetFontObject()));
    cell.SetFont(nullptr);
    EXPECT_EQ(cell.GetFontObject(), standard.GetFontObject());
}

TEST_F(CellTest, HandsOverItsContentWhenItsClassChanges)
{
    GV_ITEM item;
    item.row = item.col = 2;
    item.mask = GV_MASK_TEXT | GV_MASK_PARAM | GV_MASK_FGCLR | GV_MASK_ALIGN;
    item.text = "600000";
    item.data = LPARAM(&grid); // hosts hang their records on cells
    item.textColour = RGB(255, 0, 0);
    item.textAlign = DT_RIGHT;
    grid.SetItem(&item);
    EXPECT_TRUE(grid.SetCellType(2, 2, RUNTIME_CLASS(CGridCell)));
    // Cleared, so that nothing from the first call can pass for an answer. The cell is read
    // through the grid by row and column and not through the reference, which was taken before the
    // change of class.
    item = {};
    item.row = item.col = 2;
    item.mask = GV_MASK_ALL;
    ASSERT_TRUE(grid.GetItem(&item));
    EXPECT_STREQ(item.text, "600000");
    EXPECT_EQ(item.data, LPARAM(&grid));
    EXPECT_EQ(Colour(item.textColour), Colour(RGB(255, 0, 0)));
    EXPECT_EQ(item.textAlign, DT_CENTER); // not carried over
    // A class that is no cell is refused.
    EXPECT_FALSE(grid.SetCellType(2, 2, RUNTIME_CLASS(CWnd)));
}

TEST_F(CellTest, MeasuresTextWithMarginsAndLineByLineWhenItWraps)
{
    standard.SetMargin(3);
    const CSize one = cell.GetTextExtent("600000");
    EXPECT_GT(one.cx, 6 * 4 + 10 + 2 * 3);
    // Twice the text adds only the letters: the fixed 10 and the two margins of 3 are counted
    // once.
    EXPECT_EQ(cell.GetTextExtent("600000600000").cx - one.cx, one.cx - 10 - 2 * 3);
    EXPECT_TRUE(cell.GetTextSingleLineExtent("a\n").empty());
    cell.SetFormat(DT_WORDBREAK);
    // A break at the end opens a second line, which is empty and has no width.
    const std::vector<CSize> lines = cell.GetTextSingleLineExtent("a\n");
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_EQ(lines[1].cx, 0);
    // The widest line decides the width.
    EXPECT_EQ(cell.GetTextExtent("600000\n1").cx, one.cx);
    // Two single heights contain four margins of 3. Without them the two lines of letters remain,
    // and the cell must be at least that high.
    EXPECT_GE(cell.GetTextExtent("600000\n1").cy, 2 * one.cy - 4 * 3);

    LOGFONT upwards = *cell.GetFont();
    // Tenths of a degree, so this writes straight up. Width and height change places, with the 10
    // still added to the width and the margins to both.
    upwards.lfEscapement = 900;
    cell.SetFormat(DT_SINGLELINE);
    cell.SetFont(&upwards);
    EXPECT_EQ(cell.GetTextExtent("600000"), CSize(one.cy + 10, one.cx - 10 + 4 * 3));

    const auto& size = static_cast<CGridDefaultCell&>(standard);
    // Without a text the size is that of the default cell.
    EXPECT_EQ(cell.GetTextExtent(nullptr), CSize(size.GetWidth(), size.GetHeight()));
}
