/*
 * Draws candles from the points that the base class stores, tells which one lies under the mouse,
 * and paints the legend's sample. DrawPoints hands each drawable point of a range to
 * DrawCandleStick, which asks the two axes for pixels at that moment. Drawing, Reach, the sample
 * and the hit test all measure from m_width.
 */
#include "chart/ChartCandlestickSerie.h"

#include "chart/ChartAxis.h"
#include "chart/PaintTools.h"

CChartCandlestickSerie::CChartCandlestickSerie(CChartCtrl* parent) : CChartSerieBase(parent) { m_shadow = true; }

void CChartCandlestickSerie::AddPoint(double x, double low, double high, double open, double close, void* userData)
{
    // In the order of the struct's fields. The first five are all doubles, so the compiler would
    // not notice two that were swapped.
    Add({x, low, high, open, close, userData});
}

void* CChartCandlestickSerie::GetUserData(unsigned index) const
{
    return index < m_points.Count() ? m_points[index].userData : nullptr;
}
double CChartCandlestickSerie::GetXValue(unsigned index) const
{
    return index < m_points.Count() ? m_points[index].x : 0;
}
void CChartCandlestickSerie::SetUserData(unsigned index, void* userData)
{
    if (index < m_points.Count())
        m_points.SetUserData(index, userData);
}

int CChartCandlestickSerie::Reach() const { return m_width / 2 + 1; }

// --- drawing ---

namespace {

struct Rows
{
    int from, to; // the last is left out
};

// The pixels of a line down or up, which leaves out the one it ends at.
Rows Stroke(int from, int to) { return from <= to ? Rows {from, to} : Rows {to + 1, from + 1}; }

}

void CChartCandlestickSerie::DrawCandleStick(CDC* dc, const SChartCandlestickPoint& candle) const
{
    const auto y = [this](double price) { return static_cast<int>(m_verticalAxis->ValueToScreen(price)); };
    const int x = static_cast<int>(m_horizontalAxis->ValueToScreen(candle.x)), half = m_width / 2;
    const int open = y(candle.open), close = y(candle.close), high = y(candle.high), low = y(candle.low);
    // The smaller y is the upper edge, whichever price it belongs to. The + 1 keeps one row when
    // open equals close; widths 6 and 7 both give seven columns.
    const CRect body(x - half, std::min(open, close), x + half + 1, std::max(open, close) + 1);
    // Up from the open and down from the close. Between them lies the body, so one stretch will do for both.
    const Rows upper = Stroke(open, high), lower = Stroke(close, low);
    // Open at y 100, close at 90, high at 80 and low at 120 give the rows 81 to 100 and 90 to 119,
    // together 81 to 119.
    const CRect wick(x, std::min(upper.from, lower.from), x + 1, std::max(upper.to, lower.to));

    // Both shadows come first, so that the candle covers them where they overlap.
    if (m_shadow) {
        const CPoint offset(m_shadowDepth, m_shadowDepth);
        dc->FillSolidRect(body + offset, m_shadowColour);
        dc->FillSolidRect(wick + offset, m_shadowColour);
    }
    const COLORREF colour = candle.open <= candle.close ? m_emptyColour : m_colour;
    dc->FillSolidRect(wick, colour);
    dc->FillSolidRect(body, colour);
}

void CChartCandlestickSerie::DrawPoints(CDC* dc, unsigned first, unsigned end) const
{
    const ContextScope scope(dc, m_plottingRect);
    for (unsigned i = first; i < end; ++i)
        if (IsDrawable(m_points[i]))
            DrawCandleStick(dc, m_points[i]);
}

void CChartCandlestickSerie::DrawLegend(CDC* dc, const CRect& rect) const
{
    if (GetName().empty() || !CanDrawOn(dc))
        return;
    const ContextScope scope(dc);
    const int side = (rect.Width() - m_width) / 2, x = rect.left + rect.Width() / 2;
    const CRect body(rect.left + side, rect.top + 4, rect.right - side + 1, rect.bottom - 3);
    dc->FillSolidRect(CRect(x, rect.top + 1, x + 1, rect.bottom), m_emptyColour);
    // A width of 40 in a rectangle of 20 makes side -10, and the intersection cuts the body back
    // to the rectangle.
    dc->FillSolidRect(body & rect, m_emptyColour); // however wide the candles are
}

bool CChartCandlestickSerie::IsPointOnSerie(const CPoint& mouse, unsigned& index) const
{
    return FindPoint(mouse, index, [&](unsigned i) {
        CPoint low, high;
        ValueToScreen(m_points[i].x, m_points[i].low, low);
        ValueToScreen(m_points[i].x, m_points[i].high, high);
        const int half = m_width / 2;
        // The whole box from low to high counts, also beside the wick. PtInRect leaves out the
        // right and bottom edges, hence the + 1.
        return CRect(low.x - half, std::min(low.y, high.y), low.x + half + 1, std::max(low.y, high.y) + 1)
            .PtInRect(mouse);
    });
}
