// Smooth drawing: colours with alpha, off-screen surfaces and what draws on them.
#pragma once

#include "win/types.h"

namespace Gdiplus {

enum Status { Ok = 0, GenericError = 1, InvalidParameter = 2, OutOfMemory = 3, NotImplemented = 6,
    GdiplusNotInitialized = 18 };

typedef DWORD ARGB;
class Color
{
public:
    constexpr Color() : Color(0, 0, 0) {}
    constexpr Color(ARGB value) : m_argb(value) {}
    constexpr Color(BYTE r, BYTE g, BYTE b) : Color(255, r, g, b) {}
    constexpr Color(BYTE a, BYTE r, BYTE g, BYTE b) : m_argb(ARGB(a) << 24 | ARGB(r) << 16 | ARGB(g) << 8 | b) {}
    constexpr BYTE GetAlpha() const { return m_argb >> 24; }
    constexpr BYTE GetRed() const { return m_argb >> 16; }
    constexpr BYTE GetGreen() const { return m_argb >> 8; }
    constexpr BYTE GetBlue() const { return m_argb; }
    constexpr ARGB GetValue() const { return m_argb; }
    void SetValue(ARGB value) { m_argb = value; }
    constexpr COLORREF ToCOLORREF() const { return RGB(GetRed(), GetGreen(), GetBlue()); }
    void SetFromCOLORREF(COLORREF c) { *this = Color(GetRValue(c), GetGValue(c), GetBValue(c)); }

private:
    ARGB m_argb;
};

class Bitmap;
class Graphics;

struct GdiplusStartupInput
{
    UINT GdiplusVersion = 1;
    void* DebugEventCallback = nullptr;
    BOOL SuppressBackgroundThread = FALSE, SuppressExternalCodecs = FALSE;
};
Status GdiplusStartup(ULONG_PTR* token, const GdiplusStartupInput*, void* output);
void GdiplusShutdown(ULONG_PTR token); // 0, of a start that failed, is let be
}
