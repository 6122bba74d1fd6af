// Packed pictures drawn straight into a context.
#include "gdi/Context.h"

#include <climits>

using namespace gdi;

namespace {

// A context with the packed picture selected, for one copy.
class LoosePicture
{
public:
    LoosePicture(const void* bits, const BITMAPINFO* info, UINT usage, UINT start, UINT lines)
    {
        // No length comes with the picture, so the header is held only against its own rules.
        // Leaving here or just below keeps every handle null, which makes the object false and
        // leaves the destructor nothing to undo.
        const auto dib = Dib::Read(info, SIZE_MAX, usage);
        if (!dib || !bits)
            return;
        auto bitmap = std::make_unique<Bitmap>();
        if (!bitmap->Create(dib->size, 32))
            return;
        m_dc = CreateCompatibleDC(nullptr);
        m_bitmap = static_cast<HBITMAP>(Register(std::move(bitmap)));
        m_old = SelectObject(m_dc, m_bitmap);
        m_size = dib->size;
        // StretchDIBits passes UINT_MAX for all lines, so the count is cut to the picture's
        // height; m_size has to be set by now.
        SetDIBits(m_dc, m_bitmap, start, std::min<UINT>(lines, m_size.cy), bits, info, usage);
    }
    ~LoosePicture()
    {
        // A bitmap cannot be deleted while a context holds it, so the old one goes back first.
        if (m_old)
            SelectObject(m_dc, m_old);
        DeleteObject(m_bitmap);
        DeleteDC(m_dc);
    }
    LoosePicture(const LoosePicture&) = delete;
    LoosePicture& operator=(const LoosePicture&) = delete;

    explicit operator bool() const { return m_old != nullptr; }
    HDC Dc() const { return m_dc; }
    SIZE Size() const { return m_size; }

private:
    HDC m_dc = nullptr;
    HBITMAP m_bitmap = nullptr;
    HGDIOBJ m_old = nullptr;
    SIZE m_size {};
};

}

// Source points count from the picture's lower left corner.
int SetDIBitsToDevice(HDC dc, int x, int y, DWORD width, DWORD height, int fromX, int fromY, UINT start, UINT lines,
                      const void* bits, const BITMAPINFO* info, UINT usage)
{
    const LoosePicture picture(bits, info, usage, start, lines);
    const int across = Near(width), down = Near(height);
    // The bitmap counts from its top: of 100 rows, fromY 10 and a height of 20 mean rows 70 to 89.
    return picture
                   && BitBlt(dc, x, y, across, down, picture.Dc(), fromX,
                             Near(int64_t(picture.Size().cy) - fromY - down), SRCCOPY)
               ? int(lines)
               : 0;
}

int StretchDIBits(HDC dc, int x, int y, int width, int height, int fromX, int fromY, int fromWidth, int fromHeight,
                  const void* bits, const BITMAPINFO* info, UINT usage, DWORD rop)
{
    const LoosePicture picture(bits, info, usage, 0, UINT_MAX);
    // Turned over as above; 64 bits keep the differences from overflowing before Near makes an int
    // of them.
    const int top = Near(int64_t(picture.Size().cy) - fromY - fromHeight);
    return picture && StretchBlt(dc, x, y, width, height, picture.Dc(), fromX, top, fromWidth, fromHeight, rop)
               ? int(picture.Size().cy)
               : 0;
}
