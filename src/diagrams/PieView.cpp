/*
 * Lays out and paints a pie for a given size and look, and finds the slice under a point. Painting
 * goes from back to front: panel and title, the pie, then labels, percentages and caption. For
 * flat pies and rings, Slices adds up the sweeps from the start angle, and painting and hit
 * testing both use its result, so a click meets what is drawn. Tilted pies go through Faces
 * instead, which needs the projected sweeps and cut points that Project stores in the elements.
 * Slices and elements share their indices, so both have to stay in the same order.
 */
#include "diagrams/PieView.h"

#include "drawing/ColorBlend.h"
#include "text/WideText.h"

using namespace Gdiplus;

namespace {

// Takes the same width off all four sides, so the centre stays where it was.
RectF shrunk(const RectF& r, float by) { return {r.X + by, r.Y + by, r.Width - 2 * by, r.Height - 2 * by}; }

// From one colour at the top of a rectangle to another at its bottom.
LinearGradientBrush downwards(const RectF& r, const Color& top, const Color& bottom)
{
    return {r, top, bottom, LinearGradientModeVertical};
}

void write(Graphics& graphics, const std::u16string& text, const Font& font, const RectF& place, const Color& colour,
           const StringFormat* format = nullptr)
{
    const SolidBrush brush(colour);
    graphics.DrawString(text.c_str(), -1, &font, place, format, &brush);
}
void write(Graphics& graphics, const CString& text, const Font& font, const RectF& place, const Color& colour,
           const StringFormat* format = nullptr)
{
    write(graphics, WideText(text), font, place, colour, format);
}

SIZE measure(Graphics& graphics, const CString& text, const Font& font)
{
    RectF box;
    // An empty layout rectangle sets no limit, so the text is measured unwrapped.
    graphics.MeasureString(WideText(text).c_str(), -1, &font, RectF(), &box);
    return {int(box.Width), int(box.Height)};
}

float widthOf(Graphics& graphics, const std::u16string& text, const Font& font)
{
    RectF box;
    graphics.MeasureString(text.c_str(), -1, &font, RectF(), &box);
    return box.Width;
}

// What has no room ends visibly: half a figure reads like another one.
std::u16string shortened(Graphics& graphics, std::u16string text, const Font& font, int width)
{
    const auto fits = [&](const std::u16string& part) { return widthOf(graphics, part, font) <= float(width); };
    // This bounds the number of measurements for very long texts. The one letter beyond the width
    // keeps a cut text too wide: at 100 pixels 101 letters remain, which do not fit and so still
    // get their dots.
    text.resize(std::min(text.size(), size_t(std::max(width, 0)) + 1)); // a letter takes a pixel at least
    if (fits(text))
        return text;
    // Measured together with the dots, for which room must be left. When not even they fit, the
    // loop ends with an empty text and the dots alone are returned.
    while (!text.empty() && !fits(text + u"..."))
        text.pop_back();
    return text + u"...";
}

}

// --- layout ---

CRect PieView::Bound() const
{
    constexpr int kMargin = 30;
    if (look.hasLabels)
        return {kMargin + look.horizontalOffset, kMargin, LabelLeft() - kMargin + look.horizontalOffset,
                size.cy - kMargin};
    // Without labels the pie is a centred square, and the horizontal offset has no effect. In 400
    // x 300, half is 150 * 5 / 6 = 125, so it reaches from 75 to 325 across and from 25 to 275
    // down.
    const int half = std::min(size.cx, size.cy) / 2 * 5 / 6;
    return {size.cx / 2 - half, size.cy / 2 - half, size.cx / 2 + half, size.cy / 2 + half};
}

std::vector<PieView::Slice> PieView::Slices() const
{
    const CRect bound = Bound();
    std::vector<Slice> slices;
    float angle = Start();
    for (const pie_chart_element& element : elements) {
        // A slice is moved along its own middle line. Its rectangle is that of the whole pie,
        // shifted, since GDI+ cuts a slice out of a full ellipse.
        const CPoint at = bound.TopLeft() + PulledOut(element, angle + element.sweep / 2);
        slices.push_back(
            {angle, element.sweep, {float(at.x), float(at.y), float(bound.Width()), float(bound.Height())}});
        angle += element.sweep;
    }
    return slices;
}

