/*
 * Turns font requests and characters into metrics and glyph pictures, using FreeType on a fixed
 * set of font files and fontconfig where one is missing. A request is mapped to a family, the cell
 * height to an em size, and DrawGlyph then finds a file with the character and renders it, while
 * FindGlyph reports the file and index instead. All of them share one library object, created on
 * first use. Loading a glyph overwrites the size and glyph slot of its face, so that work runs
 * under the library's lock; metrics need no lock, as they read numbers stored when the files were
 * opened. Symbols are drawn without any font file.
 */
#include "gdi/FontFiles.h"

#include "gdi/GlyphShapes.h"
#include "gdi/Symbols.h"

#include <cmath>
#include <cstdio>
#include <mutex>
#include <optional>
#include <strings.h>

#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_MODULE_H
#include FT_OUTLINE_H
#include FT_TRUETYPE_TABLES_H

namespace gdi {
namespace {

constexpr char kFontFolder[] = "/usr/share/fonts/truetype/";

// The file that stands in for a font which is not installed, as the machine's own list of fonts has it.
std::string substituteFor(const char* family, const char* language, bool isBold, bool isItalic)
{
    FcPattern* const wanted = FcPatternCreate();
    FcPatternAddString(wanted, FC_FAMILY, reinterpret_cast<const FcChar8*>(family));
    FcPatternAddInteger(wanted, FC_WEIGHT, isBold ? FC_WEIGHT_BOLD : FC_WEIGHT_REGULAR);
    FcPatternAddInteger(wanted, FC_SLANT, isItalic ? FC_SLANT_ITALIC : FC_SLANT_ROMAN);
    FcPatternAddBool(wanted, FC_SCALABLE, FcTrue);
    if (language)
        FcPatternAddString(wanted, FC_LANG, reinterpret_cast<const FcChar8*>(language));
    // Both substitutions have to be done before FcFontMatch, which expects a completed pattern.
    FcConfigSubstitute(nullptr, wanted, FcMatchPattern);
    FcDefaultSubstitute(wanted);
    FcResult result;
    FcPattern* const found = FcFontMatch(nullptr, wanted, &result);
    FcChar8* file = nullptr;
    const bool isThere = found && FcPatternGetString(found, FC_FILE, 0, &file) == FcResultMatch;
    // The file name belongs to the found pattern, so it is copied before that pattern is
    // destroyed. An empty result means no match.
    const std::string path = isThere ? reinterpret_cast<const char*>(file) : "";
    if (found)
        FcPatternDestroy(found);
    FcPatternDestroy(wanted);
    return path;
}

// One file with what of it is asked all the time.
struct FontFile
{
    std::string path;
    FT_Face face = nullptr;
    int unitsPerEm = 1000, ascent = 800, descent = 200; // in those units, both positive
    bool hasPlacedStems = true;                         // its own instructions bring them onto whole pixels

    // Tries the fixed folder first, then the substitute. If both fail, the face stays null and the
    // default measures above remain, so metrics still work; Library::Find skips such a file.
    FontFile(FT_Library library, const std::string& name, const char* family, const char* language = nullptr,
             bool isBold = false, bool isItalic = false)
        : path(kFontFolder + name)
    {
        if (FT_New_Face(library, path.c_str(), 0, &face)) {
            const std::string other = substituteFor(family, language, isBold, isItalic);
            fprintf(stderr, "The font %s is missing. %s\n", path.c_str(),
                    other.empty() ? "Texts in it stay empty." : ("It is replaced by " + other + '.').c_str());
            path = other;
            if (FT_New_Face(library, path.c_str(), 0, &face)) {
                face = nullptr;
                return;
            }
        }
        // At least 1, because scaling divides by it.
        unitsPerEm = std::max<int>(1, face->units_per_EM);
        const auto* table = static_cast<TT_OS2*>(FT_Get_Sfnt_Table(face, FT_SFNT_OS2));
        // The OS/2 table gives its descent as a positive number, but FreeType's descender normally
        // lies below zero, hence the change of sign.
        ascent = std::max<int>(1, table ? table->usWinAscent : face->ascender);
        descent = table ? table->usWinDescent : -face->descender;
        // Liberation's have left the stems alone since its second version.
        const auto* head = static_cast<TT_Header*>(FT_Get_Sfnt_Table(face, FT_SFNT_HEAD));
        // The revision is a 16.16 fixed-point number, so 2 << 16 is version 2.0. Without a head
        // table the stems count as not placed.
        hasPlacedStems = head && head->Font_Revision < 2 << 16;
    }
};

struct Library
{
    std::mutex lock; // the files are read by one thread at a time
    FT_Library library = nullptr;
    // Filled by the constructor and not grown afterwards: Find hands out pointers to its elements
    // and FindGlyph to their paths. FontFile has no destructor, so faces stay open when the vector
    // moves its elements.
    std::vector<FontFile> files;

