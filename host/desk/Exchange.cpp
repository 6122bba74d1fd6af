/*
 * Simulates a market whose trades follow from seeded random numbers, and keeps the trader's orders
 * and cash against it. A timer drives it: PassSecond moves the clock, brings the securities that
 * were asked for up to date through CatchUp, then expires or fills the waiting orders, and Tell
 * passes the news to the feeds. A security costs nothing until it is first asked for; then its day
 * is made from the opening up to now. The turn number links trades to feeds: a feed reports what
 * was traded in a later turn than it was last told of.
 */
#include "desk/Exchange.h"

#include "desk/Listed.h"

#include <algorithm>
#include <numeric>

namespace {

// At 250 ms a tick, trading runs four times as fast as the clock, and its 14400 seconds take an
// hour.
constexpr int kTick = 250, kSeconds = Exchange::kMinutes * 60, // of trading; one passes in a tick
    kNow = 195 * 60;                                           // when the terminal is opened: 14:15
// Weak, so that it finds the open exchange without keeping it open; the feeds do that.
std::weak_ptr<Exchange> g_open;

double cents(double price) { return std::round(price * 100) / 100; }

// A second of trading by the clock; the noon break takes none.
int clockAt(int second) { return second + (second <= kSeconds / 2 ? (9 * 60 + 30) * 60 : 11 * 60 * 60); }

// The trading day so many later, or earlier.
COleDateTime following(COleDateTime date, int days)
{
    // Whole weeks are jumped and the rest is walked: 7 days back are one week and two steps. A
    // step from Friday passes over Saturday and Sunday to Monday.
    date += COleDateTimeSpan(days / 5 * 7);
    for (days %= 5; days; days -= days > 0 ? 1 : -1)
        do
            date += COleDateTimeSpan(days > 0 ? 1 : -1);
        while (date.GetDayOfWeek() % 6 == 1); // Sunday is 1, Saturday 7
    return date;
}

}

// --- what pages ask of a security ---

Offer Security::Ask(int level) const
{
    // The best ask is a cent above the price, while the best bid is the price itself. After a
    // close of 10.00 the limit is 11.00; at that price the ask would be 11.01, so there is none,
    // and Fill sees a price of 0.
    const double at = cents(price + (level + 1) * 0.01);
    return at > Highest() ? Offer {} : Offer {at, 12 + (lots / 7 * (level + 3) + level * 97) % 880};
}

Offer Security::Bid(int level) const
{
    const double at = cents(price - level * 0.01);
    return at < Lowest() ? Offer {} : Offer {at, 12 + (lots / 5 * (level + 4) + level * 61) % 880};
}

// In a minute without trades the price stays.
Minute& Course::Until(int second)
{
    // A copy, as resize may move the minutes. Calls must not go back in time, or resize would cut
    // minutes off: second 125 makes three of them.
    const Minute last = minutes.empty() ? Minute {} : minutes.back();
    minutes.resize(second / 60 + 1, {last.price, last.average, 0});
    return minutes.back();
}

// --- trading ---

// All follows from a security's number and the day. So its trades are made when a page first asks for it, and made once
// more, the same, when it asks how the price came about.
struct Exchange::Dealer
{
    double first;   // its close before the terminal was opened
    int pace;       // seconds from trade to trade
    double swing;   // how far its price goes
    int next = -1;  // when the next trade is; -1: no page has asked yet
    int traded = 0; // the exchange's turn in which the last one was
    std::minstd_rand random {};
    std::unique_ptr<Course> course {};
    std::vector<Day> days {}; // since the terminal was opened

    // From 0 to faces - 1. Each call moves the generator on, so a call added, left out or moved
    // changes all later trades of the day.
    int Dice(int faces) { return static_cast<int>(random() / 8 % faces); }
    ::Trade Make(const Security&);
};

