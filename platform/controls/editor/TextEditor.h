// The editor for source texts: the rich text's lines, painting and input under messages of its own, with margins,
// marks, colours and folds. Inside, positions count characters; the messages count bytes.
//
// The document holds plain text. Colours and closed folds lie over it, so undoing and copying know nothing of them.
#pragma once

#include "controls/editor/ClosedFolds.h"
#include "controls/editor/LineTable.h"
#include "controls/editor/Syntax.h"
#include "controls/rich/RichEdit.h"
#include "texteditor.h"

namespace editor {

using rich::TextRange;

class TextEditor : private rich::Overlay, public rich::RichEdit
{
public:
    explicit TextEditor(HWND);

private:
    LRESULT Handle(UINT message, WPARAM, LPARAM) override;
    Answer OnWindow(UINT message, WPARAM, LPARAM);
    Answer OnText(UINT message, WPARAM, LPARAM);
    Answer OnEditing(UINT message, WPARAM, LPARAM);
    Answer OnPlace(UINT message, WPARAM, LPARAM);
    Answer OnSearch(UINT message, WPARAM, LPARAM); // EditorSearch.cpp
    Answer OnLook(UINT message, WPARAM, LPARAM);   // EditorLooks.cpp
    Answer OnMargin(UINT message, WPARAM, LPARAM);
    Answer OnFold(UINT message, WPARAM, LPARAM); // EditorFolds.cpp
    using RichEdit::Put;
    void Put(rich::Replacements) override;
    rich::Replacement Joined(rich::Replacements) const;
    bool LooksAsAll(const rich::Piece&) const;

    // --- text and places ---
    std::string TextOf(TextRange) const;
    void SetText(std::string_view);
    int Byte(int character) const { return m_lines.ByteAt(m_document, character, LineEnd()); }
    int Character(LPARAM byte) const;       // the nearest that there is
    int CharacterBehind(LPARAM byte) const; // the first that begins there or later
    int LineEnd() const { return static_cast<int>(m_lineEnd.size()); }
    void GoTo(int character) { MoveCaret(character, false); }
    int ColumnOf(int character) const;
    int OtherBrace(int character) const; // -1: none
    void TypeOver(WPARAM character);
    TextRange SelectedLines() const; // by number
    void Indent(bool back);

    // --- searching; a range may run backwards ---
    struct Range
    {
        int from, to;
    };
    bool Find(Range, std::string_view, UINT flags); // into m_found
    bool FindText(Range, std::u16string_view, UINT flags);
    bool FindExpression(Range, std::string_view, UINT flags);
    bool IsWordAt(TextRange, UINT flags) const;
    rich::Piece PieceAt(int position, std::string_view) const;
    void Replace(rich::Replacements);
    int ReplaceTarget(std::string_view);
    int ReplaceAll(const EditorReplacement&);
    std::string WithGroups(std::string_view) const;

    // --- looks ---
    struct Style
    {
        rich::CharacterFormat font;
        COLORREF back;
    };
    Style Look(int style) const; // what it does not say is the default style's
    void Apply(int style, Style&) const;
    std::optional<WPARAM> Found(UINT message, WPARAM of) const; // what was set for this very style or mark
    void PickFormats();                                         // of the words
    std::span<const rich::Run> LookOf(int line) const override;
    int StyleAt(int character) const;
    void Keep(UINT message, WPARAM, LPARAM);
    LRESULT Setting(UINT message, WPARAM of) const;
    void ShowStyles();
    void ShowMargins();
    int MarginWidth(int margin) const;
    RECT Margin(int margin) const;
    int WidestLine() const override;
    void PaintBehind(HDC) const override;
    void PaintBacks(HDC) const;
    void PaintNumbers(HDC, const RECT& margin) const;
    void PaintMarks(HDC, const RECT& margin) const;
    RECT RowOf(int line) const;
    std::vector<int> ShownLines() const;

    // --- folds ---
    bool Folds() const { return m_folds && m_syntax.GetLanguage(); }
    bool Hides(int line) const override { return m_closed.Hides(line); }
    void LayOut(Fold); // its lines come or go
    void Open(Fold);
    void OpenAmong(int first, int last); // whatever has one of these lines
    void ToggleFold(int line);
    bool EndsIn(Fold) const;
    void ShowSelection();
    void ShowLine(int line);
    Fold LinesOf(rich::Replacements) const;
    void OpenChanged(rich::Replacements);
    int FoldAt(POINT) const; // the line whose fold a click there closes or opens; -1: none
    void PaintFolds(HDC, const RECT& margin) const;
    void PaintSymbol(HDC, int mark, const RECT& cell) const;
    void PaintFoldLines(HDC) const;

    LineTable m_lines;
    std::string m_lineEnd = "\r\n", m_nextLineEnd = m_lineEnd; // of this text, and of one that has none
    bool m_typesOver = false;
    int m_braces[2] {-1, -1};

    Range m_target {0, 0};
    UINT m_searchFlags = 0;
    TextRange m_found;
    std::vector<std::string> m_groups; // of the expression found last; the first is all of it

    std::map<std::pair<UINT, WPARAM>, WPARAM> m_settings; // as the messages gave them
    std::map<std::pair<UINT, std::string>, std::string> m_textSettings;
    int m_tabWidth = 8;
    std::optional<COLORREF> m_caretLine;
    bool m_showsCaretLine = false;
    static constexpr int kMargins = 3, kFoldMargin = 2;
    int m_margins[kMargins] {0, 16, 0}; // widths

    Syntax m_syntax {m_document};
    const rich::CharacterFormat* m_formats[EDITOR_DEFAULTSTYLE] {}; // of the words, by style
    bool m_hasBacks = false;                                        // some of these have a background of their own
    double m_breadth = 1;              // of the broadest letters among them, to those by which lines are measured
    mutable std::vector<Word> m_words; // of one line
    mutable std::vector<rich::Run> m_runs;
    bool m_folds = false;
    ClosedFolds m_closed;
};
}
