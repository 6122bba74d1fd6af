// The keys on a page: where they go, and that what somebody types stays where it belongs.
#include "ContainerFixture.h"

#include "win/module.h"

namespace {

// Helpers that put a control on the page and return its id, with the settings that the tests for
// typing rely on.
class Keys : public ContainerTest
{
protected:
    int AddEdit(int x, int y)
    {
        int id = -1;
        EXPECT_TRUE(page->Edit_AddWnd(x, y, 100, 20, id, ""));
        // Made writable explicitly, since the tests type into it.
        page->Edit_SetReadOnly(id, false);
        return id;
    }
    int AddButton(int x, int y, const char* text = "下单")
    {
        int id = -1;
        EXPECT_TRUE(page->Button_AddWnd(x, y, 80, 24, id, text));
        return id;
    }
    int AddSheet(int x, int y, int rows)
    {
        int id = -1;
        // Thirty pixels for each row and twenty for the heading, so all rows fit: five rows make
        // 170.
        EXPECT_TRUE(page->UGrid_AddWnd(x, y, 300, 20 + 30 * rows, id, ""));
        page->UGrid_SetDefRowHeight(id, 30);
        page->UGrid_SetNumberCols(id, 3, false);
        page->UGrid_SetNumberRows(id, rows, false);
        page->UGrid_AdjustComponentSizes(id);
        return id;
    }
    std::string TextOf(int edit)
    {
        std::string text;
        page->Edit_GetWindowText(edit, text);
        return text;
    }
};

TEST_F(Keys, StayInAFieldWhileThePointerMoves)
{
    const int edit = AddEdit(0, 0), grid = AddGrid(0, 100);
    page->Grid_SetEditable(grid, true);
    int tip = -1, chart = -1;
    page->Chart_AddWnd(300, 0, 300, 200, chart, "");
    // Without the tools shown there would be nothing under the pointer at (320, 12).
    page->Chart_SetShiftIconEnable(chart, 0, true);
    page->Chart_SetShowChartShift(chart, true);
    // The keys go to the field from here on. Each step below moves the pointer over something that
    // could take the focus, and a digit typed afterwards shows whether it did: "12", "0" and "0"
    // must add up to "1200".
    Click({}, 20, 10);
    Type("12");
    page->Edit_AddAsTooltip(tip);
    page->Edit_SetPosTooltip(tip, 400, 0, 100, 50, false);
    MoveTo({}, 50, 140); // the tip goes
    Type("0");
    MoveTo({}, 320, 12); // a tool
    Type("0");
    EXPECT_EQ(TextOf(edit), "1200");
}

TEST_F(Keys, TabInACellLeadsToTheNextCell)
{
    const int grid = AddGrid(0, 0), sheet = AddSheet(0, 120, 5), edit = AddEdit(400, 0);
    page->Grid_SetEditable(grid, true);
    Click(Child(grid), 30, 40);
    Press(VK_F2);
    Type("12"), Press(VK_TAB), Type("34"), Press(VK_RETURN);
    EXPECT_EQ(page->Grid_GetItemText(grid, 1, 0) + "|" + page->Grid_GetItemText(grid, 1, 1), "12|34");
    // Leaves the heading and one row, which makes (1, 2) the last cell. Tab has nowhere to go from
    // there, and "78" must not end up in the cell just finished.
    page->Grid_SetRowCount(grid, 2);
    Click(Child(grid), 250, 30);
    Type("56"), Press(VK_TAB), Type("78");
    EXPECT_EQ(page->Grid_GetItemText(grid, 1, 2), "56") << "the last one";
    page->UGrid_GotoCell(sheet, 0, 0);
    page->SetFocusWnd(sheet);
    page->UGrid_StartEdit(sheet);
    Type("12"), Press(VK_TAB), Type("34"), Press(VK_RETURN);
    std::string first, second;
    page->UGrid_QuickGetText(sheet, 0, 0, first), page->UGrid_QuickGetText(sheet, 1, 0, second);
    EXPECT_EQ(first + "|" + second, "12|34");
    // The field is the next window on the page. It stays empty because Tab in a cell belongs to
    // the grid and does not move on to other windows.
    EXPECT_EQ(TextOf(edit), "");
}

TEST_F(Keys, StayOnThePageWhenTheirWindowIsDisabledOrGone)
{
    AddEdit(0, 0);
    const int order = AddButton(0, 30), cancel = AddButton(0, 60, "撤单"), note = AddEdit(0, 90);
    page->SetFocusWnd(order);
    // The button is disabled while it has the focus. Tab must still find its way from there to the
    // next window.
    page->EnableContainerWindow(order, false); // while it is under way
    Press(VK_TAB);
    EXPECT_EQ(GetFocus(), Child(cancel)->m_hWnd);
    // An empty rectangle hides the button without ending it, and it still has the focus. Space
    // must not press it.
    page->MoveWndRect(cancel, 0, 0, 0, 0, true);
    // Throws away what was told so far, so that the next check is about Space alone.
    listener.Take();
    Press(VK_SPACE);
    EXPECT_EQ(listener.Take(), "") << "nobody sees it any more";
    Press(VK_TAB);
    Type("1");
    // The field is disabled between two digits, so only the first may arrive.
    page->Edit_EnableWindow(note, false);
    Type("2");
    EXPECT_EQ(TextOf(note), "1");
}

TEST_F(Keys, AFieldThatHasThemIsLeftAlone)
{
    const int edit = AddEdit(0, 0);
    int spin = -1;
    page->Spin_AddWnd(0, 30, 100, 24, spin);
    // The range has to allow 1234, or the value could be cut down and hide what is tested.
    page->Spin_SetRange(spin, 0, 100000);
    for (const int field : {edit, spin}) {
        page->SetFocusWnd(field);
        Type("12");
        // The field already has the focus, so this second call must change nothing. If it selected
        // the text, "34" would replace "12" and leave "34" instead of "1234".
        page->SetFocusWnd(field);
        Type("34");
    }
    EXPECT_EQ(TextOf(edit), "1234");
    EXPECT_EQ(page->Spin_GetValue(spin), 1234);
}

TEST_F(Keys, ThePageGoesAlongInAGridThatIsLongerThanTheWindow)
{
    // Forty rows of 30 and the heading make a sheet 1220 high. Like the grid of 1200, it is taller
    // than the window, so the page can scroll.
    const int sheet = AddSheet(310, 0, 40);
    const int grid = AddGrid(0, 0, 300, 1200);
    page->Grid_SetRowCount(grid, 50);
    page->RefreshScrollWnd();
    const auto scrolled = [&] {
        int x, y;
        page->GetScrollPos32(x, y);
        return y;
    };
    Click(Child(grid), 30, 490); // half in view
    EXPECT_EQ(scrolled(), 0) << "a click leaves the page where it is";
    Press(VK_DOWN);
    EXPECT_GT(scrolled(), 0);
    Press(VK_CONTROL, VK_HOME);
    // Not necessarily 0: it is enough that row 1 is in view, and the heading above it may stay out
    // of sight.
    EXPECT_LT(scrolled(), 30) << "the first row, below the heading";
    int text = -1;
    page->Edit_AddWnd(620, 0, 60, 1200, text, "");
    // Has to come before the text, which consists of 60 line breaks that the caret can walk
    // through.
    page->Edit_SetSingleLine(text, false);
    page->Edit_AddText(text, std::string(60, '\n').c_str(), 0, 10, "宋体", false, false, false);
    page->UGrid_GotoCell(sheet, 0, 0);
    for (const int id : {sheet, text}) {
        // Back to the top for each control, so that the distance measured was caused by its own
        // keys.
        page->SetScrollPos32(0, 0);
        page->SetFocusWnd(id);
        for (int row = 0; row < 40; ++row)
            Press(VK_DOWN);
        EXPECT_GT(scrolled(), 100) << id;
    }
}

// The second press of a double click belongs to the page on which the first one was.
TEST_F(Keys, ADoubleClickOnNextDoesNotConfirmTheNextPage)
{
    const int next = AddButton(0, 0, "下一步");
    Pump();
    // Runs while the host is being told of the first press. The button is recycled and the new one
    // appears at the same place with the same id, so neither tells the two apart; the second press
    // of the double click has to be dropped for another reason.
    listener.meanwhile = [&] {
        page->RecycleWndPool(true);
        ASSERT_EQ(AddButton(0, 0, "确认"), next);
    };
    DoubleClick({}, 20, 10);
    const std::string once = "OnButtonClicked " + std::to_string(next) + "\n";
    EXPECT_EQ(listener.Take(), once);
    // A separate click afterwards does count, so the new button has not been left deaf.
    Click({}, 20, 10);
    EXPECT_EQ(listener.Take(), once);
}

// --- a page in a dialog ---

constexpr UINT kOrder = 9101;
// Button 1 is IDOK. The radio button and OK are both tab stops, and the page is later put between
// them. The radio button's letter S is also used by a button on the page.
constexpr char8_t kOrderText[] = u8R"dialog(
size 300 200
caption "委托"
style WS_POPUP WS_CAPTION
button 101 5   5 60 14 "买入(&S)" BS_AUTORADIOBUTTON WS_TABSTOP
button 1   5 180 60 14 "确定" BS_DEFPUSHBUTTON WS_TABSTOP
)dialog";

