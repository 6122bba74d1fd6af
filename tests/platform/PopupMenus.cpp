/*
 * Drives pop-up menus, a menu bar and the system menu with simulated input, then checks the chosen
 * command, the messages and the pixels. TrackPopupMenu does not return before its menu is closed,
 * so the steps go to Meanwhile first and run while that call is open; the last of them has to
 * close the menu. The owner window passes its messages to a replaceable handler, through which a
 * test listens, answers or interferes. Two fixtures build on the first: one empties its menu for
 * owner-drawn items, the other hangs it into a frame's bar.
 */
#include "tests/platform/PlainWindow.h"

// A trader's menu over a plain page: 买入 and 卖出, a line, a sub-menu of orders, and two more.
class PopupMenusTest : public PlainTest
{
protected:
    // With TPM_RETURNCMD the call returns the chosen id, or 0 for none, and posts no WM_COMMAND.
    // TPM_RIGHTBUTTON lets the right button choose as well.
    static constexpr UINT kBoth = TPM_RETURNCMD | TPM_RIGHTBUTTON;
    HMENU menu = CreatePopupMenu(), orders = CreatePopupMenu();
    // Has to stand before owner: members are initialised in this order, and creating the window
    // already sends messages to the lambda that reads it.
    Handler notices; // what the owner answers
    // The lambda looks at notices anew for each message, so a test can exchange the answers
    // without making another window.
    HWND owner = MakeChild({0, 0, 800, 600}, [this](HWND w, UINT m, WPARAM wp, LPARAM lp) -> std::optional<LRESULT> {
        return notices ? notices(w, m, wp, lp) : std::nullopt;
    });

    PopupMenusTest()
    {
        AppendMenu(orders, MF_STRING, 20, "撤单(&C)");
        AppendMenu(orders, MF_STRING | MF_GRAYED, 21, "改单(&M)");
        AppendMenu(orders, MF_STRING, 22, "重报(&R)");
        // What follows the tab is a text at the right edge and makes no accelerator; the letter
        // after the ampersand is what chooses the item.
        AppendMenu(menu, MF_STRING, 10, "买入(&B)\tF1");
        AppendMenu(menu, MF_STRING, 11, "卖出(&S)\tCtrl+F2");
        AppendMenu(menu, MF_SEPARATOR, 0, nullptr);
        AppendMenu(menu, MF_POPUP, reinterpret_cast<UINT_PTR>(orders), "委托(&O)");
        AppendMenu(menu, MF_STRING, 12, "S&&P 500");
        AppendMenu(menu, MF_STRING | MF_GRAYED, 13, "分时(&T)");
    }
    // DestroyMenu takes sub-menus along, so orders goes with the menu it was appended to.
    ~PopupMenusTest() override { DestroyMenu(menu); }

    int Track(int x, int y, UINT flags = kBoth) { return TrackPopupMenu(menu, flags, x, y, 0, owner, nullptr); }

    // #32768 is the system's class for menu windows. Once a sub-menu is open this finds the
    // sub-menu, so a test that still needs the first window has to keep its handle.
    static HWND Popup() { return FindWindow("#32768", nullptr); } // the one on top
    static CRect PopupPlace()
    {
        CRect place;
        GetWindowRect(Popup(), place);
        return place;
    }
};

TEST_F(PopupMenusTest, APersonChoosesWithThePointerOrTheKeys)
{
    // Makes one step of several keys. The list is copied into a vector because the array behind an
    // initializer_list does not outlive the call.
    const auto keys = [](std::initializer_list<int> all) {
        return [all = std::vector<int>(all)] {
            for (int key : all)
                Press(key);
        };
    };
    // The menu opens at 100,100 on the screen. At x 120, a y of 110 is then item 10, 130 is item
    // 11, 145 the line, 155 the sub-menu's item and 190 the greyed item 13.
    const struct
    {
        // Arrows skip the line but stop on greyed items. Four times Down goes 10, 11, 委托, 12; Up
        // twice from no selection goes 13, 12. In the sub-menu, Right selects 20 and two Downs
        // pass the greyed 21 to reach 22.
        const char* what;
        std::vector<std::function<void()>> steps;
        // 0 where nothing is chosen. A click on a greyed item or the line leaves the menu open, so
        // those cases need Escape to end.
        int chosen;
    } cases[] {
        {"a click", {[] { Click({}, 120, 130); }}, 11},
        {"a right click", {[] { RightClick({}, 120, 110); }}, 10},
        {"a greyed item stays without effect", {[] { Click({}, 120, 190); }, keys({VK_ESCAPE})}, 0},
        {"so does the line", {[] { Click({}, 120, 145); }, keys({VK_ESCAPE})}, 0},
        {"resting opens a sub-menu",
         {[] { MoveTo({}, 120, 155); }, [] { Advance(400); }, [] { Click(Popup(), 20, 5); }},
         20},
        {"the keys are its own then",
         {[] { MoveTo({}, 120, 155); }, [] { Advance(400); }, [] { MoveTo({}, 121, 155); }, keys({'R'})},
         22},
        {"Right leads into it",
         {[] { MoveTo({}, 120, 155); }, [] { Advance(400); }, keys({VK_RIGHT, VK_DOWN, VK_DOWN, VK_RETURN})},
         22},
        {"so does a click", {[] { Click({}, 120, 155); }, [] { Click(Popup(), 20, 45); }}, 22},
        {"arrows pass lines and go round", {keys({VK_DOWN, VK_DOWN, VK_DOWN, VK_DOWN, VK_RETURN})}, 12},
        {"upwards too", {keys({VK_UP, VK_UP, VK_RETURN})}, 12},
        {"Right and Left", {keys({VK_DOWN, VK_DOWN, VK_DOWN, VK_RIGHT, VK_LEFT, VK_RIGHT, VK_RETURN})}, 20},
        {"Escape leaves one menu at a time",
         {keys({VK_END, VK_UP, VK_UP, VK_RIGHT, VK_ESCAPE, VK_HOME, VK_RETURN})},
         10},
        {"a letter", {keys({'S'})}, 11},
        {"a letter that opens, one that chooses", {keys({'O', 'R'})}, 22},
        {"two ampersands are none", {keys({'P', VK_ESCAPE})}, 0},
        {"Alt closes", {keys({VK_MENU})}, 0},
        {"a pointer pushed aside leaves what the keys selected",
         {keys({VK_DOWN, VK_DOWN}), [] { MoveTo({}, 600, 400); }, keys({VK_RETURN})},
         11},
    };
    for (const auto& each : cases) {
        // Queued before Track, which would otherwise wait for input that this thread could no
        // longer give.
        for (const auto& step : each.steps)
            Meanwhile(step);
        EXPECT_EQ(Track(100, 100), each.chosen) << each.what;
        EXPECT_FALSE(Popup());
    }
}

