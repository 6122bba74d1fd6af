/*
 * Lays out, paints and runs a window's menu bar, and builds and opens its system menu. Item
 * rectangles are not stored: placesIn measures them afresh for painting, for hit tests and for
 * placing pop-ups, so the three agree. One global light, g_lit, says which item looks raised or
 * sunken; light changes it and repaints through DrawMenuBar. A press or a key starts a BarTracker,
 * whose loop moves the light, opens pop-ups and posts the chosen command at its end. Measuring and
 * drawing can send messages to the owner, which may change the menu meanwhile, so items are found
 * again by index.
 */
#include "user/MenuBar.h"

#include "user/Frame.h"
#include "user/KeyDetails.h"
#include "user/LentContext.h"
#include "user/MenuItems.h"
#include "user/MenuTracking.h"
#include "user/Tree.h"

#include <algorithm>

namespace user {
namespace {

constexpr int kPadding = 7; // at each side of a text

// The item under the pointer, or whose pop-up is open: there is one at a time.
struct Lit
{
    HWND window = nullptr;
    int item = kNoItem;
    bool isOpen = false;
    bool operator==(const Lit&) const = default;
} g_lit;

void light(const Lit& now)
{
    // The new state is stored before any drawing, because PaintMenuBar reads g_lit. Within one
    // window a single repaint shows both the item that went dark and the one lit now.
    const Lit before = std::exchange(g_lit, now);
    if (before == now)
        return;
    if (before.window != now.window)
        DrawMenuBar(before.window);
    DrawMenuBar(now.window);
}

int widthOf(const Window& w, const MenuItem& item)
{
    const PlainSize plain = MeasurePlain(item);
    if (!(item.type & MF_OWNERDRAW))
        return plain.text + 2 * kPadding;
    // The plain size is filled in beforehand, so an owner that does not answer leaves the width of
    // the text.
    MEASUREITEMSTRUCT measure {ODT_MENU, 0, item.id, static_cast<UINT>(plain.text), static_cast<UINT>(plain.height),
                               item.data};
    SendMessage(w.handle, WM_MEASUREITEM, 0, reinterpret_cast<LPARAM>(&measure));
    return static_cast<int>(measure.itemWidth) + kCheckSide;
}

// Side by side, from a new line where the bar ends.
std::vector<RECT> placesIn(Window& w, const RECT& bar)
{
    // Measuring may run the owner's code while w is still in use here.
    Pin pin(w);
    const int line = kernel::Facts().menuBar;
    std::vector<RECT> places;
    RECT place {bar.left, bar.top, bar.left, bar.top + line - 1};
    for (int i = 0; const MenuItem* item = FindMenuItem(w.menu, i); ++i) {
        const int width = widthOf(w, *item);
        // Until this test, place.right is the right edge of the item before. In a bar 100 wide,
        // items of 44 take 0 to 44 and 44 to 88; the third would end at 132, so it starts a new
        // line. An item wider than the whole bar stays on a line that is still empty, or a blank
        // line would come before it.
        if (place.right + width > bar.right && place.right > bar.left)
            place = {bar.left, place.top + line, bar.left, place.bottom + line};
        place.left = place.right;
        place.right += width;
        places.push_back(place);
    }
    return places;
}
std::vector<RECT> placesIn(Window& w) { return placesIn(w, MenuBarArea(w)); } // in window points

int itemAt(Window& w, POINT screen)
{
    const POINT corner = OnScreen(w), at {screen.x - corner.x, screen.y - corner.y};
    // Points outside the bar are turned away before placesIn, which may have to ask the owner for
    // sizes.
    if (const RECT bar = MenuBarArea(w); !PtInRect(&bar, at))
        return kNoItem;
    const auto places = placesIn(w);
    for (size_t i = 0; i < places.size(); ++i)
        if (PtInRect(&places[i], at))
            return static_cast<int>(i);
    return kNoItem;
}

// --- painting ---

void drawByOwner(const Window& w, HDC dc, const MenuItem& item, RECT place, bool hot, bool open)
{
    const UINT state = (open ? ODS_SELECTED : 0) | (hot ? ODS_HOTLIGHT : 0) | (w.activeLook ? 0 : ODS_INACTIVE)
                       | (item.IsEnabled() ? 0 : ODS_GRAYED | ODS_DISABLED);
    // For menus, hwndItem carries the menu's handle in place of a window's.
    DRAWITEMSTRUCT draw {ODT_MENU, 0,     item.id,  ODA_DRAWENTIRE, state, reinterpret_cast<HWND>(w.menu),
                         dc,       place, item.data};
    // The owner may leave its own font, colours or clipping in the context; restoring them keeps
    // the next item unaffected.
    const int saved = SaveDC(dc);
    SendMessage(w.handle, WM_DRAWITEM, 0, reinterpret_cast<LPARAM>(&draw));
    RestoreDC(dc, saved);
}

// Raised under the pointer, sunken while its pop-up is open.
void drawPlain(const Window& w, HDC dc, const MenuItem& item, RECT place, bool hot, bool open)
{
    if (hot || open)
        DrawEdge(dc, &place, open ? BDR_SUNKENOUTER : BDR_RAISEDINNER, BF_RECT);
    // The text moves one pixel right and down with the sunken edge, as if pressed in.
    if (open)
        OffsetRect(&place, 1, 1);
    SetTextColor(dc, GetSysColor(item.IsEnabled() && w.activeLook ? COLOR_MENUTEXT : COLOR_GRAYTEXT));
    DrawText(dc, item.text.c_str(), static_cast<int>(item.text.size()), &place,
             DT_SINGLELINE | DT_VCENTER | DT_CENTER | (kernel::Facts().keyboardCues ? 0 : DT_HIDEPREFIX));
}

// --- the loop ---

class BarTracker : public MenuTracker
{
public:
    // The window is kept as a handle: the loop runs the program's code, which may destroy it, so
    // PlaceBelow and ItemAt look it up each time.
    explicit BarTracker(Window& w) : MenuTracker(w.handle, 0), m_menu(w.menu) {}

