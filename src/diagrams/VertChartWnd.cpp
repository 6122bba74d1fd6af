#include "diagrams/VertChartWnd.h"

#include "drawing/ColorBlend.h"
#include "drawing/MemDC.h"
#include "drawing/Selected.h"
#include "windows/WindowClass.h"

static constexpr char kClassName[] = "CVertChartWnd";

IMPLEMENT_DYNAMIC(CVertChartWnd, CWnd)

BEGIN_MESSAGE_MAP(CVertChartWnd, CWnd)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_SIZE()
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
END_MESSAGE_MAP()

CVertChartWnd::CVertChartWnd() { RegisterControlClass(kClassName); }

BOOL CVertChartWnd::Create(DWORD style, const RECT& rect, CWnd* parent, UINT id)
{
    return CWnd::Create(kClassName, "", style, rect, parent, id);
}

int CVertChartWnd::OnCreate(LPCREATESTRUCT create)
{
    if (CWnd::OnCreate(create) == -1)
        return -1;
    m_font.CreateFont(14, 0, 0, 0, 300, 0, 0, 0, DEFAULT_CHARSET, 0, 0, 0, FF_SWISS, "Arial");
    return 0;
}

void CVertChartWnd::OnDestroy()
{
    m_items.clear();
    m_font.DeleteObject();
    CWnd::OnDestroy();
}

void CVertChartWnd::OnSize(UINT type, int width, int height)
{
    CWnd::OnSize(type, width, height);
    LayOut();
}

void CVertChartWnd::RestoreInitialState()
{
    m_items.clear();
    m_set = {};
    m_layout = {};
    m_scale = {};
}

// --- items ---

int CVertChartWnd::AddChartItem(CString name, double value, COLORREF colour, COLORREF gradientColour, BOOL showValue)
{
    if (!ValueScale::Holds(value))
        return -1;
    m_items.push_back({name, value, colour, gradientColour, showValue});
    ItemsChanged();
    return GetChartItemCount() - 1;
}

BOOL CVertChartWnd::RemoveChartItem(int item)
{
    if (item < 0 || item >= GetChartItemCount())
        return FALSE;
    m_items.erase(m_items.begin() + item);
    ItemsChanged();
    return TRUE;
}

BOOL CVertChartWnd::RemoveAllItem()
{
    m_items.clear();
    ItemsChanged();
    return TRUE;
}

void CVertChartWnd::SetRedraw(int redraw)
{
    m_set.redraws = redraw;
    if (m_layout.isHeldBack)
        ItemsChanged();
}

void CVertChartWnd::ItemsChanged()
{
    m_layout.isHeldBack = !m_set.redraws;
    if (m_layout.isHeldBack)
        return;
    LayOut();
    Repaint(*this);
}

// By the values as the ruler sees them; equal ones keep their order.
void CVertChartWnd::Sort()
{
    const auto less = [](const CVertChartItemInfo& a, const CVertChartItemInfo& b) {
        return float(a.value) < float(b.value);
    };
    if (m_set.order == 0)
        std::stable_sort(m_items.begin(), m_items.end(), less);
    else if (m_set.order == 1)
        std::stable_sort(m_items.begin(), m_items.end(), [less](const auto& a, const auto& b) { return less(b, a); });
}

// --- settings ---

void CVertChartWnd::SetAutoStep(BOOL on)
{
    m_set.hasAutoStep = on;
    LayOut();
    Repaint(*this);
}

void CVertChartWnd::SetChartFromToValue(double from, double to, int steps)
{
    constexpr int kMostSteps = 10000; // more than there are pixels
    m_set.hasAutoStep = false;
    to = std::max(to, 0.0);
    if (!(to > from) || steps <= 0 || !ValueScale::Holds(from) || !ValueScale::Holds(to))
        return;
    m_scale = ValueScale::Of(from, to, std::min(steps, kMostSteps));
    LayOut();
}

BOOL CVertChartWnd::SetUserTitle(CString title)
{
    if (title == m_set.title)
        return TRUE;
    m_set.title = title;
    LayOut();
    Repaint(*this);
    return TRUE;
}

void CVertChartWnd::SetNameUseNum(int useNumbers)
{
    m_set.usesNumbers = useNumbers;
    LayOut();
    Repaint(*this);
}

void CVertChartWnd::SetBkColor(COLORREF colour)
{
    m_set.hasBackColour = true;
    Change(m_set.backColour, colour);
}

void CVertChartWnd::SetFixedBkColor(COLORREF colour)
{
    m_set.hasBackColour = true;
    Change(m_set.fixedBackColour, colour);
}

void CVertChartWnd::SetGradientType(int type)
{
    if (type >= GRADIENT_HORIZONTAL && type <= GRADIENT_MIRROR_VERTICAL)
        m_set.gradient = EGradientType(type);
    Repaint(*this);
}

// --- layout ---

