// Pies, vertical bars, an industry's chain, and a list whose columns show as a histogram: all but the last are windows
// of one container. What they tell appears in the line at the bottom.
#include "ContainerPage.h"

#include "diagrams/HistogramList.h"

namespace {

// kMargin separates the windows and kFoot keeps the strip for the line of text, both in pixels;
// kDays is the number of rows in the list.
constexpr int kMargin = 12, kFoot = 26, kDays = 28;

// One row feeds several diagrams: name, share and colour the pies, name and change the bars, and
// stream the upper side of the chain.
struct Industry
{
    const char *name, *stream;
    double share; // of a fund
    COLORREF colour;
    double change; // of the month, percent
};
// The shares add up to 100. The position counts too: OnSize moves the slice of entry 3, 电子, out of
// the pies.
constexpr Industry kIndustries[] = {
    {"银行", "保险", 26.4, RGB(66, 133, 214), 3.8},     {"食品饮料", "农业", 19.7, RGB(236, 132, 62), -1.6},
    {"医药生物", "化工", 15.2, RGB(82, 178, 132), 6.4}, {"电子", "有色金属", 13.1, RGB(222, 90, 100), 9.2},
    {"汽车", "钢铁", 10.8, RGB(242, 192, 74), -4.5},    {"电力设备", "玻璃", 8.6, RGB(140, 112, 200), 2.1},
    {"房地产", "橡胶", 6.2, RGB(104, 176, 206), -6.9}};

// Build makes the windows with provisional sizes and keeps their ids; OnSize then gives them their
// places by these ids. Selections come back through the overrides below, which pass a sentence to
// Tell for Draw to show.
class Diagrams : public ContainerPage
{
    void Build() override
    {
        m_page->SetBkClr(kWhite);
        AddPie(m_tilted, "行业配置", 2);
        AddPie(m_flat, "基准配置", 1);
        AddBars();
        AddChain();
        AddDays();
    }

    // The id is passed by reference, for Pie_AddWnd to fill; the calls after it, and OnSize later,
    // address the pie by it.
    void AddPie(int& id, const char* title, int style)
    {
        m_page->Pie_AddWnd(0, 0, 100, 100, id, title);
        m_page->Pie_SetBackgrndColor(id, kWhite);
        m_page->Pie_SetTitleColor(id, kInk);
        m_page->Pie_SetTitleFont(id, 120, "宋体", false);
        m_page->Pie_SetLabelColor(id, kInk);
        m_page->Pie_DockTitle(id, 0);
        m_page->Pie_SetPieChartStyle(id, style);
        m_page->Pie_SetStartAngle(id, 250);
        m_page->Pie_SetInclineAngle(id, 55);
        for (const Industry& i : kIndustries) {
            CString label;
            label.Format("%s  %.1f%%", i.name, i.share);
            m_page->Pie_InsertItem(id, i.name, LPCTSTR(label), i.share, i.colour);
        }
    }

    void AddBars()
    {
        m_page->VChart_AddWnd(0, 0, 100, 100, m_bars, "涨跌%");
        m_page->VChart_SetRulerTextColor(m_bars, kQuiet);
        m_page->VChart_SetUserTextColor(m_bars, kInk);
        m_page->VChart_SetTitleTextColor(m_bars, kInk);
        m_page->VChart_SetAxisFrameColor(m_bars, RGB(170, 184, 204));
        m_page->VChart_SetGridLineColor(m_bars, RGB(200, 210, 224));
        m_page->VChart_SetAscOrDescFlag(m_bars, 1);
        // The changes run from -6.9 to 9.2, within these limits; a stronger month in kIndustries
        // needs wider ones.
        m_page->VChart_SetMinMax(m_bars, -9, 12, 4); // with room for the figures beside the bars
        // The sign picks a pair of colours, a strong and a pale one: -1.6 gets those of a fall,
        // and 0 would count as a rise.
        for (const Industry& i : kIndustries)
            m_page->VChart_AddItem(m_bars, i.name, i.change, i.change < 0 ? kFall : kRise,
                                   i.change < 0 ? RGB(150, 220, 186) : RGB(250, 170, 164), true);
    }

