// When a chart is drawn: once for several changes, and not at all for a point that fits into the picture.
#include "ChartFixture.h"

#include "chart/ChartBarSerie.h"
#include "chart/ChartCandlestickSerie.h"
#include "chart/ChartDateTimeAxis.h"
#include "chart/ChartLineSerie.h"
#include "chart/ChartGanttSerie.h"
#include "chart/ChartLogarithmicAxis.h"
#include "chart/ChartPointsSerie.h"
#include "chart/ChartStrapSerie.h"
#include "chart/ChartSurfaceSerie.h"

using Refreshing = ChartTest;

// Drawings() tells how many full drawings there were since it was last asked: after the first 1 it
// gives 0 while a change waits. That is why later tests also call it just to clear the count.
// Switching off nests, so two calls with false need two with true before the waiting colour is
// drawn.
TEST_F(Refreshing, ChangesWaitWhileItIsOff)
{
    chart.SetBorderColor(1);
    EXPECT_EQ(chart.Drawings(), 1);
    chart.EnableRefresh(false);
    chart.EnableRefresh(false);
    chart.SetBorderColor(2);
    // Only one of the two locks is gone here, so colour 2 still waits; the second call brings the
    // one drawing.
    chart.EnableRefresh(true);
    EXPECT_EQ(chart.Drawings(), 0);
    chart.EnableRefresh(true);
    EXPECT_EQ(chart.Drawings(), 1);

    chart.EnableRefresh(false);
    chart.SetBorderColor(3);
    chart.ResetRefreshInfo(); // does not draw; what waits goes on waiting
    EXPECT_EQ(chart.Drawings(), 0);
    chart.EnableRefresh(true);
    EXPECT_EQ(chart.Drawings(), 1);
    chart.ResetRefreshInfo();

    // Neither switch alters the picture, so neither may cost a drawing.
    chart.SetPanEnabled(false);
    chart.SetZoomEnabled(false);
    EXPECT_EQ(chart.Drawings(), 0);

    // The batch is still in scope when the drawings are counted, so the one found comes from the
    // question about the ticks and not from the batch ending.
    const ChartBatch batch(chart);
    CChartAxis& axis = *chart.GetLeftAxis();
    axis.SetMinMax(0, 1);
    EXPECT_NEAR(axis.GetTickIncrement(), 0.1, 1e-12); // which needs the drawing that waits
    EXPECT_EQ(chart.Drawings(), 1);
}

// A chart has to take colours, axes and points while it has no window or an empty one, and show
// them once it gets a size. No drawing may be counted before that, even when messages are pumped.
TEST_F(Refreshing, WithoutRoomThereIsNothingToDraw)
{
    Chart other;
    other.SetBackColor(0); // no window yet
    other.Create(&host, CRect(), 2, WS_CHILD | WS_VISIBLE);
    other.CreateLogarithmicAxis(CChartCtrl::LeftAxis);
    other.CreateDateTimeAxis(CChartCtrl::BottomAxis)->SetAutomatic(true);
    CChartLineSerie* line = other.CreateLineSerie();
    // The first value is 0, which has no logarithm, and it reaches the logarithmic axis while the
    // window is still empty.
    for (int i = 0; i < 10; ++i)
        line->AddPoint(i * 1e6, i);
    Pump();
    EXPECT_EQ(other.Drawings(), 0);
    other.MoveWindow(0, 0, 10, 10); // room, but none for a plot
    other.MoveWindow(0, 0, 200, 100);
    Pump();
    // The points were added long before there was a size, so their colour proves that nothing was
    // lost on the way.
    EXPECT_GT(Count(other, CRect(0, 0, 200, 100), line->GetColor()), 50);
}

// Becoming automatic changes the range to that of the points, 2 to 8, and costs one drawing. After
// that, neither a point inside the range nor the end of automatic mode moves the axis, so the
// count stays at 0.
TEST_F(Refreshing, AnAutomaticAxisDrawsOnlyWhenItsRangeChanges)
{
    CChartLineSerie* line = chart.CreateLineSerie();
    line->AddPoint(2, 20);
    line->AddPoint(8, 80);
    chart.Drawings();
    CChartAxis* bottom = chart.GetBottomAxis();
    bottom->SetAutomatic(true);
    double min, max;
    bottom->GetMinMax(min, max);
    EXPECT_EQ(std::pair(min, max), std::pair(2.0, 8.0));
    EXPECT_EQ(chart.Drawings(), 1);
    // A second point at 8 leaves the range at 2 to 8, so it can be added to the picture as it
    // stands.
    line->AddPoint(8, 30);
    bottom->SetAutomatic(false);
    EXPECT_EQ(chart.Drawings(), 0);
}

