// The browser's window: painting, scrolling, pointer and keys.
#include "outside/browser/Browser.h"
#include "outside/browser/BrowserMessages.h"
#include "outside/browser/PageText.h"

namespace outside {

// Runs the window of one browser: Procedure() ties the two together at WM_NCCREATE and parts them
// at WM_NCDESTROY, and OnMessage() hands out what comes between. Drawing, scrolling and the
// pointer share m_scrolled, the document point at the window's top left, which is changed through
// ScrollTo(). A press passes through m_press, from Click to Selecting once the pointer has moved
// far enough, and ends when the capture is lost. Many Windows calls here send messages back before
// they return, so m_window, m_page and m_press may change across them.
static constexpr int kLine = 40; // pixels

static POINT PointerIn(HWND window)
{
    POINT point;
    GetCursorPos(&point);
    ScreenToClient(window, &point);
    return point;
}

LPCSTR Browser::WindowClass()
{
    // Registered once, on the first call, as a static local is initialised only then.
    static const char* const name = [] {
        WNDCLASS window {};
        window.style = CS_DBLCLKS;
        window.lpfnWndProc = &Procedure;
        window.hCursor = LoadCursor(nullptr, IDC_ARROW);
        window.lpszClassName = "WebBrowser";
        RegisterClass(&window);
        return window.lpszClassName;
    }();
    return name;
}

LRESULT CALLBACK Browser::Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    if (message == WM_NCCREATE) {
        // The creation parameter arrives as void*, so it must be cast back to the very type it was
        // passed as, HostedControl, and only then down to Browser.
        const auto hosted =
            static_cast<kernel::HostedControl*>(reinterpret_cast<CREATESTRUCT*>(lParam)->lpCreateParams);
        auto* const browser = static_cast<Browser*>(hosted);
        // One browser has one window at a time; refusing here makes the creation of a second one
        // fail.
        if (!browser || browser->m_window)
            return FALSE;
        browser->AddRef(); // until the window has gone
        browser->m_window = window;
        SetWindowLong(window, GWL_USERDATA, reinterpret_cast<LONG_PTR>(browser));
    }
    auto* const browser = reinterpret_cast<Browser*>(GetWindowLong(window, GWL_USERDATA));
    // Some messages come before WM_NCCREATE, such as WM_GETMINMAXINFO, and others may come after
    // the tie is cut; both take the default way.
    if (!browser)
        return DefWindowProc(window, message, wParam, lParam);
    // EndWindow() gives up the window's reference, which may be the last but this one, and
    // m_window is still read below.
    const Keep keep(browser);
    if (message == WM_NCDESTROY) {
        SetWindowLong(window, GWL_USERDATA, 0);
        browser->EndWindow();
    }
    return browser->m_window ? browser->OnMessage(message, wParam, lParam)
                             : DefWindowProc(window, message, wParam, lParam);
}

void Browser::EndWindow()
{
    // Fetches are given up while m_window is still set. Release() stands last, as the object may
    // be gone after it.
    Stop();
    m_window = nullptr;
    m_page.reset();
    m_document.reset();
    Release();
}

LRESULT Browser::OnMessage(UINT message, WPARAM wParam, LPARAM lParam)
{
    // The casts to short keep the sign: with the capture held, the pointer can be left of or above
    // the window, where coordinates are negative.
    const POINT point {short(LOWORD(lParam)), short(HIWORD(lParam))};
    switch (message) {
    case kAsked: OnAsked(); return 0;
    case kFetched: OnFetched(); return 0;
    case WM_TIMER:
        // The timer keeps running until someone kills it, and ReadAnew() does so at its start.
        if (wParam == kReadAnew)
            ReadAnew();
        else if (wParam == kDragOn && m_press == Press::Selecting)
            OnDrag(PointerIn(m_window));
        return 0;
    case WM_CAPTURECHANGED:
        m_press = Press::None;
        KillTimer(m_window, kDragOn);
        return 0;
    case WM_COPY: Copy(); return 0;
    case WM_ERASEBKGND: return TRUE; // OnPaint covers it
    case WM_PAINT: OnPaint(); return 0;
    case WM_SIZE: LayOut(); return 0;
    case WM_VSCROLL: OnScroll(SB_VERT, LOWORD(wParam)); return 0;
    case WM_HSCROLL: OnScroll(SB_HORZ, LOWORD(wParam)); return 0;
    case WM_MOUSEWHEEL: OnWheel(short(HIWORD(wParam))); return 0;
    case WM_KEYDOWN: OnKey(UINT(wParam)); return 0;
    case WM_SYSKEYDOWN:
        if (wParam != VK_LEFT && wParam != VK_RIGHT)
            break;
        GoBy(wParam == VK_LEFT ? -1 : 1);
        return 0;
    // Without this a dialog would take the arrow keys to move between its controls, and the page
    // could not be scrolled with them.
    case WM_GETDLGCODE: return DLGC_WANTARROWS;
    case WM_MOUSEMOVE:
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK:
    case WM_LBUTTONUP:
    case WM_MOUSELEAVE: OnPointer(message, point, wParam); return 0;
    case WM_SETCURSOR: {
        // Over text and links the browser sets its own cursor; elsewhere the default handling
        // restores the arrow of the window class.
        if (LOWORD(lParam) != HTCLIENT || !m_page)
            break;
        const bool isText = m_page->Selection().IsText(InDocument(PointerIn(m_window)));
        if (!m_page->IsOverLink() && !isText)
            break;
        SetCursor(LoadCursor(nullptr, m_page->IsOverLink() ? IDC_HAND : IDC_IBEAM));
        return TRUE;
    }
    }
    return DefWindowProc(m_window, message, wParam, lParam);
}

