// The day's prices as a line, the last months as candles, the order book, and a sheet for notes.
#include "desk/CandleChart.h"
#include "Kept.h"
#include "desk/DayCurve.h"
#include "desk/Windows.h"

#include "chart/ChartStandardAxis.h"
#include "controls/ColorEdit.h"
#include "drawing/MemDC.h"
#include "text/ClipboardText.h"

namespace {

bool OpenDark(CChartCtrl& chart, CWnd* parent, UINT id)
{
    if (!chart.Create(parent, CRect(), id, WS_CHILD))
        return false;
    chart.SetBackColor(kDeskBack);
    chart.SetBorderColor(kDeskLine);
    chart.EnableShowBorder(true);
    chart.GetTitle()->SetFont(90, "宋体");
    for (const auto side : {CChartCtrl::LeftAxis, CChartCtrl::BottomAxis, CChartCtrl::RightAxis})
        DressAxis(chart.CreateStandardAxis(side), kDeskLine, kDeskQuiet);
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
        GetBottomAxis()->SetMinMax(0, Exchange::kMinutes + 8); // room for the last text
        static_cast<CChartStandardAxis*>(GetBottomAxis())->SetTickIncrement(false, 60);
        ShowHours(*this);
        m_day.OpenLots(*this, true, kDeskUp, kDeskDown);
        m_day.OpenPrices(*this, RGB(235, 240, 250), kDeskName);
        m_cross.Open(*this, false, kDeskQuiet, CrossHair::Minute);
        return true;
    }

    void Show(Exchange& exchange, size_t chosen) override
    {
        const Security& s = exchange[chosen];
        if (std::exchange(m_security, &s) == &s && m_lots == s.lots)
            return;
        m_lots = s.lots;
        const ChartBatch batch(*this);
        ShowTitle();
        const double range = std::max({s.high - s.close, s.close - s.low, s.close * 0.002}) * 1.05;
        if (const auto shown = std::pair(s.close, range); std::exchange(m_shown, shown) != shown)
            GetLeftAxis()->SetMinMax(s.close - range, s.close + range); // else what the person zoomed stays
        GetLeftAxis()->SetArrestsTickValue(s.close);
        GetRightAxis()->SetMinMax(0, 5 * m_day.Show(exchange.Today(chosen), s.close));
    }
    CWnd& Window() override { return *this; }
    void Copy() override { SaveClipBoard(); }

private:
    void ShowTitle()
    {
        const Security& s = *m_security;
        const CString name = s.name.c_str(), price = Text("%.2f", s.price), percent = " " + Signed(s.Percent()) + "%";
        SetTitle(*this, ColourOf(s.Change()),
                 {name + " " + s.code.c_str() + "   " + price + "  " + Signed(s.Change()) + " " + percent,
                  name + " " + price + percent, price + percent});
    }
    void OnSize(UINT type, int width, int height)
    {
        CChartCtrl::OnSize(type, width, height);
        if (m_security)
            ShowTitle();
    }
    DECLARE_MESSAGE_MAP()

    const Security* m_security = nullptr;
    int m_lots = 0; // when it was last shown
    CrossHair m_cross;
    DayCurve m_day;
    std::pair<double, double> m_shown; // the day's middle, and how far the axis reaches from there
};

BEGIN_MESSAGE_MAP(Chart, CChartCtrl)
    ON_WM_SIZE()