    // Positions in the list of files, so the constructor must add them in this order. Serif starts
    // at 5, and its bold italic is 5 + 3 = 8.
    enum { Song, Sans, Serif = Sans + 4, Mono = Serif + 4 }; // each of the last three: regular, bold, italic, both

    Library()
    {
        FT_Init_FreeType(&library);
        FT_UInt classic = 35; // hints stems to whole pixels in both directions
        FT_Property_Set(library, "truetype", "interpreter-version", &classic);
        files.emplace_back(library, "arphic/uming.ttc", "AR PL UMing CN", "zh-cn");
        // The terminal's Song face fills its em square exactly, which its sizes count on.
        files[Song].ascent = files[Song].unitsPerEm * 220 / 256;
        // Taken as the remainder so that both add up to the em in spite of the truncation above:
        // an em of 1000 gives 859 and 141.
        files[Song].descent = files[Song].unitsPerEm - files[Song].ascent;
        constexpr const char* kStyles[] = {"Regular", "Bold", "Italic", "BoldItalic"};
        // Bit 0 of the style is bold and bit 1 italic, the same numbering that Of uses to pick a
        // file.
        for (const std::string face : {"Sans", "Serif", "Mono"})
            for (int style = 0; style < 4; ++style)
                files.emplace_back(library, "liberation/Liberation" + face + "-" + kStyles[style] + ".ttf",
                                   ("Liberation " + face).c_str(), nullptr, style & 1, style & 2);
    }

    FontFile& Of(const FontStyle& style)
    {
        const int variant = style.isBold + 2 * style.isItalic;
        switch (style.family) {
        case Family::Sans: return files[Sans + variant];
        case Family::Serif: return files[Serif + variant];
        case Family::Mono: return files[Mono + variant];
        // Song has a single file, whatever the style; load makes its bold and italic forms.
        // Symbols also end up here.
        default: return files[Song];
        }
    }

