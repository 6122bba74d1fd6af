// What a window does with messages that it leaves to the system.
#include "gdi/Objects.h"
#include "user/Asking.h"
#include "user/Contexts.h"
#include "user/Focus.h"
#include "user/Frame.h"
#include "user/LentContext.h"
#include "user/MenuBar.h"
#include "user/Menus.h"
#include "user/InputState.h"
#include "user/Painting.h"
#include "user/Placement.h"
#include "user/PrintClient.h"
#include "user/SystemClasses.h"
#include "user/Tree.h"

#include <algorithm>

namespace user {
namespace {

POINT pointOf(LPARAM lParam) { return {GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam)}; }
HWND parentOf(const Window& w) { return w.IsChild() ? w.parent->handle : nullptr; }

LRESULT toParent(const Window& w, UINT message, WPARAM wParam, LPARAM lParam)
{
    const HWND parent = parentOf(w);
    return parent ? SendMessage(parent, message, wParam, lParam) : 0;
}

LRESULT setText(Window& w, LPCSTR text)
{
    std::string given = text && !IS_INTRESOURCE(text) ? text : "";
    {
        NobodyAsks now(g_asking);
        w.text.swap(given);
    }
    PaintCaption(w);
    return TRUE;
}

LRESULT getText(const Window& w, int size, LPSTR text)
{
    if (!text || size <= 0)
        return 0;
    lstrcpyn(text, w.text.c_str(), size);
    return static_cast<LRESULT>(strlen(text));
}

LRESULT erase(const Window& w, HDC dc)
{
    const HBRUSH given = w.type->look.hbrBackground;
    if (!given)
        return FALSE;
    const auto number = reinterpret_cast<uintptr_t>(given);
    RECT box;
    GetClipBox(dc, &box);
    FillRect(dc, &box, number <= 31 ? GetSysColorBrush(static_cast<int>(number) - 1) : given);
    return TRUE;
}

LRESULT paint(const Window& w)
{
    const Painting paint(w.handle);
    return 0;
}

LRESULT paintFrame(Window& w, WPARAM region)
{
    if (!IsShown(w))
        return 0;
    HRGN clip = nullptr;
    if (const Region* given = region > 1 ? gdi::RegionOf(reinterpret_cast<HRGN>(region)) : nullptr) {
        clip = CreateRectRgn(0, 0, 0, 0);
        *gdi::RegionOf(clip) = *given;
    }
    PaintFrame(w, LentContext(GetDCEx(w.handle, clip, DCX_WINDOW | (clip ? DCX_INTERSECTRGN : 0))));
    return 0;
}

LRESULT colours(UINT message, HDC dc)
{
    if (message == WM_CTLCOLORSCROLLBAR) {
        SetTextColor(dc, GetSysColor(COLOR_3DFACE));
        SetBkColor(dc, GetSysColor(COLOR_3DHILIGHT));
        return reinterpret_cast<LRESULT>(gdi::CheckeredBrush());
    }
    const bool input = message == WM_CTLCOLOREDIT || message == WM_CTLCOLORLISTBOX;
    const int back = input ? COLOR_WINDOW : COLOR_3DFACE;
    SetTextColor(dc, GetSysColor(COLOR_WINDOWTEXT));
    SetBkColor(dc, GetSysColor(back));
    return reinterpret_cast<LRESULT>(GetSysColorBrush(back));
}

LPCSTR frameCursor(int hit)
{
    switch (hit) {
    case HTLEFT:
    case HTRIGHT: return IDC_SIZEWE;
    case HTTOP:
    case HTBOTTOM: return IDC_SIZENS;
    case HTTOPLEFT:
    case HTBOTTOMRIGHT: return IDC_SIZENWSE;
    case HTTOPRIGHT:
    case HTBOTTOMLEFT: return IDC_SIZENESW;
    }
    return IDC_ARROW;
}

// A click beside a dialog that blocks its owner brings the dialog forward.
void pointToPopup(const Window& w)
{
    for (Window* each = Shared().desktop->first; each; each = each->next)
        if (each->owner == &w && each->IsVisible() && !(each->style & WS_DISABLED)) {
            MessageBeep(0);
            Activate(*each, true);
            return;
        }
}

LRESULT setCursor(Window& w, LPARAM lParam)
{
    const int hit = static_cast<short>(LOWORD(lParam));
    const UINT message = HIWORD(lParam);
    if (hit == HTERROR && (message == WM_LBUTTONDOWN || message == WM_NCLBUTTONDOWN))
        pointToPopup(w);
    if (toParent(w, WM_SETCURSOR, reinterpret_cast<WPARAM>(w.handle), lParam))
        return TRUE;
    if (hit != HTCLIENT) {
        SetCursor(LoadCursor(nullptr, frameCursor(hit)));
        return FALSE;
    }
    if (w.type->look.hCursor)
        SetCursor(w.type->look.hCursor);
    return FALSE;
}

LRESULT systemKeyUp(Window& w, UINT message, WPARAM key, LPARAM details)
{
    if (EndsMenuKey(message, key, details))
        SendMessage(TopLevel(w).handle, WM_SYSCOMMAND, SC_KEYMENU, 0);
    return 0;
}

// A menu asked for by a key opens where its owner thinks best: -1.
LRESULT menuKey(const Window& w)
{
    return SendMessage(w.handle, WM_CONTEXTMENU, reinterpret_cast<WPARAM>(w.handle), -1);
}

LRESULT systemKey(Window& w, WPARAM key, LPARAM details)
{
    if (key == VK_F10 && GetKeyState(VK_SHIFT) < 0)
        return menuKey(w);
    EndsMenuKey(WM_SYSKEYDOWN, key, details);
    if (key == VK_F4 && GetKeyState(VK_MENU) < 0) {
        Window& top = TopLevel(w);
        if (!(top.type->look.style & CS_NOCLOSE))
            PostMessage(top.handle, WM_SYSCOMMAND, SC_CLOSE, 0);
    }
    return 0;
}

LRESULT help(const Window& w)
{
    HELPINFO info {sizeof info, HELPINFO_WINDOW, static_cast<int>(w.id), w.handle, 0, {}};
    GetCursorPos(&info.MousePos);
    return SendMessage(w.handle, WM_HELP, 0, reinterpret_cast<LPARAM>(&info));
}

LRESULT print(Window& w, HDC dc, LPARAM parts)
{
    if (parts & PRF_CHECKVISIBLE && !IsShown(w))
        return 0;
    const int saved = SaveDC(dc);
    if (parts & PRF_NONCLIENT) {
        PaintFrame(w, dc);
        OffsetViewportOrgEx(dc, w.client.left, w.client.top, nullptr);
    }
    IntersectClipRect(dc, 0, 0, w.client.right - w.client.left, w.client.bottom - w.client.top);
    if (parts & PRF_ERASEBKGND)
        SendMessage(w.handle, WM_ERASEBKGND, reinterpret_cast<WPARAM>(dc), 0);
    if (parts & PRF_CLIENT)
        SendMessage(w.handle, WM_PRINTCLIENT, reinterpret_cast<WPARAM>(dc), parts);
    if (parts & PRF_CHILDREN) {
        std::vector<HWND> children = Children(w);
        for (auto each = children.rbegin(); each != children.rend(); ++each)
            if (const Window* child = Find(*each); child && child->IsVisible()) {
                const int inner = SaveDC(dc);
                OffsetViewportOrgEx(dc, child->place.left, child->place.top, nullptr);
                SendMessage(*each, WM_PRINT, reinterpret_cast<WPARAM>(dc), parts | PRF_NONCLIENT);
                RestoreDC(dc, inner);
            }
    }
    RestoreDC(dc, saved);
    return 0;
}

LRESULT setRedraw(Window& w, bool on)
{
    if (w.redraw != on) {
        w.redraw = on;
        LayoutChanged();
        if (on)
            WaitToPaint(w);
    }
    return 0;
}

LRESULT activateLook(Window& w, bool active)
{
    if (w.activeLook != active) {
        w.activeLook = active;
        PaintCaption(w);
        DrawMenuBar(w.handle);
    }
    return TRUE;
}

LRESULT cancel(Window& w)
{
    const HWND window = w.handle;
    EndCaptureOf(w);
    EndMenusOf(window);
    return 0;
}

LRESULT mouseActivate(const Window& w, WPARAM wParam, LPARAM lParam)
{
    const LRESULT answer = toParent(w, WM_MOUSEACTIVATE, wParam, lParam);
    return answer ? answer : w.exStyle & WS_EX_NOACTIVATE ? MA_NOACTIVATE : MA_ACTIVATE;
}

LRESULT menuPoint(const Window& w, WPARAM, LPARAM lParam)
{
    POINT at = pointOf(lParam);
    ClientToScreen(w.handle, &at);
    return SendMessage(w.handle, WM_CONTEXTMENU, reinterpret_cast<WPARAM>(w.handle), MAKELPARAM(at.x, at.y));
}

}
}