CSize PieView::PulledOut(const pie_chart_element& element, float angle)
{
    // Angles run clockwise from the right because y grows downwards: a distance of 30 at 90
    // degrees gives (0, 30), straight down. Fractions of a pixel are cut off.
    const double radians = angle * M_PI / 180;
    return {int(std::cos(radians) * element.distance), int(std::sin(radians) * element.distance)};
}

int PieView::ElementAt(CPoint point) const
{
    const PointF middle(point.x + 0.5f, point.y + 0.5f); // of the pixel
    if (look.style == PIE_TILTED) {
        const std::vector<Face> faces = Faces();
        // Faces come in drawing order, so the search runs from the end: the last one drawn lies on
        // top.
        const auto seen =
            std::find_if(faces.rbegin(), faces.rend(), [&](const Face& face) { return face.path.IsVisible(middle); });
        return seen != faces.rend() ? seen->element : -1;
    }
    const std::vector<Slice> slices = Slices();
    for (size_t i = 0; i < slices.size(); ++i) {
        GraphicsPath path;
        path.AddPie(slices[i].rect, slices[i].start, slices[i].sweep);
        // The path fills alternately by default, so the part covered by both pies counts as
        // outside and a click in the hole selects nothing.
        if (look.style == PIE_DOUGHNUT)
            path.AddPie(Hole(slices[i].rect), slices[i].start, slices[i].sweep);
        if (path.IsVisible(middle))
            return int(i);
    }
    return -1;
}

// --- painting ---

void PieView::Draw(Graphics& graphics) const
{
    DrawBack(graphics);
    if (look.style == PIE_TILTED)
        DrawTilted(graphics);
    else
        DrawFlat(graphics);
    if (look.hasLabels)
        DrawLabels(graphics);
    if (look.hasPercentages)
        DrawPercentages(graphics);
    if (!caption.IsEmpty())
        DrawCaption(graphics);
}

LinearGradientBrush PieView::BackBrush() const
{
    // Runs from corner to corner of the whole picture, not of the shape it fills. That lets
    // DrawFlat paint a ring's hole with it and match the panel around it. Without a gradient both
    // ends get the same colour.
    return {{0, 0},
            {float(size.cx), float(size.cy)},
            look.hasBackGradient ? look.backLight : look.backColour,
            look.hasBackGradient ? look.backDark : look.backColour};
}

// A panel with round corners, outside of which the parent's colour shows.
void PieView::DrawBack(Graphics& graphics) const
{
    // The size of the box around each arc, so the corner's radius is 30.
    constexpr float kCorner = 60;
    Color parent;
    parent.SetFromCOLORREF(look.parentColour);
    const SolidBrush corners(parent);
    graphics.FillRectangle(&corners, 0, 0, float(size.cx), float(size.cy));
    const float right = float(Panel().cx) - kCorner, bottom = float(Panel().cy) - kCorner;
    GraphicsPath panel;
    // Clockwise from the top left; GDI+ joins the end of one arc to the start of the next with a
    // straight line, which makes the sides.
    panel.AddArc({0, 0, kCorner, kCorner}, 180, 90);
    panel.AddArc({right, 0, kCorner, kCorner}, 270, 90);
    panel.AddArc({right, bottom, kCorner, kCorner}, 0, 90);
    panel.AddArc({0, bottom, kCorner, kCorner}, 90, 90);
    const LinearGradientBrush brush = BackBrush();
    graphics.FillPath(&brush, &panel);
    if (look.hasTitle && !look.title.IsEmpty())
        DrawTitle(graphics);
}

void PieView::DrawTitle(Graphics& graphics) const
{
    constexpr int kIndent = 5, kAbove = 3;
    const Font font(WideText(look.titleFace).c_str(), float(look.titlePoints), look.titleStyle);
    const CSize text = measure(graphics, look.title, font);
    // Centred at the top unless a case below changes it: a text 100 wide on a panel of 400 starts
    // at 150. An undocked title takes its stored place unchanged.
    CPoint place((Panel().cx - text.cx) / 2, kIndent);
    if (!look.isTitleDocked)
        place = look.titlePlace;
    else if (look.titleSide == PIE_DOCK_TOP_LEFT)
        place.x = place.y = look.hasBackGradient ? 2 * kIndent : kIndent;
    else if (look.titleSide == PIE_DOCK_BOTTOM)
        place.y = Panel().cy - text.cy - kAbove;
    write(graphics, look.title, font, {float(place.x), float(place.y), float(text.cx), float(text.cy)},
          look.titleColour);
}

