#include "chart/ChartAxisLabel.h"

#include "chart/ChartCtrl.h"
#include "chart/ContextScope.h"

void CChartAxisLabel::Refresh()
{
    if (m_parent)
        m_parent->RefreshCtrl();
}

void CChartAxisLabel::SetVisible(bool visible)
{
    m_visible = visible;
    Refresh();
}

void CChartAxisLabel::SetColor(COLORREF colour)
{
    m_colour = colour;
    Refresh();
}

void CChartAxisLabel::SetText(const std::string& text)
{
    m_text = text;
    Refresh();
}

void CChartAxisLabel::SetFont(int size, const std::string& face) { SetFont(CChartFont(face, size)); }

void CChartAxisLabel::SetFont(const CChartFont& font)
{
    m_font = font;
    m_font.SetVertical(!m_horizontal);
    Refresh();
}

void CChartAxisLabel::SetTileDisplay(bool)
{
    m_tiled = true;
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
    const CSize text = dc->GetTextExtent(m_text.c_str(), static_cast<int>(m_text.size())) + CSize(4, 4);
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
    const CPoint at = m_rect.TopLeft() + (m_horizontal ? CPoint(0, 2) : CPoint(2, 0));
    dc->TextOut(at.x, at.y, m_text.c_str(), static_cast<int>(m_text.size()));
}
