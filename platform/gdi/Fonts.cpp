// Fonts: made from a record, listed, and asked for their measures.
#include "gdi/Text.h"

#include <cstdio>
#include <strings.h>

using namespace gdi;

namespace {

// The face measures in pixels; each length goes through `mapping`, so the result is in the
// caller's logical units. The italic, underline and strike-out flags come from the record, the
// weight from the face.
TEXTMETRIC describe(Typeface& face, const LOGFONT& font, const Mapping& mapping)
{
    const auto height = [&](int pixels) { return mapping.LogicalHeight(pixels); };
    int letters = 0;
    // Sums the advances of the 52 unaccented letters. The 26 added before the division below is
    // half of 52 and rounds to the nearest: a sum of 390 gives 416 / 52 = 8, not 7.
    for (int i = 0; i < 26; ++i)
        letters += face.Of('A' + i).advance + face.Of('a' + i).advance;
    TEXTMETRIC t {};
    t.tmAscent = height(face.metrics.ascent);
    t.tmDescent = height(face.metrics.descent);
    // Added up from the converted parts, so that ascent and descent still make up the height
    // exactly after rounding.
    t.tmHeight = t.tmAscent + t.tmDescent;
    t.tmInternalLeading = height(std::max(0, face.Height() - face.style.height));
    t.tmAveCharWidth = mapping.LogicalWidth((letters + 26) / 52);
    t.tmMaxCharWidth = mapping.LogicalWidth(face.metrics.maxWidth);
    t.tmWeight = face.style.isBold ? FW_BOLD : FW_NORMAL;
    t.tmDigitizedAspectX = t.tmDigitizedAspectY = 96;
    t.tmFirstChar = 0x1E;
    t.tmLastChar = 0xFF;
    t.tmDefaultChar = 0x1F;
    t.tmBreakChar = ' ';
    t.tmItalic = font.lfItalic;
    t.tmUnderlined = font.lfUnderline;
    t.tmStruckOut = font.lfStrikeOut;
    constexpr BYTE kVariable = 1, kOutlines = 6;
    const Family family = face.style.family;
    // Families without a class of their own here, such as Song and Symbols, report 0.
    const BYTE kind = family == Family::Serif  ? FF_ROMAN
                      : family == Family::Sans ? FF_SWISS
                      : family == Family::Mono ? FF_MODERN
                                               : 0;
    t.tmPitchAndFamily = kind | kOutlines | (family == Family::Song || family == Family::Mono ? 0 : kVariable);
    t.tmCharSet = face.style.family == Family::Symbols ? SYMBOL_CHARSET : GB2312_CHARSET;
    return t;
}

// Tells the caller of one font; 0 ends the listing.
int tell(const FamilyName& known, FONTENUMPROC call, LPARAM parameter)
{
    LOGFONT font {};
    font.lfHeight = -12;
    font.lfWeight = FW_NORMAL;
    font.lfCharSet = known.family == Family::Symbols ? SYMBOL_CHARSET : GB2312_CHARSET;
    snprintf(font.lfFaceName, LF_FACESIZE, "%s", known.name);
    // `describe` fills the TEXTMETRIC part through the cast; the `ntm` fields that follow it are
    // set by hand.
    NEWTEXTMETRIC metric {};
    static_cast<TEXTMETRIC&>(metric) = describe(Typeface::For(font, font.lfHeight, 0), font, Mapping());
    metric.ntmSizeEM = metric.ntmCellHeight = 12;
    metric.ntmAvgWidth = metric.tmAveCharWidth;
    return call(&font, &metric, TRUETYPE_FONTTYPE, parameter);
}

}

HFONT CreateFontIndirect(const LOGFONT* record)
{
    if (!record)
        return nullptr;
    auto font = std::make_unique<Font>();
    // The record is copied, so the caller may reuse its own at once.
    font->record = *record;
    return static_cast<HFONT>(Register(std::move(font)));
}

HFONT CreateFont(int height, int width, int escapement, int orientation, int weight, DWORD italic, DWORD underline,
                 DWORD strikeOut, DWORD charSet, DWORD outPrecision, DWORD clipPrecision, DWORD quality,
                 DWORD pitchAndFamily, LPCSTR face)
{
    // The braces set the five leading numbers and leave the rest of the record zero.
    LOGFONT font {height, width, escapement, orientation, weight};
    font.lfItalic = BYTE(italic);
    font.lfUnderline = BYTE(underline);
    font.lfStrikeOut = BYTE(strikeOut);
    font.lfCharSet = BYTE(charSet);
    font.lfOutPrecision = BYTE(outPrecision);
    font.lfClipPrecision = BYTE(clipPrecision);
    font.lfQuality = BYTE(quality);
    font.lfPitchAndFamily = BYTE(pitchAndFamily);
    // A longer name is cut to LF_FACESIZE - 1 characters and still ends in a zero. A null face
    // becomes an empty name.
    snprintf(font.lfFaceName, LF_FACESIZE, "%s", face ? face : "");
    return CreateFontIndirect(&font);
}

int EnumFontFamilies(HDC, LPCSTR family, FONTENUMPROC call, LPARAM parameter)
{
    // Stays 1 when no name matches or there is no callback; otherwise it is the last answer of the
    // callback, and a 0 stops the walk.
    int result = 1;
    for (const FamilyName& known : FamilyNames())
        if (call && (!family || !strcasecmp(family, known.name)) && !(result = tell(known, call, parameter)))
            break;
    return result;
}

BOOL GetTextMetrics(HDC handle, TEXTMETRIC* metrics)
{
    const Context* dc = Context::Find(handle);
    if (!dc || !metrics)
        return FALSE;
    *metrics = describe(TypefaceOf(*dc), dc->now.font->record, dc->now.mapping);
    return TRUE;
}

// The name of what really draws: the one asked for when it is known.
int GetTextFace(HDC handle, int size, LPSTR name)
{
    const Context* dc = Context::Find(handle);
    if (!dc)
        return 0;
    const LOGFONT& font = dc->now.font->record;
    const char* drawn = nullptr;
    // The first font of the right family serves as a fallback. A matching name replaces it even
    // when it comes later, while a fallback cannot replace a name already found.
    for (const FamilyName& known : FamilyNames())
        if (!strcasecmp(known.name, font.lfFaceName) || (!drawn && known.family == FamilyOf(font)))
            drawn = known.name;
    // `snprintf` returns the full length, so it is held to what fitted: "Arial" into 4 bytes
    // writes "Ari" and returns 3. Without a buffer the answer counts the closing zero, here 6.
    return name ? std::min(snprintf(name, std::max(size, 0), "%s", drawn), std::max(size - 1, 0))
                : int(strlen(drawn)) + 1;
}
