// Candles: a wick from the low to the high price, and a body between open and close, with a shadow at first. An
// automatic axis ends in the middle of the first and the last one; to show them whole, give it a range from half a
// candle before to half a one behind. When a price changes the last candle, take it away with RemovePointsFromEnd(1)
// and add it anew.
#pragma once

#include "chart/ChartSerieBase.h"

class AFX_EXT_CLASS CChartCandlestickSerie : public CChartSerieBase<SChartCandlestickPoint>
{
public:
    explicit CChartCandlestickSerie(CChartCtrl* parent);

    void AddPoint(double x, double low, double high, double open, double close, void* userData = nullptr);
    void SetWidth(int pixels) { Set(m_width, pixels); } // of the body; draws the chart anew
    int GetWidth() const { return m_width; }
    // Of candles that did not fall, white at first. Does not draw.
    void SetEmptyColor(COLORREF colour) { Keep(m_emptyColour, colour); }

    void* GetUserData(unsigned index) const override;
    double GetXValue(unsigned index) const override;
    bool IsPointOnSerie(const CPoint&, unsigned& index) const override;
    void DrawLegend(CDC*, const CRect&) const override;

protected:
    void SetUserData(unsigned index, void*);
    void DrawPoints(CDC*, unsigned first, unsigned end) const override;
    bool IsNarrow(PointsOrdering by) const override { return by == XOrdering; }
    int Reach() const override;

private:
    void DrawCandleStick(CDC*, const SChartCandlestickPoint&) const;

    int m_width = 7;
    COLORREF m_emptyColour = 0xFFFFFF;
};
