// A window's place in the tree, its texts, styles, scroll bars and items.
#include "framework/ThreadState.h"

using framework::Thread;

// --- the tree ---
static HWND parentOrOwner(HWND window)
{
    if (const CWnd* object = CWnd::FromHandlePermanent(window)) {
        const CWnd* owner = object->GetOwner();
        return owner ? owner->m_hWnd : nullptr;
    }
    return ::GetWindowLong(window, GWL_STYLE) & WS_CHILD ? ::GetParent(window) : ::GetWindow(window, GW_OWNER);
}

CWnd* CWnd::GetTopLevelParent() const
{
    HWND top = m_hWnd;
    while (const HWND above = parentOrOwner(top))
        top = above;
    return FromHandle(top);
}

CWnd* CWnd::GetParentOwner() const
{
    HWND window = m_hWnd;
    while (::GetWindowLong(window, GWL_STYLE) & WS_CHILD) {
        const HWND parent = ::GetParent(window);
        if (!parent)
            break;
        window = parent;
    }
    return FromHandle(window);
}

CFrameWnd* CWnd::GetParentFrame() const
{
    for (HWND window = ::GetParent(m_hWnd); window; window = ::GetParent(window)) {
        CWnd* object = FromHandlePermanent(window);
        if (object && object->IsFrameWnd())
            return static_cast<CFrameWnd*>(object);
    }
    return nullptr;
}

// --- texts and styles ---
static int readText(HWND window, CString& text)
{
    const int length = ::GetWindowTextLength(window);
    ::GetWindowText(window, text.GetBuffer(length), length + 1);
    text.ReleaseBuffer();
    return text.GetLength();
}

void CWnd::GetWindowText(CString& text) const { readText(m_hWnd, text); }

int CWnd::GetDlgItemText(int id, CString& text) const
{
    if (const HWND item = ::GetDlgItem(m_hWnd, id))
        return readText(item, text);
    text.Empty();
    return 0;
}

static BOOL modifyStyle(HWND window, int which, DWORD remove, DWORD add, UINT positionFlags)
{
    const DWORD before = static_cast<DWORD>(::GetWindowLong(window, which));
    const DWORD after = (before & ~remove) | add;
    if (before == after)
        return FALSE;
    ::SetWindowLong(window, which, static_cast<LONG>(after));
    if (positionFlags)
        ::SetWindowPos(window, nullptr, 0, 0, 0, 0,
                       SWP_NOSIZE | SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE | positionFlags);
    return TRUE;
}

BOOL CWnd::ModifyStyle(DWORD remove, DWORD add, UINT flags)
{
    return modifyStyle(m_hWnd, GWL_STYLE, remove, add, flags);
}
BOOL CWnd::ModifyStyleEx(DWORD remove, DWORD add, UINT flags)
{
    return modifyStyle(m_hWnd, GWL_EXSTYLE, remove, add, flags);
}

void CWnd::CalcWindowRect(LPRECT rect, UINT adjustType)
{
    const DWORD exStyle = adjustType == adjustBorder ? GetExStyle() & ~WS_EX_CLIENTEDGE : GetExStyle();
    ::AdjustWindowRectEx(rect, GetStyle(), FALSE, exStyle);
}

void CWnd::WinHelp(DWORD_PTR topic, UINT command)
{
    if (CWinApp* app = AfxGetApp())
        app->WinHelp(topic, command);
}

// --- scroll bars: the window's own, or a control that stands for one ---
void CWnd::OnHScroll(UINT, UINT, CScrollBar* bar) { ReflectOrDefault(bar); }
void CWnd::OnVScroll(UINT, UINT, CScrollBar* bar) { ReflectOrDefault(bar); }

namespace {
struct Bar
{
    HWND window;
    int which;
    Bar(const CWnd& owner, int bar) : window(owner.m_hWnd), which(bar)
    {
        const CScrollBar* control = bar == SB_CTL ? nullptr : owner.GetScrollBarCtrl(bar);
        if (control) {
            window = control->m_hWnd;
            which = SB_CTL;
        }
    }
};
}

BOOL CWnd::SetScrollInfo(int bar, SCROLLINFO* info, BOOL redraw)
{
    const Bar target(*this, bar);
    info->cbSize = sizeof *info;
    ::SetScrollInfo(target.window, target.which, info, redraw);
    return TRUE;
}

BOOL CWnd::GetScrollInfo(int bar, SCROLLINFO* info, UINT mask)
{
    const Bar target(*this, bar);
    info->cbSize = sizeof *info;
    info->fMask = mask;
    return ::GetScrollInfo(target.window, target.which, info);
}

int CWnd::GetScrollLimit(int bar)
{
    SCROLLINFO info {};
    if (!GetScrollInfo(bar, &info, SIF_RANGE | SIF_PAGE))
        return 0;
    return info.nMax - std::max<int>(info.nPage - 1, 0);
}

void CWnd::EnableScrollBarCtrl(int bar, BOOL on)
{
    if (bar == SB_BOTH) {
        const HWND window = m_hWnd;
        EnableScrollBarCtrl(SB_HORZ, on);
        if (FromHandlePermanent(window) == this) // a bar that goes sizes the window, which may end by that
            EnableScrollBarCtrl(SB_VERT, on);
    } else if (CScrollBar* control = GetScrollBarCtrl(bar)) {
        control->EnableWindow(on);
        control->CWnd::ShowWindow(on ? SW_SHOW : SW_HIDE);
    } else {
        ShowScrollBar(bar, on);
    }
}

// --- data exchange ---
BOOL CWnd::UpdateData(BOOL saveAndValidate)
{
    struct LockOut // what the controls say meanwhile is the exchange's own doing
    {
        HWND before;
        explicit LockOut(HWND window) : before(std::exchange(Thread().lockedOut, window)) {}
        ~LockOut() { Thread().lockedOut = before; }
    } lockOut(m_hWnd);
    CDataExchange exchange(this, saveAndValidate);
    try {
        DoDataExchange(&exchange);
        return TRUE;
    } catch (CUserException* told) {
        told->Delete();
    } catch (CException* failure) {
        failure->ReportError(MB_ICONEXCLAMATION);
        failure->Delete();
    }
    return FALSE;
}