TEST_F(PopupMenusTest, TheOwnerHearsEachStep)
{
    MessageLog log(owner, {WM_ENTERMENULOOP, WM_INITMENU, WM_INITMENUPOPUP, WM_MENUSELECT, WM_MENUCHAR, WM_EXITMENULOOP,
                           WM_COMMAND});
    Meanwhile([] { Press('O'); });
    Meanwhile([] { Press(VK_RETURN); });
    // Without TPM_RETURNCMD the result just tells success, and the command is posted. It therefore
    // shows up in the log after "returned", once Pump has fetched it.
    EXPECT_TRUE(Track(100, 100, 0));
    log.Note("returned");
    Pump();
    // The first three open the menu. The letter O then selects 委托, opens its sub-menu and selects
    // 20 there. The last WM_MENUSELECT tells that the menu has closed.
    EXPECT_EQ(log.Take(), "sent WM_ENTERMENULOOP\nsent WM_INITMENU\nsent WM_INITMENUPOPUP\nsent WM_MENUSELECT\n"
                          "sent WM_INITMENUPOPUP\nsent WM_MENUSELECT\nsent WM_MENUSELECT\nsent WM_EXITMENULOOP\n"
                          "returned\nposted WM_COMMAND 20 code 0");

    // A letter that no item has is the owner's.
    notices = [](HWND, UINT message, WPARAM letter, LPARAM) -> std::optional<LRESULT> {
        // The low word of wParam is the character, the high word the kind of menu. In the answer,
        // 2 in the high word is MNC_EXECUTE and 4 is a position counted from 0 with the line
        // included: 10, 11, line, 委托, 12.
        return message == WM_MENUCHAR && letter == MAKEWPARAM('x', MF_POPUP) ? std::optional(MAKELONG(4, 2))
                                                                             : std::nullopt;
    };
    Meanwhile([] { Press('X'); });
    EXPECT_EQ(Track(100, 100), 12);
}

TEST_F(PopupMenusTest, WhatThePointerIsOnAndTheWayThereAreLit)
{
    HWND first = nullptr, second = nullptr;
    // One pixel near the left edge stands for its row.
    const auto lit = [](HWND window, int y) { return Pixel(window, 2, y) == GetSysColor(COLOR_HIGHLIGHT); };
    // The handle is kept here, since Popup() gives the sub-menu from the next step on. Row 50 is
    // 委托, which opens it.
    Meanwhile([&] { Click(first = Popup(), 50, 50); });
    Meanwhile([&] { MoveTo(second = Popup(), 20, 5); });
    // While the sub-menu is open, the item that leads to it stays lit together with the one under
    // the pointer.
    Meanwhile([&] {
        EXPECT_TRUE(lit(first, 50) && lit(second, 5));
        MoveTo(first, 60, 50); // back to what opened it
    });
    Meanwhile([&] {
        EXPECT_TRUE(lit(first, 50) && !lit(second, 5));
        // The pointer crosses item 10 and ends outside both menus. The highlight has to return to
        // 委托, whose sub-menu is still open, and must not stay behind on item 10.
        MoveTo(first, 60, 5); // past another item on the way out
        MoveTo({}, 700, 500);
    });
    Meanwhile([&] {
        EXPECT_TRUE(lit(first, 50) && !lit(first, 5));
        Press(VK_MENU);
    });
    Track(100, 100);
}

