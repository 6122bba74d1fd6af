// How the label bar looks in its nine styles.
#include "controls/SwitchEx.h"

#include "drawing/MemDC.h"
#include "drawing/Selected.h"

static constexpr UINT kOneLine = DT_CENTER | DT_VCENTER | DT_SINGLELINE;

void CSwitchEx::Redraw()
{
    if (m_hWnd)
        RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_NOERASE | RDW_UPDATENOW);
}

void CSwitchEx::OnPaint()
{
    CPaintDC paint(this);
    if (m_labels.empty())
        return;
    if (!m_laidOut)
        LayOut();
    CMemDC dc(&paint);
    DrawSwitch(&dc);
}

void CSwitchEx::DrawSwitch(CDC* dc)
{
    const Selected font(dc, &m_font);
    dc->SetBkMode(TRANSPARENT);
    if (IsTab() || IsSpecial())
        PaintTabs(dc);
    else
        PaintButtons(dc);
    if (GetFocus() == this)
        PaintFocus(dc);
}

// Around the current caption, or the whole bar where there is none.
void CSwitchEx::PaintFocus(CDC* dc)
{
    constexpr int kGap = 2;
    CRect focus = IsLabel(m_current) ? m_labels[m_current].m_rcInner : m_bar;
    focus.DeflateRect(kGap, kGap);
    if (IsLabel(m_current) && (IsTab() || IsSpecial())) { // the caption reaches into the slanted ends, or the far one
        const int more = CaptionLength(dc, m_labels[m_current].m_strCaption) + 2 * kGap - (End(focus) - Start(focus));
        const int before = m_style == SWITCH_TAB ? more / 2 : 2 * kGap;
        focus = Trimmed(focus, -before, before - more);
    }
    dc->DrawFocusRect(focus);
}

static void DrawLine(CDC* dc, int x1, int y1, int x2, int y2, COLORREF colour)
{
    CPen pen(PS_SOLID, 1, colour);
    const Selected selected(dc, &pen);
    dc->MoveTo(x1, y1);
    dc->LineTo(x2, y2);
}

static void Fill(CDC* dc, const CRect& rect, COLORREF colour)
{
    CBrush brush(colour);
    dc->FillRect(rect, &brush);
}

static void Frame(CDC* dc, const CRect& rect, COLORREF colour)
{
    CBrush brush(colour);
    dc->FrameRect(rect, &brush);
}

COLORREF CSwitchEx::TextColour(int label) const
{
    return label == m_hovered ? m_colours[HotText] : m_labelColours[label].colour;
}

void CSwitchEx::PaintCaption(CDC* dc, int label, const CRect& rect, COLORREF colour, UINT format)
{
    const CString& caption = m_labels[label].m_strCaption;
    CRect r = rect;
    dc->SetTextColor(colour);
    if (IsVertical())
        dc->DrawText(Stacked(caption), r, DT_CENTER);
    else
        dc->DrawText(caption, r, format);
}

// --- tabs ---

// Slanted at both ends, or at the far one only; those lose the pixels of their first corner.
void CSwitchEx::TabShape(const RgnInfoEx& label, CRgn& shape) const
{
    const CRect &in = label.m_rcInner, &out = label.m_rcOuter;
    POINT corners[4] = {out.TopLeft(), {out.right, out.top}, in.BottomRight(), {in.left, in.bottom}};
    if (m_style == SWITCH_SPECIAL) {
        corners[1] = {in.right, in.top};
        corners[2] = out.BottomRight();
        corners[3] = {out.left, out.bottom};
    } else if (IsVertical()) {
        corners[1] = {in.left, in.bottom};
        corners[2] = out.BottomRight();
        corners[3] = {out.right, out.top};
    }
    shape.CreatePolygonRgn(corners, 4, ALTERNATE);
    if (m_style == SWITCH_TAB)
        return;
    for (const CPoint pixel : {out.TopLeft(), out.TopLeft() + CPoint(1, 0), out.TopLeft() + CPoint(0, 1)}) {
        CRgn point;
        point.CreateRectRgn(pixel.x, pixel.y, pixel.x + 1, pixel.y + 1);
        shape.CombineRgn(&shape, &point, RGN_DIFF);
    }
}

