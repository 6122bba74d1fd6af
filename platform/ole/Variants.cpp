// Values that travel between programs: they own their texts and objects, and turn into one another.
#include "afxdisp.h"

#include "kernel/Text.h"
#include "kernel/WrittenNumbers.h"

#include <cmath>
#include <optional>

// Overwrites without releasing anything, so the value must be fresh or its contents already freed
// or handed on.
void VariantInit(VARIANT* value) { *value = {}; }

// Makes only byte arrays whose first index is 0; other requests get null. An empty array still
// allocates one byte, because calloc may answer null for none and that would look like a failure.
SAFEARRAY* SafeArrayCreateVector(VARTYPE type, LONG first, ULONG count)
{
    void* const bytes = type == VT_UI1 && !first ? calloc(std::max<size_t>(count, 1), 1) : nullptr;
    return bytes ? new SAFEARRAY {1, count, bytes} : nullptr;
}

HRESULT SafeArrayDestroy(SAFEARRAY* array)
{
    if (array)
        free(array->pvData);
    delete array;
    return S_OK;
}

// What is owned depends on the type: a text is freed, an object released, a byte array destroyed.
// The value is VT_EMPTY afterwards, so clearing it twice does no harm.
HRESULT VariantClear(VARIANT* value)
{
    if (value->vt == VT_BSTR)
        SysFreeString(value->bstrVal);
    else if (value->vt == VT_DISPATCH && value->pdispVal)
        value->pdispVal->Release();
    else if (value->vt == (VT_ARRAY | VT_UI1))
        SafeArrayDestroy(value->parray);
    VariantInit(value);
    return S_OK;
}

HRESULT VariantCopy(VARIANT* to, const VARIANT* from)
{
    if (to == from)
        return S_OK;
    // The new value is finished before the destination is cleared, so running out of memory leaves
    // the destination as it was.
    VARIANT copy = *from;
    if (copy.vt == VT_BSTR && copy.bstrVal) {
        copy.bstrVal = SysAllocStringLen(from->bstrVal, SysStringLen(from->bstrVal));
        if (!copy.bstrVal)
            return E_OUTOFMEMORY;
    } else if (copy.vt == VT_DISPATCH && copy.pdispVal) {
        // Objects are shared, not duplicated: the copy holds one more reference, which its own
        // VariantClear gives back.
        copy.pdispVal->AddRef();
    } else if (copy.vt == (VT_ARRAY | VT_UI1) && copy.parray) {
        copy.parray = SafeArrayCreateVector(VT_UI1, 0, from->parray->cElements);
        if (!copy.parray)
            return E_OUTOFMEMORY;
        memcpy(copy.parray->pvData, from->parray->pvData, from->parray->cElements);
    }
    VariantClear(to);
    *to = copy;
    return S_OK;
}

