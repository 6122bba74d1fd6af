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

    bool Allocate(size_t bytes);        // zero-filled
    bool AllocateAnyhow(size_t bytes); // it may hold what was there before
    void Free();
    BYTE* Bytes() const { return m_bytes; }

private:
    BYTE* m_bytes = nullptr;
    size_t m_size = 0;
};
}
