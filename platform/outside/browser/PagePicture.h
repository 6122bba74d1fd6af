// A picture on a page.
#pragma once

#include "olectl.h"
#include "win/gdi.h"

#include <string>

namespace outside {

class PagePicture
{
public:
    explicit PagePicture(const std::string& file);
    ~PagePicture();
    PagePicture(const PagePicture&) = delete;
    PagePicture& operator=(const PagePicture&) = delete;

    bool IsThere() const { return m_size.cx > 0 && m_size.cy > 0; } // the file was one
    SIZE Pixels() const { return m_size; }                          // the place it takes on the page
    int64_t Cost() const; // in pixels: what is kept, and a part of the work to read it
    void Draw(HDC, int x, int y, int width, int height) const;

private:
    int64_t AllPixels() const { return int64_t(m_size.cx) * m_size.cy; }
    void KeepSmaller();

    void DrawWhole(HDC, int x, int y, int width, int height) const;

    IPicture* m_picture = nullptr;
    SIZE m_size {};
    HDC m_small = nullptr; // of a huge one all that is kept, on white
    HBITMAP m_smallBits = nullptr;
    SIZE m_smallSize {};
};
}
