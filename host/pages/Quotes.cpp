// The screen that a trader watches all day: five thousand securities, live. The grid writes, colours and lights up the
// values; the page keeps them, and their order. Beside it the order book of the chosen one, and where the money goes.
#include "Colours.h"
#include "CopyMenu.h"
#include "Page.h"

#include "grid/GridCtrl.h"
#include "quote/GridCellBars.h"
#include "quote/IHQGrid.h"
#include "quote/MiniQuoteControl.h"

#include <numeric>
#include <random>

namespace {

constexpr int kSecurities = 5000, kValuesATick = 60, kSide = 260, kScrollBar = 17, kTick = 100, kSortAgain = 30,
              kGap = 12, kTitle = 36;
constexpr COLORREF kLine = RGB(44, 48, 58), kHead = RGB(30, 33, 42), kSilver = RGB(208, 212, 220),
                   kQuiet = RGB(140, 146, 160), kRise = RGB(255, 66, 66), kFall = RGB(40, 200, 96),
                   kLevel = RGB(208, 212, 220), kName = RGB(250, 206, 92), kChosen = RGB(70, 110, 190);
constexpr COLORREF kTrack = RGB(238, 241, 247); // at the side, which is light as the order book's own paper is

struct Security
{
    std::string code, name;
    double close, price, high, low, open, amount; // amount: yuan traded
    int lots;
    double Change() const { return price - close; }
    double Percent() const { return Change() / close; }
};

std::vector<Security> MakeMarket(std::mt19937& random)
{
    static constexpr const char* kPlaces[] = {"华", "中", "金", "东方", "上海", "深", "长江", "北", "南", "海",
                                              "天", "宏", "新", "泰",   "恒",   "盛", "远",   "安", "国", "三"};
    static constexpr const char* kTrades[] = {"科技", "银行", "医药", "能源", "电力", "食品", "汽车",
                                              "软件", "钢铁", "证券", "地产", "传媒", "航空", "化工",
                                              "机械", "材料", "通信", "环保", "农业", "股份"};
    std::vector<Security> all;
    for (int n = 0; n < kSecurities; ++n) {
        const int first = n < 2200 ? 600000 : n < 4000 ? 1 - 2200 : 300001 - 4000;
        char code[8];
        _snprintf(code, sizeof code, "%06d", first + n);
        const double close = 3 + random() % 9000 / 100.0;
        const double price = std::round(close * (1 + (static_cast<int>(random() % 1600) - 780) / 10000.0) * 100) / 100;
        const int lots = 500 + random() % 400000;
        all.push_back({code, std::string(kPlaces[random() % 20]) + kTrades[random() % 20], close, price,
                       std::max(close, price), std::min(close, price), close, lots * price * 100, lots});
    }
    return all;
}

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
constexpr Column kColumns[] = {
    {"序", 34, 0, 0, OwnColour, 2, nullptr},
    {"代码", 62, 0, 0, OwnColour, 2, nullptr},
    {"名称", 76, 0, 0, OwnColour, 0, nullptr},
    {"现价", 74, Double, 0, AgainstReference, 1, [](const Security& s) { return s.price; }, true},
    {"涨幅", 74, Double, 2, AgainstZero, 1, [](const Security& s) { return s.Percent(); }},
    {"涨跌", 66, Double, 0, AgainstZero, 1, [](const Security& s) { return s.Change(); }},
    {"盘口|买一", 70, Double, 0, AgainstReference, 1, [](const Security& s) { return s.price - 0.01; }},
    {"盘口|卖一", 70, Double, 0, AgainstReference, 1, [](const Security& s) { return s.price + 0.01; }},
    {"总手", 82, Int, 1, OwnColour, 1, [](const Security& s) { return double(s.lots); }},
    {"金额", 82, Double, 9, OwnColour, 1, [](const Security& s) { return s.amount; }},
    {"今日|开盘", 70, Double, 0, AgainstReference, 1, [](const Security& s) { return s.open; }},
    {"今日|最高", 70, Double, 0, AgainstReference, 1, [](const Security& s) { return s.high; }},
    {"今日|最低", 70, Double, 0, AgainstReference, 1, [](const Security& s) { return s.low; }},
    {"昨收", 74, Double, 0, OwnColour, 1, [](const Security& s) { return s.close; }},
};
constexpr int kColumnsWidth = std::accumulate(std::begin(kColumns), std::end(kColumns), 0,
                                              [](int sum, const Column& c) { return sum + c.width; });
constexpr int kColumnCount = std::size(kColumns), kCode = 1, kName_ = 2, kPrice = 3, kPercent = 4;

class QuotesPage : public CWnd
{
public:
    BOOL Open(CWnd* parent)
    {
        return CWnd::Create(nullptr, "", WS_CHILD | WS_CLIPCHILDREN, CRect(0, 0, 1280, 900), parent, 1);
    }

protected:
    enum : UINT { Pressed = WM_APP + 1, PressedRight, Pressed2, Sort, Turn, FollowPrice };

