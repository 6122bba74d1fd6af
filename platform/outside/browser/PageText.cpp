// What comes over the wire, as a page in UTF-8.
#include "outside/browser/PageText.h"

#include "kernel/Text.h"

#include <map>
#include <optional>

namespace outside {
namespace {

std::string lower(std::string text)
{
    std::transform(text.begin(), text.end(), text.begin(), [](BYTE c) { return char(c < 0x80 ? tolower(c) : c); });
    return text;
}

// The word behind "charset=".
std::string charsetIn(const std::string& text)
{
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
    } kKnown[] = {{"utf-8", CP_UTF8},    {"utf8", CP_UTF8},         {"gb2312", kernel::kGbk},
                  {"gbk", kernel::kGbk}, {"gb18030", kernel::kGbk}, {"big5", kernel::kBig5}};
    for (const auto& known : kKnown)
        if (charset == known.name)
            return known.codePage;
    return {};
}

bool isUtf8(const std::string& text) { return kernel::Convert(text, CP_UTF8, CP_UTF8) == text; }

std::string escaped(const std::string& text)
{
    std::string result;
    for (const char c : text)
        result += c == '<' ? "&lt;" : c == '&' ? "&amp;" : c == '"' ? "&quot;" : std::string(1, c);
    return result;
}

}

std::string ToUtf8(const Fetch& fetch)
{
    constexpr size_t kHead = 2048;
    const std::string& bytes = fetch.bytes;
    if (bytes.starts_with("\xEF\xBB\xBF"))
        return bytes.substr(3);
    if (bytes.starts_with("\xFF\xFE"))
        return kernel::Narrow({reinterpret_cast<const char16_t*>(bytes.data()) + 1, bytes.size() / 2 - 1}, CP_UTF8);
    for (const std::string& place : {fetch.type, bytes.substr(0, kHead)})
        if (const auto codePage = codePageOf(charsetIn(lower(place))))
            return *codePage == CP_UTF8 ? bytes : kernel::Convert(bytes, *codePage, CP_UTF8);
    return isUtf8(bytes) ? bytes : kernel::Convert(bytes, kernel::kGbk, CP_UTF8);
}

std::string PageOf(const Fetch& fetch)
{
    const std::string type = lower(fetch.type);
    if (!fetch.failure.empty())
        return ApologyFor(fetch.address, kernel::Convert(fetch.failure, kernel::kGbk, CP_UTF8));
    if (type.empty() || type.find("html") != std::string::npos)
        return ToUtf8(fetch);
    if (type.starts_with("text/"))
        return "<pre>" + escaped(ToUtf8(fetch)) + "</pre>";
    if (type.starts_with("image/"))
        return "<body style='margin:0'><img src=\"" + escaped(fetch.address) + "\"></body>";
    return ApologyFor(fetch.address, kernel::Convert("不能显示这种文件。", kernel::kGbk, CP_UTF8));
}

// Signs that the system's texts cannot hold. The figures beside them must stay what they are.
static std::string likeSign(char16_t sign)
{
    static const std::map<char16_t, const char*> kAlike = {
        {u'\u00A0', " "},   {u'\u00A2', "￠"},   {u'\u00A3', "￡"},   {u'\u00A5', "￥"},   {u'\u00A6', "|"},
        {u'\u00A9', "(C)"}, {u'\u00AB', "《"},   {u'\u00AD', ""},     {u'\u00AE', "(R)"},  {u'\u00AF', "￣"},
        {u'\u00B2', "^2"},  {u'\u00B3', "^3"},   {u'\u00B4', "'"},    {u'\u00B5', "μ"},    {u'\u00B8', ","},
        {u'\u00B9', "^1"},  {u'\u00BB', "》"},   {u'\u00BC', " 1/4"}, {u'\u00BD', " 1/2"}, {u'\u00BE', " 3/4"},
        {u'\u2011', "-"},   {u'\u2012', "-"},    {u'\u2022', "·"},    {u'\u2024', "."},    {u'\u2027', "·"},
        {u'\u202F', " "},   {u'\u2039', "<"},    {u'\u203A', ">"},    {u'\u2043', "-"},    {u'\u2044', "/"},
        {u'\u205F', " "},   {u'\u2060', ""},     {u'\u2070', "^0"},   {u'\u207A', "^+"},   {u'\u207B', "^-"},
        {u'\u20A9', "W"},   {u'\u2122', "(TM)"}, {u'\u2126', "Ω"},    {u'\u2212', "-"},    {u'\u2219', "·"},
        {u'\u22C5', "·"},   {u'\u25AA', "■"},    {u'\u25AB', "□"},    {u'\u25B2', "▲"},    {u'\u25B4', "▲"},
        {u'\u25B6', "→"},   {u'\u25B8', "→"},    {u'\u25BA', "→"},    {u'\u25BE', "▼"},    {u'\u25C0', "←"},
        {u'\u2713', "√"},   {u'\u2714', "√"},    {u'\u2715', "×"},    {u'\u2717', "×"},    {u'\u2718', "×"},
        {u'\uFE0E', ""},    {u'\uFE0F', ""},     {u'\uFEFF', ""}};
    static constexpr char16_t kMarked[] = u"ÀÁÂÃÄÅÇÈÉÊËÌÍÎÏÑÒÓÔÕÖØÙÚÛÜÝàáâãäåçèéêëìíîïñòóôõöøùúûüýÿ";
    static constexpr char kPlain[] = "AAAAAACEEEEIIIINOOOOOOUUUUYaaaaaaceeeeiiiinoooooouuuuyy";
    static_assert(std::size(kMarked) == std::size(kPlain));
    if (const auto alike = kAlike.find(sign); alike != kAlike.end())
        return alike->second;
    if (sign >= 0x2000 && sign <= 0x200A)
        return " ";
    if (sign >= 0x200B && sign <= 0x200F)
        return "";
    if (sign >= 0x2074 && sign <= 0x2079)
        return {'^', char('0' + sign - 0x2070)};
    if (sign >= 0x2080 && sign <= 0x2089)
        return std::string(1, char('0' + sign - 0x2080));
    const std::u16string_view marked = kMarked;
    if (const size_t at = marked.find(sign); at != marked.npos)
        return std::string(1, kPlain[at]);
    return "□";
}

std::string Shown(const std::string& utf8)
{
    constexpr char kLost = '?';
    const std::string whole = kernel::Convert(utf8, CP_UTF8, kernel::kGbk);
    if (whole.find(kLost) == std::string::npos)
        return whole;
    std::string result;
    for (const char16_t sign : kernel::Widen(utf8, CP_UTF8)) {
        const std::string narrow = kernel::Narrow({&sign, 1});
        const bool isSecondHalf = sign >= 0xDC00 && sign < 0xE000;
        result += isSecondHalf ? "" : narrow.empty() || (narrow[0] == kLost && sign != kLost) ? likeSign(sign) : narrow;
    }
    return result;
}

std::string ApologyFor(const std::string& address, const std::string& why)
{
    static const std::string page = kernel::Convert(
        "<title>无法显示网页</title><body style='margin:40px; font-family:宋体; font-size:14px; color:#333'>"
        "<h1 style='font-size:22px; color:#1a4f8a'>无法显示网页</h1>"
        "<p>%1</p><p style='color:#888; font-size:12px'>%2</p></body>",
        kernel::kGbk, CP_UTF8);
    std::string text = page;
    text.replace(text.find("%2"), 2, escaped(address));
    text.replace(text.find("%1"), 2, escaped(why));
    return text;
}
}
