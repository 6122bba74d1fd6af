// Windows as classes: command targets, windows, menus, dialogs, frames and the application.
#pragma once

#include "afxgdi.h"
#include "afxmsg.h"
#include "commctrl.h"

// Names are enough where just pointers and references appear. They are needed because the classes
// refer to each other: CWnd mentions CFrameWnd, which derives from it, and COleDropTarget comes
// from afxole.h, which itself includes this header.
class CButton;
class CComboBox;
class CDialog;
class CEdit;
class CFrameWnd;
class CListBox;
class CMenu;
class CScrollBar;
class CStatic;
class CToolTipCtrl;
class ControlSite;
class CWinApp;
class CDataExchange;
class COleDropTarget;
struct AFX_EVENTSINKMAP;
struct IUnknown;

// --- the application and its modules ---
struct AFX_MODULE_STATE
{
    CWinApp* m_pCurrentWinApp = nullptr;
    HINSTANCE m_hCurrentInstanceHandle = nullptr, m_hCurrentResourceHandle = nullptr;
};
struct AFX_EXTENSION_MODULE
{
    BOOL bInitialized = FALSE;
    HMODULE hModule = nullptr, hResource = nullptr;
};
AFX_MODULE_STATE* AfxGetModuleState();
AFX_MODULE_STATE* AfxGetAppModuleState();
// Answers the state that was current before; AFX_MAINTAIN_STATE2 relies on this to put it back.
AFX_MODULE_STATE* AfxSetModuleState(AFX_MODULE_STATE*);
// Makes a module's state current until the end of the block: resources and classes are looked up through it.
class AFX_MAINTAIN_STATE2
{
public:
    // The swap happens here and is undone in the destructor, so blocks may be nested: each puts
    // back what it found, in reverse order, also when it is left by return or by an exception.
    explicit AFX_MAINTAIN_STATE2(AFX_MODULE_STATE* state) : m_previous(AfxSetModuleState(state)) {}
    ~AFX_MAINTAIN_STATE2() { AfxSetModuleState(m_previous); }
    // A copy would put the earlier state back a second time, at a moment when another one may
    // rightly be current.
    AFX_MAINTAIN_STATE2(const AFX_MAINTAIN_STATE2&) = delete;
    AFX_MAINTAIN_STATE2& operator=(const AFX_MAINTAIN_STATE2&) = delete;

private:
    AFX_MODULE_STATE* m_previous;
};
// Declares a local object named moduleState, so it can stand once in a scope and works from that
// line to the end of the scope. Put it before the first use of a resource.
#define AFX_MANAGE_STATE(state) AFX_MAINTAIN_STATE2 moduleState(state)

BOOL AfxInitExtensionModule(AFX_EXTENSION_MODULE&, HMODULE);
void AfxTermExtensionModule(AFX_EXTENSION_MODULE&, BOOL all = FALSE);
// Puts an extension module into the chain in which resources are looked up.
class CDynLinkLibrary
{
public:
    explicit CDynLinkLibrary(AFX_EXTENSION_MODULE&, BOOL system = FALSE);
    ~CDynLinkLibrary();
    HMODULE m_hModule, m_hResource;
    CDynLinkLibrary* m_pNextDLL = nullptr;
};

CWinApp* AfxGetApp();
class CWinThread* AfxGetThread();
CWnd* AfxGetMainWnd();
BOOL AfxPumpMessage(); // one message; FALSE for the last
HINSTANCE AfxGetInstanceHandle();
HINSTANCE AfxGetResourceHandle();
void AfxSetResourceHandle(HINSTANCE);
HINSTANCE AfxFindResourceHandle(LPCSTR name, LPCSTR type); // the first module of the chain that has it
HINSTANCE AfxLoadLibrary(LPCSTR);
BOOL AfxFreeLibrary(HINSTANCE);
LPCSTR AfxRegisterWndClass(UINT style, HCURSOR = nullptr, HBRUSH = nullptr, HICON = nullptr);
BOOL AfxRegisterClass(WNDCLASS*);
// A bitmap drawn in black, two greys and white: its buttons have the system's colours of today.
HBITMAP AfxLoadSysColorBitmap(HINSTANCE, HRSRC);
int AfxMessageBox(LPCSTR text, UINT type = MB_OK, UINT help = 0);
int AfxMessageBox(UINT textId, UINT type = MB_OK, UINT help = 0);
BOOL AfxOleInit(void* = nullptr);
CWinThread* AfxBeginThread(UINT (*proc)(void*), void* argument, int priority = THREAD_PRIORITY_NORMAL, UINT stack = 0,
                           DWORD flags = 0, SECURITY_ATTRIBUTES* = nullptr);

// What the calling thread's menu loop works on.
struct _AFX_THREAD_STATE
{
    HWND m_hTrackingWindow = nullptr;
    HMENU m_hTrackingMenu = nullptr;
};
_AFX_THREAD_STATE* AfxGetThreadState();

// --- command targets ---
constexpr UINT ID_EDIT_COPY = 0xE122, ID_EDIT_CUT = 0xE123, ID_EDIT_PASTE = 0xE125, ID_EDIT_SELECT_ALL = 0xE12A;
// Names the object and the member function that belong together as the handler of a command. It is
// passed as the last argument of OnCmdMsg, to ask who would handle a command.
struct AFX_CMDHANDLERINFO
{
    CCmdTarget* pTarget;
    AFX_MSGMAP_ENTRY::Handler pmf;
};

class CCmdTarget : public CObject
{
    DECLARE_DYNAMIC(CCmdTarget)
public:
    // code: the command's or notification's, in the high word the message unless it is WM_COMMAND;
    // extra: a CCmdUI for WM_COMMAND_UPDATE, an AFX_NOTIFY for WM_NOTIFY
    virtual BOOL OnCmdMsg(UINT id, int code, void* extra, AFX_CMDHANDLERINFO* info);
    // The object deletes itself, so one that can get here must come from new, or its class must
    // override this.
    virtual void OnFinalRelease() { delete this; }
    void EnableAutomation() {}

protected:
    // The static function names the map of this class itself, the virtual one that of the object's
    // real class. A derived class's map can so refer to its base's map and the search can climb
    // from class to class.
    static const AFX_MSGMAP* GetThisMessageMap();
    virtual const AFX_MSGMAP* GetMessageMap() const;
};

// Bundles the notification with the place for its answer, because OnCmdMsg has a single pointer,
// extra, for both.
struct AFX_NOTIFY
{
    LRESULT* pResult;
    NMHDR* pNMHDR;
};

class CWaitCursor
{
public:
    CWaitCursor();
    ~CWaitCursor();
    void Restore();

private:
    HCURSOR m_previous;
};

// Lets an update handler set the look of one menu item or control.
class CCmdUI
{
public:
    // The setters are virtual so that a derived class can apply the same enabling, checking and
    // text to something other than a menu item or a plain control. An update handler need not know
    // which it has.
    virtual ~CCmdUI() = default;
    virtual void Enable(BOOL on = TRUE);
    virtual void SetCheck(int check = 1);
    virtual void SetRadio(BOOL on = TRUE);
    virtual void SetText(LPCSTR);
    void ContinueRouting() { m_bContinueRouting = TRUE; }
    BOOL DoUpdate(CCmdTarget*, BOOL disableIfNoHandler);

    UINT m_nID = 0, m_nIndex = 0, m_nIndexMax = 0;
    // For a menu item m_pMenu holds the menu and m_nIndex the position in it; for a control
    // m_pOther holds the window. The setters have to tell the two cases apart by these pointers.
    CMenu *m_pMenu = nullptr, *m_pSubMenu = nullptr;
    CWnd* m_pOther = nullptr;
    BOOL m_bEnableChanged = FALSE, m_bContinueRouting = FALSE;
};

// --- menus ---
class CMenu : public CObject
{
    DECLARE_DYNCREATE(CMenu)
public:
    HMENU m_hMenu = nullptr;
    CMenu() = default;
    // The object owns its menu and destroys it at its end. Call Detach first when the menu must
    // live on, for instance after a window has taken it over.
    ~CMenu() override { DestroyMenu(); }
    // Two objects with the same handle would both destroy the menu.
    CMenu(const CMenu&) = delete;
    CMenu& operator=(const CMenu&) = delete;
    operator HMENU() const { return m_hMenu; }
    HMENU GetSafeHmenu() const { return m_hMenu; }
    static CMenu* FromHandle(HMENU);
    static CMenu* FromHandlePermanent(HMENU);
    static void DeleteTempMap();
    BOOL Attach(HMENU);
    HMENU Detach();

