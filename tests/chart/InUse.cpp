// The way of a person: panning, zooming, reading values, drawing on the chart, and taking it along.
#include "tests/chart/ChartFixture.h"

#include "chart/ChartLineSerie.h"
#include "testing/Repaint.h"
#include "testing/ScratchFolder.h"

#include "afxdlgs.h"

// Drives the chart with mouse and keys and compares what the axes, listeners and pixels then say.
// Ranges are compared as text rounded to whole numbers, which forgives the fraction that a pixel
// stands for, and drawings are found by counting black pixels. Most positions are given as axis
// values through At, which follows the ranges of the moment: the same At after a zoom is another
// pixel.
class ChartInUse : public ChartTest
{
protected:
    std::string Range(CChartAxis* axis)
    {
        double min, max;
        axis->GetMinMax(min, max);
        char text[40];
        snprintf(text, sizeof text, "%.0f..%.0f", min, max);
        return text;
    }
    std::string Ranges() { return Range(chart.GetBottomAxis()) + " " + Range(chart.GetLeftAxis()); }
    void Place(int kind, CPoint from, CPoint to)
    {
        // Zooming stays off after this, so later drags and clicks with the left button in the same
        // test select or draw and do not zoom.
        chart.SetZoomEnabled(false);
        chart.StartDoPaint(kind);
        Drag(chart, from, to);
    }
    int Ink(const CRect& area) { return Count(chart, area, 0); }
};

TEST_F(ChartInUse, ARectangleZoomsAndTheWayBackUndoesIt)
{
    Drag(chart, At(20, 80), At(60, 40));
    EXPECT_EQ(Ranges(), "20..60 40..80");
    // Ten to the right and ten up brings lower values into view: 20..60 becomes 10..50 and 40..80
    // becomes 30..70.
    Drag(chart, At(30, 50), At(40, 60), levers::Button::Right); // the chart follows the mouse
    EXPECT_EQ(Ranges(), "10..50 30..70");
    Click(chart, 200, 150);
    EXPECT_EQ(Ranges(), "10..50 30..70");
    // The corner is cut off at the plot's edge. From (30, 50) the rectangle therefore ends at the
    // right end 50 and the lower end 30, which gives 30..50 on both axes.
    Drag(chart, At(30, 50), {399, 299}); // beyond the plot there is nothing
    EXPECT_EQ(Ranges(), "30..50 30..50");
    // A drag up and to the left takes back every zoom and the panning between them in one go, not
    // just the last step.
    Drag(chart, {300, 200}, {100, 100});
    EXPECT_EQ(Ranges(), "0..100 0..100");
    EXPECT_EQ(Shown(), DrawnAnew()) << "no trace of the rectangle";
}

TEST_F(ChartInUse, PanningKeepsTheRangeHoweverNarrow)
{
    // The second pair runs downwards. Its width is 0 - 100 = -100, and panning has to keep the
    // sign as well as the size.
    for (const auto& [min, max] : {std::pair(1.0850, 1.0855), {100.0, 0.0}}) {
        chart.GetLeftAxis()->SetMinMax(min, max);
        Drag(chart, {200, 150}, {200, 100}, levers::Button::Right);
        double low, high;
        chart.GetLeftAxis()->GetMinMax(low, high);
        EXPECT_NE(low, min);
        // The first range is just 0.0005 wide, so a tolerance of 1e-9 would show even a small
        // rounding of the ends.
        EXPECT_NEAR(high - low, max - min, 1e-9);
        Advance(1000); // no double click
    }
}

