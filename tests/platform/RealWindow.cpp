// The machine's window: what comes in from its events, and how the main frame follows it.
#include "testing/Testing.h"

#include "screen/RealWindow.h"

#include <chrono>
#include <random>
#include <thread>

#define SDL_MAIN_HANDLED
#include <SDL2/SDL.h>

#include <dlfcn.h>

namespace {

// Feeds SDL's queue with made-up events and lets the message loop turn them into messages for
// host, the desktop's window. The constructor opens the machine's window on SDL's dummy driver,
// and the tests compare what arrives in a log, in a control or in the pixels shown.
class RealWindowTest : public DesktopTest
{
protected:
    RealWindowTest()
    {
        // The environment has to be set before OpenRealWindow, since SDL picks its video driver
        // when it starts.
        setenv("SDL_VIDEODRIVER", "dummy", 1); // a machine without a screen
        unsetenv("DISPLAY");                   // whose clipboard is somebody's
        host.MoveWindow(0, 0, 640, 400);       // the machine's window opens at its size
        // Kept for the tests to assert, because a fatal assertion cannot stand in a constructor.
        opened = screen::OpenRealWindow(host);
        Pump();
    }
    ~RealWindowTest() override { screen::CloseRealWindow(); }

    static void Happen(SDL_Event event)
    {
        SDL_PushEvent(&event);
        LookOutside();
    }
    static void LookOutside()
    {
        for (int look = 0; look < 2; ++look) { // the first may find windows that wait to be painted
            std::this_thread::sleep_for(std::chrono::milliseconds(12)); // a busy loop does so every 10
            Pump();
        }
    }
    // A whole keystroke: press, the text it gives, release. The text is queued right behind the
    // press and before anything is read, so that both are found together. KMOD_NUM is held by
    // default, which makes the number pad give digits.
    static void Key(SDL_Keycode key, const char* text = "", int held = KMOD_NUM)
    {
        SDL_Event event {};
        event.type = SDL_KEYDOWN;
        event.key.keysym.sym = key;
        event.key.keysym.mod = static_cast<Uint16>(held);
        SDL_PushEvent(&event);
        if (*text)
            PushText(text);
        LookOutside();
        event = {};
        event.type = SDL_KEYUP;
        event.key.keysym.sym = key;
        Happen(event);
    }

    // The text must outlive the handling of the event, because below carries the bare pointer;
    // hence a literal. SDL 2's event copies it into 32 bytes, so it may have 31 at most.
    static void PushText(const char* literal)
    {
        struct
        {
            // The order and sizes of these fields are SDL 3's memory layout of a text event. They
            // are copied as raw bytes, so none may be moved or left out.
            Uint32 type = SDL_TEXTINPUT, reserved = 0;
            Uint64 time = 0;
            Uint32 window = 0;
            const char* text;
        } const below {.text = literal};
        SDL_Event event {};
        event.type = SDL_TEXTINPUT;
        strcpy(event.text.text, literal);
        Push(event, below);
    }
    static void PushWheel(int notches)
    {
        struct
        {
            // Laid out as SDL 3's wheel event. The precise amounts stay zero and the count goes
            // into the whole notches at the end.
            Uint32 type = SDL_MOUSEWHEEL, reserved = 0;
            Uint64 time = 0;
            Uint32 window = 0, mouse = 0;
            float precise[2] {};
            Uint32 direction = 0;
            float place[2] {};
            Sint32 across = 0, notches;
        } const below {.notches = notches};
        SDL_Event event {};
        event.type = SDL_MOUSEWHEEL;
        event.wheel.y = notches;
        Push(event, below);
    }
    // Where SDL 2 is a layer above SDL 3, it crashes when a text is pushed, and loses the notches of a wheel. There the
    // same goes in below, as an event of SDL 3.
    template <class Below> static void Push(SDL_Event event, const Below& same)
    {
        // RTLD_NOLOAD gives a handle only if the library is already in the process, so null means
        // that SDL 2 stands alone. A handle that is given counts as a use, which dlclose gives
        // back.
        void* const sdl3 = dlopen("libSDL3.so.0", RTLD_LAZY | RTLD_NOLOAD);
        if (!sdl3) {
            SDL_PushEvent(&event);
            return;
        }
        // SDL 3 copies its entire event of 128 bytes, so the smaller struct is placed in a zeroed
        // block of that size, or the copy would read past its end.
        alignas(Below) char whole[128] {};
        memcpy(whole, &same, sizeof same);
        // Looked up in this library by hand, because the plain name is already SDL 2's function
        // here.
        reinterpret_cast<bool (*)(void*)>(dlsym(sdl3, "SDL_PushEvent"))(whole);
        dlclose(sdl3);
    }

