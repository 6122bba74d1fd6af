/*
 * Carries out the host's calls on charts, apart from those on series. A call names a window by id
 * and often an axis by position; the With helpers find the object, run a small lambda or a method
 * wrapped by Pass on it, and report whether it was there. Settings made through WithChart,
 * WithAxis or WithSerie are followed by the chart's ShowSettings, while those made through
 * WithWindow alone are not. Numbers from the host that stand for an enum value are mostly clamped
 * into range before the cast, but an axis position is refused instead if it is out of range,
 * except when an axis is created.
 */
#include "container/families/ChartFamily.h"

#include "chart/ChartDateTimeAxis.h"
#include "chart/ChartStandardAxis.h"
#include "grid/GridCtrl.h"

ChartFamily::ChartFamily()
{
    Kind& chart = Of(WT_Chart);
    chart.add = &IZAMContainer::Chart_AddWnd;
    chart.hearsInside = true;
    // The chart is flushed while the texts that its points may refer to still exist; only then are
    // the texts dropped.
    chart.flush = [this](int id) {
        WithWindow(id, Pass(&CEXChartCtrl::Flush));
        m_texts.erase(id);
    };
    // Takes the same way as a host's own call to remove the series.
    chart.forget = [this](int id) { Chart_RemoveAllSeries(id); };
}

// --- windows ---

bool ChartFamily::Chart_AddWnd(int x, int y, int width, int height, int& id, const std::string&)
{
    // A null pointer from the lambda tells Add that no window could be made. The object is handed
    // over only after Create has succeeded.
    return Add<CEXChartCtrl>(WT_Chart, x, y, width, height, id, [this](const CRect& rect, UINT control) {
        auto chart = std::make_unique<CEXChartCtrl>();
        return chart->Create(this, rect, control, WS_CHILD | WS_VISIBLE | WS_TABSTOP) ? std::move(chart) : nullptr;
    });
}

bool ChartFamily::Chart_AddAsTooltip(int& id)
{
    return AddTooltip<CEXChartCtrl>(WT_Chart, id, [] {
        // CreateEx fails for a class name that is not registered, so the grid's registration comes
        // first and the pop-up does not depend on a grid having been made before.
        CGridCtrl::RegisterWindowClass();
        auto chart = std::make_unique<CEXChartCtrl>();
        // Made without WS_VISIBLE, so it does not show yet. For a pop-up, CW_USEDEFAULT gives no
        // usable size; the real place comes with Chart_SetPosTooltip.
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
        // The window has not changed its size, so the system would send no WM_SIZE. Sending one
        // with the present client size makes the window run its size handling again at once, after
        // the new setting is in force.
        window.SendMessage(WM_SIZE, SIZE_RESTORED, MAKELPARAM(client.Width(), client.Height()));
    });
}

void ChartFamily::Chart_SetShiftIconEnable(int id, int button, bool enable)
{
    WithWindow(id, Pass(&CEXChartCtrl::SetShiftIconEnable, button, enable));
}

bool ChartFamily::Chart_EnableKeyDownMsg(int id, bool enable)
{
    // Null takes the listener away again. While it is on, the chart holds a pointer to this
    // object.
    return WithChart(id, Pass(&CChartCtrl::RegisterKeyListener, enable ? this : nullptr));
}

void ChartFamily::OnKeyEventPlotArea(CChartCtrl* chart, KeyEvent event, char key)
{
    // The listener knows windows by id, so the chart's handle is turned into one first.
    if (chart)
        TellOf(GetWndIDByHwnd(chart->m_hWnd), &CContainerListener::OnKeyEventPlotArea, event, key);
}

bool ChartFamily::Chart_SetBackColor(int id, COLORREF colour)
{
    // The colour belongs to two parts, the shift area of the outer window and the chart inside it.
    // If the first step fails, the chart keeps its colour.
    return WithWindow(id, Pass(&CEXChartCtrl::SetShiftBackColor, colour))
           && WithChart(id, Pass(&CChartCtrl::SetBackColor, colour));
}

bool ChartFamily::Chart_SetBackGradient(int id, COLORREF first, COLORREF second, int type)
{
    return WithChart(id, Pass(&CChartCtrl::SetBackGradient, first, second, Gradient(type)));
}

