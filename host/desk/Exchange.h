// A small stock exchange that trades by itself, for the desk's windows to show.
#pragma once

#include "framework.h"

#include <deque>
#include <random>
#include <vector>

struct Trade
{
    int second; // of the day
    double price;
    int volume; // lots
    bool bought;
};

struct Day
{
    double open, high, low, close;
};

struct Stock
{
    const char *code, *name;
    double close, price, high, low;
    int volume;
    std::vector<double> minutes; // prices since the opening
    std::vector<int> volumes;    // of each minute
    std::deque<Trade> trades;    // the newest first
    int held;                    // by the trader
    double cost;
    std::vector<Day> days; // before today

    double Change() const { return price - close; }
    double Percent() const { return Change() / close * 100; }
};

class Exchange
{
public:
    static constexpr int kMinutes = 240; // from 9:30 to 15:00, without the noon break

    Exchange();
    void Trade(); // a few trades; the stocks of the first four are the most wanted
    const std::vector<Stock>& Stocks() const { return m_stocks; }

private:
    static std::vector<Day> DaysBefore(double close, int seed);
    void PassSecond(); // a minute begins with the last price
    void TradeOne(Stock&);
    std::vector<Stock> m_stocks;
    std::mt19937 m_random {7};
    int m_second = 14 * 3600 + 12 * 60 - 1;
};

CString TimeOf(int second);
