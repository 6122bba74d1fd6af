// Orders as a trader prepares them: a framed grid whose cells are ticked, chosen from lists, dated, counted and linked.
// The button above sends what is ticked; all that was sent today, here or elsewhere, stands on top.
#include "GridLook.h"
#include "OrderList.h"
#include "TablePage.h"

#include "grid/GridCellCheck.h"
#include "grid/GridCellCombo.h"
#include "grid/GridCellDateTime.h"
#include "grid/GridCellNumeric.h"
#include "grid/GridCustomScrollFrame.h"
#include "grid/GridURLCell.h"
#include "windows/WindowHelpers.h"

namespace {

// Keeps prepared and sent orders in one grid and turns the first kind into the second. A prepared
// row has a check cell and no order number; a sent row carries its number in the State cell and is
// made of plain read-only cells. The button or Ctrl+Enter leads to SendTicked, which reads the
// cells back as text, hands each order to the exchange and has ShowSent display what the exchange
// now holds. The exchange's feed calls ShowSent as well, so it has to cope with a cell that is
// being edited.
constexpr COLORREF kBackOdd = RGB(245, 248, 252), kSelected = RGB(190, 213, 245);

enum Column { Send, Name, Side, Kind, Price, Amount, State, Until, At, Notice, Remark, Columns };
constexpr struct
{
    const char* title;
    int width;
    UINT align;
} kColumns[Columns] = {{"发送", 60, DT_LEFT},    {"证券", 130, DT_LEFT},     {"方向", 80, DT_CENTER},
                       {"类型", 110, DT_CENTER}, {"价格", 80, DT_RIGHT},     {"数量", 90, DT_RIGHT},
                       {"状态", 200, DT_LEFT},   {"有效至", 110, DT_CENTER}, {"时间", 96, DT_CENTER},
                       {"公告", 190, DT_LEFT},   {"说明", 520, DT_LEFT}};
constexpr int kOrders = 60, kRowHeight = 22;

// What is typed must be an order that an exchange takes: a price, and whole lots.
class Orders : public CGridCtrl
{
    // A row is not sent with the figure before the refused one.
    BOOL ValidateEdit(int row, int col, LPCSTR text) override
    {
        const double figure = FigureIn(text);
        // An amount must leave no rest when divided by the lot: if a lot were 100, 250 would leave
        // 50 and be refused. Columns other than these two pass unchecked.
        const bool isGood = col == Price    ? figure > 0
                            : col == Amount ? figure > 0 && std::fmod(figure, Exchange::kLot) == 0
                                            : true;
        SetItemText(row, State, isGood ? CString() : CString(kColumns[col].title) + "无效: " + text);
        Invalidate();
        if (isGood)
            return CGridCtrl::ValidateEdit(row, col, text);
        MessageBeep(MB_ICONWARNING);
        // This works for sending too, because SendTicked ends the editing before it reads the
        // ticks.
        static_cast<CGridCellCheck*>(GetCell(row, Send))->SetCheck(FALSE);
        return FALSE;
    }
    // What is typed next takes the place of what stood there.
    void OnLButtonDblClk(UINT flags, CPoint point)
    {
        // If the focus moved, the double click opened an editor, and all of its text is selected.
        // Without a move nothing is sent.
        const HWND before = ::GetFocus();
        CGridCtrl::OnLButtonDblClk(flags, point);
        if (::GetFocus() != before)
            ::SendMessage(::GetFocus(), EM_SETSEL, 0, -1);
    }
    void OnEndEditCell(int row, int col, CString text) override
    {
        // Prices get two decimals and amounts none before the base class takes them over. Text
        // without a positive figure goes on as it was typed.
        if (const double figure = FigureIn(text); figure > 0 && (col == Price || col == Amount))
            text.Format("%.*f", col == Price ? 2 : 0, figure); // "25.3" stands below "30.05"
        CGridCtrl::OnEndEditCell(row, col, text);
    }
    DECLARE_MESSAGE_MAP()
};

BEGIN_MESSAGE_MAP(Orders, CGridCtrl)
    ON_WM_LBUTTONDBLCLK()
END_MESSAGE_MAP()

class OrderSheet : public GridCustomScrollFrame
{
public:
    explicit OrderSheet(Exchange& exchange) : m_exchange(exchange) {}
    BOOL Open(CWnd* parent)
    {
        if (!Create(parent, CRect(), WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN, 3)
            || !m_grid.Create(CRect(), this, 2, WS_CHILD | WS_VISIBLE | WS_TABSTOP))
            return FALSE;
        Dress(m_grid, {kWhite, kLine, kInk, kHead, kInk, kSelected, kRowHeight, 3});
        m_grid.SetAlternationNoFixedCellClr(kBackOdd, kWhite);
        m_grid.SetRedraw(FALSE);
        m_grid.SetRowCount(1 + kOrders);
        m_grid.SetColumnCount(Columns);
        m_grid.SetFixedRowCount(1);
        for (int col = 0; col < Columns; ++col) {
            m_grid.SetColumnWidth(col, kColumns[col].width);
            m_grid.SetItemText(0, col, kColumns[col].title);
        }
        for (int row = 1; row <= kOrders; ++row)
            Write(row);
        m_grid.SetRedraw(TRUE, TRUE);
        SetChildGridCtrl(&m_grid);
        SetStaticColor(kHead);
        SetScrollColor(kWhite);
        m_grid.SetFocusCell(3, Kind);
        ShowSent();
        return TRUE;
    }

