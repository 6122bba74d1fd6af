// What is selected in a list box, by messages, keys and the mouse.
#include "controls/ListBox.h"

namespace controls {

// With the edge that it has in the row above.
void ListBox::RepaintCurrent()
{
    RECT row = FocusRow();
    // In a text list `!IsOwnerDrawn()` counts as 1, so a row that begins at 20 is repainted from
    // 19; an owner-drawn row keeps its own top.
    row.top -= !IsOwnerDrawn();
    Repaint(row);
}

void ListBox::SetCurrent(int item)
{
    if (item == m_current)
        return;
    // FocusRow goes by m_current, so the row has to be repainted once for the old item and once
    // more for the new one.
    RepaintCurrent();
    m_current = item;
    RepaintCurrent();
    if (item >= 0)
        ScrollIntoView(item);
}

ListBox::Answer ListBox::OnSelection(UINT message, WPARAM wParam, LPARAM lParam)
{
    const int item = static_cast<int>(wParam);
    const auto selected = [this] {
        return static_cast<int>(
            std::count_if(m_items.begin(), m_items.end(), [](const Item& i) { return i.selected; }));
    };
    switch (message) {
    case LB_GETCURSEL:
    case LB_GETCARETINDEX: return m_current;
    case LB_SETCURSEL:
    case LB_SETCARETINDEX:
        // Only places beyond the end are refused. -1 passes and clears the current item, and
        // LB_SETCURSEL then answers LB_ERR although it has done its work.
        if (item >= Count() || (message == LB_SETCURSEL && IsMultiple()))
            return LB_ERR;
        SetCurrent(std::max(item, -1));
        return m_current < 0 ? LB_ERR : message == LB_SETCURSEL ? m_current : LB_OKAY;
    case LB_GETSEL: return IsItem(item) ? IsSelected(item) : LB_ERR;
    case LB_SETSEL: {
        // Here the parameters change roles: lParam names the item and wParam says whether to
        // select it. A negative item means the whole list.
        const int which = static_cast<int>(lParam);
        if (!IsMultiple() || which >= Count())
            return LB_ERR;
        if (which >= 0)
            m_items[which].selected = wParam != 0;
        else
            for (Item& each : m_items)
                each.selected = wParam != 0;
        Repaint();
        return LB_OKAY;
    }
    case LB_GETSELCOUNT: return IsMultiple() ? selected() : LB_ERR;
    case LB_GETSELITEMS: {
        if (!IsMultiple())
            return LB_ERR;
        int found = 0;
        // `item` is the room in the caller's array. With 1, 4 and 6 selected and room for two, 1
        // and 4 are written and 2 is returned.
        for (int i = 0; i < Count() && found < item; ++i)
            if (m_items[i].selected)
                reinterpret_cast<int*>(lParam)[found++] = i;
        return found;
    }
    default: return {};
    }
}

ListBox::Answer ListBox::OnInput(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_GETDLGCODE: return DLGC_WANTARROWS | DLGC_WANTCHARS;
    case WM_SETFOCUS:
    case WM_KILLFOCUS:
        Repaint(FocusRow());
        Command(message == WM_SETFOCUS ? LBN_SETFOCUS : LBN_KILLFOCUS);
        return 0;
    case WM_KEYDOWN: OnKey(static_cast<int>(wParam)); return 0;
    case WM_CHAR: {
        const std::string typed = m_typed.Take(wParam);
        // Control characters such as Backspace search for nothing. Without the cast, letters above
        // 127 could be negative chars and be dropped with them.
        if (!typed.empty() && static_cast<BYTE>(typed[0]) >= ' ')
            Search(typed);
        return 0;
    }
    case WM_LBUTTONDBLCLK:
        // The first press of the two has already chosen the item, so the second only reports the
        // double click.
        if (!(wParam & MK_CONTROL)) {
            if (Has(LBS_NOTIFY) && ItemAt(PointOf(lParam)) >= 0)
                Command(LBN_DBLCLK);
            return 0;
        }
        [[fallthrough]]; // picking several, it is one more press
    case WM_LBUTTONDOWN: {
        if (!HasFocus())
            SetFocus(m_window);
        // Taking the focus sends messages to the owner, who may destroy the window in answer;
        // hence Lives() before the list is used again.
        const int item = Lives() ? ItemAt(PointOf(lParam)) : -1;
        if (item < 0)
            return 0;
        // Kept before Choose changes m_current, so that OnDragEnd can tell whether the press chose
        // another item.
        m_pressed = m_current;
        BeginDrag();
        Choose(item, PickBy(wParam & MK_CONTROL, wParam & MK_SHIFT));
        return 0;
    }
    case WM_VSCROLL: ScrollTo(ScrolledPosition(SB_VERT, LOWORD(wParam), m_top, 1, FitsFrom(m_top))); return 0;
    case WM_HSCROLL: {
        const int page = Width(Client());
        const int to = ScrolledPosition(SB_HORZ, LOWORD(wParam), m_scrolled, m_itemHeight, page);
        // An extent of 300 in a client width of 200 can be scrolled by up to 100; a narrower
        // extent stays at 0.
        m_scrolled = std::clamp(to, 0, std::max(0, m_extent - page));
        UpdateBar();
        Repaint();
        return 0;
    }
    // One notch up is 120, so the list goes back three items. Multiplying first lets finer wheels
    // count too: 40 still moves one item.
    case WM_MOUSEWHEEL: ScrollTo(m_top - GET_Y_LPARAM(wParam) * 3 / WHEEL_DELTA); return 0;
    default: return {};
    }
}

