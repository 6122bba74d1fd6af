// A page as hosts build them: everything through the container, by ids. Titles with navigation, label bars that switch
// what a grid shows, live values that stay sorted, links, a check-box list, a plug-in window, a menu, a splitter
// between two sections, and an extended grid (Positions.h).
#include "Colours.h"
#include "Page.h"
#include "Positions.h"

#include "StartUp.h"
#include "container/Container.h"
#include "container/QuietListener.h"

#include <numeric>
#include <random>
#include <shellapi.h>

namespace {

constexpr COLORREF kTitleEnd = RGB(222, 231, 245);

struct Security
{
    const char *code, *name;
    double close, price;
};
// clang-format off
const Security kLists[3][12] = {
    {{"600519", "贵州茅台", 1685.00, 1702.40}, {"601318", "中国平安", 42.16, 41.73}, {"600036", "招商银行", 33.28, 33.91},
     {"000858", "五粮液", 141.60, 140.02}, {"300750", "宁德时代", 182.45, 186.30}, {"002594", "比亚迪", 241.50, 239.88},
     {"600276", "恒瑞医药", 45.30, 45.30}, {"601012", "隆基绿能", 22.16, 21.58}, {"000333", "美的集团", 57.82, 58.44},
     {"600900", "长江电力", 23.47, 23.60}, {"601888", "中国中免", 83.90, 82.65}, {"002415", "海康威视", 34.12, 34.55}},
    {{"000001", "上证指数", 3038.55, 3064.07}, {"399001", "深证成指", 9586.40, 9712.35}, {"399006", "创业板指", 1892.10, 1925.77},
     {"000300", "沪深300", 3431.20, 3460.88}, {"000905", "中证500", 5408.31, 5391.62}, {"000688", "科创50", 852.40, 861.15},
     {"000016", "上证50", 2326.90, 2341.20}, {"399005", "中小100", 6012.55, 6080.10},
     {"000852", "中证1000", 5900.12, 5874.90},
     {"880003", "平均股价", 19.82, 19.95}, {"000010", "上证180", 7301.66, 7342.50}, {"399330", "深证100", 4120.80, 4168.32}},
    {{"00700", "腾讯控股", 292.40, 298.60}, {"09988", "阿里巴巴", 75.55, 74.20}, {"03690", "美团", 81.30, 83.05},
     {"01810", "小米集团", 15.24, 15.60}, {"00939", "建设银行", 4.62, 4.62}, {"01299", "友邦保险", 66.85, 65.90},
     {"00388", "香港交易所", 268.20, 271.80}, {"02318", "中国平安", 35.20, 34.95}, {"00941", "中国移动", 64.75, 65.30},
     {"01024", "快手", 51.90, 52.85}, {"09618", "京东集团", 110.60, 108.40}, {"00005", "汇丰控股", 62.15, 62.40}}};
// clang-format on
constexpr const char* kColumns[] = {"代码", "名称", "现价", "涨跌", "涨幅%", "总手", "公告"};
constexpr int kWidths[] = {92, 104, 92, 86, 86, 104, 235}, kRowHeight = 22, kRows = 12, kHalf = 816,
              kWhole = 1238; // with the panel at the side, and without
enum { Code, Name, Price, Change, Percent, Volume, News, Columns };
enum { Left, Centre, Right };

// A security's day, minute by minute: the price wanders about the one that it is thought to be worth.
class Course
{
public:
    Course() = default;
    Course(const Security& security, std::mt19937& random)
        : m_close(security.close), m_worth(security.price), m_pace(20 + random() % 900)
    {
        while (m_prices.size() < kMinutes)
            Trade(random);
    }
    void Trade(std::mt19937& random)
    {
        const double last = m_prices.empty() ? m_close : m_prices.back();
        const double step = (static_cast<int>(random() % 201) - 100) * 0.00001 * m_close;
        m_prices.push_back(last + step + (m_worth - last) * 0.03);
        m_lots += 1 + random() % m_pace;
        if (m_prices.size() > kMinutes)
            m_prices.erase(m_prices.begin());
    }
    double Price() const { return m_prices.back(); }
    double Change() const { return std::round((Price() - m_close) * 100) / 100 + 0.0; } // never "-0.00"
    double Percent() const { return Change() / m_close * 100; }
    int Lots() const { return m_lots; }
    const std::vector<double>& Prices() const { return m_prices; }

private:
    static constexpr size_t kMinutes = 120;
    double m_close = 0, m_worth = 0;
    std::vector<double> m_prices;
    int m_pace = 1, m_lots = 0;
};

class Market : private QuietListener
{
public:
    bool Open(CWnd* parent)
    {
        const CRect all(0, 0, 1280, 900);
        const int looks = ZAMGetScrollBarType();
        ZAMSetScrollBarType(2);
        m_page = CreateZAMContainerInstance(parent, &all, 2);
        ZAMSetScrollBarType(looks);
        if (!m_page)
            return false;
        dynamic_cast<CZAMContainer*>(m_page)->RegisterContainerListener(this);
        Build();
        return true;
    }
    void Focus() { m_page->SetFocusWnd(m_quotes); }
    void Close()
    {
        if (!m_page)
            return;
        DeleteZAMContainerInstance(std::exchange(m_page, nullptr));
        UnLoadPluginDll();
    }

