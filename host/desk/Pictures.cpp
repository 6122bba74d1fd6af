// The day's prices as a line, the order book, and a sheet for notes.
#include "desk/Windows.h"

#include "controls/ColorEdit.h"
#include "drawing/MemDC.h"

namespace {

class Painted : public CWnd, public DeskWindow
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

protected:
    virtual void Paint(CDC&, const CRect&, const Stock&) = 0;
    void Write(CDC& dc, const CRect& rect, const CString& text, COLORREF colour, UINT align = DT_LEFT) const
    {
        CRect r = rect;
        dc.SetTextColor(colour);
        dc.DrawText(text, r, align | DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
    }

private:
    void OnPaint()
    {
        CPaintDC paint(this);
        CMemDC dc(&paint);
        CRect client;
        GetClientRect(client);
        dc.FillSolidRect(client, kDeskBack);
        CFont* const before = dc.SelectObject(&m_font);
        dc.SetBkMode(TRANSPARENT);
        if (m_stock)
            Paint(dc, client, *m_stock);
        dc.SelectObject(before);
    }
    BOOL OnEraseBkgnd(CDC*) { return TRUE; }
    DECLARE_MESSAGE_MAP()

    CFont m_font;
    const Stock* m_stock = nullptr;
};

BEGIN_MESSAGE_MAP(Painted, CWnd)
ON_WM_PAINT()
ON_WM_ERASEBKGND()
END_MESSAGE_MAP()

void Line(CDC& dc, int x1, int y1, int x2, int y2, COLORREF colour, int style = PS_SOLID)
{
    CPen pen(style, 1, colour);
    CPen* const before = dc.SelectObject(&pen);
    dc.MoveTo(x1, y1);
    dc.LineTo(x2, y2);
    dc.SelectObject(before);
}

// Prices above, what was traded below. The close of yesterday is in the middle.
class Chart : public Painted
{
    static constexpr int kLeft = 58, kRight = 52, kTitle = 24, kTimes = 18;

    void Paint(CDC& dc, const CRect& client, const Stock& s) override
    {
        Write(dc, {8, 0, client.right - 8, kTitle},
              Text("%s %s   %.2f  %+.2f  %+.2f%%", s.name, s.code, s.price, s.Change(), s.Percent()),
              ColourOf(s.Change()));
        const CRect all(kLeft, kTitle, client.right - kRight, client.bottom - kTimes);
        if (all.Width() < 40 || all.Height() < 60)
            return;
        CRect prices = all, volumes = all;
        prices.bottom = all.top + all.Height() * 7 / 10;
        volumes.top = prices.bottom + 8;
        const double range = std::max(std::max(s.high - s.close, s.close - s.low) * 1.05, s.close * 0.002);
        Scale(dc, prices, volumes, s.close, range);
        Prices(dc, prices, s, range);
        Volumes(dc, volumes, s);
    }

    static int X(const CRect& r, size_t minute)
    {
        return r.left + static_cast<int>(minute) * r.Width() / Exchange::kMinutes;
    }

    void Scale(CDC& dc, const CRect& prices, const CRect& volumes, double close, double range) const
    {
        for (int line = -2; line <= 2; ++line) {
            const int y = prices.CenterPoint().y - line * prices.Height() / 4;
            const double change = range * line / 2;
            Line(dc, prices.left, y, prices.right, y, line ? kDeskLine : kDeskQuiet, line ? PS_SOLID : PS_DOT);
            Write(dc, {0, y - 8, kLeft - 4, y + 8}, Text("%.2f", close + change), ColourOf(line), DT_RIGHT);
            Write(dc, {prices.right + 4, y - 8, prices.right + kRight, y + 8}, Text("%+.2f%%", change / close * 100),
                  ColourOf(line));
        }
        static constexpr const char* const times[] = {"9:30", "10:30", "13:00", "14:00", "15:00"};
        for (int hour = 0; hour <= 4; ++hour) {
            const int x = X(prices, hour * 60);
            Line(dc, x, prices.top, x, volumes.bottom, kDeskLine);
            Write(dc, {x - 30, volumes.bottom, x + 30, volumes.bottom + kTimes}, times[hour], kDeskQuiet, DT_CENTER);
        }
        Line(dc, volumes.left, volumes.bottom, volumes.right, volumes.bottom, kDeskLine);
    }

