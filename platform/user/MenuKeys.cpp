// The keys while a menu is open.
#include "user/MenuTracking.h"

#include "user/KeyDetails.h"

#include <algorithm>

namespace user {
namespace {

constexpr int kAnswerClose = 1, kAnswerExecute = 2, kAnswerSelect = 3; // to WM_MENUCHAR, in the high word

// The key codes from End to Down follow each other: End, Home, Left, Up, Right, Down.
bool isArrow(WPARAM key) { return key >= VK_END && key <= VK_DOWN; } // with End and Home

// "&x" somewhere, while "&&" is one ampersand.
bool hasMnemonic(const std::string& text, char lower)
{
    // Going on two characters later skips the second ampersand of a pair, so "A&&B" has no
    // mnemonic B. An ampersand at the very end is passed over.
    for (size_t i = text.find('&'); i != text.npos && i + 1 < text.size(); i = text.find('&', i + 2))
        if (tolower(static_cast<BYTE>(text[i + 1])) == lower)
            return true;
    return false;
}

}

// A key that is held moves through the items. It may have opened the menu, so it chooses and closes nothing.
void MenuTracker::OnKey(const MSG& m)
{
    if (m.lParam & kHeldKey && !isArrow(m.wParam))
        return;
    m_byKey = true;
    if (!IsOpen()) {
        KeyBeside(m);
        return;
    }
    // Whoever handles this may end the menu, but GiveUp only hides the windows, so m_open[m_keyed]
    // still holds below.
    SendMessage(m_open[m_keyed]->Handle(), WM_KEYDOWN, m.wParam, m.lParam);
    // The first key shows the mnemonics in the open pop-ups, and Open hands the cleared flag to
    // later ones.
    if (std::exchange(m_hidesKeys, false))
        for (const auto& each : m_open)
            each->ShowKeys();
    const MenuWindow& menu = *m_open[m_keyed];
    const int selected = menu.Selected();
    switch (m.wParam) {
    // With nothing selected, Up starts behind the last item and so arrives at the last one.
    case VK_UP: Step(selected == kNoItem ? menu.Count() : selected, -1); break;
    case VK_DOWN: Step(selected, 1); break;
    case VK_HOME: Step(kNoItem, 1); break;
    case VK_END: Step(menu.Count(), -1); break;
    case VK_LEFT: GoLeft(); break;
    case VK_RIGHT: GoRight(); break;
    // With nothing selected, Return goes to the first item of a sub-menu, but ends the menu when
    // it is the first pop-up.
    case VK_RETURN: selected != kNoItem ? Execute(selected) : m_keyed ? SelectFirst() : void(m_over = true); break;
    case VK_ESCAPE: m_open.size() > 1 ? CloseFrom(m_open.size() - 1) : EscapeFirst(); break;
    case VK_MENU:
    case VK_F10: m_over = true; break;
    // Makes a character message of the key, which comes back through the loop to OnCharacter.
    default: TranslateMessage(&m);
    }
}

// To the next item that can be selected, round the ends.
void MenuTracker::Step(int from, int direction)
{
    const MenuWindow& menu = *m_open[m_keyed];
    const int count = menu.Count();
    // Looks at each item once, so a menu of separators alone changes nothing and an empty one
    // never divides by zero. Twice the count keeps the sum from going below zero: up from item 0
    // of 5 is (0 - 1 + 10) % 5 = 4.
    for (int steps = 1; steps <= count; ++steps)
        if (const int item = (from + steps * direction + 2 * count) % count; menu.CanBeSelected(item)) {
            GoTo(item);
            return;
        }
}

bool MenuTracker::Enter(int item)
{
    const size_t level = m_keyed;
    if (!OpenSub(level, item))
        return false;
    // When the sub-menu was open already, OpenSub leaves m_keyed as it was, so it is set here for
    // both cases.
    m_keyed = level + 1;
    SelectFirst();
    return true;
}

void MenuTracker::Execute(int item)
{
    GoTo(item);
    // Only an item that opens no sub-menu is chosen, and Choose still turns down disabled ones.
    if (!Enter(item))
        Choose(m_open[m_keyed]->Item(item));
}

void MenuTracker::GoRight()
{
    const MenuWindow& menu = *m_open[m_keyed];
    const int selected = menu.Selected();
    // Right tries in this order: into the sub-menu, to the first item, to the next column, and out
    // of the first pop-up to what stands beside it.
    if (Enter(selected))
        return;
    if (selected == kNoItem && m_keyed > 0) // opened by the pointer
        SelectFirst();
    else if (const int item = menu.Beside(selected, 1); item != kNoItem)
        GoTo(item);
    else
        GoBeside(1);
}

void MenuTracker::GoLeft()
{
    const MenuWindow& menu = *m_open[m_keyed];
    if (const int item = menu.Beside(menu.Selected(), -1); item != kNoItem)
        GoTo(item);
    else if (m_keyed > 0)
        CloseFrom(m_keyed);
    else
        GoBeside(-1);
}

void MenuTracker::OnCharacter(char typed)
{
    if (!IsOpen()) {
        CharacterBeside(typed);
        return;
    }
    const MenuWindow& menu = *m_open[m_keyed];
    const Letter letter = MeaningOf(typed, menu.Menu(), menu.Selected(), MF_POPUP);
    if (letter.closes)
        m_over = true;
    else if (letter.runs)
        Execute(letter.item);
    else if (letter.item != kNoItem)
        GoTo(letter.item);
}

// The letters of items that the owner draws are known to it alone: it is asked even when it wants to hear nothing else.
MenuTracker::Letter MenuTracker::MeaningOf(char typed, HMENU handle, int selected, UINT kind) const
{
    const auto lower = static_cast<char>(tolower(static_cast<BYTE>(typed)));
    std::vector<int> fitting;
    for (int i = 0; const MenuItem* item = FindMenuItem(handle, i); ++i)
        if (!(item->type & MF_OWNERDRAW) && hasMnemonic(item->text, lower))
            fitting.push_back(i);
    if (!fitting.empty()) {
        // Several items with one letter take turns and are only selected; a single one runs. If
        // items 1 and 4 fit, the letter leads from 1 to 4 and from 4 round to 1.
        const auto next = std::upper_bound(fitting.begin(), fitting.end(), selected);
        return {next == fitting.end() ? fitting[0] : *next, fitting.size() == 1};
    }
    // Control characters, such as that of Tab, are not put to the owner.
    if (static_cast<BYTE>(typed) < ' ')
        return {};
    const WPARAM question = MAKEWPARAM(static_cast<BYTE>(typed), kind);
    const LRESULT answer = SendMessage(m_owner, WM_MENUCHAR, question, reinterpret_cast<LPARAM>(handle));
    // The high word says what to do, the low word with which item. Any other answer means nothing.
    switch (HIWORD(answer)) {
    case kAnswerClose: return {kNoItem, false, true};
    case kAnswerExecute: return {LOWORD(answer), true};
    case kAnswerSelect: return {LOWORD(answer)};
    }
    return {};
}
}
