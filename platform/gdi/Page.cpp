#include "gdi/Page.h"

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

static cairo_status_t keep(void* bytes, const unsigned char* more, unsigned length)
{
    static_cast<std::string*>(bytes)->append(reinterpret_cast<const char*>(more), length);
    return CAIRO_STATUS_SUCCESS;
}

Page::Page(SIZE pixels, int dotsPerInch)
{
    constexpr double kPointsPerInch = 72;
    const double scale = kPointsPerInch / dotsPerInch;
    m_surface = cairo_pdf_surface_create_for_stream(&keep, &m_file, pixels.cx * scale, pixels.cy * scale);
    m_cairo = cairo_create(m_surface);
    cairo_scale(m_cairo, scale, scale);
}

Page::~Page()
{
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
    cairo_reset_clip(m_cairo);
    m_clip = Region();
    texts.clear();
    return IsWell();
}

std::string Page::Finish()
{
    cairo_surface_finish(m_surface);
    return cairo_surface_status(m_surface) == CAIRO_STATUS_SUCCESS ? std::move(m_file) : "";
}

void Page::Clip(const Region& region)
{
    if (region == m_clip)
        return;
    m_clip = region;
    cairo_reset_clip(m_cairo);
    for (const RECT& r : region.Rects())
        cairo_rectangle(m_cairo, r.left, r.top, Width(r), Height(r));
    cairo_clip(m_cairo);
}

void Page::Colour(uint32_t pixel)
{
    cairo_set_source_rgb(m_cairo, (pixel >> 16 & 0xFF) / 255.0, (pixel >> 8 & 0xFF) / 255.0, (pixel & 0xFF) / 255.0);
}

void Page::Area(const RECT& r, uint32_t pixel)
{
    Colour(pixel);
    cairo_rectangle(m_cairo, r.left, r.top, Width(r), Height(r));
    cairo_fill(m_cairo);
}

void Page::Area(const std::vector<Spot>& spots, const std::vector<size_t>& ends, int fillMode, uint32_t pixel)
{
    Colour(pixel);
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
    Colour(pixel);
    cairo_set_line_width(m_cairo, 1);
    cairo_set_line_cap(m_cairo, CAIRO_LINE_CAP_BUTT);
    const auto step = [](int a, int b) { return a < b ? 0.5 : a > b ? -0.5 : 0; }; // from edge to edge
    cairo_move_to(m_cairo, from.x + 0.5 - step(from.x, to.x), from.y + 0.5 - step(from.y, to.y));
    cairo_line_to(m_cairo, to.x + 0.5 - step(from.x, to.x), to.y + 0.5 - step(from.y, to.y));
    cairo_stroke(m_cairo);
}

void Page::Picture(const Pixels& pixels, const RECT& r)
{
    cairo_surface_t* picture = cairo_image_surface_create(CAIRO_FORMAT_RGB24, Width(r), Height(r));
    if (cairo_surface_status(picture) == CAIRO_STATUS_SUCCESS) {
        cairo_surface_flush(picture);
        BYTE* rows = cairo_image_surface_get_data(picture);
        for (int y = r.top; y < r.bottom; ++y)
            memcpy(rows + ptrdiff_t(y - r.top) * cairo_image_surface_get_stride(picture), pixels.Row(y) + r.left,
                   size_t(Width(r)) * 4);
        cairo_surface_mark_dirty(picture);
        cairo_set_source_surface(m_cairo, picture, r.left, r.top);
        cairo_rectangle(m_cairo, r.left, r.top, Width(r), Height(r));
        cairo_fill(m_cairo);
    }
    cairo_surface_destroy(picture);
}

void Page::Letter(const FontStyle& style, char32_t character, POINT pen, uint32_t pixel)
{
    const GlyphSource source = FindGlyph(style, character);
    cairo_font_face_t* font = source.file ? fontOf(source.file) : nullptr;
    if (!font)
        return;
    cairo_set_font_face(m_cairo, font);
    const double slant = style.isItalic && !source.hasStyles ? 0.25 : 0;
    cairo_matrix_t matrix, turn;
    cairo_matrix_init(&matrix, style.width, 0, -slant * style.height, style.height, 0, 0);
    cairo_matrix_init_rotate(&turn, -style.angle * M_PI / 1800);
    cairo_matrix_multiply(&matrix, &matrix, &turn);
    cairo_set_font_matrix(m_cairo, &matrix);
    Colour(pixel);

    const std::string text = kernel::Narrow(std::u16string(1, char16_t(character)), CP_UTF8);
    const cairo_text_cluster_t cluster {int(text.size()), 1};
    double right = source.right, down = -source.up;
    cairo_matrix_transform_distance(&matrix, &right, &down);
    cairo_glyph_t glyph {source.index, pen.x + right, pen.y + down};
    cairo_show_text_glyphs(m_cairo, text.data(), cluster.num_bytes, &glyph, 1, &cluster, 1,
                           cairo_text_cluster_flags_t(0));
    if (style.isBold && !source.hasStyles) { // twice, side by side: the second is only a shape, which nobody searches
        glyph.x += style.height / 30.0;
        cairo_glyph_path(m_cairo, &glyph, 1);
        cairo_fill(m_cairo);
    }
}
}
