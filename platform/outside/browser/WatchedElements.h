// Elements as pages expect them, and who works on them asks whether it takes too long or too much.
#pragma once

#include "outside/browser/BoxesApart.h"
#include "outside/browser/PageLimits.h"
#include "outside/browser/TableLayout.h"

#include <algorithm>
#include <strings.h>

namespace outside {

inline bool IsOneOf(const char* value, std::initializer_list<const char*> names)
{
    return value && std::ranges::any_of(names, [&](const char* name) { return !strcasecmp(value, name); });
}

#if BOXES_ARE_APART

template <class Element> class Watched : public Element
{
public:
    using Element::Element;

protected:
    void Look(const char* property, const std::string& value) // unless a style sheet says otherwise
    {
        this->m_style.add_property(litehtml::_id(property), value, "", false, this->get_document()->container());
    }

private:
    // A box with bars of its own. Here it grows instead.
    int get_enum_property(litehtml::string_id name, bool inherited, int otherwise, litehtml::uint_ptr at) const override
    {
        const int value = Element::get_enum_property(name, inherited, otherwise, at);
        return name == litehtml::_overflow_ && value > litehtml::overflow_hidden ? int(litehtml::overflow_visible)
                                                                                 : value;
    }
    litehtml::css_length get_length_property(litehtml::string_id name, bool inherited, litehtml::css_length otherwise,
                                             litehtml::uint_ptr at) const override
    {
        if (DisplayOf(*this) == litehtml::display_table_cell) { // its height is its least one
            if (name == litehtml::_height_)
                return otherwise;
            name = name == litehtml::_min_height_ ? litehtml::_height_ : name;
        }
        const bool isHeight = name == litehtml::_height_ || name == litehtml::_max_height_;
        if (isHeight && Element::get_enum_property(litehtml::_overflow_, false, 0, 0) > litehtml::overflow_hidden)
            return otherwise;
        const litehtml::css_length value = Element::get_length_property(name, inherited, otherwise, at);
        return name == litehtml::_margin_right_ && !value.is_predefined() && !value.val() && IsInRow()
                   ? litehtml::css_length(kGap)
                   : value;
    }
    static constexpr float kGap = 8; // nothing runs together
    bool IsInRow() const
    {
        const auto around = this->parent();
        return around && DisplayOf(*around) >= litehtml::display_flex
               && around->css().get_flex_direction() <= litehtml::flex_direction_row_reverse;
    }

    // --- limits ---
    std::string get_custom_property(litehtml::string_id name, const std::string& otherwise) const override
    {
        Patience::Check(); // variables may stand in each other
        return Element::get_custom_property(name, otherwise);
    }
    BoxPtr create_render_item(const BoxPtr& around) override
    {
        Patience::Check();
        if (Grid(*this).IsTooLarge() || (!around && LayoutsOf(*this, 1) > kMostLayouts))
            throw PageRefused();
        const BoxPtr made = Element::create_render_item(around);
        auto* const table = dynamic_cast<litehtml::render_item_table*>(made.get());
        if (!table)
            return made;
        const auto own = std::make_shared<TableBox>(*table);
        for (const BoxPtr& part : std::exchange(made->children(), {}))
            own->add_child(part);
        this->get_document()->add_tabular(own);
        return own;
    }
    // Nobody asks while boxes are laid out, and what is as wide as it must be is laid out several times.
    static constexpr double kMostLayouts = 5'000'000;
    static double LayoutsOf(const litehtml::element& element, double times)
    {
        const litehtml::style_display display = DisplayOf(element);
        const bool isTried = element.is_float() || display == litehtml::display_table_cell
                             || display == litehtml::display_flex || element.is_inline_box();
        double all = times *= isTried ? 3 : 1;
        EachIn(element, [&](const litehtml::element& child) {
            if (all <= kMostLayouts)
                all += LayoutsOf(child, times);
        });
        return all;
    }
    litehtml::element::ptr find_ancestor(const litehtml::css_selector& selector, bool pseudo, bool* isPseudo) override
    {
        Patience::Check();
        return Element::find_ancestor(selector, pseudo, isPseudo);
    }
    void apply_stylesheet(const litehtml::css& style) override
    {
        Patience::Check();
        Element::apply_stylesheet(style);
    }
    void draw(litehtml::uint_ptr dc, int x, int y, const litehtml::position* clip, const BoxPtr& box) override
    {
        Patience::Check();
        Element::draw(dc, x, y, clip, box);
    }
};

#else

// How a container places what stands in it. The library knows none that does it itself.
enum class Items {
    AsTheyAre,
    Cells, // beside each other: it becomes a table
    Tiles, // and below, where there is no room left
    Lines  // each on its own
};
struct Container
{
    Items items = Items::AsTheyAre;
    int rows = 0;   // around this one and itself; a table in a table is laid out several times as often
    int around = 0; // how wide the box is in which this one stands; 0: nobody said

protected:
    ~Container() = default;
};

template <class Element> class Watched : public Element, public Container
{
public:
    using Element::Element;

protected:
    void Look(const char* property, const std::string& value) // unless a style sheet says otherwise
    {
        this->m_style.add_property(property, value.c_str(), nullptr, false, this);
    }

private:
    // --- what the library does not know ---
    const char* get_style_property(const char* name, bool inherited, const char* otherwise) const override
    {
        if (*name == '-')
            Patience::Check(); // variables may stand in each other
        const char* const value = Element::get_style_property(name, inherited, otherwise);
        if (!strchr("dhmopvw", *name)) // this is asked all the time
            return value;
        if (IsOneOf(name, {"display"}))
            return Display(value);
        if (IsOneOf(name, {"position"}))
            return IsOneOf(value, {"sticky", "-webkit-sticky"}) ? "static" : value;
        if (this->m_display == litehtml::display_table_cell && IsOneOf(name, {"height", "min-height"}))
            return *name == 'h' ? otherwise : Element::get_style_property("height", false, otherwise); // its least one
        if (IsOneOf(name, {"height", "max-height"}))
            return Scrolls() ? otherwise : value;
        if (IsOneOf(name, {"overflow"}))
            return Scrolls() ? "visible" : value;
        const bool isOpen = IsOneOf(value, {otherwise}); // the page leaves it to us
        const Items around = isOpen ? Around() : Items::AsTheyAre;
        if (isOpen && items == Items::Cells && IsOneOf(name, {"width"}))
            return "100%";
        if ((around == Items::Cells && IsOneOf(name, {"padding-right"}))
            || (around == Items::Tiles && IsOneOf(name, {"margin-right"})))
            return "8px"; // nothing runs together
        return around == Items::Tiles && IsOneOf(name, {"vertical-align"}) ? "top" : value;
    }
    const char* Display(const char* wanted) const
    {
        if (items != Items::AsTheyAre)
            return items == Items::Cells ? "table" : "block";
        if (IsOneOf(wanted, {"inline-flex", "inline-grid"}))
            return "inline-block";
        if (IsOneOf(wanted, {"none"})
            || IsOneOf(Element::get_style_property("position", false, ""), {"absolute", "fixed"}))
            return wanted;
        switch (Around()) {
        case Items::Cells: return "table-cell";
        case Items::Tiles: return "inline-block";
        case Items::Lines: return IsOneOf(wanted, {"inline"}) ? "block" : wanted;
        default: return IsOneOf(wanted, {"flow-root"}) ? "block" : wanted;
        }
    }
    Items Around() const
    {
        const auto* const container = dynamic_cast<const Container*>(this->parent().get());
        return container ? container->items : Items::AsTheyAre;
    }
    void parse_styles(bool again) override
    {
        constexpr int kMostRows = 2;
        if (const char* const style = this->get_attr("style")) // the library looks at it too late
            this->m_style.add(style, nullptr, this);
        const auto own = [&](const char* name) {
            const char* const value = Element::get_style_property(name, false, "");
            return std::string(value ? value : "");
        };
        const auto* const container = dynamic_cast<const Container*>(this->parent().get());
        rows = container ? container->rows : 0;
        const std::string display = own("display"), flow = own("flex-direction") + own("flex-flow") + own("flex-wrap");
        const auto has = [&](const char* word) { return flow.find(word) != flow.npos; };
        items = display == "grid"                                      ? Items::Lines
                : display != "flex"                                    ? Items::AsTheyAre
                : has("column") || (!has("wrap") && rows >= kMostRows) ? Items::Lines
                : has("wrap") && !has("nowrap")                        ? Items::Tiles
                                                                       : Items::Cells;
        rows += items == Items::Cells;
        Element::parse_styles(again);
    }

    // A box with bars of its own. Here it grows instead.
    bool Scrolls() const
    {
        return std::ranges::any_of(std::initializer_list<const char*> {"overflow", "overflow-y"},
                                   [&](const char* name) {
                                       return IsOneOf(Element::get_style_property(name, false, ""), {"auto", "scroll"});
                                   });
    }
    bool is_floats_holder() const override { return Element::is_floats_holder() || Scrolls(); }

    // --- widths ---
    int place_element(const litehtml::element::ptr& element, int width) override
    {
        if (IsShare(element->get_css_width()))
            if (auto* const box = dynamic_cast<Container*>(element.get()))
                box->around = width;
        if (element->get_float() == litehtml::float_none) {
            const int taken = Element::place_element(element, width);
            return taken ? taken + element->get_inline_shift_right() : 0; // a badge's last word has room behind it
        }
        // The last line makes room, and the one above it would be aligned once more.
        std::vector<std::pair<litehtml::element::ptr, int>> above;
        if (this->m_boxes.size() > 1) {
            litehtml::elements_vector line;
            this->m_boxes.end()[-2]->get_elements(line);
            for (const auto& part : line)
                above.emplace_back(part, part->get_position().x);
        }
        const int taken = Element::place_element(element, width);
        for (const auto& [part, x] : above)
            part->get_position().x = x;
        if (element->left() < 0) // wider than its box: it begins where that does
            element->get_position().x -= element->left();
        return taken;
    }
    int render(int x, int y, int width, bool secondPass) override
    {
        Patience::Check();
        const litehtml::css_length given = this->m_css_width;
        if (IsShare(given) && around && !IsPlacedApart())
            SettleShare();
        const int taken = this->m_grid && this->m_grid->cols_count() ? RenderTable(x, y, width, secondPass)
                                                                     : Element::render(x, y, width, secondPass);
        if (IsOpen() && this->m_float != litehtml::float_none) // never narrower than what stands in it
            this->m_pos.width = std::max(this->m_pos.width, taken - this->content_margins_width());
        this->m_css_width = given;
        return taken;
    }
    // The library would take a share of the box around, and then of that box's own share once more.
    void SettleShare()
    {
        if (Measuring::IsOn())
            this->m_css_width.predef(0);
        else
            this->m_css_width = float(this->m_css_width.calc_percent(around));
    }
    bool IsPlacedApart() const { return this->m_el_position >= litehtml::element_position_absolute; }

    int RenderTable(int x, int y, int width, bool secondPass)
    {
        this->calc_outlines(width);
        const int gaps = GapsIn(*this->m_grid, this->m_border_collapse, this->m_border_spacing_x, this->m_borders),
                  room = IsOpen() ? width - this->content_margins_width()
                                  : this->calc_width(width) - this->m_padding.width() - this->m_borders.width();
        const int columns = ShareOut(*this->m_grid, *this, room - gaps, HowWide(), [](Box& cell, int room) {
            const Measuring measuring;
            return cell.render(0, 0, room);
        });
        if (!Measuring::IsOn())
            return Element::render(x, y, width, secondPass);
        this->m_pos.width = columns + gaps;
        return this->width();
    }
    bool IsOpen() const { return this->m_css_width.is_predefined(); } // the page says nothing
    TableWidth HowWide() const
    {
        if (!IsOpen())
            return IsOneOf(Element::get_style_property("table-layout", false, ""), {"fixed"}) ? TableWidth::Fixed
                                                                                              : TableWidth::Given;
        auto around = this->parent();
        while (around && around->get_display() != litehtml::display_table_cell)
            around = around->parent();
        return around ? TableWidth::AsFilled : TableWidth::AsNeeded;
    }
    void set_css_width(litehtml::css_length&) override {} // each cell would get that of the first one in its column

    // --- limits ---
    static bool IsTable(const litehtml::element& element)
    {
        const litehtml::style_display display = DisplayOf(element);
        return display == litehtml::display_table || display == litehtml::display_inline_table;
    }
    void init() override
    {
        for (const auto& child : this->m_children)
            if (IsTable(*child) && Grid(*child).IsTooLarge())
                throw PageRefused();
        Element::init();
    }
    litehtml::element::ptr find_ancestor(const litehtml::css_selector& selector, bool pseudo, bool* isPseudo) override
    {
        Patience::Check();
        return Element::find_ancestor(selector, pseudo, isPseudo);
    }
    void apply_stylesheet(const litehtml::css& style) override
    {
        Patience::Check();
        Element::apply_stylesheet(style);
    }
    void draw(litehtml::uint_ptr dc, int x, int y, const litehtml::position* clip) override
    {
        Patience::Check();
        Element::draw(dc, x, y, clip);
    }
};

#endif
}