// --- painting and layout ---

void Browser::OnPaint()
{
    PAINTSTRUCT paint;
    const HDC dc = BeginPaint(m_window, &paint);
    const RECT& area = paint.rcPaint;
    const int width = area.right - area.left, height = area.bottom - area.top;
    if (width > 0 && height > 0) {
        // Everything is drawn into a bitmap first and copied in one go, so the white ground never
        // flashes through.
        const HDC memory = CreateCompatibleDC(dc);
        const HBITMAP picture = CreateCompatibleBitmap(dc, width, height);
        const HGDIOBJ before = SelectObject(memory, picture);
        // The bitmap covers only the area to be painted; moving its origin lets the page draw with
        // window coordinates.
        SetViewportOrgEx(memory, -area.left, -area.top, nullptr);
        FillRect(memory, &area, static_cast<HBRUSH>(GetStockObject(WHITE_BRUSH)));
        if (m_page)
            m_page->Draw(memory, m_scrolled, area);
        BitBlt(dc, area.left, area.top, width, height, memory, area.left, area.top, SRCCOPY);
        // A bitmap can't be deleted while it is selected, so the old one goes back in first.
        SelectObject(memory, before);
        DeleteObject(picture);
        DeleteDC(memory);
    }
    EndPaint(m_window, &paint);
}

SIZE Browser::View() const
{
    RECT client;
    GetClientRect(m_window, &client);
    return {client.right, client.bottom};
}

// A bar that comes or goes changes the width, and that the layout.
void Browser::LayOut()
{
    // SetScrollInfo() can change the client area and so send WM_SIZE, which leads back here; the
    // flag stops that inner call, and the loop picks up the new size itself.
    if (!m_page || m_isLayingOut)
        return;
    m_isLayingOut = true;
    // When a vertical bar of 17 pixels appears, a view 800 wide shrinks to 783 and the page is
    // laid out again. Three rounds at most, since a bar that comes and goes by turns would never
    // settle.
    for (int round = 0; round < 3; ++round) {
        const SIZE view = View();
        try {
            m_page->LayOut(view);
        } catch (const std::exception&) {
            GivePageUp();
            m_page->LayOut(view);
        }
        const SIZE whole = m_page->Size();
        // The range includes its end, hence the minus one: a page 600 high in a view of 600 has
        // the range 0 to 599 and needs no bar.
        SCROLLINFO info {sizeof info, SIF_RANGE | SIF_PAGE, 0, int(whole.cy) - 1, UINT(view.cy)};
        SetScrollInfo(m_window, SB_VERT, &info, TRUE);
        info.nMax = whole.cx - 1;
        info.nPage = view.cx;
        SetScrollInfo(m_window, SB_HORZ, &info, TRUE);
        if (!m_page) // the host ends the window when its size changes
            return;
        const SIZE left = View();
        if (left.cx == view.cx && left.cy == view.cy)
            break;
    }
    m_isLayingOut = false;
    // The new layout may be shorter than the old, so the position is brought back within its
    // bounds.
    ScrollTo(m_scrolled);
    InvalidateRect(m_window, nullptr, FALSE);
}

