#include "desk/Exchange.h"

CString TimeOf(int second)
{
    CString text;
    text.Format("%02d:%02d:%02d", second / 3600, second / 60 % 60, second % 60);
    return text;
}

Exchange::Exchange()
{
    constexpr struct
    {
        const char *code, *name;
        double close;
        int held;
    } listed[] = {
        {"600519", "贵州茅台", 1685.00, 300}, {"601318", "中国平安", 42.16, 0},    {"600036", "招商银行", 33.28, 8000},
        {"300750", "宁德时代", 182.45, 1500}, {"000858", "五粮液", 141.60, 0},     {"002594", "比亚迪", 241.50, 900},
        {"600276", "恒瑞医药", 45.30, 0},     {"601012", "隆基绿能", 22.16, 6000}, {"000333", "美的集团", 57.82, 0},
        {"600900", "长江电力", 23.47, 20000}, {"601888", "中国中免", 83.90, 0},    {"002415", "海康威视", 34.12, 0},
        {"600030", "中信证券", 20.86, 5000},  {"601899", "紫金矿业", 12.47, 0},    {"000651", "格力电器", 36.05, 0},
        {"600887", "伊利股份", 27.33, 0},     {"601166", "兴业银行", 16.02, 0},    {"002475", "立讯精密", 31.79, 2400},
        {"600309", "万华化学", 78.64, 0},     {"601668", "中国建筑", 5.31, 0},     {"000001", "平安银行", 10.58, 0},
        {"600585", "海螺水泥", 23.90, 0},     {"601398", "工商银行", 4.87, 0},     {"300059", "东方财富", 14.66, 3000}};
    constexpr int kPast = 192; // minutes that have been traded
    for (const auto& each : listed) {
        Stock stock {each.code,
                     each.name,
                     each.close,
                     each.close,
                     each.close,
                     each.close,
                     0,
                     {},
                     {},
                     {},
                     each.held,
                     each.close * 0.968,
                     DaysBefore(each.close, atoi(each.code))};
        double drift = (static_cast<int>(m_random() % 9) - 4) * 0.00004;
        for (int minute = 0; minute < kPast; ++minute) {
            if (minute % 48 == 0)
                drift = (static_cast<int>(m_random() % 9) - 4) * 0.00006;
            stock.price *= 1 + drift + (static_cast<int>(m_random() % 21) - 10) * 0.00009;
            const int volume =
                600 + static_cast<int>(m_random() % 2700) * (minute < 20 || m_random() % 12 == 0 ? 3 : 1);
            stock.minutes.push_back(stock.price);
            stock.volumes.push_back(volume);
            stock.volume += volume;
            stock.high = std::max(stock.high, stock.price);
            stock.low = std::min(stock.low, stock.price);
        }
        stock.price = std::round(stock.price * 100) / 100;
        m_stocks.push_back(std::move(stock));
    }
    for (int second = 0; second < 180; ++second) {
        PassSecond();
        if (second % 3 == 0)
            for (Stock& stock : m_stocks)
                TradeOne(stock);
    }
}

// Told backwards from the last close.
std::vector<Day> Exchange::DaysBefore(double close, int seed)
{
    constexpr int kDays = 89;
    std::mt19937 random(seed);
    const auto step = [&](int most) { return (static_cast<int>(random() % 201) - 100) * 0.0001 * most; };
    std::vector<Day> days(kDays);
    double drift = 0;
    for (int day = kDays - 1; day >= 0; --day) {
        if (day % 15 == 0)
            drift = step(1);
        const double open = close * (1 + step(2) - drift);
        days[day] = {open, std::max(open, close) * (1 + std::abs(step(1))),
                     std::min(open, close) * (1 - std::abs(step(1))), close};
        close = open * (1 + step(1) / 2);
    }
    return days;
}

void Exchange::TradeOne(Stock& stock)
{
    const bool bought = m_random() % 2;
    const double step = std::max(0.01, std::round(stock.close * 0.02) / 100);
    if (m_random() % 3 == 0)
        stock.price += bought ? step : -step;
    const int volume = 1 + static_cast<int>(m_random() % 180);
    stock.high = std::max(stock.high, stock.price);
    stock.low = std::min(stock.low, stock.price);
    stock.volume += volume;
    stock.minutes.back() = stock.price;
    stock.volumes.back() += volume;
    stock.trades.push_front({m_second, stock.price, volume, bought});
    if (stock.trades.size() > 60)
        stock.trades.pop_back();
}

void Exchange::PassSecond()
{
    if (++m_second % 60 == 0 && m_stocks.front().minutes.size() < kMinutes)
        for (Stock& stock : m_stocks) {
            stock.minutes.push_back(stock.price);
            stock.volumes.push_back(0);
        }
}

void Exchange::Trade()
{
    PassSecond();
    for (int i = 0; i < 3; ++i)
        TradeOne(m_stocks[m_random() % m_stocks.size()]);
    TradeOne(m_stocks[m_random() % 4]);
}
