#include "testing/Testing.h"
#include "testing/VisualStyles.h"

#include "drawing/ThemeHelper.h"
#include "drawing/UxThemeLoader.h"

using ThemeTest = DesktopTest;

TEST_F(ThemeTest, WithoutStylesEverythingFails)
{
    // An invented handle, good enough because no call is expected to reach a library.
    const HTHEME theme = reinterpret_cast<HTHEME>(7);
    CUxThemeLoader loader;
    EXPECT_FALSE(loader.IsAppThemed());
    EXPECT_FALSE(loader.IsStandardThemeActive());
    EXPECT_EQ(loader.OpenThemeData(host, nullptr), nullptr);
    EXPECT_EQ(loader.GetThemeSysColor(theme, 1), 0xFFFFFFu);
    // The value is E_FAIL, the general failure code.
    EXPECT_EQ(loader.EnableTheming(TRUE), HRESULT(0x80004005));
    loader.SetThemeAppProperties(0);

    CThemeHelperST helper;
    EXPECT_FALSE(helper.IsThemeActive());
    EXPECT_EQ(helper.CloseThemeData(theme), HRESULT(0x80004005));
}

TEST_F(ThemeTest, FunctionsAreFoundByName)
{
    VisualStyles styles;
    CUxThemeLoader loader;
    const HTHEME theme = loader.OpenThemeData(host, u"BUTTON");
    EXPECT_TRUE(loader.IsThemeActive());
    EXPECT_FALSE(loader.GetThemeSysBool(theme, 1)); // the library lacks it
    EXPECT_TRUE(loader.IsStandardThemeActive());

    CThemeHelperST helper;
    const CRect area(0, 0, 5, 5);
    CClientDC dc(&host);
    EXPECT_EQ(helper.DrawThemeBackground(theme, host, dc, 1, 0, area, nullptr), 0);
    // Without a window there is no parent to paint first, so the record below names the parent
    // just once.
    EXPECT_EQ(helper.DrawThemeBackground(theme, nullptr, dc, 2, 0, area, nullptr), 0);
    EXPECT_EQ(styles.Drawn(), "parent, BUTTON 1 0, BUTTON 2 0");
}
