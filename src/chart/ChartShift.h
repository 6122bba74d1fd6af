// The row of tool buttons over a chart. It knows which are on, and tells its owner which was pressed; what a button
// does to the chart is the owner's business.
#pragma once

#include "ZAMCommon.h"

class CChartShift : public CWnd
{
    DECLARE_DYNAMIC(CChartShift)
public:
    // clang-format off
    enum Button {
        PanAndZoom = 0, OwnStyle, AsLines, AsBars, AsPoints, AsSurfaces, Extremes, AllValues, Legend, GridLines,
        SeriesList, AddText, AddArrow, AddRectangle, AddEllipse, RemoveAdded, ButtonCount
    };
    // clang-format on
    // Posted to the owner; wParam: the button, lParam: this window. Hosts may send it, too, with 0 in its place; but
    // PanAndZoom and SeriesList only follow their buttons, which that does not press.
    static constexpr UINT kPressed = WM_USER + 20100;
    static constexpr int kHeight = 25;

    CChartShift();
    BOOL Create(CWnd* parent, const RECT& rect, UINT id, DWORD style);
    void SetOwnerWnd(HWND owner) { m_owner = owner; }

    // None of these repaints. A button beyond the last is kept, and stands for nothing.
    void SetBackColor(COLORREF colour) { m_backColour = colour; }
    void Enable(int button, bool enabled) { m_enabled[button] = enabled; }
    bool IsEnabled(int button) const { return Has(m_enabled, button); }
    void Press(int button, bool pressed) { m_pressed[button] = pressed; }
    bool IsPressed(int button) const { return Has(m_pressed, button); }
    bool Toggle(int button); // as a press does; false: refused
    void ResetToggles();
    int GetIconCount() const { return static_cast<int>(m_enabled.size()); }
    static int EndOf(int button); // from the left edge

    BOOL PreTranslateMessage(MSG*) override;

protected:
    int OnCreate(LPCREATESTRUCT);
    void OnDestroy();
    void OnPaint();
    BOOL OnEraseBkgnd(CDC*) { return TRUE; } // OnPaint covers it
    void OnLButtonDown(UINT, CPoint);
    void OnMouseMove(UINT, CPoint);
    DECLARE_MESSAGE_MAP()

private:
    using Flags = std::map<int, bool>;
    static bool Has(const Flags& flags, int button)
    {
        const auto found = flags.find(button);
        return found != flags.end() && found->second;
    }
    int ButtonAt(CPoint) const; // -1: none

    HWND m_owner = nullptr;
    CImageList m_images, m_greyImages; // the grey ones end with the frame of a pressed button
    Flags m_enabled, m_pressed;
    COLORREF m_backColour = 0xFFFFFF;
    CToolTipCtrl m_tip;
    int m_tipButton = -1;
};
