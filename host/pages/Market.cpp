// A page as hosts build them: everything through the container, by ids. Titles with navigation, label bars that switch
// what a grid shows, live values that stay sorted, links, a check-box list, a plug-in window, a menu, a splitter
// between two sections, and an extended grid (Positions.h).
#include "ContainerPage.h"
#include "Positions.h"

#include "StartUp.h"

#include <numeric>
#include <shellapi.h>

namespace {

constexpr COLORREF kTitleEnd = RGB(222, 231, 245);

// In the order of the enum below, as is kWidths, since all three are indexed by the same column
// number.
constexpr const char* kColumns[] = {"代码", "名称", "现价", "涨跌", "涨幅%", "总手", "公告"};
// The widths add up to 814, which is kHalf less the 2 pixels of the frame. Grid and ShowColumn
// both build on that sum.
constexpr int kWidths[] = {92, 104, 92, 86, 86, 104, 250}, kRows = 12, kTrades = 60, kHalf = 816,
              kWhole = 1238; // with the panel at the side, and without
enum { Code, Name, Price, Change, Percent, Volume, News, Columns };
constexpr const char* kTradeColumns[Columns] = {"时间", "代码", "名称", "现价", "涨跌", "手数", "方向"};
enum { Left, Centre, Right };

// The feed calls Show, which updates traded rows, keeps the sorting, and refreshes the course, the
// trades and the positions. User actions arrive by the container's notifications and end in
// Choose, SortBy, ShowColumn or ShowList. The grid itself remembers which security stands in which
// row, through the hidden text of the Code cells.
class Market : public ContainerPage
{
public:
    // The scroll bar type is changed just for the opening and then put back, whether or not the
    // page opened, so other pages keep theirs.
    BOOL Open(CWnd* parent)
    {
        const int looks = ZAMGetScrollBarType();
        ZAMSetScrollBarType(2);
        const BOOL isOpen = ContainerPage::Open(parent);
        ZAMSetScrollBarType(looks);
        return isOpen;
    }

private:
    // Traded must be in ascending order, because it is searched by halving. While paused the whole
    // update is dropped, not stored; Pause makes up for it later.
    void Show(const Feed::Traded& traded)
    {
        if (m_paused)
            return;
        for (int row = 1; row <= kRows; ++row)
            if (std::ranges::binary_search(traded, SecurityAt(row)))
                ShowPrice(row);
        if (GetKeyState(VK_LBUTTON) >= 0 && !GetCapture()) // else a row would leave from under a finger or a menu
            Sort();
        if (std::ranges::binary_search(traded, m_chosen))
            ShowCourse();
        // The trades are refreshed on every fourth unpaused call; prices and the course do not
        // wait.
        if (++m_turns % 4 == 0) // a list that can be read
            ShowTrades();
        m_positions.Show(traded);
    }

