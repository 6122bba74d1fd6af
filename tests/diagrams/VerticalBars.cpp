/*
 * Checks how a scale is fitted to values, and then a bar chart by the pixels it paints. The
 * fixture adds four bars, each in a colour of its own, and Bars turns the painted rows into text
 * such as "0:80 1:20 ", colour number and width from the top down. Tests change the chart and
 * compare such texts or whole pictures. Bars pumps the messages first, as the pixels would
 * otherwise be those of an earlier state.
 */
#include "testing/Testing.h"

#include "diagrams/VertChartWnd.h"

#include <cfloat>

TEST(ValueScaleTest, StepsFitTheValues)
{
    const struct
    {
        double lowest, highest;
        int steps, below;
        // These hang together: origin is -below * step, maximum is (steps - below) * step and span
        // is steps * step. For -30 to 99 that is -2 * 20, 5 * 20 and 7 * 20. Zero lies in the
        // range even if the values are all on one side of it, and equal values still get a span.
        float step, origin, maximum, span;
    } cases[] = {{3, 8, 4, 0, 2.25, 0, 9, 9},
                 {-30, 99, 7, 2, 20, -40, 100, 140},
                 {-50, 7, 6, 5, 10, -50, 10, 60},
                 {10, 10, 5, 0, 2.2, 0, 11, 11},
                 {-5, -1, 5, 4, 1.25, -5, 1.25, 6.25},
                 {0, 0, 4, 0, 0.25, 0, 1, 1},
                 {-6.9, 9.2, 7, 3, 2.55, -7.65, 10.2, 17.85}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.lowest);
        const ValueScale scale = ValueScale::Around(c.lowest, c.highest);
        EXPECT_EQ(scale.steps, c.steps);
        EXPECT_EQ(scale.stepsBelow, c.below);
        EXPECT_FLOAT_EQ(scale.step, c.step);
        EXPECT_FLOAT_EQ(scale.origin, c.origin);
        EXPECT_FLOAT_EQ(scale.maximum, c.maximum);
        EXPECT_FLOAT_EQ(scale.span, c.span);
        EXPECT_NEAR(scale.At(scale.stepsBelow), 0, 1e-6);
    }
}

namespace {

constexpr COLORREF kColours[] = {RGB(200, 0, 0), RGB(0, 200, 0), RGB(0, 0, 200), RGB(200, 200, 0)};

class VerticalBars : public DesktopTest
{
protected:
    VerticalBars()
    {
        chart.Create(WS_CHILD | WS_VISIBLE, CRect(0, 0, 400, 300), &host, 1);
        chart.SetGridLineType(0);
        for (int i = 0; i < 4; ++i)
            chart.AddChartItem("银行", kValues[i], kColours[i], kColours[i], FALSE);
        Pump();
    }
    ~VerticalBars() override { chart.DestroyWindow(); }

    // The bars from above, as the numbers of their colours with their widths.
    std::string Bars()
    {
        Pump();
        std::string bars;
        // Rows are 24 pixels apart, and one line of pixels from each is enough, since a bar's
        // count in it is its width. The samples are at 42, 66 and so on to 258.
        for (int y = 24 + 18; y < 280; y += 24) {
            for (int i = 0; i < 4; ++i)
                if (const int width = Count(chart, CRect(0, y, 400, y + 1), kColours[i]))
                    bars += std::to_string(i) + ":" + std::to_string(width) + " ";
        }
        return bars;
    }

    // The two equal values show whether sorting keeps the order of equals.
    static constexpr double kValues[] = {40, 10, 40, 20};
    CVertChartWnd chart;
};

}

