/*
 * Divides a scroll bar into arrows, channel and thumb, paints it, and carries a press on it from
 * button down to release. ScrollTrack does the arithmetic and is built anew from the current area
 * and values at each use, so it follows a bar that changes during a press. PressScrollBar hands a
 * ScrollPress to BeginPress and also keeps it in g_scrolling, where painting and DraggedPosition
 * find it. The press does not store a position itself: it sends scroll messages, and the owner
 * decides.
 */
#include "user/ScrollBarTrack.h"

#include "user/Frame.h"
#include "user/InputState.h"
#include "user/LentContext.h"
#include "user/Tree.h"

#include <algorithm>

namespace user {
namespace {

constexpr long long kShortestThumb = 8;
constexpr int kFirstDelay = 400, kInterval = 50; // while a button is held
constexpr UINT kVerticalControl = 1;             // a scroll-bar control's style

bool isVertical(const Window& w, int bar) { return bar == SB_CTL ? w.style & kVerticalControl : bar == SB_VERT; }

// value * to / from, rounded; ranges may span all integers.
long long scaled(long long value, long long to, long long from)
{
    // Half the divisor is added to round: scaled(5, 10, 4) is (50 + 2) / 4 = 13. An empty or
    // negative `from` gives 0 instead of a division by zero.
    return from > 0 ? (value * to + from / 2) / from : 0;
}

// A screen point as the bar counts.
POINT inBar(const Window& w, int bar, POINT screen)
{
    if (bar == SB_CTL) {
        ScreenToClient(w.handle, &screen);
        return screen;
    }
    const POINT corner = OnScreen(w);
    return {screen.x - corner.x, screen.y - corner.y};
}

SCROLLINFO valuesOf(HWND window, int bar)
{
    SCROLLINFO values {sizeof values, SIF_ALL};
    GetScrollInfo(window, bar, &values);
    return values;
}

bool isEnabled(const Window& w, int bar)
{
    return DisabledArrows(w.handle, bar) != ESB_DISABLE_BOTH && !(bar == SB_CTL && w.style & WS_DISABLED);
}

int codeOf(ScrollPart part)
{
    switch (part) {
    case ScrollPart::LineUp: return SB_LINEUP;
    case ScrollPart::LineDown: return SB_LINEDOWN;
    case ScrollPart::PageUp: return SB_PAGEUP;
    case ScrollPart::PageDown: return SB_PAGEDOWN;
    default: return SB_THUMBTRACK;
    }
}

}

// The last position is the one at which the final page is in view: a range of 0 to 99 with a page
// of 10 ends at 90, and with a page of 0 at 99.
ScrollTrack::ScrollTrack(const RECT& bar, bool vertical, const SCROLLINFO& values, bool enabled)
    : m_bar(bar), m_vertical(vertical), m_minimum(values.nMin),
      m_lastPosition(values.nMax - std::max(static_cast<long long>(values.nPage) - 1, 0LL)),
      m_start(vertical ? bar.top : bar.left), m_end(vertical ? bar.bottom : bar.right)
{
    // On a bar too short for both arrows they share its length: with a scrollBar of 16 and a bar
    // of 20, each gets 10 and no channel is left.
    const int arrow = std::min(kernel::Facts().scrollBar, (m_end - m_start) / 2);
    m_channel = m_start + arrow;
    m_channelEnd = m_end - arrow;
    const int room = m_channelEnd - m_channel;
    // The thumb takes the page's share of the channel. On a bar of 200 with arrows of 16 the room
    // is 168, so a page of 10 in 0 to 99 gives (1680 + 50) / 100 = 17. Without a page it is as
    // long as scrollBar.
    const long long length = values.nPage
                                 ? std::max(kShortestThumb, scaled(values.nPage, room, values.nMax - m_minimum + 1))
                                 : kernel::Facts().scrollBar;
    // Leaves m_thumb and m_thumbEnd equal, which means no thumb: the bar is disabled, there is
    // nowhere to scroll, or the thumb would fill the channel.
    if (!enabled || m_lastPosition <= m_minimum || length >= room)
        return;
    // Only the room that the thumb leaves is shared out. In the same example, position 45 of 90
    // lies at (45 * 151 + 45) / 90 = 76, so the thumb runs from 92 to 109.
    const long long offset = scaled(values.nPos - m_minimum, room - length, m_lastPosition - m_minimum);
    m_thumb = m_channel + static_cast<int>(std::clamp(offset, 0LL, room - length));
    m_thumbEnd = m_thumb + static_cast<int>(length);
}

RECT ScrollTrack::Stretch(int from, int to) const
{
    return m_vertical ? RECT {m_bar.left, from, m_bar.right, to} : RECT {from, m_bar.top, to, m_bar.bottom};
}

RECT ScrollTrack::Area(ScrollPart part) const
{
    const bool thumb = m_thumbEnd > m_thumb;
    switch (part) {
    case ScrollPart::LineUp: return Stretch(m_start, m_channel);
    // Without a thumb this part stands for the whole channel, so that painting still fills it;
    // HitTest reports None there.
    case ScrollPart::PageUp: return thumb ? Stretch(m_channel, m_thumb) : Stretch(m_channel, m_channelEnd);
    case ScrollPart::Thumb: return thumb ? Stretch(m_thumb, m_thumbEnd) : RECT {};
    case ScrollPart::PageDown: return thumb ? Stretch(m_thumbEnd, m_channelEnd) : RECT {};
    case ScrollPart::LineDown: return Stretch(m_channelEnd, m_end);
    case ScrollPart::None: break;
    }
    return {};
}

ScrollPart ScrollTrack::HitTest(POINT p) const
{
    const bool thumb = m_thumbEnd > m_thumb;
    for (ScrollPart part :
         {ScrollPart::LineUp, ScrollPart::PageUp, ScrollPart::Thumb, ScrollPart::PageDown, ScrollPart::LineDown})
        if (const RECT area = Area(part); PtInRect(&area, p))
            return part == ScrollPart::PageUp && !thumb ? ScrollPart::None : part;
    return ScrollPart::None;
}

// The reverse of the constructor's sum: a thumb at 92 is 76 along a way of 151, and (76 * 90 + 75)
// / 151 gives position 45 again. Starts beyond the channel are clamped to its ends.
int ScrollTrack::PositionAt(int thumbStart) const
{
    const int way = m_channelEnd - m_channel - (m_thumbEnd - m_thumb);
    const int offset = std::clamp(thumbStart - m_channel, 0, std::max(way, 0));
    return static_cast<int>(m_minimum + scaled(offset, m_lastPosition - m_minimum, way));
}

// --- a press ---

namespace {

// One press on one part of a bar. It keeps the window's handle and looks the window up when
// needed, because the messages it sends run foreign code that may destroy the window.
class ScrollPress : public Press
{
public:
    ScrollPress(const Window& w, int bar, ScrollPart part, POINT screen)
        : m_window(w.handle), m_bar(bar), m_part(part), m_vertical(isVertical(w, bar)), m_pointer(screen)
    {
        m_position = m_start = valuesOf(m_window, bar).nPos;
        const RECT thumb = track().Area(ScrollPart::Thumb);
        // Keeps the thumb from jumping to the pointer: pressed at 100 on a thumb that starts at
        // 92, the grip is 8 and is taken off again in drag().
        m_grip = along(local(screen)) - (m_vertical ? thumb.top : thumb.left);
    }

