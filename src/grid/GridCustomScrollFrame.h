// A window that holds a grid with scroll bars of its own along the bottom and the right edge. It is the grid's scroll
// provider; the grid stays its owner's.
#pragma once

#include "controls/ColorStatic.h"
#include "grid/IGridScroll.h"
#include "grid/XScrollBar.h"

class CGridCtrl;

// What a host sees of the frame.
class AFX_EXT_CLASS IGridCustomScrollFrame
{
public:
    virtual ~IGridCustomScrollFrame() = default;
    virtual bool SetChildGridCtrl(CGridCtrl*) = 0;
    virtual void SetStaticColor(COLORREF) = 0; // of the corner between the bars
    virtual void SetScrollColor(COLORREF) = 0; // dark or light bars, whichever is nearer
    virtual void ReSize(const RECT&) = 0;
    virtual void HideScrollBar(int bar, bool hide) = 0; // from the next change of size on
};

class AFX_EXT_CLASS GridCustomScrollFrame : public CWnd, public IGridScroll, public IGridCustomScrollFrame
{
    DECLARE_DYNAMIC(GridCustomScrollFrame)
public:
    GridCustomScrollFrame();
    ~GridCustomScrollFrame() override;
    using CWnd::Create;
    BOOL Create(CWnd* parent, const RECT& rect, DWORD style, UINT id);
    virtual void SetUseGridScroll(bool use); // the grid's own window scroll bars instead

    bool SetChildGridCtrl(CGridCtrl*) override;
    void SetStaticColor(COLORREF) override;
    void SetScrollColor(COLORREF) override;
    void ReSize(const RECT&) override;
    void HideScrollBar(int bar, bool hide) override;

    void ResetScrollBars(int bar, SCROLLINFO&) override;
    void EnableScrollBars(int bar, int enable) override;
    int GetScrollPos32(int bar, int trackPos) override;
    int SetScrollPos32(int bar, int pos, int redraw) override;
    int GetSystemMetrics(int index) override;

protected:
    int OnCreate(LPCREATESTRUCT);
    void OnDestroy();
    void OnSize(UINT, int, int);
    void OnSetFocus(CWnd*); // the grid knows the keys
    void OnParentNotify(UINT message, LPARAM window);
    DECLARE_MESSAGE_MAP()

    void LayOut(int cx, int cy);
    void ScrollGrid();         // in place of its own scroll bars
    CXScrollBar* Bar(int bar); // null for another number

    CXScrollBar m_horizontal, m_vertical;
    CGridCtrl* m_grid = nullptr;
    CColorStatic m_corner;
    bool m_verticalHidden = false, m_horizontalHidden = false;
    bool m_useGridScroll = false;
};

extern "C" {
AFX_EXT_CLASS IGridCustomScrollFrame* CreateGridCustomScrollFrame(CWnd* parent, const RECT& rect, DWORD style, UINT id);
AFX_EXT_CLASS void DeleteGridCustomScrollFrame(IGridCustomScrollFrame*);
// A report list (VList) in such a frame; its notifications go to the message window. listSetting: its wrap length.
AFX_EXT_CLASS CGridCtrl* CreateGridInFrame(CWnd* messageWindow, IGridCustomScrollFrame*, int listSetting,
                                           const RECT& rect, DWORD style, UINT id);
AFX_EXT_CLASS void DeleteGrid(CGridCtrl*);
}
