// Where windows stand: size and place, order, parents, and what a person does with their frames.
#include "tests/platform/PlainWindow.h"

namespace {

using PlacementTest = PlainTest;

// In screen coordinates, frame included. Children of the host can be compared with the numbers
// they were made with, since its client area starts at the screen's corner.
CRect PlaceOf(HWND window)
{
    CRect place;
    GetWindowRect(window, &place);
    return place;
}

CSize ClientOf(HWND window)
{
    CRect client;
    GetClientRect(window, &client);
    return client.Size();
}

// Walks the siblings from the top one down and writes the letters of those named, skipping the
// rest. The parent is taken from the first name, so all the windows must share it. GA_PARENT
// leaves owners out, so for pop-ups it gives the desktop.
std::string OrderOf(std::initializer_list<std::pair<HWND, char>> names)
{
    std::string order;
    for (HWND w = GetTopWindow(GetAncestor(names.begin()->first, GA_PARENT)); w; w = GetWindow(w, GW_HWNDNEXT))
        for (const auto& [window, name] : names)
            if (window == w)
                order += name;
    return order;
}

}

TEST_F(PlacementTest, OnlyRealChangesAreTold)
{
    const HWND child = MakeChild({10, 10, 60, 40});
    Pump();
    MessageLog log(child, {WM_SIZE, WM_MOVE, WM_WINDOWPOSCHANGED, WM_NCCALCSIZE, WM_PAINT});
    constexpr UINT kQuiet = SWP_NOZORDER | SWP_NOACTIVATE;
    // Each row starts from where the one before left the child, so their order matters. The size
    // -5 x -9 counts as 0 x 0, which the child already has, and nothing is told. With
    // SWP_FRAMECHANGED the frame is worked out again though place and size stay.
    const struct
    {
        int x, y, width, height;
        UINT flags;
        const char* told;
    } moves[] = {
        {10, 10, 50, 30, 0, ""},
        {99, 99, 9, 9, SWP_NOMOVE | SWP_NOSIZE, ""},
        {20, 10, 9, 9, SWP_NOSIZE, "sent WM_WINDOWPOSCHANGED\nsent WM_MOVE 20,10"},
        {20, 10, 0, 0, 0, "sent WM_NCCALCSIZE\nsent WM_WINDOWPOSCHANGED\nsent WM_SIZE 0x0"},
        {20, 10, -5, -9, 0, ""},
        {20, 10, 50, 30, 0, "sent WM_NCCALCSIZE\nsent WM_WINDOWPOSCHANGED\nsent WM_SIZE 50x30\nposted WM_PAINT"},
        {0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE | SWP_FRAMECHANGED, "sent WM_NCCALCSIZE\nsent WM_WINDOWPOSCHANGED"},
    };
    for (const auto& move : moves) {
        SetWindowPos(child, nullptr, move.x, move.y, move.width, move.height, move.flags | kQuiet);
        // WM_PAINT is posted, not sent, so it reaches the log only once the queue has run.
        Pump();
        EXPECT_EQ(log.Take(), move.told);
    }
    HDWP batch = BeginDeferWindowPos(2);
    // The call only notes the change and may return another handle, which has to be used from then
    // on. The child is still 50 wide until the batch ends.
    batch = DeferWindowPos(batch, child, nullptr, 5, 6, 7, 8, kQuiet);
    EXPECT_EQ(PlaceOf(child).Width(), 50);
    EXPECT_TRUE(EndDeferWindowPos(batch));
    EXPECT_EQ(PlaceOf(child), CRect(5, 6, 12, 14));
    // Ending a batch uses up its handle, so a second end must fail.
    EXPECT_FALSE(EndDeferWindowPos(batch));
}

