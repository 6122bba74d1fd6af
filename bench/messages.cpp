// What a message costs on its way to a window, and what asking for a scroll position costs.
#include "framework.h"

#include <benchmark/benchmark.h>

namespace {

constexpr UINT kMessage = WM_APP + 1;

LRESULT CALLBACK answer(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    // Gives back wParam, so the answer depends on the call and the senders have a result to keep.
    return message == kMessage ? static_cast<LRESULT>(wParam) : DefWindowProc(window, message, wParam, lParam);
}

HWND makePlain()
{
    WNDCLASS look {};
    look.lpfnWndProc = &answer;
    look.lpszClassName = "plain";
    // Succeeds the first time; later calls fail because the class is there already, and the window
    // is made from that one.
    RegisterClass(&look);
    // Not visible, so whoever measures painting has to show it. WS_VSCROLL gives it the bar that
    // AskForScrollInfo asks about.
    return CreateWindowEx(0, "plain", "", WS_POPUP | WS_VSCROLL, 0, 0, 100, 100, nullptr, nullptr, nullptr, nullptr);
}

// A map as long as that of a grown control, its message at the end.
class Mapped : public CWnd
{
protected:
    LRESULT OnAsked(WPARAM wParam, LPARAM) { return static_cast<LRESULT>(wParam); }
    void OnNothing() {}
    DECLARE_MESSAGE_MAP()
};

// Fifteen entries, with kMessage after all the others. The window messages lead to the handlers of
// CWnd itself, as this class defines none of its own.
BEGIN_MESSAGE_MAP(Mapped, CWnd)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_SIZE()
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
    ON_WM_MOUSEMOVE()
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONUP()
    ON_WM_SETFOCUS()
    ON_WM_KILLFOCUS()
    ON_WM_KEYDOWN()
    ON_WM_CHAR()
    ON_COMMAND(1, OnNothing)
    ON_COMMAND(2, OnNothing)
    ON_MESSAGE(kMessage, OnAsked)
END_MESSAGE_MAP()

void SendToProcedure(benchmark::State& state)
{
    const HWND window = makePlain();
    WPARAM n = 0;
    // n changes from call to call and DoNotOptimize keeps the answer, so no call can be left out.
    for (auto _ : state)
        benchmark::DoNotOptimize(SendMessage(window, kMessage, ++n, 0));
    DestroyWindow(window);
}
BENCHMARK(SendToProcedure);

void SendThroughMessageMap(benchmark::State& state, UINT message)
{
    Mapped window;
    window.CreateEx(0, AfxRegisterWndClass(0), "", WS_POPUP, CRect(0, 0, 100, 100), nullptr, 0);
    WPARAM n = 0;
    for (auto _ : state)
        benchmark::DoNotOptimize(window.SendMessage(message, ++n));
    window.DestroyWindow();
}
BENCHMARK_CAPTURE(SendThroughMessageMap, handled, kMessage);
// Not in the map, so the search goes on into the map of CWnd and ends in the default procedure.
BENCHMARK_CAPTURE(SendThroughMessageMap, unhandled, kMessage + 1);

void PostAndDispatch(benchmark::State& state)
{
    const HWND window = makePlain();
    MSG message;
    for (auto _ : state) {
        // Posted first, because GetMessage would wait without end on an empty queue.
        PostMessage(window, kMessage, 1, 0);
        GetMessage(&message, nullptr, 0, 0);
        DispatchMessage(&message);
    }
    DestroyWindow(window);
}
BENCHMARK(PostAndDispatch);

void AskForScrollInfo(benchmark::State& state)
{
    const HWND window = makePlain();
    // The size has to be set before the call, which goes by it; SIF_ALL asks for range, page and
    // positions at once.
    SCROLLINFO values {sizeof values, SIF_ALL};
    for (auto _ : state)
        benchmark::DoNotOptimize(GetScrollInfo(window, SB_VERT, &values));
    DestroyWindow(window);
}
BENCHMARK(AskForScrollInfo);

void InvalidateAndPaintACell(benchmark::State& state)
{
    const HWND window = makePlain();
    // A hidden window gets no WM_PAINT, so it is shown, without taking the focus.
    ShowWindow(window, SW_SHOWNA);
    const RECT cell {10, 10, 60, 28};
    for (auto _ : state) {
        // No erasing. The default procedure only begins and ends the paint, which validates the
        // cell, so the next round starts from a clean state.
        InvalidateRect(window, &cell, FALSE);
        UpdateWindow(window);
    }
    DestroyWindow(window);
}
BENCHMARK(InvalidateAndPaintACell);

void RepaintThousandChildren(benchmark::State& state, DWORD style)
{
    const HWND window = makePlain();
    ShowWindow(window, SW_SHOWNA);
    // Grown from 100 x 100 so that the children fit: 40 across and 25 down, the last at 936, 576
    // and 20 pixels in size.
    SetWindowPos(window, nullptr, 0, 0, 1000, 800, SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
    for (int i = 0; i < 1000; ++i)
        CreateWindowEx(0, "plain", "", WS_CHILD | WS_VISIBLE | style, i % 40 * 24, i / 40 * 24, 20, 20, window, nullptr,
                       nullptr, nullptr);
    MSG message;
    for (auto _ : state) {
        // Only marks the areas. The painting comes in the loop below, where PeekMessage yields a
        // WM_PAINT for one window after another until none is left.
        RedrawWindow(window, nullptr, nullptr, RDW_INVALIDATE | RDW_ERASE | RDW_ALLCHILDREN);
        while (PeekMessage(&message, nullptr, 0, 0, PM_REMOVE))
            DispatchMessage(&message);
    }
    DestroyWindow(window);
}
BENCHMARK_CAPTURE(RepaintThousandChildren, plain, 0)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(RepaintThousandChildren, clipped, WS_CLIPSIBLINGS)->Unit(benchmark::kMillisecond);

void ScrollThousandChildren(benchmark::State& state)
{
    const HWND window = makePlain();
    ShowWindow(window, SW_SHOWNA);
    SetWindowPos(window, nullptr, 0, 0, 1000, 800, SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
    for (int i = 0; i < 1000; ++i)
        CreateWindowEx(0, "plain", "", WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS, i % 40 * 24, i / 40 * 24, 20, 20,
                       window, nullptr, nullptr, nullptr);
    int by = 1;
    // One pixel up, then one down, so the children never drift away. Without a rectangle
    // ScrollWindow moves them along with the picture.
    for (auto _ : state) {
        ScrollWindow(window, 0, by = -by, nullptr, nullptr);
        UpdateWindow(window);
    }
    DestroyWindow(window);
}
BENCHMARK(ScrollThousandChildren)->Unit(benchmark::kMillisecond);

}

BENCHMARK_MAIN();
