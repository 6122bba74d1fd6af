/*
 * Lays out the buttons above the text and sends their commands to the page's handlers. It also
 * sees to it that Tab leaves the editor instead of being typed into it.
 */
#include "NotePage.h"

#include "windows/WindowHelpers.h"

BEGIN_MESSAGE_MAP(NotePage, TextPage)
    ON_COMMAND(kLink, OnLink)
    ON_COMMAND(kOpen, OnOpen)
    ON_COMMAND(kSave, OnSave)
END_MESSAGE_MAP()

void NotePage::AddBar(int x)
{
    // Each call moves x on by the button's width and 8 more: from 12 the buttons stand at 12, 84
    // and 156, and the message follows at 228.
    AddButton(x, kLink, "链接");
    AddButton(x, kOpen, "打开...");
    AddButton(x, kSave, "保存...");
    m_said.Create("", WS_CHILD | WS_VISIBLE | SS_NOPREFIX | SS_CENTERIMAGE, CRect(CPoint(x, kMargin), CSize(600, kRow)),
                  this, kSaid);
    m_said.SetFont(&m_font);
}

void NotePage::AddButton(int& x, UINT id, const char* text, int width)
{
    ::CreateWindowEx(0, "BUTTON", text, WS_CHILD | WS_VISIBLE | WS_TABSTOP, x, kMargin, width, kRow, m_hWnd,
                     reinterpret_cast<HMENU>(UINT_PTR(id)), nullptr, nullptr);
    GetDlgItem(id)->SetFont(&m_font);
    x += width + 8;
}

void NotePage::OnLink()
{
    Editor().SetLink();
    Editor().SetCurrentFontColor(CLR_DEFAULT, FALSE); // that of links, and later of other text
    Editor().SetFocus();
}

// Tab goes on from the text as it does from a button.
BOOL NotePage::PreTranslateMessage(MSG* message)
{
    if (message->message != WM_KEYDOWN || message->wParam != VK_TAB || GetKeyState(VK_CONTROL) < 0)
        return TextPage::PreTranslateMessage(message);
    // The focus may be deep inside the editor, so this climbs to the page's direct child, from
    // which the tab order is counted.
    HWND from = ::GetFocus();
    while (::GetParent(from) && ::GetParent(from) != m_hWnd)
        from = ::GetParent(from);
    const HWND next = ::GetNextDlgTabItem(m_hWnd, from, GetKeyState(VK_SHIFT) < 0);
    IsWndInSubtree(next, Editor()) ? Editor().SetFocus() : CWnd::FromHandle(next)->SetFocus();
    return TRUE;
}
