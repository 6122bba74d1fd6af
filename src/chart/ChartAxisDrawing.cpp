// How an axis claims room beside the plot, and what it draws there.
#include "chart/ChartCtrl.h"
#include "chart/ChartSerie.h"
#include "chart/PaintTools.h"

// --- layout ---

void CChartAxis::SetAxisSize(const CRect& layout, const CRect& plot)
{
    m_start = m_horizontal ? plot.left : plot.bottom;
    m_end = m_horizontal ? plot.right : plot.top;
    m_rect = layout;
    if (m_horizontal)
        (m_secondary ? m_rect.bottom : m_rect.top) = m_secondary ? plot.top : plot.bottom;
    else
        (m_secondary ? m_rect.left : m_rect.right) = m_secondary ? plot.right : plot.left;
}

void CChartAxis::Recalculate()
{
    if (m_automaticTicks)
        RefreshTickIncrement();
    RefreshFirstTick();
}

// The angle that sine and cosine take, half a circle being 3 long.
static double Slope(int degrees) { return degrees * 3.0 / 180; }

int CChartAxis::ClipMargin(CRect layout, CRect& plot, CDC* dc)
{
    m_reachesPlot = false;
    if (!m_visible)
        return 0;
    const auto claim = [this](int pixels) {
        if (m_automaticMargin)
            m_margin = pixels;
        m_reachesPlot = m_margin < pixels || (m_slanted && m_horizontal && m_secondary);
    };
    const CSize largest = GetLargestTick(dc), title = m_label.GetSize(dc);
    if (m_horizontal) {
        const double angle = m_slanted ? Slope(std::abs(m_slope)) : 0;
        m_textHeight = static_cast<int>(std::abs(std::sin(angle) * largest.cx))
                       + static_cast<int>(std::abs(std::cos(angle) * largest.cy));
        claim(6 + title.cy + m_textHeight);
        if (m_secondary)
            plot.top = std::max(plot.top, layout.top + m_margin);
        else
            plot.bottom = std::min(plot.bottom, layout.bottom - m_margin);
        plot.right = std::min(plot.right, layout.right - (largest.cx / 2 + 3)); // room for half of the last text
    } else {
        claim(8 + largest.cx + title.cx + 2);
        if (m_secondary)
            plot.right = std::min(plot.right, layout.right - m_margin);
        else
            plot.left = std::max(plot.left, layout.left + m_margin);
        plot.top = std::max(plot.top, layout.top + largest.cy / 2 + 3);
    }
    return m_margin;
}

// --- ticks ---

template <class Visit> void CChartAxis::EachTick(Visit visit) const
{
    if (m_max == m_min) {
        visit(m_min);
        return;
    }
    double tick = GetFirstTickValue(), next;
    visit(tick);
    for (long room = GetAxisLenght(); room > 0 && GetNextTickValue(tick, next) && next > tick; --room)
        visit(tick = next);
}

bool CChartAxis::IsOnAxis(long pixel) const
{
    return m_horizontal ? pixel >= m_start && pixel <= m_end : pixel <= m_start && pixel >= m_end;
}

CSize CChartAxis::GetLargestTick() const
{
    return m_parent && CanDrawOn(m_parent->GetDC()) ? GetLargestTick(m_parent->GetDC()) : CSize();
}

CSize CChartAxis::GetLargestTick(CDC* dc) const
{
    const ContextScope scope(dc);
    m_font.SelectFont(dc);
    CSize largest;
    const auto measure = [&](const std::string& text) {
        const CSize size = TextSize(dc, text);
        largest = CSize(std::max(largest.cx, size.cx), std::max(largest.cy, size.cy));
    };
    EachTick([&](double tick) {
        if (m_max == m_min || IsOnAxis(ValueToScreen(tick)))
            measure(GetTickLabel(tick));
    });
    if (m_customTicks && m_activeSeries)
        for (unsigned i = 0; i < m_activeSeries->GetPointsCount(); ++i)
            if (const void* text = m_activeSeries->GetUserData(i))
                measure(static_cast<const char*>(text));
    return largest;
}

std::string CChartAxis::CustomText(double tick) const
{
    constexpr double kNear = 1e-6; // as far as a point may lie from its tick
    const bool isShown = m_activeSeries && tick >= m_min - kNear && tick <= m_max + kNear;
    const unsigned point = !isShown ? kNoPoint : m_max == m_min ? 0 : m_activeSeries->PointAtX(tick);
    const auto text = isShown ? static_cast<const char*>(m_activeSeries->GetUserData(point)) : nullptr;
    return text && *text ? text : " ";
}

std::string CChartAxis::TickText(double tick) const { return m_customTicks ? CustomText(tick) : GetTickLabel(tick); }

