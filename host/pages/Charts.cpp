// Charts that live: the day's curve and its volumes, candles with their averages, a long history on four axes, stacked
// bars and boxes. A second here is a minute of trading.
#include "Colours.h"
#include "Page.h"
#include "TabPage.h"

#include "desk/CandleChart.h"
#include "desk/CrossHair.h"

#include "chart/ChartBarSerie.h"
#include "chart/ChartCandlestickSerie.h"
#include "chart/ChartCtrl.h"
#include "chart/ChartDateTimeAxis.h"
#include "chart/ChartFixedLineSerie.h"
#include "chart/ChartLogarithmicAxis.h"
#include "chart/ChartStandardAxis.h"
#include "chart/ChartSurfaceSerie.h"
#include "drawing/MemDC.h"

#include "afxdisp.h"

#include <deque>
#include <numeric>

namespace {

constexpr COLORREF kLine = RGB(196, 203, 216), kAmber = RGB(226, 148, 20);
constexpr int kMinutes = 240, kTicksAMinute = 4;
constexpr double kClose = 1685;

// A price somewhere on its way; the same every time.
double Wander(double at)
{
    return 0.013 * std::sin(at * 0.021) + 0.006 * std::sin(at * 0.13 + 1) + 0.0025 * std::sin(at * 0.71)
           + 0.0012 * std::sin(at * 2.9);
}

std::string Figure(const char* format, double value)
{
    char text[32];
    _snprintf(text, sizeof text, format, value);
    return text;
}

// --- the look that all charts here share ---

void Open(CChartCtrl& chart, CWnd* page)
{
    chart.Create(page, CRect(), 1, WS_CHILD | WS_VISIBLE | WS_TABSTOP);
    chart.SetBackColor(kWhite);
    chart.SetBorderColor(kLine);
    chart.SetZoomRectColor(kBlue);
    chart.EnableShowBorder(true);
    CChartLegend& legend = *chart.GetLegend();
    legend.SetFont(90, "宋体");
    legend.SetTextColor(kQuiet);
    legend.SetHorizontalMode(true);
    legend.DockLegend(CChartLegend::DockTop);
    legend.EnableShadow(false);
}

template <class Axis> Axis& Dress(Axis* axis)
{
    axis->SetAxisColor(kLine);
    axis->SetTextColor(kQuiet);
    axis->SetFont(80, "Tahoma");
    axis->GetGrid()->SetColor(kLine);
    return *axis;
}

void Dress(CChartBarSerie& bars, const char* name, COLORREF colour)
{
    bars.SetName(name);
    bars.SetColor(colour);
    bars.SetBorderWidth(0);
    bars.ShowGradient(false);
}

void Step(CChartAxis* axis, double increment)
{
    static_cast<CChartStandardAxis*>(axis)->SetTickIncrement(false, increment);
}

// --- 分时: minutes by their number, so that the lunch break takes no room ---

class DayCurve
{
public:
    void Open(CWnd* page)
    {
        for (CChartCtrl* chart : {&m_prices, &m_volumes}) {
            const ChartBatch batch(*chart);
            ::Open(*chart, page);
            chart->SetZoomEnabled(false); // the day stays whole, and both plots together
            chart->SetPanEnabled(false);
            CChartStandardAxis& time = Dress(chart->CreateStandardAxis(CChartCtrl::BottomAxis));
            time.SetMinMax(0, kMinutes);
            time.EnableCustomTick(true);
            Dress(chart->CreateStandardAxis(CChartCtrl::LeftAxis));
            if (chart == &m_prices)
                Dress(chart->CreatePercentAxis(CChartCtrl::RightAxis));
            else
                Dress(chart->CreateStandardAxis(CChartCtrl::RightAxis));
            chart->GetLeftAxis()->SetMarginSize(false, 56); // both plots begin and end together
            chart->GetRightAxis()->SetMarginSize(false, 48);
        }
        OpenPrices();
        OpenVolumes();
        for (int minute = 0; minute < 150; ++minute)
            for (int tick = 0; tick < kTicksAMinute; ++tick)
                Tick();
    }

