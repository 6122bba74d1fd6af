// The browser as automation sees it: members by their numbers.
#include "outside/browser/Browser.h"

#include "kernel/Programs.h"
#include "kernel/Text.h"

namespace outside {
namespace {

const VARIANT& valueOf(const VARIANT& argument)
{
    return argument.vt == (VT_BYREF | VT_VARIANT) ? *argument.pvarVal : argument;
}

bool isMissing(const VARIANT& argument)
{
    const VARIANT& value = valueOf(argument);
    return value.vt == VT_EMPTY || value.vt == VT_NULL || value.vt == VT_ERROR;
}

std::string textOf(const VARIANT& argument)
{
    VARIANT text;
    VariantInit(&text);
    const bool isText = SUCCEEDED(VariantChangeType(&text, &valueOf(argument), 0, VT_BSTR)) && text.bstrVal;
    const std::string result = isText ? kernel::Narrow(text.bstrVal, CP_UTF8) : "";
    VariantClear(&text);
    return result;
}

HRESULT give(VARIANT& result, const std::string& text)
{
    result.vt = VT_BSTR;
    result.bstrVal = SysAllocString(kernel::Widen(text, CP_UTF8).c_str());
    return S_OK;
}

HRESULT give(VARIANT& result, VARTYPE type, LONG value)
{
    result.vt = type;
    if (type == VT_BOOL)
        result.boolVal = value ? VARIANT_TRUE : VARIANT_FALSE;
    else
        result.lVal = value;
    return S_OK;
}

HRESULT give(VARIANT& result, IDispatch* object)
{
    result.vt = VT_DISPATCH;
    result.pdispVal = object;
    return S_OK;
}

bool isKept(DISPID member)
{
    static constexpr DISPID kKept[] = {
        kBrowserVisible, kBrowserStatusBar, kBrowserToolBar, kBrowserMenuBar, kBrowserFullScreen, kBrowserOffline,
        kBrowserSilent, kBrowserRegisterAsBrowser, kBrowserRegisterAsDropTarget, kBrowserTheaterMode,
        kBrowserAddressBar, kBrowserResizable};
    return std::ranges::find(kKept, member) != std::end(kKept);
}

const kernel::Program g_browser("Shell.Explorer", CLSID_WebBrowser, &Browser::Start);

}

HRESULT Browser::Start(IDispatch** object)
{
    *object = new Browser;
    return S_OK;
}

Browser::~Browser()
{
    if (m_listener)
        m_listener->Release();
}

HRESULT Browser::QueryInterface(REFIID id, void** object)
{
    if (!object)
        return E_POINTER;
    *object = id == IID_IUnknown || id == IID_IDispatch ? static_cast<IDispatch*>(this)
        : id == kernel::IID_HostedControl               ? static_cast<kernel::HostedControl*>(this)
                                                        : static_cast<void*>(nullptr);
    if (!*object)
        return E_NOINTERFACE;
    AddRef();
    return S_OK;
}

ULONG Browser::Release()
{
    const ULONG left = --m_users;
    if (!left)
        delete this;
    return left;
}

void Browser::ReportTo(IDispatch* listener)
{
    if (listener)
        listener->AddRef();
    if (IDispatch* const before = std::exchange(m_listener, listener))
        before->Release();
}

HRESULT Browser::Invoke(DISPID member, REFIID, LCID, WORD how, DISPPARAMS* parameters, VARIANT* result, EXCEPINFO*,
                        UINT*)
{
    const Keep keep(this);
    if (!m_window)
        return E_FAIL;
    if (how & DISPATCH_PROPERTYPUT)
        return parameters->cArgs == 1 ? Put(member, valueOf(parameters->rgvarg[0])) : DISP_E_BADPARAMCOUNT;
    VARIANT ignored;
    VariantInit(result ? result : &ignored);
    HRESULT answer = DISP_E_MEMBERNOTFOUND;
    if (how & DISPATCH_METHOD)
        answer = Call(member, *parameters, result);
    if (answer == DISP_E_MEMBERNOTFOUND && how & DISPATCH_PROPERTYGET && result)
        answer = Get(member, *result);
    return answer;
}

LONG& Browser::Edge(RECT& place, DISPID member) const
{
    return member == kBrowserLeft ? place.left : member == kBrowserTop ? place.top
        : member == kBrowserWidth                                      ? place.right
                                                                       : place.bottom;
}

// The window's place in its parent: left, top, width, height.
static RECT placeOf(HWND window)
{
    RECT place;
    GetWindowRect(window, &place);
    MapWindowPoints(nullptr, GetParent(window), reinterpret_cast<POINT*>(&place), 2);
    return {place.left, place.top, place.right - place.left, place.bottom - place.top};
}

HRESULT Browser::Get(DISPID member, VARIANT& result)
{
    switch (member) {
    case kBrowserName: case kBrowserFullName: case kBrowserPath: return give(result, "Web Browser");
    case kBrowserType: return give(result, "HTML Document");
    case kBrowserStatusText: return give(result, "");
    case kBrowserLocationName:
        return give(result, m_page && !m_page->Title().empty() ? m_page->Title() : m_shown ? m_shown->address : "");
    case kBrowserLocationURL: return give(result, m_shown ? m_visits[m_place].address : "");
    case kBrowserBusy: return give(result, VT_BOOL, IsBusy());
    case kBrowserReadyState:
        return give(result, VT_I4, IsBusy() ? READYSTATE_LOADING : m_page ? READYSTATE_COMPLETE : READYSTATE_UNINITIALIZED);
    case kBrowserHwnd: return give(result, VT_I4, LONG(reinterpret_cast<INT_PTR>(m_window)));
    case kBrowserTopLevelContainer: return give(result, VT_BOOL, FALSE);
    case kBrowserApplication: AddRef(); return give(result, static_cast<IDispatch*>(this));
    case kBrowserParent: case kBrowserContainer: return give(result, nullptr);
    case kBrowserDocument: return give(result, m_document ? MakeDocument(m_document) : nullptr);
    case kBrowserLeft: case kBrowserTop: case kBrowserWidth: case kBrowserHeight: {
        RECT place = placeOf(m_window);
        return give(result, VT_I4, Edge(place, member));
    }
    }
    if (!isKept(member))
        return DISP_E_MEMBERNOTFOUND;
    const auto kept = m_kept.find(member);
    return kept == m_kept.end() ? give(result, VT_BOOL, FALSE) : VariantCopy(&result, &kept->second);
}

HRESULT Browser::Put(DISPID member, const VARIANT& value)
{
    VARIANT number;
    VariantInit(&number);
    if (FAILED(VariantChangeType(&number, &value, 0, VT_I4)))
        return member == kBrowserStatusText ? S_OK : DISP_E_TYPEMISMATCH; // there is no line to show it on
    if (isKept(member)) {
        m_kept[member] = number;
        return S_OK;
    }
    if (member < kBrowserLeft || member > kBrowserHeight)
        return DISP_E_MEMBERNOTFOUND;
    RECT place = placeOf(m_window);
    Edge(place, member) = number.lVal;
    MoveWindow(m_window, place.left, place.top, place.right, place.bottom, TRUE);
    return S_OK;
}

HRESULT Browser::Call(DISPID member, const DISPPARAMS& parameters, VARIANT* result)
{
    const auto argument = [&](UINT i) -> const VARIANT& { return parameters.rgvarg[parameters.cArgs - 1 - i]; };
    switch (member) {
    case kBrowserGoBack: GoBy(-1); return S_OK;
    case kBrowserGoForward: GoBy(1); return S_OK;
    case kBrowserGoHome: Navigate("about:blank"); return S_OK;
    case kBrowserRefresh: case kBrowserRefresh2: Refresh(); return S_OK;
    case kBrowserStop: Stop(); return S_OK;
    case kBrowserQuit: Close(false); return S_OK;
    case kBrowserNavigate: case kBrowserNavigate2:
        if (!parameters.cArgs)
            return DISP_E_BADPARAMCOUNT;
        for (UINT i = 3; i < parameters.cArgs; ++i) // what is posted, and further headings
            if (!isMissing(argument(i)))
                return E_NOTIMPL;
        Navigate(textOf(argument(0)));
        return S_OK;
    case kBrowserQueryStatusWB: return result ? give(*result, VT_I4, 0) : S_OK; // none of its commands is there
    case kBrowserGoSearch: case kBrowserExecWB: case kBrowserShowBrowserBar: case kBrowserClientToWindow:
    case kBrowserPutProperty: case kBrowserGetProperty: return E_NOTIMPL;
    }
    return DISP_E_MEMBERNOTFOUND;
}
}
