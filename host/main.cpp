// terminal [--page NAME] [--picture FILE]: the example terminal in a window, or as a picture.
#include "Terminal.h"

#include "kernel/SystemFacts.h"
#include "screen/RealWindow.h"
#include "screen/Screen.h"

#include <iostream>

namespace {

constexpr const char* kFirstPage = "Desk";

// The system's own controls in the colours of the pages: a cool, light paper and blue in place of the classic grey.
void dress()
{
    constexpr COLORREF kPaper = RGB(230, 234, 241), kBlue = RGB(31, 86, 160), kShadow = RGB(160, 168, 184);
    constexpr struct
    {
        int place;
        COLORREF colour;
    } kLook[] = {{COLOR_SCROLLBAR, RGB(214, 220, 230)},
                 {COLOR_MENU, kPaper},
                 {COLOR_ACTIVEBORDER, kPaper},
                 {COLOR_INACTIVEBORDER, kPaper},
                 {COLOR_BTNFACE, kPaper},
                 {COLOR_3DLIGHT, kPaper},
                 {COLOR_MENUBAR, kPaper},
                 {COLOR_BTNSHADOW, kShadow},
                 {COLOR_3DDKSHADOW, RGB(105, 113, 130)},
                 {COLOR_GRAYTEXT, RGB(140, 147, 160)},
                 {COLOR_MENUHILIGHT, kBlue},
                 {COLOR_ACTIVECAPTION, kBlue},
                 {COLOR_GRADIENTACTIVECAPTION, RGB(104, 152, 214)},
                 {COLOR_INACTIVECAPTION, kShadow}};
    for (const auto& [place, colour] : kLook)
        kernel::Facts().colours[place] = colour;
}

class TerminalProgram : public CWinApp
{
public:
    using CWinApp::CWinApp;
    BOOL OnIdle(LONG count) override
    {
        // The count is 0 only at the first idle call after messages, so the focus is looked after
        // once for each burst of them. The cast relies on main putting a Terminal in m_pMainWnd,
        // and the handle is tested because the window may already be gone.
        if (const auto terminal = static_cast<Terminal*>(m_pMainWnd); count == 0 && terminal && terminal->m_hWnd)
            terminal->KeepFocusInSight();
        return CWinApp::OnIdle(count);
    }
};

struct Options
{
    // Find must know kFirstPage, since main dereferences this pointer when no page is named.
    const Page* page = Page::Find(kFirstPage);
    std::string picture;
};

// The words are taken in pairs. An option at the end without its value gets an empty one and
// fails, as do an unknown page and any other word, --help included. When an option is repeated,
// the last one counts.
bool read(Options& options, int count, char** words)
{
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i];
        const std::string value = i + 1 < count ? words[++i] : "";
        if (word == "--picture" && !value.empty())
            options.picture = value;
        else if (word == "--page" && Page::Find(value))
            options.page = Page::Find(value);
        else
            return false;
    }
    return true;
}

// Help that was asked for goes to the standard output with exit code 0; after wrong words it goes
// to the errors with 2.
int explain(bool asked)
{
    std::ostream& out = asked ? std::cout : std::cerr;
    out << "terminal [--page NAME] [--picture FILE]\nPages:";
    for (const Page* page : Page::All())
        out << ' ' << page->name;
    out << '\n';
    return asked ? 0 : 2;
}

int writePicture(const std::string& file)
{
    MSG message;
    // What waits in the queue, painting included, has to be done before the screen is read. Timers
    // keep coming and could hold the loop for ever, so the first one ends it. The message is only
    // peeked at, because AfxPumpMessage fetches it itself.
    while (PeekMessage(&message, nullptr, 0, 0, PM_NOREMOVE) && message.message != WM_TIMER)
        AfxPumpMessage();
    if (!screen::SavePng(screen::Read(), file)) {
        std::cerr << "Cannot write " << file << '\n';
        return 1;
    }
    std::cout << "The terminal's picture is in " << file << '\n';
    return 0;
}

}

int main(int count, char** words)
{
    Options options;
    if (!read(options, count, words))
        return explain(count == 2 && !strcmp(words[1], "--help"));
    // The colours are set before the first window is made, so that nothing is drawn in the old
    // ones.
    dress();
    TerminalProgram app("terminal");
    auto* terminal = new Terminal;
    if (!terminal->Create(*options.page))
        return 1;
    app.m_pMainWnd = terminal;

    // A real window is tried only if no picture was asked for. Without a display the program falls
    // back to writing terminal.png and ends with that result, never reaching Run.
    if (options.picture.empty() && !screen::OpenRealWindow(terminal->m_hWnd)) {
        std::cerr << "There is no display here.\n";
        options.picture = "terminal.png";
    }
    if (!options.picture.empty()) {
        const int result = writePicture(options.picture);
        terminal->DestroyWindow();
        return result;
    }
    const int result = app.Run();
    screen::CloseRealWindow();
    return result;
}
