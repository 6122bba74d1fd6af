// What holds for every kind of window alike: a line a kind.
#include "ContainerFixture.h"

#include "kernel/Handles.h"
#include "StartUp.h"

#ifdef __SANITIZE_ADDRESS__
extern "C" size_t __sanitizer_get_current_allocated_bytes();
#else
#include <malloc.h>
#endif

namespace {

size_t MemoryInUse()
{
#ifdef __SANITIZE_ADDRESS__
    return __sanitizer_get_current_allocated_bytes();
#else
    return mallinfo2().uordblks + mallinfo2().hblkhd;
#endif
}

constexpr int kNotch = 100; // of the wheel, in pixels
const CRect kPlace(10, 50, 310, 250);

struct WindowKind
{
    const char* name;
    bool (*add)(IZAMContainer&, int& id);
    bool isTabStop = true, keepsWheel = false;
};

template <ZAM_WndType kind> bool Plain(IZAMContainer& page, int& id)
{
    return page.AddWnd(kind, kPlace.left, kPlace.top, kPlace.Width(), kPlace.Height(), id, "名称");
}

constexpr WindowKind kKinds[] = {
    {"a title", Plain<WT_Title>, false},
    {"a grid", Plain<WT_Grid>},
    {"an extended grid",
     [](IZAMContainer& page, int& id) {
         return page.UGrid_AddWnd(10, 50, 300, 200, id, "") && page.UGrid_SetNumberCols(id, 4, false)
                && page.UGrid_SetNumberRows(id, 9, true);
     }},
    {"a chart", Plain<WT_Chart>},
    {"a vertical chart", Plain<WT_VChart>, false},
    {"a pie", Plain<WT_Pie>, false},
    {"a label bar", Plain<WT_Switch>},
    {"an editor", Plain<WT_Edit>},
    {"a web page", Plain<WT_Web>},
    {"a combo box", Plain<WT_Combo>, true, true},
    {"a combo box with check boxes", Plain<WT_CheckCombo>, true, true},
    {"a check box", Plain<WT_Check>},
    {"a radio button", Plain<WT_Radio>},
    {"a button", Plain<WT_Button>},
    {"a number field", Plain<WT_Spin>},
    {"a date", Plain<WT_DateTime>},
    {"a calendar", Plain<WT_MonthCal>},
    {"page numbers", Plain<WT_Paging>, false},
    {"a page bar", Plain<WT_XPaging>},
    {"a stream bar", Plain<WT_UpDownStream>, false},
    {"a picture button", Plain<WT_PictureBtn>, false},
    {"a picture", Plain<WT_PictureEx>, false},
    {"a combo box with a tree", Plain<WT_ComboTree>}, // its list turns while it is open
    {"a list tree", Plain<WT_ListTree>},
    {"a check-box list",
     [](IZAMContainer& page, int& id) { return page.CheckBoxList_AddWnd(10, 50, 300, 200, id, false, true); }},
    {"a quote panel", [](IZAMContainer& page, int& id) { return page.Trade_Quote_AddWnd(10, 50, 300, 200, id, false); },
     false},
    {"a plug-in window", [](IZAMContainer& page, int& id) { return page.AddPluginWnd(1, 10, 50, 300, 200, 0, id); }},
};

class AllKinds : public ContainerTest
{
protected:
    AllKinds()
    {
        InitGDIPlus();
        char program[MAX_PATH];
        GetModuleFileName(nullptr, program, sizeof program);
        std::string folder(program);
        LoadPluginDll((folder.substr(0, folder.find_last_of("\\/") + 1) + "sample_plugin.so").c_str());
    }
    ~AllKinds() override
    {
        if (page)
            page->DeleteWndPool();
        UnLoadPluginDll();
        UninitGDIPlus();
    }
    int Add(const WindowKind& kind)
    {
        int id = -1;
        EXPECT_TRUE(kind.add(*page, id));
        return id;
    }
    static CPoint FocusAt()
    {
        CRect focused;
        ::GetWindowRect(::GetFocus(), focused);
        return focused.CenterPoint();
    }
};

TEST_F(AllKinds, TabGoesToThoseThatKnowKeysAndOn)
{
    for (const WindowKind& kind : kKinds) {
        SCOPED_TRACE(kind.name);
        page->RecycleWndPool(true);
        int above, below;
        page->Button_AddWnd(10, 10, 80, 24, above, "买入");
        const int id = Add(kind);
        page->Button_AddWnd(10, 400, 80, 24, below, "卖出");
        container->SetFocus();
        Press(VK_TAB);
        EXPECT_EQ(FocusAt().y, 22) << "from the page to the first one";
        Press(VK_TAB);
        EXPECT_EQ(kPlace.PtInRect(FocusAt()) != FALSE, kind.isTabStop);
        if (kind.isTabStop)
            Press(VK_TAB);
        EXPECT_EQ(FocusAt().y, 412);
        page->SetFocusWnd(id);
        Press(VK_SHIFT, VK_TAB);
        EXPECT_EQ(FocusAt().y, kind.isTabStop ? 22 : 412);
    }
}

TEST_F(AllKinds, TheWheelTurnsThePageUnlessAListHasTheFocus)
{
    for (const WindowKind& kind : kKinds) {
        SCOPED_TRACE(kind.name);
        page->RecycleWndPool(true);
        const int id = Add(kind);
        int low, x, y;
        page->Button_AddWnd(10, 3000, 80, 24, low, "");
        page->RefreshScrollWnd();
        container->SetFocus();
        Wheel({}, 100, 100, -1);
        page->GetScrollPos32(x, y);
        EXPECT_EQ(y, kNotch);
        page->SetScrollPos32(0, 0);
        page->SetFocusWnd(id);
        Wheel({}, 100, 100, -1);
        page->GetScrollPos32(x, y);
        EXPECT_EQ(y, kind.keepsWheel ? 0 : kNotch);
    }
}

TEST_F(AllKinds, ATipGoesWhenThePointerComes)
{
    for (const WindowKind& kind : kKinds) {
        SCOPED_TRACE(kind.name);
        page->RecycleWndPool(true);
        Add(kind);
        int tip;
        MoveTo({}, 600, 450);
        ASSERT_TRUE(page->Grid_AddAsTooltip(tip));
        page->Grid_SetPosTooltip(tip, 400, 300, 100, 50, false);
        const HWND shown = WindowFromPoint(CPoint(450, 325));
        ASSERT_NE(shown, container->m_hWnd);
        MoveTo({}, 100, 100);
        EXPECT_FALSE(IsWindowVisible(shown));
    }
}

TEST_F(AllKinds, AHostMayDeleteThemInTheirOwnReports)
{
    for (const WindowKind& kind : kKinds) {
        SCOPED_TRACE(kind.name);
        const int id = Add(kind);
        Pump();
        listener.Take();
        listener.meanwhile = [&] { page->DeleteWnd(id); };
        RightClick({}, 100, 100);
        EXPECT_NE(listener.Take(), "");
        EXPECT_EQ(page->GetWndType(id), WT_None);
        Advance(20);
        EXPECT_EQ(WindowFromPoint(CPoint(100, 100)), container->m_hWnd);

        Add(kind);
        Pump();
        listener.meanwhile = [&] { DeleteZAMContainerInstance(std::exchange(page, nullptr)); };
        RightClick({}, 100, 100);
        EXPECT_EQ(page, nullptr);
        Advance(20);
        Open();
    }
}

TEST_F(AllKinds, PlugInWindowsAreKeptByTheirOwnKinds)
{
    int first = -1, id = -1;
    EXPECT_FALSE(page->AddPluginWnd(-1, 0, 0, 100, 50, 0, id)) << "the library makes none";
    ASSERT_TRUE(page->AddPluginWnd(1, 0, 0, 100, 50, 0, first));
    EXPECT_TRUE(page->Plugin_SetAttrribute(first, "text", "走势"));
    EXPECT_FALSE(page->Plugin_SetAttrribute(first, "colour", "1"));
    Click({}, 50, 25);
    EXPECT_EQ(listener.Take(), "PluginMessage " + std::to_string(first) + " pressed 走势\n");

    page->EnableContainerWindow(first, false);
    page->RecycleWnd(first);
    ASSERT_TRUE(page->AddPluginWnd(2, 0, 0, 100, 50, 0, id));
    EXPECT_NE(id, first);
    EXPECT_EQ(page->Plugin_GetPyObject(id), 2);
    ASSERT_TRUE(page->AddPluginWnd(1, 0, 60, 100, 50, 0, id));
    EXPECT_EQ(id, first);
    std::string text = "?";
    EXPECT_TRUE(page->Plugin_GetAttrribute(id, "text", text));
    EXPECT_EQ(text, "");
    Click({}, 50, 85);
    EXPECT_NE(listener.Take(), "") << "it was disabled";
    page->RecycleWndPool(true);
    EXPECT_EQ(page->GetWndType(first), WT_None);
    UnLoadPluginDll();
    EXPECT_FALSE(page->AddPluginWnd(1, 0, 0, 100, 50, 0, id));
}

// ROUNDS=2000 looks as long as a trader's day.
TEST_F(AllKinds, PagesComeAndGoWithoutGrowing)
{
    const auto inUse = [] {
        AfxGetApp()->OnIdle(1); // objects that code got by a handle go only then
        std::vector<size_t> counts {MemoryInUse()};
        for (int kind = 1; kind <= int(kernel::Kind::Other); ++kind)
            counts.push_back(size_t(kernel::Count(kernel::Kind(kind))));
        return counts;
    };
    const auto visit = [&] {
        int at = 0;
        for (const WindowKind& kind : kKinds) {
            const int id = Add(kind);
            page->MoveWndRect(id, at % 5 * 130, at / 5 * 80, 120, 70, true);
            ++at;
        }
        int tips[3];
        page->Grid_AddAsTooltip(tips[0]), page->Chart_AddAsTooltip(tips[1]), page->Edit_AddAsTooltip(tips[2]);
        page->Grid_SetPosTooltip(tips[0], 0, 0, 100, 50, false);
        page->AddLine(CPoint(0, 0), CPoint(9, 9), 0, 1, PS_SOLID);
        page->AddBkText("行情", CRect(0, 0, 100, 20), "宋体", 12, 0, false, false, false, 0);
        page->InitContainerMenu("", 0);
        page->AppendMenuA(page->AppendChildMenu(-1, "更多"), 1, "刷新", true, false, false, -1);
        page->RefreshScrollWnd();
        Pump();
        for (int n = 0; n < at; ++n) {
            Click({}, n % 5 * 130 + 60, n / 5 * 80 + 35);
            Press(VK_ESCAPE);
        }
        page->RecycleWndPool(true);
        Advance(1000);
        listener.Take();
    };
    const char* wanted = getenv("ROUNDS");
    const int rounds = wanted ? atoi(wanted) : 8;
    for (int round = 0; round < 3; ++round)
        visit();
    const auto before = inUse();
    for (int round = 0; round < rounds; ++round)
        visit();
    auto after = inUse();
    EXPECT_LT(after[0], before[0] + 10000) << "bytes; tables of free places may still double";
    after[0] = before[0];
    EXPECT_EQ(after, before) << "handles by their kinds";
}

}
