// The edit field, of one line or several. What it does follows from its style bits, which are read when they
// matter, so a later change of them counts at once.
//
// Whatever changes the text ends in Changed(): EN_UPDATE, the new picture, EN_CHANGE.
#pragma once

#include "controls/EditLayout.h"
#include "controls/TextField.h"

namespace controls {

class Edit : public TextField
{
public:
    using TextField::TextField;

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
    void SetFocused(bool) override;
    bool Select(int anchor, int caret) override;
    bool IsMultiline() const override { return Has(ES_MULTILINE); }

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

    // --- EditLines.cpp: lines and scrolling ---
    RECT Area() const override;
    EditManner Manner() const;
    void Arrange();
    int VisibleLines() const;
    void ScrollTo(int topLine, int x);
    void ScrollCaretIntoView() override;
    void UpdateBars();
    void PlaceCaret() const;
    POINT PointOfPosition(int) const;
    int CaretLine() const;
    CaretPlace PlaceIn(int line, int x) const;
    CaretPlace PlaceAt(POINT) const override;
    void OnScroll(int bar, int code) override;

    // --- EditInput.cpp: keys and the mouse ---
    CaretPlace CaretAfter(int key, bool byWord) override;
    CaretPlace LineStep(int lines);
    void Delete(bool byWord) override;
    TextRange WordAt(POINT) const override;
    TextRange ParagraphAt(int position) const override { return m_text.ParagraphAt(position); }
    void OnCharacter(WPARAM) override;

    // --- EditPainting.cpp ---
    void Paint(HDC) const override;
    void PaintLine(HDC, int line, int y) const;
    HBRUSH EditColours(HDC) const;

    EditText m_text;
    EditLayout m_layout;
    int m_topLine = 0, m_scrolled = 0; // the first line shown, and pixels to the left of the area
    int m_limit = 30000;               // bytes that a person can enter
    int m_leftMargin = 0, m_rightMargin = 0;
    std::optional<RECT> m_area; // set by EM_SETRECT
    char m_mask = 0;
};
}