    // No longer true once the press is over, so painting goes back to the stored position and
    // shows no part sunken.
    bool Concerns(HWND window, int bar) const { return !m_over && window == m_window && bar == m_bar; }
    ScrollPart Pushed() const { return m_on ? m_part : ScrollPart::None; }
    int Position() const { return m_position; }
    bool IsDrag() const { return m_part == ScrollPart::Thumb; }

    void Begin()
    {
        repaint();
        if (IsDrag() || m_over) // painting asked the owner, who may have taken the pointer away
            return;
        // The timer is set before the first message, whose handler may end the press: End must
        // find the timer running in order to stop it.
        SetSystemTimer(m_window, &ring, kInterval, kFirstDelay);
        send(codeOf(m_part));
    }

    void Move(POINT screen) override
    {
        m_pointer = screen;
        if (!Find(m_window))
            return;
        if (IsDrag()) {
            drag();
            return;
        }
        // For arrows and channel, moving only changes how the part looks; the scrolling itself
        // comes from the timer.
        const bool on = track().HitTest(local(screen)) == m_part;
        if (on != m_on) {
            m_on = on;
            repaint();
        }
    }

    // One more step for each ring of the timer. The timer runs on while the pointer is off the
    // part, so scrolling resumes when it comes back.
    void Repeat()
    {
        m_on = track().HitTest(local(m_pointer)) == m_part; // paging ends when the thumb reaches the pointer
        if (m_on)
            send(codeOf(m_part));
    }

