/*
 * Keeps cells in rows that grow as they are written, and shifts them when rows or columns come or
 * go. Reading goes through Find, which makes nothing, and writing through Reach, which lengthens
 * the list of rows and the row itself. Before anything shifts, EndJoins turns joins that would be
 * torn into single cells, so it must run while the old places still hold. Inserting, deleting and
 * emptying rows raise m_order, by which a search or sort that called the host notices that its
 * places are stale. Changes of columns correct the translations by which the sheet's columns find
 * their data.
 */
#include "sheet/SheetMemory.h"

#include "sheet/SheetOwner.h"
#include "sheet/SheetState.h"

namespace {

constexpr int kMostHeadings = 64;

// Where a row or column stands among its kind, counted away from the corner between headings and cells.
size_t placeOf(long index) { return index < 0 ? -index - 1 : index; }

template <class List> void insertAt(List& list, size_t place)
{
    // Past the end nothing needs to move, and a missing place already reads as an empty one.
    if (place < list.size())
        list.emplace(list.begin() + place);
}

template <class List> void eraseAt(List& list, size_t place)
{
    if (place < list.size())
        list.erase(list.begin() + place);
}

}

// --- cells ---
SheetStoredCell* CUGMem::Find(int col, long row)
{
    Lines& lines = At(col, row);
    const size_t line = placeOf(row), place = placeOf(col);
    return line < lines.size() && place < lines[line].size() ? &lines[line][place] : nullptr;
}

SheetStoredCell& CUGMem::Reach(int col, long row)
{
    Lines& lines = At(col, row);
    const size_t line = placeOf(row), place = placeOf(col);
    if (line >= lines.size())
        lines.resize(line + 1);
    Cells& cells = lines[line];
    if (place >= cells.capacity()) {
        // Most rows become as long as the one before, and then have no room that stays empty.
        const size_t needed = place + 1, usual = line ? lines[line - 1].size() : 0;
        // Doubles the room, but not past the length of the row before once that suffices. After a
        // row of 10 cells, writing from left to right reserves 4, then 8, then 10 instead of 16.
        const size_t roomy = std::max({needed, 2 * cells.capacity(), size_t(4)});
        cells.reserve(usual >= needed ? std::min(roomy, usual) : roomy);
    }
    if (place >= cells.size())
        cells.resize(place + 1);
    if (&lines == &m_rows)
        m_mostCols = std::max(m_mostCols, col + 1);
    return cells[place];
}

int CUGMem::GetCell(int col, long row, CUGCell* cell)
{
    const SheetStoredCell* const stored = Find(col, row);
    if (!stored || !stored->IsThere())
        return 1;
    stored->AddTo(*cell);
    return 0;
}

int CUGMem::SetCell(int col, long row, CUGCell* cell)
{
    SheetStoredCell& stored = Reach(col, row);
    stored.Set(*cell);
    // Stays set once a join was stored; until then EndJoins can skip its whole walk.
    m_hasJoins |= stored.IsJoined();
    return 0;
}

int CUGMem::DeleteCell(int col, long row)
{
    SheetStoredCell* const stored = Find(col, row);
    if (!stored)
        return 1;
    *stored = {};
    return 0;
}

int CUGMem::Empty()
{
    for (auto& part : m_parts)
        for (Lines& lines : part)
            lines.clear();
    m_mostCols = 0;
    ++*m_order;
    return 0;
}

void CUGMem::EmptyCells()
{
    m_rows.clear();
    m_mostCols = 0;
    ++*m_order;
}

void CUGMem::LetGo(const std::vector<CGdiObject*>& objects)
{
    for (auto& part : m_parts)
        for (Lines& lines : part)
            for (Cells& cells : lines)
                for (SheetStoredCell& cell : cells)
                    cell.LetGo(objects);
}

int CUGMem::GetPrevNonBlankCol(int* col, long row)
{
    if (row < 0 || row >= GetNumRows())
        return 1;
    const Cells& cells = m_rows[row];
    // Starts left of *col, or at the row's last cell if that comes first: from 10 in a row of 4
    // cells it begins at 3. Without a find *col is unchanged.
    for (int at = std::min<int>(*col, cells.size()) - 1; at >= 0; --at)
        if (cells[at].HasText()) {
            *col = at;
            return 0;
        }
    return 1;
}

// --- joins ---
bool CUGMem::FindJoin(int col, long row, Join& join)
{
    int origin = 0, cols = 0;
    long rows = 0;
    const auto read = [&] {
        const SheetStoredCell* const stored = Find(col, row);
        CUGCell cell;
        cell.SetPropertyFlags(0);
        if (stored)
            stored->AddTo(cell);
        return cell.GetJoinInfo(&origin, &cols, &rows) == 0;
    };
    if (!read())
        return false;
    // The first cell of a join holds how far it reaches, the others the way back to it. For
    // columns 2 to 4 in rows 5 to 6, the cell at 4, 6 holds -2 and -1, which leads to 2, 5; that
    // one holds 2 and 1.
    if (!origin) {
        col += cols, row += rows;
        if (!read() || !origin)
            return false;
    }
    join = {col, col + cols, row, row + rows};
    return true;
}

