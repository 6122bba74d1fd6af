#include "screen/RealWindow.h"

#include "kernel/SystemFacts.h"
#include "kernel/Text.h"
#include "ole/HostClipboard.h"
#include "screen/PictureClipboard.h"
#include "screen/RealKeys.h"
#include "screen/Screen.h"
#include "user/Input.h"
#include "user/Layers.h"
#include "user/Waiting.h"
#include "win/user.h"

#include <SDL.h>

#include <algorithm>
#include <atomic>
#include <map>
#include <memory>
#include <thread>

namespace screen {
namespace {

using user::input::Button;

class RealWindow
{
public:
    explicit RealWindow(HWND main) : m_main(main) {}
    ~RealWindow();
    bool Open();

    void Wait(int milliseconds);
    void Poll();
    void Wake();

private:
    void Handle(const SDL_Event&);
    void HandleWindow(const SDL_WindowEvent&);
    void HandleKey(const SDL_KeyboardEvent&);
    void Resize(int width, int height);
    void Present();
    SDL_Surface* PictureFor(SDL_Surface* shown);
    void ShowCursor();
    void ShowTitle();
    void PlaceInputMethod();
    SDL_Cursor* CursorFor(HCURSOR);

    HWND m_main;
    SDL_Window* m_window = nullptr;
    std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> m_ownPicture {nullptr, SDL_FreeSurface};
    std::string m_title;
    HCURSOR m_cursor = nullptr;
    std::map<HCURSOR, SDL_Cursor*> m_cursors;
    const std::thread::id m_thread = std::this_thread::get_id();
    std::atomic<bool> m_woken = false;
};

std::unique_ptr<RealWindow> g_window;

const user::Waiter kWaiter {[](int milliseconds) { g_window->Wait(milliseconds); }, [] { g_window->Wake(); },
                            [] { g_window->Poll(); }};

constexpr struct
{
    int name;
    SDL_SystemCursor look;
} kCursors[] = {
    {32512, SDL_SYSTEM_CURSOR_ARROW},    {32513, SDL_SYSTEM_CURSOR_IBEAM},    {32514, SDL_SYSTEM_CURSOR_WAIT},
    {32515, SDL_SYSTEM_CURSOR_CROSSHAIR}, {32642, SDL_SYSTEM_CURSOR_SIZENWSE}, {32643, SDL_SYSTEM_CURSOR_SIZENESW},
    {32644, SDL_SYSTEM_CURSOR_SIZEWE},   {32645, SDL_SYSTEM_CURSOR_SIZENS},   {32646, SDL_SYSTEM_CURSOR_SIZEALL},
    {32648, SDL_SYSTEM_CURSOR_NO},       {32649, SDL_SYSTEM_CURSOR_HAND},     {32650, SDL_SYSTEM_CURSOR_WAITARROW},
};

RealWindow::~RealWindow()
{
    for (const auto& [handle, cursor] : m_cursors)
        SDL_FreeCursor(cursor);
    if (m_window)
        SDL_DestroyWindow(m_window);
    SDL_Quit();
}

bool RealWindow::Open()
{
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"); // else each small change sends the whole window
    if (SDL_Init(SDL_INIT_VIDEO))
        return false;
    const SIZE wished = kernel::Facts().screen;
    SDL_Rect room {0, 0, wished.cx, wished.cy};
    SDL_GetDisplayUsableBounds(0, &room);
    m_window = SDL_CreateWindow("", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, std::min<int>(wished.cx, room.w),
                                std::min<int>(wished.cy, room.h), SDL_WINDOW_RESIZABLE);
    if (!m_window)
        return false;
    SDL_SetWindowMinimumSize(m_window, 320, 200);
    for (const auto& known : kCursors)
        m_cursors[LoadCursor(nullptr, MAKEINTRESOURCE(known.name))] = SDL_CreateSystemCursor(known.look);
    int width, height;
    SDL_GetWindowSize(m_window, &width, &height);
    Resize(width, height);
    SDL_StartTextInput();
    return true;
}

// --- what the machine says ---
void RealWindow::Wait(int milliseconds)
{
    Present();
    SDL_Event event;
    for (bool more = SDL_WaitEventTimeout(&event, milliseconds); more; more = SDL_PollEvent(&event)) // -1: no limit
        Handle(event);
}

void RealWindow::Poll()
{
    Present();
    for (SDL_Event event; SDL_PollEvent(&event);)
        Handle(event);
}

void RealWindow::Wake()
{
    if (std::this_thread::get_id() == m_thread || m_woken.exchange(true))
        return;
    SDL_Event event {};
    event.type = SDL_USEREVENT;
    SDL_PushEvent(&event);
}

std::string g_copiedHere; // comes back from the machine, and is no news then

void giveMachineText(const std::string& utf8)
{
    g_copiedHere = utf8;
    SDL_SetClipboardText(utf8.c_str());
}

std::unique_ptr<PictureClipboard> g_pictures;

void giveMachinePicture(int width, int height, const uint32_t* pixels)
{
    g_copiedHere.clear();
    g_pictures->Give({width, height, {pixels, pixels + static_cast<size_t>(width) * height}});
}

void takeFromMachine()
{
    const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
    if (text && *text.get()) {
        if (text.get() != g_copiedHere)
            ole::TakeHostText(text.get());
    } else if (const auto picture = g_pictures->Take()) {
        ole::TakeHostPicture(picture->width, picture->height, picture->pixels.data());
    }
}

const ole::HostClipboard kClipboard {giveMachineText, giveMachinePicture};

Button buttonOf(int button)
{
    return button == SDL_BUTTON_RIGHT ? Button::Right : button == SDL_BUTTON_MIDDLE ? Button::Middle : Button::Left;
}

void RealWindow::Handle(const SDL_Event& event)
{
    switch (event.type) {
    case SDL_USEREVENT:
        m_woken = false;
        break;
    case SDL_WINDOWEVENT:
        HandleWindow(event.window);
        break;
    case SDL_MOUSEMOTION:
        user::input::MovePointer({event.motion.x, event.motion.y});
        break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        if (event.button.button > SDL_BUTTON_RIGHT) // this system knows three
            break;
        user::input::MovePointer({event.button.x, event.button.y});
        if (event.type == SDL_MOUSEBUTTONDOWN)
            user::input::Press(buttonOf(event.button.button));
        else
            user::input::Release(buttonOf(event.button.button));
        SDL_CaptureMouse(SDL_GetGlobalMouseState(nullptr, nullptr) ? SDL_TRUE : SDL_FALSE); // a drag may leave
        break;
    case SDL_MOUSEWHEEL:
        if (event.wheel.y)
            user::input::TurnWheel(event.wheel.y * 120);
        break;
    case SDL_KEYDOWN:
    case SDL_KEYUP:
        HandleKey(event.key);
        break;
    case SDL_TEXTINPUT:
        user::input::Type(kernel::Convert(event.text.text, CP_UTF8, kernel::kGbk).c_str());
        break;
    case SDL_CLIPBOARDUPDATE:
        takeFromMachine();
        break;
    }
}

void RealWindow::HandleWindow(const SDL_WindowEvent& event)
{
    switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
        Resize(event.data1, event.data2);
        break;
    case SDL_WINDOWEVENT_EXPOSED: SDL_UpdateWindowSurface(m_window); break;
    case SDL_WINDOWEVENT_LEAVE:
        if (!GetCapture())
            user::input::LeaveScreen();
        break;
    case SDL_WINDOWEVENT_FOCUS_GAINED:
        user::input::SwitchProgram(true);
        break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
        user::input::SwitchProgram(false);
        break;
    case SDL_WINDOWEVENT_CLOSE:
        PostMessage(m_main, WM_CLOSE, 0, 0);
        break;
    }
}

void RealWindow::HandleKey(const SDL_KeyboardEvent& event)
{
    const int key = VirtualKey(event.keysym.sym, event.keysym.scancode);
    if (!key)
        return;
    if (event.type == SDL_KEYUP) {
        user::input::ReleaseKey(key);
        return;
    }
    // The machine knows best what its keyboard types: its text stands right behind the key.
    SDL_Event next;
    const bool textFollows = SDL_PeepEvents(&next, 1, SDL_PEEKEVENT, SDL_FIRSTEVENT, SDL_LASTEVENT) > 0
        && next.type == SDL_TEXTINPUT;
    user::input::PressKey(key, textFollows);
}

// --- what the person sees ---
void RealWindow::Resize(int width, int height)
{
    kernel::Facts().screen = {width, height};
    m_ownPicture.reset();
    user::StaleOnScreen({0, 0, width, height}); // the window's picture begins anew
    SetWindowPos(m_main, nullptr, 0, 0, width, height, SWP_NOZORDER | SWP_NOACTIVATE);
}

// The screen is composed in the window's own picture where that has pixels like ours.
SDL_Surface* RealWindow::PictureFor(SDL_Surface* shown)
{
    if (shown->format->format == SDL_PIXELFORMAT_RGB888)
        return shown;
    if (!m_ownPicture)
        m_ownPicture.reset(SDL_CreateRGBSurfaceWithFormat(0, shown->w, shown->h, 32, SDL_PIXELFORMAT_RGB888));
    return m_ownPicture.get();
}

void RealWindow::Present()
{
    ShowCursor();
    ShowTitle();
    PlaceInputMethod();
    const SIZE size = kernel::Facts().screen;
    SDL_Surface* shown = SDL_GetWindowSurface(m_window);
    SDL_Surface* composed = shown ? PictureFor(shown) : nullptr;
    if (!composed || composed->w < size.cx || composed->h < size.cy)
        return;
    const gdi::Region changed = Refresh(static_cast<uint32_t*>(composed->pixels), composed->pitch / 4);
    if (changed.IsEmpty())
        return;
    std::vector<SDL_Rect> boxes;
    for (const RECT& r : changed.Rects()) {
        SDL_Rect& box = boxes.emplace_back(SDL_Rect {r.left, r.top, r.right - r.left, r.bottom - r.top});
        if (composed != shown)
            SDL_BlitSurface(composed, &box, shown, &box);
    }
    SDL_UpdateWindowSurfaceRects(m_window, boxes.data(), static_cast<int>(boxes.size()));
}

void RealWindow::ShowTitle()
{
    char text[256] = "";
    GetWindowText(m_main, text, sizeof text);
    if (m_title == text)
        return;
    m_title = text;
    SDL_SetWindowTitle(m_window, kernel::Convert(m_title, kernel::kGbk, CP_UTF8).c_str());
}

void RealWindow::ShowCursor()
{
    const HCURSOR cursor = GetCursor();
    if (cursor == m_cursor)
        return;
    m_cursor = cursor;
    SDL_ShowCursor(cursor ? SDL_ENABLE : SDL_DISABLE);
    if (cursor)
        SDL_SetCursor(CursorFor(cursor));
}

// The colours of a picture with 32 bits a pixel, top row first.
std::vector<uint32_t> pixelsOf(HBITMAP bitmap, SIZE size)
{
    std::vector<uint32_t> pixels(static_cast<size_t>(size.cx) * size.cy);
    BITMAPINFO info {};
    info.bmiHeader = {sizeof info.bmiHeader, size.cx, -size.cy, 1, 32, BI_RGB};
    const HDC dc = GetDC(nullptr);
    GetDIBits(dc, bitmap, 0, size.cy, pixels.data(), &info, DIB_RGB_COLORS);
    ReleaseDC(nullptr, dc);
    return pixels;
}

SDL_Cursor* RealWindow::CursorFor(HCURSOR handle)
{
    if (const auto known = m_cursors.find(handle); known != m_cursors.end())
        return known->second;
    SDL_Cursor*& cursor = m_cursors[handle];
    ICONINFO info {};
    BITMAP mask {};
    if (!GetIconInfo(handle, &info) || !GetObject(info.hbmMask, sizeof mask, &mask))
        return cursor;
    // Without colours, the lower half of the mask holds them.
    const int height = info.hbmColor ? mask.bmHeight : mask.bmHeight / 2;
    const auto covered = pixelsOf(info.hbmMask, {mask.bmWidth, mask.bmHeight});
    auto pixels = info.hbmColor ? pixelsOf(info.hbmColor, {mask.bmWidth, height})
                                : std::vector<uint32_t>(covered.begin() + static_cast<ptrdiff_t>(mask.bmWidth) * height,
                                                        covered.end());
    for (size_t i = 0; i < pixels.size(); ++i)
        pixels[i] = (pixels[i] & 0xFFFFFF) | (covered[i] & 0xFFFFFF ? 0 : 0xFF000000);
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), mask.bmWidth, height, 32,
                                                              mask.bmWidth * 4, SDL_PIXELFORMAT_ARGB8888);
    cursor = SDL_CreateColorCursor(surface, static_cast<int>(info.xHotspot), static_cast<int>(info.yHotspot));
    SDL_FreeSurface(surface);
    DeleteObject(info.hbmMask);
    if (info.hbmColor)
        DeleteObject(info.hbmColor);
    return cursor;
}

// The machine's list of Chinese characters opens below the caret.
void RealWindow::PlaceInputMethod()
{
    POINT caret;
    const HWND focus = GetFocus();
    if (!focus || !GetCaretPos(&caret))
        return;
    ClientToScreen(focus, &caret);
    static POINT placed {-1, -1};
    if (placed.x == caret.x && placed.y == caret.y)
        return;
    placed = caret;
    const SDL_Rect line {caret.x, caret.y, 1, 16};
    SDL_SetTextInputRect(&line);
}

}

bool OpenRealWindow(HWND main)
{
    g_window = std::make_unique<RealWindow>(main);
    if (g_window->Open()) {
        user::SetWaiter(&kWaiter);
        g_pictures = std::make_unique<PictureClipboard>();
        ole::ConnectHostClipboard(&kClipboard);
        takeFromMachine();
        return true;
    }
    g_window.reset();
    return false;
}

void CloseRealWindow()
{
    ole::ConnectHostClipboard(nullptr);
    g_pictures.reset();
    user::SetWaiter(nullptr);
    g_window.reset();
}
}
