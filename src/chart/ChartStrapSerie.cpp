#include "chart/ChartStrapSerie.h"

#include "chart/PaintTools.h"

void CChartStrapSerie::AddPoint(double x, double y1, double y2) { Add({x, std::max(y1, y2), std::min(y1, y2)}); }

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
    const ContextScope scope(dc, clip);
    dc->SelectObject(&pen);
    dc->SelectObject(&brush);
    CPoint corners[4]; // lower, upper; upper, lower
    if (first + 1 == end && IsDrawable(m_points[first])) {
        GetStrapPoints(first, corners[1], corners[0]);
        dc->Polyline(corners, 2);
    }
    for (unsigned i = first; i + 1 < end; ++i) {
        if (!IsDrawable(m_points[i]) || !IsDrawable(m_points[i + 1]))
            continue;
        GetStrapPoints(i, corners[1], corners[0]);
        GetStrapPoints(i + 1, corners[2], corners[3]);
        dc->Polygon(corners, 4);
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
    for (unsigned i = first; i < last; ++i) {
        CPoint upper, lower, nextUpper, nextLower;
        GetStrapPoints(i, upper, lower);
        GetStrapPoints(i + 1, nextUpper, nextLower);
        const auto [left, right] = std::minmax({upper.x, nextUpper.x});
        if (left == right || mouse.x < left || mouse.x > right || !IsDrawable(m_points[i])
            || !IsDrawable(m_points[i + 1]))
            continue;
        const double along = double(mouse.x - upper.x) / (nextUpper.x - upper.x);
        const auto [top, bottom] =
            std::minmax({upper.y + along * (nextUpper.y - upper.y), lower.y + along * (nextLower.y - lower.y)});
        if (mouse.y < top || mouse.y > bottom)
            continue;
        if (std::abs(mouse.x - upper.x) <= kAtPoint)
            index = i;
        if (std::abs(mouse.x - nextUpper.x) <= kAtPoint)
            index = i + 1;
        return true;
    }
    return false;
}
