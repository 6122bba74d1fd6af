// Driving another program's objects.
#include "afxdisp.h"

#include "kernel/Text.h"
#include "ole/Programs.h"

#include <array>
#include <cstdarg>

// Calls the objects of other programs through IDispatch. COleDispatchDriver holds one such object,
// and m_bAutoRelease says whether a reference is its own to give back. InvokeHelper and
// SetProperty turn their variable arguments into VARIANTs with the help of Arguments; like
// GetProperty, they end in Invoke. Invoke makes the call, throws if it fails and otherwise lets
// give convert the result into the caller's variable.
IMPLEMENT_DYNAMIC(COleDispatchException, CException)

BOOL COleDispatchException::GetErrorMessage(LPSTR text, UINT size, UINT* helpContext)
{
    // The help context is given even when there is no room for the text and the answer is FALSE.
    if (helpContext)
        *helpContext = m_dwHelpContext;
    if (!text || !size)
        return FALSE;
    lstrcpyn(text, m_strDescription, static_cast<int>(size));
    return TRUE;
}

// --- holding an object ---

COleDispatchDriver::COleDispatchDriver(const COleDispatchDriver& other)
    : m_lpDispatch(other.m_lpDispatch), m_bAutoRelease(other.m_bAutoRelease)
{
    // A driver that releases needs a reference of its own for its copy; one that only borrows
    // passes the borrowed pointer on.
    if (m_lpDispatch && m_bAutoRelease)
        m_lpDispatch->AddRef();
}

COleDispatchDriver::COleDispatchDriver(COleDispatchDriver&& other) noexcept
    : m_lpDispatch(std::exchange(other.m_lpDispatch, nullptr)), m_bAutoRelease(other.m_bAutoRelease)
{
}

// The parameter is already a copy or a moved value. After the swap it holds the old object and
// releases it as it ends, which also makes assigning a driver to itself work.
COleDispatchDriver& COleDispatchDriver::operator=(COleDispatchDriver other)
{
    std::swap(m_lpDispatch, other.m_lpDispatch);
    std::swap(m_bAutoRelease, other.m_bAutoRelease);
    return *this;
}

COleDispatchDriver::~COleDispatchDriver() { ReleaseDispatch(); }

static BOOL start(COleDispatchDriver& driver, const kernel::Program* program, COleException* why)
{
    LPDISPATCH object;
    const HRESULT result = ole::Start(program, &object);
    // Filled in on success too, so the caller can read the result either way.
    if (why)
        why->m_sc = result;
    if (FAILED(result))
        return FALSE;
    driver.AttachDispatch(object);
    return TRUE;
}

BOOL COleDispatchDriver::CreateDispatch(LPCSTR program, COleException* why)
{
    return start(*this, kernel::Program::Find(program), why);
}

BOOL COleDispatchDriver::CreateDispatch(REFCLSID id, COleException* why)
{
    return start(*this, kernel::Program::Find(id), why);
}

void COleDispatchDriver::AttachDispatch(LPDISPATCH object, BOOL autoRelease)
{
    // The old object goes first. The new one is taken without AddRef, so with autoRelease the
    // caller's reference passes to the driver.
    ReleaseDispatch();
    m_lpDispatch = object;
    m_bAutoRelease = autoRelease;
}

LPDISPATCH COleDispatchDriver::DetachDispatch() { return std::exchange(m_lpDispatch, nullptr); }

void COleDispatchDriver::ReleaseDispatch()
{
    // The member is null before Release runs, so nothing that happens during it can find the old
    // pointer here.
    const LPDISPATCH object = DetachDispatch();
    if (object && m_bAutoRelease)
        object->Release();
}

// --- calling its members ---

