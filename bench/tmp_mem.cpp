/*
 * Times two steps apart from each other: reading the text of each cell from the workload, and
 * setting one constant text throughout a visible grid. The difference between them shows what the
 * grid itself costs. The number of repeats comes from the first argument and is 3 without one.
 */
#include "grid/GridCtrl.h"
#include "workload.h"
// CFrameWnd deletes itself in PostNcDestroy; the empty override leaves the object alone.
struct Host : CFrameWnd { void PostNcDestroy() override {} };
static Host* host;
// The volatile target keeps the compiler from dropping the reads.
extern "C" __attribute__((noinline)) void texts() { volatile char c; for (int r = 0; r < kRows; ++r) for (int k = 0; k < kCols; ++k) c = *CellText(r,k); }
extern "C" __attribute__((noinline)) void fill(CGridCtrl* grid)
{
    const auto put = [&](int r, int c, const char* text) {
        GV_ITEM item;
        item.mask = GV_MASK_TEXT, item.row = r, item.col = c, item.text = text;
        grid->SetItem(&item);
    };
        grid->DeleteAllItems();
        grid->SetRowCount(kRows + 1);
        grid->SetColumnCount(kCols);
        grid->SetFixedRowCount(1);
        // Row 0 is the fixed head, so data row r lands in grid row r + 1.
        for (int r = 0; r < kRows; ++r)
            for (int c = 0; c < kCols; ++c)
                put(r + 1, c, "1234.56");
}
int main(int c,char**v){ CWinApp a("b"); host=new Host; host->Create(nullptr,"",WS_POPUP|WS_VISIBLE,CRect(0,0,1600,1000));
 auto* g = new CGridCtrl; g->Create(CRect(0,0,1516,934), host, 1, WS_CHILD|WS_VISIBLE);
 const int n = c > 1 ? atoi(v[1]) : 3;
 Time("texts", n, [&](int){ texts(); });
 Time("fill", n, [&](int){ fill(g); });
 // Leaves at once, without destructors or exit handlers.
 _exit(0); }
