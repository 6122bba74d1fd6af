// A menu from its opening to the choice: a message loop that takes the pointer and the keys for itself, while windows
// go on painting and timers ringing. Private to user/.
//
// Whatever is called in between may end the owner, a menu or the loop. The objects of the open pop-ups live on until
// the loop looks again.
#pragma once

#include "user/MenuWindow.h"

#include <functional>
#include <memory>
#include <optional>

namespace user {

// Where a menu of this size opens: at the point, or where the screen ends first, on the other side of what it
// belongs to.
POINT PlaceMenu(SIZE, POINT, const RECT& beside, UINT align = TPM_LEFTALIGN);

class MenuTracker
{
public:
    MenuTracker(HWND owner, UINT flags, bool isSystem = false); // TPM_ flags; whether it is a window's system menu
    virtual ~MenuTracker();
    MenuTracker(const MenuTracker&) = delete;
    MenuTracker& operator=(const MenuTracker&) = delete;
    static MenuTracker* Current(); // null: no menu is open
    HWND Owner() const { return m_owner; }

    using Placing = std::function<POINT(SIZE)>;
    // Shows a pop-up until something is chosen or nothing will be. False: it could not be shown.
    bool Run(HMENU, const Placing&);
    std::optional<UINT> Chosen() const { return m_chosen; }
    void Repaint() const;
    void GiveUp(); // at once: the person is needed elsewhere

protected:
    // --- what may stand around the pop-ups: a menu bar ---
    virtual bool HasMore() const { return false; }     // the loop goes on without a pop-up
    virtual bool IsMine(POINT) const { return false; } // else a press there closes the menu and counts
    virtual void PointerBeside(const MSG&) {}
    virtual void KeyBeside(const MSG&) {} // while no pop-up is open
    virtual void CharacterBeside(char) {}
    virtual void GoBeside(int /*direction*/) {} // Left and Right lead out of the first pop-up
    virtual void EscapeFirst() { m_over = true; }

    void Hold(HWND captor); // who gets the pointer's messages; else the first pop-up
    void Loop();
    bool IsOpen() const { return !m_open.empty(); }
    bool Open(HMENU, int opener, const Placing&);
    void CloseFrom(size_t level);
    void SelectFirst() { Step(kNoItem, 1); }
    void Choose(const MenuItem*); // null: nothing

    LRESULT Tell(UINT message, WPARAM, LPARAM) const;
    void TellSelected(HMENU, int item) const;
    struct Letter // what a typed one means
    {
        int item = kNoItem;
        bool runs = false; // else it only selects
        bool closes = false;
    };
    Letter MeaningOf(char, HMENU, int selected, UINT kind) const; // kind: of the menu, for WM_MENUCHAR

    HWND m_owner;
    bool m_pressed = false; // within a menu; the press that opened a pop-up is none
    bool m_byKey = false;   // what was selected last
    bool m_over = false;

private:
    void LetGo();
    bool Goes();
    void TakeNext();
    bool Handle(const MSG&); // false: not the menu's business

    int LevelAt(POINT screen) const;      // -1: beside all of them
    int OpenerIn(size_t level) const;     // whose sub-menu is open
    bool OpenSub(size_t level, int item); // closes any other one; true when it is open
    void Select(size_t level, int item);

    void OnPointer(const MSG&);
    void OnWheel(size_t level, int turn);
    void OnMove(POINT);
    void OnTimer(size_t level, UINT_PTR);
    void OnKey(const MSG&);
    void OnCharacter(char);
    void GoTo(int item);
    void Step(int from, int direction);
    bool Enter(int item); // a sub-menu
    void Execute(int item);
    void GoLeft();
    void GoRight();

    static MenuTracker* s_current;
    MenuTracker* m_outer; // one whose notice runs a loop in which this one was opened
    UINT m_flags;
    bool m_isSystem;
    HCURSOR m_cursor;
    HWND m_captor = nullptr;
    std::vector<std::unique_ptr<MenuWindow>> m_open; // each opened by an item of the one before
    size_t m_keyed = 0;                              // in whose items the keys move
    POINT m_pointer;
    bool m_hidesKeys;
    std::optional<UINT> m_chosen; // a command
};
}