void CVertChartWnd::LayOut()
{
    constexpr int kUsualRow = 24, kRightMargin = 40;
    if (!m_hWnd)
        return;
    CClientDC dc(this); // in its own font
    const int titleWidth = dc.GetTextExtent(m_set.title).cx;
    if (m_items.empty()) {
        m_layout.nameWidth = std::max(m_layout.nameWidth, titleWidth);
        return;
    }
    const auto byValue = [](const auto& a, const auto& b) { return a.value < b.value; };
    const auto [lowest, highest] = std::minmax_element(m_items.begin(), m_items.end(), byValue);
    if (m_set.hasAutoStep)
        m_scale = ValueScale::Around(float(lowest->value), float(highest->value));

    CRect client;
    GetClientRect(client);
    const int count = GetChartItemCount();
    m_layout.rowHeight = m_set.rowHeight >= 0 ? m_set.rowHeight
                         : (count + 1) * kUsualRow + kFooter <= client.Height()
                             ? kUsualRow
                             : (client.Height() - kHeader - kFooter) / count;
    m_layout.rowHeight = std::max(m_layout.rowHeight, 0);
    m_layout.gap = m_set.gap >= 0 ? m_set.gap : m_layout.rowHeight / 2;

    if (!m_set.usesNumbers)
        m_layout.nameWidth = std::max(WidestName(dc), titleWidth);
    else if (titleWidth > m_layout.nameWidth)
        m_layout.nameWidth = titleWidth + 10;
    if (m_scale.span > 0)
        m_layout.pixels = std::max(client.Width() - Left() - kRightMargin, 0) / m_scale.span;
}

// The longest name in the context's font, which is larger than the chart's; yet fewer letters can be wider.
int CVertChartWnd::WidestName(CDC& dc)
{
    const auto longest = std::max_element(m_items.begin(), m_items.end(), [](const auto& a, const auto& b) {
        return a.name.GetLength() < b.name.GetLength();
    });
    int width = dc.GetTextExtent(longest->name).cx;
    const Selected font(&dc, &m_font);
    for (CVertChartItemInfo& item : m_items) {
        if (item.nameWidth < 0)
            item.nameWidth = dc.GetTextExtent(item.name).cx;
        width = std::max(width, item.nameWidth + kNameLeft);
    }
    return width;
}

int CVertChartWnd::TickX(int tick) const
{
    return Left() + (m_scale.steps ? int(double(tick) * m_scale.span * m_layout.pixels / m_scale.steps) : 0);
}

CRect CVertChartWnd::NameRect(int row) const
{
    if (row < 0)
        return {kNameLeft, 0, m_layout.nameWidth, kHeader};
    const int top = kHeader + row * m_layout.rowHeight;
    return {kNameLeft, top + m_layout.gap, m_layout.nameWidth, top + m_layout.rowHeight};
}

CRect CVertChartWnd::BarRect(int row) const
{
    CRect rect = NameRect(row);
    const double length = m_layout.pixels * m_scale.Clip(m_items[row].value);
    rect.left = ZeroX() + int(std::min(length, 0.0));
    rect.right = ZeroX() + int(std::max(length, 0.0));
    return rect;
}

// --- painting ---

void CVertChartWnd::OnPaint()
{
    Invalidate(FALSE); // some changes did not show themselves: a part alone would not fit the rest
    CPaintDC paint(this);
    CRect client;
    GetClientRect(client);
    if (m_set.isBuffered)
        Draw(CMemDC(&paint), client);
    else
        Draw(&paint, client);
}

void CVertChartWnd::Draw(CDC* dc, const CRect& client)
{
    const ContextScope scope(dc);
    DrawBack(dc, client);
    dc->SelectObject(&m_font);
    DrawName(dc, -1);
    DrawRuler(dc, client);
    if (!m_items.empty()) {
        if (m_set.gridLines == 2)
            DrawGridLines(dc, client);
        Sort();
        const int rows = m_set.order < -1 || m_set.order > 1 ? 0
                         : m_set.mostRows > 0                ? std::min(m_set.mostRows, GetChartItemCount())
                                                             : GetChartItemCount();
        for (int row = 0; row < rows; ++row) {
            DrawName(dc, row);
            DrawBar(dc, row, client);
        }
        if (m_set.gridLines != 2)
            DrawGridLines(dc, client);
    }
    if (m_set.hasEdge)
        dc->DrawEdge(CRect(client), EDGE_ETCHED, BF_RECT);
}

void CVertChartWnd::DrawBack(CDC* dc, const CRect& client) const
{
    dc->FillSolidRect(client, m_set.hasBackColour ? m_set.backColour : RGB(255, 255, 255));
    if (!m_set.hasRaisedNames)
        return;
    dc->FillSolidRect(CRect(0, 0, m_layout.nameWidth, client.bottom), m_set.fixedBackColour);
    dc->FillSolidRect(CRect(m_layout.nameWidth - 1, 0, client.right, kHeader), m_set.fixedBackColour);
}

