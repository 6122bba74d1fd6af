// One cell of an extended grid, apart from any grid.
#include "sheet/SheetCell.h"

#include <gtest/gtest.h>

namespace {

// Checks a single cell as a holder of values: how it shows a number, reads its value as another
// type, answers for what is not set, and merges with or copies another cell. A set of property
// flags decides which of the stored values count, and setting a value raises its flag. Tests that
// need a cell with nothing set therefore clear the flags first, because a new cell already starts
// with these.
constexpr long kNew = 0x8008788; // what is set in a cell as it begins

std::string shown(CUGCell& cell)
{
    const LPCSTR text = cell.GetText();
    return text ? text : "(none)";
}

TEST(SheetCell, ShowsNumbersAsTheUserWritesThem)
{
    const struct
    {
        double number;
        int decimals; // -1: as many as there are
        const char* text;
    } cases[] = {{1234.5, -1, "1,234.5"},
                 {100, -1, "100"},
                 {0.25, -1, "0.25"},
                 {0, -1, "0"},
                 {-0.5, -1, "-0.5"},
                 {0.1, -1, "0.10000000000000000555"},
                 {3.14159, 2, "3.14"},
                 {0.125, 2, "0.13"},
                 {100, 0, "100"},
                 {-0.0, -1, "0"},
                 {1234567, 2, "1,234,567.00"}};
    for (const auto& [number, decimals, text] : cases) {
        CUGCell cell;
        cell.SetNumber(number);
        if (decimals >= 0)
            cell.SetNumberDecimals(decimals);
        EXPECT_EQ(shown(cell), text);
        // Rounding touches the shown text alone: 3.14159 shown as 3.14 still reads back as
        // 3.14159.
        EXPECT_EQ(cell.GetNumber(), number);
    }
    CUGCell plain;
    plain.SetNumber(0.5);
    plain.SetPropertyFlags(plain.GetPropertyFlags() | ugpPlainNumber);
    EXPECT_EQ(shown(plain), ".5");
    plain.SetNumber(1e300); // has more digits than the locale writes
    EXPECT_EQ(plain.GetTextLength(), 0);
    // A 1 and 300 more digits. Separators would add another 100 characters, so the length also
    // proves there are none.
    EXPECT_EQ(strlen(plain.GetText()), 301u);
}

TEST(SheetCell, TurnsItsValueIntoAnotherType)
{
    CUGCell cell;
    cell.SetText("1,234.5");
    cell.SetDataType(ugdNumber);
    EXPECT_EQ(cell.GetNumber(), 1234.5);
    EXPECT_EQ(shown(cell), "1,234.5");
    cell.SetDataType(ugdText); // the figure stays readable
    EXPECT_EQ(shown(cell), "1,234.5");

    cell.SetText("12.34");
    cell.SetDataType(ugdCurrency);
    EXPECT_EQ(shown(cell), "12.34");
    // As a currency the cell keeps its text, but its number is the whole part alone: 12 of 12.34.
    EXPECT_EQ(cell.GetNumber(), 12);

    cell.SetText("2024-2-29 13:05:09");
    cell.SetDataType(ugdTime);
    int second, minute, hour, day, month, year;
    cell.GetTime(&second, &minute, &hour, &day, &month, &year);
    // GetTime hands out the second first and the year last; the vectors put them in reading order.
    EXPECT_EQ((std::vector {year, month, day, hour, minute, second}), (std::vector {2024, 2, 29, 13, 5, 9}));

    cell.SetBool(1);
    EXPECT_EQ(shown(cell), "1");
    EXPECT_TRUE(cell.GetBool());
    EXPECT_EQ(cell.GetNumber(), 1.0);
    cell.SetText("true");
    EXPECT_TRUE(cell.GetBool());
    cell.SetText("0");
    EXPECT_FALSE(cell.GetBool());

    // The 7 would show if the call left the variable alone. Reading stops at the first character
    // that is no figure, and the fraction is dropped towards zero, so -3.9 gives -3 and not -4.
    int whole = 7;
    cell.SetText("-3.9 and more");
    EXPECT_EQ(cell.GetNumber(&whole), 0);
    EXPECT_EQ(whole, -3);
    CString noDate = "tomorrow";
    EXPECT_EQ(cell.StringToTime(&noDate, &second, &minute, &hour, &day, &month, &year), 1);
    // The text is refused and the year still holds what GetTime put there above: a failure leaves
    // the results untouched.
    EXPECT_EQ(year, 2024);
}

TEST(SheetCell, WhatIsNotSetReadsAsNothing)
{
    CUGCell cell;
    EXPECT_EQ(cell.GetPropertyFlags(), kNew);
    cell.SetText("");
    EXPECT_EQ(cell.GetText(), nullptr);
    // An empty text counts as none, so there is nothing to append to and the call reports 1.
    EXPECT_EQ(cell.AppendText("x"), 1);
    CString text = "kept";
    EXPECT_EQ(cell.GetText(&text), 1);
    EXPECT_EQ(text, "kept");
    EXPECT_EQ(cell.GetParam(), 0);
    EXPECT_EQ(cell.GetCellType(), 0);
    EXPECT_EQ(cell.SetFormatClass(nullptr), 1);

    cell.SetTextColor(RGB(1, 2, 3));
    cell.ClearProperty(ugpTextColor);
    EXPECT_EQ(cell.GetTextColor(), GetSysColor(COLOR_WINDOWTEXT));
    // The starting flags include the one for the text colour, so the colour counts again without
    // being set anew.
    cell.SetPropertyFlags(kNew); // the value was still there
    EXPECT_EQ(cell.GetTextColor(), RGB(1, 2, 3));
}

TEST(SheetCell, LaysWhatIsSetOverAnotherCell)
{
    CUGCell back, cell;
    // Without this the other cell would also carry its starting flags, and the copy below could
    // not end up with the back colour alone.
    back.SetPropertyFlags(0);
    back.SetBackColor(RGB(9, 9, 9));
    cell.SetText("price");
    cell.SetParam(5);
    cell.AddInfoFrom(&back);
    EXPECT_EQ(shown(cell), "price");
    EXPECT_EQ(cell.GetBackColor(), RGB(9, 9, 9));
    cell.CopyInfoFrom(&back); // now nothing else
    EXPECT_EQ(cell.GetPropertyFlags(), ugpBackColor);
    EXPECT_EQ(cell.GetParam(), 0);
}

// Copies share memory and initial state; whichever ends last frees them. The sanitizer watches.
TEST(SheetCell, CopiesShareWhatTheHostPutThere)
{
    // Declared outside the block, so it outlives the cell it is copied from.
    CUGCell copy;
    {
        CUGCell cell;
        strcpy(static_cast<char*>(cell.AllocExtraMem(16)), "notes");
        cell.SetText("first");
        cell.SetInitialState();
        copy.CopyInfoFrom(&cell);
        // New memory for the one cell must not shrink or free what the copy holds, which stays at
        // 16 bytes.
        cell.AllocExtraMem(4); // its own from now on
    }
    EXPECT_EQ(copy.GetExtraMemSize(), 16);
    EXPECT_STREQ(static_cast<char*>(copy.GetExtraMemPtr()), "notes");
    // A negative size lets go of the memory and gives none back.
    EXPECT_EQ(copy.AllocExtraMem(-1), nullptr);
    EXPECT_EQ(copy.GetExtraMemPtr(), nullptr);
    for (const char* text : {"second", "third"}) { // it can be gone back to again and again
        copy.SetText(text);
        copy.LoadInitialState();
        EXPECT_EQ(shown(copy), "first");
    }
}

}
