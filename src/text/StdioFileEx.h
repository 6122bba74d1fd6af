// A text file that may also be UTF-16 with its byte-order mark; its lines come out as GBK all the same. It is
// recognised only when the file is opened for reading with typeText.
#pragma once

#include "ZAMCommon.h"

class CStdioFileEx : public CStdioFile
{
public:
    CStdioFileEx() = default;
    CStdioFileEx(LPCTSTR path, UINT flags); // throws when it cannot be opened

    BOOL Open(LPCTSTR path, UINT flags, CFileException* error = nullptr) override;
    BOOL ReadString(CString& line) override; // without its end; "#" for characters that GBK lacks
    void WriteString(LPCTSTR text) override; // as it is: line ends stay
    DWORD GetCharCount();                    // 0 when closed
    virtual void SetFilePath(LPCTSTR path) { m_strFileName = path; }

private:
    BOOL ReadWideLine(CString& line);

    BOOL m_isUnicode = FALSE;
    UINT m_flags = 0; // as opened
};
