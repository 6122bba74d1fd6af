/*
 * Rewrites style sheets before the layout reads them, dropping what cannot apply and limiting what
 * remains. A sheet loses its comments and is then copied in one pass; at each opening brace the
 * text before it decides whether the block stays, and a media condition there is replaced by one
 * the library can answer. The names of the page must be set first, or rules that want a class or
 * an id are dropped. The size counted and the chain of imports are kept over all sheets of the
 * object.
 */
#include "outside/browser/PageSheets.h"
#include "outside/browser/PageText.h"

#include "win/types.h"

#include <algorithm>
#include <set>
#include <strings.h>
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

// What stands between commas.
static std::vector<std::string_view> partsOf(std::string_view list)
{
    std::vector<std::string_view> parts;
    // An empty list gives one empty part, and a comma at the end gives an empty last one. The
    // parts are views into the list and must not outlive or outlast a change of it.
    for (size_t from = 0, comma; from <= list.size(); from = comma + 1) {
        comma = std::min(list.find(',', from), list.size());
        parts.push_back(list.substr(from, comma - from));
    }
    return parts;
}

// --- conditions ---

// One question, in small letters without blanks, as the library knows it. Empty: the answer is no, or nobody has one.
static std::string questionHere(std::string question)
{
    static constexpr const char* kOfLibrary[] = {"width",       "height",       "device-width", "device-height",
                                                 "orientation", "aspect-ratio", "resolution",   "device-aspect-ratio",
                                                 "color",       "color-index",  "monochrome"};
    static constexpr const char* kYes[] = {"hover",
                                           "hover:hover",
                                           "any-hover:hover",
                                           "pointer",
                                           "pointer:fine",
                                           "any-pointer:fine",
                                           "prefers-color-scheme:light",
                                           "prefers-contrast:no-preference",
                                           "prefers-reduced-motion:reduce",
                                           "forced-colors:none"};
    // A minimum of zero holds in any window, so this stands for yes.
    if (std::ranges::find(kYes, question) != std::end(kYes))
        return "min-width:0";
    // "width<=600px" becomes "max-width:600px" and "width>600px" becomes "min-width:600px"; the
    // library's form has no strict comparison, so the limit itself counts as inside.
    if (const size_t sign = question.find_first_of("<>"); sign != question.npos) // "width<=600px"
        question = (question[sign] == '<' ? "max-" : "min-") + question.substr(0, sign) + ":"
                   + question.substr(question.find('=', sign) == sign + 1 ? sign + 2 : sign + 1);
    const size_t subject = question.starts_with("min-") || question.starts_with("max-") ? 4 : 0;
    const bool isKnown =
        std::ranges::find(kOfLibrary, question.substr(subject, question.find(':') - subject)) != std::end(kOfLibrary);
    // With the value first, as in "400px<width", the subject is no known name and the answer is
    // empty; so it is when a second comparison remains.
    return isKnown && question.find_first_of("<>") == question.npos ? question : "";
}

static std::string queryHere(std::string_view query)
{
    std::string here, question;
    bool isAsked = false;
    // Copies what stands outside the brackets and translates what stands inside: "screen and
    // (hover)" becomes "screen and (min-width:0)".
    for (const char c : Lower(std::string(query))) {
        if (c == '(' && !isAsked) {
            isAsked = true;
        } else if (c == ')' && isAsked) {
            isAsked = false;
            question = questionHere(std::exchange(question, {}));
            // One question without an answer drops the whole query, not just its bracket; left out
            // alone, it would count as fulfilled.
            if (question.empty())
                return "";
            here += "(" + std::exchange(question, {}) + ")";
        } else if (!isAsked) {
            here += c;
        } else if (!isspace(BYTE(c))) {
            question += c;
        }
    }
    const bool isUnderstood = !isAsked && here.find(" or ") == here.npos;
    // An unclosed bracket or an "or" gives nothing. A blank query sets no condition and becomes
    // "all", since empty would mean that it never holds.
    return !isUnderstood ? "" : here.find_first_not_of(" \t\r\n") == here.npos ? "all" : here;
}

