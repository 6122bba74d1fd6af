// One web page: read, laid out and drawn.
#pragma once

#include "outside/browser/Fetch.h"
#include "outside/browser/PageElements.h"
#include "outside/browser/PageLimits.h"
#include "outside/browser/PagePicture.h"
#include "outside/browser/PageSheets.h"
#include "outside/browser/PageSelection.h"

#include "win/gdi.h"

namespace outside {

// Where the page's styles and pictures come from. Null: on its way, or not to be had.
struct PageParts
{
    virtual const Fetch* Part(const std::string& address) = 0;
    virtual const PagePicture* Picture(const std::string& address) = 0;

protected:
    ~PageParts() = default;
};

struct Link
{
    std::string address;
    bool inNewWindow = false;
};

class Page : litehtml::document_container
{
public:
    // These two throw a PageRefused. Until it has been laid out a page has no size and shows nothing.
    Page(const Fetch&, PageParts&, SIZE view);
    void LayOut(SIZE view);

    SIZE Size() const { return {m_page->width(), m_page->height()}; }
    const std::string& Title() const { return m_title; }
    int PlaceOf(const std::string& mark) const; // from the top; -1: there is no such mark
    bool HasFixedParts() const;                 // which stay in the window when the page is scrolled

    void Draw(HDC, POINT scrolled, const RECT& area); // both in client points

    // --- the pointer, in client points. Each answers the parts that look different now, in the document ---
    typedef litehtml::position::vector Changes;
    Changes PointAt(POINT, POINT scrolled);
    Changes Leave();
    Changes Press(POINT, POINT scrolled);
    Changes LetGo(POINT, POINT scrolled, Link& clicked); // without an address when that was no link
    bool IsOverLink() const { return m_isOverLink; }
    Link LinkPointedAt() const;

    PageSelection& Selection() { return m_selection; }

private:
    template <class Do> Changes Heed(Do); // what the pointer does
    const PagePicture* Load(const char* source, const char* base) const;
    void Fill(const litehtml::position&, const litehtml::border_radiuses&, litehtml::web_color) const;
    void Tile(const litehtml::background_paint&, const PagePicture&) const;
    void DrawSelection(POINT scrolled, const RECT& area) const;
    Link LinkOf(const litehtml::element&) const;

    // --- what the layout asks for ---
    litehtml::uint_ptr create_font(const char* faces, int size, int weight, litehtml::font_style, unsigned decoration,
                                   litehtml::font_metrics*) override;
    void delete_font(litehtml::uint_ptr) override;
    int text_width(const char*, litehtml::uint_ptr font) override;
    int pt_to_px(int points) const override { return MulDiv(points, 96, 72); }
    int get_default_font_size() const override { return 16; }
    const char* get_default_font_name() const override { return "SimSun"; }
    void load_image(const char* source, const char* base, bool) override { Load(source, base); }
    void get_image_size(const char* source, const char* base, litehtml::size&) override;
    void set_caption(const char*) override;
    void set_base_url(const char*) override;
    void link(const litehtml::document::ptr&, const litehtml::element::ptr&) override {}
    void on_anchor_click(const char*, const litehtml::element::ptr&) override;
    void set_cursor(const char*) override;
    void transform_text(std::string&, litehtml::text_transform) override;
    void import_css(std::string& text, const std::string& address, std::string& base) override;
    void get_client_rect(litehtml::position&) const override;
    litehtml::element::ptr create_element(const char* tag, const litehtml::string_map& attributes,
                                          const litehtml::document::ptr& page) override
    {
        return MakeElement(tag, attributes, page, m_sheets);
    }
    std::string resolve_color(const std::string& name) const override;
    void get_media_features(litehtml::media_features&) const override;
    void get_language(std::string& language, std::string& culture) const override;

    // --- and what it draws: on the context that Draw got ---
    void draw_text(litehtml::uint_ptr, const char*, litehtml::uint_ptr font, litehtml::web_color,
                   const litehtml::position&) override;
    void draw_list_marker(litehtml::uint_ptr, const litehtml::list_marker&) override;
    std::string SeenOf(const std::string& word, const litehtml::position&) const;
    void DrawGround(const litehtml::background_paint&);
#if BOXES_ARE_APART
    void draw_background(litehtml::uint_ptr, const std::vector<litehtml::background_paint>& grounds) override
    {
        std::for_each(grounds.rbegin(), grounds.rend(), [this](const auto& ground) { DrawGround(ground); });
    }
    void set_clip(const litehtml::position& place, const litehtml::border_radiuses&) override
    {
        Clip(place, true, true);
    }
#else
    void draw_background(litehtml::uint_ptr, const litehtml::background_paint& ground) override { DrawGround(ground); }
    void set_clip(const litehtml::position& place, const litehtml::border_radiuses&, bool x, bool y) override
    {
        Clip(place, x, y);
    }
#endif
    void draw_borders(litehtml::uint_ptr, const litehtml::borders&, const litehtml::position&, bool root) override;
    void Clip(const litehtml::position&, bool x, bool y);
    void del_clip() override;

    struct Tools // for measuring and smooth drawing
    {
        HDC measure;
        ULONG_PTR smooth = 0;
        Tools();
        ~Tools();
    };

    const Tools m_tools;
    PageParts& m_parts;
    std::string m_base, m_title; // in UTF-8
    SIZE m_view;
    int64_t m_memory = 0; // that it takes
    size_t m_length = 0;  // of its text
    PageSheets m_sheets;
    HDC m_dc = nullptr;
    POINT m_scrolled {};
    std::vector<int> m_clipped; // while it is drawn: where each box around ends that cuts off what is in it
    bool m_isOverLink = false, m_isDeaf = false; // the second one: following the pointer takes too much
    Link m_clicked;
#if !BOXES_ARE_APART
    litehtml::context m_style;
#endif
    litehtml::document::ptr m_page;
    PageSelection m_selection {[this](const char* text, litehtml::uint_ptr font) { return text_width(text, font); }};
};

}
