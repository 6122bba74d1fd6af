/*
 * Turns tags into litehtml elements and adds what the library leaves out. MakeElement picks a kind
 * by tag and wraps it in Part, or gives null so that the library makes the element itself. Part
 * trims some attributes as they are set; later, when its children are in place and
 * parse_attributes is called, it turns attributes into styles and adds list numbers, closing
 * quotes and the like. The text of style elements passes through PageSheets before the document
 * gets it. KeepLines works on the boxes of the finished page.
 */
#include "outside/browser/PageElements.h"
#include "outside/browser/WatchedElements.h"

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

#include <functional>

namespace outside {
namespace {

using litehtml::element;

// Literals here are in GBK while the library takes UTF-8, so they must pass through this;
// attribute values are used as they come.
std::string inUtf8(const char* text) { return kernel::Convert(text, kernel::kGbk, CP_UTF8); }

element::ptr textOf(const std::string& utf8, const litehtml::document::ptr& page)
{
    return std::make_shared<litehtml::el_text>(utf8.c_str(), page);
}

// Knows the attributes that the library does not.
template <class Element> class Part : public Watched<Element>
{
public:
    using Watched<Element>::Watched;

    // As far as browsers follow it.
    void set_attr(const char* name, const char* value) override
    {
        constexpr int kMostColumns = 1000, kMostRows = 65534;
        constexpr size_t kMostClasses = 4000; // letters
        const int most = IsOneOf(name, {"colspan"}) ? kMostColumns : IsOneOf(name, {"rowspan"}) ? kMostRows : 0;
        // A colspan of 5000 becomes 1000; 0, a negative number or a word becomes 1. If most is 0,
        // the attribute is no span and is not read as a number.
        const std::string cut = most                       ? std::to_string(std::clamp(atoi(value), 1, most))
                                : IsOneOf(name, {"class"}) ? std::string(value).substr(0, kMostClasses)
                                                           : value;
        Element::set_attr(name, cut.c_str());
    }
    bool appendChild(const element::ptr& child) override // of a table also what says how wide its columns are
    {
        // The library's table takes row groups and captions and drops other children, so a
        // colgroup goes past it straight to html_tag.
        return IsOneOf(child->get_tagName(), {"colgroup"}) ? litehtml::html_tag::appendChild(child)
                                                           : Element::appendChild(child);
    }

private:
    void parse_attributes() override
    {
        static constexpr struct
        {
            const char* tag;
            void (Part::*take)();
        } kAttributes[] = {{"body", &Part::TakeGround}, {"col", &Part::TakeWidth},     {"colgroup", &Part::TakeWidth},
                           {"font", &Part::TakeFace},   {"hr", &Part::TakeLine},       {"input", &Part::TakeSize},
                           {"ol", &Part::NumberItems},  {"q", &Part::EndQuotation},    {"select", &Part::ShowChoice},
                           {"td", &Part::TakePadding},  {"textarea", &Part::TakeSize}, {"th", &Part::TakePadding}};
        Element::parse_attributes();
        // The tag decides, not the class: td and th share a class, and so do the tags that are
        // plain html_tag.
        for (const auto& [tag, take] : kAttributes)
            if (!strcmp(this->get_tagName(), tag))
                (this->*take)();
    }
    void TakeGround() // tables and their cells know it themselves
    {
        if (const char* const colour = this->get_attr("bgcolor"))
            this->Look("background-color", colour);
    }
    void TakeFace()
    {
        if (const char* const face = this->get_attr("face"))
            this->Look("font-family", face);
    }
    void NumberItems()
    {
        constexpr int kMost = 9'999'999;
        // With start 3 and three items, of which the second has value 10, the numbers are 3, 10
        // and 11. A negative start counts as missing and gives 1. Clamping before the increment
        // keeps the number from overflowing.
        int number = NumberOf(*this, "start", 1);
        for (const auto& item : this->m_children)
            if (!strcmp(item->get_tagName(), "li")) {
                number = std::clamp(NumberOf(*item, "value", number), 0, kMost);
                item->set_attr("list_index", std::to_string(number++).c_str());
            }
        const char* const type = this->get_attr("type");
        // The first letter decides, and its case matters. Other types, such as 1, leave the style
        // as it is.
        switch (type ? *type : 0) {
        case 'a': return this->Look("list-style-type", "lower-latin");
        case 'A': return this->Look("list-style-type", "upper-latin");
        case 'i': return this->Look("list-style-type", "lower-roman");
        case 'I': return this->Look("list-style-type", "upper-roman");
        }
    }
    void TakePadding()
    {
        // Padding is given on the table but needed on the cell. The nearest table counts, even if
        // it has no cellpadding and one around it does; a cell outside a table gets none.
        auto table = this->parent();
        while (table && strcmp(table->get_tagName(), "table"))
            table = table->parent();
        if (const char* const padding = table ? table->get_attr("cellpadding") : nullptr)
            this->Look("padding", std::to_string(atoi(padding)) + "px");
    }
    void ShowChoice()
    {
        litehtml::element* chosen = nullptr;
        // Goes through the tree in page order, so options inside groups are found too. The first
        // option stands until one with selected replaces it; of several selected ones the last
        // wins. It is a std::function because it has to call itself.
        const std::function<void(element&)> look = [&](element& part) {
            if (!strcmp(part.get_tagName(), "option") && (!chosen || part.get_attr("selected")))
                chosen = &part;
            EachIn(part, look);
        };
        look(*this);
        if (chosen)
            chosen->set_attr("style", "display: inline");
        if (!this->get_attr("multiple"))
            Say(" ▼");
    }
    // Waits until the contents are in place, so that the mark lands behind them; MakeElement puts
    // the opening one in front.
    void EndQuotation() { Say("”"); }
    void Say(const char* text) { this->appendChild(textOf(inUtf8(text), this->get_document())); }
    void TakeWidth()
    {
        if (const char* const width = this->get_attr("width"))
            this->Look("width", width);
    }
    void TakeLine()
    {
        TakeWidth();
        // A size of 5 gives 3px and a size of 1 gives 0px; without a size, or with 0, the height
        // is left alone.
        if (const int height = NumberOf(*this, "size", 0))
            this->Look("height", std::to_string(std::clamp(height - 2, 0, 100)) + "px");
    }
    void TakeSize()
    {
        // A size goes before cols. A textarea with 40 cols and 5 rows becomes 280px by 80px; the
        // limits come to 1400px and 1600px.
        const int letters = NumberOf(*this, "size", NumberOf(*this, "cols", 0)), rows = NumberOf(*this, "rows", 0);
        if (letters)
            this->Look("width", std::to_string(std::min(letters, 200) * 7) + "px");
        if (rows)
            this->Look("height", std::to_string(std::min(rows, 100) * 16) + "px");
    }
};

template <class Element> element::ptr make(const litehtml::document::ptr& page)
{
    return std::make_shared<Part<Element>>(page);
}

// --- styles and forms ---

class Sheet : public litehtml::html_tag
{
public:
    // The sheets are kept by reference and must outlive the element.
    Sheet(const litehtml::document::ptr& page, PageSheets& sheets) : html_tag(page), m_sheets(sheets) {}

private:
    void parse_attributes() override
    {
        // The text lies in the children, so it can be gathered only once they are appended. The
        // library parses the collected sheets after the attributes, so this is still in time.
        std::string text;
        for (const auto& part : m_children)
            part->get_text(text);
        get_document()->add_stylesheet(m_sheets.Tame(text).c_str(), nullptr, MediaHere(get_attr("media", "")).c_str());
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
    // The mere presence of checked counts, whatever its value; the field's own value is not shown.
    if (IsOneOf(type.c_str(), {"checkbox", "radio"}))
        return !attributes.count("checked") ? "" : inUtf8(type == "radio" ? "●" : "√");
    // One star for each byte, not for each letter: a letter of three bytes in UTF-8 gives three.
    if (IsOneOf(type.c_str(), {"password"}))
        return std::string(std::min<size_t>(value.size(), 100), '*');
    // The page's own value goes first, then the usual caption of a button, and the placeholder
    // last.
    return !value.empty()                      ? value
           : IsOneOf(type.c_str(), {"submit"}) ? inUtf8("提交")
           : IsOneOf(type.c_str(), {"reset"})  ? inUtf8("重置")
                                               : valueOf("placeholder");
}

}

void KeepLines([[maybe_unused]] litehtml::document& page)
{
#if BOXES_ARE_APART
    // Starts empty for each page and is shared by the whole walk through the boxes. Where elements
    // are their own boxes, nothing is done.
    std::map<BoxPtr, BoxPtr> kept;
    if (const BoxPtr whole = WholeOf(page))
        KeepLines(*whole, kept);
#endif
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
    // Must come before the null for link below: the library's own link element would load the
    // sheet. A plain element in its place keeps styles for other media out.
    const auto media = attributes.find("media");
    if ((tag == "style" || tag == "link") && media != attributes.end() && MediaHere(media->second).empty())
        return make<html_tag>(page);
    if (tag == "style")
        return std::make_shared<Sheet>(page, sheets);
    // These do their work while the page is read; the page makes them itself.
    static constexpr const char* kOthers[] = {"base", "br", "img", "link", "script", "title"};
    if (std::ranges::find(kOthers, tag) != std::end(kOthers))
        return nullptr;
    const element::ptr element = make<html_tag>(page);
    // The new element is still empty, so the opening quote comes before anything the page puts
    // inside.
    if (tag == "input" || tag == "q")
        element->appendChild(textOf(tag == "q" ? inUtf8("“") : textOfInput(attributes), page));
    return element;
}
}
