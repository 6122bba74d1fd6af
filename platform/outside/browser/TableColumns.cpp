/*
 * Shares out the width of a table among its columns. Widen first makes the columns under a cell
 * wide enough for it; WidthsOf then starts each column at its least width and hands out the
 * remaining room in rounds. Both go through spread, which divides whole pixels by weights, so a
 * round differs from the next only in its weights.
 */
#include "outside/browser/TableColumns.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <utility>

namespace outside {
namespace {

constexpr double kWidest = 1e6; // pixels

typedef std::vector<double> Weights;
double sumOf(const Weights& weights) { return std::accumulate(weights.begin(), weights.end(), 0.0); }

template <class Weigh> Weights weightsOf(const TableColumns& columns, Weigh weigh)
{
    Weights weights;
    std::ranges::transform(columns, std::back_inserter(weights), weigh);
    return weights;
}

// To each by its weight; rounding loses no pixel.
void spread(std::vector<int>& widths, int pixels, const Weights& weights)
{
    const double all = sumOf(weights);
    double weight = 0;
    int given = 0;
    for (size_t i = 0; i < widths.size() && all > 0; ++i) {
        weight += weights[i];
        const int now = int(std::lround(pixels * weight / all));
        widths[i] += now - std::exchange(given, now);
    }
}

// What stands in an empty column is next to nothing, but not less than in the others that are empty.
double contentOf(const TableColumn& column) { return std::max(double(column.wished), 0.001); }

double wishOf(const TableColumn& column) { return std::max({column.wished, column.least, column.pixels}); }

// In which no column has less than it wishes, also by its share.
double widthForShares(const TableColumns& columns)
{
    // A column that wishes 100 with a share of 0.25 needs a table of 400. Columns without a share
    // must fit into what the shares leave: 300 beside 0.25 also makes 400.
    double others = 0, shares = 0, widest = 0;
    for (const TableColumn& column : columns) {
        const double wished = wishOf(column);
        shares += column.share;
        if (column.share > 0)
            widest = std::max(widest, wished / column.share);
        else
            others += wished;
    }
    // Shares of 1 or more leave nothing for the others, so no width would do; the caller cuts this
    // one down to the room.
    if (shares > 0 && others > 0)
        widest = std::max(widest, shares < 1 ? others / (1 - shares) : kWidest);
    return widest;
}

}

void Widen(TableColumns& columns, size_t first, size_t count, int least, int wished)
{
    // The weights are taken once, before anything changes, so both widths grow by the old wishes.
    // Wishes of 30 and 10 under a cell that wishes 80 lack 40 and become 60 and 20. A cell that
    // already fits changes nothing.
    const TableColumns covered(columns.begin() + first, columns.begin() + first + count);
    const Weights contents = weightsOf(covered, contentOf);
    for (const auto& [width, needed] : {std::pair {&TableColumn::least, least}, {&TableColumn::wished, wished}}) {
        std::vector<int> widths;
        std::ranges::transform(covered, std::back_inserter(widths), width);
        spread(widths, std::max(needed - std::accumulate(widths.begin(), widths.end(), 0), 0), contents);
        for (size_t i = 0; i < count; ++i)
            columns[first + i].*width = widths[i];
    }
}

std::vector<int> WidthsOf(TableColumns columns, int room, TableWidth how)
{
    // With these equal, a column without pixels starts at 0 and gets its width only from the spare
    // room at the end.
    if (how == TableWidth::Fixed)
        for (TableColumn& column : columns)
            column.least = column.wished = column.pixels;
    if (how == TableWidth::AsFilled || how == TableWidth::AsNeeded)
        room = int(std::min<double>(room, std::max(sumOf(weightsOf(columns, wishOf)),
                                                   how == TableWidth::AsNeeded ? widthForShares(columns) : 0)));
    std::vector<int> widths;
    std::ranges::transform(columns, std::back_inserter(widths), &TableColumn::least);
    // Least widths are kept even where they exceed the room; the table is then wider than it.
    int left = std::max(room - std::accumulate(widths.begin(), widths.end(), 0), 0);

    // First to those that the page gives a width, then to the others what they wish.
    const auto isOpen = [](const TableColumn& column) { return !column.pixels && column.share <= 0; };
    const auto beyondLeast = [](const TableColumn& column, double width) {
        return std::max(width - column.least, 0.0);
    };
    // The order is the priority: shares, then pixels, then wishes. A round that wants more than is
    // left divides the rest in proportion, and later rounds get nothing.
    for (const Weights& wanted :
         {weightsOf(columns, [&](const TableColumn& c) { return beyondLeast(c, c.share * room); }),
          weightsOf(columns, [&](const TableColumn& c) { return c.share > 0 ? 0 : beyondLeast(c, c.pixels); }),
          weightsOf(columns, [&](const TableColumn& c) { return isOpen(c) ? beyondLeast(c, c.wished) : 0; })}) {
        const int taken = int(std::min<double>(left, sumOf(wanted)));
        spread(widths, taken, wanted);
        left -= taken;
    }

    // What is spare belongs to all whose width is open, else to all.
    Weights spare = weightsOf(columns, [&](const TableColumn& c) { return isOpen(c) ? contentOf(c) : 0; });
    if (sumOf(spare) <= 0)
        spare = weightsOf(columns, [](const TableColumn& c) { return c.share > 0 ? 0 : double(c.pixels); });
    if (sumOf(spare) <= 0)
        spare = weightsOf(columns, [](const TableColumn& c) { return c.share; });
    spread(widths, left, spare);
    return widths;
}
}
