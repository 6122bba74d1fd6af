// A set of cells: the selection. It is a bit for each cell, so adding, removing and finding one takes the same time
// however many there are, and selecting a whole grid is quick.
#pragma once

#include "grid/CellRange.h"

#include <bit>
#include <cstdint>

class CellSet
{
public:
    int Count() const { return m_count; }
    bool IsEmpty() const { return m_count == 0; }
    bool Has(int row, int col) const
    {
        return row >= 0 && col >= 0 && row < m_rows && col < m_words * 64 && (Word(row, col) >> col % 64 & 1);
    }
    void Add(int row, int col); // cells of at least (0, 0)
    void Remove(int row, int col);
    void Clear();
    void Trim(int rows, int cols); // removes what lies behind
    CCellRange Bounds() const;     // not valid when empty

    // Row by row. `visit` may remove cells from this very set.
    template <class Visit> void ForEach(Visit visit) const
    {
        for (int row = 0; row < m_rows; ++row)
            for (int word = 0; word < m_words; ++word)
                for (uint64_t bits = m_bits[size_t(row) * m_words + word]; bits; bits &= bits - 1)
                    visit(CCellID(row, word * 64 + std::countr_zero(bits)));
    }

private:
    uint64_t Word(int row, int col) const { return m_bits[size_t(row) * m_words + col / 64]; }
    uint64_t& Word(int row, int col) { return m_bits[size_t(row) * m_words + col / 64]; }
    void Widen(int words);

    std::vector<uint64_t> m_bits; // m_rows times m_words, each word 64 columns
    int m_rows = 0, m_words = 0;
    int m_count = 0;
};