    void MovePrices()
    {
        if (m_paused)
            return;
        for (int row = 1; row <= kRows; ++row) {
            if (m_random() % 3)
                continue;
            m_courses[SecurityAt(row)].Trade(m_random);
            ShowPrice(row);
        }
        if (GetKeyState(VK_LBUTTON) >= 0 && !GetCapture()) // else a row would leave from under a finger or a menu
            Sort();
        ShowCourse();
        m_positions.MovePrices();
    }

private:
    void Build()
    {
        m_page->SetBkClr(kPaper);
        Title(m_quotesTitle, 44, kHalf, "行情一览");
        m_page->Switch_AddWnd(12, 72, 816, 22, m_lists, "");
        m_page->Switch_SetStyle(m_lists, 2);
        m_page->Switch_SetFontColorSchema(m_lists, kPaper, kBlue, kHead, kTitleEnd, kLine, kInk, kWhite, kBlue, kBlue,
                                          12, "宋体");
        for (const char* caption : {"自选股", "指数", "港股通"})
            m_page->Switch_InsertLabel(m_lists, m_page->Switch_GetTabNum(m_lists), caption, "");
        Grid(m_quotes, 94, kHalf, 306, 1 + kRows);
        m_page->Grid_SetHeaderSort(m_quotes, false); // see SortBy
        SidePanel();
        ShowList(0);

        Title(m_ticksTitle, 420, kWhole, "成交明细");
        Grid(m_ticks, 448, kWhole, 518, 200);
        m_page->Grid_SetItemText(m_ticks, 0, Volume, "手数");
        m_page->Grid_SetItemText(m_ticks, 0, News, "方向");
        m_page->Grid_SetSortedGoHead(m_ticks, true);
        for (int row = 1; row < 200; ++row)
            ShowTick(row);
        m_page->Grid_SetFocusCell(m_ticks, 1, 0);
        Title(m_positionsTitle, 980, kWhole, "我的持仓");
        m_positions.Open(m_page, CRect(12, 1008, 12 + kWhole, 1008 + 238));
        Title(m_aboutTitle, 1260, kWhole, "说明");
        m_page->AddBkText("本页全部由容器按编号创建与更新。", CRect(16, 1290, 800, 1314), "宋体", -12, kQuiet, false,
                          false, false, 0);

        m_widths = Widths();
        for (const int id : {m_quotes, m_columns})
            m_page->AddContainerSplitterWndDrag(id, 1);
        for (const int id : {m_ticksTitle, m_ticks, m_positionsTitle, m_positions.Id(), m_aboutTitle})
            m_page->AddContainerSplitterWndDrag(id, 0);
        m_page->SetContainerSplitterPos(kDivision);

        m_page->SetBottomInterval(60);
        m_page->RefreshScrollWnd();
        m_page->Navigate_SetStyle(2);
        m_page->Navigate_SetFontColorSchema(kPaper, kPaper, kPaper, kTitleEnd, kLine, kBlue, kBlue, kRise, kBlue, 12,
                                            "宋体");
        m_page->Navigate_ShowWnd(12, 10, kWhole, 22);
    }

    void Title(int& id, int y, int width, const char* text)
    {
        m_page->Title_AddWnd(12, y, width, 24, id, text);
        m_page->Title_SetBkColor(id, kWhite);
        m_page->Title_SetGradient(id, true, kTitleEnd, 0);
        m_page->Title_SetFont(id, -13, "宋体", true);
        m_page->Title_SetTextColor(id, kBlue, false);
    }

