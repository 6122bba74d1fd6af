// Windows: their classes, tree, messages, painting, input, scroll bars, menus and dialogs.
#pragma once

#include "win/gdi.h"
#include "win/messages.h"

// --- styles ---
constexpr DWORD WS_OVERLAPPED = 0, WS_POPUP = 0x80000000, WS_CHILD = 0x40000000, WS_CHILDWINDOW = 0x40000000,
                WS_MINIMIZE = 0x20000000, WS_VISIBLE = 0x10000000, WS_DISABLED = 0x08000000,
                WS_CLIPSIBLINGS = 0x04000000, WS_CLIPCHILDREN = 0x02000000, WS_MAXIMIZE = 0x01000000,
                WS_CAPTION = 0x00C00000, WS_BORDER = 0x00800000, WS_DLGFRAME = 0x00400000, WS_VSCROLL = 0x00200000,
                WS_HSCROLL = 0x00100000, WS_SYSMENU = 0x00080000, WS_THICKFRAME = 0x00040000, WS_SIZEBOX = 0x00040000,
                WS_GROUP = 0x00020000, WS_TABSTOP = 0x00010000, WS_MINIMIZEBOX = 0x00020000,
                WS_MAXIMIZEBOX = 0x00010000, WS_OVERLAPPEDWINDOW = 0x00CF0000, WS_POPUPWINDOW = 0x80880000;
// These bits live in a word of their own, passed first to CreateWindowEx and read back with
// GWL_EXSTYLE. Their values overlap other sets: WS_EX_TOPMOST is 8, and so is the class style
// CS_DBLCLKS.
constexpr DWORD WS_EX_DLGMODALFRAME = 0x1, WS_EX_NOPARENTNOTIFY = 0x4, WS_EX_TOPMOST = 0x8, WS_EX_TRANSPARENT = 0x20,
                WS_EX_TOOLWINDOW = 0x80, WS_EX_WINDOWEDGE = 0x100, WS_EX_CLIENTEDGE = 0x200, WS_EX_CONTEXTHELP = 0x400,
                WS_EX_RIGHT = 0x1000, WS_EX_RTLREADING = 0x2000, WS_EX_LEFTSCROLLBAR = 0x4000,
                WS_EX_CONTROLPARENT = 0x10000, WS_EX_STATICEDGE = 0x20000, WS_EX_APPWINDOW = 0x40000,
                WS_EX_LAYERED = 0x80000, WS_EX_LAYOUTRTL = 0x400000, WS_EX_NOACTIVATE = 0x08000000;
// Class styles belong in WNDCLASS.style, not in a window's style. Without CS_DBLCLKS a window gets
// a second plain button-down message instead of a double-click.
constexpr UINT CS_VREDRAW = 1, CS_HREDRAW = 2, CS_DBLCLKS = 8, CS_OWNDC = 0x20, CS_CLASSDC = 0x40, CS_PARENTDC = 0x80,
               CS_NOCLOSE = 0x200, CS_SAVEBITS = 0x800, CS_GLOBALCLASS = 0x4000, CS_DROPSHADOW = 0x20000;
constexpr DWORD DS_3DLOOK = 4, DS_SETFONT = 0x40, DS_MODALFRAME = 0x80, DS_CONTROL = 0x400, DS_CENTER = 0x800;

// --- classes ---
struct WNDCLASS
{
    UINT style;
    WNDPROC lpfnWndProc;
    // Extra window bytes are addressed by offsets from 0 upward in GetWindowLong and
    // SetWindowLong, which is why the built-in indexes are negative.
    int cbClsExtra, cbWndExtra;
    HINSTANCE hInstance;
    HICON hIcon;
    HCURSOR hCursor;
    // The 1 is added because COLOR_SCROLLBAR is 0 and would look like a null brush. COLOR_WINDOW,
    // 5, is therefore stored as 6.
    HBRUSH hbrBackground; // a brush, or COLOR_ number + 1
    LPCSTR lpszMenuName, lpszClassName;
};
typedef WNDCLASS* LPWNDCLASS;
// Must succeed before CreateWindowEx can use the class name. A zero atom means failure.
ATOM RegisterClass(const WNDCLASS*);
BOOL UnregisterClass(LPCSTR name, HINSTANCE);
// Basis for extending an existing class: fetch its description, keep the old lpfnWndProc, put in a
// new name and procedure, register that, and pass unhandled messages to the old one through
// CallWindowProc.
BOOL GetClassInfo(HINSTANCE, LPCSTR name, WNDCLASS*);
int GetClassName(HWND, LPSTR, int size);
constexpr int GCL_MENUNAME = -8, GCL_HBRBACKGROUND = -10, GCL_HCURSOR = -12, GCL_HICON = -14, GCL_HMODULE = -16,
              GCL_CBWNDEXTRA = -18, GCL_WNDPROC = -24, GCL_STYLE = -26;
LONG_PTR GetClassLong(HWND, int index);
// Changes the class that its windows share, so replacing the cursor or background here affects
// more than the window passed in.
LONG_PTR SetClassLong(HWND, int index, LONG_PTR);

// --- windows ---
struct CREATESTRUCT
{
    // Carries the last argument of CreateWindowEx to the window procedure, which can pick it up
    // while handling WM_NCCREATE or WM_CREATE.
    void* lpCreateParams;
    HINSTANCE hInstance;
    HMENU hMenu;
    HWND hwndParent;
    // The order is the reverse of CreateWindowEx's parameters, so a positional initializer written
    // as x, y, width, height would be wrong.
    int cy, cx, y, x;
    // Signed, while the WS_ constants are unsigned: WS_POPUP, 0x80000000, makes it negative. Test
    // bits with a mask, not with a greater-than-zero comparison.
    LONG style;
    LPCSTR lpszName, lpszClass;
    DWORD dwExStyle;
};
typedef CREATESTRUCT* LPCREATESTRUCT;
// A marker, not a coordinate. Test for it before doing arithmetic, since adding even 1 makes it an
// ordinary, very negative position.
constexpr int CW_USEDEFAULT = INT32_MIN;
// The window procedure already runs during this call, so it can't rely on a handle the caller
// stores from the result. For a child window menuOrId is its control number cast to HMENU;
// otherwise it is a menu. Null means failure.
HWND CreateWindowEx(DWORD exStyle, LPCSTR className, LPCSTR title, DWORD style, int x, int y, int width, int height,
                    HWND parent, HMENU menuOrId, HINSTANCE, void* parameter);
// Destroys the children as well, so their handles must not be used afterwards.
BOOL DestroyWindow(HWND);
BOOL IsWindow(HWND);
// Negative indexes name built-in values. The DWL_ ones are byte offsets into a dialog's extra
// bytes, spaced eight apart to hold a pointer-sized value each: result at 0, procedure at 8, the
// program's own at 16.
constexpr int GWL_WNDPROC = -4, GWL_HINSTANCE = -6, GWL_HWNDPARENT = -8, GWL_ID = -12, GWL_STYLE = -16,
              GWL_EXSTYLE = -20, GWL_USERDATA = -21, DWL_MSGRESULT = 0, DWL_DLGPROC = 8, DWL_USER = 16;
