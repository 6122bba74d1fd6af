#include "testing/Testing.h"

#include "controls/CheckBoxList.h"

namespace {
constexpr UINT kClicked = WM_USER + 25;

class CheckBoxListTest : public DesktopTest
{
protected:
    void Show(bool single, int items, CSize size = {240, 200}, DWORD style = 0)
    {
        list.SetSingleMode(single);
        list.SetMessageHandle(host, kClicked);
        ASSERT_TRUE(list.Create(&host, CRect(CPoint(0, 0), size), 3, WS_CHILD | WS_VISIBLE | style));
        for (int i = 0; i < items; ++i)
            list.AddItem("中信证券");
        Pump();
    }
    void ClickItem(int index, int top = 0) { Click(list, 100, top + index * 18 + 9); }
    std::string Checks()
    {
        std::string checks;
        for (int i = 0; i < list.GetItemCount(); ++i)
            checks += list.IsItemSelect(i) ? 'x' : '-';
        return checks;
    }

    CZAMCheckBoxList list;
    MessageLog log {host, {kClicked}};
};
}

TEST_F(CheckBoxListTest, NeedsAModeFirst)
{
    EXPECT_FALSE(list.Create(&host, CRect(0, 0, 100, 100), 3, WS_CHILD));
    EXPECT_EQ(list.m_hWnd, nullptr);
}

TEST_F(CheckBoxListTest, AClickChecksOneOfASingleList)
{
    Show(true, 4);
    ClickItem(2);
    ClickItem(1);
    EXPECT_EQ(Checks(), "-x--");
    EXPECT_EQ(log.Count("sent"), 2);
    ClickItem(7); // below the last
    EXPECT_EQ(Checks(), "-x--");
    EXPECT_EQ(log.Count("sent"), 2);
    list.DeleteItem(1);
    EXPECT_EQ(Checks(), "---");
    EXPECT_TRUE(list.SelectItem(2, true));
    EXPECT_FALSE(list.SelectItem(3, true));
    EXPECT_EQ(Checks(), "--x");
}

TEST_F(CheckBoxListTest, QuickClicksCountOneByOne)
{
    Show(false, 2);
    DoubleClick(list, 100, 9);
    EXPECT_EQ(Checks(), "--");
    EXPECT_EQ(log.Count("sent"), 2);
}

TEST_F(CheckBoxListTest, ArrowsMoveAndTheSpaceBarChecks)
{
    Show(false, 20, {240, 100});
    list.SetFocus();
    HoldKey(VK_SPACE);
    HoldKey(VK_SPACE);
    LetKeyGo(VK_SPACE);
    Press(VK_DOWN);
    Press(VK_DOWN);
    EXPECT_EQ(Checks().substr(0, 4), "x---");
    Press(VK_SPACE);
    EXPECT_EQ(Checks().substr(0, 4), "x-x-");
    EXPECT_EQ(log.Count("sent"), 2);
    Press(VK_END);
    Press(VK_SPACE);
    EXPECT_TRUE(list.IsItemSelect(19));
    EXPECT_GT(Count(list, {0, 82, 200, 100}, 0xFFF0E1), 100) << "in sight";
    Press(VK_HOME);
    Press(VK_SPACE);
    EXPECT_FALSE(list.IsItemSelect(0));
}

TEST_F(CheckBoxListTest, TheOneCheckGoesWithTheArrows)
{
    Show(true, 4);
    ClickItem(1);
    log.Take();
    Press(VK_DOWN);
    EXPECT_EQ(Checks(), "--x-");
    Press(VK_END);
    Press(VK_DOWN);
    EXPECT_EQ(Checks(), "---x");
    EXPECT_EQ(log.Count("sent"), 2);
}

TEST_F(CheckBoxListTest, TheTitlesBoxChecksAll)
{
    list.SetShowTitle(true);
    list.SetTitle("系列", false, 0xFFCDA5, 0xFFFFFF);
    Show(false, 3);
    ClickItem(1, 18);
    EXPECT_EQ(Checks(), "-x-");
    log.Take();
    Click(list, 240 - 26, 9);
    EXPECT_EQ(Checks(), "xxx");
    Click(list, 240 - 26, 9);
    EXPECT_EQ(Checks(), "---");
    EXPECT_EQ(log.Take(), "");

    list.MoveWindow(0, 0, 140, 200); // the box moves with the edge
    Pump();
    Click(list, 140 - 26, 9);
    EXPECT_EQ(Checks(), "xxx");
    list.SetShowTitle(false);
    Click(list, 140 - 26, 9); // only the first item now
    EXPECT_EQ(Checks(), "-xx");
}

