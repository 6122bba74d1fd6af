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
// Where a frame puts a bar.
constexpr DWORD CBRS_TOP = 0x2800, CBRS_BOTTOM = 0x8200, CBRS_ALL = 0xFFFF;

// A tool bar whose buttons and pictures come from resources. A CFrameWnd puts it at the side that its style names, as
// high as its buttons need, until its host moves it: then it stays there. In any other parent the host gives it its
// place.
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
    void Dock(CRect& room); // in its frame's client area, of which the rest is left

protected:
    LRESULT WindowProc(UINT message, WPARAM, LPARAM) override;

private:
    DWORD m_side = 0;           // CBRS_ bits
    CRect m_place {0, 0, 0, 0}; // as its frame gave it
};
