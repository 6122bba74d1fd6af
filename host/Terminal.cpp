#include "Terminal.h"

#include "StartUp.h"

constexpr COLORREF kListColour = RGB(40, 44, 52), kChosenColour = RGB(10, 36, 106), kTextColour = RGB(224, 224, 224);

BEGIN_MESSAGE_MAP(PageList, CWnd)
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
    ON_WM_LBUTTONDOWN()
    ON_WM_KEYDOWN()
END_MESSAGE_MAP()

BOOL PageList::Create(CWnd* parent)
{
    m_font.CreatePointFont(90, "宋体");
    return CWnd::Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(), parent, kId);
}

void PageList::Choose(size_t item)
{
    if (item >= Page::All().size())
        return;
    m_chosen = item;
    Invalidate();
    GetParent()->SendMessage(WM_COMMAND, MAKEWPARAM(kId, 0), (LPARAM)m_hWnd);
}

void PageList::OnPaint()
{
    CPaintDC dc(this);
    CRect client;
    GetClientRect(client);
    dc.FillSolidRect(client, kListColour);
    dc.SelectObject(&m_font);
    dc.SetTextColor(kTextColour);
    dc.SetBkMode(TRANSPARENT);
    for (size_t i = 0; i < Page::All().size(); ++i) {
        CRect item = ItemRect(i);
        if (i == m_chosen)
            dc.FillSolidRect(item, kChosenColour);
        item.left += 12;
        dc.DrawText(Page::All()[i]->title, -1, item, DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
    }
}

void PageList::OnLButtonDown(UINT, CPoint point)
{
    SetFocus();
    Choose(point.y / kItemHeight);
}

void PageList::OnKeyDown(UINT key, UINT, UINT)
{
    if (key == VK_UP)
        Choose(m_chosen - 1);
    else if (key == VK_DOWN)
        Choose(m_chosen + 1);
    else
        Default();
}

BEGIN_MESSAGE_MAP(Terminal, CFrameWnd)
    ON_COMMAND(PageList::kId, OnPageChosen)
    ON_WM_SETFOCUS()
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
    if (CWnd* page = CurrentPage())
        page->MoveWindow(PageList::kWidth, 0, client.Width() - PageList::kWidth, client.Height());
}

BOOL Terminal::PreTranslateMessage(MSG* message)
{
    if (message->message == WM_MOUSEWHEEL && message->hwnd == m_list.m_hWnd && CurrentPage()) {
        CurrentPage()->SetFocus(); // the list has nothing to turn
        message->hwnd = ::GetFocus();
    }
    if (!TurnsPage(*message))
        return CFrameWnd::PreTranslateMessage(message);
    const size_t count = Page::All().size();
    m_list.Choose((m_list.Chosen() + (message->wParam == VK_NEXT ? 1 : count - 1)) % count);
    if (CWnd* page = CurrentPage())
        page->SetFocus();
    return TRUE;
}

void Terminal::OnSetFocus(CWnd*)
{
    if (CWnd* page = CurrentPage())
        page->SetFocus();
}
