// The web browser in a window.
//
//     CWebBrowser2 browser;
//     browser.Create("", "", WS_CHILD | WS_VISIBLE, rect, this, id, nullptr);
//     browser.RegisterWebEventNotify(m_hWnd, kClosing, kNavigating, kNewWindow);
//     browser.Navigate("https://www.example.com/", nullptr, nullptr, nullptr, nullptr);
//
// Links to the addresses in WebCommands.h come to the registered window and go nowhere.
#pragma once

#include "ZAMCommon.h"

#include "afxdisp.h"
#include "exdisp.h"

class AFX_EXT_CLASS CWebBrowser2 : public CWnd
{
    DECLARE_DYNCREATE(CWebBrowser2)
public:
    static const CLSID& GetClsid();

    // FALSE: there is no browser on this machine. What is registered and switched on below starts anew.
    BOOL Create(LPCTSTR className, LPCTSTR windowName, DWORD style, const RECT& rect, CWnd* parent, UINT id,
                CCreateContext* = nullptr) override; // the class is the browser's own
    BOOL Create(LPCTSTR windowName, DWORD style, const RECT& rect, CWnd* parent, UINT id, CFile* persist = nullptr,
                BOOL storage = FALSE, BSTR licKey = nullptr);

    // Messages to a window, with this browser's in lParam. In wParam: whether the page is in a child window (posted);
    // the address in small letters, only to be read during the call (sent); nothing (posted).
    void RegisterWebEventNotify(HWND, UINT closingMsg, UINT beforeNavigateMsg, UINT newWindowMsg);
    void EnablePopNoIEWindow(bool enable) { m_staysInside = enable; }          // links to new windows open in this one
    void EnableAllBeforeNavigateNotify(bool enable) { m_reportsAll = enable; } // and none is held back

    // --- going to pages; an argument that is null is left out. Posted are the bytes of a COleVariant(CByteArray),
    // once: who comes back to the page only asks for it ---
    void Navigate(LPCTSTR url, VARIANT* flags = nullptr, VARIANT* targetFrame = nullptr, VARIANT* postData = nullptr,
                  VARIANT* headers = nullptr);
    void Navigate2(VARIANT* url, VARIANT* flags, VARIANT* targetFrame, VARIANT* postData, VARIANT* headers);
    void GoBack() { Call(kBrowserGoBack); }
    void GoForward() { Call(kBrowserGoForward); }
    void GoHome() { Call(kBrowserGoHome); }
    void GoSearch() { Call(kBrowserGoSearch); }
    void Refresh() { Call(kBrowserRefresh); }
    void Refresh2(VARIANT* level);
    void Stop() { Call(kBrowserStop); }
    void Quit() { Call(kBrowserQuit); }
    CString GetLocationName() { return Text(kBrowserLocationName); }
    CString GetLocationURL() { return Text(kBrowserLocationURL); }
    BOOL GetBusy() { return Switch(kBrowserBusy); }
    LONG GetReadyState() { return Number(kBrowserReadyState); }

    // --- the objects around it; the caller releases them ---
    LPDISPATCH GetApplication() { return Object(kBrowserApplication); }
    LPDISPATCH GetParent() { return Object(kBrowserParent); }
    LPDISPATCH GetContainer() { return Object(kBrowserContainer); }
    LPDISPATCH GetDocument() { return Object(kBrowserDocument); }

