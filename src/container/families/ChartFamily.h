// Charts with their tools, and pop-up charts. What concerns series is in ChartSeries.cpp.
//
// Axes come first: a series is made against two of them, and fails without one.
#pragma once

#include "chart/EXChartCtrl.h"
#include "container/families/UGridFamily.h"
#include "chart/ChartSerieBase.h"

#include <deque>

// Serves as the host's interface to charts and, at the same time, as the listener that the charts
// call back. It takes the series listener twice, once for each point type, and so has two
// overloads of OnMouseEventSeries. Charts that were given this object as a listener hold a plain
// pointer to it, so it must outlive them or be taken off first. Window ids name a whole
// CEXChartCtrl; a serieId means something only together with the id of its chart.
class ChartFamily : public UGridFamily,
                    public CChartKeyListener,
                    public CChartSeriesMouseListener<SChartXYPoint>,
                    public CChartSeriesMouseListener<SChartCandlestickPoint>
{
public:
    // The text is not used; a chart gets its heading from Chart_SetTitle.
    bool Chart_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) override;
    // Returns nothing, so an unknown id passes unnoticed, as it does in Chart_SetShiftIconEnable.
    void Chart_SetShowChartShift(int id, bool show) override;
    void Chart_SetShiftIconEnable(int id, int button, bool enable) override;
    void Chart_SetCheckBoxSelect(int id, int serieId, bool check) override;
    void Chart_LastUpDateCheckBoxSeries(int id) override;
    // The pop-up is of the same kind as a chart on the page, WT_Chart, so the other Chart_ calls
    // take its id as well.
    bool Chart_AddAsTooltip(int& id) override;
    bool Chart_SetPosTooltip(int id, int x, int y, int width, int height, bool hide) override;
    bool Chart_EnableKeyDownMsg(int id, bool enable) override;
    bool Chart_SetBackColor(int id, COLORREF colour) override;
    bool Chart_SetBackGradient(int id, COLORREF firstColour, COLORREF secondColour, int type) override;
    bool Chart_SetPanEnabled(int id, bool) override;
    bool Chart_SetZoomEnabled(int id, bool) override;
    bool Chart_SetZoomRectColor(int id, COLORREF colour) override;
    bool Chart_EnableShowBorder(int id, bool) override;
    bool Chart_SetBorderColor(int id, COLORREF colour) override;
    bool Chart_RemoveAllSeries(int id) override;
    bool Chart_RemoveSerie(int id, int serieId) override;
    int Chart_GetSeriesCount(int id) override;
    // Turning refresh off does not stop WithChart from calling ShowSettings after each later
    // setting.
    bool Chart_EnableRefresh(int id, bool enable) override;
    bool Chart_SaveAsBmp(int id, const std::string& path) override;
    // Besides the legend itself, this changes the show state that the window keeps. Setting the
    // legend directly on the chart would leave that state behind.
    bool Chart_SetLegendVisable(int id, bool show) override;
    bool Chart_SetLegendFont(int id, int size, const std::string& face) override;
    bool Chart_LegendDockSide(int id, int side) override;
    bool Chart_UndockLegend(int id, int x, int y) override;
    bool Chart_SetLegendTransparent(int id, bool) override;
    bool Chart_SetLegendHorizontalMode(int id, bool) override;
    bool Chart_SetLegendBackColor(int id, COLORREF colour) override;
    bool Chart_SetLegendTextColor(int id, COLORREF colour) override;
    bool Chart_EnableLegendShadow(int id, bool) override;
    bool Chart_SetLegendShadowColor(int id, COLORREF colour) override;
    bool Chart_SetLegendShadowDepth(int id, int) override;
    bool Chart_SetTitle(int id, const std::string& text) override;
    bool Chart_SetTitleColor(int id, COLORREF colour) override;
    bool Chart_SetTitleFont(int id, int size, const std::string& face, bool bold, bool italic, bool underline) override;
    // Comes before the other axis calls, which return false while there is no axis at that
    // position.
    bool Chart_CreateAxis(int id, int pos, int type) override;
    bool Chart_SetGridVisable(int id, int pos, bool show) override;
    bool Chart_SetGridColor(int id, int pos, COLORREF colour) override;
    bool Chart_SetAxisLableVisable(int id, int pos, bool) override;
    bool Chart_SetAxisLableColor(int id, int pos, COLORREF colour) override;
    bool Chart_SetAxisLableFont(int id, int pos, int size, const std::string& face) override;
    bool Chart_SetAxisLableText(int id, int pos, const std::string& text) override;
    bool Chart_AxisEnableScrollBar(int id, int pos, bool) override;
    bool Chart_SetAxisAutoHideScrollBar(int id, int pos, bool) override;
    bool Chart_SetAxisVisible(int id, int pos, bool) override;
    bool Chart_SetAxisMinMax(int id, int pos, double minimum, double maximum) override;
    bool Chart_GetAxisMinMax(int id, int pos, double& minimum, double& maximum) override;
    // The result tells whether increment was filled in; check it before using the number.
    bool Chart_GetAxisTickIncrement(int id, int pos, double& increment) override;
    bool Chart_SetAxisPanZoomEnabled(int id, int pos, bool) override;
    bool Chart_SetAxisAutomatic(int id, int pos, bool) override;
    bool Chart_SetAxisAutomaticMode(int id, int pos, int mode) override;
    bool Chart_SetAxisColor(int id, int pos, COLORREF colour) override;
    bool Chart_SetAxisTextColor(int id, int pos, COLORREF colour) override;
    bool Chart_SetAxisFont(int id, int pos, int size, const std::string& face) override;
    bool Chart_SetAxisDiscrete(int id, int pos, bool) override;
    bool Chart_SetAxisAppendUnit(int id, int pos, bool on, const std::string& unitText) override;
    bool Chart_EnableAxisSlopeFont(int id, int pos, bool) override;
    bool Chart_SetAxisSlopeDegree(int id, int pos, int degrees) override;
    bool Chart_EnableAxisCustomTick(int id, int pos, bool) override;
    // Needs both the axis and the series to exist in the same chart, and returns false if either
    // is missing.
    bool Chart_SetAxisActiveSeries(int id, int pos, int serieId) override;
    // This call and the three for time axes depend on the class of the axis, which is settled by
    // the type given to Chart_CreateAxis. On an axis of another class they return false and change
    // nothing.
    bool Chart_SetNormalTickIncrement(int id, int pos, bool automatic, double increment) override;
    bool Chart_SetTimeTickIncrement(int id, int pos, bool automatic, int interval, int multiplier) override;
    bool Chart_SetTimeTickLabelFormat(int id, int pos, bool automatic, const std::string& formatText) override;
    bool Chart_SetTimeReferenceTick(int id, int pos, double date) override;
    bool Chart_ShowCrossHairCursor(int id, COLORREF cursorColour, COLORREF tipTextColour, COLORREF tipBorderColour,
                                   COLORREF tipBackgroundColour, bool secondaryVertical) override;
    bool Chart_HideCrossHairCursor(int id) override;
    // The id of the new series comes back in serieId, and later calls on that series need it
    // together with the chart's id.
    bool Chart_CreateXYPointSeries(int id, int& serieId, int kind, bool secondaryHorizontal,
                                   bool secondaryVertical) override;
    bool Chart_AddXYPoint(int id, int serieId, double x, double y) override;
    bool Chart_GetXYPoint(int id, int serieId, UINT index, double& x, double& y) override;
    bool Chart_AddXYPointAttUserData(int id, int serieId, double x, double y, const std::string& text) override;
    bool Chart_AddXYPoints(int id, int serieId, double* x, double* y, int count) override;
    bool Chart_RegisterXYPointMouseListener(int id, int serieId) override;
    bool Chart_UnRegisterXYPointMouseListener(int id, int serieId) override;
    bool Chart_RemoveXYPointFromBegin(int id, int serieId, UINT count) override;
    bool Chart_RemoveXYPointFromEnd(int id, int serieId, UINT count) override;
    bool Chart_CreateCandlestickSerie(int id, int& serieId, bool secondaryHorizontal, bool secondaryVertical) override;
    bool Chart_AddCandlestickPoint(int id, int serieId, double x, double low, double high, double open,
                                   double close) override;
    bool Chart_AddCandlestickPointAttUserData(int id, int serieId, double x, double low, double high, double open,
                                              double close, const std::string& text) override;
    bool Chart_RegisterCandlestickPointMouseListener(int id, int serieId) override;
    bool Chart_UnRegisterCandlestickPointMouseListener(int id, int serieId) override;
    bool Chart_SetCandlestickWidth(int id, int serieId, int width) override;
    bool Chart_SetCandlestickEmptyColor(int id, int serieId, COLORREF colour) override;
    bool Chart_RemoveCandlestickPointFromBegin(int id, int serieId, UINT count) override;
    bool Chart_RemoveCandlestickPointFromEnd(int id, int serieId, UINT count) override;
    bool Chart_CreateGanttSerie(int id, int& serieId, bool, bool) override;
    bool Chart_AddGanttPoint(int id, int serieId, double, double, double) override;
    bool Chart_CreateStrapSerie(int id, int& serieId, bool, bool) override;
    bool Chart_AddStrapPoint(int id, int serieId, double x, double y1, double y2) override;
    bool Chart_SetSeriesVisible(int id, int serieId, bool visible) override;
    bool Chart_SetSeriesName(int id, int serieId, const std::string& name) override;
    bool Chart_GetSeriesName(int id, int serieId, std::string& name) override;
    bool Chart_SetSeriesColor(int id, int serieId, COLORREF colour) override;
    bool Chart_EnableSeriesShadow(int id, int serieId, bool) override;
    bool Chart_SetSeriesShadowColor(int id, int serieId, COLORREF colour) override;
    bool Chart_SetSeriesShadowDepth(int id, int serieId, int depth) override;
    int Chart_GetSeriesPointsCount(int id, int serieId) override;
    bool Chart_ValueToScreen(int id, int serieId, double x, double y, CPoint& point) override;
    bool Chart_SetPointType(int id, int serieId, int type) override;
    bool Chart_SetPointSize(int id, int serieId, int width, int height) override;
    bool Chart_SetPointBorderColor(int id, int serieId, COLORREF colour) override;
    bool Chart_SetLineWidth(int id, int serieId, int) override;
    bool Chart_SetLineSmooth(int id, int serieId, bool) override;
    bool Chart_SetLinePenStyle(int id, int serieId, int penStyle) override;
    bool Chart_SetFixedPointSize(int id, int serieId, int width, int height) override;
    bool Chart_SetFixedPointColor(int id, int serieId, COLORREF colour) override;
    bool Chart_SetFixedBorderColor(int id, int serieId, COLORREF colour) override;
    bool Chart_SetFixedPointType(int id, int serieId, int type) override;
    bool Chart_SetFixedLineWidth(int id, int serieId, int) override;
    bool Chart_SetFixedLineSmooth(int id, int serieId, bool) override;
    bool Chart_SetFixedLinePenStyle(int id, int serieId, int penStyle) override;
    bool Chart_SetBarBorderColor(int id, int serieId, COLORREF colour) override;
    bool Chart_SetBarBorderWidth(int id, int serieId, int) override;
    bool Chart_SetBarWidth(int id, int serieId, int) override;
    bool Chart_ShowBarGradient(int id, int serieId, bool) override;
    bool Chart_SetBarGradient(int id, int serieId, COLORREF colour, int type) override;
    bool Chart_SetNegativeColor(int id, int serieId, COLORREF, COLORREF) override;
    bool Chart_SetBarStacked(int id, int serieId, bool) override;
    int Chart_GetBarGroupId(int id, int serieId, int& groupId) override;
    bool Chart_SetBarGroupId(int id, int serieId, int groupId) override;
    bool Chart_SetBarInterSpace(int id, int serieId, int space) override;
    bool Chart_SetBarBaseLine(int id, int serieId, bool on, double value) override;
    bool Chart_SetBarBalloonLabel(int id, int serieId, UINT pointIndex, const std::string& text) override;
    bool Chart_SetShow3DBar(int id, int serieId, bool on, int parameter) override;
    bool Chart_Set3DBarColor(int id, int serieId, bool on, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF,
                             COLORREF, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF) override;
    bool Chart_SetBarHorizontal(int id, int serieId, bool) override;
    bool Chart_SetSurFillStyle(int id, int serieId, int style) override;
    bool Chart_SetSurHorizontal(int id, int serieId, bool) override;
    bool Chart_SetGanttBorderColor(int id, int serieId, COLORREF colour) override;
    bool Chart_SetGanttBorderWidth(int id, int serieId, int) override;
    bool Chart_SetGanttBarWidth(int id, int serieId, int) override;
    bool Chart_ShowGanttGradient(int id, int serieId, bool) override;
    bool Chart_SetGanttGradient(int id, int serieId, COLORREF colour, int type) override;
    bool Chart_EnableShowStrapBorder(int id, int serieId, bool) override;
    bool Chart_SetStrapBorderColor(int id, int serieId, COLORREF colour) override;
    bool Chart_SetStrapBorderWidth(int id, int serieId, int) override;