TEST_F(CheckBoxListTest, ASingleListHasNothingToCheckAll)
{
    list.SetShowTitle(true);
    Show(true, 3);
    ClickItem(1, 18);
    Click(list, 26, 9);
    EXPECT_EQ(Checks(), "-x-");
}

TEST_F(CheckBoxListTest, TheTitlesCrossHidesTheList)
{
    list.SetShowTitle(true);
    Show(false, 2);
    Click(list, 8, 9);
    EXPECT_FALSE(list.IsWindowVisible());
    EXPECT_EQ(Checks(), "--");
}

TEST_F(CheckBoxListTest, TextsCanBeReadOnADarkGround)
{
    list.SetBKClr(0x402010);
    Show(false, 2);
    EXPECT_EQ(Pixel(list, 200, 150), 0x402010u);
    EXPECT_GT(Count(list, {20, 18, 80, 36}, 0xFFFFFF), 20);
    list.SelectItem(1, true); // its row is light
    Pump();
    EXPECT_GT(Count(list, {20, 18, 80, 36}, 0x000000), 20);
}

TEST_F(CheckBoxListTest, ScrollsToTheWholeLastItem)
{
    list.SetShowTitle(true);
    Show(false, 20, {240, 100});
    list.ScrollToPosition(CPoint(0, 9999));
    Pump();
    Click(list, 100, 99);
    EXPECT_TRUE(list.IsItemSelect(19));
    Click(list, 100, 99 - 18);
    EXPECT_TRUE(list.IsItemSelect(18));
    EXPECT_GT(Count(list, {0, 82, 200, 100}, 0xFFF0E1) + Count(list, {0, 64, 200, 82}, 0xFFF0E1), 100);
}

TEST_F(CheckBoxListTest, TheShadedFrameLeavesTheScrollBarAlone)
{
    list.SetBoardClr(RGB(200, 0, 0), RGB(200, 0, 0));
    Show(false, 20, {240, 100}, WS_BORDER);
    EXPECT_EQ(Pixel(host, 0, 50), RGB(200, 0, 0));
    EXPECT_EQ(Pixel(host, 239, 50), RGB(200, 0, 0));
    EXPECT_EQ(Count(host, {1, 1, 239, 99}, RGB(200, 0, 0)), 0);
}

TEST_F(CheckBoxListTest, WhatTheOwnerChangesShowsAtOnce)
{
    Show(false, 2, {240, 200}, WS_BORDER);
    auto shown = Picture(host).pixels;
    const auto looksNew = [&] {
        Pump();
        const auto before = std::exchange(shown, Picture(host).pixels);
        return before != shown;
    };
    list.AddItem("万科A");
    EXPECT_TRUE(looksNew());
    list.ChangeItem(2, "浦发银行");
    EXPECT_TRUE(looksNew());
    list.SelectItem(2, true);
    EXPECT_TRUE(looksNew());
    list.SetClickBkClr(0x80FFFF);
    EXPECT_TRUE(looksNew());
    list.SetBKClr(0xF0F0F0);
    EXPECT_TRUE(looksNew());
    list.SetBoardClr(0, 0);
    EXPECT_TRUE(looksNew());
    list.SetShowTitle(true);
    EXPECT_TRUE(looksNew());
    list.DeleteItem(2);
    EXPECT_TRUE(looksNew());
}

TEST_F(CheckBoxListTest, ItemsCarryTheOwnersValues)
{
    Show(false, 2);
    list.SetDate(1, 77);
    EXPECT_EQ(list.GetData(1), 77);
    EXPECT_EQ(list.GetData(2), 0);
    list.ChangeItem(0, "万科A");
    EXPECT_EQ(list.GetItemText(0), "万科A");
    EXPECT_EQ(list.GetItemText(-1), "");
    list.DeleteItem(0);
    EXPECT_EQ(list.GetData(0), 77);
    list.CleanItemData();
    EXPECT_EQ(list.GetData(0), 0);
}
