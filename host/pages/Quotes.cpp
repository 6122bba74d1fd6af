// The screen that a trader watches all day: five thousand securities, live. The grid writes, colours and lights up the
// values; the page keeps their order. Beside it the order book of the chosen one, and where the money goes.
#include "Page.h"
#include "desk/Windows.h"

#include "drawing/Selected.h"
#include "grid/GridCtrl.h"
#include "quote/GridCellBars.h"
#include "quote/IHQGrid.h"
#include "quote/MiniQuoteControl.h"

#include <numeric>

namespace {

// kSortAgain counts calls of Show, not seconds.
constexpr int kSecurities = Exchange::kShares, kSide = 260, kScrollBar = 17, kSortAgain = 12, kGap = 12, kTitle = 36;
constexpr COLORREF kChosen = RGB(70, 110, 190);
constexpr COLORREF kTrack = RGB(238, 241, 247); // at the side, which is light as the order book's own paper is

// The columns, and what a security shows there.
struct Column
{
    const char* title;
    int width, type, format, mode, align; // as in a head record
    double (*value)(const Security&);
    bool marks = false;
};
enum { Double = 1, Int = 2 };
enum { OwnColour = 0, AgainstReference = 3, AgainstZero = 4 };
// The order is the grid's order, and kCode, kName and kPrice are places in it. Columns from kPrice
// on need a value function, since Show and Value call it unasked. The change in percent is rounded
// to two places and then made a fraction: 3.14159 becomes 314 and then 0.0314.
constexpr Column kColumns[] = {
    {"序", 34, 0, 0, OwnColour, 2, nullptr},
    {"代码", 62, 0, 0, OwnColour, 2, nullptr},
    {"名称", 76, 0, 0, OwnColour, 0, nullptr},
    {"现价", 74, Double, 0, AgainstReference, 1, [](const Security& s) { return s.price; }, true},
    {"涨幅", 74, Double, 2, AgainstZero, 1, [](const Security& s) { return std::round(s.Percent() * 100) / 1e4; }},
    {"涨跌", 66, Double, 0, AgainstZero, 1, [](const Security& s) { return s.Change(); }},
    {"盘口|买一", 70, Double, 0, AgainstReference, 1, [](const Security& s) { return s.Bid(0).price; }},
    {"盘口|卖一", 70, Double, 0, AgainstReference, 1, [](const Security& s) { return s.Ask(0).price; }},
    {"总手", 82, Int, 1, OwnColour, 1, [](const Security& s) { return double(s.lots); }},
    {"金额", 82, Double, 9, OwnColour, 1, [](const Security& s) { return s.amount; }},
    {"今日|开盘", 70, Double, 0, AgainstReference, 1, [](const Security& s) { return s.open; }},
    {"今日|最高", 70, Double, 0, AgainstReference, 1, [](const Security& s) { return s.high; }},
    {"今日|最低", 70, Double, 0, AgainstReference, 1, [](const Security& s) { return s.low; }},
    {"昨收", 74, Double, 0, OwnColour, 1, [](const Security& s) { return s.close; }},
};
constexpr int kColumnsWidth = std::accumulate(std::begin(kColumns), std::end(kColumns), 0,
                                              [](int sum, const Column& c) { return sum + c.width; });
constexpr int kColumnCount = std::size(kColumns), kCode = 1, kName = 2, kPrice = 3;

class QuotesPage : public PageWindow
{
    // Messages of the window's own, from WM_APP upwards, so that they can't meet those of the
    // system. Numbers are handed to the grid and the panel, which report back with them.
    enum : UINT { Pressed = WM_APP + 1, PressedRight, Pressed2, Sort, Turn, FollowPrice };

    int OnCreate(LPCREATESTRUCT create)
    {
        if (PageWindow::OnCreate(create) == -1)
            return -1;
        // Row n shows security n at first. This must stand before ShowAll, as the values are found
        // through m_order.
        m_order.resize(kSecurities);
        std::iota(m_order.begin(), m_order.end(), 0);
        m_quotes = CreateHQGrid(this, CRect(0, 0, 900, 800), WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN, 100);
        DressQuotes();
        ShowAll();
        // The grid counts its heading rows too, so the first security is in the row after them.
        // ShowChosen takes the same number off again.
        m_quotes->Grid_SetSelectRow(m_quotes->Grid_GetFixedRowCount());

        m_panel.Create(m_panel.GetTemplate(), this);
        m_panel.SetNotifyMessage(FollowPrice);
        MakeFlows();
        ShowChosen();
        return 0;
    }

