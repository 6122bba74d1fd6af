#include "drawing/Gradient.h"

static HINSTANCE g_library;
static decltype(&GradientFill) g_fill;

void CGradient::InitGradientFillPtr()
{
    if (!g_library)
        g_library = AfxLoadLibrary("msimg32.dll");
    if (g_library && !g_fill)
        g_fill = reinterpret_cast<decltype(g_fill)>(reinterpret_cast<void*>(GetProcAddress(g_library, "GradientFill")));
}

void CGradient::DistroyGradientFillPtr()
{
    if (g_library)
        AfxFreeLibrary(g_library);
    g_library = nullptr;
    g_fill = nullptr;
}

namespace {
struct InitGradientLib
{
    InitGradientLib() { CGradient::InitGradientFillPtr(); }
    virtual ~InitGradientLib() { CGradient::DistroyGradientFillPtr(); }
} g_initGradientLib;
}

static TRIVERTEX Corner(int x, int y, COLORREF colour)
{
    const auto channel = [](BYTE value) { return static_cast<WORD>(value << 8); };
    return {x, y, channel(GetRValue(colour)), channel(GetGValue(colour)), channel(GetBValue(colour)), 0};
}

static void Fill(CDC* dc, const CRect& rect, COLORREF from, COLORREF to, ULONG direction)
{
    TRIVERTEX corners[] = {Corner(rect.left, rect.top, from), Corner(rect.right, rect.bottom, to)};
    GRADIENT_RECT whole = {0, 1};
    g_fill(dc->m_hDC, corners, 2, &whole, 1, direction);
}

void CGradient::DrawGradient(CDC* dc, const CRect& rect, COLORREF from, COLORREF to, EGradientType type)
{
    if (!g_fill) {
        CBrush brush(from);
        dc->FillRect(&rect, &brush);
        return;
    }
    CRect first = rect, second = rect;
    switch (type) {
    case GRADIENT_HORIZONTAL: return Fill(dc, rect, from, to, GRADIENT_FILL_RECT_H);
    case GRADIENT_VERTICAL: return Fill(dc, rect, from, to, GRADIENT_FILL_RECT_V);
    case GRADIENT_MIRROR_HORIZONTAL:
        first.right = rect.left + (rect.Width() + 1) / 2; // both have the column in the middle
        second.left = rect.left + rect.Width() / 2;
        Fill(dc, first, from, to, GRADIENT_FILL_RECT_H);
        return Fill(dc, second, to, from, GRADIENT_FILL_RECT_H);
    default:
        first.bottom = rect.top + (rect.Height() + 1) / 2;
        second.top = rect.top + rect.Height() / 2;
        Fill(dc, first, from, to, GRADIENT_FILL_RECT_V);
        return Fill(dc, second, to, from, GRADIENT_FILL_RECT_V);
    }
}
