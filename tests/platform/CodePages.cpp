/*
 * Checks the conversions between code page bytes and UTF-16, and the mapping between simplified
 * and traditional characters. The tests go from clean round trips to bad input, and then to the
 * sizes reported for buffers that are absent or too small. Reading goes through widen, while
 * writing calls the system function directly.
 */
#include "framework.h"

#include <gtest/gtest.h>

namespace {

// A failed conversion has length 0 and so gives an empty string. The length is passed in, so no
// closing zero is counted; results must fit 64 units.
std::u16string widen(UINT page, const std::string& text, DWORD flags = 0)
{
    WCHAR wide[64];
    const int length = MultiByteToWideChar(page, flags, text.data(), static_cast<int>(text.size()), wide, 64);
    return {wide, static_cast<size_t>(length)};
}

}

TEST(CodePages, EachKnowsItsCharacters)
{
    // clang-format off
    struct { UINT page; std::string bytes; std::u16string wide; } const cases[] = {
        {936, "A中\x80", u"A中€"}, {CP_ACP, "证", u"证"}, {950, "\xA4\xA4\xA3\xE1", u"中€"},
        {1252, "a\x80\x96\xA3", u"a€–£"}, {CP_UTF8, "\xE4\xB8\xAD\xF0\x9F\x98\x80", u"中\xD83D\xDE00"}};
    // clang-format on
    for (const auto& c : cases) {
        EXPECT_EQ(widen(c.page, c.bytes), c.wide);
        char back[64];
        // Starts as TRUE so that the FALSE expected below proves that the call wrote it.
        BOOL replaced = TRUE;
        const int length = WideCharToMultiByte(c.page, 0, c.wide.data(), static_cast<int>(c.wide.size()), back, 64,
                                               nullptr, &replaced);
        EXPECT_EQ(std::string(back, length), c.bytes);
        EXPECT_FALSE(replaced);
    }
}

// The compiler writes some characters in other bytes than the system.
TEST(CodePages, ReadWhatSourcesHold) { EXPECT_EQ(widen(936, "€ ￥ ǹ 㑇"), u"€ ￥ ǹ 㑇"); }

TEST(CodePages, EachBadCharacterIsReplacedOnceAndTheRestIsRead)
{
    // A bad byte costs one mark and does not swallow its neighbour: the space after \x81 survives,
    // and a lead byte at the very end is one mark too.
    EXPECT_EQ(widen(936, std::string("a\xFF") + "b\x81 中\x81"), u"a?b? 中?");
    // The cut-off \xE4\xB8 counts as one error and \xC0\x80 as two, while the three bytes
    // \xED\xA0\x80 count as one.
    EXPECT_EQ(widen(CP_UTF8, "a\xE4\xB8"
                             "b\xC0\x80"
                             "c\xED\xA0\x80"),
              u"a\xFFFD"
              u"b\xFFFD\xFFFD"
              u"c\xFFFD");
    EXPECT_EQ(widen(936, "a\xFF", MB_ERR_INVALID_CHARS), u"");
    EXPECT_EQ(GetLastError(), ERROR_NO_UNICODE_TRANSLATION);

    char text[64];
    BOOL replaced = FALSE;
    // Length -1 includes the closing zero: a, #, b, #, two bytes for 中 and the zero make 7. The
    // surrogate pair costs one #, and so does the lone half.
    const int length = WideCharToMultiByte(936, 0,
                                           u"a\xD83D\xDE00"
                                           u"b\xDE00"
                                           u"中",
                                           -1, text, 64, "#", &replaced);
    EXPECT_EQ(std::string(text, length), std::string("a#b#中\0", 7));
    EXPECT_TRUE(replaced);
}

TEST(CodePages, TellTheRoomThatATextNeeds)
{
    char small[3];
    // Two characters of two bytes and the closing zero make 5; the explicit length 4 below counts
    // no zero and gives 2.
    EXPECT_EQ(WideCharToMultiByte(936, 0, u"中文", -1, nullptr, 0, nullptr, nullptr), 5);
    EXPECT_EQ(WideCharToMultiByte(936, 0, u"中文", -1, small, 3, nullptr, nullptr), 0);
    EXPECT_EQ(GetLastError(), ERROR_INSUFFICIENT_BUFFER);
    EXPECT_EQ(MultiByteToWideChar(936, 0, "中文", 4, nullptr, 0), 2);
    EXPECT_EQ(MultiByteToWideChar(12345, 0, "a", 1, nullptr, 0), 0);
}

TEST(CodePages, SimplifiedAndTraditionalFormsMapOneToOne)
{
    const auto map = [](DWORD flags, const char* text) {
        char mapped[64];
        // With length -1 the result holds the closing zero as well, so the callers compare through
        // c_str().
        return std::string(mapped, LCMapString(0x0804, flags, text, -1, mapped, 64));
    };
    EXPECT_STREQ(map(LCMAP_TRADITIONAL_CHINESE, "证券委托余额abc发").c_str(), "證券委託餘額abc發");
    // 發 and 髮 both become 发, so the way back cannot restore 髮: 发 gives 發 above.
    EXPECT_STREQ(map(LCMAP_SIMPLIFIED_CHINESE, "證券委託餘額abc發髮").c_str(), "证券委托余额abc发发");
    char small[2];
    EXPECT_EQ(LCMapString(0x0804, LCMAP_UPPERCASE, "abc", 3, small, 2), 0);
}
