// The style sheets of one page, as the layout can bear them: it climbs into every block and along every selector, and
// follows every import.
#pragma once

#include <map>
#include <string>

namespace outside {

// Of a condition what may hold in this window, in words that the library knows: all others it would take for fulfilled.
// Empty: none of it may.
std::string MediaHere(const std::string& condition);

class PageSheets
{
public:
    // Without comments, and without what is too deep, too long or too much.
    std::string Tame(const std::string& sheet);

    // False: the sheet at this address leads back into itself.
    bool MayImport(const std::string& address, const std::string& from);

private:
    size_t m_size = 0; // as the layout keeps them: with each selector its whole block
    std::map<std::string, std::string> m_importers;
};
}
