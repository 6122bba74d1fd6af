/*
 * Checks how pictures are loaded, drawn and saved and how GIFs are split into frames and played.
 * Most tests build GIF bytes in memory, write them to a scratch folder with Saved, load that file
 * and count coloured pixels in a window. Reader makes the GIF parser of CPictureEx usable on bytes
 * alone, without a window. For animations the test moves a simulated clock with Advance while
 * another thread draws, and Until joins the two by waiting a little real time at each step.
 */
#include "testing/GifFile.h"
#include "testing/ScratchFolder.h"
#include "testing/Testing.h"

#include "controls/pictures/PictureEx.h"
#include "controls/pictures/XPictureEx.h"

#include <chrono>
#include <thread>

using namespace std::string_literals;

namespace {

constexpr COLORREF kRed = RGB(255, 0, 0), kGreen = RGB(0, 255, 0), kBlue = RGB(0, 0, 255);

class PictureTest : public DesktopTest
{
protected:
    CString Saved(const char* name, const std::string& bytes)
    {
        folder.Write(name, bytes);
        return folder / name;
    }
    const ScratchFolder folder;
};

// --- the window of one picture ---

class PictureWindowTest : public PictureTest
{
protected:
    PictureWindowTest() { window.Create(&host, CRect(0, 0, 60, 20), 1, WS_CHILD | WS_VISIBLE); }
    // A derived destructor runs before that of its base, so the window goes while the fixture
    // below is still whole.
    ~PictureWindowTest() override { window.DestroyWindow(); }
    CXPictureEx window;
};

TEST_F(PictureWindowTest, APictureFillsTheWindowAndTellsItsOwnSize)
{
    EXPECT_EQ(window.GetReqSize(), CSize(0, 0));
    const std::string half = gif::File({30, 10}, {{{0, 0, 30, 10}, GifFrame::Red}});
    ASSERT_TRUE(window.Load(Saved("red.gif", half)));
    EXPECT_EQ(window.GetReqSize(), CSize(30, 10));
    Pump();
    // The picture of 30 by 10 is stretched over all 1200 pixels of the window.
    EXPECT_EQ(Count(window, {0, 0, 60, 20}, kRed), 60 * 20);

    // Content that is no picture fails without a message box and also drops the picture loaded
    // before, hence the size of 0, 0. Only the missing file below brings a box.
    EXPECT_FALSE(window.Load(Saved("empty.gif", "")));
    EXPECT_FALSE(window.Load(Saved("text.gif", "no picture")));
    EXPECT_EQ(window.GetReqSize(), CSize(0, 0));
    EXPECT_EQ(Questions(), 0);
    Answer(IDOK);
    EXPECT_FALSE(window.Load(folder / "missing.gif"));
    EXPECT_EQ(Asked().caption, "CPicture Error");
}

TEST_F(PictureWindowTest, WhatIsTransparentShowsTheWindowsColour)
{
    const GifFrame clear {{0, 0, 30, 10}, GifFrame::Clear, 0};
    ASSERT_TRUE(window.Load(Saved("clear.gif", gif::File({30, 10}, {clear}))));
    window.SetBkColor(kBlue);
    Pump();
    EXPECT_EQ(Count(window, {0, 0, 60, 20}, kBlue), 60 * 20);
}

TEST_F(PictureTest, APictureIsSavedAsItCame)
{
    const std::string file = gif::File({3, 2}, {{{0, 0, 3, 2}, GifFrame::Green}});
    CPicture picture;
    EXPECT_FALSE(picture.SaveToFile(folder / "none.gif"));
    ASSERT_TRUE(picture.LoadFromFile(Saved("in.gif", file)));
    EXPECT_TRUE(picture.SaveToFile(folder / "out.gif"));
    EXPECT_EQ(folder.Read("out.gif"), file);
    EXPECT_EQ(picture.GetDataSize(), LONG(file.size()));

    CClientDC dc(&host);
    // Draws from 10, 20 with the factors 2 and 3 and with 1, 0 added to the size: 3 * 2 + 1 = 7
    // wide and 2 * 3 + 0 = 6 high, so 16, 25 is the last pixel covered.
    EXPECT_TRUE(picture.RenderScaled(&dc, {10, 20}, {1, 0}, 2, 3));
    EXPECT_EQ(Count(host, {0, 0, 100, 100}, kGreen), 7 * 6);
    EXPECT_EQ(Pixel(host, 16, 25), kGreen);
}

// --- taking a GIF apart ---

struct Reader : CPictureEx
{
    struct Piece
    {
        std::string file;
        UINT delay, disposal;
        CSize size, position;
    };
    // Walks the file twice, first skipping blocks to count them and then, after ResetDataPointer,
    // fetching them; both passes must find the same number. The result is empty if the file does
    // not open.
    static std::vector<Piece> Pieces(const std::string& file)
    {
        Reader reader;
        std::vector<Piece> pieces;
        if (!reader.OpenGif({reinterpret_cast<const BYTE*>(file.data()), file.size()}))
            return pieces;
        int count = 0;
        while (reader.SkipNextGraphicBlock())
            ++count;
        reader.ResetDataPointer();
        UINT length;
        Piece p;
        while (const HGLOBAL block = reader.GetNextGraphicBlock(&length, &p.delay, &p.size, &p.position, &p.disposal)) {
            // The handle is used as an address, which holds for fixed global memory. The block
            // belongs to the caller, who frees it once its bytes are copied.
            p.file.assign(static_cast<const char*>(block), length);
            pieces.push_back(p);
            GlobalFree(block);
        }
        EXPECT_EQ(count, int(pieces.size()));
        return pieces;
    }
};

TEST(GifReaderTest, EachPictureBecomesAFileOfItsOwn)
{
    const GifFrame first {{1, 2, 4, 6}, GifFrame::Red, 7, 3}, second {{0, 0, 5, 5}, GifFrame::Blue};
    // The s suffix keeps the zero bytes inside these blocks; a plain literal turned into a string
    // would end at the first one.
    const std::string head = gif::Head({8, 8}), comment = "!\xFE\2hi\0"s, loop = "!\xFF\x0BNETSCAPE2.0\3\1\0\0\0"s,
                      text = "!\1\x0C............\3abc\0"s;
    const std::string whole =
        head + loop + gif::Control(first) + comment + gif::Image(first) + comment + gif::Image(second) + text;
    const auto pieces = Reader::Pieces(whole + ";");
    ASSERT_EQ(pieces.size(), 3u);
    // A piece is the header, its control block, whatever stands between that and the image, the
    // image and an end mark. The loop block and the comment after the first image go into no
    // piece.
    EXPECT_EQ(pieces[0].file, head + gif::Control(first) + comment + gif::Image(first) + ";");
    EXPECT_EQ(pieces[0].delay, 7u);
    EXPECT_EQ(pieces[0].disposal, 3u);
    EXPECT_EQ(pieces[0].position, CSize(1, 2));
    // The rectangle runs from 1, 2 to 4, 6, which makes 3 by 4.
    EXPECT_EQ(pieces[0].size, CSize(3, 4));
    EXPECT_EQ(pieces[1].file, head + gif::Image(second) + ";");
    // No control block precedes this image, so the delay is all ones, which differs from a stated
    // 0.
    EXPECT_EQ(pieces[1].delay, 0xFFFFFFFF);
    EXPECT_EQ(pieces[1].disposal, 0u);
    EXPECT_EQ(pieces[2].file, head + text + ";");

    // However short the file is, what comes before its end stays whole.
    for (size_t length = 0; length <= whole.size(); ++length) {
        // Cuts the file at each possible length: fewer pieces may come out, but those that do must
        // equal the complete ones.
        const auto some = Reader::Pieces(std::string(whole.data(), length));
        ASSERT_LE(some.size(), 3u);
        for (size_t i = 0; i < some.size(); ++i)
            ASSERT_EQ(some[i].file, pieces[i].file);
    }
    EXPECT_TRUE(Reader::Pieces("GIF90a" + whole.substr(6)).empty());
}

// --- the animated picture ---

class AnimationTest : public PictureTest
{
protected:
    AnimationTest() { picture.Create("", WS_CHILD | WS_VISIBLE, CRect(0, 0, 40, 40), &host); }
    ~AnimationTest() override { picture.DestroyWindow(); }

