/*
 * Places values by their logarithm between Low() and High(), and finds ticks, labels, panning and
 * scrolling to match. RefreshFirstTick() settles m_smallest first, since Low() and High() fall
 * back on it for ends of 0 and less, and then chooses the kind of ticks by which
 * GetNextTickValue() and GetTickLabel() go on. Moving the view multiplies both ends by one factor,
 * so a tenfold keeps its length in pixels.
 */
#include "chart/ChartLogarithmicAxis.h"

#include "chart/ChartSerie.h"
#include "text/Figures.h"

constexpr double kAlmost = 1 - 1e-9; // ends and ticks are calculated

// The power of ten where it begins.
static double DecadeOf(double value) { return std::pow(10, std::floor(std::log10(value))); }

// --- values and pixels ---

long CChartLogarithmicAxis::ValueToScreenStandard(double value) const
{
    const double low = std::log10(Low()), range = std::log10(High()) - low;
    if (!range)
        return PixelAt(GetAxisLenght() / 2);
    // With 1 to 1000 on 300 pixels, 10 has the offset 100. Values of 0 and less have no logarithm
    // and go to offset 0.
    return PixelAt(value > 0 ? GetAxisLenght() * (std::log10(value) - low) / range : 0);
}

long CChartLogarithmicAxis::ValueToScreenDiscrete(double value) const
{
    const double decade = DecadeOf(Positive(value));
    const long from = ValueToScreenStandard(decade), to = ValueToScreenStandard(decade * 10);
    // The middle of the decade: 50 stands halfway between 10 and 100.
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
        // With m_max 10 and the smallest positive point at 50 it becomes 1, so Low() stays below
        // High().
        if (m_max > 0 && m_smallest >= m_max) // all points lie beyond
            m_smallest = m_max / 10;
    }
    m_ticks = FindTicks();
    switch (m_ticks) {
    case Ticks::Powers: m_firstTick = std::pow(10, std::trunc(std::log10(Low()))); break;
    case Ticks::OneTwoFive: m_firstTick = RoundStep(Low() * kAlmost); break;
    // With a step of 20, a range from 130 begins at 140: 6.5 steps go up to 7.
    case Ticks::Even: m_step = EvenStep(); m_firstTick = std::ceil(Low() / m_step * kAlmost) * m_step;
    }
}

CChartLogarithmicAxis::Ticks CChartLogarithmicAxis::FindTicks() const
{
    const double power = std::pow(10, std::ceil(std::log10(Low() * kAlmost))); // the first that shows
    if (m_discrete || High() <= Low() || High() >= 10 * power * kAlmost || GetAxisLenght() <= Room())
        return Ticks::Powers;
    // A range of fivefold or more that ends before the second even step takes 1-2-5 ticks, as does
    // one of tenfold; 130 to 190 gets even ones.
    const bool isEvenOneAlone = High() >= 5 * Low() && High() < 2 * EvenStep() * kAlmost;
    return isEvenOneAlone || High() >= 10 * Low() * kAlmost ? Ticks::OneTwoFive : Ticks::Even;
}

// As far apart as two of them need where they are closest: at the upper end.
double CChartLogarithmicAxis::EvenStep() const
{
    // For 100 to 200 on 400 horizontal pixels, 200 * (1 - 0.5^0.1) is about 13.4, which
    // RoundStep() then makes round.
    return RoundStep(High() * (1 - std::pow(Low() / High(), Room() / GetAxisLenght())));
}

bool CChartLogarithmicAxis::GetNextTickValue(double current, double& next) const
{
    switch (m_ticks) {
    case Ticks::Powers: next = current * 10; break;
    case Ticks::OneTwoFive: next = RoundStep(current * 1.5); break;
    case Ticks::Even: next = (std::round(current / m_step) + 1) * m_step; break;
    }
    return IsWithinEnd(next, next);
}

std::string CChartLogarithmicAxis::GetTickLabel(double value) const
{
    const double shown = Positive(value), step = m_ticks == Ticks::Even ? m_step : DecadeOf(shown);
    int decimals = IsMultiple(shown, step) ? DecimalsOfStep(step) : DecimalsBetween(step);
    if (m_max == m_min)
        decimals = DecimalsOf(shown, 0, 4);
    CString text;
    text.Format("%.*f", decimals, shown);
    return std::string(text);
}

// --- panning and scrolling: by factors ---

void CChartLogarithmicAxis::PanAxis(long fromPixel, long toPixel)
{
    // Dragging 100 to where 10 stood gives the factor 10: 1 to 1000 becomes 10 to 10000.
    const double by = ScreenToValue(fromPixel) / ScreenToValue(toPixel);
    SetZoomMinMax(Low() * by, High() * by);
}

// Ten steps make up the view; for 1 to 1000 each multiplies by about 2.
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
    // The difference counts, not the place: from step 3 to 5 the factor applies twice.
    const double by = std::pow(StepFactor(), inverted ? previous - current : current - previous);
    SetZoomMinMax(Low() * by, High() * by);
}
