// The levers that tests pull: what a person does, and what a person sees.
//
//     TEST_F(DesktopTest, ClickOnTheLowerArrowScrollsByALine)
//     {
//         MessageLog log(list, {WM_VSCROLL});
//         Click(list, 195, 95);
//         EXPECT_EQ(log.Take(), "sent WM_VSCROLL SB_LINEDOWN\nsent WM_VSCROLL SB_ENDSCROLL");
//     }
//
// Every lever lets the message loop run until nothing is left to do, paints included.
#pragma once

#include "framework.h"

#include "gdi/Printer.h"
#include "kernel/Faults.h"
#include "kernel/SystemFacts.h"
#include "screen/Screen.h"
#include "user/Answers.h"
#include "user/Input.h"

#include <gtest/gtest.h>

#include <functional>
#include <iosfwd>
#include <string>
#include <vector>

namespace levers {

// A window by its handle or its object. None: points are the screen's.
struct Target
{
    HWND window = nullptr;
    Target() = default;
    Target(HWND w) : window(w) {}
    Target(const CWnd& w) : window(w.m_hWnd) {}
    Target(const CWnd* w) : window(w ? w->m_hWnd : nullptr) {}
};

// --- the pointer; points are the window's client points ---
using user::input::Button;
void MoveTo(Target, int x, int y);
void Click(Target, int x, int y, Button = Button::Left);
void Click(Target); // in its middle
void DoubleClick(Target, int x, int y, Button = Button::Left);
void RightClick(Target, int x, int y);
void Hold(Target, int x, int y, Button = Button::Left);      // presses and keeps it down
void HoldAgain(Target, int x, int y, Button = Button::Left); // at once, as the second press of a double click
void LetGo(Button = Button::Left);                           // where the pointer is
void Drag(Target, POINT from, POINT to, Button = Button::Left);
void Wheel(Target, int x, int y, int notches); // up, away from the person, is positive

// --- keys; they go where the focus is ---
void HoldKey(int key);
void LetKeyGo(int key);
void Press(int key);
template <class... Keys> void Press(int held, int key, Keys... more) // Press(VK_CONTROL, VK_SHIFT, VK_END)
{
    HoldKey(held);
    Press(key, more...);
    LetKeyGo(held);
}
void Type(const char* text); // as an input method delivers it

// --- time: it stands still unless a test lets it pass ---
void Advance(int milliseconds); // in steps of 10, so timers fire in their order
void Pump();                    // until nothing is left to do

// What the person does once the code under test waits in a loop of its own: a modal dialog, a menu, dragging.
// Steps come one by one; each begins when what the one before caused has been handled.
//
//     Meanwhile([] { Type("600000"); Press(VK_RETURN); });
//     EXPECT_EQ(dialog.DoModal(), IDOK);
void Meanwhile(std::function<void()> step);
void Otherwise(std::function<void()> step); // each time when no such step is left, until the test ends

// --- answers laid ready for message boxes and the system's dialogs, and what they asked ---
using user::answers::Question;
void Answer(int button);           // Answer(IDYES)
void AnswerFile(const char* name); // the file that the person chooses
void AnswerColour(COLORREF);
void AnswerFont(const LOGFONT&);
Question Asked(int fromLast = 0); // the last question; fails the test when there was none
int Questions();                  // how many there were

// --- what stands on the screen ---
struct Colour // prints as #rrggbb
{
    COLORREF value;
    Colour(COLORREF v) : value(v) {}
    bool operator==(const Colour&) const = default;
};
Colour Pixel(Target, int x, int y);
screen::Picture Picture(Target = {});          // the client area, as covered as it is
int Count(Target, const RECT& area, COLORREF); // pixels of a colour: Count(w, r, 0) > 0 when black text is there
void SavePicture(const std::string& file, Target = {}); // a PNG, to look at

// --- what was heard: the files and resources ("#7") played since the last call ---
std::vector<std::string> SoundsPlayed();

// --- the help topics that were asked for since the last call ---
std::vector<DWORD_PTR> HelpShown();

// --- the printer: its page can be changed, and what came out looked at; nothing is written to a file ---
using gdi::LastPrinted; // LastPrinted().pages[0].Has("Page 1 of 2")
using gdi::Printer;     // Printer().pixels = {600, 800};

// --- the next call of a kind fails ---
using kernel::Fault;
void FailNext(Fault, int call = 1);

// One log of sent and posted messages, and whatever a test's call-backs note, in their order.
class MessageLog
{
public:
    MessageLog(); // every window
    // What this window gets; and only these messages, if any are named.
    explicit MessageLog(Target, std::vector<UINT> messages = {});
    ~MessageLog();
    MessageLog(const MessageLog&) = delete;
    MessageLog& operator=(const MessageLog&) = delete;

    // Watches a further window. With names, lines begin with them: "list: sent WM_SIZE 200x100".
    MessageLog& Watch(Target, const std::string& name);
    void Note(const std::string& line); // a call-back's

    std::string Take();                // all lines, and forgets them
    int Count(const char* part) const; // lines that hold it: Count("WM_PAINT")
    bool Has(const char* part) const { return Count(part) > 0; }

private:
    struct Watched
    {
        HWND window;
        std::string name;
    };
    struct Observer;
    std::vector<Watched> m_windows;
    std::vector<UINT> m_messages;
    std::vector<std::string> m_lines;
};
std::string NameOf(UINT message); // "WM_SIZE"

// An empty desktop with a host's main frame, for every test anew. The frame has no border and stands at the
// screen's corner, so its client points are the screen's. Time stands still at 2024-01-02 09:30:00.
class DesktopTest : public ::testing::Test
{
protected:
    DesktopTest();
    ~DesktopTest() override; // ends all windows that the test left

    class HostFrame : public CFrameWnd
    {
        void PostNcDestroy() override {} // the test owns it
    };
    HostFrame host; // 800 x 600, white, the application's main window
};

void PrintTo(const Colour&, std::ostream*);
}

using namespace levers;

// How values look in a failed test.
void PrintTo(const CString&, std::ostream*);
void PrintTo(const RECT&, std::ostream*);
void PrintTo(const POINT&, std::ostream*);
void PrintTo(const SIZE&, std::ostream*);
inline void PrintTo(const CRect& r, std::ostream* out) { PrintTo(static_cast<const RECT&>(r), out); }
inline void PrintTo(const CPoint& p, std::ostream* out) { PrintTo(static_cast<const POINT&>(p), out); }
inline void PrintTo(const CSize& s, std::ostream* out) { PrintTo(static_cast<const SIZE&>(s), out); }

// The printing of these is compiled once, in Look.cpp: in each test file it would take a sixth of its compile time.
// clang-format off
#define EACH_PRINTED_TYPE(use) \
    use(bool) use(char) use(unsigned char) use(unsigned short) use(int) use(unsigned) use(long) use(unsigned long) \
    use(std::nullptr_t) use(const char*) use(void*) use(const void*) use(std::string) use(HWND) use(CWnd*) \
    use(CString) use(CRect) use(CPoint) use(CSize) use(Colour)
// clang-format on
#define PRINTED_ELSEWHERE(type) extern template std::string testing::PrintToString(type const&);
EACH_PRINTED_TYPE(PRINTED_ELSEWHERE)
