#include "testing/Testing.h"

#include "drawing/ThemeHelper.h"
#include "drawing/UxThemeLoader.h"

#include "kernel/Modules.h"

static const HTHEME kTheme = reinterpret_cast<HTHEME>(7);
static std::string g_calls;

static BOOL Yes() { return TRUE; }
static HTHEME Open(HWND, LPCWSTR) { return kTheme; }
static HRESULT DrawParent(HWND, HDC, RECT*) { return g_calls += "parent ", 0; }
static HRESULT Draw(HTHEME, HDC, int part, int, const RECT*, const RECT*)
{
    return g_calls += std::to_string(part) + " ", 0;
}
static HRESULT Scheme(LPWSTR, int, LPWSTR scheme, int, LPWSTR, int)
{
    const char16_t name[] = u"HomeStead";
    memcpy(scheme, name, sizeof name);
    return 0;
}
static HRESULT Version(DWORD* version)
{
    version[1] = 6;
    version[2] = 0;
    return 0;
}

class ThemeTest : public DesktopTest
{
protected:
    ~ThemeTest() override { kernel::ResetSystemModules(); }
};

TEST_F(ThemeTest, WithoutStylesEverythingFails)
{
    CUxThemeLoader loader;
    EXPECT_FALSE(loader.IsAppThemed());
    EXPECT_FALSE(loader.IsStandardThemeActive());
    EXPECT_EQ(loader.OpenThemeData(host, nullptr), nullptr);
    EXPECT_EQ(loader.GetThemeSysColor(kTheme, 1), 0xFFFFFFu);
    EXPECT_EQ(loader.EnableTheming(TRUE), HRESULT(0x80004005));
    loader.SetThemeAppProperties(0);

    CThemeHelperST helper;
    EXPECT_FALSE(helper.IsThemeActive());
    EXPECT_EQ(helper.CloseThemeData(kTheme), HRESULT(0x80004005));
}

TEST_F(ThemeTest, FunctionsAreFoundByName)
{
    kernel::SetSystemModule("uxtheme.dll", {{"IsAppThemed", &Yes},
                                            {"OpenThemeData", &Open},
                                            {"DrawThemeBackground", &Draw},
                                            {"DrawThemeParentBackground", &DrawParent},
                                            {"GetCurrentThemeName", &Scheme}});
    kernel::SetSystemModule("comctl32.dll", {{"DllGetVersion", &Version}});
    CUxThemeLoader loader;
    EXPECT_EQ(loader.OpenThemeData(host, nullptr), kTheme);
    EXPECT_FALSE(loader.IsThemeActive()); // the library lacks it
    EXPECT_TRUE(loader.IsStandardThemeActive());

    CThemeHelperST helper;
    g_calls.clear();
    EXPECT_EQ(helper.DrawThemeBackground(kTheme, host, nullptr, 1, 0, nullptr, nullptr), 0);
    EXPECT_EQ(helper.DrawThemeBackground(kTheme, nullptr, nullptr, 2, 0, nullptr, nullptr), 0);
    EXPECT_EQ(g_calls, "parent 1 2 ");
}
