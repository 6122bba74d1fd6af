// How long report lists and tree lists take for what a trader waits for: a whole report drawn anew, and a large tree.
#include "container/Container.h"
#include "reports/TListTree.h"
#include "reports/VList.h"

#include <benchmark/benchmark.h>

namespace {

class Host : public CFrameWnd
{
    // Keeps CFrameWnd from deleting an object that is a member of Window.
    void PostNcDestroy() override {}
};

// Benchmarks declare it before the list or tree that lives in it. Locals are destroyed in reverse
// order, so the child is gone before the frame.
struct Window
{
    Window() { frame.Create(nullptr, "", WS_POPUP | WS_VISIBLE, CRect(0, 0, 1400, 900)); }
    ~Window() { frame.DestroyWindow(); }
    Host frame;
};

constexpr int kRecords = 10000, kHeads = 30;

// Fills its 30 columns straight through the cell container and not through SetCellData, so
// building the 300,000 cells is not held up by what that call does for each. FlushList and
// FillByCell then measure the list's own ways of taking the data in.
class Report : public VList
{
public:
    explicit Report(CWnd& frame)
    {
        Create(CRect(0, 0, 1400, 900), &frame, 1, WS_CHILD | WS_VISIBLE);
        for (int col = 0; col < kHeads; ++col) {
            sg_head head;
            snprintf(head.title, sizeof head.title, "栏目%d", col);
            // The two arrays are read with the same index, so their entries must stay in step:
            // column 7 takes entry 2, a double shown with SHOW_MONEY. Each of the five pairs
            // occurs in six columns.
            const int kinds[] = {VALUE_DOUBLE, VALUE_INT, VALUE_DOUBLE, VALUE_INT64, VALUE_TEXT};
            const int codes[] = {SHOW_GROUPED, 0, SHOW_MONEY, SHOW_WAN_OR_YI, SHOW_LINK};
            head.value_type = kinds[col % 5];
            head.format = codes[col % 5];
            head.decimals = 2;
            head.width = 80;
            head.color_mode = 4;
            InsertHead(&head);
            auto& cells = (*GetAllCells())[col];
            for (int row = 0; row < kRecords; ++row) {
                sg_cell cell;
                // Doubles start at -1,000,000 and are negative up to row 810, so both signs are
                // shown. The last branch serves VALUE_INT64 and also VALUE_TEXT, whose cells carry
                // a number besides their text.
                if (head.value_type == VALUE_DOUBLE)
                    cell.value.fraction = row * 1234.567 - 1e6;
                else if (head.value_type == VALUE_INT)
                    cell.value.whole = row * 37;
                else
                    cell.value.wide = row * 100000ll;
                cell.text = head.value_type == VALUE_TEXT ? "公告URL:http://example.com" : "";
                // Rows come in rising order, so the end is always the right hint and no search for
                // the place is needed.
                cells.emplace_hint(cells.end(), row, cell);
            }
        }
    }
};

void FlushList(benchmark::State& state)
{
    Window window;
    Report report(window.frame);
    for (auto _ : state)
        report.FlushList(true);
}
BENCHMARK(FlushList)->Unit(benchmark::kMillisecond);

void FillByCell(benchmark::State& state)
{
    Window window;
    Report report(window.frame);
    // A copy and not a reference, because the loop empties the list's own container and fills it
    // again from here.
    const VList::Cells cells = *report.GetAllCells();
    for (auto _ : state) {
        report.GetAllCells()->clear();
        report.FlushList(false);
        for (int row = 0; row < kRecords; ++row)
            for (int col = 0; col < kHeads; ++col)
                report.SetCellData(cells.at(col).at(row), col, row);
    }
}
BENCHMARK(FillByCell)->Unit(benchmark::kMillisecond);

void Sort(benchmark::State& state)
{
    Window window;
    Report report(window.frame);
    int ascending = 0;
    // Passes 1 first, then 0 and 1 in turn, so no pass finds the column already in the order it
    // asks for.
    for (auto _ : state)
        report.Sort(0, ascending ^= 1);
}
BENCHMARK(Sort)->Unit(benchmark::kMillisecond);

void ChangeASummedUpValue(benchmark::State& state)
{
    Window window;
    Report report(window.frame);
    report.FlushList(false);
    // Two summary rows, a total and an average, each over the columns titled 栏目0 and 栏目1. The
    // value changed below is in column 0, so it counts in both.
    for (const SG_SUMARY kind : {SG_TOTAL, SG_AVERAGE})
        report.AddSumaryRow({"栏目0", "栏目1"}, kind);
    double value = 0;
    for (auto _ : state) {
        // The value goes up by one in each pass, so the cell never gets the number it already has.
        report.SetCellData({{.fraction = ++value}}, 0, 7);
        // Work that the change leaves in the message queue, painting included, is done here and so
        // belongs to the measured time.
        for (MSG message; PeekMessage(&message, nullptr, 0, 0, PM_REMOVE);)
            DispatchMessage(&message);
    }
}
BENCHMARK(ChangeASummedUpValue)->Unit(benchmark::kMicrosecond);

// --- a tree of a hundred thousand items under one ---

constexpr int kItems = 100000;

struct TreePage
{
    TreePage()
    {
        const CRect rect(0, 0, 1400, 900);
        page = CreateZAMContainerInstance(&window.frame, &rect, 0);
    }
    // Runs before the members are destroyed, so the container goes while the frame it was made in
    // still exists.
    ~TreePage() { DeleteZAMContainerInstance(page); }
    // Builds one root with 100,000 items under it. The tree is addressed by id from then on, and
    // last ends up as the number of the item added last, which PaintTree selects and RenameItem
    // renames.
    void Grow()
    {
        page->ListTree_AddWnd(0, 0, 300, 800, id, 0);
        const int root = page->ListTree_NewRootItem(id, "全部证券", 1);
        page->ListTree_SetbOpenItem(id, root, 1);
        for (int i = 0; i < kItems; ++i)
            last = page->ListTree_AddItem(id, "600000 浦发银行", 0, root);
    }
    // The tree's window has the control ID 15000 + id. The interface is not a window itself, so
    // dynamic_cast goes across to the CWnd part of the same object; this works only while the
    // container's class derives from both.
    CWnd* Tree() { return dynamic_cast<CWnd*>(page)->GetDlgItem(15000 + id); }

