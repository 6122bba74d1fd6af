// What the docking panes cost: the hook that follows the focus, and moving a splitter between panes full of grids.
#include "docking/Hooks.h"
#include "framework.h"

#include <benchmark/benchmark.h>

namespace {

struct Watcher : docking::ActivityHook::INotify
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
        docking::ActivityHook::Add(&watcher, window);
    for (auto _ : state)
        benchmark::DoNotOptimize(SendMessage(window, WM_APP, 0, 0));
    if (watched)
        docking::ActivityHook::Delete(&watcher);
    window.DestroyWindow();
}
BENCHMARK_CAPTURE(SendAMessage, unwatched, false);
BENCHMARK_CAPTURE(SendAMessage, watched, true);

}

BENCHMARK_MAIN();
