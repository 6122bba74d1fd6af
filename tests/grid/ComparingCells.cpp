// The orders a column of a grid can be sorted in.
#include "grid/CellCompare.h"
#include "grid/GridCell.h"
#include "grid/GridCtrl.h"

#include <gtest/gtest.h>

namespace {

// Puts the texts into two cells and passes their addresses as LPARAM values, the form in which
// these functions take cells. Both cells live until the call has returned.
int compare(int (*function)(LPARAM, LPARAM, LPARAM), const char* first, const char* second)
{
    CGridCell a, b;
    a.SetText(first);
    b.SetText(second);
    return function(reinterpret_cast<LPARAM>(&a), reinterpret_cast<LPARAM>(&b), 0);
}

}

// Results are compared exactly, not just by sign, as ratings give distances such as 2 or -27. Text
// without a number counts as 0, and 万 and 亿 multiply by ten thousand and a hundred million, so 2万
// beats 19999. 16777217 equals 16777216 because single precision cannot tell them apart. Two-digit
// years cross the century, with 99 before 00, and a missing date comes before 1971.
TEST(Sorting, ComparesByTheKindOfContent)
{
    // clang-format off
    struct { int (*function)(LPARAM, LPARAM, LPARAM); const char *first, *second; int order; } const cases[] = {
        {pfnCellIntCompare, "1,234", "999", 1}, {pfnCellIntCompare, "-5", " 3x", -1}, 
        {pfnCellIntCompare, "abc", "0", 0},
        {pfnCellIntCompare, "3,000,000,000", "2,000,000,000", 1}, // beyond 32 bits
        {zam_cell_compare_int64, "99999999999999999999", "9", 1}, // beyond 64
        {pfnCellDoubleCompare, "1,234.5", "1234.25", 1}, {pfnCellDoubleCompare, "16777217", "16777216", 0},
        {zam_cell_compare_double, "123,456,789.12", "123,456,788.97", 1},
        {pfnCellDoubleCompare, "nan", "-1", 1}, {zam_cell_compare_date, "2008-01-05", "2008/01/04", 1},
        {pfnCellDateCompare, "2008-01-05", "20080105", 0}, {pfnCellDateCompare, "2024-2-1", "2023-12-31", 1},
        {pfnCellDateCompare, "2024/2", "2023/12/31", 1}, {pfnCellDateCompare, "12-1", "2-10", 1},
        {pfnCellDateCompare, "--", "1971-1-1", -1},
        {pfnCellDoubleCompare, "9,999.99万", "50.00亿", -1}, {pfnCellInt64Compare, "-1.5亿", "-9,999万", -1},
        {CGridCtrl::pfnCellNumericCompare, "2万", "19999", 1}, {CGridCtrl::pfnCellFloatCompare, "1.2万亿", "3亿", 1},
        {CompareMonthFirstDates, "01/02/2025", "12/31/2024", 1}, {CompareMonthFirstDates, "12/31/99", "01/01/00", -1},
        {CompareMonthFirstDates, "--", "01/01/1971", -1}, {pfnCellDateCompare, "99/12/31", "00-01-01", -1},
        {pfnCellDateCompare, "991231", "000101", -1}, {pfnCellDateCompare, "20240331", "240331", 0},
        {ComparePeriods, "2024 年度", "2025 一季", -1}, {ComparePeriods, "24 三期", "24 中期", 1},
        {ComparePeriods, "99 年度", "00 一季", -1}, {ComparePeriods, " ", "71 一季", -1},
        {pfnCellRatingCompare, "中性", "卖出", 2}, {pfnCellRatingCompare, "没有", "--", 0},
        {pfnCellRatingCompare, "无", "持有", -27}};
    // clang-format on
    for (const auto& c : cases)
        EXPECT_EQ(compare(c.function, c.first, c.second), c.order) << c.first << " " << c.second;
    // A missing first cell gives 0 before the second is read; 1 is no address that could be read.
    EXPECT_EQ(pfnCellIntCompare(0, 1, 0), 0);
}
