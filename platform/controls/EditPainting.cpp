// The edit field's picture.
#include "controls/Edit.h"

namespace controls {

// Erasing and painting both take their colours here, so the background behind the text matches the
// rest of the field.
HBRUSH Edit::EditColours(HDC dc) const
{
    return Colours(dc, IsReadOnly() || !IsEnabled() ? WM_CTLCOLORSTATIC : WM_CTLCOLOREDIT);
}

void Edit::Paint(HDC dc) const
{
    const Selected font(dc, Font());
    EditColours(dc);
    if (!IsEnabled())
        SetTextColor(dc, GetSysColor(COLOR_GRAYTEXT));

    const RECT area = Area();
    // The extra pixel above, and at the left while nothing is scrolled, leaves room for the
    // highlight that PaintLine widens.
    IntersectClipRect(dc, area.left - !m_scrolled, area.top - 1, area.right, area.bottom);
    for (int line = m_topLine, y = area.top; line < m_layout.Lines() && y < area.bottom; ++line) {
        PaintLine(dc, line, y);
        y += m_layout.LineHeight();
    }
}

void Edit::PaintLine(HDC dc, int line, int y) const
{
    const int left = Area().left - m_scrolled;
    const TextRange text = m_layout.Line(line);
    const bool shows = HasFocus() || Has(ES_NOHIDESEL);
    // Limits the selection to this line: 15 to 30 on a line from 10 to 20 becomes 15 to 20. A
    // hidden selection becomes empty at the line's start, so the second Draw below paints the
    // whole line.
    const TextRange selected {std::clamp(shows ? Selection().start : text.start, text.start, text.end),
                              std::clamp(shows ? Selection().end : text.start, text.start, text.end)};

    m_layout.Draw(dc, left, y, line, {text.start, selected.start});
    m_layout.Draw(dc, left, y, line, {selected.end, text.end});
    if (selected.IsEmpty())
        return;

    RECT box {left + m_layout.X(line, selected.start), y, left + m_layout.X(line, selected.end),
              y + m_layout.LineHeight()};
    // A selected 6 whose edge is the paper's looks like a 5, or like a b.
    if (selected.start == text.start)
        --box.left;
    if (line == m_topLine)
        --box.top;
    Fill(dc, box, GetSysColor(COLOR_HIGHLIGHT));
    const COLORREF colour = SetTextColor(dc, GetSysColor(COLOR_HIGHLIGHTTEXT));
    // An opaque background would paint the paper's colour over the highlight. Mode and colour are
    // put back afterwards for the lines that follow.
    const int mode = SetBkMode(dc, TRANSPARENT);
    m_layout.Draw(dc, left, y, line, selected);
    SetBkMode(dc, mode);
    SetTextColor(dc, colour);
}
}