// A day comes to two percent, and to some hundred million yuan.
Trade Exchange::Dealer::Make(const Security& s)
{
    // In cents, and by the root of the pace, as in a random walk: rare trades take larger steps,
    // so a day's spread hardly depends on the pace. A close of 10.00 and a pace of 36 give 1.56
    // cents.
    const double step = s.close * 100 * 0.00026 * std::sqrt(pace) * swing;
    // The second die rounds by chance: a move of 0.3 cents becomes 1 in three of ten cases, else
    // 0. Plain rounding would keep cheap securities still.
    const int moved = static_cast<int>(std::floor(step * (Dice(2001) - 1000) / 1000 + Dice(1000) / 1e3));
    const int lots = 1 + static_cast<int>((pace < 30 ? 2e9 : 2e8) * pace / kSeconds / s.close / kLot);
    // Braces evaluate from left to right, which fixes the order of the dice. The next trade is at
    // least a second later, so the loop in CatchUp ends.
    return {std::exchange(next, next + 1 + Dice(2 * pace)),
            std::clamp(std::round(s.price * 100 + moved) / 100, s.Lowest(), s.Highest()),
            1 + Dice(2 * lots) * (Dice(16) ? 1 : 6), moved ? moved > 0 : Dice(2) != 0};
}

Exchange::Exchange() : m_second(kNow)
{
    // The shares come first and sorted by code, as Find needs it, then the indices and Hong Kong's
    // shares, at the places where Indices and HongKong look.
    m_securities.reserve(kShares + 24);
    ListAll([this](const Listed& each) {
        m_securities.push_back({each.code, each.name, each.close, each.close, each.close, each.close, each.close, 0, 0,
                                each.held, cents(each.close * (0.94 + m_securities.size() % 10 * 0.01))});
        // The security is already in the list, hence the - 1. For a share the unsigned difference
        // wraps to a huge number, so this holds for places 5000 to 5011.
        const bool isIndex = m_securities.size() - kShares - 1 < Indices().size();
        m_dealers.push_back(
            {each.close, each.wanted ? 6 : 30 + static_cast<int>(m_securities.size() * 37 % 100), isIndex ? 0.4 : 1});
    });
    for (const char* code : kWatched)
        m_watched.push_back(Find(code));
    const COleDateTime now = COleDateTime::GetCurrentTime();
    // Today, or the Friday before on a weekend: one step back from tomorrow lands on a weekday.
    m_date = following(COleDateTime(now.GetYear(), now.GetMonth(), now.GetDay(), 0, 0, 0) + COleDateTimeSpan(1), -1);
    m_timer = ::SetTimer(nullptr, 0, kTick, [](HWND, UINT, UINT_PTR, DWORD) {
        // The callback gets no pointer of ours, so it asks g_open. The lock also keeps the
        // exchange alive if the last feed goes during Tell.
        if (const auto exchange = g_open.lock()) {
            exchange->PassSecond();
            exchange->Tell();
        }
    });
}

Exchange::~Exchange() { ::KillTimer(nullptr, m_timer); }

// Once the last feed is gone, the next call starts a new exchange, at 14:15 and without orders.
std::shared_ptr<Exchange> Exchange::Open()
{
    auto exchange = g_open.lock();
    if (!exchange)
        g_open = exchange = std::make_shared<Exchange>();
    return exchange;
}

void Exchange::BeginDay(size_t security)
{
    Security& s = m_securities[security];
    Dealer& dealer = m_dealers[security];
    // Security and day alone make the seed, so a second call on the same day leads to the same
    // trades.
    dealer.random.seed(static_cast<unsigned>(security * 2654435761 + m_day * 40503 + 1));
    dealer.random.discard(2);
    // The first trade falls on second 0, so a course has a price from its first minute on.
    dealer.next = 0;
    // Emptied in place, so a reference that Today gave out stays good on the next day.
    if (dealer.course)
        *dealer.course = {};
    // Up to one percent from the last close: a die of 150 opens 10.00 at 10.05.
    s.open = s.high = s.low = s.price = cents(s.close * (1 + (dealer.Dice(201) - 100) * 0.0001));
    s.lots = 0;
    s.amount = 0;
}

void Exchange::CatchUp(size_t security)
{
    Security& s = m_securities[security];
    Dealer& dealer = m_dealers[security];
    if (dealer.next < 0)
        BeginDay(security);
    while (dealer.next <= m_second) {
        const Trade trade = dealer.Make(s);
        s.price = trade.price;
        s.high = std::max(s.high, s.price);
        s.low = std::min(s.low, s.price);
        s.lots += trade.lots;
        s.amount += trade.lots * kLot * s.price;
        // Feeds compare this with the turn they were last told of.
        dealer.traded = m_turn;
        if (!dealer.course)
            continue;
        Minute& minute = dealer.course->Until(trade.second);
        // The average is the day's money by its shares: 3000 yuan for 3 lots are 10.00. There is
        // no division by zero, as this trade's lots are already counted.
        minute = {s.price, s.amount / s.lots / kLot, minute.lots + trade.lots};
        dealer.course->trades.push_back(trade);
    }
}

