// The style sheets of one page, as the layout can bear them: it climbs into every block and along every selector, and
// follows every import.
#pragma once

#include <map>
#include <string>
#include <unordered_set>

namespace outside {

// Of a condition what may hold in this window, in words that the library knows: all others it would take for fulfilled.
// Empty: none of it may.
std::string MediaHere(const std::string& condition);

class PageSheets
{
public:
    // The classes and marks of the page, in small letters. Rules for others are left out: each rule is tried on each
    // part of the page, and few pages use more than a little of their sheets.
    void Find(std::unordered_set<std::string> names) { m_names = std::move(names); }

    // Without comments, and without what is too deep, too long or too much.
    std::string Tame(const std::string& sheet);

    // False: the sheet at this address leads back into itself.
    bool MayImport(const std::string& address, const std::string& from);

private:
    bool IsUsed(std::string_view selector) const;
    bool Takes(std::string& head) const;

    std::unordered_set<std::string> m_names;
    size_t m_size = 0; // as the layout keeps them: with each selector its whole block
    std::map<std::string, std::string> m_importers;
};
}
