/*
 * Puts the library's charts and diagrams on a test page, one Joins entry for each kind. Each
 * function creates the control, gives it a few data and registers whoever hears its notices, then
 * hands page.May calls that add or remove parts. The two kinds of line chart share Fill and one
 * listener type, so mouse, key and cursor notices can arrive while series, cursors or axes come
 * and go. The page keeps both controls and listeners, since they refer to each other by plain
 * pointers and references.
 */
#include "tests/hostile/Hostile.h"

#include "chart/ChartStandardAxis.h"
#include "chart/ChartLineSerie.h"
#include "chart/EXChartCtrl.h"
#include "diagrams/HistogramList.h"
#include "diagrams/PieChartWnd.h"
#include "diagrams/UpDownStreamCtrl.h"
#include "diagrams/VertChartWnd.h"

// One object for all the listener interfaces of a chart. Every notice ends in Hear(), so a chart
// must be ready for whatever that does in the middle of its own work.
struct ChartListener : CChartMouseListener,
                       CChartKeyListener,
                       CChartCursorListener,
                       CChartXYSeriesMouseListener,
                       ICChartCrossHairCursorCallBack
{
    void OnMouseEventTitle(MouseEvent, CPoint) override { Hear(); }
    void OnMouseEventAxis(MouseEvent, CPoint, CChartAxis*) override { Hear(); }
    void OnMouseEventLegend(MouseEvent, CPoint) override { Hear(); }
    void OnMouseEventPlotArea(MouseEvent, CPoint) override { Hear(); }
    void OnKeyEventPlotArea(CChartCtrl*, KeyEvent, char) override { Hear(); }
    void OnCursorMoved(CChartCursor*, double, double) override { Hear(); }
    // The comma calls Hear() first and then returns the text, so this callback is heard like the
    // others although it has a result.
    std::string GetHorizontalText(double) override { return Hear(), "09:30"; }
    void OnMouseEventSeries(CChartCtrl*, MouseEvent, CPoint, CChartSerieBase<SChartXYPoint>*, unsigned) override
    {
        Hear();
    }
};

// Expects a chart whose window exists. Both charts use it, the one with tools for the chart inside
// it.
static void Fill(Page& page, CChartCtrl& chart)
{
    auto* const listener = page.Keep<ChartListener>();
    // The axes come first, because the serie and the cursors made below are placed by them.
    for (const auto side : {CChartCtrl::LeftAxis, CChartCtrl::BottomAxis}) {
        CChartAxis* const axis = chart.CreateStandardAxis(side);
        axis->SetMinMax(0, 100);
        axis->EnableScrollBar(Below(2));
    }
    CChartLineSerie* const line = chart.CreateLineSerie();
    // Ten points, x from 0 to 90 and y from 0 to 99, all within the axes' 0 to 100.
    for (int x = 0; x < 100; x += 10)
        line->AddPoint(x, Below(100));
    line->RegisterMouseListener(listener);
    CChartCrossHairCursor* const cross = chart.CreateCrossHairCursor();
    cross->RegisterListener(listener);
    cross->RegisterCallBack(listener);
    chart.CreateDragLineCursor(CChartCtrl::BottomAxis)->RegisterListener(listener);
    chart.RegisterMouseListener(listener);
    chart.RegisterKeyListener(listener);
    page.May([&] { chart.RemoveAllSeries(); });
    page.May([&] { chart.RemoveAllCursor(); });
    // Can leave series and cursors without axes; the call after it may then ask for a new serie on
    // a chart that has none.
    page.May([&] { chart.RemoveAllAxes(); });
    page.May([&] { chart.CreateLineSerie(); });
}

static const Joins chart("chart", [](Page& page) {
    auto& chart = page.Add<CChartCtrl>();
    chart.Create(&page, kPlace, kControl, kShown);
    Fill(page, chart);
});

