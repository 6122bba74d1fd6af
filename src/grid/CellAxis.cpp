/*
 * Answers where items lie from running sums that are extended on demand and cut back at a change.
 * The first m_known + 1 entries of m_starts are good, whatever stands behind them is left over.
 */
#include "grid/CellAxis.h"

#include <algorithm>

// Adds the sums up to an item.
int CellAxis::Reach(int item) const
{
    for (; m_known < item; ++m_known)
        m_starts[m_known + 1] = m_starts[m_known] + m_lengths[m_known];
    return m_starts[item];
}

int CellAxis::At(int distance) const
{
    if (distance >= m_total)
        return Count();
    // Extends the sums by up to 64 items at a time. This ends because the distance is below the
    // total, which is the start of Count().
    while (Start(m_known) <= distance)
        Start(std::min(Count(), m_known + 64));
    // With 100 rows of 20, distance 45 gives 45 * 100 / 2000 = 2, and row 2 does cover 40 to 59.
    // The product is taken in 64 bits because it may exceed an int.
    const int alike = static_cast<int>(static_cast<long long>(distance) * Count() / m_total); // where all are
    if (alike < m_known && m_starts[alike] <= distance && distance < m_starts[alike + 1])
        return alike;
    const auto end = m_starts.begin() + m_known + 1;
    // Hidden items share their start with the next one, and the last of them is taken. Lengths 20,
    // 0, 30 start at 0, 20, 20: distance 20 finds item 2, not the hidden item 1.
    return static_cast<int>(std::upper_bound(m_starts.begin(), end, distance) - m_starts.begin()) - 1;
}

int CellAxis::FirstFrom(int distance) const
{
    if (distance > m_total)
        return Count();
    while (m_known < Count() && Start(m_known) < distance)
        Start(std::min(Count(), m_known + 64));
    const auto end = m_starts.begin() + m_known + 1;
    // Here the first of equal starts counts, so a hidden item can be the answer.
    return static_cast<int>(std::lower_bound(m_starts.begin(), end, distance) - m_starts.begin());
}

void CellAxis::SetLength(int item, int length)
{
    if (m_lengths[item] == length)
        return;
    m_total += length - m_lengths[item];
    m_lengths[item] = length;
    // The item's own start depends on those before it and stays good.
    Forget(item);
}

void CellAxis::Resize(int count, int length)
{
    if (count > Count()) {
        Insert(Count(), length, count - Count());
        return;
    }
    for (int item = count; item < Count(); ++item)
        m_total -= m_lengths[item];
    m_lengths.resize(count);
    Forget(count);
}

void CellAxis::Insert(int item, int length, int count)
{
    // Room for the sums is made before anything changes, so Reach never has to allocate.
    if (const size_t needed = m_lengths.size() + count + 1; m_starts.size() < needed)
        m_starts.resize(needed);
    m_lengths.insert(m_lengths.begin() + item, count, length);
    m_total += count * length;
    Forget(item);
}

void CellAxis::Remove(int item)
{
    m_total -= m_lengths[item];
    m_lengths.erase(m_lengths.begin() + item);
    Forget(item);
}
