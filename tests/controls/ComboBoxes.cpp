/*
 * Exercises a combo box whose items carry check marks, and one that posts messages to a registered
 * window. The fixture creates the checked one under the host with three items; tests click at
 * positions worked out from the field's rectangle and read the marks back as a string. A
 * MessageLog has to exist before the input whose messages it counts.
 */
#include "testing/Testing.h"

#include "controls/combos/CheckComboBox.h"
#include "controls/combos/XComboBox.h"

namespace {
constexpr UINT kSelected = WM_USER + 10, kClicked = WM_USER + 11, kFocus = WM_USER + 17, kEdited = WM_USER + 24,
               kOpened = WM_USER + 22, kClosed = WM_USER + 23;
constexpr DWORD kStyle = WS_CHILD | WS_VISIBLE | WS_VSCROLL | WS_TABSTOP | CBS_HASSTRINGS;

class CheckComboBoxTest : public DesktopTest
{
protected:
    CheckComboBoxTest()
    {
        combo->Create(kStyle, CRect(10, 10, 210, 300), &host, 5);
        combo->RegisterItemClickNotify(host, kClicked);
        for (const char* item : {"上证", "深证", "港股"})
            combo->AddString(item);
        Pump();
    }
    std::string Checks()
    {
        std::string checks;
        for (int i = 0; i < combo->GetCount(); ++i)
            checks += combo->GetCheck(i) ? 'x' : '.';
        return checks;
    }
    // The point is the middle of the row: for item 2 it lies 1 + 2 * height + height / 2 below the
    // field. This holds only while the list is not scrolled.
    void ClickItem(int item, int x) // in the open list, under the field
    {
        CRect field;
        combo->GetWindowRect(field);
        const int height = combo->GetItemHeight(item);
        Click({}, field.left + 1 + x, field.bottom + 1 + item * height + height / 2);
    }
    // Held by pointer so that a test can delete the control from inside one of its own
    // notifications.
    std::unique_ptr<CCheckComboBox> combo = std::make_unique<CCheckComboBox>();
};
}

TEST_F(CheckComboBoxTest, ChecksFollowTheirItems)
{
    EXPECT_EQ(combo->GetCurSel(), 0) << "drawn, it shows an item";
    EXPECT_FALSE(combo->SetCheck(1, TRUE));
    // The mark on item 1 has to move on to index 2 with its item, hence "..x.".
    combo->InsertString(1, "北证");
    EXPECT_EQ(Checks(), "..x.");
    combo->DeleteString(0);
    EXPECT_EQ(Checks(), ".x.");
    // One insertion and one deletion leave three items, so -1 and 3 are the nearest indexes
    // outside 0 to 2.
    for (const int none : {-1, 3}) {
        EXPECT_FALSE(combo->SetCheck(none, TRUE));
        EXPECT_FALSE(combo->GetCheck(none));
    }
    combo->CheckAll(TRUE);
    EXPECT_EQ(Checks(), "xxx");
    combo->ResetContent();
    // Lets the control paint while it has no items, the state from which it must select again.
    Pump();
    combo->AddString("上证");
    EXPECT_EQ(Checks(), ".");
    Pump();
    EXPECT_EQ(combo->GetCurSel(), 0) << "also after it was seen empty";

    combo->CheckAll(TRUE);
    combo->DestroyWindow();
    combo->Create(kStyle, CRect(10, 10, 210, 300), &host, 5);
    EXPECT_FALSE(combo->GetCheck(0)) << "the earlier window's";
}

TEST_F(CheckComboBoxTest, TheListStaysOpenForBoxes)
{
    MessageLog log(host, {kClicked});
    Click(*combo, 190, 8);
    // An x of 6 hits the box and toggles it; 80, further down, hits the text, which selects and
    // closes without touching the marks.
    ClickItem(1, 6);
    ClickItem(2, 6);
    EXPECT_TRUE(combo->GetDroppedState());
    EXPECT_EQ(Checks(), ".xx");
    EXPECT_EQ(log.Count("posted"), 2);
    Press(VK_SPACE);
    EXPECT_EQ(Checks(), ".x.");
    ClickItem(1, 80);
    EXPECT_FALSE(combo->GetDroppedState());
    EXPECT_EQ(combo->GetCurSel(), 1);
    EXPECT_EQ(Checks(), ".x.");
}

TEST_F(CheckComboBoxTest, TheFieldHasABoxToo)
{
    Click(*combo, 10, 8);
    EXPECT_EQ(Checks(), "x..");
    EXPECT_FALSE(combo->GetDroppedState());
    Press(VK_SPACE);
    EXPECT_EQ(Checks(), "...");
}

TEST_F(CheckComboBoxTest, MayBeDeletedByWhoeverHearsOfIt)
{
    struct Owner : CWnd
    {
        std::function<void()> end;
        BOOL OnCommand(WPARAM wParam, LPARAM) override
        {
            // Opening the list sends other codes first; only a zero high word deletes the combo.
            if (HIWORD(wParam) == 0)
                end();
            return TRUE;
        }
    } owner;
    owner.Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(0, 0, 600, 500), &host, 9);
    owner.end = [&] { combo.reset(); };
    combo->SetParent(&owner);
    Click(*combo, 190, 8);
    ClickItem(1, 6);
    EXPECT_EQ(combo, nullptr);
}

TEST_F(DesktopTest, AComboBoxTellsWhomItsOwnerNames)
{
    CXComboBox combo;
    combo.Create(kStyle | CBS_DROPDOWN, CRect(10, 10, 210, 300), &host, 5);
    combo.AddString("限价");
    combo.AddString("市价");
    combo.RegisterSelChangeNotify(host, kSelected, 42);
    combo.RegisterFocusNotify(host, kFocus, 43);
    combo.RegisterEditChangeNotify(host, kEdited, 44);
    MessageLog log(host, {kSelected, kFocus, kEdited});
    combo.SetFocus();
    Press(VK_DOWN);
    Type("1");
    host.SetFocus();
    Pump();
    // The sum over all three ids for the whole sequence.
    EXPECT_EQ(log.Count("posted"), 4);
    combo.RegisterFocusNotify(nullptr, 0, 0);
    log.Take();
    combo.SetFocus();
    Pump();
    EXPECT_EQ(log.Take(), "");
}