// But whoever asks where something stands, or for the picture, finds it there already.
TEST_F(Refreshing, PointsThatWidenAnAxisAreDrawnWithTheNextPaint)
{
    CChartAxis &left = *chart.GetLeftAxis(), &bottom = *chart.GetBottomAxis();
    left.SetAutomatic(true);
    bottom.SetAutomatic(true);
    CChartLineSerie* line = chart.CreateLineSerie();
    double x = 0, y = 1;
    // Each call goes one step right and doubles the value, so every new point lies beyond both
    // ranges. The first is (1, 2), and after twenty more y is 2 to the power of 21.
    const auto add = [&] { line->AddPoint(++x, y *= 2); };
    add();
    Shown();
    chart.Drawings();
    for (int i = 0; i < 20; ++i)
        add();
    // Twenty widenings have only been noted so far. Asking for the count does not itself cause the
    // drawing.
    EXPECT_EQ(chart.Drawings(), 0);
    EXPECT_TRUE(ShowsAll());
    // One drawing serves all twenty points at the paint; the other is the full one that the
    // picture is compared with.
    EXPECT_EQ(chart.Drawings(), 2);

    // Each question depends on the layout of the axes. Asked right after a point that widens them,
    // it must first bring about the waiting drawing, or its answer would belong to the old range.
    const std::function<double()> questions[] = {
        [&] { return chart.GetPlottingRect().left; },     [&] { return line->GetPointScreenCoord(5).x; },
        [&] { return left.ValueToScreen(100); },          [&] { return bottom.ScreenToValue(300); },
        [&] { return left.GetTickIncrement(); },          [&] { return chart.GetYPointFromVal(100); },
        [&] { return chart.GetDC()->GetPixel(At(x, y)); }};
    for (const auto& ask : questions) {
        y *= 1000; // longer figures take room from the plot
        add();
        const double answer = ask();
        // A forced drawing must not change the answer. If it did, the first answer was given from
        // an outdated layout. The number in the message is the place of the question in the list.
        chart.RefreshCtrl();
        EXPECT_EQ(answer, ask()) << &ask - questions;
    }
    // This point widens the axes while refreshing is still on, and is followed at once by the
    // lock. Its y is the largest value, so on an up-to-date axis it stands exactly at the top of
    // the plot.
    add();
    chart.EnableRefresh(false);
    EXPECT_EQ(chart.GetYPointFromVal(y), left.ValueToScreen(y));
    EXPECT_EQ(left.ValueToScreen(y), chart.GetPlottingRect().top) << "it was drawn before refreshing went off";
    chart.EnableRefresh(true);
}

// It shows the values of the points that the other axis shows.
TEST_F(Refreshing, AnAxisMayFollowTheOther)
{
    CChartLineSerie* line = chart.CreateLineSerie();
    for (int x = 0; x < 5; ++x)
        line->AddPoint(x, 10 * x);
    CChartAxis &left = *chart.GetLeftAxis(), &bottom = *chart.GetBottomAxis();
    // Points 2 and 3 lie in view. The answer 1 and 4 reaches to their neighbours, while the range
    // below, 10 to 30, uses the values of points 1 to 3 and leaves out the 40 of point 4.
    bottom.SetMinMax(1.5, 3.5);
    unsigned first, last;
    EXPECT_TRUE(line->GetVisiblePoints(first, last));
    EXPECT_EQ(std::pair(first, last), std::pair(1u, 4u));
    left.SetAutomaticMode(CChartAxis::AutoScreen);
    double min, max;
    left.GetMinMax(min, max);
    EXPECT_EQ(std::pair(min, max), std::pair(10.0, 30.0));
    bottom.SetMinMax(0, 1.5);
    // After a change of the bottom axis this call makes the left one follow. In view are now the
    // points at 0 and 1, so the highest value is 10.
    chart.RefreshScreenAutoAxes();
    left.GetMinMax(min, max);
    EXPECT_EQ(max, 10);
    bottom.SetMinMax(0, 4);
    // A new point needs no such call: its 90 counts as soon as the range is asked for, although it
    // is the last of the series.
    line->AddPoint(4, 90);
    left.GetMinMax(min, max);
    EXPECT_EQ(std::pair(min, max), std::pair(0.0, 90.0)) << "the newest too";
    // The drag zooms in to about 0.5 to 1.5, where only the point with value 10 lies. Undoing the
    // zoom must bring back the range of the full view, up to 90.
    Drag(chart, At(0.5, 40), At(1.5, 5));
    chart.RefreshScreenAutoAxes();
    chart.UndoPanZoom();
    left.GetMinMax(min, max);
    EXPECT_EQ(max, 90);

    chart.CreateLineSerie()->AddPoint(-1, 500);
    left.GetMinMax(min, max);
    EXPECT_EQ(max, 90) << "of another series, out of view";
}

