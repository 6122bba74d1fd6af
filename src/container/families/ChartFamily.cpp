#include "container/families/ChartFamily.h"

#include "chart/ChartDateTimeAxis.h"
#include "chart/ChartStandardAxis.h"
#include "grid/GridCtrl.h"

ChartFamily::ChartFamily()
{
    Kind& chart = Of(WT_Chart);
    chart.add = &IZAMContainer::Chart_AddWnd;
    chart.hearsInside = true;
    chart.flush = [this](int id) {
        WithWindow(id, [](CEXChartCtrl& window) { window.Flush(); });
        m_texts.erase(id);
    };
    chart.forget = [this](int id) { Chart_RemoveAllSeries(id); };
}

// --- windows ---

bool ChartFamily::Chart_AddWnd(int x, int y, int width, int height, int& id, const std::string&)
{
    return Add<CEXChartCtrl>(WT_Chart, x, y, width, height, id, [this](const CRect& rect, UINT control) {
        auto chart = std::make_unique<CEXChartCtrl>();
        return chart->Create(this, rect, control, WS_CHILD | WS_VISIBLE | WS_TABSTOP) ? std::move(chart) : nullptr;
    });
}

bool ChartFamily::Chart_AddAsTooltip(int& id)
{
    return AddTooltip<CEXChartCtrl>(WT_Chart, id, [] {
        CGridCtrl::RegisterWindowClass();
        auto chart = std::make_unique<CEXChartCtrl>();
        return chart->CreateEx(WS_EX_TOPMOST | WS_EX_TOOLWINDOW, "ZAMGrid", nullptr, WS_POPUP, CW_USEDEFAULT,
                               CW_USEDEFAULT, CW_USEDEFAULT, CW_USEDEFAULT, nullptr, nullptr)
                   ? std::move(chart)
                   : nullptr;
    });
}

bool ChartFamily::Chart_SetPosTooltip(int id, int x, int y, int width, int height, bool hide)
{
    return PlaceTooltip(WT_Chart, id, x, y, width, height, hide);
}

void ChartFamily::Chart_SetShowChartShift(int id, bool show)
{
    WithWindow(id, [&](CEXChartCtrl& window) {
        window.SetShowChartShift(show);
        CRect client;
        window.GetClientRect(client);
        window.SendMessage(WM_SIZE, SIZE_RESTORED, MAKELPARAM(client.Width(), client.Height()));
    });
}

void ChartFamily::Chart_SetShiftIconEnable(int id, int button, bool enable)
{
    WithWindow(id, [&](CEXChartCtrl& window) { window.SetShiftIconEnable(button, enable); });
}

bool ChartFamily::Chart_EnableKeyDownMsg(int id, bool enable)
{
    return WithChart(id, [&](CChartCtrl& chart) { chart.RegisterKeyListener(enable ? this : nullptr); });
}

void ChartFamily::OnKeyEventPlotArea(CChartCtrl* chart, KeyEvent event, char key)
{
    if (chart)
        TellOf(GetWndIDByHwnd(chart->m_hWnd), &CContainerListener::OnKeyEventPlotArea, event, key);
}

bool ChartFamily::Chart_SetBackColor(int id, COLORREF colour)
{
    return WithWindow(id, [&](CEXChartCtrl& window) { window.SetShiftBackColor(colour); })
           && WithChart(id, [&](CChartCtrl& chart) { chart.SetBackColor(colour); });
}

bool ChartFamily::Chart_SetBackGradient(int id, COLORREF first, COLORREF second, int type)
{
    return WithChart(id, [&](CChartCtrl& chart) { chart.SetBackGradient(first, second, Gradient(type)); });
}

bool ChartFamily::Chart_SaveAsBmp(int id, const std::string& path)
{
    return WithChart(id, [&](CChartCtrl& chart) { return chart.SaveAsBmp(path.c_str()); });
}

// --- settings: each is the chart's, or its part's, of the same name ---

#define CHART(member, type, call) \
    bool ChartFamily::member(int id, type value) { return WithChart(id, [&](CChartCtrl& chart) { call; }); }
CHART(Chart_SetPanEnabled, bool, chart.SetPanEnabled(value))
CHART(Chart_SetZoomEnabled, bool, chart.SetZoomEnabled(value))
CHART(Chart_SetZoomRectColor, COLORREF, chart.SetZoomRectColor(value))
CHART(Chart_EnableShowBorder, bool, chart.EnableShowBorder(value))
CHART(Chart_SetBorderColor, COLORREF, chart.SetBorderColor(value))
CHART(Chart_EnableRefresh, bool, chart.EnableRefresh(value))

