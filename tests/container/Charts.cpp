/*
 * Works a chart window through the page's calls and through clicks on its tool buttons, then reads
 * the outcome from axis ranges, series, labels, reports and pixels. Each test starts from the same
 * chart: automatic axes at the left and bottom, and two series of the same four points, one red
 * and one blue. Axes have to exist before series can be made, and the list of series is brought up
 * to date once points and colours are set. The tools may put substitutes in place of the series,
 * so the tests look objects up by their numbers when they need them.
 */
#include "tests/container/ContainerFixture.h"

#include "chart/ChartBarSerie.h"
#include "chart/ChartLabel.h"
#include "chart/ChartXYSerie.h"
#include "chart/EXChartCtrl.h"

class ContainerChart : public ContainerTest
{
protected:
    int id = -1, line = -1, bars = -1;
    // The values 0 to 3 are passed to the page as the positions of axes.
    enum { Left, Bottom, Right, Top };

    void SetUp() override
    {
        ASSERT_TRUE(page->Chart_AddWnd(0, 0, 600, 400, id, ""));
        // Must come before the series, since creating one on a chart without axes fails.
        for (const int pos : {Left, Bottom}) {
            page->Chart_CreateAxis(id, pos, 0);
            page->Chart_SetAxisAutomatic(id, pos, true);
        }
        ASSERT_TRUE(page->Chart_CreateXYPointSeries(id, line, 1, false, false));
        ASSERT_TRUE(page->Chart_CreateXYPointSeries(id, bars, 3, false, false));
        // The lowest value, 10, is at point 0 and the highest, 40, at point 1. Many expectations
        // below rest on these numbers.
        double x[] = {1, 2, 3, 4}, y[] = {10, 40, 20, 30};
        page->Chart_AddXYPoints(id, line, x, y, 4);
        page->Chart_AddXYPoints(id, bars, x, y, 4);
        page->Chart_SetSeriesColor(id, line, RGB(255, 0, 0));
        page->Chart_SetSeriesColor(id, bars, RGB(0, 0, 255));
        page->Chart_LastUpDateCheckBoxSeries(id);
        for (int button = 0; button < CChartShift::ButtonCount; ++button)
            page->Chart_SetShiftIconEnable(id, button, true);
        page->Chart_SetShowChartShift(id, true);
        Pump();
    }
    // Finds the window by its control number, 15000 plus the page's id. It may be called only
    // while a chart stands under that id.
    CEXChartCtrl& Window() { return *dynamic_cast<CEXChartCtrl*>(container->GetDlgItem(15000 + id)); }
    CChartCtrl& Chart() { return *Window().GetChartCtrl(); }
    // The buttons are 30 pixels wide and begin at 5, so number 2 is hit in its middle at 5 + 60 +
    // 15 = 80.
    void Tool(int button) { Click(Window(), 5 + 30 * button + 15, 12); }
    // Counts below the row of tools only, so that colours in the icons do not matter.
    int Inked(COLORREF colour) { return Count(Window(), CRect(0, 25, 360, 400), colour); }
};

TEST_F(ContainerChart, EverySettingShowsWithoutAnotherChange)
{
    const auto drawn = [this] {
        Pump();
        return Picture(Chart()).pixels;
    };
    const std::function<bool()> settings[] = {[&] { return page->Chart_SetBarBaseLine(id, bars, false, 25); },
                                              [&] { return page->Chart_SetShow3DBar(id, bars, true, 128); },
                                              [&] { return page->Chart_SetNormalTickIncrement(id, Left, false, 3); }};
    for (const auto& set : settings) {
        // Taken anew for each setting, as the earlier ones stay in force.
        const auto before = drawn();
        EXPECT_TRUE(set());
        EXPECT_FALSE(drawn() == before) << &set - settings;
    }
}