    // The leading :: is necessary: the member has the same name as the Windows function and would
    // otherwise call itself. The same holds for the other wrappers named after their function.
    BOOL CreateMenu() { return Attach(::CreateMenu()); }
    BOOL CreatePopupMenu() { return Attach(::CreatePopupMenu()); }
    BOOL LoadMenu(LPCSTR name);
    // MAKEINTRESOURCE stores the number in the pointer itself, so numbered and named resources
    // share one path. Such a pointer must not be read as text.
    BOOL LoadMenu(UINT id) { return LoadMenu(MAKEINTRESOURCE(id)); }
    BOOL DestroyMenu();
    // With MF_POPUP in the flags idOrMenu is the handle of a submenu, which then belongs to this
    // menu and is destroyed with it; otherwise it is the command's number.
    BOOL AppendMenu(UINT flags, UINT_PTR idOrMenu = 0, LPCSTR text = nullptr)
    {
        return ::AppendMenu(m_hMenu, flags, idOrMenu, text);
    }
    BOOL InsertMenu(UINT before, UINT flags, UINT_PTR idOrMenu = 0, LPCSTR text = nullptr)
    {
        return ::InsertMenu(m_hMenu, before, flags, idOrMenu, text);
    }
    BOOL ModifyMenu(UINT item, UINT flags, UINT_PTR idOrMenu = 0, LPCSTR text = nullptr)
    {
        return ::ModifyMenu(m_hMenu, item, flags, idOrMenu, text);
    }
    BOOL RemoveMenu(UINT item, UINT flags) { return ::RemoveMenu(m_hMenu, item, flags); }
    BOOL DeleteMenu(UINT item, UINT flags) { return ::DeleteMenu(m_hMenu, item, flags); }
    UINT CheckMenuItem(UINT item, UINT flags) { return ::CheckMenuItem(m_hMenu, item, flags); }
    BOOL CheckMenuRadioItem(UINT first, UINT last, UINT item, UINT flags)
    {
        return ::CheckMenuRadioItem(m_hMenu, first, last, item, flags);
    }
    UINT EnableMenuItem(UINT item, UINT flags) { return ::EnableMenuItem(m_hMenu, item, flags); }
    BOOL SetDefaultItem(UINT item, BOOL byPosition = FALSE) { return ::SetMenuDefaultItem(m_hMenu, item, byPosition); }
    // The Windows function wants the arguments in the other order, by position before flags. Both
    // are plain integers, so the compiler would not notice an exchange.
    UINT GetDefaultItem(UINT flags, BOOL byPosition = FALSE)
    {
        return ::GetMenuDefaultItem(m_hMenu, byPosition, flags);
    }
    BOOL SetMenuItemBitmaps(UINT item, UINT flags, const CBitmap* unchecked, const CBitmap* checked);
    UINT GetMenuItemCount() const { return ::GetMenuItemCount(m_hMenu); }
    UINT GetMenuItemID(int position) const { return ::GetMenuItemID(m_hMenu, position); }
    UINT GetMenuState(UINT item, UINT flags) const { return ::GetMenuState(m_hMenu, item, flags); }
    int GetMenuString(UINT item, LPSTR text, int size, UINT flags) const
    {
        return ::GetMenuString(m_hMenu, item, text, size, flags);
    }
    int GetMenuString(UINT item, CString& text, UINT flags) const;
    BOOL GetMenuItemInfo(UINT item, MENUITEMINFO* info, BOOL byPosition = FALSE)
    {
        return ::GetMenuItemInfo(m_hMenu, item, byPosition, info);
    }
    // A position without a submenu yields a null handle. Where nobody made an object for the
    // submenu, the one answered is temporary, so use it at once and do not store it.
    CMenu* GetSubMenu(int position) const { return FromHandle(::GetSubMenu(m_hMenu, position)); }
    BOOL TrackPopupMenu(UINT flags, int x, int y, CWnd*, LPCRECT = nullptr);
    // Empty hooks for items with the MF_OWNERDRAW flag; a class that uses such items overrides
    // both, measuring first and drawing later.
    virtual void DrawItem(LPDRAWITEMSTRUCT) {}
    virtual void MeasureItem(LPMEASUREITEMSTRUCT) {}
};

// --- windows ---
struct CCreateContext
{
    CRuntimeClass* m_pNewViewClass = nullptr;
    void* m_pCurrentDoc = nullptr;
    CFrameWnd* m_pCurrentFrame = nullptr;
};

class CWnd : public CCmdTarget
{
    DECLARE_DYNCREATE(CWnd)
public:
    // Null before the window is made and after it is gone. The wrappers below pass it on
    // unchecked, so their effect without a window is whatever Windows does with a null handle.
    HWND m_hWnd = nullptr;

    CWnd() = default;
    // Stores the handle and nothing more: neither Attach nor SubclassWindow runs, so the window's
    // messages do not come to this object.
    explicit CWnd(HWND window) : m_hWnd(window) {}
    ~CWnd() override;
    // A window answers to one object; a copy would hold the same handle and, at its end, run the
    // destructor's work for a window that is not its own.
    CWnd(const CWnd&) = delete;
    CWnd& operator=(const CWnd&) = delete;

    operator HWND() const { return m_hWnd; }
    // Returns the field as it is. It must be called on a real object; unlike the handle, the
    // pointer to the object may not be null.
    HWND GetSafeHwnd() const { return m_hWnd; }
    // Compares the windows, not the objects: a temporary and a permanent object of one window are
    // equal, and so are two objects that have no window.
    bool operator==(const CWnd& other) const { return m_hWnd == other.m_hWnd; }
    // The object of a window; a passing one when nobody made one, gone when the message loop idles.
    static CWnd* FromHandle(HWND);
    static CWnd* FromHandlePermanent(HWND); // null when nobody made one
    static void DeleteTempMap();
    BOOL Attach(HWND);
    HWND Detach();
    BOOL SubclassWindow(HWND);
    // The parent's window and the control must already exist, which in a dialog means from
    // WM_INITDIALOG on. With an unknown id SubclassWindow receives a null handle.
    BOOL SubclassDlgItem(UINT id, CWnd* parent) { return SubclassWindow(::GetDlgItem(parent->m_hWnd, id)); }
    HWND UnsubclassWindow();

    // making and ending
    virtual BOOL Create(LPCSTR className, LPCSTR title, DWORD style, const RECT& rect, CWnd* parent, UINT id,
                        CCreateContext* = nullptr);
    // A child window has no menu, so Windows uses the same parameter for its number; that is why
    // menuOrId is an HMENU even where an id is meant.
    BOOL CreateEx(DWORD exStyle, LPCSTR className, LPCSTR title, DWORD style, int x, int y, int width, int height,
                  HWND parent, HMENU menuOrId, void* parameter = nullptr);
    BOOL CreateEx(DWORD exStyle, LPCSTR className, LPCSTR title, DWORD style, const RECT& rect, CWnd* parent, UINT id,
                  void* parameter = nullptr);
    // Another program's control, whose events come to this object's event map (afxdisp.h). FALSE: the program is not
    // installed, or does not come up. The last three are for controls that were saved; none here is.
    BOOL CreateControl(REFCLSID, LPCSTR title, DWORD style, const RECT& rect, CWnd* parent, UINT id,
                       CFile* saved = nullptr, BOOL storage = FALSE, BSTR licence = nullptr);
    IUnknown* GetControlUnknown() const; // the control, without a further user; null: this is none
    // Called with the creation values before the window exists, the last chance to change class,
    // style or size. Answering FALSE gives up the creation.
    virtual BOOL PreCreateWindow(CREATESTRUCT&);
    virtual void PreSubclassWindow() {}
    virtual BOOL DestroyWindow();
    // Runs after the window's last message, when nothing uses the object as a window any more.
    // This makes it the place for an object to delete itself, as CFrameWnd does.
    virtual void PostNcDestroy() {}

    // messages
    LRESULT SendMessage(UINT message, WPARAM wParam = 0, LPARAM lParam = 0) const
    {
        return ::SendMessage(m_hWnd, message, wParam, lParam);
    }
    // Puts the message in the queue and returns before it is handled. A pointer in the parameters
    // must therefore stay valid until then; one to a local variable would not.
    BOOL PostMessage(UINT message, WPARAM wParam = 0, LPARAM lParam = 0) const
    {
        return ::PostMessage(m_hWnd, message, wParam, lParam);
    }
    // Goes through the ordinary SendMessage, so it waits until the message is handled. The comma
    // drops the answer and makes the result TRUE whatever the window replied; it says nothing
    // about success.
    BOOL SendNotifyMessage(UINT message, WPARAM wParam, LPARAM lParam)
    {
        return ::SendMessage(m_hWnd, message, wParam, lParam), TRUE;
    }
    void SendMessageToDescendants(UINT message, WPARAM = 0, LPARAM = 0, BOOL deep = TRUE, BOOL onlyPermanent = FALSE);
    // Sees a message before it is translated and dispatched. TRUE means it is dealt with and goes
    // no further.
    virtual BOOL PreTranslateMessage(MSG*) { return FALSE; }
    static BOOL WalkPreTranslateTree(HWND stop, MSG*); // from the target up its parents
    static const MSG* GetCurrentMessage();
    BOOL SendChildNotifyLastMsg(LRESULT* = nullptr); // offers the message being handled to the control it is about
    BOOL ReflectLastMsg(HWND child, LRESULT* = nullptr);
    // With a null procedure the ticks arrive as WM_TIMER and so at OnTimer. Using an id again
    // replaces the timer that had it.
    UINT_PTR SetTimer(UINT_PTR id, UINT milliseconds, TIMERPROC proc)
    {
        return ::SetTimer(m_hWnd, id, milliseconds, proc);
    }
    BOOL KillTimer(UINT_PTR id) { return ::KillTimer(m_hWnd, id); }

