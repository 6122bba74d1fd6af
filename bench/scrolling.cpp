// Scrolling and painting as a live page does them: a scroll call, a step of a page with 50 child windows, a gradient
// over a whole window, an off-screen picture of one cell.
#include "controls/ColorStatic.h"
#include "drawing/Gradient.h"
#include "drawing/MemDC.h"
#include "scrolling/ScrollWnd.h"
#include "StartUp.h"

#include <benchmark/benchmark.h>

namespace {

class Page : public CScrollWnd
{
public:
    // The scroll bar type is set before the window is created, and the destructor sets it back to
    // 0, so that one benchmark's choice does not reach the next.
    explicit Page(int skin, int children = 0) : m_children(children)
    {
        ZAMSetScrollBarType(skin);
        m_frame.Create(nullptr, "", WS_POPUP | WS_VISIBLE, CRect(0, 0, 1440, 900));
        Create(&m_frame, CRect(0, 0, 1440, 900), WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN, 1);
        // Five children to a row: number 7 stands at x = 20 + 2 * 280 = 580, y = 10 + 90 = 100.
        // Fifty of them reach down to y = 900, the height of the window.
        for (int i = 0; i < children; ++i)
            m_children[i].Create("浦发银行 600000", WS_CHILD | WS_VISIBLE,
                                 CRect(CPoint(20 + i % 5 * 280, 10 + i / 5 * 90), CSize(260, 80)), this);
        Settle();
    }
    ~Page() override
    {
        // Here the children in m_children are still alive as objects, and so is the frame; both
        // are destroyed as members after this body.
        DestroyWindow();
        m_frame.DestroyWindow();
        ZAMSetScrollBarType(0);
    }
    void Settle()
    {
        MSG message;
        while (PeekMessage(&message, nullptr, 0, 0, PM_REMOVE))
            DispatchMessage(&message);
    }

private:
    class Frame : public CFrameWnd
    {
        void PostNcDestroy() override {}
    };
    // Far taller than the window, so there is always room to scroll. A line is 10 pixels, a page
    // 100.
    void OnInitialUpdate() override { SetScrollSizes(MM_TEXT, CSize(1400, 20000), CSize(100, 100), CSize(10, 10)); }
    void OnDraw(CDC* dc) override
    {
        CRect dirty;
        // Paints only what needs painting, so that the page's own drawing adds little to a scroll
        // step.
        dc->GetClipBox(dirty);
        dc->FillSolidRect(dirty, RGB(240, 244, 250));
    }

    Frame m_frame;
    // Given its full size in the constructor and never resized, since window objects cannot be
    // copied or moved to another place.
    std::vector<CColorStatic> m_children;
};

void scrollCall(benchmark::State& state)
{
    Page page(static_cast<int>(state.range(0)));
    for (auto _ : state)
        benchmark::DoNotOptimize(GetScrollPos(page, SB_VERT));
}
BENCHMARK(scrollCall)->ArgName("skin")->Arg(0)->Arg(1);

void scrollStep(benchmark::State& state)
{
    Page page(1, 50);
    int code = SB_LINEDOWN;
    for (auto _ : state) {
        page.SendMessage(WM_VSCROLL, code);
        page.Settle();
        // Turns round at both ends. In steps of 10 the position runs down to 810 and back to 0, a
        // stretch in which some of the children are always in view.
        if (page.GetScrollPosition().y > 800 || page.GetScrollPosition().y == 0)
            code = code == SB_LINEDOWN ? SB_LINEUP : SB_LINEDOWN;
    }
}
BENCHMARK(scrollStep)->Unit(benchmark::kMillisecond);

void gradient(benchmark::State& state)
{
    Page page(0);
    CClientDC dc(&page);
    for (auto _ : state)
        CGradient::DrawGradient(&dc, CRect(0, 0, 1424, 900), RGB(20, 60, 120), RGB(240, 250, 255),
                                EGradientType(state.range(0)));
}
BENCHMARK(gradient)->ArgName("type")->DenseRange(0, 3)->Unit(benchmark::kMillisecond);

void offScreenCell(benchmark::State& state)
{
    Page page(0);
    CClientDC dc(&page);
    // Leaves 80 x 18 pixels to draw on, while the rectangle passed below stays that of the whole
    // window.
    dc.IntersectClipRect(100, 100, 180, 118); // what a live value changes
    const CRect whole(0, 0, 1424, 900);
    for (auto _ : state)
        CMemDC(&dc, &whole);
}
BENCHMARK(offScreenCell);

}

BENCHMARK_MAIN();
