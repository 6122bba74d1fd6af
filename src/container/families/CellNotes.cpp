/*
 * Stores texts in one list per kind and writes into each cell's item data a single number that
 * gives both the kind and the place in the list. Set overwrites a text of the same kind where it
 * lies, or takes a place and gives back the one of the other kind. Places whose cells have
 * vanished are found again by a scan of the whole grid, made only when a list has no free place
 * and has reached its limit.
 */
#include "container/families/CellNotes.h"

#include "grid/GridCtrl.h"

static constexpr int kFirstHidden = 100001; // links that do not fit below it go on below 0

int CellNotes::NumberOf(Place place)
{
    if (place.kind == HiddenString)
        return kFirstHidden + place.index;
    // Zero stays unused, as it marks a cell without a text. Link places 0 to 99999 become 1 to
    // 100000; place 100000 would run into the hidden strings and becomes -1, the next one -2.
    // PlaceOf undoes this: -1 gives 100001 - 2 + 1 = 100000.
    return place.index + 1 < kFirstHidden ? place.index + 1 : kFirstHidden - 2 - place.index;
}

CellNotes::Place CellNotes::PlaceOf(LPARAM number)
{
    const int known = static_cast<int>(number);
    if (known >= kFirstHidden)
        return {HiddenString, known - kFirstHidden};
    return {Link, known > 0 ? known - 1 : kFirstHidden - 2 - known};
}

std::optional<CellNotes::Place> CellNotes::At(const CGridCtrl& grid, int row, int col) const
{
    const LPARAM number = grid.GetItemData(row, col);
    if (!number)
        return {};
    const Place place = PlaceOf(number);
    // A number beyond the end of its list counts as no text, so callers can index with the result.
    return place.index < static_cast<int>(m_lists[place.kind].texts.size()) ? std::optional(place) : std::nullopt;
}

const std::string* CellNotes::Find(const CGridCtrl& grid, int row, int col, Kind kind) const
{
    const auto place = At(grid, row, col);
    return place && place->kind == kind ? &m_lists[kind].texts[place->index] : nullptr;
}

bool CellNotes::Set(CGridCtrl& grid, int row, int col, Kind kind, const std::string& text)
{
    if (!grid.IsValid(row, col))
        return false;
    const auto before = At(grid, row, col);
    if (before && before->kind == kind) {
        m_lists[kind].texts[before->index] = text;
        return true;
    }
    // TakePlace may scan the grid, so the cell keeps its old number until the new text is in
    // place. A cell carries one number, hence one text: setting a link drops its hidden string,
    // and the other way round.
    const Place place {kind, TakePlace(grid, kind)};
    m_lists[kind].texts[place.index] = text;
    if (before)
        m_lists[before->kind].free.push_back(before->index);
    return grid.SetItemData(row, col, NumberOf(place));
}

int CellNotes::TakePlace(const CGridCtrl& grid, Kind kind)
{
    List& list = m_lists[kind];
    if (list.free.empty() && list.texts.size() >= list.reclaimAt)
        Reclaim(grid, kind);
    if (list.free.empty()) {
        list.texts.emplace_back();
        return static_cast<int>(list.texts.size()) - 1;
    }
    const int place = list.free.back();
    list.free.pop_back();
    return place;
}

// Cells go without a word, with their rows or all at once.
void CellNotes::Reclaim(const CGridCtrl& grid, Kind kind)
{
    // Runs only while the free list is empty, so no place gets listed twice.
    List& list = m_lists[kind];
    std::vector<bool> carried(list.texts.size());
    for (int row = 0; row < grid.GetRowCount(); ++row)
        for (int col = 0; col < grid.GetColumnCount(); ++col)
            if (const auto place = At(grid, row, col); place && place->kind == kind)
                carried[place->index] = true;
    // Going down from the end leaves the lowest place last in the list, where TakePlace picks
    // first.
    for (size_t place = list.texts.size(); place-- > 0;)
        if (!carried[place])
            list.free.push_back(static_cast<int>(place));
    // Keeps the scans rare. With 200 of 256 places still carried, 56 become free and the limit
    // rises to 400; with 100 carried it stays at 256.
    list.reclaimAt = std::max<size_t>(list.reclaimAt, 2 * (list.texts.size() - list.free.size()));
}
