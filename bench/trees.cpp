// How long the tree view takes for a hundred thousand items.
#include "framework.h"

#include "afxcmn.h"

#include <benchmark/benchmark.h>

namespace {

constexpr int kItems = 100'000;

// A visible window with a tree in it, made anew for each benchmark function. The tree is a child
// of the host, so the host has to be created first.
struct Desk
{
    CWnd host;
    CTreeCtrl tree;
    CFont font;
    Desk()
    {
        font.CreatePointFont(90, "宋体");
        host.Create(nullptr, "", WS_POPUP | WS_VISIBLE | WS_CLIPCHILDREN, CRect(0, 0, 800, 700), nullptr, 0);
        tree.Create(WS_CHILD | WS_VISIBLE | TVS_HASBUTTONS | TVS_HASLINES | TVS_LINESATROOT, CRect(0, 0, 400, 640),
                    &host, 1); // 40 rows
        tree.SetFont(&font);
    }
    // The body runs before the members are destroyed, so the tree's window is gone with its host
    // by the time the font is deleted.
    ~Desk() { host.DestroyWindow(); }

    // Handles what is waiting in the queue, WM_PAINT included, and returns once it is empty. Where
    // it is called with the timer running, painting is part of the figure.
    void Show()
    {
        MSG message;
        while (PeekMessage(&message, nullptr, 0, 0, PM_REMOVE))
            DispatchMessage(&message);
    }
    // All at the root, or in branches of a hundred that are open.
    void Fill(int perBranch)
    {
        HTREEITEM branch = TVI_ROOT;
        for (int i = 0; i < kItems; ++i) {
            // Zero means no branches, and testing it first avoids a division by zero. With 100,
            // items 0, 100, 200 and so on go to the root, and the 99 after each become its
            // children.
            const bool begins = perBranch && i % perBranch == 0;
            const HTREEITEM item = tree.InsertItem("600000 浦发银行", begins ? TVI_ROOT : branch);
            if (begins)
                branch = item;
        }
    }
    // Walking the root's siblings is enough, as Fill makes no more than two levels.
    void OpenAll()
    {
        for (HTREEITEM item = tree.GetRootItem(); item; item = tree.GetNextSiblingItem(item))
            tree.Expand(item, TVE_EXPAND);
    }
};

void Append(benchmark::State& state)
{
    Desk desk;
    for (auto _ : state) {
        desk.Fill(static_cast<int>(state.range(0)));
        desk.Show();
        // Emptying the tree is left out here; DeleteAll measures it.
        state.PauseTiming();
        desk.tree.DeleteAllItems();
        state.ResumeTiming();
    }
}
BENCHMARK(Append)->Arg(0)->Arg(100)->Unit(benchmark::kMillisecond);

void DeleteAll(benchmark::State& state)
{
    Desk desk;
    for (auto _ : state) {
        // The tree is filled and painted with the timer stopped, so that only the deletion counts.
        state.PauseTiming();
        desk.Fill(static_cast<int>(state.range(0)));
        desk.Show();
        state.ResumeTiming();
        desk.tree.DeleteAllItems();
    }
}
BENCHMARK(DeleteAll)->Arg(0)->Arg(100)->Unit(benchmark::kMillisecond);

void OpenAll(benchmark::State& state)
{
    Desk desk;
    desk.Fill(100);
    for (auto _ : state) {
        desk.OpenAll();
        desk.Show();
        state.PauseTiming();
        // Closes the branches again outside the measured time. Otherwise the next pass would find
        // them open and have nothing to do.
        for (HTREEITEM item = desk.tree.GetRootItem(); item; item = desk.tree.GetNextSiblingItem(item))
            desk.tree.Expand(item, TVE_COLLAPSE);
        state.ResumeTiming();
    }
}
BENCHMARK(OpenAll)->Unit(benchmark::kMillisecond);

// The thumb at the top, in the middle and at the end.
void Scroll(benchmark::State& state)
{
    Desk desk;
    desk.Fill(100);
    desk.OpenAll();
    desk.Show();
    // Percent of the way to an item 100 before the end: 50 gives 49,950 and 100 gives 99,900. The
    // window shows 40 rows, so even there a line down still has room to scroll.
    const int at = static_cast<int>(state.range(0)) * (kItems - 100) / 100;
    HTREEITEM item = desk.tree.GetRootItem();
    for (int i = 0; i < at; ++i)
        item = desk.tree.GetNextVisibleItem(item);
    desk.tree.SelectSetFirstVisible(item);
    desk.Show();
    bool down = true;
    for (auto _ : state) {
        // The exchange yields the old value, so the view goes a line down, then a line up, and
        // stays around the chosen place.
        desk.tree.SendMessage(WM_VSCROLL, std::exchange(down, !down) ? SB_LINEDOWN : SB_LINEUP);
        // Paints right away, so that each scroll includes its own drawing.
        desk.tree.UpdateWindow();
    }
}
BENCHMARK(Scroll)->Arg(0)->Arg(50)->Arg(100)->Unit(benchmark::kMicrosecond);

void NextSiblingAndText(benchmark::State& state)
{
    Desk desk;
    // With all items at the root, the chain of siblings leads through the whole tree.
    desk.Fill(0);
    HTREEITEM item = nullptr;
    for (auto _ : state) {
        item = item ? desk.tree.GetNextSiblingItem(item) : desk.tree.GetRootItem();
        benchmark::DoNotOptimize(desk.tree.GetItemText(item));
    }
}
BENCHMARK(NextSiblingAndText)->Unit(benchmark::kNanosecond);
}

BENCHMARK_MAIN();
