// Tables of quotes, positions, trades and news.
#include "desk/Windows.h"

#include "GridLook.h"
#include "quote/GridCellBars.h"
#include "scrolling/SkinScrollBar.h"

#include <span>

namespace {

struct Column
{
    const char* title;
    int width;
    UINT align;
    // A column that names no least width keeps its full one, however narrow the window gets.
    int least = width; // where the window is narrow
};

// What the tables share: the look, the heading in row 0 and the fitting of columns. A derived
// table hands its columns to the constructor, and in its Show first calls Rows, then Put for the
// cells, since Put needs a row that exists.
class Table : public CGridCtrl, public DeskWindow
{
public:
    explicit Table(std::vector<Column> columns) : m_columns(std::move(columns)) {}

    bool Open(CWnd* parent, UINT id) override
    {
        constexpr UINT kGraphite = 10008; // the library's dark scroll bars
        m_scrollBars.LoadBitmap(kGraphite);
        SetCustomScrollBar(m_scrollBars);
        if (!Create(CRect(), parent, id, WS_CHILD))
            return false;
        Dress(*this, {kDeskBack, kDeskLine, kDeskText, kDeskHead, kDeskQuiet, kDeskChosen, 20, 4});
        SetEditable(FALSE);
        SetListMode(TRUE);
        SetSingleRowSelection(TRUE);
        SetHeaderSort(FALSE);
        SetArrowLightColor(kDeskHead);
        SetArrowShadowColor(kDeskName);
        SetColumnCount(static_cast<int>(m_columns.size()));
        SetRowCount(1);
        SetFixedRowCount(1);
        for (int col = 0; col < GetColumnCount(); ++col)
            Put(0, col, m_columns[col].title, kDeskQuiet);
        // All columns still have the grid's default width. Noting it as given makes them count as
        // untouched, so the first fitting may set them.
        m_given.assign(m_columns.size(), GetColumnWidth(0));
        return true;
    }
    CWnd& Window() override { return *this; }

protected:
    void Rows(size_t count)
    {
        // The heading is a row too, hence the one more. Rows are set only when their number
        // changes, as Show runs again and again.
        if (GetRowCount() != static_cast<int>(count) + 1) {
            SetRowCount(static_cast<int>(count) + 1);
            Fit(); // a scroll bar may have come
        }
        if (count && !IsValid(GetFocusCell()))
            SetFocusCell(1, 0); // the keys begin there
    }
    void Put(int row, int col, const CString& text, COLORREF colour)
    {
        PutCell(*this, row, col, text, colour, m_columns[col].align);
    }

private:
    void OnSize(UINT type, int width, int height)
    {
        CGridCtrl::OnSize(type, width, height);
        if (GetColumnCount())
            Fit();
    }
    void Fit()
    {
        // Setting a column's width can bring or remove a scroll bar, which changes the client area
        // and leads through OnSize back to here. The flag stops that inner call, and the second
        // pass takes up the new width instead.
        if (std::exchange(m_isFitting, true))
            return;
        for (int pass = 0; pass < 2; ++pass) { // narrower columns may end a scroll bar, which leaves more room
            CRect client;
            GetClientRect(client);
            FitColumns(client.Width());
        }
        m_isFitting = false;
        // The last column takes the room left over. Its width then differs from the given one,
        // which is why FitColumns sets the last column without asking whether it was dragged.
        ExpandLastColumn();
    }
    // Columns give way together before one is cut off. What the person has dragged stays as it is.
    void FitColumns(int room)
    {
        int wide = 0, least = 0;
        for (const Column& column : m_columns)
            wide += column.width, least += column.least;
        // What is missing is at most what the columns can give. If none can give way, this is 0,
        // and the division below by wide - least is not reached.
        const int missing = std::clamp(wide - room, 0, wide - least);
        for (int col = 0; col < GetColumnCount(); ++col) {
            const auto& [title, width, align, narrow] = m_columns[col];
            // Each column gives in proportion to what it can spare, rounded up so that the sum
            // never exceeds the room. The trades' columns are 222 wide and at least 162. With room
            // for 200, 22 are missing, and they give 5, 8, 9 and 2: 65 + 64 + 47 + 22 = 198. When
            // all 60 are missing, each ends exactly at its least.
            const int fit = missing ? width - ((width - narrow) * missing + wide - least - 1) / (wide - least) : width;
            // A width other than the one given last was dragged by the person. Such a column keeps
            // its old entry in m_given and so still counts as dragged the next time.
            if (col == GetColumnCount() - 1 || GetColumnWidth(col) == m_given[col])
                SetColumnWidth(col, m_given[col] = fit);
        }
    }
    DECLARE_MESSAGE_MAP()

