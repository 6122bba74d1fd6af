// Colours, texts and the twelve looks.
#include "tests/menus/MenuFixture.h"

#include "menus/MenuDrawing.h"

#include "drawing/UxThemeLoader.h"
#include "kernel/Modules.h"

TEST_F(MenuTest, ColoursAreMixed)
{
    EXPECT_EQ(ColorLighter(100, RGB(0, 0, 0)), RGB(100, 100, 100));
    EXPECT_EQ(ColorDarker(50, RGB(255, 255, 255)), RGB(205, 205, 205));
    EXPECT_EQ(ColorBlendAlpha(RGB(1, 2, 3), CLR_INVALID, 9), CLR_INVALID);
    // 86 parts of the first colour and 14 of the second. Equal channels of 255 come out as 254, so
    // blending a colour with itself can lose a step.
    EXPECT_EQ(ColorBlend86(RGB(100, 0, 255), RGB(0, 100, 255)), RGB(86, 14, 254));

    MENUINFO info {sizeof info, MIM_BACKGROUND};
    info.hbrBack = GetSysColorBrush(COLOR_INFOBK);
    SetMenuInfo(menu, &info);
    EXPECT_EQ(CNewMenu::GetMenuColor(menu), GetSysColor(COLOR_INFOBK));
    EXPECT_EQ(CNewMenu::GetMenuBarColor(nullptr), GetSysColor(COLOR_3DFACE));
}

static HTHEME OpenTheme(HWND, LPCWSTR) { return reinterpret_cast<HTHEME>(7); }
static HRESULT CloseTheme(HTHEME) { return 0; }
static BOOL Active() { return TRUE; }
// Fails for all properties but 3821 and still writes the colour, so the caller has to go by the
// result. In a COLORREF the blue byte is the highest: E5 blue, 54 green, no red.
static HRESULT CaptionBlue(HTHEME, int, int, int property, COLORREF* colour)
{
    *colour = 0xE55400;
    return property == 3821 ? 0 : -1;
}

TEST_F(MenuTest, The2003LookFollowsTheCaptionsColour)
{
    kernel::SetSystemModule("uxtheme.dll", {{"OpenThemeData", &OpenTheme},
                                            {"CloseThemeData", &CloseTheme},
                                            {"IsThemeActive", &Active},
                                            {"GetThemeColor", &CaptionBlue}});
    CUxThemeLoader themes;
    TheMenuSystem().themes = &themes;
    CNewMenu::SetMenuDrawMode(CNewMenu::STYLE_2003);
    COLORREF first, second;
    CNewMenu::GetMenuBarColor2003(first, second, TRUE);
    EXPECT_EQ(Colour(first), 0xF5C2A3);
    EXPECT_EQ(Colour(second), ColorLighter(110, 0xF5C2A3));
    COLORREF top, middle, bottom, dark;
    CNewMenu::m_pActMenuDrawing->GetBarColor(top, middle, bottom, dark);
    EXPECT_EQ(Colour(dark), 0x9C613B);
    // The replaced functions would otherwise stay for the tests after this one.
    kernel::ResetSystemModules();
}

// Where a text leaves pixels of its colour.
static CRect InkBox(const screen::Picture& picture, COLORREF ink)
{
    // Starts inside out, so the first pixel sets all four sides: one at 5, 7 gives 5, 7, 6, 8,
    // with the right and lower side exclusive. Without ink it stays 999, 999, 0, 0.
    CRect box(999, 999, 0, 0);
    for (int y = 0; y < picture.height; ++y)
        for (int x = 0; x < picture.width; ++x)
            if (picture.At(x, y) == ink)
                box = CRect(std::min<int>(box.left, x), std::min<int>(box.top, y), std::max<int>(box.right, x + 1),
                            std::max<int>(box.bottom, y + 1));
    return box;
}

