// Windows in the tree: classes to make them with, where they are, and moving many at once.
#pragma once

#include "ZAMCommon.h"

// Registers a class with these attributes unless it is there; its name, which tells them all.
CString RegisterWndClass(LPCSTR baseName, UINT style = CS_DBLCLKS, HCURSOR cursor = LoadCursor(nullptr, IDC_ARROW),
                         HBRUSH background = nullptr, HICON icon = nullptr);

// Pop-ups belong to their owners here.
bool IsWndInSubtree(HWND root, HWND window);
// Whether the window would show if the root did, which may not be up to it: keys go to no other.
bool IsShownWithin(HWND root, HWND window);
bool HoldsFocus(HWND); // it, or a window in it; pop-ups do not count
CRect PlaceInParent(HWND);

// For whoever opens a menu when this part of it is pressed: pressed once more, it has closed the menu, and that press,
// which still waits, would open it anew. The window may end meanwhile.
void ForgetPress(HWND, const CRect& part);

// Soon, if there is a window. For those that cover all when they paint: nothing is erased.
inline void Repaint(const CWnd& window)
{
    if (window.m_hWnd)
        InvalidateRect(window.m_hWnd, nullptr, FALSE);
}

// For destructors, as long as all parts are there. A window may be ending already when its host deletes the object:
// then the object lets go of it, and hears no more.
void EndWindow(CWnd&);

// Collects where windows go during a layout, and moves them in one step at the end of the block. One that is there
// already is left alone; a hidden one is shown.
class DeferWindow
{
public:
    DeferWindow() = default;
    ~DeferWindow() { Process(); }
    DeferWindow(const DeferWindow&) = delete;
    DeferWindow& operator=(const DeferWindow&) = delete;

    bool Add(HWND, const CRect& inParent, bool redraw);
    int Process(); // how many there were

private:
    struct Entry
    {
        HWND window;
        CRect rect;
        bool redraw;
    };
    std::vector<Entry> m_entries;
};
