// A chart that a person works with, made and fed through the container: the tools above it pan, mark values, change the
// style, hide series and draw on it. Its picture goes to the clipboard, into a file, or to the printer; with the
// figures below it, into a workbook.
#include "ContainerPage.h"

#include "chart/ChartCtrl.h"
#include "drawing/PrintJob.h"
#include "windows/StillThere.h"

#include "afxdisp.h"
#include "afxdlgs.h"
#include "shellapi.h"

namespace {

constexpr COLORREF kLine = RGB(214, 220, 230), kRed = RGB(208, 52, 52), kAmber = RGB(226, 148, 20),
                   kGreen = RGB(28, 150, 90);
constexpr int kBar = 40, kDays = Exchange::kDays, kButtons = 15, kQuarters = 4, kHeads = 2;

// The chart on paper, with what was drawn on it.
struct Sheet
{
    // Held by reference, so the sheet must not outlive the chart that it prints.
    CChartCtrl& chart;
    void OnBeginPrinting(CDC* printer, CPrintInfo* info) { chart.OnBeginPrinting(printer, info); }
    void OnPrint(CDC* printer, CPrintInfo* info)
    {
        chart.OnPrint(printer, info);
        // Comes after the chart itself has been printed, so that the drawings lie over the curves.
        chart.ExportDoPaint(printer);
    }
    void OnEndPrinting(CDC* printer, CPrintInfo* info) { chart.OnEndPrinting(printer, info); }
};

// Build makes everything once; after that the page is driven by events. The feed calls ShowDays,
// which fills m_days and the gains of each curve. The chart, the figures and the line of text at
// the top are all made from these two. The chart and its cross-hair share the same day numbers, so
// an index into m_days is also an index into gains.
class Analysis : public ContainerPage, private CChartCursorListener
{
    enum { Left, Bottom };          // axes
    enum { Centre = 1, Right = 2 }; // texts

    void Build() override
    {
        // The order of these steps matters. The chart must exist before it is dressed, the curves
        // before the figures, since the grid gets one row for each curve, and the grid before
        // ShowDays, which writes into it.
        m_page->Chart_AddWnd(0, 0, 1280, 860, m_chart, "");
        Dress();
        constexpr COLORREF colours[] = {kRed, kBlue, kAmber, kGreen};
        // The number of colours decides how many indices are compared: four colours take the first
        // four of Indices(). A fifth colour would add a curve and a row of figures, and OnSize
        // would make room for it.
        for (size_t index = 0; index < std::size(colours); ++index)
            AddCurve(Exchange::Indices()[index], colours[index]);
        AddFigures();
        ShowDays();

        int x = 12;
        // Each button is 96 wide and the step is 104, so they start at 12, 116, 220 and 324 and
        // the last one ends at 420. ShowPointed puts its text from 440 on; a further button would
        // run into it.
        for (const auto& [button, text] : {std::pair(&m_copy, "复制图片(&C)"),
                                           {&m_save, "保存图片(&S)"},
                                           {&m_print, "打印(&P)"},
                                           {&m_export, "导出工作簿(&E)"}}) {
            m_page->Button_AddWnd(x, 8, 96, 24, *button, text);
            x += 104;
        }
    }

    void Dress()
    {
        // Refreshing is off until all settings are made and goes on again in the last line. An
        // early return between the two would leave the chart without refresh.
        m_page->Chart_EnableRefresh(m_chart, false);
        m_page->Chart_CreateAxis(m_chart, Left, 0);
        m_page->Chart_SetAxisAppendUnit(m_chart, Left, true, "%");
        m_page->Chart_CreateAxis(m_chart, Bottom, 3);
        for (const int axis : {Left, Bottom}) {
            m_page->Chart_SetAxisAutomatic(m_chart, axis, true);
            m_page->Chart_SetAxisColor(m_chart, axis, kLine);
            m_page->Chart_SetAxisTextColor(m_chart, axis, kQuiet);
            m_page->Chart_SetAxisFont(m_chart, axis, 90, "宋体");
            m_page->Chart_SetGridColor(m_chart, axis, kLine);
        }
        m_page->Chart_SetTimeTickLabelFormat(m_chart, Bottom, false, "%y-%m-%d");
        m_page->Chart_SetBackColor(m_chart, kWhite);
        m_page->Chart_SetTitle(m_chart, "指数累计涨幅");
        m_page->Chart_SetTitleFont(m_chart, 120, "宋体", true, false, false);
        m_page->Chart_SetTitleColor(m_chart, kInk);
        m_page->Chart_SetLegendVisable(m_chart, true);
        m_page->Chart_SetLegendFont(m_chart, 90, "宋体");
        m_page->Chart_SetLegendHorizontalMode(m_chart, true);
        m_page->Chart_LegendDockSide(m_chart, 3);
        m_page->Chart_EnableLegendShadow(m_chart, false);
        // The cross-hair is reached through the control itself, not through the container.
        // Registering this page as its listener is what brings the calls to OnCursorMoved. Without
        // a chart or a cursor the rest is still dressed.
        if (CChartCtrl* curves = Curves())
            if (CChartCrossHairCursor* cross = curves->CreateCrossHairCursor()) {
                cross->SetColor(kQuiet);
                cross->SetTipTextColor(kWhite);
                cross->SetTipBorderColor(kBlue);
                cross->SetTipBkColor(kBlue);
                cross->RegisterListener(this);
            }
        // The end is included, so the numbers 0 to 15 are switched on: kButtons is the last
        // number, not the count.
        for (int button = 0; button <= kButtons; ++button)
            m_page->Chart_SetShiftIconEnable(m_chart, button, true);
        m_page->Chart_SetShowChartShift(m_chart, true);
        m_page->Chart_EnableRefresh(m_chart, true);
    }

