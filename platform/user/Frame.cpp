// Where the parts of a window's frame lie. Painting, hit testing and the client area all ask here.
#include "user/Frame.h"

#include "user/MenuBar.h"
#include "user/Tree.h"

#include <algorithm>

namespace user {
namespace {

const kernel::SystemFacts& facts() { return kernel::Facts(); }

// The menu handle of a child is its control id, not a menu.
bool hasMenuBar(const Window& w) { return w.menu && !w.IsChild(); }

void shrink(RECT& r, const RECT& by)
{
    r.left += by.left;
    r.top += by.top;
    r.right -= by.right;
    r.bottom -= by.bottom;
}

int menuBarHeight(const Window& w) { return hasMenuBar(w) ? w.menuLines * facts().menuBar : 0; }

// Inside frame, caption, menu bar and edges: client area and scroll bars.
RECT innerOf(const Window& w, RECT whole)
{
    // FrameOf knows only a bar of one line, so the bar is left out here and its real height added
    // below.
    shrink(whole, FrameOf(w.style, w.exStyle, false));
    whole.top += menuBarHeight(w);
    return whole;
}
RECT innerArea(const Window& w) { return innerOf(w, w.Area()); }

bool hasBar(const Window& w, int bar, const RECT& inner)
{
    // With bars 16 thick, a width of 16 is enough for the vertical bar, but the horizontal one
    // needs a height of 17.
    const int thickness = facts().scrollBar;
    return bar == SB_VERT ? w.style & WS_VSCROLL && inner.right - inner.left >= thickness
                          : w.style & WS_HSCROLL && inner.bottom - inner.top > thickness;
}

int sizingHit(const Window& w, POINT p)
{
    // Corners reach further along the edges than the border is wide, to be easier to catch. With a
    // border of 4 and a caption of 19 they are 22 long: (10, 2) is the top left corner, (30, 2)
    // the top edge of a wide window.
    const int border = BorderOf(w.style, w.exStyle), corner = border + facts().caption - 1;
    const int width = w.Width(), height = w.Height();
    // HTNOWHERE is 0, so DefaultHitTest goes on to the other parts.
    if (p.x >= border && p.x < width - border && p.y >= border && p.y < height - border)
        return HTNOWHERE;
    const int column = p.x < corner ? 0 : p.x >= width - corner ? 2 : 1;
    const int row = p.y < corner ? 0 : p.y >= height - corner ? 2 : 1;
    constexpr int kHits[3][3] {
        {HTTOPLEFT, HTTOP, HTTOPRIGHT}, {HTLEFT, HTBORDER, HTRIGHT}, {HTBOTTOMLEFT, HTBOTTOM, HTBOTTOMRIGHT}};
    return kHits[row][column];
}

int captionHit(const Window& w, POINT p)
{
    // A button that the window lacks has an empty area, which contains no point.
    for (int hit : {HTCLOSE, HTMAXBUTTON, HTMINBUTTON})
        if (const RECT button = ButtonArea(w, hit); PtInRect(&button, p))
            return hit;
    const bool hasIcon = w.style & WS_SYSMENU && !(w.exStyle & (WS_EX_TOOLWINDOW | WS_EX_DLGMODALFRAME));
    return hasIcon && p.x < CaptionArea(w).left + facts().smallIcon + 2 ? HTSYSMENU : HTCAPTION;
}

}

int BorderOf(DWORD style, DWORD exStyle)
{
    // A dialog frame takes precedence over a static edge.
    const bool dialog = exStyle & WS_EX_DLGMODALFRAME;
    int width = 0;
    if (exStyle & WS_EX_STATICEDGE && !dialog)
        width = 1;
    else if (dialog || style & (WS_THICKFRAME | WS_DLGFRAME))
        width = facts().edge;
    // A sizing frame is wider than a dialog frame by this difference. With edge 2, border 1,
    // frames of 4 and 3, a sizable window with caption gets 2 + 1 + 1 = 4, a fixed one 2 + 1 = 3,
    // and WS_BORDER alone 1.
    if (style & WS_THICKFRAME)
        width += facts().sizingFrame - facts().dialogFrame;
    if (dialog || style & (WS_BORDER | WS_DLGFRAME))
        width += facts().border;
    return width;
}

int CaptionOf(DWORD style, DWORD exStyle)
{
    // WS_CAPTION consists of two bits, WS_BORDER and WS_DLGFRAME; one alone makes no caption.
    if ((style & WS_CAPTION) != WS_CAPTION)
        return 0;
    return exStyle & WS_EX_TOOLWINDOW ? facts().caption - 3 : facts().caption;
}

RECT FrameOf(DWORD style, DWORD exStyle, bool menu)
{
    const int border = BorderOf(style, exStyle);
    const int edge = exStyle & WS_EX_CLIENTEDGE ? facts().edge : 0;
    const int side = border + edge;
    // With border 4, caption 19, a menu bar of 18 and no client edge the top is 41 and the other
    // sides are 4.
    return {side, side + CaptionOf(style, exStyle) + (menu ? facts().menuBar : 0), side, side};
}

RECT CaptionArea(const Window& w)
{
    const int border = BorderOf(w.style, w.exStyle), height = CaptionOf(w.style, w.exStyle);
    // The lowest line of the caption's height is not part of the area: a caption of 19 gives 18.
    return {border, border, w.Width() - border, border + height - (height ? 1 : 0)};
}

RECT ButtonArea(const Window& w, int hit)
{
    if (!(w.style & WS_SYSMENU) || !CaptionOf(w.style, w.exStyle))
        return {};
    const bool tool = w.exStyle & WS_EX_TOOLWINDOW;
    // If either box is present, both buttons have their place.
    const bool sizes = !tool && w.style & (WS_MINIMIZEBOX | WS_MAXIMIZEBOX);
    if (hit != HTCLOSE && !sizes)
        return {};
    const RECT caption = CaptionArea(w);
    // In an area 18 high a button is 14 high and 16 wide, or 14 wide on a tool window.
    const int height = caption.bottom - caption.top - 4, width = height + (tool ? 0 : 2);
    int right = caption.right - 2;
    // With a width of 16 the maximize button ends 18 left of the close button's right edge,
    // leaving a gap of 2. The minimize button ends at 34 and touches it.
    if (hit == HTMAXBUTTON)
        right -= width + 2;
    else if (hit == HTMINBUTTON)
        right -= 2 * width + 2;
    return {right - width, caption.top + 2, right, caption.top + 2 + height};
}

RECT MenuBarArea(const Window& w)
{
    if (!hasMenuBar(w))
        return {};
    const RECT caption = CaptionArea(w);
    // Starts below the full caption height, not below the shorter caption area.
    const int top = caption.top + CaptionOf(w.style, w.exStyle);
    return {caption.left, top, caption.right, top + menuBarHeight(w)};
}

RECT ScrollBarArea(const Window& w, int bar)
{
    // A scroll bar control fills its own client area.
    if (bar == SB_CTL)
        return {0, 0, w.client.right - w.client.left, w.client.bottom - w.client.top};
    const RECT inner = innerArea(w);
    if (!hasBar(w, bar, inner))
        return {};
    // When both bars are there, each ends short of the corner where they would meet; SizeBoxArea
    // is that corner.
    const bool both = hasBar(w, SB_HORZ, inner) && hasBar(w, SB_VERT, inner);
    const bool left = w.exStyle & WS_EX_LEFTSCROLLBAR;
    const int thickness = facts().scrollBar, other = both ? thickness : 0;
    if (bar == SB_HORZ)
        return {inner.left + (left ? other : 0), inner.bottom - thickness, inner.right - (left ? 0 : other),
                inner.bottom};
    const int x = left ? inner.left : inner.right - thickness;
    return {x, inner.top, x + thickness, inner.bottom - other};
}

RECT SizeBoxArea(const Window& w)
{
    const RECT across = ScrollBarArea(w, SB_HORZ), down = ScrollBarArea(w, SB_VERT);
    if (IsRectEmpty(&across) || IsRectEmpty(&down))
        return {};
    return {down.left, across.top, down.right, across.bottom};
}

// The first rectangle is the window's and becomes the client area's, in both forms of the message.
LRESULT DefaultCalcSize(Window& w, BOOL, LPARAM lParam)
{
    RECT& r = *reinterpret_cast<RECT*>(lParam);
    // The width decides into how many lines the bar breaks. This has to be stored before innerOf,
    // which reads menuLines for the height.
    if (hasMenuBar(w))
        w.menuLines = MenuBarLines(w, r.right - r.left - 2 * BorderOf(w.style, w.exStyle));
    r = innerOf(w, r);
    if (w.IsMinimized()) {
        r.right = r.left;
        r.bottom = r.top;
        return 0;
    }
    // Both bars are judged by the area before either takes its part, just as ScrollBarArea does;
    // otherwise the client area and the painted bars would disagree.
    const RECT inner = r;
    if (hasBar(w, SB_VERT, inner) && w.exStyle & WS_EX_LEFTSCROLLBAR)
        r.left += facts().scrollBar;
    else if (hasBar(w, SB_VERT, inner))
        r.right -= facts().scrollBar;
    if (hasBar(w, SB_HORZ, inner))
        r.bottom -= facts().scrollBar;
    // A window too small for its frame gets an empty client area, not one turned inside out.
    r.right = std::max(r.left, r.right);
    r.bottom = std::max(r.top, r.bottom);
    return 0;
}

LRESULT DefaultHitTest(const Window& w, POINT screen)
{
    const POINT corner = OnScreen(w);
    // The areas of the parts count from the window's corner, so the point is converted to that
    // first.
    const POINT p {screen.x - corner.x, screen.y - corner.y};
    const RECT area = w.Area();
    if (!PtInRect(&area, p))
        return HTNOWHERE;
    if (PtInRect(&w.client, p))
        return HTCLIENT;
    // Asked before the caption and the bars, as the long corners reach beside them. A maximized
    // window has no sizing edges.
    if (w.style & WS_THICKFRAME && w.state == ShowState::Normal)
        if (const int hit = sizingHit(w, p))
            return hit;
    const RECT caption = CaptionArea(w);
    if (PtInRect(&caption, p))
        return captionHit(w, p);
    const struct
    {
        RECT area;
        int hit;
    } parts[] {{MenuBarArea(w), HTMENU},
               {ScrollBarArea(w, SB_VERT), HTVSCROLL},
               {ScrollBarArea(w, SB_HORZ), HTHSCROLL},
               {SizeBoxArea(w), HTSIZE}};
    // Parts that are absent are empty and match nothing; what is left over is border.
    for (const auto& part : parts)
        if (PtInRect(&part.area, p))
            return part.hit;
    return HTBORDER;
}
}

using namespace user;

BOOL AdjustWindowRectEx(RECT* rect, DWORD style, BOOL menu, DWORD exStyle)
{
    if (!rect)
        return FALSE;
    // The reverse of the client calculation, but with one line of menu at most and no scroll bars:
    // a caller who wants those has to add them.
    const RECT frame = FrameOf(style, exStyle, menu);
    rect->left -= frame.left;
    rect->top -= frame.top;
    rect->right += frame.right;
    rect->bottom += frame.bottom;
    return TRUE;
}
