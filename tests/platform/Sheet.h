// A small white picture to draw on, and to read as text: a letter a pixel, a line a row.
#pragma once

#include "framework.h"

#include <gtest/gtest.h>

#include <map>
#include <string>

class Sheet : public CDC
{
public:
    Sheet(int width, int height) : m_size(width, height)
    {
        const BITMAPINFO info {{sizeof(BITMAPINFOHEADER), width, -height, 1, 32}, {}};
        void* pixels;
        m_bitmap.Attach(CreateDIBSection(nullptr, &info, DIB_RGB_COLORS, &pixels, nullptr, 0));
        m_pixels = static_cast<RGBQUAD*>(pixels);
        CreateCompatibleDC(nullptr);
        SelectObject(&m_bitmap);
        SelectStockObject(DEFAULT_GUI_FONT);
        Wipe();
    }
    ~Sheet() override { DeleteDC(); } // before its bitmap

    void Wipe() { memset(m_pixels, 0xFF, sizeof *m_pixels * m_size.cx * m_size.cy); }

    COLORREF At(int x, int y) const // whatever is clipped or mapped
    {
        const RGBQUAD& p = m_pixels[y * m_size.cx + x];
        return RGB(p.rgbRed, p.rgbGreen, p.rgbBlue);
    }

    // White is a dot, black a "#", anything else "?" unless it has a letter.
    std::string Art(std::map<COLORREF, char> letters = {}) const
    {
        letters.insert({{RGB(255, 255, 255), '.'}, {RGB(0, 0, 0), '#'}});
        std::string art;
        for (int y = 0; y < m_size.cy; ++y) {
            art += y ? "\n" : "";
            for (int x = 0; x < m_size.cx; ++x) {
                const auto letter = letters.find(At(x, y));
                art += letter == letters.end() ? '?' : letter->second;
            }
        }
        return art;
    }

    // The box around everything that is not white.
    CRect Ink() const
    {
        CRect ink;
        for (int y = 0; y < m_size.cy; ++y)
            for (int x = 0; x < m_size.cx; ++x)
                if (At(x, y) != RGB(255, 255, 255))
                    ink |= CRect(x, y, x + 1, y + 1);
        return ink;
    }

private:
    CSize m_size;
    CBitmap m_bitmap;
    RGBQUAD* m_pixels;
};
