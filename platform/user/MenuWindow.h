// One open pop-up: its window and what stands where in it. It shows; MenuTracking.cpp says what happens.
//
// The owner is asked for sizes and draws items. It may end its own window or the menu in any of these calls; the
// object stays until the tracking lets go of it, and `Lives()` says what became of the window.
//
// Private to user/.
#pragma once

#include "user/Menus.h"

namespace user {

constexpr int kNoItem = -1;

class MenuWindow
{
public:
    // `opener`: the item of the pop-up before that this one belongs to.
    MenuWindow(HWND owner, int opener, bool hidesKeys);
    ~MenuWindow(); // hides it, then destroys it
    MenuWindow(const MenuWindow&) = delete;
    MenuWindow& operator=(const MenuWindow&) = delete;

    HWND Handle() const { return m_window; }
    HMENU Menu() const { return m_menu; }
    int Opener() const { return m_opener; }
    bool Lives() const { return m_window && FindMenu(m_menu); }

    // Before it is shown: takes the menu, and asks the owner how large its items are.
    void Fill(HMENU);
    SIZE Size() const; // of the window
    void ShowAt(POINT screen);
    void Hide();

    int Count() const;
    const MenuItem* Item(int) const; // null: no such item any more
    bool CanBeSelected(int) const;   // separators cannot
    int Selected() const { return m_selected; }
    void Select(int item); // or kNoItem; paints at once
    void Reveal(int item); // scrolls it into view
    void ShowKeys();       // underlines the mnemonics from now on

    bool Covers(POINT screen) const;
    int ItemAt(POINT screen) const;
    RECT OnScreen(int item) const;
    int Beside(int item, int columns) const; // the item at about the same height so many columns on

    int ArrowAt(POINT screen) const; // -1 and 1: the strips at the top and the bottom that scroll; else 0
    bool Scroll(int pixels);         // false: at its end already

private:
    static LRESULT CALLBACK Procedure(HWND, UINT, WPARAM, LPARAM);
    static const ATOM s_class;

    struct Cell
    {
        RECT place; // in client points while nothing is scrolled
        int column;
        int shortcut = 0; // from its left edge
    };
    struct ItemSize
    {
        int text = 0, shortcut = 0; // of plain items: they stand in columns of their own
        int width = 0;              // of one that the owner draws
        int height = 0;
    };
    ItemSize Measure(int item) const;
    void LayOut(const std::vector<ItemSize>&);
    LRESULT Handle(HWND, UINT message, WPARAM, LPARAM);
    RECT Client() const;
    int Hidden() const; // pixels that do not fit; 0: nothing scrolls
    RECT Arrow(int direction) const;
    RECT Place(int item) const; // in client points
    void Paint(HDC, const RECT& stale) const;
    void PaintItem(HDC, int item, UINT action) const;
    void DrawByOwner(HDC, int item, const RECT& place, UINT action) const;
    void PaintArrows(HDC) const;
    void Repaint(int item) const;

    HWND m_window, m_owner;
    HMENU m_menu = nullptr;
    int m_opener, m_selected = kNoItem;
    bool m_hidesKeys;
    std::vector<Cell> m_cells; // one for each item
    std::vector<int> m_lines;  // between columns
    SIZE m_size {};            // of all items
    int m_scrolled = 0;
};
}
