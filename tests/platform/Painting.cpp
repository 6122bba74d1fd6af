// What is painted, and what is not painted again.
#include "tests/platform/PlainWindow.h"

#include "user/Waiting.h"

#include <thread>

namespace {

constexpr COLORREF kRed = RGB(255, 0, 0), kGreen = RGB(0, 255, 0), kBlue = RGB(0, 0, 255), kWhite = RGB(255, 255, 255);

class PaintingTest : public PlainTest
{
protected:
    // Notes the boxes of what it is asked to paint.
    Handler Noted(std::string& boxes, COLORREF colour = kWhite)
    {
        // The handler keeps a reference to `boxes`, so the string must outlive the window.
        return [&boxes, colour](HWND window, UINT message, WPARAM, LPARAM) -> std::optional<LRESULT> {
            if (message != WM_PAINT)
                return {};
            PAINTSTRUCT paint;
            // BeginPaint also marks the area as painted. Without it WM_PAINT would come again and
            // again.
            const HDC dc = BeginPaint(window, &paint);
            const RECT& r = paint.rcPaint;
            boxes += Box(r);
            const HBRUSH brush = CreateSolidBrush(colour);
            FillRect(dc, &r, brush);
            DeleteObject(brush);
            EndPaint(window, &paint);
            return 0;
        };
    }
    static std::string Box(const RECT& r)
    {
        // Four numbers of at most 11 characters, four separators and the final zero make 49, so
        // the text fits.
        char text[64];
        snprintf(text, sizeof text, "%d,%d-%d,%d ", r.left, r.top, r.right, r.bottom);
        return text;
    }
};

}

TEST_F(PaintingTest, UpdateRegionsGrowShrinkAndEnd)
{
    std::string boxes;
    const HWND child = MakeChild({0, 0, 100, 100}, Noted(boxes));
    Pump();
    EXPECT_EQ(std::exchange(boxes, ""), "0,0-100,100 ");

    // `outside` lies beyond the window's width of 100 and must add nothing.
    const CRect a(10, 10, 20, 20), b(50, 50, 60, 60), outside(200, 0, 210, 10);
    InvalidateRect(child, a, FALSE);
    InvalidateRect(child, b, FALSE);
    InvalidateRect(child, outside, FALSE);
    const HRGN region = CreateRectRgn(0, 0, 0, 0);
    EXPECT_EQ(GetUpdateRgn(child, region, FALSE), COMPLEXREGION);
    // The point lies in the box around both parts but in neither of them, so the region has to
    // keep them apart.
    EXPECT_FALSE(PtInRegion(region, 30, 30));
    // Takes the first part out again, which leaves the second for the paint.
    ValidateRect(child, a);
    DeleteObject(region);
    Pump();
    EXPECT_EQ(std::exchange(boxes, ""), "50,50-60,60 ");

    InvalidateRect(child, a, FALSE);
    UpdateWindow(child);
    EXPECT_EQ(std::exchange(boxes, ""), "10,10-20,20 ") << "before the call returns";
    // Nothing is waiting any more, so this brings no message. The pair below cancels itself before
    // the loop runs.
    UpdateWindow(child);
    InvalidateRect(child, nullptr, FALSE);
    ValidateRect(child, nullptr);
    Pump();
    EXPECT_EQ(boxes, "");
    // RDW_INTERNALPAINT asks for the message itself, without any area, so the box is empty.
    RedrawWindow(child, nullptr, nullptr, RDW_INTERNALPAINT | RDW_UPDATENOW);
    EXPECT_EQ(std::exchange(boxes, ""), "0,0-0,0 ") << "a message without anything to paint";

    RedrawWindow(child, nullptr, nullptr, RDW_INTERNALPAINT); // once, also when the loop looks ahead
    Pump();
    EXPECT_EQ(std::exchange(boxes, ""), "0,0-0,0 ");
    Pump();
    EXPECT_EQ(boxes, "");
}

