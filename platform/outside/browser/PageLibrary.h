// The library that lays pages out, in the two shapes in which systems have it: up to 0.6 an element is its own box,
// later ones have a tree of boxes beside that of the elements.
#pragma once

#include <litehtml/litehtml.h>
#include <litehtml/url.h>

#if __has_include(<litehtml/render_item.h>)
#include <litehtml/render_inline_context.h>
#include <litehtml/render_item.h>
#include <litehtml/render_table.h>
// Both branches below define the same names, so code that uses them compiles with either shape. A
// helper added to one is needed in the other as well.
#define BOXES_ARE_APART 1
#else
#define BOXES_ARE_APART 0
#endif

namespace outside {

#if BOXES_ARE_APART

typedef litehtml::render_item Box;
constexpr litehtml::font_style kItalic = litehtml::font_style_italic;
inline const std::string& TextOf(const litehtml::url& address) { return address.str(); }

// The box holds its element, so the reference is good as long as the box is.
inline litehtml::element& ElementOf(Box& box) { return *box.src_el(); }
inline litehtml::position& PositionOf(Box& box) { return box.pos(); } // in its parent
inline litehtml::style_display DisplayOf(const litehtml::element& element) { return element.css().get_display(); }
inline litehtml::uint_ptr FontOf(litehtml::element& element) { return element.css().get_font(); }
inline litehtml::css_length GivenWidthOf(const litehtml::element& element) { return element.css().get_width(); }
inline int AroundContentOf(const Box& box) { return box.content_offset_width(); }

// Goes one level deep; whoever wants the whole tree calls it again from inside what. Boxes and
// elements need an overload each here, while in the other shape one serves for both.
template <class Do> void EachIn(Box& box, Do what) // its boxes
{
    for (const auto& inner : box.children())
        what(*inner);
}
template <class Do> void EachIn(const litehtml::element& element, Do what) // its elements
{
    for (const auto& child : element.children())
        what(*child);
}

inline std::shared_ptr<Box> WholeOf(litehtml::document& page)
{
    // The list of boxes is protected in the library. A derived class may name the member, and the
    // pointer to it then works on any element; no Boxes is ever made.
    struct Boxes : litehtml::element
    {
        static auto Of(const litehtml::element& element) { return element.*&Boxes::m_renders; }
    };
    // A page without a root gets an empty list of the same type, and so a null box.
    const auto boxes = page.root() ? Boxes::Of(*page.root()) : decltype(Boxes::Of(*page.root())) {};
    // The element holds its boxes weakly, so this is null too when the box is gone. If the root
    // has several, the first counts.
    return boxes.empty() ? nullptr : boxes.front().lock();
}

#else

typedef litehtml::element Box;
constexpr litehtml::font_style kItalic = litehtml::fontStyleItalic;
inline const std::string& TextOf(const litehtml::url& address) { return address.string(); }

inline litehtml::element& ElementOf(Box& box) { return box; }
inline litehtml::position& PositionOf(Box& box) { return box.get_position(); }
inline litehtml::style_display DisplayOf(const litehtml::element& element) { return element.get_display(); }
inline litehtml::uint_ptr FontOf(litehtml::element& element) { return element.get_font(); }
inline litehtml::css_length GivenWidthOf(const litehtml::element& element) { return element.get_css_width(); }
inline int AroundContentOf(const Box& box) { return box.content_margins_width(); }

template <class Do> void EachIn(const litehtml::element& element, Do what)
{
    for (size_t i = 0; i < element.get_children_count(); ++i)
        what(*element.get_child(int(i)));
}
inline std::shared_ptr<Box> WholeOf(litehtml::document& page) { return page.root(); }

#endif

// Takes leading digits, so "12px" gives 12. A missing attribute, "-3", "+3" or " 3" gives
// otherwise. The cast is needed because isdigit must not get a negative char, which bytes of UTF-8
// text can be.
inline int NumberOf(const litehtml::element& element, const char* attribute, int otherwise)
{
    const char* const value = element.get_attr(attribute);
    return value && isdigit(BYTE(*value)) ? atoi(value) : otherwise;
}
}