TEST_F(PopupMenusTest, TheMenuKeysAskForOne)
{
    int asked = 0;
    // The key messages are left to DefWindowProc, which turns them into WM_CONTEXTMENU. Its
    // position is -1 when a key asked for the menu and not the pointer.
    notices = [&](HWND, UINT message, WPARAM, LPARAM at) -> std::optional<LRESULT> {
        if (message != WM_CONTEXTMENU)
            return {};
        EXPECT_EQ(at, -1);
        ++asked;
        // Queued inside the handler, right before Track, because the menu's loop runs within this
        // message and needs something to end it.
        Meanwhile([] { Press(VK_ESCAPE); });
        Track(100, 100);
        return 0;
    };
    // Keys go to the window with the focus, so without this the owner would not be asked.
    SetFocus(owner);
    Press(VK_APPS);
    EXPECT_EQ(asked, 1);
    Press(VK_SHIFT, VK_F10);
    EXPECT_EQ(asked, 2);
}

TEST_F(PopupMenusTest, APressBesideItClosesItAndCounts)
{
    // Lies at 10,10 to 60,30 of the owner, clear of the menu at 100,100, so the click falls
    // outside the menu.
    const HWND button = MakeChild({10, 10, 60, 30}, {}, owner);
    SetFocus(owner);
    MessageLog log(button, {WM_LBUTTONDOWN, WM_LBUTTONUP});
    Meanwhile([=] { Click(button, 5, 5); });
    // The press chooses nothing, hence 0, but it is not swallowed: both button messages are still
    // posted to the window below and arrive with the Pump that follows.
    EXPECT_EQ(Track(100, 100), 0);
    Pump();
    EXPECT_EQ(log.Take(), "posted WM_LBUTTONDOWN 5,5\nposted WM_LBUTTONUP 5,5");
    EXPECT_EQ(GetFocus(), owner);
    EXPECT_EQ(GetActiveWindow(), host.m_hWnd);
}

TEST_F(PopupMenusTest, LettingGoOfThePressThatOpenedItDoesNothing)
{
    // -1 tells a menu that was never opened from one that returned 0.
    int chosen = -1;
    notices = [&](HWND, UINT message, WPARAM, LPARAM) -> std::optional<LRESULT> {
        if (message != WM_RBUTTONDOWN)
            return {};
        // The button that opened the menu is still down and the menu is centred on the pointer.
        // Were its release taken for a choice, Track would return 11 and the next step would find
        // no menu.
        Meanwhile([] {
            MoveTo(Popup(), 20, 25);
            LetGo(Button::Right); // over another item
        });
        Meanwhile([] {
            EXPECT_TRUE(Popup());
            Click(Popup(), 20, 5);
        });
        // Runs inside WM_RBUTTONDOWN, so the choice is known by the time Hold returns.
        chosen = Track(300, 300, kBoth | TPM_CENTERALIGN | TPM_VCENTERALIGN);
        return 0;
    };
    Hold(owner, 300, 300, Button::Right);
    EXPECT_EQ(chosen, 10);
}

TEST_F(PopupMenusTest, ItStaysOnTheScreen)
{
    CRect place;
    // Opens the menu, notes its place from within and closes it again. The place outlives the call
    // through the captured variable.
    const auto look = [&](int x, int y, UINT flags) {
        Meanwhile([&] {
            place = PopupPlace();
            Press(VK_ESCAPE);
        });
        Track(x, y, kBoth | flags);
    };
    // Comes first with ample room, as the expected corners below are worked out from this size.
    look(200, 100, 0);
    const CSize size = place.Size();
    // The screen is 1440 by 900. A menu without room flips to the other side of its point and is
    // not pushed along: at 1400,850 its lower right corner lands on the point, and at 20,30 with
    // right and bottom alignment its upper left corner does. Centred on x 1439, it ends at 1439.
    const struct
    {
        CPoint at;
        UINT flags;
        CPoint corner;
    } cases[] {{{200, 100}, 0, {200, 100}},
               {{200, 300}, TPM_RIGHTALIGN | TPM_BOTTOMALIGN, {200 - size.cx, 300 - size.cy}},
               {{1400, 850}, 0, {1400 - size.cx, 850 - size.cy}},
               {{20, 30}, TPM_RIGHTALIGN | TPM_BOTTOMALIGN, {20, 30}},
               {{1439, 400}, TPM_CENTERALIGN, {1439 - size.cx, 400}}};
    for (const auto& each : cases) {
        look(each.at.x, each.at.y, each.flags);
        EXPECT_EQ(place, CRect(each.corner, size));
    }
    // A sub-menu opens to the left where the right has no room, and not below the screen.
    for (int i = 0; i < 9; ++i)
        AppendMenu(orders, MF_STRING, 30, "更多");
    Meanwhile([] { Press('O'); });
    Meanwhile([&] {
        // The first menu ends at 1439 and so begins at 1439 - size.cx. The sub-menu opens to its
        // left and overlaps it by 3, the width of the frame.
        EXPECT_EQ(PopupPlace().right, 1439 - size.cx + 3);
        // The first menu ends at 894. A sub-menu of twelve items that began beside 委托 would pass
        // the lower edge, so it is moved up to end there.
        EXPECT_EQ(PopupPlace().bottom, 900);
        // One Escape for the sub-menu, one for the menu.
        Press(VK_ESCAPE);
        Press(VK_ESCAPE);
    });
    Track(1439, 899 - 5, kBoth | TPM_BOTTOMALIGN);
}

