/*
 * Draws the control signs as square glyph pictures whose pixels are either 0 or 255.
 * DrawSymbolGlyph chooses the shape by letter, the helpers compose it from bars in a Cell, and
 * Take hands the finished pixels over. Measures are whole-number fractions of the size with lower
 * limits for strokes, so that small signs keep their lines. Bold is applied to the finished
 * picture.
 */
#include "gdi/Symbols.h"

#include "gdi/Curves.h"
#include "gdi/GlyphShapes.h"

#include <algorithm>
#include <cstdlib>

namespace gdi {
namespace {

// A square of pixels that are set or not.
class Cell
{
public:
    explicit Cell(int size) : m_size(size), m_pixels(size_t(size) * size) {}
    int Size() const { return m_size; }

    // Clips at all four sides, so shapes may reach over the edge, as the strokes of a very small
    // closing cross do.
    void Bar(int x, int y, int width, int height)
    {
        for (int row = std::max(y, 0); row < std::min(y + height, m_size); ++row)
            for (int column = std::max(x, 0); column < std::min(x + width, m_size); ++column)
                m_pixels[size_t(row) * m_size + column] = 255;
    }
    // A little window with a thick title.
    void Window(int x, int y, int side, int line)
    {
        Bar(x, y, side, 2 * line);
        Bar(x, y, line, side);
        Bar(x + side - line, y, line, side);
        Bar(x, y + side - line, side, line);
    }
    // Clips only at the right and bottom; x and y must not be negative.
    void Clear(int x, int y, int width, int height)
    {
        for (int row = y; row < std::min(y + height, m_size); ++row)
            for (int column = x; column < std::min(x + width, m_size); ++column)
                m_pixels[size_t(row) * m_size + column] = 0;
    }

    // Moves the pixels out, so it must be the last call on a cell.
    GlyphPicture Take() { return {m_size, 0, m_size, m_size, m_size, std::move(m_pixels)}; }

private:
    int m_size;
    std::vector<BYTE> m_pixels;
};

// Points up; the other directions are turned.
void drawArrow(Cell& cell, int quarters)
{
    // A cell of 12 gives half 3 and length 4: lines of 1, 3, 5 and 7 pixels, centred in the cell.
    const int half = std::max(1, cell.Size() / 4), length = half + 1;
    const bool isFlat = quarters % 2 == 0;
    const int x = (cell.Size() - (isFlat ? 2 * half + 1 : length)) / 2,
              y = (cell.Size() - (isFlat ? length : 2 * half + 1)) / 2;
    for (int i = 0; i < length; ++i) { // the i-th line from the tip
        const int side = 2 * i + 1, start = half - i;
        switch (quarters) {
        case 0: cell.Bar(x + start, y + i, side, 1); break;
        case 1: cell.Bar(x + i, y + start, 1, side); break;
        // Down and right count back from the far side, because their tip lies there.
        case 2: cell.Bar(x + start, y + half - i, side, 1); break;
        default: cell.Bar(x + half - i, y + start, 1, side); break;
        }
    }
}

void drawCheck(Cell& cell)
{
    // A cell of 13 gives width 11, elbow 3 and thickness 5. The stroke sinks for three columns to
    // its lowest point and then rises for seven, so the right arm ends four pixels higher than the
    // left.
    const int width = (cell.Size() * 3 + 2) / 4 | 1, elbow = width * 2 / 7,
              thickness = std::max(1, (width * 3 + 3) / 7);
    const int depth = width - 1 - elbow, height = depth + thickness;
    const int x = (cell.Size() - width) / 2, y = (cell.Size() - height) / 2;
    for (int i = 0; i < width; ++i)
        cell.Bar(x + i, y + depth - std::abs(i - elbow), 1, thickness);
}

void drawClose(Cell& cell)
{
    const int rows = std::max(3, cell.Size() * 7 / 10), x = (cell.Size() - rows) / 2, y = (cell.Size() - rows) / 2;
    const int line = std::max(2, cell.Size() / 6);
    for (int i = 0; i < rows; ++i) {
        cell.Bar(x + i, y + i, line, 1);
        cell.Bar(x + rows - 1 - i, y + i, line, 1);
    }
}

void drawBullet(Cell& cell)
{
    const int side = std::max(2, cell.Size() / 2), at = (cell.Size() - side) / 2;
    // Corners as large as the square itself turn it into a disc.
    const Region disc = RoundedRegion({at, at, at + side, at + side}, {side, side});
    for (const RECT& r : disc.Rects())
        cell.Bar(r.left, r.top, r.right - r.left, r.bottom - r.top);
}

}

GlyphPicture DrawSymbolGlyph(char32_t letter, int size, bool isBold)
{
    Cell cell(std::max(size, 1));
    const int line = std::max(1, size / 10);
    const auto at = [&](int tenths) { return tenths * size / 10; };
    switch (Symbol(letter)) {
    case Symbol::Minimize: cell.Bar(at(1), at(7), at(6), 2 * line); break;
    case Symbol::Maximize: cell.Window(0, 0, at(9), line); break;
    case Symbol::Restore:
        cell.Window(at(2), 0, at(6), line);
        // The rear window is drawn first and then wiped where the front one goes, or its lines
        // would show through inside the front one.
        cell.Clear(0, at(3), at(6), at(6));
        cell.Window(0, at(3), at(6), line);
        break;
    case Symbol::Close: drawClose(cell); break;
    case Symbol::Up: drawArrow(cell, 0); break;
    case Symbol::Left: drawArrow(cell, 1); break;
    case Symbol::Down: drawArrow(cell, 2); break;
    case Symbol::Right:
    case Symbol::Submenu: drawArrow(cell, 3); break;
    case Symbol::Check: drawCheck(cell); break;
    case Symbol::Bullet: drawBullet(cell); break;
    // An unknown letter yields an empty picture of the usual size.
    default: break;
    }
    GlyphPicture picture = cell.Take();
    if (isBold)
        Embolden(picture);
    return picture;
}
}