bool ChartFamily::Chart_SaveAsBmp(int id, const std::string& path)
{
    // Here the result is that of the saving itself, not just whether the chart was found.
    return WithChart(id, [&](CChartCtrl& chart) { return chart.SaveAsBmp(path.c_str()); });
}

// --- settings: each is the chart's, or its part's, of the same name ---

bool ChartFamily::Chart_SetPanEnabled(int id, bool on) { return WithChart(id, Pass(&CChartCtrl::SetPanEnabled, on)); }

bool ChartFamily::Chart_SetZoomEnabled(int id, bool on) { return WithChart(id, Pass(&CChartCtrl::SetZoomEnabled, on)); }

bool ChartFamily::Chart_SetZoomRectColor(int id, COLORREF colour)
{
    return WithChart(id, Pass(&CChartCtrl::SetZoomRectColor, colour));
}

bool ChartFamily::Chart_EnableShowBorder(int id, bool on)
{
    return WithChart(id, Pass(&CChartCtrl::EnableShowBorder, on));
}

bool ChartFamily::Chart_SetBorderColor(int id, COLORREF colour)
{
    return WithChart(id, Pass(&CChartCtrl::SetBorderColor, colour));
}

bool ChartFamily::Chart_EnableRefresh(int id, bool on) { return WithChart(id, Pass(&CChartCtrl::EnableRefresh, on)); }

bool ChartFamily::Chart_LegendDockSide(int id, int side)
{
    return WithChart(id, [&](CChartCtrl& chart) {
        // A side outside 0 to 3 goes to the nearer end, so 7 docks like 3, and the cast never sees
        // another value.
        chart.GetLegend()->DockLegend(static_cast<CChartLegend::DockSide>(std::clamp(side, 0, 3)));
    });
}

bool ChartFamily::Chart_SetLegendTransparent(int id, bool on)
{
    return WithChart(id, [&](CChartCtrl& chart) { chart.GetLegend()->SetTransparent(on); });
}

bool ChartFamily::Chart_SetLegendHorizontalMode(int id, bool on)
{
    return WithChart(id, [&](CChartCtrl& chart) { chart.GetLegend()->SetHorizontalMode(on); });
}

bool ChartFamily::Chart_SetLegendBackColor(int id, COLORREF colour)
{
    return WithChart(id, [&](CChartCtrl& chart) { chart.GetLegend()->SetBackColor(colour); });
}

bool ChartFamily::Chart_SetLegendTextColor(int id, COLORREF colour)
{
    return WithChart(id, [&](CChartCtrl& chart) { chart.GetLegend()->SetTextColor(colour); });
}

bool ChartFamily::Chart_EnableLegendShadow(int id, bool on)
{
    return WithChart(id, [&](CChartCtrl& chart) { chart.GetLegend()->EnableShadow(on); });
}

bool ChartFamily::Chart_SetLegendShadowColor(int id, COLORREF colour)
{
    return WithChart(id, [&](CChartCtrl& chart) { chart.GetLegend()->SetShadowColor(colour); });
}

bool ChartFamily::Chart_SetLegendShadowDepth(int id, int depth)
{
    return WithChart(id, [&](CChartCtrl& chart) { chart.GetLegend()->SetShadowDepth(depth); });
}

bool ChartFamily::Chart_SetTitleColor(int id, COLORREF colour)
{
    return WithChart(id, [&](CChartCtrl& chart) { chart.GetTitle()->SetColor(colour); });
}

bool ChartFamily::Chart_SetLegendVisable(int id, bool show)
{
    // The window keeps its own record of what is shown, and this keeps it in step with the legend.
    // It is written only if the chart was reached. Chart_SetGridVisable does the same for grids.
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
        // Lives to the end of the lambda, so it spans both the removal and the new text.
        const ChartBatch batch(chart);
        // AddString adds to what the title holds, so without this the old title would stay beside
        // the new one.
        chart.GetTitle()->RemoveAll();
        chart.GetTitle()->AddString(text);
    });
}

bool ChartFamily::Chart_SetTitleFont(int id, int size, const std::string& face, bool bold, bool italic, bool underline)
{
    CChartFont font;
    // The font takes italic before bold, while this method takes bold before italic. All of them
    // are bool, so a mix-up would compile without a word.
    font.SetFont(face, size, italic, bold, underline);
    return WithChart(id, [&](CChartCtrl& chart) { chart.GetTitle()->SetFont(font); });
}

