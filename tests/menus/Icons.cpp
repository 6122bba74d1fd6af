// Where icons come from, and who shares them.
#include "tests/menus/MenuFixture.h"

#include "win/module.h"

namespace {

// A tool bar of the test program: 买入, a gap, 卖出, 撤单; and its pictures, 16 x 15 and of one colour each.
constexpr UINT kToolBar = 700;
// Each line after the size is one place on the bar. A separator takes no picture, so 101, 102 and
// 103 have pictures 0, 1 and 2.
constexpr std::string_view kBar = "size 16 15\n101\nseparator\n102\n103\n";
// Laid out as a bitmap file: 14 bytes of file header, 40 of info header, then 15 rows of 48 * 3 =
// 144 bytes, a multiple of four that needs no padding. Without the packing the info header would
// move from offset 14 to 16.
struct
{
    char mark[2] {'B', 'M'};
    char file[12] {};
    BITMAPINFOHEADER header {sizeof(BITMAPINFOHEADER), 48, 15, 1, 24};
    BYTE pixels[15][48][3];
} __attribute__((packed)) g_pictures;

void RegisterToolBar()
{
    // A static's initializer runs once, so each test can ask for the tool bar and it is registered
    // a single time.
    static const bool done = [] {
        // x / 16 is both the picture and the byte that gets the colour: column 20 belongs to
        // picture 1 and sets byte 1, the green one of a 24-bit pixel.
        for (auto& row : g_pictures.pixels)
            for (int x = 0; x < 48; ++x)
                row[x][x / 16] = 200; // blue, green, red
        const auto* pictures = reinterpret_cast<const char*>(&g_pictures);
        static const EmbeddedResource table[] {{"toolbar", kToolBar, kBar.data(), kBar.data() + kBar.size()},
                                               {"bitmap", kToolBar, pictures, pictures + sizeof g_pictures}};
        RegisterResources(table, 2);
        return true;
    }();
    static_cast<void>(done);
}

// A missing list counts as zero stores, so callers can ask before any icon was loaded.
int SharedStores() { return CNewMenu::m_pSharedMenuIcons ? CNewMenu::m_pSharedMenuIcons->GetCount() : 0; }

}

TEST_F(MenuTest, MenusShareTheIconsOfAToolBar)
{
    RegisterToolBar();
    CNewMenu other;
    other.CreatePopupMenu();
    EXPECT_TRUE(menu.LoadToolBar(kToolBar));
    EXPECT_EQ(SharedStores(), 0) << "no item has use for it yet";
    for (const auto& [bars, loaded] :
         {std::pair(std::array {kToolBar, kToolBar}, TRUE), {{kToolBar, 9999u}, FALSE}, {{9999u, kToolBar}, FALSE}})
        EXPECT_EQ(menu.LoadToolBars(bars.data(), 2), loaded) << bars[0];
    for (CNewMenu* each : {&menu, &other}) {
        each->AppendMenuA(MF_STRING, 101, "买入");
        each->AppendMenuA(MF_STRING, 103, "撤单");
        EXPECT_TRUE(each->LoadToolBar(kToolBar));
    }
    EXPECT_EQ(SharedStores(), 1);
    CNewMenuIcons* const icons = menu.FindMenuItem(101)->m_pIcons;
    EXPECT_EQ(icons->GetRefCount(), 4u) << "one for each item";
    // Three images are kept for a command, so the third command begins at 2 * 3 = 6.
    EXPECT_EQ(icons->FindIndex(103), 6);
    EXPECT_EQ(icons->FindIndex(99), -1);
    EXPECT_EQ(icons->m_IconsList.GetImageCount(), 9) << "each three times";
    int image = -7;
    EXPECT_TRUE(menu.LoadFromToolBar(102, kToolBar, image));
    // Here the number counts pictures in the tool bar's bitmap, not images in the store, where 102
    // would begin at 3.
    EXPECT_EQ(image, 1);
    EXPECT_FALSE(menu.LoadFromToolBar(104, kToolBar, image));

    // An icon number that names a tool bar with the command.
    menu.InsertMenuA(0, MF_BYPOSITION, 102, "卖出", kToolBar);
    EXPECT_EQ(menu.FindMenuItem(102)->m_pIcons, icons);
    EXPECT_FALSE(menu.LoadToolBar(999));
    menu.DestroyMenu();
    other.DestroyMenu();
    EXPECT_EQ(SharedStores(), 0) << "the last item takes them along";
}

