// A trader's workbook on the extended grid: three sheets with joined headings and locked columns, fields to write in,
// some of them with masks, and what a spreadsheet is expected to do: copy, paste, find, replace, sort by a double click
// on a heading, move a column by dragging its heading, print.
#include "Page.h"
#include "TablePage.h"

#include "afxdisp.h"
#include "afxdlgs.h"

#include "drawing/PrintJob.h"
#include "sheet/SheetControl.h"
#include "sheet/cells/SortArrowType.h"

namespace {

// Bright, as the grid's scroll bars and tabs are: they have the system's colours.
constexpr COLORREF kBack = RGB(255, 255, 255), kEditable = RGB(255, 250, 230), kText = RGB(38, 44, 56),
                   kCode = RGB(31, 86, 160), kName = RGB(120, 72, 0), kUp = RGB(208, 36, 36), kDown = RGB(20, 140, 70),
                   kSelected = RGB(196, 216, 244), kLine = RGB(205, 211, 222), kHead = RGB(230, 234, 241);

enum Look { Code, Name, Deal, Count, Cost, Last, Percent, Worth, Gain, Entry, Price, Day };
struct Column
{
    const char *group, *title;
    int width;
    Look look;
};
// clang-format off
constexpr Column kPositions[] = {
    {"证券", "代码", 64, Code},      {"证券", "名称", 84, Name},       {"持仓", "数量", 78, Count},
    {"持仓", "成本价", 74, Cost},    {"行情", "现价", 74, Last},       {"行情", "涨跌%", 70, Percent},
    {"盈亏", "市值", 100, Worth},    {"盈亏", "浮动盈亏", 96, Gain},   {"我的计划", "止损价", 74, Price},
    {"我的计划", "到期日", 88, Day}, {"我的计划", "备注", 240, Entry}};
// clang-format on
constexpr Column kOrders[] = {{"委托", "代码", 64, Code},   {"委托", "名称", 84, Name},  {"委托", "到期日", 88, Day},
                              {"委托", "价格", 80, Price},  {"委托", "数量", 80, Count}, {"成交", "均价", 80, Last},
                              {"成交", "金额", 100, Worth}, {"说明", "备注", 260, Entry}};
constexpr Column kFunds[] = {{"账户", "日期", 88, Day},
                             {"账户", "摘要", 120, Deal},
                             {"金额", "余额", 120, Worth},
                             {"金额", "变动", 110, Gain},
                             {"说明", "备注", 260, Entry}};
struct Plan
{
    const char* title;
    const Column* columns;
    int count, rows, locked;
} constexpr kSheets[] = {{"持仓", kPositions, std::size(kPositions), 400, 2},
                         {"委托", kOrders, std::size(kOrders), 120, 2},
                         {"资金", kFunds, std::size(kFunds), 60, 1}};
const char* const kDeals[] = {"证券买入", "证券卖出", "红利入账"};
const char* const kNames[] = {"浦发银行", "白云机场", "武钢股份", "东风汽车", "中国国贸", "首创股份", "上海机场"};

class Workbook : public CUGCtrl
{
public:
    // --- what the page's tools do ---
    void CopyCells() { CopySelected(); }
    void PasteCells() { Paste(); }
    void PrintSheet()
    {
        CPrintDialog dialog(FALSE, PD_ALLPAGES, this);
        if (dialog.DoModal() != IDOK)
            return;
        CDC printer;
        printer.Attach(dialog.GetPrinterDC());
        m_dialog = &dialog;
        PrintPages(*this, printer, "工作簿");
    }
    void OnBeginPrinting(CDC* printer, CPrintInfo* info)
    {
        PrintSetOption(CUGPrint::TopHeading, 1);
        info->SetMaxPage(PrintInit(printer, m_dialog, 0, 0, GetNumberCols() - 1, GetNumberRows() - 1));
    }
    void OnPrint(CDC* printer, CPrintInfo* info) { PrintPage(printer, info->m_nCurPage); }
    void OnEndPrinting(CDC*, CPrintInfo*) {}

private:
    void OnSetup() override
    {
        m_arrowType = AddCellType(&m_arrow);
        SetNumberSheets(std::size(kSheets));
        for (int i = 0; i < GetNumberSheets(); ++i)
            AddTab(CString(" ") + kSheets[i].title + " ", i); // apart from the slanting edges
        SetTabWidth(220);
    }

    void OnSheetSetup(int number) override
    {
        const Plan& sheet = kSheets[number];
        SetDefFont(AddFont("宋体", -12, FW_NORMAL));
        Dress();
        SetNumberCols(sheet.count, FALSE);
        SetNumberRows(sheet.rows, FALSE);
        SetTH_NumberRows(2);
        SetTH_Height(40);
        SetSH_Width(36);
        SetMultiSelectMode(1);
        SetVScrollMode(1);
        EnableColSwapping(TRUE);
        for (int col = 0; col < sheet.count; ++col)
            Shape(sheet, col);
        ShareTitles(sheet);
        for (long row = 0; row < sheet.rows; ++row)
            List(sheet, row);
        LockColumns(sheet.locked);
    }

