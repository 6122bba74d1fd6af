/*
 * Tests threads, events, the clock that can be held, and windows used from a thread other than
 * their own. Where timing matters, the clock is held or advanced by hand, so that waits end at
 * known moments; the two tests on vanishing windows instead repeat a real race many times. These
 * check little by value: what counts is that calls on a dying window return and that the threads
 * can be joined.
 */
#include "PlainWindow.h"

#include "kernel/Clock.h"
#include "mmsystem.h"

#include <atomic>
#include <thread>

TEST(Threads, StartSuspendedRunAndGiveTheirCode)
{
    // Static, so that the body can reach it without a capture; only then does the lambda convert
    // to a plain function pointer.
    static std::atomic<bool> ran;
    ran = false;
    const auto body = [](void* ends) -> unsigned {
        ran = true;
        if (ends)
            _endthreadex(8);
        return 7;
    };
    for (const bool ends : {false, true}) {
        const HANDLE thread = reinterpret_cast<HANDLE>(
            _beginthreadex(nullptr, 0, body, ends ? &ran : nullptr, CREATE_SUSPENDED, nullptr));
        DWORD code;
        EXPECT_TRUE(GetExitCodeThread(thread, &code));
        EXPECT_EQ(code, STILL_ACTIVE);
        EXPECT_FALSE(ran);
        ResumeThread(thread);
        EXPECT_EQ(WaitForSingleObject(thread, INFINITE), WAIT_OBJECT_0);
        GetExitCodeThread(thread, &code);
        EXPECT_EQ(code, ends ? 8u : 7u);
        EXPECT_TRUE(CloseHandle(thread));
        EXPECT_FALSE(CloseHandle(thread));
        // The next round again expects its suspended thread not to have run.
        ran = false;
    }
}

TEST(Threads, EventsResetThemselvesUnlessManual)
{
    const HANDLE events[] = {CreateEvent(nullptr, FALSE, FALSE, nullptr), CreateEvent(nullptr, TRUE, TRUE, nullptr)};
    // The first event resets itself and starts unset, the second is manual and starts set, so
    // waiting for either one gives index 1.
    EXPECT_EQ(WaitForMultipleObjects(2, events, FALSE, 0), WAIT_OBJECT_0 + 1);
    EXPECT_EQ(WaitForMultipleObjects(2, events, TRUE, 0), WAIT_TIMEOUT);
    SetEvent(events[0]);
    // A wait for both that succeeds resets the first event again and leaves the manual one set, as
    // the next two lines show.
    EXPECT_EQ(WaitForMultipleObjects(2, events, TRUE, 0), WAIT_OBJECT_0);
    EXPECT_EQ(WaitForSingleObject(events[0], 0), WAIT_TIMEOUT);
    EXPECT_EQ(WaitForSingleObject(events[1], 0), WAIT_OBJECT_0);
    for (const HANDLE event : events)
        CloseHandle(event);
    EXPECT_EQ(WaitForSingleObject(events[0], 0), WAIT_FAILED);
}

