// Windows without the framework, whose procedure is a function of the test's.
#pragma once

#include "testing/Testing.h"

#include <deque>
#include <optional>

class PlainTest : public DesktopTest
{
protected:
    // Answers a message, or leaves it to the system.
    using Handler = std::function<std::optional<LRESULT>(HWND, UINT, WPARAM, LPARAM)>;

    // Nothing here unregisters the two classes, so a later fixture in the same process may find
    // the names taken; RegisterClass then fails, and its result is not looked at.
    PlainTest()
    {
        Register("plain", CS_DBLCLKS);
        Register("redrawn", CS_HREDRAW | CS_VREDRAW);
        Pump();
    }
    // The windows end without their handlers, which may speak of what the test no longer has.
    ~PlainTest() override
    {
        // DestroyWindow sends WM_DESTROY and WM_NCDESTROY through Procedure, and by now the
        // members of a derived fixture are gone. An emptied handler lets them pass on to
        // DefWindowProc.
        for (Handler& each : m_handlers)
            each = nullptr;
        for (HWND each : m_made)
            DestroyWindow(each);
    }

    HWND Make(DWORD style, HWND parent, const CRect& place, Handler handler = {}, DWORD exStyle = 0,
              const char* type = "plain")
    {
        // Stored before the window exists, since WM_NCCREATE arrives inside CreateWindowEx and
        // already takes the handler's address.
        m_handlers.push_back(std::move(handler));
        const HWND made = CreateWindowEx(exStyle, type, "text", style, place.left, place.top, place.Width(),
                                         place.Height(), parent, nullptr, nullptr, &m_handlers.back());
        m_made.push_back(made);
        return made;
    }
    HWND MakeChild(const CRect& place, Handler handler = {}, HWND parent = nullptr)
    {
        return Make(WS_CHILD | WS_VISIBLE, parent ? parent : host.m_hWnd, place, std::move(handler));
    }

    // Paints its client area in one colour.
    static Handler Filled(COLORREF colour)
    {
        // The colour is captured by value, as the handler outlives this call. Answering
        // WM_ERASEBKGND with TRUE keeps the class brush from showing first.
        return [=](HWND window, UINT message, WPARAM, LPARAM) -> std::optional<LRESULT> {
            if (message == WM_ERASEBKGND)
                return TRUE;
            if (message != WM_PAINT)
                return {};
            PAINTSTRUCT paint;
            const HDC dc = BeginPaint(window, &paint);
            const HBRUSH brush = CreateSolidBrush(colour);
            RECT client;
            GetClientRect(window, &client);
            FillRect(dc, &client, brush);
            DeleteObject(brush);
            EndPaint(window, &paint);
            return 0;
        };
    }

private:
    static void Register(const char* name, UINT style)
    {
        WNDCLASS look {};
        look.style = style;
        look.lpfnWndProc = &Procedure;
        look.hbrBackground = reinterpret_cast<HBRUSH>(COLOR_WINDOW + 1);
        look.lpszClassName = name;
        RegisterClass(&look);
    }
    static LRESULT CALLBACK Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
    {
        if (message == WM_NCCREATE)
            SetWindowLong(window, GWL_USERDATA,
                          reinterpret_cast<LONG_PTR>(reinterpret_cast<CREATESTRUCT*>(lParam)->lpCreateParams));
        // Null for messages that come before WM_NCCREATE, such as WM_GETMINMAXINFO. An empty
        // optional falls through to DefWindowProc, while an answer of 0 is final.
        if (const auto* handler = reinterpret_cast<Handler*>(GetWindowLong(window, GWL_USERDATA)); handler && *handler)
            if (const auto answer = (*handler)(window, message, wParam, lParam))
                return *answer;
        return DefWindowProc(window, message, wParam, lParam);
    }

    // A deque, because its push_back leaves the addresses of the elements as they are, and each
    // window keeps such an address in GWL_USERDATA.
    std::deque<Handler> m_handlers;
    std::vector<HWND> m_made;
};
