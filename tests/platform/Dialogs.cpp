// Dialogs as a person fills them in, by keyboard and pointer.
#include "testing/Testing.h"

#include "commctrl.h"
#include "win/module.h"

namespace {

constexpr UINT kOrder = 9001, kPanel = 9002, kBroken = 9003;
// The ids have to match the numbers in kOrderText. The three radio buttons follow each other, and
// OrderDialog::side counts from kBuy.
enum : int { kName = 101, kCount, kBuy, kSell, kSwap, kAgree };

// Places and sizes are in dialog units. The three radio buttons form one group, from the WS_GROUP
// of 103 up to the one of 106, which is what the arrow keys and DDX_Radio go by.
constexpr char8_t kOrderText[] = u8R"dialog(
size 200 100
caption "委托"
font 9 "宋体"
style WS_POPUP WS_CAPTION WS_SYSMENU DS_CENTER
static -1   5 7 40 8   "代码(&C)"
edit 101   50 5 60 12  "" WS_TABSTOP WS_BORDER ES_AUTOHSCROLL
static -1   5 22 40 8  "数量(&N)"
edit 102   50 20 60 12 "" WS_TABSTOP WS_BORDER ES_AUTOHSCROLL
button 103  5 40 40 10 "买入" BS_AUTORADIOBUTTON WS_GROUP WS_TABSTOP
button 104 50 40 40 10 "卖出" BS_AUTORADIOBUTTON
button 105 95 40 40 10 "置换" BS_AUTORADIOBUTTON WS_DISABLED
button 106  5 55 60 10 "同意(&A)" BS_AUTOCHECKBOX WS_GROUP WS_TABSTOP
button 1   60 80 50 14 "确定" BS_DEFPUSHBUTTON WS_TABSTOP
button 2  120 80 50 14 "取消" WS_TABSTOP
)dialog";
constexpr char8_t kPanelText[] = u8R"dialog(
size 111 134
font 8 "宋体"
style WS_CHILD WS_VISIBLE
static 7015 4 2 16 8 "卖五" hidden
)dialog";
constexpr char8_t kBrokenText[] = u8R"dialog(
size 50 50
style WS_POPUP
"NoSuchClass" 1 0 0 9 9 ""
)dialog";

// Hands over pointers into the text, so it has to be an array that lives as long as the resource;
// N - 1 leaves out the closing null.
template <size_t N> EmbeddedResource dialogResource(UINT id, const char8_t (&text)[N])
{
    const auto* bytes = reinterpret_cast<const char*>(text);
    return {"dialog", static_cast<WORD>(id), bytes, bytes + N - 1};
}
const EmbeddedResource g_resources[] = {dialogResource(kOrder, kOrderText), dialogResource(kPanel, kPanelText),
                                        dialogResource(kBroken, kBrokenText)};

// Moves its fields to the controls when it opens and back, with checks, on OK. Each DDV call
// follows the DDX call of its control, because a failed check puts the focus on the control
// exchanged last. side is the index in the radio group: 0 for kBuy, 1 for kSell.
class OrderDialog : public CDialog
{
public:
    OrderDialog() : CDialog(kOrder) {}
    CString name = "600000";
    int count = 100, side = 0, agreed = 0;

    HWND Item(int id) const { return ::GetDlgItem(m_hWnd, id); }
    int Focus() const { return ::GetDlgCtrlID(::GetFocus()); }

private:
    void DoDataExchange(CDataExchange* exchange) override
    {
        DDX_Text(exchange, kName, name);
        DDV_MaxChars(exchange, name, 6);
        DDX_Text(exchange, kCount, count);
        DDV_MinMaxInt(exchange, count, 1, 1000000);
        DDX_Radio(exchange, kBuy, side);
        DDX_Check(exchange, kAgree, agreed);
    }
};

class Dialogs : public DesktopTest
{
protected:
    // Runs once for the suite, before a test opens a dialog by id, whereas order is made anew for
    // each test.
    static void SetUpTestSuite() { RegisterResources(g_resources, std::size(g_resources)); }
    OrderDialog order;
};

