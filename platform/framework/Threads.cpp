// Threads with a message loop, and those that only work.
#include "framework/MessageMaps.h"
#include "framework/ThreadState.h"
#include "framework/WindowObjects.h"

using framework::Thread;

IMPLEMENT_DYNAMIC(CWinThread, CCmdTarget)

CWinThread::~CWinThread()
{
    if (m_hThread)
        CloseHandle(m_hThread);
    // Thread() is the state of whichever thread runs this destructor, and that need not be the one
    // this object stands for.
    if (Thread().thread == this)
        Thread().thread = nullptr;
}

BOOL CWinThread::CreateThread(DWORD flags, UINT stack, SECURITY_ATTRIBUTES* security)
{
    // Suspended until the members that tell of it stand.
    m_hThread = ::CreateThread(security, stack, &CWinThread::Main, this, CREATE_SUSPENDED, &m_nThreadID);
    if (!m_hThread)
        return FALSE;
    // Once resumed, the thread may run to its end and, with m_bAutoDelete set, delete this object,
    // so no member is read after this.
    if (!(flags & CREATE_SUSPENDED))
        ResumeThread();
    return TRUE;
}

// Runs on the new thread. A procedure given to AfxBeginThread takes the place of InitInstance and
// Run; without one, a failed InitInstance skips Run and goes straight to ExitInstance. The code is
// kept in a local because Finish() may delete the object.
DWORD CWinThread::Main(void* argument)
{
    auto* self = static_cast<CWinThread*>(argument);
    Thread().thread = self;
    if (self->m_pfnThreadProc) {
        const UINT code = self->m_pfnThreadProc(self->m_pThreadParams);
        self->Finish();
        return code;
    }
    const int code = self->InitInstance() ? self->Run() : self->ExitInstance();
    self->Finish();
    return static_cast<DWORD>(code);
}

// Has to be the last use of the object on its thread.
void CWinThread::Finish()
{
    Thread().thread = nullptr;
    if (m_bAutoDelete)
        delete this;
}

CWinThread* AfxBeginThread(UINT (*proc)(void*), void* argument, int, UINT stack, DWORD flags,
                           SECURITY_ATTRIBUTES* security)
{
    auto* thread = new CWinThread;
    thread->m_pfnThreadProc = proc;
    thread->m_pThreadParams = argument;
    if (thread->CreateThread(flags, stack, security))
        return thread;
    delete thread;
    return nullptr;
}

// After Run() the last message is WM_QUIT, whose wParam is the code given to PostQuitMessage.
int CWinThread::ExitInstance() { return static_cast<int>(m_msgCur.wParam); }

// Painting, and a pointer that rests, are no reason to look after things again.
static bool endsIdling(const MSG& message)
{
    // The system can repeat a mouse move without any motion. Two in a row at (10, 20) count as
    // one: the second finds its own position here and does not restart idling.
    static thread_local POINT pointer;
    if (message.message != WM_MOUSEMOVE && message.message != WM_NCMOUSEMOVE)
        return message.message != WM_PAINT;
    const bool moved = message.pt.x != pointer.x || message.pt.y != pointer.y;
    pointer = message.pt;
    return moved;
}

int CWinThread::Run()
{
    bool idle = true;
    for (LONG round = 0;;) {
        // PM_NOREMOVE leaves the message for PumpMessage. With the OnIdle below, round 0 asks for
        // another call, round 1 clears up and returns FALSE, and then GetMessage blocks until
        // something comes.
        while (idle && !::PeekMessage(&m_msgCur, nullptr, 0, 0, PM_NOREMOVE))
            idle = OnIdle(round++);
        do {
            if (!PumpMessage())
                return ExitInstance();
            if (endsIdling(m_msgCur)) {
                idle = true;
                round = 0;
            }
        } while (::PeekMessage(&m_msgCur, nullptr, 0, 0, PM_NOREMOVE));
    }
}

BOOL CWinThread::PumpMessage()
{
    if (!::GetMessage(&m_msgCur, nullptr, 0, 0))
        return FALSE;
    // Answering gets a copy, since a nested loop started by a handler overwrites m_msgCur.
    framework::Answering(MSG(m_msgCur), [this]() -> LRESULT {
        if (PreTranslateMessage(&m_msgCur))
            return 0;
        ::TranslateMessage(&m_msgCur);
        return ::DispatchMessage(&m_msgCur);
    });
    return TRUE;
}

BOOL AfxPumpMessage()
{
    // A thread without a CWinThread still gets its messages dispatched, but without
    // PreTranslateMessage.
    if (CWinThread* thread = AfxGetThread())
        return thread->PumpMessage();
    MSG message;
    if (!::GetMessage(&message, nullptr, 0, 0))
        return FALSE;
    ::TranslateMessage(&message);
    ::DispatchMessage(&message);
    return TRUE;
}

BOOL CWinThread::PreTranslateMessage(MSG* message)
{
    for (HWND window = message->hwnd; window; window = ::GetParent(window)) {
        CWnd* object = CWnd::FromHandlePermanent(window);
        // The nearest window with tips enabled, going up from the target, takes the message; those
        // above it do not see it.
        if (object && object->m_bToolTips) {
            object->FilterToolTipMessage(message);
            break;
        }
    }
    CWnd* main = AfxGetMainWnd();
    if (CWnd::WalkPreTranslateTree(HandleOf(main), message))
        return TRUE;
    // The main window's short-cut keys also serve its dialogs.
    if (!main || !::IsWindow(message->hwnd) || CWnd::FromHandle(message->hwnd)->GetTopLevelParent() == main)
        return FALSE;
    return main->PreTranslateMessage(message);
}

// Nobody holds a passing object when the outermost loop has nothing to do.
BOOL CWinThread::OnIdle(LONG count)
{
    // Round 0 just asks to be called again, so the clearing waits until the queue is found empty
    // once more.
    if (count == 0)
        return TRUE;
    CWnd::DeleteTempMap();
    CMenu::DeleteTempMap();
    CDC::DeleteTempMap();
    CGdiObject::DeleteTempMap();
    CImageList::DeleteTempMap();
    return FALSE;
}
