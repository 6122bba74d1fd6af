/*
 * Turns the points of a series into bars that share their place with the other bar series of the
 * chart. All of these stand in a list of the parent's, from which Arrange works out each one's
 * offset across the axis and, for stacked ones, the link to the series below. GetBarRectangle
 * builds on both, and drawing, hit testing and the coordinates of a point all go through it. The
 * ranges for the axes add the heights below and half a place at the ends. A change of group or
 * stacking therefore has to go through Regroup.
 */
#include "chart/ChartBarSerie.h"

#include "chart/ChartBarBox.h"
#include "chart/ChartCtrl.h"
#include "chart/PaintTools.h"
#include "drawing/GDIPlusGr.h"

// Pixels between neighbouring bars, one value for the series of all charts.
int CChartBarSerie::m_interSpace = 0;

CChartBarSerie::CChartBarSerie(CChartCtrl* parent) : CChartXYSerie(parent)
{
    m_shadowDepth = 3;
    // The order of this list is the order of the bars in a group, and of a stack from the bottom
    // up.
    m_parent->m_barSeries.push_back(this);
}

CChartBarSerie::~CChartBarSerie()
{
    std::erase(m_parent->m_barSeries, this);
    // Whatever stood on this series now stands on the one beneath it; otherwise HeightBelow would
    // follow a pointer to a destroyed series.
    for (CChartBarSerie* bars : m_parent->m_barSeries)
        if (bars->m_below == this)
            bars->m_below = m_below;
}

// --- settings ---

void CChartBarSerie::SetHorizontal(bool horizontal)
{
    m_horizontal = horizontal;
    // Bars are looked up by the coordinate that places them, which is y for lying ones.
    SetSeriesOrdering(horizontal ? YOrdering : XOrdering);
    Refresh();
}

void CChartBarSerie::SetGroupId(unsigned group)
{
    m_group = group;
    Regroup();
}

void CChartBarSerie::SetStacked(bool stacked)
{
    m_stacked = stacked;
    Regroup();
}

void CChartBarSerie::Regroup()
{
    // One series can move all others of its group, and a stack changes the range of values, so the
    // axes follow.
    Arrange(m_parent->m_barSeries);
    RefreshAutoAxes(true);
}

void CChartBarSerie::SetBaseLine(bool automatic, double value)
{
    m_automaticBaseLine = automatic;
    Keep(m_baseLine, value);
}

void CChartBarSerie::SetGradient(COLORREF second, EGradientType type)
{
    m_face.gradientColour = second;
    m_face.gradientType = type;
    Refresh();
}

void CChartBarSerie::SetNegativeColor(COLORREF first, COLORREF second)
{
    m_negativeColours = true;
    m_negative[0] = first;
    m_negative[1] = second;
    Refresh();
}

void CChartBarSerie::SetBaseLineBarColor(COLORREF first, COLORREF second)
{
    m_baseLineBar[0] = first;
    m_baseLineBar[1] = second;
    Refresh();
}

void CChartBarSerie::SetShow3DBar(bool show, unsigned char alpha)
{
    m_3D = show;
    Keep(m_3DAlpha, alpha);
}

void CChartBarSerie::Set3DBarColor(bool custom, COLORREF c0, COLORREF c1, COLORREF c2, COLORREF c3, COLORREF c4,
                                   COLORREF c5, COLORREF c6, COLORREF c7, COLORREF c8, COLORREF c9, COLORREF c10,
                                   COLORREF c11)
{
    Keep(m_custom3DColours, custom);
    const COLORREF colours[] = {c0, c1, c2, c3, c4, c5, c6, c7, c8, c9, c10, c11};
    std::copy(std::begin(colours), std::end(colours), m_3DColours);
}

// --- places ---

// The stacked series of a group share the first place, as wide as the widest of them; the others follow in the order
// they were made, and all together are centred on the value. Hidden ones take no place, but lift what is above them.
void CChartBarSerie::Arrange(const std::vector<CChartBarSerie*>& series)
{
    struct Group
    {
        int stack = 0, others = 0; // widths, the gaps behind them included
        const CChartBarSerie* top = nullptr;
    };
    // The first pass adds up widths and the second turns them into offsets, since the width of a
    // stack is known only after its last series.
    std::unordered_map<unsigned, Group> groups;
    for (CChartBarSerie* bars : series) {
        Group& group = groups[bars->m_group];
        const int width = bars->m_visible ? bars->m_barWidth + m_interSpace : 0;
        if (bars->m_stacked) {
            // Each stacked series gets the former top as the one below it. One that is not stacked
            // keeps an old link, which is why HeightBelow asks for m_stacked first.
            bars->m_below = std::exchange(group.top, bars);
            group.stack = std::max(group.stack, width);
        } else {
            bars->m_offset = group.others;
            group.others += width;
        }
    }
    for (CChartBarSerie* bars : series) {
        const Group& group = groups[bars->m_group];
        // The gap behind the last bar does not count. With a gap of 2, a stack 20 wide and others
        // of 10 and 14 give 22 + 28 - 2 = 48, so the middle is 24 and the offsets are -24, -2 and
        // 10; the last bar ends at 24.
        const int middle = (group.stack + group.others - m_interSpace) / 2;
        bars->m_offset = (bars->m_stacked ? 0 : group.stack + bars->m_offset) - middle;
    }
}

