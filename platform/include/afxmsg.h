// Message maps: which member handles which message. Each entry holds a small function that unpacks the
// message's parameters, so a handler whose arguments do not fit does not compile.
#pragma once

#include "afx.h"

class CCmdTarget;
class CCmdUI;
class CWnd;

constexpr UINT WM_COMMAND_UPDATE = 0xFFFF'FFFF; // the code of an ON_UPDATE_COMMAND_UI entry
constexpr UINT WM_REFLECT_BASE = 0xBC00;        // a notification goes to its control first, raised by this

struct AFX_MSGMAP_ENTRY
{
    // extra: what travels beside the parameters: the command's CCmdUI or the id, or the notification's result
    using Handler = LRESULT (*)(CCmdTarget* target, WPARAM wParam, LPARAM lParam, void* extra);

    UINT nMessage = 0; // the message; 0 ends the map
    UINT nCode = 0;    // the notification code of a command or WM_NOTIFY
    UINT nID = 0, nLastID = 0;
    const UINT* pRegistered = nullptr; // for a message registered by name: where its number stands
    Handler pfn = nullptr;
};

struct AFX_MSGMAP
{
    const AFX_MSGMAP* (*pfnGetBaseMap)();
    const AFX_MSGMAP_ENTRY* lpEntries;
};

#define DECLARE_MESSAGE_MAP() \
protected: \
    static const AFX_MSGMAP* GetThisMessageMap(); \
    const AFX_MSGMAP* GetMessageMap() const override;

#define BEGIN_MESSAGE_MAP(theClass, baseClass) AFX_BEGIN_MAP(, theClass, baseClass)
#define BEGIN_TEMPLATE_MESSAGE_MAP(theClass, parameter, baseClass) \
    AFX_BEGIN_MAP(template <typename parameter>, theClass<parameter>, baseClass)
#define AFX_BEGIN_MAP(prefix, theClass, baseClass) \
    prefix const AFX_MSGMAP* theClass::GetMessageMap() const { return GetThisMessageMap(); } \
    prefix const AFX_MSGMAP* theClass::GetThisMessageMap() \
    { \
        typedef theClass ThisClass; \
        typedef baseClass TheBaseClass; \
        static const AFX_MSGMAP_ENTRY entries[] = {
// clang-format off
#define END_MESSAGE_MAP() \
        {}}; \
        static const AFX_MSGMAP map = {&TheBaseClass::GetThisMessageMap, entries}; \
        return &map; \
    }

// `call` sees: self, wp, lp, extra.
#define AFX_ENTRY(message, code, first, last, registered, call) \
    {message, static_cast<UINT>(code), static_cast<UINT>(first), static_cast<UINT>(last), registered, \
     [](CCmdTarget* target, [[maybe_unused]] WPARAM wp, [[maybe_unused]] LPARAM lp, \
        [[maybe_unused]] void* extra) -> LRESULT { \
         [[maybe_unused]] auto self = static_cast<ThisClass*>(target); \
         call; \
     }},
// clang-format on
#define AFX_WM(message, call) AFX_ENTRY(message, 0, 0, 0, nullptr, call)
#define AFX_WM_VOID(message, call) AFX_WM(message, call; return 0)
#define AFX_POINT_LP CPoint(GET_X_LPARAM(lp), GET_Y_LPARAM(lp))
#define AFX_WND(handle) CWnd::FromHandle(reinterpret_cast<HWND>(handle))

// --- window messages ---
#define ON_WM_CREATE() AFX_WM(WM_CREATE, return self->OnCreate(reinterpret_cast<LPCREATESTRUCT>(lp)))
#define ON_WM_NCCREATE() AFX_WM(WM_NCCREATE, return self->OnNcCreate(reinterpret_cast<LPCREATESTRUCT>(lp)))
#define ON_WM_DESTROY() AFX_WM_VOID(WM_DESTROY, self->OnDestroy())
#define ON_WM_NCDESTROY() AFX_WM_VOID(WM_NCDESTROY, self->OnNcDestroy())
#define ON_WM_MOVE() AFX_WM_VOID(WM_MOVE, self->OnMove(GET_X_LPARAM(lp), GET_Y_LPARAM(lp)))
#define ON_WM_SIZE() AFX_WM_VOID(WM_SIZE, self->OnSize(static_cast<UINT>(wp), LOWORD(lp), HIWORD(lp)))
#define ON_WM_ACTIVATE() \
    AFX_WM_VOID(WM_ACTIVATE, self->OnActivate(LOWORD(wp), AFX_WND(lp), static_cast<BOOL>(HIWORD(wp))))
