// A static text in bold, in colours of its owner's choice.
#pragma once

#include "ZAMCommon.h"

class AFX_EXT_CLASS CColorStatic : public CStatic
{
public:
    CColorStatic();
    ~CColorStatic() override;

    void SetBkColor(COLORREF);
    void SetTextColor(COLORREF);

protected:
    int OnCreate(LPCREATESTRUCT);
    void OnDestroy();
    HBRUSH CtlColor(CDC*, UINT kind);
    DECLARE_MESSAGE_MAP()

private:
    void Redraw();

    CBrush m_background;
    COLORREF m_backColour = GetSysColor(COLOR_BTNFACE), m_textColour = 0;
    CFont m_font;
};