// Upright texts must not run together, or figures read like others: then every second tick has one, or every third ...,
// counted from 0 so that they stay while the axis moves. Texts of the host's that stand here and there give way one by
// one, and so does the first one where the edge has pushed it towards the next.
std::vector<bool> CChartAxis::FindTexts(CDC* dc) const
{
    const int gap = m_horizontal ? 6 : 0;
    struct Text
    {
        double tick;
        int middle, length; // along the axis; none: nothing is written there
        bool isPushed;
    };
    CRect surface;
    dc->GetClipBox(surface);
    std::vector<Text> texts;
    EachTick([&](double tick) {
        const int at = static_cast<int>(ValueToScreen(tick));
        const std::string text = !(m_horizontal && m_slanted) && IsOnAxis(at) ? TickText(tick) : "";
        const CSize size = text.empty() || text == " " ? CSize() : TextSize(dc, text);
        const int length = m_horizontal ? size.cx : size.cy * 3 / 4;        // figures are lower than their line
        const int leftmost = m_horizontal ? surface.left + length / 2 : at; // see DrawTickText
        texts.push_back({tick, std::max(at, leftmost), length, at < leftmost});
    });
    const double step = texts.size() > 1 ? texts[1].tick - texts[0].tick : 0;
    const bool isEven = step && std::abs(texts.back().tick - texts[0].tick - step * (texts.size() - 1)) < step / 100;
    const double first = isEven ? std::round(texts[0].tick / step) : 0;
    const auto isWritten = [](const Text& text) { return text.length > 0; };
    const auto begin = std::find_if(texts.begin(), texts.end(), isWritten);
    const auto end = std::find_if(texts.rbegin(), std::make_reverse_iterator(begin), isWritten).base();
    const bool isRow = std::all_of(begin, end, isWritten);
    std::vector<bool> chosen;
    for (size_t every = 1;; ++every) {
        chosen.assign(texts.size(), true);
        const Text* last = nullptr;
        bool touch = false;
        for (size_t i = 0; i < texts.size(); ++i) {
            const Text& text = texts[i];
            chosen[i] = std::fmod(first + i, every) == 0;
            if (!chosen[i] || !text.length)
                continue;
            const bool meets = last && std::abs(text.middle - last->middle) < (text.length + last->length) / 2 + gap;
            if (meets && !last->isPushed) {
                touch = isRow;
                chosen[i] = false;
                continue;
            }
            if (meets)
                chosen[last - texts.data()] = false;
            last = &text;
        }
        if (!touch || every >= texts.size())
            return chosen;
    }
}

COLORREF CChartAxis::TickColour(double value) const
{
    if (!m_arrests)
        return m_textColour;
    const double difference = value - m_arrestsValue;
    if (std::abs(difference) <= 1e-9 * std::max(1.0, std::abs(value))) // ticks are calculated
        return m_equal;
    return difference > 0 ? m_above : m_below;
}

// --- drawing ---

void CChartAxis::Draw(CDC* dc)
{
    if (!m_visible || !CanDrawOn(dc))
        return;
    {
        const ContextScope scope(dc);
        CPen pen(PS_SOLID, 0, m_axisColour);
        dc->SelectObject(&pen);
        DrawLine(dc);
        DrawLabel(dc);
        m_font.SelectFont(dc);
        m_grid.ClearTicks();
        const std::vector<bool> hasText = FindTexts(dc);
        size_t index = 0;
        EachTick([&](double tick) { DrawTick(dc, tick, hasText[index++]); });
    }
    m_grid.Draw(dc);
}

void CChartAxis::DrawLine(CDC* dc) const
{
    if (m_horizontal) {
        const int y = m_secondary ? m_rect.bottom - 1 : m_rect.top + 1;
        dc->MoveTo(m_start, y);
        dc->LineTo(m_end, y);
    } else {
        const int x = m_secondary ? m_rect.left + 1 : m_rect.right - 1;
        dc->MoveTo(x, m_start);
        dc->LineTo(x, m_end);
    }
}

// Beyond the texts, seen from the plot.
void CChartAxis::DrawLabel(CDC* dc)
{
    const CSize title = m_label.GetSize(dc);
    m_textTop = m_rect.top + 5 + (m_secondary ? title.cy : 0);
    if (!title.cx)
        return;
    const int middle = std::abs(m_start + m_end) / 2;
    if (m_horizontal)
        m_label.SetPosition(middle - title.cx / 2,
                            m_secondary ? m_rect.top : m_rect.top + m_textHeight + (m_slanted ? 6 : 2), dc);
    else
        m_label.SetPosition(m_secondary ? m_rect.right - title.cx - 2 : m_rect.left, middle + title.cy / 2, dc);
    m_label.Draw(dc);
}

