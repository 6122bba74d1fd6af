// The styled tree as a watch list: check boxes that follow each other, keys, colours and notes.
#include "testing/Testing.h"

#include "RegisteredMessages.h"
#include "controls/tree/XHtmlTree.h"

namespace {

class StyledTreeTest : public DesktopTest
{
protected:
    CXHtmlTree tree;
    HTREEITEM banks, pufa, zhaoshang, steel, wugang;

    StyledTreeTest()
    {
        tree.Create(WS_CHILD | WS_VISIBLE | TVS_HASBUTTONS | TVS_HASLINES | TVS_LINESATROOT | TVS_EDITLABELS,
                    CRect(0, 0, 200, 200), &host, 1);
        tree.Initialize(TRUE, TRUE).SetSmartCheckBox(TRUE);
        banks = tree.InsertItem("banks");
        pufa = tree.InsertItem("600000 浦发银行", banks);
        zhaoshang = tree.InsertItem("600036 招商银行", banks);
        steel = tree.InsertItem("steel");
        wugang = tree.InsertItem("600005 武钢股份", steel);
        tree.ExpandAll();
        Pump();
    }
    std::string Boxes() // of each item: - unchecked, x checked, o partly; capital when disabled
    {
        std::string boxes;
        for (HTREEITEM item = tree.GetRootItem(); item; item = tree.GetNextItem(item))
            boxes += " -xo.NXO"[tree.GetItemState(item, TVIS_STATEIMAGEMASK) >> 12 & 7];
        return boxes;
    }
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
    MessageLog log(host, {WM_XHTMLTREE_CHECKBOX_CLICKED});
    EXPECT_EQ(Boxes(), "-----");
    Check(pufa);
    EXPECT_EQ(Boxes(), "ox---");
    Check(zhaoshang);
    EXPECT_EQ(Boxes(), "xxx--");
    Check(banks);
    EXPECT_EQ(Boxes(), "-----");
    EXPECT_EQ(log.Count("sent"), 3);
    EXPECT_TRUE(tree.IsSelected(banks));

    tree.EnableItem(pufa, FALSE);
    Check(pufa);
    Check(banks);
    EXPECT_EQ(Boxes(), "oNx--") << "as full as it can be";
    Check(banks);
    EXPECT_EQ(Boxes(), "-N---");
    Check(banks);
    tree.DeleteItem(pufa);
    EXPECT_EQ(Boxes(), "xx--") << "the last unchecked one has gone";
    tree.InsertSeparator(banks);
    EXPECT_EQ(Boxes(), "x x--") << "a line has no box, and counts for nothing";
    tree.CheckAll(TRUE);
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
    Click(tree, Label(pufa).x, Label(pufa).y);
    tree.SelectItem(pufa);
    EXPECT_TRUE(tree.IsSelected(zhaoshang));
    Press(VK_UP);
    EXPECT_TRUE(tree.IsSelected(banks));
    Press(VK_LEFT);
    EXPECT_FALSE(tree.IsExpanded(banks));
    DoubleClick(tree, Label(banks).x, Label(banks).y);
    EXPECT_TRUE(tree.IsExpanded(banks));
}

TEST_F(StyledTreeTest, LabelsAreEditedOnceItIsNoDoubleClick)
{
    tree.SetFocus();
    tree.SelectItem(wugang);
    Pump();
    const CPoint at = Label(wugang);
    Click(tree, at.x, at.y);
    EXPECT_FALSE(tree.GetEditControl());
    Advance(600);
    ASSERT_TRUE(tree.GetEditControl());
    Type("a b");
    Press(VK_ESCAPE);
    EXPECT_FALSE(tree.GetEditControl());
    EXPECT_EQ(tree.GetItemText(wugang), "600005 武钢股份");
}

TEST_F(StyledTreeTest, ItemsHaveTheirOwnColoursAndOnlyLettersAreHighlighted)
{
    tree.SetItemTextColor(pufa, RGB(200, 0, 0));
    tree.GetItemDataStruct(pufa)->m_crBackground = RGB(255, 255, 0);
    tree.SelectItem(zhaoshang);
    Pump();
    SavePicture("/tmp/editor-tree.png", tree);
    CRect row, text;
    tree.GetItemRect(pufa, row, FALSE);
    EXPECT_GT(Count(tree, row, RGB(200, 0, 0)), 50);
    EXPECT_EQ(Pixel(tree, 195, row.CenterPoint().y), RGB(255, 255, 0));
    tree.GetItemRect(zhaoshang, text, TRUE);
    EXPECT_GT(Count(tree, text, GetSysColor(COLOR_HIGHLIGHT)), 200);
    EXPECT_EQ(Pixel(tree, text.right + 1, text.CenterPoint().y), RGB(255, 255, 255));
    const auto shown = Picture(tree);
    tree.Invalidate();
    Pump();
    EXPECT_TRUE(shown.pixels == Picture(tree).pixels);
}

TEST_F(StyledTreeTest, FindsWholeWordsRoundTheTree)
{
    tree.SetItemText(pufa, "cab");
    tree.SetItemText(wugang, "x AB");
    CString sought = "ab";
    EXPECT_EQ(tree.FindItem(sought, FALSE, TRUE, FALSE, TRUE, banks), pufa);
    EXPECT_EQ(tree.FindItem(sought, FALSE, TRUE, TRUE, TRUE, banks), wugang);
    EXPECT_EQ(tree.FindItem(sought, TRUE, TRUE, TRUE, TRUE, banks), nullptr);
    EXPECT_EQ(tree.FindItem(sought, FALSE, TRUE, FALSE, FALSE, zhaoshang), wugang);
    EXPECT_EQ(tree.FindItem(sought, FALSE, FALSE, FALSE, TRUE, pufa), wugang);
}
}
