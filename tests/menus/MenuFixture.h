// A window that shows themed menus, as a host's does.
#pragma once

#include "testing/Testing.h"

#include "menus/MenuColors.h"
#include "menus/MenuHook.h"
#include "menus/MenuSystem.h"
#include "menus/ThemedMenus.h"

using MenuOwner = WithThemedMenus<CWnd>;

// Base of the menu tests: a themed child of the host's window, 800 x 600 at its origin, and an
// empty popup. Settings of the menus are global, so the destructor puts them back for the next
// test.
class MenuTest : public DesktopTest
{
protected:
    MenuOwner owner;
    CNewMenu menu;

    MenuTest()
    {
        owner.Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(0, 0, 800, 600), &host, 1);
        menu.CreatePopupMenu();
        Pump();
    }
    ~MenuTest() override
    {
        // Comes first: a test may have left a pointer to one of its locals here.
        TheMenuSystem() = {};
        CNewMenu::SetMenuDrawMode(CNewMenu::STYLE_XP);
        CNewMenu::SetAlpha(255);
        CNewMenu::SetSelectDisableMode(TRUE);
        owner.DestroyWindow();
    }

    // Opens the menu at 100, 100 and does the steps; answers the chosen command.
    int Track(std::initializer_list<std::function<void()>> steps, CMenu* other = nullptr)
    {
        // Queued before the menu opens, as TrackPopupMenu returns only after it closes; one of the
        // steps therefore has to close it or choose.
        for (const auto& step : steps)
            Meanwhile(step);
        return (other ? other : &menu)->TrackPopupMenu(TPM_RETURNCMD | TPM_RIGHTBUTTON, 100, 100, &owner);
    }
    static void Close() { Press(VK_ESCAPE); }
    static HWND Popup() { return FindWindow("#32768", nullptr); } // the one on top

    // A picture of one colour.
    static void Fill(CBitmap& bitmap, CSize size, COLORREF colour)
    {
        CClientDC screen(nullptr);
        // Made for the screen, since one made for a fresh memory DC would be monochrome.
        bitmap.CreateCompatibleBitmap(&screen, size.cx, size.cy);
        CDC dc;
        dc.CreateCompatibleDC(&screen);
        CBitmap* const before = dc.SelectObject(&bitmap);
        dc.FillSolidRect(CRect(CPoint(0, 0), size), colour);
        dc.SelectObject(before);
    }
    static UINT Handle(const CMenu& sub) { return static_cast<UINT>(reinterpret_cast<UINT_PTR>(sub.m_hMenu)); }
};