// The listener gives the mouse to the host during the press itself. A chart that still believed in
// its button would zoom on the left round and pan on the right one once the mouse moves over it
// again, and the ranges would leave 0..100.
TEST_F(ChartInUse, AWindowThatTakesTheMouseEndsWhatTheButtonHeld)
{
    struct Opens : CChartMouseListener
    {
        CWnd* other;
        void OnMouseEventPlotArea(MouseEvent event, CPoint) override
        {
            if (event == LButtonDown || event == RButtonDown)
                other->SetCapture();
        }
    } opens;
    opens.other = &host;
    chart.RegisterMouseListener(&opens);
    for (const auto button : {levers::Button::Left, levers::Button::Right}) {
        Hold(chart, 150, 100, button);
        // Frees the mouse from the host, so that the following move can reach the chart as an
        // ordinary one.
        ReleaseCapture();
        MoveTo(chart, 250, 200);
        LetGo(button);
        EXPECT_EQ(Ranges(), "0..100 0..100");
    }
    // The listener is a local of this test and the chart lives longer, so it must let go of the
    // pointer first.
    chart.RegisterMouseListener(nullptr);
}

// Four ways lead into a listener: left click, right click, key and cursor. Each one destroys the
// window while the chart is still handling the message, so the handler must cope with a window
// that is gone when the call returns. The chart object itself stays on the stack here, and its
// empty handle proves that the listener was reached.
TEST_F(ChartInUse, AListenerMayDestroyTheChart)
{
    struct Ends : CChartMouseListener, CChartKeyListener, CChartCursorListener
    {
        CWnd* chart;
        void OnMouseEventPlotArea(MouseEvent, CPoint) override { chart->DestroyWindow(); }
        void OnKeyEventPlotArea(CChartCtrl*, KeyEvent, char) override { chart->DestroyWindow(); }
        void OnCursorMoved(CChartCursor*, double, double) override { chart->DestroyWindow(); }
    } ends;
    for (const int way : {0, 1, 2, 3}) {
        CChartCtrl victim;
        victim.Create(&host, CRect(0, 0, 300, 200), 2, WS_CHILD | WS_VISIBLE);
        victim.CreateStandardAxis(CChartCtrl::LeftAxis)->SetMinMax(0, 1);
        victim.CreateStandardAxis(CChartCtrl::BottomAxis)->SetMinMax(0, 1);
        // Raises the victim above the other children of the host, which cover the same place.
        victim.SetWindowPos(&CWnd::wndTop, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE);
        Pump();
        ends.chart = &victim;
        if (way == 0)
            victim.RegisterMouseListener(&ends), Click(victim, 150, 100);
        else if (way == 1)
            victim.RegisterMouseListener(&ends), RightClick(victim, 150, 100);
        else if (way == 2)
            victim.RegisterKeyListener(&ends), victim.SetFocus(), Press(VK_F5);
        else
            victim.CreateCrossHairCursor()->RegisterListener(&ends), MoveTo(victim, 140, 90);
        EXPECT_FALSE(victim.m_hWnd) << way;
    }
}

// The text is asked for in the middle of the chart's work, and the answer may delete the chart,
// its cursors, axes or series, destroy its window, or paint again from within. Each of the six
// ways runs once with a plain move and once while the right button pans, since the question then
// comes from another path. Getting to the end without a crash is most of the test.
TEST_F(ChartInUse, WhoWritesTheTextOfACrossHairMayDoAnything)
{
    std::unique_ptr<CChartCtrl> victim;
    struct Writes : ICChartCrossHairCursorCallBack
    {
        std::function<void()> act;
        std::string GetHorizontalText(double) override
        {
            // The action is taken out before it runs. Painting from within asks for the text
            // again, which would otherwise start the action anew without end. The local copy also
            // keeps the function alive while it runs.
            if (const auto once = std::exchange(act, nullptr))
                once();
            return "09:30";
        }
    } writes;
    const std::function<void()> ways[] = {[&] { victim.reset(); },          [&] { victim->RemoveAllCursor(); },
                                          [&] { victim->RemoveAllAxes(); }, [&] { victim->RemoveAllSeries(); },
                                          [&] { victim->DestroyWindow(); }, [&] { victim->SendMessage(WM_PAINT); }};
    for (const auto& way : ways)
        for (const bool pans : {false, true}) { // which paints at once
            victim = std::make_unique<CChartCtrl>();
            victim->Create(&host, CRect(0, 0, 300, 200), 2, WS_CHILD | WS_VISIBLE);
            for (const auto side : {CChartCtrl::LeftAxis, CChartCtrl::BottomAxis})
                victim->CreateStandardAxis(side)->SetMinMax(0, 1);
            victim->SetWindowPos(&CWnd::wndTop, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE);
            victim->CreateCrossHairCursor()->RegisterCallBack(&writes);
            MoveTo(*victim, 140, 90);
            if (pans)
                Hold(*victim, 150, 90, levers::Button::Right);
            Pump();
            // Armed only after the first text was asked for and painted, so that the action meets
            // a cross-hair already in use.
            writes.act = way;
            MoveTo(*victim, 160, 90);
            Pump();
            // An action that is still there was not reached, and the round would have tested
            // nothing.
            EXPECT_FALSE(writes.act) << "it was asked";
            LetGo(levers::Button::Right);
        }
}