    int OnCreate(LPCREATESTRUCT create)
    {
        if (CWnd::OnCreate(create) == -1)
            return -1;
        m_market = MakeMarket(m_random);
        m_order.resize(kSecurities);
        std::iota(m_order.begin(), m_order.end(), 0);
        m_quotes = CreateHQGrid(this, CRect(0, 0, 900, 800), WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN, 100);
        DressQuotes();
        ShowAll();
        m_quotes->Grid_SetSelectRow(m_quotes->Grid_GetFixedRowCount());

        m_panel.Create(m_panel.GetTemplate(), this);
        m_panel.SetNotifyMessage(FollowPrice);
        MakeFlows();
        ShowChosen();
        SetTimer(1, kTick, nullptr);
        return 0;
    }

    void DressQuotes()
    {
        tag_OP_Scheme_Color colours {};
        typedef tag_OP_Scheme_Color Place;
        colours.colors[Place::Up] = kRise;
        colours.colors[Place::Down] = kFall;
        colours.colors[Place::Level] = colours.colors[Place::Sign] = kLevel;
        m_quotes->Grid_SetScheme(colours, {"宋体", 12, ""}, 0);
        m_quotes->Grid_SetHeadTextFont("宋体", 12, false);
        m_quotes->Grid_SetNonHeadTextFont("宋体", 14);
        m_quotes->Grid_SetHeadBkColor(kHead);
        m_quotes->Grid_SetGridLineColor(kLine);
        m_quotes->Grid_SetArrowColor(kName);
        m_quotes->Grid_SetSelBkColor(kChosen);
        m_quotes->Grid_SetFirstDisplayIcon(false);
        m_quotes->Grid_FlickerTime(1);
        m_quotes->Grid_SetHeaderSort(false);
        m_quotes->Frame_SetMsgHandle(this, Pressed, PressedRight, Pressed2, 0, Sort, Turn);
        m_quotes->Warp_HideScrollBar(SB_VERT, false);
        for (const Column& column : kColumns) {
            hq_head head {};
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
        m_quotes->Grid_SetFixedColumnCount(kName_ + 1); // they stay when the others scroll
    }

    // --- values ---
    hq_cell Value(int column, int row) const
    {
        const Security& security = m_market[m_order[row]];
        hq_cell cell;
        cell.color = column == kName_ ? kName : column == 0 ? kQuiet : kSilver;
        if (column == 0)
            cell.text = std::to_string(row + 1).c_str();
        else if (column == kCode)
            cell.text = security.code.c_str();
        else if (column == kName_)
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
            m_quotes->Grid_SetCellData(Value(column, row), column, row, m_market[m_order[row]].close, Mark(column, row),
                                       "", "", false);
    }
    int Mark(int column, int row) const // what the exchange says of a few
    {
        const int security = m_order[row];
        return column != kPrice || security % 37 ? 0 : security % 3 ? 4 : 3;
    }

    void OnTimer(UINT_PTR)
    {
        if (!IsWindowVisible())
            return;
        std::vector<int> rows(kSecurities);
        for (int row = 0; row < kSecurities; ++row)
            rows[m_order[row]] = row;
        for (int n = 0; n < kValuesATick / 4; ++n) {
            // What is in view trades most.
            const int security = n % 2 ? m_order[m_random() % 60] : static_cast<int>(m_random() % kSecurities);
            Trade(m_market[security]);
            for (int column = kPrice; column < kColumnCount; ++column)
                if (!strstr("今日|开盘 昨收", kColumns[column].title)) // all others are live
                    m_quotes->Grid_UpdateCellData(Value(column, rows[security]), column, rows[security],
                                                  m_market[security].close);
        }
        ShowChosen();
        if (++m_ticks % 10 == 0)
            MoveFlows();
        if (m_ticks % kSortAgain == 0 && m_sorted >= kPrice && GetKeyState(VK_LBUTTON) >= 0)
            PutInOrder(); // no row leaves from under a finger
    }
    void Trade(Security& security)
    {
        const int lots = 1 + m_random() % 300;
        const int cents = static_cast<int>(m_random() % 5) - 2;
        security.price =
            std::clamp(std::round(security.price * 100 + cents) / 100, security.close * 0.9, security.close * 1.1);
        security.high = std::max(security.high, security.price);
        security.low = std::min(security.low, security.price);
        security.lots += lots;
        security.amount += lots * security.price * 100;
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
        const auto before = [&](int first, int second) {
            const Security &a = m_market[first], &b = m_market[second];
            if (const auto value = kColumns[m_sorted].value)
                return value(a) < value(b);
            return m_sorted == kName_ ? a.name < b.name : a.code < b.code;
        };
        const std::vector<int> old = m_order;
        const int head = m_quotes->Grid_GetFixedRowCount(), selected = m_quotes->Grid_GetSelectRow() - head;
        std::stable_sort(m_order.begin(), m_order.end(),
                         [&](int a, int b) { return m_ascending ? before(a, b) : before(b, a); });
        m_quotes->Grid_ClearFlickerQueue();
        for (int row = 0; row < kSecurities; ++row)
            if (m_order[row] != old[row])
                ShowRow(row);
        if (selected < 0 || selected >= kSecurities || m_order[selected] == old[selected])
            return;
        const auto now = std::find(m_order.begin(), m_order.end(), old[selected]);
        if (CGridCtrl* grid = Grid())
            grid->SelectRows(head + static_cast<int>(now - m_order.begin())); // without scrolling there
    }
    CGridCtrl* Grid()
    {
        CWnd* window = GetTopWindow();
        while (window && !dynamic_cast<CGridCtrl*>(window))
            window = window->GetTopWindow() ? window->GetTopWindow() : window->GetNextWindow();
        return dynamic_cast<CGridCtrl*>(window);
    }
    LRESULT OnTurn(WPARAM key, LPARAM) // a page, one row of it stays
    {
        CRect client;
        GetClientRect(client);
        const int page = m_quotes->Frame_GetVisibleNonHeadRow(client.Height()) - 1;
        const int top = m_quotes->Grid_GetFixedRowCount(), row = m_quotes->Grid_GetSelectRow();
        m_quotes->Grid_SetSelectRow(std::clamp(key == VK_NEXT ? row + page : row - page, top, top + kSecurities - 1));
        return 0;
    }

    void ShowChosen()
    {
        const int row = m_quotes->Grid_GetSelectRow() - m_quotes->Grid_GetFixedRowCount();
        if (row < 0 || row >= kSecurities)
            return;
        const Security& security = m_market[m_order[row]];
        MiniQuoteData book;
        book.m_fPreClose = static_cast<float>(security.close);
        book.m_fNow = static_cast<float>(security.price);
        book.m_fTop = static_cast<float>(security.close * 1.1);
        book.m_fBottom = static_cast<float>(security.close * 0.9);
        for (int level = 0; level < 5; ++level) {
            book.m_fBuyPrice[level] = static_cast<float>(security.price - 0.01 * (level + 1));
            book.m_fSellPrice[level] = static_cast<float>(security.price + 0.01 * (level + 1));
            book.m_nBuyVolume[level] = (security.lots / (level + 3)) % 997 + 1;
            book.m_nSellVolume[level] = (security.lots / (level + 5)) % 991 + 1;
        }
        m_panel.SetQuote(book);
        if (m_chosen != security.name) {
            m_chosen = security.name;
            InvalidateRect(CardRect(OrderBook));
        }
    }

    // --- where the money goes ---
    static constexpr const char* kSectors[] = {"半导体", "银行", "白酒", "新能源车", "医药", "证券",
                                               "军工",   "光伏", "软件", "有色金属", "电力", "房地产"};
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
            m_flows.SetCellType(row, 1, RUNTIME_CLASS(CGridCellPercent));
            const bool in = row % 3 != 2;
            Flow(row).SetPercentAttr(kInk, kTrack, in ? RGB(250, 214, 214) : RGB(204, 234, 214),
                                     in ? RGB(240, 128, 128) : RGB(110, 196, 142), GRADIENT_HORIZONTAL);
            m_shares[row] = 20 + m_random() % 70;
        }
        MoveFlows();
    }
    CGridCellPercent& Flow(int row) { return static_cast<CGridCellPercent&>(*m_flows.GetCell(row, 1)); }
    void MoveFlows()
    {
        for (int row = 0; row < m_flows.GetRowCount(); ++row) {
            m_shares[row] = std::clamp<int>(m_shares[row] + m_random() % 5 - 2, 3, 97);
            Flow(row).SetPercentVal(std::to_string(m_shares[row]) + "%", 100, m_shares[row]);
            m_flows.RedrawCell(row, 1);
        }
    }

