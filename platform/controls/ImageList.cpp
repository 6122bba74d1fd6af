/*
 * Keeps equally sized pictures in one tall bitmap, picture i starting at row i * height, with a
 * byte for each pixel in m_clear telling whether it is transparent. Bitmaps and icons are first
 * copied into Pixels and written to the strip from there. Reserve makes room, and m_count tells
 * how much of it is in use. Whatever changes pictures calls ForgetMaskBitmap, because Describe
 * hands out a mask bitmap built from m_clear. Draw composes one picture in memory and then copies
 * or blends it.
 */
#include "controls/ImageList.h"

#include <algorithm>

namespace controls {
namespace {

constexpr Pixel kOpaque = 0xFF000000, kColour = 0x00FFFFFF;

// COLORREF keeps red in the lowest byte and Pixel keeps blue there: RGB(255, 0, 0) is 0x0000FF and
// becomes 0xFF0000.
Pixel ToPixel(COLORREF c) { return GetRValue(c) << 16 | GetGValue(c) << 8 | GetBValue(c); }

// The negative height puts the top row first, so that Row(y) can count from the start; rows of
// 32-bit pixels need no padding.
BITMAPINFO TopDown(SIZE size)
{
    BITMAPINFO info {};
    info.bmiHeader = {sizeof info.bmiHeader, size.cx, -size.cy, 1, 32, BI_RGB};
    return info;
}

Pixel Mix(Pixel a, Pixel b, int partsOfB) // of 4
{
    Pixel mixed = 0;
    for (int shift = 0; shift < 24; shift += 8) {
        const int from = a >> shift & 0xFF, to = b >> shift & 0xFF;
        mixed |= static_cast<Pixel>(from + (to - from) * partsOfB / 4) << shift;
    }
    return mixed;
}

Pixel Faded(Pixel colour, int alpha) // as blending expects it: each part multiplied by the opacity
{
    Pixel faded = static_cast<Pixel>(alpha) << 24;
    for (int shift = 0; shift < 24; shift += 8)
        faded |= (colour >> shift & 0xFF) * alpha / 255 << shift;
    return faded;
}
}

MemoryPicture::MemoryPicture(SIZE size) : m_size(size), m_dc(CreateCompatibleDC(nullptr))
{
    const BITMAPINFO info = TopDown(size);
    void* bits = nullptr;
    // When this fails, bits stays null, and with it m_pixels, which is what operator bool tests.
    m_bitmap = CreateDIBSection(m_dc, &info, DIB_RGB_COLORS, &bits, nullptr, 0);
    m_pixels = static_cast<Pixel*>(bits);
    m_previous = SelectObject(m_dc, m_bitmap);
}

MemoryPicture::~MemoryPicture()
{
    // A bitmap must not be deleted while it is selected into a context, so the earlier one goes
    // back first.
    SelectObject(m_dc, m_previous);
    DeleteObject(m_bitmap);
    DeleteDC(m_dc);
}

// A null or unreadable bitmap leaves the size zero and every read then gives 0. GetDIBits converts
// other depths to 32 bits, so a monochrome mask arrives as zero and non-zero pixels.
Pixels::Pixels(HBITMAP bitmap)
{
    BITMAP facts {};
    if (!bitmap || !GetObject(bitmap, sizeof facts, &facts))
        return;
    size = {facts.bmWidth, facts.bmHeight};
    at.resize(static_cast<size_t>(size.cx) * size.cy);
    BITMAPINFO info = TopDown(size);
    const HDC dc = CreateCompatibleDC(nullptr);
    GetDIBits(dc, bitmap, 0, size.cy, at.data(), &info, DIB_RGB_COLORS);
    DeleteDC(dc);
}

// The count only reserves room; the list starts without pictures. At least one is reserved, so a
// null m_strip means failure, as IsWhole reports.
ImageList::ImageList(SIZE size, UINT flags, int count, int grow)
    : m_size(size), m_flags(flags), m_grow(std::max(1, grow))
{
    Reserve(std::max(1, count));
}

ImageList::ImageList(const ImageList& other)
    : m_size(other.m_size), m_flags(other.m_flags), m_grow(other.m_grow), m_back(other.m_back)
{
    if (!Reserve(std::max(1, other.m_count)))
        return;
    for (int i = 0; i < other.m_count; ++i)
        Place(m_count++, other, i);
}

// A list that is full doubles at least: adding pictures one by one does not copy it again and again.
bool ImageList::Reserve(int images)
{
    const int have = m_strip ? m_strip->Size().cy / m_size.cy : 0;
    if (images <= have)
        return true;
    // With room for 4 and m_grow 1, asking for 5 gives max(5, 4 + 4) = 8; a first call gets
    // exactly what it asks for.
    if (have)
        images = std::max(images, have + std::max(m_grow, have));
    auto strip = std::make_unique<MemoryPicture>(SIZE {m_size.cx, m_size.cy * images});
    if (!*strip)
        return false;
    for (int y = 0; y < m_count * m_size.cy; ++y)
        std::copy_n(m_strip->Row(y), m_size.cx, strip->Row(y));
    m_strip = std::move(strip);
    m_clear.resize(static_cast<size_t>(images) * m_size.cy * m_size.cx);
    return true;
}

bool ImageList::Resize(int count)
{
    if (count < 0 || !Reserve(std::max(1, count)))
        return false;
    ForgetMaskBitmap();
    if (m_count < count) {
        // Shrinking leaves old pixels behind m_count, so pictures that come into use again are
        // cleared here.
        const auto pixels = static_cast<size_t>(count - m_count) * m_size.cy * m_size.cx;
        std::fill_n(&At(m_count, 0, 0), pixels, 0);
        std::fill_n(&Clear(m_count, 0, 0), pixels, 0);
    }
    m_count = count;
    return true;
}

void ImageList::Remove(int image)
{
    ForgetMaskBitmap();
    for (int next = image + 1; next < m_count; ++next)
        Place(next - 1, *this, next);
    --m_count;
}

// Cuts as many pictures from a strip as fit in its width; -1 when not even one does.
int ImageList::Append(const Pixels& strip)
{
    // A strip 50 wide cut into pictures 16 wide gives 3, and the last 2 columns are dropped; an
    // empty strip gives 0.
    const int images = strip.size.cx / m_size.cx, first = m_count;
    if (!images || !Reserve(m_count + images))
        return -1;
    ForgetMaskBitmap();
    m_count += images;
    for (int i = 0; i < images; ++i)
        ForEachPixel([&](int x, int y) {
            At(first + i, x, y) = strip(i * m_size.cx + x, y);
            Clear(first + i, x, y) = 0;
        });
    return first;
}

int ImageList::Add(const Pixels& strip, const Pixels& mask)
{
    const int first = Append(strip);
    if (first < 0 || !HasMask() || mask.at.empty())
        return first;
    for (int i = first; i < m_count; ++i)
        ForEachPixel([&](int x, int y) { Clear(i, x, y) = mask((i - first) * m_size.cx + x, y) != 0; });
    return first;
}

int ImageList::Add(const Pixels& strip, COLORREF mask)
{
    const int first = Append(strip);
    // CLR_NONE has to leave here: ToPixel would turn it into white and make white pixels
    // transparent.
    if (first < 0 || !HasMask() || mask == CLR_NONE)
        return first;
    const Pixel key = mask == CLR_DEFAULT ? strip(0, 0) : ToPixel(mask);
    for (int i = first; i < m_count; ++i)
        ForEachPixel([&](int x, int y) {
            if (At(i, x, y) == key)
                At(i, x, y) = 0, Clear(i, x, y) = 1;
        });
    return first;
}

bool ImageList::Replace(int image, const Pixels& picture, const Pixels& mask)
{
    if (!Has(image) || picture.at.empty())
        return false;
    ForgetMaskBitmap();
    ForEachPixel([&](int x, int y) {
        At(image, x, y) = picture(x, y);
        Clear(image, x, y) = HasMask() && mask(x, y) != 0;
    });
    return true;
}

// A picture of another size is stretched to the list's.
bool ImageList::PutIcon(int image, HICON icon)
{
    ICONINFO parts {};
    if (!GetIconInfo(icon, &parts))
        return false;
    const Pixels colours(parts.hbmColor), mask(parts.hbmMask);
    DeleteObject(parts.hbmColor);
    DeleteObject(parts.hbmMask);
    // Without colours the mask holds both, the picture below the mask.
    const bool twoColours = colours.at.empty();
    const SIZE size = {mask.size.cx, twoColours ? mask.size.cy / 2 : mask.size.cy};
    if (!size.cx || !size.cy)
        return false;

    ForgetMaskBitmap();
    ForEachPixel([&](int x, int y) {
        // Scales by whole numbers: from an icon 32 wide into pictures 16 wide, column 5 reads
        // column 10.
        const int fromX = x * size.cx / m_size.cx, fromY = y * size.cy / m_size.cy;
        const bool clear = HasMask() && mask(fromX, fromY) != 0;
        Clear(image, x, y) = clear;
        At(image, x, y) = clear ? 0 : twoColours ? mask(fromX, fromY + size.cy) : colours(fromX, fromY);
    });
    return true;
}

HICON ImageList::Icon(int image)
{
    std::vector<Pixel> colours;
    ForEachPixel([&](int x, int y) { colours.push_back(At(image, x, y)); });
    ICONINFO parts {TRUE};
    parts.hbmMask = MaskBitmap(image * m_size.cy, m_size.cy);
    parts.hbmColor = CreateBitmap(m_size.cx, m_size.cy, 1, 32, colours.data());
    const HICON icon = CreateIconIndirect(&parts);
    DeleteObject(parts.hbmMask);
    DeleteObject(parts.hbmColor);
    return icon;
}

// Room for the image must be reserved already, and both lists must share one picture size. Remove
// passes this same list and goes upwards, so no picture is overwritten before it has been copied.
void ImageList::Place(int image, const ImageList& from, int fromImage)
{
    ForgetMaskBitmap();
    ForEachPixel([&](int x, int y) {
        At(image, x, y) = from.At(fromImage, x, y);
        Clear(image, x, y) = from.Clear(fromImage, x, y);
    });
}

void ImageList::Describe(int image, IMAGEINFO& info)
{
    // The mask covers the whole strip, spare room included, so that rcImage fits both bitmaps.
    // They stay the list's property.
    if (HasMask() && !m_maskBitmap)
        m_maskBitmap = MaskBitmap(0, m_strip->Size().cy);
    info = {static_cast<HBITMAP>(GetCurrentObject(m_strip->Context(), OBJ_BITMAP)), m_maskBitmap};
    info.rcImage = {0, image * m_size.cy, m_size.cx, (image + 1) * m_size.cy};
}

HBITMAP ImageList::MaskBitmap(int firstRow, int rows) const
{
    // CreateBitmap expects rows of whole 16-bit words: 17 pixels take (17 + 15) / 16 * 2 = 4
    // bytes. The leftmost pixel is the highest bit, so x = 10 sets 0x20 in byte 1.
    const int rowBytes = (m_size.cx + 15) / 16 * 2;
    std::vector<BYTE> bits(static_cast<size_t>(rowBytes) * rows);
    for (int y = 0; y < rows; ++y)
        for (int x = 0; x < m_size.cx; ++x)
            if (m_clear[static_cast<size_t>(firstRow + y) * m_size.cx + x])
                bits[static_cast<size_t>(y) * rowBytes + x / 8] |= 0x80 >> x % 8;
    return CreateBitmap(m_size.cx, rows, 1, 1, bits.data());
}

void ImageList::ForgetMaskBitmap()
{
    if (m_maskBitmap)
        DeleteObject(std::exchange(m_maskBitmap, nullptr));
}

void ImageList::Draw(int image, HDC dc, POINT at, SIZE part, COLORREF back, COLORREF fore, UINT style)
{
    if (!m_composed || !*m_composed)
        m_composed = std::make_unique<MemoryPicture>(m_size);
    if (!*m_composed)
        return;

    const bool solid = back != CLR_NONE && !(style & ILD_TRANSPARENT);
    const int partsOfFore = style & ILD_BLEND50 ? 2 : style & ILD_BLEND25 ? 1 : 0;
    const Pixel tint = ToPixel(fore == CLR_DEFAULT ? GetSysColor(COLOR_HIGHLIGHT) : fore);
    const auto colourAt = [&](int x, int y) -> Pixel {
        const bool clear = Clear(image, x, y) != 0;
        // The order decides: ILD_MASK shows only the mask, white where transparent, and ILD_IMAGE
        // shows the colours even of transparent pixels.
        if (style & ILD_MASK)
            return kOpaque | (clear ? kColour : 0);
        if (clear && !(style & ILD_IMAGE))
            return solid ? kOpaque | ToPixel(back) : 0;
        const Pixel colour = At(image, x, y) & kColour;
        if (!partsOfFore)
            return kOpaque | colour;
        // Without a colour to mix in, the picture itself turns translucent: ILD_BLEND50 gives 255
        // - 64 * 2 = 127.
        return fore == CLR_NONE ? Faded(colour, 255 - 64 * partsOfFore) : kOpaque | Mix(colour, tint, partsOfFore);
    };
    bool opaque = true;
    ForEachPixel([&](int x, int y) {
        Pixel& pixel = m_composed->Row(y)[x];
        pixel = colourAt(x, y);
        opaque = opaque && (pixel & kOpaque) == kOpaque;
    });

    const int width = part.cx ? std::min(part.cx, m_size.cx) : m_size.cx;
    const int height = part.cy ? std::min(part.cy, m_size.cy) : m_size.cy;
    // One pixel below full opacity is enough to need AlphaBlend, which expects the channels
    // already multiplied by it, as Faded leaves them.
    if (opaque)
        BitBlt(dc, at.x, at.y, width, height, m_composed->Context(), 0, 0, SRCCOPY);
    else
        AlphaBlend(dc, at.x, at.y, width, height, m_composed->Context(), 0, 0, width, height,
                   {AC_SRC_OVER, 0, 255, AC_SRC_ALPHA});
}
}
