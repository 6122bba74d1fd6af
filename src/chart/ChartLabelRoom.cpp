/*
 * Finds places for labels so that they do not overlap, and remembers the texts that found none.
 * Clear must come first in each drawing, as it sets the plot and sizes the rows that the other
 * methods index. Take records a place in each row that it touches, so that Covered needs to look
 * only at the rows of the area asked about. DrawStem then joins the label to its point, and
 * WaitingAt reads the texts left over.
 */
#include "chart/ChartLabelRoom.h"

#include "chart/PaintTools.h"

constexpr int kStem = 20, kEdge = 5; // a stem meets its label no closer to a corner
constexpr int kRow = 32;

void ChartLabelRoom::Clear(const CRect& plot, unsigned expected)
{
    m_plot = plot;
    m_expected = expected;
    // Rows count from pixel 0, not from the top of the plot: a bottom of 300 gives rows 0 to 9.
    m_taken.assign(std::max<int>(plot.bottom, 0) / kRow + 1, {});
    m_waiting.clear();
}

const CRect* ChartLabelRoom::Covered(const CRect& area) const
{
    // Keeping to the plot keeps the index within m_taken. The bottom is exclusive, so an area from
    // 40 to 64 touches row 1 only.
    for (int row = std::max(area.top, m_plot.top) / kRow; row <= (std::min(area.bottom, m_plot.bottom) - 1) / kRow;
         ++row)
        for (const CRect& label : m_taken[row])
            if (label.left < area.right && area.left < label.right && label.top < area.bottom
                && area.top < label.bottom)
                return &label;
    return nullptr;
}

// Where the stem ends, just within the label: straight up or down where it can.
static CPoint StemEnd(const CPoint& point, const CRect& label)
{
    const bool isBeside = point.x < label.left || point.x > label.right;
    // The label must be at least 2 * kEdge wide, or the clamp has its limits crossed.
    return {isBeside ? std::clamp<int>(point.x, label.left + kEdge, label.right - kEdge) : point.x,
            label.top < point.y ? label.bottom - 1 : label.top + 1};
}

static CRect StemBox(const CPoint& point, const CRect& label)
{
    CRect box(point, StemEnd(point, label));
    box.NormalizeRect();
    // A straight stem has no width; one pixel more keeps its box from being empty.
    box.InflateRect(0, 0, 1, 1);
    return box;
}

std::optional<CRect> ChartLabelRoom::Find(const CPoint& point, const CSize& size) const
{
    const auto isInside = [this](const CRect& place) {
        return place.top >= m_plot.top && place.bottom <= m_plot.bottom;
    };
    const auto from = [&](int x) { return std::clamp<int>(x, m_plot.left, m_plot.right - size.cx); };
    const int middle = from(point.x - size.cx / 2);
    // For a point at 100 and a height of 23, above spans 58 to 81 and below starts at 119, so
    // either stem is 20 pixels long.
    const CRect above(CPoint(middle, point.y - kStem + 1 - size.cy), size),
        below(CPoint(middle, point.y + kStem - 1), size);
    for (const CRect& place : {above, below})
        if (isInside(place) && !Covered(place) && !Covered(StemBox(point, place)))
            return place;

    std::optional<CRect> nearest;
    const auto area = [](const CSize& of) { return double(of.cx) * of.cy; };
    // 40 labels of 50 by 23 need 46000 pixels, more than half of a plot of 300 by 200, so no
    // further search is made.
    if (m_expected * area(size) > area(m_plot.Size()) / 2)
        return nearest;
    const auto distance = [&](const CRect& place) {
        const CSize stem = StemEnd(point, place) - point;
        return 3 * std::abs(stem.cx) + std::abs(stem.cy); // rather far up than aside
    };
    std::vector<int> lefts {middle, from(point.x - kEdge), from(point.x + kEdge - size.cx)};
    // Needs a width above zero, or the loop would not end.
    for (int aside = size.cx; aside < m_plot.Width(); aside += size.cx)
        lefts.insert(lefts.end(), {from(middle - aside), from(middle + aside)});
    const auto isBetter = [&](const CRect& place) {
        return isInside(place) && (!nearest || distance(place) < distance(*nearest));
    };
    for (const int left : lefts)
        for (CRect place : {above, below}) {
            const bool isAbove = place.top < point.y;
            place.OffsetRect(left - place.left, 0);
            // Each step clears the label in the way and leads farther from the point, so the loop
            // ends at a free place, at the plot's edge or once a nearer place is known.
            while (const CRect* other = isBetter(place) ? Covered(place) : nullptr)
                place.OffsetRect(0, isAbove ? other->top - place.bottom : other->bottom - place.top);
            // Asked again, since the loop also stops at places that are no better.
            if (isBetter(place))
                nearest = place;
        }
    return nearest;
}

std::optional<CRect> ChartLabelRoom::Take(const CPoint& point, const CSize& size, const std::string& text)
{
    // A point outside the plot gets no place and does not wait either.
    if (point.x < m_plot.left || point.x > m_plot.right || point.y < m_plot.top || point.y > m_plot.bottom)
        return {};
    // Find clamps to the plot's width, which fails for a wider label.
    const std::optional<CRect> place = size.cx <= m_plot.Width() ? Find(point, size) : std::nullopt;
    if (place) {
        for (int row = place->top / kRow; row <= (place->bottom - 1) / kRow; ++row)
            m_taken[row].push_back(*place);
    } else {
        m_waiting.push_back({point, text});
    }
    return place;
}

void ChartLabelRoom::DrawStem(CDC* dc, const CPoint& point, const CRect& label) const
{
    const CRect stem = StemBox(point, label);
    const ContextScope scope(dc);
    for (int row = stem.top / kRow; row <= (stem.bottom - 1) / kRow; ++row)
        for (const CRect& other : m_taken[row])
            if (other != label && !(other & stem).IsRectEmpty())
                dc->ExcludeClipRect(other);
    dc->MoveTo(point);
    dc->LineTo(StemEnd(point, label));
}

std::string ChartLabelRoom::WaitingAt(const CPoint& mouse) const
{
    constexpr int kNear = 5;
    const auto distance = [&](const Waiting& label) {
        return std::max(std::abs(label.point.x - mouse.x), std::abs(label.point.y - mouse.y));
    };
    // Starting at the limit leaves out labels farther off. Distances of 2, 2 and 4 give the first
    // two texts, so points that coincide are told together.
    int nearest = kNear;
    for (const Waiting& label : m_waiting)
        nearest = std::min(nearest, distance(label));
    std::string texts;
    for (const Waiting& label : m_waiting)
        if (distance(label) == nearest)
            texts += (texts.empty() ? "" : "\n") + label.text;
    return texts;
}
