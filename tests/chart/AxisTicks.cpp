// What is written beside an axis, and where values lie on it.
#include "ChartFixture.h"

#include "chart/ChartDateTimeAxis.h"
#include "chart/ChartLineSerie.h"
#include "chart/ChartLogarithmicAxis.h"

namespace {

// Notes the texts that it draws.
template <class Axis> struct Noted : Axis
{
    // Mutable because GetTickLabel is const in the axis and has to stay so to override it.
    mutable std::vector<std::string> texts;
    std::string GetTickLabel(double value) const override
    {
        // The axis may ask for the same text several times, so each is kept once, in the order of
        // first asking. Two ticks with equal texts therefore count as one.
        const std::string text = Axis::GetTickLabel(value);
        if (std::find(texts.begin(), texts.end(), text) == texts.end())
            texts.push_back(text);
        return text;
    }
    // Joins the noted texts with blanks and empties the list, so that the next call tells only
    // what was asked for since this one.
    std::string Texts()
    {
        std::string all;
        for (const std::string& text : std::exchange(texts, {}))
            all += (all.empty() ? "" : " ") + text;
        return all;
    }
};

class AxisTicks : public ChartTest
{
protected:
    // Without the left axis its labels take no room, and the width of the plot depends on the
    // width of the window alone.
    AxisTicks() { chart.GetLeftAxis()->SetVisible(false); }

    // Below a plot about so many pixels wide, which is a little more than a whole number of texts.
    template <class Axis> Noted<Axis>* Below(int width = 300)
    {
        chart.MoveWindow(0, 0, width + 34, 200);
        // Handed to the chart and not deleted here. Another call puts a new axis in the same
        // place, so a pointer from an earlier call should not be used after it.
        const auto axis = new Noted<Axis>;
        chart.AttachCustomAxis(axis, CChartCtrl::BottomAxis);
        return axis;
    }
    template <class Axis> static std::string TextsFrom(Noted<Axis>& axis, double min, double max)
    {
        // What earlier settings caused is dropped first. The axis asks for its labels within
        // SetMinMax already, so there is no need to pump before reading them.
        axis.texts.clear();
        axis.SetMinMax(min, max);
        return axis.Texts();
    }
};

double Day(int year, int month, int day, int hour = 0, int minute = 0)
{
    return CChartCtrl::DateToValue(COleDateTime(year, month, day, hour, minute, 0));
}

}

TEST_F(AxisTicks, FiguresStandOnRoundValues)
{
    // Ticks are multiples of the step, not steps from the lower end: -7 to 33 begins at -5. In the
    // second case 7 * 0.1 gives 0.7000000000000001, which a plain comparison with 0.7 would leave
    // out. A range without width, or one turned round like 9 to 3, gets a single text, that of its
    // first value.
    const struct
    {
        double min, max;
        const char* texts;
    } cases[] = {{0, 100, "0 10 20 30 40 50 60 70 80 90 100"},
                 {0, 0.7, "0.0 0.1 0.2 0.3 0.4 0.5 0.6 0.7"}, // neither the last one nor a zero is lost to rounding
                 {-0.3, 0.3, "-0.3 -0.2 -0.1 0.0 0.1 0.2 0.3"},
                 {-7, 33, "-5 0 5 10 15 20 25 30"},
                 {19, 0.29 * 100, "19 20 21 22 23 24 25 26 27 28 29"}, // which is 28.999999999999996
                 {5, 5, "5"},
                 {3.14, 3.14, "3.14"},
                 {9, 3, "9"}};
    auto& axis = *Below<CChartStandardAxis>();
    for (const auto& [min, max, texts] : cases)
        EXPECT_EQ(TextsFrom(axis, min, max), texts);
}