TEST_F(PopupMenusTest, OneTallerThanTheScreenScrolls)
{
    for (UINT id = 100; id < 200; ++id)
        AppendMenu(menu, MF_STRING, id, ("合约 " + std::to_string(id)).c_str());
    Meanwhile([] {
        // The menu was asked for at y 100 but takes the whole height, since its 106 entries do not
        // fit below that point.
        EXPECT_EQ(PopupPlace().top, 0);
        EXPECT_EQ(PopupPlace().bottom, 900);
        // With nothing selected, Up goes to the last item, 199, which lies far outside the visible
        // part.
        Press(VK_UP); // round the end
    });
    Meanwhile([] { Press(VK_RETURN); });
    EXPECT_EQ(Track(100, 100), 199);

    Meanwhile([] { MoveTo({}, 120, 894); }); // the strip at the bottom
    // Resting on the strip scrolls with time. A hundred turns of 50 are enough to reach the end,
    // where the row just above the strip is 199.
    for (int i = 0; i < 100; ++i)
        Meanwhile([] { Advance(50); });
    Meanwhile([] { Click({}, 120, 880); });
    EXPECT_EQ(Track(100, 100), 199);

    // The menu opens unscrolled again, although the last one was left at its end. One notch takes
    // 10, 11 and the line out of view, so that 12 comes up near the top.
    Meanwhile([] { Wheel({}, 120, 400, -1); });
    Meanwhile([] { Click({}, 120, 40); });
    EXPECT_EQ(Track(100, 100), 12) << "three lines further";
}

// What a program sees that gives menus a frame of its own and draws their items.
class OwnerDrawnMenusTest : public PopupMenusTest
{
protected:
    // A hook procedure is static and gets no pointer of the test's, so Watch reaches the fixture
    // through this.
    static inline OwnerDrawnMenusTest* s_test;
    std::string seen; // the messages, in their order
    std::function<void(HWND, UINT)> onMenuWindow;
    std::function<void(DRAWITEMSTRUCT&)> draw = [](DRAWITEMSTRUCT&) {};
    // Installed before the constructor's body sets s_test, so no message may be sent in between:
    // Watch goes through that pointer.
    HHOOK hook = SetWindowsHookEx(WH_CALLWNDPROC, &Watch, nullptr, GetCurrentThreadId());

    OwnerDrawnMenusTest()
    {
        s_test = this;
        notices = [this](HWND, UINT message, WPARAM, LPARAM lParam) -> std::optional<LRESULT> {
            if (message == WM_MEASUREITEM) {
                auto& item = *reinterpret_cast<MEASUREITEMSTRUCT*>(lParam);
                item.itemWidth = 87;
                // The item data is the height that Add put there.
                item.itemHeight = static_cast<UINT>(item.itemData);
            } else if (message == WM_DRAWITEM) {
                draw(*reinterpret_cast<DRAWITEMSTRUCT*>(lParam));
            } else {
                return {};
            }
            return TRUE;
        };
        // RemoveMenu detaches a sub-menu without destroying it, where DeleteMenu would end orders
        // too. Tests can thus append it again.
        while (GetMenuItemCount(menu))
            RemoveMenu(menu, 0, MF_BYPOSITION);
        // Lets the messages of the set-up pass before the record is cleared, so that seen begins
        // with the menu's own.
        Pump();
        seen.clear();
    }
    ~OwnerDrawnMenusTest() override
    {
        // Comes first, because the base destructors destroy windows, and Watch would write their
        // messages into members that no longer exist.
        UnhookWindowsHookEx(hook);
        // Needed where a test leaves orders out of menu, as the base's DestroyMenu does not reach
        // it then.
        DestroyMenu(orders);
    }
    void Add(UINT flags, UINT_PTR id, int height)
    {
        // With MF_OWNERDRAW the last argument is no text but a value that comes back as itemData.
        AppendMenu(menu, flags | MF_OWNERDRAW, id, reinterpret_cast<LPCSTR>(static_cast<UINT_PTR>(height)));
    }

    // WH_CALLWNDPROC shows sent messages before the window procedure has them. Those of the menu's
    // window and of its owner go into one string, which makes their order comparable.
    static LRESULT CALLBACK Watch(int code, WPARAM wParam, LPARAM lParam)
    {
        const auto& call = *reinterpret_cast<const CWPSTRUCT*>(lParam);
        char type[20] = "";
        GetClassName(call.hwnd, type, sizeof type);
        const bool isMenu = !strcmp(type, "#32768");
        constexpr UINT told[] {WM_CREATE,  WM_INITMENUPOPUP, MN_SIZEWINDOW, WM_MEASUREITEM, WM_SHOWWINDOW,
                               WM_NCPAINT, WM_ERASEBKGND,    WM_DRAWITEM,   WM_DESTROY};
        if ((isMenu || call.hwnd == s_test->owner)
            && std::find(std::begin(told), std::end(told), call.message) != std::end(told))
            s_test->seen += (call.message == MN_SIZEWINDOW ? "MN_SIZEWINDOW" : NameOf(call.message)) + " ";
        // Runs ahead of the window's own procedure, so a test can still change the window before
        // the message is handled.
        if (isMenu && s_test->onMenuWindow)
            s_test->onMenuWindow(call.hwnd, call.message);
        return CallNextHookEx(s_test->hook, code, wParam, lParam);
    }
};