TEST_F(ContainerChart, AllSeriesChangeTheirStyleAndComeBack)
{
    const unsigned registered = Chart().GetSeriesCount();
    for (const int style :
         {CChartShift::AsLines, CChartShift::AsBars, CChartShift::AsPoints, CChartShift::AsSurfaces}) {
        Tool(style);
        // Each series is kept, hidden, beside the substitute that shows it in the chosen style, so
        // two become four.
        EXPECT_EQ(Chart().GetSeriesCount(), 2 * registered);
        double low, high;
        page->Chart_GetAxisMinMax(id, Bottom, low, high);
        // Bars need half a unit of room beside the first point: 1 - 0.5 = 0.5. The other styles
        // begin at 1 itself.
        EXPECT_EQ(low, style == CChartShift::AsBars ? 0.5 : 1) << "hidden series do not change the range";
        EXPECT_GT(Inked(RGB(255, 0, 0)) + Inked(RGB(0, 0, 255)), 20) << style;
    }
    Tool(CChartShift::PanAndZoom);
    Drag(Chart(), {100, 100}, {200, 200});
    double low, high, zoomed;
    // Only the lower end after zooming is kept. It must be the same after the change of style, and
    // above 1 to prove that the drag did zoom.
    page->Chart_GetAxisMinMax(id, Bottom, zoomed, high);
    Tool(CChartShift::AsLines);
    page->Chart_GetAxisMinMax(id, Bottom, low, high);
    EXPECT_TRUE(low == zoomed && low > 1) << "what is in view stays";
    Tool(CChartShift::OwnStyle);
    page->Chart_GetAxisMinMax(id, Bottom, low, high);
    // The last bar stands at 4 and reaches half a unit further.
    EXPECT_EQ(high, 4.5) << "the axis finds its series again, and shows the last bar whole";
    Tool(CChartShift::AsLines);
    page->Chart_AddXYPoint(id, line, 5, 50); // a live curve goes on
    // GetNextSerie goes on from a position the chart keeps, so it has to be set back before each
    // walk.
    Chart().GoToFirstSerie();
    unsigned longest = 0;
    while (CChartSerie* serie = Chart().GetNextSerie())
        if (serie->IsVisible())
            longest = std::max(longest, serie->GetPointsCount());
    // The fifth point went to the hidden original and must have reached its visible substitute
    // too; the other series still has four.
    EXPECT_EQ(longest, 5u);
    page->Chart_SetSeriesVisible(id, line, true);
    // Showing the original as well would draw the same curve twice.
    EXPECT_FALSE(Chart().GetSerie(line)->IsVisible()) << "its substitute shows already";
    int late = -1;
    page->Chart_CreateXYPointSeries(id, late, 1, false, false);
    Tool(CChartShift::SeriesList);
    // The third box of the list, at 12 + 2 * 18 = 48, as its rows are 18 pixels high.
    Click(Window(), 600 - 230, 12 + 2 * 18);
    EXPECT_FALSE(Chart().GetSerie(late)->IsVisible()) << "the list hides what came meanwhile, too";
    page->Chart_RemoveSerie(id, late);
    page->Chart_RemoveXYPointFromEnd(id, line, 1);
    page->Chart_RemoveSerie(id, line);
    // Only the bars and their substitute are left. Going back to the own style then drops the
    // substitute, which leaves one.
    EXPECT_EQ(Chart().GetSeriesCount(), 2u) << "with its substitute";
    Tool(CChartShift::OwnStyle);
    EXPECT_EQ(Chart().GetSeriesCount(), 1u);
}

TEST_F(ContainerChart, AnAxisLeavesHalfATickAlsoWhileNothingIsDrawn)
{
    Chart().EnableRefresh(false);
    page->Chart_AddXYPoint(id, line, 5, 1000);
    page->Chart_LastUpDateCheckBoxSeries(id);
    double low, high;
    page->Chart_GetAxisMinMax(id, Left, low, high);
    // The highest point is 1000, so the axis has to reach at least 20 beyond it although
    // refreshing is off.
    EXPECT_GE(high, 1020);
    Chart().EnableRefresh(true);
}

