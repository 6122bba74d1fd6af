// One menu item being drawn: what all looks read, and what they do alike. Internal to menus/.
#pragma once

#include "menus/MenuColors.h"
#include "menus/MenuDrawing.h"
#include "menus/MenuSystem.h"
#include "menus/NewMenu.h"

// Callers may set these of an item in a menu bar, among its ODS_ states.
constexpr UINT ODS_PRESSED_BAR = 0x800, // pressed, and without a pop-up of its own
    ODS_VERTICAL_BAR = 0x8000;          // the bar runs downwards

class MenuItemPainter
{
public:
    // Pop-up items are drawn off screen; bars and separators in place.
    MenuItemPainter(CNewMenu&, LPDRAWITEMSTRUCT, CNewMenuItemData&, BOOL isMenuBar);
    MenuItemPainter(const MenuItemPainter&) = delete;
    MenuItemPainter& operator=(const MenuItemPainter&) = delete;

protected:
    ~MenuItemPainter() = default;
    bool Is(UINT state) const { return m_state & state; }
    bool IsRightToLeft() const { return m_record.m_nFlags & MFT_RIGHTORDER; }
    bool IsSystemCommand() const;
    CRect IconColumn() const;               // of a pop-up
    CRect TextArea() const;                 // beside it; in a bar the whole item
    CRect WithoutMargins(CRect text) const; // where a pop-up's text stands

    // --- rules that all looks follow ---
    void LightBarItem();      // what opens nothing yet is only hot
    void TakeDisabledLight(); // a disabled item lights up as SetSelectDisableMode says; else the keys see a frame
    bool IsKeyFramed() const { return m_keyFrame; }

    // --- texts ---
    UINT HidingFormat() const;                                // DT_HIDEPREFIX when the system hides mnemonics now
    void WriteText(const CRect& area, COLORREF, UINT format); // and the keys at the far side
    void WriteBarText(const CRect& area, COLORREF, UINT format);

    // --- icons and ticks ---
    bool HasIcon() const { return m_record.HasIcon(); }
    bool HasCheckImage() const; // the menu's own, in place of a tick
    void DrawCheckImage(CPoint);
    using enum CNewMenuIcons::Copy;
    void DrawIcon(CPoint, CNewMenuIcons::Copy);
    void DrawSilhouette(CPoint, COLORREF);
    struct Marks // the item's own pictures, or none
    {
        HBITMAP checked, unchecked;
        bool isRadio; // a dot in place of a tick
    };
    Marks ReadMarks() const;

    CNewMenu& m_menu;
    CNewMenuItemData& m_record;
    const DRAWITEMSTRUCT& m_item;
    const bool m_isBar;
    const CRect m_rect;
    int m_indent = 0; // of icons and texts at the left
    UINT m_state;     // ODS_
    bool m_keyFrame = false;

private:
    std::unique_ptr<CNewMemDC> m_offScreen;

protected:
    CDC& m_dc;
    const CSize m_cell; // of an icon
};
