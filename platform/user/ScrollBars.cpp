// The values behind scroll bars. Everybody, the window manager included, reads and sets them through the eight
// public functions, which can be replaced.
#include "kernel/EntryPoint.h"
#include "user/Asking.h"
#include "user/Frame.h"
#include "user/Painting.h"
#include "user/ScrollBarTrack.h"
#include "user/Tree.h"

#include <algorithm>

namespace user {
namespace {

// A control has no such style bit, hence 0 for it and for unknown bars.
DWORD styleOf(int bar) { return bar == SB_HORZ ? WS_HSCROLL : bar == SB_VERT ? WS_VSCROLL : 0; }

ScrollBar* barOf(HWND window, int bar)
{
    // The range is tested before it serves as an index; SB_BOTH is no single bar and gives null.
    // So does a bar that has not been given values yet.
    const Window* w = bar >= SB_HORZ && bar <= SB_CTL ? FindOrFail(window) : nullptr;
    return w ? w->bars[bar].get() : nullptr;
}

ScrollBar* makeBar(Window& w, int bar)
{
    if (!w.bars[bar])
        w.bars[bar] = std::make_unique<ScrollBar>();
    return w.bars[bar].get();
}

// Takes over the masked values and forces them into order: range first, then the page within it,
// then the position. With 0 to 99 and a page of 10, a position of 95 becomes 90. The result
// compares what came out, so asking for 95 again is no change.
bool store(ScrollBar& b, const SCROLLINFO& values)
{
    const ScrollBar old = b;
    if (values.fMask & SIF_RANGE) {
        b.minimum = values.nMin;
        // A maximum below the minimum gives a range of a single value.
        b.maximum = std::max(values.nMin, values.nMax);
    }
    if (values.fMask & SIF_PAGE)
        b.page = values.nPage;
    if (values.fMask & SIF_POS)
        b.position = values.nPos;
    // 64 bits wide, because a range over all integers has 2^32 values.
    const long long range = static_cast<long long>(b.maximum) - b.minimum + 1;
    b.page = static_cast<UINT>(std::min<long long>(b.page, range));
    const long long last = b.maximum - std::max<long long>(static_cast<long long>(b.page) - 1, 0);
    b.position = static_cast<int>(std::clamp<long long>(b.position, b.minimum, std::max<long long>(last, b.minimum)));
    return b.minimum != old.minimum || b.maximum != old.maximum || b.page != old.page || b.position != old.position;
}

bool isNeeded(const ScrollBar& b)
{
    // A page that holds the whole range needs no bar: with 0 to 99, a page of 99 still needs one,
    // 100 does not. The subtraction is unsigned so that it holds for ranges wider than an int.
    return b.maximum > b.minimum && b.page <= static_cast<UINT>(b.maximum) - static_cast<UINT>(b.minimum);
}

// With the next picture: many changes in a row are painted once.
void repaintBar(Window& w, int bar)
{
    if (!IsShown(w))
        return;
    if (bar == SB_CTL) {
        InvalidateRect(w.handle, nullptr, FALSE);
        return;
    }
    // Only the bar's strip of the frame is invalidated, not the client area.
    if (const RECT area = ScrollBarArea(w, bar); !IsRectEmpty(&area))
        Invalidate(w, Region(area), RDW_FRAME);
}

// What a person sees of a window's own bar.
RECT thumbOf(const Window& w, int bar, const ScrollBar& b)
{
    const SCROLLINFO values {sizeof values, SIF_ALL, b.minimum, b.maximum, b.page, b.position, b.position};
    return ScrollTrack(ScrollBarArea(w, bar), bar == SB_VERT, values, b.disabled != ESB_DISABLE_BOTH)
        .Area(ScrollPart::Thumb);
}

// Stores the values, then decides whether the bar appears, vanishes, greys its arrows or is merely
// repainted. Returns the position after clamping, which may differ from the one asked for.
int setInfo(HWND window, int bar, const SCROLLINFO* values, BOOL redraw)
{
    Window* w = FindOrFail(window);
    if (!w || !values || bar < SB_HORZ || bar > SB_CTL)
        return 0;
    if (!(values->fMask & SIF_RANGE) && !w->bars[bar])
        return 0; // nobody gave it a range yet
    const bool fresh = !w->bars[bar];
    ScrollBar& b = *makeBar(*w, bar);
    // Measured before store() changes the values, to be compared with the new thumb below.
    const RECT oldThumb = bar == SB_CTL ? RECT {} : thumbOf(*w, bar, b);
    const bool changed = store(b, *values) || fresh, shown = bar == SB_CTL || w->style & styleOf(bar);
    // Nothing to do, unless SIF_DISABLENOSCROLL may change the arrows or an earlier change still
    // waits to be painted.
    if (!changed && !(values->fMask & SIF_DISABLENOSCROLL) && !(b.isStale && redraw))
        return b.position;
    // SIF_DISABLENOSCROLL keeps a bar that is already shown: when it is not needed its arrows are
    // disabled instead of the bar being hidden. It does not bring up a hidden one.
    const bool needed = isNeeded(b), keep = values->fMask & SIF_DISABLENOSCROLL && shown;
    // Copied now, since ShowScrollBar below sends messages to the window and `b` may not outlive
    // them.
    const int position = b.position;
    const UINT disabled = needed || !keep ? ESB_ENABLE_BOTH : ESB_DISABLE_BOTH;
    const bool arrowsChange = (values->fMask & (SIF_RANGE | SIF_PAGE)) && keep && b.disabled != disabled;
    if (arrowsChange)
        b.disabled = disabled;
    // A change of range or page shows a hidden bar that is now needed and hides a shown one that
    // is neither needed nor kept. The new frame is painted as a result, so the function ends here.
    if (bar != SB_CTL && values->fMask & (SIF_RANGE | SIF_PAGE) && shown != (needed || keep)) {
        b.disabled = ESB_ENABLE_BOTH;
        ShowScrollBar(window, bar, needed);
        return position;
    }
    // On a long range many steps do not move the thumb by a whole point. In a channel of 168, with
    // 0 to 9999 and a page of 100, going from 0 to 1 leaves it in place and nothing is painted.
    const bool looksOther = bar == SB_CTL || fresh || arrowsChange || !(thumbOf(*w, bar, b) == oldThumb);
    // Remembers a change made without `redraw`; a later call with it pays the debt, even if that
    // call changes nothing.
    b.isStale |= (changed || arrowsChange) && looksOther;
    if (redraw && shown && std::exchange(b.isStale, false))
        repaintBar(*w, bar);
    return position;
}

BOOL getInfo(HWND window, int bar, SCROLLINFO* values)
{
    const Asking asking;
    const ScrollBar* b = barOf(window, bar);
    // Two sizes are accepted: the full structure and the one without its last member, nTrackPos,
    // which is then not written.
    if (!b || !values || (values->cbSize != sizeof *values && values->cbSize != sizeof *values - sizeof(int)))
        return FALSE;
    if (values->fMask & SIF_RANGE) {
        values->nMin = b->minimum;
        values->nMax = b->maximum;
    }
    if (values->fMask & SIF_PAGE)
        values->nPage = b->page;
    if (values->fMask & SIF_POS)
        values->nPos = b->position;
    // During a drag this is the thumb's position, which the owner may not have stored yet;
    // otherwise the two are the same.
    if (values->fMask & SIF_TRACKPOS && values->cbSize == sizeof *values)
        values->nTrackPos = DraggedPosition(window, bar, b->position);
    return (values->fMask & SIF_ALL) != 0;
}

int setPosition(HWND window, int bar, int position, BOOL redraw)
{
    const ScrollBar* b = barOf(window, bar);
    if (!b)
        return 0;
    // Read before setInfo overwrites it. The caller gets the former position, whereas setInfo
    // returns the new one.
    const int old = b->position;
    const SCROLLINFO values {sizeof values, SIF_POS, 0, 0, 0, position, 0};
    setInfo(window, bar, &values, redraw);
    return old;
}

int getPosition(HWND window, int bar)
{
    const Asking asking;
    const ScrollBar* b = barOf(window, bar);
    return b ? b->position : 0;
}

BOOL setRange(HWND window, int bar, int minimum, int maximum, BOOL redraw)
{
    // Tested here because setInfo's 0 could mean either a failure or position 0.
    if (!FindOrFail(window) || bar < SB_HORZ || bar > SB_CTL)
        return FALSE;
    const SCROLLINFO values {sizeof values, SIF_RANGE, minimum, maximum, 0, 0, 0};
    setInfo(window, bar, &values, redraw);
    return TRUE;
}

BOOL getRange(HWND window, int bar, int* minimum, int* maximum)
{
    const Asking asking;
    const ScrollBar* b = barOf(window, bar);
    // Without a bar both values are set to 0, and either pointer may be null.
    if (minimum)
        *minimum = b ? b->minimum : 0;
    if (maximum)
        *maximum = b ? b->maximum : 0;
    return b != nullptr;
}

BOOL show(HWND window, int bar, BOOL visible)
{
    Window* w = FindOrFail(window);
    if (!w)
        return FALSE;
    if (bar == SB_CTL) {
        // A control is a window of its own, so it is shown or hidden as one.
        ShowWindow(window, visible ? SW_SHOW : SW_HIDE);
        return TRUE;
    }
    const DWORD bits = bar == SB_BOTH ? WS_HSCROLL | WS_VSCROLL : styleOf(bar);
    const DWORD style = visible ? w->style | bits : w->style & ~bits;
    // No message goes out when the style already says so; an unknown bar, which has no bits, ends
    // here too.
    if (style == w->style)
        return TRUE;
    w->style = style;
    // A bar that is shown gets its record of values, so that later calls find one even if nobody
    // has set a range.
    for (int each : {SB_HORZ, SB_VERT})
        if (visible && bits & styleOf(each))
            makeBar(*w, each);
    // Moves and sizes nothing; SWP_FRAMECHANGED has the frame worked out anew, as a bar takes its
    // room from the client area.
    SetWindowPos(window, nullptr, 0, 0, 0, 0,
                 SWP_NOMOVE | SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE | SWP_FRAMECHANGED);
    return TRUE;
}

BOOL enable(HWND window, UINT bar, UINT arrows)
{
    Window* w = FindOrFail(window);
    if (!w)
        return FALSE;
    bool changed = false;
    for (int each : {SB_HORZ, SB_VERT, SB_CTL}) {
        // SB_BOTH means the window's own two bars, not the control.
        if (static_cast<int>(bar) != each && !(bar == SB_BOTH && each != SB_CTL))
            continue;
        ScrollBar& b = *makeBar(*w, each);
        if (b.disabled == arrows)
            continue;
        b.disabled = arrows;
        changed = true;
        repaintBar(*w, each);
    }
    // A control is also enabled or disabled as a window, but only if its arrows changed. The
    // result is FALSE when everything was already as asked.
    if (changed && bar == SB_CTL)
        EnableWindow(window, arrows != ESB_DISABLE_BOTH);
    return changed;
}

template <class T> using Entry = kernel::EntryPoint<T>;
// The public functions at the end call through these entries. A replaced one is thus also used
// inside, as by setInfo for ShowScrollBar, but setPosition and setRange call setInfo directly.
Entry<int(HWND, int, const SCROLLINFO*, BOOL)> g_setInfo("SetScrollInfo", &setInfo);
Entry<BOOL(HWND, int, SCROLLINFO*)> g_getInfo("GetScrollInfo", &getInfo);
Entry<int(HWND, int, int, BOOL)> g_setPosition("SetScrollPos", &setPosition);
Entry<int(HWND, int)> g_getPosition("GetScrollPos", &getPosition);
Entry<BOOL(HWND, int, int, int, BOOL)> g_setRange("SetScrollRange", &setRange);
Entry<BOOL(HWND, int, int*, int*)> g_getRange("GetScrollRange", &getRange);
Entry<BOOL(HWND, int, BOOL)> g_show("ShowScrollBar", &show);
Entry<BOOL(HWND, UINT, UINT)> g_enable("EnableScrollBar", &enable);

}

UINT DisabledArrows(HWND window, int bar)
{
    const ScrollBar* b = barOf(window, bar);
    // A bar without values counts as enabled.
    return b ? b->disabled : ESB_ENABLE_BOTH;
}
}

using namespace user;

int SetScrollInfo(HWND w, int bar, const SCROLLINFO* values, BOOL redraw) { return g_setInfo(w, bar, values, redraw); }
BOOL GetScrollInfo(HWND w, int bar, SCROLLINFO* values) { return g_getInfo(w, bar, values); }
int SetScrollPos(HWND w, int bar, int position, BOOL redraw) { return g_setPosition(w, bar, position, redraw); }
int GetScrollPos(HWND w, int bar) { return g_getPosition(w, bar); }
BOOL SetScrollRange(HWND w, int bar, int low, int high, BOOL redraw) { return g_setRange(w, bar, low, high, redraw); }
BOOL GetScrollRange(HWND w, int bar, int* low, int* high) { return g_getRange(w, bar, low, high); }
BOOL ShowScrollBar(HWND w, int bar, BOOL visible) { return g_show(w, bar, visible); }
BOOL EnableScrollBar(HWND w, UINT bar, UINT arrows) { return g_enable(w, bar, arrows); }
