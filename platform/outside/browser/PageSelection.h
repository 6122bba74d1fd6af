// The texts of a page in the order in which they are read, and what is selected of them. Points are the document's.
#pragma once

#include "outside/browser/PageLibrary.h"
#include "win/types.h"

#include <compare>
#include <functional>
#include <string>
#include <vector>

namespace outside {

// Where a box stands in the document.
litehtml::position PlacementOf(Box&);

class PageSelection
{
public:
    typedef std::function<int(const char* text, litehtml::uint_ptr font)> Measure;
    explicit PageSelection(Measure measure) : m_measure(std::move(measure)) {}

    void Read(Box& whole);                     // after each layout; what is selected stays
    void SelectAs(const PageSelection& other); // when both have the same words

    bool IsText(POINT) const;
    // These answer the part that looks different now; it may be empty.
    litehtml::position Begin(POINT); // here; nothing is selected yet
    litehtml::position ExtendTo(POINT);
    litehtml::position SelectWord(POINT);
    litehtml::position SelectAll();

    // The right end of the figure that begins in this place, with the 亿 or the like that belongs to it.
    int EndOfFigure(const litehtml::position&) const;

    bool IsEmpty() const { return m_anchor == m_end; }
    std::string Text() const; // in UTF-8, its lines end with CR LF
    std::vector<litehtml::position> Boxes(int top, int bottom) const;

private:
    struct Word
    {
        litehtml::position place;
        std::string text, before; // and what stands between it and the one before
        litehtml::uint_ptr font;
    };
    struct Place
    {
        int word = 0, offset = 0; // in bytes
        auto operator<=>(const Place&) const = default;
    };
    class Reader;

    int WordAt(POINT) const; // the nearest one
    Place PlaceAt(POINT) const;
    int WidthOf(const Word&, int bytes) const; // of its beginning
    litehtml::position Select(Place anchor, Place end);
    litehtml::position BandOf(Place, Place) const; // across the page

    const Measure m_measure;
    std::vector<Word> m_words;
    Place m_anchor, m_end;
};
}