// Whichever listener is told first removes the cursor, and the loop over its listeners must then
// stop, because cursor and list are gone. The sum is compared, so the order in which they are told
// stays open.
TEST_F(ChartInUse, ACursorThatAListenerRemovesTellsNobodyElse)
{
    struct Removes : CChartCursorListener
    {
        CChartCtrl* chart;
        int told = 0;
        void OnCursorMoved(CChartCursor* cursor, double, double) override
        {
            ++told;
            chart->RemoveCursor(cursor->GetCursorId());
        }
    } first, second;
    first.chart = second.chart = &chart;
    CChartCursor* cursor = chart.CreateCrossHairCursor();
    cursor->RegisterListener(&first);
    cursor->RegisterListener(&second);
    MoveTo(chart, 200, 150);
    EXPECT_EQ(first.told + second.told, 1);
}

// The steps build on each other. An arrow key moves by a tenth of the view, 10 of 100. Page down
// from 10..110 would reach 110..210, but the points end at 200, so it stops at 100..200. The ends
// hold against further keys, and F2 scrolls nothing. All six presses are still told, once each,
// whether or not they move the axis.
TEST_F(ChartInUse, KeysScrollTheBottomAxisAndAreToldOnce)
{
    struct Keys : CChartKeyListener
    {
        int count = 0;
        void OnKeyEventPlotArea(CChartCtrl*, KeyEvent, char) override { ++count; }
    } keys;
    auto* serie = chart.CreateLineSerie();
    serie->AddPoint(0, 0);
    serie->AddPoint(200, 100); // 20 steps, 10 in view
    chart.RegisterKeyListener(&keys);
    chart.SetFocus();
    const struct
    {
        int key;
        const char* range;
    } steps[] = {{VK_LEFT, "0..100"},    {VK_RIGHT, "10..110"}, {VK_NEXT, "100..200"},
                 {VK_RIGHT, "100..200"}, {VK_HOME, "0..100"},   {VK_F2, "0..100"}};
    for (const auto& step : steps) {
        Press(step.key);
        EXPECT_EQ(Range(chart.GetBottomAxis()), step.range) << step.key;
    }
    EXPECT_EQ(keys.count, 6);
}

