#include "screen/Screen.h"

#include "kernel/SystemFacts.h"
#include "user/Caret.h"
#include "user/Layers.h"

#include <png.h>

#include <algorithm>

namespace screen {
namespace {

using gdi::Region;
using user::LayerOnScreen;

struct Composed
{
    gdi::Surface canvas;
    Region caret; // where it is inverted now
};

Composed& composed()
{
    static auto* const instance = new Composed;
    return *instance;
}

uint32_t pixelOf(COLORREF c) { return static_cast<uint32_t>(GetRValue(c) << 16 | GetGValue(c) << 8 | GetBValue(c)); }

template <class Paint> void eachRow(const Region& area, Paint paint)
{
    for (const RECT& r : area.Rects())
        for (int y = r.top; y < r.bottom; ++y)
            paint(r.left, y, r.right - r.left);
}

void fill(gdi::Surface& canvas, const Region& area)
{
    const uint32_t pixel = pixelOf(kernel::Facts().colours[COLOR_BACKGROUND]);
    eachRow(area, [&](int x, int y, int width) { std::fill_n(canvas.Row(y) + x, width, pixel); });
}

void copy(gdi::Surface& canvas, const LayerOnScreen& layer, const Region& area)
{
    eachRow(area, [&](int x, int y, int width) {
        std::copy_n(layer.surface->Row(y - layer.place.top) + x - layer.place.left, width, canvas.Row(y) + x);
    });
}

uint32_t mix(uint32_t over, uint32_t under, uint32_t alpha)
{
    const auto channel = [=](int shift) {
        const uint32_t sum = (over >> shift & 0xFF) * alpha + (under >> shift & 0xFF) * (255 - alpha);
        return (sum + 127) / 255 << shift;
    };
    return channel(16) | channel(8) | channel(0);
}

void blend(gdi::Surface& canvas, const LayerOnScreen& layer, const Region& area)
{
    const uint32_t key = pixelOf(layer.key);
    eachRow(area, [&](int x, int y, int width) {
        const uint32_t* from = layer.surface->Row(y - layer.place.top) + x - layer.place.left;
        uint32_t* to = canvas.Row(y) + x;
        for (int i = 0; i < width; ++i)
            if (!layer.hasKey || (from[i] & 0xFFFFFF) != key)
                to[i] = mix(from[i], to[i], layer.alpha);
    });
}

// From the top down, so that what an opaque window covers is never composed.
void compose(gdi::Surface& canvas, const std::vector<LayerOnScreen>& layers, size_t index, const Region& area)
{
    if (area.IsEmpty())
        return;
    if (index == layers.size()) {
        fill(canvas, area);
        return;
    }
    const LayerOnScreen& layer = layers[index];
    Region own = area;
    own &= layer.place;
    if (layer.shape)
        own &= Region(*layer.shape).Offset(layer.place.left, layer.place.top);
    if (layer.IsOpaque()) {
        copy(canvas, layer, own);
        Region rest = area;
        compose(canvas, layers, index + 1, rest -= own);
    } else {
        compose(canvas, layers, index + 1, area);
        blend(canvas, layer, own);
    }
}

Region takeStale(const std::vector<LayerOnScreen>& layers)
{
    Region stale = user::TakeStaleScreen();
    for (const LayerOnScreen& layer : layers) {
        RECT touched = layer.surface->TakeTouched();
        OffsetRect(&touched, layer.place.left, layer.place.top);
        stale |= touched;
    }
    return stale;
}

void update()
{
    auto& [canvas, caret] = composed();
    const SIZE size = kernel::Facts().screen;
    const auto layers = user::Layers();
    Region stale = takeStale(layers);
    const RECT whole {0, 0, size.cx, size.cy};
    if (canvas.Width() != size.cx || canvas.Height() != size.cy) {
        canvas.Resize(size);
        stale = Region(whole);
    }
    const Region lit = user::CaretOnScreen();
    if (lit != caret)
        (stale |= caret) |= lit;
    caret = lit;
    stale &= whole;
    if (stale.IsEmpty())
        return;
    compose(canvas, layers, 0, stale);
    Region inverted = lit;
    eachRow(inverted &= stale, [&](int x, int y, int width) {
        for (uint32_t* pixel = canvas.Row(y) + x; width--; ++pixel)
            *pixel ^= 0xFFFFFF;
    });
    canvas.Touch(stale.Bounds());
}

gdi::Surface& upToDate()
{
    update();
    return composed().canvas;
}

[[maybe_unused]] const bool g_connected = (user::SetComposedScreen(&upToDate), true);

}

Picture Read() { return Read({0, 0, kernel::Facts().screen.cx, kernel::Facts().screen.cy}); }

Picture Read(const RECT& area)
{
    const gdi::Surface& canvas = upToDate();
    const RECT whole {0, 0, canvas.Width(), canvas.Height()};
    RECT r;
    if (!IntersectRect(&r, &area, &whole))
        return {};
    Picture picture {r.right - r.left, r.bottom - r.top, {}};
    picture.pixels.reserve(static_cast<size_t>(picture.width) * picture.height);
    for (int y = r.top; y < r.bottom; ++y)
        std::transform(canvas.Row(y) + r.left, canvas.Row(y) + r.right, std::back_inserter(picture.pixels),
                       [](uint32_t pixel) { return pixel & 0xFFFFFF; }); // what was blended leaves its opacity there
    return picture;
}

RECT Refresh(uint32_t* pixels)
{
    gdi::Surface& canvas = upToDate();
    const RECT whole {0, 0, canvas.Width(), canvas.Height()}, touched = canvas.TakeTouched();
    RECT box;
    if (!IntersectRect(&box, &touched, &whole))
        return {};
    for (int y = box.top; y < box.bottom; ++y)
        std::copy(canvas.Row(y) + box.left, canvas.Row(y) + box.right,
                  pixels + static_cast<size_t>(y) * canvas.Width() + box.left);
    return box;
}

bool SavePng(const Picture& picture, const std::string& file)
{
    if (picture.pixels.empty())
        return false;
    std::vector<png_byte> bytes;
    bytes.reserve(picture.pixels.size() * 3);
    for (uint32_t p : picture.pixels)
        bytes.insert(bytes.end(),
                     {static_cast<png_byte>(p >> 16), static_cast<png_byte>(p >> 8), static_cast<png_byte>(p)});
    png_image image {};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<png_uint_32>(picture.width);
    image.height = static_cast<png_uint_32>(picture.height);
    image.format = PNG_FORMAT_RGB;
    return png_image_write_to_file(&image, file.c_str(), 0, bytes.data(), 0, nullptr);
}
}
