#include "Terminal.h"

#include "StartUp.h"

constexpr COLORREF kListColour = RGB(40, 44, 52), kChosenColour = RGB(31, 86, 160), kTextColour = RGB(224, 224, 224),
                   kHeadingColour = RGB(134, 144, 162), kFocusColour = RGB(240, 205, 110);

BEGIN_MESSAGE_MAP(PageList, CWnd)
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
    ON_WM_LBUTTONDOWN()
    ON_WM_KEYDOWN()
    ON_WM_SIZE()
    ON_WM_SETFOCUS()
    ON_WM_KILLFOCUS()
END_MESSAGE_MAP()

BOOL PageList::Create(CWnd* parent)
{
    m_font.CreatePointFont(90, "宋体");
    const char* const drawnAnewWhenSized =
        AfxRegisterWndClass(CS_HREDRAW | CS_VREDRAW, ::LoadCursor(nullptr, IDC_ARROW));
    return CWnd::Create(drawnAnewWhenSized, "", WS_CHILD | WS_VISIBLE, CRect(), parent, kId);
}

void PageList::Choose(size_t item)
{
    if (item >= Page::All().size())
        return;
    m_chosen = item;
    ShowChosen();
    Invalidate();
    GetParent()->SendMessage(WM_COMMAND, MAKEWPARAM(kId, 0), (LPARAM)m_hWnd);
}

bool PageList::BeginsSection(size_t item)
{
    return !item || strcmp(Page::All()[item]->Section(), Page::All()[item - 1]->Section());
}

int PageList::Top(size_t item) const
{
    int top = static_cast<int>(item) * kItemHeight;
    for (size_t i = 0; i <= item && i < Page::All().size(); ++i)
        top += BeginsSection(i) ? kHeadingHeight : 0;
    return top;
}

void PageList::ScrollTo(int top)
{
    CRect client;
    GetClientRect(client);
    top = std::clamp<int>(top, 0, std::max(0, Top(Page::All().size()) - client.Height()));
    if (std::exchange(m_scrolled, top) != top)
        Invalidate();
}

// With the heading above it; no further than it needs, so that what is clicked stays below the pointer.
void PageList::ShowChosen()
{
    CRect client;
    GetClientRect(client);
    const int top = Top(m_chosen);
    ScrollTo(std::min(std::max(m_scrolled, top + kItemHeight - client.Height()), top - kHeadingHeight));
}

void PageList::Turn(int steps) { ScrollTo(m_scrolled - steps * 3 * kItemHeight); }

CRect PageList::ItemRect(size_t item) const
{
    const int top = Top(item) - m_scrolled;
    return {0, top, kWidth, top + kItemHeight};
}