// The farther edge counts: an offset of -24 and a width of 20 reach 24 pixels from the value.
int CChartBarSerie::Reach() const { return std::max(std::abs(m_offset), std::abs(m_offset + m_barWidth)); }

// What the others of its stack have at the same place on the axis, where one may lack a day.
double CChartBarSerie::HeightBelow(unsigned index) const
{
    const double place = m_points.Key(index);
    double height = 0;
    for (const CChartBarSerie* below = m_stacked ? m_below : nullptr; below; below = below->m_below) {
        const auto& points = below->m_points;
        // Series with the same places match at the same index; the search is for those with gaps.
        // A series without a bar here adds nothing.
        const unsigned at = index < points.Count() && points.Key(index) == place ? index : below->PointAt(place);
        if (at != kNoPoint && IsDrawable(points[at]))
            height += below->GetValue(at);
    }
    return height;
}

CRect CChartBarSerie::GetBarRectangle(unsigned index) const
{
    const SChartXYPoint& point = m_points[index];
    const double under = HeightBelow(index);
    CPoint place, end, base;
    ValueToScreen(point.x, point.y, place);
    // The height is added to both coordinates because only the one along the values is read later.
    // For an upright bar at (3, 4) on a height of 5, end.y belongs to 9, and end.x is ignored.
    ValueToScreen(under + point.x, under + point.y, end);
    if (IsOnOthers())
        ValueToScreen(under, under, base);
    else if (m_automaticBaseLine)
        base = {m_plottingRect.left + m_plottingRect.Width() * m_verticalAxis->GetPosition() / 100,
                m_plottingRect.top + m_plottingRect.Height() * m_horizontalAxis->GetPosition() / 100};
    else
        ValueToScreen(m_baseLine, m_baseLine, base);

    CRect bar(place.x + m_offset, base.y, place.x + m_offset + m_barWidth, end.y);
    if (m_horizontal)
        bar = CRect(base.x, place.y + m_offset, end.x, place.y + m_offset + m_barWidth);
    // Bars on the other side of the base line come out upside down or reversed, and hit tests and
    // painting need ordered edges.
    bar.NormalizeRect();
    if (m_3D && point.y < 0)
        bar.OffsetRect(0, -BarBoxDepth(bar)); // the front hangs from the base line
    return bar;
}

CPoint CChartBarSerie::GetPointScreenCoord(unsigned index) const
{
    const CPoint end = CChartXYSerie::GetPointScreenCoord(index);
    // GetBarRectangle uses the point and both axes without asking, so this has to come before it.
    if (index >= m_points.Count() || !m_horizontalAxis || !m_verticalAxis)
        return end;
    const CRect bar = GetBarRectangle(index), &plot = m_plottingRect;
    // In a stack the point is the middle of the part of the bar within the plot, or of the whole
    // bar if none of it is there. Otherwise it lies at the value's end, centred across the bar.
    if (m_stacked) {
        const CRect seen(std::max(bar.left, plot.left), std::max(bar.top, plot.top), std::min(bar.right, plot.right),
                         std::min(bar.bottom, plot.bottom));
        return (seen.left <= seen.right && seen.top <= seen.bottom ? seen : bar).CenterPoint();
    }
    const CPoint middle = bar.CenterPoint();
    return m_horizontal ? CPoint(end.x, middle.y) : CPoint(middle.x, end.y);
}

// --- ranges ---

ChartBounds CChartBarSerie::BoundsOf(unsigned index, bool alongX) const
{
    // Values run along x for lying bars and along y for upright ones; the other direction holds
    // the places, which stacking leaves alone.
    if (!IsOnOthers() || alongX != m_horizontal)
        return CChartXYSerie::BoundsOf(index, alongX);
    const double end = HeightBelow(index) + GetValue(index);
    return {end, end};
}

