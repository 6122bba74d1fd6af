/*
 * Opens a tool tip window and manages its tools by message. Every call that names a tool describes
 * it through FillTool(), so a tool is found again only with the same window and id that it was
 * added with.
 */
#include "afxcmn.h"

IMPLEMENT_DYNAMIC(CToolTipCtrl, CWnd)
IMPLEMENT_DYNAMIC(CSpinButtonCtrl, CWnd)

BOOL CToolTipCtrl::Create(CWnd* parent, DWORD style)
{
    if (!CreateEx(WS_EX_TOOLWINDOW | WS_EX_TOPMOST, TOOLTIPS_CLASS, nullptr, WS_POPUP | style, CW_USEDEFAULT,
                  CW_USEDEFAULT, CW_USEDEFAULT, CW_USEDEFAULT, parent->GetSafeHwnd(), nullptr))
        return FALSE;
    SetOwner(parent);
    return TRUE;
}

// Without an id the tool is the whole window, and its parent hears of it.
void CToolTipCtrl::FillTool(TOOLINFO& info, CWnd* window, UINT_PTR id) const
{
    // The remaining fields become zero, so a caller sets only what its message needs.
    info = {sizeof info};
    info.hwnd = id ? window->m_hWnd : ::GetParent(window->m_hWnd);
    info.uFlags = id ? 0 : TTF_IDISHWND;
    info.uId = id ? id : reinterpret_cast<UINT_PTR>(window->m_hWnd);
}

BOOL CToolTipCtrl::AddTool(CWnd* window, LPCSTR text, LPCRECT rect, UINT_PTR id)
{
    TOOLINFO info;
    FillTool(info, window, id);
    // Without a rectangle the area stays empty; a tool with an id then needs SetToolRect() before
    // the pointer can hit it.
    if (rect)
        info.rect = *rect;
    info.lpszText = const_cast<LPSTR>(text);
    return static_cast<BOOL>(SendMessage(TTM_ADDTOOL, 0, reinterpret_cast<LPARAM>(&info)));
}

BOOL CToolTipCtrl::AddTool(CWnd* window, UINT textId, LPCRECT rect, UINT_PTR id)
{
    CString text;
    // A text that cannot be loaded adds no tool. The string ends with this call, so the control
    // has to keep a copy.
    return text.LoadString(textId) && AddTool(window, static_cast<LPCSTR>(text), rect, id);
}

void CToolTipCtrl::DelTool(CWnd* window, UINT_PTR id)
{
    TOOLINFO info;
    FillTool(info, window, id);
    SendMessage(TTM_DELTOOL, 0, reinterpret_cast<LPARAM>(&info));
}

void CToolTipCtrl::SetToolRect(CWnd* window, UINT_PTR id, LPCRECT rect)
{
    TOOLINFO info;
    FillTool(info, window, id);
    info.rect = *rect;
    SendMessage(TTM_NEWTOOLRECT, 0, reinterpret_cast<LPARAM>(&info));
}

void CToolTipCtrl::UpdateTipText(LPCSTR text, CWnd* window, UINT_PTR id)
{
    TOOLINFO info;
    FillTool(info, window, id);
    info.lpszText = const_cast<LPSTR>(text);
    SendMessage(TTM_UPDATETIPTEXT, 0, reinterpret_cast<LPARAM>(&info));
}
