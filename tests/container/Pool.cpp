#include "ContainerFixture.h"

TEST_F(ContainerTest, AWindowThatIsLetGoComesBackEmptyUnderItsId)
{
    const int id = AddGrid(10, 20);
    page->Grid_SetItemText(id, 1, 1, "600000");
    page->Grid_SetEditable(id, true);
    const int windows = page->GetWndCount();
    page->RecycleWnd(id);
    EXPECT_EQ(page->GetWndCount(), windows);

    int again = -1;
    ASSERT_TRUE(page->Grid_AddWnd(50, 60, 200, 100, again, ""));
    while (again != id) // the pool may hold lower ones
        ASSERT_TRUE(page->Grid_AddWnd(50, 60, 200, 100, again, ""));
    EXPECT_EQ(page->Grid_GetItemText(again, 1, 1), "");
    int x, y, width, height;
    page->GetWndRect(again, x, y, width, height, true);
    EXPECT_EQ(CRect(CPoint(x, y), CSize(width, height)), CRect(50, 60, 250, 160));
}

TEST_F(ContainerTest, AWindowThatIsLetGoHasNoKeysAndNothingToTell)
{
    int id = -1;
    ASSERT_TRUE(page->Button_AddWnd(0, 0, 100, 20, id, "买入"));
    page->SetFocusWnd(id);
    page->RecycleWnd(id);
    EXPECT_EQ(GetFocus(), container->m_hWnd);
    ASSERT_TRUE(page->Button_AddWnd(0, 0, 100, 20, id, "卖出"));
    page->Button_Click(id); // arrives later
    page->RecycleWnd(id);
    ASSERT_TRUE(page->Button_AddWnd(0, 0, 100, 20, id, "撤单"));
    Pump();
    EXPECT_EQ(listener.Take(), "");

    ASSERT_TRUE(page->Spin_AddWnd(0, 0, 150, 28, id));
    Pump();
    for (const int x : {125, 140}) { // an arrow, and the slider's button
        Hold({}, x, 8);
        page->RecycleWnd(id);
        Advance(1000);
        LetGo();
        EXPECT_EQ(GetFocus(), container->m_hWnd);
        ASSERT_TRUE(page->Spin_AddWnd(0, 0, 150, 28, id));
        Pump();
    }
}

TEST_F(ContainerTest, TheTabOrderCanBeSetOnceAWindowIsPlaced)
{
    std::vector<int> order {1}, none;
    EXPECT_FALSE(page->SetWndTabList(order));
    int title = -1;
    page->Title_AddWnd(0, 0, 300, 20, title, "行情"); // which knows no keys
    EXPECT_TRUE(page->SetWndTabList(order));
    EXPECT_FALSE(page->SetWndTabList(none));
    page->RecycleWndPool(true);
    EXPECT_FALSE(page->SetWndTabList(order));
}

TEST_F(ContainerTest, IdsRiseAndAreNeverGivenTwice)
{
    const int first = AddGrid(0, 0);
    page->DeleteWnd(first);
    EXPECT_EQ(page->GetWndType(first), WT_None);
    int list = -1;
    ASSERT_TRUE(page->CheckBoxList_AddWnd(0, 0, 100, 100, list, false, false));
    EXPECT_GT(list, first);
    EXPECT_EQ(page->GetWndType(-1), -1);
}

TEST_F(ContainerTest, ANewPageTrimsToTheCapAndKeepsTitles)
{
    int title = -1;
    page->Title_AddWnd(0, 0, 300, 20, title, "行情");
    for (int n = 0; n < 6; ++n)
        AddGrid(0, 30 * n);
    page->SetWndPoolSize(4);
    page->RecycleWndPool(true);
    EXPECT_EQ(page->GetWndCount(), 4);
    EXPECT_EQ(page->GetWndType(title), WT_Title);
}

TEST_F(ContainerTest, FillingAgainDestroysTheSurplus)
{
    page->InitWndPool(3);
    const int three = page->GetWndCount();
    page->InitWndPool(9); // five at most
    EXPECT_EQ(page->GetWndCount(), three / 3 * 5);
    page->InitWndPool(1);
    EXPECT_EQ(page->GetWndCount(), three / 3);
}