    // What is refused stays ticked, and tells why.
    void SendTicked()
    {
        m_grid.SetFocus(); // what is being typed counts
        ShowSent();        // also what came meanwhile
        for (int row = 1; row < m_grid.GetRowCount(); ++row) {
            // Sent rows have a plain cell here, so the cast gives null and they are passed over.
            auto* const tick = dynamic_cast<CGridCellCheck*>(m_grid.GetCell(row, Send));
            if (!tick || !tick->GetCheck())
                continue;
            const auto text = [&](Column col) { return std::string(m_grid.GetItemText(row, col)); };
            const double price = text(Kind) == "市价" ? 0 : FigureIn(text(Price).c_str());
            const int count = static_cast<int>(FigureIn(text(Amount).c_str()));
            const size_t security = m_exchange.Find(text(Name).substr(0, 6));
            // The remark is no part of the order, so it is kept aside before its row is deleted.
            const std::string remark = text(Remark),
                              refusal =
                                  m_exchange.Send({security, text(Side) == "买入", price, count, 0, UntilOf(row)});
            m_grid.SetItemText(row, State, refusal.c_str());
            if (!refusal.empty())
                continue;
            // The loop index still fits afterwards: with row 5 sent, row 6 moves up to 5, then the
            // new row at 1 pushes it back to 6, which comes next.
            m_grid.DeleteRow(row);
            ShowSent(); // it stands on top now
            m_grid.SetItemText(1, Remark, remark.c_str());
        }
        m_grid.Invalidate();
    }
    // Brings the grid in line with the exchange by comparing its orders with those shown last.
    // While an editor is open in a cell, both the rows and m_sent stay as they are, so a later
    // call still finds the difference.
    void ShowSent()
    {
        const std::vector<Order> orders = m_exchange.Orders();
        const bool isBusy = ::GetFocus() != m_grid.m_hWnd && HoldsFocus(m_grid); // in a cell
        if ((orders == m_sent && m_day == m_exchange.Date()) || isBusy)
            return;
        // An order whose compared fields changed is missing from m_sent just like a new one, so it
        // is written again, into the row it already has.
        for (const Order& order : orders)
            if (std::ranges::find(m_sent, order) == m_sent.end())
                WriteSent(order);
        // Going upwards, a deleted row shifts none that is still to be looked at; row 0 is the
        // heading. Number 0 marks a prepared row, and its time limit moves to the close of the
        // current day once it has passed.
        for (int row = m_grid.GetRowCount() - 1; row; --row) {
            const auto number = m_grid.GetItemData(row, State);
            if (!number && UntilOf(row) < m_exchange.Date())
                SetClose(row);
            else if (number && std::ranges::find(orders, number, &Order::number) == orders.end())
                m_grid.DeleteRow(row); // it was sent on another day
        }
        m_sent = orders;
        m_day = m_exchange.Date();
        m_grid.Invalidate();
    }

private:
    // Makes a cell of a kind, with its text along its column's side.
    template <class Cell> Cell& Put(int row, int col, const CString& text, COLORREF colour = CLR_DEFAULT)
    {
        // This replaces the cell object, so the cell is fetched only afterwards and gets its
        // alignment, colour and text anew.
        m_grid.SetCellType(row, col, Cell().GetRuntimeClass());
        auto& cell = static_cast<Cell&>(*m_grid.GetCell(row, col));
        cell.SetTextAlign(kColumns[col].align);
        cell.SetTextClr(colour);
        cell.SetText(text);
        return cell;
    }
    // The cell starts with the option at index chosen. A drop-down list takes no free typing, so
    // SendTicked can compare Side and Kind with the literal options.
    void PutList(int row, int col, std::initializer_list<const char*> options, int chosen,
                 COLORREF colour = CLR_DEFAULT)
    {
        CStringArray list;
        for (const char* option : options)
            list.Add(option);
        auto& cell = Put<CGridCellCombo>(row, col, list[chosen], colour);
        cell.SetOptions(list);
        cell.SetStyle(CBS_DROPDOWNLIST);
    }

