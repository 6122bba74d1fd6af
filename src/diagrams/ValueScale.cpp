#include "diagrams/ValueScale.h"

// Values keep six decimal places, so that the steps between short numbers are short numbers.
static float rounded(double value) { return float(std::round(value * 1e6) / 1e6); }

static int stepsFor(double length, float step)
{
    constexpr double kNothing = 1e-5; // a hair beyond a tick
    return step > 0 ? int(std::ceil(length / step - kNothing)) : 0;
}

ValueScale ValueScale::Of(double lowest, double highest, int steps)
{
    const float minimum = rounded(lowest), maximum = rounded(highest);
    ValueScale scale;
    scale.steps = steps;
    scale.maximum = maximum;
    if (minimum >= 0) {
        scale.step = rounded(maximum / steps);
        scale.span = maximum;
        return scale;
    }
    const bool isMostlyBelow = maximum < -minimum;
    scale.step = rounded((isMostlyBelow ? -minimum : maximum) / steps);
    const int more = stepsFor(isMostlyBelow ? maximum : -minimum, scale.step);
    const int above = isMostlyBelow ? more : steps;
    scale.steps = steps + more;
    scale.stepsBelow = isMostlyBelow ? steps : more;
    scale.origin = rounded(-double(scale.stepsBelow) * scale.step);
    scale.span = rounded(double(above) * scale.step - scale.origin);
    if (isMostlyBelow)
        scale.maximum = rounded(double(above) * scale.step);
    return scale;
}

ValueScale ValueScale::Around(double lowest, double highest)
{
    lowest = std::min(lowest, 0.0);
    highest = std::max(highest, 0.0);
    return Of(lowest, highest + 1, std::max(-lowest, highest) < 10 ? 4 : 5);
}