    const std::vector<Column> m_columns;
    std::vector<int> m_given; // the columns' widths when they were last fitted
    bool m_isFitting = false;
    CBitmap m_scrollBars;
};

BEGIN_MESSAGE_MAP(Table, CGridCtrl)
    ON_WM_SIZE()
END_MESSAGE_MAP()

// A column of figures: prices are coloured against yesterday's close, changes by their sign.
struct Figure
{
    // Name has to stay first: ColumnsOf takes its zero as the sign for text at the left, and
    // centres other kinds that have no value.
    enum Kind { Name, Code, Amount, Price, Change } kind;
    const char* title;
    int width, least, decimals = 0;
    // Null for the columns of text. This decides how a column is aligned, what it is sorted by and
    // which way the first click sorts it.
    double (*value)(const Security&) = nullptr;
};
const Figure kQuoted[] = {{Figure::Code, "代码", 62, 46},
                          {Figure::Name, "名称", 76, 57},
                          {Figure::Price, "现价", 72, 50, 2, [](const Security& s) { return s.price; }},
                          {Figure::Change, "涨跌", 62, 44, 2, [](const Security& s) { return s.Change(); }},
                          {Figure::Change, "涨幅%", 60, 46, 2, [](const Security& s) { return s.Percent(); }},
                          {Figure::Amount, "总手", 78, 46, 0, [](const Security& s) { return double(s.lots); }},
                          {Figure::Price, "最高", 72, 50, 2, [](const Security& s) { return s.high; }},
                          {Figure::Price, "最低", 72, 50, 2, [](const Security& s) { return s.low; }}};
// The cost is an Amount and not a Price, so it is not coloured against yesterday's close. A price
// of 11 on a cost of 10 gives (11 / 10 - 1) * 100 = 10 in the last column.
const Figure kHeld[] = {
    {Figure::Name, "名称", 76, 57},
    {Figure::Amount, "持仓", 70, 46, 0, [](const Security& s) { return double(s.held); }},
    {Figure::Amount, "成本", 72, 52, 2, [](const Security& s) { return s.cost; }},
    {Figure::Price, "现价", 72, 50, 2, [](const Security& s) { return s.price; }},
    {Figure::Amount, "市值", 96, 52, 0, [](const Security& s) { return s.held * s.price; }},
    {Figure::Change, "盈亏", 90, 52, 0, [](const Security& s) { return s.Gain(); }},
    {Figure::Change, "盈亏%", 64, 46, 2, [](const Security& s) { return (s.price / s.cost - 1) * 100; }}};

// What the trader watches, or what he holds.
class Securities : public Table
{
public:
    // The base is built before the members, so the columns are made from the parameter and not
    // from m_figures. The span does not own the figures, which must outlive the table.
    Securities(std::span<const Figure> figures, bool held) : Table(ColumnsOf(figures)), m_figures(figures), m_held(held)
    {
    }
    void Show(Exchange& exchange, size_t chosen) override
    {
        const std::vector<size_t> listed = m_held ? exchange.Held() : exchange.Watched();
        Rows(listed.size());
        // GetKeyState is negative while the button is down. The rows then keep their securities
        // and only the figures are renewed. A changed number sorts in any case, since m_order must
        // have one entry for each row that Rows has made.
        if (m_order.size() != listed.size() || GetKeyState(VK_LBUTTON) >= 0) // no row leaves from under a finger
            Sort(exchange, listed);
        int row = 0;
        for (const size_t security : m_order) {
            // Sorting moves securities between rows, so each row is told anew which one it holds.
            // SecurityInRow reads it from this first column.
            SetItemData(++row, 0, security);
            for (int col = 0; const Figure& figure : m_figures)
                Show(exchange[security], figure, row, col++);
            // In the watched list the selection follows the chosen security when sorting moves it,
            // and is touched only if it is elsewhere. The positions keep their own selection,
            // because the chosen security need not be among them.
            if (!m_held && security == chosen && GetSelectedCellRange().GetMinRow() != row)
                Choose(row);
        }
    }

private:
    static std::vector<Column> ColumnsOf(std::span<const Figure> figures)
    {
        std::vector<Column> columns;
        for (const Figure& f : figures)
            columns.push_back({f.title, f.width, UINT(f.value ? DT_RIGHT : f.kind ? DT_CENTER : DT_LEFT), f.least});
        columns.push_back({"", 1, DT_LEFT}); // takes what room is left: the figures stay together
        return columns;
    }
    void Show(const Security& s, const Figure& figure, int row, int col)
    {
        const double value = figure.value ? figure.value(s) : 0;
        switch (figure.kind) {
        case Figure::Code: return Put(row, col, s.code.c_str(), kDeskQuiet);
        case Figure::Name: return Put(row, col, s.name.c_str(), kDeskName);
        case Figure::Amount: return Put(row, col, Text("%.*f", figure.decimals, value), kDeskText);
        case Figure::Price: return Put(row, col, Text("%.*f", figure.decimals, value), ColourOf(value - s.close));
        case Figure::Change: return Put(row, col, Signed(value, figure.decimals), ColourOf(value));
        }
    }

