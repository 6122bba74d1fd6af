// What a control of the system is made of: an object that a window's messages go to.
//
// The owner may destroy a control inside any notification that the control sends. The object outlives such a
// call, so its members stay readable; but its window is gone then, and `Lives()` says so. After every
// notification: `if (!Lives()) return ...`.
#pragma once

#include "commctrl.h"
#include "user/SystemClasses.h"

namespace controls {

class Control
{
public:
    Control(const Control&) = delete;
    Control& operator=(const Control&) = delete;

    // Makes a window class whose windows are each served by a T. T's constructor takes the window.
    template <class T> static ATOM RegisterAs(LPCSTR name, UINT style);

protected:
    explicit Control(HWND window) : m_window(window) {}
    virtual ~Control() = default;

    // What all controls do alike: they paint all of their client area, whoever gives the context, and paint it anew
    // when they are enabled or disabled.
    virtual LRESULT Handle(UINT message, WPARAM, LPARAM);
    virtual void Paint(HDC) const = 0;
    LRESULT Default(UINT message, WPARAM wParam, LPARAM lParam) const
    {
        return DefWindowProc(m_window, message, wParam, lParam);
    }

    bool Lives() const { return m_window != nullptr; }
    bool Has(DWORD style) const { return (GetWindowLong(m_window, GWL_STYLE) & style) != 0; }
    RECT Client() const;
    void Repaint() const { InvalidateRect(m_window, nullptr, TRUE); }
    void Repaint(const RECT& part) const { InvalidateRect(m_window, &part, TRUE); }

    // Sends WM_NOTIFY to the parent, or for a pop-up to the window that made it; T begins with the header, which
    // is filled here.
    template <class T> LRESULT Notify(UINT code, T& record) const
    {
        return SendNotification(code, reinterpret_cast<NMHDR&>(record));
    }
    LRESULT Notify(UINT code) const
    {
        NMHDR header;
        return SendNotification(code, header);
    }

    HWND m_window; // null once it is destroyed

private:
    using Maker = Control* (*)(HWND);
    static LRESULT Dispatch(Maker, HWND, UINT message, WPARAM, LPARAM);
    static ATOM Register(LPCSTR name, UINT style, WNDPROC);
    LRESULT SendNotification(UINT code, NMHDR&) const;

    HWND m_maker = nullptr; // the window that it was created for
    int m_calls = 0;        // that are inside the object now
};

template <class T> ATOM Control::RegisterAs(LPCSTR name, UINT style)
{
    return Register(name, style, [](HWND window, UINT message, WPARAM wParam, LPARAM lParam) -> LRESULT {
        return Dispatch([](HWND w) -> Control* { return new T(w); }, window, message, wParam, lParam);
    });
}

// Selects an object into a context until the end of the block.
class Selected
{
public:
    Selected(HDC dc, HGDIOBJ object) : m_dc(dc), m_previous(SelectObject(dc, object)) {}
    ~Selected() { SelectObject(m_dc, m_previous); }
    Selected(const Selected&) = delete;
    Selected& operator=(const Selected&) = delete;

private:
    HDC m_dc;
    HGDIOBJ m_previous;
};

// A context to measure texts with.
class Measuring
{
public:
    explicit Measuring(HFONT font) : m_dc(CreateCompatibleDC(nullptr)), m_previous(SelectObject(m_dc, font)) {}
    ~Measuring()
    {
        SelectObject(m_dc, m_previous);
        DeleteDC(m_dc);
    }
    Measuring(const Measuring&) = delete;
    Measuring& operator=(const Measuring&) = delete;
    SIZE Extent(LPCSTR text) const;
    int Height() const; // of a line

private:
    HDC m_dc;
    HGDIOBJ m_previous;
};

void Fill(HDC, const RECT&, COLORREF);
inline int Width(const RECT& r) { return r.right - r.left; }
inline int Height(const RECT& r) { return r.bottom - r.top; }
}
