// Every operation of the container, with any arguments.
#include "tests/hostile/HostileListener.h"

#include "container/Container.h"
#include "testing/ScratchFolder.h"

#include <filesystem>

static int AnyNumber() { return Below(2) ? Below(4) : Below(8) ? Below(30) : Below(2) ? Below(600) : -1 - Below(30); }

template <class Value> static Value AnyValue() { return static_cast<Value>(AnyNumber()); }
template <> bool AnyValue() { return Below(2); }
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
template <> double* AnyValue()
{
    static double values[1000]; // as many as a number may ask for
    values[Below(std::size(values))] = AnyValue<double>();
    return values;
}

namespace {
struct Operation
{
    std::string name;
    std::function<void(IZAMContainer&, int id)> call;
};

template <class Result, class... Arguments> auto Calling(Result (IZAMContainer::*operation)(Arguments...))
{
    return [=](IZAMContainer& page, int id) {
        std::tuple<std::remove_cvref_t<Arguments>...> arguments {AnyValue<std::remove_cvref_t<Arguments>>()...};
        if constexpr (sizeof...(Arguments) > 0)
            if constexpr (std::is_same_v<std::tuple_element_t<0, decltype(arguments)>, int>)
                std::get<0>(arguments) = id;
        std::apply([&](auto&... each) { (page.*operation)(each...); }, arguments);
    };
}

const std::vector<Operation>& Operations()
{
    static std::vector<Operation> all;
    if (all.empty()) {
#define OPERATION(name, ...) all.push_back({#name, Calling(static_cast<__VA_ARGS__>(&IZAMContainer::name))});
#include "Operations.inc"
#undef OPERATION
    }
    return all;
}
}

void CallAnyOperation(IZAMContainer& page)
{
    static constexpr const char* kFamilies[WT_Count] = {
        "Title",      "Grid",      "UGrid",     "Chart",      "VChart",       "Pie",         "Switch",
        "Edit",       "Web",       "Combo",     "CheckCombo", "Check",        "Radio",       "Button",
        "Spin",       nullptr,     "DateTime",  "MonthCal",   "Paging",       "XPaging",     "UpDownStream",
        "PictureBtn", "PictureEx", "ComboTree", "ListTree",   "CheckBoxList", "Trade_Quote", "Plugin"};
    const std::vector<int> ids = page.GetAllWndID();
    const int id = ids.empty() ? AnyNumber() : ids[Below(static_cast<int>(ids.size()))];
    const char* const family = Below(5) ? kFamilies[page.GetWndType(id)] : nullptr;
    const Operation* operation;
    do
        operation = &Operations()[Below(static_cast<int>(Operations().size()))];
    while (family && !operation->name.starts_with(std::string(family) + "_"));
    Note("    " + operation->name + " of " + std::to_string(id));
    operation->call(page, id);
}
