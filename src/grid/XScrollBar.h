// A scroll bar drawn from a bitmap. It reports to a window of the owner's choice as an ordinary one would: WM_HSCROLL
// or WM_VSCROLL with its own window as the sender.
#pragma once

#include "windows/HeldPress.h"
#include "windows/ListeningWindow.h"
#include "scrolling/ScrollPart.h"

class AFX_EXT_CLASS CXScrollBar : public CStatic
{
public:
    // The bitmap: 6 x 6 pieces of 15 or 16 pixels. Rows: the vertical bar's normal, pressed and hovered look, then the
    // horizontal one's. Columns: both arrows, the thumb's body and grip, the channel after and before the thumb.
    enum ScrollStyle {
        Dark15 = 6190,
        LightGrey15 = 6191,
        DarkGrey16 = 6192,
        Light16 = 6193,
        BlueGrey15 = 6194,
        Blue16 = 6195
    };

    CXScrollBar();
    ~CXScrollBar() override;
    BOOL Create(const RECT& rect, CWnd* parent, UINT id, DWORD style); // the style's bit 1 makes it vertical
    void SetSendMsgWnd(CWnd* window) { m_target = window; }

    void SetScrollRange(int min, int max, int page, BOOL redraw = TRUE);
    int SetScrollPos(int pos, BOOL redraw = TRUE); // what the range made of it
    int GetScrollPos() const;
    int GetScrollPageSize() const { return m_page; }
    void SetScrollStyle(ScrollStyle);
    ScrollStyle GetScrollStyle() const { return m_style; }
    void ScrollLeft() { Send(SB_LINELEFT); }
    void ScrollRight() { Send(SB_LINERIGHT); }
    void ScrollUp() { Send(SB_LINEUP); }
    void ScrollDown() { Send(SB_LINEDOWN); }

    COLORREF LightenScaleColor(long scale, COLORREF);
    COLORREF DarkenScaleColor(long scale, COLORREF);

protected:
    void OnPaint();
    void OnSize(UINT, int, int);
    void OnLButtonDown(UINT, CPoint);
    void OnLButtonDblClk(UINT keys, CPoint point) { OnLButtonDown(keys, point); } // quick clicks are as many steps
    void OnLButtonUp(UINT, CPoint);
    void OnMouseMove(UINT, CPoint);
    LRESULT OnMouseLeave(WPARAM, LPARAM);
    void OnCaptureChanged(CWnd*);
    void OnTimer(UINT_PTR);
    BOOL OnSetCursor(CWnd*, UINT, UINT);
    BOOL OnEraseBkgnd(CDC*) { return TRUE; } // OnPaint covers it
    DECLARE_MESSAGE_MAP()

private:
    using enum ScrollPart;

    // A stretch along the bar. Everything is measured along it, whichever way it lies.
    struct Span
    {
        int start, end;
        int Length() const { return end - start; }
    };
    int PartSize() const { return m_style == Dark15 || m_style == LightGrey15 || m_style == BlueGrey15 ? 15 : 16; }
    int Along(CPoint p) const { return m_horizontal ? p.x : p.y; }
    CRect BarRect() const; // as thick as a part, in the middle of the window
    Span BarSpan() const;
    Span Track() const;             // between the arrows
    Span ThumbSpan() const;         // empty without a range or room
    CRect Slice(const Span&) const; // of the bar
    ScrollPart PartAt(CPoint) const;
    ScrollPart PartUnderPointer() const;

    double Limit() const { return std::max(0, m_range - m_page); }
    void MoveTo(double position);
    void TurnPage(ScrollPart);
    bool PageReaches(ScrollPart, CPoint) const; // the step after which the thumb is under the pointer
    void Act(ScrollPart);                       // an arrow or the channel
    void Send(int code, int position = 0);

    void DrawBar(CDC*);
    void DrawThumb(CDC*, CDC& sheet);
    void DrawPiece(CDC*, CDC& sheet, const Span& to, int column, int look, int from, int length);

    ListeningWindow m_target;
    ScrollStyle m_style = Blue16;
    CBitmap m_sheet; // of the style
    bool m_horizontal = true;
    int m_range = 0, m_page = 0; // 0: no thumb
    double m_position = 0;       // a dragged thumb stands between positions

    ScrollPart m_pressed = None;
    HeldPress m_repeat {{2, 1, 150, 50}};
    bool m_hovered = false; // the thumb
    CPoint m_lastPoint;
};
