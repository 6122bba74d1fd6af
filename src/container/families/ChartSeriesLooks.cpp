// The looks of a chart's series: each operation is the series' of the same name.
#include "container/families/ChartFamily.h"

#include "chart/ChartBarSerie.h"
#include "chart/ChartCandlestickSerie.h"
#include "chart/ChartFixedLineSerie.h"
#include "chart/ChartGanttSerie.h"
#include "chart/ChartLabel.h"
#include "chart/ChartPointsSerie.h"
#include "chart/ChartStrapSerie.h"
#include "chart/ChartSurfaceSerie.h"

static ChartMarker::Shape Shape(int type) { return static_cast<ChartMarker::Shape>(std::clamp(type, 0, 2)); }

// One that is hidden leaves the list for good.
bool ChartFamily::Chart_SetSeriesVisible(int id, int serieId, bool visible)
{
    return WithSerie(id, serieId, [&](CChartSerie& serie) {
        WithWindow(id, [&](CEXChartCtrl& window) {
            if (visible)
                return window.ShowSerie(serieId);
            serie.SetVisible(false);
            window.RemoveSerie(serieId);
        });
    });
}

bool ChartFamily::Chart_SetSeriesName(int id, int serieId, const std::string& name)
{
    return WithSerie(id, serieId, [&](CChartSerie& serie) {
        serie.SetName(name);
        WithWindow(id, Pass(&CEXChartCtrl::SetSeriesName, serieId, name.c_str()));
    });
}

bool ChartFamily::Chart_GetSeriesName(int id, int serieId, std::string& name)
{
    return WithSerie(id, serieId, [&](CChartSerie& serie) { name = serie.GetName(); });
}

bool ChartFamily::Chart_ValueToScreen(int id, int serieId, double x, double y, CPoint& point)
{
    return WithSerie(id, serieId, Pass(&CChartSerie::ValueToScreen, x, y, point));
}

bool ChartFamily::Chart_SetSeriesColor(int id, int serieId, COLORREF colour)
{
    return WithSerie(id, serieId,
                     [&](CChartSerie&) { WithWindow(id, Pass(&CEXChartCtrl::SetSerieColor, serieId, colour)); });
}

bool ChartFamily::Chart_EnableSeriesShadow(int id, int serieId, bool on)
{
    return WithSerie(id, serieId, Pass(&CChartSerie::EnableShadow, on));
}

bool ChartFamily::Chart_SetSeriesShadowColor(int id, int serieId, COLORREF colour)
{
    return WithSerie(id, serieId, Pass(&CChartSerie::SetShadowColor, colour));
}

bool ChartFamily::Chart_SetSeriesShadowDepth(int id, int serieId, int depth)
{
    return WithSerie(id, serieId, Pass(&CChartSerie::SetShadowDepth, depth));
}

bool ChartFamily::Chart_SetCandlestickWidth(int id, int serieId, int width)
{
    return WithSerie<CChartCandlestickSerie>(id, serieId, Pass(&CChartCandlestickSerie::SetWidth, width));
}

bool ChartFamily::Chart_SetCandlestickEmptyColor(int id, int serieId, COLORREF colour)
{
    return WithSerie<CChartCandlestickSerie>(id, serieId, Pass(&CChartCandlestickSerie::SetEmptyColor, colour));
}

bool ChartFamily::Chart_RemoveCandlestickPointFromBegin(int id, int serieId, UINT count)
{
    return WithSerie<CChartCandlestickSerie>(id, serieId, Pass(&CChartCandlestickSerie::RemovePointsFromBegin, count));
}

bool ChartFamily::Chart_RemoveCandlestickPointFromEnd(int id, int serieId, UINT count)
{
    return WithSerie<CChartCandlestickSerie>(id, serieId, Pass(&CChartCandlestickSerie::RemovePointsFromEnd, count));
}

bool ChartFamily::Chart_SetPointType(int id, int serieId, int type)
{
    return WithSerie<CChartPointsSerie>(id, serieId, Pass(&CChartPointsSerie::SetPointType, Shape(type)));
}

bool ChartFamily::Chart_SetPointBorderColor(int id, int serieId, COLORREF colour)
{
    return WithSerie<CChartPointsSerie>(id, serieId, Pass(&CChartPointsSerie::SetBorderColor, colour));
}

bool ChartFamily::Chart_SetLineWidth(int id, int serieId, int width)
{
    return WithSerie<CChartLineSerie>(id, serieId, Pass(&CChartLineSerie::SetWidth, width));
}

