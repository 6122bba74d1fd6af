#include "gdi/PixelMemory.h"

#include <algorithm>
#include <cstdlib>
#include <mutex>

#include <sys/mman.h>

namespace gdi {
namespace {

constexpr size_t kLarge = size_t(2) << 20, kMost = size_t(1) << 31;

// Blocks that wait for the next picture, the last one freed first.
struct Spares
{
    struct Block
    {
        BYTE* bytes = nullptr;
        size_t size = 0;
    };
    std::mutex lock;
    Block blocks[4];

    BYTE* Take(size_t size)
    {
        std::lock_guard guard(lock);
        for (Block& block : blocks)
            if (block.size == size)
                return std::exchange(block, {}).bytes;
        return nullptr;
    }
    void Put(BYTE* bytes, size_t size)
    {
        std::lock_guard guard(lock);
        std::free(blocks[3].bytes);
        std::move_backward(blocks, blocks + 3, blocks + 4);
        blocks[0] = {bytes, size};
    }
};

Spares& spares()
{
    static Spares* const instance = new Spares; // outlives every picture
    return *instance;
}

// Large blocks come in steps, so that pictures of nearly one size share them.
size_t rounded(size_t bytes) { return bytes < kLarge ? bytes : (bytes + kLarge - 1) / kLarge * kLarge; }

// Large pages: painting walks through all of a block, again and again.
BYTE* allocateLarge(size_t bytes)
{
    void* const block = std::aligned_alloc(kLarge, bytes);
    if (!block)
        return nullptr;
    madvise(block, bytes, MADV_HUGEPAGE);
    return static_cast<BYTE*>(block);
}

}

bool PixelMemory::Allocate(size_t bytes)
{
    if (!AllocateAnyhow(bytes))
        return false;
    memset(m_bytes, 0, bytes);
    return true;
}

bool PixelMemory::AllocateAnyhow(size_t bytes)
{
    Free();
    if (bytes > kMost)
        return false;
    m_size = rounded(std::max<size_t>(bytes, 4));
    if (m_size < kLarge)
        m_bytes = static_cast<BYTE*>(std::malloc(m_size));
    else if (!(m_bytes = spares().Take(m_size)))
        m_bytes = allocateLarge(m_size);
    return m_bytes != nullptr;
}

void PixelMemory::Free()
{
    if (m_size >= kLarge && m_bytes)
        spares().Put(m_bytes, m_size);
    else
        std::free(m_bytes);
    m_bytes = nullptr;
}
}