    // The first click on a heading brings the highest to the top, or the first name; the next one turns that round. The
    // list stays sorted while prices move.
    void OnFixedRowClick(CCellID& heading) override
    {
        // The last column only fills the room and has no entry in m_figures, so going on with it
        // would read past their end.
        if (heading.col >= GetColumnCount() - 1)
            return;
        // The heading is compared with the former one, so this has to come before m_sorted
        // changes. A first click on a column with values gives descending, a second ascending; on
        // a name or code it begins ascending. The rows themselves move only in the next Show that
        // finds the button released.
        m_isDescending = heading.col == m_sorted ? !m_isDescending : m_figures[heading.col].value != nullptr;
        m_sorted = heading.col;
        SetSortColumn(m_sorted);
        SetSortAscending(!m_isDescending);
        Invalidate();
    }
    void OnSortedCellChanged() override {}
    void Sort(Exchange& exchange, const std::vector<size_t>& listed)
    {
        // Sorting starts afresh from the exchange's order and not from the last result, so equal
        // securities stay in that order whatever was sorted before.
        m_order = listed;
        if (m_sorted < 0)
            return;
        std::ranges::stable_sort(m_order, [&, by = m_figures[m_sorted]](size_t first, size_t second) {
            // Descending swaps the two sides instead of turning the finished list round. Equal
            // securities still compare as equal, and the stable sort leaves them in their listed
            // order both ways.
            const Security &a = exchange[m_isDescending ? second : first],
                           &b = exchange[m_isDescending ? first : second];
            return by.value ? by.value(a) < by.value(b) : by.kind == Figure::Code ? a.code < b.code : a.name < b.name;
        });
    }
    void Choose(int row)
    {
        // Without a focus cell the column is -1, which becomes 0. Otherwise the focus keeps its
        // column, and the whole row is selected.
        SetFocusCell(row, std::max(0, GetFocusCell().col));
        SetSelectedRange(row, 0, row, GetColumnCount() - 1);
    }