    // texts and styles
    void SetWindowText(LPCSTR text) { ::SetWindowText(m_hWnd, text); }
    int GetWindowText(LPSTR text, int size) const { return ::GetWindowText(m_hWnd, text, size); }
    void GetWindowText(CString&) const;
    int GetWindowTextLength() const { return ::GetWindowTextLength(m_hWnd); }
    // Comparing with FALSE turns each non-zero value into 1, so the message gets exactly ICON_BIG
    // (1) or ICON_SMALL (0).
    HICON SetIcon(HICON icon, BOOL isBig) { return (HICON)SendMessage(WM_SETICON, isBig != FALSE, (LPARAM)icon); }
    HICON GetIcon(BOOL isBig) const { return (HICON)::SendMessage(m_hWnd, WM_GETICON, isBig != FALSE, 0); }
    // Null sends 0, which brings back the system font. The window does not take the font over: the
    // CFont must outlive its use there, and deleting it remains the caller's task.
    void SetFont(CFont* font, BOOL redraw = TRUE)
    {
        SendMessage(WM_SETFONT, font ? (WPARAM)font->m_hObject : 0, redraw);
    }
    CFont* GetFont() const { return CFont::FromHandle((HFONT)SendMessage(WM_GETFONT)); }
    DWORD GetStyle() const { return static_cast<DWORD>(::GetWindowLong(m_hWnd, GWL_STYLE)); }
    DWORD GetExStyle() const { return static_cast<DWORD>(::GetWindowLong(m_hWnd, GWL_EXSTYLE)); }
    BOOL ModifyStyle(DWORD remove, DWORD add, UINT positionFlags = 0);
    BOOL ModifyStyleEx(DWORD remove, DWORD add, UINT positionFlags = 0);
    int GetDlgCtrlID() const { return ::GetDlgCtrlID(m_hWnd); }
    // Answers the number the window had before. Handlers in the parent are found by this number,
    // so changing it also changes who gets the control's messages.
    int SetDlgCtrlID(int id) { return static_cast<int>(::SetWindowLong(m_hWnd, GWL_ID, id)); }

    // place and size
    void GetWindowRect(LPRECT rect) const { ::GetWindowRect(m_hWnd, rect); }
    void GetClientRect(LPRECT rect) const // empty without a window
    {
        if (!::GetClientRect(m_hWnd, rect))
            ::SetRectEmpty(rect);
    }
    void MoveWindow(int x, int y, int width, int height, BOOL repaint = TRUE)
    {
        ::MoveWindow(m_hWnd, x, y, width, height, repaint);
    }
    // Converts edges to a size: 10, 20, 110, 70 becomes position 10, 20 with width 100 and height
    // 50. For a child the values are in the parent's client coordinates.
    void MoveWindow(LPCRECT r, BOOL repaint = TRUE)
    {
        MoveWindow(r->left, r->top, r->right - r->left, r->bottom - r->top, repaint);
    }
    // A null after is the same value as HWND_TOP, so without SWP_NOZORDER in the flags it raises
    // the window to the top rather than leaving its order alone.
    BOOL SetWindowPos(const CWnd* after, int x, int y, int width, int height, UINT flags)
    {
        return ::SetWindowPos(m_hWnd, after ? after->m_hWnd : nullptr, x, y, width, height, flags);
    }
    static const CWnd wndTop, wndBottom, wndTopMost, wndNoTopMost;
    void ClientToScreen(LPPOINT p) const { ::ClientToScreen(m_hWnd, p); }
    // Treats the rectangle as two points, hence the count 2; this works because RECT holds its two
    // corners one behind the other in the layout of POINT.
    void ClientToScreen(LPRECT r) const { ::MapWindowPoints(m_hWnd, nullptr, reinterpret_cast<POINT*>(r), 2); }
    void ScreenToClient(LPPOINT p) const { ::ScreenToClient(m_hWnd, p); }
    void ScreenToClient(LPRECT r) const { ::MapWindowPoints(nullptr, m_hWnd, reinterpret_cast<POINT*>(r), 2); }
    // Without a target window the points become screen coordinates.
    void MapWindowPoints(CWnd* to, LPPOINT points, UINT count) const
    {
        ::MapWindowPoints(m_hWnd, to ? to->m_hWnd : nullptr, points, count);
    }
    void MapWindowPoints(CWnd* to, LPRECT rect) const { MapWindowPoints(to, reinterpret_cast<POINT*>(rect), 2); }
    enum AdjustType { adjustBorder = 0, adjustOutside = 1 };
    virtual void CalcWindowRect(LPRECT, UINT adjustType = adjustBorder);
    int SetWindowRgn(HRGN region, BOOL redraw) { return ::SetWindowRgn(m_hWnd, region, redraw); }
    BOOL GetWindowPlacement(WINDOWPLACEMENT* placement) const { return ::GetWindowPlacement(m_hWnd, placement); }
    void BringWindowToTop() { ::BringWindowToTop(m_hWnd); }
    BOOL IsIconic() const { return ::IsIconic(m_hWnd); }
    BOOL IsZoomed() const { return ::IsZoomed(m_hWnd); }

    // the tree
    CWnd* GetParent() const { return FromHandle(::GetParent(m_hWnd)); }
    // Null puts the window directly under the desktop. The result is the former parent, not a sign
    // of success in itself.
    CWnd* SetParent(CWnd* parent) { return FromHandle(::SetParent(m_hWnd, parent ? parent->m_hWnd : nullptr)); }
    // The owner meant here is the one noted by SetOwner, which is kept in this object and unknown
    // to Windows. Without one the parent takes its place.
    CWnd* GetOwner() const { return m_hWndOwner ? FromHandle(m_hWndOwner) : GetParent(); }
    // Keeps the handle rather than the pointer, so a temporary CWnd may be passed. Null, or an
    // object without a window, brings back the parent as owner.
    void SetOwner(CWnd* owner) { m_hWndOwner = owner ? owner->m_hWnd : nullptr; }
    CWnd* GetWindow(UINT relation) const { return FromHandle(::GetWindow(m_hWnd, relation)); }
    CWnd* GetNextWindow(UINT direction = GW_HWNDNEXT) const { return GetWindow(direction); }
    CWnd* GetTopWindow() const { return FromHandle(::GetTopWindow(m_hWnd)); }
    BOOL IsChild(const CWnd* window) const { return ::IsChild(m_hWnd, window->m_hWnd); }
    CWnd* GetTopLevelParent() const;
    CWnd* GetParentOwner() const;
    CFrameWnd* GetParentFrame() const;
    // Lets code that walks up the tree recognise a frame without knowing its class; CFrameWnd
    // answers TRUE.
    virtual BOOL IsFrameWnd() const { return FALSE; }
    CWnd* ChildWindowFromPoint(POINT p) const { return FromHandle(::ChildWindowFromPoint(m_hWnd, p)); }
    CWnd* ChildWindowFromPoint(POINT p, UINT skip) const
    {
        return FromHandle(::ChildWindowFromPointEx(m_hWnd, p, skip));
    }
    static CWnd* WindowFromPoint(POINT p) { return FromHandle(::WindowFromPoint(p)); }
    static CWnd* FindWindow(LPCSTR className, LPCSTR title) { return FromHandle(::FindWindow(className, title)); }
    static CWnd* GetDesktopWindow() { return FromHandle(::GetDesktopWindow()); }
    static CWnd* GetActiveWindow() { return FromHandle(::GetActiveWindow()); }
    static CWnd* GetForegroundWindow() { return FromHandle(::GetForegroundWindow()); }
    static CWnd* GetFocus() { return FromHandle(::GetFocus()); }
    static CWnd* GetCapture() { return FromHandle(::GetCapture()); }
    CWnd* SetFocus() { return FromHandle(::SetFocus(m_hWnd)); }
    CWnd* SetCapture() { return FromHandle(::SetCapture(m_hWnd)); }
    CWnd* SetActiveWindow() { return FromHandle(::SetActiveWindow(m_hWnd)); }
    BOOL SetForegroundWindow() { return ::SetForegroundWindow(m_hWnd); }

