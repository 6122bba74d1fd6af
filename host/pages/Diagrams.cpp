// Pies, a histogram, vertical bars and an industry's chain: all but the histogram are windows of one container. What
// they tell appears in the line at the bottom.
#include "Page.h"

#include "container/Container.h"
#include "container/QuietListener.h"
#include "diagrams/Histogram.h"

namespace {

constexpr COLORREF kPage = RGB(244, 247, 251), kCard = RGB(255, 255, 255), kInk = RGB(40, 52, 70),
                   kDim = RGB(110, 124, 146);
constexpr int kMargin = 12, kLine = 26;

struct Industry
{
    const char *name, *stream;
    double share; // of a fund
    COLORREF colour;
    double change; // of the month, percent
};
constexpr Industry kIndustries[] = {
    {"银行", "保险", 26.4, RGB(66, 133, 214), 3.8},     {"食品饮料", "农业", 19.7, RGB(236, 132, 62), -1.6},
    {"医药生物", "化工", 15.2, RGB(82, 178, 132), 6.4}, {"电子", "有色金属", 13.1, RGB(222, 90, 100), 9.2},
    {"汽车", "钢铁", 10.8, RGB(242, 192, 74), -4.5},    {"电力设备", "玻璃", 8.6, RGB(140, 112, 200), 2.1},
    {"房地产", "橡胶", 6.2, RGB(104, 176, 206), -6.9}};

class Diagrams : public CWnd
{
public:
    BOOL Create(CWnd* parent)
    {
        if (!CWnd::Create(nullptr, "", WS_CHILD | WS_CLIPCHILDREN, CRect(), parent, 0))
            return FALSE;
        m_font.CreatePointFont(90, "宋体");
        m_page = CreateZAMContainerInstance(this, CRect(0, 0, 1300, 860), 0);
        if (!m_page)
            return FALSE;
        Container().RegisterContainerListener(&m_listener);
        m_page->SetBkClr(kPage);
        AddPie(m_tilted, "行业配置", 2);
        AddPie(m_flat, "基准配置", 1);
        AddBars();
        AddChain();
        AddHistogram();
        return TRUE;
    }

private:
    void AddPie(int& id, const char* title, int style)
    {
        m_page->Pie_AddWnd(0, 0, 100, 100, id, title);
        m_page->Pie_SetBackgrndColor(id, kCard);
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
        m_page->VChart_SetRulerTextColor(m_bars, kDim);
        m_page->VChart_SetUserTextColor(m_bars, kInk);
        m_page->VChart_SetTitleTextColor(m_bars, kInk);
        m_page->VChart_SetAxisFrameColor(m_bars, RGB(170, 184, 204));
        m_page->VChart_SetGridLineColor(m_bars, RGB(200, 210, 224));
        m_page->VChart_SetAscOrDescFlag(m_bars, 1);
        for (const Industry& i : kIndustries)
            m_page->VChart_AddItem(m_bars, i.name, i.change, i.change < 0 ? RGB(30, 150, 96) : RGB(206, 56, 56),
                                   i.change < 0 ? RGB(150, 220, 186) : RGB(250, 170, 164), true);
    }

    void AddChain()
    {
        m_page->UpDownStream_AddWnd(0, 0, 774, 307, m_chain);
        m_page->UpDownStream_SetStreamItemNum(m_chain, 7, 5);
        m_page->UpDownStream_SetCurSelItem(m_chain, "汽车整车");
        for (const Industry& i : kIndustries)
            m_page->UpDownStream_AddUpStreamItem(m_chain, i.stream, false);
        for (const char* name : {"物流运输", "汽车服务", "旅游", "保险经纪", "二手车"})
            m_page->UpDownStream_AddDownStreamItem(m_chain, name, false);
        m_page->UpDownStream_Redraw(m_chain, true);
    }

    void AddHistogram()
    {
        m_histogram.Create(&Container(), CRect(), WS_CHILD | WS_VISIBLE, 2);
        m_histogram.SetSelectChangeMsg(m_hWnd, kDaySelected);
        m_histogram.SetTitle("每日净流入 (百万)");
        m_histogram.SetTitleCol(kInk);
        m_histogram.SetNumCol(kInk);
        m_histogram.SetAxesCol(kDim);
        m_histogram.SetDecimalBit(1);
        m_histogram.SetPositiveColumnCol(RGB(206, 56, 56), RGB(250, 170, 164));
        m_histogram.SetNegativeColumnCol(RGB(30, 150, 96), RGB(150, 220, 186));
        for (int day = 28; day > 0; --day) {
            CString name;
            name.Format("%d日", day);
            m_histogram.AddItem({name, 60 * std::sin(day * 0.7) + 35 * std::sin(day * 2.3) + 12});
        }
        m_histogram.SetSelect(9);
    }

