#include "grid/XScrollBar.h"

#include "drawing/MemDC.h"
#include "drawing/Selected.h"
#include "windows/PointerWatch.h"
#include "windows/StillThere.h"
#include "windows/WindowHelpers.h"

static constexpr int kCap = 3, kShortestThumb = 5, kShortestTrack = 6;

BEGIN_MESSAGE_MAP(CXScrollBar, CStatic)
    ON_WM_PAINT()
    ON_WM_SIZE()
    ON_WM_ERASEBKGND()
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONDBLCLK()
    ON_WM_LBUTTONUP()
    ON_WM_MOUSEMOVE()
    ON_WM_CAPTURECHANGED()
    ON_WM_TIMER()
    ON_MESSAGE(WM_MOUSELEAVE, OnMouseLeave)
    ON_WM_SETCURSOR()
END_MESSAGE_MAP()

CXScrollBar::CXScrollBar() = default;
CXScrollBar::~CXScrollBar() = default;

BOOL CXScrollBar::Create(const RECT& rect, CWnd* parent, UINT id, DWORD style)
{
    m_horizontal = !(style & 1);
    return CStatic::Create("ScrollBar", style, rect, parent, id);
}

void CXScrollBar::SetScrollStyle(ScrollStyle style)
{
    if (m_style != style)
        m_sheet.DeleteObject();
    m_style = style;
    Repaint(*this);
}

// --- range and position ---

void CXScrollBar::SetScrollRange(int min, int max, int page, BOOL redraw)
{
    const int range = abs(max - min) + 1;
    const bool changed = range != m_range || std::min(page, range) != m_page;
    m_range = range;
    m_page = std::min(page, range);
    m_position = std::min(m_position, Limit()); // else a range that grows again would bring an old position back
    if (redraw && changed && m_hWnd)
        Invalidate();
}

int CXScrollBar::GetScrollPos() const { return static_cast<int>(m_position + 0.5); }

int CXScrollBar::SetScrollPos(int pos, BOOL)
{
    if (pos != GetScrollPos()) // else a dragged thumb stays where it is
        MoveTo(pos);
    return GetScrollPos();
}

void CXScrollBar::MoveTo(double position)
{
    position = std::clamp(position, 0.0, Limit());
    if (position == m_position)
        return;
    m_position = position;
    if (!m_hWnd)
        return;
    m_hovered &= m_pressed == Thumb || PartUnderPointer() == Thumb; // it may move away from a pointer that rests
    Invalidate();
}

// --- geometry ---

CRect CXScrollBar::BarRect() const
{
    CRect bar;
    GetClientRect(bar);
    const int excess = (m_horizontal ? bar.Height() : bar.Width()) - PartSize();
    if (excess <= 0)
        return bar;
    const int half = (excess + 1) / 2; // in from every edge but the far one across the bar
    bar.DeflateRect(half, half, m_horizontal ? half : excess / 2, m_horizontal ? excess / 2 : half);
    return bar;
}

CXScrollBar::Span CXScrollBar::BarSpan() const
{
    const CRect bar = BarRect();
    return m_horizontal ? Span {bar.left, bar.right} : Span {bar.top, bar.bottom};
}

CXScrollBar::Span CXScrollBar::Track() const
{
    const Span bar = BarSpan();
    return {bar.start + PartSize(), bar.end - PartSize()};
}

CXScrollBar::Span CXScrollBar::ThumbSpan() const
{
    const Span track = Track();
    if (!m_range || track.Length() < kShortestTrack)
        return {track.start, track.start};
    const double scale = static_cast<double>(track.Length()) / m_range;
    const int length = std::max(kShortestThumb, static_cast<int>(scale * m_page + 0.5));
    const int wanted = track.start + static_cast<int>(m_position * scale + 0.5);
    const int start = std::max(track.start, std::min(wanted, track.end - length));
    return {start, start + length};
}

CRect CXScrollBar::Slice(const Span& span) const
{
    CRect bar = BarRect();
    (m_horizontal ? bar.left : bar.top) = span.start;
    (m_horizontal ? bar.right : bar.bottom) = span.end;
    return bar;
}