TEST_F(OwnerDrawnMenusTest, EachStepComesInItsOrder)
{
    Add(0, 10, 20);
    Add(MF_POPUP, reinterpret_cast<UINT_PTR>(orders), 30);
    CRect place;
    Meanwhile([&] {
        place = PopupPlace();
        Press(VK_ESCAPE);
    });
    Track(100, 100);
    // MN_SIZEWINDOW precedes the measuring, so a program can change the frame before the size is
    // settled. Each of the two items is measured and drawn once, and the second WM_SHOWWINDOW is
    // the hiding.
    EXPECT_EQ(seen, "WM_CREATE WM_INITMENUPOPUP MN_SIZEWINDOW WM_MEASUREITEM WM_MEASUREITEM WM_SHOWWINDOW WM_NCPAINT "
                    "WM_ERASEBKGND WM_DRAWITEM WM_DRAWITEM WM_SHOWWINDOW WM_DESTROY ");
    // Comes to 106 by 56.
    EXPECT_EQ(place.Size(), CSize(87 + 13 + 6, 20 + 30 + 6)) << "ticks and the frame are added";
}

TEST_F(OwnerDrawnMenusTest, ItemsAreDrawnOverTheirEdgesAndTheArrowOnTop)
{
    Add(MF_SEPARATOR, 0, 0); // a title that fills the height beside the items
    // Starts a second column. Each column is 87 + 13 = 100 wide, which puts the arrow of the lower
    // item between x 180 and 200.
    Add(MF_MENUBREAK, 10, 20);
    Add(MF_POPUP, reinterpret_cast<UINT_PTR>(orders), 20);
    const auto fill = [](DRAWITEMSTRUCT& item, COLORREF colour) {
        const HBRUSH brush = CreateSolidBrush(colour);
        RECT area = item.rcItem;
        // The separator was measured with height 0 and gets an empty rectangle. Filling down to
        // 40, the height of the two items beside it, works because drawing is not clipped to the
        // rectangle.
        if (area.top == area.bottom)
            area.bottom = 40;
        FillRect(item.hDC, &area, brush);
        DeleteObject(brush);
    };
    draw = [&](DRAWITEMSTRUCT& item) {
        EXPECT_EQ(item.hwndItem, reinterpret_cast<HWND>(menu));
        fill(item, item.itemState & ODS_SELECTED ? RGB(0, 0, 90) : RGB(250, 240, 200));
    };
    Meanwhile([] {
        EXPECT_EQ(Pixel(Popup(), 50, 39), RGB(250, 240, 200));
        // The fill covers the whole item, so black pixels here mean that the arrow was drawn after
        // the owner had finished. Once the item is selected, the next step finds it white.
        EXPECT_GT(Count(Popup(), {180, 20, 200, 40}, RGB(0, 0, 0)), 8);
        MoveTo(Popup(), 150, 25);
    });
    Meanwhile([] {
        EXPECT_GT(Count(Popup(), {180, 20, 200, 40}, RGB(255, 255, 255)), 8);
        Press(VK_ESCAPE);
    });
    Track(100, 100);
}

// Takes part of the window for a frame of its own and makes it larger by as much.
struct OwnFrame
{
    static inline WNDPROC before;
    static inline int paints;
    static inline COLORREF below;
    static LRESULT CALLBACK Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
    {
        // The window grows by 10 and its client area begins 10 further right, so the items keep
        // the room they were measured for.
        if (message == WM_WINDOWPOSCHANGING) {
            reinterpret_cast<WINDOWPOS*>(lParam)->cx += 10;
        } else if (message == WM_NCCALCSIZE) {
            // lParam begins with a RECT in both forms of WM_NCCALCSIZE, so wParam need not be
            // looked at.
            reinterpret_cast<RECT*>(lParam)->left += 10;
        } else if (message == WM_NCPAINT && !paints++) {
            // Taken at the first WM_NCPAINT, before the former procedure paints, so it is what the
            // screen shows there until then. The counter moves for WM_NCPAINT alone, as it stands
            // behind the &&.
            const HDC screen = GetDC(nullptr);
            below = GetPixel(screen, 110, 110);
            ReleaseDC(nullptr, screen);
        }
        return CallWindowProc(before, window, message, wParam, lParam);
    }
};

TEST_F(OwnerDrawnMenusTest, AProgramMayGiveItsWindowAnotherFrame)
{
    Add(0, 10, 20);
    onMenuWindow = [&](HWND window, UINT message) {
        if (message != MN_SIZEWINDOW)
            return;
        EXPECT_EQ(SendMessage(window, MN_GETHMENU, 0, 0), reinterpret_cast<LRESULT>(menu));
        // Watch sees MN_SIZEWINDOW before the size is worked out, so OwnFrame takes part in it.
        OwnFrame::before = reinterpret_cast<WNDPROC>(
            SetWindowLong(window, GWL_WNDPROC, reinterpret_cast<LONG_PTR>(&OwnFrame::Procedure)));
        SetWindowLong(window, GWL_STYLE, GetWindowLong(window, GWL_STYLE) & ~WS_BORDER);
        SetWindowLong(window, GWL_EXSTYLE, WS_EX_LAYERED);
        SetLayeredWindowAttributes(window, 0, 128, LWA_ALPHA);
    };
    draw = [](DRAWITEMSTRUCT& item) {
        FillRect(item.hDC, &item.rcItem, static_cast<HBRUSH>(GetStockObject(BLACK_BRUSH)));
    };
    Meanwhile([] {
        CRect client;
        GetClientRect(Popup(), client);
        EXPECT_EQ(PopupPlace().Size(), CSize(87 + 13 + 6 + 10, 20 + 6));
        // Without WS_BORDER the 6 pixels of the frame stay in the size but belong to the client
        // area: 116 by 26 outside, 106 by 26 inside.
        EXPECT_EQ(client.Size(), PopupPlace().Size() - CSize(10, 0));
        // Black at an alpha of 128 over white leaves 255 - 128 = 127.
        EXPECT_EQ(Pixel(Popup(), 10, 10), RGB(127, 127, 127)) << "half of it shows through";
        Press(VK_ESCAPE);
    });
    Track(100, 100);
    EXPECT_GT(OwnFrame::paints, 0);
    EXPECT_EQ(Colour(OwnFrame::below), RGB(255, 255, 255)) << "the page showed until the menu was painted";
    EXPECT_EQ(Pixel({}, 110, 110), RGB(255, 255, 255)) << "and shows again";
}