TEST_F(PaintingTest, ChildrenAndParentsPaintWhatTheyOwn)
{
    std::string outerBoxes, innerBoxes;
    const HWND outer = MakeChild({0, 0, 100, 100}, Noted(outerBoxes, kRed));
    const HWND inner = MakeChild({20, 20, 60, 60}, Noted(innerBoxes, kGreen), outer);
    Pump();
    outerBoxes = innerBoxes = "";

    // A parent that does not leave its children out paints over them, so they paint again.
    InvalidateRect(outer, CRect(0, 0, 30, 30), FALSE);
    // The inner window stands at 20,20, so the corner up to 30,30 covers its first 10x10 pixels,
    // and these must be painted again after the parent.
    EXPECT_TRUE(GetUpdateRect(inner, nullptr, FALSE));
    Pump();
    EXPECT_EQ(std::exchange(outerBoxes, ""), "0,0-30,30 ");
    EXPECT_EQ(std::exchange(innerBoxes, ""), "0,0-10,10 ");
    EXPECT_EQ(Pixel(outer, 25, 25), kGreen);

    SetWindowLong(outer, GWL_STYLE, GetWindowLong(outer, GWL_STYLE) | WS_CLIPCHILDREN);
    // Now the children are left out of the parent's area. The rest is L-shaped, and the box around
    // it is still 0,0-30,30.
    InvalidateRect(outer, CRect(0, 0, 30, 30), FALSE);
    Pump();
    EXPECT_EQ(std::exchange(outerBoxes, ""), "0,0-30,30 ");
    EXPECT_EQ(innerBoxes, "");
    // This part lies wholly under the inner window.
    InvalidateRect(outer, CRect(25, 25, 30, 30), FALSE);
    Pump();
    EXPECT_EQ(std::exchange(outerBoxes, ""), "0,0-0,0 ") << "nothing of it shows there, but it was asked for";

    // What a child uncovers, its parent paints; what only moved, nobody does.
    MoveWindow(inner, 30, 20, 40, 40, TRUE);
    Pump();
    // The inner window went from 20 to 30 across, which uncovers a strip ten wide. Its own pixels
    // were carried along, so it has nothing to paint.
    EXPECT_EQ(std::exchange(outerBoxes, ""), "20,20-30,60 ");
    EXPECT_EQ(innerBoxes, "");
    EXPECT_EQ(Pixel(outer, 69, 30), kGreen);
    ShowWindow(inner, SW_HIDE);
    Pump();
    // Hiding uncovers the whole place where it stood last, 30 to 70 across and 20 to 60 down.
    EXPECT_EQ(outerBoxes, "30,20-70,60 ");
    EXPECT_EQ(Pixel(outer, 50, 50), kRed);
}

TEST_F(PaintingTest, OtherThreadsAskForPaintsAndNeverWait)
{
    std::string boxes;
    const HWND child = MakeChild({0, 0, 100, 100}, Noted(boxes));
    Pump();
    boxes = "";
    // The join comes at once and the owner runs no messages meanwhile, so a call that waited for
    // the owner would hang the test. Even UpdateWindow only leaves the paint waiting.
    std::thread([=] {
        InvalidateRect(child, CRect(10, 10, 20, 20), FALSE);
        InvalidateRect(child, CRect(30, 10, 40, 20), FALSE);
        UpdateWindow(child);
    }).join(); // while this thread, which owns the window, does nothing
    EXPECT_EQ(boxes, "");
    Pump();
    // Both requests are met by one paint, with the box around the two.
    EXPECT_EQ(std::exchange(boxes, ""), "10,10-40,20 ");

    // Windows may go at any moment.
    std::atomic<HWND> brief = nullptr;
    std::atomic<bool> over = false;
    std::thread other([&] {
        while (!over) {
            InvalidateRect(brief, nullptr, TRUE);
            PostMessage(brief, WM_NULL, 0, 0);
            std::this_thread::sleep_for(std::chrono::microseconds(20)); // the owner comes to rest in between
        }
    });
    // The other thread keeps asking for the latest window while windows come and go here, so its
    // calls can hit one that has just been destroyed.
    for (int i = 0; i < 300; ++i) {
        const HWND window = brief =
            CreateWindowEx(0, "plain", "", WS_CHILD | WS_VISIBLE, 0, 0, 9, 9, host, nullptr, nullptr, nullptr);
        Pump();
        DestroyWindow(window);
    }
    // Must come before the join, as the other thread ends on nothing else.
    over = true;
    other.join();

    user::SetWaiter(nullptr); // nothing but the request ends the wait
    std::thread late([=] {
        // Gives this thread time to be waiting in GetMessage, so that the request has to wake it.
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        InvalidateRect(child, nullptr, FALSE);
    });
    MSG message;
    while (GetMessage(&message, child, WM_PAINT, WM_PAINT) && message.hwnd != child)
        ;
    late.join();
}

