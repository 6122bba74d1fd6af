// The tree list: its items, what is shown of them, and what presses do.
#include "reports/TListTree.h"
#include "testing/Testing.h"

// Writes down what a tree tells.
class TreeOwner : public CWnd
{
public:
    std::string Take() { return std::exchange(m_told, {}); }
    std::function<void(int code)> react = [](int) {};

private:
    // The text is copied before react runs, because react may delete the item or the whole tree. A
    // notice about no item is written as a dash.
    BOOL OnNotify(WPARAM, LPARAM record, LRESULT*) override
    {
        const auto* notice = reinterpret_cast<const NM_LISTTREE*>(record);
        const int code = static_cast<int>(notice->hdr.code);
        m_told += std::to_string(code) + " " + (notice->item ? std::string(notice->item->GetText()) : "-") + "\n";
        react(code);
        return TRUE;
    }
    // The two messages that Open hands to the tree arrive here, with the item in WPARAM: WM_USER
    // for a double click or Return, the next one for a click or a selection by key. Everything
    // else goes on to CWnd.
    LRESULT WindowProc(UINT message, WPARAM item, LPARAM l) override
    {
        if (message != WM_USER && message != WM_USER + 1)
            return CWnd::WindowProc(message, item, l);
        m_told += (message == WM_USER ? "double " : "click ")
                  + std::string(reinterpret_cast<TListTreeItem*>(item)->GetText()) + "\n";
        react(message);
        return 0;
    }
    std::string m_told;
};

class TreeListTest : public DesktopTest
{
protected:
    TreeListTest()
    {
        owner.Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(0, 0, 400, 400), &host, 1);
        Open(0);
    }
    // Ends the tree while the owner and its react are still whole, so that whatever it tells on
    // its way out finds them.
    ~TreeListTest() override { tree.reset(); }

    // The new tree is made before reset ends the old one, and the pointers in items stay those of
    // the old tree until Grow runs again.
    void Open(int singleOpen)
    {
        tree.reset(TListTree::CreatTListTree(&owner, CRect(0, 0, 300, 200), WS_CHILD | WS_VISIBLE, 7, singleOpen));
        tree->SetMessageHandle(owner, WM_USER, WM_USER + 1);
    }
    TListTreeItem* Add(const char* text, TListTreeItem* parent = nullptr)
    {
        TListTreeItem* item = tree->AddItem(parent, TRUE);
        // AddItem may refuse and return null, as it does for a third level where one branch is
        // open at a time.
        if (item)
            item->SetText(text);
        return item;
    }
    // A with a1, a2, a3; B with b1; C
    void Grow()
    {
        for (const char* name : {"A", "B", "C"})
            items[name] = Add(name);
        for (const char* name : {"a1", "a2", "a3"})
            items[name] = Add(name, items["A"]);
        items["b1"] = Add("b1", items["B"]);
        Pump();
    }
    // The item must be shown: a hidden one has an empty rectangle, and the click would land
    // elsewhere. At 60 the press meets the text, at 7 the marker of a root.
    void ClickOn(const char* name)
    {
        const CRect rect = items[name]->GetCurRect();
        Advance(1000); // no double click
        Click(*tree, 60, rect.CenterPoint().y);
    }
    void ClickMarker(const char* name)
    {
        Advance(1000);
        Click(*tree, 7, items[name]->GetCurRect().CenterPoint().y);
    }
    // Names come in the order of the tree's list, not of the rows. A question mark shows that the
    // item's own flags disagree with that list.
    std::string Selected() const
    {
        std::string names;
        for (const TListTreeItem* item : tree->GetMultSelected())
            names += std::string(item->GetText()) + (item->GetSelect() && item->GetFocus() ? " " : "? ");
        return names;
    }

    TreeOwner owner;
    std::unique_ptr<TListTree> tree;
    std::map<std::string, TListTreeItem*> items;
};

