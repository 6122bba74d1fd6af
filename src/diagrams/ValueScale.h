// The ruler of a bar diagram: evenly stepped values, one of them 0.
#pragma once

#include "ZAMCommon.h"

struct ValueScale
{
    int steps = 0;      // ticks are numbered 0 to steps
    int stepsBelow = 0; // 0, which is always there, is this tick
    float step = 0;
    float origin = 0;  // value of the first tick
    float maximum = 0; // up to here bars are drawn
    float span = 0;    // from the first to the last tick

    // The larger side of 0 gets `steps` steps, the other one as many of them as it needs.
    static ValueScale Of(double minimum, double maximum, int steps);
    static ValueScale Around(double lowest, double highest); // values, with room for their labels above

    static bool Holds(double value) { return std::abs(value) < 1e30; } // hosts write DBL_MAX for no value at all

    double At(int tick) const { return double(tick - stepsBelow) * step; }
    double Clip(double value) const { return std::max<double>(std::min<double>(value, maximum), origin); }
};
