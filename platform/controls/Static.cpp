// The static control: a text, a picture, a line or a frame.
#include "controls/Standard.h"

namespace controls {

// The type in the style decides what is painted, while SS_NOTIFY decides whether the mouse notices
// the control at all. An image may be set for any type, but only the icon and bitmap types show
// it.
class Static : public StandardControl
{
public:
    using StandardControl::StandardControl;

private:
    LRESULT Handle(UINT message, WPARAM, LPARAM) override;
    // The type is a number in the low bits and not a set of flags, so it is compared as a whole;
    // testing single bits would mix up types.
    DWORD Kind() const { return GetWindowLong(m_window, GWL_STYLE) & SS_TYPEMASK; }
    LRESULT SetImage(HANDLE);
    void Paint(HDC) const override;
    void PaintText(HDC, RECT) const;
    void PaintImage(HDC, const RECT&) const;
    void LetOwnerDraw(HDC, const RECT&) const;

    HANDLE m_image = nullptr; // the owner's
};

static const ATOM g_class = Control::RegisterAs<Static>("Static", CS_DBLCLKS | CS_HREDRAW | CS_VREDRAW);

LRESULT Static::Handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_NCCREATE:
        // The edge is added while the window is being created, before its client area is first
        // worked out.
        if (Has(SS_SUNKEN))
            SetWindowLong(m_window, GWL_EXSTYLE, GetWindowLong(m_window, GWL_EXSTYLE) | WS_EX_STATICEDGE);
        break;
    case WM_SETTEXT: {
        // The text has to be stored before repainting, since PaintText reads it back from the
        // window.
        const LRESULT result = Default(message, wParam, lParam);
        Repaint();
        return result;
    }
    case WM_NCHITTEST:
        // Without SS_NOTIFY the mouse passes through to the window underneath, so a label does not
        // swallow clicks meant for its parent.
        if (!Has(SS_NOTIFY))
            return HTTRANSPARENT;
        break;
    case WM_GETDLGCODE: return DLGC_STATIC;
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK:
        if (Has(SS_NOTIFY))
            Command(message == WM_LBUTTONDOWN ? STN_CLICKED : STN_DBLCLK);
        return 0;
    // STM_SETICON brings the handle in wParam, but STM_SETIMAGE has the image's type there and the
    // handle in lParam. That type is not looked at; the style tells icon from bitmap.
    case STM_SETICON: return SetImage(reinterpret_cast<HANDLE>(wParam));
    case STM_SETIMAGE: return SetImage(reinterpret_cast<HANDLE>(lParam));
    case STM_GETICON:
    case STM_GETIMAGE: return reinterpret_cast<LRESULT>(m_image);
    }
    return StandardControl::Handle(message, wParam, lParam);
}

static SIZE SizeOf(HANDLE image, bool isIcon)
{
    BITMAP bitmap {};
    if (!isIcon) {
        GetObject(image, sizeof bitmap, &bitmap);
        return {bitmap.bmWidth, bitmap.bmHeight};
    }
    ICONINFO info {};
    if (!GetIconInfo(static_cast<HICON>(image), &info))
        return {};
    GetObject(info.hbmColor ? info.hbmColor : info.hbmMask, sizeof bitmap, &bitmap);
    // GetIconInfo hands out copies of both bitmaps that the caller has to delete. PaintImage comes
    // here for each icon it paints, so keeping them would use up GDI objects.
    DeleteObject(info.hbmColor);
    DeleteObject(info.hbmMask);
    return {bitmap.bmWidth, bitmap.bmHeight};
}

