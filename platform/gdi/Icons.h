// Icons and cursors: a picture, where it is clear, and its hot spot.
#pragma once

#include "gdi/Objects.h"
#include "win/user.h"

#include <optional>

namespace gdi {

struct Icon
{
    SIZE size {};
    std::vector<uint32_t> colours; // laid over the target, or combined with it by exclusive or where it is clear
    std::vector<BYTE> clear;       // 1 where the target stays
    bool hasAlpha = false;         // the high bytes of the colours say how much they cover
    bool isCursor = false;
    POINT hotSpot {};
    bool isShared = false; // the system's own, or a resource's: never destroyed

    static Icon* Find(HICON icon) { return kernel::Find<Icon>(icon, kernel::Kind::Icon); }
};

HICON Register(std::unique_ptr<Icon>);

// The picture of an icon or cursor file that fits a size best. Nothing when the file is broken.
std::unique_ptr<Icon> ReadIcon(const void* file, size_t bytes, SIZE wanted, bool isCursor);

// The system's own, by IDI_ or IDC_ number; null for another one.
std::unique_ptr<Icon> SystemIcon(WORD number);
std::unique_ptr<Icon> SystemCursor(WORD number);
HBITMAP SystemBitmap(WORD number); // OBM_ numbers

// A packed picture whose black, greys and white are the parts of a button: in the buttons' colours of today.
HBITMAP BitmapInButtonColours(const void* packed, size_t bytes);
}
