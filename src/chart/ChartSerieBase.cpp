/*
 * Keeps the points of a series in step with their labels, the axes and the picture. A change goes
 * to the store first, then the labels are renumbered, the axes fitted and the chart told what to
 * draw: everything, a strip, or just the new points. Drawing and mouse search narrow the points to
 * an index range, by halving where they are sorted. `m_next`, the first index not yet drawn, links
 * full drawings with those that only add what is new, so whatever removes points must adjust it.
 */
#include "chart/ChartSerieBase.h"

#include "chart/ChartCtrl.h"

// --- points come, change and go ---

template <class T> void CChartSerieBase<T>::Add(const T& point)
{
    // A sorted store may put the point between others. Labels from there on then move up by one:
    // after an insertion at 3, the label of point 5 belongs to 6.
    const unsigned index = m_points.Add(point);
    const bool isLast = index + 1 == m_points.Count();
    if (!isLast)
        MoveLabels([=](unsigned old) { return old < index ? old : old + 1; });
    if (m_visible)
        ShowNewPoints(1, isLast);
    else if (MattersWhileHidden())
        Refresh();
}

template <class T> void CChartSerieBase<T>::Add(std::vector<T>&& points)
{
    // Counted first, since the vector's content is given away in the next step.
    const auto count = static_cast<unsigned>(points.size());
    const auto moves = m_points.Add(std::move(points));
    FollowPoints(moves);
    ShowNewPoints(count, moves.empty());
    if (!m_visible && MattersWhileHidden())
        Refresh();
}

template <class T> void CChartSerieBase<T>::Change(unsigned index, const std::function<void(T&)>& change)
{
    if (index >= m_points.Count())
        return;
    // Taken before and after the change, because the old mark must vanish and the new one appear.
    // If the point changed its place in the order, other joining lines change as well, and the
    // whole plot is drawn.
    CRect strip = StripOf(index, index + 1);
    const auto moves = m_points.Change(index, change);
    FollowPoints(moves);
    strip |= moves.empty() ? StripOf(index, index + 1) : m_plottingRect;
    RefreshAutoAxes(false);
    ShowChange(strip);
}

// As wide as their marks, with the lines to their neighbours; all of the plot where these may lie anywhere.
template <class T> CRect CChartSerieBase<T>::StripOf(unsigned first, unsigned end) const
{
    const PointsOrdering ordering = m_points.Ordering();
    const CChartAxis* axis = ordering == XOrdering ? m_horizontalAxis : m_verticalAxis;
    if (m_parent->m_isDue || first >= end || !axis || ordering == NoOrdering || !IsNarrow(ordering)
        || FullReach() >= kAnywhere)
        return m_plottingRect;
    // Takes in a neighbour on each side where lines join the points: for point 4 of 10 the range 4
    // to 5 becomes 3 to 6, its end exclusive.
    first -= JoinsPoints() && first;
    end += JoinsPoints() && end < m_points.Count();
    const double low = m_points.Key(first), high = m_points.Key(end - 1);
    // Just the two outer keys are converted, which bounds the points between them only while the
    // axis keeps their order.
    if (!std::isfinite(low) || !std::isfinite(high) || !axis->KeepsOrderFrom(low))
        return m_plottingRect;
    // On an axis whose pixels run against its values the low key has the larger pixel, hence the
    // sorting.
    const auto [from, to] = std::minmax({axis->ValueToScreen(low), axis->ValueToScreen(high)});
    CRect strip = m_plottingRect;
    // The spare pixel covers the fractions cut off below. With a full reach of 5, pixels 100.7 to
    // 120.2 give a strip from 94 to 127, whose far edge is exclusive.
    const int reach = FullReach() + 1;
    (ordering == XOrdering ? strip.left : strip.top) = static_cast<int>(from) - reach;
    (ordering == XOrdering ? strip.right : strip.bottom) = static_cast<int>(to) + reach + 1;
    return strip & m_plottingRect;
}

template <class T> void CChartSerieBase<T>::ShowChange(const CRect& strip)
{
    if (HasLabels())
        m_parent->RefreshCtrl();
    else if (m_visible || MattersWhileHidden())
        m_parent->AwaitChange(*this, strip);
}