    void AddCurve(size_t index, COLORREF colour)
    {
        // The reference holds only until the next emplace_back, which may move the curves, so it
        // must not be kept beyond this call.
        Curve& curve = m_curves.emplace_back(Curve {index, (*m_exchange)[index].name});
        // Must come before the other calls: serie is -1 until here, and everything that follows
        // addresses the curve by it.
        m_page->Chart_CreateXYPointSeries(m_chart, curve.serie, 1, false, false);
        m_page->Chart_SetSeriesName(m_chart, curve.serie, curve.name);
        m_page->Chart_SetSeriesColor(m_chart, curve.serie, colour);
        m_page->Chart_SetLineWidth(m_chart, curve.serie, 2);
    }

    // All that have ended; after each close there is another one.
    void ShowDays()
    {
        // The feed reports far more often than a day ends. Date(1) is the last day that has ended
        // and also the last entry of m_days, so an equal date means that nothing has to be built
        // again. Testing for empty first keeps back() from an empty vector on the first call.
        if (!m_days.empty() && m_days.back() == m_exchange->Date(1))
            return;
        m_days.clear();
        // Counts down, so the oldest day gets index 0 and Date(1) gets kDays - 1. OnCursorMoved
        // searches this list by halves and needs it in rising order.
        for (int ago = kDays; ago > 0; --ago)
            m_days.push_back(m_exchange->Date(ago));
        // The chart takes its dates as numbers in which one day is 1; COleDateTime converts to
        // just that.
        std::vector<double> dates(m_days.begin(), m_days.end());
        for (Curve& curve : m_curves) {
            // Expected to hold kDays entries that match m_days one by one, since the chart is
            // handed kDays of both dates and gains below.
            const std::vector<Day> days = m_exchange->Days(curve.index);
            curve.gains.clear();
            // Percent against the first close: with 3000 on the first day, a close of 3150 gives
            // 5. Every curve therefore starts at 0, whatever the level of its index.
            for (const Day& day : days)
                curve.gains.push_back((day.close / days[0].close - 1) * 100);
            // Takes away as many points as the curve has, so that the new ones replace the old
            // instead of being added to them.
            m_page->Chart_RemoveXYPointFromBegin(m_chart, curve.serie,
                                                 m_page->Chart_GetSeriesPointsCount(m_chart, curve.serie));
            m_page->Chart_AddXYPoints(m_chart, curve.serie, dates.data(), curve.gains.data(), kDays);
        }
        m_page->Chart_LastUpDateCheckBoxSeries(m_chart); // fits the axis to them
        ShowFigures();
    }

