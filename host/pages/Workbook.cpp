// A trader's workbook on the extended grid: what he holds, with fields for his plans, some of them with masks, which
// the profile keeps; the orders since yesterday, and what they cost. Joined headings, locked columns, and what a
// spreadsheet is expected to do: copy, paste, find, replace, sort by a double click on a heading, move a column by
// dragging its heading, print.
#include "Kept.h"
#include "OrderList.h"
#include "Sheets.h"
#include "TablePage.h"

#include "sheet/cells/SortArrowType.h"

namespace {

// Shows positions, orders and funds as three sheets of one grid, each shaped by a table of
// columns. Trades arrive through the page's feed in Workbook::Show, which renews figures in place
// while the holdings stay the same and otherwise lists them anew. Since columns can be moved, the
// code speaks of data columns, as they stand in the tables, and turns them into places with
// ColumnOf and back with GetColTranslation. What is typed or pasted into the plan columns is
// checked, and then kept under the security's code.
constexpr COLORREF kEditable = RGB(255, 250, 230), kName = RGB(120, 72, 0);

// The last three are written in.
enum Look { Code, Name, Deal, Count, Cost, Last, Percent, Worth, Gain, Price, Day, Entry };
struct Column
{
    const char *group, *title;
    int width;
    // Compared by order as well as for equality: looks up to Deal and from Day on are text and
    // stand left, and those below Price cannot be written in. A new look has to be put in the
    // right place among them.
    Look look;
};
// clang-format off
constexpr Column kPositions[] = {
    {"证券", "代码", 64, Code},      {"证券", "名称", 84, Name},       {"持仓", "数量", 78, Count},
    {"持仓", "成本价", 74, Cost},    {"行情", "现价", 74, Last},       {"行情", "涨跌%", 70, Percent},
    {"盈亏", "市值", 100, Worth},    {"盈亏", "浮动盈亏", 96, Gain},   {"我的计划", "止损价", 74, Price},
    {"我的计划", "到期日", 88, Day}, {"我的计划", "备注", 240, Entry}};
// clang-format on
constexpr Column kOrders[] = {{"证券", "代码", 64, Code},  {"证券", "名称", 84, Name}, {"委托", "方向", 64, Deal},
                              {"委托", "数量", 80, Count}, {"委托", "价格", 80, Cost}, {"委托", "状态", 80, Deal},
                              {"成交", "金额", 120, Worth}};
constexpr Column kFunds[] = {{"成交", "时间", 140, Deal},
                             {"成交", "摘要", 180, Deal},
                             {"金额", "变动", 120, Gain},
                             {"金额", "余额", 140, Worth}};
struct Plan
{
    const char* title;
    const Column* columns;
    // The first columns, as many as locked says, stay in view when the sheet is scrolled sideways.
    int count, locked;
} constexpr kSheets[] = {{"持仓", kPositions, std::size(kPositions), 2},
                         {"委托", kOrders, std::size(kOrders), 2},
                         {"资金", kFunds, std::size(kFunds), 1}};
// These values are also indexes into kSheets, sheet numbers of the grid and ids of its tabs, so
// all have to keep the same order.
enum Sheet { Positions, Orders, Funds };

class Workbook : public CUGCtrl
{
public:
    explicit Workbook(Exchange& exchange) : m_exchange(exchange) {}

    // --- what the page's tools do ---
    void CopyCells() { CopySelected(); }
    void PasteCells() { Paste(); }
    void PrintSheet() { SheetOnPaper::Print(*this, "工作簿", GetNumberCols()); }
    void Find(bool replaces)
    {
        FindInAllCols(TRUE);
        replaces ? ReplaceDialog() : FindDialog();
        // Right after it opens, the dialog is the active window, and that is how its handle is got
        // for CloseFinder.
        m_finder = IsFindDialogOpen() ? ::GetActiveWindow() : nullptr;
    }
    void CloseFinder()
    {
        // Ends the dialog in the way its own cancel button would.
        if (IsFindDialogOpen())
            ::SendMessage(m_finder, WM_COMMAND, IDCANCEL, 0);
    }

