/*
 * Keeps 32-bit pictures for GDI+ callers: creates them, reads pixels, copies sections and converts
 * them to GDI bitmaps. The constructor records a status and leaves the surface null unless that is
 * Ok, and the other methods rely on this null to detect a failed bitmap.
 */
#include "gdi/Picture.h"
#include "gdiplus/Startup.h"

namespace Gdiplus {

Bitmap::Bitmap(INT width, INT height, PixelFormat format)
{
    // Tested in this order, so the surface is made once the format and both sizes have passed.
    m_status = !IsStarted()                                        ? GdiplusNotInitialized
               : format != PixelFormat32bppARGB                    ? NotImplemented
               : width <= 0 || height <= 0                         ? InvalidParameter
               : (m_surface = gdi::Picture::Make({width, height})) ? Ok
                                                                   : OutOfMemory;
}

UINT Bitmap::GetWidth() const { return m_surface ? m_surface->pixels.size.cx : 0; }
UINT Bitmap::GetHeight() const { return m_surface ? m_surface->pixels.size.cy : 0; }

Status Bitmap::GetPixel(INT x, INT y, Color* color) const
{
    // Without a surface the width and height are 0, so each coordinate is refused before the
    // surface is touched.
    if (!color || x < 0 || y < 0 || UINT(x) >= GetWidth() || UINT(y) >= GetHeight())
        return InvalidParameter;
    *color = Color(gdi::Divided(m_surface->pixels.At(x, y)));
    return Ok;
}

Bitmap* Bitmap::Clone(INT x, INT y, INT width, INT height, PixelFormat format) const
{
    // Subtracting x from the width, not adding it to the section's, avoids an overflow for large
    // arguments.
    if (x < 0 || y < 0 || width <= 0 || height <= 0 || width > INT(GetWidth()) - x || height > INT(GetHeight()) - y)
        return nullptr;
    // The constructor checks the format too, so an unsupported one ends in null. The caller owns
    // the clone.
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
    // The negative height puts the top row first, as in the picture. Rows of 32-bit pixels need no
    // padding, so one pass can fill the whole bitmap.
    BITMAPINFO info {{sizeof info.bmiHeader, size.cx, -size.cy, 1, 32}};
    void* bits;
    *bitmap = CreateDIBSection(nullptr, &info, DIB_RGB_COLORS, &bits, nullptr, 0);
    if (!*bitmap)
        return OutOfMemory;
    // With its alpha forced to 255, the background is opaque whatever alpha the caller gave.
    const uint32_t below = background.GetValue() | 0xFF000000;
    std::transform(m_surface->begin(), m_surface->end(), static_cast<uint32_t*>(bits),
                   [below](uint32_t pixel) { return gdi::LayOver(pixel, below); });
    return Ok;
}

CachedBitmap::CachedBitmap(const Bitmap* bitmap, const Graphics*)
{
    if (!bitmap || !bitmap->m_surface)
        return;
    const gdi::Picture& picture = *bitmap->m_surface;
    m_surface = gdi::Picture::Make(picture.pixels.size);
    if (!m_surface)
        return;
    // A copy of its own, so later changes to the bitmap do not show in it.
    std::copy(picture.begin(), picture.end(), m_surface->begin());
    m_surface->NoteOpacity();
}
}