    void End(POINT, bool cancelled) override
    {
        KillSystemTimer(m_window, &ring);
        m_on = false;
        if (IsDrag()) {
            // A cancelled drag first tracks back to where it began, so that an owner that scrolled
            // along returns as well. SB_THUMBPOSITION follows in both cases.
            if (cancelled && m_position != m_start) {
                m_position = m_start;
                send(SB_THUMBTRACK, m_position);
            }
            send(SB_THUMBPOSITION, m_position);
        }
        // Set only after SB_THUMBPOSITION, so that its handler can still read the dragged position
        // through GetScrollInfo, and before the repaint, which must show the stored one.
        m_over = true;
        repaint();
        send(SB_ENDSCROLL);
    }
    bool IsOver() const { return m_over; }

private:
    static void ring(HWND);

    int along(POINT p) const { return m_vertical ? p.y : p.x; }
    POINT local(POINT screen) const
    {
        const Window* w = Find(m_window);
        // Stands for a window that is gone.
        if (!w)
            return {-1, -1};
        return inBar(*w, m_bar, screen);
    }
    ScrollTrack track() const
    {
        const Window* w = Find(m_window);
        SCROLLINFO values = valuesOf(m_window, m_bar);
        return ScrollTrack(w ? ScrollBarArea(*w, m_bar) : RECT {}, m_vertical, values, true);
    }
    // A pointer that strays far from the bar lets the thumb jump back.
    bool strayed() const
    {
        const Window* w = Find(m_window);
        RECT near = w ? ScrollBarArea(*w, m_bar) : RECT {};
        // Eight bar widths on each side: with a scrollBar of 16 the pointer may stray 128 points.
        InflateRect(&near, kernel::Facts().scrollBar * 8, kernel::Facts().scrollBar * 8);
        return !PtInRect(&near, local(m_pointer));
    }
    void drag()
    {
        // PositionAt uses only the channel and the thumb's length, so it does not matter that
        // track() places the thumb by the stored position.
        const int position = strayed() ? m_start : track().PositionAt(along(local(m_pointer)) - m_grip);
        if (position == m_position)
            return;
        // Stored first, because both the painting and a handler that asks for SIF_TRACKPOS read it
        // from here.
        m_position = position;
        repaint();
        send(SB_THUMBTRACK, position);
    }
    void repaint() const
    {
        const Window* w = Find(m_window);
        if (!w || !IsShown(*w))
            return;
        // A control's bar is measured in client points, a window's own from the window's corner,
        // so each needs the matching context.
        const LentContext dc(m_bar == SB_CTL ? GetDC(m_window) : GetWindowDC(m_window));
        PaintScrollBar(dc, m_window, m_bar);
    }
    void send(int code, int position = 0) const
    {
        const Window* w = Find(m_window);
        if (!w)
            return;
        const HWND target = m_bar == SB_CTL ? GetParent(m_window) : m_window;
        // The message has room for the low 16 bits of the position: 70000 arrives as 4464. Owners
        // with longer ranges read nTrackPos instead.
        SendMessage(target, m_vertical ? WM_VSCROLL : WM_HSCROLL, MAKEWPARAM(code, position),
                    m_bar == SB_CTL ? reinterpret_cast<LPARAM>(m_window) : 0);
    }