class KeysInADialog : public Keys
{
protected:
    // The resource is registered once for all tests of this class, through the static variables.
    // Its end leaves out the terminating zero of the literal.
    KeysInADialog()
    {
        static const auto* const text = reinterpret_cast<const char*>(kOrderText);
        static const EmbeddedResource resource {"dialog", kOrder, text, text + sizeof kOrderText - 1};
        static const bool isRegistered = (RegisterResources(&resource, 1), true);
        EXPECT_TRUE(isRegistered && dialog.Create(kOrder, &host));
        dialog.ShowWindow(SW_SHOW);
        container->SetParent(&dialog);
        // Placing the page behind the radio button in the window order also sets its turn for Tab:
        // radio button, page, OK.
        container->SetWindowPos(dialog.GetDlgItem(101), 0, 30, 400, 150, 0);
    }
    // The page lives in a window of the dialog, so it goes first, while the member dialog still
    // exists. The exchange leaves a null pointer for the base class.
    ~KeysInADialog() override { DeleteZAMContainerInstance(std::exchange(page, nullptr)); }
    // Windows on the page have control ids from 15000 up: 15003 gives 3. The dialog's own come
    // back negative, so OK is -1 and cannot be confused with window 1.
    int Focus() const // a window on the page by its id, or one of the dialog's
    {
        const int id = ::GetDlgCtrlID(::GetFocus());
        return id > 15000 ? id - 15000 : -id;
    }
    CDialog dialog;
};

