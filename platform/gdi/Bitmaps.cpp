// Bitmaps: made, sized, filled from bits and read back as bits.
#include "gdi/Context.h"

#include "kernel/Faults.h"

namespace gdi {

bool Bitmap::Create(SIZE size, int depth, bool later)
{
    const size_t bytes = size_t(std::max(size.cx, 0)) * std::max(size.cy, 0) * sizeof(uint32_t);
    if (size.cx < 0 || size.cy < 0 || size.cx > kFar || size.cy > kFar || kernel::Fails(kernel::Fault::Bitmap)
        || !(later ? m_memory.AllocateAnyhow(bytes) : m_memory.Allocate(bytes)))
        return false;
    m_isDirty = later;
    pixels = {reinterpret_cast<uint32_t*>(m_memory.Bytes()), size.cx, size};
    bits = depth;
    monochrome = depth == 1;
    return true;
}

bool Bitmap::CreateSection(const Dib& dib, const BITMAPINFOHEADER& header)
{
    if (kernel::Fails(kernel::Fault::Bitmap) || !m_sectionMemory.Allocate(dib.imageBytes))
        return false;
    section = std::make_unique<Dib>(dib);
    sectionHeader = header;
    sectionHeader.biSizeImage = DWORD(dib.imageBytes);
    bits = dib.bits;
    if (!section->colours && dib.bits <= 8)
        return false;
    if (dib.IsPlain()) {
        const ptrdiff_t pitch = dib.topDown ? dib.size.cx : -ptrdiff_t(dib.size.cx);
        pixels = {reinterpret_cast<uint32_t*>(dib.Row(SectionBits(), 0)), pitch, dib.size};
        hasAlpha = true;
        return true;
    }
    isCopied = true;
    if (!m_memory.Allocate(size_t(dib.size.cx) * dib.size.cy * sizeof(uint32_t)))
        return false;
    pixels = {reinterpret_cast<uint32_t*>(m_memory.Bytes()), dib.size.cx, dib.size};
    return true;
}

void Bitmap::Fetch(const RECT& r)
{
    if (m_isDirty)
        memset(m_memory.Bytes(), 0, size_t(pixels.size.cx) * pixels.size.cy * sizeof(uint32_t));
    m_isDirty = false;
    if (!isCopied)
        return;
    for (int y = r.top; y < r.bottom; ++y)
        section->Decode(section->Row(SectionBits(), y), r.left, Width(r), pixels.Row(y) + r.left);
}

void Bitmap::Store(const RECT& r)
{
    if (!isCopied)
        return;
    for (int y = r.top; y < r.bottom; ++y)
        section->Encode(section->Row(SectionBits(), y), r.left, Width(r), pixels.Row(y) + r.left);
}

Bitmap* EmptyBitmap()
{
    static Bitmap* const bitmap = [] {
        auto made = std::make_unique<Bitmap>();
        made->Create({1, 1}, 1) || made->Create({1, 1}, 1); // a test's lever fails one call alone
        made->shared = true;
        return gdi::Find<Bitmap>(Register(std::move(made)));
    }();
    return bitmap;
}

namespace {

HBITMAP create(SIZE size, int bits, const void* data = nullptr, bool later = false)
{
    if (!size.cx || !size.cy) { // asked for nothing, one gets the smallest there is
        size = {1, 1};
        bits = 1;
        data = nullptr;
    }
    auto bitmap = std::make_unique<Bitmap>();
    if (!bitmap->Create(size, bits, later))
        return nullptr;
    const auto handle = static_cast<HBITMAP>(Register(std::move(bitmap)));
    if (data && handle)
        SetBitmapBits(handle, INT32_MAX, data);
    return handle;
}

// Bits of a bitmap without a header: top row first, rows padded to two bytes.
Dib looseLayout(const Bitmap& bitmap)
{
    Dib dib = Dib::Of(bitmap.pixels.size, bitmap.bits);
    dib.topDown = true;
    dib.pitch = (size_t(dib.size.cx) * dib.bits + 15) / 16 * 2;
    dib.imageBytes = dib.pitch * dib.size.cy;
    if (dib.bits == 1) {
        dib.colours = 2;
        dib.table[1] = kWhite;
    } else if (dib.bits <= 8) {
        dib.colours = 1 << dib.bits;
        for (int i = 0; i < dib.colours; ++i) {
            const uint32_t grey = i * 255 / (dib.colours - 1);
            dib.table[i] = grey << 16 | grey << 8 | grey;
        }
    }
    return dib;
}

RECT wholeOf(const Bitmap& bitmap) { return {0, 0, bitmap.pixels.size.cx, bitmap.pixels.size.cy}; }

// The rows that `lines` picture rows from the `start`th on stand for, counted as stored.
RECT storedLines(const Dib& dib, UINT start, UINT lines)
{
    const int first = int(std::min<int64_t>(start, dib.size.cy)),
              last = int(std::min<int64_t>(int64_t(start) + lines, dib.size.cy));
    return dib.topDown ? RECT {0, first, dib.size.cx, last}
                       : RECT {0, dib.size.cy - last, dib.size.cx, dib.size.cy - first};
}

void describeHeader(const Bitmap& bitmap, BITMAPINFOHEADER& header)
{
    const int bits = bitmap.bits;
    header.biWidth = bitmap.pixels.size.cx;
    header.biHeight = bitmap.pixels.size.cy;
    header.biPlanes = 1;
    header.biBitCount = WORD(bits);
    header.biCompression = BI_RGB;
    header.biSizeImage = DWORD(Dib::Of(bitmap.pixels.size, bits).imageBytes);
    header.biClrUsed = header.biClrImportant = 0;
}

// The colours that a picture of few bits is given when it is read out of a bitmap.
void fillTable(const Bitmap& bitmap, int bits, RGBQUAD* table)
{
    if (bits > 8)
        return;
    const int count = 1 << bits;
    for (int i = 0; i < count; ++i) {
        uint32_t pixel;
        if (bitmap.section && bitmap.section->bits == bits)
            pixel = bitmap.section->table[i];
        else if (bits == 1)
            pixel = i ? kWhite : kBlack;
        else if (bits == 4) { // the sixteen of old
            const uint32_t strong = i < 8 ? 0x80 : 0xFF;
            pixel = i == 7   ? 0xC0C0C0
                    : i == 8 ? 0x808080
                             : (i & 1 ? strong << 16 : 0) | (i & 2 ? strong << 8 : 0) | (i & 4 ? strong : 0);
        } else // six steps a channel, then greys
            pixel = i < 216 ? uint32_t(i / 36 * 51) << 16 | i / 6 % 6 * 51 << 8 | i % 6 * 51
                            : uint32_t(i - 216) * 6 * 0x10101;
        table[i] = {BYTE(pixel), BYTE(pixel >> 8), BYTE(pixel >> 16), 0};
    }
}

}
}

