// Values for automation as objects: variants and amounts of money.
#include "afxdisp.h"

#include "kernel/WrittenNumbers.h"

#include <charconv>
#include <cmath>

namespace {

// An amount is a whole number of ten-thousandths: 12.5 is 125000. kPlaces must stay the number of
// zeros in kUnit.
constexpr LONGLONG kUnit = 10000;
constexpr size_t kPlaces = 4;

// Empty if the system has no answer, since the buffer starts that way.
CString localeText(DWORD what)
{
    char text[16] = "";
    GetLocaleInfo(LOCALE_USER_DEFAULT, what, text, sizeof text);
    return text;
}

}

// --- money ---

void COleCurrency::SetCurrency(LONG units, LONG tenThousandths)
{
    // The fraction takes the sign of the units: -3 and 5000 give -30000 - 5000 = -35000, or -3.5.
    // With 0 units its own sign counts.
    m_cur.int64 = units * kUnit + (units < 0 ? -tenThousandths : tenThousandths);
    m_status = valid;
}

BOOL COleCurrency::ParseCurrency(LPCSTR text, DWORD, LCID)
{
    // Set first, so that each early return below leaves an invalid amount of zero.
    m_cur.int64 = 0;
    m_status = invalid;
    const auto written = kernel::ReadWrittenNumber(text ? text : "", static_cast<LPCSTR>(localeText(LOCALE_SCURRENCY)));
    if (!written || written->percent || written->hasExponent)
        return FALSE;
    // The decimals are cut or filled to four and joined to the whole part. "1.5" becomes 15000;
    // "1.23456" becomes 12345 and, because its fifth decimal is 6, goes up to 12346. The sign
    // comes last, so a half is rounded away from zero. An amount too large for 64 bits is refused.
    std::string digits = written->decimals.substr(0, kPlaces);
    digits.resize(kPlaces, '0');
    digits = written->whole + digits;
    LONGLONG amount = 0;
    const bool up = written->decimals.size() > kPlaces && written->decimals[kPlaces] >= '5';
    if (std::from_chars(digits.data(), digits.data() + digits.size(), amount).ec != std::errc()
        || __builtin_add_overflow(amount, up, &amount))
        return FALSE;
    m_cur.int64 = written->negative ? -amount : amount;
    m_status = valid;
    return TRUE;
}

CString COleCurrency::Format(DWORD, LCID) const
{
    if (m_status != valid)
        return m_status == null ? "" : "无效的货币";
    // Negated as an unsigned number, because the lowest LONGLONG has no positive counterpart.
    const ULONGLONG amount = m_cur.int64 < 0 ? -ULONGLONG(m_cur.int64) : m_cur.int64;
    CString text;
    text.Format("%s%llu.%04llu", m_cur.int64 < 0 ? "-" : "", amount / kUnit, amount % kUnit);
    // 100000 is written "10.0000", then "10.", then "10": the point keeps the first trim away from
    // the zeros before it.
    text.TrimRight('0');
    text.TrimRight('.');
    return text;
}

// --- variants ---

COleVariant::COleVariant(const CString& text) : COleVariant()
{
    // The type is set after the allocation. This constructor delegates, so the destructor runs if
    // the allocation throws, and it must not find VT_BSTR without a string.
    bstrVal = text.AllocSysString();
    vt = VT_BSTR;
}

COleVariant::COleVariant(LPCSTR text, VARTYPE) : COleVariant(CString(text)) {}

COleVariant::COleVariant(SHORT number, VARTYPE type) : COleVariant()
{
    // VARIANT_TRUE is -1, so a 1 must not be stored as it is.
    iVal = type == VT_BOOL ? (number ? VARIANT_TRUE : VARIANT_FALSE) : number;
    vt = type;
}

COleVariant::COleVariant(LONG number, VARTYPE type) : COleVariant()
{
    if (type == VT_BOOL)
        boolVal = number ? VARIANT_TRUE : VARIANT_FALSE;
    else
        lVal = number;
    vt = type;
}

COleVariant::COleVariant(FLOAT number) : COleVariant() { fltVal = number, vt = VT_R4; }
COleVariant::COleVariant(double number) : COleVariant() { dblVal = number, vt = VT_R8; }
COleVariant::COleVariant(const COleCurrency& amount) : COleVariant() { cyVal = amount.m_cur, vt = VT_CY; }
COleVariant::COleVariant(const COleDateTime& time) : COleVariant() { date = time.m_dt, vt = VT_DATE; }

COleVariant::COleVariant(const CByteArray& bytes) : COleVariant()
{
    const auto count = static_cast<ULONG>(bytes.GetSize());
    parray = SafeArrayCreateVector(VT_UI1, 0, count);
    if (!parray)
        AfxThrowMemoryException();
    std::copy_n(bytes.GetData(), count, static_cast<BYTE*>(parray->pvData));
    vt = VT_ARRAY | VT_UI1;
}

void COleVariant::ChangeType(VARTYPE type, const VARIANT* from)
{
    // Without a source the variant is converted in place.
    if (const HRESULT result = VariantChangeType(this, from ? from : this, 0, type))
        AfxThrowOleException(result);
}

bool COleVariant::operator==(const VARIANT& other) const
{
    if (vt != other.vt)
        return false;
    switch (vt) {
    case VT_EMPTY:
    case VT_NULL: return true;
    case VT_BSTR: {
        // Comparing by length lets strings contain zeros, and makes a null BSTR equal to an empty
        // one without handing null to memcmp.
        const UINT length = SysStringLen(bstrVal);
        return length == SysStringLen(other.bstrVal)
               && (!length || !memcmp(bstrVal, other.bstrVal, length * sizeof(WCHAR)));
    }
    case VT_I2:
    case VT_BOOL: return iVal == other.iVal;
    case VT_I4:
    case VT_ERROR: return lVal == other.lVal;
    case VT_R4: return fltVal == other.fltVal;
    case VT_R8:
    case VT_DATE: return dblVal == other.dblVal;
    // Money compares by value here, but arrays by pointer: two with the same bytes in separate
    // storage are not equal.
    default: return llVal == other.llVal;
    }
}
