/*
 * Throws a failed status code as an exception and words it for the user, with the code in
 * hexadecimal unless the clipboard was merely occupied.
 */
#include "afxdisp.h"

IMPLEMENT_DYNAMIC(COleException, CException)

void AfxThrowOleException(SCODE code) { throw new COleException(code); }

BOOL COleException::GetErrorMessage(LPSTR text, UINT size, UINT* helpContext)
{
    if (helpContext)
        *helpContext = 0;
    if (!text || !size)
        return FALSE;
    if (m_sc == CLIPBRD_E_CANT_OPEN)
        lstrcpyn(text, "剪贴板正被其他程序使用。", static_cast<int>(size));
    else
        _snprintf(text, size, "操作失败 (%08X)。", static_cast<UINT>(m_sc));
    return TRUE;
}
