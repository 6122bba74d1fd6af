// A company's annual report on one page that scrolls: figures, a chart, the comment and the research behind it, one
// below the other. Its tables go into one workbook.
#include "Page.h"
#include "ReportSides.h"

#include "chart/ChartBarCtrl.h"
#include "chart/ChartBarSerie.h"
#include "controls/ColorEdit.h"
#include "controls/web/WebBrowser2.h"
#include "pages/ScrollContainer.h"

namespace {

// One year's figures, the source for both tables and the chart. The money fields stay in million
// yuan here, and AddTable and AddChart convert them for themselves, so a new user of them has to
// convert as well.
struct Year
{
    const char* name;
    double revenue, cost, profit, cash; // million yuan
    double perShare, dividend;          // yuan
};
// Oldest first: the index becomes the row in the tables, so 2019 stands in row 0.
constexpr Year kYears[] = {{"2019", 88854.34, 7430.01, 41206.47, 45210.61, 32.80, 17.03},
                           {"2020", 97993.24, 8154.00, 46697.29, 51669.07, 37.17, 19.29},
                           {"2021", 109464.28, 8983.38, 52460.14, 64028.68, 41.76, 21.68},
                           {"2022", 127553.96, 10093.47, 62716.44, 36698.60, 49.93, 25.91},
                           {"2023", 150560.33, 11867.27, 74734.07, 66593.25, 59.49, 30.88}};

// A column names the field it shows by a pointer to member, so AddTable can fill any table from
// kYears without knowing its fields.
struct Column
{
    const char* title;
    double Year::*value; // none: the year's name
    bool isMoney;
};
constexpr Column kResults[] = {{"年度", nullptr, false},
                               {"利润表|营业收入", &Year::revenue, true},
                               {"利润表|营业成本", &Year::cost, true},
                               {"利润表|净利润", &Year::profit, true},
                               {"经营现金流", &Year::cash, true}};
constexpr Column kShares[] = {
    {"年度", nullptr, false}, {"每股收益", &Year::perShare, false}, {"每股分红", &Year::dividend, false}};

// Fixed prose, not derived from kYears: cash falls from 64028.68 to 36698.60 in 2022, and a
// dividend of 30.88 on 59.49 a share is about 52 percent. Whoever changes the figures has to check
// these sentences by hand.
constexpr char kComment[] = "收入与净利润连续五年增长，直销渠道占比继续提高。\r\n\r\n"
                            "经营现金流在 2022 年因集团财务公司存款结构变化而下降，2023 年已恢复。\r\n\r\n"
                            "分红保持在净利润的一半以上。";

// The line above it tells when the keys turn it.
class Report : public ScrollContainer
{
    // The line is painted by the parent in Company::Draw, outside this window, so a change of
    // focus has to invalidate the parent.
    void OnSetFocus(CWnd* before)
    {
        ScrollContainer::OnSetFocus(before);
        GetParent()->Invalidate();
    }
    // Invalidate just marks the parent for painting; by the time Draw asks for the focus, it has
    // moved on and the line is left out.
    void OnKillFocus(CWnd* next)
    {
        ScrollContainer::OnKillFocus(next);
        GetParent()->Invalidate();
    }
    DECLARE_MESSAGE_MAP()
};

BEGIN_MESSAGE_MAP(Report, ScrollContainer)
    ON_WM_SETFOCUS()
    ON_WM_KILLFOCUS()
END_MESSAGE_MAP()

class Company : public PageWindow
{
    // Height of the strip with the buttons. OnCreate and OnSize start the page below it, and Draw
    // puts the text and the focus line into it.
    static constexpr int kBar = 40;
    enum Command : UINT { kSave = 100, kReverse };

    // Builds the page from top to bottom: the order of the calls is the order of the sections.
    // Returning -1 makes the creation of the window fail; a section that can't be made is skipped
    // instead.
    int OnCreate(LPCREATESTRUCT create)
    {
        if (PageWindow::OnCreate(create) == -1)
            return -1;
        constexpr DWORD kShown = WS_CHILD | WS_VISIBLE;
        m_save.Create("存为工作簿(&S)", kShown | WS_TABSTOP, CRect(10, 8, 130, 32), this, kSave);
        m_reverse.Create("行列互换(&R)", kShown | WS_TABSTOP, CRect(138, 8, 248, 32), this, kReverse);
        for (CWnd* button : {&m_save, &m_reverse})
            button->SetFont(&m_font);
        if (!m_page.Create(this, CRect(0, kBar, 1160, 900), kShown | WS_CLIPCHILDREN | WS_TABSTOP, 2))
            return -1;
        m_page.SetTitleStr("贵州茅台（600519）2023 年年度报告");
        m_page.SetTitleFgClr(kBlue);
        AddTable("经营成果", kResults);
        AddChart();
        AddTable("每股数据", kShares);
        int id = -1;
        // The cast gives null both for a missing window and for one of another class, and the page
        // then goes on without the text.
        if (auto* comment = dynamic_cast<CColorEdit*>(m_page.AddWnd("点评", EWndType::Text, id, 30, 72))) {
            comment->SetFont(&m_font);
            comment->SetBkColor(kWhite);
            comment->SetWindowText(kComment);
        }
        CWnd* const research = m_page.AddWnd("研究报告", EWndType::WebPage, id, 30, 420);
        if (auto* browser = dynamic_cast<CWebBrowser2*>(research))
            browser->Navigate(BesideTheProgram("research/600519.htm").c_str());
        // The id variable is used again, now as a counter: ids are taken to run from 0 to the
        // count less one, so this has to follow the last AddWnd.
        for (id = 0; id < m_page.GetWndCount(); ++id)
            m_page.SetWndTitleFgClr(id, kInk);
        m_page.AdjustAllWnd();
        return 0;
    }