void Browser::ScrollTo(POINT to)
{
    const SIZE whole = m_page ? m_page->Size() : SIZE {}, view = View();
    // A page 2000 high in a view of 600 scrolls to 1400 at most, so callers may pass anything,
    // even negative values. Without a page, or with one smaller than the view, the result is 0.
    to.x = std::clamp<LONG>(to.x, 0, std::max<LONG>(whole.cx - view.cx, 0));
    to.y = std::clamp<LONG>(to.y, 0, std::max<LONG>(whole.cy - view.cy, 0));
    const POINT from = std::exchange(m_scrolled, to);
    SetScrollPos(m_window, SB_HORZ, to.x, TRUE);
    SetScrollPos(m_window, SB_VERT, to.y, TRUE);
    if ((from.x == to.x && from.y == to.y) || !m_page)
        return;
    // Parts fixed to the window must not travel with the rest, so such a page is painted whole;
    // otherwise the pixels are shifted and only the strip laid bare is drawn.
    if (m_page->HasFixedParts())
        InvalidateRect(m_window, nullptr, FALSE);
    else
        ScrollWindowEx(m_window, from.x - to.x, from.y - to.y, nullptr, nullptr, nullptr, nullptr, SW_INVALIDATE);
}

void Browser::OnScroll(int bar, int code)
{
    SCROLLINFO info {sizeof info, SIF_ALL};
    // The message carries only 16 bits of the thumb's position, too few for long pages; nTrackPos
    // holds all of it.
    GetScrollInfo(m_window, bar, &info);
    // A page step leaves one line of the old view in sight: 560 pixels in a view of 600. It stays
    // at least 1 for very small windows.
    const int page = std::max(int(info.nPage) - kLine, 1);
    int to = bar == SB_VERT ? m_scrolled.y : m_scrolled.x;
    switch (code) {
    case SB_LINEUP: to -= kLine; break;
    case SB_LINEDOWN: to += kLine; break;
    case SB_PAGEUP: to -= page; break;
    case SB_PAGEDOWN: to += page; break;
    case SB_TOP: to = info.nMin; break;
    case SB_BOTTOM: to = info.nMax; break;
    case SB_THUMBTRACK:
    case SB_THUMBPOSITION: to = info.nTrackPos; break;
    default: return;
    }
    ScrollTo(bar == SB_VERT ? POINT {m_scrolled.x, to} : POINT {to, m_scrolled.y});
}

void Browser::OnWheel(int delta)
{
    // One notch of 120 gives 120 * 3 * 40 / 120 = 120 pixels, three lines; turning away from the
    // user is positive and scrolls up. With kLine at 40 the division comes out even; the remainder
    // kept below counts only if that changes.
    m_wheel += delta * 3 * kLine;
    ScrollTo({m_scrolled.x, m_scrolled.y - m_wheel / WHEEL_DELTA});
    m_wheel %= WHEEL_DELTA;
}

void Browser::OnKey(UINT key)
{
    if (GetKeyState(VK_CONTROL) < 0 && (key == 'C' || key == VK_INSERT))
        return Copy();
    if (GetKeyState(VK_CONTROL) < 0 && key == 'A')
        return SelectAll();
    static constexpr struct
    {
        UINT key;
        int bar, code;
    } kKeys[] = {{VK_UP, SB_VERT, SB_LINEUP},     {VK_DOWN, SB_VERT, SB_LINEDOWN},  {VK_PRIOR, SB_VERT, SB_PAGEUP},
                 {VK_NEXT, SB_VERT, SB_PAGEDOWN}, {VK_SPACE, SB_VERT, SB_PAGEDOWN}, {VK_HOME, SB_VERT, SB_TOP},
                 {VK_END, SB_VERT, SB_BOTTOM},    {VK_LEFT, SB_HORZ, SB_LINEUP},    {VK_RIGHT, SB_HORZ, SB_LINEDOWN}};
    for (const auto& known : kKeys)
        if (key == known.key)
            return OnScroll(known.bar, known.code);
    if (key == VK_BACK)
        GoBy(-1);
    else if (key == VK_F5)
        Refresh();
    else if (key == VK_ESCAPE)
        Stop();
}

// --- the pointer ---

void Browser::Redraw(const Page::Changes& changes)
{
    for (const litehtml::position& place : changes) {
        // Changes come in document coordinates and the window wants its own, so the scrolled
        // distance is taken off.
        const RECT area {place.left() - m_scrolled.x, place.top() - m_scrolled.y, place.right() - m_scrolled.x,
                         place.bottom() - m_scrolled.y};
        InvalidateRect(m_window, &area, FALSE);
    }
}

