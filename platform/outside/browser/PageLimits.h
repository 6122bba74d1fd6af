// Pages come from anybody. One that nests without end, or takes too long to lay out, is given up.
#pragma once

#include "win/types.h"

#include <litehtml/litehtml.h>
#include <stdexcept>

namespace outside {

struct PageRefused : std::runtime_error
{
    PageRefused() : runtime_error("the page takes too much") {}
};

// Throws a PageRefused when the page would have too many parts, or parts too deep in each other.
void CheckPage(const std::string& html);

// How long one step of a page may keep the processor, from here to the end of the block. What works on the page asks
// now and then.
class Patience
{
public:
    Patience();
    ~Patience() { s_current = m_before; }
    Patience(const Patience&) = delete;
    Patience& operator=(const Patience&) = delete;
    static bool IsOver(); // without a limit never
    static void Check()   // throws a PageRefused
    {
        if (IsOver())
            throw PageRefused();
    }

private:
    static thread_local const Patience* s_current;
    const Patience* m_before;
    int64_t m_begun, m_end;
};

// The page's own elements, which ask.
litehtml::element::ptr MakeElement(const std::string& tag, const litehtml::document::ptr&);
}