// So close that neighbours lie further away than any picture is wide.
TEST_F(Refreshing, DeepZoomsDrawWhatIsThere)
{
    CChartLineSerie* line = chart.CreateLineSerie();
    line->SetColor(RGB(255, 0, 0));
    CChartCandlestickSerie* candles = chart.CreateCandlestickSerie();
    CChartBarSerie* bars = chart.CreateBarSerie();
    CChartSurfaceSerie* surface = chart.CreateSurfaceSerie();
    // At the closest zoom the plot spans 2e-12, so the neighbours lie about 5e17 plot widths away.
    // Such distances fit no pixel coordinate and have to be cut off before anything is drawn. The
    // candles and bars do the same upwards and downwards.
    for (const double x : {-1e6, 50.0, 1e6}) {
        line->AddPoint(x, 50);
        candles->AddPoint(x, -1e9, 1e9, -1e8, 1e8);
        bars->AddPoint(x, 1e12);
        surface->AddPoint(x, x);
    }
    chart.GetBottomAxis()->EnableScrollBar(true);
    // Doubles near 50 are about 7e-15 apart, so even the last range still holds a few hundred
    // distinct values, and the middle point can be placed exactly.
    for (const double range : {1.0, 1e-6, 1e-12}) {
        chart.GetBottomAxis()->SetMinMax(50 - range, 50 + range);
        chart.GetLeftAxis()->SetMinMax(50 - range, 50 + range);
        Pump();
    }
    EXPECT_EQ(line->GetPointScreenCoord(1), At(50, 50));
}

// A series grows point by point, beneath a line that crosses it and beneath a legend. The picture is always the one
// that a full drawing gives, and plain series get there without one.
TEST_F(Refreshing, NewPointsLookAsIfAllWereDrawnAnew)
{
    // Grows one series twice, bare and covered, and compares the picture with a full drawing. The
    // call add(0) has to create the series, because the previous round removed it; isDrawnAnew
    // says whether full drawings are expected on the way.
    const auto grow = [this](const char* kind, auto add, bool isDrawnAnew) {
        SCOPED_TRACE(kind);
        for (const bool isCovered : {false, true}) {
            add(0);
            if (isCovered) {
                // Created later, this line stands above the growing series. New points must
                // therefore appear beneath it, its label and the floating legend, not on top of
                // them.
                CChartLineSerie* above = chart.CreateLineSerie();
                above->SetWidth(3);
                above->AddPoint(0, 100);
                above->AddPoint(100, 0);
                above->CreateBalloonLabel(1, "12.34");
                above->SetName("above");
                chart.GetLegend()->SetVisible(true);
                chart.GetLegend()->UndockLegend(200, 100);
            }
            // Everything owed for the setup is drawn and the count cleared, so that only the
            // growth is measured.
            DrawnAnew();
            chart.Drawings();
            for (int i = 1; i < 40; ++i) {
                add(i);
                // Paints come after every third point, so one paint has to bring in several points
                // at once.
                if (i % 3 == 0)
                    Pump();
            }
            const auto shown = Shown();
            // Counted before the comparison, since DrawnAnew makes a full drawing of its own.
            EXPECT_EQ(chart.Drawings() > 0, isDrawnAnew);
            EXPECT_TRUE(shown == DrawnAnew());
            chart.GetLegend()->SetVisible(false);
            chart.RemoveAllSeries();
        }
    };
    const auto y = [](int i) { return i % 10 == 0 ? 0 : 50 + 40 * sin(i * 0.7); }; // now and then on the lowest row
    // Turns a function that creates a series into one that adds point i to it. The series is kept
    // inside the lambda, starts as null and is replaced at every i of 0, hence mutable. The last x
    // is 39 * 2.5 = 97.5.
    const auto into = [y](auto make) {
        return [=, serie = decltype(make())()](int i) mutable {
            if (i == 0)
                serie = make();
            serie->AddPoint(i * 2.5, y(i));
        };
    };
    grow("line", into([this] { return chart.CreateLineSerie(); }), false);
    grow("broad line", into([this] {
             const auto line = chart.CreateLineSerie();
             line->SetWidth(4);
             return line;
         }),
         false);
    // A dash pattern runs on along the whole line, so a piece drawn by itself would not continue
    // it.
    grow("dashes", into([this] {
             const auto line = chart.CreateLineSerie();
             line->SetPenStyle(PS_DASH);
             return line;
         }),
         true);
    // A new point bends the part of the curve that is already on the screen.
    grow("smooth line", into([this] {
             const auto line = chart.CreateLineSerie();
             line->SetSmooth(true);
             return line;
         }),
         true);
    grow("shadowed line", into([this] {
             const auto line = chart.CreateLineSerie();
             line->EnableShadow(true);
             return line;
         }),
         true);
    grow("surface", into([this] { return chart.CreateSurfaceSerie(); }), true);
    grow("points", into([this] { return chart.CreatePointsSerie(); }), false);
    grow("bars", into([this] { return chart.CreateBarSerie(); }), false);
    CChartCandlestickSerie* candles = nullptr;
    grow(
        "candles",
        [&](int i) {
            if (i == 0)
                candles = chart.CreateCandlestickSerie();
            // The close lies 5, 3, 1 and then -1 above the open as i % 4 goes from 0 to 3, so
            // rising and falling candles both occur.
            candles->AddPoint(i * 2.5, y(i) - 5, y(i) + 5, y(i) - 2, y(i) + 3 - i % 4 * 2);
        },
        false);
    CChartGanttSerie* gantt = nullptr;
    grow(
        "gantt",
        [&](int i) {
            if (i == 0)
                gantt = chart.CreateGanttSerie();
            // Each bar is 20 long and starts 1 after the one before, so the stretches of
            // neighbours overlap.
            gantt->AddPoint(i, i + 20, i * 2);
        },
        false);
    CChartStrapSerie* strap = nullptr;
    grow(
        "strap",
        [&](int i) {
            if (i == 0)
                strap = chart.CreateStrapSerie();
            strap->AddPoint(i * 2.5, y(i), y(i) - 10);
        },
        false);
}

