// The machine's window: what comes in from its events, and how the main frame follows it.
#include "testing/Testing.h"

#include "screen/RealWindow.h"

#include <chrono>
#include <thread>

#define SDL_MAIN_HANDLED
#include <SDL2/SDL.h>

namespace {

class RealWindowTest : public DesktopTest
{
protected:
    RealWindowTest()
    {
        setenv("SDL_VIDEODRIVER", "dummy", 1); // a machine without a screen
        kernel::Facts().screen = {640, 400};
        opened = screen::OpenRealWindow(host);
        Pump();
    }
    ~RealWindowTest() override { screen::CloseRealWindow(); }

    static void Happen(SDL_Event event)
    {
        SDL_PushEvent(&event);
        std::this_thread::sleep_for(std::chrono::milliseconds(12)); // a busy loop looks outside every 10
        Pump();
    }
    static void Key(SDL_Keycode key, const char* text = "")
    {
        SDL_Event event {};
        event.type = SDL_KEYDOWN;
        event.key.keysym.sym = key;
        if (*text) {
            SDL_PushEvent(&event);
            event = {};
            event.type = SDL_TEXTINPUT;
            strcpy(event.text.text, text);
        }
        Happen(event);
        event = {};
        event.type = SDL_KEYUP;
        event.key.keysym.sym = key;
        Happen(event);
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
    event = {};
    event.type = SDL_MOUSEWHEEL;
    event.wheel.y = -1;
    Happen(event);
    EXPECT_EQ(log.Take(), "posted WM_LBUTTONDOWN 30,40\nposted WM_LBUTTONUP 30,40\nposted WM_MOUSEWHEEL -120");

    Key(SDLK_y, "z"); // another country's keyboard
    Key(SDLK_BACKSPACE);
    EXPECT_EQ(log.Take(), "posted WM_KEYDOWN Y\nposted WM_CHAR 122\nposted WM_KEYDOWN VK_BACK\nposted WM_CHAR 8");
    event = {};
    event.type = SDL_TEXTINPUT;
    strcpy(event.text.text, "\xE4\xB8\xAD"); // an input method's character
    Happen(event);
    EXPECT_EQ(log.Take(), "posted WM_CHAR 214\nposted WM_CHAR 208");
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
    EXPECT_EQ(GetSystemMetrics(SM_CXSCREEN), 500);

    event.window.event = SDL_WINDOWEVENT_CLOSE;
    Happen(event);
    EXPECT_FALSE(host.m_hWnd);
}

}
