/*
 * Holds a window's pixels and, for each row, a 64-bit mask of the tiles that changed. Resize and
 * Move change pixels and mark them through Touch; TakeTouched turns the masks into a region and
 * clears them. Pixels, masks and tile width all depend on the size, so Resize replaces them
 * together.
 */
#include "gdi/Surface.h"

#include <algorithm>
#include <bit>

namespace gdi {

void Surface::Resize(SIZE size)
{
    size = {std::max(size.cx, 0), std::max(size.cy, 0)};
    if (size == m_size)
        return;
    // Whatever can throw comes before the first change to a member, so a failure leaves the old
    // surface whole.
    std::vector<uint64_t> touched(static_cast<size_t>(size.cy));
    PixelMemory memory;
    if (!memory.Allocate(static_cast<size_t>(size.cx) * size.cy * sizeof(uint32_t)))
        throw std::bad_alloc();
    const int width = std::min(size.cx, m_size.cx), height = std::min(size.cy, m_size.cy);
    // Row still counts with the old width here, so the copy must precede the swap.
    for (int y = 0; y < height; ++y)
        std::copy_n(Row(y), width, reinterpret_cast<uint32_t*>(memory.Bytes()) + static_cast<size_t>(y) * size.cx);
    m_memory.Swap(memory);
    m_size = size;
    m_touched.swap(touched);
    // The smallest tile whose 64 cover the width: 1920 pixels need a shift of 5, or 32 pixels
    // each.
    for (m_tileShift = 0; size.cx > 64 << m_tileShift;)
        ++m_tileShift;
    Touch({0, 0, size.cx, size.cy});
}

void Surface::Touch(const RECT& box)
{
    if (box.left >= box.right)
        return;
    const int first = box.left >> m_tileShift, last = (box.right - 1) >> m_tileShift;
    // With a shift of 5, columns 70 to 149 are tiles 2 to 4, mask 11100 in binary. An empty box
    // had to leave earlier, as its last tile might be -1 and the shift 64.
    const uint64_t tiles = (~uint64_t {0} << first) & (~uint64_t {0} >> (63 - last));
    for (int y = box.top; y < box.bottom; ++y)
        m_touched[y] |= tiles;
}

Region Surface::TakeTouched()
{
    std::vector<RECT> bands;
    for (int top = 0, bottom; top < Height(); top = bottom) {
        uint64_t tiles = m_touched[top];
        for (bottom = top; bottom < Height() && m_touched[bottom] == tiles;)
            m_touched[bottom++] = 0;
        while (tiles) {
            const int first = std::countr_zero(tiles), end = first + std::countr_one(tiles >> first);
            bands.push_back({first << m_tileShift, top, std::min(end << m_tileShift, Width()), bottom});
            // Drops the run just taken; shifting by 64 would be undefined.
            tiles = end < 64 ? tiles >> end << end : 0;
        }
    }
    return Region::Of(bands);
}

// No rectangle may overwrite one that is still to be moved: against the direction, from the far end.
void Surface::Move(const Region& from, int dx, int dy)
{
    const RECT whole {0, 0, Width(), Height()};
    Region inside = from;
    // Clipped before and after the offset, so both source and target lie inside.
    inside &= whole;
    inside.Offset(dx, dy) &= whole;
    std::vector<RECT> targets(inside.Rects().begin(), inside.Rects().end());
    std::stable_sort(targets.begin(), targets.end(), [=](const RECT& a, const RECT& b) {
        if (a.top != b.top)
            return dy > 0 ? a.top > b.top : a.top < b.top;
        return dx > 0 ? a.left > b.left : a.left < b.left;
    });
    for (const RECT& r : targets) {
        const size_t bytes = static_cast<size_t>(r.right - r.left) * sizeof(uint32_t);
        for (int i = 0, height = r.bottom - r.top; i < height; ++i) {
            const int y = dy > 0 ? r.bottom - 1 - i : r.top + i;
            memmove(Row(y) + r.left, Row(y - dy) + r.left - dx, bytes);
        }
        Touch(r);
    }
}
}
