/*
 * Checks that regions behave as sets of pixels and that shapes cover the right ones. Random
 * regions are combined by each operator, spread out into a plain grid of flags and compared pixel
 * by pixel with what the same logic gives for the two operands. Polygons, ellipses, rounded
 * rectangles and frames are painted black on a small sheet instead and compared as drawings, in
 * which # is a painted pixel.
 */
#include "Sheet.h"

#include "gdi/Region.h"

#include <random>

using gdi::Region;

namespace {

constexpr int kSide = 16;

// The same set of pixels kept plainly.
typedef std::array<bool, kSide * kSide> Plain;

Plain plain(const Region& region)
{
    Plain set {};
    for (const RECT& r : region.Rects())
        for (int y = r.top; y < r.bottom; ++y)
            for (int x = r.left; x < r.right; ++x) {
                // A region's rectangles must be disjoint; an overlap would go unnoticed in the set
                // itself.
                EXPECT_FALSE(set[y * kSide + x]) << "two rectangles overlap";
                set[y * kSide + x] = true;
            }
    return set;
}

Region any(std::mt19937& random)
{
    Region region;
    for (int i = random() % 5; i > 0; --i) {
        const int x = random() % kSide, y = random() % kSide;
        // The far edge lies between x + 1 and 16, so no rectangle is empty or leaves the grid:
        // from x = 10 it is 11 to 16.
        region |= RECT {x, y, int(x + 1 + random() % (kSide - x)), int(y + 1 + random() % (kSide - y))};
    }
    return region;
}

std::string art(HRGN region, int width, int height)
{
    Sheet sheet(width, height);
    FillRgn(sheet, region, HBRUSH(GetStockObject(BLACK_BRUSH)));
    // Takes over the region, so callers pass one fresh from its Create function and do not delete
    // it.
    DeleteObject(region);
    return sheet.Art();
}

TEST(Regions, CombineAsSetsAndEqualSetsAreEqual)
{
    std::mt19937 random(1);
    for (int i = 0; i < 500; ++i) {
        const Region a = any(random), b = any(random);
        const Plain inA = plain(a), inB = plain(b);
        Region sum = a, common = a, rest = a, either = a;
        const Plain s = plain(sum |= b), c = plain(common &= b), r = plain(rest -= b), e = plain(either ^= b);
        for (int p = 0; p < kSide * kSide; ++p) {
            ASSERT_EQ(s[p], inA[p] || inB[p]);
            ASSERT_EQ(c[p], inA[p] && inB[p]);
            ASSERT_EQ(r[p], inA[p] && !inB[p]);
            ASSERT_EQ(e[p], inA[p] != inB[p]);
            // Index 35 is the pixel at x = 3, y = 2.
            ASSERT_EQ(sum.Contains({p % kSide, p / kSide}), s[p]);
        }
        // What is in a alone together with the common part is a again. The two were built from
        // different rectangles, so equality must not depend on how a region came about.
        ASSERT_EQ((rest |= common), a);
        ASSERT_EQ((either |= common), sum);
    }
}

TEST(Regions, PolygonsFillByTheirMode)
{
    // Two squares in one outline, both turning the same way. The way in to 2,2 and the way back
    // cancel out. The inner square is enclosed twice, which is even and so a hole for ALTERNATE,
    // but not zero and so filled for WINDING.
    const POINT twice[] = {{0, 0}, {8, 0}, {8, 8}, {0, 8}, {0, 0}, {2, 2}, {6, 2}, {6, 6}, {2, 6}, {2, 2}};
    EXPECT_EQ(art(CreatePolygonRgn(twice, 10, ALTERNATE), 8, 8),
              "########\n########\n##....##\n##....##\n##....##\n##....##\n########\n########");
    EXPECT_EQ(art(CreatePolygonRgn(twice, 10, WINDING), 8, 8),
              "########\n########\n########\n########\n########\n########\n########\n########");
}

TEST(Regions, RoundShapesAreSymmetric)
{
    EXPECT_EQ(art(CreateEllipticRgn(0, 0, 7, 7), 7, 7),
              "..###..\n.#####.\n#######\n#######\n#######\n.#####.\n..###..");
    EXPECT_EQ(art(CreateRoundRectRgn(0, 0, 9, 6, 4, 4), 9, 6),
              ".#######.\n#########\n#########\n#########\n#########\n.#######.");
}

TEST(Regions, AFrameLiesWithin)
{
    Sheet sheet(7, 6);
    CRgn region, corner;
    region.CreateRectRgn(0, 0, 7, 6);
    corner.CreateRectRgn(4, 0, 7, 3);
    // The target is also a source, so it must be read before it is overwritten.
    region.CombineRgn(&region, &corner, RGN_DIFF);
    CBrush black(RGB(0, 0, 0));
    sheet.FrameRgn(&region, &black, 1, 1);
    EXPECT_EQ(sheet.Art(), "####...\n#..#...\n#..#...\n#..####\n#.....#\n#######");
}

}