    void Grid(int& id, int y, int width, int height, int rows)
    {
        m_page->Grid_AddWnd(12, y, width, height, id, "");
        m_page->Grid_IsAppendFrame(id, true);
        m_page->Grid_Frame_HideScrollBar(id, SB_HORZ, true);
        m_page->Grid_Frame_SetScrollColor(id, kWhite);
        m_page->Grid_SetGridBkColor(id, kWhite);
        m_page->Grid_SetGridLineColor(id, kLine);
        m_page->Grid_SetFixedBkColor(id, kHead);
        m_page->Grid_SetFixedTextColor(id, kQuiet);
        m_page->Grid_SetSelColor(id, RGB(209, 225, 247));
        m_page->Grid_SetAlternationNoFixedCellClr(id, kWhite, RGB(249, 250, 253));
        m_page->Grid_SetListMode(id, true);
        m_page->Grid_SetSingleRowSelection(id, true);
        m_page->Grid_SetFixedRowFont(id, 90, "宋体");
        m_page->Grid_SetNonFixedRowFont(id, 90, "宋体");
        m_page->Grid_SetRowCount(id, rows);
        m_page->Grid_SetColumnCount(id, Columns);
        m_page->Grid_SetFixedRowCount(id, 1);
        constexpr int kScrollBar = 17;
        for (int col = 0; col < Columns; ++col) {
            m_page->Grid_SetColumnWidth(id, col, kWidths[col] * (width - kScrollBar) / (kHalf - kScrollBar));
            m_page->Grid_SetItem(id, 0, col, kHead, kQuiet, kColumns[col], Centre);
        }
        for (int row = 0; row < rows; ++row)
            m_page->Grid_SetRowHeight(id, row, kRowHeight);
        for (const int col : {Price, Change, Percent, Volume})
            m_page->Grid_SetColumnType(id, col, VSL_GRIDCOL_FLOAT);
    }

    static constexpr int kDivision = 410; // between the upper tables and the others
    static CRect PanelAbove(int division) { return {842, 44, 1250, division - 10}; }

    void SidePanel()
    {
        m_panel = m_page->AddBkRegion(PanelAbove(kDivision), kWhite, kWhite, 0);
        m_page->AddLine(CPoint(842, 44), CPoint(1250, 44), kBlue, 2, PS_SOLID);
        m_page->AddBkText("显示", CRect(856, 232, 1000, 252), "宋体", -12, kBlue, true, false, false, 0);

        LoadPluginDll(BesideTheProgram("trend.so").c_str());
        m_page->AddPluginWnd(1, 856, 78, 380, 140, 0, m_course);

        m_page->CheckBoxList_AddWnd(856, 256, 380, 130, m_columns, false, true);
        for (int col = Price; col < Columns; ++col) {
            m_page->CheckBoxList_AddItem(m_columns, kColumns[col]);
            m_page->CheckBoxList_SelectItem(m_columns, col - Price, true);
        }
    }

    void ShowList(int list)
    {
        m_list = list;
        for (int row = 1; row <= kRows; ++row) {
            const Security& security = kLists[list][row - 1];
            m_courses[row] = Course(security, m_random);
            m_page->Grid_SetHideStr(m_quotes, row, Code, std::to_string(row));
            Cell(m_quotes, row, Code, kInk, security.code, Centre);
            Cell(m_quotes, row, Name, kInk, security.name, Left);
            Cell(m_quotes, row, News, kBlue, NewsOf(row).substr(7), Left);
            m_page->Grid_SetItemUrl(m_quotes, row, News, NewsOf(row));
            ShowPrice(row);
        }
        Sort();
        Choose(SecurityAt(1));
        m_page->Grid_SelectRows(m_quotes, 1);
    }

    // Sorting moves the securities, and what their cells hide with them.
    int SecurityAt(int row) const { return atoi(m_page->Grid_GetHideStr(m_quotes, row, Code).c_str()); }

    std::string NewsOf(int security) const
    {
        return "http://www.example.com/" + std::string(kLists[m_list][security - 1].code);
    }

    void ShowPrice(int row)
    {
        const Course& course = m_courses[SecurityAt(row)];
        const double change = course.Change();
        const COLORREF colour = change > 0 ? kRise : change < 0 ? kFall : kInk;
        m_page->Grid_SetImage(m_quotes, row, Code, change > 0 ? 0 : change < 0 ? 1 : 2);
        Cell(m_quotes, row, Price, colour, Figure("%.2f", course.Price()), Right);
        Cell(m_quotes, row, Change, colour, Figure("%+.2f", change), Right);
        Cell(m_quotes, row, Percent, colour, Figure("%+.2f", course.Percent()), Right);
        Cell(m_quotes, row, Volume, kInk, Figure("%.0f", course.Lots()), Right);
    }