CHART(Chart_LegendDockSide, int,
      chart.GetLegend()->DockLegend(static_cast<CChartLegend::DockSide>(std::clamp(value, 0, 3))))
CHART(Chart_SetLegendTransparent, bool, chart.GetLegend()->SetTransparent(value))
CHART(Chart_SetLegendHorizontalMode, bool, chart.GetLegend()->SetHorizontalMode(value))
CHART(Chart_SetLegendBackColor, COLORREF, chart.GetLegend()->SetBackColor(value))
CHART(Chart_SetLegendTextColor, COLORREF, chart.GetLegend()->SetTextColor(value))
CHART(Chart_EnableLegendShadow, bool, chart.GetLegend()->EnableShadow(value))
CHART(Chart_SetLegendShadowColor, COLORREF, chart.GetLegend()->SetShadowColor(value))
CHART(Chart_SetLegendShadowDepth, int, chart.GetLegend()->SetShadowDepth(value))
CHART(Chart_SetTitleColor, COLORREF, chart.GetTitle()->SetColor(value))
#undef CHART

bool ChartFamily::Chart_SetLegendVisable(int id, bool show)
{
    return WithChart(id, [&](CChartCtrl& chart) { chart.GetLegend()->SetVisible(show); })
           && WithWindow(id, [&](CEXChartCtrl& window) { window.GetShowState()->legend = show; });
}

bool ChartFamily::Chart_SetLegendFont(int id, int size, const std::string& face)
{
    return WithChart(id, [&](CChartCtrl& chart) { chart.GetLegend()->SetFont(size, face); });
}

bool ChartFamily::Chart_UndockLegend(int id, int x, int y)
{
    return WithChart(id, [&](CChartCtrl& chart) { chart.GetLegend()->UndockLegend(x, y); });
}

bool ChartFamily::Chart_SetTitle(int id, const std::string& text)
{
    return WithChart(id, [&](CChartCtrl& chart) {
        const ChartBatch batch(chart);
        chart.GetTitle()->RemoveAll();
        chart.GetTitle()->AddString(text);
    });
}

bool ChartFamily::Chart_SetTitleFont(int id, int size, const std::string& face, bool bold, bool italic, bool underline)
{
    CChartFont font;
    font.SetFont(face, size, italic, bold, underline);
    return WithChart(id, [&](CChartCtrl& chart) { chart.GetTitle()->SetFont(font); });
}

// --- axes ---

bool ChartFamily::Chart_CreateAxis(int id, int pos, int type)
{
    return WithChart(id, [&](CChartCtrl& chart) {
        const auto place = static_cast<CChartCtrl::EAxisPos>(std::clamp(pos, 0, 3));
        switch (std::clamp(type, 0, 3)) {
        case 0: chart.CreateStandardAxis(place); break;
        case 1: chart.CreatePercentAxis(place); break;
        case 2: chart.CreateLogarithmicAxis(place); break;
        default: chart.CreateDateTimeAxis(place); break;
        }
    });
}

bool ChartFamily::Chart_SetGridVisable(int id, int pos, bool show)
{
    return WithAxis(id, pos, [&](CChartAxis& axis) { axis.GetGrid()->SetVisible(show); })
           && WithWindow(id, [&](CEXChartCtrl& window) {
                  window.GetShowState()->Grid(static_cast<CChartCtrl::EAxisPos>(pos)) = show;
              });
}

#define AXIS(member, type, call) \
    bool ChartFamily::member(int id, int pos, type value) \
    { \
        return WithAxis(id, pos, [&](CChartAxis& axis) { call; }); \
    }
AXIS(Chart_SetGridColor, COLORREF, axis.GetGrid()->SetColor(value))
AXIS(Chart_SetAxisLableVisable, bool, axis.GetLabel()->SetVisible(value))
AXIS(Chart_SetAxisLableColor, COLORREF, axis.GetLabel()->SetColor(value))
AXIS(Chart_SetAxisLableText, const std::string&, axis.GetLabel()->SetText(value))
AXIS(Chart_AxisEnableScrollBar, bool, axis.EnableScrollBar(value))
AXIS(Chart_SetAxisAutoHideScrollBar, bool, axis.SetAutoHideScrollBar(value))
AXIS(Chart_SetAxisVisible, bool, axis.SetVisible(value))
AXIS(Chart_SetAxisPanZoomEnabled, bool, axis.SetPanZoomEnabled(value))
AXIS(Chart_SetAxisAutomatic, bool, axis.SetAutomatic(value))
AXIS(Chart_SetAxisAutomaticMode, int,
     axis.SetAutomaticMode(static_cast<CChartAxis::EAxisAutoModes>(std::clamp(value, 0, 2))))
