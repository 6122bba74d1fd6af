// Tool tips: a small window that says what lies under a resting pointer.
//
// The owner of the tools hands every message on with TTM_RELAYEVENT; from these the tip learns where the
// pointer is. It shows once the pointer has rested on a tool, and goes when the pointer leaves it, a button or
// a key is pressed, or its time is over.

#include "controls/Balloon.h"
#include "controls/Control.h"

#include <algorithm>
#include <optional>
#include <string>
#include <vector>

namespace controls {
namespace {

constexpr int kPaddingX = 2, kPaddingY = 1, kBelowPointer = 20;
// The first waits for the pointer to rest, the second ends a tip's time, and the third runs as
// long as there is a current tool, to see whether the pointer is still on it.
constexpr UINT_PTR kShowTimer = 1, kHideTimer = 2, kWatchTimer = 3;
constexpr int kWatchInterval = 100;

// A copy of what TOOLINFO said, text included. With TTF_IDISHWND the id is itself the handle of
// the window that is the tool, and the rectangle plays no part; otherwise the rectangle lies in
// the owner's client area.
struct Tool
{
    UINT flags;
    HWND owner; // gets the notifications
    UINT_PTR id;
    RECT rect;
    HINSTANCE module;
    LPARAM data;
    std::optional<std::string> text; // none: the owner is asked each time

    bool Is(const TOOLINFO& info) const { return owner == info.hwnd && id == info.uId; }
    bool IsWindow() const { return (flags & TTF_IDISHWND) != 0; }
    HWND Window() const { return IsWindow() ? reinterpret_cast<HWND>(id) : owner; }
    bool Covers(HWND window, POINT client) const
    {
        return window == Window() && (IsWindow() || PtInRect(&rect, client));
    }
};

// The text may be a resource number instead of a pointer. A loaded string is cut at 255 bytes, and
// one that can't be loaded is empty, as is a null text.
std::string TextOf(LPCSTR text, HINSTANCE module)
{
    if (!text || !IS_INTRESOURCE(text))
        return text ? text : "";
    char loaded[256] = "";
    LoadString(module, static_cast<UINT>(reinterpret_cast<UINT_PTR>(text)), loaded, sizeof loaded);
    return loaded;
}

// No value and an empty string differ: the first has the owner asked at each showing, the second
// is a tool with nothing to show.
std::optional<std::string> ToolText(const TOOLINFO& info)
{
    if (info.lpszText == LPSTR_TEXTCALLBACK)
        return {};
    return TextOf(info.lpszText, info.hinst);
}

// A tip without prefixes shows "&Open" as "Open"; what follows a tab is a key and not shown.
std::string WithoutPrefixes(const std::string& text)
{
    std::string plain;
    for (size_t i = 0; i < text.size() && text[i] != '\t'; ++i) {
        // The character after the sign is taken as it stands, so "A&&B" gives "A&B"; a lone sign
        // at the very end is kept.
        if (text[i] == '&' && i + 1 < text.size())
            ++i;
        plain += text[i];
        // Both bytes of a double-byte character go over together, so the second is never examined
        // as a character of its own.
        if (IsDBCSLeadByte(static_cast<BYTE>(text[i])) && i + 1 < text.size())
            plain += text[++i];
    }
    return plain;
}

// Two things make up the state: m_current, an index into m_tools, and m_shown. A tool can be
// current without a tip, while the pointer has yet to rest or after a press or the end of its
// time. Each notification runs the owner's code, which may change the tools, hide the tip or
// destroy its window. So after a call that notifies, Lives, the index and m_shown have to be
// looked at again before they are relied on.
class ToolTip : public Control
{
public:
    explicit ToolTip(HWND window) : Control(window)
    {
        SetAutomaticDelay(static_cast<int>(GetDoubleClickTime()));
        NONCLIENTMETRICS metrics {sizeof metrics};
        SystemParametersInfo(SPI_GETNONCLIENTMETRICS, sizeof metrics, &metrics, 0);
        m_ownFont = m_font = CreateFontIndirect(&metrics.lfStatusFont);
    }
    // A font that came with WM_SETFONT is only borrowed and not deleted here.
    ~ToolTip() override { DeleteObject(m_ownFont); }

private:
    LRESULT Handle(UINT message, WPARAM, LPARAM) override;
    LRESULT HandleTools(UINT message, WPARAM, LPARAM);
    LRESULT HandleLook(UINT message, WPARAM, LPARAM);