    Window window;
    IZAMContainer* page;
    int id = -1, last = -1;
};

void GrowTree(benchmark::State& state)
{
    TreePage page;
    for (auto _ : state) {
        page.Grow();
        page.Tree()->UpdateWindow();
        state.PauseTiming();
        // Removes the tree outside the timing, so that every pass grows a new one on an empty
        // page.
        page.page->DeleteWnd(page.id);
        state.ResumeTiming();
    }
}
BENCHMARK(GrowTree)->Unit(benchmark::kMillisecond);

void DeleteRootsOneByOne(benchmark::State& state)
{
    Window window;
    for (auto _ : state) {
        TListTree tree;
        tree.Create(&window.frame, CRect(0, 0, 300, 800), WS_CHILD | WS_VISIBLE, 1);
        // The cast gives the null pointer a type, which picks the overload of AddItem that takes
        // an item. With no parent each of the 100,000 items becomes a root.
        for (int i = 0; i < kItems; ++i)
            tree.AddItem(static_cast<TListTreeItem*>(nullptr), 0)->SetText("600000");
        // The first root is deleted until none is left, so the count is asked for before every
        // deletion. Building the tree and emptying it are both timed.
        while (tree.GetTreeMgr()->GetRootsCount())
            tree.DeleteItem(tree.GetTreeMgr()->GetRoot(0), 0);
    }
}
BENCHMARK(DeleteRootsOneByOne)->Unit(benchmark::kMillisecond);

void PaintTree(benchmark::State& state)
{
    TreePage page;
    page.Grow();
    page.page->ListTree_SetSelectItem(page.id, page.last);
    page.Tree()->UpdateWindow();
    for (auto _ : state) {
        // Marks the whole tree as invalid. RenameItem has no such line and so measures only the
        // painting that the renaming itself asks for.
        page.Tree()->Invalidate();
        page.Tree()->UpdateWindow();
    }
}
BENCHMARK(PaintTree)->Unit(benchmark::kMillisecond);

void RenameItem(benchmark::State& state)
{
    TreePage page;
    page.Grow();
    for (auto _ : state) {
        page.page->ListTree_ChangeItemName(page.id, page.last, "600000 浦发");
        page.Tree()->UpdateWindow();
    }
}
BENCHMARK(RenameItem)->Unit(benchmark::kMillisecond);
}

BENCHMARK_MAIN();
