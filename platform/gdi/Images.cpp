// Pictures loaded from resources and files, and copied at another size.
#include "gdi/Icons.h"

#include "gdi/Context.h"
#include "kernel/WholeFiles.h"
#include "kernel/SystemFacts.h"
#include "win/kernel.h"

#include <algorithm>
#include <map>
#include <mutex>
#include <span>

using namespace gdi;

namespace {

typedef std::pair<const BYTE*, size_t> Bytes;

// Finds, loads and locks in one step. When there is no such resource the answer is a null pointer
// and 0 bytes, and sharedIcon takes that null as the sign to turn to the system's own pictures.
// The bytes belong to the module, so nobody frees them.
Bytes resource(HINSTANCE module, LPCSTR name, LPCSTR type)
{
    const HRSRC found = FindResource(module, name, type);
    const HGLOBAL loaded = found ? LoadResource(module, found) : nullptr;
    return loaded ? Bytes {static_cast<const BYTE*>(LockResource(loaded)), SizeofResource(module, found)} : Bytes {};
}

// Greys of a picture drawn for grey controls become the controls' colours of today.
struct Grey
{
    uint32_t drawn;
    int today; // COLOR_
};
constexpr Grey kSurfaces[] = {{0x808080, COLOR_3DSHADOW}, {0xC0C0C0, COLOR_3DFACE}, {0xDFDFDF, COLOR_3DLIGHT}};
constexpr Grey kButtons[] = {
    {0x000000, COLOR_BTNTEXT}, {0x808080, COLOR_BTNSHADOW}, {0xC0C0C0, COLOR_BTNFACE}, {0xFFFFFF, COLOR_BTNHIGHLIGHT}};

// Changes the colour table alone: the pixels keep their indexes and pick up the new colours when
// they are decoded. Only exact matches change, so with kSurfaces 0xC0C0C0 becomes COLOR_3DFACE
// while 0xC0C0C1 stays as drawn.
void followColours(Dib& dib, std::span<const Grey> greys)
{
    for (uint32_t& colour : std::span(dib.table).first(dib.colours)) {
        const auto grey = std::ranges::find(greys, colour, &Grey::drawn);
        if (grey != greys.end())
            colour = ToPixel(GetSysColor(grey->today));
    }
}

// The order of the table counts: a one-bit picture with white first and black second does not
// pass, and makeBitmap gives it 32 bits.
bool isBlackAndWhite(const Dib& dib)
{
    return dib.bits == 1 && dib.colours == 2 && dib.table[0] == kBlack && dib.table[1] == kWhite;
}

// `rows` may lie apart from the header, as in files.
HBITMAP makeBitmap(const BYTE* header, size_t bytes, size_t rowsAt, UINT flags, std::span<const Grey> greys = {})
{
    auto dib = Dib::Read(header, bytes);
    // rowsAt is compared first so that bytes - rowsAt cannot wrap around. What remains must hold
    // the whole image, because both branches below read the rows without another check.
    if (!dib || rowsAt > bytes || bytes - rowsAt < dib->imageBytes)
        return nullptr;
    // Has to come before either branch: Decode looks colours up in this table, CreateSection is
    // handed it, and isBlackAndWhite must judge the colours as they are after the change.
    followColours(*dib, flags & LR_LOADMAP3DCOLORS ? kSurfaces : greys);
    auto bitmap = std::make_unique<Bitmap>();
    const RECT all {0, 0, dib->size.cx, dib->size.cy};
    if (flags & LR_CREATEDIBSECTION) {
        // A negative height marks rows stored from the top. The section keeps the order of the
        // source this way, and its rows can be copied as one block.
        BITMAPINFOHEADER info {sizeof info, dib->size.cx, dib->topDown ? -dib->size.cy : dib->size.cy, 1,
                               WORD(dib->bits)};
        if (!bitmap->CreateSection(*dib, info))
            return nullptr;
        memcpy(bitmap->SectionBits(), header + rowsAt, dib->imageBytes);
    } else {
        if (!bitmap->Create(dib->size, flags & LR_MONOCHROME || isBlackAndWhite(*dib) ? 1 : 32))
            return nullptr;
        for (int y = 0; y < all.bottom; ++y)
            dib->Decode(dib->Row(header + rowsAt, y), 0, all.right, bitmap->pixels.Row(y));
        bitmap->hasAlpha = dib->bits == 32;
    }
    return static_cast<HBITMAP>(Register(std::move(bitmap)));
}

HBITMAP bitmapFromFile(LPCSTR name, UINT flags)
{
    const std::string file = kernel::ReadWholeFile(name);
    BITMAPFILEHEADER header;
    if (file.size() < sizeof header)
        return nullptr;
    memcpy(&header, file.data(), sizeof header);
    // bfOffBits counts from the start of the file, but makeBitmap counts from behind the file
    // header. An offset of 54 becomes 54 - 14 = 40, right behind a 40-byte info header. One below
    // 14 is refused, since the subtraction would wrap.
    if (header.bfType != 0x4D42 || header.bfOffBits < sizeof header) // "BM"
        return nullptr;
    return makeBitmap(reinterpret_cast<const BYTE*>(file.data()) + sizeof header, file.size() - sizeof header,
                      header.bfOffBits - sizeof header, flags);
}

HBITMAP bitmapFromResource(HINSTANCE module, LPCSTR name, UINT flags)
{
    // Without a module a number means one of the system's bitmaps first; an unknown number goes on
    // to the ordinary search.
    if (!module && IS_INTRESOURCE(name))
        if (const HBITMAP own = SystemBitmap(LOWORD(name)))
            return own;
    const auto [data, bytes] = resource(module, name, RT_BITMAP);
    const auto dib = Dib::Read(data, bytes);
    // In a resource the rows follow the header and colour table directly, so headerBytes is where
    // they begin.
    return dib ? makeBitmap(data, bytes, dib->headerBytes, flags) : nullptr;
}

// Takes the bitmap over: it comes back itself when the size already fits, otherwise it is deleted
// and a copy returned. A 0 keeps that side as it is. When copying fails the answer is null and the
// original is gone too.
HBITMAP resized(HBITMAP bitmap, int width, int height)
{
    BITMAP record {};
    GetObject(bitmap, sizeof record, &record);
    if ((!width || width == record.bmWidth) && (!height || height == record.bmHeight))
        return bitmap;
    const auto copy = static_cast<HBITMAP>(CopyImage(bitmap, IMAGE_BITMAP, width, height, 0));
    DeleteObject(bitmap);
    return copy;
}

// A resource's icon is loaded once and then shared, as the system's own are.
HICON sharedIcon(HINSTANCE module, LPCSTR name, bool isCursor, SIZE size)
{
    static std::mutex lock;
    static auto* const shared = new std::map<std::pair<const void*, int>, HICON>;
    const auto [data, bytes] = resource(module, name, isCursor ? RT_CURSOR : RT_ICON);
    // A resource is known by the address of its bytes and the width asked for. The system's own
    // have no bytes, so their number stands in for the address, with -1 for icons and -2 for
    // cursors: IDI_APPLICATION and IDC_ARROW are both 32512 and would otherwise be mixed up.
    const std::pair<const void*, int> key {data ? data : reinterpret_cast<const BYTE*>(name),
                                           data ? size.cx : -1 - isCursor};
    // Held from the search to the insertion, so that two threads asking for the same picture get
    // one handle.
    std::lock_guard guard(lock);
    const auto found = shared->find(key);
    if (found != shared->end())
        return found->second;
    std::unique_ptr<Icon> icon = data                              ? ReadIcon(data, bytes, size, isCursor)
                                 : module || !IS_INTRESOURCE(name) ? nullptr
                                 : isCursor                        ? SystemCursor(LOWORD(name))
                                                                   : SystemIcon(LOWORD(name));
    if (!icon)
        return nullptr;
    icon->isShared = true;
    return (*shared)[key] = Register(std::move(icon));
}

HICON copyIcon(HICON handle, int width, int height)
{
    const Icon* icon = Icon::Find(handle);
    if (!icon)
        return nullptr;
    auto copy = std::make_unique<Icon>(*icon);
    copy->isShared = false;
    // A 0 keeps the icon's own side. The limit of 1024 bounds the memory and keeps the products in
    // the loops below well within an int.
    copy->size = {width ? width : icon->size.cx, height ? height : icon->size.cy};
    if (copy->size.cx < 0 || copy->size.cy < 0 || copy->size.cx > 1024 || copy->size.cy > 1024)
        return nullptr;
    // The hot spot moves with the picture: x = 10 in a width of 32 becomes 15 in a width of 48.
    copy->hotSpot = {MulDiv(icon->hotSpot.x, copy->size.cx, icon->size.cx),
                     MulDiv(icon->hotSpot.y, copy->size.cy, icon->size.cy)};
    copy->colours.clear();
    copy->clear.clear();
    for (int y = 0; y < copy->size.cy; ++y) {
        for (int x = 0; x < copy->size.cx; ++x) {
            // Takes the nearest source pixel, rounded down, without mixing colours. From 32 rows
            // to 16, row 3 reads source row 3 * 32 / 16 = 6.
            const size_t i =
                size_t(y * icon->size.cy / copy->size.cy) * icon->size.cx + x * icon->size.cx / copy->size.cx;
            copy->colours.push_back(icon->colours[i]);
            copy->clear.push_back(icon->clear[i]);
        }
    }
    return Register(std::move(copy));
}

HICON loadIcon(HINSTANCE module, LPCSTR name, bool isCursor, int width, int height, UINT flags)
{
    const auto& facts = kernel::Facts();
    const SIZE size {width ? width : facts.icon, height ? height : facts.icon};
    HICON icon;
    if (flags & LR_LOADFROMFILE) {
        const std::string file = kernel::ReadWholeFile(name);
        icon = Register(ReadIcon(file.data(), file.size(), size, isCursor));
    } else {
        icon = sharedIcon(module, name, isCursor, size);
    }
    if (flags & LR_SHARED)
        return icon;
    // The caller gets a copy of its own that it may destroy, even when the loaded icon is shared.
    // The original sizes are passed on, so a 0 keeps the size of the picture that was found.
    const HICON fitted = copyIcon(icon, width, height);
    DestroyIcon(icon); // a shared one stays
    return fitted;
}

HBITMAP copyBitmap(HBITMAP handle, int width, int height, UINT flags)
{
    Bitmap* bitmap = Find<Bitmap>(handle);
    if (!bitmap)
        return nullptr;
    const SIZE own = bitmap->pixels.size;
    const int bits = flags & LR_MONOCHROME || bitmap->monochrome ? 1 : 32;
    auto made = std::make_unique<Bitmap>();
    if (!made->Create({width ? width : own.cx, height ? height : own.cy}, bits))
        return nullptr;
    const SIZE size = made->pixels.size;
    const auto copy = static_cast<HBITMAP>(Register(std::move(made)));
    const HDC from = CreateCompatibleDC(nullptr), to = CreateCompatibleDC(nullptr);
    const HGDIOBJ oldFrom = SelectObject(from, handle), oldTo = SelectObject(to, copy);
    // Two colours leave nothing to average, so one-bit copies drop pixels; the others are
    // smoothed.
    SetStretchBltMode(to, bits == 1 ? COLORONCOLOR : HALFTONE);
    StretchBlt(to, 0, 0, size.cx, size.cy, from, 0, 0, own.cx, own.cy, SRCCOPY);
    // Both bitmaps are selected out before the contexts go, which leaves the copy free for the
    // caller to select.
    SelectObject(from, oldFrom);
    SelectObject(to, oldTo);
    DeleteDC(from);
    DeleteDC(to);
    return copy;
}

}

