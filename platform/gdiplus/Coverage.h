// How much of each pixel an area covers: what makes its edges smooth.
#pragma once

#include "gdi/Outline.h"

#include <cstdint>

namespace Gdiplus {

RECT PixelsOf(const gdi::Outline&); // all that it touches

// Goes through an area row by row. Each edge tells the pixels that it passes by how much the coverage changes there;
// summed up from the left, the changes are the coverage.
class Coverage
{
public:
    Coverage(const gdi::Outline&, int fillMode, const RECT& within);

    // Calls put(y, x, count, coverage) for each stretch of pixels that are covered alike, 1 to 255.
    template <class Put> void EachStretch(Put put)
    {
        while (m_row < m_within.bottom)
            for (int rows = FindStretches(); rows > 0; --rows, ++m_row)
                for (const Stretch& s : m_room.stretches)
                    put(m_row, s.x, s.count, s.coverage);
    }

private:
    struct Edge
    {
        double x, top, bottom, slope; // x is at its top
        int direction;
    };
    struct Stretch
    {
        int x, count, coverage;
    };
    struct Room // kept by the thread from one area to the next
    {
        std::vector<Edge> edges, active; // by their tops
        std::vector<int> changes;        // a pixel each
        std::vector<uint64_t> changed;   // a bit each
        std::vector<Stretch> stretches;  // of the row
    };
    static Room& ThreadsRoom();

    int FindStretches(); // answers how many rows look like this one
    int AddEdges();
    void AddPiece(double x0, double x1, int height);
    void Change(int x, int by)
    {
        if (!by || x >= m_width)
            return;
        m_room.changes[x] += by;
        m_room.changed[x / 64] |= uint64_t(1) << x % 64;
    }

    static constexpr int kFull = 1 << 16; // coverage of a whole pixel
    int Level(int covered) const          // 0 to 255
    {
        covered = std::abs(covered);
        if (!m_winds) { // every second layer cuts the one before it out
            covered &= 2 * kFull - 1;
            if (covered > kFull)
                covered = 2 * kFull - covered;
        }
        return (std::min(covered, kFull) * 255 + kFull / 2) / kFull;
    }

    const RECT m_within;
    const int m_width;
    const bool m_winds;
    int m_row;
    size_t m_next = 0; // edge that no row has met
    Room& m_room;
};
}
