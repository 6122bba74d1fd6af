// Windows and their objects: attaching, creating, subclassing and ending.
//
// A window that an object creates belongs to it before WM_CREATE: a creation hook attaches the object and puts
// the framework's procedure in front of the class's own as soon as the handle exists.
#include "framework/WindowObjects.h"

#include "framework/ThreadState.h"

using framework::Thread;

IMPLEMENT_DYNCREATE(CWnd, CCmdTarget)

const CWnd CWnd::wndTop(HWND_TOP), CWnd::wndBottom(HWND_BOTTOM), CWnd::wndTopMost(HWND_TOPMOST),
    CWnd::wndNoTopMost(HWND_NOTOPMOST);

CWnd* CWnd::FromHandle(HWND window) { return Thread().windows.Find(window); }
CWnd* CWnd::FromHandlePermanent(HWND window) { return Thread().windows.Permanent(window); }
void CWnd::DeleteTempMap() { Thread().windows.DropPassing(); }

BOOL CWnd::Attach(HWND window)
{
    if (!window)
        return FALSE;
    Thread().windows.Attach(m_hWnd = window, this);
    return TRUE;
}

HWND CWnd::Detach()
{
    if (m_hWnd)
        Thread().windows.Detach(m_hWnd, this);
    return std::exchange(m_hWnd, nullptr);
}

CWnd::~CWnd()
{
    if (m_hWnd)
        CWnd::DestroyWindow();
    if (m_hWnd) // it is ending already, and tells somebody who deletes this object
        Detach();
    WindowObjects::EndControl(this);
}

// --- the procedure in front of the window's own ---
void WindowObjects::TakeProcedure(CWnd* object)
{
    const auto before =
        reinterpret_cast<WNDPROC>(::SetWindowLong(object->m_hWnd, GWL_WNDPROC, reinterpret_cast<LONG_PTR>(&Procedure)));
    if (before != &Procedure)
        *object->GetSuperWndProcAddr() = before;
}

BOOL CWnd::SubclassWindow(HWND window)
{
    if (!Attach(window))
        return FALSE;
    PreSubclassWindow();
    WindowObjects::TakeProcedure(this);
    return TRUE;
}

HWND CWnd::UnsubclassWindow()
{
    WNDPROC* super = GetSuperWndProcAddr();
    if (m_hWnd && *super)
        ::SetWindowLong(m_hWnd, GWL_WNDPROC, reinterpret_cast<LONG_PTR>(std::exchange(*super, nullptr)));
    return Detach();
}

// --- creating ---
WindowObjects::Expected::Expected(CWnd* object)
{
    auto& thread = Thread();
    if (!thread.creationHook)
        thread.creationHook = SetWindowsHookEx(WH_CBT, OnCreation, nullptr, GetCurrentThreadId());
    thread.creating = object;
}

bool WindowObjects::StopExpecting()
{
    auto& thread = Thread();
    if (thread.creationHook)
        UnhookWindowsHookEx(std::exchange(thread.creationHook, nullptr));
    return !std::exchange(thread.creating, nullptr);
}

LRESULT CALLBACK WindowObjects::OnCreation(int code, WPARAM wParam, LPARAM lParam)
{
    const LRESULT refused = CallNextHookEx(Thread().creationHook, code, wParam, lParam);
    CWnd* object = Thread().creating;
    if (code != HCBT_CREATEWND || !object || refused)
        return refused;
    StopExpecting(); // further windows that this one creates belong to others
    try {
        object->Attach(reinterpret_cast<HWND>(wParam));
        object->PreSubclassWindow();
    } catch (const std::bad_alloc&) { // the window ends without the object's procedure
        object->Detach();
        Thread().creating = object;
        throw;
    }
    TakeProcedure(object);
    return 0;
}

BOOL CWnd::Create(LPCSTR className, LPCSTR title, DWORD style, const RECT& rect, CWnd* parent, UINT id,
                  CCreateContext* context)
{
    return CreateEx(0, className, title, style | WS_CHILD, rect, parent, id, context);
}

