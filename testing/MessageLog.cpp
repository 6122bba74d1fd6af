// The log of messages, with names and parameters as a person would read them.
#include "testing/Testing.h"

#include "user/Trace.h"

#include <unordered_map>

namespace levers {
namespace {

// Pairs a constant's value with its own spelling. The # must stand directly in this macro: passed
// through another one, the constant would be replaced by its number first.
#define NAME(constant) \
    { \
        static_cast<UINT>(constant), #constant \
    }
using Names = std::unordered_map<UINT, const char*>;
// clang-format off
const Names kMessages = {
    NAME(WM_NULL), NAME(WM_CREATE), NAME(WM_DESTROY), NAME(WM_MOVE), NAME(WM_SIZE), NAME(WM_ACTIVATE),
    NAME(WM_SETFOCUS), NAME(WM_KILLFOCUS), NAME(WM_ENABLE), NAME(WM_SETREDRAW), NAME(WM_SETTEXT),
    NAME(WM_GETTEXT), NAME(WM_GETTEXTLENGTH), NAME(WM_PAINT), NAME(WM_CLOSE), NAME(WM_QUIT),
    NAME(WM_ERASEBKGND), NAME(WM_SYSCOLORCHANGE), NAME(WM_SHOWWINDOW), NAME(WM_CTLCOLOR),
    NAME(WM_SETTINGCHANGE), NAME(WM_ACTIVATEAPP), NAME(WM_FONTCHANGE), NAME(WM_CANCELMODE),
    NAME(WM_SETCURSOR), NAME(WM_MOUSEACTIVATE), NAME(WM_CHILDACTIVATE), NAME(WM_GETMINMAXINFO),
    NAME(WM_NEXTDLGCTL), NAME(WM_DRAWITEM), NAME(WM_MEASUREITEM), NAME(WM_DELETEITEM), NAME(WM_VKEYTOITEM),
    NAME(WM_CHARTOITEM), NAME(WM_SETFONT), NAME(WM_GETFONT), NAME(WM_COMPAREITEM), NAME(WM_WINDOWPOSCHANGING),
    NAME(WM_WINDOWPOSCHANGED), NAME(WM_NOTIFY), NAME(WM_HELP), NAME(WM_NOTIFYFORMAT), NAME(WM_CONTEXTMENU),
    NAME(WM_STYLECHANGING), NAME(WM_STYLECHANGED), NAME(WM_DISPLAYCHANGE), NAME(WM_GETICON), NAME(WM_SETICON),
    NAME(WM_NCCREATE), NAME(WM_NCDESTROY), NAME(WM_NCCALCSIZE), NAME(WM_NCHITTEST), NAME(WM_NCPAINT),
    NAME(WM_NCACTIVATE), NAME(WM_GETDLGCODE), NAME(WM_NCMOUSEMOVE), NAME(WM_NCLBUTTONDOWN),
    NAME(WM_NCLBUTTONUP), NAME(WM_NCLBUTTONDBLCLK), NAME(WM_NCRBUTTONDOWN), NAME(WM_NCRBUTTONUP),
    NAME(WM_NCRBUTTONDBLCLK), NAME(WM_NCMBUTTONDOWN), NAME(WM_NCMBUTTONUP), NAME(WM_NCMBUTTONDBLCLK),
    NAME(WM_KEYDOWN), NAME(WM_KEYUP), NAME(WM_CHAR), NAME(WM_DEADCHAR), NAME(WM_SYSKEYDOWN),
    NAME(WM_SYSKEYUP), NAME(WM_SYSCHAR), NAME(WM_SYSDEADCHAR), NAME(WM_INITDIALOG), NAME(WM_COMMAND),
    NAME(WM_SYSCOMMAND), NAME(WM_TIMER), NAME(WM_HSCROLL), NAME(WM_VSCROLL), NAME(WM_INITMENU),
    NAME(WM_INITMENUPOPUP), NAME(WM_MENUSELECT), NAME(WM_MENUCHAR), NAME(WM_ENTERIDLE),
    NAME(WM_CTLCOLORMSGBOX), NAME(WM_CTLCOLOREDIT), NAME(WM_CTLCOLORLISTBOX), NAME(WM_CTLCOLORBTN),
    NAME(WM_CTLCOLORDLG), NAME(WM_CTLCOLORSCROLLBAR), NAME(WM_CTLCOLORSTATIC), NAME(WM_MOUSEMOVE),
    NAME(WM_LBUTTONDOWN), NAME(WM_LBUTTONUP), NAME(WM_LBUTTONDBLCLK), NAME(WM_RBUTTONDOWN),
    NAME(WM_RBUTTONUP), NAME(WM_RBUTTONDBLCLK), NAME(WM_MBUTTONDOWN), NAME(WM_MBUTTONUP),
    NAME(WM_MBUTTONDBLCLK), NAME(WM_MOUSEWHEEL), NAME(WM_PARENTNOTIFY), NAME(WM_ENTERMENULOOP),
    NAME(WM_EXITMENULOOP), NAME(WM_SIZING), NAME(WM_CAPTURECHANGED), NAME(WM_MOVING), NAME(WM_ENTERSIZEMOVE),
    NAME(WM_EXITSIZEMOVE), NAME(WM_IME_STARTCOMPOSITION), NAME(WM_IME_ENDCOMPOSITION),
    NAME(WM_IME_COMPOSITION), NAME(WM_IME_SETCONTEXT), NAME(WM_IME_NOTIFY), NAME(WM_IME_CHAR),
    NAME(WM_NCMOUSELEAVE), NAME(WM_MOUSEHOVER), NAME(WM_MOUSELEAVE), NAME(WM_CUT), NAME(WM_COPY),
    NAME(WM_PASTE), NAME(WM_CLEAR), NAME(WM_UNDO), NAME(WM_RENDERFORMAT), NAME(WM_RENDERALLFORMATS),
    NAME(WM_DESTROYCLIPBOARD), NAME(WM_DRAWCLIPBOARD),
    NAME(WM_PRINT), NAME(WM_PRINTCLIENT), NAME(WM_THEMECHANGED),
};
// Letters and digits are left out, as their key codes are their characters and key() prints them
// so.
const Names kKeys = {
    NAME(VK_LBUTTON), NAME(VK_RBUTTON), NAME(VK_CANCEL), NAME(VK_MBUTTON), NAME(VK_BACK), NAME(VK_TAB),
    NAME(VK_CLEAR), NAME(VK_RETURN), NAME(VK_SHIFT), NAME(VK_CONTROL), NAME(VK_MENU), NAME(VK_PAUSE),
    NAME(VK_CAPITAL), NAME(VK_ESCAPE), NAME(VK_SPACE), NAME(VK_PRIOR), NAME(VK_NEXT), NAME(VK_END),
    NAME(VK_HOME), NAME(VK_LEFT), NAME(VK_UP), NAME(VK_RIGHT), NAME(VK_DOWN), NAME(VK_SNAPSHOT),
    NAME(VK_INSERT), NAME(VK_DELETE), NAME(VK_HELP), NAME(VK_LWIN), NAME(VK_RWIN), NAME(VK_APPS),
    NAME(VK_NUMPAD0), NAME(VK_NUMPAD1), NAME(VK_NUMPAD2), NAME(VK_NUMPAD3), NAME(VK_NUMPAD4),
    NAME(VK_NUMPAD5), NAME(VK_NUMPAD6), NAME(VK_NUMPAD7), NAME(VK_NUMPAD8), NAME(VK_NUMPAD9),
    NAME(VK_MULTIPLY), NAME(VK_ADD), NAME(VK_SEPARATOR), NAME(VK_SUBTRACT), NAME(VK_DECIMAL), NAME(VK_DIVIDE),
    NAME(VK_F1), NAME(VK_F2), NAME(VK_F3), NAME(VK_F4), NAME(VK_F5), NAME(VK_F6), NAME(VK_F7), NAME(VK_F8),
    NAME(VK_F9), NAME(VK_F10), NAME(VK_F11), NAME(VK_F12), NAME(VK_NUMLOCK), NAME(VK_SCROLL), NAME(VK_LSHIFT),
    NAME(VK_RSHIFT), NAME(VK_LCONTROL), NAME(VK_RCONTROL), NAME(VK_LMENU), NAME(VK_RMENU),
    NAME(VK_PROCESSKEY),
};
// clang-format on
#undef NAME
// The index is the scroll code, from SB_LINEUP, 0, to SB_ENDSCROLL, 8, so the order must stay. The
// horizontal codes have the same values and get these names too.
const char* const kScrollCodes[] = {"SB_LINEUP",     "SB_LINEDOWN", "SB_PAGEUP", "SB_PAGEDOWN", "SB_THUMBPOSITION",
                                    "SB_THUMBTRACK", "SB_TOP",      "SB_BOTTOM", "SB_ENDSCROLL"};

std::string number(long value) { return std::to_string(value); }
// The halves are read as signed: a point left of the window shows as -5, not as 65531.
std::string point(LPARAM l) { return number(GET_X_LPARAM(l)) + "," + number(GET_Y_LPARAM(l)); }

// A named key gives its name, another one the character with its code: 0x41 gives "A".
std::string key(WPARAM w)
{
    const auto name = kKeys.find(static_cast<UINT>(w));
    return name == kKeys.end() ? std::string(1, static_cast<char>(w)) : name->second;
}

std::string scrolling(WPARAM w)
{
    const UINT code = LOWORD(w);
    // A code past the end of the table is shown as a number.
    std::string text = code < std::size(kScrollCodes) ? kScrollCodes[code] : number(code);
    // Only these two codes carry a position, in the high word: "SB_THUMBTRACK 12".
    if (code == SB_THUMBPOSITION || code == SB_THUMBTRACK)
        text += " " + number(HIWORD(w));
    return text;
}

// The parameters that say something; empty for messages without.
std::string parameters(const user::TracedMessage& m)
{
    const UINT message = m.message;
    switch (message) {
    case WM_SIZE: return number(LOWORD(m.lParam)) + "x" + number(HIWORD(m.lParam));
    case WM_MOVE:
    case WM_NCHITTEST: return point(m.lParam);
    // The distance is signed: one notch towards the person is -120, which would read 65416 without
    // the cast.
    case WM_MOUSEWHEEL: return number((short)HIWORD(m.wParam));
    case WM_HSCROLL:
    case WM_VSCROLL: return scrolling(m.wParam);
    case WM_KEYDOWN:
    case WM_KEYUP:
    case WM_SYSKEYDOWN:
    case WM_SYSKEYUP: return key(m.wParam);
    case WM_CHAR:
    case WM_SYSCHAR: return number(static_cast<long>(m.wParam));
    // The low word is the control or menu item, the high word its notification: a click on the OK
    // button gives "1 code 0".
    case WM_COMMAND: return number(LOWORD(m.wParam)) + " code " + number(HIWORD(m.wParam));
    case WM_NOTIFY: {
        // Follows the pointer to the sender's header, so the line has to be made while the message
        // is being observed, not when the log is read. The code is shown as signed because the
        // common ones are negative: NM_CLICK is -2.
        const auto* header = reinterpret_cast<const NMHDR*>(m.lParam);
        return number(static_cast<long>(header->idFrom)) + " code " + number(static_cast<int>(header->code));
    }
    case WM_TIMER:
    case WM_SHOWWINDOW:
    case WM_ENABLE:
    case WM_ACTIVATE:
    case WM_NCACTIVATE: return number(LOWORD(m.wParam));
    case WM_SETTEXT: return m.lParam ? "\"" + std::string(reinterpret_cast<const char*>(m.lParam)) + "\"" : "";
    }
    // What the switch has not dealt with in the two mouse ranges carries a point. The wheel lies
    // in the first range too, but has returned its distance above.
    if ((message >= WM_MOUSEFIRST && message <= WM_MOUSELAST)
        || (message >= WM_NCMOUSEMOVE && message <= WM_NCMBUTTONDBLCLK))
        return point(m.lParam);
    // What the parameters mean from here on is up to the program, so both are shown as plain
    // numbers.
    if (message >= WM_USER)
        return number(static_cast<long>(m.wParam)) + " " + number(m.lParam);
    return "";
}

// The logs that are alive, in the order of their making. They are bare pointers: each constructor
// adds its log and the destructor must take it out.
std::vector<MessageLog*> g_logs;

}

// Known messages go by name, the private ranges by their distance from the start: 0x401 is
// "WM_USER+1", 0x8002 is "WM_APP+2". Others, such as registered messages from 0xC000 on, are plain
// numbers.
std::string NameOf(UINT message)
{
    if (const auto name = kMessages.find(message); name != kMessages.end())
        return name->second;
    if (message >= WM_APP && message < 0xC000)
        return "WM_APP+" + number(message - WM_APP);
    return message >= WM_USER && message < WM_APP ? "WM_USER+" + number(message - WM_USER) : number(message);
}

// Nested in the log so that it may reach its private members. The functions are static because the
// observer is handed over as a plain function and finds its logs through g_logs.
struct MessageLog::Observer
{
    static void See(const user::TracedMessage& message)
    {
        for (MessageLog* log : g_logs)
            Write(*log, message);
    }

