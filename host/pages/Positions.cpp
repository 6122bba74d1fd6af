#include "Positions.h"

#include "Colours.h"

#include <cstdarg>

namespace {

constexpr COLORREF kChosen = RGB(209, 225, 247);

// The container's numbers.
enum { Left, Right, Centre };
enum { RightBorder = 2, BottomBorder = 3 };
enum { DropList = 1, CheckBox = 2, Button = 5, Progress = 11 };
constexpr int kRecessed = 2, kButtonClicked = 1;

enum Column { Code, Name, Count, Cost, Last, Gain, Share, Stop, Way, Note, Deal, Columns };
constexpr struct
{
    const char *group, *title;
    int width, align;
} kColumns[Columns] = {{"证券", "代码", 80, Left},     {"证券", "名称", 100, Left},  {"持仓", "数量", 80, Right},
                       {"持仓", "成本", 90, Right},    {"行情", "现价", 90, Right},  {"行情", "浮动盈亏", 110, Right},
                       {"行情", "仓位%", 130, Centre}, {"计划", "止损", 56, Centre}, {"计划", "方式", 106, Left},
                       {"计划", "备注", 306, Left},    {"计划", "操作", 90, Centre}};

constexpr struct
{
    const char *code, *name;
    int count;
    double cost, price;
    const char* note;
} kHeld[] = {{"600519", "贵州茅台", 200, 1640.20, 1702.40, "分红后再看"},
             {"601318", "中国平安", 3000, 43.85, 41.73, "跌破40元减半"},
             {"600036", "招商银行", 5000, 31.06, 33.91, ""},
             {"000858", "五粮液", 600, 148.30, 140.02, ""},
             {"300750", "宁德时代", 400, 171.90, 186.30, "目标价200元"},
             {"002594", "比亚迪", 300, 236.15, 239.88, ""},
             {"600900", "长江电力", 8000, 21.44, 23.60, "长期持有"},
             {"000333", "美的集团", 1200, 59.70, 58.44, ""}};
constexpr int kRows = std::size(kHeld);

}

void Positions::Open(IZAMContainer* page, const CRect& place)
{
    m_page = page;
    page->UGrid_AddWnd(place.left, place.top, place.Width(), place.Height(), m_grid, "");
    page->UGrid_SetDefFont(m_grid, page->UGrid_AddFont(m_grid, 90, "宋体", FW_NORMAL));
    page->UGrid_SetDefRowHeight(m_grid, 24);
    page->UGrid_SetNumberCols(m_grid, Columns, false);
    page->UGrid_SetNumberRows(m_grid, kRows, false);
    page->UGrid_SetSH_Width(m_grid, 0);
    page->UGrid_SetVScrollMode(m_grid, 1);
    ShowHeadings();

    const int button = page->UGrid_AddCellType(m_grid, Button), progress = page->UGrid_AddCellType(m_grid, Progress);
    const int types[Columns] = {0, 0, 0, 0, 0, 0, progress, CheckBox, DropList, 0, button};
    for (int row = 0; row < kRows; ++row) {
        m_prices.push_back(kHeld[row].price);
        for (int col = 0; col < Columns; ++col) {
            page->UGrid_QuickSetAlignment(m_grid, col, row, kColumns[col].align, Centre);
            page->UGrid_QuickSetBorder(m_grid, col, row, BottomBorder);
            page->UGrid_QuickSetBorderColor(m_grid, col, row, kLine, 1, PS_SOLID);
            page->UGrid_QuickSetTextColor(m_grid, col, row, col == Code ? kBlue : kInk);
            page->UGrid_QuickSetHTextColor(m_grid, col, row, kInk);
            page->UGrid_QuickSetHBackColor(m_grid, col, row, kChosen);
            page->UGrid_QuickSetCellType(m_grid, col, row, types[col]);
        }
        ShowRow(row);
    }
    page->UGrid_LockColumns(m_grid, 2);
    page->UGrid_AdjustComponentSizes(m_grid);
}

