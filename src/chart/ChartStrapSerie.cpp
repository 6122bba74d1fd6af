/*
 * Draws a band and finds the mouse in it, one four-cornered piece for each pair of neighbouring
 * points. GetStrapPoints gives both the drawing and the hit test their corners, so the two agree.
 * A point that cannot be drawn leaves a gap on both its sides.
 */
#include "chart/ChartStrapSerie.h"

#include "chart/PaintTools.h"

// Stores the larger value first, whichever way they come: 2 and 5 are kept as 5 and 2.
void CChartStrapSerie::AddPoint(double x, double y1, double y2)
{
    if (y1 < y2)
        std::swap(y1, y2);
    Add({x, y1, y2}); // one that is no number stays
}

void CChartStrapSerie::GetStrapPoints(unsigned index, CPoint& upper, CPoint& lower) const
{
    ValueToScreen(m_points[index].x, m_points[index].upper, upper);
    ValueToScreen(m_points[index].x, m_points[index].lower, lower);
}

void CChartStrapSerie::DrawPoints(CDC* dc, unsigned first, unsigned end) const
{
    CRect clip = m_plottingRect;
    clip.DeflateRect(1, 1);
    CPen pen(PS_SOLID, m_borderWidth, m_showBorder ? m_borderColour : m_colour);
    CBrush brush(m_colour);
    // Declared after the pen and the brush, so it ends before they are destroyed; GDI objects must
    // not be deleted while selected.
    const ContextScope scope(dc, clip);
    dc->SelectObject(&pen);
    dc->SelectObject(&brush);
    // Also false past the last point, so callers may ask about i + 1.
    const auto shows = [this](unsigned i) { return i < m_points.Count() && IsDrawable(m_points[i]); };
    for (unsigned i = first; i < end; ++i) {
        if (!shows(i))
            continue;
        // The corners run round the piece; in another order its outline would cross itself.
        CPoint corners[4]; // lower, upper; upper, lower
        GetStrapPoints(i, corners[1], corners[0]);
        // Only pairs inside the range are joined, so new points need the one before them in the
        // range as well. A point without a drawable neighbour becomes an upright line, or it would
        // not be seen.
        if (i + 1 < end && shows(i + 1)) {
            GetStrapPoints(i + 1, corners[2], corners[3]);
            dc->Polygon(corners, 4);
        } else if (!shows(i + 1) && !(i && shows(i - 1))) // alone
            dc->Polyline(corners, 2);
    }
}

void CChartStrapSerie::DrawLegend(CDC* dc, const CRect& rect) const
{
    if (GetName().empty() || !CanDrawOn(dc))
        return;
    CPen pen(PS_SOLID, m_borderWidth, m_showBorder ? m_borderColour : m_colour);
    CBrush brush(m_colour);
    const ContextScope scope(dc);
    dc->SelectObject(&pen);
    dc->SelectObject(&brush);
    const int side = std::min(rect.Width(), rect.Height());
    const CRect box(rect.TopLeft(), CSize(side, side));
    const CPoint middle = box.CenterPoint();
    // Two pieces that meet in the middle, a band that rises to the centre and falls again.
    const POINT first[] = {{box.left, box.bottom}, {box.left, middle.y}, {middle.x, box.top}, middle};
    const POINT second[] = {middle, {middle.x, box.top}, {box.right, middle.y}, {box.right, box.bottom}};
    dc->Polygon(first, 4);
    dc->Polygon(second, 4);
}

bool CChartStrapSerie::IsPointOnSerie(const CPoint& mouse, unsigned& index) const
{
    constexpr int kAtPoint = 5;
    index = kNoPoint;
    unsigned first, last;
    if (!PointsNear(mouse, first, last))
        return false;
    // The last point is included in what PointsNear answers, so the loop stops before it to keep i
    // + 1 valid.
    for (unsigned i = first; i < last; ++i) {
        CPoint upper, lower, nextUpper, nextLower;
        GetStrapPoints(i, upper, lower);
        GetStrapPoints(i + 1, nextUpper, nextLower);
        // Neighbours may run from right to left. Those at the same x are skipped, as the division
        // below would be by zero.
        const auto [left, right] = std::minmax({upper.x, nextUpper.x});
        if (left == right || mouse.x < left || mouse.x > right || !IsDrawable(m_points[i])
            || !IsDrawable(m_points[i + 1]))
            continue;
        const double along = double(mouse.x - upper.x) / (nextUpper.x - upper.x);
        // The edges at the mouse's x: a quarter of the way from 40 to 80 is 50. The braces make
        // minmax return values; without them it would return references to temporaries that are
        // gone.
        const auto [top, bottom] =
            std::minmax({upper.y + along * (nextUpper.y - upper.y), lower.y + along * (nextLower.y - lower.y)});
        if (mouse.y < top || mouse.y > bottom)
            continue;
        // A hit between points leaves kNoPoint in the index and still answers true; if both ends
        // are near, the later one wins.
        if (std::abs(mouse.x - upper.x) <= kAtPoint)
            index = i;
        if (std::abs(mouse.x - nextUpper.x) <= kAtPoint)
            index = i + 1;
        return true;
    }
    return false;
}
