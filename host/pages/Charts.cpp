// Charts that live: the day's curve and its volumes, candles with their averages, a long history on four axes, stacked
// bars and boxes.
#include "TabPage.h"

#include "desk/CandleChart.h"
#include "desk/DayCurve.h"

#include "chart/ChartDateTimeAxis.h"
#include "chart/ChartFixedLineSerie.h"
#include "chart/ChartLogarithmicAxis.h"
#include "chart/ChartStandardAxis.h"
#include "chart/ChartSurfaceSerie.h"
#include "drawing/Selected.h"

namespace {

// Draws five panels of charts around one watched security and the market as a whole. ChartsPage
// opens the charts, which creates their axes and series, then OnSize gives them their places, and
// Show passes in new figures when the watched security has traded. The history and the monthly
// flows get their points on opening and keep them, while the day, the candles and the turnover are
// refreshed. The page itself paints backgrounds and headings, from the same PanelAt geometry that
// places the charts.
constexpr COLORREF kLine = RGB(196, 203, 216), kAmber = RGB(226, 148, 20);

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

template <class Axis> Axis& Dress(Axis* axis) { return DressAxis(axis, kLine, kQuiet); }

void Dress(CChartBarSerie& bars, const char* name, COLORREF colour)
{
    bars.SetName(name);
    bars.SetColor(colour);
    bars.SetBorderWidth(0);
    bars.ShowGradient(false);
}

// Sets a fixed distance between ticks instead of an automatic one. The axis must be a standard one
// or derived from it, as the cast takes that for granted.
void Step(CChartAxis* axis, double increment)
{
    static_cast<CChartStandardAxis*>(axis)->SetTickIncrement(false, increment);
}

// --- 分时: minutes by their number, so that the lunch break takes no room ---

class DayCharts
{
public:
    void Open(CWnd* page)
    {
        for (CChartCtrl* chart : {&m_prices, &m_lots}) {
            const ChartBatch batch(*chart);
            ::Open(*chart, page);
            chart->SetZoomEnabled(false); // the day stays whole, and both plots together
            chart->SetPanEnabled(false);
            Dress(chart->CreateStandardAxis(CChartCtrl::BottomAxis)).SetMinMax(0, Exchange::kMinutes);
            Dress(chart->CreateStandardAxis(CChartCtrl::LeftAxis));
            if (chart == &m_prices)
                Dress(chart->CreatePercentAxis(CChartCtrl::RightAxis));
            else
                Dress(chart->CreateStandardAxis(CChartCtrl::RightAxis));
            // Automatic margins would follow the width of the labels, which differ between prices
            // and volumes.
            chart->GetLeftAxis()->SetMarginSize(false, 56); // both plots begin and end together
            chart->GetRightAxis()->SetMarginSize(false, 48);
            chart->GetRightAxis()->GetGrid()->SetVisible(false); // the same as the left one's
        }
        ShowHours(m_prices);
        static_cast<CChartStandardAxis*>(m_lots.GetBottomAxis())->EnableCustomTick(true); // the hours stand above
        m_lots.GetBottomAxis()->SetMarginSize(false, 2);
        static_cast<CChartStandardAxis*>(m_prices.GetLeftAxis())->SetNonAutoDecimals(2);
        for (CChartAxis* axis : {m_prices.GetLeftAxis(), m_prices.GetRightAxis()}) {
            axis->SetArrestsTickColor(kRise, kQuiet, kFall);
            axis->EnableArrestsTick(true);
        }
        m_close = m_prices.CreateLineSerie();
        m_close->SetColor(kQuiet);
        m_close->SetPenStyle(PS_DASH);
        m_day.OpenPrices(m_prices, kBlue, kAmber);
        m_day.OpenLots(m_lots, false, kRise, kFall);
        m_cross.Open(m_prices, false, kQuiet, CrossHair::Minute);
    }

