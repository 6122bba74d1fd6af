// Points of a series: their order, their bounds, their labels, where they are drawn and where the mouse finds them.
#include "ChartFixture.h"

#include "chart/ChartBarSerie.h"
#include "chart/ChartCandlestickSerie.h"
#include "chart/ChartGanttSerie.h"
#include "chart/ChartLineSerie.h"
#include "chart/ChartPointsSerie.h"
#include "chart/ChartStrapSerie.h"
#include "chart/ChartSurfaceSerie.h"
#include "StartUp.h"

namespace {

constexpr COLORREF kRed = RGB(255, 0, 0), kGreen = RGB(0, 200, 0);

// Helpers that turn the state of a series into something short to compare: its points as text, the
// answer to a mouse position as one number, and the colour on the screen.
class Series : public ChartTest
{
protected:
    static std::string Values(const CChartXYSerie& serie)
    {
        std::string all;
        // Decimals are cut off, so this suits whole numbers only. Every pair ends with a space,
        // the last one too.
        for (unsigned i = 0; i < serie.GetPointsCount(); ++i)
            all +=
                std::to_string(int(serie.GetXPointValue(i))) + ":" + std::to_string(int(serie.GetYPointValue(i))) + " ";
        return all;
    }
    // The point that the mouse finds there; -1 between points, -2 where there is nothing.
    static int Hit(const CChartSerie& serie, const CPoint& place)
    {
        unsigned index;
        // Between points the series answers true with the largest unsigned index, which turns into
        // -1 here. The index is read only after a true.
        return serie.IsPointOnSerie(place, index) ? int(index) : -2;
    }
    COLORREF ColourAt(const CPoint& place) { return Pixel(chart, place.x, place.y).value; }
};

}

// Equal keys keep the order in which they came, as 2:20 and 2:21 show. Points added together are
// sorted in among the others, and a change of the ordering sorts anew.
TEST_F(Series, KeepsItsPointsInOrder)
{
    CChartLineSerie& line = *chart.CreateLineSerie();
    for (const int x : {1, 3, 2})
        line.AddPoint(x, 10 * x);
    line.AddPoint(2, 21);
    EXPECT_EQ(Values(line), "1:10 2:20 2:21 3:30 ");
    const double x[] = {5, 4, 0}, y[] = {1, 2, 3};
    line.AddPoints(x, y, 3);
    EXPECT_EQ(Values(line), "0:3 1:10 2:20 2:21 3:30 4:2 5:1 ");
    line.SetSeriesOrdering(YOrdering);
    EXPECT_EQ(Values(line), "5:1 4:2 0:3 1:10 2:20 2:21 3:30 ");
    // Index 0 is 5:1 while y gives the order. With 25 it moves between 21 and 30, so an index is
    // good only until the next change.
    line.SetYPointValue(0, 25);
    EXPECT_EQ(Values(line), "4:2 0:3 1:10 2:20 2:21 5:25 3:30 ");
    line.SetPoints(x, y, 2);
    EXPECT_EQ(Values(line), "5:1 4:2 ");

    // An index beyond the points is ignored when setting, and gives 0 or null when reading.
    line.SetXPointValue(9, 1); // there is no such point
    line.SetUserData(9, &line);
    EXPECT_EQ(line.GetXPointValue(9), 0);
    EXPECT_EQ(line.GetUserData(9), nullptr);
    EXPECT_EQ(Values(line), "5:1 4:2 ");
}

TEST_F(Series, LabelsGoWithTheirPoints)
{
    CChartLineSerie& line = *chart.CreateLineSerie();
    const auto fill = [&] {
        // Asking for more points than there are empties the series, labels included, so each case
        // begins with 12 points and labels at 0, 5 and 10.
        line.RemovePointsFromEnd(100);
        for (int x = 0; x < 12; ++x)
            line.AddPoint(x, x);
        for (const unsigned index : {0u, 5u, 10u})
            line.CreateBalloonLabel(index, std::to_string(index));
    };
    const auto labels = [&] {
        std::string all;
        for (unsigned i = 0; i < 20; ++i)
            all += line.GetPointLabel(i) ? std::to_string(i) + " " : "";
        return all;
    };
    fill();
    // Label 0 goes with its point; 5 and 10 move down by two.
    line.RemovePointsFromBegin(2);
    EXPECT_EQ(labels(), "3 8 ");
    fill();
    // 4.5 goes in at index 5, so the labels at 5 and 10 move up and the one at 0 stays.
    line.AddPoint(4.5, 0);
    EXPECT_EQ(labels(), "0 6 11 ");
    fill();
    line.RemovePointsFromEnd(2);
    EXPECT_EQ(labels(), "0 5 ");
    fill();
    // The point goes from index 5 to the end, 11, and takes its label along. Those behind it move
    // down by one, so 10 becomes 9.
    line.SetXPointValue(5, 20);
    EXPECT_EQ(labels(), "0 9 11 ");
    line.RemovePointsFromBegin(12);
    EXPECT_EQ(labels(), "");
    EXPECT_EQ(line.GetPointsCount(), 0u);
    // Painting must cope with a label that has no point.
    line.CreateBalloonLabel(7, "beyond the points");
    Pump();
}

