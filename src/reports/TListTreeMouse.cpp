// Presses, the keys held with them, and the focus. The host may do anything when it is told something: delete items,
// all of them, or the tree.
#include "reports/TListTree.h"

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
    if (!first || from->m_parent != to->m_parent || to->IsParent())
        return {to};
    const int step = first <= last ? 1 : -1;
    for (const auto* row = first; row != last + step; row += step)
        if (row->item->m_parent == to->m_parent && !row->item->IsParent())
            range.push_back(row->item);
    return range;
}

std::vector<TListTreeItem*> TListTree::Selected(TListTreeItem* hit, bool shift, bool control) const
{
    if (!m_several)
        return hit ? std::vector {hit} : m_selection.empty() ? m_selection : std::vector {m_selection.back()};
    if (hit && shift)
        return Range(m_selection.empty() ? hit : m_selection.back(), hit);
    std::vector<TListTreeItem*> items = shift || control ? m_selection : std::vector<TListTreeItem*>();
    if (hit && !std::erase(items, hit))
        items.push_back(hit);
    return items;
}

// --- presses ---

// Opens or closes a branch. False: the press is over, as a single-open tree has gone to the branch, or the tree is
// gone.
bool TListTree::Toggle(const TListTreeItem::Watch& item, bool toggles, const StillThere& here)
{
    if (toggles && item->IsParent()) {
        SetOpenList(item, !item->m_open, 0);
        Repaint();
        SendNotify(item->m_open ? LISTTREE_OPENED : LISTTREE_CLOSED, item);
    }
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
    SetFocus();
    if (!here)
        return;
    ClientToDocument(point);
    int onMarker;
    const TListTreeItem::Watch item(m_items->GetListItem(point, onMarker));
    SetSelection(Selected(item, m_shiftDown || keys & MK_SHIFT, m_controlDown || keys & MK_CONTROL));
    if (item && !Toggle(item, onMarker, here))
        return;
    if (item && m_clickMessage)
        item->OnLClickDown(keys, point);
    if (here)
        SendNotify(LISTTREE_PRESSED, item);
    if (here)
        AdjustScroll();
}

// The press before has selected; what is selected stays, only its marks move.
void TListTree::OnLButtonDblClk(UINT keys, CPoint point)
{
    const StillThere here(this);
    ClientToDocument(point);
    int onMarker;
    const TListTreeItem::Watch item(m_items->GetListItem(point, onMarker));
    if (item) {
        if (!m_selection.empty())
            m_selection.back()->Mark(false, false);
        item->Mark(true, true);
        m_marked = item;
        Repaint();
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
    SetFocus();
    if (!here)
        return;
    ClientToDocument(point);
    int onMarker;
    if (TListTreeItem* item = m_items->GetListItem(point, onMarker))
        SendNotify(LISTTREE_RIGHT_PRESSED, item);
}

void TListTree::OnMouseMove(UINT, CPoint) { SetCursor(LoadCursor(nullptr, IDC_ARROW)); }

// --- the focus ---

void TListTree::ShowFocus(bool here)
{
    for (TListTreeItem* item : m_selection)
        item->m_focused = here;
    if (m_marked)
        m_marked->m_focused = here;
    Repaint();
}

void TListTree::OnKillFocus(CWnd*)
{
    m_shiftDown = m_controlDown = false;
    ShowFocus(false);
}
