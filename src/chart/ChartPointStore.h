// The points of one series: in their order, with the bounds of all of them.
#pragma once

#include "chart/ChartPoints.h"

#include <numeric>

// The first index that the test refuses, all before it being accepted.
template <class Test> unsigned FirstRefused(unsigned count, Test accepts)
{
    unsigned from = 0, to = count;
    while (from < to) {
        const unsigned middle = from + (to - from) / 2;
        if (accepts(middle))
            from = middle + 1;
        else
            to = middle;
    }
    return from;
}

struct ChartBounds
{
    double min = INFINITY, max = -INFINITY;

    void Widen(double from, double to) { min = std::min(min, from), max = std::max(max, to); }
    bool Get(double& low, double& high) const // false, and nothing written, for none
    {
        if (min > max)
            return false;
        low = min, high = max;
        return true;
    }
};

template <class T> class CChartPointStore
{
public:
    // Where a change of the order took the points from: the former index of each. Empty: all stayed.
    using Moves = std::vector<unsigned>;

    unsigned Count() const { return static_cast<unsigned>(m_points.size()); }
    const T& operator[](unsigned index) const { return m_points[index]; }
    T& operator[](unsigned index) { return m_points[index]; } // Settle follows

    PointsOrdering Ordering() const { return m_ordering; }
    double Key(unsigned index) const { return Key(m_points[index]); }

    // Puts a point where it belongs, behind those with the same key, and answers its index.
    unsigned Add(const T& point)
    {
        Widen(point);
        if (m_points.empty() || !Precedes(point, m_points.back())) {
            m_points.push_back(point);
            return Count() - 1;
        }
        const auto place = std::upper_bound(m_points.begin(), m_points.end(), point, Order());
        return static_cast<unsigned>(m_points.insert(place, point) - m_points.begin());
    }
    Moves Add(std::vector<T>&& points)
    {
        for (const T& point : points)
            Widen(point);
        m_points.insert(m_points.end(), points.begin(), points.end());
        return Sort();
    }
    void Assign(std::vector<T>&& points)
    {
        m_points = std::move(points);
        Settle();
    }
    void RemoveFirst(unsigned count)
    {
        m_points.erase(m_points.begin(), m_points.begin() + std::min(count, Count()));
        Measure();
    }
    void RemoveLast(unsigned count)
    {
        m_points.resize(Count() - std::min(count, Count()));
        Measure();
    }
    Moves SetOrdering(PointsOrdering ordering)
    {
        m_ordering = ordering;
        return Sort();
    }
    Moves Settle() // after points were changed
    {
        Measure();
        return Sort();
    }

    bool AreAllDrawable() const { return m_allDrawable; }
    const ChartBounds& XBounds() const { return m_x; }
    const ChartBounds& YBounds() const { return m_y; }

private:
    double Key(const T& point) const { return m_ordering == YOrdering ? point.YKey() : point.XKey(); }
    // What is no number comes last.
    bool Precedes(const T& a, const T& b) const
    {
        return m_ordering != NoOrdering && (Key(a) < Key(b) || (std::isnan(Key(b)) && !std::isnan(Key(a))));
    }
    auto Order() const
    {
        return [this](const T& a, const T& b) { return Precedes(a, b); };
    }

    void Widen(const T& point)
    {
        if (!IsDrawable(point)) {
            m_allDrawable = false;
            return;
        }
        m_x.Widen(point.XMin(), point.XMax());
        m_y.Widen(point.YMin(), point.YMax());
    }
    void Measure()
    {
        m_x = m_y = ChartBounds();
        m_allDrawable = true;
        for (const T& point : m_points)
            Widen(point);
    }
    Moves Sort()
    {
        if (std::is_sorted(m_points.begin(), m_points.end(), Order()))
            return {};
        Moves from(m_points.size());
        std::iota(from.begin(), from.end(), 0);
        std::stable_sort(from.begin(), from.end(),
                         [this](unsigned a, unsigned b) { return Precedes(m_points[a], m_points[b]); });
        std::vector<T> sorted;
        sorted.reserve(m_points.size());
        for (const unsigned index : from)
            sorted.push_back(m_points[index]);
        m_points = std::move(sorted);
        return from;
    }

    std::vector<T> m_points;
    PointsOrdering m_ordering = XOrdering;
    ChartBounds m_x, m_y;
    bool m_allDrawable = true;
};