    void Show(const Feed::Traded& traded)
    {
        // The other sheets do not depend on prices; List returns at once if the orders are still
        // the same.
        if (GetSheetNumber() != Positions)
            return List(GetSheetNumber());
        // Other holdings mean other rows, so the sheet is filled anew, but not under the hands of
        // someone writing. Until then m_held keeps the old state, so a later call still notices
        // the difference, and the rows already there go on being updated.
        if (m_exchange.Held() != m_held && !IsWriting())
            return ListPositions();
        // The security is found by the code in the row, not by the row's number, so this holds
        // after sorting too.
        for (long row = 0; row < GetNumberRows(); ++row)
            if (const size_t security = SecurityIn(row); std::ranges::binary_search(traded, security))
                ShowPosition(row, m_exchange[security]);
    }

private:
    void OnSetup() override
    {
        // The number given here is how a heading with an arrow is recognised later.
        m_arrowType = AddCellType(&m_arrow);
        SetNumberSheets(std::size(kSheets));
        for (int i = 0; i < GetNumberSheets(); ++i)
            AddTab(CString(" ") + kSheets[i].title + " ", i); // apart from the slanting edges
        SetTabWidth(220);
    }

    void OnSheetSetup(int number) override
    {
        const Plan& sheet = kSheets[number];
        DressSheet(*this, m_line);
        SetNumberCols(sheet.count, FALSE);
        // The heading rows count upwards from the cells: -1 holds the titles of the columns, -2
        // the groups above them.
        SetTH_NumberRows(2);
        SetTH_Height(40);
        SetSH_Width(36);
        SetMultiSelectMode(1);
        SetVScrollMode(1);
        EnableColSwapping(TRUE);
        for (int col = 0; col < sheet.count; ++col)
            Shape(sheet, col);
        ShareTitles(sheet);
        List(number);
        LockColumns(sheet.locked);
    }

    void ShareTitles(const Plan& sheet) // wherever the columns have been moved to
    {
        // Asks for the group of the column that now stands at this place. In the positions, places
        // 8 to 10 share one heading as long as no column is moved in between.
        const auto group = [&](int col) { return sheet.columns[GetColTranslation(col)].group; };
        for (int col = 0; col < sheet.count; ++col)
            QuickSetText(col, -2, group(col));
        ::ShareTitles(sheet.count, group, [this](int first, int last) { JoinCells(first, -2, last, -2); });
    }

    void Shape(const Plan& sheet, int col)
    {
        const Column& column = sheet.columns[col];
        SetColWidth(col, column.width);
        QuickSetText(col, -1, column.title);

        CUGCell cell;
        GetGridDefault(&cell);
        // The figures, from Count to Price, stand on the right so that their digits line up.
        const bool isText = column.look <= Deal || column.look >= Day;
        cell.SetAlignment((isText ? ugaLeft : ugaRight) | ugaVCenter);
        cell.SetTextColor(column.look == Code ? kBlue : column.look == Name ? kName : kInk);
        cell.SetReadOnly(column.look < Price);
        if (column.look >= Price)
            cell.SetBackColor(kEditable);
        // A complete date under this mask has ten characters, the length that IsGood asks for.
        if (column.look == Day)
            cell.SetMask("0000-00-00");
        // This is the default for the column; Begin marks the cells themselves as well.
        SetColDefault(col, &cell);
    }

    // --- the sheets ---
    int ColumnOf(int dataColumn) // wherever it has been moved to
    {
        // Tries the places from the left until one holds the wanted data column: if column 3 was
        // dragged to the front, ColumnOf(3) is 0 and ColumnOf(0) is 1. The column has to exist in
        // the current sheet, or the loop would find no end.
        int col = 0;
        while (GetColTranslation(col) != dataColumn)
            ++col;
        return col;
    }
    // Works only where data column 0 holds the code, so not in the funds, where it is the time.
    size_t SecurityIn(long row) { return m_exchange.Find(QuickGetText(ColumnOf(0), row)); }

