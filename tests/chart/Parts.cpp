// What belongs to a chart: axes that come and go, colours, legend, title, scroll bars, and those who listen.
#include "ChartFixture.h"

#include "chart/ChartBarCtrl.h"
#include "chart/ChartBarSerie.h"
#include "chart/ChartFixedLineSerie.h"

namespace {

constexpr COLORREF kRed = RGB(255, 0, 0), kBlue = RGB(0, 0, 255);

// Reads the layout and the painted picture. The plot is asked for at every use, since legend,
// title and scroll bars move it.
class Parts : public ChartTest
{
protected:
    CRect Plot() { return chart.GetPlottingRect(); }
    // The box around all pixels of a colour.
    CRect Box(COLORREF colour)
    {
        // Pending painting is finished first, or the box would show the state before the last
        // change.
        Pump();
        CRect box;
        const screen::Picture picture = Picture(chart);
        for (int y = 0; y < picture.height; ++y)
            for (int x = 0; x < picture.width; ++x)
                if (picture.At(x, y) == colour)
                    box |= CRect(x, y, x + 1, y + 1);
        return box;
    }
};

}

// Goes through the life of one series while its axes are replaced, exchanged and removed. A series
// is refused if an axis it asks for is missing, it passes to an axis that takes the place of its
// own, and it stays usable when no axis is left.
TEST_F(Parts, SeriesNeedTheirAxes)
{
    EXPECT_EQ(chart.CreateLineSerie(false, true), nullptr);
    const auto own = std::make_unique<CChartLineSerie>(&chart);
    // There is no upper axis yet. After a refusal the series still belongs to the caller, so the
    // unique_ptr may delete it.
    EXPECT_FALSE(chart.AttachCustomSerie(own.get(), true, false));
    EXPECT_EQ(chart.GetSeriesCount(), 0u);

    CChartLineSerie& line = *chart.CreateLineSerie();
    line.AddPoint(0, 10);
    line.AddPoint(100, 90);
    chart.GetBottomAxis()->SetActiveSeries(&line);
    // The old axis had this line as its active series. The maximum of 100 below can come only from
    // the line, so it must have passed to the new axis.
    chart.CreateStandardAxis(CChartCtrl::BottomAxis)->SetAutomatic(true); // takes the line over
    double min, max;
    chart.GetAxis(CChartCtrl::EAxisPos(5))->GetMinMax(min, max); // goes round
    EXPECT_EQ(max, 100);

    CChartAxis* const left = chart.GetLeftAxis();
    chart.CreateStandardAxis(CChartCtrl::RightAxis)->SetAutomatic(true);
    EXPECT_TRUE(chart.AttachCustomSerie(&line, false, true)); // moves to the other axis
    chart.GetRightAxis()->GetMinMax(min, max);
    EXPECT_EQ(max, 90);
    // Attaching the line a second time moves it and must not count it twice.
    EXPECT_EQ(chart.GetSeriesCount(), 1u);
    chart.AttachCustomAxis(left, CChartCtrl::LeftAxis); // is there already
    EXPECT_EQ(chart.GetLeftAxis(), left);

    // Without axes there is nothing to convert with: places come out as (0, 0) and values as 0.
    // Adding points, clicking and removing an id that nobody has must do no harm.
    chart.RemoveAllAxes();
    line.AddPoint(50, 50);
    Click(chart, 100, 100);
    CPoint place;
    line.ValueToScreen(1, 1, place);
    EXPECT_EQ(place, CPoint(0, 0));
    chart.RemoveSerie(line.GetSerieId());
    chart.RemoveSerie(12345);
    EXPECT_EQ(chart.GetLeftValFromPoint(5), 0);
}

