// A file in global memory, as data transfer hands it over.
#pragma once

#include "afx.h"

class CSharedFile : public CMemFile
{
    DECLARE_DYNAMIC(CSharedFile)
public:
    explicit CSharedFile(UINT allocFlags = GMEM_DDESHARE | GMEM_MOVEABLE, UINT growBytes = 4096)
        : CMemFile(growBytes), m_nAllocFlags(allocFlags)
    {
    }
    ~CSharedFile() override { CSharedFile::Close(); }
    HGLOBAL Detach(); // the caller owns the memory

protected:
    BYTE* Alloc(SIZE_T) override;
    BYTE* Realloc(BYTE*, SIZE_T) override;
    void Free(BYTE*) override;

    UINT m_nAllocFlags;
    HGLOBAL m_hGlobalMemory = nullptr;
    BOOL m_bAllowGrow = TRUE;
};
