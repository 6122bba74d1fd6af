// Tips and help of the extended grid's parts: each says which of its cells lies under a point.
#pragma once

#include "ZAMCommon.h"

// A tip opens once the pointer rests on a cell; on the next one it goes. `last` is the part's memory of it.
struct SheetTip
{
    int col = -2;
    long row = -2;

    INT_PTR HitTest(const CWnd& part, int onCol, long onRow, TOOLINFO* tool)
    {
        const bool isNew = col != onCol || row != onRow;
        col = onCol, row = onRow;
        if (isNew) {
            CWnd::CancelToolTips();
            return -1;
        }
        tool->uFlags = 0xC0000000 | TTF_IDISHWND; // also without a button, and always
        tool->hwnd = part.m_hWnd;
        tool->uId = reinterpret_cast<UINT_PTR>(part.m_hWnd);
        tool->lpszText = LPSTR_TEXTCALLBACK;
        return 1;
    }

    // Several lines, soon, and for as long as the pointer rests.
    static void StayLong(HWND tip)
    {
        constexpr int kLong = 32767, kSoon = 200;
        SendMessage(tip, TTM_SETMAXTIPWIDTH, 0, kLong);
        SendMessage(tip, TTM_SETDELAYTIME, TTDT_AUTOPOP, kLong);
        SendMessage(tip, TTM_SETDELAYTIME, TTDT_INITIAL, kSoon);
        SendMessage(tip, TTM_SETDELAYTIME, TTDT_RESHOW, kSoon);
    }
};
