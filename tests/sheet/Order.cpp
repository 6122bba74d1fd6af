// Sorting an extended grid by columns that mix all kinds of cells.
#include "testing/Repaint.h"
#include "tests/sheet/SheetFixture.h"

#include <random>

namespace {

// What a person would say of a cell: which kind it is, and its value among its kind.
struct Known
{
    // Kinds compare by their place in this list, so it is also the order of a column sorted
    // upwards: figures, dates, texts, and empty cells last.
    enum Kind { Figure, Date, Text, Nothing } kind = Nothing;
    long long value = 0; // hundredths, or minutes
    std::string text;

    // Compares kind, value and text in the order of their declaration, so moving a member changes
    // the expected order. Fields that mean nothing to a kind keep one fixed value, and cells that
    // are written differently but mean the same are equal.
    auto operator<=>(const Known&) const = default;
};

class AnyCell
{
public:
    explicit AnyCell(unsigned seed) : m_random(seed) {}

    // Each comes in one of the ways in which cells are filled, pasted and retyped.
    Known Fill(CUGCell& cell)
    {
        switch (Any(4)) {
        case 0: return FillFigure(cell);
        case 1: return FillDate(cell);
        case 2: {
            // None of these counts as a figure or a date, though some begin like one. They are
            // ordered by their bytes: B comes before b, and the Chinese text last.
            const char* texts[] = {"买入", "B", "b", "-", "600000.SH", "12a", "A1"};
            const char* const text = texts[Any(std::size(texts))];
            cell.SetText(text);
            return {Known::Text, 0, text};
        }
        default: return {};
        }
    }

private:
    int Any(int count) { return static_cast<int>(m_random() % count); }

    Known FillFigure(CUGCell& cell)
    {
        // The last three are a hundredth apart near 10 to the 15th. Doubles are 0.125 apart there
        // and cannot tell them from each other, so the sort has to compare the written digits.
        const long long hundredths[] = {
            -150000, -5, 0, 5, 10, 3000, 123450, 99999999999999999, 100000000000000000, 100000000000000001};
        const long long value = hundredths[Any(std::size(hundredths))];
        CString text;
        // The sign is written separately because -5 / 100 is 0 and would lose it: -5 has to become
        // -0.05.
        text.Format("%s%lld.%02lld", value < 0 ? "-" : "", std::abs(value) / 100, std::abs(value) % 100);
        // Larger figures use the first two ways alone, both of them text, as a double would round
        // them before they are sorted.
        const bool isExact = std::abs(value) < 1000000;
        switch (Any(isExact ? 5 : 2)) {
        case 0: cell.SetText(text + "0"); break;
        case 1: cell.SetText(" " + text); break;
        case 2: cell.SetNumber(value / 100.0); break;
        case 3:
            cell.SetText(text);
            cell.SetDataType(ugdCurrency);
            break;
        default: { // 1,234.50
            CUGCell shown;
            shown.SetNumber(value / 100.0);
            shown.SetNumberDecimals(2);
            cell.SetText(shown.GetText());
        }
        }
        return {Known::Figure, value, ""};
    }

    Known FillDate(CUGCell& cell)
    {
        // An even day is in month 9 and an odd one in month 10, both without leading zeros.
        // Sorting by the text would go wrong: 2024-9-20 is earlier than 2024-10-1.
        const int day = 1 + Any(20), minute = Any(2) * 30;
        CString text;
        text.Format("2024%c%d%c%d 9:%02d", "-/"[minute > 0], 9 + day % 2, "-/"[minute > 0], day, minute);
        if (Any(2))
            cell.SetText(text);
        else
            cell.SetTime(0, minute, 9, day, 9 + day % 2, 2024);
        // The value only has to rise with time: October 5 at 9:30 gives (1000 + 5) * 1000 + 30 =
        // 1005030. Year and hour are the same for all and are left out.
        return {Known::Date, ((9 + day % 2) * 100 + day) * 1000 + minute, ""};
    }

    std::mt19937 m_random;
};

}

TEST_F(SheetTest, MixedColumnsAreSortedInOneOrder)
{
    AnyCell any(5 + Seed());
    for (int round = 0; round < 30; ++round) {
        std::vector<std::pair<Known, std::string>> expected;
        // The text in column 1 moves with its row and so names it after the sort. It is read anew
        // in each round, since the last sort has changed the order.
        for (long row = 0; row < sheet.GetNumberRows(); ++row) {
            CUGCell cell;
            const Known known = any.Fill(cell);
            sheet.SetCell(0, row, &cell);
            expected.emplace_back(known, sheet.Text(1, row));
        }
        const bool isDown = round % 2;
        // For the downward order the comparison is swapped, not the result reversed, so rows that
        // are equal keep their former order in both directions.
        std::ranges::stable_sort(
            expected, [&](const auto& a, const auto& b) { return isDown ? b.first < a.first : a.first < b.first; });
        EXPECT_EQ(sheet.SortBy(0, isDown ? 2 : 0), 0);
        for (long row = 0; row < sheet.GetNumberRows(); ++row)
            ASSERT_EQ(sheet.Text(1, row), expected[row].second)
                << "row " << row << " holds " << sheet.Text(0, row) << ", round " << round << ", seed " << Seed();
    }
}

// A host's own comparison may first change what it was given.
TEST_F(SheetTest, AComparisonKnowsAChangedValue)
{
    CUGCell first, second;
    first.SetText("1,000");
    second.SetText("999");
    // As text, 1,000 would come before 999.
    EXPECT_GT(first.Compare(second), 0);
    first.SetText("998");
    // A figure remembered from the first comparison would still be 1000 and give the opposite
    // result.
    EXPECT_LT(first.Compare(second), 0);
    first.SetDataType(ugdNumber);
    second.SetText("");
    // An empty cell comes after a figure. Taken as 0 it would come before 998.
    EXPECT_LT(first.Compare(second), 0);
    first.SetText("50%");
    second.SetText("1");
    // The percentage counts as 0.5. Taken as 50 it would be the greater one.
    EXPECT_LT(first.Compare(second), 0);
}
