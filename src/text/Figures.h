// Figures, cell names and dates as grids and reports write them.
#pragma once

#include "ZAMCommon.h"

#include <string_view>

// 1234567.891 becomes 1,234,567.891. Writes the result and its zero; both texts may be the same.
char* AddThousandSeparator(char* result, const char* number, int length);

// "-1,234.50" or "￥5,000万": one figure, whose commas only group its digits.
bool IsGroupedFigure(std::string_view text);

// A name that is cut is still read right; "3,391.23" without its first or last digits is another figure.
bool HoldsFigure(const char* text);

// What the unit behind a figure stands for: 10,000 in "9,999.99万", 1 without one.
double UnitOfFigure(const char* text);
double ReadFigure(const char* text); // 50 million in "5,000.00万"

// As many decimals as a figure has, within these two: a price of 3.985 is not written 3.99.
int DecimalsOf(double figure, int least, int most);

// Row 5 and column 28 are "AB5". The next call overwrites the text.
CString& GetExcelCellRef(int row, int col);

// Day 31 of a shorter month rolls over. 1971-01-01 marks a bad date, which is not a valid time.
AFX_EXT_CLASS CTime DwTime2CTime(DWORD yyyymmdd);
AFX_EXT_CLASS BOOL IsValidTime(CTime);
AFX_EXT_CLASS int GetQuarter(CTime); // 1 to 4
AFX_EXT_CLASS BOOL IsLeapYear(int year);
AFX_EXT_CLASS int GetLastDay(int year, int month); // 0 for no month