TEST_F(PopupMenusTest, ItEndsWithWhatItDependsOn)
{
    // Runs act inside the given message and expects the menu to end by itself. As act runs
    // whenever that message comes, it may be called more than once.
    const auto begin = [this](UINT when, std::function<void()> act) {
        notices = [=](HWND, UINT message, WPARAM, LPARAM) -> std::optional<LRESULT> {
            if (message == when)
                act();
            return {};
        };
        // WM_MENUSELECT needs a selection, which this key makes.
        if (when == WM_MENUSELECT)
            Meanwhile([] { Press(VK_DOWN); });
        Track(100, 100);
        notices = {};
        EXPECT_FALSE(Popup());
        // The menu must not keep the capture; the owner may, since the first case gives it to the
        // owner.
        EXPECT_FALSE(GetCapture() && GetCapture() != owner);
    };
    begin(WM_INITMENUPOPUP, [this] { SetCapture(owner); });
    ReleaseCapture();
    begin(WM_MENUSELECT, [this] { ReleaseCapture(); });
    begin(WM_MENUSELECT, [this] { SetActiveWindow(Make(WS_POPUP | WS_VISIBLE, nullptr, {0, 0, 9, 9})); });
    begin(WM_MENUSELECT, [] { user::input::SwitchProgram(false); });
    user::input::SwitchProgram(true);
    begin(WM_MENUSELECT, [] { PostQuitMessage(7); });
    MSG quit;
    // The menu's loop met the WM_QUIT and ended, but has to leave it for the loop outside.
    EXPECT_TRUE(PeekMessage(&quit, nullptr, 0, 0, PM_REMOVE));
    EXPECT_EQ(quit.message, WM_QUIT) << "the loop outside ends too";
    EXPECT_EQ(quit.wParam, 7u);

    // A question inside a notice is answered as usual.
    Meanwhile([] { Press(VK_RETURN); });
    begin(WM_INITMENUPOPUP, [this] { EXPECT_EQ(MessageBox(owner, "?", "", MB_OK), IDOK); });

    begin(WM_MENUSELECT, [this] { DestroyMenu(menu); });
    EXPECT_FALSE(Track(100, 100)) << "no menu, no loop";
    // The member has to name a living menu again before the next round.
    menu = CreatePopupMenu();
    AppendMenu(menu, MF_STRING, 10, "买入");
    begin(WM_INITMENU, [this] { DestroyMenu(menu); });
    menu = CreatePopupMenu();
    EXPECT_FALSE(Track(100, 100)) << "nothing to choose from";
    AppendMenu(menu, MF_STRING, 10, "买入");
    // Stands last, as the cases before it need the owner.
    begin(WM_MENUSELECT, [this] { DestroyWindow(owner); });
}