void Browser::OnPointer(UINT message, POINT point, WPARAM keys)
{
    if (message == WM_LBUTTONDOWN)
        SetFocus(m_window);
    // SetFocus() tells other windows, and their handlers may have ended this one.
    if (!m_window || !m_page)
        return;
    switch (message) {
    case WM_MOUSELEAVE: m_isPointedAt = false; return Redraw(m_page->Leave());
    case WM_MOUSEMOVE:
        // Windows reports the pointer's leaving once for each request, so a new one is made at the
        // first move after it has come in.
        if (!std::exchange(m_isPointedAt, true)) {
            TRACKMOUSEEVENT track {sizeof track, TME_LEAVE, m_window, 0};
            TrackMouseEvent(&track);
        }
        return m_press == Press::None ? Redraw(m_page->PointAt(point, m_scrolled)) : OnDrag(point);
    case WM_LBUTTONUP: return OnLetGo(point);
    default: return OnPress(point, keys & MK_SHIFT, message == WM_LBUTTONDBLCLK);
    }
}

void Browser::OnPress(POINT point, bool extends, bool isDouble)
{
    SetCapture(m_window);
    if (!m_page)
        return;
    PageSelection& selection = m_page->Selection();
    // Set after SetCapture(), as a WM_CAPTURECHANGED from there would reset it. With Shift the
    // press selects from the start, so letting go on a link does not follow it.
    m_press = extends ? Press::Selecting : Press::Click;
    m_pressed = point;
    const POINT place = InDocument(point);
    const bool takesWord = isDouble && !m_page->IsOverLink();
    Redraw({extends ? selection.ExtendTo(place) : takesWord ? selection.SelectWord(place) : selection.Begin(place)});
    Redraw(m_page->Press(point, m_scrolled));
}

// Beyond the window's edges the page comes along.
void Browser::OnDrag(POINT point)
{
    constexpr UINT kEvery = 50; // milliseconds
    // Small tremors still count as a click: both distances must stay within the system's drag
    // limits, or the press turns into a selection for good.
    if (m_press == Press::Click && std::abs(point.x - m_pressed.x) <= GetSystemMetrics(SM_CXDRAG)
        && std::abs(point.y - m_pressed.y) <= GetSystemMetrics(SM_CYDRAG))
        return;
    m_press = Press::Selecting;
    const SIZE view = View();
    // Negative above the window, positive below it, 0 inside. With a view 600 high and the pointer
    // at 630, the page moves 30 pixels for each step, so it runs faster the further out the
    // pointer is.
    const int beyond = point.y < 0 ? point.y : std::max<int>(point.y - view.cy, 0);
    if (beyond) {
        ScrollTo({m_scrolled.x, m_scrolled.y + beyond});
        // A pointer held still sends no moves, so the timer calls this again with its present
        // position until it comes back inside or the press ends.
        SetTimer(m_window, kDragOn, kEvery, nullptr);
    } else {
        KillTimer(m_window, kDragOn);
    }
    if (m_page)
        Redraw({m_page->Selection().ExtendTo(InDocument(point))});
}

void Browser::OnLetGo(POINT point)
{
    // Copied because ReleaseCapture() sends WM_CAPTURECHANGED at once, and that sets m_press to
    // None.
    const Press press = m_press;
    if (press == Press::None)
        return;
    ReleaseCapture(); // which ends the press
    if (!m_page)
        return;
    Link clicked;
    Redraw(m_page->LetGo(point, m_scrolled, clicked));
    // Stands last, since following a link may close the window. The link is a local copy and does
    // not depend on the page.
    if (press == Press::Click)
        Follow(clicked);
}

// --- what is selected ---

void Browser::SelectAll()
{
    if (m_page)
        Redraw({m_page->Selection().SelectAll()});
}

void Browser::Copy() const
{
    const std::string text = m_page ? Shown(m_page->Selection().Text()) : "";
    if (text.empty())
        return;
    // The clipboard wants movable memory, and the extra byte is the closing zero that ends
    // CF_TEXT.
    const HGLOBAL memory = GlobalAlloc(GMEM_MOVEABLE, text.size() + 1);
    if (!memory)
        return;
    memcpy(GlobalLock(memory), text.c_str(), text.size() + 1);
    GlobalUnlock(memory);
    if (!OpenClipboard(m_window)) {
        GlobalFree(memory);
        return;
    }
    EmptyClipboard();
    // Once this succeeds the system owns the memory and it must not be freed here; on failure it
    // is still ours, as it is when the clipboard can't be opened.
    if (!SetClipboardData(CF_TEXT, memory))
        GlobalFree(memory);
    CloseClipboard();
}
}
