/*
 * Exercises the tree control through its API, mouse and keys, and checks items, rows, selection,
 * notifications and painted pixels. A parent window turns the tree's notifications into a line of
 * words and lets a test supply the reply, so one string proves both what was sent and in which
 * order. The fixture builds a small tree with known data numbers and a fixed row height, from
 * which the expected coordinates follow. Several tests delete items or destroy the window from
 * inside a notification, since the control has to survive that. A progress bar test closes the
 * set.
 */
#include "testing/Testing.h"

#include "afxcmn.h"

#include <random>

namespace {

// Notes what the tree tells, and answers as a test wants.
class Listener : public CWnd
{
public:
    // Words are parted by single blanks, and Told() empties the string, so a check covers just
    // what came since the last one.
    std::string told;
    std::function<LRESULT(const NMHDR&)> answer; // called with every notification

    std::string Told() { return std::exchange(told, {}); }

private:
    BOOL OnNotify(WPARAM, LPARAM lParam, LRESULT* result) override
    {
        // Codes that are not in this table leave no word, yet the answer function still sees them;
        // custom drawing is one such case.
        const auto& header = *reinterpret_cast<NMHDR*>(lParam);
        // clang-format off
        static const std::map<UINT, const char*> names = {
            {TVN_SELCHANGING, "SELCHANGING"}, {TVN_SELCHANGED, "SELCHANGED"},
            {TVN_ITEMEXPANDING, "EXPANDING"}, {TVN_ITEMEXPANDED, "EXPANDED"},
            {TVN_BEGINLABELEDIT, "BEGINEDIT"}, {TVN_ENDLABELEDIT, "ENDEDIT"},
            {TVN_DELETEITEM, "DELETE"}, {TVN_KEYDOWN, "KEY"},
            {NM_CLICK, "CLICK"}, {NM_DBLCLK, "DBLCLK"}, {NM_RCLICK, "RCLICK"}, {NM_RETURN, "RETURN"}};
        // clang-format on
        if (const auto name = names.find(header.code); name != names.end()) {
            told += (told.empty() ? "" : " ") + std::string(name->second);
            // The number is the data of the item that is going, set without a blank: an item
            // inserted with 4 gives "DELETE4".
            if (header.code == TVN_DELETEITEM)
                told += std::to_string(reinterpret_cast<const NMTREEVIEW&>(header).itemOld.lParam);
        }
        *result = answer ? answer(header) : 0;
        return TRUE;
    }
};

class TreeTest : public DesktopTest
{
protected:
    static constexpr DWORD kUsual = TVS_HASBUTTONS | TVS_HASLINES | TVS_LINESATROOT | TVS_EDITLABELS;
    Listener parent;
    CTreeCtrl tree;
    CFont font; // 12 pixels high, narrow characters 6 wide: rows of 16
    // Handles of the starting tree: stocks holds sh and sz, sh holds bank and steel, and funds is
    // a second root.
    HTREEITEM stocks, sh, bank, steel, sz, funds;

    TreeTest()
    {
        font.CreatePointFont(90, "宋体");
        parent.Create(nullptr, "", WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN, CRect(0, 0, 800, 600), &host, 1);
        // 160 pixels hold ten rows of 16, so the six starting items fit without scroll bars.
        tree.Create(WS_CHILD | WS_VISIBLE | kUsual, CRect(0, 0, 200, 160), &parent, 7);
        tree.SetFont(&font);
        // The last argument is the item's data, 1 to 6 in order of insertion, by which the DELETE
        // entries tell the items apart.
        stocks = Add("股票", TVI_ROOT, 1);
        sh = Add("上海", stocks, 2);
        bank = Add("浦发银行", sh, 3);
        steel = Add("宝钢股份", sh, 4);
        sz = Add("深圳", stocks, 5);
        funds = Add("基金", TVI_ROOT, 6);
        Pump();
    }
    ~TreeTest() override
    {
        // Destroying the parent makes the tree report its remaining items. An answer set by a test
        // may refer to that test's locals, which are gone by now, so it is dropped first.
        parent.answer = nullptr;
        parent.DestroyWindow();
    }