    // The file that has the character: the style's own, else Song. Index 0: none.
    std::pair<FontFile*, FT_UInt> Find(const FontStyle& style, char32_t character)
    {
        for (FontFile* file : {&Of(style), &files[Song]})
            if (const FT_UInt index = file->face ? FT_Get_Char_Index(file->face, character) : 0)
                return {file, index};
        return {};
    }
};

Library& fonts()
{
    // Deliberately not a static object but a pointer that is not deleted, so faces and paths
    // remain usable while the program exits.
    static Library* const instance = new Library;
    return *instance;
}

// Where the ink of a mark begins, in ems right of the pen and up from the base line.
struct Corner
{
    double left, bottom;
};

// Song's own marks stand in the middle of their square, as in Taiwan. Mainland texts have them at its lower left.
std::optional<Corner> cornerOf(char32_t character)
{
    switch (character) {
    // These two reach a tenth of an em below the base line; the marks further down stand on it.
    case U'，':
    case U'；': return Corner {0.125, -0.1};
    case U'。':
    case U'、':
    case U'：': return Corner {0.125, 0};
    default: return {};
    }
}

// Outline positions are in 64ths of a pixel: 100 is about 1.6 pixels and becomes 128.
FT_Pos toPixels(double v) { return FT_Pos(std::lround(v / 64) * 64); } // whole ones: else hinted edges blur

void moveTo(const Corner& corner, FT_Outline& outline, const FontStyle& style)
{
    FT_BBox box;
    FT_Outline_Get_CBox(&outline, &box);
    // The shift is the wanted corner minus the present one. At a width of 16, the left edge
    // belongs at 0.125 * 16 * 64 = 128; ink starting at 500 moves by -372, rounded to -384, and
    // lands at 116.
    FT_Outline_Translate(&outline, toPixels(corner.left * style.width * 64 - box.xMin),
                         toPixels(corner.bottom * style.height * 64 - box.yMin));
}

void moveTo(const Corner& corner, GlyphPicture& picture, const FontStyle& style)
{
    Crop(picture);
    picture.left = int(corner.left * style.width);
    // The top is the upper edge, so the picture's height is added to the bottom: at a size of 16,
    // -0.1 em rounds to -2, and a mark 5 pixels high gets 3.
    picture.top = int(std::lround(corner.bottom * style.height)) + picture.height;
}

// Rounds to the nearest pixel without floating point, for values that are not negative: 859 units
// at size 16 with an em of 1000 are 13.7 and give 14. The 64-bit product avoids overflow.
int scaled(int64_t units, int size, int unitsPerEm) { return int((2 * units * size + unitsPerEm) / (2 * unitsPerEm)); }

// Song has pictures of its own for the sizes at which outlines blur.
bool hasPictures(const FontFile& file, int height)
{
    for (int i = 0; i < file.face->num_fixed_sizes; ++i)
        if (file.face->available_sizes[i].y_ppem == height * 64)
            return true;
    return false;
}

void takePicture(const FT_Bitmap& from, GlyphPicture& to)
{
    to.width = int(from.width);
    to.height = int(from.rows);
    to.coverage.resize(size_t(to.width) * to.height);
    for (int y = 0; y < to.height; ++y) {
        // Rows start pitch bytes apart, which need not equal the width.
        const BYTE* row = from.buffer + ptrdiff_t(y) * from.pitch;
        for (int x = 0; x < to.width; ++x)
            to.coverage[size_t(y) * to.width + x] =
                from.pixel_mode == FT_PIXEL_MODE_MONO ? (row[x / 8] >> (7 - x % 8) & 1 ? 255 : 0) : row[x];
    }
}

// Thin strokes that fall between pixels come out pale; a reader wants them dark.
void darken(GlyphPicture& picture)
{
    // An exponent below 1 lifts the middle values and keeps both ends: 0 and 255 stay, 64 becomes
    // 111.
    for (BYTE& c : picture.coverage)
        c = BYTE(std::lround(255 * std::pow(c / 255.0, 0.6)));
}

// Puts the stems of the letter just loaded onto whole pixels, as the library sees fit; its place and width stay. One
// that would become wider or narrower by nearly a pixel keeps its soft edges.
void placeStems(FT_Face face, FT_UInt index)
{
    FT_BBox own, placed;
    // Has to be measured first, as the next load replaces the outline in the same slot.
    FT_Outline_Get_CBox(&face->glyph->outline, &own);
    if (FT_Load_Glyph(face, index, FT_LOAD_NO_BITMAP | FT_LOAD_FORCE_AUTOHINT | FT_LOAD_TARGET_MONO))
        return;
    FT_Outline_Get_CBox(&face->glyph->outline, &placed);
    // The limit of 48 is three quarters of a pixel. Beyond it the plain outline is loaded again.
    if (std::abs((placed.xMax - placed.xMin) - (own.xMax - own.xMin)) > 48)
        FT_Load_Glyph(face, index, FT_LOAD_NO_BITMAP);
    else
        FT_Outline_Translate(&face->glyph->outline, toPixels((own.xMin + own.xMax - placed.xMin - placed.xMax) / 2.0),
                             0);
}

FT_Matrix turned(int angle)
{
    // Angles are tenths of a degree, so 1800 is half a turn. The matrix is 16.16 fixed point; 900
    // gives 0, -65536, 65536, 0, a quarter turn against the clock.
    const double radians = angle * M_PI / 1800;
    const auto fixed = [](double v) { return FT_Fixed(std::lround(v * 65536)); };
    return {fixed(std::cos(radians)), fixed(-std::sin(radians)), fixed(std::sin(radians)), fixed(std::cos(radians))};
}

// The caller holds the library's lock, since this changes the face's size and slot. A failed load
// returns an empty picture with no advance.
GlyphPicture load(FontFile& file, const FontStyle& style, FT_UInt index, char32_t character)
{
    FT_Face face = file.face;
    GlyphPicture picture;
    const bool isSong = &file == &fonts().files[Library::Song];
    // True for angles other than quarter turns. Those need the outline itself turned, whereas
    // quarter turns are made on the finished picture.
    const bool isSlanted = style.angle % 900;
    FT_Set_Pixel_Sizes(face, style.width, style.height);
    // The face's own bitmaps serve just for upright or quarter-turned text with a square em of a
    // size it has.
    const bool takesPictures = isSong && !isSlanted && style.width == style.height && hasPictures(file, style.height);
    if (FT_Load_Glyph(face, index, takesPictures ? FT_LOAD_DEFAULT : FT_LOAD_NO_BITMAP))
        return picture;
    FT_GlyphSlot slot = face->glyph;
    // Rounded to whole pixels, and read before placeStems loads the glyph again, so that the
    // letter keeps its width.
    picture.advance = int(slot->advance.x + 32) >> 6;
    if (!isSong && !file.hasPlacedStems && !isSlanted)
        placeStems(face, index);
    // At height 13, an advance of 6 becomes 7.
    if (takesPictures && 2 * picture.advance + 1 == style.height)
        ++picture.advance; // the face rounds half a square down where its letters need it rounded up
    const std::optional<Corner> corner = isSong ? cornerOf(character) : std::nullopt;
    const bool isOutline = slot->format == FT_GLYPH_FORMAT_OUTLINE;
    if (isOutline) {
        if (corner)
            moveTo(*corner, slot->outline, style);
        if (isSlanted) {
            FT_Matrix matrix = turned(style.angle);
            // Thickened by 64 units, one pixel, before the turn, which matches the extra pixel of
            // advance below.
            if (isSong && style.isBold)
                FT_Outline_Embolden(&slot->outline, 64);
            FT_Outline_Transform(&slot->outline, &matrix);
        }
        FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL);
    }
    // Rendering sets the bitmap and its position, so these are read after it.
    picture.left = slot->bitmap_left;
    picture.top = slot->bitmap_top;
    takePicture(slot->bitmap, picture);
    // A bitmap has no outline to shift, so its mark is moved once the pixels are copied.
    if (corner && !isOutline)
        moveTo(*corner, picture, style);
    if (isSong && !takesPictures)
        darken(picture);
    if (isSong && style.isBold)
        ++picture.advance;
    // The outline was already turned, and the steps below are for upright pictures.
    if (isSlanted)
        return picture;
    if (isSong && style.isBold)
        Embolden(picture);
    if (isSong && style.isItalic)
        Slant(picture);
    // Comes last, because Embolden and Slant are applied to the upright letter. The quotient is 0
    // to 3 quarter turns.
    Turn(picture, style.angle / 900);
    return picture;
}

bool isSameName(const char* a, const char* b) { return !strcasecmp(a, b); }

}