// Moving averages begin with them.
TEST_F(Series, ValuesThatAreNoNumbersLeaveGaps)
{
    CChartLineSerie& line = *chart.CreateLineSerie();
    line.SetColor(kRed);
    chart.GetLeftAxis()->SetAutomatic(true);
    // The x values are 0 to 60 in tens. Numbers stand at 20, 30, 50 and 60, so there are two
    // separate lines. The automatic axis must pass over NAN and INFINITY and end at 10 and 20.
    for (const double y : {double(NAN), double(INFINITY), 10.0, 20.0, double(NAN), 20.0, 10.0})
        line.AddPoint(line.GetPointsCount() * 10, y);
    double min, max;
    chart.GetLeftAxis()->GetMinMax(min, max);
    EXPECT_EQ(std::pair(min, max), std::pair(10.0, 20.0));
    Pump();
    const auto red = [&](double from, double to) {
        // The columns of both end points are left out, so a point at the rim of a gap is not taken
        // for a line across it.
        return Count(chart, CRect(At(from, 20).x + 1, 0, At(to, 20).x, 300), kRed);
    };
    EXPECT_EQ(red(0, 20), 0);
    EXPECT_GT(red(20, 30), 0);
    EXPECT_EQ(red(30, 50), 0);
    EXPECT_GT(red(50, 60), 0);
    line.SetSmooth(true);
    Pump();
    EXPECT_GT(red(20, 30), 0);
    EXPECT_EQ(red(30, 50), 0);
}

// Points that share a column of pixels are drawn as one stroke, which covers what a line through all of them does.
TEST_F(Series, CrowdedCurvesCoverTheSamePixels)
{
    CChartLineSerie& line = *chart.CreateLineSerie();
    line.SetColor(kRed);
    std::vector<double> x(6000), y(x.size());
    // 6000 points share fewer than 400 columns, at least 15 each on average. The remainder adds up
    // to 9.99 of jitter to the sine, so the strokes in a column go up and down.
    for (size_t i = 0; i < x.size(); ++i) {
        x[i] = 10 + i * 80.0 / x.size();
        y[i] = 50 + 30 * sin(i * 0.002) + i * 7919 % 1000 * 0.01;
    }
    line.SetPoints(x.data(), y.data(), unsigned(x.size()));
    std::vector<POINT> all;
    for (unsigned i = 0; i < x.size(); ++i)
        all.push_back(line.GetPointScreenCoord(i));
    const CRect client(0, 0, 400, 300);
    for (const int width : {1, 2, 5}) {
        line.SetWidth(width);
        Pump();
        const int covered = Count(chart, client, kRed);
        // A line through all points is drawn over the chart's own picture. No red left means that
        // the curve goes nowhere beyond it, and as many green pixels as there were red ones means
        // that it leaves nothing out.
        CPen pen(PS_SOLID, width, kGreen);
        CDC* picture = chart.GetDC();
        CPen* before = picture->SelectObject(&pen);
        picture->Polyline(all.data(), int(all.size()));
        // The pen is destroyed at the end of the round and must not be selected then.
        picture->SelectObject(before);
        chart.Invalidate();
        Pump();
        EXPECT_EQ(Count(chart, client, kRed), 0);
        EXPECT_EQ(Count(chart, client, kGreen), covered);
    }
}

