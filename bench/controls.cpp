// How long the basic controls take for long lists and long texts.
#include "framework.h"

#include <benchmark/benchmark.h>

namespace {

constexpr int kItems = 5000;

struct Desk
{
    CWnd host;
    Desk() { host.Create(nullptr, "", WS_POPUP | WS_VISIBLE | WS_CLIPCHILDREN, CRect(0, 0, 800, 600), nullptr, 0); }
    ~Desk() { host.DestroyWindow(); }
};

void ShowAll()
{
    MSG message;
    // Ends as soon as the queue is empty and does not wait as GetMessage would. Paint messages
    // come once nothing else is queued, so the lists have been painted when this returns.
    while (PeekMessage(&message, nullptr, 0, 0, PM_REMOVE))
        DispatchMessage(&message);
}

// All items of a shown list, the picture at the end included.
template <class Box> void FillList(benchmark::State& state, DWORD style)
{
    // Declared before the box, so that it is destroyed after it and the box never outlives its
    // parent window.
    Desk desk;
    Box box;
    box.Create(style | WS_CHILD | WS_VISIBLE | WS_VSCROLL, CRect(0, 0, 200, 400), &desk.host, 1);
    std::vector<CString> names(kItems);
    // The numbers are distinct and jump about: 126 gives 997794 and 127 gives 005713. A sorted
    // list therefore has to insert in the middle and cannot just append.
    for (int i = 0; i < kItems; ++i)
        names[i].Format("%06d 浦发银行", i * 7919 % 1000000);
    for (auto _ : state) {
        box.ResetContent();
        for (const CString& name : names)
            box.AddString(name);
        ShowAll();
    }
    // Reports a rate per added string, which stays comparable if kItems changes.
    state.SetItemsProcessed(state.iterations() * kItems);
}
void FillListBox(benchmark::State& state, DWORD style) { FillList<CListBox>(state, style); }
void FillComboBox(benchmark::State& state) { FillList<CComboBox>(state, CBS_DROPDOWNLIST); }
BENCHMARK_CAPTURE(FillListBox, Plain, LBS_NOTIFY)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(FillListBox, Sorted, LBS_SORT)->Unit(benchmark::kMillisecond);
BENCHMARK(FillComboBox)->Unit(benchmark::kMillisecond);

// A character typed in the middle, with the text painted anew.
void TypeCharacter(benchmark::State& state, DWORD style, LPCSTR piece, int bytes)
{
    Desk desk;
    CEdit edit;
    edit.Create(style | WS_CHILD | WS_VISIBLE, CRect(0, 0, 400, 300), &desk.host, 1);
    CString text;
    // Only whole pieces are added, so the text can be longer than bytes by less than one piece.
    while (text.GetLength() < bytes)
        text += piece;
    edit.SetWindowText(text);
    edit.SetSel(bytes / 2, bytes / 2);
    for (auto _ : state) {
        edit.SendMessage(WM_CHAR, 'a');
        // The backspace takes the typed character out again, so text and caret are the same at the
        // start of each round however many are run.
        edit.SendMessage(WM_CHAR, VK_BACK);
    }
    // Two keys are handled in each round, the letter and the backspace.
    state.SetItemsProcessed(state.iterations() * 2);
}
constexpr DWORD kLines = ES_MULTILINE | ES_AUTOVSCROLL;
constexpr char kNews[] = "两市成交额突破万亿元, and the index rose again.\r\n";
BENCHMARK_CAPTURE(TypeCharacter, OneLine, ES_AUTOHSCROLL, "text", 20)->Unit(benchmark::kMicrosecond);
// Differs from OneLine only in its length, 20,000 bytes for 20, so the two show how typing grows
// with the line.
BENCHMARK_CAPTURE(TypeCharacter, LongLine, ES_AUTOHSCROLL, "text", 20000)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(TypeCharacter, ManyLines, kLines, kNews, 20000)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(TypeCharacter, WholeBook, kLines, kNews, 850000)->Unit(benchmark::kMicrosecond);
// The text has no blank in 10,000 characters, and without ES_AUTOHSCROLL a multi-line edit wraps.
// There is no gap between words at which it could break the line.
BENCHMARK_CAPTURE(TypeCharacter, LongWord, kLines, "text", 10000)->Unit(benchmark::kMicrosecond);
}

BENCHMARK_MAIN();
