// The looks, line by line: slices of what stands on the screen.
#include "TabFixture.h"

#include "docking/looks/TabStylesVS2003.h"
#include "docking/looks/TabStylesVS2008Bars.h"
#include "docking/looks/TabStylesVS2008Client.h"
#include "docking/looks/TabStylesVS2010.h"

namespace {

// Colours from top to bottom with their heights; a gradient is its first and its last colour.
std::string Slice(const screen::Picture& picture, int x, int from, int to)
{
    struct Run
    {
        uint32_t colour;
        int length;
    };
    // First, neighbouring pixels of one colour are joined into runs; then the runs are written as
    // text. "808080 D4D0C8 808080 FFFFFF*27" describes 30 pixels: three single ones and a run of
    // 27.
    std::vector<Run> runs;
    for (int y = from; y < to; ++y) {
        // The highest byte is no part of the colour and would make equal colours differ.
        const uint32_t colour = picture.pixels[static_cast<size_t>(y) * picture.width + x] & 0xFFFFFF;
        if (!runs.empty() && runs.back().colour == colour)
            ++runs.back().length;
        else
            runs.push_back({colour, 1});
    }
    std::string slice;
    for (size_t i = 0; i < runs.size(); ++i) {
        char text[32];
        size_t end = i;
        while (end < runs.size() && runs[end].length == 1)
            ++end;
        // Five or more single pixels in a row count as a gradient, up to four are written one by
        // one. A border line of one pixel next to a gradient is swallowed by it: in "D4D0C8*4
        // 69A1BF~D4E7FA D2E6FA*2 69A1BF FFFFFF*7" the middle part stands for 16 pixels, the first
        // of which has the border's colour.
        if (end - i > 4) {
            snprintf(text, sizeof text, " %06X~%06X", runs[i].colour, runs[end - 1].colour);
            // The loop adds one, so it goes on with the first run behind the gradient.
            i = end - 1;
        } else {
            snprintf(text, sizeof text, runs[i].length > 1 ? " %06X*%d" : " %06X", runs[i].colour, runs[i].length);
        }
        slice += text;
    }
    // This removes the leading space. The range must hold at least one pixel, since substr(1)
    // throws on an empty string.
    return slice.substr(1);
}

// The objects live as long as the program and so outlast each control that they are installed in.
// The tests share them.
struct Looks
{
    TabCtrlStyle_base plain;
    TabCtrlStyle_VS2003_client client2003;
    TabCtrlStyle_VS2003_client_custom1 client2003custom1;
    TabCtrlStyle_VS2003_bars bars2003;
    TabCtrlStyle_VS2003_bars_custom1 bars2003custom1;
    TabCtrlStyle_VS2008_client_classic clientClassic;
    TabCtrlStyle_VS2008_client_blue clientBlue;
    TabCtrlStyle_VS2008_client_silver clientSilver;
    TabCtrlStyle_VS2008_client_olive clientOlive;
    TabCtrlStyle_VS2008_bars_classic barsClassic;
    TabCtrlStyle_VS2008_bars_blue barsBlue;
    TabCtrlStyle_VS2008_bars_silver barsSilver;
    TabCtrlStyle_VS2008_bars_olive barsOlive;
    TabCtrlStyle_VS2008_bars_classic_custom1 barsClassicCustom1;
    TabCtrlStyle_VS2008_bars_olive_custom1 barsOliveCustom1;
    TabCtrlStyle_VS2010_client client2010;
    TabCtrlStyle_VS2010_client_custom1 client2010custom1;
    TabCtrlStyle_VS2010_client_custom2 client2010custom2;
    TabCtrlStyle_VS2010_bars bars2010;
} looks;

}

