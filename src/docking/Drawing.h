// What the tabs, panes and markers are drawn with. Lines leave out their last point, as the system's do.
#pragma once

#include "ZAMCommon.h"

namespace docking {

// Everything drawn on it reaches the target in one step when it goes out of scope, or at once when there is no memory
// for a picture. Its points are the window's client points, for clip regions too.
class VirtualWindow : public CDC
{
public:
    VirtualWindow(CDC* target, CWnd*);
    ~VirtualWindow() override;

private:
    CDC* m_target;
    CRect m_client;
    CBitmap m_bitmap;
    CBitmap* m_oldBitmap = nullptr;
    bool m_offScreen;
};

class RgnEx : public CRgn // there from the start
{
public:
    RgnEx() { CreateRectRgn(0, 0, 0, 0); }
    explicit RgnEx(const RECT* rect) { CreateRectRgnIndirect(rect); }
    RgnEx(const POINT* corners, int count) { CreatePolygonRgn(corners, count, WINDING); }
};

void FillSolidRect(CDC*, const RECT*, COLORREF);
void DrawRect(CDC*, const RECT*, COLORREF);           // the outermost pixels inside
void InvertWith(CDC*, const CRect&, CBrush* pattern); // twice: as before
void DrawGradient(CDC*, const CRect*, bool horizontal, COLORREF from, COLORREF to);
void DrawLine(CDC*, int x1, int y1, int x2, int y2, COLORREF);
void DrawPath(CDC*, std::initializer_list<POINT>, COLORREF);
void DrawPolyline(CDC*, const POINT*, int count, COLORREF); // with its last point
void DrawPolygon(CDC*, const POINT*, int count, COLORREF border,
                 COLORREF back); // open from the last point to the first

// A card whose two corners at one side are cut off, and whose opposite side is open.
enum class Side { Left, Top, Right, Bottom };
void DrawTabShape(CDC*, const CRect*, Side cornersCut, int cut, COLORREF border, COLORREF back);

// An image of one colour, at the rectangle's corner.
void DrawMarker(CDC*, const CRect*, CImageList*, int image, COLORREF);

COLORREF MixColors(COLORREF a, COLORREF b, int percentOfA);
bool IsPointInTriangle(POINT, POINT a, POINT b, POINT c);
}
