// Every type of cell that the extended grid knows, each with an example to copy: as a trader uses it, read-only, and
// selected. What the grid is told stands beside it. A press on the button of a group's header closes the group; the
// right mouse button or Ctrl+P prints the table.
#include "Page.h"
#include "Sheets.h"

#include "sheet/cells/AdvProgressType.h"
#include "sheet/cells/ArrowType.h"
#include "sheet/cells/AutoFontType.h"
#include "sheet/cells/AutoSizeType.h"
#include "sheet/cells/ButtonType.h"
#include "sheet/cells/CheckBoxType.h"
#include "sheet/cells/DateTimePicker.h"
#include "sheet/cells/DropGrid.h"
#include "sheet/cells/EllipsisType.h"
#include "sheet/cells/ExpandType.h"
#include "sheet/cells/LabeledType.h"
#include "sheet/cells/MailSortType.h"
#include "sheet/cells/MailType.h"
#include "sheet/cells/MarqueeType.h"
#include "sheet/cells/MultiFontType.h"
#include "sheet/cells/NoteType.h"
#include "sheet/cells/OutlookHeader.h"
#include "sheet/cells/PieChartType.h"
#include "sheet/cells/ProgressType.h"
#include "sheet/cells/RadioType.h"
#include "sheet/cells/SliderType.h"
#include "sheet/cells/SortArrowType.h"
#include "sheet/cells/SpinButtonType.h"