    // N is deduced from the array, so a column added to kResults or kShares needs no change here.
    // Heads come first, then cells, then the dressing, which OnReverse repeats.
    template <size_t N> void AddTable(const char* title, const Column (&columns)[N])
    {
        int id = -1;
        auto* const list = dynamic_cast<VList*>(m_page.AddWnd(title, EWndType::List, id));
        if (!list)
            return;
        DressNew(*list);
        for (const Column& column : columns) {
            sg_head head;
            strcpy(head.title, column.title);
            // The same test of column.value decides below whether a cell gets a number or a text,
            // so head and cells agree on the type.
            head.value_type = column.value ? VALUE_DOUBLE : VALUE_TEXT;
            head.format = column.isMoney ? SHOW_MONEY : 0;
            head.money_unit = SG_MONEY_HUNDRED_MILLION;
            head.decimals = 2;
            head.align = column.value ? 1 : 2;
            head.head_align = 2;
            head.width = 130;
            list->InsertHead(&head);
        }
        for (size_t col = 0; col < N; ++col)
            for (size_t row = 0; row < std::size(kYears); ++row) {
                const Column& column = columns[col];
                sg_cell cell;
                cell.color = kInk;
                // Money goes in as yuan: 74734.07 million becomes 74734070000, which the head's
                // unit of a hundred million turns into 747.34. Amounts per share have the factor 1
                // and stay as they are, 59.49 for 2023.
                if (column.value)
                    cell.value.fraction = kYears[row].*column.value * (column.isMoney ? 1e6 : 1);
                else
                    cell.text = kYears[row].name;
                list->SetCellData(cell, static_cast<int>(col), static_cast<int>(row));
            }
        DressReport(*list);
        m_lists.push_back(list);
    }

    void AddChart()
    {
        CWnd* const window = m_page.AddWnd("净利润（亿元）", EWndType::BarChart, m_chart, 30, 260, kChartWidth);
        auto* const chart = dynamic_cast<CChartBarCtrl*>(window);
        if (!chart)
            return;
        for (const Year& year : kYears) {
            // A hundred million yuan is the unit of the title, hence the division: 74734.07 gives
            // a bar of 747.34 at position 2023. The year serves as the position and, as text, as
            // the label.
            CChartBarSerie* const bar = chart->AddBar(atoi(year.name), year.profit / 100, year.name, kBlue, false);
            bar->SetBarWidth(36);
            bar->SetBorderWidth(0);
            bar->ShowGradient(false);
        }
        chart->SetLineColor(kLine);
        chart->SetLeftTextColor(kInk);
        chart->SetBottomTextColor(kInk);
        // The scale is fixed. The highest bar, 747.34, fits below 800; a larger profit in kYears
        // needs a higher limit.
        chart->SetLeftMinMax(0, 800);
        chart->SetBackColor(RGB(255, 255, 255));
        chart->SetBottomTickIncrement(false, 1);
    }

    void OnSave()
    {
        m_page.SetFocus(); // the wheel goes on turning it
        // The call gets m_told to fill. On failure the bar shows what it holds afterwards; on
        // success that is replaced by the message.
        if (m_page.SaveAsExcel(m_told))
            m_told = "工作簿已保存";
        Invalidate();
    }
    void OnReverse()
    {
        m_page.SetFocus();
        // The lists are dressed again after their rows and columns have changed places, and the
        // page is arranged last, when their new widths are known.
        m_page.ReverseAllList();
        for (VList* list : m_lists)
            DressReport(*list);
        m_page.AdjustAllWnd(); // they have other widths
    }
    void OnSize(UINT, int width, int height)
    {
        // A size that comes before OnCreate has made the page has nothing to arrange.
        if (!m_page.m_hWnd)
            return;
        const int room = width - 10 - GetSystemMetrics(SM_CXVSCROLL); // beside the page's margin and its bar
        // With a scroll bar of 17 pixels, a width of 600 leaves 573 for the chart, 900 leaves 873
        // and is cut to 700, and a width below 27 gives 0 instead of a negative number.
        m_page.SetWndWidth(m_chart, std::clamp(room, 0, kChartWidth), FALSE);
        m_page.MoveWindow(0, kBar, width, std::max(0, height - kBar));
    }
    void Draw(CDC& dc, CRect client) override
    {
        // Compares with the page itself: when a list or another child inside it has the focus, no
        // line is drawn. It takes the last two pixels above the page.
        if (GetFocus() == &m_page)
            dc.FillSolidRect(0, kBar - 2, client.Width(), 2, kBlue);
        dc.SetTextColor(kInk);
        dc.SetBkMode(TRANSPARENT);
        dc.DrawText(m_told, CRect(260, 0, client.right, kBar), DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
    }
    // The window keeps no focus for itself, so that the keys reach the page and scroll it.
    void OnSetFocus(CWnd*) { m_page.SetFocus(); }
    DECLARE_MESSAGE_MAP()

    CString m_told; // whether there is a workbook, or why not
    CButton m_save, m_reverse;
    Report m_page;
    // Holds the lists that AddTable could make, for OnReverse to dress. They are borrowed: nothing
    // here deletes them.
    std::vector<VList*> m_lists;            // the page's
    static constexpr int kChartWidth = 700; // at most
    // Set by AddWnd in AddChart; OnSize uses it to find the chart again.
    int m_chart = -1;
};

BEGIN_MESSAGE_MAP(Company, PageWindow)
    ON_WM_CREATE()
    ON_WM_SIZE()
    ON_WM_SETFOCUS()
    ON_BN_CLICKED(kSave, OnSave)
    ON_BN_CLICKED(kReverse, OnReverse)
END_MESSAGE_MAP()

const Page page("Company", "公司年报", OpenPage<Company>);
}
