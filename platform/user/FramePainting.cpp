/*
 * Draws a window's non-client area: border, caption with icon, title and buttons, menu bar, client
 * edge, scroll bars and size box. PaintFrame works from the outside in with one rectangle that
 * shrinks as parts are drawn, so the order of its steps decides where the later parts land.
 * PaintCaption repaints the caption alone through a window context of its own, and can show one
 * button pushed. Both end in the same three-argument paintCaption, and w.activeLook picks the
 * colours.
 */
#include "user/Frame.h"

#include "user/LentContext.h"
#include "user/MenuBar.h"
#include "user/ScrollBarTrack.h"
#include "user/Tree.h"

namespace user {
namespace {

HFONT captionFont()
{
    // Asked of the system at the first caption painted and shared by all captions from then on, so
    // no painter may delete it.
    static const HFONT font = [] {
        NONCLIENTMETRICS metrics {sizeof metrics};
        SystemParametersInfo(SPI_GETNONCLIENTMETRICS, sizeof metrics, &metrics, 0);
        return CreateFontIndirect(&metrics.lfCaptionFont);
    }();
    return font;
}

// Each round draws a ring one pixel thick and shrinks `r` by it: width 3 takes 3 pixels from every
// side. A width of zero or less draws nothing, so callers may subtract an edge without checking.
void frame(HDC dc, RECT& r, int width, int colour)
{
    for (int i = 0; i < width; ++i) {
        FrameRect(dc, &r, GetSysColorBrush(colour));
        InflateRect(&r, -1, -1);
    }
}

// From the outside in; what is left of `r` lies inside the border.
void paintBorder(const Window& w, HDC dc, RECT& r)
{
    const int width = BorderOf(w.style, w.exStyle);
    const bool dialog = w.exStyle & WS_EX_DLGMODALFRAME;
    // The dialog frame wins when both styles are set. The sunken edge is itself one pixel thick,
    // hence width - 1 for the rest.
    if (w.exStyle & WS_EX_STATICEDGE && !dialog) {
        DrawEdge(dc, &r, BDR_SUNKENOUTER, BF_RECT | BF_ADJUST);
        frame(dc, r, width - 1, COLOR_3DFACE);
    } else if (dialog || w.style & (WS_THICKFRAME | WS_DLGFRAME)) {
        DrawEdge(dc, &r, EDGE_RAISED, BF_RECT | BF_ADJUST);
        // BF_ADJUST has already taken the raised edge out of `r`, so only the remainder gets the
        // border colour: width 4 with an edge of 2 leaves two rings.
        frame(dc, r, width - kernel::Facts().edge, w.activeLook ? COLOR_ACTIVEBORDER : COLOR_INACTIVEBORDER);
    } else {
        frame(dc, r, width, COLOR_WINDOWFRAME);
    }
}

void fillGradient(HDC dc, const RECT& r, int from, int to)
{
    // GradientFill wants 16 bits a channel, so each 8-bit value moves to the high byte: 0xFF
    // becomes 0xFF00.
    const auto corner = [](LONG x, LONG y, COLORREF c) {
        return TRIVERTEX {x,
                          y,
                          static_cast<WORD>(GetRValue(c) << 8),
                          static_cast<WORD>(GetGValue(c) << 8),
                          static_cast<WORD>(GetBValue(c) << 8),
                          0};
    };
    TRIVERTEX corners[] {corner(r.left, r.top, GetSysColor(from)), corner(r.right, r.bottom, GetSysColor(to))};
    GRADIENT_RECT whole {0, 1};
    GradientFill(dc, corners, 2, &whole, 1, GRADIENT_FILL_RECT_H);
}

HICON iconOf(const Window& w)
{
    for (HICON icon : {w.icons[0], w.icons[1], w.type->look.hIcon})
        if (icon)
            return icon;
    return nullptr;
}

void paintTitle(const Window& w, HDC dc, RECT r)
{
    const bool plain = w.exStyle & (WS_EX_TOOLWINDOW | WS_EX_DLGMODALFRAME) || !(w.style & WS_SYSMENU);
    if (const HICON icon = plain ? nullptr : iconOf(w)) {
        const int size = kernel::Facts().smallIcon;
        DrawIconEx(dc, r.left + 2, r.top + (r.bottom - r.top - size) / 2, icon, size, size, 0, nullptr, DI_NORMAL);
        // With a small icon of 16 the icon covers left + 2 to left + 18, and the text starts at
        // left + 21.
        r.left += size + 2;
    }
    r.left += 3;
    // Asked in this order, the first button that exists bounds the text; an empty area means the
    // window lacks that button.
    for (int hit : {HTMINBUTTON, HTMAXBUTTON, HTCLOSE})
        if (const RECT button = ButtonArea(w, hit); !IsRectEmpty(&button)) {
            r.right = button.left - 2;
            break;
        }
    const HGDIOBJ font = SelectObject(dc, captionFont());
    SetBkMode(dc, TRANSPARENT);
    SetTextColor(dc, GetSysColor(w.activeLook ? COLOR_CAPTIONTEXT : COLOR_INACTIVECAPTIONTEXT));
    DrawText(dc, w.text.c_str(), static_cast<int>(w.text.size()), &r,
             DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX | DT_END_ELLIPSIS);
    SelectObject(dc, font);
}

void paintButtons(const Window& w, HDC dc, int pushed)
{
    const bool maximized = w.state == ShowState::Maximized;
    const struct
    {
        int hit;
        UINT look;
        bool enabled;
    } buttons[] {{HTCLOSE, DFCS_CAPTIONCLOSE, !(w.type->look.style & CS_NOCLOSE)},
                 {HTMAXBUTTON, maximized ? DFCS_CAPTIONRESTORE : DFCS_CAPTIONMAX, !!(w.style & WS_MAXIMIZEBOX)},
                 {HTMINBUTTON, w.IsMinimized() ? DFCS_CAPTIONRESTORE : DFCS_CAPTIONMIN, !!(w.style & WS_MINIMIZEBOX)}};
    for (const auto& each : buttons)
        if (RECT r = ButtonArea(w, each.hit); !IsRectEmpty(&r))
            DrawFrameControl(dc, &r, DFC_CAPTION,
                             each.look | (each.enabled ? 0 : DFCS_INACTIVE) | (pushed == each.hit ? DFCS_PUSHED : 0));
}

void paintCaption(const Window& w, HDC dc, int pushed)
{
    RECT r = CaptionArea(w);
    if (IsRectEmpty(&r))
        return;
    fillGradient(dc, r, w.activeLook ? COLOR_ACTIVECAPTION : COLOR_INACTIVECAPTION,
                 w.activeLook ? COLOR_GRADIENTACTIVECAPTION : COLOR_GRADIENTINACTIVECAPTION);
    paintTitle(w, dc, r);
    paintButtons(w, dc, pushed);
    // What is left is a line one pixel high just below the gradient: a caption ending at 22 gets
    // row 22 filled.
    r.top = r.bottom++;
    FillRect(dc, &r, GetSysColorBrush(COLOR_3DFACE));
}

}

void PaintFrame(Window& w, HDC dc)
{
    RECT r = w.Area();
    paintBorder(w, dc, r);
    paintCaption(w, dc, HTNOWHERE);
    r.top += CaptionOf(w.style, w.exStyle);
    if (const RECT bar = MenuBarArea(w); !IsRectEmpty(&bar)) {
        PaintMenuBar(w, dc, bar);
        r.top = bar.bottom;
    }
    // A minimized window shows no client edge, scroll bars or size box.
    if (w.IsMinimized())
        return;
    if (w.exStyle & WS_EX_CLIENTEDGE)
        DrawEdge(dc, &r, EDGE_SUNKEN, BF_RECT | BF_ADJUST);
    for (int bar : {SB_HORZ, SB_VERT})
        PaintScrollBar(dc, w.handle, bar);
    RECT box = SizeBoxArea(w);
    FillRect(dc, &box, GetSysColorBrush(COLOR_3DFACE));
}

void PaintCaption(Window& w, int pushedButton)
{
    if (!CaptionOf(w.style, w.exStyle) || !IsShown(w))
        return;
    // The borrowed context is a temporary, so it lives until the inner paintCaption has returned.
    paintCaption(w, LentContext(GetWindowDC(w.handle)), pushedButton);
}
}
