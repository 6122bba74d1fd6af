/*
 * Lays out, shows and paints one pop-up, while the tracker decides what is selected and when it
 * scrolls. Fill comes first: it measures the items, and LayOut turns the sizes into m_cells, whose
 * coordinates know nothing of scrolling. Size and ShowAt then give the window its extent, and from
 * there on Place shifts the cells for hit tests and painting alike. The items themselves are
 * looked up in the menu each time, because the owner may change it while it is open.
 */
#include "user/MenuWindow.h"

#include "user/LentContext.h"
#include "user/MenuItems.h"
#include "user/SystemClasses.h"

#include <algorithm>

namespace user {
namespace {

constexpr DWORD kStyle = WS_POPUP | WS_BORDER;
constexpr DWORD kExStyle = WS_EX_TOOLWINDOW | WS_EX_TOPMOST | WS_EX_DLGMODALFRAME | WS_EX_WINDOWEDGE;
constexpr int kStrip = 12;             // at the top and the bottom of a menu that scrolls
constexpr int kGap = 4, kLineRoom = 7; // between columns; with a line between them

int height(const RECT& r) { return r.bottom - r.top; }

}

// The extra bytes of each window hold the address of its MenuWindow, which Procedure reads.
const ATOM MenuWindow::s_class = RegisterSystemClass(
    {CS_SAVEBITS, &Procedure, 0, sizeof(MenuWindow*), nullptr, nullptr, nullptr, nullptr, nullptr, "#32768"});

MenuWindow::MenuWindow(HWND owner, int opener, bool hidesKeys)
    : m_owner(owner), m_opener(opener), m_hidesKeys(hidesKeys)
{
    // Messages arrive before this call returns and m_window is set; that is why Handle is given
    // the window.
    m_window = CreateWindowEx(kExStyle, "#32768", nullptr, kStyle, 0, 0, 0, 0, owner, nullptr, nullptr, this);
}

MenuWindow::~MenuWindow()
{
    Hide();
    DestroyWindow(m_window);
}

void MenuWindow::Hide()
{
    if (m_window)
        ShowWindow(m_window, SW_HIDE);
}

// --- its items ---

int MenuWindow::Count() const
{
    // The owner may add or delete items after the layout. The smaller number keeps an index valid
    // in both the menu and m_cells.
    const user::Menu* menu = FindMenu(m_menu);
    return menu ? static_cast<int>(std::min(menu->items.size(), m_cells.size())) : 0;
}

const MenuItem* MenuWindow::Item(int item) const { return item < Count() ? FindMenuItem(m_menu, item) : nullptr; }

bool MenuWindow::CanBeSelected(int item) const
{
    const MenuItem* found = Item(item);
    // Disabled items can be selected too; Choose turns them down later.
    return found && !(found->type & MF_SEPARATOR);
}

void MenuWindow::Fill(HMENU menu)
{
    m_menu = menu;
    SendMessage(m_window, MN_SIZEWINDOW, 0, 0);
    std::vector<ItemSize> sizes;
    // Measuring may call the owner, who can destroy the window or change the menu, so both are
    // asked again each time round.
    for (int i = 0; Lives() && i < GetMenuItemCount(m_menu); ++i)
        sizes.push_back(Measure(i));
    LayOut(sizes);
}

MenuWindow::ItemSize MenuWindow::Measure(int index) const
{
    const MenuItem& item = FindMenu(m_menu)->items[static_cast<size_t>(index)];
    const PlainSize plain = MeasurePlain(item);
    if (!(item.type & MF_OWNERDRAW))
        return {plain.text, plain.shortcut, 0, plain.height};
    // The plain sizes are there beforehand, for an owner that leaves a field as it is.
    MEASUREITEMSTRUCT measure {ODT_MENU, 0, item.id, static_cast<UINT>(plain.text), static_cast<UINT>(plain.height),
                               item.data};
    SendMessage(m_owner, WM_MEASUREITEM, 0, reinterpret_cast<LPARAM>(&measure));
    // The room of a mark is added to the owner's width: 100 becomes 113. Text and short cut stay 0
    // and do not widen those columns.
    return {0, 0, static_cast<int>(measure.itemWidth) + kCheckSide, static_cast<int>(measure.itemHeight)};
}

// A column at a time: its items are as wide as the widest one.
void MenuWindow::LayOut(const std::vector<ItemSize>& sizes)
{
    const user::Menu* menu = FindMenu(m_menu);
    const int count = menu ? static_cast<int>(std::min(sizes.size(), menu->items.size())) : 0;
    const auto breaksAt = [&](int i) { return menu->items[i].type & (MF_MENUBREAK | MF_MENUBARBREAK); };
    for (int first = 0, end, column = 0; first < count; first = end, ++column) {
        ItemSize most;
        // The first item never ends its own column, even if it carries a break, so the outer loop
        // always gets on.
        for (end = first; end < count && (end == first || !breaksAt(end)); ++end) {
            most.text = std::max(most.text, sizes[end].text);
            most.shortcut = std::max(most.shortcut, sizes[end].shortcut);
            most.width = std::max(most.width, sizes[end].width);
        }
        const bool hasLine = column && menu->items[first].type & MF_MENUBARBREAK;
        if (hasLine)
            m_lines.push_back(m_size.cx + kLineRoom / 2);
        // If the columns so far are 100 wide, a line stands at 100 + 7 / 2 = 103 and the next
        // column begins at 107. Without a line it begins at 104.
        m_size.cx += hasLine ? kLineRoom : column ? kGap : 0;
        const int left = m_size.cx;
        m_size.cx += std::max(most.width, most.text ? PlainWidth(most.text, most.shortcut) : 0);
        int bottom = 0;
        for (int i = first; i < end; ++i) {
            // The old bottom becomes the top: heights of 20, 9 and 20 give 0 to 20, 20 to 29 and
            // 29 to 49.
            const int top = std::exchange(bottom, bottom + sizes[i].height);
            m_cells.push_back({{left, top, m_size.cx, bottom}, column, ShortcutLeft(most.text)});
        }
        m_size.cy = std::max<LONG>(m_size.cy, bottom);
    }
}

// --- where things are ---

SIZE MenuWindow::Size() const
{
    const int frame = 2 * kernel::Facts().dialogFrame;
    // A menu taller than the screen is cut to its height, which is what makes it scroll.
    return {m_size.cx + frame, std::min<LONG>(m_size.cy + frame, kernel::Facts().screen.cy)};
}

RECT MenuWindow::Client() const
{
    RECT client {};
    GetClientRect(m_window, &client);
    return client;
}

int MenuWindow::Hidden() const
{
    const int room = Client().bottom;
    // Also the furthest that m_scrolled can go, as both strips take room from the items: 500 in a
    // room of 300 gives 500 - (300 - 24) = 224.
    return m_size.cy > room ? m_size.cy - (room - 2 * kStrip) : 0;
}

// A column without height stands still: a title beside the items.
RECT MenuWindow::Arrow(int direction) const
{
    RECT strip = Client();
    if (!Hidden())
        return {};
    // There is such a cell whenever something is hidden, so the check above must come first.
    const auto high = std::find_if(m_cells.begin(), m_cells.end(), [](const Cell& c) { return height(c.place) > 0; });
    strip.left = high->place.left;
    (direction < 0 ? strip.bottom = kStrip : strip.top = strip.bottom - kStrip);
    return strip;
}

RECT MenuWindow::Place(int item) const
{
    RECT place = m_cells[static_cast<size_t>(item)].place;
    if (Hidden())
        OffsetRect(&place, 0, kStrip - m_scrolled);
    return place;
}

bool MenuWindow::Covers(POINT screen) const
{
    RECT window {};
    // The frame is included, so a press on the border does not count as one beside the menu.
    GetWindowRect(m_window, &window);
    return PtInRect(&window, screen);
}

int MenuWindow::ArrowAt(POINT screen) const
{
    ScreenToClient(m_window, &screen);
    for (int direction : {-1, 1})
        if (const RECT arrow = Arrow(direction); PtInRect(&arrow, screen))
            return direction;
    return 0;
}

int MenuWindow::ItemAt(POINT screen) const
{
    // The strips lie over items that are scrolled away, so they are asked first.
    if (ArrowAt(screen))
        return kNoItem;
    ScreenToClient(m_window, &screen);
    for (int i = 0; i < Count(); ++i)
        if (const RECT place = Place(i); PtInRect(&place, screen))
            return CanBeSelected(i) ? i : kNoItem;
    return kNoItem;
}

RECT MenuWindow::OnScreen(int item) const
{
    RECT place = Place(item);
    MapWindowPoints(m_window, nullptr, reinterpret_cast<POINT*>(&place), 2);
    return place;
}

int MenuWindow::Beside(int item, int columns) const
{
    if (!Item(item))
        return kNoItem;
    const Cell& from = m_cells[static_cast<size_t>(item)];
    int nearest = kNoItem;
    // Tops grow down a column, so the last one not below the item's own top wins. From a top of
    // 29, tops of 0, 20 and 40 lead to the one at 20. If all lie lower, it is the first that can
    // be selected.
    for (int i = 0; i < Count(); ++i)
        if (const Cell& cell = m_cells[static_cast<size_t>(i)];
            cell.column == from.column + columns && CanBeSelected(i)
            && (nearest == kNoItem || cell.place.top <= from.place.top))
            nearest = i;
    return nearest;
}

// --- showing ---

void MenuWindow::ShowAt(POINT at)
{
    const SIZE size = Size();
    // The menu is shown without being activated, so the owner's window stays active.
    SetWindowPos(m_window, nullptr, at.x, at.y, size.cx, size.cy, SWP_NOZORDER | SWP_NOACTIVATE);
    ShowWindow(m_window, SW_SHOWNA);
    UpdateWindow(m_window);
}

void MenuWindow::Select(int item)
{
    // Set before painting, as PaintItem compares with m_selected to choose the look of both items.
    const int before = std::exchange(m_selected, item);
    if (before == item)
        return;
    Repaint(before);
    Repaint(item);
}

void MenuWindow::Reveal(int item)
{
    if (!Hidden() || !Item(item))
        return;
    const RECT place = Place(item), above = Arrow(-1), below = Arrow(1);
    // An item at 5 under a strip that ends at 12 scrolls by -7, which moves it down to 12.
    if (place.top < above.bottom)
        Scroll(place.top - above.bottom);
    else if (place.bottom > below.top)
        Scroll(place.bottom - below.top);
}

bool MenuWindow::Scroll(int pixels)
{
    // At either end the position does not change, and the caller learns that no other items came
    // under the pointer.
    const int before = std::exchange(m_scrolled, std::clamp(m_scrolled + pixels, 0, Hidden()));
    if (before == m_scrolled)
        return false;
    InvalidateRect(m_window, nullptr, TRUE);
    UpdateWindow(m_window);
    return true;
}

void MenuWindow::ShowKeys()
{
    if (std::exchange(m_hidesKeys, false))
        InvalidateRect(m_window, nullptr, TRUE);
}

// --- painting ---

void MenuWindow::Repaint(int item) const
{
    if (!Item(item))
        return;
    // Paints at once instead of waiting for WM_PAINT, so the selection keeps up with the pointer.
    const LentContext dc(GetDC(m_window));
    PaintItem(dc, item, ODA_SELECT);
    PaintArrows(dc);
}

void MenuWindow::Paint(HDC dc, const RECT& stale) const
{
    for (int i = 0; i < Count(); ++i) {
        const RECT place = Place(i);
        RECT touched;
        if (!height(place) || IntersectRect(&touched, &place, &stale)) // one without height may paint anywhere
            PaintItem(dc, i, ODA_DRAWENTIRE);
    }
    for (int x : m_lines) {
        RECT line {x, 1, x + 2, Client().bottom - 1};
        DrawEdge(dc, &line, EDGE_ETCHED, BF_LEFT);
    }
    // Last, because items that are partly scrolled away reach under the strips.
    PaintArrows(dc);
}

void MenuWindow::PaintItem(HDC dc, int index, UINT action) const
{
    const MenuItem item = *Item(index); // a copy: the owner may change the menu while it draws
    const RECT place = Place(index);
    if (item.type & MF_OWNERDRAW)
        DrawByOwner(dc, index, place, action);
    else
        PaintPlain(dc, item, place, MenuBrush(m_menu),
                   {index == m_selected, m_hidesKeys, m_cells[static_cast<size_t>(index)].shortcut});
    // After the item, since the arrow takes its colour from what lies there. Items drawn by the
    // owner get one as well.
    if (item.sub)
        PaintSubmenuArrow(dc, place, !(item.state & (MF_GRAYED | MF_DISABLED)));
}

void MenuWindow::DrawByOwner(HDC dc, int index, const RECT& place, UINT action) const
{
    const MenuItem& item = *Item(index);
    const struct
    {
        UINT state, look;
    } looks[] {{MF_GRAYED, ODS_GRAYED | ODS_DISABLED},
               {MF_DISABLED, ODS_DISABLED},
               {MF_CHECKED, ODS_CHECKED},
               {MF_DEFAULT, ODS_DEFAULT}};
    UINT state = (index == m_selected ? ODS_SELECTED : 0) | (m_hidesKeys ? ODS_NOACCEL : 0);
    // Translates the item's flags into those of WM_DRAWITEM; grey stands for disabled as well.
    for (const auto& each : looks)
        state |= item.state & each.state ? each.look : 0;
    DRAWITEMSTRUCT draw {ODT_MENU, 0, item.id, action, state, reinterpret_cast<HWND>(m_menu), dc, place, item.data};
    const int saved = SaveDC(dc);
    SelectObject(dc, MenuFont(item.state & MF_DEFAULT));
    SendMessage(m_owner, WM_DRAWITEM, 0, reinterpret_cast<LPARAM>(&draw));
    // Undoes whatever the owner selected or set in the context while drawing.
    RestoreDC(dc, saved);
}

void MenuWindow::PaintArrows(HDC dc) const
{
    for (int direction : {-1, 1}) {
        const RECT strip = Arrow(direction);
        // Both strips are empty when nothing is hidden, so the first one settles it.
        if (IsRectEmpty(&strip))
            return;
        // The sign is grey where scrolling ends: at 0 for the upper one, at Hidden() for the lower
        // one.
        const bool ends = m_scrolled == (direction < 0 ? 0 : Hidden());
        const int left = (strip.left + strip.right - kStrip) / 2;
        FillRect(dc, &strip, MenuBrush(m_menu));
        PaintMenuSign(dc, direction < 0 ? '5' : '6', {left, strip.top, left + kStrip, strip.bottom},
                      GetSysColor(ends ? COLOR_GRAYTEXT : COLOR_MENUTEXT));
    }
}

// --- messages ---

LRESULT CALLBACK MenuWindow::Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    // The address comes with the creation. A message before that finds none and is handled by
    // default.
    if (message == WM_NCCREATE)
        SetWindowLong(window, 0, reinterpret_cast<LONG_PTR>(reinterpret_cast<CREATESTRUCT*>(lParam)->lpCreateParams));
    auto* menu = reinterpret_cast<MenuWindow*>(GetWindowLong(window, 0));
    return menu ? menu->Handle(window, message, wParam, lParam) : DefWindowProc(window, message, wParam, lParam);
}

LRESULT MenuWindow::Handle(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    // Is a context only for WM_ERASEBKGND and WM_PRINTCLIENT; the other cases do not use it.
    const auto dc = reinterpret_cast<HDC>(wParam);
    switch (message) {
    case MN_GETHMENU: return reinterpret_cast<LRESULT>(m_menu);
    // A click in the menu does not activate it either.
    case WM_MOUSEACTIVATE: return MA_NOACTIVATE;
    case WM_ERASEBKGND: {
        const RECT client = Client();
        FillRect(dc, &client, MenuBrush(m_menu));
        return TRUE;
    }
    case WM_PAINT: {
        const Painting paint(window);
        if (paint)
            Paint(paint, paint.Area());
        return 0;
    }
    case WM_PRINTCLIENT: Paint(dc, Client()); return 0;
    // The window can die before its object, for instance together with its owner. The object then
    // stays until the tracker closes it.
    case WM_NCDESTROY: m_window = nullptr; break;
    }
    return DefWindowProc(window, message, wParam, lParam);
}
}