const Security& Exchange::operator[](size_t security)
{
    CatchUp(security);
    // The list does not grow after the constructor, so callers may keep the address, as
    // CandleChart does to recognise a security.
    return m_securities[security];
}

size_t Exchange::Find(const std::string& code) const
{
    const auto end = m_securities.begin() + kShares;
    const auto found = std::ranges::lower_bound(m_securities.begin(), end, code, {}, &Security::code);
    return found != end && found->code == code ? found - m_securities.begin() : kNone;
}

std::vector<size_t> Exchange::From(size_t first, size_t count)
{
    std::vector<size_t> securities(count);
    std::iota(securities.begin(), securities.end(), first);
    return securities;
}

const Course& Exchange::Today(size_t security)
{
    Dealer& dealer = m_dealers[security];
    if (!dealer.course) {
        dealer.course = std::make_unique<Course>();
        // CatchUp then replays the day from second 0 with the course in place. The price ends
        // where it was; held shares and orders are not touched.
        BeginDay(security); // once more, and written down
    }
    CatchUp(security);
    dealer.course->Until(m_second);
    return *dealer.course;
}

void Exchange::PassSecond()
{
    // Before any trade of this second, or the feeds would take its trades for ones they have been
    // told of.
    ++m_turn;
    if (++m_second == kSeconds)
        EndDay();
    for (size_t security = 0; security < m_securities.size(); ++security)
        if (m_dealers[security].next >= 0)
            CatchUp(security);
    // After the prices, since Fill takes them as they stand. An order whose time is up is
    // cancelled even if an offer would now suit it.
    for (Order& order : m_orders)
        if (order.state == Order::Waiting && Now() >= order.until)
            order.state = Order::Cancelled;
        else if (order.state == Order::Waiting)
            Fill(order);
}

// Another one begins at once.
void Exchange::EndDay()
{
    // Back to 14399, the last second of trading; a trade at 14400 would open a 241st minute.
    --m_second;
    std::vector<size_t> asked;
    for (size_t security = 0; security < m_securities.size(); ++security) {
        Security& s = m_securities[security];
        Dealer& dealer = m_dealers[security];
        if (dealer.next < 0)
            continue;
        CatchUp(security);
        dealer.days.push_back({s.open, s.high, s.low, s.price});
        s.close = s.price;
        asked.push_back(security);
    }
    // Before BeginDay, whose seed needs the new number.
    ++m_day;
    m_date = following(m_date, 1);
    m_second = 0;
    for (const size_t security : asked)
        BeginDay(security);
    // An order until 15:00 of the old day is left as it is here, and PassSecond cancels it right
    // after.
    for (Order& order : m_orders)
        if (order.state == Order::Waiting && order.until > m_date)
            order.day = m_day; // it goes on waiting
}

// --- how it came about ---

std::vector<Day> Exchange::Days(size_t security)
{
    const Dealer& dealer = m_dealers[security];
    // Seeded by the security alone, so its past is the same at each call.
    std::minstd_rand random(static_cast<unsigned>(security * 7919 + 1));
    // A die of 100 with most = 2 gives 0.02; an index gets 0.4 of that.
    const auto step = [&](double most) { // percent
        return (static_cast<int>(random() / 8 % 201) - 100) * 0.0001 * most * dealer.swing;
    };
    std::vector<Day> days(kDays);
    double drift = 0, close = dealer.first;
    for (int day = kDays - 1; day >= 0; --day) { // told backwards from the last close
        if (day % 15 == 0)
            drift = step(0.4);
        // Going backwards, a positive drift puts the open below the close, so that the price rises
        // as time goes on.
        const double open = cents(close * (1 + step(2) - drift));
        days[day] = {open, cents(std::max(open, close) * (1 + std::abs(step(1)))),
                     cents(std::min(open, close) * (1 - std::abs(step(1)))), close};
        close = cents(open * (1 + step(0.5)));
    }
    days.insert(days.end(), dealer.days.begin(), dealer.days.end());
    // Days traded since the opening push out as many of the oldest.
    return {days.end() - kDays, days.end()};
}

