/*
 * Tests a bar of labels that work as tabs or buttons: how they are laid out, scrolled, clicked,
 * reached by keys and repainted. Show sets the style, colours and labels first and creates the
 * window last; labels changed later are laid out anew at the next painting or resize. Tests find a
 * label through the rectangle that the bar keeps for it, and click or count pixels there. The bar
 * stands at the host's corner, so its coordinates can mostly serve for both.
 */
#include "testing/Repaint.h"

#include "controls/SwitchEx.h"

namespace {
constexpr UINT kPicked = WM_USER + 1;

class LabelBarTest : public DesktopTest
{
protected:
    // At the host's corner; each label posts its number.
    void Show(SwitchStyle style, CSize size, std::vector<const char*> captions)
    {
        bar.SetStyle(style);
        bar.SetFontColorSchema(0xFFFFFF, 0xFFE0C0, 0xF0F0F0, 0xFFF0E0, 0x808080, 0x202020, 0x0000FF, 0xFF0000, 0x804000,
                               12, "宋体");
        // GetTabNum gives the count before the insertion, so each label is appended and posts its
        // own index. The caption also serves as the tip.
        for (const char* caption : captions)
            bar.InsertSwitchLabel(bar.GetTabNum(), caption, caption, kPicked, bar.GetTabNum(), 0, 0, 0);
        ASSERT_TRUE(bar.Create("SwitchEx", "", WS_CHILD | WS_VISIBLE, CRect(CPoint(0, 0), size), &host, 5));
        Pump();
    }
    CRect PlaceOf(int label) { return bar.aRgnAt(label).m_rcOuter; }
    void Resize(int width, int height)
    {
        bar.MoveWindow(0, 0, width, height);
        Pump();
    }

    CSwitchEx bar {host, nullptr};
};
}

TEST_F(LabelBarTest, ButtonsShareTheWidth)
{
    // The right edges are 100 * i / 3 rounded down: 33, 66 and 100. The first label begins at 1,
    // so the widths are 32, 33 and 34.
    Show(SWITCH_BUTTON_EQUAL, {100, 20}, {"a", "b", "c"});
    EXPECT_EQ(PlaceOf(0), CRect(1, 0, 33, 20));
    EXPECT_EQ(PlaceOf(1), CRect(33, 0, 66, 20));
    EXPECT_EQ(PlaceOf(2), CRect(66, 0, 100, 20));
}

TEST_F(LabelBarTest, AClickPostsOnceUntilAnotherLabelIsCurrent)
{
    Show(SWITCH_TAB, {300, 20}, {"行情", "资讯", "交易"});
    MessageLog log(host, {kPicked});
    Click(bar, PlaceOf(1).CenterPoint().x, 10);
    EXPECT_EQ(bar.GetCurLabel(), 1);
    EXPECT_EQ(log.Count("posted"), 1);
    Click(bar, PlaceOf(1).CenterPoint().x, 10);
    EXPECT_EQ(log.Count("posted"), 1);
    // With this flag a label posts even when it is already the current one.
    bar.aRgnAt(1).m_bRenotify = 1;
    Click(bar, PlaceOf(1).CenterPoint().x, 10);
    EXPECT_EQ(log.Count("posted"), 2);

    // An index past the end is taken as the last label and -5 changes nothing; only kNoLabel takes
    // the selection away.
    bar.SetCurLabel(7);
    EXPECT_EQ(bar.GetCurLabel(), 2);
    bar.SetCurLabel(-5);
    EXPECT_EQ(bar.GetCurLabel(), 2);
    bar.SetCurLabel(CSwitchEx::kNoLabel);
    EXPECT_EQ(bar.GetCurLabel(), CSwitchEx::kNoLabel);
}