protected:
    // Protected, so a family is built only as the base of another class.
    ChartFamily();
    void OnKeyEventPlotArea(CChartCtrl*, KeyEvent, char) override;
    // The overloads differ only in the point type of the series, so each set of listeners reaches
    // its own one without a test at run time.
    void OnMouseEventSeries(CChartCtrl*, CChartMouseListener::MouseEvent, CPoint, CChartSerieBase<SChartXYPoint>*,
                            unsigned point) override;
    void OnMouseEventSeries(CChartCtrl*, CChartMouseListener::MouseEvent, CPoint,
                            CChartSerieBase<SChartCandlestickPoint>*, unsigned point) override;

private:
    // Each fails for an id of another kind, and for an axis or a series that is not there or not of the class T.
    template <class Call> bool WithWindow(int id, Call) const;
    // Gives the call the chart inside the window. A call that returns nothing counts as done once
    // the chart is found; one that returns a value decides the result itself. Const speaks for the
    // family only, as the chart is handed over open to change.
    template <class Call> bool WithChart(int id, Call) const;
    // T narrows the axis to one class. Left out, it accepts whatever axis stands at pos.
    template <class T = CChartAxis, class Call> bool WithAxis(int id, int pos, Call) const;
    // Works as WithAxis does, with the series id in place of the position.
    template <class T = CChartSerie, class Call> bool WithSerie(int id, int serieId, Call) const;
    // Keeps a host's number within the four values from 0 to 3 before the cast: 5 becomes 3 and -1
    // becomes 0.
    static EGradientType Gradient(int type) { return static_cast<EGradientType>(std::clamp(type, 0, 3)); }
    template <class Make> bool AddSerie(int id, int& serieId, Make);
    // Takes the plain CChartSerie, so its signature is not tied to either point type.
    void TellOfSerie(CChartCtrl*, CChartMouseListener::MouseEvent, CPoint, const CChartSerie*, unsigned point);
    // Takes a std::function rather than a template parameter, so its body can stay out of the
    // header, unlike those of the With helpers.
    bool ChangePoints(int id, int serieId, const std::function<void(CChartXYSerie&)>&) const;
    char* KeepText(int id, const std::string&);

    // A deque that grows at its ends leaves its strings where they are, so a pointer to their
    // characters stays good. A vector would move the strings when it grows, and short ones hold
    // their characters within themselves. For the same reason a stored string must not be edited,
    // nor one taken out of the middle. Flushing the window drops its whole entry, and with it
    // every address given out for that window.
    std::map<int, std::deque<std::string>> m_texts; // by window: what points carry, at an address that stays
};

