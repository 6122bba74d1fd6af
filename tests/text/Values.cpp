// What a column's head makes of its values.
#include "text/ValueText.h"

#include <gtest/gtest.h>

namespace {

ValueNumber Double(double value) { return {.fraction = value}; }
ValueNumber Int(int value) { return {.whole = value}; }
ValueNumber Int64(long long value) { return {.wide = value}; }

struct Case
{
    ValueFormat format;
    ValueNumber number;
    const char* shown;
};

void Check(const std::vector<Case>& cases)
{
    for (const Case& each : cases)
        EXPECT_STREQ(ValueText(each.format, each.number, ""), each.shown)
            << "kind " << each.format.kind << ", code " << each.format.code;
}
}

TEST(ValueText, FractionsAreScaledGroupedAndNamed)
{
    const double value = 12345.678;
    Check({{{VALUE_DOUBLE, 0, 2}, Double(value), "12345.68"},
           {{VALUE_DOUBLE, SHOW_GROUPED, 2}, Double(value), "12,345.68"},
           {{VALUE_DOUBLE, SHOW_GROUPED, 1}, Double(-12345.5), "-12,345.5"},
           {{VALUE_DOUBLE, SHOW_PERCENT, 2}, Double(0.1234), "12.34%"},
           {{VALUE_DOUBLE, SHOW_WIDE_PERCENT, 2}, Double(0.1234), "12.34％"},
           {{VALUE_DOUBLE, SHOW_PER_MILLE, 2}, Double(0.1234), "123.40‰"},
           {{VALUE_DOUBLE, SHOW_WAN, 2}, Double(value), "1.23万"},
           {{.kind = VALUE_DOUBLE, .code = SHOW_WAN, .decimals = 2, .namesUnits = false}, Double(value), "1.23"},
           {{VALUE_DOUBLE, SHOW_YI, 12}, Double(1e8), "1.000000亿"},
           {{VALUE_DOUBLE, SHOW_GROUPED_WAN, 0}, Double(1.2e8), "12,000"},
           {{VALUE_DOUBLE, SHOW_WAN_OR_YI, 2}, Double(1e8), "1.00亿"},
           {{VALUE_DOUBLE, SHOW_WAN_OR_YI, 2}, Double(-3e8), "-30000.00万"},
           {{VALUE_DOUBLE, SHOW_GROUPED_WAN_OR_YI, 1}, Double(3e12), "30,000.0亿"},
           {{VALUE_DOUBLE, SHOW_DATE, 1}, Double(20240102), "20240102.0"}});
}

TEST(ValueText, WholeNumbersStayWholeUnlessTheyAreDivided)
{
    Check({{{VALUE_INT, SHOW_GROUPED, 2}, Int(12345), "12,345"},
           {{VALUE_INT, SHOW_PERCENT, 2}, Int(5), "500%"},
           {{VALUE_INT64, SHOW_PER_MILLE, 2}, Int64(5), "5000‰"},
           {{VALUE_INT, SHOW_WAN_OR_YI, 0}, Int(99999999), "10000万"},
           {{VALUE_INT64, SHOW_WAN_OR_YI, 1}, Int64(4300000000), "43.0亿"},
           {{VALUE_INT, SHOW_PARTS}, Int(10020304), "10,2,3,4"},
           {{VALUE_INT, SHOW_PARTS}, Int(1000005), "1,5"},
           {{VALUE_INT64, 0}, Int64(-9007199254740993), "-9007199254740993"}});
}

TEST(ValueText, MoneyIsPlainUntilItHasAUnit)
{
    const auto money = [](int kind, int unit) {
        return ValueFormat {.kind = kind, .code = SHOW_MONEY, .decimals = 2, .moneyUnit = unit};
    };
    Check({{money(VALUE_DOUBLE, 0), Double(1e8), "100000000.00"},
           {money(VALUE_DOUBLE, 1), Double(1e8), "100,000,000.00"},
           {money(VALUE_DOUBLE, 10000), Double(1e8), "10,000.00"},
           {money(VALUE_INT, 1), Int(1234567), "1,234,567"},
           {money(VALUE_INT, 1000), Int(1234567), "1,234.57"}});
}

TEST(ValueText, WholeNumbersCanBeDates)
{
    Check({{{VALUE_INT, SHOW_DATE}, Int(20240331), "2024/03/31"},
           {{VALUE_INT, SHOW_DATE + 1}, Int(20240331), "03/31/2024"},
           {{VALUE_INT64, SHOW_DATE + 2}, Int64(20240331), "2024-03-31"},
           {{VALUE_INT, SHOW_LAST_DATE}, Int(20240331), "240331"},
           {{VALUE_INT, SHOW_PERIOD}, Int(20240331), "2024 一季"},
           {{VALUE_INT, SHOW_SHORT_PERIOD}, Int(20240630), "24 中期"},
           {{VALUE_INT, SHOW_PERIOD}, Int(20241231), "2024 年度"},
           {{VALUE_INT, SHOW_DATE + 2}, Int(20240132), "1971-01-01"}});
}

TEST(ValueText, ZeroAndUnknownValuesHaveTextsOfTheirOwn)
{
    Check({{{VALUE_INT, SHOW_GROUPED, 0, 0}, Int(0), "0"},
           {{VALUE_INT, SHOW_DATE, 0, 2}, Int(0), "--"},
           {{VALUE_DOUBLE, SHOW_PERCENT, 2, 1}, Double(-0.0), " "},
           {{VALUE_INT, 0, 0, 0, 1}, InvalidValue(VALUE_INT), "--"},
           {{VALUE_DOUBLE, SHOW_GROUPED, 2, 2, 0}, InvalidValue(VALUE_DOUBLE), " "},
           {{VALUE_INT64, 0, 0, 0, 1}, InvalidValue(VALUE_INT64), "--"},
           {{VALUE_INT64, 0}, Int64(87654321), "87654321"},
           {{7, SHOW_GROUPED}, Int(1), ""}});
}

TEST(ValueText, TheLargestNumbersAreWrittenWhole)
{
    const CString text = ValueText({VALUE_DOUBLE, SHOW_GROUPED, 9}, Double(-1.7e308), "");
    EXPECT_EQ(text.GetLength(), 1 + 309 + 102 + 10);
    EXPECT_EQ(text.Left(8), "-169,999");
}

TEST(ValueText, LongWholeNumbersKeepTheirDigits)
{
    Check({{{VALUE_INT64, SHOW_PERCENT}, Int64(9007199254740993), "900719925474099300%"},
           {{VALUE_INT64, SHOW_PER_MILLE}, Int64(-9007199254740993), "-9007199254740993000‰"},
           {{VALUE_INT64, SHOW_WIDE_PERCENT}, Int64(0), "0％"}});
}

TEST(ValueText, LinksHideTheirAddress)
{
    const auto shown = [](int code, LPCSTR text) { return ValueText({VALUE_TEXT, code}, {}, text); };
    EXPECT_EQ(shown(SHOW_LINK, "公告URL:http://a"), "公告");
    EXPECT_EQ(shown(SHOW_LINK, "公告"), "公告");
    EXPECT_EQ(shown(SHOW_LINK, "\x81URL:"), "\x81URL:"); // the U belongs to the character before it
    EXPECT_EQ(shown(SHOW_TEXT_LINK, "点评TXT:全文"), "点评");
    EXPECT_EQ(shown(SHOW_HIDDEN, "内容"), "");
    EXPECT_EQ(shown(SHOW_GROUPED, "1234"), "1234");
}