TEST_F(ChartInUse, CursorsTellTheValuesTheyPointAt)
{
    struct Values : CChartCursorListener
    {
        double x = -1, y = -1;
        void OnCursorMoved(CChartCursor*, double x_, double y_) override { x = x_, y = y_; }
    } cross, line;
    chart.CreateCrossHairCursor()->RegisterListener(&cross);
    CChartDragLineCursor* drag = chart.CreateDragLineCursor(CChartCtrl::LeftAxis);
    drag->RegisterListener(&line);
    // The host sets the position after the listener is registered, and the listener must hear
    // nothing of it: it is told of drags.
    drag->SetPosition(50);
    MoveTo(chart, At(30, 70).x, At(30, 70).y);
    EXPECT_NEAR(cross.x, 30, 0.5);
    EXPECT_NEAR(cross.y, 70, 0.5);
    EXPECT_EQ(line.y, -1) << "nobody drags it";
    EXPECT_GT(Count(chart, CRect(0, 0, chart.GetPlottingRect().left, 300), RGB(0, 0, 255)), 50) << "the value's box";
    // The mouse ends at 60 percent of the width. In the new range 20..60 that pixel means 20 + 0.6
    // * 40 = 44, which the cross-hair must tell although the mouse has not moved since.
    Drag(chart, At(20, 80), At(60, 40));
    EXPECT_NEAR(cross.x, 44, 0.5) << "the chart moved under the mouse";
    // With zooming on, the left button would draw a zoom rectangle. The drag is meant for the
    // line.
    chart.SetZoomEnabled(false);
    Drag(chart, At(50, 50), At(50, 60)); // the line stayed at its value
    EXPECT_NEAR(line.y, 60, 0.5);
    // The value 20 lies outside the zoomed range 40..80, so the full range has to come back before
    // the line can be dragged there. It is then picked up at 60, the value it was left at.
    chart.UndoPanZoom();
    Drag(chart, At(50, 60), At(50, 20));
    EXPECT_NEAR(line.y, 20, 0.5);
    // The release happens outside the plot and must end the drag all the same, or the next move
    // would carry the line along.
    Drag(chart, At(50, 20), {390, 10}); // lets go beside the plot
    const double left = line.y;
    MoveTo(chart, At(50, 50).x, At(50, 50).y);
    EXPECT_EQ(line.y, left) << "no button holds it";
    drag->SetPosition(10);
    ExpectNothingStale(chart, "a line that the host moves");

    chart.CreateStandardAxis(CChartCtrl::LeftAxis)->SetMinMax(0, 10); // takes its cursors over
    MoveTo(chart, At(30, 7).x, At(30, 7).y);
    EXPECT_NEAR(cross.y, 7, 0.1);
    // Cursors outlive their axes here. A move and their removal must both work with no axis to ask
    // for a value.
    chart.RemoveAllAxes();
    MoveTo(chart, 200, 100);
    chart.RemoveAllCursor();
}

// Each direction counts for itself. At (200, 500) the mouse is below the window but within the
// plot's width, so the moment shows without a value; at (900, 100) it is the other way round. The
// points go straight to the cursor, as no mouse message of this window would carry them.
TEST_F(ChartInUse, ACrossHairShowsOnlyWhereItMeetsThePlot)
{
    struct Moments : ICChartCrossHairCursorCallBack
    {
        std::string GetHorizontalText(double) override { return "09:30"; }
    } moments;
    constexpr COLORREF kBox = RGB(9, 8, 7), kLine = RGB(0, 150, 0);
    CChartCrossHairCursor* const cross = chart.CreateCrossHairCursor();
    cross->RegisterCallBack(&moments);
    cross->SetTipBkColor(kBox);
    cross->SetColor(kLine);
    const struct
    {
        CPoint at;
        bool value, moment;
    } cases[] = {
        {{200, 100}, true, true}, {{200, 500}, false, true}, {{900, 100}, true, false}, {{-9, -9}, false, false}};
    for (const auto& [at, value, moment] : cases) {
        cross->OnMouseMove(at); // the host's, which links two charts
        Pump();
        const CRect plot = chart.GetPlottingRect();
        // The value's box stands in the strip left of the plot and the moment's box in the strip
        // below it, so counting each strip tells them apart though they share a colour.
        EXPECT_EQ(Count(chart, CRect(0, 0, plot.left, 300), kBox) > 0, value) << at.x;
        EXPECT_EQ(Count(chart, CRect(plot.left, plot.bottom, 400, 300), kBox) > 0, moment) << at.x;
        EXPECT_EQ(Count(chart, CRect(0, 0, 400, 300), kLine) > 0, value || moment) << at.x;
        ExpectNothingStale(chart, "a cross-hair that the host moves");
    }
}

// With the operations that a host must write, and no others.
struct OwnSerie : CChartXYSerie
{
    using CChartXYSerie::CChartXYSerie;
    bool IsPointOnSerie(const CPoint&, unsigned&) const override { return false; }
    void DrawLegend(CDC*, const CRect&) const override {}
    void Draw(CDC* dc) override { DrawAll(dc); }
    void DrawAll(CDC* dc) override
    {
        // Each point is an opaque square of 25 pixels in a colour of its own, so that points can
        // be counted by their pixels.
        for (unsigned i = 0; i < GetPointsCount(); ++i)
            dc->FillSolidRect(CRect(GetPointScreenCoord(i), CSize(5, 5)), RGB(1, 2, 3));
    }
};

