#include "outside/browser/PageElements.h"
#include "outside/browser/PageLimits.h"

#include "kernel/Text.h"

#include <litehtml/el_anchor.h>
#include <litehtml/el_body.h>
#include <litehtml/el_div.h>
#include <litehtml/el_font.h>
#include <litehtml/el_para.h>
#include <litehtml/el_table.h>
#include <litehtml/el_td.h>
#include <litehtml/el_text.h>
#include <litehtml/el_tr.h>

#include <algorithm>
#include <map>

namespace outside {
namespace {

using litehtml::element;

bool is(const char* value, std::initializer_list<const char*> names)
{
    return value && std::ranges::any_of(names, [&](const char* name) { return !strcasecmp(value, name); });
}

int numberOf(const element& element, const char* attribute, int otherwise)
{
    const char* const value = element.get_attr(attribute);
    return value && isdigit(BYTE(*value)) ? atoi(value) : otherwise;
}

std::string inUtf8(const char* text) { return kernel::Convert(text, kernel::kGbk, CP_UTF8); }

element::ptr textOf(const std::string& utf8, const litehtml::document::ptr& page)
{
    return std::make_shared<litehtml::el_text>(utf8.c_str(), page);
}

// --- tables ---

// The library keeps a table as a full grid, whatever little stands in it.
class Grid
{
public:
    explicit Grid(const element& table) { AddPart(table); }
    bool IsTooLarge() const { return m_rows * m_widest > kMostCells; }

private:
    static constexpr int64_t kMostCells = 1'000'000;

    void AddPart(const element& part)
    {
        for (size_t i = 0; i < part.get_children_count(); ++i) {
            const element& child = *part.get_child(int(i));
            switch (child.get_display()) {
            case litehtml::display_table_row: AddRow(child); break;
            case litehtml::display_table_row_group:
            case litehtml::display_table_header_group:
            case litehtml::display_table_footer_group: AddPart(child); break;
            default: break;
            }
        }
    }
    void AddRow(const element& row)
    {
        ++m_rows;
        for (; !m_ending.empty() && m_ending.begin()->first <= m_rows; m_ending.erase(m_ending.begin()))
            m_held -= m_ending.begin()->second;
        int64_t width = m_held;
        for (size_t i = 0; i < row.get_children_count(); ++i) {
            const element& cell = *row.get_child(int(i));
            const int columns = numberOf(cell, "colspan", 1), rows = numberOf(cell, "rowspan", 1);
            width += columns;
            if (rows > 1) {
                m_held += columns;
                m_ending[m_rows + rows] += columns;
            }
        }
        m_widest = std::max(m_widest, width);
    }

