#include "gdi/Sampler.h"
#include "gdiplus/Surface.h"

namespace Gdiplus {

std::shared_ptr<Surface> Surface::Make(int width, int height)
{
    auto surface = std::make_shared<Surface>();
    const size_t bytes = size_t(width) * height * sizeof(uint32_t);
    if (width < 0 || height < 0 || width > gdi::kFar || height > gdi::kFar || !surface->memory.Allocate(bytes))
        return nullptr;
    surface->pixels = {reinterpret_cast<uint32_t*>(surface->memory.Bytes()), width, {width, height}};
    return surface;
}

Bitmap::Bitmap(INT width, INT height, PixelFormat format)
{
    m_status = !IsStarted()                                 ? GdiplusNotInitialized
               : format != PixelFormat32bppARGB             ? NotImplemented
               : width <= 0 || height <= 0                  ? InvalidParameter
               : (m_surface = Surface::Make(width, height)) ? Ok
                                                            : OutOfMemory;
}

UINT Bitmap::GetWidth() const { return m_surface ? m_surface->pixels.size.cx : 0; }
UINT Bitmap::GetHeight() const { return m_surface ? m_surface->pixels.size.cy : 0; }

Status Bitmap::GetPixel(INT x, INT y, Color* color) const
{
    if (!color || x < 0 || y < 0 || UINT(x) >= GetWidth() || UINT(y) >= GetHeight())
        return InvalidParameter;
    const uint32_t pixel = m_surface->pixels.At(x, y), alpha = pixel >> 24;
    const auto channel = [&](int shift) {
        return alpha ? BYTE(((pixel >> shift & 0xFF) * 255 + alpha / 2) / alpha) : 0;
    };
    *color = Color(BYTE(alpha), channel(16), channel(8), channel(0));
    return Ok;
}

Bitmap* Bitmap::Clone(INT x, INT y, INT width, INT height, PixelFormat format) const
{
    if (x < 0 || y < 0 || width <= 0 || height <= 0 || width > INT(GetWidth()) - x || height > INT(GetHeight()) - y)
        return nullptr;
    auto copy = std::make_unique<Bitmap>(width, height, format);
    if (copy->GetLastStatus() != Ok)
        return nullptr;
    for (int row = 0; row < height; ++row)
        std::copy_n(m_surface->pixels.Row(y + row) + x, width, copy->m_surface->pixels.Row(row));
    return copy.release();
}

Status Bitmap::GetHBITMAP(const Color& background, HBITMAP* bitmap) const
{
    if (!bitmap || !m_surface)
        return InvalidParameter;
    const SIZE size = m_surface->pixels.size;
    BITMAPINFO info {{sizeof info.bmiHeader, size.cx, -size.cy, 1, 32}};
    void* bits;
    *bitmap = CreateDIBSection(nullptr, &info, DIB_RGB_COLORS, &bits, nullptr, 0);
    if (!*bitmap)
        return OutOfMemory;
    const uint32_t below = background.GetValue() | 0xFF000000;
    std::transform(m_surface->pixels.Row(0), m_surface->pixels.Row(size.cy), static_cast<uint32_t*>(bits),
                   [below](uint32_t pixel) { return gdi::LayOver(pixel, below); });
    return Ok;
}

CachedBitmap::CachedBitmap(const Bitmap* bitmap, const Graphics*)
{
    if (!bitmap || !bitmap->m_surface)
        return;
    const gdi::Pixels& pixels = bitmap->m_surface->pixels;
    m_surface = Surface::Make(pixels.size.cx, pixels.size.cy);
    if (!m_surface)
        return;
    const uint32_t *first = pixels.Row(0), *last = pixels.Row(pixels.size.cy);
    std::copy(first, last, m_surface->pixels.Row(0));
    m_surface->isOpaque = std::all_of(first, last, [](uint32_t pixel) { return pixel >> 24 == 255; });
}
}