    const std::span<const Figure> m_figures;
    const bool m_held;
    std::vector<size_t> m_order; // the security in each row
    int m_sorted = -1;
    bool m_isDescending = false;
};

// Five prices at which others sell, and five at which they buy, with what they offer; below them, as far as there is
// room, how far the day went.
class OrderBook : public Table
{
public:
    OrderBook() : Table({{"", 64, DT_LEFT, 57}, {"", 72, DT_RIGHT, 50}, {"", 90, DT_RIGHT, 33}}) {}
    void Show(Exchange& exchange, size_t chosen) override
    {
        const Security& s = exchange[chosen];
        CRect client;
        GetClientRect(client);
        // One row is taken off for the heading. At 262 pixels and rows of 20 there is room for 13,
        // so 12 remain: the ten offers and two facts. A lower window still gets all ten offers,
        // and a higher one no more than three facts.
        Rows(std::clamp<int>(client.Height() / GetRowHeight(0) - 1, kOffers, kOffers + 3));
        Put(0, 0, s.name.c_str(), kDeskName);
        Put(0, 1, Text("%.2f", s.price), ColourOf(s.Change()));
        Put(0, 2, Signed(s.Percent()) + "%", ColourOf(s.Percent()));
        for (int row = 1; row < GetRowCount(); ++row)
            row <= kOffers ? ShowOffer(s, row) : ShowFact(s, row);
    }

private:
    static constexpr int kOffers = 10;
    void OnEditCopy() override // all of it: one offer says little
    {
        SetSelectedRange(1, 0, GetRowCount() - 1, 2);
        Table::OnEditCopy();
    }
    void ShowOffer(const Security& s, int row)
    {
        static constexpr const char* kNames[kOffers] = {"卖五", "卖四", "卖三", "卖二", "卖一",
                                                        "买一", "买二", "买三", "买四", "买五"};
        const bool sells = row <= kOffers / 2;
        // The best offers meet in the middle: row 1 shows Ask(4), row 5 Ask(0), row 6 Bid(0) and
        // row 10 Bid(4), in step with kNames.
        const auto [price, lots] = sells ? s.Ask(kOffers / 2 - row) : s.Bid(row - 1 - kOffers / 2);
        const COLORREF bar = sells ? RGB(20, 58, 38) : RGB(74, 24, 28);
        Put(row, 0, kNames[row - 1], kDeskQuiet);
        // A price of 0 is taken as no change. Measured against the close it would be coloured as a
        // steep fall.
        Put(row, 1, Text("%.2f", price), ColourOf(price ? price - s.close : 0));
        // The cell must be turned into a CGridCellPercent before the cast below, which does not
        // check what it gets.
        SetCellType(row, 2, RUNTIME_CLASS(CGridCellPercent));
        auto& cell = static_cast<CGridCellPercent&>(*GetCell(row, 2));
        cell.SetPercentAttr(kDeskText, kDeskBack, bar, bar, GRADIENT_HORIZONTAL);
        cell.SetPercentVal("", 1000, lots);
        Put(row, 2, Text("%d", lots), kDeskText);
    }
    void ShowFact(const Security& s, int row)
    {
        const std::pair<const char*, double> facts[] = {{"昨收", s.close}, {"最高", s.high}, {"最低", s.low}};
        // Row 11 takes the first fact and row 13 the last. Another fact would need the upper limit
        // in Show raised as well.
        const auto& [title, value] = facts[row - kOffers - 1];
        Put(row, 0, title, kDeskQuiet);
        Put(row, 1, Text("%.2f", value), ColourOf(value - s.close));
    }
};

class Trades : public Table
{
public:
    Trades()
        : Table({{"时间", 70, DT_CENTER, 57},
                 {"价格", 72, DT_RIGHT, 52},
                 {"手数", 56, DT_RIGHT, 33},
                 {"", 24, DT_LEFT, 20}})
    {
    }
    void Show(Exchange& exchange, size_t chosen) override
    {
        const std::vector<Trade>& trades = exchange.Today(chosen).trades;
        // For another security, or when there are fewer trades than before, the old selection and
        // scroll position mean nothing, and the list starts at the top. The first Show comes this
        // way too, as SIZE_MAX matches no security. In the other branch the difference cannot be
        // negative.
        if (std::exchange(m_security, chosen) != chosen || trades.size() < m_shown) {
            ResetSelectedRange();
            SendMessage(WM_VSCROLL, SB_TOP);
        } else {
            KeepPlace(static_cast<int>(trades.size() - m_shown));
        }
        m_shown = trades.size();
        const size_t count = std::min<size_t>(trades.size(), kMost);
        Rows(count);
        for (size_t i = 0; i < count; ++i) {
            // The newest trade stands on top. Of 200 trades, row 1 shows number 199 and row 60
            // number 140, counted from 0.
            const Trade& trade = trades[trades.size() - 1 - i];
            const int row = static_cast<int>(i) + 1;
            Put(row, 0, TimeOf(trade.second), kDeskQuiet);
            Put(row, 1, Text("%.2f", trade.price), ColourOf(trade.price - exchange[chosen].close));
            Put(row, 2, Text("%d", trade.lots), trade.lots * trade.price > kLarge ? kDeskName : kDeskText);
            Put(row, 3, trade.bought ? "买" : "卖", trade.bought ? kDeskUp : kDeskDown);
        }
    }

private:
    static constexpr int kMost = 60;
    // Trades are counted in lots, so the limit is divided by the lot's size once instead of
    // multiplying each trade by it.
    static constexpr double kLarge = 2e6 / Exchange::kLot; // yuan

