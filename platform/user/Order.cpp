// Who stands above whom: topmost windows above all others, owned ones above their owners.
#include "user/Tree.h"

#include <algorithm>

namespace user {
namespace {

// Walks up the chain of owners, starting at the window itself. So a window counts as its own, and
// the loops that gather a family take in its head too.
bool isOwnedBy(const Window& w, const Window& owner)
{
    const Window* each = &w;
    while (each && each != &owner)
        each = each->owner;
    return each;
}

Window* lastTopmost()
{
    Window* last = nullptr;
    for (Window* w = Shared().desktop->first; w; w = w->next)
        if (w->exStyle & WS_EX_TOPMOST)
            last = w;
    return last;
}

bool isTopmost(const Window& w) { return w.exStyle & WS_EX_TOPMOST; }

// Puts w and what it owns right below `above`; with its owners, these follow below it.
void putFamily(Window& w, Window* above, bool withOwners)
{
    Window* root = &w;
    while (withOwners && root->owner)
        root = &TopLevel(*root->owner);
    std::vector<Window*> family;
    // Members on the other side of the topmost border stay where they are, so that a move cannot
    // mix the two bands.
    for (Window* each = Shared().desktop->first; each; each = each->next)
        if (isOwnedBy(*each, *root) && isTopmost(*each) == isTopmost(w))
            family.push_back(each);
    // What `w` owns must end up above its owners; stable, so that both groups keep their inner
    // order.
    std::stable_partition(family.begin(), family.end(), [&](auto* each) { return isOwnedBy(*each, w); });
    for (Window* each : family) {
        // The window to stand below may itself be about to leave the list. With A, B, C in order,
        // B moving and `above` at B, the place becomes the one below A.
        if (each == above)
            above = each->previous;
        Unlink(*each);
    }
    for (Window* each : family) {
        Link(*each, *Shared().desktop, above);
        above = each;
    }
}

void setTopmost(Window& w, bool topmost)
{
    for (Window* each = Shared().desktop->first; each; each = each->next)
        if (isOwnedBy(*each, w))
            each->exStyle = topmost ? each->exStyle | WS_EX_TOPMOST : each->exStyle & ~WS_EX_TOPMOST;
}

bool isAboveAllOthers(const Window& w)
{
    for (const Window* each = w.previous; each; each = each->previous)
        if (isTopmost(*each) == isTopmost(w) && !isOwnedBy(*each, w))
            return false;
    return true;
}

void reorderChild(Window& w, HWND after)
{
    Window& parent = *w.parent;
    Unlink(w);
    // Asked after the unlinking, so the lowest sibling cannot be `w` itself.
    Window* above = after == HWND_BOTTOM ? LowestSibling(parent) : Find(after);
    Link(w, parent, above);
}

}

bool IsInOrder(const Window& w, HWND after)
{
    if (after == w.handle)
        return true;
    if (after == HWND_BOTTOM)
        return !w.next;
    // Children know no topmost band: for them the three top values mean the same, being first.
    const bool child = !IsTopLevel(w);
    if (after == HWND_TOP)
        return child ? !w.previous : isAboveAllOthers(w);
    if (after == HWND_TOPMOST)
        return child ? !w.previous : isTopmost(w) && isAboveAllOthers(w);
    if (after == HWND_NOTOPMOST)
        return child ? !w.previous : !isTopmost(w);
    // A handle that leads to no sibling counts as in order, so that no move is tried.
    const Window* above = Find(after);
    return !above || above->parent != w.parent || w.previous == above;
}

void Reorder(Window& w, HWND after, bool withOwners)
{
    if (!IsTopLevel(w)) {
        reorderChild(w, after == HWND_TOPMOST || after == HWND_NOTOPMOST ? HWND_TOP : after);
        return;
    }
    // Comes first, because the choice of place below reads the new flag.
    if (after == HWND_TOPMOST || after == HWND_NOTOPMOST)
        setTopmost(w, after == HWND_TOPMOST);
    if (after == HWND_BOTTOM) {
        setTopmost(w, false);
        putFamily(w, LowestSibling(*Shared().desktop), false);
    } else if (after == HWND_TOP || after == HWND_TOPMOST || after == HWND_NOTOPMOST) {
        putFamily(w, isTopmost(w) ? nullptr : lastTopmost(), withOwners);
    } else if (Window* above = Find(after)) {
        // A normal window sent below a topmost one stops under the last topmost; a topmost one
        // sent below a normal one gives up its flag.
        if (isTopmost(*above) != isTopmost(w) && !isTopmost(w))
            above = lastTopmost();
        else if (isTopmost(w) && !isTopmost(*above))
            setTopmost(w, false);
        putFamily(w, above, false);
    }
}
}
