#include "controls/Control.h"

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
        if (message == WM_NCDESTROY)
            return DefWindowProc(window, message, wParam, lParam);
        control = make(window); // with its first message: a subclass may set a font before WM_NCCREATE
        SetWindowLong(window, 0, reinterpret_cast<LONG_PTR>(control));
    }
    if (message == WM_NCCREATE)
        control->m_maker = reinterpret_cast<CREATESTRUCT*>(lParam)->hwndParent;

    ++control->m_calls;
    const LRESULT result = control->Handle(message, wParam, lParam);
    if (message == WM_NCDESTROY) {
        SetWindowLong(window, 0, 0);
        control->m_window = nullptr;
    }
    if (--control->m_calls == 0 && !control->Lives())
        delete control;
    return result;
}

LRESULT Control::SendNotification(UINT code, NMHDR& header) const
{
    header.hwndFrom = m_window;
    header.idFrom = static_cast<UINT_PTR>(GetDlgCtrlID(m_window));
    header.code = code;
    return SendMessage(Has(WS_CHILD) ? GetParent(m_window) : m_maker, WM_NOTIFY, header.idFrom, reinterpret_cast<LPARAM>(&header));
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
