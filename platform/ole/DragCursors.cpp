/*
 * Draws the pointers for moving and copying from character pictures and picks one for a drop
 * effect. A Drawing gathers pixels in a colour buffer and a transparency mask, then turns both
 * into a cursor. Pictures are laid over one another in the order they are added.
 */
#include "ole/DragCursors.h"

namespace ole {
namespace {

constexpr int kSize = 32;

// '#' black, '.' white, ' ' transparent.
// clang-format off
constexpr LPCSTR kMove[] = {
    "#               ",
    "##              ",
    "#.#             ",
    "#..#            ",
    "#...#           ",
    "#....#          ",
    "#.....#         ",
    "#......#        ",
    "#.......#       ",
    "#........#      ",
    "#.....#####     ",
    "#..#..#         ",
    "#.# #..#        ",
    "##  #..#        ",
    "#    #..#       ",
    "     #..#       ",
    "      ##        ",
    "                ",
    "        # # # # # # #",
    "                     ",
    "        #           #",
    "                     ",
    "        #           #",
    "                     ",
    "        # # # # # # #",
};
constexpr LPCSTR kPlus[] = {
    "###########",
    "#.........#",
    "#....#....#",
    "#....#....#",
    "#....#....#",
    "#.#######.#",
    "#....#....#",
    "#....#....#",
    "#....#....#",
    "#.........#",
    "###########",
};
// clang-format on

class Drawing
{
public:
    // The mask has one bit for each pixel, 128 bytes in all; a set bit with colour 0 lets the
    // screen show through.
    Drawing() : m_colours(kSize * kSize), m_clear(kSize * kSize / 8, 0xFF) {}
    // A blank leaves what an earlier picture drew. Nothing is clipped, so each picture must fit
    // into the 32 by 32 square at its place.
    template <int rows> void Add(const LPCSTR (&picture)[rows], int left, int top)
    {
        for (int y = 0; y < rows; ++y)
            for (int x = 0; picture[y][x]; ++x)
                if (picture[y][x] != ' ')
                    Set(left + x, top + y, picture[y][x] == '#' ? 0 : 0xFFFFFF);
    }
    HCURSOR Cursor() const
    {
        // FALSE makes a cursor, not an icon; the hot spot stays at 0, 0, the tip of the arrow.
        ICONINFO parts {FALSE};
        parts.hbmMask = CreateBitmap(kSize, kSize, 1, 1, m_clear.data());
        parts.hbmColor = CreateBitmap(kSize, kSize, 1, 32, m_colours.data());
        const HCURSOR cursor = CreateIconIndirect(&parts);
        // The cursor has its own copies of both bitmaps.
        DeleteObject(parts.hbmMask);
        DeleteObject(parts.hbmColor);
        return cursor;
    }

private:
    void Set(int x, int y, uint32_t colour)
    {
        m_colours[y * kSize + x] = colour;
        // The leftmost pixel is the highest bit: x 10, y 1 is pixel 42, so byte 5 loses bit 0x20.
        m_clear[(y * kSize + x) / 8] &= ~(0x80 >> x % 8);
    }
    std::vector<uint32_t> m_colours;
    std::vector<BYTE> m_clear;
};

HCURSOR MoveCursor()
{
    Drawing drawing;
    drawing.Add(kMove, 0, 0);
    return drawing.Cursor();
}

HCURSOR CopyCursor()
{
    Drawing drawing;
    drawing.Add(kMove, 0, 0);
    // Reaches column 28 and row 30, still inside the square.
    drawing.Add(kPlus, 18, 20);
    return drawing.Cursor();
}
}

HCURSOR DragCursor(DROPEFFECT effect)
{
    // Made at the first call and kept. Copying wins when the effect holds both bits.
    static const HCURSOR move = MoveCursor(), copy = CopyCursor();
    return effect & DROPEFFECT_COPY ? copy : effect ? move : LoadCursor(nullptr, IDC_NO);
}
}
