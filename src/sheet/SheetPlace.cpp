#include "sheet/SheetPlace.h"

void SheetPlace::Set(SheetPlaces& grid, int inCol, long inRow)
{
    Clear();
    col = inCol, row = inRow;
    m_grid = &grid;
    grid.m_places.push_back(this);
}

void SheetPlace::Clear()
{
    if (m_grid)
        std::erase(m_grid->m_places, this);
    m_grid = nullptr;
    m_isLost = false;
    col = -1, row = -1;
}

// --- numbers ---
bool FollowMove(int& at, int col, int to)
{
    if (at < std::min(col, to) || at > std::max(col, to))
        return false;
    at = at == col ? to : at + (col < to ? -1 : 1);
    return true;
}

bool FollowSort(long& at, long start, const std::vector<int>& order)
{
    const auto now = std::find(order.begin(), order.end(), at - start);
    if (at < start || now == order.end())
        return false;
    at = start + (now - order.begin());
    return true;
}

// --- all of a grid ---
template <class Change> void SheetPlaces::Each(Change change)
{
    const std::vector<SheetPlace*> places = m_places;
    for (SheetPlace* place : places) {
        if (change(*place))
            continue;
        if (place->follow)
            place->col = -1, place->row = -1, place->m_isLost = true;
        else
            place->Clear();
    }
}

void SheetPlaces::RowsChanged(long row, long count)
{
    Each([&](SheetPlace& place) { return FollowChange(place.row, row, count); });
}

void SheetPlaces::ColsChanged(int col, int count)
{
    Each([&](SheetPlace& place) { return FollowChange(place.col, col, count); });
}

void SheetPlaces::ColMoved(int col, int to)
{
    for (SheetPlace* place : m_places)
        FollowMove(place->col, col, to);
}

void SheetPlaces::RowsSorted(long start, const std::vector<int>& order)
{
    for (SheetPlace* place : m_places)
        FollowSort(place->row, start, order);
}

// Whoever is told may end the grid.
void SheetPlaces::Clear()
{
    std::vector<std::function<void()>> tell;
    const std::vector<SheetPlace*> places = m_places;
    for (SheetPlace* place : places) {
        if (place->whenAllGo)
            tell.push_back(place->whenAllGo);
        place->Clear();
    }
    for (const auto& each : tell)
        each();
}

// --- what is open ---
bool SheetPlaces::HasOpenedAt(int col, long row) const
{
    return std::any_of(m_places.begin(), m_places.end(),
                       [&](const SheetPlace* place) { return place->follow && place->IsAt(col, row); });
}

void SheetPlaces::FollowOpened()
{
    const std::weak_ptr<int> here = m_here;
    const std::vector<SheetPlace*> places = m_places;
    for (SheetPlace* place : places) {
        if (here.expired())
            return;
        const bool isStillOne = std::find(m_places.begin(), m_places.end(), place) != m_places.end();
        if (const auto follow = isStillOne ? place->follow : nullptr)
            follow();
    }
}