template <class T> void CChartSerieBase<T>::ShowNewPoints(unsigned count, bool areLast)
{
    // Labels may wait for points yet to come. When 2 points make the count 10, the search starts
    // at 8: a label at 9 now shows, one at 12 waits on.
    const auto label = m_labels.lower_bound(m_points.Count() - count);
    const bool hadLabels = label != m_labels.end() && label->first < m_points.Count(); // which now show too
    if (!areLast || hadLabels)
        return RefreshAutoAxes(true);
    // The callback holds a bare `this`, so it must not run once the series is gone.
    m_parent->DrawWithNextPaint([this] { RefreshAutoAxes(false); });
    m_parent->AwaitNewPoints(*this);
}

template <class T> void CChartSerieBase<T>::SetSeriesOrdering(PointsOrdering ordering)
{
    FollowPoints(m_points.SetOrdering(ordering));
    Outdate();
}

template <class T> void CChartSerieBase<T>::RemovePointsFromBegin(unsigned count)
{
    // Measured while the points are still there, as their keys are needed for it.
    const CRect strip = StripOf(0, std::min(count, m_points.Count()));
    const bool hadLabels = HasLabels();
    m_points.RemoveFirst(count);
    // Stays on the same point, or at 0 when that one went too: from 10, removing 3 gives 7 and
    // removing 12 gives 0.
    m_next -= std::min(count, m_next);
    // Once no point is left, waiting labels go as well. Those that stay have an index of at least
    // `count`, so the subtraction below cannot wrap around.
    std::erase_if(m_labels, [=, this](const auto& label) { return label.first < count || !m_points.Count(); });
    MoveLabels([=](unsigned old) { return old - count; });
    ShowLoss(strip, hadLabels);
}

template <class T> void CChartSerieBase<T>::RemovePointsFromEnd(unsigned count)
{
    const unsigned before = m_points.Count();
    const CRect strip = StripOf(before - std::min(count, before), before);
    const bool hadLabels = HasLabels();
    m_points.RemoveLast(count);
    const unsigned after = m_points.Count();
    m_next = std::min(m_next, after);
    // Removing 3 of 10 points drops the labels at 7 to 9, while one at 12 keeps waiting. If
    // nothing remains, all labels go.
    std::erase_if(m_labels,
                  [=](const auto& label) { return label.first >= after && (label.first < before || !after); });
    ShowLoss(strip, hadLabels);
}

// Others may follow at once: the running candle goes and comes back with every tick.
template <class T> void CChartSerieBase<T>::ShowLoss(const CRect& strip, bool hadLabels)
{
    // `hadLabels` tells the state before the removal: `HasLabels` may be false by now although the
    // picture still shows a label.
    RefreshAutoAxes(hadLabels, KeepZoom::Always);
    if (!hadLabels)
        ShowChange(strip);
}

template <class T> bool CChartSerieBase<T>::MattersWhileHidden() const { return m_parent->NamesTicks(*this); }

// --- labels ---

template <class T> template <class Place> void CChartSerieBase<T>::MoveLabels(Place newIndexOf)
{
    // Built anew because the keys of a map are fixed, and a label moved in place could land on one
    // that has yet to move. `newIndexOf` must give each label an index of its own, or one replaces
    // another.
    decltype(m_labels) moved;
    for (auto& [index, label] : m_labels)
        moved[newIndexOf(index)] = std::move(label);
    m_labels = std::move(moved);
}

// `from` names the old index for each new one and has to be a permutation, as its entries are used
// as indexes unchecked. It is turned round here: {2, 0, 1} becomes {1, 2, 0}, so the label of
// point 2 moves to 0. Labels beyond the points stay where they are.
template <class T> void CChartSerieBase<T>::FollowPoints(const typename CChartPointStore<T>::Moves& from)
{
    if (from.empty() || m_labels.empty())
        return;
    std::vector<unsigned> to(from.size());
    for (unsigned i = 0; i < from.size(); ++i)
        to[from[i]] = i;
    MoveLabels([&](unsigned old) { return old < to.size() ? to[old] : old; });
}

// The series owns the label; the pointer returned is good until the label is replaced or its point
// removed. A label already at this index is destroyed. The index is not checked, which lets a
// label wait for its point.
template <class T>
CChartBalloonLabel<T>*
CChartSerieBase<T>::CreateBalloonLabel(unsigned index, const std::string& text) requires std::same_as<T, SChartXYPoint>
{
    auto made = std::make_unique<CChartBalloonLabel<T>>(m_parent, this);
    const auto label = made.get();
    m_labels[index] = std::move(made);
    label->SetText(text);
    return label;
}

template <class T> CChartLabel<T>* CChartSerieBase<T>::GetPointLabel(unsigned index) const
{
    const auto label = m_labels.find(index);
    return label == m_labels.end() ? nullptr : label->second.get();
}

