// Clicking, scrolling and dragging, with a host that does anything meanwhile.
#include "TabFixture.h"

// Drives the control with a simulated pointer, keyboard and clock, and compares the host's log
// after each gesture. The first tests fix the order of notices and the rules for buttons,
// scrolling and dragging. The later ones use `react` to change tabs, open a message box or destroy
// the control while it is still inside a notice, and tips are tested last. Advance moves the time
// on, which keeps separate clicks from counting as a double click and lets timers run.
TEST_F(TabTest, ClicksAreToldInTheirOrder)
{
    Add({"a", "b", "c"});
    tabs->Disable(Tab("c"), true);
    Update();
    ClickTab("b");
    // The press is told before the selection that it causes.
    EXPECT_EQ(told.Take(), "pressed b, selected b");
    Advance(1000);
    ClickTab("b");
    ClickTab("c");
    // Pressing the selected tab or a disabled one is told too, but selects nothing.
    EXPECT_EQ(told.Take(), "pressed b, pressed c");
    Advance(1000);
    DoubleClick(*tabs, Middle("a").x, Middle("a").y);
    EXPECT_EQ(told.Take(), "pressed a, selected a, pressed a, double-clicked a");
    RightClick(*tabs, Middle("c").x, Middle("c").y);
    RightClick(*tabs, 200, 10);
    // The right button does not select. At 200, 10 there is strip but no tab, which gives
    // "nothing".
    EXPECT_EQ(told.Take(), "right pressed c, right released c, right pressed nothing, right released nothing");
    EXPECT_EQ(Order(), "[a] b c");
}

TEST_F(TabTest, TheSecondPressMeansWhatTheFirstOneDid)
{
    Add({"a", "b", "c"});
    // Both points are kept from the first layout; the tabs below them change during the test.
    const CPoint a = Middle("a"), close = CRect(tabs->GetCloseButtonRect()).CenterPoint();
    told.react = [&](const std::string& what) {
        if (what == "close") {
            tabs->Delete(tabs->GetSel());
            tabs->Update(true);
        }
    };
    DoubleClick(*tabs, close.x, close.y);
    // The first click removes "a". The second press of the double click must not close "b" as
    // well.
    EXPECT_EQ(Order(), "[b] c");

    bool isMoved = false;
    told.react = [&](const std::string& what) {
        // The flag lets only the first press insert a tab; the second one would otherwise add
        // another.
        if (what == "pressed b" && !std::exchange(isMoved, true)) {
            tabs->Insert(Tab("b"), nullptr, "wider than all others", -1);
            tabs->Update(true);
        }
    };
    told.Take();
    DoubleClick(*tabs, a.x, a.y);
    // The new tab was inserted before "b" and now lies below the pointer, yet the second press
    // still belongs to "b". Just the end is compared, since the notices of the insertion come in
    // between.
    EXPECT_TRUE(told.Take().ends_with("pressed b, double-clicked b")) << "though another one lies there by now";
}

TEST_F(TabTest, AButtonActsWhereItIsLetGo)
{
    Add({"a"});
    const CPoint close = CRect(tabs->GetCloseButtonRect()).CenterPoint();
    Hold(*tabs, close.x, close.y);
    // Letting go 50 pixels below the button takes the press back, so nothing is told. The right
    // button has no effect on it either.
    MoveTo(*tabs, close.x, close.y + 50);
    LetGo();
    RightClick(*tabs, close.x, close.y);
    EXPECT_EQ(told.Take(), "");
    const CRect face(CPoint(tabs->GetCloseButtonRect().left, tabs->GetCloseButtonRect().top), CSize(14, 14));
    const COLORREF frame = GetSysColor(COLOR_HIGHLIGHT);
    told.react = [&](const std::string&) {
        Pump();
        // The edge of a 14 by 14 square has 52 pixels, so more than 40 in the highlight colour
        // means that the frame is drawn.
        EXPECT_GT(Count(*tabs, face, frame), 40) << "it stays pressed for as long as the host works on it";
        EXPECT_EQ(tabs->GetPushed(), nullptr);
    };
    Click(*tabs, close.x, close.y);
    EXPECT_EQ(told.Take(), "close");
    told.react = [](const std::string&) {};
    tabs->Disable(Tab("a"), true); // nothing is selected
    Update();
    Click(*tabs, close.x, close.y);
    // Without a selected tab the close button neither tells anything nor shows its frame.
    EXPECT_EQ(told.Take(), "");
    EXPECT_EQ(Count(*tabs, face, frame), 0);
}

