/*
 * Draws shapes and pictures either on the surface of a bitmap or on a device context. A shape
 * becomes a path, its points go through Place() to pixels, and Fill turns the outline into
 * coverage that an Ink lays on the rows; pictures go through a Sampler instead. Both ways end in
 * EachPart, which hides the kind of target from the drawing code. Place() and EachPart dereference
 * the context without a check, so Ready() has to succeed before them.
 */
#include "gdi/Lines.h"
#include "gdi/Picture.h"
#include "gdi/Sampler.h"
#include "gdiplus/Coverage.h"
#include "gdiplus/Ink.h"
#include "gdiplus/Placing.h"
#include "gdiplus/Startup.h"

namespace Gdiplus {

using gdi::Spot;

// A null bitmap leaves no surface, and Ready() then depends on whether m_dc names a context.
Graphics::Graphics(Bitmap* bitmap) : m_surface(bitmap ? bitmap->m_surface : nullptr) {}

Status Graphics::SetSmoothingMode(SmoothingMode mode)
{
    // Modes other than these two switch smoothing off. The choice is kept even when Ready()
    // reports an error.
    m_isSmooth = mode == SmoothingModeHighQuality || mode == SmoothingModeAntiAlias;
    return Ready();
}

Status Graphics::TranslateTransform(REAL dx, REAL dy)
{
    // Shifts add up and stay in drawing units; Place() scales them when something is drawn.
    m_dx += dx;
    m_dy += dy;
    return Ready();
}

Status Graphics::Ready() const
{
    if (!IsStarted())
        return GdiplusNotInitialized;
    return m_surface || gdi::Context::Find(m_dc) ? Ok : InvalidParameter;
}

Graphics::Placing Graphics::Place() const
{
    // On a surface the scale stays 1 and the origin 0, so only the shift below counts.
    Placing placing;
    if (!m_surface) {
        const gdi::Context& dc = *gdi::Context::Find(m_dc);
        const gdi::Mapping& m = dc.now.mapping;
        // Without double() the division would drop the fraction. With a window extent of 100 on a
        // viewport extent of 200 the scale is 2; a window origin of 10, a viewport origin of 5 and
        // a context origin of 0 then give x = 5 - 20 = -15, so that unit 10 lands on pixel 5.
        placing.scaleX = double(m.viewportExtent.cx) / m.windowExtent.cx;
        placing.scaleY = double(m.viewportExtent.cy) / m.windowExtent.cy;
        placing.x = dc.Origin().x + m.viewportOrigin.x - m.windowOrigin.x * placing.scaleX;
        placing.y = dc.Origin().y + m.viewportOrigin.y - m.windowOrigin.y * placing.scaleY;
    }
    // The shift is in drawing units: 3 of them at a scale of 2 move the drawing by 6 pixels.
    placing.x += m_dx * placing.scaleX;
    placing.y += m_dy * placing.scaleY;
    return placing;
}

void Graphics::EachPart(const RECT& box, const std::function<void(const gdi::Pixels&, const RECT&)>& draw)
{
    if (m_surface) {
        // A surface has one part at most, cut to its bounds so that nothing is written outside its
        // memory.
        const RECT part = gdi::Common(box, m_surface->Bounds());
        if (!gdi::IsEmpty(part))
            draw(m_surface->pixels, part);
        return;
    }
    // Here draw may run several times, once for each part of the canvas, so it must not count on
    // seeing the whole box at once.
    const gdi::Canvas canvas(*gdi::Context::Find(m_dc), box);
    if (canvas)
        canvas.EachPart([&](const RECT& part) { draw(canvas.Target(), part); });
}

// --- shapes ---

Status Graphics::Fill(const gdi::Outline& outline, const Brush::Colours& colours, int fillMode, const Placing& place)
{
    // The ends of the gradient go through the same placing as the outline, so the colours move and
    // scale with the shape.
    Ink ink(colours, place(colours.from), place(colours.to));
    if (!ink)
        return InvalidParameter;
    EachPart(PixelsOf(outline), [&](const gdi::Pixels& to, const RECT& part) {
        Coverage(outline, fillMode, part).EachStretch([&](int y, int x, int count, int coverage) {
            // Without smoothing a pixel is taken whole or left alone: a coverage of 128 paints it
            // fully, 127 not at all.
            if (m_isSmooth)
                ink.Lay(to.Row(y), y, x, count, coverage);
            else if (coverage > 127)
                ink.Lay(to.Row(y), y, x, count, 255);
        });
    });
    return Ok;
}

Status Graphics::FillPath(const Brush* brush, const GraphicsPath* path)
{
    // Ok is zero, so the branch is entered only with an error. The pointers are tested before
    // Ready().
    if (const Status status = brush && path ? Ready() : InvalidParameter)
        return status;
    const Placing place = Place();
    gdi::Outline outline;
    // Each figure is closed for filling, even one that the path left open. With ALTERNATE, a
    // figure inside another cuts a hole.
    for (const GraphicsPath::Figure& figure : path->m_figures) {
        for (const PointF& p : figure.points)
            outline.Add(place(p));
        outline.Close();
    }
    return Fill(outline, brush->GetColours(), ALTERNATE, place);
}

Status Graphics::DrawPath(const Pen* pen, const GraphicsPath* path)
{
    if (const Status status = pen && path ? Ready() : InvalidParameter)
        return status;
    Placing place = Place();
    gdi::Outline strokes, outline;
    for (const GraphicsPath::Figure& figure : path->m_figures) {
        std::vector<Spot> spots;
        for (const PointF& p : figure.points)
            spots.push_back({p.X, p.Y});
        // The stroke is widened in drawing units and placed afterwards, so the width of the pen
        // grows with the scale.
        gdi::AddStroke(strokes, spots, figure.isClosed, pen->GetWidth());
    }
    // Lines run through the middles of pixels.
    place.x += 0.5;
    // At a scale of 1, a line of width 1 along y = 3 would cover 2.5 to 3.5, half of two rows.
    // Moved by 0.5 it covers 3 to 4, which is row 3 alone.
    place.y += 0.5;
    size_t i = 0;
    // Each end is the index just past one closed piece, and i runs on from piece to piece without
    // starting again.
    for (const size_t end : strokes.Ends()) {
        for (; i < end; ++i)
            outline.Add(place(strokes.Spots()[i].x, strokes.Spots()[i].y));
        outline.Close();
    }
    // The pieces of a stroke can overlap, at joins or where a line crosses itself. WINDING keeps
    // these places filled where ALTERNATE could leave holes.
    return Fill(outline, pen->GetColours(), WINDING, place);
}

// Every other shape is a path of its own.

Status Graphics::FillRectangle(const Brush* brush, const RectF& r)
{
    const PointF corners[] = {{r.X, r.Y}, {r.X + r.Width, r.Y}, {r.X + r.Width, r.Y + r.Height}, {r.X, r.Y + r.Height}};
    // Sizes of zero, below zero or NaN all fail the comparison.
    return r.Width > 0 && r.Height > 0 ? FillPolygon(brush, corners, 4) : InvalidParameter;
}

Status Graphics::FillPolygon(const Brush* brush, const PointF* points, INT count)
{
    GraphicsPath path;
    const Status status = path.AddPolygon(points, count);
    // Errors of the path come first; a null brush is noticed only in FillPath.
    return status ? status : FillPath(brush, &path);
}

Status Graphics::FillPie(const Brush* brush, const RectF& ellipse, REAL start, REAL sweep)
{
    GraphicsPath path;
    const Status status = path.AddPie(ellipse, start, sweep);
    return status ? status : FillPath(brush, &path);
}

Status Graphics::DrawLine(const Pen* pen, REAL x1, REAL y1, REAL x2, REAL y2)
{
    GraphicsPath path;
    const Status status = path.AddLine(x1, y1, x2, y2);
    return status ? status : DrawPath(pen, &path);
}

Status Graphics::DrawPie(const Pen* pen, const RectF& ellipse, REAL start, REAL sweep)
{
    GraphicsPath path;
    const Status status = path.AddPie(ellipse, start, sweep);
    return status ? status : DrawPath(pen, &path);
}

// --- pictures ---

Status Graphics::Lay(const gdi::Picture& picture, const RECT& to)
{
    // An empty target is no error: there is just nothing to draw.
    if (gdi::IsEmpty(to))
        return Ok;
    gdi::Sampler sampler(picture.pixels, {to, picture.Bounds()}, true);
    EachPart(sampler.Covered(),
             [&](const gdi::Pixels& target, const RECT& part) { sampler.LayOver(target, part, picture.isOpaque); });
    return Ok;
}

Status Graphics::DrawImage(const Bitmap* bitmap, INT x, INT y, INT width, INT height)
{
    if (const Status status = bitmap && bitmap->m_surface ? Ready() : InvalidParameter)
        return status;
    // Rect() puts the corners in order, so a negative width or height moves the target box but
    // does not mirror the picture.
    return Lay(*bitmap->m_surface, Place().Rect({REAL(x), REAL(y), REAL(width), REAL(height)}));
}

Status Graphics::DrawCachedBitmap(const CachedBitmap* bitmap, INT x, INT y)
{
    if (const Status status = bitmap && bitmap->m_surface ? Ready() : InvalidParameter)
        return status;
    // The size in pixels is used as a size in drawing units, so a scaled mapping stretches the
    // cached bitmap too.
    const SIZE size = bitmap->m_surface->pixels.size;
    return Lay(*bitmap->m_surface, Place().Rect({REAL(x), REAL(y), REAL(size.cx), REAL(size.cy)}));
}
}