LONG_PTR GetWindowLong(HWND, int index);
// A zero result may be either an old value of zero or a failure. A frame style changed here shows
// properly only after SetWindowPos with SWP_FRAMECHANGED.
LONG_PTR SetWindowLong(HWND, int index, LONG_PTR); // the old value
int GetWindowText(HWND, LPSTR, int size);
// The terminating zero isn't counted, so a buffer for GetWindowText needs one byte more.
int GetWindowTextLength(HWND);
BOOL SetWindowText(HWND, LPCSTR);
// The property holds the handle without owning what it refers to. Whoever sets one should remove
// it before the window is gone, and free the object separately.
BOOL SetProp(HWND, LPCSTR name, HANDLE);
HANDLE GetProp(HWND, LPCSTR name);
HANDLE RemoveProp(HWND, LPCSTR name);
DWORD GetWindowThreadProcessId(HWND, DWORD* process);

// the tree
#define HWND_DESKTOP ((HWND)0)
// The same null value as HWND_DESKTOP; the parameter decides the meaning. A null "after" in
// SetWindowPos therefore raises the window unless SWP_NOZORDER is given.
#define HWND_TOP ((HWND)0)
#define HWND_BOTTOM ((HWND)1)
#define HWND_TOPMOST ((HWND)-1)
#define HWND_NOTOPMOST ((HWND)-2)
#define HWND_BROADCAST ((HWND)0xffff)
#define HWND_MESSAGE ((HWND)-3)
constexpr UINT GW_HWNDFIRST = 0, GW_HWNDLAST = 1, GW_HWNDNEXT = 2, GW_HWNDPREV = 3, GW_OWNER = 4, GW_CHILD = 5;
HWND GetDesktopWindow();
HWND GetParent(HWND); // a child's parent, a pop-up's owner
HWND SetParent(HWND child, HWND parent);
constexpr UINT GA_PARENT = 1, GA_ROOT = 2, GA_ROOTOWNER = 3;
// GA_PARENT follows the parent alone, whereas GetParent may answer with an owner. GA_ROOT climbs
// parents to the top-level window, and GA_ROOTOWNER goes on through owners too.
HWND GetAncestor(HWND, UINT);
HWND GetWindow(HWND, UINT relation);
HWND GetTopWindow(HWND);
HWND GetNextWindow(HWND, UINT direction);
HWND GetLastActivePopup(HWND);
BOOL IsChild(HWND parent, HWND);
// Returning FALSE ends the enumeration early; a callback that forgets to return TRUE sees just one
// window.
typedef BOOL(CALLBACK* WNDENUMPROC)(HWND, LPARAM);
BOOL EnumChildWindows(HWND, WNDENUMPROC, LPARAM);
BOOL EnumWindows(WNDENUMPROC, LPARAM);
HWND FindWindow(LPCSTR className, LPCSTR title);
// To walk through several matches, start with a null "after" and pass each result back in until
// null comes back.
HWND FindWindowEx(HWND parent, HWND after, LPCSTR className, LPCSTR title);
constexpr UINT CWP_ALL = 0, CWP_SKIPINVISIBLE = 1, CWP_SKIPDISABLED = 2, CWP_SKIPTRANSPARENT = 4;
// The point is in the parent's client coordinates, whereas WindowFromPoint takes screen
// coordinates.
HWND ChildWindowFromPoint(HWND parent, POINT); // finds hidden children too
HWND ChildWindowFromPointEx(HWND parent, POINT, UINT skip);
HWND WindowFromPoint(POINT);

// place and size
constexpr UINT SWP_NOSIZE = 1, SWP_NOMOVE = 2, SWP_NOZORDER = 4, SWP_NOREDRAW = 8, SWP_NOACTIVATE = 0x10,
               SWP_FRAMECHANGED = 0x20, SWP_DRAWFRAME = 0x20, SWP_SHOWWINDOW = 0x40, SWP_HIDEWINDOW = 0x80,
               SWP_NOCOPYBITS = 0x100, SWP_NOOWNERZORDER = 0x200, SWP_NOSENDCHANGING = 0x400;
// Some values show a window without activating it: SW_SHOWNOACTIVATE, SW_SHOWMINNOACTIVE and
// SW_SHOWNA. Choosing SW_SHOW instead can take the focus from the window being used.
constexpr int SW_HIDE = 0, SW_SHOWNORMAL = 1, SW_NORMAL = 1, SW_SHOWMINIMIZED = 2, SW_SHOWMAXIMIZED = 3,
              SW_MAXIMIZE = 3, SW_SHOWNOACTIVATE = 4, SW_SHOW = 5, SW_MINIMIZE = 6, SW_SHOWMINNOACTIVE = 7,
              SW_SHOWNA = 8, SW_RESTORE = 9, SW_SHOWDEFAULT = 10;
// WM_WINDOWPOSCHANGING passes a pointer to this, so a handler can alter the move before it
// happens. Check flags first: x and y mean nothing with SWP_NOMOVE, nor cx and cy with SWP_NOSIZE.
struct WINDOWPOS
{
    HWND hwnd, hwndInsertAfter;
    int x, y, cx, cy;
    UINT flags;
};
struct NCCALCSIZE_PARAMS
{
    // In WM_NCCALCSIZE the first rectangle is both input and output: it arrives as the proposed
    // window rectangle and must leave as the client area.
    RECT rgrc[3];
    WINDOWPOS* lppos;
};
struct MINMAXINFO
{
    POINT ptReserved, ptMaxSize, ptMaxPosition, ptMinTrackSize, ptMaxTrackSize;
};
struct STYLESTRUCT
{
    DWORD styleOld, styleNew;
};
struct WINDOWPLACEMENT
{
    // Set length to the size of the structure before calling GetWindowPlacement.
    UINT length, flags, showCmd;
    POINT ptMinPosition, ptMaxPosition;
    RECT rcNormalPosition;
};
// Takes a width and height, not a right and bottom edge: a rectangle from 10 to 110 needs a width
// of 100.
BOOL SetWindowPos(HWND, HWND after, int x, int y, int width, int height, UINT flags);
BOOL MoveWindow(HWND, int x, int y, int width, int height, BOOL repaint);
HDWP BeginDeferWindowPos(int count);
// The returned handle may differ from the one passed in, so carry each result into the next call.
// After a null result the batch is lost and EndDeferWindowPos must not be called.
HDWP DeferWindowPos(HDWP, HWND, HWND after, int x, int y, int width, int height, UINT flags);
BOOL EndDeferWindowPos(HDWP);
// The result tells whether the window was visible before, not whether the call worked.
BOOL ShowWindow(HWND, int how);
// Takes the ancestors into account: a child with WS_VISIBLE still counts as invisible while its
// parent is hidden.
BOOL IsWindowVisible(HWND);
BOOL IsIconic(HWND);
BOOL IsZoomed(HWND);
BOOL EnableWindow(HWND, BOOL);
BOOL IsWindowEnabled(HWND);
BOOL BringWindowToTop(HWND);
// Gives screen coordinates, whereas GetClientRect gives client ones starting at 0, 0. The two
// can't be compared without a conversion.
BOOL GetWindowRect(HWND, RECT*);
BOOL GetClientRect(HWND, RECT*);
BOOL GetWindowPlacement(HWND, WINDOWPLACEMENT*);
// Goes from the wanted client rectangle to the window around it. Starting from 0, 0 the left and
// top usually turn negative, so take the size as right minus left and bottom minus top.
BOOL AdjustWindowRectEx(RECT*, DWORD style, BOOL menu, DWORD exStyle);
BOOL ClientToScreen(HWND, POINT*);
BOOL ScreenToClient(HWND, POINT*);
// A null window stands for the screen. A RECT can be converted in one call by passing it as two
// points with a count of 2.
int MapWindowPoints(HWND from, HWND to, POINT*, UINT count);
// After success the caller must neither use nor delete the region. Its coordinates start at the
// window's top left corner, not at the client area's.
int SetWindowRgn(HWND, HRGN, BOOL redraw); // takes the region over
constexpr DWORD LWA_COLORKEY = 1, LWA_ALPHA = 2;
// The window needs WS_EX_LAYERED first. The flags choose which of key and alpha counts; alpha runs
// from 0, invisible, to 255, opaque.
BOOL SetLayeredWindowAttributes(HWND, COLORREF key, BYTE alpha, DWORD flags);

