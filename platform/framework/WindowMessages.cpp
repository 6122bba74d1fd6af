// A message's way: the window's procedure finds the object, the object its handler, and what nobody handles goes
// on to the procedure that was there before.
//
// Nothing here touches an object after its handler ran: the handler may have deleted it.
#include "framework/MessageMaps.h"
#include "framework/ThreadState.h"
#include "framework/WindowObjects.h"

using framework::Thread;

BEGIN_MESSAGE_MAP(CWnd, CCmdTarget)
    ON_WM_NCDESTROY()
    ON_WM_CTLCOLOR()
    ON_WM_DRAWITEM()
    ON_WM_MEASUREITEM()
    ON_WM_HSCROLL()
    ON_WM_VSCROLL()
    ON_WM_PARENTNOTIFY()
    ON_WM_SYSCOLORCHANGE()
    ON_MESSAGE(WM_COMPAREITEM, OnItemQuestion)
    ON_MESSAGE(WM_DELETEITEM, OnItemQuestion)
    ON_MESSAGE(WM_VKEYTOITEM, OnItemQuestion)
    ON_MESSAGE(WM_CHARTOITEM, OnItemQuestion)
END_MESSAGE_MAP()

namespace {

// The colour requests have consecutive numbers, which colourKind() relies on too:
// WM_CTLCOLORSTATIC is 6 above WM_CTLCOLORMSGBOX, and 6 is CTLCOLOR_STATIC.
bool isColourRequest(UINT message) { return message >= WM_CTLCOLORMSGBOX && message <= WM_CTLCOLORSTATIC; }

// Runs the handler of a message, if there is one.
BOOL callHandler(CWnd* object, const AFX_MSGMAP* map, UINT message, WPARAM wParam, LPARAM lParam, void* extra,
                 LRESULT* result)
{
    const AFX_MSGMAP_ENTRY* entry = framework::FindMessage(map, message);
    if (!entry)
        return FALSE;
    const LRESULT answer = entry->pfn(object, wParam, lParam, extra);
    if (result)
        *result = answer;
    return TRUE;
}

void* colourKind(UINT message) { return reinterpret_cast<void*>(static_cast<UINT_PTR>(message - WM_CTLCOLORMSGBOX)); }

}

// Tells the person of a failure that may have come in the middle of any call. A message box right there would handle
// other messages before that call is over, so the next message loop opens it.
template <auto* Failure> static void CALLBACK tell(HWND, UINT, UINT_PTR, DWORD)
{
    // A timer procedure has no argument for data of our own, so the function that finds the
    // failure is a template argument.
    Failure()->ReportError(MB_OK | MB_ICONSTOP);
}
// DispatchMessage calls the procedure in the lParam of a WM_TIMER instead of a window's, so a
// message to no window is enough.
static void tellLater(TIMERPROC telling)
try {
    ::PostMessage(nullptr, WM_TIMER, 0, reinterpret_cast<LPARAM>(telling));
} catch (const std::bad_alloc&) { // there is not even enough for that
}

// Takes over the failure, reports it where a message box can do no harm, and returns what the
// sender of the message shall get: -1 makes a WM_CREATE fail, TRUE marks a WM_COMMAND as handled.
LRESULT framework::AnswerFailure(CException* failure, const MSG& message)
{
    LRESULT answer = 0;
    switch (message.message) {
    case WM_CREATE: answer = -1; break;
    case WM_PAINT:
        ::ValidateRect(message.hwnd, nullptr); // else it would fail again at once
        break;
    case WM_ERASEBKGND:
    case WM_NCPAINT:
    case WM_PRINTCLIENT:
    case WM_CTLCOLOREDIT:
    case WM_CTLCOLORLISTBOX:
    case WM_CTLCOLORBTN:
    case WM_CTLCOLORSCROLLBAR:
    case WM_CTLCOLORSTATIC:
    case WM_DRAWITEM: break; // somebody is painting, and a question would let anything happen amid that
    case WM_NCDESTROY:
        // This is the last message a window gets, so the object has to let go of its handle now
        // even though its handler failed.
        if (CWnd* const object = CWnd::FromHandlePermanent(message.hwnd))
            WindowObjects::LoseWindow(object);
        break;
    case WM_COMMAND: answer = TRUE; [[fallthrough]];
    default:
        if (failure->IsKindOf(RUNTIME_CLASS(CMemoryException)))
            tellLater(&tell<framework::NoMemory>);
        else if (failure == Unexpected())
            tellLater(&tell<framework::Unexpected>);
        else if (!failure->IsKindOf(RUNTIME_CLASS(CUserException))) // that one has been reported
            failure->ReportError(MB_OK | MB_ICONSTOP);
    }
    // The two static failures were made with FALSE, so Delete() leaves them standing for the next
    // time.
    failure->Delete();
    return answer;
}

