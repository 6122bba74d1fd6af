/*
 * Drives list boxes with simulated mouse, keys and clock, and checks their selection, scrolling,
 * notifications and painting. Open fills the fixture's list and empties the record of
 * notifications, so that each later call of Told gives just what was sent since the call before.
 * Rows are 12 pixels high unless an owner measures them, which is where the y values of the clicks
 * come from: 6, 18 and 30 are the middles of rows 0, 1 and 2.
 */
#include "ControlTest.h"
#include "testing/Repaint.h"

namespace {

class ListBoxTest : public ControlTest
{
protected:
    CListBox list;

    void Open(DWORD style, std::initializer_list<const char*> items, const CRect& place = {10, 10, 110, 60})
    {
        Make(list, style | LBS_NOTIFY | WS_VSCROLL, place);
        for (const char* item : items)
            list.AddString(item);
        // Handles what creation and filling left waiting before the record is emptied; otherwise
        // those messages could turn up in a test's first call of Told.
        Pump();
        Told();
    }
    std::string Items()
    {
        std::string all;
        CString text;
        for (int i = 0; i < list.GetCount(); ++i) {
            list.GetText(i, text);
            all += (i ? " " : "") + std::string(text);
        }
        return all;
    }
};

TEST_F(ListBoxTest, SortsFindsAndRemovesWhateverTheCase)
{
    Open(LBS_SORT, {"pear", "Apple", "fig", "apricot", "中"});
    EXPECT_EQ(Items(), "Apple apricot fig pear 中");
    EXPECT_EQ(list.FindString(-1, "AP"), 0);
    EXPECT_EQ(list.FindString(0, "ap"), 1);
    // The search starts after the given index and wraps round: 2, 3 and 4 do not match, so it ends
    // at 0. An index of -1 starts at the top.
    EXPECT_EQ(list.FindString(1, "ap"), 0); // on from the first
    EXPECT_EQ(list.FindStringExact(-1, "PEAR"), 3);
    EXPECT_EQ(list.FindStringExact(-1, "pea"), LB_ERR);

    list.SetCurSel(3);
    // Returns the number of items left. The selection stays with its text, so "pear" moves from 3
    // to 2; deleting that item itself leaves nothing selected.
    EXPECT_EQ(list.DeleteString(0), 4);
    EXPECT_EQ(list.GetCurSel(), 2);
    EXPECT_EQ(list.DeleteString(2), 3);
    EXPECT_EQ(list.GetCurSel(), LB_ERR);
    EXPECT_EQ(list.DeleteString(3), LB_ERR);
    list.ResetContent();
    EXPECT_EQ(list.GetCount(), 0);
}

TEST_F(ListBoxTest, ShowsWholeItemsAndScrollsByThem)
{
    Open(0, {"a", "b", "c", "d", "e", "f"}, {10, 10, 110, 60}); // 50 high: four items of 12
    CRect place;
    list.GetClientRect(place);
    EXPECT_EQ(place.Height(), 48);
    list.SetCurSel(5);
    EXPECT_EQ(list.GetTopIndex(), 2);
    // With six items and four visible rows the top index cannot exceed 6 - 4 = 2, so 9 is cut to
    // that.
    list.SetTopIndex(9);
    EXPECT_EQ(list.GetTopIndex(), 2);
    EXPECT_EQ(list.GetScrollPos(SB_VERT), 2);
    list.SetFocus();
    list.SetCurSel(-1);
    // With nothing selected, the first Down takes row 2, the top visible one, and not row 0 or a
    // neighbour of the former selection at 5.
    Press(VK_DOWN);
    EXPECT_EQ(list.GetCurSel(), 2) << "the keys begin at the row that is framed";
    list.SetWindowPos(nullptr, 0, 0, 80, 50, SWP_NOMOVE | SWP_NOZORDER);
    ExpectNothingStale(list, "a frame round the item that has the keys, in a narrower list");
    list.ResetContent();
    EXPECT_FALSE(list.GetStyle() & WS_VSCROLL) << "a bar without anything to scroll";
}

TEST_F(ListBoxTest, TellsOnceWhatAPersonSelects)
{
    Open(0, {"one", "two", "three", "four"});
    Click(list, 20, 12 + 6);
    EXPECT_EQ(list.GetCurSel(), 1);
    EXPECT_EQ(Told(), "SETFOCUS SELCHANGE");
    Hold(list, 20, 6);
    // y = 30 lies in row 2. The selection may follow the mouse, but the parent hears of it once,
    // on release.
    MoveTo(list, 20, 30);
    EXPECT_EQ(Told(), "") << "not while the button is down";
    LetGo();
    EXPECT_EQ(list.GetCurSel(), 2);
    EXPECT_EQ(Told(), "SELCHANGE");
    Press(VK_DOWN);
    Press(VK_DOWN); // it is the last one
    EXPECT_EQ(Told(), "SELCHANGE");
    // The search goes on after the current item 3 and wraps, so it meets "two" at 1 before "three"
    // at 2.
    Type("t");
    EXPECT_EQ(list.GetCurSel(), 1);
    EXPECT_EQ(Told(), "SELCHANGE");
    DoubleClick(list, 20, 6);
    EXPECT_EQ(Told(), "SELCHANGE DBLCLK");
    list.SetCurSel(3);
    EXPECT_EQ(Told(), "") << "the program knows";
}

TEST_F(ListBoxTest, TypingFindsByTheWholeBeginning)
{
    Open(0, {"600000", "600036", "000001", "600519", "Times New", "Times Old"});
    list.SetFocus();
    Type("60051");
    EXPECT_EQ(list.GetCurSel(), 3);
    // The pause drops the letters typed so far. Without it the text would become "600516", which
    // matches no item.
    Advance(1500);
    Type("6");
    EXPECT_EQ(list.GetCurSel(), 0) << "after a pause it begins anew";
    Advance(1500);
    Type("times o");
    EXPECT_EQ(list.GetCurSel(), 5);
}

TEST_F(ListBoxTest, SelectsSeveralWithShiftAndControl)
{
    Open(LBS_EXTENDEDSEL, {"a", "b", "c", "d"});
    const auto selected = [&] {
        std::string all;
        for (int i = 0; i < list.GetCount(); ++i)
            all += list.GetSel(i) ? 'x' : '-';
        return all;
    };
    Click(list, 20, 6);
    HoldKey(VK_SHIFT);
    // Selects from the anchor, set by the plain click on row 0, to row 2.
    Click(list, 20, 30);
    LetKeyGo(VK_SHIFT);
    EXPECT_EQ(selected(), "xxx-");
    HoldKey(VK_CONTROL);
    Click(list, 20, 18);
    LetKeyGo(VK_CONTROL);
    EXPECT_EQ(selected(), "x-x-");
    HoldKey(VK_CONTROL);
    // The first press turns row 1 on and the second turns it off again, so the picture is
    // unchanged.
    DoubleClick(list, 20, 18);
    LetKeyGo(VK_CONTROL);
    EXPECT_EQ(selected(), "x-x-") << "the second quick one takes the first back";
    EXPECT_EQ(list.GetSelCount(), 2);
    // The control clicks moved the anchor to row 1. The new range is 1 to 2, and row 0, which lies
    // outside it, loses its selection.
    Press(VK_SHIFT, VK_DOWN);
    EXPECT_EQ(selected(), "-xx-");
    Press(VK_END);
    EXPECT_EQ(selected(), "---x");
}

TEST_F(ListBoxTest, OwnerDrawnItemsHaveTheHeightsTheirOwnerWants)
{
    struct Bars : CListBox
    {
        // Gives heights of 10, 20 and 30, so the items begin at y = 0, 10 and 30. The pixels read
        // below lie at these borders.
        void MeasureItem(LPMEASUREITEMSTRUCT item) override { item->itemHeight = 10 * (item->itemID + 1); }
        void DrawItem(LPDRAWITEMSTRUCT item) override
        {
            const COLORREF colours[] = {RGB(255, 0, 0), RGB(0, 255, 0), RGB(0, 0, 255)};
            CBrush brush(item->itemState & ODS_SELECTED ? RGB(0, 0, 0) : colours[item->itemID]);
            FillRect(item->hDC, &item->rcItem, brush);
        }
    } bars;
    Make(bars, LBS_OWNERDRAWVARIABLE | LBS_HASSTRINGS | WS_VSCROLL, {10, 10, 110, 50});
    for (const char* text : {"a", "b", "c"})
        bars.AddString(text);
    Pump();
    EXPECT_EQ(Pixel(bars, 5, 9), RGB(255, 0, 0));
    EXPECT_EQ(Pixel(bars, 5, 10), RGB(0, 255, 0));
    EXPECT_EQ(Pixel(bars, 5, 30), RGB(0, 0, 255));
    // Item 2 shows just 10 of its 30 pixels in a window 40 high. Items 1 and 2 together need 50,
    // so the list must scroll until item 2 is on top, which puts item 0 at -(10 + 20).
    Click(bars, 5, 35);
    EXPECT_EQ(bars.GetCurSel(), 2);
    EXPECT_EQ(bars.GetTopIndex(), 2) << "only so the last item is seen whole";
    CRect place;
    bars.GetItemRect(0, place);
    EXPECT_EQ(place.top, -30);
}

TEST_F(ListBoxTest, ManyItemsAreAddedWithoutANewLayoutForEach)
{
    Open(LBS_SORT, {});
    MessageLog log(list, {WM_NCCALCSIZE, WM_PAINT, WM_SIZE});
    for (int i = 0; i < 5000; ++i) {
        char text[16];
        // 7 and 5000 share no factor, so each number from 0 to 4999 comes once, in scattered
        // order. Four digits make the order of the texts that of the numbers, so index 4321 holds
        // "4321".
        sprintf(text, "%04d", i * 7 % 5000);
        list.AddString(text);
    }
    EXPECT_LE(log.Count("WM_NCCALCSIZE"), 1);
    EXPECT_EQ(log.Count("WM_PAINT"), 0);
    CString text;
    list.GetText(4321, text);
    EXPECT_EQ(text, "4321");
    Pump();
    // 5000 items less the four visible rows.
    EXPECT_EQ(list.GetScrollLimit(SB_VERT), 4996);
}

TEST_F(ListBoxTest, MayEndInsideItsNotifications)
{
    Open(0, {"a", "b"});
    // The window goes away while the list is still handling the click, so the list must not use
    // its window or items after it has sent the notification.
    parent.onCommand = [&](const std::string& code) {
        if (code == "SELCHANGE")
            list.DestroyWindow();
    };
    Click(list, 20, 18);
    EXPECT_FALSE(list.m_hWnd);
}
}