// --- messages ---
struct MSG
{
    // Null for messages posted to a thread. DispatchMessage has no window to deliver those to, so
    // the message loop must handle them itself.
    HWND hwnd;
    UINT message;
    WPARAM wParam;
    LPARAM lParam;
    DWORD time;
    POINT pt;
};
typedef MSG* LPMSG;
constexpr UINT PM_NOREMOVE = 0, PM_REMOVE = 1, PM_NOYIELD = 2;
// Waits for the window procedure's answer, so pointers to the caller's locals stay valid
// meanwhile. PostMessage returns at once, and such pointers would be stale by the time the message
// is handled.
LRESULT SendMessage(HWND, UINT, WPARAM, LPARAM);
BOOL PostMessage(HWND, UINT, WPARAM, LPARAM);
BOOL PostThreadMessage(DWORD thread, UINT, WPARAM, LPARAM);
void PostQuitMessage(int code);
// Returns 0 for WM_QUIT but -1 on an error, which a plain truth test takes for a message. Zero for
// both first and last means no filtering by number.
BOOL GetMessage(MSG*, HWND, UINT first, UINT last);
BOOL PeekMessage(MSG*, HWND, UINT first, UINT last, UINT remove);
BOOL WaitMessage();
// Turns key presses into character messages, so it goes before DispatchMessage, but after
// TranslateAccelerator and IsDialogMessage have had their chance to consume the message.
BOOL TranslateMessage(const MSG*);
LRESULT DispatchMessage(const MSG*);
LRESULT DefWindowProc(HWND, UINT, WPARAM, LPARAM);
// Use this for a procedure obtained from SetWindowLong or GetClassInfo, since such a value need
// not be a directly callable address.
LRESULT CallWindowProc(WNDPROC, HWND, UINT, WPARAM, LPARAM);
// The same name gives the same number, which lets separate components agree on a message without a
// shared constant.
UINT RegisterWindowMessage(LPCSTR name);
UINT RegisterClipboardFormat(LPCSTR name);
// Packs x in the low word and y in the high one. Both are signed: a low word of 0xFFF6 is -10, not
// 65526, which matters with coordinates left of or above the origin.
DWORD GetMessagePos();
LONG GetMessageTime();
// QS_MOUSE is two bits, 2 and 4, and QS_INPUT adds QS_KEY: 6 + 1 = 7.
constexpr UINT QS_KEY = 1, QS_MOUSE = 6, QS_INPUT = 7, QS_ALLINPUT = 0xFF;
// Setting the same window and id again replaces the timer. With a null window the id is ignored,
// and the returned number is the one KillTimer needs.
UINT_PTR SetTimer(HWND, UINT_PTR id, UINT milliseconds, TIMERPROC);
BOOL KillTimer(HWND, UINT_PTR id);

// The numbers have meaning only within their own set: WH_GETMESSAGE, HC_NOREMOVE and
// HCBT_CREATEWND are each 3.
constexpr int WH_KEYBOARD = 2, WH_GETMESSAGE = 3, WH_CALLWNDPROC = 4, WH_CBT = 5, WH_MOUSE = 7, HC_ACTION = 0,
              HC_NOREMOVE = 3, HCBT_CREATEWND = 3;
struct CWPSTRUCT
{
    // The fields run in the opposite order to a window procedure's parameters.
    LPARAM lParam;
    WPARAM wParam;
    UINT message;
    HWND hwnd;
};
struct CBT_CREATEWND
{
    CREATESTRUCT* lpcs;
    HWND hwndInsertAfter;
};
HHOOK SetWindowsHookEx(int kind, HOOKPROC, HINSTANCE, DWORD thread);
BOOL UnhookWindowsHookEx(HHOOK);
// A hook that doesn't call this keeps the event from hooks installed earlier. Its result should
// normally be returned as well.
LRESULT CallNextHookEx(HHOOK, int code, WPARAM, LPARAM);

// --- painting ---
struct PAINTSTRUCT
{
    HDC hdc;
    // Nonzero when the background still has to be erased, which is then up to the code that
    // paints.
    BOOL fErase;
    RECT rcPaint;
    BOOL fRestore, fIncUpdate;
    BYTE rgbReserved[32];
};
typedef PAINTSTRUCT* LPPAINTSTRUCT;
// Clears the update region, which is what stops further WM_PAINT messages. Each call needs an
// EndPaint with the same structure, and it belongs in WM_PAINT handling; elsewhere use GetDC.
HDC BeginPaint(HWND, PAINTSTRUCT*);
BOOL EndPaint(HWND, const PAINTSTRUCT*);
constexpr DWORD DCX_WINDOW = 1, DCX_CACHE = 2, DCX_CLIPCHILDREN = 8, DCX_CLIPSIBLINGS = 0x10, DCX_PARENTCLIP = 0x20,
                DCX_EXCLUDERGN = 0x40, DCX_INTERSECTRGN = 0x80, DCX_LOCKWINDOWUPDATE = 0x400;
HDC GetDC(HWND); // null: the whole screen
HDC GetWindowDC(HWND);
HDC GetDCEx(HWND, HRGN, DWORD flags);
// Each context from GetDC, GetWindowDC or GetDCEx has to be given back here; DeleteDC is not the
// counterpart.
int ReleaseDC(HWND, HDC);
// Doesn't paint, but adds to the area repainted later, so several calls can end in one WM_PAINT. A
// null rectangle means the whole client area.
BOOL InvalidateRect(HWND, const RECT*, BOOL erase);
BOOL ValidateRect(HWND, const RECT*);
// Ask before BeginPaint, which empties the region being asked about.
BOOL GetUpdateRect(HWND, RECT*, BOOL erase);
int GetUpdateRgn(HWND, HRGN, BOOL erase);
// Delivers WM_PAINT straight away, past the message queue, but does nothing if no area is waiting
// to be painted.
BOOL UpdateWindow(HWND);
constexpr UINT RDW_INVALIDATE = 1, RDW_INTERNALPAINT = 2, RDW_ERASE = 4, RDW_VALIDATE = 8, RDW_NOINTERNALPAINT = 0x10,
               RDW_NOERASE = 0x20, RDW_NOCHILDREN = 0x40, RDW_ALLCHILDREN = 0x80, RDW_UPDATENOW = 0x100,
               RDW_ERASENOW = 0x200, RDW_FRAME = 0x400, RDW_NOFRAME = 0x800;
