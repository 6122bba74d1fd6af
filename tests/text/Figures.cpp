// Separators, the names of columns and dates as numbers.
#include "text/Figures.h"

#include <gtest/gtest.h>

TEST(Figures, SeparatorsGoBetweenWholeDigitsOnly)
{
    // clang-format off
    const std::pair<const char*, const char*> cases[] = {
        {"1234567.891", "1,234,567.891"}, {"-1234", "-1,234"}, {"-123", "-123"}, {"+1234", "+1,234"},
        {"123", "123"}, {"1234%", "1,234%"}, {"--", "--"}, {"", ""},
        {"-123456789012345678901234567890", "-123,456,789,012,345,678,901,234,567,890"}};
    // clang-format on
    for (const auto& [number, expected] : cases) {
        char text[64];
        memset(text, '#', sizeof text);
        EXPECT_EQ(AddThousandSeparator(text, number, lstrlen(number)), text);
        EXPECT_STREQ(text, expected);
        EXPECT_EQ(text[strlen(expected) + 1], '#');
        strcpy(text, number);
        EXPECT_STREQ(AddThousandSeparator(text, text, lstrlen(number)), expected); // in place
    }
}

TEST(Figures, ColumnsHaveLetters)
{
    const std::pair<int, const char*> cases[] = {{0, "5"},    {1, "A5"},   {26, "Z5"},   {27, "AA5"},
                                                 {52, "AZ5"}, {53, "BA5"}, {702, "ZZ5"}, {703, "AAA5"}};
    for (const auto& [col, name] : cases)
        EXPECT_STREQ(GetExcelCellRef(5, col), name);
}

TEST(Figures, DatesAsNumbers)
{
    const std::pair<DWORD, const char*> cases[] = {{20080105, "2008-01-05"}, {20080231, "2008-03-02"},
                                                   {0, "1971-01-01"},        {20081301, "1971-01-01"},
                                                   {20380101, "1971-01-01"}, {20080100, "1971-01-01"}};
    for (const auto& [number, date] : cases) {
        EXPECT_STREQ(DwTime2CTime(number).Format("%Y-%m-%d"), date);
        EXPECT_EQ(IsValidTime(DwTime2CTime(number)), strcmp(date, "1971-01-01") != 0);
    }
    EXPECT_EQ(GetQuarter(DwTime2CTime(20080331)), 1);
    EXPECT_EQ(GetQuarter(DwTime2CTime(20081001)), 4);
    EXPECT_EQ(GetLastDay(1900, 2), 28);
    EXPECT_EQ(GetLastDay(2000, 2), 29);
    EXPECT_EQ(GetLastDay(2001, 4), 30);
    EXPECT_EQ(GetLastDay(2004, 13), 0);
}
