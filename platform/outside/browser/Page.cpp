/*
 * Turns fetched bytes into a litehtml document, lays it out for a width and passes the pointer's
 * doings on to it. The constructor reads and checks the text and builds the document; LayOut has
 * to follow before sizes and places mean anything. Meanwhile litehtml calls back into the same
 * object for pictures, style sheets, colours and the cursor, and these answers rely on m_base,
 * m_view, m_parts and m_sheets. Pointer events all pass through Heed, which stops listening once
 * one has failed.
 */
#include "outside/browser/Page.h"
#include "outside/browser/PageStyle.h"
#include "outside/browser/PageText.h"

#include "gdiplus.h"
#include "win/user.h"

#include <cmath>

namespace outside {

// --- reading and laying out ---

Page::Tools::Tools() : measure(CreateCompatibleDC(nullptr))
{
    const Gdiplus::GdiplusStartupInput input;
    Gdiplus::GdiplusStartup(&smooth, &input, nullptr);
}

Page::Tools::~Tools()
{
    // Page declares its tools before its document, so they are destroyed after it.
    DeleteDC(measure);
    Gdiplus::GdiplusShutdown(smooth);
}

Page::Page(const Fetch& fetch, PageParts& parts, SIZE view) : m_parts(parts), m_base(fetch.address), m_view(view)
{
    const std::string text = PageOf(fetch);
    m_length = text.size();
    const Patience patience(m_memory, m_length);
    // Comes before the document is made: while litehtml parses, import_css and create_element
    // already use m_sheets.
    m_sheets.Find(CheckPage(text));
#if BOXES_ARE_APART
    m_page = litehtml::document::createFromString(text.c_str(), this, kPageStyle);
    KeepLines(*m_page);
#else
    m_style.load_master_stylesheet(kPageStyle);
    m_page = litehtml::document::createFromUTF8(text.c_str(), this, &m_style);
#endif
}

void Page::LayOut(SIZE view)
{
    const Patience patience(m_memory, m_length);
    m_view = view;
    // Asks get_media_features again, which reads the m_view just set, so styles that depend on the
    // window's size are chosen before the layout uses them.
    m_page->media_changed();
    m_page->render(view.cx);
    // Boxes may have moved, so the selection reads them anew after each layout.
    if (const auto whole = WholeOf(*m_page))
        m_selection.Read(*whole);
}

static bool isMarkedAs(const litehtml::element& element, const std::string& mark)
{
    const char *const id = element.get_attr("id"), *const name = element.get_attr("name");
    return (id && id == mark) || (name && name == mark);
}

// A mark may be an element without a size of its own: then it is where the next one is that has any.
static int placeOf(Box& from, const std::string& mark, bool& isFound)
{
    const litehtml::element& element = ElementOf(from);
    // Shared by the whole walk: once the mark has been passed it stays true, and the next box with
    // a height that isn't white space gives the place. An empty anchor before a heading at 240
    // gives 240.
    isFound = isFound || isMarkedAs(element, mark);
    if (isFound && PositionOf(from).height > 0 && !element.is_white_space())
        return PlacementOf(from).y;
    int place = -1;
    // The first place found is kept; later boxes are no longer looked into.
    EachIn(from, [&](Box& inner) { place = place < 0 ? placeOf(inner, mark, isFound) : place; });
    return place;
}

int Page::PlaceOf(const std::string& mark) const
{
    bool isFound = false;
    const auto whole = WholeOf(*m_page);
    return whole ? placeOf(*whole, mark, isFound) : -1;
}

bool Page::HasFixedParts() const
{
    litehtml::position::vector boxes;
    m_page->get_fixed_boxes(boxes);
    return !boxes.empty();
}

const PagePicture* Page::Load(const char* source, const char* base) const
{
    // Two steps: a sheet's base may itself be relative to the page, and the source is relative to
    // that base. A null source counts as an empty one.
    return m_parts.Picture(Resolve(base && *base ? Resolve(m_base, base) : m_base, source ? source : ""));
}

void Page::get_image_size(const char* source, const char* base, litehtml::size& size)
{
    const PagePicture* const picture = Load(source, base);
    // A picture that isn't there takes no room.
    size.width = picture ? picture->Pixels().cx : 0;
    size.height = picture ? picture->Pixels().cy : 0;
}

void Page::import_css(std::string& text, const std::string& address, std::string& base)
{
    Patience::Check();
    // Kept, as base is overwritten with the imported sheet's own address: what that sheet names is
    // relative to itself, not to the one that imports it.
    const std::string from = base;
    // Cuts off quotes: for "a.css" in quotes first is 1 and end 6, which leaves five letters. If
    // there are only quotes, end wraps to 0 and the address counts as empty.
    const size_t first = address.find_first_not_of("\"'"), end = address.find_last_not_of("\"'") + 1;
    base =
        Resolve(from.empty() ? m_base : Resolve(m_base, from), first < end ? address.substr(first, end - first) : "");
    if (!m_sheets.MayImport(base, from))
        return;
    // A sheet that is on its way or failed leaves the text as it was.
    if (const Fetch* const part = m_parts.Part(base); part && part->failure.empty())
        text = m_sheets.Tame(ToUtf8(*part));
}

void Page::set_caption(const char* title) { m_title = title; }
void Page::set_base_url(const char* base)
{
    if (base) // it may only name a target
        m_base = Resolve(m_base, base);
}

void Page::get_client_rect(litehtml::position& client) const { client = {0, 0, m_view.cx, m_view.cy}; }

void Page::get_media_features(litehtml::media_features& media) const
{
    media.type = litehtml::media_type_screen;
    media.width = m_view.cx;
    media.height = m_view.cy;
    media.device_width = GetSystemMetrics(SM_CXSCREEN);
    media.device_height = GetSystemMetrics(SM_CYSCREEN);
    media.color = 8;
    // The same 96 dots per inch that pt_to_px counts with.
    media.resolution = 96;
}

void Page::get_language(std::string& language, std::string& culture) const
{
    language = "zh";
    culture = "zh-CN";
}

// Names that the library hands on; it reads the answer as it reads any colour.
std::string Page::resolve_color(const std::string& name) const
{
    static constexpr struct
    {
        const char* name;
        int colour;
    } kOfSystem[] = {
        {"window", COLOR_WINDOW},         {"canvas", COLOR_WINDOW},       {"windowtext", COLOR_WINDOWTEXT},
        {"canvastext", COLOR_WINDOWTEXT}, {"buttonface", COLOR_BTNFACE},  {"buttontext", COLOR_BTNTEXT},
        {"graytext", COLOR_GRAYTEXT},     {"highlight", COLOR_HIGHLIGHT}, {"highlighttext", COLOR_HIGHLIGHTTEXT}};
    const auto written = [](double red, double green, double blue) {
        char text[32];
        snprintf(text, sizeof text, "#%02x%02x%02x", int(red + 0.5), int(green + 0.5), int(blue + 0.5));
        return std::string(text);
    };
    for (const auto& known : kOfSystem)
        if (!lstrcmpi(name.c_str(), known.name)) {
            const COLORREF colour = GetSysColor(known.colour);
            return written(GetRValue(colour), GetGValue(colour), GetBValue(colour));
        }
    double hue, saturation, light; // degrees and per cent
    // Reads "hsl(" and "hsla(", with commas or blanks between the numbers; an alpha value after
    // them is ignored. The sum is finite only if all three are, and without that check the
    // conversion to int below would be undefined. An empty answer means the name isn't known.
    if (sscanf(name.c_str(), "hsl%*[a(] %lf%*[deg, ]%lf%*[%%, ]%lf", &hue, &saturation, &light) != 3
        || !std::isfinite(hue + saturation + light))
        return "";
    const double l = std::clamp(light / 100, 0.0, 1.0),
                 range = std::clamp(saturation / 100, 0.0, 1.0) * std::min(l, 1 - l);
    const auto part = [&](int from) {
        // Brings k into 0 to 12 for negative hues too: a hue of -30 gives -1, then 11. For
        // "hsl(120, 100%, 25%)" the range is 0.25 and k is 4, 0 and 8 for red, green and blue, so
        // the parts are 0, 127.5 and 0, written as #008000.
        const double k = fmod(fmod(from + hue / 30, 12) + 12, 12);
        return 255 * (l - range * std::clamp(std::min(k - 3, 9 - k), -1.0, 1.0));
    };
    return written(part(0), part(8), part(4));
}

// --- the pointer ---

// Looks that change with the pointer may ask for as much work as the whole page.
template <class Do> Page::Changes Page::Heed(Do what)
{
    Changes changes;
    if (m_isDeaf)
        return changes;
    const Patience patience(m_memory, m_length);
    try {
        what(changes);
    } catch (const std::exception&) {
        // From then on each call returns at once without changes, so a page that costs too much
        // isn't tried again with every move. Changes gathered before the failure are still
        // returned.
        m_isDeaf = true;
    }
    return changes;
}

Page::Changes Page::PointAt(POINT p, POINT scrolled)
{
    // Reset first, as litehtml calls set_cursor from within on_mouse_over. The check afterwards
    // finds links whose style doesn't ask for the pointer cursor.
    m_isOverLink = false;
    const Changes changes =
        Heed([&](Changes& all) { m_page->on_mouse_over(p.x + scrolled.x, p.y + scrolled.y, p.x, p.y, all); });
    m_isOverLink = m_isOverLink || !LinkPointedAt().address.empty();
    return changes;
}

Page::Changes Page::Leave()
{
    return Heed([&](Changes& all) { m_page->on_mouse_leave(all); });
}

Page::Changes Page::Press(POINT p, POINT scrolled)
{
    return Heed([&](Changes& all) { m_page->on_lbutton_down(p.x + scrolled.x, p.y + scrolled.y, p.x, p.y, all); });
}

Page::Changes Page::LetGo(POINT p, POINT scrolled, Link& clicked)
{
    // on_anchor_click fills this during the call below. Emptied before and after, so that an
    // earlier click is not reported again.
    m_clicked = {};
    const Changes changes =
        Heed([&](Changes& all) { m_page->on_lbutton_up(p.x + scrolled.x, p.y + scrolled.y, p.x, p.y, all); });
    clicked = std::exchange(m_clicked, {});
    return changes;
}

void Page::set_cursor(const char* cursor) { m_isOverLink = !strcmp(cursor, "pointer"); }

Link Page::LinkOf(const litehtml::element& element) const
{
    const char *const address = element.get_attr("href"), *const target = element.get_attr("target");
    return {address ? Resolve(m_base, address) : "", target && !strcmp(target, "_blank")};
}

void Page::on_anchor_click(const char*, const litehtml::element::ptr& element) { m_clicked = LinkOf(*element); }

Link Page::LinkPointedAt() const
{
    auto element = m_page->get_over_element();
    // The pointer may be over a picture or bold text inside a link, so the search goes outwards;
    // an anchor without an address doesn't count.
    while (element && (strcmp(element->get_tagName(), "a") || !element->get_attr("href")))
        element = element->parent();
    return element ? LinkOf(*element) : Link();
}
}