    void Build() override
    {
        Title(m_quotesTitle, 44, kHalf, "行情一览");
        m_page->Switch_AddWnd(12, 72, 816, 22, m_lists, "");
        m_page->Switch_SetStyle(m_lists, 2);
        m_page->Switch_SetFontColorSchema(m_lists, kPaper, kBlue, kHead, kTitleEnd, kLine, kInk, kWhite, kBlue, kBlue,
                                          12, "宋体");
        // The order of the captions is the order of the lists in ShowList, which gets the label's
        // number.
        for (const char* caption : {"自选股", "指数", "港股通"})
            m_page->Switch_InsertLabel(m_lists, m_page->Switch_GetTabNum(m_lists), caption, "");
        Grid(m_quotes, 94, kHalf, 306, kRows, kColumns);
        m_page->Grid_SetHeaderSort(m_quotes, false); // see SortBy
        m_page->Grid_Frame_HideScrollBar(m_quotes, SB_VERT, true);
        // Has to come before ShowList, which chooses a security and so writes to the plug-in
        // window made here.
        SidePanel();
        ShowList(0);

        Title(m_tradesTitle, 420, kWhole, "成交明细");
        Grid(m_trades, 448, kWhole, 518, kTrades, kTradeColumns);
        m_page->Grid_SetHeaderSort(m_trades, false); // the newest stand on top
        m_page->Grid_SetFocusCell(m_trades, 1, 0);
        ShowTrades();
        Title(m_positionsTitle, 980, kWhole, "我的持仓");
        m_positions.Open(m_page, CRect(12, 1008, 12 + kWhole, 1008 + 238));
        Title(m_aboutTitle, 1260, kWhole, "说明");
        AddText(*m_page, "本页全部由容器按编号创建与更新。", CRect(16, 1290, 800, 1314), kQuiet);

        // Taken after the columns have their final widths. LButtonClkNotify compares with this,
        // and without it the first click on a heading would pass for a sizing.
        m_widths = Widths();
        for (const int id : {m_quotes, m_columns})
            m_page->AddContainerSplitterWndDrag(id, 1);
        for (const int id : {m_tradesTitle, m_trades, m_positionsTitle, m_positions.Id(), m_aboutTitle})
            m_page->AddContainerSplitterWndDrag(id, 0);
        m_page->SetContainerSplitterPos(kDivision);

        m_page->SetBottomInterval(60);
        m_page->RefreshScrollWnd();
        m_page->Navigate_SetStyle(2);
        m_page->Navigate_SetFontColorSchema(kPaper, kPaper, kPaper, kTitleEnd, kLine, kBlue, kBlue, kRise, kBlue, 12,
                                            "宋体");
        m_page->Navigate_ShowWnd(12, 10, kWhole, 22);
    }

    // The id is passed by reference: Title_AddWnd fills it in, and the calls after it need it.
    void Title(int& id, int y, int width, const char* text)
    {
        m_page->Title_AddWnd(12, y, width, 24, id, text);
        m_page->Title_SetBkColor(id, kWhite);
        m_page->Title_SetGradient(id, true, kTitleEnd, 0);
        m_page->Title_SetFont(id, -13, "宋体", true);
        m_page->Title_SetTextColor(id, kBlue, false);
    }

    // The titles come as a reference to an array of exactly Columns entries, so a table with
    // another number of headings does not compile.
    void Grid(int& id, int y, int width, int height, int rows, const char* const (&titles)[Columns])
    {
        AddGrid(*m_page, id, CRect(12, y, 12 + width, y + height), 1, rows, Columns);
        m_page->Grid_IsAppendFrame(id, true);
        m_page->Grid_Frame_HideScrollBar(id, SB_HORZ, true);
        m_page->Grid_Frame_SetScrollColor(id, kWhite);
        m_page->Grid_SetAlternationNoFixedCellClr(id, kWhite, RGB(249, 250, 253));
        constexpr int kFrame = 2, kScrollBar = 17;
        // The space for columns is the width less the frame, and less a scroll bar if the heading
        // and the rows are taller than the grid. With a bar, the trades have 1238 - 2 - 17 = 1219,
        // so the first column gets 92 * 1219 / 814 = 137. Fractions are cut off, so the columns
        // never exceed the room.
        const int room = width - kFrame - ((1 + rows) * kRowHeight > height ? kScrollBar : 0);
        for (int col = 0; col < Columns; ++col) {
            m_page->Grid_SetColumnWidth(id, col, kWidths[col] * room / (kHalf - kFrame));
            m_page->Grid_SetItem(id, 0, col, kHead, kQuiet, titles[col], Centre);
        }
        for (const int col : {Price, Change, Percent, Volume})
            m_page->Grid_SetColumnType(id, col, VSL_GRIDCOL_FLOAT);
    }

    static constexpr int kDivision = 410; // between the upper tables and the others
    // The side panel ends 10 above the division: at 410 its bottom is 400. Used for the first
    // layout and again whenever the splitter moves.
    static CRect PanelAbove(int division) { return {842, 44, 1250, division - 10}; }

