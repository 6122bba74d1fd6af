#include "screen/RealWindow.h"

#include "commctrl.h"
#include "kernel/ShownText.h"
#include "kernel/SystemFacts.h"
#include "kernel/Text.h"
#include "ole/HostClipboard.h"
#include "screen/FormatClipboard.h"
#include "screen/RealIcons.h"
#include "screen/RealKeys.h"
#include "screen/Screen.h"
#include "screen/SharedPicture.h"
#include "user/Input.h"
#include "user/Layers.h"
#include "user/MainWindow.h"
#include "user/Menus.h"
#include "user/Waiting.h"
#include "user/Window.h"
#include "win/user.h"

#include <SDL.h>
#include <SDL_syswm.h>

#include <algorithm>
#include <atomic>
#include <map>
#include <memory>

#include <poll.h>
#include <sys/eventfd.h>

namespace screen {
namespace {

using user::input::Button;

class RealWindow
{
public:
    explicit RealWindow(HWND main) : m_givenMain(main) {}
    ~RealWindow();
    bool Open();
    void SetMain(HWND main) { m_givenMain = main; }

    void Wait(int milliseconds);
    void Poll(bool isHalfPainted);

private:
    bool IsCutOff() const;
    bool MayWatch(int milliseconds) const;
    bool SomethingComes(int milliseconds) const;
    void Handle(const SDL_Event&);
    void HandleWindow(const SDL_WindowEvent&);
    void HandleKey(const SDL_KeyboardEvent&);
    void FollowPointer(int x, int y);
    void Close();
    void LeaveRoomForFrame();
    void Resize(int width, int height);

    HWND Main() const { return IsWindow(m_givenMain) ? m_givenMain : user::MainWindow(); }
    HWND Foremost() const; // whose title the machine's window has
    SIZE WishedSize() const;
    bool FillWithMain(); // true when there was something to do
    void Present();
    void PresentBySurface();
    void PresentAll();
    SDL_Surface* PictureFor(SDL_Surface* shown);
    void ShowTitle();
    void PlaceInputMethod();