    // --- the figures: what each index gained or lost in each quarter of them ---
    void AddFigures()
    {
        // Column 0 has the names, 1 to 4 the quarters and 5 the total; hence total + 1 columns.
        constexpr int total = kQuarters + 1;
        AddGrid(*m_page, m_figures, CRect(0, 0, 600, 100), kHeads, static_cast<int>(m_curves.size()), total + 1);
        m_page->Grid_SetListMode(m_figures, false);
        m_page->Grid_SetFixedColumnCount(m_figures, 1);
        m_page->Grid_EnableSelectFixedColumn(m_figures); // copied figures have their names
        Head(0, 0, "指数");
        Head(0, 1, "各期涨跌幅 (%)");
        Head(0, total, "全部");
        // The headings for the name and the total reach over both heading rows. The one for the
        // quarters covers only the upper row, over columns 1 to 4, because ShowFigures writes the
        // dates of each quarter below it.
        m_page->Grid_MergeFixedCells(m_figures, 0, 0, 1, 0, 0, 0);
        m_page->Grid_MergeFixedCells(m_figures, 0, 1, 0, kQuarters, 0, 1);
        m_page->Grid_MergeFixedCells(m_figures, 0, total, 1, total, 0, total);
        for (int col = 1; col <= total; ++col)
            m_page->Grid_SetColumnType(m_figures, col, VSL_GRIDCOL_FLOAT);
        m_page->Grid_SetFocusCell(m_figures, kHeads, 1);
    }
    void ShowFigures()
    {
        // Each quarter starts at the day on which the one before ended, so no day's change is lost
        // between them and the four gains compound to the total.
        for (int quarter = 0; quarter < kQuarters; ++quarter)
            Head(1, quarter + 1,
                 std::string(m_days[LastOf(quarter - 1)].Format("%m-%d") + " 至 "
                             + m_days[LastOf(quarter)].Format("%m-%d")));
        constexpr int total = kQuarters + 1;
        for (int row = kHeads; row < kHeads + static_cast<int>(m_curves.size()); ++row) {
            const Curve& curve = m_curves[row - kHeads];
            Head(row, 0, curve.name);
            for (int quarter = 0; quarter < kQuarters; ++quarter)
                PutGain(row, quarter + 1, curve.gains, LastOf(quarter - 1), LastOf(quarter));
            PutGain(row, total, curve.gains, 0, kDays - 1);
            m_page->Grid_SetCellFont(m_figures, row, total, 90, "宋体", true, false, false);
        }
    }
    void Head(int row, int col, const std::string& text)
    {
        m_page->Grid_SetItem(m_figures, row, col, kHead, kInk, text, Centre);
    }
    // Multiplying before dividing spreads what does not divide evenly. If kDays were 250, the
    // quarters 0 to 3 would end at 61, 124, 186 and 249. Quarter -1 gives -1, which max turns into
    // 0, the start of the first quarter.
    static int LastOf(int quarter) { return std::max(0, (quarter + 1) * kDays / kQuarters - 1); } // its day
    void PutGain(int row, int col, const std::vector<double>& values, int from, int to)
    {
        // Both values count from the first day, so they are turned back into levels before they
        // are compared. From 10 to 21 percent is 121 / 110, a gain of 10 percent, not 11.
        const double gain = ((100 + values[to]) / (100 + values[from]) - 1) * 100;
        CString text;
        text.Format("%.2f", gain);
        // Red for a rise and green for a fall, as is usual in China. No change counts as a rise.
        m_page->Grid_SetItem(m_figures, row, col, CLR_DEFAULT, gain < 0 ? kGreen : kRed, std::string(text), Right);
    }

    // --- the buttons ---
    void OnExport()
    {
        const std::string windows = std::to_string(m_chart) + "," + std::to_string(m_figures);
        // Must be made before the save, during which the page can go away. Afterwards it is asked
        // before m_hWnd or any other member is used.
        const StillThere here(this);
        const std::string file = m_page->ContainerSaveExcel(windows, "指数对比");
        if (file.empty() || !here)
            return;
        constexpr INT_PTR kOpened = 32; // and above
        // ShellExecute reports success with a value above 32. The workbook is saved even when
        // nothing opens it, so the message then says where it is.
        if (reinterpret_cast<INT_PTR>(ShellExecute(m_hWnd, "open", file.c_str(), nullptr, nullptr, SW_SHOWNORMAL))
            <= kOpened)
            MessageBox(("工作簿已保存: " + file).c_str(), "导出工作簿", MB_OK | MB_ICONINFORMATION);
    }
    // Looked up anew at each use instead of being kept. It can be null, and the callers test for
    // that.
    CChartCtrl* Curves() { return FindInside<CChartCtrl>(*this); }
    void OnSave()
    {
        CFileDialog dialog(FALSE, "bmp", "指数.bmp", OFN_OVERWRITEPROMPT, "图片 (*.bmp)|*.bmp||", this);
        if (dialog.DoModal() != IDOK)
            return;
        CChartCtrl* const curves = Curves();
        CRect size;
        if (curves)
            curves->GetClientRect(size);
        // A missing chart and a failed write end in the same message. The picture gets the size
        // that the chart has on the screen.
        if (!curves || !curves->SaveAsBmp(size.Width(), size.Height(), std::string(dialog.GetPathName()), ""))
            MessageBox("图片没有保存: 文件无法写入。", "保存图片", MB_OK | MB_ICONEXCLAMATION);
    }
    void OnPrint()
    {
        CPrintDialog dialog(FALSE);
        CDC printer;
        // Null both when the dialog was cancelled and when there is no chart, so that one test
        // below covers both.
        CChartCtrl* const curves = dialog.DoModal() == IDOK ? Curves() : nullptr;
        // Attach fails when the dialog gives no device context. Once attached, the context is
        // deleted with the CDC at the end of the method.
        if (!curves || !printer.Attach(dialog.GetPrinterDC()))
            return;
        Sheet sheet {*curves};
        PrintPages(sheet, printer, "指数累计涨幅");
    }