const std::vector<FamilyName>& FamilyNames()
{
    static const std::vector<FamilyName> names = {{"宋体", Family::Song},        {"Arial", Family::Sans},
                                                  {"Tahoma", Family::Sans},      {"Microsoft Sans Serif", Family::Sans},
                                                  {"System", Family::Sans},      {"Times New Roman", Family::Serif},
                                                  {"Courier New", Family::Mono}, {"Marlett", Family::Symbols}};
    return names;
}

Family FamilyOf(const LOGFONT& font)
{
    // A known name wins over everything else, in any letter case.
    for (const FamilyName& known : FamilyNames())
        if (isSameName(font.lfFaceName, known.name))
            return known.family;
    const int kind = font.lfPitchAndFamily & 0xF0;
    // The high bit in the first byte marks a name that does not begin with an ASCII character,
    // which goes to Song like the Chinese character sets.
    if (font.lfCharSet == GB2312_CHARSET || font.lfCharSet == CHINESEBIG5_CHARSET || kind == FF_MODERN
        || font.lfFaceName[0] & 0x80)
        return Family::Song;
    return kind == FF_ROMAN ? Family::Serif : Family::Sans;
}

int EmOfCell(Family family, int cellHeight)
{
    if (family == Family::Symbols)
        return cellHeight;
    const FontFile& file = fonts().Of({family});
    const int em = std::max(1, scaled(file.unitsPerEm, cellHeight, file.ascent + file.descent));
    // Ascent and descent are rounded separately and can exceed the cell together. With 905 and 212
    // units of 1000, a cell of 14 gives an em of 13, whose 12 + 3 pixels are too many, so 12 is
    // returned.
    const FontMetrics metrics = MetricsOf({family, false, false, em, em});
    return em > 1 && metrics.ascent + metrics.descent > cellHeight ? em - 1 : em;
}

