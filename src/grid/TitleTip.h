// The small window over a cell that shows its whole text when it is cut off, or a note beside the pointer. The person
// works through it as if it were not there.
#pragma once

#include "ZAMCommon.h"

class CGridCtrl;

class AFX_EXT_CLASS CTitleTip : public CWnd
{
public:
    CTitleTip();

    virtual BOOL Create(CGridCtrl* grid);
    BOOL DestroyWindow() override;
    void SetParentWnd(CGridCtrl* grid) { m_grid = grid; }
    CGridCtrl* GetParentWnd() { return m_grid; }

    // Rectangles are in the grid's client area. The tip stays while the pointer is within `hover` (null: the title).
    // The text of the cell, when it does not fit the title rectangle.
    void Show(CRect title, LPCTSTR text, int xOffset = 0, LPRECT hover = nullptr, const LOGFONT* = nullptr,
              COLORREF textColour = CLR_DEFAULT, COLORREF backColour = CLR_DEFAULT);
    // A note: what stands before "CONTENT:" is its caption.
    void Show2(CRect title, LPCTSTR text, int xOffset = 0, LPRECT hover = nullptr, const LOGFONT* = nullptr,
               COLORREF textColour = CLR_DEFAULT, COLORREF backColour = CLR_DEFAULT);
    void Hide();
    const CString& Text() const { return m_text; }

    // For the grid's presses: the second of a double click whose first one fell on the tip, which is gone since.
    bool EndsDoubleClick(CPoint inGrid);

    BOOL PreTranslateMessage(MSG*) override;

protected:
    LRESULT OnNcHitTest(CPoint);
    void OnTimer(UINT_PTR);
    void OnMouseMove(UINT, CPoint);
    void OnLButtonDown(UINT, CPoint);
    void OnLButtonUp(UINT, CPoint);
    void OnLButtonDblClk(UINT, CPoint);
    DECLARE_MESSAGE_MAP()

private:
    bool MayShow(const CRect& title);
    void Appear(const CRect& place, const CRect& hover, CDC&, COLORREF textColour, COLORREF backColour);
    void HandToGrid(UINT message, CPoint);
    bool IsSecondPress(CPoint inGrid, DWORD now) const;

    CGridCtrl* m_grid = nullptr;
    CString m_text; // as the grid gave it
    CRect m_hover;  // in this window's client area
    DWORD m_lastLButtonDown = 0xFFFFFFFF;
    CPoint m_handedOn;            // in the grid: the press that was last handed to it
    bool m_pressOnItsWay = false; // and has not arrived
    DWORD m_doubleClickTime = GetDoubleClickTime();
    CFont m_font;
};
