#include "outside/browser/PageSheets.h"

#include "win/types.h"

#include <algorithm>
#include <set>
#include <vector>

namespace outside {

static std::string withoutComments(const std::string& sheet)
{
    std::string result;
    for (size_t at = 0; at < sheet.size();) {
        const size_t comment = std::min(sheet.find("/*", at), sheet.size()), end = sheet.find("*/", comment + 2);
        result.append(sheet, at, comment - at);
        at = end == std::string::npos ? sheet.size() : end + 2;
    }
    return result;
}

// How many selectors stand before a block. None: one of them is too long to be meant.
static size_t selectorsIn(std::string_view head)
{
    constexpr size_t kLongest = 1000;
    size_t count = 0;
    for (size_t from = 0, comma; from <= head.size(); from = comma + 1, ++count) {
        comma = std::min(head.find(',', from), head.size());
        if (comma - from > kLongest)
            return 0;
    }
    return count;
}

bool IsForOthers(const std::string& media)
{
    std::string condition;
    for (const char c : media)
        if (!isspace(BYTE(c)))
            condition += char(tolower(BYTE(c)));
    return condition.find("prefers-color-scheme:dark") != condition.npos
           || condition.find("prefers-contrast:more") != condition.npos
           || condition.find("forced-colors:active") != condition.npos;
}

std::string PageSheets::Tame(const std::string& sheet)
{
    constexpr size_t kDeepest = 8, kMost = 64 << 20, kSelector = 400; // bytes
    struct Block
    {
        size_t head, begin, selectors;
    };
    const std::string text = withoutComments(sheet);
    std::vector<Block> open;
    std::string result;
    size_t head = 0, hidden = 0; // where what stands before a block begins; how many blocks are open that are left out
    for (const char c : text) {
        if (c == '{') {
            const size_t selectors = hidden ? 0 : selectorsIn(std::string_view(result).substr(head));
            if (hidden || !selectors || open.size() == kDeepest || IsForOthers(result.substr(head))) {
                ++hidden;
                continue;
            }
            open.push_back({head, result.size(), selectors});
        } else if (hidden) {
            if (c == '}' && !--hidden)
                result.resize(head);
            continue;
        } else if (c == '}' && !open.empty()) {
            const Block block = open.back();
            open.pop_back();
            m_size += block.selectors * (kSelector + result.size() - block.begin);
            if (m_size > kMost) {
                result.resize(block.head);
                return result;
            }
        }
        result += c;
        if (c == '{' || c == '}' || c == ';')
            head = result.size();
    }
    return result;
}

bool PageSheets::MayImport(const std::string& address, const std::string& from)
{
    std::set<std::string> seen {address};
    for (std::string at = from; !at.empty(); at = m_importers[at])
        if (!seen.insert(at).second)
            return false;
    m_importers[address] = from;
    return true;
}
}
