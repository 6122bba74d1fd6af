/*
 * Keeps a file in a memory block that grows in whole steps of m_nGrowBytes. Write and SetLength
 * call GrowFile, which gets memory through Alloc and Realloc; CSharedFile replaces these and Free
 * to use a global memory handle. The file size and the position are kept apart from the buffer
 * size.
 */
#include "afxadv.h"
#include "afxwin.h"

IMPLEMENT_DYNAMIC(CMemFile, CFile)
IMPLEMENT_DYNAMIC(CSharedFile, CMemFile)

BYTE* CMemFile::Alloc(SIZE_T bytes) { return static_cast<BYTE*>(malloc(bytes)); }
BYTE* CMemFile::Realloc(BYTE* buffer, SIZE_T bytes) { return static_cast<BYTE*>(realloc(buffer, bytes)); }
void CMemFile::Free(BYTE* buffer) { free(buffer); }

void CMemFile::Attach(BYTE* buffer, UINT size, UINT growBytes)
{
    Close();
    m_nGrowBytes = growBytes;
    m_nPosition = 0;
    m_nBufferSize = size;
    m_nFileSize = growBytes ? 0 : size; // one that cannot grow is there to be read
    m_lpBuffer = buffer;
    // An attached buffer still belongs to the caller, so Close will not free it.
    m_bAutoDelete = FALSE;
}

BYTE* CMemFile::Detach()
{
    m_nPosition = m_nBufferSize = m_nFileSize = 0;
    m_bAutoDelete = TRUE;
    return std::exchange(m_lpBuffer, nullptr);
}

void CMemFile::Close()
{
    // The flag is read first because Detach sets it back to TRUE. That is CMemFile's own Detach
    // even for a CSharedFile, so the global handle is still there for Free.
    const bool own = m_bAutoDelete;
    BYTE* const buffer = Detach();
    if (buffer && own)
        Free(buffer);
}

void CMemFile::GrowFile(DWORD size)
{
    if (size <= m_nBufferSize)
        return;
    // The size is rounded up to whole steps: 1025 with a step of 1024 gives 2048. The sum is done
    // in 64 bits so that it cannot wrap; a step of 0 gives 0 bytes and ends in the exception
    // below.
    const uint64_t steps = m_nGrowBytes ? (static_cast<uint64_t>(size) + m_nGrowBytes - 1) / m_nGrowBytes : 0;
    const uint64_t bytes = steps * m_nGrowBytes;
    BYTE* buffer = nullptr;
    if (bytes && bytes <= UINT_MAX)
        buffer = m_lpBuffer ? Realloc(m_lpBuffer, bytes) : Alloc(bytes);
    if (!buffer)
        AfxThrowMemoryException();
    // The members change only after success, so a failed growth leaves the old buffer and contents
    // in place.
    m_lpBuffer = buffer;
    m_nBufferSize = static_cast<DWORD>(bytes);
}

void CMemFile::SetLength(DWORD length)
{
    GrowFile(length);
    if (length > m_nFileSize)
        memset(m_lpBuffer + m_nFileSize, 0, length - m_nFileSize);
    m_nFileSize = length;
    // Shortening pulls the position back to the new end but keeps the buffer at its size.
    m_nPosition = std::min(m_nPosition, length);
}

UINT CMemFile::Read(void* data, UINT bytes)
{
    // Seek may have gone past the end; then nothing is read, where a plain subtraction would wrap
    // to a huge count.
    const UINT read = m_nPosition < m_nFileSize ? std::min(bytes, m_nFileSize - m_nPosition) : 0;
    if (read)
        memcpy(data, m_lpBuffer + m_nPosition, read);
    m_nPosition += read;
    return read;
}

void CMemFile::Write(const void* data, UINT bytes)
{
    if (!bytes)
        return;
    if (bytes > UINT_MAX - m_nPosition)
        AfxThrowMemoryException();
    const DWORD end = m_nPosition + bytes;
    GrowFile(end);
    // A gap left by Seek is filled with zeros: with a size of 10 and the position at 15, bytes 10
    // to 14 are cleared.
    if (m_nPosition > m_nFileSize)
        memset(m_lpBuffer + m_nFileSize, 0, m_nPosition - m_nFileSize);
    memcpy(m_lpBuffer + m_nPosition, data, bytes);
    m_nPosition = end;
    m_nFileSize = std::max(m_nFileSize, end);
}

LONG CMemFile::Seek(LONG offset, UINT from)
{
    const int64_t base = from == begin ? 0 : from == current ? m_nPosition : m_nFileSize;
    // The limit is INT_MAX because the position is returned as a LONG. Going past the end is
    // allowed and takes no memory until something is written.
    if (base + offset < 0 || base + offset > INT_MAX)
        AfxThrowFileException(CFileException::badSeek);
    m_nPosition = static_cast<DWORD>(base + offset);
    return static_cast<LONG>(m_nPosition);
}

// --- in global memory, which stays locked while it is a file ---

BYTE* CSharedFile::Alloc(SIZE_T bytes)
{
    m_hGlobalMemory = GlobalAlloc(m_nAllocFlags, bytes);
    return static_cast<BYTE*>(GlobalLock(m_hGlobalMemory));
}

BYTE* CSharedFile::Realloc(BYTE*, SIZE_T bytes)
{
    if (!m_bAllowGrow)
        return nullptr;
    // The block may have to move to grow, which a lock would prevent. If it cannot grow, the old
    // block is locked again and null makes GrowFile throw.
    GlobalUnlock(m_hGlobalMemory);
    if (const HGLOBAL larger = GlobalReAlloc(m_hGlobalMemory, bytes, m_nAllocFlags))
        m_hGlobalMemory = larger;
    else
        return GlobalLock(m_hGlobalMemory), nullptr;
    return static_cast<BYTE*>(GlobalLock(m_hGlobalMemory));
}

void CSharedFile::Free(BYTE*)
{
    GlobalUnlock(m_hGlobalMemory);
    GlobalFree(std::exchange(m_hGlobalMemory, nullptr));
}

HGLOBAL CSharedFile::Detach()
{
    // The base class forgets the pointer first, as it may not hold once the block is unlocked. The
    // caller must free the returned handle.
    CMemFile::Detach();
    GlobalUnlock(m_hGlobalMemory);
    return std::exchange(m_hGlobalMemory, nullptr);
}
