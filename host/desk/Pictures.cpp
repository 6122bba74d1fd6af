// The day's prices as a line, the order book, and a sheet for notes.
#include "desk/Windows.h"

#include "chart/ChartBarSerie.h"
#include "chart/ChartCtrl.h"
#include "chart/ChartLineSerie.h"
#include "chart/ChartStandardAxis.h"
#include "controls/ColorEdit.h"
#include "drawing/MemDC.h"

namespace {

// The day's prices, and at the bottom what was traded in each minute.
class Chart : public CChartCtrl, public DeskWindow
{
public:
    bool Open(CWnd* parent, UINT id) override
    {
        const ChartBatch batch(*this);
        if (!Create(parent, CRect(), id, WS_CHILD))
            return false;
        SetBackColor(kDeskBack);
        SetBorderColor(kDeskLine);
        EnableShowBorder(true);
        GetTitle()->SetFont(90, "宋体");
        for (const auto side : {LeftAxis, BottomAxis, RightAxis}) {
            CChartStandardAxis& axis = *CreateStandardAxis(side);
            axis.SetAxisColor(kDeskLine);
            axis.SetTextColor(kDeskQuiet);
            axis.SetFont(80, "Tahoma");
            axis.GetGrid()->SetColor(kDeskLine);
        }
        GetRightAxis()->SetVisible(false); // of the volumes
        GetLeftAxis()->SetArrestsTickColor(kDeskUp, kDeskText, kDeskDown);
        GetLeftAxis()->EnableArrestsTick(true);
        static_cast<CChartStandardAxis*>(GetLeftAxis())->SetNonAutoDecimals(2);
        OpenHours();
        for (const bool up : {true, false}) {
            CChartBarSerie& bars = *(m_volumes[up] = CreateBarSerie(false, true));
            bars.SetGroupId(up); // in its minute's place, not beside the other
            bars.SetColor(up ? kDeskUp : kDeskDown);
            bars.SetBorderWidth(0);
            bars.SetBarWidth(1);
            bars.ShowGradient(false);
        }
        m_average = CreateLineSerie();
        m_average->SetColor(kDeskName);
        m_prices = CreateLineSerie();
        m_prices->SetColor(RGB(235, 240, 250));
        return true;
    }

    void Show(const Exchange&, const Stock& s) override
    {
        const ChartBatch batch(*this);
        GetTitle()->RemoveAll();
        GetTitle()->SetColor(ColourOf(s.Change()));
        GetTitle()->AddString(
            LPCSTR(Text("%s %s   %.2f  %+.2f  %+.2f%%", s.name, s.code, s.price, s.Change(), s.Percent())));
        const double range = std::max({s.high - s.close, s.close - s.low, s.close * 0.002}) * 1.05;
        GetLeftAxis()->SetMinMax(s.close - range, s.close + range);
        GetLeftAxis()->SetArrestsTickValue(s.close);
        GetRightAxis()->SetMinMax(0, 5.0 * *std::max_element(s.volumes.begin(), s.volumes.end()));

        for (CChartXYSerie* serie :
             std::initializer_list<CChartXYSerie*> {m_prices, m_average, m_volumes[0], m_volumes[1]})
            serie->RemovePointsFromBegin(serie->GetPointsCount());
        double sum = 0, before = s.close;
        for (size_t i = 0; i < s.minutes.size(); ++i) {
            const double minute = static_cast<double>(i);
            sum += s.minutes[i];
            m_prices->AddPoint(minute, s.minutes[i]);
            m_average->AddPoint(minute, sum / (minute + 1));
            m_volumes[s.minutes[i] >= before]->AddPoint(minute, s.volumes[i]);
            before = s.minutes[i];
        }
    }
    CWnd& Window() override { return *this; }

private:
    void OpenHours()
    {
        GetBottomAxis()->SetMinMax(0, Exchange::kMinutes + 8); // room for the last text
        static_cast<CChartStandardAxis*>(GetBottomAxis())->SetTickIncrement(false, 60);
        CChartLineSerie* const hours = CreateLineSerie(); // its points only carry the texts
        hours->SetVisible(false);
        static constexpr const char* const times[] = {"9:30", "10:30", "13:00", "14:00", "15:00"};
        for (int hour = 0; hour <= 4; ++hour)
            hours->AddPoint(hour * 60, 0, const_cast<char*>(times[hour]));
        GetBottomAxis()->SetActiveSeries(hours);
        GetBottomAxis()->EnableCustomTick(true);
    }