    void DressQuotes()
    {
        tag_OP_Scheme_Color colours {};
        typedef tag_OP_Scheme_Color Place;
        colours.colors[Place::Up] = kDeskUp;
        colours.colors[Place::Down] = kDeskDown;
        colours.colors[Place::Level] = colours.colors[Place::Sign] = kDeskText;
        m_quotes->Grid_SetScheme(colours, {"宋体", 12, ""}, 0);
        m_quotes->Grid_SetHeadTextFont("宋体", 12, false);
        m_quotes->Grid_SetNonHeadTextFont("宋体", 14);
        m_quotes->Grid_SetHeadBkColor(kDeskHead);
        m_quotes->Grid_SetGridLineColor(kDeskLine);
        m_quotes->Grid_SetArrowColor(kDeskName);
        m_quotes->Grid_SetSelBkColor(kChosen);
        m_quotes->Grid_SetFirstDisplayIcon(false);
        m_quotes->Grid_FlickerTime(1);
        m_quotes->Grid_SetHeaderSort(false);
        m_quotes->Frame_SetMsgHandle(this, Pressed, PressedRight, Pressed2, 0, Sort, Turn);
        m_quotes->Warp_HideScrollBar(SB_VERT, false);
        // Inserted in the order of the table, so that a column's number is the same in the grid
        // and in kColumns.
        for (const Column& column : kColumns) {
            hq_head head {};
            // Cuts a title that is too long and still ends it with a null.
            lstrcpyn(head.title, column.title, sizeof head.title);
            head.width = static_cast<short>(column.width);
            head.decimals = 2;
            head.align = column.align;
            head.head_align = 2;
            head.value_type = column.type;
            head.format = column.format;
            head.color_mode = column.mode;
            head.mine_cell = column.marks;
            m_quotes->Grid_InsertHead(&head, 0);
        }
        m_quotes->Grid_SetFixedColumnCount(kName + 1); // they stay when the others scroll
    }

    // --- values ---
    hq_cell Value(int column, int row) const
    {
        // Goes through m_order, so row is a place on the screen and not the number of a security.
        // Depending on the column it fills the text, the whole number or the fraction, in line
        // with the type given in the head.
        const Security& security = (*m_exchange)[m_order[row]];
        hq_cell cell;
        cell.color = column == kName ? kDeskName : column == 0 ? kDeskQuiet : kDeskText;
        if (column == 0)
            cell.text = std::to_string(row + 1).c_str();
        else if (column == kCode)
            cell.text = security.code.c_str();
        else if (column == kName)
            cell.text = security.name.c_str();
        else if (kColumns[column].type == Int)
            cell.value.whole = static_cast<int>(kColumns[column].value(security));
        else
            cell.value.fraction = kColumns[column].value(security);
        return cell;
    }
    void ShowAll()
    {
        for (int row = 0; row < kSecurities; ++row)
            ShowRow(row);
    }
    void ShowRow(int row)
    {
        for (int column = 0; column < kColumnCount; ++column)
            m_quotes->Grid_SetCellData(Value(column, row), column, row, (*m_exchange)[m_order[row]].close,
                                       Mark(column, row), "", "", false);
    }
    int Mark(int column, int row) const // what the exchange says of a few
    {
        const size_t security = m_order[row];
        // Depends on the security and not on the row, so a mark moves with its security when the
        // order changes. It falls on the price of one in 37: 0 and 111 get 3, while 37 and 74 get
        // 4.
        return column != kPrice || security % 37 ? 0 : security % 3 ? 4 : 3;
    }

    void Show(const Feed::Traded& traded)
    {
        // exchange stores the new date and returns the old one, so this holds on a change of day.
        // Everything is then written anew, including the open and the previous close, which the
        // updates below leave out.
        if (std::exchange(m_today, m_exchange->Date()) != m_today)
            ShowAll();
        // The reverse of m_order, built once per call so that a traded security's row needn't be
        // searched for: if row 5 shows security 20, rows[20] is 5.
        std::vector<int> rows(kSecurities);
        for (int row = 0; row < kSecurities; ++row)
            rows[m_order[row]] = row;
        // Traded numbers from kSecurities on have no row here; the test in the inner loop's
        // condition skips them before rows is read. The strstr passes over a column whose title
        // occurs in that string.
        for (const size_t security : traded)
            for (int column = kPrice; security < kSecurities && column < kColumnCount; ++column)
                if (!strstr("今日|开盘 昨收", kColumns[column].title)) // all others are live
                    m_quotes->Grid_UpdateCellData(Value(column, rows[security]), column, rows[security],
                                                  (*m_exchange)[security].close);
        ShowChosen();
        // Flows are reckoned before the count goes up and the sorting comes after it, so they fall
        // in different calls: the flows in the 1st and 13th, the sorting in the 12th and 24th.
        // Sorting is left out for code and name, which trades don't change, and while the left
        // button is down, until the next twelfth call.
        if (m_ticks % kSortAgain == 0)
            MoveFlows();
        if (++m_ticks % kSortAgain == 0 && m_sorted >= kPrice && GetKeyState(VK_LBUTTON) >= 0)
            PutInOrder(); // no row leaves from under a finger
    }

