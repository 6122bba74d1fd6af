// The styled tree as a watch list: check boxes that follow each other, keys, colours and notes.
#include "testing/Testing.h"

#include "RegisteredMessages.h"
#include "controls/tree/XHtmlTree.h"

namespace {

// Drives a real tree window with simulated mouse and keys and reads back what it shows. The
// constructor puts five items into two open branches; Box() and Label() turn an item into a point
// to click, and Boxes() sums up the check marks as one string in tree order. Messages that the
// tree sends up reach Parent, whose two hooks let a test answer them or change the tree in the
// middle of its work.
class StyledTreeTest : public DesktopTest
{
protected:
    class Parent : public CWnd
    {
    public:
        std::function<LRESULT(HTREEITEM)> onTip; // before a tip shows
        std::function<void(HTREEITEM, LPARAM open)> onExpanding;

    protected:
        LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
        {
            // The hook's answer goes straight back to the tree: 1 keeps the tree's own tip away, 0
            // lets it go on. Without a hook CWnd answers.
            if (message == WM_XHTMLTREE_DISPLAY_TOOLTIP && onTip)
                return onTip(reinterpret_cast<const XHTMLTREENOTIFY*>(wParam)->hItem);
            // This hook has no say in the answer; the message goes on to CWnd afterwards. lParam
            // is zero when the branch closes.
            if (message == WM_XHTMLTREE_ITEM_EXPANDED && onExpanding)
                onExpanding(reinterpret_cast<const XHTMLTREENOTIFY*>(wParam)->hItem, lParam);
            return CWnd::WindowProc(message, wParam, lParam);
        }
    };
    Parent parent;
    CXHtmlTree tree;
    HTREEITEM banks, pufa, zhaoshang, steel, wugang;

    StyledTreeTest()
    {
        parent.Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(0, 0, 400, 400), &host, 1);
        tree.Create(WS_CHILD | WS_VISIBLE | TVS_HASBUTTONS | TVS_HASLINES | TVS_LINESATROOT | TVS_EDITLABELS,
                    CRect(0, 0, 200, 200), &parent, 1);
        tree.Initialize(TRUE, TRUE).SetSmartCheckBox(TRUE);
        banks = tree.InsertItem("banks");
        pufa = tree.InsertItem("600000 浦发银行", banks);
        zhaoshang = tree.InsertItem("600036 招商银行", banks);
        steel = tree.InsertItem("steel");
        wugang = tree.InsertItem("600005 武钢股份", steel);
        // An item in a closed branch has no rectangle, so Box() and Label() need the branches
        // open.
        tree.ExpandAll();
        Pump();
    }
    std::string Boxes() // of each item: - unchecked, x checked, o partly; capital when disabled
    {
        std::string boxes;
        // The state image's number starts at bit 12 and picks the letter: 0x2000 gives 2, an x;
        // 0x5000 gives 5, the N of a disabled unchecked item; 0 gives the blank of a row without a
        // box.
        for (HTREEITEM item = tree.GetRootItem(); item; item = tree.GetNextItem(item))
            boxes += " -xo.NXO"[tree.GetItemState(item, TVIS_STATEIMAGEMASK) >> 12 & 7];
        return boxes;
    }
    // Tries the middle of the row pixel by pixel from the left until the hit test names the state
    // icon, then goes 6 further to land inside the box. A row without a box gives (-1, -1).
    CPoint Box(HTREEITEM item)
    {
        CRect row;
        tree.GetItemRect(item, row, FALSE);
        UINT flags = 0;
        for (int x = 0; x < 200; ++x)
            if (tree.HitTest(CPoint(x, row.CenterPoint().y), &flags) && flags == TVHT_ONITEMSTATEICON)
                return {x + 6, row.CenterPoint().y};
        return {-1, -1};
    }
    void Check(HTREEITEM item) { Click(tree, Box(item).x, Box(item).y); }
    CPoint Label(HTREEITEM item)
    {
        CRect text;
        tree.GetItemRect(item, text, TRUE);
        return text.CenterPoint();
    }
};

