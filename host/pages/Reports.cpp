// Financial reports: a tree of sectors chooses the companies, and a report list shows their figures under grouped
// heads. The figures change their unit, stand in rows or in columns, are summed up, sorted by a click on a head, and
// compared with the year before; a head is dragged to another place with the right button.
#include "ReportSides.h"
#include "TabPage.h"

#include "controls/SwitchEx.h"
#include "grid/GridCustomScrollFrame.h"
#include "reports/TListTree.h"

#include <shellapi.h>

namespace {

constexpr COLORREF kSelected = RGB(209, 225, 247), kTitleEnd = RGB(222, 231, 245);

struct Company
{
    const char *sector, *industry, *name;
    int code;
    double revenue, cost, profit, profitBefore; // million yuan
    double shares;                              // million
    double equity;                              // million yuan
};
const Company kCompanies[] = {
    {"金融", "银行", "招商银行", 600036, 339123, 118420, 146602, 138012, 25220, 1076370},
    {"金融", "银行", "兴业银行", 601166, 210831, 76210, 77116, 91377, 20774, 796224},
    {"金融", "银行", "平安银行", 1, 164699, 51820, 46455, 45516, 19406, 472328},
    {"金融", "银行", "宁波银行", 2142, 61585, 24108, 25535, 23075, 6604, 201195},
    {"金融", "证券", "中信证券", 600030, 60068, 33920, 19721, 21317, 14821, 268840},
    {"金融", "证券", "东方财富", 300059, 11081, 3120, 8193, 8509, 15857, 71963},
    {"金融", "证券", "华泰证券", 601688, 36578, 22016, 12751, 11053, 9026, 179108},
    {"金融", "保险", "中国平安", 601318, 913789, 793610, 85665, 111008, 18210, 899011},
    {"金融", "保险", "中国太保", 601601, 323945, 291874, 27257, 37381, 9620, 249586},
    {"消费", "白酒", "贵州茅台", 600519, 150560, 11867, 74734, 62716, 1256, 215669},
    {"消费", "白酒", "五粮液", 858, 83272, 20157, 30211, 26691, 3882, 129558},
    {"消费", "白酒", "泸州老窖", 568, 30233, 3536, 13246, 10365, 1472, 41391},
    {"消费", "家电", "美的集团", 333, 372037, 273481, 33720, 29554, 7026, 162879},
    {"消费", "家电", "格力电器", 651, 205018, 141626, 29017, 24507, 5631, 116794},
    {"消费", "家电", "海尔智家", 600690, 261428, 179054, 16597, 14712, 9438, 103514},
    {"消费", "医药", "恒瑞医药", 600276, 22820, 3525, 4302, 3906, 6379, 40472},
    {"消费", "医药", "片仔癀", 600436, 10058, 5352, 2797, 2472, 603, 13650},
    {"制造", "新能源", "宁德时代", 300750, 400917, 309070, 44121, 30729, 4399, 197708},
    {"制造", "新能源", "比亚迪", 2594, 602315, 480558, 30041, 16622, 2911, 138810},
    {"制造", "新能源", "隆基绿能", 601012, 129498, 105860, 10751, 14812, 7578, 70492},
    {"制造", "电子", "海康威视", 2415, 89340, 49637, 14108, 12837, 9331, 76354},
    {"制造", "电子", "立讯精密", 2475, 231905, 205041, 10953, 9163, 7145, 56302},
    {"制造", "电子", "京东方", 725, 174543, 152633, 2547, 7541, 37653, 129428},
    {"制造", "机械", "三一重工", 600031, 74019, 53560, 4527, 4273, 8485, 68040},
    {"制造", "机械", "中联重科", 157, 47075, 34109, 3506, 2306, 8678, 56407},
};

// --- the table ---

struct Column
{
    const char* title;
    int kind, code, decimals, style;
    const char* comparedWith;
    double (*value)(const Company&); // none: a text
};
constexpr int kBold = 1, kIndented = 2;
constexpr double kMillion = 1e6;
const Column kColumns[] = {
    {"名称", VALUE_TEXT, 0, 0, kBold, "", nullptr},
    {"代码", VALUE_TEXT, 0, 0, 0, "", nullptr},
    {"报告期", VALUE_INT, SHOW_PERIOD, 0, 0, "", [](const Company&) { return 20231231.0; }},
    {"利润表|营业收入", VALUE_DOUBLE, SHOW_MONEY, 2, 0, "", [](const Company& c) { return c.revenue * kMillion; }},
    {"利润表|营业成本", VALUE_DOUBLE, SHOW_MONEY, 2, kIndented, "", [](const Company& c) { return c.cost * kMillion; }},
    {"利润表|净利润", VALUE_DOUBLE, SHOW_MONEY, 2, kBold, "利润表|上年净利润",
     [](const Company& c) { return c.profit * kMillion; }},
    {"利润表|上年净利润", VALUE_DOUBLE, SHOW_MONEY, 2, 0, "",
     [](const Company& c) { return c.profitBefore * kMillion; }},
    {"每股指标|每股收益", VALUE_DOUBLE, 0, 2, 0, "", [](const Company& c) { return c.profit / c.shares; }},
    {"每股指标|每股净资产", VALUE_DOUBLE, 0, 2, 0, "", [](const Company& c) { return c.equity / c.shares; }},
    {"盈利能力|净资产收益率", VALUE_DOUBLE, SHOW_PERCENT, 2, 0, "",
     [](const Company& c) { return c.profit / c.equity; }},
    {"盈利能力|净利率", VALUE_DOUBLE, SHOW_PERCENT, 2, 0, "", [](const Company& c) { return c.profit / c.revenue; }},
    {"全文", VALUE_TEXT, SHOW_LINK, 0, 0, "", nullptr},
};

sg_head HeadOf(const Column& column)
{
    sg_head head;
    strcpy(head.title, column.title);
    strcpy(head.compare_title, column.comparedWith);
    head.value_type = column.kind;
    head.format = column.code;
    head.decimals = column.decimals;
    head.head_style = column.style;
    head.align = column.value ? 1 : column.style ? 0 : 2;
    head.head_align = 2;
    head.money_unit = SG_MONEY_HUNDRED_MILLION;
    if (*column.comparedWith)
        strcpy(head.tip, "低于上年为红色");
    return head;
}

sg_cell CellOf(const Column& column, const Company& company)
{
    sg_cell cell;
    cell.color = kInk;
    if (!column.value && &column == kColumns)
        cell.text = company.name;
    else if (!column.value && column.code == SHOW_LINK)
        cell.text.Format("年报URL:http://www.example.com/%06d", company.code);
    else if (!column.value)
        cell.text.Format("%06d", company.code);
    else if (column.kind == VALUE_INT)
        cell.value.whole = static_cast<int>(column.value(company));
    else
        cell.value.fraction = column.value(company);
    return cell;
}

class ReportsPage : public TabPage, private IGridNotifyMsg
{
public:
    BOOL Open(CWnd* parent) { return TabPage::Open(parent) && OpenTree() && OpenBars() && OpenTable(); }

private:
    static constexpr int kTreeWidth = 190, kBarHeight = 24, kGap = 10;
    static constexpr UINT kUnit = WM_USER + 1, kReverse = WM_USER + 2, kSector = WM_USER + 3;

