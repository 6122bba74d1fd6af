// The edit field, of one line or several. What it does follows from its style bits, which are read when they
// matter, so a later change of them counts at once.
//
// Whatever changes the text ends in Changed(): EN_UPDATE, the new picture, EN_CHANGE.
#pragma once

#include "controls/EditLayout.h"
#include "controls/Standard.h"

namespace controls {

class Edit : public StandardControl
{
public:
    using StandardControl::StandardControl;

private:
    LRESULT Handle(UINT message, WPARAM, LPARAM) override;

    // --- Edit.cpp: messages of the window, and those about text, selection and settings ---
    Answer OnWindow(UINT message, WPARAM, LPARAM);
    Answer OnText(UINT message, WPARAM, LPARAM);
    Answer OnSelection(UINT message, WPARAM, LPARAM);
    Answer OnSetting(UINT message, WPARAM, LPARAM);
    Answer OnLines(UINT message, WPARAM, LPARAM); // EditLines.cpp
    Answer OnInput(UINT message, WPARAM, LPARAM); // EditInput.cpp

    void SetText(const char*);
    int CopyText(int size, char* to) const;
    void SetFocused(bool);
    bool IsMultiline() const { return Has(ES_MULTILINE); }
    bool IsReadOnly() const { return Has(ES_READONLY); }

    // --- changing the text ---
    enum class By { Program, Person };
    void ReplaceSelection(std::string, By);
    void Erase(TextRange);
    void Undo();
    void Changed();
    std::string InCase(std::string) const; // as ES_UPPERCASE and ES_LOWERCASE want it
    std::string Fitting(std::string, By);  // what the limit and the window have room for
    bool HasRoomFor(const std::string&) const;
    void Copy() const;
    void Paste();

    // --- selection: from where it was begun to the caret ---
    TextRange Selection() const { return {std::min(m_anchor, m_caret), std::max(m_anchor, m_caret)}; }
    void Select(int anchor, int caret);
    void MoveCaret(CaretPlace to, bool selecting);

    // --- EditLines.cpp: lines and scrolling ---
    RECT Area() const; // of the client area: where text is
    EditManner Manner() const;
    void Arrange();
    int VisibleLines() const;
    void ScrollTo(int topLine, int x);
    void ScrollCaretIntoView();
    void UpdateBars();
    void PlaceCaret() const;
    POINT PointOfPosition(int) const;
    int CaretLine() const;
    CaretPlace PlaceIn(int line, int x) const;
    CaretPlace PlaceAt(POINT) const;
    void OnScroll(int bar, int code);

    // --- EditInput.cpp: keys and the mouse ---
    void OnKey(int key);
    CaretPlace CaretAfter(int key, bool byWord);
    CaretPlace LineStep(int lines);
    TextRange WordAt(POINT) const;
    void OnCharacter(WPARAM);
    void OnPress(POINT, bool extend);
    void OnDrag(POINT) override;

    // --- EditPainting.cpp ---
    void Paint(HDC) const override;
    void PaintLine(HDC, int line, int y) const;
    HBRUSH EditColours(HDC) const;

    EditText m_text;
    EditLayout m_layout;
    int m_anchor = 0, m_caret = 0;
    bool m_isAtLineEnd = false;        // the caret, where the line wraps
    int m_topLine = 0, m_scrolled = 0; // the first line shown, and pixels to the left of the area
    int m_column = -1;                 // x that Up and Down keep to; -1: where the caret is
    int m_limit = 30000;               // bytes that a person can enter
    int m_leftMargin = 0, m_rightMargin = 0;
    std::optional<RECT> m_area; // set by EM_SETRECT
    char m_mask = 0;
    bool m_modified = false;
    TypedCharacter m_typed;
};
}