TEST_F(PlacementTest, FramesTakeTheirRoom)
{
    // The four numbers are what the frame takes from each side. They add up: a border of 1 and a
    // client edge of 2 make 3, that edge and a scroll bar of 16 make 18, and a sizing frame of 4
    // with a caption of 19 makes 23.
    const struct
    {
        DWORD style, exStyle;
        int left, top, right, bottom;
    } frames[] = {
        {WS_CHILD, 0, 0, 0, 0, 0},
        {WS_CHILD | WS_BORDER, 0, 1, 1, 1, 1},
        {WS_CHILD | WS_BORDER, WS_EX_CLIENTEDGE, 3, 3, 3, 3},
        {WS_CHILD, WS_EX_STATICEDGE, 1, 1, 1, 1},
        {WS_CHILD | WS_VSCROLL, WS_EX_CLIENTEDGE, 2, 2, 18, 2},
        {WS_CHILD | WS_VSCROLL | WS_HSCROLL, WS_EX_LEFTSCROLLBAR, 16, 0, 0, 16},
        {WS_POPUP | WS_CAPTION | WS_SYSMENU, WS_EX_DLGMODALFRAME, 3, 22, 3, 3},
        {WS_OVERLAPPEDWINDOW, 0, 4, 23, 4, 4},
    };
    for (const auto& f : frames) {
        const HWND window = Make(f.style, host, {100, 100, 400, 300}, {}, f.exStyle);
        CPoint corner(0, 0);
        ClientToScreen(window, &corner);
        EXPECT_EQ(corner - PlaceOf(window).TopLeft(), CSize(f.left, f.top)) << f.style;
        // The window is 300 x 200, so with a vertical bar and a client edge 300 - 2 - 18 = 280 by
        // 200 - 2 - 2 = 196 remain.
        EXPECT_EQ(ClientOf(window), CSize(300 - f.left - f.right, 200 - f.top - f.bottom)) << f.style;
        CRect around(0, 0, 100, 100);
        AdjustWindowRectEx(&around, f.style, FALSE, f.exStyle);
        // AdjustWindowRectEx does not count scroll bars, so those rows would not match the table.
        if (!(f.style & (WS_VSCROLL | WS_HSCROLL))) {
            EXPECT_EQ(around, CRect(-f.left, -f.top, 100 + f.right, 100 + f.bottom));
        }
    }
}

TEST_F(PlacementTest, SiblingsAndPopUpsKeepTheirOrder)
{
    const HWND a = MakeChild({0, 0, 9, 9}), b = MakeChild({0, 0, 9, 9}), c = MakeChild({0, 0, 9, 9});
    const auto children = [&] { return OrderOf({{a, 'a'}, {b, 'b'}, {c, 'c'}}); };
    constexpr UINT kOrder = SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE;
    EXPECT_EQ(children(), "abc") << "the first one made is the first in order";
    SetWindowPos(c, HWND_TOP, 0, 0, 0, 0, kOrder);
    EXPECT_EQ(children(), "cab");
    // The second argument names the window that will stand just above, so c goes below a.
    SetWindowPos(c, a, 0, 0, 0, 0, kOrder);
    EXPECT_EQ(children(), "acb");
    SetWindowPos(a, HWND_BOTTOM, 0, 0, 0, 0, kOrder);
    EXPECT_EQ(children(), "cba");
    EXPECT_EQ(GetWindow(a, GW_HWNDPREV), b);
    EXPECT_EQ(GetWindow(b, GW_HWNDFIRST), c);

    // p is owned by o, not its child, so both are siblings on the desktop. Unlike children, a new
    // pop-up goes on top of the earlier ones, though below the topmost ones.
    const HWND o = Make(WS_POPUP, nullptr, {0, 0, 9, 9}), p = Make(WS_POPUP, o, {0, 0, 9, 9});
    const HWND x = Make(WS_POPUP, nullptr, {0, 0, 9, 9}), t = Make(WS_POPUP, nullptr, {0, 0, 9, 9}, {}, WS_EX_TOPMOST);
    const auto tops = [&] { return OrderOf({{o, 'o'}, {p, 'p'}, {x, 'x'}, {t, 't'}}); };
    EXPECT_EQ(tops(), "txpo");
    SetWindowPos(o, HWND_TOP, 0, 0, 0, 0, kOrder);
    EXPECT_EQ(tops(), "tpox") << "what it owns comes along, topmost windows stay above";
    SetWindowPos(x, HWND_TOPMOST, 0, 0, 0, 0, kOrder);
    EXPECT_EQ(tops(), "xtpo");
    EXPECT_TRUE(GetWindowLong(x, GWL_EXSTYLE) & WS_EX_TOPMOST);
    // x loses the topmost style and lands above the ordinary windows but below t.
    SetWindowPos(x, HWND_NOTOPMOST, 0, 0, 0, 0, kOrder);
    EXPECT_EQ(tops(), "txpo");
}

