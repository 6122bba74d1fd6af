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
    void Widen(const ChartBounds& other) { Widen(other.min, other.max); }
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

    unsigned Count() const { return static_cast<unsigned>(m_points.size() - m_dropped); }
    const T& operator[](unsigned index) const { return m_points[m_dropped + index]; }

    PointsOrdering Ordering() const { return m_ordering; }
    double Key(unsigned index) const { return Key((*this)[index]); }

    // Puts a point where it belongs, behind those with the same key, and answers its index.
    unsigned Add(const T& point)
    {
        if (!Count() || !Precedes(point, m_points.back())) {
            m_points.push_back(point);
            WidenByLast();
            return Count() - 1;
        }
        const auto place = std::upper_bound(Begin(), m_points.end(), point, Order());
        const size_t index = m_points.insert(place, point) - m_points.begin();
        Forget(index, m_points.size());
        return static_cast<unsigned>(index - m_dropped);
    }
    Moves Add(std::vector<T>&& points)
    {
        const size_t before = m_points.size();
        m_points.insert(m_points.end(), points.begin(), points.end());
        Forget(before, m_points.size());
        return Sort();
    }
    // In place of all there are; `make` answers the point of an index.
    template <class Make> void Assign(unsigned count, Make make)
    {
        m_dropped = 0;
        m_points.resize(count);
        bool isSorted = true;
        for (unsigned i = 0; i < count; ++i) {
            m_points[i] = make(i);
            isSorted &= !i || !Precedes(m_points[i], m_points[i - 1]);
        }
        Forget(0, count);
        if (!isSorted)
            Sort();
    }
    // Those at the beginning stay in memory until they are as many as the others: a window slides at no cost.
    void RemoveFirst(unsigned count)
    {
        m_dropped += std::min(count, Count());
        m_isMeasured = false;
        if (m_dropped > kBlock && m_dropped > Count()) {
            const size_t blocks = m_dropped / kBlock;
            m_points.erase(m_points.begin(), m_points.begin() + blocks * kBlock);
            m_blocks.erase(m_blocks.begin(), m_blocks.begin() + std::min(blocks, m_blocks.size()));
            m_dropped %= kBlock;
        }
        Forget(m_dropped, m_dropped + 1); // the block that has lost some
    }
    void RemoveLast(unsigned count)
    {
        m_points.resize(m_points.size() - std::min(count, Count()));
        Forget(m_points.size(), m_points.size() + 1);
    }
    Moves SetOrdering(PointsOrdering ordering)
    {
        m_ordering = ordering;
        return Sort();
    }
    template <class Edit> Moves Change(unsigned index, Edit edit)
    {
        T& point = m_points[m_dropped + index];
        edit(point);
        Forget(m_dropped + index, m_dropped + index + 1);
        const bool isInPlace = (!index || !Precedes(point, (*this)[index - 1]))
                               && (index + 1 == Count() || !Precedes((*this)[index + 1], point));
        return isInPlace ? Moves() : Sort();
    }
    void SetUserData(unsigned index, void* data) { m_points[m_dropped + index].userData = data; }

    bool AreAllDrawable() const { return All().areDrawable; }
    const ChartBounds& XBounds() const { return All().x; }
    const ChartBounds& YBounds() const { return All().y; }

private:
    // The bounds of some points. They are kept for blocks, so that one changed point has few others looked at.
    struct Bounds
    {
        ChartBounds x, y;
        bool areDrawable = true, isKnown = true;

        void Widen(const T& point)
        {
            if (!IsDrawable(point)) {
                areDrawable = false;
                return;
            }
            x.Widen(point.XMin(), point.XMax());
            y.Widen(point.YMin(), point.YMax());
        }
    };
    static constexpr size_t kBlock = 256;

    auto Begin() { return m_points.begin() + m_dropped; }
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

    void WidenByLast()
    {
        m_blocks.resize((m_points.size() + kBlock - 1) / kBlock);
        if (m_blocks.back().isKnown)
            m_blocks.back().Widen(m_points.back());
        if (m_isMeasured)
            m_all.Widen(m_points.back());
    }
    // Points from one place to before another are not what they were; what follows a last block is gone.
    void Forget(size_t from, size_t end)
    {
        m_isMeasured = false;
        m_blocks.resize((m_points.size() + kBlock - 1) / kBlock);
        for (size_t block = from / kBlock; block < m_blocks.size() && block * kBlock < end; ++block)
            m_blocks[block].isKnown = false;
    }
    const Bounds& All() const
    {
        if (std::exchange(m_isMeasured, true))
            return m_all;
        m_all = {};
        for (size_t block = m_dropped / kBlock; block < m_blocks.size(); ++block) {
            Bounds& bounds = m_blocks[block];
            if (!bounds.isKnown) {
                bounds = {};
                const size_t end = std::min(m_points.size(), (block + 1) * kBlock);
                for (size_t i = std::max(m_dropped, block * kBlock); i < end; ++i)
                    bounds.Widen(m_points[i]);
            }
            m_all.x.Widen(bounds.x);
            m_all.y.Widen(bounds.y);
            m_all.areDrawable &= bounds.areDrawable;
        }
        return m_all;
    }
    Moves Sort()
    {
        if (std::is_sorted(Begin(), m_points.end(), Order()))
            return {};
        Moves from(Count());
        std::iota(from.begin(), from.end(), 0);
        std::stable_sort(from.begin(), from.end(),
                         [this](unsigned a, unsigned b) { return Precedes((*this)[a], (*this)[b]); });
        std::vector<T> sorted;
        sorted.reserve(Count());
        for (const unsigned index : from)
            sorted.push_back((*this)[index]);
        m_points = std::move(sorted);
        m_dropped = 0;
        Forget(0, m_points.size());
        return from;
    }

    std::vector<T> m_points;
    size_t m_dropped = 0; // at the beginning, that are no longer there
    PointsOrdering m_ordering = XOrdering;
    mutable std::vector<Bounds> m_blocks; // of kBlock points each
    mutable Bounds m_all;
    mutable bool m_isMeasured = true;
};
