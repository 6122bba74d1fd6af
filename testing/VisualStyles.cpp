/*
 * Answers for uxtheme.dll and comctl32.dll while a VisualStyles object lives. Its constructor
 * empties the notes and registers these functions by name with the kernel; its destructor resets
 * the system modules. The drawing functions add to g_drawn, which Drawn hands over and empties,
 * while g_classes keeps its entries from one object to the next.
 */
#include "testing/VisualStyles.h"

#include "testing/Testing.h"

#include "kernel/Modules.h"
#include "kernel/Text.h"

namespace levers {
namespace {

std::string g_drawn;
std::vector<std::string> g_classes; // a theme's handle is the place of its class here, plus one

void note(const std::string& line) { g_drawn += (g_drawn.empty() ? "" : ", ") + line; }

void noteFill(const std::string& line, HDC dc, const RECT* area)
{
    note(line);
    const HBRUSH brush = CreateSolidBrush(VisualStyles::kBackground);
    FillRect(dc, area, brush);
    DeleteObject(brush);
}

BOOL yes() { return TRUE; }

HTHEME open(HWND, LPCWSTR classes)
{
    const std::string name = kernel::Narrow(classes);
    const auto known = std::find(g_classes.begin(), g_classes.end(), name) - g_classes.begin();
    // A class opened for the first time is appended, so the first gets index 0 and handle 1. The
    // handle is never null, which would mean that there is no theme.
    if (known == ptrdiff_t(g_classes.size()))
        g_classes.push_back(name);
    return reinterpret_cast<HTHEME>(known + 1);
}

HRESULT close(HTHEME) { return 0; }

HRESULT drawBackground(HTHEME theme, HDC dc, int part, int state, const RECT* area, const RECT*)
{
    // Handle 1 leads back to index 0; a null handle makes at() throw.
    const std::string& name = g_classes.at(reinterpret_cast<intptr_t>(theme) - 1);
    noteFill(name + " " + std::to_string(part) + " " + std::to_string(state), dc, area);
    return 0;
}

HRESULT drawParent(HWND, HDC, RECT*) { return note("parent"), 0; }

HRESULT drawText(HTHEME, HDC, int, int, LPCWSTR text, int length, DWORD, DWORD, const RECT*)
{
    // A negative length means that the text ends at its null character.
    return note("\"" + kernel::Narrow(length < 0 ? std::u16string_view(text) : std::u16string_view(text, length))
                + "\""),
           0;
}

HRESULT scheme(LPWSTR, int, LPWSTR colours, int size, LPWSTR, int)
{
    // The length of 10 takes in the terminator after nine letters, since copy adds none.
    std::u16string_view(u"HomeStead\0", 10).copy(colours, size);
    return 0;
}

HRESULT controlsVersion(DWORD* version)
{
    // DLLVERSIONINFO begins with its own size, so the major version is the second DWORD and the
    // minor one the third.
    version[1] = 6;
    version[2] = 0;
    return 0;
}

}

VisualStyles::VisualStyles()
{
    g_drawn.clear();
    kernel::SetSystemModule("uxtheme.dll", {{"IsAppThemed", &yes},
                                            {"IsThemeActive", &yes},
                                            {"OpenThemeData", &open},
                                            {"CloseThemeData", &close},
                                            {"DrawThemeBackground", &drawBackground},
                                            {"DrawThemeParentBackground", &drawParent},
                                            {"DrawThemeText", &drawText},
                                            {"GetCurrentThemeName", &scheme}});
    kernel::SetSystemModule("comctl32.dll", {{"DllGetVersion", &controlsVersion}});
}

VisualStyles::~VisualStyles() { kernel::ResetSystemModules(); }

std::string VisualStyles::Drawn() { return std::exchange(g_drawn, {}); }
}
