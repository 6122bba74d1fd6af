// What the window manager knows of a window, and what all its files share. Private to user/.
//
// Windows belong to the thread that made them: it alone shows, moves, paints and destroys them. Other threads
// post and send to them.
//
// What is done with windows stands in headers by concern: Tree.h, Placement.h, Painting.h, Frame.h, Focus.h.
#pragma once

#include "gdi/Region.h"
#include "gdi/Surface.h"
#include "kernel/Handles.h"
#include "kernel/SystemFacts.h"
#include "win/kernel.h"
#include "win/user.h"

#include <memory>
#include <string>
#include <vector>

namespace user {

using gdi::Region;
struct Queue;

struct WindowClass
{
    WNDCLASS look; // its texts are the two below
    std::string name, menu;
    ATOM atom = 0;
    bool system = false;
    int windows = 0;
};

struct ScrollBar
{
    int minimum = 0, maximum = 100, position = 0;
    UINT page = 0;
    UINT disabled = ESB_ENABLE_BOTH;
    bool isStale = false; // changed without a repaint
};

struct Layer
{
    COLORREF key = 0;
    BYTE alpha = 255;
    DWORD flags = 0; // LWA_; 0: not shown yet
};

enum class ShowState : unsigned char { Normal, Minimized, Maximized };

// DestroyWindow works on it; WM_DESTROY is on its way or over; the handle names nothing any more.
enum class Life : unsigned char { Whole, Ending, Announced, Gone };

struct Window
{
    HWND handle = nullptr;
    WNDPROC procedure = nullptr;
    Queue* queue = nullptr; // of the thread that it belongs to
    WindowClass* type = nullptr;
    DWORD style = 0, exStyle = 0;
    HINSTANCE module = nullptr;
    LONG_PTR id = 0, userData = 0;
    std::string text;
    std::vector<BYTE> extra;

    // The tree. Siblings run from the topmost to the lowest.
    Window *parent = nullptr, *owner = nullptr, *first = nullptr, *next = nullptr, *previous = nullptr;

    RECT place {};  // in the parent's client points; of a top-level window in screen points
    RECT client {}; // in window points, whose (0, 0) is the window's own corner
    RECT normal {}; // the place to come back to from a minimized or maximized state
    ShowState state = ShowState::Normal;
    bool wasMaximized = false; // before it was minimized

    // Painting. `update` is what waits to be painted, in window points: frame included if `frameStale`.
    Region update;
    bool erase = false, frameStale = false, paintAnyway = false;
    Window* waitsFrom = nullptr; // the first child that may have something to paint, itself or below; null: none
    bool redraw = true;          // WM_SETREDRAW
    bool activeLook = false;
    std::unique_ptr<gdi::Surface> surface; // a shown top-level window's; its children draw into it
    std::unique_ptr<Region> shape;         // SetWindowRgn, in window points
    HRGN shapeHandle = nullptr;
    Layer layer;
    struct Seen // the last answer of VisibleArea
    {
        unsigned layout = 0;
        UINT how = 0;
        Region area;
    } seen;

    std::unique_ptr<ScrollBar> bars[3]; // SB_HORZ, SB_VERT, SB_CTL
    HMENU menu = nullptr, systemMenu = nullptr;
    int menuLines = 1; // of the menu bar: a narrow window needs several
    HICON icons[2] {};
    struct Property
    {
        std::string name;
        HANDLE value;
    };
    std::vector<Property> properties;

    bool sizeToTell = false; // WM_SIZE and WM_MOVE wait for the first show
    bool hiddenByOwner = false;
    Life life = Life::Whole;
    int pins = 0;

    int Width() const { return place.right - place.left; }
    int Height() const { return place.bottom - place.top; }
    RECT Area() const { return {0, 0, Width(), Height()}; }
    bool IsVisible() const { return style & WS_VISIBLE; }
    bool IsChild() const { return (style & (WS_CHILD | WS_POPUP)) == WS_CHILD; }
    bool IsMinimized() const { return state == ShowState::Minimized; }
    bool IsEnding() const { return life != Life::Whole; }
    bool IsGone() const { return life == Life::Gone; }
};

// Keeps a window's record while messages are sent that may destroy it. Look at IsGone() after each.
class Pin
{
public:
    explicit Pin(Window& w) : m_window(w) { ++w.pins; }
    ~Pin();
    Pin(const Pin&) = delete;
    Pin& operator=(const Pin&) = delete;

private:
    Window& m_window;
};

struct State
{
    Window* desktop = nullptr;
    HWND active = nullptr, focus = nullptr, capture = nullptr;
    HWND locked = nullptr;     // LockWindowUpdate
    bool foreground = true;    // the person works with this program
    unsigned layout = 1;       // grows whenever a visible area may have changed
    Region staleScreen;        // to be composed anew
    bool pointerStale = false; // other windows may lie under the resting pointer
};
State& Shared();

inline Window* Find(HWND window) { return kernel::Find<Window>(window, kernel::Kind::Window); }
Window* FindOrFail(HWND); // sets the last error
WindowClass* FindClass(HINSTANCE, LPCSTR nameOrAtom);
}
