// The button's picture.
#include "controls/Button.h"

namespace controls {

constexpr int kMarkSize = 13, kMarkGap = 4;
constexpr int kGroupTextAt = 9; // where a group's text begins, from the left

void Button::Paint(HDC dc) const
{
    const Selected font(dc, Font());
    if (Kind() == BS_OWNERDRAW)
        LetOwnerDraw(dc);
    else if (Kind() == BS_GROUPBOX)
        PaintGroup(dc);
    else if (HasMark() && !Has(BS_PUSHLIKE))
        PaintMarked(dc);
    else
        PaintPush(dc);
}

void Button::PaintPush(HDC dc) const
{
    RECT box = Client();
    const HBRUSH back = Colours(dc, WM_CTLCOLORBTN);
    if (Kind() == BS_DEFPUSHBUTTON) {
        FrameRect(dc, &box, GetSysColorBrush(COLOR_WINDOWFRAME));
        InflateRect(&box, -1, -1);
    }
    DrawFrameControl(dc, &box, DFC_BUTTON,
                     DFCS_BUTTONPUSH | (m_pushed ? DFCS_PUSHED : 0) | (m_check ? DFCS_CHECKED : 0)
                         | (Has(BS_FLAT) ? DFCS_FLAT : 0));
    InflateRect(&box, -2, -2);
    if (back != GetSysColorBrush(COLOR_BTNFACE)) // some colour of its own, within the frame
        FillRect(dc, &box, back);
    RECT face = box;
    if (m_pushed || m_check)
        OffsetRect(&face, 1, 1);
    SetBkMode(dc, TRANSPARENT);
    PaintFace(dc, face, TextFormat(DT_CENTER | DT_VCENTER));
    if (HasFocus()) {
        InflateRect(&box, -1, -1);
        DrawFocusRect(dc, &box);
    }
}

void Button::PaintMarked(HDC dc) const
{
    const RECT client = Client();
    FillRect(dc, &client, Colours(dc, WM_CTLCOLORSTATIC));

    const UINT format = TextFormat(DT_LEFT | DT_VCENTER);
    const bool markAtRight = Has(BS_LEFTTEXT);
    const int top = format & DT_VCENTER  ? (Height(client) - kMarkSize) / 2
                    : format & DT_BOTTOM ? Height(client) - kMarkSize
                                         : 0;
    RECT mark {0, top, kMarkSize, top + kMarkSize};
    RECT text = client;
    if (markAtRight) {
        OffsetRect(&mark, Width(client) - kMarkSize, 0);
        text.right = mark.left - kMarkGap;
    } else {
        text.left = mark.right + kMarkGap;
    }

    const bool isThird = m_check == BST_INDETERMINATE;
    DrawFrameControl(dc, &mark, DFC_BUTTON,
                     (IsRadio() ? DFCS_BUTTONRADIO
                      : isThird ? DFCS_BUTTON3STATE
                                : DFCS_BUTTONCHECK)
                         | (m_check ? DFCS_CHECKED : 0) | (m_pushed ? DFCS_PUSHED : 0)
                         | (IsEnabled() ? 0 : DFCS_INACTIVE) | (Has(BS_FLAT) ? DFCS_FLAT : 0));
    PaintFace(dc, text, format);
    if (HasFocus() && GetWindowTextLength(m_window)) {
        RECT around = TextBox(dc, text, format);
        InflateRect(&around, 1, 1);
        IntersectRect(&around, &around, &client);
        DrawFocusRect(dc, &around);
    }
}

void Button::PaintGroup(HDC dc) const
{
    const HBRUSH background = Colours(dc, WM_CTLCOLORSTATIC);
    const std::string text = Text();
    SIZE size {};
    GetTextExtentPoint32(dc, "X", 1, &size);

    RECT frame = Client();
    frame.top += size.cy / 2;
    DrawEdge(dc, &frame, EDGE_ETCHED, BF_RECT | (Has(BS_FLAT) ? BF_FLAT : 0));
    if (text.empty())
        return;
    RECT box = TextBox(dc, {kGroupTextAt, 0, Client().right - kGroupTextAt, size.cy}, DT_LEFT | DT_SINGLELINE);
    RECT gap = box;
    InflateRect(&gap, 2, 0);
    FillRect(dc, &gap, background);
    PaintText(dc, box, DT_LEFT | DT_SINGLELINE);
}

UINT Button::TextFormat(UINT standard) const
{
    UINT format = standard | (Has(BS_MULTILINE) ? DT_WORDBREAK : DT_SINGLELINE);
    const DWORD style = static_cast<DWORD>(GetWindowLong(m_window, GWL_STYLE));
    switch (style & BS_CENTER) {
    case BS_LEFT: format = (format & ~(DT_CENTER | DT_RIGHT)) | DT_LEFT; break;
    case BS_RIGHT: format = (format & ~DT_CENTER) | DT_RIGHT; break;
    case BS_CENTER: format = (format & ~DT_RIGHT) | DT_CENTER; break;
    }
    switch (style & BS_VCENTER) {
    case BS_TOP: format = (format & ~(DT_VCENTER | DT_BOTTOM)) | DT_TOP; break;
    case BS_BOTTOM: format = (format & ~DT_VCENTER) | DT_BOTTOM; break;
    case BS_VCENTER: format = (format & ~DT_BOTTOM) | DT_VCENTER; break;
    }
    return format;
}

// Where the text stands in an area: several lines are not placed by DrawText itself.
RECT Button::TextBox(HDC dc, const RECT& area, UINT format) const
{
    const std::string text = Text();
    RECT box = area;
    DrawText(dc, text.data(), static_cast<int>(text.size()), &box, (format & ~(DT_VCENTER | DT_BOTTOM)) | DT_CALCRECT);
    const int width = std::min(Width(box), Width(area)), height = Height(box);
    const int freeAcross = Width(area) - width, freeDown = Height(area) - height;
    const int left = area.left + (format & DT_CENTER ? freeAcross / 2 : format & DT_RIGHT ? freeAcross : 0);
    const int top = area.top + (format & DT_VCENTER ? freeDown / 2 : format & DT_BOTTOM ? freeDown : 0);
    return {left, top, left + width, top + height};
}

void Button::PaintText(HDC dc, const RECT& box, UINT format) const
{
    const std::string text = Text();
    format &= ~(DT_VCENTER | DT_BOTTOM);
    const int mode = SetBkMode(dc, TRANSPARENT);
    const COLORREF colour = GetTextColor(dc);
    RECT at = box;
    if (!IsEnabled()) {
        // Engraved: the light edge first, a pixel further down and to the right.
        OffsetRect(&at, 1, 1);
        SetTextColor(dc, GetSysColor(COLOR_3DHIGHLIGHT));
        DrawText(dc, text.data(), static_cast<int>(text.size()), &at, format);
        OffsetRect(&at, -1, -1);
        SetTextColor(dc, GetSysColor(COLOR_GRAYTEXT));
    }
    DrawText(dc, text.data(), static_cast<int>(text.size()), &at, format);
    SetTextColor(dc, colour);
    SetBkMode(dc, mode);
}

void Button::PaintFace(HDC dc, RECT area, UINT format) const
{
    if (!m_image || !Has(BS_ICON | BS_BITMAP)) {
        PaintText(dc, TextBox(dc, area, format), format);
        return;
    }
    const bool isIcon = Has(BS_ICON);
    SIZE size {GetSystemMetrics(SM_CXICON), GetSystemMetrics(SM_CYICON)};
    if (!isIcon) {
        BITMAP bitmap {};
        GetObject(m_image, sizeof bitmap, &bitmap);
        size = {bitmap.bmWidth, bitmap.bmHeight};
    }
    DrawState(dc, nullptr, nullptr, reinterpret_cast<LPARAM>(m_image), 0, area.left + (Width(area) - size.cx) / 2,
              area.top + (Height(area) - size.cy) / 2, size.cx, size.cy,
              (isIcon ? DST_ICON : DST_BITMAP) | (IsEnabled() ? DSS_NORMAL : DSS_DISABLED));
}

void Button::LetOwnerDraw(HDC dc) const
{
    Colours(dc, WM_CTLCOLORBTN);
    DRAWITEMSTRUCT draw {};
    draw.CtlType = ODT_BUTTON;
    draw.CtlID = GetDlgCtrlID(m_window);
    draw.itemAction = ODA_DRAWENTIRE;
    draw.itemState = (m_pushed ? ODS_SELECTED : 0) | (HasFocus() ? ODS_FOCUS : 0) | (IsEnabled() ? 0 : ODS_DISABLED);
    draw.hwndItem = m_window;
    draw.hDC = dc;
    draw.rcItem = Client();
    SendMessage(Owner(), WM_DRAWITEM, draw.CtlID, reinterpret_cast<LPARAM>(&draw));
}
}