TEST_F(StyledTreeTest, ParentsFollowWhatIsUnderThem)
{
    MessageLog log(parent, {WM_XHTMLTREE_CHECKBOX_CLICKED});
    EXPECT_EQ(Boxes(), "-----");
    Check(pufa);
    EXPECT_EQ(Boxes(), "ox---");
    Check(zhaoshang);
    EXPECT_EQ(Boxes(), "xxx--");
    Check(banks);
    EXPECT_EQ(Boxes(), "-----");
    // One message for a click, not for a changed box: the third click cleared three boxes.
    EXPECT_EQ(log.Count("sent"), 3);
    EXPECT_TRUE(tree.IsSelected(banks));
    DoubleClick(tree, Box(banks).x, Box(banks).y);
    EXPECT_EQ(Boxes(), "-----") << "two quick clicks are two";
    EXPECT_TRUE(tree.IsExpanded(banks));

    // A disabled item keeps its mark whether it or its parent is clicked. So banks can get no
    // further than partly checked, and the next click on it clears what it can instead of filling
    // again.
    tree.EnableItem(pufa, FALSE);
    Check(pufa);
    Check(banks);
    EXPECT_EQ(Boxes(), "oNx--") << "as full as it can be";
    Check(banks);
    EXPECT_EQ(Boxes(), "-N---");
    Check(banks);
    tree.DeleteItem(pufa);
    EXPECT_EQ(Boxes(), "xx--") << "the last unchecked one has gone";
    // The blank comes second in the string, so the line stands as the first child of banks, before
    // zhaoshang.
    tree.InsertSeparator(banks);
    EXPECT_EQ(Boxes(), "x x--") << "a line has no box, and counts for nothing";
    tree.CheckAll(TRUE);
    // Four boxes but five items, as GetCount() below also counts the separator.
    EXPECT_EQ(tree.GetCheckedCount(), 4);
    tree.SetReadOnly(TRUE);
    Check(banks);
    EXPECT_EQ(tree.GetCheckedCount(), 4);
    EXPECT_FALSE(tree.DeleteItem(nullptr));
    EXPECT_EQ(tree.GetCount(), 5u);
}

TEST_F(StyledTreeTest, KeysPassWhatIsDisabled)
{
    tree.SetFocus();
    tree.SelectItem(banks);
    tree.EnableItem(pufa, FALSE);
    Press(VK_DOWN);
    EXPECT_TRUE(tree.IsSelected(zhaoshang));
    Press(VK_SPACE);
    EXPECT_TRUE(tree.IsChecked(zhaoshang));
    // Neither a click nor a call selects a disabled item; the selection stays where it was.
    Click(tree, Label(pufa).x, Label(pufa).y);
    tree.SelectItem(pufa);
    EXPECT_TRUE(tree.IsSelected(zhaoshang));
    Press(VK_UP);
    EXPECT_TRUE(tree.IsSelected(banks));
    Press(VK_LEFT);
    EXPECT_FALSE(tree.IsExpanded(banks));
    // On the label a double click opens the branch; on the box, in the test above, it left the
    // branch alone.
    DoubleClick(tree, Label(banks).x, Label(banks).y);
    EXPECT_TRUE(tree.IsExpanded(banks));
}

TEST_F(StyledTreeTest, AHostMayFillABranchAsItOpens)
{
    tree.Expand(steel, TVE_COLLAPSE);
    tree.DeleteItem(wugang);
    // The placeholder gives the closed branch something to open; the hook swaps it for the real
    // item.
    tree.InsertItem("...", steel);
    std::string told;
    parent.onExpanding = [&](HTREEITEM item, LPARAM open) {
        told += open ? "open " : "close ";
        if (!open)
            return;
        // For a moment the opening branch has no child at all, and it must still end up open.
        tree.DeleteItem(tree.GetChildItem(item));
        tree.InsertItem("600019 宝钢股份", item);
    };
    DoubleClick(tree, Label(steel).x, Label(steel).y);
    EXPECT_TRUE(tree.IsExpanded(steel));
    EXPECT_EQ(tree.GetItemText(tree.GetChildItem(steel)), "600019 宝钢股份");
    // Already open, so nothing is told; only the toggle adds "close".
    tree.Expand(steel, TVE_EXPAND);
    tree.Expand(steel, TVE_TOGGLE);
    EXPECT_EQ(told, "open close ");
    // The host deletes the very item that is opening. With steel goes its child, which leaves
    // banks and its two.
    parent.onExpanding = [&](HTREEITEM item, LPARAM) { tree.DeleteItem(item); };
    tree.Expand(steel, TVE_EXPAND);
    EXPECT_EQ(tree.GetCount(), 3u);
}

