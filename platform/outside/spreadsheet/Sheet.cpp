/*
 * Holds and measures a sheet's cells, merged areas, widths and pictures in memory. Cells lie in
 * rows of unequal length that Reach extends on demand, so code that only looks must check both
 * sizes first, as Merge does. Values enter through Put; typed text passes through Typed before,
 * which may also choose a number format. Text is copied into Texts, and cells only point there.
 * Rows and columns count from 0, and an area includes its last ones.
 */
#include "outside/spreadsheet/Workbook.h"

#include "pictures/Formats.h"

#include <cmath>

namespace outside::spreadsheet {
namespace {

constexpr double kPointsPerPixel = 0.75, kRowHeight = 15, kColumnWidth = 48, kWidestColumn = 255;
constexpr size_t kTextBlock = 64 * 1024;

// A column's pixels are those of its characters and a little room beside them.
double pointsOf(double characters)
{
    // 8.38 characters give 59 pixels and 5 of room, 64 in all or 48 points. Below 1 the room
    // shrinks with the width; both formulas meet at 12 pixels, and 0 gives 0.
    return kPointsPerPixel
           * (characters < 1 ? std::floor(characters * 12 + 0.5) : std::floor(characters * 7 + 0.5) + 5);
}

}

// The pointer stays good as long as this object, since blocks never move or shrink. What is left
// of a block is given up when a text does not fit, and a text beyond 64 KB gets a block of exactly
// its size.
const char* Texts::Keep(std::string_view text)
{
    const size_t size = text.size() + 1;
    if (size > m_left) {
        m_left = std::max(size, kTextBlock);
        m_blocks.push_back(std::make_unique_for_overwrite<char[]>(m_left));
        m_free = m_blocks.back().get();
    }
    char* const kept = m_free;
    memcpy(kept, text.data(), text.size());
    kept[text.size()] = 0;
    m_free += size;
    m_left -= size;
    return kept;
}

// The reference holds only until the next call, which may move the rows or the cells.
Cell& Sheet::Reach(int row, int column)
{
    if (rows.size() <= static_cast<size_t>(row))
        rows.resize(row + 1);
    auto& cells = rows[row];
    if (cells.empty() && row > 0)
        cells.reserve(rows[row - 1].size()); // it will most likely be as long
    if (cells.size() <= static_cast<size_t>(column))
        cells.resize(column + 1);
    return cells[column];
}

// The style is left alone, so a cell keeps its format when its value changes.
void Sheet::Put(Cell& cell, const Value& value)
{
    cell.kind = value.kind;
    if (value.kind == Kind::Text)
        cell.text = m_texts.Keep(value.text);
    else
        cell.number = value.number;
}

void Sheet::Put(const Area& area, const Value& value)
{
    for (int row = area.top; row <= area.bottom; ++row)
        for (int column = area.left; column <= area.right; ++column)
            Put(Reach(row, column), value);
}

void Sheet::Type(const Area& area, std::string text)
{
    // A leading apostrophe marks plain text and is not kept: '0012 stays 0012 and never reaches
    // Typed.
    if (text.starts_with('\'')) {
        text.erase(0, 1);
        return Put(area, {Kind::Text, 0, std::move(text)});
    }
    for (int row = area.top; row <= area.bottom; ++row)
        for (int column = area.left; column <= area.right; ++column) {
            Cell& cell = Reach(row, column);
            const std::string& format = book.styles[cell.style].format;
            // The format for text: what is typed is not interpreted, and an empty text clears the
            // cell.
            if (format == "@") {
                Put(cell, {text.empty() ? Kind::Nothing : Kind::Text, 0, text});
                continue;
            }
            // Typed gets the cell's present format and may replace it. This is done for each cell,
            // since formats can differ within the area.
            std::string typed = format;
            Put(cell, Typed(text, typed));
            if (typed != format)
                SetStyle({row, column, row, column}, [&](Style& style) { style.format = typed; });
        }
}

void Sheet::SetColumnWidth(const Area& area, double characters)
{
    if (!(characters >= 0 && characters <= kWidestColumn))
        throw Refusal {"不能设置类 Range 的 ColumnWidth 属性"};
    for (int column = area.left; column <= area.right; ++column)
        widths[column] = characters;
}

void Sheet::Split(const Area& area)
{
    std::erase_if(merges, [&](const Area& merged) { return merged.Meets(area); });
}

// The first value that it covers is the one that stays.
void Sheet::Merge(const Area& area)
{
    // Comes first, so that no two merged areas overlap. For a single cell, undoing is all that
    // happens.
    Split(area);
    if (area.IsOneCell())
        return;
    merges.push_back(area);
    Cell kept;
    for (int row = area.top; row <= area.bottom && size_t(row) < rows.size(); ++row)
        for (int column = area.left; column <= area.right && size_t(column) < rows[row].size(); ++column) {
            Cell& cell = rows[row][column];
            if (kept.kind == Kind::Nothing)
                kept = cell;
            // Covered cells lose their value but keep their style. The loops stop at the cells
            // that exist and create none.
            cell.kind = Kind::Nothing;
        }
    if (kept.kind == Kind::Nothing)
        return;
    Cell& first = Reach(area.top, area.left);
    // The value moves, the look does not: with A1 empty and "x" in B1, A1 ends with "x" in its own
    // style.
    kept.style = first.style;
    first = kept;
}

void Sheet::AddPicture(std::string_view file, const Box& place)
{
    const auto picture = pictures::Read({reinterpret_cast<const BYTE*>(file.data()), file.size()});
    if (!picture || !(place.width > 0 && place.height > 0))
        throw Refusal {"不能取得类 Shapes 的 AddPicture 属性"};
    // Kept as PNG whatever the format of the file, with its size in pixels, from which the scale
    // is worked out on saving.
    pictures.push_back(std::make_unique<Picture>(Picture {pictures::ToPng(*picture), picture->pixels.size, place}));
}

Box Sheet::BoxOf(const Area& area) const
{
    const auto end = [&](int column) { // of all columns before it
        // Begins as if all columns had the default width and then corrects those that were set.
        // With column A at 10 characters, 75 pixels or 56.25 points, B starts at 48 + 8.25 =
        // 56.25.
        double points = column * kColumnWidth;
        for (const auto& [at, characters] : widths)
            if (at < column)
                points += pointsOf(characters) - kColumnWidth;
        return points;
    };
    return {end(area.left), area.top * kRowHeight, end(area.right + 1) - end(area.left),
            (area.bottom + 1 - area.top) * kRowHeight};
}
}
