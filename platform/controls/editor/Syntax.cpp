/*
 * Keeps what is open at the start of each line, and derives words and folds from it. StartOf goes
 * on from the last right start through Behind, line by line, and stores what it finds even though
 * it is const. Replaced has to hear of a change before the next question, or old starts pass for
 * right ones. Folds come from open braces or from a tree of indents.
 */
#include "controls/editor/Syntax.h"

#include <algorithm>

namespace editor {

void Syntax::SetLanguage(int number)
{
    const Language* const language = Language::Of(number);
    if (language && !m_keywords.contains(language)) {
        std::array<Keywords, 2> own;
        own[0].Set(language->keywords, language->ignoresCase);
        m_keywords.emplace(language, std::move(own));
    }
    m_language = language;
    // The first line starts with nothing open in any language, so its start stays, as does the
    // outermost indent. m_inside holds numbers of indents and has to go with them.
    m_starts.resize(1);
    m_right = 1;
    m_indents.resize(1);
    m_inside.clear();
}

void Syntax::SetKeywords(int list, std::string_view words)
{
    if (m_language && (list == 0 || list == 1))
        m_keywords[m_language][list].Set(words, m_language->ignoresCase);
}

// What follows the change stays, to be compared. Without room for that it is read anew, when it shows.
void Syntax::Replaced(int first, int last, int more)
{
    const int known = static_cast<int>(m_starts.size());
    if (first + 1 >= known)
        return;
    if (last + 1 >= known || static_cast<int>(m_starts.capacity()) < known + more) {
        m_starts.resize(first + 1);
        m_right = std::min(m_right, first + 1);
        return;
    }
    // The old start of line last + 1 must land at last + 1 + more: with last 5 and more -3, starts
    // 3 to 5 go and start 6 becomes 3.
    if (more > 0)
        m_starts.insert(m_starts.begin() + last + 1, more, Start());
    else
        m_starts.erase(m_starts.begin() + last + 1 + more, m_starts.begin() + last + 1);
    const int waiting = m_right < known ? std::max(m_right, m_unchanged) : 0; // from an earlier change
    m_unchanged = std::max(waiting > last ? waiting + more : 0, last + 1 + more);
    m_right = std::min(m_right, first + 1);
}

const Syntax::Start& Syntax::StartOf(int line) const
{
    while (m_right <= line) {
        const Start found = Behind(m_right - 1);
        const int known = static_cast<int>(m_starts.size());
        if (m_right == known)
            m_starts.push_back(found);
        else if (m_right >= m_unchanged && m_starts[m_right] == found)
            m_right = known - 1; // and so are the others
        else
            m_starts[m_right] = found;
        ++m_right;
    }
    return m_starts[line];
}

void Syntax::Read(int line, std::vector<Word>& words) const
{
    const int start = m_document.Paragraphs()[line].start;
    const auto keywords = m_keywords.find(m_language);
    words.clear();
    // The text is a temporary that the reader only views, so making the reader and reading have to
    // stay in one statement.
    LineReader(*m_language, TextOf(line), keywords->second.data()).Read(StartOf(line).inside, &words);
    for (Word& word : words)
        word.start += start;
}

// --- folds ---

int Syntax::ColumnOf(std::u16string_view text) const
{
    constexpr int kTab = 8;
    int column = 0;
    for (const char16_t c : text) {
        if (c > u' ')
            return column;
        column += c == u'\t' ? kTab - column % kTab : 1;
    }
    return -1;
}

// The innermost one that stands to the left of the column.
int Syntax::Around(int indent, int column) const
{
    // The outermost indent has column -1, which ends the search for any column from 0 on. The -1
    // of a blank line must not come here, or the loop would not end.
    while (m_indents[indent].column >= column)
        indent = m_indents[indent].outer;
    return indent;
}

int Syntax::Inside(int outer, int column) const
{
    // The same place gets the same number again, which lets StartOf find equal starts after a
    // change.
    if (const auto known = m_inside.find({outer, column}); known != m_inside.end())
        return known->second;
    m_indents.push_back({column, outer, m_indents[outer].depth + 1});
    return m_inside[{outer, column}] = static_cast<int>(m_indents.size()) - 1;
}

Syntax::Start Syntax::Behind(int line) const
{
    Start start = m_starts[line];
    const std::u16string text = TextOf(line);
    LineReader reader(*m_language, text);
    reader.braces = start.folds;
    const Sort inside = reader.Read(start.inside);
    if (m_language->folds == Language::ByBraces)
        start.folds = reader.braces;
    else if (m_language->folds == Language::ByIndentation && start.inside == Sort::Rest)
        if (const int column = ColumnOf(text); column >= 0 && text[text.find_first_not_of(u" \t")] != u'#')
            start.folds = Inside(Around(start.folds, column), column);
    start.inside = inside;
    return start;
}

Syntax::Place Syntax::PlaceOf(int line) const
{
    if (!m_language || m_language->folds == Language::No || line >= Lines())
        return {0, false};
    const Start start = StartOf(line);
    const std::u16string text = TextOf(line);
    if (m_language->folds == Language::ByBraces) {
        LineReader reader(*m_language, text);
        reader.braces = reader.fewest = start.folds;
        reader.Read(start.inside);
        return {reader.fewest, false};
    }
    const int before = m_indents[start.folds].outer; // around the line before
    if (start.inside != Sort::Rest)
        return {m_indents[before].depth, false};
    const int column = ColumnOf(text);
    if (column < 0)
        return {0, true};
    const bool isComment = text[text.find_first_not_of(u" \t")] == u'#';
    // A comment looks from the indent around the line before, so it opens no fold by itself. Code
    // at column 4 behind an outermost line at column 0 finds that line's indent, of depth 1.
    return {m_indents[Around(isComment ? before : start.folds, column)].depth, isComment};
}

int Syntax::Folds(int line) const
{
    Place place = PlaceOf(line);
    int folds = place.folds;
    // Ends behind the last line at the latest, as PlaceOf does not call that place quiet.
    while (place.isQuiet) {
        place = PlaceOf(++line);
        folds = std::max(folds, place.folds);
    }
    return folds;
}

int Syntax::FoldEnd(int line) const
{
    const Place first = PlaceOf(line);
    int end = line;
    if (first.isQuiet)
        return line;
    for (int at = line + 1; at < Lines(); ++at) {
        const Place place = PlaceOf(at);
        // Quiet lines that are no deeper are passed over without moving the end, so blank ones
        // behind the last deeper line stay out of the fold.
        if (place.folds > first.folds)
            end = at;
        else if (!place.isQuiet)
            break;
    }
    return end;
}
}