ScrollPart CXScrollBar::PartAt(CPoint point) const
{
    if (!BarRect().PtInRect(point))
        return None;
    const Span track = Track(), thumb = ThumbSpan();
    const int at = Along(point);
    if (at < track.start)
        return LineUp;
    if (at >= track.end)
        return LineDown;
    if (!thumb.Length())
        return None;
    return at < thumb.start ? PageUp : at >= thumb.end ? PageDown : Thumb;
}

ScrollPart CXScrollBar::PartUnderPointer() const
{
    CPoint pointer;
    GetCursorPos(&pointer);
    ScreenToClient(&pointer);
    return PartAt(pointer);
}

// --- what the mouse does; whoever hears of it may end the bar, so telling comes last ---

void CXScrollBar::Send(int code, int position)
{
    if (const HWND target = m_target.Window())
        ::SendMessage(target, m_horizontal ? WM_HSCROLL : WM_VSCROLL, MAKEWPARAM(code, position),
                      reinterpret_cast<LPARAM>(m_hWnd));
}

void CXScrollBar::TurnPage(ScrollPart part)
{
    MoveTo(GetScrollPos() + (part == PageUp ? -m_page : m_page));
    Send(part == PageUp ? SB_PAGELEFT : SB_PAGERIGHT, GetScrollPos());
}

bool CXScrollBar::PageReaches(ScrollPart part, CPoint point) const
{
    const Span track = Track();
    const double pointed = static_cast<double>(m_range) / std::max(1, track.Length()) * (Along(point) - track.start);
    return part == PageUp ? m_position - m_page <= pointed : m_position + m_page >= pointed - m_page;
}

void CXScrollBar::Act(ScrollPart part)
{
    if (part == LineUp || part == LineDown)
        Send(part == LineUp ? SB_LINELEFT : SB_LINERIGHT);
    else if (part == PageUp || part == PageDown)
        TurnPage(part);
}

void CXScrollBar::OnLButtonDown(UINT keys, CPoint point)
{
    SetCapture();
    m_lastPoint = point;
    m_pressed = PartAt(point);
    if (m_pressed != None && m_pressed != Thumb)
        m_repeat.Start(m_hWnd);
    Invalidate();
    CStatic::OnLButtonDown(keys, point);
}

// Arrows and the channel act when the button is let go over them, and before that when it is held long.
void CXScrollBar::OnLButtonUp(UINT keys, CPoint point)
{
    const ScrollPart pressed = m_pressed;
    ReleaseCapture(); // ends the press
    CStatic::OnLButtonUp(keys, point);
    if (PartAt(point) == pressed)
        Act(pressed);
}

void CXScrollBar::OnCaptureChanged(CWnd* window)
{
    m_pressed = None;
    m_repeat.Stop();
    Invalidate();
    CStatic::OnCaptureChanged(window);
}

void CXScrollBar::OnMouseMove(UINT keys, CPoint point)
{
    const int moved = m_pressed == Thumb ? Along(point) - Along(m_lastPoint) : 0;
    if (moved) {
        m_lastPoint = point;
        MoveTo(m_position + moved * static_cast<double>(m_range) / std::max(1, Track().Length()));
    }
    const bool hovered = PartAt(point) == Thumb;
    if (std::exchange(m_hovered, hovered) != hovered)
        Invalidate();
    TellWhenPointerLeaves(m_hWnd);
    CStatic::OnMouseMove(keys, point);
    if (moved)
        Send(SB_THUMBTRACK, GetScrollPos());
}

LRESULT CXScrollBar::OnMouseLeave(WPARAM, LPARAM)
{
    if (std::exchange(m_hovered, false))
        Invalidate();
    return Default();
}

void CXScrollBar::OnTimer(UINT_PTR timer)
{
    CStatic::OnTimer(timer);
    if (!m_repeat.IsDue(timer))
        return;
    const bool isPage = m_pressed == PageUp || m_pressed == PageDown;
    if (isPage && PageReaches(m_pressed, m_lastPoint))
        m_repeat.Stop();
    Act(m_pressed);
}

BOOL CXScrollBar::OnSetCursor(CWnd*, UINT, UINT)
{
    ::SetCursor(LoadCursor(nullptr, PartUnderPointer() == Thumb ? IDC_HAND : IDC_ARROW));
    return TRUE;
}

// --- drawing ---