TEST_F(PlacementTest, AChildMovesToAnotherParentAndToTheDesktop)
{
    const HWND left = MakeChild({0, 0, 100, 100}, Filled(RGB(0, 0, 255)));
    const HWND right = MakeChild({100, 0, 200, 100}, Filled(RGB(0, 255, 0)));
    const HWND child = MakeChild({10, 10, 20, 20}, Filled(RGB(255, 0, 0)), left);
    Pump();
    // SetParent returns the former parent. The child keeps its position relative to its parent, so
    // (10, 10) in right becomes (110, 10) on the screen.
    EXPECT_EQ(SetParent(child, right), left);
    Pump();
    EXPECT_EQ(GetParent(child), right);
    EXPECT_EQ(PlaceOf(child), CRect(110, 10, 120, 20));
    // Left has to repaint the spot that the child gave up, which is why the queue runs first.
    EXPECT_EQ(Pixel(left, 15, 15), RGB(0, 0, 255));
    EXPECT_EQ(Pixel(right, 15, 15), RGB(255, 0, 0));

    EXPECT_EQ(SetParent(child, nullptr), right);
    MoveWindow(child, 300, 300, 10, 10, TRUE);
    Pump();
    EXPECT_EQ(GetAncestor(child, GA_PARENT), GetDesktopWindow());
    EXPECT_EQ(Pixel({}, 305, 305), RGB(255, 0, 0)) << "it stands above the host like a pop-up";
    EXPECT_EQ(GetActiveWindow(), host.m_hWnd);
}

TEST_F(PlacementTest, WindowsAreFoundUnderPoints)
{
    const HWND outer = MakeChild({10, 10, 110, 110}), inner = MakeChild({10, 10, 50, 50}, {}, outer);
    // Covers the point tested below but answers that it is transparent, so the search goes on to
    // the windows beneath it.
    const HWND glass = MakeChild({0, 0, 30, 30}, [](HWND, UINT message, WPARAM, LPARAM) -> std::optional<LRESULT> {
        return message == WM_NCHITTEST ? std::optional<LRESULT>(HTTRANSPARENT) : std::nullopt;
    });
    SetWindowPos(glass, HWND_TOP, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE);
    EXPECT_EQ(WindowFromPoint({25, 25}), inner);
    // This point counts from the client corner of outer: (15, 15) there is (25, 25) on the screen.
    EXPECT_EQ(ChildWindowFromPoint(outer, {15, 15}), inner);
    ShowWindow(inner, SW_HIDE);
    EXPECT_EQ(WindowFromPoint({25, 25}), outer);
    EXPECT_EQ(ChildWindowFromPoint(outer, {15, 15}), inner) << "hidden ones too";
    EXPECT_EQ(ChildWindowFromPointEx(outer, {15, 15}, CWP_SKIPINVISIBLE), outer);
    // A point outside the parent gives null, while one inside that hits no child gives the parent
    // itself, as above.
    EXPECT_EQ(ChildWindowFromPoint(outer, {150, 15}), nullptr);
    CPoint corners[] {{0, 0}, {5, 5}};
    MapWindowPoints(inner, nullptr, corners, 2);
    EXPECT_EQ(corners[0], CPoint(20, 20));
    EXPECT_EQ(corners[1], CPoint(25, 25));
}

TEST_F(PlacementTest, APersonMovesSizesAndClosesAWindow)
{
    const HWND window = Make(WS_OVERLAPPEDWINDOW | WS_VISIBLE, nullptr, {100, 100, 400, 300});
    Pump();
    MessageLog log(window, {WM_ENTERSIZEMOVE, WM_EXITSIZEMOVE, WM_CLOSE});
    // The caption is dragged by (50, 20), so all four edges shift by that much.
    Drag({}, {200, 110}, {250, 130});
    EXPECT_EQ(PlaceOf(window), CRect(150, 120, 450, 320));
    // Right and bottom lie just outside a window, so (449, 319) is its last pixel, in the sizing
    // corner. Dragging by (50, 60) moves these two edges and leaves the others.
    Drag({}, {449, 319}, {499, 379});
    EXPECT_EQ(PlaceOf(window), CRect(150, 120, 500, 380));
    Drag({}, {151, 200}, {900, 200});
    EXPECT_EQ(PlaceOf(window).right, 500) << "a window sized at its left keeps its right edge";
    EXPECT_GE(PlaceOf(window).Width(), 100) << "and never gets too small to be grasped";
    EXPECT_EQ(log.Take(), "sent WM_ENTERSIZEMOVE\nsent WM_EXITSIZEMOVE\nsent WM_ENTERSIZEMOVE\nsent WM_EXITSIZEMOVE\n"
                          "sent WM_ENTERSIZEMOVE\nsent WM_EXITSIZEMOVE");

    const CRect before = PlaceOf(window);
    Hold({}, before.left + 30, before.top + 10);
    MoveTo({}, 20, 20);
    ::Press(VK_ESCAPE);
    LetGo();
    EXPECT_EQ(PlaceOf(window), before);

    DoubleClick({}, before.left + 30, before.top + 10);
    EXPECT_TRUE(IsZoomed(window));
    // A maximized window lets its sizing frame hang over the screen's edges, so just the caption's
    // 19 rows are lost.
    EXPECT_EQ(ClientOf(window), CSize(1440, 900 - 19));
    // The caption now lies at the top of the screen, and a second double click on it restores the
    // window.
    DoubleClick({}, 100, 8);
    EXPECT_EQ(PlaceOf(window), before);

    const CPoint close(before.right - 12, before.top + 12);
    Hold({}, close.x, close.y);
    // The button acts only if the mouse is let go over it, so moving 50 pixels down first calls
    // the press off.
    MoveTo({}, close.x, close.y + 50);
    LetGo();
    EXPECT_TRUE(IsWindow(window)) << "let go beside the button";
    Click({}, close.x, close.y);
    EXPECT_FALSE(IsWindow(window));
}