    void Place(const CRect& area)
    {
        constexpr int kApart = 4; // room for the frame of what Tab reached
        const int split = area.bottom - area.Height() * 3 / 10;
        const ChartBatch prices(m_prices), volumes(m_volumes);
        for (CChartCtrl* chart : {&m_prices, &m_volumes})
            Step(chart->GetBottomAxis(), area.Width() < 420 ? 120 : 60);
        for (CChartBarSerie* bars : {m_up, m_down})
            bars->SetBarWidth(std::max(1, (area.Width() - 110) / kMinutes - 1));
        m_prices.MoveWindow(area.left, area.top, area.Width(), split - kApart - area.top);
        m_volumes.MoveWindow(area.left, split, area.Width(), area.bottom - split);
    }

    // The running minute changes with every tick; a new one is added.
    void Tick()
    {
        const int minute = m_tick / kTicksAMinute;
        const ChartBatch prices(m_prices), volumes(m_volumes);
        if (minute == kMinutes)
            return Restart();
        m_price = kClose * (1 + 0.004 + Wander(double(m_tick) / kTicksAMinute + m_day * 77));
        const double traded = 400 + 9000 * std::abs(Wander(m_tick * 7.3)) * 100 / (1 + minute % 120 * 0.02);
        m_turnover += traded * m_price;
        m_shares += traded;
        CChartBarSerie& bars = m_tick % kTicksAMinute ? *m_running : *(m_running = m_price < m_last ? m_down : m_up);
        if (m_tick++ % kTicksAMinute == 0) {
            m_last = m_price;
            m_line->AddPoint(minute, m_price);
            m_average->AddPoint(minute, m_turnover / m_shares);
            bars.AddPoint(minute, traded);
        } else {
            m_line->SetYPointValue(minute, m_price);
            m_average->SetYPointValue(minute, m_turnover / m_shares);
            const unsigned last = bars.GetPointsCount() - 1;
            bars.SetYPointValue(last, bars.GetYPointValue(last) + traded);
        }
    }
    double Price() const { return m_price; }

private:
    void OpenPrices()
    {
        CChartAxis &left = *m_prices.GetLeftAxis(), &right = *m_prices.GetRightAxis();
        left.SetMinMax(kClose * 0.97, kClose * 1.03);
        right.SetMinMax(-0.03, 0.03);
        Step(&left, kClose / 100);
        Step(&right, 0.01);
        static_cast<CChartStandardAxis&>(left).SetNonAutoDecimals(2);
        left.SetArrestsTickValue(kClose);
        for (CChartAxis* axis : {&left, &right}) {
            axis->SetArrestsTickColor(kRise, kQuiet, kFall);
            axis->EnableArrestsTick(true);
        }
        right.GetGrid()->SetVisible(false); // the same as the left one's

        // Its points only carry the texts below the plot.
        CChartLineSerie* times = m_prices.CreateLineSerie();
        times->SetVisible(false);
        constexpr const char* kTimes[] = {"09:30", "10:30", "11:30/13:00", "14:00", "15:00"};
        for (int i = 0; i < 5; ++i)
            times->AddPoint(i * 60, 0, const_cast<char*>(kTimes[i]));
        m_prices.GetBottomAxis()->SetActiveSeries(times);

        CChartLineSerie* close = m_prices.CreateLineSerie();
        close->SetColor(kQuiet);
        close->SetPenStyle(PS_DASH);
        close->AddPoint(0, kClose);
        close->AddPoint(kMinutes, kClose);
        m_average = m_prices.CreateLineSerie();
        m_average->SetColor(kAmber);
        m_average->SetName("均价");
        m_line = m_prices.CreateLineSerie();
        m_line->SetColor(kBlue);
        m_line->SetName("现价");
        m_cross.Open(m_prices, false, kQuiet, CrossHair::Minute);
    }
    void OpenVolumes()
    {
        m_volumes.GetBottomAxis()->SetMarginSize(false, 2); // the times stand above
        for (CChartAxis* axis : {m_volumes.GetLeftAxis(), m_volumes.GetRightAxis()})
            axis->SetMinMax(0, 80000);
        m_volumes.GetRightAxis()->GetGrid()->SetVisible(false);
        m_up = m_volumes.CreateBarSerie();
        m_down = m_volumes.CreateBarSerie();
        m_down->SetGroupId(1); // in its minute's place, not beside the other
        Dress(*m_up, "", kRise);
        Dress(*m_down, "", kFall);
    }
    void Restart()
    {
        for (CChartXYSerie* serie : std::initializer_list<CChartXYSerie*> {m_line, m_average, m_up, m_down})
            serie->RemovePointsFromBegin(kMinutes);
        m_tick = 0;
        m_turnover = m_shares = 0;
        ++m_day;
    }