    // tools
    Tool* Find(const TOOLINFO& info);
    bool Add(const TOOLINFO&);
    void Delete(const TOOLINFO&);
    void SetText(const TOOLINFO&);

    // following the pointer
    void Relay(const MSG&);
    void PointerAt(HWND, POINT client, POINT screen);
    void Forget(); // the next move starts anew
    void Timer(UINT_PTR id);
    bool PointerIsOnTool() const;

    // the window
    void Show();
    void Hide();
    void Place(const std::string& text);
    std::string AskText();
    SIZE Measure(const std::string& text) const;
    // Measuring and drawing share these flags, or the text would wrap differently from the space
    // made for it. A negative maximum width means a single line; from 0 on, lines break at words.
    UINT Format() const { return DT_NOPREFIX | DT_EXPANDTABS | (m_maxWidth < 0 ? DT_SINGLELINE : DT_WORDBREAK); }
    RECT TextArea() const;
    void Paint(HDC) const override;
    LRESULT NotifyOwner(UINT code, NMHDR&) const;
    // With a double-click time of 500 a tip waits 500 milliseconds, 100 when another was just
    // showing, and stays for 5000.
    void SetAutomaticDelay(int milliseconds)
    {
        m_initial = milliseconds, m_reshow = milliseconds / 5, m_autopop = milliseconds * 10;
    }

    std::vector<Tool> m_tools;
    int m_current = -1; // the tool under the pointer
    POINT m_pointer {}; // on the screen, when it last moved
    bool m_active = true, m_shown = false;
    std::string m_text;
    std::optional<Balloon> m_balloon; // around the text, in that style

    int m_initial = 0, m_reshow = 0, m_autopop = 0, m_maxWidth = -1;
    RECT m_margin {};
    COLORREF m_back = GetSysColor(COLOR_INFOBK), m_fore = GetSysColor(COLOR_INFOTEXT);
    HFONT m_font = nullptr, m_ownFont = nullptr;
};

LRESULT ToolTip::Handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_NCCREATE:
        // Whatever styles it was created with, the tip becomes a topmost popup, as a child would
        // be clipped to its parent. A balloon gets no border because Paint draws its outline.
        SetWindowLong(m_window, GWL_EXSTYLE, GetWindowLong(m_window, GWL_EXSTYLE) | WS_EX_TOOLWINDOW | WS_EX_TOPMOST);
        SetWindowLong(m_window, GWL_STYLE,
                      (GetWindowLong(m_window, GWL_STYLE) | WS_POPUP | (Has(TTS_BALLOON) ? 0 : WS_BORDER)) & ~WS_CHILD);
        return Control::Handle(message, wParam, lParam);
    case WM_TIMER: Timer(wParam); return 0;
    // The mouse goes through to windows of the same thread below, so a tip under the pointer
    // doesn't hide the tool from WindowFromPoint.
    case WM_NCHITTEST: return HTTRANSPARENT;
    case WM_MOUSEACTIVATE: return MA_NOACTIVATE;
    case WM_GETTEXT:
        // wParam counts the closing zero too, so at most wParam - 1 characters are copied, and the
        // length of what was copied is returned.
        return lParam && wParam
                   ? lstrlen(lstrcpyn(reinterpret_cast<LPSTR>(lParam), m_text.c_str(), static_cast<int>(wParam)))
                   : 0;
    case WM_GETTEXTLENGTH: return static_cast<LRESULT>(m_text.size());
    case WM_SETFONT: m_font = wParam ? reinterpret_cast<HFONT>(wParam) : m_ownFont; return 0;
    case WM_GETFONT: return reinterpret_cast<LRESULT>(m_font);
    case TTM_RELAYEVENT: Relay(*reinterpret_cast<MSG*>(lParam)); return 0;
    case TTM_ACTIVATE:
        m_active = wParam != 0;
        if (!m_active)
            Forget();
        return 0;
    case TTM_POP: Forget(); return 0;
    case TTM_WINDOWFROMPOINT: return reinterpret_cast<LRESULT>(WindowFromPoint(*reinterpret_cast<POINT*>(lParam)));
    default:
        // The tool messages lie within the wider range tested next, so they have to be picked out
        // first.
        if (message >= TTM_ADDTOOL && message <= TTM_GETTOOLCOUNT)
            return HandleTools(message, wParam, lParam);
        if (message >= WM_USER && message <= TTM_UPDATE)
            return HandleLook(message, wParam, lParam);
        return Control::Handle(message, wParam, lParam);
    }
}

