/*
 * Parses a number as a person typed it into its parts, and computes a double from them on request.
 * A Reader eats the text from the front, and each step takes what it knows or leaves the rest
 * untouched. Whatever is left at the end makes the whole text invalid. The parts are kept as
 * digits, so grouping, percent and precision can still be told after parsing.
 */
#include "kernel/WrittenNumbers.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace kernel {
namespace {

constexpr size_t kGroup = 3;
constexpr int kLargestExponent = 9999; // far beyond what a double holds

bool isDigit(char c) { return c >= '0' && c <= '9'; }

struct Reader
{
    std::string_view rest;

    bool Take(std::string_view text)
    {
        // An empty text never matches; otherwise an empty symbol would mark each number as money.
        const bool there = !text.empty() && rest.starts_with(text);
        if (there)
            rest.remove_prefix(text.size());
        return there;
    }
    // With nothing but blanks left the search gives npos, which min cuts down to the whole rest.
    void SkipBlanks() { rest.remove_prefix(std::min(rest.find_first_not_of(" \t"), rest.size())); }
    std::string_view Digits()
    {
        size_t count = 0;
        while (count < rest.size() && isDigit(rest[count]))
            ++count;
        const std::string_view digits = rest.substr(0, count);
        rest.remove_prefix(count);
        return digits;
    }
};

// 1,234,567: the first group has one to three digits, the others have three.
bool readWhole(Reader& in, WrittenNumber& number)
{
    number.whole = in.Digits();
    // Four or more digits in a row rule out grouping: in "1234,567" the comma stays behind and the
    // text is refused later. No digits at all is allowed here, for ".5".
    if (number.whole.empty() || number.whole.size() > kGroup)
        return true;
    while (in.Take(",")) {
        const std::string_view group = in.Digits();
        if (group.size() != kGroup)
            return false;
        number.whole += group;
        number.grouped = true;
    }
    return true;
}

bool readExponent(Reader& in, WrittenNumber& number)
{
    if (!in.Take("E") && !in.Take("e"))
        return true;
    const bool minus = in.Take("-");
    if (!minus)
        in.Take("+");
    const std::string_view digits = in.Digits();
    if (digits.empty())
        return false;
    // On overflow from_chars leaves the exponent unchanged, so the limit is set by hand. The cap
    // also leaves room to subtract 2 for a percentage.
    if (std::from_chars(digits.data(), digits.data() + digits.size(), number.exponent).ec != std::errc())
        number.exponent = kLargestExponent;
    number.exponent = std::min(number.exponent, kLargestExponent) * (minus ? -1 : 1);
    number.hasExponent = true;
    return true;
}

}

std::optional<WrittenNumber> ReadWrittenNumber(std::string_view text, std::string_view symbol)
{
    WrittenNumber number;
    Reader in {text};
    in.SkipBlanks();
    const bool bracket = in.Take("(");
    bool sign = false;
    // Sign and symbol may come in either order, each once: "-￥12" and "￥-12" both pass. A bracket
    // already means negative, so no sign is taken with it.
    for (bool more = true; more;) {
        more = false;
        if (!sign && !bracket && (in.Take("-") || in.Take("+"))) {
            // Taking a character only moves the start of the view, so the sign just taken still
            // lies right before it.
            number.negative = in.rest.data()[-1] == '-';
            sign = more = true;
        }
        if (!number.money && in.Take(symbol))
            number.money = more = true;
        if (more)
            in.SkipBlanks();
    }
    if (!readWhole(in, number))
        return std::nullopt;
    if (in.Take("."))
        number.decimals = in.Digits();
    if (number.whole.empty() && number.decimals.empty())
        return std::nullopt;
    if (!readExponent(in, number))
        return std::nullopt;
    number.percent = !number.money && in.Take("%");
    // The minus may also follow the number, as in "12-".
    if (!sign && !bracket && in.Take("-"))
        number.negative = true;
    if (bracket && !in.Take(")"))
        return std::nullopt;
    number.negative |= bracket;
    in.SkipBlanks();
    return in.rest.empty() ? std::optional(std::move(number)) : std::nullopt;
}

double WrittenNumber::Value() const
{
    // The point is moved in the text, so that 12.3% is the double nearest to 0.123.
    const std::string text =
        (negative ? "-0" : "0") + whole + "." + decimals + "0e" + std::to_string(exponent - (percent ? 2 : 0));
    // The text for "12.3%" is "012.30e-2". The added zeros keep it valid when either side of the
    // point is empty.
    double value = 0;
    const auto end = std::from_chars(text.data(), text.data() + text.size(), value);
    if (end.ec == std::errc::result_out_of_range)
        return exponent > 0 || whole.size() > 1 ? (negative ? -1 : 1) * HUGE_VAL : 0;
    return value;
}

// Zeros at both ends do not count: "0.0120" and "1200" have two digits each, and zero has none.
size_t WrittenNumber::SignificantDigits() const
{
    const std::string all = whole + decimals;
    const size_t first = all.find_first_not_of('0'), last = all.find_last_not_of('0');
    return first == std::string::npos ? 0 : last - first + 1;
}
}