    CrossHair m_cross;
    CChartCtrl m_prices, m_volumes;
    CChartLineSerie *m_line = nullptr, *m_average = nullptr;
    CChartBarSerie *m_up = nullptr, *m_down = nullptr, *m_running = nullptr;
    int m_tick = 0, m_day = 0;
    double m_price = kClose, m_last = kClose, m_turnover = 0, m_shares = 0;
};

// --- 日K ---

class Candles
{
public:
    void Open(CWnd* page)
    {
        const ChartBatch batch(m_chart);
        ::Open(m_chart, page);
        CChartStandardAxis& days = Dress(m_chart.CreateStandardAxis(CChartCtrl::BottomAxis));
        Dress(m_chart.CreateStandardAxis(CChartCtrl::RightAxis)).SetMinMax(1500, 1760);
        days.SetMinMax(-1, kDays);
        m_chart.GetLegend()->SetVisible(true);
        m_candles = &m_chart.OpenCandles(kRise, kFall, true);
        m_candles->SetName("日K");
        for (const auto& [length, colour] : {std::pair(5, kAmber), {20, kBlue}}) {
            Average& average = m_averages.emplace_back(Average {length, m_chart.CreateLineSerie(false, true)});
            average.line->SetColor(colour);
            average.line->SetName("MA" + std::to_string(length));
        }
        days.SetActiveSeries(m_candles);
        days.EnableCustomTick(true);
        days.SetTickIncrement(false, 5);

        m_cross.Open(m_chart, true, kQuiet, [this](int day) {
            return day < 0 || day >= kDays ? std::string() : m_dates[day] + Figure("  收%.2f", m_closes[day]);
        });
        const COleDateTime first(2024, 3, 4, 0, 0, 0);
        for (int day = 0; day < kDays; ++day) { // weeks have five
            m_dates.push_back(LPCSTR((first + COleDateTimeSpan(day / 5 * 7 + day % 5)).Format("%m-%d")));
            Add(day, kClose * (0.9 + day * 0.001 + 3 * Wander(day * 1.7)));
        }
    }
    void Place(const CRect& area)
    {
        constexpr int kBeside = 6; // half of the first date
        m_chart.MoveWindow(area.left + kBeside, area.top, area.Width() - kBeside, area.Height());
    }

    // The running day is taken out and put in again: the chart draws once.
    void Tick(double price)
    {
        const ChartBatch batch(m_chart);
        m_candles->RemovePointsFromEnd(1);
        for (const Average& average : m_averages)
            average.line->RemovePointsFromEnd(1);
        m_closes.pop_back();
        m_high = std::max(m_high, price);
        m_low = std::min(m_low, price);
        Put(kDays - 1, price);
    }

private:
    static constexpr int kDays = 90;
    struct Average
    {
        int length;
        CChartLineSerie* line;
    };

    void Add(int day, double close)
    {
        m_open = m_closes.empty() ? close : m_closes.back() * (1 + Wander(day * 3.1) / 2);
        m_high = std::max(m_open, close) * (1 + std::abs(Wander(day * 5.3)) / 2);
        m_low = std::min(m_open, close) * (1 - std::abs(Wander(day * 4.7)) / 2);
        Put(day, close);
    }
    void Put(int day, double close)
    {
        m_closes.push_back(close);
        m_candles->AddPoint(day, m_low, m_high, m_open, close, m_dates[day].data());
        for (const auto& [length, line] : m_averages) { // of too few days there is none
            const double sum = day + 1 < length ? NAN : std::accumulate(m_closes.end() - length, m_closes.end(), 0.0);
            line->AddPoint(day, sum / length);
        }
    }