TEST_F(AxisTicks, LongFiguresDoNotRunTogether)
{
    auto& axis = *Below<CChartStandardAxis>();
    axis.SetMinMax(0, 1'000'000);
    Pump();
    const CRect plot = chart.GetPlottingRect();
    // A band of eight rows through the figures below the plot, wide enough for the halves that
    // stand out at the right.
    const CRect texts(0, plot.bottom + 6, plot.right + 10, plot.bottom + 14);
    int gap = 0, gaps = 0; // empty columns side by side; between the digits of a figure there are one or two
    for (int x = texts.left; x < texts.right; ++x) {
        const bool isEmpty = Count(chart, CRect(x, texts.top, x + 1, texts.bottom), 0xFFFFFF) == texts.Height();
        gap = isEmpty ? gap + 1 : 0;
        // Counted at the moment when a gap becomes four columns wide, so a gap of six counts once
        // and one of two between digits not at all.
        gaps += gap == 4;
    }
    EXPECT_GE(gaps, 3);
}

TEST_F(AxisTicks, PowersOfTenDoNotRunTogetherBesideTheChart)
{
    CChartAxis* const axis = chart.CreateLogarithmicAxis(CChartCtrl::LeftAxis);
    // A line of text begins at each row with black pixels that follows a row without. The strip
    // ends five pixels short of the plot, to keep clear of the axis itself.
    const auto lines = [&](double max) { // of text, one below the other
        axis->SetMinMax(1, max);
        Pump();
        const CRect plot = chart.GetPlottingRect();
        int count = 0;
        for (int y = 0, ink = 0; y < 300; ++y) {
            const int before = std::exchange(ink, Count(chart, CRect(0, y, plot.left - 5, y + 1), 0));
            count += ink && !before;
        }
        return count;
    };
    // 1 to 1e12 holds the 13 powers from 10^0 to 10^12, all with room. Up to 1e40 there are 41,
    // and every second one from 10^0 on makes 21.
    EXPECT_EQ(lines(1e12), 13);
    EXPECT_EQ(lines(1e40), 21) << "every second one";
}

TEST_F(AxisTicks, WithoutARangeTheOneTickStandsInTheMiddle)
{
    // Colours the grid line red and looks for it in the one pixel column at the middle of the
    // plot. The line is dotted, so some red is enough.
    const auto dotsInTheMiddle = [this](CChartAxis* axis) {
        constexpr COLORREF kRed = RGB(255, 0, 0);
        axis->GetGrid()->SetColor(kRed);
        axis->SetMinMax(5, 5);
        Pump();
        const CRect plot = chart.GetPlottingRect();
        const int middle = plot.left + plot.Width() / 2;
        return Count(chart, CRect(middle, plot.top, middle + 1, plot.bottom), kRed);
    };
    EXPECT_GT(dotsInTheMiddle(Below<CChartStandardAxis>()), 0);
    EXPECT_GT(dotsInTheMiddle(Below<CChartLogarithmicAxis>()), 0);
    EXPECT_GT(dotsInTheMiddle(Below<CChartDateTimeAxis>()), 0);
}

TEST_F(AxisTicks, TheHostChoosesDistanceDecimalsAndUnit)
{
    auto& axis = *Below<CChartStandardAxis>();
    axis.SetTickIncrement(false, 0.25);
    EXPECT_EQ(TextsFrom(axis, 0, 1), "0.0 0.25 0.5 0.75 1.0"); // as many decimals as the power of ten, and as it takes
    // The number is a least one, not a limit: with 0 the whole values lose their ".0", yet 0.25
    // keeps both of its decimals. With 2, further down, 0.5 is filled up to 0.50.
    axis.SetNonAutoDecimals(0);
    EXPECT_EQ(TextsFrom(axis, 0, 1), "0 0.25 0.5 0.75 1");
    axis.SetNonAutoDecimals(2);
    axis.SetAppendUnit(true, "kg");
    EXPECT_EQ(TextsFrom(axis, 0, 0.5), "0.00 kg 0.25 kg 0.50 kg");
    // A negative, infinite or undefined step is turned down, and the 0.25 from before stays in
    // force.
    for (const double refused : {-1.0, double(INFINITY), double(NAN)})
        axis.SetTickIncrement(false, refused);
    EXPECT_EQ(axis.GetTickIncrement(), 0.25);
    // The cast reaches the function of the base class, which the one of the standard axis hides.
    // It is compared with a tolerance, unlike the value that was set.
    EXPECT_NEAR(static_cast<CChartAxis&>(axis).GetTickIncrement(), 0.25, 1e-12);
    axis.SetTickIncrement(false, 1e-300); // more ticks than pixels: the walk ends
    axis.SetMinMax(0, 1);
    // An infinite end is refused as well, so the range from the line above is still there.
    axis.SetMinMax(0, INFINITY);
    double min, max;
    axis.GetMinMax(min, max);
    EXPECT_EQ(max, 1);
}