TEST_F(TreeListTest, AMarkerOpensABranchAndClosesIt)
{
    Grow();
    EXPECT_TRUE(items["a1"]->GetCurRect().IsRectEmpty());
    ClickMarker("A");
    EXPECT_EQ(owner.Take(), "-1100 A\nclick A\n-1103 A\n");
    // Rows are 17 high: A and a1 stand above a2, which starts at 34, and B follows a3 at 68. Six
    // rows are shown.
    EXPECT_EQ(items["a2"]->GetCurRect(), CRect(0, 34, 300, 51));
    EXPECT_EQ(items["B"]->GetCurRect().top, 68);
    EXPECT_EQ(tree->GetTreeHigh(), 6 * 17);
    ClickOn("a2");
    EXPECT_EQ(owner.Take(), "click a2\n-1103 a2\n");
    ClickMarker("A");
    EXPECT_EQ(owner.Take(), "-1102 A\nclick A\n-1103 A\n");
    EXPECT_EQ(items["B"]->GetCurRect().top, 17);
}

TEST_F(TreeListTest, KeysGoThroughTheShownItemsAndOpenBranches)
{
    Grow();
    tree->SetFocus();
    // Each step starts where the one before it ended. Right opens a closed branch and then enters
    // it; Left goes to the parent, then closes it, and does nothing on a closed root.
    constexpr struct
    {
        int key;
        const char *selected, *told;
    } kSteps[] = {{VK_DOWN, "A ", "click A\n-1103 A\n"},
                  {VK_RIGHT, "A ", "-1100 A\nclick A\n-1103 A\n"},
                  {VK_RIGHT, "a1 ", "click a1\n-1103 a1\n"},
                  {VK_DOWN, "a2 ", "click a2\n-1103 a2\n"},
                  {VK_LEFT, "A ", "click A\n-1103 A\n"},
                  {VK_LEFT, "A ", "-1102 A\nclick A\n-1103 A\n"},
                  {VK_LEFT, "A ", ""},
                  {VK_END, "C ", "click C\n-1103 C\n"},
                  {VK_DOWN, "C ", ""},
                  {VK_RETURN, "C ", "double C\n-1103 C\n"},
                  {VK_UP, "B ", "click B\n-1103 B\n"},
                  {VK_RETURN, "B ", "-1100 B\ndouble B\n-1103 B\n"}};
    for (const auto& [key, selected, told] : kSteps) {
        SCOPED_TRACE(key);
        Press(key);
        EXPECT_EQ(Selected(), selected);
        EXPECT_EQ(owner.Take(), told);
    }
    // The second press is a repeat of the held key and must not open B again after the first has
    // closed it.
    HoldKey(VK_RETURN);
    HoldKey(VK_RETURN);
    LetKeyGo(VK_RETURN);
    EXPECT_EQ(owner.Take(), "-1102 B\ndouble B\n-1103 B\n") << "a held key";
    tree->SetOpenList(items["B"], 1, 0);
    tree->MoveWindow(0, 0, 300, 40);
    Press(VK_END);
    // A, B, b1 and C make 68 pixels, and 40 of them fit, so the end is at 28.
    EXPECT_EQ(tree->GetScrollPosition().y, 4 * 17 - 40);
    Press(VK_HOME);
    EXPECT_EQ(tree->GetScrollPosition().y, 0);
    tree->SetbMultSelect(true);
    Press(VK_SHIFT, VK_DOWN);
    // The owner ends the tree from within the click message; the handling of the key still has to
    // come back from that.
    owner.react = [this](int code) {
        if (code == WM_USER + 1)
            tree.reset();
    };
    Press(VK_DOWN);
    EXPECT_FALSE(tree);
}