namespace {

constexpr size_t kMostArguments = 16;
constexpr BYTE kAnsiText = 0x0E, kByReference = 0x40;

struct List // one that functions can hand on
{
    // On some platforms va_list is an array, which changes its type when passed to a function.
    // Inside a structure passed by reference, each Take moves the same list on.
    va_list values;
};

// The arguments of one call. Those texts that were made for it end with it; the rest stays the caller's.
class Arguments
{
public:
    Arguments(const BYTE* types, List& list)
    {
        // The types are a string of bytes ended by 0; null means no arguments.
        m_count = types ? strlen(reinterpret_cast<const char*>(types)) : 0;
        if (m_count > m_values.size())
            AfxThrowOleException(DISP_E_BADPARAMCOUNT);
        // IDispatch wants the last argument first: of three, the one described by types[0] goes to
        // m_values[2].
        for (size_t i = 0; i < m_count; ++i)
            Take(m_values[m_count - 1 - i], types[i], list);
    }
    ~Arguments()
    {
        for (size_t i = 0; i < m_count; ++i)
            if (m_own >> i & 1)
                VariantClear(&m_values[i]);
    }
    Arguments(const Arguments&) = delete;
    Arguments& operator=(const Arguments&) = delete;

    VARIANT* Values() { return m_values.data(); }
    UINT Count() const { return static_cast<UINT>(m_count); }

private:
    void Take(VARIANT& value, BYTE type, List& list)
    {
        VariantInit(&value);
        value.vt = type;
        switch (type) {
        // Variable arguments arrive widened, a SHORT as int and a FLOAT as double, so they must be
        // fetched as such and narrowed here.
        case VT_I2: value.iVal = static_cast<SHORT>(va_arg(list.values, int)); break;
        case VT_I4:
        case VT_ERROR: value.lVal = va_arg(list.values, int); break;
        case VT_R4: value.fltVal = static_cast<FLOAT>(va_arg(list.values, double)); break;
        case VT_R8:
        case VT_DATE: value.dblVal = va_arg(list.values, double); break;
        case VT_CY: value.cyVal = *va_arg(list.values, const CY*); break;
        case VT_BOOL: value.boolVal = va_arg(list.values, int) ? VARIANT_TRUE : VARIANT_FALSE; break;
        case VT_DISPATCH: value.pdispVal = va_arg(list.values, LPDISPATCH); break;
        // A plain copy: any text or object inside stays the caller's, and as m_own is not set the
        // destructor leaves it alone.
        case VT_VARIANT: value = *va_arg(list.values, const VARIANT*); break;
        case VT_BSTR:
        case kAnsiText:
            // Both kinds arrive as narrow text and are sent as a new BSTR, whatever the type byte
            // was.
            value.vt = VT_BSTR;
            value.bstrVal = CString(va_arg(list.values, LPCSTR)).AllocSysString();
            // One bit for each place in the array: the text in m_values[2] sets 4, and the
            // destructor clears just those.
            m_own |= 1u << (&value - m_values.data());
            break;
        default:
            if (!(type & kByReference))
                AfxThrowOleException(DISP_E_TYPEMISMATCH);
            // The flag moves from the type byte to where a VARIANT has it: 0x43, a VT_I4 by
            // reference, becomes 0x4003. The callee then writes straight into the caller's
            // variable.
            value.vt = static_cast<VARTYPE>((type & ~kByReference) | VT_BYREF);
            value.byref = va_arg(list.values, void*);
        }
    }

