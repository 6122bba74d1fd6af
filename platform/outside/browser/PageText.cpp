// What comes over the wire, as a page in UTF-8.
#include "outside/browser/PageText.h"

#include "kernel/Text.h"

#include <map>
#include <optional>

namespace outside {
namespace {

// The word behind "charset=".
std::string charsetIn(const std::string& text)
{
    // Searches for small letters only, so the text must have been lowered. From <meta
    // charset="gbk"> it takes gbk: quotes and blanks before the word are skipped, and a quote,
    // blank, semicolon, slash or bracket ends it.
    size_t at = text.find("charset=");
    if (at == std::string::npos)
        return "";
    at = text.find_first_not_of(" \"'", at + 8);
    return at == std::string::npos ? "" : text.substr(at, text.find_first_of(" \"';/>", at) - at);
}

std::optional<UINT> codePageOf(const std::string& charset)
{
    static constexpr struct
    {
        const char* name;
        UINT codePage;
    } kKnown[] = {{"utf-8", CP_UTF8},
                  {"utf8", CP_UTF8},
                  {"gb2312", kernel::kGbk},
                  {"gbk", kernel::kGbk},
                  {"gb18030", kernel::kGbk},
                  {"big5", kernel::kBig5},
                  {"windows-1252", kernel::kWestern},
                  {"iso-8859-1", kernel::kWestern},
                  {"latin1", kernel::kWestern},
                  {"us-ascii", kernel::kWestern}};
    // An unknown or empty name gives no code page, and the caller looks further.
    for (const auto& known : kKnown)
        if (charset == known.name)
            return known.codePage;
    return {};
}

// Bytes that are not valid UTF-8 do not survive the way there and back unchanged. Plain ASCII
// passes too.
bool isUtf8(const std::string& text) { return kernel::Convert(text, CP_UTF8, CP_UTF8) == text; }

std::string escaped(const std::string& text)
{
    std::string result;
    // Enough for text and for attributes in double quotes, the two places where the result is put.
    for (const char c : text)
        result += c == '<' ? "&lt;" : c == '&' ? "&amp;" : c == '"' ? "&quot;" : std::string(1, c);
    return result;
}

}

std::string Lower(std::string text)
{
    // Taken as BYTE, since tolower must not get a negative value. Bytes from 0x80 on stay as they
    // are, so characters of several bytes in UTF-8 are not damaged.
    std::transform(text.begin(), text.end(), text.begin(), [](BYTE c) { return char(c < 0x80 ? tolower(c) : c); });
    return text;
}

std::string ToUtf8(const Fetch& fetch)
{
    constexpr size_t kHead = 2048;
    const std::string& bytes = fetch.bytes;
    // A byte order mark outweighs what the header and the page say, and is itself cut off.
    if (bytes.starts_with("\xEF\xBB\xBF"))
        return bytes.substr(3);
    // UTF-16 with the low byte first: 10 bytes are the mark and 4 units.
    if (bytes.starts_with("\xFF\xFE"))
        return kernel::Narrow({reinterpret_cast<const char16_t*>(bytes.data()) + 1, bytes.size() / 2 - 1}, CP_UTF8);
    UINT otherwise = kernel::kGbk;
    // The header is asked before the beginning of the page, and the first answer that is not
    // Western decides. With iso-8859-1 in the header and gbk in the page, gbk is used.
    for (const std::string& place : {fetch.type, bytes.substr(0, kHead)})
        if (const auto codePage = codePageOf(charsetIn(Lower(place)))) {
            if (*codePage != kernel::kWestern)
                return *codePage == CP_UTF8 ? bytes : kernel::Convert(bytes, *codePage, CP_UTF8);
            otherwise = kernel::kWestern; // many servers say so of every page
        }
    // Nothing certain was said: the bytes are tried as UTF-8, and only if that fails read as
    // Western, if that was named, or else as GBK.
    return isUtf8(bytes) ? bytes : kernel::Convert(bytes, otherwise, CP_UTF8);
}

namespace {

enum class Kind { Page, Text, Picture, Other };
Kind kindOf(const Fetch& fetch)
{
    const std::string type = Lower(fetch.type);
    // A missing type counts as a page. "html" must be looked for before "text/", or text/html
    // would be shown as its source.
    return type.empty() || type.find("html") != type.npos ? Kind::Page
           : type.starts_with("text/")                    ? Kind::Text
           : type.starts_with("image/")                   ? Kind::Picture
                                                          : Kind::Other;
}

}

bool IsShown(const Fetch& fetch) { return kindOf(fetch) != Kind::Other; }

std::string PageOf(const Fetch& fetch)
{
    // A failure goes before the type, so whatever bytes came with it are not shown.
    if (!fetch.failure.empty())
        return ApologyFor(fetch.address, kernel::Convert(fetch.failure, kernel::kGbk, CP_UTF8));
    switch (kindOf(fetch)) {
    case Kind::Page: return ToUtf8(fetch);
    case Kind::Text: return "<pre>" + escaped(ToUtf8(fetch)) + "</pre>";
    // The page only names the address of the picture; the bytes fetched here are not put into it.
    case Kind::Picture: return "<body style='margin:0'><img src=\"" + escaped(fetch.address) + "\"></body>";
    default: return ApologyFor(fetch.address, kernel::Convert("不能显示这种文件。", kernel::kGbk, CP_UTF8));
    }
}

std::string ApologyFor(const std::string& address, const std::string& why)
{
    static const std::string page = kernel::Convert(
        "<title>无法显示网页</title><body style='margin:40px; font-family:宋体; font-size:14px; color:#333'>"
        "<h1 style='font-size:22px; color:#1a4f8a'>无法显示网页</h1>"
        "<p>%1</p><p style='color:#888; font-size:12px'>%2</p></body>",
        kernel::kGbk, CP_UTF8);
    std::string text = page;
    // The address goes in first: it stands behind %1, so the search for %1 still finds the
    // template's own. The other way round, a "%2" in the reason would be filled in its stead.
    text.replace(text.find("%2"), 2, escaped(address));
    text.replace(text.find("%1"), 2, escaped(why));
    return text;
}
}
