// Pictures from files, and web pages.
#include "ContainerFixture.h"

#include "testing/ScratchFolder.h"

#include "controls/web/WebCommands.h"

TEST_F(ContainerTest, PicturesAreLoadedAndLetGo)
{
    const ScratchFolder folder;
    // Green, 3 x 2 pixels.
    folder.Write("green.bmp", std::string("BM\x36\0\0\0\0\0\0\0\x36\0\0\0\x28\0\0\0\3\0\0\0\2\0\0\0\1\0\x18\0", 30)
                                  + std::string(24, '\0') + std::string("\0\xFF\0\0\xFF\0\0\xFF\0\0\0\0", 12)
                                  + std::string("\0\xFF\0\0\xFF\0\0\xFF\0\0\0\0", 12));
    int id = -1, width = -1, height = -1;
    ASSERT_TRUE(page->PictureEx_AddWnd(10, 20, 60, 40, id));
    ASSERT_TRUE(page->PictureEx_Load(id, std::string(folder / "green.bmp")));
    EXPECT_TRUE(page->PictureEx_GetReqSize(id, width, height));
    EXPECT_EQ(CSize(width, height), CSize(3, 2));
    Pump();
    EXPECT_EQ(Count(Child(id), {0, 0, 60, 40}, RGB(0, 255, 0)), 60 * 40);

    Answer(IDOK);
    EXPECT_FALSE(page->PictureEx_Load(id, std::string(folder / "missing.bmp")));
    EXPECT_FALSE(page->PictureEx_Load(id + 1, std::string(folder / "green.bmp")));
    page->PictureEx_Load(id, std::string(folder / "green.bmp"));
    page->RecycleWnd(id);
    int again = -1;
    ASSERT_TRUE(page->PictureEx_AddWnd(0, 0, 60, 40, again));
    EXPECT_EQ(again, id);
    EXPECT_TRUE(page->PictureEx_GetReqSize(id, width, height));
    EXPECT_EQ(CSize(width, height), CSize(0, 0));
    Pump();
    EXPECT_EQ(Count(Child(id), {0, 0, 60, 40}, RGB(255, 255, 255)), 60 * 40);
}

class WebPageTest : public ContainerTest
{
protected:
    WebPageTest()
    {
        EXPECT_TRUE(page->Web_AddWnd(0, 0, 300, 200, id, ""));
        name = std::to_string(id);
    }
    // A page that is one link all over.
    void Open(const std::string& address, const std::string& target = "")
    {
        folder.Write("page.htm", "<body style='margin:0'><a href='" + address + "' target='" + target
                                     + "'><div style='height:190px; background:#00ff00'>x</div></a>");
        EXPECT_TRUE(page->Web_Navigate(id, std::string(folder / "page.htm")));
        Pump();
        EXPECT_EQ(Pixel(Child(id), 150, 100), RGB(0, 255, 0));
        listener.Take();
    }
    const ScratchFolder folder;
    int id = -1;
    std::string name;
};

TEST_F(WebPageTest, CommandsComeToTheHostAndOtherLinksAreFollowed)
{
    folder.Write("other.htm", "<body bgcolor=#ff0000>");
    Open(std::string(kWebCommandAddress) + "Quote?code=600000");
    Click(Child(id), 150, 100);
    EXPECT_EQ(listener.Take(), "OnWebNavigate " + name + " " + kWebCommandAddress + "quote?code=600000\n");
    EXPECT_EQ(Pixel(Child(id), 150, 100), RGB(0, 255, 0)) << "it goes nowhere";

    Open("javascript:window.close()");
    Click(Child(id), 150, 100);
    EXPECT_EQ(listener.Take(), "OnWebWindowClosing " + name + " 0\n");
    ASSERT_TRUE(Child(id)) << "the host decides";

    Open("other.htm", "_blank");
    EXPECT_TRUE(page->Web_EnablePopNoIEWindow(id, true));
    Click(Child(id), 150, 100);
    EXPECT_EQ(listener.Take(), "OnWebNewWindow2Explorer " + name + "\n");
    EXPECT_EQ(Pixel(Child(id), 150, 100), RGB(255, 0, 0)) << "in the same window";
}

TEST_F(WebPageTest, ABrowserKeepsItsPageForTheNext)
{
    Open("x.htm");
    EXPECT_FALSE(page->Web_GetSilent(id));
    EXPECT_TRUE(page->Web_SetSilent(id, true));
    EXPECT_TRUE(page->Web_GetSilent(id));
    EXPECT_FALSE(page->Web_SetSilent(id + 1, true));
    page->RecycleWnd(id);
    int again = -1;
    ASSERT_TRUE(page->Web_AddWnd(0, 0, 300, 200, again, ""));
    EXPECT_EQ(again, id);
    Pump();
    EXPECT_EQ(Pixel(Child(id), 150, 100), RGB(0, 255, 0));
    EXPECT_TRUE(page->Web_GetSilent(id));
}

TEST_F(WebPageTest, AHostMayDeleteTheBrowserWhenItHearsOfACommand)
{
    Open(kWebViewAddress);
    listener.meanwhile = [&] { page->DeleteWnd(id); };
    Click(Child(id), 150, 100);
    EXPECT_EQ(listener.Take(), "OnWebNavigate " + name + " " + kWebViewAddress + "\n");
    EXPECT_FALSE(page->Web_Navigate(id, "x"));
    Advance(20); // it goes when nobody is in it any more
}
