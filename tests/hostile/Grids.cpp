/*
 * Registers whatever shows rows: plain and virtual grids, the report list, the quote grid, the
 * quote panel and the list tree. Each lambda creates its control, fills it with random data and
 * leaves changes that insert, delete or overwrite parts of it. The plain grids and the report list
 * share MayChange, and the filled grid and the report list share the kind of listener. Indexes are
 * drawn for the size at the start, so after some changes they may lie outside of what is left.
 */
#include "tests/hostile/Hostile.h"

#include "grid/GridCellCheck.h"
#include "grid/GridCellCombo.h"
#include "grid/GridCellDateTime.h"
#include "grid/GridCustomScrollFrame.h"
#include "quote/HQGridFrame.h"
#include "quote/MiniQuoteControl.h"
#include "reports/TListTree.h"
#include "reports/VList.h"

// A number from 0 to 9999 as text, drawn anew at each call.
static CString Figure()
{
    CString text;
    text.Format("%d", Below(10000));
    return text;
}

struct GridListener : IGridNotifyMsg
{
    void LButtonClkNotify(CGridCtrl*, int, int) override { Hear(); }
    void LButtonDblClkNotify(CGridCtrl*, const CString&, int, int) override { Hear(); }
    void ManualResizeColNotify(CGridCtrl*, int, int) override { Hear(); }
    void SelectChangedNotify(CGridCtrl*, int, int) override { Hear(); }
    void CheckCellClicked(CGridCtrl*) override { Hear(); }
    void ComboCellSelChange(CGridCtrl*, int, int, const std::string&) override { Hear(); }
    void CellEndEdit(CGridCtrl*, const std::string&, int, int, const std::string&) override { Hear(); }
};

// One size for both plain grids: 30 rows with one fixed row on top, and 9 columns of which none or
// one is fixed. The ranges in MayChange are taken from these numbers.
static void Fill(CGridCtrl& grid)
{
    grid.SetRowCount(30);
    grid.SetColumnCount(9);
    grid.SetFixedRowCount(1);
    grid.SetFixedColumnCount(Below(2));
}

// Leaves the changes that any CGridCtrl can take, also one of a derived class such as VList. The
// row and column are drawn when a change runs, and nobody compares them with the present size.
static void MayChange(Page& page, CGridCtrl& grid)
{
    page.May([&] { grid.InsertRow("", Below(30)); });
    page.May([&] { grid.DeleteRow(Below(30)); });
    page.May([&] { grid.InsertColumn("", DT_LEFT, Below(9)); });
    page.May([&] { grid.DeleteColumn(Below(9)); });
    // Gives 0 to 39 rows, so the grid may become empty or grow. After 5 rows, 25 of the 30 indexes
    // that Below(30) can give name no row.
    page.May([&] { grid.SetRowCount(Below(40)); });
    page.May([&] { grid.DeleteAllItems(); });
    page.May([&] { grid.SetItemText(Below(30), Below(9), Figure()); });
    page.May([&] { grid.SetFocusCell(Below(30), Below(9)); });
    page.May([&] { grid.EnsureVisible(Below(30), Below(9)); });
    page.May([&] { grid.SortItems(Below(9), Below(2)); });
}

static const Joins grid("grid", [](Page& page) {
    auto& grid = page.Add<CGridCtrl>();
    grid.Create(kPlace, &page, kControl, kShown);
    Fill(grid);
    // Row 0 is the fixed one and stays without text, as do columns 5 to 8, so there are filled and
    // empty cells.
    for (int row = 1; row < 30; ++row)
        for (int col = 0; col < 5; ++col)
            grid.SetItemText(row, col, Figure());
    grid.SetCellType(2, 2, RUNTIME_CLASS(CGridCellCheck));
    grid.SetCellType(3, 2, RUNTIME_CLASS(CGridCellDateTime));
    grid.SetCellType(4, 2, RUNTIME_CLASS(CGridCellCombo));
    CStringArray options;
    options.Add("限价");
    options.Add("市价");
    // Without a combo cell at this place the cast gives null, and the options are left out.
    if (const auto cell = dynamic_cast<CGridCellCombo*>(grid.GetCell(4, 2)))
        cell->SetOptions(options);
    grid.SetGridNotifyMsg(page.Keep<GridListener>());
    grid.SetHeaderSort(Below(2));
    grid.SetListMode(Below(2));
    grid.EnableDragAndDrop(Below(2));
    MayChange(page, grid);
});