template <class T> void CChartSerieBase<T>::DrawLabels(CDC* dc)
{
    if (!CanDraw(dc))
        return;
    for (const auto& [index, label] : m_labels)
        if (ShowsLabel(index))
            label->Draw(dc, index);
}

template <class T> unsigned CChartSerieBase<T>::CountLabels(const CRect& plot) const
{
    return static_cast<unsigned>(std::count_if(m_labels.begin(), m_labels.end(), [&](const auto& label) {
        return m_visible && label.second->IsVisible() && ShowsLabel(label.first)
               && plot.PtInRect(GetPointScreenCoord(label.first));
    }));
}

// --- bounds ---

template <class T> bool CChartSerieBase<T>::GetSerieYMinMax(double& min, double& max) const
{
    return m_visible && m_points.YBounds().Get(min, max);
}

template <class T> bool CChartSerieBase<T>::GetSerieXMinMax(double& min, double& max) const
{
    return m_visible && m_points.XBounds().Get(min, max);
}

// Of all points in view; what GetVisiblePoints answers may leave out one at each end.
template <class T> bool CChartSerieBase<T>::ScreenBounds(bool alongX, double& min, double& max) const
{
    // The x values in view can be told by range only if the points are sorted by y, and the other
    // way round.
    const PointsOrdering ordering = alongX ? YOrdering : XOrdering;
    unsigned first, last;
    if (!m_visible || m_points.Ordering() != ordering || !GetVisiblePoints(first, last))
        return false;
    double from, to;
    (ordering == XOrdering ? m_horizontalAxis : m_verticalAxis)->GetMinMax(from, to);
    const unsigned count = m_points.Count();
    // Here `last` is an exclusive end. With keys 1, 2, 3, 4 and an axis from 2 to 3,
    // `GetVisiblePoints` answers 2 and 3, missing the point at 2; the exact limits widen this to
    // indexes 1 and 2.
    first = std::min(first, FirstRefused(count, [&](unsigned i) { return m_points.Key(i) < from; }));
    last = std::max({last, first + 1, FirstRefused(count, [&](unsigned i) { return m_points.Key(i) <= to; })});
    ChartBounds bounds;
    for (unsigned i = first; i < last; ++i)
        if (IsDrawable(m_points[i]))
            bounds.Widen(BoundsOf(i, alongX));
    return bounds.Get(min, max);
}

template <class T> bool CChartSerieBase<T>::GetSerieXScreenMinMax(double& min, double& max) const
{
    return ScreenBounds(true, min, max);
}

template <class T> bool CChartSerieBase<T>::GetSerieYScreenMinMax(double& min, double& max) const
{
    return ScreenBounds(false, min, max);
}

template <class T> bool CChartSerieBase<T>::IsInView() const
{
    const CChartAxis* axis = m_points.Ordering() == YOrdering ? m_verticalAxis : m_horizontalAxis;
    if (!m_visible || !axis || !m_points.Count() || m_points.Ordering() == NoOrdering)
        return m_visible;
    double from, to;
    axis->GetMinMax(from, to);
    // Sorted points have their extremes at the ends. Put as a negation, the test counts a key that
    // is no number as in view.
    return !(m_points.Key(m_points.Count() - 1) < from || m_points.Key(0) > to);
}

// Sorted along the other axis, they are looked at where that one shows them, with what joins them, or what fills them:
// from the lowest end on, say, as others may have none so low.
template <class T> bool CChartSerieBase<T>::IsWithin(bool alongX, double low, double high) const
{
    const auto meets = [=](const ChartBounds& bounds) { return bounds.min <= high && bounds.max >= low; };
    const CChartAxis* across = alongX ? m_verticalAxis : m_horizontalAxis;
    // Without a fitting order there is no telling which points the other axis shows, so the bounds
    // of all of them decide.
    if (!m_visible || !across || m_points.Ordering() != (alongX ? YOrdering : XOrdering))
        return m_visible && meets(alongX ? m_points.XBounds() : m_points.YBounds());
    double from, to;
    across->GetMinMax(from, to);
    ChartBounds all;
    alongX ? GetSerieXMinMax(all.min, all.max) : GetSerieYMinMax(all.min, all.max);
    // Held within the series' own bounds, so that a distant fill level does not stretch what is
    // compared.
    const double filledFrom = std::min(std::max(FilledFrom(), all.min), all.max);
    const unsigned count = m_points.Count();
    unsigned i = FirstRefused(count, [&](unsigned each) { return m_points.Key(each) < std::min(from, to); });
    // Starts one point before the view, and the loop ends one after it, since joining lines cross
    // the edges.
    i -= i > 0;
    ChartBounds last;
    for (bool isInView = true; i < count && isInView; ++i) {
        isInView = m_points.Key(i) <= std::max(from, to);
        if (!IsDrawable(m_points[i]))
            continue;
        ChartBounds here = BoundsOf(i, alongX);
        here.Widen(filledFrom, filledFrom);
        // Spans from the previous point to this one: between neighbours at 2 and 9 the line passes
        // through 4 to 6 though neither point lies there. Then only this point's own span is kept
        // for the next pair.
        last.Widen(here);
        if (meets(last))
            return true;
        last = here;
    }
    return false;
}