TEST_F(TabTest, AHeldScrollButtonStepsOnAndOn)
{
    tabs->SetBehavior(TAB_BEHAVIOR_SCROLL);
    Add({"a", "a very long text that needs room", "another very long text that needs room", "b"});
    const int start = RectOf("a").left;
    // The distance that the first tab has moved to the left is how far the strip is scrolled.
    const auto scrolled = [&] { return start - RectOf("a").left; };
    const CPoint right = CRect(tabs->GetScrollRightRect()).CenterPoint();
    Hold(*tabs, right.x, right.y);
    // The press itself makes one step of 15 pixels. Nothing more happens for 300 ms, and by 340 ms
    // two further steps have followed.
    EXPECT_EQ(scrolled(), 15);
    Advance(300);
    EXPECT_EQ(scrolled(), 15);
    Advance(40);
    EXPECT_EQ(scrolled(), 45);
    // While the pointer is off the held button the steps pause; they go on when it returns.
    MoveTo(*tabs, right.x, right.y + 50);
    Advance(100);
    EXPECT_EQ(scrolled(), 45);
    MoveTo(*tabs, right.x, right.y);
    Advance(1000);
    const int end = scrolled();
    // The tabs are 16 + 202 + 238 + 16 = 472 wide and have 215 pixels of room, so scrolling ends
    // at 257. That is no multiple of 15, so the last step is shorter.
    EXPECT_EQ(RectOf("b").right, tabs->GetTabsArea().right - 1) << "the last tab ends with the strip";
    LetGo();
    const CPoint left = CRect(tabs->GetScrollLeftRect()).CenterPoint();
    Click(*tabs, left.x, left.y);
    Advance(1000);
    // One click makes one step, and time alone adds none after the button was let go.
    EXPECT_EQ(scrolled(), end - 15);
    EXPECT_EQ(told.Take(), "");
}

TEST_F(TabTest, DraggedTabsChangePlacesAndEscapePutsThemBack)
{
    Add({"a", "wide wide wide", "c"});
    const CPoint from = Middle("a");
    Hold(*tabs, from.x, from.y);
    MoveTo(*tabs, from.x + 10, from.y);
    LetGo();
    EXPECT_EQ(told.Take(), "pressed a") << "tabs are not to be dragged unless the host wants it";

    tabs->RemoveTabEnable(true);
    Advance(1000);
    Hold(*tabs, from.x, from.y);
    // Moving 2 pixels across and 3 up is not yet a drag; 3 pixels across are.
    MoveTo(*tabs, from.x + 2, from.y - 3);
    EXPECT_EQ(told.Take(), "pressed a");
    MoveTo(*tabs, from.x + 3, from.y);
    EXPECT_EQ(told.Take(), "drag begins a");
    const CRect wide = RectOf("wide wide wide");
    MoveTo(*tabs, wide.left + 2, from.y); // else the two would change back at the next move
    EXPECT_EQ(Order(), "[a] wide wide wide c");
    // The wide tab spans 20 to 114 and "a" is 16 wide. After the exchange "a" spans 98 to 114, so
    // a pointer at 112 is still on it and the places stay. At 22 it would be on the wide tab
    // again.
    MoveTo(*tabs, wide.right - 2, from.y);
    EXPECT_EQ(Order(), "wide wide wide [a] c");
    MoveTo(*tabs, wide.right - 3, from.y);
    EXPECT_EQ(Order(), "wide wide wide [a] c");
    MoveTo(*tabs, 100, 100);
    // Several moves inside the strip are logged as one line.
    EXPECT_EQ(told.Take(), "dragged a, dragged outside a");
    host.SetFocus();
    MessageLog keys(host, {WM_KEYDOWN});
    // The host has the focus and would get the key. The second call stands for the repetition of a
    // held key, which must be swallowed too.
    HoldKey(VK_ESCAPE);
    HoldKey(VK_ESCAPE);
    LetKeyGo(VK_ESCAPE);
    EXPECT_EQ(told.Take(), "drag cancelled a");
    EXPECT_EQ(keys.Take(), "") << "it is meant for the drag alone";
    // After the key was released, the next press goes to the host as usual.
    Press(VK_ESCAPE);
    EXPECT_EQ(keys.Count("WM_KEYDOWN"), 1);
    EXPECT_EQ(Order(), "[a] wide wide wide c");
    LetGo();
    // The drag is over already, so letting go of the mouse button tells nothing.
    EXPECT_EQ(told.Take(), "");

    Drag(*tabs, Middle("c"), RectOf("a").TopLeft() + CPoint(3, 3));
    EXPECT_EQ(Order(), "[c] a wide wide wide");
    EXPECT_EQ(told.Take(), "pressed c, selected c, drag begins c, dragged c, drag ends c");
}

