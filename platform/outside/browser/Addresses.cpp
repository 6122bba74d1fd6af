#include "outside/browser/Fetch.h"

#include "kernel/Text.h"

#include <filesystem>
#include <litehtml/url.h>

namespace outside {
namespace {

// Spaces and the like would end an address; letters of other scripts stay.
std::string escaped(const std::string& path)
{
    std::string result;
    for (const unsigned char c : path) {
        char code[4] = {char(c)};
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
        if (text[i] == '%' && i + 2 < text.size() && isxdigit(BYTE(text[i + 1])) && isxdigit(BYTE(text[i + 2]))
            && sscanf(text.c_str() + i + 1, "%2x", &code) == 1)
            result += char(code), i += 2;
        else
            result += text[i];
    }
    return result;
}

}

std::string AddressOf(const std::string& typed)
{
    const size_t colon = typed.find(':');
    const bool hasScheme =
        colon != std::string::npos && colon > 1 // one letter is a drive
        && std::all_of(typed.begin(), typed.begin() + colon, [](BYTE c) { return isalnum(c) || strchr("+-.", c); });
    std::string address = typed;
    if (hasScheme) {
        std::transform(address.begin(), address.begin() + colon, address.begin(), tolower);
        return address;
    }
    std::error_code error;
    for (const size_t end : {typed.size(), std::min(typed.find('#'), typed.size())}) { // with a mark, or in its name
        const std::string name = kernel::Convert(typed.substr(0, end), CP_UTF8, kernel::kGbk),
                          path = kernel::ToMachinePath(name.c_str());
        if (std::filesystem::exists(path, error))
            return "file://" + escaped(std::filesystem::absolute(path, error).string()) + typed.substr(end);
    }
    return "http://" + typed;
}

std::string Resolve(const std::string& base, const std::string& address)
{
    const size_t first = address.find_first_not_of(" \t\r\n"), last = address.find_last_not_of(" \t\r\n");
    if (first == std::string::npos)
        return base;
    return litehtml::resolve(litehtml::url(base), litehtml::url(address.substr(first, last - first + 1))).string();
}

std::string FileOf(const std::string& address)
{
    if (!IsFile(address))
        return "";
    const std::string path = unescaped(litehtml::url(address).path());
    return path.find('\0') == std::string::npos ? path : "";
}
}