bool ChartFamily::Chart_SetLineSmooth(int id, int serieId, bool on)
{
    return WithSerie<CChartLineSerie>(id, serieId, Pass(&CChartLineSerie::SetSmooth, on));
}

bool ChartFamily::Chart_SetLinePenStyle(int id, int serieId, int style)
{
    return WithSerie<CChartLineSerie>(id, serieId, Pass(&CChartLineSerie::SetPenStyle, style));
}

bool ChartFamily::Chart_SetFixedPointColor(int id, int serieId, COLORREF colour)
{
    return WithSerie<CChartFixedLineSerie>(id, serieId, Pass(&CChartFixedLineSerie::SetPointColor, colour));
}

bool ChartFamily::Chart_SetFixedBorderColor(int id, int serieId, COLORREF colour)
{
    return WithSerie<CChartFixedLineSerie>(id, serieId, Pass(&CChartFixedLineSerie::SetBorderColor, colour));
}

bool ChartFamily::Chart_SetFixedPointType(int id, int serieId, int type)
{
    return WithSerie<CChartFixedLineSerie>(id, serieId, Pass(&CChartFixedLineSerie::SetPointType, Shape(type)));
}

bool ChartFamily::Chart_SetFixedLineWidth(int id, int serieId, int width)
{
    return WithSerie<CChartFixedLineSerie>(id, serieId, Pass(&CChartFixedLineSerie::SetWidth, width));
}

bool ChartFamily::Chart_SetFixedLineSmooth(int id, int serieId, bool on)
{
    return WithSerie<CChartFixedLineSerie>(id, serieId, Pass(&CChartFixedLineSerie::SetSmooth, on));
}

bool ChartFamily::Chart_SetFixedLinePenStyle(int id, int serieId, int style)
{
    return WithSerie<CChartFixedLineSerie>(id, serieId, Pass(&CChartFixedLineSerie::SetPenStyle, style));
}

bool ChartFamily::Chart_SetBarBorderColor(int id, int serieId, COLORREF colour)
{
    return WithSerie<CChartBarSerie>(id, serieId, Pass(&CChartBarSerie::SetBorderColor, colour));
}

bool ChartFamily::Chart_SetBarBorderWidth(int id, int serieId, int width)
{
    return WithSerie<CChartBarSerie>(id, serieId, Pass(&CChartBarSerie::SetBorderWidth, width));
}

bool ChartFamily::Chart_SetBarWidth(int id, int serieId, int width)
{
    return WithSerie<CChartBarSerie>(id, serieId, Pass(&CChartBarSerie::SetBarWidth, width));
}

bool ChartFamily::Chart_ShowBarGradient(int id, int serieId, bool on)
{
    return WithSerie<CChartBarSerie>(id, serieId, Pass(&CChartBarSerie::ShowGradient, on));
}

bool ChartFamily::Chart_SetBarStacked(int id, int serieId, bool on)
{
    return WithSerie<CChartBarSerie>(id, serieId, Pass(&CChartBarSerie::SetStacked, on));
}

bool ChartFamily::Chart_SetBarGroupId(int id, int serieId, int groupId)
{
    return WithSerie<CChartBarSerie>(id, serieId, Pass(&CChartBarSerie::SetGroupId, groupId));
}

bool ChartFamily::Chart_SetBarInterSpace(int id, int serieId, int space)
{
    return WithSerie<CChartBarSerie>(id, serieId, [&](CChartBarSerie& serie) { serie.SetInterSpace(space); });
}

bool ChartFamily::Chart_SetBarHorizontal(int id, int serieId, bool on)
{
    return WithSerie<CChartBarSerie>(id, serieId, Pass(&CChartBarSerie::SetHorizontal, on));
}

bool ChartFamily::Chart_SetSurFillStyle(int id, int serieId, int style)
{
    return WithSerie<CChartSurfaceSerie>(
        id, serieId,
        Pass(&CChartSurfaceSerie::SetFillStyle, static_cast<CChartSurfaceSerie::FillStyle>(std::clamp(style, 0, 6))));
}

bool ChartFamily::Chart_SetSurHorizontal(int id, int serieId, bool on)
{
    return WithSerie<CChartSurfaceSerie>(id, serieId, Pass(&CChartSurfaceSerie::SetHorizontal, on));
}

bool ChartFamily::Chart_SetGanttBorderColor(int id, int serieId, COLORREF colour)
{
    return WithSerie<CChartGanttSerie>(id, serieId, Pass(&CChartGanttSerie::SetBorderColor, colour));
}

