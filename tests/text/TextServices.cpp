// Code pages, hashing, the cipher and its configuration files, tokens and small changes of texts.
#include "testing/ScratchFolder.h"

#include "text/Blowfish.h"
#include "text/CText.h"
#include "text/ChineseText.h"
#include "text/Md5.h"
#include "text/SecXmlDocument.h"
#include "text/StringSplit.h"
#include "text/Tokenizer.h"

#include <gtest/gtest.h>

namespace {

typedef std::vector<std::string> Texts;

template <class Change> std::string changed(const char* text, Change change)
{
    char buffer[64];
    change(strcpy(buffer, text));
    return buffer;
}

std::string md5(const std::string& input, unsigned int seed = 0, unsigned int step = 1000)
{
    ZAM_MD5_CTX context;
    ZAM_MD5Init(&context, seed);
    for (size_t at = 0; at < input.size(); at += step)
        ZAM_MD5Update(&context, reinterpret_cast<const unsigned char*>(input.data()) + at,
                      static_cast<unsigned int>(std::min<size_t>(step, input.size() - at)));
    ZAM_MD5Final(&context);
    CString hex;
    for (const unsigned char byte : context.digest)
        hex.Format("%s%02x", LPCSTR(CString(hex)), byte);
    return LPCSTR(hex);
}

}

TEST(ChineseText, ChangesCodePageAndFormsInPlace)
{
    EXPECT_EQ(changed("abc 中國", GBK2BIG5), "abc \xA4\xA4\xB0\xEA");
    EXPECT_EQ(changed("abc \xA4\xA4\xB0\xEA", BIG52GBK), "abc 中國");
    EXPECT_EQ(changed("东x", GBK2BIG5), "?x");        // not in the other page
    EXPECT_EQ(changed("\x80\x80x", GBK2BIG5), "??x"); // would need two bytes each
    EXPECT_EQ(changed("证券abc", GB2GBK), "證券abc");
    EXPECT_EQ(changed("證券abc", GBK2GB), "证券abc");
    for (const auto change : {BIG52GBK, GBK2BIG5, GB2GBK, GBK2GB}) {
        EXPECT_EQ(changed("", change), "");
        change(nullptr);
    }
}

TEST(Md5, IsTheStandardOneUnlessSeeded)
{
    const std::pair<std::string, const char*> cases[] = {{"", "d41d8cd98f00b204e9800998ecf8427e"},
                                                         {"abc", "900150983cd24fb0d6963f7d28e17f72"},
                                                         {std::string(55, 'a'), "ef1772b6dff9a122358552954ad0df65"},
                                                         {std::string(56, 'a'), "3b0c8ac703f828b04c6c197006d17218"},
                                                         {std::string(64, 'a'), "014842d480b571495a4a0363793f7367"}};
    for (const auto& [input, digest] : cases) {
        EXPECT_EQ(md5(input), digest);
        EXPECT_EQ(md5(input, 0, 1), digest);
        EXPECT_NE(md5(input, 1), digest);
    }
    EXPECT_NE(md5("abc", 1), md5("abc", 2));
}

// --- the cipher ---

TEST(Blowfish, PassesThePublishedVectors)
{
    // clang-format off
    struct { unsigned char key[8]; unsigned int plain[2], secret[2]; } cases[] = {
        {{0, 0, 0, 0, 0, 0, 0, 0}, {0, 0}, {0x4EF99745, 0x6198DD78}},
        {{0x01, 0x23, 0x45, 0x67, 0x89, 0xAB, 0xCD, 0xEF}, {0x11111111, 0x11111111}, {0x61F9C380, 0x2281B096}},
        {{0xFE, 0xDC, 0xBA, 0x98, 0x76, 0x54, 0x32, 0x10}, {0x01234567, 0x89ABCDEF}, {0x0ACEAB0F, 0xC6A0A28D}}};
    // clang-format on
    for (auto& c : cases) {
        CZamBlowfish cipher(c.key, 8);
        cipher.InitializeBlowfish(c.key, 0); // no key is no change
        unsigned int block[2] = {c.plain[0], c.plain[1]};
        auto* const bytes = reinterpret_cast<unsigned char*>(block);
        EXPECT_TRUE(cipher.Encrypt(bytes, 8));
        EXPECT_EQ(std::vector(block, block + 2), std::vector(c.secret, c.secret + 2));
        EXPECT_FALSE(cipher.Decrypt(bytes, 7));
        EXPECT_TRUE(cipher.Decrypt(bytes, 8));
        EXPECT_EQ(std::vector(block, block + 2), std::vector(c.plain, c.plain + 2));
    }
}