TEST_F(Refreshing, SeveralSeriesGrowAtOnce)
{
    // The order of creation is the order from back to front. A new point of the first line has to
    // slip beneath three other series.
    CChartXYSerie* series[] = {chart.CreateLineSerie(), chart.CreateBarSerie(), chart.CreatePointsSerie(),
                               chart.CreateLineSerie()};
    DrawnAnew();
    chart.Drawings();
    for (int i = 0; i < 60; ++i) {
        // The series grow at every step, every second, third and fourth. Paints at every seventh
        // therefore meet changing mixtures of new points.
        for (int each = 0; each < 4; ++each)
            if (i % (each + 1) == 0) // not always together
                series[each]->AddPoint(i * 1.6, 50 + 45 * sin(i * 0.3 + each));
        if (i % 7 == 0)
            Pump();
    }
    const auto shown = Shown();
    EXPECT_EQ(chart.Drawings(), 0);
    EXPECT_TRUE(shown == DrawnAnew());
}

// The points are kept in order of x, so the one at 50 replaces the line from 10 to 90 by two
// others. The old line has to vanish, which takes a full drawing.
TEST_F(Refreshing, AnInsertedPointDrawsAll)
{
    CChartLineSerie* line = chart.CreateLineSerie();
    line->AddPoint(10, 10);
    line->AddPoint(90, 10);
    chart.Drawings();
    line->AddPoint(50, 90);
    EXPECT_EQ(chart.Drawings(), 1);
    EXPECT_TRUE(ShowsAll());
}

// The label is made for index 1 while only point 0 exists. It has to wait and appear together with
// the second point.
TEST_F(Refreshing, ALabelAppearsWithItsPoint)
{
    CChartLineSerie* line = chart.CreateLineSerie();
    line->AddPoint(10, 10);
    line->CreateBalloonLabel(1, "12.34");
    line->AddPoint(50, 50);
    EXPECT_TRUE(ShowsAll());
}