BOOL RedrawWindow(HWND, const RECT*, HRGN, UINT flags);
BOOL LockWindowUpdate(HWND);
// Positive amounts move the contents right and down. A dy of -16 moves them up and leaves a
// 16-pixel strip at the bottom to be repainted.
BOOL ScrollWindow(HWND, int dx, int dy, const RECT* scroll, const RECT* clip);
// These share the SW_ prefix with the ShowWindow commands but are flags for ScrollWindowEx;
// SW_SCROLLCHILDREN and SW_SHOWNORMAL are both 1.
constexpr UINT SW_SCROLLCHILDREN = 1, SW_INVALIDATE = 2, SW_ERASE = 4;
int ScrollWindowEx(HWND, int dx, int dy, const RECT* scroll, const RECT* clip, HRGN, RECT* update, UINT flags);
BOOL ScrollDC(HDC, int dx, int dy, const RECT* scroll, const RECT* clip, HRGN update, RECT* updateBox);

// --- ready-made looks ---
constexpr int COLOR_SCROLLBAR = 0, COLOR_BACKGROUND = 1, COLOR_DESKTOP = 1, COLOR_ACTIVECAPTION = 2,
              COLOR_INACTIVECAPTION = 3, COLOR_MENU = 4, COLOR_WINDOW = 5, COLOR_WINDOWFRAME = 6, COLOR_MENUTEXT = 7,
              COLOR_WINDOWTEXT = 8, COLOR_CAPTIONTEXT = 9, COLOR_ACTIVEBORDER = 10, COLOR_INACTIVEBORDER = 11,
              COLOR_APPWORKSPACE = 12, COLOR_HIGHLIGHT = 13, COLOR_HIGHLIGHTTEXT = 14, COLOR_BTNFACE = 15,
              COLOR_3DFACE = 15, COLOR_BTNSHADOW = 16, COLOR_3DSHADOW = 16, COLOR_GRAYTEXT = 17, COLOR_BTNTEXT = 18,
              COLOR_INACTIVECAPTIONTEXT = 19, COLOR_BTNHIGHLIGHT = 20, COLOR_3DHIGHLIGHT = 20, COLOR_3DHILIGHT = 20,
              COLOR_3DDKSHADOW = 21, COLOR_3DLIGHT = 22, COLOR_INFOTEXT = 23, COLOR_INFOBK = 24, COLOR_HOTLIGHT = 26,
              COLOR_GRADIENTACTIVECAPTION = 27, COLOR_GRADIENTINACTIVECAPTION = 28, COLOR_MENUHILIGHT = 29,
              COLOR_MENUBAR = 30;
DWORD GetSysColor(int);
HBRUSH GetSysColorBrush(int); // shared: never deleted
// The right and bottom edges are left out: a rectangle from 0 to 10 fills pixels 0 to 9.
int FillRect(HDC, const RECT*, HBRUSH);
int FrameRect(HDC, const RECT*, HBRUSH);
BOOL InvertRect(HDC, const RECT*);
// Drawn by inverting, so a second call with the same rectangle removes it. An unmatched call
// leaves a stray frame behind.
BOOL DrawFocusRect(HDC, const RECT*);

// An edge joins an outer and an inner half: EDGE_RAISED is 1 + 4 = 5, EDGE_ETCHED 2 + 4 = 6,
// EDGE_BUMP 1 + 8 = 9 and EDGE_SUNKEN 2 + 8 = 10. The BF_ sides add up too, BF_RECT being 1 + 2 +
// 4 + 8 = 15.
constexpr UINT BDR_RAISEDOUTER = 1, BDR_SUNKENOUTER = 2, BDR_RAISEDINNER = 4, BDR_SUNKENINNER = 8, EDGE_RAISED = 5,
               EDGE_ETCHED = 6, EDGE_BUMP = 9, EDGE_SUNKEN = 10, BF_LEFT = 1, BF_TOP = 2, BF_RIGHT = 4, BF_BOTTOM = 8,
               BF_TOPLEFT = 3, BF_TOPRIGHT = 6, BF_BOTTOMLEFT = 9, BF_BOTTOMRIGHT = 12, BF_RECT = 15,
               BF_DIAGONAL = 0x10, BF_MIDDLE = 0x800, BF_SOFT = 0x1000, BF_ADJUST = 0x2000, BF_FLAT = 0x4000,
               BF_MONO = 0x8000;
// The rectangle isn't const because BF_ADJUST shrinks it to the area inside the edge.
BOOL DrawEdge(HDC, RECT*, UINT edge, UINT flags);

// The low DFCS_ values depend on the kind: 1 is a minimize button, a menu check or a down arrow.
// Those from DFCS_INACTIVE upward are separate bits to add.
constexpr UINT DFC_CAPTION = 1, DFC_MENU = 2, DFC_SCROLL = 3, DFC_BUTTON = 4, DFCS_CAPTIONCLOSE = 0,
               DFCS_CAPTIONMIN = 1, DFCS_CAPTIONMAX = 2, DFCS_CAPTIONRESTORE = 3, DFCS_MENUARROW = 0,
               DFCS_MENUCHECK = 1, DFCS_MENUBULLET = 2, DFCS_SCROLLUP = 0, DFCS_SCROLLDOWN = 1, DFCS_SCROLLLEFT = 2,
               DFCS_SCROLLRIGHT = 3, DFCS_SCROLLCOMBOBOX = 5, DFCS_SCROLLSIZEGRIP = 8, DFCS_BUTTONCHECK = 0,
               DFCS_BUTTONRADIO = 4, DFCS_BUTTON3STATE = 8, DFCS_BUTTONPUSH = 0x10, DFCS_INACTIVE = 0x100,
               DFCS_PUSHED = 0x200, DFCS_CHECKED = 0x400, DFCS_HOT = 0x1000, DFCS_ADJUSTRECT = 0x2000,
               DFCS_FLAT = 0x4000, DFCS_MONO = 0x8000;
BOOL DrawFrameControl(HDC, RECT*, UINT kind, UINT state);

// The DST_ kinds are numbers, not bits: DST_ICON, 3, equals DST_TEXT | DST_PREFIXTEXT. Mask out
// the kind and compare it whole; the nonzero DSS_ values are bits added on top.
constexpr UINT DST_COMPLEX = 0, DST_TEXT = 1, DST_PREFIXTEXT = 2, DST_ICON = 3, DST_BITMAP = 4, DSS_NORMAL = 0,
               DSS_UNION = 0x10, DSS_DISABLED = 0x20, DSS_MONO = 0x80, DSS_RIGHT = 0x8000;
typedef BOOL(CALLBACK* DRAWSTATEPROC)(HDC, LPARAM, WPARAM, int, int);
BOOL DrawState(HDC, HBRUSH, DRAWSTATEPROC, LPARAM, WPARAM, int x, int y, int width, int height, UINT flags);

// DT_TOP and DT_LEFT are 0, so they can't be tested as bits; they are what applies when no other
// alignment is set. DT_VCENTER and DT_BOTTOM need DT_SINGLELINE to have an effect.
constexpr UINT DT_TOP = 0, DT_LEFT = 0, DT_CENTER = 1, DT_RIGHT = 2, DT_VCENTER = 4, DT_BOTTOM = 8, DT_WORDBREAK = 0x10,
               DT_SINGLELINE = 0x20, DT_EXPANDTABS = 0x40, DT_TABSTOP = 0x80, DT_NOCLIP = 0x100,
               DT_EXTERNALLEADING = 0x200, DT_CALCRECT = 0x400, DT_NOPREFIX = 0x800, DT_INTERNAL = 0x1000,
               DT_EDITCONTROL = 0x2000, DT_PATH_ELLIPSIS = 0x4000, DT_END_ELLIPSIS = 0x8000, DT_MODIFYSTRING = 0x10000,
               DT_RTLREADING = 0x20000, DT_WORD_ELLIPSIS = 0x40000, DT_HIDEPREFIX = 0x100000;