namespace {

// The order is used elsewhere: Print leaves out what comes after Chosen, OnSize treats Told as the
// last column, and Columns is the count.
enum Column { Name, Live, Fixed, Chosen, Told, Columns };
constexpr struct
{
    const char* title;
    int width;
} kColumns[Columns] = {{"类型", 120}, {"可操作", 190}, {"只读", 190}, {"选中", 190}, {"表格收到", 370}};

// The values are the numbers under which the grid knows these types, so they must not be
// reordered; Show passes them on as they are.
enum : long { NormalType, DropListType, CheckBoxType, ArrowType }; // in every grid from the start

// How each type is used: an object of it, and what its cells hold. A type without a maker is there already.
using Maker = CUGCellType* (*)();
// Makes a new object at each call, which the caller has to own; Show puts it into m_types.
template <class Type> CUGCellType* Make() { return new Type; }
CUGCellType* MakeSections() // pale, so that the figure can be read on each
{
    const auto bar = new CUGAdvProgressType;
    const COLORREF colours[] = {RGB(150, 214, 172), RGB(250, 218, 130), RGB(244, 150, 150)};
    for (int section = 0; section < 3; ++section)
        bar->SetSectionColor(section, colours[section]);
    return bar;
}
CUGCellType* MakeLabeled()
{
    const auto labeled = new CUGLabeledType;
    labeled->SetLabelFont(12, FW_NORMAL, "宋体", kQuiet);
    return labeled;
}
void SelectInBlue(CUGCell& cell) // what draws itself white when it is selected
{
    cell.SetHBackColor(kBlue);
    cell.SetHTextColor(RGB(255, 255, 255));
}
// The fields left out are zero, and that has a meaning. A height of 0 makes a group's header.
// Without a maker, builtIn is the type, and a negative one means the type that was made last.
// Without fill, the content depends on the place of the cell and comes from FillByPlace.
struct Example
{
    const char* name; // of a group, when nothing fills the cells
    int height;
    Maker make;
    long builtIn;
    void (*fill)(CUGCell&);
};
// One choice to a line, and the last one ends with a line break, too.
constexpr const char* kChoices = "限价\n市价\n限价止损\n集合竞价\n";

// The order is part of the content: the three rows of data must stay right below the pie, which
// refers to them by position and whose type they take over. An example with a new type put between
// them would give the later rows that type.
const Example kExamples[] = {
    {"表格自带的类型"},
    {"文本", 22, nullptr, NormalType, [](CUGCell& c) { c.SetText("600000 浦发银行"); }},
    {"下拉列表", 22, nullptr, DropListType,
     [](CUGCell& c) {
         // The label holds what can be chosen, the text what is chosen now.
         c.SetLabelText(kChoices);
         c.SetText("限价");
     }},
    {"复选框", 22, nullptr, CheckBoxType,
     [](CUGCell& c) {
         c.SetCellTypeEx(CUGCheckBoxType::CheckMark | CUGCheckBoxType::Recessed);
         SelectInBlue(c);
         c.SetLabelText("收盘后撤单");
         c.SetNumber(1);
     }},
    {"复选框，三态", 22, nullptr, CheckBoxType,
     [](CUGCell& c) {
         c.SetCellTypeEx(CUGCheckBoxType::ThreeStates);
         SelectInBlue(c);
         c.SetLabelText("部分成交");
         // The third state, besides 0 and 1.
         c.SetNumber(2);
     }},
    {"箭头", 22, nullptr, ArrowType, [](CUGCell& c) { c.SetCellTypeEx(CUGArrowType::TwoRight); }},

    {"加入表格的类型"},
    {"日期", 22, Make<CUGCTDateTimePicker>, 0, [](CUGCell& c) { c.SetText("2024-1-2"); }},
    {"按钮", 24, Make<CUGButtonType>, 0,
     [](CUGCell& c) {
         c.SetAlignment(ugaCenter | ugaVCenter);
         c.SetBackColor(GetSysColor(COLOR_BTNFACE));
         c.SetText("下单");
     }},
    {"单选按钮", 46, Make<CUGRadioType>, 0,
     [](CUGCell& c) {
         c.SetLabelText("买入\n卖出\n撤单\n");
         c.SetNumber(1);
     }},
    {"对话框按钮", 22, Make<CUGEllipsisType>, 0, [](CUGCell& c) { c.SetText("营业部 0312"); }},
    {"微调按钮", 22, Make<CUGSpinButtonType>, 0,
     [](CUGCell& c) {
         c.SetAlignment(ugaRight | ugaVCenter);
         c.SetNumber(300);
     }},
    {"滑块", 22, Make<CUGSliderType>, 0, [](CUGCell& c) { c.SetNumber(40); }},
    {"排序箭头", 22, Make<CUGSortArrowType>, 0,
     [](CUGCell& c) {
         c.SetBackColor(kHead);
         c.SetText("涨跌幅");
     }},
    {"进度条", 22, Make<CUGProgressType>, 0,
     [](CUGCell& c) {
         c.SetAlignment(ugaCenter | ugaVCenter);
         SelectInBlue(c);
         c.SetNumber(60);
     }},
    {"分段进度条", 30, MakeSections, 0,
     [](CUGCell& c) {
         c.SetAlignment(ugaCenter | ugaVCenter);
         c.SetNumber(72);
     }},
    {"多种字体", 24, Make<CUGMultiFontType>, 0,
     [](CUGCell& c) {
         c.SetAlignment(ugaLeft | ugaBottom);
         c.SetText("持仓 <:F,Arial,18,700> <:C,200,32,40>3,200 <:F,宋体,12,400> <:C,0,128,72>股可卖");
     }},
    {"自动字号", 26, Make<CUGAutoFontType>, 0, [](CUGCell& c) { c.SetText("涨停"); }},
    {"批注", 22, Make<CUGNoteType>, 0,
     [](CUGCell& c) {
         c.SetText("指针停在这里");
         c.SetLabelText("跌破二十日均线就减半仓，不追高。");
     }},
    {"带标题", 34, MakeLabeled, 0,
     [](CUGCell& c) {
         c.SetLabelText("委托数量");
         c.SetText("3,200 股");
     }},
    {"滚动文字", 22, Make<CUGMarqueeType>, 0,
     [](CUGCell& c) {
         c.SetText("两市成交额突破万亿元，证券板块领涨");
         c.SetParam(150);
     }},
    {"饼图", 72, Make<CUGPieChartType>, 0, nullptr}, // of the three rows below
    {"饼图的数据", 22, nullptr, -1,
     [](CUGCell& c) {
         // The three numbers add up to 100, so each can be read as a percentage of the pie.
         c.SetNumber(50);
         SelectInBlue(c);
         // After SelectInBlue, which would otherwise put its blue over this colour. The third row
         // keeps the blue, so the three differ.
         c.SetHBackColor(kRise);
     }},
    {"饼图的数据", 22, nullptr, -1,
     [](CUGCell& c) {
         c.SetNumber(30);
         SelectInBlue(c);
         c.SetHBackColor(kFall);
     }},
    {"饼图的数据", 22, nullptr, -1,
     [](CUGCell& c) {
         c.SetNumber(20);
         SelectInBlue(c);
     }},

    {"更多类型"},
    {"下拉表格", 22, Make<CUGCTDropGrid>, 0, [](CUGCell& c) { c.SetText("600000"); }},
    {"自动大小", 14, Make<CUGCTAutoSize>, 0, [](CUGCell& c) { c.SetText("行高随文字"); }},
    {"邮件排序", 22, Make<CUGCTMailSort>, 0, [](CUGCell&) {}},
    {"邮件", 40, Make<CUGCTMail>, 0, nullptr},
    {"渐变标题", 30, Make<CUGCTOutlookHeader>, 0, [](CUGCell& c) { c.SetText("投资组合"); }},
};
constexpr int kGroupHeight = 24;

// Open creates the window, and OnSetup builds the table from kExamples, one row for each entry.
// After that the cell types report to OnCellTypeNotify, which writes into the last column. The
// grid is given pointers to the types, so this object keeps them alive in m_types and m_groupType.
class CellGallery : public CUGCtrl
{
public:
    // Destroys the window here because the pen and the cell types, which the grid uses, are
    // members and would be gone before the destructor of the base runs.
    ~CellGallery() override { DestroyWindow(); }
    BOOL Open(CWnd* parent) { return CreateGrid(WS_CHILD | WS_VISIBLE, CRect(), parent, 1); }

private:
    void OnSetup() override
    {
        DressSheet(*this, m_line);
        SetSH_Width(0);
        SetTH_Height(24);
        SetNumberCols(Columns, FALSE);
        // The rows must exist before the loop below, which goes by their number and fills them.
        SetNumberRows(std::size(kExamples), FALSE);
        for (int col = 0; col < Columns; ++col) {
            SetColWidth(col, kColumns[col].width);
            QuickSetText(col, -1, kColumns[col].title);
        }
        // Before the rows are filled, since ShowGroup needs the number that the type gets here.
        m_group = AddCellType(&m_groupType);
        for (long row = 0; row < GetNumberRows(); ++row)
            kExamples[row].height ? Show(kExamples[row], row) : ShowGroup(kExamples[row], row);
        SetMultiSelectMode(1);
        // Selects the whole column, so that each type shows its selected look from the start.
        SelectRange(Chosen, 0, Chosen, GetNumberRows() - 1);
        EnableMenu(TRUE);
        // The key in the text is only a label; OnKeyDown is what answers to it.
        AddMenuItem(kPrint, "打印(&P)\tCtrl+P");
    }