    // --- what the grid asks and tells ---
    LRESULT OnSort(WPARAM ascending, LPARAM column)
    {
        m_sorted = static_cast<int>(column);
        m_ascending = ascending;
        PutInOrder();
        if (CGridCtrl* grid = Grid()) // to the first ones
            grid->EnsureVisible(m_quotes->Grid_GetFixedRowCount(), grid->GetFixedColumnCount());
        return 0;
    }
    // The chosen security stays chosen, wherever it goes.
    void PutInOrder()
    {
        // Numbers decide where the column has them; otherwise the name decides in its own column,
        // and the code in the remaining ones.
        const auto before = [&](size_t first, size_t second) {
            const Security &a = (*m_exchange)[first], &b = (*m_exchange)[second];
            if (const auto value = kColumns[m_sorted].value)
                return value(a) < value(b);
            return m_sorted == kName ? a.name < b.name : a.code < b.code;
        };
        // The old order is needed twice: to find the rows that changed, and to know which security
        // was selected.
        const std::vector<size_t> old = m_order;
        const int head = m_quotes->Grid_GetFixedRowCount(), selected = m_quotes->Grid_GetSelectRow() - head;
        // Equal values keep their present order, so rows don't jump about without a reason. For
        // descending order the two arguments are swapped; negating the result would call equal
        // values smaller than each other, which a sort doesn't allow.
        std::stable_sort(m_order.begin(), m_order.end(),
                         [&](size_t a, size_t b) { return m_ascending ? before(a, b) : before(b, a); });
        m_quotes->Grid_ClearFlickerQueue();
        for (int row = 0; row < kSecurities; ++row)
            if (m_order[row] != old[row])
                ShowRow(row);
        // Nothing to do if no security was selected or if it kept its row.
        if (selected < 0 || selected >= kSecurities || m_order[selected] == old[selected])
            return;
        const auto now = std::find(m_order.begin(), m_order.end(), old[selected]);
        if (CGridCtrl* grid = Grid())
            grid->SelectRows(head + static_cast<int>(now - m_order.begin())); // without scrolling there
    }
    // May be null, which the callers test for before they use it.
    CGridCtrl* Grid() { return FindInside<CGridCtrl>(*this); }
    LRESULT OnTurn(WPARAM key, LPARAM) // a page, one row of it stays
    {
        CRect client;
        GetClientRect(client);
        // With 30 rows visible a page is 29, so from row 40 the selection goes to 69. The clamp
        // keeps it between the first security and the last, and off the headings.
        const int page = m_quotes->Frame_GetVisibleNonHeadRow(client.Height()) - 1;
        const int top = m_quotes->Grid_GetFixedRowCount(), row = m_quotes->Grid_GetSelectRow();
        m_quotes->Grid_SetSelectRow(std::clamp(key == VK_NEXT ? row + page : row - page, top, top + kSecurities - 1));
        return 0;
    }

    void ShowChosen()
    {
        // Called at each change of prices as well as at a new choice, since it reads the selected
        // row afresh. Without a row of a security it leaves the panel as it was.
        const int row = m_quotes->Grid_GetSelectRow() - m_quotes->Grid_GetFixedRowCount();
        if (row < 0 || row >= kSecurities)
            return;
        const Security& security = (*m_exchange)[m_order[row]];
        MiniQuoteData book;
        book.m_fPreClose = static_cast<float>(security.close);
        book.m_fNow = static_cast<float>(security.price);
        book.m_fTop = static_cast<float>(security.Highest());
        book.m_fBottom = static_cast<float>(security.Lowest());
        for (int level = 0; level < 5; ++level) {
            const Offer bid = security.Bid(level), ask = security.Ask(level);
            book.m_fBuyPrice[level] = static_cast<float>(bid.price);
            book.m_fSellPrice[level] = static_cast<float>(ask.price);
            book.m_nBuyVolume[level] = bid.lots;
            book.m_nSellVolume[level] = ask.lots;
        }
        m_panel.SetQuote(book);
        // The name is part of the card's title, which the page paints itself, so the card is
        // invalidated only when the name has changed and not with the prices.
        if (m_chosen != security.name) {
            m_chosen = security.name;
            InvalidateRect(CardRect(OrderBook));
        }
    }

