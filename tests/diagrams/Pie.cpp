/*
 * Drives a pie chart through its window and its calls, and checks slices, selection, tooltips,
 * labels and saved pictures. The fixture starts GDI+ before the window exists and leaves a bare
 * circle of known place and size, so a test can turn an angle into a point to click. What is
 * painted is judged by counting pixels of a chosen colour or by comparing whole pictures. Names
 * identify slices, while their index follows the current order.
 */
#include "testing/Testing.h"

#include "diagrams/PieChartWnd.h"
#include "StartUp.h"
#include "testing/ScratchFolder.h"

#include <filesystem>

namespace {

constexpr UINT kSelected = WM_USER + 7;

class PieTest : public DesktopTest
{
protected:
    PieTest()
    {
        InitGDIPlus();
        Open();
        pie.ShowPieLable(FALSE); // a circle of 250 pixels around (300, 150)
        pie.ShowPercentagesOnPie(FALSE);
        pie.ShowPieTitle(FALSE);
        pie.RegisterSelChangedNotify(&host, kSelected, 5, 0);
    }
    ~PieTest() override
    {
        // The window goes first, because it may still need GDI+ while it is being destroyed.
        pie.DestroyWindow();
        UninitGDIPlus();
    }

    void Open() { pie.Create("行业", CRect(0, 0, 600, 300), &host, 1); }
    pie_chart_element* Add(const char* name, double value, Gdiplus::Color colour = {200, 0, 0})
    {
        return pie.InsertItem(name, name, value, colour);
    }
    std::string Order() const
    {
        std::string order;
        for (int i = 0; pie.GetPieChartItem(i); ++i)
            order += pie.GetPieChartItem(i)->name;
        return order;
    }
    // The slice that a click there selects; "" for none.
    std::string At(int x, int y)
    {
        Click(pie, x, y);
        const pie_chart_element* element = pie.GetSelectedElement();
        return element ? LPCTSTR(element->name) : "";
    }
    // A point so many degrees and hundredths of the radius from the middle of the circle.
    CPoint Point(double degrees, int part = 80) const
    {
        // The radius is 125, so a hundredth of it is 1.25 pixels. As y grows downwards, angles run
        // clockwise from the right: 45 degrees at 80 hundredths gives (370, 220).
        return {int(300 + std::cos(degrees * M_PI / 180) * 1.25 * part),
                int(150 + std::sin(degrees * M_PI / 180) * 1.25 * part)};
    }

    CPieChartWnd pie;
};

}

TEST_F(PieTest, SlicesHaveNamesOrderAndShares)
{
    EXPECT_TRUE(Add("a", 1));
    EXPECT_TRUE(Add("b", 2));
    EXPECT_TRUE(Add("c", 1));
    // A name in use, an empty name, a value of 0 and an infinite one are refused with null, and
    // the slices stay as they are.
    EXPECT_FALSE(Add("a", 1));
    EXPECT_FALSE(Add("", 1));
    EXPECT_FALSE(Add("d", 0));
    EXPECT_FALSE(Add("d", HUGE_VAL));
    EXPECT_EQ(pie.GetPieChartItem("b")->fraction, 0.5f);
    pie.sortPiechartElements(0);
    // a and c are both 1 and change places here. The falling order below is the exact reverse of
    // this one, so equal slices do not keep their order of insertion.
    EXPECT_EQ(Order(), "cab");
    pie.sortPiechartElements(1);
    EXPECT_EQ(Order(), "bac");
    pie.SortToOrginalOrder();
    EXPECT_EQ(Order(), "abc");

    EXPECT_EQ(pie.RemoveItem("a"), 1);
    EXPECT_EQ(pie.RemoveItem("a"), 0);
    EXPECT_EQ(pie.GetElementID("b"), 1);
    // Ids are not unique after a removal, so a slice has to be found by its name.
    EXPECT_EQ(Add("e", 1)->id, 2); // as c
    EXPECT_EQ(pie.UpdateItemValue(pie.GetPieChartItem("b"), 0), 0);
    EXPECT_EQ(pie.UpdateItemValue(pie.GetPieChartItem("b"), 6), 1);
    // b now has 6 of 6 + 1 + 1, and three quarters of the circle are 270 degrees. The refused 0
    // before it changed nothing.
    EXPECT_EQ(pie.GetPieChartItem("b")->sweep, 270);
    pie.RemoveAllItem();
    EXPECT_EQ(Add("f", 3)->fraction, 1);
}

