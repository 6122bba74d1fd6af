// The heights of a grid's rows, or the widths of its columns, and where each of them lies. Lengths are pixels; a row
// or column of length 0 is hidden. Places come from running sums that reach as far as anybody has asked, so neither a
// change nor a question walks over all rows.
#pragma once

#include <deque>
#include <vector>

class CellAxis
{
public:
    int Count() const { return static_cast<int>(m_lengths.size()); }
    int Length(int item) const { return m_lengths[item]; }
    bool IsHidden(int item) const { return m_lengths[item] == 0; }
    int Total() const { return m_total; }

    int Start(int item) const { return item <= m_known ? m_starts[item] : Reach(item); } // of Count(): the end
    int Between(int first, int end) const { return Start(end) - Start(first); }          // without `end`

    int At(int distance) const;        // the one that covers it; Count() behind the end
    int FirstFrom(int distance) const; // the first that starts there or later; Count() when none does
    int ShownAfter(int item) const { return At(Start(item + 1)); } // the next not hidden; Count() when none is
    int ShownBefore(int item) const { return Start(item) > 0 ? At(Start(item) - 1) : -1; }

    // Only what adds some needs memory; without enough nothing changes.
    void SetLength(int item, int length);
    void Resize(int count, int length); // of those that are new
    void Insert(int item, int length, int count = 1);
    void Remove(int item);

private:
    int Reach(int item) const;
    void Forget(int item) // the starts behind a change
    {
        if (m_known > item)
            m_known = item;
    }

    std::deque<int> m_lengths; // rows come and go at the top, too
    int m_total = 0;
    mutable std::vector<int> m_starts {0}; // one more than items, good up to m_known
    mutable int m_known = 0;
};
