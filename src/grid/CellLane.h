// How a grid's rows lie in its client area from top to bottom, or its columns from left to right: first the fixed ones,
// then the others from the first that the scroll position leaves.
#pragma once

#include "grid/CellAxis.h"

#include <algorithm>

struct CellLane
{
    const CellAxis& axis;
    int fixed; // how many are
    int first; // that scrolls
    int room;  // of the client area

    int FixedLength() const { return axis.Start(fixed); }
    int Start(int item) const { return item < fixed ? axis.Start(item) : FixedLength() + axis.Between(first, item); }
    bool IsScrolledOff(int item) const { return item >= fixed && item < first; }
    bool IsInView(int item) const { return !IsScrolledOff(item) && Start(item) < room; }

    // The one under a point; Count() behind the end.
    int At(int distance) const
    {
        return axis.At(distance < FixedLength() ? distance : distance - FixedLength() + axis.Start(first));
    }
    // The last in view, cut off or not; before `first` when none scrolls.
    int Last() const { return std::min(std::max(first, At(std::max(room, FixedLength() + 1) - 1)), axis.Count() - 1); }
    // Of what is in view, at most the client area's.
    int End() const { return std::min(room, Start(std::max(first, Last() + 1))); }
};