TEST_F(PieTest, AClickSelectsWhatIsThere)
{
    MessageLog log(host, {kSelected});
    Add("a", 1);
    Add("b", 1);
    Add("c", 2);
    for (const auto style : {PIE_DOUGHNUT, PIE_FLAT, PIE_TILTED}) {
        SCOPED_TRACE(int(style));
        pie.SetPieChartStyle(style);
        for (const float start : {0, 90, 200, 270, -30}) {
            SCOPED_TRACE(start);
            pie.SetStartAngle(start);
            // From the start angle on, a takes 90 degrees, b 90 and c 180, so 45, 135 and 270 are
            // the middles of the slices whatever the start is.
            const auto at = [&](double angle, int part = 80) {
                const CPoint point = Point(start + angle, part);
                return At(point.x, point.y);
            };
            EXPECT_EQ(at(45), "a");
            EXPECT_EQ(at(135), "b");
            EXPECT_EQ(at(270), "c");
            // At a fifth of the radius a doughnut has its hole, while the other styles still show
            // the slice; 110 hundredths lie outside the circle.
            EXPECT_EQ(at(270, 20), style == PIE_DOUGHNUT ? "" : "c");
            EXPECT_EQ(at(45, 110), "");
        }
    }
    log.Take();
    pie.SetStartAngle(0);
    // The click must go by the new shares though nothing has been painted since: b now covers 0 to
    // 120 degrees, with 60 in its middle.
    pie.RemoveItem("a"); // before any paint
    EXPECT_EQ(At(Point(60).x, Point(60).y), "b");
    pie.SetSelectedPieElement("c");
    Click(pie, 3, 3);
    // Three changes were posted: b by the click, c by the call and none by the click on the empty
    // corner. A selection made by the host is told as well.
    EXPECT_EQ(log.Count("posted"), 3);
    EXPECT_EQ(pie.GetSelectedElement(), nullptr);
}

// The wall of a tilted pie is seen at its front, under the slice that it belongs to; slices may hide one another.
TEST_F(PieTest, ATiltedPieIsSeenFromAboveItsFront)
{
    Add("back", 1);
    Add("front", 1);
    // The first slice now runs from 180 to 360 degrees, the upper half on the screen, which is the
    // far side once the pie is tilted.
    pie.SetStartAngle(180);
    pie.SetInclineAngle(60);
    pie.SetDepth(80);
    EXPECT_EQ(At(300, 90), "back");
    EXPECT_EQ(At(300, 180), "front");
    // Both loops start inside their slice and step outwards until a click no longer finds it,
    // which gives the painted edges.
    int top = 115, bottom = 130; // the middle is lifted by half of the disc's height
    while (At(300, top - 1) == "back")
        --top;
    while (At(300, bottom) == "front")
        ++bottom;
    EXPECT_EQ(At(300, top - 2), "");
    // The expected distance is 84 for the disc and 54 for its height, 138 in all.
    EXPECT_NEAR(bottom - top, 250 - 2 * 83 + 54, 3); // the squashed disc and its height
    // Pulled out, the back slice moves up into what was empty a moment ago, while the front one
    // keeps its lower edge.
    pie.SetDistanceIndex(pie.GetPieChartItem("back"), 10);
    EXPECT_EQ(At(300, top - 10), "back");
    EXPECT_EQ(At(300, bottom - 1), "front");
}

