#include "grid/RecordGrids.h"

#include "grid/CellCompare.h"
#include "text/ValueText.h"

LOGFONT GridFont(LPCSTR face, int height, int weight, bool underline)
{
    static const bool isNT = !(GetVersion() & 0x80000000);
    LOGFONT font {};
    font.lfHeight = height;
    font.lfWeight = weight;
    font.lfUnderline = underline;
    font.lfCharSet = isNT && !strcmp(face, "System") ? ANSI_CHARSET : DEFAULT_CHARSET;
    font.lfQuality = isNT ? ANTIALIASED_QUALITY : DEFAULT_QUALITY;
    lstrcpyn(font.lfFaceName, face, LF_FACESIZE);
    return font;
}

UINT ColumnAlignment(int align)
{
    constexpr UINT kSides[] = {DT_LEFT, DT_RIGHT, DT_CENTER};
    return align >= 0 && align <= 2 ? kSides[align] : DT_LEFT;
}

GridCompare ColumnCompare(int kind, int code)
{
    enum { MonthFirst = 12, ShortMonthFirst = 16 };                // ways to write a date
    const bool isWhole = kind == VALUE_INT || kind == VALUE_INT64; // others are no dates, or texts as they are
    if (kind != VALUE_DOUBLE && (code == MonthFirst || code == ShortMonthFirst))
        return CompareMonthFirstDates;
    if (isWhole && (code == SHOW_PERIOD || code == SHOW_SHORT_PERIOD))
        return ComparePeriods;
    if (code >= SHOW_DATE && (code < SHOW_LAST_DATE || (isWhole && code == SHOW_LAST_DATE)))
        return zam_cell_compare_date;
    const bool inLargerUnit = (code >= SHOW_WAN && code <= SHOW_GROUPED_WAN_OR_YI) || code == SHOW_MONEY;
    switch (kind) {
    case VALUE_TEXT: return CGridCtrl::pfnCellTextCompare;
    case VALUE_INT: return inLargerUnit ? zam_cell_compare_double : zam_cell_compare_int;
    case VALUE_INT64: return inLargerUnit ? zam_cell_compare_double : zam_cell_compare_int64;
    default: return zam_cell_compare_double;
    }
}
