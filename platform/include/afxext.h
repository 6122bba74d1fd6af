// What printing needs to know of its pages, and a frame's tool bar.
#pragma once

#include "afxcmn.h"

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
    void SetMaxPage(UINT);
    UINT GetMinPage() const;
    UINT GetMaxPage() const;
    UINT GetFromPage() const;
    UINT GetToPage() const;
};

constexpr UINT AFX_IDW_TOOLBAR = 0xE800;
constexpr DWORD CBRS_TOP = 0x2800, CBRS_ALL = 0xFFFF;

// A tool bar whose buttons and pictures come from resources.
class CToolBar : public CToolBarCtrl
{
    DECLARE_DYNAMIC(CToolBar)
public:
    virtual BOOL Create(CWnd* parent, DWORD style = WS_CHILD | WS_VISIBLE | CBRS_TOP, UINT id = AFX_IDW_TOOLBAR);
    BOOL CreateEx(CWnd* parent, DWORD controlStyle = TBSTYLE_FLAT, DWORD style = WS_CHILD | WS_VISIBLE | CBRS_TOP,
                  CRect borders = CRect(), UINT id = AFX_IDW_TOOLBAR);
    BOOL LoadToolBar(LPCSTR name); // in place of what is there; the bitmap of the same name has the pictures
    BOOL LoadToolBar(UINT id) { return LoadToolBar(MAKEINTRESOURCE(id)); }
    CToolBarCtrl& GetToolBarCtrl() { return *this; }
};
