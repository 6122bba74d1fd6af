// The series of charts: making them, feeding them, and their looks.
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

// --- making and removing them ---

template <class Make> bool ChartFamily::AddSerie(int id, int& serieId, Make make)
{
    return WithChart(id, [&](CChartCtrl& chart) {
        const CChartSerie* serie = make(chart);
        if (serie)
            serieId = static_cast<int>(serie->GetSerieId());
        return serie != nullptr;
    });
}

bool ChartFamily::Chart_CreateXYPointSeries(int id, int& serieId, int kind, bool top, bool right)
{
    kind = std::clamp<int>(kind, CEXChartCtrl::Points, CEXChartCtrl::Surface);
    const auto create = [&](CChartCtrl& chart) -> CChartSerie* {
        switch (kind) {
        case CEXChartCtrl::Points: return chart.CreatePointsSerie(top, right);
        case CEXChartCtrl::Line: return chart.CreateLineSerie(top, right);
        case CEXChartCtrl::FixedLine: return chart.CreateFixedLineSerie(top, right);
        case CEXChartCtrl::Bar: return chart.CreateBarSerie(top, right);
        default: return chart.CreateSurfaceSerie(top, right);
        }
    };
    return AddSerie(id, serieId, create)
           && WithWindow(id, [&](CEXChartCtrl& window) { window.AddSerieCheckItem(serieId, kind); });
}

bool ChartFamily::Chart_CreateCandlestickSerie(int id, int& serieId, bool top, bool right)
{
    return AddSerie(id, serieId, [&](CChartCtrl& chart) { return chart.CreateCandlestickSerie(top, right); });
}

bool ChartFamily::Chart_CreateGanttSerie(int id, int& serieId, bool top, bool right)
{
    return AddSerie(id, serieId, [&](CChartCtrl& chart) { return chart.CreateGanttSerie(top, right); });
}

bool ChartFamily::Chart_CreateStrapSerie(int id, int& serieId, bool top, bool right)
{
    return AddSerie(id, serieId, [&](CChartCtrl& chart) { return chart.CreateStrapSerie(top, right); });
}

bool ChartFamily::Chart_RemoveSerie(int id, int serieId)
{
    return WithWindow(id, [&](CEXChartCtrl& window) {
        if (window.RemoveSerie(serieId))
            window.GetChartCtrl()->RemoveSerie(serieId);
    });
}

bool ChartFamily::Chart_RemoveAllSeries(int id)
{
    const bool removed = WithWindow(id, [](CEXChartCtrl& window) {
        window.RemoveAllSeries();
        if (CChartCtrl* chart = window.GetChartCtrl())
            chart->RemoveAllSeries();
    });
    m_texts.erase(id);
    return removed;
}

int ChartFamily::Chart_GetSeriesCount(int id)
{
    int count = -1;
    WithChart(id, [&](CChartCtrl& chart) { count = static_cast<int>(chart.GetSeriesCount()); });
    return count;
}

void ChartFamily::Chart_SetCheckBoxSelect(int id, int serieId, bool check)
{
    WithWindow(id, [&](CEXChartCtrl& window) { window.SetCheckBoxSelect(serieId, check); });
}

void ChartFamily::Chart_LastUpDateCheckBoxSeries(int id)
{
    WithWindow(id, [](CEXChartCtrl& window) { window.LastUpDateCheckBoxSeries(); });
}

// --- points ---

char* ChartFamily::KeepText(int id, const std::string& text) { return m_texts[id].emplace_back(text).data(); }

bool ChartFamily::ChangePoints(int id, int serieId, const std::function<void(CChartXYSerie&)>& change) const
{
    return WithWindow(id, [&](CEXChartCtrl& window) { return window.ChangePoints(serieId, change); });
}

bool ChartFamily::Chart_AddXYPoint(int id, int serieId, double x, double y)
{
    return ChangePoints(id, serieId, [&](CChartXYSerie& serie) { serie.AddPoint(x, y); });
}

bool ChartFamily::Chart_AddXYPointAttUserData(int id, int serieId, double x, double y, const std::string& text)
{
    return WithSerie<CChartXYSerie>(id, serieId, [&](CChartXYSerie&) {
        ChangePoints(id, serieId, [&, kept = KeepText(id, text)](CChartXYSerie& serie) { serie.AddPoint(x, y, kept); });
    });
}