template <class T> double CChartSerieBase<T>::SmallestPositive(bool alongX) const
{
    double smallest = INFINITY;
    for (unsigned i = 0; m_visible && i < m_points.Count(); ++i) {
        // The lower end counts: a candle from -1 to 5 contributes nothing.
        const double value = alongX ? m_points[i].XMin() : m_points[i].YMin();
        if (value > 0 && IsDrawable(m_points[i]))
            smallest = std::min(smallest, value);
    }
    return std::isfinite(smallest) ? smallest : 0;
}

// --- finding points ---

constexpr double kNear = 1e-6;

// Needs points sorted by the key. For 5 it finds the first key not below 4.999999 and takes it if
// it is at most 5.000001, so the first of several equal ones wins.
template <class T> unsigned CChartSerieBase<T>::PointAt(double key) const
{
    const unsigned i = FirstRefused(m_points.Count(), [&](unsigned each) { return m_points.Key(each) < key - kNear; });
    return i < m_points.Count() && m_points.Key(i) <= key + kNear ? i : kNoPoint;
}

template <class T> unsigned CChartSerieBase<T>::PointAtX(double x) const
{
    // Any other order says nothing about x, so each point has to be tried.
    if (m_points.Ordering() == XOrdering)
        return PointAt(x);
    for (unsigned i = 0; i < m_points.Count(); ++i)
        if (std::abs(GetXValue(i) - x) <= kNear)
            return i;
    return kNoPoint;
}

// By halving. At a point that lies exactly on the target it answers the next one.
template <class T> static unsigned Search(const CChartPointStore<T>& points, unsigned low, unsigned high, double target)
{
    // Both limits are inclusive, and `low` must not exceed `high`. Between two points it may
    // answer either: among keys 1, 3, 5, 7 the target 4 gives index 2, above it, but 2 gives index
    // 0, below it, because `high` has come down by then. Past all keys it stays at `high`. `middle
    // - 1` cannot wrap, as `middle` is above `low` there.
    for (;;) {
        const unsigned middle = low + (high - low) / 2;
        if (points.Key(middle) <= target) {
            if (middle >= high)
                return high;
            low = middle + 1;
        } else {
            if (low >= middle)
                return low;
            high = middle - 1;
        }
    }
}

// Both answers are indexes of existing points, `last` included, but each may be one off. Unsorted
// points all count as visible.
template <class T> bool CChartSerieBase<T>::GetVisiblePoints(unsigned& first, unsigned& last) const
{
    const CChartAxis* axis = m_points.Ordering() == YOrdering ? m_verticalAxis : m_horizontalAxis;
    if (!m_points.Count() || !axis)
        return false;
    first = 0;
    last = m_points.Count() - 1;
    if (m_points.Ordering() == NoOrdering)
        return true;
    double min, max;
    axis->GetMinMax(min, max);
    const unsigned end = last;
    first = Search(m_points, first, end, min);
    last = Search(m_points, first, end, max);
    return true;
}

