// A dialog's items by their ids, and the order in which the keyboard visits them.
#include "commctrl.h"

#include <algorithm>
#include <string>
#include <vector>

namespace {

struct Item
{
    HWND window;
    DWORD style;
    bool IsOpen() const { return style & WS_VISIBLE && !(style & WS_DISABLED); }
};

// Every control in its order; one that only holds others stands for them.
void collect(HWND parent, std::vector<Item>& items)
{
    for (HWND child = GetWindow(parent, GW_CHILD); child; child = GetWindow(child, GW_HWNDNEXT)) {
        const Item item {child, static_cast<DWORD>(GetWindowLong(child, GWL_STYLE))};
        if (GetWindowLong(child, GWL_EXSTYLE) & WS_EX_CONTROLPARENT && item.IsOpen())
            collect(child, items);
        else
            items.push_back(item);
    }
}

// The item itself, or the control that it is a part of.
size_t find(const std::vector<Item>& items, HWND dialog, HWND window)
{
    for (; window && window != dialog; window = GetParent(window))
        for (size_t i = 0; i < items.size(); ++i)
            if (items[i].window == window)
                return i;
    return items.size();
}

template <class Accepts> HWND nextAround(const std::vector<Item>& items, size_t start, bool previous, Accepts accepts)
{
    const size_t count = items.size();
    const bool outside = start >= count;
    if (outside) // then the first one comes next, or the last
        start = previous ? 0 : count - 1;
    for (size_t step = 1; step <= count; ++step) {
        const Item& item = items[(start + (previous ? count - step : step)) % count];
        if (item.IsOpen() && accepts(item))
            return item.window;
    }
    return nullptr;
}

}

HWND GetNextDlgTabItem(HWND dialog, HWND control, BOOL previous)
{
    std::vector<Item> items;
    collect(dialog, items);
    if (items.empty())
        return nullptr;
    return nextAround(items, find(items, dialog, control), previous,
                      [](const Item& i) { return i.style & WS_TABSTOP; });
}

// A group begins with the control that has WS_GROUP and ends before the next such one; texts and frames in it are
// passed.
HWND GetNextDlgGroupItem(HWND dialog, HWND control, BOOL previous)
{
    std::vector<Item> items;
    collect(dialog, items);
    size_t at = find(items, dialog, control);
    if (items.empty())
        return nullptr;
    if (at == items.size())
        at = 0;
    const auto begins = [](const Item& i) { return (i.style & WS_GROUP) != 0; };
    size_t first = at, end = at + 1;
    while (first > 0 && !begins(items[first]))
        --first;
    while (end < items.size() && !begins(items[end]))
        ++end;
    const std::vector<Item> group(items.begin() + first, items.begin() + end);
    const HWND next = nextAround(group, at - first, previous, [](const Item& i) {
        return !(SendMessage(i.window, WM_GETDLGCODE, 0, 0) & DLGC_STATIC);
    });
    return next ? next : control;
}

HWND GetDlgItem(HWND dialog, int id)
{
    for (HWND child = GetWindow(dialog, GW_CHILD); child; child = GetWindow(child, GW_HWNDNEXT))
        if (GetDlgCtrlID(child) == id)
            return child;
    return nullptr;
}

LRESULT SendDlgItemMessage(HWND dialog, int id, UINT message, WPARAM wParam, LPARAM lParam)
{
    const HWND item = GetDlgItem(dialog, id);
    return item ? SendMessage(item, message, wParam, lParam) : 0;
}

BOOL SetDlgItemText(HWND dialog, int id, LPCSTR text)
{
    const HWND item = GetDlgItem(dialog, id);
    return item && SetWindowText(item, text);
}

UINT GetDlgItemText(HWND dialog, int id, LPSTR text, int size)
{
    if (const HWND item = GetDlgItem(dialog, id))
        return GetWindowText(item, text, size);
    if (size > 0)
        *text = 0;
    return 0;
}

BOOL SetDlgItemInt(HWND dialog, int id, UINT value, BOOL isSigned)
{
    const auto text = isSigned ? std::to_string(static_cast<int>(value)) : std::to_string(value);
    return SetDlgItemText(dialog, id, text.c_str());
}

UINT GetDlgItemInt(HWND dialog, int id, BOOL* translated, BOOL isSigned)
{
    char text[32];
    GetDlgItemText(dialog, id, text, sizeof text);
    const char* start = text + strspn(text, " ");
    char* end = nullptr;
    const long long value = strtoll(start, &end, 10);
    const bool fits = isSigned ? value >= INT32_MIN && value <= INT32_MAX : value >= 0 && value <= UINT32_MAX;
    const bool good = end != start && !end[strspn(end, " ")] && fits;
    if (translated)
        *translated = good;
    return good ? static_cast<UINT>(value) : 0;
}

BOOL CheckDlgButton(HWND dialog, int id, UINT check)
{
    const HWND item = GetDlgItem(dialog, id);
    return item && (SendMessage(item, BM_SETCHECK, check, 0), TRUE);
}

UINT IsDlgButtonChecked(HWND dialog, int id)
{
    return static_cast<UINT>(SendDlgItemMessage(dialog, id, BM_GETCHECK, 0, 0));
}

BOOL CheckRadioButton(HWND dialog, int first, int last, int id)
{
    for (int each = std::min(first, last); each <= std::max(first, last); ++each)
        SendDlgItemMessage(dialog, each, BM_SETCHECK, each == id, 0);
    return TRUE;
}
