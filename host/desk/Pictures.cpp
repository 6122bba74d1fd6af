// The day's prices as a line, the last months as candles, the order book, and a sheet for notes.
#include "desk/CandleChart.h"
#include "desk/CrossHair.h"
#include "desk/Windows.h"

#include "chart/ChartBarSerie.h"
#include "chart/ChartCandlestickSerie.h"
#include "chart/ChartCtrl.h"
#include "chart/ChartLineSerie.h"
#include "chart/ChartStandardAxis.h"
#include "controls/ColorEdit.h"
#include "drawing/MemDC.h"
#include "text/ClipboardText.h"

#include "afxdisp.h"

#include <numeric>

namespace {

bool OpenDark(CChartCtrl& chart, CWnd* parent, UINT id)
{
    if (!chart.Create(parent, CRect(), id, WS_CHILD))
        return false;
    chart.SetBackColor(kDeskBack);
    chart.SetBorderColor(kDeskLine);
    chart.EnableShowBorder(true);
    chart.GetTitle()->SetFont(90, "宋体");
    for (const auto side : {CChartCtrl::LeftAxis, CChartCtrl::BottomAxis, CChartCtrl::RightAxis}) {
        CChartStandardAxis& axis = *chart.CreateStandardAxis(side);
        axis.SetAxisColor(kDeskLine);
        axis.SetTextColor(kDeskQuiet);
        axis.SetFont(80, "Tahoma");
        axis.GetGrid()->SetColor(kDeskLine);
    }
    return true;
}

// The first of the texts that has room; all have characters of 6 or 12 pixels.
void SetTitle(CChartCtrl& chart, COLORREF colour, const std::vector<CString>& texts)
{
    CRect client;
    chart.GetClientRect(client);
    const auto fits = [&](const CString& text) { return text.GetLength() * 6 <= client.Width(); };
    const auto text = std::find_if(texts.begin(), texts.end() - 1, fits);
    chart.GetTitle()->RemoveAll();
    chart.GetTitle()->SetColor(colour);
    chart.GetTitle()->AddString(LPCSTR(*text));
}

// The day's prices, and at the bottom what was traded in each minute.
class Chart : public CChartCtrl, public DeskWindow
{
public:
    bool Open(CWnd* parent, UINT id) override
    {
        const ChartBatch batch(*this);
        if (!OpenDark(*this, parent, id))
            return false;
        GetRightAxis()->SetVisible(false);        // of the volumes,
        GetRightAxis()->SetPanZoomEnabled(false); // which stay at the bottom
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
        m_cross.Open(*this, false, kDeskQuiet, CrossHair::Minute);
        return true;
    }