struct DRAWTEXTPARAMS
{
    UINT cbSize;
    int iTabLength, iLeftMargin, iRightMargin;
    UINT uiLengthDrawn;
};
// The length counts bytes, not characters, and -1 means zero-terminated. Cutting at an arbitrary
// byte can split a double-byte character. With DT_CALCRECT nothing is drawn and the rectangle is
// resized to fit.
int DrawText(HDC, LPCSTR, int bytes, RECT*, UINT format);
// The text isn't const because DT_MODIFYSTRING writes the shortened form back into it, so a
// literal must not be passed with that flag.
int DrawTextEx(HDC, LPSTR, int bytes, RECT*, UINT format, DRAWTEXTPARAMS*);
DWORD GetTabbedTextExtent(HDC, LPCSTR, int bytes, int tabs, const int* stops);

// --- icons, cursors, pictures ---
#define IDC_ARROW MAKEINTRESOURCE(32512)
#define IDC_IBEAM MAKEINTRESOURCE(32513)
#define IDC_WAIT MAKEINTRESOURCE(32514)
#define IDC_CROSS MAKEINTRESOURCE(32515)
#define IDC_UPARROW MAKEINTRESOURCE(32516)
#define IDC_SIZENWSE MAKEINTRESOURCE(32642)
#define IDC_SIZENESW MAKEINTRESOURCE(32643)
#define IDC_SIZEWE MAKEINTRESOURCE(32644)
#define IDC_SIZENS MAKEINTRESOURCE(32645)
#define IDC_SIZEALL MAKEINTRESOURCE(32646)
#define IDC_NO MAKEINTRESOURCE(32648)
#define IDC_HAND MAKEINTRESOURCE(32649)
#define IDC_APPSTARTING MAKEINTRESOURCE(32650)
#define IDC_HELP MAKEINTRESOURCE(32651)
// IDI_ and IDC_ numbers overlap: this one and IDC_ARROW are both 32512. The loading function,
// LoadIcon or LoadCursor, tells them apart.
#define IDI_APPLICATION MAKEINTRESOURCE(32512)
#define IDI_HAND MAKEINTRESOURCE(32513)
#define IDI_QUESTION MAKEINTRESOURCE(32514)
#define IDI_EXCLAMATION MAKEINTRESOURCE(32515)
#define IDI_ASTERISK MAKEINTRESOURCE(32516)
struct ICONINFO
{
    BOOL fIcon;
    DWORD xHotspot, yHotspot;
    // hbmColor is null for a black-and-white picture. hbmMask then holds both masks one above the
    // other, so its height is twice the picture's.
    HBITMAP hbmMask, hbmColor;
};
constexpr UINT IMAGE_BITMAP = 0, IMAGE_ICON = 1, IMAGE_CURSOR = 2, LR_DEFAULTCOLOR = 0, LR_MONOCHROME = 1,
               LR_COPYRETURNORG = 4, LR_COPYDELETEORG = 8, LR_LOADFROMFILE = 0x10, LR_DEFAULTSIZE = 0x40,
               LR_LOADMAP3DCOLORS = 0x1000, LR_CREATEDIBSECTION = 0x2000, LR_SHARED = 0x8000;
constexpr int OBM_MNARROW = 32739, OBM_CHECK = 32760, OBM_CHECKBOXES = 32759;
HCURSOR LoadCursor(HINSTANCE, LPCSTR name);
HICON LoadIcon(HINSTANCE, LPCSTR name);
HBITMAP LoadBitmap(HINSTANCE, LPCSTR name);
HANDLE LoadImage(HINSTANCE, LPCSTR name, UINT kind, int width, int height, UINT flags);
HANDLE CopyImage(HANDLE, UINT kind, int width, int height, UINT flags);
HICON CreateIconIndirect(const ICONINFO*);
BOOL GetIconInfo(HICON, ICONINFO*); // the caller deletes both bitmaps
HICON CopyIcon(HICON);
BOOL DestroyIcon(HICON);
BOOL DestroyCursor(HCURSOR);
BOOL DrawIcon(HDC, int x, int y, HICON);
constexpr UINT DI_MASK = 1, DI_IMAGE = 2, DI_NORMAL = 3;
BOOL DrawIconEx(HDC, int x, int y, HICON, int width, int height, UINT frame, HBRUSH, UINT flags);

// --- pointer, keys, focus ---
HCURSOR SetCursor(HCURSOR);
HCURSOR GetCursor();
BOOL GetCursorPos(POINT*);
BOOL SetCursorPos(int x, int y);
BOOL ClipCursor(const RECT*);
HWND SetCapture(HWND);
BOOL ReleaseCapture();
HWND GetCapture();
// Both windows get their focus messages before this returns, so handlers can run, and even move
// the focus again, in the middle of the caller's code.
HWND SetFocus(HWND);
HWND GetFocus();
HWND SetActiveWindow(HWND);
HWND GetActiveWindow();
BOOL SetForegroundWindow(HWND);
HWND GetForegroundWindow();
// The top bit means the key is down, which makes the SHORT negative; the lowest bit is the toggle
// state of keys such as Caps Lock. A plain nonzero test mixes up the two.
SHORT GetKeyState(int key);      // as of the message being handled
SHORT GetAsyncKeyState(int key); // as of now
BOOL GetKeyboardState(BYTE* keys);
int GetKeyNameText(LONG lParam, LPSTR, int size);
UINT MapVirtualKey(UINT, UINT how);
UINT GetDoubleClickTime();
BOOL DragDetect(HWND, POINT);
constexpr DWORD TME_HOVER = 1, TME_LEAVE = 2, TME_NONCLIENT = 0x10, TME_QUERY = 0x40000000, TME_CANCEL = 0x80000000,
                HOVER_DEFAULT = 0xFFFFFFFF;
struct TRACKMOUSEEVENT
{
    DWORD cbSize, dwFlags;
    HWND hwndTrack;
    DWORD dwHoverTime;
};
typedef TRACKMOUSEEVENT* LPTRACKMOUSEEVENT;
// A request is used up once its message arrives, so ask again when the pointer returns. cbSize
// must be set first.
BOOL TrackMouseEvent(TRACKMOUSEEVENT*);
BOOL _TrackMouseEvent(TRACKMOUSEEVENT*);
BOOL CreateCaret(HWND, HBITMAP, int width, int height);
BOOL DestroyCaret();
BOOL SetCaretPos(int x, int y);
BOOL GetCaretPos(POINT*);
// Hiding accumulates: after two HideCaret calls it takes two of these before the caret shows
// again.
BOOL ShowCaret(HWND);
BOOL HideCaret(HWND);

// --- a window's own scroll bars, and scroll-bar controls (SB_CTL); these eight can be replaced ---
constexpr int SB_HORZ = 0, SB_VERT = 1, SB_CTL = 2, SB_BOTH = 3;
constexpr int SB_LINEUP = 0, SB_LINELEFT = 0, SB_LINEDOWN = 1, SB_LINERIGHT = 1, SB_PAGEUP = 2, SB_PAGELEFT = 2,
              SB_PAGEDOWN = 3, SB_PAGERIGHT = 3, SB_THUMBPOSITION = 4, SB_THUMBTRACK = 5, SB_TOP = 6, SB_LEFT = 6,
              SB_BOTTOM = 7, SB_RIGHT = 7, SB_ENDSCROLL = 8;