// Reaches the outer window and does not call ShowSettings. It suits what belongs to the frame
// around the chart, and WithChart builds on it.
template <class Call> bool ChartFamily::WithWindow(int id, Call call) const
{
    return With<CEXChartCtrl>(id, WT_Chart, call);
}

template <class Call> bool ChartFamily::WithChart(int id, Call call) const
{
    // The result is kept back until the end, because ShowSettings still has to run before it is
    // returned.
    const bool done = WithWindow(id, [&](CEXChartCtrl& window) {
        CChartCtrl* chart = window.GetChartCtrl();
        // A call without a result cannot stand in a bool expression, so the comma puts true after
        // it. The choice has to be made at compile time, as the other branch would not compile for
        // such a call. In both branches the && keeps a null chart from being used.
        if constexpr (std::is_void_v<decltype(call(*chart))>)
            return chart && (call(*chart), true);
        else
            return chart && call(*chart);
    });
    // Runs after every call, also after one that only reads or has failed. Nested helpers
    // therefore run it more than once: a successful Chart_SetAxisActiveSeries does so three times,
    // for the probe, for the inner WithAxis and for WithSerie around it. The window is looked up
    // anew by its id, so nothing is kept from before the call.
    WithWindow(id, [](CEXChartCtrl& window) { // a host here cannot ask for a drawing
        if (CChartCtrl* chart = window.GetChartCtrl())
            chart->ShowSettings();
    });
    return done;
}

