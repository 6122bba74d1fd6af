// What a window does that shows CNewMenu menus: it hands three messages on, so that items added by plain calls join the
// look, sub-menus are measured and their letters work.
//
//     class QuotePage : public WithThemedMenus<CWnd> // its message map names this base, too
#pragma once

#include "menus/NewMenu.h"
#include "windows/StillThere.h"

template <class Window> class WithThemedMenus : public Window
{
public:
    using Window::Window;

protected:
    void OnInitMenuPopup(CMenu* menu, UINT index, BOOL isSystem)
    {
        const StillThere here(this);
        this->Default();
        if (here)
            CNewMenu::OnInitMenuPopup(this->m_hWnd, menu, index, isSystem);
    }
    void OnMeasureItem(int id, LPMEASUREITEMSTRUCT item)
    {
        if (!CNewMenu::OnMeasureItem(this->GetCurrentMessage()))
            Window::OnMeasureItem(id, item);
    }
    LRESULT OnMenuChar(UINT letter, UINT flags, CMenu* menu)
    {
        return CNewMenu::FindKeyboardShortcut(letter, flags, menu);
    }
    DECLARE_MESSAGE_MAP()
};

BEGIN_TEMPLATE_MESSAGE_MAP(WithThemedMenus, Window, Window)
    ON_WM_INITMENUPOPUP()
    ON_WM_MEASUREITEM()
    ON_WM_MENUCHAR()
END_MESSAGE_MAP()