LRESULT ToolTip::HandleTools(UINT message, WPARAM, LPARAM lParam)
{
    // This message brings no TOOLINFO, so it is answered before lParam is read as one.
    if (message == TTM_GETTOOLCOUNT)
        return static_cast<LRESULT>(m_tools.size());
    TOOLINFO& info = *reinterpret_cast<TOOLINFO*>(lParam);
    if (message == TTM_ADDTOOL)
        return Add(info);

    Tool* tool = Find(info);
    if (!tool)
        return FALSE;
    switch (message) {
    case TTM_DELTOOL: Delete(info); return 0;
    case TTM_NEWTOOLRECT: tool->rect = info.rect; return 0;
    case TTM_SETTOOLINFO:
        *tool = {info.uFlags, info.hwnd, info.uId, info.rect, info.hinst, info.lParam, ToolText(info)};
        return 0;
    case TTM_UPDATETIPTEXT: SetText(info); return 0;
    default: return 0;
    }
}

LRESULT ToolTip::HandleLook(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case TTM_SETDELAYTIME: {
        // The low word is signed: 0xFFFF is -1, and a negative time brings back the default worked
        // out from the double-click time.
        const int time = static_cast<short>(LOWORD(lParam));
        const int automatic = static_cast<int>(GetDoubleClickTime());
        if (wParam == TTDT_AUTOMATIC)
            SetAutomaticDelay(time < 0 ? automatic : time);
        if (wParam == TTDT_INITIAL)
            m_initial = time < 0 ? automatic : time;
        if (wParam == TTDT_RESHOW)
            m_reshow = time < 0 ? automatic / 5 : time;
        if (wParam == TTDT_AUTOPOP)
            m_autopop = time < 0 ? automatic * 10 : time;
        return 0;
    }
    case TTM_GETDELAYTIME: return wParam == TTDT_RESHOW ? m_reshow : wParam == TTDT_AUTOPOP ? m_autopop : m_initial;
    case TTM_SETTIPBKCOLOR:
        m_back = static_cast<COLORREF>(wParam);
        Repaint();
        return 0;
    case TTM_SETTIPTEXTCOLOR:
        m_fore = static_cast<COLORREF>(wParam);
        Repaint();
        return 0;
    case TTM_SETMAXTIPWIDTH: return std::exchange(m_maxWidth, static_cast<int>(lParam));
    case TTM_GETMAXTIPWIDTH: return m_maxWidth;
    case TTM_SETMARGIN:
        if (lParam)
            m_margin = *reinterpret_cast<RECT*>(lParam);
        return 0;
    case TTM_GETMARGIN: *reinterpret_cast<RECT*>(lParam) = m_margin; return 0;
    case TTM_UPDATE: UpdateWindow(m_window); return 0;
    default: return Default(message, wParam, lParam);
    }
}

// --- tools ---

Tool* ToolTip::Find(const TOOLINFO& info)
{
    const auto found = std::find_if(m_tools.begin(), m_tools.end(), [&](const Tool& tool) { return tool.Is(info); });
    return found == m_tools.end() ? nullptr : &*found;
}

