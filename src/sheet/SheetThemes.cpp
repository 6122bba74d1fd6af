/*
 * Draws and measures grid elements with the system's visual styles. A kind and a state are looked
 * up in g_parts, which is filled from the tables of the chosen style when a key is missing; the
 * part found names a theme class, and Theme opens it or takes the handle kept in g_themes. All
 * calls go through one library object, made at first use. Most functions return false when there
 * is no part or theme, or when the call fails, so a caller can tell that nothing themed was done.
 * CleanUp drops all three stores, and they fill again on demand.
 */
#include "sheet/SheetThemes.h"

#include "drawing/UxThemeLoader.h"
#include "text/WideText.h"

namespace {
// A part of a theme. Its state is that of the visual styles.
struct ThemePart
{
    std::u16string className;
    int part, state;
};

// A kind of element in a table: for each state of ours that of the visual styles; others are not themed.
struct ThemeRow
{
    UGXPCellType kind;
    LPCWSTR className;
    int part;
    struct
    {
        // Unused places are zero, and AddParts ends a row at the first state of ours that is 0.
        int ours, theirs;
    } states[6];
};

// A current ordinary cell, state 2, becomes part 1 of TAB in state 3. A state that a kind does not
// list gets no part: a selected heading cell, state 4, is not themed.
constexpr ThemeRow kStandard[] = {
    {ugxpNormal, u"TAB", 1, {{1, 1}, {2, 3}, {4, 2}, {6, 5}, {8, 4}}},
    {ugxpTopHeading, u"TASKBAR", 3, {{1, 0}}},
    {ugxpTopHeading, u"TASKBAR", 7, {{2, 0}}},
    {ugxpSideHeading, u"TASKBAR", 4, {{1, 0}}},
    {ugxpSideHeading, u"TASKBAR", 8, {{2, 0}}},
    {ugxpHeading, u"WINDOW", 11, {{1, 0}}},
    {ugxpDropButton, u"COMBOBOX", 1, {{1, 0}, {2, 0}, {4, 0}, {6, 0}}},
    {ugxpSpinUp, u"SPIN", 1, {{1, 1}, {2, 2}, {4, 2}, {0x10, 3}}},
    {ugxpSpinDown, u"SPIN", 2, {{1, 1}, {2, 2}, {4, 2}, {0x10, 3}}},
    {ugxpProgressChunk, u"PROGRESS", 3, {{1, 0}, {2, 0}, {4, 0}, {6, 0}}},
    {ugxpProgressBar, u"PROGRESS", 1, {{1, 1}, {2, 1}, {4, 1}, {6, 1}}},
};
constexpr ThemeRow kExplorer[] = {
    {ugxpNormal, u"LISTVIEW", 1, {{1, 1}, {2, 3}, {4, 2}, {6, 5}, {8, 4}}},
    {ugxpTopHeading, u"EXPLORERBAR", 5, {{1, 0}}},
    {ugxpTopHeading, u"EXPLORERBAR", 9, {{2, 0}}},
    {ugxpSideHeading, u"EXPLORERBAR", 1, {{1, 0}}},
    {ugxpSideHeading, u"EXPLORERBAR", 9, {{2, 0}}},
    {ugxpHeading, u"EXPLORERBAR", 5, {{1, 0}}},
    {ugxpDropButton, u"EXPLORERBAR", 4, {{1, 1}, {2, 2}, {4, 3}, {6, 3}}},
    {ugxpSpinUp, u"SCROLLBAR", 1, {{1, 1}, {2, 2}, {4, 2}, {0x10, 3}}},
    {ugxpSpinDown, u"SCROLLBAR", 1, {{1, 5}, {2, 6}, {4, 6}, {0x10, 7}}},
    {ugxpProgressChunk, u"EXPLORERBAR", 12, {{1, 0}, {2, 0}, {4, 0}, {6, 0}}},
    {ugxpProgressBar, u"EXPLORERBAR", 1, {{1, 0}, {2, 0}, {4, 0}, {6, 0}}},
};
// These are added after either style's table and share no kind with it.
constexpr ThemeRow kInBoth[] = {
    {ugxpCheckOff, u"BUTTON", 3, {{1, 1}, {2, 2}, {4, 3}, {8, 4}}},
    {ugxpCheckOn, u"BUTTON", 3, {{1, 5}, {2, 6}, {4, 7}, {8, 8}}},
    {ugxpCheckMixed, u"BUTTON", 3, {{1, 9}, {2, 10}, {4, 11}, {8, 12}}},
    {ugxpRadioOff, u"BUTTON", 2, {{1, 1}, {2, 2}, {4, 3}}},
    {ugxpRadioOn, u"BUTTON", 2, {{1, 5}, {2, 6}, {4, 7}}},
    {ugxpRadioMixed, u"BUTTON", 2, {{1, 5}, {2, 6}, {4, 7}}},
    {ugxpPushButton, u"BUTTON", 1, {{1, 1}, {2, 2}, {4, 5}, {0x10, 3}}},
};

bool Went(HRESULT result) { return result >= 0; }
// A pressed push button, for one, has the key 0x8000 | 0x10 = 0x8010.
int Key(UGXPCellType kind, int state) { return static_cast<int>(kind) | state; }

std::map<int, std::unique_ptr<ThemePart>> g_parts; // by kind and state; null: known to be not themed
std::map<std::u16string, HTHEME> g_themes;         // that stay open
std::unique_ptr<CUxThemeLoader> g_library;         // once it is needed

CUxThemeLoader& Library()
{
    if (!g_library)
        g_library = std::make_unique<CUxThemeLoader>();
    return *g_library;
}

template <size_t rows> void AddParts(const ThemeRow (&table)[rows])
{
    for (const ThemeRow& row : table) {
        for (const auto& [ours, theirs] : row.states) {
            if (!ours)
                break;
            // What is there already stays, so a part set by SetXPTheme survives when a missing key
            // fills the table again. A null left by an earlier lookup is replaced if the tables
            // have the key.
            auto& part = g_parts[Key(row.kind, ours)];
            if (!part)
                part = std::make_unique<ThemePart>(row.className, row.part, theirs);
        }
    }
}

void AddParts(UGXPThemeStyles style)
{
    if (style == ugxpStyleExplorer)
        AddParts(kExplorer);
    else
        AddParts(kStandard);
    AddParts(kInBoth);
}

const ThemePart* PartOf(UGXPCellType kind, UGXPThemeState state)
{
    const int key = Key(kind, state);
    // A key the tables lack gets a null entry from the brackets below, so the tables are gone
    // through once for it and not at each paint. The pointer returned holds until CleanUp or until
    // SetXPTheme replaces that part.
    if (!g_parts.contains(key))
        AddParts(UGXPThemes::GetGridStyle());
    return g_parts[key].get();
}

// A theme for one call, or one that stays open for the next.
class Theme
{
public:
    // Callers test the object itself: it is null when themes are off or the class cannot be
    // opened.
    Theme(HWND window, const std::u16string& className, bool stays = true) : m_stays(stays)
    {
        if (!UGXPThemes::UseThemes())
            return;
        if (!stays) {
            m_theme = Library().OpenThemeData(window, className.c_str());
            return;
        }
        // The reference puts a new handle straight into the map. The class name alone is the key,
        // so the window counts only at the first opening; a failed one leaves null and is tried
        // again next time.
        HTHEME& open = g_themes[className];
        if (!open)
            open = Library().OpenThemeData(window, className.c_str());
        m_theme = open;
    }
    // A copy would close a handle for one call twice.
    Theme(const Theme&) = delete;
    Theme& operator=(const Theme&) = delete;
    ~Theme()
    {
        // Handles that stay belong to g_themes, and CleanUp closes them.
        if (m_theme && !m_stays)
            Library().CloseThemeData(m_theme);
    }
    operator HTHEME() const { return m_theme; }

private:
    HTHEME m_theme = nullptr;
    bool m_stays;
};

// An element that shows through lies on an ordinary cell.
void PaintCellBelow(HWND window, HDC dc, UGXPThemeState state, const RECT* rect, const RECT* clip)
{
    // Disabled and pressed belong to the element on top; the cell below is then painted in its
    // normal state.
    const bool isCells = state != ugxpStateDisabled && state != ugxpStatePressed;
    if (const ThemePart* below = PartOf(ugxpNormal, isCells ? state : ugxpStateNormal)) {
        if (const Theme theme(window, below->className); theme)
            Library().DrawThemeBackground(theme, dc, below->part, below->state, rect, clip);
    }
}

// As the visual styles take it; below 0 the text ends with its zero.
std::u16string Wide(LPCSTR text, int length) { return WideText(length < 0 ? CString(text) : CString(text, length)); }
}

