// Vertical bar charts. Still to come.
#pragma once

#include "container/families/ChartFamily.h"

class VChartFamily : public ChartFamily
{
public:
    bool VChart_AddWnd(int x, int y, int width, int height, int& id, const std::string& title) override
    {
        return false;
    }
    bool VChart_SetTitle(int id, const std::string& title) override { return false; }
    int VChart_AddItem(int id, const std::string& name, double value, COLORREF colour, COLORREF gradientColour,
                       bool showValue) override
    {
        return -1;
    }
    bool VChart_RemoveItem(int id, int index) override { return false; }
    bool VChart_RemoveAllItem(int id) override { return false; }
    bool VChart_SetMaxItemCount(int id, int count) override { return false; }
    bool VChart_SetMinMax(int id, double from, double to, int steps) override { return false; }
    bool VChart_SetAutomatic(int id, bool on) override { return false; }
    bool VChart_SetGradientType(int id, VSL_Gradient type) override { return false; }
    bool VChart_SetGridLineColor(int id, COLORREF colour) override { return false; }
    bool VChart_SetGridLineType(int id, VSL_VChart_GridLine type) override { return false; }
    bool VChart_SetBkColor(int id, COLORREF colour) override { return false; }
    bool VChart_SetTitleTextColor(int id, COLORREF colour) override { return false; }
    bool VChart_SetUserTextColor(int id, COLORREF colour) override { return false; }
    bool VChart_SetRulerTextColor(int id, COLORREF colour) override { return false; }
    bool VChart_SetShowTextValueColor(int id, COLORREF colour) override { return false; }
    bool VChart_SetAxisFrameColor(int id, COLORREF colour) override { return false; }
    bool VChart_SetAxisFrameWidth(int id, int) override { return false; }
    bool VChart_SetAscOrDescFlag(int id, int) override { return false; }
    bool VChart_SetRedraw(int id, bool) override { return false; }
    bool VChart_SetBarWidth(int id, int) override { return false; }
    bool VChart_SetBarIntervalSize(int id, int) override { return false; }

protected:
    VChartFamily();
};
