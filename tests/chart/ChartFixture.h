// A chart in a window, and a look at what it draws.
#pragma once

#include "testing/Testing.h"

#include "chart/ChartCtrl.h"
#include "chart/ChartStandardAxis.h"

class ChartTest : public DesktopTest
{
protected:
    struct Chart : CChartCtrl
    {
        int drawings = 0;
        void DrawChart(CDC* dc, CRect rect) override
        {
            ++drawings;
            CChartCtrl::DrawChart(dc, rect);
        }
        int Drawings() { return std::exchange(drawings, 0); } // full ones since the last call
    };

    // 400 x 300 and white, with standard axes from 0 to 100 at the left and at the bottom.
    ChartTest()
    {
        chart.Create(&host, CRect(0, 0, 400, 300), 1, WS_CHILD | WS_VISIBLE);
        chart.SetBackColor(RGB(255, 255, 255));
        for (const auto position : {CChartCtrl::LeftAxis, CChartCtrl::BottomAxis})
            chart.CreateStandardAxis(position)->SetMinMax(0, 100);
        Pump();
        chart.Drawings();
    }
    ~ChartTest() override { chart.DestroyWindow(); }

    // The screen as it stands, and as a full drawing leaves it.
    std::vector<uint32_t> Shown()
    {
        Pump();
        return Picture(chart).pixels;
    }
    std::vector<uint32_t> DrawnAnew()
    {
        chart.RefreshCtrl();
        return Shown();
    }
    bool ShowsAll() // in this order: what stands there, then the full drawing
    {
        const auto shown = Shown();
        return shown == DrawnAnew();
    }
    CPoint At(double x, double y)
    {
        return {int(chart.GetBottomAxis()->ValueToScreen(x)), int(chart.GetLeftAxis()->ValueToScreen(y))};
    }

    Chart chart;
};