    // Starts at an item, by a press or a key; `opens`: with its pop-up.
    void Run(int item, bool byKey, bool opens)
    {
        Hold(m_owner);
        m_byKey = byKey;
        m_pressed = !byKey; // it may be let go over the item that is wanted
        Tell(WM_ENTERMENULOOP, FALSE, 0);
        // This comes before the first pop-up opens, so that the program can still bring its items
        // up to date.
        Tell(WM_INITMENU, reinterpret_cast<WPARAM>(m_menu), 0);
        GoTo(item, opens);
        Loop();
        light({});
        Tell(WM_EXITMENULOOP, FALSE, 0);
        // Posted after WM_EXITMENULOOP, so the command is handled when the menu is closed and the
        // loop is over.
        if (Chosen())
            PostMessage(m_owner, WM_COMMAND, *Chosen(), 0);
    }
    // By Alt and a letter; without a meaning it leaves the bar as it is.
    void Run(char letter)
    {
        if (const Letter found = MeaningOf(letter, m_menu, kNoItem, 0); found.item != kNoItem)
            Run(found.item, true, found.runs);
    }

private:
    void GoTo(int index, bool opens)
    {
        // The old pop-ups close first, and m_item is set before Open, since PlaceBelow reads it. A
        // disabled item, or one without a pop-up, is lit but opens nothing.
        CloseFrom(0);
        m_item = index;
        const MenuItem* item = FindMenuItem(m_menu, index);
        const HMENU sub = opens && item && item->IsEnabled() ? item->sub : nullptr;
        light({m_owner, index, sub != nullptr});
        TellSelected(m_menu, index);
        if (!sub)
            return;
        // With the keyboard there is no pointer to pick an item, so the first one is selected.
        if (Open(sub, index, [this](SIZE size) { return PlaceBelow(size); }) && m_byKey)
            SelectFirst();
    }
    POINT PlaceBelow(SIZE size) const
    {
        Window* w = Find(m_owner);
        const auto places = w ? placesIn(*w) : std::vector<RECT>();
        // This also covers a window that is gone: there are no places then, and w is not touched
        // below.
        if (m_item >= static_cast<int>(places.size()))
            return {};
        RECT place = places[static_cast<size_t>(m_item)];
        const POINT corner = OnScreen(*w);
        OffsetRect(&place, corner.x, corner.y);
        // Where the screen ends at the right, their right edges meet.
        return PlaceMenu(size, {place.left, place.bottom}, {place.right, place.top, place.left, place.bottom});
    }
    int ItemAt(POINT screen) const
    {
        Window* w = Find(m_owner);
        return w ? itemAt(*w, screen) : kNoItem;
    }
    int Next(int direction) const
    {
        const int count = std::max(GetMenuItemCount(m_menu), 1);
        // Wraps at both ends: with 5 items, going left from 0 gives (0 - 1 + 5) % 5 = 4. The count
        // is at least 1, so an empty menu does not divide by zero.
        return (m_item + direction + count) % count;
    }

