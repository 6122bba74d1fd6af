// A text typed into a cell becomes a figure where it is one.
#include "outside/spreadsheet/Workbook.h"

#include "kernel/Text.h"
#include "kernel/WrittenNumbers.h"
#include "oaidl.h"

#include <cmath>
#include <strings.h>

namespace outside::spreadsheet {
namespace {

constexpr size_t kMostDigits = 15; // a longer number, such as an order's, would lose its last ones
constexpr double kFirstDate = 61;  // 1900-03-01; before it the program counts differently

constexpr char kYuan[] = "\xEF\xBF\xA5", kYear[] = "\xE5\xB9\xB4"; // in UTF-8

bool isDigit(char c) { return c >= '0' && c <= '9'; }

// 2008-1-5, 2008/1/5 or the same with words, perhaps with a time; or 13:04 and 13:04:05. "1-5" and "3:1" say too
// little.
bool looksLikeTime(std::string_view text)
{
    // A text of digits alone finds no other character; the minimum then makes rest empty and the
    // answer false.
    const size_t digits = std::min(text.find_first_not_of("0123456789"), text.size());
    const std::string_view rest = text.substr(digits);
    if (digits == 4)
        return rest.starts_with('-') || rest.starts_with('/') || rest.starts_with(kYear);
    return (digits == 1 || digits == 2) && rest.size() >= 3 && rest[0] == ':' && isDigit(rest[1]) && isDigit(rest[2]);
}

bool readTime(const std::string& text, double& time, std::string& format)
{
    if (!looksLikeTime(text))
        return false;
    const std::u16string wide = kernel::Widen(text, CP_UTF8);
    VARIANT value {};
    value.vt = VT_BSTR;
    value.bstrVal = SysAllocStringLen(wide.data(), static_cast<UINT>(wide.size()));
    // Converts in place. If it fails, value still owns the string and VariantClear frees it; time
    // is then meaningless, but the test below rejects it.
    const HRESULT result = VariantChangeType(&value, &value, 0, VT_DATE);
    time = value.date;
    VariantClear(&value);
    // A clock alone is a part of a day: 13:04 is 784 of 1440 minutes, about 0.544. From 1 on there
    // is a date, and one before kFirstDate stays text.
    if (FAILED(result) || time < 0 || (time >= 1 && time < kFirstDate))
        return false;
    const bool hasClock = text.find(':') != std::string::npos, hasSeconds = text.find(':') != text.rfind(':');
    // "2008-1-5 13:04" gives yyyy\-m\-d h:mm. The format is touched only after success, so a text
    // keeps that of its cell.
    format = time >= 1 ? "yyyy\\-m\\-d" : "";
    if (hasClock)
        format += std::string(format.empty() ? "" : " ") + (hasSeconds ? "h:mm:ss" : "h:mm");
    return true;
}

}

// On entry format is that of the cell. Numbers are tried first, then times, then truth values, and
// what is left is text.
Value Typed(std::string text, std::string& format)
{
    if (text.empty())
        return {};
    const auto written = kernel::ReadWrittenNumber(text, kYuan);
    if (written && written->SignificantDigits() <= kMostDigits && std::isfinite(written->Value())) {
        // None or at least two: "5%" gets 0%, but "12.5%" gets 0.00%.
        const size_t places = written->decimals.empty() ? 0 : std::max<size_t>(2, written->decimals.size());
        const std::string decimals = places ? "." + std::string(places, '0') : "";
        // A percent or money sign replaces the cell's format, while grouping and exponents only
        // fill in a missing one.
        if (written->percent)
            format = "0" + decimals + "%";
        else if (written->money)
            format = "\"" + std::string(kYuan) + "\"#,##0" + decimals;
        else if (written->grouped && format.empty())
            format = "#,##0" + decimals;
        else if (written->hasExponent && format.empty())
            format = "0.00E+00";
        return {Kind::Number, written->Value(), {}};
    }
    double time;
    if (readTime(text, time, format))
        return {Kind::Number, time, {}};
    const bool isTrue = !strcasecmp(text.c_str(), "true");
    if (isTrue || !strcasecmp(text.c_str(), "false"))
        return {Kind::Truth, double(isTrue), {}};
    return {Kind::Text, 0, std::move(text)};
}
}