ListBox::Pick ListBox::PickBy(bool control, bool shift) const
{
    if (Has(LBS_EXTENDEDSEL))
        return shift ? Pick::Extend : control ? Pick::Toggle : Pick::Only;
    return Has(LBS_MULTIPLESEL) ? Pick::Toggle : Pick::Only;
}

// `item` must exist. Nobody is told here: keys and searching call TellSelection afterwards, the
// mouse waits for OnDragEnd.
void ListBox::Choose(int item, Pick pick)
{
    if (Has(LBS_NOSEL))
        return;
    if (IsMultiple()) {
        if (pick == Pick::Toggle)
            m_items[item].selected = !m_items[item].selected;
        // Extend keeps the anchor, so the range can turn around it: with the anchor at 5, item 2
        // selects 2 to 5 and item 7 then selects 5 to 7. For Only the anchor is the item itself,
        // and the range is that one item.
        if (pick != Pick::Extend || !IsItem(m_anchor))
            m_anchor = item;
        if (pick != Pick::Toggle)
            for (int i = 0; i < Count(); ++i)
                m_items[i].selected = i >= std::min(m_anchor, item) && i <= std::max(m_anchor, item);
        Repaint();
    }
    SetCurrent(item);
}

void ListBox::OnDrag(POINT point)
{
    const RECT client = Client();
    if (point.y < client.top)
        ScrollTo(m_top - 1);
    else if (point.y >= client.bottom)
        ScrollTo(m_top + 1);
    // Outside the window the point is moved to the nearest edge, so the item there is chosen while
    // the list scrolls. The inner max keeps clamp's bounds in order when the client area is empty.
    const int item = ItemAt({std::clamp(point.x, 0, std::max(0, client.right - 1)),
                             std::clamp(point.y, 0, std::max(0, client.bottom - 1))});
    if (item >= 0 && item != m_current && !Has(LBS_MULTIPLESEL))
        Choose(item, Has(LBS_EXTENDEDSEL) ? Pick::Extend : Pick::Only);
}

void ListBox::OnDragEnd(POINT, bool letGo)
{
    // Where several can be selected, m_current does not show whether the marks have changed, so
    // there each finished press is told.
    if (letGo && (IsMultiple() || m_current != m_pressed))
        TellSelection();
}

void ListBox::TellSelection()
{
    if (Has(LBS_NOTIFY))
        Command(LBN_SELCHANGE);
}

int ListBox::ItemAfter(int key) const
{
    // A page is one item less than fits, so a row of the old page stays in sight: with 10 fitting,
    // Page Down goes from 20 to 29. In an empty list `last` is -1, and OnKey drops whatever comes
    // out.
    const int page = std::max(1, FitsFrom(m_top) - 1), last = Count() - 1;
    const bool isArrow = key == VK_UP || key == VK_LEFT || key == VK_DOWN || key == VK_RIGHT;
    if (m_current < 0 && isArrow)
        return ShowsFocus() ? m_top : 0; // the row that is framed
    switch (key) {
    case VK_UP:
    case VK_LEFT: return std::max(0, m_current - 1);
    case VK_DOWN:
    case VK_RIGHT: return std::min(last, m_current + 1);
    case VK_PRIOR: return std::max(0, m_current - page);
    case VK_NEXT: return std::min(last, m_current + page);
    case VK_HOME: return 0;
    case VK_END: return last;
    case VK_SPACE: return IsMultiple() ? m_current : -1;
    default: return -1;
    }
}

void ListBox::OnKey(int key)
{
    m_typed.Forget();
    const int item = ItemAfter(key);
    // Space is let through on the current item, because it is there that it changes the selection.
    if (!IsItem(item) || (item == m_current && key != VK_SPACE))
        return;
    const bool control = IsKeyDown(VK_CONTROL), shift = IsKeyDown(VK_SHIFT);
    if (key != VK_SPACE && (Has(LBS_MULTIPLESEL) || (Has(LBS_EXTENDEDSEL) && control && !shift))) {
        SetCurrent(item); // the keys move on, the selection stays
        return;
    }
    Choose(item, PickBy(control, shift));
    TellSelection();
}

// The next item that begins with what was typed; while more is typed, the present one may stay.
void ListBox::Search(const std::string& typed)
{
    const std::string more = m_sought.With(typed);
    // A lone space is no search; as a key it has already gone through OnKey.
    if (more == " ")
        return;
    // Find begins behind the place it is given, so m_current - 1 tries the current item first: if
    // "b" led to "Berlin", "be" stays there. A search for `typed` alone begins behind the current
    // item, so repeating a letter goes on to the next match.
    int item = more == typed ? -1 : Find(m_current - 1, more.c_str(), false);
    m_sought.Keep(item >= 0 ? more : typed);
    if (item < 0)
        item = Find(m_current, typed.c_str(), false);
    if (item < 0)
        m_sought.Keep("");
    if (item < 0 || item == m_current)
        return;
    Choose(item, Pick::Only);
    TellSelection();
}
}
