// The small helpers of an extended grid: numbered things, cells to paint, texts with a size.
#include "sheet/SheetDrawHints.h"
#include "sheet/SheetPointerList.h"
#include "sheet/SheetStrings.h"

#include <gtest/gtest.h>

namespace {

// Checks three helpers that work without a sheet: a list that hands out numbers for pointers, the
// ranges of cells waiting to be painted, and string functions that respect the size of their
// target. In the list a number stays with its pointer until that is deleted, and the free place
// goes to the next one added. So the twelfth thing gets number 1 and not 11, and the count is back
// at 11.
TEST(SheetPointerList, NumbersStayAndAreGivenAgain)
{
    CUGPtrList list;
    int things[12];
    for (int i = 0; i < 11; ++i)
        EXPECT_EQ(list.AddPointer(&things[i], 100 + i), i);
    EXPECT_EQ(list.GetMaxCount(), 20);
    EXPECT_EQ(list.DeletePointer(1), 0);
    EXPECT_EQ(list.DeletePointer(20), 1);
    EXPECT_EQ(list.GetPointer(1), nullptr);
    EXPECT_EQ(list.GetParam(1), 101); // of the one that was there
    EXPECT_EQ(list.UpdateParam(1, 5), 2);
    EXPECT_EQ(list.GetPointerIndex(&things[1]), -1);
    EXPECT_EQ(list.AddPointer(&things[11]), 1);
    EXPECT_EQ(list.GetPointerIndex(&things[11]), 1);
    EXPECT_EQ(list.GetCount(), 11);
}

TEST(SheetDrawHints, TellWhatIsToBePainted)
{
    CUGDrawHint hints;
    EXPECT_FALSE(hints.IsInvalid(0, 0));
    hints.AddHint(2, 3);
    // Stretches the latest range instead of starting another: the single cell 2,3 becomes columns
    // 2 to 5 and rows 3 to 7.
    hints.AddToHint(5, 7);
    hints.AddHint(9, 9);
    EXPECT_TRUE(hints.IsInvalid(4, 6));
    EXPECT_FALSE(hints.IsInvalid(8, 8)); // between the ranges
    int left, right;
    long top, bottom;
    EXPECT_EQ(hints.GetTotalRange(&left, &top, &right, &bottom), 1);
    // The total is one rectangle around both ranges, so it also covers cells such as 8,8 that need
    // no painting.
    EXPECT_EQ((std::vector<long> {left, top, right, bottom}), (std::vector<long> {2, 3, 9, 9}));
    hints.SetAsValid(2, 3);
    EXPECT_TRUE(hints.IsValid(2, 3));
    hints.ClearHints();
    EXPECT_FALSE(hints.IsValid(2, 3));
    EXPECT_EQ(hints.GetTotalRange(&left, &top, &right, &bottom), 0);
    EXPECT_EQ(right, 0);
}

// "股" has two bytes.
TEST(SheetStrings, NeitherOverflowNorCutACharacter)
{
    char text[6] = "xxxxx";
    // The size counts the closing zero: "a股" and the zero fill all 4 bytes.
    UGStr::tcscpy(text, 4, "a股股");
    EXPECT_STREQ(text, "a股");
    // 4 bytes are used with the b; another character and the zero would make 7, one too many for
    // the 6 there are.
    UGStr::tcscat(text, sizeof text, "b股");
    EXPECT_STREQ(text, "a股b");
    UGStr::tcsncat(text, sizeof text, "cd", 1);
    EXPECT_STREQ(text, "a股bc");
    // One byte is left before the zero, half of what the character needs, so it is dropped whole.
    UGStr::stprintf(text, sizeof text, "%d股", 1234);
    EXPECT_STREQ(text, "1234");
    UGStr::tcsncpy(text, sizeof text, "98765", 2); // no zero behind it
    EXPECT_STREQ(text, "9834");

    WCHAR wide[3];
    // Three places hold two characters and the zero.
    EXPECT_EQ(UGStr::mbstowcs(wide, 3, "股股股", 9), 2u);
    unsigned bytes;
    UGStr::wcstombs(&bytes, text, 4, wide, 9);
    EXPECT_STREQ(text, "股");
    EXPECT_EQ(bytes, 2u);
}

}