std::vector<double> Exchange::Months(size_t security)
{
    constexpr int kYears = 33;
    std::vector<double> months;
    // The curve climbs from about 1 to about 24, steeply at first: after a quarter of the time the
    // root is 0.5 and the power 4.9. Its shape is the same for all securities, and the scale makes
    // it end at the price now.
    for (int month = 0; month <= kYears * 12; ++month)
        months.push_back(
            std::pow(24, std::sqrt(month / (kYears * 12.0)))
            * (1 + 0.18 * std::sin(month * 0.019) + 0.08 * std::sin(month * 0.12 + 1) + 0.03 * std::sin(month * 0.64)));
    const double scale = (*this)[security].price / months.back();
    for (double& month : months)
        month *= scale;
    return months;
}

COleDateTime Exchange::Date(int daysAgo) const { return following(m_date, -daysAgo); }
COleDateTime Exchange::Now() const { return m_date + COleDateTimeSpan(0, 0, 0, clockAt(m_second)); }

int Exchange::DaysAgo(const COleDateTime& date) const
{
    // The date must be a midnight, as Date returns it; one with a time of day matches none.
    for (int days = 0; days < kDays; ++days)
        if (Date(days) == date)
            return days;
    return -1;
}

// --- the trader's orders ---

std::vector<size_t> Exchange::Held() const
{
    std::vector<size_t> held;
    for (size_t security = 0; security < kShares; ++security)
        if (m_securities[security].held)
            held.push_back(security);
    return held;
}

double Exchange::Cash() const
{
    constexpr double kBefore = 2e8; // the terminal was opened
    const auto pay = [](double cash, const Order& order) { return cash + order.Payment(); };
    // An order that was not filled pays 0, so money set aside for waiting ones is still in here;
    // Send takes it off itself.
    return std::accumulate(m_orders.begin(), m_orders.end(), kBefore, pay);
}

std::string Exchange::Send(Order order)
{
    if (order.security >= m_securities.size())
        return "没有这只证券";
    const Security& s = (*this)[order.security];
    // Without a price limit, the day's highest price is reckoned, the most it can cost today.
    const auto most = [this](const Order& o) { return o.count * (o.price ? o.price : (*this)[o.security].Highest()); };
    int free = s.held;
    double cash = Cash();
    // Of 500 held shares with 200 waiting to be sold, 300 are free. Money is shared by all
    // securities, shares are not.
    for (const Order& other : m_orders) // what waits has its shares and its money
        if (other.state == Order::Waiting && other.buys)
            cash -= most(other);
        else if (other.state == Order::Waiting && other.security == order.security)
            free -= other.count;
    if (order.count <= 0 || order.count % kLot)
        return LPCSTR(Text("数量须为 %d 股的整数倍", kLot));
    // Written as a negation so that NAN, which fails each comparison, is refused too.
    if (order.price && !(order.price >= s.Lowest() && order.price <= s.Highest()))
        return LPCSTR(Text("价格须在 %.2f 与 %.2f 之间", s.Lowest(), s.Highest()));
    if (!order.buys && order.count > free)
        return LPCSTR(Text("%s可卖 %d 股", s.name.c_str(), free));
    if (order.buys && most(order) > cash)
        return LPCSTR(Text("可用资金 %.2f 元", cash));
    if (!order.until)
        order.until = m_date + COleDateTimeSpan(0, 15, 0, 0);
    if (order.until <= Now())
        return "有效期已过";
    // The number is the place in m_orders plus one, and Cancel counts on it: orders must not be
    // removed or sorted.
    order.number = static_cast<int>(m_orders.size()) + 1;
    order.day = m_day;
    order.second = m_second;
    Fill(order);
    m_orders.push_back(order);
    return "";
}

void Exchange::Cancel(int number)
{
    Order& order = m_orders.at(number - 1);
    if (order.state == Order::Waiting)
        order.state = Order::Cancelled;
}

