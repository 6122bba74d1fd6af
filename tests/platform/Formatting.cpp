// Numbers and texts as every cell shows them.
#include "framework.h"

#include <gtest/gtest.h>

namespace {

// Passes its arguments on as a va_list and checks that the length FormatText reports is the length
// it wrote, so each case that goes through here tests the return value as well.
std::string format(const char* pattern, ...)
{
    va_list arguments;
    va_start(arguments, pattern);
    char text[400];
    const int length = FormatText(text, sizeof text, pattern, arguments);
    va_end(arguments);
    EXPECT_EQ(strlen(text), static_cast<size_t>(length));
    return text;
}

}

// 0.125 and 2.5 are exact in binary, so they are real ties and go to 0.13 and 3; rounding half to
// even would give 0.12 and 2. A literal that binary cannot hold is judged by the double it
// becomes: 9007199254740993 is 2^53 + 1 and is already ...992 before it is formatted.
TEST(Formatting, RoundsTheExactValueAndTiesAwayFromZero)
{
    // clang-format off
    struct { double value; const char* pattern; const char* text; } const cases[] = {
        {0.125, "%.2f", "0.13"}, {-0.125, "%.2f", "-0.13"}, {2.5, "%.0f", "3"}, {0.5, "%.0f", "1"},
        {0.49999999999999994, "%.0f", "0"},        // adding a half first would carry it over
        {1.005, "%.2f", "1.00"}, {1.115, "%.2f", "1.11"}, {1.0045, "%.3f", "1.004"}, // below their ties
        {9.995, "%.2f", "9.99"}, {99.9951, "%.2f", "100.00"},
        {0, "%.3f", "0.000"}, {1e-300, "%.2f", "0.00"}, {1e22, "%.1f", "10000000000000000000000.0"},
        {9007199254740993.0, "%.0f", "9007199254740992"}, {0.1, "%.25f", "0.1000000000000000055511151"},
        {2.5, "%.0e", "3e+00"}, {12345.678, "%e", "1.234568e+04"}, {0.000125, "%.1e", "1.3e-04"}, 
        {0, "%E", "0.000000E+00"},
        {100000, "%g", "100000"}, {1e6, "%g", "1e+06"}, {0.0001, "%g", "0.0001"}, {0.00001, "%g", "1e-05"},
        {999999.5, "%g", "1e+06"}, {1.50, "%g", "1.5"}, {1.5, "%#g", "1.50000"}, {0, "%g", "0"},
        {3.14159, "%8.2f|", "    3.14|"}, {3.14159, "%-8.2f|", "3.14    |"}, {-3.14159, "%08.2f", "-0003.14"},
        {3.14159, "%+.1f", "+3.1"}};
    // clang-format on
    for (const auto& c : cases)
        EXPECT_EQ(format(c.pattern, c.value), c.text) << c.pattern;
}

TEST(Formatting, WritesWholeNumbersAndTexts)
{
    // The sign counts towards the width: -42 in %05d is five characters, -0042, with the zeros
    // after the minus.
    EXPECT_EQ(format("%d %5d|%-5d|%05d %+d", -1, 42, 42, -42, 7), "-1    42|42   |-0042 +7");
    // LLONG_MIN has no positive counterpart, so a formatter that simply negates it would overflow.
    EXPECT_EQ(format("%I64d %lld %u", -5000000000LL, LLONG_MIN, UINT_MAX),
              "-5000000000 -9223372036854775808 4294967295");
    EXPECT_EQ(format("%x %X %#x %o %.4d", 255, 255, 255, 8, 42), "ff FF 0xff 10 0042");
    // %.2s cuts "abc" to two bytes, and %*s takes its width, 3, from the arguments before it takes
    // the text.
    EXPECT_EQ(format("%s|%6s|%-6s|%.2s|%*s", "中国", "ab", "ab", "abc", 3, "x"), "中国|    ab|ab    |ab|  x");
    EXPECT_EQ(format("%c%%%S", 'a', u"行情"), "a%行情");
    EXPECT_EQ(format("%s", static_cast<const char*>(nullptr)), "(null)");
}

