// Functions that sort a grid's column by what its cells hold. They get two cells (CGridCellBase*) and answer
// below, at or above 0; a missing cell equals every other. Figures count with the 万 or 亿 behind them.
#pragma once

#include "ZAMCommon.h"

int CALLBACK pfnCellIntCompare(LPARAM first, LPARAM second, LPARAM); // whole numbers; "," is ignored
int CALLBACK pfnCellInt64Compare(LPARAM first, LPARAM second, LPARAM);
int CALLBACK pfnCellDoubleCompare(LPARAM first, LPARAM second, LPARAM); // in single precision; "," is ignored
int CALLBACK pfnCellDateCompare(LPARAM first, LPARAM second, LPARAM);   // year, month, day: "2024-3-31", "24/03/31"
int CALLBACK pfnCellRatingCompare(LPARAM first, LPARAM second, LPARAM); // analysts' words: their ranks' difference

// The names that quotes and reports know them by. Their decimal numbers count with all their digits.
inline constexpr auto zam_cell_compare_int = &pfnCellIntCompare;
inline constexpr auto zam_cell_compare_int64 = &pfnCellInt64Compare;
inline constexpr auto zam_cell_compare_date = &pfnCellDateCompare;
int CALLBACK zam_cell_compare_double(LPARAM first, LPARAM second, LPARAM);

// By time, too, as quotes and reports write it: "03/31/2024" and "03/31/24", "2024 一季".
int CALLBACK CompareMonthFirstDates(LPARAM first, LPARAM second, LPARAM);
int CALLBACK ComparePeriods(LPARAM first, LPARAM second, LPARAM);

// What a text counts for in the order of such a function: sorting reads each text once instead of once a comparison.
using CellRank = long long (*)(LPCTSTR text);
CellRank RankOfCompare(int(CALLBACK* compare)(LPARAM, LPARAM, LPARAM)); // null: only the function itself knows

// To write more of them: compares what `value` makes of both texts.
LPCTSTR TextOfCell(LPARAM cell);
template <class Value> int CompareCells(LPARAM first, LPARAM second, Value value)
{
    if (!first || !second)
        return 0;
    const auto a = value(TextOfCell(first)), b = value(TextOfCell(second));
    return (a > b) - (a < b);
}
