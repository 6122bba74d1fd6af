/*
 * Checks two colour classes through tables of known values. CColor is taken to hue, luminance and
 * saturation and back, and to and from texts. CXNamedColors is built from names, hashes or numbers
 * and asked for its value and its name. The last test changes a system colour for a moment and has
 * to put it back, since that table is shared.
 */
#include "testing/Testing.h"

#include "drawing/ColorValue.h"
#include "drawing/NamedColors.h"

TEST(Color, KnowsHueLuminanceAndSaturation)
{
    const struct
    {
        COLORREF colour;
        // Hue is in degrees, the other two run from 0 to 1. A grey has no hue and gives 0, while
        // pure red gives 360.
        float hue, luminance, saturation;
    } cases[] = {{RGB(255, 0, 0), 360, 0.5f, 1}, // not 0
                 {RGB(0, 255, 0), 120, 0.5f, 1}, {RGB(0, 0, 255), 240, 0.5f, 1},    {RGB(255, 0, 255), 300, 0.5f, 1},
                 {RGB(51, 51, 51), 0, 0.2f, 0},  {RGB(255, 204, 204), 360, 0.9f, 1}};
    for (const auto& c : cases) {
        const CColor colour(c.colour);
        EXPECT_NEAR(colour.GetHue(), c.hue, 0.01);
        EXPECT_NEAR(colour.GetLuminance(), c.luminance, 0.001);
        EXPECT_NEAR(colour.GetSaturation(), c.saturation, 0.001);
        // The way back may miss by one in each channel, since the floats are rounded to bytes.
        CColor back;
        back.SetHLS(colour.GetHue(), colour.GetLuminance(), colour.GetSaturation());
        EXPECT_NEAR(back.GetRed(), GetRValue(c.colour), 1);
        EXPECT_NEAR(back.GetGreen(), GetGValue(c.colour), 1);
        EXPECT_NEAR(back.GetBlue(), GetBValue(c.colour), 1);
    }
    // A grey counts as hue 0, which is red, so saturation raises red above blue.
    CColor grey(RGB(100, 100, 100));
    grey.SetSaturation(0.5f);
    EXPECT_GT(grey.GetRed(), grey.GetBlue());
}

TEST(Color, ReadsAndWritesTexts)
{
    CColor colour(RGB(9, 9, 9));
    EXPECT_TRUE(colour.SetString("0a0B0c"));
    EXPECT_EQ(colour, RGB(10, 11, 12));
    EXPECT_EQ(colour.GetName(), "#0A0B0C");
    // A text that cannot be read leaves black behind, not the colour from before.
    EXPECT_FALSE(colour.SetString("red"));
    EXPECT_EQ(colour, RGB(0, 0, 0));
    EXPECT_EQ(CColor(RGB(0, 255, 255)).GetName(), "cyan"); // of two names the later
    EXPECT_EQ(CColor(RGB(255, 0, 255)).GetName(), "magenta");
    EXPECT_STREQ(CColor::GetNameFromIndex(17), "cornflower");
    EXPECT_EQ(CColor::GetColorFromIndex(17), RGB(0x64, 0x95, 0xED));
    EXPECT_STREQ(CColor::GetNameFromIndex(139), "yellowgreen");
}

TEST(Color, ConvertsPercentages)
{
    // Here saturation and luminance are whole percentages, not fractions as above.
    const COLOR_RGB blue = {0, 0, 255};
    COLOR_HSL hsl;
    CColor::RGBtoHSL(&blue, &hsl);
    EXPECT_EQ(hsl.hue, 240);
    EXPECT_EQ(hsl.saturation, 100);
    EXPECT_EQ(hsl.luminance, 50);
    COLOR_RGB back;
    CColor::HSLtoRGB(&hsl, &back);
    EXPECT_EQ(RGB(back.red, back.green, back.blue), RGB(0, 0, 255));
}

TEST(NamedColors, ReadsNamesHashesAndNumbers)
{
    const struct
    {
        const char* text;
        COLORREF colour;
        // A number that is left out counts as 0, a colour without a name gives an empty text, and
        // unreadable input becomes black.
        const char* name;
    } cases[] = {{"255,128", RGB(255, 128, 0), ""},
                 {"1,2,3", RGB(1, 2, 3), ""},
                 {"#FF8000", RGB(255, 128, 0), ""},
                 {"#FF80", 0, "Black"},
                 {"cyan", RGB(0, 255, 255), "Aqua"},
                 {"nonsense", 0, "Black"},
                 {"BTNFACE", GetSysColor(COLOR_BTNFACE), "BtnFace"}};
    for (const auto& c : cases) {
        const CXNamedColors colour(c.text);
        char name[30];
        colour.GetName(name, sizeof name);
        EXPECT_EQ(colour.GetRGB(), c.colour) << c.text;
        EXPECT_STREQ(name, c.name) << c.text;
    }
    // Five bytes hold four characters and the closing zero, so #0A0B0C is cut to #0A0.
    char text[5] = "xxxx";
    CXNamedColors(RGB(10, 11, 12)).GetHash(text, sizeof text);
    EXPECT_STREQ(text, "#0A0");
}

// A system colour is looked up when it is asked for.
TEST(NamedColors, FollowsTheSystem)
{
    const CXNamedColors face("BtnFace");
    COLORREF& system = kernel::Facts().colours[COLOR_BTNFACE];
    // The object was made before this change, so a value stored at construction would fail the
    // next check.
    const COLORREF before = std::exchange(system, RGB(1, 2, 3));
    EXPECT_EQ(face.GetRGB(), RGB(1, 2, 3));
    system = before;
}
