// Every operation of the container, with any arguments.
#include "tests/hostile/HostileListener.h"

#include "container/Container.h"
#include "testing/ScratchFolder.h"

#include <filesystem>

static int g_answers[8]; // some of them name a series, a line, a type of cells ...
// Caps kept answers and is also the length of the array behind double* arguments, so a count taken
// from an answer never exceeds that array.
constexpr int kMost = 1 << 20;

// About a third are earlier answers, so calls can build on each other. The rest are mostly 0 to 3
// or 0 to 29, rarely up to 599 or from -1 down to -30.
static int AnyNumber()
{
    if (!Below(3))
        return g_answers[Below(std::size(g_answers))];
    return Below(2) ? Below(4) : Below(8) ? Below(30) : Below(2) ? Below(600) : -1 - Below(30);
}
// Stores int and int& answers in the ring of eight and compiles to nothing for other types, void
// included. Only the upper end is capped; negative answers stay. The counter is static per
// instantiation, so int and int& walk the ring separately.
template <class Answer> static void Keep(const auto& answer)
{
    static int next;
    if constexpr (std::is_same_v<Answer, int> || std::is_same_v<Answer, int&>)
        g_answers[next++ % std::size(g_answers)] = std::min(answer, kMost);
}

template <class Value> static Value AnyValue() { return static_cast<Value>(AnyNumber()); }
template <> bool AnyValue() { return Below(2); }
// Mostly -20.0 to 179.9 in tenths; about one in twenty is NaN or 1e300.
template <> double AnyValue() { return Below(20) ? Below(2000) / 10.0 - 20 : Below(2) ? NAN : 1e300; }
template <> COLORREF AnyValue() { return Below(2) ? Below(20) : RGB(Below(256), Below(256), Below(256)); }
template <> std::string AnyValue()
{
    static constexpr const char* kTexts[] = {"",         "银行",
                                             "600000",   "-1.25万",
                                             "宋体",     "沪深/金融/银行",
                                             "20240131", "093000",
                                             "%Y-%m-%d", "第一行\r\n一段很长的文字，写到单元格外面去了"};
    return kTexts[Below(std::size(kTexts))];
}
template <> CString AnyValue() { return AnyValue<std::string>().c_str(); }
template <> POINT AnyValue() { return {AnyNumber(), AnyNumber()}; }
template <> CPoint AnyValue() { return AnyValue<POINT>(); }
template <> CRect AnyValue() { return {AnyValue<CPoint>(), AnyValue<CPoint>()}; }
template <> std::vector<int> AnyValue() { return {AnyNumber(), AnyNumber(), AnyNumber()}; }
// All double* arguments share this one array, which stays owned here; one of its first 100 values
// changes at each draw.
template <> double* AnyValue()
{
    static double values[kMost]; // as many as a number may ask for
    values[Below(100)] = AnyValue<double>();
    return values;
}

namespace {
struct Operation
{
    std::string name;
    std::function<void(IZAMContainer&, int id)> call;
};

// Wraps a member function of any signature as a call that needs only the page and an id, and draws
// the other arguments afresh each time.
template <class Result, class... Arguments> auto Calling(Result (IZAMContainer::*operation)(Arguments...))
{
    return [=](IZAMContainer& page, int id) {
        // Arguments are held by value, so reference parameters bind to these copies and can be
        // read back after the call. The braces fix the order of the draws from left to right.
        std::tuple<std::remove_cvref_t<Arguments>...> arguments {AnyValue<std::remove_cvref_t<Arguments>>()...};
        // A leading int is taken as the window's id. The two tests are nested because an empty
        // tuple has no element 0 to ask about.
        if constexpr (sizeof...(Arguments) > 0)
            if constexpr (std::is_same_v<std::tuple_element_t<0, decltype(arguments)>, int>)
                std::get<0>(arguments) = id;
        std::apply(
            [&](auto&... each) {
                // A void result cannot be passed on to Keep. Afterwards int& arguments are kept as
                // answers, while plain int ones are mapped to void and dropped, being mere input.
                if constexpr (std::is_void_v<Result>)
                    (page.*operation)(each...);
                else
                    Keep<Result>((page.*operation)(each...));
                (Keep<std::conditional_t<std::is_same_v<Arguments, int>, void, Arguments>>(each), ...);
            },
            arguments);
    };
}

const std::vector<Operation>& Operations()
{
    static std::vector<Operation> all;
    if (all.empty()) {
// The cast to the listed signature picks the overload; it is variadic because signatures contain
// commas.
#define OPERATION(name, ...) all.push_back({#name, Calling(static_cast<__VA_ARGS__>(&IZAMContainer::name))});
#include "Operations.inc"
#undef OPERATION
    }
    return all;
}
}

void CallAnyOperation(IZAMContainer& page)
{
    static const ScratchFolder folder; // for what is saved
    // Set again before each call, so relative file names land in the scratch folder even if an
    // earlier operation changed the directory.
    std::filesystem::current_path(LPCSTR(folder / ""));
    // Indexed by window type, so the order must follow the enumeration. The null entry has no
    // family and lets any operation be chosen.
    static constexpr const char* kFamilies[WT_Count] = {
        "Title",      "Grid",      "UGrid",     "Chart",      "VChart",       "Pie",         "Switch",
        "Edit",       "Web",       "Combo",     "CheckCombo", "Check",        "Radio",       "Button",
        "Spin",       nullptr,     "DateTime",  "MonthCal",   "Paging",       "XPaging",     "UpDownStream",
        "PictureBtn", "PictureEx", "ComboTree", "ListTree",   "CheckBoxList", "Trade_Quote", "Plugin"};
    const std::vector<int> ids = page.GetAllWndID();
    const int id = ids.empty() ? AnyNumber() : ids[Below(static_cast<int>(ids.size()))];
    // About one call in five ignores the family, so that operations also meet windows of the wrong
    // type.
    const char* const family = !ids.empty() && Below(5) ? kFamilies[page.GetWndType(id)] : nullptr;
    const Operation* operation;
    // Draws until the name fits. The underscore keeps "Check" from matching "CheckCombo_". Each
    // family in the table needs at least one listed operation, or this loop would not end.
    do
        operation = &Operations()[Below(static_cast<int>(Operations().size()))];
    while (family && !operation->name.starts_with(std::string(family) + "_"));
    Note("    " + operation->name + " of " + std::to_string(id));
    operation->call(page, id);
}