TEST_F(AxisTicks, PercentAndPowersOfTen)
{
    EXPECT_EQ(TextsFrom(*Below<CChartPercentAxis>(), 0, 0.4), "0% 5% 10% 15% 20% 25% 30% 35% 40%");
    // Values are fractions, 0.01 being 1%. Steps of half a percent need one decimal, and then all
    // the texts get it, even the zero.
    EXPECT_EQ(TextsFrom(*Below<CChartPercentAxis>(120), -0.01, 0.01), "-1.0% -0.5% 0.0% 0.5% 1.0%");
    auto& axis = *Below<CChartLogarithmicAxis>();
    EXPECT_EQ(TextsFrom(axis, 1, 1000), "1 10 100 1000");
    EXPECT_EQ(TextsFrom(axis, 0.01, 1), "0.01 0.1 1");
    const CRect plot = chart.GetPlottingRect();
    axis.SetMinMax(1, 1000);
    // Three powers of ten share the width evenly, so 10 lies one third of the way along.
    EXPECT_NEAR(axis.ValueToScreen(10), plot.left + plot.Width() / 3, 1);
    // About 300 pixels for three powers make 100 for each, so one pixel is a factor of 10^0.01, or
    // 1.023. Near 100 that is 2.3, hence the tolerance of 3.
    EXPECT_NEAR(axis.ScreenToValue(axis.ValueToScreen(100)), 100, 3);

    // Called only to empty the list before the drag. Dragging from 190 to 610 zooms to that
    // stretch, and UndoPanZoom brings 1 to 1000 back.
    axis.Texts();
    Drag(chart, CPoint(axis.ValueToScreen(190), 50), CPoint(axis.ValueToScreen(610), 90));
    EXPECT_EQ(axis.Texts(), "200 300 400 500 600") << "there is no power of ten";
    chart.UndoPanZoom();
    EXPECT_EQ(axis.Texts(), "1 10 100 1000");
}

TEST_F(AxisTicks, PowersOfTenNeedCompany)
{
    auto& axis = *Below<CChartLogarithmicAxis>();
    // Fewer than two powers of ten in the range call for other ticks. A narrow range gets even
    // steps, 50 here and 20 from 95 to 180; a wider one gets 1, 2 and 5 times the powers, as 30 to
    // 700 does. With 10 and 100 both inside, the powers alone suffice.
    EXPECT_EQ(TextsFrom(axis, 141, 409), "150 200 250 300 350 400");
    EXPECT_EQ(TextsFrom(axis, 95, 180), "100 120 140 160 180");
    EXPECT_EQ(TextsFrom(axis, 30, 700), "50 100 200 500");
    EXPECT_EQ(TextsFrom(axis, 0.02, 0.3), "0.02 0.05 0.1 0.2");
    EXPECT_EQ(TextsFrom(axis, 10, 100), "10 100");
    EXPECT_EQ(TextsFrom(axis, 1010, 9800), "2000 5000");
    EXPECT_EQ(TextsFrom(axis, 3.14, 3.14), "3.14");
}

