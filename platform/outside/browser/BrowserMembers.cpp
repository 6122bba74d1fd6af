// The browser as automation sees it: members by their numbers.
#include "outside/browser/Browser.h"

#include "kernel/Programs.h"
#include "kernel/Text.h"

namespace outside {
namespace {

// Answers automation calls: Invoke() sorts each into a property put, a method call or a property
// get, and Put(), Call() and Get() pick the member by its number. Arguments may come wrapped in a
// by-reference VARIANT, which isMissing(), textOf() and postedBy() take off before they read. The
// give() overloads fill a result that belongs to the caller afterwards. Settings listed in
// isKept() are stored in m_kept and read back from there, and navigation looks up the offline one.
// Invoke() fails with E_FAIL while there is no window, so the code behind it may use m_window
// freely.
const VARIANT& valueOf(const VARIANT& argument)
{
    return argument.vt == (VT_BYREF | VT_VARIANT) ? *argument.pvarVal : argument;
}

bool isMissing(const VARIANT& argument)
{
    // Automation passes an argument that was left out as VT_ERROR, so that counts as missing just
    // like empty and null.
    const VARIANT& value = valueOf(argument);
    return value.vt == VT_EMPTY || value.vt == VT_NULL || value.vt == VT_ERROR;
}

// Lets automation do the conversion, so a number works too: VT_I4 12 becomes "12". What cannot be
// converted gives an empty text, not an error.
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

// Takes over the caller's reference without an AddRef, so whoever passes an object that lives on
// must add one first, as the application member does. A plain nullptr lands here as well and gives
// an empty VT_DISPATCH.
HRESULT give(VARIANT& result, IDispatch* object)
{
    result.vt = VT_DISPATCH;
    result.pdispVal = object;
    return S_OK;
}

// What is posted: bytes, or a text as it is.
std::optional<std::string> postedBy(const VARIANT& argument)
{
    const VARIANT& value = valueOf(argument);
    // No value and an empty text differ here: a missing argument posts nothing, while an empty
    // string is still something posted, because OnAsked() tests the optional and not its length.
    if (isMissing(value))
        return {};
    if (value.vt != (VT_ARRAY | VT_UI1) || !value.parray)
        return textOf(value);
    return std::string(static_cast<const char*>(value.parray->pvData), value.parray->cElements);
}

// What a window of its own would have, and this one has not.
bool isKept(DISPID member)
{
    static constexpr DISPID kKept[] = {kBrowserStatusText,  kBrowserStatusBar,         kBrowserToolBar,
                                       kBrowserMenuBar,     kBrowserFullScreen,        kBrowserOffline,
                                       kBrowserSilent,      kBrowserRegisterAsBrowser, kBrowserRegisterAsDropTarget,
                                       kBrowserTheaterMode, kBrowserAddressBar,        kBrowserResizable};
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
    // The casts choose the base whose pointer the caller will use; with several bases these
    // addresses can differ, so a bare this would not do. An unknown id still sets *object to null
    // before E_NOINTERFACE goes back.
    if (!object)
        return E_POINTER;
    *object = id == IID_IUnknown || id == IID_IDispatch ? static_cast<IDispatch*>(this)
              : id == kernel::IID_HostedControl         ? static_cast<kernel::HostedControl*>(this)
                                                        : static_cast<void*>(nullptr);
    if (!*object)
        return E_NOINTERFACE;
    AddRef();
    return S_OK;
}

ULONG Browser::Release()
{
    // The count is copied first, since no member may be read after the delete.
    const ULONG left = --m_users;
    if (!left)
        delete this;
    return left;
}

void Browser::ReportTo(IDispatch* listener)
{
    // The new listener gets its reference before the old one loses its own, so handing in the same
    // listener again cannot free it between the two. Null just ends the reports.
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
    // A put is settled first and takes exactly one value. The method and get flags may come
    // together, as script hosts send them when they can't tell which is meant; then Call() is
    // tried, and Get() only if Call() knows no such member.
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
    // For the RECT that placeOf() makes, where right and bottom hold width and height and not
    // coordinates. Returning a reference lets Get() read an edge and Put() change it with the same
    // choice.
    return member == kBrowserLeft    ? place.left
           : member == kBrowserTop   ? place.top
           : member == kBrowserWidth ? place.right
                                     : place.bottom;
}

// The window's place in its parent: left, top, width, height.
static RECT placeOf(HWND window)
{
    RECT place;
    GetWindowRect(window, &place);
    // Maps both corners from the screen to the parent's coordinates, which MoveWindow() expects
    // for a child window.
    MapWindowPoints(nullptr, GetParent(window), reinterpret_cast<POINT*>(&place), 2);
    return {place.left, place.top, place.right - place.left, place.bottom - place.top};
}

// How large the window must be for so much room inside, without scroll bars.
static HRESULT ToWindowSize(HWND window, LONG& width, LONG& height)
{
    // The frame is added around a rectangle at 0,0, so its left and top turn negative and the
    // differences give the full size. With a one-pixel border, 300 by 200 becomes 302 by 202.
    RECT size {0, 0, width, height};
    AdjustWindowRectEx(&size, DWORD(GetWindowLong(window, GWL_STYLE)), FALSE,
                       DWORD(GetWindowLong(window, GWL_EXSTYLE)));
    width = size.right - size.left;
    height = size.bottom - size.top;
    return S_OK;
}

HRESULT Browser::Get(DISPID member, VARIANT& result)
{
    switch (member) {
    case kBrowserName:
    case kBrowserFullName:
    case kBrowserPath: return give(result, "Web Browser");
    case kBrowserType: return give(result, "HTML Document");
    case kBrowserLocationName:
        return give(result, m_page && !m_page->Title().empty() ? m_page->Title() : m_shown ? m_shown->address : "");
    // Whenever m_shown is set, m_place is a valid index, because Show() stores the visit before it
    // sets m_shown. The visit's address also keeps the part after '#', which the fetch's need not
    // have.
    case kBrowserLocationURL: return give(result, m_shown ? m_visits[m_place].address : "");
    case kBrowserBusy: return give(result, VT_BOOL, IsBusy());
    case kBrowserReadyState:
        return give(result, VT_I4,
                    IsBusy() ? READYSTATE_LOADING
                    : m_page ? READYSTATE_COMPLETE
                             : READYSTATE_UNINITIALIZED);
    case kBrowserHwnd: return give(result, VT_I4, LONG(reinterpret_cast<INT_PTR>(m_window)));
    // Reads the window's own style bit, so a hidden parent does not make the browser count as
    // hidden.
    case kBrowserVisible: return give(result, VT_BOOL, (GetWindowLong(m_window, GWL_STYLE) & WS_VISIBLE) != 0);
    case kBrowserTopLevelContainer: return give(result, VT_BOOL, FALSE);
    // The result owns a reference and give() adds none, hence the AddRef() here.
    case kBrowserApplication: AddRef(); return give(result, static_cast<IDispatch*>(this));
    case kBrowserParent:
    case kBrowserContainer: return give(result, nullptr);
    case kBrowserDocument: return give(result, m_document ? MakeDocument(m_document) : nullptr);
    case kBrowserLeft:
    case kBrowserTop:
    case kBrowserWidth:
    case kBrowserHeight: {
        RECT place = placeOf(m_window);
        return give(result, VT_I4, Edge(place, member));
    }
    }
    if (!isKept(member))
        return DISP_E_MEMBERNOTFOUND;
    const auto kept = m_kept.find(member);
    return kept != m_kept.end()           ? VariantCopy(&result, kept->second)
           : member == kBrowserStatusText ? give(result, "")
                                          : give(result, VT_BOOL, FALSE);
}

HRESULT Browser::Put(DISPID member, const VARIANT& value)
{
    COleVariant number;
    // Status text is kept as a string and everything else as VT_I4, which is why Start() may read
    // lVal of the offline setting without a look at its type.
    if (FAILED(VariantChangeType(number, &value, 0, member == kBrowserStatusText ? VT_BSTR : VT_I4)))
        return DISP_E_TYPEMISMATCH;
    if (isKept(member)) {
        m_kept[member] = number;
        return S_OK;
    }
    if (member == kBrowserVisible) {
        ShowWindow(m_window, number.lVal ? SW_SHOWNA : SW_HIDE);
        return S_OK;
    }
    // Relies on the numbers of left, top, width and height standing in one unbroken run.
    if (member < kBrowserLeft || member > kBrowserHeight)
        return DISP_E_MEMBERNOTFOUND;
    // Reads the whole place, changes one edge and moves the window, so the other three stay as
    // they were.
    RECT place = placeOf(m_window);
    Edge(place, member) = number.lVal;
    MoveWindow(m_window, place.left, place.top, place.right, place.bottom, TRUE);
    return S_OK;
}

HRESULT Browser::Call(DISPID member, const DISPPARAMS& parameters, VARIANT* result)
{
    // Automation stores arguments last one first. With five of them argument(0), the address, is
    // rgvarg[4] and argument(3), what is posted, is rgvarg[1]. The index must be below cArgs, so
    // check the count before each use.
    const auto argument = [&](UINT i) -> const VARIANT& { return parameters.rgvarg[parameters.cArgs - 1 - i]; };
    switch (member) {
    case kBrowserGoBack: GoBy(-1); return S_OK;
    case kBrowserGoForward: GoBy(1); return S_OK;
    case kBrowserGoHome: Navigate(kNoPage); return S_OK;
    case kBrowserRefresh:
    case kBrowserRefresh2: Refresh(); return S_OK;
    case kBrowserStop: Stop(); return S_OK;
    case kBrowserQuit: Close(false); return S_OK;
    case kBrowserNavigate:
    case kBrowserNavigate2: { // address, flags, frame, what is posted, headers
        if (!parameters.cArgs)
            return DISP_E_BADPARAMCOUNT;
        Sending sending;
        if (parameters.cArgs > 3)
            sending.posted = postedBy(argument(3));
        if (parameters.cArgs > 4 && !isMissing(argument(4)))
            sending.headers = textOf(argument(4));
        Navigate(textOf(argument(0)), std::move(sending));
        return S_OK;
    }
    case kBrowserClientToWindow:
        // The sizes are read and written back through the caller's own variables, so only
        // by-reference VT_I4 will do.
        if (parameters.cArgs != 2 || argument(0).vt != (VT_BYREF | VT_I4) || argument(1).vt != (VT_BYREF | VT_I4))
            return DISP_E_TYPEMISMATCH;
        return ToWindowSize(m_window, *argument(0).plVal, *argument(1).plVal);
    case kBrowserPutProperty:
        if (parameters.cArgs != 2)
            return DISP_E_BADPARAMCOUNT;
        // Names go through textOf(), so the number 5 and the text "5" mean the same property. A
        // later put replaces the earlier value.
        m_properties[textOf(argument(0))] = COleVariant(valueOf(argument(1)));
        return S_OK;
    case kBrowserGetProperty: {
        const auto property = m_properties.find(parameters.cArgs ? textOf(argument(0)) : "");
        // An unknown name is no error: the result stays the empty VARIANT that Invoke() prepared.
        return result && property != m_properties.end() ? VariantCopy(result, property->second) : S_OK;
    }
    case kBrowserQueryStatusWB:
    case kBrowserExecWB: {
        COleVariant command;
        if (!parameters.cArgs || FAILED(VariantChangeType(command, &argument(0), 0, VT_I4)))
            return DISP_E_TYPEMISMATCH;
        return member == kBrowserExecWB ? Do(command.lVal)
               : result                 ? give(*result, VT_I4, StatusOf(command.lVal))
                                        : S_OK;
    }
    case kBrowserGoSearch:
    case kBrowserShowBrowserBar: return E_NOTIMPL; // there is neither a search page nor a bar
    }
    return DISP_E_MEMBERNOTFOUND;
}

LONG Browser::StatusOf(LONG command) const
{
    // A known command gives 3 when it can run now and 1 when it can't; an unknown one gives 0,
    // which Do() turns into an error.
    const auto status = [](bool isPossible) { return OLECMDF_SUPPORTED | (isPossible ? OLECMDF_ENABLED : 0); };
    switch (command) {
    case OLECMDID_COPY: return status(m_page && !m_page->Selection().IsEmpty());
    case OLECMDID_SELECTALL:
    case OLECMDID_REFRESH: return status(m_page != nullptr);
    case OLECMDID_STOP: return status(IsBusy());
    default: return 0;
    }
}

HRESULT Browser::Do(LONG command)
{
    if (!(StatusOf(command) & OLECMDF_SUPPORTED))
        return OLECMDERR_E_NOTSUPPORTED;
    // Only support is asked for above, so a command with nothing to do, such as a copy with no
    // selection, still ends in S_OK.
    switch (command) {
    case OLECMDID_COPY: Copy(); break;
    case OLECMDID_SELECTALL: SelectAll(); break;
    case OLECMDID_REFRESH: Refresh(); break;
    case OLECMDID_STOP: Stop(); break;
    }
    return S_OK;
}
}
