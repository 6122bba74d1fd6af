#include "chart/ChartLogarithmicAxis.h"

#include "chart/ChartSerie.h"

// --- values and pixels ---

long CChartLogarithmicAxis::ValueToScreenStandard(double value) const
{
    const double low = std::log10(Low()), range = std::log10(High()) - low;
    if (!range)
        return PixelAt(GetAxisLenght() / 2);
    return PixelAt(value > 0 ? GetAxisLenght() * (std::log10(value) - low) / range : 0);
}

long CChartLogarithmicAxis::ValueToScreenDiscrete(double value) const
{
    const double decade = std::pow(10, std::floor(std::log10(Positive(value))));
    const long from = ValueToScreenStandard(decade), to = ValueToScreenStandard(decade * 10);
    return from + (to - from) / 2;
}

double CChartLogarithmicAxis::ScreenToValue(long pixel) const
{
    DrawDue();
    if (m_max == m_min || !GetAxisLenght())
        return Low();
    return Low() * std::pow(High() / Low(), OffsetOf(pixel) / GetAxisLenght());
}

// --- ticks ---

void CChartLogarithmicAxis::RefreshFirstTick()
{
    if (m_min <= 0 || m_max <= 0) {
        m_smallest = INFINITY;
        for (const CChartSerie* serie : m_series)
            if (const double value = serie->SmallestPositive(IsHorizontal()))
                m_smallest = std::min(m_smallest, value);
        if (!std::isfinite(m_smallest))
            m_smallest = 1;
        if (m_max > 0 && m_smallest >= m_max) // all points lie beyond
            m_smallest = m_max / 10;
    }
    m_firstTick = std::pow(10, std::trunc(std::log10(Low())));
    m_step = FindStep();
    if (m_step)
        m_firstTick = std::ceil(Low() / m_step - 1e-9) * m_step;
}

// As far apart as the texts at the upper end, where they are closest, need it.
double CChartLogarithmicAxis::FindStep() const
{
    const double room = IsHorizontal() ? 40 : 20, tenfold = 10;
    if (!IsZoomed() || m_discrete || High() <= Low() || High() >= tenfold * Low() || GetAxisLenght() <= room)
        return 0;
    return RoundStep(High() * (1 - std::pow(Low() / High(), room / GetAxisLenght())));
}

bool CChartLogarithmicAxis::GetNextTickValue(double current, double& next) const
{
    next = m_step ? (std::round(current / m_step) + 1) * m_step : current * 10;
    return IsWithinEnd(next, next);
}

std::string CChartLogarithmicAxis::GetTickLabel(double value) const
{
    const double power = std::log10(Positive(value));
    CString text;
    const int decimals = m_step ? DecimalsOfStep(m_step) : power < 0 ? static_cast<int>(-power + 0.1) : 0;
    text.Format("%.*f", decimals, Positive(value));
    return std::string(text);
}

// --- panning and scrolling: by factors ---

void CChartLogarithmicAxis::PanAxis(long fromPixel, long toPixel)
{
    const double by = ScreenToValue(fromPixel) / ScreenToValue(toPixel);
    SetZoomMinMax(Low() * by, High() * by);
}

double CChartLogarithmicAxis::StepFactor() const { return std::pow(High() / Low(), 0.1); }

void CChartLogarithmicAxis::GetScrollbarSteps(int& steps, int& current) const
{
    double min, max;
    GetSeriesMinMax(min, max);
    steps = current = 1;
    const double step = std::log(StepFactor());
    if (!step || max == min || min <= 0)
        return;
    steps = Near(std::ceil(std::log(max / min) / step));
    current = Near(std::trunc(std::log(Low() / min) / step));
}

void CChartLogarithmicAxis::SetAxisToScrollStep(int previous, int current, bool inverted)
{
    const double by = std::pow(StepFactor(), inverted ? previous - current : current - previous);
    SetZoomMinMax(Low() * by, High() * by);
}
