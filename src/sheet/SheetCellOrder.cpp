// How cells are ordered when rows are sorted.
#include "sheet/SheetCell.h"

#include "afxdisp.h"

#include <charconv>

struct CUGCell::SortKey
{
    explicit SortKey(CUGCell&);
    // Each comparison calls these. Of an exported class, only what says so is inlined.
    inline bool IsOf(const CUGCell&) const; // and not of an earlier value
    inline int Compare(const SortKey&) const;

private:
    enum class Kind { Figure, Date, Text, None };

    bool ReadFigure(const char*);
    bool ReadDate(LPCSTR);
    void SetDate(const COleDateTime&);
    inline int CompareFigure(const SortKey&) const;

    Kind m_kind = Kind::None;
    const bool m_hasText;
    const Value m_value;
    double m_days = 0; // of dates
    // Of figures: 0.0123 has the digits 123, and its point stands at -1. A number of the machine's would lose the last
    // ones of an order's number.
    int m_sign = 0, m_point = 0;
    std::string m_digits;
    int m_leading = 0; // the first of them, which decide as a rule
};

// --- what a value is ---
CUGCell::SortKey::SortKey(CUGCell& cell) : m_hasText(cell.m_properties & ugpText), m_value(cell.m_value)
{
    if (!m_hasText)
        return;
    if (m_value.type == ugdNumber && std::isfinite(m_value.number)) {
        char digits[32] {}; // as few as tell it from all others
        std::to_chars(digits, std::end(digits) - 1, m_value.number, std::chars_format::scientific);
        ReadFigure(digits);
        m_point += atoi(strchr(digits, 'e') + 1);
        m_kind = Kind::Figure;
        return;
    }
    if (m_value.type == ugdTime && m_value.number) {
        SetDate(COleDateTime(m_value.number));
        return;
    }
    const CString& text = m_value.text; // none of a number that is not finite
    const bool hasDigits = strpbrk(text, "0123456789");
    if (hasDigits && ReadFigure(PlainNumber(text)))
        m_kind = Kind::Figure;
    else if (!hasDigits || !ReadDate(text))
        m_kind = text.IsEmpty() ? Kind::None : Kind::Text;
}

// Whether it is nothing but a figure, perhaps a percentage.
bool CUGCell::SortKey::ReadFigure(const char* p)
{
    const auto skipBlanks = [&] { p += strspn(p, " \t"); };
    skipBlanks();
    const bool isNegative = *p == '-';
    p += *p == '-' || *p == '+';
    bool isBehindPoint = false, isFigure = false;
    for (; isdigit(static_cast<BYTE>(*p)) || (*p == '.' && !isBehindPoint); ++p) {
        if (*p == '.') {
            isBehindPoint = true;
            continue;
        }
        isFigure = true;
        const bool counts = *p != '0' || !m_digits.empty();
        m_point += counts ? !isBehindPoint : -isBehindPoint;
        if (counts)
            m_digits += *p;
    }
    m_digits.resize(m_digits.find_last_not_of('0') + 1);
    constexpr size_t kLeading = 9;
    for (size_t i = 0; i < kLeading; ++i)
        m_leading = m_leading * 10 + (i < m_digits.size() ? m_digits[i] - '0' : 0);
    m_sign = m_digits.empty() ? 0 : isNegative ? -1 : 1;
    if (*p == '%')
        ++p, m_point -= 2;
    skipBlanks();
    return isFigure && !*p;
}

bool CUGCell::SortKey::ReadDate(LPCSTR text)
{
    COleDateTime date;
    if (!date.ParseDateTime(text))
        return false;
    SetDate(date);
    return true;
}

void CUGCell::SortKey::SetDate(const COleDateTime& date)
{
    m_kind = Kind::Date;
    m_days = (date - COleDateTime(DATE(0))).GetTotalDays(); // the dates before count backwards, but not their hours
}

// --- comparing ---
bool CUGCell::SortKey::IsOf(const CUGCell& cell) const
{
    const Value& value = cell.m_value;
    const bool isSame = value.type == m_value.type && value.number == m_value.number;
    const bool countsText = value.type != ugdNumber; // a number's comes and goes
    return isSame && m_hasText == bool(cell.m_properties & ugpText)
           && (!countsText || LPCSTR(value.text) == LPCSTR(m_value.text)); // copies share it until one changes
}

int CUGCell::SortKey::Compare(const SortKey& other) const
{
    const auto order = [](const auto& a, const auto& b) { return (a > b) - (a < b); };
    if (m_kind != other.m_kind)
        return order(m_kind, other.m_kind);
    switch (m_kind) {
    case Kind::Figure: return CompareFigure(other);
    case Kind::Date: return order(m_days, other.m_days);
    case Kind::Text: return order(strcmp(m_value.text, other.m_value.text), 0);
    default: return 0;
    }
}

int CUGCell::SortKey::CompareFigure(const SortKey& other) const
{
    if (m_sign != other.m_sign || !m_sign)
        return m_sign - other.m_sign;
    const auto larger =
        std::tie(m_point, m_leading, m_digits) <=> std::tie(other.m_point, other.m_leading, other.m_digits);
    return m_sign * ((larger > 0) - (larger < 0));
}

const CUGCell::SortKey& CUGCell::KeyToSort()
{
    if (!m_sortKey || !m_sortKey->IsOf(*this))
        m_sortKey = std::make_shared<const SortKey>(*this);
    return *m_sortKey;
}

int CUGCell::Compare(CUGCell& other)
{
    const auto isNumber = [](const CUGCell& cell) {
        return cell.m_properties & ugpText && cell.m_value.type == ugdNumber && std::isfinite(cell.m_value.number);
    };
    if (isNumber(*this) && isNumber(other)) // most columns are of one kind
        return (m_value.number > other.m_value.number) - (m_value.number < other.m_value.number);
    return KeyToSort().Compare(other.KeyToSort());
}
