// The ruler over the text of the rich text editor: a scale that moves with the text, and its tab stops.
//
// It changes nothing itself. It asks its parent how far the text is scrolled (RULER_GET_SCROLL_POS), and hands on what
// the mouse does (RULER_TRACK).
#pragma once

#include "ZAMCommon.h"

class AFX_EXT_CLASS CRRECRuler : public CWnd
{
public:
    ~CRRECRuler() override;
    using CWnd::Create;
    virtual BOOL Create(const CRect& rect, CWnd* parent, UINT id);

    enum Mode { Inches, Centimetres }; // any other value: centimetres too
    void SetMode(int mode);
    int GetMode() const { return m_mode; }
    void SetMargin(int pixels);                  // from the ruler's left edge to the beginning of the text
    void SetTabStops(const CDWordArray& pixels); // from the beginning of the text; shown when it is next painted

    // What wParam of RULER_TRACK says; lParam is the pointer's place.
    enum Track : WPARAM { LetGo, Pressed, Moved };

protected:
    void OnPaint();
    void OnSize(UINT type, int width, int height);
    BOOL OnEraseBkgnd(CDC*) { return TRUE; } // OnPaint covers all
    void OnLButtonDown(UINT keys, CPoint);
    void OnLButtonDblClk(UINT keys, CPoint point) { OnLButtonDown(keys, point); } // a quick second press
    void OnMouseMove(UINT keys, CPoint);
    void OnLButtonUp(UINT keys, CPoint);
    void OnCaptureChanged(CWnd*);
    DECLARE_MESSAGE_MAP()

private:
    struct Scale // x from where the text begins to where its right margin does
    {
        int start, end, middle; // middle: y
    };
    CRect ScaleRect() const;
    void DrawMarks(CDC*, const Scale&, int step, int above, int below) const;
    void DrawNumbers(CDC*, const Scale&, int step) const;
    void DrawFrame(CDC*) const;
    void DrawTabStops(CDC*, int start) const;
    void Redraw();
    bool Tell(Track, CPoint); // false: the window has ended meanwhile

    int m_margin = 0, m_mode = Centimetres, m_pixelsPerInch = 0;
    CDWordArray m_tabStops;
    CPoint m_pointer {0, 0}; // where it was last
    bool m_isPressed = false;
};