// A page that is rebuilt on a click deletes the window whose code is running.
TEST_F(ContainerTest, AHostMayDeleteTheSenderInsideItsEvent)
{
    const int grid = AddGrid(0, 0), bar = AddSwitch(0, 200);
    CWnd* window = Child(grid);
    listener.meanwhile = [&] { page->DeleteWnd(grid); };
    Click(window, 30, 40);
    EXPECT_EQ(page->GetWndType(grid), WT_None);
    Advance(20);
    EXPECT_EQ(Child(grid), nullptr);

    listener.meanwhile = [&] { page->DeleteWndPool(); };
    Click(Child(bar), 20, 10);
    EXPECT_EQ(page->GetWndCount(), 0);
}

// One click has two reports: the second finds nobody.
TEST_F(ContainerTest, AHostMayCloseThePageAndFreeItsListenerInsideAReport)
{
    const int grid = AddGrid(0, 0);
    auto own = std::make_unique<Listener>();
    container->RegisterContainerListener(own.get());
    own->meanwhile = [&] {
        DeleteZAMContainerInstance(std::exchange(page, nullptr));
        own.reset();
    };
    Click(Child(grid), 30, 40);
    EXPECT_EQ(own, nullptr);
    Advance(20);
    EXPECT_EQ(host.GetWindow(GW_CHILD), nullptr);
}

TEST_F(ContainerTest, AWindowThatCannotBeMadeLeavesNothing)
{
    const int windows = page->GetWndCount();
    int id = -1;
    for (int call = 1; call <= 5; ++call) { // the frame with its bars and corner, the grid
        while (page->Grid_AddWnd(0, 0, 10, 10, id, "") && page->GetWndCount() == windows) {}
        const int before = page->GetWndCount();
        FailNext(Fault::CreateWindow, call);
        EXPECT_FALSE(page->Grid_AddWnd(0, 0, 10, 10, id, ""));
        EXPECT_EQ(page->GetWndCount(), before);
    }
}

// Whatever the page reports, its host may close it at that very moment.
TEST_F(ContainerTest, AHostMayCloseThePageInsideEveryReport)
{
    static constexpr int kTree = 300;
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"clicks", [] { Click({}, 60, 40), DoubleClick({}, 60, 60); }},
        {"the right button", [] { RightClick({}, 60, 40), RightClick({}, 600, 450); }},
        {"a press beside an edit", [] { Click({}, 60, 40), Press(VK_F2), Type("7"), Click({}, 600, 450); }},
        {"Tab amid an edit", [] { Click({}, 60, 40), Press(VK_F2), Type("7"), Press(VK_TAB); }},
        {"the wheel amid an edit", [] { Click({}, 60, 40), Press(VK_F2), Type("7"), Wheel({}, 60, 40, -1); }},
        {"the tree", [] { Click({}, 60, kTree + 5), DoubleClick({}, 60, kTree + 5); }},
        {"the bar", [] { Click({}, 100, 210); }},
        {"less room and a new page amid an edit",
         [this] {
             page->RefreshScrollWnd();
             Click({}, 60, 40), Press(VK_F2), Type("7");
             if (page)
                 container->MoveWindow(0, 0, 650, 350);
             if (page)
                 page->RecycleWndPool(true);
         }},
    };
    const auto closeEachTime = [&](const char* what, const std::function<void()>& does, const auto& close) {
        for (int report = 1, left = 0; !left; ++report) {
            SCOPED_TRACE(std::string(what) + ", report " + std::to_string(report));
            const int grid = AddGrid(0, 0);
            page->Grid_SetEditable(grid, true);
            AddSwitch(0, 200);
            int tree = -1;
            page->ListTree_AddWnd(0, kTree, 200, 100, tree, 0);
            page->ListTree_NewRootItem(tree, "a", 0);
            Pump();
            left = report;
            std::function<void()> hear = [&] {
                if (--left)
                    listener.meanwhile = hear;
                else
                    close();
            };
            listener.meanwhile = hear;
            does();
            Advance(1000);
            listener.meanwhile = nullptr;
            if (page)
                close();
            Open();
        }
    };
    for (const auto& [what, does] : ways) {
        closeEachTime(what, does, [this] { DeleteZAMContainerInstance(std::exchange(page, nullptr)); });
        closeEachTime(what, does, [this] { page = nullptr, delete container; }); // as one that is the host's own
    }
}
