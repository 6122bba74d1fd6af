// Closed outlines, and the pixels within them. Whole coordinates are the middles of pixels: one belongs to a shape
// when its middle lies inside, or on its left or upper edge.
#pragma once

#include "gdi/Region.h"

#include <vector>

namespace gdi {

struct Spot
{
    double x, y;
};

class Page;

class Outline
{
public:
    void Clear();
    void Add(Spot spot) { m_spots.push_back(spot); }
    void Close() { m_ends.push_back(m_spots.size()); } // the next spot begins another
    bool IsEmpty() const { return m_spots.empty(); }
    const std::vector<Spot>& Spots() const { return m_spots; }
    const std::vector<size_t>& Ends() const { return m_ends; } // one past the last spot of each
    RECT Bounds() const;                                       // of the pixels that may lie inside

    // Calls put(y, left, right) for each stretch of pixels between two heights, right excluded.
    template <class Put> void EachSpan(int fillMode, int top, int bottom, Put put)
    {
        Start(fillMode, top, bottom);
        for (int y = m_row; y < bottom; ++y) {
            FindSpans(y);
            for (size_t i = 0; i + 1 < m_spans.size(); i += 2)
                put(y, m_spans[i], m_spans[i + 1]);
        }
    }
    Region ToRegion(int fillMode);
    void Print(Page&, int fillMode, uint32_t pixel) const;

private:
    struct Edge
    {
        double x, step;  // on the current row, and from row to row
        int first, last; // rows, last excluded
        int direction;
    };
    void Start(int fillMode, int top, int bottom);
    void FindSpans(int y);

    std::vector<Spot> m_spots;
    std::vector<size_t> m_ends;
    std::vector<Edge> m_edges; // by first row
    std::vector<Edge> m_active;
    std::vector<int> m_spans;
    size_t m_next = 0;
    int m_row = 0;
    bool m_winds = false;
};
}
