/*
 * Spaces the ticks of a linear axis, steps through them and writes their labels.
 * RefreshTickIncrement chooses the increment and its decimals, and RefreshFirstTick builds on that
 * increment, so it has to run after it. An increment of 0 means that no tick follows the first.
 */
#include "chart/ChartStandardAxis.h"

#include "text/Figures.h"

// Drops the minus of a value that rounds to zero: -0.04 with one decimal reads 0.0.
static std::string Figure(double value, int decimals)
{
    CString text;
    text.Format("%.*f", decimals, value);
    const std::string figure(text);
    const bool isZero = figure.find_first_not_of("-0.") == std::string::npos;
    return isZero && figure[0] == '-' ? figure.substr(1) : figure;
}

// --- ticks ---

void CChartStandardAxis::SetIncrement(double increment, int decimals)
{
    m_increment = increment;
    m_decimals = decimals;
}

void CChartStandardAxis::SetTickIncrement(bool automatic, double increment)
{
    // Written as a negation so that NaN, which fails every comparison, is refused too.
    if (!automatic && !(increment >= 0 && std::isfinite(increment)))
        return;
    m_automaticTicks = automatic;
    if (!automatic)
        SetIncrement(increment, increment > 0 ? DecimalsOfStep(increment) : 0);
    Outdate();
}

void CChartStandardAxis::RefreshTickIncrement()
{
    if (m_max == m_min) // a price that never moved is written whole
        return SetIncrement(0, DecimalsOf(m_min, 0, 4));
    if (m_max < m_min)
        return SetIncrement(1, 0);
    // Allows 30 pixels for a tick along a horizontal axis and 20 along a vertical one: 300 pixels
    // and a range of 100 ask for a step near 10. An axis too short for one tick keeps its old
    // increment, which avoids dividing by zero.
    const long count = GetAxisLenght() / (IsHorizontal() ? 30 : 20);
    if (!count)
        return;
    const double step = RoundStep((m_max - m_min) / count);
    SetIncrement(step, DecimalsOfStep(step));
}

// Fractions like 0.1 are not exact: a tick is counted from 0 in whole parts of one, or sums would miss the last tick.
double CChartStandardAxis::TickAt(double number) const
{
    // An increment of 0.1 has 10 parts, so tick 3 is 3 / 10 and not 3 * 0.1, which is slightly
    // more. Adding 0.0 turns a negative zero into a plain one.
    const double parts = std::round(1 / m_increment);
    return 0.0 + (parts > 1 && std::abs(parts * m_increment - 1) < 1e-9 ? number / parts : number * m_increment);
}

void CChartStandardAxis::RefreshFirstTick()
{
    // A minimum of 12 with increment 5 starts at 15. The tolerance keeps a quotient such as
    // 3.0000000000000004 at tick 3 instead of 4.
    m_firstTick = m_increment && m_min ? TickAt(std::ceil(m_min / m_increment - 1e-9)) : m_min;
}

// A discrete value fills the cell after its tick, so the walk starts one earlier to include the
// cell that the minimum cuts.
double CChartStandardAxis::GetFirstTickValue() const { return m_discrete ? m_firstTick - m_increment : m_firstTick; }

bool CChartStandardAxis::GetNextTickValue(double current, double& next) const
{
    if (!m_increment)
        return false;
    // A value on the grid is counted anew, so errors do not add up; one off the grid just moves on
    // by the increment.
    const double number = current / m_increment, whole = std::round(number);
    next = std::abs(number - whole) < 1e-6 ? TickAt(whole + 1) : current + m_increment;
    return IsWithinEnd(next, m_increment);
}

long CChartStandardAxis::ValueToScreenDiscrete(double value) const
{
    if (!m_increment)
        return ValueToScreenStandard(value);
    // With increment 5, the value 7 falls in cell 1 and is placed at its middle, 7.5. The small
    // nudge keeps a value just short of its tick in the right cell.
    const double cell = std::trunc((value + (value >= 0 ? 1e-10 : -1e-10)) / m_increment);
    return ValueToScreenStandard(cell * m_increment + m_increment / 2);
}

// --- texts ---

// A tick that the chosen decimals cannot write gets as many as it needs: 0.25 would read 0.3.
int CChartStandardAxis::Decimals(double value, int fixed) const
{
    const int chosen = fixed >= 0 ? fixed : m_decimals;
    const int needed = std::max(chosen, DecimalsOf(m_increment, m_decimals, m_decimals + 4));
    if (!m_increment || IsMultiple(value, m_increment))
        return DecimalsOf(value, chosen, needed);
    return fixed >= 0 ? needed : std::max(needed, DecimalsBetween(m_increment));
}

std::string CChartStandardAxis::GetTickLabel(double value) const
{
    const std::string figure = Figure(value, Decimals(value, m_fixedDecimals));
    return m_appendUnit && !m_unit.empty() ? figure + " " + m_unit : figure;
}

std::string CChartPercentAxis::GetTickLabel(double value) const
{
    // Multiplying by 100 moves the point two places, so two decimals fewer are needed: 0.125 with
    // three becomes 12.5%. Passing -1 leaves out the host's choice.
    return Figure(value * 100, std::max(0, Decimals(value, -1) - 2)) + "%";
}