    void ShowGroup(const Example& group, long row)
    {
        SetRowHeight(row, kGroupHeight);
        QuickSetText(Name, row, group.name);
        QuickSetCellType(Name, row, m_group);
        // One cell across all columns, so that the header runs over the full width.
        JoinCells(Name, row, Told, row);
    }

    void Show(const Example& example, long row)
    {
        SetRowHeight(row, example.height);
        QuickSetText(Name, row, example.name);
        long type = example.builtIn;
        if (example.make) {
            // Owned first and then registered: the grid gets the bare pointer, which has to stay
            // good as long as the grid uses it.
            m_types.emplace_back(example.make());
            // Remembered for the rows that follow with a negative builtIn; the three rows under
            // the pie get the number of the pie's type in this way.
            type = m_lastType = AddCellType(m_types.back().get());
        }
        for (const int col : {Live, Fixed, Chosen}) {
            CUGCell cell;
            // Starts from what the cell already has, so that only what the example sets is
            // changed.
            GetCell(col, row, &cell);
            cell.SetCellType(static_cast<int>(type < 0 ? m_lastType : type));
            if (type < 0) // the pie's
                cell.SetCellTypeEx(CUGPieChartType::DataCell);
            // Comes after the type has been set, so that an example can choose its own variant of
            // it with SetCellTypeEx.
            if (example.fill)
                example.fill(cell);
            else
                FillByPlace(cell, col, row);
            // The column for read-only cells is locked in every row. A row without fill is locked
            // in all three, because its text is a range or a packed mail.
            cell.SetReadOnly(col == Fixed || !example.fill); // such a text is not for people
            SetCell(col, row, &cell);
        }
    }