// As a cross-hair tells it.
TEST_F(AxisTicks, AValueBetweenTicksIsToldToATenthOfTheWay)
{
    const auto told = [&](CChartAxis* axis, double min, double max, double value) {
        // The same width as Below gives by default, so the ticks are as far apart as in the tests
        // above.
        chart.MoveWindow(0, 0, 334, 200);
        axis->SetMinMax(min, max);
        return axis->WrapGetTickLabel(value);
    };
    // Each call makes a new axis, so no setting passes from one check to the next.
    const auto standard = [&] { return chart.CreateStandardAxis(CChartCtrl::BottomAxis); };
    const auto percent = [&] { return chart.CreatePercentAxis(CChartCtrl::BottomAxis); };
    const auto powers = [&] { return chart.CreateLogarithmicAxis(CChartCtrl::BottomAxis); };
    // Ticks stand 10 apart here, and a tenth of that is 1, so the decimals go. From 0 to 10 they
    // stand 1 apart and one decimal stays, but a value right on a tick keeps the tick's own text,
    // "5".
    EXPECT_EQ(told(standard(), 0, 100, 54.321), "54");
    EXPECT_EQ(told(standard(), 0, 10, 5.4321), "5.4");
    EXPECT_EQ(told(standard(), 0, 10, 5), "5");
    EXPECT_EQ(told(standard(), 10, 12, 10.4321), "10.43");
    EXPECT_EQ(told(percent(), 0, 0.4, 0.126), "13%");
    EXPECT_EQ(told(percent(), -0.01, 0.01, 0.0043), "0.43%");
    // On this axis the size of the value decides, not one distance for the whole range: 5.4321
    // keeps a decimal and 543.21 none, while 0.054321 is told to thousandths.
    EXPECT_EQ(told(powers(), 1, 1000, 5.4321), "5.4");
    EXPECT_EQ(told(powers(), 1, 1000, 543.21), "543");
    EXPECT_EQ(told(powers(), 0.01, 1, 0.054321), "0.054");
    EXPECT_EQ(told(powers(), 141, 409, 154.321), "154");
    CChartStandardAxis* const prices = standard();
    prices->SetNonAutoDecimals(2);
    EXPECT_EQ(told(prices, 10, 10.2, 10.1234), "10.12") << "the host's decimals";
}

// Such a range has no place for its lower end: the smallest positive value among the points takes it.
TEST_F(AxisTicks, PowersOfTenFromZero)
{
    auto& axis = *Below<CChartLogarithmicAxis>();
    // With no points to ask, the lower end becomes 1.
    EXPECT_EQ(TextsFrom(axis, 0, 0), "1");
    EXPECT_EQ(TextsFrom(axis, 0, 100), "1 10 100");
    CChartLineSerie* line = chart.CreateLineSerie();
    // -3 and 0 have no logarithm and are passed over, which leaves 0.1 as the smallest.
    for (const double x : {-3.0, 0.0, 0.1, 50.0})
        line->AddPoint(x, 1);
    EXPECT_EQ(TextsFrom(axis, 0, 100), "0.1 1 10 100");
    // A value without a logarithm is put at the lower end of the axis.
    EXPECT_EQ(axis.ValueToScreen(-3), chart.GetPlottingRect().left);
}

