/*
 * Composes the layers from user::Layers() into pixels, again only where something has changed.
 * noticeChanges gathers the changed areas and adds them to two stale regions, one for the caller's
 * buffer in Refresh and one for the canvas. Refresh and canvas() each call it first, then empty
 * their own region and compose just that area, so neither depends on when the other last ran. Read
 * copies out of the canvas, and ToPng and SavePng work on such copies. The state lives in one
 * shared Composition without a lock.
 */
#include "screen/Screen.h"

#include "kernel/StoredFiles.h"
#include "kernel/SystemFacts.h"
#include "pictures/Formats.h"
#include "user/Caret.h"
#include "user/Layers.h"

#include <algorithm>

namespace screen {
namespace {

using gdi::Region;
using user::LayerOnScreen;

// Two pictures of the same screen: the real window's, which only shows it, and one for those who read the screen or
// draw on it. Each is composed when somebody looks.
struct Composition
{
    SIZE size {};
    Region caret; // where it is inverted now
    Region staleWindow, staleCanvas;
    gdi::Surface canvas; // notes what was drawn on it
};

Composition& composition()
{
    // Never destroyed, so it can still be used while the program ends.
    static auto* const instance = new Composition;
    return *instance;
}

struct Target
{
    uint32_t* pixels;
    int pitch;
    // The cast comes before the multiplication, so a large offset doesn't overflow an int.
    uint32_t* At(int x, int y) const { return pixels + static_cast<ptrdiff_t>(y) * pitch + x; }
};

// A COLORREF has red in its lowest byte, the pixels have it in bits 16 to 23: 0x0000FF becomes
// 0xFF0000.
uint32_t pixelOf(COLORREF c) { return static_cast<uint32_t>(GetRValue(c) << 16 | GetGValue(c) << 8 | GetBValue(c)); }

template <class Paint> void eachRow(const Region& area, Paint paint)
{
    for (const RECT& r : area.Rects())
        for (int y = r.top; y < r.bottom; ++y)
            paint(r.left, y, r.right - r.left);
}

void fill(Target target, const Region& area)
{
    const uint32_t pixel = pixelOf(kernel::Facts().colours[COLOR_BACKGROUND]);
    eachRow(area, [&](int x, int y, int width) { std::fill_n(target.At(x, y), width, pixel); });
}

void copy(Target target, const gdi::Surface& from, POINT corner, const Region& area)
{
    eachRow(area, [&](int x, int y, int width) {
        std::copy_n(from.Row(y - corner.y) + x - corner.x, width, target.At(x, y));
    });
}

// Weighs each channel by alpha, from 0 (all under) to 255 (all over); a larger alpha would wrap.
// Adding 127 rounds to nearest: 200 over 100 at 128 gives 38300, then 38427 / 255 = 150. The top
// byte becomes 0.
uint32_t mix(uint32_t over, uint32_t under, uint32_t alpha)
{
    const auto channel = [=](int shift) {
        const uint32_t sum = (over >> shift & 0xFF) * alpha + (under >> shift & 0xFF) * (255 - alpha);
        return (sum + 127) / 255 << shift;
    };
    return channel(16) | channel(8) | channel(0);
}

// Needs what lies below to be in the target already, since it mixes with it. Pixels of the key
// colour leave that untouched.
void blend(Target target, const LayerOnScreen& layer, const Region& area)
{
    const uint32_t key = pixelOf(layer.key);
    eachRow(area, [&](int x, int y, int width) {
        const uint32_t* from = layer.surface->Row(y - layer.place.top) + x - layer.place.left;
        uint32_t* to = target.At(x, y);
        for (int i = 0; i < width; ++i)
            if (!layer.hasKey || (from[i] & 0xFFFFFF) != key)
                to[i] = mix(from[i], to[i], layer.alpha);
    });
}

// From the top down, so that what an opaque window covers is never composed.
void composeFrom(size_t index, const std::vector<LayerOnScreen>& layers, Target target, const Region& area)
{
    if (area.IsEmpty())
        return;
    if (index == layers.size()) {
        fill(target, area);
        return;
    }
    const LayerOnScreen& layer = layers[index];
    // The shape is relative to the layer's corner, so it is moved to screen coordinates before it
    // cuts the area.
    Region own = area;
    own &= layer.place;
    if (layer.shape)
        own &= Region(*layer.shape).Offset(layer.place.left, layer.place.top);
    if (layer.IsOpaque()) {
        copy(target, *layer.surface, {layer.place.left, layer.place.top}, own);
        Region rest = area;
        composeFrom(index + 1, layers, target, rest -= own);
    } else {
        // The layers below get the whole area, not only the part outside this one, because they
        // show through.
        composeFrom(index + 1, layers, target, area);
        blend(target, layer, own);
    }
}

void compose(Target target, const Region& area)
{
    composeFrom(0, user::Layers(), target, area);
    // Inverting works only on freshly composed pixels, so the caret is cut to the area: a second
    // inversion elsewhere would erase it.
    Region inverted = composition().caret;
    eachRow(inverted &= area, [&](int x, int y, int width) {
        for (uint32_t* pixel = target.At(x, y); width--; ++pixel)
            *pixel ^= 0xFFFFFF;
    });
}

void noticeChanges()
{
    Composition& now = composition();
    Region stale = user::TakeStaleScreen();
    for (const LayerOnScreen& layer : user::Layers()) {
        Region touched = layer.surface->TakeTouched();
        stale |= touched.Offset(layer.place.left, layer.place.top);
    }
    // Both places are stale: the old one to lose its inversion, the new one to get it.
    if (const Region lit = user::CaretOnScreen(); lit != now.caret) {
        (stale |= now.caret) |= lit;
        now.caret = lit;
    }
    const SIZE size = kernel::Facts().screen;
    const RECT whole {0, 0, size.cx, size.cy};
    // After a change of size nothing in either picture can be kept.
    if (!(now.size == size)) {
        now.size = size;
        now.staleWindow = now.staleCanvas = Region(whole);
    }
    stale &= whole;
    now.staleWindow |= stale;
    now.staleCanvas |= stale;
}

gdi::Surface& canvas()
{
    noticeChanges();
    Composition& now = composition();
    if (now.canvas.Width() != now.size.cx || now.canvas.Height() != now.size.cy) {
        now.canvas.Resize(now.size);
        now.canvas.TakeTouched(); // nobody drew
    }
    const Region stale = std::exchange(now.staleCanvas, {});
    compose({now.canvas.Row(0), now.canvas.Width()}, stale);
    return now.canvas;
}

[[maybe_unused]] const bool g_connected = (user::SetComposedScreen(&canvas), true);
}

Picture Read() { return Read({0, 0, kernel::Facts().screen.cx, kernel::Facts().screen.cy}); }

Picture Read(const RECT& area)
{
    const gdi::Surface& screen = canvas();
    const RECT whole {0, 0, screen.Width(), screen.Height()};
    RECT r;
    if (!IntersectRect(&r, &area, &whole))
        return {};
    Picture picture {r.right - r.left, r.bottom - r.top, {}};
    picture.pixels.reserve(static_cast<size_t>(picture.width) * picture.height);
    for (int y = r.top; y < r.bottom; ++y)
        picture.pixels.insert(picture.pixels.end(), screen.Row(y) + r.left, screen.Row(y) + r.right);
    for (uint32_t& pixel : picture.pixels)
        pixel &= 0xFFFFFF; // what was blended leaves its opacity there
    return picture;
}

// What was drawn straight on the canvas is in no layer, so it is copied from there; the remaining
// stale area is composed directly into the caller's pixels. The two parts don't overlap, and their
// union is returned.
Region Refresh(uint32_t* pixels, int pitch)
{
    noticeChanges();
    Composition& now = composition();
    Region drawn = now.canvas.TakeTouched();
    drawn &= RECT {0, 0, now.size.cx, now.size.cy}; // it may have had another size
    Region changed = std::exchange(now.staleWindow, {});
    compose({pixels, pitch}, changed -= drawn);
    if (!drawn.IsEmpty())
        copy({pixels, pitch}, canvas(), {}, drawn);
    return changed |= drawn;
}

std::string ToPng(const Picture& picture)
{
    const auto opaque = gdi::Picture::Make({picture.width, picture.height});
    if (!opaque || picture.pixels.empty())
        return {};
    // The top byte is opacity here, and Read has cleared it.
    std::transform(picture.pixels.begin(), picture.pixels.end(), opaque->begin(),
                   [](uint32_t pixel) { return pixel | 0xFF000000; });
    return pictures::ToPng(*opaque);
}

bool SavePng(const Picture& picture, const std::string& file)
{
    const std::string png = ToPng(picture);
    // Without PNG data no file is stored; a result of zero from StoreFile counts as success.
    return !png.empty() && !kernel::StoreFile(file, png);
}
}