CMemoryException* framework::NoMemory()
{
    static CMemoryException failure(FALSE); // there may be no memory for a new one
    return &failure;
}

CException* framework::Unexpected()
{
    static struct : CException
    {
        using CException::CException;
        BOOL GetErrorMessage(LPSTR text, UINT size, UINT*) override
        {
            lstrcpyn(text, "程序内部出错，刚才的操作没有完成。", int(size));
            return TRUE;
        }
    } failure(FALSE);
    return &failure;
}

LRESULT CALLBACK WindowObjects::Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    auto& thread = Thread();
    CWnd* object = thread.windows.Permanent(window);
    if (!object) { // it has let go of the window
        // The procedure of the window's class answers whatever still arrives after that.
        const auto procedure = reinterpret_cast<WNDPROC>(::GetClassLong(window, GCL_WNDPROC));
        return ::CallWindowProc(procedure, window, message, wParam, lParam);
    }

    // Handlers send messages that come back through here. Putting the outer message back, also
    // when an exception passes, lets Default() and ReflectLastMsg() in the outer handler go on
    // with their own. It touches the thread's state and not the object, which may be deleted by
    // then.
    struct Restore
    {
        MSG &place, before;
        ~Restore() { place = before; }
    } restore {thread.message, thread.message};
    thread.message = {window, message, wParam, lParam, 0, {}};
    // Gets a message of its own, because nested calls change the one in the thread's state.
    return framework::Answering({window, message, wParam, lParam, 0, {}},
                                [&] { return object->WindowProc(message, wParam, lParam); });
}

// Time and position are filled in on request, as Procedure() leaves them zero. The pointer leads
// into the thread's state, so what it shows changes with the next message.
const MSG* CWnd::GetCurrentMessage()
{
    MSG& message = Thread().message;
    message.time = GetMessageTime();
    message.pt = CPoint(GetMessagePos());
    return &message;
}

LRESULT CWnd::WindowProc(UINT message, WPARAM wParam, LPARAM lParam)
{
    const StillOwned here(this);
    LRESULT result = 0;
    if (OnWndMsg(message, wParam, lParam, &result))
        return result;
    // A handler that passes a command on may have ended this object all the same.
    if ((message == WM_COMMAND || message == WM_NOTIFY) && !here)
        return result;
    return DefWindowProc(message, wParam, lParam);
}

// FALSE means that nobody handled the message, and WindowProc then passes it to DefWindowProc.
// Commands and notifications take their own way; the rest is looked up in the message map.
BOOL CWnd::OnWndMsg(UINT message, WPARAM wParam, LPARAM lParam, LRESULT* result)
{
    if (message == WM_COMMAND) {
        if (!OnCommand(wParam, lParam))
            return FALSE;
        if (result)
            *result = 1;
        return TRUE;
    }
    if (message == WM_NOTIFY) {
        LRESULT answer = 0;
        // A notification that names no sender is not offered to handlers.
        if (!reinterpret_cast<NMHDR*>(lParam)->hwndFrom || !OnNotify(wParam, lParam, &answer))
            return FALSE;
        if (result)
            *result = answer;
        return TRUE;
    }
    // All colour requests share the one map entry WM_CTLCOLOR; which of them it was travels in the
    // extra argument.
    if (isColourRequest(message))
        return callHandler(this, GetMessageMap(), WM_CTLCOLOR, wParam, lParam, colourKind(message), result);
    return callHandler(this, GetMessageMap(), message, wParam, lParam, nullptr, result);
}