// A picture that is not to be centred gives the control its size.
LRESULT Static::SetImage(HANDLE image)
{
    // The previous image goes back to the sender and is not deleted here, since it belongs to the
    // owner.
    const HANDLE previous = std::exchange(m_image, image);
    if (image && !Has(SS_CENTERIMAGE)) {
        const SIZE size = SizeOf(image, Kind() == SS_ICON);
        // The window must be larger than the picture by its borders: 32 by 32 with an edge of one
        // pixel all round makes 34 by 34. Taking the image away leaves the size as it is.
        RECT whole {0, 0, size.cx, size.cy};
        AdjustWindowRectEx(&whole, static_cast<DWORD>(GetWindowLong(m_window, GWL_STYLE)), FALSE,
                           static_cast<DWORD>(GetWindowLong(m_window, GWL_EXSTYLE)));
        SetWindowPos(m_window, nullptr, 0, 0, Width(whole), Height(whole), SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
    }
    Repaint();
    return reinterpret_cast<LRESULT>(previous);
}

void Static::Paint(HDC dc) const
{
    RECT client = Client();
    // Asking the parent also sets the text colours in the context, on which PaintText relies.
    const HBRUSH background = Colours(dc, WM_CTLCOLORSTATIC);
    const auto shape = [&](auto draw, int colour) { draw(dc, &client, GetSysColorBrush(colour)); };
    // The solid rectangles cover the whole client area and return before the background is
    // painted; everything in the second switch goes on top of it.
    switch (Kind()) {
    case SS_BLACKRECT: return shape(FillRect, COLOR_3DDKSHADOW);
    case SS_GRAYRECT: return shape(FillRect, COLOR_3DSHADOW);
    case SS_WHITERECT: return shape(FillRect, COLOR_3DHIGHLIGHT);
    default: break;
    }
    FillRect(dc, &client, background);
    switch (Kind()) {
    case SS_BLACKFRAME: return shape(FrameRect, COLOR_3DDKSHADOW);
    case SS_GRAYFRAME: return shape(FrameRect, COLOR_3DSHADOW);
    case SS_WHITEFRAME: return shape(FrameRect, COLOR_3DHIGHLIGHT);
    case SS_ETCHEDHORZ: DrawEdge(dc, &client, EDGE_ETCHED, BF_TOP); return;
    case SS_ETCHEDVERT: DrawEdge(dc, &client, EDGE_ETCHED, BF_LEFT); return;
    case SS_ETCHEDFRAME: DrawEdge(dc, &client, EDGE_ETCHED, BF_RECT); return;
    case SS_ICON:
    case SS_BITMAP: PaintImage(dc, client); return;
    case SS_OWNERDRAW: LetOwnerDraw(dc, client); return;
    default: PaintText(dc, client); return;
    }
}

void Static::PaintText(HDC dc, RECT area) const
{
    const DWORD kind = Kind();
    // Simple text is one line that may run past the area, SS_LEFTNOWORDWRAP breaks only at line
    // ends in the text, and all the others wrap at words.
    UINT format = kind == SS_SIMPLE           ? DT_SINGLELINE | DT_NOCLIP
                  : kind == SS_LEFTNOWORDWRAP ? DT_EXPANDTABS
                                              : (kind == SS_CENTER  ? DT_CENTER
                                                 : kind == SS_RIGHT ? DT_RIGHT
                                                                    : DT_LEFT)
                                                    | DT_EXPANDTABS | DT_WORDBREAK;
    if (Has(SS_NOPREFIX))
        format |= DT_NOPREFIX;
    // For a text this style means the middle of the height. DT_VCENTER works only on a single
    // line, so wrapping is taken out.
    if (Has(SS_CENTERIMAGE))
        format = (format & ~DT_WORDBREAK) | DT_SINGLELINE | DT_VCENTER;
    // Comes after the parent has chosen its colours, so grey wins for a disabled control.
    if (!IsEnabled())
        SetTextColor(dc, GetSysColor(COLOR_GRAYTEXT));

    const Selected font(dc, Font());
    const std::string text = Text();
    DrawText(dc, text.data(), static_cast<int>(text.size()), &area, format);
}

void Static::PaintImage(HDC dc, const RECT& area) const
{
    if (!m_image)
        return;
    const bool isIcon = Kind() == SS_ICON;
    const SIZE size = SizeOf(m_image, isIcon);
    // A picture wider than the area gets a negative start and loses both sides equally: 50 in 40
    // begins at -5.
    const int x = Has(SS_CENTERIMAGE) ? (Width(area) - size.cx) / 2 : 0;
    const int y = Has(SS_CENTERIMAGE) ? (Height(area) - size.cy) / 2 : 0;
    if (isIcon) {
        DrawIconEx(dc, x, y, static_cast<HICON>(m_image), size.cx, size.cy, 0, nullptr, DI_NORMAL);
        return;
    }
    const HDC from = CreateCompatibleDC(dc);
    {
        // A bitmap can be selected into only one memory context at a time, so it is let go before
        // the context is deleted, and the owner can use it again.
        const Selected bitmap(from, m_image);
        BitBlt(dc, x, y, size.cx, size.cy, from, 0, 0, SRCCOPY);
    }
    DeleteDC(from);
}

void Static::LetOwnerDraw(HDC dc, const RECT& area) const
{
    const Selected font(dc, Font());
    DRAWITEMSTRUCT draw {};
    draw.CtlType = ODT_STATIC;
    draw.CtlID = GetDlgCtrlID(m_window);
    draw.itemAction = ODA_DRAWENTIRE;
    draw.itemState = IsEnabled() ? 0 : ODS_DISABLED;
    draw.hwndItem = m_window;
    draw.hDC = dc;
    draw.rcItem = area;
    // The structure lives on the stack and the message is sent, not posted, so the owner has to
    // finish drawing before it returns. Background, colours and font are already in place.
    SendMessage(Owner(), WM_DRAWITEM, draw.CtlID, reinterpret_cast<LPARAM>(&draw));
}
}
