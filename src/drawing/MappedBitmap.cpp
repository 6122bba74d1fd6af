#include "drawing/MappedBitmap.h"

CSize SizeOf(HBITMAP bitmap)
{
    BITMAP record {};
    GetObject(bitmap, sizeof record, &record);
    return {record.bmWidth, record.bmHeight};
}

HBITMAP MapColours(HBITMAP bitmap, const std::function<COLORREF(COLORREF)>& map)
{
    const CSize size = SizeOf(bitmap);
    BITMAPINFO info {};
    info.bmiHeader = {sizeof info.bmiHeader, size.cx, -size.cy, 1, 32};
    std::vector<RGBQUAD> pixels(size_t(size.cx) * size.cy);
    if (!GetDIBits(CClientDC(nullptr), bitmap, 0, size.cy, pixels.data(), &info, DIB_RGB_COLORS))
        return nullptr;
    for (RGBQUAD& pixel : pixels) {
        const COLORREF colour = map(RGB(pixel.rgbRed, pixel.rgbGreen, pixel.rgbBlue));
        pixel = {GetBValue(colour), GetGValue(colour), GetRValue(colour), pixel.rgbReserved};
    }
    return CreateBitmap(size.cx, size.cy, 1, 32, pixels.data());
}