TEST_F(PlacementTest, MinimizingHidesWhatAWindowOwns)
{
    const HWND window = Make(WS_OVERLAPPEDWINDOW | WS_VISIBLE, nullptr, {100, 100, 400, 300});
    const HWND owned = Make(WS_POPUP | WS_VISIBLE, window, {150, 150, 200, 200});
    ShowWindow(window, SW_MINIMIZE);
    EXPECT_TRUE(IsIconic(window));
    EXPECT_FALSE(IsWindowVisible(owned));
    EXPECT_EQ(GetActiveWindow(), host.m_hWnd);
    WINDOWPLACEMENT placement {sizeof placement};
    GetWindowPlacement(window, &placement);
    // While minimized, a window's own rectangle no longer tells where it will return to, so that
    // is read from the placement. The structure's length must be filled in before the call.
    EXPECT_EQ(CRect(placement.rcNormalPosition), CRect(100, 100, 400, 300));
    ShowWindow(window, SW_RESTORE);
    EXPECT_EQ(PlaceOf(window), CRect(100, 100, 400, 300));
    EXPECT_TRUE(IsWindowVisible(owned));

    ShowWindow(window, SW_MAXIMIZE);
    ShowWindow(window, SW_MINIMIZE);
    // The first restore leads back to the maximized state, the second one to the normal place.
    ShowWindow(window, SW_RESTORE);
    EXPECT_TRUE(IsZoomed(window)) << "as it was before it was minimized";
    ShowWindow(window, SW_RESTORE);
    EXPECT_EQ(PlaceOf(window), CRect(100, 100, 400, 300));
}

TEST_F(PlacementTest, TheDesktopIsAsLargeAsTheScreen)
{
    kernel::Facts().screen = {1000, 700};
    EXPECT_EQ(PlaceOf(GetDesktopWindow()), CRect(0, 0, 1000, 700));
    EXPECT_EQ(Picture().width, 1000);
    // WS_MAXIMIZE overrides the 100 x 100 asked for, and the window takes its size from the screen
    // as just changed, not from the default one.
    const HWND window = Make(WS_OVERLAPPEDWINDOW | WS_MAXIMIZE | WS_VISIBLE, nullptr, {0, 0, 100, 100});
    EXPECT_EQ(ClientOf(window), CSize(1000, 700 - 19));
    EXPECT_EQ(GetSystemMetrics(SM_CXSCREEN), 1000);

    MONITORINFO monitor {sizeof monitor};
    // The point lies far to the right of the 1000 pixels. The nearest monitor is still the one
    // there is, whereas MONITOR_DEFAULTTONULL gives none for it.
    EXPECT_TRUE(GetMonitorInfo(MonitorFromPoint({5000, 5}, MONITOR_DEFAULTTONEAREST), &monitor));
    EXPECT_EQ(CRect(monitor.rcMonitor), CRect(0, 0, 1000, 700));
    EXPECT_EQ(CRect(monitor.rcWork), CRect(0, 0, 1000, 700));
    EXPECT_EQ(MonitorFromPoint({5000, 5}, MONITOR_DEFAULTTONULL), nullptr);
}
