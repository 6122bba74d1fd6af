/*
 * Tests of the combo box through MFC's CComboBox: its size, its drop-down list, mouse and keys,
 * typed text, owner drawing, and its destruction in the middle of a notification. Open makes a
 * filled box, input helpers such as Click, Press and Type act on it, and Told gives the
 * notifications that the parent got since it was last asked. Since reading empties that record, a
 * bare call to Told throws away what a preparation caused. The list is a window of its own, which
 * List looks up, so clicks on items go there and not to the box.
 */
#include "ControlTest.h"

namespace {

class ComboBoxTest : public ControlTest
{
protected:
    CComboBox combo;

    // The height in the rectangle covers the field and the dropped list together. Notifications
    // from the setup are dropped, so a test starts with an empty record.
    void Open(DWORD style, std::initializer_list<const char*> items = {"one", "two", "three", "four"})
    {
        Make(combo, style | WS_VSCROLL, {10, 10, 130, 110});
        for (const char* item : items)
            combo.AddString(item);
        Pump();
        Told();
    }
    // Searches the top-level windows by class and takes the first, so a test should have one box
    // at a time.
    static HWND List() { return FindWindowEx(nullptr, nullptr, "ComboLBox", nullptr); }
    // The box is 120 wide, so x 110 falls on the arrow at its right end.
    void ClickArrow() { Click(combo, 110, 10); }
};

TEST_F(ComboBoxTest, IsAsHighAsItsFieldAndDropsIntoTheGivenHeight)
{
    Open(CBS_DROPDOWNLIST);
    CRect box, dropped;
    combo.GetWindowRect(box);
    EXPECT_EQ(box, CRect(10, 10, 130, 30)); // text, a pixel of air, the sunken edge
    // Index -1 means the field, not an item: 24 and the same 6 for air and edge make 30.
    combo.SetItemHeight(-1, 24);
    combo.GetWindowRect(box);
    EXPECT_EQ(box.Height(), 30);
    combo.SetFont(&font);
    combo.MoveWindow(20, 10, 100, 60);
    combo.GetWindowRect(box);
    EXPECT_EQ(box, CRect(20, 10, 120, 40)) << "a height once set stays";

    combo.SetDroppedWidth(150);
    combo.ShowDropDown();
    EXPECT_TRUE(combo.GetDroppedState());
    GetWindowRect(List(), dropped);
    // Of the given 60 the field takes 30. The other 30 less 2 for the border has room for two
    // items of 12, so the list is 26 high and not 30.
    EXPECT_EQ(dropped, CRect(20, 40, 170, 40 + 2 * 12 + 2)) << "whole items";
    // This rectangle joins box and list: from the box's top at 10 to the list's bottom at 66, with
    // the list's width.
    combo.GetDroppedControlRect(dropped);
    EXPECT_EQ(dropped, CRect(20, 10, 170, 66));
    combo.ShowDropDown(FALSE);
    EXPECT_FALSE(combo.GetDroppedState());
}

TEST_F(ComboBoxTest, AListThatTheScreenCutsOffScrollsToItsEnd)
{
    Open(CBS_DROPDOWNLIST);
    for (int item = 5; item <= 100; ++item)
        combo.AddString(std::to_string(item).c_str());
    for (const int y : {100, 500}) {
        // 3000 is more than the screen can hold, so the list has to be cut to the screen without
        // covering its box.
        combo.MoveWindow(10, y, 120, 3000);
        combo.SetCurSel(0);
        ClickArrow();
        CRect box, list;
        combo.GetWindowRect(box);
        GetWindowRect(List(), list);
        EXPECT_EQ(list, list & CRect(0, 0, GetSystemMetrics(SM_CXSCREEN), GetSystemMetrics(SM_CYSCREEN)));
        EXPECT_TRUE((list & box).IsRectEmpty());
        EXPECT_GT(list.Height(), 450) << "the larger side";
        // Turns far enough to reach the end, so that a click just above the lower edge must hit
        // the last item.
        Wheel(List(), 20, 20, -100);
        Click(List(), 20, list.Height() - 8);
        EXPECT_EQ(TextOf(combo), "100");
    }
}

TEST_F(ComboBoxTest, TellsEachStepOfAChoiceByMouse)
{
    Open(CBS_DROPDOWNLIST);
    ClickArrow();
    EXPECT_EQ(Told(), "SETFOCUS DROPDOWN");
    EXPECT_EQ(GetCapture(), List());
    MoveTo(List(), 20, 30);
    EXPECT_EQ(Pixel(List(), 80, 30), GetSysColor(COLOR_HIGHLIGHT)) << "it is seen, with the item under the pointer lit";
    EXPECT_EQ(Told(), "");
    // Items are 12 high, so y 18 lies in the second one and y 30 in the third.
    Click(List(), 20, 18);
    EXPECT_EQ(Told(), "SELENDOK CLOSEUP SELCHANGE");
    EXPECT_EQ(TextOf(combo), "two");
    EXPECT_FALSE(combo.GetDroppedState());
    EXPECT_EQ(GetCapture(), nullptr);

    Hold(combo, 110, 10); // pressed on the arrow, let go on an item
    MoveTo(List(), 20, 30);
    LetGo();
    EXPECT_EQ(TextOf(combo), "three");
    Told();

    ClickArrow();
    MoveTo(List(), 20, 6);
    // A click elsewhere gives up the choice: SELENDCANCEL comes, without SELCHANGE, and "three"
    // stays.
    Click(parent, 400, 400);
    EXPECT_EQ(Told(), "DROPDOWN SELENDCANCEL CLOSEUP");
    EXPECT_EQ(combo.GetCurSel(), 2) << "items that the pointer passed were not chosen";

    ClickArrow();
    MoveTo(List(), 20, 6);
    // Unlike a click outside, closing by F4 accepts the lit item.
    Press(VK_F4);
    EXPECT_EQ(TextOf(combo), "one");
    EXPECT_EQ(combo.GetCurSel(), 0) << "the key took the one that was lit";
}

TEST_F(ComboBoxTest, TheOpenListScrollsWhileItHoldsTheMouse)
{
    Open(CBS_DROPDOWNLIST, {"1", "2", "3", "4", "5", "6", "7", "8", "9", "10", "11", "12"});
    ClickArrow();
    const HWND list = List();
    CRect client;
    GetClientRect(list, client);
    // The scroll bar lies outside the client area, yet a press there must not count as a click
    // beside the list and close it.
    Click(list, client.right + 8, client.bottom - 5); // its lower arrow
    EXPECT_EQ(SendMessage(list, LB_GETTOPINDEX, 0, 0), 1);
    EXPECT_TRUE(combo.GetDroppedState());
    // The wheel over the box moves the open list by three lines, from 1 to 4, so its first row is
    // then "5".
    Wheel(combo, 20, 10, -1);
    EXPECT_EQ(SendMessage(list, LB_GETTOPINDEX, 0, 0), 4);
    Click(list, 20, 6);
    EXPECT_EQ(TextOf(combo), "5");
}

TEST_F(ComboBoxTest, TheSelectionStaysWhileItemsComeAndGoInTheOpenList)
{
    Open(CBS_DROPDOWNLIST);
    combo.SetCurSel(2);
    ClickArrow();
    MoveTo(List(), 20, 6);
    combo.InsertString(0, "zero");
    combo.InsertString(0, "less");
    combo.DeleteString(1);
    // The lit "one" moves from 0 to 2 by two insertions and back to 1 by the deletion. The chosen
    // "three" moves from 2 to 3 in the same way, and Escape returns to it.
    EXPECT_EQ(combo.GetCurSel(), 1) << "under the pointer";
    Press(VK_ESCAPE);
    EXPECT_EQ(TextOf(combo), "three");
}

TEST_F(ComboBoxTest, TellsEachStepOfAChoiceByKeys)
{
    Open(CBS_DROPDOWNLIST);
    combo.SetFocus();
    Told();
    Press(VK_DOWN);
    EXPECT_EQ(Told(), "SELENDOK SELCHANGE");
    Press(VK_NEXT);
    // From "one" a page goes past the end of four items and stops at the last.
    EXPECT_EQ(TextOf(combo), "four") << "a page is as long as the open list";
    combo.SetCurSel(0);
    Told();
    Type("f");
    EXPECT_EQ(TextOf(combo), "four");
    EXPECT_EQ(Told(), "SELENDOK SELCHANGE");
    Press(VK_F4);
    // In the open list an arrow key reports SELCHANGE alone; SELENDOK waits until Return confirms
    // the choice.
    Press(VK_UP);
    EXPECT_EQ(Told(), "DROPDOWN SELCHANGE");
    Press(VK_RETURN);
    EXPECT_EQ(Told(), "SELENDOK CLOSEUP");
    Press(VK_MENU, VK_DOWN);
    Press(VK_ESCAPE);
    EXPECT_EQ(Told(), "DROPDOWN SELENDCANCEL CLOSEUP");
    Press(VK_F4);
    // Losing the focus cancels the open list first, so KILLFOCUS comes last.
    host.SetFocus();
    EXPECT_EQ(Told(), "DROPDOWN SELENDCANCEL CLOSEUP KILLFOCUS");
    combo.SetCurSel(0);
    EXPECT_EQ(Told(), "") << "the program knows";
}

TEST_F(ComboBoxTest, HasARealEditChildOnlyWhereTextsCanBeTyped)
{
    Open(CBS_DROPDOWNLIST);
    EXPECT_FALSE(combo.GetWindow(GW_CHILD));
    combo.DestroyWindow();

    Open(CBS_DROPDOWN | CBS_AUTOHSCROLL);
    // 1001 is the identifier that Windows gives the edit field inside a combo box.
    const HWND edit = GetDlgItem(combo, 1001);
    ASSERT_TRUE(edit);
    combo.SetFocus();
    EXPECT_EQ(GetFocus(), edit);
    EXPECT_EQ(Told(), "SETFOCUS");
    Type("tw");
    // Two characters typed, and a pair of notifications for each.
    EXPECT_EQ(Told(), "EDITUPDATE EDITCHANGE EDITUPDATE EDITCHANGE");
    EXPECT_EQ(combo.GetCurSel(), CB_ERR);
    combo.SetWindowText("any text");
    EXPECT_EQ(Told(), "");
    // The search starts at the top, ignores case and needs just the beginning, so "TH" finds
    // "three". As the program asked for it, no notification follows.
    EXPECT_EQ(combo.SelectString(-1, "TH"), 2);
    EXPECT_EQ(TextOf(combo), "three");
    EXPECT_EQ(Told(), "");
    Press(VK_DOWN);
    EXPECT_EQ(TextOf(combo), "four");
    EXPECT_EQ(Told(), "SELENDOK SELCHANGE");
    combo.SetFocus(); // from the field to the box, which gives it back
    EXPECT_EQ(Told(), "");
    host.SetFocus();
    EXPECT_EQ(Told(), "KILLFOCUS");
    combo.ResetContent();
    EXPECT_EQ(TextOf(combo), "");
}

TEST_F(ComboBoxTest, TypingIntoTheOpenBoxKeepsWhatWasTyped)
{
    Open(CBS_DROPDOWN | CBS_AUTOHSCROLL);
    combo.ShowDropDown();
    combo.SetFocus();
    Type("thr");
    EXPECT_EQ(SendMessage(List(), LB_GETTOPINDEX, 0, 0), 0);
    // "thr" is the beginning of an item but not an item, so Return closes the list and leaves the
    // text alone.
    Press(VK_RETURN);
    EXPECT_EQ(TextOf(combo), "thr");
    EXPECT_FALSE(combo.GetDroppedState());

    // Makes the list long enough for "three", at index 2, to scroll up to the first row.
    for (int item = 0; item < 50; ++item)
        combo.AddString("0");
    combo.ShowDropDown();
    EXPECT_EQ(SendMessage(List(), LB_GETTOPINDEX, 0, 0), 2) << "it opens where that begins";
    // The text is just the beginning of "three", so Down goes to that item itself. "two" further
    // down is a whole item, so Down goes on to the next.
    Press(VK_DOWN);
    EXPECT_EQ(TextOf(combo), "three") << "and the arrow leads there";
    combo.ShowDropDown(FALSE);
    Type("two");
    Press(VK_DOWN);
    EXPECT_EQ(TextOf(combo), "three") << "or on from an item that was typed whole";
}

// Else a price becomes another order type, by a hand that trembles.
TEST_F(ComboBoxTest, OnlyAClickOrAnArrowKeyReplacesAText)
{
    const auto open = [&] { Press(VK_F4); };
    // Leaves the list first, so that coming back is a real movement. The y is the middle of the
    // row: item 1 gives 18.
    const auto pass = [&](int item) { MoveTo(host, 500, 500), MoveTo(List(), 20, 6 + 12 * item); };
    // Selects the whole text first, so that typing replaces it.
    const auto type = [](const char* text) { Press(VK_CONTROL, 'A'), Type(text); };
    const struct
    {
        const char* what;
        std::function<void()> steps;
        const char* then;
        // Whether SELCHANGE must have come, whatever the text is.
        bool isChosen;
    } cases[] = {
        {"typed into the open list", [&] { open(), type("12.5"), Press(VK_RETURN); }, "12.5", false},
        {"and the pointer passes", [&] { open(), type("12.5"), pass(1), Press(VK_RETURN); }, "12.5", false},
        {"typed before it opens", [&] { type("12.5"), open(), pass(1), Press(VK_F4); }, "12.5", false},
        {"an item's text", [&] { open(), type("对手价"), pass(1), Press(VK_RETURN); }, "对手价", true},
        {"emptied", [&] { open(), Press(VK_DELETE), pass(1), Press(VK_RETURN); }, "", false},
        {"the program's", [&] { combo.SetWindowText("9.8"), open(), pass(1), Press(VK_RETURN); }, "9.8", false},
        {"left", [&] { open(), type("12.5"), pass(1), host.SetFocus(); }, "12.5", false},
        {"under the wheel", [&] { type("12.5"), Wheel(combo, 20, 10, -1); }, "12.5", false},
        {"under a page key", [&] { type("12.5"), Press(VK_NEXT); }, "12.5", false},
        {"chosen, under the wheel", [&] { Wheel(combo, 20, 10, -1); }, "市价", true},
        {"chosen, and another lit", [&] { open(), pass(1), Press(VK_RETURN); }, "市价", true},
        {"typed, then an arrow key", [&] { open(), type("12.5"), Press(VK_DOWN), Press(VK_RETURN); }, "10.00", true},
        {"typed, then a click", [&] { open(), type("12.5"), Click(List(), 20, 18); }, "市价", true},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        Open(CBS_DROPDOWN | CBS_AUTOHSCROLL, {"10.00", "市价", "对手价"});
        combo.SetCurSel(0);
        combo.SetFocus();
        // Forgets the SETFOCUS of the preparation, so that the record below holds what the steps
        // caused.
        Told();
        each.steps();
        EXPECT_EQ(TextOf(combo), each.then);
        EXPECT_FALSE(combo.GetDroppedState());
        EXPECT_EQ(Told().find("SELCHANGE") != std::string::npos, each.isChosen);
        combo.DestroyWindow();
    }
}

// Somebody who puts a window procedure of his own before the open list's decides what happens there.
TEST_F(ComboBoxTest, TheOpenListCanBeIntercepted)
{
    // Static, because Keep is a plain window procedure without an object to reach them through.
    // They outlive the test, so they are reset below in case it runs again.
    static WNDPROC listProcedure;
    static HWND seenList;
    static std::string keys;
    listProcedure = nullptr;
    seenList = nullptr;
    keys.clear();
    struct Catching : CComboBox
    {
        LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
        {
            const auto list = reinterpret_cast<HWND>(lParam);
            // The list sends this message to its box before painting, with its own handle in
            // lParam, which gives the first chance to get hold of it. Doing it once matters: a
            // second time would store Keep as the procedure to call next, and it would call itself
            // without end.
            if (message == WM_CTLCOLORLISTBOX && !seenList && list != m_hWnd) {
                seenList = list;
                listProcedure =
                    reinterpret_cast<WNDPROC>(SetWindowLong(list, GWL_WNDPROC, reinterpret_cast<LONG_PTR>(&Keep)));
            }
            return CComboBox::WindowProc(message, wParam, lParam);
        }
        static LRESULT Keep(HWND list, UINT message, WPARAM wParam, LPARAM lParam)
        {
            if (message == WM_CHAR)
                keys += static_cast<char>(wParam);
            // The button-up is what completes a choice, so swallowing it leaves the item selected
            // and the list open.
            if (message == WM_LBUTTONUP)
                return 0;
            return CallWindowProc(listProcedure, list, message, wParam, lParam);
        }
    } catching;
    Make(catching, CBS_DROPDOWNLIST | WS_VSCROLL, {10, 10, 130, 110});
    catching.AddString("one");
    catching.AddString("two");
    Click(catching, 110, 10);
    ASSERT_EQ(seenList, List());
    Click(List(), 20, 18);
    EXPECT_TRUE(catching.GetDroppedState()) << "a swallowed button-up leaves the list open";
    EXPECT_EQ(SendMessage(List(), LB_GETCURSEL, 0, 0), 1);
    // Characters typed while the list is open pass through the list's window procedure, where Keep
    // collects them.
    Type(" ");
    EXPECT_EQ(keys, " ");
    catching.ShowDropDown(FALSE);
}

TEST_F(ComboBoxTest, OwnerDrawnItemsIncludeTheField)
{
    struct Drawing : CComboBox
    {
        std::vector<int> measured;
        // 100 is no index used here, so the -1 expected below proves that the field was drawn.
        int field = 100, fieldState = 0;
        void MeasureItem(LPMEASUREITEMSTRUCT item) override
        {
            // itemID is unsigned; the cast turns the field's value back into -1.
            measured.push_back(static_cast<int>(item->itemID));
            item->itemHeight = 17;
        }
        void DrawItem(LPDRAWITEMSTRUCT item) override
        {
            // Rows of the list are drawn through here too; the test looks at the field alone.
            if (!(item->itemState & ODS_COMBOBOXEDIT))
                return;
            EXPECT_EQ(item->CtlType, ODT_COMBOBOX);
            field = static_cast<int>(item->itemID);
            fieldState = item->itemState;
        }
    } drawing;
    Make(drawing, CBS_DROPDOWNLIST | CBS_OWNERDRAWVARIABLE | CBS_HASSTRINGS, {10, 10, 130, 110});
    // The field is measured before any item, already while the box is being made.
    EXPECT_EQ(drawing.measured.front(), -1);
    CRect box;
    drawing.GetWindowRect(box);
    // The field takes the measured 17 instead of the font's height, with the usual 6 around it.
    EXPECT_EQ(box.Height(), 17 + 6);
    EXPECT_EQ(drawing.field, -1);
    drawing.AddString("one");
    EXPECT_EQ(drawing.measured.back(), 0);
    drawing.SetCurSel(0);
    drawing.SetFocus();
    Pump();
    EXPECT_EQ(drawing.field, 0);
    EXPECT_TRUE(drawing.fieldState & ODS_SELECTED);
}

// The parent destroys the box inside one notification per round, and the remaining input then
// meets a window that is gone. Opening, choosing and leaving together reach all five: the arrow
// gives DROPDOWN, the item SELENDOK, CLOSEUP and SELCHANGE, and the change of focus KILLFOCUS.
TEST_F(ComboBoxTest, MayEndInsideItsNotifications)
{
    for (const char* last : {"DROPDOWN", "SELENDOK", "CLOSEUP", "SELCHANGE", "KILLFOCUS"}) {
        SCOPED_TRACE(last);
        Open(CBS_DROPDOWN);
        parent.onCommand = [&](const std::string& code) {
            if (code == last)
                combo.DestroyWindow();
        };
        ClickArrow();
        // When DROPDOWN was the last one, the list is already gone and there is nothing to click.
        if (const HWND list = List())
            Click(list, 20, 18);
        host.SetFocus();
        EXPECT_FALSE(combo.m_hWnd);
        EXPECT_FALSE(List());
        // The handler refers to this round's variable, so it must be removed before the next round
        // opens a box.
        parent.onCommand = nullptr;
    }
}
}
