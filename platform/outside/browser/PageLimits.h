// Pages come from anybody. One that nests without end, or takes too long or too much memory to lay out, is given up.
#pragma once

#include "win/types.h"

#include <stdexcept>
#include <string>
#include <unordered_set>

namespace outside {

struct PageRefused : std::runtime_error
{
    PageRefused() : runtime_error("the page takes too much") {}
};

// Throws a PageRefused when the page would have too many parts, or parts too deep in each other. Returns the classes
// and marks by which style sheets find its parts, in small letters.
std::unordered_set<std::string> CheckPage(const std::string& html);

extern double g_longestStep; // seconds of work

// How long one step of a page may keep the processor, from here to the end of the block, and how much memory the page
// may take in all its steps. What works on the page asks now and then. A long list of quotes has more time than a trick
// of a few bytes.
class Patience
{
public:
    Patience(int64_t& taken, size_t length); // taken by the steps before, and of the page: both in bytes
    ~Patience();
    Patience(const Patience&) = delete;
    Patience& operator=(const Patience&) = delete;
    static bool IsOver(); // without a limit never
    static void Check()   // throws a PageRefused
    {
        if (IsOver())
            throw PageRefused();
    }

    class Rest // what happens until the end of its block does not count
    {
    public:
        Rest();
        ~Rest();

    private:
        const int64_t m_wall, m_work, m_memory;
    };

private:
    bool HasEnded();

    static thread_local Patience* s_current;
    Patience* const m_before;
    int64_t& m_taken;
    int64_t m_memory, m_begun;
    const int64_t m_work; // that is allowed
    int64_t m_end;
    int64_t m_nextLook;
    bool m_isOver = false;
};
}