    static void Move(int x, int y)
    {
        SDL_Event event {};
        event.type = SDL_MOUSEMOTION;
        event.motion.x = x;
        event.motion.y = y;
        Happen(event);
    }
    static void Close()
    {
        SDL_Event event {};
        event.type = SDL_WINDOWEVENT;
        event.window.event = SDL_WINDOWEVENT_CLOSE;
        Happen(event);
    }

    // What the person sees.
    static std::vector<uint32_t> Shown()
    {
        SDL_Window* window = nullptr;
        // Window ids begin at 1 but need not stay there once windows have been closed and opened,
        // so the first id that still has a window is taken. Without an open window this would
        // never end.
        for (Uint32 id = 1; !window; ++id)
            window = SDL_GetWindowFromID(id);
        const SDL_Surface& surface = *SDL_GetWindowSurface(window);
        const auto* first = static_cast<const uint32_t*>(surface.pixels);
        // Reads the surface as one run of 32-bit pixels, which needs rows without padding between
        // them.
        std::vector<uint32_t> pixels(first, first + surface.w * surface.h);
        // The top byte is no colour and may differ between the two sides that are compared.
        for (uint32_t& pixel : pixels)
            pixel &= 0xFFFFFF;
        return pixels;
    }

    bool opened = false;
};

TEST_F(RealWindowTest, TheMachinesEventsBecomeMessages)
{
    ASSERT_TRUE(opened);
    MessageLog log(host, {WM_LBUTTONDOWN, WM_LBUTTONUP, WM_MOUSEWHEEL, WM_KEYDOWN, WM_CHAR});
    SDL_Event event {};
    event.type = SDL_MOUSEBUTTONDOWN;
    event.button = {SDL_MOUSEBUTTONDOWN, 0, 0, 0, SDL_BUTTON_LEFT, SDL_PRESSED, 1, 0, 30, 40};
    Happen(event);
    event.type = SDL_MOUSEBUTTONUP;
    Happen(event);
    PushWheel(-1);
    LookOutside();
    // One notch is 120 on Windows, negative when the wheel turns towards the person.
    EXPECT_EQ(log.Take(), "posted WM_LBUTTONDOWN 30,40\nposted WM_LBUTTONUP 30,40\nposted WM_MOUSEWHEEL -120");

    Key(SDLK_y, "z"); // another country's keyboard
    Key(SDLK_BACKSPACE);
    // The key message names the key and the character comes from the text: Y, but 122, which is z.
    // Backspace brings no text, yet its character 8 must still follow.
    EXPECT_EQ(log.Take(), "posted WM_KEYDOWN Y\nposted WM_CHAR 122\nposted WM_KEYDOWN VK_BACK\nposted WM_CHAR 8");
    PushText("\xE4\xB8\xAD"); // an input method's character
    LookOutside();
    // The three UTF-8 bytes are one character, which arrives as its two GBK bytes, 0xD6 and 0xD0,
    // each in a message of its own. No key message goes with them.
    EXPECT_EQ(log.Take(), "posted WM_CHAR 214\nposted WM_CHAR 208");
}

TEST_F(RealWindowTest, AKeyThatIsTakenTypesNothing)
{
    ASSERT_TRUE(opened);
    struct Taking : CEdit
    {
        // Returning TRUE takes the message, so X must not reach the edit, and neither may the text
        // queued behind it. The two calls of PeekMessage come between a key and its text, and must
        // neither lose the text nor give it to another key.
        BOOL PreTranslateMessage(MSG* message) override
        {
            MSG waiting; // looking for others changes nothing
            PeekMessage(&waiting, nullptr, WM_MOUSEFIRST, WM_MOUSELAST, PM_REMOVE);
            PeekMessage(&waiting, nullptr, 0, 0, PM_NOREMOVE);
            return message->message == WM_KEYDOWN && message->wParam == 'X';
        }
    } edit;
    edit.Create(WS_CHILD | WS_VISIBLE, CRect(0, 0, 100, 20), &host, 5);
    edit.SetFocus();
    for (const auto& [key, text] : {std::pair(SDLK_a, "a"), {SDLK_x, "x"}, {SDLK_b, "b"}})
        Key(key, text);
    CString typed;
    edit.GetWindowText(typed);
    EXPECT_STREQ(typed, "ab");
}

TEST_F(RealWindowTest, KeysMeanWhatTheyDoWithTheOthersHeld)
{
    ASSERT_TRUE(opened);
    MessageLog log(host, {WM_KEYDOWN, WM_CHAR, WM_SYSKEYDOWN, WM_SYSCHAR});
    // Puts Alt down in the emulated keyboard as well, since the event's own modifiers are only
    // part of what is held.
    user::input::PressKey(VK_LMENU);
    Pump();
    // Throws away what the Alt key itself has logged.
    log.Take();
    Key(SDLK_f, "f", KMOD_LALT); // a shortcut, though the machine sends the letter
    // 102 is f: the letter comes once, as a system character, and not a second time as ordinary
    // text.
    EXPECT_EQ(log.Take(), "posted WM_SYSKEYDOWN F\nposted WM_SYSCHAR 102");
    user::input::ReleaseKey(VK_LMENU);

    Key(SDLK_q, "@", KMOD_RALT); // a sign of another country's keyboard
    // With the right Alt key the text wins: 64 is the @ sign, and the messages are ordinary ones,
    // not those of a shortcut.
    EXPECT_EQ(log.Take(), "posted WM_KEYDOWN Q\nposted WM_CHAR 64");

    Key(SDLK_KP_1, "1");
    EXPECT_EQ(log.Take(), "posted WM_KEYDOWN VK_NUMPAD1\nposted WM_CHAR 49");
    // Without Num Lock the same key means End, and no character follows.
    Key(SDLK_KP_1, "", 0);
    EXPECT_EQ(log.Take(), "posted WM_KEYDOWN VK_END");
}

// An input method would show and learn it.
TEST_F(RealWindowTest, APasswordIsTypedByTheKeysAlone)
{
    ASSERT_TRUE(opened);
    CEdit name, secret;
    name.Create(WS_CHILD | WS_VISIBLE, CRect(0, 0, 100, 20), &host, 5);
    secret.Create(WS_CHILD | WS_VISIBLE | ES_PASSWORD, CRect(0, 30, 100, 50), &host, 6);
    name.SetFocus();
    // Text input follows the focus when the loop next looks outside, so each change of focus needs
    // a look before it is checked.
    LookOutside();
    EXPECT_TRUE(SDL_IsTextInputActive());
    secret.SetFocus();
    LookOutside();
    EXPECT_FALSE(SDL_IsTextInputActive());
    // The letter must be the layout's z and not the key's Y, although text input is off both
    // before and after it.
    Key(SDLK_y, "z");
    EXPECT_FALSE(SDL_IsTextInputActive());
    CString typed;
    secret.GetWindowText(typed);
    EXPECT_STREQ(typed, "z");
    name.SetFocus();
    LookOutside();
    EXPECT_TRUE(SDL_IsTextInputActive());
}

TEST_F(RealWindowTest, ThePointerIsFollowedBeyondTheEdgeWhileItIsHeld)
{
    ASSERT_TRUE(opened);
    MessageLog log(host, {WM_MOUSEMOVE});
    Move(20, 390);
    Move(20, 450);
    // The window is 400 high, so 390 lies within it and 450 below it; without capture the second
    // move is dropped.
    EXPECT_EQ(log.Take(), "posted WM_MOUSEMOVE 20,390");
    host.SetCapture();
    Move(20, 460);
    Move(-5, 460);
    // With capture both come, and the coordinates are neither cut to the edge nor kept from being
    // negative.
    EXPECT_EQ(log.Take(), "posted WM_MOUSEMOVE 20,460\nposted WM_MOUSEMOVE -5,460");
    ReleaseCapture();
}

// A log-in dialog, say, comes first; the main window fills the machine's window once it is there.
TEST_F(RealWindowTest, OpensByItselfWhenAProgramFirstWaits)
{
    // The constructor has opened one already; here the wait itself has to do it.
    screen::CloseRealWindow();
    const auto wait = [] {
        // The thread's id is taken here, in the waiting thread. Inside the waker the same call
        // would give the waker's own id, and GetMessage would never be woken. The 30 milliseconds
        // let GetMessage really run out of messages first.
        std::thread waker([thread = GetCurrentThreadId()] {
            std::this_thread::sleep_for(std::chrono::milliseconds(30));
            PostThreadMessage(thread, WM_APP, 0, 0);
        });
        MSG message;
        while (GetMessage(&message, nullptr, 0, 0) && message.message != WM_APP)
            DispatchMessage(&message);
        waker.join();
    };
    CWinApp& app = *AfxGetApp();
    // Stands for a program that waits before it has a main window, when no window may be resized
    // to fill the screen.
    app.m_pMainWnd = nullptr;
    wait();
    EXPECT_TRUE(SDL_WasInit(SDL_INIT_VIDEO));
    CRect client;
    host.GetClientRect(client);
    EXPECT_EQ(client.Size(), CSize(640, 400)); // as it was

    auto* frame = new CFrameWnd; // ends itself
    frame->Create(nullptr, "main");
    app.m_pMainWnd = frame;
    frame->ShowWindow(SW_SHOW);
    wait();
    frame->GetClientRect(client);
    frame->ClientToScreen(client);
    // Compared in screen coordinates: the client area itself starts at 0,0 and covers the screen,
    // so the frame's caption and borders lie outside.
    EXPECT_EQ(client, CRect(CPoint(), CSize(GetSystemMetrics(SM_CXSCREEN), GetSystemMetrics(SM_CYSCREEN))));
    frame->DestroyWindow();
}

TEST_F(RealWindowTest, TheMainFrameFollowsTheWindowAndClosesWithIt)
{
    ASSERT_TRUE(opened);
    CRect client;
    host.GetClientRect(client);
    EXPECT_EQ(client.Size(), CSize(640, 400));

    SDL_Event event {};
    event.type = SDL_WINDOWEVENT;
    event.window.event = SDL_WINDOWEVENT_SIZE_CHANGED;
    event.window.data1 = 500;
    event.window.data2 = 300;
    Happen(event);
    host.GetClientRect(client);
    EXPECT_EQ(client.Size(), CSize(500, 300));
    // The screen's measures change together with the frame, so programs that ask for them agree
    // with what is shown.
    EXPECT_EQ(GetSystemMetrics(SM_CXSCREEN), 500);

    host.EnableWindow(FALSE); // a dialog is in front of it
    // A disabled window must not be closed from outside, or the main frame would go from under its
    // dialog. Enabled again, the same event ends it.
    Close();
    EXPECT_TRUE(host.m_hWnd);
    host.EnableWindow(TRUE);
    Close();
    EXPECT_FALSE(host.m_hWnd);
}

// Only what changed is brought into the machine's window, wherever it changed.
TEST_F(RealWindowTest, ShowsEveryPixelOfTheScreen)
{
    ASSERT_TRUE(opened);
    // Left at its default seed, so each run makes the same drawings.
    std::mt19937 random;
    const auto below = [&](int end) { return static_cast<int>(random() % end); };
    // The rectangles stay within host: 599 plus a width of 40 is 639 of 640, and 379 plus a height
    // of 20 is 399 of 400.
    const auto scatter = [&](CDC& dc) {
        for (int i = 0; i < 5; ++i)
            dc.FillSolidRect(below(600), below(380), 1 + below(40), 1 + below(20), below(0x1000000));
    };
    // Half transparent and on top, so a change beneath it alters pixels that belong to another
    // window and have to be blended again.
    CWnd above;
    above.CreateEx(WS_EX_LAYERED | WS_EX_TOPMOST, AfxRegisterWndClass(0), "", WS_POPUP, CRect(50, 50, 250, 200),
                   nullptr, 0);
    ::SetLayeredWindowAttributes(above, 0, 120, LWA_ALPHA);
    for (int round = 0; round < 30; ++round) {
        CClientDC inside(&host);
        scatter(inside);
        // Comes in rounds 1, 6, 11 and so on: shown in the odd ones and hidden in the even ones.
        if (round % 5 == 1)
            above.ShowWindow(round % 2 ? SW_SHOWNA : SW_HIDE);
        if (round % 5 == 2)
            above.SetWindowPos(nullptr, below(500), below(300), 0, 0, SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
        if (round % 5 == 3) {
            // A device context of no window draws on the screen itself, across whatever windows
            // lie there.
            CWindowDC onScreen(nullptr);
            scatter(onScreen);
        }
        LookOutside();
        ASSERT_EQ(Shown(), screen::Read().pixels) << "round " << round;
    }
}

// A page whose windows take their time is seen when all of them are there.
TEST_F(RealWindowTest, ShowsNoHalfPaintedPage)
{
    ASSERT_TRUE(opened);
    struct Slow : CWnd
    {
        // What the machine's window showed before the first of them was painted.
        const std::vector<uint32_t>* before = nullptr;
        int seen = 0;
        LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
        {
            if (message == WM_PAINT) {
                CPaintDC(this).FillSolidRect(0, 0, 50, 50, 0);
                // Longer than the 10 milliseconds between two looks outside, so each window's
                // painting gives the loop a reason to show something.
                std::this_thread::sleep_for(std::chrono::milliseconds(12));
                // Counts the paintings after which the machine's window already showed something
                // new.
                seen += Shown() != *before;
            }
            return message == WM_PAINT ? 0 : CWnd::WindowProc(message, wParam, lParam);
        }
    } windows[9];
    const std::vector<uint32_t> before = Shown();
    for (int i = 0; i < 9; ++i) {
        // Set before the window exists, because its first WM_PAINT follows the pointer.
        windows[i].before = &before;
        windows[i].Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(CPoint(i * 60, 0), CSize(50, 50)), &host, 1);
    }
    Pump();
    // Painted in the order of their making, the fifth is done after about 60 milliseconds and the
    // ninth after about 108. The first five must see nothing new, while the last must, so the
    // holding back has to end between them.
    for (int i = 0; i < 5; ++i)
        EXPECT_FALSE(windows[i].seen);
    EXPECT_TRUE(windows[8].seen) << "but a program that never rests is seen all the same";
    LookOutside();
    EXPECT_EQ(Shown(), screen::Read().pixels);
}
}