TEST_F(VerticalBars, RunToTheirValuesAndKeepTheOrderThatWasShown)
{
    chart.SetChartFromToValue(0, 100, 5);
    chart.SetRedraw(FALSE);
    EXPECT_EQ(chart.AddChartItem("中", 0, 0, 0, FALSE), 4);
    EXPECT_TRUE(chart.RemoveChartItem(4));
    EXPECT_FALSE(chart.RemoveChartItem(4));
    chart.SetRedraw(TRUE);
    chart.RefreshWindow();
    const std::string inOrder = Bars();
    int first = 0, second = 0, third = 0, fourth = 0;
    // The literal numbers make this fail unless the bars stand in the order in which they were
    // added.
    ASSERT_EQ(sscanf(inOrder.c_str(), "0:%d 1:%d 2:%d 3:%d", &first, &second, &third, &fourth), 4) << inOrder;
    // A bar of 10 is a quarter of one of 40. Its rounding error of a pixel counts four times here.
    EXPECT_NEAR(second * 4, first, 4);
    EXPECT_NEAR(fourth * 2, first, 4);
    EXPECT_EQ(first, third);

    const auto order = [this] {
        std::string order;
        const std::string bars = Bars();
        // Takes the character before each colon, which suffices while colour numbers have one
        // digit.
        for (size_t colon = bars.find(':'); colon != std::string::npos; colon = bars.find(':', colon + 1))
            order += bars[colon - 1];
        return order;
    };
    chart.SetAscOrDescFlag(0);
    EXPECT_EQ(order(), "1302"); // equal ones keep their order
    chart.SetAscOrDescFlag(1);
    EXPECT_EQ(order(), "0231");
    // Sorting ends, but the order last shown stays: without the first bar it is "231", not "123".
    chart.SetAscOrDescFlag(-1);
    chart.RemoveChartItem(0); // the largest, as shown
    EXPECT_EQ(order(), "231");
    chart.SetChartNum(2);
    chart.RefreshWindow();
    EXPECT_EQ(order(), "23");
    chart.SetAscOrDescFlag(2);
    EXPECT_EQ(order(), "");
}

TEST_F(VerticalBars, ValuesBeyondAFixedRangeEndWithIt)
{
    chart.SetChartFromToValue(0, 20, 4);
    chart.RefreshWindow();
    const std::string bars = Bars();
    chart.SetChartFromToValue(5, -3, 4); // refused, yet steps no longer follow the values
    chart.AddChartItem("钢铁", 500, 0, 0, TRUE);
    chart.RemoveChartItem(4);
    EXPECT_EQ(Bars(), bars);
    int first = 0, second = 0, third = 0, fourth = 0;
    sscanf(bars.c_str(), "0:%d 1:%d 2:%d 3:%d", &first, &second, &third, &fourth);
    // 40 and 20 both reach the end of a range up to 20, so their bars are equally long, and 10
    // gets half of that.
    EXPECT_EQ(first, fourth);
    EXPECT_NEAR(second * 2, first, 2);
    chart.SetAutoStep(TRUE);
    EXPECT_NE(Bars(), bars);
}

TEST_F(VerticalBars, ShowWhatCameWhileTheyWereHeldBack)
{
    chart.RestoreInitialState();
    chart.SetRedraw(FALSE);
    for (int i = 0; i < 4; ++i)
        chart.AddChartItem("银行", kValues[i], kColours[i], kColours[i], FALSE);
    // No RefreshWindow follows, so turning drawing on again must itself bring up the held back
    // bars.
    chart.SetRedraw(TRUE);
    const std::string bars = Bars();
    EXPECT_NE(bars, "");
    chart.SetAutoStep(TRUE); // which lays all out
    EXPECT_EQ(Bars(), bars);
}