    void Show(const Exchange&, const Stock& s) override
    {
        const ChartBatch batch(*this);
        m_stock = &s;
        ShowTitle();
        const double range = std::max({s.high - s.close, s.close - s.low, s.close * 0.002}) * 1.05;
        if (const auto shown = std::pair(s.close, range); std::exchange(m_shown, shown) != shown)
            GetLeftAxis()->SetMinMax(s.close - range, s.close + range); // else what the person zoomed stays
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
    void Copy() override { SaveClipBoard(); }

private:
    void ShowTitle()
    {
        const Stock& s = *m_stock;
        SetTitle(*this, ColourOf(s.Change()),
                 {Text("%s %s   %.2f  %+.2f  %+.2f%%", s.name, s.code, s.price, s.Change(), s.Percent()),
                  Text("%s %.2f %+.2f%%", s.name, s.price, s.Percent()), Text("%.2f %+.2f%%", s.price, s.Percent())});
    }
    void OnSize(UINT type, int width, int height)
    {
        CChartCtrl::OnSize(type, width, height);
        if (m_stock)
            ShowTitle();
    }
    DECLARE_MESSAGE_MAP()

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

    const Stock* m_stock = nullptr;
    CrossHair m_cross;
    CChartLineSerie *m_prices = nullptr, *m_average = nullptr;
    CChartBarSerie* m_volumes[2] {};   // of minutes that fell, and of those that rose
    std::pair<double, double> m_shown; // the day's middle, and how far the axis reaches from there
};

BEGIN_MESSAGE_MAP(Chart, CChartCtrl)
    ON_WM_SIZE()
END_MESSAGE_MAP()

// The last months, a candle a day; today's grows while the stock is traded.
class Candles : public CandleChart, public DeskWindow
{
public:
    bool Open(CWnd* parent, UINT id) override
    {
        const ChartBatch batch(*this);
        if (!OpenDark(*this, parent, id))
            return false;
        GetRightAxis()->SetVisible(false);
        static_cast<CChartStandardAxis*>(GetLeftAxis())->SetNonAutoDecimals(2);
        m_candles = &OpenCandles(kDeskUp, kDeskDown, false);
        for (const auto& [length, colour] : {std::pair(5, kDeskName), {20, RGB(110, 160, 230)}}) {
            m_averages.push_back({length, CreateLineSerie()});
            m_averages.back().second->SetColor(colour);
            m_averages.back().second->SetName("MA" + std::to_string(length));
        }
        GetBottomAxis()->SetActiveSeries(m_candles);
        GetBottomAxis()->EnableCustomTick(true);
        static_cast<CChartStandardAxis*>(GetBottomAxis())->SetTickIncrement(false, 5);
        m_cross.Open(*this, false, kDeskQuiet, [this](int day) { return TellDay(day); });
        return true;
    }
    void Show(const Exchange&, const Stock& s) override
    {
        if (m_stock == &s && m_volume == s.volume)
            return;
        const ChartBatch batch(*this);
        if (std::exchange(m_stock, &s) != &s)
            ShowPast(s);
        else
            Drop(1);
        m_volume = s.volume;
        Put(s.days.size(), {s.minutes.front(), s.high, s.low, s.price});
    }
    CWnd& Window() override { return *this; }
    void Copy() override { SaveClipBoard(); }

protected:
    // The averages' names stand in their colours beside the title, as long as there is room.
    void DrawChart(CDC* dc, CRect rect) override
    {
        CChartCtrl::DrawChart(dc, rect);
        CFont font;
        font.CreatePointFont(90, "宋体", dc);
        CFont* const before = dc->SelectObject(&font);
        dc->SetBkMode(TRANSPARENT);
        CRect place(rect.left, rect.top + 4, GetPlottingRect().right, GetPlottingRect().top);
        const int title = rect.CenterPoint().x + dc->GetTextExtent(GetTitle()->GetString(0).c_str()).cx / 2;
        for (auto average = m_averages.rbegin(); average != m_averages.rend(); ++average) {
            const CString name = average->second->GetName().c_str();
            const int width = dc->GetTextExtent(name).cx;
            if (place.right - width < title + 10)
                break;
            dc->SetTextColor(average->second->GetColor());
            dc->DrawText(name, place, DT_RIGHT | DT_SINGLELINE | DT_NOPREFIX);
            place.right -= width + 12;
        }
        dc->SelectObject(before);
    }

private:
    void ShowTitle() { SetTitle(*this, kDeskText, {Text("%s %s   日K", m_stock->name, m_stock->code), m_stock->name}); }
    void ShowPast(const Stock& s)
    {
        Drop(m_closes.size());
        ShowTitle();
        double low = s.low, high = s.high;
        for (const Day& day : s.days)
            low = std::min(low, day.low), high = std::max(high, day.high);
        GetLeftAxis()->SetMinMax(low - (high - low) * 0.06, high + (high - low) * 0.06);
        GetBottomAxis()->SetMinMax(-1, s.days.size() + 1.0);
        FitCandles();
        const COleDateTime today(2024, 6, 28, 0, 0, 0); // a Friday
        m_dates.resize(s.days.size() + 1);
        for (size_t ago = 0; ago < m_dates.size(); ++ago)
            m_dates[m_dates.size() - 1 - ago] =
                LPCSTR((today - COleDateTimeSpan(static_cast<int>(ago / 5 * 7 + ago % 5))).Format("%m-%d"));
        for (size_t day = 0; day < s.days.size(); ++day)
            Put(day, s.days[day]);
    }
    std::string TellDay(int number) const
    {
        if (number < 0 || number >= static_cast<int>(m_dates.size()) || !m_stock)
            return {};
        const Stock& s = *m_stock;
        const Day day =
            number < static_cast<int>(s.days.size()) ? s.days[number] : Day {s.minutes.front(), s.high, s.low, s.price};
        constexpr int kRoomForAll = 260;
        CRect client;
        GetClientRect(client);
        if (client.Width() < kRoomForAll)
            return LPCSTR(Text("%s 收%.2f", m_dates[number].c_str(), day.close));
        return LPCSTR(
            Text("%s 开%.2f 高%.2f 低%.2f 收%.2f", m_dates[number].c_str(), day.open, day.high, day.low, day.close));
    }
    void Put(size_t at, const Day& day)
    {
        const double x = static_cast<double>(at);
        m_closes.push_back(day.close);
        m_candles->AddPoint(x, day.low, day.high, day.open, day.close, m_dates[at].data());
        for (const auto& [length, line] : m_averages) // of too few days there is none
            line->AddPoint(x, m_closes.size() < static_cast<size_t>(length)
                                  ? NAN
                                  : std::accumulate(m_closes.end() - length, m_closes.end(), 0.0) / length);
    }
    void Drop(size_t newest)
    {
        m_candles->RemovePointsFromEnd(newest);
        for (const auto& [length, line] : m_averages)
            line->RemovePointsFromEnd(newest);
        m_closes.resize(m_closes.size() - newest);
    }
    void OnSize(UINT type, int width, int height)
    {
        CandleChart::OnSize(type, width, height);
        if (m_stock)
            ShowTitle();
    }
    DECLARE_MESSAGE_MAP()

