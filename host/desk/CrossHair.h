// A cross-hair over a chart of prices: beside it the price at its height, below it what the host tells of that moment.
#pragma once

#include "chart/ChartCtrl.h"
#include "desk/Exchange.h"

#include <functional>

class CrossHair : private ICChartCrossHairCursorCallBack
{
public:
    // Once the chart has its axes. The prices stand at its left side, or at its right one.
    void Open(CChartCtrl& chart, bool right, COLORREF line, std::function<std::string(int)> tell)
    {
        constexpr COLORREF kBlue = RGB(31, 86, 160), kWhite = RGB(255, 255, 255);
        m_tell = std::move(tell);
        CChartCrossHairCursor* const cross = chart.CreateCrossHairCursor(false, right);
        if (!cross)
            return;
        cross->SetColor(line);
        cross->SetTipFont(80, "Tahoma");
        cross->SetTipTextColor(kWhite);
        cross->SetTipBorderColor(kBlue);
        cross->SetTipBkColor(kBlue);
        cross->RegisterCallBack(this);
    }

    static std::string Minute(int minute) { return LPCSTR(TimeOf(minute * 60).Left(5)); } // of a day's trading

private:
    std::string GetHorizontalText(double x) override { return m_tell(static_cast<int>(std::lround(x))); }

    std::function<std::string(int)> m_tell; // by the point's number
};