bool ChartFamily::Chart_AddXYPoints(int id, int serieId, double* x, double* y, int count)
{
    return count >= 0 && (!count || (x && y))
           && ChangePoints(id, serieId, [&](CChartXYSerie& serie) { serie.AddPoints(x, y, count); });
}

bool ChartFamily::Chart_RemoveXYPointFromBegin(int id, int serieId, UINT count)
{
    return ChangePoints(id, serieId, [&](CChartXYSerie& serie) { serie.RemovePointsFromBegin(count); });
}

bool ChartFamily::Chart_RemoveXYPointFromEnd(int id, int serieId, UINT count)
{
    return ChangePoints(id, serieId, [&](CChartXYSerie& serie) { serie.RemovePointsFromEnd(count); });
}

bool ChartFamily::Chart_GetXYPoint(int id, int serieId, UINT index, double& x, double& y)
{
    bool known = false;
    WithSerie<CChartXYSerie>(id, serieId, [&](CChartXYSerie& serie) {
        known = index < serie.GetPointsCount();
        if (known)
            x = serie.GetXPointValue(index), y = serie.GetYPointValue(index);
    });
    return known;
}

bool ChartFamily::Chart_AddCandlestickPoint(int id, int serieId, double x, double low, double high, double open,
                                            double close)
{
    return WithSerie<CChartCandlestickSerie>(
        id, serieId, [&](CChartCandlestickSerie& serie) { serie.AddPoint(x, low, high, open, close); });
}

bool ChartFamily::Chart_AddCandlestickPointAttUserData(int id, int serieId, double x, double low, double high,
                                                       double open, double close, const std::string& text)
{
    return WithSerie<CChartCandlestickSerie>(id, serieId, [&](CChartCandlestickSerie& serie) {
        serie.AddPoint(x, low, high, open, close, KeepText(id, text));
    });
}

bool ChartFamily::Chart_AddGanttPoint(int id, int serieId, double start, double end, double y)
{
    return WithSerie<CChartGanttSerie>(id, serieId, [&](CChartGanttSerie& serie) { serie.AddPoint(start, end, y); });
}

bool ChartFamily::Chart_AddStrapPoint(int id, int serieId, double x, double y1, double y2)
{
    return WithSerie<CChartStrapSerie>(id, serieId, [&](CChartStrapSerie& serie) { serie.AddPoint(x, y1, y2); });
}

int ChartFamily::Chart_GetSeriesPointsCount(int id, int serieId)
{
    int count = -1;
    WithSerie(id, serieId, [&](CChartSerie& serie) { count = static_cast<int>(serie.GetPointsCount()); });
    return count;
}

// --- the mouse over points ---

template <class Serie, class Point> static void Listen(Serie& serie, CChartSeriesMouseListener<Point>* listener)
{
    serie.RegisterMouseListener(listener);
    if (listener)
        serie.EnableMouseNotifications(true, true);
}

bool ChartFamily::Chart_RegisterXYPointMouseListener(int id, int serieId)
{
    return WithSerie<CChartXYSerie>(id, serieId, [&](CChartXYSerie& s) { Listen<CChartXYSerie, SChartXYPoint>(s, this); });
}

bool ChartFamily::Chart_UnRegisterXYPointMouseListener(int id, int serieId)
{
    return WithSerie<CChartXYSerie>(id, serieId, [](CChartXYSerie& serie) { serie.UnregisterMouseListener(); });
}

bool ChartFamily::Chart_RegisterCandlestickPointMouseListener(int id, int serieId)
{
    return WithSerie<CChartCandlestickSerie>(id, serieId, [&](CChartCandlestickSerie& serie) {
        Listen<CChartCandlestickSerie, SChartCandlestickPoint>(serie, this);
    });
}

bool ChartFamily::Chart_UnRegisterCandlestickPointMouseListener(int id, int serieId)
{
    return WithSerie<CChartCandlestickSerie>(
        id, serieId, [](CChartCandlestickSerie& serie) { serie.UnregisterMouseListener(); });
}

void ChartFamily::OnMouseEventSeries(CChartCtrl* chart, CChartMouseListener::MouseEvent event, CPoint point,
                                     CChartSerieBase<SChartXYPoint>* serie, unsigned index)
{
    TellOfSerie(chart, event, point, serie, index);
}

