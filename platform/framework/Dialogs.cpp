// Dialogs and the modal loop.
#include "framework/ThreadState.h"
#include "framework/WindowObjects.h"

IMPLEMENT_DYNAMIC(CDialog, CWnd)

BEGIN_MESSAGE_MAP(CDialog, CWnd)
    ON_MESSAGE(WM_INITDIALOG, HandleInitDialog)
    ON_COMMAND(IDOK, OnOK)
    ON_COMMAND(IDCANCEL, OnCancel)
END_MESSAGE_MAP()

// The dialog's own procedure: the object has handled everything else before.
static INT_PTR CALLBACK dialogProcedure(HWND window, UINT message, WPARAM, LPARAM)
{
    if (message != WM_INITDIALOG)
        return FALSE;
    auto* dialog = DYNAMIC_DOWNCAST(CDialog, CWnd::FromHandlePermanent(window));
    return dialog ? dialog->OnInitDialog() : TRUE;
}

CDialog::~CDialog()
{
    if (m_hWnd)
        DestroyWindow();
}

static BOOL openDialog(CDialog* dialog, LPCSTR name, HWND parent)
{
    WindowObjects::Expected expected(dialog);
    const HWND window = ::CreateDialogParam(AfxFindResourceHandle(name, RT_DIALOG), name, parent, dialogProcedure, 0);
    if (!expected.HasCome())
        dialog->PostNcDestroy();
    return window != nullptr;
}

BOOL CDialog::Create(LPCSTR name, CWnd* parent)
{
    if (m_hWnd)
        return FALSE;
    m_lpszTemplateName = name;
    return openDialog(this, name, HandleOf(parent ? parent : AfxGetMainWnd()));
}

LRESULT CDialog::HandleInitDialog(WPARAM, LPARAM) { return Default(); }

BOOL CDialog::OnInitDialog()
{
    if (!UpdateData(FALSE)) {
        EndDialog(-1);
        return FALSE;
    }
    return TRUE; // the first control gets the focus
}

void CDialog::OnOK()
{
    if (UpdateData(TRUE))
        EndDialog(IDOK);
}

void CDialog::OnCancel() { EndDialog(IDCANCEL); }

void CDialog::EndDialog(int result)
{
    if (m_bModalLoop)
        EndModalLoop(result); // DoModal goes on from here
    else
        ::EndDialog(m_hWnd, result);
}

// The window that a dialog without a parent stands on: the last pop-up of the main window.
static HWND ownerOf(const CWnd* parent)
{
    if (!parent)
        parent = AfxGetMainWnd();
    const CWnd* top = parent ? parent->GetTopLevelParent() : nullptr;
    return top ? ::GetLastActivePopup(top->m_hWnd) : nullptr;
}

INT_PTR CDialog::DoModal()
{
    if (m_hWnd) // it is open already
        return -1;
    const HWND owner = ownerOf(m_pParentWnd);
    const BOOL disable = owner && ::IsWindowEnabled(owner);
    if (disable)
        ::EnableWindow(owner, FALSE);

    m_nModalResult = -1;
    m_bModalLoop = TRUE; // OnInitDialog may end it before it begins
    if (openDialog(this, m_lpszTemplateName, owner)) {
        if (m_bModalLoop)
            RunModalLoop(MLF_SHOWONIDLE);
    }
    m_bModalLoop = FALSE;

    // The owner comes back before the dialog goes, so that no other window is activated in between.
    if (disable)
        ::EnableWindow(owner, TRUE);
    const HWND active = ::GetActiveWindow();
    if (owner && (!active || active == m_hWnd))
        ::SetActiveWindow(owner);
    DestroyWindow();
    return m_nModalResult;
}

UINT CDialog::GetDefID() const
{
    const LRESULT answer = SendMessage(DM_GETDEFID);
    return HIWORD(answer) == DC_HASDEFID ? LOWORD(answer) : 0;
}

BOOL CDialog::PreTranslateMessage(MSG* message)
{
    if (CWnd::PreTranslateMessage(message))
        return TRUE;
    const bool input = (message->message >= WM_KEYFIRST && message->message <= WM_KEYLAST)
                       || (message->message >= WM_MOUSEFIRST && message->message <= WM_MOUSELAST);
    return input && ::IsDialogMessage(m_hWnd, message);
}

BOOL CDialog::OnCmdMsg(UINT id, int code, void* extra, AFX_CMDHANDLERINFO* info)
{
    if (CWnd::OnCmdMsg(id, code, extra, info))
        return TRUE;
    // Commands of a menu go on; those of the dialog's own controls end here.
    const bool command = code == 0 || static_cast<UINT>(code) == WM_COMMAND_UPDATE;
    if (!command || id < 0x8000 || id >= 0xF000)
        return FALSE;
    CWnd* owner = GetParent();
    if (owner && owner->OnCmdMsg(id, code, extra, info))
        return TRUE;
    CWinThread* thread = AfxGetThread();
    return thread && thread->OnCmdMsg(id, code, extra, info);
}

// --- the modal loop of any window ---
int CWnd::RunModalLoop(DWORD flags)
{
    m_bModalLoop = TRUE;
    bool showWhenIdle = flags & MLF_SHOWONIDLE && !(GetStyle() & WS_VISIBLE);
    const HWND window = m_hWnd;
    MSG next;
    while (ContinueModal()) {
        if (showWhenIdle && !::PeekMessage(&next, nullptr, 0, 0, PM_NOREMOVE)) {
            ShowWindow(SW_SHOWNORMAL);
            UpdateWindow();
            showWhenIdle = false;
        }
        if (!AfxPumpMessage()) {
            PostQuitMessage(0); // the loop outside is to end as well
            m_bModalLoop = FALSE;
            return -1;
        }
        if (!::IsWindow(window)) // ended without an answer
            break;
    }
    m_bModalLoop = FALSE;
    return m_nModalResult;
}

void CWnd::EndModalLoop(int result)
{
    m_nModalResult = result;
    if (std::exchange(m_bModalLoop, FALSE))
        PostThreadMessage(GetCurrentThreadId(), WM_NULL, 0, 0); // the loop looks once more
}