    // Derives a prepared order from the row number, so rows differ but come out the same for the
    // same exchange data. At least one security must be held, as the number of holdings is the
    // divisor.
    void Write(int row)
    {
        const size_t security = m_exchange.Held()[row * 3 % m_exchange.Held().size()];
        const ::Security& s = m_exchange[security];
        // Every third row sells: row 3 gives 15 % 3 = 0, while row 4 gives 20 % 3 = 2 and buys.
        const bool buys = row * 5 % 3 != 0;
        // Between 1 and 90 lots: row 7 gives 91 % 90 = 1, so 2 lots. Sales are cut to what is
        // held.
        const int count = Exchange::kLot * (1 + row * 13 % 90);
        Put<CGridCellCheck>(row, Send, "");
        Put<CGridCell>(row, Name, (s.code + " " + s.name).c_str());
        PutList(row, Side, {"买入", "卖出"}, buys ? 0 : 1, buys ? kRise : kFall);
        PutList(row, Kind, {"限价", "市价"}, row * 7 % 4 == 1);
        Put<CGridCell>(row, Price, Text("%.2f", s.price));
        Put<CGridCellNumeric>(row, Amount, Text("%d", buys ? count : std::min(count, s.held)));
        Put<CGridCellDateTime>(row, Until, "").Init(DTS_SHORTDATEFORMAT);
        Put<CGridCellDateTime>(row, At, "").Init(DTS_TIMEFORMAT);
        // SetClose treats both cells as date cells, so it must come after they are made.
        SetClose(row);
        Put<CGridURLCell>(row, Notice, ("公告 www.sse.com.cn/" + s.code).c_str());
        Put<CGridCell>(row, State, "");
        Put<CGridCell>(
            row, Remark,
            row % 3 == 1
                ? "开盘后十分钟内未成交则撤单并改为市价委托，收盘前五分钟仍未成交则全部撤销，次日不再继续，并通知客户经理确认是否重新委托"
                : "");
    }
    void SetClose(int row) // until then it is good
    {
        const COleDateTime day = m_exchange.Date();
        for (const int col : {Until, At})
            static_cast<CGridCellDateTime&>(*m_grid.GetCell(row, col))
                .SetTime(CTime(day.GetYear(), day.GetMonth(), day.GetDay(), 15, 0, 0));
    }
    COleDateTime UntilOf(int row)
    {
        COleDateTime until;
        until.ParseDateTime(m_grid.GetItemText(row, Until) + " " + m_grid.GetItemText(row, At));
        return until;
    }
    void WriteSent(const Order& order) // for reading only; a new one on top
    {
        // Ending at row 0 means that no row has this number yet. A row found keeps its place and,
        // through the texts read below, its remark.
        int row = m_grid.GetRowCount() - 1;
        while (row && m_grid.GetItemData(row, State) != order.number)
            --row;
        if (!row)
            row = m_grid.InsertRow("", 1);
        const ::Security& s = m_exchange[order.security];
        const CString texts[Columns] = {"",
                                        (s.code + " " + s.name).c_str(),
                                        order.buys ? "买入" : "卖出",
                                        order.price ? "限价" : "市价",
                                        order.Price() ? Text("%.2f", order.Price()) : "",
                                        Text("%d", order.count),
                                        OrderList::StateOf(order).c_str(),
                                        order.until.Format("%Y-%m-%d"),
                                        order.until.Format("%H:%M:%S"),
                                        ("公告 www.sse.com.cn/" + s.code).c_str(),
                                        m_grid.GetItemText(row, Remark)};
        for (int col = 0; col < Columns; ++col) {
            Put<CGridCell>(row, col, texts[col], col == Side ? order.buys ? kRise : kFall : kQuiet);
            m_grid.SetItemState(row, col, m_grid.GetItemState(row, col) | GV_STATE_READONLY);
        }
        m_grid.SetRowHeight(row, kRowHeight);
        // Set after Put has renewed the State cell. The number marks the row as sent and lets
        // later calls find it again.
        m_grid.SetItemData(row, State, order.number);
    }

    Exchange& m_exchange;
    std::vector<Order> m_sent; // as they are shown,
    COleDateTime m_day;        // on that day
    Orders m_grid;
};

class OrderPage : public TablePage
{
public:
    OrderPage()
        : TablePage({kHead, kInk, kRise}, {{"发送", "勾选的委托  Ctrl+Enter", [this] { m_sheet.SendTicked(); }}})
    {
    }
    BOOL Open(CWnd* parent) { return TablePage::Open(parent) && m_sheet.Open(this); }

private:
    CWnd& Table() override { return m_sheet; }
    BOOL PreTranslateMessage(MSG* message) override
    {
        // GetKeyState is negative while the key is down. Returning TRUE below keeps the Enter of
        // Ctrl+Enter away from the cells.
        if (message->message != WM_KEYDOWN || message->wParam != VK_RETURN || GetKeyState(VK_CONTROL) >= 0)
            return TablePage::PreTranslateMessage(message);
        m_sheet.SendTicked();
        return TRUE;
    }

    Feed m_exchange {*this, [this](const Feed::Traded&) { m_sheet.ShowSent(); }};
    // Must stay below the feed, because it is built with a reference to the feed's exchange.
    OrderSheet m_sheet {*m_exchange};
};

const Page page("Cells", "委托单", OpenPage<OrderPage>);

}
