/*
 * Lists the named, visible series in a box and finds the room for it. ClipArea measures the
 * entries, sets m_rect and, when docked, shrinks the area left for the chart; Draw relies on that
 * m_rect, so ClipArea has to run before it. Measuring and drawing both go through EachEntry and so
 * agree on the entries.
 */
#include "chart/ChartLegend.h"

#include "chart/ChartCtrl.h"
#include "chart/ChartSerie.h"
#include "chart/PaintTools.h"

static const CSize kSymbol(16, 16);

template <class Visit> void CChartLegend::EachEntry(Visit visit) const
{
    for (const auto& [id, serie] : m_parent->m_series)
        if (serie->IsVisible() && !serie->GetName().empty())
            visit(*serie);
}

// --- layout ---

CSize CChartLegend::Measure(CDC* dc) const
{
    int across = 0, down = 0, widest = 0, tallest = 0;
    EachEntry([&](const CChartSerie& serie) {
        const CSize text = TextSize(dc, serie.GetName());
        // The 14 are 4 between symbol and name and 10 up to the next entry. Draw advances by the
        // same amounts, so change both together.
        across += text.cx + kSymbol.cx + 14;
        down += std::max(text.cy, kSymbol.cy) + 2;
        widest = std::max(widest, text.cx);
        tallest = std::max(tallest, text.cy);
    });
    // An entry adds at least 18, so zero means that there is none.
    if (!down)
        return {};
    // One name 40 wide gives 70 - 6 = 64: a margin of 2, the symbol's 16, a gap of 4, the name,
    // and 2 left over.
    return m_horizontal ? CSize(across - 6, std::max(kSymbol.cy, tallest) + 8)
                        : CSize(widest + kSymbol.cx + 12, down + 6);
}

CPoint CChartLegend::Place(const CRect& area, const CSize& size) const
{
    const int x = area.Width() / 2 - size.cx / 2, y = area.Height() / 2 - (size.cy + 2) / 2;
    switch (m_side) {
    case DockLeft: return {area.left + 3, y};
    case DockTop: return {x, area.top + 3};
    case DockBottom: return {x, area.bottom - (size.cy + 2)};
    default: return {area.right - (size.cx + 6), y};
    }
}

void CChartLegend::ClipArea(CRect& area, CDC* dc)
{
    // Emptied first, so that each early return leaves nothing to draw.
    m_rect.SetRectEmpty();
    if (!m_visible)
        return;
    m_font.SelectFont(dc);
    const CSize size = Measure(dc);
    m_font.UnselectFont(dc);
    if (!size.cx)
        return;
    // An undocked legend lies over the chart and leaves the area whole.
    if (!m_docked) {
        m_rect = CRect(CPoint(m_left, m_top), size + CSize(0, 2));
        return;
    }
    m_rect = CRect(Place(area, size), size);
    switch (m_side) {
    case DockRight: area.right = m_rect.left + 2; break;
    case DockLeft: area.left = DrawnRect().right - 3; break; // here the shadow falls on the chart's side
    case DockTop: area.top = m_rect.bottom + 2; break;
    case DockBottom: area.bottom = m_rect.top - 2; break;
    }
}

CRect CChartLegend::DrawnRect() const
{
    CRect drawn = m_rect;
    if (m_shadow && !m_rect.IsRectEmpty())
        drawn |= m_rect + CPoint(m_shadowDepth, m_shadowDepth);
    drawn.InflateRect(0, 0, 1, 1); // the frame
    // The frame's extra pixel would make an empty rectangle look filled, hence the test.
    return m_rect.IsRectEmpty() ? CRect() : drawn;
}

// --- drawing ---

void CChartLegend::Draw(CDC* dc) const
{
    if (!m_visible || m_rect.IsRectEmpty() || !CanDrawOn(dc))
        return;
    CPen frame(PS_SOLID, 0, RGB(0, 0, 0));
    const ContextScope scope(dc);
    // Shadow, background and frame go in this order, as each may cover part of the one before.
    if (m_shadow)
        dc->FillSolidRect(m_rect + CPoint(m_shadowDepth, m_shadowDepth), m_shadowColour);
    if (!m_transparent)
        dc->FillSolidRect(m_rect, m_backColour);
    dc->SelectObject(&frame);
    DrawOutline(dc, m_rect);

    dc->SetTextColor(m_textColour);
    m_font.SelectFont(dc);
    CRect symbol(m_rect.TopLeft() + CPoint(2, 5), kSymbol + CSize(0, 1));
    EachEntry([&](const CChartSerie& serie) {
        const CSize text = TextSize(dc, serie.GetName());
        DrawEntry(dc, serie, symbol, text);
        if (m_horizontal)
            symbol.OffsetRect(kSymbol.cx + text.cx + 14, 0);
        else
            symbol.OffsetRect(0, std::max(text.cy, kSymbol.cy) + 2);
    });
}

// The smaller one of symbol and name stands at the middle of the other.
void CChartLegend::DrawEntry(CDC* dc, const CChartSerie& serie, CRect symbol, const CSize& text) const
{
    // The symbol is a copy, so moving it leaves the caller's steps alone. Beside a text 20 high,
    // the symbol of 17 moves down by 10 - 8 = 2.
    CPoint place(symbol.right + 4, symbol.top);
    if (text.cy > kSymbol.cy)
        symbol.OffsetRect(0, text.cy / 2 - symbol.Height() / 2);
    else
        place.y = symbol.CenterPoint().y - text.cy / 2;
    WriteText(dc, place, serie.GetName());
    serie.DrawLegend(dc, symbol);
}

void CChartLegend::UndockLegend(int left, int top)
{
    // The fields are set directly, so that the chart is drawn once and not with half of the
    // change.
    m_docked = false;
    m_left = left;
    m_top = top;
    Refresh();
}