void ChartFamily::OnMouseEventSeries(CChartCtrl* chart, CChartMouseListener::MouseEvent event, CPoint point,
                                     CChartSerieBase<SChartCandlestickPoint>* serie, unsigned index)
{
    TellOfSerie(chart, event, point, serie, index);
}

void ChartFamily::TellOfSerie(CChartCtrl* chart, CChartMouseListener::MouseEvent event, CPoint point,
                              const CChartSerie* serie, unsigned index)
{
    if (chart && serie)
        TellOf(GetWndIDByHwnd(chart->m_hWnd), &CContainerListener::OnMouseEventSeries,
               static_cast<int>(serie->GetSerieId()), event, point, index);
}

// --- looks: each is the series' of the same name ---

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
        WithWindow(id, [&](CEXChartCtrl& window) { window.SetSeriesName(serieId, name.c_str()); });
    });
}

bool ChartFamily::Chart_GetSeriesName(int id, int serieId, std::string& name)
{
    return WithSerie(id, serieId, [&](CChartSerie& serie) { name = serie.GetName(); });
}

bool ChartFamily::Chart_ValueToScreen(int id, int serieId, double x, double y, CPoint& point)
{
    return WithSerie(id, serieId, [&](CChartSerie& serie) { serie.ValueToScreen(x, y, point); });
}

#define SERIE(member, Class, type, call) \
    bool ChartFamily::member(int id, int serieId, type value) \
    { \
        return WithSerie<Class>(id, serieId, [&](Class& serie) { call; }); \
    }
SERIE(Chart_SetSeriesColor, CChartSerie, COLORREF, serie.SetColor(value))
SERIE(Chart_EnableSeriesShadow, CChartSerie, bool, serie.EnableShadow(value))
SERIE(Chart_SetSeriesShadowColor, CChartSerie, COLORREF, serie.SetShadowColor(value))
SERIE(Chart_SetSeriesShadowDepth, CChartSerie, int, serie.SetShadowDepth(value))
SERIE(Chart_SetCandlestickWidth, CChartCandlestickSerie, int, serie.SetWidth(value))
SERIE(Chart_SetCandlestickEmptyColor, CChartCandlestickSerie, COLORREF, serie.SetEmptyColor(value))
SERIE(Chart_RemoveCandlestickPointFromBegin, CChartCandlestickSerie, UINT, serie.RemovePointsFromBegin(value))
SERIE(Chart_RemoveCandlestickPointFromEnd, CChartCandlestickSerie, UINT, serie.RemovePointsFromEnd(value))
SERIE(Chart_SetPointType, CChartPointsSerie, int, serie.SetPointType(Shape(value)))
SERIE(Chart_SetPointBorderColor, CChartPointsSerie, COLORREF, serie.SetBorderColor(value))
SERIE(Chart_SetLineWidth, CChartLineSerie, int, serie.SetWidth(value))
SERIE(Chart_SetLineSmooth, CChartLineSerie, bool, serie.SetSmooth(value))
SERIE(Chart_SetLinePenStyle, CChartLineSerie, int, serie.SetPenStyle(value))
SERIE(Chart_SetFixedPointColor, CChartFixedLineSerie, COLORREF, serie.SetPointColor(value))
SERIE(Chart_SetFixedBorderColor, CChartFixedLineSerie, COLORREF, serie.SetBorderColor(value))
SERIE(Chart_SetFixedPointType, CChartFixedLineSerie, int, serie.SetPointType(Shape(value)))
SERIE(Chart_SetFixedLineWidth, CChartFixedLineSerie, int, serie.SetWidth(value))
SERIE(Chart_SetFixedLineSmooth, CChartFixedLineSerie, bool, serie.SetSmooth(value))
SERIE(Chart_SetFixedLinePenStyle, CChartFixedLineSerie, int, serie.SetPenStyle(value))
SERIE(Chart_SetBarBorderColor, CChartBarSerie, COLORREF, serie.SetBorderColor(value))
SERIE(Chart_SetBarBorderWidth, CChartBarSerie, int, serie.SetBorderWidth(value))
SERIE(Chart_SetBarWidth, CChartBarSerie, int, serie.SetBarWidth(value))
SERIE(Chart_ShowBarGradient, CChartBarSerie, bool, serie.ShowGradient(value))
SERIE(Chart_SetBarStacked, CChartBarSerie, bool, serie.SetStacked(value))
SERIE(Chart_SetBarGroupId, CChartBarSerie, int, serie.SetGroupId(value))
SERIE(Chart_SetBarInterSpace, CChartBarSerie, int, serie.SetInterSpace(value))
SERIE(Chart_SetBarHorizontal, CChartBarSerie, bool, serie.SetHorizontal(value))
SERIE(Chart_SetSurFillStyle, CChartSurfaceSerie, int,
      serie.SetFillStyle(static_cast<CChartSurfaceSerie::FillStyle>(std::clamp(value, 0, 6))))