    CrossHair m_cross;
    CChartCandlestickSerie* m_candles = nullptr;
    std::vector<std::pair<int, CChartLineSerie*>> m_averages;
    std::vector<std::string> m_dates; // the axis shows them
    std::vector<double> m_closes;
    const Stock* m_stock = nullptr;
    int m_volume = 0;
};

BEGIN_MESSAGE_MAP(Candles, CandleChart)
    ON_WM_SIZE()
END_MESSAGE_MAP()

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
        if (std::exchange(m_stock, &chosen) != &chosen || std::exchange(m_volume, chosen.volume) != chosen.volume)
            Invalidate(FALSE);
    }
    CWnd& Window() override { return *this; }
    void Copy() override
    {
        std::string text = m_stock->code + std::string("\t") + m_stock->name + "\r\n";
        for (int i = 0; i < kLevels; ++i) {
            const Level level = LevelOf(*m_stock, i);
            text += Text("%s\t%.2f\t%d\r\n", level.name, level.price, level.volume);
        }
        PutOnClipboard(m_hWnd, text);
    }

private:
    static constexpr int kLevels = 10, kFacts = 3;
    struct Level
    {
        const char* name;
        double price;
        int volume; // lots
    };

    static void Write(CDC& dc, CRect place, const CString& text, COLORREF colour, UINT align = DT_LEFT)
    {
        dc.SetTextColor(colour);
        dc.DrawText(text, place, align | DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
    }

    // A figure, and what it is as far as there is room beside it.
    static void WriteFigure(CDC& dc, const CRect& place, const char* name, COLORREF ofName, double figure,
                            COLORREF colour)
    {
        const CString text = Text("%.2f", figure);
        Write(dc, place, text, colour, DT_RIGHT);
        if (dc.GetTextExtent(CString(name) + " " + text).cx <= place.Width())
            Write(dc, place, name, ofName);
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
        const int row = RowHeight(client.Height());
        DrawOffers(dc, client, row, *m_stock);
        DrawFacts(dc, client, row, *m_stock);
        dc.SelectObject(before);
    }

    // In a low pane the rows move together; the facts below the prices go first.
    static int RowHeight(int pane)
    {
        constexpr int kGaps = 20, kLeast = 16, kMost = 21;
        const int all = (pane - kGaps) / (1 + kLevels + kFacts), prices = (pane - kGaps) / (1 + kLevels);
        return std::clamp(all < kLeast ? prices : all, kLeast, kMost);
    }

    // From the highest price that is asked down to the lowest that is bid.
    static Level LevelOf(const Stock& s, int i)
    {
        static constexpr const char* const names[kLevels] = {"卖五", "卖四", "卖三", "卖二", "卖一",
                                                             "买一", "买二", "买三", "买四", "买五"};
        const double step = std::max(0.01, std::round(s.close * 0.02) / 100);
        return {names[i], s.price + (kLevels / 2 - i) * step, 12 + (s.volume / 7 * (i + 3) + i * 97) % 880};
    }

    static void DrawOffers(CDC& dc, const CRect& place, int height, const Stock& s)
    {
        const CRect title(place.left, 0, place.right, height);
        WriteFigure(dc, title, s.name, kDeskName, s.price, ColourOf(s.Change()));
        for (int i = 0; i < kLevels; ++i) {
            const Level level = LevelOf(s, i);
            CRect row(place.left, 0, place.right, height);
            row.OffsetRect(0, height * (i + 1) + (i < kLevels / 2 ? 4 : 12));
            const int bar = row.Width() * level.volume / 2400; // stays right of the price
            dc.FillSolidRect(row.right - bar, row.top + 2, bar, height - 4,
                             i < kLevels / 2 ? RGB(20, 58, 38) : RGB(74, 24, 28));
            Write(dc, row, Text("%d", level.volume), kDeskText, DT_RIGHT);
            constexpr int kNameAndPrice = 72, kVolume = 26;
            row.right = row.left + std::max(row.Width() * 6 / 10, std::min(kNameAndPrice, row.Width() - kVolume));
            WriteFigure(dc, row, level.name, kDeskQuiet, level.price, ColourOf(level.price - s.close));
        }
        dc.FillSolidRect(place.left, height * 6 + 7, place.Width(), 1, kDeskQuiet);
    }

    static void DrawFacts(CDC& dc, const CRect& place, int height, const Stock& s)
    {
        CRect row(place.left, height * 11 + 20, place.right, height * 12 + 20);
        for (const auto& [title, value] : {std::pair("昨收", s.close), {"最高", s.high}, {"最低", s.low}}) {
            if (row.bottom > place.bottom)
                return;
            WriteFigure(dc, row, title, kDeskQuiet, value, ColourOf(value - s.close));
            row.OffsetRect(0, height);
        }
    }
    BOOL OnEraseBkgnd(CDC*) { return TRUE; }
    void OnLButtonDown(UINT, CPoint) { SetFocus(); }
    DECLARE_MESSAGE_MAP()

    CFont m_font;
    const Stock* m_stock = nullptr; // shown before it is painted
    int m_volume = 0;               // when it was
};

BEGIN_MESSAGE_MAP(OrderBook, CWnd)
    ON_WM_LBUTTONDOWN()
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
        SetBkColor(kDeskBack);
        SetTextColor(kDeskText, FALSE);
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
std::unique_ptr<DeskWindow> MakeCandles() { return std::make_unique<Candles>(); }
std::unique_ptr<DeskWindow> MakeOrderBook() { return std::make_unique<OrderBook>(); }
std::unique_ptr<DeskWindow> MakeNotes() { return std::make_unique<Notes>(); }
