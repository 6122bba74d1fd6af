// Quotes that never rest, and a person who never does: the screen always shows what a full repaint would.
#include "quote/HQGridFrame.h"
#include "testing/Repaint.h"

#include <random>

namespace {

// Random steps disturb a grid of quotes: Host() works on it through its interface, Person()
// through mouse and keys, and both return a short name of what they did. The test picks Host() two
// times in three, strings the names together and after each fourth step lets ExpectNothingStale
// look at the frame. The choices come from one generator seeded through Seed(), so one more draw
// anywhere changes what a given seed plays.
class RestlessQuotes : public DesktopTest
{
protected:
    RestlessQuotes()
    {
        quotes = CreateHQGrid(&host, CRect(0, 0, 420, 240), WS_CHILD | WS_VISIBLE, 1);
        frame = dynamic_cast<HQGridFrame*>(quotes);
        quotes->Grid_SetFirstDisplayIcon(false);
        quotes->Warp_HideScrollBar(SB_VERT, false);
        for (const char* title : {"代码", "现价", "盘口|买一", "盘口|卖一", "量"})
            AddHead(title);
        // The heads must be in place by now: SetRow asks the grid for its column count and would
        // fill nothing without them.
        for (int row = 0; row < 25; ++row)
            SetRow(row);
    }
    ~RestlessQuotes() override { DeleteHQGrid(quotes); }

    int Below(int end) { return int(random() % end); }
    static hq_cell Value(double value)
    {
        hq_cell cell;
        cell.value.fraction = value;
        return cell;
    }
    void AddHead(const char* title)
    {
        hq_head head {};
        strcpy(head.title, title);
        head.width = 70 + Below(30);
        head.decimals = 2;
        head.value_type = VALUE_DOUBLE;
        head.color_mode = 2;
        head.mine_cell = Below(2);
        quotes->Grid_InsertHead(&head, 0);
    }
    void SetRow(int row)
    {
        for (int col = 0; col < quotes->Grid_GetColumnCount(); ++col)
            quotes->Grid_SetCellData(Value(Below(100)), col, row, 50, Below(10), "", "", false);
    }

    std::string Person()
    {
        static constexpr int keys[] = {VK_UP, VK_DOWN, VK_LEFT, VK_RIGHT, VK_PRIOR, VK_NEXT, VK_HOME, VK_END};
        const int x = Below(420), y = Below(240);
        switch (Below(6)) {
        case 0: Click(frame, x, y); return "click";
        case 1: Drag(frame, {x, y}, {Below(420), Below(240)}); return "drag";
        case 2: Wheel(frame, x, y, Below(5) - 2); return "wheel";
        case 3: RightClick(frame, x, y); return "right click";
        default: Press(keys[Below(std::size(keys))]); return "key";
        }
    }
    std::string Host()
    {
        // Both ranges reach past the grid as it was built: column 5 follows the last of five
        // heads, and rows go up to 26 though 25 were filled.
        const int col = Below(6), row = Below(27);
        switch (Below(16)) {
        case 0: return quotes->Grid_InsertRow(row), "row inserted";
        case 1: return quotes->Grid_DeleteRow(row), "row deleted";
        case 2: return quotes->Grid_SetSelectRow(row), "row selected";
        case 3: return SetRow(row), "row set";
        case 4: return Advance(1000), "a second";
        case 5: return quotes->Grid_UpdateCellData(col, row, Below(10), "", "", Below(2)), "mark";
        case 6: return quotes->Grid_ClearFlickerQueue(), "nothing is news";
        case 7: quotes->Warp_MoveWindow(0, 0, 250 + Below(200), 150 + Below(120), TRUE); return "size";
        case 8:
            // Emptying the grid is kept rare, one host step in 80 (1/16 of 1/5), so that rows can
            // pile up and scroll in between.
            if (Below(5))
                return "nothing";
            quotes->Grid_ClearNonHeadCell();
            for (int each = 0; each < 15; ++each)
                SetRow(each);
            return "new rows";
        default: return quotes->Grid_UpdateCellData(Value(Below(100)), col, row, 50), "value";
        }
    }

    // Set up before the constructor's body runs, which already draws widths and values from it.
    std::mt19937 random {1 + Seed()};
    IHQGrid* quotes;
    HQGridFrame* frame;
};

}

TEST_F(RestlessQuotes, NothingIsStale)
{
    std::string done;
    for (int step = 1; step <= 240; ++step) {
        done += (Below(3) ? Host() : Person()) + ", ";
        // The last step, 240, is a multiple of four, so no step goes unchecked.
        if (step % 4)
            continue;
        ASSERT_NO_FATAL_FAILURE(ExpectNothingStale(frame, done)) << step;
        done.clear();
    }
}