TEST_F(TabTest, TabsMayComeAndGoDuringADrag)
{
    tabs->RemoveTabEnable(true);
    Add({"a", "b", "c", "d"});
    Hold(*tabs, Middle("a").x, Middle("a").y);
    MoveTo(*tabs, Middle("b").x, Middle("b").y);
    MoveTo(*tabs, Middle("c").x, Middle("c").y);
    EXPECT_EQ(Order(), "b c [a] d");
    tabs->Delete(Tab("b"));
    tabs->Add(nullptr, "e", -1);
    tabs->Update(true);
    Press(VK_ESCAPE);
    // "b", the neighbour that "a" once had, is gone and "e" is new; still "a" returns to the
    // front.
    EXPECT_EQ(Order(), "[a] c d e");
    LetGo();

    Hold(*tabs, Middle("a").x, Middle("a").y);
    MoveTo(*tabs, 100, 100);
    told.Take();
    tabs->Delete(Tab("a"));
    // The host hears of the end of the drag while the tab still exists, and the mouse capture is
    // given up.
    EXPECT_EQ(told.Take(), "drag cancelled a, goes a");
    EXPECT_EQ(CWnd::GetCapture(), nullptr);
}

// Tabs move below a resting pointer.
TEST_F(TabTest, APressMeansWhatLiesThereNow)
{
    Add({"a", "b"});
    MoveTo(*tabs, Middle("a").x, Middle("a").y);
    // "b" comes to stand where "a" was, without any move of the mouse. A tab remembered from the
    // last move would be the wrong one.
    tabs->RemoveBefore(Tab("a"), Tab("b"));
    tabs->Update(true);
    Hold(*tabs, Middle("b").x, Middle("b").y);
    EXPECT_EQ(told.Take(), "pressed b, selected b");
}

// The person lets go over the question, not over the tab.
TEST_F(TabTest, AHostMayAskTheUserInsideANotice)
{
    tabs->RemoveTabEnable(true);
    Add({"a", "b"});
    told.react = [&](const std::string& line) {
        if (line != "selected b")
            return;
        // This runs while the message box is open, so the button is released there, and the return
        // key closes the box.
        Meanwhile([&] {
            EXPECT_GT(Count(*tabs, RectOf("b"), RGB(255, 255, 255)), 100) << "the new tab is seen already";
            LetGo();
            Press(VK_RETURN);
        });
        host.MessageBox("b?");
    };
    Hold(*tabs, Middle("b").x, Middle("b").y);
    MoveTo(*tabs, 100, 100);
    // The later move begins no drag, although dragging is enabled, because the button is no longer
    // down.
    EXPECT_EQ(told.Take(), "pressed b, selected b");
    EXPECT_EQ(CWnd::GetCapture(), nullptr);
    EXPECT_EQ(CWnd::GetFocus(), pages[1].get());
}