    int64_t m_rows = 0, m_widest = 0, m_held = 0; // columns that cells of rows above reach into
    std::map<int64_t, int64_t> m_ending;          // of those, by the first row that is free again
};

bool isTable(const element& element)
{
    return element.get_display() == litehtml::display_table || element.get_display() == litehtml::display_inline_table;
}

// --- all elements ---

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
    int rows = 0; // around this one and itself; a table in a table is laid out several times as often

protected:
    ~Container() = default;
};

template <class Element> class Watched : public Element, public Container
{
public:
    using Element::Element;

    // As far as browsers follow it.
    void set_attr(const char* name, const char* value) override
    {
        constexpr int kMostColumns = 1000, kMostRows = 65534;
        constexpr size_t kMostClasses = 4000; // letters
        const int most = is(name, {"colspan"}) ? kMostColumns : is(name, {"rowspan"}) ? kMostRows : 0;
        const std::string cut = most                    ? std::to_string(std::clamp(atoi(value), 1, most))
                                : is(name, {"class"}) ? std::string(value).substr(0, kMostClasses)
                                                      : value;
        Element::set_attr(name, cut.c_str());
    }

private:
    void parse_attributes() override
    {
        Element::parse_attributes();
        if (this->m_tag == "ol")
            NumberItems();
        else if (this->m_tag == "td" || this->m_tag == "th")
            TakePadding();
        else if (this->m_tag == "select")
            ShowChoice();
        else if (this->m_tag == "q")
            Say("”");
        else if (this->m_tag == "hr")
            TakeLine();
        else if (this->m_tag == "input" || this->m_tag == "textarea")
            TakeSize();
        if constexpr (std::is_same_v<Element, litehtml::el_font>)
            if (const char* const face = this->get_attr("face"))
                Look("font-family", face);
        if constexpr (std::is_same_v<Element, litehtml::el_body>) // tables and their cells know it themselves
            if (const char* const colour = this->get_attr("bgcolor"))
                Look("background-color", colour);
    }
    void Look(const char* property, const std::string& value) // unless a style sheet says otherwise
    {
        this->m_style.add_property(property, value.c_str(), nullptr, false, this);
    }
    void NumberItems()
    {
        constexpr int kMost = 9'999'999;
        int number = numberOf(*this, "start", 1);
        for (const auto& item : this->m_children)
            if (!strcmp(item->get_tagName(), "li")) {
                number = std::clamp(numberOf(*item, "value", number), 0, kMost);
                item->set_attr("list_index", std::to_string(number++).c_str());
            }
        const char* const type = this->get_attr("type");
        switch (type ? *type : 0) {
        case 'a': return Look("list-style-type", "lower-latin");
        case 'A': return Look("list-style-type", "upper-latin");
        case 'i': return Look("list-style-type", "lower-roman");
        case 'I': return Look("list-style-type", "upper-roman");
        }
    }
    void TakePadding()
    {
        auto table = this->parent();
        while (table && strcmp(table->get_tagName(), "table"))
            table = table->parent();
        if (const char* const padding = table ? table->get_attr("cellpadding") : nullptr)
            Look("padding", std::to_string(atoi(padding)) + "px");
    }
    void ShowChoice()
    {
        element::ptr chosen;
        const std::function<void(element&)> look = [&](element& part) {
            for (size_t i = 0; i < part.get_children_count(); ++i) {
                const element::ptr child = part.get_child(int(i));
                look(*child);
                if (!strcmp(child->get_tagName(), "option") && (!chosen || child->get_attr("selected")))
                    chosen = child;
            }
        };
        look(*this);
        if (chosen)
            chosen->set_attr("style", "display: inline");
        if (!this->get_attr("multiple"))
            Say(" ▼");
    }
    void Say(const char* text) { this->appendChild(textOf(inUtf8(text), this->get_document())); }
    void TakeLine()
    {
        if (const char* const width = this->get_attr("width"))
            Look("width", width);
        if (const int height = numberOf(*this, "size", 0))
            Look("height", std::to_string(std::clamp(height - 2, 0, 100)) + "px");
    }
    void TakeSize()
    {
        const int letters = numberOf(*this, this->m_tag == "input" ? "size" : "cols", 0), rows = numberOf(*this, "rows", 0);
        if (letters)
            Look("width", std::to_string(std::min(letters, 200) * 7) + "px");
        if (rows)
            Look("height", std::to_string(std::min(rows, 100) * 16) + "px");
    }

    // --- what the library does not know ---
    const char* get_style_property(const char* name, bool inherited, const char* otherwise) const override
    {
        if (*name == '-')
            Patience::Check(); // variables may stand in each other
        const char* const value = Element::get_style_property(name, inherited, otherwise);
        if (is(name, {"position"}))
            return is(value, {"sticky", "-webkit-sticky"}) ? "static" : value;
        if (is(name, {"display"}))
            return Display(value);
        if (is(name, {"width"}) && items == Items::Cells && is(value, {otherwise}))
            return "100%";
        if (is(name, {"padding-right", "margin-right"}) && is(value, {otherwise}) && Around() != Items::AsTheyAre)
            return Around() == (*name == 'p' ? Items::Cells : Items::Tiles) ? "8px" : value;
        if (is(name, {"height", "max-height"}))
            return Scrolls() ? otherwise : value;
        return is(name, {"overflow"}) && Scrolls() ? "visible" : value;
    }
    const char* Display(const char* wanted) const
    {
        if (items != Items::AsTheyAre)
            return items == Items::Cells ? "table" : "block";
        if (is(wanted, {"inline-flex", "inline-grid"}))
            return "inline-block";
        if (is(wanted, {"none"}) || is(Element::get_style_property("position", false, ""), {"absolute", "fixed"}))
            return wanted;
        switch (Around()) {
        case Items::Cells: return "table-cell";
        case Items::Tiles: return "inline-block";
        case Items::Lines: return is(wanted, {"inline"}) ? "block" : wanted;
        default: return is(wanted, {"flow-root"}) ? "block" : wanted;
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
        const auto own = [&](const char* name) {
            const char* const value = Element::get_style_property(name, false, "");
            return std::string(value ? value : "");
        };
        const auto* const container = dynamic_cast<const Container*>(this->parent().get());
        rows = container ? container->rows : 0;
        const std::string display = own("display"), flow = own("flex-direction") + own("flex-flow") + own("flex-wrap");
        const auto has = [&](const char* word) { return flow.find(word) != flow.npos; };
        items = display == "grid"                                         ? Items::Lines
                : display != "flex"                                       ? Items::AsTheyAre
                : has("column") || (!has("wrap") && rows >= kMostRows)    ? Items::Lines
                : has("wrap") && !has("nowrap")                           ? Items::Tiles
                                                                          : Items::Cells;
        rows += items == Items::Cells;
        Element::parse_styles(again);
    }

    // A box with bars of its own. Here it grows instead.
    bool Scrolls() const
    {
        return std::ranges::any_of(std::initializer_list<const char*> {"overflow", "overflow-y"}, [&](const char* name) {
            return is(Element::get_style_property(name, false, ""), {"auto", "scroll"});
        });
    }
    bool is_floats_holder() const override { return Element::is_floats_holder() || Scrolls(); }

    // --- limits ---
    void init() override
    {
        for (const auto& child : this->m_children)
            if (isTable(*child) && Grid(*child).IsTooLarge())
                throw PageRefused();
        Element::init();
    }
    element::ptr find_ancestor(const litehtml::css_selector& selector, bool pseudo, bool* isPseudo) override
    {
        Patience::Check();
        return Element::find_ancestor(selector, pseudo, isPseudo);
    }
    int render(int x, int y, int width, bool secondPass) override
    {
        Patience::Check();
        return Element::render(x, y, width, secondPass);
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

template <class Element> element::ptr make(const litehtml::document::ptr& page)
{
    return std::make_shared<Watched<Element>>(page);
}

// --- styles and forms ---

class Sheet : public litehtml::html_tag
{
public:
    Sheet(const litehtml::document::ptr& page, PageSheets& sheets) : html_tag(page), m_sheets(sheets) {}

private:
    void parse_attributes() override
    {
        std::string text;
        for (const auto& part : m_children)
            part->get_text(text);
        get_document()->add_stylesheet(m_sheets.Tame(text).c_str(), nullptr, get_attr("media"));
    }

    PageSheets& m_sheets;
};

// What stands in a field. Nobody can type here.
std::string textOfInput(const litehtml::string_map& attributes)
{
    const auto valueOf = [&](const char* name) {
        const auto found = attributes.find(name);
        return found == attributes.end() ? std::string() : found->second;
    };
    const std::string type = valueOf("type"), value = valueOf("value");
    if (is(type.c_str(), {"checkbox", "radio"}))
        return !attributes.count("checked") ? "" : inUtf8(type == "radio" ? "●" : "√");
    if (is(type.c_str(), {"password"}))
        return std::string(std::min<size_t>(value.size(), 100), '*');
    return !value.empty()                 ? value
           : is(type.c_str(), {"submit"}) ? inUtf8("提交")
           : is(type.c_str(), {"reset"})  ? inUtf8("重置")
                                          : valueOf("placeholder");
}

}

element::ptr MakeElement(const std::string& tag, const litehtml::string_map& attributes,
                         const litehtml::document::ptr& page, PageSheets& sheets)
{
    using namespace litehtml;
    static constexpr struct
    {
        const char* tag;
        element::ptr (*make)(const document::ptr&);
    } kKinds[] = {{"a", make<el_anchor>},  {"body", make<el_body>}, {"div", make<el_div>},
                  {"font", make<el_font>}, {"p", make<el_para>},    {"table", make<el_table>},
                  {"td", make<el_td>},     {"th", make<el_td>},     {"tr", make<el_tr>}};
    for (const auto& kind : kKinds)
        if (tag == kind.tag)
            return kind.make(page);
    const auto media = attributes.find("media");
    if ((tag == "style" || tag == "link") && media != attributes.end() && IsForOthers(media->second))
        return make<html_tag>(page);
    if (tag == "style")
        return std::make_shared<Sheet>(page, sheets);
    // These do their work while the page is read; the page makes them itself.
    static constexpr const char* kOthers[] = {"base", "br", "img", "link", "script", "title"};
    if (std::ranges::find(kOthers, tag) != std::end(kOthers))
        return nullptr;
    const element::ptr element = make<html_tag>(page);
    if (tag == "input" || tag == "q")
        element->appendChild(textOf(tag == "q" ? inUtf8("“") : textOfInput(attributes), page));
    return element;
}
}
