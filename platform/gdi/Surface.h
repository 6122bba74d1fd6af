// The pixels of one top-level window, 0x00rrggbb each, and which of them changed since the screen last looked.
#pragma once

#include "gdi/PixelMemory.h"
#include "gdi/Region.h"

#include <cstdint>
#include <vector>

namespace gdi {

class Surface
{
public:
    int Width() const { return m_size.cx; }
    int Height() const { return m_size.cy; }
    uint32_t* Row(int y) { return Pixels() + static_cast<size_t>(y) * m_size.cx; }
    const uint32_t* Row(int y) const { return Pixels() + static_cast<size_t>(y) * m_size.cx; }

    void Resize(SIZE); // keeps what both sizes share
    void Move(const Region& from, int dx, int dy);

    // Drawing notes each box that it touched, which lies inside. That costs little and the same whatever came before,
    // so the answer may hold a few pixels more at the sides, but never what lies between two places.
    void Touch(const RECT& box);
    Region TakeTouched();

private:
    uint32_t* Pixels() const { return reinterpret_cast<uint32_t*>(m_memory.Bytes()); }

    SIZE m_size {};
    PixelMemory m_memory;
    std::vector<uint64_t> m_touched; // for each row, 64 bits across
    int m_tileShift = 0;             // how many pixels a bit stands for, as a power of two
};
}