TEST_F(AxisTicks, DatesStandOnWholeTimes)
{
    // In the first case the midnight at the end would read "00:00" like the one at the start, and
    // Noted keeps equal texts once. The years go by threes and start with 2012, not with the
    // range's own 2010.
    const struct
    {
        double min, max;
        const char* texts;
    } cases[] = {
        {Day(2024, 3, 1), Day(2024, 3, 2), "00:00 02:00 04:00 06:00 08:00 10:00 12:00 14:00 16:00 18:00 20:00 22:00"},
        {Day(2024, 3, 1, 9, 30), Day(2024, 3, 1, 9, 40), "09:30 09:32 09:34 09:36 09:38 09:40"},
        {Day(2010, 1, 1), Day(2030, 1, 1), "2012 2015 2018 2021 2024 2027 2030"},
    };
    auto& axis = *Below<CChartDateTimeAxis>(600);
    for (const auto& [min, max, texts] : cases)
        EXPECT_EQ(TextsFrom(axis, min, max), texts);

    // Ticks are counted from this time, so hourly ones fall on the half hour. With 15 seconds
    // added below, the texts show seconds too, and the first tick lies 15 seconds into the range.
    axis.SetReferenceTick(COleDateTime(2024, 3, 1, 9, 30, 0));
    axis.SetTickIncrement(false, CChartDateTimeAxis::IntervalHour, 1);
    EXPECT_EQ(TextsFrom(axis, Day(2024, 3, 1, 9, 30), Day(2024, 3, 1, 12)), "09:30 10:30 11:30");
    axis.SetReferenceTick(COleDateTime(2024, 3, 1, 9, 30, 15));
    EXPECT_EQ(TextsFrom(axis, Day(2024, 3, 1, 10, 30), Day(2024, 3, 1, 12)), "10:30:15 11:30:15");
}

TEST_F(AxisTicks, MonthsEndWithTheirLastDay)
{
    auto& axis = *Below<CChartDateTimeAxis>(600);
    axis.SetTickLabelFormat(false, "%m/%d");
    // Each tick has to be counted from this 31st and cut to the length of its month. Going on from
    // the tick before, 02/29 would lead to 03/29 instead of 03/31.
    axis.SetReferenceTick(COleDateTime(2000, 1, 31, 0, 0, 0));
    axis.SetTickIncrement(false, CChartDateTimeAxis::IntervalMonth, 0); // no step: taken as one
    EXPECT_EQ(TextsFrom(axis, Day(2024, 1, 31), Day(2024, 5, 31)), "01/31 02/29 03/31 04/30 05/31");
    // Counted from the 15th, the month of the 10th has begun with the tick before.
    axis.SetReferenceTick(COleDateTime(2000, 1, 15, 0, 0, 0));
    EXPECT_EQ(TextsFrom(axis, Day(2024, 2, 10), Day(2024, 4, 20)), "02/15 03/15 04/15");
    axis.SetTickIncrement(false, CChartDateTimeAxis::IntervalDay, 7);
    axis.SetReferenceTick(COleDateTime(2000, 1, 1, 0, 0, 0));
    // The range begins before the reference, so the weeks are counted backwards as well: 12/25 is
    // seven days before 01/01.
    EXPECT_EQ(TextsFrom(axis, Day(1999, 12, 25), Day(2000, 1, 10)), "12/25 01/01 01/08");
}

TEST_F(AxisTicks, DiscreteValuesStandInTheMiddleOfTheirCell)
{
    auto& axis = *Below<CChartStandardAxis>();
    axis.SetTickIncrement(false, 1);
    axis.SetMinMax(0, 10);
    axis.SetDiscrete(true);
    const CRect plot = chart.GetPlottingRect();
    // Ten cells share the width, and 2 has the third: its middle is at (2 + 0.5) / 10 = 0.25, not
    // at 0.2.
    EXPECT_NEAR(axis.ValueToScreen(2), plot.left + plot.Width() * 0.25, 1);
}

