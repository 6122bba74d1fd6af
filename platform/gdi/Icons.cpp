/*
 * Makes, copies, describes, draws and destroys icons and cursors, which share one type and one
 * kind of handle. An Icon holds a colour and a clear flag for each pixel. New ones go through
 * `Register`, after which the handle stands for the object until DestroyIcon takes it out and
 * deletes it. For drawing, DrawIconEx settles the size and place, `draw` stretches the picture
 * over it and `over` mixes one pixel.
 */
#include "gdi/Icons.h"

#include "gdi/Context.h"
#include "kernel/SystemFacts.h"

namespace gdi {

HICON Register(std::unique_ptr<Icon> icon)
{
    // The pointer is released after a handle exists. If registering fails, the icon is still owned
    // here and is freed on return.
    const HANDLE handle = icon ? kernel::Register(kernel::Kind::Icon, icon.get()) : nullptr;
    if (handle)
        icon.release();
    return static_cast<HICON>(handle);
}

namespace {

constexpr UINT kSystemSize = 8; // DI_DEFAULTSIZE

// One pixel of an icon over one of the target.
uint32_t over(const Icon& icon, size_t i, uint32_t below, UINT parts)
{
    const uint32_t colour = icon.colours[i];
    if (icon.hasAlpha) {
        // The two weights sum to 255, and 127 rounds to the nearest. Colour 200 at alpha 128 over
        // 100 gives (25600 + 12700 + 127) / 255 = 150. `parts` plays no role for such icons.
        const uint32_t own = colour >> 24, rest = 255 - own;
        uint32_t pixel = 0;
        for (int shift = 0; shift < 24; shift += 8)
            pixel |= ((colour >> shift & 0xFF) * own + (below >> shift & 0xFF) * rest + 127) / 255 << shift;
        return pixel;
    }
    // First the mask, then an exclusive or with the colour. Where the icon is clear, black leaves
    // the target as it is and white inverts it; elsewhere the target is blanked first, so the
    // colour comes out unchanged.
    const uint32_t kept = parts & DI_MASK ? (icon.clear[i] ? below : 0) : below;
    return (parts & DI_IMAGE ? kept ^ colour : kept) & 0xFFFFFF;
}

void draw(Context& dc, const Icon& icon, const RECT& place, UINT parts)
{
    const Canvas canvas(dc, place);
    canvas.EachPart([&](const RECT& part) {
        for (int y = part.top; y < part.bottom; ++y) {
            const size_t row = size_t(int64_t(y - place.top) * icon.size.cy / Height(place)) * icon.size.cx;
            for (int x = part.left; x < part.right; ++x) {
                // A reference: the old value goes into the mix before the new one replaces it.
                uint32_t& pixel = canvas.Target().At(x, y);
                pixel = over(icon, row + size_t(int64_t(x - place.left) * icon.size.cx / Width(place)), pixel, parts);
                if (dc.IsMonochrome())
                    pixel = dc.PixelOf(ToColour(pixel));
            }
        }
    });
}

HBITMAP maskOf(const Icon& icon)
{
    const HBITMAP handle = CreateBitmap(icon.size.cx, icon.size.cy, 1, 1, nullptr);
    if (Bitmap* bitmap = Find<Bitmap>(handle))
        for (size_t i = 0; i < icon.clear.size(); ++i)
            bitmap->pixels.first[i] = icon.clear[i] ? kWhite : kBlack;
    return handle;
}

HBITMAP coloursOf(const Icon& icon)
{
    const HBITMAP handle = CreateBitmap(icon.size.cx, icon.size.cy, 1, 32, nullptr);
    // Without a bitmap the null handle is passed on, and GetIconInfo deals with it.
    if (Bitmap* bitmap = Find<Bitmap>(handle)) {
        std::copy(icon.colours.begin(), icon.colours.end(), bitmap->pixels.first);
        bitmap->hasAlpha = icon.hasAlpha;
    }
    return handle;
}

}
}

using namespace gdi;

