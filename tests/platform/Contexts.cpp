/*
 * Checks device contexts through their effects: state is read back after a save and restore, and
 * drawing is judged by the pixels or the bounds it leaves. Sheet serves as a context that can be
 * drawn on and read back. The expected coordinates follow from the mapping mode and from the
 * origins and extents of window and viewport. The last test goes below the CDC classes and opens a
 * window context straight on a gdi::Surface, where clip and visible region are combined.
 */
#include "Sheet.h"

#include "gdi/Context.h"
#include "gdi/Surface.h"

namespace {

TEST(Contexts, RestoringBringsBackEverything)
{
    Sheet sheet(10, 10);
    CPen pen(PS_SOLID, 1, RGB(1, 2, 3));
    CFont font;
    font.CreatePointFont(120, "Arial");
    // Puts the state into one string, so a single comparison covers the objects by address, the
    // colours, modes and coordinates.
    const auto state = [&] {
        CRect clip;
        sheet.GetClipBox(clip);
        CString text;
        text.Format("%p %p %p %x %x %d %d %d %d %d,%d %d,%d %d,%d %d,%d", sheet.GetCurrentPen(), sheet.GetCurrentFont(),
                    sheet.GetCurrentBrush(), sheet.GetTextColor(), sheet.GetBkColor(), sheet.GetBkMode(),
                    sheet.GetROP2(), sheet.GetMapMode(), sheet.GetTextAlign(), sheet.GetCurrentPosition().x,
                    sheet.GetCurrentPosition().y, sheet.GetViewportOrg().x, sheet.GetWindowOrg().y, clip.left,
                    clip.right, sheet.GetBrushOrg().x, sheet.GetWindowExt().cx);
        return std::string(text);
    };
    const std::string before = state();
    const int saved = sheet.SaveDC();
    sheet.SelectObject(&pen);
    sheet.SelectObject(&font);
    sheet.SelectStockObject(GRAY_BRUSH);
    sheet.SetTextColor(5);
    sheet.SetBkColor(6);
    sheet.SetBkMode(TRANSPARENT);
    sheet.SetROP2(R2_NOT);
    sheet.SetTextAlign(TA_CENTER);
    sheet.MoveTo(3, 3);
    // A second level, which the restore to saved has to drop together with the first; after that
    // the stack is empty and both further restores fail.
    sheet.SaveDC();
    sheet.SetMapMode(MM_ANISOTROPIC);
    sheet.SetWindowExt(3, 3);
    sheet.SetViewportOrg(1, 1);
    sheet.SetWindowOrg(2, 2);
    sheet.SetBrushOrg(1, 1);
    sheet.IntersectClipRect(2, 2, 5, 5);
    EXPECT_NE(state(), before);
    EXPECT_TRUE(sheet.RestoreDC(saved)); // over the level in between
    EXPECT_EQ(state(), before);
    EXPECT_FALSE(sheet.RestoreDC(-1));
    EXPECT_FALSE(sheet.RestoreDC(saved));
}

TEST(Contexts, KeepASelectedObjectThatIsDeleted)
{
    Sheet sheet(4, 1);
    const HBRUSH brush = CreateSolidBrush(RGB(9, 9, 9));
    const HGDIOBJ old = SelectObject(sheet, brush);
    sheet.SaveDC();
    // Succeeds while the brush is selected, but the brush lives on until neither the context nor a
    // saved state uses it.
    EXPECT_TRUE(DeleteObject(brush));
    SelectObject(sheet, old);
    sheet.RestoreDC(-1); // the saved state held it
    sheet.PatBlt(0, 0, 2, 1, PATCOPY);
    EXPECT_EQ(sheet.At(1, 0), RGB(9, 9, 9));
    SelectObject(sheet, old);
    EXPECT_EQ(GetObjectType(brush), 0u); // gone with its last use
    EXPECT_FALSE(DeleteObject(brush));

    for (HGDIOBJ shared : {GetStockObject(WHITE_BRUSH), static_cast<HGDIOBJ>(GetSysColorBrush(COLOR_WINDOW))}) {
        EXPECT_TRUE(DeleteObject(shared));
        EXPECT_EQ(GetObjectType(shared), OBJ_BRUSH);
    }
}

TEST(Contexts, MapLogicalUnits)
{
    // An inch in each unit makes 96 pixels: 254 tenths of a millimetre, 2540 hundredths, 1440
    // twips. Except in MM_TEXT the y axis points up, so a logical y of -254 becomes 96.
    struct
    {
        int mode;
        POINT logical, device;
    } cases[] = {{MM_TEXT, {10, 20}, {10, 20}},          {MM_LOMETRIC, {254, -254}, {96, 96}},
                 {MM_HIMETRIC, {2540, 2540}, {96, -96}}, {MM_LOENGLISH, {100, -50}, {96, 48}},
                 {MM_HIENGLISH, {500, -1000}, {48, 96}}, {MM_TWIPS, {1440, -720}, {96, 48}}};
    Sheet sheet(1, 1);
    for (const auto& c : cases) {
        sheet.SetMapMode(c.mode);
        CPoint p = c.logical;
        sheet.LPtoDP(&p);
        EXPECT_EQ(p, CPoint(c.device)) << c.mode;
        sheet.DPtoLP(&p);
        EXPECT_EQ(p, CPoint(c.logical)) << c.mode;
    }
    sheet.SetMapMode(MM_ISOTROPIC); // both axes keep one scale
    sheet.SetWindowExt(100, 100);
    // The smaller scale wins: 300 / 100 is 3 and 200 / 100 is 2, so the extent shrinks to 200 by
    // 200. The window extent has to be set first for this.
    sheet.SetViewportExt(300, 200);
    EXPECT_EQ(sheet.GetViewportExt(), CSize(200, 200));
}

// An off-screen copy of a part of a mapped context lands where it came from.
TEST(Contexts, CopyBetweenMappedOnes)
{
    Sheet screen(20, 12);
    screen.SetMapMode(MM_ANISOTROPIC);
    screen.SetWindowExt(100, 100);
    screen.SetViewportExt(200, 200);
    screen.SetWindowOrg(1, 1);
    CDC memory;
    memory.CreateCompatibleDC(&screen);
    CBitmap bitmap;
    bitmap.CreateCompatibleBitmap(&screen, 10, 6);
    CBitmap* const old = memory.SelectObject(&bitmap);
    memory.SetMapMode(screen.GetMapMode());
    memory.SetWindowExt(screen.GetWindowExt());
    memory.SetViewportExt(screen.GetViewportExt());
    memory.SetWindowOrg(3, 2);
    memory.FillSolidRect(3, 2, 5, 3, RGB(0, 0, 0));
    screen.BitBlt(3, 2, 5, 3, &memory, 3, 2, SRCCOPY);
    // The bitmap is destroyed before memory, being declared later, so it must be out of the
    // context by then.
    memory.SelectObject(old);
    // At a scale of 2, x is (3 - 1) * 2 = 4 and y is (2 - 1) * 2 = 2, and 5 by 3 units make 10 by
    // 6 pixels.
    EXPECT_EQ(screen.Ink(), CRect(4, 2, 14, 8));
}

TEST(Contexts, NoteWhatDrawingTouched)
{
    Sheet sheet(20, 20);
    CRect touched;
    sheet.FillSolidRect(0, 0, 3, 3, 0);
    sheet.SetBoundsRect(nullptr, DCB_RESET | DCB_ENABLE);
    EXPECT_EQ(sheet.GetBoundsRect(touched, 0), DCB_RESET);
    sheet.IntersectClipRect(0, 0, 12, 20);
    sheet.FillSolidRect(5, 6, 2, 2, 0);
    sheet.MoveTo(10, 10);
    sheet.LineTo(18, 10);
    EXPECT_EQ(sheet.GetBoundsRect(touched, DCB_RESET), DCB_SET);
    // The square spans 5 to 7 and 6 to 8; the line at y 10 starts at x 10 and is cut by the clip
    // at 12. The first square came before the reset and does not count.
    EXPECT_EQ(touched, CRect(5, 6, 12, 11));
    EXPECT_EQ(sheet.GetBoundsRect(touched, 0), DCB_RESET);
}

TEST(Contexts, ClipsCombineWithinWhatIsVisible)
{
    gdi::Surface surface;
    surface.Resize({8, 4});
    surface.TakeTouched();
    gdi::Region visible(RECT {1, 0, 8, 4});
    visible -= RECT {4, 0, 5, 4}; // a window in front
    const HDC window = gdi::OpenWindowContext({nullptr, &surface, {1, 1}, {6, 3}, visible});
    // Clears the pixels directly, then paints far beyond the surface, so the marks show exactly
    // what clip and visible region let through.
    const auto painted = [&] {
        for (int y = 0; y < 4; ++y)
            std::fill_n(surface.Row(y), 8, 0u);
        PatBlt(window, -10, -10, 100, 100, WHITENESS);
        std::string art;
        for (int y = 0; y < 4; ++y, art += '\n')
            for (int x = 0; x < 8; ++x)
                art += surface.Row(y)[x] ? '#' : '.';
        return art;
    };
    EXPECT_EQ(painted(), ".###.###\n.###.###\n.###.###\n.###.###\n");
    EXPECT_EQ(IntersectClipRect(window, 1, 0, 5, 2), COMPLEXREGION); // device points begin at (1, 1)
    EXPECT_EQ(painted(), "........\n..##.#..\n..##.#..\n........\n");
    RECT box;
    GetClipBox(window, &box);
    EXPECT_EQ(box, CRect(1, 0, 5, 2));
    ExcludeClipRect(window, 2, 0, 3, 1);
    EXPECT_EQ(painted(), "........\n..#..#..\n..##.#..\n........\n");
    CRgn region;
    region.CreateRectRgn(0, 2, 6, 3);
    // The region covers surface columns 1 to 6 of row 3; column 4 stays empty because a clip
    // cannot add to the visible region.
    ExtSelectClipRgn(window, region, RGN_OR);
    EXPECT_EQ(painted(), "........\n..#..#..\n..##.#..\n.###.##.\n");
    SelectClipRgn(window, nullptr);
    EXPECT_EQ(painted(), ".###.###\n.###.###\n.###.###\n.###.###\n");
    EXPECT_TRUE(surface.TakeTouched() == visible); // and nothing between its parts

    gdi::RetargetWindowContext(window, {nullptr, nullptr, {}, {6, 3}, visible}); // hidden: nowhere to draw
    // Drawing on a hidden window counts as done, whereas a closed context is refused.
    EXPECT_TRUE(PatBlt(window, 0, 0, 100, 100, BLACKNESS));
    gdi::CloseWindowContext(window);
    EXPECT_FALSE(PatBlt(window, 0, 0, 100, 100, BLACKNESS));
}

}
