/*
 * Cuts texts to a width and puts dots behind them, measuring with the font that is selected in the
 * context, so that font has to be selected first.
 */
#include "drawing/ShortText.h"

#include "text/Figures.h"

CString Shortened(CDC* dc, LPCSTR text, int length, int room)
{
    constexpr char kDots[] = "...";
    int fits = 0;
    CSize size;
    GetTextExtentExPoint(dc->m_hDC, text, length, room - dc->GetTextExtent(kDots).cx, &fits, nullptr, &size);
    return CString(text, fits) + kDots;
}

bool SurelyFits(LPCSTR text, int digitWidth, int room)
{
    const auto isNarrow = [](char c) { return c == ' ' || (c >= ',' && c <= '9'); }; // no broader than a digit
    const char* end = text;
    while (isNarrow(*end))
        ++end;
    // With digits 7 wide, "12.5" counts as 28. A letter or a percent sign ends the loop early and
    // gives false, which means unknown, not too wide.
    return !*end && (end - text) * digitWidth <= room;
}

CString FittedFigure(CDC* dc, const CString& text, int room)
{
    const bool fits = !HoldsFigure(text) || dc->GetTextExtent(text).cx <= room;
    return fits ? text : Shortened(dc, text, text.GetLength(), room);
}