static const Joins virtualGrid("virtual grid", [](Page& page) {
    auto& grid = page.Add<CGridCtrl>();
    grid.Create(kPlace, &page, kControl, kShown);
    // Virtual mode is on before the grid gets its size. In half of the cases no function is set
    // afterwards, so that the grid is also met without a source for its cells.
    grid.SetVirtualMode(TRUE);
    Fill(grid);
    if (Below(2))
        grid.SetCallbackFunc([](GV_DISPINFO*, LPARAM) { return Hear(), TRUE; }, 0);
    MayChange(page, grid);
});

static const Joins report("report list", [](Page& page) {
    auto& list = page.Add<VList>();
    list.Create(kPlace, &page, kControl, kShown);
    for (const char* title : {"代码", "盘口|买一", "盘口|卖一"}) {
        sg_head head;
        strcpy(head.title, title);
        head.width = 80;
        // A title with a bar gets numbers and one without gets text: "盘口|买一" is VALUE_INT and "代码"
        // is VALUE_TEXT.
        head.value_type = strchr(title, '|') ? VALUE_INT : VALUE_TEXT;
        list.InsertHead(&head);
    }
    // The number and the text are two separate draws, so a cell may hold 17 and show 4203.
    const auto value = [] { return sg_cell {{.whole = Below(10000)}, Figure()}; };
    for (int row = 0; row < 30; ++row)
        for (int col = 0; col < 3; ++col)
            list.SetCellData(value(), col, row);
    list.SetGridNotifyMsg(page.Keep<GridListener>());
    MayChange(page, list);
    // Here the column comes before the row, the other way round than in SetItemText. Three columns
    // and 30 rows were filled, so column 3 and rows 30 to 39 lie beyond them.
    page.May([&list, value] { list.SetCellData(value(), Below(4), Below(40)); });
    page.May([&] { list.AddSumaryRow({"盘口|买一", "盘口|卖一"}, static_cast<SG_SUMARY>(Below(6))); });
});

static const Joins quotes("quotes", [](Page& page) {
    auto& quotes = page.Add<HQGridFrame>();
    quotes.Create(&page, kPlace, kShown, kControl);
    for (const char* title : {"代码", "现价", "盘口|买一", "盘口|卖一", "量"}) {
        hq_head head {};
        strcpy(head.title, title);
        head.width = 70;
        head.value_type = VALUE_DOUBLE;
        quotes.Grid_InsertHead(&head, 0);
    }
    // Sets the fraction, as the heads above are all of VALUE_DOUBLE.
    const auto value = [] {
        hq_cell cell;
        cell.value.fraction = Below(100);
        return cell;
    };
    for (int row = 0; row < 25; ++row)
        for (int col = 0; col < 5; ++col)
            quotes.Grid_SetCellData(value(), col, row, 50, 0, "", "", false);
    // Rows 25 to 29 lie beyond the 25 that were filled, so this writes into existing rows and past
    // them.
    page.May([&quotes, value] { quotes.Grid_SetCellData(value(), Below(5), Below(30), 50, 0, "", "", false); });
    page.May([&] { quotes.Grid_InsertRow(Below(25)); });
    page.May([&] { quotes.Grid_DeleteRow(Below(25)); });
    page.May([&] { quotes.Grid_SetSelectRow(Below(25)); });
    page.May([&] { quotes.Grid_ClearNonHeadCell(); });
});

static const Joins panel("quote panel", [](Page& page) {
    auto& panel = page.Add<CMiniQuoteControl>(Below(2));
    // The panel is made from its own template, so it takes neither kPlace nor kControl.
    panel.Create(panel.GetTemplate(), &page);
    page.May([&] { panel.SetQuote(MiniQuoteData()); });
});

static const Joins tree("list tree", [](Page& page) {
    auto& tree = page.Add<TListTree>(Below(2));
    tree.Create(&page, kPlace, kShown, kControl);
    tree.SetMessageHandle(page, WM_USER + 1, WM_USER + 2);
    tree.SetbMultSelect(Below(2));
    // Adds one item under parent, or at the top for null. It holds only a reference to the tree,
    // so the last change below can keep a copy of it.
    const auto add = [&tree](TListTreeItem* parent) {
        TListTreeItem* const item = tree.AddItem(parent, TRUE);
        item->SetText("item");
        return item;
    };
    // The loop's first part adds the branch itself. Each child then follows with a chance of three
    // in four, so a branch has three children on average, and one in four has none.
    for (int branch = 0; branch < 8; ++branch)
        for (TListTreeItem* parent = add(nullptr); Below(4);)
            add(parent);
    page.May([&] { tree.Clear(TRUE); });
    page.May([&] { tree.DeleteItem(tree.GetSelectItem(), TRUE); });
    page.May([add] { add(nullptr); });
});