// In discrete mode the mark sits between two cells, the text in the middle of one.
void CChartAxis::DrawTick(CDC* dc, double value, bool hasText)
{
    const int tick = static_cast<int>(GetTickPos(value));
    m_grid.AddTick(tick);
    if (IsOnAxis(tick))
        DrawMark(dc, tick);
    const int at = static_cast<int>(ValueToScreen(value));
    if (!hasText || !IsOnAxis(at))
        return;
    const std::string text = TickText(value);
    dc->SetTextColor(TickColour(value));
    DrawTickText(dc, text, at);
}

void CChartAxis::DrawMark(CDC* dc, int tick) const
{
    constexpr int kLength = 3;
    if (m_horizontal) {
        const int y = m_secondary ? m_rect.bottom - 1 : m_rect.top + 1;
        dc->MoveTo(tick, y);
        dc->LineTo(tick, m_secondary ? y - kLength : y + kLength);
    } else {
        const int x = m_secondary ? m_rect.left + 1 : m_rect.right - 1;
        dc->MoveTo(x, tick);
        dc->LineTo(m_secondary ? x + kLength : x - kLength, tick);
    }
}

void CChartAxis::DrawTickText(CDC* dc, const std::string& text, int at) const
{
    const CSize size = TextSize(dc, text);
    CRect surface; // the first text of an axis would often leave it
    dc->GetClipBox(surface);
    CPoint place(m_secondary ? m_rect.left + 6 : m_rect.right - 4,
                 std::min(at - size.cy / 2, surface.bottom - size.cy));
    if (m_horizontal) {
        place = HorizontalTextAt(at, size);
        if (!HasRoomFor(place, size, std::max(surface.right, m_rect.right + 3))) // paper begins without an edge
            return;
        if (m_slanted)
            m_slantedFont.SelectFont(dc);
        else
            place.x = std::max(place.x, surface.left);
    }
    const bool endsThere = !m_horizontal && !m_secondary;
    if (!m_horizontal && (endsThere ? place.x - size.cx < surface.left : place.x + size.cx > surface.right))
        return; // the host's margin is too small: a figure without its ends would read like another one
    dc->SetTextAlign(endsThere ? TA_RIGHT : TA_LEFT);
    WriteText(dc, place, text);
    if (m_horizontal && m_slanted)
        m_slantedFont.UnselectFont(dc);
}

// Upright texts stand centred below the tick. Slanted ones end at it when they rise, and begin there when they fall;
// above the plot it is the other way round.
CPoint CChartAxis::HorizontalTextAt(int at, const CSize& size) const
{
    constexpr int kUpright = 15;
    if (!m_slanted || std::abs(m_slope) < kUpright)
        return {at - size.cx / 2, m_textTop};
    const double angle = Slope(std::abs(m_slope));
    const double sine = std::abs(std::sin(angle)), cosine = std::abs(std::cos(angle));
    const int across = static_cast<int>(cosine * size.cx);
    if (m_slope > 0)
        return {m_secondary ? at - static_cast<int>(sine * size.cy / 2) : at - across - 1,
                m_textTop + static_cast<int>(sine * size.cx)};
    return {m_secondary ? static_cast<int>(at - across + sine * size.cy) : at + static_cast<int>(sine * size.cy) / 2,
            m_textTop};
}

// A text may take two thirds of the room beside the axis; one that rises needs room at the left.
bool CChartAxis::HasRoomFor(const CPoint& text, const CSize& size, int surfaceRight) const
{
    const int width = static_cast<int>(std::abs(std::cos(Slope(std::abs(m_slope)))) * size.cx + 0.5);
    return (m_slope <= 0 && text.x + width < m_end + (surfaceRight - m_end) * 2 / 3)
           || (m_slope >= 0 && text.x > (m_secondary ? 5 : 8));
}

// --- looks ---

void CChartAxis::SetFont(int size, const std::string& face)
{
    m_font = m_slantedFont = CChartFont(face, size);
    m_slantedFont.SetEscapement(m_slope * 10);
    Refresh();
}

void CChartAxis::SetMarginSize(bool automatic, int pixels)
{
    m_automaticMargin = automatic;
    m_margin = pixels;
    Refresh();
}

void CChartAxis::SetAppendUnit(bool append, const std::string& unit)
{
    m_appendUnit = append;
    m_unit = unit;
    Refresh();
}

void CChartAxis::SetSlopeDegree(short degrees)
{
    m_slope = std::clamp<short>(degrees, -90, 90);
    m_slantedFont.SetEscapement(m_slope * 10);
    Refresh();
}

void CChartAxis::SetArrestsTickColor(COLORREF above, COLORREF equal, COLORREF below)
{
    m_above = above;
    m_equal = equal;
    m_below = below;
    Refresh();
}