    // --- the sectors ---
    bool OpenTree()
    {
        m_tree.reset(
            TListTree::CreatTListTree(this, CRect(), WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN | WS_TABSTOP, 2, 0));
        m_tree->SetMessageHandle(m_hWnd, 0, kSector);
        m_tree->SetIconType(1);
        TListTreeItem* all = AddItem(nullptr, "全部行业");
        for (const Company& company : kCompanies) {
            TListTreeItem* sector = m_tree->FindItem(company.sector, all, TRUE);
            if (!sector)
                sector = AddItem(all, company.sector);
            if (!m_tree->FindItem(company.industry, sector, TRUE))
                AddItem(sector, company.industry);
        }
        m_tree->SetOpenList(all, TRUE, TRUE);
        m_tree->SetSelectItem(all);
        return m_tree->m_hWnd;
    }
    TListTreeItem* AddItem(TListTreeItem* parent, const char* name)
    {
        TListTreeItem* item = m_tree->AddItem(parent, TRUE);
        const LOGFONT font = SongTi();
        item->SetFont(&font);
        item->SetText(name);
        item->SetHight(22);
        item->SetBold(!parent || parent->IsRoot());
        item->SetTextClr(kInk);
        item->SetTextClr(kBlue, TRUE);
        item->SetBackClr(kSelected, TRUE);
        item->SetUnFocusTextClr(kBlue);
        item->SetUnFocusBackClr(kHead);
        return item;
    }
    static bool Holds(const CString& name, const Company& company)
    {
        return name == "全部行业" || name == company.sector || name == company.industry;
    }
    LRESULT OnSector(WPARAM item, LPARAM)
    {
        Show(reinterpret_cast<const TListTreeItem*>(item)->GetText());
        return 0;
    }