    // The volumes get the lower three tenths: in an area from 0 to 200 the split is at 140, so the
    // prices end at 136 and the volumes fill 140 to 200.
    void Place(const CRect& area)
    {
        constexpr int kApart = 4; // room for the frame of what Tab reached
        const int split = area.bottom - area.Height() * 3 / 10;
        const ChartBatch prices(m_prices), lots(m_lots);
        for (CChartCtrl* chart : {&m_prices, &m_lots})
            Step(chart->GetBottomAxis(), area.Width() < 420 ? 120 : 60);
        // 110 covers the fixed margins of 56 and 48 and a little more. Each minute gets an equal
        // share of the rest, less one pixel as a gap: with 240 minutes, a width of 830 would give
        // 720 / 240 - 1 = 2.
        for (CChartBarSerie* bars : m_day.lots)
            bars->SetBarWidth(std::max(1, (area.Width() - 110) / Exchange::kMinutes - 1));
        m_prices.MoveWindow(area.left, area.top, area.Width(), split - kApart - area.top);
        m_lots.MoveWindow(area.left, split, area.Width(), area.bottom - split);
    }

    void Show(const Security& s, const Course& today)
    {
        const ChartBatch prices(m_prices), lots(m_lots);
        const double most = m_day.Show(today, s.close);
        for (CChartAxis* axis : {m_lots.GetLeftAxis(), m_lots.GetRightAxis()})
            axis->SetMinMax(0, most * 1.1);
        // The larger move from the close, rounded up to whole per cents. With a close of 10, a
        // high of 10.25 and a low of 9.90, 2.5 + 0.1 rounds up to 3, so the range is 0.03. The 0.1
        // keeps a move of exactly 2 % off the border and gives a day without any move a range of 1
        // %.
        const double range = std::ceil(std::max(s.high / s.close - 1, 1 - s.low / s.close) * 100 + 0.1) / 100;
        // Stores the new scale and compares the old one in a single step. The range is at least
        // 0.01, so the first call differs from the initial zeros and sets the axes.
        if (const std::pair scale(s.close, range); std::exchange(m_scale, scale) == scale)
            return;
        // Both axes span the same range, as prices on the left and as shares of the close on the
        // right, so one height means the same on both.
        CChartAxis &left = *m_prices.GetLeftAxis(), &right = *m_prices.GetRightAxis();
        left.SetMinMax(s.close * (1 - range), s.close * (1 + range));
        right.SetMinMax(-range, range);
        Step(&right, 0.01);
        left.SetArrestsTickValue(s.close);
        m_close->RemovePointsFromBegin(m_close->GetPointsCount());
        m_close->AddPoint(0, s.close);
        m_close->AddPoint(Exchange::kMinutes, s.close);
    }

private:
    CrossHair m_cross;
    CChartCtrl m_prices, m_lots;
    CChartLineSerie* m_close = nullptr;
    DayCurve m_day;
    std::pair<double, double> m_scale; // the close, and how far the day went from there
};

// --- 日K ---

class Candles : public CandleChart
{
public:
    void Open(CWnd* page)
    {
        const ChartBatch batch(*this);
        ::Open(*this, page);
        Dress(CreateStandardAxis(CChartCtrl::BottomAxis));
        Dress(CreateStandardAxis(CChartCtrl::RightAxis)).SetNonAutoDecimals(2);
        GetLegend()->SetVisible(true);
        OpenCandles({kRise, kFall, kQuiet, kAmber, kBlue, true});
    }
    void Place(const CRect& area)
    {
        constexpr int kBeside = 6; // half of the first date
        // The right edge stays where it was: left 12 with width 300 becomes left 18 with width
        // 294, and both end at 312.
        MoveWindow(area.left + kBeside, area.top, area.Width() - kBeside, area.Height());
    }
};

// --- 历史: an axis at every side ---

class History
{
public:
    void Open(CWnd* page, Exchange& exchange)
    {
        const ChartBatch batch(m_chart);
        ::Open(m_chart, page);
        std::vector<double> dates, values = exchange.Months(exchange.Indices().front());
        const double last = CChartCtrl::DateToValue(exchange.Date()), month = 365.25 / 12;
        // Counts back from the exchange's date in average months of 30.4375 days. Of three values,
        // the last falls on that date and the first 60.875 days before it.
        for (size_t i = 0; i < values.size(); ++i)
            dates.push_back(last - month * (values.size() - 1 - i));
        const double first = dates.front();
        // A logarithmic axis needs a lower bound above zero. With these bounds 1000 stands at half
        // height, level with 0 % on the right axis.
        Dress(m_chart.CreateLogarithmicAxis(CChartCtrl::LeftAxis)).SetMinMax(100, 10000);
        Dress(m_chart.CreateDateTimeAxis(CChartCtrl::BottomAxis)).SetMinMax(first, last);
        Dress(m_chart.CreatePercentAxis(CChartCtrl::RightAxis)).SetMinMax(-1, 1);
        // These years are fixed and do not follow the dates below. Both scales agree for a history
        // of about 396 months; another length needs another upper bound.
        Dress(m_chart.CreateStandardAxis(CChartCtrl::TopAxis)).SetMinMax(0.01, 33); // the corner is the left axis's
        m_chart.GetTopAxis()->SetAppendUnit(true, "年");
        m_chart.GetTopAxis()->SetFont(90, "宋体");
        for (const auto side : {CChartCtrl::RightAxis, CChartCtrl::TopAxis})
            m_chart.GetAxis(side)->GetGrid()->SetVisible(false);

        CChartSurfaceSerie* area = m_chart.CreateSurfaceSerie();
        area->SetFillStyle(CChartSurfaceSerie::Solid);
        area->SetColor(RGB(214, 226, 245));
        area->SetPoints(dates.data(), values.data(), unsigned(dates.size()));
        CChartLineSerie* edge = m_chart.CreateLineSerie();
        edge->SetColor(kBlue);
        edge->SetPoints(dates.data(), values.data(), unsigned(dates.size()));
        // The second argument ties the series to the secondary vertical axis, here the right one
        // in per cent.
        CChartFixedLineSerie* const growth = m_chart.CreateFixedLineSerie(false, true);
        growth->SetColor(kAmber);
        growth->SetBorderColor(kAmber);
        growth->SetPointSize(4, 4);
        // One point for every twelfth month, set against the value twelve months earlier: 2400
        // after 2000 gives 0.2, or 20 %. The first twelve values have nothing to be compared with.
        for (size_t i = 12; i < dates.size(); i += 12)
            growth->AddPoint(dates[i], values[i] / values[i - 12] - 1);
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
        // Each figure is 70, give or take 20 and 10, so it is at most 100 and three stacked ones
        // stay within 300.
        Dress(m_chart.CreateStandardAxis(CChartCtrl::LeftAxis)).SetMinMax(0, 300);
        constexpr struct
        {
            const char* name;
            COLORREF colour;
        } kSectors[] = {{"消费", RGB(31, 86, 160)}, {"科技", RGB(96, 148, 212)}, {"金融", RGB(186, 209, 240)}};
        for (const auto& [name, colour] : kSectors) {
            // The series joins m_series before its points are worked out, because the size serves
            // as phase: 1, 2 and 3 shift the sine by 11, 22 and 33, so the sectors differ.
            CChartBarSerie& bars = *m_series.emplace_back(m_chart.CreateBarSerie());
            Dress(bars, name, colour);
            bars.SetStacked(true);
            for (int month = 1; month <= 12; ++month)
                bars.AddPoint(month,
                              70 + 20 * std::sin(month * 0.9 + m_series.size() * 11) + 10 * std::sin(month * 2.3));
        }
    }
    void Place(const CRect& area)
    {
        const ChartBatch batch(m_chart);
        // Twelve bars of a twentieth each leave gaps between the months: a width of 460 gives bars
        // of 20 pixels.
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
        markets.SetMinMax(-0.6, std::size(kMarkets) - 0.4);
        markets.GetGrid()->SetVisible(false);
        Dress(m_chart.CreateStandardAxis(CChartCtrl::LeftAxis));
        m_bars = m_chart.CreateBarSerie();
        m_bars->SetShow3DBar(true, 255);
        for (const auto& [name, last] : kMarkets) {
            // The count before adding is the index of the new point, so bars, labels and kMarkets
            // share the numbers 0 to 3. Show relies on this when it fills in the heights, which
            // start at 0.
            const unsigned index = m_bars->GetPointsCount();
            m_bars->AddPoint(index, 0, const_cast<char*>(name));
            auto* figure = m_figures.emplace_back(m_bars->CreateBalloonLabel(index, ""));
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
    void Show(Exchange& exchange)
    {
        double turnovers[std::size(kMarkets)] {};
        for (size_t security = 0; security < Exchange::kShares; ++security) {
            int market = 0;
            // Compared as text, codes of equal length sort like numbers. 650000 is above 299999
            // and 599999 but not above 687999, so it counts for market 2. The bound 999999 ends
            // the search for any six-digit code.
            while (exchange[security].code > kMarkets[market].last)
                ++market;
            turnovers[market] += exchange[security].amount;
        }
        const ChartBatch batch(m_chart);
        // The axis counts in units of 1e8 and ends on a full thousand with a fifth of headroom:
        // 523.4e9 gives 5.234 * 1.2 = 6.28, rounded up to 7, so 7000. The bar itself is rounded to
        // tens, here 5230.
        m_chart.GetLeftAxis()->SetMinMax(0, std::ceil(*std::ranges::max_element(turnovers) / 1e11 * 1.2) * 1000);
        for (unsigned market = 0; market < std::size(kMarkets); ++market) {
            const double turnover = std::round(turnovers[market] / 1e9) * 10;
            // Thanks to that rounding, small additions leave the bar and its label untouched.
            if (m_bars->GetYPointValue(market) == turnover)
                continue;
            m_bars->SetYPointValue(market, turnover);
            m_figures[market]->SetText(LPCSTR(Text("%.0f", turnover)));
        }
    }

private:
    static constexpr struct
    {
        // The highest code of each market. The entries must stay in rising order, for Show takes
        // the first bound that a code does not exceed.
        const char *name, *last; // code
    } kMarkets[] = {{"深市", "299999"}, {"创业板", "599999"}, {"沪市", "687999"}, {"科创板", "999999"}};

    CChartCtrl m_chart;
    CChartBarSerie* m_bars = nullptr;
    std::vector<CChartBalloonLabel<SChartXYPoint>*> m_figures;
};

// --- the page ---

class ChartsPage : public TabPage
{
    static constexpr int kGap = 12, kHeading = 28;
    enum Panel { Day, Daily, Index, Flows, Turnovers, Panels };

    BOOL PreTranslateMessage(MSG* message) override
    {
        return CopiesChart(*message) || TabPage::PreTranslateMessage(message);
    }

    // Two above, three below.
    CRect PanelAt(int panel) const
    {
        CRect client;
        GetClientRect(client);
        const int rowEnd = client.Height() * 57 / 100, width = client.Width() - kGap;
        // Shares of the width in per cent: 58 and 42 above, thirds below. In a client 712 wide,
        // 700 are shared out; Day runs from 12 to 406 and Daily from 418 to 700, so 12 pixels stay
        // free between them and at both sides.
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
        // In a window too small for margins and heading this gives an empty rectangle instead of
        // one with negative sides.
        return {place.left, place.top + kHeading, std::max(place.left, place.right),
                std::max(place.top + kHeading, place.bottom)};
    }

    int OnCreate(LPCREATESTRUCT create)
    {
        if (TabPage::OnCreate(create) == -1)
            return -1;
        m_bold.CreateFont(-12, 0, 0, 0, FW_BOLD, 0, 0, 0, DEFAULT_CHARSET, 0, 0, 0, 0, "宋体");
        m_day.Open(this);
        m_candles.Open(this);
        m_history.Open(this, *m_exchange);
        m_flows.Open(this);
        m_turnover.Open(this);
        // Fills the charts at once instead of waiting for a trade. It comes last because the
        // series it writes to do not exist until each Open has run.
        Show({m_security});
        return 0;
    }

    // WM_SIZE arrives after WM_CREATE, so the charts exist by now. The headings are painted by the
    // page and move as well, hence the full repaint.
    void OnSize(UINT, int, int)
    {
        m_day.Place(Inside(Day));
        m_candles.Place(Inside(Daily));
        m_history.Place(Inside(Index));
        m_flows.Place(Inside(Flows));
        m_turnover.Place(Inside(Turnovers));
        Invalidate();
    }

    void Show(const Feed::Traded& traded)
    {
        // The list must be sorted for this search. Trades in other securities alone change nothing
        // here, and the turnover too waits until the watched one trades.
        if (!std::ranges::binary_search(traded, m_security))
            return;
        m_day.Show((*m_exchange)[m_security], m_exchange->Today(m_security));
        m_candles.Show(*m_exchange, m_security);
        m_turnover.Show(*m_exchange);
        InvalidateRect(Heading(Day));
    }

    void Draw(CDC& dc, CRect client) override
    {
        const Selected bold(&dc, &m_bold);
        const Security& s = (*m_exchange)[m_security];
        const CString titles[Panels] = {Text("分时  %s %s", s.name.c_str(), s.code.c_str()), "日K",
                                        "上证指数 (对数) 与年涨幅", "行业资金流入 (亿元)", "两市成交额 (亿元)"};
        for (int panel = 0; panel < Panels; ++panel) {
            const CRect place = PanelAt(panel);
            dc.FillSolidRect(place, kWhite);
            dc.FillSolidRect(place.left, place.top, place.Width(), 1, kBlue);
            CRect line = Heading(panel);
            line.DeflateRect(12, 0);
            // The price is written first, at the right, and its width is taken off the line, so a
            // long title ends in an ellipsis instead of running into it.
            if (panel == Day)
                line.right -= WritePrice(dc, line, s);
            dc.SetTextColor(kBlue);
            dc.DrawText(titles[panel], -1, line, DT_VCENTER | DT_SINGLELINE | DT_END_ELLIPSIS);
        }
        TabPage::Draw(dc, client);
    }
    void OnSetFocus(CWnd*) { GetTopWindow()->SetFocus(); }
    static int WritePrice(CDC& dc, CRect line, const Security& s) // its width
    {
        const CString text = Text("%.2f  ", s.price) + Signed(s.Percent()) + "%";
        dc.SetTextColor(TrendColour(s.Change()));
        dc.DrawText(text, line, DT_RIGHT | DT_VCENTER | DT_SINGLELINE);
        return dc.GetTextExtent(text).cx + 12;
    }
    DECLARE_MESSAGE_MAP()

    Feed m_exchange {*this, [this](const Feed::Traded& traded) { Show(traded); }};
    // Must stay below the feed it reads from. The choice is made once and holds as long as the
    // page lives.
    const size_t m_security = m_exchange->Watched().front();
    CFont m_bold;
    DayCharts m_day;
    Candles m_candles;
    History m_history;
    MonthlyFlows m_flows;
    Turnover m_turnover;
};

BEGIN_MESSAGE_MAP(ChartsPage, TabPage)
    ON_WM_CREATE()
    ON_WM_SIZE()
    ON_WM_SETFOCUS()
END_MESSAGE_MAP()

const Page page("Charts", "走势图", OpenPage<ChartsPage>, {700, 520});

}
