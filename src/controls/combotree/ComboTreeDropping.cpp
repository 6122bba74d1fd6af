// How a combo tree opens and closes.
#include "controls/combotree/ComboTree.h"

#include "windows/StillThere.h"

// Below the field, or above it where the screen ends and has more room there; at its left edge, or at its right one.
CRect ComboTree::CalculateDroppedRect() const
{
    CRect box;
    GetWindowRect(box);
    const int above = box.top, below = GetSystemMetrics(SM_CYSCREEN) - box.bottom;
    const bool goesUp = m_droppedHeight > below && above > below;
    const int height = std::min(m_droppedHeight, std::max({above, below, 0}));
    const int left = box.left + m_droppedWidth > GetSystemMetrics(SM_CXSCREEN) ? box.right - m_droppedWidth : box.left;
    return {CPoint(std::max(0, left), goesUp ? box.top - height : box.bottom), CSize(m_droppedWidth, height)};
}

void ComboTree::GetDroppedControlRect(LPRECT rect) const
{
    if (rect)
        *rect = CalculateDroppedRect();
}

int ComboTree::SetDroppedWidth(UINT width)
{
    m_droppedWidth = static_cast<int>(width);
    if (m_dropped)
        DisplayTree();
    return 0;
}

int ComboTree::SetDroppedHeight(UINT height)
{
    m_droppedHeight = static_cast<int>(height);
    if (m_dropped)
        DisplayTree();
    return 0;
}

void ComboTree::ShowDropDown(BOOL show)
{
    if (show && !m_dropped)
        ShowTree();
    else if (!show && m_dropped)
        HideTree();
}

void ComboTree::DisplayTree()
{
    const CRect place = CalculateDroppedRect();
    m_tree.SetWindowPos(&wndTopMost, place.left, place.top, place.Width(), place.Height(),
                        SWP_SHOWWINDOW | SWP_NOACTIVATE);
}

void ComboTree::ShowTree()
{
    const StillThere here(this);
    m_edit.SetFocus();
    if (!here || m_dropped)
        return;
    m_beginPath = GetCurrentTreePath();
    m_dropped = TRUE;
    DisplayTree();
    m_tree.SendMessage(WM_SETFOCUS); // it looks active, and leaves the focus where it is
    SendParentComboMessage(CBN_DROPDOWN);
    if (!here || !m_dropped)
        return;
    m_parentHook.HookParent();
    m_frameHook.HookParent();
    RepaintParts();
}

void ComboTree::HideTree()
{
    m_parentHook.UnhookParent();
    m_frameHook.UnhookParent();
    m_dropped = FALSE;
    if (!m_tree.m_hWnd)
        return;
    ComboTreeTip::Cancel();
    m_tree.ShowWindow(SW_HIDE);
    RepaintParts();
}

void ComboTree::OnDropdownButton()
{
    if (m_dropped)
        OnSelection();
    else
        ShowTree();
}

void ComboTree::OnSelection()
{
    if (std::exchange(m_ending, true))
        return;
    const StillThere here(this);
    if (const HTREEITEM item = GetCurSel()) {
        m_edit.SetWindowText(m_tree.GetItemText(item));
        SendParentComboMessage(CBN_SELENDOK);
    }
    if (!here)
        return;
    m_ending = false;
    HideTree();
}

void ComboTree::OnCancel()
{
    if (std::exchange(m_ending, true))
        return;
    const StillThere here(this);
    m_tree.SelectItem(m_tree.FindString(m_beginPath, nullptr)); // none: as it was then
    SendParentComboMessage(CBN_SELENDCANCEL);
    if (!here)
        return;
    m_ending = false;
    HideTree();
}

void ComboTree::Leave()
{
    if (!m_dropped || m_ending)
        return;
    const StillThere here(this);
    m_ending = true;
    SendParentComboMessage(CBN_KILLFOCUS);
    if (!here)
        return;
    m_ending = false;
    OnCancel();
}

void ComboTree::OnMove(int x, int y)
{
    const StillThere here(this);
    CWnd::OnMove(x, y);
    if (here)
        Leave();
}

void ComboTree::OnShowWindow(BOOL show, UINT why)
{
    const StillThere here(this);
    CWnd::OnShowWindow(show, why);
    if (here && !show)
        Leave();
}

// --- keys and the wheel ---

BOOL ComboTree::PreTranslateMessage(MSG* message)
{
    const StillThere here(this);
    if (message->message >= WM_KEYFIRST && message->message <= WM_KEYLAST) {
        m_leavesKey = !m_dropped && (message->wParam == VK_RETURN || message->wParam == VK_ESCAPE);
        if (m_dropped)
            OnKeyDropdownActive(*message);
        else
            OnKeyDropdownInactive(*message);
    }
    return !here || CWnd::PreTranslateMessage(message);
}

void ComboTree::OnKeyDropdownInactive(const MSG& key)
{
    if ((key.message == WM_SYSKEYDOWN && key.wParam == VK_DOWN) || (key.message == WM_KEYDOWN && key.wParam == VK_F4))
        ShowTree();
}

void ComboTree::OnKeyDropdownActive(const MSG& key)
{
    const bool down = key.message == WM_KEYDOWN;
    if ((key.message == WM_SYSKEYDOWN && key.wParam == VK_UP)
        || (down && (key.wParam == VK_F4 || key.wParam == VK_RETURN || key.wParam == VK_TAB)))
        OnSelection();
    else if (down && key.wParam == VK_ESCAPE)
        OnCancel();
    else if (key.message < WM_SYSKEYDOWN)
        m_tree.SendMessage(key.message, key.wParam, key.lParam);
}

// While it is closed, Return and Escape press the dialog's buttons, as with any combo box.
UINT ComboTree::KeysWanted() const { return DLGC_WANTARROWS | DLGC_WANTCHARS | (m_leavesKey ? 0 : DLGC_WANTALLKEYS); }

// A parent that moves the focus itself has done so before the key arrives here.
void ComboTree::MoveOn()
{
    const HWND own = m_hWnd, parent = ::GetParent(own);
    if (!IsEditHighlightOn() || ::SendMessage(parent, WM_GETDLGCODE, 0, 0) & DLGC_WANTTAB)
        return;
    const HWND next = ::GetNextDlgTabItem(parent, own, GetKeyState(VK_SHIFT) < 0);
    if (next && next != own)
        ::SetFocus(next);
}

void ComboTree::OnKeyDown(UINT key, UINT repeat, UINT flags)
{
    if (key == VK_TAB)
        MoveOn();
    else
        CWnd::OnKeyDown(key, repeat, flags);
}

BOOL ComboTree::OnMouseWheel(UINT keys, short delta, CPoint point)
{
    if (!m_dropped)
        return CWnd::OnMouseWheel(keys, delta, point);
    m_tree.SendMessage(WM_MOUSEWHEEL, MAKEWPARAM(keys, delta), MAKELPARAM(point.x, point.y));
    return TRUE;
}