    HTREEITEM Add(const char* text, HTREEITEM under, LPARAM data)
    {
        // The mask names only text and data, so the zeros for images and state are ignored.
        return tree.InsertItem(TVIF_TEXT | TVIF_PARAM, text, 0, 0, 0, 0, data, under, TVI_LAST);
    }
    void OpenAll()
    {
        tree.Expand(stocks, TVE_EXPAND);
        tree.Expand(sh, TVE_EXPAND);
        // Forgets the four expanding and expanded entries, so that a test starts with an empty
        // record.
        parent.told.clear();
        Pump();
    }
    CRect Label(HTREEITEM item)
    {
        CRect label;
        // TRUE asks for the label alone, in client coordinates. An item under a closed parent has
        // no rectangle and fails here.
        EXPECT_TRUE(tree.GetItemRect(item, label, TRUE));
        return label;
    }
    // Four pixels into the label and half way down a row of 16.
    void ClickOn(HTREEITEM item) { Click(tree, Label(item).left + 4, Label(item).top + 8); }
    std::string Rows() // texts from the first row seen on
    {
        std::string rows;
        // Goes on below the window's lower edge, but skips children of closed items and rows
        // scrolled off the top.
        for (HTREEITEM item = tree.GetFirstVisibleItem(); item; item = tree.GetNextVisibleItem(item))
            rows += (rows.empty() ? "" : " ") + std::string(tree.GetItemText(item));
        return rows;
    }
    CString Selected() { return tree.GetItemText(tree.GetSelectedItem()); }
};

TEST_F(TreeTest, ItemsStandWhereTheyAreInserted)
{
    tree.DeleteAllItems();
    // Sorted insertion puts m, c, x, a, n in the order a c m n x; the two later calls then place
    // one item in front of all and one right behind m.
    const HTREEITEM m = tree.InsertItem("m", TVI_ROOT, TVI_SORT);
    for (const char* text : {"c", "x", "a", "n"})
        tree.InsertItem(text, TVI_ROOT, TVI_SORT);
    tree.InsertItem("first", TVI_ROOT, TVI_FIRST);
    tree.InsertItem("after m", TVI_ROOT, m);
    EXPECT_EQ(Rows(), "first a c m after m n x");
    EXPECT_EQ(tree.GetCount(), 7u);

    const HTREEITEM child = tree.InsertItem("child", m);
    EXPECT_EQ(tree.InsertItem("elsewhere", m, tree.GetRootItem()), nullptr) << "not one of m's children";
    EXPECT_EQ(tree.GetParentItem(child), m);
    EXPECT_EQ(tree.GetPrevVisibleItem(tree.GetNextSiblingItem(m)), m) << "m is closed";
    // Takes the child along: the count was 8 with it and is 6 afterwards. The old handles of both
    // are then asked and must yield nothing.
    EXPECT_TRUE(tree.DeleteItem(m));
    EXPECT_EQ(tree.GetItemText(child), "");
    EXPECT_EQ(tree.InsertItem("late", m), nullptr);
    EXPECT_EQ(tree.GetChildItem(m), nullptr);
    EXPECT_FALSE(tree.DeleteItem(nullptr));
    EXPECT_EQ(tree.GetCount(), 6u);
    // Far longer than a usual label, to show that the text comes back uncut.
    const CString longText('y', 1000);
    tree.SetItemText(tree.GetRootItem(), longText);
    EXPECT_EQ(tree.GetItemText(tree.GetRootItem()), longText);
}

// Rows are counted, not walked: whatever comes, goes, opens and closes, they agree with the items' chain.
TEST_F(TreeTest, RowsAgreeWithTheItemsAfterAnyChange)
{
    // A fixed seed makes each run take the same steps, so the step printed on failure can be
    // reached again.
    std::mt19937 random(7);
    std::vector<HTREEITEM> items {stocks, sh, sz, funds};
    for (int step = 0; step < 1500; ++step) {
        const size_t at = random() % items.size();
        switch (random() % 8) {
        case 0: tree.Expand(items[at], TVE_COLLAPSE); break;
        case 1: tree.Expand(items[at], TVE_EXPAND); break;
        case 2:
            // Deleting starts only above 60 items. Five of the eight draws insert, so the tree
            // keeps growing towards that size.
            if (items.size() > 60)
                tree.DeleteItem(items[at]);
            // A deletion takes whole subtrees, so more than one handle may be dead. A hidden item
            // also has no rectangle, but it still has its text; only an item lacking both is
            // dropped.
            std::erase_if(items, [&](HTREEITEM each) {
                return !tree.GetItemRect(each, CRect(), FALSE) && tree.GetItemText(each).IsEmpty();
            });
            break;
        default: items.push_back(tree.InsertItem("x", items[at], random() % 2 ? TVI_LAST : TVI_FIRST));
        }
        // The full comparison runs on every fiftieth step only.
        if (step % 50)
            continue;
        CRect area;
        const HTREEITEM first = tree.GetFirstVisibleItem();
        ASSERT_TRUE(tree.GetItemRect(first, area, FALSE));
        // The start is taken from the first row itself; each following item in the chain must then
        // lie exactly 16 lower.
        int y = area.top;
        for (HTREEITEM item = first; item; item = tree.GetNextVisibleItem(item), y += 16) {
            ASSERT_TRUE(tree.GetItemRect(item, area, FALSE));
            ASSERT_EQ(area.top, y) << step;
        }
    }
    while (HTREEITEM root = tree.GetRootItem())
        tree.DeleteItem(root);
    EXPECT_EQ(tree.GetCount(), 0u);
}

TEST_F(TreeTest, TheSelectionIsNeverHiddenOrLost)
{
    // Both parents are closed, so they open one after the other between SELCHANGING and
    // SELCHANGED.
    tree.SelectItem(steel);
    EXPECT_EQ(parent.Told(), "SELCHANGING EXPANDING EXPANDED EXPANDING EXPANDED SELCHANGED");
    EXPECT_EQ(Rows(), "股票 上海 浦发银行 宝钢股份 深圳 基金");
    // The heir is the next sibling, else the previous one, else the parent. Steel is last and
    // hands over to bank, bank is alone and hands over to sh, and sh has sz behind it.
    tree.DeleteItem(steel);
    EXPECT_EQ(Selected(), "浦发银行") << "there is none behind it";
    tree.DeleteItem(bank);
    EXPECT_EQ(Selected(), "上海");
    tree.DeleteItem(sh);
    EXPECT_EQ(Selected(), "深圳");
    // Closing a parent over the selected child moves the selection up to that parent.
    tree.Expand(stocks, TVE_COLLAPSE);
    EXPECT_EQ(Selected(), "股票");
    // A nonzero reply to SELCHANGING refuses the change.
    parent.answer = [](const NMHDR& header) { return header.code == TVN_SELCHANGING; };
    EXPECT_FALSE(tree.SelectItem(funds));
    EXPECT_EQ(Selected(), "股票");
    tree.DeleteItem(stocks);
    EXPECT_EQ(tree.GetSelectedItem(), nullptr) << "its heir was refused";
}

TEST_F(TreeTest, TheOwnerHearsOfEachItemThatGoesAndChildrenFirst)
{
    tree.DeleteItem(sh);
    // The children go from last to first, and their parent after them.
    EXPECT_EQ(parent.Told(), "DELETE4 DELETE3 DELETE2");
    parent.answer = [&](const NMHDR& header) { // it deletes more, and asks for what is going
        if (header.code == TVN_DELETEITEM) {
            EXPECT_NE(tree.GetItemText(reinterpret_cast<const NMTREEVIEW&>(header).itemOld.hItem), "");
        }
        // Runs again inside each deletion. Each item must still be reported once: 6 is under way
        // when the nested call takes 5 and 1.
        tree.DeleteAllItems();
        return 0;
    };
    tree.DeleteItem(funds);
    EXPECT_EQ(parent.Told(), "DELETE6 DELETE5 DELETE1");
    Add("last", TVI_ROOT, 9);
    // Items still present when the window ends are reported too, so an owner can free what their
    // data refers to.
    parent.DestroyWindow();
    EXPECT_EQ(parent.Told(), "DELETE9");
}

TEST_F(TreeTest, AnOwnerMayRefuseToOpenAndBringsChildrenInTime)
{
    TVITEM item {TVIF_CHILDREN, funds};
    // Claims a child that does not exist, so the item can be asked to open and the owner gets its
    // chance to fill it.
    item.cChildren = 1;
    tree.SetItem(&item);
    EXPECT_FALSE(tree.Expand(funds, TVE_EXPAND)) << "none were brought";
    parent.answer = [&](const NMHDR& header) {
        // Insertion happens within EXPANDING, before the tree looks for children to show, so the
        // same call succeeds this time.
        if (header.code == TVN_ITEMEXPANDING)
            Add("华夏成长", funds, 8);
        return 0;
    };
    EXPECT_TRUE(tree.Expand(funds, TVE_EXPAND));
    EXPECT_EQ(Rows(), "股票 基金 华夏成长");
    // The reset deletes the children but keeps the claim to have some, so they can be brought
    // again at the next opening.
    EXPECT_TRUE(tree.Expand(funds, TVE_COLLAPSE | TVE_COLLAPSERESET));
    EXPECT_EQ(tree.GetChildItem(funds), nullptr);
    EXPECT_TRUE(tree.ItemHasChildren(funds));
    parent.answer = [](const NMHDR& header) { return header.code == TVN_ITEMEXPANDING; };
    EXPECT_FALSE(tree.Expand(stocks, TVE_EXPAND));
    EXPECT_FALSE(tree.GetItemState(stocks, TVIS_EXPANDED));
}

TEST_F(TreeTest, EachPartOfARowIsHit)
{
    CImageList images, states;
    images.Create(16, 16, ILC_COLOR32, 2, 1);
    states.Create(13, 13, ILC_COLOR32, 4, 1);
    tree.SetImageList(&images, TVSIL_NORMAL);
    tree.SetImageList(&states, TVSIL_STATE);
    OpenAll();
    // State image 0 means none and takes no room; number 1 opens the 13-pixel column.
    tree.SetItemState(sh, INDEXTOSTATEIMAGEMASK(1), TVIS_STATEIMAGEMASK);
    // Columns of 19, a state image of 13, an image of 16 with its gap, the label of 24 with its edges.
    const std::pair<int, UINT> parts[] = {{18, TVHT_ONITEMINDENT},    {19, TVHT_ONITEMBUTTON}, {37, TVHT_ONITEMBUTTON},
                                          {38, TVHT_ONITEMSTATEICON}, {51, TVHT_ONITEMICON},   {70, TVHT_ONITEMLABEL},
                                          {97, TVHT_ONITEMLABEL},     {98, TVHT_ONITEMRIGHT}};
    // The row at y = 20 is sh, one level down. Indent covers 0 to 18, button 19 to 37, state 38 to
    // 50, image 51 to 69 and label 70 to 97, so the pairs sit on the borders.
    for (const auto& [x, part] : parts) {
        UINT flags = 0;
        EXPECT_EQ(tree.HitTest({x, 20}, &flags), sh);
        EXPECT_EQ(flags, part) << x;
    }
    UINT flags = 0;
    // Six rows of 16 end at 96, so 120 is below the last one.
    EXPECT_EQ(tree.HitTest({50, 120}, &flags), nullptr);
    EXPECT_EQ(flags, TVHT_NOWHERE);
    EXPECT_EQ(Label(sh), CRect(70, 16, 98, 32));
    tree.SetItemImage(sh, 65534, 65534);
    EXPECT_EQ(Label(sh).left, 70) << "its room stays";
    EXPECT_FALSE(tree.GetItemRect(nullptr, CRect(), FALSE));
    // The lists are locals and end before the fixture's tree does, so the tree has to let go of
    // them first.
    tree.SetImageList(nullptr, TVSIL_NORMAL);
    tree.SetImageList(nullptr, TVSIL_STATE);
}

TEST_F(TreeTest, TheMouseSelectsOpensAndTellsItsOwner)
{
    Click(tree, 10, 8); // the button
    EXPECT_EQ(parent.Told(), "EXPANDING EXPANDED");
    ClickOn(sz);
    // The selection changes before the click is told, so a click handler already finds the new
    // item selected.
    EXPECT_EQ(parent.Told(), "SELCHANGING SELCHANGED CLICK");
    DoubleClick(tree, Label(sh).left + 3, Label(sh).top + 3);
    // The first press selects, the second opens; the owner hears of the double click before the
    // opening.
    EXPECT_EQ(parent.Told(), "SELCHANGING SELCHANGED CLICK DBLCLK EXPANDING EXPANDED");
    RightClick(tree, Label(funds).left + 3, Label(funds).top + 3);
    EXPECT_EQ(parent.Told(), "RCLICK");
    // A nonzero reply to the double click keeps the tree from toggling, so sh stays open instead
    // of closing.
    parent.answer = [](const NMHDR& header) { return header.code == NM_DBLCLK; };
    DoubleClick(tree, Label(sh).left + 3, Label(sh).top + 3);
    EXPECT_TRUE(tree.GetItemState(sh, TVIS_EXPANDED)) << "refused";
}

// The button is let go over the message box, not over the tree.
TEST_F(TreeTest, AnOwnerMayAskTheUserWhenTheSelectionChanges)
{
    // Set before the click, because the message box opens inside it and waits for its reply there.
    Answer(IDOK);
    parent.answer = [&](const NMHDR& header) {
        if (header.code == TVN_SELCHANGED)
            parent.MessageBox("changed");
        return 0;
    };
    ClickOn(funds);
    EXPECT_EQ(Questions(), 1);
    // A capture still held would send later mouse input to the tree.
    EXPECT_EQ(GetCapture(), nullptr);
    EXPECT_EQ(Selected(), "基金");
}

TEST_F(TreeTest, KeysWalkOpenAndFind)
{
    tree.SetFocus();
    const auto after = [&](int key) {
        Press(key);
        return std::string(Selected());
    };
    EXPECT_EQ(after(VK_DOWN), "股票");
    // Right first opens the closed item and leaves the selection alone; pressed again, it steps to
    // the first child.
    EXPECT_EQ(after(VK_RIGHT), "股票");
    EXPECT_EQ(after(VK_RIGHT), "上海");
    // The selected item is closed, so the next row is its sibling and not its first child.
    EXPECT_EQ(after(VK_DOWN), "深圳");
    EXPECT_EQ(after(VK_LEFT), "股票");
    // Multiply opens the whole branch, which is why all six rows are listed next.
    EXPECT_EQ(after(VK_MULTIPLY), "股票");
    EXPECT_EQ(Rows(), "股票 上海 浦发银行 宝钢股份 深圳 基金");
    EXPECT_EQ(after(VK_END), "基金");
    EXPECT_EQ(after(VK_PRIOR), "股票");
    // Typing searches by the start of the label, here past rows that do not match.
    Type("宝");
    EXPECT_EQ(Selected(), "宝钢股份");
    parent.told.clear();
    Press(VK_RETURN);
    EXPECT_EQ(parent.Told(), "KEY RETURN");
}

TEST_F(TreeTest, ALabelIsEditedInPlace)
{
    tree.SetFocus();
    tree.SelectItem(funds);
    // A nonzero reply at the end of an edit accepts the new text. The listener sets nothing
    // itself; the tree stores it.
    parent.answer = [](const NMHDR& header) { return header.code == TVN_ENDLABELEDIT; };
    const auto edit = [&](const char* typed, int end) {
        EXPECT_NE(tree.EditLabel(funds), nullptr);
        EXPECT_NE(tree.GetEditControl(), nullptr);
        Type(typed);
        Press(end);
        EXPECT_EQ(tree.GetEditControl(), nullptr);
        EXPECT_EQ(GetFocus(), tree.m_hWnd);
        return std::string(tree.GetItemText(funds));
    };
    EXPECT_EQ(edit("债券", VK_RETURN), "债券");
    // Escape discards the text, whatever the owner would reply.
    EXPECT_EQ(edit("x", VK_ESCAPE), "债券");
    parent.answer = nullptr;
    EXPECT_EQ(edit("y", VK_RETURN), "债券") << "nobody took it";

    parent.answer = [](const NMHDR& header) { return header.code == TVN_ENDLABELEDIT; };
    ClickOn(stocks);
    Advance(600);
    EXPECT_EQ(tree.GetEditControl(), nullptr) << "the first click only selects";
    ClickOn(funds);
    // Lets the double-click time pass, so the next press counts as a second single click on the
    // selected item. Editing then starts only after a further wait.
    Advance(600);
    ClickOn(funds); // once more on the selected one, and waiting
    Advance(600);
    ASSERT_NE(tree.GetEditControl(), nullptr);
    CRect before, now;
    tree.GetEditControl()->GetWindowRect(before);
    tree.Expand(stocks, TVE_EXPAND); // rows come above it
    tree.GetEditControl()->GetWindowRect(now);
    // Opening stocks adds sh and sz above the edited row: 2 rows of 16 make 32.
    EXPECT_EQ(now.top - before.top, 32);
    Type("z");
    ClickOn(stocks);
    EXPECT_EQ(tree.GetItemText(funds), "z") << "what was typed is kept";

    tree.EditLabel(funds);
    // Starting the edit moved the selection to funds, and those entries are dropped here. The
    // deletion then has to end the edit, pass the selection on and report the item, in that order.
    parent.told.clear();
    tree.DeleteItem(funds);
    EXPECT_EQ(parent.Told(), "ENDEDIT SELCHANGING SELCHANGED DELETE6") << "what is edited is selected";
    tree.ModifyStyle(TVS_EDITLABELS, 0);
    EXPECT_EQ(tree.EditLabel(stocks), nullptr);
}

TEST_F(TreeTest, BarsComeWithTheRowsAndWhatIsSeenStays)
{
    OpenAll();
    EXPECT_FALSE(tree.GetStyle() & (WS_VSCROLL | WS_HSCROLL));
    for (int i = 0; i < 100; ++i)
        Add("one more that is much too long for the window", TVI_ROOT, 10 + i);
    Pump();
    EXPECT_EQ(tree.GetStyle() & (WS_VSCROLL | WS_HSCROLL), DWORD(WS_VSCROLL | WS_HSCROLL));
    // The horizontal bar takes the place of the tenth row.
    EXPECT_EQ(tree.GetVisibleCount(), 9u);
    EXPECT_EQ(tree.GetScrollLimit(SB_VERT), 106 - 9);
    tree.SendMessage(WM_VSCROLL, SB_PAGEDOWN);
    const HTREEITEM top = tree.GetFirstVisibleItem();
    // A page is nine rows, so row 9 counted from 0 comes to the top. Rows 0 to 5 are the starting
    // items and row 6 has data 10, hence 13.
    EXPECT_EQ(tree.GetItemData(top), 13u);
    // One row is added above and two vanish, yet the same item must stay on top, so the scroll
    // position has to follow.
    tree.InsertItem("above", TVI_ROOT, TVI_FIRST);
    tree.Expand(sh, TVE_COLLAPSE);
    EXPECT_EQ(tree.GetFirstVisibleItem(), top);
    tree.SendMessage(WM_HSCROLL, SB_RIGHT);
    EXPECT_LT(Label(top).left, 0);
    tree.DeleteAllItems();
    Pump();
    EXPECT_FALSE(tree.GetStyle() & (WS_VSCROLL | WS_HSCROLL));
}

TEST_F(TreeTest, AListenerPaintsInsteadWithTheColoursItIsGiven)
{
    OpenAll();
    tree.SetFocus();
    tree.SelectItem(sz);
    std::map<HTREEITEM, COLORREF> backs;
    int after = 0;
    parent.answer = [&](const NMHDR& header) -> LRESULT {
        if (header.code != NM_CUSTOMDRAW)
            return 0;
        // The reply travels back in the same structure, so the colours must be written into it
        // although the answer function receives it as const.
        auto& draw = reinterpret_cast<NMTVCUSTOMDRAW&>(const_cast<NMHDR&>(header));
        // Item stages come only if the first stage asks for them, and the stage after an item only
        // if that item's stage asks in turn.
        if (draw.nmcd.dwDrawStage == CDDS_PREPAINT)
            return CDRF_NOTIFYITEMDRAW;
        after += draw.nmcd.dwDrawStage == CDDS_ITEMPOSTPAINT;
        backs[reinterpret_cast<HTREEITEM>(draw.nmcd.dwItemSpec)] = draw.clrTextBk;
        draw.clrText = draw.clrTextBk; // its own text is not to be seen
        return CDRF_NOTIFYPOSTPAINT;
    };
    tree.Invalidate();
    Pump();
    EXPECT_EQ(backs[sz], GetSysColor(COLOR_HIGHLIGHT));
    EXPECT_EQ(backs[funds], GetSysColor(COLOR_WINDOW));
    // One finished item for each of the six open rows.
    EXPECT_EQ(after, 6);
    EXPECT_EQ(Count(tree, Label(funds), GetSysColor(COLOR_WINDOWTEXT)), 0);
    parent.answer = nullptr;
    tree.Invalidate();
    Pump();
    EXPECT_GT(Count(tree, Label(funds), GetSysColor(COLOR_WINDOWTEXT)), 20);
}

// What was painted bit by bit is what a full repaint gives; and a tree at rest paints nothing.
TEST_F(TreeTest, NoChangeLeavesStalePixels)
{
    // The steps build on one another in this order. Deleting sh and sz first, for instance, makes
    // the newly added child the first one that GetChildItem then finds.
    const std::function<void()> changes[] = {
        [&] { tree.Expand(stocks, TVE_EXPAND); },
        [&] { tree.SelectItem(sz); },
        [&] { tree.InsertItem("创业板", stocks); },
        [&] { tree.SetItemText(sz, "深"); },
        [&] { tree.DeleteItem(funds); },
        [&] { tree.InsertItem("期货", TVI_ROOT); },
        [&] { tree.InsertItem("child", tree.GetNextSiblingItem(stocks)); },
        [&] { tree.Expand(stocks, TVE_COLLAPSE); },
        [&] { tree.DeleteItem(sh), tree.DeleteItem(sz), tree.DeleteItem(tree.GetChildItem(stocks)); },
        [&] { tree.MoveWindow(0, 0, 60, 30), tree.SendMessage(WM_VSCROLL, SB_BOTTOM); },
        [&] { tree.MoveWindow(0, 0, 60, 60); }}; // what stands at its end comes down
    for (const auto& change : changes) {
        change();
        Pump();
        const auto seen = Picture(tree);
        // Started only after the change has been painted, so a paint noted here means that the
        // tree keeps invalidating itself.
        MessageLog log(tree, {WM_PAINT});
        Pump();
        EXPECT_EQ(log.Take(), "");
        tree.Invalidate();
        Pump();
        // The number printed on failure is the index of the change.
        EXPECT_EQ(seen.pixels, Picture(tree).pixels) << &change - changes;
    }
}

// As a combo box's list: a child of the desktop that looks active while the focus stays where it was.
TEST_F(TreeTest, DropsDownOverOtherWindows)
{
    CEdit field;
    field.Create(WS_CHILD | WS_VISIBLE, CRect(300, 0, 400, 20), &parent, 8);
    field.SetFocus();
    CTreeCtrl list;
    ASSERT_TRUE(list.CreateEx(WS_EX_TOOLWINDOW, WC_TREEVIEW, nullptr, WS_CHILD | WS_BORDER | kUsual,
                              CRect(0, 0, 100, 100), CWnd::GetDesktopWindow(), 4319));
    const HTREEITEM item = list.InsertItem("item");
    list.SetWindowPos(&CWnd::wndTopMost, 300, 20, 150, 100, SWP_SHOWWINDOW);
    // Posts the message without moving the real focus: the list draws itself as active while the
    // edit field keeps the keyboard.
    list.PostMessage(WM_SETFOCUS);
    Pump();
    CRect label;
    list.GetItemRect(item, label, TRUE);
    Click(list, label.left + 5, label.top + 5);
    EXPECT_EQ(list.GetSelectedItem(), item);
    // A click in the list must not take the focus from the field.
    EXPECT_EQ(GetFocus(), field.m_hWnd);
    EXPECT_GT(Count(list, label, GetSysColor(COLOR_HIGHLIGHT)), 100);
    list.DestroyWindow();
}

TEST_F(TreeTest, MayEndInAnyNotification)
{
    const UINT codes[] = {TVN_SELCHANGING,    TVN_SELCHANGED,   TVN_ITEMEXPANDING, TVN_ITEMEXPANDED, TVN_DELETEITEM,
                          TVN_BEGINLABELEDIT, TVN_ENDLABELEDIT, TVN_KEYDOWN,       NM_CLICK,         NM_DBLCLK,
                          NM_RCLICK,          NM_RETURN,        NM_CUSTOMDRAW};
    for (const UINT code : codes) {
        CTreeCtrl one;
        one.Create(WS_CHILD | WS_VISIBLE | kUsual, CRect(0, 200, 200, 300), &parent, 9);
        const HTREEITEM top = one.InsertItem("top"), child = one.InsertItem("child", top);
        bool ended = false;
        parent.answer = [&](const NMHDR& header) {
            // The sender is compared because the fixture's own tree reports to the same parent.
            // The flag is set before destroying, since that sends notifications of its own and
            // must not start a second destruction.
            if (header.code == code && header.hwndFrom == one.m_hWnd && !std::exchange(ended, true))
                one.DestroyWindow();
            return 0;
        };
        // Together the steps bring about each listed code once: painting, clicks, Return,
        // selection, an edit and its end, closing and deletion.
        const std::function<void()> steps[] = {[] { Pump(); },
                                               [&] { DoubleClick(one, 25, 8); },
                                               [&] { RightClick(one, 25, 8); },
                                               [] { Press(VK_RETURN); },
                                               [&] { one.SelectItem(child); },
                                               [&] { one.EditLabel(child); },
                                               [&] { Press(VK_RETURN); },
                                               [&] { one.Expand(top, TVE_COLLAPSE); },
                                               [&] { one.DeleteItem(top); }};
        for (const auto& step : steps)
            if (one.m_hWnd)
                step();
        EXPECT_TRUE(ended) << int(code);
        // The answer refers to this round's locals, so it goes before they do.
        parent.answer = nullptr;
        if (one.m_hWnd)
            one.DestroyWindow();
    }
}

TEST_F(DesktopTest, AProgressBarFillsFromTheLeft)
{
    CProgressCtrl bar;
    bar.Create(WS_CHILD | WS_VISIBLE, CRect(0, 0, 102, 12), &host, 1);
    bar.SetRange32(0, 200);
    EXPECT_EQ(bar.SetPos(50), 0);
    // SetPos returns the position before the call. The 900 is cut to 200, which the next call
    // reveals.
    EXPECT_EQ(bar.SetPos(900), 50);
    EXPECT_EQ(bar.SetPos(80), 200) << "no further than its range";
    Pump();
    // 80 of 200 is two fifths of the bar, so in a width of 102 the fill ends with column 40.
    EXPECT_EQ(Pixel(bar, 40, 5), GetSysColor(COLOR_HIGHLIGHT));
    EXPECT_EQ(Pixel(bar, 41, 5), GetSysColor(COLOR_BTNFACE));
    bar.DestroyWindow();
}
}
