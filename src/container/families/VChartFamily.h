// Vertical bar charts.
#pragma once

#include "container/families/ChartFamily.h"

class CVertChartWnd;

class VChartFamily : public ChartFamily
{
public:
    bool VChart_AddWnd(int x, int y, int width, int height, int& id, const std::string& title) override;
    bool VChart_SetTitle(int id, const std::string& title) override;
    int VChart_AddItem(int id, const std::string& name, double value, COLORREF colour, COLORREF gradientColour,
                       bool showValue) override;
    bool VChart_RemoveItem(int id, int index) override;
    bool VChart_RemoveAllItem(int id) override;
    bool VChart_SetMaxItemCount(int id, int count) override;
    bool VChart_SetMinMax(int id, double from, double to, int steps) override;
    bool VChart_SetAutomatic(int id, bool on) override;
    bool VChart_SetGradientType(int id, VSL_Gradient type) override;
    bool VChart_SetGridLineColor(int id, COLORREF colour) override;
    bool VChart_SetGridLineType(int id, VSL_VChart_GridLine type) override;
    bool VChart_SetBkColor(int id, COLORREF colour) override;
    bool VChart_SetTitleTextColor(int id, COLORREF colour) override;
    bool VChart_SetUserTextColor(int id, COLORREF colour) override;
    bool VChart_SetRulerTextColor(int id, COLORREF colour) override;
    bool VChart_SetShowTextValueColor(int id, COLORREF colour) override;
    bool VChart_SetAxisFrameColor(int id, COLORREF colour) override;
    bool VChart_SetAxisFrameWidth(int id, int) override;
    bool VChart_SetAscOrDescFlag(int id, int) override;
    bool VChart_SetRedraw(int id, bool) override;
    bool VChart_SetBarWidth(int id, int) override;
    bool VChart_SetBarIntervalSize(int id, int) override;

protected:
    VChartFamily();

private:
    // Whether the chart is there and took it.
    template <class Answer, class... Parameters, class... Values>
    bool Ask(int id, Answer (CVertChartWnd::*call)(Parameters...), const Values&... values) const;
};
