#include "tests/outside/Outside.h"

#include "StartUp.h"

#include <chrono>
#include <map>
#include <random>
#include <set>

#if defined(__SANITIZE_ADDRESS__)
#include <sanitizer/common_interface_defs.h>
#endif

// --- which ways the code went, when the readers were compiled to tell ---

static constexpr size_t kWays = 1 << 20;
static BYTE g_ways[kWays];

// A comparison that comes nearer to being true is a new way, too.
#define UNWATCHED extern "C" __attribute__((no_sanitize("address"), no_sanitize("undefined")))
#define NOTE_WAY(one, other) \
    g_ways[(reinterpret_cast<uintptr_t>(__builtin_return_address(0)) * 67 + __builtin_popcountll((one) ^ (other))) \
           % kWays] = 1
#define TELLS(bytes, type) \
    UNWATCHED void __sanitizer_cov_trace_cmp##bytes(type one, type other) { NOTE_WAY(one, other); } \
    UNWATCHED void __sanitizer_cov_trace_const_cmp##bytes(type one, type other) { NOTE_WAY(one, other); }
TELLS(1, uint8_t)
TELLS(2, uint16_t)
TELLS(4, uint32_t)
TELLS(8, uint64_t)
UNWATCHED void __sanitizer_cov_trace_cmpf(float one, float other) { NOTE_WAY(uint64_t(one < other), 0ull); }
UNWATCHED void __sanitizer_cov_trace_cmpd(double one, double other) { NOTE_WAY(uint64_t(one < other), 0ull); }
UNWATCHED void __sanitizer_cov_trace_switch(uint64_t value, void*) { NOTE_WAY((2ull << value % 64) - 1, 0ull); }

namespace outside_data {
namespace {

struct Options
{
    int seed = 1;
    int seconds = 0; // 0: some runs of each reader
    std::string reader;
    std::string input; // a file that is read as it is
} g_options;

struct Reader
{
    std::function<Samples()> samples;
    std::function<void(const std::string&)> read;
    Samples words;

    Samples known; // the samples, and what led into new code
    std::vector<bool> ways = {};
};

std::map<std::string, Reader>& Readers()
{
    static std::map<std::string, Reader> readers;
    return readers;
}

std::string g_reader, g_input; // of the last run

void PrintRun()
{
    static const auto* const folder = new ScratchFolder; // it stays
    folder->Write("input", g_input);
    fprintf(stderr, "\nOne run again: test_outside --reader \"%s\" --input \"%s\"\n", g_reader.c_str(),
            LPCSTR(*folder / "input"));
}

// --- changing a sample ---

class Changes
{
public:
    Changes(const Reader& reader, unsigned seed) : m_reader(reader), m_random(seed) {}

    std::string Make()
    {
        std::string text = Any(m_reader.known);
        for (int count = 1 << Below(4); count > 0; --count)
            Change(text);
        return text;
    }

private:
    size_t Below(size_t end) { return m_random() % end; }
    const std::string& Any(const Samples& of) { return of[Below(of.size())]; }

    void Change(std::string& text)
    {
        constexpr size_t kLongest = 1 << 16;
        const size_t at = Below(text.size() + 1), count = std::min(text.size() - at, Below(Below(4) ? 8 : 200));
        const auto number = [&] { // of one, two or four bytes, one end first or the other
            static constexpr unsigned kEdges[] = {0,      1,      0x7F,       0x80,       0xFF,      0x7FFF,
                                                  0x8000, 0xFFFF, 0x7FFFFFFF, 0x80000000, 0xFFFFFFFF};
            const unsigned value = kEdges[Below(std::size(kEdges))];
            std::string bytes(reinterpret_cast<const char*>(&value), size_t(1) << Below(3));
            if (Below(2))
                std::reverse(bytes.begin(), bytes.end());
            return bytes;
        };
        switch (Below(10)) {
        case 0: return void(text.erase(at, count));
        case 1: return text.resize(at); // cut off
        case 2: return void(text.insert(at, text.substr(at, count)));
        case 3:
            if (count && text.size() < kLongest)
                for (int times = 1 << Below(8); times > 0; --times)
                    text.insert(at, text.substr(at, count));
            return;
        case 4:
            if (const std::string& other = Any(m_reader.known); !other.empty()) {
                const size_t from = Below(other.size());
                text.replace(at, count, other, from, Below(100));
            }
            return;
        case 5:
        case 6:
            if (!m_reader.words.empty())
                return void(text.replace(at, Below(2) ? count : 0, Any(m_reader.words)));
            [[fallthrough]];
        case 7: {
            const std::string bytes = number();
            return void(text.replace(at, std::min(text.size() - at, bytes.size()), bytes));
        }
        case 8:
            if (at < text.size())
                text[at] = static_cast<char>(text[at] + Below(33) - 16);
            return;
        default:
            if (at < text.size())
                text[at] = static_cast<char>(Below(256));
        }
    }

