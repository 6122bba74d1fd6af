#include "windows/WindowHelpers.h"

static UINT Number(const void* handle) { return static_cast<UINT>(reinterpret_cast<UINT_PTR>(handle)); }

CString RegisterWndClass(LPCSTR baseName, UINT style, HCURSOR cursor, HBRUSH background, HICON icon)
{
    const HINSTANCE module = AfxGetInstanceHandle();
    CString name;
    name.Format("%s:%x:%x:%x:%x:%x", baseName, Number(module), style, Number(cursor), Number(background), Number(icon));
    WNDCLASS window;
    if (GetClassInfo(module, name, &window))
        return name;
    window = {};
    window.style = style;
    window.lpfnWndProc = ::DefWindowProc;
    window.hInstance = module;
    window.hIcon = icon;
    window.hCursor = cursor;
    window.hbrBackground = background;
    window.lpszClassName = name;
    return AfxRegisterClass(&window) ? name : CString(AfxRegisterWndClass(style, cursor, background, icon));
}

bool IsWndInSubtree(HWND root, HWND window)
{
    while (window && window != root)
        window = GetParent(window);
    return window;
}

bool IsShownWithin(HWND root, HWND window)
{
    for (HWND each = window; each && each != root; each = GetParent(each))
        if (!(GetWindowLong(each, GWL_STYLE) & WS_VISIBLE))
            return false;
    return IsWindow(window);
}

bool HoldsFocus(HWND window)
{
    const HWND focus = GetFocus();
    return focus && (focus == window || IsChild(window, focus));
}

CRect PlaceInParent(HWND window)
{
    CRect place;
    GetWindowRect(window, place);
    MapWindowPoints(nullptr, GetParent(window), reinterpret_cast<POINT*>(&place), 2);
    return place;
}

void ForgetPress(HWND window, const CRect& part)
{
    MSG press;
    const auto waits = [&](UINT how) { return PeekMessage(&press, window, WM_LBUTTONDOWN, WM_LBUTTONDBLCLK, how); };
    if (waits(PM_NOREMOVE) && press.message != WM_LBUTTONUP
        && part.PtInRect({GET_X_LPARAM(press.lParam), GET_Y_LPARAM(press.lParam)}))
        waits(PM_REMOVE);
}

void EndWindow(CWnd& window)
{
    window.DestroyWindow();
    window.Detach();
}

bool DeferWindow::Add(HWND window, const CRect& inParent, bool redraw)
{
    try {
        m_entries.push_back({window, inParent, redraw});
        return true;
    } catch (const std::bad_alloc&) {
        return false;
    }
}

int DeferWindow::Process()
{
    const std::vector<Entry> entries = std::exchange(m_entries, {});
    if (entries.empty())
        return 0;
    HDWP batch = BeginDeferWindowPos(static_cast<int>(entries.size()));
    for (const auto& [window, rect, redraw] : entries) {
        const bool hidden = !IsWindowVisible(window);
        if (!hidden && PlaceInParent(window) == rect)
            continue;
        const UINT flags = SWP_NOZORDER | SWP_NOACTIVATE | (hidden ? SWP_SHOWWINDOW : 0) | (redraw ? 0 : SWP_NOREDRAW);
        if (batch)
            batch = DeferWindowPos(batch, window, nullptr, rect.left, rect.top, rect.Width(), rect.Height(), flags);
        else
            SetWindowPos(window, nullptr, rect.left, rect.top, rect.Width(), rect.Height(), flags);
    }
    if (batch)
        EndDeferWindowPos(batch);
    return static_cast<int>(entries.size());
}
