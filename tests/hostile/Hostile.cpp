/*
 * Runs the hosts and the person against the controls that have joined. For each run RunOnce seeds
 * the one random generator, opens a Page and lets DoOnce use the mouse and keyboard. What the
 * control then reports comes to Hear(), by a listener or through Page::WindowProc, and now and
 * then Hear() lets the page do something while the control is still in the middle of its call. The
 * globals hold the state of the present run, and since all choices are drawn from the same
 * generator, control and seed are enough to repeat it. Loops that wait inside a call are served by
 * DoWhileWaitedFor.
 */
#include "tests/hostile/Hostile.h"

#include "StartUp.h"
#include "windows/StillThere.h"

#include <csignal>
#include <map>
#include <random>

#if defined(__SANITIZE_ADDRESS__)
#include <sanitizer/common_interface_defs.h>
#endif

namespace hostile {
namespace {

struct Options
{
    int runs = 400; // some seconds
    int seed = 1;   // of the first run
    std::string control;
    // Prints each happening at once instead of keeping it for the end, and makes a single run the
    // default.
    bool tells = false;
} g_options;

// The map is made at the first call, so it is there for each Joins, in whatever order the sources
// are initialized. It is sorted by name, which keeps the order of the controls the same. A second
// control under the same name replaces the first.
std::map<std::string, std::function<void(Page&)>>& Controls()
{
    static std::map<std::string, std::function<void(Page&)>> controls;
    return controls;
}

std::mt19937 g_random;
std::string g_run; // how to repeat it
std::vector<std::string> g_happened;
Page* g_page;   // while there is one
int g_patience; // notices that it still takes quietly
int g_ends;     // how often it ends something, of ten times that it does anything
int g_depth;    // what the host does may tell it something again
bool g_quiet;   // while a page is being made or ended
int g_waited;   // steps since somebody waited for the person first

// In two of three cases the host acts on one of the next 8 notices, otherwise on one of the next
// 60. The short ones catch a control early, the long ones let it get further.
void ResetPatience() { g_patience = 1 + Below(Below(3) ? 8 : 60); }

void PrintStack()
{
#if defined(__SANITIZE_ADDRESS__)
    __sanitizer_print_stack_trace();
#endif
}

void PrintRun()
{
    fprintf(stderr, "\nOne run again: test_hostile %s\n", g_run.c_str());
    for (const std::string& happening : g_happened)
        fprintf(stderr, "  %s\n", happening.c_str());
}

}

// The end must be above 0; the result goes from 0 to end - 1, as a draw of 17 with end 5 gives 2.
// The remainder is taken by hand because the standard fixes the numbers of mt19937 but not those
// of its distributions.
int Below(int end) { return static_cast<int>(g_random() % static_cast<unsigned>(end)); }

// The countdown of FailNew stands still meanwhile, since storing a line takes memory and printing
// it takes another amount. Otherwise --tell would move the failure to another place.
void Note(const std::string& happening)
{
    const int left = FailNew(0); // a run that tells is the same one
    if (g_options.tells)
        fprintf(stderr, "  %s\n", happening.c_str());
    else
        g_happened.push_back(happening);
    FailNew(left);
}

Joins::Joins(const char* control, std::function<void(Page&)> make) { Controls()[control] = std::move(make); }

// --- the host ---

static void Act()
{
    ++g_depth;
    g_page->DoAnything();
    --g_depth;
}

// Depths 0, 1 and 2 may act, so at most three actions are nested in each other.
static bool MayAct()
{
    constexpr int kDeepest = 3;
    return g_page && !g_quiet && g_depth < kDeepest;
}

void Hear()
{
    // Patience is spent only when the host could act, so notices during making or ending do not
    // count. With patience 3, two notices pass and the third one acts.
    if (!MayAct() || --g_patience > 0)
        return;
    // Comes before Act(), because notices that arrive during it already count against the new
    // patience.
    ResetPatience();
    Act();
}

// A call may throw when something cannot be had, and a host knows that.
template <class Call> static void Try(Call call)
{
    try {
        call();
    } catch (CException* shortage) {
        Note("    that fails");
        // MFC throws its exceptions as pointers, and whoever catches one has to delete it.
        shortage->Delete();
    } catch (const std::bad_alloc&) {
        Note("    that fails");
    }
}

// g_quiet is set from the first window on, so the host does not act on a control that is half
// made. The old value is put back rather than false, as a page may be made while it is already
// quiet.
Page::Page(const std::function<void(Page&)>& make) : m_make(make)
{
    const bool before = std::exchange(g_quiet, true);
    g_page = this;
    Create(AfxRegisterWndClass(0), "", kShown | WS_CLIPCHILDREN, CRect(20, 20, 520, 420), AfxGetMainWnd(), 1);
    m_field.Create(kShown | WS_TABSTOP, CRect(0, 0, 200, 20), this, 1);
    Try([&] { m_make(*this); });
    g_quiet = before;
}

// In half of the cases the page's window goes first and takes the control's window along while its
// object still lives; otherwise the object goes first. The second DestroyWindow() does nothing
// when the window is gone.
Page::~Page()
{
    FailNew(0); // the test's own
    // From here on MayAct() answers false, so notices during the ending cannot start anything on
    // this page.
    g_page = nullptr;
    if (Below(2))
        DestroyWindow();
    EndControl();
    DestroyWindow();
}

void Page::Make()
{
    const bool before = std::exchange(g_quiet, true);
    Try([&] { m_make(*this); });
    g_quiet = before;
}

// The changes go first because they refer to the control. m_control is null before the control's
// destructor runs, so Control() already answers null to whoever asks meanwhile. The locals go in
// reverse order: the control first, and then the hold on its listeners, which lasts even if the
// page is ended in between.
void Page::EndControl()
{
    m_changes.clear();
    const auto kept = m_kept; // whoever deletes a control hears it out
    const std::shared_ptr<void> control = std::exchange(m_control, nullptr);
}

void Page::Change()
{
    if (!Control() || m_changes.empty())
        return;
    // A copy, since the change may lead to EndControl(), which clears the list and would destroy
    // the function while it runs.
    const auto change = m_changes[Below(static_cast<int>(m_changes.size()))];
    Try(change);
}

// With g_ends at 4, four of ten calls end something, and with 0 none does. The page may be deleted
// in here, directly or by what a nested loop brings, so a caller must not use it afterwards
// without looking at g_page.
void Page::DoAnything()
{
    if (Below(10) < g_ends)
        switch (Below(5)) {
        case 0: return Note("    the host ends the control"), EndControl();
        case 1: return Note("    the host ends the page"), delete this;
        case 2: return Note("    the host ends the page's window"), void(DestroyWindow());
        case 3:
            Note("    the host ends the control's window");
            if (Control())
                Control()->DestroyWindow();
            return;
        case 4:
            Note("    the host makes the control anew");
            EndControl();
            // Ending the control may have ended the page too. g_page is a global and is compared
            // first; only then are the members read. The control is also checked, as another one
            // may have been made meanwhile.
            if (g_page == this && m_hWnd && !m_control)
                Make();
            return;
        }
    switch (Below(6)) {
    case 0:
        Note("    the host opens a message box");
        // The box runs a message loop of its own, in which the person goes on and may even end
        // this page. So only the return follows.
        AfxGetMainWnd()->MessageBox("OK?", "host", MB_OKCANCEL);
        return;
    case 1: return Note("    the host lets the message loop run"), Pump();
    case 2: return Note("    the host's field gets the focus"), void(m_field.m_hWnd && m_field.SetFocus());
    case 3:
        if (Control()) {
            Note("    the host sizes the control");
            Control()->MoveWindow(0, 30, Below(500), Below(350));
        }
        return;
    // Takes two of the six numbers, so changes are twice as frequent as each of the others.
    default: return Note("    the host changes something"), Change();
    }
}

LRESULT Page::WindowProc(UINT message, WPARAM wParam, LPARAM lParam)
{
    // The messages by which controls report to their parent, and everything from WM_USER on, where
    // the controls' own messages lie. The rest goes to the base class unheard.
    const auto isNotice = [=] {
        switch (message) {
        case WM_COMMAND:
        case WM_NOTIFY:
        case WM_PARENTNOTIFY:
        case WM_CONTEXTMENU:
        case WM_INITMENUPOPUP:
        case WM_HSCROLL:
        case WM_VSCROLL: return true;
        }
        return message >= WM_USER;
    };
    if (!isNotice())
        return CWnd::WindowProc(message, wParam, lParam);
    // Knows after Hear() whether this page still exists. It is asked before the base class is
    // called, and after the second Hear() only the local answer is used.
    const StillThere here(this);
    if (Below(2)) {
        Hear();
        if (!here)
            return 0;
    }
    const LRESULT answer = CWnd::WindowProc(message, wParam, lParam);
    Hear();
    return answer;
}

// --- the person ---

namespace {

// Braces draw x before y, which keeps a seed repeatable. The range goes a little past the
// control's 400 by 270, so some clicks miss it.
CPoint AnyPoint() { return {Below(410), Below(290)}; }

void DoOnce()
{
    static constexpr int kKeys[] = {VK_UP,  VK_DOWN,   VK_LEFT,  VK_RIGHT, VK_PRIOR,  VK_NEXT, VK_HOME,   VK_END,
                                    VK_TAB, VK_RETURN, VK_SPACE, VK_F2,    VK_DELETE, VK_APPS, VK_ESCAPE, VK_BACK};
    static constexpr int kCommands[] = {'A', 'C', 'X', 'V', VK_HOME, VK_END, VK_TAB};
    // Seven of eight actions go to the control if it has a window, and the rest to the page.
    const Target where = !g_page                         ? Target()
                         : g_page->Control() && Below(8) ? Target(g_page->Control())
                                                         : Target(g_page);
    const CPoint at = AnyPoint(), to = AnyPoint();
    const std::string place = " at " + std::to_string(at.x) + "," + std::to_string(at.y);
    const Button button = Below(4) ? Button::Left : Button::Right;
    switch (Below(13)) {
    case 0:
    case 1: return Note("click" + place), Click(where, at.x, at.y, button);
    case 2: return Note("double click" + place), DoubleClick(where, at.x, at.y);
    case 3: return Note("right click" + place), RightClick(where, at.x, at.y);
    case 4: return Note("drag" + place), Drag(where, at, to, button);
    // From 3 notches one way to 3 the other, with 0 among them.
    case 5: return Note("wheel" + place), Wheel(where, at.x, at.y, Below(7) - 3);
    case 6: return Note("move" + place), MoveTo(where, at.x, at.y);
    case 7: return Note("type"), Type(Below(2) ? "7" : "报价");
    case 8: return Note("command"), Press(Below(2) ? VK_CONTROL : VK_SHIFT, kCommands[Below(std::size(kCommands))]);
    case 9: return Note("time passes"), Advance(Below(3) ? 50 : 1000);
    case 10: // the host goes on while something is held, or dropped down
        Note("hold" + place);
        Hold(where, at.x, at.y, button);
        if (MayAct())
            Act();
        MoveTo(where, to.x, to.y);
        return LetGo(button);
    default: {
        const int key = kKeys[Below(std::size(kKeys))];
        return Note("key " + std::to_string(key)), Press(key);
    }
    }
}

// Something waits in a loop of its own, as a menu or a message box does. In the end the person leaves it.
void DoWhileWaitedFor()
{
    constexpr int kPlays = 6, kLooksForIt = 60, kPatient = 600;
    if (++g_waited % kPatient == 0) {
        ADD_FAILURE() << "A loop does not end: " << g_run;
        PrintStack();
        PostQuitMessage(0);
        return;
    }
    if (g_waited > kLooksForIt) { // something else has the focus, maybe a dialog that waits for another one
        std::vector<HWND> dialogs;
        EnumWindows(
            [](HWND window, LPARAM found) {
                // WS_CAPTION consists of two bits, and one of them alone is a mere border, so both
                // have to be there. A disabled window is passed over below, as it may be waiting
                // for another dialog.
                const bool isDialog = (GetWindowLong(window, GWL_STYLE) & WS_CAPTION) == WS_CAPTION;
                if (isDialog && IsWindowVisible(window) && IsWindowEnabled(window))
                    reinterpret_cast<std::vector<HWND>*>(found)->push_back(window);
                return TRUE;
            },
            reinterpret_cast<LPARAM>(&dialogs));
        if (!dialogs.empty()) {
            const HWND dialog = dialogs[Below(static_cast<int>(dialogs.size()))];
            SetForegroundWindow(dialog);
            if (!IsChild(dialog, GetFocus())) // something was missing when it came: a click helps
                SetFocus(GetWindow(dialog, GW_CHILD));
        }
    } else if (g_waited % 12 < kPlays) {
        return DoOnce();
    }
    switch (g_waited % 4) {
    case 0: return LetGo(Button::Left);
    case 1: return LetGo(Button::Right);
    case 2: return Press(VK_RETURN);
    default: return Press(VK_ESCAPE);
    }
}

// Now and then without the memory for one thing that the program makes meanwhile.
void DoRunningShort()
{
    // One step in three runs short. The failing call is among the first 30 in half of these cases,
    // and among the first 600 in the others.
    if (!Below(3)) {
        const int call = 1 + Below(Below(2) ? 30 : 600);
        // Noted before the countdown starts, so that the text for the note does not use it up.
        Note("new " + std::to_string(call) + " fails");
        FailNew(call);
    }
    try {
        DoOnce();
    } catch (const std::bad_alloc&) { // it was the test's own
    }
    // Takes back a failure that was not reached, so it does not strike in a later step.
    FailNew(0);
}

// The empty body is only there so that the fixture can be made as a plain object, a new one for
// each run.
struct Desk : DesktopTest
{
    void TestBody() override {}
};

// Seeding comes before the first draw, and counters left from the run before are reset, so that a
// run depends on nothing but its control and seed.
void RunOnce(const std::string& control, int seed)
{
    g_run = "--control \"" + control + "\" --seed " + std::to_string(seed) + " --tell";
    g_happened.clear();
    g_random.seed(seed);
    g_waited = g_depth = 0;
    g_ends = Below(3) ? 4 : Below(2); // some hosts only make changes, and the person gets further
    ResetPatience();
    Desk desk;
    Otherwise(DoWhileWaitedFor);
    // Nobody holds the page but g_page, which its destructor sets to null. It has to be on the
    // heap, because DoAnything() may delete it.
    std::make_unique<Page>(Controls()[control]).release(); // it may end itself
    // Comes after the page is made, so that the first making gets all it asks for.
    MayRunShort();
    Pump();
    for (int steps = 3 + Below(12); steps > 0 && g_page; --steps) {
        g_waited = 0;
        DoRunningShort();
        if (g_page && !Below(6))
            g_page->DoAnything(); // also when it hears nothing
    }
    if (g_page) {
        // The ending is the test's own, so the host is to do nothing more while it lasts.
        g_quiet = true;
        delete g_page;
        g_quiet = false;
    }
    Advance(50); // what waits to be deleted
}

}

namespace {
struct TellsHowItEnded
{
#if defined(__SANITIZE_ADDRESS__)
    TellsHowItEnded() { __sanitizer_set_death_callback(PrintRun); }
    ~TellsHowItEnded() { __sanitizer_set_death_callback(nullptr); }
#else
    static void TellAndEnd(int signal)
    {
        // The default comes back first, so that the raise below really ends the program, and a
        // second fault during the printing does not come here again.
        std::signal(signal, SIG_DFL);
        PrintRun();
        std::raise(signal);
    }
    TellsHowItEnded()
    {
        for (const int signal : {SIGSEGV, SIGABRT})
            std::signal(signal, TellAndEnd);
    }
    ~TellsHowItEnded()
    {
        for (const int signal : {SIGSEGV, SIGABRT})
            std::signal(signal, SIG_DFL);
    }
#endif
};
}

TEST(Hostile, HostsMayDoAnythingWhenTheyAreToldSomething)
{
    const TellsHowItEnded telling;
    InitGDIPlus();
    std::vector<std::string> controls;
    for (const auto& [name, make] : Controls())
        if (g_options.control.empty() || g_options.control == name)
            controls.push_back(name);
    ASSERT_FALSE(controls.empty()) << "No control is called \"" << g_options.control << '"';
    // The controls take turns while the seed counts up: with three controls and seed 1, run 4
    // takes the second control with seed 5. Given that name and seed, run 0 does the same again.
    // The loop stops at the first failure, so that PrintRun() still shows the run that failed.
    for (int run = 0; run < g_options.runs && !HasFailure(); ++run)
        RunOnce(controls[run % controls.size()], g_options.seed + run);
    if (HasFailure())
        PrintRun();
    UninitGDIPlus();
}
}

