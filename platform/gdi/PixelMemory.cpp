#include "gdi/PixelMemory.h"

#include <algorithm>
#include <cstdlib>
#include <mutex>

#include <sys/mman.h>

namespace gdi {
namespace {

constexpr size_t kMedium = size_t(128) << 10, kLarge = size_t(2) << 20, kMost = size_t(1) << 31;
constexpr size_t kLargestSpare = size_t(64) << 20; // what is larger fits no screen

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

// A window's parts, painted one after the other, do not drive out the pictures of whole windows.
Spares& sparesOf(size_t size)
{
    static Spares* const instances = new Spares[2]; // outlive every picture
    return instances[size >= kLarge];
}

// Blocks come in steps, so that pictures of nearly one size share them.
size_t rounded(size_t bytes)
{
    const size_t step = bytes >= kLarge ? kLarge : bytes >= kMedium ? kMedium : 1;
    return (bytes + step - 1) / step * step;
}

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
    m_bytes = m_size >= kMedium ? sparesOf(m_size).Take(m_size) : nullptr;
    if (!m_bytes)
        m_bytes = m_size >= kLarge ? allocateLarge(m_size) : static_cast<BYTE*>(std::malloc(m_size));
    return m_bytes != nullptr;
}

void PixelMemory::Free()
{
    if (m_size >= kMedium && m_size <= kLargestSpare && m_bytes)
        sparesOf(m_size).Put(m_bytes, m_size);
    else
        std::free(m_bytes);
    m_bytes = nullptr;
}
}