COLORREF CXScrollBar::LightenScaleColor(long scale, COLORREF colour)
{
    const auto lighter = [scale](int c) { return c + MulDiv(255 - c, static_cast<int>(scale), 255); };
    return RGB(lighter(GetRValue(colour)), lighter(GetGValue(colour)), lighter(GetBValue(colour)));
}

COLORREF CXScrollBar::DarkenScaleColor(long scale, COLORREF colour)
{
    const auto darker = [scale](int c) { return MulDiv(c, 255 - static_cast<int>(scale), 255); };
    return RGB(darker(GetRValue(colour)), darker(GetGValue(colour)), darker(GetBValue(colour)));
}

void CXScrollBar::OnSize(UINT type, int width, int height)
{
    CStatic::OnSize(type, width, height);
    Invalidate();
}

void CXScrollBar::OnPaint()
{
    const StillThere here(this);
    CPaintDC paint(this);
    CRect client;
    if (here)
        GetClientRect(client);
    if (client.IsRectEmpty())
        return;
    CMemDC dc(&paint, &client, FALSE);
    const bool dark = m_style == Dark15 || m_style == DarkGrey16;
    dc->FillSolidRect(client, dark ? LightenScaleColor(60, RGB(0, 0, 0)) : DarkenScaleColor(60, RGB(255, 255, 255)));
    DrawBar(&dc);
}

// One piece of the sheet, or a part of it along the bar, stretched over a part of the bar.
void CXScrollBar::DrawPiece(CDC* dc, CDC& sheet, const Span& to, int column, int look, int from, int length)
{
    if (to.Length() <= 0)
        return;
    const int part = PartSize(), cell = part + 3;
    const CRect rect = Slice(to);
    const int x = column * cell + (m_horizontal ? from : 0),
              y = ((m_horizontal ? 3 : 0) + look) * cell + (m_horizontal ? 0 : from);
    dc->StretchBlt(rect.left, rect.top, rect.Width(), rect.Height(), &sheet, x, y, m_horizontal ? length : part,
                   m_horizontal ? part : length, SRCCOPY);
}

void CXScrollBar::DrawBar(CDC* dc)
{
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    if (!m_sheet.m_hObject && !m_sheet.LoadBitmap(m_style))
        return;
    PictureDC sheet(dc, m_sheet);

    enum { Back, On, After = 4, Before = 5 };
    const int part = PartSize();
    const Span bar = BarSpan(), thumb = ThumbSpan();
    const int centre = thumb.start + thumb.Length() / 2;
    DrawPiece(dc, sheet, {centre, bar.end}, After, 0, 0, part);
    DrawPiece(dc, sheet, {bar.start, centre}, Before, 0, 0, part);
    for (const auto& [arrow, column, at] : // on a bar without room for both, a press finds the first
         {std::tuple(LineDown, On, bar.end - part), std::tuple(LineUp, Back, bar.start)}) {
        const int pressed = m_pressed == arrow;
        const CPoint oldOrigin = dc->GetViewportOrg();
        dc->SetViewportOrg(oldOrigin + CSize(pressed, pressed));
        DrawPiece(dc, sheet, {at, at + part}, column, pressed, 0, part);
        dc->SetViewportOrg(oldOrigin);
    }
    if (thumb.Length())
        DrawThumb(dc, sheet);
}

void CXScrollBar::DrawThumb(CDC* dc, CDC& sheet)
{
    enum { Body = 2, Grip = 3, Normal = 0, Pressed = 1, Hovered = 2 };
    const int part = PartSize();
    const int look = !m_hovered && m_pressed != Thumb ? Normal : m_pressed == Thumb && part == 16 ? Pressed : Hovered;
    const Span thumb = ThumbSpan(), middle = {thumb.start + kCap, thumb.end - kCap};
    DrawPiece(dc, sheet, {thumb.start, std::min(middle.start, thumb.end)}, Body, look, 0, kCap);
    DrawPiece(dc, sheet, middle, Body, look, kCap, part - 2 * kCap);
    DrawPiece(dc, sheet, {middle.end, thumb.end}, Body, look, part - kCap, kCap);
    if (middle.Length() >= part) {
        const int grip = middle.start + (middle.Length() - part) / 2;
        DrawPiece(dc, sheet, {grip, grip + part}, Grip, look, 0, part);
    }
}
