// A restless person and a restless host at once: whatever they do, the grid holds together.
#include "GridFixture.h"
#include "grid/GridCellCheck.h"
#include "grid/GridCellCombo.h"
#include "testing/Repaint.h"

#include <random>

// Each step lets either a person or a host do something random, pumps the messages and then
// compares the state of all cells with what the grid keeps beside them. All numbers come from one
// generator, so a seed brings back the same run.
class RestlessTest : public GridTest, public testing::WithParamInterface<int>
{
protected:
    RestlessTest()
    {
        Otherwise([] { Press(VK_ESCAPE); }); // the menu of a cell's editor
    }
    // The parameter runs from 1 to 3, so the factor 3 keeps the seeds of different Seed() values
    // apart: 0 gives 1 to 3, and 1 gives 4 to 6.
    std::mt19937 random {GetParam() + 3 * Seed()};
    std::string chosen; // what led to a fault: who, and the numbers drawn
    // Returns 0 to n - 1 and notes the number in chosen, so n must be above zero. Whatever is
    // drawn past this method is missing from the report.
    int UpTo(int n)
    {
        const int number = static_cast<int>(random() % n);
        chosen += " " + std::to_string(number);
        return number;
    }

    CPoint Anywhere()
    {
        // x is drawn in a statement of its own. The order in which two arguments are evaluated is
        // not fixed, and the same seed might give another point elsewhere.
        const int x = UpTo(320);
        return CPoint(x, UpTo(220));
    }