    HWND m_window;
    int m_bar;
    ScrollPart m_part;
    bool m_vertical;
    POINT m_pointer;
    int m_position = 0, m_start = 0; // of a dragged thumb: now, and when the drag began
    int m_grip = 0;                  // from the thumb's start to the pointer
    bool m_on = true;                // the pointer is on the pressed part
    bool m_over = false;
};

std::shared_ptr<ScrollPress> g_scrolling;

void ScrollPress::ring(HWND)
{
    // The copy keeps the press alive while Repeat sends messages, as a handler may start another
    // press and replace g_scrolling.
    if (const auto press = g_scrolling; press && !press->IsOver())
        press->Repeat();
}

const ScrollPress* pressOn(HWND window, int bar)
{
    return g_scrolling && g_scrolling->Concerns(window, bar) ? g_scrolling.get() : nullptr;
}

HBRUSH trackBrush(const Window& w, HDC dc, int bar)
{
    const HWND asked = bar == SB_CTL ? GetParent(w.handle) : w.handle;
    const LRESULT answer = asked ? SendMessage(asked, WM_CTLCOLORSCROLLBAR, reinterpret_cast<WPARAM>(dc),
                                               reinterpret_cast<LPARAM>(w.handle))
                                 : 0;
    return answer ? reinterpret_cast<HBRUSH>(answer) : GetSysColorBrush(COLOR_SCROLLBAR);
}

void paintArrow(HDC dc, RECT area, UINT look, UINT disabled, bool pushed)
{
    DrawFrameControl(dc, &area, DFC_SCROLL,
                     look | (disabled ? DFCS_INACTIVE : 0) | (pushed ? DFCS_PUSHED | DFCS_FLAT : 0));
}

}

int DraggedPosition(HWND window, int bar, int position)
{
    const ScrollPress* press = pressOn(window, bar);
    return press && press->IsDrag() ? press->Position() : position;
}

void PaintScrollBar(HDC dc, HWND window, int bar)
{
    const Window* w = Find(window);
    const RECT area = w ? ScrollBarArea(*w, bar) : RECT {};
    if (IsRectEmpty(&area))
        return;
    const bool vertical = isVertical(*w, bar);
    const UINT disabled = isEnabled(*w, bar) ? DisabledArrows(window, bar) : ESB_DISABLE_BOTH;
    const ScrollPress* press = pressOn(window, bar);
    const ScrollPart pushed = press ? press->Pushed() : ScrollPart::None;
    SCROLLINFO values = valuesOf(window, bar);
    // The thumb follows the pointer even if the owner has not stored the tracked position.
    values.nPos = DraggedPosition(window, bar, values.nPos);
    const ScrollTrack track(area, vertical, values, disabled != ESB_DISABLE_BOTH);

    // This asks the owner, whose code may destroy the window or end the press. What is needed of
    // both has been read by now, and only the handle is used below.
    const HBRUSH brush = trackBrush(*w, dc, bar);
    paintArrow(dc, track.Area(ScrollPart::LineUp), vertical ? DFCS_SCROLLUP : DFCS_SCROLLLEFT,
               disabled & ESB_DISABLE_LTUP, pushed == ScrollPart::LineUp);
    paintArrow(dc, track.Area(ScrollPart::LineDown), vertical ? DFCS_SCROLLDOWN : DFCS_SCROLLRIGHT,
               disabled & ESB_DISABLE_RTDN, pushed == ScrollPart::LineDown);
    for (ScrollPart part : {ScrollPart::PageUp, ScrollPart::PageDown}) {
        const RECT channel = track.Area(part);
        FillRect(dc, &channel, brush);
        if (part == pushed)
            InvertRect(dc, &channel);
    }
    RECT thumb = track.Area(ScrollPart::Thumb);
    if (!IsRectEmpty(&thumb))
        DrawEdge(dc, &thumb, EDGE_RAISED, BF_RECT | BF_MIDDLE);
    if (bar == SB_CTL && GetFocus() == window) {
        // The focus mark lies two points inside the thumb's edge.
        InflateRect(&thumb, -2, -2);
        DrawFocusRect(dc, &thumb);
    }
}

void PressScrollBar(HWND window, int bar, POINT screen)
{
    const Window* w = Find(window);
    if (!w || !isEnabled(*w, bar))
        return;
    const ScrollTrack track(ScrollBarArea(*w, bar), isVertical(*w, bar), valuesOf(window, bar), true);
    const ScrollPart part = track.HitTest(inBar(*w, bar, screen));
    const UINT disabled = DisabledArrows(window, bar);
    if (part == ScrollPart::None || (part == ScrollPart::LineUp && disabled & ESB_DISABLE_LTUP)
        || (part == ScrollPart::LineDown && disabled & ESB_DISABLE_RTDN))
        return;
    const auto press = std::make_shared<ScrollPress>(*w, bar, part, screen);
    // BeginPress cancels an earlier press while g_scrolling still refers to it, so its last
    // messages find it there. g_scrolling must then be set before Begin, whose painting looks
    // there for the sunken part.
    BeginPress(window, press);
    g_scrolling = press;
    press->Begin();
}
}
