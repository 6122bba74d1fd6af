// The scroll bar as a control of its own. Its values are kept where those of all scroll bars are; it shows them
// and takes the presses.
#include "controls/Standard.h"
#include "user/ScrollBarTrack.h"

namespace controls {

class ScrollBar : public StandardControl
{
public:
    using StandardControl::StandardControl;

private:
    LRESULT Handle(UINT message, WPARAM, LPARAM) override;
    void Paint(HDC dc) const override { user::PaintScrollBar(dc, m_window, SB_CTL); }
    bool IsVertical() const { return Has(SBS_VERT); }
    void Align(const CREATESTRUCT&) const;
    void OnKey(int key) const;
};

static const ATOM g_class = Control::RegisterAs<ScrollBar>("ScrollBar", CS_DBLCLKS | CS_HREDRAW | CS_VREDRAW);

LRESULT ScrollBar::Handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_CREATE: Align(*reinterpret_cast<const CREATESTRUCT*>(lParam)); return 0;
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK: {
        if (Has(WS_TABSTOP))
            SetFocus(m_window);
        if (!Lives())
            return 0;
        POINT point = PointOf(lParam);
        ClientToScreen(m_window, &point);
        user::PressScrollBar(m_window, SB_CTL, point);
        return 0;
    }
    case WM_SETFOCUS:
    case WM_KILLFOCUS: Repaint(); return 0;
    case WM_GETDLGCODE: return DLGC_WANTARROWS;
    case WM_KEYDOWN: OnKey(static_cast<int>(wParam)); return 0;
    }
    return StandardControl::Handle(message, wParam, lParam);
}

// With one of the ALIGN styles the bar lies along an edge of the rectangle that it was given, as thick as the
// system's bars are; even when that rectangle is empty.
void ScrollBar::Align(const CREATESTRUCT& creation) const
{
    const bool atStart = Has(SBS_TOPALIGN), atEnd = Has(SBS_BOTTOMALIGN);
    if (!atStart && !atEnd)
        return;
    int x = creation.x, y = creation.y, width = creation.cx, height = creation.cy;
    if (IsVertical()) {
        const int thickness = GetSystemMetrics(SM_CXVSCROLL);
        x += atEnd ? width - thickness : 0;
        width = thickness;
    } else {
        const int thickness = GetSystemMetrics(SM_CYHSCROLL);
        y += atEnd ? height - thickness : 0;
        height = thickness;
    }
    SetWindowPos(m_window, nullptr, x, y, width, height, SWP_NOZORDER | SWP_NOACTIVATE);
}

void ScrollBar::OnKey(int key) const
{
    constexpr struct
    {
        int key, code;
    } kCodes[] = {{VK_UP, SB_LINEUP},    {VK_LEFT, SB_LINEUP},   {VK_DOWN, SB_LINEDOWN}, {VK_RIGHT, SB_LINEDOWN},
                  {VK_PRIOR, SB_PAGEUP}, {VK_NEXT, SB_PAGEDOWN}, {VK_HOME, SB_TOP},      {VK_END, SB_BOTTOM}};
    const UINT message = IsVertical() ? WM_VSCROLL : WM_HSCROLL;
    for (const auto& each : kCodes) {
        if (each.key != key)
            continue;
        SendMessage(Owner(), message, each.code, reinterpret_cast<LPARAM>(m_window));
        if (Lives())
            SendMessage(Owner(), message, SB_ENDSCROLL, reinterpret_cast<LPARAM>(m_window));
    }
}
}