TEST_F(PieTest, GainsAndLossesThatNearlyCancelAreStillPainted)
{
    pie.SetInclineAngle(50);
    Add("a", 152340.20);
    Add("b", 0.30);
    // The signed sum is now only 0.50. A share of a measured against that would be over 300,000
    // times the whole, so angles must stay bounded for painting to end.
    pie.UpdateItemValue(Add("c", 1), -152340.00);
    for (const auto style : {PIE_DOUGHNUT, PIE_FLAT, PIE_TILTED}) {
        pie.SetPieChartStyle(style);
        Pump();
    }
    const auto shown = Picture(pie).pixels;
    // Angles that are not finite must be ignored, or the picture would differ from the one before.
    for (const float angle : {NAN, INFINITY})
        pie.SetStartAngle(angle);
    pie.SetInclineAngle(NAN);
    Pump();
    EXPECT_EQ(Picture(pie).pixels, shown);
}

TEST_F(PieTest, ThePointerTellsASliceAndChangesNothing)
{
    Add("S&P", 1);
    Add("钢铁", 3);
    Click(pie, Point(200).x, Point(200).y);
    const auto before = Picture(pie).pixels;
    // Moving within one slice that is not selected must not cause a repaint, nor take the
    // selection from the other slice.
    MessageLog log(pie, {WM_PAINT});
    MoveTo(pie, Point(45).x, Point(45).y);
    MoveTo(pie, Point(50).x, Point(50).y);
    EXPECT_EQ(log.Take(), "");
    EXPECT_EQ(pie.GetSelectedElement()->name, "钢铁");
    EXPECT_EQ(::GetCursor(), ::LoadCursor(nullptr, IDC_HAND));
    // Lets the time for the tooltip pass and reads the text from the tooltip window itself, so a &
    // in a name has to arrive there unchanged.
    const auto tip = [] {
        Advance(400);
        char text[64] = "";
        ::GetWindowText(::FindWindow(TOOLTIPS_CLASS, nullptr), text, sizeof text);
        return std::string(text);
    };
    EXPECT_EQ(tip(), "S&P:25.00%");
    MoveTo(pie, Point(200).x, Point(200).y);
    EXPECT_EQ(tip(), "钢铁:75.00%");
    // The pointer does not move here, so the tooltip has to follow the value by itself: 1 of 2 is
    // 50%, 3 of 4 is 75%. Ending with 3 restores the picture that is compared below.
    for (const double value : {1, 3}) {
        pie.UpdateItemValue(pie.GetPieChartItem("钢铁"), value);
        EXPECT_EQ(tip(), value == 1 ? "钢铁:50.00%" : "钢铁:75.00%") << "the pointer rests";
    }
    MoveTo(pie, 3, 3);
    EXPECT_EQ(::GetCursor(), ::LoadCursor(nullptr, IDC_ARROW));
    Advance(400);
    EXPECT_EQ(Picture(pie).pixels, before);
    MoveTo(pie, Point(200).x, Point(200).y);
    // The same object gets a second window, which needs a working tooltip of its own; the slices
    // are kept.
    pie.DestroyWindow();
    Open();
    MoveTo(pie, Point(200).x, Point(200).y - 1);
    EXPECT_EQ(tip(), "钢铁:75.00%") << "in a new window, too";
}