TEST_F(Series, Candles)
{
    CChartCandlestickSerie& candles = *chart.CreateCandlestickSerie();
    candles.SetColor(kGreen);
    candles.SetEmptyColor(kRed);
    candles.EnableShadow(false);
    // The values are low, high, open and close. This candle stands at the edge, so only its right
    // half can be seen, as the check two pixels to the right confirms.
    candles.AddPoint(0, 20, 80, 40, 60); // on the edge of the plot
    candles.AddPoint(50, 20, 80, 40, 60);
    candles.AddPoint(60, 20, 80, 60, 40);
    candles.AddPoint(70, 50, 50, 50, 50);
    Pump();
    const CPoint open = At(50, 40), close = At(50, 60), high = At(50, 80), low = At(50, 20);
    // The body is 7 pixels wide and includes the rows of both open and close. The wick is one
    // pixel wide, and each part has one row less than the rectangle that it is counted in.
    EXPECT_EQ(Count(chart, CRect(open.x - 10, close.y, open.x + 11, open.y + 1), kRed), 7 * (open.y - close.y + 1));
    EXPECT_EQ(Count(chart, CRect(open.x - 10, high.y, open.x + 11, close.y), kRed), close.y - high.y - 1);
    EXPECT_EQ(Count(chart, CRect(open.x - 10, open.y + 1, open.x + 11, low.y + 1), kRed), low.y - open.y - 1);
    EXPECT_EQ(ColourAt(At(60, 50)), kGreen);
    EXPECT_EQ(Count(chart, CRect(At(70, 50) + CPoint(-5, -5), CSize(11, 11)), kRed), 7); // unchanged: one row
    EXPECT_EQ(ColourAt(At(0, 50) + CPoint(2, 0)), kRed);

    EXPECT_EQ(Hit(candles, At(50, 75) + CPoint(3, 0)), 1); // beside the wick, as wide as the body
    EXPECT_EQ(Hit(candles, At(50, 75) + CPoint(4, 0)), -2);
    EXPECT_EQ(Hit(candles, At(0, 50)), 0);
    // A width of 8 comes out as 9 pixels, as many on the left of the wick as on the right.
    candles.SetWidth(8);
    Pump();
    EXPECT_EQ(Count(chart, CRect(open.x - 10, open.y, open.x + 11, open.y + 1), kRed), 9);
}

TEST_F(Series, BarsOfAGroupShareTheirPlace)
{
    const auto add = [this](int width, bool stacked, double value, COLORREF colour) {
        CChartBarSerie* bars = chart.CreateBarSerie();
        bars->SetBarWidth(width);
        bars->SetStacked(stacked);
        bars->SetBorderWidth(0);
        bars->ShowGradient(false);
        bars->SetColor(colour);
        bars->AddPoint(50, value);
        return bars;
    };
    // The stretch of a colour in a row, seen from the middle of the group.
    const auto stretch = [this](COLORREF colour, double y) {
        Pump();
        const CPoint middle = At(50, y);
        // A colour that is not found leaves these as they are, so "60 to -60" means that it is
        // absent. The end is exclusive.
        int from = 60, to = -60;
        for (int x = -60; x < 60; ++x)
            if (ColourAt(middle + CPoint(x, 0)) == colour)
                from = std::min(from, x), to = x + 1;
        return std::to_string(from) + " to " + std::to_string(to);
    };
    CChartBarSerie::SetInterSpace(2);
    add(20, false, 50, kRed);
    EXPECT_EQ(stretch(kRed, 25), "-10 to 10");
    // Together the bars take 20 + 2 + 10 = 32 pixels, so the group begins at -16. Red ends at 4,
    // and green follows after the gap at 6.
    add(10, false, 50, kGreen);
    EXPECT_EQ(stretch(kRed, 25), "-16 to 4");
    EXPECT_EQ(stretch(kGreen, 25), "6 to 16");

    CChartBarSerie::SetInterSpace(0);
    chart.RemoveAllSeries();
    constexpr COLORREF kBlue = RGB(0, 0, 255);
    // Stacked bars share one place, as wide as the widest of them, 30. With the 10 of the bar that
    // is not stacked the group is 40 wide and begins at -20. The stack rises from 10 over 30 to
    // 60.
    add(20, true, 10, kRed);
    CChartBarSerie* hidden = add(30, true, 20, kBlue);
    add(10, false, 90, kBlue);
    add(20, true, 30, kGreen);
    EXPECT_EQ(stretch(kRed, 5), "-20 to 0");
    EXPECT_EQ(stretch(kGreen, 45), "-20 to 0"); // on 30
    EXPECT_EQ(stretch(kBlue, 80), "10 to 20");
    EXPECT_EQ(ColourAt(At(50, 29) - CPoint(15, 0)), kBlue);
    // The shared place shrinks to 20 and the group to 30, so it begins at -15. Green still starts
    // at 30 and is absent at 29. Once the series is removed, green comes down to 10 and is found
    // there.
    hidden->SetVisible(false); // takes no room, but lifts what is above it
    EXPECT_EQ(stretch(kGreen, 45), "-15 to 5");
    EXPECT_EQ(stretch(kGreen, 29), "60 to -60");
    chart.RemoveSerie(hidden->GetSerieId());
    EXPECT_EQ(stretch(kGreen, 29), "-15 to 5");
}

