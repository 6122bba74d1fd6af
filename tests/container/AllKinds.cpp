// What holds for every kind of window alike: a line a kind.
#include "ContainerFixture.h"

#include "kernel/Handles.h"
#include "StartUp.h"

#ifdef __SANITIZE_ADDRESS__
// The sanitizer replaces the allocator, so its own count is asked for in such a build and glibc's
// elsewhere.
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
    // In glibc uordblks is what is handed out from the heap and hblkhd what lies in blocks mapped
    // on their own, so large allocations count too.
    return mallinfo2().uordblks + mallinfo2().hblkhd;
#endif
}

constexpr int kNotch = 100; // of the wheel, in pixels
// 300 by 200 pixels. Rows of the table with an add of their own repeat these numbers, and the
// tests aim at points such as (100, 100) within them, so all must change together.
const CRect kPlace(10, 50, 310, 250);

// One row of the table below. Plain function pointers are enough, since the lambdas there capture
// nothing.
struct WindowKind
{
    const char* name;
    bool (*add)(IZAMContainer&, int& id);
    void (*fill)(IZAMContainer&, int id); // with what a person can change or leave open
    // What the tests expect: whether Tab stops at the window, and whether the wheel leaves the
    // page alone while the window has the focus.
    bool isTabStop = true, keepsWheel = false;
};

// Turns the kind into a template argument, so that each instance has the signature of
// WindowKind::add.
template <ZAM_WndType kind> bool Plain(IZAMContainer& page, int& id)
{
    return page.AddWnd(kind, kPlace.left, kPlace.top, kPlace.Width(), kPlace.Height(), id, "名称");
}

void Nothing(IZAMContainer&, int) {}

// Calls the operation for a row of texts.
template <auto operation> void Texts(IZAMContainer& page, int id)
{
    // The adding method is a template argument as well, so one body serves each kind of combo box
    // whose method takes an id and a text.
    for (const char* text : {"自选", "沪深", "港股", "期货"})
        (page.*operation)(id, text);
}

void Cells(IZAMContainer& page, int id)
{
    page.Grid_SetRowCount(id, 30), page.Grid_SetColumnCount(id, 3), page.Grid_SetFixedRowCount(id, 1);
    page.Grid_SetEditable(id, true);
    // The numbers in a column are out of order: rows 0 to 3 begin with 0, 7, 4 and 1, and row 3
    // reads 1, 2, 3.
    for (int row = 0; row < 30; ++row)
        for (int col = 0; col < 3; ++col)
            page.Grid_SetItemText(id, row, col, std::to_string(row * 7 % 10 + col));
}

void Labels(IZAMContainer& page, int id)
{
    // The present number of labels is passed as the position, so each new one goes behind the
    // others.
    for (const char* text : {"自选", "沪深", "港股"})
        page.Switch_InsertLabel(id, page.Switch_GetTabNum(id), text, "");
}

void Slices(IZAMContainer& page, int id)
{
    page.Pie_InsertItem(id, "股票", "", 60, RGB(200, 0, 0)), page.Pie_InsertItem(id, "债券", "", 40, RGB(0, 0, 200));
}

void Points(IZAMContainer& page, int id)
{
    int line;
    page.Chart_CreateXYPointSeries(id, line, 0, false, false);
    // The values go up and down: 0, 1, 4, 2, 2, 4, 1, 0, 1.
    for (int x = 0; x < 9; ++x)
        page.Chart_AddXYPoint(id, line, x, x * x % 7);
}

void Paragraphs(IZAMContainer& page, int id)
{
    page.Edit_SetSingleLine(id, false), page.Edit_SetReadOnly(id, false);
    for (int line = 0; line < 40; ++line)
        page.Edit_AddText(id, "沪深两市\n", 0, 9, "宋体", false, false, false);
}

void Branches(IZAMContainer& page, int id)
{
    // The root's number is needed as the parent of the two items that follow.
    const int market = page.ListTree_NewRootItem(id, "市场", 0);
    page.ListTree_AddItem(id, "沪深", 0, market), page.ListTree_AddItem(id, "港股", 0, market);
}