    CrossHair m_cross;
    CandleChart m_chart;
    CChartCandlestickSerie* m_candles = nullptr;
    std::vector<Average> m_averages;
    std::deque<std::string> m_dates; // the axis shows them; they stay where they are
    std::vector<double> m_closes;
    double m_open = 0, m_high = 0, m_low = 0;
};

// --- 历史: an axis at every side ---

class History
{
public:
    void Open(CWnd* page)
    {
        const ChartBatch batch(m_chart);
        ::Open(m_chart, page);
        const double first = CChartCtrl::DateToValue(COleDateTime(1991, 1, 1, 0, 0, 0)),
                     last = CChartCtrl::DateToValue(COleDateTime(2024, 1, 1, 0, 0, 0));
        Dress(m_chart.CreateLogarithmicAxis(CChartCtrl::LeftAxis)).SetMinMax(100, 10000);
        Dress(m_chart.CreateDateTimeAxis(CChartCtrl::BottomAxis)).SetMinMax(first, last);
        Dress(m_chart.CreatePercentAxis(CChartCtrl::RightAxis)).SetMinMax(-1, 1);
        Dress(m_chart.CreateStandardAxis(CChartCtrl::TopAxis)).SetMinMax(0.01, 33); // the corner is the left axis's
        m_chart.GetTopAxis()->SetAppendUnit(true, "年");
        m_chart.GetTopAxis()->SetFont(90, "宋体");
        for (const auto side : {CChartCtrl::RightAxis, CChartCtrl::TopAxis})
            m_chart.GetAxis(side)->GetGrid()->SetVisible(false);

        std::vector<double> dates, values;
        for (int month = 0; month <= 33 * 12; ++month) {
            dates.push_back(first + (last - first) * month / (33 * 12));
            values.push_back(130 * std::pow(24, std::sqrt(month / 396.0)) * (1 + 14 * Wander(month * 0.9)));
        }
        CChartSurfaceSerie* area = m_chart.CreateSurfaceSerie();
        area->SetFillStyle(CChartSurfaceSerie::Solid);
        area->SetColor(RGB(214, 226, 245));
        area->SetPoints(dates.data(), values.data(), unsigned(dates.size()));
        CChartLineSerie* edge = m_chart.CreateLineSerie();
        edge->SetColor(kBlue);
        edge->SetPoints(dates.data(), values.data(), unsigned(dates.size()));
        CChartFixedLineSerie* const growth = m_chart.CreateFixedLineSerie(false, true);
        growth->SetColor(kAmber);
        growth->SetBorderColor(kAmber);
        growth->SetPointSize(4, 4);
        for (size_t month = 12; month < dates.size(); month += 12)
            growth->AddPoint(dates[month], values[month] / values[month - 12] - 1);
    }
    void Place(const CRect& area) { m_chart.MoveWindow(area); }

private:
    CChartCtrl m_chart;
};

// --- 资金流向 and 成交额 ---

class MonthlyFlows
{
public:
    void Open(CWnd* page)
    {
        const ChartBatch batch(m_chart);
        ::Open(m_chart, page);
        CChartStandardAxis& months = Dress(m_chart.CreateStandardAxis(CChartCtrl::BottomAxis));
        months.SetMinMax(0.4, 12.6);
        m_chart.GetLegend()->SetVisible(true);
        months.GetGrid()->SetVisible(false);
        Dress(m_chart.CreateStandardAxis(CChartCtrl::LeftAxis)).SetMinMax(0, 300);
        constexpr struct
        {
            const char* name;
            COLORREF colour;
        } kSectors[] = {{"消费", RGB(31, 86, 160)}, {"科技", RGB(96, 148, 212)}, {"金融", RGB(186, 209, 240)}};
        for (const auto& [name, colour] : kSectors) {
            CChartBarSerie& bars = *m_series.emplace_back(m_chart.CreateBarSerie());
            Dress(bars, name, colour);
            bars.SetStacked(true);
            for (int month = 1; month <= 12; ++month)
                bars.AddPoint(month, 70 + 1600 * Wander(month * 3.3 + m_series.size() * 11));
        }
    }
    void Place(const CRect& area)
    {
        const ChartBatch batch(m_chart);
        for (CChartBarSerie* bars : m_series)
            bars->SetBarWidth(std::max(3, (area.Width() - 60) / 20));
        Step(m_chart.GetBottomAxis(), area.Width() < 420 ? 2 : 1);
        m_chart.MoveWindow(area);
    }

private:
    CChartCtrl m_chart;
    std::vector<CChartBarSerie*> m_series;
};

class Turnover
{
public:
    void Open(CWnd* page)
    {
        const ChartBatch batch(m_chart);
        ::Open(m_chart, page);
        CChartStandardAxis& markets = Dress(m_chart.CreateStandardAxis(CChartCtrl::BottomAxis));
        markets.SetFont(90, "宋体");
        markets.SetTickIncrement(false, 1);
        markets.SetMinMax(-0.6, 4.6);
        markets.GetGrid()->SetVisible(false);
        Dress(m_chart.CreateStandardAxis(CChartCtrl::LeftAxis)).SetMinMax(0, 6500);
        m_bars = m_chart.CreateBarSerie();
        m_bars->SetShow3DBar(true, 255);
        constexpr struct
        {
            const char* market;
            double turnover;
        } kMarkets[] = {{"沪市", 4210}, {"深市", 3380}, {"创业板", 2195}, {"科创板", 980}, {"北交所", 312}};
        for (const auto& [market, turnover] : kMarkets) {
            const unsigned index = m_bars->GetPointsCount();
            m_bars->AddPoint(index, turnover, const_cast<char*>(market));
            auto* figure = m_figures.emplace_back(m_bars->CreateBalloonLabel(index, Figure("%.0f", turnover)));
            figure->SetLineColor(kLine);
            figure->SetBorderColor(kLine);
            figure->SetBackgroundColor(kWhite);
        }
        markets.SetActiveSeries(m_bars);
        markets.EnableCustomTick(true);
        markets.SetSlopeDegree(40);
    }
    void Place(const CRect& area)
    {
        const bool isNarrow = area.Width() < 280;
        const ChartBatch batch(m_chart);
        m_bars->SetBarWidth(std::max(6, (area.Width() - 60) / 10));
        for (auto* figure : m_figures)
            figure->SetVisible(!isNarrow);
        m_chart.GetBottomAxis()->EnableSlopeFont(isNarrow);
        m_chart.MoveWindow(area);
    }

private:
    CChartCtrl m_chart;
    CChartBarSerie* m_bars = nullptr;
    std::vector<CChartBalloonLabel<SChartXYPoint>*> m_figures;
};

// --- the page ---

class ChartsPage : public TabPage
{
public:
    BOOL Open(CWnd* parent) { return Create(nullptr, "", WS_CHILD | WS_CLIPCHILDREN, CRect(), parent, 1); }

private:
    static constexpr int kGap = 12, kHeading = 28;
    enum Panel { Day, Daily, Index, Flows, Turnovers, Panels };