    void Prices(CDC& dc, const CRect& r, const Stock& s, double range) const
    {
        std::vector<POINT> now, average;
        double sum = 0;
        for (size_t i = 0; i < s.minutes.size(); ++i) {
            const auto at = [&](double price) {
                const double up = (price - s.close) / range;
                return POINT {X(r, i), r.CenterPoint().y - static_cast<int>(std::lround(up * r.Height() / 2))};
            };
            sum += s.minutes[i];
            now.push_back(at(s.minutes[i]));
            average.push_back(at(sum / static_cast<double>(i + 1)));
        }
        for (const auto& [points, colour] : {std::pair {&average, kDeskName}, {&now, RGB(235, 240, 250)}}) {
            CPen pen(PS_SOLID, 1, colour);
            CPen* const before = dc.SelectObject(&pen);
            dc.Polyline(points->data(), static_cast<int>(points->size()));
            dc.SelectObject(before);
        }
    }

    void Volumes(CDC& dc, const CRect& r, const Stock& s) const
    {
        const int most = std::max(1, *std::max_element(s.volumes.begin(), s.volumes.end()));
        for (size_t i = 0; i < s.volumes.size(); ++i) {
            const int height = s.volumes[i] * r.Height() / most, x = X(r, i);
            const double before = i ? s.minutes[i - 1] : s.close;
            dc.FillSolidRect(x, r.bottom - height, std::max(1, X(r, i + 1) - x - 1), height,
                             s.minutes[i] >= before ? kDeskUp : kDeskDown);
        }
    }
};

// Five prices at which others sell, and five at which they buy, with what they offer.
class OrderBook : public Painted
{
    static constexpr int kRow = 21;

    void Paint(CDC& dc, const CRect& client, const Stock& s) override
    {
        static constexpr const char* const ranks[] = {"五", "四", "三", "二", "一"};
        const double step = std::max(0.01, std::round(s.close * 0.02) / 100);
        Write(dc, {8, 0, client.right - 8, kRow}, s.name, kDeskName);
        Write(dc, {8, 0, client.right - 8, kRow}, Text("%.2f", s.price), ColourOf(s.Change()), DT_RIGHT);
        for (int i = 0; i < 10; ++i) {
            const bool sells = i < 5;
            const int rank = sells ? 5 - i : i - 4; // from the best price
            const int top = kRow * (i + 1) + (sells ? 4 : 12);
            const double price = s.price + (sells ? rank : 1 - rank) * step;
            const int volume = 12 + (s.volume / 7 * (i + 3) + i * 97) % 880;
            const CRect row(8, top, client.right - 8, top + kRow);
            dc.FillSolidRect(row.right - row.Width() * volume / 1800, top + 2, row.Width() * volume / 1800, kRow - 4,
                             sells ? RGB(20, 58, 38) : RGB(74, 24, 28));
            Write(dc, row, CString(sells ? "卖" : "买") + ranks[5 - rank], kDeskQuiet);
            Write(dc, {row.left, top, row.left + row.Width() * 6 / 10, row.bottom}, Text("%.2f", price),
                  ColourOf(price - s.close), DT_RIGHT);
            Write(dc, row, Text("%d", volume), kDeskText, DT_RIGHT);
        }
        const int middle = kRow * 6 + 7;
        Line(dc, 8, middle, client.right - 8, middle, kDeskQuiet);
        const struct
        {
            const char* title;
            double value;
        } facts[] = {{"昨收", s.close}, {"最高", s.high}, {"最低", s.low}};
        int top = kRow * 11 + 20;
        for (const auto& fact : facts) {
            Write(dc, {8, top, client.right - 8, top + kRow}, fact.title, kDeskQuiet);
            Write(dc, {8, top, client.right - 8, top + kRow}, Text("%.2f", fact.value), ColourOf(fact.value - s.close),
                  DT_RIGHT);
            top += kRow;
        }
    }
};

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
