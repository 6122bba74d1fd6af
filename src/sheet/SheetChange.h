// What became of a sheet's rows, or of its columns, when some came, went, moved or were sorted. All that names one by
// its number follows: the current cell, what is selected, heights, an edit, whatever is held or open.
#pragma once

#include "ZAMCommon.h"

#include <vector>

class SheetChange
{
public:
    // `count` of them were inserted there, or deleted from there on (below 0).
    SheetChange(long at, long count) : m_first(at), m_gone(std::max(0L, -count)), m_shift(count) {}
    static SheetChange Moved(long from, long to);
    static SheetChange Sorted(long start, const std::vector<int>& order); // what each place from there on had before

    // False: it has gone, and the number is that of the one behind it.
    template <class Number> bool Follow(Number& at) const
    {
        const long place = at - m_first;
        if (place < 0) // headings, too
            return true;
        if (place < m_gone) {
            at = static_cast<Number>(m_first);
            return false;
        }
        at += static_cast<Number>(place < std::ssize(m_steps) ? m_steps[place] : m_shift);
        return true;
    }

private:
    SheetChange(long first, std::vector<int> steps) : m_first(first), m_steps(std::move(steps)) {}

    long m_first;             // those before it stay
    long m_gone = 0;          // that many went, from the first on
    std::vector<int> m_steps; // how far each goes, from the first on
    long m_shift = 0;         // how far all others go
};
