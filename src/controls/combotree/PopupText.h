// A line of text in the colours of tool tips, which shows after a while and goes when the mouse leaves what it is
// about.
#pragma once

#include "ZAMCommon.h"

class AFX_EXT_CLASS CPopupText : public CWnd
{
    DECLARE_DYNAMIC(CPopupText)
public:
    enum : UINT { JustifyRight = 1 }; // it keeps its right edge when the text changes
    CPopupText();

    // Hidden at first. The parent is what it is about, until it serves another window.
    BOOL Create(CPoint at, CWnd* parent, UINT style = 0, UINT id = 0);
    void Serve(HWND window) { m_served = window; }
    void ShowDelayed(UINT milliseconds);
    void Cancel();
    BOOL MovedOutside() const { return m_movedOutside; } // that is why it went

protected:
    void ShowPopup();
    void StopDelayTimer() { KillTimer(kDelay); }
    void StopMoveOutsideTimer() { KillTimer(kMovedOutside); }

    LRESULT OnSetText(WPARAM, LPARAM text);
    void OnPaint();
    void OnTimer(UINT_PTR timer);
    void OnLButtonDown(UINT keys, CPoint);
    void OnRButtonDown(UINT keys, CPoint);
    void OnMButtonDown(UINT keys, CPoint);
    int OnMouseActivate(CWnd*, UINT, UINT) { return MA_NOACTIVATE; }
    DECLARE_MESSAGE_MAP()

private:
    enum : UINT_PTR { kDelay = 1, kMovedOutside };
    HWND m_served = nullptr;
    UINT m_style = 0;
    BOOL m_movedOutside = FALSE;
    CSize m_margins {4, 4};
    CFont m_font;
};
