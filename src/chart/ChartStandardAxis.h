// Linear axes: of plain figures, and of shares written as percentages.
#pragma once

#include "chart/ChartAxis.h"

// Ticks stand 1, 2 or 5 times a power of ten apart, or as far as the host says.
class AFX_EXT_CLASS CChartStandardAxis : public CChartAxis
{
public:
    void SetTickIncrement(bool automatic, double increment); // refuses a negative one; does not draw
    double GetTickIncrement() const { return m_increment; }  // as it is stored
    // At least so many, also of automatic ticks. Negative: as the increment has them.
    void SetNonAutoDecimals(int decimals) { Keep(m_fixedDecimals, decimals); }

protected:
    double GetFirstTickValue() const override;
    bool GetNextTickValue(double current, double& next) const override;
    long GetTickPos(double value) const override { return ValueToScreenStandard(value); }
    long ValueToScreenDiscrete(double value) const override;
    std::string GetTickLabel(double value) const override;
    void RefreshTickIncrement() override;
    void RefreshFirstTick() override;

    int Decimals(double value, int fixed) const; // that its text has; `fixed` is the host's choice, or negative

private:
    void SetIncrement(double increment, int decimals);
    double TickAt(double number) const; // so many increments from 0

    double m_firstTick = 0, m_increment = 1;
    int m_decimals = 0, m_fixedDecimals = -1;
};

// Whole percents where ticks stand on them, whatever decimals the host sets.
class AFX_EXT_CLASS CChartPercentAxis : public CChartStandardAxis
{
protected:
    std::string GetTickLabel(double value) const override; // 0.25 is 25%
};
