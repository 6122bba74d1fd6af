// Windows that run from right to left: points, children and drawing do, texts and pictures stay upright.
#include "tests/platform/PlainWindow.h"

namespace {

constexpr COLORREF kRed = RGB(255, 0, 0), kBlue = RGB(0, 0, 255);

// A mirrored window of 200x100 that covers 100 to 300 across and 50 to 150 down on the screen. A
// distance x in it is counted from the right edge, so an edge at x stands at 300 - x on the
// screen.
class MirroredTest : public PlainTest
{
protected:
    HWND outer = Make(WS_CHILD | WS_VISIBLE, host, {100, 50, 300, 150}, {}, WS_EX_LAYOUTRTL);

    CRect PlaceOf(HWND window)
    {
        CRect place;
        GetWindowRect(window, &place);
        return place;
    }
    // What the window shows, painted by `draw` on white.
    void Paint(std::function<void(CDC&)> draw)
    {
        // Clears the window and settles its pending paint at once, so that no late WM_PAINT covers
        // what `draw` leaves.
        RedrawWindow(outer, nullptr, nullptr, RDW_INVALIDATE | RDW_ERASE | RDW_UPDATENOW);
        const HDC dc = GetDC(outer);
        draw(*CDC::FromHandle(dc));
        ReleaseDC(outer, dc);
        Pump();
    }
    // The box around what is drawn in a colour, in points of the screen.
    CRect Ink(COLORREF colour)
    {
        // Starts empty, and a union with an empty box gives the other one. A colour that is not
        // found leaves it empty. The loops cover the first place of `outer`, so this holds while
        // it has not been moved.
        CRect ink;
        for (int y = 50; y < 150; ++y)
            for (int x = 100; x < 300; ++x)
                if (Pixel({}, x, y) == colour)
                    ink |= CRect(x, y, x + 1, y + 1);
        return ink;
    }
};

}

TEST_F(MirroredTest, ChildrenStandFromTheRightAndStayThereWhenTheWindowGrows)
{
    const HWND child = MakeChild({10, 20, 40, 30}, {}, outer);
    // From 300 - 40 to 300 - 10 across, and 50 + 20 down.
    EXPECT_EQ(PlaceOf(child), CRect(260, 70, 290, 80));
    MoveWindow(child, 0, 20, 50, 10, TRUE);
    EXPECT_EQ(PlaceOf(child), CRect(250, 70, 300, 80));
    SetWindowPos(child, nullptr, 0, 0, 20, 10, SWP_NOMOVE | SWP_NOZORDER);
    // The left in the window's own counting stays 0, so the right edge stays at 300 and the
    // shrinking shows on the left.
    EXPECT_EQ(PlaceOf(child), CRect(280, 70, 300, 80));
    SetWindowPos(outer, nullptr, 0, 0, 250, 100, SWP_NOMOVE | SWP_NOZORDER);
    // The right edge of `outer` is now at 350, and the child goes along without being moved
    // itself.
    EXPECT_EQ(PlaceOf(child), CRect(330, 70, 350, 80));
}

TEST_F(MirroredTest, PointsCountFromTheRight)
{
    CPoint point(0, 0);
    ClientToScreen(outer, &point);
    // Point 0 is the last column inside, 299, because the right edge of 300 is not part of the
    // window. Edges are taken from 300, points from 299.
    EXPECT_EQ(point, CPoint(299, 50));
    ScreenToClient(outer, &point);
    EXPECT_EQ(point, CPoint(0, 0));
    CRect rect(110, 60, 150, 70);
    MapWindowPoints(nullptr, outer, reinterpret_cast<POINT*>(&rect), 2);
    // Mapped as a box, left and right change places so that it stays well formed: 300 - 150 and
    // 300 - 110.
    EXPECT_EQ(rect, CRect(150, 10, 190, 20));

    MessageLog log(outer, {WM_LBUTTONDOWN});
    Click({}, 290, 60);
    // 299 - 290 makes 9.
    EXPECT_EQ(log.Take(), "posted WM_LBUTTONDOWN 9,10");

    InvalidateRect(outer, CRect(0, 0, 30, 10), FALSE);
    GetUpdateRect(outer, &rect, FALSE);
    EXPECT_EQ(rect, CRect(0, 0, 30, 10));
}

