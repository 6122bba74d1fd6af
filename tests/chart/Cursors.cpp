// What cross-hairs tell, to the host and to the person.
#include "ChartFixture.h"

#include "chart/ChartLineSerie.h"

using Cursors = ChartTest;

// The third point doubles the automatic range from 0..100 to 0..200, so the resting mouse stands
// over a value about twice as high. The test asks for 1.3 times, as the legend may change the
// width of the plot as well. The listener renames the series in its answer, which changes the
// layout again and must not bring a second call.
TEST_F(Cursors, ACrossHairAtRestTellsWhatComesUnderIt)
{
    struct Values : CChartCursorListener
    {
        CChartSerie* serie;
        double x = -1;
        int told = 0;
        void OnCursorMoved(CChartCursor*, double x_, double) override
        {
            x = x_;
            ++told;
            // Odd calls write 20 digits and even ones 10, so each answer really changes the
            // legend's width.
            serie->SetName("MA5 " + std::string(10 + told % 2 * 10, '8')); // the legend takes more or less room
        }
    } values;
    CChartLineSerie* const line = chart.CreateLineSerie();
    values.serie = line;
    chart.GetLegend()->SetVisible(true);
    chart.GetBottomAxis()->SetAutomatic(true);
    line->AddPoint(0, 50);
    line->AddPoint(100, 50);
    chart.CreateCrossHairCursor()->RegisterListener(&values);
    MoveTo(chart, 150, 100);
    Pump();
    const double before = values.x;
    const int told = values.told;
    line->AddPoint(200, 50);
    Pump();
    EXPECT_GT(values.x, before * 1.3);
    EXPECT_EQ(values.told, told + 1) << "not of what the host changes in answer";
}

TEST_F(Cursors, TheValueBesideACrossHairIsReadWhole)
{
    constexpr COLORREF kBox = RGB(9, 8, 7);
    for (const bool isRight : {false, true}) {
        CChartAxis* const axis = chart.CreateStandardAxis(isRight ? CChartCtrl::RightAxis : CChartCtrl::LeftAxis);
        axis->SetMinMax(0, 100'000'000);
        CChartCrossHairCursor* const cross = chart.CreateCrossHairCursor(false, isRight);
        cross->SetTipBkColor(kBox);
        MoveTo(chart, 200, 100);
        const auto seen = [&] {
            Pump();
            return Count(chart, CRect(0, 0, 400, 300), kBox);
        };
        const int whole = seen();
        axis->SetMarginSize(false, 20);
        EXPECT_NEAR(seen(), whole, whole / 10) << isRight; // another value
        // Both rounds count the same colour, so the first box must be gone before the second is
        // measured.
        chart.RemoveAllCursor();
    }
}
