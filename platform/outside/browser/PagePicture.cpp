/*
 * Decodes a picture file through OLE, scales its size to pixels and draws it into any rectangle. A
 * picture of more than 16 million pixels is drawn once into a smaller bitmap and its decoded form
 * let go, so drawing takes from either the bitmap or the picture. When decoding fails, the size
 * stays zero and there is nothing to draw.
 */
#include "outside/browser/PagePicture.h"

#include "win/kernel.h"
#include "win/user.h"

#include <cmath>

namespace outside {

static constexpr int64_t kMostKept = 16'000'000; // pixels

PagePicture::PagePicture(const std::string& file)
{
    // The stream needs movable memory, and with TRUE it frees that memory at its last release.
    const HGLOBAL memory = GlobalAlloc(GMEM_MOVEABLE, file.size());
    IStream* stream = nullptr;
    if (!memory || CreateStreamOnHGlobal(memory, TRUE, &stream) != S_OK)
        return;
    std::copy(file.begin(), file.end(), static_cast<char*>(GlobalLock(memory)));
    GlobalUnlock(memory);
    if (!file.empty()
        && SUCCEEDED(
            OleLoadPicture(stream, LONG(file.size()), FALSE, IID_IPicture, reinterpret_cast<void**>(&m_picture)))) {
        LONG width = 0, height = 0; // in hundredths of a millimetre
        m_picture->get_Width(&width);
        m_picture->get_Height(&height);
        // An inch is 2540 of these units and 96 pixels: a width of 26458 becomes 1000.
        m_size = {MulDiv(width, 96, 2540), MulDiv(height, 96, 2540)};
        if (AllPixels() > kMostKept)
            KeepSmaller();
    }
    stream->Release();
}

PagePicture::~PagePicture()
{
    if (m_picture)
        m_picture->Release();
    // The DC goes first, because a bitmap cannot be deleted while it is selected into one.
    DeleteDC(m_small);
    DeleteObject(m_smallBits);
}

// A picture of 1,000,000 pixels costs 1,250,000; one of 20,000,000 costs 16,000,000 + 5,000,000.
int64_t PagePicture::Cost() const { return (m_small ? kMostKept : AllPixels()) + AllPixels() / 4; }

void PagePicture::KeepSmaller()
{
    // The root spreads the reduction over both sides: 8000 x 8000 gives 0.5, hence 4000 x 4000.
    // m_size stays as it was, so the place on the page does not shrink.
    const double by = sqrt(double(kMostKept) / double(AllPixels()));
    const SIZE size {std::max(int(m_size.cx * by), 1), std::max(int(m_size.cy * by), 1)};
    const HDC screen = GetDC(nullptr), dc = CreateCompatibleDC(screen);
    // Made for the screen, not for the new DC, whose first bitmap is monochrome and would give a
    // monochrome one.
    m_smallBits = CreateCompatibleBitmap(screen, size.cx, size.cy);
    ReleaseDC(nullptr, screen);
    SelectObject(dc, m_smallBits);
    PatBlt(dc, 0, 0, size.cx, size.cy, WHITENESS);
    DrawWhole(dc, 0, 0, size.cx, size.cy);
    m_small = dc;
    m_smallSize = size;
    // Only now, since DrawWhole above still needed the picture.
    std::exchange(m_picture, nullptr)->Release();
}

void PagePicture::DrawWhole(HDC dc, int x, int y, int width, int height) const
{
    LONG wide = 0, high = 0;
    m_picture->get_Width(&wide);
    m_picture->get_Height(&high);
    // The picture's own y axis points up, so the source starts at its full height and runs down by
    // a negative one.
    m_picture->Render(dc, x, y, width, height, 0, high, wide, -high, nullptr);
}

void PagePicture::Draw(HDC dc, int x, int y, int width, int height) const
{
    if (m_small)
        StretchBlt(dc, x, y, width, height, m_small, 0, 0, m_smallSize.cx, m_smallSize.cy, SRCCOPY);
    else
        DrawWhole(dc, x, y, width, height);
}
}
