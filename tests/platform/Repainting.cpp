// Pixels that are kept, moved or uncovered must be those that painting everything anew would give.
#include "tests/platform/PlainWindow.h"

#include <random>

namespace {

// A window that paints a pattern of its own, which moves when it is scrolled.
struct Tile
{
    HWND window = nullptr;
    int colour = 0;
    // How far the pattern has moved; neither part may become negative, see Painted.
    CPoint scrolled;
};

class RepaintingTest : public PlainTest
{
protected:
    HWND Add(DWORD style, HWND parent, const CRect& place, DWORD exStyle = 0)
    {
        Tile& tile = tiles.emplace_back();
        // Counted after the tile was added, so the first has colour 1 and none is black in red.
        tile.colour = static_cast<int>(tiles.size());
        return tile.window = Make(style | WS_VISIBLE, parent, place, Painted(tile), exStyle);
    }
    // The handler keeps a reference, so a tile must stay where it is for as long as its window
    // lives.
    static Handler Painted(Tile& tile)
    {
        return [&tile](HWND window, UINT message, WPARAM, LPARAM) -> std::optional<LRESULT> {
            // Claims to have erased without painting, so that stale pixels stay visible until
            // WM_PAINT covers them.
            if (message == WM_ERASEBKGND)
                return TRUE;
            if (message != WM_PAINT)
                return {};
            PAINTSTRUCT paint;
            const HDC dc = BeginPaint(window, &paint);
            const CRect& part = paint.rcPaint;
            constexpr int kCell = 8;
            // The start of the cell that holds a pixel. With at = 13 and scrolled = 5 it is 18 / 8
            // * 8 - 5 = 11. The division rounds towards zero, so a negative sum would give the
            // wrong cell.
            const auto first = [](int at, int scrolled) { return (at + scrolled) / kCell * kCell - scrolled; };
            for (int y = first(part.top, tile.scrolled.y); y < part.bottom; y += kCell)
                for (int x = first(part.left, tile.scrolled.x); x < part.right; x += kCell) {
                    const int column = (x + tile.scrolled.x) / kCell, row = (y + tile.scrolled.y) / kCell;
                    const RECT cell {x, y, x + kCell, y + kCell};
                    // The colour depends on the tile, column and row, so a cell that is left in
                    // the wrong place shows in the comparison.
                    const HBRUSH brush = CreateSolidBrush(RGB(tile.colour * 20, column * 37 % 256, row * 53 % 256));
                    FillRect(dc, &cell, brush);
                    DeleteObject(brush);
                }
            EndPaint(window, &paint);
            return 0;
        };
    }

    // A deque, because its elements do not move when another is added at the end, and the handlers
    // refer to them.
    std::deque<Tile> tiles;
    std::mt19937 random;
    int Below(int end) { return static_cast<int>(random() % end); }

    // Makes one random change to a tile's window and returns its name for the failure message.
    std::string Change(Tile& tile)
    {
        const HWND w = tile.window;
        // All four are drawn whatever the change will be, in this order, so a seed repeats its
        // whole run.
        const int x = Below(120), y = Below(120), width = 20 + Below(150), height = 20 + Below(150);
        const UINT kept = SWP_NOACTIVATE | SWP_NOZORDER;
        switch (Below(9)) {
        case 0: SetWindowPos(w, nullptr, x, y, 0, 0, kept | SWP_NOSIZE); return "move";
        case 1: SetWindowPos(w, nullptr, 0, 0, width, height, kept | SWP_NOMOVE); return "size";
        case 2: SetWindowPos(w, nullptr, x, y, width, height, kept); return "place";
        case 3:
            SetWindowPos(w, Below(2) ? HWND_TOP : HWND_BOTTOM, 0, 0, 0, 0, SWP_NOACTIVATE | SWP_NOMOVE | SWP_NOSIZE);
            return "order";
        case 4: ShowWindow(w, IsWindowVisible(w) ? SW_HIDE : SW_SHOWNA); return "show";
        case 5: InvalidateRect(w, CRect(x, y, x + 30, y + 30), FALSE); return "invalidate";
        case 6:
        case 7: {
            const int dx = Below(41) - 20, dy = Below(41) - 20;
            // The content moves by dx while the offset moves against it. It is set before
            // ScrollWindow, so that the uncovered strip is painted with the new offset. With an
            // offset of 5, a dx of 10 would give -5 and is taken back.
            tile.scrolled += CPoint(-dx, -dy);
            if (tile.scrolled.x < 0 || tile.scrolled.y < 0) {
                tile.scrolled += CPoint(dx, dy);
                return "nothing";
            }
            ScrollWindow(w, dx, dy, nullptr, nullptr);
            return "scroll " + std::to_string(dx) + "," + std::to_string(dy);
        }
        default:
            if (!(GetWindowLong(w, GWL_STYLE) & WS_CHILD))
                return "nothing";
            // Moves a child between host and the second tile. That tile itself goes to host in
            // either case, since it cannot be its own parent.
            SetParent(w, GetParent(w) == host.m_hWnd && w != tiles[1].window ? tiles[1].window : host.m_hWnd);
            return "parent";
        }
    }
};

}

TEST_F(RepaintingTest, NothingStaleStaysOnTheScreen)
{
    for (int seed = 0; seed < 8; ++seed) {
        random.seed(seed);
        tiles.clear();
        Add(WS_CHILD | WS_CLIPSIBLINGS, host, {10, 10, 200, 200});
        const HWND outer = Add(WS_CHILD | WS_CLIPCHILDREN | WS_CLIPSIBLINGS, host, {100, 50, 300, 250});
        Add(WS_CHILD | WS_CLIPSIBLINGS | WS_BORDER, outer, {10, 10, 100, 100});
        Add(WS_CHILD | WS_CLIPSIBLINGS | WS_VSCROLL, outer, {50, 50, 150, 150}, WS_EX_CLIENTEDGE);
        Add(WS_CHILD | WS_CLIPSIBLINGS, tiles[0].window, {50, 50, 150, 150});
        Add(WS_POPUP | WS_THICKFRAME, host, {150, 150, 300, 300});
        Pump();
        std::string done;
        for (int step = 0; step < 30; ++step) {
            const int which = Below(static_cast<int>(tiles.size()));
            done += std::to_string(which) + " " + Change(tiles[which]) + "; ";
            // Two steps in three go on without painting, so several changes pile up before the
            // picture is compared.
            if (Below(3))
                continue;
            Pump();
            const auto kept = Picture();
            // With no window named, this invalidates the whole desktop, frames and children
            // included. The second picture is thus painted anew, while the first came from kept
            // and moved pixels.
            RedrawWindow(nullptr, nullptr, nullptr, RDW_INVALIDATE | RDW_ERASE | RDW_FRAME | RDW_ALLCHILDREN);
            Pump();
            ASSERT_TRUE(kept.pixels == Picture().pixels) << "seed " << seed << ": " << done;
        }
        // The windows go before the next round clears the tiles that their handlers refer to.
        for (const Tile& each : tiles)
            DestroyWindow(each.window);
    }
}