// Eleven lines go through ten colours, so the last one has the colour of the first again. The walk
// keeps its position inside the chart, and drawing the legend in the middle of it must not disturb
// that position.
TEST_F(Parts, SeriesTakeOneOfTenColoursAndAreWalkedInOrder)
{
    std::vector<CChartLineSerie*> lines;
    for (int i = 0; i < 11; ++i)
        lines.push_back(chart.CreateLineSerie());
    EXPECT_EQ(lines[1]->GetColor(), COLORREF(0x373A9C));
    EXPECT_EQ(lines[10]->GetColor(), lines[0]->GetColor());
    EXPECT_EQ(lines[1]->GetSerieId(), lines[0]->GetSerieId() + 1);
    chart.GetLegend()->SetVisible(true);
    int count = 0;
    chart.GoToFirstSerie();
    while (CChartSerie* serie = chart.GetNextSerie()) { // each change draws the chart, and its legend
        EXPECT_EQ(serie, lines[count++]);
        serie->SetName("named");
    }
    EXPECT_EQ(count, 11);
    chart.GoToFirstSerie();
    // This is no plain getter: it uses up the walk. The first call gives the last series, the
    // second gives null until GoToFirstSerie starts again.
    EXPECT_EQ(chart.GetLastSerie(), lines[10]);
    EXPECT_EQ(chart.GetLastSerie(), nullptr);
}

// Turns a value into a pixel and back. At first the left axis answers with its 0..100. From 3 to 3
// it has no width to divide by, and the value 5 can survive the way there and back only through
// the right axis with its 0..10.
TEST_F(Parts, TheRightAxisAnswersForALeftOneWithoutRange)
{
    chart.CreateStandardAxis(CChartCtrl::RightAxis)->SetMinMax(0, 10);
    EXPECT_NEAR(chart.GetLeftValFromPoint(chart.GetYPointFromVal(50)), 50, 1);
    chart.GetLeftAxis()->SetMinMax(3, 3);
    EXPECT_NEAR(chart.GetLeftValFromPoint(chart.GetYPointFromVal(5)), 5, 0.1);
}

TEST_F(Parts, TheLegendTakesRoomForVisibleNamedSeries)
{
    const CRect all = Plot();
    CChartLegend& legend = *chart.GetLegend();
    legend.SetBackColor(kBlue);
    // Text and background share one colour, so the box of that colour covers the inside of the
    // legend without gaps.
    legend.SetTextColor(kBlue);
    legend.EnableShadow(false);
    legend.SetVisible(true);
    CChartSerie* lines[] = {chart.CreateLineSerie(), chart.CreateLineSerie()};
    EXPECT_EQ(Plot(), all); // nameless
    for (CChartSerie* line : lines)
        line->SetName("MA5");
    const CRect two = Box(kBlue);
    // Two rows of 18 pixels and 6 around them, less 1, make 41. With one line hidden a single row
    // remains: 18 + 6 - 1 = 23.
    EXPECT_EQ(two.Height(), 2 * 18 + 6 - 1); // within its frame
    EXPECT_LT(Plot().right, two.left);
    EXPECT_TRUE(legend.IsPointInside(two.CenterPoint()));
    lines[0]->SetVisible(false);
    EXPECT_EQ(Box(kBlue).Height(), 18 + 6 - 1);

    // The plot is read straight after docking, without waiting for a paint, so the layout must
    // follow at once.
    const auto plot = [&](CChartLegend::DockSide side) {
        legend.DockLegend(side);
        return Plot();
    };
    EXPECT_GT(plot(CChartLegend::DockLeft).left, all.left);
    EXPECT_GT(plot(CChartLegend::DockTop).top, all.top);
    EXPECT_LT(plot(CChartLegend::DockBottom).bottom, all.bottom);
    legend.UndockLegend(100, 50); // over the plot
    EXPECT_EQ(Plot(), all);
    // The legend stands at (100, 50) and its frame takes one pixel, so the first blue one is at
    // (101, 51).
    EXPECT_EQ(Box(kBlue).TopLeft(), CPoint(101, 51));
}