// clang-format off
#define ON_WM_ACTIVATEAPP()                                                                                            \
    AFX_WM_VOID(WM_ACTIVATEAPP, self->OnActivateApp(static_cast<BOOL>(wp), static_cast<DWORD>(lp)))
// clang-format on
#define ON_WM_SETFOCUS() AFX_WM_VOID(WM_SETFOCUS, self->OnSetFocus(AFX_WND(wp)))
#define ON_WM_KILLFOCUS() AFX_WM_VOID(WM_KILLFOCUS, self->OnKillFocus(AFX_WND(wp)))
#define ON_WM_ENABLE() AFX_WM_VOID(WM_ENABLE, self->OnEnable(static_cast<BOOL>(wp)))
#define ON_WM_PAINT() AFX_WM_VOID(WM_PAINT, self->OnPaint())
#define ON_WM_CLOSE() AFX_WM_VOID(WM_CLOSE, self->OnClose())
#define ON_WM_ERASEBKGND() AFX_WM(WM_ERASEBKGND, return self->OnEraseBkgnd(CDC::FromHandle(reinterpret_cast<HDC>(wp))))
#define ON_WM_SYSCOLORCHANGE() AFX_WM_VOID(WM_SYSCOLORCHANGE, self->OnSysColorChange())
#define ON_WM_SETTINGCHANGE() \
    AFX_WM_VOID(WM_SETTINGCHANGE, self->OnSettingChange(static_cast<UINT>(wp), reinterpret_cast<LPCSTR>(lp)))
#define ON_WM_SHOWWINDOW() AFX_WM_VOID(WM_SHOWWINDOW, self->OnShowWindow(static_cast<BOOL>(wp), static_cast<UINT>(lp)))
// clang-format off
#define ON_WM_CTLCOLOR() \
    AFX_WM(WM_CTLCOLOR, return reinterpret_cast<LRESULT>(self->OnCtlColor( \
                            CDC::FromHandle(reinterpret_cast<HDC>(wp)), AFX_WND(lp), \
                            static_cast<UINT>(reinterpret_cast<UINT_PTR>(extra)))))
// clang-format on
#define ON_WM_CANCELMODE() AFX_WM_VOID(WM_CANCELMODE, self->OnCancelMode())
#define ON_WM_SETCURSOR() AFX_WM(WM_SETCURSOR, return self->OnSetCursor(AFX_WND(wp), (short)LOWORD(lp), HIWORD(lp)))
#define ON_WM_MOUSEACTIVATE() \
    AFX_WM(WM_MOUSEACTIVATE, return self->OnMouseActivate(AFX_WND(wp), (short)LOWORD(lp), HIWORD(lp)))
#define ON_WM_GETMINMAXINFO() AFX_WM_VOID(WM_GETMINMAXINFO, self->OnGetMinMaxInfo(reinterpret_cast<MINMAXINFO*>(lp)))
#define ON_WM_DRAWITEM() \
    AFX_WM(WM_DRAWITEM, self->OnDrawItem(static_cast<int>(wp), reinterpret_cast<LPDRAWITEMSTRUCT>(lp)); return TRUE)
// clang-format off
#define ON_WM_MEASUREITEM()                                                                                            \
    AFX_WM(WM_MEASUREITEM, self->OnMeasureItem(static_cast<int>(wp), reinterpret_cast<LPMEASUREITEMSTRUCT>(lp));       \
           return TRUE)
#define ON_WM_WINDOWPOSCHANGING()                                                                                      \
    AFX_WM_VOID(WM_WINDOWPOSCHANGING, self->OnWindowPosChanging(reinterpret_cast<WINDOWPOS*>(lp)))
#define ON_WM_WINDOWPOSCHANGED()                                                                                       \
    AFX_WM_VOID(WM_WINDOWPOSCHANGED, self->OnWindowPosChanged(reinterpret_cast<WINDOWPOS*>(lp)))
// clang-format on
#define ON_WM_STYLECHANGED() \
    AFX_WM_VOID(WM_STYLECHANGED, self->OnStyleChanged(static_cast<int>(wp), reinterpret_cast<STYLESTRUCT*>(lp)))