    // New trades push the others down: what is selected moves along, and what the person scrolled to stays in sight.
    void KeepPlace(int count)
    {
        // With 60 trades in the grid and three new ones, a selection of rows 5 to 7 moves to 8 to
        // 10. One in row 59 would move to 62, beyond the last row, so first exceeds last and the
        // selection is given up.
        const CCellRange selected = GetSelectedCellRange();
        const int first = selected.GetMinRow() + count,
                  last = std::min(selected.GetMaxRow() + count, GetRowCount() - 1);
        if (count && selected.IsValid()) {
            const int col = std::max(0, GetFocusCell().col);
            ResetSelectedRange();
            if (first <= last) {
                SetFocusCell(first, col);
                SetSelectedRange(first, 0, last, GetColumnCount() - 1);
            }
        }
        // Whoever is at the top stays there and sees the new trades come in. Further down, the
        // view moves one line for each new trade, so that the same trades stay before the eyes.
        for (; count && GetTopleftNonFixedCell().row > 1; --count)
            SendMessage(WM_VSCROLL, SB_LINEDOWN);
    }

    size_t m_security = SIZE_MAX, m_shown = 0; // and so many of its trades
};

class News : public Table
{
public:
    // The time names no least width and keeps its 52 pixels; only the title gives way, from 380
    // down to 284.
    News() : Table({{"时间", 52, DT_CENTER}, {"标题", 380, DT_LEFT, 284}}) {}
    void Show(Exchange&, size_t) override
    {
        static constexpr const char* const items[][2] = {{"14:08", "两市成交额突破万亿元 北向资金净流入超八十亿元"},
                                                         {"13:52", "新能源车销量同比增长三成 产业链个股走强"},
                                                         {"13:31", "央行开展逆回购操作 资金面保持平稳"},
                                                         {"11:24", "多家银行下调存款利率 分析称息差压力缓解"},
                                                         {"10:47", "白酒龙头发布业绩预告 净利润同比增长近两成"},
                                                         {"10:15", "光伏组件价格企稳 行业库存降至年内低位"},
                                                         {"09:58", "沪深交易所就交易规则修订征求意见"},
                                                         {"09:31", "早盘三大指数高开 证券板块领涨"},
                                                         {"08:50", "隔夜外盘收涨 原油价格小幅回落"},
                                                         {"08:15", "国家统计局今日公布上月工业数据"}};
        Rows(std::size(items));
        int row = 0;
        for (const auto& [time, title] : items) {
            Put(++row, 0, time, kDeskQuiet);
            Put(row, 1, title, kDeskText);
        }
    }
};

}

std::unique_ptr<DeskWindow> MakeQuotes() { return std::make_unique<Securities>(kQuoted, false); }
std::unique_ptr<DeskWindow> MakePositions() { return std::make_unique<Securities>(kHeld, true); }
// The cast is unchecked, so the window must be one of the tables made here. Only the quotes and
// positions store a security with their rows, and the heading in row 0 has none.
size_t SecurityInRow(DeskWindow& table, int row) { return static_cast<Table&>(table).GetItemData(row, 0); }
std::unique_ptr<DeskWindow> MakeOrderBook() { return std::make_unique<OrderBook>(); }
std::unique_ptr<DeskWindow> MakeTrades() { return std::make_unique<Trades>(); }
std::unique_ptr<DeskWindow> MakeNews() { return std::make_unique<News>(); }
