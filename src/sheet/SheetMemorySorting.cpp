#include "sheet/SheetMemory.h"
#include "sheet/SheetOwner.h"

#include <numeric>

namespace {

// The places of things in order; equal ones stay as they are. It merges, and so keeps every one of them even when the
// host's comparison contradicts itself, which the library's sorts may not survive.
template <class ComesBefore> class Merging
{
public:
    Merging(int count, ComesBefore comesBefore) : m_comesBefore(comesBefore), m_places(count)
    {
        std::iota(m_places.begin(), m_places.end(), 0);
        Sort(m_places.begin(), m_places.end());
    }
    const std::vector<int>& Places() const { return m_places; }

private:
    using Place = std::vector<int>::iterator;

    // Halves before wholes: what is compared next was just looked at.
    void Sort(Place first, Place end)
    {
        if (end - first < 2)
            return;
        const Place middle = first + (end - first) / 2;
        Sort(first, middle);
        Sort(middle, end);
        if (!m_comesBefore(*middle, middle[-1]))
            return;
        m_left.assign(first, middle);
        Place left = m_left.begin(), right = middle;
        while (left < m_left.end() && right < end)
            *first++ = m_comesBefore(*right, *left) ? *right++ : *left++;
        std::copy(left, m_left.end(), first);
    }

    ComesBefore m_comesBefore;
    std::vector<int> m_places, m_left;
};

// Puts what stands from `start` on into that order.
template <class Lines> void arrange(Lines& lines, size_t start, const std::vector<int>& order)
{
    if (lines.size() <= start)
        return;
    if (lines.size() < start + order.size())
        lines.resize(start + order.size());
    Lines old(order.size());
    std::move(lines.begin() + start, lines.begin() + start + order.size(), old.begin());
    for (size_t i = 0; i < order.size(); ++i)
        lines[start + i] = std::move(old[order[i]]);
}

}

int CUGMem::SortBy(int col, int flags) { return SortBy(&col, 1, flags); }
int CUGMem::SortBy(int* cols, int count, int flags) { return SortBy(0, INT_MAX, cols, count, flags); }

int CUGMem::SortBy(long startRow, long endRow, int* cols, int count, int flags)
{
    startRow = std::max(startRow, 0L);
    const long rows = std::min(endRow, ListedRows() - 1) - startRow + 1;
    if (startRow >= endRow || rows <= 0 || count <= 0 || !m_owner)
        return 1;

    // What is compared: of each row its cells in those columns. A missing one is a cell as it begins.
    std::deque<CUGCell, Room<CUGCell>> keys(rows * count);
    for (size_t i = 0; i < keys.size(); ++i) {
        const SheetStoredCell* const cell = Find(cols[i % count], startRow + i / count);
        if (!cell || !cell->IsThere())
            continue;
        keys[i].SetPropertyFlags(0);
        cell->AddTo(keys[i]);
    }

    std::vector<CUGCell*> cells; // each comparison finds them sooner here
    for (CUGCell& key : keys)
        cells.push_back(&key);

    // The host compares, and may do anything meanwhile: end the grid and this source with it, or change rows.
    const std::weak_ptr<long> here = m_order;
    const long before = *m_order;
    SheetOwner* const owner = m_owner;
    const Merging order(static_cast<int>(rows), [&](int first, int second) {
        int answer = 0;
        for (int i = 0; !answer && i < count && !here.expired(); ++i)
            answer = owner->OnSortEvaluate(cells[first * count + i], cells[second * count + i], flags);
        return answer < 0;
    });
    if (here.expired() || *m_order != before)
        return 1;

    EndJoinsOfSeveralRows();
    for (Lines& lines : m_parts[0])
        arrange(lines, startRow, order.Places());
    ++*m_order;
    if (Listing())
        owner->RowsSorted(startRow, order.Places());
    return 0;
}
