/*
 * Checks a histogram by counting pixels of known colours in its painted window. The fixture gives
 * positive, negative and chosen columns different colours; the tests fill the diagram, let it
 * paint and measure columns, names, ruler figures or the selection. Items are numbered from the
 * right, so the first value added is the rightmost column. Clicks go to the window itself, and the
 * notices they cause are caught at the host.
 */
#include "testing/Testing.h"

#include "diagrams/Histogram.h"

namespace {

constexpr COLORREF kUp = RGB(200, 0, 0), kDown = RGB(0, 160, 0), kChosen = RGB(0, 0, 255);
constexpr UINT kSelected = WM_USER + 7;

class HistogramTest : public DesktopTest
{
protected:
    HistogramTest()
    {
        histogram.Create(&host, CRect(0, 0, 365, 245), WS_CHILD | WS_VISIBLE, 1); // the plot: 300 x 200 at 60, 25
        histogram.SetPositiveColumnCol(kUp, kUp);
        histogram.SetNegativeColumnCol(kDown, kDown);
        histogram.SetSelectedColumnCol(kChosen, kChosen);
        histogram.SetSelectChangeMsg(host, kSelected);
    }
    ~HistogramTest() override { histogram.DestroyWindow(); }

    void Fill(const std::vector<double>& values)
    {
        histogram.Clear();
        for (const double value : values)
            histogram.AddItem({"中", value});
        histogram.Invalidate();
        Pump();
    }
    // The heights of three columns from the left; those that hang down are below 0.
    std::vector<int> Heights()
    {
        constexpr int kWidest = 55, kGap = 6;
        std::vector<int> heights;
        for (int i = 0; i < 3; ++i) {
            // Three columns do not fill the plot, so they have their full width of 55: the middles
            // lie at 60 + 6 + 27 = 93, then 61 further each time, at 154 and 215.
            const int x = 60 + i * (kWidest + kGap) + kGap + kWidest / 2;
            const CRect line(x, 20, x + 1, 230);
            heights.push_back(Count(histogram, line, kUp) - Count(histogram, line, kDown));
        }
        return heights;
    }
    ZAMHistogram histogram;
};

}

TEST_F(HistogramTest, ColumnsStandOnTheScaleOfTheirValues)
{
    // Without a base of zero, 20 to 40 span the 200 pixels and 30 stands at 100; with it, 30 gets
    // 30 / 40 of 200, which is 150.
    const struct
    {
        std::vector<double> values; // the first one stands at the right
        bool isBaseZero;
        std::vector<int> heights;
    } cases[] = {
        {{40, 30, 20}, false, {0, 100, 200}},     {{40, 30, 20}, true, {100, 150, 200}},
        {{50, 10, -50}, false, {-100, 20, 100}}, // 10 is a fifth of 50, whatever lies below 0
        {{7, 7, 7}, false, {200, 200, 200}},      {{-10, -20, -10}, false, {-100, -200, -100}}, // from 0 at the top
        {{-5, -5, -5}, true, {-200, -200, -200}}, {{0, 0, 0}, true, {0, 0, 0}}};
    for (const auto& c : cases) {
        histogram.SetBaseZero(c.isBaseZero);
        Fill(c.values);
        EXPECT_EQ(Heights(), c.heights) << c.values[0];
    }
}

TEST_F(HistogramTest, NamesAreReadWhole)
{
    constexpr COLORREF kNames = RGB(0, 90, 180);
    histogram.SetNumCol(kNames);
    int one = 0;
    for (const int count : {1, 3, 9, 40}) {
        histogram.Clear();
        for (int i = 0; i < count; ++i)
            histogram.AddItem({"浦发银行", 1});
        histogram.Invalidate();
        Pump();
        const int ink = Count(histogram, CRect(0, 0, 365, 245), kNames);
        // The ink of the single name is the measure. A name without room must be left out as a
        // whole, so the ink stays a multiple of it.
        one = one ? one : ink;
        ASSERT_GT(one, 0);
        EXPECT_TRUE(ink >= one && ink % one == 0) << count;
    }
}

TEST_F(HistogramTest, TheRulerNeverCutsAFigure)
{
    for (const double value : {7407407340.72, 74074073.4, -7407403.5, 5e15}) {
        Fill({value, 2 * value});
        // A figure too wide for the ruler would touch the leftmost pixels, so these 190 must stay
        // white.
        EXPECT_EQ(Count(histogram, CRect(0, 30, 1, 220), RGB(255, 255, 255)), 190) << value;
    }
}

TEST_F(HistogramTest, AClickSelectsAColumnAndTells)
{
    MessageLog log(host, {kSelected});
    Fill({10, 20, 30});
    Click(histogram, 70, 150);
    EXPECT_EQ(log.Count("posted"), 1) << log.Take();
    EXPECT_GT(Count(histogram, CRect(60, 25, 160, 225), kChosen), 0);
    EXPECT_EQ(Count(histogram, CRect(160, 25, 360, 225), kChosen), 0);
    Click(histogram, 30, 150); // beside the plot
    EXPECT_EQ(log.Count("posted"), 1);

    Fill(std::vector<double>(400, 5)); // more than there are pixels
    // The middle of 300 pixels falls on column 200 of 400 from the left, which is item 199 from
    // the right. Choosing that item by number must give the same picture.
    Click(histogram, 60 + 150, 100);
    const auto before = Picture(histogram).pixels;
    histogram.SetSelect(199);
    histogram.Invalidate();
    Pump();
    EXPECT_EQ(Picture(histogram).pixels, before);
}

TEST_F(HistogramTest, HoldsNoMoreThanItCanShow)
{
    for (int i = 0; i < 2000; ++i)
        EXPECT_EQ(histogram.AddItem({"", double(i)}), i);
    EXPECT_EQ(histogram.AddItem({"", 1}), -1);
    histogram.DeleteItem(5000);
    // Only the valid index frees a place; the later items move down, so the next one added is
    // number 1999 again.
    histogram.DeleteItem(0);
    EXPECT_EQ(histogram.AddItem({"", 1}), 1999);
    EXPECT_FALSE(histogram.SetSelect(2000));
}