// SIF_ALL is 1 + 2 + 4 + 0x10 = 0x17. It leaves out SIF_DISABLENOSCROLL, which is an instruction
// rather than a field to transfer.
constexpr UINT SIF_RANGE = 1, SIF_PAGE = 2, SIF_POS = 4, SIF_DISABLENOSCROLL = 8, SIF_TRACKPOS = 0x10, SIF_ALL = 0x17;
constexpr UINT ESB_ENABLE_BOTH = 0, ESB_DISABLE_LEFT = 1, ESB_DISABLE_UP = 1, ESB_DISABLE_LTUP = 1,
               ESB_DISABLE_RIGHT = 2, ESB_DISABLE_DOWN = 2, ESB_DISABLE_RTDN = 2, ESB_DISABLE_BOTH = 3;
struct SCROLLINFO
{
    // fMask says which of the other fields are read or filled in; the rest are ignored or left as
    // they were. Set both before SetScrollInfo and GetScrollInfo.
    UINT cbSize, fMask;
    int nMin, nMax;
    // nMax is inclusive, and the page limits how far the thumb goes: the last position is nMax -
    // nPage + 1. With a range of 0 to 99 and a page of 10 that is 90.
    UINT nPage;
    // nTrackPos gives the full position during a drag, whereas the scroll message itself has just
    // 16 bits for it.
    int nPos, nTrackPos;
};
typedef SCROLLINFO* LPSCROLLINFO;
typedef const SCROLLINFO* LPCSCROLLINFO;
int SetScrollInfo(HWND, int bar, const SCROLLINFO*, BOOL redraw);
BOOL GetScrollInfo(HWND, int bar, SCROLLINFO*);
int SetScrollPos(HWND, int bar, int position, BOOL redraw);
int GetScrollPos(HWND, int bar);
BOOL SetScrollRange(HWND, int bar, int minimum, int maximum, BOOL redraw);
BOOL GetScrollRange(HWND, int bar, int* minimum, int* maximum);
BOOL ShowScrollBar(HWND, int bar, BOOL show);
BOOL EnableScrollBar(HWND, UINT bar, UINT arrows);

// --- menus ---
constexpr UINT MF_BYCOMMAND = 0, MF_BYPOSITION = 0x400, MF_ENABLED = 0, MF_GRAYED = 1, MF_DISABLED = 2, MF_STRING = 0,
               MF_BITMAP = 4, MF_UNCHECKED = 0, MF_CHECKED = 8, MF_POPUP = 0x10, MF_MENUBARBREAK = 0x20,
               MF_MENUBREAK = 0x40, MF_UNHILITE = 0, MF_HILITE = 0x80, MF_OWNERDRAW = 0x100, MF_USECHECKBITMAPS = 0x200,
               MF_SEPARATOR = 0x800, MF_DEFAULT = 0x1000, MFT_RADIOCHECK = 0x200, MFT_RIGHTORDER = 0x2000,
               MFT_RIGHTJUSTIFY = 0x4000, MFT_OWNERDRAW = 0x100, MFT_STRING = 0, MFT_SEPARATOR = 0x800, MIIM_STATE = 1,
               MIIM_ID = 2, MIIM_SUBMENU = 4, MIIM_CHECKMARKS = 8, MIIM_TYPE = 0x10, MIIM_DATA = 0x20,
               TPM_LEFTALIGN = 0, TPM_RIGHTBUTTON = 2, TPM_CENTERALIGN = 4, TPM_RIGHTALIGN = 8, TPM_VCENTERALIGN = 0x10,
               TPM_BOTTOMALIGN = 0x20, TPM_NONOTIFY = 0x80, TPM_RETURNCMD = 0x100, MF_MOUSESELECT = 0x8000,
               MF_SYSMENU = 0x2000, MIM_BACKGROUND = 2, MIM_APPLYTOSUBMENUS = 0x80000000;
struct MENUITEMINFO
{
    UINT cbSize, fMask, fType, fState, wID;
    HMENU hSubMenu;
    HBITMAP hbmpChecked, hbmpUnchecked;
    ULONG_PTR dwItemData;
    LPSTR dwTypeData;
    // On reading, cch is the buffer size going in and the text length coming out, so it must be
    // set again before each use of the structure.
    UINT cch;
};
struct MENUINFO
{
    DWORD cbSize, fMask, dwStyle;
    UINT cyMax;
    HBRUSH hbrBack; // stays the caller's
    DWORD dwContextHelpID;
    ULONG_PTR dwMenuData;
};
struct TPMPARAMS
{
    UINT cbSize;
    RECT rcExclude; // in screen points: the menu opens above or below it
};
HMENU CreateMenu();
HMENU CreatePopupMenu();
HMENU LoadMenu(HINSTANCE, LPCSTR name);
// Takes its submenus with it, and a menu attached to a window goes with that window. Detach a menu
// first if it has to outlive either.
BOOL DestroyMenu(HMENU);
BOOL IsMenu(HMENU);
// With MF_POPUP, idOrMenu is a submenu's handle cast to an integer; otherwise it is the command
// number.
BOOL AppendMenu(HMENU, UINT flags, UINT_PTR idOrMenu, LPCSTR);
BOOL InsertMenu(HMENU, UINT before, UINT flags, UINT_PTR idOrMenu, LPCSTR);
BOOL ModifyMenu(HMENU, UINT item, UINT flags, UINT_PTR idOrMenu, LPCSTR);
BOOL RemoveMenu(HMENU, UINT item, UINT flags);
// Destroys the item's submenu too, whereas RemoveMenu merely detaches it and leaves the caller to
// reuse or destroy it.
BOOL DeleteMenu(HMENU, UINT item, UINT flags);
int GetMenuItemCount(HMENU);
UINT GetMenuItemID(HMENU, int position); // 0xFFFFFFFF for a pop-up
// Check for all ones first, meaning no such item, since every flag would seem to be set in that
// value. For a submenu the high byte of the low word holds its item count.
UINT GetMenuState(HMENU, UINT item, UINT flags);
int GetMenuString(HMENU, UINT item, LPSTR, int size, UINT flags);
HMENU GetSubMenu(HMENU, int position);
BOOL GetMenuItemInfo(HMENU, UINT item, BOOL byPosition, MENUITEMINFO*);
BOOL SetMenuItemInfo(HMENU, UINT item, BOOL byPosition, const MENUITEMINFO*);
DWORD CheckMenuItem(HMENU, UINT item, UINT flags);
BOOL CheckMenuRadioItem(HMENU, UINT first, UINT last, UINT item, UINT flags);
BOOL EnableMenuItem(HMENU, UINT item, UINT flags);
BOOL SetMenuDefaultItem(HMENU, UINT item, UINT byPosition);
UINT GetMenuDefaultItem(HMENU, UINT byPosition, UINT flags); // all ones without one
BOOL SetMenuItemBitmaps(HMENU, UINT item, UINT flags, HBITMAP unchecked, HBITMAP checked);
LONG GetMenuCheckMarkDimensions(); // width in the low word, height in the high one
BOOL GetMenuInfo(HMENU, MENUINFO*);
BOOL SetMenuInfo(HMENU, const MENUINFO*);
HMENU GetMenu(HWND);
BOOL SetMenu(HWND, HMENU);
// With revert set, the window's changed copy is discarded and the result is null; pass FALSE to
// get a menu to edit.
HMENU GetSystemMenu(HWND, BOOL revert);
BOOL DrawMenuBar(HWND);
// Returns once the menu is closed: the command with TPM_RETURNCMD, else whether it could be shown.
BOOL TrackPopupMenu(HMENU, UINT flags, int x, int y, int reserved, HWND, const RECT*);
BOOL TrackPopupMenuEx(HMENU, UINT flags, int x, int y, HWND, const TPMPARAMS*);