bool UGXPThemes::useThemes = false;
bool UGXPThemes::drawEdgeBorder = true;
UGXPThemeStyles UGXPThemes::m_style = ugxpStyleStandard;

// --- settings ---
void UGXPThemes::SetGridStyle(UGXPThemeStyles style)
{
    m_style = style;
    // AddParts leaves existing entries alone, so the old style's parts must go first. Parts set by
    // SetXPTheme go with them and have to be set again.
    CleanUp();
    AddParts(style);
}

void UGXPThemes::SetXPTheme(UGXPCellType kind, UGXPThemeState state, LPCWSTR className, int part, int stateId)
{
    // Replaces a part from the tables or a null, and lasts until CleanUp.
    g_parts[Key(kind, state)] = std::make_unique<ThemePart>(className, part, stateId);
}

UGXPThemeState UGXPThemes::GetState(bool selected, bool current)
{
    if (selected)
        return current ? ugxpStateSelectedCurrent : ugxpStateSelected;
    return current ? ugxpStateCurrent : ugxpStateNormal;
}

void UGXPThemes::CleanUp()
{
    g_parts.clear();
    // The map is emptied before its handles are closed, so no closed one can be found in it. The
    // library goes last because closing needs it.
    for (const auto& [name, theme] : std::exchange(g_themes, {})) {
        if (theme)
            Library().CloseThemeData(theme);
    }
    g_library.reset();
}