// Neighbouring columns of a group share its title.
void Positions::ShowHeadings()
{
    m_page->UGrid_SetTH_NumberRows(m_grid, 2);
    m_page->UGrid_SetTH_Height(m_grid, 44);
    for (int col = 0, first = 0; col < Columns; ++col) {
        m_page->UGrid_SetColWidth(m_grid, col, kColumns[col].width);
        m_page->UGrid_QuickSetText(m_grid, col, -1, kColumns[col].title);
        m_page->UGrid_QuickSetText(m_grid, col, -2, kColumns[col].group);
        for (const int row : {-1, -2}) {
            m_page->UGrid_QuickSetAlignment(m_grid, col, row, Centre, Centre);
            m_page->UGrid_QuickSetBackColor(m_grid, col, row, kHead);
            m_page->UGrid_QuickSetBorder(m_grid, col, row, RightBorder);
            m_page->UGrid_QuickSetBorderColor(m_grid, col, row, kWhite, 1, PS_SOLID);
        }
        if (col + 1 < Columns && !strcmp(kColumns[col].group, kColumns[col + 1].group))
            continue;
        m_page->UGrid_JoinCells(m_grid, first, -2, col, -2);
        first = col + 1;
    }
}

void Positions::ShowRow(int row)
{
    const auto& held = kHeld[row];
    Put(Code, row, "%s", held.code);
    Put(Name, row, "%s", held.name);
    Put(Count, row, "%d", held.count);
    Put(Cost, row, "%.2f", held.cost);
    Put(Note, row, "%s", held.note);
    Put(Way, row, "%s", row % 3 ? "限价" : "市价");
    Put(Deal, row, "卖出");
    m_page->UGrid_QuickSetLabelText(m_grid, Way, row, "限价\n市价\n限价止损\n");
    m_page->UGrid_QuickSetNumber(m_grid, Stop, row, row % 2);
    m_page->UGrid_Cell_Check_SetTypeEx(m_grid, Stop, row, kRecessed, true, true, false, false);
    ShowPrice(row);
}

void Positions::ShowPrice(int row)
{
    double total = 0;
    for (int i = 0; i < kRows; ++i)
        total += kHeld[i].count * kHeld[i].price;
    const double gain = (m_prices[row] - kHeld[row].cost) * kHeld[row].count;
    Put(Last, row, "%.2f", m_prices[row]);
    Put(Gain, row, "%+.0f", gain);
    for (const int col : {Last, Gain})
        m_page->UGrid_QuickSetTextColor(m_grid, col, row, gain < 0 ? kFall : kRise);
    m_page->UGrid_QuickSetNumber(m_grid, Share, row, std::round(100 * kHeld[row].count * m_prices[row] / total));
}

void Positions::Put(int col, int row, const char* format, ...)
{
    char text[64];
    va_list values;
    va_start(values, format);
    _vsnprintf(text, sizeof text, format, values);
    va_end(values);
    m_page->UGrid_QuickSetText(m_grid, col, row, text);
}

void Positions::MovePrices()
{
    for (int row = 0; row < kRows; ++row) {
        if (m_random() % 3)
            continue;
        m_prices[row] *= 1 + (static_cast<int>(m_random() % 21) - 10) * 0.0001;
        ShowPrice(row);
        for (const int col : {Last, Gain, Share})
            m_page->UGrid_RedrawCell(m_grid, col, row);
    }
}

void Positions::OnDoubleClick(int col)
{
    if (col == Note)
        m_page->UGrid_StartEdit(m_grid);
}

// An order to sell is given, and taken back.
void Positions::OnButton(int col, long row, long code)
{
    if (code != kButtonClicked)
        return;
    std::string text;
    m_page->UGrid_QuickGetText(m_grid, col, row, text);
    m_page->UGrid_QuickSetText(m_grid, col, row, text == "卖出" ? "撤单" : "卖出");
    m_page->UGrid_RedrawCell(m_grid, col, row);
}