    bool HasMore() const override { return FindMenuItem(m_menu, 0); }
    bool IsMine(POINT screen) const override { return ItemAt(screen) != kNoItem; }
    void PointerBeside(const MSG& m) override
    {
        const int item = ItemAt(m.pt);
        if (m.message == WM_LBUTTONUP) {
            m_pressed = false;
            Choose(FindMenuItem(m_menu, item)); // one without a pop-up
        } else if (m.message == WM_LBUTTONDOWN) {
            // A second press on the item whose pop-up is open ends the menu; a press on another
            // item opens that one.
            if (IsOpen() && item == m_item)
                m_over = true;
            else
                GoTo(item, true);
        } else if (item != kNoItem && item != m_item) {
            // IsOpen is asked before GoTo closes anything, so a pop-up follows the pointer along
            // the bar if one was open, and otherwise just the light moves.
            GoTo(item, IsOpen());
        }
    }
    void KeyBeside(const MSG& m) override
    {
        switch (m.wParam) {
        // On the bar itself the arrows move the light without opening; GoBeside, in contrast,
        // opens the neighbour's pop-up.
        case VK_LEFT: GoTo(Next(-1), false); break;
        case VK_RIGHT: GoTo(Next(1), false); break;
        case VK_UP:
        case VK_DOWN: GoTo(m_item, true); break;
        case VK_RETURN:
            GoTo(m_item, true);
            Choose(FindMenuItem(m_menu, m_item));
            break;
        case VK_ESCAPE:
        case VK_MENU:
        case VK_F10: m_over = true; break;
        // Other keys become character messages, so that a letter can choose an item.
        default: TranslateMessage(&m);
        }
    }
    void CharacterBeside(char typed) override
    {
        const Letter letter = MeaningOf(typed, m_menu, m_item, 0);
        if (letter.item != kNoItem)
            GoTo(letter.item, letter.runs);
    }
    void GoBeside(int direction) override { GoTo(Next(direction), true); }
    // The pop-up closes but its item stays lit, so the keyboard goes on from the bar.
    void EscapeFirst() override { GoTo(m_item, false); }