    HWND m_givenMain, m_filledBy = nullptr;
    SDL_Window* m_window = nullptr;
    bool m_isPlaced = false;
    int m_line = -1;                         // to the X server, where there is one
    Uint32 m_lastLook = 0;                   // for events, in SDL's ticks
    int m_heldBack = 0;                      // looks since the person saw a new picture
    std::unique_ptr<SharedPicture> m_shared; // the fastest way to the person, where the machine has it
    std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> m_ownPicture {nullptr, SDL_FreeSurface};
    std::string m_title;
    HICON m_icon = nullptr;
    std::map<int, int> m_heldKeys;  // by their place on the board: what a key was when it went down
    bool m_keysTextFollows = false; // the next text is that of the key before
    HWND m_typedInto = nullptr;
    bool m_isSecret = false; // that is a password box
    std::unique_ptr<RealCursors> m_cursors;
};

std::unique_ptr<RealWindow> g_window;
std::atomic<bool> g_isWoken;
const int g_bell = eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC); // wakes who watches a line

void wake()
{
    if (g_isWoken.exchange(true))
        return;
    SDL_Event event {};
    event.type = SDL_USEREVENT;
    if (SDL_PushEvent(&event) <= 0)
        g_isWoken = false;
    eventfd_write(g_bell, 1);
}

constexpr user::Waiter kWaiter {[](int milliseconds) { g_window->Wait(milliseconds); }, &wake,
                                [](bool isHalfPainted) { g_window->Poll(isHalfPainted); }};

// Without its server a window has gone already, and SDL would wait for the answer for ever.
bool RealWindow::IsCutOff() const
{
    pollfd line {m_line, 0, 0};
    return poll(&line, 1, 0) > 0 && line.revents & (POLLHUP | POLLERR);
}

RealWindow::~RealWindow()
{
    if (IsCutOff())
        return;
    m_cursors.reset();
    if (m_window)
        SDL_DestroyWindow(m_window);
    SDL_Quit();
}

// Where there is no display, a driver may still be found that shows nothing.
bool isVisible(const std::string& driver)
{
    return getenv("SDL_VIDEODRIVER") || (driver != "offscreen" && driver != "dummy");
}

bool isUnderX11() { return !strcmp(SDL_GetCurrentVideoDriver(), "x11"); }

bool RealWindow::Open()
{
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"); // the click that brings the program to the front counts
    SDL_SetHint(SDL_HINT_IME_INTERNAL_EDITING, "1");     // the input method shows the letters that it still collects
    if (SDL_Init(SDL_INIT_VIDEO) || !isVisible(SDL_GetCurrentVideoDriver()))
        return false;
    if (isUnderX11()) {
        // Else each small change sends the whole window. Others know no other way.
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
        // Else any error ends the program, even that another one's window has gone.
        XSetErrorHandler([](Display*, XErrorEvent*) { return 0; });
    }
    const SIZE wished = WishedSize();
    SDL_Rect room {0, 0, wished.cx, wished.cy};
    SDL_GetDisplayUsableBounds(0, &room);
    m_window = SDL_CreateWindow("", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, std::min<int>(wished.cx, room.w),
                                std::min<int>(wished.cy, room.h), SDL_WINDOW_RESIZABLE);
    if (!m_window)
        return false;
    SDL_SetWindowMinimumSize(m_window, 320, 200);
    SDL_SysWMinfo system;
    SDL_VERSION(&system.version);
    if (SDL_GetWindowWMInfo(m_window, &system) && system.subsystem == SDL_SYSWM_X11)
        m_line = ConnectionNumber(system.info.x11.display);
    m_cursors = std::make_unique<RealCursors>();
    int width, height;
    SDL_GetWindowSize(m_window, &width, &height);
    Resize(width, height);
    SDL_StartTextInput();
    return true;
}

// The desktop puts a frame around the size that was asked for, which may then reach beyond the screen. It moves the
// window for it, or shows it where it was to be.
void RealWindow::LeaveRoomForFrame()
{
    SDL_Rect room;
    int top, left, bottom, right, width, height, x, y;
    if (m_isPlaced || SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(m_window), &room)
        || SDL_GetWindowBordersSize(m_window, &top, &left, &bottom, &right) || !top)
        return;
    m_isPlaced = true;
    SDL_GetWindowPosition(m_window, &x, &y);
    SDL_GetWindowSize(m_window, &width, &height);
    if (x - left >= room.x && y - top >= room.y && x + width + right <= room.x + room.w
        && y + height + bottom <= room.y + room.h)
        return;
    const int widest = room.w - left - right, highest = room.h - top - bottom;
    width = std::min(width, widest), height = std::min(height, highest);
    x = room.x + left + (widest - width) / 2, y = room.y + top + (highest - height) / 2;
    SDL_SetWindowSize(m_window, width, height);
    SDL_SetWindowPosition(m_window, x, y + 1); // some desktops take a move by just the frame for none
    SDL_SetWindowPosition(m_window, x, y);
}

// --- what the machine says ---
void RealWindow::Wait(int milliseconds)
{
    if (FillWithMain())
        return; // which may have left messages
    Present();
    const bool watches = MayWatch(milliseconds);
    if (watches && !SomethingComes(milliseconds))
        return;
    SDL_Event event;
    for (bool more = SDL_WaitEventTimeout(&event, watches ? 0 : milliseconds); more; more = SDL_PollEvent(&event))
        Handle(event); // a limit of -1: none
    m_lastLook = SDL_GetTicks();
}

// Most waits end with the next timer, and a look for events costs more than such a wait. So between two looks only the
// line is watched that nearly all come by; Chinese characters have one of their own, and wait for the next look.
bool RealWindow::MayWatch(int milliseconds) const
{
    constexpr Uint32 kLongest = 100;
    return m_line >= 0 && milliseconds >= 0
           && SDL_GetTicks() - m_lastLook + static_cast<Uint32>(milliseconds) <= kLongest
           && SDL_PeepEvents(nullptr, 0, SDL_PEEKEVENT, SDL_FIRSTEVENT, SDL_LASTEVENT) <= 0;
}