    // --- the day under the cross-hair: its date, and what each curve says ---
    void OnCursorMoved(CChartCursor*, double date, double) override
    {
        // Taking off half a day picks the nearest day: with days 45000 and 45001, 45000.4 gives
        // the first and 45000.6 the second. In a longer gap, such as a weekend, anything beyond
        // half a day goes to the next trading day. The search stops before the last entry, so a
        // date to the right of all days gives the last one.
        const auto next = std::lower_bound(m_days.begin(), m_days.end() - 1, COleDateTime(date - 0.5));
        const int day = static_cast<int>(next - m_days.begin());
        // Stores the new day and compares the old one in a single step; the text is written again
        // only when the day has changed, not at each movement of the mouse.
        if (std::exchange(m_pointed, day) != day)
            ShowPointed();
    }
    void ShowPointed()
    {
        constexpr int kLetter = 6;
        constexpr char kMore[] = "   ..."; // in place of what has no room: a figure that is cut reads like another
        CRect place;
        GetClientRect(place);
        place = CRect(440, 14, place.right - 12, 34);
        std::string text(m_days[m_pointed].Format("%Y-%m-%d")), value;
        for (const Curve& curve : m_curves) {
            value = "   " + curve.name + " " + LPCSTR(Signed(curve.gains[m_pointed])) + "%";
            // The width is estimated at six pixels a byte, and room for the dots is counted each
            // time. In 216 pixels, a date of 10 bytes, a value of 20 and the dots of 6 just fit.
            // The next value does not, and the dots go into the room kept for them.
            const bool fits = static_cast<int>((text + value + kMore).size()) * kLetter <= place.Width();
            text += fits ? value : kMore;
            if (!fits)
                break;
        }
        Say(m_told, text, place, false, Right);
    }

    // --- the page ---
    void OnButtonClicked(int id) override
    {
        // Whatever is not copy, save or print counts as export, so a further button needs its own
        // test before that.
        if (id == m_copy)
            m_page->ContainerClipboard(m_chart);
        else
            id == m_save ? OnSave() : id == m_print ? OnPrint() : OnExport();
    }
    void OnSize(UINT, int, int) override
    {
        // Sizes also arrive while the window is being created, before there is a container to
        // arrange.
        if (!m_page)
            return;
        constexpr int kApart = 2, kColumns = kQuarters + 2; // the frame of what Tab reached
        CRect room;
        GetClientRect(room);
        Container().MoveWindow(room);
        // The figures get the height that their rows need, and the chart what is left after the
        // bar, the figures and three gaps; in a low window that is 0, never less.
        const int width = room.Width() - 2 * kApart,
                  figures = (kHeads + static_cast<int>(m_curves.size())) * kRowHeight + 2,
                  chart = std::max(0, room.Height() - kBar - figures - 3 * kApart);
        m_page->MoveWndRect(m_chart, kApart, kBar + kApart, width, chart, true);
        m_page->MoveWndRect(m_figures, kApart, kBar + chart + 2 * kApart, width, figures, true);
        // Each width is the difference of two rounded positions, so the columns fill the grid
        // exactly: 100 pixels over six columns give 16, 17, 17, 16, 17 and 17.
        for (int col = 0; col < kColumns; ++col)
            m_page->Grid_SetColumnWidth(m_figures, col, width * (col + 1) / kColumns - width * col / kColumns);
        m_page->RefreshScrollWnd();
        // The room for the text depends on the width of the page, so what fits is worked out
        // again.
        if (m_pointed >= 0)
            ShowPointed();
    }
    int First() override { return m_chart; }

    int m_chart = -1, m_figures = -1, m_copy = -1, m_save = -1, m_print = -1, m_export = -1, m_told = -1;
    int m_pointed = -1; // at no day yet
    struct Curve
    {
        size_t index;
        std::string name;
        int serie = -1;
        std::vector<double> gains {}; // percent since the first day
    };
    Feed m_exchange {*this, [this](const Feed::Traded&) { ShowDays(); }};
    std::vector<COleDateTime> m_days;
    std::vector<Curve> m_curves;
};

const Page page("Analysis", "指数对比", OpenPage<Analysis>);

}
