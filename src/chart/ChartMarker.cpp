/*
 * Works out the rectangle of a marker, around a point or within a legend, in which Draw() then
 * puts the shape.
 */
#include "chart/ChartMarker.h"

CRect ChartMarker::At(const CPoint& point) const
{
    // Halves are whole numbers: a width of 5 reaches from x - 2 to x + 2.
    return {point.x - width / 2, point.y - height / 2, point.x + width / 2, point.y + height / 2};
}

CRect ChartMarker::In(const CRect& legend) const
{
    if (legend.Width() <= width || legend.Height() <= height)
        return legend;
    return CRect(CPoint(legend.left + legend.Width() / 2 - width / 2, legend.top + legend.Height() / 2 - height / 2),
                 CSize(width, height));
}

void ChartMarker::Draw(CDC* dc, const CRect& rect) const
{
    if (shape == Ellipse)
        dc->Ellipse(rect);
    else if (shape == Rectangle)
        dc->Rectangle(rect);
    else if (shape == Triangle) {
        // Both lower corners, then the tip above the middle.
        const POINT corners[] = {
            {rect.left, rect.bottom}, {rect.right, rect.bottom}, {rect.left + std::abs(rect.Width()) / 2, rect.top}};
        dc->Polygon(corners, 3);
    }
}
