#include "controls/combotree/ComboTree.h"

#include "drawing/MemDC.h"
#include "drawing/Selected.h"
#include "windows/StillThere.h"

// --- the field ---

BEGIN_MESSAGE_MAP(ComboTreeEdit, CEdit)
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONDBLCLK()
    ON_WM_MOUSEMOVE()
    ON_WM_MOUSEACTIVATE()
    ON_WM_MOUSEWHEEL()
    ON_WM_KILLFOCUS()
    ON_WM_KEYDOWN()
    ON_WM_CHAR()
    ON_WM_CONTEXTMENU()
    ON_WM_GETDLGCODE()
    ON_MESSAGE(WM_PASTE, OnChangeText)
    ON_MESSAGE(WM_CUT, OnChangeText)
    ON_MESSAGE(WM_CLEAR, OnChangeText)
    ON_CONTROL_REFLECT(EN_SETFOCUS, OnFocusChanged)
    ON_CONTROL_REFLECT(EN_KILLFOCUS, OnFocusChanged)
END_MESSAGE_MAP()

ComboTree& ComboTreeEdit::Combo() const { return *static_cast<ComboTree*>(GetParent()); }

UINT ComboTreeEdit::OnGetDlgCode() { return CEdit::OnGetDlgCode() | Combo().KeysWanted(); }

void ComboTreeEdit::OnFocusChanged()
{
    if (::GetFocus() == m_hWnd)
        HideCaret();
    Invalidate();
}

void ComboTreeEdit::OnLButtonDown(UINT, CPoint)
{
    const StillThere here(this);
    if (::GetFocus() != m_hWnd)
        SetFocus();
    if (here)
        Combo().OnSelection();
}

void ComboTreeEdit::OnKillFocus(CWnd* next)
{
    const StillThere here(this);
    CEdit::OnKillFocus(next);
    if (here && !Combo().IsPart(next ? next->m_hWnd : nullptr))
        Combo().Leave();
}

void ComboTreeEdit::OnKeyDown(UINT key, UINT repeat, UINT flags)
{
    if (key == VK_TAB)
        Combo().MoveOn();
    else if (key != VK_DELETE)
        CEdit::OnKeyDown(key, repeat, flags);
}

BOOL ComboTreeEdit::OnMouseWheel(UINT keys, short delta, CPoint point)
{
    return Combo().OnMouseWheel(keys, delta, point);
}

void ComboTreeEdit::OnPaint()
{
    CPaintDC paint(this);
    CRect client;
    GetClientRect(client);
    CMemDC dc(&paint, &client, FALSE);
    const bool lit = Combo().IsEditHighlightOn(), enabled = IsWindowEnabled();
    dc.FillSolidRect(client, GetSysColor(lit ? COLOR_HIGHLIGHT : enabled ? COLOR_WINDOW : COLOR_BTNFACE));
    if (lit)
        dc.DrawFocusRect(client);
    CFont font;
    font.CreateFont(12, 0, 0, 0, FW_NORMAL, 0, 0, 0, ANSI_CHARSET, 0, 0, 0, FF_SWISS, "宋体");
    const ContextScope scope(&dc);
    const Selected selected(&dc, &font);
    dc.SetTextColor(GetSysColor(lit ? COLOR_HIGHLIGHTTEXT : enabled ? COLOR_WINDOWTEXT : COLOR_GRAYTEXT));
    client.left += GetSystemMetrics(SM_CXEDGE);
    CString text;
    GetWindowText(text);
    dc.DrawText(text, client, DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
}

// --- the button ---

ComboTree& ComboTreeButton::Combo() const { return *static_cast<ComboTree*>(GetParent()); }

BEGIN_MESSAGE_MAP(ComboTreeButton, CButton)
    ON_WM_KEYDOWN()
    ON_WM_GETDLGCODE()
END_MESSAGE_MAP()

UINT ComboTreeButton::OnGetDlgCode() { return CButton::OnGetDlgCode() | Combo().KeysWanted(); }

void ComboTreeButton::OnKeyDown(UINT key, UINT repeat, UINT flags)
{
    if (key == VK_TAB)
        Combo().MoveOn();
    else
        CButton::OnKeyDown(key, repeat, flags);
}

void ComboTreeButton::DrawItem(LPDRAWITEMSTRUCT item)
{
    CRect rect = item->rcItem;
    CDC::FromHandle(item->hDC)->DrawFrameControl(rect, DFC_SCROLL,
                                                 DFCS_SCROLLCOMBOBOX
                                                     | (item->itemState & ODS_SELECTED ? DFCS_PUSHED : 0)
                                                     | (item->itemState & ODS_DISABLED ? DFCS_INACTIVE : 0));
}

// --- the windows under it ---

void ComboTreeHook::Init(HWND window, ComboTree* combo, BOOL hookNow)
{
    m_window = window;
    m_combo = combo;
    if (hookNow)
        HookParent();
}

void ComboTreeHook::HookParent()
{
    if (m_combo && m_window)
        HookWindow(m_window);
}

BOOL ComboTreeHook::IsMsgOK(UINT message, WPARAM, LPARAM lParam) const
{
    return message == WM_COMMAND && lParam && reinterpret_cast<HWND>(lParam) == m_combo->m_hWnd;
}

// Also on a window that does not take the focus.
bool ComboTreeHook::IsClickElsewhere(UINT message, WPARAM wParam) const
{
    const UINT event = LOWORD(wParam);
    if (message != WM_PARENTNOTIFY || event == WM_CREATE || event == WM_DESTROY)
        return false;
    CPoint pointer;
    GetCursorPos(&pointer);
    return !m_combo->IsPart(::WindowFromPoint(pointer));
}

LRESULT ComboTreeHook::WindowProc(UINT message, WPARAM wParam, LPARAM lParam)
{
    static constexpr UINT kActivity[] = {WM_WINDOWPOSCHANGING, WM_WINDOWPOSCHANGED, WM_NCLBUTTONDOWN, WM_NCRBUTTONDOWN,
                                         WM_NCMBUTTONDOWN,     WM_SYSKEYDOWN,       WM_SYSCOMMAND,    WM_LBUTTONDOWN,
                                         WM_RBUTTONDOWN,       WM_MBUTTONDOWN,      WM_COMMAND};
    const StillThere there(m_combo);
    const bool closes =
        IsClickElsewhere(message, wParam)
        || (std::ranges::find(kActivity, message) != std::end(kActivity) && !IsMsgOK(message, wParam, lParam));
    const LRESULT result = CSubclassWnd::WindowProc(message, wParam, lParam);
    if (there && closes)
        m_combo->Leave();
    return result;
}