TEST_F(TreeListTest, OtherPressesTellWithoutChangingTheSelection)
{
    Grow();
    ClickOn("B");
    owner.Take();
    Click(*tree, 60, 180);
    EXPECT_EQ(owner.Take(), "-1103 -\n");
    RightClick(*tree, 60, items["C"]->GetCurRect().top + 3);
    EXPECT_EQ(owner.Take(), "-1101 C\n");
    EXPECT_EQ(Selected(), "B ");
    EXPECT_EQ(tree->GetSelectItem(), items["B"]);
    host.SetFocus();
    EXPECT_FALSE(items["B"]->GetFocus());
    tree->SetFocus();
    EXPECT_TRUE(items["B"]->GetFocus());
    DoubleClick(*tree, 60, items["A"]->GetCurRect().top + 3);
    EXPECT_EQ(owner.Take(), "click A\n-1103 A\n-1100 A\ndouble A\n-1103 A\n");
}

TEST_F(TreeListTest, ADoubleClickMeansTheItemOfItsFirstPress)
{
    Grow();
    // Both presses go to the same point, worked out before meanwhile runs. What the first press
    // tells is thrown away, so the answer is the second's alone.
    const auto pressTwice = [&](const std::function<void()>& meanwhile) {
        const int y = items["B"]->GetCurRect().CenterPoint().y;
        Click(*tree, 60, y);
        meanwhile();
        Pump();
        owner.Take();
        HoldAgain(*tree, 60, y);
        LetGo();
        return owner.Take();
    };
    // B starts at 17 and is pressed at 25. Opening A moves it to 68 and puts a1 under the mouse,
    // but B is still the item meant.
    EXPECT_EQ(pressTwice([&] { tree->SetOpenList(items["A"], 1, 0); }), "-1100 B\ndouble B\n-1103 B\n");
    // Now C moves up to where B stood, and still gets nothing. The pointer kept for B is dead
    // after this.
    EXPECT_EQ(pressTwice([&] { tree->DeleteItem(items["B"], 1); }), "-1103 -\n");
}

TEST_F(TreeListTest, SeveralItemsCanBeSelected)
{
    Grow();
    tree->SetbMultSelect(true);
    tree->SetOpenList(items["A"], 1, 0);
    tree->SetOpenList(items["B"], 1, 0);
    tree->Invalidate();
    Pump();
    const auto with = [this](int key, const char* name) {
        HoldKey(key);
        ClickOn(name);
        LetKeyGo(key);
        return Selected();
    };
    tree->SetSelectItem(items["a3"]); // the host's choice counts as an anchor, too
    EXPECT_EQ(with(VK_SHIFT, "a1"), "a3 a2 a1 ");
    EXPECT_EQ(with(VK_CONTROL, "a2"), "a3 a1 ");
    EXPECT_EQ(with(VK_CONTROL, "b1"), "a3 a1 b1 ");
    EXPECT_EQ(with(VK_SHIFT, "a1"), "a1 "); // under another parent
    EXPECT_EQ(with(VK_SHIFT, "A"), "A ");
    ClickOn("C");
    EXPECT_EQ(Selected(), "C ");
    // Where several may be selected, GetSelectItem gives null here even with C alone selected.
    EXPECT_EQ(tree->GetSelectItem(), nullptr);

    HoldKey(VK_CONTROL);
    Advance(1000);
    DoubleClick(*tree, 60, items["C"]->GetCurRect().top + 3);
    LetKeyGo(VK_CONTROL);
    EXPECT_EQ(Selected(), "");
    ClickOn("a2");
    // Selected reads only the tree's list, so a flag left on C would not show there.
    EXPECT_FALSE(items["C"]->GetSelect()) << "what a double click has marked";
}

TEST_F(TreeListTest, OneBranchAtATimeWhereThatIsWanted)
{
    Open(1);
    Grow();
    EXPECT_EQ(Add("too deep", items["a1"]), nullptr);
    ClickMarker("A");
    EXPECT_EQ(owner.Take(), "-1100 A\n");
    ClickMarker("B");
    EXPECT_FALSE(items["A"]->GetOpen());
    EXPECT_TRUE(items["a1"]->GetHide());
    EXPECT_FALSE(items["b1"]->GetHide());
    EXPECT_TRUE(tree->GoToItem(items["a3"]));
    EXPECT_TRUE(items["A"]->GetOpen());
    EXPECT_FALSE(items["B"]->GetOpen());
}

