// A host that does anything at any time: a diagram always shows what a full repaint would.
#include "StartUp.h"
#include "diagrams/Histogram.h"
#include "diagrams/PieChartWnd.h"
#include "diagrams/UpDownStreamCtrl.h"
#include "diagrams/VertChartWnd.h"
#include "testing/Repaint.h"

#include <random>

namespace {

class RestlessPie : public DesktopTest
{
protected:
    RestlessPie()
    {
        InitGDIPlus();
        pie.Create("行业", CRect(0, 0, 300, 160), &host, 1);
    }
    ~RestlessPie() override
    {
        pie.DestroyWindow();
        UninitGDIPlus();
    }
    // The end itself is excluded, so Below(2) gives 0 or 1.
    int Below(int end) { return int(random() % end); }
    Gdiplus::Color Colour() { return {BYTE(Below(256)), BYTE(Below(256)), BYTE(Below(256))}; }

    std::string Act()
    {
        // With only 14 names, many actions meet a slice that exists. For the others the pointer is
        // null and is passed on as it is, so the calls that take a slice must bear that.
        const CString name(char('a' + Below(14)));
        pie_chart_element* slice = pie.GetPieChartItem(name);
        // Each case acts first and then yields its word through the comma operator. The numbers 19
        // to 23 fall to the default, so inserting is drawn five times as often as removing and the
        // pie does not stay empty.
        switch (Below(24)) {
        case 0: return pie.RemoveItem(name), "removed";
        case 1: return pie.sortPiechartElements(Below(2)), "sorted";
        case 2: return pie.UpdateItemValue(slice, 1 + Below(50)), "value";
        case 3: return pie.UpdateItemColor(slice, Colour()), "colour";
        case 4: return pie.UpdateItemLabel(slice, "标签"), "label";
        case 5: return pie.SetDistanceIndex(slice, Below(20)), "pulled out";
        case 6: return pie.SetElementTransparency(slice, float(Below(100))), "transparent";
        case 7: return pie.SetPieChartStyle(pie_chart_style(Below(3))), "style";
        case 8: return pie.SetStartAngle(float(Below(360))), "start";
        case 9: return pie.SetInclineAngle(float(Below(90))), "tilt";
        case 10: return pie.SetDepth(float(Below(40))), "depth";
        case 11: return pie.ShowPieLable(Below(2)), "labels";
        case 12: return pie.ShowPercentagesOnPie(Below(2)), "percentages";
        case 13: return pie.ShowPieTitle(Below(2)), "title";
        // Widths run from 100 to 349 and heights from 60 to 179, so a click or move drawn from 300
        // x 160 may also land outside the window.
        case 14: return pie.MoveWindow(0, 0, 100 + Below(250), 60 + Below(120)), "size";
        case 15: return pie.SetSelectedPieElement(name), "selected";
        case 16: return Click(pie, Below(300), Below(160)), "click";
        case 17: return MoveTo(pie, Below(300), Below(160)), "move";
        case 18: return pie.SetBackgrndColor(Colour()), "back";
        default: return pie.InsertItem(name, name, 1 + Below(50), Colour()), "inserted";
        }
    }

    // The steps follow from the seed alone, so a run with the same seed repeats them.
    std::mt19937 random {1 + Seed()};
    CPieChartWnd pie;
};

// Some changes wait for the next paint, which may come for a part of the window alone.
class ChangedUnseen : public DesktopTest
{
protected:
    void ExpectWholeAfterPart(CWnd& window)
    {
        // Only this part is marked for painting. If the change before it also altered something
        // outside, the window has to widen the repaint itself.
        window.InvalidateRect(CRect(100, 40, 140, 120));
        ExpectNothingStale(window, "a part was uncovered");
        window.DestroyWindow();
    }
    static constexpr DWORD kShown = WS_CHILD | WS_VISIBLE;
    const CRect place {0, 0, 400, 300};
};

}

TEST_F(RestlessPie, NothingIsStale)
{
    std::string done;
    for (int step = 1; step <= 300; ++step) {
        done += Act() + ", ";
        // Five actions pile up between two checks, so changes that wait for a paint can also meet
        // one another. done names those since the last check, for the message of a failure.
        if (step % 5)
            continue;
        ASSERT_NO_FATAL_FAILURE(ExpectNothingStale(pie, done)) << step;
        done.clear();
    }
}

TEST_F(ChangedUnseen, ByAHistogram)
{
    ZAMHistogram histogram;
    histogram.Create(&host, place, kShown, 1);
    histogram.AddItem({"", 1});
    Pump();
    // The first column was painted with 1 as the greatest value. The 5 changes the scale and the
    // places of the columns, well beyond the part that is uncovered.
    histogram.AddItem({"", 5});
    ExpectWholeAfterPart(histogram);
}

TEST_F(ChangedUnseen, ByVerticalBars)
{
    CVertChartWnd bars;
    bars.Create(kShown, place, &host, 1);
    bars.AddChartItem("银行", 5, 0, 0, TRUE);
    Pump();
    // The bar keeps its value of 5, but a new range changes the scale that it was painted with.
    bars.SetChartFromToValue(0, 100, 4);
    ExpectWholeAfterPart(bars);
}

TEST_F(ChangedUnseen, ByAStream)
{
    CUpDownStreamCtrl stream;
    stream.Create(&host, place, 1, kShown);
    // The two places are painted while still empty, so both entries added afterwards have to
    // appear through the partial repaint.
    stream.SetUpStreamNum(2);
    Pump();
    stream.AddUpStreamInfo("钢铁", 1);
    stream.AddUpStreamInfo("橡胶", 2);
    ExpectWholeAfterPart(stream);
}
