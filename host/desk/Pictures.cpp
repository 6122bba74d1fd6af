// The day's prices as a line, the last months as candles, and a sheet for notes.
#include "desk/CandleChart.h"
#include "Kept.h"
#include "desk/DayCurve.h"
#include "desk/Windows.h"

#include "chart/ChartStandardAxis.h"
#include "controls/ColorEdit.h"

namespace {

// The window comes up empty in size and without WS_VISIBLE, so its owner has to place and show it.
// The three axes are made here, and the callers fetch and cast them right afterwards, which they
// may do only when this returned true.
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
    // The search ends one short of the last text, so when nothing fits, find_if returns that last
    // one and it is shown although it is too wide. The list must therefore hold at least one text,
    // ordered from the longest to the shortest. A text of length 30 needs 180 pixels.
    const auto text = std::find_if(texts.begin(), texts.end() - 1, fits);
    // AddString appends a line, so without RemoveAll each new title would stand below the former
    // ones.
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
        // The axis counts minutes, so a tick at each 60 marks an hour of trading.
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
        // The same security with the same lots has not traded since, and nothing is drawn again.
        // The pointer is stored in either case and used later by OnSize, so the exchange must keep
        // its securities in place as long as this chart lives.
        if (std::exchange(m_security, &s) == &s && m_lots == s.lots)
            return;
        m_lots = s.lots;
        const ChartBatch batch(*this);
        ShowTitle();
        // With a close of 10.00, a high of 10.30 and a low of 9.90, the range is 0.30 * 1.05 =
        // 0.315 and the axis goes from 9.5275 to 10.315. The 0.2 per cent of the close keeps the
        // axis from shrinking to nothing on a day without movement.
        const double range = std::max({s.high - s.close, s.close - s.low, s.close * 0.002}) * 1.05;
        if (const auto shown = std::pair(s.close, range); std::exchange(m_shown, shown) != shown)
            GetLeftAxis()->SetMinMax(s.close - range * 1.5, s.close + range); // else what the person zoomed stays
        GetLeftAxis()->SetArrestsTickValue(s.close);
        // A volume as large as what m_day.Show returns reaches a fifth of the height. The price
        // axis keeps the same fifth free under the day's range: half a range of the two and a half
        // that it spans.
        GetRightAxis()->SetMinMax(0, 5 * m_day.Show(exchange.Today(chosen), s.close));
    }
    CWnd& Window() override { return *this; }

private:
    void ShowTitle()
    {
        const Security& s = *m_security;
        const CString name = s.name.c_str(), price = Text("%.2f", s.price), percent = " " + Signed(s.Percent()) + "%";
        SetTitle(*this, ColourOf(s.Change()),
                 {name + " " + s.code.c_str() + "   " + price + "  " + Signed(s.Change()) + " " + percent,
                  name + " " + price + percent, price + percent});
    }
    // A size can arrive before the first Show, when there is no security to name yet. Later each
    // new width may call for a longer or shorter title.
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
    // The base's name is needed here: a plain Show would call this very method without end.
    void Show(Exchange& exchange, size_t chosen) override { CandleChart::Show(exchange, chosen); }
    CWnd& Window() override { return *this; }

protected:
    // The averages' names stand in their colours beside the title, as long as there is room.
    void DrawChart(CDC* dc, CRect rect) override
    {
        // The chart goes first, because the names are written over what it has drawn.
        CChartCtrl::DrawChart(dc, rect);
        CFont font;
        font.CreatePointFont(90, "宋体", dc);
        CFont* const before = dc->SelectObject(&font);
        dc->SetBkMode(TRANSPARENT);
        CRect place(rect.left, rect.top + 4, GetPlottingRect().right, GetPlottingRect().top);
        // The title is centred, so its right end lies half its width beyond the middle. The
        // averages' names may come no closer to it than 10 pixels.
        const int title = rect.CenterPoint().x + dc->GetTextExtent(GetTitle()->GetString(0).c_str()).cx / 2;
        // The names are placed from the right, the last average first, so that they read in their
        // own order and the first ones are dropped when room is short. With the title ending at
        // 300, the right edge at 400 and names 60 wide, the first is drawn and moves the edge to
        // 328; the next would begin at 268 and ends the loop.
        for (auto average = Averages().rbegin(); average != Averages().rend(); ++average) {
            const CString name = average->second->GetName().c_str();
            const int width = dc->GetTextExtent(name).cx;
            if (place.right - width < title + 10)
                break;
            dc->SetTextColor(average->second->GetColor());
            dc->DrawText(name, place, DT_RIGHT | DT_SINGLELINE | DT_NOPREFIX);
            place.right -= width + 12;
        }
        // The font is deleted at the end of this method, and a font must not be deleted while the
        // device context still has it selected.
        dc->SelectObject(before);
    }

private:
    // Name and code are copied, so that OnSize can write the title again without having the
    // security at hand.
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

// The base named here is CandleChart and not CChartCtrl, otherwise messages that Candles does not
// handle would pass by CandleChart's own handlers.
BEGIN_MESSAGE_MAP(Candles, CandleChart)
    ON_WM_SIZE()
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
    // Called when the focus leaves and once more when the window goes, since a window can be
    // closed while the person is still writing. The modified mark is cleared after the text is
    // kept, so the second call does nothing unless more was written.
    void KeepMemo() // when something was written here, not in another terminal
    {
        if (!GetModify())
            return;
        CString memo;
        GetWindowText(memo);
        Keep("Desk", "Memo", std::string(memo));
        SetModify(FALSE);
    }
    void OnKillFocus(CWnd* next)
    {
        KeepMemo();
        CColorEdit::OnKillFocus(next);
    }
    void OnDestroy()
    {
        // This has to come before the base's handler and cannot wait for the destructor, because
        // the text is read from the window itself.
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

// The classes are hidden in this file, so these are the only ways to make them. What they return
// has no window until Open has succeeded.
std::unique_ptr<DeskWindow> MakeChart() { return std::make_unique<Chart>(); }
std::unique_ptr<DeskWindow> MakeCandles() { return std::make_unique<Candles>(); }
std::unique_ptr<DeskWindow> MakeNotes() { return std::make_unique<Notes>(); }