TEST_F(LabelBarTest, KeysGoFromLabelToLabelAsClicksDo)
{
    Show(SWITCH_TAB, {120, 20}, {"沪深行情", "板块行情", "自选股", "期货行情"});
    // A menu label. Here no callback is set, so when it is picked it posts like the others.
    bar.InsertSwitchLabel(4, "更多", kPicked, 9, 0, 1, 0);
    MessageLog log(host, {kPicked});
    const auto before = Picture(bar).pixels;
    bar.SetFocus();
    Pump();
    EXPECT_NE(Picture(bar).pixels, before) << "the focus shows";
    // The steps build on each other, starting at label 0. End reaches the menu label without
    // posting, and only Space picks it; on label 3, which the step before has already posted,
    // Space posts nothing.
    constexpr struct
    {
        int key, label, posted;
    } kSteps[] = {{VK_LEFT, 0, 0}, {VK_RIGHT, 1, 1}, {VK_DOWN, 1, 0}, {VK_RIGHT, 2, 1}, {VK_HOME, 0, 1},
                  {VK_END, 4, 0},  {VK_SPACE, 4, 1}, {VK_LEFT, 3, 1}, {VK_SPACE, 3, 0}};
    for (const auto& [key, label, posted] : kSteps) {
        log.Take();
        Press(key);
        EXPECT_EQ(bar.GetCurLabel(), label) << key;
        EXPECT_EQ(log.Count("posted"), posted) << key;
        // The two arrows take up the first 26 pixels, and a label reached by key must be scrolled
        // wholly into the rest.
        EXPECT_GE(PlaceOf(label).left, 26) << "in sight, behind the arrows";
        EXPECT_LE(PlaceOf(label).right, 120);
    }
}

// The callback captures nothing, so it passes the rectangle out through this variable.
static CRect g_menuAt;
TEST_F(LabelBarTest, AMenuLabelCallsBackAndStaysCurrent)
{
    Show(SWITCH_TAB, {300, 20}, {"行情"});
    bar.InsertSwitchLabel(1, "更多", kPicked, 9, 0, 1, 0);
    // The label was inserted after the window was created. Two resizes lay the bar out again and
    // end at the same width as before.
    Resize(301, 20);
    Resize(300, 20);
    EXPECT_EQ(bar.GetCaption(1), "更多▲");
    bar.SetMenuCallBack([](CWnd* from, CWnd*, int l, int t, int r, int b, UINT, UINT wParam, LPARAM) {
        EXPECT_EQ(wParam, 9u);
        g_menuAt = CRect(l, t, r, b);
        // Even when the callback picks another label, the menu label has to be the current one
        // afterwards.
        static_cast<CSwitchEx*>(from)->SetCurLabel(0);
    });
    MessageLog log(host, {kPicked});
    Click(bar, PlaceOf(1).CenterPoint().x, 10);
    EXPECT_EQ(g_menuAt, PlaceOf(1));
    EXPECT_EQ(bar.GetCurLabel(), 1);
    EXPECT_EQ(log.Take(), "");
}

TEST_F(LabelBarTest, LabelsWithoutRoomScrollWithArrows)
{
    Show(SWITCH_TAB, {400, 20}, {"沪深行情", "板块行情", "自选股", "期货行情"});
    const int needed = bar.GetNeedWidth();
    EXPECT_EQ(PlaceOf(0).left, 0);
    // The needed width is exact: here the labels just fit, while one pixel less brings the arrows,
    // which push the first label to 26.
    Resize(needed, 20);
    EXPECT_EQ(PlaceOf(0).left, 0);
    Resize(needed - 1, 20);
    EXPECT_EQ(PlaceOf(0).left, 26);
    const CRect second = PlaceOf(1);
    // In these tests an x of 6 is the arrow back and 19 the arrow forward.
    Click(bar, 6, 10); // nothing before the first
    EXPECT_EQ(PlaceOf(1), second);
    Click(bar, 19, 10);
    EXPECT_EQ(PlaceOf(1).left, 26);
    Click(bar, 19, 10); // the last one is in view
    EXPECT_EQ(PlaceOf(1).left, 26);
    Click(bar, 6, 10);
    EXPECT_EQ(PlaceOf(1), second);
    // Once there is room again the arrows go, and label 0 returns to the left edge.
    Resize(needed, 20);
    EXPECT_EQ(PlaceOf(0).left, 0);
}