TEST_F(PieTest, EveryChangeIsSeen)
{
    pie_chart_element* element = Add("a", 1);
    Add("b", 1, {0, 0, 200});
    Pump();
    auto last = Picture(pie).pixels;
    // The order matters, as each change must show on top of those before it: the title is shown
    // before it is undocked, and the labels before their text and box colour change. Sorting is
    // visible although both slices are 1, since equal ones change places. The last entry writes to
    // the element directly, so it has to ask for the repaint itself.
    const std::function<void()> changes[] = {[&] { pie.SetInclineAngle(40); },
                                             [&] { pie.SetElementTransparency(element, 50); },
                                             [&] { pie.SetDistanceIndexAll(5); },
                                             [&] {
                                                 pie.UpdateItemColor(element, {0, 200, 0});
                                             },
                                             [&] { pie.SetPieElementGradientLight(element, 250); },
                                             [&] { pie.ShowPieTitle(TRUE); },
                                             [&] { pie.UndockTitle(250, 30); },
                                             [&] { pie.ShowPieLable(TRUE); },
                                             [&] { pie.UpdateItemLabel(element, "银行 50%"); },
                                             [&] {
                                                 pie.SetLabelBoxColor({250, 240, 200});
                                             },
                                             [&] { pie.SetHorizontalOffset(12); },
                                             [&] {
                                                 pie.SetBackgrndColor({220, 230, 240});
                                             },
                                             [&] { pie.SetParentWindowColor(RGB(1, 2, 3)); },
                                             [&] { pie.ShowPercentagesOnPie(TRUE); },
                                             [&] { pie.sortPiechartElements(0); },
                                             [&] { element->label = "by the host", pie.Invalidate(); }};
    for (size_t i = 0; i < std::size(changes); ++i) {
        changes[i]();
        Pump();
        EXPECT_NE(Picture(pie).pixels, last) << i;
        last = Picture(pie).pixels;
    }
}

TEST_F(PieTest, AllLabelsCanBeReached)
{
    for (int i = 0; i < 40; ++i)
        Add(std::to_string(i).c_str(), 1, i == 39 ? Gdiplus::Color(1, 2, 3) : Gdiplus::Color(200, 0, 0));
    pie.ShowPieLable(TRUE);
    Pump();
    const CRect labels(400, 0, 420, 300);
    EXPECT_EQ(Count(pie, labels, RGB(1, 2, 3)), 0);
    CWnd* bar = pie.GetDlgItem(1);
    ASSERT_TRUE(bar->IsWindowVisible());
    // A scroll bar that is a control reports to its parent with its own handle in lParam, which is
    // imitated here.
    for (int i = 0; i < 5; ++i)
        pie.SendMessage(WM_VSCROLL, SB_PAGEDOWN, (LPARAM)bar->m_hWnd);
    Pump();
    // The strip is 20 pixels wide, and a colour box 15 high that spans it gives 300.
    EXPECT_EQ(Count(pie, labels, RGB(1, 2, 3)), 20 * 15);
    // The list was scrolled to its end; with a single label left it must return to the top, or
    // that label would stay out of sight.
    pie.RemoveAllItem();
    Add("a", 1, {1, 2, 3});
    Pump();
    EXPECT_FALSE(bar->IsWindowVisible());
    EXPECT_EQ(Count(pie, labels, RGB(1, 2, 3)), 20 * 15);
}

