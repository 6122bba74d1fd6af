/*
 * Compares grid cells by what their texts mean: whole numbers, figures, dates, periods or ratings.
 * Most comparisons hand a reading function to CompareCells. RankOfCompare gives the matching
 * function that turns one text into a whole number of the same order, so a text can be read once
 * instead of for every pair. A change to a reading function therefore changes both ways of
 * sorting.
 */
#include "grid/CellCompare.h"

#include "grid/GridCtrl.h"
#include "text/Figures.h"

#include <bit>
#include <string_view>

namespace {

// Reads past the separators instead of taking them out of a copy: hosts call the functions for every pair.
template <char... separators> long long wholeNumber(LPCTSTR text)
{
    // With no separators given, the fold over an empty pack is false and nothing is skipped.
    const auto skip = [&] {
        while (((*text == separators) || ...))
            ++text;
    };
    for (skip(); isspace(static_cast<BYTE>(*text)); skip())
        ++text;
    const bool negative = *text == '-';
    if (negative || *text == '+')
        ++text;
    // Read from behind the sign, which is put back afterwards. The limit of 9e18 lies just below
    // the largest long long, so the cast stays in range; larger figures end at the largest or
    // smallest value.
    if (UnitOfFigure(text) > 1) {
        const double whole = ReadFigure(text);
        return std::abs(whole) < 9e18 ? static_cast<long long>(negative ? -whole : whole)
               : negative             ? LLONG_MIN
                                      : LLONG_MAX;
    }
    // With a comma as separator "1,234" grows as 1, 12, 123, 1234. The first other character ends
    // the number, so "12.7" gives 12 and a text without digits gives 0. On overflow the result
    // sticks to the limit on the side of the sign.
    long long number = 0;
    for (skip(); *text >= '0' && *text <= '9'; skip())
        if (__builtin_mul_overflow(number, 10, &number) || __builtin_add_overflow(number, *text++ - '0', &number))
            return negative ? LLONG_MIN : LLONG_MAX;
    return negative ? -number : number;
}

// Narrowed to float, so figures that differ after about seven digits may count as equal.
float plainNumber(LPCTSTR text) { return static_cast<float>(ReadNumber(text) * UnitOfFigure(text)); }
float decimalNumber(LPCTSTR text) { return static_cast<float>(ReadFigure(text)); }

// Whole numbers in the same order.
template <auto read> long long inOrder(LPCTSTR text)
{
    // The bits of positive doubles rise with their value. Negative ones carry the sign in the top
    // bit and rise with their size, so the rest is taken and negated: -2.0 comes below -1.0, and
    // -0.0 becomes 0 like 0.0.
    const auto bits = std::bit_cast<long long>(static_cast<double>(read(text)));
    return bits < 0 ? -(bits & LLONG_MAX) : bits;
}

// Of two digits: one of those that dates have, 1971 to 2037.
long long fullYear(long long year) { return year >= 100 ? year : year + (year < 71 ? 2000 : 1900); }

// A date in three parts, of a year and a month, of a month and a day, or in one number.
template <bool monthFirst> long long timeOf(LPCTSTR text)
{
    long parts[3] = {};
    int count = 0;
    // The cast to BYTE matters: isdigit is undefined for negative values, which chars of Chinese
    // text can have.
    for (const char* at = text + strspn(text, " "); count < 3 && isdigit(static_cast<BYTE>(*at));) {
        char* end;
        parts[count++] = strtol(at, &end, 10);
        at = end + strspn(end, "-/");
    }
    // A first part above 12 cannot be a month. "2024-05" gives 20240500, ahead of all days of that
    // month, and "5-12" gives 512, ahead of dates with a year.
    if (count == 2)
        return parts[0] > 12 ? fullYear(parts[0]) * 10000 + parts[1] * 100 : parts[0] * 100 + parts[1];
    if (count < 3) {
        // "240315" is split into 24 and 0315 and gives 20240315. Eight digits such as "20240315"
        // are taken as they are, and an empty text gives 0.
        const long long number = wholeNumber<>(text);
        return number > 0 && number < 1000000 ? fullYear(number / 10000) * 10000 + number % 10000 : number;
    }
    // Turns 3, 15, 2024 into 2024, 3, 15. A first part above 12 is taken for the year, and the
    // order is left alone.
    if (monthFirst && parts[0] <= 12)
        std::rotate(parts, parts + 2, parts + 3);
    return fullYear(parts[0]) * 10000 + parts[1] * 100 + parts[2];
}

long long period(LPCTSTR text)
{
    int year, length = 0;
    // `%n` stores how much was read, spaces included, and does not count in the result, so 1 means
    // that a year was found.
    if (sscanf(text, "%d %n", &year, &length) != 1)
        return 0;
    const std::string_view name = text + length, names[] = {"一季", "中期", "三期", "年度"};
    // "2023 中期" gives 20231. A name not in the list gets 4 and sorts behind the full year's 3.
    return fullYear(year) * 10 + (std::ranges::find(names, name) - std::begin(names));
}

long long rank(LPCTSTR word)
{
    // clang-format off
    static const std::unordered_map<std::string_view, int> ranks = {
        {"--", 0}, {"无", 1}, {"无评级", 2}, {"未评级", 3}, {"回避", 4}, {"推荐", 6}, {"强烈推荐", 7},
        {"卖出", 8}, {"减持", 9}, {"中性", 10}, {"增持", 11}, {"买入", 12}, {"调低", 13}, {"维持", 14},
        {"调高", 15}, {"首次评级", 16}, {"极弱", 17}, {"极低", 18}, {"弱势", 19}, {"较低", 20}, {"一般", 21},
        {"较强", 22}, {"较高", 23}, {"极强", 24}, {"极高", 25}, {"空仓", 26}, {"轻仓", 27}, {"持有", 28}};
    // clang-format on
    const auto found = ranks.find(word);
    // An unknown word ranks with "--". Just the order of the numbers matters, so a gap among them
    // does no harm.
    return found == ranks.end() ? 0 : found->second;
}

}

