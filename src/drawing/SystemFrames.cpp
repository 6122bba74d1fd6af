/*
 * Draws edges and panels from one-pixel rings of lines, each ring with one pen for left and top
 * and another for right and bottom. The pens and brushes are static objects shared by all callers,
 * so the drawing functions select stock objects at the end instead of leaving the shared ones in
 * the context.
 */
#include "drawing/SystemFrames.h"

// Each colour makes its own instance of the template, and with it its own static pen.
template <int colour> static CPen* SystemPen()
{
    static CPen pen(PS_SOLID, 0, GetSysColor(colour));
    return &pen;
}
template <int colour> static CBrush* SystemBrush()
{
    static CBrush brush(GetSysColor(colour));
    return &brush;
}

CPen* GetSysPenBtnFace() { return SystemPen<COLOR_BTNFACE>(); }
CPen* GetSysPenBtnHighlight() { return SystemPen<COLOR_BTNHIGHLIGHT>(); }
CPen* GetSysPenBtnShadow() { return SystemPen<COLOR_BTNSHADOW>(); }
CPen* GetSysPen3DDkShadow() { return SystemPen<COLOR_3DDKSHADOW>(); }
CPen* GetSysPen3DLight() { return SystemPen<COLOR_3DLIGHT>(); }
CPen* GetSysPenWindow() { return SystemPen<COLOR_WINDOW>(); }
CPen* GetSysPenScrollbar() { return SystemPen<COLOR_SCROLLBAR>(); }
CBrush* GetSysBrushBtnFace() { return SystemBrush<COLOR_BTNFACE>(); }
CBrush* GetSysBrushWindow() { return SystemBrush<COLOR_WINDOW>(); }
CBrush* GetSysBrushScrollbar() { return SystemBrush<COLOR_SCROLLBAR>(); }

// A frame one pixel wide inside the rectangle's right and bottom.
static void DrawLines(CDC* dc, const CRect& rect, CPen* leftTop, CPen* rightBottom)
{
    // LineTo leaves out its end point, so each corner is drawn once. For a rectangle from 0, 0 to
    // 10, 5 the lines run along x = 9 and y = 4, and the top right pixel gets the second pen.
    const int right = rect.right - 1, bottom = rect.bottom - 1;
    dc->SelectObject(leftTop);
    dc->MoveTo(rect.left, bottom);
    dc->LineTo(rect.left, rect.top);
    dc->LineTo(right, rect.top);
    dc->SelectObject(rightBottom);
    dc->LineTo(right, bottom);
    dc->LineTo(rect.left, bottom);
    dc->SelectStockObject(BLACK_PEN);
}

void DrawSunkenEdge(CDC* dc, CRect rect)
{
    DrawLines(dc, rect, GetSysPenBtnShadow(), GetSysPenBtnHighlight());
    rect.DeflateRect(1, 1);
    DrawLines(dc, rect, GetSysPen3DDkShadow(), GetSysPen3DLight());
}

void DrawThinRaisedEdge(CDC* dc, CRect rect) { DrawLines(dc, rect, GetSysPenBtnHighlight(), GetSysPenBtnShadow()); }
void DrawThinSunkenEdge(CDC* dc, CRect rect) { DrawLines(dc, rect, GetSysPenBtnShadow(), GetSysPenBtnHighlight()); }

// The outline pen stays selected here; the edge drawn next by both callers replaces it with the
// stock pen.
static void FillPanel(CDC* dc, const CRect& rect, CPen* outline, CBrush* face)
{
    dc->SelectObject(outline);
    dc->SelectObject(face);
    dc->Rectangle(rect);
    dc->SelectStockObject(WHITE_BRUSH);
}

void DrawRaisedPanel(CDC* dc, CRect rect)
{
    FillPanel(dc, rect, GetSysPen3DDkShadow(), GetSysBrushBtnFace());
    // One pixel further in, so that the dark outline stays visible around the raised edge.
    rect.DeflateRect(1, 1);
    DrawThinRaisedEdge(dc, rect);
}

void DrawSunkenPanel(CDC* dc, CRect rect)
{
    FillPanel(dc, rect, GetSysPenWindow(), GetSysBrushWindow());
    // Takes the same rectangle as the fill, so its outer ring covers the outline.
    DrawSunkenEdge(dc, rect);
}
