// A one-line heading: a coloured or shaded ground, a caption, and a link back to the top at its right end.
#pragma once

#include "controls/ColorEdit.h"
#include "drawing/Gradient.h"
#include "buttons/HyperButtonEx.h"

class AFX_EXT_CLASS CColorTitle : public CWnd
{
    DECLARE_DYNCREATE(CColorTitle)
public:
    CColorTitle();
    ~CColorTitle() override;
    BOOL Create(CWnd* parent, const RECT& rect, UINT id);

    void SetEditText(const CString&); // also the link's tip; lost before Create
    void SetEditTextColor(COLORREF colour, BOOL remember) { m_edit.SetTextColor(colour, remember); }
    void SetTitleFont(int height, const CString& face, BOOL bold);
    void SetBkClr(COLORREF);
    void SetBackGradient(COLORREF to, EGradientType); // switches it on; the caption stays transparent from now on
    void EnableBackGradient(BOOL);

    void HideGoBack(BOOL);
    void SetGoBackText(const CString& text) { m_goBack.SetWindowText(text); }
    void SetGoBackUnderLine(BOOL when) { m_goBack.SetUnderline(when); }
    void SetGoBackTextColor(COLORREF normal, COLORREF hover);
    void SetGoBackToolTip(const CString&);
    void RegisterGoBackMsg(HWND window, UINT message, UINT wParam, LPARAM lParam) // posted on a press
    {
        m_goBack.RegisterLBDownMsg(window, message, wParam, lParam);
    }

    CColorEdit* GetEdit() { return &m_edit; }
    CHyperButtonEx* GetGoBack() { return &m_goBack; }

protected:
    int OnCreate(LPCREATESTRUCT);
    void OnDestroy();
    void OnSize(UINT, int, int);
    void OnPaint();
    BOOL OnEraseBkgnd(CDC*) { return TRUE; } // OnPaint covers all
    DECLARE_MESSAGE_MAP()

private:
    static constexpr int kIndent = 5, kLinkWidth = 65, kLinkHeight = 23;
    void LayOut();
    void CreateTitleFont(int height, const CString& face, BOOL bold);
    LOGFONT TitleFont();

    CColorEdit m_edit;
    CHyperButtonEx m_goBack;
    CFont m_font;
    int m_fontHeight = 0;
    COLORREF m_backColour = 0, m_gradientColour = 0x0A0A0A;
    BOOL m_gradient = FALSE, m_goBackHidden = FALSE;
    EGradientType m_gradientType = GRADIENT_MIRROR_VERTICAL;
};