    BOOL PreTranslateMessage(MSG* message) override // Ctrl+C copies the chart that has the focus
    {
        if (message->message == WM_KEYDOWN && message->wParam == 'C' && GetKeyState(VK_CONTROL) < 0)
            if (auto* chart = dynamic_cast<CChartCtrl*>(CWnd::FromHandlePermanent(message->hwnd))) {
                chart->SaveClipBoard();
                return TRUE;
            }
        return TabPage::PreTranslateMessage(message);
    }

    // Two above, three below.
    CRect PanelAt(int panel) const
    {
        CRect client;
        GetClientRect(client);
        const int rowEnd = client.Height() * 57 / 100, width = client.Width() - kGap;
        const int across = panel < Index ? panel * 58 : (panel - Index) * 100 / 3,
                  end = panel == Day    ? 58
                        : panel < Index ? 100
                                        : (panel - Index + 1) * 100 / 3;
        CRect place(width * across / 100 + kGap, kGap, width * end / 100, rowEnd);
        if (panel >= Index)
            place = CRect(place.left, rowEnd + kGap, place.right, client.bottom - kGap);
        return place;
    }
    CRect Heading(int panel) const
    {
        const CRect place = PanelAt(panel);
        return {place.left, place.top, place.right, place.top + kHeading};
    }
    CRect Inside(int panel) const
    {
        const CRect place = PanelAt(panel);
        return {place.left, place.top + kHeading, std::max(place.left, place.right),
                std::max(place.top + kHeading, place.bottom)};
    }