RectF PieView::Hole(const RectF& slice)
{
    // A slice rectangle 200 wide has a hole 80 wide that starts 60 further in. Taken from the
    // slice's own rectangle, it moves along when the slice is pulled out.
    constexpr float kPart = 0.4f;
    return {slice.X + slice.Width * (1 - kPart) / 2, slice.Y + slice.Height * (1 - kPart) / 2, slice.Width * kPart,
            slice.Height * kPart};
}

void PieView::DrawFlat(Graphics& graphics) const
{
    const bool isRing = look.style == PIE_DOUGHNUT;
    // The width of the shaded border: for a pie 300 wide, 20 pixels on a ring and 12 on a flat
    // one.
    const float rim = Bound().Width() / (isRing ? 15.0f : 25.0f);
    const LinearGradientBrush back = BackBrush();
    const SolidBrush glow(WithAlpha(look.highlight, kGlow));
    const Pen glowEdge(look.highlight), holeEdge(&back, 5);

    const std::vector<Slice> slices = Slices();
    for (size_t i = 0; i < slices.size(); ++i) {
        const auto& [start, sweep, rect] = slices[i];
        const pie_chart_element& e = elements[i];
        LinearGradientBrush brush =
            downwards(rect, isRing ? e.lightColour : e.darkColour, isRing ? e.darkColour : e.baseColour);
        graphics.FillPie(&brush, rect, start, sweep);
        // The smaller pie on top has its gradient turned the other way, which sets the border off
        // from the face. The brush still spans the full rectangle.
        brush.SetLinearColors(isRing ? e.darkColour : e.baseColour, e.lightColour);
        graphics.FillPie(&brush, shrunk(rect, rim), start, sweep);
        if (isRing) {
            const Pen edge(zam_lighten_color(e.baseColour, 160));
            graphics.DrawPie(&edge, rect, start, sweep);
        }
        if (e.isSelected) {
            graphics.FillPie(&glow, rect, start, sweep);
            graphics.DrawPie(&glowEdge, rect, start, sweep);
        }
        if (isRing) {
            // Painted after the glow, so a selected slice does not colour the hole. Every slice
            // covers its own sector of it, because a pulled-out one has its hole elsewhere.
            graphics.FillPie(&back, Hole(rect), start, sweep);
            graphics.DrawPie(&holeEdge, Hole(rect), start, sweep);
        }
    }
}

// --- texts ---

void PieView::DrawLabels(Graphics& graphics) const
{
    constexpr int kSample = 20, kGap = 5;
    const Font font(u"Arial", 9);
    const StringFormat format(StringFormatFlagsNoWrap);
    const int left = LabelLeft(), textLeft = left + kSample + kGap, room = labelRight - textLeft;
    // Centred by the height of all the labels; when they are higher than the picture, they start
    // at its top edge.
    const int top = std::max((int(size.cy) - LabelsHeight(int(elements.size()))) / 2, 0);
    std::vector<std::u16string> texts;
    float widest = 0;
    // Starts at the row scrolled to and stops before the first one that would not fit in full. The
    // texts are collected first because the box behind them needs the widest.
    for (size_t i = firstLabel; i < elements.size() && top + LabelsHeight(int(texts.size()) + 1) <= size.cy; ++i) {
        texts.push_back(room > 0 ? shortened(graphics, WideText(elements[i].label), font, room) : u"");
        widest = std::max(widest, widthOf(graphics, texts.back(), font));
    }
    if (texts.empty())
        return;
    const SolidBrush box(look.labelBox);
    // Three gaps across: before the sample, between sample and text, and after the text. Without
    // room for text, the samples still get their box.
    graphics.FillRectangle(&box, float(left - kGap), float(top - kGap), kSample + widest + 3 * kGap,
                           float(LabelsHeight(int(texts.size())) + 2 * kGap));
    for (size_t i = 0; i < texts.size(); ++i) {
        const float y = float(top + int(i) * kLabelPitch);
        const SolidBrush sample(elements[firstLabel + i].baseColour);
        graphics.FillRectangle(&sample, float(left), y, kSample, kLabelHeight);
        if (room > 0)
            write(graphics, texts[i], font, {float(textLeft), y, float(room), kLabelHeight}, look.labelColour, &format);
    }
}

