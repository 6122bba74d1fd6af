/*
 * Records drawing calls in a PDF that cairo writes into m_file through keep. Coordinates are
 * device pixels, which the constructor scales to points. Most drawing methods call Cut first, to
 * bring cairo's clip in line with m_clip; plain rectangles are cut by hand instead. Show ends each
 * page, and Finish comes last, since it completes the file and moves its bytes out.
 */
#include "gdi/Page.h"

#include "gdi/Lines.h"
#include "kernel/Text.h"
#include "win/gdi.h"

#include <cairo-ft.h>
#include <cairo-pdf.h>
#include <cmath>
#include <map>

namespace gdi {
namespace {

// Fonts for pages are opened apart: the drawing code keeps turning and scaling the ones that it reads.
cairo_font_face_t* fontOf(const char* file)
{
    // The map and its fonts are never freed, so a returned font stays usable for the whole run. A
    // file that fails to open leaves a null entry and is tried again at the next call.
    static auto* const fonts = new std::map<std::string, cairo_font_face_t*>;
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    cairo_font_face_t*& font = (*fonts)[file];
    FT_Face face;
    if (!font && !FT_New_Face(library, file, 0, &face))
        font = cairo_ft_font_face_create_for_ft_face(face, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP);
    return font;
}

}

// What the file has no letters for is slanted here.
static cairo_matrix_t fontMatrix(const FontStyle& style, bool hasStyles)
{
    // Font space has y pointing down, so the negative term moves the tops of letters to the right:
    // at a height of 20, a point one em up moves by 5.
    const double slant = style.isItalic && !hasStyles ? 0.25 : 0;
    cairo_matrix_t matrix, turn;
    cairo_matrix_init(&matrix, style.width, 0, -slant * style.height, style.height, 0, 0);
    // The angle is in tenths of a degree: 900 gives a quarter turn. It is negated because cairo's
    // positive angles turn clockwise when y points down.
    cairo_matrix_init_rotate(&turn, -style.angle * M_PI / 1800);
    // The order counts: letters are sized and slanted first, then turned along with their slant.
    cairo_matrix_multiply(&matrix, &matrix, &turn);
    return matrix;
}

static cairo_status_t keep(void* bytes, const unsigned char* more, unsigned length)
{
    static_cast<std::string*>(bytes)->append(reinterpret_cast<const char*>(more), length);
    return CAIRO_STATUS_SUCCESS;
}

Page::Page(SIZE pixels, int dotsPerInch)
{
    constexpr double kPointsPerInch = 72;
    const double scale = kPointsPerInch / dotsPerInch;
    // At 600 dots per inch the scale is 0.12, so 4800 pixels become 576 points. Cairo keeps the
    // address of m_file, which is one reason why a Page must not be copied.
    m_surface = cairo_pdf_surface_create_for_stream(&keep, &m_file, pixels.cx * scale, pixels.cy * scale);
    m_cairo = cairo_create(m_surface);
    cairo_scale(m_cairo, scale, scale);
}

Page::~Page()
{
    // Destroying a surface that was not finished still writes through keep. That works because
    // m_file is destroyed only after this body has run.
    cairo_destroy(m_cairo);
    cairo_surface_destroy(m_surface);
}

bool Page::IsWell() const
{
    return cairo_surface_status(m_surface) == CAIRO_STATUS_SUCCESS && cairo_status(m_cairo) == CAIRO_STATUS_SUCCESS;
}

bool Page::Show()
{
    cairo_show_page(m_cairo);
    // The next page begins without a clip, and its first Cut sets one anew. The texts go too, so a
    // caller has to take them before Show.
    Uncut();
    texts.clear();
    return IsWell();
}

std::string Page::Finish()
{
    // Finishing writes the end of the PDF through keep, so m_file is complete only after this
    // call. Nothing can be drawn afterwards.
    cairo_surface_finish(m_surface);
    return cairo_surface_status(m_surface) == CAIRO_STATUS_SUCCESS ? std::move(m_file) : "";
}

void Page::Cut()
{
    if (m_isCut && m_cut == m_clip)
        return;
    m_cut = m_clip;
    m_isCut = true;
    // Cairo can only narrow a clip by intersecting it, so the old one has to go before a new one
    // is set. A region without rectangles leaves an empty path, which clips everything away.
    cairo_reset_clip(m_cairo);
    for (const RECT& r : m_clip.Rects())
        cairo_rectangle(m_cairo, r.left, r.top, Width(r), Height(r));
    cairo_clip(m_cairo);
}

void Page::Uncut()
{
    if (std::exchange(m_isCut, false))
        cairo_reset_clip(m_cairo);
}

void Page::Colour(uint32_t pixel)
{
    // The pixel is 0xRRGGBB, and its top byte is ignored: 0xFF8000 gives 1, about 0.5, and 0.
    cairo_set_source_rgb(m_cairo, (pixel >> 16 & 0xFF) / 255.0, (pixel >> 8 & 0xFF) / 255.0, (pixel & 0xFF) / 255.0);
}

void Page::Area(const RECT& area, uint32_t pixel)
{
    // A clip left from an earlier call may differ from m_clip. It is taken off, and each rectangle
    // of m_clip is intersected with the area here, which saves the cost of Cut.
    Uncut();
    Colour(pixel);
    for (const RECT& rect : m_clip.Rects()) {
        const RECT r = Common(rect, area);
        if (!IsEmpty(r))
            cairo_rectangle(m_cairo, r.left, r.top, Width(r), Height(r));
    }
    cairo_fill(m_cairo);
}

void Page::Area(const std::vector<Spot>& spots, const std::vector<size_t>& ends, int fillMode, uint32_t pixel)
{
    Cut();
    Colour(pixel);
    // Runs on through all figures, as `ends` holds positions in the whole list of spots.
    size_t i = 0;
    for (size_t end : ends) {
        cairo_new_sub_path(m_cairo);
        for (; i < end; ++i)
            cairo_line_to(m_cairo, spots[i].x + 0.5, spots[i].y + 0.5); // middles of pixels
        cairo_close_path(m_cairo);
    }
    cairo_set_fill_rule(m_cairo, fillMode == WINDING ? CAIRO_FILL_RULE_WINDING : CAIRO_FILL_RULE_EVEN_ODD);
    cairo_fill(m_cairo);
}

void Page::Line(POINT from, POINT to, uint32_t pixel)
{
    Cut();
    Colour(pixel);
    cairo_set_line_width(m_cairo, 1);
    cairo_set_line_cap(m_cairo, CAIRO_LINE_CAP_BUTT);
    // From x 2 to 5 the stroke runs from 2 to 5 and covers pixels 2, 3 and 4. Backwards, from 5 to
    // 2, it runs from 6 to 3 and covers 5, 4 and 3. Either way the last point is left out, and
    // equal ends draw nothing.
    const auto step = [](int a, int b) { return a < b ? 0.5 : a > b ? -0.5 : 0; }; // from edge to edge
    cairo_move_to(m_cairo, from.x + 0.5 - step(from.x, to.x), from.y + 0.5 - step(from.y, to.y));
    cairo_line_to(m_cairo, to.x + 0.5 - step(from.x, to.x), to.y + 0.5 - step(from.y, to.y));
    cairo_stroke(m_cairo);
}

// An upright or level line. Of one this narrow nobody sees that its ends are round.
constexpr int kNarrow = 6;

// A width of 5 puts 2 pixels before the line and 3 behind. A level line at y 10 from x 4 to 9
// gives {4, 8, 9, 13}, and {2, 8, 12, 13} when its ends reach out.
static RECT aroundLine(const Spot& a, const Spot& b, int width, bool reachesOut)
{
    const int before = width / 2, behind = width - before;
    const int left = int(std::min(a.x, b.x)), top = int(std::min(a.y, b.y));
    const int right = int(std::max(a.x, b.x)), bottom = int(std::max(a.y, b.y));
    const bool isLevel = a.y == b.y;
    const bool across = reachesOut || !isLevel, down = reachesOut || isLevel;
    return {left - across * before, top - down * before, right + across * behind, bottom + down * behind};
}

void Page::Stroke(const std::vector<Spot>& path, bool isClosed, int geometry, const PenShape& shape, uint32_t pixel)
{
    const int ends = geometry & 0xF00, joins = geometry & 0xF000;
    const bool isRound = ends == PS_ENDCAP_ROUND && shape.width > kNarrow;
    // A straight undashed line is filled as a rectangle with whole pixel edges, and Area spares it
    // the Cut. Wide round ends need the real stroke below.
    if (path.size() == 2 && !shape.dashCount && !isRound && (path[0].x == path[1].x || path[0].y == path[1].y)) {
        Area(aroundLine(path[0], path[1], shape.width, ends != PS_ENDCAP_FLAT), pixel);
        return;
    }
    // At y 10 a width of 3 is centred on 10.5 and covers 9 to 12; a width of 4 is centred on 10
    // and covers 8 to 12. This agrees with aroundLine.
    const double middle = shape.width % 2 ? 0.5 : 0; // an even width has no middle pixel
    Cut();
    Colour(pixel);
    for (const Spot& spot : path)
        cairo_line_to(m_cairo, spot.x + middle, spot.y + middle);
    if (isClosed)
        cairo_close_path(m_cairo);
    cairo_set_line_width(m_cairo, shape.width);
    cairo_set_line_join(m_cairo, joins == PS_JOIN_MITER   ? CAIRO_LINE_JOIN_MITER
                                 : joins == PS_JOIN_BEVEL ? CAIRO_LINE_JOIN_BEVEL
                                                          : CAIRO_LINE_JOIN_ROUND);
    // Dashes get flat ends, since any other cap would reach into the gaps.
    cairo_set_line_cap(m_cairo, shape.dashCount || ends == PS_ENDCAP_FLAT ? CAIRO_LINE_CAP_BUTT
                                : ends == PS_ENDCAP_SQUARE                ? CAIRO_LINE_CAP_SQUARE
                                                                          : CAIRO_LINE_CAP_ROUND);
    const std::vector<double> dashes(shape.dashes, shape.dashes + shape.dashCount);
    cairo_set_dash(m_cairo, dashes.data(), shape.dashCount, 0);
    cairo_stroke(m_cairo);
    // The dash pattern stays set in m_cairo, and Line, which sets none of its own, would come out
    // dashed.
    cairo_set_dash(m_cairo, nullptr, 0, 0);
}

// Pictures of one name are written once: a table may have the same icon in every row.
static void nameByContent(cairo_surface_t* picture)
{
    constexpr size_t kMost = 100'000; // larger ones are not repeated
    const int width = cairo_image_surface_get_width(picture), height = cairo_image_surface_get_height(picture);
    const size_t size = size_t(cairo_image_surface_get_stride(picture)) * height;
    if (size > kMost)
        return;
    // The width is part of the name because bytes alone do not tell shapes apart: 4 by 2 and 2 by
    // 4 pixels both take 32 bytes.
    auto* const name = new std::string(std::to_string(width) + " ");
    name->append(reinterpret_cast<const char*>(cairo_image_surface_get_data(picture)), size);
    const auto forget = [](void* text) { delete static_cast<std::string*>(text); };
    // Cairo keeps the pointer rather than a copy, and calls `forget` when it is done with the
    // name. If it refuses, the name is still ours to delete.
    if (cairo_surface_set_mime_data(picture, CAIRO_MIME_TYPE_UNIQUE_ID,
                                    reinterpret_cast<const unsigned char*>(name->data()), name->size(), forget, name))
        delete name;
}

void Page::Picture(const Pixels& pixels, const RECT& r)
{
    Cut();
    cairo_surface_t* picture = cairo_image_surface_create(CAIRO_FORMAT_RGB24, Width(r), Height(r));
    if (cairo_surface_status(picture) == CAIRO_STATUS_SUCCESS) {
        cairo_surface_flush(picture);
        BYTE* rows = cairo_image_surface_get_data(picture);
        // Copied row by row, since the two pictures may differ in the distance between rows. The
        // flush before and the mark after are what cairo asks of anyone who writes to its pixels
        // directly.
        for (int y = r.top; y < r.bottom; ++y)
            memcpy(rows + ptrdiff_t(y - r.top) * cairo_image_surface_get_stride(picture), pixels.Row(y) + r.left,
                   size_t(Width(r)) * 4);
        cairo_surface_mark_dirty(picture);
        nameByContent(picture);
        cairo_set_source_surface(m_cairo, picture, r.left, r.top);
        cairo_rectangle(m_cairo, r.left, r.top, Width(r), Height(r));
        cairo_fill(m_cairo);
    }
    // Drops only our reference; m_cairo holds its own for as long as the picture is its source.
    cairo_surface_destroy(picture);
}

// Those from one font file at once: each call costs as much as many letters.
void Page::Letters(const FontStyle& style, const std::vector<Letter>& letters, uint32_t pixel)
{
    Cut();
    Colour(pixel);
    const char* file = nullptr;
    bool isThickened = false;
    std::string text;
    std::vector<cairo_glyph_t> glyphs;
    std::vector<cairo_text_cluster_t> clusters;
    // Puts out the letters gathered so far, with their text, so that the PDF can be searched.
    const auto write = [&] {
        if (glyphs.empty())
            return;
        cairo_show_text_glyphs(m_cairo, text.data(), int(text.size()), glyphs.data(), int(glyphs.size()),
                               clusters.data(), int(clusters.size()), cairo_text_cluster_flags_t(0));
        if (isThickened) { // twice, side by side: the second is only a shape, which nobody searches
            for (cairo_glyph_t& glyph : glyphs)
                glyph.x += style.height / 30.0;
            cairo_glyph_path(m_cairo, glyphs.data(), int(glyphs.size()));
            cairo_fill(m_cairo);
        }
        text.clear(), glyphs.clear(), clusters.clear();
    };
    cairo_matrix_t matrix {};
    for (const auto& [character, pen] : letters) {
        const GlyphSource source = FindGlyph(style, character);
        cairo_font_face_t* font = source.file ? fontOf(source.file) : nullptr;
        if (!font)
            continue;
        // Pointers are compared, not names; equal names at two addresses only cost one more call.
        // The pending letters must be written before the font, the matrix and isThickened change,
        // as they belong to the old ones.
        if (source.file != file) {
            write();
            file = source.file;
            isThickened = style.isBold && !source.hasStyles;
            matrix = fontMatrix(style, source.hasStyles);
            cairo_set_font_face(m_cairo, font);
            cairo_set_font_matrix(m_cairo, &matrix);
        }
        const std::string narrow = kernel::Narrow(std::u16string(1, char16_t(character)), CP_UTF8);
        // The offsets are in units of the font size, and the matrix scales, slants and turns them
        // as it does the letter. `up` is negated because y points down here.
        double right = source.right, down = -source.up;
        cairo_matrix_transform_distance(&matrix, &right, &down);
        text += narrow;
        glyphs.push_back({source.index, pen.x + right, pen.y + down});
        // One glyph for the bytes of one character. Cairo rejects the call unless the clusters add
        // up to exactly the text and the glyphs, so all three grow together.
        clusters.push_back({int(narrow.size()), 1});
    }
    write();
}
}