bool RealWindow::SomethingComes(int milliseconds) const
{
    pollfd lines[] {{m_line, POLLIN, 0}, {g_bell, POLLIN, 0}};
    if (!poll(lines, std::size(lines), milliseconds))
        return false;
    eventfd_t rings;
    eventfd_read(g_bell, &rings);
    return true;
}

void RealWindow::Poll(bool isHalfPainted)
{
    // The new page's first windows would flash over the old page. A program that never rests shows what it has.
    constexpr int kMostHeldBack = 6;
    FillWithMain();
    if (!isHalfPainted || m_heldBack == kMostHeldBack)
        Present();
    else
        ++m_heldBack;
    for (SDL_Event event; SDL_PollEvent(&event);)
        Handle(event);
    m_lastLook = SDL_GetTicks();
}

// Where there is no X server: the window library's own clipboard, which carries texts only.
class TextClipboard : public ole::HostClipboard
{
public:
    void Give(const ole::Copied& copied) override
    {
        m_text = copied.text;
        SDL_SetClipboardText(m_text.c_str());
    }
    bool HasNews() override
    {
        const std::unique_ptr<char, void (*)(void*)> held(SDL_GetClipboardText(), SDL_free);
        const std::string before = std::exchange(m_text, held ? held.get() : "");
        return m_text != before;
    }
    bool Offers(ole::Form form) override { return form == ole::Form::Text && !m_text.empty(); }
    ole::Copied Take(ole::Form) override { return {.text = m_text}; }

private:
    std::string m_text; // that lies there
};

std::unique_ptr<ole::HostClipboard> g_clipboard;

// Only a program of the X server has its clipboard: under Wayland another one may be there for older programs.
std::unique_ptr<ole::HostClipboard> openClipboard()
{
    if (isUnderX11())
        if (auto clipboard = std::make_unique<FormatClipboard>(); clipboard->Works())
            return clipboard;
    return std::make_unique<TextClipboard>();
}

Button buttonOf(int button)
{
    return button == SDL_BUTTON_RIGHT ? Button::Right : button == SDL_BUTTON_MIDDLE ? Button::Middle : Button::Left;
}

void RealWindow::Handle(const SDL_Event& event)
{
    switch (event.type) {
    case SDL_USEREVENT: g_isWoken = false; break;
    case SDL_WINDOWEVENT: HandleWindow(event.window); break;
    case SDL_MOUSEMOTION: FollowPointer(event.motion.x, event.motion.y); break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        if (event.button.button > SDL_BUTTON_RIGHT) // this system knows three
            break;
        FollowPointer(event.button.x, event.button.y);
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
    case SDL_KEYUP: HandleKey(event.key); break;
    case SDL_TEXTINPUT:
        user::input::Type(kernel::Shown(event.text.text).c_str(), std::exchange(m_keysTextFollows, false));
        break;
    }
}

void RealWindow::HandleWindow(const SDL_WindowEvent& event)
{
    switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED: Resize(event.data1, event.data2); break;
    case SDL_WINDOWEVENT_MOVED: LeaveRoomForFrame(); break;
    case SDL_WINDOWEVENT_EXPOSED:
        LeaveRoomForFrame();
        PresentAll();
        break;
    case SDL_WINDOWEVENT_LEAVE:
        if (!GetCapture())
            user::input::LeaveScreen();
        break;
    case SDL_WINDOWEVENT_FOCUS_GAINED: user::input::SwitchProgram(true); break;
    case SDL_WINDOWEVENT_FOCUS_LOST: user::input::SwitchProgram(false); break;
    case SDL_WINDOWEVENT_CLOSE: Close(); break;
    }
}

void RealWindow::FollowPointer(int x, int y)
{
    const SIZE screen = kernel::Facts().screen;
    if (GetCapture() || (x >= 0 && y >= 0 && x < screen.cx && y < screen.cy))
        user::input::MovePointer({x, y});
    else
        user::input::LeaveScreen();
}

// A dialog that comes before the main window stands for it.
HWND RealWindow::Foremost() const
{
    const HWND main = Main();
    return main && IsWindowVisible(main) ? main : GetActiveWindow();
}

