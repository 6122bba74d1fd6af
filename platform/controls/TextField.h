// What the two text fields of the system, the plain and the rich one, have alike: a selection from where it was begun
// to the caret, and how keys and the mouse move it.
#pragma once

#include "controls/EditText.h"
#include "controls/Standard.h"

namespace controls {

class TextField : public StandardControl
{
public:
    using StandardControl::StandardControl;

protected:
    Answer OnField(UINT message, WPARAM, LPARAM); // what both answer alike
    void OnDrag(POINT) override;

    bool IsReadOnly() const { return Has(ES_READONLY); }
    TextRange Selection() const { return {std::min(m_anchor, m_caret), std::max(m_anchor, m_caret)}; }
    void MoveCaret(CaretPlace to, bool selecting);

    virtual bool IsMultiline() const = 0;
    virtual RECT Area() const = 0; // of the client area: where text is
    virtual CaretPlace PlaceAt(POINT) const = 0;
    virtual TextRange WordAt(POINT) const = 0;
    virtual TextRange ParagraphAt(int position) const = 0; // without its break

    virtual void SetFocused(bool) = 0;
    virtual bool Select(int anchor, int caret) = 0; // false: the window ended meanwhile
    virtual void ScrollCaretIntoView() = 0;
    virtual void OnScroll(int bar, int code) = 0;
    virtual void OnKey(int key);
    virtual CaretPlace CaretAfter(int key, bool byWord) = 0; // -1 for a key that moves nothing
    virtual void Delete(bool byWord) = 0;                    // what is selected, or else what comes next
    virtual void OnCharacter(WPARAM) = 0;

    int m_anchor = 0, m_caret = 0;
    bool m_isAtLineEnd = false; // the caret, where the line wraps
    int m_column = -1;          // x that Up and Down keep to; -1: where the caret is
    bool m_modified = false;
    TypedCharacter m_typed;

private:
    UINT DialogCode(const MSG*) const;
    void OnPress(POINT, bool extend);
};
}