    // What depends on the cell's place or on what the type was given.
    void FillByPlace(CUGCell& cell, int col, long row)
    {
        // The type that was made last is the one of this row, because the examples without fill,
        // the pie and the mail, both have a maker.
        if (const auto mail = dynamic_cast<CUGCTMail*>(m_types.back().get())) {
            CUGCTMail::mailItem item;
            item.firstLine = "交易台";
            item.time = CTime::GetCurrentTime();
            item.secondLine = "今晨的委托";
            item.seventh = item.attachment = "-";
            item.iconIndex = kMessage;
            item.flagIndex = kBell;
            // The three cells share one type object, so the pictures are added only once, at the
            // first of them.
            if (col == Live)
                AddMailImages(*mail);
            CUGCTMail::SetString(item, col, static_cast<int>(row), &cell, this);
            return;
        }
        CString range; // start column and row, end column and row
        // The same column, from one row below to three rows below. The pie in row 21 of column 1
        // gets 1, 22, 1, 24, so each of the three columns has a pie of its own data.
        range.Format("%d\n%ld\n%d\n%ld\n", col, row + 1, col, row + 3);
        cell.SetText(range);
        cell.SetCellTypeEx(CUGPieChartType::Separated);
    }

    // The terminal's own pictures: a page for the message, a bell and a pin as its flags.
    static void AddMailImages(CUGCTMail& mail)
    {
        constexpr UINT kPictures = 130;
        constexpr int kWidth = 16;
        // The same strip serves for messages and flags, so the numbers in MailPicture are
        // positions in it for both.
        for (const auto list : {CUGCTMail::MessageImages, CUGCTMail::FlagImages})
            mail.AddImageList(kPictures, kWidth, list, RGB(255, 0, 255));
        mail.SetDefaultFlagIndex(kBell);
        mail.SetCheckIndex(kPin);
    }
    enum MailPicture { kMessage = 3, kBell = 4, kPin = 6 };

    // --- what the grid is told ---
    int OnCellTypeNotify(long type, int col, long row, long message, long param) override
    {
        // Column headings have negative rows, and a group's header is one joined cell without a
        // place for the text, so neither is written to.
        if (row < 0 || row >= GetNumberRows() || type == m_group)
            return 1;
        CString text;
        text.Format("通知 %ld", message);
        // The grid leaves the counting to its owner: message 16 adds a hundred and any other takes
        // one off, so 300 becomes 400 or 200. An empty cell counts as 0.
        if (dynamic_cast<CUGSpinButtonType*>(GetCellType(static_cast<int>(type))))
            QuickSetNumber(col, row, atol(QuickGetText(col, row)) + (message == 16 ? 100 : -100));
        // Both tests are needed before the cast: only for this type and this message is param
        // taken as a pointer to the list being opened.
        if (dynamic_cast<CUGCTDropGrid*>(GetCellType(static_cast<int>(type))) && message == 100)
            FillDropGrid(*reinterpret_cast<CreateDropDownGrid*>(param));
        // Replaces what stood there, so each row shows its latest message only.
        QuickSetText(Told, row, text);
        RedrawCell(Told, row);
        return 1;
    }

