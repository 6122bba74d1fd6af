// The tabs below an extended grid, up to 64, each with an id of the host's. Small arrows scroll them, and a splitter at
// their right end makes room for them. Section 7 in the grid's notices.
//
// An id that no tab has is answered with 1.
#pragma once

#include "ZAMCommon.h"

class CUGCtrl;
class CUGGridInfo;

class AFX_EXT_CLASS CUGTab : public CWnd
{
public:
    CUGTab();
    ~CUGTab() override;
    BOOL PreCreateWindow(CREATESTRUCT&) override;

    virtual void OnTabSizing(int width); // the splitter is dragged; at least 40
    virtual void Update();               // at once

    // --- tabs ---
    int AddTab(CString label, long id); // not repainted
    int InsertTab(int index, CString label, long id);
    int DeleteTab(long id);
    long GetTabID(int index); // -1: there is none
    int GetTabIndex(long id); // -1: there is none
    int GetTabCount() { return static_cast<int>(m_tabs.size()); }
    int SetTabLabel(int id, CString label);
    int GetTabLabel(int id, CString& label);
    CString GetTabLabel(int index);
    int SetCurrentTab(long id);               // without a notice
    int GetCurrentTab() { return m_current; } // its position

    // --- looks ---
    int SetTabBackColor(long id, COLORREF);
    int SetTabTextColor(long id, COLORREF);
    int SetTabHBackColor(long id, COLORREF); // while it is the current one
    int SetTabHTextColor(long id, COLORREF);
    int SetTabFont(CFont*); // stays the caller's; null: the one before
    void ShowScrollbars(bool show);
    void LetGo(const CFont*); // about to be deleted: the labels are written in the usual font again

    CUGCtrl* m_ctrl = nullptr; // both are the grid's to set
    CUGGridInfo* m_sheet = nullptr;

protected:
    int GetTabItemWidth(CString label);
    int AdjustScrollBars();

    int OnCreate(LPCREATESTRUCT);
    void OnSize(UINT type, int width, int height);
    void OnPaint();
    BOOL OnSetCursor(CWnd*, UINT hitTest, UINT message);
    void OnHScroll(UINT code, UINT position, CScrollBar*);
    void OnMouseMove(UINT flags, CPoint);
    void OnLButtonDown(UINT flags, CPoint);
    void OnLButtonUp(UINT flags, CPoint);
    void OnRButtonDown(UINT flags, CPoint);
    void OnCaptureChanged(CWnd* next);
    BOOL OnHelpInfo(HELPINFO*);
    LRESULT OnHelpHitTest(WPARAM, LPARAM point);
    DECLARE_MESSAGE_MAP()

private:
    struct Tab
    {
        CString label;
        int width; // with what stands around the label
        long id;
        COLORREF text, back, currentText, currentBack;
    };

    Tab NewTab(const CString& label, long id);
    bool HasTab(int index) const;
    int SetColour(long id, COLORREF Tab::*which, COLORREF);
    void Measure();
    int TabLeft(int index); // of the count: where the last one ends
    int TabAt(int x);       // -1: none
    void DrawTab(CDC&, int index, int bottom, COLORREF text, COLORREF back);
    void DrawSplitter(CDC&, const CRect& client);

    std::vector<Tab> m_tabs;
    int m_current = 0;
    int m_offset = 0, m_maxOffset = 0; // how far the tabs are scrolled to the left, in pixels
    CScrollBar m_arrows;
    int m_arrowsWidth = 0;
    CFont m_defaultFont;
    CFont* m_font = &m_defaultFont;
    bool m_isOverSplitter = false, m_isSplitting = false;
};
