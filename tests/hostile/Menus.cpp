/*
 * Puts a window with a popup menu on the page and keeps changing that menu, even while it may be
 * open. A left press or right release in WindowProc opens it, and the page's action runs Change(),
 * which refills, edits, restyles or destroys the same m_menu. Menu messages go on to the themed
 * base class, with Hear() sometimes run before and after, so both menu and window can change in
 * the middle of a message.
 */
#include "tests/hostile/Hostile.h"

#include "menus/ThemedMenus.h"

namespace {

// Opens its menu at any press, with and without notices, and hears all that there is to hear.
class MenuOwner : public WithThemedMenus<CWnd>
{
public:
    MenuOwner() { Fill(); }
    ~MenuOwner() override
    {
        // The window goes first, while m_menu and this class's WindowProc still exist. Draw mode
        // and alpha are static in CNewMenu and Change() alters them, so fixed values are put back
        // for later menus.
        DestroyWindow();
        CNewMenu::SetMenuDrawMode(CNewMenu::STYLE_XP);
        CNewMenu::SetAlpha(255);
    }
    void Fill()
    {
        m_menu.DestroyMenu();
        m_menu.CreatePopupMenu();
        // Below(5) gives 0 to 4 and the loop includes 0, so one to five entries are added; the
        // submenu loop stops before 0 and may add none.
        for (int i = Below(5); i >= 0; --i)
            Add(m_menu);
        for (int i = Below(3); i > 0; --i)
            if (CNewMenu* const sub = m_menu.AppendODPopupMenu("更多(&M)"))
                Add(*sub), Add(*sub);
    }
    void Change()
    {
        // Ids 1 to 6 are those Add() hands out, perhaps twice or not at all; a position of 0 to 5
        // may lie past the end.
        const UINT id = 1 + Below(6), position = Below(6);
        // A draw of 12 reaches the default, which leaves no menu until a later draw of 0 fills it
        // again.
        switch (Below(13)) {
        case 0: return Fill();
        case 1: return Add(m_menu);
        case 2: return void(m_menu.RemoveMenu("买入(&B)", static_cast<CNewMenu::ESeperator>(Below(4))));
        case 3: return void(m_menu.DeleteMenu(position, MF_BYPOSITION));
        case 4: return void(m_menu.ModifyODMenu(Below(2) ? "卖出(&S)" : nullptr, id, Below(2) ? Icon() : nullptr));
        case 5: return void(m_menu.SetMenuTitle("浦发银行", Below(128), Below(2) ? Icon() : nullptr));
        case 6: return void(m_menu.RemoveMenuTitle());
        case 7: return void(m_menu.CheckMenuRadioItem(1, 6, id, MF_BYCOMMAND));
        case 8: return void(m_menu.SetRadio(id, Below(2)));
        case 9: return void(CNewMenu::SetMenuDrawMode(Below(12)));
        case 10: return void(CNewMenu::SetAlpha(Below(2) ? 255 : 180));
        case 11: return void(m_menu.InsertMenuA(position, MF_BYPOSITION | MF_STRING, id, "撤单(&C)"));
        default: return void(m_menu.DestroyMenu());
        }
    }

private:
    static CBitmap* Icon()
    {
        static CBitmap icons[2];
        CBitmap& icon = icons[Below(2)];
        // Made at first use and static, so the bitmaps outlive the menus showing them: one is 16
        // by 16, the other 16 by 24.
        if (!icon.m_hObject)
            icon.CreateBitmap(16, &icon == icons ? 16 : 24, 1, 32, nullptr);
        return &icon;
    }
    static void Add(CNewMenu& menu)
    {
        if (Below(5))
            menu.AppendMenuA(MF_STRING | (Below(3) ? 0 : MF_GRAYED), 1 + Below(6), "买入(&B)\tF1", Icon());
        else if (Below(2))
            menu.AppendMenu(MF_STRING, 1 + Below(6), "查询(&Q)");
        else
            menu.AppendMenuA(0, 0, nullptr);
    }
    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
    {
        const StillThere here(this);
        switch (message) {
        case WM_LBUTTONDOWN:
        case WM_RBUTTONUP: {
            // Screen coordinates, as TrackPopupMenu needs; those in lParam are client ones.
            const CPoint at(GetMessagePos());
            Note("  the menu opens");
            return m_menu.TrackPopupMenu(TPM_RIGHTBUTTON | (Below(3) ? 0 : TPM_NONOTIFY), at.x, at.y, this);
        }
        case WM_INITMENUPOPUP:
        case WM_MEASUREITEM:
        case WM_DRAWITEM:
        case WM_MENUCHAR:
        case WM_MENUSELECT:
        case WM_EXITMENULOOP: {
            if (!Below(3))
                Hear();
            // Hear() may have ended this window, so the base class is called only if it is still
            // there.
            const LRESULT answer = here ? WithThemedMenus<CWnd>::WindowProc(message, wParam, lParam) : 0;
            if (!Below(3))
                Hear();
            return answer;
        }
        }
        return WithThemedMenus<CWnd>::WindowProc(message, wParam, lParam);
    }

    CNewMenu m_menu;
};

const Joins menu("menu", [](Page& page) {
    auto& owner = page.Add<MenuOwner>();
    owner.Create(nullptr, "", kShown, kPlace, &page, kControl);
    page.May([&] { owner.Change(); });
});

}