    void Dress()
    {
        CUGCell cell;
        cell.SetBackColor(kBack);
        cell.SetTextColor(kText);
        cell.SetHBackColor(kSelected);
        cell.SetHTextColor(kText);
        cell.SetBorder(ugbRight | ugbBottom);
        cell.SetBorderColor(&m_line);
        cell.SetAlignment(ugaLeft | ugaVCenter);
        SetGridDefault(&cell);
        cell.SetBackColor(kHead);
        cell.SetAlignment(ugaCenter | ugaVCenter);
        cell.SetXPStyle(ugxpHeading);
        SetHeadingDefault(&cell);
    }

    // Neighbouring columns of a group share its title, wherever they have been moved to.
    void ShareTitles(const Plan& sheet)
    {
        const auto group = [&](int col) { return sheet.columns[GetColTranslation(col)].group; };
        for (int first = 0, col = 0; col < sheet.count; ++col) {
            QuickSetText(col, -2, group(col));
            if (col + 1 < sheet.count && !strcmp(group(col), group(col + 1)))
                continue;
            JoinCells(first, -2, col, -2);
            first = col + 1;
        }
    }

    void Shape(const Plan& sheet, int col)
    {
        const Column& column = sheet.columns[col];
        SetColWidth(col, column.width);
        QuickSetText(col, -1, column.title);

        CUGCell cell;
        GetGridDefault(&cell);
        const bool isText = column.look <= Deal || column.look >= Entry;
        cell.SetAlignment((isText ? ugaLeft : ugaRight) | ugaVCenter);
        cell.SetTextColor(column.look == Code ? kCode : column.look == Name ? kName : kText);
        cell.SetReadOnly(column.look < Entry);
        if (column.look >= Entry)
            cell.SetBackColor(kEditable);
        if (column.look == Price)
            cell.SetAlignment(ugaRight | ugaVCenter);
        if (column.look == Day)
            cell.SetMask("0000-00-00");
        SetColDefault(col, &cell);
    }

    // Figures from the row alone, so the first picture is always the same.
    void List(const Plan& sheet, long row)
    {
        const auto cents = [](double value) { return std::round(value * 100) / 100; }; // what is shown is what counts
        const double cost = cents(4 + row * 37 % 911 * 0.073), price = cents(cost * (1 + (row * 53 % 41 - 20) * 0.004));
        const long count = 100 * (1 + row * 7919 % 90);
        CString number;
        number.Format("%ld", row + 1);
        QuickSetText(-1, row, number);
        for (int col = 0; col < sheet.count; ++col) {
            switch (sheet.columns[col].look) {
            case Code: Put(col, row, "%06ld", 600000 + row); break;
            case Name: Put(col, row, "%s", kNames[row * 5 % std::size(kNames)]); break;
            case Deal: Put(col, row, "%s", kDeals[row * 5 % std::size(kDeals)]); break;
            case Count: PutNumber(col, row, count, 0); break;
            case Cost: PutNumber(col, row, cost, 2); break;
            case Last: PutNumber(col, row, price, 2); break;
            case Worth: PutNumber(col, row, count * price, 2); break;
            case Percent: PutChange(col, row, (price / cost - 1) * 100); break;
            case Gain: PutChange(col, row, count * (price - cost)); break;
            case Price: Put(col, row, row % 3 ? "" : "%.2f", cost * 0.92); break;
            case Day: Put(col, row, "2024-%02ld-%02ld", row / 28 % 12 + 1, row % 28 + 1); break;
            case Entry: Put(col, row, row % 11 == 5 ? "跌破二十日均线就减半仓，不追高" : ""); break;
            }
            if (sheet.columns[col].look < Entry)
                Protect(col, row);
        }
    }
    void Protect(int col, long row) // from what is pasted; that of the column only keeps it from being edited
    {
        CUGCell cell;
        GetCell(col, row, &cell);
        cell.SetReadOnly(1);
        SetCell(col, row, &cell);
    }
    void PutChange(int col, long row, double value)
    {
        PutNumber(col, row, value, 2);
        QuickSetTextColor(col, row, value > 0.004 ? kUp : value < -0.004 ? kDown : kText);
    }
    template <class... Values> void Put(int col, long row, const char* format, Values... values)
    {
        char text[64];
        _snprintf(text, sizeof text, format, values...);
        if (*text)
            QuickSetText(col, row, text);
    }
    void PutNumber(int col, long row, double value, int decimals)
    {
        CUGCell cell;
        GetCell(col, row, &cell);
        cell.SetNumber(value);
        cell.SetNumberDecimals(decimals);
        SetCell(col, row, &cell);
    }