    void SidePanel()
    {
        m_panel = m_page->AddBkRegion(PanelAbove(kDivision), kWhite, kWhite, 0);
        m_page->AddLine(CPoint(842, 44), CPoint(1250, 44), kBlue, 2, PS_SOLID);
        AddText(*m_page, "显示", CRect(856, 232, 1000, 252), kBlue, true);

        // The library is loaded before its window is asked for, and OnDestroy unloads it after the
        // page's own destruction.
        LoadPluginDll(BesideTheProgram("trend.so").c_str());
        m_page->AddPluginWnd(1, 856, 78, 380, 140, 0, m_course);

        m_page->CheckBoxList_AddWnd(856, 256, 380, 130, m_columns, false, true);
        // Item 0 stands for Price, so item and column differ by two. Code and Name are not offered
        // and therefore cannot be hidden; Code also carries the hidden text that SecurityAt reads.
        for (int col = Price; col < Columns; ++col) {
            m_page->CheckBoxList_AddItem(m_columns, kColumns[col]);
            m_page->CheckBoxList_SelectItem(m_columns, col - Price, true);
        }
    }

    void ShowList(int list)
    {
        const std::vector<size_t> lists[] = {m_exchange->Watched(), Exchange::Indices(), Exchange::HongKong()};
        // Takes the first twelve without checking, so every list must hold at least kRows
        // securities.
        m_list.assign(lists[list].begin(), lists[list].begin() + kRows);
        // With zero, ShowTrades takes all trades of the new list as added. Otherwise two lists
        // with equal counts would leave the old rows standing.
        m_tradeCount = 0; // others than those below
        for (int row = 1; row <= kRows; ++row) {
            const Security& s = (*m_exchange)[m_list[row - 1]];
            // Stored ahead of ShowPrice, which finds the security of a row by this text.
            m_page->Grid_SetHideStr(m_quotes, row, Code, std::to_string(m_list[row - 1]));
            Cell(m_quotes, row, Code, kInk, s.code, Centre);
            Cell(m_quotes, row, Name, kInk, s.name, Left);
            // Seven characters are the length of the scheme in front of the address, so the cell
            // shows the rest while the link below keeps the whole.
            Cell(m_quotes, row, News, kBlue, NewsOf(s).substr(7), Left);
            m_page->Grid_SetItemUrl(m_quotes, row, News, NewsOf(s));
            ShowPrice(row);
        }
        // Sorting comes first, since it decides which security is in row 1 and is then chosen.
        Sort();
        Choose(SecurityAt(1));
        m_page->Grid_SelectRows(m_quotes, 1);
    }

    // Sorting moves the securities, and what their cells hide with them.
    size_t SecurityAt(int row) const
    {
        return strtoul(m_page->Grid_GetHideStr(m_quotes, row, Code).c_str(), nullptr, 10);
    }

    static std::string NewsOf(const Security& s) { return "http://www.example.com/" + s.code; }

    void ShowPrice(int row)
    {
        const Security& s = (*m_exchange)[SecurityAt(row)];
        const int trend = Trend(s.Change());
        // Pictures by trend: 0 for a rise, 1 for a fall, 2 for no change.
        m_page->Grid_SetImage(m_quotes, row, Code, trend > 0 ? 0 : trend < 0 ? 1 : 2);
        Cell(m_quotes, row, Price, TrendColour(s.Change()), Text("%.2f", s.price), Right);
        Cell(m_quotes, row, Change, TrendColour(s.Change()), Signed(s.Change()), Right);
        Cell(m_quotes, row, Percent, TrendColour(s.Percent()), Signed(s.Percent()), Right);
        Cell(m_quotes, row, Volume, kInk, Text("%d", s.lots), Right);
    }

