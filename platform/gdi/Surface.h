// The pixels of one top-level window, 0x00rrggbb each, and which of them changed since the screen last looked.
#pragma once

#include "gdi/Region.h"

#include <cstdint>
#include <vector>

namespace gdi {

class Surface
{
public:
    int Width() const { return m_size.cx; }
    int Height() const { return m_size.cy; }
    uint32_t* Row(int y) { return m_pixels.data() + static_cast<size_t>(y) * m_size.cx; }
    const uint32_t* Row(int y) const { return m_pixels.data() + static_cast<size_t>(y) * m_size.cx; }

    void Resize(SIZE); // keeps what both sizes share
    void Move(const Region& from, int dx, int dy);

    // Drawing notes the box that it touched; the screen takes the sum of it.
    void Touch(const RECT& box)
    {
        if (m_touched.left >= m_touched.right) {
            m_touched = box;
            return;
        }
        if (box.left < m_touched.left)
            m_touched.left = box.left;
        if (box.top < m_touched.top)
            m_touched.top = box.top;
        if (box.right > m_touched.right)
            m_touched.right = box.right;
        if (box.bottom > m_touched.bottom)
            m_touched.bottom = box.bottom;
    }
    RECT TakeTouched()
    {
        const RECT touched = m_touched;
        m_touched = {};
        return touched;
    }

private:
    SIZE m_size {};
    RECT m_touched {};
    std::vector<uint32_t> m_pixels;
};
}