    // --- what a trader does ---
    void EraseCells()
    {
        int col;
        long row;
        for (int end = EnumFirstSelected(&col, &row); !end; end = EnumNextSelected(&col, &row)) {
            CUGCell cell;
            GetCellIndirect(col, row, &cell);
            if (!cell.GetReadOnly())
                QuickSetText(col, row, "");
        }
        RedrawAll();
    }
    void OnTabSelected(int id) override { SetSheetNumber(id); }
    void OnDClicked(int, long row, RECT*, POINT*, int processed) override
    {
        if (row >= 0 && !processed)
            StartEdit();
    }
    void OnCharDown(UINT* key, int processed) override
    {
        if (!processed && *key >= ' ')
            StartEdit(static_cast<int>(*key));
    }
    void OnKeyDown(UINT* key, int) override
    {
        if (GetKeyState(VK_CONTROL) >= 0) {
            if (*key == VK_F2)
                StartEdit();
            if (*key == VK_DELETE)
                EraseCells();
            return;
        }
        switch (*key) {
        case 'C': CopyCells(); break;
        case 'X': CutSelected(); break;
        case 'V': PasteCells(); break;
        case 'F': FindDialog(); break;
        case 'H': ReplaceDialog(); break;
        case 'P': PrintSheet(); break;
        }
    }
    // What would be no date or no price stays in the editor.
    int OnEditFinish(int col, long, CWnd*, LPCSTR text, BOOL cancelled) override
    {
        if (cancelled || !*text)
            return 1;
        const Look look = kSheets[GetSheetNumber()].columns[GetColTranslation(col)].look;
        char* end = nullptr;
        const bool isGood = look == Day     ? strlen(text) == 10 && COleDateTime().ParseDateTime(text)
                            : look == Price ? strtod(text, &end) > 0 && !*end
                                            : true;
        if (!isGood)
            MessageBeep(MB_ICONWARNING);
        return isGood;
    }
    void OnSetCell(int col, long row, CUGCell* cell) override
    {
        if (col < 0 || row < 0 || kSheets[GetSheetNumber()].columns[GetColTranslation(col)].look != Price)
            return;
        CString text = cell->GetText();
        char* end = nullptr;
        const double price = strtod(text, &end);
        if (price <= 0 || *end)
            return;
        text.Format("%.2f", price);
        cell->SetText(text);
    }
    void OnTH_DClicked(int col, long row, RECT*, POINT*, int) override
    {
        if (row != -1 || col < 0)
            return;
        CUGCell heading;
        GetCell(col, -1, &heading);
        const bool wasAscending =
            heading.GetCellType() == m_arrowType && heading.GetCellTypeEx() & CUGSortArrowType::kPointsUp;
        for (int other = 0; other < GetNumberCols(); ++other)
            QuickSetCellType(other, -1, 0);
        QuickSetCellType(col, -1, m_arrowType);
        QuickSetCellTypeEx(col, -1, wasAscending ? 0 : CUGSortArrowType::kPointsUp);
        SortBy(col, wasAscending ? 2 : 0);
        RedrawAll();
    }
    void OnColSwapped(int, int) override { ShareTitles(kSheets[GetSheetNumber()]); }
    COLORREF OnGetDefBackColor(int section) override { return section == CellSection ? kBack : kHead; }

    CPen m_line {PS_SOLID, 1, kLine};
    CPrintDialog* m_dialog = nullptr;
    CUGSortArrowType m_arrow;
    long m_arrowType = 0;
};

class WorkbookPage : public TablePage
{
public:
    WorkbookPage()
        : TablePage({kHead, kText, kName}, {{"复制", "所选单元格  Ctrl+C", [this] { m_workbook.CopyCells(); }},
                                            {"粘贴", "从当前单元格起  Ctrl+V", [this] { m_workbook.PasteCells(); }},
                                            {"查找", "在当前列  Ctrl+F", [this] { m_workbook.FindDialog(); }},
                                            {"替换", "在当前列  Ctrl+H", [this] { m_workbook.ReplaceDialog(); }},
                                            {"打印", "当前工作表  Ctrl+P", [this] { m_workbook.PrintSheet(); }}})
    {
    }
    BOOL Open(CWnd* parent)
    {
        return TablePage::Open(parent) && m_workbook.CreateGrid(WS_CHILD | WS_VISIBLE | WS_TABSTOP, CRect(), this, 3);
    }

private:
    CWnd& Table() override { return m_workbook; }

    Workbook m_workbook;
};

CWnd* create(CWnd* parent)
{
    auto* page = new WorkbookPage;
    return page->Open(parent) ? page : nullptr;
}
const Page page("Workbook", "持仓工作簿", create);

}