// The other sanitizer ends the program without that call-back, and so does an exception that nobody takes.
extern "C" void __ubsan_on_report();
void __ubsan_on_report() { hostile::PrintRun(); }
// A terminate handler must not return, hence the abort.
static void endUntaken()
{
    hostile::PrintRun();
    hostile::PrintStack();
    abort();
}

int main(int count, char** arguments)
{
    using hostile::g_options;
    // GoogleTest takes its own flags out of the arguments first, so the loop below meets only
    // those of this program.
    testing::InitGoogleTest(&count, arguments);
    std::set_terminate(endUntaken);
    bool runs = false;
    for (int i = 1; i < count; ++i) {
        const std::string name = arguments[i], value = i + 1 < count ? arguments[i + 1] : "";
        if (name == "--tell") {
            g_options.tells = true;
            continue;
        }
        if (name == "--runs")
            g_options.runs = atoi(value.c_str()), runs = true;
        else if (name == "--seed")
            g_options.seed = atoi(value.c_str());
        else if (name == "--control")
            g_options.control = value;
        else
            return fprintf(stderr, "usage: test_hostile [--runs N] [--seed N] [--control NAME] [--tell]\n"), 2;
        // Steps over the value that was just used; --tell has none and has left by continue. A
        // missing value counts as empty, which atoi turns into 0.
        ++i;
    }
    if (g_options.tells && !runs)
        g_options.runs = 1;
    return RUN_ALL_TESTS();
}