void CSwitchEx::PaintTab(CDC* dc, int label, COLORREF fill, COLORREF text, const CRect& caption)
{
    CRgn shape;
    CBrush face(fill), frame(m_colours[Edge]);
    TabShape(m_labels[label], shape);
    dc->FillRgn(&shape, &face);
    dc->FrameRgn(&shape, &frame, 1, 1);
    if (label == m_current) { // open towards the page
        const CRect& r = m_labels[label].m_rcOuter;
        if (m_style == SWITCH_TAB)
            DrawLine(dc, r.left, r.top, r.right, r.top, m_colours[Back]);
        else if (m_style == SWITCH_SPECIAL)
            DrawLine(dc, r.left, r.bottom - 1, r.right, r.bottom - 1, m_colours[CurrentTab]);
        else
            DrawLine(dc, r.right - 1, r.top, r.right - 1, r.bottom, m_colours[CurrentTab]);
    }
    PaintCaption(dc, label, caption, text, m_style == SWITCH_SPECIAL ? DT_VCENTER | DT_SINGLELINE : kOneLine);
}

void CSwitchEx::PaintTabs(CDC* dc)
{
    Fill(dc, m_bar, m_colours[Back]);
    for (int i = 0; i < GetTabNum() && End(m_labels[i].m_rcInner) <= End(m_bar); ++i) {
        CRect caption = m_labels[i].m_rcInner;
        if (m_style == SWITCH_TAB)
            ++caption.left;
        else if (m_style == SWITCH_SPECIAL)
            ++caption.bottom;
        else
            ++caption.right;
        PaintTab(dc, i, m_colours[Label], TextColour(i), caption);
    }
    if (IsLabel(m_current))
        PaintCurrentTab(dc);
    if (m_arrowsShown)
        PaintArrows(dc);
    if (m_style == SWITCH_TAB_V)
        PaintRightLine(dc);
}

// On top of the others, and also when it has no room.
void CSwitchEx::PaintCurrentTab(CDC* dc)
{
    CRect caption = m_labels[m_current].m_rcInner;
    if (m_style == SWITCH_SPECIAL_V) {
        ++caption.top;
        ++caption.right;
    } else {
        ++caption.left;
        caption.bottom += m_style != SWITCH_TAB;
    }
    const COLORREF fill = m_colours[m_current == m_hovered ? HotTab : CurrentTab];
    PaintTab(dc, m_current, fill, m_colours[CurrentText], caption);
}

void CSwitchEx::PaintArrows(CDC* dc)
{
    const CRect both = ArrowRect(Backward) | ArrowRect(Forward);
    Fill(dc, both, m_colours[Back]);
    Frame(dc, both, m_colours[Arrows]);
    CBrush brush(m_colours[Arrows]);
    for (const Arrow arrow : {Backward, Forward}) {
        POINT corners[3];
        CRgn triangle;
        ArrowTriangle(arrow, corners);
        triangle.CreatePolygonRgn(corners, 3, ALTERNATE);
        dc->FillRgn(&triangle, &brush);
    }
}

// Closes the bar towards the page below the last label.
void CSwitchEx::PaintRightLine(CDC* dc)
{
    const int height = m_labels.front().m_rcOuter.Height(), visible = GetTabNum() - m_firstVisible;
    if (height > 0 && m_bar.Height() / height >= visible)
        DrawLine(dc, m_bar.right - 1, m_labels.back().m_rcOuter.bottom, m_bar.right - 1, m_bar.bottom, m_colours[Edge]);
    DrawLine(dc, m_bar.left, m_bar.bottom - 1, m_bar.right, m_bar.bottom - 1, m_colours[Edge]);
}

// --- buttons ---

void CSwitchEx::PaintButtons(CDC* dc)
{
    Fill(dc, m_bar, m_colours[IsFit() ? CurrentButton : Back]);
    Frame(dc, m_bar, m_colours[Edge]);
    for (int i = 0; i < GetTabNum(); ++i) {
        const CRect& r = m_labels[i].m_rcOuter;
        if (IsVertical())
            DrawLine(dc, r.left, r.bottom - 1, r.right, r.bottom - 1, m_colours[Edge]);
        else
            DrawLine(dc, r.right - 1, r.top, r.right - 1, r.bottom, m_colours[Edge]);
        Fill(dc, m_labels[i].m_rcInner, m_colours[IsFit() ? CurrentButton : Label]);
        PaintButtonCaption(dc, i, TextColour(i));
    }
    if (!IsLabel(m_current))
        return;
    const CRect& current = m_labels[m_current].m_rcInner;
    Fill(dc, current, m_colours[Back]);
    Fill(dc, Trimmed(current, 1, 1), m_colours[CurrentButton]);
    PaintButtonCaption(dc, m_current, m_colours[CurrentText]);
}

// A button that was cut off at the far end shows none.
void CSwitchEx::PaintButtonCaption(CDC* dc, int label, COLORREF colour)
{
    const CRect& r = m_labels[label].m_rcInner;
    if (!IsFit() || End(r) - Start(r) >= CaptionLength(dc, m_labels[label].m_strCaption))
        PaintCaption(dc, label, Trimmed(r, 1, 0), colour, kOneLine | DT_END_ELLIPSIS);
}