    // --- the order of the list: live values end the grid's own, so the page keeps it ---
    void SortBy(int col)
    {
        m_ascending = col == m_sorted && !m_ascending; // a new column begins with its highest
        m_sorted = col;
        m_page->Grid_SetSortedGoHead(m_quotes, true);
        Sort();
        m_page->Grid_SetSortedGoHead(m_quotes, false);
    }
    void Sort()
    {
        if (m_sorted < 0)
            return;
        m_page->Grid_SortItems(m_quotes, m_sorted, m_ascending);
        int top, left, bottom, right;
        m_page->Grid_GetVisibleNonFixed(m_quotes, top, left, bottom, right);
        for (int row = top; row <= bottom; ++row)
            if (SecurityAt(row) == m_chosen)
                m_page->Grid_SelectRows(m_quotes, row);
    }

    void ShowTick(int row)
    {
        const Security& security = kLists[0][row * 7 % 12];
        const double price = security.price * (1 + (row * 53 % 21 - 10) * 0.0002);
        const COLORREF colour = price > security.close ? kRise : kFall;
        Cell(m_ticks, row, Code, kInk, security.code, Centre);
        Cell(m_ticks, row, Name, kInk, security.name, Left);
        Cell(m_ticks, row, Price, colour, Figure("%.2f", price), Right);
        Cell(m_ticks, row, Change, colour, Figure("%+.2f", price - security.close), Right);
        Cell(m_ticks, row, Percent, colour, Figure("%+.2f", (price / security.close - 1) * 100), Right);
        Cell(m_ticks, row, Volume, kInk, Figure("%.0f", 1 + row * 131 % 900), Right);
        Cell(m_ticks, row, News, row % 2 ? kRise : kFall, row % 2 ? "主动买入" : "主动卖出", Centre);
    }

    void Choose(int security)
    {
        m_chosen = security;
        const CRect place(856, 54, 1236, 74);
        m_page->DeleteBkText(m_courseTitle);
        m_courseTitle = m_page->AddBkText("走势  " + std::string(kLists[m_list][security - 1].name), place, "宋体", -12,
                                          kBlue, true, false, false, 0);
        m_page->InvalidateRect32(place.left, place.top, place.Width(), place.Height(), true, false);
        ShowCourse();
    }
    void ShowCourse()
    {
        std::string values;
        for (const double price : m_courses[m_chosen].Prices())
            values += Figure("%.3f,", price);
        m_page->Plugin_SetAttrribute(m_course, "close", Figure("%.2f", kLists[m_list][m_chosen - 1].close));
        m_page->Plugin_SetAttrribute(m_course, "values", values);
    }

    void Cell(int grid, int row, int col, COLORREF colour, const std::string& text, int align)
    {
        m_page->Grid_SetItem(grid, row, col, CLR_DEFAULT, colour, text, align);
    }

    static std::string Figure(const char* format, double value)
    {
        char text[32];
        _snprintf(text, sizeof text, format, value);
        return text;
    }

    // --- the menu of the quotes: items by numbers ---
    static constexpr int kNews = 0, kPause = 1, kSort = 10, kShow = 20; // the last two: the first column's item
    void OpenMenu(int x, int y)
    {
        m_page->InitContainerMenu(BesideTheProgram("market-menu.bmp"), 2);
        m_page->SetMenuTitle(kLists[m_list][m_chosen - 1].name, true);
        m_page->SetMenuTitleColor(kBlue, kWhite, kTitleEnd);
        m_page->AppendMenuA(-1, kNews, "公司公告(&N)", true, false, false, 0);
        m_page->AppendMenuA(-1, kPause, "停住行情(&P)", true, m_paused, false, 1);
        m_page->AppendSeparator(-1);
        const int order = m_page->AppendChildMenu(-1, "排序(&S)"), columns = m_page->AppendChildMenu(-1, "显示(&V)");
        for (int col = 0; col < News; ++col)
            m_page->AppendMenuA(order, kSort + col, kColumns[col], true, false, false, -1);
        if (m_sorted >= 0)
            m_page->RadioMenuItem(kSort + m_sorted, true);
        for (int col = Price; col < Columns; ++col)
            m_page->AppendMenuA(columns, kShow + col, kColumns[col], true, IsShown(col), false, -1);
        m_page->TrackPopupMenu(0, x, y);
    }
    void OnMenuRClick(int item) override
    {
        if (item == kNews)
            ShellExecute(nullptr, "open", NewsOf(m_chosen).c_str(), nullptr, nullptr, SW_SHOWNORMAL);
        else if (item == kPause)
            m_paused = !m_paused;
        else if (item < kShow)
            SortBy(item - kSort);
        else
            ShowColumn(item - kShow, !IsShown(item - kShow));
    }

