/*
 * Clicks on check boxes, radio buttons, buttons and picture buttons of a container page, and
 * compares what the listener hears, what the page answers and what is drawn. Windows are added
 * through a pointer to the adding method, so one helper serves all four families. Messages are
 * pumped before a result is read, because painting and some reports come only then. Where a window
 * is recycled and added again, the same id shows that it is the old one from the pool, which has
 * to behave like a new one.
 */
#include "ContainerFixture.h"

namespace {

class ButtonFamiliesTest : public ContainerTest
{
protected:
    using AddWnd = bool (IZAMContainer::*)(int, int, int, int, int&, const std::string&);
    // The pump lets the window finish its first messages, so that later ones belong to what the
    // test does.
    int AddOne(AddWnd add, int x, int y, const char* text)
    {
        int id = -1;
        EXPECT_TRUE((page->*add)(x, y, 80, 20, id, text));
        Pump();
        return id;
    }
    std::string ClickOn(int id)
    {
        // Earlier reports are dropped, so what is returned comes from this click alone.
        listener.Take();
        Click(Child(id), 5, 8);
        return listener.Take();
    }
    // Builds the line the listener would write: a name, id 3 and " 1" give "name 3 1" and a line
    // break.
    static std::string Told(const char* name, int id, const char* more = "")
    {
        return std::string(name) + " " + std::to_string(id) + more + "\n";
    }
};

TEST_F(ButtonFamiliesTest, TellTheHostOfClicks)
{
    const int check = AddOne(&IZAMContainer::Check_AddWnd, 10, 10, "融资"),
              button = AddOne(&IZAMContainer::Button_AddWnd, 10, 40, "下单"),
              picture = AddOne(&IZAMContainer::PictureBtn_AddWnd, 10, 70, "返回");
    EXPECT_EQ(ClickOn(check), Told("OnCheckClicked", check, " 1"));
    EXPECT_TRUE(page->Check_GetCheck(check));
    EXPECT_EQ(ClickOn(check), Told("OnCheckClicked", check, " 0"));
    EXPECT_EQ(ClickOn(button), Told("OnButtonClicked", button));
    EXPECT_EQ(ClickOn(picture), Told("OnPictureBtnClick", picture));
    EXPECT_TRUE(page->Button_Click(button));
    EXPECT_EQ(listener.Take(), "") << "only once the caller is done";
    Pump();
    EXPECT_EQ(listener.Take(), Told("OnButtonClicked", button));
    EXPECT_FALSE(page->Button_Click(check)) << "of another kind";
}

TEST_F(ButtonFamiliesTest, OneRadioOfAGroupIsCheckedWhereverItStands)
{
    // They stand in two columns, at (10, 10), (310, 40), (10, 70) and (310, 100), so a group
    // cannot follow from where they are.
    int radios[4];
    for (int i = 0; i < 4; ++i)
        radios[i] = AddOne(&IZAMContainer::Radio_AddWnd, 10 + i % 2 * 300, 10 + i * 30, "买入");
    EXPECT_EQ(ClickOn(radios[0]), "") << "without a group nobody hears of it";
    EXPECT_EQ(page->Radio_GetGroupID(radios[0]), -1);
    // The first three share group 5, and the last is alone in group 0.
    for (int i = 0; i < 4; ++i)
        page->Radio_SetGroupID(radios[i], i < 3 ? 5 : 0);
    page->Radio_SetCheck(radios[3], true);
    const auto checked = [&] {
        std::string all;
        for (const int radio : radios)
            all += page->Radio_GetCheck(radio) ? "1" : "0";
        return all;
    };
    EXPECT_EQ(ClickOn(radios[2]), Told("OnRadioClicked", radios[2], " 1"));
    // Radio 0 was checked by the first click and loses its mark to radio 2, while radio 3 keeps
    // its own in the other group.
    EXPECT_EQ(checked(), "0011");
    page->Radio_SetCheck(radios[1], true);
    EXPECT_EQ(checked(), "0101");
    page->Radio_SetCheck(radios[1], false);
    // Taking the mark away by a call gives it to no other, so a group may have none.
    EXPECT_EQ(checked(), "0001");
    // A window that is no radio button answers 0, whereas a radio button without a group answers
    // -1.
    EXPECT_EQ(page->Radio_GetGroupID(AddOne(&IZAMContainer::Check_AddWnd, 10, 200, "")), 0);
}

TEST_F(ButtonFamiliesTest, ComeBackFromThePoolAsNew)
{
    const int radio = AddOne(&IZAMContainer::Radio_AddWnd, 10, 10, "限价"),
              picture = AddOne(&IZAMContainer::PictureBtn_AddWnd, 10, 70, "");
    // Taken before any setting, as the measure for the window that comes back.
    const screen::Picture before = Picture(Child(picture));
    page->Radio_SetGroupID(radio, 1);
    page->Radio_SetCheck(radio, true);
    page->PictureBtn_SetStyle(picture, 1);
    page->PictureBtn_SetTextColor(picture, 1, 2);
    page->PictureBtn_IsTransparent(picture, false);
    page->RecycleWnd(radio);
    page->RecycleWnd(picture);

    EXPECT_EQ(AddOne(&IZAMContainer::Radio_AddWnd, 10, 10, "市价"), radio);
    EXPECT_FALSE(page->Radio_GetCheck(radio));
    EXPECT_EQ(page->Radio_GetGroupID(radio), -1);
    CString text;
    Child(radio)->GetWindowText(text);
    EXPECT_STREQ(text, "市价");
    EXPECT_EQ(AddOne(&IZAMContainer::PictureBtn_AddWnd, 10, 70, ""), picture);
    EXPECT_EQ(Picture(Child(picture)).pixels, before.pixels);
}

// The page behind a picture button changes, and the button moves.
TEST_F(ButtonFamiliesTest, ThePageShinesThroughPictureButtons)
{
    const int picture = AddOne(&IZAMContainer::PictureBtn_AddWnd, 10, 70, "");
    // Both ends of the gradient have the same colour, so any point of the region can be compared
    // exactly. The button moves from x = 10, outside it, to 250, inside.
    page->AddBkRegion(CRect(200, 0, 400, 300), RGB(9, 90, 9), RGB(9, 90, 9), VSL_Gradient());
    page->SetBkClr(RGB(40, 50, 60));
    page->InvalidateWnd(false);
    Pump();
    EXPECT_EQ(Pixel(Child(picture), 2, 2), RGB(40, 50, 60));
    page->MoveWndRect(picture, 250, 70, 80, 20, true);
    Pump();
    EXPECT_EQ(Pixel(Child(picture), 2, 2), RGB(9, 90, 9));
    page->PictureBtn_IsTransparent(picture, false);
    Pump();
    EXPECT_EQ(Pixel(Child(picture), 2, 2), RGB(255, 255, 255));
    page->PictureBtn_IsTransparent(picture, true);
    Pump();
    EXPECT_EQ(Pixel(Child(picture), 2, 2), RGB(9, 90, 9));
    page->RecycleWnd(picture);
    EXPECT_EQ(AddOne(&IZAMContainer::PictureBtn_AddWnd, 10, 70, ""), picture);
    // Back at its first place the button must show the page there, not the region it last stood
    // on.
    EXPECT_EQ(Pixel(Child(picture), 2, 2), RGB(40, 50, 60));
}

TEST_F(ButtonFamiliesTest, APictureButtonShowsThePageAndItsWholeFrameHoweverItIsPainted)
{
    page->SetBkClr(RGB(40, 50, 60));
    Pump();
    int picture = -1;
    page->PictureBtn_AddWnd(10, 70, 80, 20, picture, "");
    // Only 5 of the button's 80 columns are painted again, and the pixel checked below is at the
    // other end.
    page->InvalidateRect32(10, 70, 5, 20, false, false); // the page paints a part first
    Pump();
    CRect client;
    Child(picture)->GetClientRect(client);
    EXPECT_EQ(Pixel(Child(picture), client.right - 3, client.bottom - 3), RGB(40, 50, 60));
    page->EnableContainerWindow(picture, false);
    Pump();
    // The middle of each of the four sides, where a frame has to differ from the page's colour.
    for (const CPoint edge : {CPoint(0, 9), CPoint(9, 0), CPoint(client.right - 1, 9), CPoint(9, client.bottom - 1)})
        EXPECT_NE(Pixel(Child(picture), edge.x, edge.y), RGB(40, 50, 60)) << edge.x << "," << edge.y;
}

// The button that has brought the next page is another one there, though it comes from the pool again.
TEST_F(ButtonFamiliesTest, ADoubleClickDoesNotPressOnTheNextPage)
{
    const int next = AddOne(&IZAMContainer::Button_AddWnd, 10, 10, "下一步");
    listener.meanwhile = [&] {
        page->RecycleWndPool(true);
        // The same id means that the second half of the double click does meet the old window, now
        // as another button.
        EXPECT_EQ(AddOne(&IZAMContainer::Button_AddWnd, 10, 10, "确认"), next);
    };
    DoubleClick(*Child(next), 5, 5);
    // Exactly one report: the second press tells nothing.
    EXPECT_EQ(listener.Take(), Told("OnButtonClicked", next));
}

TEST_F(ButtonFamiliesTest, MayBeDeletedByTheHostWhoHearsOfTheClick)
{
    for (const AddWnd add :
         {&IZAMContainer::Check_AddWnd, &IZAMContainer::Button_AddWnd, &IZAMContainer::PictureBtn_AddWnd}) {
        const int id = AddOne(add, 10, 10, "关闭");
        // Runs during the report, while the window is still handling its own click.
        listener.meanwhile = [&] { page->DeleteWnd(id); };
        ClickOn(id);
        EXPECT_EQ(page->GetWndType(id), WT_None);
    }
    const int last = AddOne(&IZAMContainer::Button_AddWnd, 10, 10, "退出");
    listener.meanwhile = [&] { DeleteZAMContainerInstance(std::exchange(page, nullptr)); };
    ClickOn(last);
    EXPECT_EQ(page, nullptr);
}
}