TEST_F(PopupMenusTest, AHostMayEndAnythingInAnyNotice)
{
    const std::pair<const char*, std::function<void()>> ends[] {
        {"the owner", [this] { DestroyWindow(owner); }},
        {"its page", [this] { DestroyWindow(GetParent(owner)); }},
        {"the menu", [this] { DestroyMenu(menu); }},
        {"its items",
         [this] {
             while (DeleteMenu(menu, 0, MF_BYPOSITION))
                 ;
         }},
        {"the menu's window", [] { DestroyWindow(Popup()); }}};
    // The rounds below make their own menus and overwrite the member, so the fixture's would be
    // lost.
    DestroyMenu(menu);
    for (UINT notice : {WM_ENTERMENULOOP, WM_INITMENU, WM_INITMENUPOPUP, WM_MEASUREITEM, WM_DRAWITEM, WM_MENUSELECT,
                        WM_MENUCHAR, WM_EXITMENULOOP})
        for (const auto& [what, end] : ends)
            for (int time = 1, left = 0; left <= 0 && time < 8; ++time) { // each time that it comes
                // Counts down to the occurrence at which end runs. If a notice comes twice, rounds
                // 1 and 2 reach 0; round 3 stops at 1, which ends the loop for this pair. Seven
                // rounds are the limit.
                left = time;
                const auto act = [&](HWND, UINT message, WPARAM, LPARAM) {
                    if (message == notice && --left == 0)
                        end();
                    return std::optional<LRESULT>();
                };
                // A page of its own for each round, so that destroying the owner's parent does not
                // touch the host.
                owner = MakeChild({0, 0, 800, 600}, act, MakeChild({0, 0, 900, 700}));
                menu = CreatePopupMenu();
                const HMENU sub = CreatePopupMenu();
                // Owner-drawn items in both menus bring WM_MEASUREITEM and WM_DRAWITEM about.
                AppendMenu(menu, MF_OWNERDRAW, 10, nullptr);
                AppendMenu(menu, MF_POPUP, reinterpret_cast<UINT_PTR>(sub), "委托(&O)");
                AppendMenu(sub, MF_OWNERDRAW, 20, nullptr);
                AppendMenu(sub, MF_STRING, 21, "撤单(&C)");
                bool pressed = false;
                Meanwhile([&] {
                    pressed = true;
                    // O opens the sub-menu and X, which no item has, brings WM_MENUCHAR. Left and
                    // Right close and reopen the sub-menu, Return chooses, and Alt closes what may
                    // be left.
                    for (int key : {VK_DOWN, int('O'), int('X'), VK_DOWN, VK_LEFT, VK_RIGHT, VK_RETURN, VK_MENU})
                        Press(key);
                });
                Track(100, 100, 0);
                // The menu may end before the step has run. Waiting for it keeps its keys out of
                // the next round.
                while (!pressed)
                    Pump(), WaitMessage();
                Pump();
                EXPECT_FALSE(Popup() || GetCapture()) << what << " at notice " << time << " of " << NameOf(notice);
                // Either may be gone already, in which case the call merely fails.
                DestroyMenu(menu);
                DestroyWindow(owner);
            }
}

TEST_F(PopupMenusTest, ThePageLivesOnBelow)
{
    COLORREF price = RGB(200, 0, 0);
    notices = [&](HWND window, UINT message, WPARAM, LPARAM) -> std::optional<LRESULT> {
        if (message == WM_TIMER) {
            price = RGB(0, 150, 0);
            InvalidateRect(window, nullptr, TRUE);
        }
        return message == WM_PAINT ? Filled(price)(window, message, 0, 0) : std::nullopt;
    };
    SetTimer(owner, 1, 100, nullptr);
    Meanwhile([] { Advance(100); });
    // The timer's message reached the owner from within the menu's loop, and the page beside the
    // menu was repainted.
    Meanwhile([this] {
        EXPECT_EQ(Pixel({}, 50, 50), RGB(0, 150, 0));
        EXPECT_EQ(Count(Popup(), {20, 0, 90, 17}, GetSysColor(COLOR_GRAYTEXT)), 0);
        // No flag for the position is given, so 10 is the command's id. The next step expects the
        // open menu to show the change without being asked to repaint.
        EnableMenuItem(menu, 10, MF_GRAYED); // trading stops
    });
    Meanwhile([] {
        EXPECT_GT(Count(Popup(), {20, 0, 90, 17}, GetSysColor(COLOR_GRAYTEXT)), 20);
        Press(VK_ESCAPE);
    });
    Track(100, 100);
}

class MenuBarTest : public PopupMenusTest
{
protected:
    HMENU bar = CreateMenu();
    HWND frame;
    MenuBarTest()
    {
        const HMENU file = CreatePopupMenu();
        AppendMenu(file, MF_STRING, 30, "退出(&X)");
        AppendMenu(bar, MF_POPUP, reinterpret_cast<UINT_PTR>(file), "文件(&F)");
        AppendMenu(bar, MF_POPUP, reinterpret_cast<UINT_PTR>(menu), "交易(&T)");
        AppendMenu(bar, MF_STRING, 40, "帮助(&H)");
        // The bar destroys its sub-menus and the frame its bar, so the base's destructor must not
        // destroy this one again.
        menu = nullptr; // the bar's now
        frame = Make(WS_OVERLAPPEDWINDOW | WS_VISIBLE, nullptr, {100, 100, 500, 400});
        SetMenu(frame, bar);
        SetActiveWindow(frame);
        Pump();
    }
};