TEST_F(Series, BarsStandOnTheirBaseLine)
{
    CChartBarSerie& bars = *chart.CreateBarSerie();
    chart.GetLeftAxis()->SetMinMax(-100, 100);
    bars.ShowGradient(false);
    bars.SetColor(kRed);
    bars.SetNegativeColor(kGreen, 0);
    bars.AddPoint(20, 50);
    bars.AddPoint(60, -50);
    Pump();
    EXPECT_EQ(ColourAt(At(20, -90)), kRed); // from the edge of the plot
    bars.SetBaseLine(false, 0);
    // Setting the base line does not draw by itself, so the drawing is asked for here.
    DrawnAnew();
    EXPECT_EQ(ColourAt(At(20, 25)), kRed);
    EXPECT_NE(ColourAt(At(20, -25)), kRed);
    EXPECT_EQ(ColourAt(At(60, -25)), kGreen);
    EXPECT_EQ(Hit(bars, At(60, -25)), 1);
    EXPECT_EQ(Hit(bars, At(60, -25) + CPoint(10, 0)), -2); // its right edge lies outside
    // Lying bars are kept in order of y, so -50 comes first and the bar at 50 gets index 1.
    // Ordered by x it has index 0, and the mouse must still find it.
    bars.SetHorizontal(true);
    EXPECT_EQ(Values(bars), "60:-50 20:50 ");
    EXPECT_EQ(Hit(bars, At(10, 50)), 1);
    bars.SetSeriesOrdering(XOrdering); // finds them all the same
    EXPECT_EQ(Hit(bars, At(10, 50)), 0);
}

TEST_F(Series, BarsCanBeBoxes)
{
    InitGDIPlus();
    CChartBarSerie& bars = *chart.CreateBarSerie();
    bars.SetBarWidth(30);
    bars.SetShow3DBar(true, 128);
    bars.AddPoint(50, 60);
    Pump();
    // The corner from which the offsets below are counted: half the width of 30 to the left, at
    // the height of the value.
    const CPoint top = At(50, 60) + CPoint(-15, 0);
    const auto lightness = [&](int x, int y) {
        const COLORREF colour = ColourAt(top + CPoint(x, y));
        return GetRValue(colour) + GetGValue(colour) + GetBValue(colour);
    };
    constexpr int kWhite = 3 * 255;
    EXPECT_EQ(lightness(2, 2), kWhite); // above the front, left of the back
    EXPECT_LT(lightness(2, 12), kWhite);
    EXPECT_LT(lightness(23, 120), lightness(10, 120)); // its side ends darker than its front
    EXPECT_EQ(lightness(28, 40), kWhite);
    UninitGDIPlus();
}

TEST_F(Series, TheMouseFindsLinesPointsAndAreas)
{
    CChartLineSerie& line = *chart.CreateLineSerie();
    for (const int x : {10, 50, 50, 90})
        line.AddPoint(x, 50);
    const CPoint middle = At(30, 50);
    // Beside a line the mouse may be 3 pixels off. Near a point the point itself is found, a
    // little further out.
    EXPECT_EQ(Hit(line, middle - CPoint(0, 3)), -1);
    EXPECT_EQ(Hit(line, middle - CPoint(0, 4)), -2);
    EXPECT_EQ(Hit(line, At(10, 50) + CPoint(4, 0)), 0);
    // Both points at 50 count, so the last one has index 3.
    EXPECT_EQ(Hit(line, At(90, 50) - CPoint(5, 1)), 3);

    CChartPointsSerie& points = *chart.CreatePointsSerie();
    points.AddPoint(20, 20);
    EXPECT_EQ(Hit(points, At(20, 20) + CPoint(5, -5)), 0);
    EXPECT_EQ(Hit(points, At(20, 20) + CPoint(6, 0)), -2);

    CChartSurfaceSerie& surface = *chart.CreateSurfaceSerie();
    surface.AddPoint(10, 20);
    surface.AddPoint(90, 60);
    // The upper edge runs from 20 to 60 and is at 40 in the middle, so 30 lies inside and 50
    // outside.
    EXPECT_EQ(Hit(surface, At(50, 30)), -1);
    EXPECT_EQ(Hit(surface, At(50, 50)), -2);
    EXPECT_EQ(Hit(surface, At(90, 60) + CPoint(-2, 3)), 1);

    CChartStrapSerie& strap = *chart.CreateStrapSerie();
    // The two edges cross at 50, where both have the value 50. The strap must be found even there,
    // where it has no height.
    strap.AddPoint(10, 20, 40);
    strap.AddPoint(90, 80, 60);
    EXPECT_EQ(Hit(strap, At(50, 50)), -1);
    EXPECT_EQ(Hit(strap, At(50, 70)), -2);
    EXPECT_EQ(Hit(strap, At(10, 30) + CPoint(2, 0)), 0);

    CChartGanttSerie& gantt = *chart.CreateGanttSerie();
    for (const int y : {30, 10, 20})
        gantt.AddPoint(60, 20, y); // its end lies left of its start
    // Sorted by y, the bar at 30 comes last, with index 2. It must be found although it runs from
    // right to left.
    EXPECT_EQ(Hit(gantt, At(40, 30) + CPoint(0, 9)), 2);
    EXPECT_EQ(Hit(gantt, At(40, 30) - CPoint(0, 11)), -2);

    line.SetVisible(false);
    EXPECT_EQ(Hit(line, middle), -2);
}