TEST_F(MenuTest, SingleIconsAreSharedBySizeAndReplacedById)
{
    CImageList red, blue, large;
    const auto make = [](CImageList& list, int size, COLORREF colour) {
        CBitmap bitmap;
        Fill(bitmap, CSize(size, size), colour);
        list.Create(size, size, ILC_COLOR24 | ILC_MASK, 1, 1);
        list.Add(&bitmap, CLR_NONE);
    };
    make(red, 16, RGB(200, 0, 0));
    make(blue, 16, RGB(0, 0, 200));
    make(large, 24, RGB(0, 200, 0));
    menu.AppendMenuA(MF_STRING, 1, "一", &red, 0);
    menu.AppendMenuA(MF_STRING, 2, "二", &red, 0);
    menu.AppendMenuA(MF_STRING, 3, "三", &large, 0);
    EXPECT_EQ(SharedStores(), 2) << "one a size";
    EXPECT_EQ(menu.GetIconSize(), CSize(24, 24));
    CNewMenuIcons* const icons = menu.FindMenuItem(1)->m_pIcons;
    // The first icon takes images 0 to 2, so the second begins at 3.
    EXPECT_EQ(menu.FindMenuItem(2)->m_nIconIndex, 3);
    CNewMenu other;
    other.CreatePopupMenu();
    other.AppendMenuA(MF_STRING, 1, "一", &blue, 0);
    // Stores are found by size across menus: blue is 16 wide like red and takes the place of
    // command 1, so the count stays at 2 * 3.
    EXPECT_EQ(other.FindMenuItem(1)->m_pIcons, icons);
    EXPECT_EQ(icons->m_IconsList.GetImageCount(), 6) << "the new icon took the place of the old one";

    EXPECT_TRUE(menu.ModifyODMenu("甲", 1, -1));
    EXPECT_FALSE(menu.FindMenuItem(1)->HasIcon()) << "a text alone takes the icon away";
    // The list has a single image, so index 7 is out of range. The call may fail or add the item
    // without an icon; both are accepted.
    EXPECT_FALSE(menu.AppendMenuA(MF_STRING, 4, "四", &red, 7) && menu.FindMenuItem(4)->HasIcon());
    CImageList* const none = nullptr;
    EXPECT_FALSE(menu.InsertODMenu(99, "没有", MF_BYCOMMAND, 5, &blue, 0)) << "no such command";
    EXPECT_TRUE(menu.ModifyODMenu(nullptr, 3, none, 0));
    EXPECT_EQ(SharedStores(), 1) << "nobody is left with the large ones";
}

TEST_F(MenuTest, IconsWakeUpWithTheirItem)
{
    CBitmap bitmap;
    Fill(bitmap, CSize(16, 16), RGB(200, 100, 0));
    menu.SetBitmapBackground(RGB(255, 0, 255)); // else the first pixel's colour counts as none
    menu.AppendMenuA(MF_STRING, 1, "买入", &bitmap);
    menu.AppendMenuA(MF_STRING | MF_GRAYED, 2, "卖出", &bitmap);
    // Rows are 22 high, and 23 is close enough a step to land inside the icon of either row: y is
    // 11, then 34.
    const auto colour = [](int row) { return Pixel(Popup(), 11, 11 + row * 23); };
    Track({[=] {
               EXPECT_EQ(colour(0), ColorDarker(50, RGB(200, 100, 0)));
               const COLORREF grey = colour(1).value;
               EXPECT_LT(abs(GetRValue(grey) - GetBValue(grey)), 12);
               MoveTo(Popup(), 60, 10);
           },
           [=] {
               EXPECT_EQ(colour(0), RGB(200, 100, 0));
               EXPECT_EQ(Pixel(Popup(), 19, 19), ColorDimXP(XpSelectionColor())) << "over its shadow";
               Close();
           }});
}

TEST_F(MenuTest, GreyIconsFollowTheSystemsColours)
{
    CBitmap bitmap;
    Fill(bitmap, CSize(16, 16), RGB(200, 100, 0));
    menu.SetBitmapBackground(RGB(255, 0, 255));
    menu.AppendMenuA(MF_STRING | MF_GRAYED | MF_DISABLED, 1, "买入", &bitmap);
    const auto grey = [&] {
        Colour found = 0;
        Track({[&] {
            found = Pixel(Popup(), 11, 11);
            Close();
        }});
        return found;
    };
    const Colour before = grey();
    COLORREF& face = kernel::Facts().colours[COLOR_3DFACE];
    const auto change = [&](COLORREF colour) {
        face = colour;
        CNewMenu::OnSysColorChange();
        return grey();
    };
    // Time has to pass between two changes that are both to count; the one below without a pause
    // leaves the icon as it was.
    Advance(3000);
    const Colour blue = change(RGB(0, 0, 250));
    EXPECT_FALSE(blue == before);
    EXPECT_EQ(change(RGB(250, 0, 0)), blue) << "each window passes the message on: the first one counts";
    Advance(3000);
    EXPECT_FALSE(change(RGB(250, 0, 0)) == blue);
}

TEST_F(MenuTest, AStoreOfSomeCommandsDoesNotStandForTheWholeToolBar)
{
    RegisterToolBar();
    for (UINT id = 101; id <= 103; ++id)
        menu.AppendMenuA(MF_STRING, id, "委托");
    // Names the bitmap, the size of a picture and the commands, with 0 as the end.
    WORD some[] {kToolBar, 16, 15, 101, 0};
    CNewMenu other;
    other.CreatePopupMenu();
    other.AppendMenuA(MF_STRING, 101, "买入");
    EXPECT_TRUE(other.LoadToolBar(some));
    // The store made for other knows 101 only and is still in use; taking it for the same tool bar
    // would leave 103 without an icon.
    EXPECT_TRUE(menu.LoadToolBar(kToolBar));
    EXPECT_TRUE(menu.FindMenuItem(103)->HasIcon());
    menu.ModifyODMenu(nullptr, 103);
    EXPECT_TRUE(menu.LoadToolBar(kToolBar, kToolBar));
    EXPECT_TRUE(menu.FindMenuItem(103)->HasIcon());
}
