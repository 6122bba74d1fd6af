// The tilted pie: a disc seen from above its front, whose slices have an upper and a lower face, a piece of the outer
// wall, and two faces where they were cut.
//
// Nothing lies above the upper faces and nothing below the lower ones. Of what stands between them, the faces at the
// back come first, then those further and further round, at both sides, to the front: a slice that is pulled out stays
// between its neighbours. Whatever was drawn last under the pointer is what the user sees there.
#include "diagrams/PieView.h"

#include "drawing/ColorBlend.h"

using namespace Gdiplus;

namespace {

PointF onEllipse(const CRect& rect, double angle)
{
    return {float(rect.left + rect.Width() / 2.0 * (1 + std::cos(angle))),
            float(rect.top + rect.Height() / 2.0 * (1 + std::sin(angle)))};
}

double radians(double degrees) { return degrees * M_PI / 180; }
// Of what stands there: 0 at the back of the disc, 180 at its front.
float nearness(float angle) { return 180 - std::abs(std::remainder(angle - 90, 360.0f)); }
PointF lowered(const PointF& p, float by) { return {p.X, p.Y + by}; }
RectF moved(const CRect& r, CSize by)
{
    return {float(r.left + by.cx), float(r.top + by.cy), float(r.Width()), float(r.Height())};
}

}

PieView::Disc PieView::FindDisc() const
{
    CRect squashed = Bound();
    const int tilt = int(squashed.Height() * look.inclineAngle / 180), half = int(tilt * look.depthFactor / 2);
    squashed.DeflateRect(0, tilt);
    return {squashed - CPoint(0, half), squashed + CPoint(0, half)};
}

double PieView::Projected(double angle) const
{
    const CRect face = FindDisc().upper;
    const double on = radians(angle);
    const double seen = std::atan2(face.Height() * std::sin(on), face.Width() * std::cos(on)) * 180 / M_PI;
    return seen + 360 * std::round((angle - seen) / 360); // in the same quarter
}

void PieView::Project()
{
    const CRect face = FindDisc().upper;
    double angle = Start();
    for (pie_chart_element& element : elements) {
        const double end = angle + element.sweep;
        element.projectedSweep = float(Projected(end) - Projected(angle));
        element.startPoint = onEllipse(face, radians(angle));
        element.endPoint = onEllipse(face, radians(end));
        angle = end;
    }
}

std::vector<PieView::Face> PieView::Faces() const
{
    const Disc disc = FindDisc();
    std::vector<Face> faces;
    float angle = Start();
    for (size_t i = 0; i < elements.size(); angle += elements[i++].sweep)
        AddFaces(faces, int(i), float(Projected(angle)), disc);
    std::stable_sort(faces.begin(), faces.end());
    return faces;
}

void PieView::AddFaces(std::vector<Face>& faces, int index, float start, const Disc& disc) const
{
    const pie_chart_element& element = elements[index];
    const float end = start + std::min(element.projectedSweep, 360.0f), height = float(disc.Height());
    const CSize out = PulledOut(element, start + element.projectedSweep / 2);
    const RectF upper = moved(disc.upper, out), lower = moved(disc.lower, out);
    const PointF centre(upper.X + upper.Width / 2, upper.Y + upper.Height / 2);
    const auto add = [&](Face::Layer layer, float near, bool isTurnedAway, float top, float bottom) -> GraphicsPath& {
        return faces.emplace_back(Face {layer, index, near, isTurnedAway, {}, top, bottom}).path;
    };

    add(Face::Lower, 0, true, lower.Y, lower.Y + lower.Height).AddPie(lower, start, element.projectedSweep);
    add(Face::Upper, 0, false, upper.Y, upper.Y + upper.Height).AddPie(upper, start, element.projectedSweep);
    for (float from = start, to; from < end; from = to) {                       // the wall, cut where it turns away
        const float half = std::floor(from / 180) * 180, outermost = half + 90; // the very front or back
        to = std::min(end, half + 180);
        const bool hasOutermost = from <= outermost && outermost <= to;
        GraphicsPath& wall = add(Face::Upright, nearness(hasOutermost ? outermost : (from + to) / 2),
                                 std::sin(radians(outermost)) < 0, upper.Y, lower.Y + lower.Height);
        wall.AddArc(upper, from, to - from);
        wall.AddArc(lower, to, from - to);
        wall.CloseFigure();
    }
    const auto addCut = [&](const PointF& point, float angle, bool isTurnedAway) {
        constexpr float kBetween = 0.01f; // of two cuts at one angle, the one that can be seen lies behind the other
        const PointF rim(point.X + out.cx, point.Y + out.cy);
        const PointF cut[] = {rim, lowered(rim, height), lowered(centre, height), centre};
        add(Face::Upright, nearness(angle) + isTurnedAway * kBetween, isTurnedAway, 0, 0).AddPolygon(cut, 4);
    };
    addCut(element.startPoint, start, std::cos(radians(start)) > 0);
    addCut(element.endPoint, end, std::cos(radians(end)) < 0);
}

void PieView::DrawTilted(Graphics& graphics) const
{
    const SolidBrush glow(WithAlpha(look.highlight, kGlow));
    const Pen glowEdge(look.highlight);
    for (const Face& face : Faces()) {
        const pie_chart_element& element = elements[face.element];
        if (element.alpha == 255 && face.isTurnedAway)
            continue; // the others hide it
        const Color light = WithAlpha(element.lightColour, element.alpha),
                    dark = WithAlpha(element.darkColour, element.alpha);
        const bool isWall = face.layer == Face::Upright;
        if (face.top == face.bottom) { // a cut
            const SolidBrush brush(WithAlpha(zam_lighten_color(element.baseColour, 120), element.alpha));
            graphics.FillPath(&brush, &face.path);
        } else {
            const LinearGradientBrush brush({0, face.top}, {0, face.bottom}, isWall ? light : dark,
                                            isWall ? dark : light);
            graphics.FillPath(&brush, &face.path);
        }
        const Pen edge(element.baseColour, 0.8f);
        graphics.DrawPath(&edge, &face.path);
        if (element.isSelected) {
            graphics.FillPath(&glow, &face.path);
            graphics.DrawPath(&glowEdge, &face.path);
        }
    }
}

// In the middle of the slice, near its rim.
PointF PieView::OnUpperFace(const pie_chart_element& element, float start, float part) const
{
    const float projected = float(Projected(start)), half = element.projectedSweep / 2;
    const RectF face = moved(FindDisc().upper, PulledOut(element, projected + half));
    const float beside = (1 - 0.8f * part) / 2, dx = face.Width * beside, dy = face.Height * beside;
    GraphicsPath path;
    PointF place;
    path.AddPie({face.X + dx, face.Y + dy, face.Width - 2 * dx, face.Height - 2 * dy}, projected, half);
    path.GetLastPoint(&place);
    return place;
}
