// The records and columns in another order.

#include "reports/VListParts.h"

static bool ComesBefore(int kind, const sg_cell& a, const sg_cell& b)
{
    const auto bytes = [](const sg_cell& cell) { return reinterpret_cast<const BYTE*>(LPCSTR(cell.text)); };
    switch (kind) {
    case VALUE_TEXT: return _mbscmp(bytes(a), bytes(b)) < 0;
    case VALUE_DOUBLE: return a.value.fraction < b.value.fraction;
    case VALUE_INT: return a.value.whole < b.value.whole;
    case VALUE_INT64: return a.value.wide < b.value.wide;
    default: return false;
    }
}

// Records without a value in the column come last, in the order that they had. The host may have left gaps between the
// records' numbers, for ones that it adds later: the sorted records take the same numbers again, and the gaps stay
// free.
void VList::Sort(int col, int ascending)
{
    const auto head = m_heads.find(col);
    if (head == m_heads.end())
        return;
    const int kind = head->second.value_type;
    int selected = SelectedRecord();
    std::vector<std::pair<int, const sg_cell*>> sorted; // by their records
    if (const auto cells = m_cells.find(col); cells != m_cells.end())
        for (const auto& [row, cell] : cells->second)
            sorted.emplace_back(row, &cell);
    std::stable_sort(sorted.begin(), sorted.end(), [&](const auto& a, const auto& b) {
        return ascending ? ComesBefore(kind, *a.second, *b.second) : ComesBefore(kind, *b.second, *a.second);
    });

    if (!sorted.empty()) {
        constexpr int kNone = -1;
        std::map<int, int> places; // of all records
        for (const auto& [other, cells] : m_cells)
            for (const auto& [row, cell] : cells)
                places.try_emplace(row, kNone);
        std::vector<int> used;
        for (const auto& [row, place] : places)
            used.push_back(row);
        auto next = used.begin();
        for (const auto& [row, cell] : sorted)
            places[row] = *next++;
        for (auto& [row, place] : places)
            if (place == kNone)
                place = *next++;
        for (auto& [other, cells] : m_cells)
            Renumber(cells, [&](int row) { return places[row]; });
        if (const auto place = places.find(selected); place != places.end())
            selected = place->second;
        m_leftDownCell = CCellID(); // its record has another number
    }
    ShowAll();
    SelectRecord(selected);
}

void VList::OnFixedRowClick(CCellID& cell)
{
    if (m_horizontal)
        CGridCtrl::OnFixedRowClick(cell);
}

int VList::Replace(int from, int to)
{
    if (from == to)
        return 0;
    const auto [first, last] = GroupAt(from);
    const auto [targetFirst, targetLast] = GroupAt(to);
    if (targetFirst >= first && targetFirst <= last)
        return 0;
    for (const int col : {first, last, targetFirst})
        if (!m_heads.count(col) || !m_cells.count(col))
            return 0;

    const int width = last - first + 1;
    const int start = from < to ? targetLast - width + 1 : targetFirst;
    const auto place = [=, first = first, last = last](int col) {
        if (col >= first && col <= last)
            return start + col - first;
        if (col > last && col < start + width)
            return col - width;
        return col < first && col >= start ? col + width : col;
    };
    Renumber(m_heads, place);
    Renumber(m_cells, place);
    ShowAll();
    AutoSizeColumns(0);
    return 1;
}
