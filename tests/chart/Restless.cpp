// A host that does anything at any time: the screen always shows what a full
// drawing would.
#include "ChartFixture.h"

#include "StartUp.h"
#include "chart/ChartBarSerie.h"
#include "chart/ChartCandlestickSerie.h"
#include "chart/ChartDateTimeAxis.h"
#include "chart/ChartFixedLineSerie.h"
#include "chart/ChartGanttSerie.h"
#include "chart/ChartLogarithmicAxis.h"
#include "chart/ChartPointsSerie.h"
#include "chart/ChartStrapSerie.h"
#include "chart/ChartSurfaceSerie.h"
#include "testing/Repaint.h"

#include <random>

namespace {

// Draws actions from one random source, so a seed repeats its run. Act picks a target and a kind,
// gets a list of named actions from one of the functions before it, and carries out one. The lists
// are built anew for each step, because the series and axes that they refer to may be gone by the
// next. The test joins the names into the message of a failure.
class Restless : public ChartTest
{
protected:
    using Action = std::pair<const char*, std::function<void()>>;

    // GDI+ must be running before an action can turn bars into boxes.
    Restless() { InitGDIPlus(); }
    ~Restless() override { UninitGDIPlus(); }

    std::mt19937 random {1 + Seed()};
    // Gives 0 to end - 1; end must be above 0, because it is a divisor.
    int Below(int end) { return int(random() % end); }
    double Value()
    {
        // About one value in twelve comes from this list: edges of the usual range, huge and tiny
        // numbers, and some that are no numbers. The others are 0 to 99.9 in tenths. The count in
        // Below(8) has to match the list.
        constexpr double kOdd[] = {0, 100, -50, 1e9, -1e9, NAN, INFINITY, 1e-9};
        return Below(12) ? Below(1000) * 0.1 : kOdd[Below(8)];
    }
    char* Text() // of an axis that takes them from the points
    {
        // The longest text fills its 12 bytes including the closing zero. The texts are static
        // because the pointer is used after the function returns. One call in four gives null, a
        // point without a text.
        static char texts[][12] = {"", "09:30", "11:30/13:00"};
        return Below(4) ? texts[Below(3)] : nullptr;
    }
    CPoint Place() { return {Below(400), Below(300)}; }
    COLORREF Colour() { return COLORREF(random() & 0xFFFFFF); }
    CChartSerie* AnySerie()
    {
        chart.GoToFirstSerie();
        // With three series, skip is 0 to 3: 0 gives the first, and 3 goes past the last. Act
        // therefore checks the result for null before it uses the series.
        for (int skip = Below(int(chart.GetSeriesCount()) + 1); skip > 0; --skip)
            chart.GetNextSerie();
        return chart.GetNextSerie();
    }