// Whoever holds the clock moves it by sleeping; a thread that sleeps waits for that.
TEST(Threads, AHeldClockDecidesWhenWaitsEnd)
{
    kernel::HoldClock();
    const DWORD start = GetTickCount();
    const HANDLE thread = CreateThread(
        nullptr, 0, [](void*) -> DWORD { return Sleep(60'000), GetTickCount(); }, nullptr, 0, nullptr);
    EXPECT_EQ(WaitForSingleObject(thread, 20), WAIT_TIMEOUT);
    // The wait that ran out has moved the held clock by exactly its 20 ms.
    EXPECT_EQ(GetTickCount(), start + 20);
    Sleep(60'000);
    EXPECT_EQ(WaitForSingleObject(thread, INFINITE), WAIT_OBJECT_0);
    DWORD woken;
    GetExitCodeThread(thread, &woken);
    // Only a lower bound: the thread cannot start its sleep before the clock's start, but may do
    // so later.
    EXPECT_GE(woken, start + 60'000);
    CloseHandle(thread);
    kernel::ReleaseClock();
}

// Whatever becomes of a window meanwhile, another thread gets an answer.
TEST_F(PlainTest, AnyThreadMayAskAboutAWindowThatIsGoing)
{
    std::atomic<HWND> asked = host.m_hWnd;
    std::atomic<bool> ends = false;
    std::thread other([&] {
        while (!ends) {
            // Read once a round, so that the queries go to the same window even while the other
            // thread moves on to the next.
            const HWND window = asked;
            RECT r;
            char text[20];
            IsWindowVisible(window);
            GetClientRect(window, &r);
            GetWindowRect(window, &r);
            GetClassName(window, text, sizeof text);
            GetProp(window, "price");
            IsChild(host, GetParent(window));
            FindWindowEx(host, nullptr, nullptr, "a title");
        }
    });
    WNDCLASS look {0, &DefWindowProc};
    look.lpszClassName = "a class that goes with its windows";
    for (int i = 0; i < 2000; ++i) {
        RegisterClass(&look);
        const HWND outer = CreateWindowEx(0, look.lpszClassName, "", WS_CHILD | WS_VISIBLE, 0, 0, 50, 50, host, nullptr,
                                          nullptr, nullptr);
        // The window asked about is a child of the one destroyed below and goes with it. Its
        // number stays in use here until the next round, so the other thread also asks about a
        // window already gone.
        asked = CreateWindowEx(0, look.lpszClassName, "", WS_CHILD, 0, 0, 9, 9, outer, nullptr, nullptr, nullptr);
        SetProp(asked, "price", outer);
        SetWindowText(asked, "a title that is too long to stand in the text itself");
        DestroyWindow(outer);
        UnregisterClass(look.lpszClassName, nullptr);
    }
    // Must come before the join, which would otherwise wait for ever.
    ends = true;
    other.join();
}

// A worker may end without a word: whoever waits for its answer goes on, and its number may come again.
TEST_F(PlainTest, AThreadThatEndsLeavesNobodyWaiting)
{
    const auto make = [] {
        return CreateWindowEx(0, "plain", "", WS_POPUP, 0, 0, 9, 9, nullptr, nullptr, nullptr, nullptr);
    };
    for (int i = 0; i < 50; ++i) {
        std::atomic<HWND> window = nullptr;
        std::thread worker([&] {
            window = make();
            // The worker handles no messages. Living 0 to 490 microseconds longer, it may end
            // before, during or after the calls made below.
            std::this_thread::sleep_for(std::chrono::microseconds(i * 10));
        });
        while (!window)
            std::this_thread::yield();
        EXPECT_EQ(SendMessage(window, WM_GETTEXTLENGTH, 0, 0), 0);
        PostMessage(window, WM_NULL, 0, 0);
        InvalidateRect(window, nullptr, TRUE);
        worker.join();
        EXPECT_EQ(SendMessage(window, WM_GETTEXTLENGTH, 0, 0), 0);
        // After the join the window is gone along with the thread that made it, so posting fails.
        EXPECT_FALSE(PostMessage(window, WM_NULL, 0, 0));
    }
}

class MediaTimers : public PlainTest
{
protected:
    int rung = 0;
    UINT timer = 0;
    // Starts as a failure, so that success can only come from the kill in the fifth ring.
    MMRESULT killed = TIMERR_NOCANDO;
    const HWND window = MakeChild(CRect(0, 0, 10, 10), [this](HWND, UINT message, WPARAM, LPARAM) {
        if (message == WM_USER && ++rung == 5) // its call waits for this answer meanwhile
            killed = timeKillEvent(timer);
        return std::optional<LRESULT>();
    });

    void Start(UINT flags)
    {
        timer = timeSetEvent(
            40, 0,
            [](UINT, UINT, DWORD_PTR user, DWORD_PTR, DWORD_PTR) {
                // The callback cannot capture anything, so the window travels as the user value.
                SendMessage(reinterpret_cast<HWND>(user), WM_USER, 0, 0);
            },
            reinterpret_cast<DWORD_PTR>(window), flags);
    }
};

TEST_F(MediaTimers, RingUntilTheyAreKilledAmidACall)
{
    Start(TIME_PERIODIC);
    Advance(30);
    EXPECT_EQ(rung, 0);
    Advance(90);
    // 30 + 90 = 120 ms in all, which is three periods of 40.
    EXPECT_EQ(rung, 3);
    Advance(1000);
    EXPECT_EQ(rung, 5);
    EXPECT_EQ(killed, TIMERR_NOERROR);
    EXPECT_EQ(timeKillEvent(timer), TIMERR_NOCANDO);

    Start(TIME_ONESHOT);
    Advance(1000);
    // One ring more despite the long time, and the count has passed 5, so nothing is killed again.
    EXPECT_EQ(rung, 6);
}