TEST_F(ContainerChart, TheListHidesSeriesAndTheAxisFitsTheRest)
{
    // Far above the other points, so the range shows at once whether this series still counts.
    page->Chart_AddXYPoint(id, line, 9, 500);
    Tool(CChartShift::SeriesList);
    EXPECT_EQ(Chart().GetSeriesCount(), 2u);
    Click(Window(), 600 - 230, 12); // the box of the first
    double low, high;
    page->Chart_GetAxisMinMax(id, Left, low, high);
    // With the line hidden the highest value is 40 again, and the axis may go somewhat beyond it
    // but not to 50.
    EXPECT_TRUE(high >= 40 && high < 50) << high;
    EXPECT_FALSE(Chart().GetSerie(line)->IsVisible());
    EXPECT_TRUE(Chart().GetSerie(bars)->IsVisible());
    EXPECT_EQ(Chart().GetSerie(bars)->GetColor(), Colour(RGB(255, 0, 0)).value) << "the first colour passes on";
    Tool(CChartShift::Extremes);
    int labels = 0;
    for (unsigned point = 0; point < 4; ++point)
        if (auto label = dynamic_cast<CChartXYSerie*>(Chart().GetSerie(bars))->GetPointLabel(point))
            labels += label->IsVisible();
    // One label for the lowest value and one for the highest, at points 0 and 1.
    EXPECT_EQ(labels, 2);
    Window().SendMessage(CChartShift::kPressed, CChartShift::Extremes); // hosts may do it, too
    // The second press switches the extremes off, so the highest point loses its label.
    EXPECT_FALSE(dynamic_cast<CChartXYSerie*>(Chart().GetSerie(bars))->GetPointLabel(1)->IsVisible());
    Window().SendMessage(CChartShift::kPressed, CChartShift::AllValues);
    EXPECT_TRUE(dynamic_cast<CChartXYSerie*>(Chart().GetSerie(bars))->GetPointLabel(2)->IsVisible());
    // The message has pressed the button as a click would, so this click releases it and the
    // labels go.
    Tool(CChartShift::AllValues); // its button is pressed
    EXPECT_FALSE(dynamic_cast<CChartXYSerie*>(Chart().GetSerie(bars))->GetPointLabel(2)->IsVisible());
    Tool(CChartShift::Extremes);
    Tool(CChartShift::OwnStyle); // releases that button
    EXPECT_FALSE(dynamic_cast<CChartXYSerie*>(Chart().GetSerie(bars))->GetPointLabel(1)->IsVisible());
}

TEST_F(ContainerChart, TheListLeavesItsButtonFreeInANarrowWindow)
{
    page->MoveWndRect(id, 0, 0, 400, 300, true);
    // The first click opens the list and the second closes it, which works only if the open list
    // does not cover the button.
    for (const bool isOpen : {true, false}) {
        Tool(CChartShift::SeriesList);
        CRect curves;
        Chart().GetClientRect(curves);
        EXPECT_EQ(curves.Width() < 200, isOpen);
    }
}

TEST_F(ContainerChart, SeriesKeepTheHostsColoursWhileOthersComeAndGo)
{
    constexpr COLORREF kRed = RGB(255, 0, 0), kBlue = RGB(0, 0, 255), kGreen = RGB(0, 99, 0), kBlack = 0;
    int late = -1;
    page->Chart_CreateXYPointSeries(id, late, 1, false, false);
    page->Chart_SetSeriesColor(id, late, kGreen);
    const auto colours = [&](COLORREF first, COLORREF second, COLORREF third) {
        return Chart().GetSerie(line)->GetColor() == first && Chart().GetSerie(bars)->GetColor() == second
               && Chart().GetSerie(late)->GetColor() == third && Chart().GetSerie(line)->IsVisible();
    };
    const auto check = [&](bool on) {
        page->Chart_SetCheckBoxSelect(id, line, on);
        page->Chart_LastUpDateCheckBoxSeries(id);
    };
    // Hiding the first series passes its colour on to the others, so showing it again has to give
    // each its own colour back.
    check(false);
    check(true);
    EXPECT_TRUE(colours(kRed, kBlue, kGreen));
    // A colour the host sets later must become the one that is restored.
    page->Chart_SetSeriesColor(id, bars, kBlack);
    check(false);
    check(true);
    EXPECT_TRUE(colours(kRed, kBlack, kGreen));
}

TEST_F(ContainerChart, LabelsFollowLivePoints)
{
    // Gives the values of the labelled points in the order of the points, cut to whole numbers.
    const auto labelled = [&] {
        std::string points;
        auto& serie = *dynamic_cast<CChartXYSerie*>(Chart().GetSerie(line));
        for (unsigned point = 0; point < serie.GetPointsCount(); ++point)
            if (auto label = serie.GetPointLabel(point); label && label->IsVisible())
                points += std::to_string(int(serie.GetYPointValue(point))) + " ";
        return points;
    };
    Tool(CChartShift::Extremes);
    EXPECT_EQ(labelled(), "10 40 ");
    page->Chart_AddXYPoint(id, line, 5, 50);
    // The new highest point takes the label over from 40, while the lowest keeps its own.
    EXPECT_EQ(labelled(), "10 50 ");
    Tool(CChartShift::AllValues);
    page->Chart_AddXYPoint(id, line, 6, 45);
    EXPECT_EQ(labelled(), "10 40 20 30 50 45 ");
    Tool(CChartShift::AllValues);
    page->Chart_AddXYPoint(id, line, 7, 60);
    // Once the labels are switched off, a new point must not bring them back.
    EXPECT_EQ(labelled(), "");
}