TEST_F(StyledTreeTest, LabelsAreEditedOnceItIsNoDoubleClick)
{
    tree.SetFocus();
    tree.SelectItem(wugang);
    Pump();
    const CPoint at = Label(wugang);
    // The item is selected already, so this click may begin an edit, but not before the time for a
    // second click has passed.
    Click(tree, at.x, at.y);
    EXPECT_FALSE(tree.GetEditControl());
    Advance(600);
    ASSERT_TRUE(tree.GetEditControl());
    Type("a b");
    Press(VK_ESCAPE);
    EXPECT_FALSE(tree.GetEditControl());
    EXPECT_EQ(tree.GetItemText(wugang), "600005 武钢股份");

    tree.SelectItem(banks);
    ASSERT_TRUE(tree.EditLabel(wugang));
    CRect field;
    tree.GetEditControl()->GetWindowRect(field);
    // The field's rectangle comes in screen coordinates and Label() in the tree's own.
    tree.ScreenToClient(field);
    EXPECT_TRUE(field.PtInRect(Label(wugang))) << "over what is edited, not what was selected";
}

TEST_F(StyledTreeTest, ItemsHaveTheirOwnColoursAndOnlyLettersAreHighlighted)
{
    tree.SetItemTextColor(pufa, RGB(200, 0, 0));
    tree.GetItemDataStruct(pufa)->m_crBackground = RGB(255, 255, 0);
    tree.SelectItem(zhaoshang);
    Pump();
    CRect row, text;
    tree.GetItemRect(pufa, row, FALSE);
    EXPECT_GT(Count(tree, row, RGB(200, 0, 0)), 50);
    // The tree is 200 wide, so 195 lies far behind the text: the item's background fills the row,
    // while the highlight below ends with the label.
    EXPECT_EQ(Pixel(tree, 195, row.CenterPoint().y), RGB(255, 255, 0));
    tree.GetItemRect(zhaoshang, text, TRUE);
    EXPECT_GT(Count(tree, text, GetSysColor(COLOR_HIGHLIGHT)), 200);
    EXPECT_EQ(Pixel(tree, text.right + 1, text.CenterPoint().y), RGB(255, 255, 255));
    tree.SetBkColor(RGB(0, 0, 80));
    Pump();
    // Box() went 6 beyond the first column that hit, so this is that column again. It has the
    // tree's colour, not pufa's yellow.
    EXPECT_EQ(Pixel(tree, Box(pufa).x - 6, Box(pufa).y), RGB(0, 0, 80)) << "beside the box itself";
    // What was painted piece by piece must equal a full repaint.
    const auto shown = Picture(tree);
    tree.Invalidate();
    Pump();
    EXPECT_TRUE(shown.pixels == Picture(tree).pixels);
}

TEST_F(StyledTreeTest, BoldLettersHaveTheirRoom)
{
    CRect text;
    tree.GetItemRect(zhaoshang, text, TRUE);
    // Leaves 3 pixels behind the plain text: enough without a scroll bar, too little once it is
    // bold.
    tree.MoveWindow(0, 0, text.right + 3, 200);
    Pump();
    EXPECT_FALSE(tree.GetStyle() & WS_HSCROLL);
    tree.SetItemBold(zhaoshang, TRUE);
    Pump();
    EXPECT_TRUE(tree.GetStyle() & WS_HSCROLL) << "else its end could not be read";
}