// The window is 400 wide, hence the centre near 200, with 3 pixels allowed for the shape of the
// digits.
TEST_F(Parts, TheTitleStandsCentredAbove)
{
    const int top = Plot().top;
    CChartTitle& title = *chart.GetTitle();
    title.SetColor(kRed);
    title.AddString("2024");
    const CRect first = Box(kRed);
    EXPECT_NEAR(first.CenterPoint().x, 200, 3);
    EXPECT_GT(Plot().top, top + first.Height());
    // The font is set for a line that does not exist yet and must be used once that line is added.
    title.SetLineFont(1, 300, "Arial");
    title.AddString("30");
    EXPECT_GT(Box(kRed).bottom, first.bottom + 25);
    title.RemoveAll();
    EXPECT_EQ(Plot().top, top);
    // An index past the end gives an empty string.
    EXPECT_EQ(title.GetString(5), "");
}

// Both stand at the top here, so their heights add up above the plot even though no visible axis
// asks for a layout.
TEST_F(Parts, TitleAndLegendHaveTheirRoomWithoutAxes)
{
    chart.GetTitle()->AddString("上证指数");
    chart.CreateLineSerie()->SetName("收盘价");
    chart.GetLegend()->SetVisible(true);
    chart.GetLegend()->DockLegend(CChartLegend::DockTop);
    for (const auto position : {CChartCtrl::LeftAxis, CChartCtrl::BottomAxis})
        chart.GetAxis(position)->SetVisible(false);
    EXPECT_GT(chart.GetPlottingRect().top, 35);
}

// Each axis shows 10 of the 100 that the points span. The button at the end of a bar moves by a
// tenth of the view, 0..10 to 1..11; the space beside it moves by a whole view, 1..11 to 11..21.
// The vertical bar runs against the pixels: its upper button leads to higher values.
TEST_F(Parts, ScrollBarsMoveTheirAxisThroughAllPoints)
{
    CChartLineSerie& line = *chart.CreateLineSerie();
    line.AddPoint(0, 0);
    line.AddPoint(100, 100);
    CChartAxis &bottom = *chart.GetBottomAxis(), &left = *chart.GetLeftAxis();
    bottom.SetMinMax(0, 10);
    left.SetMinMax(50, 60);
    const auto range = [](const CChartAxis& axis) {
        double min, max;
        axis.GetMinMax(min, max);
        return std::to_string(std::lround(min)) + " to " + std::to_string(std::lround(max));
    };
    bottom.EnableScrollBar(true);
    left.EnableScrollBar(true);
    // Taken after the bars are enabled. Both lie inside the plot, so 8 pixels from its edge is
    // within them.
    const int y = Plot().bottom - 8, x = Plot().left + 8;
    Click(chart, Plot().right - 8, y);
    EXPECT_EQ(range(bottom), "1 to 11");
    Click(chart, Plot().right - 30, y);
    EXPECT_EQ(range(bottom), "11 to 21");
    Click(chart, x, Plot().top + 8); // up: to higher values
    EXPECT_EQ(range(left), "51 to 61");
    // Scrolling counts as panning and is undone with it.
    chart.UndoPanZoom();
    EXPECT_EQ(range(bottom), "0 to 10");
    MoveTo(chart, 200, 100); // they keep away
    bottom.SetAutoHideScrollBar(false);
    Click(chart, Plot().right - 8, y);
    EXPECT_EQ(range(bottom), "1 to 11");
    EXPECT_NE(Pixel(chart, Plot().right - 8, y), RGB(255, 255, 255)) << "it stays";
    bottom.EnableScrollBar(false);
    left.EnableScrollBar(false);
    DrawnAnew();
    EXPECT_EQ(Pixel(chart, Plot().right - 8, y), RGB(255, 255, 255));
}