    HMENU m_menu;
    int m_item = kNoItem;
};

// --- the system menu ---

void updateSystemMenu(const Window& w)
{
    const bool normal = w.state == ShowState::Normal;
    // A maximized window with both boxes, for example, offers Restore, Minimize and Close, while
    // Move, Size and Maximize are grayed.
    const struct
    {
        UINT command;
        bool enabled;
    } items[] {{SC_RESTORE, !normal},
               {SC_MOVE, normal},
               {SC_SIZE, normal && w.style & WS_THICKFRAME},
               {SC_MINIMIZE, !w.IsMinimized() && w.style & WS_MINIMIZEBOX},
               {SC_MAXIMIZE, w.state != ShowState::Maximized && w.style & WS_MAXIMIZEBOX},
               {SC_CLOSE, !(w.type->look.style & CS_NOCLOSE)}};
    for (const auto& each : items)
        EnableMenuItem(w.systemMenu, each.command, each.enabled ? MF_ENABLED : MF_GRAYED | MF_DISABLED);
    SetMenuDefaultItem(w.systemMenu, SC_CLOSE, FALSE);
}

}

int MenuBarLines(Window& w, int width)
{
    // The bar starts at 0, so the top of the last item is a whole number of lines: with lines of
    // 20, a top of 40 makes 1 + 40 / 20 = 3. The height of 0 does not matter, as placesIn ignores
    // the bottom.
    const auto places = placesIn(w, {0, 0, width, 0});
    return places.empty() ? 1 : 1 + places.back().top / kernel::Facts().menuBar;
}

void PaintMenuBar(Window& w, HDC dc, const RECT& bar)
{
    Pin pin(w);
    FillRect(dc, &bar, MenuBrush(w.menu));
    const auto places = placesIn(w);
    const int saved = SaveDC(dc);
    IntersectClipRect(dc, bar.left, bar.top, bar.right, bar.bottom); // an item may be wider than the window
    SelectObject(dc, MenuFont(false));
    SetBkMode(dc, TRANSPARENT);
    for (int i = 0; i < static_cast<int>(places.size()); ++i) {
        const MenuItem* found = FindMenuItem(w.menu, i);
        // The owner may have removed items since the places were measured.
        if (!found)
            break;
        const MenuItem item = *found; // a copy: the owner may change the menu while it draws
        const bool lit = g_lit.window == w.handle && g_lit.item == i;
        const auto draw = item.type & MF_OWNERDRAW ? &drawByOwner : &drawPlain;
        draw(w, dc, item, places[static_cast<size_t>(i)], lit && !g_lit.isOpen, lit && g_lit.isOpen);
    }
    RestoreDC(dc, saved);
}

void HoverMenuBar(Window& w, int hit, POINT screen)
{
    // While a menu runs, its tracker alone moves the light.
    if (MenuTracker::Current())
        return;
    const int item = hit == HTMENU ? itemAt(w, screen) : kNoItem;
    if (item != kNoItem) {
        // Asks for WM_NCMOUSELEAVE; the pointer can go straight from the bar out of the window,
        // and no further move would tell of it.
        TRACKMOUSEEVENT leaving {sizeof leaving, TME_LEAVE | TME_NONCLIENT, w.handle, 0};
        TrackMouseEvent(&leaving);
        light({w.handle, item});
    } else if (g_lit.window == w.handle) {
        light({});
    }
}

void OpenMenuBar(Window& w, POINT screen)
{
    const int item = itemAt(w, screen);
    if (item != kNoItem && !MenuTracker::Current())
        BarTracker(w).Run(item, false, true);
}

void OpenMenuBar(Window& w, char letter)
{
    if (!FindMenuItem(w.menu, 0) || w.IsChild() || MenuTracker::Current())
        return;
    // A letter picks its item; 0 lights the first item without opening it.
    if (letter)
        BarTracker(w).Run(letter);
    else
        BarTracker(w).Run(0, true, false);
}

void OpenSystemMenu(Window& w, POINT screen)
{
    const HMENU menu = GetSystemMenu(w.handle, FALSE);
    if (!menu || MenuTracker::Current())
        return;
    // Done at each opening, as the window's state may have changed since the last one.
    updateSystemMenu(w);
    // The handle is copied because w may be gone once the tracker has run.
    const HWND window = w.handle;
    MenuTracker tracker(window, 0, true);
    tracker.Run(menu, [=](SIZE size) { return PlaceMenu(size, screen, {screen.x, screen.y, screen.x, screen.y}); });
    if (tracker.Chosen())
        PostMessage(window, WM_SYSCOMMAND, *tracker.Chosen(), MAKELPARAM(screen.x, screen.y));
}

// Each press of a key or button turns its low bit, so the board tells whether another one came between.
bool EndsMenuKey(UINT message, WPARAM key, LPARAM details)
{
    static BYTE board[256];
    static WPARAM pressed;
    if (key != VK_MENU && key != VK_F10)
        return false;
    if (message == WM_SYSKEYDOWN) {
        // Repeats of a held key must not take a new picture of the board, or they would hide a key
        // pressed in between.
        if (!(details & kHeldKey)) {
            pressed = key;
            GetKeyboardState(board);
        }
        return false;
    }
    // Clearing it lets one press answer at most once; a release without its own press before it
    // does not count.
    if (std::exchange(pressed, 0) != key)
        return false;
    BYTE now[256];
    GetKeyboardState(now);
    // Alt may go from 0x81 to 0x01 between the two pictures: the high bit is ignored and the low
    // one agrees, so the menu key ends alone. If F was pressed meanwhile, its low bit turned and
    // the answer is false.
    return std::equal(std::begin(now), std::end(now), board, [](BYTE a, BYTE b) { return !((a ^ b) & 1); });
}
}

