/*
 * Sets up a chart for single bars and widens its axes as they come. OnCreate makes the two axes
 * and the first looks; each AddBar then creates a series of one point, widens the range kept in
 * the members and hands it to both axes. The setters pass their values on to axes, title and
 * legend, and those for an axis pass over one that is gone.
 */
#include "chart/ChartBarCtrl.h"

#include "chart/ChartBarSerie.h"
#include "chart/ChartStandardAxis.h"

unsigned CChartBarCtrl::m_nextGroup = 0;

BEGIN_MESSAGE_MAP(CChartBarCtrl, CChartCtrl)
    ON_WM_CREATE()
END_MESSAGE_MAP()

int CChartBarCtrl::OnCreate(LPCREATESTRUCT create)
{
    constexpr COLORREF kPaleGreen = 0xD6FFB0;
    const int result = CChartCtrl::OnCreate(create);
    // Going on would put the first looks over those the host has chosen since.
    if (GetLeftAxis() && GetBottomAxis()) // the chart has been there, in another window
        return result;
    const ChartBatch batch(*this);
    SetPanEnabled(false);
    SetZoomEnabled(false);
    SetEdgeType(EDGE_SUNKEN);
    CChartCtrl::SetBackColor(0);
    CChartCtrl::SetBackGradient(0xFFFFFF, kPaleGreen, GRADIENT_VERTICAL);
    // The axes have to be there before the line and text colours are set, as those setters skip a
    // missing axis.
    CreateStandardAxis(LeftAxis);
    CreateStandardAxis(BottomAxis);
    SetLineColor(0);
    SetBottomTextColor(0);
    SetLeftTextColor(0);
    GetLegend()->SetBackColor(kPaleGreen);
    GetLegend()->SetShadowDepth(5);
    return result;
}

CChartBarSerie* CChartBarCtrl::AddBar(double x, double y, const std::string& name, COLORREF colour, bool shadow)
{
    const ChartBatch batch(*this);
    CChartBarSerie* const bar = CreateBarSerie();
    if (!bar)
        return nullptr;
    // The first bar replaces the starting range of x, while y keeps at least 10. A bar at x = 3
    // with y = 4 gives 2.5 to 3.5 and 0 to 10.5; a second at x = 5 with y = 12 gives 2.5 to 5.5
    // and 0 to 12.5.
    if (std::exchange(m_isEmpty, false))
        m_xMin = m_xMax = x;
    m_xMin = std::min(m_xMin, x);
    m_xMax = std::max(m_xMax, x);
    m_yMax = std::max(m_yMax, y);

    bar->SetSeriesOrdering(NoOrdering);
    // The bar stands on the value 0, not where the axes cross.
    bar->SetBaseLine(false, 0);
    bar->EnableShadow(shadow);
    bar->SetName(name);
    // Alone in its group, a bar is centred on its x; in a shared one it would be moved aside for
    // the others.
    bar->SetGroupId(m_nextGroup++);
    bar->AddPoint(x, y);
    // Without the high byte, which is no part of an RGB colour. The default leaves the series the
    // colour it was created with.
    if (colour != kDefaultColour)
        bar->SetColor(colour & 0xFFFFFF);
    SetBottomMinMax(m_xMin - 0.5, m_xMax + 0.5);
    SetLeftMinMax(0, m_yMax + 0.5);
    return bar;
}

void CChartBarCtrl::SetLineColor(COLORREF colour)
{
    const ChartBatch batch(*this);
    SetBorderColor(colour);
    for (CChartAxis* axis : {GetBottomAxis(), GetLeftAxis()})
        if (axis) {
            axis->SetAxisColor(colour);
            axis->GetGrid()->SetColor(colour);
        }
}

// --- axes; the host may have taken them away ---

static void SetRange(CChartAxis* axis, double min, double max)
{
    // Without an axis the range is dropped, but AddBar keeps its own and hands over the whole of
    // it with the next bar.
    if (axis)
        axis->SetMinMax(min, max);
}
void CChartBarCtrl::SetBottomMinMax(double min, double max) { SetRange(GetBottomAxis(), min, max); }
void CChartBarCtrl::SetLeftMinMax(double min, double max) { SetRange(GetLeftAxis(), min, max); }

void CChartBarCtrl::SetIncrement(CChartAxis* axis, bool automatic, double increment)
{
    // The cast gives null for a missing axis as well as for one of another kind; both keep their
    // ticks as they are.
    if (const auto standard = dynamic_cast<CChartStandardAxis*>(axis))
        standard->SetTickIncrement(automatic, increment);
    RefreshCtrl();
}
void CChartBarCtrl::SetBottomTickIncrement(bool a, double increment) { SetIncrement(GetBottomAxis(), a, increment); }
void CChartBarCtrl::SetLeftTickIncrement(bool a, double increment) { SetIncrement(GetLeftAxis(), a, increment); }

static void SetTextColour(CChartAxis* axis, COLORREF colour)
{
    if (axis)
        axis->SetTextColor(colour);
}
void CChartBarCtrl::SetBottomTextColor(COLORREF colour) { SetTextColour(GetBottomAxis(), colour); }
void CChartBarCtrl::SetLeftTextColor(COLORREF colour) { SetTextColour(GetLeftAxis(), colour); }

static void SetText(CChartAxis* axis, const std::string& text)
{
    if (axis)
        axis->GetLabel()->SetText(text);
}
void CChartBarCtrl::SetBottomText(const std::string& text) { SetText(GetBottomAxis(), text); }
void CChartBarCtrl::SetLeftText(const std::string& text) { SetText(GetLeftAxis(), text); }

// --- title and legend ---

void CChartBarCtrl::SetTitle(const std::string& line) { GetTitle()->AddString(line); }
void CChartBarCtrl::SetTitleColor(COLORREF colour) { GetTitle()->SetColor(colour); }
void CChartBarCtrl::SetTitleFont(int size, const std::string& face) { GetTitle()->SetFont(size, face); }
void CChartBarCtrl::SetLegendColor(COLORREF colour) { GetLegend()->SetBackColor(colour); }
void CChartBarCtrl::SetLegendVisible(bool visible) { GetLegend()->SetVisible(visible); }
void CChartBarCtrl::SetLegendHorizontalMode(bool horizontal) { GetLegend()->SetHorizontalMode(horizontal); }
void CChartBarCtrl::SetLegendDock(CChartLegend::DockSide side) { GetLegend()->DockLegend(side); }
