// The memory of a picture. Paints make and drop pictures of a window's size all the time, so a few large blocks
// are kept for the next one instead of going back to the machine.
#pragma once

#include "win/types.h"

#include <utility>

namespace gdi {

class PixelMemory
{
public:
    PixelMemory() = default;
    ~PixelMemory() { Free(); }
    PixelMemory(const PixelMemory&) = delete;
    PixelMemory& operator=(const PixelMemory&) = delete;

    bool Allocate(size_t bytes);       // zero-filled
    bool AllocateAnyhow(size_t bytes); // it may hold what was there before
    void Free();
    void Swap(PixelMemory& other)
    {
        std::swap(m_bytes, other.m_bytes);
        std::swap(m_size, other.m_size);
    }
    BYTE* Bytes() const { return m_bytes; }

private:
    BYTE* m_bytes = nullptr;
    size_t m_size = 0;
};
}
