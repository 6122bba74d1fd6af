/*
 * Checks the string class and the multibyte functions on text that mixes one-byte and two-byte
 * characters. Lengths, indexes and counts are in bytes, yet searching, trimming, case changes and
 * tokenising have to go by whole characters, since a second byte can equal an ASCII one. Some
 * tests carry one string through a chain of edits, so an early step decides the numbers that later
 * ones expect.
 */
#include "framework.h"

#include <gtest/gtest.h>

TEST(Strings, CopiesShareUntilOneChanges)
{
    const CString first = "证券 abc";
    CString second = first;
    EXPECT_EQ(static_cast<LPCSTR>(first), static_cast<LPCSTR>(second));
    second.SetAt(5, 'X');
    EXPECT_STREQ(first, "证券 abc");
    EXPECT_STREQ(second, "证券 Xbc");

    char* const buffer = second.GetBuffer(100);
    strcpy(buffer, "written");
    second.ReleaseBuffer();
    EXPECT_EQ(second.GetLength(), 7);
    CString locked = "lock";
    locked.LockBuffer();
    const CString copy = locked;
    // A locked buffer is not shared, so the copy has its own although neither string has changed.
    EXPECT_NE(static_cast<LPCSTR>(copy), static_cast<LPCSTR>(locked));
    locked.UnlockBuffer();
}

// The second byte of a character may look like a bar, a backslash or a letter.
TEST(Strings, SearchingAndTrimmingGoByCharacter)
{
    const CString text = "\x81\x7C|\x81\x5C\\x"; // two characters with "|" and "\" as their second bytes
    // By offset: 0-1 the first character, 2 the bar, 3-4 the second character, 5 the backslash, 6
    // the x. A search by bytes would stop at 1 and at 4.
    EXPECT_EQ(text.Find('|'), 2);
    EXPECT_EQ(text.ReverseFind('\\'), 5);
    EXPECT_EQ(text.Find("|"), 2);
    EXPECT_EQ(text.FindOneOf("\\"), 5);
    EXPECT_EQ(text.Find("x", 3), 6);
    EXPECT_EQ(text.Find('|', 3), -1);
    CString replaced = text;
    EXPECT_EQ(replaced.Replace("\\", "/"), 1);
    EXPECT_STREQ(replaced, "\x81\x7C|\x81\x5C/x");

    CString padded = "  \t中\x81\x7C||";
    padded.TrimLeft();
    padded.TrimRight('|');
    EXPECT_STREQ(padded, "中\x81\x7C");
    EXPECT_STREQ(CString("中a国").SpanExcluding("国"), "中a");
}

TEST(Strings, CaseChangesByCharacter)
{
    CString text = "aＡ\x81\x61Яβz"; // the second byte of the third character is "a"
    text.MakeUpper();
    EXPECT_STREQ(text, "AＡ\x81\x61ЯΒZ");
    text.MakeLower();
    EXPECT_STREQ(text, "aａ\x81\x61яβz");
    EXPECT_EQ(text.CompareNoCase("Aａ\x81\x61Яβz"), 0);
    // 0x41 for 0x61 as a second byte makes another character, not another case of the same one.
    EXPECT_NE(text.CompareNoCase("Aａ\x81\x41Яβz"), 0);
    EXPECT_EQ(_strnicmp("ABCx", "abcy", 3), 0);
    text.MakeReverse();
    EXPECT_STREQ(text, "zβя\x81\x61ａa");
}

TEST(Strings, PartsAreClamped)
{
    const CString text = "600000";
    // clang-format off
    struct { CString part; const char* expected; } const cases[] = {
        {text.Left(2), "60"}, {text.Left(-1), ""}, {text.Left(99), "600000"}, {text.Right(3), "000"},
        {text.Right(99), "600000"},
        {text.Mid(1, 2), "00"}, {text.Mid(9), ""}, {text.Mid(4, 99), "00"}};
    // clang-format on
    for (const auto& c : cases)
        EXPECT_STREQ(c.part, c.expected);
}

TEST(Strings, EditingInPlace)
{
    CString text = "a-b-c";
    EXPECT_EQ(text.Replace('-', '+'), 2);
    // In bytes: 5 + 2 = 7, then 6 without the "a", and 4 without the two pluses.
    EXPECT_EQ(text.Insert(1, "中"), 7);
    EXPECT_EQ(text.Delete(0, 1), 6);
    EXPECT_EQ(text.Remove('+'), 2);
    EXPECT_STREQ(text, "中bc");
    // The source is the very buffer that grows, so its bytes must outlast the growth.
    text += text;
    text = "<" + text + '>';
    EXPECT_STREQ(text, "<中bc中bc>");
    text.Format("%s%d", static_cast<LPCSTR>(text), 5); // of itself
    EXPECT_STREQ(text, "<中bc中bc>5");
    text.Format("%s%s", std::string(600, 'x').c_str(), static_cast<LPCSTR>(text));
    EXPECT_EQ(text.GetLength(), 611);
}

TEST(Strings, SteppingOverCharacters)
{
    const char* const text = "a中b";
    EXPECT_EQ(CharNext(text + 1) - text, 3);
    EXPECT_EQ(_mbslen(reinterpret_cast<const unsigned char*>(text)), 3u);
    char small[4];
    // The 3 includes the terminator, so after "a" only one byte is left.
    EXPECT_STREQ(lstrcpyn(small, "a国b", 3), "a"); // 国 does not fit whole
}

TEST(Strings, TokensAndJoinsKeepCharactersWhole)
{
    const auto bytes = [](const char* text) { return reinterpret_cast<const unsigned char*>(text); };
    unsigned char text[] = "\\誠,信"; // whose second byte is a backslash
    std::string tokens;
    // The first call also skips the leading backslash; the later ones go on in the same array,
    // which is cut up in place and so must be writable.
    for (const unsigned char* token = _mbstok(text, bytes(",\\")); token; token = _mbstok(nullptr, bytes(",")))
        tokens += std::string(reinterpret_cast<const char*>(token)) + "|";
    EXPECT_EQ(tokens, "誠|信|");
}
