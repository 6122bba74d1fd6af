// What the docking panes cost: the hook that follows the focus, and moving a splitter between panes full of grids.
#include "docking/looks/PaneStyles.h"
#include "framework.h"
#include "grid/GridCtrl.h"

#include <benchmark/benchmark.h>

namespace {

struct Watcher : ActivityHook::INotify
{
    void OnActive(bool, HWND) override {}
};

// Every message that is sent in the process passes the hook: the difference of the two is its price.
void SendAMessage(benchmark::State& state, bool watched)
{
    CWnd window;
    window.CreateEx(0, AfxRegisterWndClass(0), "", WS_POPUP, CRect(0, 0, 100, 100), nullptr, 0);
    Watcher watcher;
    if (watched)
        ActivityHook::Add(&watcher, window);
    for (auto _ : state)
        benchmark::DoNotOptimize(SendMessage(window, WM_APP, 0, 0));
    if (watched)
        ActivityHook::Delete(&watcher);
    window.DestroyWindow();
}
BENCHMARK_CAPTURE(SendAMessage, unwatched, false);
BENCHMARK_CAPTURE(SendAMessage, watched, true);

// A whole workspace: five columns of six panes, each with a grid full of figures.
class Workspace
{
public:
    static constexpr int kColumns = 5, kRows = 6;

    Workspace()
    {
        m_host.CreateEx(0, AfxRegisterWndClass(0), "", WS_POPUP | WS_VISIBLE | WS_CLIPCHILDREN, CRect(0, 0, 1440, 900),
                        nullptr, 0);
        panes.InstallStyle(&panes.m_VS2008_bars_blue);
        panes.SetSplitterDraggingMode(SPLITTER_DRAGGING_DYNAMIC);
        panes.SetDefaultSystemImageList();
        panes.Create(&m_host, WS_CHILD | WS_VISIBLE, CRect(0, 0, 1440, 900), 1);
        for (int column = 0; column < kColumns; ++column) {
            _HNODE* const line = column ? panes.Add(nullptr) : panes.ConvertToLine(nullptr, true);
            for (int row = 0; row < kRows; ++row)
                AddGrid(row ? panes.Add(line) : panes.ConvertToLine(line, false));
        }
        panes.SetEqualPaneSize();
        panes.Update();
        HandleAll();
    }
    ~Workspace()
    {
        m_grids.clear();
        m_host.DestroyWindow();
    }
    static void HandleAll()
    {
        MSG message;
        while (PeekMessage(&message, nullptr, 0, 0, PM_REMOVE))
            DispatchMessage(&message);
    }

    MultiPaneCtrlComplex panes;

private:
    void AddGrid(_HNODE* pane)
    {
        auto grid = std::make_unique<CGridCtrl>(40, 8, 1, 1);
        grid->Create(CRect(), &panes, 100 + static_cast<UINT>(m_grids.size()));
        for (int row = 0; row < 40; ++row)
            for (int col = 0; col < 8; ++col)
                grid->SetItemTextFmt(row, col, "%.2f", row * 7.31 + col);
        panes.AddTab(pane, *grid, "行情", -1);
        m_grids.push_back(std::move(grid));
    }

    CWnd m_host;
    std::vector<std::unique_ptr<CGridCtrl>> m_grids;
};

// One move of the pointer with all that it causes, paints included. 60 of them a second are a smooth drag.
void MoveSplitter(benchmark::State& state, bool betweenColumns)
{
    Workspace workspace;
    MultiPaneCtrl& panes = workspace.panes;
    _HNODE* const column = panes.GetPane(nullptr, 1);
    const CPoint start = panes.GetSplitterRect(betweenColumns ? column : panes.GetPane(column, 2)).CenterPoint();
    panes.SendMessage(WM_LBUTTONDOWN, MK_LBUTTON, MAKELPARAM(start.x, start.y));
    int step = 0;
    for (auto _ : state) {
        step = (step + 1) % 40;
        const CPoint at = betweenColumns ? start + CSize(step, 0) : start + CSize(0, step);
        panes.SendMessage(WM_MOUSEMOVE, MK_LBUTTON, MAKELPARAM(at.x, at.y));
        Workspace::HandleAll();
    }
    panes.SendMessage(WM_LBUTTONUP, 0, MAKELPARAM(start.x, start.y));
}
BENCHMARK_CAPTURE(MoveSplitter, between two panes, false)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(MoveSplitter, between two columns, true)->Unit(benchmark::kMillisecond);

void LayOutAndPaintAll(benchmark::State& state)
{
    Workspace workspace;
    for (auto _ : state) {
        workspace.panes.Update();
        Workspace::HandleAll();
    }
}
BENCHMARK(LayOutAndPaintAll)->Unit(benchmark::kMillisecond);

}

BENCHMARK_MAIN();
