/*
 * Turns a path into the outline of a broad line, built from polygons that may overlap. AddStroke
 * sets up a Pieces for the outline and then either sends the whole path through addSolid or has
 * addDashed cut it first and pass on each dash. addSolid puts a four-cornered piece along each
 * segment and a join at each corner between two of them. All pieces go into the caller's Outline,
 * turning the same way, so a caller can add several strokes to one outline.
 */
#include "gdi/Lines.h"

#include <cmath>

namespace gdi {
namespace {

constexpr double kMiterLimit = 10, kLongestDashed = 200'000;

Spot operator+(Spot a, Spot b) { return {a.x + b.x, a.y + b.y}; }
Spot operator-(Spot a, Spot b) { return {a.x - b.x, a.y - b.y}; }
Spot operator*(Spot a, double by) { return {a.x * by, a.y * by}; }
double cross(Spot a, Spot b) { return a.x * b.y - a.y * b.x; }
double length(Spot a) { return std::hypot(a.x, a.y); }

// Adds pieces that may overlap: all turn the same way, so that together they are one area.
class Pieces
{
public:
    Pieces(Outline& outline, const Pen& pen, int width)
        : m_outline(outline), m_radius(width / 2.0), m_shift(width % 2 ? 0 : -0.5), m_ends(pen.geometry & 0xF00),
          m_joins(pen.geometry & 0xF000)
    {
    }
    Pieces(Outline& outline, double width)
        : m_outline(outline), m_radius(width / 2), m_shift(0), m_ends(PS_ENDCAP_FLAT), m_joins(PS_JOIN_MITER)
    {
    }

    // The sum of the cross products is twice the signed area. If it is not positive the corners
    // are added from last to first: (0,0), (0,1), (1,0) gives -1 and is reversed.
    void Add(std::initializer_list<Spot> corners)
    {
        double turn = 0;
        const Spot* c = corners.begin();
        const int count = int(corners.size());
        for (int i = 0; i < count; ++i)
            turn += cross(c[i], c[(i + 1) % count]);
        for (int i = 0; i < count; ++i) {
            const Spot& spot = c[turn > 0 ? i : count - 1 - i];
            m_outline.Add({spot.x + m_shift, spot.y + m_shift});
        }
        m_outline.Close();
    }

    void Disc(Spot middle)
    {
        // More corners for larger discs: a radius of 10 gives 40. The angle grows, which is the
        // same turn that Add brings about.
        const int corners = std::clamp(int(m_radius * 4), 16, 120);
        for (int i = 0; i < corners; ++i) {
            const double angle = 2 * M_PI * (i + 0.5) / corners;
            m_outline.Add(
                {middle.x + m_shift + m_radius * std::cos(angle), middle.y + m_shift + m_radius * std::sin(angle)});
        }
        m_outline.Close();
    }

    void EndFlat() { m_ends = PS_ENDCAP_FLAT; }

    // The ends must differ, as their distance is a divisor; addSolid sees to that. From (0,0) to
    // (10,0) with radius 2, along is (2,0) and aside (0,2), so the piece spans -2 to 2 across the
    // line.
    void Segment(Spot a, Spot b, bool isFirst, bool isLast)
    {
        const Spot along = (b - a) * (m_radius / length(b - a)), aside {-along.y, along.x};
        if (isFirst)
            a = End(a, along * -1);
        if (isLast)
            b = End(b, along);
        Add({a + aside, b + aside, b - aside, a - aside});
    }

    // Fills the wedge that two segments leave open on the outer side of their corner.
    void Join(Spot before, Spot corner, Spot after)
    {
        if (m_joins == PS_JOIN_ROUND) {
            Disc(corner);
            return;
        }
        const Spot in = corner - before, out = after - corner;
        const double side = cross(in, out) > 0 ? -1 : 1; // the outer one
        const Spot a = Spot {-in.y, in.x} * (side * m_radius / length(in)),
                   b = Spot {-out.y, out.x} * (side * m_radius / length(out));
        const Spot middle = a + b;
        // Scales a + b so that it reaches the point where the outer edges meet. For a right angle
        // with radius 1, a is (0,-1) and b is (1,0), reach is 1 and the tip lies at (1,-1). The
        // lower bound avoids dividing by zero when the path turns straight back.
        const double reach = 2 * m_radius * m_radius / std::max(middle.x * middle.x + middle.y * middle.y, 1e-9);
        if (m_joins == PS_JOIN_MITER && reach * length(middle) <= kMiterLimit * m_radius)
            Add({corner, corner + a, corner + middle * reach, corner + b});
        else
            Add({corner, corner + a, corner + b});
    }

private:
    // A round end is a disc of its own and leaves the segment as it is; a square one makes the
    // segment longer by half the width.
    Spot End(Spot at, Spot outwards)
    {
        if (m_ends == PS_ENDCAP_ROUND)
            Disc(at);
        return m_ends == PS_ENDCAP_SQUARE ? at + outwards : at;
    }

