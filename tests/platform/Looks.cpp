/*
 * Checks the classic look of edges, frame controls, focus frames, disabled text and solid fills,
 * pixel by pixel. The fixture gives five system colours values that differ from each other and
 * from black and white, and keeps a letter for each, so that a picture from Art shows which system
 * colour was used where. These colours are shared state outside the fixture and are put back when
 * it ends.
 */
#include "Sheet.h"

#include "kernel/SystemFacts.h"

namespace {

// System colours that can be told apart: H highlight, L light, f face, s shadow, D dark shadow.
class LooksTest : public ::testing::Test
{
protected:
    LooksTest()
    {
        Set(COLOR_3DHIGHLIGHT, 'H', RGB(250, 250, 250));
        Set(COLOR_3DLIGHT, 'L', RGB(220, 220, 220));
        Set(COLOR_3DFACE, 'f', RGB(200, 200, 200));
        Set(COLOR_3DSHADOW, 's', RGB(120, 120, 120));
        Set(COLOR_3DDKSHADOW, 'D', RGB(60, 60, 60));
    }
    // Later tests read the same facts and would otherwise draw with this fixture's colours.
    ~LooksTest() override { kernel::Facts() = m_before; }
    std::map<COLORREF, char> letters;

private:
    // Changes the system colour and its letter together. Two entries with the same colour would
    // share one letter, and the pictures could no longer tell them apart.
    void Set(int which, char letter, COLORREF colour)
    {
        kernel::Facts().colours[which] = colour;
        letters[colour] = letter;
    }
    // Members are initialised before the constructor's body runs, so this copy is taken before Set
    // changes the first colour.
    const kernel::SystemFacts m_before = kernel::Facts();
};

TEST_F(LooksTest, EdgesAreClassicPixelByPixel)
{
    struct
    {
        UINT edge, flags;
        const char* art;
        // What BF_ADJUST leaves of the 6 by 5 rectangle. A double edge takes two pixels from each
        // side it is drawn on, a single one takes one; with BF_TOP alone just the top moves, from
        // 0 to 2.
        CRect inside;
    } cases[] = {{EDGE_RAISED, BF_RECT, "LLLLLD\nLHHHsD\nLH..sD\nLssssD\nDDDDDD", {2, 2, 4, 3}},
                 {EDGE_RAISED, BF_RECT | BF_SOFT | BF_MIDDLE, "HHHHHD\nHLLLsD\nHLffsD\nHssssD\nDDDDDD", {2, 2, 4, 3}},
                 {EDGE_SUNKEN, BF_RECT, "sssssH\nsDDDLH\nsD..LH\nsLLLLH\nHHHHHH", {2, 2, 4, 3}},
                 {EDGE_ETCHED, BF_RECT, "sssssH\nsHHHsH\nsH..sH\nsssssH\nHHHHHH", {2, 2, 4, 3}},
                 {EDGE_ETCHED, BF_TOP, "ssssss\nHHHHHH\n......\n......\n......", {0, 2, 6, 5}},
                 {BDR_SUNKENOUTER, BF_RECT, "sssssH\ns....H\ns....H\ns....H\nHHHHHH", {1, 1, 5, 4}},
                 {BDR_SUNKENINNER, BF_RECT, "DDDDDL\nD....L\nD....L\nD....L\nLLLLLL", {1, 1, 5, 4}},
                 {EDGE_RAISED, BF_RECT | BF_FLAT, "ssssss\nsffffs\nsf..fs\nsffffs\nssssss", {2, 2, 4, 3}}};
    for (const auto& c : cases) {
        Sheet sheet(6, 5);
        CRect rect(0, 0, 6, 5);
        // Changes rect as well as drawing, which is why rect is made anew for each case.
        EXPECT_TRUE(sheet.DrawEdge(rect, c.edge, c.flags | BF_ADJUST));
        EXPECT_EQ(sheet.Art(letters), c.art) << c.edge << " " << c.flags;
        EXPECT_EQ(rect, c.inside) << c.edge << " " << c.flags;
    }
}

TEST_F(LooksTest, ControlsShowTheirState)
{
    struct
    {
        UINT kind, state;
        CSize size;
        const char* art;
    } cases[] = {
        {DFC_BUTTON,
         DFCS_BUTTONCHECK | DFCS_CHECKED,
         {13, 13},
         "ssssssssssssH\nsDDDDDDDDDDLH\nsD.........LH\nsD.......#.LH\nsD......##.LH\nsD.#...###.LH\nsD.##.###..LH\nsD.#####...LH\n"
         "sD..###....LH\nsD...#.....LH\nsD.........LH\nsLLLLLLLLLLLH\nHHHHHHHHHHHHH"},
        {DFC_SCROLL,
         DFCS_SCROLLDOWN,
         {12, 12},
         "LLLLLLLLLLLD\nLHHHHHHHHHsD\nLHffffffffsD\nLHffffffffsD\nLHf#####ffsD\nLHff###fffsD\nLHfff#ffffsD\n"
         "LHffffffffsD\nLHffffffffsD\nLHffffffffsD\nLssssssssssD\nDDDDDDDDDDDD"},
        {DFC_SCROLL,
         DFCS_SCROLLDOWN | DFCS_PUSHED,
         {12, 12},
         "ssssssssssss\nsffffffffffs\nsffffffffffs\nsffffffffffs\nsffffffffffs\nsfff#####ffs\nsffff###fffs\nsfffff#ffffs\n"
         "sffffffffffs\nsffffffffffs\nsffffffffffs\nssssssssssss"},
        {DFC_BUTTON, DFCS_BUTTONPUSH | DFCS_PUSHED, {6, 5}, "DDDDDH\nDsssLH\nDsffLH\nDLLLLH\nHHHHHH"}};
    for (const auto& c : cases) {
        Sheet sheet(c.size.cx, c.size.cy);
        CRect rect(CPoint(), c.size);
        EXPECT_TRUE(sheet.DrawFrameControl(rect, c.kind, c.state));
        EXPECT_EQ(sheet.Art(letters), c.art) << c.kind << " " << c.state;
    }
}

TEST_F(LooksTest, TheFocusFrameIsDottedAndGoesWhenDrawnAgain)
{
    Sheet sheet(6, 4);
    const CRect rect(0, 0, 6, 4);
    // Inverts the border pixels whose x + y is even, so the dots run on round the corners: (4, 0)
    // is followed by (5, 1). Inverting them once more restores the sheet.
    sheet.DrawFocusRect(rect);
    EXPECT_EQ(sheet.Art(), "#.#.#.\n.....#\n#.....\n.#.#.#");
    sheet.DrawFocusRect(rect);
    EXPECT_EQ(sheet.Ink(), CRect());
}

TEST_F(LooksTest, DisabledTextsAreEngraved)
{
    Sheet plain(20, 14), disabled(20, 14);
    plain.DrawState(CPoint(0, 0), CSize(0, 0), "中", DSS_NORMAL, TRUE);
    disabled.DrawState(CPoint(0, 0), CSize(0, 0), "中", DSS_DISABLED, TRUE);
    for (int y = 0; y < 13; ++y) {
        for (int x = 0; x < 19; ++x) {
            // The plain text serves as the mask. Ink becomes shadow, and a pixel right of and
            // below ink becomes highlight unless it is ink itself. Testing x and y first keeps the
            // look-up from going to -1.
            const bool isInk = plain.At(x, y) == 0, isBelow = x && y && plain.At(x - 1, y - 1) == 0;
            const COLORREF expected = isInk     ? GetSysColor(COLOR_3DSHADOW)
                                      : isBelow ? GetSysColor(COLOR_3DHIGHLIGHT)
                                                : RGB(255, 255, 255);
            ASSERT_EQ(disabled.At(x, y), expected) << x << "," << y;
        }
    }
    // A text that drew nothing would satisfy the loop above, so its width is checked too.
    EXPECT_GT(plain.Ink().Width(), 8);
}

TEST_F(LooksTest, SolidFillsLeaveTheirColourBehind)
{
    Sheet sheet(3, 3);
    sheet.FillSolidRect(0, 0, 2, 2, RGB(0, 0, 0));
    EXPECT_EQ(sheet.Art(), "##.\n##.\n...");
    EXPECT_EQ(sheet.GetBkColor(), RGB(0, 0, 0));
    const RECT row {0, 2, 3, 3};
    // The added 1 keeps colour number 0 apart from a null brush.
    FillRect(sheet, &row, reinterpret_cast<HBRUSH>(COLOR_3DFACE + 1)); // a system colour by its number
    EXPECT_EQ(sheet.Art(letters), "##.\n##.\nfff");
}

}
