#pragma once

#include "ZAMCommon.h"

// The picture is the clipboard's from now on. False: another program holds that, and the picture is gone.
inline bool PutOnClipboard(HWND owner, HBITMAP picture)
{
    if (!OpenClipboard(owner)) {
        DeleteObject(picture);
        return false;
    }
    EmptyClipboard();
    SetClipboardData(CF_BITMAP, picture);
    CloseClipboard();
    return true;
}