// The list of series has fitted it once, when it was filled; a person may do so again.
TEST_F(ContainerChart, LivePricesStayInTheChart)
{
    // The axis has to hold both values without leaving much room. For 10 and 40 it may begin above
    // 0 and up to 10, and end from 40 to just under 50.
    const auto holds = [&](double low, double high) {
        double min, max;
        page->Chart_GetAxisMinMax(id, Left, min, max);
        return min <= low && min > low - high / 4 && max >= high && max < high * 5 / 4;
    };
    page->Chart_LastUpDateCheckBoxSeries(id);
    EXPECT_TRUE(holds(10, 40));
    page->Chart_AddXYPoint(id, line, 5, 90);
    EXPECT_TRUE(holds(10, 90));
    for (const int style : {CChartShift::AsLines, CChartShift::AsPoints, CChartShift::OwnStyle}) {
        Tool(style);
        EXPECT_TRUE(holds(10, 90)) << style;
    }
    double x[] = {1, 2, 3}, y[] = {700, 702, 701}; // the next share
    for (const int serie : {line, bars}) {
        // Nine is more than either series has, so both are emptied first. A single old point near
        // 10 would keep the axis from closing in on 700 to 702.
        page->Chart_RemoveXYPointFromBegin(id, serie, 9);
        page->Chart_AddXYPoints(id, serie, x, y, 3);
    }
    double min, max;
    page->Chart_GetAxisMinMax(id, Left, min, max);
    EXPECT_TRUE(min > 699 && max < 703) << min << " " << max;

    page->Chart_SetAxisMinMax(id, Left, 0, 50); // the host's own
    page->Chart_AddXYPoint(id, line, 9, 900);
    page->Chart_GetAxisMinMax(id, Left, min, max);
    // A range set by the host is no longer automatic, so the point at 900 does not widen it.
    EXPECT_EQ(max, 50);
}

TEST_F(ContainerChart, LabelsWriteTheValuesThatAreThere)
{
    CChartXYSerie& prices = *dynamic_cast<CChartXYSerie*>(Chart().GetSerie(line));
    // The bars have the same values, so their label "30.00" would be found below even if the
    // line's old one had gone.
    page->Chart_SetSeriesVisible(id, bars, false);
    // A float widened to double is not exactly 3.985, yet the label has to read like that.
    page->Chart_AddXYPoint(id, line, 5, 3.985f); // a fund's, from a feed of floats
    Tool(CChartShift::AllValues);
    // Changed while the labels are showing, so they must follow the value and not keep the text
    // they began with.
    prices.SetYPointValue(3, 35);
    Answer(IDOK);
    // Printing yields the texts as strings, where a picture would give only pixels.
    Chart().Print("");
    std::vector<std::string> texts;
    for (const auto& each : LastPrinted().pages.at(0).texts)
        texts.push_back(each.text);
    for (const char* text : {"10.00", "40.00", "20.00", "35.00", "3.985"})
        EXPECT_TRUE(std::ranges::count(texts, text)) << text;
    EXPECT_FALSE(std::ranges::count(texts, "30.00"));
}

TEST_F(ContainerChart, LyingBarsStayInTheirRowsWhenAllBecomeBars)
{
    page->Chart_SetBarHorizontal(id, bars, true);
    Tool(CChartShift::AsBars);
    Tool(CChartShift::AllValues);
    Chart().GoToFirstSerie();
    std::string values;
    while (CChartSerie* serie = Chart().GetNextSerie())
        if (const auto shown = dynamic_cast<CChartBarSerie*>(serie); shown && shown->IsVisible())
            values += shown->GetValueText(3) + " ";
    // The standing bars show 30, the value of the fourth point. The lying ones give 2, the x of
    // the point with the highest value, which is the fourth when they are ordered by y.
    EXPECT_EQ(values, "30.00 2.00 ") << "one stands, one lies";
}

