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
}