static bool HasCommonControls()
{
    struct
    {
        // DllGetVersion checks the size first, so it is filled in before the call; the layout has
        // to stay five DWORDs.
        DWORD size, major, minor, build, platform;
    } version = {sizeof version, 0, 0, 0, 0};
    const HMODULE controls = LoadLibrary("comctl32.dll");
    if (!controls)
        return false;
    void* const function = reinterpret_cast<void*>(GetProcAddress(controls, "DllGetVersion"));
    const auto ask = reinterpret_cast<HRESULT (*)(void*)>(function);
    // Only whether the function exists and succeeds counts; the version it reports is not
    // compared. The call has to come before FreeLibrary, after which the pointer may lead nowhere.
    const bool known = ask && ask(&version) == 0;
    FreeLibrary(controls);
    return known;
}

bool UGXPThemes::IsThemed()
{
    if (!useThemes)
        return false;
    OSVERSIONINFO system {};
    system.dwOSVersionInfoSize = sizeof system;
    // Version 5.1 is Windows XP, and others answer false. The tests run from left to right, so the
    // theme library is not loaded when the version does not fit.
    return GetVersionEx(&system) && system.dwMajorVersion == 5 && system.dwMinorVersion == 1 && Library().IsAppThemed()
           && Library().IsThemeActive() && HasCommonControls();
}

// --- drawing ---
bool UGXPThemes::DrawBackground(HWND window, HDC dc, UGXPCellType kind, UGXPThemeState state, const RECT* rect,
                                const RECT* clip)
{
    const ThemePart* part = useThemes ? PartOf(kind, state) : nullptr;
    if (!part)
        return false;
    const Theme theme(window, part->className);
    if (!theme)
        return false;
    // An ordinary cell that shows through is refused before anything is drawn. Other kinds get the
    // cell painted below them first, or whatever was on the screen would shine through.
    if (Library().IsThemeBackgroundPartiallyTransparent(theme, part->part, part->state)) {
        if (kind == ugxpNormal)
            return false;
        PaintCellBelow(window, dc, state, rect, clip);
    }
    return Went(Library().DrawThemeBackground(theme, dc, part->part, part->state, rect, clip));
}

// Makes the same choice as DrawBackground without drawing, for the normal state; the two have to
// be changed together. A drawing error cannot be foreseen here.
bool UGXPThemes::DrawsBackground(UGXPCellType kind)
{
    const ThemePart* part = useThemes ? PartOf(kind, ugxpStateNormal) : nullptr;
    if (!part)
        return false;
    const Theme theme(nullptr, part->className);
    return theme
           && (kind != ugxpNormal || !Library().IsThemeBackgroundPartiallyTransparent(theme, part->part, part->state));
}

bool UGXPThemes::DrawBackground(HWND window, HDC dc, LPCWSTR className, int part, int stateId, const RECT* rect,
                                const RECT* clip, bool cache)
{
    // The class and part come from the caller, so the tables matter only for the cell below. With
    // cache false the handle is closed on return.
    const Theme theme(window, className, cache);
    if (!theme)
        return false;
    if (Library().IsThemeBackgroundPartiallyTransparent(theme, part, stateId))
        PaintCellBelow(window, dc, ugxpStateNormal, rect, clip);
    return Went(Library().DrawThemeBackground(theme, dc, part, stateId, rect, clip));
}

bool UGXPThemes::DrawEdge(HWND window, HDC dc, UGXPCellType kind, UGXPThemeState state, const RECT* rect,
                          UINT borderBits, UINT sides, RECT* content)
{
    constexpr UINT kRaised = 0x2000;
    const ThemePart* part = useThemes ? PartOf(kind, state) : nullptr;
    // The bit chooses between two edge styles; the other border bits are ignored here.
    const UINT edge = borderBits & kRaised ? EDGE_ETCHED : EDGE_BUMP;
    if (!part || !DrawEdge(window, dc, part->className.c_str(), part->part, part->state, rect, edge, sides, content))
        return false;
    // The library reports the room left inside the edge, but callers by kind get the full
    // rectangle back, as if the edge took none.
    if (content)
        *content = *rect;
    return true;
}