TEST_F(TreeListTest, GoingToAnItemOpensTheWayAndScrolls)
{
    Grow();
    for (int i = 0; i < 50; ++i)
        Add("x", items["B"]);
    TListTreeItem* deep = Add("deep", Add("below", items["B"]));
    Pump();
    EXPECT_TRUE(tree->GoToItem(deep));
    EXPECT_TRUE(items["B"]->GetOpen());
    Pump();
    // Of 56 rows, deep has index 54: its top is 918, but the tree is 952 high and 200 are shown,
    // so scrolling ends at 752.
    EXPECT_EQ(tree->GetScrollPosition().y, std::min<int>(deep->GetCurRect().top, tree->GetTreeHigh() - 200));
    EXPECT_EQ(Selected(), "deep ");

    TListTree other;
    // An item of another tree is refused, and the selection is given up as well.
    EXPECT_FALSE(tree->GoToItem(other.AddItem(static_cast<TListTreeItem*>(nullptr), 0)));
    EXPECT_EQ(Selected(), "");
}

TEST_F(TreeListTest, DeletingTakesTheBranchAndNothingElse)
{
    Grow();
    tree->SetbMultSelect(true);
    tree->SetOpenList(items["A"], 1, 0);
    tree->Invalidate();
    Pump();
    HoldKey(VK_CONTROL);
    for (const char* name : {"a1", "a2", "B"})
        ClickOn(name);
    LetKeyGo(VK_CONTROL);
    tree->DeleteItem(items["a1"], 1);
    EXPECT_EQ(Selected(), "a2 B ");
    EXPECT_EQ(tree->GetTreeMgr()->GetChildCount(items["A"]), 2);
    tree->DeleteItem(items["A"], 1);
    EXPECT_EQ(Selected(), "B ");
    Pump();
    EXPECT_EQ(items["B"]->GetCurRect().top, 0);
    TListTreeItem* last = Add("b2", items["B"]);
    EXPECT_EQ(items["b1"]->GetSibling(), last);
}

TEST_F(TreeListTest, ItemsAreFoundByText)
{
    Grow();
    // The last argument makes case count, the second limits the search to the items under it; null
    // means the whole tree.
    EXPECT_EQ(tree->FindItem("A2", nullptr, 0), items["a2"]);
    EXPECT_EQ(tree->FindItem("A2", nullptr, 1), nullptr);
    EXPECT_EQ(tree->FindItem("a2", items["A"], 1), items["a2"]);
    EXPECT_EQ(tree->FindItem("a2", items["a1"], 1), nullptr);
    EXPECT_EQ(tree->FindItem("b1", items["A"], 1), nullptr);
}

TEST_F(TreeListTest, TheSelectionGoesWithItsItemWhoeverDeletesThat)
{
    Grow();
    tree->SetSelectItem(items["b1"]);
    // The manager deletes here, without the tree's own DeleteItem; b1 goes with its parent, and
    // the selection has to notice.
    tree->GetTreeMgr()->DeleteItem(items["B"]);
    EXPECT_EQ(tree->GetSelectItem(), nullptr);
    EXPECT_EQ(tree->GetTreeMgr()->GetRootsCount(), 2);
    EXPECT_EQ(tree->GetTreeMgr()->GetRoot(1), items["C"]);
    tree->SetSelectItem(items["C"]);
    tree->GetTreeMgr()->Clear();
    Pump();
    EXPECT_EQ(tree->GetSelectItem(), nullptr);
}

TEST_F(TreeListTest, TheWidthFollowsTheWidestItem)
{
    Grow();
    const int before = tree->GetTreeWidth();
    // Its branch is closed, yet a1 counts towards the width, which is right at once without a
    // Pump.
    items["a1"]->SetText("一个非常非常非常非常非常非常长的名称");
    const int wide = tree->GetTreeWidth();
    EXPECT_EQ(wide, items["a1"]->GetWidth());
    EXPECT_GT(wide, before);
    items["a1"]->SetBold(1);
    EXPECT_GT(tree->GetTreeWidth(), wide);
    tree->DeleteItem(items["a1"], 1);
    EXPECT_EQ(tree->GetTreeWidth(), before);
    // A height of 9 is raised to 17; at 30, B pushes C down to 17 + 30.
    items["B"]->SetHight(9);
    EXPECT_EQ(items["B"]->GetHight(), 17);
    items["B"]->SetHight(30);
    EXPECT_EQ(items["C"]->GetCurRect().top, 47);
}