    // --- where the money goes ---
    static constexpr const char* kSectors[] = {"银行", "医药", "汽车", "电子", "软件", "能源",
                                               "电力", "钢铁", "化工", "地产", "航空", "食品"}; // as names end
    void MakeFlows()
    {
        constexpr int kCount = std::size(kSectors);
        constexpr UINT kLight = 10009; // the library's scroll bars
        m_scrollBars.LoadBitmap(kLight);
        m_flows.SetCustomScrollBar(m_scrollBars);
        m_flows.Create(CRect(0, 0, 0, 0), this, 101, WS_CHILD | WS_VISIBLE);
        m_flows.SetGridBkColor(kWhite);
        m_flows.SetGridLines(0);
        m_flows.SetTextColor(kInk);
        m_flows.SetTextBkColor(kWhite);
        m_flows.EnableSelection(FALSE);
        m_flows.SetRowCount(kCount);
        m_flows.SetColumnCount(2);
        m_flows.SetColumnWidth(0, 72);
        for (int row = 0; row < kCount; ++row) {
            m_flows.SetRowHeight(row, 24);
            m_flows.SetItemText(row, 0, kSectors[row]);
            m_flows.SetItemFormat(row, 0, DT_LEFT | DT_VCENTER | DT_SINGLELINE);
            // Gives the cell its class; Flow relies on it when it casts, so this has to come
            // before MoveFlows.
            m_flows.SetCellType(row, 1, RUNTIME_CLASS(CGridCellPercent));
        }
        MoveFlows();
    }
    CGridCellPercent& Flow(int row) { return static_cast<CGridCellPercent&>(*m_flows.GetCell(row, 1)); }
    // How much of what was paid in a sector went into securities that rise.
    void MoveFlows()
    {
        for (int row = 0; row < m_flows.GetRowCount(); ++row) {
            // Starting from 1 avoids a division by zero in a sector without any turnover, which
            // then shows 0. Against real amounts it hardly counts: 600 rising and 399 not give 600
            // of 1000, or 60.
            double all = 1, rising = 0;
            // A security belongs to a sector if its name ends with the sector's word; others count
            // nowhere.
            for (size_t security = 0; security < kSecurities; ++security)
                if (const Security& s = (*m_exchange)[security]; s.name.ends_with(kSectors[row])) {
                    all += s.amount;
                    rising += s.Change() > 0 ? s.amount : 0;
                }
            const int percent = static_cast<int>(100 * rising / all);
            // Half or more is shown in red as money going in, less in green. The percentage was
            // cut and not rounded, so 49.9 is still green.
            const bool in = percent >= 50;
            Flow(row).SetPercentAttr(kInk, kTrack, in ? RGB(250, 214, 214) : RGB(204, 234, 214),
                                     in ? RGB(240, 128, 128) : RGB(110, 196, 142), GRADIENT_HORIZONTAL);
            Flow(row).SetPercentVal(std::to_string(percent) + "%", 100, percent);
            m_flows.RedrawCell(row, 1);
        }
    }

