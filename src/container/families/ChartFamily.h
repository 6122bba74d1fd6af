// Charts, and pop-up charts. Still to come.
#pragma once

#include "container/families/UGridFamily.h"
#include "chart/ChartEvents.h"

class ChartFamily : public UGridFamily, public CChartKeyListener
{
public:
    bool Chart_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) override { return false; }
    void Chart_SetShowChartShift(int id, bool show) override {}
    void Chart_SetShiftIconEnable(int id, int button, bool enable) override {}
    void Chart_SetCheckBoxSelect(int id, int serieId, bool check) override {}
    void Chart_LastUpDateCheckBoxSeries(int id) override {}
    bool Chart_AddAsTooltip(int& id) override { return false; }
    bool Chart_SetPosTooltip(int id, int x, int y, int width, int height, bool hide) override { return false; }
    bool Chart_EnableKeyDownMsg(int id, bool enable) override { return false; }
    bool Chart_SetBackColor(int id, COLORREF colour) override { return false; }
    bool Chart_SetBackGradient(int id, COLORREF firstColour, COLORREF secondColour, int type) override { return false; }
    bool Chart_SetPanEnabled(int id, bool) override { return false; }
    bool Chart_SetZoomEnabled(int id, bool) override { return false; }
    bool Chart_SetZoomRectColor(int id, COLORREF colour) override { return false; }
    bool Chart_EnableShowBorder(int id, bool) override { return false; }
    bool Chart_SetBorderColor(int id, COLORREF colour) override { return false; }
    bool Chart_RemoveAllSeries(int id) override { return false; }
    bool Chart_RemoveSerie(int id, int serieId) override { return false; }
    int Chart_GetSeriesCount(int id) override { return -1; }
    bool Chart_EnableRefresh(int id, bool enable) override { return false; }
    bool Chart_SaveAsBmp(int id, const std::string& path) override { return false; }
    bool Chart_SetLegendVisable(int id, bool show) override { return false; }
    bool Chart_SetLegendFont(int id, int size, const std::string& face) override { return false; }
    bool Chart_LegendDockSide(int id, int side) override { return false; }
    bool Chart_UndockLegend(int id, int x, int y) override { return false; }
    bool Chart_SetLegendTransparent(int id, bool) override { return false; }
    bool Chart_SetLegendHorizontalMode(int id, bool) override { return false; }
    bool Chart_SetLegendBackColor(int id, COLORREF colour) override { return false; }
    bool Chart_SetLegendTextColor(int id, COLORREF colour) override { return false; }
    bool Chart_EnableLegendShadow(int id, bool) override { return false; }
    bool Chart_SetLegendShadowColor(int id, COLORREF colour) override { return false; }
    bool Chart_SetLegendShadowDepth(int id, int) override { return false; }
    bool Chart_SetTitle(int id, const std::string& text) override { return false; }
    bool Chart_SetTitleColor(int id, COLORREF colour) override { return false; }
    bool Chart_SetTitleFont(int id, int size, const std::string& face, bool bold, bool italic, bool underline) override
    {
        return false;
    }
    bool Chart_CreateAxis(int id, int pos, int type) override { return false; }
    bool Chart_SetGridVisable(int id, int pos, bool show) override { return false; }
    bool Chart_SetGridColor(int id, int pos, COLORREF colour) override { return false; }
    bool Chart_SetAxisLableVisable(int id, int pos, bool) override { return false; }
    bool Chart_SetAxisLableColor(int id, int pos, COLORREF colour) override { return false; }
    bool Chart_SetAxisLableFont(int id, int pos, int size, const std::string& face) override { return false; }
    bool Chart_SetAxisLableText(int id, int pos, const std::string& text) override { return false; }
    bool Chart_AxisEnableScrollBar(int id, int pos, bool) override { return false; }
    bool Chart_SetAxisAutoHideScrollBar(int id, int pos, bool) override { return false; }
    bool Chart_SetAxisVisible(int id, int pos, bool) override { return false; }
    bool Chart_SetAxisMinMax(int id, int pos, double minimum, double maximum) override { return false; }
    bool Chart_GetAxisMinMax(int id, int pos, double& minimum, double& maximum) override { return false; }
    bool Chart_GetAxisTickIncrement(int id, int pos, double& increment) override { return false; }
    bool Chart_SetAxisPanZoomEnabled(int id, int pos, bool) override { return false; }
    bool Chart_SetAxisAutomatic(int id, int pos, bool) override { return false; }
    bool Chart_SetAxisAutomaticMode(int id, int pos, int mode) override { return false; }
    bool Chart_SetAxisColor(int id, int pos, COLORREF colour) override { return false; }
    bool Chart_SetAxisTextColor(int id, int pos, COLORREF colour) override { return false; }
    bool Chart_SetAxisFont(int id, int pos, int size, const std::string& face) override { return false; }
    bool Chart_SetAxisDiscrete(int id, int pos, bool) override { return false; }
    bool Chart_SetAxisAppendUnit(int id, int pos, bool on, const std::string& unitText) override { return false; }
    bool Chart_EnableAxisSlopeFont(int id, int pos, bool) override { return false; }
    bool Chart_SetAxisSlopeDegree(int id, int pos, int degrees) override { return false; }
    bool Chart_EnableAxisCustomTick(int id, int pos, bool) override { return false; }
    bool Chart_SetAxisActiveSeries(int id, int pos, int serieId) override { return false; }
    bool Chart_SetNormalTickIncrement(int id, int pos, bool automatic, double increment) override { return false; }
    bool Chart_SetTimeTickIncrement(int id, int pos, bool automatic, int interval, int multiplier) override
    {
        return false;
    }
    bool Chart_SetTimeTickLabelFormat(int id, int pos, bool automatic, const std::string& formatText) override
    {
        return false;
    }
    bool Chart_SetTimeReferenceTick(int id, int pos, double date) override { return false; }
    bool Chart_ShowCrossHairCursor(int id, COLORREF cursorColour, COLORREF tipTextColour, COLORREF tipBorderColour,
                                   COLORREF tipBackgroundColour, bool secondaryVertical) override
    {
        return false;
    }
    bool Chart_HideCrossHairCursor(int id) override { return false; }
    bool Chart_CreateXYPointSeries(int id, int& serieId, int kind, bool secondaryHorizontal,
                                   bool secondaryVertical) override
    {
        return false;
    }
    bool Chart_AddXYPoint(int id, int serieId, double x, double y) override { return false; }
    bool Chart_GetXYPoint(int id, int serieId, UINT index, double& x, double& y) override { return false; }
    bool Chart_AddXYPointAttUserData(int id, int serieId, double x, double y, const std::string& text) override
    {
        return false;
    }
    bool Chart_AddXYPoints(int id, int serieId, double* x, double* y, int count) override { return false; }
    bool Chart_RegisterXYPointMouseListener(int id, int serieId) override { return false; }
    bool Chart_UnRegisterXYPointMouseListener(int id, int serieId) override { return false; }
    bool Chart_RemoveXYPointFromBegin(int id, int serieId, UINT count) override { return false; }
    bool Chart_RemoveXYPointFromEnd(int id, int serieId, UINT count) override { return false; }
    bool Chart_CreateCandlestickSerie(int id, int& serieId, bool secondaryHorizontal, bool secondaryVertical) override
    {
        return false;
    }
    bool Chart_AddCandlestickPoint(int id, int serieId, double x, double low, double high, double open,
                                   double close) override
    {
        return false;
    }
    bool Chart_AddCandlestickPointAttUserData(int id, int serieId, double x, double low, double high, double open,
                                              double close, const std::string& text) override
    {
        return false;
    }
    bool Chart_RegisterCandlestickPointMouseListener(int id, int serieId) override { return false; }
    bool Chart_UnRegisterCandlestickPointMouseListener(int id, int serieId) override { return false; }
    bool Chart_SetCandlestickWidth(int id, int serieId, int width) override { return false; }
    bool Chart_SetCandlestickEmptyColor(int id, int serieId, COLORREF colour) override { return false; }
    bool Chart_RemoveCandlestickPointFromBegin(int id, int serieId, UINT count) override { return false; }
    bool Chart_RemoveCandlestickPointFromEnd(int id, int serieId, UINT count) override { return false; }
    bool Chart_CreateGanttSerie(int id, int& serieId, bool, bool) override { return false; }
    bool Chart_AddGanttPoint(int id, int serieId, double, double, double) override { return false; }
    bool Chart_CreateStrapSerie(int id, int& serieId, bool, bool) override { return false; }
    bool Chart_AddStrapPoint(int id, int serieId, double x, double y1, double y2) override { return false; }
    bool Chart_SetSeriesVisible(int id, int serieId, bool visible) override { return false; }
    bool Chart_SetSeriesName(int id, int serieId, const std::string& name) override { return false; }
    bool Chart_GetSeriesName(int id, int serieId, std::string& name) override { return false; }
    bool Chart_SetSeriesColor(int id, int serieId, COLORREF colour) override { return false; }
    bool Chart_EnableSeriesShadow(int id, int serieId, bool) override { return false; }
    bool Chart_SetSeriesShadowColor(int id, int serieId, COLORREF colour) override { return false; }
    bool Chart_SetSeriesShadowDepth(int id, int serieId, int depth) override { return false; }
    int Chart_GetSeriesPointsCount(int id, int serieId) override { return -1; }
    bool Chart_ValueToScreen(int id, int serieId, double x, double y, CPoint& point) override { return false; }
    bool Chart_SetPointType(int id, int serieId, int type) override { return false; }
    bool Chart_SetPointSize(int id, int serieId, int width, int height) override { return false; }
    bool Chart_SetPointBorderColor(int id, int serieId, COLORREF colour) override { return false; }
    bool Chart_SetLineWidth(int id, int serieId, int) override { return false; }
    bool Chart_SetLineSmooth(int id, int serieId, bool) override { return false; }
    bool Chart_SetLinePenStyle(int id, int serieId, int penStyle) override { return false; }
    bool Chart_SetFixedPointSize(int id, int serieId, int width, int height) override { return false; }
    bool Chart_SetFixedPointColor(int id, int serieId, COLORREF colour) override { return false; }
    bool Chart_SetFixedBorderColor(int id, int serieId, COLORREF colour) override { return false; }
    bool Chart_SetFixedPointType(int id, int serieId, int type) override { return false; }
    bool Chart_SetFixedLineWidth(int id, int serieId, int) override { return false; }
    bool Chart_SetFixedLineSmooth(int id, int serieId, bool) override { return false; }
    bool Chart_SetFixedLinePenStyle(int id, int serieId, int penStyle) override { return false; }
    bool Chart_SetBarBorderColor(int id, int serieId, COLORREF colour) override { return false; }
    bool Chart_SetBarBorderWidth(int id, int serieId, int) override { return false; }
    bool Chart_SetBarWidth(int id, int serieId, int) override { return false; }
    bool Chart_ShowBarGradient(int id, int serieId, bool) override { return false; }
    bool Chart_SetBarGradient(int id, int serieId, COLORREF colour, int type) override { return false; }
    bool Chart_SetNegativeColor(int id, int serieId, COLORREF, COLORREF) override { return false; }
    bool Chart_SetBarStacked(int id, int serieId, bool) override { return false; }
    int Chart_GetBarGroupId(int id, int serieId, int& groupId) override { return -1; }
    bool Chart_SetBarGroupId(int id, int serieId, int groupId) override { return false; }
    bool Chart_SetBarInterSpace(int id, int serieId, int space) override { return false; }
    bool Chart_SetBarBaseLine(int id, int serieId, bool on, double value) override { return false; }
    bool Chart_SetBarBalloonLabel(int id, int serieId, UINT pointIndex, const std::string& text) override
    {
        return false;
    }
    bool Chart_SetShow3DBar(int id, int serieId, bool on, int parameter) override { return false; }
    bool Chart_Set3DBarColor(int id, int serieId, bool on, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF,
                             COLORREF, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF) override
    {
        return false;
    }
    bool Chart_SetBarHorizontal(int id, int serieId, bool) override { return false; }
    bool Chart_SetSurFillStyle(int id, int serieId, int style) override { return false; }
    bool Chart_SetSurHorizontal(int id, int serieId, bool) override { return false; }
    bool Chart_SetGanttBorderColor(int id, int serieId, COLORREF colour) override { return false; }
    bool Chart_SetGanttBorderWidth(int id, int serieId, int) override { return false; }
    bool Chart_SetGanttBarWidth(int id, int serieId, int) override { return false; }
    bool Chart_ShowGanttGradient(int id, int serieId, bool) override { return false; }
    bool Chart_SetGanttGradient(int id, int serieId, COLORREF colour, int type) override { return false; }
    bool Chart_EnableShowStrapBorder(int id, int serieId, bool) override { return false; }
    bool Chart_SetStrapBorderColor(int id, int serieId, COLORREF colour) override { return false; }
    bool Chart_SetStrapBorderWidth(int id, int serieId, int) override { return false; }

protected:
    ChartFamily();
    void OnKeyEventPlotArea(CChartCtrl*, KeyEvent, char) override {}
};
