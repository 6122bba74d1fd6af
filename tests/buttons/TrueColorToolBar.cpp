/*
 * Counts pixels of exact colours on a real toolbar to tell which pictures it shows. The
 * constructor gives the bar its buttons, place and image size; each test then attaches pictures
 * and looks at the outcome through CountOf. That takes a button's index, while the bar's other
 * calls take command ids: 701 is index 0 and 702 is index 1.
 */
#include "testing/Testing.h"

#include "buttons/TrueColorToolBar.h"

namespace {

class TrueColorToolBarTest : public DesktopTest
{
protected:
    CXTrueColorToolBar bar;
    TrueColorToolBarTest()
    {
        bar.CreateEx(&host);
        bar.LoadToolBar(600);
        bar.MoveWindow(0, 0, 200, 30);
        bar.SetImageDimensions(5, 5);
    }
    int CountOf(int button, COLORREF colour)
    {
        // Pending paints have to be through before the count, or it would read the picture from
        // before the last change.
        Pump();
        CRect area;
        bar.GetItemRect(button, area);
        return Count(bar, area, colour);
    }
};

// The picture's rows are padded: whoever counts on three bytes a pixel finds other colours in all but the first.
TEST_F(TrueColorToolBarTest, PicturesStandOnTheFace)
{
    bar.AttachToolbarImages(600, 2, 0);
    EXPECT_EQ(CountOf(0, RGB(255, 0, 0)), 9);
    EXPECT_EQ(CountOf(0, RGB(192, 192, 192)), 0);
    EXPECT_EQ(CountOf(1, RGB(0, 255, 0)), 1);
    bar.EnableButton(701, FALSE);
    EXPECT_EQ(CountOf(0, GetSysColor(COLOR_3DSHADOW)), 9) << "engraved, without the face around it";
    bar.EnableButton(701);
    // With red as the background, the 9 red pixels go and the grey around them, hidden until now,
    // shows.
    bar.SetBackgroundColor(RGB(255, 0, 0));
    bar.AttachToolbarImages(600, 2, 0); // in place of the list that it shows
    EXPECT_EQ(CountOf(0, RGB(255, 0, 0)), 0);
    EXPECT_GT(CountOf(0, RGB(192, 192, 192)), 10);
    bar.LoadToolBar(600);
    EXPECT_GT(CountOf(0, RGB(192, 192, 192)), 10) << "filled anew, it keeps its pictures";
    bar.AttachToolbarImages(9999, 2, 0);
    EXPECT_GT(CountOf(0, RGB(192, 192, 192)), 10) << "there is no such bitmap";
}

TEST_F(TrueColorToolBarTest, OneButtonShowsTheChosenColour)
{
    CXTrueColorToolBar empty;
    empty.Create(&host);
    EXPECT_FALSE(empty.CreateTemplate(0));
    empty.SetColorButton(702, RGB(1, 2, 3));
    EXPECT_EQ(empty.GetColorButton(), 0u);

    bar.AttachToolbarImages(600, 2, 0);
    EXPECT_TRUE(bar.CreateTemplate(RGB(1, 0, 0)));
    // Two colours in turn: the second gets its 9 pixels only if the first left the template
    // usable.
    for (const COLORREF chosen : {RGB(0, 150, 0), RGB(0, 0, 150)}) {
        bar.SetColorButton(702, chosen);
        EXPECT_EQ(bar.GetColorButton(), chosen);
        EXPECT_EQ(CountOf(1, chosen), 9);
        EXPECT_EQ(CountOf(0, RGB(255, 0, 0)), 9) << "the others stay";
    }

    bar.AttachToolbarImages(600, 2, CXTrueColorToolBar::kHot);
    // The loop ended with this colour, but the hot pictures were attached after it.
    bar.SetColorButton(702, RGB(0, 0, 150));
    CRect area;
    bar.GetItemRect(1, area);
    MoveTo(bar, area.left + 3, area.top + 3);
    EXPECT_EQ(CountOf(1, RGB(0, 0, 150)), 9) << "also under the pointer";
}
}