TEST_F(MenuBarTest, PressesAndKeysOpenIt)
{
    // The middle of the bar, which reaches from 123 to 142. At this height x 120 is 文件, 190 is 交易
    // and 240 is 帮助.
    constexpr int y = 133;
    const struct
    {
        const char* what;
        // Starts the bar's loop and returns after it has ended, so the steps are queued before it
        // is called.
        std::function<void()> begin;
        std::vector<std::function<void()>> steps;
        const char* told;
    } cases[] {
        {"dragged down to an item",
         [] { Hold({}, 120, y); },
         {[] { MoveTo({}, 190, y); }, [] { MoveTo({}, 190, y + 20); }, [] { LetGo(); }},
         "posted WM_COMMAND 10 code 0"},
        {"clicked, and clicked again",
         [] { Hold({}, 120, y); },
         {[] { LetGo(); }, [] { EXPECT_TRUE(Popup()); }, [] { Click({}, 120, y); }},
         ""},
        {"an item without a menu", [] { Hold({}, 240, y); }, {[] { LetGo(); }}, "posted WM_COMMAND 40 code 0"},
        {"Alt, then along the bar",
         [] { Press(VK_MENU); },
         {[] { Press(VK_RIGHT); }, [] { Press(VK_DOWN); }, [] { Press(VK_DOWN); }, [] { Press(VK_RETURN); }},
         "posted WM_COMMAND 11 code 0"},
        {"Escape closes the menu first",
         [] { Press(VK_F10); },
         {[] { Press(VK_DOWN); }, [] { Press(VK_ESCAPE); },
          [] {
              // The first Escape closed the menu alone; the bar still has the keys until the
              // second.
              EXPECT_FALSE(Popup());
              Press(VK_RIGHT, VK_ESCAPE);
          }},
         ""},
        {"Alt and a letter, then to the neighbour",
         [] { Press(VK_MENU, 'F'); },
         {[] { Press(VK_RIGHT); }, [] { Press(VK_RETURN); }},
         "posted WM_COMMAND 10 code 0"},
        {"Alt and a letter that none has", [] { Press(VK_MENU, 'Q'); }, {}, ""},
        {"Alt with another key is that key's", [] { Press(VK_MENU, VK_SHIFT); }, {}, ""},
    };
    MessageLog log(frame, {WM_COMMAND});
    for (const auto& each : cases) {
        for (const auto& step : each.steps)
            Meanwhile(step);
        each.begin();
        LetGo();
        EXPECT_EQ(log.Take(), each.told) << each.what;
        EXPECT_FALSE(Popup() || GetCapture()) << each.what;
    }
}

TEST_F(MenuBarTest, ItShowsWhatIsUnderThePointerAndWhetherTheWindowIsActive)
{
    // The screen place of 文件 in the bar, 46 wide and 19 high.
    const RECT first {104, 123, 150, 142};
    const COLORREF light = GetSysColor(COLOR_3DHILIGHT), grey = GetSysColor(COLOR_GRAYTEXT);
    EXPECT_EQ(Count({}, first, light), 0);
    MoveTo({}, 120, 133);
    EXPECT_GT(Count({}, first, light), 40) << "raised";
    MoveTo({}, 300, 300);
    EXPECT_EQ(Count({}, first, light), 0);
    EXPECT_EQ(Count({}, first, grey), 0);
    SetActiveWindow(Make(WS_POPUP | WS_VISIBLE, nullptr, {900, 0, 910, 10}));
    EXPECT_GT(Count({}, first, grey), 20);
}

TEST_F(MenuBarTest, ANarrowWindowNeedsMoreLinesOfIt)
{
    // The client area begins where the bar ends, so its top tells how many lines the bar has.
    const auto top = [this] {
        CPoint client;
        ClientToScreen(frame, &client);
        return client.y;
    };
    EXPECT_EQ(top(), 142);
    // At a width of 130 the third item moves to a second line, 19 lower.
    SetWindowPos(frame, nullptr, 100, 100, 130, 300, SWP_NOZORDER);
    EXPECT_EQ(top(), 142 + 19);
    Meanwhile([] { LetGo(); });
    MessageLog log(frame, {WM_COMMAND});
    Hold({}, 120, 133 + 19); // the last item has no menu
    EXPECT_EQ(log.Take(), "posted WM_COMMAND 40 code 0");

    AppendMenu(bar, MF_STRING, 41, "很长的一项很长的一项");
    // Changing a menu does not lay out the bar of its window again; this does.
    DrawMenuBar(frame);
    EXPECT_EQ(top(), 142 + 2 * 19);
}

TEST_F(MenuBarTest, APartOfItCanBePaintedAnew)
{
    // In client coordinates the bar lies above 0. Nothing of the client area becomes invalid,
    // hence no WM_PAINT, and without RDW_FRAME there would be no WM_NCPAINT either.
    const CRect item(0, -19, 46, 0);
    MessageLog log(frame, {WM_NCPAINT, WM_PAINT});
    RedrawWindow(frame, item, nullptr, RDW_INVALIDATE | RDW_FRAME);
    Pump();
    EXPECT_EQ(log.Take(), "sent WM_NCPAINT");
}

TEST_F(MenuBarTest, TheSystemMenuActsOnTheWindow)
{
    Meanwhile([] { Press('X'); });
    Press(VK_MENU, VK_SPACE);
    EXPECT_TRUE(IsZoomed(frame));
    Meanwhile([] { Press('R'); });
    RightClick({}, 300, 8);
    EXPECT_FALSE(IsZoomed(frame));

    const auto place = [this] {
        CRect r;
        GetWindowRect(frame, r);
        return r;
    };
    Meanwhile([] { Press('M'); });
    Press(VK_MENU, VK_SPACE);
    // Each arrow moves by 8: two Rights add 16, one Up takes 8. Return ends the moving, so the
    // Down after it has no effect.
    for (int key : {VK_RIGHT, VK_RIGHT, VK_UP, VK_RETURN, VK_DOWN})
        Press(key);
    EXPECT_EQ(place(), CRect(116, 92, 516, 392));
    Meanwhile([] { Press('S'); });
    Press(VK_MENU, VK_SPACE);
    // The distance from the old pointer position counts, 10 and 5, and goes to the right and lower
    // edges: 516 becomes 526 and 392 becomes 397.
    MoveTo({}, 310, 13); // the pointer was at 300, 8
    Click({}, 310, 13);
    EXPECT_EQ(place(), CRect(116, 92, 526, 397));
}