    BOOL Load(const std::vector<GifFrame>& frames, CSize screen = {20, 10})
    {
        return picture.Load(Saved("animation.gif", gif::File(screen, frames)));
    }
    // The clock's milliseconds until the pixel has the colour; the thread that draws needs some time of its own.
    int Until(int x, int y, COLORREF colour)
    {
        // Looks at 0, 10, 20 and so on up to 1000 ms of simulated time. At each step up to ten
        // looks, 1 ms of real time apart, let the drawing thread catch up before the clock moves
        // on. Results are therefore multiples of 10, and -1 means that the colour did not come.
        for (int passed = 0; passed <= 1000; passed += 10, Advance(10))
            for (int look = 0; look < 10; ++look, std::this_thread::sleep_for(std::chrono::milliseconds(1))) {
                Pump();
                if (Pixel(picture, x, y) == colour)
                    return passed;
            }
        return -1;
    }
    CPictureEx picture;
};

TEST_F(AnimationTest, AStillPictureShowsOnceItIsDrawn)
{
    EXPECT_FALSE(picture.Draw());
    // The frame covers columns 5 to 19 of the 20 by 10 picture, hence the 150 red pixels further
    // down.
    ASSERT_TRUE(Load({{{5, 0, 20, 10}, GifFrame::Red}}));
    CRect rect;
    picture.GetWindowRect(rect);
    EXPECT_EQ(rect.Size(), CSize(20, 10)) << "it shrinks to its picture";
    EXPECT_TRUE(picture.IsGIF());
    // A GIF of one frame reports 0 frames and does not play after Draw.
    EXPECT_EQ(picture.GetFrameCount(), 0);
    Pump();
    EXPECT_EQ(Count(picture, {0, 0, 20, 10}, GetSysColor(COLOR_MENU)), 200);
    EXPECT_TRUE(picture.Draw());
    EXPECT_FALSE(picture.IsPlaying());
    Pump();
    EXPECT_EQ(Count(picture, {0, 0, 20, 10}, kRed), 150) << "in its own place";

    const CRect part(10, 0, 15, 5);
    picture.SetPaintRect(part);
    picture.SetBkColor(kBlue);
    Pump();
    EXPECT_EQ(Count(picture, {0, 0, 20, 10}, kBlue), 25);
    EXPECT_EQ(Count(picture, {0, 0, 20, 10}, kRed), 0) << "nothing of the rest stays";

    // One file breaks off where an image begins, the other claims 65535 by 65535 pixels; both are
    // refused, and no earlier picture stays loaded.
    EXPECT_FALSE(picture.Load(Saved("broken.gif", gif::Head({20, 10}) + ",")));
    EXPECT_FALSE(picture.Load(Saved("huge.gif", gif::File({65535, 65535}, {{{0, 0, 1, 1}, GifFrame::Red}}))));
    EXPECT_FALSE(picture.Draw());
    EXPECT_FALSE(picture.IsGIF());
}

TEST_F(AnimationTest, FramesLastAsLongAsTheySay)
{
    const CRect all(0, 0, 20, 10);
    // Delays are in hundredths of a second: 50 lasts 500 ms, while 3 and the one left out both
    // play as 100 ms.
    ASSERT_TRUE(Load({{all, GifFrame::Red, 3}, {all, GifFrame::Green, 50}, {all, GifFrame::Blue}}));
    EXPECT_EQ(picture.GetFrameCount(), 3);
    ASSERT_TRUE(picture.Draw());
    EXPECT_TRUE(picture.IsPlaying());
    EXPECT_EQ(Until(0, 0, kRed), 0);
    const auto lasts = [&](COLORREF next, int expected) { EXPECT_NEAR(Until(0, 0, next), expected, 10); };
    lasts(kGreen, 100); // no program played faster
    lasts(kBlue, 500);
    lasts(kRed, 100);
    lasts(kGreen, 100);

    picture.Stop();
    EXPECT_FALSE(picture.IsPlaying());
    Advance(2000);
    EXPECT_EQ(Pixel(picture, 0, 0), kGreen);
    // Draw succeeds on a picture that already plays, too, and the green frame then gets its 500
    // ms.
    ASSERT_TRUE(picture.Draw() && picture.Draw());
    lasts(kBlue, 500);
    picture.UnLoad();
    EXPECT_EQ(CSize(picture.GetSize()), CSize(20, 10));
}

TEST_F(AnimationTest, FramesLeaveWhatTheyShall)
{
    const CRect left(0, 0, 10, 10), middle(5, 0, 15, 10);
    // The last number says what becomes of a frame before the next one: 0 leaves it, 2 clears its
    // rectangle, 3 brings back what was under it. So the green square gives way to red when the
    // blue one comes, and the blue one leaves a cleared area from 5 to 14.
    ASSERT_TRUE(Load({{{0, 0, 20, 10}, GifFrame::Red, 10, 0},
                      {left, GifFrame::Green, 10, 3},
                      {middle, GifFrame::Blue, 10, 2},
                      {{19, 9, 20, 10}, GifFrame::Green, 10, 0}}));
    picture.Draw();
    // Only -1 fails here; how long the frame took to appear is not checked.
    EXPECT_GE(Until(0, 0, kGreen), 0);
    EXPECT_EQ(Pixel(picture, 15, 0), kRed);
    EXPECT_GE(Until(7, 0, kBlue), 0);
    EXPECT_EQ(Pixel(picture, 0, 0), kRed) << "what was there returns";
    EXPECT_GE(Until(19, 9, kGreen), 0);
    EXPECT_EQ(Pixel(picture, 7, 0), GetSysColor(COLOR_BTNFACE)) << "cleared";
    EXPECT_EQ(Pixel(picture, 0, 0), kRed);
    // The round begins again, and the first frame covers the cleared part.
    EXPECT_GE(Until(7, 0, kRed), 0);
}

// Loading, wiping and ending while it draws.
TEST_F(AnimationTest, NothingDisturbsAPlayingPicture)
{
    const CRect all(0, 0, 20, 10);
    const std::vector<GifFrame> frames {{all, GifFrame::Red, 5, 3}, {all, GifFrame::Green, 5, 2}};
    for (int round = 0; round < 20; ++round) {
        ASSERT_TRUE(Load(frames));
        picture.Draw();
        // Moves the moment of interruption from 0 to 190 ms over the rounds.
        Advance(round * 10);
        picture.SetBkColor(kBlue);
        // Each third round leaves the picture playing, so the Load that follows meets a running
        // animation.
        if (round % 3)
            picture.Stop();
    }
    picture.Draw();
    picture.DestroyWindow();
    EXPECT_FALSE(picture.IsPlaying());
    EXPECT_FALSE(picture.Draw());
}

}
