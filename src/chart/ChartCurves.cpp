// How points become curves on the screen.
#include "chart/ChartAxis.h"
#include "chart/ChartXYSerie.h"

// --- straight ---

// The next point that lies in another column of pixels. Sorted points are mostly as many as in the column before.
unsigned CChartXYSerie::ColumnEnd(unsigned index, unsigned end, unsigned before) const
{
    const long column = m_horizontalAxis->ValueToScreen(m_points[index].x);
    const auto isThere = [&](unsigned i) { return m_horizontalAxis->ValueToScreen(m_points[i].x) == column; };
    unsigned next = index + 1;
    if (m_points.Ordering() != XOrdering) {
        while (next < end && isThere(next))
            ++next;
        return next;
    }
    if (before > 1 && before < end - index && isThere(index + before - 1))
        next = index + before;
    unsigned stride = 1;
    for (; next + stride <= end && isThere(next + stride - 1); stride *= 2)
        next += stride;
    return next + FirstRefused(std::min(stride, end - next), [&](unsigned i) { return isThere(next + i); });
}

// One stroke up and down covers the same pixels as a line through all points of a column: from the first over the
// lowest and the highest to the last, which a line leaves out when it ends there. Answers where the column ends: at the
// latest before a point that cannot be drawn.
unsigned CChartXYSerie::AddColumn(std::vector<POINT>& path, unsigned first, unsigned end) const
{
    CPoint place;
    const auto add = [&](double y) {
        place.y = static_cast<int>(m_verticalAxis->ValueToScreen(y));
        if (path.empty() || place != path.back())
            path.push_back(place);
    };
    place.x = static_cast<int>(m_horizontalAxis->ValueToScreen(m_points[first].x));
    double low = m_points[first].y, high = low, last = low;
    unsigned next = first + 1;
    const bool isSafe = m_points.AreAllDrawable();
    for (; next < end && (isSafe || IsDrawable(m_points[next])); ++next) {
        low = std::min(low, last);
        high = std::max(high, last);
        last = m_points[next].y;
    }
    const bool rises = last > m_points[first].y; // the shorter way round
    add(m_points[first].y);
    add(rises ? low : high);
    add(rises ? high : low);
    add(last);
    return next;
}

CChartXYSerie::Paths CChartXYSerie::StraightPaths(unsigned first, unsigned end, bool isSolid) const
{
    Paths paths(1);
    const bool byColumn = isSolid && m_verticalAxis->KeepsOrderFrom(m_points.YBounds().min);
    unsigned column = 1; // points in the last one
    while (first < end) {
        if (!IsDrawable(m_points[first])) {
            if (!paths.back().empty())
                paths.emplace_back();
            ++first;
            continue;
        }
        const unsigned next = AddColumn(paths.back(), first, byColumn ? ColumnEnd(first, end, column) : first + 1);
        column = next - first;
        first = next;
    }
    return paths;
}

// --- smoothed ---

// The first control points of the curves through `knots`, along one axis: a band of equations, solved from the first
// to the last and back.
static std::vector<double> FirstControls(const std::vector<double>& knots)
{
    const size_t curves = knots.size() - 1;
    std::vector<double> right(curves), x(curves), factor(curves);
    for (size_t i = 1; i + 1 < curves; ++i)
        right[i] = 4 * knots[i] + 2 * knots[i + 1];
    right[0] = knots[0] + 2 * knots[1];
    right[curves - 1] = 3 * knots[curves - 1];

    double divisor = 2;
    x[0] = right[0] / divisor;
    for (size_t i = 1; i < curves; ++i) {
        factor[i] = 1 / divisor;
        divisor = (i + 1 < curves ? 4.0 : 2.0) - factor[i];
        x[i] = (right[i] - x[i - 1]) / divisor;
    }
    for (size_t i = curves - 1; i > 0; --i)
        x[i - 1] -= factor[i] * x[i];
    return x;
}

static std::vector<double> SecondControls(const std::vector<double>& knots, const std::vector<double>& first)
{
    std::vector<double> second(first.size());
    for (size_t i = 0; i + 1 < first.size(); ++i)
        second[i] = 2 * knots[i + 1] - first[i + 1];
    second.back() = (knots.back() + first.back()) / 2;
    return second;
}

CChartXYSerie::Paths CChartXYSerie::SmoothPaths() const
{
    Paths paths;
    for (unsigned first = 0; first < m_points.Count(); ++first) {
        std::vector<double> x, y;
        for (; first < m_points.Count() && IsDrawable(m_points[first]); ++first) {
            x.push_back(m_points[first].x);
            y.push_back(m_points[first].y);
        }
        if (x.size() < 2)
            continue;
        const bool isStraight = x.size() == 2;
        const std::vector<double> x1 = isStraight ? x : FirstControls(x), y1 = isStraight ? y : FirstControls(y),
                                  x2 = isStraight ? x : SecondControls(x, x1),
                                  y2 = isStraight ? y : SecondControls(y, y1);
        std::vector<POINT>& path = paths.emplace_back();
        const auto add = [&](double atX, double atY) {
            CPoint place;
            ValueToScreen(atX, atY, place);
            path.push_back(place);
        };
        for (size_t i = 0; i + 1 < x.size(); ++i) {
            add(x[i], y[i]);
            add(x1[i], y1[i]);
            add(x2[i], y2[i]);
        }
        add(x.back(), y.back());
    }
    return paths;
}
