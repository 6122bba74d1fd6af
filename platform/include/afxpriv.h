// A file that replaces an older one only when it is complete.
#pragma once

#include "afx.h"

// Opened with modeCreate, it leaves the old file alone until Close, which throws when not all has arrived. Abort, or
// its end without Close, gives up what was written.
class CMirrorFile : public CFile
{
public:
    BOOL Open(LPCSTR name, UINT flags, CFileException* error = nullptr) override;
    void Close() override;
    void Abort() override;

protected:
    CString m_strMirrorName; // of the file to replace, as the machine writes it; empty: none
};