LRESULT CWnd::DefWindowProc(UINT message, WPARAM wParam, LPARAM lParam)
{
    // The procedure this window had before comes first, then the one shared by its class, and the
    // system's if there is neither.
    const WNDPROC super = m_pfnSuper ? m_pfnSuper : *GetSuperWndProcAddr();
    return super ? ::CallWindowProc(super, m_hWnd, message, wParam, lParam)
                 : ::DefWindowProc(m_hWnd, message, wParam, lParam);
}

LRESULT CWnd::Default()
{
    // Repeats the message as it arrived: a handler that changed its arguments does not change what
    // is passed on here. It makes sense only while that message is being handled.
    const MSG& message = Thread().message;
    return DefWindowProc(message.message, message.wParam, message.lParam);
}

// --- commands and notifications: the control hears of itself first ---
BOOL CWnd::OnCommand(WPARAM wParam, LPARAM lParam)
{
    const UINT id = LOWORD(wParam);
    const auto control = reinterpret_cast<HWND>(lParam);
    const StillOwned here(this);
    // No control means a menu or a short-cut key. The command's update handler is asked first, and
    // a disabled command counts as handled without being run. Without an update handler, enabled
    // stays TRUE and the command runs.
    if (!control) {
        struct Probe : CCmdUI
        {
            void Enable(BOOL on) override
            {
                enabled = on;
                m_bEnableChanged = TRUE;
            }
            void SetCheck(int) override {}
            void SetRadio(BOOL) override {}
            void SetText(LPCSTR) override {}
            BOOL enabled = TRUE;
        } probe;
        if (id == 0)
            return FALSE;
        probe.m_nID = id;
        OnCmdMsg(id, static_cast<int>(WM_COMMAND_UPDATE), &probe, nullptr);
        return !probe.enabled || !here || OnCmdMsg(id, 0, nullptr, nullptr);
    }
    // While data is exchanged, notifications end here unheard. Otherwise the control's own handler
    // comes first, and this object is used further only if it survived that.
    if (Thread().lockedOut == m_hWnd || ReflectLastMsg(control) || !here)
        return TRUE;
    return id != 0 && OnCmdMsg(id, HIWORD(wParam), nullptr, nullptr);
}

BOOL CWnd::OnNotify(WPARAM, LPARAM lParam, LRESULT* result)
{
    auto* header = reinterpret_cast<NMHDR*>(lParam);
    const StillOwned here(this);
    if (Thread().lockedOut == m_hWnd || ReflectLastMsg(header->hwndFrom, result) || !here)
        return TRUE;
    AFX_NOTIFY notify {result, header};
    // The high word keeps notifications apart from the codes of WM_COMMAND: NM_CLICK is -2, so its
    // low word is 0xFFFE, and with WM_NOTIFY, 0x4E, above it the code is 0x4EFFFE.
    return OnCmdMsg(LOWORD(::GetDlgCtrlID(header->hwndFrom)), MAKELONG(header->code, WM_NOTIFY), &notify, nullptr);
}

BOOL CWnd::OnCmdMsg(UINT id, int code, void* extra, AFX_CMDHANDLERINFO* info)
{
    return CCmdTarget::OnCmdMsg(id, code, extra, info);
}

BOOL CWnd::ReflectLastMsg(HWND child, LRESULT* result)
{
    // A child without a permanent object cannot answer for itself, so the parent goes on with the
    // message.
    CWnd* control = FromHandlePermanent(child);
    return control && control->SendChildNotifyLastMsg(result);
}