struct ACCEL
{
    BYTE fVirt;
    // key is a virtual-key number when fVirt has FVIRTKEY, otherwise a character code.
    WORD key, cmd;
};
constexpr BYTE FVIRTKEY = 1, FSHIFT = 4, FCONTROL = 8, FALT = 0x10;
HACCEL CreateAcceleratorTable(const ACCEL*, int count);
int CopyAcceleratorTable(HACCEL, ACCEL*, int count); // without a place for them: how many there are
BOOL DestroyAcceleratorTable(HACCEL);
// Nonzero means the message was used up; passing it on to TranslateMessage and DispatchMessage
// would handle the key twice.
int TranslateAccelerator(HWND, HACCEL, MSG*);

// --- owner-drawn items and notifications ---
constexpr UINT ODT_MENU = 1, ODT_LISTBOX = 2, ODT_COMBOBOX = 3, ODT_BUTTON = 4, ODT_STATIC = 5, ODA_DRAWENTIRE = 1,
               ODA_SELECT = 2, ODA_FOCUS = 4, ODS_SELECTED = 1, ODS_GRAYED = 2, ODS_DISABLED = 4, ODS_CHECKED = 8,
               ODS_FOCUS = 0x10, ODS_DEFAULT = 0x20, ODS_COMBOBOXEDIT = 0x1000, ODS_HOTLIGHT = 0x40,
               ODS_INACTIVE = 0x80, ODS_NOACCEL = 0x100;
struct DRAWITEMSTRUCT
{
    // itemAction says why drawing is wanted and itemState how the item should look. itemID is all
    // ones for an empty list, where itemData must not be used.
    UINT CtlType, CtlID, itemID, itemAction, itemState;
    HWND hwndItem;
    HDC hDC;
    RECT rcItem;
    ULONG_PTR itemData;
};
typedef DRAWITEMSTRUCT* LPDRAWITEMSTRUCT;
struct MEASUREITEMSTRUCT
{
    UINT CtlType, CtlID, itemID, itemWidth, itemHeight;
    ULONG_PTR itemData;
};
typedef MEASUREITEMSTRUCT* LPMEASUREITEMSTRUCT;
struct DELETEITEMSTRUCT
{
    UINT CtlType, CtlID, itemID;
    HWND hwndItem;
    ULONG_PTR itemData;
};
typedef DELETEITEMSTRUCT* LPDELETEITEMSTRUCT;
struct COMPAREITEMSTRUCT
{
    UINT CtlType, CtlID;
    HWND hwndItem;
    UINT itemID1;
    ULONG_PTR itemData1;
    UINT itemID2;
    ULONG_PTR itemData2;
    DWORD dwLocaleId;
};
typedef COMPAREITEMSTRUCT* LPCOMPAREITEMSTRUCT;
constexpr int HELPINFO_WINDOW = 1, HELPINFO_MENUITEM = 2;
constexpr UINT HELP_CONTEXT = 1;
struct HELPINFO
{
    UINT cbSize;
    int iContextType, iCtrlId;
    // A window or a menu, depending on iContextType, so check that before casting.
    HANDLE hItemHandle;
    DWORD_PTR dwContextId;
    POINT MousePos;
};
BOOL WinHelp(HWND, LPCSTR file, UINT command, ULONG_PTR topic);
struct NMHDR
{
    // Comes first in the larger notification structures, so a handler reads code through NMHDR and
    // only then casts to the fuller type.
    HWND hwndFrom;
    UINT_PTR idFrom;
    UINT code;
};
typedef NMHDR* LPNMHDR;
// The codes count down from zero in unsigned arithmetic: NM_CLICK is 0xFFFFFFFE. Keep them
// unsigned, as NMHDR.code is.
constexpr UINT NM_FIRST = 0, NM_OUTOFMEMORY = 0U - 1, NM_CLICK = 0U - 2, NM_DBLCLK = 0U - 3, NM_RETURN = 0U - 4,
               NM_RCLICK = 0U - 5, NM_RDBLCLK = 0U - 6, NM_SETFOCUS = 0U - 7, NM_KILLFOCUS = 0U - 8,
               NM_CUSTOMDRAW = 0U - 12, NM_KEYDOWN = 0U - 15, NM_RELEASEDCAPTURE = 0U - 16, NM_SETCURSOR = 0U - 17;

// --- dialogs ---
constexpr int IDOK = 1, IDCANCEL = 2, IDABORT = 3, IDRETRY = 4, IDIGNORE = 5, IDYES = 6, IDNO = 7, IDCLOSE = 8,
              IDHELP = 9, IDC_STATIC = -1;
// Each group is a number in its own hex digit, not a set of bits: MB_ICONEXCLAMATION, 0x30,
// contains both 0x10 and 0x20. Mask with 0xF0 and compare.
constexpr UINT MB_OK = 0, MB_OKCANCEL = 1, MB_ABORTRETRYIGNORE = 2, MB_YESNOCANCEL = 3, MB_YESNO = 4,
               MB_RETRYCANCEL = 5, MB_ICONHAND = 0x10, MB_ICONERROR = 0x10, MB_ICONSTOP = 0x10, MB_ICONQUESTION = 0x20,
               MB_ICONEXCLAMATION = 0x30, MB_ICONWARNING = 0x30, MB_ICONASTERISK = 0x40, MB_ICONINFORMATION = 0x40,
               MB_DEFBUTTON1 = 0, MB_DEFBUTTON2 = 0x100, MB_APPLMODAL = 0, MB_SYSTEMMODAL = 0x1000,
               MB_TASKMODAL = 0x2000, MB_SETFOREGROUND = 0x10000, MB_TOPMOST = 0x40000;
int MessageBox(HWND owner, LPCSTR text, LPCSTR caption, UINT type);
// The last argument, a language, is dropped, and the result is whatever MessageBox returns.
inline int MessageBoxEx(HWND owner, LPCSTR text, LPCSTR caption, UINT type, WORD) // the buttons speak Chinese
{
    return MessageBox(owner, text, caption, type);
}
BOOL MessageBeep(UINT);
HWND CreateDialogParam(HINSTANCE, LPCSTR name, HWND parent, DLGPROC, LPARAM);
// For modal dialogs; a dialog made with CreateDialogParam is closed with DestroyWindow.
BOOL EndDialog(HWND, INT_PTR result);
// Nonzero means the message has been dealt with and must not be translated or dispatched again.
BOOL IsDialogMessage(HWND, MSG*);
LRESULT DefDlgProc(HWND, UINT, WPARAM, LPARAM);
BOOL MapDialogRect(HWND, RECT*);
HWND GetDlgItem(HWND, int id);
int GetDlgCtrlID(HWND);
HWND GetNextDlgTabItem(HWND dialog, HWND control, BOOL previous);
HWND GetNextDlgGroupItem(HWND dialog, HWND control, BOOL previous);
BOOL SetDlgItemText(HWND, int id, LPCSTR);
UINT GetDlgItemText(HWND, int id, LPSTR, int size);
BOOL SetDlgItemInt(HWND, int id, UINT value, BOOL isSigned);
// A result of 0 may be a typed zero or unreadable text; translated tells which.
UINT GetDlgItemInt(HWND, int id, BOOL* translated, BOOL isSigned);
LRESULT SendDlgItemMessage(HWND, int id, UINT, WPARAM, LPARAM);
BOOL CheckDlgButton(HWND, int id, UINT check);
UINT IsDlgButtonChecked(HWND, int id);
BOOL CheckRadioButton(HWND, int first, int last, int id);