// --- axes ---

bool ChartFamily::Chart_CreateAxis(int id, int pos, int type)
{
    return WithChart(id, [&](CChartCtrl& chart) {
        // Here alone a wrong position is clamped: 9 makes an axis at position 3. Later calls must
        // use 3, because WithAxis turns 9 away.
        const auto place = static_cast<CChartCtrl::EAxisPos>(std::clamp(pos, 0, 3));
        // After the clamp the default branch stands for 3 alone. A type of 8 gives a date-time
        // axis, a type of -4 a standard one.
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
                  // WithAxis has already refused a pos outside the four sides, so the cast is
                  // reached only with a valid one. Swapping the two steps would lose that.
                  window.GetShowState()->Grid(static_cast<CChartCtrl::EAxisPos>(pos)) = show;
              });
}

bool ChartFamily::Chart_SetGridColor(int id, int pos, COLORREF colour)
{
    return WithAxis(id, pos, [&](CChartAxis& axis) { axis.GetGrid()->SetColor(colour); });
}

bool ChartFamily::Chart_SetAxisLableVisable(int id, int pos, bool on)
{
    return WithAxis(id, pos, [&](CChartAxis& axis) { axis.GetLabel()->SetVisible(on); });
}

bool ChartFamily::Chart_SetAxisLableColor(int id, int pos, COLORREF colour)
{
    return WithAxis(id, pos, [&](CChartAxis& axis) { axis.GetLabel()->SetColor(colour); });
}

bool ChartFamily::Chart_SetAxisLableText(int id, int pos, const std::string& text)
{
    return WithAxis(id, pos, [&](CChartAxis& axis) { axis.GetLabel()->SetText(text); });
}

bool ChartFamily::Chart_AxisEnableScrollBar(int id, int pos, bool on)
{
    return WithAxis(id, pos, Pass(&CChartAxis::EnableScrollBar, on));
}

bool ChartFamily::Chart_SetAxisAutoHideScrollBar(int id, int pos, bool on)
{
    return WithAxis(id, pos, Pass(&CChartAxis::SetAutoHideScrollBar, on));
}

bool ChartFamily::Chart_SetAxisVisible(int id, int pos, bool on)
{
    return WithAxis(id, pos, Pass(&CChartAxis::SetVisible, on));
}

bool ChartFamily::Chart_SetAxisPanZoomEnabled(int id, int pos, bool on)
{
    return WithAxis(id, pos, Pass(&CChartAxis::SetPanZoomEnabled, on));
}

bool ChartFamily::Chart_SetAxisAutomatic(int id, int pos, bool on)
{
    return WithAxis(id, pos, Pass(&CChartAxis::SetAutomatic, on));
}

bool ChartFamily::Chart_SetAxisAutomaticMode(int id, int pos, int mode)
{
    // Modes outside 0 to 2 take the nearer end.
    return WithAxis(
        id, pos, Pass(&CChartAxis::SetAutomaticMode, static_cast<CChartAxis::EAxisAutoModes>(std::clamp(mode, 0, 2))));
}

bool ChartFamily::Chart_SetAxisColor(int id, int pos, COLORREF colour)
{
    return WithAxis(id, pos, Pass(&CChartAxis::SetAxisColor, colour));
}

bool ChartFamily::Chart_SetAxisTextColor(int id, int pos, COLORREF colour)
{
    return WithAxis(id, pos, Pass(&CChartAxis::SetTextColor, colour));
}

bool ChartFamily::Chart_SetAxisDiscrete(int id, int pos, bool on)
{
    return WithAxis(id, pos, Pass(&CChartAxis::SetDiscrete, on));
}

bool ChartFamily::Chart_EnableAxisSlopeFont(int id, int pos, bool on)
{
    return WithAxis(id, pos, Pass(&CChartAxis::EnableSlopeFont, on));
}

bool ChartFamily::Chart_SetAxisSlopeDegree(int id, int pos, int degrees)
{
    // The clamp has to come before the narrowing: 70000 becomes 90, whereas cast to short directly
    // it would wrap to 4464.
    return WithAxis(id, pos, Pass(&CChartAxis::SetSlopeDegree, static_cast<short>(std::clamp(degrees, -90, 90))));
}