    static void Write(MessageLog& log, const user::TracedMessage& m)
    {
        // An empty list lets every message through. Otherwise a message has to pass this filter
        // and the one for windows.
        const auto& wanted = log.m_messages;
        if (!wanted.empty() && std::find(wanted.begin(), wanted.end(), m.message) == wanted.end())
            return;
        std::string line;
        // With no window listed, messages of all windows are logged, without a name in front.
        if (!log.m_windows.empty()) {
            const auto watched = std::find_if(log.m_windows.begin(), log.m_windows.end(),
                                              [&](const Watched& w) { return w.window == m.window; });
            if (watched == log.m_windows.end())
                return;
            // The constructor that takes a window gives it no name, so its lines have no prefix
            // until Watch names it.
            if (!watched->name.empty())
                line = watched->name + ": ";
        }
        line += (m.posted ? "posted " : "sent ") + NameOf(m.message);
        const std::string more = parameters(m);
        // The space is added only with parameters, so that a test can compare whole lines: "sent
        // WM_PAINT" has none at its end.
        log.m_lines.push_back(more.empty() ? line : line + " " + more);
    }
};

// Every log hands over the same function; See then passes each message on to all logs in the list.
MessageLog::MessageLog()
{
    g_logs.push_back(this);
    user::ObserveMessages(&Observer::See);
}

// The delegated constructor does the registering. A target without a window still fills the list,
// with a null handle, so this does not log every window as the default constructor does.
MessageLog::MessageLog(Target window, std::vector<UINT> messages) : MessageLog()
{
    m_windows = {{window.window, ""}};
    m_messages = std::move(messages);
}

MessageLog::~MessageLog()
{
    // Must happen before the log is gone, or See would write to a dead object. Observing ends with
    // the last log, not before, as others may still be listening.
    std::erase(g_logs, this);
    if (g_logs.empty())
        user::ObserveMessages(nullptr);
}

MessageLog& MessageLog::Watch(Target window, const std::string& name)
{
    // A window watched again gets its new name: with two entries the search in Write would stop at
    // the older one. The first Watch on a log of every window narrows it to that window; the
    // choice of messages stays as it is.
    std::erase_if(m_windows, [&](const Watched& w) { return w.window == window.window; });
    m_windows.push_back({window.window, name});
    return *this;
}

// Passes by both filters, and so stands among the messages at the moment it was noted.
void MessageLog::Note(const std::string& line) { m_lines.push_back(line); }

// Line ends go between lines, not after the last, and an empty log gives "". A second call returns
// only what came since the first.
std::string MessageLog::Take()
{
    std::string text;
    for (const std::string& line : m_lines)
        text += (text.empty() ? "" : "\n") + line;
    m_lines.clear();
    return text;
}

// Counts lines, not occurrences, and any part of a line will do: "WM_KEY" counts both WM_KEYDOWN
// and WM_KEYUP. The lines stay in the log.
int MessageLog::Count(const char* part) const
{
    return static_cast<int>(std::count_if(m_lines.begin(), m_lines.end(),
                                          [=](const std::string& line) { return line.find(part) != line.npos; }));
}
}