    // The tilted pie, with the bars and the histogram beside it; below them the chain and the flat pie. A line at the
    // bottom has what they tell.
    void OnSize(UINT, int width, int height)
    {
        if (!m_page || width < 1000 || height < 600)
            return;
        Container().MoveWindow(0, 0, width, height - kLine);
        const CSize chain(774, 307), pie(width * 42 / 100, height - kLine - chain.cy - 3 * kMargin);
        const CPoint right(pie.cx + 2 * kMargin, kMargin);
        const CSize half(width - right.x - kMargin, (pie.cy - kMargin) / 2);
        const auto place = [&](int id, CPoint at, CSize size) {
            m_page->MoveWndRect(id, at.x, at.y, size.cx, size.cy, true);
        };
        place(m_tilted, CPoint(kMargin, kMargin), pie);
        place(m_bars, right, half);
        m_histogram.MoveWindow(CRect(CPoint(right.x, kMargin + pie.cy - half.cy), half));
        const CPoint below(kMargin, pie.cy + 2 * kMargin);
        place(m_chain, below, chain);
        place(m_flat, below + CPoint(chain.cx + kMargin, 0), CSize(width - chain.cx - 3 * kMargin, chain.cy));
        m_page->Pie_SetDepth(m_tilted, 60);
        m_page->Pie_SetDistanceIndex(m_tilted, kIndustries[3].name, 8);
        m_page->Pie_SetDistanceIndex(m_flat, kIndustries[3].name, 6);
    }

    void OnPaint()
    {
        CPaintDC dc(this);
        CRect line;
        GetClientRect(line);
        line.top = line.bottom - kLine;
        dc.FillSolidRect(line, RGB(228, 235, 244));
        dc.SelectObject(&m_font);
        dc.SetTextColor(kInk);
        line.left = kMargin;
        dc.DrawText(m_told, line, DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
    }

    void Tell(const char* format, const char* name)
    {
        m_told.Format(format, name);
        Invalidate();
    }
    struct Listener : QuietListener
    {
        Diagrams& page;
        explicit Listener(Diagrams& page_) : page(page_) {}
        void OnPieSelChanged(int, int slice, const std::string& name) override
        {
            page.Tell(slice < 0 ? "没有选中行业%s" : "选中行业: %s", name.c_str());
        }
        void OnUpDownStreamSelChanged(int, const std::string& name) override { page.Tell("产业链: %s", name.c_str()); }
    };
    LRESULT OnDaySelected(WPARAM item, LPARAM)
    {
        CString day;
        day.Format("%d日", 28 - int(item));
        Tell("净流入: %s", day);
        return 0;
    }

    void OnDestroy()
    {
        DeleteZAMContainerInstance(std::exchange(m_page, nullptr));
        CWnd::OnDestroy();
    }
    void PostNcDestroy() override { delete this; }
    DECLARE_MESSAGE_MAP()

    CZAMContainer& Container() { return *static_cast<CZAMContainer*>(m_page); }

    static constexpr UINT kDaySelected = WM_USER + 1;
    Listener m_listener {*this};
    IZAMContainer* m_page = nullptr;
    int m_tilted = -1, m_flat = -1, m_bars = -1, m_chain = -1;
    ZAMHistogram m_histogram;
    CFont m_font;
    CString m_told = "点击扇区、产业链方框或柱子";
};

BEGIN_MESSAGE_MAP(Diagrams, CWnd)
ON_WM_SIZE()
ON_WM_PAINT()
ON_WM_DESTROY()
ON_MESSAGE(Diagrams::kDaySelected, OnDaySelected)
END_MESSAGE_MAP()

CWnd* create(CWnd* parent)
{
    const auto page = new Diagrams;
    return page->Create(parent) ? page : nullptr;
}
const Page page("Diagrams", "饼图与柱图", create);
}
