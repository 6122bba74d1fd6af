#include "container/families/VChartFamily.h"

#include "diagrams/VertChartWnd.h"

VChartFamily::VChartFamily()
{
    Kind& chart = Of(WT_VChart);
    chart.add = &IZAMContainer::VChart_AddWnd;
    chart.flush = [this](int id) { Ask(id, &CVertChartWnd::RestoreInitialState); };
    chart.isTabStop = false;
}

template <class Answer, class... Parameters, class... Values>
bool VChartFamily::Ask(int id, Answer (CVertChartWnd::*call)(Parameters...), const Values&... values) const
{
    return With<CVertChartWnd>(id, WT_VChart, [&](CVertChartWnd& chart) { return (chart.*call)(values...); });
}

bool VChartFamily::VChart_AddWnd(int x, int y, int width, int height, int& id, const std::string& title)
{
    const auto make = [this](const CRect& rect, UINT control) {
        constexpr DWORD kStyle = WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN | WS_TABSTOP;
        auto chart = std::make_unique<CVertChartWnd>();
        return chart->Create(kStyle, rect, this, control) ? std::move(chart) : nullptr;
    };
    CVertChartWnd* chart = Add<CVertChartWnd>(WT_VChart, x, y, width, height, id, make);
    return chart && chart->SetUserTitle(title.c_str());
}

int VChartFamily::VChart_AddItem(int id, const std::string& name, double value, COLORREF colour,
                                 COLORREF gradientColour, bool showValue)
{
    const auto add = [&](CVertChartWnd& chart) {
        return chart.AddChartItem(name.c_str(), value, colour, gradientColour, showValue);
    };
    return With<CVertChartWnd>(id, WT_VChart, add, -1);
}

bool VChartFamily::VChart_SetTitle(int id, const std::string& title)
{
    return Ask(id, &CVertChartWnd::SetUserTitle, title.c_str());
}

bool VChartFamily::VChart_SetMinMax(int id, double from, double to, int steps)
{
    return Ask(id, &CVertChartWnd::SetChartFromToValue, from, to, steps);
}
bool VChartFamily::VChart_RemoveItem(int id, int index) { return Ask(id, &CVertChartWnd::RemoveChartItem, index); }
bool VChartFamily::VChart_RemoveAllItem(int id) { return Ask(id, &CVertChartWnd::RemoveAllItem); }
bool VChartFamily::VChart_SetMaxItemCount(int id, int count) { return Ask(id, &CVertChartWnd::SetChartNum, count); }
bool VChartFamily::VChart_SetAutomatic(int id, bool on) { return Ask(id, &CVertChartWnd::SetAutoStep, on); }
bool VChartFamily::VChart_SetGradientType(int id, VSL_Gradient type)
{
    return Ask(id, &CVertChartWnd::SetGradientType, type);
}
bool VChartFamily::VChart_SetGridLineColor(int id, COLORREF colour)
{
    return Ask(id, &CVertChartWnd::SetGridLineColor, colour);
}
bool VChartFamily::VChart_SetGridLineType(int id, VSL_VChart_GridLine type)
{
    return Ask(id, &CVertChartWnd::SetGridLineType, type);
}
bool VChartFamily::VChart_SetBkColor(int id, COLORREF colour) { return Ask(id, &CVertChartWnd::SetBkColor, colour); }
bool VChartFamily::VChart_SetTitleTextColor(int id, COLORREF colour)
{
    return Ask(id, &CVertChartWnd::SetTitleTextColor, colour);
}
bool VChartFamily::VChart_SetUserTextColor(int id, COLORREF colour)
{
    return Ask(id, &CVertChartWnd::SetUserTextColor, colour);
}
bool VChartFamily::VChart_SetRulerTextColor(int id, COLORREF colour)
{
    return Ask(id, &CVertChartWnd::SetRulerTextColor, colour);
}
bool VChartFamily::VChart_SetShowTextValueColor(int id, COLORREF colour)
{
    return Ask(id, &CVertChartWnd::SetShowTextValueColor, colour);
}
bool VChartFamily::VChart_SetAxisFrameColor(int id, COLORREF colour)
{
    return Ask(id, &CVertChartWnd::SetAxisFrameColor, colour);
}
bool VChartFamily::VChart_SetAxisFrameWidth(int id, int width)
{
    return Ask(id, &CVertChartWnd::SetAxisFrameWidth, width);
}
bool VChartFamily::VChart_SetAscOrDescFlag(int id, int order)
{
    return Ask(id, &CVertChartWnd::SetAscOrDescFlag, order);
}
bool VChartFamily::VChart_SetRedraw(int id, bool redraw) { return Ask(id, &CVertChartWnd::SetRedraw, redraw); }
bool VChartFamily::VChart_SetBarWidth(int id, int width) { return Ask(id, &CVertChartWnd::SetChartBarWidth, width); }
bool VChartFamily::VChart_SetBarIntervalSize(int id, int gap)
{
    return Ask(id, &CVertChartWnd::SetChartBarIntervalSize, gap);
}
