// The desktop of a test, its clock and its message loop.
#include "testing/Testing.h"

#include "kernel/Clock.h"
#include "kernel/MediaTimers.h"
#include "outside/Help.h"
#include "outside/Opener.h"
#include "outside/Sound.h"
#include "user/Waiting.h"

#include <deque>

#include <unistd.h>

namespace levers {
namespace {

constexpr int64_t kMorning = 1704159000000; // 2024-01-02 09:30:00 in Shanghai
constexpr int kTick = 10;
constexpr int kMessagesWithoutRest = 200000;

std::deque<std::function<void()>> g_steps;
std::function<void()> g_otherwise;
std::vector<std::string> g_sounds;
std::vector<DWORD_PTR> g_topics;
bool g_inStep;

// The person's next step, when the code under test waits in a loop of its own.
void doNextStep(int)
{
    if (g_steps.empty() && g_otherwise)
        g_steps.push_back(g_otherwise);
    if (g_steps.empty()) {
        char title[80] = "";
        GetWindowText(GetForegroundWindow(), title, sizeof title);
        ADD_FAILURE() << "A message loop waits, but nobody does anything: lay an Answer ready, or a step with "
                         "Meanwhile. In front stands the window \""
                      << title << "\".";
        PostQuitMessage(0);
        return;
    }
    const auto step = std::move(g_steps.front());
    g_steps.pop_front();
    g_inStep = true;
    step();
    g_inStep = false;
    PostThreadMessage(GetCurrentThreadId(), WM_NULL, 0, 0); // the loop looks whether it is to end
}

CWinApp& application()
{
    static CWinApp* const own = AfxGetApp() ? nullptr : new CWinApp("test");
    return own ? *own : *AfxGetApp();
}

void forgetQuitting()
{
    MSG message;
    while (::PeekMessage(&message, nullptr, WM_QUIT, WM_QUIT, PM_REMOVE) && message.message == WM_QUIT)
        ;
}

BOOL CALLBACK endWindow(HWND window, LPARAM)
{
    ::DestroyWindow(window);
    return TRUE;
}

}

void Pump()
{
    if (g_inStep) // the loop that waits goes on by itself
        return;
    MSG next;
    for (int handled = 0; ::PeekMessage(&next, nullptr, 0, 0, PM_NOREMOVE); ++handled) {
        if (next.message == WM_QUIT)
            return;
        if (handled == kMessagesWithoutRest) {
            ADD_FAILURE() << "The message loop never comes to rest. Next would be " << NameOf(next.message);
            return;
        }
        AfxPumpMessage();
    }
}

// The timers of another thread may wait for an answer of this one.
static void waitForMediaTimers()
{
    for (int tries = 0; !g_inStep && !kernel::MediaTimersRest(); ++tries) {
        if (tries == 5000) {
            ADD_FAILURE() << "A call of a multimedia timer does not end.";
            return;
        }
        usleep(1000);
        Pump();
    }
}

void Advance(int milliseconds)
{
    for (; milliseconds > 0; milliseconds -= kTick) {
        kernel::AdvanceClock(std::min(milliseconds, kTick));
        Pump();
        waitForMediaTimers();
    }
}

std::vector<std::string> SoundsPlayed() { return std::exchange(g_sounds, {}); }
std::vector<DWORD_PTR> HelpShown() { return std::exchange(g_topics, {}); }

void Meanwhile(std::function<void()> step) { g_steps.push_back(std::move(step)); }
void Otherwise(std::function<void()> step) { g_otherwise = std::move(step); }

void FailNext(Fault fault, int call) { kernel::FailAt(fault, call); }

DesktopTest::DesktopTest()
{
    setenv("TZ", "CST-8", 1); // Shanghai, known to machines without a time zone table too
    tzset();
    kernel::Facts() = {};
    kernel::HoldClock(kMorning);
    for (int fault = 0; fault < static_cast<int>(Fault::Count); ++fault)
        kernel::FailAt(static_cast<Fault>(fault), 0);
    gdi::Printer() = {};
    gdi::Printer().folder.clear();
    gdi::Printer().keepsPictures = true;
    user::answers::Reset();
    outside::SetOpener([](const std::string&) { return false; }); // a test never starts a browser
    outside::SetPlayer([](const outside::Sound& sound) { return g_sounds.push_back(sound.name), true; });
    outside::SetHelpViewer([](UINT, DWORD_PTR topic) { g_topics.push_back(topic); });
    g_sounds.clear();
    g_topics.clear();
    g_steps.clear();
    g_otherwise = nullptr;
    static const user::Waiter waiter {doNextStep, nullptr};
    user::SetWaiter(&waiter);

    CWinApp& app = application();
    app.m_strProfile.Format("/tmp/test-profile-%d.ini", static_cast<int>(getpid()));
    unlink(app.m_strProfile);

    user::input::MovePointer({1400, 880}); // nowhere near
    host.Create(nullptr, "host", WS_POPUP | WS_VISIBLE | WS_CLIPCHILDREN, CRect(0, 0, 800, 600));
    app.m_pMainWnd = &host;
    host.SetForegroundWindow();
    Pump();
}

DesktopTest::~DesktopTest()
{
    if (!HasFailure()) {
        EXPECT_EQ(g_steps.size(), 0u) << "Nothing waited for the steps that were laid ready with Meanwhile.";
        EXPECT_EQ(user::answers::Left(), 0) << "Nothing asked for the answers that were laid ready.";
    }
    CWinApp& app = application();
    app.m_pMainWnd = nullptr;
    for (int key = VK_BACK; key < 256; ++key)
        if (GetAsyncKeyState(key) < 0)
            user::input::ReleaseKey(key);
    ReleaseCapture();
    ClipCursor(nullptr);
    FailNext(Fault::Clipboard, 0);
    OpenClipboard(nullptr);
    EmptyClipboard();
    CloseClipboard();
    host.DestroyWindow();
    EnumWindows(endWindow, 0);
    Pump();
    forgetQuitting();
    app.OnIdle(1);
    unlink(app.m_strProfile);
    user::SetWaiter(nullptr);
}
}
