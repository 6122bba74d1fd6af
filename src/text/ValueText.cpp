#include "text/ValueText.h"

#include "text/Figures.h"

namespace {

constexpr int kInvalid = 87654321;
constexpr long long kInvalidWide = 0xF8F8F8F8F8F8F8F8;
constexpr int kWan = 10000, kYi = 100000000;

// A number while it is written; the longest one, with its separators, fits.
class Figure
{
public:
    Figure(double value, int decimals) { Print("%0.*f", decimals, value); }
    explicit Figure(long long value, LPCSTR zeros = "") { Print("%lld%s", value, value ? zeros : ""); }

    Figure& Group()
    {
        AddThousandSeparator(m_text, m_text, static_cast<int>(strlen(m_text)));
        return *this;
    }
    CString With(LPCSTR unit = "") { return strcat(m_text, unit); }

private:
    template <class... Values> void Print(const char* format, Values... values)
    {
        _snprintf(m_text, sizeof m_text, format, values...);
    }
    char m_text[512];
};

CString UpTo(LPCSTR text, LPCSTR mark)
{
    const auto bytes = [](LPCSTR t) { return reinterpret_cast<const BYTE*>(t); };
    const BYTE* found = _mbsstr(bytes(text), bytes(mark));
    return CString(text, static_cast<int>(found ? found - bytes(text) : strlen(text)));
}

CString TextByCode(int code, LPCSTR text)
{
    switch (code) {
    case SHOW_LINK: return UpTo(text, "URL:");
    case SHOW_TEXT_LINK: return UpTo(text, "TXT:");
    case SHOW_HIDDEN: return "";
    default: return text;
    }
}

CString DateText(int code, DWORD yyyymmdd)
{
    static const char* const kPatterns[] = {"%Y/%m/%d", "%m/%d/%Y", "%Y-%m-%d", "%Y%m%d", "%y/%m/%d",
                                            "%m/%d/%y", "%y-%m-%d", "%y%m%d",   "%Y",     "%y"};
    static const char* const kPeriods[] = {" 一季", " 中期", " 三期", " 年度"};
    const CTime date = DwTime2CTime(yyyymmdd);
    const CString text = date.Format(kPatterns[code - SHOW_DATE]);
    return code < SHOW_PERIOD ? text : text + kPeriods[GetQuarter(date) - 1];
}

CString PartsText(long long value)
{
    CString text;
    for (const long long part : {value / 1000000, value / 10000 % 100, value / 100 % 100, value % 100})
        if (part > 0)
            text += (text.IsEmpty() ? "" : ",") + Figure(part).With();
    return text;
}

CString NumberText(const ValueFormat& format, const ValueNumber& number)
{
    const bool isFraction = format.kind == VALUE_DOUBLE;
    const double value = ValueAsDouble(format.kind, number);
    const long long whole = format.kind == VALUE_INT ? number.whole : number.wide;
    const int decimals = format.decimals < 0 || format.decimals > 9 ? 6 : format.decimals;

    const auto plain = [&] { return isFraction ? Figure(value, decimals) : Figure(whole); };
    const auto times = [&](int factor) { // a fraction would not hold all digits of a long number
        return isFraction ? Figure(value * factor, decimals) : Figure(whole, factor == 100 ? "00" : "000");
    };
    const auto in = [&](int unit) { return Figure(value / unit, decimals); };
    const bool isLarge = isFraction ? value >= kYi : whole >= kYi;

    switch (format.code) {
    case SHOW_GROUPED: return plain().Group().With();
    case SHOW_PERCENT: return times(100).With("%");
    case SHOW_WIDE_PERCENT: return times(100).With("％");
    case SHOW_PER_MILLE: return times(1000).With("‰");
    case SHOW_WAN: return in(kWan).With(format.namesUnits ? "万" : "");
    case SHOW_YI: return in(kYi).With(format.namesUnits ? "亿" : "");
    case SHOW_GROUPED_WAN: return in(kWan).Group().With();
    case SHOW_GROUPED_YI: return in(kYi).Group().With();
    case SHOW_WAN_OR_YI: return isLarge ? in(kYi).With("亿") : in(kWan).With("万");
    case SHOW_GROUPED_WAN_OR_YI: return isLarge ? in(kYi).Group().With("亿") : in(kWan).Group().With("万");
    case SHOW_MONEY:
        if (format.moneyUnit)
            return (format.moneyUnit == 1 ? plain() : in(format.moneyUnit)).Group().With();
        break;
    case SHOW_PARTS:
        if (!isFraction)
            return PartsText(whole);
        break;
    default:
        if (!isFraction && format.code >= SHOW_DATE && format.code <= SHOW_SHORT_PERIOD)
            return DateText(format.code, static_cast<DWORD>(whole));
    }
    return plain().With();
}
}

CString ValueText(const ValueFormat& format, const ValueNumber& number, LPCSTR text)
{
    if (format.kind == VALUE_TEXT)
        return TextByCode(format.code, text);
    if (format.kind < VALUE_TEXT || format.kind > VALUE_INT64)
        return "";
    if (IsInvalidValue(format.kind, number))
        return format.invalid == 1 ? "--" : " ";
    if (ValueAsDouble(format.kind, number) == 0 && (format.zero == 1 || format.zero == 2))
        return format.zero == 1 ? " " : "--";
    return NumberText(format, number);
}

bool IsInvalidValue(int kind, const ValueNumber& number)
{
    return kind == VALUE_INT ? number.whole == kInvalid : kind != VALUE_TEXT && number.wide == kInvalidWide;
}

ValueNumber InvalidValue(int kind)
{
    ValueNumber number;
    if (kind == VALUE_INT)
        number.whole = kInvalid;
    else
        number.wide = kInvalidWide;
    return number;
}

double ValueAsDouble(int kind, const ValueNumber& number)
{
    switch (kind) {
    case VALUE_DOUBLE: return number.fraction;
    case VALUE_INT: return number.whole;
    case VALUE_INT64: return static_cast<double>(number.wide);
    default: return 0;
    }
}
