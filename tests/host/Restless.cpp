// A person who never rests, on every page of the terminal: the screen always shows what a full repaint would, and a
// repaint is the end of it. Longer, each time with other steps:
//
//     test_host --gtest_filter='*Restless*' --gtest_shuffle --gtest_random_seed=1 --gtest_repeat=100
#include "testing/Repaint.h"
#include "testing/ScratchFolder.h"

#include "Terminal.h"
#include "controls/pictures/PictureEx.h"

#include <random>
#include <set>
#include <sstream>

namespace {

// Takes random steps on one page of a terminal, then checks that the screen matches a full repaint
// and that no window paints twice for it. DoAnything makes a step and returns its description, and
// the descriptions are gathered for the message of a failure. LeaveWhatWaits gets the test out of
// menus and dialogs that a step has opened. The choices come from one seeded generator, so an
// added or removed draw changes the steps after it.
class RestlessPerson : public DesktopTest, public testing::WithParamInterface<const Page*>
{
protected:
    RestlessPerson()
    {
        AfxGetApp()->m_strProfile = folder / "terminal.ini";
        std::filesystem::current_path(LPCSTR(folder / "")); // where dialogs save
        // Set before the terminal exists, because a menu or a dialog runs its own loop and would
        // otherwise hold the step that opened it.
        Otherwise([this] { LeaveWhatWaits(); });
        terminal->Create(*GetParam());
        Pump();
    }
    ~RestlessPerson() override
    {
        terminal->DestroyWindow();
        AfxGetApp()->m_strProfile.Empty();
        // Windows does not remove a folder that is a process's current one, so this has to happen
        // before the scratch folder goes.
        std::filesystem::current_path(before);
    }

    // An animated picture runs on whenever its thread gets to it.
    static BOOL CALLBACK StopPlaying(HWND window, LPARAM)
    {
        if (const auto picture = dynamic_cast<CPictureEx*>(CWnd::FromHandlePermanent(window)))
            picture->Stop();
        return TRUE;
    }

    // From 0 up to end - 1; end has to be above zero.
    int Below(int end) { return static_cast<int>(random() % end); }
    CPoint AnyPoint()
    {
        CRect page;
        terminal->CurrentPage()->GetClientRect(page);
        // A page without width or height would otherwise ask for a remainder by zero.
        return {Below(std::max(1, page.Width())), Below(std::max(1, page.Height()))};
    }

    std::string DoAnything()
    {
        static constexpr int kKeys[] = {VK_UP,  VK_DOWN, VK_LEFT,   VK_RIGHT, VK_PRIOR, VK_NEXT,   VK_HOME, VK_END,
                                        VK_TAB, VK_TAB,  VK_RETURN, VK_SPACE, VK_F2,    VK_DELETE, VK_APPS, VK_ESCAPE};
        const Target page = terminal->CurrentPage();
        const CPoint at = AnyPoint(), to = AnyPoint();
        const std::string place = " at " + std::to_string(at.x) + "," + std::to_string(at.y);
        // The numbers 15 to 18 have no case of their own and end in the default, so a plain click
        // comes up four times in 19 and a single key three times.
        switch (Below(19)) {
        case 0: return DoubleClick(page, at.x, at.y), "double click" + place;
        case 1: return RightClick(page, at.x, at.y), "right click" + place;
        case 2: return Drag(page, at, to), "drag" + place + " to " + std::to_string(to.x) + "," + std::to_string(to.y);
        // From -3 to 3 notches, which includes a wheel that does not turn.
        case 3: return Wheel(page, at.x, at.y, Below(7) - 3), "wheel" + place;
        case 4: return MoveTo(page, at.x, at.y), "pointer" + place;
        case 5: return Type(Below(2) ? "7" : "报价"), "typed";
        case 6: return Advance(Below(4) ? 50 : 1000), "time";
        case 7: {
            // Widths from 600 to 1439 and heights from 400 to 899.
            const CSize size(600 + Below(840), 400 + Below(500));
            terminal->SetWindowPos(nullptr, 0, 0, size.cx, size.cy, SWP_NOZORDER | SWP_NOACTIVATE);
            return Pump(), "size " + std::to_string(size.cx) + "x" + std::to_string(size.cy);
        }
        case 8: {
            const int key = "ACVXZ"[Below(5)];
            return Press(VK_CONTROL, key), std::string("control ") + static_cast<char>(key);
        }
        case 9:
        case 10:
        case 11: {
            const int key = kKeys[Below(std::size(kKeys))];
            return Press(key), "key " + std::to_string(key);
        }
        case 12: { // figures come while something is held
            Hold(page, at.x, at.y, Below(4) ? Button::Left : Button::Right);
            MoveTo(page, to.x, to.y);
            const int time = Below(2) ? 300 : 3000;
            Advance(time);
            // Three times in four the button is let go; otherwise Escape comes while it is still
            // down.
            Below(4) ? LetGo(Button::Left) : Press(VK_ESCAPE);
            // Both are let go whatever happened before, so that no button stays down into the next
            // step.
            LetGo(Button::Left), LetGo(Button::Right);
            return "held" + place + " to " + std::to_string(to.x) + "," + std::to_string(to.y) + " for "
                   + std::to_string(time);
        }
        case 13: {
            // Shift, Ctrl and Alt each come up a third of the time.
            const int held = Below(3) ? Below(2) ? VK_SHIFT : VK_CONTROL : VK_MENU,
                      key = kKeys[Below(std::size(kKeys))];
            return Press(held, key), "key " + std::to_string(held) + " " + std::to_string(key);
        }
        case 14: { // another page, and back
            const Page& other = *Page::All()[Below(int(Page::All().size()))];
            terminal->Show(other);
            Advance(Below(2) ? 0 : 1000);
            return terminal->Show(*GetParam()), Pump(), std::string("page ") + other.name;
        }
        default: return Click(page, at.x, at.y), "click" + place;
        }
    }
    // Of a menu anything may be chosen; of a dialog nothing, or files would be written.
    void LeaveWhatWaits()
    {
        // WS_CAPTION is made of two bits, one of which is the plain border, so the whole mask is
        // compared; a menu with just a border is not taken for a dialog.
        const bool isDialog = (GetWindowLong(GetForegroundWindow(), GWL_STYLE) & WS_CAPTION) == WS_CAPTION;
        // The count goes on from call to call, so what one answer does not end meets a different
        // one next time.
        switch (waited++ % 6) {
        case 0: return isDialog ? Press(VK_TAB) : Press(Below(2) ? VK_DOWN : VK_UP);
        case 1: return isDialog ? Press(VK_ESCAPE) : Press(VK_RETURN);
        case 2: return LetGo(Button::Left);
        case 3: return LetGo(Button::Right);
        case 4: return Press(VK_ESCAPE);
        default: return Press(VK_RETURN); // a question that has to be answered
        }
    }

