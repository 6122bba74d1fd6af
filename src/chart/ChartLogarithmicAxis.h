// An axis on which every tenfold takes the same room, with a tick at each power of ten. Where it shows no two of them,
// which tell how it goes on, ticks stand at other round values.
#pragma once

#include "chart/ChartAxis.h"

class AFX_EXT_CLASS CChartLogarithmicAxis : public CChartAxis
{
public:
    double ScreenToValue(long pixel) const override;

protected:
    double GetFirstTickValue() const override { return m_discrete ? m_firstTick / 10 : m_firstTick; }
    bool GetNextTickValue(double current, double& next) const override;
    long GetTickPos(double value) const override { return ValueToScreenStandard(value); }
    long ValueToScreenDiscrete(double value) const override;
    long ValueToScreenStandard(double value) const override;
    std::string GetTickLabel(double value) const override;
    void RefreshTickIncrement() override {}
    void RefreshFirstTick() override;
    void GetScrollbarSteps(int& steps, int& current) const override;
    void SetAxisToScrollStep(int previous, int current, bool inverted) override;
    void PanAxis(long fromPixel, long toPixel) override;
    bool FollowsEachPoint() const override { return m_min <= 0 || m_max <= 0; }
    // Values of 0 and less stand where it begins; above 0, but below its range, they lie before that.
    bool KeepsOrderFrom(double lowest) const override { return lowest > 0 || m_min <= 0; }

private:
    // Values of 0 and less have no place here: an end there becomes the smallest positive value of the points.
    double Positive(double end) const { return end > 0 ? end : m_smallest; }
    double Low() const { return Positive(m_min); }
    double High() const { return Positive(m_max); }
    double StepFactor() const; // of the scroll bar

    enum class Ticks { Powers, OneTwoFive, Even }; // 1 10 100, 20 50 100, or 140 160 180
    Ticks FindTicks() const;
    double EvenStep() const;
    double Room() const { return IsHorizontal() ? 40 : 20; } // pixels from one even tick to the next

    Ticks m_ticks = Ticks::Powers;
    double m_firstTick = 1, m_step = 1; // the second between even ones
    double m_smallest = 1;
};
