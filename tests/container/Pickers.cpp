#include "ContainerFixture.h"

#include "kernel/Clock.h"

namespace {

class PickerListener : public Listener
{
public:
    std::string last;
    void OnComboSelChanged(int, int item, const std::string& text) override { last = std::to_string(item) + text; }
    void OnSpinPosChanged(int, int value) override { last = std::to_string(value); }
    void OnComboTreeCheck(int, const std::string& path, bool on) override { last = path + (on ? "+" : "-"); }
    void OnXPagingItemClicked(int, int page) override { last = std::to_string(page); }
};

class PickerFamiliesTest : public ContainerTest
{
protected:
    PickerFamiliesTest() { container->RegisterContainerListener(&told); }
    PickerListener told;
    int id = -1;
};

TEST_F(PickerFamiliesTest, CombosStandInTheirHeightAndComeBackAsNew)
{
    ASSERT_TRUE(page->Combo_AddWnd(10, 10, 120, 20, id, true));
    const int first = id;
    page->Combo_AddString(id, "限价");
    page->Combo_AddString(id, "市价");
    CRect place;
    Child(id)->GetWindowRect(place);
    EXPECT_LT(place.Height(), 30);
    std::string text = "before";
    EXPECT_TRUE(page->Combo_GetLBText(id, 9, text));
    EXPECT_EQ(text, "");
    page->SetFocusWnd(id);
    Press(VK_DOWN);
    EXPECT_EQ(told.last, "0限价");
    page->RecycleWnd(id);
    EXPECT_FALSE(Child(first)->IsWindowVisible());
    ASSERT_TRUE(page->Combo_AddWnd(10, 10, 120, 20, id, false));
    EXPECT_NE(id, first) << "one to type in";
    ASSERT_TRUE(page->Combo_AddWnd(10, 10, 120, 20, id, true));
    EXPECT_EQ(id, first);
    EXPECT_TRUE(Child(id)->IsWindowVisible());
    EXPECT_EQ(page->Combo_GetCount(id), 0);

    ASSERT_TRUE(page->CheckCombo_AddWnd(10, 50, 120, 20, id, ""));
    page->CheckCombo_AddString(id, "上证");
    EXPECT_FALSE(page->CheckCombo_SetCheck(id, 0, true));
    EXPECT_TRUE(page->CheckCombo_SetCheck(id, 0, true));
    EXPECT_FALSE(page->CheckCombo_GetCheck(id, 5));
    EXPECT_FALSE(page->Combo_ResetContent(id)) << "of another kind";
}

TEST_F(PickerFamiliesTest, CombosWithTreesReportPathsAndKeepTheirBoxes)
{
    ASSERT_TRUE(page->ComboTree_AddWnd(10, 10, 200, 22, id, true));
    const int boxes = id;
    EXPECT_EQ(page->ComboTree_AddString(id, "沪深/银行"), 1);
    EXPECT_EQ(page->ComboTree_AddString(id, "沪深/银行"), 0);
    Click(Child(id), 190, 8);
    Click({}, 10 + 30, 32 + 10); // the root item's box
    EXPECT_EQ(told.last, "沪深+");
    EXPECT_TRUE(page->ComboTree_IsItemChecked(id, "沪深/银行"));
    page->RecycleWnd(id);
    ASSERT_TRUE(page->ComboTree_AddWnd(10, 10, 200, 22, id, false));
    EXPECT_NE(id, boxes);
    EXPECT_FALSE(page->ComboTree_SetCheck(id, "沪深", true));
    ASSERT_TRUE(page->ComboTree_AddWnd(10, 10, 200, 22, id, true));
    EXPECT_EQ(id, boxes);
}

TEST_F(PickerFamiliesTest, DatesFromThePoolAreTodaysAndBeginWithTheYear)
{
    int calendar = -1;
    const auto open = [&] {
        ASSERT_TRUE(page->DateTime_AddWnd(0, 0, 120, 24, id, 0, false));
        ASSERT_TRUE(page->MonthCal_AddWnd(0, 30, 240, 200, calendar));
        page->SetFocusWnd(id);
        Type("2025");
        Press(VK_RIGHT);
        std::string date, time, day;
        page->DateTime_GetDateTime(id, date, time);
        page->MonthCal_GetCurSel32(calendar, day);
        told.last = date + " " + day;
    };
    open();
    EXPECT_EQ(told.last, "20250102 20240102");
    page->RecycleWndPool(true);
    kernel::AdvanceClock(24 * 60 * 60 * 1000);
    open();
    EXPECT_EQ(told.last, "20250103 20240103");
}

TEST_F(PickerFamiliesTest, TabGoesFromFieldToField)
{
    int spin, tree, date;
    page->Spin_AddWnd(10, 10, 120, 24, spin);
    page->ComboTree_AddWnd(10, 50, 120, 24, tree, false);
    page->DateTime_AddWnd(10, 90, 120, 24, date, 0, false);
    page->SetFocusWnd(spin);
    const auto expect = [&](int id) {
        const HWND focus = GetFocus(), window = Child(id)->m_hWnd;
        EXPECT_TRUE(focus == window || IsChild(window, focus)) << id;
    };
    for (const int next : {tree, date, spin, tree}) {
        Press(VK_TAB);
        expect(next);
    }
    for (const int before : {spin, date, tree}) {
        Press(VK_SHIFT, VK_TAB);
        expect(before);
    }
}

TEST_F(PickerFamiliesTest, NumbersAndDatesComeBackWithoutTheirRanges)
{
    page->Spin_AddWnd(10, 10, 120, 24, id);
    page->Spin_SetRange(id, 0, 1000000);
    page->Spin_SetValue(id, 100000, true);
    EXPECT_EQ(told.last, "100000");
    page->RecycleWnd(id);
    page->Spin_AddWnd(10, 10, 120, 24, id);
    int from = -1, to = -1;
    page->Spin_GetRange(id, from, to);
    EXPECT_EQ(from + to + page->Spin_GetValue(id), 0);

    page->DateTime_AddWnd(10, 50, 120, 24, id, 0, false);
    const int first = id;
    EXPECT_TRUE(page->DateTime_SetRange32(id, "20200101", "", "20201231", ""));
    page->RecycleWnd(id);
    page->DateTime_AddWnd(10, 50, 120, 24, id, 2, false);
    EXPECT_NE(id, first) << "a time has arrows";
    page->DateTime_AddWnd(10, 50, 120, 24, id, 1, false);
    EXPECT_EQ(id, first);
    EXPECT_TRUE(page->DateTime_SetDateTime(id, "20240229", "093000"));
    std::string date, time;
    page->DateTime_GetDateTime(id, date, time);
    EXPECT_EQ(date + time, "20240229093000");

    page->MonthCal_AddWnd(10, 90, 240, 200, id);
    EXPECT_TRUE(page->MonthCal_SetCurSel32(id, "20240305"));
    page->MonthCal_GetCurSel32(id, date);
    EXPECT_EQ(date, "20240305");
    EXPECT_FALSE(page->MonthCal_SetColor32(id, 6, 0));
    page->RecycleWnd(id);
    page->MonthCal_AddWnd(10, 90, 240, 200, id);
    page->MonthCal_GetCurSel32(id, date);
    EXPECT_EQ(date, "20240102") << "today";
}

TEST_F(PickerFamiliesTest, PagersReportThePage)
{
    page->XPaging_AddWnd(0, 10, 600, 24, id);
    page->XPaging_SetTotalPageNum(id, 10);
    EXPECT_FALSE(page->XPaging_SetCurPageNo(id, 11));
    int width = 0, height = 0;
    page->XPaging_GetReqSize(id, width, height);
    EXPECT_EQ(height, 20);
    Pump();
    Click(Child(id), width - 100, 10);
    EXPECT_EQ(told.last, std::to_string(page->XPaging_GetCurPageNo(id)));
    EXPECT_EQ(page->Paging_GetCurPageNo(id), -1);
    page->Paging_AddWnd(0, 50, 140, 20, id);
    page->Paging_SetCurPageNo(id, 4);
    EXPECT_EQ(page->Paging_GetCurPageNo(id), 4);
}
}