    // --- the page ---
    enum Card { OrderBook, Flows, Cards }; // at the side, each with a title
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
        if (!m_quotes || !m_panel.m_hWnd)
            return;
        const int room = std::max(0, width - kSide);
        m_quotes->Warp_HideScrollBar(SB_HORZ, kColumnsWidth <= room - kScrollBar);
        m_quotes->Warp_MoveWindow(0, 0, room, height, TRUE);
        SpreadColumns(std::max(kColumnsWidth, room - kScrollBar));

        const CSize panel = m_panel.GetReqSize();
        const CRect book = CardRect(OrderBook), flows = CardRect(Flows);
        m_panel.MoveWindow(book.left + (book.Width() - panel.cx) / 2, book.top + kTitle, panel.cx, panel.cy);
        const CSize list(flows.Width() - 2 * kGap, std::max(0, flows.Height() - kTitle - kGap));
        m_flows.SetColumnWidth(1, list.cx - m_flows.GetColumnWidth(0)
                                      - (list.cy < m_flows.GetVirtualHeight() ? kScrollBar : 0));
        m_flows.MoveWindow(flows.left + kGap, flows.top + kTitle, list.cx, list.cy);
        Invalidate();
    }
    void SpreadColumns(int width) // over all the room
    {
        CGridCtrl* const grid = Grid();
        for (int column = 0, sum = 0; grid && column < kColumnCount; sum += kColumns[column++].width)
            grid->SetColumnWidth(column,
                                 (sum + kColumns[column].width) * width / kColumnsWidth - sum * width / kColumnsWidth);
    }
    void OnPaint()
    {
        CPaintDC dc(this);
        CRect client;
        GetClientRect(client);
        dc.FillSolidRect(client, kPaper);
        CFont font;
        font.CreateFont(12, 0, 0, 0, FW_BOLD, 0, 0, 0, DEFAULT_CHARSET, 0, 0, 0, 0, "宋体");
        CFont* old = dc.SelectObject(&font);
        dc.SetBkMode(TRANSPARENT);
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
        dc.SelectObject(old);
    }
    BOOL OnEraseBkgnd(CDC*) { return TRUE; }
    void OnSetFocus(CWnd*) { m_quotes->Grid_SetFocus(); }
    void OnContextMenu(CWnd* from, CPoint at)
    {
        if (CGridCtrl* grid = Grid(); grid && from == grid)
            OfferRowsToCopy(*grid, at);
        else
            Default();
    }
    void OnDestroy()
    {
        KillTimer(1);
        DeleteHQGrid(std::exchange(m_quotes, nullptr));
        m_panel.DestroyWindow();
        m_flows.DestroyWindow();
        CWnd::OnDestroy();
    }
    void PostNcDestroy() override { delete this; }
    DECLARE_MESSAGE_MAP()

private:
    std::mt19937 m_random {7};
    std::vector<Security> m_market;
    std::vector<int> m_order; // the security in each row
    IHQGrid* m_quotes = nullptr;
    CMiniQuoteControl m_panel {FALSE};
    CGridCtrl m_flows;
    CBitmap m_scrollBars;
    int m_shares[std::size(kSectors)] {};
    std::string m_chosen;
    int m_ticks = 0, m_sorted = kCode;
    bool m_ascending = true;
};

BEGIN_MESSAGE_MAP(QuotesPage, CWnd)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_TIMER()
    ON_WM_SIZE()
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
    ON_WM_SETFOCUS()
    ON_WM_CONTEXTMENU()
    ON_MESSAGE(Sort, OnSort)
    ON_MESSAGE(Turn, OnTurn)
END_MESSAGE_MAP()

CWnd* create(CWnd* parent)
{
    auto* page = new QuotesPage;
    return page->Open(parent) ? page : nullptr;
}
const Page page("Quotes", "沪深行情", create);

}