    const Reader& m_reader;
    std::mt19937 m_random;
};

// Whether the last run went a way that none went before.
bool LedOn(Reader& reader)
{
    reader.ways.resize(kWays);
    bool isNew = false;
    for (size_t i = 0; i < kWays; ++i)
        if (g_ways[i] && !reader.ways[i])
            reader.ways[i] = isNew = true;
    return isNew;
}

void RunOnce(const std::string& name, int seed)
{
    Reader& reader = Readers()[name];
    if (reader.known.empty())
        reader.known = reader.samples();
    g_reader = name;
    g_input = g_options.input.empty() ? Changes(reader, seed).Make() : ScratchFolder::BytesOf(g_options.input);
    memset(g_ways, 0, sizeof g_ways);
    const clock_t start = clock();
    reader.read(g_input);
    constexpr double kLongest = 10; // seconds of work, with the sanitizers; each step of a page may take one
    EXPECT_LT(double(clock() - start) / CLOCKS_PER_SEC, kLongest);
    if (LedOn(reader) && g_options.seconds)
        reader.known.push_back(g_input);
}

struct Desk : DesktopTest
{
    void TestBody() override {}
};

}

Reads::Reads(const char* reader, std::function<Samples()> samples, std::function<void(const std::string&)> read,
             Samples words)
{
    Readers()[reader] = {std::move(samples), std::move(read), std::move(words), {}};
}

Samples Words(const char* text)
{
    std::istringstream words(text);
    return {std::istream_iterator<std::string>(words), {}};
}

CString FileOf(const std::string& bytes, const char* name)
{
    static const ScratchFolder folder;
    folder.Write(name, bytes);
    return folder / name;
}

namespace {
struct TellsHowItEnded
{
#if defined(__SANITIZE_ADDRESS__)
    TellsHowItEnded() { __sanitizer_set_death_callback(PrintRun); }
    ~TellsHowItEnded() { __sanitizer_set_death_callback(nullptr); }
#endif
};
}

TEST(Outside, ReadingStaysWithinWhatWasGiven)
{
    constexpr int kRuns = 20; // of each reader: a second or two altogether
    [[maybe_unused]] const TellsHowItEnded telling;
    InitGDIPlus();
    std::vector<std::string> names;
    for (const auto& [name, reader] : Readers())
        if (g_options.reader.empty() || g_options.reader == name)
            names.push_back(name);
    ASSERT_FALSE(names.empty()) << "Nothing is read as \"" << g_options.reader << '"';
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(g_options.seconds);
    const int runs = !g_options.input.empty() ? 1 : kRuns * static_cast<int>(names.size());
    for (int run = 0; g_options.seconds ? std::chrono::steady_clock::now() < end : run < runs;) {
        Desk desk;
        Otherwise([] { Press(VK_RETURN); }); // what cannot be read may be told
        for (int i = 0; i < 50 && (g_options.seconds || run < runs) && !HasFailure(); ++i, ++run)
            RunOnce(names[run % names.size()], g_options.seed + run);
        if (HasFailure())
            break;
    }
    if (HasFailure())
        PrintRun();
    for (const std::string& name : names)
        if (g_options.seconds)
            printf("%s: %zu samples and inputs that led on\n", name.c_str(), Readers()[name].known.size());
    UninitGDIPlus();
}
}

// The other sanitizer ends the program without that call-back.
extern "C" void __ubsan_on_report();
void __ubsan_on_report() { outside_data::PrintRun(); }

int main(int count, char** arguments)
{
    using outside_data::g_options;
    testing::InitGoogleTest(&count, arguments);
    for (int i = 1; i < count; i += 2) {
        const std::string name = arguments[i], value = i + 1 < count ? arguments[i + 1] : "";
        if (name == "--seconds")
            g_options.seconds = atoi(value.c_str());
        else if (name == "--seed")
            g_options.seed = atoi(value.c_str());
        else if (name == "--reader")
            g_options.reader = value;
        else if (name == "--input")
            g_options.input = value;
        else
            return fprintf(stderr, "usage: test_outside [--seconds N] [--seed N] [--reader NAME] [--input FILE]\n"), 2;
    }
    return RUN_ALL_TESTS();
}