template <class T> bool CChartSerieBase<T>::PointsWithin(const CRect& area, unsigned& first, unsigned& last) const
{
    const unsigned count = m_points.Count();
    if (!count)
        return false;
    first = 0;
    last = count - 1;
    if (m_points.Ordering() == NoOrdering || !IsNarrow(m_points.Ordering()))
        return true;
    const bool byX = m_points.Ordering() == XOrdering;
    const CChartAxis& axis = byX ? *m_horizontalAxis : *m_verticalAxis;
    if (!axis.KeepsOrderFrom(m_points.Key(0)))
        return true;
    double min, max;
    axis.GetMinMax(min, max);
    // Pixels of ascending keys, counted in the direction in which they ascend too.
    const int sign = (byX == axis.IsInverted()) == (min <= max) ? -1 : 1;
    // Sorted by y on a plain axis, pixels fall as keys rise, so they are negated: an area from 20
    // to 80 becomes -80 to -20, and a point at 50 counts as -50. The searches below rely on this
    // rising order.
    const int low = byX ? area.left : area.top, high = byX ? area.right : area.bottom;
    const int from = sign > 0 ? low : -high, to = sign > 0 ? high : -low;
    const auto pixel = [&](unsigned i) { return sign * axis.ValueToScreen(m_points.Key(i)); };
    // Such a key counts as past the area, which suits the search as long as these points are
    // sorted behind the others.
    const auto isNumber = [&](unsigned i) { return !std::isnan(m_points.Key(i)); };
    first = FirstRefused(count, [&](unsigned i) { return isNumber(i) && pixel(i) < from; });
    last = FirstRefused(count, [&](unsigned i) { return isNumber(i) && pixel(i) <= to; });
    // Adds a neighbour on each side for lines that lead in and out. If points 3 to 6 of 10 lie
    // inside, the answer is 2 to 7; at the ends it stays within the existing indexes.
    first -= first > 0;
    last -= last == count;
    return true;
}

template <class T> bool CChartSerieBase<T>::PointsNear(const CPoint& place, unsigned& first, unsigned& last) const
{
    CRect area(place, place);
    area.InflateRect(FullReach(), FullReach());
    // Both axes are tested first because `PointsWithin` dereferences them.
    return m_visible && m_horizontalAxis && m_verticalAxis && PointsWithin(area, first, last);
}

template <class T> CPoint CChartSerieBase<T>::GetPointScreenCoord(unsigned index) const
{
    CPoint place;
    if (index < m_points.Count())
        ValueToScreen(m_points[index].XKey(), m_points[index].YKey(), place);
    return place;
}

// --- drawing and mouse ---

// As much as the clip lets through.
template <class T> void CChartSerieBase<T>::DrawAll(CDC* dc)
{
    // Reset even if nothing can be drawn now, so that the next `Draw` begins with the first point.
    m_next = 0;
    if (!CanDraw(dc))
        return;
    CRect area;
    dc->GetClipBox(area);
    area &= m_plottingRect;
    if (area.IsRectEmpty())
        return;
    if (GoesOnFromFirst())
        area = m_plottingRect;
    area.InflateRect(FullReach(), FullReach()); // marks reach into it from outside, of the plot too
    unsigned first, last;
    if (!PointsWithin(area, first, last))
        return;
    // `last` is inclusive, while `DrawPoints` takes an exclusive end. Points behind it do not
    // count as drawn.
    DrawPoints(dc, first, last + 1);
    m_next = last + 1;
}

template <class T> void CChartSerieBase<T>::Draw(CDC* dc)
{
    if (!CanDraw(dc) || m_next >= m_points.Count())
        return;
    // Begins one point early where lines join the points: with `m_next` at 7 of 9 it draws 6 to 8,
    // which brings the line from 6 to 7.
    DrawPoints(dc, m_next - (JoinsPoints() && m_next), m_points.Count());
    m_next = m_points.Count();
}

template <class T> void CChartSerieBase<T>::DrawPart(CDC* dc)
{
    // `DrawAll` sets `m_next` by the clip. A partial drawing must not alter which points still
    // await `Draw`, so the old value is put back.
    const unsigned next = m_next;
    DrawAll(dc);
    m_next = next;
}

template <class T> bool CChartSerieBase<T>::OnMouseEvent(CChartMouseListener::MouseEvent event, const CPoint& point)
{
    const bool wanted = event == CChartMouseListener::MouseMove ? NotifyMouseMoveEnabled() : NotifyMouseClickEnabled();
    unsigned index;
    if (!m_listener || !wanted || !IsPointOnSerie(point, index))
        return false;
    m_listener->OnMouseEventSeries(m_parent, event, point, this, index); // may destroy this series, or the chart
    // No member may be used from here on, as `this` may be gone.
    return true;
}

// The bodies above are visible in this file alone, so a further kind of point needs its own line
// here to link. `CreateBalloonLabel` exists for the first kind only, by its constraint.
template class CChartSerieBase<SChartXYPoint>;
template class CChartSerieBase<SChartCandlestickPoint>;
template class CChartSerieBase<SChartGanttPoint>;
template class CChartSerieBase<SChartStrapPoint>;