// Whatever it is told, the host may delete a tab, all tabs, the window or the whole control.
TEST_F(TabTest, AHostMayDeleteAnythingInsideAnyNotice)
{
    // Each of the 18 notices meets each of the 4 acts, which makes 72 rounds. Lines with "page
    // hears" come from the pages and not from the control.
    const char* const notices[] = {"comes d",
                                   "came d",
                                   "goes b",
                                   "close",
                                   "menu",
                                   "selected b",
                                   "pressed b",
                                   "pressed a",
                                   "double-clicked b",
                                   "right pressed b",
                                   "right released b",
                                   "drag begins b",
                                   "dragged b",
                                   "drag ends b",
                                   "drag cancelled b",
                                   "page hears WM_KILLFOCUS",
                                   "page hears WM_SHOWWINDOW",
                                   "page hears WM_SIZE"};
    const std::function<void()> acts[] = {[&] { tabs->Delete(Tab("b")); }, [&] { tabs->DeleteAll(); },
                                          [&] { tabs->DestroyWindow(); }, [&] { tabs.reset(); }};
    const auto touch = [&](const std::string& tab, auto use) {
        // Any gesture may have ended the tab, the window or the control, so all three are checked
        // in this order before each use. The place is measured anew as well, since tabs may have
        // moved.
        if (tabs && tabs->m_hWnd && Tab(tab))
            use(Middle(tab));
    };
    for (const char* notice : notices)
        for (const auto& act : acts) {
            SCOPED_TRACE(notice);
            // This comes first, so that the end of the old pages and the old control does not run
            // the act of the previous round.
            told.react = [](const std::string&) {};
            pages.clear();
            tabs = std::make_unique<TabCtrl>();
            tabs->SetDefaultSystemImageList();
            tabs->InstallStyle(&look);
            tabs->RemoveTabEnable(true);
            tabs->Create(&host, WS_CHILD | WS_VISIBLE, CRect(0, 0, 300, 200), 1);
            Add({"a", "b", "c"});
            // The host is set after the tabs are added, so set-up is not told.
            tabs->SetNotifyManager(&told);
            bool done = false;
            told.react = [&](const std::string& line) {
                // Just the first matching notice runs the act, because the act may cause the same
                // one again: deleting "b" inside "goes b", for example.
                if (line == notice && !std::exchange(done, true))
                    act();
            };
            // The focus goes to the page of "a", so that the page has a focus to lose when "b" is
            // selected.
            touch("b", [&](CPoint) { tabs->SetFocus(); });
            touch("b", [&](CPoint p) { DoubleClick(*tabs, p.x, p.y); });
            // The smaller size makes the page hear WM_SIZE.
            touch("b", [&](CPoint) { tabs->MoveWindow(0, 0, 290, 190); });
            touch("b", [&](CPoint p) { RightClick(*tabs, p.x, p.y); });
            touch("b", [&](CPoint p) { Drag(*tabs, p, RectOf("a").TopLeft() + CPoint(3, 3)); });
            touch("b", [&](CPoint p) {
                Hold(*tabs, p.x, p.y);
                // The press may have run the act and deleted the control, so the move is not
                // addressed to it.
                MoveTo({}, 100, 100);
                Press(VK_ESCAPE);
                LetGo();
            });
            touch("a", [&](CPoint p) { Click(*tabs, p.x, p.y); });
            for (const auto button : {&TabCtrl::GetCloseButtonRect, &TabCtrl::GetMenuButtonRect})
                touch("a", [&](CPoint) {
                    // The button's place is asked for inside the guard. The raw pointer is needed
                    // because unique_ptr has no ->* operator.
                    const CPoint p = CRect((tabs.get()->*button)()).CenterPoint();
                    Click(*tabs, p.x, p.y);
                });
            touch("a", [&](CPoint) { tabs->Add(nullptr, "d", -1); });
            touch("b", [&](CPoint) { tabs->Delete(Tab("b")); });
            // A round in which the notice never came would prove nothing.
            EXPECT_TRUE(done);
            EXPECT_EQ(CWnd::GetCapture(), nullptr);
        }
}

