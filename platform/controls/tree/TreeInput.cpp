// Mouse and keys of the tree view.
#include "controls/tree/TreeView.h"

namespace controls {

constexpr UINT_PTR kEditTimer = 0x45444954; // classes built on the tree have timers of their own

TreeView::Answer TreeView::OnInput(UINT message, WPARAM wParam, LPARAM lParam)
{
    // A pending label edit ends with the next key or press, so the second press of a double click
    // cancels what the first one set going.
    if (message == WM_KEYDOWN || message == WM_LBUTTONDOWN || message == WM_LBUTTONDBLCLK)
        KillTimer(m_window, kEditTimer);
    switch (message) {
    case WM_GETDLGCODE: return DLGC_WANTARROWS | DLGC_WANTCHARS;
    // The focus may stay elsewhere: a list that drops down is only told that it looks active.
    case WM_SETFOCUS:
    case WM_KILLFOCUS:
        m_isActive = message == WM_SETFOCUS;
        if (m_selected)
            RepaintRow(*m_selected);
        return 0;
    case WM_LBUTTONDOWN: Press(PointOf(lParam)); return 0;
    case WM_LBUTTONDBLCLK: DoubleClick(PointOf(lParam)); return 0;
    case WM_RBUTTONDOWN: TakeFocus(); return 0;
    case WM_RBUTTONUP: return Notify(NM_RCLICK) || !Lives() ? 0 : Default(message, wParam, lParam);
    case WM_TIMER:
        // The empty answer is the one unknown messages get, so a timer of a derived class is not
        // claimed here.
        if (wParam != kEditTimer)
            return {};
        // A window timer repeats until it is killed; this one is to fire once.
        KillTimer(m_window, kEditTimer);
        // While the timer ran, the selection or the focus may have moved, so both are checked
        // again.
        if (m_selected && m_selected->handle == m_pressed && m_isActive)
            Edit(*m_selected);
        return 0;
    case WM_KEYDOWN: {
        NMTVKEYDOWN pressed {{}, static_cast<WORD>(wParam), 0};
        Notify(TVN_KEYDOWN, pressed);
        // The owner hears of the key first and may destroy the window while it does.
        if (Lives())
            Key(static_cast<int>(wParam));
        return 0;
    }
    case WM_CHAR: {
        const std::string typed = m_typed.Take(wParam);
        // The cast matters where char is signed: letters above 127 would be negative and be
        // dropped together with the control characters.
        if (!typed.empty() && static_cast<BYTE>(typed[0]) >= ' ')
            Search(typed);
        return 0;
    }
    default: return {};
    }
}

// --- mouse ---

bool TreeView::TakeFocus()
{
    if (!m_isActive)
        SetFocus(m_window);
    EndEdit(true);
    return Lives();
}

void TreeView::Press(POINT point)
{
    Settle();
    UINT flags;
    const HTREEITEM handle = HandleOf(Hit(point, flags));
    // Decided before TakeFocus and Select change the answer: a click that first activates the tree
    // or selects the item must not open its label for editing.
    m_mayEdit = flags == TVHT_ONITEMLABEL && Has(TVS_EDITLABELS) && m_isActive && Item(handle) == m_selected;
    if (!TakeFocus())
        return;
    if (flags == TVHT_ONITEMBUTTON)
        return Toggle(handle, TVE_TOGGLE);
    // Kept as a handle, not a pointer, so that OnDragEnd and the timer can compare it even if the
    // item is gone by then.
    m_pressed = handle;
    BeginDrag();
    TreeItem* const item = Item(handle);
    if (item && flags & (TVHT_ONITEMICON | TVHT_ONITEMLABEL)) // a state image is the owner's
        Select(item, TVC_BYMOUSE);
}

void TreeView::OnDragEnd(POINT point, bool letGo)
{
    UINT flags;
    // Letting go over another item than the pressed one is no click.
    if (!letGo || HandleOf(Hit(point, flags)) != m_pressed)
        return;
    const bool isRefused = Notify(NM_CLICK) != 0;
    if (Lives() && !isRefused && m_mayEdit)
        SetTimer(m_window, kEditTimer, GetDoubleClickTime(), nullptr); // unless it becomes a double click
}

void TreeView::DoubleClick(POINT point)
{
    Settle();
    UINT flags;
    const HTREEITEM handle = HandleOf(Hit(point, flags));
    if (Notify(NM_DBLCLK) || !Lives())
        return;
    // Windows sends the second of two quick presses as a double click instead of a press, so the
    // button has to toggle here too.
    if (flags & (TVHT_ONITEM | TVHT_ONITEMBUTTON))
        Toggle(handle, TVE_TOGGLE);
}

void TreeView::Toggle(HTREEITEM handle, UINT how)
{
    TreeItem* item = Item(handle);
    if (!item || !Expand(*item, how))
        return;
    // Looked up again by its handle, since a listener may have deleted the item during Expand.
    item = Item(handle);
    if (!item || !item->IsOpen() || !m_items.IsShown(*item))
        return;
    // As much of what opened as there is room for, and the item itself.
    if (const TreeItem* const last = m_items.At(m_items.RowOf(*item) + m_items.RowsOf(*item) - 1))
        ScrollIntoView(*last, false);
    // Coming second, this call wins. With 10 rows seen from row 0, an item at row 5 that now takes
    // 20 rows first brings row 24 to the bottom (top row 15), then itself back to the top (top row
    // 5).
    ScrollIntoView(*item, false);
}

// --- keys ---

TreeItem* TreeView::ItemAfter(int key) const
{
    // A page is one row less than is seen, which keeps a row of the old page in view, but at least
    // one row.
    const int rows = m_items.Rows(), page = std::max(1, RowsSeen() - 1);
    if (key == VK_HOME || !m_selected)
        return m_items.At(0);
    const int row = m_items.IsShown(*m_selected) ? m_items.RowOf(*m_selected) : 0;
    switch (key) {
    case VK_UP: return m_items.Before(*m_selected);
    case VK_DOWN: return m_items.After(*m_selected);
    case VK_PRIOR: return m_items.At(std::max(0, row - page));
    // In an empty tree this asks for row -1, for which At gives null.
    case VK_NEXT: return m_items.At(std::min(rows - 1, row + page));
    case VK_END: return m_items.At(rows - 1);
    case VK_LEFT:
    case VK_BACK: return Related(m_selected, TVGN_PARENT);
    // Key has already opened a closed item that has children, so this steps into an open one;
    // without a first child it is null and the selection stays.
    case VK_RIGHT: return m_selected->first;
    default: return nullptr;
    }
}

void TreeView::Key(int key)
{
    const HTREEITEM selected = HandleOf(m_selected);
    switch (key) {
    case VK_RETURN: Notify(NM_RETURN); return;
    case VK_ADD: return Toggle(selected, TVE_EXPAND);
    case VK_SUBTRACT: return Toggle(selected, TVE_COLLAPSE);
    case VK_MULTIPLY: return OpenBranch(selected);
    case VK_LEFT:
        if (m_selected && m_selected->IsOpen())
            return Toggle(selected, TVE_COLLAPSE);
        break;
    case VK_RIGHT:
        if (m_selected && m_selected->HasChildren() && !m_selected->IsOpen())
            return Toggle(selected, TVE_EXPAND);
        break;
    case VK_UP:
    case VK_DOWN:
    case VK_PRIOR:
    case VK_NEXT:
    case VK_HOME:
    case VK_END:
    case VK_BACK: break;
    default: return;
    }
    if (TreeItem* const item = ItemAfter(key))
        Select(item, TVC_BYKEYBOARD);
}

void TreeView::OpenBranch(HTREEITEM branch)
{
    for (TreeItem* item = Item(branch); item;) {
        const HTREEITEM handle = item->handle;
        // Expand may add or delete items. So the item and the branch are both found anew by
        // handle, and the walk ends if either is gone.
        Expand(*item, TVE_EXPAND);
        const TreeItem *const now = Item(handle), *const top = Item(branch);
        item = now && top ? m_items.Following(*now, *top) : nullptr;
    }
    if (TreeItem* const item = Item(branch))
        EnsureVisible(*item);
}

// The next row that begins with what was typed; while more is typed, the present one may stay.
void TreeView::Search(const std::string& typed)
{
    const std::string more = m_sought.With(typed);
    if (more == " ")
        return;
    // A longer text is sought from the selected row on, so "a" then "ab" can stay on "abc". If
    // that fails, or the text is a fresh start, the search for the last typed part alone begins
    // one row further.
    TreeItem* found = more == typed ? nullptr : FindFrom(m_selected, more);
    m_sought.Keep(found ? more : typed);
    if (!found)
        found = FindFrom(m_selected ? m_items.After(*m_selected) : nullptr, typed);
    if (found)
        Select(found, TVC_BYKEYBOARD);
    else
        m_sought.Keep("");
}

TreeItem* TreeView::FindFrom(TreeItem* item, const std::string& beginning) const
{
    // Counts the rows down so that the search ends after one round; past the last row it goes on
    // at row 0, which exists as long as there are rows to count.
    for (int left = m_items.Rows(); left > 0; --left, item = m_items.After(*item)) {
        if (!item)
            item = m_items.At(0);
        if (lstrcmpi(item->text.substr(0, beginning.size()).c_str(), beginning.c_str()) == 0)
            return item;
    }
    return nullptr;
}
}