TEST_F(AxisTicks, TextsOfAnActiveSeries)
{
    auto& axis = *Below<CChartStandardAxis>();
    axis.SetTickIncrement(false, 60);
    CChartLineSerie* day = chart.CreateLineSerie();
    char open[] = "09:30", noon[] = "11:30/13:00";
    day->AddPoint(0, 1, open);
    day->AddPoint(120, 2, noon);
    EXPECT_TRUE(axis.SetActiveSeries(day));
    axis.EnableCustomTick(true);
    axis.SetMinMax(0, 240);
    EXPECT_EQ(axis.Texts(), "0 60 120 180 240"); // measured all the same
    // Looks for black within 12 pixels to either side of the tick, in a strip that begins 5 pixels
    // below the plot.
    const auto hasText = [&](double x) {
        const int at = int(axis.ValueToScreen(x)), top = chart.GetPlottingRect().bottom + 5;
        Pump();
        return Count(chart, CRect(at - 12, top, at + 12, top + 14), 0) > 0;
    };
    EXPECT_TRUE(hasText(0) && hasText(120));
    // Ticks without a point of the series at their value stay blank.
    EXPECT_FALSE(hasText(60) || hasText(180));
    char afternoon[] = "14:00";
    // The texts follow the points without a new range being set, and a hidden series gives its
    // texts all the same. Taking the point away again lets the second pass start like the first.
    for (const bool isVisible : {true, false}) { // new ones show at once
        day->SetVisible(isVisible);
        day->AddPoint(180, 2, afternoon);
        EXPECT_TRUE(hasText(180));
        day->RemovePointsFromEnd(1);
        EXPECT_FALSE(hasText(180));
    }

    chart.RemoveSerie(day->GetSerieId());
    // The axis has to let go of a series that is removed, or it would go on reading its points.
    EXPECT_EQ(axis.GetActiveSeries(), nullptr);
}

TEST_F(AxisTicks, DatesThatHaveNoRoomGiveWayEvenly)
{
    auto& axis = *Below<CChartStandardAxis>(300);
    axis.SetTickIncrement(false, 1);
    CChartLineSerie* days = chart.CreateLineSerie();
    char wide[] = "88-88", narrow[] = "1-1"; // the narrow ones alone would fit between some
    // Days 0, 5 and 10 get the narrow text. With 13 texts on about 300 pixels there are some 25
    // for each, too few for the wide ones.
    for (int day = 0; day <= 12; ++day)
        days->AddPoint(day, 1, day % 5 ? wide : narrow);
    axis.SetActiveSeries(days);
    axis.EnableCustomTick(true);
    axis.SetMinMax(0, 12);
    Pump();
    for (int day = 0; day <= 12; ++day) {
        const int at = int(axis.ValueToScreen(day)), top = chart.GetPlottingRect().bottom + 5;
        // Only even days may show, so day 5 stays blank although its narrow text might fit: an
        // even rhythm goes before filling gaps.
        EXPECT_EQ(Count(chart, CRect(at - 3, top, at + 3, top + 14), 0) > 0, day % 2 == 0) << day;
    }
}

TEST_F(AxisTicks, ATextThatTheEdgePushesKeepsOffTheNext)
{
    auto& axis = *Below<CChartStandardAxis>();
    axis.SetTickIncrement(false, 1);
    CChartLineSerie* days = chart.CreateLineSerie();
    char date[] = "8888-88-88";
    for (int day = 0; day <= 4; ++day)
        days->AddPoint(day, 1, date);
    axis.SetActiveSeries(days);
    axis.EnableCustomTick(true);
    axis.SetMinMax(0, 4);
    const auto hasText = [&](int day) {
        Pump();
        const int at = int(axis.ValueToScreen(day)), top = chart.GetPlottingRect().bottom + 5;
        return Count(chart, CRect(at - 5, top, at + 5, top + 14), 0) > 0;
    };
    // The days are about 75 pixels apart. The first text, centred on the left end, would stick
    // out; pushed inwards it comes too near to that of day 1 and gives way. In the wider window
    // below there is room for both.
    EXPECT_FALSE(hasText(0));
    EXPECT_TRUE(hasText(1) && hasText(2) && hasText(3));
    chart.MoveWindow(0, 0, 500, 200);
    EXPECT_TRUE(hasText(0) && hasText(1) && hasText(2) && hasText(3));
}