bool CChartBarSerie::GetMinMax(bool alongX, double& min, double& max) const
{
    if (!(alongX ? CChartXYSerie::GetSerieXMinMax(min, max) : CChartXYSerie::GetSerieYMinMax(min, max)))
        return false;
    if (alongX != m_horizontal) { // where they stand side by side
        const double spare = HalfPlace();
        min -= spare;
        max += spare;
    } else if (IsOnOthers()) {
        // The range found above knows only the bars' own values; that of the stacked ends replaces
        // it.
        ChartBounds stack;
        for (unsigned i = 0; i < m_points.Count(); ++i)
            if (IsDrawable(m_points[i]))
                stack.Widen(BoundsOf(i, alongX));
        stack.Get(min, max);
    }
    return true;
}

// What a bar has for itself on each side of its value, as far as those at both ends of all that stand along this axis
// tell: one alone has its neighbours in other series.
double CChartBarSerie::HalfPlace() const
{
    constexpr double kSame = 1e-6;
    std::vector<double> places;
    for (const CChartBarSerie* bars : m_parent->m_barSeries) {
        const unsigned count = bars->m_points.Count();
        // Only ordered points have their neighbours next to them, so series without an order are
        // left out.
        const bool isBeside = bars->m_visible && bars->m_horizontal == m_horizontal && bars->PlaceAxis() == PlaceAxis()
                              && bars->m_points.Ordering() != NoOrdering;
        // For a single point, count - 2 wraps round to a huge number, which the test against count
        // rejects; an empty series fails it for all four.
        for (const unsigned index : {0u, 1u, count - 2, count - 1})
            if (isBeside && index < count && std::isfinite(bars->m_points.Key(index)))
                places.push_back(bars->m_points.Key(index));
    }
    std::sort(places.begin(), places.end());
    double least = INFINITY;
    // Equal places come from other series or from short ones read twice, and must not count as a
    // distance. Places 1, 2, 2 and 3 give a least distance of 1 and so half a unit on each side.
    for (size_t i = 1; i < places.size(); ++i)
        if (const double apart = places[i] - places[i - 1]; apart > kSame)
            least = std::min(least, apart);
    // Without two different places there is no distance to halve, and nothing is added.
    return std::isfinite(least) ? least / 2 : 0;
}

// --- drawing ---

void CChartBarSerie::DrawBar(CDC* dc, const CRect& bar, unsigned index) const
{
    if (m_shadow)
        dc->FillSolidRect(bar + CPoint(m_shadowDepth, m_shadowDepth), m_shadowColour);
    // The legend has no point to look at and passes kNoPoint, so its sample keeps the usual
    // colours.
    if (m_negativeColours && index != kNoPoint && m_points[index].y < 0)
        m_face.Draw(dc, bar, m_negative[0], m_negative[1]);
    else
        m_face.Draw(dc, bar, m_colour);
}

// On one smooth surface, no larger than they are.
void CChartBarSerie::DrawBoxes(CDC* dc, const std::vector<CRect>& bars) const
{
    CRect area, clip;
    for (const CRect& bar : bars)
        area |= bar;
    area.InflateRect(1, 1); // the edges are lines
    dc->GetClipBox(clip);
    // Bars can reach far beyond the plot when it is zoomed; the surface need only cover what can
    // be seen.
    area &= clip;
    if (area.IsRectEmpty())
        return;
    const CGDIPlusGr surface(dc, area);
    if (surface.GetGraphics())
        for (const CRect& bar : bars)
            DrawBarBox(*surface.GetGraphics(), bar, m_3DColours, m_3DAlpha, m_colour);
}

void CChartBarSerie::DrawPoints(CDC* dc, unsigned first, unsigned end) const
{
    CRect clip = m_plottingRect;
    clip.DeflateRect(1, 1);
    const ContextScope scope(dc, clip);
    // Boxes are gathered and painted together after the loop, so that one surface serves them all.
    std::vector<CRect> boxes;
    for (unsigned i = first; i < end; ++i) {
        if (!IsDrawable(m_points[i]))
            continue;
        const CRect bar = GetBarRectangle(i);
        if (m_3D)
            boxes.push_back(bar);
        else
            DrawBar(dc, bar, i);
    }
    DrawBoxes(dc, boxes);
}

void CChartBarSerie::DrawLegend(CDC* dc, const CRect& rect) const
{
    if (GetName().empty() || !CanDrawOn(dc))
        return;
    const ContextScope scope(dc);
    if (m_3D)
        DrawBoxes(dc, {rect});
    else
        DrawBar(dc, rect, kNoPoint);
}

bool CChartBarSerie::IsPointOnSerie(const CPoint& mouse, unsigned& index) const
{
    // The whole bar answers to the mouse, not just the spot at its value.
    return FindPoint(mouse, index, [&](unsigned i) { return GetBarRectangle(i).PtInRect(mouse); });
}
