// What stands on the screen, and how values look in a failed test.
#include "testing/Testing.h"

#include <ostream>

namespace levers {

// Maps both corners from client to screen points. Without a window the area is taken as the
// screen's already.
static RECT onScreen(Target target, RECT area)
{
    if (target.window)
        ::MapWindowPoints(target.window, nullptr, reinterpret_cast<POINT*>(&area), 2);
    return area;
}

Colour Pixel(Target target, int x, int y)
{
    // An empty picture is the sign that the point is off the screen; then the test fails but runs
    // on with CLR_INVALID.
    const screen::Picture dot = screen::Read(onScreen(target, {x, y, x + 1, y + 1}));
    if (!dot.pixels.empty())
        return dot.At(0, 0);
    ADD_FAILURE() << "The point " << x << "," << y << " lies outside the screen.";
    return CLR_INVALID;
}

screen::Picture Picture(Target target)
{
    if (!target.window)
        return screen::Read();
    RECT client;
    ::GetClientRect(target.window, &client);
    return screen::Read(onScreen(target, client));
}

int Count(Target target, const RECT& area, COLORREF colour)
{
    const screen::Picture part = screen::Read(onScreen(target, area));
    // A COLORREF has red in its lowest byte, a picture's pixel has it in the third: RGB(255, 0, 0)
    // is 0x0000FF and must become 0xFF0000 to be found.
    const uint32_t pixel = GetRValue(colour) << 16 | GetGValue(colour) << 8 | GetBValue(colour);
    return static_cast<int>(std::count(part.pixels.begin(), part.pixels.end(), pixel));
}

void SavePicture(const std::string& file, Target target)
{
    EXPECT_TRUE(screen::SavePng(Picture(target), file)) << file;
}

void PrintTo(const Colour& colour, std::ostream* out)
{
    // Room for "#", six digits and the closing null.
    char text[8];
    snprintf(text, sizeof text, "#%02x%02x%02x", GetRValue(colour.value), GetGValue(colour.value),
             GetBValue(colour.value));
    *out << text;
}
}

void PrintTo(const CString& text, std::ostream* out)
{
    std::vector<WCHAR> wide(text.GetLength() + 1);
    // The length is in bytes, and no byte gives more than one wide character, which takes at most
    // three bytes in UTF-8. The extra one is for the null that the length -1 makes both calls
    // convert too.
    std::string utf8(text.GetLength() * 3 + 1, 0);
    MultiByteToWideChar(CP_ACP, 0, text, -1, wide.data(), static_cast<int>(wide.size()));
    WideCharToMultiByte(CP_UTF8, 0, wide.data(), -1, utf8.data(), static_cast<int>(utf8.size()), nullptr, nullptr);
    *out << '"' << utf8.c_str() << '"';
}

void PrintTo(const RECT& r, std::ostream* out)
{
    *out << "(" << r.left << "," << r.top << " to " << r.right << "," << r.bottom << ")";
}
void PrintTo(const POINT& p, std::ostream* out) { *out << "(" << p.x << "," << p.y << ")"; }
void PrintTo(const SIZE& s, std::ostream* out) { *out << s.cx << "x" << s.cy; }

// Compiles the printers that the header declares extern. Both use the same list of types, so a
// type added there is covered here.
#define PRINTED_HERE(type) template std::string testing::PrintToString(type const&);
EACH_PRINTED_TYPE(PRINTED_HERE)
