// Presses, keys and the focus. The host may do anything when it is told something: delete items, all of them, or the
// tree.
#include "reports/TListTree.h"

#include "windows/HeldKey.h"
#include "windows/WindowHelpers.h"

// Answers what the host returned, or 0 when either window is gone. SendMessage waits for the host,
// so the notice can live on the stack; the tree itself may be gone afterwards, so callers check
// before they touch members.
long TListTree::SendNotify(int code, ITListTreeItem* item)
{
    if (!IsWindow(m_hWnd) || !IsWindow(m_messageWindow))
        return 0;
    const UINT id = GetDlgCtrlID();
    NM_LISTTREE notice = {{m_hWnd, id, static_cast<UINT>(code)}, item};
    return ::SendMessage(m_messageWindow, WM_NOTIFY, id, reinterpret_cast<LPARAM>(&notice));
}

BOOL TListTree::PreTranslateMessage(MSG* message)
{
    // Just takes note of the keys; the message goes on to the base class either way.
    if (message->message == WM_KEYDOWN || message->message == WM_KEYUP) {
        const bool isDown = message->message == WM_KEYDOWN;
        if (message->wParam == VK_SHIFT)
            m_shiftDown = isDown;
        else if (message->wParam == VK_CONTROL)
            m_controlDown = isDown;
    }
    return CScrollWnd::PreTranslateMessage(message);
}

// --- what a press selects, where several can be ---

// The leaves beside each other from one to the other, which comes last.
std::vector<TListTreeItem*> TListTree::Range(TListTreeItem* from, TListTreeItem* to) const
{
    const auto *first = m_items->RowOf(from), *last = m_items->RowOf(to);
    std::vector<TListTreeItem*> range;
    // A hidden start, another parent or a branch as the target leaves the target alone as the
    // range.
    if (!first || from->m_parent != to->m_parent || to->IsParent())
        return {to};
    // Both pointers lie in the same vector, so comparing them gives the direction. From row 5 to
    // row 2 the step is -1 and the loop ends at row 1, after taking row 2.
    const int step = first <= last ? 1 : -1;
    // Rows between the two can belong to open branches, so deeper items and the branches
    // themselves are passed over.
    for (const auto* row = first; row != last + step; row += step)
        if (row->item->m_parent == to->m_parent && !row->item->IsParent())
            range.push_back(row->item);
    return range;
}

std::vector<TListTreeItem*> TListTree::Selected(TListTreeItem* hit, bool shift, bool control) const
{
    // A press beside the items keeps the item selected last.
    if (!m_several)
        return hit ? std::vector {hit} : m_selection.empty() ? m_selection : std::vector {m_selection.back()};
    if (hit && shift)
        return Range(m_selection.empty() ? hit : m_selection.back(), hit);
    std::vector<TListTreeItem*> items = shift || control ? m_selection : std::vector<TListTreeItem*>();
    // A control press flips one item: with A and B selected, pressing A leaves B, while pressing C
    // gives A, B, C. The new item goes to the end, where the other methods look for the one
    // selected last.
    if (hit && !std::erase(items, hit))
        items.push_back(hit);
    return items;
}

// --- presses ---

bool TListTree::NotePress(CPoint point)
{
    CPoint inDocument(point);
    ClientToDocument(inDocument);
    int onMarker;
    m_pressed = m_items->GetListItem(inDocument, onMarker);
    CRect area = m_pressed ? m_pressed->GetCurRect() : CRect(inDocument, CSize(1, 1));
    // Brings the area back to client coordinates, which OnLButtonDblClk compares with. Scrolled
    // down by 100, a document top of 140 becomes 40.
    area -= inDocument - point;
    m_pressedArea.Set(area);
    return onMarker;
}

// Opens or closes a branch. False: the press is over, as a single-open tree has gone to the branch, or the tree is
// gone.
bool TListTree::Toggle(const TListTreeItem::Watch& item, bool toggles, const StillThere& here)
{
    if (toggles && item->IsParent()) {
        SetOpenList(item, !item->m_open, 0);
        Repaint(*this);
        SendNotify(item->m_open ? LISTTREE_OPENED : LISTTREE_CLOSED, item);
    }
    // The host has just been told and may have destroyed the tree, so this check must precede the
    // read of m_singleOpen. The item can be gone on its own, hence the test of it below.
    if (!here)
        return false;
    if (!m_singleOpen || !item || !item->m_open)
        return true;
    GoToItem(item);
    return false;
}

void TListTree::OnLButtonDown(UINT keys, CPoint point)
{
    const StillThere here(this);
    // The hit is settled before the focus moves, so rows that the host shifts then do not turn it
    // into another item.
    const bool onMarker = NotePress(point);
    SetFocus(); // a host that hears of a field's end may change the tree
    if (!here)
        return;
    ClientToDocument(point);
    SetSelection(Selected(m_pressed, m_shiftDown || keys & MK_SHIFT, m_controlDown || keys & MK_CONTROL));
    Press(m_pressed, onMarker, keys, point);
}

// It is selected already.
void TListTree::Press(TListTreeItem* hit, bool toggles, UINT keys, CPoint point)
{
    const StillThere here(this);
    const TListTreeItem::Watch item(hit);
    if (item && !Toggle(item, toggles, here))
        return;
    if (item && m_clickMessage)
        item->OnLClickDown(keys, point);
    if (here)
        SendNotify(LISTTREE_PRESSED, item);
    // Comes last, since both the toggle and the host may have changed the height of the rows.
    if (here)
        AdjustScroll();
}

