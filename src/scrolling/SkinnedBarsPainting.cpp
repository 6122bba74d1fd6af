// Where the pieces of skinned scroll bars stand, and how they are painted.
#include "scrolling/SkinnedBars.h"

using enum ScrollPart;
static constexpr int kCell = 16, kCap = 4, kMiddle = 8; // of the skin; a thumb's ends and what repeats between them
static constexpr int kSecondArrow = 4, kThumbBody = 8, kGripper = 11, kChannel = 14; // columns of the skin

CRect SkinnedBars::ClientOnScreen() const
{
    CRect client;
    GetClientRect(m_window, client);
    MapWindowPoints(m_window, nullptr, reinterpret_cast<POINT*>(&client), 2);
    return client;
}

BarLayout SkinnedBars::Layout(int bar) const
{
    BarLayout layout;
    layout.vertical = bar == SB_VERT;
    if (!Shows(bar))
        return layout;
    layout.rect = ClientOnScreen();
    if (!layout.vertical) {
        layout.rect.top = layout.rect.bottom;
        layout.rect.bottom += BarLayout::kThickness;
    } else if (m_leftBar) {
        layout.rect.right = layout.rect.left;
        layout.rect.left -= BarLayout::kThickness;
    } else {
        layout.rect.left = layout.rect.right;
        layout.rect.right += BarLayout::kThickness;
    }
    if (!HasRange(bar))
        return layout;

    const SCROLLINFO& info = m_info[bar];
    const int range = Range(bar), page = static_cast<int>(info.nPage);
    layout.thumbLength = std::max(BarLayout::kMinThumb, MulDiv(page, layout.ChannelLength(), range));
    const int offset = MulDiv(info.nPos - info.nMin, layout.Travel(), range - page);
    layout.thumb = layout.ChannelStart() + std::clamp(offset, 0, layout.Travel());
    return layout;
}

CRect SkinnedBars::SizeBox() const
{
    if (!Shows(SB_HORZ) || !Shows(SB_VERT))
        return CRect(0, 0, 0, 0);
    const CRect client = ClientOnScreen();
    const CPoint corner(m_leftBar ? client.left - kCell : client.right, client.bottom);
    return CRect(corner, CSize(kCell, kCell));
}

ScrollPart BarLayout::PartAt(int along) const
{
    if (along < ChannelStart())
        return LineUp;
    if (along >= ChannelEnd())
        return LineDown;
    if (thumbLength && along >= thumb && along <= ThumbEnd())
        return Thumb;
    if (along == ChannelStart())
        return None;
    return along < thumb ? PageUp : PageDown;
}

// The right and bottom edges of a bar still belong to it. One with a disabled arrow answers only on its thumb.
BarPart SkinnedBars::PartAt(POINT p) const
{
    for (const int bar : {SB_VERT, SB_HORZ}) {
        const BarLayout layout = Layout(bar);
        const CRect& r = layout.rect;
        if (r.IsRectEmpty() || p.x < r.left || p.x > r.right || p.y < r.top || p.y > r.bottom)
            continue;
        const ScrollPart part = layout.PartAt(layout.Along(p));
        if (!HasRange(bar) || (m_disabledArrows[bar] && part != Thumb))
            return {};
        return {bar, part};
    }
    return {};
}

SkinnedBars::State SkinnedBars::StateOf(BarPart part) const
{
    if (m_disabledArrows[part.bar])
        return Disabled;
    if (part != m_hot)
        return Normal;
    return m_pressed ? Pressed : Hot;
}

namespace {
// Copies cells of the skin onto the window, in screen coordinates.
class SkinPainter
{
public:
    SkinPainter(HWND window, HBITMAP skin, const BarLayout& layout = {})
        : m_layout(layout), m_window(window), m_dc(GetWindowDC(window)), m_cells(CreateCompatibleDC(m_dc)),
          m_old(SelectObject(m_cells, skin))
    {
        CRect frame;
        GetWindowRect(window, frame);
        SetWindowOrgEx(m_dc, frame.left, frame.top, nullptr);
        if (const CRect& r = m_layout.rect; !r.IsRectEmpty())
            IntersectClipRect(m_dc, r.left, r.top, r.right, r.bottom); // a short bar cuts its arrows off
    }
    ~SkinPainter()
    {
        SelectObject(m_cells, m_old);
        DeleteDC(m_cells);
        ReleaseDC(m_window, m_dc);
    }
    SkinPainter(const SkinPainter&) = delete;
    SkinPainter& operator=(const SkinPainter&) = delete;

    void Cell(int column, int row, POINT to)
    {
        BitBlt(m_dc, to.x, to.y, kCell, kCell, m_cells, column * kCell, row * kCell, SRCCOPY);
    }