FontMetrics MetricsOf(const FontStyle& style)
{
    const FontFile& file = fonts().Of(style);
    const int thickness = std::max(1, style.height / 14);
    if (style.family == Family::Symbols)
        return {style.height, 0, style.height, 1, -style.height / 3, thickness};
    const int ascent = scaled(file.ascent, style.height, file.unitsPerEm);
    // Song's descent is what the ascent leaves, so the two fill the em exactly; rounding both
    // could miss by a pixel.
    const int descent =
        style.family == Family::Song ? style.height - ascent : scaled(file.descent, style.height, file.unitsPerEm);
    // The underline is kept within the descent where there is room, and near the base line at
    // large sizes: a descent of 2 and thickness 1 put it at 1.
    return {ascent,      descent,  style.width, std::clamp(descent - thickness, 0, 1 + style.height / 16),
            -ascent / 3, thickness};
}

GlyphPicture DrawGlyph(const FontStyle& style, char32_t character)
{
    // Symbols need neither a file nor the lock, and are turned in quarters alone.
    if (style.family == Family::Symbols) {
        GlyphPicture picture = DrawSymbolGlyph(character, style.height, style.isBold);
        Turn(picture, style.angle / 900);
        return picture;
    }
    Library& library = fonts();
    std::lock_guard guard(library.lock);
    if (const auto [file, index] = library.Find(style, character); index)
        return load(*file, style, index, character);
    GlyphPicture blank; // nobody has it
    // The text still moves on by half an em, at least one pixel, with nothing drawn.
    blank.advance = std::max(1, style.width / 2);
    return blank;
}

GlyphSource FindGlyph(const FontStyle& style, char32_t character)
{
    Library& library = fonts();
    std::lock_guard guard(library.lock);
    const auto [file, index] = library.Find(style, character);
    if (!index)
        return {};
    const bool isSong = file == &library.files[Library::Song];
    // The path stays valid after the lock is released, because the library and its list of files
    // persist. Song alone reports that it has no styles of its own.
    GlyphSource source {file->path.c_str(), index, !isSong};
    const std::optional<Corner> corner = isSong ? cornerOf(character) : std::nullopt;
    // Unscaled loading gives font units, so the shift in ems holds for every size: ink starting at
    // 375 of 1000 units gives 0.125 - 0.375 = -0.25. If loading fails, the shift stays 0.
    if (corner && !FT_Load_Glyph(file->face, index, FT_LOAD_NO_SCALE)) {
        FT_BBox box;
        FT_Outline_Get_CBox(&file->face->glyph->outline, &box);
        source.right = corner->left - double(box.xMin) / file->unitsPerEm;
        source.up = corner->bottom - double(box.yMin) / file->unitsPerEm;
    }
    return source;
}
}
