// Past orders, a page at a time: days with orders stand in bold, and two pagers turn the same pages.
#include "Page.h"

#include "container/Container.h"
#include "container/QuietListener.h"

namespace {

constexpr int kRows = 18, kPages = 57, kSide = 270, kTop = 16, kListHeight = (kRows + 1) * 21 + 2;

class History : public CWnd, private QuietListener
{
public:
    BOOL Open(CWnd* parent) { return CWnd::Create(nullptr, "", WS_CHILD | WS_CLIPCHILDREN, CRect(), parent, 1); }

private:
    int OnCreate(LPCREATESTRUCT create)
    {
        if (CWnd::OnCreate(create) == -1)
            return -1;
        m_page = CreateZAMContainerInstance(this, CRect(0, 0, 900, 600), 0);
        if (!m_page)
            return -1;
        dynamic_cast<CZAMContainer*>(m_page)->RegisterContainerListener(this);
        m_page->MonthCal_AddWnd(16, kTop, kSide - 32, 180, m_calendar);
        m_page->MonthCal_SelToday(m_calendar);
        m_page->MonthCal_GetCurSel32(m_calendar, m_day);
        const int year = atoi(m_day.substr(0, 4).c_str()), month = atoi(m_day.substr(4, 2).c_str());
        for (const int day : {2, 5, 9, 10, 16, 23, 26})
            m_page->MonthCal_BOLDDAY(m_calendar, year, month, day, true);

        m_page->Grid_AddWnd(kSide, kTop, 542, kListHeight, m_orders, "");
        m_page->Grid_SetRowCount(m_orders, kRows + 1);
        m_page->Grid_SetColumnCount(m_orders, 4);
        m_page->Grid_SetFixedRowCount(m_orders, 1);
        const char* const heads[] = {"日期", "编号", "证券", "数量"};
        for (int column = 0; column < 4; ++column) {
            m_page->Grid_SetItemText(m_orders, 0, column, heads[column]);
            m_page->Grid_SetColumnWidth(m_orders, column, 135);
        }
        m_page->Grid_SetListMode(m_orders, true);
        m_page->Grid_SetSingleRowSelection(m_orders, true);
        m_page->Grid_SetSelColor(m_orders, RGB(209, 225, 247));
        m_page->Grid_SetGridLineColor(m_orders, RGB(221, 227, 236));
        const int below = kTop + kListHeight + 10;
        m_page->XPaging_AddWnd(kSide, below, 640, 24, m_pager);
        m_page->XPaging_SetTotalPageNum(m_pager, kPages);
        m_page->Paging_AddWnd(16, kTop + 196, kSide - 32, 20, m_bar);
        m_page->Paging_SetTotalPageNum(m_bar, kPages);
        m_page->Paging_SetBkColor(m_bar, RGB(255, 255, 255));
        m_page->Paging_EnableBoldHotText(m_bar, true);
        m_page->Paging_EnableShowHandCursor(m_bar, true);
        m_page->RefreshScrollWnd();
        Show(1);
        return 0;
    }
    void Show(int page)
    {
        m_page->Paging_SetCurPageNo(m_bar, page);
        m_page->XPaging_SetCurPageNo(m_pager, page);
        m_page->XPaging_InvalidateWnd(m_pager, false);
        int width = 0, height = 0;
        m_page->XPaging_GetReqSize(m_pager, width, height);
        m_page->MoveWndRect(m_pager, kSide, kTop + kListHeight + 10, width, 24, true);
        const std::string day = m_day.substr(0, 4) + "-" + m_day.substr(4, 2) + "-" + m_day.substr(6);
        const char* const names[] = {"浦发银行", "贵州茅台", "平安银行", "万科A", "中信证券"};
        for (int row = 1; row <= kRows; ++row) {
            const int order = (page - 1) * kRows + row;
            m_page->Grid_SetItemText(m_orders, row, 0, day);
            m_page->Grid_SetItemText(m_orders, row, 1, std::to_string(order));
            m_page->Grid_SetItemText(m_orders, row, 2, names[order % 5]);
            m_page->Grid_SetItemText(m_orders, row, 3, std::to_string(order * 7 % 50 * 100 + 100));
        }
        m_page->Grid_SetFocusCell(m_orders, 1, 0);
        m_page->Grid_SelectRows(m_orders, 1);
        m_page->InvalidateContainerWnd(m_orders, false);
    }

    void OnMonthCalSelChanged(int, const std::string& date) override
    {
        m_day = date;
        Show(1);
    }
    void OnPagingIndexChanged(int, int page) override { Show(page); }
    void OnXPagingItemClicked(int, int page) override { Show(page); }

    void OnSize(UINT, int, int) override // the page's own, and what the container tells of itself
    {
        CRect room;
        GetClientRect(room);
        if (CWnd* container = dynamic_cast<CWnd*>(m_page))
            container->MoveWindow(room);
    }
    void OnSetFocus(CWnd*) { m_page->SetFocusWnd(m_calendar); }
    void OnDestroy()
    {
        DeleteZAMContainerInstance(std::exchange(m_page, nullptr));
        CWnd::OnDestroy();
    }
    void PostNcDestroy() override { delete this; }
    DECLARE_MESSAGE_MAP()

    IZAMContainer* m_page = nullptr;
    std::string m_day;
    int m_calendar = -1, m_orders = -1, m_pager = -1, m_bar = -1;
};

BEGIN_MESSAGE_MAP(History, CWnd)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_SIZE()
    ON_WM_SETFOCUS()
END_MESSAGE_MAP()

CWnd* create(CWnd* parent)
{
    auto* page = new History;
    return page->Open(parent) ? page : nullptr;
}
const Page page("History", "历史委托", create);

}
