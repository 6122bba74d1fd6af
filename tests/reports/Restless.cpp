// A host and a person who never rest: lists and trees always show what a full repaint would.
#include "reports/TListTree.h"
#include "testing/Repaint.h"
#include "tests/reports/ReportFixture.h"

#include <random>

namespace {

// Gives a fixture a person at the mouse and keyboard. The host's steps draw from the same
// generator, so one Below call more or less shifts all later draws for the same seed.
class Randomly
{
protected:
    std::mt19937 random {1 + Seed()};
    // Gives 0 to end - 1; end is a divisor, so it must be above zero.
    int Below(int end) { return int(random() % end); }

    std::string Person(Target window)
    {
        static constexpr int keys[] = {VK_UP, VK_DOWN, VK_LEFT, VK_RIGHT, VK_PRIOR, VK_NEXT, VK_HOME, VK_END};
        // Drawn before the case is known, so a key press uses up two numbers as well. The range
        // fits the list's first size; the tree is 300 wide, so some presses fall beside it.
        const int x = Below(400), y = Below(220);
        switch (Below(7)) {
        case 0: Click(window, x, y); return "click";
        case 1: DoubleClick(window, x, y); return "double click";
        case 2: Drag(window, {x, y}, {Below(400), Below(220)}); return "drag";
        case 3: Drag(window, {x, Below(40)}, {Below(400), Below(40)}, Button::Right); return "head dragged";
        case 4: Wheel(window, x, y, Below(5) - 2); return "wheel";
        default: Press(keys[Below(std::size(keys))]); return "key";
        }
    }
};

class RestlessList : public ReportTest, public Randomly
{
protected:
    RestlessList()
    {
        list->MoveWindow(0, 0, 400, 220);
        for (const char* title : {"名称", "G|a", "G|b", "利润"})
            AddHead(title);
        for (int row = 0; row < 20; ++row)
            SetRow(row);
    }
    void AddHead(const char* title)
    {
        sg_head head = Head(title, VALUE_INT, Below(3) ? 0 : SHOW_MONEY);
        head.width = 50 + Below(80);
        head.hide_empty = Below(2);
        list->InsertHead(&head);
    }
    void SetRow(int row)
    {
        for (int col = 0; col < list->GetHeadCount(); ++col)
            list->SetCellData(Int(Below(2000) - 1000), col, row);
    }
    std::string Host()
    {
        // The list starts with 4 heads and records 0 to 19, so columns 4 and 5 and records 20 to
        // 24 may not be there yet.
        const int col = Below(6), row = Below(25);
        // Twelve of the twenty draws have a case of their own; the other eight set a single value.
        // The comma runs the call first and then yields the word for the log.
        switch (Below(20)) {
        case 0: return list->GetHeadCount() < 7 ? (AddHead(Below(2) ? "G|new" : "新&列"), "head") : "nothing";
        case 1: return SetRow(row), "record";
        case 2: return list->Sort(col, Below(2)), "sorted";
        case 3: return list->Replace(col, Below(6)), "column moved";
        case 4: return list->SetMoneyUnit(SG_MONEY_UNIT(Below(7))), "money unit";
        case 5: return list->AddSumaryRow({"利润", "G|a"}, SG_SUMARY(Below(5))), "summary";
        case 6: return Below(3) ? "nothing" : (list->Reverse(), "turned");
        case 7: return list->ChangeColorByCompareCol(), "compared";
        case 8: return list->HideHeadAllZeroorInvalid(), "empty columns hidden";
        case 9: return list->ResizeZeroWidthCol(), "widths";
        case 10: return list->FlushList(Below(2)), "drawn anew";
        case 11: return list->MoveWindow(0, 0, 200 + Below(300), 100 + Below(200)), "size";
        default: return list->SetCellData(Int(Below(2000) - 1000), col, row), "value";
        }
    }
};

class RestlessTree : public DesktopTest, public Randomly
{
protected:
    RestlessTree()
    {
        tree.reset(TListTree::CreatTListTree(&host, CRect(0, 0, 300, 220), WS_CHILD | WS_VISIBLE, 7, 0));
        for (int item = 0; item < 12; ++item)
            Add();
    }
    // Picks a root and walks up to five items on. The index may be one past the last root, and the
    // walk ends early when there is no next item, so callers must reckon with null; as a parent it
    // makes the new item a root.
    TListTreeItem* Any()
    {
        TListTreeItem* item = tree->GetTreeMgr()->GetRoot(Below(tree->GetTreeMgr()->GetRootsCount() + 1));
        for (int skip = Below(6); item && skip > 0; --skip)
            item = TListTreeMgr::Next(item, nullptr);
        return item;
    }
    void Add()
    {
        TListTreeItem* item = tree->AddItem(Any(), TRUE);
        item->SetText(std::string(1 + Below(30), 'x').c_str());
        // About half the items are asked for their width as soon as the text is set, so both
        // orders get tested.
        if (Below(2))
            item->GetWidth();
    }
    std::string Host()
    {
        TListTreeItem* item = Any();
        switch (Below(10)) {
        case 0: return tree->DeleteItem(item, TRUE), "deleted";
        case 1: return tree->GoToItem(item), "gone to";
        case 2: return tree->SetSelectItem(item), "selected";
        case 3: return tree->HideLine(Below(2)), "lines";
        case 4: return tree->SetbMultSelect(Below(2)), "several";
        case 5: return tree->MoveWindow(0, 0, 100 + Below(300), 60 + Below(200)), "size";
        // Here and in case 7 the test asks for the repaint itself; in the other cases the tree has
        // to see to it.
        case 6:
            tree->SetBackColor(0xFFFFFF, Below(2) ? 0xFFFFFF : 0xFFC0C0, GRADIENT_VERTICAL);
            tree->Invalidate(FALSE);
            return "back";
        case 7: tree->SetOpenList(item, Below(2), Below(2)), tree->Invalidate(FALSE); return "opened or closed";
        default: return Add(), "added";
        }
    }
    std::unique_ptr<TListTree> tree;
};

}