TEST_F(Refreshing, AValueStandsAloneBesideOneThatIsNoNumber)
{
    CChartStrapSerie* strap = chart.CreateStrapSerie();
    // The strap has no area on either side of the NAN, so the points at 10 and 30 have no
    // neighbour to connect with. Each must look right as soon as it is added, before it is known
    // what follows.
    for (const double upper : {80.0, double(NAN), 80.0}) {
        strap->AddPoint(strap->GetPointsCount() * 10 + 10, 20, upper);
        EXPECT_TRUE(ShowsAll());
    }
    // The column at 10 is filled by the lone point. The second rectangle begins one pixel further
    // right and ends before the column at 30, so it holds only the gap.
    EXPECT_GT(Count(chart, CRect(At(10, 80), At(10, 20) + CPoint(1, 0)), strap->GetColor()), 50);
    EXPECT_EQ(Count(chart, CRect(At(10, 80) + CPoint(1, 0), At(30, 20)), strap->GetColor()), 0);

    CChartGanttSerie* gantt = chart.CreateGanttSerie();
    gantt->AddPoint(50, NAN, 50);
    unsigned index;
    EXPECT_FALSE(gantt->IsPointOnSerie(At(50, 50), index));
}

TEST_F(Refreshing, AnEmptiedSeriesBeginsAnew)
{
    CChartBarSerie* bars = chart.CreateBarSerie();
    for (int x = 10; x < 90; x += 10)
        bars->AddPoint(x, x);
    // Only 8 points exist; asking for 100 just empties the series. The next point is then a first
    // one, with nothing left of the old bars.
    bars->RemovePointsFromBegin(100);
    bars->AddPoint(50, 50);
    EXPECT_TRUE(ShowsAll());
}

TEST_F(Refreshing, MarksReachIntoThePlotFromOutside)
{
    CChartPointsSerie* points = chart.CreatePointsSerie();
    // At 101 the point itself is out of range, but a mark 20 pixels wide reaches back over the
    // edge of the plot.
    points->SetPointSize(20, 20);
    for (const int y : {20, 50, 80}) {
        points->AddPoint(101, y);
        EXPECT_TRUE(ShowsAll()) << y;
    }
}

// They stand where the axis begins, others below its range further out.
TEST_F(Refreshing, ValuesWithoutALogarithmHaveTheirPlace)
{
    for (const auto position : {CChartCtrl::LeftAxis, CChartCtrl::BottomAxis})
        chart.CreateLogarithmicAxis(position)->SetMinMax(3, 1000);
    CChartBarSerie* bars = chart.CreateBarSerie();
    for (const double x : {0.0, 0.01, 0.1, 0.5, 100.0})
        bars->AddPoint(x, 100);
    // With 100 gone, all remaining bars lie below the beginning of the axis at 3, one of them at
    // 0, which has no logarithm.
    bars->RemovePointsFromEnd(1);
    EXPECT_TRUE(ShowsAll());

    CChartLineSerie* line = chart.CreateLineSerie(); // all in one column
    // A paint after each point makes every stroke arrive alone, so those to and from 0 are each
    // checked as additions.
    for (const double y : {100.0, 0.01, 0.0, 100.0, 0.0})
        line->AddPoint(10, y), Pump();
    EXPECT_TRUE(ShowsAll());
}

// The way of the running minute: taken out and put in again with every tick.
TEST_F(Refreshing, AReplacedCandleDrawsItsOwnStrip)
{
    CChartCandlestickSerie* candles = chart.CreateCandlestickSerie();
    for (int i = 0; i < 20; ++i)
        candles->AddPoint(i, 40, 60, 45, 55);
    Pump();
    chart.Drawings();
    // Removal and addition happen before the next paint, which must erase the old candle and show
    // the taller one without a full drawing.
    candles->RemovePointsFromEnd(1);
    candles->AddPoint(19, 30, 70, 45, 65);
    const auto shown = Shown();
    EXPECT_EQ(chart.Drawings(), 0);
    EXPECT_TRUE(shown == DrawnAnew());
}

