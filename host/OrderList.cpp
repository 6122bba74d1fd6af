/*
 * Fills grids on a container's page with orders and with the best offers for a security. Open
 * makes the grids and has to come before Show, which writes to the page and grid ids that it
 * keeps. Dealings owns an OrderList, opens it below its own grid and hands it the orders newest
 * first. The texts of both go through put, and kColumns gives the order list its titles, widths
 * and alignment in both looks.
 */
#include "OrderList.h"

namespace {

enum { Left, Centre, Right }; // texts
// The names follow the rows of kColumns, so a new column needs its place in both. Columns, the
// last one, is their count.
enum Column { Time, Number, Code, Name, Account, Side, Price, Count, State, Columns };
constexpr struct
{
    const char* title;
    int widths[2]; // in each look; 0: left out
    int align;
} kColumns[Columns] = {{"时间", {76, 0}, Centre},  {"编号", {48, 0}, Centre}, {"代码", {64, 0}, Centre},
                       {"证券", {84, 64}, Centre}, {"账户", {72, 0}, Centre}, {"方向", {48, 40}, Centre},
                       {"价格", {84, 60}, Right},  {"数量", {76, 52}, Right}, {"状态", {72, 52}, Centre}};

// A cell that stays as it is is not painted.
void put(IZAMContainer* page, int grid, int row, int col, const std::string& text, COLORREF colour, int align)
{
    // Comparing texts is enough for an order's side and state, whose colours follow from their
    // texts. Row 0 is the heading and gets its own ground.
    if (page->Grid_GetItemText(grid, row, col) != text)
        page->Grid_SetItem(grid, row, col, row ? CLR_DEFAULT : kHead, colour, text, align);
}

}

// --- orders ---

CSize OrderList::Size() const
{
    // One row more for the heading, and 2 pixels beside the cells. Narrow gives 64 + 40 + 60 + 52
    // + 52 + 2 = 270 wide. Before Open the height counts no orders, but the width is right
    // already.
    CSize size(2, (m_rows + 1) * kRowHeight + 2);
    for (const auto& column : kColumns)
        size.cx += column.widths[m_look];
    return size;
}

void OrderList::Open(IZAMContainer* page, CPoint at, int rows)
{
    m_page = page;
    // Set before Size() is called below, which reads it.
    m_rows = rows;
    AddGrid(*page, m_grid, CRect(at, Size()), 1, rows, Columns);
    for (int col = 0; col < Columns; ++col) {
        put(page, m_grid, 0, col, kColumns[col].title, kQuiet, Centre);
        page->Grid_SetColumnWidth(m_grid, col, kColumns[col].widths[m_look]);
    }
    for (const Column figures : {Number, Price, Count}) // they sort as such
        page->Grid_SetColumnType(m_grid, figures, VSL_GRIDCOL_FLOAT);
}

std::string OrderList::StateOf(const Order& order)
{
    return order.state == Order::Waiting ? "已报" : order.state == Order::Filled ? "已成交" : "已撤单";
}

void OrderList::Show(const std::vector<Order>& orders, size_t first)
{
    // Goes through all rows of the grid, not just the orders: with 12 rows and 3 orders, rows 4 to
    // 12 get empty texts, which wipes what stood there before.
    for (int row = 1; row <= m_rows; ++row, ++first) {
        std::string texts[Columns];
        COLORREF side = kInk, state = kInk;
        if (first < orders.size()) {
            const Order& order = orders[first];
            const Security& s = m_exchange[order.security];
            texts[Time] = LPCSTR(TimeOf(order.second));
            texts[Number] = std::to_string(order.number);
            texts[Code] = s.code;
            texts[Name] = s.name;
            texts[Account] = kAccounts[order.account];
            texts[Side] = order.buys ? "买入" : "卖出";
            // A price of 0 marks an order at the market's price.
            texts[Price] = order.Price() ? LPCSTR(Text("%.2f", order.Price())) : "市价";
            texts[Count] = std::to_string(order.count);
            texts[State] = StateOf(order);
            side = order.buys ? kRise : kFall;
            state = order.state == Order::Cancelled ? kQuiet : kInk;
        } else if (row == 1) {
            texts[Name] = "没有委托";
        }
        for (int col = 0; col < Columns; ++col)
            put(m_page, m_grid, row, col, texts[col],
                col == Side    ? side
                : col == State ? state
                               : kInk,
                kColumns[col].align);
    }
}

// Asks the cell, not the order's index, which sorting would upset. It works in the narrow look
// too, as Show also fills columns of width 0.
size_t OrderList::SecurityAt(int row) const { return m_exchange.Find(m_page->Grid_GetItemText(m_grid, row, Code)); }

// --- dealings ---

void Dealings::Open(IZAMContainer* page, CPoint at)
{
    constexpr int kOffers = 10, kHeight = (1 + kOffers) * kRowHeight + 2, kOrders = 12, kGap = 12;
    m_page = page;
    const CSize title(m_today.Size().cx, kCardTitle);
    AddCard(*page, CRect(at, title), "五档盘口");
    at.y += kCardTitle;
    AddGrid(*page, m_offers, CRect(at, CSize(title.cx, kHeight)), 1, kOffers, 3);
    page->Grid_EnableSelection(m_offers, false);
    // The first column takes what the division leaves over: of 268 pixels the others get 89 each
    // and it gets 90.
    const int width = (title.cx - 2) / 3;
    for (int col = 0; col < 3; ++col)
        page->Grid_SetColumnWidth(m_offers, col, col ? width : title.cx - 2 - 2 * width);
    at.y += kHeight + kGap;
    AddCard(*page, CRect(at, title), "今日委托");
    m_today.Open(page, at + CPoint(0, kCardTitle), kOrders);
}

void Dealings::Show(size_t security)
{
    // A copy is reversed, so the exchange's own list keeps its order. The orders are those of all
    // securities; just the offers depend on `security`.
    std::vector<Order> orders = m_exchange.Orders();
    std::ranges::reverse(orders); // the newest on top
    m_today.Show(orders);
    ShowOffers(m_exchange[security]);
}

void Dealings::ShowOffers(const Security& s)
{
    static constexpr const char* kNames[] = {"卖五", "卖四", "卖三", "卖二", "卖一",
                                             "买一", "买二", "买三", "买四", "买五"};
    put(m_page, m_offers, 0, 0, s.name, kBlue, Centre);
    put(m_page, m_offers, 0, 1, LPCSTR(Text("%.2f", s.price)), TrendColour(s.Change()), Right);
    put(m_page, m_offers, 0, 2, LPCSTR(Signed(s.Percent()) + "%"), TrendColour(s.Percent()), Right);
    for (int row = 1; row <= 10; ++row) {
        // Asks run downwards to the best one, bids away from it: row 1 is Ask(4), row 5 Ask(0),
        // row 6 Bid(0) and row 10 Bid(4).
        const Offer offer = row <= 5 ? s.Ask(5 - row) : s.Bid(row - 6);
        put(m_page, m_offers, row, 0, kNames[row - 1], kQuiet, Centre);
        put(m_page, m_offers, row, 1, offer.price ? LPCSTR(Text("%.2f", offer.price)) : "-",
            TrendColour(offer.price ? offer.price - s.close : 0), Right);
        put(m_page, m_offers, row, 2, offer.price ? std::to_string(offer.lots) : "-", kInk, Right);
    }
}
