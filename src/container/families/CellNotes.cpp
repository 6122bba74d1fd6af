#include "container/families/CellNotes.h"

#include "grid/GridCtrl.h"

const CellNotes::Note* CellNotes::At(const CGridCtrl& grid, int row, int col) const
{
    const LPARAM number = grid.GetItemData(row, col); // from 1
    return number >= 1 && number <= static_cast<LPARAM>(m_notes.size()) ? &m_notes[number - 1] : nullptr;
}

const std::string* CellNotes::Find(const CGridCtrl& grid, int row, int col, Kind kind) const
{
    const Note* note = At(grid, row, col);
    return note && note->kind == kind ? &note->text : nullptr;
}

bool CellNotes::Set(CGridCtrl& grid, int row, int col, Kind kind, const std::string& text)
{
    if (!grid.IsValid(row, col))
        return false;
    const Note* own = At(grid, row, col);
    const int place = own ? static_cast<int>(own - m_notes.data()) : TakePlace(grid);
    m_notes[place] = {kind, text};
    return own || grid.SetItemData(row, col, place + 1);
}

int CellNotes::TakePlace(const CGridCtrl& grid)
{
    if (m_free.empty() && m_notes.size() >= m_reclaimAt)
        Reclaim(grid);
    if (m_free.empty()) {
        m_notes.emplace_back();
        return static_cast<int>(m_notes.size()) - 1;
    }
    const int place = m_free.back();
    m_free.pop_back();
    return place;
}

// Cells go without a word, with their rows or all at once.
void CellNotes::Reclaim(const CGridCtrl& grid)
{
    std::vector<bool> carried(m_notes.size());
    for (int row = 0; row < grid.GetRowCount(); ++row)
        for (int col = 0; col < grid.GetColumnCount(); ++col)
            if (const Note* note = At(grid, row, col))
                carried[note - m_notes.data()] = true;
    for (size_t place = m_notes.size(); place-- > 0;)
        if (!carried[place])
            m_free.push_back(static_cast<int>(place));
    m_reclaimAt = std::max<size_t>(m_reclaimAt, 2 * (m_notes.size() - m_free.size()));
}
