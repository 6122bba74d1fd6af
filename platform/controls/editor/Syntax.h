// What the lines of a text mean in its language. It is read as far as somebody asks, and after a change from there on
// until all is as it was.
#pragma once

#include "controls/editor/Language.h"

namespace editor {

class Syntax
{
public:
    explicit Syntax(const rich::Document& document) : m_document(document) {}

    void SetLanguage(int number);
    const Language* GetLanguage() const { return m_language; }
    void SetKeywords(int list, std::string_view); // of the present language
    void Replaced(int first, int last, int more); // lines, and how many have come

    void Read(int line, std::vector<Word>&) const;
    int Folds(int line) const; // around it
    bool BeginsFold(int line) const { return Folds(line + 1) > Folds(line); }
    int FoldEnd(int line) const; // the last line of the fold that begins in this one; the line itself: there is none

    // A line that says nothing for itself, blank or a comment, also belongs where the next one does.
    struct Place
    {
        int folds;
        bool isQuiet;
    };
    Place PlaceOf(int line) const;

private:
    struct Start // of a line
    {
        Sort inside = Sort::Rest; // what goes on from the line before
        int folds = 0;            // open braces, or the number of the indent before
        bool operator==(const Start&) const = default;
    };
    struct Indent // of a line that may hold a fold, inside those of others
    {
        int column, outer, depth;
    };
    int Lines() const { return m_document.Paragraphs().Count(); }
    std::u16string TextOf(int line) const { return m_document.Characters(m_document.TextOfParagraph(line)); }
    const Start& StartOf(int line) const;
    Start Behind(int line) const;
    int ColumnOf(std::u16string_view) const; // of the first letter; -1: there is none
    int Around(int indent, int column) const;
    int Inside(int outer, int column) const;

    const rich::Document& m_document;
    const Language* m_language = nullptr;
    std::map<const Language*, std::array<Keywords, 2>> m_keywords; // none: the language's own

    mutable std::vector<Start> m_starts {{}};
    mutable int m_right = 1;     // so many of them are right
    mutable int m_unchanged = 0; // from this line on, they fit the text if the first one does
    mutable std::vector<Indent> m_indents {{-1, 0, 0}};
    mutable std::map<std::pair<int, int>, int> m_inside; // indents by the one around them and their column
};
}
