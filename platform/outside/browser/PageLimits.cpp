/*
 * Keeps pages from using too much time or memory. CheckPage parses the HTML with gumbo into a Heap
 * of its own, refuses a page that is too big or too deep, and otherwise returns the class and id
 * names in it. Patience objects form a stack on each thread, and the innermost one sets the
 * allowance that IsOver, and through it the parser's allocator, asks about. A Rest takes whatever
 * happens during its life out of that reckoning.
 */
#include "outside/browser/PageLimits.h"
#include "outside/browser/PageText.h"

#include <gumbo.h>

#include <csetjmp>
#include <fcntl.h>
#include <iterator>
#include <sstream>
#include <time.h>
#include <unistd.h>

namespace outside {

// In seconds, before the extra for length. A Patience reads it when it is made, so later changes
// do not reach it.
double g_longestStep = 2;

namespace {

constexpr int64_t kSecond = 1'000'000'000, kBetweenLooks = kSecond / 200;
constexpr int64_t kMostMemory = int64_t(512) << 20;
constexpr int kDeepest = 400, kMostParts = 200'000;
constexpr double kLong = 250e3, kMostMore = 2; // each so many bytes bring as much time again, up to so often

int64_t timeOf(clockid_t clock)
{
    timespec time;
    clock_gettime(clock, &time);
    return time.tv_sec * kSecond + time.tv_nsec;
}
int64_t processorTime() { return timeOf(CLOCK_THREAD_CPUTIME_ID); }
int64_t wallTime() { return timeOf(CLOCK_MONOTONIC); }

int64_t memoryInUse() // by the whole program
{
    // Opened once and kept; reading from offset 0 brings fresh numbers each time. The second one
    // is the resident pages. If reading fails, the result is 0.
    static const int facts = open("/proc/self/statm", O_RDONLY | O_CLOEXEC);
    char text[100] {};
    long all = 0, inUse = 0;
    if (pread(facts, text, sizeof text - 1, 0) > 0)
        sscanf(text, "%ld %ld", &all, &inUse);
    return int64_t(inUse) * sysconf(_SC_PAGESIZE);
}

// The parser's memory. It goes in one piece: taking a tree apart would climb down all of it.
struct Heap
{
    std::vector<std::unique_ptr<char[]>> blocks;
    size_t used = 0, left = 0;
    char* next = nullptr;
    jmp_buf tooMuch; // the parser knows no exceptions, and no failure
};

// May run only inside parse, since it jumps back into that frame. The jump skips destructors, so
// nothing here may need one at that point.
void* take(void* user, size_t size)
{
    constexpr size_t kAlign = alignof(max_align_t), kBlock = 1 << 20;
    Heap& heap = *static_cast<Heap*>(user);
    size = (size + kAlign - 1) / kAlign * kAlign;
    if (heap.used + size > size_t(kMostMemory) / 2 || Patience::IsOver())
        longjmp(heap.tooMuch, 1);
    // What is left of the old block is given up. A request above 1 MiB gets a block of just its
    // size.
    if (size > heap.left) {
        heap.left = std::max(size, kBlock);
        heap.blocks.emplace_back(new char[heap.left]);
        heap.next = heap.blocks.back().get();
    }
    heap.used += size;
    heap.left -= size;
    return std::exchange(heap.next, heap.next + size);
}

const GumboOutput* parse(const std::string& html, Heap& heap)
{
    GumboOptions options = kGumboDefaultOptions;
    options.allocator = take;
    // Nothing is freed singly; the tree stays valid until its Heap goes.
    options.deallocator = [](void*, void*) {};
    options.userdata = &heap;
    options.max_errors = 0;
    // The first pass gives 0 and parses; a jump from take comes back here with 1 and ends in null.
    return setjmp(heap.tooMuch) ? nullptr : gumbo_parse_with_options(&options, html.data(), html.size());
}

// An id is split at spaces just as a class is: "Box Red" gives box and red. Lookups must use lower
// case.
void addNames(const GumboVector& attributes, std::unordered_set<std::string>& names)
{
    for (const char* const attribute : {"class", "id"})
        if (const GumboAttribute* const found = gumbo_get_attribute(&attributes, attribute)) {
            std::istringstream words(Lower(found->value));
            names.insert(std::istream_iterator<std::string>(words), {});
        }
}

}

std::unordered_set<std::string> CheckPage(const std::string& html)
{
    Heap heap;
    const GumboOutput* const tree = parse(html, heap);
    if (!tree)
        throw PageRefused();
    std::unordered_set<std::string> names;
    int parts = 0;
    // A stack of its own instead of recursion, so that a deep page cannot use up the call stack
    // before its depth is checked.
    std::vector<std::pair<const GumboNode*, int>> open {{tree->document, 0}};
    while (!open.empty()) {
        // A copy, because the entry is removed and the stack grows below.
        const auto [node, depth] = open.back();
        open.pop_back();
        const GumboVector* const inner = node->type == GUMBO_NODE_DOCUMENT ? &node->v.document.children
                                         : node->type == GUMBO_NODE_ELEMENT || node->type == GUMBO_NODE_TEMPLATE
                                             ? &node->v.element.children
                                             : nullptr;
        if (depth > kDeepest || ++parts > kMostParts)
            throw PageRefused();
        for (unsigned i = 0; inner && i < inner->length; ++i)
            open.emplace_back(static_cast<const GumboNode*>(inner->data[i]), depth + 1);
        // A document node has no attributes; its part of the union is a different one.
        if (inner && node->type != GUMBO_NODE_DOCUMENT)
            addNames(node->v.element.attributes, names);
    }
    return names;
}

thread_local Patience* Patience::s_current;

// With 2 seconds a step, 250,000 bytes give 4 and 500,000 or more give 6. Memory counts from
// before what earlier steps took: with 300 MB in use and 50 taken, the baseline is 250. m_work
// must be declared before m_end, and m_begun before m_nextLook.
Patience::Patience(int64_t& taken, size_t length)
    : m_before(std::exchange(s_current, this)), m_taken(taken), m_memory(memoryInUse() - taken), m_begun(wallTime()),
      m_work(int64_t(g_longestStep * kSecond * (1 + std::min(length / kLong, kMostMore)))),
      m_end(processorTime() + m_work), m_nextLook(m_begun + kBetweenLooks)
{
}

Patience::~Patience()
{
    // Hands the total on to the next step, so taken must outlive this object. Objects must end in
    // reverse order, on their own thread.
    m_taken = memoryInUse() - m_memory;
    s_current = m_before;
}

Patience::Rest::Rest() : m_wall(wallTime()), m_work(processorTime()), m_memory(memoryInUse()) {}

Patience::Rest::~Rest()
{
    if (!s_current)
        return;
    // Start, end and baseline move by what the rest used, so it costs the step nothing.
    s_current->m_begun += wallTime() - m_wall;
    s_current->m_end += processorTime() - m_work;
    s_current->m_memory += memoryInUse() - m_memory;
}

bool Patience::IsOver() { return s_current && s_current->HasEnded(); }

// The clock on the wall is looked at much faster than the processor's, and is never behind it.
bool Patience::HasEnded()
{
    const int64_t now = wallTime();
    if (now < m_nextLook || m_isOver)
        return m_isOver;
    m_nextLook = now + kBetweenLooks;
    // Time runs out only when both clocks are past their limit, so mere waiting does not end a
    // step. Too much memory ends it at once. Once over, it stays over.
    m_isOver = (now - m_begun > m_work && processorTime() > m_end) || memoryInUse() - m_memory > kMostMemory;
    return m_isOver;
}
}