constexpr UINT WM_HELPHITTEST = 0x0366; // the topic of what lies at a client point
#define ON_WM_HELPINFO() AFX_WM(WM_HELP, return self->OnHelpInfo(reinterpret_cast<HELPINFO*>(lp)))
#define ON_WM_CONTEXTMENU() AFX_WM_VOID(WM_CONTEXTMENU, self->OnContextMenu(AFX_WND(wp), AFX_POINT_LP))
#define ON_WM_NCCALCSIZE() \
    AFX_WM_VOID(WM_NCCALCSIZE, self->OnNcCalcSize(static_cast<BOOL>(wp), reinterpret_cast<NCCALCSIZE_PARAMS*>(lp)))
#define ON_WM_NCHITTEST() AFX_WM(WM_NCHITTEST, return self->OnNcHitTest(AFX_POINT_LP))
#define ON_WM_NCPAINT() AFX_WM_VOID(WM_NCPAINT, self->OnNcPaint())
#define ON_WM_NCACTIVATE() AFX_WM(WM_NCACTIVATE, return self->OnNcActivate(static_cast<BOOL>(wp)))
#define ON_WM_GETDLGCODE() AFX_WM(WM_GETDLGCODE, return self->OnGetDlgCode())
#define ON_WM_KEYDOWN() AFX_WM_VOID(WM_KEYDOWN, self->OnKeyDown(static_cast<UINT>(wp), LOWORD(lp), HIWORD(lp)))
#define ON_WM_KEYUP() AFX_WM_VOID(WM_KEYUP, self->OnKeyUp(static_cast<UINT>(wp), LOWORD(lp), HIWORD(lp)))
#define ON_WM_CHAR() AFX_WM_VOID(WM_CHAR, self->OnChar(static_cast<UINT>(wp), LOWORD(lp), HIWORD(lp)))
#define ON_WM_SYSKEYDOWN() AFX_WM_VOID(WM_SYSKEYDOWN, self->OnSysKeyDown(static_cast<UINT>(wp), LOWORD(lp), HIWORD(lp)))
#define ON_WM_SYSKEYUP() AFX_WM_VOID(WM_SYSKEYUP, self->OnSysKeyUp(static_cast<UINT>(wp), LOWORD(lp), HIWORD(lp)))
#define ON_WM_SYSCHAR() AFX_WM_VOID(WM_SYSCHAR, self->OnSysChar(static_cast<UINT>(wp), LOWORD(lp), HIWORD(lp)))
#define ON_WM_SYSCOMMAND() AFX_WM_VOID(WM_SYSCOMMAND, self->OnSysCommand(static_cast<UINT>(wp), lp))
#define ON_WM_TIMER() AFX_WM_VOID(WM_TIMER, self->OnTimer(wp))
#define ON_WM_HSCROLL() \
    AFX_WM_VOID(WM_HSCROLL, self->OnHScroll(LOWORD(wp), HIWORD(wp), static_cast<CScrollBar*>(AFX_WND(lp))))
#define ON_WM_VSCROLL() \
    AFX_WM_VOID(WM_VSCROLL, self->OnVScroll(LOWORD(wp), HIWORD(wp), static_cast<CScrollBar*>(AFX_WND(lp))))
// clang-format off
#define ON_WM_INITMENUPOPUP()                                                                                          \
    AFX_WM_VOID(WM_INITMENUPOPUP,                                                                                      \
                self->OnInitMenuPopup(CMenu::FromHandle(reinterpret_cast<HMENU>(wp)), LOWORD(lp), HIWORD(lp)))
#define ON_WM_MENUSELECT()                                                                                             \
    AFX_WM_VOID(WM_MENUSELECT, self->OnMenuSelect(LOWORD(wp), HIWORD(wp), reinterpret_cast<HMENU>(lp)))
// clang-format on
#define ON_WM_MENUCHAR() \
    AFX_WM(WM_MENUCHAR, return self->OnMenuChar(LOWORD(wp), HIWORD(wp), CMenu::FromHandle(reinterpret_cast<HMENU>(lp))))
