// The fields of a date and time that a person changes one by one.
#pragma once

#include "controls/Dates.h"

namespace controls {

// A field is named by its letter in a picture: y M d h H m s t (before or after noon).
struct FieldLimits
{
    int lowest, highest;
};
FieldLimits LimitsOf(char field, const SYSTEMTIME&);
int ValueOf(char field, const SYSTEMTIME&);
SYSTEMTIME With(char field, int value, SYSTEMTIME); // the day gives way when the month has not so many

// What typed digits mean: "8" in a year's field is 2008, "12" in a twelve-hour one may be midnight.
int Meant(const PicturePiece&, int typed, const SYSTEMTIME&);
inline int MostDigits(const PicturePiece& piece) { return piece.field == 'y' && piece.letters > 2 ? 4 : 2; }

int64_t Seconds(const SYSTEMTIME&); // to compare two times
bool IsTime(const SYSTEMTIME&);     // such a moment exists
}