template <class T, class Call> bool ChartFamily::WithAxis(int id, int pos, Call call) const
{
    return WithChart(id, [&](CChartCtrl& chart) {
        // The number comes straight from the host and is tested before the cast, so GetAxis sees
        // only the four sides. One outside them makes the whole call fail; it is not moved to the
        // nearest side.
        const bool known = pos >= CChartCtrl::LeftAxis && pos <= CChartCtrl::TopAxis;
        // A cast of null gives null, so a side without an axis and an axis of the wrong class end
        // alike. For example, Chart_SetTimeReferenceTick on an axis that is no CChartDateTimeAxis
        // finds null here and returns false.
        T* axis = known ? dynamic_cast<T*>(chart.GetAxis(static_cast<CChartCtrl::EAxisPos>(pos))) : nullptr;
        // Whatever the call returns is dropped: true means only that the axis was found and the
        // call was made. A caller that needs more has to carry it out through a captured variable,
        // as Chart_GetAxisTickIncrement does.
        return axis && (call(*axis), true);
    });
}

template <class T, class Call> bool ChartFamily::WithSerie(int id, int serieId, Call call) const
{
    return WithChart(id, [&](CChartCtrl& chart) {
        // No range test is made here; an id for which GetSerie gives null fails through the cast.
        // With a narrower T, a series of another class fails in the same way, so a setting meant
        // for one sort of series does not reach another.
        T* serie = dynamic_cast<T*>(chart.GetSerie(serieId));
        // As with axes, true says that the series was found, not that the call achieved something.
        return serie && (call(*serie), true);
    });
}