    // --- the order of the list: live values end the grid's own, so the page keeps it ---
    void SortBy(int col)
    {
        // Worked out before m_sorted changes, because it needs the former column. Clicks on one
        // heading give descending, ascending, descending; another heading starts with descending
        // again.
        m_ascending = col == m_sorted && !m_ascending; // a new column begins with its highest
        m_sorted = col;
        // The flag is on just for a sort the user asked for. Show also calls Sort, and those runs
        // must go without it.
        m_page->Grid_SetSortedGoHead(m_quotes, true);
        Sort();
        m_page->Grid_SetSortedGoHead(m_quotes, false);
    }
    void Sort()
    {
        // Until a heading or a menu item is picked, the list keeps the order that ShowList gave
        // it.
        if (m_sorted < 0)
            return;
        m_page->Grid_SortItems(m_quotes, m_sorted, m_ascending);
        int top, left, bottom, right;
        // The selection belongs to a row, not to a security, so after sorting it is set again on
        // the chosen one. Just the visible rows are searched: if the chosen one is out of sight,
        // no row is selected for it.
        m_page->Grid_GetVisibleNonFixed(m_quotes, top, left, bottom, right);
        for (int row = top; row <= bottom; ++row)
            if (SecurityAt(row) == m_chosen)
                m_page->Grid_SelectRows(m_quotes, row);
    }

    // The newest of all in the list. The chosen one moves down with the others, until it leaves; whoever has scrolled
    // reads undisturbed.
    void ShowTrades()
    {
        // Leaving early also leaves m_tradeCount alone. Back at the top, the next call therefore
        // counts everything that came in meanwhile.
        int row = 1, col, top = 1, bottom, right;
        m_page->Grid_GetVisibleNonFixed(m_trades, top, col, bottom, right);
        if (top > 1)
            return;
        std::vector<std::pair<::Trade, const Security*>> trades;
        size_t count = 0;
        for (const size_t security : m_list) {
            const auto& all = m_exchange->Today(security).trades;
            count += all.size();
            // The 60 newest of all cannot include more than 60 of one security, so older ones are
            // not copied. The smaller of the two sizes keeps the unsigned subtraction from
            // wrapping: 200 trades start at 140, 25 start at 0.
            for (size_t i = all.size() - std::min<size_t>(all.size(), kTrades); i < all.size(); ++i)
                trades.push_back({all[i], &(*m_exchange)[security]});
        }
        // Swaps in the new count and subtracts the old one: 500 after 480 means 20 added. A
        // smaller count than before comes out negative, which rewrites the table and sends the
        // focus to row 1.
        const int added = static_cast<int>(count - std::exchange(m_tradeCount, count));
        if (!added)
            return;
        // Row 1 is left where it is, so it stays on the newest trade. From row 5 with 3 added the
        // focus goes to row 8; with 30 added and 20 as the bottom row it goes to row 1.
        if (m_page->Grid_GetFocusCell(m_trades, row, col) && row > 1) {
            row = added > 0 && row + added < bottom ? row + added : 1;
            m_page->Grid_SetFocusCell(m_trades, row, col);
            m_page->Grid_SelectRows(m_trades, row);
        }
        // Newest second first. Being stable, the sort keeps trades of the same second in the order
        // they were collected, so they do not swap places between refreshes.
        std::ranges::stable_sort(trades, std::greater(), [](const auto& each) { return each.first.second; });
        // Cuts the list to the table, or fills it up with pairs whose security is null. The loop
        // writes those as blank rows, so it tests s before each use.
        trades.resize(kTrades);
        for (row = 1; row <= kTrades; ++row) {
            const auto& [trade, s] = trades[row - 1]; // none yet in the morning
            const double change = s ? trade.price - s->close : 0;
            Cell(m_trades, row, 0, kQuiet, s ? TimeOf(trade.second) : "", Centre);
            Cell(m_trades, row, 1, kInk, s ? s->code : "", Centre);
            Cell(m_trades, row, 2, kInk, s ? s->name : "", Left);
            Cell(m_trades, row, 3, TrendColour(change), s ? Text("%.2f", trade.price) : "", Right);
            Cell(m_trades, row, 4, TrendColour(change), s ? Signed(change) : "", Right);
            Cell(m_trades, row, 5, kInk, s ? Text("%d", trade.lots) : "", Right);
            const char* const side = trade.bought ? "主动买入" : "主动卖出";
            Cell(m_trades, row, 6, trade.bought ? kRise : kFall, s ? side : "", Centre);
        }
    }

