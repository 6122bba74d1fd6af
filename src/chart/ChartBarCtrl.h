// A chart made for a few bars: they are added one by one, and the axes fit themselves to them.
#pragma once

#include "chart/ChartCtrl.h"

class AFX_EXT_CLASS CChartBarCtrl : public CChartCtrl
{
public:
    static constexpr COLORREF kDefaultColour = 0xFFFFFFFF; // one of the chart's ten

    CChartBarSerie* AddBar(double x, double y, const std::string& name, COLORREF, bool shadow);

    // Each setter draws the chart once.
    void SetLineColor(COLORREF); // of axes and grids, and of the border
    void SetBottomMinMax(double min, double max);
    void SetLeftMinMax(double min, double max);
    void SetBottomTickIncrement(bool automatic, double increment);
    void SetLeftTickIncrement(bool automatic, double increment);
    void SetBottomTextColor(COLORREF);
    void SetBottomText(const std::string&);
    void SetLeftTextColor(COLORREF);
    void SetLeftText(const std::string&);
    void SetTitle(const std::string&); // one more line
    void SetTitleColor(COLORREF);
    void SetTitleFont(int size, const std::string& face);
    void SetLegendColor(COLORREF);
    void SetLegendVisible(bool);
    void SetLegendHorizontalMode(bool);
    void SetLegendDock(CChartLegend::DockSide);

protected:
    int OnCreate(LPCREATESTRUCT);
    DECLARE_MESSAGE_MAP()

private:
    void SetIncrement(CChartAxis*, bool automatic, double increment);

    static unsigned m_nextGroup; // each bar is a group of its own, in all charts

    double m_xMin = 0, m_xMax = 10, m_yMax = 10;
    bool m_isEmpty = true;
};
