// The rich text window under keys and the mouse.
#include "controls/rich/RichEdit.h"

#include <algorithm>

namespace rich {

using controls::CaretPlace;
using controls::IsKeyDown;

RichEdit::Answer RichEdit::OnInput(UINT message, WPARAM wParam, LPARAM lParam)
{
    // The host is asked first, since it may keep a message over a link for itself.
    if (LinkTakes(message, wParam, lParam))
        return 0;
    if (!Lives())
        return 0;
    switch (message) {
    // Alt and Backspace undo; other system keys stay with the system.
    case WM_SYSKEYDOWN:
        if (wParam != VK_BACK)
            return {};
        Restore(false);
        return 0;
    case WM_MOUSEWHEEL: {
        if (!Farthest().y) // the window around it may have something to scroll
            return {};
        constexpr int kLines = 3;
        const int line = m_layout[m_layout.LineAtY(m_scrolled.y)].height;
        ScrollTo(m_scrolled.x, m_scrolled.y - GET_Y_LPARAM(wParam) * kLines * line / WHEEL_DELTA);
        if (m_events & ENM_SCROLL)
            Command(EN_VSCROLL);
        return 0;
    }
    case WM_SETCURSOR: {
        if (LOWORD(lParam) != HTCLIENT)
            return {};
        // lParam has the hit test here and no position, so the pointer is asked for.
        POINT pointer;
        GetCursorPos(&pointer);
        ScreenToClient(m_window, &pointer);
        const bool isLink = !m_document.LinkAt(CharacterAt(pointer)).IsEmpty();
        SetCursor(LoadCursor(nullptr, isLink ? IDC_HAND : IDC_IBEAM));
        return TRUE;
    }
    default: return {};
    }
}

// --- keys ---

CaretPlace RichEdit::OnLine(int line)
{
    if (m_column < 0)
        m_column = m_layout.X(CaretLine(), m_caret);
    return PlaceIn(line, m_column);
}

CaretPlace RichEdit::LineStep(int direction)
{
    const int line = CaretLine(), to = direction < 0 ? m_layout.PreviousShown(line) : m_layout.NextShown(line);
    // Before the first shown line PreviousShown is negative, behind the last NextShown is Lines();
    // the caret then stays on its line.
    return OnLine(to < 0 || to == m_layout.Lines() ? line : to);
}

CaretPlace RichEdit::PageStep(int direction)
{
    const int line = CaretLine(), page = direction * controls::Height(Area());
    const int to = m_layout.LineAtY(m_layout[line].top + page);
    // A line as high as the area can hold its own page target; one line's step then keeps the key
    // from getting stuck.
    return to == line ? LineStep(direction) : OnLine(to);
}

CaretPlace RichEdit::CaretAfter(int key, bool byWord)
{
    const int line = CaretLine(), length = m_document.Length();
    if (key != VK_UP && key != VK_DOWN && key != VK_PRIOR && key != VK_NEXT)
        m_column = -1;
    switch (key) {
    case VK_LEFT: return byWord ? m_document.PreviousWord(m_caret) : std::max(0, m_caret - 1);
    case VK_RIGHT: return byWord ? m_document.NextWord(m_caret) : std::min(length, m_caret + 1);
    case VK_UP: return LineStep(-1);
    case VK_DOWN: return LineStep(1);
    case VK_PRIOR: return PageStep(-1);
    case VK_NEXT: return PageStep(1);
    case VK_HOME: return byWord ? 0 : m_layout[line].start;
    // Not a plain position: the end of a wrapped line is also the start of the next, and the
    // CaretPlace tells which of the two is meant.
    case VK_END: return byWord ? length : PlaceIn(line, INT_MAX);
    default: return -1;
    }
}

void RichEdit::OnKey(int key)
{
    if (key != VK_RETURN) {
        TextField::OnKey(key);
        return;
    }
    m_typed.Forget();
    // The character that follows this key is below a blank, so OnCharacter drops it and the
    // paragraph isn't ended twice.
    if (m_isMultiline) // here, since whoever watches the characters may keep that one
        Enter(TextPiece("\r"), Undo::Typing);
}

void RichEdit::Delete(bool byWord)
{
    if (!Selection().IsEmpty())
        Erase(Selection(), Undo::Step);
    else
        Erase({m_caret, byWord ? m_document.NextWord(m_caret) : std::min(m_document.Length(), m_caret + 1)},
              Undo::Typing);
}

void RichEdit::OnCharacter(WPARAM character)
{
    enum { CtrlA = 1, CtrlC = 3, CtrlV = 22, CtrlX = 24, CtrlY = 25, CtrlZ = 26, CtrlBack = 127 };
    switch (character) {
    case CtrlA: Select(0, m_document.Length()); return;
    // Sent as messages, so that whoever watches the window's messages sees the keys' copy, paste
    // and cut too.
    case CtrlC: SendMessage(m_window, WM_COPY, 0, 0); return;
    case CtrlV: SendMessage(m_window, WM_PASTE, 0, 0); return;
    case CtrlX: SendMessage(m_window, WM_CUT, 0, 0); return;
    case CtrlY: Restore(true); return;
    case CtrlZ: Restore(false); return;
    case VK_BACK:
    case CtrlBack:
        if (!Selection().IsEmpty())
            Erase(Selection(), Undo::Step);
        else
            Erase({character == VK_BACK ? std::max(0, m_caret - 1) : m_document.PreviousWord(m_caret), m_caret},
                  Undo::Typing);
        return;
    default: break;
    }
    const std::string typed = m_typed.Take(character);
    // The cast matters: where char is signed, a byte such as 0xE4 is -28 and would be dropped as a
    // control character. Nothing is entered while Take gives an empty string.
    if (typed.empty() || (static_cast<BYTE>(typed[0]) < ' ' && typed[0] != '\t'))
        return;
    Enter(TextPiece(typed), Undo::Typing);
}

// --- the mouse ---

// The one that lies there, or else the line's last.
TextRange RichEdit::WordAt(POINT point) const
{
    const int character = CharacterAt(point);
    const CaretPlace nearest = PlaceAt(point);
    // At the end of a wrapped line, position 12 is already the next line's first character; taking
    // off the flag gives 11, the last one of this line.
    return m_document.WordAt(character >= 0 ? character : nearest.position - nearest.isAtLineEnd);
}

TextRange RichEdit::ParagraphAt(int position) const
{
    return m_document.TextOfParagraph(m_document.ParagraphAt(position));
}

bool RichEdit::LinkTakes(UINT message, WPARAM wParam, LPARAM lParam)
{
    const bool isMouse = message >= WM_MOUSEMOVE && message <= WM_RBUTTONDBLCLK;
    // The range of mouse messages ends with the right button, so the middle one and the wheel
    // don't reach the host this way.
    if (!(m_events & ENM_LINK) || !(isMouse || (message == WM_SETCURSOR && LOWORD(lParam) == HTCLIENT)))
        return false;
    // During a drag the host hears just of the button's release.
    if (IsDragging() && message != WM_LBUTTONUP)
        return false;
    POINT point = controls::PointOf(lParam);
    if (!isMouse) {
        GetCursorPos(&point);
        ScreenToClient(m_window, &point);
    }
    const TextRange link = m_document.LinkAt(CharacterAt(point));
    if (link.IsEmpty())
        return false;

    const unsigned selections = m_selections;
    ENLINK notice {{}, message, wParam, lParam, {link.start, link.end}};
    const bool taken = Notify(EN_LINK, notice) != 0;
    // A release that the host takes still goes on while dragging, or the drag would not end.
    if (!Lives() || (taken && !IsDragging()))
        return true;
    // What the host selected in answer to the press stays selected.
    if (message != WM_LBUTTONDOWN || m_selections == selections)
        return false;
    if (!HasFocus())
        SetFocus(m_window);
    return true;
}
}