// The steps run one after another while DoModal blocks, so the effect of a Tab is checked at the
// start of the next one.
TEST_F(Dialogs, APersonFillsItInByKeyboard)
{
    Meanwhile([&] {
        CRect client;
        order.GetClientRect(client);
        // With base units of 6 by 12 pixels, 200 * 6 / 4 = 300 and 100 * 12 / 8 = 150.
        EXPECT_EQ(client, CRect(0, 0, 300, 150)) << "dialog units";
        EXPECT_FALSE(host.IsWindowEnabled());
        EXPECT_EQ(order.Focus(), kName);
        Type("600036"); // the old text is selected, so it goes
        Press(VK_TAB);
    });
    Meanwhile([&] {
        EXPECT_EQ(order.Focus(), kCount);
        Type("2500");
        Press(VK_TAB);
    });
    Meanwhile([] { Press(VK_RIGHT); }); // sell; the next one sleeps
    Meanwhile([] { Press(VK_TAB); });
    Meanwhile([] { Press(VK_SPACE); });
    // The focus is on the check box, yet Return presses the default button.
    Meanwhile([] { Press(VK_RETURN); });
    EXPECT_EQ(order.DoModal(), IDOK);
    EXPECT_EQ(order.name, "600036");
    EXPECT_EQ(order.count, 2500);
    EXPECT_EQ(order.side, 1);
    EXPECT_EQ(order.agreed, 1);
    EXPECT_TRUE(host.IsWindowEnabled());
    EXPECT_EQ(::GetActiveWindow(), host.m_hWnd);
}

TEST_F(Dialogs, AHeldKeyPressesNothingThatItHasOpened)
{
    Meanwhile([] {
        // The second A is a repeat of the held key; if it counted, agreed would go back to 0.
        HoldKey(VK_MENU);
        for (int times = 0; times < 2; ++times)
            HoldKey('A');
        LetKeyGo('A');
        LetKeyGo(VK_MENU);
    });
    Meanwhile([] { Press(VK_RETURN); });
    order.DoModal();
    EXPECT_EQ(order.agreed, 1);
    for (const int key : {VK_RETURN, VK_ESCAPE, VK_SPACE}) {
        SCOPED_TRACE(key);
        // Held since before the dialog opens: neither its repeats nor its release may close the
        // dialog, only a new press.
        HoldKey(key);
        Meanwhile([&] {
            if (key == VK_SPACE)
                ::SetFocus(order.Item(IDOK));
            HoldKey(key);
            HoldKey(key);
        });
        Meanwhile([=] { LetKeyGo(key); });
        Meanwhile([&] {
            EXPECT_TRUE(order.m_hWnd);
            Press(key);
        });
        order.DoModal();
    }
}

TEST_F(Dialogs, EscapeEndsADragFirst)
{
    // The pointer's button goes down on OK. The first Escape ends that press, so letting go clicks
    // nothing, and the second one closes the dialog; IDOK as the result would mean that the click
    // got through.
    Meanwhile([&] { Hold({order.Item(IDOK)}, 5, 5); });
    Meanwhile([] { Press(VK_ESCAPE); });
    Meanwhile([] { LetGo(); });
    Meanwhile([&] {
        EXPECT_TRUE(order.m_hWnd);
        Press(VK_ESCAPE);
    });
    EXPECT_EQ(order.DoModal(), IDCANCEL);
}

TEST_F(Dialogs, ReturnPressesTheButtonOfAPageWithin)
{
    struct Page : CWnd
    {
        int pressed = 0;
        BOOL OnCommand(WPARAM id, LPARAM) override { return pressed = LOWORD(id); }
    } page;
    CButton button;
    Meanwhile([&] {
        page.CreateEx(WS_EX_CONTROLPARENT, AfxRegisterWndClass(0), "", WS_CHILD | WS_VISIBLE, CRect(0, 100, 50, 150),
                      &order, 1000);
        // Has the id of the dialog's own OK button, but its command goes to page, its parent.
        button.Create("撤单", WS_CHILD | WS_VISIBLE | WS_TABSTOP, CRect(0, 0, 50, 20), &page, IDOK);
        ::SendMessage(order, WM_NEXTDLGCTL, reinterpret_cast<WPARAM>(button.m_hWnd), TRUE);
        Press(VK_RETURN);
    });
    Meanwhile([&] {
        EXPECT_EQ(page.pressed, IDOK);
        EXPECT_TRUE(order.m_hWnd) << "it has a button with the same id";
        Press(VK_ESCAPE);
    });
    EXPECT_EQ(order.DoModal(), IDCANCEL);
}

TEST_F(Dialogs, WrongInputIsNamedAndTheDialogStays)
{
    Meanwhile([&] {
        ::SetFocus(order.Item(kCount));
        ::SetWindowText(order.Item(kCount), "many");
        // Laid ready before the click, because the message box about the wrong number opens inside
        // it.
        Answer(IDOK);
        Click(order.Item(IDOK));
    });
    Meanwhile([&] {
        EXPECT_EQ(Asked().text, "请键入一个整数。");
        EXPECT_EQ(order.Focus(), kCount);
        ::SetWindowText(order.Item(kCount), "0");
        Answer(IDOK);
        Press(VK_RETURN);
    });
    Meanwhile([] {
        EXPECT_EQ(Asked().text, "请键入在 1 和 1000000 之间的整数。");
        Press(VK_ESCAPE);
    });
    EXPECT_EQ(order.DoModal(), IDCANCEL);
}

