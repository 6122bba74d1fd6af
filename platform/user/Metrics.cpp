/*
 * Answers programs that ask for the sizes and settings of the system. Nearly all values come from
 * `kernel::Facts()`, directly or by a small subtraction, so the single metrics and the filled
 * structures agree with each other. Nothing is stored here, and the settings can be read but not
 * changed.
 */
#include "user/Window.h"

#include <cstdio>

using user::Shared;

int GetSystemMetrics(int what)
{
    const auto& f = kernel::Facts();
    switch (what) {
    case SM_CXSCREEN:
    case SM_CXVIRTUALSCREEN:
    case SM_CXFULLSCREEN: return f.screen.cx;
    case SM_CYSCREEN:
    case SM_CYVIRTUALSCREEN: return f.screen.cy;
    // The height left for a client area below a caption: a screen of 600 with a caption of 19
    // gives 581.
    case SM_CYFULLSCREEN: return f.screen.cy - f.caption;
    case SM_CXVSCROLL:
    case SM_CYHSCROLL:
    case SM_CYVSCROLL:
    case SM_CXHSCROLL:
    case SM_CYVTHUMB:
    case SM_CXHTHUMB: return f.scrollBar;
    case SM_CYCAPTION: return f.caption;
    case SM_CXBORDER:
    case SM_CYBORDER: return f.border;
    case SM_CXFIXEDFRAME:
    case SM_CYFIXEDFRAME: return f.dialogFrame;
    case SM_CXSIZEFRAME:
    case SM_CYSIZEFRAME: return f.sizingFrame;
    case SM_CXEDGE:
    case SM_CYEDGE: return f.edge;
    case SM_CXICON:
    case SM_CYICON:
    case SM_CXCURSOR:
    case SM_CYCURSOR: return f.icon;
    case SM_CXSMICON:
    case SM_CYSMICON: return f.smallIcon;
    case SM_CYMENU: return f.menuBar;
    case SM_CXSIZE:
    case SM_CYSIZE:
    case SM_CXMENUSIZE:
    case SM_CYMENUSIZE: return f.caption - 1;
    case SM_CXMENUCHECK:
    // Fixed, not taken from the facts; `GetMenuCheckMarkDimensions` passes it on.
    case SM_CYMENUCHECK: return 13;
    case SM_CXDOUBLECLK:
    case SM_CYDOUBLECLK: return f.doubleClickSlack;
    case SM_CXDRAG:
    case SM_CYDRAG: return f.dragSlack;
    case SM_DBCSENABLED:
    case SM_MOUSEWHEELPRESENT: return 1;
    }
    // An unknown index gives 0 and sets no error, so a caller cannot tell it from a metric that is
    // 0.
    return 0;
}

static LOGFONT systemFont()
{
    LOGFONT font {};
    // Negative means the height of the characters without the leading inside the cell. Nine points
    // give -12 at 96 dots per inch and -15 at 120.
    font.lfHeight = -MulDiv(9, kernel::Facts().dotsPerInch, 72);
    font.lfWeight = FW_NORMAL;
    font.lfCharSet = GB2312_CHARSET;
    snprintf(font.lfFaceName, sizeof font.lfFaceName, "%s", "宋体");
    return font;
}

// Leaves `cbSize` alone, which the caller has set and `SystemParametersInfo` has checked. The five
// fonts are the same one.
static void fill(NONCLIENTMETRICS& m)
{
    const auto& f = kernel::Facts();
    const LOGFONT font = systemFont();
    m.iBorderWidth = f.border;
    m.iScrollWidth = m.iScrollHeight = f.scrollBar;
    m.iCaptionWidth = m.iCaptionHeight = f.caption - 1;
    m.iSmCaptionWidth = m.iSmCaptionHeight = f.caption - 4;
    m.iMenuWidth = m.iMenuHeight = f.menuBar - 1;
    m.lfCaptionFont = m.lfSmCaptionFont = m.lfMenuFont = m.lfStatusFont = m.lfMessageFont = font;
}

BOOL SystemParametersInfo(UINT what, UINT, void* out, UINT)
{
    const auto& f = kernel::Facts();
    // Each query handled here writes through `out`, so null fails before the switch.
    if (!out)
        return FALSE;
    // Only the queries that answer with a BOOL write through this; the others cast `out` to their
    // own type.
    BOOL& flag = *static_cast<BOOL*>(out);
    switch (what) {
    case SPI_GETNONCLIENTMETRICS: {
        auto& metrics = *static_cast<NONCLIENTMETRICS*>(out);
        if (metrics.cbSize != sizeof metrics)
            return FALSE;
        fill(metrics);
        return TRUE;
    }
    case SPI_GETHIGHCONTRAST: {
        auto& contrast = *static_cast<HIGHCONTRAST*>(out);
        contrast.dwFlags = f.highContrast ? HCF_HIGHCONTRASTON : 0;
        contrast.lpszDefaultScheme = nullptr;
        return TRUE;
    }
    // The work area is the whole screen, with nothing taken off for a task bar.
    case SPI_GETWORKAREA: *static_cast<RECT*>(out) = {0, 0, f.screen.cx, f.screen.cy}; return TRUE;
    case SPI_GETWHEELSCROLLLINES: *static_cast<UINT*>(out) = static_cast<UINT>(f.wheelLines); return TRUE;
    case SPI_GETDRAGFULLWINDOWS: flag = f.dragFullWindows; return TRUE;
    case SPI_GETKEYBOARDCUES: flag = f.keyboardCues; return TRUE;
    case SPI_GETFLATMENU: flag = f.flatMenus; return TRUE;
    case SPI_GETDROPSHADOW: flag = f.dropShadow; return TRUE;
    }
    // Reached by queries not listed above. A null `out` or a wrong `cbSize` returns FALSE earlier
    // and leaves the last error as it was.
    SetLastError(ERROR_INVALID_PARAMETER);
    return FALSE;
}