// The tests that loop over kinds walk this whole table, so a new row is put through all of them.
// Its last two values are expectations and set nothing in the window.
constexpr WindowKind kKinds[] = {
    {"a title", Plain<WT_Title>, Nothing, false},
    {"a grid", Plain<WT_Grid>, Cells},
    {"an extended grid",
     [](IZAMContainer& page, int& id) {
         // Rows and columns belong to the adding here, so a failure in either of them is reported
         // by Add as well.
         return page.UGrid_AddWnd(10, 50, 300, 200, id, "") && page.UGrid_SetNumberCols(id, 4, false)
                && page.UGrid_SetNumberRows(id, 9, true);
     },
     Nothing},
    {"a chart", Plain<WT_Chart>, Points},
    {"a vertical chart", Plain<WT_VChart>, Nothing, false},
    {"a pie", Plain<WT_Pie>, Slices, false},
    {"a label bar", Plain<WT_Switch>, Labels},
    {"an editor", Plain<WT_Edit>, Paragraphs},
    {"a web page", Plain<WT_Web>, Nothing},
    {"a combo box", Plain<WT_Combo>, Texts<&IZAMContainer::Combo_AddString>, true, true},
    {"a combo box with check boxes", Plain<WT_CheckCombo>, Texts<&IZAMContainer::CheckCombo_AddString>, true, true},
    {"a check box", Plain<WT_Check>, Nothing},
    {"a radio button", Plain<WT_Radio>, Nothing},
    {"a button", Plain<WT_Button>, Nothing},
    {"a number field", Plain<WT_Spin>, [](IZAMContainer& page, int id) { page.Spin_SetRange(id, 0, 1000); }},
    {"a date", Plain<WT_DateTime>, Nothing},
    {"a calendar", Plain<WT_MonthCal>, Nothing},
    {"page numbers", Plain<WT_Paging>, [](IZAMContainer& page, int id) { page.Paging_SetTotalPageNum(id, 9); }, false},
    {"a page bar", Plain<WT_XPaging>, [](IZAMContainer& page, int id) { page.XPaging_SetTotalPageNum(id, 9); }},
    {"a stream bar", Plain<WT_UpDownStream>, Nothing, false},
    {"a picture button", Plain<WT_PictureBtn>, Nothing, false},
    {"a picture", Plain<WT_PictureEx>, Nothing, false},
    // The wheel turns its list while that is open.
    {"a combo box with a tree", Plain<WT_ComboTree>, Texts<&IZAMContainer::ComboTree_AddString>},
    {"a list tree", Plain<WT_ListTree>, Branches},
    {"a check-box list",
     [](IZAMContainer& page, int& id) { return page.CheckBoxList_AddWnd(10, 50, 300, 200, id, false, true); },
     [](IZAMContainer& page, int id) { page.CheckBoxList_AddItem(id, "自选"); }},
    {"a quote panel", [](IZAMContainer& page, int& id) { return page.Trade_Quote_AddWnd(10, 50, 300, 200, id, false); },
     Nothing, false},
    {"a plug-in window", [](IZAMContainer& page, int& id) { return page.AddPluginWnd(1, 10, 50, 300, 200, 0, id); },
     Nothing},
};

// Keeps GDI+ and the sample plug-in library loaded around each test, as the table has a plug-in
// window among its kinds.
class AllKinds : public ContainerTest
{
protected:
    AllKinds()
    {
        InitGDIPlus();
        char program[MAX_PATH];
        GetModuleFileName(nullptr, program, sizeof program);
        // The library is looked for beside the test program: "/a/b/tests" gives
        // "/a/b/sample_plugin.so". Without a slash, npos + 1 wraps to 0 and the bare name is left.
        std::string folder(program);
        LoadPluginDll((folder.substr(0, folder.find_last_of("\\/") + 1) + "sample_plugin.so").c_str());
    }
    ~AllKinds() override
    {
        // Tests that delete the container leave null here. Otherwise the windows go before the
        // library, because plug-in windows still need its code when they are destroyed.
        if (page)
            page->DeleteWndPool();
        UnLoadPluginDll();
        UninitGDIPlus();
    }
    // Expects rather than asserts, since a fatal assertion cannot stand in a function that returns
    // a value. After a failure the test goes on with whatever id was left, -1 at first.
    int Add(const WindowKind& kind)
    {
        int id = -1;
        EXPECT_TRUE(kind.add(*page, id));
        return id;
    }
    // The centre is in screen coordinates but is compared with places on the page, which works as
    // long as the page begins at the corner of the screen.
    static CPoint FocusAt()
    {
        CRect focused;
        ::GetWindowRect(::GetFocus(), focused);
        return focused.CenterPoint();
    }
};

