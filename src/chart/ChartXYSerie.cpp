/*
 * Gives series of x, y points their access by index, the texts of their values, their markers, and
 * the geometry that derived series share. Adding and changing points goes through the base class,
 * while reading checks the index here and falls back to 0 or null.
 */
#include "chart/ChartXYSerie.h"

#include "chart/ChartAxis.h"
#include "chart/PaintTools.h"
#include "text/Figures.h"

static std::vector<SChartXYPoint> Points(const double* x, const double* y, unsigned count)
{
    std::vector<SChartXYPoint> points(count);
    for (unsigned i = 0; i < count; ++i)
        points[i] = {x[i], y[i], nullptr};
    return points;
}

void CChartXYSerie::AddPoint(double x, double y, void* userData) { Add({x, y, userData}); }
void CChartXYSerie::AddPoints(const double* x, const double* y, unsigned count) { Add(Points(x, y, count)); }
void CChartXYSerie::SetPoints(const double* x, const double* y, unsigned count)
{
    Assign(count, [=](unsigned i) { return SChartXYPoint {x[i], y[i], nullptr}; });
}

void* CChartXYSerie::GetUserData(unsigned index) const
{
    return index < m_points.Count() ? m_points[index].userData : nullptr;
}
double CChartXYSerie::GetXValue(unsigned index) const { return index < m_points.Count() ? m_points[index].x : 0; }
double CChartXYSerie::GetYPointValue(unsigned index) const { return index < m_points.Count() ? m_points[index].y : 0; }

// As prices are written: cents, or as many decimals as it has. An average may have no end of them, and gets those that
// the axis could show.
std::string CChartXYSerie::GetValueText(unsigned index) const
{
    constexpr int kCents = 2, kMost = 4;
    const double value = GetValue(index);
    // The limit is one above kMost, so that a value with too many decimals can be told from one
    // that has exactly four.
    int decimals = DecimalsOf(value, kCents, kMost + 1);
    if (decimals > kMost)
        decimals = m_verticalAxis ? std::max(kCents, m_verticalAxis->DecimalsShown()) : kMost;
    CString text;
    text.Format("%.*f", decimals, value);
    return std::string(text);
}

void CChartXYSerie::SetXPointValue(unsigned index, double x)
{
    Change(index, [=](SChartXYPoint& point) { point.x = x; });
}
void CChartXYSerie::SetYPointValue(unsigned index, double y)
{
    Change(index, [=](SChartXYPoint& point) { point.y = y; });
}
void CChartXYSerie::SetUserData(unsigned index, void* userData)
{
    if (index < m_points.Count())
        m_points.SetUserData(index, userData);
}

void CChartXYSerie::DrawMarkers(CDC* dc, const ChartMarker& marker, unsigned first, unsigned end, COLORREF fill,
                                COLORREF border) const
{
    if (marker.At(CPoint()).IsRectNull())
        return;
    CPen pen(PS_SOLID, 1, border), shadowPen(PS_SOLID, 1, m_shadowColour);
    CBrush brush(fill), shadowBrush(m_shadowColour);
    const ContextScope scope(dc);
    const auto draw = [&](CPen& outline, CBrush& inside, const CRect& rect) {
        dc->SelectObject(&outline);
        dc->SelectObject(&inside);
        marker.Draw(dc, rect);
    };
    // No point lies here, so the first one is not taken for a repeat. After that, neighbours that
    // fall on the same pixel are drawn once.
    CPoint last(INT_MIN, INT_MIN);
    for (unsigned i = first; i < end; ++i) {
        const CPoint place = GetPointScreenCoord(i);
        if (!IsDrawable(m_points[i]) || place == last)
            continue;
        last = place;
        // The shadow goes first, so that the marker covers it where they overlap.
        if (m_shadow)
            draw(shadowPen, shadowBrush, marker.At(place + CPoint(m_shadowDepth, m_shadowDepth)));
        draw(pen, brush, marker.At(place));
    }
}

double CChartXYSerie::EdgeOfPlot() const
{
    const bool byX = m_points.Ordering() == XOrdering;
    const CChartAxis &beside = byX ? *m_horizontalAxis : *m_verticalAxis,
                     &along = byX ? *m_verticalAxis : *m_horizontalAxis;
    // Points sorted by x with the horizontal axis at position 0 make this false, which gives
    // +INFINITY, and any other position gives -INFINITY. Points sorted by y turn the test round: a
    // vertical axis at 0 gives -INFINITY. An inverted axis along the values flips the result.
    const bool isAtStart = (beside.GetPosition() == 0) == along.IsHorizontal();
    return isAtStart != along.IsInverted() ? -INFINITY : INFINITY;
}

unsigned CChartXYSerie::EndNear(unsigned index, const CPoint& mouse) const
{
    constexpr int kNear = 5;
    // The later end is tried first and wins where both are within five pixels. The index must be
    // that of a point with another one after it.
    for (const unsigned end : {index + 1, index}) {
        const CPoint place = GetPointScreenCoord(end);
        if (std::abs(place.x - mouse.x) <= kNear && std::abs(place.y - mouse.y) <= kNear)
            return end;
    }
    return kNoPoint;
}
