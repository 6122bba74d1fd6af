// A push button, check box or radio button in colours of its own, which tells its parent of a click by a registered
// message: BUTTON_CLICKED, CHECK_CLICKED or RADIO_CLICKED.
#pragma once

#include "ZAMCommon.h"

enum XButtonType { XBUTTON_NONE = -1, XBUTTON_PUSH, XBUTTON_RADIO, XBUTTON_CHECK };

class AFX_EXT_CLASS CXButton : public CButton
{
public:
    CXButton();
    ~CXButton() override;
    // The kind says what is told, the style how it looks. A button without a kind tells nothing.
    BOOL Create(LPCSTR text, DWORD style, const RECT&, CWnd* parent, UINT id, XButtonType kind);
    XButtonType GetXButtonType() const { return m_eType; }

    void SetTransParent(bool on) { m_bTransParent = on; } // the text without a box of the background colour
    void SetTextColor(COLORREF);
    void SetBkColor(COLORREF);
    void Click();       // as by the mouse, once the caller's messages are done
    void ForgetClick(); // one that is still to come

protected:
    void OnClicked();
    HBRUSH CtlColor(CDC*, UINT kind);
    DECLARE_MESSAGE_MAP()

private:
    void Redraw();

    XButtonType m_eType = XBUTTON_NONE;
    bool m_bTransParent = true;
    COLORREF m_clrText = 0, m_clrBack = GetSysColor(COLOR_BTNFACE);
    CBrush m_brBack;
};