    bool IsShown(int col) const { return m_page->CheckBoxList_IsItemSelect(m_columns, col - Price); }
    void ShowColumn(int col, bool show)
    {
        m_page->CheckBoxList_SelectItem(m_columns, col - Price, show);
        m_page->Grid_SetColumnWidth(m_quotes, col, show ? kWidths[col] : 0);
        m_widths = Widths();
        if (m_widths[News]) { // which takes the room that others leave
            const int others = std::accumulate(m_widths.begin(), m_widths.end(), -m_widths[News]);
            const int all = std::accumulate(std::begin(kWidths), std::end(kWidths), 0);
            m_page->Grid_SetColumnWidth(m_quotes, News, std::max(kWidths[News], all - others));
            m_widths = Widths();
        }
    }

    // --- what the container tells ---
    void OnSplitterPos(int y) override
    {
        CRect panel = PanelAbove(y);
        m_page->ReSetBKRegion(m_panel, panel, kWhite, kWhite, 0);
        m_page->RefreshScrollWnd();
    }
    void OnSwitchChanged(int id, int label) override
    {
        if (id == m_lists)
            ShowList(label);
    }
    void SelectChangedNotify(int id, int row, int) override // by a click or by a key
    {
        if (id == m_quotes && row >= 1)
            Choose(SecurityAt(row));
    }
    void LButtonClkNotify(int id, int row, int col) override
    {
        if (row != 0)
            return;
        const std::vector<int> before = std::exchange(m_widths, Widths());
        if (id == m_ticks) // the grid has sorted them; the keys go on from the top
            m_page->Grid_SetFocusCell(id, 1, 0);
        else if (m_widths == before) // else a heading was sized, not clicked
            SortBy(col);
    }
    void OnDClicked(int, int col, long, bool) override { m_positions.OnDoubleClick(col); }
    void OnButtonCellNotify(int, long, int col, long row, long code, long) override
    {
        m_positions.OnButton(col, row, code);
    }
    void OnCheckBoxListClk(int, int item, bool selected) override { ShowColumn(Price + item, selected); }
    void OnRButtonUp(int id, int x, int y) override
    {
        CPoint at(x, y);
        CWnd::WindowFromPoint(at)->ScreenToClient(&at);
        int row = 0, col;
        if (id != m_quotes || !m_page->Grid_GetCellFromPt(id, at.x, at.y, row, col) || row < 1)
            return;
        Choose(SecurityAt(row));
        m_page->Grid_SelectRows(id, row);
        OpenMenu(x, y);
    }
    std::vector<int> Widths() const
    {
        std::vector<int> widths;
        for (int col = 0; col < Columns; ++col)
            widths.push_back(m_page->Grid_GetColumnWidth(m_quotes, col));
        return widths;
    }

    IZAMContainer* m_page = nullptr;
    Positions m_positions;
    int m_quotesTitle = -1, m_ticksTitle = -1, m_positionsTitle = -1, m_aboutTitle = -1, m_lists = -1, m_quotes = -1,
        m_ticks = -1, m_columns = -1, m_panel = -1, m_course = -1, m_courseTitle = -1;
    int m_list = 0, m_chosen = 1, m_sorted = -1;
    bool m_ascending = false, m_paused = false;
    std::vector<int> m_widths;
    Course m_courses[1 + kRows]; // by security
    std::mt19937 m_random {1};
};

class MarketPage : public CWnd
{
public:
    BOOL Open(CWnd* parent)
    {
        return CWnd::Create(nullptr, "", WS_CHILD | WS_CLIPCHILDREN, CRect(0, 0, 1280, 900), parent, 1)
               && m_market.Open(this) && SetTimer(1, 250, nullptr);
    }

protected:
    void OnTimer(UINT_PTR)
    {
        if (IsWindowVisible())
            m_market.MovePrices();
    }
    void OnSize(UINT, int width, int height)
    {
        if (CWnd* container = GetWindow(GW_CHILD))
            container->MoveWindow(0, 0, width, height);
    }
    void OnSetFocus(CWnd*) { m_market.Focus(); }
    void OnDestroy()
    {
        m_market.Close();
        CWnd::OnDestroy();
    }
    void PostNcDestroy() override { delete this; }
    DECLARE_MESSAGE_MAP()

private:
    Market m_market;
};

BEGIN_MESSAGE_MAP(MarketPage, CWnd)
    ON_WM_TIMER()
    ON_WM_SIZE()
    ON_WM_SETFOCUS()
    ON_WM_DESTROY()
END_MESSAGE_MAP()

CWnd* create(CWnd* parent)
{
    auto* page = new MarketPage;
    return page->Open(parent) ? page : nullptr;
}
const Page page("Market", "市场概览", create);

}
