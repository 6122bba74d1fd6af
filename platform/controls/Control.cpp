#include "controls/Control.h"

#include "user/LentContext.h"

namespace controls {

ATOM Control::Register(LPCSTR name, UINT style, WNDPROC procedure)
{
    WNDCLASS wc {};
    wc.style = style | CS_GLOBALCLASS;
    wc.lpfnWndProc = procedure;
    wc.cbWndExtra = sizeof(Control*);
    wc.hCursor = LoadCursor(nullptr, IDC_ARROW);
    wc.lpszClassName = name;
    return user::RegisterSystemClass(wc);
}

LRESULT Control::Dispatch(Maker make, HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    auto control = reinterpret_cast<Control*>(GetWindowLong(window, 0));
    if (!control) {
        if (message == WM_NCDESTROY || !IsWindow(window)) // a subclass may pass on what came too late
            return DefWindowProc(window, message, wParam, lParam);
        control = make(window); // with its first message: a subclass may set a font before WM_NCCREATE
        SetWindowLong(window, 0, reinterpret_cast<LONG_PTR>(control));
    }
    if (message == WM_NCCREATE)
        control->m_maker = reinterpret_cast<CREATESTRUCT*>(lParam)->hwndParent;

    struct Call // also when its handler throws
    {
        Control& control;
        bool isLast;
        ~Call()
        {
            if (isLast)
                SetWindowLong(std::exchange(control.m_window, nullptr), 0, 0);
            if (--control.m_calls == 0 && !control.Lives())
                delete &control;
        }
    } call {*control, message == WM_NCDESTROY};
    ++control->m_calls;
    return control->Handle(message, wParam, lParam);
}

LRESULT Control::Handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_PAINT: Paint(user::Painting(m_window)); return 0;
    case WM_PRINTCLIENT: Paint(reinterpret_cast<HDC>(wParam)); return 0;
    case WM_ERASEBKGND: return TRUE;
    case WM_ENABLE: Repaint(); return 0;
    default: return Default(message, wParam, lParam);
    }
}

LRESULT Control::SendNotification(UINT code, NMHDR& header) const
{
    header.hwndFrom = m_window;
    header.idFrom = static_cast<UINT_PTR>(GetDlgCtrlID(m_window));
    header.code = code;
    return SendMessage(Has(WS_CHILD) ? GetParent(m_window) : m_maker, WM_NOTIFY, header.idFrom,
                       reinterpret_cast<LPARAM>(&header));
}

RECT Control::Client() const
{
    RECT client {};
    GetClientRect(m_window, &client);
    return client;
}

SIZE Measuring::Extent(LPCSTR text) const
{
    SIZE size {};
    GetTextExtentPoint32(m_dc, text, lstrlen(text), &size);
    return size;
}

int Measuring::Height() const
{
    TEXTMETRIC metrics {};
    GetTextMetrics(m_dc, &metrics);
    return metrics.tmHeight;
}

void Fill(HDC dc, const RECT& rect, COLORREF colour)
{
    const COLORREF previous = SetBkColor(dc, colour);
    ExtTextOut(dc, 0, 0, ETO_OPAQUE, &rect, nullptr, 0, nullptr);
    SetBkColor(dc, previous);
}
}
