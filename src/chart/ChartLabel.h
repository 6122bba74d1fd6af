// Marks on single points of a series.
#pragma once

#include "chart/ChartFont.h"
#include "chart/ChartPart.h"

template <class T> class CChartSerieBase;

template <class T> class CChartLabel : public ChartPart
{
public:
    CChartLabel(CChartCtrl* parent, CChartSerieBase<T>* series) : ChartPart(parent), m_series(series) {}
    virtual ~CChartLabel() = default;
    virtual void Draw(CDC*, unsigned point) = 0;

    // Each setter draws the chart anew.
    void SetVisible(bool visible) { Set(m_visible, visible); }
    bool IsVisible() const { return m_visible; }
    void SetText(const std::string& text) // without one nothing is drawn
    {
        m_showsValue = false;
        Set(m_text, text);
    }
    void ShowValue() { Set(m_showsValue, true); } // of its point, also when that changes

protected:
    std::string TextOf(unsigned point) const { return m_showsValue ? m_series->GetValueText(point) : m_text; }

    bool m_visible = true, m_showsValue = false;
    std::string m_text;
    CChartSerieBase<T>* m_series;
};

// A rounded box with a line of text above the point, and a stem down to it; elsewhere on the way up or down where
// labels crowd. The chart's tip tells those that find no room.
template <class T> class CChartBalloonLabel : public CChartLabel<T>
{
public:
    using CChartLabel<T>::CChartLabel;
    void Draw(CDC*, unsigned point) override;

    void SetLineColor(COLORREF colour) { this->Set(m_lineColour, colour); } // of the stem
    void SetBackgroundColor(COLORREF colour) { this->Set(m_backColour, colour); }
    COLORREF GetBackgroundColor() const { return m_backColour; }
    void SetBorderColor(COLORREF colour) { this->Set(m_borderColour, colour); }
    void SetTextColor(COLORREF colour) { this->Set(m_textColour, colour); }

private:
    COLORREF m_lineColour = 0xFFFFFF, m_backColour = 0xE1FFFF, m_borderColour = 0, m_textColour = 0;
    CChartFont m_font;
};