TEST_F(KeysInADialog, TabGoesThroughThePageAndOn)
{
    const int first = AddButton(0, 0), second = AddButton(0, 30), third = AddButton(0, 60);
    // Not the order in which the buttons were made, so the list must be what decides.
    std::vector<int> order {third, first, second};
    page->SetWndTabList(order);
    dialog.GetDlgItem(101)->SetFocus();
    // Starts on the radio button, passes through the page to OK, and comes round to the radio
    // button and the page again. Going back then starts from the third button, the page's first
    // stop.
    for (const int next : {third, first, second, -IDOK, -101, third}) {
        Press(VK_TAB);
        EXPECT_EQ(Focus(), next);
    }
    for (const int previous : {-101, -IDOK, second, first}) {
        Press(VK_SHIFT, VK_TAB);
        EXPECT_EQ(Focus(), previous);
    }
}

TEST_F(KeysInADialog, ItsHabitsEndWhereThePageBegins)
{
    int radio = -1;
    page->Radio_AddWnd(0, 0, 80, 20, radio, "市价");
    page->Radio_SetGroupID(radio, 1);
    const int sell = AddButton(0, 30, "卖出(&S)"), hidden = AddButton(0, 60, "撤单(&C)");
    page->MoveWndRect(hidden, 0, 0, 0, 0, true);
    page->SetFocusWnd(sell);
    Pump();
    listener.Take();
    // In a dialog the arrows move between the buttons of a group and may choose a radio button. On
    // the page they must leave the focus where it is.
    for (const int arrow : {VK_UP, VK_DOWN, VK_LEFT, VK_RIGHT}) {
        Press(arrow);
        EXPECT_EQ(Focus(), sell);
    }
    // The button with the letter C has no size any more, so its letter must not press it.
    Press(VK_MENU, 'C');
    EXPECT_EQ(listener.Take(), "");
    // Both the page's button and the dialog's radio button have the letter S. With the focus on
    // the page, the page's wins and the radio button stays unchecked.
    Press(VK_MENU, 'S');
    EXPECT_EQ(listener.Take(), "OnButtonClicked " + std::to_string(sell) + "\n");
    EXPECT_FALSE(dialog.IsDlgButtonChecked(101));
    dialog.GetDlgItem(IDOK)->SetFocus();
    Press(VK_MENU, 'S');
    EXPECT_TRUE(dialog.IsDlgButtonChecked(101)) << "from there the dialog's own comes first";
}

// --- a page on another page's window ---

TEST_F(Keys, APageWithinAPageHasItsOwn)
{
    int around = -1;
    page->Button_AddWnd(0, 100, 400, 300, around, "");
    const int after = AddButton(0, 450);
    const CRect place(0, 0, 300, 200);
    // The inner page stands on a button of the outer one and has a listener of its own.
    IZAMContainer* const inner = CreateZAMContainerInstance(Child(around), &place, 0);
    Listener ears;
    dynamic_cast<CZAMContainer*>(inner)->RegisterContainerListener(&ears);
    int ids[2];
    for (int i = 0; i < 2; ++i)
        inner->Button_AddWnd(0, 30 * i, 80, 24, ids[i], "卖出");
    inner->SetFocusWnd(ids[0]);
    Press(VK_TAB);
    EXPECT_EQ(::GetDlgCtrlID(::GetFocus()), 15000 + ids[1]);
    // From the last window of the inner page, Tab goes on in the outer page, to the window after
    // the one that carries the inner page.
    Press(VK_TAB);
    EXPECT_EQ(GetFocus(), Child(after)->m_hWnd);
    listener.Take();
    RightClick({}, 200, 120);
    // Only the inner page's listener hears of the click, with -1 in place of a window's id.
    EXPECT_EQ(ears.Take(), "OnRButtonUp -1 200 120\n");
    EXPECT_EQ(listener.Take(), "");
    // Deleted by hand while its listener and the button that it stands on still exist.
    DeleteZAMContainerInstance(inner);
}

}
