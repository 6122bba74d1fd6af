// Which rows of a table show a text in one column. Each row has a number, in the order in which they came; those of
// rows that have gone are remembered, so the others keep theirs.
#pragma once

#include <algorithm>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

class RowKeys
{
public:
    explicit RowKeys(int firstRow) : m_end(firstRow) {}

    int RowsKnown() const { return m_end - static_cast<int>(m_gone.size()); } // up to this one
    void Add(const std::string& text) { m_rows[text].insert(m_end++); }       // of the next row
    int Find(const std::string& text) const                                   // the first; -1: none
    {
        const auto found = m_rows.find(text);
        return found != m_rows.end() ? RowOf(*found->second.begin()) : -1;
    }
    void Change(int row, const std::string& from, const std::string& to)
    {
        if (row >= RowsKnown())
            return;
        const int number = NumberOf(row);
        Forget(number, from);
        m_rows[to].insert(number);
    }
    void Remove(int row, const std::string& text)
    {
        if (row >= RowsKnown())
            return;
        const int number = NumberOf(row);
        Forget(number, text);
        m_gone.insert(std::upper_bound(m_gone.begin(), m_gone.end(), number), number);
    }

private:
    int RowOf(int number) const
    {
        return number - static_cast<int>(std::lower_bound(m_gone.begin(), m_gone.end(), number) - m_gone.begin());
    }
    int NumberOf(int row) const
    {
        int first = 0, end = static_cast<int>(m_gone.size()); // how many have gone before it
        while (first < end) {
            const int middle = (first + end) / 2;
            m_gone[middle] - middle <= row ? first = middle + 1 : end = middle;
        }
        return row + first;
    }
    void Forget(int number, const std::string& text)
    {
        const auto rows = m_rows.find(text);
        if (rows != m_rows.end() && rows->second.erase(number) && rows->second.empty())
            m_rows.erase(rows);
    }

    std::unordered_map<std::string, std::set<int>> m_rows; // by number
    std::vector<int> m_gone;                               // in order
    int m_end;                                             // the next number
};
