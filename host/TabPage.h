// A page whose controls take Tab for themselves, or do not show that they have the focus: Tab goes through them in
// their order all the same, and a frame stands around the one that it reached.
#pragma once

#include "Page.h"
#include "windows/StillThere.h"
#include "windows/TabMark.h"

class TabPage : public PageWindow
{
public:
    using PageWindow::PageWindow;

protected:
    void Draw(CDC& dc, CRect) override { m_mark.Draw(&dc); }

    // A table in which Tab goes from cell to cell: Ctrl+Tab leaves it.
    virtual bool UsesTab(HWND) { return false; }

    BOOL PreTranslateMessage(MSG* message) override
    {
        const StillThere here(this);
        const bool isDown = message->message == WM_KEYDOWN,
                   isTab = (isDown || message->message == WM_KEYUP) && message->wParam == VK_TAB,
                   moves = isTab && isDown && (GetKeyState(VK_CONTROL) < 0 || !UsesTab(Focused()));
        if (moves)
            ::SetFocus(::GetNextDlgTabItem(m_hWnd, Focused(), GetKeyState(VK_SHIFT) < 0));
        if (!here)
            return TRUE;
        if (isTab) // also let go, when it came from beside the page
            m_mark.Put(Focused());
        else if (message->message == WM_LBUTTONDOWN || message->message == WM_RBUTTONDOWN)
            m_mark.Put(nullptr);
        else
            m_mark.Update();
        return moves || PageWindow::PreTranslateMessage(message);
    }

    TabMark m_mark {*this};

private:
    HWND Focused() const // the page's own window that is, or holds, what has the focus
    {
        HWND window = ::GetFocus();
        while (window && ::GetParent(window) != m_hWnd)
            window = ::GetParent(window);
        return window;
    }
};