TEST_F(Dialogs, TabGoesRoundAndLettersLeadToTheirControls)
{
    ASSERT_TRUE(order.Create(kOrder, &host));
    order.ShowWindow(SW_SHOW);
    ::SetFocus(order.Item(kName));
    std::vector<int> visited;
    for (int i = 0; i < 6; ++i) {
        Press(VK_TAB);
        visited.push_back(order.Focus());
    }
    // The radio group is a single stop, at its checked button, and the disabled kSwap is none;
    // after IDCANCEL the round starts again.
    EXPECT_EQ(visited, (std::vector<int> {kCount, kBuy, kAgree, IDOK, IDCANCEL, kName}));
    Press(VK_SHIFT, VK_TAB);
    EXPECT_EQ(order.Focus(), IDCANCEL);
    // N belongs to a static text, which cannot take the focus and passes it to the next control.
    Press(VK_MENU, 'N');
    EXPECT_EQ(order.Focus(), kCount);
    Press(VK_MENU, 'A');
    EXPECT_EQ(order.IsDlgButtonChecked(kAgree), BST_CHECKED);
    EXPECT_EQ(order.GetDefID(), UINT(IDOK));

    const auto isMarked = [&](int id) {
        return (::GetWindowLong(order.Item(id), GWL_STYLE) & BS_TYPEMASK) == BS_DEFPUSHBUTTON;
    };
    EXPECT_TRUE(isMarked(IDOK));
    Hold(order.Item(IDCANCEL), 5, 5);
    EXPECT_TRUE(isMarked(IDCANCEL) && !isMarked(IDOK)) << "Enter would press what has the focus";
    // Moved off the button first, as letting go on it would be a click and close the dialog.
    MoveTo(order.Item(kName), 5, 5);
    LetGo();
    Click(order.Item(kName), 5, 5);
    EXPECT_TRUE(isMarked(IDOK) && !isMarked(IDCANCEL));
}

TEST_F(Dialogs, AnyWindowWithControlsHearsTheKeys)
{
    CEdit first, second;
    first.Create(WS_CHILD | WS_VISIBLE | WS_TABSTOP, CRect(0, 0, 50, 20), &host, 1);
    second.Create(WS_CHILD | WS_VISIBLE | WS_TABSTOP, CRect(0, 30, 50, 50), &host, 2);
    second.SetWindowText("600000");
    first.SetFocus();
    MSG tab {first, WM_KEYDOWN, VK_TAB};
    EXPECT_TRUE(IsDialogMessage(host, &tab));
    EXPECT_EQ(GetFocus(), second.m_hWnd);
    // GetSel has the start in the low word and the end in the high one: all six characters are
    // selected on arrival by Tab.
    EXPECT_EQ(second.GetSel(), DWORD(MAKELONG(0, 6)));
}

TEST_F(Dialogs, ArrowsPassTextsAndEnterPressesTheButtonThatTheyReach)
{
    CButton buy, sell;
    CStatic text;
    buy.Create("", WS_CHILD | WS_VISIBLE, CRect(0, 0, 50, 20), &host, 11);
    text.Create("", WS_CHILD | WS_VISIBLE, CRect(0, 30, 50, 50), &host);
    sell.Create("", WS_CHILD | WS_VISIBLE, CRect(0, 60, 50, 80), &host, 12);
    buy.SetFocus();
    MSG down {buy, WM_KEYDOWN, VK_DOWN}, enter {sell, WM_KEYDOWN, VK_RETURN};
    EXPECT_TRUE(IsDialogMessage(host, &down));
    EXPECT_EQ(GetFocus(), sell.m_hWnd);
    MessageLog log(host, {WM_COMMAND});
    EXPECT_TRUE(IsDialogMessage(host, &enter));
    EXPECT_TRUE(log.Has("12")) << log.Take();
}

