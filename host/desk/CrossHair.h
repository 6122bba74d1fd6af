// A cross-hair over a chart of prices: beside it the price at its height, below it what the host tells of that moment.
#pragma once

#include "chart/ChartCtrl.h"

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

    // The minute of a day's trading; the lunch break takes none.
    static std::string Minute(int minute)
    {
        const int clock = minute <= 120 ? 9 * 60 + 30 + minute : 11 * 60 + minute;
        CString text;
        text.Format("%02d:%02d", clock / 60, clock % 60);
        return LPCSTR(text);
    }

private:
    std::string GetHorizontalText(double x) override { return m_tell(static_cast<int>(std::lround(x))); }

    std::function<std::string(int)> m_tell; // by the point's number
};
