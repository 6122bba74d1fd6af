// What a message costs on its way to its handler.
#include "framework.h"

#include <benchmark/benchmark.h>

namespace {

class Counter : public CWnd
{
public:
    // Both handlers add to this one total, so each message that reaches one leaves a trace; an
    // unmapped message leaves it at 0.
    long sum = 0;

private:
    LRESULT OnAdd(WPARAM w, LPARAM) { return sum += w; }
    // The x comes from the low word of the LPARAM, here 2, so each mouse message adds 2 while each
    // WM_USER adds its WPARAM of 1.
    void OnMouseMove(UINT, CPoint at) { sum += at.x; }
    DECLARE_MESSAGE_MAP()
};
BEGIN_MESSAGE_MAP(Counter, CWnd)
    ON_WM_MOUSEMOVE()
    ON_MESSAGE(WM_USER, OnAdd)
END_MESSAGE_MAP()

void send(benchmark::State& state, UINT message)
{
    Counter window;
    window.CreateEx(0, nullptr, "", WS_POPUP, CRect(0, 0, 50, 50), nullptr, 0);
    for (auto _ : state)
        benchmark::DoNotOptimize(window.SendMessage(message, 1, 2));
    benchmark::DoNotOptimize(window.sum);
}
BENCHMARK_CAPTURE(send, handled, WM_USER);
BENCHMARK_CAPTURE(send, mouse, WM_MOUSEMOVE);
BENCHMARK_CAPTURE(send, unhandled, WM_USER + 1);

}

BENCHMARK_MAIN();