SERIE(Chart_SetSurHorizontal, CChartSurfaceSerie, bool, serie.SetHorizontal(value))
SERIE(Chart_SetGanttBorderColor, CChartGanttSerie, COLORREF, serie.SetBorderColor(value))
SERIE(Chart_SetGanttBorderWidth, CChartGanttSerie, int, serie.SetBorderWidth(value))
SERIE(Chart_SetGanttBarWidth, CChartGanttSerie, int, serie.SetBarWidth(value))
SERIE(Chart_ShowGanttGradient, CChartGanttSerie, bool, serie.ShowGradient(value))
SERIE(Chart_EnableShowStrapBorder, CChartStrapSerie, bool, serie.EnableShowBorder(value))
SERIE(Chart_SetStrapBorderColor, CChartStrapSerie, COLORREF, serie.SetBorderColor(value))
SERIE(Chart_SetStrapBorderWidth, CChartStrapSerie, int, serie.SetBorderWidth(value))
#undef SERIE

bool ChartFamily::Chart_SetPointSize(int id, int serieId, int width, int height)
{
    return WithSerie<CChartPointsSerie>(
        id, serieId, [&](CChartPointsSerie& serie) { serie.SetPointSize(width, height); });
}

bool ChartFamily::Chart_SetFixedPointSize(int id, int serieId, int width, int height)
{
    return WithSerie<CChartFixedLineSerie>(
        id, serieId, [&](CChartFixedLineSerie& serie) { serie.SetPointSize(width, height); });
}

bool ChartFamily::Chart_SetBarGradient(int id, int serieId, COLORREF colour, int type)
{
    return WithSerie<CChartBarSerie>(
        id, serieId, [&](CChartBarSerie& serie) { serie.SetGradient(colour, Gradient(type)); });
}

bool ChartFamily::Chart_SetGanttGradient(int id, int serieId, COLORREF colour, int type)
{
    return WithSerie<CChartGanttSerie>(
        id, serieId, [&](CChartGanttSerie& serie) { serie.SetGradient(colour, Gradient(type)); });
}

bool ChartFamily::Chart_SetNegativeColor(int id, int serieId, COLORREF first, COLORREF second)
{
    return WithSerie<CChartBarSerie>(
        id, serieId, [&](CChartBarSerie& serie) { serie.SetNegativeColor(first, second); });
}

int ChartFamily::Chart_GetBarGroupId(int id, int serieId, int& groupId)
{
    int answer = -1;
    WithSerie<CChartBarSerie>(id, serieId, [&](CChartBarSerie& serie) {
        answer = groupId = static_cast<int>(serie.GetGroupId());
    });
    return answer;
}

bool ChartFamily::Chart_SetBarBaseLine(int id, int serieId, bool automatic, double value)
{
    return WithSerie<CChartBarSerie>(
        id, serieId, [&](CChartBarSerie& serie) { serie.SetBaseLine(automatic, value); });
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
    return WithSerie<CChartBarSerie>(
        id, serieId, [&](CChartBarSerie& serie) { serie.SetShow3DBar(on, static_cast<BYTE>(alpha)); });
}

bool ChartFamily::Chart_Set3DBarColor(int id, int serieId, bool on, COLORREF c1, COLORREF c2, COLORREF c3, COLORREF c4,
                                      COLORREF c5, COLORREF c6, COLORREF c7, COLORREF c8, COLORREF c9, COLORREF c10,
                                      COLORREF c11, COLORREF c12)
{
    return WithSerie<CChartBarSerie>(id, serieId, [&](CChartBarSerie& serie) {
        serie.Set3DBarColor(on, c1, c2, c3, c4, c5, c6, c7, c8, c9, c10, c11, c12);
    });
}
