/*
 * Clicks on a painted stream control and reads back which box answered. The fixture creates the
 * control with three upstream and ten downstream slots, and Show redraws it and lets the painting
 * finish. Told empties the shared string, clicks and returns what Host has added meanwhile, so a
 * Host must have its told pointer and be the control's message window before the first click.
 */
#include "testing/Testing.h"

#include "diagrams/UpDownStreamCtrl.h"

namespace {

constexpr UINT kChosen = WM_USER + 7;

class StreamTest : public DesktopTest
{
protected:
    StreamTest()
    {
        stream.Create(&host, CRect(0, 0, 780, 320), 1, WS_CHILD | WS_VISIBLE);
        stream.SetMessageHandle(host, kChosen);
        stream.SetUpStreamNum(3);
        stream.SetDownStreamNum(10);
        stream.SetCurHyInfo("汽车", 1);
    }
    ~StreamTest() override { stream.DestroyWindow(); }
    void Show()
    {
        stream.RedrawInfo(TRUE);
        Pump();
    }
    // The values that a click there tells.
    std::string Told(int x, int y)
    {
        told.clear();
        Click(stream, x, y);
        return told;
    }

    struct Host : CWnd
    {
        std::string* told;
        LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
        {
            // Each message adds its number and a space, so "" means that none came, and a box
            // answering twice would give "1 1 ".
            if (message == kChosen)
                *told += std::to_string(lParam) + " ";
            return CWnd::WindowProc(message, wParam, lParam);
        }
    };
    std::string told;
    CUpDownStreamCtrl stream;
};

}

TEST_F(StreamTest, BoxesStandInTheirSlotsAndAnswerClicks)
{
    Host listener;
    listener.told = &told;
    listener.Create(nullptr, "", WS_CHILD, CRect(), &host, 9);
    stream.SetMessageHandle(listener, kChosen);
    EXPECT_EQ(stream.GetWndSize(), CSize(774, 307));
    Show();
    for (const char* name : {"钢铁", "橡胶", "玻璃", "电子"})
        stream.AddUpStreamInfo(name, 10);
    // The values differ by slot, so an answer names its row: 32 + 7 * 35 hits the eighth box,
    // which holds 20 + 7.
    for (int i = 0; i < 10; ++i)
        stream.AddDownStreamInfo("下" + std::to_string(i), 20 + i);
    stream.AddDownStreamInfo("钢铁", 99);
    EXPECT_EQ(Told(600, 40), ""); // not painted yet
    Show();
    EXPECT_EQ(Told(380, 135), "1 ");
    EXPECT_EQ(Told(5, 32 + 2 * 35), "10 ");
    EXPECT_EQ(Told(5, 32 + 3 * 35), ""); // there are three slots
    EXPECT_EQ(Told(600, 32 + 7 * 35), "27 ");
    EXPECT_EQ(Told(300, 40), "");
    stream.SetCurHyInfo("钢铁", 3); // the person goes there
    Show();
    EXPECT_EQ(Told(380, 135), "3 ");
    stream.ClearAllInfo();
    stream.AddDownStreamInfo("旅游", 5);
    Show();
    EXPECT_EQ(Told(600, 40), "");
    listener.DestroyWindow();
}

TEST_F(StreamTest, TheBoxUnderThePointerIsLit)
{
    stream.AddUpStreamInfo("钢铁", 10);
    Show();
    MoveTo(stream, 300, 300);
    const auto plain = Picture(stream).pixels;
    MoveTo(stream, 20, 40);
    const auto lit = Picture(stream).pixels;
    EXPECT_NE(lit, plain);
    Show();
    EXPECT_EQ(Picture(stream).pixels, lit);
    MoveTo(host, 790, 500); // leaves at once
    EXPECT_EQ(Picture(stream).pixels, plain);

    MoveTo(stream, 20, 40);
    // One slot fewer moves the boxes under a resting pointer. Show must already light the right
    // one, or the small move below would change the picture.
    stream.SetUpStreamNum(2); // the next chain, while the pointer rests
    for (const char* name : {"玻璃", "钢铁"})
        stream.AddUpStreamInfo(name, 20);
    Show();
    const auto next = Picture(stream).pixels;
    MoveTo(stream, 22, 40);
    EXPECT_EQ(Picture(stream).pixels, next);
}