HICON CreateIconIndirect(const ICONINFO* info)
{
    Bitmap* mask = info ? Find<Bitmap>(info->hbmMask) : nullptr;
    if (!mask)
        return nullptr;
    Bitmap* colours = Find<Bitmap>(info->hbmColor);
    auto icon = std::make_unique<Icon>();
    // Without colours, the mask holds both halves, one above the other.
    icon->size = colours ? colours->pixels.size : SIZE {mask->pixels.size.cx, mask->pixels.size.cy / 2};
    icon->isCursor = !info->fIcon;
    icon->hotSpot =
        info->fIcon ? POINT {icon->size.cx / 2, icon->size.cy / 2} : POINT {LONG(info->xHotspot), LONG(info->yHotspot)};
    // Both bitmaps are fetched before the loop reads their pixels directly.
    mask->Fetch({0, 0, mask->pixels.size.cx, mask->pixels.size.cy});
    if (colours)
        colours->Fetch({0, 0, icon->size.cx, icon->size.cy});
    // The mask may be smaller than the colours; pixels beyond it count as not clear. Without
    // colours its upper half is the mask: one of 32 by 64 makes an icon of 32 by 32, with colours
    // from row 32 on.
    const SIZE covered = {mask->pixels.size.cx, colours ? mask->pixels.size.cy : icon->size.cy};
    for (int y = 0; y < icon->size.cy; ++y) {
        for (int x = 0; x < icon->size.cx; ++x) {
            const bool isMasked = x < covered.cx && y < covered.cy && mask->pixels.At(x, y) & 0xFFFFFF;
            const uint32_t colour = colours ? colours->pixels.At(x, y) : mask->pixels.At(x, y + icon->size.cy);
            icon->clear.push_back(isMasked);
            // The top byte is kept when the bitmap is marked as having alpha. One pixel where it
            // is not 0 then makes the whole icon blend by alpha.
            icon->colours.push_back(colours && colours->hasAlpha ? colour : colour & 0xFFFFFF);
            icon->hasAlpha |= icon->colours.back() >> 24 != 0;
        }
    }
    return Register(std::move(icon));
}

BOOL GetIconInfo(HICON handle, ICONINFO* info)
{
    const Icon* icon = Icon::Find(handle);
    if (!icon || !info)
        return FALSE;
    *info = {!icon->isCursor, DWORD(icon->hotSpot.x), DWORD(icon->hotSpot.y), maskOf(*icon), coloursOf(*icon)};
    // The caller gets both bitmaps and has to delete them. If one could not be made, the other is
    // given up too, so that a failed call leaves none behind.
    if (info->hbmMask && info->hbmColor)
        return TRUE;
    DeleteObject(info->hbmMask);
    DeleteObject(info->hbmColor);
    return FALSE;
}

HICON CopyIcon(HICON handle)
{
    const Icon* icon = Icon::Find(handle);
    if (!icon)
        return nullptr;
    auto copy = std::make_unique<Icon>(*icon);
    // The copy belongs to the caller even if the source was shared; with the flag left on,
    // DestroyIcon would not free it.
    copy->isShared = false;
    return Register(std::move(copy));
}

BOOL DestroyIcon(HICON handle)
{
    Icon* icon = Icon::Find(handle);
    if (!icon)
        return FALSE;
    // Shared icons stay alive, yet the caller is told of success.
    if (icon->isShared)
        return TRUE;
    // The handle goes first, so that it does not lead to a deleted object.
    kernel::Unregister(handle);
    delete icon;
    return TRUE;
}

BOOL DestroyCursor(HCURSOR cursor) { return DestroyIcon(cursor); }

BOOL DrawIcon(HDC dc, int x, int y, HICON icon)
{
    return DrawIconEx(dc, x, y, icon, 0, 0, 0, nullptr, DI_NORMAL | kSystemSize);
}

BOOL DrawIconEx(HDC handle, int x, int y, HICON iconHandle, int width, int height, UINT, HBRUSH brush, UINT flags)
{
    Context* dc = Context::Find(handle);
    const Icon* icon = Icon::Find(iconHandle);
    if (!dc || !icon)
        return FALSE;
    // A size given by the caller wins, then the system's size if the flag asks for it, then the
    // icon's own. Width and height are settled separately.
    const int own = flags & kSystemSize ? kernel::Facts().icon : 0;
    width = width ? width : own ? own : icon->size.cx;
    height = height ? height : own ? own : icon->size.cy;
    // The sums are formed in 64 bits, so a place near the end of the int range does not overflow.
    const RECT place {Near(x), Near(y), Near(int64_t(x) + width), Near(int64_t(y) + height)};
    // Painted before the icon, so the brush shows through where the icon is clear.
    if (brush)
        FillRect(handle, &place, brush);
    const RECT target = dc->ToTarget(place);
    // Flags that name neither mask nor image are taken to mean both.
    if (!IsEmpty(target))
        draw(*dc, *icon, target, flags & DI_NORMAL ? flags & DI_NORMAL : UINT(DI_NORMAL));
    return TRUE;
}