    // A stretch of a cell, measured along the bar.
    void Piece(int column, int from, int length, int to)
    {
        const int x = column * kCell;
        if (m_layout.vertical)
            BitBlt(m_dc, m_layout.rect.left, to, kCell, length, m_cells, x, from, SRCCOPY);
        else
            BitBlt(m_dc, to, m_layout.rect.top, length, kCell, m_cells, x + from, kCell, SRCCOPY);
    }

    void Channel(int from, int to)
    {
        if (from >= to)
            return;
        const int x = kChannel * kCell, length = to - from;
        const CRect& r = m_layout.rect;
        const int mode = SetStretchBltMode(m_dc, HALFTONE);
        if (m_layout.vertical)
            StretchBlt(m_dc, r.left, from, kCell, length, m_cells, x, 0, kCell, kCell, SRCCOPY);
        else
            StretchBlt(m_dc, from, r.top, length, kCell, m_cells, x, kCell, kCell, kCell, SRCCOPY);
        SetStretchBltMode(m_dc, mode);
    }

    void Thumb(int state)
    {
        const int start = m_layout.thumb, length = m_layout.thumbLength, end = m_layout.ThumbEnd();
        const int body = kThumbBody + state;
        Piece(body, 0, kCap, start);
        for (int at = start + kCap; at < end - kCap; at += kMiddle)
            Piece(body, kCap, std::min(kMiddle, end - kCap - at), at);
        Piece(body, kCell - kCap, kCap, end - kCap);
        if (length > kCell + kMiddle)
            Piece(kGripper + state, 0, kCell, start + (length - kCell) / 2);
    }

private:
    const BarLayout m_layout;
    HWND m_window;
    HDC m_dc, m_cells;
    HGDIOBJ m_old;
};

void PaintChannelAndThumb(SkinPainter& painter, const BarLayout& layout, int state, bool disabled)
{
    if (!layout.thumbLength || layout.thumbLength > layout.ChannelLength() || disabled)
        return painter.Channel(layout.ChannelStart(), layout.ChannelEnd());
    painter.Channel(layout.ChannelStart(), layout.thumb);
    painter.Channel(layout.ThumbEnd(), layout.ChannelEnd());
    painter.Thumb(state);
}

// On a bar without room for both, the second shows as much as a press finds of it.
void PaintArrow(SkinPainter& painter, const BarLayout& layout, bool first, int state)
{
    const int hidden = first ? 0 : std::max(0, layout.ChannelStart() - layout.ChannelEnd());
    painter.Piece((first ? 0 : kSecondArrow) + state, hidden, kCell - hidden,
                  first ? layout.Start() : layout.ChannelEnd() + hidden);
}
}

// Hosts change several values silently and ask for the repaint with the last one, which may change nothing itself. The
// bar is painted with the next picture: many changes in a row are painted once.
void SkinnedBars::Refresh(int bar, bool changed, BOOL redraw)
{
    m_stale[bar] |= changed;
    if (!redraw || !std::exchange(m_stale[bar], false))
        return;
    CRect rect = Layout(bar).rect;
    MapWindowPoints(nullptr, m_window, reinterpret_cast<POINT*>(&rect), 2);
    if (!rect.IsRectEmpty())
        RedrawWindow(m_window, rect, nullptr, RDW_INVALIDATE | RDW_FRAME | RDW_NOCHILDREN);
}

void SkinnedBars::PaintBar(int bar, bool arrowsToo) const
{
    const BarLayout layout = Layout(bar);
    if (layout.rect.IsRectEmpty() || !IsWindowVisible(m_window))
        return;
    SkinPainter painter(m_window, m_skin, layout);
    const State state = StateOf({bar, Thumb});
    PaintChannelAndThumb(painter, layout, state, state == Disabled);
    if (!arrowsToo)
        return;
    PaintArrow(painter, layout, true, StateOf({bar, LineUp}));
    PaintArrow(painter, layout, false, StateOf({bar, LineDown}));
}

void SkinnedBars::PaintPart(BarPart part) const
{
    const bool first = part.part == LineUp;
    if (part.part == Thumb)
        return PaintThumb(part.bar);
    if (!first && part.part != LineDown)
        return; // the channel looks always the same
    const BarLayout layout = Layout(part.bar);
    if (layout.rect.IsRectEmpty())
        return;
    SkinPainter painter(m_window, m_skin, layout);
    PaintArrow(painter, layout, first, StateOf(part));
}

void SkinnedBars::PaintSizeBox() const
{
    const CRect box = SizeBox();
    if (!box.IsRectEmpty())
        SkinPainter(m_window, m_skin).Cell(m_leftBar ? 1 : 0, 2, box.TopLeft());
}

void SkinnedBars::SetHot(BarPart part)
{
    if (part == m_hot)
        return;
    const BarPart before = std::exchange(m_hot, part);
    PaintPart(before);
    PaintPart(part);
}
