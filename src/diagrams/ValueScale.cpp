#include "diagrams/ValueScale.h"

// Values keep six decimal places, so that the steps between short numbers are short numbers.
static float rounded(double value) { return float(std::round(value * 1e6) / 1e6); }

// How many steps a side needs that is shorter than the other; a rest below 1 does not count.
static int stepsFor(double length, float step)
{
    if (step <= 0)
        return 0;
    const bool hasRest = step >= 1 && std::fmod(std::trunc(length), std::trunc(step)) > 0;
    return int(length / step + hasRest);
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