// The window goes while the object stays, and series, ranges, scroll bar and drawings must appear
// in the next one. The text is still being typed when the window is destroyed, so it has to be
// taken over at that moment. Another width in the first round makes the layout follow too.
TEST_F(Parts, AChartGoesOnInAnotherWindow)
{
    CChartLineSerie& line = *chart.CreateLineSerie();
    line.AddPoint(0, 0);
    line.AddPoint(200, 100);
    chart.GetBottomAxis()->EnableScrollBar(true);
    chart.SetZoomEnabled(false);
    chart.StartDoPaint(ChartDoPaint::Text);
    Drag(chart, At(20, 80), At(80, 60));
    Type("8888");
    for (const int width : {300, 400}) {
        chart.DestroyWindow();
        chart.Create(&host, CRect(0, 0, width, 300), 1, WS_CHILD | WS_VISIBLE);
        EXPECT_TRUE(ShowsAll());
        EXPECT_GT(Count(chart, CRect(At(20, 80), At(60, 60)), 0), 10) << "what was typed";
    }
    // The scroll bar must also work in the new window: a tenth of 0..100 moves the minimum to 10.
    Click(chart, Plot().right - 8, Plot().bottom - 8);
    double min, max;
    chart.GetBottomAxis()->GetMinMax(min, max);
    EXPECT_NEAR(min, 10, 1e-9);

    CChartBarCtrl bars;
    for (int window = 0; window < 2; ++window) {
        bars.Create(&host, CRect(0, 0, 400, 300), 2, WS_CHILD | WS_VISIBLE);
        // Added in the first window only. The second must still start at 3 - 0.5 = 2.5.
        if (!window)
            bars.AddBar(3, 4, "", 0, false);
        bars.GetBottomAxis()->GetMinMax(min, max);
        EXPECT_EQ(min, 2.5);
        bars.DestroyWindow();
    }
}

// A marked line that grows: each new stretch brings the mark of the point that it starts from.
TEST_F(Parts, AMarkedLineMarksWhereANewStretchBegins)
{
    CChartFixedLineSerie& line = *chart.CreateFixedLineSerie();
    line.SetPointColor(kRed);
    line.SetPointSize(10, 10);
    for (const int x : {20, 40})
        line.AddPoint(x, 50);
    DrawnAnew();
    line.AddPoint(60, 50);
    line.AddPoint(80, 50);
    Pump();
    chart.Drawings();
    // Slightly above the line but within its mark of 10 by 10, so the pixel tells a mark from the
    // line. The point at 80 has no stretch after it and gets its mark only when everything is
    // drawn anew.
    EXPECT_EQ(Pixel(chart, At(60, 50).x + 1, At(60, 50).y - 2), kRed);
    EXPECT_NE(Pixel(chart, At(80, 50).x + 1, At(80, 50).y - 2), kRed);
    DrawnAnew();
    EXPECT_EQ(Pixel(chart, At(80, 50).x + 1, At(80, 50).y - 2), kRed);
}

namespace {
// Writes down what it hears, one word for each call, so that both who was told and in which order
// can be compared. The word is stored before the reaction runs, as the reaction may remove the
// sender.
struct Listener : CChartMouseListener, CChartSeriesMouseListener<SChartXYPoint>
{
    std::string told;
    // Does nothing by default, since calling an empty function would throw.
    std::function<void()> react = [] {};
    void Tell(const std::string& what)
    {
        told += what + " ";
        react();
    }
    void OnMouseEventTitle(MouseEvent, CPoint) override { Tell("title"); }
    void OnMouseEventLegend(MouseEvent, CPoint) override { Tell("legend"); }
    void OnMouseEventAxis(MouseEvent, CPoint, CChartAxis* axis) override
    {
        Tell(axis->IsHorizontal() ? "horizontal axis" : "vertical axis");
    }
    void OnMouseEventPlotArea(MouseEvent, CPoint) override { Tell("plot"); }
    void OnMouseEventSeries(CChartCtrl*, MouseEvent, CPoint, CChartSerieBase<SChartXYPoint>*, unsigned point) override
    {
        Tell("point " + std::to_string(point));
    }
};
}

