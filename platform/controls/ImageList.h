// A list of pictures of one size, kept one below the other in a bitmap, with a mask beside it.
#pragma once

#include "commctrl.h"

#include <memory>
#include <vector>

namespace controls {

using Pixel = uint32_t; // 0x00rrggbb; in a composed picture with the opacity in the top byte

// A bitmap whose pixels lie in memory, selected into a context so that it can be drawn from.
class MemoryPicture
{
public:
    explicit MemoryPicture(SIZE);
    ~MemoryPicture();
    MemoryPicture(const MemoryPicture&) = delete;
    MemoryPicture& operator=(const MemoryPicture&) = delete;

    explicit operator bool() const { return m_pixels != nullptr; }
    SIZE Size() const { return m_size; }
    HDC Context() const { return m_dc; }
    Pixel* Row(int y) { return m_pixels + static_cast<size_t>(y) * m_size.cx; }

private:
    SIZE m_size;
    HDC m_dc;
    HBITMAP m_bitmap;
    HGDIOBJ m_previous;
    Pixel* m_pixels;
};

// A bitmap's pixels, copied out.
struct Pixels
{
    SIZE size {};
    std::vector<Pixel> at;

    explicit Pixels(HBITMAP);
    bool Has(int x, int y) const { return x >= 0 && y >= 0 && x < size.cx && y < size.cy; }
    Pixel operator()(int x, int y) const { return Has(x, y) ? at[static_cast<size_t>(y) * size.cx + x] & 0xFFFFFF : 0; }
};

class ImageList
{
public:
    ImageList(SIZE, UINT flags, int count, int grow);
    ImageList(const ImageList&);
    ~ImageList() { ForgetMaskBitmap(); }

    bool IsWhole() const { return m_strip && *m_strip; }
    bool Has(int image) const { return image >= 0 && image < m_count; }
    bool HasMask() const { return (m_flags & ILC_MASK) != 0; }
    SIZE Size() const { return m_size; }
    int Count() const { return m_count; }

    bool Resize(int count); // new images are black
    void Remove(int image);
    int Add(const Pixels&, const Pixels& mask);
    int Add(const Pixels&, COLORREF mask);
    bool Replace(int image, const Pixels&, const Pixels& mask);
    bool PutIcon(int image, HICON);
    HICON Icon(int image);
    void Place(int image, const ImageList& from, int fromImage);
    void Describe(int image, IMAGEINFO&);
    void Draw(int image, HDC, POINT at, SIZE part, COLORREF back, COLORREF fore, UINT style);

    COLORREF Back() const { return m_back; }
    COLORREF SetBack(COLORREF back) { return std::exchange(m_back, back); }

private:
    bool Reserve(int images);
    int Append(const Pixels&);
    Pixel& At(int image, int x, int y) const { return m_strip->Row(image * m_size.cy + y)[x]; }
    BYTE& Clear(int image, int x, int y)
    {
        return m_clear[(static_cast<size_t>(image) * m_size.cy + y) * m_size.cx + x];
    }
    BYTE Clear(int image, int x, int y) const
    {
        return m_clear[(static_cast<size_t>(image) * m_size.cy + y) * m_size.cx + x];
    }
    HBITMAP MaskBitmap(int firstRow, int rows) const;
    void ForgetMaskBitmap();

    template <class Each> void ForEachPixel(Each each) const
    {
        for (int y = 0; y < m_size.cy; ++y)
            for (int x = 0; x < m_size.cx; ++x)
                each(x, y);
    }

    SIZE m_size;
    UINT m_flags;
    int m_grow, m_count = 0;
    COLORREF m_back = CLR_NONE;
    std::unique_ptr<MemoryPicture> m_strip;
    std::vector<BYTE> m_clear;                 // a byte for each pixel: 1 where the picture is transparent
    HBITMAP m_maskBitmap = nullptr;            // made when somebody asks for it
    std::unique_ptr<MemoryPicture> m_composed; // one picture, as it is drawn
};
}
