// What a host feels when it writes news into an editor, and what a trader feels in a long tree.
#include "container/Container.h"
#include "controls/ScintillaWnd.h"
#include "controls/tree/XHtmlTree.h"

#include <benchmark/benchmark.h>

namespace {

struct Page
{
    // Has to come from new: CFrameWnd deletes itself once its window is gone, so the destructor
    // calls DestroyWindow and no delete.
    CFrameWnd* frame = new CFrameWnd;
    IZAMContainer* container;

    Page()
    {
        const CRect rect(0, 0, 1200, 800);
        frame->Create(nullptr, "", WS_POPUP | WS_VISIBLE, rect);
        container = CreateZAMContainerInstance(frame, &rect, 0);
    }
    ~Page()
    {
        // The container goes first, while the frame it was made in still exists.
        DeleteZAMContainerInstance(container);
        frame->DestroyWindow();
    }
    void Pump()
    {
        MSG message;
        // Takes what is waiting and returns without blocking when nothing is left. PeekMessage
        // also produces WM_PAINT for areas still invalid, so pending painting is done here.
        while (PeekMessage(&message, nullptr, 0, 0, PM_REMOVE))
            DispatchMessage(&message);
    }
};

// Ten thousand short pieces, 100 of them a paragraph, or all one.
void AppendPieces(benchmark::State& state)
{
    Page page;
    int id;
    page.container->Edit_AddWnd(0, 0, 500, 600, id, "");
    page.container->Edit_EnableMessageNotify(id, false, false, state.range(1));
    for (auto _ : state) {
        // Emptied at the start of each round, so the text does not grow from one round to the
        // next.
        page.container->Edit_ClearText(id);
        // The remainder is 0 for the first piece of a run, which alone brings a line break: with
        // 100 these are i = 0, 100, 200 and so on, with 10,000 only i = 0. The colour factor i % 7
        // differs between any two neighbours, so no piece can simply continue the look of the one
        // before.
        for (int i = 0; i < 10'000; ++i)
            page.container->Edit_AddText(id, i % state.range(0) ? "600000 " : "浦发银行\r\n", i % 7 * 0x203040,
                                         9 + i % 3, "宋体", i % 2, false, false);
        // Within the timing, so the painting that the new text leaves pending is counted too.
        page.Pump();
    }
}
BENCHMARK(AppendPieces)->Args({100, 0})->Args({10'000, 0})->Args({100, 1})->Unit(benchmark::kMillisecond);

void MakeAnEditor(benchmark::State& state)
{
    Page page;
    int id;
    for (auto _ : state) {
        page.container->Edit_AddWnd(0, 0, 500, 600, id, "");
        // Removed in the same round, so the container holds no more editors at the thousandth
        // round than at the first.
        page.container->DeleteWnd(id);
    }
}
BENCHMARK(MakeAnEditor)->Unit(benchmark::kMicrosecond);

// A hundred branches of a hundred items, all open; 40 rows are seen.
struct Tree : Page
{
    // The base has made the frame by the time this window is created in it, and destroys the frame
    // only after ~Tree has destroyed this window.
    CXHtmlTree tree;
    Tree()
    {
        tree.Create(WS_CHILD | WS_VISIBLE | TVS_HASBUTTONS | TVS_HASLINES | TVS_LINESATROOT, CRect(0, 0, 400, 640),
                    frame, 9);
        tree.Initialize(TRUE, FALSE).SetSmartCheckBox(TRUE);
    }
    ~Tree() { tree.DestroyWindow(); }
    void Fill()
    {
        for (int i = 0; i < 100; ++i) {
            const HTREEITEM branch = tree.InsertItem("银行");
            // Starts at 1, so a branch and its 99 children make 100 items, and the whole tree
            // 10,000. Odd children are bold, so both fonts are used in turn.
            for (int j = 1; j < 100; ++j)
                tree.SetItemBold(tree.InsertItem("600000 浦发银行", branch), j % 2);
        }
    }
};

void PaintATree(benchmark::State& state)
{
    Tree desk;
    desk.Fill();
    desk.tree.ExpandAll();
    // RDW_UPDATENOW paints before the call returns, so the messages need not be pumped.
    for (auto _ : state)
        desk.tree.RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_UPDATENOW);
}
BENCHMARK(PaintATree)->Unit(benchmark::kMicrosecond);

void CheckAll(benchmark::State& state)
{
    Tree desk;
    desk.Fill();
    // Flipped before each call: the first round checks, the second clears, and no call finds the
    // boxes as it would leave them.
    BOOL check = FALSE;
    for (auto _ : state)
        desk.tree.CheckAll(check = !check);
}
BENCHMARK(CheckAll)->Unit(benchmark::kMicrosecond);

void FillAndDeleteAll(benchmark::State& state)
{
    Tree desk;
    for (auto _ : state) {
        desk.Fill();
        desk.tree.DeleteAllItems();
    }
}
BENCHMARK(FillAndDeleteAll)->Unit(benchmark::kMicrosecond);

struct Script : Page
{
    CScintillaWnd editor;
    explicit Script(int64_t lines)
    {
        // Loading the library registers the window class that Create needs, so it must come first.
        CScintillaWnd::LoadScintillaDll(nullptr);
        editor.Create("", WS_CHILD | WS_VISIBLE, CRect(0, 0, 1000, 700), frame, 7);
        editor.Init_PY();
        std::string script;
        // One heading and nine indented lines in turn: 2,000 lines make 200 functions, and 1,800
        // lines hold the word that ReplaceAllAndUndo looks for.
        for (int line = 0; line < lines; ++line)
            script += line % 10 ? "\tprice = quote(code, market)  # 现价\n" : "def on_day(market):\n";
        editor.SetText(script.c_str());
    }
    ~Script() { editor.DestroyWindow(); }
};

// A word in each line of a long script, and back again.
void ReplaceAllAndUndo(benchmark::State& state)
{
    Script desk(state.range(0));
    for (auto _ : state) {
        desk.editor.ReplaceAll("code", "stock", FALSE);
        // The next round has the same words to replace only if this brings them back.
        desk.editor.Undo();
        desk.Pump();
    }
}
BENCHMARK(ReplaceAllAndUndo)->Arg(2'000)->Arg(20'000)->Unit(benchmark::kMillisecond);

// A text over many lines begins and ends at the top: all that shows has other colours.
void TypeInColour(benchmark::State& state)
{
    Script desk(state.range(0));
    for (auto _ : state) {
        // Three quotes open a Python string that runs on through the text below; a backspace for
        // each closes the round. Pumping after every character keeps the repaints apart, so that
        // six are not merged into one.
        for (const char c : {'"', '"', '"', '\b', '\b', '\b'}) {
            desk.editor.SendMessage(WM_CHAR, c);
            desk.Pump();
        }
    }
    // Six characters a round, so the rate is per key and not per round.
    state.SetItemsProcessed(state.iterations() * 6);
}
BENCHMARK(TypeInColour)->Arg(2'000)->Arg(20'000)->Arg(200'000)->Unit(benchmark::kMicrosecond);

void CloseAndOpenAFold(benchmark::State& state)
{
    Script desk(state.range(0));
    for (auto _ : state) {
        desk.editor.DoDefaultFolding(2, 0);
        // Counts the painting of the lines that moved, not just the change of the fold.
        desk.Pump();
    }
}
BENCHMARK(CloseAndOpenAFold)->Arg(2'000)->Arg(20'000)->Unit(benchmark::kMicrosecond);
}

BENCHMARK_MAIN();