TEST_F(TreeListTest, WhatIsNewAboutAnItemShowsAtOnce)
{
    Grow();
    // The changes add up on B, and each is compared only with the picture just before it. Nothing
    // here asks for a repaint.
    const std::function<void(TListTreeItem&)> changes[] = {
        [](TListTreeItem& item) { item.SetText("另一个"); }, [](TListTreeItem& item) { item.SetBold(1); },
        [](TListTreeItem& item) { item.SetTextClr(RGB(200, 0, 0)); }, [](TListTreeItem& item) { item.SetHight(30); }};
    for (const auto& change : changes) {
        const auto before = Picture(*tree);
        change(*items["B"]);
        Pump();
        EXPECT_FALSE(before.pixels == Picture(*tree).pixels) << &change - changes;
    }
}

TEST_F(TreeListTest, PaintingThatChangesNothingRepaintsNothing)
{
    Grow();
    for (int i = 0; i < 50; ++i)
        Add("x");
    // Paints what is still due, so that the log counts only the repaint asked for below; a paint
    // that invalidated again would make it two.
    Pump();
    MessageLog log(*tree, {WM_PAINT});
    tree->Invalidate();
    Pump();
    EXPECT_EQ(log.Count("WM_PAINT"), 1);
}

TEST_F(TreeListTest, ScrollingLeavesNoPixelBehind)
{
    // With a gradient the shade depends on the height in the window, so pixels merely moved along
    // by scrolling would differ from a fresh repaint.
    tree->SetBackColor(RGB(255, 255, 255), RGB(200, 210, 230), GRADIENT_VERTICAL);
    Grow();
    for (int i = 0; i < 50; ++i)
        Add("x", items["B"]);
    ClickMarker("B");
    Wheel(*tree, 50, 50, -3);
    EXPECT_GT(tree->GetScrollPosition().y, 0);
    ClickOn("b1");
    const auto scrolled = Picture(*tree);
    tree->Invalidate();
    Pump();
    EXPECT_TRUE(scrolled.pixels == Picture(*tree).pixels);
}

TEST_F(TreeListTest, TheHostMayEndItAllInsideEveryNotice)
{
    for (const int code : {-1100, -1102, -1101, -1103, int(WM_USER), int(WM_USER) + 1})
        for (const bool deletesTree : {false, true}) {
            Open(code == -1103 ? 1 : 0);
            Grow();
            if (code == -1102)
                tree->SetOpenList(items["A"], 1, 0);
            // reset empties the pointer before it deletes, so a notice sent meanwhile finds no
            // tree and ends nothing twice.
            owner.react = [&](int told) {
                if (told == code && tree)
                    deletesTree ? tree.reset() : tree->Clear(1);
            };
            Advance(1000);
            if (code == -1101)
                RightClick(*tree, 7, 8);
            else
                DoubleClick(*tree, code == int(WM_USER) ? 60 : 7, 8);
            // The react above holds references to code and deletesTree and must not outlive this
            // round; the next Open ends the old tree.
            owner.react = [](int) {};
            EXPECT_TRUE(!tree || tree->GetTreeMgr()->GetRootsCount() == 0) << code;
        }
}

TEST_F(TreeListTest, AnItemMayGoOnceItsWidthWasAskedFor)
{
    Add("the widest of all");
    Pump();
    TListTreeItem* item = Add("x");
    // Deleting an item just after its width was asked for must leave the widest one counted.
    const int width = item->GetWidth();
    tree->DeleteItem(item, TRUE);
    EXPECT_GT(tree->GetTreeWidth(), width);
}
