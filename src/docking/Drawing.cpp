#include "docking/Drawing.h"

#include "drawing/Gradient.h"
#include "drawing/Selected.h"

namespace docking {

// --- off screen ---

VirtualWindow::VirtualWindow(CDC* target, CWnd* window) : m_target(target)
{
    window->GetClientRect(m_client);
    m_offScreen =
        CreateCompatibleDC(target) && m_bitmap.CreateCompatibleBitmap(target, m_client.Width(), m_client.Height());
    if (m_offScreen) {
        m_oldBitmap = SelectObject(&m_bitmap);
    } else {
        DeleteDC();
        Attach(target->m_hDC);
    }
    SetBkMode(TRANSPARENT);
}

VirtualWindow::~VirtualWindow()
{
    if (!m_offScreen) {
        Detach();
        return;
    }
    m_target->BitBlt(m_client.left, m_client.top, m_client.Width(), m_client.Height(), this, m_client.left,
                     m_client.top, SRCCOPY);
    SelectObject(m_oldBitmap);
}

// --- areas ---

void FillSolidRect(CDC* dc, const RECT* rect, COLORREF colour)
{
    CBrush brush(colour);
    dc->FillRect(rect, &brush);
}

void DrawRect(CDC* dc, const RECT* r, COLORREF colour)
{
    DrawPath(dc,
             {{r->left, r->top},
              {r->left, r->bottom - 1},
              {r->right - 1, r->bottom - 1},
              {r->right - 1, r->top},
              {r->left, r->top}},
             colour);
}

void InvertWith(CDC* dc, const CRect& rect, CBrush* pattern)
{
    const Selected selected(dc, pattern);
    dc->PatBlt(rect.left, rect.top, rect.Width(), rect.Height(), PATINVERT);
}

void DrawGradient(CDC* dc, const CRect* rect, bool horizontal, COLORREF from, COLORREF to)
{
    CGradient::DrawGradient(dc, *rect, from, to, horizontal ? GRADIENT_HORIZONTAL : GRADIENT_VERTICAL);
}

// --- lines ---

void DrawLine(CDC* dc, int x1, int y1, int x2, int y2, COLORREF colour) { DrawPath(dc, {{x1, y1}, {x2, y2}}, colour); }

static void Draw(CDC* dc, const POINT* points, size_t count, COLORREF colour)
{
    CPen pen(PS_SOLID, 1, colour);
    const Selected selected(dc, &pen);
    dc->MoveTo(points[0]);
    for (size_t i = 1; i < count; ++i)
        dc->LineTo(points[i]);
}

void DrawPath(CDC* dc, std::initializer_list<POINT> points, COLORREF colour)
{
    Draw(dc, points.begin(), points.size(), colour);
}

void DrawPolyline(CDC* dc, const POINT* points, int count, COLORREF colour)
{
    Draw(dc, points, count, colour);
    dc->SetPixelV(points[count - 1].x, points[count - 1].y, colour);
}

void DrawPolygon(CDC* dc, const POINT* points, int count, COLORREF border, COLORREF back)
{
    {
        CPen pen(PS_SOLID, 1, back);
        CBrush brush(back);
        const Selected line(dc, &pen), face(dc, &brush);
        dc->Polygon(points, count);
    }
    DrawPolyline(dc, points, count, border);
}

void DrawTabShape(CDC* dc, const CRect* rect, Side cornersCut, int c, COLORREF border, COLORREF back)
{
    const int l = rect->left, t = rect->top, r = rect->right - 1, b = rect->bottom - 1;
    const POINT shapes[][6] = {{{r, t}, {l + c, t}, {l, t + c}, {l, b - c}, {l + c, b}, {r, b}},
                               {{l, b}, {l, t + c}, {l + c, t}, {r - c, t}, {r, t + c}, {r, b}},
                               {{l, t}, {r - c, t}, {r, t + c}, {r, b - c}, {r - c, b}, {l, b}},
                               {{l, t}, {l, b - c}, {l + c, b}, {r - c, b}, {r, b - c}, {r, t}}};
    DrawPolygon(dc, shapes[static_cast<int>(cornersCut)], 6, border, back);
}

// --- symbols ---

// Paints the black pixels of a mask in the colour and leaves the others as they are.
static bool DrawMaskInColor(CDC* dc, const CRect* rect, HBITMAP mask, COLORREF colour)
{
    BITMAP facts;
    if (!GetObject(mask, sizeof facts, &facts))
        return false;
    const int width = std::min(rect->Width(), facts.bmWidth), height = std::min(rect->Height(), facts.bmHeight);
    CDC masked, symbol, coloured;
    CBitmap symbolPicture, colouredPicture;
    if (!masked.CreateCompatibleDC(dc) || !symbol.CreateCompatibleDC(dc) || !coloured.CreateCompatibleDC(dc)
        || !symbolPicture.CreateCompatibleBitmap(dc, width, height)
        || !colouredPicture.CreateCompatibleBitmap(dc, width, height))
        return false;

    CBrush brush(colour);
    const Selected a(&masked, CBitmap::FromHandle(mask)), b(&symbol, &symbolPicture), c(&coloured, &colouredPicture),
        d(&coloured, &brush);
    symbol.BitBlt(0, 0, width, height, &masked, 0, 0, SRCCOPY);
    dc->BitBlt(rect->left, rect->top, width, height, &symbol, 0, 0, SRCAND);
    symbol.BitBlt(0, 0, width, height, nullptr, 0, 0, DSTINVERT);
    coloured.BitBlt(0, 0, width, height, &symbol, 0, 0, MERGECOPY);
    dc->BitBlt(rect->left, rect->top, width, height, &coloured, 0, 0, SRCPAINT);
    return true;
}

static bool DrawImageInColor(CDC* dc, const CRect* rect, CImageList* images, int image, COLORREF colour)
{
    IMAGEINFO info;
    ICONINFO bitmaps;
    const HICON icon = images->ExtractIcon(image);
    bool drawn = false;
    if (icon && images->GetImageInfo(image, &info) && info.hbmMask && GetIconInfo(icon, &bitmaps)) {
        drawn = DrawMaskInColor(dc, rect, bitmaps.hbmMask, colour);
        DeleteObject(bitmaps.hbmMask);
        DeleteObject(bitmaps.hbmColor);
    }
    if (icon)
        DestroyIcon(icon);
    return drawn;
}

void DrawMarker(CDC* dc, const CRect* rect, CImageList* images, int image, COLORREF colour)
{
    if (images && !DrawImageInColor(dc, rect, images, image, colour))
        images->Draw(dc, image, rect->TopLeft(), ILD_TRANSPARENT);
}

// --- colours and points ---

COLORREF MixColors(COLORREF a, COLORREF b, int percentOfA)
{
    const auto mix = [=](int x, int y) { return static_cast<BYTE>((x * percentOfA + y * (100 - percentOfA)) / 100); };
    return RGB(mix(GetRValue(a), GetRValue(b)), mix(GetGValue(a), GetGValue(b)), mix(GetBValue(a), GetBValue(b)));
}

bool IsPointInTriangle(POINT point, POINT a, POINT b, POINT c)
{
    const POINT corners[] = {a, b, c};
    return RgnEx(corners, 3).PtInRegion(point);
}
}