    void Person()
    {
        static constexpr int keys[] = {VK_UP,  VK_DOWN, VK_LEFT, VK_RIGHT,  VK_PRIOR,  VK_NEXT, VK_HOME,
                                       VK_END, VK_TAB,  VK_F2,   VK_ESCAPE, VK_RETURN, VK_BACK};
        const CPoint at = Anywhere();
        // The numbers 8 to 11 have no case, so four of twelve draws are a plain key.
        switch (UpTo(12)) {
        case 0: Click(grid, at.x, at.y); break;
        case 1: DoubleClick(grid, at.x, at.y); break;
        case 2: Drag(grid, at, Anywhere()); break;
        case 3: RightClick(grid, at.x, at.y); break;
        case 4:
            UpTo(2) ? Press(VK_SHIFT, keys[UpTo(std::size(keys))]) : Press(VK_CONTROL, keys[UpTo(std::size(keys))]);
            break;
        case 5: Type("7"); break;
        case 6: Wheel(grid, at.x, at.y, UpTo(5) - 2); break;
        case 7: // the host goes on meanwhile
            // The host changes the grid between button down and button up, when a drag may rest on
            // rows or columns that are gone by the next move.
            Hold(grid, at.x, at.y);
            Host();
            MoveTo(grid, at.x + 60, at.y + 30);
            LetGo();
            break;
        default: Press(keys[UpTo(std::size(keys))]);
        }
    }
    void Host()
    {
        // Rows up to 24 and columns up to 12 are more than the grid often has, so the calls below
        // also get cells that do not exist.
        const int row = UpTo(25), col = UpTo(13);
        switch (UpTo(28)) {
        case 0: grid.InsertRow(UpTo(2) ? "new" : "", row); break;
        case 1: grid.InsertColumn("new", DT_CENTER, col); break;
        case 2: grid.DeleteRow(row); break;
        case 3: grid.DeleteColumn(col); break;
        case 4: grid.SetRowCount(15 + UpTo(15)); break;
        case 5: grid.SetColumnCount(8 + UpTo(6)); break;
        case 6: grid.SetFixedRowCount(UpTo(3)); break;
        case 7: grid.SetFixedColumnCount(UpTo(3)); break;
        // Heights are 0, 18 or 36, and the widths below 0, 45 or 90. Zero hides the row or column,
        // which has to work with everything else here.
        case 8: grid.SetRowHeight(row, UpTo(3) * 18); break;
        case 9: grid.SetColumnWidth(col, UpTo(3) * 45); break;
        case 10: grid.SetListMode(UpTo(2)); break;
        case 11: grid.EnsureVisible(row, col); break;
        case 12: grid.SetSelectedRange(row, col, row + 2, col + 2); break;
        case 13: grid.MergeFixedCells(0, col, 0, col + 2, 0, col); break;
        case 14: grid.MergeNonFixedColumn(col, col + 1); break;
        case 15: grid.MoveWindow(0, 0, 150 + UpTo(400), 100 + UpTo(300)); break;
        case 16: grid.SetHeaderSort(UpTo(2)); break;
        case 17: grid.SetItemText(row, col, UpTo(2) ? "12.50" : "a text of lines"); break;
        case 18: grid.SetItemFormat(row, col, UpTo(2) ? DT_WORDBREAK : DT_SINGLELINE | DT_VCENTER); break;
        case 19: grid.SetItemBkColour(row, col, RGB(255, 200 + UpTo(50), 200)); break;
        case 20: grid.SetCrossSelectedRange({row, col}, FALSE, UpTo(2)); break;
        case 21: grid.SetItemState(row, col, grid.GetItemState(row, col) ^ GV_STATE_MASKED); break;
        case 22: grid.SortItems(col, UpTo(2)); break;
        case 23: grid.ExpandToFit(UpTo(2)); break;
        case 24: grid.OnEditCut(); break;
        // 25, 26 and 27 end here, three of 28 draws.
        default: Dress(row, col);
        }
    }
    void Dress(int row, int col) // changes that the host shows by itself
    {
        switch (UpTo(7)) {
        case 0: grid.SetTrackFocusCell(UpTo(2)); break;
        case 1: grid.SetFlateHead(UpTo(2)); break;
        case 2: grid.SetGridFrameColor(UpTo(2), RGB(0, 0, 160)); break;
        case 3: grid.SetFixedTopLeftColor(UpTo(2), RGB(160, 0, 0)); break;
        case 4: grid.SetCellType(row, col, RUNTIME_CLASS(CGridCellCombo)); break;
        case 5: grid.SetCellType(row, col, RUNTIME_CLASS(CGridCellCheck)); break;
        case 6: grid.SetCellType(row, col, RUNTIME_CLASS(CGridCell)); break;
        }
        grid.Invalidate();
    }
    // The selection and the focus are kept twice, as flags of the cells and by the grid itself,
    // and the two must agree for every cell. The count is compared as well, which finds an entry
    // for a cell that is no longer there.
    void Check()
    {
        int selected = 0;
        for (int row = 0; row < grid.GetRowCount(); ++row)
            for (int col = 0; col < grid.GetColumnCount(); ++col) {
                const UINT state = grid.GetItemState(row, col);
                ASSERT_EQ((state & GV_STATE_SELECTED) != 0, grid.m_selected.Has(row, col)) << row << "," << col;
                ASSERT_EQ((state & GV_STATE_FOCUSED) != 0, grid.GetFocusCell() == CCellID(row, col))
                    << row << "," << col;
                ASSERT_EQ((state & GV_STATE_FIXED) != 0, grid.IsCellFixed(row, col)) << row << "," << col;
                selected += (state & GV_STATE_SELECTED) != 0;
            }
        ASSERT_EQ(selected, grid.GetSelectedCount());
        ExpectNothingStale(grid, chosen);
    }
};

TEST_P(RestlessTest, HoldsTogether)
{
    for (int step = 0; step < 250; ++step) {
        // Drawn without UpTo, because chosen starts anew in the next line. Two of three steps are
        // the person's.
        const bool person = random() % 3;
        chosen = person ? "person" : "host";
        person ? Person() : Host();
        Pump();
        Check();
        // A failed ASSERT leaves only Check and not this loop, so the loop has to ask. It stops at
        // the first broken step, while chosen still names what led to it.
        if (HasFatalFailure())
            FAIL() << "after step " << step << ": " << chosen;
    }
}
INSTANTIATE_TEST_SUITE_P(Days, RestlessTest, testing::Range(1, 4));
