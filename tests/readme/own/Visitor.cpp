// Uses the program as a person does, once it waits for input: sorts by price, and reads what the list shows.
#include "grid/GridCtrl.h"

#include <cstdio>

#include <unistd.h>

// A timer started before the program's own window exists calls visit() once messages are being
// dispatched; visit() finds the list, clicks a heading, sends a new price and closes the frame.
// The first check that fails ends the process with status 1, so later steps may rely on earlier
// ones, as on a grid that was found.
static void check(bool holds, const char* what)
{
    if (holds)
        return;
    fprintf(stderr, "The README's program: %s\n", what);
    _exit(1);
}

static BOOL CALLBACK findGrid(HWND window, LPARAM found)
{
    auto* grid = dynamic_cast<CGridCtrl*>(CWnd::FromHandlePermanent(window));
    if (grid)
        *reinterpret_cast<CGridCtrl**>(found) = grid;
    return !grid;
}

static void CALLBACK visit(HWND, UINT, UINT_PTR timer, DWORD)
{
    // A timer repeats until it is killed, and the visit must happen once.
    KillTimer(nullptr, timer);
    CWnd* const frame = AfxGetMainWnd();
    CGridCtrl* grid = nullptr;
    EnumChildWindows(frame->m_hWnd, findGrid, reinterpret_cast<LPARAM>(&grid));
    check(grid, "it has no list");
    check(grid->GetItemText(0, 2) == "\xCF\xD6\xBC\xDB", "its texts are not GBK");

    check(CWnd::GetFocus() == grid, "no key reaches its list");

    CRect heading;
    grid->GetCellRect(0, 2, heading);
    const LPARAM point = MAKELPARAM(heading.CenterPoint().x, heading.CenterPoint().y);
    grid->SendMessage(WM_LBUTTONDOWN, MK_LBUTTON, point);
    grid->SendMessage(WM_LBUTTONUP, 0, point);
    const auto price = [&](int row) { return atof(grid->GetItemText(row, 2)); };
    check(price(1) > price(2) && price(2) > price(3), "a click on the heading does not sort by value");
    // The list is sorted by now, so the price has to find its record's present row.
    frame->SendMessage(WM_TIMER, 1, 0); // a new price
    check(grid->GetItemText(1, 0) == "600519" && price(1) >= 1700 && price(2) == 41.73, "a price goes to another row");

    CString text;
    check(text.LoadString(7) && text == "\xD5\xC7\xB7\xF9", "its resources are not found");
    frame->DestroyWindow(); // which ends the program
}

static const UINT_PTR g_timer = SetTimer(nullptr, 0, 50, visit);
