// A tilted pie against rays of light: at each point the slice is seen that a ray from the viewer meets first.
#include "StartUp.h"
#include "diagrams/PieView.h"
#include "testing/Testing.h"

#include <random>

namespace {

struct Slices // standing upright, as high as the disc
{
    std::vector<Gdiplus::GraphicsPath> upperFaces;
    int height;

    // Reads start points, projected sweeps and distances, so the pie must have been projected
    // before.
    explicit Slices(const PieView& pie)
    {
        CRect face = pie.Bound();
        // A face 240 high at 60 degrees gives a tilt of 80, taken off above and below, which
        // leaves 80. A depth factor of 0.5 then makes half 20 and the height 40.
        const int tilt = int(face.Height() * pie.look.inclineAngle / 180), half = int(tilt * pie.look.depthFactor / 2);
        face.DeflateRect(0, tilt);
        // Half the height up, so that the body reaches equally far above and below the middle.
        face -= CPoint(0, half);
        height = 2 * half;
        for (const pie_chart_element& e : pie.elements) {
            const CPoint centre = face.CenterPoint();
            const double start = std::atan2(e.startPoint.Y - centre.y, e.startPoint.X - centre.x),
                         middle = start + e.projectedSweep * M_PI / 360;
            const CRect place = face + CPoint(int(std::cos(middle) * e.distance), int(std::sin(middle) * e.distance));
            upperFaces.emplace_back().AddPie(
                {float(place.left), float(place.top), float(place.Width()), float(place.Height())},
                float(start * 180 / M_PI), e.projectedSweep);
        }
    }

    // On its way down a ray goes to the back.
    int SeenAt(int x, int y) const
    {
        constexpr float kStep = 0.1f; // thin slices count too
        // Lowering a face by depth is the same as looking that much higher in the upper one. The
        // first depth that hits is the nearest, and a flat disc still gets one pass.
        for (float depth = 0; depth <= height; depth += kStep)
            for (size_t i = 0; i < upperFaces.size(); ++i)
                if (upperFaces[i].IsVisible(x + 0.5f, y - depth + 0.5f))
                    return int(i);
        return -1;
    }
    // Rounding may decide differently at an outline, so points whose answer changes within two
    // pixels are left out.
    bool IsNearAnEdge(int x, int y) const
    {
        constexpr int kNear = 2;
        const int seen = SeenAt(x, y);
        return SeenAt(x - kNear, y) != seen || SeenAt(x + kNear, y) != seen || SeenAt(x, y - kNear) != seen
               || SeenAt(x, y + kNear) != seen;
    }
};

}

TEST(TiltedPieTest, TheNearestSliceIsSeen)
{
    InitGDIPlus();
    // The fixed seed repeats the sequence of random numbers in each run.
    std::mt19937 random(1);
    const auto below = [&](int end) { return int(random() % end); };
    for (int round = 0; round < 20; ++round) {
        PieView pie;
        pie.size = CSize(300, 260);
        pie.look.hasLabels = false;
        pie.look.startAngle = float(below(360));
        pie.look.inclineAngle = float(20 + below(60));
        pie.look.depthFactor = below(10) / 10.0f;
        std::string slices;
        for (int rest = 360; rest > 0;) {
            pie_chart_element& slice = pie.elements.emplace_back();
            // With 30 or more left, an even rest gives 5 to rest - 6 degrees and an odd one 5 to
            // 24. Something therefore remains for the last slice, and the sweeps add up to 360.
            const int sweep = rest < 30 ? rest : 5 + below(rest % 2 ? 20 : rest - 10);
            slice.sweep = float(sweep);
            slice.distance = below(2) * (20 + below(40));
            slices += std::to_string(sweep) + " out by " + std::to_string(slice.distance) + ", ";
            rest -= sweep;
        }
        pie.Project();
        const Slices expected(pie);
        for (int i = 0; i < 60; ++i) {
            const CPoint point(20 + below(260), 40 + below(200));
            if (expected.IsNearAnEdge(point.x, point.y))
                continue;
            ASSERT_EQ(pie.ElementAt(point), expected.SeenAt(point.x, point.y))
                << slices << "from " << pie.look.startAngle << " tilted by " << pie.look.inclineAngle << " at "
                << point.x << "," << point.y;
        }
    }
    UninitGDIPlus();
}
