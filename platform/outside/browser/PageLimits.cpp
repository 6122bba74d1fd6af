#include "outside/browser/PageLimits.h"

#include <gumbo.h>
#include <litehtml/el_anchor.h>
#include <litehtml/el_body.h>
#include <litehtml/el_div.h>
#include <litehtml/el_font.h>
#include <litehtml/el_para.h>
#include <litehtml/el_table.h>
#include <litehtml/el_td.h>
#include <litehtml/el_tr.h>

#include <csetjmp>
#include <time.h>

namespace outside {
namespace {

constexpr int64_t kSecond = 1'000'000'000, kLongest = kSecond;
constexpr int kDeepest = 400, kMostParts = 200'000;
constexpr size_t kMostMemory = size_t(256) << 20;

int64_t timeOf(clockid_t clock)
{
    timespec time;
    clock_gettime(clock, &time);
    return time.tv_sec * kSecond + time.tv_nsec;
}
int64_t processorTime() { return timeOf(CLOCK_THREAD_CPUTIME_ID); }
int64_t wallTime() { return timeOf(CLOCK_MONOTONIC); }

// The parser's memory. It goes in one piece: taking a tree apart would climb down all of it.
struct Heap
{
    std::vector<std::unique_ptr<char[]>> blocks;
    size_t used = 0, left = 0;
    char* next = nullptr;
    jmp_buf tooMuch; // the parser knows no exceptions, and no failure
};

void* take(void* user, size_t size)
{
    constexpr size_t kAlign = alignof(max_align_t), kBlock = 1 << 20;
    Heap& heap = *static_cast<Heap*>(user);
    size = (size + kAlign - 1) / kAlign * kAlign;
    if (heap.used + size > kMostMemory || Patience::IsOver())
        longjmp(heap.tooMuch, 1);
    if (size > heap.left) {
        heap.left = std::max(size, kBlock);
        heap.blocks.emplace_back(new char[heap.left]);
        heap.next = heap.blocks.back().get();
    }
    heap.used += size;
    heap.left -= size;
    return std::exchange(heap.next, heap.next + size);
}

const GumboOutput* parse(const std::string& html, Heap& heap)
{
    GumboOptions options = kGumboDefaultOptions;
    options.allocator = take;
    options.deallocator = [](void*, void*) {};
    options.userdata = &heap;
    options.max_errors = 0;
    return setjmp(heap.tooMuch) ? nullptr : gumbo_parse_with_options(&options, html.data(), html.size());
}

}

void CheckPage(const std::string& html)
{
    Heap heap;
    const GumboOutput* const tree = parse(html, heap);
    if (!tree)
        throw PageRefused();
    int parts = 0;
    std::vector<std::pair<const GumboNode*, int>> open {{tree->document, 0}};
    while (!open.empty()) {
        const auto [node, depth] = open.back();
        open.pop_back();
        const GumboVector* const inner = node->type == GUMBO_NODE_DOCUMENT ? &node->v.document.children
                                         : node->type == GUMBO_NODE_ELEMENT || node->type == GUMBO_NODE_TEMPLATE
                                             ? &node->v.element.children
                                             : nullptr;
        if (depth > kDeepest || ++parts > kMostParts)
            throw PageRefused();
        for (unsigned i = 0; inner && i < inner->length; ++i)
            open.emplace_back(static_cast<const GumboNode*>(inner->data[i]), depth + 1);
    }
}

thread_local const Patience* Patience::s_current;

Patience::Patience() : m_before(std::exchange(s_current, this)), m_begun(wallTime()), m_end(processorTime() + kLongest)
{
}

// The clock on the wall is looked at much faster than the processor's, and is never behind it.
bool Patience::IsOver()
{
    return s_current && wallTime() - s_current->m_begun > kLongest && processorTime() > s_current->m_end;
}

namespace {

template <class Element> class Watched : public Element
{
public:
    using Element::Element;

private:
    void parse_attributes() override
    {
        Element::parse_attributes();
        if (this->m_tag == "ol")
            NumberItems();
        if constexpr (std::is_same_v<Element, litehtml::el_body>) // tables and their cells know it themselves
            if (const char* const colour = this->get_attr("bgcolor"))
                this->m_style.add_property("background-color", colour, nullptr, false, this);
    }
    void NumberItems()
    {
        const char* const start = this->get_attr("start");
        int number = start ? atoi(start) : 1;
        for (const auto& item : this->m_children)
            if (!strcmp(item->get_tagName(), "li"))
                item->set_attr("list_index", std::to_string(number++).c_str());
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

template <class Element> litehtml::element::ptr make(const litehtml::document::ptr& page)
{
    return std::make_shared<Watched<Element>>(page);
}

}

litehtml::element::ptr MakeElement(const std::string& tag, const litehtml::document::ptr& page)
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
    // These do their work while the page is read; the page makes them itself.
    static constexpr const char* kOthers[] = {"base", "br", "img", "link", "script", "style", "title"};
    const bool isOther = std::ranges::find(kOthers, tag) != std::end(kOthers);
    return isOther ? nullptr : make<html_tag>(page);
}
}