// --- the clipboard ---
constexpr UINT CF_TEXT = 1, CF_BITMAP = 2, CF_METAFILEPICT = 3, CF_DIB = 8, CF_PALETTE = 9, CF_UNICODETEXT = 13,
               CF_HDROP = 15, CF_ENHMETAFILE = 14, CF_LOCALE = 16;
BOOL OpenClipboard(HWND);
BOOL CloseClipboard();
BOOL EmptyClipboard();
// The order is OpenClipboard, EmptyClipboard, this, CloseClipboard. Once it succeeds the caller
// must not free the memory; if it fails, the memory is still the caller's.
HANDLE SetClipboardData(UINT format, HANDLE); // takes the memory over
HANDLE GetClipboardData(UINT format);         // stays the clipboard's
BOOL IsClipboardFormatAvailable(UINT format);
// Start with 0 and pass each result back in; 0 ends the list. The clipboard must be open.
UINT EnumClipboardFormats(UINT);

// --- what the system says of itself ---
constexpr int SM_CXSCREEN = 0, SM_CYSCREEN = 1, SM_CXVSCROLL = 2, SM_CYHSCROLL = 3, SM_CYCAPTION = 4, SM_CXBORDER = 5,
              SM_CYBORDER = 6, SM_CXDLGFRAME = 7, SM_CYDLGFRAME = 8, SM_CXFIXEDFRAME = 7, SM_CYFIXEDFRAME = 8,
              SM_CYVTHUMB = 9, SM_CXHTHUMB = 10, SM_CXICON = 11, SM_CYICON = 12, SM_CXCURSOR = 13, SM_CYCURSOR = 14,
              SM_CYMENU = 15, SM_CXFULLSCREEN = 16, SM_CYFULLSCREEN = 17, SM_CYVSCROLL = 20, SM_CXHSCROLL = 21,
              SM_SWAPBUTTON = 23, SM_CXSIZE = 30, SM_CYSIZE = 31, SM_CXFRAME = 32, SM_CYFRAME = 33, SM_CXSIZEFRAME = 32,
              SM_CYSIZEFRAME = 33, SM_CXDOUBLECLK = 36, SM_CYDOUBLECLK = 37, SM_DBCSENABLED = 42, SM_CXEDGE = 45,
              SM_CYEDGE = 46, SM_CXSMICON = 49, SM_CYSMICON = 50, SM_CXMENUSIZE = 54, SM_CYMENUSIZE = 55,
              SM_CXDRAG = 68, SM_CYDRAG = 69, SM_CXMENUCHECK = 71, SM_CYMENUCHECK = 72, SM_MOUSEWHEELPRESENT = 75,
              SM_XVIRTUALSCREEN = 76, SM_YVIRTUALSCREEN = 77, SM_CXVIRTUALSCREEN = 78, SM_CYVIRTUALSCREEN = 79,
              SM_REMOTESESSION = 0x1000;
int GetSystemMetrics(int);

constexpr UINT SPI_GETNONCLIENTMETRICS = 41, SPI_GETDRAGFULLWINDOWS = 38, SPI_GETHIGHCONTRAST = 66,
               SPI_GETWORKAREA = 48, SPI_GETWHEELSCROLLLINES = 104, SPI_GETKEYBOARDCUES = 0x100A,
               SPI_GETFLATMENU = 0x1022, SPI_GETDROPSHADOW = 0x1024, HCF_HIGHCONTRASTON = 1;
struct NONCLIENTMETRICS
{
    // Must hold the structure's size before SystemParametersInfo is called.
    UINT cbSize;
    int iBorderWidth, iScrollWidth, iScrollHeight, iCaptionWidth, iCaptionHeight;
    LOGFONT lfCaptionFont;
    int iSmCaptionWidth, iSmCaptionHeight;
    LOGFONT lfSmCaptionFont;
    int iMenuWidth, iMenuHeight;
    LOGFONT lfMenuFont, lfStatusFont, lfMessageFont;
};
struct HIGHCONTRAST
{
    UINT cbSize;
    DWORD dwFlags;
    LPSTR lpszDefaultScheme;
};
// "what" decides the type behind the pointer: a RECT for SPI_GETWORKAREA, a NONCLIENTMETRICS for
// SPI_GETNONCLIENTMETRICS. A mismatched type would be overwritten wrongly.
BOOL SystemParametersInfo(UINT what, UINT size, void*, UINT flags);

constexpr DWORD MONITOR_DEFAULTTONULL = 0, MONITOR_DEFAULTTOPRIMARY = 1, MONITOR_DEFAULTTONEAREST = 2,
                MONITORINFOF_PRIMARY = 1;
struct MONITORINFO
{
    DWORD cbSize;
    // rcWork is rcMonitor without space reserved by bars such as the taskbar, so use it for
    // placing ordinary windows.
    RECT rcMonitor, rcWork;
    DWORD dwFlags;
};
HMONITOR MonitorFromPoint(POINT, DWORD otherwise); // there is one
BOOL GetMonitorInfo(HMONITOR, MONITORINFO*);

// --- rectangles ---
BOOL SetRect(RECT*, int left, int top, int right, int bottom);
BOOL SetRectEmpty(RECT*);
BOOL CopyRect(RECT*, const RECT*);
// Empty means no width or no height, including a right edge left of the left one, and not merely
// four zeros.
BOOL IsRectEmpty(const RECT*);
BOOL EqualRect(const RECT*, const RECT*);
// Left and top count as inside, right and bottom don't: a rectangle from 0, 0 to 10, 10 contains
// 9, 9 but not 10, 10. Adjoining rectangles thus never share a point.
BOOL PtInRect(const RECT*, POINT);
BOOL OffsetRect(RECT*, int x, int y);
// Moves both opposite sides, so the width changes by twice x: 10 to 20 inflated by 3 becomes 7 to
// 23. Negative amounts shrink it.
BOOL InflateRect(RECT*, int x, int y);
// Returns FALSE and leaves an empty result when the two don't overlap.
BOOL IntersectRect(RECT*, const RECT*, const RECT*);
BOOL UnionRect(RECT*, const RECT*, const RECT*); // an empty one adds nothing
// The result must be one rectangle, so something is cut off only where the second spans the
// first's full width or height. From 0, 0, 10, 10, removing 0, 0, 10, 4 leaves 0, 4, 10, 10;
// removing 0, 0, 4, 4 leaves it whole.
BOOL SubtractRect(RECT*, const RECT*, const RECT*);
