#include "controls/web/WebBrowser2.h"

#include "controls/web/WebCommands.h"
#include "mshtml.h"

IMPLEMENT_DYNCREATE(CWebBrowser2, CWnd)

static constexpr UINT kFirstControl = 1, kLastControl = UINT_MAX; // a page counts its controls without end

BEGIN_EVENTSINK_MAP(CWebBrowser2, CWnd)
ON_EVENT_RANGE(CWebBrowser2, kFirstControl, kLastControl, DISPID_WINDOWCLOSING, OnWindowClosingExplorer1,
               VTS_BOOL VTS_PBOOL)
ON_EVENT_RANGE(CWebBrowser2, kFirstControl, kLastControl, DISPID_BEFORENAVIGATE2, OnBeforeNavigate2,
               VTS_DISPATCH VTS_PVARIANT VTS_PVARIANT VTS_PVARIANT VTS_PVARIANT VTS_PVARIANT VTS_PBOOL)
ON_EVENT_RANGE(CWebBrowser2, kFirstControl, kLastControl, DISPID_NEWWINDOW2, OnNewWindow2Explorer1,
               VTS_PDISPATCH VTS_PBOOL)
END_EVENTSINK_MAP()

const CLSID& CWebBrowser2::GetClsid() { return CLSID_WebBrowser; }

BOOL CWebBrowser2::Create(LPCTSTR, LPCTSTR windowName, DWORD style, const RECT& rect, CWnd* parent, UINT id,
                          CCreateContext*)
{
    return Create(windowName, style, rect, parent, id);
}

BOOL CWebBrowser2::Create(LPCTSTR windowName, DWORD style, const RECT& rect, CWnd* parent, UINT id, CFile* persist,
                          BOOL storage, BSTR licKey)
{
    RegisterWebEventNotify(nullptr, 0, 0, 0);
    m_staysInside = m_reportsAll = false;
    return CreateControl(GetClsid(), windowName, style, rect, parent, id, persist, storage, licKey);
}

void CWebBrowser2::RegisterWebEventNotify(HWND window, UINT closingMsg, UINT beforeNavigateMsg, UINT newWindowMsg)
{
    m_listener = window;
    m_closing = closingMsg;
    m_beforeNavigate = beforeNavigateMsg;
    m_newWindow = newWindowMsg;
}

// --- what the browser reports ---

static LPARAM handleOf(const CWnd& window) { return reinterpret_cast<LPARAM>(window.m_hWnd); }

void CWebBrowser2::OnWindowClosingExplorer1(UINT, BOOL isChildWindow, BOOL* cancel)
{
    *cancel = TRUE; // the host decides when it goes
    if (m_listener)
        ::PostMessage(m_listener, m_closing, isChildWindow, handleOf(*this));
}

static bool isCommand(const CString& address)
{
    const auto begins = [&](const char* prefix) { return !_strnicmp(address, prefix, strlen(prefix)); };
    return begins(kWebCommandAddress) || begins(kWebViewAddress);
}

// The listener may end this window.
void CWebBrowser2::OnBeforeNavigate2(UINT, IDispatch*, VARIANT* url, VARIANT*, VARIANT*, VARIANT*, VARIANT*,
                                     BOOL* cancel)
{
    CString address = url && url->vt == VT_BSTR && url->bstrVal ? CString(url->bstrVal) : CString();
    address.MakeLower();
    const bool isHeld = !m_reportsAll && isCommand(address);
    if (isHeld)
        *cancel = TRUE;
    if (m_listener && (m_reportsAll || isHeld))
        ::SendMessage(m_listener, m_beforeNavigate, reinterpret_cast<WPARAM>(LPCSTR(address)), handleOf(*this));
}

void CWebBrowser2::OnNewWindow2Explorer1(UINT, IDispatch**, BOOL* cancel)
{
    if (!m_staysInside)
        return;
    if (m_listener)
        ::PostMessage(m_listener, m_newWindow, 0, handleOf(*this));
    const CString link = UsedLink();
    if (link.IsEmpty())
        return;
    Navigate(link);
    *cancel = TRUE;
}

// Where the page's active element leads. Any step may fail: then it leads nowhere.
CString CWebBrowser2::UsedLink()
{
    const COleVariant name("href");
    const COleDispatchDriver page(GetDocument());
    void* found = nullptr;
    IHTMLElement* element = nullptr;
    if (!page.m_lpDispatch || FAILED(page.m_lpDispatch->QueryInterface(IID_IHTMLDocument2, &found)))
        return "";
    auto* const document = static_cast<IHTMLDocument2*>(found);
    document->get_activeElement(&element);
    document->Release();
    if (!element)
        return "";
    COleVariant link;
    const HRESULT result = element->getAttribute(name.bstrVal, 0, link);
    element->Release();
    return SUCCEEDED(result) && link.vt == VT_BSTR && link.bstrVal ? CString(link.bstrVal) : CString();
}