#define AFX_MOUSE(message, Handler) AFX_WM_VOID(message, self->Handler(static_cast<UINT>(wp), AFX_POINT_LP))
#define ON_WM_MOUSEMOVE() AFX_MOUSE(WM_MOUSEMOVE, OnMouseMove)
#define ON_WM_LBUTTONDOWN() AFX_MOUSE(WM_LBUTTONDOWN, OnLButtonDown)
#define ON_WM_LBUTTONUP() AFX_MOUSE(WM_LBUTTONUP, OnLButtonUp)
#define ON_WM_LBUTTONDBLCLK() AFX_MOUSE(WM_LBUTTONDBLCLK, OnLButtonDblClk)
#define ON_WM_RBUTTONDOWN() AFX_MOUSE(WM_RBUTTONDOWN, OnRButtonDown)
#define ON_WM_RBUTTONUP() AFX_MOUSE(WM_RBUTTONUP, OnRButtonUp)
#define ON_WM_RBUTTONDBLCLK() AFX_MOUSE(WM_RBUTTONDBLCLK, OnRButtonDblClk)
#define ON_WM_MBUTTONDOWN() AFX_MOUSE(WM_MBUTTONDOWN, OnMButtonDown)
#define ON_WM_MBUTTONUP() AFX_MOUSE(WM_MBUTTONUP, OnMButtonUp)
#define ON_WM_NCMOUSEMOVE() AFX_MOUSE(WM_NCMOUSEMOVE, OnNcMouseMove)
#define ON_WM_NCLBUTTONDOWN() AFX_MOUSE(WM_NCLBUTTONDOWN, OnNcLButtonDown)
#define ON_WM_NCLBUTTONUP() AFX_MOUSE(WM_NCLBUTTONUP, OnNcLButtonUp)
#define ON_WM_NCLBUTTONDBLCLK() AFX_MOUSE(WM_NCLBUTTONDBLCLK, OnNcLButtonDblClk)
#define ON_WM_NCRBUTTONDOWN() AFX_MOUSE(WM_NCRBUTTONDOWN, OnNcRButtonDown)
#define ON_WM_MOUSEWHEEL() AFX_WM(WM_MOUSEWHEEL, return self->OnMouseWheel(LOWORD(wp), (short)HIWORD(wp), AFX_POINT_LP))
#define ON_WM_CAPTURECHANGED() AFX_WM_VOID(WM_CAPTURECHANGED, self->OnCaptureChanged(AFX_WND(lp)))
#define ON_WM_PARENTNOTIFY() AFX_WM_VOID(WM_PARENTNOTIFY, self->OnParentNotify(static_cast<UINT>(wp), lp))

// --- any message ---
#define ON_MESSAGE(message, member) AFX_WM(message, return (self->*(&ThisClass::member))(wp, lp))
#define ON_REGISTERED_MESSAGE(variable, member) \
    AFX_ENTRY(0xC000, 0, 0, 0, &variable, return (self->*(&ThisClass::member))(wp, lp))

// --- commands and notifications: a BOOL handler that answers FALSE lets the search go on ---
#define AFX_CALL(...) return AfxAnswer([&] { return __VA_ARGS__; })
template <class Call> LRESULT AfxAnswer(Call call)
{
    if constexpr (std::is_void_v<decltype(call())>) {
        call();
        return TRUE;
    } else {
        return call();
    }
}
// clang-format off
#define ON_CONTROL(code, id, member)                                                                                   \
    AFX_ENTRY(WM_COMMAND, code, id, id, nullptr, AFX_CALL((self->*(&ThisClass::member))()))
// clang-format on
#define ON_CONTROL_RANGE(code, first, last, member) \
    AFX_ENTRY(WM_COMMAND, code, first, last, nullptr, AFX_CALL((self->*(&ThisClass::member))(static_cast<UINT>(wp))))
#define ON_COMMAND(id, member) ON_CONTROL(0, id, member)
#define ON_COMMAND_EX(id, member) ON_COMMAND_RANGE(id, id, member)
#define ON_COMMAND_RANGE(first, last, member) ON_CONTROL_RANGE(0, first, last, member)
#define ON_UPDATE_COMMAND_UI(id, member) ON_UPDATE_COMMAND_UI_RANGE(id, id, member)
// clang-format off
#define ON_UPDATE_COMMAND_UI_RANGE(first, last, member)                                                                \
    AFX_ENTRY(WM_COMMAND, WM_COMMAND_UPDATE, first, last, nullptr,                                                     \
              AFX_CALL((self->*(&ThisClass::member))(static_cast<CCmdUI*>(extra))))
#define ON_NOTIFY(code, id, member)                                                                                    \
    ON_NOTIFY_RANGE_(code, id, id,                                                                                     \
                     (self->*(&ThisClass::member))(reinterpret_cast<NMHDR*>(lp), static_cast<LRESULT*>(extra)))
#define ON_NOTIFY_EX(code, id, member) ON_NOTIFY_EX_RANGE(code, id, id, member)
#define ON_NOTIFY_RANGE(code, first, last, member) ON_NOTIFY_EX_RANGE(code, first, last, member)
#define ON_NOTIFY_EX_RANGE(code, first, last, member)                                                                  \
    ON_NOTIFY_RANGE_(code, first, last,                                                                                \
                     (self->*(&ThisClass::member))(static_cast<UINT>(wp), reinterpret_cast<NMHDR*>(lp),                \
                                                   static_cast<LRESULT*>(extra)))
