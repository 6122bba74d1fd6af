// The rich text window's lines: the area that they stand in, scrolling, the picture, and the messages that ask.
#include "controls/rich/Painting.h"
#include "controls/rich/RichEdit.h"
#include "kernel/Characters.h"

#include <algorithm>

namespace rich {

using controls::Height;
using controls::Width;

// Takes the edges off the client area. Where they are wider than the window, the far side stops at
// the near one, so a width or height can be zero but not negative: with edges of 1 and 20 in a
// client 10 wide, both sides stand at 1.
RECT RichEdit::Area() const
{
    const RECT client = Client();
    const LONG left = client.left + m_edges.left, top = client.top + m_edges.top;
    return {left, top, std::max(left, client.right - m_edges.right), std::max(top, client.bottom - m_edges.bottom)};
}

// A window that has no width now will be given one; until then its lines stay as they are.
void RichEdit::Arrange()
{
    // Showing or hiding a bar resizes the client area, which can lead back here while UpdateBars
    // runs. Its own loop lays the lines out again, so the nested call has nothing to do.
    if (m_updatesBars || !Width(Client()))
        return;
    m_layout.SetWidth(Width(Area()), m_wraps);
    UpdateBars();
    // The same position again, but held to the limits of the new layout. ScrollTo returns early
    // where nothing moves, so the caret is placed separately.
    ScrollTo(m_scrolled.x, m_scrolled.y);
    PlaceCaret();
}

// A bar that comes or goes changes the room for the lines, and with it what the bars are to show. From then on they
// may only come, or the two would chase each other.
void RichEdit::UpdateBars()
{
    const RECT client = Client();
    if (IsRectEmpty(&client))
        return;
    m_updatesBars = true;
    LeaveOutNeedlessBar();
    // The first pass may hide bars; later ones keep what is there. A bar can then only appear, so
    // the passes come to an end. Lives is asked because a resize sends messages in which the
    // window may be destroyed.
    for (bool changed = true, keep = false; changed && Lives(); keep = true) {
        m_layout.SetWidth(Width(Area()), m_wraps);
        changed = false;
        for (const int bar : {SB_VERT, SB_HORZ})
            changed |= m_hasBar[bar] && UpdateBar(bar, keep);
    }
    m_updatesBars = false;
}

// Beside a bar, lines may wrap that fit without it, and so seem to need it. That can only be so while there is little
// more than one page.
void RichEdit::LeaveOutNeedlessBar()
{
    const int page = Height(Area());
    if (!m_wraps || !m_hasBar[SB_VERT] || !Has(WS_VSCROLL) || m_layout.Height() > 2 * page)
        return;
    // A trial at the width that the text would have without the bar. If the bar has to stay, the
    // first pass of UpdateBars sets the real width again.
    m_layout.SetWidth(Width(Area()) + GetSystemMetrics(SM_CXVSCROLL), m_wraps);
    if (m_layout.Height() <= page)
        UpdateBar(SB_VERT, false);
}

// Tells whether the bar came or went, which the window's style shows after the call.
bool RichEdit::UpdateBar(int bar, bool keep)
{
    const DWORD style = bar == SB_VERT ? WS_VSCROLL : WS_HSCROLL;
    const bool before = Has(style);
    const int page = bar == SB_VERT ? Height(Area()) : Width(Area()), end = bar == SB_VERT ? m_layout.Height() - 1
                                                                            : m_wraps      ? 0
                                                                                           : WidestLine();
    const SCROLLINFO info {sizeof info,
                           SIF_RANGE | SIF_PAGE | SIF_POS | (keep && before ? SIF_DISABLENOSCROLL : 0),
                           0,
                           std::max(page - 1, end),
                           static_cast<UINT>(page),
                           bar == SB_VERT ? m_scrolled.y : m_scrolled.x};
    SetScrollInfo(m_window, bar, &info, TRUE);
    return Lives() && Has(style) != before;
}

// Must agree with the range that UpdateBar sets, or the thumb and the text would stop at different
// places.
POINT RichEdit::Farthest() const
{
    const RECT area = Area();
    return {m_wraps ? 0 : std::max(0, WidestLine() + 1 - Width(area)), std::max(0, m_layout.Height() - Height(area))};
}

// Callers may pass a position beyond either end; it is clamped here. When nothing moves, neither
// bars, caret nor picture are touched.
void RichEdit::ScrollTo(int x, int y)
{
    const POINT farthest = Farthest(), before = m_scrolled;
    m_scrolled = {std::clamp(x, 0, farthest.x), std::clamp(y, 0, farthest.y)};
    if (m_scrolled.x == before.x && m_scrolled.y == before.y)
        return;
    for (const int bar : {SB_VERT, SB_HORZ})
        if (m_hasBar[bar])
            SetScrollPos(m_window, bar, bar == SB_VERT ? m_scrolled.y : m_scrolled.x, TRUE);
    PlaceCaret();
    Repaint();
}

void RichEdit::ScrollCaretIntoView()
{
    const RECT area = Area();
    if (IsRectEmpty(&area))
        return;
    const int number = CaretLine();
    const Line& line = m_layout[number];
    int y = m_scrolled.y;
    // The lower edge is looked at first and the upper one last, so a line taller than the area
    // shows its top. In an area 100 high scrolled to 50, a line at 180 with height 20 gives 100.
    if (line.top + line.height > y + Height(area))
        y = line.top + line.height - Height(area);
    y = std::min(y, line.top);

    // Out of sight at a side, the text moves on by a quarter of the width.
    const int x = m_layout.X(number, m_caret), width = Width(area);
    int left = m_scrolled.x;
    // With a width of 200 and nothing scrolled, a caret at 200 moves the text by 50 and then
    // stands at 150. The least step of 1 matters in an area narrower than 4, where a quarter is 0
    // and the caret would stay just outside.
    if (x < left)
        left = x - width / 4;
    else if (x >= left + width)
        left = x - width + std::max(1, width / 4);
    ScrollTo(left, y);
    PlaceCaret();
}

void RichEdit::OnScroll(int bar, int code)
{
    if (code == SB_ENDSCROLL)
        return;
    if (bar == SB_VERT) {
        // A step down or up is as high as the topmost line in view, since lines differ in height.
        const int top = m_layout.LineAtY(m_scrolled.y), line = m_layout[top].height;
        ScrollTo(m_scrolled.x, ScrolledPosition(bar, code, m_scrolled.y, line, Height(Area())));
    } else {
        constexpr int kStep = 12;
        ScrollTo(ScrolledPosition(bar, code, m_scrolled.x, kStep, Width(Area())), m_scrolled.y);
    }
    if (m_events & ENM_SCROLL)
        Command(bar == SB_VERT ? EN_VSCROLL : EN_HSCROLL);
}

// --- positions and points of the client area ---

POINT RichEdit::PointOf(int position) const
{
    const RECT area = Area();
    return {area.left + m_layout.X(position) - m_scrolled.x,
            area.top + m_layout[m_layout.LineAt(position)].top - m_scrolled.y};
}

int RichEdit::CaretLine() const
{
    const int line = m_layout.LineAt(m_caret);
    return m_isAtLineEnd && line > 0 && m_layout.TextOf(line - 1).end == m_caret ? line - 1 : line;
}

// The second value is set when LineAt puts the position on another line than the one asked for, as
// behind the last character of a wrapped line. CaretLine needs it to keep the caret there.
controls::CaretPlace RichEdit::PlaceIn(int line, int x) const
{
    const int position = m_layout.PositionAt(line, x);
    return {position, m_layout.LineAt(position) != line};
}

controls::CaretPlace RichEdit::PlaceAt(POINT point) const
{
    const RECT area = Area();
    return PlaceIn(m_layout.LineAtY(point.y - area.top + m_scrolled.y), point.x - area.left + m_scrolled.x);
}

// Unlike PlaceAt, which finds a place for a point outside too, this gives -1 outside the area and
// below the last line.
int RichEdit::CharacterAt(POINT point) const
{
    const RECT area = Area();
    const int y = point.y - area.top + m_scrolled.y;
    if (!PtInRect(&area, point) || y >= m_layout.Height())
        return -1;
    return m_layout.CharacterAt(m_layout.LineAtY(y), point.x - area.left + m_scrolled.x);
}

void RichEdit::PlaceCaret()
{
    // The caret is shared by the windows of a thread, so one without the focus must leave it
    // alone.
    if (!HasFocus())
        return;
    const RECT area = Area();
    const int number = CaretLine();
    const Line& line = m_layout[number];
    const LOGFONT font = LookOfNext().format->Font();
    const gdi::Typeface& typeface = gdi::Typeface::For(font, font.lfHeight, 0);
    // A caret's height is fixed when it is created, so a new height needs a new caret, which
    // starts hidden.
    if (std::exchange(m_caretHeight, typeface.Height()) != typeface.Height()) {
        CreateCaret(m_window, nullptr, GetSystemMetrics(SM_CXBORDER), m_caretHeight);
        ShowCaret(m_window);
    }
    // The caret is held to the last column of the area, so that it still shows behind a line that
    // fills the width. Its top is the line's base less the font's ascent: base 20 and ascent 12
    // put it 8 below the line's top.
    const LONG x = area.left + m_layout.X(number, m_caret) - m_scrolled.x;
    SetCaretPos(std::min(x, std::max(area.left, area.right - 1)),
                area.top + line.top - m_scrolled.y + line.base - typeface.metrics.ascent);
}

void RichEdit::RequestResize() const
{
    if (!(m_events & ENM_REQUESTRESIZE))
        return;
    REQRESIZE notice {
        {}, {0, 0, m_edges.left + WidestLine() + m_edges.right, m_edges.top + m_layout.Height() + m_edges.bottom}};
    Notify(EN_REQUESTRESIZE, notice);
}

// --- the picture ---

void RichEdit::Paint(HDC dc) const
{
    const RECT client = Client(), area = Area();
    controls::Fill(dc, client, m_back.value_or(GetSysColor(COLOR_WINDOW)));
    PaintBehind(dc);
    Look look {GetSysColor(IsEnabled() ? COLOR_WINDOWTEXT : COLOR_GRAYTEXT), GetSysColor(COLOR_HOTLIGHT)};
    look.isGrey = !IsEnabled();
    if (HasFocus() || Has(ES_NOHIDESEL))
        look.selection = Selection();
    RECT clip;
    const int saved = SaveDC(dc);
    // Once scrolled sideways, the text is cut off exactly at the area's left side; before that,
    // one pixel more is open to it.
    IntersectClipRect(dc, area.left - !m_scrolled.x, area.top, area.right, area.bottom);
    GetClipBox(dc, &clip);
    if (!IsRectEmpty(&clip))
        rich::Paint(dc, m_document, m_layout, {area.left - m_scrolled.x, area.top - m_scrolled.y}, clip, look);
    RestoreDC(dc, saved);
}

// --- what is asked about lines ---

RichEdit::Answer RichEdit::OnLines(UINT message, WPARAM wParam, LPARAM lParam)
{
    const int number = static_cast<int>(wParam);
    const auto hasLine = [&](int line) { return line >= 0 && line < m_layout.Lines(); };
    // A negative position stands for the start of the selection, and one behind the text for its
    // end.
    const auto lineOf = [&](int at) {
        return m_layout.LineAt(at < 0 ? Selection().start : std::min(at, m_document.Length()));
    };
    switch (message) {
    case EM_GETLINECOUNT: return m_layout.Lines();
    case EM_LINEFROMCHAR: return lineOf(number);
    case EM_EXLINEFROMCHAR: return lineOf(static_cast<int>(lParam));
    case EM_LINEINDEX: {
        const int line = number < 0 ? CaretLine() : number;
        return hasLine(line) ? m_layout[line].start : -1;
    }
    case EM_LINELENGTH: {
        // Of the line that holds this character; -1: what the selection leaves of its first and last line.
        if (number > m_document.Length())
            return 0;
        if (number >= 0)
            return m_layout.TextOf(lineOf(number)).Length();
        // For a selection from 5 to 12 in a line from 0 to 20 this is 5 + 8 = 13.
        const TextRange selection = Selection();
        return selection.start - m_layout.TextOf(lineOf(selection.start)).start
               + m_layout.TextOf(lineOf(selection.end)).end - selection.end;
    }
    case EM_GETLINE: {
        // The buffer's first word says how large it is; no zero is written behind the text.
        if (!hasLine(number))
            return 0;
        WORD size;
        memcpy(&size, reinterpret_cast<const void*>(lParam), sizeof size);
        TextRange text = m_layout.TextOf(number);
        // First as many characters as the buffer has bytes, then fewer if some take two bytes
        // each.
        text.end = std::min(text.end, text.start + size);
        std::string bytes = m_document.Bytes(text);
        if (bytes.size() > size)
            bytes.resize(kernel::CutLength(bytes.c_str(), size));
        memcpy(reinterpret_cast<void*>(lParam), bytes.data(), bytes.size());
        return static_cast<LRESULT>(bytes.size());
    }
    case EM_GETFIRSTVISIBLELINE: return m_layout.LineAtY(m_scrolled.y);
    case EM_LINESCROLL: {
        if (!m_isMultiline)
            return FALSE;
        // The count may be negative. The sum is clamped before it becomes an int, so a huge count
        // ends at the first or last line.
        const int line = std::clamp<LPARAM>(m_layout.LineAtY(m_scrolled.y) + lParam, 0, m_layout.Lines() - 1);
        ScrollTo(m_scrolled.x, m_layout[line].top);
        return TRUE;
    }
    case EM_SCROLL: {
        const int before = m_layout.LineAtY(m_scrolled.y);
        OnScroll(SB_VERT, number);
        return Lives() ? MAKELRESULT(m_layout.LineAtY(m_scrolled.y) - before, TRUE) : 0;
    }
    case EM_POSFROMCHAR: {
        if (number < 0 || number > m_document.Length())
            return -1;
        const POINT point = PointOf(number);
        return MAKELRESULT(point.x, point.y);
    }
    case EM_CHARFROMPOS: return PlaceAt(controls::PointOf(lParam)).position;
    case EM_SETRECT:
    case EM_SETRECTNP: {
        const RECT client = Client();
        // Without a rectangle the edges go back to one pixel. A given one is kept as distances
        // from the client's sides, so the area follows later sizes: a right side at 190 of 200
        // becomes 290 of 300.
        m_edges = {1, 1, 1, 1};
        if (const auto* area = reinterpret_cast<const RECT*>(lParam))
            m_edges = {std::max(0, area->left), std::max(0, area->top), std::max(0, client.right - area->right),
                       std::max(0, client.bottom - area->bottom)};
        Arrange();
        if (message == EM_SETRECT)
            Repaint();
        return 0;
    }
    case EM_SETMARGINS:
        // Margins are kept with one pixel added, which EM_GETMARGINS takes off again.
        if (wParam & EC_LEFTMARGIN)
            m_edges.left = 1 + LOWORD(lParam);
        if (wParam & EC_RIGHTMARGIN)
            m_edges.right = 1 + HIWORD(lParam);
        Arrange();
        Repaint();
        return 0;
    case EM_GETMARGINS: return MAKELRESULT(std::max(0, m_edges.left - 1), std::max(0, m_edges.right - 1));
    case EM_REQUESTRESIZE: RequestResize(); return 0;
    default: return {};
    }
}
}