// Near the rim, which is not everywhere as far away as at the right; `part` of the way there from the slice's tip.
PointF PieView::PercentagePlace(const pie_chart_element& element, float start, float part) const
{
    if (look.style == PIE_TILTED)
        return OnUpperFace(element, start, part);
    const CRect bound = Bound();
    const double middle = (start + element.sweep / 2) * M_PI / 180, x = std::cos(middle), y = std::sin(middle);
    // The rim's distance in this direction as a part of that at the right. For a pie 300 x 200 it
    // is 1 at the right and 200 / 300 = 0.67 at the bottom.
    const double rim = bound.Height() / std::hypot(bound.Height() * x, bound.Width() * y);
    // Four fifths of the way to the rim when part is 1: 120 of 150 at the right and 80 of 100 at
    // the bottom. The distance is added so that the text follows a slice that is pulled out.
    const double radius = bound.Width() / 5 * 2 * rim * part + element.distance;
    const CPoint centre = bound.CenterPoint();
    return {float(centre.x + x * radius), float(centre.y + y * radius)};
}

// A slice that is too narrow for its percentage has none. Where two would run together, or one would leave the picture,
// that of the smaller slice moves towards the middle or gives way: half a figure reads like another one.
void PieView::DrawPercentages(Graphics& graphics) const
{
    // In degrees, so a slice needs 5 percent of the pie to get a text.
    constexpr float kLeastSweep = 18;
    const CRect bound = Bound();
    // PercentagePlace divides by a length that is 0 when both sides of the pie are.
    if (bound.IsRectEmpty())
        return;
    const std::vector<Slice> slices = Slices();
    std::vector<size_t> largestFirst;
    for (size_t i = 0; i < slices.size(); ++i)
        if (slices[i].sweep >= kLeastSweep)
            largestFirst.push_back(i);
    // Who comes first takes its place first, so it is the smaller slice that has to move or go
    // without.
    std::stable_sort(largestFirst.begin(), largestFirst.end(),
                     [&](size_t a, size_t b) { return slices[a].sweep > slices[b].sweep; });
    // A pie 200 high gets 8 points; below 175 it stays at 7, and from 250 on at 10.
    const Font font(WideText(look.percentFace).c_str(), float(std::clamp(bound.Height() / 25, 7, 10)));
    std::vector<CRect> taken;
    for (const size_t i : largestFirst)
        DrawPercentage(graphics, font, elements[i], slices[i].start, taken);
}

void PieView::DrawPercentage(Graphics& graphics, const Font& font, const pie_chart_element& element, float start,
                             std::vector<CRect>& taken) const
{
    CString text;
    text.Format("%.2f%%", element.fraction * 100);
    const CSize room = measure(graphics, text, font);
    const int nearest = look.style == PIE_DOUGHNUT ? 70 : 55; // beside the hole
    // Tries 100, 85, 70 and, except on a ring, 55 percent of the way. On a ring 55 would put the
    // text's middle at 0.44 of the rim's distance, while the hole reaches to 0.4. When no place is
    // free the loop ends and nothing is written.
    for (int percent = 100; percent >= nearest; percent -= 15) {
        const PointF at = PercentagePlace(element, start, percent / 100.0f);
        const RectF place(at.X - room.cx / 2, at.Y - room.cy / 2, float(room.cx), float(room.cy));
        CRect ink(CPoint(int(place.X), int(place.Y)), room);
        // One pixel wider at each side but a sixth lower at top and bottom: a box 18 high counts
        // as 12, so texts may come closer above each other than their measured boxes.
        ink.InflateRect(1, -room.cy / 6);
        const auto isTaken = [&](const CRect& other) { return !(other & ink).IsRectEmpty(); };
        // The part inside the picture equals the whole only when nothing sticks out.
        if ((CRect(CPoint(0, 0), size) & ink) != ink || std::any_of(taken.begin(), taken.end(), isTaken))
            continue;
        taken.push_back(ink);
        return write(graphics, text, font, place, look.labelColour);
    }
}

void PieView::DrawCaption(Graphics& graphics) const
{
    constexpr int kHeight = 20;
    // With text running from right to left, the far side is the left one, so the caption stands at
    // the lower left.
    StringFormat format(StringFormatFlagsDirectionRightToLeft);
    format.SetAlignment(StringAlignmentFar);
    format.SetLineAlignment(StringAlignmentFar);
    write(graphics, caption, Font(u"宋体", 12), {0, float(size.cy - kHeight), float(size.cx), kHeight},
          Color(195, 200, 195), &format);
}