    // --- its properties ---
    BOOL GetTopLevelContainer() { return Switch(kBrowserTopLevelContainer); }
    CString GetType() { return Text(kBrowserType); }
    CString GetName() { return Text(kBrowserName); }
    CString GetFullName() { return Text(kBrowserFullName); }
    CString GetPath() { return Text(kBrowserPath); }
    LONG GetHwnd() { return Number(kBrowserHwnd); }
    LONG GetLeft() { return Number(kBrowserLeft); }
    void SetLeft(LONG value) { Put(kBrowserLeft, VT_I4, value); }
    LONG GetTop() { return Number(kBrowserTop); }
    void SetTop(LONG value) { Put(kBrowserTop, VT_I4, value); }
    LONG GetWidth() { return Number(kBrowserWidth); }
    void SetWidth(LONG value) { Put(kBrowserWidth, VT_I4, value); }
    LONG GetHeight() { return Number(kBrowserHeight); }
    void SetHeight(LONG value) { Put(kBrowserHeight, VT_I4, value); }
    BOOL GetVisible() { return Switch(kBrowserVisible); }
    void SetVisible(BOOL value) { Put(kBrowserVisible, VT_BOOL, value); }
    BOOL GetStatusBar() { return Switch(kBrowserStatusBar); }
    void SetStatusBar(BOOL value) { Put(kBrowserStatusBar, VT_BOOL, value); }
    CString GetStatusText() { return Text(kBrowserStatusText); }
    void SetStatusText(LPCTSTR text);
    LONG GetToolBar() { return Number(kBrowserToolBar); }
    void SetToolBar(LONG value) { Put(kBrowserToolBar, VT_I4, value); }
    BOOL GetMenuBar() { return Switch(kBrowserMenuBar); }
    void SetMenuBar(BOOL value) { Put(kBrowserMenuBar, VT_BOOL, value); }
    BOOL GetFullScreen() { return Switch(kBrowserFullScreen); }
    void SetFullScreen(BOOL value) { Put(kBrowserFullScreen, VT_BOOL, value); }
    BOOL GetOffline() { return Switch(kBrowserOffline); }
    void SetOffline(BOOL value) { Put(kBrowserOffline, VT_BOOL, value); }
    BOOL GetSilent() { return Switch(kBrowserSilent); }
    void SetSilent(BOOL value) { Put(kBrowserSilent, VT_BOOL, value); }
    BOOL GetRegisterAsBrowser() { return Switch(kBrowserRegisterAsBrowser); }
    void SetRegisterAsBrowser(BOOL value) { Put(kBrowserRegisterAsBrowser, VT_BOOL, value); }
    BOOL GetRegisterAsDropTarget() { return Switch(kBrowserRegisterAsDropTarget); }
    void SetRegisterAsDropTarget(BOOL value) { Put(kBrowserRegisterAsDropTarget, VT_BOOL, value); }
    BOOL GetTheaterMode() { return Switch(kBrowserTheaterMode); }
    void SetTheaterMode(BOOL value) { Put(kBrowserTheaterMode, VT_BOOL, value); }
    BOOL GetAddressBar() { return Switch(kBrowserAddressBar); }
    void SetAddressBar(BOOL value) { Put(kBrowserAddressBar, VT_BOOL, value); }
    BOOL GetResizable() { return Switch(kBrowserResizable); }
    void SetResizable(BOOL value) { Put(kBrowserResizable, VT_BOOL, value); }

    // --- what else a browser may know; one that does not throws a COleException. Commands are in exdisp.h: copying
    // what is selected, selecting all, and so on ---
    void ClientToWindow(LONG* width, LONG* height);
    void PutProperty(LPCTSTR name, const VARIANT& value);
    VARIANT GetProperty_(LPCTSTR name); // the caller's to clear
    LONG QueryStatusWB(LONG command);
    void ExecWB(LONG command, LONG how, VARIANT* in, VARIANT* out);
    void ShowBrowserBar(VARIANT* bar, VARIANT* show, VARIANT* size);

protected:
    // --- what the browser reports ---
    void OnWindowClosingExplorer1(UINT id, BOOL isChildWindow, BOOL* cancel);
    void OnBeforeNavigate2(UINT id, IDispatch*, VARIANT* url, VARIANT* flags, VARIANT* targetFrame, VARIANT* postData,
                           VARIANT* headers, BOOL* cancel);
    void OnNewWindow2Explorer1(UINT id, IDispatch** ppDisp, BOOL* cancel);
    DECLARE_EVENTSINK_MAP()

private:
    COleDispatchDriver Browser() const; // throws when it has gone, as all that go by it
    void Call(DISPID);
    CString Text(DISPID) const;
    LONG Number(DISPID) const;
    BOOL Switch(DISPID) const;
    LPDISPATCH Object(DISPID) const;
    void Put(DISPID, VARTYPE, LONG value);
    CString UsedLink();

    HWND m_listener = nullptr;
    UINT m_closing = 0, m_beforeNavigate = 0, m_newWindow = 0;
    bool m_staysInside = false, m_reportsAll = false;
};