LPCTSTR TextOfCell(LPARAM cell)
{
    const LPCTSTR text = reinterpret_cast<const CGridCellBase*>(cell)->GetText();
    // A cell without text reads as empty, so the reading functions never get null.
    return text ? text : "";
}

int CALLBACK pfnCellIntCompare(LPARAM first, LPARAM second, LPARAM) { return pfnCellInt64Compare(first, second, 0); }

int CALLBACK pfnCellInt64Compare(LPARAM first, LPARAM second, LPARAM)
{
    // Commas between digits are passed over.
    return CompareCells(first, second, wholeNumber<','>);
}

int CALLBACK pfnCellDoubleCompare(LPARAM first, LPARAM second, LPARAM)
{
    return CompareCells(first, second, decimalNumber);
}

int CALLBACK zam_cell_compare_double(LPARAM first, LPARAM second, LPARAM)
{
    // Works on the figure without narrowing it to float, so it can tell apart values that
    // pfnCellDoubleCompare holds equal.
    return CompareCells(first, second, ReadFigure);
}

int CALLBACK pfnCellDateCompare(LPARAM first, LPARAM second, LPARAM)
{
    return CompareCells(first, second, timeOf<false>);
}

int CALLBACK CompareMonthFirstDates(LPARAM first, LPARAM second, LPARAM)
{
    return CompareCells(first, second, timeOf<true>);
}

int CALLBACK ComparePeriods(LPARAM first, LPARAM second, LPARAM) { return CompareCells(first, second, period); }

int CALLBACK pfnCellRatingCompare(LPARAM first, LPARAM second, LPARAM)
{
    // A missing cell counts as equal to any other. Ranks are small, so their difference fits an
    // int.
    return first && second ? static_cast<int>(rank(TextOfCell(first)) - rank(TextOfCell(second))) : 0;
}

int CALLBACK CGridCtrl::pfnCellTextCompare(LPARAM first, LPARAM second, LPARAM)
{
    // Goes by byte values, not by the rules of a language.
    return first && second ? strcmp(TextOfCell(first), TextOfCell(second)) : 0;
}

int CALLBACK CGridCtrl::pfnCellNumericCompare(LPARAM first, LPARAM second, LPARAM)
{
    // Without separators: "1,234" reads as 1 here.
    return CompareCells(first, second, wholeNumber<>);
}

int CALLBACK CGridCtrl::pfnCellFloatCompare(LPARAM first, LPARAM second, LPARAM)
{
    return CompareCells(first, second, plainNumber);
}

// Finds the key function by the address of the comparison. Null means that there is none, as for
// pfnCellTextCompare, and the caller has to compare pair by pair.
CellRank RankOfCompare(GridCompare compare)
{
    // Each pair must read texts as its comparison does, or the two ways would sort differently.
    // Those that yield fractions go through inOrder, since a plain cast would make 1.2 and 1.7
    // equal.
    constexpr std::pair<GridCompare, CellRank> kRanks[] = {{pfnCellIntCompare, wholeNumber<','>},
                                                           {pfnCellInt64Compare, wholeNumber<','>},
                                                           {pfnCellDoubleCompare, inOrder<decimalNumber>},
                                                           {zam_cell_compare_double, inOrder<ReadFigure>},
                                                           {pfnCellDateCompare, timeOf<false>},
                                                           {CompareMonthFirstDates, timeOf<true>},
                                                           {ComparePeriods, period},
                                                           {pfnCellRatingCompare, rank},
                                                           {CGridCtrl::pfnCellNumericCompare, wholeNumber<>},
                                                           {CGridCtrl::pfnCellFloatCompare, inOrder<plainNumber>}};
    for (const auto& [function, rankOf] : kRanks)
        if (function == compare)
            return rankOf;
    return nullptr;
}