TEST(SecXmlDocument, DeciphersAllButSmallLetterXml)
{
    const ScratchFolder folder;
    const std::string plain = "<a>\r\n<b name=\"行情\"/></a>       "; // four blocks
    ASSERT_EQ(plain.size() % 8, 0u);
    char key[] = "qwkpm@lanternup@setwin@data@htm@";
    std::string secret = plain;
    CZamBlowfish(reinterpret_cast<unsigned char*>(key), 32)
        .Encrypt(reinterpret_cast<unsigned char*>(secret.data()), static_cast<unsigned int>(secret.size()));
    folder.Write("a.xml", plain);
    for (const char* name : {"a.XML", "a.dat", "a"})
        folder.Write(name, secret + "<!-->"); // the last bytes, short of a block, stay plain

    for (const char* name : {"a.xml", "a.XML", "a.dat", "a"}) {
        TiSecXmlDocument document;
        EXPECT_TRUE(document.LoadSecFile(folder / name)) << name << document.ErrorDesc();
        EXPECT_STREQ(document.Value(), folder / name);
        ASSERT_NE(document.RootElement(), nullptr);
        EXPECT_STREQ(document.RootElement()->FirstChildElement("b")->Attribute("name"), "行情");
    }
    folder.Write("plain.dat", plain);
    folder.Write("empty.dat", "");
    TiSecXmlDocument document;
    EXPECT_FALSE(document.LoadSecFile(folder / "plain.dat"));
    for (const char* name : {"none.dat", ""}) { // the folder itself is no file
        EXPECT_FALSE(document.LoadSecFile(folder / name));
        EXPECT_EQ(document.ErrorId(), TiXmlBase::TIXML_ERROR_OPENING_FILE);
    }
    EXPECT_FALSE(document.LoadSecFile(folder / "empty.dat"));
    EXPECT_EQ(document.ErrorId(), TiXmlBase::TIXML_ERROR_DOCUMENT_EMPTY);
}

TEST(SecXmlDocument, RefusesATextThatEndsAmidACharacter)
{
    const std::string whole = "<?xml version='1.0' encoding='UTF-8'?><a b='\xE4\xB8\xAD'>\xF0\xA0\x80\x80</a>";
    for (size_t length = 40; length <= whole.size(); ++length) {
        const std::string behind = whole.substr(0, length) + '\0' + "'>x</a>"; // of no concern
        TiSecXmlDocument document;
        document.Parse(behind.c_str());
        EXPECT_EQ(document.Error(), length < whole.size()) << length;
    }
}

// The parser calls itself for each level: without a limit the stack ends before the file.
TEST(SecXmlDocument, RefusesNestingWithoutEnd)
{
    const ScratchFolder folder;
    const auto load = [&](int levels, const char* element) {
        std::string text;
        for (int level = 0; level < levels; ++level)
            text += element;
        folder.Write("a.xml", text);
        TiSecXmlDocument document;
        document.LoadSecFile(folder / "a.xml");
        return document.ErrorId();
    };
    for (const char* element : {"<a>", "<a b='/>'>", "<a><!-- </a> -->", "<a><!x </a>", "<a><![CDATA[</a>]]>",
                                "<a><?xml version='></a>'?>", "<a><b/>"})
        EXPECT_EQ(load(100000, element), TiXmlBase::TIXML_ERROR_PARSING_ELEMENT) << element;
    EXPECT_EQ(load(2000, "<a b='>'><b/></a>"), TiXmlBase::TIXML_NO_ERROR);
}

// --- cutting ---

TEST(StringSplit, CutsAtEverySeparator)
{
    EXPECT_EQ(zam_string_split(",a,,b,", ","), (Texts {"a", "b"}));
    EXPECT_EQ(zam_string_split_havenull(",a,,b,", ","), (Texts {"", "a", "", "b", ""}));
    EXPECT_EQ(zam_string_split_havenull("a\r\nb\rc", "\r\n"), (Texts {"a", "b\rc"}));
    EXPECT_EQ(zam_string_split("a,b", ""), (Texts {"a,b"}));
    EXPECT_EQ(zam_string_split_havenull("", ","), Texts());
}

