// The series of charts: making and feeding them, and the mouse over their points.
#include "container/families/ChartFamily.h"

#include "chart/ChartBarSerie.h"
#include "chart/ChartCandlestickSerie.h"
#include "chart/ChartFixedLineSerie.h"
#include "chart/ChartGanttSerie.h"
#include "chart/ChartLabel.h"
#include "chart/ChartPointsSerie.h"
#include "chart/ChartStrapSerie.h"
#include "chart/ChartSurfaceSerie.h"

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
    return AddSerie(id, serieId, create) && WithWindow(id, Pass(&CEXChartCtrl::AddSerieCheckItem, serieId, kind));
}

bool ChartFamily::Chart_CreateCandlestickSerie(int id, int& serieId, bool top, bool right)
{
    return AddSerie(id, serieId, Pass(&CChartCtrl::CreateCandlestickSerie, top, right));
}

bool ChartFamily::Chart_CreateGanttSerie(int id, int& serieId, bool top, bool right)
{
    return AddSerie(id, serieId, Pass(&CChartCtrl::CreateGanttSerie, top, right));
}

bool ChartFamily::Chart_CreateStrapSerie(int id, int& serieId, bool top, bool right)
{
    return AddSerie(id, serieId, Pass(&CChartCtrl::CreateStrapSerie, top, right));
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
    WithWindow(id, Pass(&CEXChartCtrl::SetCheckBoxSelect, serieId, check));
}

void ChartFamily::Chart_LastUpDateCheckBoxSeries(int id)
{
    WithWindow(id, Pass(&CEXChartCtrl::LastUpDateCheckBoxSeries));
}

// --- points ---

char* ChartFamily::KeepText(int id, const std::string& text) { return m_texts[id].emplace_back(text).data(); }

bool ChartFamily::ChangePoints(int id, int serieId, const std::function<void(CChartXYSerie&)>& change) const
{
    return WithWindow(id, Pass(&CEXChartCtrl::ChangePoints, serieId, change));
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
           && ChangePoints(id, serieId, Pass(&CChartXYSerie::AddPoints, x, y, count));
}

bool ChartFamily::Chart_RemoveXYPointFromBegin(int id, int serieId, UINT count)
{
    return ChangePoints(id, serieId, Pass(&CChartXYSerie::RemovePointsFromBegin, count));
}

bool ChartFamily::Chart_RemoveXYPointFromEnd(int id, int serieId, UINT count)
{
    return ChangePoints(id, serieId, Pass(&CChartXYSerie::RemovePointsFromEnd, count));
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
    return WithSerie<CChartGanttSerie>(id, serieId, Pass(&CChartGanttSerie::AddPoint, start, end, y));
}

bool ChartFamily::Chart_AddStrapPoint(int id, int serieId, double x, double y1, double y2)
{
    return WithSerie<CChartStrapSerie>(id, serieId, Pass(&CChartStrapSerie::AddPoint, x, y1, y2));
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
    return WithSerie<CChartXYSerie>(id, serieId,
                                    [&](CChartXYSerie& s) { Listen<CChartXYSerie, SChartXYPoint>(s, this); });
}

bool ChartFamily::Chart_UnRegisterXYPointMouseListener(int id, int serieId)
{
    return WithSerie<CChartXYSerie>(id, serieId, Pass(&CChartXYSerie::UnregisterMouseListener));
}

bool ChartFamily::Chart_RegisterCandlestickPointMouseListener(int id, int serieId)
{
    return WithSerie<CChartCandlestickSerie>(id, serieId, [&](CChartCandlestickSerie& serie) {
        Listen<CChartCandlestickSerie, SChartCandlestickPoint>(serie, this);
    });
}

bool ChartFamily::Chart_UnRegisterCandlestickPointMouseListener(int id, int serieId)
{
    return WithSerie<CChartCandlestickSerie>(id, serieId, Pass(&CChartCandlestickSerie::UnregisterMouseListener));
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
