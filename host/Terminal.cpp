#include "Terminal.h"

#include "StartUp.h"

constexpr COLORREF kListColour = RGB(40, 44, 52), kChosenColour = RGB(31, 86, 160), kTextColour = RGB(224, 224, 224),
                   kHeadingColour = RGB(134, 144, 162), kFocusColour = RGB(240, 205, 110);

BEGIN_MESSAGE_MAP(PageList, CWnd)
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
    ON_WM_LBUTTONDOWN()
    ON_WM_KEYDOWN()
    ON_WM_SETFOCUS()
    ON_WM_KILLFOCUS()
END_MESSAGE_MAP()

BOOL PageList::Create(CWnd* parent)
{
    m_font.CreatePointFont(90, "宋体");
    const char* const drawnAnewWhenSized = AfxRegisterWndClass(CS_HREDRAW | CS_VREDRAW, ::LoadCursor(nullptr, IDC_ARROW));
    return CWnd::Create(drawnAnewWhenSized, "", WS_CHILD | WS_VISIBLE, CRect(), parent, kId);
}

void PageList::Choose(size_t item)
{
    if (item >= Page::All().size())
        return;
    m_chosen = item;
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

int PageList::Scrolled() const
{
    CRect client;
    GetClientRect(client);
    return std::max(0, std::min(Top(Page::All().size()), Top(m_chosen) + 3 * kItemHeight) - client.Height());
}

CRect PageList::ItemRect(size_t item) const
{
    const int top = Top(item) - Scrolled();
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
            write(Page::All()[i]->Section(), CRect(0, item.top - kHeadingHeight + 4, kWidth, item.top), 8, kHeadingColour);
        if (i == m_chosen) {
            dc.FillSolidRect(item, kChosenColour);
            if (GetFocus() == this)
                dc.Draw3dRect(item, kFocusColour, kFocusColour);
        }
        write(Page::All()[i]->title, item, 18, kTextColour);
    }
}

void PageList::OnLButtonDown(UINT, CPoint point)
{
    SetFocus();
    for (size_t i = 0; i < Page::All().size(); ++i)
        if (ItemRect(i).PtInRect(point))
            return Choose(i);
}

void PageList::OnKeyDown(UINT key, UINT, UINT)
{
    if (key == VK_UP)
        Choose(m_chosen - 1);
    else if (key == VK_DOWN)
        Choose(m_chosen + 1);
    else if (key == VK_TAB || key == VK_RETURN)
        GetParent()->SetFocus(); // which hands it to the page
    else
        Default();
}

BEGIN_MESSAGE_MAP(Terminal, CFrameWnd)
    ON_COMMAND(PageList::kId, OnPageChosen)
    ON_WM_SETFOCUS()
    ON_WM_ACTIVATE()
END_MESSAGE_MAP()

// Without a caption of its own: the machine's window, which it fills, has one.
BOOL Terminal::Create(const Page& first)
{
    InitGDIPlus(); // pies and charts draw smoothly
    m_pages.resize(Page::All().size());
    const CRect screen(0, 0, GetSystemMetrics(SM_CXSCREEN), GetSystemMetrics(SM_CYSCREEN));
    if (!CFrameWnd::Create(nullptr, "行情终端", WS_POPUP | WS_CLIPCHILDREN, screen) || !m_list.Create(this))
        return FALSE;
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
    if (!m_pages[chosen])
        m_pages[chosen] = Page::All()[chosen]->create(this);
    if (!m_pages[chosen]) {
        if (chosen != m_shown)
            m_list.Choose(m_shown);
        return;
    }
    m_shown = chosen;
    RecalcLayout();
    for (size_t i = 0; i < m_pages.size(); ++i)
        if (m_pages[i])
            m_pages[i]->ShowWindow(i == chosen ? SW_SHOW : SW_HIDE);
}

void Terminal::RecalcLayout(BOOL)
{
    if (!m_list.m_hWnd)
        return;
    CRect client;
    GetClientRect(client);
    m_list.MoveWindow(0, 0, PageList::kWidth, client.Height());
    if (CWnd* page = CurrentPage()) // whose pictures and headings may move with its size
        page->SetWindowPos(nullptr, PageList::kWidth, 0, client.Width() - PageList::kWidth, client.Height(),
                           SWP_NOZORDER | SWP_NOACTIVATE | SWP_NOCOPYBITS);
}

// The list has nothing to turn, no menu and no letters: what it gets of these is meant for the page.
bool Terminal::IsForPage(const MSG& message) const
{
    const bool isAlt = message.message == WM_SYSKEYDOWN && message.wParam != VK_MENU,
               isMenuKey = message.message == WM_KEYDOWN && message.wParam == VK_APPS;
    return message.hwnd == m_list.m_hWnd && (message.message == WM_MOUSEWHEEL || isAlt || isMenuKey);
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
    // Alt and a letter press the page's buttons wherever the focus is in it.
    CWnd* const page = CurrentPage();
    return message->message == WM_SYSCHAR && page && ::IsChild(page->m_hWnd, message->hwnd)
           && ::IsDialogMessage(page->m_hWnd, message);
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