TEST_F(PaintingTest, ANewWindowBeginsWithWhatTheScreenShows)
{
    MakeChild({0, 0, 200, 200}, Filled(kRed));
    Pump();
    // Takes the pixel seen on the screen from within WM_NCPAINT, when the new window is shown but
    // has drawn nothing.
    COLORREF below = 0;
    const HWND popup = Make(WS_POPUP | WS_BORDER, host, {10, 10, 60, 60}, [&](HWND, UINT message, WPARAM, LPARAM) {
        if (message == WM_NCPAINT) {
            const HDC screen = GetDC(nullptr);
            below = GetPixel(screen, 20, 20);
            ReleaseDC(nullptr, screen);
        }
        const bool paints = message == WM_NCPAINT || message == WM_PAINT || message == WM_ERASEBKGND;
        // Messages that would paint are answered without painting, so the window keeps the pixels
        // that it began with.
        return paints ? std::optional<LRESULT>(0) : std::nullopt;
    });
    ShowWindow(popup, SW_SHOWNOACTIVATE);
    EXPECT_EQ(below, kRed);
    EXPECT_EQ(Pixel({}, 20, 20), kRed) << "it has painted nothing";
    // The last argument asks for no repaint, and the part that is added must still begin with what
    // lay below it.
    MoveWindow(popup, 10, 10, 100, 100, FALSE);
    EXPECT_EQ(Pixel({}, 90, 90), kRed);
    // The handler does not call BeginPaint, so the pending area has to be settled here.
    ValidateRect(popup, nullptr);
}

TEST_F(PaintingTest, AResizedWindowPaintsWhatIsNew)
{
    std::string boxes;
    const HWND child = MakeChild({0, 0, 100, 100}, Noted(boxes));
    // Both windows write into the same string, which works because one of them is changed at a
    // time. The class "redrawn" differs in painting itself whole when its size changes.
    const HWND whole = Make(WS_CHILD | WS_VISIBLE, host, {200, 0, 300, 100}, Noted(boxes), 0, "redrawn");
    Pump();
    boxes = "";
    MoveWindow(child, 0, 0, 120, 100, TRUE);
    Pump();
    // Only the added strip from 100 to 120.
    EXPECT_EQ(std::exchange(boxes, ""), "100,0-120,100 ");
    MoveWindow(child, 0, 0, 50, 50, TRUE);
    Pump();
    EXPECT_EQ(boxes, "");
    MoveWindow(whole, 200, 0, 120, 100, TRUE);
    Pump();
    EXPECT_EQ(std::exchange(boxes, ""), "0,0-120,100 ");
    MoveWindow(whole, 210, 0, 120, 100, TRUE);
    Pump();
    // A move without a new size carries the pixels along, even for this class.
    EXPECT_EQ(boxes, "");
}

TEST_F(PaintingTest, ScrollingMovesPixelsPendingAreasAndChildren)
{
    std::string boxes;
    const HWND window = MakeChild({0, 0, 100, 100}, Noted(boxes));
    const HWND child = MakeChild({40, 60, 50, 70}, Filled(kBlue), window);
    Pump();
    const HDC dc = GetDC(window);
    // A mark drawn outside of any paint, so that only the scrolling can bring it to its new place.
    SetPixel(dc, 5, 50, kRed);
    ReleaseDC(window, dc);
    boxes = "";

    // This area is still waiting when the window scrolls. It must go up by 20 with the pixels, to
    // 80,20-90,30, or the wrong part would be painted later.
    InvalidateRect(window, CRect(80, 40, 90, 50), FALSE);
    ScrollWindow(window, 0, -20, nullptr, nullptr);
    EXPECT_EQ(Pixel(window, 5, 30), kRed);
    CRect place;
    GetWindowRect(child, &place);
    EXPECT_EQ(place, CRect(40, 40, 50, 50));
    const HRGN region = CreateRectRgn(0, 0, 0, 0);
    GetUpdateRgn(window, region, FALSE);
    EXPECT_TRUE(PtInRegion(region, 85, 25)) << "the pending part came along";
    EXPECT_FALSE(PtInRegion(region, 85, 45));
    // Scrolling up by 20 uncovers the rows from 80 to 100; row 79 still holds carried pixels.
    EXPECT_TRUE(PtInRegion(region, 0, 80)) << "and a strip was uncovered";
    EXPECT_FALSE(PtInRegion(region, 0, 79));
    DeleteObject(region);
    Pump();
    EXPECT_EQ(Pixel(window, 45, 45), kBlue);
    EXPECT_EQ(Pixel(window, 5, 50), kWhite);

    boxes = "";
    // Further than the window is wide, so nothing is left to carry and all of it is due.
    ScrollWindow(window, 500, 0, nullptr, nullptr);
    Pump();
    EXPECT_EQ(boxes, "0,0-100,100 ");
}