// What is in front of a main window that waits for it must be answered first.
void RealWindow::Close()
{
    if (IsWindowEnabled(Foremost()))
        PostMessage(Foremost(), WM_SYSCOMMAND, SC_CLOSE, 0);
}

// With Alt a key is a shortcut, though the machine sends its text all the same; the other Alt key makes signs of its
// own on some boards.
bool isShortcut(const SDL_Keysym& key, const char* text)
{
    return key.mod & KMOD_LALT || (key.mod & KMOD_RALT && tolower(*text) == key.sym && !text[1]);
}

// The machine knows best what its keyboard types: its text stands right behind the key.
bool textFollows(const SDL_Keysym& key)
{
    SDL_Event next;
    if (SDL_PeepEvents(&next, 1, SDL_PEEKEVENT, SDL_FIRSTEVENT, SDL_LASTEVENT) <= 0 || next.type != SDL_TEXTINPUT)
        return false;
    if (!isShortcut(key, next.text.text))
        return true;
    SDL_PeepEvents(&next, 1, SDL_GETEVENT, SDL_TEXTINPUT, SDL_TEXTINPUT);
    return false;
}

void RealWindow::HandleKey(const SDL_KeyboardEvent& event)
{
    const SDL_Keysym& key = event.keysym;
    int& held = m_heldKeys[key.scancode];
    if (event.type == SDL_KEYUP) {
        if (held)
            user::input::ReleaseKey(std::exchange(held, 0));
        return;
    }
    held = VirtualKey(key.sym, key.scancode, key.mod & KMOD_NUM && !(key.mod & KMOD_SHIFT));
    if (held)
        user::input::PressKey(held, m_keysTextFollows = textFollows(key));
}

// --- what the person sees ---
void RealWindow::Resize(int width, int height)
{
    user::EndMenus(); // they may hang outside now
    kernel::Facts().screen = {width, height};
    m_shared = SharedPicture::For(m_window, {width, height});
    m_ownPicture.reset();
    user::StaleOnScreen({0, 0, width, height}); // the window's picture begins anew
    m_filledBy = nullptr;
    FillWithMain();
}

// A dialog of fixed size keeps its place.
bool fillsWindow(HWND main)
{
    const auto style = static_cast<DWORD>(GetWindowLong(main, GWL_STYLE));
    return !(style & WS_CHILD) && ((style & WS_CAPTION) != WS_CAPTION || style & WS_THICKFRAME);
}

// A main frame's own border and caption, which lie beyond the edges, since the machine's window has them.
RECT frameOf(HWND main)
{
    RECT frame {};
    AdjustWindowRectEx(&frame, static_cast<DWORD>(GetWindowLong(main, GWL_STYLE)), FALSE,
                       static_cast<DWORD>(GetWindowLong(main, GWL_EXSTYLE)) & ~WS_EX_CLIENTEDGE);
    return frame;
}

// The main frame's, where there is one already.
SIZE RealWindow::WishedSize() const
{
    const HWND main = Main();
    if (!main || !IsWindowVisible(main) || !fillsWindow(main))
        return kernel::Facts().screen;
    const RECT frame = frameOf(main);
    RECT place;
    GetWindowRect(main, &place);
    return {place.right - place.left - (frame.right - frame.left),
            place.bottom - place.top - (frame.bottom - frame.top)};
}

bool RealWindow::FillWithMain()
{
    const HWND main = Main();
    if (!main || main == m_filledBy || !IsWindowVisible(main))
        return false;
    m_filledBy = main;
    if (!fillsWindow(main))
        return false;
    const SIZE screen = kernel::Facts().screen;
    const RECT frame = frameOf(main), place {frame.left, frame.top, screen.cx + frame.right, screen.cy + frame.bottom};
    SetWindowPos(main, nullptr, place.left, place.top, place.right - place.left, place.bottom - place.top,
                 SWP_NOZORDER | SWP_NOACTIVATE | SWP_NOSENDCHANGING);
    return true;
}