BOOL CWnd::CreateEx(DWORD exStyle, LPCSTR className, LPCSTR title, DWORD style, const RECT& rect, CWnd* parent, UINT id,
                    void* parameter)
{
    return CreateEx(exStyle, className, title, style, rect.left, rect.top, rect.right - rect.left,
                    rect.bottom - rect.top, parent ? parent->m_hWnd : nullptr,
                    reinterpret_cast<HMENU>(static_cast<UINT_PTR>(id)), parameter);
}

BOOL CWnd::CreateEx(DWORD exStyle, LPCSTR className, LPCSTR title, DWORD style, int x, int y, int width, int height,
                    HWND parent, HMENU menuOrId, void* parameter)
{
    if (m_hWnd) // it would lose its window, which nobody could end then
        return FALSE;
    CREATESTRUCT cs {parameter, AfxGetInstanceHandle(),   menuOrId, parent,    height, width, y,
                     x,         static_cast<LONG>(style), title,    className, exStyle};
    if (!PreCreateWindow(cs)) {
        PostNcDestroy();
        return FALSE;
    }
    WindowObjects::Expected expected(this);
    const HWND window = ::CreateWindowEx(cs.dwExStyle, cs.lpszClass, cs.lpszName, static_cast<DWORD>(cs.style), cs.x,
                                         cs.y, cs.cx, cs.cy, cs.hwndParent, cs.hMenu, cs.hInstance, cs.lpCreateParams);
    // A window that got as far as a handle has ended with its own clean-up, and perhaps this object with it.
    if (!expected.HasCome())
        PostNcDestroy();
    const bool isPane = window && cs.style & WS_CHILD && ::GetDlgCtrlID(window) == AFX_IDW_PANE_FIRST;
    if (isPane && ::IsWindowVisible(cs.hwndParent)) // else it gets its room as the frame is first shown
        if (const auto frame = dynamic_cast<CFrameWnd*>(FromHandlePermanent(cs.hwndParent)))
            frame->RecalcLayout();
    return window != nullptr;
}

BOOL CWnd::PreCreateWindow(CREATESTRUCT& cs)
{
    if (!cs.lpszClass)
        cs.lpszClass = AfxRegisterWndClass(CS_DBLCLKS, ::LoadCursor(nullptr, IDC_ARROW));
    return TRUE;
}

// --- ending ---
BOOL CWnd::DestroyWindow()
{
    if (!m_hWnd)
        return FALSE;
    if (FromHandlePermanent(m_hWnd) == this) // OnNcDestroy detaches, and may delete this object
        return ::DestroyWindow(m_hWnd);
    return ::DestroyWindow(std::exchange(m_hWnd, nullptr));
}

void WindowObjects::LoseWindow(CWnd* object)
{
    object->DefWindowProc(WM_NCDESTROY, 0, 0);
    object->Detach();
    object->PostNcDestroy();
}

void CWnd::OnNcDestroy()
{
    CWinThread* thread = AfxGetThread();
    if (thread && thread->m_pMainWnd == this) {
        thread->m_pMainWnd = nullptr;
        PostQuitMessage(0);
    }
    if (CFrameWnd* frame = GetParentFrame(); frame && frame->GetActiveView() == this)
        frame->SetActiveView(nullptr);

    if (m_bModalLoop)
        EndModalLoop(m_nModalResult);

    if (m_pDropTarget) // free for the next window of this object
        m_pDropTarget->Revoke();
    WindowObjects::EndControl(this);

    const LONG_PTR procedure = ::GetWindowLong(m_hWnd, GWL_WNDPROC);
    Default();
    // Somebody who subclassed later may still stand in front; then the chain stays as it is.
    const WNDPROC super = *GetSuperWndProcAddr();
    if (super && ::GetWindowLong(m_hWnd, GWL_WNDPROC) == procedure)
        ::SetWindowLong(m_hWnd, GWL_WNDPROC, reinterpret_cast<LONG_PTR>(super));
    Detach();
    PostNcDestroy();
}