    std::vector<Action> OnChart()
    {
        // These are chosen when the list is built and copied into the actions, which run after
        // this function has returned. Each direction takes the other axis in one case out of four.
        const bool h = !Below(4), v = !Below(4);
        const auto side = CChartCtrl::EAxisPos(Below(4));
        return {
            {"line", [=, this] { chart.CreateLineSerie(h, v); }},
            {"marked line", [=, this] { chart.CreateFixedLineSerie(h, v); }},
            {"points", [=, this] { chart.CreatePointsSerie(h, v); }},
            {"surface", [=, this] { chart.CreateSurfaceSerie(h, v); }},
            {"bars", [=, this] { chart.CreateBarSerie(h, v); }},
            {"candles", [=, this] { chart.CreateCandlestickSerie(h, v); }},
            {"gantt", [=, this] { chart.CreateGanttSerie(h, v); }},
            {"strap", [=, this] { chart.CreateStrapSerie(h, v); }},
            // These do not draw.
            {"standard axis", [=, this] { chart.CreateStandardAxis(side), chart.RefreshCtrl(); }},
            {"logarithmic axis", [=, this] { chart.CreateLogarithmicAxis(side), chart.RefreshCtrl(); }},
            {"date axis", [=, this] { chart.CreateDateTimeAxis(side), chart.RefreshCtrl(); }},
            {"size", [=, this] { chart.MoveWindow(0, 0, Below(5) ? 400 : Below(60), Below(5) ? 300 : Below(60)); }},
            {"refresh off", [=, this] { chart.EnableRefresh(false); }},
            {"refresh on", [=, this] { chart.EnableRefresh(true); }},
            {"refresh reset", [=, this] { chart.ResetRefreshInfo(); }},
            {"no axes", [=, this] { Below(6) ? void() : chart.RemoveAllAxes(); }},
            {"no series", [=, this] { Below(6) ? void() : chart.RemoveAllSeries(); }},
            {"title", [=, this] { Below(3) ? chart.GetTitle()->AddString("2024") : chart.GetTitle()->RemoveAll(); }},
            {"legend", [=, this] { chart.GetLegend()->SetVisible(Below(2)); }},
            {"legend's side", [=, this] { chart.GetLegend()->DockLegend(CChartLegend::DockSide(Below(4))); }},
            {"legend's place", [=, this] { chart.GetLegend()->UndockLegend(Below(300), Below(200)); }},
            {"border", [=, this] { chart.EnableShowBorder(Below(2)); }},
            {"zoom", [=, this] { Drag(chart, Place(), Place()); }},
            {"pan", [=, this] { Drag(chart, Place(), Place(), levers::Button::Right); }}};
    }
    // The actions may hold the axis by reference, since it belongs to the chart and not to this
    // function. Ranges can come out reversed, empty or without a number, and the series for the
    // texts can be null.
    std::vector<Action> On(CChartAxis& axis)
    {
        return {{"range", [&, this] { axis.SetMinMax(Value(), Value()); }},
                {"automatic", [&, this] { axis.SetAutomaticMode(CChartAxis::EAxisAutoModes(Below(3))); }},
                {"inverted", [&, this] { axis.SetInverted(Below(2)); }},
                {"discrete", [&, this] { axis.SetDiscrete(Below(2)); }},
                {"scroll bar", [&, this] { axis.EnableScrollBar(Below(2)); }},
                {"slope", [&, this] { axis.SetSlopeDegree(short(Below(200) - 100)); }},
                {"slanted", [&, this] { axis.EnableSlopeFont(Below(2)); }},
                {"axis hidden", [&, this] { axis.SetVisible(Below(4)); }},
                {"axis title", [&, this] { axis.GetLabel()->SetText(Below(2) ? "元" : ""); }},
                {"margin", [&, this] { axis.SetMarginSize(Below(2), Below(60)); }},
                {"grid", [&, this] { axis.GetGrid()->SetVisible(Below(2)); }},
                {"own texts", [&, this] {
                     axis.SetActiveSeries(AnySerie()), axis.EnableCustomTick(Below(2)), chart.RefreshCtrl();
                 }}};
    }
    // The action "removed" takes the series out of the chart, so nothing may touch it afterwards.
    // Act only returns the name, which is a literal.
    std::vector<Action> On(CChartSerie& serie)
    {
        return {{"hidden", [&, this] { serie.SetVisible(Below(4)); }},
                {"shadow", [&, this] { serie.EnableShadow(Below(2)); }},
                {"colour", [&, this] { serie.SetColor(Colour()); }},
                {"name", [&, this] { serie.SetName("MA5"); }},
                {"moved", [&, this] { chart.AttachCustomSerie(&serie, Below(2), Below(2)); }},
                {"removed", [&, this] { chart.RemoveSerie(serie.GetSerieId()); }}};
    }
    // A template, because Act calls it for two kinds of series by their own types. Up to 8 points
    // are removed, often more than there are.
    template <class Serie> std::vector<Action> OnPoints(Serie& serie)
    {
        return {{"first gone", [&, this] { serie.RemovePointsFromBegin(Below(9)); }},
                {"last gone", [&, this] { serie.RemovePointsFromEnd(Below(9)); }},
                {"order", [&, this] { serie.SetSeriesOrdering(PointsOrdering(Below(3))), chart.RefreshCtrl(); }}};
    }
    // Kinds without settings of their own get an action that does nothing, so the list is never
    // empty.
    std::vector<Action> OnKind(CChartSerie& serie)
    {
        if (const auto line = dynamic_cast<CChartLineSerie*>(&serie))
            return {{"pen", [=, this] { line->SetPenStyle(Below(3)); }},
                    {"width", [=, this] { line->SetWidth(Below(6)); }},
                    {"smooth", [=, this] { line->SetSmooth(Below(2)); }}};
        if (const auto bars = dynamic_cast<CChartBarSerie*>(&serie))
            return {{"stacked", [=, this] { bars->SetStacked(Below(2)); }},
                    {"group", [=, this] { bars->SetGroupId(Below(2)); }},
                    {"horizontal", [=, this] { bars->SetHorizontal(Below(2)); }},
                    {"base line", [=, this] { bars->SetBaseLine(Below(2), Value()), chart.RefreshCtrl(); }},
                    {"boxes", [=, this] { bars->SetShow3DBar(Below(2), 128), chart.RefreshCtrl(); }}};
        if (const auto surface = dynamic_cast<CChartSurfaceSerie*>(&serie))
            return {{"surface's side", [=, this] { surface->SetHorizontal(Below(2)); }}};
        return {{"nothing", [] {}}};
    }
    // Values are not sorted or checked: a bar may end before it starts, and a candle's low may lie
    // above its high.
    void AddPoint(CChartSerie& serie)
    {
        if (const auto xy = dynamic_cast<CChartXYSerie*>(&serie)) {
            xy->AddPoint(Value(), Value(), Text());
            if (dynamic_cast<CChartFixedLineSerie*>(xy))
                chart.RefreshCtrl(); // its last mark would come with the next point
        } else if (const auto candles = dynamic_cast<CChartCandlestickSerie*>(&serie))
            candles->AddPoint(Value(), Value(), Value(), Value(), Value(), Text());
        else if (const auto gantt = dynamic_cast<CChartGanttSerie*>(&serie))
            gantt->AddPoint(Value(), Value(), Value());
        else if (const auto strap = dynamic_cast<CChartStrapSerie*>(&serie))
            strap->AddPoint(Value(), Value(), Value());
    }

