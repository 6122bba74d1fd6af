// A progress bar in colours of its own with a text in its middle: the window text, or how much is done. It has no frame
// and no steps.
#pragma once

#include "windows/WindowHelpers.h"

class AFX_EXT_CLASS CTextProgressCtrl : public CProgressCtrl
{
public:
    CTextProgressCtrl();

    void SetRange(int lower, int upper) { m_nMin = lower, m_nMax = upper, Repaint(*this); }
    int SetPos(int position); // answers the one before; -1 before there is a window
    int StepIt() { return OffsetPos(m_nStep); }
    int OffsetPos(int by) { return SetPos(m_nPos + by); }
    int SetStep(int step) { return m_nStep = step; }

    void SetShowText(BOOL show) { m_showText = show, Repaint(*this); }
    void SetForeColour(COLORREF colour) { m_foreColour = colour, Repaint(*this); }         // what is done
    void SetBkColour(COLORREF colour) { m_backColour = colour, Repaint(*this); }           // what is left
    void SetTextForeColour(COLORREF colour) { m_textForeColour = colour, Repaint(*this); } // over what is left
    void SetTextBkColour(COLORREF colour) { m_textBackColour = colour, Repaint(*this); }   // over what is done
    COLORREF GetForeColour() const { return m_foreColour; }
    COLORREF GetBkColour() const { return m_backColour; }
    COLORREF GetTextForeColour() const { return m_textForeColour; }
    COLORREF GetTextBkColour() const { return m_textBackColour; }

protected:
    void OnPaint();
    BOOL OnEraseBkgnd(CDC*) { return TRUE; } // OnPaint covers all
    LRESULT OnSetText(WPARAM, LPARAM text);
    DECLARE_MESSAGE_MAP()

private:
    int Done(int of) const; // the same share of any number
    CString Text() const;

    int m_nPos = 0, m_nStep = 1, m_nMin = 0, m_nMax = 100;
    BOOL m_showText = TRUE;
    int m_shownWidth = -1, m_shownPercent = -1;
    COLORREF m_foreColour = GetSysColor(COLOR_HIGHLIGHT), m_backColour = GetSysColor(COLOR_WINDOW);
    COLORREF m_textForeColour = GetSysColor(COLOR_HIGHLIGHT), m_textBackColour = GetSysColor(COLOR_WINDOW);
    CFont m_font;
};
