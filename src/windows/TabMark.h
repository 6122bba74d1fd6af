// The frame around the window that Tab reached: many kinds of windows do not show that they have the focus. It goes
// with the focus, and where that comes back by itself, the frame is there again. The page that holds the windows paints
// it beside them.
//
//     m_mark.Put(next->m_hWnd); // and null when the mouse is used
//     m_mark.Update();          // when the windows may have moved
//     m_mark.Draw(&dc);         // last, where the page paints itself
#pragma once

#include "windows/Hooks.h"

#include <functional>

class AFX_EXT_CLASS TabMark : private ActivityHook::INotify
{
public:
    // A page that scrolls tells how far it is; it paints in its document's coordinates.
    explicit TabMark(
        const CWnd& page, std::function<CPoint()> scrolled = [] { return CPoint(0, 0); });
    ~TabMark() { ActivityHook::Delete(this); }
    TabMark(const TabMark&) = delete;
    TabMark& operator=(const TabMark&) = delete;

    void Put(HWND window);
    void Update();
    void Draw(CDC*) const;
    CRect Place() const; // on the page's client area; empty unless the window is, or holds, what has the focus

private:
    void OnActive(bool, HWND) override { Update(); }
    void Repaint(CRect) const;

    const CWnd& m_page;
    const std::function<CPoint()> m_scrolled;
    HWND m_window = nullptr;
    CRect m_frame {0, 0, 0, 0}; // as it was painted, in the document
};