TEST_F(PaintingTest, ErasingIsAskedForOnce)
{
    std::string seen;
    // The handler only notes and leaves the work to the usual handling. Erasing happens within its
    // BeginPaint, which is why WM_PAINT is noted first.
    const HWND child = MakeChild({0, 0, 50, 50}, [&](HWND, UINT message, WPARAM, LPARAM) -> std::optional<LRESULT> {
        if (message == WM_PAINT || message == WM_ERASEBKGND)
            seen += NameOf(message) + " ";
        return {};
    });
    Pump();
    EXPECT_EQ(std::exchange(seen, ""), "WM_PAINT WM_ERASEBKGND ");
    // With FALSE no erasing is asked for, and none is left over from the first paint.
    InvalidateRect(child, nullptr, FALSE);
    Pump();
    EXPECT_EQ(std::exchange(seen, ""), "WM_PAINT ");
    // While drawing is switched off the request brings no message. The text at the end holds one
    // pair and not two.
    SendMessage(child, WM_SETREDRAW, FALSE, 0);
    InvalidateRect(child, nullptr, TRUE);
    Pump();
    EXPECT_EQ(seen, "");
    SendMessage(child, WM_SETREDRAW, TRUE, 0);
    InvalidateRect(child, nullptr, TRUE);
    Pump();
    EXPECT_EQ(seen, "WM_PAINT WM_ERASEBKGND ");
}

TEST_F(PaintingTest, PopUpsShowThroughAndMoveWithoutPainting)
{
    std::string boxes;
    MakeChild({0, 0, 200, 200}, Noted(boxes, kRed));
    const HWND popup = Make(WS_POPUP, host, {10, 10, 60, 60}, Filled(kBlue), WS_EX_LAYERED);
    SetLayeredWindowAttributes(popup, 0, 128, LWA_ALPHA);
    ShowWindow(popup, SW_SHOWNOACTIVATE);
    Pump();
    EXPECT_EQ(GetActiveWindow(), host.m_hWnd);
    // An alpha of 128 out of 255 mixes blue at 128 with red at 127.
    EXPECT_EQ(Pixel({}, 20, 20), RGB(127, 0, 128));
    boxes = "";
    MoveWindow(popup, 100, 100, 50, 50, TRUE);
    // The place that was left shows the window below again, though that window is not asked to
    // paint, as the empty `boxes` at the end proves.
    EXPECT_EQ(Pixel({}, 20, 20), kRed);
    EXPECT_EQ(Pixel({}, 120, 120), RGB(127, 0, 128));
    // The pop-up is blue all over, so blue as the transparent colour makes it vanish, and the
    // mouse goes through it as well.
    SetLayeredWindowAttributes(popup, kBlue, 255, LWA_COLORKEY);
    EXPECT_EQ(Pixel({}, 120, 120), kRed);
    EXPECT_NE(WindowFromPoint({120, 120}), popup) << "what does not show is not hit";
    Pump();
    EXPECT_EQ(boxes, "");
    // The host was not made with WS_EX_LAYERED.
    EXPECT_FALSE(SetLayeredWindowAttributes(host, 0, 128, LWA_ALPHA));
}

