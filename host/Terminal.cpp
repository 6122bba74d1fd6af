/*
 * Runs the main window: a list of pages on the left and the stage with the chosen one on the
 * right. Show, the page-turning keys and a click all pass through the list's selection message to
 * OnPageChosen, which makes a page when it is first chosen and then keeps it, hidden while another
 * shows. PreTranslateMessage shares out the keys and the wheel between list, page and terminal.
 * Focus given to the frame itself is passed on to the page, and several methods here rely on that.
 */
#include "Terminal.h"

#include "StartUp.h"
#include "drawing/Selected.h"

constexpr int kItemHeight = 25, kHeadingHeight = 23;

BEGIN_MESSAGE_MAP(PageList, CListBox)
    ON_WM_CTLCOLOR_REFLECT()
    ON_WM_LBUTTONUP()
    ON_WM_KEYDOWN()
END_MESSAGE_MAP()

BOOL PageList::Create(CWnd* parent)
{
    m_font.CreatePointFont(90, "宋体");
    constexpr DWORD kPlain = LBS_NOTIFY | LBS_OWNERDRAWVARIABLE | LBS_NOINTEGRALHEIGHT;
    if (!CListBox::Create(WS_CHILD | WS_VISIBLE | kPlain, CRect(), parent, kId))
        return FALSE;
    // The style does not sort, so an item's number is its index in Page::All() and in m_pages. It
    // does not keep strings either: DrawItem takes the title from the page.
    for (const Page* page : Page::All())
        AddString(page->title);
    return TRUE;
}

void PageList::Choose(size_t item)
{
    // SetCurSel sends no notice of its own, so the one a click would cause is sent here.
    // SendMessage waits: when Choose returns, the page has been changed.
    if (SetCurSel(static_cast<int>(item)) != LB_ERR)
        GetParent()->SendMessage(WM_COMMAND, MAKEWPARAM(kId, LBN_SELCHANGE), reinterpret_cast<LPARAM>(m_hWnd));
}

static bool beginsSection(size_t item)
{
    return !item || strcmp(Page::All()[item]->Section(), Page::All()[item - 1]->Section());
}

CRect PageList::ItemRect(size_t item) const
{
    CRect place;
    GetItemRect(static_cast<int>(item), place);
    // The first item of a section is 23 + 25 = 48 high, with the heading in its upper part; the
    // title, its ground and its frame keep to the lower 25.
    place.top = place.bottom - kItemHeight;
    return place;
}

void PageList::MeasureItem(LPMEASUREITEMSTRUCT item)
{
    item->itemHeight = kItemHeight + (beginsSection(item->itemID) ? kHeadingHeight : 0);
}

