#include "diagrams/ValueScale.h"

// Values keep six decimal places, so that the steps between short numbers are short numbers.
static float rounded(double value) { return float(std::round(value * 1e6) / 1e6); }

// On the smaller side of 0: one step beyond the whole ones, unless these end with a whole number; no bar is cut.
static int stepsFor(double length, float step)
{
    constexpr double kNothing = 1e-5; // a hair beyond a tick
    if (!(step > 0))
        return 0;
    const bool hasRest = step >= 1 && std::fmod(std::trunc(length), std::trunc(step)) > 0;
    const int steps = int(length / step + hasRest);
    return steps + (length / step - steps > kNothing);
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