bool ChartFamily::Chart_SetGanttBorderWidth(int id, int serieId, int width)
{
    return WithSerie<CChartGanttSerie>(id, serieId, Pass(&CChartGanttSerie::SetBorderWidth, width));
}

bool ChartFamily::Chart_SetGanttBarWidth(int id, int serieId, int width)
{
    return WithSerie<CChartGanttSerie>(id, serieId, Pass(&CChartGanttSerie::SetBarWidth, width));
}

bool ChartFamily::Chart_ShowGanttGradient(int id, int serieId, bool on)
{
    return WithSerie<CChartGanttSerie>(id, serieId, Pass(&CChartGanttSerie::ShowGradient, on));
}

bool ChartFamily::Chart_EnableShowStrapBorder(int id, int serieId, bool on)
{
    return WithSerie<CChartStrapSerie>(id, serieId, Pass(&CChartStrapSerie::EnableShowBorder, on));
}

bool ChartFamily::Chart_SetStrapBorderColor(int id, int serieId, COLORREF colour)
{
    return WithSerie<CChartStrapSerie>(id, serieId, Pass(&CChartStrapSerie::SetBorderColor, colour));
}

bool ChartFamily::Chart_SetStrapBorderWidth(int id, int serieId, int width)
{
    return WithSerie<CChartStrapSerie>(id, serieId, Pass(&CChartStrapSerie::SetBorderWidth, width));
}

bool ChartFamily::Chart_SetPointSize(int id, int serieId, int width, int height)
{
    return WithSerie<CChartPointsSerie>(id, serieId, Pass(&CChartPointsSerie::SetPointSize, width, height));
}

bool ChartFamily::Chart_SetFixedPointSize(int id, int serieId, int width, int height)
{
    return WithSerie<CChartFixedLineSerie>(id, serieId, Pass(&CChartFixedLineSerie::SetPointSize, width, height));
}

bool ChartFamily::Chart_SetBarGradient(int id, int serieId, COLORREF colour, int type)
{
    return WithSerie<CChartBarSerie>(id, serieId, Pass(&CChartBarSerie::SetGradient, colour, Gradient(type)));
}

bool ChartFamily::Chart_SetGanttGradient(int id, int serieId, COLORREF colour, int type)
{
    return WithSerie<CChartGanttSerie>(id, serieId, Pass(&CChartGanttSerie::SetGradient, colour, Gradient(type)));
}

bool ChartFamily::Chart_SetNegativeColor(int id, int serieId, COLORREF first, COLORREF second)
{
    return WithSerie<CChartBarSerie>(id, serieId, Pass(&CChartBarSerie::SetNegativeColor, first, second));
}

int ChartFamily::Chart_GetBarGroupId(int id, int serieId, int& groupId)
{
    int answer = -1;
    WithSerie<CChartBarSerie>(id, serieId,
                              [&](CChartBarSerie& serie) { answer = groupId = static_cast<int>(serie.GetGroupId()); });
    return answer;
}

bool ChartFamily::Chart_SetBarBaseLine(int id, int serieId, bool automatic, double value)
{
    return WithSerie<CChartBarSerie>(id, serieId, Pass(&CChartBarSerie::SetBaseLine, automatic, value));
}

bool ChartFamily::Chart_SetBarBalloonLabel(int id, int serieId, UINT point, const std::string& text)
{
    bool known = false;
    WithSerie<CChartBarSerie>(id, serieId, [&](CChartBarSerie& serie) {
        known = point < serie.GetPointsCount();
        if (known)
            serie.CreateBalloonLabel(point, text)->SetVisible(true); // which draws the chart anew
    });
    return known;
}

bool ChartFamily::Chart_SetShow3DBar(int id, int serieId, bool on, int alpha)
{
    return WithSerie<CChartBarSerie>(id, serieId, Pass(&CChartBarSerie::SetShow3DBar, on, static_cast<BYTE>(alpha)));
}

bool ChartFamily::Chart_Set3DBarColor(int id, int serieId, bool on, COLORREF c1, COLORREF c2, COLORREF c3, COLORREF c4,
                                      COLORREF c5, COLORREF c6, COLORREF c7, COLORREF c8, COLORREF c9, COLORREF c10,
                                      COLORREF c11, COLORREF c12)
{
    return WithSerie<CChartBarSerie>(
        id, serieId, Pass(&CChartBarSerie::Set3DBarColor, on, c1, c2, c3, c4, c5, c6, c7, c8, c9, c10, c11, c12));
}