TEST_F(PaintingTest, DrawingOnTheScreenInvertsAndRestores)
{
    const HWND child = MakeChild({0, 0, 50, 50}, Filled(kRed));
    Pump();
    const HDC screen = GetDC(nullptr);
    EXPECT_EQ(GetPixel(screen, 10, 10), kRed);
    // Inverting twice gives back the old pixels, which is how a moving outline is drawn and
    // removed. The third call leaves its trace for the window to paint over.
    PatBlt(screen, 5, 5, 20, 20, DSTINVERT);
    EXPECT_EQ(Pixel({}, 10, 10), RGB(0, 255, 255));
    PatBlt(screen, 5, 5, 20, 20, DSTINVERT);
    EXPECT_EQ(Pixel({}, 10, 10), kRed);
    PatBlt(screen, 5, 5, 20, 20, DSTINVERT);
    ReleaseDC(nullptr, screen);
    InvalidateRect(child, nullptr, FALSE);
    Pump();
    EXPECT_EQ(Pixel({}, 10, 10), kRed) << "a window that paints covers it";
}

TEST_F(PaintingTest, ARegionShapesAWindow)
{
    MakeChild({0, 0, 100, 100}, Filled(kRed));
    const HWND popup = Make(WS_POPUP | WS_VISIBLE, host, {0, 0, 40, 40}, Filled(kBlue));
    const HWND child = MakeChild({50, 50, 90, 90}, Filled(kGreen));
    // The child overlaps the first one, its sibling, and has to stand above it to be seen.
    SetWindowPos(child, HWND_TOP, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE);
    Pump();
    // The window takes over the region that it is given, so each gets a new one and nothing is
    // deleted here.
    for (HWND each : {popup, child})
        SetWindowRgn(each, CreateEllipticRgn(0, 0, 40, 40), TRUE);
    Pump();
    EXPECT_EQ(Pixel({}, 1, 1), kRed);
    EXPECT_EQ(Pixel({}, 20, 20), kBlue);
    // 51,51 is the corner 1,1 of the child, outside of its circle; 70,70 is the middle.
    EXPECT_EQ(Pixel({}, 51, 51), kRed);
    EXPECT_EQ(Pixel({}, 70, 70), kGreen);
    EXPECT_NE(WindowFromPoint({1, 1}), popup);
}

TEST_F(PaintingTest, TheCaretBlinksOverWhateverIsPainted)
{
    const HWND child = MakeChild({0, 0, 50, 50}, Filled(kWhite));
    Pump();
    CreateCaret(child, nullptr, 2, 10);
    SetCaretPos(5, 5);
    EXPECT_EQ(Pixel(child, 5, 5), kWhite) << "hidden until it is shown";
    ShowCaret(child);
    EXPECT_EQ(Pixel(child, 5, 5), 0);
    // The caret is 2 wide and covers the columns 5 and 6.
    EXPECT_EQ(Pixel(child, 7, 5), kWhite);
    InvalidateRect(child, nullptr, FALSE);
    Pump();
    // The paint covered the pixels, yet the caret must still stand on top and not be lost until
    // its next blink.
    EXPECT_EQ(Pixel(child, 5, 5), 0);
    // Long enough for the caret to go into its hidden half. It is then moved while hidden, which
    // must show it at once.
    Advance(540);
    EXPECT_EQ(Pixel(child, 5, 5), kWhite);
    SetCaretPos(20, 5);
    EXPECT_EQ(Pixel(child, 20, 5), 0) << "a caret that moves is seen at once";
    DestroyCaret();
    EXPECT_EQ(Pixel(child, 20, 5), kWhite);
}

TEST_F(PaintingTest, WhatWaitsIsPaintedOnceDrawingIsAllowedAgain)
{
    std::string boxes;
    const HWND child = MakeChild({0, 0, 100, 100}, Noted(boxes));
    Pump();
    boxes.clear();
    const CRect part(10, 10, 20, 20);
    // Asked for before drawing is switched off. The part must be kept meanwhile and painted by
    // itself afterwards, without a new request.
    InvalidateRect(child, part, FALSE);
    SendMessage(child, WM_SETREDRAW, FALSE, 0);
    Pump();
    EXPECT_EQ(boxes, "");
    SendMessage(child, WM_SETREDRAW, TRUE, 0);
    Pump();
    EXPECT_EQ(std::exchange(boxes, ""), "10,10-20,20 ");

    // Another thread that looks for messages finds none of these windows, and leaves them waiting.
    InvalidateRect(child, part, FALSE);
    std::thread([] {
        MSG message;
        EXPECT_FALSE(PeekMessage(&message, nullptr, 0, 0, PM_REMOVE));
    }).join();
    Pump();
    EXPECT_EQ(boxes, "10,10-20,20 ");
}