using namespace gdi;

HBITMAP CreateCompatibleBitmap(HDC handle, int width, int height)
{
    const Context* dc = Context::Find(handle);
    return dc ? create({width, height}, dc->IsMonochrome() ? 1 : 32, nullptr, true) : nullptr;
}

HBITMAP CreateBitmap(int width, int height, UINT planes, UINT bits, const void* data)
{
    const uint64_t depth = uint64_t(planes) * bits;
    for (int known : {1, 4, 8, 16, 24, 32})
        if (depth <= uint64_t(known))
            return create({width, height}, known, data);
    return nullptr;
}

HBITMAP CreateDIBSection(HDC, const BITMAPINFO* info, UINT usage, void** bits, HANDLE section, DWORD)
{
    if (bits)
        *bits = nullptr;
    const auto dib = Dib::Read(info, SIZE_MAX, usage);
    auto bitmap = std::make_unique<Bitmap>();
    if (!dib || info->bmiHeader.biSize < sizeof(BITMAPINFOHEADER) || section
        || !bitmap->CreateSection(*dib, info->bmiHeader))
        return nullptr;
    BYTE* const memory = bitmap->SectionBits();
    const auto handle = static_cast<HBITMAP>(Register(std::move(bitmap)));
    if (bits && handle)
        *bits = memory;
    return handle;
}

int SetDIBits(HDC, HBITMAP handle, UINT start, UINT lines, const void* data, const BITMAPINFO* info, UINT usage)
{
    Bitmap* bitmap = Find<Bitmap>(handle);
    const auto dib = Dib::Read(info, SIZE_MAX, usage);
    if (!bitmap || !dib || !data)
        return 0;
    const RECT part = storedLines(*dib, start, lines);
    const RECT seen = Common(part, wholeOf(*bitmap));
    const ptrdiff_t skipped = ptrdiff_t(start) * dib->pitch; // the data begins with the first of these lines
    bitmap->Fetch(seen);
    for (int y = seen.top; y < seen.bottom; ++y)
        dib->Decode(dib->Row(data, y) - skipped, 0, Width(seen), bitmap->pixels.Row(y));
    if (bitmap->monochrome)
        for (int y = seen.top; y < seen.bottom; ++y)
            for (int x = 0; x < seen.right; ++x)
                bitmap->pixels.At(x, y) = (bitmap->pixels.At(x, y) & 0x808080) == 0x808080 ? kWhite : kBlack;
    bitmap->Store(seen);
    bitmap->hasAlpha |= dib->bits == 32;
    return Height(part);
}

int GetDIBits(HDC, HBITMAP handle, UINT start, UINT lines, void* data, BITMAPINFO* info, UINT usage)
{
    Bitmap* bitmap = Find<Bitmap>(handle);
    if (!bitmap || !info || info->bmiHeader.biSize < sizeof(BITMAPINFOHEADER))
        return 0;
    BITMAPINFOHEADER& header = info->bmiHeader;
    if (!header.biBitCount) { // only asked what there is
        describeHeader(*bitmap, header);
        return bitmap->pixels.size.cy;
    }
    header.biClrUsed = 0;
    if (usage == DIB_RGB_COLORS)
        fillTable(*bitmap, header.biBitCount, info->bmiColors);
    const auto dib = Dib::Read(info, SIZE_MAX, usage);
    if (!dib)
        return 0;
    header.biSizeImage = DWORD(dib->imageBytes);
    if (!data)
        return dib->size.cy;

    const RECT part = storedLines(*dib, start, lines), seen = Common(part, wholeOf(*bitmap));
    const ptrdiff_t skipped = ptrdiff_t(start) * dib->pitch;
    bitmap->Fetch(seen);
    for (int y = seen.top; y < seen.bottom; ++y)
        dib->Encode(dib->Row(data, y) - skipped, 0, Width(seen), bitmap->pixels.Row(y));
    return Height(part);
}

LONG SetBitmapBits(HBITMAP handle, DWORD size, const void* data)
{
    Bitmap* bitmap = Find<Bitmap>(handle);
    if (!bitmap || !data)
        return 0;
    const Dib dib = looseLayout(*bitmap);
    const int rows = int(std::min<size_t>(size / dib.pitch, dib.size.cy));
    bitmap->Fetch({0, 0, dib.size.cx, rows});
    for (int y = 0; y < rows; ++y)
        dib.Decode(dib.Row(data, y), 0, dib.size.cx, bitmap->pixels.Row(y));
    bitmap->Store({0, 0, dib.size.cx, rows});
    bitmap->hasAlpha |= bitmap->bits == 32;
    return LONG(rows * dib.pitch);
}
