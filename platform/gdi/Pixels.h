// Rows of 32-bit pixels, 0x00rrggbb: the one form that all drawing works on. A picture with transparency keeps it
// in the high byte.
#pragma once

#include "win/types.h"

#include <algorithm>
#include <cstdint>
#include <cwchar>

namespace gdi {

struct Pixels
{
    uint32_t* first = nullptr; // of the top row
    ptrdiff_t pitch = 0;       // from row to row, in pixels; negative when stored from the bottom up
    SIZE size {};

    uint32_t* Row(int y) const { return first + y * pitch; }
    uint32_t& At(int x, int y) const { return first[y * pitch + x]; }
};

// The C library's fastest loop for numbers of four bytes; a few are there before it would begin.
inline void FillPixels(uint32_t* to, int count, uint32_t pixel)
{
    static_assert(sizeof(wchar_t) == sizeof(uint32_t));
    constexpr int kFew = 8;
    if (count <= kFew) {
        for (int i = 0; i < count; ++i)
            to[i] = pixel;
        return;
    }
    wmemset(reinterpret_cast<wchar_t*>(to), static_cast<wchar_t>(pixel), count);
}

constexpr uint32_t kWhite = 0xFFFFFF, kBlack = 0;

// A COLORREF has red in its low byte, a pixel has blue there.
constexpr uint32_t ToPixel(COLORREF c) { return (c & 0xFF) << 16 | (c & 0xFF00) | (c >> 16 & 0xFF); }
constexpr COLORREF ToColour(uint32_t pixel) { return ToPixel(pixel); }

// --- pixels whose colours are multiplied by their opacity ---

// All four bytes of a pixel, taken by a part of 255.
constexpr uint32_t Thinned(uint32_t pixel, uint32_t part)
{
    uint32_t even = (pixel & 0xFF00FF) * part + 0x800080, odd = (pixel >> 8 & 0xFF00FF) * part + 0x800080;
    even = (even + (even >> 8 & 0xFF00FF)) >> 8 & 0xFF00FF;
    odd = (odd + (odd >> 8 & 0xFF00FF)) & 0xFF00FF00;
    return even | odd;
}
constexpr uint32_t LayOver(uint32_t above, uint32_t below) { return above + Thinned(below, 255 - (above >> 24)); }

// From a pixel whose colours stand for themselves, and back.
constexpr uint32_t Multiplied(uint32_t pixel) { return Thinned(pixel | 0xFF000000, pixel >> 24); }
constexpr uint32_t Divided(uint32_t pixel)
{
    const uint32_t alpha = pixel >> 24;
    if (alpha == 0 || alpha == 255)
        return pixel;
    const auto channel = [=](int shift) { return ((pixel >> shift & 0xFF) * 255 + alpha / 2) / alpha << shift; };
    return alpha << 24 | channel(16) | channel(8) | channel(0);
}

// Coordinates from callers may be anything; kept below this, sums and differences of them cannot overflow.
constexpr int kFar = 1 << 27;
constexpr int Near(int64_t value) { return static_cast<int>(std::clamp<int64_t>(value, -kFar, kFar)); }

inline bool IsEmpty(const RECT& r) { return r.left >= r.right || r.top >= r.bottom; }
inline RECT Common(const RECT& a, const RECT& b)
{
    return {std::max(a.left, b.left), std::max(a.top, b.top), std::min(a.right, b.right), std::min(a.bottom, b.bottom)};
}
inline RECT Around(const RECT& a, const RECT& b) // both; one may be empty
{
    if (IsEmpty(a) || IsEmpty(b))
        return IsEmpty(a) ? b : a;
    return {std::min(a.left, b.left), std::min(a.top, b.top), std::max(a.right, b.right), std::max(a.bottom, b.bottom)};
}
inline int Width(const RECT& r) { return r.right - r.left; }
inline int Height(const RECT& r) { return r.bottom - r.top; }
}
