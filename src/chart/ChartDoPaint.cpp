#include "chart/ChartDoPaint.h"

#include "chart/PaintTools.h"

static constexpr COLORREF kColour = 0, kHandles = 0x808080;

CRect ChartDoPaint::GetInvalidRect() const
{
    CRect area = m_rect;
    area.InflateRect(4, 4);
    return area;
}

CRect ChartDoPaint::GetEditRect() const
{
    constexpr int kHeight = 20;
    CRect area(std::max(m_rect.left, m_plot->left), m_rect.top + 2, std::min(m_rect.right - 2, m_plot->right),
               m_rect.bottom - 2);
    if (area.Height() > kHeight)
        area.DeflateRect(0, (area.Height() - kHeight) / 2);
    return area;
}

void ChartDoPaint::SetValuePoint(int index, double y, double x)
{
    if (index >= 0 && index < ValueCount)
        m_values[index] = {y, x};
}

bool ChartDoPaint::HitTest(int x, int y) const
{
    CRect area = m_rect;
    area.InflateRect(2, 2);
    return area.PtInRect(CPoint(x, y));
}

int ChartDoPaint::HitTestPart(int x, int y) const
{
    if (m_rect.IsRectEmpty())
        return Nothing;
    const int l = m_rect.left, t = m_rect.top, r = m_rect.right, b = m_rect.bottom;
    const CRect parts[] = {{l - 1, t + 2, l + 1, b - 2}, {l - 2, t - 2, l + 2, t + 2}, {l + 2, t - 1, r - 2, t + 1},
                           {r - 2, t - 2, r + 2, t + 2}, {r - 1, t + 2, r + 1, b - 2}, {r - 2, b - 2, r + 2, b + 2},
                           {l + 2, b - 1, r - 2, b + 1}, {l - 2, b - 2, l + 2, b + 2}, m_rect};
    const auto hit = std::find_if(std::begin(parts), std::end(parts),
                                  [&](const CRect& part) { return part.PtInRect(CPoint(x, y)); });
    return hit != std::end(parts) ? static_cast<int>(hit - parts) + Left : Nothing;
}

void ChartDoPaint::FollowValues()
{
    const auto x = [this](int index) { return m_manager->GetXPointFromVal(m_values[index].x); };
    const auto y = [this](int index) { return m_manager->GetYPointFromVal(m_values[index].y); };
    m_rect.SetRect(x(TopLeftValue), y(TopLeftValue), x(TopRightValue), y(BottomRightValue));
    m_rect.NormalizeRect(); // an axis may run the other way by now
    m_start = CPoint(x(StartValue), y(StartValue));
    m_end = CPoint(x(EndValue), y(EndValue));
}

void ChartDoPaint::Draw(CDC* dc)
{
    if (!m_selected)
        FollowValues();
    const ContextScope scope(dc, *m_plot);
    dc->SelectStockObject(NULL_BRUSH);
    CBrush brush(kColour);
    switch (m_kind) {
    case Text: {
        CFont font;
        font.CreateFont(14, 0, 0, 0, FW_NORMAL, FALSE, FALSE, FALSE, 0, 0, 0, 0, FF_SWISS, "宋体");
        CFont* before = dc->SelectObject(&font);
        dc->SetTextColor(kColour);
        CRect area = m_rect;
        dc->DrawText(m_text, area, DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX);
        dc->SelectObject(before);
        break;
    }
    case Arrow: DrawArrow(dc); break;
    case Rectangle: dc->FrameRect(m_rect, &brush); break;
    case Ellipse: dc->Ellipse(m_rect); break;
    }
    if (m_selected)
        DrawHandles(dc);
}

void ChartDoPaint::DrawHandles(CDC* dc) const
{
    CBrush brush(kHandles);
    for (const CPoint corner : {m_rect.TopLeft(), CPoint(m_rect.right, m_rect.top), m_rect.BottomRight(),
                                CPoint(m_rect.left, m_rect.bottom)}) {
        const CRect handle(corner.x - 2, corner.y - 2, corner.x + 2, corner.y + 2);
        dc->FillRect(handle, &brush);
    }
    dc->FrameRect(m_rect, &brush);
}

void ChartDoPaint::DrawArrow(CDC* dc) const
{
    constexpr double kLength = 10, kWing = 50; // radians: about 15 degrees beside the shaft
    if (m_start == m_end)
        return;
    const double dx = m_end.x - m_start.x, dy = m_end.y - m_start.y;
    const double along = dx ? std::atan(dy / dx) : 3.1415926 / 2;
    const int back = m_start.x > m_end.x || (m_start.x == m_end.x && m_start.y > m_end.y) ? 1 : -1;
    const auto wing = [&](double angle) {
        return CPoint(static_cast<int>(m_end.x + back * std::cos(angle) * kLength),
                      static_cast<int>(m_end.y + back * std::sin(angle) * kLength));
    };
    CPen pen(PS_SOLID, 1, kColour);
    CBrush brush(kColour);
    dc->SelectObject(&pen);
    dc->SelectObject(&brush);
    dc->MoveTo(m_start);
    dc->LineTo(m_end);
    const POINT head[] = {m_end, wing(along + kWing), wing(along - kWing)};
    dc->Polygon(head, 3);
}
