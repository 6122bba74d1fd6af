// Which values axes show while their series change.
#include "ChartFixture.h"

#include "chart/ChartBarSerie.h"
#include "chart/ChartCandlestickSerie.h"
#include "chart/ChartLineSerie.h"

namespace {

// Both axes follow their series until a zoom holds them. Shown hides the one of the fixture and
// gives the ranges as text, not the picture.
class Ranges : public ChartTest
{
protected:
    Ranges()
    {
        for (CChartAxis* axis : {chart.GetLeftAxis(), chart.GetBottomAxis()})
            axis->SetAutomatic(true);
    }
    std::string Range(const CChartAxis* axis)
    {
        double min, max;
        axis->GetMinMax(min, max);
        CString text;
        text.Format("%.0f..%.0f", min, max);
        return std::string(text);
    }
    std::string Shown() { return Range(chart.GetBottomAxis()) + " " + Range(chart.GetLeftAxis()); }
    // A hundred days of a share.
    static void Fill(CChartLineSerie* line, double from, double perDay = 1)
    {
        for (int day = 0; day < 100; ++day)
            line->AddPoint(day, from + day * perDay);
    }
};

}

// Neither new points nor a series that comes or goes may move a zoomed view. After the undo the
// axes are automatic again and take in the point at 100, then follow the one at 101.
TEST_F(Ranges, AZoomedViewStaysWhileTheMarketGoesOn)
{
    CChartLineSerie* const line = chart.CreateLineSerie();
    Fill(line, 0);
    Pump();
    Drag(chart, At(20, 60), At(40, 20));
    const std::string zoomed = Shown();
    EXPECT_EQ(zoomed, "20..40 20..60");
    line->AddPoint(100, 50);
    EXPECT_EQ(Shown(), zoomed);
    CChartLineSerie* const average = chart.CreateLineSerie();
    Fill(average, 200);
    EXPECT_EQ(Shown(), zoomed) << "a series that comes";
    chart.RemoveSerie(average->GetSerieId());
    EXPECT_EQ(Shown(), zoomed) << "or goes";
    chart.UndoPanZoom();
    EXPECT_EQ(Shown(), "0..100 0..99");
    line->AddPoint(101, 50);
    EXPECT_EQ(Shown(), "0..101 0..99");
}

TEST_F(Ranges, AZoomIntoBarsStaysAsWell)
{
    CChartBarSerie* const bars = chart.CreateBarSerie();
    for (int day = 0; day <= 9; ++day)
        bars->AddPoint(day, day ? 100 : 10);
    Pump();
    Drag(chart, At(2, 60), At(6, 30));
    EXPECT_EQ(Shown(), "2..6 30..60") << "no end is in view";
    bars->AddPoint(10, 50);
    EXPECT_EQ(Shown(), "2..6 30..60");
    // Lowered to 20, the bars of the days 2 to 6 end below the view's 30, so it would be empty.
    // The value axis goes back to all values, 10 to 100, and the days stay.
    for (int day = 1; day <= 7; ++day)
        bars->SetYPointValue(day, 20);
    EXPECT_EQ(Shown(), "2..6 10..100") << "only later days would have been seen";
}

// While the button is held, a view without any value is left alone. After the release the next
// point brings the values back.
TEST_F(Ranges, AChartThatIsBeingMovedMayShowNothingForAMoment)
{
    CChartLineSerie* const line = chart.CreateLineSerie();
    Fill(line, 0);
    Pump();
    Hold(chart, 300, 100, levers::Button::Right);
    MoveTo(chart, 300, 600);
    const std::string moved = Range(chart.GetLeftAxis());
    line->AddPoint(100, 50);
    EXPECT_EQ(Range(chart.GetLeftAxis()), moved);
    LetGo(levers::Button::Right);
    line->AddPoint(101, 50);
    EXPECT_EQ(Range(chart.GetLeftAxis()), "0..99");
}

TEST_F(Ranges, TheRunningCandleMayBeTheOnlyOneInView)
{
    CChartCandlestickSerie* const candles = chart.CreateCandlestickSerie();
    for (int minute = 0; minute < 20; ++minute)
        candles->AddPoint(minute, 10, 20, 12, 18);
    candles->AddPoint(20, 80, 90, 82, 88);
    Pump();
    Drag(chart, At(15, 89), At(20, 81));
    const std::string zoomed = Shown();
    // For a moment no candle is in view, as the others end at 20. The zoom must survive until its
    // replacement comes.
    candles->RemovePointsFromEnd(1);
    candles->AddPoint(20, 80, 90, 82, 85);
    EXPECT_EQ(Shown(), zoomed);
}

TEST_F(Ranges, AZoomEndsWhereTheNextShareWouldNotBeSeen)
{
    CChartLineSerie *const price = chart.CreateLineSerie(), *const average = chart.CreateLineSerie();
    const auto show = [&](double from, double perDay) {
        for (CChartLineSerie* line : {price, average}) {
            // More than there are, so the line is emptied.
            line->RemovePointsFromBegin(1000);
            Fill(line, from, perDay);
        }
        Advance(1000); // the next press begins no double click
    };
    show(100, 1);
    Drag(chart, At(20, 160), At(40, 110));
    EXPECT_EQ(Shown(), "20..40 110..160");
    // These values end at 59.9, below the view's 110, so only the days are kept.
    show(50, 0.1);
    EXPECT_EQ(Shown(), "20..40 50..60") << "the same days";
    chart.UndoPanZoom();
    show(100, 1);
    Drag(chart, At(20, 160), At(40, 110));
    // The days 20 to 40 now run from 160 to 140, within the view.
    show(180, -1);
    EXPECT_EQ(Shown(), "20..40 110..160") << "it is in view";
    // The same days run from 260 to 220. The line crosses 110..160 only after day 70, outside the
    // view, so all values are shown, 300 - 2 * 99 = 102 to 300.
    show(300, -2);
    EXPECT_EQ(Shown(), "20..40 102..300") << "only later days would have been";
}

// The bottom axis, with a cross-hair on it, moves to the left and is then replaced there.
TEST_F(Ranges, AnAxisMovesToAnotherSide)
{
    Fill(chart.CreateLineSerie(), 0);
    chart.CreateCrossHairCursor();
    chart.AttachCustomAxis(chart.GetBottomAxis(), CChartCtrl::LeftAxis);
    chart.CreateStandardAxis(CChartCtrl::LeftAxis);
    chart.CreateStandardAxis(CChartCtrl::BottomAxis);
    MoveTo(chart, 200, 100);
    EXPECT_TRUE(ShowsAll());
}