bool UGXPThemes::DrawEdge(HWND window, HDC dc, LPCWSTR className, int part, int stateId, const RECT* rect, UINT edge,
                          UINT sides, RECT* content)
{
    const Theme theme(window, className);
    return theme && Went(Library().DrawThemeEdge(theme, dc, part, stateId, rect, edge, sides, content));
}

// True also when the library reports a failure: the text is not drawn a second time.
bool UGXPThemes::WriteText(HWND window, HDC dc, UGXPCellType kind, UGXPThemeState state, LPCSTR text, int length,
                           DWORD format, const RECT* rect)
{
    const ThemePart* part = useThemes ? PartOf(kind, state) : nullptr;
    if (!part)
        return false;
    const Theme theme(window, part->className);
    if (!theme)
        return false;
    // The converted text can have fewer characters than the caller's has bytes, so its own size is
    // passed on and not length.
    const std::u16string wide = Wide(text, length);
    Library().DrawThemeText(theme, dc, part->part, part->state, wide.c_str(), static_cast<int>(wide.size()), format, 0,
                            rect);
    return true;
}

bool UGXPThemes::WriteText(HWND window, HDC dc, LPCSTR className, int part, int stateId, LPCSTR text, int length,
                           DWORD format, const RECT* rect, bool cache)
{
    // Unlike the function by kind, this one returns false when drawing fails. The class name comes
    // as narrow text and is widened for the lookup.
    const Theme theme(window, WideText(className), cache);
    const std::u16string wide = Wide(text, length);
    return theme
           && Went(Library().DrawThemeText(theme, dc, part, stateId, wide.c_str(), static_cast<int>(wide.size()),
                                           format, 0, rect));
}

// --- measuring ---
bool UGXPThemes::GetTextExtent(HWND window, HDC dc, UGXPCellType kind, UGXPThemeState state, LPCSTR text, int length,
                               DWORD format, const RECT* bounds, RECT* extent)
{
    // Without a part nothing is measured and extent stays as it was.
    const ThemePart* part = useThemes ? PartOf(kind, state) : nullptr;
    return part
           && GetTextExtent(window, dc, part->className.c_str(), part->part, part->state, text, length, format, bounds,
                            extent);
}

bool UGXPThemes::GetTextExtent(HWND window, HDC dc, LPCWSTR className, int part, int stateId, LPCSTR text, int length,
                               DWORD format, const RECT* bounds, RECT* extent)
{
    const Theme theme(window, className);
    const std::u16string wide = Wide(text, length);
    return theme
           && Went(Library().GetThemeTextExtent(theme, dc, part, stateId, wide.c_str(), static_cast<int>(wide.size()),
                                                format, bounds, extent));
}

bool UGXPThemes::GetMargins(HWND window, HDC dc, UGXPCellType kind, UGXPThemeState state, int propertyId, RECT* rect,
                            MARGINS* margins)
{
    const ThemePart* part = useThemes ? PartOf(kind, state) : nullptr;
    if (!part)
        return false;
    // A kind without a theme leaves the margins untouched, so they may be read only after true.
    const Theme theme(window, part->className);
    return theme && Went(Library().GetThemeMargins(theme, dc, part->part, part->state, propertyId, rect, margins));
}

bool UGXPThemes::GetThemePartSize(LPCWSTR className, HDC dc, int part, int stateId, RECT* rect, int sizeKind,
                                  SIZE* size)
{
    // No window is at hand here. The handle is shared with the drawing functions under the same
    // class name, whichever of them opens it first.
    const Theme theme(nullptr, className);
    return theme
           && Went(Library().GetThemePartSize(theme, dc, part, stateId, rect, static_cast<THEMESIZE>(sizeKind), size));
}

bool UGXPThemes::GetThemeRect(LPCWSTR className, int part, int stateId, RECT* rect)
{
    constexpr int kRectProperty = 5002;
    const Theme theme(nullptr, className);
    return theme && Went(Library().GetThemeRect(theme, part, stateId, kRectProperty, rect));
}

bool UGXPThemes::GetThemeString(LPCWSTR className, int part, int stateId, int propertyId, LPWSTR buffer, int length)
{
    const Theme theme(nullptr, className);
    // The length is that of the buffer in wide characters, not in bytes.
    return theme && Went(Library().GetThemeString(theme, part, stateId, propertyId, buffer, length));
}