TEST_F(LabelBarTest, QuickClicksOnAnArrowAreAsManyLabels)
{
    Show(SWITCH_TAB, {120, 20}, {"沪深行情", "板块行情", "自选股", "期货行情"});
    // The second press of a double click must count as a click of its own, so two labels are
    // passed and not one.
    DoubleClick(bar, 19, 10);
    EXPECT_EQ(PlaceOf(2).left, 26);
    DoubleClick(bar, 6, 10);
    EXPECT_EQ(PlaceOf(0).left, 26);
}

TEST_F(LabelBarTest, AResizedBarLeavesNothingOfItsOldLabels)
{
    for (const SwitchStyle style : {SWITCH_TAB, SWITCH_BUTTON_EQUAL, SWITCH_BUTTON_V}) {
        Show(style, {200, 200}, {"行情", "资讯", "交易"});
        // One size grows and one shrinks in both directions, since each can leave different
        // remains.
        for (const CSize size : {CSize(300, 250), CSize(150, 180)}) {
            Resize(size.cx, size.cy);
            const auto shown = Picture(bar).pixels;
            // A full repaint shows what the bar should look like; any difference from the picture
            // before it is something left over from the old size.
            bar.Invalidate();
            Pump();
            EXPECT_TRUE(Picture(bar).pixels == shown) << style << ", " << size.cx;
        }
        bar.DestroyWindow();
    }
}

// Also where slanted tabs overlap more than others.
TEST_F(LabelBarTest, TheFirstVisibleTabStandsAtTheArrows)
{
    Show(SWITCH_SPECIAL, {120, 20}, {"沪深行情", "板块行情", "自选股", "期货行情"});
    Click(bar, 19, 10);
    Click(bar, 19, 10);
    EXPECT_EQ(PlaceOf(2).left, 26);
}

TEST_F(LabelBarTest, ARecycledScrolledBarShowsItsNewLabels)
{
    Show(SWITCH_TAB, {120, 20}, {"沪深行情", "板块行情", "自选股", "期货行情", "外汇"});
    // Scrolls to label 3, a position that the two labels inserted next do not have.
    for (int i = 0; i < 3; ++i)
        Click(bar, 19, 10);
    bar.ClearAllLabel();
    bar.InsertSwitchLabel(0, "融资融券余额查询", kPicked, 0, 0, 0, 0);
    bar.InsertSwitchLabel(1, "持仓", kPicked, 1, 0, 0, 0);
    Click(bar, 6, 10); // before any layout
    EXPECT_EQ(PlaceOf(0).left, 26);
    Click(bar, 19, 10);
    EXPECT_EQ(PlaceOf(1).left, 26);
    bar.ClearAllLabel();
    bar.InsertSwitchLabel(0, "融资融券余额查询", kPicked, 0, 0, 0, 0);
    // The bar was scrolled by one when it was cleared again, and the only label left must not stay
    // hidden behind that.
    Resize(119, 20);
    EXPECT_EQ(PlaceOf(0).left, 26);
}

TEST_F(LabelBarTest, ALabelWithATipLightsUpUnderThePointer)
{
    Show(SWITCH_BUTTON, {200, 20}, {"行情", "资讯"});
    // This overload takes no tip, unlike the one in Show.
    bar.InsertSwitchLabel(2, "交易", kPicked, 0, 0, 0, 0);
    Resize(210, 20);
    const RECT second = PlaceOf(1), third = PlaceOf(2);
    MoveTo(bar, 100, 10);
    // 0xFF0000, set in Show, is the colour of a caption under the pointer.
    EXPECT_GT(Count(bar, second, 0xFF0000), 0);
    MoveTo(bar, 190, 10); // it has no tip: nothing changes
    EXPECT_GT(Count(bar, second, 0xFF0000), 0);
    EXPECT_EQ(Count(bar, third, 0xFF0000), 0);
    MoveTo(host, 100, 200);
    Advance(200);
    EXPECT_EQ(Count(bar, second, 0xFF0000), 0);
}