namespace {

// What a reference refers to, as a value that owns nothing.
VARIANT referred(const VARIANT& value)
{
    // The result borrows texts, objects and arrays from the variable referred to, so it must not
    // be passed to VariantClear.
    if (!(value.vt & VT_BYREF))
        return value;
    VARIANT plain {};
    plain.vt = value.vt & ~VT_BYREF;
    switch (plain.vt) {
    // Only one step is followed: a variant that is itself a reference comes back as one.
    case VT_VARIANT: return *value.pvarVal;
    case VT_I2:
    case VT_BOOL: plain.iVal = *value.piVal; break;
    case VT_I4:
    case VT_ERROR:
    // A float is carried over as its 32 bits through the long that shares the union, without any
    // conversion.
    case VT_R4: plain.lVal = *value.plVal; break;
    // Other types are read as eight bytes, which covers doubles, dates and currency, and pointers
    // where they have that size.
    default: plain.llVal = *reinterpret_cast<const LONGLONG*>(value.byref);
    }
    return plain;
}

// A true boolean gives "-1", the number behind VARIANT_TRUE, and types without a case give an
// empty text. Fifteen digits hide the rounding of doubles: 0.1 + 0.2 is written as 0.3.
CString textOf(const VARIANT& value)
{
    CString text;
    switch (value.vt) {
    case VT_BSTR:
        text = kernel::Narrow({value.bstrVal ? value.bstrVal : u"", SysStringLen(value.bstrVal)}).c_str();
        break;
    case VT_I2:
    case VT_BOOL: text.Format("%d", value.iVal); break;
    case VT_I4: text.Format("%d", value.lVal); break;
    case VT_R4: text.Format("%.7G", value.fltVal); break;
    case VT_R8: text.Format("%.15G", value.dblVal); break;
    case VT_CY: text = COleCurrency(value.cyVal).Format(); break;
    case VT_DATE: text = COleDateTime(value.date).Format(); break;
    default: break;
    }
    return text;
}

// Gives nothing when the value has no number. Empty counts as 0, currency is stored in
// ten-thousandths, so 12500 is 1.25, and a text with a percent sign is refused.
std::optional<double> numberOf(const VARIANT& value)
{
    switch (value.vt) {
    case VT_EMPTY: return 0;
    case VT_I2:
    case VT_BOOL: return value.iVal;
    case VT_I4: return value.lVal;
    case VT_R4: return value.fltVal;
    case VT_R8:
    case VT_DATE: return value.dblVal;
    case VT_CY: return value.cyVal.int64 / 10000.0;
    case VT_BSTR: {
        const auto written = kernel::ReadWrittenNumber(static_cast<LPCSTR>(textOf(value)), "￥");
        return written && !written->percent ? std::optional(written->Value()) : std::nullopt;
    }
    default: return std::nullopt;
    }
}

// Whole numbers take the nearest, and of two the even one.
template <class Whole> HRESULT putWhole(double number, Whole& to)
{
    // In the default rounding mode 2.5 becomes 2 and 3.5 becomes 4. The range is checked after
    // rounding: for VT_I2, 32767.4 fits, while 32767.5 becomes 32768 and overflows. The condition
    // is a negated "inside" because NaN fails every comparison and is thus refused too.
    number = std::nearbyint(number);
    if (!(number >= std::numeric_limits<Whole>::min() && number <= std::numeric_limits<Whole>::max()))
        return DISP_E_OVERFLOW;
    to = static_cast<Whole>(number);
    return S_OK;
}

// The caller sets to.vt beforehand; it selects the member that is written.
HRESULT putNumber(VARIANT& to, double number)
{
    switch (to.vt) {
    case VT_I2: return putWhole(number, to.iVal);
    case VT_I4: return putWhole(number, to.lVal);
    case VT_BOOL: to.boolVal = number != 0 ? VARIANT_TRUE : VARIANT_FALSE; return S_OK;
    case VT_R4: to.fltVal = static_cast<FLOAT>(number); return std::isfinite(to.fltVal) ? S_OK : DISP_E_OVERFLOW;
    case VT_R8:
    case VT_DATE: to.dblVal = number; return std::isfinite(number) ? S_OK : DISP_E_OVERFLOW;
    case VT_CY:
        // The limit keeps the scaled number within 64 bits: 9.2e14 times 10000 is 9.2e18, just
        // below the largest value of about 9.22e18. NaN is refused here as well.
        if (!(std::fabs(number) < 9.2e14))
            return DISP_E_OVERFLOW;
        to.cyVal.int64 = std::llround(number * 10000);
        return S_OK;
    default: return DISP_E_TYPEMISMATCH;
    }
}

// Reads only what has a written form of its own: amounts, dates, and "true" or "false" in any
// case. A mismatch is not final, since convert then tries the text as a number: "0" fails here for
// a boolean and becomes VARIANT_FALSE there.
HRESULT putText(VARIANT& to, const CString& text)
{
    if (to.vt == VT_CY) {
        COleCurrency amount;
        if (!amount.ParseCurrency(text))
            return DISP_E_TYPEMISMATCH;
        to.cyVal = amount.m_cur;
        return S_OK;
    }
    if (to.vt == VT_DATE) {
        COleDateTime date;
        if (!date.ParseDateTime(text))
            return DISP_E_TYPEMISMATCH;
        to.date = date;
        return S_OK;
    }
    const bool isTrue = !text.CompareNoCase("true");
    if (to.vt != VT_BOOL || !(isTrue || !text.CompareNoCase("false")))
        return DISP_E_TYPEMISMATCH;
    to.boolVal = isTrue ? VARIANT_TRUE : VARIANT_FALSE;
    return S_OK;
}

HRESULT convert(VARIANT& to, const VARIANT& from)
{
    // The range from VT_I2 to VT_BSTR holds the integers, floats, currency, date and text. VT_NULL
    // lies below it, and objects and arrays outside it, so none of these convert.
    const bool isPlain = from.vt == VT_EMPTY || (from.vt >= VT_I2 && from.vt <= VT_BSTR) || from.vt == VT_BOOL;
    if (!isPlain)
        return DISP_E_TYPEMISMATCH;
    if (to.vt == VT_BSTR)
        return (to.bstrVal = textOf(from).AllocSysString()) ? S_OK : E_OUTOFMEMORY;
    if (from.vt == VT_BSTR && putText(to, textOf(from)) == S_OK)
        return S_OK;
    const auto number = numberOf(from);
    return number ? putNumber(to, *number) : DISP_E_TYPEMISMATCH;
}

}

HRESULT VariantChangeType(VARIANT* to, const VARIANT* from, WORD, VARTYPE type)
{
    // The source may borrow from the very variant that is to be replaced. The result is therefore
    // built apart and the destination cleared last, which allows a change in place and leaves the
    // destination untouched on failure.
    const VARIANT source = referred(*from);
    VARIANT changed {};
    if (source.vt == type) {
        if (const HRESULT result = VariantCopy(&changed, &source))
            return result;
    } else {
        changed.vt = type;
        if (const HRESULT result = type == VT_EMPTY ? S_OK : convert(changed, source))
            return result;
    }
    VariantClear(to);
    *to = changed;
    return S_OK;
}
