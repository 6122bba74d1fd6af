// The centred lines of text above a chart.
#pragma once

#include "chart/ChartFont.h"
#include "chart/ChartPart.h"

class AFX_EXT_CLASS CChartTitle : public ChartPart
{
public:
    virtual ~CChartTitle() = default;

    void AddString(const std::string&); // one more line; draws the chart anew
    void RemoveAll();                   // draws the chart anew; fonts of lines stay
    unsigned GetStringCount() const { return static_cast<unsigned>(m_lines.size()); }
    std::string GetString(unsigned index) const; // empty beyond the lines

    void SetVisible(bool visible) { Keep(m_visible, visible); } // does not draw
    bool IsVisible() const { return m_visible; }
    void SetColor(COLORREF colour) { Set(m_colour, colour); } // draws the chart anew, as does the font of all lines
    COLORREF GetColor() const { return m_colour; }
    void SetFont(int size, const std::string& face) { SetFont(CChartFont(face, size)); } // size in tenths of a point
    void SetFont(const CChartFont& font) { Set(m_font, font); }
    void SetLineFont(int line, int size, const std::string& face) { SetLineFont(line, CChartFont(face, size)); }
    void SetLineFont(int line, const CChartFont& font) { Keep(m_lineFonts[line], font); } // does not draw

    BOOL IsPointInside(const CPoint& point) const { return m_rect.PtInRect(point); }

private:
    friend class CChartCtrl;
    explicit CChartTitle(CChartCtrl* parent) : ChartPart(parent) {}
    CSize GetSize(CDC*) const;
    void SetTitleRect(const CRect& rect) { m_rect = rect; }
    void Draw(CDC*) const;
    template <class Visit> void EachLine(CDC*, Visit) const;

    std::vector<std::string> m_lines;
    std::map<int, CChartFont> m_lineFonts;
    bool m_visible = true;
    CChartFont m_font;
    COLORREF m_colour = 0;
    CRect m_rect;
};
