// The tables of the library that lays pages out. Left alone, it gives all spare width to the last column.
#pragma once

#include "outside/browser/PageLibrary.h"
#include "outside/browser/TableColumns.h"

#include <algorithm>
#include <map>
#include <numeric>

namespace outside {

// The library keeps a table as a full grid, whatever little stands in it.
class Grid
{
public:
    explicit Grid(const litehtml::element& table) { AddPart(table); }
    bool IsTooLarge() const { return m_rows * m_widest > kMostCells; }

private:
    static constexpr int64_t kMostCells = 1'000'000;

    void AddPart(const litehtml::element& part)
    {
        EachIn(part, [this](const litehtml::element& child) {
            switch (DisplayOf(child)) {
            case litehtml::display_table_row: AddRow(child); break;
            case litehtml::display_table_row_group:
            case litehtml::display_table_header_group:
            case litehtml::display_table_footer_group: AddPart(child); break;
            default: break;
            }
        });
    }
    void AddRow(const litehtml::element& row)
    {
        ++m_rows;
        for (; !m_ending.empty() && m_ending.begin()->first <= m_rows; m_ending.erase(m_ending.begin()))
            m_held -= m_ending.begin()->second;
        int64_t width = m_held;
        EachIn(row, [&](const litehtml::element& cell) {
            const int columns = NumberOf(cell, "colspan", 1), rows = NumberOf(cell, "rowspan", 1);
            width += columns;
            if (rows > 1) {
                m_held += columns;
                m_ending[m_rows + rows] += columns;
            }
        });
        m_widest = std::max(m_widest, width);
    }

    int64_t m_rows = 0, m_widest = 0, m_held = 0; // columns that cells of rows above reach into
    std::map<int64_t, int64_t> m_ending;          // of those, by the first row that is free again
};

// --- columns ---

inline bool IsShare(const litehtml::css_length& length)
{
    return !length.is_predefined() && length.units() == litehtml::css_units_percentage;
}

inline void Give(TableColumn& column, const litehtml::css_length& width, int around)
{
    if (IsShare(width))
        column.share = std::max(column.share, width.val() / 100.0);
    else if (!width.is_predefined() && width.val() > 0)
        column.pixels = std::max(column.pixels, int(width.val()) + around);
}

// As <col> and <colgroup> say.
inline TableColumns GivenColumns(const litehtml::element& table, int count)
{
    TableColumns columns(count);
    size_t next = 0;
    const auto give = [&](const litehtml::element& column) {
        for (int i = NumberOf(column, "span", 1); i > 0 && next < columns.size(); --i)
            Give(columns[next++], GivenWidthOf(column), 0);
    };
    EachIn(table, [&](const litehtml::element& group) {
        if (strcmp(group.get_tagName(), "colgroup"))
            return;
        const size_t before = next;
        EachIn(group, [&](const litehtml::element& column) {
            if (!strcmp(column.get_tagName(), "col"))
                give(column);
        });
        if (next == before)
            give(group);
    });
    return columns;
}

// Between the columns, and on both sides; less than nothing where their borders lie on each other.
inline int GapsIn(litehtml::table_grid& grid, litehtml::border_collapse borders, int spacing,
                  const litehtml::margins& around)
{
    const int last = grid.cols_count() - 1;
    if (borders == litehtml::border_collapse_separate)
        return spacing * (last + 2);
    int shared =
        std::min(around.left, grid.column(0).border_left) + std::min(around.right, grid.column(last).border_right);
    for (int i = 0; i < last; ++i)
        shared += std::min(grid.column(i).border_right, grid.column(i + 1).border_left);
    return -shared;
}

// While it lives, boxes are laid out only to know how wide they would be: shares of a width that nobody knows yet do
// not count.
class Measuring
{
public:
    Measuring() { ++s_depth; }
    ~Measuring() { --s_depth; }
    static bool IsOn() { return s_depth; }
    static constexpr int kNoRoom = 1, kAllRoom = 100'000;

private:
    static inline thread_local int s_depth = 0;
};

// measure(cell, room): how wide its box then is. Returns what all columns take.
template <class Measure>
int ShareOut(litehtml::table_grid& grid, const litehtml::element& table, int room, TableWidth how, Measure measure)
{
    TableColumns columns = GivenColumns(table, grid.cols_count());
    for (int row = 0; row < (how == TableWidth::Fixed ? 1 : grid.rows_count()); ++row)
        for (int column = 0; column < grid.cols_count(); ++column) {
            const litehtml::table_cell& cell = *grid.cell(column, row);
            if (!cell.el)
                continue;
            const int count = std::clamp(cell.colspan, 1, grid.cols_count() - column);
            Widen(columns, column, count, measure(*cell.el, Measuring::kNoRoom),
                  measure(*cell.el, Measuring::kAllRoom));
            if (count == 1)
                Give(columns[column], GivenWidthOf(ElementOf(*cell.el)), AroundContentOf(*cell.el));
        }
    const std::vector<int> widths = WidthsOf(columns, room, how);
    for (size_t i = 0; i < widths.size(); ++i)
        grid.column(int(i)).css_width = float(widths[i]);
    return std::accumulate(widths.begin(), widths.end(), 0);
}
}
