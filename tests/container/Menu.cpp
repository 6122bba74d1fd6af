#include "ContainerFixture.h"

#include "menus/NewMenu.h"
#include "testing/ScratchFolder.h"

namespace {

class PageMenuTest : public ContainerTest
{
protected:
    PageMenuTest() { page->InitContainerMenu("", 0); }
    ~PageMenuTest() override { CNewMenu::SetMenuDrawMode(CNewMenu::STYLE_XP); }

    bool Append(int item, const char* text, int parent = -1, int image = -1)
    {
        return page->AppendMenuA(parent, item, text, true, false, false, image);
    }
    static HWND Popup() { return FindWindow("#32768", nullptr); }
    // A strip of two pictures, red and blue, in a file.
    std::string Strip()
    {
        struct
        {
            char mark[2] {'B', 'M'};
            DWORD size = 54 + 19 * 116, reserved = 0, pixelsAt = 54;
            BITMAPINFOHEADER header {sizeof(BITMAPINFOHEADER), 38, 19, 1, 24};
            BYTE pixels[19][116] {}; // blue, green, red
        } __attribute__((packed)) file;
        for (auto& row : file.pixels)
            for (int x = 0; x < 38; ++x)
                row[x * 3 + (x < 19 ? 2 : 0)] = 255;
        folder.Write("strip.bmp", {reinterpret_cast<const char*>(&file), sizeof file});
        return std::string(folder / "strip.bmp");
    }
    // The picture that the first item shows.
    COLORREF ShownColour()
    {
        COLORREF colour = 0;
        Meanwhile([&] {
            colour = CWindowDC(CWnd::FromHandle(Popup())).GetPixel(12, 13);
            Press(VK_ESCAPE);
        });
        page->TrackPopupMenu(1, 50, 50);
        return colour;
    }
    enum Picture { None, Red, Blue };
    Picture Shown()
    {
        const COLORREF colour = ShownColour();
        const int red = GetRValue(colour), blue = GetBValue(colour);
        return red > 2 * blue ? Red : blue > 2 * red ? Blue : None;
    }
    ScratchFolder folder;
};

TEST_F(PageMenuTest, TellsTheHostWhichItemWasChosen)
{
    EXPECT_TRUE(Append(0, "买入(&B)"));
    EXPECT_EQ(page->AppendChildMenu(-1, "更多(&M)"), 0);
    EXPECT_TRUE(Append(500, "撤单(&C)", 0));
    EXPECT_TRUE(Append(7, "卖出(&S)", 7)) << "no such child: it stands in the menu itself";
    EXPECT_FALSE(Append(501, "委托"));
    EXPECT_FALSE(Append(-1, "委托"));
    struct
    {
        const char* keys;
        int item;
    } const ways[] {{"B", 0}, {"MC", 500}, {"S", 7}};
    for (const auto& way : ways) {
        Meanwhile([&] {
            for (const char* key = way.keys; *key; ++key)
                Press(*key);
        });
        EXPECT_TRUE(page->TrackPopupMenu(1, 50, 50));
        Pump();
        EXPECT_EQ(listener.Take(), "OnMenuRClick " + std::to_string(way.item) + "\n");
    }
}

TEST_F(PageMenuTest, ItemsAreFoundByNumberAlsoInChildMenus)
{
    Append(1, "日线");
    page->AppendChildMenu(-1, "周期");
    Append(2, "周线", 0);
    Append(3, "月线", 0);
    EXPECT_EQ(page->CheckMenuItem(2, true), 0);
    EXPECT_EQ(page->CheckMenuItem(2, false), static_cast<int>(MF_CHECKED));
    EXPECT_EQ(page->EnableMenuItem(3, false), 0);
    EXPECT_EQ(page->EnableMenuItem(3, true), static_cast<int>(MF_GRAYED | MF_DISABLED));
    EXPECT_TRUE(page->SetMenuText(3, "季线"));
    EXPECT_FALSE(page->SetMenuText(4, "年线"));
    EXPECT_TRUE(page->CheckMenuRadioItem(2, 3, 3));
    EXPECT_EQ(page->CheckMenuItem(3, false), static_cast<int>(MF_CHECKED));
}

TEST_F(PageMenuTest, PicturesAreThePagesOwn)
{
    EXPECT_TRUE(page->InitContainerMenu(Strip(), 2));
    Append(0, "买入", -1, 0);
    EXPECT_EQ(Shown(), Red);
    EXPECT_TRUE(page->SetMenuImg(0, 1));
    EXPECT_EQ(Shown(), Blue);
    EXPECT_FALSE(page->SetMenuImg(0, 2));
    EXPECT_FALSE(page->SetMenuImg(0, -1));
    EXPECT_EQ(Shown(), Blue);

    const CRect rect(0, 0, 100, 100);
    IZAMContainer* const other = CreateZAMContainerInstance(&host, &rect, 1);
    other->InitContainerMenu(Strip(), 2);
    other->AppendMenuA(-1, 0, "卖出", true, false, false, 0);
    DeleteZAMContainerInstance(other);
    EXPECT_EQ(Shown(), Blue) << "another page's item of the same number is another item";

    page->InitContainerMenu(Strip(), 2);
    EXPECT_TRUE(Append(0, "买入", -1, 2)) << "no such picture: an item without";
    EXPECT_EQ(Shown(), None);
    EXPECT_TRUE(page->InitContainerMenu("/no/such.bmp", 2));
    EXPECT_TRUE(Append(0, "买入", -1, 0));
    EXPECT_FALSE(page->SetMenuImg(0, 0));
}

TEST_F(PageMenuTest, GreyPicturesFollowTheSystemsColours)
{
    page->InitContainerMenu(Strip(), 2);
    page->AppendMenuA(-1, 0, "买入", false, false, false, 0);
    const COLORREF before = ShownColour();
    kernel::Facts().colours[COLOR_3DFACE] = RGB(0, 0, 250);
    host.SendMessage(WM_SYSCOLORCHANGE);
    EXPECT_GT(GetBValue(ShownColour()), GetBValue(before));
}

TEST_F(PageMenuTest, APageWithoutAMenuRefuses)
{
    const CRect rect(0, 0, 100, 100);
    IZAMContainer* const bare = CreateZAMContainerInstance(&host, &rect, 1);
    EXPECT_FALSE(bare->AppendMenuA(-1, 0, "买入", true, false, false, -1));
    EXPECT_FALSE(bare->AppendSeparator(-1) || bare->TrackPopupMenu(1, 0, 0) || bare->SetMenuTitle("交易", true));
    EXPECT_EQ(bare->AppendChildMenu(-1, "更多"), -1);
    EXPECT_EQ(bare->CheckMenuItem(0, true), -1);
    EXPECT_EQ(bare->EnableMenuItem(0, true), -1);
    EXPECT_EQ(bare->SetAlpha(200), -1);
    DeleteZAMContainerInstance(bare);
}

TEST_F(PageMenuTest, TheMenuMayBeReplacedAndThePageEndedWhileItIsOpen)
{
    Append(0, "买入(&B)");
    Meanwhile([&] {
        page->InitContainerMenu("", 0);
        Append(1, "卖出(&S)");
    });
    page->TrackPopupMenu(1, 50, 50);
    EXPECT_EQ(Popup(), nullptr);
    Meanwhile([&] { DeleteZAMContainerInstance(std::exchange(page, nullptr)); });
    page->TrackPopupMenu(1, 50, 50);
    EXPECT_EQ(Popup(), nullptr);
}

TEST_F(PageMenuTest, AFieldHasItsOwnMenuUnlessThePageShowsOne)
{
    int field = -1;
    page->Edit_AddWnd(0, 0, 200, 100, field, "600036");
    Append(0, "买入(&B)");
    int menus = 0;
    Otherwise([&] {
        ++menus;
        Press(VK_ESCAPE);
    });
    RightClick({}, 50, 50);
    EXPECT_EQ(menus, 1);
    listener.meanwhile = [&] { page->TrackPopupMenu(1, 50, 50); };
    RightClick({}, 50, 50);
    EXPECT_EQ(menus, 2);
}

TEST_F(PageMenuTest, ThePageMayEndWhenTheHostIsToldOfAChoice)
{
    Append(0, "买入(&B)");
    Meanwhile([] { Press('B'); });
    listener.meanwhile = [&] { DeleteZAMContainerInstance(std::exchange(page, nullptr)); };
    page->TrackPopupMenu(1, 50, 50);
    Pump();
    EXPECT_EQ(listener.Take(), "OnMenuRClick 0\n");
}

}