void CVertChartWnd::DrawName(CDC* dc, int row) const
{
    CRect rect = NameRect(row);
    if (m_set.hasRaisedNames) {
        const auto edge = [&](int colour, CPoint corner) {
            CPen pen(PS_SOLID, 1, ::GetSysColor(colour));
            const Selected selected(dc, &pen);
            dc->MoveTo(rect.right, rect.top);
            dc->LineTo(corner);
            dc->LineTo(rect.left, rect.bottom);
        };
        edge(COLOR_3DHILIGHT, rect.TopLeft());
        edge(COLOR_3DDKSHADOW, rect.BottomRight());
        rect.DeflateRect(1, 1);
    }
    constexpr UINT kFormat = DT_VCENTER | DT_SINGLELINE | DT_NOCLIP | DT_NOPREFIX;
    dc->SetTextColor(row < 0 ? m_set.titleColour : m_set.nameColour);
    if (row < 0) {
        dc->DrawText(m_set.title, rect, DT_CENTER | kFormat);
        return;
    }
    CString number;
    number.Format("%d    ", row + 1);
    dc->DrawText(m_set.usesNumbers ? number : m_items[row].name, rect, DT_RIGHT | kFormat);
}

// 0 and every so many ticks from there, as there is room. What the title covers is left out; a 0 there makes way.
void CVertChartWnd::DrawTickValues(CDC* dc) const
{
    constexpr int kTop = 2, kAside = 2, kGap = 3;
    const CRect box = NameRect(-1);
    const int title = m_set.hasRaisedNames ? box.right : (box.left + box.right + dc->GetTextExtent(m_set.title).cx) / 2;
    const int last = m_items.empty() ? 0 : m_scale.steps, zero = m_items.empty() ? 0 : m_scale.stepsBelow;
    const auto layOut = [&](int every, auto visit) { // false: two of them touch
        int taken = title;
        for (int tick = zero % every; tick <= last; tick += every) {
            CString text;
            text.Format("%0.2f", m_items.empty() ? 0.0 : m_scale.At(tick));
            const CSize size = dc->GetTextExtent(text);
            int left = TickX(tick) + kAside - (size.cx + 1) / 2;
            if (left < taken + kGap && taken == title) { // nothing stands there yet
                if (tick != zero)
                    continue;
                left = taken + kGap;
            }
            if (left < taken + kGap)
                return false;
            visit(text, CRect(CPoint(left, kTop), size));
            taken = left + size.cx;
        }
        return true;
    };
    int every = 1;
    while (every <= last && !layOut(every, [](const CString&, const CRect&) {}))
        ++every;
    dc->SetTextColor(m_set.rulerColour);
    layOut(every, [&](const CString& text, const CRect& place) { dc->DrawText(text, CRect(place), DT_NOCLIP); });
}

void CVertChartWnd::DrawRuler(CDC* dc, const CRect& client) const
{
    const bool isEmpty = m_items.empty();
    DrawTickValues(dc);
    CPen pen(PS_SOLID, m_set.frameWidth, m_set.frameColour);
    const Selected selected(dc, &pen);
    const int left = Left(), right = isEmpty ? client.right - 20 : TickX(m_scale.steps),
              zero = isEmpty ? left : ZeroX(), bottom = client.bottom - kFooter;
    dc->MoveTo(left, bottom);
    dc->LineTo(left, kHeader);
    dc->LineTo(right, kHeader);
    if (!isEmpty) {
        dc->LineTo(right, bottom);
        dc->LineTo(left, bottom);
    }
    dc->MoveTo(zero, kHeader);
    dc->LineTo(zero, bottom);
}

void CVertChartWnd::DrawGridLines(CDC* dc, const CRect& client) const
{
    constexpr int kTickLength = 4;
    const bool hasTicks = m_set.gridLines == 0;
    CPen pen(hasTicks ? PS_SOLID : PS_DOT, 1, hasTicks ? 0 : m_set.gridColour);
    const Selected selected(dc, &pen);
    for (int tick = hasTicks ? 0 : 1; tick < m_scale.steps + hasTicks; ++tick) {
        dc->MoveTo(TickX(tick), kHeader - kTickLength);
        dc->LineTo(TickX(tick), hasTicks ? kHeader : client.bottom - kFooter);
    }
}

void CVertChartWnd::DrawBar(CDC* dc, int row, const CRect& client) const
{
    constexpr int kLabelGap = 5;
    const CVertChartItemInfo& item = m_items[row];
    const CRect bar = BarRect(row);
    CGradient::DrawGradient(dc, bar, item.colour, item.gradientColour, m_set.gradient);
    if (!item.showValue)
        return;
    CString text;
    text.Format("%0.2f", item.value);
    const CSize size = dc->GetTextExtent(text);
    int x = item.value >= 0 ? bar.right + kLabelGap : bar.left - kLabelGap - size.cx;
    x = std::max(std::min<int>(x, client.right - size.cx), Left() + kLabelGap); // on the bar rather than on a name
    const CPoint at(x, (bar.top + bar.bottom - size.cy) / 2);
    const auto write = [&](COLORREF colour) {
        dc->SetTextColor(colour);
        dc->DrawText(text, CRect(at, size), DT_SINGLELINE | DT_NOCLIP);
    };
    {
        const ContextScope beside(dc);
        dc->ExcludeClipRect(bar);
        write(m_set.valueColour);
    }
    const ContextScope onBar(dc, bar);
    write(IsDark(zam_blend_color(item.colour, item.gradientColour, 128)) ? RGB(255, 255, 255) : 0);
}
