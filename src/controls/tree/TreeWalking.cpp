// From item to item of the styled tree, and finding one by its text.
#include "controls/tree/XHtmlTree.h"

// Walks the tree in the order in which its items would stand if all were open: an item, then its
// children, then its next sibling. GetNextItem and GetPrevItem take single steps in that order,
// and FindItem goes round with them from a starting item. Branch and TopLevel return lists
// instead, so a caller can open, close or delete items while it works through them. Nothing is
// stored between calls; each answer comes from the control as it is now.
HTREEITEM CXHtmlTree::GetNextItem(HTREEITEM item) const
{
    if (const HTREEITEM child = item ? GetChildItem(item) : nullptr)
        return child;
    // Without children, the next item is the next sibling of the nearest ancestor that has one,
    // the item itself included.
    for (; item; item = GetParentItem(item))
        if (const HTREEITEM next = GetNextSiblingItem(item))
            return next;
    return nullptr;
}

// With A holding A1 and A2, and B after A, the item before B is A2, the one before A1 is A.
HTREEITEM CXHtmlTree::GetPrevItem(HTREEITEM item) const
{
    if (!item)
        return nullptr;
    const HTREEITEM previous = GetPrevSiblingItem(item);
    return previous ? GetLastItem(previous) : GetParentItem(item);
}

// The inner loop runs to the last sibling, the outer one goes down to its children. Null means the
// whole tree, and an item without children is its own last item.
HTREEITEM CXHtmlTree::GetLastItem(HTREEITEM item) const
{
    HTREEITEM last = item;
    for (HTREEITEM next = item ? GetChildItem(item) : GetRootItem(); next; next = GetChildItem(last))
        for (; next; next = GetNextSiblingItem(next))
            last = next;
    return last;
}

std::vector<HTREEITEM> CXHtmlTree::Branch(HTREEITEM branch) const
{
    std::vector<HTREEITEM> items;
    if (!branch) {
        for (HTREEITEM item = GetRootItem(); item; item = GetNextItem(item))
            items.push_back(item);
        return items;
    }
    for (HTREEITEM item = branch; item;) {
        items.push_back(item);
        HTREEITEM next = GetChildItem(item);
        // Climbs until a sibling turns up, but never past the branch itself, whose own siblings do
        // not belong to the list.
        for (; !next && item != branch; item = GetParentItem(item))
            next = GetNextSiblingItem(item);
        item = next;
    }
    return items;
}

std::vector<HTREEITEM> CXHtmlTree::TopLevel() const
{
    std::vector<HTREEITEM> items;
    for (HTREEITEM item = GetRootItem(); item; item = GetNextSiblingItem(item))
        items.push_back(item);
    return items;
}

int CXHtmlTree::GetIndentLevel(HTREEITEM item) const
{
    int level = 0;
    while (item && (item = GetParentItem(item)))
        ++level;
    return level;
}

BOOL CXHtmlTree::GetItemPath(HTREEITEM item, CStringArray& texts, CPtrArray& items) const
{
    texts.RemoveAll();
    items.RemoveAll();
    std::vector<HTREEITEM> path;
    for (HTREEITEM i = item ? item : GetRootItem(); i; i = GetParentItem(i))
        path.push_back(i);
    // The path was gathered from the item upwards; read backwards it starts at the top level, and
    // equal indexes in both arrays mean the same item.
    for (auto i = path.rbegin(); i != path.rend(); ++i) {
        texts.Add(GetItemText(*i));
        items.Add(*i);
    }
    return !path.empty();
}

HTREEITEM CXHtmlTree::IsOverItem(LPPOINT point) const
{
    CPoint at;
    if (point) {
        at = *point;
    } else {
        GetCursorPos(&at);
        ScreenToClient(&at);
    }
    return HitTest(at);
}

// Whether the text stands there, or only with `wholeWord` between other letters.
static bool Holds(const CString& text, const CString& sought, BOOL wholeWord)
{
    // Digits do not count as letters: as a whole word, "cat" is found in "cat9" but not in "cats"
    // or "cat_".
    const auto isLetter = [](char c) { return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || c == '_'; };
    for (int at = text.Find(sought); at >= 0; at = text.Find(sought, at + sought.GetLength())) {
        const int end = at + sought.GetLength();
        if (!wholeWord || !((at > 0 && isLetter(text[at - 1])) || (end < text.GetLength() && isLetter(text[end]))))
            return true;
    }
    return false;
}

HTREEITEM CXHtmlTree::FindItem(CString& text, BOOL matchCase, BOOL down, BOOL wholeWord, BOOL wrap, HTREEITEM start)
{
    if (text.IsEmpty())
        return nullptr;
    if (!start)
        start = GetSelectedItem();
    CString sought = text;
    if (!matchCase)
        sought.MakeLower();
    const auto next = [&](HTREEITEM from) { return down ? GetNextItem(from) : GetPrevItem(from); };
    const auto first = [&] { return down ? GetRootItem() : GetLastItem(nullptr); };
    HTREEITEM item = next(start);
    // A search without a starting item begins at the end of the tree and has seen everything after
    // one pass. Letting it wrap would bring it round again, with no start to stop at.
    bool mayWrap = wrap && start;
    if (!item)
        item = first();
    while (item && item != start) {
        CString words = GetItemText(item);
        if (!matchCase)
            words.MakeLower();
        if (Holds(words, sought, wholeWord) && IsFindValid(item))
            return item;
        item = next(item);
        // The exchange allows one wrap only; after it, the loop ends on reaching start, which is
        // itself not examined.
        if (!item && std::exchange(mayWrap, false))
            item = first();
    }
    return nullptr;
}
