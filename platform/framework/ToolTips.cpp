// One tool tip a thread serves every window that has enabled tips: as the pointer moves, the window says which of
// its places it is on.
#include "framework/ThreadState.h"
#include "framework/WindowObjects.h"

#include "afxcmn.h"

namespace {

struct Tip
{
    CToolTipCtrl window;
    HWND owner = nullptr;
    HWND hitWindow = nullptr; // where the pointer was last
    INT_PTR hit = -1;
    TOOLINFO tool {}; // registered while hit is not -1

    // The tip stands on the same top-level window as the places that it speaks of.
    bool OpenOn(HWND top)
    {
        if (window.m_hWnd && ::IsWindow(window.m_hWnd) && owner == top)
            return true;
        window.DestroyWindow();
        hitWindow = nullptr;
        hit = -1;
        owner = top;
        return window.Create(CWnd::FromHandle(top), TTS_ALWAYSTIP);
    }

    void Forget()
    {
        if (hit != -1 && window.m_hWnd)
            window.SendMessage(TTM_DELTOOL, 0, reinterpret_cast<LPARAM>(&tool));
        hit = -1;
        hitWindow = nullptr;
    }
};

thread_local Tip* t_tip;

bool isKey(UINT message) { return message >= WM_KEYFIRST && message <= WM_KEYLAST; }
bool isPress(UINT message)
{
    switch (message) {
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK:
    case WM_RBUTTONDOWN:
    case WM_RBUTTONDBLCLK:
    case WM_MBUTTONDOWN:
    case WM_MBUTTONDBLCLK:
    case WM_NCLBUTTONDOWN:
    case WM_NCLBUTTONDBLCLK:
    case WM_NCRBUTTONDOWN: return true;
    }
    return false;
}

}

BOOL CWnd::EnableToolTips(BOOL on)
{
    m_bToolTips = on;
    if (!on && t_tip && t_tip->hitWindow == m_hWnd)
        t_tip->Forget();
    return TRUE;
}

void CWnd::CancelToolTips(BOOL)
{
    if (t_tip && t_tip->window.m_hWnd)
        t_tip->window.Pop();
}

// The child window under the point, if it has an id.
INT_PTR CWnd::OnToolHitTest(CPoint point, TOOLINFO* tool) const
{
    const HWND child = ::ChildWindowFromPointEx(m_hWnd, point, CWP_SKIPINVISIBLE);
    if (!child || child == m_hWnd)
        return -1;
    const int id = ::GetDlgCtrlID(child);
    if (tool) {
        tool->hwnd = m_hWnd;
        tool->uId = reinterpret_cast<UINT_PTR>(child);
        tool->uFlags |= TTF_IDISHWND;
        tool->lpszText = LPSTR_TEXTCALLBACK;
    }
    return id;
}

void CWnd::FilterToolTipMessage(MSG* message)
{
    if (isKey(message->message) || isPress(message->message)) {
        CancelToolTips();
        return;
    }
    if (message->message != WM_MOUSEMOVE && message->message != WM_NCMOUSEMOVE)
        return;

    constexpr UINT kTurnedOnByCaller = 0xC0000000; // "always" and "no button": for the window, not for the tip
    if (!t_tip)
        t_tip = new Tip;
    if (!t_tip->OpenOn(HandleOf(GetParentOwner())))
        return;
    CPoint point(message->pt);
    ScreenToClient(&point);
    TOOLINFO tool {};
    tool.cbSize = sizeof tool;
    const INT_PTR hit = OnToolHitTest(point, &tool);
    if (hit != t_tip->hit || (hit != -1 && t_tip->hitWindow != m_hWnd)) {
        t_tip->Forget();
        if (hit != -1) {
            tool.uFlags &= ~kTurnedOnByCaller;
            t_tip->window.SendMessage(TTM_ADDTOOL, 0, reinterpret_cast<LPARAM>(&tool));
            t_tip->tool = tool;
            t_tip->hit = hit;
            t_tip->hitWindow = m_hWnd;
        }
    }
    if (hit != -1)
        t_tip->window.RelayEvent(message);
}