// Several tools of a window may share an id, as the cells of a palette do; the first answers for it.
bool ToolTip::Add(const TOOLINFO& info)
{
    // A tool that is no window needs an owner, as its rectangle has no meaning without one.
    if (!info.hwnd && !(info.uFlags & TTF_IDISHWND))
        return false;
    m_tools.push_back({info.uFlags, info.hwnd, info.uId, info.rect, info.hinst, info.lParam, ToolText(info)});
    return true;
}

void ToolTip::Delete(const TOOLINFO& info)
{
    // This comes before erasing, while m_current still fits the vector. The tool is looked up
    // afterwards because the notification may have changed the list.
    Forget();
    if (Tool* tool = Find(info)) // hiding asked the owner
        m_tools.erase(m_tools.begin() + (tool - m_tools.data()));
}

// The tool must exist, which HandleTools has made certain. Only the current tool needs more than
// the new text stored.
void ToolTip::SetText(const TOOLINFO& info)
{
    Tool* tool = Find(info);
    const auto before = std::exchange(tool->text, ToolText(info));
    tool->module = info.hinst;
    if (m_current < 0 || tool != &m_tools[m_current])
        return;
    if (!m_shown) {
        // An owner may set the same text over and over; only a different one may bring back a tip
        // that a press has silenced.
        if (m_active && tool->text != before) // it has something else to say, once the pointer rests
            SetTimer(m_window, kShowTimer, m_initial, nullptr);
        return;
    }
    // The new text may be a callback, so the owner is asked for it. An empty answer takes the tip
    // away.
    const std::string text = AskText();
    if (!Lives())
        return;
    text.empty() ? Hide() : Place(text);
}

// --- following the pointer ---

void ToolTip::Relay(const MSG& message)
{
    if (!m_active)
        return;
    switch (message.message) {
    case WM_MOUSEMOVE: {
        const POINT client = {GET_X_LPARAM(message.lParam), GET_Y_LPARAM(message.lParam)};
        POINT screen = client;
        ClientToScreen(message.hwnd, &screen);
        PointerAt(message.hwnd, client, screen);
        break;
    }
    case WM_LBUTTONDOWN:
    case WM_RBUTTONDOWN:
    case WM_MBUTTONDOWN:
    case WM_KEYDOWN:
    case WM_SYSKEYDOWN:
        // The tool keeps quiet until the pointer leaves, or it gets another text.
        KillTimer(m_window, kShowTimer);
        Hide();
        break;
    }
}

void ToolTip::PointerAt(HWND window, POINT client, POINT screen)
{
    // Windows also sends WM_MOUSEMOVE when the pointer stands still, and that must not start the
    // wait again.
    const bool moved = screen.x != m_pointer.x || screen.y != m_pointer.y;
    m_pointer = screen;
    const auto found =
        std::find_if(m_tools.begin(), m_tools.end(), [&](const Tool& tool) { return tool.Covers(window, client); });
    const int tool = found == m_tools.end() ? -1 : static_cast<int>(found - m_tools.begin());
    if (tool != m_current) {
        // Read before Forget clears it: going from a showing tip to the next tool takes the short
        // delay.
        const bool wasShown = m_shown;
        Forget();
        // Forget may have notified an owner that ended the tip or deleted tools, so the index
        // found above could now lie past the end.
        if (!Lives() || tool >= static_cast<int>(m_tools.size()))
            return;
        m_current = tool;
        if (tool >= 0) {
            SetTimer(m_window, kShowTimer, wasShown ? m_reshow : m_initial, nullptr);
            SetTimer(m_window, kWatchTimer, kWatchInterval, nullptr);
        }
    } else if (moved && tool >= 0 && KillTimer(m_window, kShowTimer)) {
        // KillTimer succeeds only while the wait is still running. A tip that already shows, or
        // was silenced by a press, is therefore not started again by moving within its tool.
        SetTimer(m_window, kShowTimer, m_initial, nullptr); // it has to rest
    }
}

