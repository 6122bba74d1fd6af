#include "text/StdioFileEx.h"

constexpr WCHAR kByteOrderMark = 0xFEFF;

CStdioFileEx::CStdioFileEx(LPCTSTR path, UINT flags)
{
    CFileException error;
    if (!CStdioFileEx::Open(path, flags, &error))
        AfxThrowFileException(error.m_cause, error.m_lOsError, error.m_strFileName);
}

static BOOL startsWithMark(LPCTSTR path)
{
    WCHAR mark = 0;
    if (FILE* file = _fsopen(path, "rb", _SH_DENYNO)) {
        mark = fread(&mark, sizeof mark, 1, file) == 1 ? mark : 0;
        fclose(file);
    }
    return mark == kByteOrderMark;
}

BOOL CStdioFileEx::Open(LPCTSTR path, UINT flags, CFileException* error)
{
    m_isUnicode = (flags & typeText) && !(flags & (modeCreate | modeWrite)) && startsWithMark(path);
    m_flags = m_isUnicode ? (flags & ~typeText) | typeBinary : flags;
    return CStdioFile::Open(path, m_flags, error);
}

BOOL CStdioFileEx::ReadWideLine(CString& line)
{
    std::u16string wide;
    WCHAR unit = 0;
    if (!GetPosition())
        Read(&unit, sizeof unit); // the mark
    for (unit = 0; unit != '\n' && Read(&unit, sizeof unit) == sizeof unit;)
        wide += unit;
    const int length = static_cast<int>(wide.size());
    const int bytes = WideCharToMultiByte(CP_ACP, 0, wide.data(), length, nullptr, 0, "#", nullptr);
    WideCharToMultiByte(CP_ACP, 0, wide.data(), length, line.GetBufferSetLength(bytes), bytes, "#", nullptr);
    return length > 0;
}

BOOL CStdioFileEx::ReadString(CString& line)
{
    if (!(m_isUnicode ? ReadWideLine(line) : CStdioFile::ReadString(line)))
        return FALSE;
    const int length = line.GetLength();
    if (line.Right(2) == "\r\n")
        line.Delete(length - 2, 2);
    else if (length && strchr("\r\n", line[length - 1]))
        line.Delete(length - 1);
    return TRUE;
}

void CStdioFileEx::WriteString(LPCTSTR text) { CFile::Write(text, lstrlen(text)); }

DWORD CStdioFileEx::GetCharCount()
{
    if (!m_pStream)
        return 0;
    const DWORD bytes = GetLength();
    return m_isUnicode ? (bytes - sizeof kByteOrderMark) / sizeof(WCHAR) : bytes;
}