// A drag draws a shape on a window that would otherwise paint over it.
TEST_F(PaintingTest, ALockedWindowShowsOnlyWhatIsDrawnDespiteTheLock)
{
    const HWND parent = MakeChild({0, 0, 100, 100}, Filled(kRed)),
               child = MakeChild({0, 0, 50, 50}, Filled(kGreen), parent);
    Pump();
    const auto fill = [](HWND window, HDC dc) {
        const RECT all {0, 0, 100, 100};
        FillRect(dc, &all, static_cast<HBRUSH>(GetStockObject(BLACK_BRUSH)));
        ReleaseDC(window, dc);
    };
    ASSERT_TRUE(LockWindowUpdate(parent));
    EXPECT_FALSE(LockWindowUpdate(child)) << "there is one lock";
    // Drawn through an ordinary context, so the lock on the parent keeps it from showing.
    fill(child, GetDC(child));
    InvalidateRect(child, nullptr, TRUE);
    Pump();
    EXPECT_EQ(Pixel(parent, 10, 10), Colour(kGreen));
    // DCX_LOCKWINDOWUPDATE is what lets this drawing through. The children are not clipped away,
    // so it covers the green one as well.
    fill(parent, GetDCEx(parent, nullptr, DCX_CACHE | DCX_LOCKWINDOWUPDATE));
    EXPECT_EQ(Pixel(parent, 10, 10), Colour(0)) << "over its children, too";
    EXPECT_EQ(Pixel(parent, 70, 70), Colour(0));
    // What was held back is painted once the lock is gone, and the black shape disappears.
    LockWindowUpdate(nullptr);
    Pump();
    EXPECT_EQ(Pixel(parent, 10, 10), Colour(kGreen));
    EXPECT_EQ(Pixel(parent, 70, 70), Colour(kRed));
}

TEST_F(PaintingTest, AWindowThatLosesItsVisibleStyleLeavesTheScreen)
{
    const HWND popup = Make(WS_POPUP | WS_VISIBLE, host, {10, 10, 50, 50}, Filled(kRed));
    Pump();
    EXPECT_EQ(Pixel({}, 20, 20), kRed);
    // The style is cleared without ShowWindow, and no messages run before the check, so the call
    // itself has to take the window off the screen.
    SetWindowLong(popup, GWL_STYLE, GetWindowLong(popup, GWL_STYLE) & ~WS_VISIBLE);
    EXPECT_EQ(Pixel({}, 20, 20), kWhite);
}

// Whoever wants a window's look elsewhere need not wait for it on the screen.
TEST_F(PaintingTest, AWindowPaintsIntoTheContextThatItIsPrintedInto)
{
    const HWND window = MakeChild({10, 10, 60, 40}, Filled(kRed));
    Pump();
    // Leaves a paint waiting on the screen, so that the last check can show that printing does not
    // settle it.
    InvalidateRect(window, nullptr, FALSE);
    CDC sheet;
    CBitmap bitmap;
    CClientDC screen(&host);
    bitmap.CreateCompatibleBitmap(&screen, 50, 30);
    sheet.CreateCompatibleDC(&screen);
    CBitmap* const old = sheet.SelectObject(&bitmap);
    // wParam carries the context to draw into. The window paints from its own corner, so a bitmap
    // of 50x30 holds all of it.
    SendMessage(window, WM_PRINT, reinterpret_cast<WPARAM>(sheet.m_hDC), PRF_CLIENT);
    EXPECT_EQ(Colour(sheet.GetPixel(20, 20)), Colour(kRed));
    EXPECT_TRUE(GetUpdateRect(window, nullptr, FALSE)) << "on the screen it is still to come";
    // The bitmap ends before the context does, so it must be taken out of it first.
    sheet.SelectObject(old);
}
