#include "gdi/Surface.h"

#include <algorithm>

namespace gdi {

void Surface::Resize(SIZE size)
{
    size = {std::max(size.cx, 0), std::max(size.cy, 0)};
    if (size == m_size)
        return;
    std::vector<uint32_t> pixels(static_cast<size_t>(size.cx) * size.cy);
    const int width = std::min(size.cx, m_size.cx), height = std::min(size.cy, m_size.cy);
    for (int y = 0; y < height; ++y)
        std::copy_n(Row(y), width, pixels.data() + static_cast<size_t>(y) * size.cx);
    m_pixels = std::move(pixels);
    m_size = size;
    Touch({0, 0, size.cx, size.cy});
}

// No rectangle may overwrite one that is still to be moved: against the direction, from the far end.
void Surface::Move(const Region& from, int dx, int dy)
{
    const RECT whole {0, 0, Width(), Height()};
    Region inside = from;
    inside &= whole;
    inside.Offset(dx, dy) &= whole;
    std::vector<RECT> targets = inside.Rects();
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