TEST_F(ContainerChart, MayGetANewWindow)
{
    CEXChartCtrl chart;
    // These calls come before the chart has a window, and the one after them names a series that
    // does not exist. None of them may fail.
    chart.ShowSerie(line); // there is none yet
    chart.SetSerieColor(line, 0);
    Window().SetSerieColor(99999, 0);
    const auto tips = [] {
        int count = 0;
        // The callback captures nothing, as EnumWindows takes a plain function, so the counter
        // travels through its parameter. Returning TRUE keeps the walk going.
        EnumWindows(
            [](HWND window, LPARAM count) {
                char name[64] = "";
                GetClassName(window, name, sizeof name);
                *reinterpret_cast<int*>(count) += !strcmp(name, TOOLTIPS_CLASS);
                return TRUE;
            },
            reinterpret_cast<LPARAM>(&count));
        return count;
    };
    std::vector<int> counts;
    for (int time = 0; time < 3; ++time) {
        chart.Create(&host, CRect(0, 0, 300, 200), 9, WS_CHILD | WS_VISIBLE);
        chart.DestroyWindow();
        counts.push_back(tips());
    }
    // The third round is compared with the first, so something created once is allowed but growth
    // is not.
    EXPECT_EQ(counts[2], counts[0]) << "nothing of an earlier one outlives the chart";
}

TEST_F(ContainerChart, BarsGetNarrowerWithTheirRoom)
{
    // The widest of the visible bar series; hidden originals do not count.
    const auto width = [&] {
        int widest = 0;
        Chart().GoToFirstSerie();
        while (CChartSerie* serie = Chart().GetNextSerie())
            if (auto shown = dynamic_cast<CChartBarSerie*>(serie); shown && shown->IsVisible())
                widest = std::max(widest, shown->GetBarWidth());
        return widest;
    };
    Tool(CChartShift::AsBars);
    const int wide = width();
    page->MoveWndRect(id, 0, 0, 300, 400, true);
    const int narrow = width();
    EXPECT_LT(narrow, wide);
    // Seven more points make eleven in place of four, which must share the same width.
    for (int x = 5; x < 12; ++x)
        page->Chart_AddXYPoint(id, line, x, 20);
    EXPECT_LT(width(), narrow);
}

TEST_F(ContainerChart, TheToolsShowWhatTheChartDoes)
{
    Tool(CChartShift::PanAndZoom);
    // Showing the tools a second time must not release the button that is pressed.
    page->Chart_SetShowChartShift(id, true); // again
    EXPECT_TRUE(Chart().GetPanEnabled());
    page->Chart_RemoveAllSeries(id);
    EXPECT_FALSE(Chart().GetPanEnabled()) << "the button is released";
    Pump();
    page->Chart_SetBackColor(id, RGB(200, 220, 240));
    Pump();
    // This pixel is left of the first button, so it shows the background of the row of tools.
    EXPECT_EQ(Pixel(Window(), 2, 2), RGB(200, 220, 240));
}

TEST_F(ContainerChart, ARightClickEndsAPlacingAndReleasesItsButton)
{
    const auto released = Picture(Window()).pixels;
    Tool(CChartShift::AddArrow);
    EXPECT_NE(Picture(Window()).pixels, released);
    RightClick(Chart(), 200, 200);
    // With the button up again the window looks as before, and the drag that follows places
    // nothing.
    EXPECT_EQ(Picture(Window()).pixels, released);
    Drag(Chart(), {200, 200}, {250, 250});
    EXPECT_FALSE(Chart().HasDoPaint());

    Tool(CChartShift::AddArrow);
    Drag(Chart(), {200, 200}, {250, 250});
    Tool(CChartShift::PanAndZoom);
    Drag(Chart(), {200, 200}, {250, 250}, levers::Button::Right);
    // Here an arrow has been placed, and the right button drags the chart instead of taking the
    // arrow away.
    EXPECT_TRUE(Chart().HasDoPaint()) << "panning removes nothing";
}

