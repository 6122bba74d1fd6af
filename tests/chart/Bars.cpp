// Bars against the ticks of their axes: whatever days some of them lack, each stands where its value is.
#include "tests/chart/ChartFixture.h"

#include "chart/ChartBarSerie.h"
#include "testing/Repaint.h"

#include <map>
#include <random>

class Bars : public ChartTest
{
protected:
    static constexpr int kWidth = 8, kInside = 3; // pixels: of a bar; from its end to where its colour is surely seen
    // One for each series, by its number, so that a pixel tells whose bar it belongs to.
    static constexpr COLORREF kColours[] = {RGB(200, 0, 0), RGB(0, 150, 0), RGB(0, 0, 200)};

    CChartBarSerie& Add(int number, bool isStacked, bool areLying, const std::map<int, double>& values)
    {
        CChartBarSerie& bars = *chart.CreateBarSerie();
        bars.SetColor(kColours[number]);
        // Without gradient and border, each pixel well inside a bar has exactly the series'
        // colour, which the tests compare.
        bars.ShowGradient(false);
        bars.SetBorderWidth(0);
        bars.SetBarWidth(kWidth);
        bars.SetStacked(isStacked);
        bars.SetHorizontal(areLying);
        // A lying bar has its value along x and its place along y, so the two change sides.
        for (const auto& [place, value] : values)
            areLying ? bars.AddPoint(value, place) : bars.AddPoint(place, value);
        return bars;
    }
};

TEST_F(Bars, StandWhereTheTicksSay)
{
    // The same seed gives the same rounds, and the trace below names it, so a failure can be run
    // again.
    std::mt19937 random {1 + Seed()};
    for (int round = 0; round < 60; ++round) {
        const bool isStacked = random() % 2, areLying = random() % 2;
        CChartAxis *const valueAxis = areLying ? chart.GetBottomAxis() : chart.GetLeftAxis(),
                          *const placeAxis = areLying ? chart.GetLeftAxis() : chart.GetBottomAxis();
        std::map<int, double> values[3];
        for (auto& some : values)
            for (int place = 1; place <= 6; ++place)
                if (random() % 4)
                    some[place] = 5 + random() % 50;
        // The series of the round before have to go, or their bars would take part in the stacks
        // and the widths.
        chart.RemoveAllSeries();
        std::vector<CChartBarSerie*> series;
        for (int i = 0; i < 3; ++i)
            series.push_back(&Add(i, isStacked, areLying, values[i]));
        placeAxis->SetAutomaticMode(CChartAxis::AutoFull);
        valueAxis->SetAutomaticMode(random() % 2 ? CChartAxis::AutoScreen : CChartAxis::AutoFull);
        Pump();
        const CRect plot = chart.GetPlottingRect();
        CRect drawn = plot; // but for its edges
        drawn.DeflateRect(1, 1);
        // The height reached so far at each place. If the first series has 10 there, the second
        // nothing and the third 20, the last bar goes from 10 to 30.
        std::map<int, double> stack;
        for (int i = 0; i < 3; ++i) {
            // Counts the points of the series, not the places: a missing day makes the two differ.
            // The map yields them in the order in which Add put them in.
            unsigned index = 0;
            for (const auto& [place, value] : values[i]) {
                const double from = isStacked ? stack[place] : 0, to = from + value;
                stack[place] = to;
                SCOPED_TRACE("seed " + std::to_string(Seed()) + ", round " + std::to_string(round) + ", bar "
                             + std::to_string(i) + " at " + std::to_string(place));
                // Side by side, the three stand 8 pixels before the tick, on it and 8 after. Each
                // keeps its slot even where another has no value.
                const int aside = isStacked ? 0 : (i - 1) * kWidth;
                const CPoint label = series[i]->GetPointScreenCoord(index++);
                const auto at = [&](double along) { // on the screen, that far along the middle of the bar
                    const int across = int(placeAxis->ValueToScreen(place)) + aside;
                    return areLying ? CPoint(int(along), across) : CPoint(across, int(along));
                };
                // Screen rows grow downwards, so an upright bar that ends at row 100 is probed at
                // 103 inside and 97 beyond. A lying one that ends at column 200 is probed at 197
                // and 203.
                const int sign = areLying ? -1 : 1; // from the end back into the bar
                const int end = valueAxis->ValueToScreen(to), length = std::abs(end - valueAxis->ValueToScreen(from));
                CRect whole(at(end), at(end));
                whole.InflateRect(areLying ? 0 : kWidth / 2, areLying ? kWidth / 2 : 0);
                EXPECT_EQ(whole | plot, plot) << "it is seen whole";
                const CPoint inside = at(end + sign * kInside), beyond = at(end - sign * kInside);
                // In a bar of 6 pixels or less the probe could come too near to its other end.
                if (length > 2 * kInside && drawn.PtInRect(inside)) {
                    EXPECT_EQ(Pixel(chart, inside.x, inside.y), kColours[i]);
                }
                if (drawn.PtInRect(beyond)) {
                    // Another colour may well be there, such as the next bar of the stack.
                    EXPECT_NE(Pixel(chart, beyond.x, beyond.y), kColours[i]);
                }
                // The sign lets one minimum serve both directions. For a lying bar from column 20
                // in a plot that begins at 40 it gives -min(-20, -40) = 40, the part that is seen.
                const int lowest = areLying ? plot.left : plot.bottom, // of what is seen
                    start = sign * std::min<int>(sign * valueAxis->ValueToScreen(from), sign * lowest);
                // A stacked bar has its label point halfway along its visible part, any other at
                // its end.
                const CPoint wanted = at(isStacked ? (end + start) / 2 : end);
                EXPECT_NEAR(label.x, wanted.x, 1);
                EXPECT_NEAR(label.y, wanted.y, 1);
            }
        }
        // One failing round tells enough; later ones would only bury it.
        if (HasFailure())
            return;
    }
}

TEST_F(Bars, OneAloneIsSeenWholeAsWell)
{
    Add(0, false, false, {{1, 5}});
    Add(1, false, false, {{2, 7}});
    for (CChartAxis* axis : {chart.GetLeftAxis(), chart.GetBottomAxis()})
        axis->SetAutomatic(true);
    Pump();
    const CRect plot = chart.GetPlottingRect();
    // The bar of 7 is the highest and has to fill the plot from bottom to top. The two rows
    // allowed for come to 16 pixels, less than a single lost column would cost.
    EXPECT_GE(Count(chart, plot, kColours[1]), kWidth * (plot.Height() - 2));
}
