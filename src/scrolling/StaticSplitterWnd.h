// Divides its client area between two windows with a bar that the user drags. The windows stay the caller's.
#pragma once

#include "ZAMCommon.h"

constexpr DWORD SPLIT_PROPORTIONAL = 1;   // resizing keeps the bar at the same fraction
constexpr DWORD SPLIT_NONINTERACTIVE = 2; // only a mark for callers
constexpr DWORD SPLIT_RIGHTALIGNED = 4;   // resizing keeps the bar's distance from the far edge

class AFX_EXT_CLASS CStaticSplitterWnd : public CWnd
{
public:
    ~CStaticSplitterWnd() override;

    // With a vertical bar the panes are side by side, with a horizontal one above each other.
    BOOL CreateVertical(CWnd* parent, DWORD style, UINT id) { return Create(parent, TRUE, style, id); }
    BOOL CreateHorizonal(CWnd* parent, DWORD style, UINT id) { return Create(parent, FALSE, style, id); }

    // --- panes: 0 is the left or upper one ---
    void SetSplitterPanes(CWnd* pane0, CWnd* pane1, BOOL update = TRUE);
    BOOL SetSplitterPane(int pane, CWnd*, BOOL update = TRUE);
    HWND GetSplitterPane(int pane) const;
    BOOL SetSinglePaneMode(int pane = -1); // shows only this one; -1: both
    int GetSinglePaneMode() const { return m_singlePane; }

    // --- the bar: its distance from the left or top; -1 is the middle ---
    BOOL SetSplitterPos(int position = -1, BOOL update = TRUE); // whether it moved
    int GetSplitterPos() const { return m_position; }
    void SetSplitterRect(const RECT* = nullptr, BOOL update = TRUE); // what is divided; null: the client area
    void GetSplitterRect(RECT* rect) const { *rect = m_rect; }
    DWORD SetSplitterExtendedStyle(DWORD style, DWORD mask = 0); // mask 0: the whole style; the previous one
    DWORD GetSplitterExtendedStyle() const { return m_extendedStyle; }
    bool IsProportional() const { return m_extendedStyle & SPLIT_PROPORTIONAL; }
    bool IsRightAligned() const { return m_extendedStyle & SPLIT_RIGHTALIGNED; }
    bool IsInteractive() const { return !(m_extendedStyle & SPLIT_NONINTERACTIVE); }

    // --- layout; a coordinate of -1 matches any ---
    void UpdateSplitterLayout();
    BOOL GetSplitterBarRect(RECT*) const;
    BOOL GetSplitterPaneRect(int pane, RECT*) const;
    BOOL IsOverSplitterRect(int x, int y) const;
    BOOL IsOverSplitterBar(int x, int y) const;
    void DrawGhostBar(); // twice: gone again
    void GetSystemSettings(BOOL update);
    void StoreProportionalPos();
    void UpdateProportionalPos();
    void StoreRightAlignPos();
    void UpdateRightAlignPos();

    // --- focus ---
    BOOL SetActivePane(int pane);
    int GetActivePane() const; // the one with the focus; -1: none
    BOOL ActivateNextPane(BOOL next = TRUE);
    BOOL SetDefaultActivePane(int pane); // gets the focus when the splitter does
    BOOL SetDefaultActivePane(CWnd*);
    int GetDefaultActivePane() const { return m_defaultPane; }

    virtual void DrawSplitter(CDC*);
    virtual void DrawSplitterBar(CDC*);
    virtual void DrawSplitterPane(CDC*, int pane); // one without a window
    virtual BOOL Create(CWnd* parent, BOOL vertical, DWORD style, UINT id);
    BOOL OnCmdMsg(UINT id, int code, void* extra, AFX_CMDHANDLERINFO*) override;

protected:
    BOOL PreCreateWindow(CREATESTRUCT&) override;
    int OnCreate(LPCREATESTRUCT);
    void OnPaint();
    BOOL OnSetCursor(CWnd*, UINT hitTest, UINT message);
    void OnMouseMove(UINT keys, CPoint);
    void OnLButtonDown(UINT keys, CPoint);
    void OnLButtonUp(UINT keys, CPoint);
    void OnLButtonDblClk(UINT keys, CPoint);
    void OnCaptureChanged(CWnd*);
    void OnSetFocus(CWnd*);
    int OnMouseActivate(CWnd* desktop, UINT hitTest, UINT message);
    void OnSize(UINT type, int width, int height);
    LRESULT OnDisplayChange(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()

private:
    static constexpr int kNotSet = -1, kBothPanes = -1;
    static bool IsPane(int pane) { return pane == 0 || pane == 1; }
    int Along(POINT p) const { return m_vertical ? p.x - m_rect.left : p.y - m_rect.top; }
    int Extent() const { return m_vertical ? m_rect.right - m_rect.left : m_rect.bottom - m_rect.top; }
    int BarThickness() const { return m_barWidth + m_barEdge; }
    int FreeExtent() const { return Extent() - BarThickness(); }
    RECT Slice(int from, int to) const; // of the splitter's rectangle, along the split
    void PlacePane(int pane);

    HWND m_panes[2] = {};
    HCURSOR m_cursor = nullptr;
    RECT m_rect = {};
    int m_position = kNotSet;
    int m_defaultPane = -1;
    int m_barWidth = 0, m_barEdge = 0, m_minimumPane = 0;
    BOOL m_fullDrag = TRUE; // the panes follow the bar; else a ghost of the bar moves
    BOOL m_dragging = FALSE;
    int m_dragOffset = 0;
    int m_keptPosition = 5000;  // ten-thousandths, or the distance from the far edge
    BOOL m_keepPosition = TRUE; // FALSE: the next SetSplitterPos leaves it
    DWORD m_extendedStyle = SPLIT_PROPORTIONAL;
    int m_singlePane = kBothPanes;
    BOOL m_vertical = TRUE;
};