TEST_F(VerticalBars, AValueCanBeReadWhereItLiesOnItsBar)
{
    constexpr COLORREF kDark = RGB(0, 0, 100), kBeside = RGB(1, 2, 3);
    chart.RestoreInitialState();
    chart.SetShowTextValueColor(kBeside);
    chart.AddChartItem("沪市", 1100000.5, kDark, kDark, TRUE);
    Pump();
    CRect bar(0, 0, 0, 0);
    while (bar.left < 400 && Pixel(chart, bar.left, 46) != kDark)
        ++bar.left;
    bar.right = bar.left;
    // Looks at ten rows per column, because the digits on the bar can hide its colour in some of
    // them.
    while (bar.right < 400 && Count(chart, CRect(bar.right, 37, bar.right + 1, 47), kDark))
        ++bar.right;
    // The number runs over the end of its bar: white on the dark part, in the chosen colour beyond
    // it.
    EXPECT_GT(Count(chart, CRect(bar.left, 30, bar.right, 50), RGB(255, 255, 255)), 5);
    EXPECT_EQ(Count(chart, CRect(bar.left, 30, bar.right, 50), kBeside), 0);
    EXPECT_GT(Count(chart, CRect(bar.right, 30, 400, 50), kBeside), 0);
}

TEST_F(VerticalBars, NamesStandWholeBesideTheBars)
{
    chart.SetUserTextColor(RGB(1, 2, 3));
    for (const char* name : {"IIIIIIIIIIIIII", "医药生物制品", "MMMMMMMMMM"})
        EXPECT_GE(chart.AddChartItem(name, 5, 0, 0, FALSE), 0);
    Pump();
    // Text in the first four columns would mean that a name was cut off at the left.
    EXPECT_EQ(Count(chart, CRect(0, 24, 4, 280), RGB(1, 2, 3)), 0);
    const auto before = Picture(chart).pixels;
    for (const double none : {DBL_MAX, -HUGE_VAL, std::nan("")})
        EXPECT_EQ(chart.AddChartItem("中", none, 0, 0, TRUE), -1);
    chart.RefreshWindow();
    Pump();
    EXPECT_EQ(Picture(chart).pixels, before);
}

TEST_F(VerticalBars, MakeRoomForWhatIsWrittenLater)
{
    const auto cut = [this] {
        Pump();
        return Count(chart, CRect(0, 0, 3, 280), RGB(1, 2, 3));
    };
    chart.SetUserTextColor(RGB(1, 2, 3));
    chart.SetTitleTextColor(RGB(1, 2, 3));
    chart.SetUserTitle("行业涨跌幅排行榜（今日）");
    EXPECT_EQ(cut(), 0);
    chart.RestoreInitialState();
    chart.SetUserTextColor(RGB(1, 2, 3));
    chart.SetTitleTextColor(RGB(1, 2, 3));
    chart.SetNameUseNum(1);
    chart.AddChartItem("医药生物制品行业", 5, 0, 0, TRUE);
    // The long name was added under the other setting, so the room for it must be found at this
    // switch.
    chart.SetNameUseNum(0);
    EXPECT_EQ(cut(), 0);
    chart.RestoreInitialState();
    chart.SetTitleTextColor(RGB(1, 2, 3));
    chart.SetUserTitle("行业涨跌幅排行榜（今日）");
    EXPECT_EQ(cut(), 0) << "also before the first item";
}

TEST_F(VerticalBars, ARestoredChartIsAsNew)
{
    const auto look = [this] { return Picture(chart).pixels; };
    chart.SetNoBackColor();
    chart.SetUserNameBackState(1);
    chart.SetUserTitle("行业");
    chart.SetFixedBkColor(RGB(200, 220, 240));
    chart.SetEdgeState(1);
    Pump();
    // Proves that the settings had taken effect, without which the comparison below would show
    // nothing.
    EXPECT_EQ(Pixel(chart, 300, 3), RGB(200, 220, 240));
    chart.RestoreInitialState();
    chart.RefreshWindow();
    Pump();
    const auto restored = look();
    CVertChartWnd fresh;
    fresh.Create(WS_CHILD | WS_VISIBLE, CRect(0, 300, 400, 600), &host, 2);
    Pump();
    EXPECT_EQ(restored, Picture(fresh).pixels);
    fresh.DestroyWindow();
}
