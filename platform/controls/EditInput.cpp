// The edit field under keys and the mouse.
#include "controls/Edit.h"

namespace controls {

Edit::Answer Edit::OnInput(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_SYSKEYDOWN:
        if (wParam != VK_BACK)
            return {};
        SendMessage(m_window, EM_UNDO, 0, 0);
        return 0;
    case WM_MOUSEWHEEL:
        if (!IsMultiline())
            return {};
        // Turning away from the user is positive and scrolls up: a delta of 120 gives 3 lines.
        // Multiplying first lets a delta of 40 still count as one line.
        ScrollTo(m_topLine - GET_Y_LPARAM(wParam) * 3 / WHEEL_DELTA, m_scrolled);
        return 0;
    default: return {};
    }
}

// m_column keeps the x where the vertical movement began, so passing a short line does not pull
// the caret to the left for good. The clamp makes a page step near either end stop at the first or
// last line.
CaretPlace Edit::LineStep(int lines)
{
    const int line = CaretLine();
    if (m_column < 0)
        m_column = m_layout.X(line, m_caret);
    return PlaceIn(std::clamp(line + lines, 0, m_layout.Lines() - 1), m_column);
}

CaretPlace Edit::CaretAfter(int key, bool byWord)
{
    const int line = CaretLine();
    if (!IsMultiline())
        key = key == VK_UP ? VK_LEFT : key == VK_DOWN ? VK_RIGHT : key;
    // Any other key ends the vertical movement, and the next one starts from the caret's new x.
    if (key != VK_UP && key != VK_DOWN && key != VK_PRIOR && key != VK_NEXT)
        m_column = -1;
    switch (key) {
    case VK_LEFT: return byWord ? m_text.PreviousWord(m_caret) : m_text.Previous(m_caret);
    case VK_RIGHT: return byWord ? m_text.NextWord(m_caret) : m_text.Next(m_caret);
    case VK_UP: return LineStep(-1);
    case VK_DOWN: return LineStep(1);
    case VK_PRIOR: return IsMultiline() ? LineStep(-VisibleLines()) : CaretPlace(-1);
    case VK_NEXT: return IsMultiline() ? LineStep(VisibleLines()) : CaretPlace(-1);
    case VK_HOME: return byWord ? 0 : m_layout.Line(line).start;
    // An x beyond everything finds the line's end. PlaceIn also marks the end of a wrapped line,
    // without which the caret would appear at the start of the next one.
    case VK_END: return byWord ? m_text.Length() : PlaceIn(line, INT_MAX);
    default: return -1;
    }
}

void Edit::Delete(bool byWord)
{
    if (!Selection().IsEmpty())
        SendMessage(m_window, WM_CLEAR, 0, 0);
    else if (!IsReadOnly())
        Erase({m_caret, byWord ? m_layout.Line(CaretLine()).end : m_text.Next(m_caret)});
}

void Edit::OnCharacter(WPARAM character)
{
    enum { CtrlA = 1, CtrlC = 3, CtrlV = 22, CtrlX = 24, CtrlZ = 26, CtrlBack = 127 };
    switch (character) {
    case CtrlA: Select(0, m_text.Length()); return;
    case CtrlC: SendMessage(m_window, WM_COPY, 0, 0); return;
    case CtrlV: SendMessage(m_window, WM_PASTE, 0, 0); return;
    case CtrlX: SendMessage(m_window, WM_CUT, 0, 0); return;
    case CtrlZ: SendMessage(m_window, EM_UNDO, 0, 0); return;
    default: break;
    }

    std::string typed = m_typed.Take(character);
    if (typed.empty())
        return;
    const bool isBreak = typed == "\r" || typed == "\n";
    const bool erases = typed[0] == VK_BACK || typed[0] == CtrlBack;
    // Bytes above 127 are negative where char is signed and would look like control characters
    // without the cast.
    const bool isText = static_cast<BYTE>(typed[0]) >= ' ' && !erases;
    // Other control characters, such as Escape, are dropped, as are Enter and Tab in a single
    // line.
    if (!isText && !erases && !(IsMultiline() && (isBreak || typed[0] == VK_TAB)))
        return;
    if (IsReadOnly() || (Has(ES_NUMBER) && isText && !(typed[0] >= '0' && typed[0] <= '9'))) {
        MessageBeep(0);
        return;
    }
    // A break is stored as a pair because the layout splits lines only at "\r\n".
    if (!erases)
        ReplaceSelection(isBreak ? "\r\n" : typed, By::Person);
    else if (!Selection().IsEmpty())
        Erase(Selection());
    else
        Erase({typed[0] == VK_BACK ? m_text.Previous(m_caret) : m_text.PreviousWord(m_caret), m_caret});
}

// The character that lies there, not the edge that is nearest.
TextRange Edit::WordAt(POINT point) const
{
    const CaretPlace nearest = PlaceAt(point);
    // On the right half of a character the nearest edge is the one behind it: for a character from
    // 10 to 16 and a point at 14, that edge is 16, so the search steps back. At a wrapped line's
    // end the position's own point lies on the next line and cannot be compared.
    const bool isBehind = nearest.isAtLineEnd || PointOfPosition(nearest.position).x > point.x;
    return m_text.WordAt(isBehind ? m_text.Previous(nearest.position) : nearest.position);
}
}
