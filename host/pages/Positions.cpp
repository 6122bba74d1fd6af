/*
 * Shows the held securities in a grid that is reached through a container by its number, and turns
 * clicks on its buttons into orders. Open must come first, since the other methods work with the
 * page and grid number it stores. From then on m_held says which security stands in which row, and
 * it changes in ShowRows alone. Show takes in trades: it fills the rows anew when the holdings
 * have changed, or else refreshes the rows that traded. What the user writes lives in the grid
 * until KeepNotes moves it to m_notes, from where ShowRows fills the cells again.
 */
#include "Positions.h"

#include "Colours.h"
#include "Page.h"

namespace {

constexpr COLORREF kChosen = RGB(209, 225, 247);

// The container's numbers.
enum { Left, Right, Centre };
enum { RightBorder = 2, BottomBorder = 3 };
enum { DropList = 1, CheckBox = 2, Button = 5, Progress = 11 };
constexpr int kRecessed = 2, kButtonClicked = 1;

enum Column { Code, Name, Count, Cost, Last, Gain, Share, Stop, Way, Note, Deal, Columns };
// The entries must stand in the order of Column, which indexes them. Columns of one group must be
// neighbours, because their upper headings are joined into one cell.
constexpr struct
{
    const char *group, *title;
    int width, align;
} kColumns[Columns] = {{"证券", "代码", 80, Left},     {"证券", "名称", 100, Left},  {"持仓", "数量", 80, Right},
                       {"持仓", "成本", 90, Right},    {"行情", "现价", 90, Right},  {"行情", "浮动盈亏", 110, Right},
                       {"行情", "仓位%", 130, Centre}, {"计划", "止损", 56, Centre}, {"计划", "方式", 106, Left},
                       {"计划", "备注", 288, Left},    {"计划", "操作", 90, Centre}};
}

void Positions::Open(IZAMContainer* page, const CRect& place)
{
    m_page = page;
    page->UGrid_AddWnd(place.left, place.top, place.Width(), place.Height(), m_grid, "");
    page->UGrid_SetDefFont(m_grid, page->UGrid_AddFont(m_grid, 90, "宋体", FW_NORMAL));
    page->UGrid_SetDefRowHeight(m_grid, 24);
    page->UGrid_SetNumberCols(m_grid, Columns, false);
    page->UGrid_SetSH_Width(m_grid, 0);
    page->UGrid_SetVScrollMode(m_grid, 1);
    ShowHeadings();

    // Both numbers have to be known before ShowRows, which gives them to the cells as their types.
    m_button = page->UGrid_AddCellType(m_grid, Button);
    m_progress = page->UGrid_AddCellType(m_grid, Progress);
    ShowRows();
    page->UGrid_LockColumns(m_grid, 2);
    page->UGrid_AdjustComponentSizes(m_grid);
}

void Positions::ShowHeadings()
{
    // Heading rows count downwards from -1: the column's own title is in row -1, and the group
    // above it in row -2.
    m_page->UGrid_SetTH_NumberRows(m_grid, 2);
    m_page->UGrid_SetTH_Height(m_grid, 44);
    for (int col = 0; col < Columns; ++col) {
        m_page->UGrid_SetColWidth(m_grid, col, kColumns[col].width);
        m_page->UGrid_QuickSetText(m_grid, col, -1, kColumns[col].title);
        m_page->UGrid_QuickSetText(m_grid, col, -2, kColumns[col].group);
        for (const int row : {-1, -2}) {
            m_page->UGrid_QuickSetAlignment(m_grid, col, row, Centre, Centre);
            m_page->UGrid_QuickSetBackColor(m_grid, col, row, kHead);
            m_page->UGrid_QuickSetBorder(m_grid, col, row, RightBorder);
            m_page->UGrid_QuickSetBorderColor(m_grid, col, row, kWhite, 1, PS_SOLID);
        }
    }
    // Joins a run of columns of the same group in the upper row, such as Count and Cost.
    ShareTitles(
        Columns, [](int col) { return kColumns[col].group; },
        [this](int first, int last) { m_page->UGrid_JoinCells(m_grid, first, -2, last, -2); });
}

void Positions::ShowRows()
{
    // A copy, not a reference: the holdings may change at a trade, while the rows keep their
    // securities until this method runs again.
    m_held = m_exchange.Held();
    m_page->UGrid_SetNumberRows(m_grid, static_cast<long>(m_held.size()), false);
    const int types[Columns] = {0, 0, 0, 0, 0, 0, m_progress, CheckBox, DropList, 0, m_button};
    for (int row = 0; row < static_cast<int>(m_held.size()); ++row) {
        for (int col = 0; col < Columns; ++col) {
            m_page->UGrid_QuickSetAlignment(m_grid, col, row, kColumns[col].align, Centre);
            m_page->UGrid_QuickSetBorder(m_grid, col, row, BottomBorder);
            m_page->UGrid_QuickSetBorderColor(m_grid, col, row, kLine, 1, PS_SOLID);
            m_page->UGrid_QuickSetTextColor(m_grid, col, row, col == Code ? kBlue : kInk);
            m_page->UGrid_QuickSetHTextColor(m_grid, col, row, kInk);
            m_page->UGrid_QuickSetHBackColor(m_grid, col, row, kChosen);
            m_page->UGrid_QuickSetCellType(m_grid, col, row, types[col]);
        }
        const Security& s = m_exchange[m_held[row]];
        Put(Code, row, s.code);
        Put(Name, row, s.name);
        Put(Note, row, m_notes.Get(s.code, 0));
        // The notes of a security are kept in three places: 0 the note, 1 the way, 2 the tick.
        // KeepNotes writes in the same order. A way not yet set counts as the limit order.
        Put(Way, row, m_notes.Get(s.code, 1).empty() ? "限价" : m_notes.Get(s.code, 1));
        m_page->UGrid_QuickSetLabelText(m_grid, Way, row, "限价\n市价\n");
        // The tick is kept as text; atoi makes 0, so no tick, of an empty one.
        m_page->UGrid_QuickSetNumber(m_grid, Stop, row, atoi(m_notes.Get(s.code, 2).c_str()));
        m_page->UGrid_Cell_Check_SetTypeEx(m_grid, Stop, row, kRecessed, true, true, false, false);
        ShowPrice(row);
    }
}