    std::string Act()
    {
        std::vector<Action> actions;
        CChartSerie* const serie = AnySerie();
        CChartAxis* const axis = chart.GetAxis(CChartCtrl::EAxisPos(Below(4)));
        // Kind 0 is for the chart and 1 to 4 are for the axis, the series, its kind and its
        // points. Whatever does not fit, such as kind 1 without an axis or kind 4 with a gantt
        // series, ends with 5 to 7 in the last branch, which adds a point. So points are the most
        // frequent action as long as there are series.
        const int kind = Below(8);
        if (kind == 0)
            actions = OnChart();
        else if (kind == 1 && axis)
            actions = On(*axis);
        else if (kind == 2 && serie)
            actions = On(*serie);
        else if (kind == 3 && serie)
            actions = OnKind(*serie);
        else if (const auto xy = dynamic_cast<CChartXYSerie*>(serie); xy && kind == 4) {
            actions = OnPoints(*xy);
            // An index of up to 8 may lie beyond the points, which the chart has to bear.
            actions.push_back({"changed", [=, this] { xy->SetYPointValue(Below(9), Value()); }});
            actions.push_back({"label", [=, this] { xy->CreateBalloonLabel(Below(9), "12.34"); }});
        } else if (const auto candles = dynamic_cast<CChartCandlestickSerie*>(serie); candles && kind == 4)
            actions = OnPoints(*candles);
        else if (serie)
            actions = {{"point", [=, this] { AddPoint(*serie); }}};
        // Reached when there is no series to fall back on. Without this return, Below(0) would
        // divide by zero.
        if (actions.empty())
            return "nothing";
        const auto& [name, act] = actions[Below(int(actions.size()))];
        act();
        return name;
    }
};

} // namespace

TEST_F(Restless, TheScreenShowsWhatAFullDrawingWould)
{
    std::string done;
    for (int step = 1; step <= 1500; ++step) {
        done += Act() + ", ";
        // Paints come at random, so anything from no action to a long run of them can wait for one
        // paint.
        if (Below(4) == 0)
            Pump();
        if (step % 10)
            continue;
        // Any number of "refresh off" may be open. The reset clears them, so that a single call
        // with true is enough.
        chart.ResetRefreshInfo();
        chart.EnableRefresh(true); // what waits is drawn
        // The screen is taken first, because DrawnAnew replaces what it shows.
        const auto shown = Shown();
        // Stops at the first difference, since later ones might only follow from it. The message
        // lists just the actions since the last good comparison, ten at most.
        ASSERT_TRUE(shown == DrawnAnew()) << step << ": " << done;
        done.clear();
    }
}
