// The one locale: Chinese (PRC).
#include "kernel/Characters.h"
#include "kernel/ChineseForms.h"
#include "win/crt.h"
#include "win/kernel.h"

#include <algorithm>
#include <string>

namespace {

constexpr struct
{
    DWORD what;
    const char* text;
} kFacts[] = {{LOCALE_SLIST, ","},
              {LOCALE_SDECIMAL, "."},
              {LOCALE_STHOUSAND, ","},
              {LOCALE_SGROUPING, "3;0"},
              {LOCALE_IDIGITS, "2"},
              {LOCALE_ILZERO, "1"},
              {LOCALE_INEGNUMBER, "1"},
              {LOCALE_SCURRENCY, "￥"},
              {LOCALE_SSHORTDATE, "yyyy-M-d"},
              {LOCALE_IFIRSTDAYOFWEEK, "6"},
              {LOCALE_IDEFAULTANSICODEPAGE, "936"}};

// Answers the length that the text has or needs.
int give(const char* text, size_t length, LPSTR out, int size)
{
    // Size 0 only asks for the length and leaves the buffer alone. A text that does not fit is not
    // cut: nothing is written.
    if (size && length > static_cast<size_t>(size)) {
        SetLastError(ERROR_INSUFFICIENT_BUFFER);
        return 0;
    }
    if (size)
        memcpy(out, text, length);
    return static_cast<int>(length);
}

int refuse()
{
    SetLastError(ERROR_INVALID_PARAMETER);
    return 0;
}

// Digits of a plain number, rounded at that many places; a tie goes up.
struct Digits
{
    std::string whole, decimals;

    // Works on whole and decimals as one row of digits, so that a carry crosses the point. 9.995
    // at 2 places: the third decimal is 5, 999 becomes 000 with a 1 put in front, and 1000 splits
    // into 10 and 00.
    void Round(size_t places)
    {
        // Has to be read before the resize, which drops the deciding digit or pads with zeros.
        const bool up = decimals.size() > places && decimals[places] >= '5';
        decimals.resize(places, '0');
        std::string all = whole + decimals;
        if (up) {
            size_t at = all.size();
            while (at && all[at - 1] == '9')
                all[--at] = '0';
            if (at)
                ++all[at - 1];
            else
                all.insert(all.begin(), '1');
        }
        // Split from the right, so a digit gained by the carry falls to the whole part.
        whole = all.substr(0, all.size() - places);
        decimals = all.substr(all.size() - places);
    }
};

std::string grouped(const std::string& digits, size_t group, const char* separator)
{
    std::string text;
    for (size_t i = 0; i < digits.size(); ++i) {
        // Counts the digits still to come: 1234567 by 3 gets separators before the 2 and the 5.
        // Group 0 sets none.
        if (i && group && (digits.size() - i) % group == 0)
            text += separator;
        text += digits[i];
    }
    return text;
}

}

int GetLocaleInfo(LCID, DWORD what, LPSTR text, int size)
{
    for (const auto& fact : kFacts)
        if (fact.what == (what & ~LOCALE_NOUSEROVERRIDE))
            return give(fact.text, strlen(fact.text) + 1, text, size);
    return refuse();
}

int GetNumberFormat(LCID, DWORD, LPCSTR number, const NUMBERFMT* format, LPSTR text, int size)
{
    static char decimal[] = ".", thousand[] = ",";
    const NUMBERFMT usual {2, 1, 3, decimal, thousand, 1};
    if (!format)
        format = &usual;
    const bool minus = *number == '-';
    const char* const whole = number + minus;
    const char* const point = whole + strspn(whole, "0123456789");
    const char* const end = *point == '.' ? point + 1 + strspn(point + 1, "0123456789") : point;
    // Only an optional minus, digits and one point pass. An empty text, a lone minus, "+3" and
    // "1,000" are refused, while ".5" and "5." are taken.
    if (*end || end == whole)
        return refuse();

    Digits digits {{whole, point}, *point ? std::string(point + 1, end) : ""};
    digits.Round(format->NumDigits);
    // With nothing but zeros the search gives npos, and min turns that into the full length, so
    // the whole part becomes empty.
    digits.whole.erase(0, std::min(digits.whole.find_first_not_of('0'), digits.whole.size()));
    // Judged after rounding: -0.001 at 2 places gives 0.00 without a minus.
    const bool zero = digits.whole.empty() && digits.decimals.find_first_not_of('0') == std::string::npos;
    // Without LeadingZero 0.5 becomes .50, but a number with no decimals keeps one 0 rather than
    // vanish.
    if (digits.whole.empty() && (format->LeadingZero || digits.decimals.empty()))
        digits.whole += '0';
    std::string result = grouped(digits.whole, format->Grouping, format->lpThousandSep);
    if (!digits.decimals.empty())
        result += format->lpDecimalSep + digits.decimals;
    if (minus && !zero) {
        // Indexed by NegativeOrder: 5 becomes (5), -5, - 5, 5- or 5 -. Larger orders count as 4.
        static constexpr const char* kAround[][2] = {{"(", ")"}, {"-", ""}, {"- ", ""}, {"", "-"}, {"", " -"}};
        const auto& around = kAround[std::min<UINT>(format->NegativeOrder, 4)];
        result = around[0] + result + around[1];
    }
    return give(result.c_str(), result.size() + 1, text, size);
}

int LCMapString(LCID, DWORD flags, LPCSTR text, int bytes, LPSTR out, int size)
{
    if (!text || !bytes || size < 0)
        return refuse();
    // A negative count takes the terminator along, so the result has one too; with a given count
    // none is added.
    const std::string source(text, bytes < 0 ? strlen(text) + 1 : bytes);
    std::string mapped;
    for (const char *p = source.c_str(), *const end = p + source.size(); p < end;) {
        WORD character = kernel::CharacterAt(p);
        p += kernel::CharacterLength(p);
        // Each step maps what the one before it gave, so with both case flags the upper case wins.
        if (flags & LCMAP_TRADITIONAL_CHINESE)
            character = kernel::TraditionalForm(character);
        if (flags & LCMAP_SIMPLIFIED_CHINESE)
            character = kernel::SimplifiedForm(character);
        if (flags & LCMAP_LOWERCASE)
            character = kernel::LowerCase(character);
        if (flags & LCMAP_UPPERCASE)
            character = kernel::UpperCase(character);
        // A double-byte character goes out high byte first.
        if (character > 0xFF)
            mapped += static_cast<char>(character >> 8);
        mapped += static_cast<char>(character);
    }
    return give(mapped.data(), mapped.size(), out, size);
}