TEST(Tokenizer, GivesOneTokenACall)
{
    const auto tokens = [](const char* text, const char* delimiters) {
        Texts all;
        for (CTokenizer tokenizer(text, delimiters); tokenizer.HasMoreTokens();)
            all.push_back(LPCSTR(tokenizer.Next()));
        return all;
    };
    EXPECT_EQ(tokens("|a||b|", "|"), (Texts {"", "a", "", "b"}));
    EXPECT_EQ(tokens("1,2;3", ",;"), (Texts {"1", "2", "3"}));
    EXPECT_EQ(tokens("a|b", ""), Texts {"a|b"});
    EXPECT_EQ(tokens("", "|"), Texts());

    CTokenizer quoted("  \"a|b\" x|c", "|");
    EXPECT_STREQ(quoted.NextString(TRUE), "a|b");
    EXPECT_STREQ(quoted.NextString(TRUE), ""); // no quote is left: all is passed over
    EXPECT_STREQ(quoted.NextString(TRUE, "none"), "none");
}

TEST(Tokenizer, ReadsNumbersAndTruthValues)
{
    CTokenizer whole("abc| 5|12abc|", "|");
    EXPECT_EQ(whole.NextInt(7), 7);
    EXPECT_EQ(whole.NextInt(7), 5);
    EXPECT_EQ(whole.NextLong(7), 12);
    EXPECT_EQ(whole.NextInt(7), 7);
    CTokenizer decimal("3,25|1,234.5|x", "|");
    EXPECT_EQ(decimal.NextFloat(), 3.25f);
    EXPECT_EQ(decimal.NextDouble(), 1.234);
    EXPECT_EQ(decimal.NextDouble(9), 9);
    CTokenizer truth("TRUE|2|0|False|yes", "|");
    for (const BOOL expected : {TRUE, TRUE, FALSE, FALSE, TRUE})
        EXPECT_EQ(truth.NextBool(TRUE), expected);
}

// --- small changes ---

TEST(CText, ReplacesRemovesAndFinds)
{
    EXPECT_EQ(changed("aXbx", [](char* s) { cstr_replace_char(s, 'x', 'y'); }), "aXby");
    EXPECT_EQ(changed("aXbx", [](char* s) { cstr_replace_char_nocase(s, 'x', 'y'); }), "ayby");
    EXPECT_EQ(changed("aXbx", [](char* s) { cstr_remove_char(s, 'x'); }), "aXb");
    EXPECT_EQ(changed("aXbx", [](char* s) { cstr_remove_char_nocase(s, 'X'); }), "ab");
    EXPECT_EQ(changed("aaaab", [](char* s) { cstr_remove(s, "aa"); }), "b");
    EXPECT_EQ(changed("aaa", [](char* s) { cstr_remove(s, "aa"); }), "a");
    EXPECT_EQ(changed("aAbAaB", [](char* s) { cstr_remove_nocase(s, "AB"); }), "aA");
    EXPECT_EQ(changed("ab", [](char* s) { cstr_remove(s, ""); }), "ab");
    const char* const text = "Hello";
    EXPECT_EQ(cstr_find_nocase(text, "LL"), text + 2);
    EXPECT_EQ(cstr_find_nocase(text, ""), text);
    EXPECT_EQ(cstr_find_nocase(text, "lll"), nullptr);
    EXPECT_EQ(cstr_count_char(text, 'l'), 2);

    char out[32] = "before";
    EXPECT_EQ(cstr_replace_nocase("hello world", "x", "y", out), 0);
    EXPECT_STREQ(out, "before");
    EXPECT_EQ(cstr_replace_nocase("aXbx", "x", "yy", out), 6);
    EXPECT_STREQ(out, "ayybyy");
    EXPECT_EQ(cstr_replace_nocase("abc", "ABC", "", out), 0);
    EXPECT_STREQ(out, "");
}

TEST(CText, TrimsAndCopies)
{
    char text[] = "  ab \t\r\n", blank[] = " \n";
    char* const rest = cstr_trim(text);
    EXPECT_EQ(rest, text + 2);
    EXPECT_STREQ(text, "  ab");
    EXPECT_EQ(*cstr_trim_left(blank), 0);
    EXPECT_STREQ(cstr_trim_right(blank), "");
    const std::unique_ptr<char[]> longer(cstr_dup_n("abc", 10)), shorter(cstr_dup_n("中文", 3)), whole(cstr_dup("abc"));
    EXPECT_EQ(std::string(longer.get(), 26), "abc" + std::string(23, 0));
    EXPECT_STREQ(shorter.get(), "中");
    EXPECT_STREQ(whole.get(), "abc");
    EXPECT_EQ(cstr_trim(nullptr), nullptr);
    EXPECT_EQ(cstr_dup(nullptr), nullptr);
}
