/*
 * Works push buttons, check boxes, radio buttons, statics and scroll bars with mouse, keys and
 * messages, and checks their state and what they tell their parent. MakeButton paints each button
 * and discards what was told while it was made. Told() hands out the notifications and forgets
 * them, so each expectation covers only the steps since the last one.
 */
#include "ControlTest.h"

namespace {

class ButtonTest : public ControlTest
{
protected:
    void MakeButton(CButton& button, const char* text, DWORD style, int x, UINT id = 7)
    {
        ASSERT_TRUE(button.Create(text, style | WS_CHILD | WS_VISIBLE, CRect(x, 10, x + 80, 33), &parent, id));
        Pump();
        Told();
    }
};

TEST_F(ButtonTest, IsClickedWhereItIsPressedAndLetGo)
{
    CButton button;
    MakeButton(button, "OK", BS_PUSHBUTTON, 10);
    Click(button);
    EXPECT_EQ(Told(), "CLICKED");
    EXPECT_EQ(GetFocus(), button);

    // The button is 80 pixels wide, so x = 200 lies outside it. Leaving it raises it again, and
    // letting go out there is no click.
    Hold(button, 10, 10);
    EXPECT_TRUE(button.GetState() & BST_PUSHED);
    MoveTo(button, 200, 10);
    EXPECT_FALSE(button.GetState() & BST_PUSHED);
    LetGo();
    EXPECT_EQ(Told(), "");

    // The space bar works like the mouse: down presses the button, and only letting go clicks it.
    HoldKey(VK_SPACE);
    EXPECT_TRUE(button.GetState() & BST_PUSHED);
    LetKeyGo(VK_SPACE);
    EXPECT_EQ(Told(), "CLICKED");
    button.SendMessage(BM_CLICK);
    EXPECT_EQ(Told(), "CLICKED");
    button.EnableWindow(FALSE);
    Click(button);
    button.SendMessage(BM_CLICK);
    EXPECT_EQ(Told(), "");
}

TEST_F(ButtonTest, ChecksGoByKind)
{
    // The digits are GetCheck values: 0 clear, 1 checked, 2 undetermined. Three states run 0, 1,
    // 2, 0 and so give "120"; a plain check box leaves the change to the program and stays at 0.
    const struct
    {
        DWORD style;
        const char* checks; // after each of three clicks
    } kinds[] = {{BS_CHECKBOX, "000"},
                 {BS_AUTOCHECKBOX, "101"},
                 {BS_AUTO3STATE, "120"},
                 {BS_AUTORADIOBUTTON, "111"},
                 {BS_PUSHBUTTON, "000"}};
    for (const auto& kind : kinds) {
        SCOPED_TRACE(kind.style);
        CButton button;
        MakeButton(button, "text", kind.style | WS_GROUP, 10);
        std::string checks;
        for (int i = 0; i < 3; ++i) {
            Click(button);
            checks += static_cast<char>('0' + button.GetCheck());
        }
        EXPECT_EQ(checks, kind.checks);
    }
}

TEST_F(ButtonTest, ARadioButtonClearsItsGroupOnly)
{
    CButton buttons[4];
    // Every even button begins a group, which makes two: 0 with 1, and 2 with 3.
    for (int i = 0; i < 4; ++i)
        MakeButton(buttons[i], "text", BS_AUTORADIOBUTTON | (i % 2 ? 0 : WS_GROUP | WS_TABSTOP), 10 + 90 * i, 10 + i);
    const auto checks = [&] {
        std::string all;
        for (const CButton& button : buttons)
            all += static_cast<char>('0' + button.GetCheck());
        return all;
    };
    Click(buttons[0]);
    Click(buttons[2]);
    EXPECT_EQ(checks(), "1010");
    Click(buttons[1]);
    EXPECT_EQ(checks(), "0110");
    EXPECT_TRUE(buttons[1].GetStyle() & WS_TABSTOP) << "the Tab key enters the group where it is checked";
    EXPECT_FALSE(buttons[0].GetStyle() & WS_TABSTOP);
    buttons[3].EnableWindow(FALSE);
    buttons[3].SetCheck(BST_CHECKED); // checked by program, a radio button leaves the others alone
    EXPECT_EQ(checks(), "0111");
}

TEST_F(ButtonTest, AnOwnerDrawnButtonSaysHowItStands)
{
    struct Drawn : CButton
    {
        UINT state = 0;
        // Keeps the state of the latest drawing, so an expectation on it also shows that the
        // button was redrawn.
        void DrawItem(LPDRAWITEMSTRUCT item) override { state = item->itemState; }
    } button;
    MakeButton(button, "", BS_OWNERDRAW, 10);
    EXPECT_EQ(button.state, 0u);
    Hold(button, 10, 10);
    EXPECT_EQ(button.state, ODS_SELECTED | ODS_FOCUS);
    LetGo();
    EXPECT_EQ(button.state, ODS_FOCUS);
    EXPECT_EQ(Told(), "CLICKED");
    // The first press counts as a click, the second as a double click.
    DoubleClick(button, 10, 10);
    EXPECT_EQ(Told(), "CLICKED DOUBLECLICKED");
    button.EnableWindow(FALSE);
    Pump();
    EXPECT_TRUE(button.state & ODS_DISABLED);
}

TEST_F(ButtonTest, MayEndWhenClicked)
{
    CButton button;
    MakeButton(button, "text", BS_PUSHBUTTON, 10);
    // The button is destroyed inside its own notification and must not use its window after that.
    parent.onCommand = [&](const std::string&) { button.DestroyWindow(); };
    Click(button);
    EXPECT_FALSE(button.m_hWnd);
}

TEST_F(ButtonTest, AStaticNoticesClicksOnlyOnRequest)
{
    CStatic silent, listening;
    silent.Create("text", WS_CHILD | WS_VISIBLE, CRect(10, 10, 90, 30), &parent, 5);
    listening.Create("text", WS_CHILD | WS_VISIBLE | SS_NOTIFY, CRect(10, 40, 90, 60), &parent, 6);
    Click(silent);
    EXPECT_EQ(Told(), "");
    Click(listening);
    EXPECT_EQ(Told(), "CLICKED");
    const CRect all(0, 0, 80, 20);
    // Black pixels stand for the text: many while it is shown, none once it is empty.
    EXPECT_GT(Count(listening, all, RGB(0, 0, 0)), 10);
    listening.SetWindowText("");
    Pump();
    EXPECT_EQ(Count(listening, all, RGB(0, 0, 0)), 0);
}

TEST_F(ButtonTest, AScrollBarKeepsTheSystemsThickness)
{
    CScrollBar bars[3];
    // An aligned bar takes 16 pixels along its edge, whatever size was asked for: the second runs
    // from 200 - 16 = 184 to 200. The third has no alignment and keeps its 10.
    bars[0].Create(WS_CHILD | WS_VISIBLE | SBS_HORZ | SBS_BOTTOMALIGN, CRect(0, 0, 0, 0), &parent, 1);
    bars[1].Create(WS_CHILD | WS_VISIBLE | SBS_VERT | SBS_RIGHTALIGN, CRect(100, 0, 200, 100), &parent, 2);
    bars[2].Create(WS_CHILD | WS_VISIBLE | SBS_VERT, CRect(300, 0, 310, 100), &parent, 3);
    CRect place;
    bars[0].GetWindowRect(place);
    EXPECT_EQ(place.Height(), 16);
    bars[1].GetWindowRect(place);
    EXPECT_EQ(place, CRect(184, 0, 200, 100));
    bars[2].GetWindowRect(place);
    EXPECT_EQ(place, CRect(300, 0, 310, 100));

    bars[1].SetScrollRange(0, 10);
    MessageLog log(parent, {WM_VSCROLL});
    // The bar is 100 high, so 95 hits the arrow at its lower end. Letting go adds the
    // SB_ENDSCROLL.
    Click(bars[1], 8, 95);
    EXPECT_EQ(log.Take(), "sent WM_VSCROLL SB_LINEDOWN\nsent WM_VSCROLL SB_ENDSCROLL");
    bars[1].SetScrollPos(4);
    EXPECT_EQ(bars[1].GetScrollPos(), 4);
}
}
