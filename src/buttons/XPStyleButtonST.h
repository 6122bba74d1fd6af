// An image button whose face is the system's visual style, where there is one.
#pragma once

#include "buttons/ButtonST.h"

class CThemeHelperST;

class AFX_EXT_CLASS CXPStyleButtonST : public CButtonST
{
public:
    CXPStyleButtonST() { m_bFlatBorder = FALSE; }
    static short GetVersionI() { return 12; }
    static const char* GetVersionC() { return "1.2"; }

    void SetThemeHelper(CThemeHelperST*); // the caller's
    DWORD DrawAsToolbar(BOOL toolBar, BOOL repaint = TRUE);

protected:
    DWORD OnDrawBackground(CDC*, CRect*) override;
    DWORD OnDrawBorder(CDC*, CRect*) override;

private:
    bool IsThemed() const;
    int ThemeState() const;

    CThemeHelperST* m_pThemeHelper = nullptr;
    BOOL m_bDrawAsToolbar = FALSE;
};
