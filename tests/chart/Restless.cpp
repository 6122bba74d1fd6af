// A host that does anything at any time: the screen always shows what a full drawing would.
#include "ChartFixture.h"

#include "chart/ChartBarSerie.h"
#include "chart/ChartCandlestickSerie.h"
#include "chart/ChartDateTimeAxis.h"
#include "chart/ChartLogarithmicAxis.h"
#include "chart/ChartPointsSerie.h"
#include "chart/ChartSurfaceSerie.h"

#include <random>

namespace {

class Restless : public ChartTest
{
protected:
    std::mt19937 random {1};
    int Below(int end) { return int(random() % end); }
    double Value()
    {
        constexpr double kOdd[] = {0, 100, -50, 1e9, -1e9, NAN, INFINITY, 1e-9};
        return Below(12) ? Below(1000) * 0.1 : kOdd[Below(8)];
    }
    CChartCtrl::EAxisPos Side() { return CChartCtrl::EAxisPos(Below(4)); }
    CChartXYSerie* AnySerie()
    {
        chart.GoToFirstSerie();
        for (int skip = Below(int(chart.GetSeriesCount()) + 1); skip > 0; --skip)
            chart.GetNextSerie();
        return dynamic_cast<CChartXYSerie*>(chart.GetNextSerie());
    }

    std::string Act()
    {
        CChartXYSerie* serie = AnySerie();
        CChartAxis* axis = chart.GetAxis(Side());
        const bool secondary = Below(2);
        switch (Below(22)) {
        case 0: chart.CreateLineSerie(false, secondary); return "line";
        case 1: chart.CreateBarSerie(secondary, false); return "bars";
        case 2: chart.CreatePointsSerie(); return "points";
        case 3: chart.CreateSurfaceSerie(); return "surface";
        case 4:
            if (auto* candles = chart.CreateCandlestickSerie())
                candles->AddPoint(Value(), Value(), Value(), Value(), Value());
            return "candles";
        case 5: chart.CreateStandardAxis(Side()), chart.RefreshCtrl(); return "standard axis"; // does not draw itself
        case 6: chart.CreateLogarithmicAxis(Side()), chart.RefreshCtrl(); return "logarithmic axis";
        case 7: chart.CreateDateTimeAxis(Side()), chart.RefreshCtrl(); return "date axis";
        case 8: chart.MoveWindow(0, 0, Below(5) ? 400 : Below(60), Below(5) ? 300 : Below(60)); return "size";
        case 9: chart.EnableRefresh(Below(2)); return "refresh on or off";
        case 10: return chart.ResetRefreshInfo(), "refresh reset";
        case 11: return Below(4) ? "nothing" : (chart.RemoveAllAxes(), "no axes");
        case 12: return Below(4) ? "nothing" : (chart.RemoveAllSeries(), "no series");
        }
        if (axis)
            switch (Below(9)) {
            case 0: axis->SetMinMax(Value(), Value()); return "range";
            case 1: axis->SetAutomaticMode(CChartAxis::EAxisAutoModes(Below(3))); return "automatic";
            case 2: axis->SetInverted(Below(2)); return "inverted";
            case 3: axis->SetDiscrete(Below(2)); return "discrete";
            case 4: axis->EnableScrollBar(Below(2)); return "scroll bar";
            case 5:
                axis->SetActiveSeries(serie), axis->EnableCustomTick(Below(2)), chart.RefreshCtrl();
                return "own texts";
            }
        if (!serie)
            return "nothing";
        switch (Below(12)) {
        case 0: serie->RemovePointsFromBegin(Below(9)); return "first gone";
        case 1: serie->RemovePointsFromEnd(Below(9)); return "last gone";
        case 2: serie->SetYPointValue(Below(9), Value()); return "changed";
        case 3:
            serie->SetSeriesOrdering(PointsOrdering(Below(3)));
            chart.RefreshCtrl();
            return "order";
        case 4: serie->CreateBalloonLabel(Below(9), "12.34"); return "label";
        case 5: serie->SetVisible(Below(4)); return "hidden or shown";
        case 6: serie->EnableShadow(Below(2)); return "shadow";
        case 7: chart.RemoveSerie(serie->GetSerieId()); return "removed";
        default: serie->AddPoint(Value(), Value()); return "point";
        }
    }
};

}

TEST_F(Restless, TheScreenShowsWhatAFullDrawingWould)
{
    std::string done;
    for (int step = 1; step <= 1000; ++step) {
        done += Act() + ", ";
        if (Below(4) == 0)
            Pump();
        if (step % 10)
            continue;
        chart.ResetRefreshInfo();
        chart.EnableRefresh(true); // what waits is drawn
        const auto shown = Shown();
        ASSERT_TRUE(shown == DrawnAnew()) << step << ": " << done;
        done.clear();
    }
}