TEST_F(ContainerChart, AReusedChartIsAsNew)
{
    // Leaves a style in force and an arrow waiting to be placed when the chart goes back to the
    // pool.
    Tool(CChartShift::AsBars);
    Tool(CChartShift::AddArrow);
    page->RecycleWnd(id);
    EXPECT_FALSE(page->Chart_SetAxisMinMax(id, Left, 0, 1)) << "no axes";
    int again;
    ASSERT_TRUE(page->Chart_AddWnd(0, 0, 600, 400, again, ""));
    EXPECT_EQ(again, id);
    EXPECT_EQ(page->Chart_GetSeriesCount(id), 0);
    EXPECT_TRUE(Chart().GetPanEnabled() && Chart().GetZoomEnabled());
    EXPECT_FALSE(page->Chart_CreateXYPointSeries(id, line, 1, false, false)) << "axes come first";
    page->SetFocusWnd(id);
    EXPECT_EQ(CWnd::GetFocus(), &Chart());
    // Zooming is off so that the drag is not taken for a zoom; an arrow still waiting would be
    // placed by it.
    Chart().SetZoomEnabled(false);
    Drag(Chart(), {100, 100}, {200, 200});
    EXPECT_FALSE(Chart().HasDoPaint()) << "the arrow was for the page before";

    Window().DestroyWindow(); // a host that knows its handle
    page->RecycleWnd(id);
    ASSERT_TRUE(page->Chart_AddWnd(0, 0, 600, 400, again, ""));
    // The window was destroyed behind the page's back, so the pool must not hand it out again.
    EXPECT_NE(again, id);
}

TEST_F(ContainerChart, AxesAndSeriesAnswerForWhatTheyAre)
{
    EXPECT_TRUE(page->Chart_CreateAxis(id, 7, 9)); // dates at the top
    // A date axis takes steps of time and refuses plain numbers; the left axis takes plain
    // numbers.
    EXPECT_TRUE(page->Chart_SetTimeTickIncrement(id, Top, false, 9, 2));
    EXPECT_FALSE(page->Chart_SetNormalTickIncrement(id, Top, false, 1));
    EXPECT_TRUE(page->Chart_SetNormalTickIncrement(id, Left, false, 5));
    // There is no axis at the right, and -1 is no position at all.
    EXPECT_FALSE(page->Chart_SetGridVisable(id, Right, true));
    EXPECT_FALSE(page->Chart_SetGridVisable(id, -1, true));
    EXPECT_TRUE(page->Chart_SetLineWidth(id, line, 3));
    EXPECT_FALSE(page->Chart_SetFixedLineWidth(id, line, 3));
    EXPECT_FALSE(page->Chart_SetBarWidth(id, 99999, 3));
    double x = 0, y = 0;
    EXPECT_TRUE(page->Chart_GetXYPoint(id, line, 1, x, y));
    // Points count from 0, so number 1 is (2, 40).
    EXPECT_EQ(y, 40);
    EXPECT_FALSE(page->Chart_GetXYPoint(id, line, 99, x, y));
    EXPECT_FALSE(page->Chart_AddXYPoints(id, line, &x, &y, -1));
    EXPECT_TRUE(page->Chart_SetBarBalloonLabel(id, bars, 3, "30"));
    EXPECT_FALSE(page->Chart_SetBarBalloonLabel(id, bars, 99, "30"));
    EXPECT_TRUE(page->Chart_AddXYPointAttUserData(id, line, 5, 1, "周五"));
    int tip;
    ASSERT_TRUE(page->Chart_AddAsTooltip(tip));
    // A chart made as a tooltip takes the same calls as one on the page.
    EXPECT_TRUE(page->Chart_CreateAxis(tip, Left, 0));
    EXPECT_TRUE(page->Chart_SetPosTooltip(tip, 10, 10, 200, 100, false));
}

TEST_F(ContainerChart, TheHostHearsOfPointsAndMayCloseThePage)
{
    struct Host : Listener
    {
        std::string series;
        void OnMouseEventSeries(int, int serie, MouseEvent event, CPoint, UINT point) override
        {
            // Moves and releases are reported as well and would overwrite what the press has
            // noted.
            if (event != CChartMouseListener::LButtonDown)
                return;
            series = std::to_string(serie) + " " + std::to_string(point);
            // Emptied before it runs, so the action happens once even if it causes further
            // reports.
            if (meanwhile)
                std::exchange(meanwhile, nullptr)();
        }
    } hearing;
    container->RegisterContainerListener(&hearing);
    page->Chart_RegisterXYPointMouseListener(id, bars);
    CPoint point;
    // The bar at 3 is 20 high, so the value 10 lies inside it. It is the third point, reported as
    // number 2.
    page->Chart_ValueToScreen(id, bars, 3, 10, point);
    Click(Chart(), point.x, point.y);
    EXPECT_EQ(hearing.series, std::to_string(bars) + " 2");
    hearing.meanwhile = [&] { page->Chart_RemoveSerie(id, bars); };
    Click(Chart(), point.x, point.y);
    // Only the line is left: the bars were removed from within the report about their own point.
    EXPECT_EQ(page->Chart_GetSeriesCount(id), 1);
}
