// An axis of dates: days since 1899-12-30, as COleDateTime has them. Ticks stand on whole seconds, minutes, hours,
// days, months or years, counted from a reference date, so that they stay while the range moves.
#pragma once

#include "chart/ChartAxis.h"

#include "afxdisp.h"

class AFX_EXT_CLASS CChartDateTimeAxis : public CChartAxis
{
public:
    enum TimeInterval {
        IntervalSecond = 0,
        IntervalMinute = 1,
        IntervalHour = 2,
        IntervalDay = 3,
        IntervalMonth = 4,
        IntervalYear = 5
    };

    void SetTickIncrement(bool automatic, TimeInterval, int multiplier); // does not draw
    // As COleDateTime::Format takes it; an automatic one follows the distance of the ticks, and names months in
    // English. Both draw the chart anew.
    void SetTickLabelFormat(bool automatic, const std::string& format);
    void SetReferenceTick(COleDateTime);

protected:
    double GetFirstTickValue() const override;
    bool GetNextTickValue(double current, double& next) const override;
    long GetTickPos(double value) const override { return ValueToScreenStandard(value); }
    long ValueToScreenDiscrete(double value) const override;
    std::string GetTickLabel(double value) const override;
    void RefreshTickIncrement() override;
    void RefreshFirstTick() override;

private:
    // Ticks are numbered by their steps from the reference.
    double TickAt(double steps) const;
    double StepsBefore(double value) const; // of the last tick that does not lie after the value
    double GetTickBeforeVal(double value) const { return TickAt(StepsBefore(value)); }
    void RefreshDTTickFormat();
    static COleDateTime AddMonthToDate(const COleDateTime&, double months); // a day that is missing becomes the last

    std::string m_format;
    bool m_automaticFormat = true;
    TimeInterval m_interval = IntervalDay;
    int m_multiplier = 1;
    double m_firstTick = 0;
    COleDateTime m_reference {2000, 1, 1, 0, 0, 0};
};