// Each window stands between two buttons, whose centres are at 10 + 12 = 22 and 400 + 12 = 412.
// The height of the focus therefore tells which of the three has it.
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
        // The focus may be in a control inside the window, so its place is compared and not its
        // handle.
        EXPECT_EQ(kPlace.PtInRect(FocusAt()) != FALSE, kind.isTabStop);
        // If the window was passed over, the second Tab has reached the lower button already, and
        // a third would leave it.
        if (kind.isTabStop)
            Press(VK_TAB);
        EXPECT_EQ(FocusAt().y, 412);
        page->SetFocusWnd(id);
        Press(VK_SHIFT, VK_TAB);
        // From a tab stop the way back leads to the upper button. For the other kinds the last
        // button of the page is expected.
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
        // Far below the visible part, so that the page has something to scroll.
        page->Button_AddWnd(10, 3000, 80, 24, low, "");
        page->RefreshScrollWnd();
        container->SetFocus();
        // The pointer is over the window but the focus is on the page, so even a list has to let
        // the wheel through.
        Wheel({}, 100, 100, -1);
        page->GetScrollPos32(x, y);
        EXPECT_EQ(y, kNotch);
        // Back to the top, so that the second turn is measured from 0 again.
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
        // This point is outside both the window and the tip, so the later move is a real arrival.
        MoveTo({}, 600, 450);
        ASSERT_TRUE(page->Grid_AddAsTooltip(tip));
        page->Grid_SetPosTooltip(tip, 400, 300, 100, 50, false);
        // The middle of the tip, which covers 400 to 500 across and 300 to 350 down.
        const HWND shown = WindowFromPoint(CPoint(450, 325));
        // If the page itself were found here, no tip would have shown and the last check would
        // prove nothing.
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
        // Drops what adding has told, so that the report checked below comes from the right click.
        listener.Take();
        listener.meanwhile = [&] { page->DeleteWnd(id); };
        RightClick({}, 100, 100);
        EXPECT_NE(listener.Take(), "");
        EXPECT_EQ(page->GetWndType(id), WT_None);
        // Lets what was still under way for the deleted window arrive.
        Advance(20);
        EXPECT_EQ(WindowFromPoint(CPoint(100, 100)), container->m_hWnd);

        Add(kind);
        Pump();
        // The exchange clears the pointer before the container goes, so neither the rest of the
        // test nor the destructor uses it again.
        listener.meanwhile = [&] { DeleteZAMContainerInstance(std::exchange(page, nullptr)); };
        RightClick({}, 100, 100);
        EXPECT_EQ(page, nullptr);
        Advance(20);
        // The next kind needs a page again.
        Open();
    }
}

// What a person did in a window, and what is open or held, is no business of the page that gets it next.
TEST_F(AllKinds, AWindowFromThePoolLooksNewAndTellsNothingOld)
{
    const auto clickQuickly = [](int x, int y) { // what it posts is still on its way when the page goes
        const HWND window = WindowFromPoint(CPoint(kPlace.left + x, kPlace.top + y));
        // Sent straight to the window without a pump afterwards, which keeps posted messages
        // waiting until the page is recycled.
        for (const UINT message : {WM_LBUTTONDOWN, WM_LBUTTONUP})
            SendMessage(window, message, MK_LBUTTON, MAKELPARAM(x, y));
    };
    // Each use leaves something behind: changed contents, an open list, or a button held down. The
    // points near x = 302 are eight pixels from the right edge at 310.
    const std::function<void()> uses[] = {
        [] { Click({}, 60, 60), Press(VK_DOWN), Press(VK_END), Type("7"); },
        [] { Click({}, 100, 120), Press(VK_RIGHT), DoubleClick({}, 100, 120), Type("7"); },
        [] { Wheel({}, 100, 150, -3), Drag({}, CPoint(120, 58), CPoint(160, 150)); },
        [] { Click({}, 302, 60), Press(VK_DOWN); },
        [] { Hold({}, 60, 60), MoveTo({}, 90, 110); },
        [] { Hold({}, 302, 60), MoveTo({}, 290, 90); },
        [] { Hold({}, 285, 60), MoveTo({}, 310, 80); },
        [&] { clickQuickly(90, 10); },
        [&] { clickQuickly(120, 100); },
    };
    for (const WindowKind& kind : kKinds) {
        // Empties the pool, so that the first picture is of a window nobody has used.
        page->DeleteWndPool();
        // The first and the later pages are built by the same steps, with the pointer away from
        // the window, so their pictures can be compared.
        const auto show = [&] {
            kind.fill(*page, Add(kind));
            container->SetFocus();
            MoveTo({}, 600, 450);
            Pump();
        };
        show();
        const auto fresh = Picture(host);
        for (const auto& use : uses) {
            SCOPED_TRACE(std::string(kind.name) + ", use " + std::to_string(&use - uses));
            use();
            page->RecycleWndPool(true);
            listener.Take(); // an edit that ends is told
            show();
            // Some uses end with the button still down. It is let go only on the new page, which
            // must not take it for a click.
            LetGo();
            // One pixel from where show left the pointer, so that it does move.
            MoveTo({}, 600, 451);
            Pump();
            // Compared inside EXPECT_TRUE, so a failure does not print all the pixels.
            EXPECT_TRUE(Picture(host).pixels == fresh.pixels);
            EXPECT_EQ(listener.Take(), "");
        }
    }
}

