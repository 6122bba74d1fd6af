// A picture on a page.
#pragma once

#include "olectl.h"
#include "win/kernel.h"

#include <string>

namespace outside {

struct PagePicture
{
    IPicture* picture = nullptr;
    LONG width = 0, height = 0; // in hundredths of a millimetre

    explicit PagePicture(const std::string& file)
    {
        const HGLOBAL memory = GlobalAlloc(GMEM_MOVEABLE, file.size());
        std::copy(file.begin(), file.end(), static_cast<char*>(GlobalLock(memory)));
        GlobalUnlock(memory);
        IStream* stream = nullptr;
        if (CreateStreamOnHGlobal(memory, TRUE, &stream) != S_OK)
            return;
        if (!file.empty()
            && SUCCEEDED(
                OleLoadPicture(stream, LONG(file.size()), FALSE, IID_IPicture, reinterpret_cast<void**>(&picture)))) {
            picture->get_Width(&width);
            picture->get_Height(&height);
        }
        stream->Release();
    }
    ~PagePicture()
    {
        if (picture)
            picture->Release();
    }
    PagePicture(const PagePicture&) = delete;
    PagePicture& operator=(const PagePicture&) = delete;

    bool IsThere() const { return width > 0 && height > 0; } // the file was one
    SIZE Pixels() const { return {MulDiv(width, 96, 2540), MulDiv(height, 96, 2540)}; }
    void Draw(HDC dc, int x, int y, int w, int h) const
    {
        picture->Render(dc, x, y, w, h, 0, height, width, -height, nullptr);
    }
};
}