// The index is cleared last because Hide needs it to tell the tool's owner that the tip goes.
void ToolTip::Forget()
{
    KillTimer(m_window, kShowTimer);
    KillTimer(m_window, kWatchTimer);
    Hide();
    m_current = -1;
}

void ToolTip::Timer(UINT_PTR id)
{
    if (id == kShowTimer) {
        // Windows timers repeat, so this one is stopped by hand. Hide stops its own, and the watch
        // goes on until Forget.
        KillTimer(m_window, kShowTimer);
        Show();
    } else if (id == kHideTimer) {
        Hide();
    } else if (!PointerIsOnTool()) { // it left for a window that relays nothing
        Forget();
    }
}

bool ToolTip::PointerIsOnTool() const
{
    POINT pointer;
    GetCursorPos(&pointer);
    if (m_current < 0)
        return false;
    const Tool& tool = m_tools[m_current];
    const HWND window = tool.Window(), under = WindowFromPoint(pointer);
    // Children of the tool's window count as part of it here. Elsewhere the pointer still counts
    // as on the tool while that window has captured the mouse.
    if (under != window && !IsChild(window, under))
        return GetCapture() == window;
    ScreenToClient(window, &pointer);
    return tool.IsWindow() || PtInRect(&tool.rect, pointer);
}

// --- the window ---

void ToolTip::Show()
{
    // The pointer may have gone to another window during the wait without any message having been
    // relayed.
    if (!PointerIsOnTool())
        return Forget();
    // Without TTS_ALWAYSTIP the active window and the tool must have the same root owner. A dialog
    // and the window that owns it do, so either may be the active one.
    if (!Has(TTS_ALWAYSTIP)
        && GetAncestor(GetActiveWindow(), GA_ROOTOWNER) != GetAncestor(m_tools[m_current].Window(), GA_ROOTOWNER))
        return;
    const std::string text = AskText();
    if (!Lives() || text.empty() || m_current < 0)
        return;
    Place(text);
    // Set before the owner is told, so that a Hide during TTN_SHOW takes effect and is noticed
    // below. The tip already has its text and place by then, and the final SetWindowPos keeps a
    // position the owner chose.
    m_shown = true;
    NMHDR header;
    NotifyOwner(TTN_SHOW, header); // it may move the tip
    if (!Lives() || !m_shown)
        return;
    SetWindowPos(m_window, HWND_TOPMOST, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE | SWP_SHOWWINDOW);
    SetTimer(m_window, kHideTimer, m_autopop, nullptr);
}

void ToolTip::Hide()
{
    if (!m_shown)
        return;
    // Cleared first, so that a Hide called while the owner handles TTN_POP returns at once and
    // doesn't notify again.
    m_shown = false;
    KillTimer(m_window, kHideTimer);
    NMHDR header;
    NotifyOwner(TTN_POP, header);
    if (Lives())
        ShowWindow(m_window, SW_HIDE);
}

// Needs a current tool.
std::string ToolTip::AskText()
{
    const Tool& tool = m_tools[m_current];
    std::string text;
    if (tool.text) {
        text = *tool.text;
    } else {
        NMTTDISPINFO question {};
        // The owner may fill this buffer, or point lpszText at its own text or at a resource
        // number; TextOf handles all three. `tool` isn't used after the question, since the answer
        // may come with changes to the list.
        question.lpszText = question.szText;
        question.uFlags = tool.flags;
        question.lParam = tool.data;
        NotifyOwner(TTN_NEEDTEXT, question.hdr);
        text = TextOf(question.lpszText, question.hinst);
    }
    return Lives() && !Has(TTS_NOPREFIX) ? WithoutPrefixes(text) : text;
}

