// Past orders, a page at a time: days with orders stand in bold, and two pagers turn the same pages.
#include "Colours.h"
#include "ContainerPage.h"
#include "CopyMenu.h"
#include "Page.h"

#include "afxdisp.h"

namespace {

constexpr int kRows = 26, kPages = 57, kSide = 250, kTop = 12, kRowHeight = 22,
              kListHeight = (kRows + 1) * kRowHeight + 2;
enum Column { Date, Number, Code, Name, Side, Price, Count, State, Columns };
constexpr struct
{
    const char* title;
    int width;
} kColumns[Columns] = {{"日期", 96}, {"编号", 60}, {"代码", 72}, {"证券", 92},
                       {"方向", 60}, {"价格", 84}, {"数量", 80}, {"状态", 80}};
constexpr struct
{
    const char *code, *name;
    double price;
} kSecurities[] = {{"600000", "浦发银行", 7.12},
                   {"600519", "贵州茅台", 1702.40},
                   {"000001", "平安银行", 10.86},
                   {"000002", "万科A", 10.21},
                   {"600030", "中信证券", 20.71}};

class History : public ContainerPage
{
    void Build() override
    {
        m_page->SetBkClr(kPaper);
        m_page->AddBkRegion(CRect(12, kTop, kSide - 12, kTop + 256), kWhite, kWhite, 0);
        m_page->AddLine(CPoint(12, kTop), CPoint(kSide - 12, kTop), kBlue, 2, PS_SOLID);
        m_page->AddBkText("交易日", CRect(24, kTop + 10, 200, kTop + 30), "宋体", -12, kBlue, true, false, false, 0);
        m_page->MonthCal_AddWnd(24, kTop + 34, kSide - 48, 150, m_calendar);
        m_page->MonthCal_SelToday(m_calendar);
        m_page->MonthCal_GetCurSel32(m_calendar, m_day);
        m_today = m_day;
        COleDateTime day = DateOf(m_today);
        for (int i = 0; i < 365; ++i, day -= COleDateTimeSpan(1))
            if (IsWeekday(day))
                m_page->MonthCal_BOLDDAY(m_calendar, day.GetYear(), day.GetMonth(), day.GetDay(), true);

        int width = 2;
        for (const auto& column : kColumns)
            width += column.width;
        m_page->AddBkRegion(CRect(kSide, kTop, kSide + width, kTop + kListHeight + 44), kWhite, kWhite, 0);
        m_page->Grid_AddWnd(kSide, kTop, width, kListHeight, m_orders, "");
        m_page->Grid_SetGridBkColor(m_orders, kWhite);
        m_page->Grid_SetFixedBkColor(m_orders, kHead);
        m_page->Grid_SetFixedRowFont(m_orders, 90, "宋体");
        m_page->Grid_SetNonFixedRowFont(m_orders, 90, "宋体");
        m_page->Grid_SetRowCount(m_orders, kRows + 1);
        m_page->Grid_SetColumnCount(m_orders, Columns);
        m_page->Grid_SetFixedRowCount(m_orders, 1);
        for (int row = 0; row <= kRows; ++row)
            m_page->Grid_SetRowHeight(m_orders, row, kRowHeight);
        for (int column = 0; column < Columns; ++column) {
            m_page->Grid_SetItem(m_orders, 0, column, kHead, kQuiet, kColumns[column].title, Centre);
            m_page->Grid_SetColumnWidth(m_orders, column, kColumns[column].width);
        }
        for (const Column figures : {Number, Price, Count}) // they sort as such
            m_page->Grid_SetColumnType(m_orders, figures, VSL_GRIDCOL_FLOAT);
        m_page->Grid_SetListMode(m_orders, true);
        m_page->Grid_SetSingleRowSelection(m_orders, true);
        m_page->Grid_SetSelColor(m_orders, RGB(209, 225, 247));
        m_page->Grid_SetGridLineColor(m_orders, RGB(221, 227, 236));
        const int below = kTop + kListHeight + 10;
        m_page->XPaging_AddWnd(kSide, below, 640, 24, m_pager);
        m_page->AddBkText("页码", CRect(24, kTop + 200, 200, kTop + 220), "宋体", -12, kBlue, true, false, false, 0);
        m_page->Paging_AddWnd(24, kTop + 224, kSide - 48, 20, m_bar);
        m_page->Paging_SetBkColor(m_bar, kWhite);
        m_page->Paging_EnableBoldHotText(m_bar, true);
        m_page->Paging_EnableShowHandCursor(m_bar, true);
        m_page->RefreshScrollWnd();
        Show(1);
    }
    static COleDateTime DateOf(const std::string& day) // as the calendar writes it: 20240628
    {
        const int date = atoi(day.c_str());
        return {date / 10000, date / 100 % 100, date % 100, 0, 0, 0};
    }
    static bool IsWeekday(const COleDateTime& day) { return day.GetDayOfWeek() > 1 && day.GetDayOfWeek() < 7; }
    void Show(int page)
    {
        const bool hasOrders = IsWeekday(DateOf(m_day)) && m_day <= m_today;
        m_page->Paging_SetTotalPageNum(m_bar, hasOrders ? kPages : 1);
        m_page->XPaging_SetTotalPageNum(m_pager, hasOrders ? kPages : 1);
        m_page->Paging_SetCurPageNo(m_bar, page);
        m_page->XPaging_SetCurPageNo(m_pager, page);
        m_page->XPaging_InvalidateWnd(m_pager, false);
        int width = 0, height = 0;
        m_page->XPaging_GetReqSize(m_pager, width, height);
        m_page->MoveWndRect(m_pager, kSide, kTop + kListHeight + 10, width, 24, true);
        const std::string day = m_day.substr(0, 4) + "-" + m_day.substr(4, 2) + "-" + m_day.substr(6);
        for (int row = 1; row <= kRows; ++row) {
            if (!hasOrders) {
                for (int column = 0; column < Columns; ++column)
                    Put(row, column, row > 1 ? "" : column == Date ? day : column == Name ? "没有委托" : "");
                continue;
            }
            const int order = (page - 1) * kRows + row;
            const auto& security = kSecurities[order % std::size(kSecurities)];
            const bool buys = order % 3;
            CString price;
            price.Format("%.2f", security.price * (1 + order % 7 * 0.001));
            Put(row, Date, day);
            Put(row, Number, std::to_string(order));
            Put(row, Code, security.code);
            Put(row, Name, security.name);
            Put(row, Side, buys ? "买入" : "卖出", Centre, buys ? kRise : kFall);
            Put(row, Price, LPCSTR(price), Right);
            Put(row, Count, std::to_string(order * 7 % 50 * 100 + 100), Right);
            Put(row, State, order % 5 ? "已成交" : "已撤单", Centre, order % 5 ? kInk : kQuiet);
        }
        m_page->Grid_SetFocusCell(m_orders, 1, 0);
        m_page->Grid_SelectRows(m_orders, 1);
        m_page->InvalidateContainerWnd(m_orders, false);
    }

    enum { Centre = 1, Right = 2 }; // texts
    void Put(int row, int column, const std::string& text, int align = Centre, COLORREF colour = kInk)
    {
        m_page->Grid_SetItem(m_orders, row, column, CLR_DEFAULT, colour, text, align);
    }

    void OnMonthCalSelChanged(int, const std::string& date) override
    {
        m_day = date;
        Show(1);
    }
    void OnPagingIndexChanged(int, int page) override { Show(page); }
    void OnXPagingItemClicked(int, int page) override { Show(page); }

    int First() override { return m_calendar; }

    void OnContextMenu(CWnd* from, CPoint at)
    {
        if (auto* orders = dynamic_cast<CGridCtrl*>(from))
            OfferRowsToCopy(*orders, at);
        else
            Default();
    }
    DECLARE_MESSAGE_MAP()

    std::string m_day, m_today;
    int m_calendar = -1, m_orders = -1, m_pager = -1, m_bar = -1;
};

BEGIN_MESSAGE_MAP(History, ContainerPage)
    ON_WM_CONTEXTMENU()
END_MESSAGE_MAP()

CWnd* create(CWnd* parent)
{
    auto* page = new History;
    return page->Open(parent) ? page : nullptr;
}
const Page page("History", "历史委托", create);

}
