// What the letters of a source text are: comments, texts, names. A language is a row in a table.
#pragma once

#include "controls/rich/Document.h"

#include <set>

namespace editor {

enum class Sort : BYTE {
    Rest,
    BlockComment,
    LineComment,
    MarkedComment, // begins with ##
    Number,
    Text,      // in "
    OtherText, // in '
    LongText,  // in three "
    OtherLongText,
    Keyword,
    SecondKeyword,
    ClassName, // where it is made
    FunctionName,
    Name,
    Operator,
    Directive,
};
constexpr int kSorts = static_cast<int>(Sort::Directive) + 1;

// The numbers under which hosts choose how words look.
struct Styles
{
    std::array<BYTE, kSorts> ofSort;
    std::array<std::pair<BYTE, BYTE>, 2> borrowing; // a style that got no colour, and whose it takes
};

struct Language
{
    int number; // the host's
    enum Folds { No, ByIndentation, ByBraces } folds;
    std::u16string_view comment, blockStart, blockEnd;
    char16_t escape; // in texts; 0: none
    bool hasDirectives, hasLongTexts, ignoresCase;
    const Styles* styles;
    const char* keywords;

    static const Language* Of(int number); // null: plain text
    int LenderOf(int style) const;         // whose colour it takes while it has none; else itself
    int StyleOf(Sort sort) const { return styles->ofSort[static_cast<int>(sort)]; }
};

struct Word // up to the next one
{
    int start;
    Sort sort;
};

class Keywords
{
public:
    void Set(std::string_view, bool ignoresCase); // parted by blanks
    bool Has(std::u16string_view) const;

private:
    std::set<std::u16string, std::less<>> m_words;
    bool m_ignoresCase = false;
};

// Reads one line.
class LineReader
{
public:
    // Without keywords, names are names.
    LineReader(const Language& language, std::u16string_view line, const Keywords* two = nullptr)
        : m_language(language), m_line(line), m_keywords(two)
    {
    }
    Sort Read(Sort inside, std::vector<Word>* = nullptr); // from what goes on into it, to what goes on behind it

    // The braces that are open behind it, and how few there were where the last one opened: "} else {" has both.
    int braces = 0, fewest = 0;

private:
    int Length() const { return static_cast<int>(m_line.size()); }
    bool IsAt(std::u16string_view what) const { return !what.empty() && m_line.substr(m_at, what.size()) == what; }
    Sort Finish(Sort);
    Sort ReadText(int start, char16_t quote);
    Sort ReadName();
    void ReadNumber();
    void CountBrace(char16_t);
    void Add(int start, Sort sort)
    {
        if (m_words && (m_words->empty() || m_words->back().sort != sort))
            m_words->push_back({start, sort});
    }

    const Language& m_language;
    const std::u16string_view m_line;
    const Keywords* const m_keywords;
    std::vector<Word>* m_words = nullptr;
    int m_at = 0;
    Sort m_named = Sort::Name; // what the next name is
};
}
