// The edit field's lines: the area that they stand in, scrolling, and the messages that ask about them.
#include "controls/Edit.h"

namespace controls {

RECT Edit::Area() const
{
    // A rectangle set by message is used as it is, without margins or the pixel of air.
    if (m_area)
        return *m_area;
    // A pixel of air on every side where there is room for it. One line alone stands in the middle.
    RECT area = Client();
    const int room = std::max(0, (Height(area) - m_layout.LineHeight()) / 2);
    // In a client area 24 high with lines of 16, room is 4: a single line moves down by 4, several
    // lines by 1.
    InflateRect(&area, -1, -(IsMultiline() ? std::min(room, 1) : room));
    area.left += m_leftMargin;
    // Wide margins can use up the area, but its width never becomes negative.
    area.right = std::max(area.left, area.right - m_rightMargin);
    return area;
}

EditManner Edit::Manner() const
{
    EditManner manner;
    manner.font = Font();
    manner.width = Width(Area());
    manner.multiline = IsMultiline();
    const bool runsFromRight = GetWindowLong(m_window, GWL_EXSTYLE) & WS_EX_LAYOUTRTL;
    // A layout from the right swaps the two sides, so ES_RIGHT then means left; centring is the
    // same in both.
    manner.alignment = Has(ES_CENTER) ? ES_CENTER : Has(ES_RIGHT) != runsFromRight ? ES_RIGHT : ES_LEFT;
    manner.wraps = manner.multiline && (Has(ES_CENTER | ES_RIGHT) || !Has(ES_AUTOHSCROLL | WS_HSCROLL));
    manner.mask = m_mask;
    return manner;
}

// ScrollTo brings the old scroll position within the new number of lines. It returns early when
// the position stays, so the bars are updated separately for a changed range or page.
void Edit::Arrange()
{
    m_layout.Arrange(m_text, Manner());
    ScrollTo(m_topLine, m_scrolled);
    UpdateBars();
}

// Only whole lines count: a height of 40 with lines of 16 gives 2. The minimum of 1 keeps page
// steps moving and the clamp in ScrollCaretIntoView in order.
int Edit::VisibleLines() const { return std::max(1, Height(Area()) / m_layout.LineHeight()); }

void Edit::ScrollTo(int topLine, int x)
{
    // The last page stays full: 10 lines with 4 visible allow a top line of at most 6.
    topLine = std::clamp(topLine, 0, std::max(0, m_layout.Lines() - VisibleLines()));
    const int widest = IsMultiline() ? m_layout.WidestLine() : m_layout.X(m_text.Length());
    // Only the case where the text fits is settled here; otherwise x is used as given, so callers
    // must keep it in range.
    if (widest <= Width(Area()))
        x = 0;
    if (topLine == m_topLine && x == m_scrolled)
        return;
    // Stored before PlaceCaret, which subtracts both values.
    m_topLine = topLine;
    m_scrolled = x;
    UpdateBars();
    PlaceCaret();
    Repaint();
}

void Edit::ScrollCaretIntoView()
{
    const int line = CaretLine(), visible = VisibleLines();
    const int top = std::clamp(m_topLine, line - visible + 1, line);

    // Out of sight at a side, the text moves on by a quarter of the width, to the edge of a character.
    const int x = m_layout.X(line, m_caret), width = Width(Area());
    int scrolled = m_scrolled;
    if (x < scrolled)
        scrolled = std::max(0, x - width / 4);
    else if (x >= scrolled + width)
        scrolled = x - width + std::max(1, width / 4);
    if (scrolled != m_scrolled)
        scrolled = m_layout.X(line, m_layout.PositionAt(line, scrolled));
    ScrollTo(top, scrolled);
    // ScrollTo does nothing when the scroll position is unchanged, yet the caret may have moved.
    PlaceCaret();
}

void Edit::UpdateBars()
{
    if (!IsMultiline())
        return;
    // A bar with nothing to scroll is greyed, not hidden; hiding it would change the client area
    // and with it the wrapping.
    SCROLLINFO info {sizeof info, SIF_RANGE | SIF_PAGE | SIF_POS | SIF_DISABLENOSCROLL};
    if (Has(WS_VSCROLL)) {
        // The range includes its maximum, so the bar's last position is this minus the page plus
        // 1: for 10 lines and a page of 4 that is 6, as in ScrollTo.
        info.nMax = m_layout.Lines() - 1;
        info.nPage = VisibleLines();
        info.nPos = m_topLine;
        SetScrollInfo(m_window, SB_VERT, &info, TRUE);
    }
    if (Has(WS_HSCROLL)) {
        info.nMax = m_layout.WidestLine();
        info.nPage = std::max(0, Width(Area()));
        info.nPos = m_scrolled;
        SetScrollInfo(m_window, SB_HORZ, &info, TRUE);
    }
}

POINT Edit::PointOfPosition(int at) const
{
    const RECT area = Area();
    const int line = m_layout.LineAt(at);
    return {area.left + m_layout.X(line, at) - m_scrolled, area.top + (line - m_topLine) * m_layout.LineHeight()};
}

int Edit::CaretLine() const
{
    const int line = m_layout.LineAt(m_caret);
    // Where a line wraps, one position is both its end and the next line's start; the flag selects
    // the earlier line. Comparing with the end ignores the flag elsewhere, since a line with a
    // real break ends before the next one starts.
    return m_isAtLineEnd && line > 0 && m_layout.Line(line - 1).end == m_caret ? line - 1 : line;
}

CaretPlace Edit::PlaceIn(int line, int x) const
{
    const int position = m_layout.PositionAt(line, x);
    // LineAt names the later line at a wrap, so a difference means that the place is the end of
    // the line asked for.
    return {position, m_layout.LineAt(position) != line};
}

CaretPlace Edit::PlaceAt(POINT point) const
{
    const RECT area = Area();
    // Division rounds towards zero, so a point just above the area would count as row 0; -1 lets
    // it reach the line above.
    const int row = point.y < area.top ? -1 : (point.y - area.top) / m_layout.LineHeight();
    const int line = std::clamp(m_topLine + row, 0, m_layout.Lines() - 1);
    return PlaceIn(line, point.x - area.left + m_scrolled);
}

void Edit::PlaceCaret() const
{
    if (!HasFocus())
        return;
    const RECT area = Area();
    const int line = CaretLine();
    const LONG x = area.left + m_layout.X(line, m_caret) - m_scrolled;
    // A caret behind text that fills the area is held at its last column of pixels, where it can
    // still be seen.
    SetCaretPos(std::min(x, std::max(area.left, area.right - 1)),
                area.top + (line - m_topLine) * m_layout.LineHeight());
}

void Edit::OnScroll(int bar, int code)
{
    if (code == SB_ENDSCROLL)
        return;
    if (bar == SB_VERT) {
        ScrollTo(ScrolledPosition(bar, code, m_topLine, 1, VisibleLines()), m_scrolled);
    } else {
        const int page = Width(Area());
        const int x = ScrolledPosition(bar, code, m_scrolled, m_layout.AverageWidth(), page);
        // ScrollTo limits the line but not x, so x is limited here: a widest line of 300 and a
        // page of 100 allow up to 201.
        ScrollTo(m_topLine, std::clamp(x, 0, std::max(0, m_layout.WidestLine() - page + 1)));
    }
    Command(bar == SB_VERT ? EN_VSCROLL : EN_HSCROLL);
}

Edit::Answer Edit::OnLines(UINT message, WPARAM wParam, LPARAM lParam)
{
    const int number = static_cast<int>(wParam);
    const auto hasLine = [&](int line) { return line >= 0 && line < m_layout.Lines(); };
    switch (message) {
    case EM_GETLINECOUNT: return m_layout.Lines();
    case EM_LINEFROMCHAR: return m_layout.LineAt(number < 0 ? Selection().start : std::min(number, m_text.Length()));
    case EM_LINEINDEX: {
        const int line = number < 0 ? CaretLine() : number;
        return hasLine(line) ? m_layout.Line(line).start : -1;
    }
    case EM_LINELENGTH: {
        // Of the line that holds this character; -1: what the selection leaves of its first and last line.
        if (number > m_text.Length())
            return 0;
        if (number >= 0)
            return m_layout.Line(m_layout.LineAt(number)).Length();
        // In "abc def" with 2 to 5 selected, 2 bytes before and 2 behind give 4.
        const TextRange selection = Selection();
        return selection.start - m_layout.Line(m_layout.LineAt(selection.start)).start
               + m_layout.Line(m_layout.LineAt(selection.end)).end - selection.end;
    }
    case EM_GETLINE: {
        // The buffer's first word says how large it is; no zero is written behind the text.
        if (!hasLine(number))
            return 0;
        WORD size;
        memcpy(&size, reinterpret_cast<const void*>(lParam), sizeof size);
        const TextRange line = m_layout.Line(number);
        // Copies no more bytes than the buffer holds and does not split a character. The size is
        // read first because the text overwrites it.
        const int length = m_text.Boundary(std::min<int>(line.end, line.start + size)) - line.start;
        memcpy(reinterpret_cast<void*>(lParam), m_text.String().data() + line.start, length);
        return length;
    }
    // For a single line the answer is its first visible character, not a line.
    case EM_GETFIRSTVISIBLELINE: return IsMultiline() ? m_topLine : m_layout.PositionAt(0, m_scrolled);
    case EM_LINESCROLL:
        if (!IsMultiline())
            return FALSE;
        ScrollTo(m_topLine + static_cast<int>(lParam),
                 std::clamp(m_scrolled + number * m_layout.AverageWidth(), 0, m_layout.WidestLine()));
        return TRUE;
    case EM_SCROLL: {
        const int before = m_topLine;
        OnScroll(SB_VERT, number);
        return MAKELRESULT(m_topLine - before, TRUE);
    }
    case EM_POSFROMCHAR: {
        if (number > m_text.Length())
            return -1;
        const POINT point = PointOfPosition(m_text.Boundary(number));
        return MAKELRESULT(point.x, point.y);
    }
    case EM_CHARFROMPOS: {
        const int at = PlaceAt(PointOf(lParam)).position;
        return MAKELRESULT(at, m_layout.LineAt(at));
    }
    case EM_SETRECT:
    case EM_SETRECTNP:
        if (!IsMultiline())
            return 0;
        m_area.reset();
        // Without a rectangle the area follows the client area and margins again.
        if (lParam)
            m_area = *reinterpret_cast<const RECT*>(lParam);
        Arrange();
        PlaceCaret();
        if (message == EM_SETRECT)
            Repaint();
        return 0;
    default: return {};
    }
}
}
