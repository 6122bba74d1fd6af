#include "ZAMCommon.h"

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
    col = -1, row = -1;
}

// --- all of a grid ---
namespace {
// False: it has gone.
template <class Number> bool Follow(Number& at, Number from, Number count)
{
    if (at < from || at < 0)
        return true;
    if (count < 0 && at < from - count)
        return false;
    at += count;
    return true;
}
}

template <class Change> void SheetPlaces::Each(Change change)
{
    const std::vector<SheetPlace*> places = m_places;
    for (SheetPlace* place : places) {
        if (!change(*place))
            place->Clear();
    }
}

void SheetPlaces::RowsChanged(long row, long count)
{
    Each([&](SheetPlace& place) { return Follow(place.row, row, count); });
}

void SheetPlaces::ColsChanged(int col, int count)
{
    Each([&](SheetPlace& place) { return Follow(place.col, col, count); });
}

void SheetPlaces::ColMoved(int col, int to)
{
    Each([&](SheetPlace& place) {
        if (place.col == col)
            place.col = to;
        else if (place.col >= std::min(col, to) && place.col <= std::max(col, to))
            place.col += col < to ? -1 : 1;
        return true;
    });
}

void SheetPlaces::RowsSorted(long start, const std::vector<int>& order)
{
    Each([&](SheetPlace& place) {
        const auto now = std::find(order.begin(), order.end(), place.row - start);
        if (place.row >= start && now != order.end())
            place.row = start + (now - order.begin());
        return true;
    });
}

// Whoever is told may end the grid.
void SheetPlaces::Clear()
{
    std::vector<std::function<void()>> tell;
    Each([&](const SheetPlace& place) {
        if (place.whenAllGo)
            tell.push_back(place.whenAllGo);
        return false;
    });
    for (const auto& each : tell)
        each();
}
