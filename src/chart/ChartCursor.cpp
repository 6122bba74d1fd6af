#include "chart/ChartCtrl.h"
#include "chart/PaintTools.h"

unsigned CChartCursor::m_uNextFreeId = 0;

void CChartCursor::SetColor(COLORREF colour)
{
    m_colour = colour;
    m_parent->RefreshCtrl();
}

void CChartCursor::CursorMoved(double x, double y)
{
    const std::weak_ptr<const bool> here = m_here;
    for (CChartCursorListener* listener : std::vector(m_listeners)) {
        listener->OnCursorMoved(this, x, y);
        if (here.expired())
            return;
    }
}

void CChartCursor::Repaint() { m_parent->CursorsChanged(); }

// --- the cross-hair ---

void CChartCrossHairCursor::OnMouseMove(CPoint point)
{
    m_at = point;
    Repaint();
    m_told = GetValues();
    if (m_told)
        CursorMoved(m_told->first, m_told->second);
}

auto CChartCrossHairCursor::GetValues() const -> Values
{
    if (!m_at || !m_horizontal || !m_vertical)
        return {};
    return std::pair(m_horizontal->ScreenToValue(m_at->x), m_vertical->ScreenToValue(m_at->y));
}

void CChartCrossHairCursor::OnAxisReplaced(const CChartAxis* before, CChartAxis* now)
{
    for (CChartAxis** axis : {&m_horizontal, &m_vertical})
        if (*axis == before)
            *axis = now;
}

void CChartCrossHairCursor::SetTipFont(int size, const std::string& face)
{
    m_tipSize = size;
    m_tipFace = face;
    Repaint();
}

void CChartCrossHairCursor::Draw(CDC* dc)
{
    if (!m_at)
        return;
    const CRect plot = m_parent->GetPlottingRect();
    CPen pen(PS_SOLID, 1, m_colour);
    const ContextScope scope(dc);
    dc->SelectObject(&pen);
    // The chart may have become smaller under it, and hosts move it over charts of another size.
    const bool hasUpright = m_at->x >= plot.left && m_at->x <= plot.right;
    const bool hasLevel = m_at->y >= plot.top && m_at->y <= plot.bottom;
    if (hasUpright) {
        dc->MoveTo(m_at->x, plot.top);
        dc->LineTo(m_at->x, plot.bottom);
    }
    if (hasLevel) {
        dc->MoveTo(plot.left, m_at->y);
        dc->LineTo(plot.right, m_at->y);
    }
    CFont font; // the boxes are as large as their texts in it
    font.CreatePointFont(m_tipSize, m_tipFace.c_str(), dc);
    dc->SelectObject(&font);
    if (hasLevel && m_tip && m_vertical)
        DrawTip(dc, plot);
    if (hasUpright && HasHorizontalTip())
        DrawHorizontalTip(dc, plot);
}

// The left edge of a box that can be read whole, as near to this one as can be.
int CChartCrossHairCursor::Within(int left, int width) const
{
    CRect client;
    m_parent->GetClientRect(client);
    return std::max<int>(0, std::min<int>(left, client.right - width));
}

void CChartCrossHairCursor::DrawTip(CDC* dc, const CRect& plot) const
{
    const std::string text = m_vertical->WrapGetTickLabel(m_vertical->ScreenToValue(m_at->y));
    const CSize size = TextSize(dc, text), box = size + CSize(6, 2);
    const int left = m_vertical->GetPosition() ? plot.right + 1 : plot.left - 1 - box.cx;
    DrawBox(dc, CRect({Within(left, box.cx), m_at->y - size.cy / 2 - 1}, box), text);
}

// Below a bottom axis, above one on top.
void CChartCrossHairCursor::DrawHorizontalTip(CDC* dc, const CRect& plot) const
{
    const std::string& text = m_horizontalText;
    if (text.empty())
        return;
    const CSize box = TextSize(dc, text) + CSize(8, 2);
    const int left = std::max<int>(plot.left, std::min<int>(m_at->x - box.cx / 2, plot.right - box.cx));
    const int top = m_horizontal->GetPosition() ? plot.bottom + 1 : plot.top - box.cy - 1;
    DrawBox(dc, CRect({Within(left, box.cx), top}, box), text);
}

void CChartCrossHairCursor::DrawBox(CDC* dc, const CRect& box, const std::string& text) const
{
    const ContextScope scope(dc);
    CPen border(PS_SOLID, 0, m_tipBorder);
    CBrush back(m_tipBack);
    dc->SelectObject(&border);
    dc->SelectObject(&back);
    dc->SetTextColor(m_tipText);
    dc->Rectangle(box);
    WriteText(dc, box.TopLeft() + CSize(5, 1), text);
}

// --- the line that is dragged ---

int CChartDragLineCursor::Along(CPoint point) const { return m_axis->IsHorizontal() ? point.x : point.y; }

int CChartDragLineCursor::Pixel() const { return m_value ? static_cast<int>(m_axis->ValueToScreen(*m_value)) : 0; }

void CChartDragLineCursor::SetPosition(double value)
{
    m_value = value;
    Repaint();
}

void CChartDragLineCursor::OnMouseButtonDown(CPoint point)
{
    constexpr int kReach = 3;
    if (m_axis && abs(Along(point) - Pixel()) <= kReach)
        m_dragging = true;
}

void CChartDragLineCursor::OnMouseMove(CPoint point)
{
    if (!m_dragging || !m_axis)
        return;
    const double value = m_axis->ScreenToValue(Along(point));
    SetPosition(value);
    m_axis->IsHorizontal() ? CursorMoved(value, 0) : CursorMoved(0, value);
}

void CChartDragLineCursor::OnAxisReplaced(const CChartAxis* before, CChartAxis* now)
{
    if (m_axis == before)
        m_axis = now;
}

void CChartDragLineCursor::Draw(CDC* dc)
{
    if (!m_axis)
        return;
    const CRect plot = m_parent->GetPlottingRect();
    const bool upright = m_axis->IsHorizontal();
    const int pixel = Pixel();
    if (pixel < (upright ? plot.left : plot.top) || pixel > (upright ? plot.right : plot.bottom))
        return;
    CPen pen(PS_SOLID, 1, m_colour);
    const ContextScope scope(dc);
    dc->SelectObject(&pen);
    dc->MoveTo(upright ? pixel : plot.left, upright ? plot.top : pixel);
    dc->LineTo(upright ? pixel : plot.right, upright ? plot.bottom : pixel);
}

// --- making them ---

CChartCrossHairCursor* CChartCtrl::CreateCrossHairCursor(bool secondaryHorizontal, bool secondaryVertical)
{
    CChartAxis *horizontal = HorizontalAxis(secondaryHorizontal), *vertical = VerticalAxis(secondaryVertical);
    if (!horizontal || !vertical)
        return nullptr;
    auto cursor = new CChartCrossHairCursor(this, horizontal, vertical);
    AttachCustomCursor(cursor);
    return cursor;
}

CChartDragLineCursor* CChartCtrl::CreateDragLineCursor(EAxisPos position)
{
    CChartAxis* axis = GetAxis(position);
    if (!axis)
        return nullptr;
    auto cursor = new CChartDragLineCursor(this, axis);
    AttachCustomCursor(cursor);
    return cursor;
}