TEST_F(MenuTest, MnemonicsAreUnderlinedInEveryDirection)
{
    const auto write = [this](const char* text, int angle, UINT format) {
        CClientDC dc(&owner);
        // Wipes the text of the call before, whose ink would widen the box.
        dc.FillSolidRect(0, 0, 100, 100, RGB(255, 255, 255));
        CFont font;
        // Angles count in tenths of a degree, so 900 stands upright and 1800 is upside down.
        font.CreateFont(-12, 0, angle, angle, 400, 0, 0, 0, DEFAULT_CHARSET, 0, 0, 0, 0, "Arial");
        CFont* const before = dc.SelectObject(&font);
        CRect place(0, 0, 100, 100);
        TextOutWithPrefix(dc, text, -1, place, DT_VCENTER | format);
        // The font must not be selected any more when its object goes.
        dc.SelectObject(before);
        const screen::Picture picture = Picture(owner);
        // Cuts the upper left 100 x 100 pixels out of the wider picture; a row begins at y *
        // picture.width.
        screen::Picture part {100, 100, {}};
        for (int y = 0; y < 100; ++y)
            part.pixels.insert(part.pixels.end(), picture.pixels.begin() + y * picture.width,
                               picture.pixels.begin() + y * picture.width + 100);
        return InkBox(part, RGB(0, 0, 0));
    };
    // The line lies below the text as it runs: at the bottom, the right, the top, the left.
    const CRect plain = write("HH", 0, 0), lined = write("&HH", 0, 0);
    EXPECT_EQ(lined.top, plain.top);
    EXPECT_GT(lined.bottom, plain.bottom);
    EXPECT_GT(write("&HH", 900, 0).right, write("HH", 900, 0).right);
    EXPECT_LT(write("&HH", 1800, 0).top, write("HH", 1800, 0).top);
    EXPECT_LT(write("&HH", 2700, 0).left, write("HH", 2700, 0).left);
    EXPECT_EQ(write("&HH", 0, DT_HIDEPREFIX), plain);
    // && writes one ampersand and no line, so the ink ends where the plain text's does.
    EXPECT_EQ(write("H&&H", 0, 0).bottom, plain.bottom);
}

TEST_F(MenuTest, EachLookFramesAndLightsInItsOwnWay)
{
    menu.AppendMenuA(MF_STRING, 1, "买入");
    menu.AppendMenuA(MF_STRING | MF_CHECKED, 2, "卖出");
    const COLORREF highlight = GetSysColor(COLOR_HIGHLIGHT);
    const struct
    {
        UINT mode;
        COLORREF border, light; // of the window, and below the selected item's end
    } looks[] {{CNewMenu::STYLE_XP, ColorDarker(128, GetSysColor(COLOR_MENU)), XpSelectionColor()},
               {CNewMenu::STYLE_XP_2003, ColorDarker(128, GetSysColor(COLOR_MENU)), 0xC2EEFF},
               {CNewMenu::STYLE_CLASSIC, highlight, highlight},
               {CNewMenu::STYLE_SPECIAL, highlight, highlight},
               {CNewMenu::STYLE_CLASSIC_NOBORDER, GetSysColor(COLOR_3DLIGHT), highlight}};
    for (const auto& look : looks) {
        EXPECT_NE(CNewMenu::SetMenuDrawMode(look.mode), UINT_MAX);
        Track({[] { Press(VK_DOWN); },
               [&] {
                   CRect window, client;
                   GetWindowRect(Popup(), window);
                   GetClientRect(Popup(), client);
                   EXPECT_EQ(Pixel({}, window.left, window.top + 20), look.border) << look.mode;
                   EXPECT_EQ(Pixel(Popup(), client.right - 8, 4), look.light) << look.mode;
                   Close();
               }});
    }
    // 12 is past the last look: the call answers UINT_MAX and keeps the mode that the loop set
    // last.
    EXPECT_EQ(CNewMenu::SetMenuDrawMode(12), UINT_MAX);
    EXPECT_EQ(CNewMenu::GetMenuDrawMode(), CNewMenu::STYLE_CLASSIC_NOBORDER);
    // On Wine the look with a border is exchanged for the one without when it is set.
    TheMenuSystem().isWine = true;
    CNewMenu::SetMenuDrawMode(CNewMenu::STYLE_XP);
    EXPECT_EQ(CNewMenu::GetMenuDrawMode(), CNewMenu::STYLE_XP_NOBORDER);
}

TEST_F(MenuTest, TheSelectedItemCanBeReadInHighContrast)
{
    menu.AppendMenuA(MF_STRING | MF_CHECKED, 1, "买入");
    TheMenuSystem().highContrast = true;
    for (UINT look = CNewMenu::STYLE_CLASSIC; look <= CNewMenu::STYLE_XP_2003_NOBORDER; ++look) {
        CNewMenu::SetMenuDrawMode(look);
        Track({[] { Press(VK_DOWN); },
               [=] {
                   EXPECT_GT(Count(Popup(), {26, 2, 60, 18}, GetSysColor(COLOR_HIGHLIGHTTEXT)), 20) << look;
                   EXPECT_GT(Count(Popup(), {4, 4, 20, 16}, GetSysColor(COLOR_MENUTEXT)), 10) << look << ", the tick";
                   // The tick keeps the colour of menu text, so its ground must not be the
                   // highlight; a few pixels may be, hence fewer than 10.
                   EXPECT_LT(Count(Popup(), {4, 4, 20, 16}, GetSysColor(COLOR_HIGHLIGHT)), 10) << look;
                   Close();
               }});
    }
}