// Passes no flags, because LR_LOADMAP3DCOLORS would put kSurfaces in the place of kButtons.
HBITMAP gdi::BitmapInButtonColours(const void* packed, size_t bytes)
{
    const auto dib = Dib::Read(packed, bytes);
    return dib ? makeBitmap(static_cast<const BYTE*>(packed), bytes, dib->headerBytes, 0, kButtons) : nullptr;
}

HANDLE LoadImage(HINSTANCE module, LPCSTR name, UINT kind, int width, int height, UINT flags)
{
    if (!name || width < 0 || height < 0 || (flags & LR_LOADFROMFILE && IS_INTRESOURCE(name)))
        return nullptr;
    if (kind == IMAGE_ICON || kind == IMAGE_CURSOR)
        return loadIcon(module, name, kind == IMAGE_CURSOR, width, height, flags);
    if (kind != IMAGE_BITMAP)
        return nullptr;
    const HBITMAP bitmap =
        flags & LR_LOADFROMFILE ? bitmapFromFile(name, flags) : bitmapFromResource(module, name, flags);
    return bitmap ? resized(bitmap, width, height) : nullptr;
}

HBITMAP LoadBitmap(HINSTANCE module, LPCSTR name)
{
    return static_cast<HBITMAP>(LoadImage(module, name, IMAGE_BITMAP, 0, 0, 0));
}
HICON LoadIcon(HINSTANCE module, LPCSTR name) { return loadIcon(module, name, false, 0, 0, LR_SHARED); }
HCURSOR LoadCursor(HINSTANCE module, LPCSTR name) { return loadIcon(module, name, true, 0, 0, LR_SHARED); }

HANDLE CopyImage(HANDLE image, UINT kind, int width, int height, UINT flags)
{
    if (width < 0 || height < 0)
        return nullptr;
    const bool isBitmap = kind == IMAGE_BITMAP;
    // Only when no size is asked for at all; a size equal to the present one still makes a copy.
    // The original is then not deleted, even with LR_COPYDELETEORG.
    if (flags & LR_COPYRETURNORG && !width && !height)
        return image;
    const HANDLE copy = isBitmap ? static_cast<HANDLE>(copyBitmap(static_cast<HBITMAP>(image), width, height, flags))
                                 : copyIcon(static_cast<HICON>(image), width, height);
    // The original goes only after a copy was made, so a failed call leaves the caller its
    // picture.
    if (copy && flags & LR_COPYDELETEORG)
        isBitmap ? DeleteObject(image) : DestroyIcon(static_cast<HICON>(image));
    return copy;
}
