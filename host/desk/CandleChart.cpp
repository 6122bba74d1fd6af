/*
 * Draws a security's past days and today as candles with their moving averages, and gives the
 * cross-hair its text. Show is the way in once OpenCandles has made the series: a new lot count on
 * the same day replaces the newest candle, while another security or date goes through ShowPast,
 * which loads all again. Put and Drop keep the candles, the average lines and m_days equally long,
 * so a point's number is also its index in m_days and m_dates.
 */
#include "desk/CandleChart.h"

#include "chart/ChartStandardAxis.h"

#include <numeric>

BEGIN_MESSAGE_MAP(CandleChart, CChartCtrl)
    ON_WM_SIZE()
    ON_WM_LBUTTONUP()
END_MESSAGE_MAP()

void CandleChart::OpenCandles(const Look& look)
{
    m_isRight = look.right;
    m_candles = CreateCandlestickSerie(false, look.right);
    m_candles->SetName("日K");
    m_candles->SetColor(look.fall);
    m_candles->SetEmptyColor(look.rise);
    m_candles->EnableShadow(false);
    for (const auto& [length, colour] : {std::pair(5, look.average5), {20, look.average20}}) {
        CChartLineSerie* const line = CreateLineSerie(false, look.right);
        line->SetColor(colour);
        line->SetName("MA" + std::to_string(length));
        m_averages.push_back({length, line});
    }
    GetBottomAxis()->SetActiveSeries(m_candles);
    GetBottomAxis()->EnableCustomTick(true);
    static_cast<CChartStandardAxis*>(GetBottomAxis())->SetTickIncrement(false, 5);
    m_cross.Open(*this, look.right, look.cross, [this](int day) { return Tell(day); });
}

void CandleChart::Show(Exchange& exchange, size_t security)
{
    const Security& s = exchange[security];
    const bool isSameDay = m_security == &s && m_today == exchange.Date();
    // A trade adds at least one lot, so on the same day an unchanged count means that nothing
    // moved.
    if (isSameDay && m_lots == s.lots)
        return;
    const ChartBatch batch(*this);
    m_security = &s;
    m_today = exchange.Date();
    m_lots = s.lots;
    if (isSameDay)
        Drop(1);
    else
        ShowPast(exchange, security);
    Put({s.open, s.high, s.low, s.price});
}

void CandleChart::ShowPast(Exchange& exchange, size_t security)
{
    std::vector<Day> days = exchange.Days(security);
    days.erase(days.begin(), days.end() - kDays);
    double low = m_security->low, high = m_security->high;
    for (const Day& day : days)
        low = std::min(low, day.low), high = std::max(high, day.high);
    const double margin = (high - low) * 0.06;
    (m_isRight ? GetRightAxis() : GetLeftAxis())->SetMinMax(low - margin, high + margin);
    // The past days stand at 0 to 88 and today at 89, with a free place at each side.
    GetBottomAxis()->SetMinMax(-1, kDays + 1);
    FitCandles();
    Drop(m_days.size());
    m_dates.clear();
    // All ninety are there before the first Put, which passes on pointers into these strings: a
    // vector still growing could move them.
    for (int ago = kDays; ago >= 0; --ago)
        m_dates.push_back(LPCSTR(exchange.Date(ago).Format("%m-%d")));
    for (const Day& day : days)
        Put(day);
    OnAnother(*m_security);
}

void CandleChart::Put(const Day& day)
{
    const double x = static_cast<double>(m_days.size());
    m_candles->AddPoint(x, day.low, day.high, day.open, day.close, m_dates[m_days.size()].data());
    m_days.push_back(day);
    const auto addClose = [](double sum, const Day& each) { return sum + each.close; };
    // For 5 days, points 0 to 3 are NAN and point 4 is the mean of days 0 to 4. Skipping them
    // would leave the line shorter than the candles, and Drop takes equally many from both.
    for (const auto& [length, line] : m_averages) // of too few days there is none
        line->AddPoint(x, m_days.size() < static_cast<size_t>(length)
                              ? NAN
                              : std::accumulate(m_days.end() - length, m_days.end(), 0.0, addClose) / length);
}

void CandleChart::Drop(size_t newest)
{
    m_candles->RemovePointsFromEnd(newest);
    for (const auto& [length, line] : m_averages)
        line->RemovePointsFromEnd(newest);
    m_days.resize(m_days.size() - newest);
}

std::string CandleChart::Tell(int number) const
{
    if (number < 0 || number >= static_cast<int>(m_days.size()))
        return {};
    constexpr int kRoomForAll = 260;
    CRect client;
    GetClientRect(client);
    const auto& [open, high, low, close] = m_days[number];
    const CString prices = client.Width() < kRoomForAll ? Text(" 收%.2f", close)
                                                        : Text(" 开%.2f 高%.2f 低%.2f 收%.2f", open, high, low, close);
    return m_dates[number] + LPCSTR(prices);
}

void CandleChart::FitCandles()
{
    constexpr int kPrices = 60; // beside the days
    CRect client;
    GetClientRect(client);
    double first, last;
    GetBottomAxis()->GetMinMax(first, last);
    // At 1060 pixels, 91 places share 1000: 10.99 each, of which three quarters are cut to 8, and
    // the lowest bit makes that 9. An odd width has a middle pixel for the wick.
    const double day = std::max(0, client.Width() - kPrices) / std::max(1.0, last - first);
    m_candles->SetWidth(std::max(1, static_cast<int>(day * 3 / 4)) | 1);
}

void CandleChart::OnSize(UINT type, int width, int height)
{
    CChartCtrl::OnSize(type, width, height);
    if (m_candles)
        FitCandles();
}

void CandleChart::OnLButtonUp(UINT flags, CPoint point)
{
    CChartCtrl::OnLButtonUp(flags, point);
    // The base class comes first, since FitCandles reads the range that a zoom has left.
    if (m_hWnd && m_candles)
        FitCandles();
}