// As soon as there is an offer that is good enough.
void Exchange::Fill(Order& order)
{
    Security& s = m_securities[order.security];
    const double offer = (order.buys ? s.Ask(0) : s.Bid(0)).price;
    // With a limit of 10.50 and an ask of 10.48, a purchase is filled, at 10.48. With no offer,
    // even an order at any price waits.
    if (!offer || (order.price && (order.buys ? offer > order.price : offer < order.price)))
        return;
    order.state = Order::Filled;
    order.paid = offer;
    const int held = s.held + (order.buys ? order.count : -order.count);
    // 100 shares at 10.00 and 100 more at 11.00 cost 10.50 each; a sale leaves the cost as it is.
    // It needs the old s.held, which changes below.
    if (order.buys)
        s.cost = (s.cost * s.held + offer * order.count) / held;
    s.held = held;
}

// Days before the terminal was opened had their orders, too.
std::vector<Order> Exchange::Orders(int daysAgo)
{
    std::vector<Order> orders;
    for (const Order& order : m_orders)
        if (order.day == m_day - daysAgo)
            orders.push_back(order);
    if (daysAgo <= m_day)
        return orders;
    std::vector<Day> days;
    for (const size_t security : m_watched)
        days.push_back(Days(security)[kDays - daysAgo]);
    constexpr int kOrders = 1482;
    for (int number = 1; number <= kOrders; ++number) {
        // The difference stays the same for a given date while days pass, so its orders do, too.
        const size_t each = (number * 7 + daysAgo - m_day) % m_watched.size();
        const auto& [open, high, low, close] = days[each];
        orders.push_back({m_watched[each],
                          number % 3 != 0,
                          cents(low + (high - low) * (number * 37 % 101) / 100),
                          number * 7 % 50 * kLot + kLot,
                          number % 7 == 0,
                          {},
                          number,
                          m_day - daysAgo,
                          number * kSeconds / (kOrders + 1),
                          number % 5 ? Order::Filled : Order::Cancelled});
    }
    return orders;
}

// --- the pages ---

void Exchange::Tell()
{
    for (size_t i = 0; i < m_feeds.size(); ++i) // they may come and go meanwhile
        m_feeds[i]->Tell();
}

Feed::Feed(CWnd& page, std::function<void(const Traded&)> show)
    : m_exchange(Exchange::Open()), m_page(page), m_show(std::move(show)), m_told(m_exchange->m_turn)
{
    m_exchange->m_feeds.push_back(this);
}

// Off the list first; then the members go, and with the last feed's pointer the exchange.
Feed::~Feed() { std::erase(m_exchange->m_feeds, this); }

void Feed::Tell()
{
    // m_told stays behind while the page is hidden, so the first call that finds it visible
    // reports all it missed.
    if (!m_page.m_hWnd || !m_page.IsWindowVisible())
        return;
    Traded traded;
    for (size_t security = 0; security < m_exchange->m_dealers.size(); ++security)
        if (m_exchange->m_dealers[security].traded > m_told)
            traded.push_back(security);
    // Set before m_show, so that a call of Tell from within it does not report the same trades
    // again.
    m_told = m_exchange->m_turn;
    m_show(traded);
}

// --- how figures are written ---

double FigureIn(CString written)
{
    written.Remove(',');
    char* end = nullptr;
    const double figure = strtod(written, &end);
    // strtod alone would also take "1e5", "-3" or "0x1F". Empty text passes here, but its 0 is
    // refused below, as is 10.505 for its half cent.
    const bool isFigure = !*end && written.SpanIncluding("0123456789.") == written;
    return isFigure && figure > 0 && std::abs(figure - cents(figure)) < 1e-6 ? figure : -1;
}

CString TimeOf(int second)
{
    // Second 7200 is still 11:30:00, and 7201 is 13:00:01.
    second = clockAt(second);
    return Text("%02d:%02d:%02d", second / 3600, second / 60 % 60, second % 60);
}

CString Signed(double change, int decimals)
{
    // A change of -0.001 is first written "-0.00"; without a digit from 1 to 9 it loses its sign.
    const CString text = Text("%+.*f", decimals, change);
    return text.FindOneOf("123456789") < 0 ? text.Mid(1) : text;
}

int Trend(double change) { return change >= 0.005 ? 1 : change <= -0.005 ? -1 : 0; }