TEST(Formatting, NeverWritesPastTheEndNorHalfACharacter)
{
    char text[8] = "1234567";
    // The two characters take four bytes, so with the terminator they need five. Given four, the
    // second character is dropped whole, -1 reports the cut, and text[4] keeps its old '5'.
    EXPECT_EQ(_snprintf(text, 4, "%s", "中文"), -1);
    EXPECT_STREQ(text, "中");
    EXPECT_EQ(text[4], '5');
    EXPECT_EQ(_snprintf(text, 5, "%s", "中文"), 4);
    EXPECT_STREQ(text, "中文");
}

TEST(Formatting, ReadsPlainNumbersOnly)
{
    // clang-format off
    struct { const char* text; double value; int used; } const cases[] = {
        {" -12.50x", -12.5, 7}, {"+.5", 0.5, 3}, {"1e3", 1000, 3}, {"1e", 1, 1}, {"inf", 0, 0}, {"nan", 0, 0},
        {"0x10", 0, 1}, {"-", 0, 0}, {"", 0, 0}, {"1e999", HUGE_VAL, 5}, {"1e-999", 0, 6}};
    // clang-format on
    for (const auto& c : cases) {
        // The end pointer tells a real zero from no number: "0x10" uses one character, "inf" none.
        // An exponent without digits is given back, so "1e" uses only the 1.
        char* end;
        EXPECT_EQ(ReadNumber(c.text, &end), c.value) << c.text;
        EXPECT_EQ(end - c.text, c.used) << c.text;
    }
}

TEST(Formatting, NumbersFollowTheChineseLocale)
{
    // NUMBERFMT takes pointers to writable text, hence arrays rather than literals.
    char text[64], point[] = ".", comma[] = ",";
    const auto locale = [&](const char* number, UINT digits, UINT negative) -> std::string {
        const NUMBERFMT format {digits, 1, 3, point, comma, negative};
        return GetNumberFormat(LOCALE_USER_DEFAULT, 0, number, &format, text, sizeof text) ? text : "refused";
    };
    EXPECT_EQ(locale("1234567.891", 2, 1), "1,234,567.89");
    // The carry runs through the whole part and opens a new group: 999.995 becomes 1,000.00.
    EXPECT_EQ(locale("-999.995", 2, 1), "-1,000.00");
    EXPECT_EQ(locale("-1234", 0, 0), "(1,234)");
    EXPECT_EQ(locale(".5", 1, 1), "0.5");
    EXPECT_EQ(locale("12a", 1, 1), "refused");
    EXPECT_EQ(GetNumberFormat(0, 0, "1234", nullptr, text, 5), 0); // "1,234.00" does not fit
}

TEST(Formatting, GivesDigitsWithoutTheirPoint)
{
    // The point is counted from the first digit: "314" with 1 reads 3.14, and "13" with -2 reads
    // 0.0013.
    struct
    {
        double value;
        int decimals;
        const char* digits;
        int point;
    } const cases[] = {{3.14159, 2, "314", 1}, {-1234.5, 0, "1235", 4}, {0.00125, 4, "13", -2}, {0.5, 3, "500", 0},
                       {0, 2, "00", 0},        {0.001, 2, "", -2},      {99.999, 1, "1000", 3}};
    for (const auto& c : cases) {
        int point, isNegative;
        EXPECT_STREQ(_fcvt(c.value, c.decimals, &point, &isNegative), c.digits) << c.value;
        EXPECT_EQ(point, c.point) << c.value;
        // Compared with a bool, so the sign must be exactly 1 for a negative value, not just
        // nonzero.
        EXPECT_EQ(isNegative, c.value < 0) << c.value;
    }
}