// --- calling its members ---

COleDispatchDriver CWebBrowser2::Browser() const
{
    void* browser = nullptr;
    IUnknown* const control = GetControlUnknown();
    if (!control || FAILED(control->QueryInterface(IID_IDispatch, &browser)))
        AfxThrowOleException(E_POINTER);
    return COleDispatchDriver(static_cast<LPDISPATCH>(browser));
}

template <class... Arguments>
static void call(COleDispatchDriver browser, DISPID member, const char* types, Arguments... arguments)
{
    browser.InvokeHelper(member, DISPATCH_METHOD, VT_EMPTY, nullptr, reinterpret_cast<const BYTE*>(types),
                         arguments...);
}

// An argument that is not given.
static const VARIANT* orMissing(const VARIANT* argument)
{
    static const COleVariant missing(LONG(DISP_E_PARAMNOTFOUND), VT_ERROR);
    return argument ? argument : static_cast<const VARIANT*>(&missing);
}

void CWebBrowser2::Call(DISPID member) { call(Browser(), member, VTS_NONE); }

CString CWebBrowser2::Text(DISPID member) const
{
    CString text;
    Browser().GetProperty(member, VT_BSTR, &text);
    return text;
}

LONG CWebBrowser2::Number(DISPID member) const
{
    LONG number = 0;
    Browser().GetProperty(member, VT_I4, &number);
    return number;
}

BOOL CWebBrowser2::Switch(DISPID member) const
{
    BOOL isOn = FALSE;
    Browser().GetProperty(member, VT_BOOL, &isOn);
    return isOn;
}

LPDISPATCH CWebBrowser2::Object(DISPID member) const
{
    LPDISPATCH object = nullptr;
    Browser().GetProperty(member, VT_DISPATCH, &object);
    return object;
}

void CWebBrowser2::Put(DISPID member, VARTYPE type, LONG value) { Browser().SetProperty(member, type, value); }
void CWebBrowser2::SetStatusText(LPCTSTR text) { Browser().SetProperty(kBrowserStatusText, VT_BSTR, text); }

void CWebBrowser2::Navigate(LPCTSTR url, VARIANT* flags, VARIANT* targetFrame, VARIANT* postData, VARIANT* headers)
{
    call(Browser(), kBrowserNavigate, VTS_BSTR VTS_VARIANT VTS_VARIANT VTS_VARIANT VTS_VARIANT, url, orMissing(flags),
         orMissing(targetFrame), orMissing(postData), orMissing(headers));
}

void CWebBrowser2::Navigate2(VARIANT* url, VARIANT* flags, VARIANT* targetFrame, VARIANT* postData, VARIANT* headers)
{
    call(Browser(), kBrowserNavigate2, VTS_VARIANT VTS_VARIANT VTS_VARIANT VTS_VARIANT VTS_VARIANT, orMissing(url),
         orMissing(flags), orMissing(targetFrame), orMissing(postData), orMissing(headers));
}

void CWebBrowser2::Refresh2(VARIANT* level) { call(Browser(), kBrowserRefresh2, VTS_VARIANT, orMissing(level)); }

void CWebBrowser2::ClientToWindow(LONG* width, LONG* height)
{
    call(Browser(), kBrowserClientToWindow, VTS_PI4 VTS_PI4, width, height);
}

void CWebBrowser2::PutProperty(LPCTSTR name, const VARIANT& value)
{
    call(Browser(), kBrowserPutProperty, VTS_BSTR VTS_VARIANT, name, &value);
}

VARIANT CWebBrowser2::GetProperty_(LPCTSTR name)
{
    VARIANT value;
    Browser().InvokeHelper(kBrowserGetProperty, DISPATCH_METHOD, VT_VARIANT, &value,
                           reinterpret_cast<const BYTE*>(VTS_BSTR), name);
    return value;
}

LONG CWebBrowser2::QueryStatusWB(LONG command)
{
    LONG status = 0;
    Browser().InvokeHelper(kBrowserQueryStatusWB, DISPATCH_METHOD, VT_I4, &status,
                           reinterpret_cast<const BYTE*>(VTS_I4), command);
    return status;
}

void CWebBrowser2::ExecWB(LONG command, LONG how, VARIANT* in, VARIANT* out)
{
    call(Browser(), kBrowserExecWB, VTS_I4 VTS_I4 VTS_VARIANT VTS_VARIANT, command, how, orMissing(in), orMissing(out));
}

void CWebBrowser2::ShowBrowserBar(VARIANT* bar, VARIANT* show, VARIANT* size)
{
    call(Browser(), kBrowserShowBrowserBar, VTS_VARIANT VTS_VARIANT VTS_VARIANT, orMissing(bar), orMissing(show),
         orMissing(size));
}
