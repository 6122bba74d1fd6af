/*
 * Ties menu handles to their objects through a map in the thread's state and wraps the menu calls
 * that need more than a handle. Attach and Detach keep m_hMenu and the map in step.
 */
#include "framework/ThreadState.h"

IMPLEMENT_DYNCREATE(CMenu, CObject)

CMenu* CMenu::FromHandle(HMENU menu) { return framework::Thread().menus.Find(menu); }
CMenu* CMenu::FromHandlePermanent(HMENU menu) { return framework::Thread().menus.Permanent(menu); }
void CMenu::DeleteTempMap() { framework::Thread().menus.DropPassing(); }

BOOL CMenu::Attach(HMENU menu)
{
    if (!menu)
        return FALSE;
    framework::Thread().menus.Attach(m_hMenu = menu, this);
    return TRUE;
}

HMENU CMenu::Detach()
{
    if (m_hMenu)
        framework::Thread().menus.Detach(m_hMenu, this);
    return std::exchange(m_hMenu, nullptr);
}

// The handle leaves the map before the menu is destroyed, so no lookup can meet a dead one.
BOOL CMenu::DestroyMenu() { return m_hMenu && ::DestroyMenu(Detach()); }

BOOL CMenu::LoadMenu(LPCSTR name) { return Attach(::LoadMenu(AfxFindResourceHandle(name, RT_MENU), name)); }

int CMenu::GetMenuString(UINT item, CString& text, UINT flags) const
{
    // Without a buffer the call only reports the length. "Open" gives 4, and the second call is
    // told 5 to make room for the null.
    const int length = ::GetMenuString(m_hMenu, item, nullptr, 0, flags);
    if (length <= 0) {
        text.Empty();
        return 0;
    }
    ::GetMenuString(m_hMenu, item, text.GetBufferSetLength(length), length + 1, flags);
    text.ReleaseBuffer();
    return text.GetLength();
}

BOOL CMenu::SetMenuItemBitmaps(UINT item, UINT flags, const CBitmap* unchecked, const CBitmap* checked)
{
    // A missing bitmap becomes a null handle, for which Windows shows its default mark or none.
    const auto handle = [](const CBitmap* bitmap) { return bitmap ? HBITMAP(*bitmap) : nullptr; };
    return ::SetMenuItemBitmaps(m_hMenu, item, flags, handle(unchecked), handle(checked));
}

BOOL CMenu::TrackPopupMenu(UINT flags, int x, int y, CWnd* owner, LPCRECT rect)
{
    _AFX_THREAD_STATE& thread = framework::Thread();
    // While the menu is open, the thread's state names its owner and the menu. The previous state
    // is kept in a local, so a menu opened during another puts the outer one back.
    const _AFX_THREAD_STATE before = std::exchange(thread, {owner ? owner->m_hWnd : nullptr, m_hMenu});
    const BOOL result = ::TrackPopupMenu(m_hMenu, flags, x, y, 0, thread.m_hTrackingWindow, rect);
    thread = before; // this object may be gone
    return result;
}
