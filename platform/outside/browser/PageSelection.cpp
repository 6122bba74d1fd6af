/*
 * Turns the laid out boxes of a page into a flat list of words, and answers from it what text is
 * near a point, what is selected and which rectangles that covers. A selection is two places, each
 * a word's index and a byte offset, and either may come first. Points become places through the
 * nearest word; the selecting methods store the places and return the band that changed. As places
 * are indexes, the list must be read before they mean anything, and again after each layout.
 */
#include "outside/browser/PageSelection.h"
#include "kernel/ShownText.h"

#include <algorithm>
#include <climits>

namespace outside {

// A table places its cells itself: the rows between them and it count for nothing.
static bool placesItsParts(Box& box)
{
    switch (DisplayOf(ElementOf(box))) {
    case litehtml::display_table_row:
    case litehtml::display_table_row_group:
    case litehtml::display_table_header_group:
    case litehtml::display_table_footer_group: return false;
    default: return true;
    }
}

// A page may ask for any number of pixels. Two such places can still be added.
static int Within(int64_t pixels)
{
    // 268,435,456: twice that is still well below the largest int.
    constexpr int kFarthest = 1 << 28;
    return static_cast<int>(std::clamp<int64_t>(pixels, -kFarthest, kFarthest));
}

// Adds up the offsets of the ancestors, since each box knows only its place in the one that places
// it. A cell at x 30 in a table at x 100 gets 130, whatever its row says. The sum is clamped at
// each step, so deep nesting cannot overflow it.
litehtml::position PlacementOf(Box& box)
{
    litehtml::position place = PositionOf(box);
    for (auto parent = box.parent(); parent; parent = parent->parent())
        if (placesItsParts(*parent)) {
            place.x = Within(int64_t(place.x) + PositionOf(*parent).x);
            place.y = Within(int64_t(place.y) + PositionOf(*parent).y);
        }
    return place;
}

// --- reading the page ---

class PageSelection::Reader
{
public:
    explicit Reader(std::vector<Word>& words) : m_words(words) {}

    // Goes through the boxes depth first, which gives the reading order. The origin is the corner
    // of the nearest ancestor that places its parts, and block is the nearest element around that
    // is not inline.
    void Read(Box& box, POINT origin, const litehtml::element* block)
    {
        litehtml::element& element = ElementOf(box);
        const litehtml::style_display display = DisplayOf(element);
        // Returning here leaves out everything inside as well.
        if (display == litehtml::display_none || element.is_comment())
            return;
        const litehtml::position& place = PositionOf(box);
        const POINT here {Within(int64_t(origin.x) + place.x), Within(int64_t(origin.y) + place.y)};
        // Breaks and blanks are only remembered until a word follows. A break replaces a blank, a
        // blank never replaces a break, and several in a row count as one.
        if (element.is_break())
            m_between = "\r\n";
        else if (element.is_white_space())
            m_between = m_between.empty() ? " " : m_between;
        else if (display == litehtml::display_inline_text)
            Add(element, {here.x, here.y, Within(place.width), Within(place.height)}, block);
        // Raised and lowered figures are inline blocks in the page style. Taken as blocks, they
        // would be cut off from their word by a tab or a new line.
        const bool isInline = display == litehtml::display_inline || IsSmallFigure(element);
        EachIn(box, [&](Box& inner) { Read(inner, placesItsParts(box) ? here : origin, isInline ? block : &element); });
    }

private:
    static bool IsSmallFigure(const litehtml::element& element)
    {
        return !strcmp(element.get_tagName(), "sup") || !strcmp(element.get_tagName(), "sub");
    }
    void Add(litehtml::element& element, const litehtml::position& place, const litehtml::element* block)
    {
        // A text without extent is no word; what was remembered before it waits for the next one.
        if (!place.width || !place.height)
            return;
        Word word {place, {}, std::exchange(m_between, {}), FontOf(element)};
        element.get_text(word.text);
        if (m_words.empty())
            word.before.clear();
        else if (block != m_block) // beside the last one: another cell of its row
            word.before = place.top() < m_words.back().place.bottom() && place.left() > m_words.back().place.left()
                              ? "\t"
                              : "\r\n";
        m_block = block;
        m_words.push_back(std::move(word));
    }