// The chart's listener is told before the series's, which gives "plot point 0". Moves reach the
// series only after they are switched on.
TEST_F(Parts, ListenersHearWhatTheMouseIsOn)
{
    Listener listener;
    CChartLineSerie& line = *chart.CreateLineSerie();
    line.AddPoint(50, 50);
    line.AddPoint(90, 50);
    line.RegisterMouseListener(&listener);
    chart.RegisterMouseListener(&listener);
    const auto told = [&](CPoint at, CChartMouseListener::MouseEvent event = CChartMouseListener::LButtonDown) {
        chart.SendMouseEvent(event, at);
        return std::exchange(listener.told, "");
    };
    EXPECT_EQ(told(At(50, 50)), "plot point 0 ");
    EXPECT_EQ(told(At(50, 50), CChartMouseListener::MouseMove), "plot ");
    EXPECT_EQ(told(At(10, 10)), "plot ");
    EXPECT_EQ(told({Plot().left - 5, 100}), "vertical axis ");
    line.EnableMouseNotifications(false, true);
    EXPECT_EQ(told(At(50, 50), CChartMouseListener::MouseMove), "plot point 0 ");

    // The series is removed while the plot is being told of the event. It was next in line, and
    // must not be told any more.
    listener.react = [&] { chart.RemoveSerie(line.GetSerieId()); };
    EXPECT_EQ(told(At(50, 50), CChartMouseListener::MouseMove), "plot ");
}

// Here the whole object is deleted in the middle of its own SendMouseEvent, not just its window,
// so nothing of it may be touched after the listener returns.
TEST_F(Parts, AListenerMayDestroyTheChart)
{
    const auto other = new Chart;
    other->Create(&host, CRect(0, 0, 200, 100), 2, WS_CHILD | WS_VISIBLE);
    other->CreateStandardAxis(CChartCtrl::BottomAxis);
    Listener listener;
    listener.react = [&] { delete other; };
    other->RegisterMouseListener(&listener);
    other->SendMouseEvent(CChartMouseListener::LButtonUp, {100, 50});
    EXPECT_EQ(listener.told, "plot ");
}

// Half a unit is kept beside the outer bars: one at 3 gives 2.5 to 3.5, and another at 1 widens
// that to 0.5. The top is 10.5 for a bar of 4 but 25.5 for one of 25, so small bars do not fill
// the whole height.
TEST_F(Parts, TheBarChartFitsItselfToItsBars)
{
    CChartBarCtrl bars;
    bars.Create(&host, CRect(0, 0, 400, 300), 2, WS_CHILD | WS_VISIBLE);
    const auto ranges = [&] {
        CString text;
        double xMin, xMax, yMin, yMax;
        bars.GetBottomAxis()->GetMinMax(xMin, xMax);
        bars.GetLeftAxis()->GetMinMax(yMin, yMax);
        text.Format("%g to %g, %g to %g", xMin, xMax, yMin, yMax);
        return std::string(text);
    };
    CChartBarSerie* first = bars.AddBar(3, 4, "one", CChartBarCtrl::kDefaultColour, false);
    EXPECT_EQ(ranges(), "2.5 to 3.5, 0 to 10.5");
    EXPECT_EQ(first->GetColor(), COLORREF(0xAD8564));
    CChartBarSerie* second = bars.AddBar(1, 25, "two", 0x12010203, true);
    EXPECT_EQ(ranges(), "0.5 to 3.5, 0 to 25.5");
    // The highest byte, 0x12, is not part of a colour and is dropped.
    EXPECT_EQ(second->GetColor(), COLORREF(0x010203));
    EXPECT_EQ(second->GetGroupId(), first->GetGroupId() + 1);
    bars.SetTitle("a");
    bars.SetTitle("b");
    // A second title is added below the first and does not replace it.
    EXPECT_EQ(bars.GetTitle()->GetStringCount(), 2u);
    EXPECT_FALSE(bars.GetZoomEnabled() || bars.GetPanEnabled());
    bars.RemoveAllSeries();
    bars.RemoveAllAxes();
    bars.SetLeftMinMax(0, 1);
    EXPECT_EQ(bars.AddBar(1, 1, "", 0, false), nullptr);
}