void PageList::OnPaint()
{
    CPaintDC dc(this);
    CRect client;
    GetClientRect(client);
    dc.FillSolidRect(client, kListColour);
    dc.SelectObject(&m_font);
    dc.SetBkMode(TRANSPARENT);
    const auto write = [&](const char* text, CRect place, int indent, COLORREF colour) {
        place.left += indent;
        dc.SetTextColor(colour);
        dc.DrawText(text, -1, place, DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
    };
    for (size_t i = 0; i < Page::All().size(); ++i) {
        const CRect item = ItemRect(i);
        if (BeginsSection(i))
            write(Page::All()[i]->Section(), CRect(0, item.top - kHeadingHeight + 4, kWidth, item.top), 8,
                  kHeadingColour);
        if (i == m_chosen) {
            dc.FillSolidRect(item, kChosenColour);
            if (GetFocus() == this)
                dc.Draw3dRect(item, kFocusColour, kFocusColour);
        }
        write(Page::All()[i]->title, item, 18, kTextColour);
    }
}

// The keys go on to the page that was clicked: F8 orders at once, and arrows scroll.
void PageList::OnLButtonDown(UINT, CPoint point)
{
    SetFocus();
    for (size_t i = 0; i < Page::All().size(); ++i)
        if (ItemRect(i).PtInRect(point)) {
            Choose(i);
            GetParent()->SetFocus(); // which hands it to the page
            return;
        }
}

void PageList::OnKeyDown(UINT key, UINT, UINT)
{
    if (key == VK_UP)
        Choose(m_chosen - 1);
    else if (key == VK_DOWN)
        Choose(m_chosen + 1);
    else if (key == VK_HOME)
        Choose(0);
    else if (key == VK_END)
        Choose(Page::All().size() - 1);
    else if (key == VK_TAB || key == VK_RETURN)
        GetParent()->SetFocus();
    else
        Default();
}

BEGIN_MESSAGE_MAP(Terminal, CFrameWnd)
    ON_COMMAND(PageList::kId, OnPageChosen)
    ON_WM_CLOSE()
    ON_WM_SETFOCUS()
    ON_WM_ACTIVATE()
END_MESSAGE_MAP()

// Without a caption of its own: the machine's window, which it fills, has one.
BOOL Terminal::Create(const Page& first)
{
    InitGDIPlus(); // pies and charts draw smoothly
    m_pages.resize(Page::All().size());
    const CRect screen(0, 0, GetSystemMetrics(SM_CXSCREEN), GetSystemMetrics(SM_CYSCREEN));
    if (!CFrameWnd::Create(nullptr, "行情终端", WS_POPUP | WS_CLIPCHILDREN, screen) || !m_list.Create(this)
        || !m_stage.Create(this))
        return FALSE;
    RecalcLayout();
    Show(first);
    ShowWindow(SW_SHOW);
    UpdateWindow();
    return TRUE;
}

void Terminal::Show(const Page& page)
{
    const auto& all = Page::All();
    m_list.Choose(std::find(all.begin(), all.end(), &page) - all.begin());
}

void Terminal::OnPageChosen()
{
    const size_t chosen = m_list.Chosen();
    const bool isByKeys = GetFocus() == &m_list;
    if (!m_pages[chosen])
        m_pages[chosen] = Page::All()[chosen]->create(&m_stage);
    if (!m_pages[chosen]) {
        if (chosen != m_shown)
            m_list.Choose(m_shown);
        return;
    }
    m_shown = chosen;
    m_stage.Show(m_pages[chosen], Page::All()[chosen]->least);
    for (size_t i = 0; i < m_pages.size(); ++i)
        if (m_pages[i])
            m_pages[i]->ShowWindow(i == chosen ? SW_SHOW : SW_HIDE);
    m_exchange->Tell(); // the page, of what it has missed
    if (isByKeys)
        m_list.SetFocus(); // also from a page that takes the focus when it is made
}

void Terminal::RecalcLayout(BOOL)
{
    if (!m_stage.m_hWnd)
        return;
    CRect client;
    GetClientRect(client);
    m_list.MoveWindow(0, 0, PageList::kWidth, client.Height());
    m_stage.MoveWindow(PageList::kWidth, 0, std::max(0, client.Width() - PageList::kWidth), client.Height());
}

void Terminal::KeepFocusInSight()
{
    const HWND focus = ::GetFocus();
    if (focus != m_seen && GetKeyState(VK_LBUTTON) >= 0 && GetKeyState(VK_RBUTTON) >= 0)
        m_stage.BringIntoSight(m_seen = focus);
}

// The wheel turns what the pointer is on, whatever has the focus.
bool Terminal::TurnWhatIsBelow(MSG& wheel)
{
    const HWND below = ::WindowFromPoint(wheel.pt);
    if (::GetCapture() || !::IsChild(m_hWnd, below))
        return false;
    if (below == m_list.m_hWnd) {
        m_list.Turn(static_cast<short>(HIWORD(wheel.wParam)) / WHEEL_DELTA);
        return true;
    }
    if (below == wheel.hwnd || ::IsChild(below, wheel.hwnd) || ::IsChild(wheel.hwnd, below))
        return false;
    wheel.hwnd = below;
    return WalkPreTranslateTree(m_hWnd, &wheel);
}

// The list has no menu and no letters: what it gets of these is meant for the page.
bool Terminal::IsForPage(const MSG& message) const
{
    const bool isAlt = message.message == WM_SYSKEYDOWN && message.wParam != VK_MENU,
               isMenuKey = message.message == WM_KEYDOWN && message.wParam == VK_APPS;
    return message.hwnd == m_list.m_hWnd && (isAlt || isMenuKey);
}

// It has gone on to its next window, or has no other and is the page's only place for the keys.
static bool containerTookTab(HWND page, HWND from)
{
    return ::GetFocus() != from || ::IsChild(::GetNextDlgTabItem(page, from, GetKeyState(VK_SHIFT) < 0), from);
}

static bool isPushButton(HWND window)
{
    return ::SendMessage(window, WM_GETDLGCODE, 0, 0) & (DLGC_DEFPUSHBUTTON | DLGC_UNDEFPUSHBUTTON);
}

BOOL Terminal::PreTranslateMessage(MSG* message)
{
    if (IsForPage(*message) && CurrentPage()) {
        CurrentPage()->SetFocus();
        message->hwnd = ::GetFocus();
        return message->hwnd != m_list.m_hWnd && WalkPreTranslateTree(m_hWnd, message);
    }
    if (TurnsPage(*message)) {
        const size_t count = Page::All().size();
        m_list.Choose((m_list.Chosen() + (message->wParam == VK_NEXT ? 1 : count - 1)) % count);
        if (CWnd* page = CurrentPage())
            page->SetFocus();
        return TRUE;
    }
    if (CFrameWnd::PreTranslateMessage(message))
        return TRUE;
    if (message->message == WM_KEYDOWN && message->wParam == VK_F6) {
        (GetFocus() == &m_list ? this : static_cast<CWnd*>(&m_list))->SetFocus();
        return TRUE;
    }
    if (message->message == WM_MOUSEWHEEL)
        return TurnWhatIsBelow(*message);
    if (message->message == WM_KEYDOWN && message->wParam == VK_RETURN && isPushButton(message->hwnd)) {
        ::SendMessage(message->hwnd, BM_CLICK, 0, 0);
        return TRUE;
    }
    // Tab goes through the page, and Alt and a letter press its buttons, wherever the focus is in it.
    CWnd* const page = CurrentPage();
    const bool isTab = message->message == WM_KEYDOWN && message->wParam == VK_TAB;
    return (isTab || message->message == WM_SYSCHAR) && page && ::IsChild(page->m_hWnd, message->hwnd)
           && !(isTab && containerTookTab(page->m_hWnd, message->hwnd)) && ::IsDialogMessage(page->m_hWnd, message);
}

void Terminal::OnClose()
{
    const HWND terminal = m_hWnd;
    for (size_t i = 0; ::IsWindow(terminal) && i < m_pages.size(); ++i)
        if (const auto page = dynamic_cast<TextPage*>(m_pages[i]); page && !page->MayGo())
            return;
    if (::IsWindow(terminal))
        CFrameWnd::OnClose();
}

void Terminal::OnSetFocus(CWnd*)
{
    if (CWnd* page = CurrentPage())
        page->SetFocus();
}

// After a dialog or another program, the person goes on where he was.
void Terminal::OnActivate(UINT state, CWnd* other, BOOL minimized)
{
    if (state == WA_INACTIVE)
        m_focus = ::GetFocus();
    if (state != WA_INACTIVE && ::IsChild(m_hWnd, m_focus) && ::IsWindowVisible(m_focus))
        ::SetFocus(m_focus);
    else
        CFrameWnd::OnActivate(state, other, minimized);
}
