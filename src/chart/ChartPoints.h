// The points of a chart's series, in the units of its axes.
//
// Each kind tells how far it reaches along both axes, and one place on each: points are sorted by it, and labels and
// the host find the point there.
#pragma once

#include "ZAMCommon.h"

struct SChartXYPoint
{
    double x = 0, y = 0;
    void* userData = nullptr; // the host's; an axis may show it as text

    double XMin() const { return x; }
    double XMax() const { return x; }
    double YMin() const { return y; }
    double YMax() const { return y; }
    double XKey() const { return x; }
    double YKey() const { return y; }
};

struct SChartCandlestickPoint
{
    double x = 0, low = 0, high = 0, open = 0, close = 0;
    void* userData = nullptr;

    double XMin() const { return x; }
    double XMax() const { return x; }
    double YMin() const { return low; }
    double YMax() const { return high; }
    double XKey() const { return x; }
    double YKey() const { return (low + high) / 2; }
};

struct SChartGanttPoint
{
    double start = 0, end = 0, y = 0;

    double XMin() const { return std::min(start, end); }
    double XMax() const { return std::max(start, end); }
    double YMin() const { return y; }
    double YMax() const { return y; }
    double XKey() const { return (start + end) / 2; }
    double YKey() const { return y; }
};

struct SChartStrapPoint
{
    double x = 0, upper = 0, lower = 0;

    double XMin() const { return x; }
    double XMax() const { return x; }
    double YMin() const { return lower; }
    double YMax() const { return upper; }
    double XKey() const { return x; }
    double YKey() const { return (upper + lower) / 2; }
};

enum PointsOrdering { NoOrdering = 0, XOrdering = 1, YOrdering = 2 };

constexpr unsigned kNoPoint = 0xFFFFFFFF;

// Moving averages begin with values that are no numbers: such a point is kept, but neither drawn nor measured.
template <class T> bool IsDrawable(const T& point)
{
    return std::isfinite(point.XMin()) && std::isfinite(point.XMax()) && std::isfinite(point.YMin())
           && std::isfinite(point.YMax());
}
inline bool IsDrawable(const SChartGanttPoint& p)
{
    return std::isfinite(p.start) && std::isfinite(p.end) && std::isfinite(p.y);
}
inline bool IsDrawable(const SChartCandlestickPoint& p)
{
    return std::isfinite(p.x) && std::isfinite(p.low) && std::isfinite(p.high) && std::isfinite(p.open)
           && std::isfinite(p.close);
}
