// Marks on single points of a series.
#pragma once

#include "chart/ChartFont.h"

class CChartCtrl;
template <class T> class CChartSerieBase;

template <class T> class CChartLabel
{
public:
    CChartLabel(CChartCtrl* parent, CChartSerieBase<T>* series) : m_parent(parent), m_series(series) {}
    virtual ~CChartLabel() = default;
    virtual void Draw(CDC*, unsigned point) = 0;

    // Each setter draws the chart anew.
    void SetVisible(bool);
    bool IsVisible() const { return m_visible; }
    void SetText(const std::string&); // without one nothing is drawn

protected:
    void Refresh();
    bool HasSomethingToDraw() const { return m_visible && !m_text.empty(); }

    bool m_visible = true;
    std::string m_text;
    CChartCtrl* m_parent;
    CChartSerieBase<T>* m_series;
};

// A rounded box with a line of text above the point, and a stem down to it.
template <class T> class CChartBalloonLabel : public CChartLabel<T>
{
public:
    using CChartLabel<T>::CChartLabel;
    void Draw(CDC*, unsigned point) override;

    void SetLineColor(COLORREF); // of the stem
    void SetBackgroundColor(COLORREF);
    void SetBorderColor(COLORREF);

private:
    COLORREF m_lineColour = 0xFFFFFF, m_backColour = 0xE1FFFF, m_borderColour = 0;
    CChartFont m_font;
};