TEST_F(ChartInUse, AHostBringsItsOwnSeriesCursorsAndTexts)
{
    auto* own = new OwnSerie(&chart);
    // The test hands over a bare pointer and does not delete it. Everything after this relies on
    // the chart having accepted the series, hence the assertion.
    ASSERT_TRUE(chart.AttachCustomSerie(own, false, false));
    own->AddPoint(50, 50);
    own->AddPoint(20, 50);
    own->SetYPointValue(0, 20);
    Pump();
    // Two squares of 5 by 5 make 50, so both must be whole and apart, with no third one left at
    // the old value.
    EXPECT_EQ(Count(chart, CRect(0, 0, 400, 300), RGB(1, 2, 3)), 50);

    struct Dates : ICChartCrossHairCursorCallBack
    {
        std::string GetHorizontalText(double) override { return "2024-12-31"; }
    } dates;
    auto* cursor = chart.CreateCrossHairCursor();
    // Attaching it twice must not list it twice, since it is removed by a single call below.
    chart.AttachCustomCursor(cursor); // it is there already
    cursor->RegisterCallBack(&dates);
    cursor->SetTipBkColor(RGB(9, 8, 7));
    MoveTo(chart, 200, 100);
    Pump();
    const CRect plot = chart.GetPlottingRect();
    EXPECT_GT(Count(chart, CRect(plot.left, plot.bottom + 1, plot.right, 300), RGB(9, 8, 7)), 200);
    chart.RemoveCursor(cursor->GetCursorId());
}

// All twelve points lie within 1.1 of a range of 100, a few pixels, so their labels compete for
// the same place. The first label alone gives the pixel count of one; with i + 1 labels there must
// be exactly i + 1 times as many. The twelfth round expects 12 times the first, and any overlap
// would cost pixels.
TEST_F(ChartInUse, CrowdedLabelsAreAllRead)
{
    constexpr COLORREF kBalloon = 0xE1FFFF;
    CChartLineSerie* serie = chart.CreateLineSerie();
    int one = 0;
    for (int i = 0; i < 12; ++i) { // more than stand above and below the point
        serie->AddPoint(50 + i * 0.1, 50);
        serie->CreateBalloonLabel(i, "12.34");
        Pump();
        const int seen = Count(chart, CRect(0, 0, 400, 300), kBalloon);
        one = i ? one : seen;
        EXPECT_EQ(seen, (i + 1) * one) << "none covers another";
    }
    const auto tip = [&](CPoint at) {
        MoveTo(chart, at.x, at.y);
        Advance(1000);
        const HWND window = FindWindow(TOOLTIPS_CLASS, nullptr);
        return window && IsWindowVisible(window);
    };
    // Labels that fit need no tip. One of 80 digits is too wide for the plot, so its text has to
    // be read in a tooltip instead.
    EXPECT_FALSE(tip(At(50, 50)));
    serie->CreateBalloonLabel(0, std::string(80, '8')); // wider than the plot
    // One pixel aside, so that this is a new position of the mouse and not a repeat of the last.
    EXPECT_TRUE(tip(At(50, 50) + CPoint(1, 0)));
    EXPECT_FALSE(tip(At(20, 90)));
}

