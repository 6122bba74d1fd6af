// What printing needs to know of its pages.
#pragma once

#include "afxwin.h"

class CPrintDialog;

constexpr UINT AFX_IDS_APP_TITLE = 0xE000; // the string that names an application

struct CPrintInfo
{
    CPrintInfo();
    ~CPrintInfo();
    CPrintDialog* m_pPD;
    BOOL m_bPreview = FALSE, m_bDirect = FALSE, m_bContinuePrinting = TRUE;
    UINT m_nCurPage = 1, m_nNumPreviewPages = 0;
    CString m_strPageDesc;
    void* m_lpUserData = nullptr;
    CRect m_rectDraw;
    void SetMinPage(UINT);
    void SetMaxPage(UINT);
    UINT GetMinPage() const;
    UINT GetMaxPage() const;
    UINT GetFromPage() const;
    UINT GetToPage() const;
};
