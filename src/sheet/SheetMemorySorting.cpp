#include "sheet/SheetMemory.h"
#include "sheet/SheetOwner.h"

#include <numeric>

namespace {

// The places of `count` things in order; equal ones stay as they are. Merges, and so keeps every one of them even when
// the host's comparison contradicts itself, which the library's sorts may not survive.
template <class ComesBefore> std::vector<int> inOrder(int count, ComesBefore comesBefore)
{
    std::vector<int> places(count), merged(count);
    std::iota(places.begin(), places.end(), 0);
    for (size_t run = 1; run < places.size(); run *= 2) {
        for (size_t start = 0; start < places.size(); start += 2 * run) {
            const size_t middle = std::min(start + run, places.size()), end = std::min(middle + run, places.size());
            size_t first = start, second = middle, to = start;
            if (second < end && !comesBefore(places[second], places[middle - 1]))
                second = end, std::copy(&places[middle], &places[end - 1] + 1, &merged[middle]);
            while (first < middle && second < end)
                merged[to++] = comesBefore(places[second], places[first]) ? places[second++] : places[first++];
            to = std::copy(places.begin() + first, places.begin() + middle, merged.begin() + to) - merged.begin();
            std::copy(places.begin() + second, places.begin() + end, merged.begin() + to);
        }
        places.swap(merged);
    }
    return places;
}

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
    const long rows = std::min(endRow, GetNumRows() - 1) - startRow + 1;
    if (startRow >= endRow || rows <= 0 || !m_owner)
        return 1;

    // What is compared: of each row its cells in those columns. A missing one is a cell as it begins.
    const std::unique_ptr<CUGCell[]> keys(new CUGCell[rows * count]);
    for (long row = 0; row < rows; ++row)
        for (int i = 0; i < count; ++i)
            if (const SheetStoredCell* const cell = Find(cols[i], startRow + row); cell && cell->IsThere()) {
                keys[row * count + i].SetPropertyFlags(0);
                cell->AddTo(keys[row * count + i]);
            }

    // The host compares, and may do anything meanwhile: end the grid and this source with it, or change rows.
    const std::weak_ptr<long> here = m_order;
    const long before = *m_order;
    SheetOwner* const owner = m_owner;
    const std::vector<int> order = inOrder(static_cast<int>(rows), [&](int first, int second) {
        int answer = 0;
        for (int i = 0; !answer && i < count && !here.expired(); ++i)
            answer = owner->OnSortEvaluate(&keys[first * count + i], &keys[second * count + i], flags);
        return answer < 0;
    });
    if (here.expired() || *m_order != before)
        return 1;

    for (Lines& lines : m_parts[0])
        arrange(lines, startRow, order);
    ++*m_order;
    owner->RowsSorted(startRow, order);
    return 0;
}
