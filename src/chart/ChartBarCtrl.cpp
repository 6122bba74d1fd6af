#include "chart/ChartBarCtrl.h"

#include "chart/ChartBarSerie.h"
#include "chart/ChartStandardAxis.h"

unsigned CChartBarCtrl::m_nextGroup = 0;

BEGIN_MESSAGE_MAP(CChartBarCtrl, CChartCtrl)
    ON_WM_CREATE()
END_MESSAGE_MAP()

namespace {

// Several changes, one drawing.
class OneDrawing
{
public:
    explicit OneDrawing(CChartCtrl& chart) : m_chart(chart) { m_chart.EnableRefresh(false); }
    ~OneDrawing() { m_chart.EnableRefresh(true); }

private:
    CChartCtrl& m_chart;
};

}

int CChartBarCtrl::OnCreate(LPCREATESTRUCT create)
{
    constexpr COLORREF kPaleGreen = 0xD6FFB0;
    const int result = CChartCtrl::OnCreate(create);
    const OneDrawing one(*this);
    SetPanEnabled(false);
    SetZoomEnabled(false);
    SetEdgeType(EDGE_SUNKEN);
    CChartCtrl::SetBackColor(0);
    CChartCtrl::SetBackGradient(0xFFFFFF, kPaleGreen, GRADIENT_VERTICAL);
    m_left = CreateStandardAxis(LeftAxis);
    m_bottom = CreateStandardAxis(BottomAxis);
    SetLineColor(0);
    SetBottomTextColor(0);
    SetLeftTextColor(0);
    GetLegend()->SetBackColor(kPaleGreen);
    GetLegend()->SetShadowDepth(5);
    return result;
}

CChartBarSerie* CChartBarCtrl::AddBar(double x, double y, const std::string& name, COLORREF colour, bool shadow)
{
    const OneDrawing one(*this);
    CChartBarSerie* const bar = CreateBarSerie();
    if (!bar)
        return nullptr;
    if (std::exchange(m_isEmpty, false))
        m_xMin = m_xMax = x;
    m_xMin = std::min(m_xMin, x);
    m_xMax = std::max(m_xMax, x);
    m_yMax = std::max(m_yMax, y);

    bar->SetSeriesOrdering(NoOrdering);
    bar->SetBaseLine(false, 0);
    bar->EnableShadow(shadow);
    bar->SetName(name);
    bar->SetGroupId(m_nextGroup++);
    bar->AddPoint(x, y);
    if (colour != kDefaultColour)
        bar->SetColor(colour & 0xFFFFFF);
    SetBottomMinMax(m_xMin - 0.5, m_xMax + 0.5);
    SetLeftMinMax(0, m_yMax + 0.5);
    return bar;
}

void CChartBarCtrl::SetLineColor(COLORREF colour)
{
    const OneDrawing one(*this);
    SetBorderColor(colour);
    for (CChartAxis* axis : {GetBottomAxis(), GetLeftAxis()})
        if (axis) {
            axis->SetAxisColor(colour);
            axis->GetGrid()->SetColor(colour);
        }
}