    void List(int sheet) // as far as it has changed
    {
        if (sheet == Positions)
            return ListPositions();
        const std::vector<Order> orders = LastOrders();
        // Stores the new orders and compares the former ones with them in one step. A sheet
        // without orders matches the empty list it starts with and is left alone.
        if (std::exchange(m_listed[sheet], orders) == orders)
            return;
        sheet == Orders ? ListOrders(orders) : ListFunds(orders);
        RedrawAll();
    }
    void ListPositions()
    {
        // Remembered so that Show can tell when the holdings have changed.
        m_held = m_exchange.Held();
        Begin(m_held.size());
        for (size_t i = 0; i < m_held.size(); ++i) {
            const long row = static_cast<long>(i);
            const Security& s = m_exchange[m_held[i]];
            Put(0, row, s.code);
            Put(1, row, s.name);
            ShowPosition(row, s);
            // Note 0, 1 and 2 of a security go to data columns 8, 9 and 10.
            for (int written = 0; written < kWritten; ++written)
                Put(kFirstWritten + written, row, m_notes.Get(s.code, written));
        }
        RedrawAll();
    }
    void ShowPosition(long row, const Security& s)
    {
        PutNumber(2, row, s.held, 0);
        PutNumber(3, row, s.cost, 2);
        // The price takes its colour from its change, not from its own sign as the gain below
        // does.
        PutChange(4, row, s.price, s.Change());
        PutChange(5, row, s.Percent(), s.Percent());
        PutNumber(6, row, s.held * s.price, 2);
        PutChange(7, row, s.Gain(), s.Gain());
        // Only the columns from the quantity to the gain have changed; code, name and plans need
        // no redrawing.
        for (int data = 2; data < kFirstWritten; ++data)
            RedrawCell(ColumnOf(data), row);
    }
    std::vector<Order> LastOrders() // yesterday's, and today's
    {
        std::vector<Order> orders = m_exchange.Orders(1), today = m_exchange.Orders();
        // Yesterday's orders go first, so that ListFunds can add up the balance from the oldest
        // on.
        orders.insert(orders.end(), today.begin(), today.end());
        return orders;
    }
    void ListOrders(const std::vector<Order>& orders)
    {
        Begin(orders.size());
        long row = 0;
        for (const Order& order : orders) {
            const Security& s = m_exchange[order.security];
            Put(0, row, s.code);
            Put(1, row, s.name);
            Put(2, row, order.buys ? "买入" : "卖出");
            PutNumber(3, row, order.count, 0);
            PutNumber(4, row, order.Price(), 2);
            Put(5, row, OrderList::StateOf(order));
            // The sign of the payment is dropped, since the direction has a column of its own.
            PutNumber(6, row++, std::abs(order.Payment()), 2);
        }
    }
    // Takes a copy, because it removes the orders that were not filled.
    void ListFunds(std::vector<Order> orders)
    {
        std::erase_if(orders, [](const Order& order) { return order.state != Order::Filled; });
        Begin(orders.size());
        // Works back from today's cash to the balance before the first order, then forward again
        // row by row. With 1000 in cash after payments of -300 and +100 it starts at 1200, and the
        // rows show 900 and 1000, so the last one ends at the present cash.
        double balance = m_exchange.Cash();
        for (const Order& order : orders)
            balance -= order.Payment();
        long row = 0;
        for (const Order& order : orders) {
            Put(0, row, LPCSTR(TimeOf(order.second)));
            Put(1, row, (order.buys ? "买入 " : "卖出 ") + m_exchange[order.security].name);
            PutChange(2, row, order.Payment(), order.Payment());
            PutNumber(3, row++, balance += order.Payment(), 2);
        }
    }
    // Comes before any filling: it sets the number of rows, numbers them from 1 in the side
    // heading and protects the cells that are not for writing.
    void Begin(size_t rows)
    {
        SetNumberRows(static_cast<long>(rows), FALSE);
        ClearArrows();
        for (long row = 0; row < GetNumberRows(); ++row) {
            QuickSetText(-1, row, std::to_string(row + 1).c_str());
            for (int col = 0; col < GetNumberCols(); ++col)
                if (kSheets[GetSheetNumber()].columns[GetColTranslation(col)].look < Price)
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
    void Put(int data, long row, const std::string& text) { QuickSetText(ColumnOf(data), row, text.c_str()); }
    void PutNumber(int data, long row, double value, int decimals)
    {
        const int col = ColumnOf(data);
        CUGCell cell;
        // The cell is read before it is changed, so that what it already has, such as the
        // read-only mark from Begin, is not lost.
        GetCell(col, row, &cell);
        cell.SetNumber(value);
        cell.SetNumberDecimals(decimals);
        SetCell(col, row, &cell);
    }
    void PutChange(int data, long row, double value, double change)
    {
        PutNumber(data, row, value, 2);
        QuickSetTextColor(ColumnOf(data), row, TrendColour(change));
    }

    // --- what a trader does ---
    void EraseCells()
    {
        int col;
        long row;
        // The enumeration returns 0 as long as it finds a cell.
        for (int end = EnumFirstSelected(&col, &row); !end; end = EnumNextSelected(&col, &row)) {
            CUGCell cell;
            // Fetched with the defaults of its column applied, so that a read-only column counts
            // here as well.
            GetCellIndirect(col, row, &cell);
            if (!cell.GetReadOnly())
                QuickSetText(col, row, "");
        }
        RedrawAll();
    }
    void OnTabSelected(int id) override
    {
        SetSheetNumber(id);
        // Show looks after the sheet in front only, so this one may have fallen behind while it
        // was hidden.
        List(id);
    }
    void OnDClicked(int, long row, RECT*, POINT*, int processed) override
    {
        // A double click on a heading has a negative row and is no wish to edit.
        if (row >= 0 && !processed)
            StartEdit();
    }
    void OnCharDown(UINT* key, int processed) override
    {
        // Control characters, such as the one Ctrl+C produces, lie below the space and must not
        // open the editor.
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
        case 'F': Find(false); break;
        case 'H': Find(true); break;
        case 'P': PrintSheet(); break;
        }
    }
    static bool IsGood(Look look, LPCSTR text)
    {
        // An empty text is good in every column, because that is how a plan is taken back. A date
        // needs its full length as well as a valid day, and a price has to be above zero.
        return !*text          ? true
               : look == Day   ? strlen(text) == 10 && COleDateTime().ParseDateTime(text)
               : look == Price ? FigureIn(text) > 0
                               : true;
    }
    Look LookOf(int col) { return kSheets[GetSheetNumber()].columns[GetColTranslation(col)].look; }
    // What would be no date or no price stays in the editor,
    int OnEditFinish(int col, long, CWnd*, LPCSTR text, BOOL cancelled) override
    {
        // A cancelled edit may end whatever its text is.
        const bool isGood = cancelled || IsGood(LookOf(col), text);
        if (!isGood)
            MessageBeep(MB_ICONWARNING);
        return isGood;
    }
    // and when it is pasted, the cell keeps what it had. What a trader has written lasts.
    void OnSetCell(int col, long row, CUGCell* cell) override
    {
        // Headings and figures pass unchecked; only the plan columns are looked at and kept.
        if (col < 0 || row < 0 || LookOf(col) < Price)
            return;
        if (!IsGood(LookOf(col), cell->GetText() ? cell->GetText() : "")) {
            CUGCell before;
            // The grid still has the former content at this point, as the new cell has not been
            // stored yet.
            GetCell(col, row, &before);
            cell->SetText(before.GetText() ? before.GetText() : "");
            MessageBeep(MB_ICONWARNING);
        }
        // After a refusal this is the former text again, so the note keeps its value.
        std::string text = cell->GetText() ? cell->GetText() : "";
        if (LookOf(col) == Price && !text.empty()) {
            const double price = FigureIn(text.c_str());
            // A typed 6.2 becomes a number with two decimals in the cell and is kept as 6.20.
            cell->SetNumber(price);
            cell->SetNumberDecimals(2);
            text = Text("%.2f", price);
        }
        // The key is the code in the same row and the data column less 8, so a note stays with its
        // security and its field however rows are sorted or columns moved.
        m_notes.Set(QuickGetText(ColumnOf(0), row), GetColTranslation(col) - kFirstWritten, text);
        m_notes.Save();
    }
    void OnTH_DClicked(int col, long row, RECT*, POINT*, int) override
    {
        // Only the lower heading row sorts; a joined group heading belongs to several columns.
        if (row != -1 || col < 0)
            return;
        CUGCell heading;
        GetCell(col, -1, &heading);
        // Has to be read before ClearArrows takes the arrow away. The first double click on a
        // heading makes it point up, the next one turns it round.
        const bool wasAscending =
            heading.GetCellType() == m_arrowType && heading.GetCellTypeEx() & CUGSortArrowType::kPointsUp;
        ClearArrows();
        QuickSetCellType(col, -1, m_arrowType);
        QuickSetCellTypeEx(col, -1, wasAscending ? 0 : CUGSortArrowType::kPointsUp);
        SortBy(col, wasAscending ? 2 : 0);
        RedrawAll();
    }
    void ClearArrows() // the rows stand in their own order
    {
        for (int col = 0; col < GetNumberCols(); ++col)
            QuickSetCellType(col, -1, 0);
    }
    // The headings in row -2 belong to the columns, not to the places, so a move means joining
    // them anew.
    void OnColSwapped(int, int) override { ShareTitles(kSheets[GetSheetNumber()]); }
    COLORREF OnGetDefBackColor(int section) override { return section == CellSection ? kWhite : kHead; }

    // Both have to agree with kPositions, whose eleven columns end with 8, 9 and 10.
    static constexpr int kFirstWritten = 8, kWritten = 3; // of the positions' columns
    Exchange& m_exchange;
    std::vector<size_t> m_held;
    std::vector<Order> m_listed[std::size(kSheets)];
    KeptNotes m_notes {"Workbook", "000157\t6.20\n600036\t30.50\t2027-06-30\t跌破二十日均线就减半仓，不追高\n"};
    HWND m_finder = nullptr; // the dialog
    CPen m_line {PS_SOLID, 1, kLine};
    CUGSortArrowType m_arrow;
    long m_arrowType = 0;
};

class WorkbookPage : public TablePage
{
public:
    // The base is built before m_workbook, so the tools only hold this page's address and must not
    // be used until construction is over.
    WorkbookPage()
        : TablePage({kHead, kInk, kName}, {{"复制", "所选单元格  Ctrl+C", [this] { m_workbook.CopyCells(); }},
                                           {"粘贴", "从当前单元格起  Ctrl+V", [this] { m_workbook.PasteCells(); }},
                                           {"查找", "在所有列  Ctrl+F", [this] { m_workbook.Find(false); }},
                                           {"替换", "在所有列  Ctrl+H", [this] { m_workbook.Find(true); }},
                                           {"打印", "当前工作表  Ctrl+P", [this] { m_workbook.PrintSheet(); }}})
    {
    }
    BOOL Open(CWnd* parent)
    {
        // The grid is a child of the page, so the page's window has to be there first.
        return TablePage::Open(parent) && m_workbook.CreateGrid(WS_CHILD | WS_VISIBLE | WS_TABSTOP, CRect(), this, 3);
    }

private:
    CWnd& Table() override { return m_workbook; }
    void OnShowWindow(BOOL show, UINT)
    {
        // The dialog is a window of its own and would stay on the screen after the page is gone
        // from it.
        if (!show)
            m_workbook.CloseFinder();
    }
    DECLARE_MESSAGE_MAP()

    Feed m_exchange {*this, [this](const Feed::Traded& traded) { m_workbook.Show(traded); }};
    // Gets its exchange from the feed, so it has to be declared after it. The feed's callback uses
    // the workbook in turn and can run only once both are built.
    Workbook m_workbook {*m_exchange};
};

BEGIN_MESSAGE_MAP(WorkbookPage, TablePage)
    ON_WM_SHOWWINDOW()
END_MESSAGE_MAP()

const Page page("Workbook", "持仓工作簿", OpenPage<WorkbookPage>);

}
