/*
 * Reshapes the coverage picture of a glyph: cuts it to its covered part, thickens, slants or turns
 * it. Coverage is one byte a pixel, row after row, with no padding. The functions fill a new
 * buffer, move it into the picture and then set the size and offsets to match; these must change
 * together, or later indexing goes wrong. `left` runs from the pen to the first column, `top` from
 * the base line up to the first row.
 */
#include "gdi/GlyphShapes.h"

#include <algorithm>

namespace gdi {

void Crop(GlyphPicture& picture)
{
    // The bounds start inside out. In a blank picture nothing moves them, so no row is copied and
    // the `max` below turns the negative size into 0 by 0.
    int left = picture.width, right = 0, top = picture.height, bottom = 0;
    for (int y = 0; y < picture.height; ++y) {
        for (int x = 0; x < picture.width; ++x) {
            if (!picture.coverage[size_t(y) * picture.width + x])
                continue;
            left = std::min(left, x);
            right = std::max(right, x + 1);
            top = std::min(top, y);
            bottom = y + 1;
        }
    }
    std::vector<BYTE> covered;
    for (int y = top; y < bottom; ++y) {
        const auto row = picture.coverage.begin() + ptrdiff_t(y) * picture.width;
        covered.insert(covered.end(), row + left, row + right);
    }
    picture.coverage = std::move(covered);
    picture.left += left;
    // `top` counts upward, so rows cut off above lower it.
    picture.top -= top;
    picture.width = std::max(0, right - left);
    picture.height = std::max(0, bottom - top);
}

void Embolden(GlyphPicture& picture)
{
    if (picture.coverage.empty())
        return;
    const int width = picture.width + 1;
    std::vector<BYTE> wider(size_t(width) * picture.height);
    for (int y = 0; y < picture.height; ++y) {
        for (int x = 0; x < picture.width; ++x) {
            const BYTE c = picture.coverage[size_t(y) * picture.width + x];
            BYTE* to = &wider[size_t(y) * width + x];
            // Each pixel is laid down twice, in its own column and the next. The stronger value
            // wins, or a pale pixel would wipe out the dark neighbour laid there just before.
            to[0] = std::max(to[0], c);
            to[1] = std::max(to[1], c);
        }
    }
    picture.coverage = std::move(wider);
    picture.width = width;
}

void Slant(GlyphPicture& picture)
{
    if (picture.coverage.empty())
        return;
    // Rounds down below the base line too: -1 gives -1 and -5 gives -2. Plain division would give
    // 0 from -3 to 3 and leave an upright piece of seven rows.
    const auto shift = [](int height) { return height >= 0 ? height / 4 : (height - 3) / 4; }; // above the base line
    // With a top of 10 and 12 rows, the lowest row is at -1: the shifts run from -1 to 2. The
    // picture grows by 3 columns, its top row starts at column 3 and its bottom row at 0.
    const int least = shift(picture.top - picture.height + 1), most = shift(picture.top);
    const int width = picture.width + most - least;
    std::vector<BYTE> slanted(size_t(width) * picture.height);
    for (int y = 0; y < picture.height; ++y)
        std::copy_n(&picture.coverage[size_t(y) * picture.width], picture.width,
                    &slanted[size_t(y) * width + shift(picture.top - y) - least]);
    picture.coverage = std::move(slanted);
    picture.left += least;
    picture.width = width;
}

void Turn(GlyphPicture& picture, int quarters)
{
    for (; quarters > 0; --quarters) {
        // One quarter a round: the rightmost column becomes the top row. A picture with left 1,
        // width 5 and top 7 ends with left -7 and top 6.
        const int width = picture.height, height = picture.width;
        std::vector<BYTE> turned(picture.coverage.size());
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x)
                turned[size_t(y) * width + x] = picture.coverage[size_t(x) * picture.width + picture.width - 1 - y];
        const int left = -picture.top, top = picture.left + picture.width;
        picture.coverage = std::move(turned);
        picture.left = left;
        picture.top = top;
        picture.width = width;
        picture.height = height;
    }
}
}
