// Orders, a page at a time: days with orders stand in bold, and two pagers turn the same pages. Beside them what is
// offered of the chosen one's security, and what was ordered today.
#include "OrderList.h"

namespace {

constexpr int kRows = 26, kSide = 250, kTop = 12, kGap = 12;

class History : public ContainerPage
{
    void Build() override
    {
        AddCard(*m_page, CRect(12, kTop, kSide - 12, kTop + 256), "交易日");
        m_page->MonthCal_AddWnd(24, kTop + 34, kSide - 48, 150, m_calendar);
        // Counting starts at 1, so today is not marked here. ShowNews marks it once an order of
        // today turns up.
        for (int ago = 1; ago < Exchange::kDays; ++ago)
            Mark(m_exchange->Date(ago));
        AddText(*m_page, "页码", CRect(24, kTop + 200, 200, kTop + 220), kBlue, true);
        m_page->Paging_AddWnd(24, kTop + 224, kSide - 48, 20, m_bar);
        m_page->Paging_SetBkColor(m_bar, kWhite);
        m_page->Paging_EnableBoldHotText(m_bar, true);
        m_page->Paging_EnableShowHandCursor(m_bar, true);

        m_list.Open(m_page, CPoint(kSide, kTop), kRows);
        const CSize list = m_list.Size();
        m_page->AddBkRegion(CRect(CPoint(kSide, kTop), CSize(list.cx, list.cy + 44)), kWhite, kWhite, 0);
        m_page->XPaging_AddWnd(kSide, kTop + list.cy + 10, list.cx, 24, m_pager);
        m_page->XPaging_SetMaxPageCount(m_pager, 8); // has room also where the numbers have two digits
        m_dealings.Open(m_page, CPoint(kSide + list.cx + kGap, kTop));
        m_page->RefreshScrollWnd();
        // This comes last because ShowDay writes to the calendar, both pagers, the list and
        // m_dealings, which must exist by then.
        ShowDay(m_exchange->Date(1));
    }

    void Mark(const COleDateTime& day) // it has orders
    {
        m_page->MonthCal_BOLDDAY(m_calendar, day.GetYear(), day.GetMonth(), day.GetDay(), true);
    }

    void ShowDay(const COleDateTime& day)
    {
        m_day = day;
        m_page->MonthCal_SetCurSel32(m_calendar, LPCSTR(day.Format("%Y%m%d")));
        m_orders = OrdersOf(day);
        m_page->Paging_SetTotalPageNum(m_bar, PagesOf(m_orders));
        m_page->XPaging_SetTotalPageNum(m_pager, PagesOf(m_orders));
        Turn(1);
    }
    std::vector<Order> OrdersOf(const COleDateTime& day)
    {
        // A date for which DaysAgo is negative gives an empty list, not an index into Orders.
        const int ago = m_exchange->DaysAgo(day);
        return ago < 0 ? std::vector<Order>() : m_exchange->Orders(ago);
    }
    static int PagesOf(const std::vector<Order>& orders)
    {
        // Rounds up, with at least one page: 0 orders give 1, 26 give (26 + 25) / 26 = 1, and 27
        // give 52 / 26 = 2.
        return std::max(1, (static_cast<int>(orders.size()) + kRows - 1) / kRows);
    }
    // Both pagers report here and both are set here, so a click on one moves the other too. Pages
    // count from 1, so page 3 begins at order 2 * 26 = 52. The width of m_pager is asked for after
    // its page is set, and the window is then fitted to it.
    void Turn(int page)
    {
        m_page->Paging_SetCurPageNo(m_bar, page);
        m_page->XPaging_SetCurPageNo(m_pager, page);
        m_page->XPaging_InvalidateWnd(m_pager, false);
        int width = 0, height = 0;
        m_page->XPaging_GetReqSize(m_pager, width, height);
        m_page->MoveWndRect(m_pager, kSide, kTop + m_list.Size().cy + 10, width, 24, true);
        m_first = (page - 1) * kRows;
        m_list.Show(m_orders, m_first);
        BeginAtTop();
        m_page->InvalidateContainerWnd(m_list.Id(), false);
    }
    void BeginAtTop() // with the keys
    {
        m_page->Grid_SetFocusCell(m_list.Id(), 1, 0);
        m_page->Grid_SelectRows(m_list.Id(), 1);
        Choose(1);
    }
    void Choose(int row)
    {
        // A row without a security, as on an empty page, keeps the former choice, and m_dealings
        // is still refreshed for that one.
        if (const size_t security = m_list.SecurityAt(row); security != Exchange::kNone)
            m_chosen = security;
        m_dealings.Show(m_chosen);
    }

    // What is sent elsewhere stands here at once, and what has lapsed at the close.
    void ShowNews()
    {
        // Three cases, tested in this order. A higher order number today switches to today,
        // whatever day was open. A changed number of pages reloads the open day from page 1. Other
        // changes redraw the rows in place and keep m_first, so the reader's page stays.
        const std::vector<Order> today = m_exchange->Orders(), orders = OrdersOf(m_day);
        if (!today.empty() && today.back().number > m_newest) {
            m_newest = today.back().number;
            Mark(m_exchange->Date());
            ShowDay(m_exchange->Date());
        } else if (PagesOf(orders) != PagesOf(m_orders)) {
            ShowDay(m_day);
        } else if (orders != m_orders) {
            m_list.Show(m_orders = orders, m_first);
        }
        m_dealings.Show(m_chosen);
    }

    void OnMonthCalSelChanged(int, const std::string& date) override // 20240628
    {
        // Takes the number apart by its digits: 20240628 / 10000 = 2024, 202406 % 100 = 6, and
        // 20240628 % 100 = 28.
        const int day = atoi(date.c_str());
        ShowDay(COleDateTime(day / 10000, day / 100 % 100, day % 100, 0, 0, 0));
    }
    void OnPagingIndexChanged(int, int page) override { Turn(page); }
    void OnXPagingItemClicked(int, int page) override { Turn(page); }
    void SelectChangedNotify(int id, int row, int) override
    {
        if (id == m_list.Id() && row > 0)
            Choose(row);
    }
    void LButtonClkNotify(int id, int row, int) override
    {
        if (id == m_list.Id() && row == 0) // the grid has sorted them
            BeginAtTop();
    }

    int First() override { return m_calendar; }

    // Must stay above m_chosen, m_list and m_dealings: members are initialised in the order of
    // declaration, and those three use the exchange.
    Feed m_exchange {*this, [this](const Feed::Traded&) { ShowNews(); }};
    COleDateTime m_day;
    std::vector<Order> m_orders; // that day
    int m_newest = 0;            // the number of the last one sent
    // m_first is the index in m_orders of the first one on the page. m_chosen begins with a
    // watched security, so m_dealings has a subject even if the first day shown is empty.
    size_t m_first = 0, m_chosen = m_exchange->Watched().front();
    OrderList m_list {*m_exchange, OrderList::Whole};
    Dealings m_dealings {*m_exchange, OrderList::Narrow};
    int m_calendar = -1, m_pager = -1, m_bar = -1;
};

const Page page("History", "历史委托", OpenPage<History>);

}