    // painting
    CDC* GetDC() { return CDC::FromHandle(::GetDC(m_hWnd)); }
    CDC* GetWindowDC() { return CDC::FromHandle(::GetWindowDC(m_hWnd)); }
    CDC* GetDCEx(CRgn* clip, DWORD flags)
    {
        return CDC::FromHandle(::GetDCEx(m_hWnd, clip ? HRGN(*clip) : nullptr, flags));
    }
    int ReleaseDC(CDC* dc) { return ::ReleaseDC(m_hWnd, dc->m_hDC); }
    // For use while handling WM_PAINT, and closed by EndPaint with the same structure, not by
    // ReleaseDC. It also marks the area as painted; a paint handler that leaves this out gets
    // WM_PAINT again and again.
    CDC* BeginPaint(LPPAINTSTRUCT paint) { return CDC::FromHandle(::BeginPaint(m_hWnd, paint)); }
    void EndPaint(LPPAINTSTRUCT paint) { ::EndPaint(m_hWnd, paint); }
    // Null stands for the whole client area. Nothing is drawn yet: the area is noted, and WM_PAINT
    // follows when the queue has nothing more urgent, or at once through UpdateWindow.
    void Invalidate(BOOL erase = TRUE) { ::InvalidateRect(m_hWnd, nullptr, erase); }
    void InvalidateRect(LPCRECT rect, BOOL erase = TRUE) { ::InvalidateRect(m_hWnd, rect, erase); }
    void ValidateRect(LPCRECT rect) { ::ValidateRect(m_hWnd, rect); }
    BOOL GetUpdateRect(LPRECT rect, BOOL erase = FALSE) { return ::GetUpdateRect(m_hWnd, rect, erase); }
    int GetUpdateRgn(CRgn* region, BOOL erase = FALSE) { return ::GetUpdateRgn(m_hWnd, *region, erase); }
    void UpdateWindow() { ::UpdateWindow(m_hWnd); }
    // Unlike Invalidate, the default flags also paint before the call returns. Without rectangle
    // and region it covers the whole client area.
    BOOL RedrawWindow(LPCRECT rect = nullptr, CRgn* region = nullptr,
                      UINT flags = RDW_INVALIDATE | RDW_UPDATENOW | RDW_ERASE)
    {
        return ::RedrawWindow(m_hWnd, rect, region ? HRGN(*region) : nullptr, flags);
    }
    // While this is off, changes are not shown, which avoids flicker when filling a long list.
    // Switching it on again does not by itself redraw everything, so follow it with Invalidate.
    void SetRedraw(BOOL on = TRUE) { SendMessage(WM_SETREDRAW, on); }
    // Windows can lock one window at a time. Unlocking passes null and frees whichever window is
    // locked, so the two calls must come in pairs.
    BOOL LockWindowUpdate() { return ::LockWindowUpdate(m_hWnd); }
    void UnlockWindowUpdate() { ::LockWindowUpdate(nullptr); }
    // Answers whether the window was visible before, not whether the call worked.
    BOOL ShowWindow(int how) { return ::ShowWindow(m_hWnd, how); }
    BOOL IsWindowVisible() const { return ::IsWindowVisible(m_hWnd); }
    // Answers whether the window was disabled before. A caller that disables it for a while can
    // use this to restore the right state afterwards.
    BOOL EnableWindow(BOOL on = TRUE) { return ::EnableWindow(m_hWnd, on); }
    BOOL IsWindowEnabled() const { return ::IsWindowEnabled(m_hWnd); }
    void ScrollWindow(int dx, int dy, LPCRECT rect = nullptr, LPCRECT clip = nullptr)
    {
        ::ScrollWindow(m_hWnd, dx, dy, rect, clip);
    }
    void Print(CDC* dc, DWORD flags) const { SendMessage(WM_PRINT, (WPARAM)dc->m_hDC, flags); }

    // scroll bars
    int GetScrollPos(int bar) const { return ::GetScrollPos(m_hWnd, bar); }
    int SetScrollPos(int bar, int position, BOOL redraw = TRUE)
    {
        return ::SetScrollPos(m_hWnd, bar, position, redraw);
    }
    void GetScrollRange(int bar, LPINT minimum, LPINT maximum) const
    {
        ::GetScrollRange(m_hWnd, bar, minimum, maximum);
    }
    void SetScrollRange(int bar, int minimum, int maximum, BOOL redraw = TRUE)
    {
        ::SetScrollRange(m_hWnd, bar, minimum, maximum, redraw);
    }
    BOOL SetScrollInfo(int bar, SCROLLINFO*, BOOL redraw = TRUE); // both also reach a bar control of the window
    BOOL GetScrollInfo(int bar, SCROLLINFO*, UINT mask = SIF_ALL);
    int GetScrollLimit(int bar); // the greatest position
    void ShowScrollBar(UINT bar, BOOL show = TRUE) { ::ShowScrollBar(m_hWnd, bar, show); }
    void EnableScrollBarCtrl(int bar, BOOL on = TRUE); // shows or hides the window's own
    BOOL EnableScrollBar(int bar, UINT arrows = ESB_ENABLE_BOTH) { return ::EnableScrollBar(m_hWnd, bar, arrows); }
    // Null means that the window has no separate bar control, so the scrolling functions work on
    // the bars in its own frame. A class with bar controls overrides this.
    virtual CScrollBar* GetScrollBarCtrl(int) const { return nullptr; }

    // dialogs' items
    CWnd* GetDlgItem(int id) const { return FromHandle(::GetDlgItem(m_hWnd, id)); }
    void SetDlgItemText(int id, LPCSTR text) { ::SetDlgItemText(m_hWnd, id, text); }
    int GetDlgItemText(int id, CString&) const;
    // The value travels as UINT, and isSigned decides how it is written: 0xFFFFFFFF appears as -1
    // by default and as 4294967295 with FALSE.
    void SetDlgItemInt(int id, UINT value, BOOL isSigned = TRUE) { ::SetDlgItemInt(m_hWnd, id, value, isSigned); }
    // The result is 0 both for the text "0" and for one that is no number. Pass translated to tell
    // these apart.
    UINT GetDlgItemInt(int id, BOOL* translated = nullptr, BOOL isSigned = TRUE) const
    {
        return ::GetDlgItemInt(m_hWnd, id, translated, isSigned);
    }
    void CheckDlgButton(int id, UINT check) { ::CheckDlgButton(m_hWnd, id, check); }
    UINT IsDlgButtonChecked(int id) const { return ::IsDlgButtonChecked(m_hWnd, id); }
    LRESULT SendDlgItemMessage(int id, UINT message, WPARAM w = 0, LPARAM l = 0)
    {
        return ::SendDlgItemMessage(m_hWnd, id, message, w, l);
    }
    // Without a control the search starts at the beginning of the dialog. It goes round at the
    // end, so it can come back to the control it started from.
    CWnd* GetNextDlgTabItem(CWnd* control, BOOL previous = FALSE) const
    {
        return FromHandle(::GetNextDlgTabItem(m_hWnd, control ? control->m_hWnd : nullptr, previous));
    }
    // Runs DoDataExchange in one of two directions: TRUE reads the controls into the members and
    // checks them, FALSE writes the members to the controls. FALSE as answer means that a check
    // failed, and members handled before it may already have new values.
    BOOL UpdateData(BOOL saveAndValidate = TRUE);
    virtual void DoDataExchange(CDataExchange*) {}

    // menus, tips, help and dropping
    CMenu* GetMenu() const { return CMenu::FromHandle(::GetMenu(m_hWnd)); }
    // Null takes the menu away. The former menu is not destroyed by this, so someone must still
    // hold its handle.
    BOOL SetMenu(CMenu* menu) { return ::SetMenu(m_hWnd, menu ? menu->m_hMenu : nullptr); }
    // With revert the system menu goes back to its standard form and no menu is returned; with
    // FALSE the window gets a copy of its own that may be changed.
    CMenu* GetSystemMenu(BOOL revert) const { return CMenu::FromHandle(::GetSystemMenu(m_hWnd, revert)); }
    void DrawMenuBar() { ::DrawMenuBar(m_hWnd); }
    BOOL EnableToolTips(BOOL on = TRUE); // asks OnToolHitTest as the pointer moves
    static void CancelToolTips(BOOL keys = FALSE);
    virtual INT_PTR OnToolHitTest(CPoint, TOOLINFO*) const;
    void FilterToolTipMessage(MSG*);
    int MessageBox(LPCSTR text, LPCSTR caption = nullptr, UINT type = MB_OK); // without caption: the application's name
    virtual void WinHelp(DWORD_PTR topic, UINT command = HELP_CONTEXT);       // the application's
    // The body is empty: the call is accepted and changes nothing.
    void DragAcceptFiles(BOOL = TRUE) {}
    COleDropTarget* m_pDropTarget = nullptr;
    // The clipboard stays closed to other programs until CloseClipboard, so keep the time in
    // between short and close it on each way out.
    BOOL OpenClipboard() { return ::OpenClipboard(m_hWnd); }

    // The bitmap must not be null here, since it is dereferenced; its own size counts and the
    // zeros are ignored. For a plain block use the function below, which passes a null bitmap with
    // a width and height.
    void CreateCaret(CBitmap* bitmap) { ::CreateCaret(m_hWnd, *bitmap, 0, 0); }
    void CreateSolidCaret(int width, int height) { ::CreateCaret(m_hWnd, nullptr, width, height); }
    // Hiding adds up: after two calls of HideCaret it takes two of ShowCaret before the caret
    // appears. A new caret starts hidden.
    void ShowCaret() { ::ShowCaret(m_hWnd); }
    void HideCaret() { ::HideCaret(m_hWnd); }
    static void SetCaretPos(POINT p) { ::SetCaretPos(p.x, p.y); }

