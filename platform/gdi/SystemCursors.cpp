// The system's own cursors.
#include "gdi/Icons.h"

namespace gdi {
namespace {

// Width and height of every cursor, and the distance from one row to the next in both of its
// arrays. A picture has to fit into 32 rows of 32 characters, because SystemCursor copies it
// without looking at the limits.
constexpr int kSide = 32;

// X is black, a dot white, a blank clear.
struct CursorPicture
{
    // A resource number in the form of a pointer, not text: it may be compared but not read as a
    // string.
    LPCSTR name;
    // Column and row in the picture, counted from 0 at the top left. It has to be moved along when
    // a picture is shifted or gains rows above: the cross has 17 rows and columns, and {8, 8} is
    // where its two lines meet.
    POINT hotSpot;
    // From the top down, each string from the left edge to its last drawn pixel. Blanks matter
    // before and between drawn pixels, but may be left out at the end, and so may empty rows at
    // the bottom, since whatever is not given stays clear.
    std::vector<const char*> rows;
};

// The table is built at the first call and kept until the program ends, so the reference stays
// valid. The language guards the first construction of a local static against other threads.
const std::vector<CursorPicture>& pictures()
{
    static const std::vector<CursorPicture> all = {
        // clang-format off
    {IDC_ARROW, {0, 0}, {
         "X",
         "XX",
         "X.X",
         "X..X",
         "X...X",
         "X....X",
         "X.....X",
         "X......X",
         "X.......X",
         "X........X",
         "X.....XXXXX",
         "X..X..X",
         "X.X X..X",
         "XX  X..X",
         "X    X..X",
         "     X..X",
         "      X..X",
         "      X..X",
         "       XX"}},
    {IDC_IBEAM, {3, 8}, {
         "XXX XXX",
         "   X",
         "   X",
         "   X",
         "   X",
         "   X",
         "   X",
         "   X",
         "   X",
         "   X",
         "   X",
         "   X",
         "   X",
         "   X",
         "   X",
         "XXX XXX"}},
    {IDC_WAIT, {6, 10}, {
         "XXXXXXXXXXXXX",
         "X...........X",
         "XXXXXXXXXXXXX",
         " X.........X",
         " X.........X",
         " X.X.X.X.X.X",
         " X..X.X.X..X",
         "  X..X.X..X",
         "   X..X..X",
         "    X.X.X",
         "    X.X.X",
         "   X..X..X",
         "  X...X...X",
         " X....X....X",
         " X...X.X...X",
         " X..X.X.X..X",
         " X.X.X.X.X.X",
         "XXXXXXXXXXXXX",
         "X...........X",
         "XXXXXXXXXXXXX"}},
    {IDC_CROSS, {8, 8}, {
         "        X",
         "        X",
         "        X",
         "        X",
         "        X",
         "        X",
         "        X",
         "        X",
         "XXXXXXXXXXXXXXXXX",
         "        X",
         "        X",
         "        X",
         "        X",
         "        X",
         "        X",
         "        X",
         "        X"}},
    {IDC_UPARROW, {4, 0}, {
         "    X",
         "   X.X",
         "  X...X",
         " X.....X",
         "X.......X",
         "XXXX.XXXX",
         "   X.X",
         "   X.X",
         "   X.X",
         "   X.X",
         "   X.X",
         "   X.X",
         "   X.X",
         "   X.X",
         "   X.X",
         "   XXX"}},
    {IDC_SIZENWSE, {7, 7}, {
         "XXXXXXX",
         "X.....X",
         "X....X",
         "X...X",
         "X..X.X",
         "X.X X.X",
         "XX   X.X",
         "      X.X   XX",
         "       X.X X.X",
         "        X.X..X",
         "         X...X",
         "        X....X",
         "       X.....X",
         "       XXXXXXX"}},
    {IDC_SIZENESW, {7, 7}, {
         "       XXXXXXX",
         "       X.....X",
         "        X....X",
         "         X...X",
         "        X.X..X",
         "       X.X X.X",
         "      X.X   XX",
         "XX   X.X",
         "X.X X.X",
         "X..X.X",
         "X...X",
         "X....X",
         "X.....X",
         "XXXXXXX"}},
    {IDC_SIZEWE, {10, 4}, {
         "    X          X",
         "   XX          XX",
         "  X.X          X.X",
         " X..XXXXXXXXXXXX..X",
         "X..................X",
         " X..XXXXXXXXXXXX..X",
         "  X.X          X.X",
         "   XX          XX",
         "    X          X"}},
    {IDC_SIZENS, {4, 10}, {
         "    X",
         "   X.X",
         "  X...X",
         " X.....X",
         "XXXX.XXXX",
         "   X.X",
         "   X.X",
         "   X.X",
         "   X.X",
         "   X.X",
         "   X.X",
         "   X.X",
         "   X.X",
         "   X.X",
         "   X.X",
         "XXXX.XXXX",
         " X.....X",
         "  X...X",
         "   X.X",
         "    X"}},
    {IDC_SIZEALL, {10, 10}, {
         "          X",
         "         X.X",
         "        X...X",
         "      XX.....XX",
         "      XXXX.XXXX",
         "         X.X",
         "   XX    X.X    XX",
         "   XX    X.X    XX",
         "  X.X    X.X    X.X",
         " X..XXXXXX.XXXXXX..X",
         "X...................X",
         " X..XXXXXX.XXXXXX..X",
         "  X.X    X.X    X.X",
         "   XX    X.X    XX",
         "   XX    X.X    XX",
         "         X.X",
         "      XXXX.XXXX",
         "      XX.....XX",
         "        X...X",
         "         X.X",
         "          X"}},
    {IDC_NO, {9, 9}, {
         "       XXXXX",
         "     XXX...XXX",
         "   XX.........XX",
         "  XX....XXX....XX",
         "  X...X     X...X",
         " X.....X     X...X",
         " X..X...X     X..X",
         "XX.. X...X     ..XX",
         "X..X  X...X    X..X",
         "X..X   X...X   X..X",
         "X..X    X...X  X..X",
         "XX..     X...X ..XX",
         " X..X     X...X..X",
         " X...X     X.....X",
         "  X...X     X...X",
         "  XX....XXX....XX",
         "   XX.........XX",
         "     XXX...XXX",
         "       XXXXX"}},
    {IDC_HAND, {5, 0}, {
         "     XX",
         "    X..X",
         "    X..X",
         "    X..X",
         "    X..X",
         "    X..XXX",
         "    X..X..XXX",
         "    X..X..X..XX",
         "    X..X..X..X.X",
         "XXX X..X..X..X..X",
         "X..XX..........X",
         "X...X...........X",
         " X..X...........X",
         "  X.X...........X",
         "  X.............X",
         "   X............X",
         "   X...........X",
         "    X..........X",
         "    X.........X",
         "     X........X",
         "     X........X",
         "     XXXXXXXXXX"}},
    {IDC_APPSTARTING, {0, 0}, {
         "X",
         "XX",
         "X.X",
         "X..X        XXXXXXX",
         "X...X       X.....X",
         "X....X       X...X",
         "X.....X       X.X",
         "X......X     X...X",
         "X.......X   X.....X",
         "X........X  XXXXXXX",
         "X.....XXXXX",
         "X..X..X",
         "X.X X..X",
         "XX  X..X",
         "X    X..X",
         "     X..X",
         "      X..X",
         "      X..X",
         "       XX"}},
    {IDC_HELP, {0, 0}, {
         "X",
         "XX            XXXX",
         "X.X          XX  XX",
         "X..X             XX",
         "X...X           XX",
         "X....X         XX",
         "X.....X",
         "X......X       XX",
         "X.......X",
         "X........X",
         "X.....XXXXX",
         "X..X..X",
         "X.X X..X",
         "XX  X..X",
         "X    X..X",
         "     X..X",
         "      X..X",
         "      X..X",
         "       XX"}},
        // clang-format on
    };
    return all;
}

}

// Looks the number up in the table and paints its picture into a new Icon. The caller owns the
// result and can change it without touching the table, and asking twice for the same number gives
// two separate cursors.
std::unique_ptr<Icon> SystemCursor(WORD number)
{
    for (const CursorPicture& picture : pictures()) {
        // Turns the number into the same pointer form as the table's names, so comparing the
        // pointers is enough.
        if (picture.name != MAKEINTRESOURCE(number))
            continue;
        auto cursor = std::make_unique<Icon>();
        cursor->size = {kSide, kSide};
        cursor->isCursor = true;
        // Taken over unchanged, because the picture is copied to the top left corner without an
        // offset. Centring the pictures in the cell would mean moving this too.
        cursor->hotSpot = picture.hotSpot;
        cursor->colours.assign(kSide * kSide, kBlack);
        // Everything starts out clear, and the loops below visit only characters that exist.
        // Without this, the area right of short rows and below the last row would count as drawn,
        // and the cursor would be a black square with the picture in its corner.
        cursor->clear.assign(kSide * kSide, 1);
        for (size_t y = 0; y < picture.rows.size(); ++y) {
            // Stops at the string's closing zero, so rows may differ in length. Row 2 of the
            // arrow, \"X.X\", sets elements 64 to 66 to black, white and black, and leaves 67 to
            // 95 clear.
            for (size_t x = 0; picture.rows[y][x]; ++x) {
                const char c = picture.rows[y][x];
                // Only a blank is clear. The colour below is black for blanks as well, the same as
                // the untouched surroundings.
                cursor->clear[y * kSide + x] = c == ' ';
                // Anything but a dot or a blank is drawn black, so a mistyped character shows up
                // as a black pixel.
                cursor->colours[y * kSide + x] = c == '.' ? kWhite : kBlack;
            }
        }
        return cursor;
    }
    // No picture has this number; callers must be ready for null.
    return nullptr;
}
}