    Outline& m_outline;
    const double m_radius;
    const double m_shift; // an even width has no middle pixel
    int m_ends;
    const int m_joins;
};

// Repeated spots are dropped first, since Segment and Join divide by the distance between
// neighbours. A single spot left over becomes a disc whatever the ends are, and an empty path adds
// nothing.
void addSolid(Pieces& pieces, const std::vector<Spot>& path, bool isClosed)
{
    std::vector<Spot> spots;
    for (const Spot& spot : path)
        if (spots.empty() || length(spot - spots.back()) > 1e-6)
            spots.push_back(spot);
    if (isClosed && spots.size() > 1 && length(spots.front() - spots.back()) <= 1e-6)
        spots.pop_back();
    const size_t count = spots.size();
    if (count < 2) {
        if (count)
            pieces.Disc(spots[0]);
        return;
    }
    // Two spots enclose nothing, so such a path is drawn as an open line with ends.
    isClosed = isClosed && count > 2;
    const size_t segments = isClosed ? count : count - 1;
    for (size_t i = 0; i < segments; ++i)
        pieces.Segment(spots[i], spots[(i + 1) % count], !isClosed && i == 0, !isClosed && i + 1 == segments);
    // Four spots give four joins when closed, but only the two inner ones when open.
    for (size_t i = isClosed ? 0 : 1; i < (isClosed ? count : count - 1); ++i)
        pieces.Join(spots[(i + count - 1) % count], spots[i], spots[(i + 1) % count]);
}

// Cuts the path into its dashes; each is a path of its own.
void addDashed(Pieces& pieces, std::vector<Spot> path, bool isClosed, const PenShape& shape)
{
    // The way back to the start becomes an ordinary segment. The path must not be empty here.
    if (isClosed)
        path.push_back(path.front());
    double whole = 0;
    for (size_t i = 0; i + 1 < path.size(); ++i)
        whole += length(path[i + 1] - path[i]);
    if (whole > kLongestDashed) { // mostly far outside of any picture
        addSolid(pieces, path, false);
        return;
    }
    pieces.EndFlat(); // other ends would close the gaps
    std::vector<Spot> dash {path.front()};
    int which = 0;
    double rest = shape.dashes[0];
    // Lengths with an even index are drawn, the others are gaps. With 6 and 3 on a segment of 10,
    // a dash covers 0 to 6, a gap 6 to 9, and the next dash takes the last 1 and goes on round the
    // corner with 5 left. The corner stays in dash, so addSolid joins it.
    for (size_t i = 0; i + 1 < path.size(); ++i) {
        Spot at = path[i];
        for (double left = length(path[i + 1] - at); left > 1e-9;) {
            const double step = std::min(left, rest);
            at = at + (path[i + 1] - at) * (step / left);
            left -= step;
            rest -= step;
            dash.push_back(at);
            if (rest > 1e-9)
                continue;
            if (which % 2 == 0)
                addSolid(pieces, dash, false);
            dash.assign(1, at);
            which = (which + 1) % shape.dashCount;
            rest = shape.dashes[which];
        }
    }
    // The path may end in the middle of a dash, which is still drawn; a single spot means that it
    // had not yet begun.
    if (which % 2 == 0 && dash.size() > 1)
        addSolid(pieces, dash, false);
}

}

void AddStroke(Outline& outline, const std::vector<Spot>& path, bool isClosed, const Pen& pen, const PenShape& shape)
{
    Pieces pieces(outline, pen, shape.width);
    if (shape.dashCount)
        addDashed(pieces, path, isClosed, shape);
    else
        addSolid(pieces, path, isClosed);
}

// Takes the width as it is, without the shift for even ones, and always with flat ends and mitred
// joins.
void AddStroke(Outline& outline, const std::vector<Spot>& path, bool isClosed, double width)
{
    Pieces pieces(outline, width);
    addSolid(pieces, path, isClosed);
}
}
