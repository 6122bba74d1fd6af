// The stock exchange. It alone knows securities, prices, trades and orders; all pages show what it says, each through a
// feed of its own. Here it trades by itself: a program with a source of its own answers the same questions from there,
// in the place of Exchange.cpp.
#pragma once

#include "framework.h"

#include "afxdisp.h"

#include <functional>
#include <memory>
#include <random>
#include <string>
#include <vector>

struct Offer
{
    double price; // 0: there is none beyond the day's limit
    int lots;
};

struct Security
{
    std::string code, name;
    double close;                  // of the day before
    double open, high, low, price; // today
    int lots;                      // traded today, of a hundred shares each
    double amount;                 // yuan that were paid for them
    int held;                      // shares that the trader has,
    double cost;                   // and what he paid for one

    // To the cent, as it is written.
    double Change() const { return std::round((price - close) * 100) / 100 + 0.0; }
    double Percent() const { return Change() / close * 100; }
    double Gain() const { return std::round((price - cost) * held * 100) / 100 + 0.0; }
    double Highest() const { return std::round(close * 110) / 100; } // that a day allows
    double Lowest() const { return std::round(close * 90) / 100; }
    Offer Bid(int level) const; // 0: the best
    Offer Ask(int level) const;
};

struct Trade
{
    int second; // of trading: TimeOf writes it
    double price;
    int lots;
    bool bought;
};
struct Minute
{
    double price, average; // its last one, and that of the day until then
    int lots;
};
struct Day
{
    double open, high, low, close;
};

// What was traded of a security today.
struct Course
{
    std::vector<Minute> minutes; // until now
    std::vector<Trade> trades;   // the newest last

    Minute& Until(int second); // also those without trades; the last one
};

constexpr const char* kAccounts[] = {"普通账户", "融资融券", "港股通"}; // of the trader

struct Order
{
    enum State { Waiting, Filled, Cancelled };

    size_t security;
    bool buys;
    double price;          // the worst that is taken; 0: any
    int count;             // shares
    int account = 0;       // one of kAccounts
    COleDateTime until {}; // then it is taken back; 0: at the close
    // The exchange's part.
    int number = 0, day = 0, second = 0;
    State state = Waiting;
    double paid = 0; // when it was filled

    double Price() const { return paid ? paid : price; }
    double Payment() const { return state == Filled ? (buys ? -count : count) * Price() : 0; } // to the trader

    bool operator==(const Order&) const = default;
};

class Feed;

class Exchange
{
public:
    Exchange(); // pages get theirs from a feed
    ~Exchange();

    static constexpr int kShares = 5000; // by their codes; indices and Hong Kong's shares follow
    static constexpr int kMinutes = 240; // from 9:30 to 15:00, without the noon break
    static constexpr int kDays = 250;    // that are remembered
    static constexpr int kLot = 100;
    static constexpr size_t kNone = SIZE_MAX;

    // --- what there is ---
    const Security& operator[](size_t security); // as it is now
    size_t Find(const std::string& code) const;  // a share, or kNone
    const std::vector<size_t>& Watched() const { return m_watched; }
    static std::vector<size_t> Indices() { return From(kShares, 12); }
    static std::vector<size_t> HongKong() { return From(kShares + 12, 12); }
    std::vector<size_t> Held() const;
    double Cash() const; // of the trader, in yuan

    // --- how it came about ---
    const Course& Today(size_t security);
    std::vector<Day> Days(size_t security);      // before today, the newest last
    std::vector<double> Months(size_t security); // closes since 1991, the last one is the price now
    COleDateTime Date(int daysAgo = 0) const;    // of trading
    COleDateTime Now() const;
    int DaysAgo(const COleDateTime&) const; // -1: nothing was traded then, or it is long ago

    void Tell(); // the pages that can be seen, of what was traded since they were last told

    // --- the trader's orders ---
    std::string Send(Order);                    // why it is refused, or empty
    void Cancel(int number);                    // one that waits
    std::vector<Order> Orders(int daysAgo = 0); // the newest last

private:
    friend class Feed;
    struct Dealer; // makes a security's trades

    static std::shared_ptr<Exchange> Open();
    static std::vector<size_t> From(size_t first, size_t count);
    void BeginDay(size_t security);
    void EndDay();
    void CatchUp(size_t security); // with its trades until now
    void Fill(Order&);
    void PassSecond();

    std::vector<Security> m_securities;
    std::vector<Dealer> m_dealers;
    std::vector<size_t> m_watched;
    std::vector<Order> m_orders;
    std::vector<Feed*> m_feeds;
    COleDateTime m_date;
    int m_day = 0, m_second, m_turn = 1;
    UINT_PTR m_timer;
};

// A page's line to the exchange, which all pages share: it is open as long as one of them is. While the page can be
// seen, it is told several times a second which securities were traded since it was last told.
class Feed
{
public:
    using Traded = std::vector<size_t>;
    explicit Feed(
        CWnd& page, std::function<void(const Traded&)> show = [](const Traded&) {});
    ~Feed();
    Feed(const Feed&) = delete;
    Exchange* operator->() const { return m_exchange.get(); }
    Exchange& operator*() const { return *m_exchange; }
    void Tell(); // now, if the page can be seen

private:
    const std::shared_ptr<Exchange> m_exchange;
    CWnd& m_page;
    const std::function<void(const Traded&)> m_show;
    int m_told = 0; // up to this turn of the exchange's
};

// --- how figures are written ---

template <class... Values> CString Text(const char* format, Values... values)
{
    CString text;
    text.Format(format, values...);
    return text;
}
double FigureIn(CString written);                // to the cent: 1712.5 of "1,712.50"; -1: "12x" is none
CString TimeOf(int second);                      // 0 is 9:30:00
CString Signed(double change, int decimals = 2); // one that rounds to nothing has no sign,
int Trend(double change);                        // and no colour: 1, 0 or -1