TEST_F(Dialogs, APageWithoutATemplateHasOneDefaultButton)
{
    CWnd page;
    page.Create("#32770", "", WS_CHILD | WS_VISIBLE, CRect(0, 0, 300, 100), &host, 1);
    CButton plain, preset, choice;
    const DWORD style = WS_CHILD | WS_VISIBLE | WS_TABSTOP;
    plain.Create("", style, CRect(0, 0, 50, 20), &page, 11);
    preset.Create("", style | BS_DEFPUSHBUTTON, CRect(60, 0, 110, 20), &page, 12);
    choice.Create("", style | BS_AUTOCHECKBOX, CRect(120, 0, 170, 20), &page, 13);
    const auto isDefault = [](CButton& b) { return (b.SendMessage(WM_GETDLGCODE) & DLGC_DEFPUSHBUTTON) != 0; };

    page.SendMessage(WM_NEXTDLGCTL, reinterpret_cast<WPARAM>(plain.m_hWnd), TRUE);
    EXPECT_TRUE(isDefault(plain) && !isDefault(preset));
    // A check box cannot be a default button, so the mark goes back to preset, and Return on the
    // check box presses 12.
    page.SendMessage(WM_NEXTDLGCTL, reinterpret_cast<WPARAM>(choice.m_hWnd), TRUE);
    EXPECT_TRUE(!isDefault(plain) && isDefault(preset));
    MessageLog log(page, {WM_COMMAND});
    MSG enter {choice, WM_KEYDOWN, VK_RETURN};
    EXPECT_TRUE(IsDialogMessage(page, &enter));
    EXPECT_TRUE(log.Has("12")) << log.Take();
}

TEST_F(Dialogs, APanelOfAnotherWindowKeepsItsTemplatesSize)
{
    CDialog panel;
    ASSERT_TRUE(panel.Create(kPanel, &host));
    CRect client;
    panel.GetClientRect(client);
    // 111 * 6 / 4 = 166.5 and 134 * 11 / 8 = 184.25, each rounded to the nearest pixel.
    EXPECT_EQ(client.Size(), CSize(167, 184)); // 8 points: units of 6 by 11
    EXPECT_EQ(panel.GetParent(), &host);
    EXPECT_FALSE(panel.GetDlgItem(7015)->IsWindowVisible());
    CRect place(0, 0, 4, 8);
    panel.MapDialogRect(place);
    EXPECT_EQ(place, CRect(0, 0, 6, 11));
}

TEST_F(Dialogs, WhatCannotBeOpenedFails)
{
    CDialog dialog;
    EXPECT_FALSE(dialog.Create(4711, &host));
    // One control of an unknown class is enough to make the whole creation fail.
    EXPECT_FALSE(dialog.Create(kBroken, &host));
    CDialog modal(4711);
    // There is no such template, so no window opens, and the owner must not stay disabled.
    EXPECT_EQ(modal.DoModal(), -1);
    EXPECT_TRUE(host.IsWindowEnabled());
}

TEST_F(Dialogs, AMessageBoxIsAWindowWithChoices)
{
    // Each row has the box's type, the keys pressed one after another, and the answer they lead
    // to. In the MB_YESNO row Escape must do nothing; the box stays until N.
    const struct
    {
        UINT type;
        std::vector<int> keys;
        int answer;
    } cases[] = {
        {MB_OK, {VK_RETURN}, IDOK},
        {MB_OK, {VK_ESCAPE}, IDOK},
        {MB_OKCANCEL, {VK_ESCAPE}, IDCANCEL},
        {MB_YESNO, {VK_ESCAPE, 'N'}, IDNO}, // it wants an answer
        {MB_YESNOCANCEL | MB_DEFBUTTON2, {VK_RETURN}, IDNO},
        {MB_YESNOCANCEL, {VK_RIGHT, VK_RIGHT, VK_RETURN}, IDCANCEL},
        {MB_RETRYCANCEL, {'R'}, IDRETRY},
    };
    for (const auto& c : cases) {
        // One step for each key, queued before the box blocks; key is copied because the loop
        // variable is gone when the step runs.
        for (int key : c.keys)
            Meanwhile([key] { Press(key); });
        EXPECT_EQ(host.MessageBox("文件已存在，是否覆盖？", "提示", c.type | MB_ICONQUESTION), c.answer) << c.type;
    }
    Meanwhile([&] {
        CWnd* box = CWnd::GetActiveWindow();
        CString caption, text;
        box->GetWindowText(caption);
        // 0xFFFF is the id of the text in a message box.
        box->GetDlgItemText(0xFFFF, text);
        EXPECT_EQ(caption, "提示");
        EXPECT_EQ(text, "文件已存在，是否覆盖？");
        EXPECT_EQ(::GetWindow(box->m_hWnd, GW_OWNER), host.m_hWnd);
        Click(::GetDlgItem(box->m_hWnd, IDYES));
    });
    EXPECT_EQ(host.MessageBox("文件已存在，是否覆盖？", "提示", MB_YESNO), IDYES);
}

}