TEST_F(TabTest, EachLookHasItsLinesInBothLayouts)
{
    // Down through the selected tab beside its text, and down where no tab is: 30 pixels from the outer edge.
    const struct
    {
        // The strings read downwards in both layouts, so the outer edge comes first at the top and
        // last at the bottom. Many pairs are mirror images, but not all: the selected tab of
        // client2010 has 14 plain lines at the top and 13 at the bottom.
        ITabCtrlStyle* look;
        const char *selectedTop, *freeTop, *selectedBottom, *freeBottom;
    } cases[] = {
        {&looks.plain, "808080 D4D0C8 808080 FFFFFF*27", "808080 D4D0C8*18 808080 FFFFFF*10",
         "FFFFFF*27 808080 D4D0C8 808080", "FFFFFF*10 808080 D4D0C8*18 808080"},
        {&looks.client2003, "808080 EBE9E6*2 FFFFFF D4D0C8*19 808080 FFFFFF*6",
         "808080 EBE9E6*19 FFFFFF D4D0C8*2 808080 FFFFFF*6", "FFFFFF*6 808080 D4D0C8*19 FFFFFF EBE9E6*2 808080",
         "FFFFFF*6 808080 D4D0C8*2 FFFFFF EBE9E6*19 808080"},
        {&looks.bars2003, "D4D0C8 EBE9E6 000000 D4D0C8*17 FFFFFF*10", "D4D0C8 EBE9E6*16 000000 D4D0C8*2 FFFFFF*10",
         "FFFFFF*10 D4D0C8*17 000000 EBE9E6 D4D0C8", "FFFFFF*10 D4D0C8*2 000000 EBE9E6*16 D4D0C8"},
        {&looks.bars2003custom1, "EBE9E6 808080 D4D0C8*15 FFFFFF*13", "EBE9E6*16 808080 FFFFFF*13",
         "FFFFFF*13 D4D0C8*15 808080 EBE9E6", "FFFFFF*13 808080 EBE9E6*16"},
        {&looks.clientBlue, "D4D0C8*4 69A1BF~D4E7FA D2E6FA*2 69A1BF FFFFFF*7",
         "D4D0C8*18 69A1BF FFFFFF D2E6FA*2 69A1BF FFFFFF*7", "FFFFFF*7 69A1BF D2E6FA*3 D4E7FA~69A1BF D4D0C8*4",
         "FFFFFF*7 69A1BF D2E6FA*2 FFFFFF 69A1BF D4D0C8*18"},
        {&looks.barsBlue, "D4D0C8 898C95 FFFFFF*17 D4D0C8*2 FFFFFF*9", "D4D0C8*18 898C95 D4D0C8*2 FFFFFF*9",
         "FFFFFF*9 D4D0C8*2 FFFFFF*17 898C95 D4D0C8", "FFFFFF*9 D4D0C8*2 898C95 D4D0C8*18"},
        {&looks.barsOliveCustom1, "D4D0C8 898C95 FFFFFF*28", "D4D0C8*18 898C95 FFFFFF*11", "FFFFFF*28 898C95 D4D0C8",
         "FFFFFF*11 898C95 D4D0C8*18"},
        {&looks.client2010, "FBFCFC~DBDFE6 CED4DF*14 FFFFFF*7", "2E405E*19 CED4DF*4 FFFFFF*7",
         "FFFFFF*7 CED4DF*13 D7DCE4~F7F8F9", "FFFFFF*7 CED4DF*4 2E405E*19"},
        {&looks.client2010custom1, "FFFCF2~FFF4D2 FFE8A6*14 FFFFFF*7", "2E405E*19 FFE8A6*4 FFFFFF*7",
         "FFFFFF*7 FFE8A6*13 FFF3CF~FFFBEE", "FFFFFF*7 FFE8A6*4 2E405E*19"},
        {&looks.bars2010, "FFFFFF*30", "2E405E*16 FFFFFF*14", "FFFFFF*30", "FFFFFF*14 2E405E*16"},
    };
    Add({"a", "b", "c"});
    // The tab in the middle is taken, so that it has neighbours on both sides.
    tabs->SetSel(Tab("b"));
    for (const auto& each : cases) {
        // The dereferenced pointer gives the class of the look itself, so a failure names it.
        SCOPED_TRACE(typeid(*each.look).name());
        tabs->InstallStyle(each.look);
        for (const TAB_LAYOUT layout : {TAB_LAYOUT_TOP, TAB_LAYOUT_BOTTOM}) {
            const bool top = layout == TAB_LAYOUT_TOP;
            tabs->SetLayout(layout);
            Update();
            const auto picture = Picture(*tabs);
            // The bottom slice covers the last 30 of 200 rows.
            const int from = top ? 0 : 170;
            // Two pixels from the left edge is still in the padding before the text, so no ink
            // gets into the slice.
            EXPECT_EQ(Slice(picture, RectOf("b").left + 2, from, from + 30),
                      top ? each.selectedTop : each.selectedBottom);
            // Three tabs of one letter end well before 200, and the buttons begin behind it.
            EXPECT_EQ(Slice(picture, 200, from, from + 30), top ? each.freeTop : each.freeBottom);
        }
    }
}

