// Lines in a context's pen, from thin ones of single pixels to broad ones with ends and joins.
#pragma once

#include "gdi/Outline.h"
#include "gdi/Paint.h"

namespace gdi {

// How a pen looks on a device: its width in pixels, and the lengths of dashes and gaps in turns.
struct PenShape
{
    PenShape(const Context&, const Pen&);
    int width = 1; // never 0
    int dashes[16] {};
    int dashCount = 0;
    bool IsThin() const { return width <= 1; }
};

// A thin line: leaves out its last point, so that lines that follow one another paint each pixel once.
class ThinLine
{
public:
    ThinLine(const Canvas&, const Context&, const Pen&, const PenShape&);
    void Draw(POINT from, POINT to);
    int phase = 0; // steps into the dashes

private:
    std::pair<int, int> VisibleSteps(POINT from, POINT to) const;
    void DrawSolid(POINT from, POINT to, const Paint&) const;
    void DrawStretch(POINT from, POINT to, int first, int last, const Paint&) const;
    void DrawStraightDashes(POINT from, POINT to, int first, int last) const;
    template <class Visit> void EachDash(int first, int last, Visit) const;
    int PatternLength() const;

    const Canvas& m_canvas;
    const PenShape& m_shape;
    Paint m_paint, m_gap;
    bool m_paintsGaps;
};

// The area that a broad pen covers along a path, joined at its corners.
void AddStroke(Outline&, const std::vector<Spot>& path, bool isClosed, const Pen&, const PenShape&);
// Of any width, with flat ends and mitred joins; its middle is exactly the path.
void AddStroke(Outline&, const std::vector<Spot>& path, bool isClosed, double width);

// A path in pixels of the target, drawn with the selected pen whatever its kind.
void Stroke(Context&, const std::vector<Spot>& path, bool isClosed);
void Fill(Context&, Outline&, int fillMode, const Paint&);
bool IsPenThin(const Context&);
}