    std::array<VARIANT, kMostArguments> m_values;
    size_t m_count;
    UINT m_own = 0;
};

[[noreturn]] void throwFailure(HRESULT result, const EXCEPINFO& info)
{
    // Only this result comes with a filled EXCEPINFO; any other is thrown as the code alone.
    if (result != DISP_E_EXCEPTION)
        AfxThrowOleException(result);
    // The strings in EXCEPINFO belong to whoever made the call, so each is freed once copied.
    // Source and help file are taken just for that.
    const auto take = [](BSTR text) {
        const CString copy = text ? CString(text) : CString();
        SysFreeString(text);
        return copy;
    };
    take(info.bstrSource);
    take(info.bstrHelpFile);
    // The callee fills in either wCode or scode, so a zero wCode means the other one counts.
    throw new COleDispatchException(take(info.bstrDescription), info.dwHelpContext,
                                    info.wCode ? info.wCode : LOWORD(info.scode));
}

void give(COleVariant& value, VARTYPE type, void* to)
{
    if (type == VT_EMPTY)
        return;
    if (type != VT_VARIANT)
        value.ChangeType(type);
    switch (type) {
    case VT_I2: *static_cast<SHORT*>(to) = value.iVal; break;
    case VT_I4:
    case VT_ERROR:
    // The four bytes are copied as they stand, since lVal and fltVal share their place: 1.0f
    // arrives as 0x3F800000 in the caller's FLOAT.
    case VT_R4: *static_cast<LONG*>(to) = value.lVal; break;
    // VARIANT_TRUE is -1 in 16 bits; the comparison makes it a BOOL of 1.
    case VT_BOOL: *static_cast<BOOL*>(to) = value.boolVal != VARIANT_FALSE; break;
    case VT_BSTR: *static_cast<CString*>(to) = value.bstrVal ? CString(value.bstrVal) : CString(); break;
    case VT_VARIANT:
        *static_cast<VARIANT*>(to) = value;
        // What the value held is now the caller's to release. VariantInit empties it without
        // freeing, so the destructor of value does not release it a second time.
        VariantInit(&value);
        break;
    case VT_DISPATCH:
        *static_cast<LPDISPATCH*>(to) = value.pdispVal;
        VariantInit(&value);
        break;
    // Types such as VT_R8, VT_DATE and VT_CY are copied as eight bytes, so the caller's variable
    // must have that much room.
    default: *static_cast<LONGLONG*>(to) = value.llVal;
    }
}

}

void COleDispatchDriver::Invoke(DISPID member, WORD how, VARTYPE result, void* toResult, VARIANT* arguments,
                                UINT count) const
{
    if (!m_lpDispatch)
        AfxThrowOleException(E_POINTER);
    // Setting a property requires the new value to be a named argument with this DISPID; puts then
    // also serves as the count of named arguments, 1 or 0.
    DISPID newValue = DISPID_PROPERTYPUT;
    const bool puts = how & DISPATCH_PROPERTYPUT;
    DISPPARAMS parameters {arguments, puts ? &newValue : nullptr, count, puts};
    COleVariant value;
    // Zeroed, so strings the callee leaves out are null, which take in throwFailure can handle.
    EXCEPINFO info {};
    const HRESULT outcome = m_lpDispatch->Invoke(member, IID_NULL, LOCALE_USER_DEFAULT, how, &parameters,
                                                 result == VT_EMPTY ? nullptr : &value, &info, nullptr);
    if (FAILED(outcome))
        throwFailure(outcome, info);
    give(value, result, toResult);
}

void COleDispatchDriver::InvokeHelper(DISPID member, WORD how, VARTYPE result, void* toResult, const BYTE* types, ...)
{
    List list;
    va_start(list.values, types);
    Arguments arguments(types, list);
    // The list can end here because all values were fetched in the constructor. The arguments
    // themselves must last until Invoke returns.
    va_end(list.values);
    Invoke(member, how, result, toResult, arguments.Values(), arguments.Count());
}

void COleDispatchDriver::SetProperty(DISPID member, VARTYPE type, ...)
{
    // A list of one type with its closing 0, as Arguments expects it.
    const BYTE types[] = {static_cast<BYTE>(type), 0};
    List list;
    va_start(list.values, type);
    Arguments arguments(types, list);
    va_end(list.values);
    Invoke(member, DISPATCH_PROPERTYPUT, VT_EMPTY, nullptr, arguments.Values(), arguments.Count());
}

void COleDispatchDriver::GetProperty(DISPID member, VARTYPE type, void* toResult) const
{
    Invoke(member, DISPATCH_PROPERTYGET, type, toResult, nullptr, 0);
}
