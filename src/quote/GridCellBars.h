// Cells that show a bar: a share of a whole, or how a percentage moved.
#pragma once

#include "drawing/Gradient.h"
#include "grid/GridCell.h"

// A bar as long as the shown value's share, with a text over it.
class AFX_EXT_CLASS CGridCellPercent : public CGridCell
{
    DECLARE_DYNCREATE(CGridCellPercent)
public:
    CGridCellPercent& operator=(const CGridCellPercent&) = default;
    void operator=(const CGridCellBase&) override; // a bar's own text stays with that bar

    // Neither repaints. Both values count without sign and fraction. The text is the cell's until SetText gives it
    // another one; an empty one leaves that of SetText.
    void SetPercentVal(std::string text, double total, double shown);
    void SetPercentAttr(COLORREF text, COLORREF rest, COLORREF barFrom, COLORREF barTo, EGradientType);
    double GetTotalVal() const { return m_total; }
    double GetShowVal() const { return m_shown; }

    void SetText(LPCTSTR) override;
    LPCTSTR GetText() const override;
    BOOL Draw(CDC*, int row, int col, CRect rect, BOOL eraseBackground = TRUE) override;

private:
    double m_total = 0, m_shown = 0;
    std::string m_text;
    COLORREF m_barFrom = 0xFFFFFF, m_barTo = 0xFFFFFF, m_rest = 0xFFFFFF; // rest: of the width behind the bar
    COLORREF m_textColour = CLR_DEFAULT;
    EGradientType m_gradient = GRADIENT_HORIZONTAL;
};

// A value that was and one that is, both in percent of the cell's width: red with what it gained, or green with what
// it lost. The cell's text is the difference.
class AFX_EXT_CLASS GridCellScaleCol : public CGridCell
{
    DECLARE_DYNCREATE(GridCellScaleCol)
public:
    GridCellScaleCol& operator=(const GridCellScaleCol&) = default;
    using CGridCell::operator=;

    void SetOrgNum(int percent);
    void SetCurNum(int percent);
    int GetOrgNum() const { return m_original; }
    int GetCurNum() const { return m_current; }
    int GetIncrease() const { return m_onlyCurrent ? m_current : m_current - m_original; }
    void SetDisplayText(int on) { m_displayText = on; } // the current value before the bar
    void SetOnlyDisplayCur(int on)                      // no gain or loss
    {
        m_onlyCurrent = on;
        ShowIncrease();
    }

    BOOL GetTextRect(LPRECT) override;
    BOOL Draw(CDC*, int row, int col, CRect rect, BOOL eraseBackground = TRUE) override;

protected:
    int _getMargin() const { return m_displayText ? 5 : 0; }
    BOOL DrawTextA(CDC*, int row, int col, CRect rect, BOOL eraseBackground);

private:
    void ShowIncrease();
    int NumberWidth() const; // before the bar

    int m_original = 0, m_current = 0;
    int m_displayText = 0, m_onlyCurrent = 0;
};
