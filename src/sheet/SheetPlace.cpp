/*
 * Keeps cell positions up to date while rows and columns change. A place registers its own address
 * with the grid's list in Set and leaves it in Clear or its destructor, so the list holds no dead
 * pointers.
 */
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

// --- all of a grid ---
template <class Change> void SheetPlaces::Each(Change change)
{
    // A copy, because Clear takes places out of m_places during the loop.
    const std::vector<SheetPlace*> places = m_places;
    for (SheetPlace* place : places) {
        if (change(*place))
            continue;
        // A lost place stays registered, so that FollowOpened still reaches it.
        if (place->follow)
            place->col = -1, place->row = -1, place->m_isLost = true;
        else
            place->Clear();
    }
}

void SheetPlaces::RowsChanged(const SheetChange& change)
{
    Each([&](SheetPlace& place) { return change.Follow(place.row); });
}

void SheetPlaces::ColsChanged(const SheetChange& change)
{
    Each([&](SheetPlace& place) { return change.Follow(place.col); });
}

// Whoever is told may end the grid.
void SheetPlaces::Clear()
{
    // The callbacks are copied and every place is cleared before the first one runs; after that no
    // member is touched.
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
        // An earlier callback may have cleared or destroyed this place, so its address is looked
        // up before it is used.
        const bool isStillOne = std::find(m_places.begin(), m_places.end(), place) != m_places.end();
        if (const auto follow = isStillOne ? place->follow : nullptr)
            follow();
    }
}
