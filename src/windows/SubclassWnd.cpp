#include "windows/SubclassWnd.h"

IMPLEMENT_DYNAMIC(CSubclassWnd, CObject)

// Who hooks one window. `last` is null when nobody does any more, but a stranger who replaced the procedure later still
// calls ours.
struct CSubclassWnd::Chain
{
    CSubclassWnd* last = nullptr;
    WNDPROC own = nullptr; // the window's
};

static MSG g_message; // the one that is being handled

// Never destroyed, since objects may leave later than the module's statics.
std::map<HWND, CSubclassWnd::Chain>& CSubclassWnd::Chains()
{
    static auto* const chains = new std::map<HWND, Chain>;
    return *chains;
}

BOOL CSubclassWnd::HookWindow(HWND window)
{
    if (window == m_hWnd)
        return TRUE;
    if (m_hWnd)
        Leave();
    if (!window)
        return TRUE;
    if (!IsWindow(window))
        return FALSE;
    Chain& chain = Chains()[window];
    if (!chain.own)
        chain.own = ReplaceProcedure(window, &Procedure);
    m_hWnd = window;
    m_pOldWndProc = chain.own;
    m_pNext = std::exchange(chain.last, this);
    return TRUE;
}

void CSubclassWnd::Leave()
{
    const HWND window = std::exchange(m_hWnd, nullptr);
    Chain& chain = Chains()[window];
    CSubclassWnd** place = &chain.last;
    while (*place != this)
        place = &(*place)->m_pNext;
    *place = std::exchange(m_pNext, nullptr);
    m_pOldWndProc = nullptr;
    if (chain.last || ProcedureOf(window) != &Procedure)
        return;
    ReplaceProcedure(window, chain.own);
    Chains().erase(window);
}

LRESULT CSubclassWnd::WindowProc(UINT message, WPARAM wParam, LPARAM lParam)
{
    if (m_pNext)
        return m_pNext->WindowProc(message, wParam, lParam);
    if (m_hWnd)
        return CallWindowProc(m_pOldWndProc, m_hWnd, message, wParam, lParam);
    // It left while it handled this message, which the window gets all the same.
    const HWND window = g_message.hwnd;
    const auto chain = Chains().find(window);
    const WNDPROC own = chain != Chains().end() ? chain->second.own : ProcedureOf(window);
    return own ? CallWindowProc(own, window, message, wParam, lParam) : 0;
}

LRESULT CSubclassWnd::Default()
{
    const MSG message = g_message;
    return CSubclassWnd::WindowProc(message.message, message.wParam, message.lParam);
}

LRESULT CALLBACK CSubclassWnd::Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    struct Handled
    {
        MSG before = g_message;
        ~Handled() { g_message = before; }
    } handled;
    g_message = {window, message, wParam, lParam, 0, {}};
    const Chain chain = Chains()[window];
    if (message == WM_NCDESTROY) {
        while (CSubclassWnd* last = Chains()[window].last)
            last->Leave();
        Chains().erase(window);
    } else if (chain.last) {
        return chain.last->WindowProc(message, wParam, lParam);
    }
    return CallWindowProc(chain.own, window, message, wParam, lParam);
}