    // --- the page ---
    enum Card { OrderBook, Flows, Cards }; // at the side, each with a title
    // Works out the order book's card first, as high as its title and the panel need. The flows
    // begin a gap beneath it and take the height of their rows, or less if the window ends sooner.
    CRect CardRect(int card) const
    {
        CRect client;
        GetClientRect(client);
        CRect place(client.right - kSide + kGap, kGap, client.right - kGap, 0);
        place.bottom = place.top + kTitle + m_panel.GetReqSize().cy + kGap;
        if (card == Flows) {
            place.top = place.bottom + kGap;
            place.bottom = std::min<int>(client.bottom - kGap, place.top + kTitle + m_flows.GetVirtualHeight() + kGap);
        }
        return place;
    }
    void OnSize(UINT, int width, int height)
    {
        // Sizes also arrive before OnCreate has made both windows, and m_quotes is null again once
        // OnDestroy has begun.
        if (!m_quotes || !m_panel.m_hWnd)
            return;
        const int room = std::max(0, width - kSide);
        // The bar for scrolling sideways is needed only if the columns don't fit at their least
        // widths; SpreadColumns is never given less than those.
        m_quotes->Warp_HideScrollBar(SB_HORZ, kColumnsWidth <= room - kScrollBar);
        m_quotes->Warp_MoveWindow(0, 0, room, height, TRUE);
        SpreadColumns(std::max(kColumnsWidth, room - kScrollBar));

        const CSize panel = m_panel.GetReqSize();
        const CRect book = CardRect(OrderBook), flows = CardRect(Flows);
        m_panel.MoveWindow(book.left + (book.Width() - panel.cx) / 2, book.top + kTitle, panel.cx, panel.cy);
        const CSize list(flows.Width() - 2 * kGap, std::max(0, flows.Height() - kTitle - kGap));
        // The second column takes what the first leaves, less a scroll bar's width when the list
        // is too low for all its rows.
        m_flows.SetColumnWidth(1, list.cx - m_flows.GetColumnWidth(0)
                                      - (list.cy < m_flows.GetVirtualHeight() ? kScrollBar : 0));
        m_flows.MoveWindow(flows.left + kGap, flows.top + kTitle, list.cx, list.cy);
        Invalidate();
    }
    void SpreadColumns(int width) // over all the room
    {
        CGridCtrl* const grid = Grid();
        // A width is the difference of two rounded running sums, so the errors don't add up and
        // the columns fill the width exactly. With the 974 of the table spread over 1000, the
        // second column gets 98 - 34 = 64, where rounding it down by itself would give 63.
        for (int column = 0, sum = 0; grid && column < kColumnCount; sum += kColumns[column++].width)
            grid->SetColumnWidth(column,
                                 (sum + kColumns[column].width) * width / kColumnsWidth - sum * width / kColumnsWidth);
    }
    void Draw(CDC& dc, CRect) override
    {
        CFont bold;
        bold.CreateFont(12, 0, 0, 0, FW_BOLD, 0, 0, 0, DEFAULT_CHARSET, 0, 0, 0, 0, "宋体");
        // Declared after bold and so destroyed before it, which lets go of the font while it still
        // exists.
        const Selected font(&dc, &bold);
        dc.SetTextColor(kBlue);
        const CString titles[Cards] = {("五档盘口  " + m_chosen).c_str(), "板块资金"};
        for (int card = 0; card < Cards; ++card) {
            CRect rect = CardRect(card);
            dc.FillSolidRect(rect, kWhite);
            dc.FillSolidRect(rect.left, rect.top, rect.Width(), 2, kBlue);
            rect.left += kGap;
            rect.bottom = rect.top + kTitle;
            dc.DrawText(titles[card], rect, DT_LEFT | DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX);
        }
    }
    // The page has no use for keys itself, so the focus goes on to the grid.
    void OnSetFocus(CWnd*) { m_quotes->Grid_SetFocus(); }
    void OnDestroy()
    {
        // exchange clears m_quotes before the grid is deleted, so a size message that arrives
        // meanwhile finds null and returns. The children go before the base class ends the page.
        DeleteHQGrid(std::exchange(m_quotes, nullptr));
        m_panel.DestroyWindow();
        m_flows.DestroyWindow();
        PageWindow::OnDestroy();
    }
    DECLARE_MESSAGE_MAP()

    Feed m_exchange {*this, [this](const Feed::Traded& traded) { Show(traded); }};
    // Must be declared after m_exchange, because members are initialised in order of declaration
    // and this one reads the date from it.
    COleDateTime m_today = m_exchange->Date();
    std::vector<size_t> m_order; // the security in each row
    IHQGrid* m_quotes = nullptr;
    CMiniQuoteControl m_panel {FALSE};
    CGridCtrl m_flows;
    CBitmap m_scrollBars;
    std::string m_chosen;
    int m_ticks = 0, m_sorted = kCode;
    bool m_ascending = true;
};

BEGIN_MESSAGE_MAP(QuotesPage, PageWindow)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_SIZE()
    ON_WM_SETFOCUS()
    ON_MESSAGE(Sort, OnSort)
    ON_MESSAGE(Turn, OnTurn)
END_MESSAGE_MAP()

const Page page("Quotes", "沪深行情", OpenPage<QuotesPage>);

}