// Its strip must look as the rest does, whatever else reaches into it.
TEST_F(Refreshing, ATickFitsWhatStandsAroundIt)
{
    CChartCandlestickSerie* candles = nullptr;
    // Each case prepares something that is on the screen near the last candle, or that waits to be
    // drawn, and then a tick arrives. If only the strip of the tick were drawn in the new state,
    // it would not match its surroundings.
    const struct
    {
        const char* what;
        std::function<void()> prepare;
    } cases[] = {{"dashes",
                  [&] {
                      CChartLineSerie* line = chart.CreateLineSerie();
                      line->SetPenStyle(PS_DASH);
                      line->AddPoint(0, 10);
                      line->AddPoint(50, 45);
                      line->AddPoint(100, 90);
                  }},
                 {"a colour that waits for the next paint", [&] { candles->SetEmptyColor(RGB(255, 0, 0)); }},
                 {"bars further apart",
                  [&] {
                      CChartBarSerie* bars[] = {chart.CreateBarSerie(), chart.CreateBarSerie()};
                      for (CChartBarSerie* each : bars)
                          each->AddPoint(45, 60);
                      // The bars must be on the screen with the old spacing first. The new spacing
                      // is then set for all bars, without a chart being told.
                      Pump();
                      CChartBarSerie::SetInterSpace(5);
                  }},
                 {"an axis title without a margin", [&] {
                      chart.GetBottomAxis()->SetMarginSize(false, 5);
                      chart.GetLeftAxis()->SetMarginSize(false, 5);
                      chart.GetLeftAxis()->GetLabel()->SetText("元");
                  }}};
    for (const auto& each : cases) {
        candles = chart.CreateCandlestickSerie();
        for (int x = 0; x <= 50; x += 5)
            candles->AddPoint(x, 30, 70, 40, 60);
        Pump();
        each.prepare();
        // The tick also drops the oldest candle, as a window of fixed length does.
        candles->RemovePointsFromBegin(1);
        candles->RemovePointsFromEnd(1);
        candles->AddPoint(50, 30, 80, 40, 70);
        EXPECT_TRUE(ShowsAll()) << each.what;
        chart.RemoveAllSeries();
    }
    // The spacing is shared by all bar series and would otherwise carry over into other tests.
    CChartBarSerie::SetInterSpace(0);
}

// The long number gives the left axis wide figures. Removing the only bar must leave both axes
// complete, although no point remains to take a range from.
TEST_F(Refreshing, TheLastPointThatGoesLeavesItsAxesWhole)
{
    chart.GetLeftAxis()->SetAutomatic(true);
    CChartBarSerie* bars = chart.CreateBarSerie();
    bars->AddPoint(50, 12345678);
    Pump();
    bars->RemovePointsFromEnd(1);
    EXPECT_TRUE(ShowsAll());
}

TEST_F(Refreshing, HiddenBarsLiftThoseAboveThem)
{
    CChartBarSerie *hidden = chart.CreateBarSerie(), *above = chart.CreateBarSerie();
    for (CChartBarSerie* bars : {hidden, above})
        bars->SetStacked(true);
    hidden->SetVisible(false);
    above->AddPoint(50, 20);
    Pump();
    const double x = 50, y = 30;
    // The hidden series shows nothing of its own, but its 30 lifts the visible bar above it, so
    // the new point cannot be passed over.
    hidden->AddPoints(&x, &y, 1);
    EXPECT_TRUE(ShowsAll());
}

TEST_F(Refreshing, CursorsLeaveNoTrace)
{
    CChartLineSerie* line = chart.CreateLineSerie();
    for (int i = 0; i < 50; ++i)
        line->AddPoint(2 * i, i * 37 % 90);
    chart.CreateCrossHairCursor()->EnableTraceTip(true);
    chart.CreateDragLineCursor(CChartCtrl::BottomAxis)->SetPosition(30);
    // The third place is one pixel from the second, so the old and the new cursor overlap. A point
    // is added each time, which draws beneath the cursors.
    for (const CPoint at : {CPoint(100, 100), {300, 60}, {301, 61}, {200, 250}}) {
        MoveTo(chart, at.x, at.y);
        line->AddPoint(99, 10);
        const auto shown = Shown();
        // The whole window is painted again. A remnant of an old cursor that the smaller paints
        // left behind would differ now.
        chart.Invalidate();
        EXPECT_TRUE(shown == Shown()) << at.x;
    }
    chart.RemoveAllCursor();
    EXPECT_TRUE(ShowsAll());
}

TEST_F(Refreshing, AChangedPointDrawsTheLinesToItsNeighbours)
{
    CChartLineSerie* line = chart.CreateLineSerie();
    for (int i = 0; i < 50; ++i)
        line->AddPoint(2 * i, i * 37 % 90);
    Pump();
    chart.Drawings();
    // The changed points move two lines, then one, and the removal shifts every index before the
    // next paint. All of it must still come out right without a full drawing.
    line->SetYPointValue(20, 95);
    line->SetYPointValue(49, 3);
    line->RemovePointsFromBegin(1);
    const auto shown = Shown();
    EXPECT_EQ(chart.Drawings(), 0);
    EXPECT_TRUE(shown == DrawnAnew());
}