using namespace user;

HMENU GetMenu(HWND window)
{
    const Window* w = FindOrFail(window);
    return w && !w->IsChild() ? w->menu : nullptr;
}

// Moves, sizes and reorders nothing, but makes the window work out its frame again, since a bar
// that appears, goes or changes its lines alters the client area.
static BOOL frameChanged(HWND window)
{
    return SetWindowPos(window, nullptr, 0, 0, 0, 0,
                        SWP_NOMOVE | SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE | SWP_FRAMECHANGED);
}

BOOL SetMenu(HWND window, HMENU menu)
{
    Window* w = FindOrFail(window);
    // A null menu is allowed and takes the bar away. The menu set before is not destroyed here and
    // stays with the caller.
    if (!w || w->IsChild() || (menu && !FindMenu(menu)))
        return FALSE;
    w->menu = menu;
    return frameChanged(window);
}

BOOL DrawMenuBar(HWND window)
{
    Window* w = FindOrFail(window);
    if (!w)
        return FALSE;
    Pin pin(*w);
    const RECT bar = MenuBarArea(*w);
    if (IsRectEmpty(&bar) || !IsShown(*w))
        return TRUE;
    // Items that now need more or fewer lines change the height of the bar, so repainting alone
    // would not do.
    if (MenuBarLines(*w, bar.right - bar.left) != w->menuLines)
        return frameChanged(window);
    PaintMenuBar(*w, LentContext(GetWindowDC(window)), bar);
    return TRUE;
}

HMENU GetSystemMenu(HWND window, BOOL revert)
{
    Window* w = FindOrFail(window);
    if (!w || !(w->style & WS_SYSMENU))
        return nullptr;
    if (revert) {
        DestroyMenu(w->systemMenu);
        // The next call without revert builds a new menu with the standard items.
        w->systemMenu = nullptr;
        return nullptr;
    }
    // Looks the handle up rather than testing it for null, because the program may have destroyed
    // the menu itself.
    if (FindMenu(w->systemMenu))
        return w->systemMenu;
    w->systemMenu = CreatePopupMenu();
    constexpr struct
    {
        UINT id;
        LPCSTR text;
    } items[] {{SC_RESTORE, "还原(&R)"},      {SC_MOVE, "移动(&M)"},       {SC_SIZE, "大小(&S)"},
               {SC_MINIMIZE, "最小化(&N)"},   {SC_MAXIMIZE, "最大化(&X)"}, {0, nullptr},
               {SC_CLOSE, "关闭(&C)\tAlt+F4"}};
    for (const auto& each : items)
        AppendMenu(w->systemMenu, each.text ? MF_STRING : MF_SEPARATOR, each.id, each.text);
    return w->systemMenu;
}
