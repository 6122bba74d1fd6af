// Shows the whole text of the item under the mouse when the tree's edge cuts it off. All trees share one tip.
#pragma once

#include "windows/SubclassWnd.h"

class AFX_EXT_CLASS ComboTreeTip : public CSubclassWnd
{
public:
    void Init(CWnd* tree) { HookWindow(tree); }
    static void Cancel();

protected:
    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override;
    virtual void OnMouseMove(CPoint);
    virtual BOOL IsRectCompletelyVisible(const CRect&); // in the tree's client area
    virtual HTREEITEM OnGetItemInfo(CPoint, CRect& rect, CString& text);

private:
    CTreeCtrl* Tree() const { return static_cast<CTreeCtrl*>(CWnd::FromHandle(m_hWnd)); }
    HTREEITEM m_lastItem = nullptr;
};
