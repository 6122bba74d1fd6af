// The extended grid's way to the system's visual styles. A caller names what it draws by kind and state; a table of the
// style that was chosen says which part of which theme that is. Every call that draws answers false when it did not,
// and the caller draws the plain way: nothing themed is an error.
//
// Off until the application switches it on. Used by the thread that paints.
#pragma once

#include "ZAMCommon.h"

#include "sheet/SheetThemeKinds.h"

#include "uxtheme.h"

class AFX_EXT_CLASS UGXPThemes
{
public:
    virtual ~UGXPThemes() = default;

    // --- settings ---
    static bool UseThemes() { return useThemes; }
    static void UseThemes(bool on) { useThemes = on; }
    static bool DrawBorderEdges() { return drawEdgeBorder; } // headings get an edge over their themed background
    static void DrawBorderEdges(bool on) { drawEdgeBorder = on; }
    static UGXPThemeStyles GetGridStyle() { return m_style; }
    static void SetGridStyle(UGXPThemeStyles); // forgets what SetXPTheme set
    static void SetXPTheme(UGXPCellType, UGXPThemeState, LPCWSTR className, int part, int stateId); // until CleanUp
    static bool IsThemed(); // whether themed drawing is possible now
    static UGXPThemeState GetState(bool selected, bool current);
    static void CleanUp(); // after a change of theme; the next call begins anew

    // --- drawing; by class name the caller says whether the theme stays open for the next call ---
    static bool DrawBackground(HWND, HDC, UGXPCellType, UGXPThemeState, const RECT* rect, const RECT* clip = nullptr);
    static bool DrawsBackground(UGXPCellType); // not of cells whose part lets what is below show through
    static bool DrawBackground(HWND, HDC, LPCWSTR className, int part, int stateId, const RECT* rect, const RECT* clip,
                               bool cache = true);
    static bool DrawEdge(HWND, HDC, UGXPCellType, UGXPThemeState, const RECT* rect, UINT borderBits, UINT sides,
                         RECT* content);
    static bool DrawEdge(HWND, HDC, LPCWSTR className, int part, int stateId, const RECT* rect, UINT edge, UINT sides,
                         RECT* content);
    static bool WriteText(HWND, HDC, UGXPCellType, UGXPThemeState, LPCSTR text, int length, DWORD format, const RECT*);
    static bool WriteText(HWND, HDC, LPCSTR className, int part, int stateId, LPCSTR text, int length, DWORD format,
                          const RECT*, bool cache = true);

    // --- measuring ---
    static bool GetTextExtent(HWND, HDC, UGXPCellType, UGXPThemeState, LPCSTR text, int length, DWORD format,
                              const RECT* bounds, RECT* extent);
    static bool GetTextExtent(HWND, HDC, LPCWSTR className, int part, int stateId, LPCSTR text, int length,
                              DWORD format, const RECT* bounds, RECT* extent);
    static bool GetMargins(HWND, HDC, UGXPCellType, UGXPThemeState, int propertyId, RECT*, MARGINS*);
    static bool GetThemePartSize(LPCWSTR className, HDC, int part, int stateId, RECT*, int sizeKind, SIZE*);
    static bool GetThemeRect(LPCWSTR className, int part, int stateId, RECT*);
    static bool GetThemeString(LPCWSTR className, int part, int stateId, int propertyId, LPWSTR buffer, int length);

private:
    UGXPThemes() = default;

    static bool useThemes, drawEdgeBorder;
    static UGXPThemeStyles m_style;
};
