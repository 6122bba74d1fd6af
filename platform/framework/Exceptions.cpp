/*
 * Gives each kind of exception its message and throws it. The AfxThrow functions raise pointers,
 * mostly to new objects, and whoever catches one ends it with Delete. ReportError asks
 * GetErrorMessage for the text and shows it; a class without a text of its own falls back to a
 * message number or a general sentence.
 */
#include "framework/MessageMaps.h"

IMPLEMENT_DYNAMIC(CException, CObject)
IMPLEMENT_DYNAMIC(CMemoryException, CException)
IMPLEMENT_DYNAMIC(CNotSupportedException, CException)
IMPLEMENT_DYNAMIC(CResourceException, CException)
IMPLEMENT_DYNAMIC(CUserException, CException)
IMPLEMENT_DYNAMIC(CFileException, CException)
IMPLEMENT_DYNAMIC(CArchiveException, CException)

namespace {

// The copy is cut to size - 1 bytes and always ends in a null, so size must count the terminator.
BOOL say(LPCSTR message, LPSTR text, UINT size)
{
    lstrcpyn(text, message, static_cast<int>(size));
    return TRUE;
}

// By cause; %s is the file.
// clang-format off
constexpr LPCSTR kFileMessages[] = {"没有发生错误。", "读写 %s 时发生未知错误。", "找不到文件 %s。",
    "路径 %s 无效。", "打开的文件太多，无法打开 %s。", "没有权限访问 %s。", "文件 %s 已经关闭或无效。",
    "不能删除当前目录 %s。", "目录已满，无法创建 %s。", "在 %s 中定位失败。", "读写 %s 时发生硬件错误。",
    "文件 %s 正被其他程序使用。", "文件 %s 已被锁定。", "磁盘已满，无法写入 %s。", "已到达文件 %s 的末尾。"};

// The position in the table is the cause, here as for the files above, so a new cause needs its
// text at the same index.
constexpr LPCSTR kArchiveMessages[] = {
    "没有发生错误。", "读写数据时发生未知错误。", "不能向只读的数据写入。", "数据不完整。",
    "不能从只写的数据读取。", "数据格式无效。", "数据含有未知的对象类型。", "数据的版本不受支持。"};
// clang-format on

}

BOOL CException::GetErrorMessage(LPSTR text, UINT size, UINT*)
{
    // The base class has no text: FALSE sends ReportError to its fallback, and the buffer, if it
    // has room, holds an empty string.
    if (size)
        *text = 0;
    return FALSE;
}

BOOL CMemoryException::GetErrorMessage(LPSTR text, UINT size, UINT*) { return say("内存不足。", text, size); }
BOOL CNotSupportedException::GetErrorMessage(LPSTR text, UINT size, UINT*) { return say("不支持此操作。", text, size); }
BOOL CResourceException::GetErrorMessage(LPSTR text, UINT size, UINT*) { return say("所需的资源不可用。", text, size); }
BOOL CUserException::GetErrorMessage(LPSTR text, UINT size, UINT*) { return say("操作已取消。", text, size); }

BOOL CFileException::GetErrorMessage(LPSTR text, UINT size, UINT*)
{
    // The 15 entries serve causes 0 to 14; a cause such as -1 or 99 is told as genericException.
    const bool known = m_cause >= 0 && m_cause < static_cast<int>(std::size(kFileMessages));
    CString message = kFileMessages[known ? m_cause : genericException];
    // Without a file name, a general word for a file takes the place of %s.
    message.Replace("%s", m_strFileName.IsEmpty() ? "文件" : static_cast<LPCSTR>(m_strFileName));
    return say(message, text, size);
}

BOOL CArchiveException::GetErrorMessage(LPSTR text, UINT size, UINT*)
{
    const bool known = m_cause >= 0 && m_cause < static_cast<int>(std::size(kArchiveMessages));
    return say(kArchiveMessages[known ? m_cause : genericException], text, size);
}

int CException::ReportError(UINT type, UINT messageId)
{
    char text[512];
    if (GetErrorMessage(text, sizeof text))
        return AfxMessageBox(text, type);
    return messageId ? AfxMessageBox(messageId, type) : AfxMessageBox("发生未知错误。", type);
}

void CException::Delete()
{
    // After this the object may be gone, so the caller must not touch it again.
    if (m_bAutoDelete)
        delete this;
}

// There is no new at this point, as an allocation may be just what has failed.
void AfxThrowMemoryException() { throw framework::NoMemory(); }
void AfxThrowNotSupportedException() { throw new CNotSupportedException; }
void AfxThrowResourceException() { throw new CResourceException; }
void AfxThrowUserException() { throw new CUserException; }
void AfxThrowFileException(int cause, LONG osError, LPCSTR file) { throw new CFileException(cause, osError, file); }
void AfxThrowArchiveException(int cause) { throw new CArchiveException(cause); }