    void AddChain()
    {
        m_page->UpDownStream_AddWnd(0, 0, 774, 307, m_chain);
        // The numbers of names added below: seven streams from kIndustries and the five in the
        // list. They have to change along with these.
        m_page->UpDownStream_SetStreamItemNum(m_chain, 7, 5);
        m_page->UpDownStream_SetCurSelItem(m_chain, "汽车整车");
        for (const Industry& i : kIndustries)
            m_page->UpDownStream_AddUpStreamItem(m_chain, i.stream, false);
        for (const char* name : {"物流运输", "汽车服务", "旅游", "保险经纪", "二手车"})
            m_page->UpDownStream_AddDownStreamItem(m_chain, name, false);
        // The names are added with false, and the chain is redrawn once when it is complete.
        m_page->UpDownStream_Redraw(m_chain, true);
    }

    // Each day's money; a cell shows its column below the list.
    void AddDays()
    {
        m_days.Create(&Container(), CRect(), WS_CHILD | WS_VISIBLE, 2);
        VList& list = *m_days.GetList();
        list.SetGridLineColor(RGB(221, 227, 236));
        list.SetSelBKColor(RGB(216, 230, 248));
        list.SetAlternationNoFixedCellClr(kWhite, RGB(248, 250, 253));
        list.SetFixedRowBkColor(RGB(228, 235, 244));
        for (const char* title : {"日期", "净流入(百万)", "买入(百万)", "卖出(百万)", "融资余额(亿)"}) {
            sg_head head;
            strcpy(head.title, title);
            // No head has been inserted yet when the first title comes, which makes it the column
            // of dates; the later ones hold numbers. The test has to stay before InsertHead.
            const bool isDay = list.GetHeadCount() == 0;
            head.value_type = isDay ? VALUE_TEXT : VALUE_DOUBLE;
            head.format = SHOW_GROUPED;
            head.decimals = 1;
            head.width = isDay ? 120 : 148;
            head.align = head.head_align = isDay ? 0 : 1;
            list.InsertHead(&head);
        }
        for (int day = 1; day <= kDays; ++day) { // the newest on top: time runs forward in the columns
            // Day 28 goes to row 0 and day 1 to row 27. Dates are asked for by row + 1, so the top
            // row gets Date(1).
            const int row = kDays - day;
            // The amounts are computed from sines, and the feed supplies just the dates. Day 1 has
            // a flow of about 76.8 and purchases of 931.2.
            const double flow = 60 * std::sin(day * 0.7) + 35 * std::sin(day * 2.3) + 12,
                         bought = 900 + 80 * std::sin(day * 0.4);
            list.SetCellData({{}, m_exchange->Date(row + 1).Format("%Y-%m-%d")}, 0, row);
            // Sales are purchases less the flow, so that the columns agree: 931.2 - 76.8 = 854.4
            // on day 1.
            const double values[] = {flow, bought, bought - flow, 15200 + 90 * std::sin(day * 0.3)};
            // The net flow, i = 0, is coloured by its sign, and the other three stay in ink.
            // Column 0 holds the date, hence i + 1.
            for (int i = 0; i < 4; ++i)
                list.SetCellData({{.fraction = values[i]}, "", i || flow < 0 ? (i ? kInk : kFall) : kRise}, i + 1, row);
        }
        ZAMHistogram& histogram = *m_days.GetHistogram();
        histogram.SetTitleCol(kInk);
        histogram.SetNumCol(kInk);
        histogram.SetAxesCol(kQuiet);
        histogram.SetPositiveColumnCol(kRise, RGB(250, 170, 164));
        histogram.SetNegativeColumnCol(kFall, RGB(150, 220, 186));
        histogram.SetSelectedColumnCol(RGB(40, 100, 190), RGB(160, 200, 245));
        // Starts with a selected cell in column 1, the net flow, after the rows and the
        // histogram's colours are set.
        list.SetCrossSelectedRange(CCellID(list.GetFixColNum() + 9, 1), TRUE);
    }