template <class Ends> void CUGMem::EndJoins(int startCol, long startRow, int endCol, long endRow, Ends ends)
{
    if (!m_hasJoins)
        return;
    const auto length = [this](int side, long row) {
        const Lines& lines = At(side, row);
        return placeOf(row) < lines.size() ? static_cast<int>(lines[placeOf(row)].size()) : 0;
    };
    // The columns are clipped to what the row keeps, so INT_MIN to INT_MAX costs little: with 2
    // side headings and 5 cells it runs from -2 to 4.
    for (long row = startRow; row <= endRow; ++row)
        for (int col = std::max(startCol, -length(-1, row)); col <= std::min(endCol, length(0, row) - 1); ++col) {
            const SheetStoredCell* const stored = Find(col, row);
            Join join;
            if (!stored || !stored->IsJoined() || !FindJoin(col, row, join) || !ends(join))
                continue;
            for (long r = join.startRow; r <= join.endRow; ++r)
                for (int c = join.startCol; c <= join.endCol; ++c)
                    if (SheetStoredCell* const part = Find(c, r)) {
                        CUGCell cell;
                        cell.SetPropertyFlags(0);
                        part->AddTo(cell);
                        cell.ClearProperty(ugpJoin);
                        part->Set(cell);
                    }
        }
}

void CUGMem::EndJoinsOfSeveralRows()
{
    // A join within one row moves with it when rows are sorted; one of several rows would be torn
    // apart.
    EndJoins(INT_MIN, 0, INT_MAX, GetNumRows() - 1, [](const Join& join) { return join.startRow < join.endRow; });
}

// --- rows and columns ---
long CUGMem::GetNumRows() { return static_cast<long>(m_rows.size()); }

const CUGGridInfo* CUGMem::Listing() const
{
    const CUGGridInfo* const sheet = m_owner ? m_owner->CurrentSheet() : nullptr;
    return sheet && sheet->m_defDataSource == this ? sheet : nullptr;
}

long CUGMem::ListedRows()
{
    const CUGGridInfo* const sheet = Listing();
    return sheet ? std::min(sheet->m_numberRows, GetNumRows()) : GetNumRows();
}

int CUGMem::ListedCols()
{
    if (!Listing())
        return m_mostCols;
    int cols = 0;
    for (const ShownColumn& column : ShownColumns())
        cols = std::max(cols, *column.translation + 1);
    return std::min(cols, m_mostCols);
}

// A row that is no longer listed does not come back as the new one.
int CUGMem::AppendRow()
{
    // The result is ignored, since 1 just means that nothing is kept from there on and the new row
    // is empty anyway.
    InsertRow(ListedRows());
    return 0;
}

int CUGMem::InsertRow(long row)
{
    if (row < 0 || row >= GetNumRows())
        return 1;
    // A join in rows 3 to 5 ends when a row comes at 4, but moves whole to 4 to 6 when it comes at
    // 3.
    EndJoins(INT_MIN, row, INT_MAX, row, [row](const Join& join) { return join.startRow < row; });
    for (Lines& lines : m_parts[0])
        insertAt(lines, row);
    ++*m_order;
    return 0;
}

int CUGMem::DeleteRow(long row)
{
    if (row < 0)
        return 0;
    EndJoins(INT_MIN, row, INT_MAX, row, [](const Join& join) { return join.startRow < join.endRow; });
    for (Lines& lines : m_parts[0])
        eraseAt(lines, row);
    ++*m_order;
    return 0;
}

int CUGMem::InsertCol(int col)
{
    if (m_rows.empty())
        return 1;
    // The grid puts its new column where the old one stands, and lets it show the source's column of that number.
    const std::vector<ShownColumn> shown = ShownColumns();
    const auto old =
        std::find_if(shown.begin(), shown.end(), [&](const ShownColumn& c) { return *c.translation == col; });
    // If the sheet's column 2 shows source column 5, InsertCol(5) opens source column 2. The old
    // cells move from 5 to 6, and the translation follows them below.
    const int place = old == shown.end() ? col : old->index;
    EndJoins(place, -kMostHeadings, place, GetNumRows(), [place](const Join& join) { return join.startCol < place; });
    for (auto& part : m_parts)
        for (Cells& cells : part[0])
            insertAt(cells, place);
    // Keeps this an upper bound, even if no row reaches as far as the new column.
    ++m_mostCols;
    for (const ShownColumn& column : shown)
        *column.translation += *column.translation >= place;
    return 0;
}

int CUGMem::DeleteCol(int col)
{
    if (m_rows.empty())
        return 1;
    if (col < 0)
        return 0;
    EndJoins(col, -kMostHeadings, col, GetNumRows(), [](const Join& join) { return join.startCol < join.endCol; });
    for (auto& part : m_parts)
        for (Cells& cells : part[0])
            eraseAt(cells, col);
    // With column 3 gone, translations 3, 4 and 7 become 3, 3 and 6.
    for (const ShownColumn& column : ShownColumns())
        *column.translation -= *column.translation > col;
    return 0;
}

std::vector<CUGMem::ShownColumn> CUGMem::ShownColumns()
{
    std::vector<ShownColumn> shown;
    if (CUGGridInfo* const sheet = m_owner ? m_owner->CurrentSheet() : nullptr)
        for (size_t i = 0; i < sheet->m_columns.size(); ++i) {
            SheetColumn& column = sheet->m_columns[i];
            // A column without a source of its own shows the sheet's default one. The pointers
            // lead into m_columns and hold only until that changes.
            if ((column.dataSource ? column.dataSource : sheet->m_defDataSource) == this)
                shown.push_back({static_cast<int>(i), &column.translation});
        }
    return shown;
}
