// Trees of a page: items by number, their colours, and what the host hears.
#include "ContainerFixture.h"

#include "reports/TListTree.h"

class ListTreeTest : public ContainerTest
{
protected:
    int AddTree(int x = 0)
    {
        int id;
        EXPECT_TRUE(page->ListTree_AddWnd(x, 0, 200, 300, id, 1));
        return id;
    }
    // Gives null once the tree is gone, as the cast of a null pointer is null. A test below relies
    // on that.
    TListTree* Tree(int id) { return dynamic_cast<TListTree*>(container->GetDlgItem(15000 + id)); }
    // Made before each test's body runs, when the base class has already been constructed.
    const int tree = AddTree();
};

TEST_F(ListTreeTest, NumbersAreSharedByNoTwoItemsOfAPage)
{
    const int other = AddTree(300);
    // No item has the number 0 yet, so there is no parent to add to.
    EXPECT_EQ(page->ListTree_AddItem(tree, "x", 0, 0), -1);
    const int root = page->ListTree_NewRootItem(tree, "板块", 1), second = page->ListTree_NewRootItem(other, "指数", 0);
    EXPECT_EQ(root, 0);
    EXPECT_EQ(second, 1);
    EXPECT_EQ(page->ListTree_AddItem(tree, "银行", 0, root), 2);
    // The number exists but belongs to the other tree, and that is refused as well.
    EXPECT_EQ(page->ListTree_AddItem(tree, "x", 0, second), -1);
    EXPECT_EQ(page->ListTree_GetSelectItem(tree), -1);
    page->ListTree_SetSelectItem(tree, 2);
    EXPECT_EQ(page->ListTree_GetSelectItem(tree), 2);
    // The selected item 2 is below the root and goes with it, so nothing is selected any more.
    page->ListTree_DeleteItem(tree, root);
    EXPECT_EQ(page->ListTree_GetSelectItem(tree), -1);
    // A number whose item is gone must be passed over quietly.
    page->ListTree_SetItemImage(tree, 2, 1, 1);
    // Numbers are not used again: 0 and 2 are free, but the next item gets 3.
    EXPECT_EQ(page->ListTree_NewRootItem(tree, "板块", 0), 3);
}

TEST_F(ListTreeTest, WhatIsAddedAndOpenedShowsAtOnce)
{
    Pump();
    // Counts the black pixels before and after. More of them means that more text is drawn,
    // without the test asking for a repaint.
    const auto changes = [this](auto change) {
        const int before = Count(*Tree(tree), CRect(0, 0, 190, 290), 0);
        change();
        Pump();
        return Count(*Tree(tree), CRect(0, 0, 190, 290), 0) > before;
    };
    int root = -1;
    EXPECT_TRUE(changes([&] { root = page->ListTree_NewRootItem(tree, "板块", 0); }));
    page->ListTree_AddItem(tree, "银行", 0, root);
    EXPECT_TRUE(changes([&] { page->ListTree_SetbOpenItem(tree, root, 1); }));
    // The new name is longer than the old one, so it too has to add black pixels.
    EXPECT_TRUE(changes([&] { page->ListTree_ChangeItemName(tree, root, "板块和行业"); }));
}

TEST_F(ListTreeTest, NewItemsGetTheColoursOfTheirTree)
{
    page->ListTree_NewRootItem(tree, "a", 0);
    // Counts only for items added later: a keeps the colours it was made with. The four values are
    // the background with and without focus, then the text with and without focus.
    page->ListTree_SetClrAttr(tree, 1, 2, 3, 4);
    page->ListTree_NewRootItem(tree, "b", 0);
    const TListTreeItem *a = Tree(tree)->GetTreeMgr()->GetRoot(0), *b = Tree(tree)->GetTreeMgr()->GetRoot(1);
    EXPECT_EQ(a->GetBackClr(1), 0x0055F9u);
    EXPECT_EQ(a->GetUnFocusBackClr(), 0xD8E4FCu);
    EXPECT_EQ(b->GetBackClr(1), 1u);
    EXPECT_EQ(b->GetUnFocusBackClr(), 2u);
    EXPECT_EQ(b->GetTextClr(1), 3u);
    EXPECT_EQ(b->GetUnFocusTextClr(), 4u);
}

TEST_F(ListTreeTest, TheHostHearsOfClicksAndMayDeleteTheTreeMeanwhile)
{
    const int item = page->ListTree_NewRootItem(tree, "银行", 0);
    Pump();
    DoubleClick(*Tree(tree), 60, 8);
    const std::string told = std::to_string(tree) + " " + std::to_string(item) + " 银行\n";
    // The double click is told as one click and one double click, not as two clicks.
    EXPECT_EQ(listener.Take(), "OnListTreeButtonClk " + told + "OnListTreeButtonDbl " + told);
    listener.meanwhile = [this] { page->DeleteWnd(tree); };
    // Lets enough time pass for the next click not to count as part of the double click before.
    Advance(1000);
    Click(*Tree(tree), 60, 8);
    Advance(100);
    EXPECT_EQ(Tree(tree), nullptr);
    EXPECT_EQ(page->ListTree_NewRootItem(tree, "x", 0), -1);
}

TEST_F(ListTreeTest, ARecycledTreeIsEmpty)
{
    page->ListTree_NewRootItem(tree, "a", 0);
    page->RecycleWnd(tree);
    EXPECT_EQ(AddTree(), tree);
    EXPECT_EQ(Tree(tree)->GetTreeMgr()->GetRootsCount(), 0);
    // Number 0 belonged to an item from before the recycling, and using it must do no harm.
    page->ListTree_ChangeItemName(tree, 0, "b");
}
