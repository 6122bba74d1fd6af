/*
 * Ties a drop target to a window by storing its pointer as a window property, so that a search
 * from a point on the screen can climb through the parents until one has it. Register sets the
 * property, the target's handle and the window object's pointer back, and Revoke undoes all three.
 * The event methods here are defaults that refuse whatever is dragged.
 */
#include "ole/DropTarget.h"

#include "afxole.h"

namespace ole {

constexpr LPCSTR kProperty = "DropTarget";

COleDropTarget* TargetOf(HWND window) { return static_cast<COleDropTarget*>(::GetProp(window, kProperty)); }

HWND FindTargetWindow(POINT screen)
{
    HWND window = ::WindowFromPoint(screen);
    while (window && !TargetOf(window))
        window = ::GetAncestor(window, GA_PARENT);
    return window;
}
}

BOOL COleDropTarget::Register(CWnd* window)
{
    // One target serves one window and a window has one target. SetProp comes last, so a refusal
    // changes nothing.
    if (m_hWnd || !window || !::IsWindow(window->m_hWnd) || ole::TargetOf(window->m_hWnd)
        || !::SetProp(window->m_hWnd, ole::kProperty, this))
        return FALSE;
    m_hWnd = window->m_hWnd;
    window->m_pDropTarget = this;
    return TRUE;
}

void COleDropTarget::Revoke()
{
    // The handle is emptied first, so a second call finds null and returns.
    const HWND window = std::exchange(m_hWnd, nullptr);
    if (!window)
        return;
    ::RemoveProp(window, ole::kProperty);
    // The window object may be gone or have another target by now, hence the fresh lookup and the
    // comparison.
    if (CWnd* object = CWnd::FromHandlePermanent(window); object && object->m_pDropTarget == this)
        object->m_pDropTarget = nullptr;
}

// Without an override nothing can be dropped.
DROPEFFECT COleDropTarget::OnDragEnter(CWnd*, COleDataObject*, DWORD, CPoint) { return DROPEFFECT_NONE; }
DROPEFFECT COleDropTarget::OnDragOver(CWnd*, COleDataObject*, DWORD, CPoint) { return DROPEFFECT_NONE; }
BOOL COleDropTarget::OnDrop(CWnd*, COleDataObject*, DROPEFFECT, CPoint) { return FALSE; }
DROPEFFECT COleDropTarget::OnDropEx(CWnd*, COleDataObject*, DROPEFFECT, DROPEFFECT, CPoint)
{
    // In MFC this value is no effect but means "not handled", and OnDrop is asked instead.
    return static_cast<DROPEFFECT>(-1);
}
void COleDropTarget::OnDragLeave(CWnd*) {}
DROPEFFECT COleDropTarget::OnDragScroll(CWnd*, DWORD, CPoint) { return DROPEFFECT_NONE; }