    int OnCreate(LPCREATESTRUCT create)
    {
        if (CWnd::OnCreate(create) == -1)
            return -1;
        m_font.CreateFont(-12, 0, 0, 0, FW_BOLD, 0, 0, 0, DEFAULT_CHARSET, 0, 0, 0, 0, "宋体");
        m_day.Open(this);
        m_candles.Open(this);
        m_history.Open(this);
        m_flows.Open(this);
        m_turnover.Open(this);
        SetTimer(1, 1000 / kTicksAMinute, nullptr);
        return 0;
    }

    void OnSize(UINT, int, int)
    {
        m_day.Place(Inside(Day));
        m_candles.Place(Inside(Daily));
        m_history.Place(Inside(Index));
        m_flows.Place(Inside(Flows));
        m_turnover.Place(Inside(Turnovers));
        Invalidate();
    }

    void OnTimer(UINT_PTR)
    {
        m_day.Tick();
        m_candles.Tick(m_day.Price());
        InvalidateRect(Heading(Day), FALSE);
    }

    BOOL OnEraseBkgnd(CDC*) { return TRUE; }
    void OnPaint()
    {
        CPaintDC paint(this);
        CMemDC dc(&paint);
        CRect client;
        GetClientRect(client);
        dc.FillSolidRect(client, kPaper);
        dc.SelectObject(&m_font);
        dc.SetBkMode(TRANSPARENT);
        constexpr const char* kTitles[Panels] = {"分时  贵州茅台 600519", "日K", "综合指数 (对数) 与年涨幅",
                                                 "行业资金流入 (亿元)", "两市成交额 (亿元)"};
        for (int panel = 0; panel < Panels; ++panel) {
            const CRect place = PanelAt(panel);
            dc.FillSolidRect(place, kWhite);
            dc.FillSolidRect(place.left, place.top, place.Width(), 1, kBlue);
            CRect line = Heading(panel);
            line.DeflateRect(12, 0);
            if (panel == Day)
                line.right -= WritePrice(dc, line);
            dc.SetTextColor(kBlue);
            dc.DrawText(kTitles[panel], -1, line, DT_VCENTER | DT_SINGLELINE | DT_END_ELLIPSIS);
        }
        m_mark.Draw(&dc);
    }
    void OnSetFocus(CWnd*) { GetTopWindow()->SetFocus(); }
    int WritePrice(CDC& dc, CRect line) const // its width
    {
        const double change = m_day.Price() / kClose - 1;
        const std::string text = Figure("%.2f", m_day.Price()) + Figure("  %+.2f%%", change * 100);
        dc.SetTextColor(change < 0 ? kFall : kRise);
        dc.DrawText(text.c_str(), -1, line, DT_RIGHT | DT_VCENTER | DT_SINGLELINE);
        return dc.GetTextExtent(text.c_str(), int(text.size())).cx + 12;
    }
    void PostNcDestroy() override { delete this; }
    DECLARE_MESSAGE_MAP()

    CFont m_font;
    DayCurve m_day;
    Candles m_candles;
    History m_history;
    MonthlyFlows m_flows;
    Turnover m_turnover;
};

BEGIN_MESSAGE_MAP(ChartsPage, CWnd)
    ON_WM_CREATE()
    ON_WM_SIZE()
    ON_WM_TIMER()
    ON_WM_ERASEBKGND()
    ON_WM_PAINT()
    ON_WM_SETFOCUS()
END_MESSAGE_MAP()

CWnd* create(CWnd* parent)
{
    auto* page = new ChartsPage;
    page->Open(parent);
    return page;
}
const Page page("Charts", "走势图", create, {700, 520});

}