void TListTree::OnLButtonDblClk(UINT keys, CPoint point)
{
    // Within the area of the first press its item stays the target, even if the rows have moved
    // since. The test needs client coordinates, so it stands before the conversion.
    if (!m_pressedArea.Has(point))
        NotePress(point);
    ClientToDocument(point);
    PressTwice(m_pressed, keys, point);
}

// The press before has selected; what is selected stays, only its marks move.
void TListTree::PressTwice(TListTreeItem* hit, UINT keys, CPoint point)
{
    const StillThere here(this);
    const TListTreeItem::Watch item(hit);
    if (item) {
        if (!m_selection.empty())
            m_selection.back()->Mark(false, false);
        item->Mark(true, true);
        // The item need not be in m_selection, as after a control press that took it out;
        // ShowFocus reaches it through m_marked.
        m_marked = item;
        Repaint(*this);
        if (!Toggle(item, true, here))
            return;
    }
    if (item && m_doubleClickMessage)
        item->OnLblClick(keys, point);
    if (here)
        SendNotify(LISTTREE_PRESSED, item);
    if (here)
        AdjustScroll();
}

void TListTree::OnRButtonDown(UINT, CPoint point)
{
    const StillThere here(this);
    ClientToDocument(point);
    int onMarker;
    // Watched because the host may delete the item while the focus changes. A right press leaves
    // the selection as it is.
    const TListTreeItem::Watch item(m_items->GetListItem(point, onMarker));
    SetFocus();
    if (here && item)
        SendNotify(LISTTREE_RIGHT_PRESSED, item);
}

void TListTree::OnMouseMove(UINT, CPoint) { SetCursor(LoadCursor(nullptr, IDC_ARROW)); }

// --- keys ---

// The item selected last, or the first one.
const TListTreeMgr::Row* TListTree::FocusRow() const
{
    const auto& rows = m_items->Rows();
    const TListTreeMgr::Row* const row = m_selection.empty() ? nullptr : m_items->RowOf(m_selection.back());
    // A last selection that is hidden counts as none, and null comes back just for a tree without
    // rows.
    return row || rows.empty() ? row : &rows.front();
}

// Null: no key that moves, or nowhere to go.
TListTreeItem* TListTree::ItemAfter(UINT key) const
{
    const auto& rows = m_items->Rows();
    const TListTreeMgr::Row* const current = FocusRow();
    if (!current)
        return nullptr;
    CRect client;
    GetClientRect(client);
    const auto at = [&](int row) { return rows[std::clamp(row, 0, static_cast<int>(rows.size()) - 1)].item; };
    // A page is one row less than the window: 200 high with rows of 20 gives 180, so Page Down
    // from row 0 lands on row 9.
    const int row = static_cast<int>(current - rows.data()), page = client.Height() - current->item->m_height;
    switch (key) {
    case VK_UP: return at(row - 1);
    // With nothing selected, the first press of Down takes the first row instead of skipping it.
    case VK_DOWN: return at(m_selection.empty() ? row : row + 1);
    // The minimum here, and the maximum below, move at least one row even when the window is lower
    // than a row.
    case VK_PRIOR: return at(std::min(row - 1, m_items->RowAt(current->top - page)));
    case VK_NEXT: return at(std::max(row + 1, m_items->RowAt(current->top + page)));
    case VK_HOME: return at(0);
    case VK_END: return at(static_cast<int>(rows.size()) - 1);
    case VK_LEFT: return current->item->m_parent;
    case VK_RIGHT: return current->item->m_child;
    default: return nullptr;
    }
}

void TListTree::OnKeyDown(UINT key, UINT repeat, UINT flags)
{
    const TListTreeMgr::Row* const row = FocusRow();
    TListTreeItem* const current = row ? row->item : nullptr;
    if (current && (key == VK_RETURN || key == VK_SPACE)) {
        // A held key would otherwise open and close the branch with each repeat.
        if (IsHeld(flags))
            return;
        SetSelection({current});
        PressTwice(current, 0, current->GetCurRect().TopLeft());
        return;
    }
    // Left closes an open branch and Right opens a closed one. In the other cases ItemAfter moves
    // to the parent or the first child.
    const bool toggles = current && current->IsParent() && key == UINT(current->m_open ? VK_LEFT : VK_RIGHT);
    TListTreeItem* const to = toggles ? current : ItemAfter(key);
    if (!to) {
        CScrollWnd::OnKeyDown(key, repeat, flags);
        return;
    }
    // At either end of the list nothing moves, so the host is not told again. With an empty
    // selection the item still has to be selected.
    if (to == current && !toggles && !m_selection.empty())
        return;
    const bool extends = m_several && m_shiftDown && !m_selection.empty();
    // Range puts its start first and its target last, so front() remains the fixed end while
    // back() is where the next key goes on.
    SetSelection(extends ? Range(m_selection.front(), to) : std::vector {to});
    BringIntoSight(*to);
    Press(to, toggles, 0, to->GetCurRect().TopLeft());
}

void TListTree::BringIntoSight(const TListTreeItem& item)
{
    // The scroll range must fit the present rows before scrolling to one of them.
    AdjustScroll();
    if (const auto* row = m_items->RowOf(&item))
        ScrollToShow(row->top, row->top + item.m_height);
}

// --- the focus ---

void TListTree::ShowFocus(bool here)
{
    for (TListTreeItem* item : m_selection)
        item->m_focused = here;
    if (m_marked)
        m_marked->m_focused = here;
    Repaint(*this);
}

void TListTree::OnKillFocus(CWnd*)
{
    // A key released after the focus has left sends its WM_KEYUP elsewhere, so the flags would
    // stay set.
    m_shiftDown = m_controlDown = false;
    ShowFocus(false);
}
