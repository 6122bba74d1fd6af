/*
 * Turns typed text and links into full addresses, and addresses back into file names or contents.
 * AddressOf tries typed text as an address with a scheme, an existing file, a path and at last a
 * web address, while Resolve completes a link from its page's address. Paths are escaped on the
 * way in, and FileOf and DataOf undo escapes on the way out.
 */
#include "outside/browser/Fetch.h"
#include "outside/browser/PageLibrary.h"

#include "kernel/Text.h"

#include <filesystem>

namespace outside {
namespace {

// Spaces and the like would end an address; letters of other scripts stay.
std::string escaped(const std::string& path)
{
    std::string result;
    for (const unsigned char c : path) {
        // The remaining bytes are zero, so a character that needs no escape is already a string of
        // its own.
        char code[4] = {char(c)};
        // The percent sign is escaped too, or a file named "a%20b" would come back as "a b". "?"
        // and "#" would otherwise begin a query or a fragment.
        if (c <= ' ' || strchr("%?#\"<>", c) || c == 0x7F)
            snprintf(code, sizeof code, "%%%02X", c);
        result += code;
    }
    return result;
}

std::string unescaped(const std::string& text)
{
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        unsigned code;
        // Both digits are checked first because sscanf would also accept blanks or a sign. A
        // broken escape such as "%zz" stays as it is written.
        if (text[i] == '%' && i + 2 < text.size() && isxdigit(BYTE(text[i + 1])) && isxdigit(BYTE(text[i + 2]))
            && sscanf(text.c_str() + i + 1, "%2x", &code) == 1)
            result += char(code), i += 2;
        else
            result += text[i];
    }
    return result;
}

}

// Where the scheme ends; 0: there is none. One letter is a drive.
static size_t schemeIn(const std::string& address)
{
    const size_t colon = address.find(':');
    const bool isScheme =
        colon != std::string::npos && colon > 1
        && std::all_of(address.begin(), address.begin() + colon, [](BYTE c) { return isalnum(c) || strchr("+-.", c); });
    return isScheme ? colon : 0;
}

static std::string withSmallScheme(std::string address)
{
    std::transform(address.begin(), address.begin() + schemeIn(address), address.begin(), tolower);
    return address;
}

std::string AddressOf(const std::string& typed)
{
    if (schemeIn(typed))
        return withSmallScheme(typed);
    // The position of the "#", or the end of the text when there is none.
    const size_t mark = std::min(typed.find('#'), typed.size());
    const auto pathOf = [&](size_t end) {
        return kernel::ToMachinePath(kernel::Convert(typed.substr(0, end), CP_UTF8, kernel::kGbk).c_str());
    };
    std::error_code error;
    // The whole text comes first, so a file really named "a#1.html" is found. Otherwise
    // "a.html#top" is looked up as "a.html", and "#top" is added again unescaped.
    for (const size_t end : {typed.size(), mark}) // with a mark, or in its name
        if (std::filesystem::exists(pathOf(end), error))
            return "file://" + escaped(std::filesystem::absolute(pathOf(end), error).string()) + typed.substr(end);
    const bool hasDrive = typed.size() > 2 && typed[1] == ':' && strchr("/\\", typed[2]);
    if (hasDrive || typed.starts_with('/') || typed.starts_with('\\')) // a file's, though there is none
        return (hasDrive ? "file:///" : "file://") + escaped(pathOf(mark)) + typed.substr(mark);
    return "http://" + typed;
}

std::string Resolve(const std::string& base, const std::string& address)
{
    // A link that is empty or blank leads to the page itself.
    const size_t first = address.find_first_not_of(" \t\r\n"), last = address.find_last_not_of(" \t\r\n");
    if (first == std::string::npos)
        return base;
    const std::string whole = withSmallScheme(address.substr(first, last - first + 1));
    // A data address is complete in itself, so it is neither resolved nor taken apart as a URL.
    return IsData(whole) ? whole : TextOf(litehtml::resolve(litehtml::url(base), litehtml::url(whole)));
}

std::string FileOf(const std::string& address)
{
    if (!IsFile(address))
        return "";
    const std::string path = unescaped(litehtml::url(address).path());
    // An escape of "%00" becomes a zero byte, at which C functions would cut the name short and
    // open another file.
    return path.find('\0') == std::string::npos ? path : "";
}

// Each digit adds six bits, and a byte is taken off the top whenever eight are there. "TQ==" gives
// 12 bits: the first eight are "M" and the last four are dropped. Padding, blanks and other
// foreign characters are skipped.
static std::string fromBase64(const std::string& text)
{
    static constexpr std::string_view kDigits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    std::string bytes;
    unsigned bits = 0, count = 0;
    for (const char c : text) {
        const size_t digit = kDigits.find(c);
        if (digit == kDigits.npos)
            continue;
        bits = bits << 6 | unsigned(digit);
        count += 6;
        if (count >= 8)
            bytes += char(bits >> (count -= 8));
    }
    return bytes;
}

std::string DataOf(const std::string& address)
{
    // Without a comma the last position takes its place, so the data after it is empty.
    const size_t comma = std::min(address.find(','), address.size() - 1);
    // Escapes are undone before base64, whose "+" may be written as "%2B".
    const std::string data = unescaped(address.substr(comma + 1));
    return address.substr(0, comma).ends_with(";base64") ? fromBase64(data) : data;
}
}
