// What sorts and labels the columns of grids.
#include "grid/CellCompare.h"
#include "text/Figures.h"
#include "grid/GridCell.h"

#include <gtest/gtest.h>

namespace {

int compare(int (*function)(LPARAM, LPARAM, LPARAM), const char* first, const char* second)
{
    CGridCell a, b;
    a.SetText(first);
    b.SetText(second);
    return function(reinterpret_cast<LPARAM>(&a), reinterpret_cast<LPARAM>(&b), 0);
}

}

TEST(Sorting, ComparesByTheKindOfContent)
{
    struct { int (*function)(LPARAM, LPARAM, LPARAM); const char *first, *second; int order; } const cases[] = {
        {pfnCellIntCompare, "1,234", "999", 1}, {pfnCellIntCompare, "-5", " 3x", -1}, 
        {pfnCellIntCompare, "abc", "0", 0},
        {pfnCellIntCompare, "3,000,000,000", "2,000,000,000", 1}, // beyond 32 bits
        {zam_cell_compare_int64, "99999999999999999999", "9", 1}, // beyond 64
        {pfnCellDoubleCompare, "1,234.5", "1234.25", 1}, {pfnCellDoubleCompare, "16777217", "16777216", 0},
        {pfnCellDoubleCompare, "nan", "-1", 1}, {zam_cell_compare_date, "2008-01-05", "2008/01/04", 1},
        {pfnCellDateCompare, "2008-01-05", "20080105", 0},
        {pfnCellRatingCompare, "中性", "卖出", 2}, {pfnCellRatingCompare, "没有", "--", 0},
        {pfnCellRatingCompare, "无", "持有", -27}};
    for (const auto& c : cases)
        EXPECT_EQ(compare(c.function, c.first, c.second), c.order) << c.first << " " << c.second;
    EXPECT_EQ(pfnCellIntCompare(0, 1, 0), 0);
}

TEST(Sorting, SeparatorsGoBetweenWholeDigitsOnly)
{
    const std::pair<const char*, const char*> cases[] = {
        {"1234567.891", "1,234,567.891"}, {"-1234", "-1,234"}, {"-123", "-123"}, {"+1234", "+1,234"},
        {"123", "123"}, {"1234%", "1,234%"}, {"--", "--"}, {"", ""},
        {"-123456789012345678901234567890", "-123,456,789,012,345,678,901,234,567,890"}};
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

TEST(Sorting, ColumnsHaveLetters)
{
    const std::pair<int, const char*> cases[] = {
        {0, "5"}, {1, "A5"}, {26, "Z5"}, {27, "AA5"}, {52, "AZ5"}, {53, "BA5"}, {702, "ZZ5"}, {703, "AAA5"}};
    for (const auto& [col, name] : cases)
        EXPECT_STREQ(GetExcelCellRef(5, col), name);
}

TEST(Sorting, DatesAsNumbers)
{
    const std::pair<DWORD, const char*> cases[] = {
        {20080105, "2008-01-05"}, {20080231, "2008-03-02"}, {0, "1971-01-01"}, {20081301, "1971-01-01"},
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