// Nothing is left of what stood there before.
TEST_F(TabTest, NoLookLeavesTracesOfTheOneBefore)
{
    // The control is kept throughout, so each look is painted over what the previous one left, and
    // each bottom layout over a top one.
    ITabCtrlStyle* const all[] = {&looks.plain,       &looks.client2003,         &looks.client2003custom1,
                                  &looks.bars2003,    &looks.bars2003custom1,    &looks.clientClassic,
                                  &looks.clientBlue,  &looks.clientSilver,       &looks.clientOlive,
                                  &looks.barsClassic, &looks.barsBlue,           &looks.barsSilver,
                                  &looks.barsOlive,   &looks.barsClassicCustom1, &looks.barsOliveCustom1,
                                  &looks.client2010,  &looks.client2010custom1,  &looks.client2010custom2,
                                  &looks.bars2010};
    // Scroll buttons, a disabled tab and a tab below the pointer bring as many kinds of painting
    // as possible into each picture.
    tabs->SetBehavior(TAB_BEHAVIOR_SCROLL);
    tabs->WatchActivityCtrl(true);
    Add({"a", "b", "a longer one", "c", "d", "e"});
    tabs->Disable(Tab("d"), true);
    for (ITabCtrlStyle* look : all)
        for (const TAB_LAYOUT layout : {TAB_LAYOUT_TOP, TAB_LAYOUT_BOTTOM}) {
            SCOPED_TRACE(typeid(*look).name());
            tabs->InstallStyle(look);
            tabs->SetLayout(layout);
            Update();
            // The selection jumps in both directions. The click on "d" selects nothing, because it
            // is disabled, so "b" stays selected in the last picture.
            for (const char* tab : {"a", "c", "b", "d"}) {
                ClickTab(tab);
                // The pointer leaves the clicked tab for one that is not selected, so that both
                // have to be painted anew.
                MoveTo(*tabs, Middle("e").x, Middle("e").y);
                const auto seen = Picture(*tabs).pixels;
                // The first picture came from partial repaints; this one erases and paints
                // everything before the call returns. Any difference is a pixel that a partial
                // repaint forgot.
                host.RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_ERASE | RDW_ALLCHILDREN | RDW_UPDATENOW);
                EXPECT_EQ(Picture(*tabs).pixels, seen) << tab;
            }
        }
}

// Slanted tabs that are not selected are lower than their text.
TEST_F(TabTest, CharactersAreNeverCut)
{
    // The first tab is selected, so the one with the wide characters is not, which is the case in
    // question.
    Add({"a", "国国"});
    const auto ink = [&](ITabCtrlStyle* look) {
        tabs->InstallStyle(look);
        Update();
        // The rectangle is fetched after the layout, because looks may place tabs differently.
        CRect text = RectOf("国国");
        // Without the padding at both sides, borders and slants stay out and the black pixels are
        // those of the characters. If a look cuts some off, its count falls below that of the
        // plain one.
        text.DeflateRect(tabs->GetTabPadding().left, 0);
        return Count(*tabs, text, 0);
    };
    EXPECT_EQ(ink(&looks.clientBlue), ink(&looks.plain));
    // At the bottom the tabs are the other way up, so the other end of the characters could be
    // cut.
    tabs->SetLayout(TAB_LAYOUT_BOTTOM);
    EXPECT_EQ(ink(&looks.clientBlue), ink(&looks.plain));
}

// Where slants overlap, the one on top is meant.
TEST_F(TabTest, SlantedTabsAreHitWhereTheyAreSeen)
{
    tabs->InstallStyle(&looks.clientBlue);
    Add({"aaa", "bbb", "ccc"});
    const CRect b = RectOf("bbb");
    // Both points lie 3 pixels left of the rectangle of "bbb", so inside that of "aaa". Near the
    // bottom the slant of "bbb" reaches there; near the top it does not.
    const CPoint onSlantOfB(b.left - 3, b.bottom - 3), above(b.left - 3, b.top + 1);
    // "aaa" is selected and lies on top, so it gets the point that "bbb" gets once it is selected
    // itself.
    EXPECT_EQ(tabs->HitTest(onSlantOfB), Tab("aaa"));
    EXPECT_EQ(tabs->HitTest(CPoint(b.CenterPoint().x, b.top + 1)), nullptr) << "it is lower than the selected one";
    ClickTab("bbb");
    EXPECT_EQ(tabs->HitTest(onSlantOfB), Tab("bbb"));
    // "aaa" is no longer selected and is lower now, so neither tab reaches this point.
    EXPECT_EQ(tabs->HitTest(above), nullptr);
    EXPECT_EQ(tabs->HitTest(CPoint(b.CenterPoint().x, b.top + 1)), Tab("bbb"));
}