    BOOL OnCmdMsg(UINT id, int code, void* extra, AFX_CMDHANDLERINFO* info) override;

protected:
    // --- dispatch: WindowProc looks the message up in the map, then lets the window's own procedure have it ---
    virtual LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam);
    // The answer tells whether a handler was found; the message's own result goes through the
    // pointer. They are separate because 0 is a valid result of a handled message.
    virtual BOOL OnWndMsg(UINT message, WPARAM wParam, LPARAM lParam, LRESULT* result);
    virtual LRESULT DefWindowProc(UINT message, WPARAM wParam, LPARAM lParam);
    // Gives the address of the field rather than its value, so a caller can also store the former
    // procedure there. A class may override this to keep that procedure elsewhere.
    virtual WNDPROC* GetSuperWndProcAddr() { return &m_pfnSuper; }
    // This is why the handlers below leave their parameters unnamed: they pass on the message as
    // it came. A derived handler that changes an argument before calling its base does not change
    // what the window's procedure sees.
    LRESULT Default(); // the message being handled, as it arrived
    // For a control's notification the low word of wParam is its id, the high word the code, and
    // lParam the control's window; for a menu lParam is 0. TRUE means handled.
    virtual BOOL OnCommand(WPARAM wParam, LPARAM lParam);
    virtual BOOL OnNotify(WPARAM wParam, LPARAM lParam, LRESULT* result);
    // Called on the control for a message that Windows sent to its parent, such as WM_DRAWITEM.
    // TRUE means the control settled it, so that it can draw itself in whatever parent it stands.
    virtual BOOL OnChildNotify(UINT message, WPARAM wParam, LPARAM lParam, LRESULT* result);
    enum { MLF_SHOWONIDLE = 4 }; // hidden until the first messages have been handled
    int RunModalLoop(DWORD flags = 0);
    // Asked by the modal loop whether to go on. A class can override it to end on a condition of
    // its own.
    virtual BOOL ContinueModal() { return m_bModalLoop; }
    virtual void EndModalLoop(int result);

    // --- message handlers: without one of a derived class, the window's own procedure decides ---
    int OnCreate(LPCREATESTRUCT) { return static_cast<int>(Default()); }
    // FALSE ends the creation at this early stage, so here 0 means failure, the opposite of
    // OnCreate.
    BOOL OnNcCreate(LPCREATESTRUCT) { return static_cast<BOOL>(Default()); }
    void OnDestroy() { Default(); }
    void OnNcDestroy();
    void OnMove(int, int) { Default(); }
    void OnSize(UINT, int, int) { Default(); }
    void OnActivate(UINT, CWnd*, BOOL) { Default(); }
    void OnActivateApp(BOOL, DWORD) { Default(); }
    void OnSetFocus(CWnd*) { Default(); }
    void OnKillFocus(CWnd*) { Default(); }
    void OnEnable(BOOL) { Default(); }
    void OnPaint() { Default(); }
    void OnClose() { Default(); }
    // Non-zero says that the background is done. A window that paints its whole area can answer
    // TRUE without erasing, which avoids flicker.
    BOOL OnEraseBkgnd(CDC*) { return static_cast<BOOL>(Default()); }
    void OnSysColorChange();
    void OnSettingChange(UINT, LPCSTR) { Default(); }
    void OnShowWindow(BOOL, UINT) { Default(); }
    // The brush answered is used by Windows for the control's background but not deleted, so its
    // owner must keep it as long as the control may be drawn. Text colours are set in the context
    // before returning.
    HBRUSH OnCtlColor(CDC*, CWnd* control, UINT kind);
    void OnCancelMode() { Default(); }
    // TRUE ends the matter; otherwise the cursor that was just set can be replaced by that of the
    // window class.
    BOOL OnSetCursor(CWnd*, UINT, UINT) { return static_cast<BOOL>(Default()); }
    int OnMouseActivate(CWnd*, UINT, UINT) { return static_cast<int>(Default()); }
    void OnGetMinMaxInfo(MINMAXINFO*) { Default(); }
    void OnDrawItem(int id, LPDRAWITEMSTRUCT);
    void OnMeasureItem(int id, LPMEASUREITEMSTRUCT);
    void OnWindowPosChanging(WINDOWPOS*) { Default(); }
    void OnWindowPosChanged(WINDOWPOS*) { Default(); }
    void OnStyleChanged(int, STYLESTRUCT*) { Default(); }
    BOOL OnHelpInfo(HELPINFO*) { return static_cast<BOOL>(Default()); }
    void OnContextMenu(CWnd*, CPoint) { Default(); }
    void OnNcCalcSize(BOOL, NCCALCSIZE_PARAMS*) { Default(); }
    LRESULT OnNcHitTest(CPoint) { return Default(); }
    void OnNcPaint() { Default(); }
    BOOL OnNcActivate(BOOL) { return static_cast<BOOL>(Default()); }
    UINT OnGetDlgCode() { return static_cast<UINT>(Default()); }
    void OnKeyDown(UINT, UINT, UINT) { Default(); }
    void OnKeyUp(UINT, UINT, UINT) { Default(); }
    void OnChar(UINT, UINT, UINT) { Default(); }
    void OnSysKeyDown(UINT, UINT, UINT) { Default(); }
    void OnSysKeyUp(UINT, UINT, UINT) { Default(); }
    void OnSysChar(UINT, UINT, UINT) { Default(); }
    void OnSysCommand(UINT, LPARAM) { Default(); }
    void OnTimer(UINT_PTR) { Default(); }
    // The last argument is null when the window's own bar was used and the bar control otherwise.
    // A control can be offered its own scrolling first, as for the other messages that parents
    // receive.
    void OnHScroll(UINT, UINT, CScrollBar*);
    void OnVScroll(UINT, UINT, CScrollBar*);
    void OnInitMenuPopup(CMenu*, UINT, BOOL) { Default(); }
    void OnMenuSelect(UINT, UINT, HMENU) { Default(); }
    LRESULT OnMenuChar(UINT, UINT, CMenu*) { return Default(); }
    void OnMouseMove(UINT, CPoint) { Default(); }
    void OnLButtonDown(UINT, CPoint) { Default(); }
    void OnLButtonUp(UINT, CPoint) { Default(); }
    void OnLButtonDblClk(UINT, CPoint) { Default(); }
    void OnRButtonDown(UINT, CPoint) { Default(); }
    void OnRButtonUp(UINT, CPoint) { Default(); }
    void OnRButtonDblClk(UINT, CPoint) { Default(); }
    void OnMButtonDown(UINT, CPoint) { Default(); }
    void OnMButtonUp(UINT, CPoint) { Default(); }
    void OnNcMouseMove(UINT, CPoint) { Default(); }
    void OnNcLButtonDown(UINT, CPoint) { Default(); }
    void OnNcLButtonUp(UINT, CPoint) { Default(); }
    void OnNcLButtonDblClk(UINT, CPoint) { Default(); }
    void OnNcRButtonDown(UINT, CPoint) { Default(); }
    // The distance is a short because it is signed: 120 for a notch away from the user, -120
    // towards him, and finer wheels send smaller steps, which should be added up. The point is in
    // screen coordinates, unlike in the other mouse messages of the client area.
    BOOL OnMouseWheel(UINT, short, CPoint) { return static_cast<BOOL>(Default()); }
    void OnCaptureChanged(CWnd*) { Default(); }
    void OnParentNotify(UINT event, LPARAM);
    DECLARE_MESSAGE_MAP()
    void ReflectOrDefault(const CWnd* control);
    LRESULT OnItemQuestion(WPARAM, LPARAM); // comparing, deleting and finding items by key
    static const AFX_EVENTSINKMAP* GetThisEventSinkMap() { return nullptr; }
    // Null here: a class without an event map of its own receives no events from controls made
    // with CreateControl.
    virtual const AFX_EVENTSINKMAP* GetEventSinkMap() const { return nullptr; }

    // Set by SetOwner; null lets GetOwner fall back to the parent.
    HWND m_hWndOwner = nullptr;
    WNDPROC m_pfnSuper = nullptr; // the procedure that was there before this object's
    // The state of RunModalLoop: it goes on while the flag is set, as ContinueModal reports, and
    // m_nModalResult holds the number handed to EndModalLoop until the loop returns.
    BOOL m_bModalLoop = FALSE;
    int m_nModalResult = 0;
    BOOL m_bToolTips = FALSE;

private:
    // Needs to be a friend because WindowProc and the fields it works with are protected.
    friend struct WindowObjects; // the framework's procedure for all its windows
    friend class ControlSite;
    friend class CWinThread;

    ControlSite* m_pCtrlSite = nullptr;
};

// The numbers follow the order of the WM_CTLCOLOR messages, so the kind is the message less
// WM_CTLCOLORMSGBOX: for an edit field 0x0133 - 0x0132 = 1.
constexpr UINT CTLCOLOR_MSGBOX = 0, CTLCOLOR_EDIT = 1, CTLCOLOR_LISTBOX = 2, CTLCOLOR_BTN = 3, CTLCOLOR_DLG = 4,
               CTLCOLOR_SCROLLBAR = 5, CTLCOLOR_STATIC = 6;

// --- the basic controls ---
class CStatic : public CWnd
{
    DECLARE_DYNAMIC(CStatic)
public:
    // Its parameters differ from those of CWnd::Create, so it hides that function instead of
    // overriding it; the other controls do the same. The number 0xFFFF suits labels, to which the
    // program need not refer.
    virtual BOOL Create(LPCSTR text, DWORD style, const RECT& rect, CWnd* parent, UINT id = 0xFFFF)
    {
        return CWnd::Create("STATIC", text, style, rect, parent, id);
    }
    // The bitmap shown before comes back, and deleting it is the caller's task. The control needs
    // the style SS_BITMAP to show one.
    HBITMAP SetBitmap(HBITMAP bitmap) { return (HBITMAP)SendMessage(STM_SETIMAGE, IMAGE_BITMAP, (LPARAM)bitmap); }
    HICON SetIcon(HICON icon) { return (HICON)SendMessage(STM_SETICON, (WPARAM)icon); }
};

