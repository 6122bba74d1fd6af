// An animation of 800 x 600 at 25 pictures a second, and web pages.
#include "../testing/GifFile.h"

#include "controls/pictures/PictureEx.h"
#include "controls/web/WebBrowser2.h"

#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>

namespace {

const CSize kSize(800, 600);

// Takes the messages that are already waiting and returns once the queue is empty, without waiting
// for later ones. A null window means every window of this thread. Windows hands out WM_PAINT only
// when no posted message is left, so painting comes last.
void ShowAll()
{
    MSG message;
    while (PeekMessage(&message, nullptr, 0, 0, PM_REMOVE))
        DispatchMessage(&message);
}

// A base class is built before the members of the derived class and destroyed after them, so the
// parent window exists for as long as the child windows do.
struct Desk
{
    CWnd host;
    Desk() { host.Create(nullptr, "", WS_POPUP | WS_VISIBLE, CRect(CPoint(0, 0), kSize), nullptr, 0); }
    ~Desk() { host.DestroyWindow(); }
};

struct Animation : Desk
{
    CPictureEx picture;
    Animation()
    {
        const CRect all(CPoint(0, 0), kSize);
        const std::string file =
            gif::File(kSize, {{all, GifFrame::Red, 5, 1}, {all, GifFrame::Green, 5, 1}, {all, GifFrame::Blue, 5, 1}});
        // With GMEM_FIXED the handle is itself the address of the block, which is why it can be
        // cast to a pointer below without GlobalLock.
        const HGLOBAL memory = GlobalAlloc(GMEM_FIXED, file.size());
        std::copy(file.begin(), file.end(), static_cast<char*>(memory));
        picture.Create("", WS_CHILD | WS_VISIBLE, all, &host);
        picture.Load(memory, DWORD(file.size()));
        GlobalFree(memory);
        // Gets the first painting over before a benchmark starts its loop.
        ShowAll();
    }
    ~Animation() { picture.DestroyWindow(); }
};

// What the window's thread has to do for each picture: to compare with Copy.
void PaintAnimation(benchmark::State& state)
{
    Animation animation;
    for (auto _ : state) {
        // UpdateWindow paints only if some part is marked as invalid, so without this line the
        // loop would measure nothing.
        animation.picture.Invalidate(FALSE);
        animation.picture.UpdateWindow();
    }
}
BENCHMARK(PaintAnimation)->Unit(benchmark::kMicrosecond);

void Copy(benchmark::State& state)
{
    Desk desk;
    CClientDC dc(&desk.host);
    CBitmap bitmap;
    CDC memory;
    memory.CreateCompatibleDC(&dc);
    // Made to match the window's DC: a new memory DC holds a monochrome bitmap of one pixel, and a
    // bitmap made to match that would be monochrome too.
    bitmap.CreateCompatibleBitmap(&dc, kSize.cx, kSize.cy);
    CBitmap* const before = memory.SelectObject(&bitmap);
    for (auto _ : state)
        dc.BitBlt(0, 0, kSize.cx, kSize.cy, &memory, 0, 0, SRCCOPY);
    // A bitmap must not be selected into a DC when it is deleted, so the DC gets its first one
    // back.
    memory.SelectObject(before);
}
BENCHMARK(Copy)->Unit(benchmark::kMicrosecond);

void StopAnimation(benchmark::State& state)
{
    Animation animation;
    for (auto _ : state) {
        state.PauseTiming();
        animation.picture.Draw();
        Sleep(3);
        state.ResumeTiming();
        animation.picture.Stop();
    }
}
// Real time also counts what Stop spends waiting, which processor time would miss. The number of
// passes is fixed because each has an untimed sleep, which the library would not see when choosing
// a number itself.
BENCHMARK(StopAnimation)->Unit(benchmark::kMicrosecond)->UseRealTime()->Iterations(100);

// A table of 500 lines, from the file to the screen.
struct Browser : Desk
{
    CWebBrowser2 browser;
    const std::string file = (std::filesystem::temp_directory_path() / "bench-page.htm").string();
    explicit Browser(int rules = 0) // of a framework's style sheet, which the page uses little of
    {
        std::ofstream page(file);
        page << "<style>";
        // With 2000 rules this writes .box-0 to .box-1999; with none the style element stays
        // empty.
        for (int i = 0; i < rules; ++i)
            page << ".box-" << i << " .part, .box-" << i << ":hover { margin: 1px; color: #123456 }\n";
        page << "</style><table border=1>";
        for (int row = 0; row < 500; ++row)
            page << "<tr><td>" << 600000 + row << "</td><td><b>name</b></td><td>12.50</td><td>+1.25%</td></tr>";
        // Closing writes out what is still buffered, so the browser finds the whole page on disk.
        page.close();
        browser.Create("", WS_CHILD | WS_VISIBLE, CRect(CPoint(0, 0), kSize), &host, 1);
        Open();
    }
    ~Browser()
    {
        browser.DestroyWindow();
        std::filesystem::remove(file);
    }
    void Open()
    {
        browser.Navigate(file.c_str());
        ShowAll();
    }
};

void OpenPage(benchmark::State& state)
{
    Browser browser;
    for (auto _ : state)
        browser.Open();
}
BENCHMARK(OpenPage)->Unit(benchmark::kMillisecond);

void OpenPageWithLargeSheet(benchmark::State& state)
{
    Browser browser(2000);
    for (auto _ : state)
        browser.Open();
}
BENCHMARK(OpenPageWithLargeSheet)->Unit(benchmark::kMillisecond);

void ScrollPage(benchmark::State& state)
{
    Browser browser;
    bool isDown = false;
    for (auto _ : state) {
        // Starts with a page down and then alternates, so the view moves between the same two
        // places however many passes there are.
        browser.browser.SendMessage(WM_VSCROLL, (isDown = !isDown) ? SB_PAGEDOWN : SB_PAGEUP);
        browser.browser.UpdateWindow();
    }
}
BENCHMARK(ScrollPage)->Unit(benchmark::kMillisecond);
}

BENCHMARK_MAIN();