// The first point stands in the middle, where there is room on all sides, and sets the count for
// the others at the edges and corners. A label cut off by an edge or pushed out of the window
// would show fewer pixels.
TEST_F(ChartInUse, ALabelIsReadWholeAtEveryEdge)
{
    constexpr COLORREF kBalloon = 0xE1FFFF;
    int whole = 0;
    for (const auto& [x, y] : {std::pair(50, 50), {50, 100}, {0, 50}, {100, 100}, {100, 0}}) {
        CChartLineSerie* serie = chart.CreateLineSerie();
        serie->AddPoint(x, y);
        serie->CreateBalloonLabel(0, "12.34")->SetTextColor(RGB(200, 0, 0));
        Pump();
        const int seen = Count(chart, CRect(0, 0, 400, 300), kBalloon);
        EXPECT_GT(Count(chart, CRect(0, 0, 400, 300), RGB(200, 0, 0)), 10) << "its text";
        EXPECT_EQ(seen, whole ? whole : seen) << x << " " << y;
        whole = seen;
        // The colour is counted over the whole window, so the last label must go before the next
        // one comes.
        chart.RemoveSerie(serie->GetSerieId());
    }
    // Counts of zero would agree with each other as well, so the size is checked once at the end.
    EXPECT_GT(whole, 100);
}

TEST_F(ChartInUse, WhatIsDrawnFollowsTheValues)
{
    MessageLog told(host, {WM_USER + 2013});
    chart.SetNotifyWnd(host.m_hWnd);
    enum { Text = 1, Arrow, Rectangle, Ellipse };
    Place(Rectangle, At(60, 60), At(40, 40));
    EXPECT_EQ(told.Count("posted"), 1);
    Click(chart, At(90, 90).x, At(90, 90).y); // leaves it
    const CRect drawn(At(40, 60), At(60, 40));
    // The upper and lower edges alone make about twice the width in black pixels; the two sides
    // bring it above that.
    EXPECT_GT(Ink(drawn), 2 * drawn.Width());
    // Halving the range moves the value 40 to four fifths of the width. The left edge must be
    // found there, while the right one at 60 is now out of view.
    chart.GetBottomAxis()->SetMinMax(0, 50);
    Pump();
    EXPECT_GT(Ink(CRect(At(39, 61), At(41, 39))), 50) << "its left edge";

    // Press and release at the same place give an ellipse without size, which must not be kept.
    // The right click there then finds nothing to delete, so the rectangle remains.
    Place(Ellipse, {200, 100}, {200, 100});
    Click(chart, At(45, 90).x, At(45, 90).y);
    RightClick(chart, 200, 100);
    EXPECT_TRUE(chart.HasDoPaint()) << "a click draws nothing, and nothing is selected";
    Click(chart, At(45, 50).x, At(45, 50).y); // selects
    // The right click deletes what is selected, even when the mouse is elsewhere.
    RightClick(chart, 10, 10);
    EXPECT_FALSE(chart.HasDoPaint());
    EXPECT_EQ(Shown(), DrawnAnew());
}

// Both halves interrupt something that is only half done. The red rectangle is on the screen when
// the host switches zooming off, and the release must still wipe it. The second drawing stays
// selected while the axis changes, so going back to its values moves it and must clear the old
// place.
TEST_F(ChartInUse, WhatAPersonDrawsLeavesNoTrace)
{
    chart.SetZoomRectColor(RGB(255, 0, 0));
    Hold(chart, 100, 100);
    MoveTo(chart, 200, 200);
    chart.SetZoomEnabled(false);
    LetGo();
    ExpectNothingStale(chart, "zooming that the host ended");

    Advance(1000); // no double click
    chart.StartDoPaint(ChartDoPaint::Rectangle);
    Hold(chart, 100, 100);
    ExpectNothingStale(chart, "a press");
    MoveTo(chart, 200, 200);
    LetGo();
    chart.GetLeftAxis()->SetMinMax(0, 50); // the selected one stays where it was drawn
    Pump();
    chart.CommitDoPaintEdit();
    ExpectNothingStale(chart, "going back to its values");
}

TEST_F(ChartInUse, ATextIsTypedAtOnceAndGoesOnWhenItIsSelected)
{
    Place(1, At(20, 80), At(80, 60));
    Type("买入");
    Click(chart, At(50, 20).x, At(50, 20).y);
    EXPECT_GT(Ink(CRect(At(20, 80), At(40, 60))), 10);
    EXPECT_EQ(CWnd::GetFocus(), &chart) << "its keys work again";
    // A click on the finished text opens it for typing again. The new characters must follow the
    // old ones, neither replacing them nor standing in front.
    Click(chart, At(50, 70).x, At(50, 70).y);
    Type("5手");
    CString text;
    chart.GetDlgItemText(1, text);
    EXPECT_EQ(text, "买入5手");
    chart.DeleteAllDoPaint();
}

