/*
 * Keeps the lines of a title, measures the room they need and paints them one under another.
 * Measuring and painting walk the lines through the same helper, so each line is sized and written
 * in the same font, and painting starts from the rectangle that was set beforehand.
 */
#include "chart/ChartTitle.h"

#include "chart/PaintTools.h"

void CChartTitle::AddString(const std::string& line)
{
    m_lines.push_back(line);
    Refresh();
}

void CChartTitle::RemoveAll()
{
    m_lines.clear();
    Refresh();
}

std::string CChartTitle::GetString(unsigned index) const { return index < m_lines.size() ? m_lines[index] : ""; }

constexpr int kAbove = 4, kBetween = 2;

// Calls visit(line, its size) with the line's font selected.
template <class Visit> void CChartTitle::EachLine(CDC* dc, Visit visit) const
{
    const ContextScope scope(dc);
    for (size_t i = 0; i < m_lines.size(); ++i) {
        const auto own = m_lineFonts.find(static_cast<int>(i));
        (own == m_lineFonts.end() ? m_font : own->second).SelectFont(dc);
        visit(m_lines[i], TextSize(dc, m_lines[i]));
    }
}

CSize CChartTitle::GetSize(CDC* dc) const
{
    if (!m_visible || m_lines.empty())
        return {};
    CSize size(0, kAbove);
    EachLine(dc, [&](const std::string&, const CSize& line) {
        size.cx = std::max(size.cx, line.cx + 2);
        size.cy += line.cy + kBetween;
    });
    return size;
}

void CChartTitle::Draw(CDC* dc) const
{
    if (!m_visible || !CanDrawOn(dc))
        return;
    int y = m_rect.top + kAbove;
    EachLine(dc, [&](const std::string& line, const CSize& size) {
        dc->SetTextColor(m_colour);
        WriteText(dc, {m_rect.left + std::abs(m_rect.Width()) / 2 - size.cx / 2, y}, line);
        y += size.cy + kBetween;
    });
}
