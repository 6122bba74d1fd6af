// The list box's items: adding, sorting, finding and removing them.
#include "controls/ListBox.h"

namespace controls {

ListBox::Answer ListBox::OnItems(UINT message, WPARAM wParam, LPARAM lParam)
{
    const int item = static_cast<int>(wParam);
    switch (message) {
    case LB_ADDSTRING: {
        Item added;
        if (HasTexts() && lParam)
            added.text = reinterpret_cast<const char*>(lParam);
        // `added` only serves SortedPlace for comparing; Insert makes the item that is kept from
        // lParam again.
        added.data = HasTexts() ? 0 : lParam;
        return Insert(Has(LBS_SORT) ? SortedPlace(added) : Count(), lParam);
    }
    case LB_INSERTSTRING:
        if (item > Count())
            return LB_ERR;
        // A negative place appends. LBS_SORT is not looked at here, so the caller's place holds
        // even in a sorted list.
        return Insert(item < 0 ? Count() : item, lParam);
    case LB_DELETESTRING: return Remove(item);
    case LB_RESETCONTENT:
        RemoveAll();
        UpdateBar();
        Repaint();
        return LB_OKAY;
    case LB_GETCOUNT: return Count();
    case LB_GETTEXTLEN:
        // Without texts the answer is the size of the data value, which is what CopyText writes
        // for LB_GETTEXT.
        return !IsItem(item) ? LB_ERR : HasTexts() ? LRESULT(m_items[item].text.size()) : LRESULT(sizeof(ULONG_PTR));
    case LB_GETTEXT: return IsItem(item) ? CopyText(item, reinterpret_cast<char*>(lParam)) : LB_ERR;
    case LB_GETITEMDATA: return IsItem(item) ? LRESULT(m_items[item].data) : LB_ERR;
    case LB_SETITEMDATA:
        if (!IsItem(item))
            return LB_ERR;
        m_items[item].data = lParam;
        return LB_OKAY;
    case LB_FINDSTRING:
    case LB_FINDSTRINGEXACT: return Find(item, reinterpret_cast<const char*>(lParam), message == LB_FINDSTRINGEXACT);
    case LB_SELECTSTRING: {
        const int found = Find(item, reinterpret_cast<const char*>(lParam), false);
        // Sent as a message, so the rules of LB_SETCURSEL hold and its answer is passed on.
        return found < 0 ? LB_ERR : SendMessage(m_window, LB_SETCURSEL, found, 0);
    }
    default: return {};
    }
}

int ListBox::Insert(int at, LPARAM textOrData)
{
    Item item;
    if (HasTexts())
        item.text = textOrData ? reinterpret_cast<const char*>(textOrData) : "";
    else
        item.data = textOrData;
    m_items.insert(m_items.begin() + at, std::move(item));
    // The indexes follow their items: with 3 current, adding at 1 or at 3 makes it 4. None stays
    // -1, as `at` is not negative.
    if (m_current >= at)
        ++m_current;
    if (m_anchor >= at)
        ++m_anchor;
    if (Has(LBS_OWNERDRAWVARIABLE)) {
        // The item must already be in the list, since its data goes along with the question. The
        // owner may change the list while answering, so the place is checked again before the
        // height is stored.
        const int height = MeasuredHeight(at);
        if (!IsItem(at))
            return LB_ERR; // the owner emptied the list meanwhile
        m_items[at].height = height;
    }
    UpdateBarLater();
    // The row behind the last whole one may show in part. With the top at 10 and 5 items fitting,
    // adding at 15 repaints and adding at 16 does not.
    if (at <= m_top + FitsFrom(m_top))
        Repaint();
    return at;
}

int ListBox::MeasuredHeight(int item) const
{
    MEASUREITEMSTRUCT measure {};
    measure.CtlType = ODT_LISTBOX;
    measure.CtlID = GetDlgCtrlID(m_window);
    measure.itemID = item;
    // The height of the font is filled in beforehand and stands if the owner leaves it alone.
    measure.itemHeight = Measuring(Font()).Height();
    measure.itemData = IsItem(item) ? m_items[item].data : 0;
    SendMessage(Owner(), WM_MEASUREITEM, measure.CtlID, reinterpret_cast<LPARAM>(&measure));
    return std::max<int>(1, measure.itemHeight);
}

bool ListBox::IsBefore(const Item& a, const Item& b) const
{
    if (HasTexts())
        return lstrcmpi(a.text.c_str(), b.text.c_str()) < 0;
    COMPAREITEMSTRUCT compare {};
    compare.CtlType = ODT_LISTBOX;
    compare.CtlID = GetDlgCtrlID(m_window);
    compare.hwndItem = m_window;
    // No places are given, as the new item has none yet; the owner has to compare by the data.
    compare.itemID1 = compare.itemID2 = static_cast<UINT>(-1);
    compare.itemData1 = a.data;
    compare.itemData2 = b.data;
    return static_cast<int>(SendMessage(Owner(), WM_COMPAREITEM, compare.CtlID, reinterpret_cast<LPARAM>(&compare)))
           < 0;
}

// Behind its equals.
int ListBox::SortedPlace(const Item& item) const
{
    // Halves the range until one place is left, which needs a list already in order. For "b" in a,
    // b, b, c: the middle 2 is not greater, so from becomes 3; the middle 3 is greater, so to
    // becomes 3, and 3 is returned.
    int from = 0, to = Count();
    while (from < to) {
        const int middle = (from + to) / 2;
        if (IsBefore(item, m_items[middle]))
            to = middle;
        else
            from = middle + 1;
    }
    return from;
}

// Must be called while the item is still in the list, because its data is read from there.
void ListBox::TellRemoved(int item) const
{
    if (!IsOwnerDrawn())
        return;
    DELETEITEMSTRUCT removed {};
    removed.CtlType = ODT_LISTBOX;
    removed.CtlID = GetDlgCtrlID(m_window);
    removed.itemID = item;
    removed.hwndItem = m_window;
    removed.itemData = m_items[item].data;
    SendMessage(Owner(), WM_DELETEITEM, removed.CtlID, reinterpret_cast<LPARAM>(&removed));
}

int ListBox::Remove(int item)
{
    if (!IsItem(item))
        return LB_ERR;
    TellRemoved(item);
    // The owner may have changed the list while being told, so the index has to be checked again
    // before erasing.
    if (!IsItem(item))
        return Count();
    m_items.erase(m_items.begin() + item);
    // A single selection goes with its item. Where several can be selected, the keys move to the
    // item before: removing 3 while it is current leaves 2. Items behind the removed one count one
    // less.
    if (m_current == item && !IsMultiple())
        m_current = -1;
    else if (m_current >= item && m_current > 0)
        --m_current;
    // A shorter list may no longer fill the window from the old top.
    m_top = std::min(m_top, LastTop());
    UpdateBar();
    Repaint();
    return Count();
}

void ListBox::RemoveAll()
{
    // Count() is asked on every round because the owner may shorten the list while being told. The
    // bar and the repainting are left to the caller.
    for (int item = Count() - 1; item >= 0 && item < Count(); --item)
        TellRemoved(item);
    m_items.clear();
    m_current = m_anchor = -1;
    m_top = m_scrolled = 0;
}

// From the item behind `after` to the last, and on from the first; whatever the case of the letters.
int ListBox::Find(int after, const char* text, bool whole) const
{
    if (!HasTexts() || !text)
        return LB_ERR;
    const size_t length = strlen(text);
    const auto matches = [&](const std::string& candidate) {
        // A candidate no longer than the text can only match as a whole: "Be" finds "Berlin", but
        // "Berlin" does not find "Be".
        if (whole || candidate.size() <= length)
            return candidate.size() == length && lstrcmpi(candidate.c_str(), text) == 0;
        return lstrcmpi(candidate.substr(0, length).c_str(), text) == 0;
    };
    // The item `after` itself comes last: of five items, after 2 the order is 3, 4, 0, 1, 2. An
    // index outside the list, such as -1, begins at 0.
    const int start = IsItem(after) ? after + 1 : 0;
    for (int i = 0; i < Count(); ++i) {
        const int item = (start + i) % Count();
        if (matches(m_items[item].text))
            return item;
    }
    return LB_ERR;
}

LRESULT ListBox::CopyText(int item, char* to) const
{
    const Item& from = m_items[item];
    if (!HasTexts()) {
        memcpy(to, &from.data, sizeof from.data);
        return sizeof from.data;
    }
    // The closing zero is copied but not counted in the answer, so the buffer needs one byte more
    // than LB_GETTEXTLEN says.
    memcpy(to, from.text.c_str(), from.text.size() + 1);
    return static_cast<LRESULT>(from.text.size());
}
}
