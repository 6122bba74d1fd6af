/*
 * Turns the messages of a text field into changes of its selection and caret. OnField answers what
 * it knows and returns nothing for the rest, so that another handler can take it. Arrow keys,
 * presses and drags all end in MoveCaret, which selects from m_anchor or sets the caret alone,
 * then scrolls it into view. Messages sent on the way may destroy the window, hence the checks of
 * Lives().
 */
#include "controls/TextField.h"

#include "controls/TextMenu.h"
#include "user/Input.h"

namespace controls {

TextField::Answer TextField::OnField(UINT message, WPARAM wParam, LPARAM lParam)
{
    const TextRange selection = Selection();
    switch (message) {
    case WM_SETFOCUS:
    case WM_KILLFOCUS:
        SetFocused(message == WM_SETFOCUS);
        Command(message == WM_SETFOCUS ? EN_SETFOCUS : EN_KILLFOCUS);
        return 0;
    case WM_GETDLGCODE: return DialogCode(reinterpret_cast<const MSG*>(lParam));
    case WM_KEYDOWN: OnKey(static_cast<int>(wParam)); return 0;
    case WM_CHAR: OnCharacter(wParam); return 0;
    case WM_IME_CHAR:
        // Whoever watches the characters sees this one as if it had been typed.
        if (HIBYTE(wParam))
            SendMessage(m_window, WM_CHAR, HIBYTE(wParam), 1);
        if (Lives())
            SendMessage(m_window, WM_CHAR, LOBYTE(wParam), 1);
        return 0;
    case WM_LBUTTONDOWN: OnPress(PointOf(lParam), wParam & MK_SHIFT); return 0;
    case WM_LBUTTONDBLCLK: {
        const TextRange word = WordAt(PointOf(lParam));
        Select(word.start, word.end);
        return 0;
    }
    case WM_VSCROLL:
    case WM_HSCROLL: OnScroll(message == WM_VSCROLL ? SB_VERT : SB_HORZ, LOWORD(wParam)); return 0;
    case user::kShowOwnMenu: OfferTextMenu(m_window, PointOf(lParam)); return 0;
    case EM_GETSEL:
        if (wParam)
            *reinterpret_cast<int*>(wParam) = selection.start;
        if (lParam)
            *reinterpret_cast<int*>(lParam) = selection.end;
        // The answer has 16 bits for each end: 3 to 7 gives 0x00070003. Past 65535 it is -1, and
        // only the pointers tell the real positions.
        return selection.end > 0xFFFF ? -1 : MAKELRESULT(selection.start, selection.end);
    case EM_SCROLLCARET: ScrollCaretIntoView(); return TRUE;
    case EM_GETRECT: *reinterpret_cast<RECT*>(lParam) = Area(); return 0;
    case EM_SETREADONLY: {
        const LONG_PTR style = GetWindowLong(m_window, GWL_STYLE);
        SetWindowLong(m_window, GWL_STYLE, wParam ? style | ES_READONLY : style & ~LONG_PTR(ES_READONLY));
        return TRUE;
    }
    case EM_GETMODIFY: return m_modified;
    case EM_SETMODIFY: m_modified = wParam != 0; return 0;
    default: return {};
    }
}

// In a dialog, Return is the default button's unless the style says otherwise, and Tab moves on.
UINT TextField::DialogCode(const MSG* key) const
{
    const UINT wants = DLGC_WANTCHARS | DLGC_HASSETSEL | DLGC_WANTARROWS;
    // The key is null when the dialog asks in general rather than about a message. With Control
    // held, Return and Tab stay with a multiline field.
    const bool isDialogs = key && key->message == WM_KEYDOWN
                           && ((key->wParam == VK_RETURN && !Has(ES_WANTRETURN) && !IsKeyDown(VK_CONTROL))
                               || (key->wParam == VK_TAB && !IsKeyDown(VK_CONTROL)) || key->wParam == VK_ESCAPE);
    return isDialogs || !IsMultiline() ? wants : wants | DLGC_WANTALLKEYS;
}

void TextField::OnKey(int key)
{
    const bool shift = IsKeyDown(VK_SHIFT), control = IsKeyDown(VK_CONTROL);
    const TextRange selection = Selection();
    // Drops a waiting first byte, so that it is not joined to a character typed after this key.
    m_typed.Forget();
    // Exactly one of the two keys must be down: Shift+Insert pastes, Control+Insert copies, and
    // both together do neither.
    if (key == VK_INSERT && shift != control) {
        SendMessage(m_window, shift ? WM_PASTE : WM_COPY, 0, 0);
        return;
    }
    if (key == VK_DELETE) {
        if (shift && !selection.IsEmpty())
            SendMessage(m_window, WM_CUT, 0, 0);
        else if (!shift)
            Delete(control);
        return;
    }
    const CaretPlace to = CaretAfter(key, control);
    // A negative position means that the key does not move the caret.
    if (to.position < 0)
        return;
    // Left and Right leave a selection at that side.
    const bool leaves = !shift && !control && !selection.IsEmpty() && (key == VK_LEFT || key == VK_RIGHT);
    // With 3 to 8 selected, Left puts the caret at 3 and Right at 8, instead of one step from
    // where it was.
    MoveCaret(!leaves ? to : CaretPlace(key == VK_LEFT ? selection.start : selection.end), shift);
}

void TextField::OnPress(POINT point, bool extend)
{
    if (!HasFocus())
        SetFocus(m_window);
    // Taking the focus notifies the owner, which may destroy the control in answer.
    if (!Lives())
        return;
    // The third click selects the paragraph and starts no drag, so a small move of the mouse
    // cannot shrink the selection again.
    if (!extend && user::input::IsThirdClick()) {
        const TextRange paragraph = ParagraphAt(PlaceAt(point).position);
        Select(paragraph.start, paragraph.end);
        return;
    }
    BeginDrag();
    m_column = -1;
    MoveCaret(PlaceAt(point), extend);
}

void TextField::OnDrag(POINT point)
{
    const CaretPlace to = PlaceAt(point);
    // Moves within the same position are ignored, which saves selecting and scrolling anew for
    // each of them.
    if (to.position != m_caret)
        MoveCaret(to, true);
}

void TextField::MoveCaret(CaretPlace to, bool selecting)
{
    // With the anchor at 5, moving to 9 selects 5 to 9 when extending and leaves an empty
    // selection at 9 otherwise.
    if (!Select(selecting ? m_anchor : to.position, to.position))
        return;
    m_isAtLineEnd = to.isAtLineEnd;
    ScrollCaretIntoView();
}
}