TEST_F(ChartInUse, TheTipOfWhatIsDrawnGoesWithIt)
{
    Place(3, At(20, 80), At(60, 40));
    const auto tip = [&] {
        MoveTo(chart, At(40, 60).x, At(40, 60).y);
        Advance(1000);
        const HWND window = FindWindow(TOOLTIPS_CLASS, nullptr);
        return window && IsWindowVisible(window);
    };
    EXPECT_TRUE(tip());
    RightClick(chart, At(40, 60).x, At(40, 60).y);
    // The mouse leaves and then returns to the same place inside the helper. A tip kept for the
    // deleted drawing would appear again there.
    MoveTo(chart, At(80, 10).x, At(80, 10).y);
    EXPECT_FALSE(tip());
}

TEST_F(ChartInUse, TheChartIsSavedCopiedAndPrinted)
{
    const ScratchFolder folder;
    const std::string large(folder / "large.bmp");
    const auto before = Shown();
    EXPECT_TRUE(chart.SaveAsBmp(std::string(folder / "chart.bmp")));
    Place(3, At(20, 80), At(60, 40)); // it stays selected
    // The picture is larger than the window, so everything has to be laid out anew for 1000 by 400
    // and then put back.
    EXPECT_TRUE(chart.SaveAsBmp(1000, 400, large, "沪深300"));
    CDC dc;
    dc.CreateCompatibleDC(nullptr);
    const HBITMAP saved = static_cast<HBITMAP>(LoadImage(nullptr, large.c_str(), IMAGE_BITMAP, 0, 0, LR_LOADFROMFILE));
    ASSERT_TRUE(saved);
    const HGDIOBJ old = SelectObject(dc.m_hDC, saved);
    int caption = 0;
    for (int x = 0; x < 100; ++x)
        for (int y = 380; y < 400; ++y)
            caption += GetPixel(dc.m_hDC, x, y) == 0xC3C8C3;
    EXPECT_GT(caption, 20);
    // This row crosses the rectangle between its upper and lower edges. Its right edge, at the
    // value 60, falls into this stretch once. With the pixels of the window it would lie left of
    // 400 and not be found.
    int edge = 0;
    for (int x = 500; x < 700; ++x)
        edge += GetPixel(dc.m_hDC, x, 150) == 0;
    EXPECT_EQ(edge, 1) << "what was drawn stands at its values";
    // The bitmap has to leave the device context before it can be deleted.
    SelectObject(dc.m_hDC, old);
    DeleteObject(saved);
    chart.DeleteAllDoPaint();
    EXPECT_EQ(Shown(), before) << "the window keeps its layout";
    EXPECT_FALSE(chart.SaveAsBmp("/no/such/folder/chart.bmp"));

    chart.SaveClipBoard();
    EXPECT_TRUE(IsClipboardFormatAvailable(CF_BITMAP));
    // The answer must wait before Print opens its dialogue.
    Answer(IDOK);
    chart.Print("日线");
    ASSERT_EQ(LastPrinted().pages.size(), 1u);
    const auto& texts = LastPrinted().pages[0].texts;
    EXPECT_EQ(std::ranges::count(texts, "100", &gdi::PrintedText::text), 2) << "at the end of both axes";
    EXPECT_EQ(Shown(), before);

    // The pixels of a page can be read back below because the pictures are kept. A light
    // background is printed as white paper, while a dark one keeps its colour.
    Printer().keepsPictures = true;
    for (const COLORREF back : {RGB(240, 240, 240), RGB(20, 0, 0)}) {
        chart.SetBackColor(back);
        Answer(IDOK);
        chart.Print("日线");
        const bool isLight = back == RGB(240, 240, 240);
        EXPECT_EQ(LastPrinted().pages[0].At(1000, 1001), isLight ? RGB(255, 255, 255) : back);
    }
}
