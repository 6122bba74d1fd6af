// The example terminal, used as a person uses it. It links the library as every host does.
#include "testing/Testing.h"

#include "Terminal.h"

namespace {

constexpr int kPageLeft = PageList::kWidth, kLineBelowTitles = 34 + 20;

class TerminalTest : public DesktopTest
{
protected:
    TerminalTest()
    {
        terminal->Create(*Page::Find("Desk"));
        Pump();
    }
    int BlackAt(int left, int right) const
    {
        return Count(*terminal, {kPageLeft + left, 0, kPageLeft + right, 34}, RGB(0, 0, 0));
    }

    Terminal* terminal = new Terminal; // ends with its window
};

TEST_F(TerminalTest, TypedTextAppearsAndGoesAgain)
{
    const int caret = BlackAt(4, 400);
    Type("中文abc");
    const int written = BlackAt(4, 400);
    EXPECT_GT(written, caret + 100);
    Press(VK_BACK);
    EXPECT_LT(BlackAt(4, 400), written);
    for (int i = 0; i < 4; ++i)
        Press(VK_BACK);
    EXPECT_EQ(BlackAt(4, 400), caret) << "a Chinese character goes whole";
}

TEST_F(TerminalTest, TheQuotesScrollByWheelKeysAndThumb)
{
    const auto firstLine = [&] {
        return screen::Read({kPageLeft, kLineBelowTitles, kPageLeft + 200, kLineBelowTitles + 20}).pixels;
    };
    const auto top = firstLine();
    Wheel(*terminal, 500, 300, -1);
    EXPECT_NE(firstLine(), top);
    Wheel(*terminal, 500, 300, 1);
    EXPECT_EQ(firstLine(), top);

    Click(*terminal, 500, 300);
    Press(VK_END);
    EXPECT_NE(firstLine(), top);
    Press(VK_HOME);
    EXPECT_EQ(firstLine(), top);

    CRect client;
    terminal->GetClientRect(client);
    Drag(*terminal, {client.right - 8, 60}, {client.right - 8, 400});
    EXPECT_NE(firstLine(), top);
}

TEST_F(TerminalTest, TheNoteWandersAndLetsTheQuotesShineThrough)
{
    const Colour note(RGB(128, 120, 80)); // half of its colour over black
    const auto place = [&] {
        for (int x = kPageLeft; x < 1400; x += 4)
            if (Pixel({}, x, 310) == note)
                return x;
        return -1;
    };
    const int before = place();
    ASSERT_GT(before, 0);
    Advance(2000);
    EXPECT_GT(place(), before + 50);
}

TEST_F(TerminalTest, APageThatCannotBeMadeLeavesTheOneBefore)
{
    CWnd* const before = terminal->CurrentPage();
    for (const int window : {1, 2}) { // the page's own, and the container in it
        FailNext(Fault::CreateWindow, window);
        terminal->Show(*Page::Find("Market"));
        EXPECT_EQ(terminal->CurrentPage(), before);
        EXPECT_TRUE(before->IsWindowVisible());
    }
}

TEST_F(TerminalTest, TheWheelTurnsAPageThatWasJustChosen)
{
    const auto place = [](const char* name) {
        const auto& all = Page::All();
        return int(std::find(all.begin(), all.end(), Page::Find(name)) - all.begin()) * PageList::kItemHeight + 5;
    };
    Click(*terminal, 20, place("Market"));
    const auto before = Picture(*terminal->CurrentPage());
    Wheel(*terminal, kPageLeft + 1000, 600, -1);
    EXPECT_NE(Picture(*terminal->CurrentPage()).pixels, before.pixels);
}

TEST_F(TerminalTest, TheMarketStaysSortedWhilePricesMove)
{
    terminal->Show(*Page::Find("Market"));
    Pump();
    const CRect heading(kPageLeft + 13, 95, kPageLeft + 400, 115);
    const auto unsorted = screen::Read(heading).pixels;
    Click(*terminal, kPageLeft + 240, 105);
    const auto sorted = screen::Read(heading).pixels;
    EXPECT_NE(sorted, unsorted);
    Advance(3000);
    EXPECT_EQ(screen::Read(heading).pixels, sorted);
    Click(*terminal, kPageLeft + 240, 105);
    EXPECT_NE(screen::Read(heading).pixels, sorted) << "the other way";
}

// Coloured edits share one colour for what is typed, and these stand on a dark ground.
TEST_F(TerminalTest, ATypedQuantityCanBeReadInEveryLook)
{
    terminal->Show(*Page::Find("Skins"));
    Pump();
    Click(*terminal, kPageLeft + 290, 38);
    Type("1200");
    EXPECT_GT(Count(*terminal, {kPageLeft + 272, 26, kPageLeft + 382, 54}, RGB(214, 219, 226)), 20);
}

TEST_F(TerminalTest, EveryPageOpens)
{
    for (const Page* page : Page::All()) {
        SCOPED_TRACE(page->name);
        terminal->Show(*page);
        Pump();
        ASSERT_TRUE(terminal->CurrentPage());
        EXPECT_TRUE(terminal->CurrentPage()->IsWindowVisible());
        const auto picture = Picture(*terminal->CurrentPage());
        const auto first = picture.pixels.front();
        EXPECT_TRUE(std::any_of(picture.pixels.begin(), picture.pixels.end(), [=](uint32_t p) { return p != first; }));
    }
    CWnd* const last = terminal->CurrentPage();
    Click(*terminal, 20, 10); // the first in the list
    EXPECT_NE(terminal->CurrentPage(), last);
    EXPECT_FALSE(last->IsWindowVisible());
}

}