    // The tilted pie above the bars, with the list beside them; below these the chain and the flat pie. A page that is
    // too small for them scrolls.
    void OnSize(UINT, int, int) override
    {
        // A size can arrive before the container exists.
        if (!m_page)
            return;
        CRect room;
        GetClientRect(room);
        Container().MoveWindow(0, 0, room.right, std::max<int>(0, room.bottom - kFoot));
        // The places below count from the top left corner of the unscrolled page; m_days is moved
        // in client coordinates, which would be off by the scrolled distance.
        m_page->SetScrollPos32(0, 0);
        // The layout never gets smaller than this: a client area of 1000 by 600 is laid out as
        // 1240 by 780, and the container scrolls.
        const int width = std::max<int>(room.right, 1240), height = std::max<int>(room.bottom, 780);
        // The chain keeps its size, and the upper row gets what is left: at 1240 by 780 that is
        // 780 - 26 - 307 - 36 = 411 in height, and 520 in width for the left half.
        const CSize chain(774, 307), half(width * 42 / 100, height - kFoot - chain.cy - 3 * kMargin);
        const auto place = [&](int id, int x, int y, int cx, int cy) { m_page->MoveWndRect(id, x, y, cx, cy, true); };
        // At that size the bars get 411 * 2 / 5 = 164, the list starts at 544 and the lower row at
        // 435. The tilted pie has 411 - 164 - 12 = 235 left above the bars.
        const int bars = std::min(half.cy * 2 / 5, 210), right = half.cx + 2 * kMargin, lower = half.cy + 2 * kMargin;
        place(m_tilted, kMargin, kMargin, half.cx, half.cy - bars - kMargin);
        place(m_bars, kMargin, kMargin + half.cy - bars, half.cx, bars);
        m_days.MoveWindow(right, kMargin, width - right - kMargin, half.cy);
        place(m_chain, kMargin, lower, chain.cx, chain.cy);
        // The width is limited by the room beside the chain and by the chain's height: min(1240 -
        // 774 - 36, 460) = 430, which gives a height of 286.
        const int round = std::min(width - chain.cx - 3 * kMargin, chain.cy * 3 / 2); // a third is for the names
        place(m_flat, chain.cx + 2 * kMargin, lower, round, round * 2 / 3);
        m_page->Pie_SetDepth(m_tilted, 45);
        // The slice is found by its name, so both pies move the same industry out, by different
        // distances.
        m_page->Pie_SetDistanceIndex(m_tilted, kIndustries[3].name, 8);
        m_page->Pie_SetDistanceIndex(m_flat, kIndustries[3].name, 6);
        // Comes after all windows have their places, because the range to scroll depends on them.
        m_page->RefreshScrollWnd();
        Invalidate();
    }

    void Draw(CDC& dc, CRect foot) override
    {
        // Cuts the strip at the bottom that OnSize leaves free below the container.
        foot.top = foot.bottom - kFoot;
        foot.left = kMargin;
        dc.SetTextColor(kInk);
        dc.DrawText(m_told, foot, DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
    }
    // The sentence is stored and drawn with the next painting, so it survives a repaint.
    void Tell(const std::string& news)
    {
        m_told = news.c_str();
        Invalidate();
    }
    void OnPieSelChanged(int, int slice, const std::string& name) override
    {
        // A negative slice stands for no selection, and the name is not used then.
        Tell(slice < 0 ? "没有选中行业" : "选中行业: " + name);
    }
    void OnUpDownStreamSelChanged(int, const std::string& name) override { Tell("产业链: " + name); }
    void OnSetFocus(CWnd*) { m_days.GetList()->SetFocus(); } // the rest knows no keys
    int First() override { return m_chain; }
    DECLARE_MESSAGE_MAP()

    Feed m_exchange {*this};
    // Filled while Build runs; OnSize moves the windows by them.
    int m_tilted = -1, m_flat = -1, m_bars = -1, m_chain = -1;
    ZAMHistogramList m_days;
    CString m_told = "点击扇区、产业链方框、表格中的数字或柱子";
};

// The size and the painting arrive through overridden functions, so the focus alone needs an
// entry.
BEGIN_MESSAGE_MAP(Diagrams, ContainerPage)
    ON_WM_SETFOCUS()
END_MESSAGE_MAP()

const Page page("Diagrams", "行业与资金", OpenPage<Diagrams>);
}