class CButton : public CWnd
{
    DECLARE_DYNAMIC(CButton)
public:
    virtual BOOL Create(LPCSTR text, DWORD style, const RECT& rect, CWnd* parent, UINT id)
    {
        return CWnd::Create("BUTTON", text, style, rect, parent, id);
    }
    // 0 is off, 1 is on, and 2 is the undecided state of a button with three states, so do not
    // treat the answer as a plain BOOL.
    int GetCheck() const { return static_cast<int>(SendMessage(BM_GETCHECK)); }
    void SetCheck(int check) { SendMessage(BM_SETCHECK, check); }
    UINT GetState() const { return static_cast<UINT>(SendMessage(BM_GETSTATE)); }
    void SetState(BOOL pushed) { SendMessage(BM_SETSTATE, pushed); }
    // The mask keeps the kind of button and drops bits such as alignment; compare the result with
    // BS_ values, as the kinds are numbers and not single bits.
    UINT GetButtonStyle() const { return GetStyle() & BS_TYPEMASK; }
    void SetButtonStyle(UINT style, BOOL redraw = TRUE) { SendMessage(BM_SETSTYLE, style, redraw); }
    HBITMAP SetBitmap(HBITMAP bitmap) { return (HBITMAP)SendMessage(BM_SETIMAGE, IMAGE_BITMAP, (LPARAM)bitmap); }
    HICON SetIcon(HICON icon) { return (HICON)SendMessage(BM_SETIMAGE, IMAGE_ICON, (LPARAM)icon); }
    // Called for buttons of the style BS_OWNERDRAW; the parent gets WM_DRAWITEM, and OnChildNotify
    // below brings it back to the button.
    virtual void DrawItem(LPDRAWITEMSTRUCT) {}

protected:
    BOOL OnChildNotify(UINT message, WPARAM wParam, LPARAM lParam, LRESULT* result) override;
};

class CEdit : public CWnd
{
    DECLARE_DYNAMIC(CEdit)
public:
    virtual BOOL Create(DWORD style, const RECT& rect, CWnd* parent, UINT id)
    {
        return CWnd::Create("EDIT", nullptr, style, rect, parent, id);
    }
    BOOL CanUndo() const { return static_cast<BOOL>(SendMessage(EM_CANUNDO)); }
    BOOL Undo() { return static_cast<BOOL>(SendMessage(EM_UNDO)); }
    void EmptyUndoBuffer() { SendMessage(EM_EMPTYUNDOBUFFER); }
    BOOL GetModify() const { return static_cast<BOOL>(SendMessage(EM_GETMODIFY)); }
    void SetModify(BOOL on = TRUE) { SendMessage(EM_SETMODIFY, on); }
    // Fills both positions in full width. The form below packs them into 16 bits each and is of no
    // use for positions beyond 65535.
    void GetSel(int& start, int& end) const { SendMessage(EM_GETSEL, (WPARAM)&start, (LPARAM)&end); }
    DWORD GetSel() const { return static_cast<DWORD>(SendMessage(EM_GETSEL)); }
    // 0 and -1 select the whole text; -1 as start removes the selection. Setting it does not
    // scroll by itself, hence the second message, which brings the caret into view.
    void SetSel(int start, int end, BOOL noScroll = FALSE)
    {
        SendMessage(EM_SETSEL, start, end);
        if (!noScroll)
            SendMessage(EM_SCROLLCARET);
    }
    // Unpacked with sign, so that -1 keeps its meaning: 0xFFFF0000 becomes SetSel(0, -1), the
    // whole text. The price is that positions above 32767 turn negative; use the two numbers for
    // long texts.
    void SetSel(DWORD range, BOOL noScroll = FALSE) { SetSel((short)LOWORD(range), (short)HIWORD(range), noScroll); }
    void ReplaceSel(LPCSTR text, BOOL canUndo = FALSE) { SendMessage(EM_REPLACESEL, canUndo, (LPARAM)text); }
    // 0 lifts the limit to the greatest the control allows. It applies to what the user types or
    // pastes, not to text set by the program.
    void LimitText(int bytes = 0) { SendMessage(EM_LIMITTEXT, bytes); }
    void SetLimitText(UINT bytes) { SendMessage(EM_SETLIMITTEXT, bytes); }
    UINT GetLimitText() const { return static_cast<UINT>(SendMessage(EM_GETLIMITTEXT)); }
    int GetLineCount() const { return static_cast<int>(SendMessage(EM_GETLINECOUNT)); }
    int GetLine(int line, LPSTR text, int size) const;
    // -1 asks for the line that holds the caret or the start of the selection. Lines count from 0.
    int LineFromChar(int at = -1) const { return static_cast<int>(SendMessage(EM_LINEFROMCHAR, at)); }
    int LineIndex(int line = -1) const { return static_cast<int>(SendMessage(EM_LINEINDEX, line)); }
    int LineLength(int at = -1) const { return static_cast<int>(SendMessage(EM_LINELENGTH, at)); }
    // The message wants the characters first and the lines second, the reverse of the parameters
    // here.
    void LineScroll(int lines, int characters = 0) { SendMessage(EM_LINESCROLL, characters, lines); }
    int GetFirstVisibleLine() const { return static_cast<int>(SendMessage(EM_GETFIRSTVISIBLELINE)); }
    void GetRect(LPRECT rect) const { SendMessage(EM_GETRECT, 0, (LPARAM)rect); }
    void SetRect(LPCRECT rect) { SendMessage(EM_SETRECT, 0, (LPARAM)rect); }
    void SetMargins(UINT left, UINT right)
    {
        SendMessage(EM_SETMARGINS, EC_LEFTMARGIN | EC_RIGHTMARGIN, MAKELONG(left, right));
    }
    DWORD GetMargins() const { return static_cast<DWORD>(SendMessage(EM_GETMARGINS)); }
    BOOL SetReadOnly(BOOL on = TRUE) { return static_cast<BOOL>(SendMessage(EM_SETREADONLY, on)); }
    // Without the cast to BYTE a character above 0x7F would be extended with its sign where char
    // is signed, and 0xB7 would arrive as 0xFFFFFFB7. 0 shows the text itself again.
    void SetPasswordChar(char c) { SendMessage(EM_SETPASSWORDCHAR, (BYTE)c); }
    char GetPasswordChar() const { return static_cast<char>(SendMessage(EM_GETPASSWORDCHAR)); }
    // The message answers two packed words; CPoint unpacks them with their sign, so a character
    // scrolled out to the left or above gets negative coordinates.
    CPoint PosFromChar(UINT at) const { return CPoint(static_cast<DWORD>(SendMessage(EM_POSFROMCHAR, at))); }
    int CharFromPos(CPoint p) const { return static_cast<int>(SendMessage(EM_CHARFROMPOS, 0, MAKELPARAM(p.x, p.y))); }
    void Clear() { SendMessage(WM_CLEAR); }
    void Copy() { SendMessage(WM_COPY); }
    void Cut() { SendMessage(WM_CUT); }
    void Paste() { SendMessage(WM_PASTE); }
};

class CListBox : public CWnd
{
    DECLARE_DYNAMIC(CListBox)
public:
    virtual BOOL Create(DWORD style, const RECT& rect, CWnd* parent, UINT id)
    {
        return CWnd::Create("LISTBOX", nullptr, style, rect, parent, id);
    }
    int GetCount() const { return static_cast<int>(SendMessage(LB_GETCOUNT)); }
    // Answers where the text landed, which in a sorted list need not be the end. Negative values
    // report failure: LB_ERR is -1, LB_ERRSPACE -2.
    int AddString(LPCSTR text) { return static_cast<int>(SendMessage(LB_ADDSTRING, 0, (LPARAM)text)); }
    // Puts the text at the given place even in a sorted list, and so can break its order; -1
    // appends it.
    int InsertString(int at, LPCSTR text) { return static_cast<int>(SendMessage(LB_INSERTSTRING, at, (LPARAM)text)); }
    int DeleteString(UINT item) { return static_cast<int>(SendMessage(LB_DELETESTRING, item)); }
    void ResetContent() { SendMessage(LB_RESETCONTENT); }
    // -1 when nothing is selected. Meant for lists with a single selection; those with several use
    // GetSel and GetSelCount.
    int GetCurSel() const { return static_cast<int>(SendMessage(LB_GETCURSEL)); }
    int SetCurSel(int item) { return static_cast<int>(SendMessage(LB_SETCURSEL, item)); }
    int GetSel(int item) const { return static_cast<int>(SendMessage(LB_GETSEL, item)); }
    // For lists with multiple selection. State and item change places on the way to the message,
    // and item -1 applies the state to all items.
    int SetSel(int item, BOOL on = TRUE) { return static_cast<int>(SendMessage(LB_SETSEL, on, item)); }
    int GetSelCount() const { return static_cast<int>(SendMessage(LB_GETSELCOUNT)); }
    // The message does not know the size of the buffer, which must hold GetTextLen(item) + 1
    // bytes. The form with a CString spares the caller this.
    int GetText(int item, LPSTR text) const { return static_cast<int>(SendMessage(LB_GETTEXT, item, (LPARAM)text)); }
    void GetText(int item, CString&) const;
    int GetTextLen(int item) const { return static_cast<int>(SendMessage(LB_GETTEXTLEN, item)); }
    // The list attaches no meaning to this number and does not free what it may point at. LB_ERR
    // for a bad item looks the same as a stored -1.
    DWORD_PTR GetItemData(int item) const { return SendMessage(LB_GETITEMDATA, item); }
    int SetItemData(int item, DWORD_PTR data) { return static_cast<int>(SendMessage(LB_SETITEMDATA, item, data)); }
    void* GetItemDataPtr(int item) const { return (void*)GetItemData(item); }
    int SetItemDataPtr(int item, void* data) { return SetItemData(item, (DWORD_PTR)data); }
    int GetTopIndex() const { return static_cast<int>(SendMessage(LB_GETTOPINDEX)); }
    int SetTopIndex(int item) { return static_cast<int>(SendMessage(LB_SETTOPINDEX, item)); }
    int GetItemRect(int item, LPRECT rect) const
    {
        return static_cast<int>(SendMessage(LB_GETITEMRECT, item, (LPARAM)rect));
    }
    int GetItemHeight(int item) const { return static_cast<int>(SendMessage(LB_GETITEMHEIGHT, item)); }
    int SetItemHeight(int item, UINT height) { return static_cast<int>(SendMessage(LB_SETITEMHEIGHT, item, height)); }
    // The search begins behind the given item and goes round to the start, so -1 searches from the
    // first. Case does not count, and the item need just begin with the text; FindStringExact
    // wants all of it.
    int FindString(int after, LPCSTR prefix) const
    {
        return static_cast<int>(SendMessage(LB_FINDSTRING, after, (LPARAM)prefix));
    }
    int FindStringExact(int after, LPCSTR text) const
    {
        return static_cast<int>(SendMessage(LB_FINDSTRINGEXACT, after, (LPARAM)text));
    }
    int SelectString(int after, LPCSTR prefix)
    {
        return static_cast<int>(SendMessage(LB_SELECTSTRING, after, (LPARAM)prefix));
    }
    UINT ItemFromPoint(CPoint p, BOOL& outside) const;
    virtual void DrawItem(LPDRAWITEMSTRUCT) {}
    virtual void MeasureItem(LPMEASUREITEMSTRUCT) {}
    // Asked when a sorted owner-drawn list without strings places an item: negative, 0 or positive
    // for before, equal or behind. With this default of 0 all items count as equal.
    virtual int CompareItem(LPCOMPAREITEMSTRUCT) { return 0; }
    virtual void DeleteItem(LPDELETEITEMSTRUCT) {}

protected:
    BOOL OnChildNotify(UINT message, WPARAM wParam, LPARAM lParam, LRESULT* result) override;
};

