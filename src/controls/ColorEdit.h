// An edit in colours of its owner's choice, with a grey tip while it is empty and not in use.
#pragma once

#include "ZAMCommon.h"

class AFX_EXT_CLASS CColorEdit : public CEdit
{
public:
    CColorEdit();
    ~CColorEdit() override;

    void SetTextColor(COLORREF, BOOL remember); // remember: all coloured edits return to it when a tip goes
    void SetBkColor(COLORREF);
    void SetEditFont(int height, const CString& face, BOOL bold);
    void SetTipText(const CString&); // shown as the window's text: reading an empty edit gives the tip
    void SetTransParent(BOOL transparent) { m_transparent = transparent; } // no repaint
    BOOL SetReadOnly(BOOL readOnly);                                       // an editable one turns white for good

protected:
    void UpdateCtrl(); // lets the parent paint again what shows through

    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override;
    int OnCreate(LPCREATESTRUCT);
    HBRUSH CtlColor(CDC*, UINT kind);
    void OnSetFocus(CWnd*);
    void OnKillFocus(CWnd*);
    void OnLButtonDown(UINT keys, CPoint);
    BOOL OnChange();
    DECLARE_MESSAGE_MAP()

private:
    void ShowTip();
    void EndTip();
    void Redraw();

    static COLORREF s_rememberedText;

    CBrush m_background;
    COLORREF m_backColour = GetSysColor(COLOR_BTNFACE), m_textColour = 0;
    CString m_tip;
    BOOL m_showsTip = FALSE; // in the tips' own colour
    CFont m_font;
    BOOL m_transparent = FALSE;
};