static const Joins toolChart("chart with tools", [](Page& page) {
    auto& chart = page.Add<CEXChartCtrl>();
    if (!chart.Create(&page, kPlace, kControl, kShown))
        return; // the page has no window any more, or there was no memory
    Fill(page, *chart.GetChartCtrl());
    // Used at once and again through May. It captures the chart the page holds, so a copy of it
    // remains valid after this function. By then the axes may be gone, hence the check for null.
    const auto addSerie = [&chart] {
        if (CChartXYSerie* const serie = chart.GetChartCtrl()->CreateLineSerie()) {
            // The serie's id ties the parts together: the check box, the name and the points are
            // all found by it.
            chart.AddSerieCheckItem(serie->GetSerieId(), CEXChartCtrl::Line);
            chart.SetSeriesName(serie->GetSerieId(), "收盘价");
            chart.ChangePoints(serie->GetSerieId(), [](CChartXYSerie& points) {
                for (int x = 0; x < 5; ++x)
                    points.AddPoint(x * 20, Below(100));
            });
        }
        // Called even when no serie was made, so the check boxes are also brought up to date
        // without a new one.
        chart.LastUpDateCheckBoxSeries();
    };
    for (int count = 0; count < 3; ++count)
        addSerie();
    for (int button = 0; button < CChartShift::ButtonCount; ++button)
        chart.SetShiftIconEnable(button, true);
    chart.SetShowChartShift(true);
    // The window's size has not changed, so Windows sends no WM_SIZE of its own; this one makes
    // the control lay out the check boxes and buttons just added.
    chart.SendMessage(WM_SIZE, SIZE_RESTORED, MAKELPARAM(CRect(kPlace).Width(), CRect(kPlace).Height()));
    page.May(addSerie);
    page.May([&chart] {
        if (CChartSerie* const serie = chart.GetChartCtrl()->GetFirstSerie()) {
            // Read before anything is removed, since the serie may no longer exist after the first
            // of the two calls. The serie is taken from the tools and then from the inner chart,
            // each by this id.
            const unsigned id = serie->GetSerieId();
            chart.RemoveSerie(id);
            chart.GetChartCtrl()->RemoveSerie(id);
        }
    });
    page.May([&chart] { chart.Flush(); });
});

static const Joins pie("pie", [](Page& page) {
    auto& pie = page.Add<CPieChartWnd>();
    pie.Create("行业", kPlace, &page, kControl);
    pie.RegisterSelChangedNotify(&page, WM_USER + 7, 5, 0);
    // Shares are 1 to 9, never 0, so each slice has a size.
    for (const char* name : {"银行", "券商", "保险"})
        pie.InsertItem(name, name, 1 + Below(9), {200, 0, 0});
    page.May([&] { pie.RemoveAllItem(); });
    page.May([&] { pie.InsertItem("地产", "地产", 1 + Below(9), {0, 0, 200}); });
});

static const Joins bars("vertical bars", [](Page& page) {
    auto& bars = page.Add<CVertChartWnd>();
    // No bars are added: this entry is about a chart without data.
    bars.Create(kShown, kPlace, &page, kControl);
});

static const Joins stream("stream", [](Page& page) {
    auto& stream = page.Add<CUpDownStreamCtrl>();
    stream.Create(&page, kPlace, kControl, kShown);
    stream.SetMessageHandle(page, WM_USER + 7);
    stream.SetUpStreamNum(3);
    stream.SetDownStreamNum(10);
    stream.SetCurHyInfo("汽车", 1);
    // From 0 to 4, so the side that began with three can become empty.
    page.May([&] { stream.SetUpStreamNum(Below(5)); });
    page.May([&] { stream.RedrawInfo(TRUE); });
});

static const Joins histogram("histogram list", [](Page& page) {
    auto& sheet = page.Add<ZAMHistogramList>();
    sheet.Create(&page, kPlace, kShown, kControl);
    VList& list = *sheet.GetList();
    // Both columns must exist before the cells are filled, as the values go into column 1.
    for (const char* title : {"代码", "净利润"}) {
        sg_head head;
        strcpy(head.title, title);
        head.width = 100;
        head.value_type = VALUE_DOUBLE;
        list.InsertHead(&head);
    }
    // Nine rows from 0 to 80004: row 8 gives 8 * 10000.5.
    for (int row = 0; row < 9; ++row)
        list.SetCellData({{.fraction = row * 10000.5}}, 1, row);
    // Comes after the list is filled, so the histogram has a column with values to show.
    sheet.GetHistogram()->SetSelectedColumnCol(1, 1);
    // Fits the nine rows at first; after one deletion, index 8 already lies past the end.
    page.May([&] { list.DeleteRow(Below(9)); });
});
