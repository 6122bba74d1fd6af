// A child window onto a larger document. The derived class says how large the document is and draws it in its
// own coordinates; the window keeps the scroll bars in step, scrolls, and paints without flicker.
#pragma once

#include "scrolling/SkinScrollBar.h"

struct CPrintInfo;

class AFX_EXT_CLASS CScrollWnd : public CWnd
{
public:
    CScrollWnd();
    ~CScrollWnd() override;

    BOOL Create(CWnd* parent, const RECT& rect, DWORD style, UINT id);

    // --- the document: sizes in the units of the map mode; a page of 0 is a tenth of the whole, a line of 0 a
    // tenth of the page ---
    static const SIZE sizeDefault;
    void SetScrollSizes(int mapMode, SIZE total, const SIZE& page = sizeDefault, const SIZE& line = sizeDefault);
    void SetScaleToFitSize(SIZE total); // never scrolls: the document is drawn as large as the window
    void SetAlwaysShowVScroll(BOOL show) { m_alwaysShowVScroll = show; } // from the next layout on
    CSize GetTotalSize() const { return m_totalLogical; }
    void GetDeviceScrollSizes(int& mapMode, SIZE& total, SIZE& page, SIZE& line) const;

    // --- where the window stands in it ---
    CPoint GetScrollPosition() const;
    CPoint GetDeviceScrollPosition() const; // in pixels
    void ScrollToPosition(POINT);           // as near as the document reaches
    void ClientToDocument(CPoint&) const;
    void DocumentToClient(CPoint&) const;
    BOOL DoMouseWheel(UINT keys, short delta, CPoint); // ten lines a notch, never more than a page down

    void FillOutsideRect(CDC*, CBrush*); // the client area beyond the document
    void ResizeParentToFit(BOOL shrinkOnly);
    void CalcWindowRect(LPRECT, UINT adjustType = adjustBorder) override;

    // --- for the derived class ---
    virtual void OnPrepareDC(CDC*, CPrintInfo* = nullptr);
    virtual void OnDraw(CDC*) = 0;      // in document coordinates, on white
    virtual void OnInitialUpdate() = 0; // while the window is being made: calls SetScrollSizes
    virtual BOOL OnScroll(UINT code, UINT position, BOOL doScroll = TRUE); // code: horizontal in the low byte
    virtual BOOL OnScrollBy(CSize, BOOL doScroll = TRUE);                  // whether it moves

protected:
    BOOL PreCreateWindow(CREATESTRUCT&) override;
    void CenterOnPoint(CPoint);             // in pixels; moves the bars, not the picture
    bool ScrollByKey(UINT key);             // arrows, Page Up and Down, Home and End; false for another key
    void ScrollToShow(int top, int bottom); // of a part of the document, no farther than it takes
    BOOL GetTrueClientSize(CSize& size, CSize& bars) const; // as without bars; FALSE: they have no room
    bool RegisterWindowClass();

    int OnCreate(LPCREATESTRUCT);
    void OnDestroy();
    void OnSize(UINT, int width, int height);
    void OnHScroll(UINT code, UINT position, CScrollBar*);
    void OnVScroll(UINT code, UINT position, CScrollBar*);
    BOOL OnMouseWheel(UINT keys, short delta, CPoint); // nothing with Shift or Ctrl
    void OnPaint();
    DECLARE_MESSAGE_MAP()

private:
    struct BarState
    {
        CSize need;    // 1 for a bar that is needed
        CSize range;   // how far the document reaches beyond the window
        CPoint moveTo; // the position that is still within it
    };

    static constexpr int kNoMapMode = 0, kScaleToFit = -1;
    void ScrollToDevicePosition(POINT);
    void UpdateBars();
    void UpdateHorizontalBar(bool needed, int page, int limit);
    void UpdateVerticalBar(bool needed, int page, int limit);
    CSize GetScrollBarSizes() const;
    BarState GetScrollBarState(CSize client, bool barsInside) const;
    bool CanScroll(int bar) const;
    int Within(int bar, LONGLONG position); // the nearest position that the bar, if it is there, allows

    int m_mapMode = kNoMapMode;
    CSize m_totalLogical {0, 0}, m_totalDevice {0, 0}, m_pageDevice {0, 0}, m_lineDevice {0, 0};
    BOOL m_insideUpdate = FALSE; // showing a bar resizes the window, which asks for the bars again
    BOOL m_alwaysShowVScroll = FALSE;
    ScrollBarSkin m_skin;
};
