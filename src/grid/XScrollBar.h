// A scroll bar drawn from a bitmap. It reports to a window of the owner's choice as an ordinary one would: WM_HSCROLL
// or WM_VSCROLL with its own window as the sender.
#pragma once

#include "foundation/StdAfx.h"

class AFX_EXT_CLASS CXScrollBar : public CStatic
{
public:
    // The bitmap: 6 x 6 pieces of 15 or 16 pixels.
    enum ScrollStyle {
        Dark15 = 6190, LightGrey15 = 6191, DarkGrey16 = 6192, Light16 = 6193, BlueGrey15 = 6194, Blue16 = 6195
    };

    CXScrollBar();
    ~CXScrollBar() override;
    BOOL Create(const RECT& rect, CWnd* parent, UINT id, DWORD style); // the style's bit 1 makes it vertical
    void SetSendMsgWnd(CWnd* window) { m_target = window; }

    void SetScrollRange(int min, int max, int page, BOOL redraw = TRUE); // leaves the position as it is
    int SetScrollPos(int pos, BOOL redraw = TRUE);                       // what the range made of it
    int GetScrollPos() const { return m_position; }
    int GetScrollPageSize() const { return m_page; }
    void SetScrollStyle(ScrollStyle);
    ScrollStyle GetScrollStyle() const { return m_style; }
    void ScrollLeft();
    void ScrollRight();
    void ScrollUp();
    void ScrollDown();

    COLORREF LightenScaleColor(long scale, COLORREF);
    COLORREF DarkenScaleColor(long scale, COLORREF);

protected:
    void OnPaint();
    void OnSize(UINT, int, int);
    void OnLButtonDown(UINT, CPoint);
    void OnLButtonUp(UINT, CPoint);
    void OnMouseMove(UINT, CPoint);
    void OnTimer(UINT_PTR);
    BOOL OnSetCursor(CWnd*, UINT, UINT);
    DECLARE_MESSAGE_MAP()

    CWnd* m_target = nullptr;
    int m_position = 0, m_page = 0;
    ScrollStyle m_style = Blue16;
};