TEST_F(MenuTest, DisabledItemsLightUpForTheKeysOnly)
{
    menu.AppendMenuA(MF_STRING | MF_GRAYED, 1, "撤单");
    menu.AppendMenuA(MF_STRING, 2, "查询");
    CNewMenu::SetSelectDisableMode(FALSE);
    const COLORREF frame = GetSysColor(COLOR_HIGHLIGHT);
    Track({[=] { MoveTo(Popup(), 60, 10); },
           [=] {
               // Painted at once, so that a light drawn late could not escape the count.
               RedrawWindow(Popup(), nullptr, nullptr, RDW_INVALIDATE | RDW_UPDATENOW);
               EXPECT_EQ(Count(Popup(), {0, 0, 60, 22}, frame), 0);
               Press(VK_DOWN);
           },
           [=] {
               // The pointer has to be away, or it could select an item itself; Down and then Up
               // lead to the disabled item by keys alone.
               MoveTo({}, 600, 500);
               Press(VK_UP);
           },
           [=] {
               EXPECT_GT(Count(Popup(), {0, 0, 60, 22}, frame), 60);
               Close();
           }});
}

TEST_F(MenuTest, ALongSubMenuIsNotDrawnFromRightToLeft)
{
    CNewMenu& sub = *menu.AppendODPopupMenu("更多");
    // The number matters: for a sub menu GetMenuState returns the count of items in the high byte,
    // and 32 * 256 is 0x2000, which read as a flag is MFT_RIGHTORDER.
    for (UINT id = 1; id <= 32; ++id)
        sub.AppendMenuA(MF_STRING, id, "合约");
    Track({[] {
        EXPECT_GT(Count(Popup(), {24, 0, 60, 22}, GetSysColor(COLOR_MENUTEXT)), 10) << "behind the column of icons";
        Close();
    }});
}

TEST_F(MenuTest, OneOfAGroupHasADot)
{
    for (const char* text : {"日线", "周线", "月线"})
        menu.AppendMenuA(MF_STRING, menu.GetMenuItemCount() + 1, text);
    // 1 and 2 become dots by different ways, the system's group call and SetRadio, and must look
    // alike; 3 has a tick to tell them from.
    menu.CheckMenuRadioItem(1, 1, 1, MF_BYCOMMAND);
    menu.SetRadio(2, TRUE);
    menu.CheckMenuItem(3, MF_CHECKED);
    for (const UINT look : {CNewMenu::STYLE_XP, CNewMenu::STYLE_2003, CNewMenu::STYLE_CLASSIC, CNewMenu::STYLE_ICY}) {
        CNewMenu::SetMenuDrawMode(look);
        Track({[=] {
            CRect client;
            GetClientRect(Popup(), client);
            const int row = client.Height() / 3;
            const auto ink = [=](int i) {
                return Count(Popup(), {0, i * row, 24, (i + 1) * row}, GetSysColor(COLOR_MENUTEXT));
            };
            // Without this the two counts could also be equal because both are empty.
            EXPECT_GT(ink(0), 8) << look;
            EXPECT_EQ(ink(0), ink(1)) << look;
            EXPECT_NE(ink(0), ink(2)) << look;
            Close();
        }});
    }
}

TEST_F(MenuTest, TheClassicLightBeginsBesideTheTick)
{
    menu.AppendMenuA(MF_STRING | MF_CHECKED, 1, "买入");
    CNewMenu::SetMenuDrawMode(CNewMenu::STYLE_CLASSIC);
    Track({[] { Press(VK_DOWN); },
           [] {
               // The box of the tick reaches to column 24; the highlight starts at 25, not at the
               // window's edge.
               EXPECT_EQ(Pixel(Popup(), 24, 10), GetSysColor(COLOR_MENU));
               EXPECT_EQ(Pixel(Popup(), 25, 10), GetSysColor(COLOR_HIGHLIGHT));
               Close();
           }});
}
