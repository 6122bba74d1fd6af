// How pages are drawn: texts, pictures, grounds and borders.
#include "outside/browser/Page.h"
#include "outside/browser/PageText.h"

#include "gdiplus.h"
#include "kernel/Characters.h"
#include "kernel/Text.h"

#include <climits>

namespace outside {
namespace {

// What the layout's font handles point to: create_font makes one, text_width and draw_text cast
// the handle back, delete_font frees it.
struct Font
{
    HFONT handle;
    int height = 0; // of its letters; lines leave some room between them
};

// GDI knows no alpha, so it is dropped here; whoever needs it draws with GDI+ and the colour
// below.
COLORREF colourOf(litehtml::web_color c) { return RGB(c.red, c.green, c.blue); }
Gdiplus::Color smoothColourOf(litehtml::web_color c) { return {c.alpha, c.red, c.green, c.blue}; }

// Pages may put things anywhere. What lies beyond every screen is drawn as if it ended there.
constexpr int kFar = 30000;
// Clamps both ends instead of the size, adding in 64 bits so that the sum can't overflow. A box at
// -40000 that is 50000 wide becomes one at -30000 that is 40000 wide: its right end stays at
// 10000.
litehtml::position near(const litehtml::position& p)
{
    const auto end = [](int at, int size) { return int(std::clamp<int64_t>(int64_t(at) + size, -kFar, kFar)); };
    const int x = end(p.x, 0), y = end(p.y, 0);
    return {x, y, end(p.x, p.width) - x, end(p.y, p.height) - y};
}
RECT rectOf(const litehtml::position& p) { return {p.left(), p.top(), p.right(), p.bottom()}; }

// An empty text with ETO_OPAQUE fills the rectangle in the background colour, with no brush to
// make and free. The context keeps that background colour afterwards.
void fill(HDC dc, const RECT& rect, COLORREF colour)
{
    SetBkColor(dc, colour);
    ExtTextOut(dc, 0, 0, ETO_OPAQUE, &rect, "", 0, nullptr);
}

// The faces that this system has, by the names that pages know.
const char* faceOf(const std::string& wanted)
{
    static constexpr const char* kFaces[][2] = {{"arial", "Arial"},
                                                {"helvetica", "Arial"},
                                                {"sans-serif", "Arial"},
                                                {"verdana", "Tahoma"},
                                                {"tahoma", "Tahoma"},
                                                {"times new roman", "Times New Roman"},
                                                {"times", "Times New Roman"},
                                                {"georgia", "Times New Roman"},
                                                {"simsun", "宋体"},
                                                {"宋体", "宋体"},
                                                {"serif", "宋体"},
                                                {"monospace", "Courier New"},
                                                {"courier new", "Courier New"},
                                                {"courier", "Courier New"},
                                                {"consolas", "Courier New"}};
    // Pages write names in UTF-8, while the comparison is done in GBK. Blanks and quotes around
    // the name go first, and case doesn't matter. Null for an unknown name lets create_font try
    // the next one.
    std::string name = kernel::Convert(wanted, CP_UTF8, kernel::kGbk);
    name.erase(0, name.find_first_not_of(" '\""));
    name.erase(name.find_last_not_of(" '\"") + 1);
    for (const auto& [known, face] : kFaces)
        if (!lstrcmpi(name.c_str(), known))
            return face;
    return nullptr;
}

bool isRounded(const litehtml::border_radiuses& r)
{
    return r.top_left_x || r.top_right_x || r.bottom_left_x || r.bottom_right_x;
}

// Adds a closed outline to the path, moved inwards by `in` on every side. draw_borders passes half
// its pen's width, so that the stroke doesn't reach beyond the box; Fill passes 0.
void addRounded(Gdiplus::GraphicsPath& path, const litehtml::position& p, const litehtml::border_radiuses& r, float in)
{
    const float left = p.left() + in, top = p.top() + in, right = p.right() - in, bottom = p.bottom() - in;
    // Corners that find no room beside each other all shrink by the same share.
    const auto fit = [](int side, float one, float other) { return side / std::max({one + other, float(side), 1.0f}); };
    // Each fit is at most 1. A side of 100 with radii of 80 and 120 gives 0.5, so they become 40
    // and 60 and just fill it. The smallest of the four holds for all corners; the 1.0 above
    // avoids a division by zero.
    const float share =
        std::min({fit(p.width, r.top_left_x, r.top_right_x), fit(p.width, r.bottom_left_x, r.bottom_right_x),
                  fit(p.height, r.top_left_y, r.bottom_left_y), fit(p.height, r.top_right_y, r.bottom_right_y)});
    const auto corner = [&](float x, float y, int across, int down, float angle) {
        // The inset shortens the radius as well, so inner and outer curves stay parallel. The
        // minimum keeps an arc with some size even where a corner is square.
        const float w = std::max(share * across - in, 0.01f), h = std::max(share * down - in, 0.01f);
        path.AddArc({x == left ? left : right - 2 * w, y == top ? top : bottom - 2 * h, 2 * w, 2 * h}, angle, 90);
    };
    // Clockwise from the left end of the top left corner. GDI+ joins each arc to the next by a
    // straight line, and closing the figure adds the last side, so the order matters.
    corner(left, top, r.top_left_x, r.top_left_y, 180);
    corner(right, top, r.top_right_x, r.top_right_y, 270);
    corner(right, bottom, r.bottom_right_x, r.bottom_right_y, 0);
    corner(left, bottom, r.bottom_left_x, r.bottom_left_y, 90);
    path.CloseFigure();
}

// One side; its line is `dashes` long with gaps of the same length, or has none.
void drawSide(HDC dc, RECT side, bool isAcross, const litehtml::border& border)
{
    const int width = isAcross ? side.bottom - side.top : side.right - side.left;
    // The values for none and hidden come first in the enumeration, so this leaves out both.
    if (width <= 0 || border.style <= litehtml::border_style_hidden)
        return;
    const COLORREF colour = colourOf(border.color);
    // Dots are as long as the line is wide, dashes three times that; all other styles become a
    // plain line.
    const int dash = border.style == litehtml::border_style_dotted   ? width
                     : border.style == litehtml::border_style_dashed ? 3 * width
                                                                     : 0;
    if (!dash)
        return fill(dc, side, colour);
    // References into the rectangle: moving them moves what fill gets. The true end is copied in
    // the loop, as `to` is overwritten for each dash. From 0 to 16 with a dash of 6 this fills 0
    // to 6 and 12 to 16, the last one cut short.
    LONG &from = isAcross ? side.left : side.top, &to = isAcross ? side.right : side.bottom;
    for (const LONG end = to; from < end; from += 2 * dash) {
        to = std::min<LONG>(from + dash, end);
        fill(dc, side, colour);
    }
}

}

// --- texts ---

litehtml::uint_ptr Page::create_font(const char* faces, int size, int weight, litehtml::font_style style,
                                     unsigned decoration, litehtml::font_metrics* metrics)
{
    constexpr int kLargest = 1000;
    const char* face = nullptr;
    const std::string all = faces;
    // Takes the names between commas until one is known. The last has no comma behind it: comma is
    // then the length, and the next start lies beyond it, which ends the loop.
    for (size_t from = 0, comma; !face && from <= all.size(); from = comma + 1) {
        comma = std::min(all.find(',', from), all.size());
        face = faceOf(all.substr(from, comma - from));
    }
    // A negative height asks GDI for the size of the letters themselves, without the room above
    // them. It is at least 1, since 0 would mean a default height.
    auto* const font = new Font {CreateFont(-std::clamp(size, 1, kLargest), 0, 0, 0, weight, style == kItalic,
                                            (decoration & litehtml::font_decoration_underline) != 0,
                                            (decoration & litehtml::font_decoration_linethrough) != 0, DEFAULT_CHARSET,
                                            0, 0, 0, 0, face ? face : "宋体")};
    TEXTMETRIC facts {};
    SelectObject(m_tools.measure, font->handle);
    GetTextMetrics(m_tools.measure, &facts);
    // The stock font goes back in at once: GDI doesn't delete a font that is still selected, and
    // delete_font may be called at a later time.
    SelectObject(m_tools.measure, GetStockObject(SYSTEM_FONT));
    // Lines are to be at least 8/7 of the size. For a size of 16 with a tmHeight of 16 and an
    // ascent of 14, leading is 2, the height 18, the ascent 15 and the descent 3. A face that is
    // already higher gets nothing added.
    const int leading = std::max(size * 8 / 7 - int(facts.tmHeight), 0);
    font->height = facts.tmHeight;
    metrics->height = facts.tmHeight + leading;
    metrics->ascent = facts.tmAscent + leading / 2;
    metrics->descent = metrics->height - metrics->ascent;
    metrics->x_height = facts.tmAscent / 2;
    // Spaces have to be drawn only when a line runs under or through them.
    metrics->draw_spaces = decoration != 0;
    return reinterpret_cast<litehtml::uint_ptr>(font);
}

void Page::delete_font(litehtml::uint_ptr handle)
{
    const std::unique_ptr<Font> font(reinterpret_cast<Font*>(handle));
    DeleteObject(font->handle);
}

int Page::text_width(const char* text, litehtml::uint_ptr font)
{
    // The layout comes by here for the texts it measures, so this is where its patience is asked.
    Patience::Check();
    // Measured in the same form that draw_text writes, else the widths would not fit what is
    // drawn.
    const std::string narrow = Shown(text);
    SIZE size {};
    SelectObject(m_tools.measure, reinterpret_cast<Font*>(font)->handle);
    GetTextExtentPoint32(m_tools.measure, narrow.data(), UINT(narrow.size()), &size);
    SelectObject(m_tools.measure, GetStockObject(SYSTEM_FONT));
    return size.cx;
}

void Page::transform_text(std::string& text, litehtml::text_transform how)
{
    // The start of the text counts as the start of a word, and after that a blank does: "red fox"
    // becomes "Red Fox". Only the letters a to z change, so bytes of other characters are left
    // alone.
    bool begins = true;
    for (char& c : text) {
        if (how == litehtml::text_transform_uppercase || (how == litehtml::text_transform_capitalize && begins))
            c = c >= 'a' && c <= 'z' ? char(c - 'a' + 'A') : c;
        else if (how == litehtml::text_transform_lowercase)
            c = c >= 'A' && c <= 'Z' ? char(c - 'A' + 'a') : c;
        begins = c == ' ';
    }
}

void Page::draw_text(litehtml::uint_ptr, const char* text, litehtml::uint_ptr font, litehtml::web_color colour,
                     const litehtml::position& at)
{
    const std::string narrow = Shown(text);
    const Font& chosen = *reinterpret_cast<Font*>(font);
    const int y = at.y + std::max(at.height - chosen.height, 0) / 2; // a list's numbers come with a whole line's height
    const HGDIOBJ before = SelectObject(m_dc, chosen.handle);
    SetTextColor(m_dc, colourOf(colour));
    SetBkMode(m_dc, TRANSPARENT);
    // Comes after the font is selected, because SeenOf measures on m_dc.
    const std::string seen = SeenOf(narrow, at);
    ExtTextOut(m_dc, at.x, y, 0, nullptr, seen.data(), UINT(seen.size()), nullptr);
    SelectObject(m_dc, before);
}

// A figure that its box cuts off says so: else it reads as a smaller one.
std::string Page::SeenOf(const std::string& word, const litehtml::position& at) const
{
    constexpr char kMore[] = "...";
    // From the word's start to the nearest right end among the boxes that clip it; without such a
    // box there is no limit.
    const int room = m_clipped.empty() ? INT_MAX : m_clipped.back() - at.x;
    // Cheap tests first: nothing shows at all, the word ends well before the edge, or it has no
    // digit. The BYTE matters, as isdigit is undefined for negative values.
    if (room <= 0 || room - at.width > 2 * at.height || std::ranges::none_of(word, [](BYTE c) { return isdigit(c); }))
        return word;
    // The selection knows places in the document, while drawing happens in client points, so the
    // scrolled distance is added.
    const litehtml::position place {at.x + m_scrolled.x, at.y + m_scrolled.y, at.width, at.height};
    if (m_selection.EndOfFigure(place) - place.x <= room)
        return word;
    SIZE size;
    std::string cut = kMore;
    // Tries longer and longer beginnings and keeps the last that fits with its dots. If "12..."
    // fits and "123..." doesn't, "12345" is shown as "12..."; if not even one letter fits, only
    // the dots remain.
    for (size_t length = 1; length < word.size(); ++length) {
        const std::string longer = word.substr(0, kernel::CutLength(word.c_str(), length)) + kMore;
        GetTextExtentPoint32(m_dc, longer.data(), UINT(longer.size()), &size);
        if (size.cx > room)
            break;
        cut = longer;
    }
    return cut;
}

void Page::draw_list_marker(litehtml::uint_ptr, const litehtml::list_marker& marker)
{
    if (marker.marker_type == litehtml::list_style_type_none)
        return;
    // A third of the marker's height but at least 4, centred in its place: a height of 18 gives 6.
    const float size = std::max(marker.pos.height / 3.0f, 4.0f);
    const Gdiplus::RectF place(marker.pos.x + (marker.pos.width - size) / 2,
                               marker.pos.y + (marker.pos.height - size) / 2, size, size);
    Gdiplus::Graphics graphics(m_dc);
    graphics.SetSmoothingMode(Gdiplus::SmoothingModeHighQuality);
    Gdiplus::GraphicsPath path;
    if (marker.marker_type == litehtml::list_style_type_square) {
        // Two lines are enough: GDI+ joins the end of the first to the start of the second, and
        // closing the figure adds the left side.
        path.AddLine(place.X, place.Y, place.X + size, place.Y);
        path.AddLine(place.X + size, place.Y + size, place.X, place.Y + size);
    } else {
        path.AddArc(place, 0, 360);
    }
    path.CloseFigure();
    const Gdiplus::Color colour = smoothColourOf(marker.color);
    // A circle is only an outline; the other kinds, known or not, are filled.
    if (marker.marker_type == litehtml::list_style_type_circle) {
        const Gdiplus::Pen pen(colour);
        graphics.DrawPath(&pen, &path);
    } else {
        const Gdiplus::SolidBrush brush(colour);
        graphics.FillPath(&brush, &path);
    }
}

// --- grounds ---

void Page::Draw(HDC dc, POINT scrolled, const RECT& area)
{
    const Patience patience(m_memory, m_length);
    m_dc = dc;
    m_scrolled = scrolled;
    // A drawing that an exception cut short may have left entries here.
    m_clipped.clear();
    const int saved = SaveDC(dc);
    const litehtml::position clip(area.left, area.top, area.right - area.left, area.bottom - area.top);
    try {
        // The document starts above and left of the window by what was scrolled, hence the minus
        // signs.
        m_page->draw(reinterpret_cast<litehtml::uint_ptr>(dc), -scrolled.x, -scrolled.y, &clip);
        DrawSelection(scrolled, area);
    } catch (const std::exception&) { // what is there stays; the next paint goes on no further either
    }
    // Goes back to the numbered state, not just one step, so it also undoes clips that were left
    // open by an exception.
    RestoreDC(dc, saved);
    m_dc = nullptr;
}

// Over the texts, which show through.
void Page::DrawSelection(POINT scrolled, const RECT& area) const
{
    if (m_selection.IsEmpty())
        return;
    constexpr BYTE kAlpha = 90;
    const COLORREF colour = GetSysColor(COLOR_HIGHLIGHT);
    Gdiplus::Graphics graphics(m_dc);
    const Gdiplus::SolidBrush brush({kAlpha, GetRValue(colour), GetGValue(colour), GetBValue(colour)});
    // Asks by rows of the document, so the area gets the scrolled distance added and each box has
    // it taken off again.
    for (const litehtml::position& box : m_selection.Boxes(area.top + scrolled.y, area.bottom + scrolled.y))
        graphics.FillRectangle(&brush, float(box.x - scrolled.x), float(box.y - scrolled.y), float(box.width),
                               float(box.height));
}

void Page::Fill(const litehtml::position& place, const litehtml::border_radiuses& radii,
                litehtml::web_color colour) const
{
    if (!colour.alpha)
        return;
    // Plain opaque boxes go through GDI; GDI+ is used where alpha or round corners need it.
    if (colour.alpha == 255 && !isRounded(radii))
        return fill(m_dc, rectOf(place), colourOf(colour));
    Gdiplus::Graphics graphics(m_dc);
    const Gdiplus::SolidBrush brush(smoothColourOf(colour));
    if (!isRounded(radii)) {
        graphics.FillRectangle(&brush, float(place.x), float(place.y), float(place.width), float(place.height));
        return;
    }
    graphics.SetSmoothingMode(Gdiplus::SmoothingModeHighQuality);
    Gdiplus::GraphicsPath path;
    addRounded(path, place, radii, 0);
    graphics.FillPath(&brush, &path);
}

void Page::Tile(const litehtml::background_paint& ground, const PagePicture& picture) const
{
    const SIZE own = picture.Pixels();
    // A size of 0 means the picture's own.
    const int width = ground.image_size.width ? ground.image_size.width : own.cx,
              height = ground.image_size.height ? ground.image_size.height : own.cy;
    // Without this, the remainder below would divide by zero and the loops would not move on.
    if (width <= 0 || height <= 0)
        return;
    const int saved = SaveDC(m_dc);
    const litehtml::position clip = near(ground.clip_box);
    IntersectClipRect(m_dc, clip.left(), clip.top(), clip.right(), clip.bottom());
    RECT shown;
    // What is still visible after all clips; tiles outside it are not drawn.
    GetClipBox(m_dc, &shown);
    const bool across = ground.repeat == litehtml::background_repeat_repeat
                        || ground.repeat == litehtml::background_repeat_repeat_x,
               down = ground.repeat == litehtml::background_repeat_repeat
                      || ground.repeat == litehtml::background_repeat_repeat_y;
    // From the first one that shows.
    const auto first = [](int at, int size, int from, bool repeats) {
        // The last tile start that is not beyond `from`. With at 10, size 50 and from 200 the
        // remainder is 40 and the start 160. The second remainder is for pictures that start
        // further on: at 210 gives -10, then 40, and again 160.
        return repeats ? from - int(((int64_t(from) - at) % size + size) % size) : at;
    };
    const int left = first(ground.position_x, width, shown.left, across),
              top = first(ground.position_y, height, shown.top, down);
    // The first comparison draws the one row that doesn't repeat; the second goes on until the
    // visible part ends. The columns work likewise.
    for (int y = top; y == top || (down && y < shown.bottom); y += height)
        for (int x = left; x == left || (across && x < shown.right); x += width) {
            // A tiny picture on a large ground takes very many rounds.
            Patience::Check();
            picture.Draw(m_dc, x, y, width, height);
        }
    RestoreDC(m_dc, saved);
}

void Page::DrawGround(const litehtml::background_paint& ground)
{
    // The colour goes first, since the picture is painted over it. The root's colour fills its
    // whole clip box, not just its border box.
    Fill(near(ground.is_root ? ground.clip_box : ground.border_box), ground.border_radius, ground.color);
    if (ground.image.empty())
        return;
    if (const PagePicture* const picture = Load(ground.image.c_str(), ground.baseurl.c_str()))
        Tile(ground, *picture);
}

void Page::draw_borders(litehtml::uint_ptr, const litehtml::borders& borders, const litehtml::position& place, bool)
{
    const litehtml::position p = near(place);
    const auto widthOf = [](const litehtml::border& side) { return std::clamp(side.width, 0, 2 * kFar); };
    // With round corners the top side stands for all four: its colour and width are used, as one
    // solid line. A width of 4 moves the outline in by 2, which keeps the stroke inside the box.
    if (isRounded(borders.radius) && borders.top.width > 0 && borders.top.style > litehtml::border_style_hidden) {
        Gdiplus::Graphics graphics(m_dc);
        graphics.SetSmoothingMode(Gdiplus::SmoothingModeHighQuality);
        const Gdiplus::Pen pen(smoothColourOf(borders.top.color), float(borders.top.width));
        Gdiplus::GraphicsPath path;
        addRounded(path, p, borders.radius, borders.top.width / 2.0f);
        graphics.DrawPath(&pen, &path);
        return;
    }
    const int left = p.left(), top = p.top(), right = p.right(), bottom = p.bottom();
    // Each side takes the full length of its edge, so they overlap at the corners, where the left
    // and right ones, drawn last, lie on top.
    drawSide(m_dc, {left, top, right, top + widthOf(borders.top)}, true, borders.top);
    drawSide(m_dc, {left, bottom - widthOf(borders.bottom), right, bottom}, true, borders.bottom);
    drawSide(m_dc, {left, top, left + widthOf(borders.left), bottom}, false, borders.left);
    drawSide(m_dc, {right - widthOf(borders.right), top, right, bottom}, false, borders.right);
}

void Page::Clip(const litehtml::position& place, bool x, bool y)
{
    const litehtml::position clip = near(place);
    const int before = m_clipped.empty() ? INT_MAX : m_clipped.back();
    // An entry is added even if the width isn't clipped, because del_clip takes one off each time.
    // The smaller end wins, as an inner box can't show more than those around it.
    m_clipped.push_back(x ? std::min(before, clip.right()) : before);
    // Saved before the clip changes, so that del_clip can undo just this one.
    SaveDC(m_dc);
    RECT now;
    // Where one direction isn't to be clipped, the present bounds stand in for it, so that it
    // stays as it was.
    GetClipBox(m_dc, &now);
    IntersectClipRect(m_dc, x ? clip.left() : now.left, y ? clip.top() : now.top, x ? clip.right() : now.right,
                      y ? clip.bottom() : now.bottom);
}

void Page::del_clip()
{
    // Must match one Clip, with the inner ones already undone: both the list and the saved states
    // are stacks.
    m_clipped.pop_back();
    RestoreDC(m_dc, -1);
}
}
