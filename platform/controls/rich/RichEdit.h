// The rich text window: a document and its lines, and what a person, the host and the system want of them.
//
// Read-only and protected text stop the person, never the program. Whether it has one line or many, and whether lines
// wrap, counts when the window is made; what happens to those style bits later changes nothing.
//
// Whatever changes the text ends in Changed(), whatever moves the selection in Select().
#pragma once

#include "controls/TextField.h"
#include "controls/rich/History.h"
#include "controls/rich/Layout.h"

namespace rich {

class RichEdit : public controls::TextField
{
public:
    explicit RichEdit(HWND, const Overlay* = nullptr);

protected: // for the plain-text editor, which stands on this one
    LRESULT Handle(UINT message, WPARAM, LPARAM) override;

    // --- RichEdit.cpp: messages of the window, and those about text, selection and settings ---
    Answer OnWindow(UINT message, WPARAM, LPARAM);
    Answer OnText(UINT message, WPARAM, LPARAM);
    Answer OnSelection(UINT message, WPARAM, LPARAM);
    Answer OnSetting(UINT message, WPARAM, LPARAM);
    Answer OnFormat(UINT message, WPARAM, LPARAM);   // RichEditFormats.cpp
    Answer OnLines(UINT message, WPARAM, LPARAM);    // RichEditLines.cpp
    Answer OnInput(UINT message, WPARAM, LPARAM);    // RichEditInput.cpp
    Answer OnTransfer(UINT message, WPARAM, LPARAM); // RichEditTransfer.cpp: streams and the clipboard

    void Create(const CREATESTRUCT&);
    void SetFocused(bool) override;
    bool Select(int anchor, int caret) override;
    bool TellSelection() const;
    bool IsMultiline() const override { return m_isMultiline; }

    // --- changing the text ---
    enum class Undo { No, Step, Typing };
    Piece TextPiece(std::string_view) const; // as it goes in at the selection
    void SetWholeText(std::string_view);
    void Replace(TextRange, const Piece&, Undo); // puts the caret behind it
    virtual void Put(Replacements);              // in the document, and the lines know
    void Put(TextRange range, const Piece& piece)
    {
        const Replacement one {range, piece};
        Put({&one, 1});
    }
    bool Changed(); // false: the window ended meanwhile

    // A person's changes: false, with a sound, when they may not be.
    bool MayChange(TextRange) const;
    bool Enter(Piece, Undo); // in place of the selection
    bool Erase(TextRange, Undo);
    bool Restore(bool redo);

    // --- RichEditFormats.cpp ---
    Run LookOfNext() const; // of what is inserted at the selection
    void FormatCharacters(UINT which, const CHARFORMAT&);
    void FormatParagraphs(const PARAFORMAT&);
    DWORD Describe(CHARFORMAT&, bool isSelection) const;
    DWORD Describe(PARAFORMAT&) const;
    void SetFont(const CharacterFormat&);

    // --- RichEditLines.cpp: the area, scrolling, the picture ---
    RECT Area() const override;
    void Arrange(); // after a change of the text's size or the window's
    virtual int WidestLine() const { return m_layout.WidestLine(); }
    POINT Farthest() const; // that it can be scrolled
    void ScrollTo(int x, int y);
    void ScrollCaretIntoView() override;
    void UpdateBars();
    void LeaveOutNeedlessBar();
    bool UpdateBar(int bar, bool keep); // true: it came or went
    void OnScroll(int bar, int code) override;
    POINT PointOf(int position) const;
    int CaretLine() const;
    controls::CaretPlace PlaceIn(int line, int x) const;
    controls::CaretPlace PlaceAt(POINT) const override;
    int CharacterAt(POINT) const; // -1: none
    void PlaceCaret();
    void RequestResize() const;
    void Paint(HDC) const override;
    virtual void PaintBehind(HDC) const {} // between the background and the text

    // --- RichEditInput.cpp: keys and the mouse ---
    void OnKey(int key) override;
    controls::CaretPlace CaretAfter(int key, bool byWord) override;
    controls::CaretPlace OnLine(int line); // below or above where the caret was before such steps
    controls::CaretPlace LineStep(int direction);
    controls::CaretPlace PageStep(int direction);
    void Delete(bool byWord) override;
    TextRange WordAt(POINT) const override;
    TextRange ParagraphAt(int position) const override;
    void OnCharacter(WPARAM) override;
    // Tells the host of the mouse over a link. True: the message is dealt with.
    bool LinkTakes(UINT message, WPARAM, LPARAM);

    // --- RichEditTransfer.cpp ---
    int StreamIn(UINT kind, EDITSTREAM&);
    int StreamOut(UINT kind, EDITSTREAM&) const;
    void InsertFormatted(Piece, TextRange, bool isPart);
    void Copy() const;
    void Paste();

    Document m_document;
    Layout m_layout;
    History m_history;
    CharacterFormat m_default;
    std::optional<Run> m_look; // chosen for what comes next where the caret is
    POINT m_scrolled {};       // pixels
    RECT m_edges {1, 1, 1, 1}; // what stays free around the text
    int m_caretHeight = 0;
    DWORD m_events = ENM_NONE;
    int m_limit = INT_MAX; // characters that a person can enter
    std::optional<COLORREF> m_back;
    bool m_isMultiline = false, m_wraps = false;
    bool m_hasFormats = true; // else only plain text goes to the clipboard and comes from it
    bool m_hasBar[2] {};      // may have: horizontal, vertical
    bool m_updatesBars = false;
    unsigned m_selections = 0; // made by the program so far
};
}
