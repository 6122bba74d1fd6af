#include "user/Clicks.h"

#include "user/Tree.h"

namespace user {
namespace {

struct LastClick
{
    HWND told;    // of the press
    HWND pressed; // what lay there: another window while the mouse is held; null when it was hidden since
    input::Button button;
    DWORD time;
    POINT at;
    int count; // of clicks in quick succession
} g_last;

UINT g_leftOver; // buttons whose press nobody heard of, a bit each

bool follows(const InputEvent& event)
{
    const auto& facts = kernel::Facts();
    const int slack = facts.doubleClickSlack / 2;
    return g_last.count && g_last.button == event.button
           && event.time - g_last.time <= static_cast<DWORD>(facts.doubleClickTime)
           && abs(event.at.x - g_last.at.x) <= slack && abs(event.at.y - g_last.at.y) <= slack;
}

HWND pressedBy(const InputEvent& event, HWND told) { return Shared().capture ? WindowFromPoint(event.at) : told; }

// What is kept for later use may stay visible without a size.
bool canBeSeen(const Window* window)
{
    for (const Window* w = window; w && w->parent; w = w->parent)
        if (!w->IsVisible() || IsRectEmpty(&w->place))
            return false;
    return window;
}

}

void NoteClick(const InputEvent& press, HWND told)
{
    const int before = follows(press) && g_last.told == told ? g_last.count : 0;
    g_last = {told, pressedBy(press, told), press.button, press.time, press.at, before + 1};
}

bool EndsDoubleClick(const InputEvent& press, HWND told)
{
    return g_last.count % 2 && g_last.told == told && follows(press);
}

bool IsLeftOver(const InputEvent& event, HWND told)
{
    const UINT button = 1u << static_cast<int>(event.button);
    if (event.what == InputEvent::ButtonUp) {
        const bool was = g_leftOver & button;
        g_leftOver &= ~button;
        return was;
    }
    if (event.what != InputEvent::ButtonDown)
        return false;
    g_leftOver &= ~button;
    if (follows(event) && g_last.pressed != pressedBy(event, told))
        g_leftOver |= button;
    return g_leftOver & button;
}

void NoteHidden()
{
    if (g_last.pressed && !canBeSeen(Find(g_last.pressed)))
        g_last.pressed = nullptr;
}

void input::ForgetClick() { g_last = {}; }
bool input::IsThirdClick() { return g_last.count == 3; }
}
