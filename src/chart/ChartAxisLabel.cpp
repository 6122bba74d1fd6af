/*
 * Measures, places and writes the title of an axis. GetSize serves both the axis's margin and the
 * rectangle that SetPosition keeps, and Draw writes at the corner of that rectangle, so the
 * position has to be set first.
 */
#include "chart/ChartAxisLabel.h"

#include "chart/PaintTools.h"

void CChartAxisLabel::SetFont(int size, const std::string& face) { SetFont(CChartFont(face, size)); }

void CChartAxisLabel::SetFont(const CChartFont& font)
{
    m_font = font;
    // A font handed in may have another direction; the title's own one wins.
    m_font.SetVertical(!m_horizontal);
    Refresh();
}

void CChartAxisLabel::SetHorizontal(bool horizontal)
{
    m_horizontal = horizontal;
    m_font.SetVertical(!horizontal);
}

CSize CChartAxisLabel::GetSize(CDC* dc) const
{
    if (!m_visible || m_text.empty() || !CanDrawOn(dc))
        return {};
    m_font.SelectFont(dc);
    // A text of 60 by 12 takes 64 by 16, or 16 by 64 when it is turned.
    const CSize text = TextSize(dc, m_text) + CSize(4, 4);
    m_font.UnselectFont(dc);
    return m_horizontal ? text : CSize(text.cy, text.cx);
}

void CChartAxisLabel::SetPosition(int x, int y, CDC* dc) { m_rect = CRect(CPoint(x, y), GetSize(dc)); }

void CChartAxisLabel::Draw(CDC* dc) const
{
    if (!m_visible || m_text.empty() || !CanDrawOn(dc))
        return;
    const ContextScope scope(dc);
    dc->SetTextColor(m_colour);
    m_font.SelectFont(dc);
    WriteText(dc, m_rect.TopLeft() + (m_horizontal ? CPoint(0, 2) : CPoint(2, 0)), m_text);
}
