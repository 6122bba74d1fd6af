/*
 * Fills the area between a curve and an axis, and tells whether the mouse is in it. m_horizontal
 * decides which axis bounds the area and by which coordinate the points are sorted, so the two
 * must change together. Drawing closes each path on the axis, while the hit test works out the
 * curve's edge at the mouse.
 */
#include "chart/ChartSurfaceSerie.h"

#include "chart/ChartAxis.h"
#include "chart/PaintTools.h"

void CChartSurfaceSerie::SetHorizontal(bool horizontal)
{
    m_horizontal = horizontal;
    // Naming the base class bypasses virtual dispatch, so an override in this class or below is
    // not called. Sorting does not draw, hence the Refresh after it.
    CChartXYSerie::SetSeriesOrdering(horizontal ? XOrdering : YOrdering);
    Refresh();
}

void CChartSurfaceSerie::MakeBrush(CBrush& brush) const
{
    // Indexed by the distance from ForwardDiagonal, so the order must match the fill styles; an
    // unknown style gets horizontal lines.
    constexpr int kHatches[] = {HS_FDIAGONAL, HS_BDIAGONAL, HS_CROSS, HS_DIAGCROSS, HS_HORIZONTAL, HS_VERTICAL};
    const bool isKnown = m_fillStyle >= ForwardDiagonal && m_fillStyle <= Vertical;
    if (m_fillStyle == Solid)
        brush.CreateSolidBrush(m_colour);
    else
        brush.CreateHatchBrush(isKnown ? kHatches[m_fillStyle - ForwardDiagonal] : HS_HORIZONTAL, m_colour);
}

// The axis position is a percentage of the plot: with top 10 and height 200, position 100 gives
// 210, the bottom edge.
CPoint CChartSurfaceSerie::OnAxis(const CPoint& point) const
{
    const CRect& plot = m_plottingRect;
    if (m_horizontal)
        return {point.x, plot.top + plot.Height() * m_horizontalAxis->GetPosition() / 100};
    return {plot.left + plot.Width() * m_verticalAxis->GetPosition() / 100, point.y};
}

void CChartSurfaceSerie::DrawPoints(CDC* dc, unsigned first, unsigned end) const
{
    CRect clip = m_plottingRect;
    clip.DeflateRect(1, 1);
    CBrush brush;
    MakeBrush(brush);
    const ContextScope scope(dc, clip);
    dc->SelectObject(&brush);
    // Each path is closed by itself, so the gap between two paths stays unfilled.
    for (std::vector<POINT>& area : StraightPaths(first, end, true)) {
        if (area.empty())
            continue;
        // Both feet are taken before the insert, which changes what front() answers. Polygon then
        // joins the last to the first along the axis.
        const CPoint start = OnAxis(area.front()), end = OnAxis(area.back());
        area.insert(area.begin(), start);
        area.push_back(end);
        dc->Polygon(area.data(), static_cast<int>(area.size()));
    }
}

void CChartSurfaceSerie::DrawLegend(CDC* dc, const CRect& rect) const
{
    if (GetName().empty())
        return;
    CBrush brush;
    MakeBrush(brush);
    const ContextScope scope(dc);
    dc->SelectObject(&brush);
    dc->Rectangle(rect);
}

// Between a stretch of the curve and the axis.
bool CChartSurfaceSerie::IsPointOnSerie(const CPoint& mouse, unsigned& index) const
{
    index = kNoPoint;
    unsigned first, last;
    if (!PointsNear(mouse, first, last))
        return false;
    // These two let the same test serve both directions: along follows the axis, across points
    // away from it.
    const auto along = [=, this](const CPoint& p) { return m_horizontal ? p.x : p.y; };
    const auto across = [=, this](const CPoint& p) { return m_horizontal ? p.y : p.x; };
    const CChartAxis& axis = m_horizontal ? *m_horizontalAxis : *m_verticalAxis;
    for (unsigned i = first; i < last; ++i) {
        const CPoint from = GetPointScreenCoord(i), to = GetPointScreenCoord(i + 1);
        const auto [low, high] = std::minmax({along(from), along(to)});
        // Ends at the same place along the axis are skipped, or the division below would be by
        // zero.
        if (low == high || along(mouse) < low || along(mouse) > high || !IsDrawable(m_points[i])
            || !IsDrawable(m_points[i + 1]))
            continue;
        // From (100, 40) to (200, 80) with the mouse at x = 125, the edge is 40 + 40 * 25 / 100 =
        // 50.
        const double edge =
            across(from) + double(across(to) - across(from)) * (along(mouse) - along(from)) / (along(to) - along(from));
        // With the axis at 0 the area has the smaller coordinates, otherwise the larger ones. The
        // edge itself is no hit: at position 100 and edge 50, 50 misses and 51 hits.
        if (axis.GetPosition() ? across(mouse) <= edge : across(mouse) >= edge)
            continue;
        index = EndNear(i, mouse);
        return true;
    }
    return false;
}
