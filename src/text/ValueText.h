// The text of one value in a table of quotes or reports, by what the head of its column says.
#pragma once

#include "ZAMCommon.h"

enum ValueKind { VALUE_TEXT, VALUE_DOUBLE, VALUE_INT, VALUE_INT64 }; // any other shows nothing

// A number as hosts hand it over; the column's kind says which one it is.
union ValueNumber {
    double fraction;
    int whole;
    long long wide = 0;
};

// Other codes show the plain number. Dates are numbers, yyyymmdd; fractions are none and stay plain. A text is shown as
// it is, but for the codes that hide a part.
enum ValueCode {
    SHOW_GROUPED = 1, // 12,345.67
    SHOW_PERCENT,     // 0.0123 is 1.23%
    SHOW_WIDE_PERCENT,
    SHOW_PER_MILLE,
    SHOW_WAN,         // in 10,000
    SHOW_YI,          // in 100,000,000
    SHOW_GROUPED_WAN, // both without a unit
    SHOW_GROUPED_YI,
    SHOW_WAN_OR_YI, // whichever fits
    SHOW_GROUPED_WAN_OR_YI,
    SHOW_DATE, // in eight ways
    SHOW_LAST_DATE = 18,
    SHOW_PERIOD, // 2024 年度
    SHOW_SHORT_PERIOD,
    SHOW_LINK = 22, // a text up to "URL:"
    SHOW_MONEY = 25,
    SHOW_PARTS,    // 10020304 is 10,2,3,4
    SHOW_HIDDEN,   // nothing of a text
    SHOW_TEXT_LINK // a text up to "TXT:"
};

struct ValueFormat
{
    int kind = VALUE_TEXT;
    int code = 0;
    int decimals = 0;       // of fractions; 6 outside 0 to 9
    int zero = 0;           // 1 shows a blank, 2 "--", else the number
    int invalid = 0;        // 1 shows "--", else a blank
    bool namesUnits = true; // 万 and 亿 behind SHOW_WAN and SHOW_YI
    int moneyUnit = 0;      // what SHOW_MONEY divides by; 0: it is a plain number
};

AFX_EXT_CLASS CString ValueText(const ValueFormat&, const ValueNumber&, LPCSTR text);

// Hosts mark what they do not know: 87654321, or eight bytes 0xF8 for the wider kinds.
AFX_EXT_CLASS bool IsInvalidValue(int kind, const ValueNumber&);
AFX_EXT_CLASS ValueNumber InvalidValue(int kind);
AFX_EXT_CLASS double ValueAsDouble(int kind, const ValueNumber&); // 0 for texts
