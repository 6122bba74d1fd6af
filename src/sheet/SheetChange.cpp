/*
 * Builds the lists of steps by which Follow renumbers places after a move or a sort.
 */
#include "sheet/SheetChange.h"

SheetChange SheetChange::Moved(long from, long to)
{
    const long first = std::min(from, to), distance = std::abs(to - from);
    std::vector<int> steps(distance + 1, from < to ? -1 : 1);
    // Moved from 2 to 5 gives 3, -1, -1, -1: place 2 becomes 5, places 3 to 5 close up.
    steps[from - first] = static_cast<int>(to - from);
    return {first, std::move(steps)};
}

SheetChange SheetChange::Sorted(long start, const std::vector<int>& order)
{
    std::vector<int> steps(order.size());
    for (int now = 0; now < std::ssize(order); ++now)
        steps[order[now]] = now - order[now];
    return {start, std::move(steps)};
}
