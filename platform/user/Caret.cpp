// The blinking mark where text goes in. The screen draws it over the window, so no painting ever meets it.
#include "user/Caret.h"

#include "user/Contexts.h"
#include "user/Queue.h"
#include "user/Tree.h"

#include <algorithm>

namespace user {
namespace {

// There is one caret for all windows; a null window means there is none.
struct Caret
{
    HWND window = nullptr;
    POINT at {};
    SIZE size {};
    int hidden = 0;
    bool lit = true; // the blinking
} g_caret;

void blink(HWND) { g_caret.lit = !g_caret.lit; }

// Starts with the lit half of the blinking, so the caret can be seen right after it moves. With a
// blink time of 0 no timer is set here and it stays lit.
void lightUp()
{
    g_caret.lit = true;
    if (g_caret.window && !g_caret.hidden && kernel::Facts().caretBlinkTime > 0)
        SetSystemTimer(g_caret.window, &blink, kernel::Facts().caretBlinkTime);
}

}

Region CaretOnScreen()
{
    Window* w = Find(g_caret.window);
    if (!w || g_caret.hidden || !g_caret.lit || !IsShown(*w))
        return {};
    const POINT corner = OnSurface(*w), top = OnScreen(TopLevel(*w));
    const int x = corner.x + w->client.left + g_caret.at.x, y = corner.y + w->client.top + g_caret.at.y;
    Region area(RECT {x, y, x + g_caret.size.cx, y + g_caret.size.cy});
    // Clipping comes before the shift, because the visible area is in points of the top-level
    // window's surface and the result in screen points.
    area &= VisibleArea(*w, ClipStyle(*w));
    return area.Offset(top.x, top.y);
}

void EndCaretOf(Window& w)
{
    if (g_caret.window == w.handle)
        DestroyCaret();
}
}

using namespace user;

BOOL CreateCaret(HWND window, HBITMAP picture, int width, int height)
{
    if (!FindOrFail(window))
        return FALSE;
    DestroyCaret();
    BITMAP look;
    // 0 and 1 are no bitmap handles, so width and height count for them; a real bitmap brings its
    // own size.
    if (reinterpret_cast<uintptr_t>(picture) > 1 && GetObject(picture, sizeof look, &look)) {
        width = look.bmWidth;
        height = look.bmHeight;
    }
    // The count of 1 means that one ShowCaret is needed before anything appears.
    g_caret = {window, {}, {width ? width : 1, height ? height : 1}, 1, true}; // shown on demand
    return TRUE;
}

BOOL DestroyCaret()
{
    if (!g_caret.window)
        return FALSE;
    // Must come before the reset, which forgets whose timer it is.
    KillSystemTimer(g_caret.window, &blink);
    g_caret = {};
    return TRUE;
}

BOOL SetCaretPos(int x, int y)
{
    if (!g_caret.window)
        return FALSE;
    g_caret.at = {x, y};
    lightUp();
    return TRUE;
}

BOOL GetCaretPos(POINT* at)
{
    if (!at)
        return FALSE;
    *at = g_caret.at;
    return TRUE;
}

// A null window stands for whichever has the caret.
static bool isCaretOf(HWND window) { return g_caret.window && (!window || window == g_caret.window); }

BOOL ShowCaret(HWND window)
{
    if (!isCaretOf(window))
        return FALSE;
    // Two HideCaret calls need two ShowCaret calls, but surplus ones are not saved up: the count
    // stops at 0.
    g_caret.hidden = std::max(0, g_caret.hidden - 1);
    lightUp();
    return TRUE;
}

BOOL HideCaret(HWND window)
{
    if (!isCaretOf(window))
        return FALSE;
    ++g_caret.hidden;
    return TRUE;
}
