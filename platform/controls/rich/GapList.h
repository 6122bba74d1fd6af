// A long list that changes a little here and there, such as a text by its characters or its lines. Its free room stands
// where it changed last, so a change costs the way from there, however much comes behind it.
//
// Fields that count from the list's start move with what comes before them:
//
//     GapList<Line, &Line::start, &Line::top> lines;
//     lines.Replace(5, 6, {}, {-80, -16}); // line 5 goes, with its 80 characters and 16 pixels
#pragma once

#include <algorithm>
#include <array>
#include <cstring>
#include <memory>
#include <ranges>
#include <span>
#include <type_traits>

namespace rich {

// Of so many in a row, those before the first one for which it does not hold.
template <class Holds> int CountWhile(int count, Holds holds)
{
    const auto all = std::views::iota(0, count);
    return static_cast<int>(std::ranges::partition_point(all, holds) - all.begin());
}

template <class T, auto... Moving> class GapList
{
    static_assert(std::is_trivially_copyable_v<T>);

public:
    using Way = std::array<int, sizeof...(Moving)>;

    int Count() const { return m_count; }
    T operator[](int i) const
    {
        const T& item = m_items[i < m_gap ? i : i + m_free];
        return i < m_gap ? item : Moved(item, m_way);
    }
    void Set(int i, const T& item) { m_items[i < m_gap ? i : i + m_free] = i < m_gap ? item : Moved(item, Back()); }

    void Reserve(int more);                                            // all that may fail
    void Replace(int first, int end, std::span<const T> by, Way = {}); // and those behind go that way

    template <class List> void AppendTo(List& list, int first, int end) const
    {
        static_assert(!sizeof...(Moving));
        const T* const items = m_items.get();
        if (first < m_gap)
            list.append(items + first, items + std::min(end, m_gap));
        if (end > m_gap)
            list.append(items + std::max(first, m_gap) + m_free, items + end + m_free);
    }

private:
    static T Moved(T item, const Way& way)
    {
        [[maybe_unused]] auto by = way.begin();
        ((item.*Moving += *by++), ...);
        return item;
    }
    Way Back() const
    {
        Way back = m_way;
        for (int& by : back)
            by = -by;
        return back;
    }
    void MoveGap(int to);

    std::unique_ptr<T[]> m_items;
    int m_count = 0, m_gap = 0, m_free = 0; // the gap stands before that item, and has room for so many
    Way m_way {};                           // that the items behind the gap have still to go
};

template <class T, auto... Moving> void GapList<T, Moving...>::Reserve(int more)
{
    if (more <= m_free)
        return;
    const int free = std::max(more, m_count);
    auto items = std::make_unique_for_overwrite<T[]>(size_t(m_count) + free);
    std::copy_n(m_items.get(), m_gap, items.get());
    std::copy_n(m_items.get() + m_gap + m_free, m_count - m_gap, items.get() + m_gap + free);
    m_items = std::move(items);
    m_free = free;
}

template <class T, auto... Moving> void GapList<T, Moving...>::MoveGap(int to)
{
    T* const items = m_items.get();
    const auto move = [&](int from, int end, int target, const Way& way) {
        if (from == end)
            return;
        memmove(items + target, items + from, (end - from) * sizeof(T));
        if constexpr (sizeof...(Moving))
            for (T& item : std::span(items + target, end - from))
                item = Moved(item, way);
    };
    if (to < m_gap)
        move(to, m_gap, to + m_free, Back());
    else
        move(m_gap + m_free, to + m_free, m_gap, m_way);
    m_gap = to;
}

template <class T, auto... Moving>
void GapList<T, Moving...>::Replace(int first, int end, std::span<const T> by, Way way)
{
    const int more = static_cast<int>(by.size());
    Reserve(more);
    MoveGap(std::clamp(m_gap, first, end)); // what goes on either side of it need not move
    std::copy(by.begin(), by.end(), m_items.get() + first);
    m_gap = first + more;
    m_free += end - first - more;
    m_count -= end - first - more;
    for (size_t i = 0; i < way.size(); ++i)
        m_way[i] = m_gap < m_count ? m_way[i] + way[i] : 0;
}
}