using namespace user;

LRESULT DefWindowProc(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    Window* found = Find(window);
    if (!found)
        return 0;
    Window& w = *found;
    Pin pin(w); // handlers that run in between may end it
    const auto dc = reinterpret_cast<HDC>(wParam);
    switch (message) {
    case WM_NCCREATE: {
        const LPCSTR name = reinterpret_cast<CREATESTRUCT*>(lParam)->lpszName;
        w.text = name && !IS_INTRESOURCE(name) ? name : "";
        return TRUE;
    }
    case WM_SETTEXT: return setText(w, reinterpret_cast<LPCSTR>(lParam));
    case WM_GETTEXT: return getText(w, static_cast<int>(wParam), reinterpret_cast<LPSTR>(lParam));
    case WM_GETTEXTLENGTH: return static_cast<LRESULT>(w.text.size());
    case WM_SETICON:
        return reinterpret_cast<LRESULT>(std::exchange(w.icons[wParam != 0], reinterpret_cast<HICON>(lParam)));
    case WM_GETICON: return reinterpret_cast<LRESULT>(w.icons[wParam != 0]);

    case WM_NCCALCSIZE: return lParam ? DefaultCalcSize(w, wParam != 0, lParam) : 0;
    case WM_WINDOWPOSCHANGING: DefaultPositionChanging(w, *reinterpret_cast<WINDOWPOS*>(lParam)); return 0;
    case WM_WINDOWPOSCHANGED: DefaultPositionChanged(w, *reinterpret_cast<const WINDOWPOS*>(lParam)); return 0;
    case WM_CLOSE: DestroyWindow(window); return 0;

    case WM_PAINT: return paint(w);
    case WM_ERASEBKGND: return erase(w, dc);
    case WM_NCPAINT: return paintFrame(w, wParam);
    case WM_PRINT: return print(w, dc, lParam);
    case WM_PRINTCLIENT: PaintInto(w, dc); return 0;
    case WM_SETREDRAW: return setRedraw(w, wParam != 0);
    case WM_CTLCOLORMSGBOX:
    case WM_CTLCOLOREDIT:
    case WM_CTLCOLORLISTBOX:
    case WM_CTLCOLORBTN:
    case WM_CTLCOLORDLG:
    case WM_CTLCOLORSCROLLBAR:
    case WM_CTLCOLORSTATIC: return colours(message, dc);

    case WM_NCACTIVATE: return activateLook(w, wParam != 0);
    case WM_ACTIVATE:
        if (LOWORD(wParam) != WA_INACTIVE && !w.IsMinimized())
            SetFocus(window);
        return 0;
    case WM_CANCELMODE: return cancel(w);
    case WM_MOUSEACTIVATE: return mouseActivate(w, wParam, lParam);

    case WM_NCHITTEST: return DefaultHitTest(w, pointOf(lParam));
    case WM_SETCURSOR: return setCursor(w, lParam);
    case WM_NCLBUTTONDOWN: return DefaultFramePress(w, static_cast<int>(wParam), pointOf(lParam), false);
    case WM_NCLBUTTONDBLCLK: return DefaultFramePress(w, static_cast<int>(wParam), pointOf(lParam), true);
    case WM_SYSCOMMAND: return DefaultSystemCommand(w, static_cast<UINT>(wParam), pointOf(lParam));
    case WM_RBUTTONUP: return menuPoint(w, wParam, lParam);
    case WM_NCMOUSEMOVE:
    case WM_NCMOUSELEAVE:
        HoverMenuBar(w, message == WM_NCMOUSEMOVE ? static_cast<int>(wParam) : HTNOWHERE, pointOf(lParam));
        return 0;
    case WM_NCRBUTTONUP:
        if (wParam == HTCAPTION || wParam == HTSYSMENU)
            return SendMessage(window, WM_SYSCOMMAND, SC_MOUSEMENU | static_cast<UINT>(wParam), lParam);
        return SendMessage(window, WM_CONTEXTMENU, reinterpret_cast<WPARAM>(window), lParam);
    case WM_CONTEXTMENU:
        if (!parentOf(w))
            return SendMessage(reinterpret_cast<HWND>(wParam), kShowOwnMenu, 0, lParam);
        [[fallthrough]];
    case WM_MOUSEWHEEL:
    case WM_HELP: return toParent(w, message, wParam, lParam);

    case WM_SYSKEYDOWN: return systemKey(w, wParam, lParam);
    case WM_SYSKEYUP: return systemKeyUp(w, message, wParam, lParam);
    case WM_SYSCHAR: return SendMessage(TopLevel(w).handle, WM_SYSCOMMAND, SC_KEYMENU, static_cast<LPARAM>(wParam));
    case WM_KEYDOWN: return wParam == VK_F1 ? help(w) : 0;
    case WM_KEYUP: return wParam == VK_APPS ? menuKey(w) : 0;
    }
    return 0;
}