    // --- the bars above the table ---
    bool OpenBars()
    {
        for (const char* caption : {"元", "万元", "百万元", "亿元"})
            m_units.InsertSwitchLabel(m_units.GetTabNum(), caption, kUnit, m_units.GetTabNum(), 0, FALSE, 0);
        m_units.SetCurLabel(3);
        m_layouts.InsertSwitchLabel(0, "公司按行", kReverse, 1, 0, FALSE, 0);
        m_layouts.InsertSwitchLabel(1, "公司按列", kReverse, 0, 0, FALSE, 0);
        m_layouts.SetCurLabel(0);
        return OpenBar(m_units, 3) && OpenBar(m_layouts, 4);
    }
    bool OpenBar(CSwitchEx& bar, UINT id)
    {
        bar.SetStyle(SWITCH_BUTTON_FIT);
        bar.SetWindowHandle(m_hWnd);
        bar.SetFontColorSchema(kPaper, kBlue, kHead, kTitleEnd, kLine, kInk, kWhite, kBlue, kBlue, 12, "宋体");
        CWnd& window = bar;
        const CRect room(0, 0, 400, kBarHeight);
        if (!window.Create("SwitchEx", "", WS_CHILD | WS_VISIBLE | WS_TABSTOP, room, this, id))
            return false;
        bar.SetWindowPos(nullptr, 0, 0, bar.GetNeedWidth(), kBarHeight, SWP_NOMOVE | SWP_NOZORDER);
        return true;
    }
    LRESULT OnUnit(WPARAM unit, LPARAM)
    {
        constexpr SG_MONEY_UNIT kUnits[] = {SG_MONEY_YUAN, SG_MONEY_TEN_THOUSAND, SG_MONEY_MILLION,
                                            SG_MONEY_HUNDRED_MILLION};
        const int sorted = m_list->GetSortColumn();
        if (sorted >= 0) // by a click, which moved the rows only: the list draws the records in their own order
            m_list->Sort(sorted, m_list->GetSortAscending());
        m_list->SetMoneyUnit(kUnits[unit]);
        m_list->SetSortColumn(sorted);
        Finish();
        return 0;
    }
    LRESULT OnReverse(WPARAM horizontal, LPARAM)
    {
        if (!m_list->GetHorizontal() != !horizontal)
            m_list->Reverse();
        Finish();
        return 0;
    }

    // --- the table ---
    bool OpenTable()
    {
        m_frame = CreateGridCustomScrollFrame(this, CRect(0, 0, 900, 700), WS_CHILD | WS_VISIBLE | WS_TABSTOP, 5);
        m_list = dynamic_cast<VList*>(CreateGridInFrame(this, m_frame, 30, CRect(), WS_CHILD | WS_VISIBLE, 6));
        if (!m_list || !m_list->m_hWnd)
            return false;
        m_frame->SetScrollColor(kWhite);
        m_frame->SetStaticColor(kPaper);
        m_list->SetGridNotifyMsg(this);
        DressNew(*m_list);
        m_list->SetFixedTextColor(kInk);
        m_list->SetArrowShadowColor(kBlue);
        m_list->SetArrowLightColor(kHead);
        m_list->SetSelectedNoChangeTextClr(TRUE);
        m_list->SetFixFirstCol(TRUE);
        m_list->EnableSelectFixedColumn(); // a copied record has its name
        for (const Column& column : kColumns) {
            sg_head head = HeadOf(column);
            m_list->InsertHead(&head);
        }
        Show("全部行业");
        return true;
    }
    void Show(const CString& sector)
    {
        m_list->GetAllCells()->clear();
        m_list->FlushList(false);
        int row = 0;
        for (const Company& company : kCompanies) {
            if (!Holds(sector, company))
                continue;
            for (const Column& column : kColumns) // heads may have been moved
                m_list->SetCellData(CellOf(column, company), m_list->GetHeadPosByTitle(column.title), row);
            ++row;
        }
        const std::vector<CString> money = {"利润表|营业收入", "利润表|营业成本", "利润表|净利润", "利润表|上年净利润"};
        std::vector<CString> figures = money;
        for (const char* title :
             {"每股指标|每股收益", "每股指标|每股净资产", "盈利能力|净资产收益率", "盈利能力|净利率"})
            figures.push_back(title);
        m_list->AddSumaryRow(money, SG_TOTAL);
        m_list->AddSumaryRow(figures, SG_AVERAGE);
        m_list->AutoSizeColumns();
        Finish();
    }

    // After all was drawn anew.
    void Finish()
    {
        m_list->ChangeColorByCompareCol();
        DressReport(*m_list);
        PlaceTable();
        if (!m_list->IsValid(m_list->GetFocusCell()))
            BeginAtTop();
    }

    // A column has another width, or a head was dragged and all was drawn anew; on the left heads stay.
    void ManualResizeColNotify(CGridCtrl*, int, int) override { m_list->GetHorizontal() ? Finish() : PlaceTable(); }
    void LButtonClkNotify(CGridCtrl*, int row, int col) override
    {
        if (row < m_list->GetFixedRowCount() || !m_list->IsValid(m_list->GetFocusCell())) // the list was sorted
            BeginAtTop();
        else
            OpenLink(row, col);
    }
    void BeginAtTop() // with the keys
    {
        const int row = m_list->GetFixedRowCount(), col = m_list->GetFixedColumnCount();
        m_list->SetFocusCell(row, col);
        m_list->SetSelectedRange(row, 0, row, m_list->GetColumnCount() - 1);
    }