void RealWindow::Present()
{
    m_heldBack = 0;
    m_cursors->Show(GetCursor());
    ShowTitle();
    PlaceInputMethod();
    if (!m_shared)
        PresentBySurface();
    else if (const gdi::Region changed = Refresh(m_shared->Pixels(), kernel::Facts().screen.cx); !changed.IsEmpty())
        m_shared->Show(changed);
}

// What lay under another program's window shows again.
void RealWindow::PresentAll()
{
    const SIZE size = kernel::Facts().screen;
    if (m_shared)
        m_shared->Show(gdi::Region(RECT {0, 0, size.cx, size.cy}));
    else
        SDL_UpdateWindowSurface(m_window);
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

void RealWindow::PresentBySurface()
{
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

HICON iconOf(HWND window)
{
    if (const user::Window* w = user::Find(window))
        for (HICON icon : {w->icons[1], w->icons[0], w->type->look.hIcon})
            if (icon)
                return icon;
    return nullptr;
}

void RealWindow::ShowTitle()
{
    if (const HICON icon = iconOf(Foremost()); icon != std::exchange(m_icon, icon))
        ShowIcon(m_window, icon);
    char text[256] = "";
    GetWindowText(Foremost(), text, sizeof text);
    if (m_title == text)
        return;
    m_title = text;
    SDL_SetWindowTitle(m_window, kernel::Convert(m_title, kernel::kGbk, CP_UTF8).c_str());
}

// Text input that passes the input method by: it is off when a key is looked at, and on for what the key types.
int takeTextDirectly(void*, SDL_Event* event)
{
    if (event->type == SDL_KEYDOWN || event->type == SDL_TEXTINPUT)
        SDL_EventState(SDL_TEXTINPUT, event->type == SDL_KEYDOWN ? SDL_ENABLE : SDL_DISABLE);
    return 0;
}

// The machine's list of Chinese characters opens below the caret. In a menu it would take the letters that choose, and
// for a password it would show and learn them.
void RealWindow::PlaceInputMethod()
{
    const HWND focus = GetFocus();
    if (focus != std::exchange(m_typedInto, focus)) {
        m_isSecret = focus && SendMessage(focus, EM_GETPASSWORDCHAR, 0, 0);
        SDL_DelEventWatch(takeTextDirectly, nullptr);
        if (m_isSecret)
            SDL_AddEventWatch(takeTextDirectly, nullptr);
    }
    const bool isWanted = !m_isSecret && !user::HasOpenMenu();
    if (isWanted != (SDL_IsTextInputActive() == SDL_TRUE))
        isWanted ? SDL_StartTextInput() : SDL_StopTextInput();
    POINT caret;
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

// Until there is a real window: it opens by itself when a program first waits with something to see.
static void waitForFirstWindow(int milliseconds)
{
    if (user::Layers().empty())
        return user::WaitForPosts(milliseconds);
    if (OpenRealWindow(nullptr))
        return;
    fputs("There is no display here: nobody can see this program's windows.\n", stderr);
    user::SetWaiter(nullptr);
}

static constexpr user::Waiter kFirstWaiter {&waitForFirstWindow, nullptr};
[[maybe_unused]] static const bool g_awaited = (user::SetWaiter(&kFirstWaiter), true);

static void endWithProgram()
{
    CloseRealWindow();
    user::SetWaiter(nullptr);
}

bool OpenRealWindow(HWND main)
{
    if (g_window) {
        g_window->SetMain(main);
        return true;
    }
    g_window = std::make_unique<RealWindow>(main);
    if (!g_window->Open()) {
        g_window.reset();
        return false;
    }
    user::SetWaiter(&kWaiter);
    g_clipboard = openClipboard();
    ole::ConnectHostClipboard(g_clipboard.get());
    [[maybe_unused]] static const int once = std::atexit(endWithProgram); // while everything else is still there
    return true;
}

void CloseRealWindow()
{
    if (!g_window)
        return;
    ole::ConnectHostClipboard(nullptr);
    g_clipboard.reset();
    user::SetWaiter(&kFirstWaiter);
    g_window.reset();
}
}