BOOL CWnd::SendChildNotifyLastMsg(LRESULT* result)
{
    // Takes the message the parent is handling right now, so it must be called from within that
    // handling.
    const MSG& message = Thread().message;
    return OnChildNotify(message.message, message.wParam, message.lParam, result);
}

BOOL CWnd::OnChildNotify(UINT message, WPARAM wParam, LPARAM lParam, LRESULT* result)
{
    switch (message) {
    case WM_COMMAND:
        // Named with its class so that a derived OnCmdMsg, which may pass commands on to others,
        // is left out: this concerns the control alone. Reflected entries have id 0 and
        // WM_REFLECT_BASE in the code.
        if (!CWnd::OnCmdMsg(0, MAKELONG(HIWORD(wParam), WM_REFLECT_BASE + WM_COMMAND), nullptr, nullptr))
            return FALSE;
        if (result)
            *result = 1;
        return TRUE;
    case WM_NOTIFY: {
        // Handlers write their answer through this pointer, so there has to be a place even if the
        // caller wants none.
        LRESULT ignored = 0;
        auto* header = reinterpret_cast<NMHDR*>(lParam);
        AFX_NOTIFY notify {result ? result : &ignored, header};
        return CWnd::OnCmdMsg(0, MAKELONG(header->code, WM_REFLECT_BASE + WM_NOTIFY), &notify, nullptr);
    }
    case WM_HSCROLL:
    case WM_VSCROLL:
    case WM_PARENTNOTIFY:
    case WM_DRAWITEM:
    case WM_MEASUREITEM:
    case WM_DELETEITEM:
    case WM_COMPAREITEM:
    case WM_VKEYTOITEM:
    case WM_CHARTOITEM:
        // The added base separates a message about this control from the same message sent to it
        // by a child of its own.
        return callHandler(this, GetMessageMap(), WM_REFLECT_BASE + message, wParam, lParam, nullptr, result);
    }
    if (!isColourRequest(message))
        return FALSE;
    LRESULT brush = 0; // none: the parent decides
    callHandler(this, GetMessageMap(), WM_REFLECT_BASE + WM_CTLCOLOR, wParam, lParam, colourKind(message), &brush);
    if (brush && result)
        *result = brush;
    return brush != 0;
}

// --- what a parent does with its controls' messages unless it handles them itself ---
HBRUSH CWnd::OnCtlColor(CDC*, CWnd* control, UINT)
{
    LRESULT brush = 0;
    const StillOwned here(this);
    if ((control && ReflectLastMsg(control->m_hWnd, &brush)) || !here)
        return reinterpret_cast<HBRUSH>(brush);
    return reinterpret_cast<HBRUSH>(Default());
}

void CWnd::OnDrawItem(int, LPDRAWITEMSTRUCT item)
{
    if (item->CtlType == ODT_MENU) {
        if (CMenu* menu = CMenu::FromHandlePermanent(reinterpret_cast<HMENU>(item->hwndItem)))
            menu->DrawItem(item);
        return;
    }
    const StillOwned here(this);
    if (!ReflectLastMsg(item->hwndItem) && here)
        Default();
}

// The menu that holds an item, in its pop-ups too. Several may offer a command, each with data of its own.
static HMENU holderOf(HMENU menu, const MEASUREITEMSTRUCT& item)
{
    // Compares the data as well as the id. An item without a pop-up has a null hSubMenu, on which
    // the first query fails, and that ends the recursion.
    MENUITEMINFO info {sizeof info, MIIM_ID | MIIM_SUBMENU | MIIM_DATA};
    for (UINT i = 0; ::GetMenuItemInfo(menu, i, TRUE, &info); ++i) {
        if (info.wID == item.itemID && info.dwItemData == item.itemData)
            return menu;
        if (const HMENU found = holderOf(info.hSubMenu, item))
            return found;
    }
    return nullptr;
}