SIZE ToolTip::Measure(const std::string& text) const
{
    const HDC dc = CreateCompatibleDC(nullptr);
    // DrawText widens a single line from 0 as needed; with word breaks the width given here is
    // where lines wrap.
    RECT area = {0, 0, std::max(0, m_maxWidth), 0};
    {
        const Selected font(dc, m_font);
        DrawText(dc, text.c_str(), static_cast<int>(text.size()), &area, Format() | DT_CALCRECT);
    }
    DeleteDC(dc);
    return {Width(area), Height(area)};
}

// Under the pointer, or above it where the screen ends.
void ToolTip::Place(const std::string& text)
{
    m_text = text;
    const SIZE size = Measure(text);
    if (Has(TTS_BALLOON)) {
        m_balloon.emplace(m_pointer,
                          SIZE {size.cx + m_margin.left + m_margin.right, size.cy + m_margin.top + m_margin.bottom});
        const RECT& place = m_balloon->Place();
        SetWindowPos(m_window, nullptr, place.left, place.top, Width(place), Height(place),
                     SWP_NOZORDER | SWP_NOACTIVATE);
        // The window owns the region from here on, so it isn't deleted, unlike the one that Paint
        // asks for.
        SetWindowRgn(m_window, m_balloon->Shape(), FALSE);
        Repaint();
        return;
    }
    const int border = GetSystemMetrics(SM_CXBORDER);
    // A text of 60 by 13 without margins and with a border of 1 gives a window of 66 by 17.
    const int width = size.cx + m_margin.left + m_margin.right + 2 * (kPaddingX + border);
    const int height = size.cy + m_margin.top + m_margin.bottom + 2 * (kPaddingY + border);
    const int screenWidth = GetSystemMetrics(SM_CXSCREEN), screenHeight = GetSystemMetrics(SM_CYSCREEN);
    const int x = std::max(0, std::min(m_pointer.x, screenWidth - width));
    int y = m_pointer.y + kBelowPointer;
    // On a screen 768 high with the pointer at 750, a tip 17 high would end at 787, so its top
    // goes to 750 - 17 - 2 = 731.
    if (y + height > screenHeight)
        y = std::max(0, m_pointer.y - height - 2);
    SetWindowPos(m_window, nullptr, x, y, width, height, SWP_NOZORDER | SWP_NOACTIVATE);
    Repaint();
}

// Takes off what Place added, except for the border, which is outside the client area anyway. The
// two must change together, or the text no longer fits.
RECT ToolTip::TextArea() const
{
    RECT area = Client();
    if (m_balloon)
        area = m_balloon->Content();
    else
        InflateRect(&area, -kPaddingX, -kPaddingY);
    return {area.left + m_margin.left, area.top + m_margin.top, area.right - m_margin.right,
            area.bottom - m_margin.bottom};
}

void ToolTip::Paint(HDC dc) const
{
    Fill(dc, Client(), m_back);
    if (m_balloon) {
        const HRGN shape = m_balloon->Shape();
        FrameRgn(dc, shape, GetSysColorBrush(COLOR_INFOTEXT), 1, 1);
        DeleteObject(shape);
    }
    const Selected font(dc, m_font);
    SetTextColor(dc, m_fore);
    SetBkMode(dc, TRANSPARENT);
    RECT area = TextArea();
    DrawText(dc, m_text.c_str(), static_cast<int>(m_text.size()), &area, Format() | DT_NOCLIP);
}

// Tools belong to whoever added them; that window hears of them, not the tip's parent.
LRESULT ToolTip::NotifyOwner(UINT code, NMHDR& header) const
{
    if (m_current < 0)
        return 0;
    // The header is the first member of NMTTDISPINFO, so its address gives the owner the whole
    // question for TTN_NEEDTEXT.
    header = {m_window, m_tools[m_current].id, code};
    return SendMessage(m_tools[m_current].owner, WM_NOTIFY, header.idFrom, reinterpret_cast<LPARAM>(&header));
}

// Nothing reads the constant; initialising it registers the window class.
[[maybe_unused]] const ATOM g_class = Control::RegisterAs<ToolTip>(TOOLTIPS_CLASS, CS_SAVEBITS);
}
}