void PageList::DrawItem(LPDRAWITEMSTRUCT item)
{
    // An empty list is drawn with item -1, which as an unsigned number is beyond the end.
    if (item->itemID >= Page::All().size())
        return;
    CDC& dc = *CDC::FromHandle(item->hDC);
    const Page& page = *Page::All()[item->itemID];
    const CRect place = ItemRect(item->itemID);
    dc.FillRect(&item->rcItem, &m_ground);
    const Selected font(&dc, &m_font);
    dc.SetBkMode(TRANSPARENT);
    const auto write = [&](const char* text, CRect at, int indent, COLORREF colour) {
        at.left += indent;
        dc.SetTextColor(colour);
        dc.DrawText(text, -1, at, DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
    };
    if (beginsSection(item->itemID))
        write(page.Section(), CRect(0, item->rcItem.top + 4, kWidth, place.top), 8, RGB(134, 144, 162));
    if (item->itemState & ODS_SELECTED)
        dc.FillSolidRect(place, kBlue);
    if (item->itemState & ODS_FOCUS)
        dc.Draw3dRect(place, RGB(240, 205, 110), RGB(240, 205, 110));
    write(page.title, place, 18, RGB(224, 224, 224));
}

void PageList::OnLButtonUp(UINT flags, CPoint point)
{
    CListBox::OnLButtonUp(flags, point);
    GetParent()->SetFocus(); // which hands it to the page
}

void PageList::OnKeyDown(UINT key, UINT repeat, UINT flags)
{
    if (key == VK_TAB || key == VK_RETURN)
        GetParent()->SetFocus();
    else
        CListBox::OnKeyDown(key, repeat, flags);
}

BEGIN_MESSAGE_MAP(Terminal, CFrameWnd)
    ON_LBN_SELCHANGE(PageList::kId, OnPageChosen)
    ON_WM_CLOSE()
    ON_WM_SETFOCUS()
    ON_WM_ACTIVATE()
END_MESSAGE_MAP()

// Without a caption of its own: the machine's window, which it fills, has one.
BOOL Terminal::Create(const Page& first)
{
    InitGDIPlus(); // pies and charts draw smoothly
    // One empty place for each page, needed before Show chooses the first.
    m_pages.resize(Page::All().size());
    const CRect screen(0, 0, GetSystemMetrics(SM_CXSCREEN), GetSystemMetrics(SM_CYSCREEN));
    if (!CFrameWnd::Create(nullptr, "行情终端", WS_POPUP | WS_CLIPCHILDREN, screen) || !m_list.Create(this)
        || !m_stage.Create(this))
        return FALSE;
    // Layouts asked for while the frame was being made found no stage and did nothing.
    RecalcLayout();
    Show(first);
    ShowWindow(SW_SHOW);
    UpdateWindow();
    return TRUE;
}

void Terminal::Show(const Page& page)
{
    const auto& all = Page::All();
    // Looks for the address, so the page must be one from the list. For another, the index is past
    // the end, SetCurSel fails and nothing changes.
    m_list.Choose(std::find(all.begin(), all.end(), &page) - all.begin());
}

void Terminal::OnPageChosen()
{
    const size_t chosen = m_list.Chosen();
    // Noted first, since making or showing the page can move the focus.
    const bool isByKeys = GetFocus() == &m_list;
    if (!m_pages[chosen])
        m_pages[chosen] = Page::All()[chosen]->create(&m_stage);
    if (!m_pages[chosen]) {
        // Goes back to the page before, through this same method once more. When the failed page
        // is itself the shown one, choosing it again would never end.
        if (chosen != m_shown)
            m_list.Choose(m_shown);
        return;
    }
    m_shown = chosen;
    // Before the page is made visible, so it appears at its right size and place.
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
    // Not while a mouse button is down: scrolling would pull the control away from under the
    // pointer. m_seen stays as it was, so a call after the button is let go makes up for it.
    if (focus != m_seen && GetKeyState(VK_LBUTTON) >= 0 && GetKeyState(VK_RBUTTON) >= 0)
        m_stage.BringIntoSight(m_seen = focus);
}

// The wheel turns what the pointer is on, whatever has the focus.
bool Terminal::TurnWhatIsBelow(MSG& wheel)
{
    const HWND below = ::WindowFromPoint(wheel.pt);
    // A window that has captured the mouse, as in dragging, keeps the wheel.
    if (::GetCapture() || !::IsChild(m_hWnd, below))
        return false;
    // Also ends the second round: the walk below comes back to this method with wheel.hwnd already
    // the window under the pointer.
    if (below == wheel.hwnd || ::IsChild(below, wheel.hwnd) || ::IsChild(wheel.hwnd, below))
        return false;
    wheel.hwnd = below;
    // When nobody takes the message, false lets it be dispatched, now to the new window.
    return WalkPreTranslateTree(m_hWnd, &wheel);
}

// The list has no menu and no letters: what it gets of these is meant for the page.
bool Terminal::IsForPage(const MSG& message) const
{
    const bool isAlt = message.message == WM_SYSKEYDOWN && message.wParam != VK_MENU,
               isMenuKey = message.message == WM_KEYDOWN && message.wParam == VK_APPS;
    return message.hwnd == m_list.m_hWnd && (isAlt || isMenuKey);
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
        // If the focus did not leave the list, the message is not walked again, as it would come
        // back here without end.
        return message->hwnd != m_list.m_hWnd && WalkPreTranslateTree(m_hWnd, message);
    }
    if (TurnsPage(*message)) {
        const size_t count = Page::All().size();
        // Adding count - 1 goes one back without falling below 0: of 25 pages, 0 leads to (0 + 24)
        // % 25 = 24.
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
    // Tab goes through the page, Return presses its buttons, and so do Alt and a letter, wherever the focus is in it.
    CWnd* const page = CurrentPage();
    const bool isKey = message->message == WM_KEYDOWN, isTab = isKey && message->wParam == VK_TAB,
               presses = isKey && message->wParam == VK_RETURN && isPushButton(message->hwnd);
    return (isTab || presses || message->message == WM_SYSCHAR) && page && ::IsChild(page->m_hWnd, message->hwnd)
           && ::IsDialogMessage(page->m_hWnd, message);
}

void Terminal::OnClose()
{
    // MayGo can show a message box, and while that is open the terminal may be destroyed, and this
    // object with it. The handle is kept apart, and checked before members are touched again.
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
    // The window noted on leaving may be gone or on a hidden page by now; then the default
    // handling applies.
    if (state != WA_INACTIVE && ::IsChild(m_hWnd, m_focus) && ::IsWindowVisible(m_focus))
        ::SetFocus(m_focus);
    else
        CFrameWnd::OnActivate(state, other, minimized);
}