TEST_F(MirroredTest, ShapesRunFromTheRightTextsAndPicturesStayUpright)
{
    Paint([](CDC& dc) {
        dc.FillSolidRect(0, 0, 30, 10, kRed);
        CPen pen(PS_SOLID, 1, kBlue);
        dc.SelectObject(&pen);
        dc.MoveTo(0, 20);
        dc.LineTo(5, 20);
        // The pen must be out of the context before its object ends with the block.
        dc.SelectStockObject(BLACK_PEN);
    });
    EXPECT_EQ(Ink(kRed), CRect(270, 50, 300, 60));
    // A line leaves out its last point, so it covers 0 to 4, which is 299 down to 295.
    EXPECT_EQ(Ink(kBlue), CRect(295, 70, 300, 71));

    Paint([](CDC& dc) {
        dc.SetTextColor(kRed);
        dc.TextOut(0, 0, "L", 1);
        CDC memory; // a picture, its left half blue
        CBitmap picture;
        picture.CreateCompatibleBitmap(&dc, 10, 10);
        // Made from no context, so this memory is not mirrored and its left half is really the
        // left one.
        memory.CreateCompatibleDC(nullptr);
        CBitmap* const old = memory.SelectObject(&picture);
        memory.FillSolidRect(0, 0, 10, 10, RGB(255, 255, 0));
        memory.FillSolidRect(0, 0, 5, 10, kBlue);
        dc.BitBlt(20, 30, 10, 10, &memory, 0, 0, SRCCOPY);
        memory.SelectObject(old);
    });
    const CRect letter = Ink(kRed);
    EXPECT_GT(letter.left, 285);
    EXPECT_EQ(Pixel({}, letter.left, letter.top + 1), kRed); // its stem is on the left
    // The place is mirrored, 20 to 30 becoming 270 to 280, but the picture is not: its blue half
    // is still on the left.
    EXPECT_EQ(Ink(kBlue), CRect(270, 80, 275, 90));
}

TEST_F(MirroredTest, WhatIsDrawnInMemoryForItArrivesAsDrawn)
{
    Paint([](CDC& dc) {
        CDC memory;
        CBitmap picture;
        picture.CreateCompatibleBitmap(&dc, 200, 100);
        // Made from the mirrored context, this memory takes over its direction. The red box is
        // mirrored once when drawn, and the copy does not turn it again.
        memory.CreateCompatibleDC(&dc);
        CBitmap* const old = memory.SelectObject(&picture);
        memory.FillSolidRect(0, 0, 200, 100, RGB(255, 255, 255));
        memory.FillSolidRect(0, 0, 30, 10, kRed);
        dc.BitBlt(0, 0, 200, 100, &memory, 0, 0, SRCCOPY);
        memory.SelectObject(old);
        // Ten to the right in the window's counting is ten to the left on the screen, so the box
        // goes from 270-300 to 260-290. The strip that it leaves is whitened below, or red would
        // remain there.
        dc.ScrollDC(10, 0, nullptr, nullptr, nullptr, nullptr);
        dc.FillSolidRect(0, 0, 10, 100, RGB(255, 255, 255));
    });
    EXPECT_EQ(Ink(kRed), CRect(260, 50, 290, 60));
}

TEST_F(MirroredTest, AScrollBarLeadsToTheLeft)
{
    const HWND bar = CreateWindowEx(WS_EX_LAYOUTRTL, "ScrollBar", "", WS_CHILD | WS_VISIBLE | SBS_HORZ, 0, 0, 100, 16,
                                    host, nullptr, nullptr, nullptr);
    MessageLog log(host, {WM_HSCROLL});
    // The bar is 100 wide, and 95 is near its right end, where a mirrored bar has the arrow that
    // leads back.
    Click({}, 95, 8);
    EXPECT_EQ(log.Take(), "sent WM_HSCROLL SB_LINEUP\nsent WM_HSCROLL SB_ENDSCROLL");
    DestroyWindow(bar);
}
