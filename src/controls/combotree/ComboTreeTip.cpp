#include "controls/combotree/ComboTreeTip.h"

#include "controls/combotree/PopupText.h"
#include "drawing/Selected.h"

// It has no owner: it outlives each tree.
static CPopupText& sharedTip()
{
    static CPopupText tip;
    return tip;
}

void ComboTreeTip::Cancel() { sharedTip().Cancel(); }

LRESULT ComboTreeTip::WindowProc(UINT message, WPARAM wParam, LPARAM lParam)
{
    if (message == WM_MOUSEMOVE)
        OnMouseMove(CPoint(GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam)));
    else if (message == WM_LBUTTONDOWN)
        Cancel();
    return CSubclassWnd::WindowProc(message, wParam, lParam);
}

void ComboTreeTip::OnMouseMove(CPoint point)
{
    CPopupText& tip = sharedTip();
    CRect rect;
    CString text;
    const HTREEITEM item = OnGetItemInfo(point, rect, text);
    if (item && item == m_lastItem && !tip.MovedOutside())
        return;
    m_lastItem = item;
    tip.Cancel();
    if (!item || IsRectCompletelyVisible(rect) || (!tip.m_hWnd && !tip.Create(CPoint(0, 0), nullptr)))
        return;
    Tree()->ClientToScreen(rect);
    tip.Serve(m_hWnd);
    tip.SetWindowText(text);
    tip.SetWindowPos(nullptr, rect.left - 3, rect.top, rect.Width() + 6, rect.Height(), SWP_NOZORDER | SWP_NOACTIVATE);
    tip.ShowDelayed(200);
}

BOOL ComboTreeTip::IsRectCompletelyVisible(const CRect& rect)
{
    CRect client;
    ::GetClientRect(m_hWnd, client);
    return rect.right < client.right;
}

HTREEITEM ComboTreeTip::OnGetItemInfo(CPoint point, CRect& rect, CString& text)
{
    CTreeCtrl* tree = Tree();
    UINT flags = 0;
    text = "";
    const HTREEITEM item = tree->HitTest(point, &flags);
    if (!item || !(flags & TVHT_ONITEM))
        return nullptr;
    text = tree->GetItemText(item);
    tree->GetItemRect(item, rect, TRUE);
    CClientDC dc(tree);
    const Selected font(&dc, tree->GetFont());
    rect.right = rect.left + dc.GetTextExtent(text).cx;
    return item;
}