void CWnd::OnMeasureItem(int, LPMEASUREITEMSTRUCT item)
{
    if (item->CtlType == ODT_MENU) {
        // Unlike WM_DRAWITEM, this message does not name the menu. It is looked for in the pop-up
        // this window is tracking, or else in its menu bar.
        const HMENU root = Thread().m_hTrackingWindow == m_hWnd ? Thread().m_hTrackingMenu : ::GetMenu(m_hWnd);
        if (CMenu* menu = CMenu::FromHandlePermanent(holderOf(root, *item)))
            menu->MeasureItem(item);
        return;
    }
    const StillOwned here(this);
    // The structure holds just the control's id, so the window is found through that.
    if (!ReflectLastMsg(::GetDlgItem(m_hWnd, static_cast<int>(item->CtlID))) && here)
        Default();
}

void CWnd::ReflectOrDefault(const CWnd* control)
{
    const StillOwned here(this);
    if ((!control || !ReflectLastMsg(control->m_hWnd)) && here)
        Default();
}

void CWnd::OnParentNotify(UINT event, LPARAM lParam)
{
    // Only for these two events is lParam the child's handle; for a mouse button it holds the
    // pointer's position.
    const bool aboutChild = LOWORD(event) == WM_CREATE || LOWORD(event) == WM_DESTROY;
    const StillOwned here(this);
    if ((!aboutChild || !ReflectLastMsg(reinterpret_cast<HWND>(lParam))) && here)
        Default();
}

LRESULT CWnd::OnItemQuestion(WPARAM, LPARAM lParam)
{
    HWND control = reinterpret_cast<HWND>(lParam);
    // WM_COMPAREITEM and WM_DELETEITEM carry a structure that names the control; for the two key
    // questions lParam is the control itself.
    if (Thread().message.message == WM_COMPAREITEM)
        control = reinterpret_cast<LPCOMPAREITEMSTRUCT>(lParam)->hwndItem;
    else if (Thread().message.message == WM_DELETEITEM)
        control = reinterpret_cast<LPDELETEITEMSTRUCT>(lParam)->hwndItem;
    LRESULT result = 0;
    const StillOwned here(this);
    return ReflectLastMsg(control, &result) || !here ? result : Default();
}

void CWnd::OnSysColorChange()
{
    const StillOwned here(this);
    if (!(GetStyle() & WS_CHILD)) // the system tells top-level windows only
        SendMessageToDescendants(WM_SYSCOLORCHANGE);
    // Sending to the descendants runs their handlers, which may have ended this object.
    if (here)
        Default();
}

static void sendDown(HWND parent, UINT message, WPARAM wParam, LPARAM lParam, BOOL deep, BOOL onlyPermanent)
{
    for (HWND child = ::GetTopWindow(parent), next; child; child = next) {
        // Taken before the message is sent, since the child may destroy itself in answer to it.
        next = ::GetWindow(child, GW_HWNDNEXT);
        if (!onlyPermanent || CWnd::FromHandlePermanent(child))
            ::SendMessage(child, message, wParam, lParam);
        // A child without a permanent object may be skipped above, but its own children are still
        // visited.
        if (deep)
            sendDown(child, message, wParam, lParam, deep, onlyPermanent);
    }
}

void CWnd::SendMessageToDescendants(UINT message, WPARAM wParam, LPARAM lParam, BOOL deep, BOOL onlyPermanent)
{
    sendDown(m_hWnd, message, wParam, lParam, deep, onlyPermanent);
}

// Goes from the message's window upwards and ends at the first object that takes the message. The
// window given as stop is still asked; if it is not among the parents, the walk goes on to the
// top.
BOOL CWnd::WalkPreTranslateTree(HWND stop, MSG* message)
{
    for (HWND window = message->hwnd; window; window = ::GetParent(window)) {
        CWnd* object = FromHandlePermanent(window);
        if (object && object->PreTranslateMessage(message))
            return TRUE;
        if (window == stop)
            break;
    }
    return FALSE;
}