void Positions::ShowPrice(int row)
{
    // The share is measured against the present value of everything held, so the sum is taken over
    // all rows first. A holding worth 600 among 2000 shows as 30.
    double total = 0;
    for (const size_t security : m_held)
        total += m_exchange[security].held * m_exchange[security].price;
    const Security& s = m_exchange[m_held[row]];
    Put(Count, row, std::to_string(s.held));
    Put(Cost, row, LPCSTR(Text("%.2f", s.cost)));
    Put(Last, row, LPCSTR(Text("%.2f", s.price)));
    Put(Gain, row, LPCSTR(Signed(s.Gain(), 0)));
    // The label follows from the orders themselves and not from a flag, by the same test that
    // OnButton uses to decide what a click does.
    Put(Deal, row, WaitingSale(row) ? "撤单" : "卖出");
    m_page->UGrid_QuickSetTextColor(m_grid, Last, row, TrendColour(s.Change()));
    m_page->UGrid_QuickSetTextColor(m_grid, Gain, row, TrendColour(s.Gain()));
    m_page->UGrid_QuickSetNumber(m_grid, Share, row, std::round(100 * s.held * s.price / total));
}

void Positions::Put(int col, int row, const std::string& text) { m_page->UGrid_QuickSetText(m_grid, col, row, text); }

void Positions::Show(const Feed::Traded& traded)
{
    // While a cell is being written in, the rows stay as they are and only prices move; the
    // comparison is made again at the next call, so the change isn't lost.
    if (m_exchange.Held() != m_held && !IsWriting()) {
        // Must come before ShowRows: the texts on the screen still belong to the old m_held here,
        // and filling the rows would overwrite them.
        KeepNotes();
        ShowRows();
        m_page->UGrid_RedrawAll(m_grid);
        return;
    }
    for (int row = 0; row < static_cast<int>(m_held.size()); ++row) {
        // Relies on traded being in ascending order.
        if (!std::ranges::binary_search(traded, m_held[row]))
            continue;
        ShowPrice(row);
        for (const int col : {Count, Cost, Last, Gain, Share, Deal})
            m_page->UGrid_RedrawCell(m_grid, col, row);
    }
}

void Positions::KeepNotes()
{
    for (int row = 0; row < static_cast<int>(m_held.size()); ++row) {
        int column = 0;
        // This order is the numbering of the places that ShowRows reads from: Note 0, Way 1, Stop
        // 2.
        for (const int written : {Note, Way, Stop}) {
            std::string text;
            m_page->UGrid_QuickGetText(m_grid, written, row, text);
            m_notes.Set(m_exchange[m_held[row]].code, column++, text);
        }
    }
    m_notes.Save();
}

void Positions::OnDoubleClick(int col)
{
    if (col == Note)
        m_page->UGrid_StartEdit(m_grid);
}

// Finds the first sell order for the row's security that still waits. Since 0 means none, it
// serves as a condition in its callers.
int Positions::WaitingSale(int row) const
{
    for (const Order& order : m_exchange.Orders())
        if (order.state == Order::Waiting && !order.buys && order.security == m_held[row])
            return order.number;
    return 0;
}

// An order to sell all is given, and taken back.
void Positions::OnButton(int col, long row, long code)
{
    if (code != kButtonClicked)
        return;
    // One button does both: with a sale waiting, the click cancels it and nothing more is asked.
    if (const int number = WaitingSale(row))
        return m_exchange.Cancel(number);
    // Unlike the [] used elsewhere, at throws if the row from outside isn't among the held ones.
    const Security& s = m_exchange[m_held.at(row)];
    std::string way;
    m_page->UGrid_QuickGetText(m_grid, Way, row, way);
    // The message box runs a message loop of its own, in which trades may change prices and rows.
    // The order is therefore fixed beforehand, and what is sent is what was asked about. A price
    // of 0 goes with any way but the limit order.
    const Order all {m_held[row], false, way == "限价" ? s.price : 0, s.held}; // while the question is open, too
    if (AfxMessageBox(Text("卖出%s %d 股?", s.name.c_str(), all.count), MB_YESNO | MB_ICONQUESTION) != IDYES)
        return;
    // An empty string means that the order was taken; anything else is the reason, shown as it is.
    if (const std::string refusal = m_exchange.Send(all); !refusal.empty())
        AfxMessageBox(refusal.c_str());
}