// Also when the pointer stays where it is.
TEST_F(AllKinds, NothingThatPopsUpOutlivesThePage)
{
    // Gathers what popped up over all rounds. The end demands four window classes in it, or else
    // the checks for nothing left could pass because nothing had ever opened.
    std::string seen;
    const auto popups = [&] {
        std::string shown;
        // Walks the top-level windows and names the visible ones, leaving out the host.
        for (HWND each = GetWindow(GetDesktopWindow(), GW_CHILD); each; each = GetWindow(each, GW_HWNDNEXT))
            if (each != host.m_hWnd && IsWindowVisible(each)) {
                char name[80];
                GetClassName(each, name, sizeof name);
                shown += std::string(name) + " ";
            }
        return shown;
    };
    for (const WindowKind& kind : kKinds)
        for (const CPoint at : {CPoint(60, 60), CPoint(302, 60), CPoint(120, 120), CPoint(285, 60), CPoint(235, 150)})
            for (const bool clicks : {false, true}) {
                SCOPED_TRACE(std::string(kind.name) + " " + std::to_string(at.x));
                const int id = Add(kind);
                kind.fill(*page, id);
                MoveTo({}, 600, 450);
                Pump();
                // Half of the rounds click, the others let the pointer rest for 1500 milliseconds,
                // as tooltips wait for that.
                if (clicks)
                    Click({}, at.x, at.y);
                else
                    MoveTo({}, at.x, at.y), Advance(1500);
                seen += popups();
                page->RecycleWndPool(true);
                Pump();
                EXPECT_EQ(popups(), "");
            }
    for (const char* kind : {"tooltips_class32", "ComboLBox", "SysMonthCal32", "SysTreeView32"})
        EXPECT_NE(seen.find(kind), std::string::npos) << kind;
}

// Its choice would be carried out on the next page.
TEST_F(AllKinds, AnOpenMenuGoesWithThePage)
{
    int id = -1, again = -1;
    page->Spin_AddWnd(10, 50, 120, 24, id);
    page->Spin_SetRange(id, 0, 1000);
    page->Spin_SetValue(id, 500, false);
    page->SetFocusWnd(id);
    // Puts 500 on the clipboard, so that a paste would have something to write.
    Press(VK_CONTROL, 'A');
    Press(VK_CONTROL, 'C');
    Meanwhile([&] {
        page->RecycleWndPool(true);
        page->Spin_AddWnd(10, 50, 120, 24, again);
        page->Spin_SetRange(again, 0, 1000);
    });
    Otherwise([] { Press('P'); }); // paste
    RightClick({}, 40, 62);
    // Only if the same window comes back could a late paste reach it; its value must then be 0 and
    // not 500.
    EXPECT_EQ(again, id);
    EXPECT_EQ(page->Spin_GetValue(again), 0);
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
    // A pooled window of kind 1 must not serve a request for kind 2, hence the different id. The
    // next request for kind 1 gets it back, without its text and enabled again.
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
    // The destructor unloads once more, so a second call has to be harmless.
    UnLoadPluginDll();
    EXPECT_FALSE(page->AddPluginWnd(1, 0, 0, 100, 50, 0, id));
}

// ROUNDS=2000 looks as long as a trader's day.
TEST_F(AllKinds, PagesComeAndGoWithoutGrowing)
{
    // The first entry is the bytes in use, the others are the handles of each kind from 1 to
    // Other.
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
            // Lays the windows out five to a row, in cells of 130 by 80: number 7 goes to (260,
            // 80). The clicks below add 60 and 35 to hit the middle of each.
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
            // Closes what the click may have opened before the next window is clicked.
            Press(VK_ESCAPE);
        }
        page->RecycleWndPool(true);
        Advance(1000);
        listener.Take();
    };
    const char* wanted = getenv("ROUNDS");
    const int rounds = wanted ? atoi(wanted) : 8;
    // Pools and caches fill in the first visits, so counting starts only after three of them.
    for (int round = 0; round < 3; ++round)
        visit();
    const auto before = inUse();
    for (int round = 0; round < rounds; ++round)
        visit();
    auto after = inUse();
    EXPECT_LT(after[0], before[0] + 10000) << "bytes; tables of free places may still double";
    // The bytes have had their tolerance, so they are made equal and the comparison below is exact
    // for the handles alone.
    after[0] = before[0];
    EXPECT_EQ(after, before) << "handles by their kinds";
}

}