bool ChartFamily::Chart_EnableAxisCustomTick(int id, int pos, bool on)
{
    return WithAxis(id, pos, Pass(&CChartAxis::EnableCustomTick, on));
}

bool ChartFamily::Chart_SetAxisLableFont(int id, int pos, int size, const std::string& face)
{
    return WithAxis(id, pos, [&](CChartAxis& axis) { axis.GetLabel()->SetFont(size, face); });
}

bool ChartFamily::Chart_SetAxisFont(int id, int pos, int size, const std::string& face)
{
    return WithAxis(id, pos, Pass(&CChartAxis::SetFont, size, face));
}

bool ChartFamily::Chart_SetAxisMinMax(int id, int pos, double minimum, double maximum)
{
    return WithAxis(id, pos, Pass(&CChartAxis::SetMinMax, minimum, maximum));
}

bool ChartFamily::Chart_GetAxisMinMax(int id, int pos, double& minimum, double& maximum)
{
    return WithAxis(id, pos, Pass(&CChartAxis::GetMinMax, minimum, maximum));
}

bool ChartFamily::Chart_GetAxisTickIncrement(int id, int pos, double& increment)
{
    // The caller's variable is written only if the axis exists; otherwise it keeps its old value.
    return WithAxis(id, pos, [&](CChartAxis& axis) { increment = axis.GetTickIncrement(); });
}

bool ChartFamily::Chart_SetAxisAppendUnit(int id, int pos, bool on, const std::string& unit)
{
    return WithAxis(id, pos, Pass(&CChartAxis::SetAppendUnit, on, unit));
}

bool ChartFamily::Chart_SetAxisActiveSeries(int id, int pos, int serieId)
{
    // The empty call only asks whether the axis is there. The inner WithAxis cannot report that,
    // since WithSerie drops what its lambda yields and returns true once the series is found.
    return WithAxis(id, pos, [](CChartAxis&) {}) && WithSerie(id, serieId, [&](CChartSerie& serie) {
               WithAxis(id, pos, Pass(&CChartAxis::SetActiveSeries, &serie));
           });
}

bool ChartFamily::Chart_SetNormalTickIncrement(int id, int pos, bool automatic, double increment)
{
    // Fails if the axis at this position is not a CChartStandardAxis, even though there is an
    // axis.
    return WithAxis<CChartStandardAxis>(id, pos, Pass(&CChartStandardAxis::SetTickIncrement, automatic, increment));
}

bool ChartFamily::Chart_SetTimeTickIncrement(int id, int pos, bool automatic, int interval, int multiplier)
{
    // Only for date-time axes, such as Chart_CreateAxis makes for type 3. The interval is clamped
    // to 0 to 5, but the multiplier goes through as given.
    return WithAxis<CChartDateTimeAxis>(id, pos,
                                        Pass(&CChartDateTimeAxis::SetTickIncrement, automatic,
                                             static_cast<CChartDateTimeAxis::TimeInterval>(std::clamp(interval, 0, 5)),
                                             multiplier));
}

bool ChartFamily::Chart_SetTimeTickLabelFormat(int id, int pos, bool automatic, const std::string& format)
{
    return WithAxis<CChartDateTimeAxis>(id, pos, Pass(&CChartDateTimeAxis::SetTickLabelFormat, automatic, format));
}

bool ChartFamily::Chart_SetTimeReferenceTick(int id, int pos, double date)
{
    // The number is an OLE date: days since midnight of 30 December 1899, with the time as the
    // fraction. So 1.5 is noon on 31 December 1899.
    return WithAxis<CChartDateTimeAxis>(id, pos, Pass(&CChartDateTimeAxis::SetReferenceTick, COleDateTime(date)));
}

// --- the cross-hair ---

bool ChartFamily::Chart_ShowCrossHairCursor(int id, COLORREF colour, COLORREF tipText, COLORREF tipBorder,
                                            COLORREF tipBack, bool secondaryVertical)
{
    // This lambda returns a bool, which WithChart passes on, so a cursor that could not be made
    // reads as a failure just like an unknown id.
    return WithChart(id, [&](CChartCtrl& chart) {
        // The first choice is fixed at false; only the vertical one is left to the caller.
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

// Removes all cursors of the chart, not just the one made last.
bool ChartFamily::Chart_HideCrossHairCursor(int id) { return WithChart(id, Pass(&CChartCtrl::RemoveAllCursor)); }