TEST_F(RestlessList, NothingIsStale)
{
    std::string done;
    for (int step = 1; step <= 210; ++step) {
        done += (Below(3) ? Host() : Person(*list)) + ", ";
        // Only every third step is compared, so changes overlap before the picture is checked; 210
        // steps give 70 checks. The text in done names just the steps since the last one.
        if (step % 3)
            continue;
        ASSERT_NO_FATAL_FAILURE(ExpectNothingStale(*list, done)) << step;
        done.clear();
    }
}

TEST_F(RestlessTree, NothingIsStale)
{
    std::string done;
    for (int step = 1; step <= 240; ++step) {
        done += (Below(3) ? Host() : Person(*tree)) + ", ";
        if (step % 2)
            continue;
        ASSERT_NO_FATAL_FAILURE(ExpectNothingStale(*tree, done)) << step;
        done.clear();
    }
}

TEST_F(RestlessTree, TheFocusStaysAsWideAsTheWindow)
{
    // The long text makes the tree wider than the window, so that it can be moved 40 pixels
    // sideways while an item has the focus.
    tree->AddItem(static_cast<TListTreeItem*>(nullptr), TRUE)->SetText(std::string(100, 'x').c_str());
    tree->SetFocus();
    Press(VK_DOWN);
    tree->ScrollToPosition(CPoint(40, 0));
    ExpectNothingStale(*tree, "scrolled sideways");
}

// Whatever comes, changes, goes and is sorted: each row shows its own record, and the total is theirs.
TEST_F(RestlessList, TheTotalIsThatOfTheRowsAboveIt)
{
    list->Clean();
    AddHeads({Head("名称", VALUE_TEXT), Head("数量")});
    // The first column holds the record's own number, by which the check below finds the record
    // again wherever sorting has put its row.
    const auto set = [&](int record) {
        list->SetCellData(Text(std::to_string(record).c_str()), 0, record);
        list->SetCellData(Int(Below(1000)), 1, record);
    };
    for (int record = 0; record < 8; ++record)
        set(record);
    list->AddSumaryRow({"数量"}, SG_TOTAL);
    std::string done;
    for (int step = 0; step < 300; ++step) {
        // Without the head row and the total: 8 records make 10 rows, so rows 1 to 8 can be
        // deleted. With none left, Below(0) would divide by zero.
        const int rows = list->GetRowCount() - 2;
        switch (Below(8)) {
        case 0: set(list->GetDataRowCount()), done += "new, "; break;
        case 1: rows ? list->DeleteRow(1 + Below(rows)) : FALSE, done += "deleted, "; break;
        case 2: ClickHead(Below(2)), Advance(1000), done += "clicked, "; break;
        // The total is added again after the list is drawn anew, since the loop below ends at that
        // row.
        case 3: list->FlushList(false), list->AddSumaryRow({"数量"}, SG_TOTAL), done += "drawn anew, "; break;
        default: set(Below(list->GetDataRowCount())), done += "value, "; break;
        }
        Pump();
        int total = 0;
        // A record shown twice would be counted twice; the set finds it out.
        std::set<std::string> seen;
        int row = 1;
        for (; list->GetItemText(row, 0) != "合计"; ++row) {
            ASSERT_LT(row, list->GetRowCount()) << done;
            const std::string record = LPCSTR(list->GetItemText(row, 0));
            sg_cell cell;
            ASSERT_TRUE(list->GetCellData(cell, 1, atoi(record.c_str()))) << done;
            ASSERT_EQ(atoi(list->GetItemText(row, 1)), cell.value.whole) << record << " after " << done;
            ASSERT_TRUE(seen.insert(record).second) << record << " after " << done;
            total += cell.value.whole;
        }
        ASSERT_EQ(atoi(list->GetItemText(row, 1)), total) << done;
    }
}