    // The report behind it. A click on a head may have moved the record: each knows its first row.
    void OpenLink(int row, int col)
    {
        const int first = static_cast<int>(m_list->GetItemData(row, col));
        const int head = m_list->GetHorizontal() ? col : first;
        const int record = m_list->GetHorizontal() ? first - m_list->GetFixedRowCount() : col - m_list->GetFixColNum();
        sg_cell cell;
        const int address = m_list->GetCellData(cell, head, record) ? cell.text.Find("URL:") : -1;
        if (address >= 0)
            ShellExecute(nullptr, "open", cell.text.Mid(address + 4), nullptr, nullptr, SW_SHOWNORMAL);
    }
    void LButtonDblClkNotify(CGridCtrl*, const CString&, int, int) override {}
    void SelectChangedNotify(CGridCtrl*, int, int) override
    {
        const int last = m_list->GetRowCount() - 1;
        if (!m_list->GetHorizontal()
            && m_list->GetSelectedCellRange() == CCellRange(1, 0, last, m_list->GetColumnCount() - 1))
            m_list->SetSelectedRange(0, 0, last, m_list->GetColumnCount() - 1); // the names stand on top
    }
    void CheckCellClicked(CGridCtrl*) override {}
    void ComboCellSelChange(CGridCtrl*, int, int, const std::string&) override {}
    void CellEndEdit(CGridCtrl*, const std::string&, int, int, const std::string&) override {}

    // --- the page ---
    void OnSize(UINT, int width, int height)
    {
        if (!m_list)
            return;
        const int left = kTreeWidth + 2 * kGap, top = 2 * kGap + kBarHeight;
        m_tree->MoveWindow(kGap, top, kTreeWidth, height - top - kGap);
        CRect units;
        m_units.GetClientRect(units);
        m_units.SetWindowPos(nullptr, left, kGap, 0, 0, SWP_NOSIZE | SWP_NOZORDER);
        m_layouts.SetWindowPos(nullptr, left + units.Width() + 2 * kGap, kGap, 0, 0, SWP_NOSIZE | SWP_NOZORDER);
        PlaceTable();
    }
    void PlaceTable() // with the scroll bars that it needs
    {
        constexpr int kScrollBar = 17;
        CRect place;
        GetClientRect(place);
        place.DeflateRect(kTreeWidth + 2 * kGap, 2 * kGap + kBarHeight, kGap, kGap);
        const bool isWide = m_list->GetVirtualWidth() > place.Width() - kScrollBar,
                   isHigh = m_list->GetVirtualHeight() > place.Height() - kScrollBar;
        m_frame->HideScrollBar(SB_HORZ, !isWide);
        m_frame->HideScrollBar(SB_VERT, !isHigh);
        if (std::exchange(m_scrolls, {isWide, isHigh}) != std::pair(isWide, isHigh))
            m_frame->ReSize(CRect(place.TopLeft(), CSize())); // the bars change with its size
        m_frame->ReSize(place);
    }
    void Draw(CDC& dc, CRect client) override
    {
        TabPage::Draw(dc, client);
        dc.SetTextColor(kQuiet);
        client.DeflateRect(kGap, kGap);
        client.bottom = client.top + kBarHeight;
        dc.DrawText("单击表头排序，按住右键拖动顶行表头可移动栏目", client, DT_RIGHT | DT_VCENTER | DT_SINGLELINE);
    }
    void OnSetFocus(CWnd*) { m_list->SetFocus(); }
    void OnDestroy()
    {
        DeleteGrid(std::exchange(m_list, nullptr));
        DeleteGridCustomScrollFrame(m_frame);
        m_tree.reset();
        TabPage::OnDestroy();
    }
    DECLARE_MESSAGE_MAP()

    std::unique_ptr<TListTree> m_tree;
    CSwitchEx m_units {nullptr, this}, m_layouts {nullptr, this};
    IGridCustomScrollFrame* m_frame = nullptr;
    VList* m_list = nullptr;
    std::pair<bool, bool> m_scrolls {true, true}; // across and down
};

BEGIN_MESSAGE_MAP(ReportsPage, TabPage)
    ON_WM_SIZE()
    ON_WM_SETFOCUS()
    ON_WM_DESTROY()
    ON_MESSAGE(kUnit, OnUnit)
    ON_MESSAGE(kReverse, OnReverse)
    ON_MESSAGE(kSector, OnSector)
END_MESSAGE_MAP()

const Page page("Reports", "财务报表", OpenPage<ReportsPage>, {760, 300});

}