    CChartLineSerie *m_prices = nullptr, *m_average = nullptr;
    CChartBarSerie* m_volumes[2] {}; // of minutes that fell, and of those that rose
};

// Five prices at which others sell, and five at which they buy, with what they offer.
class OrderBook : public CWnd, public DeskWindow
{
public:
    bool Open(CWnd* parent, UINT id) override
    {
        m_font.CreateFont(-12, 0, 0, 0, 400, 0, 0, 0, GB2312_CHARSET, 0, 0, 0, 0, "宋体");
        return Create(AfxRegisterWndClass(CS_HREDRAW | CS_VREDRAW, LoadCursor(nullptr, IDC_ARROW)), "", WS_CHILD,
                      CRect(), parent, id);
    }
    void Show(const Exchange&, const Stock& chosen) override
    {
        m_stock = &chosen;
        Invalidate(FALSE);
    }
    CWnd& Window() override { return *this; }

private:
    static constexpr int kRow = 21;

    static void Write(CDC& dc, CRect place, const CString& text, COLORREF colour, UINT align = DT_LEFT)
    {
        dc.SetTextColor(colour);
        dc.DrawText(text, place, align | DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
    }

    void OnPaint()
    {
        CPaintDC paint(this);
        CMemDC dc(&paint);
        CRect client;
        GetClientRect(client);
        dc.FillSolidRect(client, kDeskBack);
        dc.SetBkMode(TRANSPARENT);
        CFont* const before = dc.SelectObject(&m_font);
        client.DeflateRect(8, 0);
        DrawOffers(dc, client, *m_stock);
        DrawFacts(dc, client, *m_stock);
        dc.SelectObject(before);
    }

    static void DrawOffers(CDC& dc, const CRect& place, const Stock& s)
    {
        static constexpr const char* const ranks[] = {"一", "二", "三", "四", "五"};
        const CRect title(place.left, 0, place.right, kRow);
        Write(dc, title, s.name, kDeskName);
        Write(dc, title, Text("%.2f", s.price), ColourOf(s.Change()), DT_RIGHT);
        const double step = std::max(0.01, std::round(s.close * 0.02) / 100);
        for (int i = 0; i < 10; ++i) {
            const bool sells = i < 5;
            const int rank = sells ? 4 - i : i - 5; // from the best price
            const double price = s.price + (sells ? rank + 1 : -rank) * step;
            const int volume = 12 + (s.volume / 7 * (i + 3) + i * 97) % 880;
            CRect row(place.left, 0, place.right, kRow);
            row.OffsetRect(0, kRow * (i + 1) + (sells ? 4 : 12));
            const int bar = row.Width() * volume / 2400; // stays right of the price
            dc.FillSolidRect(row.right - bar, row.top + 2, bar, kRow - 4, sells ? RGB(20, 58, 38) : RGB(74, 24, 28));
            Write(dc, row, CString(sells ? "卖" : "买") + ranks[rank], kDeskQuiet);
            Write(dc, row, Text("%d", volume), kDeskText, DT_RIGHT);
            row.right = row.left + row.Width() * 6 / 10;
            Write(dc, row, Text("%.2f", price), ColourOf(price - s.close), DT_RIGHT);
        }
        dc.FillSolidRect(place.left, kRow * 6 + 7, place.Width(), 1, kDeskQuiet);
    }

    static void DrawFacts(CDC& dc, const CRect& place, const Stock& s)
    {
        CRect row(place.left, kRow * 11 + 20, place.right, kRow * 12 + 20);
        for (const auto& [title, value] : {std::pair("昨收", s.close), {"最高", s.high}, {"最低", s.low}}) {
            Write(dc, row, title, kDeskQuiet);
            Write(dc, row, Text("%.2f", value), ColourOf(value - s.close), DT_RIGHT);
            row.OffsetRect(0, kRow);
        }
    }
    BOOL OnEraseBkgnd(CDC*) { return TRUE; }
    DECLARE_MESSAGE_MAP()

    CFont m_font;
    const Stock* m_stock = nullptr; // shown before it is painted
};

BEGIN_MESSAGE_MAP(OrderBook, CWnd)
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
END_MESSAGE_MAP()

class Notes : public CColorEdit, public DeskWindow
{
public:
    bool Open(CWnd* parent, UINT id) override
    {
        if (!Create(WS_CHILD | ES_MULTILINE | ES_AUTOVSCROLL | ES_WANTRETURN, CRect(), parent, id))
            return false;
        SetBkColor(RGB(255, 250, 225));
        SetTextColor(RGB(60, 52, 30), FALSE);
        SetEditFont(-14, "宋体", FALSE);
        SetMargins(10, 10);
        SetWindowText("茅台回踩均线再加仓。\r\n宁德时代：关注周五的产量数据。\r\n");
        return true;
    }
    void Show(const Exchange&, const Stock&) override {}
    CWnd& Window() override { return *this; }
};

}

std::unique_ptr<DeskWindow> MakeChart() { return std::make_unique<Chart>(); }
std::unique_ptr<DeskWindow> MakeOrderBook() { return std::make_unique<OrderBook>(); }
std::unique_ptr<DeskWindow> MakeNotes() { return std::make_unique<Notes>(); }
