#include "grid/CellSet.h"

void CellSet::Add(int row, int col)
{
    if (col >= m_words * 64)
        Widen(col / 64 + 1);
    if (row >= m_rows) {
        m_rows = row + 1;
        m_bits.resize(size_t(m_rows) * m_words);
    }
    const uint64_t bit = uint64_t(1) << col % 64;
    m_count += !(Word(row, col) & bit);
    Word(row, col) |= bit;
}

void CellSet::Remove(int row, int col)
{
    if (!Has(row, col))
        return;
    Word(row, col) &= ~(uint64_t(1) << col % 64);
    --m_count;
}

void CellSet::Clear()
{
    m_bits.clear();
    m_rows = m_count = 0;
}

void CellSet::Trim(int rows, int cols)
{
    if (m_rows <= rows && m_words * 64 <= cols)
        return;
    ForEach([&](CCellID cell) {
        if (cell.row >= rows || cell.col >= cols)
            Remove(cell.row, cell.col);
    });
}

CCellRange CellSet::Bounds() const
{
    CCellRange bounds;
    ForEach([&](CCellID cell) {
        if (bounds.GetMinRow() < 0)
            bounds.Set(cell.row, cell.col, cell.row, cell.col);
        bounds.SetMaxRow(cell.row);
        bounds.SetMinCol(std::min(bounds.GetMinCol(), cell.col));
        bounds.SetMaxCol(std::max(bounds.GetMaxCol(), cell.col));
    });
    return bounds;
}

void CellSet::Widen(int words)
{
    std::vector<uint64_t> wider(size_t(m_rows) * words);
    for (int row = 0; row < m_rows; ++row)
        std::copy_n(m_bits.begin() + size_t(row) * m_words, m_words, wider.begin() + size_t(row) * words);
    m_bits.swap(wider);
    m_words = words;
}
