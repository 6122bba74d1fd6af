// The box that lists the visible series with a name, each with a sample of its looks.
#pragma once

#include "chart/ChartFont.h"
#include "chart/ChartPart.h"

class CChartSerie;

class AFX_EXT_CLASS CChartLegend : public ChartPart
{
public:
    enum DockSide { DockRight = 0, DockLeft = 1, DockTop = 2, DockBottom = 3 };
    virtual ~CChartLegend() = default;

    // Each setter draws the chart anew.
    void SetVisible(bool visible) { Set(m_visible, visible); }
    bool IsVisible() const { return m_visible; }
    void SetBackColor(COLORREF colour) { Set(m_backColour, colour); }
    COLORREF GetBackColor() const { return m_backColour; }
    void SetTextColor(COLORREF colour) { Set(m_textColour, colour); }
    COLORREF GetTextColor() const { return m_textColour; }
    void SetShadowColor(COLORREF colour) { Set(m_shadowColour, colour); }
    COLORREF GetShadowColor() const { return m_shadowColour; }
    void EnableShadow(bool enable) { Set(m_shadow, enable); } // on at first; a transparent legend lets it through
    void SetShadowDepth(int pixels) { Set(m_shadowDepth, pixels); }
    void SetFont(int tenthsOfAPoint, const std::string& face) { Set(m_font, CChartFont(face, tenthsOfAPoint)); }
    void SetTransparent(bool transparent) { Set(m_transparent, transparent); }
    void SetHorizontalMode(bool horizontal) { Set(m_horizontal, horizontal); } // names side by side
    void DockLegend(DockSide side)
    {
        m_docked = true;
        Set(m_side, side);
    }
    void UndockLegend(int left, int top); // over the plot, in the window's pixels

    BOOL IsPointInside(const CPoint& point) const { return m_rect.PtInRect(point); }

private:
    friend class CChartCtrl;
    explicit CChartLegend(CChartCtrl* parent) : ChartPart(parent) {}

    // For the chart: finds its place, and takes the side that it is docked to off the area.
    void ClipArea(CRect& area, CDC*);
    void Draw(CDC*) const;
    CRect DrawnRect() const; // with its shadow; empty when it shows nothing

    template <class Visit> void EachEntry(Visit) const;
    CSize Measure(CDC*) const; // nothing without an entry
    CPoint Place(const CRect& area, const CSize&) const;
    void DrawEntry(CDC*, const CChartSerie&, CRect symbol, const CSize& text) const;

    CRect m_rect; // empty: nothing to show
    CChartFont m_font {"Times New Roman", 100};
    bool m_docked = true;
    DockSide m_side = DockRight;
    int m_left = 0, m_top = 0;
    bool m_visible = false, m_transparent = false, m_horizontal = false, m_shadow = true;
    int m_shadowDepth = 3;
    COLORREF m_backColour = 0xFFFFFF, m_shadowColour = 0x969696, m_textColour = 0;
};
