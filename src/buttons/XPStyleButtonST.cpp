/*
 * Draws the button's face through the theme helper, with the state chosen from the flags of
 * CButtonST. Without a helper, theming or theme data, the background is left to CButtonST. The
 * theme handle is opened and closed within one drawing, so none is held between paints.
 */
#include "buttons/XPStyleButtonST.h"

#include "drawing/ThemeHelper.h"

bool CXPStyleButtonST::IsThemed() const { return m_pThemeHelper && m_pThemeHelper->IsAppThemed(); }

void CXPStyleButtonST::SetThemeHelper(CThemeHelperST* helper)
{
    m_pThemeHelper = helper;
    if (!IsThemed())
        m_bFlatBorder = TRUE;
    Repaint();
}

DWORD CXPStyleButtonST::DrawAsToolbar(BOOL toolBar, BOOL repaint)
{
    m_bDrawAsToolbar = toolBar;
    Repaint(repaint);
    return kDone;
}

int CXPStyleButtonST::ThemeState() const
{
    enum { Normal = 1, Hot, Pressed, Disabled, Default }; // of both classes
    // The first flag that holds wins: a pressed button under the pointer gives 3, and a disabled
    // one gives 4 whatever else is set.
    return m_bDisabledState                                           ? Disabled
           : m_bPressedState                                          ? Pressed
           : m_bMouseOver                                             ? Hot
           : m_bDefaultButton && (!m_bDrawAsToolbar || m_bFlatBorder) ? Default
                                                                      : Normal;
}

DWORD CXPStyleButtonST::OnDrawBackground(CDC* dc, CRect* rect)
{
    constexpr int kButton = 1;
    const HTHEME theme =
        IsThemed() ? m_pThemeHelper->OpenThemeData(m_hWnd, m_bDrawAsToolbar ? u"TOOLBAR" : u"BUTTON") : nullptr;
    if (!theme)
        return CButtonST::OnDrawBackground(dc, rect);
    m_pThemeHelper->DrawThemeBackground(theme, m_hWnd, dc->m_hDC, kButton, ThemeState(), *rect, nullptr);
    m_pThemeHelper->CloseThemeData(theme);
    return kDone;
}

DWORD CXPStyleButtonST::OnDrawBorder(CDC* dc, CRect* rect)
{
    // The themed background brings its own edge, so a second border would be drawn over it.
    return IsThemed() ? DWORD(kDone) : CButtonST::OnDrawBorder(dc, rect);
}