class CComboBox : public CWnd
{
    DECLARE_DYNAMIC(CComboBox)
public:
    virtual BOOL Create(DWORD style, const RECT& rect, CWnd* parent, UINT id)
    {
        return CWnd::Create("COMBOBOX", nullptr, style, rect, parent, id);
    }
    int GetCount() const { return static_cast<int>(SendMessage(CB_GETCOUNT)); }
    int AddString(LPCSTR text) { return static_cast<int>(SendMessage(CB_ADDSTRING, 0, (LPARAM)text)); }
    int InsertString(int at, LPCSTR text) { return static_cast<int>(SendMessage(CB_INSERTSTRING, at, (LPARAM)text)); }
    int DeleteString(UINT item) { return static_cast<int>(SendMessage(CB_DELETESTRING, item)); }
    void ResetContent() { SendMessage(CB_RESETCONTENT); }
    int GetCurSel() const { return static_cast<int>(SendMessage(CB_GETCURSEL)); }
    int SetCurSel(int item) { return static_cast<int>(SendMessage(CB_SETCURSEL, item)); }
    int GetLBText(int item, LPSTR text) const
    {
        return static_cast<int>(SendMessage(CB_GETLBTEXT, item, (LPARAM)text));
    }
    void GetLBText(int item, CString&) const;
    int GetLBTextLen(int item) const { return static_cast<int>(SendMessage(CB_GETLBTEXTLEN, item)); }
    DWORD_PTR GetItemData(int item) const { return SendMessage(CB_GETITEMDATA, item); }
    int SetItemData(int item, DWORD_PTR data) { return static_cast<int>(SendMessage(CB_SETITEMDATA, item, data)); }
    void* GetItemDataPtr(int item) const { return (void*)GetItemData(item); }
    int SetItemDataPtr(int item, void* data) { return SetItemData(item, (DWORD_PTR)data); }
    DWORD GetEditSel() const { return static_cast<DWORD>(SendMessage(CB_GETEDITSEL)); }
    // Both positions share one 32-bit value, so each has 16 bits; an end of -1 reaches to the end
    // of the text.
    BOOL SetEditSel(int start, int end)
    {
        return static_cast<BOOL>(SendMessage(CB_SETEDITSEL, 0, MAKELONG(start, end)));
    }
    BOOL LimitText(int bytes) { return static_cast<BOOL>(SendMessage(CB_LIMITTEXT, bytes)); }
    void ShowDropDown(BOOL show = TRUE) { SendMessage(CB_SHOWDROPDOWN, show); }
    BOOL GetDroppedState() const { return static_cast<BOOL>(SendMessage(CB_GETDROPPEDSTATE)); }
    void GetDroppedControlRect(LPRECT rect) const { SendMessage(CB_GETDROPPEDCONTROLRECT, 0, (LPARAM)rect); }
    int GetDroppedWidth() const { return static_cast<int>(SendMessage(CB_GETDROPPEDWIDTH)); }
    void SetHorizontalExtent(UINT width) { SendMessage(CB_SETHORIZONTALEXTENT, width); }
    int SetDroppedWidth(UINT width) { return static_cast<int>(SendMessage(CB_SETDROPPEDWIDTH, width)); }
    int GetItemHeight(int item) const { return static_cast<int>(SendMessage(CB_GETITEMHEIGHT, item)); }
    // Item -1 means the field that shows the selection, not an item in the list; items themselves
    // begin at 0.
    int SetItemHeight(int item, UINT height) { return static_cast<int>(SendMessage(CB_SETITEMHEIGHT, item, height)); }
    int GetTopIndex() const { return static_cast<int>(SendMessage(CB_GETTOPINDEX)); }
    int SetTopIndex(int item) { return static_cast<int>(SendMessage(CB_SETTOPINDEX, item)); }
    int FindString(int after, LPCSTR prefix) const
    {
        return static_cast<int>(SendMessage(CB_FINDSTRING, after, (LPARAM)prefix));
    }
    int FindStringExact(int after, LPCSTR text) const
    {
        return static_cast<int>(SendMessage(CB_FINDSTRINGEXACT, after, (LPARAM)text));
    }
    int SelectString(int after, LPCSTR prefix)
    {
        return static_cast<int>(SendMessage(CB_SELECTSTRING, after, (LPARAM)prefix));
    }
    void Clear() { SendMessage(WM_CLEAR); }
    void Copy() { SendMessage(WM_COPY); }
    void Cut() { SendMessage(WM_CUT); }
    void Paste() { SendMessage(WM_PASTE); }
    virtual void DrawItem(LPDRAWITEMSTRUCT) {}
    virtual void MeasureItem(LPMEASUREITEMSTRUCT) {}
    virtual int CompareItem(LPCOMPAREITEMSTRUCT) { return 0; }
    virtual void DeleteItem(LPDELETEITEMSTRUCT) {}

protected:
    BOOL OnChildNotify(UINT message, WPARAM wParam, LPARAM lParam, LRESULT* result) override;
};

class CScrollBar : public CWnd
{
    DECLARE_DYNAMIC(CScrollBar)
public:
    virtual BOOL Create(DWORD style, const RECT& rect, CWnd* parent, UINT id)
    {
        return CWnd::Create("SCROLLBAR", nullptr, style, rect, parent, id);
    }
    // SB_CTL says that the window is itself the bar. The methods of this class therefore drop the
    // bar argument and hide those of CWnd with the same name.
    int GetScrollPos() const { return ::GetScrollPos(m_hWnd, SB_CTL); }
    int SetScrollPos(int position, BOOL redraw = TRUE) { return ::SetScrollPos(m_hWnd, SB_CTL, position, redraw); }
    void GetScrollRange(LPINT minimum, LPINT maximum) const { ::GetScrollRange(m_hWnd, SB_CTL, minimum, maximum); }
    void SetScrollRange(int minimum, int maximum, BOOL redraw = TRUE)
    {
        ::SetScrollRange(m_hWnd, SB_CTL, minimum, maximum, redraw);
    }
    // The qualified name is needed: this class hides the function of CWnd that takes a bar.
    BOOL SetScrollInfo(SCROLLINFO* info, BOOL redraw = TRUE) { return CWnd::SetScrollInfo(SB_CTL, info, redraw); }
    BOOL GetScrollInfo(SCROLLINFO* info, UINT mask = SIF_ALL) { return CWnd::GetScrollInfo(SB_CTL, info, mask); }
    int GetScrollLimit() { return CWnd::GetScrollLimit(SB_CTL); }
    void ShowScrollBar(BOOL show = TRUE) { ::ShowScrollBar(m_hWnd, SB_CTL, show); }
    BOOL EnableScrollBar(UINT arrows = ESB_ENABLE_BOTH) { return ::EnableScrollBar(m_hWnd, SB_CTL, arrows); }
};