END_MESSAGE_MAP()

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
        OpenCandles({kDeskUp, kDeskDown, kDeskQuiet, kDeskName, RGB(110, 160, 230), false});
        return true;
    }
    void Show(Exchange& exchange, size_t chosen) override { CandleChart::Show(exchange, chosen); }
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
        for (auto average = Averages().rbegin(); average != Averages().rend(); ++average) {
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
    void OnAnother(const Security& s) override
    {
        m_name = s.name.c_str();
        m_code = s.code.c_str();
        ShowTitle();
    }
    void ShowTitle() { SetTitle(*this, kDeskText, {m_name + " " + m_code + "   日K", m_name}); }
    void OnSize(UINT type, int width, int height)
    {
        CandleChart::OnSize(type, width, height);
        ShowTitle();
    }
    DECLARE_MESSAGE_MAP()

    CString m_name, m_code;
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
    void Show(Exchange& exchange, size_t chosen) override
    {
        const Security& s = exchange[chosen];
        if (std::exchange(m_security, &s) != &s || std::exchange(m_lots, s.lots) != s.lots)
            Invalidate(FALSE);
    }
    CWnd& Window() override { return *this; }
    void Copy() override
    {
        std::string text = m_security->code + "\t" + m_security->name + "\r\n";
        for (int i = 0; i < kLevels; ++i) {
            const auto [price, lots] = OfferAt(*m_security, i);
            text += Text("%s\t%.2f\t%d\r\n", kNames[i], price, lots);
        }
        PutOnClipboard(m_hWnd, text);
    }

private:
    static constexpr int kLevels = 10, kFacts = 3;
    static constexpr const char* kNames[kLevels] = {"卖五", "卖四", "卖三", "卖二", "卖一",
                                                    "买一", "买二", "买三", "买四", "买五"};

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
        DrawOffers(dc, client, row, *m_security);
        DrawFacts(dc, client, row, *m_security);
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
    static Offer OfferAt(const Security& s, int i)
    {
        return i < kLevels / 2 ? s.Ask(kLevels / 2 - 1 - i) : s.Bid(i - kLevels / 2);
    }

    static void DrawOffers(CDC& dc, const CRect& place, int height, const Security& s)
    {
        const CRect title(place.left, 0, place.right, height);
        WriteFigure(dc, title, s.name.c_str(), kDeskName, s.price, ColourOf(s.Change()));
        for (int i = 0; i < kLevels; ++i) {
            const auto [price, lots] = OfferAt(s, i);
            CRect row(place.left, 0, place.right, height);
            row.OffsetRect(0, height * (i + 1) + (i < kLevels / 2 ? 4 : 12));
            const int bar = row.Width() * lots / 2400; // stays right of the price
            dc.FillSolidRect(row.right - bar, row.top + 2, bar, height - 4,
                             i < kLevels / 2 ? RGB(20, 58, 38) : RGB(74, 24, 28));
            Write(dc, row, Text("%d", lots), kDeskText, DT_RIGHT);
            constexpr int kNameAndPrice = 72, kVolume = 26;
            row.right = row.left + std::max(row.Width() * 6 / 10, std::min(kNameAndPrice, row.Width() - kVolume));
            WriteFigure(dc, row, kNames[i], kDeskQuiet, price, ColourOf(price ? price - s.close : 0));
        }
        dc.FillSolidRect(place.left, height * 6 + 7, place.Width(), 1, kDeskQuiet);
    }

    static void DrawFacts(CDC& dc, const CRect& place, int height, const Security& s)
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
    const Security* m_security = nullptr; // shown before it is painted
    int m_lots = 0;                       // when it was
};

BEGIN_MESSAGE_MAP(OrderBook, CWnd)
    ON_WM_LBUTTONDOWN()
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
END_MESSAGE_MAP()

// What is written there lasts.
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
        SetWindowText(Kept("Desk", "Memo", "茅台回踩均线再加仓。\r\n宁德时代：关注周五的产量数据。\r\n").c_str());
        return true;
    }
    void Show(Exchange&, size_t) override {}
    CWnd& Window() override { return *this; }

private:
    void KeepMemo()
    {
        CString memo;
        GetWindowText(memo);
        Keep("Desk", "Memo", std::string(memo));
    }
    void OnKillFocus(CWnd* next)
    {
        KeepMemo();
        CColorEdit::OnKillFocus(next);
    }
    void OnDestroy()
    {
        KeepMemo();
        CColorEdit::OnDestroy();
    }
    DECLARE_MESSAGE_MAP()
};

BEGIN_MESSAGE_MAP(Notes, CColorEdit)
    ON_WM_KILLFOCUS()
    ON_WM_DESTROY()
END_MESSAGE_MAP()
}

std::unique_ptr<DeskWindow> MakeChart() { return std::make_unique<Chart>(); }
std::unique_ptr<DeskWindow> MakeCandles() { return std::make_unique<Candles>(); }
std::unique_ptr<DeskWindow> MakeOrderBook() { return std::make_unique<OrderBook>(); }
std::unique_ptr<DeskWindow> MakeNotes() { return std::make_unique<Notes>(); }
