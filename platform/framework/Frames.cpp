/*
 * Runs a frame window: its creation, the layout of its toolbars and main pane, and the routing of
 * focus and commands to the active view. A change of size leads to RecalcLayout, and the opening
 * of a menu makes each command item update itself. Those updates take the path of OnCmdMsg, so the
 * view, the frame and the application can each decide how an item looks.
 */
#include "framework.h"

#include "afxext.h"

IMPLEMENT_DYNCREATE(CFrameWnd, CWnd)

BEGIN_MESSAGE_MAP(CFrameWnd, CWnd)
    ON_WM_SIZE()
    ON_WM_CLOSE()
    ON_WM_SETFOCUS()
    ON_WM_INITMENUPOPUP()
END_MESSAGE_MAP()

const CRect CFrameWnd::rectDefault(CW_USEDEFAULT, CW_USEDEFAULT, 0, 0);

BOOL CFrameWnd::Create(LPCSTR className, LPCSTR title, DWORD style, const RECT& rect, CWnd* parent, LPCSTR menuName,
                       DWORD exStyle, CCreateContext* context)
{
    HMENU menu = nullptr;
    if (menuName) {
        menu = ::LoadMenu(AfxFindResourceHandle(menuName, RT_MENU), menuName);
        if (!menu) {
            // No window will come whose end could clean up, so that step is done here. A frame may
            // delete itself in it, so nothing of the object is used afterwards.
            PostNcDestroy();
            return FALSE;
        }
    }
    // The default marker in left makes the size default as well; the width must not be computed
    // from it, since subtracting that extreme value would overflow.
    const bool byDefault = rect.left == CW_USEDEFAULT;
    return CreateEx(exStyle, className, title, style, rect.left, rect.top,
                    byDefault ? CW_USEDEFAULT : rect.right - rect.left, byDefault ? 0 : rect.bottom - rect.top,
                    parent ? parent->m_hWnd : nullptr, menu, context);
}

BOOL CFrameWnd::PreCreateWindow(CREATESTRUCT& cs)
{
    // The + 1 is how Windows tells a system colour from a brush handle in a window class.
    if (!cs.lpszClass)
        cs.lpszClass = AfxRegisterWndClass(CS_DBLCLKS, ::LoadCursor(nullptr, IDC_ARROW),
                                           reinterpret_cast<HBRUSH>(static_cast<UINT_PTR>(COLOR_WINDOW + 1)));
    return TRUE;
}

BOOL CFrameWnd::PreTranslateMessage(MSG* message)
{
    const bool isKey = message->message >= WM_KEYFIRST && message->message <= WM_KEYLAST;
    const HACCEL keys = isKey ? GetDefaultAccelerator() : nullptr;
    // The base class sees the message first; accelerators are tried only for keys it did not take.
    return CWnd::PreTranslateMessage(message) || (keys && ::TranslateAccelerator(m_hWnd, keys, message));
}

void CFrameWnd::RecalcLayout(BOOL)
{
    CRect room;
    GetClientRect(room);
    const HWND frame = m_hWnd; // a bar may end all
    // The same rectangle passes through the toolbars in child order, and what is left of it goes
    // to the pane. Changing the order of the children therefore changes the layout.
    for (HWND child = ::GetWindow(frame, GW_CHILD); child; child = ::GetWindow(child, GW_HWNDNEXT))
        if (const auto bar = dynamic_cast<CToolBar*>(CWnd::FromHandlePermanent(child)))
            bar->Dock(room);
    if (const HWND pane = ::GetDlgItem(frame, AFX_IDW_PANE_FIRST))
        ::SetWindowPos(pane, nullptr, room.left, room.top, room.Width(), room.Height(), SWP_NOZORDER | SWP_NOACTIVATE);
}

void CFrameWnd::ActivateFrame(int how)
{
    // -1 leaves the choice to the window: a hidden one is shown, a minimized one restored, and
    // otherwise how stays -1, so a maximized frame is not shrunk.
    if (how == -1)
        how = !IsWindowVisible() ? SW_SHOWNORMAL : IsIconic() ? SW_RESTORE : -1;
    if (how != -1)
        ShowWindow(how);
    BringWindowToTop();
}

void CFrameWnd::OnSize(UINT kind, int, int)
{
    Default();
    // A minimized frame has no client area to share out; the layout waits until it is restored.
    if (kind != SIZE_MINIMIZED)
        RecalcLayout();
}

void CFrameWnd::OnClose() { DestroyWindow(); }

void CFrameWnd::OnSetFocus(CWnd*)
{
    if (m_pViewActive)
        m_pViewActive->SetFocus();
    else
        Default();
}

// Commands go to the active view, then to the frame, then to the application.
BOOL CFrameWnd::OnCmdMsg(UINT id, int code, void* extra, AFX_CMDHANDLERINFO* info)
{
    if (m_pViewActive && m_pViewActive->OnCmdMsg(id, code, extra, info))
        return TRUE;
    if (CWnd::OnCmdMsg(id, code, extra, info))
        return TRUE;
    CWinApp* app = AfxGetApp();
    return app && app->OnCmdMsg(id, code, extra, info);
}

void CFrameWnd::OnInitMenuPopup(CMenu* menu, UINT, BOOL isSystem)
{
    Default();
    // The items of the system menu are left to Windows, whose default handling has just run.
    if (isSystem)
        return;
    CCmdUI item;
    item.m_pMenu = menu;
    item.m_nIndexMax = menu->GetMenuItemCount();
    for (item.m_nIndex = 0; item.m_nIndex < item.m_nIndexMax; ++item.m_nIndex) {
        item.m_nID = menu->GetMenuItemID(static_cast<int>(item.m_nIndex));
        // GetMenuItemID gives 0 for a separator and -1, here 0xFFFFFFFF, for a pop-up. The second
        // argument asks for an item without a handler to be disabled, which is not done for
        // numbers from 0xF000 up.
        if (item.m_nID != 0 && item.m_nID != 0xFFFFFFFF) // neither a separator nor a pop-up
            item.DoUpdate(this, item.m_nID < 0xF000);
    }
}