TEST_F(PieTest, ALabelWithoutRoomEndsVisiblyHoweverLongItIs)
{
    pie.ShowPieLable(TRUE);
    pie_chart_element* const element = Add("a", 1);
    // 10 letters fit and 100 do not. Once a label is cut, further letters must change nothing, so
    // 100 and 100,000 look the same.
    const auto picture = [&](int letters) {
        pie.UpdateItemLabel(element, CString('8', letters));
        Pump();
        return Picture(pie).pixels;
    };
    const auto cut = picture(100);
    EXPECT_NE(cut, picture(10));
    EXPECT_EQ(cut, picture(100'000));
}

TEST_F(PieTest, EveryShareStandsOnItsSlice)
{
    Add("back", 1);
    Add("front", 1);
    pie.SetStartAngle(180);
    pie.SetLabelColor({1, 2, 3});
    pie.ShowPercentagesOnPie(TRUE);
    pie.ShowPieLable(TRUE);
    pie.MoveWindow(0, 0, 600, 160); // 340 x 100 are left for the pie
    for (const auto style : {PIE_DOUGHNUT, PIE_FLAT, PIE_TILTED}) {
        pie.SetPieChartStyle(style);
        Pump();
        // The pie lies between 30 and 130, so 80 divides the back slice from the front one. Ending
        // at 370 keeps the labels at the right, which have the same colour, out of the count.
        EXPECT_GT(Count(pie, CRect(30, 30, 370, 80), RGB(1, 2, 3)), 0) << style;
        EXPECT_GT(Count(pie, CRect(30, 80, 370, 130), RGB(1, 2, 3)), 0) << style;
    }
}

TEST_F(PieTest, NoShareIsCutOffByTheWindow)
{
    for (const char* name : {"a", "b", "c"})
        Add(name, 1);
    pie.SetPieChartStyle(PIE_FLAT);
    pie.ShowPercentagesOnPie(TRUE);
    pie.MoveWindow(0, 0, 60, 60);
    Pump();
    // Text cut off at the left would colour some of the 60 pixels along that edge.
    EXPECT_EQ(Count(pie, CRect(0, 0, 1, 60), RGB(255, 255, 255)), 60);
}

TEST_F(PieTest, PicturesGoIntoFiles)
{
    const ScratchFolder scratch;
    const std::string folder = LPCSTR(scratch / "");
    Add("a", 1);
    Pump();
    const auto before = Picture(pie).pixels;
    const struct
    {
        const char* name;
        bool isWritten;
    } files[] = {{"pie.png", true}, {"pie.bmp", true}, {"pie.jpg", false}, {"pie.BMP", false}, {"no/pie.png", false}};
    // The ending decides the format and its case counts; a folder that does not exist fails, too.
    for (const auto& file : files) {
        EXPECT_EQ(pie.SaveImage((folder + file.name).c_str()), file.isWritten) << file.name;
        // Removing cleans up and also proves that a refused picture leaves no file behind.
        EXPECT_EQ(std::filesystem::remove(folder + file.name), file.isWritten) << file.name;
    }
    EXPECT_EQ(pie.SaveImage(0, 100, (folder + "pie.png").c_str(), ""), 0);
    EXPECT_EQ(pie.SaveImage(200, 100, (folder + "pie.bmp").c_str(), "行业"), 1);
    // A bitmap has 54 bytes of headers. A row of 200 pixels takes 600 bytes, a multiple of 4, so
    // no padding is added.
    EXPECT_EQ(std::filesystem::file_size(folder + "pie.bmp"), 54u + 200 * 100 * 3);
    std::filesystem::remove(folder + "pie.bmp");
    EXPECT_EQ(Picture(pie).pixels, before);

    pie.SaveClipBoard();
    EXPECT_TRUE(::IsClipboardFormatAvailable(CF_BITMAP));
}

TEST_F(PieTest, TheSmallestWindowsHoldEveryStyle)
{
    // Shares of 1e-9 give slices with almost no angle, on top of windows with almost no room.
    for (int i = 0; i < 3; ++i)
        Add(std::to_string(i).c_str(), i ? 1e-9 : 1);
    pie.ShowPercentagesOnPie(TRUE);
    for (const bool hasLabels : {false, true})
        for (const auto style : {PIE_DOUGHNUT, PIE_FLAT, PIE_TILTED})
            for (const int size : {0, 1, 40, 70}) {
                pie.ShowPieLable(hasLabels);
                pie.SetPieChartStyle(style);
                pie.MoveWindow(0, 0, size, size);
                // The condition covers the || as a whole. Without labels the depth is accepted
                // from a size of 40 on; with labels, which take room from the pie, only 70 is
                // enough.
                EXPECT_EQ(pie.SetDepth(10), hasLabels || size < 40 ? size == 70 && hasLabels : 1) << size;
                Click(pie, size / 2, size / 2);
                Pump();
            }
}