// clang-format on
#define ON_NOTIFY_RANGE_(code, first, last, ...) AFX_ENTRY(WM_NOTIFY, code, first, last, nullptr, AFX_CALL(__VA_ARGS__))

// --- what a control hears of itself before its parent does ---
#define ON_CONTROL_REFLECT(code, member) \
    AFX_ENTRY(WM_REFLECT_BASE + WM_COMMAND, code, 0, 0, nullptr, (self->*(&ThisClass::member))(); return TRUE)
#define ON_CONTROL_REFLECT_EX(code, member) \
    AFX_ENTRY(WM_REFLECT_BASE + WM_COMMAND, code, 0, 0, nullptr, return (self->*(&ThisClass::member))())
#define ON_NOTIFY_REFLECT(code, member) \
    AFX_ENTRY(WM_REFLECT_BASE + WM_NOTIFY, code, 0, 0, nullptr, \
              AFX_CALL((self->*(&ThisClass::member))(reinterpret_cast<NMHDR*>(lp), static_cast<LRESULT*>(extra))))
#define ON_NOTIFY_REFLECT_EX(code, member) ON_NOTIFY_REFLECT(code, member)
// clang-format off
#define ON_WM_CTLCOLOR_REFLECT() \
    AFX_WM(WM_REFLECT_BASE + WM_CTLCOLOR, return reinterpret_cast<LRESULT>(self->CtlColor( \
                                              CDC::FromHandle(reinterpret_cast<HDC>(wp)), \
                                              static_cast<UINT>(reinterpret_cast<UINT_PTR>(extra)))))
#define ON_WM_HSCROLL_REFLECT() AFX_WM_VOID(WM_REFLECT_BASE + WM_HSCROLL, self->HScroll(LOWORD(wp), HIWORD(wp)))
#define ON_WM_VSCROLL_REFLECT() AFX_WM_VOID(WM_REFLECT_BASE + WM_VSCROLL, self->VScroll(LOWORD(wp), HIWORD(wp)))
#define ON_WM_PARENTNOTIFY_REFLECT()                                                                                   \
    AFX_WM_VOID(WM_REFLECT_BASE + WM_PARENTNOTIFY, self->ParentNotify(static_cast<UINT>(wp), lp))
// clang-format on

// --- control codes by name ---
#define ON_BN_CLICKED(id, member) ON_CONTROL(BN_CLICKED, id, member)
#define ON_BN_DOUBLECLICKED(id, member) ON_CONTROL(BN_DOUBLECLICKED, id, member)
#define ON_EN_CHANGE(id, member) ON_CONTROL(EN_CHANGE, id, member)
#define ON_EN_UPDATE(id, member) ON_CONTROL(EN_UPDATE, id, member)
#define ON_EN_SETFOCUS(id, member) ON_CONTROL(EN_SETFOCUS, id, member)
#define ON_EN_KILLFOCUS(id, member) ON_CONTROL(EN_KILLFOCUS, id, member)
#define ON_LBN_SELCHANGE(id, member) ON_CONTROL(LBN_SELCHANGE, id, member)
#define ON_LBN_DBLCLK(id, member) ON_CONTROL(LBN_DBLCLK, id, member)
#define ON_CBN_SELCHANGE(id, member) ON_CONTROL(CBN_SELCHANGE, id, member)
#define ON_CBN_EDITCHANGE(id, member) ON_CONTROL(CBN_EDITCHANGE, id, member)
#define ON_CBN_DROPDOWN(id, member) ON_CONTROL(CBN_DROPDOWN, id, member)
#define ON_CBN_CLOSEUP(id, member) ON_CONTROL(CBN_CLOSEUP, id, member)
#define ON_CBN_SELENDOK(id, member) ON_CONTROL(CBN_SELENDOK, id, member)
#define ON_CBN_SELENDCANCEL(id, member) ON_CONTROL(CBN_SELENDCANCEL, id, member)
#define ON_CBN_SETFOCUS(id, member) ON_CONTROL(CBN_SETFOCUS, id, member)
#define ON_CBN_KILLFOCUS(id, member) ON_CONTROL(CBN_KILLFOCUS, id, member)
#define ON_STN_CLICKED(id, member) ON_CONTROL(STN_CLICKED, id, member)