    // Called while the list is being opened: the grid in it is filled here, and the rectangle is
    // changed in place for the caller.
    static void FillDropGrid(CreateDropDownGrid& creation)
    {
        static const char* const kRows[][2] = {
            {"600000", "浦发银行"}, {"600004", "白云机场"}, {"600009", "上海机场"}, {"600028", "中国石化"}};
        CDropDownCug& grid = *creation.grid;
        grid.SetDefFont(grid.AddFont("宋体", -12, FW_NORMAL));
        grid.SetSH_Width(0);
        grid.SetTH_Height(0);
        CUGCell cell;
        // Fetched, changed and put back, so that the alignment holds for every cell without being
        // set in each.
        grid.GetGridDefault(&cell);
        cell.SetAlignment(ugaLeft | ugaVCenter);
        grid.SetGridDefault(&cell);
        grid.SetNumberCols(2, FALSE);
        grid.SetNumberRows(std::size(kRows), FALSE);
        for (int i = 0; i < static_cast<int>(std::size(kRows)); ++i) {
            grid.QuickSetText(0, i, kRows[i][0]);
            grid.QuickSetText(1, i, kRows[i][1]);
        }
        grid.SetHighlightRow(TRUE);
        // The upper left corner stays at the cell; only the width of 152 and the height of 82 are
        // set.
        creation.rect.right = creation.rect.left + 152;
        creation.rect.bottom = creation.rect.top + 82;
    }

    void OnDClicked(int col, long, RECT*, POINT*, int processed) override
    {
        // What the cell type has already dealt with is left alone, and only the first of the three
        // example columns can be edited.
        if (!processed && col == Live)
            StartEdit();
    }
    void OnCharDown(UINT* key, int processed) override
    {
        // Characters below the blank, such as Tab, Enter and Escape, do not start an edit. Any
        // other is passed on, so that the first key typed is not lost.
        if (!processed && *key >= ' ' && GetCurrentCol() == Live)
            StartEdit(static_cast<int>(*key));
    }

    // --- on paper ---
    static constexpr int kPrint = 1000;
    void OnMenuCommand(int, long, int, int item) override
    {
        if (item == kPrint)
            Print();
    }
    void OnKeyDown(UINT* key, int) override
    {
        // GetKeyState is negative while the key is down; without Ctrl nothing here applies.
        if (GetKeyState(VK_CONTROL) >= 0)
            return;
        if (*key == 'P')
            Print();
        if (*key == 'C')
            CopySelected();
    }
    void Print()
    {
        PrintSetScale(80); // all on one sheet
        // The number of columns to print: the names and the three examples, without the messages.
        SheetOnPaper::Print(*this, "单元格类型", Chosen + 1);
    }

    // The last column takes the room that is left.
    void OnSize(UINT type, int width, int height)
    {
        constexpr int kScrollBar = 16;
        int left = width - kScrollBar;
        for (int col = 0; col < Told; ++col)
            left -= GetColWidth(col);
        // Never narrower than its own 370. The other columns take 690 at their first widths, so a
        // window of 1200 leaves 494 after the scroll bar, while one of 900 would leave 194 and
        // gets 370.
        SetColWidth(Told, std::max(kColumns[Told].width, left));
        // After the width is set, so that the base arranges the grid with the new column.
        CUGCtrl::OnSize(type, width, height);
    }
    // The object goes with its window, so it must be made with new and not be used once the window
    // is destroyed.
    void PostNcDestroy() override { delete this; }
    DECLARE_MESSAGE_MAP()

    CPen m_line {PS_SOLID, 1, kLine};
    CUGExpandType m_groupType;
    long m_group = 0, m_lastType = 0;
    // In the order of the examples, one entry for each that has a maker; FillByPlace relies on the
    // last being the current one.
    std::vector<std::unique_ptr<CUGCellType>> m_types;
};

// OnSize gets its calls through this entry; without it the last column would keep its first width.
BEGIN_MESSAGE_MAP(CellGallery, CUGCtrl)
    ON_WM_SIZE()
END_MESSAGE_MAP()

const Page page("CellTypes", "单元格类型", OpenPage<CellGallery>);

}