// It may stand where the other one stood.
TEST_F(TabTest, ATabThatComesAsAnotherGoesStays)
{
    const std::function<void()> ends[] = {[&] { tabs->Delete(Tab("a")); }, [&] { tabs->DeleteAll(); }};
    for (const auto& end : ends) {
        Add({"a", "b"});
        // The page of "a" has to be the visible one, so that it hears WM_SHOWWINDOW when its tab
        // goes.
        tabs->SetSel(Tab("a"));
        bool done = false;
        told.react = [&](const std::string& line) {
            if (line != "page hears WM_SHOWWINDOW" || std::exchange(done, true))
                return;
            // The outer deletion is still under way here. When it continues, "a" is gone already,
            // and it must not take the new tab for the one it was about to remove.
            tabs->Delete(Tab("a"));
            tabs->Add(nullptr, "new", -1);
        };
        end();
        told.react = [](const std::string&) {};
        EXPECT_TRUE(done && Tab("new"));
        tabs->DeleteAll();
    }
}

TEST_F(TabTest, AnOwnerMayEndTheTabsAsATipGoes)
{
    struct : CWnd
    {
        std::function<void()> tipGoes;
        // Tips tell their owner with WM_NOTIFY that they disappear, so this runs in the middle of
        // the control's own work.
        BOOL OnNotify(WPARAM, LPARAM notice, LRESULT*) override
        {
            if (reinterpret_cast<const NMHDR*>(notice)->code == TTN_POP)
                tipGoes();
            return TRUE;
        }
    } owner;
    owner.Create(AfxRegisterWndClass(0), "", WS_CHILD | WS_VISIBLE, CRect(0, 0, 400, 300), &host, 2);
    owner.tipGoes = [&] { tabs.reset(); };
    Add({"a", "b"});
    tabs->SetParent(&owner);
    tabs->SetTabTooltipText(Tab("a"), "about a");
    const CPoint b = Middle("b");
    MoveTo(*tabs, Middle("a").x, Middle("a").y);
    // The tip of "a" needs this time to appear.
    Advance(2000);
    // Leaving "a" takes the tip away, and the owner then deletes the control that is handling this
    // very move.
    MoveTo(*tabs, b.x, b.y);
    EXPECT_EQ(tabs, nullptr);
}

TEST_F(TabTest, TipsTellWhatIsCutOff)
{
    // An empty text means that no tip is visible after two seconds.
    const auto tipAt = [&](CPoint p) {
        MoveTo(*tabs, p.x, p.y);
        Advance(2000);
        CString text;
        if (tabs->GetToolTip()->IsWindowVisible())
            tabs->GetToolTip()->GetWindowText(text);
        return std::string(text);
    };
    const char* const longText = "a text that is so long that it has no room at all in the strip of tabs";
    Add({"short", longText, "c"});
    tabs->SetTabTooltipText(Tab("c"), "all about c");
    EXPECT_EQ(tipAt(Middle("short")), "");
    // "c" has room for its text, but a tip text of its own is shown anyway. Otherwise a tip
    // appears just for a text that is cut off, as the next line checks.
    EXPECT_EQ(tipAt(Middle("c")), "all about c");
    EXPECT_EQ(tipAt(Middle(longText)), longText);
    EXPECT_EQ(tipAt(CRect(tabs->GetCloseButtonRect()).CenterPoint()), "Close");
    tabs->ToolTipEnable(false);
    // The pointer leaves the control first, so that it comes to "c" afresh.
    MoveTo({}, 500, 500);
    EXPECT_EQ(tipAt(Middle("c")), "");
}