// --- dialogs ---
class CDialog : public CWnd
{
    DECLARE_DYNAMIC(CDialog)
public:
    CDialog() = default;
    // Keeps the pointer, not a copy of the name, so the text must live until Create or DoModal has
    // used it. No window is made here. The form with a number has nothing to keep alive.
    explicit CDialog(LPCSTR name, CWnd* parent = nullptr) : m_lpszTemplateName(name), m_pParentWnd(parent) {}
    explicit CDialog(UINT id, CWnd* parent = nullptr) : CDialog(MAKEINTRESOURCE(id), parent) {}
    ~CDialog() override;
    BOOL Create(LPCSTR name, CWnd* parent = nullptr); // modeless
    BOOL Create(UINT id, CWnd* parent = nullptr) { return Create(MAKEINTRESOURCE(id), parent); }
    // Returns when EndDialog is called, with the number given there, or -1 when the dialog could
    // not be made. The members remain readable afterwards, but the controls are gone.
    virtual INT_PTR DoModal();
    void EndDialog(int result);
    void NextDlgCtrl() const { SendMessage(WM_NEXTDLGCTL); }
    void PrevDlgCtrl() const { SendMessage(WM_NEXTDLGCTL, 1); }
    // The final 1 says that wParam is a window; with 0 there, as in the two methods above, wParam
    // just chooses between next and previous. The message also updates the default button, which a
    // bare SetFocus does not.
    void GotoDlgCtrl(CWnd* control) { SendMessage(WM_NEXTDLGCTL, (WPARAM)control->m_hWnd, 1); }
    UINT GetDefID() const;
    void MapDialogRect(LPRECT rect) const { ::MapDialogRect(m_hWnd, rect); }
    BOOL PreTranslateMessage(MSG*) override;

    // TRUE lets Windows give the focus to the first control; answer FALSE after setting it to
    // another one yourself.
    virtual BOOL OnInitDialog();
    virtual void OnOK();
    virtual void OnCancel();
    BOOL OnCmdMsg(UINT id, int code, void* extra,
                  AFX_CMDHANDLERINFO* info) override; // then the owner, then the application

protected:
    LPCSTR m_lpszTemplateName = nullptr;
    CWnd* m_pParentWnd = nullptr;
    DECLARE_MESSAGE_MAP()
    LRESULT HandleInitDialog(WPARAM, LPARAM);
};

// Carries values between a dialog's members and its controls.
class CDataExchange
{
public:
    CDataExchange(CWnd* dialog, BOOL saveAndValidate) : m_bSaveAndValidate(saveAndValidate), m_pDlgWnd(dialog) {}
    HWND PrepareCtrl(int id);
    HWND PrepareEditCtrl(int id);
    [[noreturn]] void Fail(); // sets the focus to the control and throws a CUserException

    // The direction for all DDX functions: TRUE from control to member, FALSE from member to
    // control. DoDataExchange so lists each pair once and serves both ways.
    BOOL m_bSaveAndValidate;
    CWnd* m_pDlgWnd;
    // Noted by the Prepare functions so that Fail knows where to put the focus. A DDV check must
    // thus directly follow the DDX call of its control, or the wrong one gets the focus.
    HWND m_hWndLastControl = nullptr;
    BOOL m_bEditLastControl = FALSE;
};
void DDX_Text(CDataExchange*, int id, CString&);
void DDX_Text(CDataExchange*, int id, int&);
void DDX_Text(CDataExchange*, int id, UINT&);
void DDX_Text(CDataExchange*, int id, double&);
void DDX_Check(CDataExchange*, int id, int&);
// The id is that of the first button of a group, which needs WS_GROUP. The value is the position
// within the group: 0 for the first, 2 for the third, -1 when none is chosen.
void DDX_Radio(CDataExchange*, int id, int&);
void DDV_MinMaxInt(CDataExchange*, int value, int minimum, int maximum);
void DDV_MaxChars(CDataExchange*, const CString&, int bytes);

// --- frames ---
constexpr UINT AFX_IDW_PANE_FIRST = 0xE900;
class CFrameWnd : public CWnd
{
    DECLARE_DYNCREATE(CFrameWnd)
public:
    static const CRect rectDefault;
    BOOL Create(LPCSTR className, LPCSTR title, DWORD style = WS_OVERLAPPEDWINDOW, const RECT& rect = rectDefault,
                CWnd* parent = nullptr, LPCSTR menu = nullptr, DWORD exStyle = 0, CCreateContext* = nullptr);
    virtual void RecalcLayout(BOOL notify = TRUE); // the first pane fills the client area
    virtual CFrameWnd* GetActiveFrame() { return this; }
    virtual void ActivateFrame(int how = -1);
    // Virtual so that a frame can offer other keys depending on its state; by default it is the
    // table in the field below.
    virtual HACCEL GetDefaultAccelerator() { return m_hAccelTable; }
    HACCEL m_hAccelTable = nullptr; // short-cut keys of the frame's commands
    CWnd* GetActiveView() const { return m_pViewActive; }
    // Just notes the pointer; the notify argument has no effect. The frame does not own the view,
    // so set another or null before the view is deleted.
    void SetActiveView(CWnd* view, BOOL /*notify*/ = TRUE) { m_pViewActive = view; }
    BOOL IsFrameWnd() const override { return TRUE; }
    BOOL PreCreateWindow(CREATESTRUCT&) override;
    BOOL PreTranslateMessage(MSG*) override;
    // A frame must therefore come from new, not lie on the stack or inside another object, and
    // pointers to it are invalid once its window is destroyed. CWnd itself does nothing here.
    void PostNcDestroy() override { delete this; }
    BOOL OnCmdMsg(UINT id, int code, void* extra, AFX_CMDHANDLERINFO* info) override;

protected:
    void OnSize(UINT, int, int);
    void OnClose();
    void OnSetFocus(CWnd*);
    void OnInitMenuPopup(CMenu*, UINT, BOOL isSystem); // asks for the look of every item
    DECLARE_MESSAGE_MAP()
    CWnd* m_pViewActive = nullptr;
};

// --- the application ---
class CWinThread : public CCmdTarget
{
    DECLARE_DYNAMIC(CWinThread)
public:
    CWnd* m_pMainWnd = nullptr;
    HANDLE m_hThread = nullptr;
    DWORD m_nThreadID = 0;
    // The object is deleted when its thread ends. To wait on m_hThread or read the exit code,
    // start the thread suspended, set this to FALSE, resume it, and delete the object yourself.
    BOOL m_bAutoDelete = TRUE;

    CWinThread() = default;
    ~CWinThread() override;
    BOOL CreateThread(DWORD flags = 0, UINT stack = 0, SECURITY_ATTRIBUTES* = nullptr);
    DWORD ResumeThread() { return ::ResumeThread(m_hThread); }
    // FALSE ends the thread without entering Run, so a thread with windows must override this.
    // CWinApp answers TRUE instead.
    virtual BOOL InitInstance() { return FALSE; }
    virtual int ExitInstance();
    virtual int Run(); // until WM_QUIT
    virtual BOOL PumpMessage();
    virtual BOOL PreTranslateMessage(MSG*);
    // Called when the queue is empty, with a count that grows from 0 until the next message. TRUE
    // asks for another call; FALSE lets the thread sleep until something arrives. Keep the work
    // short, since no input is handled meanwhile.
    virtual BOOL OnIdle(LONG count);
    virtual CWnd* GetMainWnd() { return m_pMainWnd; }

protected:
    // Static because a thread's procedure gets a single pointer and no this; the CWinThread object
    // is passed through it.
    static DWORD Main(void* thread);
    void Finish();
    MSG m_msgCur {};
    // Set for a thread that just runs a function; AfxBeginThread is a friend in order to fill this
    // and the argument below. Null means a thread with InitInstance and a message loop.
    UINT (*m_pfnThreadProc)(void*) = nullptr;
    void* m_pThreadParams = nullptr;
    friend CWinThread* AfxBeginThread(UINT (*)(void*), void*, int, UINT, DWORD, SECURITY_ATTRIBUTES*);
};

class CWinApp : public CWinThread
{
    DECLARE_DYNAMIC(CWinApp)
public:
    explicit CWinApp(LPCSTR name = nullptr); // the process has one
    ~CWinApp() override;

    LPCSTR m_pszAppName = nullptr;
    CString m_strProfile; // the profile's file; beside the user's settings unless set
    int m_nCmdShow = SW_SHOW;

    HCURSOR LoadCursor(LPCSTR name) const;
    HCURSOR LoadCursor(UINT id) const { return LoadCursor(MAKEINTRESOURCE(id)); }
    // A null instance makes Windows look among its own cursors, such as IDC_ARROW; the two methods
    // above search the program's resources.
    HCURSOR LoadStandardCursor(LPCSTR name) const { return ::LoadCursor(nullptr, name); }
    HICON LoadIcon(LPCSTR name) const;
    HICON LoadIcon(UINT id) const { return LoadIcon(MAKEINTRESOURCE(id)); }

    // The fallback is the answer when the entry is missing, so a stored value equal to it cannot
    // be told from none.
    UINT GetProfileInt(LPCSTR section, LPCSTR entry, int fallback);
    BOOL WriteProfileInt(LPCSTR section, LPCSTR entry, int value);
    CString GetProfileString(LPCSTR section, LPCSTR entry, LPCSTR fallback = nullptr);
    BOOL WriteProfileString(LPCSTR section, LPCSTR entry, LPCSTR value);           // one line; null removes it
    BOOL GetProfileBinary(LPCSTR section, LPCSTR entry, BYTE** data, UINT* bytes); // the caller deletes the array
    BOOL WriteProfileBinary(LPCSTR section, LPCSTR entry, BYTE* data, UINT bytes);

    BOOL InitInstance() override { return TRUE; }
    virtual void DoWaitCursor(int) {}
    // AfxMessageBox leads here, so an application can override this one place to change or
    // suppress all such boxes.
    virtual int DoMessageBox(LPCSTR text, UINT type, UINT help);
    virtual void WinHelp(DWORD_PTR topic, UINT command = HELP_CONTEXT);

private:
    LPCSTR Profile();
};