std::string MediaHere(const std::string& condition)
{
    std::string here;
    // Commas mean "or", so a dropped query leaves the others standing: of "print and (foo),
    // screen" only " screen" remains.
    for (const std::string_view part : partsOf(condition)) {
        const std::string query = queryHere(part);
        here += !here.empty() && !query.empty() ? "," + query : query;
    }
    return here;
}

// What stands before a block, with its condition as it is here. False: the block is for others.
static bool takeHere(std::string& head)
{
    constexpr std::string_view kMedia = "@media";
    const size_t begin = head.find_first_not_of(" \t\r\n");
    // Everything but a media block passes unchanged.
    if (begin == head.npos || strncasecmp(head.c_str() + begin, kMedia.data(), kMedia.size()))
        return true;
    const std::string here = MediaHere(head.substr(begin + kMedia.size()));
    head = std::string(kMedia) + " " + here;
    return !here.empty();
}

// --- rules ---

// Whether the page has all names that the selector wants. What stands in brackets may as well be a name that it does
// not want.
bool PageSheets::IsUsed(std::string_view selector) const
{
    constexpr std::string_view kEnds = " \t\r\n.#:[]()>+~*,";
    int brackets = 0;
    for (size_t i = 0; i < selector.size(); ++i) {
        // Inside brackets nothing is checked, so "p:not(.x)" passes without an x on the page, and
        // so does a selector of tags alone.
        brackets += selector[i] == '(' || selector[i] == '[' ? 1 : selector[i] == ')' || selector[i] == ']' ? -1 : 0;
        if (brackets || (selector[i] != '.' && selector[i] != '#'))
            continue;
        const size_t end = std::min(selector.find_first_of(kEnds, i + 1), selector.size());
        // The names are kept in small letters, so the one wanted is lowered too. ".news #top"
        // needs both "news" and "top".
        if (!m_names.count(Lower(std::string(selector.substr(i + 1, end - i - 1)))))
            return false;
    }
    return true;
}

// A block with this before it, which then stands there as the page needs it.
bool PageSheets::Takes(std::string& head) const
{
    constexpr size_t kLongest = 1000; // beyond that no selector is meant
    const std::vector<std::string_view> selectors = partsOf(head);
    // One selector that is too long drops the block, while one that is used keeps it with all its
    // selectors. takeHere must come last: it rewrites the head, into which the selectors are
    // views.
    return std::ranges::none_of(selectors, [](std::string_view selector) { return selector.size() > kLongest; })
           && std::ranges::any_of(selectors, [this](std::string_view selector) { return IsUsed(selector); })
           && takeHere(head);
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
            std::string before = hidden ? "" : result.substr(head);
            // A dropped block only raises the count, as do the blocks inside it, so that the
            // closing brace that really ends it is found.
            if (hidden || open.size() == kDeepest || !Takes(before)) {
                ++hidden;
                continue;
            }
            // Puts the translated condition in place of the one already copied.
            result.replace(head, result.npos, before);
            open.push_back({head, result.size(), 1 + size_t(std::ranges::count(before, ','))});
        } else if (hidden) {
            // At the end of the outermost dropped block its head, which was copied before the
            // brace came, is taken away again.
            if (c == '}' && !--hidden)
                result.resize(head);
            continue;
        } else if (c == '}' && !open.empty()) {
            const Block block = open.back();
            open.pop_back();
            // For "a, b { color: red }" this is 2 * (400 + 13) = 826. An outer block counts its
            // inner ones once more. Beyond 64 MB the result is cut before this block and the rest
            // of the sheet is left out.
            m_size += block.selectors * (kSelector + result.size() - block.begin);
            if (m_size > kMost) {
                result.resize(block.head);
                return result;
            }
        }
        result += c;
        // The next head begins behind a brace or semicolon, so an import or a declaration is not
        // taken for part of a selector.
        if (c == '{' || c == '}' || c == ';')
            head = result.size();
    }
    return result;
}

bool PageSheets::MayImport(const std::string& address, const std::string& from)
{
    std::set<std::string> seen {address};
    // Climbs from the importing sheet to its importer and so on until there is none. If a imports
    // b, then b asking for a meets a again and is refused. The link is stored only after that, so
    // a refused import does not close the chain into a ring.
    for (std::string at = from; !at.empty(); at = m_importers[at])
        if (!seen.insert(at).second)
            return false;
    m_importers[address] = from;
    return true;
}
}