    std::vector<Word>& m_words;
    std::string m_between;
    const litehtml::element* m_block = nullptr;
};

void PageSelection::Read(Box& whole)
{
    // Another count of words means that the old indexes may point to other words or past the end,
    // so the selection is dropped.
    const size_t before = m_words.size();
    m_words.clear();
    Reader(m_words).Read(whole, {0, 0}, nullptr);
    if (m_words.size() != before)
        m_anchor = m_end = {};
}

void PageSelection::SelectAs(const PageSelection& other)
{
    // The indexes are taken over as they are and must exist here too; with differing counts
    // nothing changes.
    if (m_words.size() != other.m_words.size())
        return;
    m_anchor = other.m_anchor;
    m_end = other.m_end;
}

// --- where a point is ---

static int distance(int from, int to, int at) { return at < from ? from - at : at >= to ? at - to + 1 : 0; }

// Compares the vertical distance first and the horizontal one only when that is equal. A word 300
// pixels to the left in the same line, (0, 300), beats one 5 pixels below, (5, 0). Of equals the
// first wins; -1 means there are no words.
int PageSelection::WordAt(POINT p) const
{
    int nearest = -1;
    std::pair least {INT_MAX, INT_MAX}; // lines first
    for (size_t i = 0; i < m_words.size(); ++i) {
        const litehtml::position& place = m_words[i].place;
        const std::pair away {distance(place.top(), place.bottom(), p.y), distance(place.left(), place.right(), p.x)};
        if (away < least) {
            least = away;
            nearest = int(i);
        }
    }
    return nearest;
}

bool PageSelection::IsText(POINT p) const
{
    const int word = WordAt(p);
    return word >= 0 && m_words[word].place.is_point_inside(p.x, p.y);
}

// Starts from the given right edge and moves it over the signs that follow without a gap. For "12"
// ending at 80 and "%" ending at 92 the answer is 92; with a space between them it stays 80, as it
// does when no word begins at this place.
int PageSelection::EndOfFigure(const litehtml::position& begin) const
{
    const auto isMore = [](const Word& word) {
        static constexpr std::string_view kSigns[] = {"万", "亿", "千", "百", "%", "％", "‰"};
        return word.before.empty() && std::ranges::find(kSigns, kernel::Shown(word.text)) != std::end(kSigns);
    };
    int end = begin.right();
    auto word =
        std::ranges::find_if(m_words, [&](const Word& w) { return w.place.x == begin.x && w.place.y == begin.y; });
    // The first step leaves the figure itself; the walk ends at the first word that is not such a
    // sign.
    while (word != m_words.end() && ++word != m_words.end() && isMore(*word))
        end = std::max(end, word->place.right());
    return end;
}

int PageSelection::WidthOf(const Word& word, int bytes) const
{
    // A whole word has the width the layout gave it; only a beginning must be measured.
    return bytes < int(word.text.size()) ? m_measure(word.text.substr(0, bytes).c_str(), word.font) : word.place.width;
}

static int behind(const std::string& utf8, int at) // the next character
{
    // In UTF-8 the bytes after a character's first have the form 10xxxxxx. From the start of a
    // character of three bytes this gives 3, so offsets never fall inside one.
    do
        ++at;
    while (at < int(utf8.size()) && (utf8[at] & 0xC0) == 0x80);
    return at;
}

// Between the two characters that the point is nearest to.
PageSelection::Place PageSelection::PlaceAt(POINT p) const
{
    const int at = WordAt(p);
    if (at < 0)
        return {};
    const Word& word = m_words[at];
    const int x = p.x - word.place.x;
    int offset = 0;
    for (int left = 0; offset < int(word.text.size());) {
        const int next = behind(word.text, offset), right = WidthOf(word, next);
        // The middle of the character decides: for one from 10 to 20, x 14 stays before it and x
        // 15 goes behind it. A point right of the word ends at its full length.
        if (x < (left + right) / 2)
            break;
        offset = next;
        left = right;
    }
    return {at, offset};
}

// --- selecting ---

litehtml::position PageSelection::BandOf(Place from, Place to) const
{
    if (from == to || m_words.empty())
        return {};
    int top = INT_MAX, bottom = INT_MIN;
    // The end may lie before the anchor, so the two are put in order first. Both outer words count
    // with their full height.
    for (int i = std::min(from, to).word; i <= std::max(from, to).word; ++i) {
        top = std::min(top, m_words[i].place.top());
        bottom = std::max(bottom, m_words[i].place.bottom());
    }
    return {0, top, SHRT_MAX, bottom - top};
}

litehtml::position PageSelection::Select(Place anchor, Place end)
{
    // With the same anchor only the stretch between the old end and the new one changes: from word
    // 5 to word 7, the lines of 5 to 7. With a new anchor the band spans the old and the new
    // selection. It must be worked out before the members are overwritten.
    const litehtml::position changed =
        anchor == m_anchor ? BandOf(m_end, end)
                           : BandOf(std::min({anchor, end, m_anchor, m_end}), std::max({anchor, end, m_anchor, m_end}));
    m_anchor = anchor;
    m_end = end;
    return changed;
}

litehtml::position PageSelection::Begin(POINT p)
{
    // The band of the old selection, which vanishes as both ends fall together.
    const litehtml::position changed = BandOf(m_anchor, m_end);
    m_anchor = m_end = PlaceAt(p);
    return changed;
}

litehtml::position PageSelection::ExtendTo(POINT p) { return Select(m_anchor, PlaceAt(p)); }

litehtml::position PageSelection::SelectWord(POINT p)
{
    // Beside the text there is no word to take, so this only clears the selection and sets the
    // anchor.
    const int word = IsText(p) ? WordAt(p) : -1;
    return word < 0 ? Begin(p) : Select({word, 0}, {word, int(m_words[word].text.size())});
}

litehtml::position PageSelection::SelectAll()
{
    // Without this the last index would be -1.
    if (m_words.empty())
        return {};
    return Select({}, {int(m_words.size()) - 1, int(m_words.back().text.size())});
}

std::string PageSelection::Text() const
{
    const Place from = std::min(m_anchor, m_end), to = std::max(m_anchor, m_end);
    std::string text;
    // The check for emptiness also guards the index: without words both places are {0, 0}, and
    // there is no word 0.
    for (int i = from.word; i <= to.word && !IsEmpty(); ++i) {
        const Word& word = m_words[i];
        const int start = i == from.word ? from.offset : 0, end = i == to.word ? to.offset : int(word.text.size());
        // What stands before the first word is not part of the selection. From offset 1 of
        // "Price", with "12" in the next cell, the text is "rice", a tab and "12".
        text += i > from.word ? word.before : "";
        text += word.text.substr(start, end - start);
    }
    return text;
}

// A space between two words belongs to the first.
std::vector<litehtml::position> PageSelection::Boxes(int top, int bottom) const
{
    const Place from = std::min(m_anchor, m_end), to = std::max(m_anchor, m_end);
    std::vector<litehtml::position> boxes;
    for (int i = from.word; i <= to.word && !IsEmpty(); ++i) {
        const Word& word = m_words[i];
        // Words wholly outside the asked strip are not measured.
        if (word.place.bottom() <= top || word.place.top() >= bottom)
            continue;
        const int start = i == from.word ? WidthOf(word, from.offset) : 0;
        int end = i == to.word ? WidthOf(word, to.offset) : word.place.width;
        // Closes the gap in the same line: a word at 10 with width 30 and the next at 44 give an
        // end of 34 instead of 30. At a line's end the next word lies lower, and nothing is added.
        if (i < to.word && m_words[i + 1].before == " " && m_words[i + 1].place.top() < word.place.bottom())
            end = std::max(end, m_words[i + 1].place.left() - word.place.left());
        if (end > start)
            boxes.push_back({word.place.left() + start, word.place.top(), end - start, word.place.height});
    }
    return boxes;
}
}