    // m_chosen is set first because ShowCourse reads it. The menu and the trade check in Show go
    // by it too, so a row must be chosen through here and not just selected in the grid.
    void Choose(size_t security)
    {
        m_chosen = security;
        Say(m_courseTitle, "走势  " + (*m_exchange)[security].name, CRect(856, 54, 1236, 74), true);
        ShowCourse();
    }
    void ShowCourse()
    {
        // The plug-in gets its prices as one text, each followed by a comma, as in "12.30,12.35,".
        std::string values;
        for (const Minute& minute : m_exchange->Today(m_chosen).minutes)
            values += Text("%.2f,", minute.price);
        m_page->Plugin_SetAttrribute(m_course, "close", LPCSTR(Text("%.2f", (*m_exchange)[m_chosen].close)));
        m_page->Plugin_SetAttrribute(m_course, "values", values);
    }

    // Takes plain text, CString and std::string alike by turning them into std::string, so a null
    // pointer must not be passed. Inside, Text names the type and hides the function of that name.
    template <class Text> void Cell(int grid, int row, int col, COLORREF colour, const Text& text, int align)
    {
        m_page->Grid_SetItem(grid, row, col, CLR_DEFAULT, colour, std::string(text), align);
    }

    // --- the menu of the quotes: items by numbers ---
    static constexpr int kNews = 0, kPause = 1, kSort = 10, kShow = 20; // the last two: the first column's item
    // Built anew at each opening, so its ticks show the present state. It acts on m_chosen, which
    // the caller must have set. Sorting uses numbers 10 to 15 and showing 22 to 26, so the two
    // ranges stay apart.
    void OpenMenu(int x, int y)
    {
        m_page->InitContainerMenu(BesideTheProgram("market-menu.bmp"), 2);
        m_page->SetMenuTitle((*m_exchange)[m_chosen].name, true);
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
    // The numbers are tested from the lowest range up: 13 sorts by column 3, and 24 switches
    // column 4. An item added to the menu needs its own test before the ranges.
    void OnMenuRClick(int item) override
    {
        if (item == kNews)
            ShellExecute(nullptr, "open", NewsOf((*m_exchange)[m_chosen]).c_str(), nullptr, nullptr, SW_SHOWNORMAL);
        else if (item == kPause)
            Pause(!m_paused);
        else if (item < kShow)
            SortBy(item - kSort);
        else
            ShowColumn(item - kShow, !IsShown(item - kShow));
    }

    // When pausing, Show returns at once and the list goes unused. When resuming, every security
    // from 0 to the last of HongKong counts as traded, in rising order as the search in Show
    // requires. This relies on that last one having the highest number.
    void Pause(bool on)
    {
        m_paused = on;
        Feed::Traded all(Exchange::HongKong().back() + 1);
        std::iota(all.begin(), all.end(), 0);
        Show(all); // what was missed
    }

    // The check-box list itself holds the state, so there is no second flag to keep in step. The
    // column must be Price or later.
    bool IsShown(int col) const { return m_page->CheckBoxList_IsItemSelect(m_columns, col - Price); }
    // Reached from the menu and from the check boxes; setting the box here brings it into line
    // after a menu choice. Width 0 hides a column, and showing it brings back its width from
    // kWidths, not one the user had dragged.
    void ShowColumn(int col, bool show)
    {
        m_page->CheckBoxList_SelectItem(m_columns, col - Price, show);
        m_page->Grid_SetColumnWidth(m_quotes, col, show ? kWidths[col] : 0);
        // Read again because the width of News decides the next step, and so that the next heading
        // click does not take this change for a sizing by the user.
        m_widths = Widths();
        if (m_widths[News]) { // which takes the room that others leave
            // Starts from minus the News width, so the sum is that of the other columns. With
            // Volume hidden and the rest as in kWidths, the others take 460 and News gets 814 -
            // 460 = 354. It does not fall below 250.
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
        // 94 is the top of the quotes in Build. The bar is hidden when the heading and all twelve
        // rows fit above the new division.
        m_page->Grid_Frame_HideScrollBar(m_quotes, SB_VERT, panel.bottom - 94 >= (1 + kRows) * kRowHeight);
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
        // The exchange stores the present widths and returns the former ones. It runs for a
        // heading of either grid, but m_widths holds those of the quotes.
        const std::vector<int> before = std::exchange(m_widths, Widths());
        if (id == m_quotes && m_widths == before) // else a heading was sized, not clicked
            SortBy(col);
    }
    void OnDClicked(int, int col, long, bool) override { m_positions.OnDoubleClick(col); }
    void OnButtonCellNotify(int, long, int col, long row, long code, long) override
    {
        m_positions.OnButton(col, row, code);
    }
    // The reverse of the numbering in SidePanel: item 0 is Price.
    void OnCheckBoxListClk(int, int item, bool selected) override { ShowColumn(Price + item, selected); }
    void OnRButtonUp(int id, int x, int y) override
    {
        // The position arrives in screen coordinates. The copy is converted for the cell lookup,
        // while x and y stay as they are for the menu.
        CPoint at(x, y);
        CWnd::WindowFromPoint(at)->ScreenToClient(&at);
        int row = 0, col;
        if (id != m_quotes || !m_page->Grid_GetCellFromPt(id, at.x, at.y, row, col) || row < 1)
            return;
        // Chosen before the menu opens, as its title and its commands refer to m_chosen.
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

    // --- the page ---
    int First() override { return m_quotes; }
    void OnContextMenu(CWnd*, CPoint at)
    {
        // Windows sends (-1, -1) for the menu key. Mouse clicks go on to the default handling,
        // since OnRButtonUp opens the menu for those.
        if (at != CPoint(-1, -1)) {
            Default();
            return;
        }
        int row = 1, col; // the menu key: below the chosen security
        m_page->Grid_GetFocusCell(m_quotes, row, col);
        // Row 0 is the heading, so the lower edge of a row is row + 1 heights below the grid's top
        // at 94. That is a place on the page, so the scroll position is taken off before
        // converting to the screen.
        CPoint below(12 + kWidths[Code], 94 + (row + 1) * kRowHeight);
        below -= Container().GetScrollPosition();
        Container().ClientToScreen(&below);
        OpenMenu(below.x, below.y);
    }
    // The notes are kept first, while the container still exists; m_page can be null. The plug-in
    // goes last, after the base class has done its part of the destruction.
    void OnDestroy()
    {
        if (m_page)
            m_positions.KeepNotes();
        ContainerPage::OnDestroy();
        UnLoadPluginDll();
    }
    DECLARE_MESSAGE_MAP()

    Feed m_exchange {*this, [this](const Feed::Traded& traded) { Show(traded); }};
    // Stays below m_exchange, which its initialiser uses.
    Positions m_positions {*m_exchange};
    int m_quotesTitle = -1, m_tradesTitle = -1, m_positionsTitle = -1, m_aboutTitle = -1, m_lists = -1, m_quotes = -1,
        m_trades = -1, m_columns = -1, m_panel = -1, m_course = -1, m_courseTitle = -1;
    std::vector<size_t> m_list;
    // m_tradeCount is the number of trades of the whole list at the last refresh, not of those
    // shown.
    size_t m_chosen = 0, m_tradeCount = 0;
    int m_sorted = -1, m_turns = 0;
    bool m_ascending = false, m_paused = false;
    std::vector<int> m_widths;
};

BEGIN_MESSAGE_MAP(Market, ContainerPage)
    ON_WM_CONTEXTMENU()
    ON_WM_DESTROY()
END_MESSAGE_MAP()

const Page page("Market", "市场概览", OpenPage<Market>);

}
