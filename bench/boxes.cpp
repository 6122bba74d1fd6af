// Combo boxes with thousands of items.
#include "controls/combos/CheckComboBox.h"
#include "controls/combotree/ComboTree.h"

#include <benchmark/benchmark.h>

namespace {

constexpr int kItems = 5000;

struct Desk
{
    CWnd host;
    Desk() { host.Create(nullptr, "", WS_POPUP | WS_VISIBLE | WS_CLIPCHILDREN, CRect(0, 0, 800, 600), nullptr, 0); }
    // In both benchmarks the desk is declared before the combo box. Locals go in reverse order, so
    // the box is gone before its parent window is destroyed here.
    ~Desk() { host.DestroyWindow(); }
};

std::vector<CString> Names(const char* format)
{
    std::vector<CString> names(kItems);
    // 7919 shares no factor with 1000000, so all 5000 numbers differ and come out of order: 126
    // gives 997794 and 127 wraps to 005713.
    for (int i = 0; i < kItems; ++i)
        names[i].Format(format, i * 7919 % 1000000);
    return names;
}

// All under one parent: added, found and checked one by one.
void FillComboTree(benchmark::State& state)
{
    Desk desk;
    ComboTree combo;
    combo.SetHasCheckboxes(TRUE);
    combo.Create(CRect(0, 0, 200, 24), 200, 300, &desk.host, 1);
    const auto paths = Names("沪深/%06d 浦发银行");
    for (auto _ : state) {
        combo.ResetContent();
        for (const CString& path : paths)
            combo.AddString(path);
        for (const CString& path : paths)
            combo.SetCheck(combo.FindString(path, nullptr), TRUE);
        // Every child has been checked one by one by now, so the parent must have followed; if it
        // has not, the run is reported as an error instead of a time.
        if (!combo.IsItemChecked(combo.FindString("沪深", nullptr)))
            state.SkipWithError("the parent is not checked");
    }
}
BENCHMARK(FillComboTree)->Unit(benchmark::kMillisecond);

void FillCheckCombo(benchmark::State& state)
{
    Desk desk;
    CCheckComboBox combo;
    combo.Create(WS_CHILD | WS_VISIBLE | WS_VSCROLL | CBS_HASSTRINGS, CRect(0, 0, 200, 400), &desk.host, 1);
    const auto names = Names("%06d 浦发银行");
    for (auto _ : state) {
        // Without this each round would add 5000 more items and the rounds could not be compared.
        combo.ResetContent();
        for (const CString& name : names)
            combo.AddString(name);
        combo.CheckAll(TRUE);
    }
}
BENCHMARK(FillCheckCombo)->Unit(benchmark::kMillisecond);
}

BENCHMARK_MAIN();
