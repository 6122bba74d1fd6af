// Streams over global memory.
#include "kernel/Counted.h"
#include "win/kernel.h"

#include <algorithm>

namespace {

// Reads and writes at m_position in a block that it locks only while copying. The block should be
// movable: such a block keeps its handle when it grows, and m_memory is not updated.
class MemoryStream : public kernel::Counted<IStream, IID_IStream>
{
public:
    MemoryStream(HGLOBAL memory, bool owns) : m_memory(memory), m_owns(owns) {}
    ~MemoryStream() override
    {
        if (m_owns)
            GlobalFree(m_memory);
    }
    HGLOBAL Memory() const { return m_memory; }

    HRESULT Read(void* bytes, ULONG count, ULONG* read) override
    {
        const size_t size = GlobalSize(m_memory);
        // At or past the end this reads 0 bytes and still succeeds.
        count = m_position < size ? ULONG(std::min<size_t>(count, size - m_position)) : 0;
        if (count && !Copy(count, [&](char* here) { memcpy(bytes, here, count); }))
            return E_FAIL;
        if (read)
            *read = count;
        return S_OK;
    }

    HRESULT Write(const void* bytes, ULONG count, ULONG* written) override
    {
        // Cleared first, so a failed write reports 0.
        if (written)
            *written = 0;
        // Grows to just what is needed: 5 bytes at position 10 make a block of 12 into one of 15.
        // It does not shrink. A gap left by seeking past the end is filled with zeros by the
        // reallocation.
        if (m_position + count > GlobalSize(m_memory) && !GlobalReAlloc(m_memory, m_position + count, GMEM_MOVEABLE))
            return E_OUTOFMEMORY;
        if (count && !Copy(count, [&](char* here) { memcpy(here, bytes, count); }))
            return E_FAIL;
        if (written)
            *written = count;
        return S_OK;
    }

    HRESULT Seek(LONGLONG move, DWORD from, ULONGLONG* position) override
    {
        const LONGLONG start = from == STREAM_SEEK_SET   ? 0
                               : from == STREAM_SEEK_CUR ? LONGLONG(m_position)
                                                         : LONGLONG(GlobalSize(m_memory));
        LONGLONG to;
        // The end may be passed, up to UINT32_MAX; the block grows only at the next write. From
        // the end of 100 bytes, -30 leads to 70.
        if (from > STREAM_SEEK_END || __builtin_add_overflow(start, move, &to) || to < 0 || to > UINT32_MAX)
            return E_INVALIDARG;
        m_position = size_t(to);
        if (position)
            *position = ULONGLONG(to);
        return S_OK;
    }

private:
    // Needs a count above 0: an empty block locks to null, which counts as failure here. The
    // position moves only after a copy.
    template <class Move> bool Copy(ULONG count, Move move)
    {
        char* const start = static_cast<char*>(GlobalLock(m_memory));
        if (!start)
            return false;
        move(start + m_position);
        GlobalUnlock(m_memory);
        m_position += count;
        return true;
    }

    const HGLOBAL m_memory;
    const bool m_owns;
    size_t m_position = 0;
};

}

HRESULT CreateStreamOnHGlobal(HGLOBAL memory, BOOL owns, IStream** stream)
{
    if (!stream)
        return E_POINTER;
    *stream = nullptr;
    // The owns flag holds for a block made here too; without it the caller has to fetch the handle
    // with GetHGlobalFromStream and free it.
    const HGLOBAL block = memory ? memory : GlobalAlloc(GMEM_MOVEABLE, 0);
    if (!block)
        return E_OUTOFMEMORY;
    *stream = new MemoryStream(block, owns);
    return S_OK;
}

HRESULT GetHGlobalFromStream(IStream* stream, HGLOBAL* memory)
{
    // Gives null for a null stream or another kind of stream, and both are refused.
    const auto* own = dynamic_cast<MemoryStream*>(stream);
    if (!own || !memory)
        return E_INVALIDARG;
    *memory = own->Memory();
    return S_OK;
}