TEST_F(StyledTreeTest, NotesAndCutOffTextsAreShownAsTips)
{
    const auto tip = [this](HTREEITEM item) -> std::string { // once the pointer rests on it
        CRect label;
        CString text;
        tree.GetItemRect(item, label, TRUE);
        // 210 is outside the tree, so the old tip can go and the next move enters afresh.
        MoveTo(tree, 210, label.CenterPoint().y);
        Advance(200);
        MoveTo(tree, label.left + 5, label.CenterPoint().y);
        Advance(600);
        tree.GetToolTips()->GetWindowText(text);
        // A hidden tip may still hold its last text, so the text counts only while the window is
        // visible.
        return tree.GetToolTips()->IsWindowVisible() ? LPCSTR(text) : "";
    };
    std::string note = "x", wide = "600036 招商银行股份有限公司 H";
    // A character here takes two bytes. After the one-byte x they end at odd counts, so 77 is x
    // and 38 whole characters.
    for (int i = 0; i < 50; ++i)
        note += "浦";
    tree.SetItemNote(pufa, "A & B");
    tree.SetItemNote(steel, note.c_str());
    tree.SetItemText(zhaoshang, wide.c_str());
    Pump();
    EXPECT_EQ(tip(banks), "") << "all of it is seen";
    EXPECT_EQ(tip(pufa), "A & B");
    EXPECT_EQ(tip(zhaoshang), wide);
    EXPECT_EQ(tip(steel), note.substr(0, 77)) << "cut at a character";

    // Steel moves up two rows, to where pufa was with another note.
    tree.Expand(banks, TVE_COLLAPSE); // each row says what stands there now
    EXPECT_EQ(tip(steel), note.substr(0, 77));
    tree.Expand(banks, TVE_EXPAND);
    parent.onTip = [](HTREEITEM) { return 1; };
    EXPECT_EQ(tip(pufa), "") << "the host shows its own";
    // Answering 0 asks for the tip, but its item has just been deleted, so none may appear.
    parent.onTip = [this](HTREEITEM item) { return tree.DeleteItem(item), 0; };
    EXPECT_EQ(tip(pufa), "");
    EXPECT_EQ(tree.GetCount(), 4u);
}

TEST_F(StyledTreeTest, ATemplateHandsOnItsLooksAndNoPictures)
{
    XHTMLTREEDATA looks;
    looks.m_crText = RGB(200, 0, 0);
    looks.m_bBold = looks.m_bChecked = TRUE;
    looks.m_strNote = "its own";
    // The device context belongs to the picture, so a copy of the data must not hold it too.
    looks.m_picture.m_hDC = ::CreateCompatibleDC(nullptr);
    TVINSERTSTRUCT insert {steel, TVI_LAST, {TVIF_TEXT}};
    insert.item.pszText = const_cast<LPSTR>("600019");
    const HTREEITEM item = tree.InsertItem(&insert, &looks);
    EXPECT_EQ(Boxes(), "---o-x");
    // Two ways of copying: inserting drops the note as well, a plain copy keeps it, and the latter
    // has no device context.
    const XHTMLTREEDATA copy = *tree.GetItemDataStruct(item), whole = looks;
    EXPECT_EQ(copy.m_crText, looks.m_crText);
    EXPECT_EQ(copy.m_strNote, "");
    EXPECT_EQ(whole.m_strNote, "its own");
    EXPECT_EQ(whole.m_picture.m_hDC, nullptr) << "it would end twice";
}

TEST_F(StyledTreeTest, FindsWholeWordsRoundTheTree)
{
    tree.SetItemText(pufa, "cab");
    tree.SetItemText(wugang, "x AB");
    CString sought = "ab";
    // By the results, the flags are match case, search down, whole words and go round. "cab" holds
    // "ab" but not as a word, and "x AB" fails once case counts.
    EXPECT_EQ(tree.FindItem(sought, FALSE, TRUE, FALSE, TRUE, banks), pufa);
    EXPECT_EQ(tree.FindItem(sought, FALSE, TRUE, TRUE, TRUE, banks), wugang);
    EXPECT_EQ(tree.FindItem(sought, TRUE, TRUE, TRUE, TRUE, banks), nullptr);
    EXPECT_EQ(tree.FindItem(sought, FALSE, TRUE, FALSE, FALSE, zhaoshang), wugang);
    // Upwards from pufa there is only banks, so the search goes round to the last item.
    EXPECT_EQ(tree.FindItem(sought, FALSE, FALSE, FALSE, TRUE, pufa), wugang);
}
}
