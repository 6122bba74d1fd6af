/*
 * Draws the line through the points, straight or smoothed, with an optional shadow, and finds the
 * segment under the mouse. DrawCurve does the painting with pens from MakePen and takes the
 * smoothing as an argument, so that a derived class can pass its own. IsPointOnSerie narrows the
 * points down with PointsNear and then tests segment by segment with IsNearLine.
 */
#include "chart/ChartLineSerie.h"

#include "chart/PaintTools.h"

int CChartLineSerie::Reach() const { return std::max(m_width, 5); }

// Dashes go on from the first point of the line.
bool CChartLineSerie::DrawsNewPointsAlone() const { return !m_shadow && !m_smooth && m_penStyle == PS_SOLID; }

void CChartLineSerie::MakePen(CPen& pen, COLORREF colour, bool geometric) const
{
    const LOGBRUSH brush {BS_SOLID, colour, 0};
    // Plain GDI pens lose their dashes at widths above 1; geometric ones keep them.
    if (m_penStyle != PS_SOLID || geometric)
        pen.CreatePen(m_penStyle | PS_GEOMETRIC, m_width, &brush);
    else
        pen.CreatePen(PS_SOLID, m_width, colour);
}

void CChartLineSerie::DrawCurve(CDC* dc, unsigned first, unsigned end, bool smooth) const
{
    // The smoothed paths take no range: they are drawn whole, whatever first and end are.
    const Paths paths = smooth ? SmoothPaths() : StraightPaths(first, end, m_penStyle == PS_SOLID);
    const auto draw = [&](COLORREF colour, int offset) {
        CPen pen;
        MakePen(pen, colour);
        CPen* const before = dc->SelectObject(&pen);
        // Each path is copied, since the offset changes it and the line needs the points unmoved
        // after the shadow.
        for (std::vector<POINT> path : paths) {
            for (POINT& point : path)
                point = CPoint(point) + CPoint(offset, offset);
            const int count = static_cast<int>(path.size());
            smooth ? dc->PolyBezier(path.data(), count) : dc->Polyline(path.data(), count);
        }
        // The pen must be out of the context before it is destroyed.
        dc->SelectObject(before);
    };
    if (m_shadow)
        draw(m_shadowColour, m_shadowDepth);
    draw(m_colour, 0);
}

void CChartLineSerie::DrawPoints(CDC* dc, unsigned first, unsigned end) const
{
    const ContextScope scope(dc, m_plottingRect);
    DrawCurve(dc, first, end, m_smooth);
}

void CChartLineSerie::DrawLegend(CDC* dc, const CRect& rect) const
{
    if (GetName().empty())
        return;
    CPen pen;
    MakePen(pen, m_colour, true);
    const ContextScope scope(dc);
    dc->SelectObject(&pen);
    const int y = (rect.top + rect.bottom) / 2;
    dc->MoveTo(rect.left, y);
    dc->LineTo(rect.right, y);
}

// --- hit test ---

bool CChartLineSerie::IsNearLine(const CPoint& from, const CPoint& to, const CPoint& mouse)
{
    constexpr int kNear = 3;
    const double dx = to.x - from.x, dy = to.y - from.y, square = dx * dx + dy * dy;
    // Both ends on one pixel would mean a division by zero below.
    if (!square)
        return std::abs(mouse.x - from.x) <= kNear && std::abs(mouse.y - from.y) <= kNear;
    // The share of the way at which the mouse stands: from (0,0) to (10,0), a mouse at (5,3) gives
    // 0.5 and hits, one at (12,0) gives 1.2 and misses.
    const double along = ((mouse.x - from.x) * dx + (mouse.y - from.y) * dy) / square;
    return along >= 0 && along <= 1 && std::abs(mouse.x - (from.x + along * dx)) < kNear + 1
           && std::abs(mouse.y - (from.y + along * dy)) < kNear + 1;
}

bool CChartLineSerie::IsPointOnSerie(const CPoint& mouse, unsigned& index) const
{
    index = kNoPoint;
    unsigned first, last;
    if (!PointsNear(mouse, first, last))
        return false;
    // Segment i joins the points i and i + 1, so last only serves as an end. Where segments cross,
    // the first one found wins.
    for (unsigned i = first; i < last; ++i) {
        const CPoint from = GetPointScreenCoord(i), to = GetPointScreenCoord(i + 1);
        if (!IsDrawable(m_points[i]) || !IsDrawable(m_points[i + 1]) || !IsNearLine(from, to, mouse))
            continue;
        index = EndNear(i, mouse);
        return true;
    }
    return false;
}