// Each double-byte character on its own line, single-byte ones two a line.
TEST_F(LabelBarTest, VerticalCaptionsBreakByCharacter)
{
    // In lines these captions are 2, 2, 2, 1 and 2: "AB" shares one line, and "ABC" breaks after
    // "AB".
    Show(SWITCH_BUTTON_FIT_V, {30, 300}, {"行情", "股股", "A股", "AB", "ABC"});
    const int two = PlaceOf(1).Height();
    EXPECT_EQ(PlaceOf(2).Height(), two);
    EXPECT_LT(PlaceOf(3).Height(), two);
    EXPECT_EQ(PlaceOf(4).Height(), two);
    const auto line = [this](int label, int which) {
        const CRect r = bar.aRgnAt(label).m_rcInner;
        // Splits the inner height, less a margin of 8, into two lines, so that which is 0 for the
        // upper and 1 for the lower character.
        const int height = (r.Height() - 8) / 2 + 1;
        return screen::Read({r.left, r.top + which * height, r.right, r.top + (which + 1) * height}).pixels;
    };
    // With no current label both are drawn in the same colours. Their second lines both hold 股 and
    // must match pixel for pixel.
    bar.SetCurLabel(CSwitchEx::kNoLabel);
    EXPECT_EQ(line(1, 1), line(2, 1));
}

TEST_F(LabelBarTest, TheTipIsThatOfTheLabelUnderThePointer)
{
    Show(SWITCH_TAB, {300, 20}, {"行情", "资讯"});
    const int second = PlaceOf(1).CenterPoint().x;
    // Counts tip-coloured pixels below the bar; for tips of one line, a longer text gives a larger
    // count.
    const auto tip = [this](int x) { // how wide it is
        MoveTo(bar, x, 10);
        Advance(600);
        return Count(host, {0, 30, 400, 60}, GetSysColor(COLOR_INFOBK));
    };
    const int narrow = tip(second);
    EXPECT_GT(narrow, 0);
    EXPECT_EQ(tip(290), 0);
    EXPECT_EQ(tip(second), narrow);
    bar.ModifySwitchLabel(1, "资讯", "今日重要资讯");
    // One pixel further on, so that the pointer really moves and the tip is asked for again.
    EXPECT_GT(tip(second + 1), narrow);
}

TEST_F(LabelBarTest, WhatTheOwnerChangesShowsAtOnce)
{
    Show(SWITCH_TAB, {300, 20}, {"行情", "资讯", "交易"});
    const int width = PlaceOf(1).Width();
    bar.ModifySwitchLabel(1, "今日重要资讯", "");
    ExpectNothingStale(host, "another caption");
    EXPECT_GT(PlaceOf(1).Width(), width);
    // Inserting in front shifts the others, so index 1 now means 行情.
    bar.InsertSwitchLabel(0, "公告", "", 0, 0, 0, 0, 0);
    Pump();
    EXPECT_GT(PlaceOf(0).Width(), 0);
    bar.SetSpecialTextColor(1, 0x00AA00);
    Pump();
    EXPECT_GT(Count(bar, PlaceOf(1), 0x00AA00), 0);
    // The bar moves down by 40 while its label rectangles stay relative to its own corner.
    bar.SetWindowPos(nullptr, 0, 40, 0, 0, SWP_NOSIZE | SWP_NOZORDER);
    ExpectNothingStale(host, "another place");
    EXPECT_GT(Count(bar, PlaceOf(1), 0x00AA00), 0);
    // Without this style the host paints the area under the bar as well, so the strip can be
    // entirely white, all 40000 pixels of it.
    host.ModifyStyle(WS_CLIPCHILDREN, 0); // an empty bar is seen through
    bar.ClearAllLabel();
    Pump();
    EXPECT_EQ(Count(host, {0, 0, 400, 100}, 0xFFFFFF), 400 * 100);
}

TEST_F(LabelBarTest, TheSchemaLeavesSpecialColours)
{
    Show(SWITCH_BUTTON, {200, 20}, {"行情", "资讯", "交易"});
    bar.SetSpecialTextColor(1, 0x00AA00);
    // The new schema's text colour must reach label 2, while label 1 keeps the colour given to it
    // alone.
    bar.SetFontColorSchema(0xFFFFFF, 0, 0xF0F0F0, 0, 0x808080, 0x0000AA, 0, 0, 0, 12, "宋体");
    Pump();
    EXPECT_GT(Count(bar, PlaceOf(1), 0x00AA00), 0);
    EXPECT_GT(Count(bar, PlaceOf(2), 0x0000AA), 0);
}