AXIS(Chart_SetAxisColor, COLORREF, axis.SetAxisColor(value))
AXIS(Chart_SetAxisTextColor, COLORREF, axis.SetTextColor(value))
AXIS(Chart_SetAxisDiscrete, bool, axis.SetDiscrete(value))
AXIS(Chart_EnableAxisSlopeFont, bool, axis.EnableSlopeFont(value))
AXIS(Chart_SetAxisSlopeDegree, int, axis.SetSlopeDegree(static_cast<short>(std::clamp(value, -90, 90))))
AXIS(Chart_EnableAxisCustomTick, bool, axis.EnableCustomTick(value))
#undef AXIS

bool ChartFamily::Chart_SetAxisLableFont(int id, int pos, int size, const std::string& face)
{
    return WithAxis(id, pos, [&](CChartAxis& axis) { axis.GetLabel()->SetFont(size, face); });
}

bool ChartFamily::Chart_SetAxisFont(int id, int pos, int size, const std::string& face)
{
    return WithAxis(id, pos, [&](CChartAxis& axis) { axis.SetFont(size, face); });
}

bool ChartFamily::Chart_SetAxisMinMax(int id, int pos, double minimum, double maximum)
{
    return WithAxis(id, pos, [&](CChartAxis& axis) { axis.SetMinMax(minimum, maximum); });
}

bool ChartFamily::Chart_GetAxisMinMax(int id, int pos, double& minimum, double& maximum)
{
    return WithAxis(id, pos, [&](CChartAxis& axis) { axis.GetMinMax(minimum, maximum); });
}

bool ChartFamily::Chart_GetAxisTickIncrement(int id, int pos, double& increment)
{
    return WithAxis(id, pos, [&](CChartAxis& axis) { increment = axis.GetTickIncrement(); });
}

bool ChartFamily::Chart_SetAxisAppendUnit(int id, int pos, bool on, const std::string& unit)
{
    return WithAxis(id, pos, [&](CChartAxis& axis) { axis.SetAppendUnit(on, unit); });
}

bool ChartFamily::Chart_SetAxisActiveSeries(int id, int pos, int serieId)
{
    return WithAxis(id, pos, [](CChartAxis&) {}) && WithSerie(id, serieId, [&](CChartSerie& serie) {
               WithAxis(id, pos, [&](CChartAxis& axis) { axis.SetActiveSeries(&serie); });
           });
}

bool ChartFamily::Chart_SetNormalTickIncrement(int id, int pos, bool automatic, double increment)
{
    return WithAxis<CChartStandardAxis>(
        id, pos, [&](CChartStandardAxis& axis) { axis.SetTickIncrement(automatic, increment); });
}

bool ChartFamily::Chart_SetTimeTickIncrement(int id, int pos, bool automatic, int interval, int multiplier)
{
    return WithAxis<CChartDateTimeAxis>(id, pos, [&](CChartDateTimeAxis& axis) {
        axis.SetTickIncrement(automatic, static_cast<CChartDateTimeAxis::TimeInterval>(std::clamp(interval, 0, 5)),
                              multiplier);
    });
}

bool ChartFamily::Chart_SetTimeTickLabelFormat(int id, int pos, bool automatic, const std::string& format)
{
    return WithAxis<CChartDateTimeAxis>(
        id, pos, [&](CChartDateTimeAxis& axis) { axis.SetTickLabelFormat(automatic, format); });
}

bool ChartFamily::Chart_SetTimeReferenceTick(int id, int pos, double date)
{
    return WithAxis<CChartDateTimeAxis>(
        id, pos, [&](CChartDateTimeAxis& axis) { axis.SetReferenceTick(COleDateTime(date)); });
}

// --- the cross-hair ---

bool ChartFamily::Chart_ShowCrossHairCursor(int id, COLORREF colour, COLORREF tipText, COLORREF tipBorder,
                                            COLORREF tipBack, bool secondaryVertical)
{
    return WithChart(id, [&](CChartCtrl& chart) {
        CChartCrossHairCursor* cursor = chart.CreateCrossHairCursor(false, secondaryVertical);
        if (!cursor)
            return false;
        cursor->SetColor(colour);
        cursor->SetTipTextColor(tipText);
        cursor->SetTipBorderColor(tipBorder);
        cursor->SetTipBkColor(tipBack);
        return true;
    });
}

bool ChartFamily::Chart_HideCrossHairCursor(int id)
{
    return WithChart(id, [](CChartCtrl& chart) { chart.RemoveAllCursor(); });
}
