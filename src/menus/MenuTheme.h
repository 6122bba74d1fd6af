// The looks of menus: each draw mode has a theme, which measures and draws the items of CNewMenu and gives the menu's
// window a frame with a shade below it. CNewMenu::m_pActMenuDrawing is the active one.
//
// The system's own window shows the menu; CNewMenuHook passes its messages here.
#pragma once

#include "menus/NewMenu.h"

class AFX_EXT_CLASS CMenuTheme
{
public:
    typedef void (CNewMenu::*MeasureFunction)(LPMEASUREITEMSTRUCT, BOOL isMenuBar);
    typedef void (CNewMenu::*DrawFunction)(LPDRAWITEMSTRUCT, BOOL isMenuBar);
    static constexpr DWORD kOwnBorder = 1; // among the flags: it draws the frame and the shade

    CMenuTheme() = default;
    CMenuTheme(DWORD mode, MeasureFunction, DrawFunction item, DrawFunction title, DWORD flags);
    virtual ~CMenuTheme() = default;

    // --- the menu's window; all of these need one that the hook has taken over ---
    virtual BOOL OnInitWnd(HWND); // FALSE: it keeps the system's frame
    virtual BOOL OnUnInitWnd(HWND);
    virtual BOOL DoDrawBorder() { return m_dwThemeFlags & kOwnBorder; }
    virtual void UpdateSysColors();
    virtual void UpdateSysMetrics();
    virtual BOOL OnDrawBorder(HWND, HDC, BOOL onlyBorder);
    virtual BOOL OnEraseBkgnd(HWND, HDC);
    virtual BOOL OnNcCalcSize(HWND, NCCALCSIZE_PARAMS*);
    virtual BOOL OnWindowPosChanging(HWND, WINDOWPOS*);
    virtual BOOL OnCalcFrameRect(HWND, RECT*); // on the screen, without border and shade

    // --- decorations of docked bars, as the active mode has them; CBRS_ styles ---
    virtual void DrawGripper(CDC*, const CRect&, DWORD barStyle, int leftBorder, int rightBorder, int topBorder,
                             int bottomBorder);
    virtual void DrawCorner(CDC*, LPCRECT, DWORD barStyle);
    virtual void GetBarColor(COLORREF& top, COLORREF& middle, COLORREF& bottom, COLORREF& dark);

    DWORD m_dwDrawMode = 0;
    DWORD m_dwThemeFlags = 0;
    MeasureFunction m_pfnMeasureItem = nullptr;
    DrawFunction m_pfnDrawItem = nullptr, m_pfnDrawTitle = nullptr;

protected:
    friend class CNewMenuHook;
    void DrawFrame(CDC*, CRect outer, CRect inner, COLORREF);
    void DrawSmalBorder(HWND, HDC);    // opens the frame where it touches the item of a menu bar
    void DrawShade(HWND, HDC, CPoint); // over what lies below the window
    void PaintCorner(CDC*, LPCRECT, COLORREF);
    void* SetScreenBitmap(HWND, HDC); // what lies below the window is kept; answers the hook's record

    CSize m_szBorder {0, 0}; // at the left and the top

private:
    COLORREF m_crShadow = 0, m_crHighlight = 0; // of the system's buttons
};

class AFX_EXT_CLASS CMenuThemeXP : public CMenuTheme
{
public:
    using CMenuTheme::CMenuTheme;
    BOOL OnDrawBorder(HWND, HDC, BOOL onlyBorder) override;
    BOOL OnEraseBkgnd(HWND, HDC) override;
};

class AFX_EXT_CLASS CMenuTheme2003 : public CMenuThemeXP
{
public:
    using CMenuThemeXP::CMenuThemeXP;
};

constexpr DWORD CBRS_FLOATING = 1, CBRS_GRIPPER = 0x00400000, CBRS_ORIENT_HORZ = 0xA000;
