// The title of an axis: upright beside a horizontal axis, turned upwards beside a vertical one.
#pragma once

#include "chart/ChartFont.h"
#include "chart/ChartPart.h"

class AFX_EXT_CLASS CChartAxisLabel : public ChartPart
{
public:
    virtual ~CChartAxisLabel() = default;

    // Each setter draws the chart anew.
    void SetVisible(bool visible) { Set(m_visible, visible); }
    bool IsVisible() const { return m_visible; }
    void SetColor(COLORREF colour) { Set(m_colour, colour); }
    COLORREF GetColor() const { return m_colour; }
    void SetText(const std::string& text) { Set(m_text, text); }
    std::string GetText() const { return m_text; }
    void SetFont(int size, const std::string& face); // size in tenths of a point
    void SetFont(const CChartFont&);
    void SetTileDisplay(bool) { Set(m_tiled, true); } // kept; nothing looks different

private:
    friend class CChartAxis;
    CChartAxisLabel() = default;
    void SetHorizontal(bool);
    CSize GetSize(CDC*) const; // nothing for a hidden or empty title
    void SetPosition(int x, int y, CDC*);
    void Draw(CDC*) const;

    bool m_visible = true, m_horizontal = true, m_tiled = false;
    CRect m_rect;
    COLORREF m_colour = 0;
    CChartFont m_font;
    std::string m_text;
};