    // Each window paints once when all are to be painted. What it paints for a child that shows through is not counted.
    void ExpectRepaintingEnds(const std::string& done)
    {
        EnumChildWindows(terminal->m_hWnd, StopPlaying, 0);
        Pump(); // a last picture may wait
        // The log begins after the pictures are stopped and the waiting messages are done, or
        // their painting would count against the check.
        MessageLog log(*terminal, {WM_PAINT, WM_PRINTCLIENT});
        std::vector<HWND> windows;
        EnumChildWindows(
            terminal->m_hWnd,
            [](HWND window, LPARAM all) {
                reinterpret_cast<std::vector<HWND>*>(all)->push_back(window);
                return TRUE;
            },
            reinterpret_cast<LPARAM>(&windows));
        for (const HWND window : windows)
            log.Watch(window, NameOf(window));
        ExpectNothingStale(*terminal, done);
        std::istringstream lines(log.Take());
        std::set<std::string> painted;
        std::string forChild;
        for (std::string line; std::getline(lines, line);) {
            const std::string window = line.substr(0, line.find(": sent "));
            // A window asked to print for a child has its next WM_PAINT forgiven, once. After
            // WM_PRINTCLIENT, WM_PAINT, WM_PAINT for one window, the first paint is skipped and
            // the second is entered; a third would fail.
            if (line.ends_with("WM_PRINTCLIENT"))
                forChild = window;
            else if (window == forChild)
                forChild.clear();
            else
                ASSERT_TRUE(painted.insert(window).second) << window << " painted again after " << done;
        }
    }
    static std::string NameOf(HWND window)
    {
        char name[80] = "";
        GetClassName(window, name, sizeof name);
        CRect place;
        GetWindowRect(window, place);
        // The handle keeps two windows of the same class and place apart, which would otherwise
        // look like one that paints twice.
        return name + testing::PrintToString(place) + " " + std::to_string(reinterpret_cast<uintptr_t>(window));
    }

    // Read while the members are set up, before the constructor's body changes the current folder.
    const std::filesystem::path before = std::filesystem::current_path();
    const ScratchFolder folder;
    Terminal* const terminal = new Terminal; // ends with its window
    // The page's name gives each page steps of its own, and the same seed brings the same steps
    // again.
    std::mt19937 random {std::hash<std::string>()(GetParam()->name) + Seed()};
    int waited = 0;
};

TEST_P(RestlessPerson, LeavesNothingStale)
{
    constexpr int kSteps = 4;
    // A shuffled run looks four times, after 4, 8, 12 and 16 steps; a plain run looks once, after
    // 4.
    const int looks = GTEST_FLAG_GET(shuffle) ? 4 : 1;
    std::string done;
    for (int look = 0; look < looks; ++look) {
        for (int step = 0; step < kSteps; ++step)
            done += DoAnything() + ", ";
        // A fatal failure leaves just the function it happens in, so the loop has to be stopped
        // here.
        ASSERT_NO_FATAL_FAILURE(ExpectRepaintingEnds(done));
    }
}

INSTANTIATE_TEST_SUITE_P(Pages, RestlessPerson, testing::ValuesIn(Page::All()),
                         [](const auto& page) { return std::string(page.param->name); });

}
