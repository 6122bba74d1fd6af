#include "diagrams/Histogram.h"

#include "drawing/Gradient.h"
#include "drawing/MemDC.h"
#include "drawing/Selected.h"
#include "windows/WindowClass.h"

static constexpr char kClassName[] = "ZAMHistogram";
static constexpr int kLeft = 60, kTop = 25, kRight = 5, kBottom = 20; // around the plot
static constexpr int kTick = 5;                                       // a tick of the ruler is so long
static constexpr int kSecondTitle = 200;                              // what the selected item's begins at

BEGIN_MESSAGE_MAP(ZAMHistogram, CWnd)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_SIZE()
    ON_WM_ERASEBKGND()
    ON_WM_PAINT()
    ON_WM_LBUTTONDOWN()
END_MESSAGE_MAP()

ZAMHistogram::ZAMHistogram()
{
    RegisterControlClass(kClassName, CS_GLOBALCLASS, IDC_ARROW, static_cast<HBRUSH>(GetStockObject(NULL_BRUSH)));
}

BOOL ZAMHistogram::Create(CWnd* parent, const RECT& rect, DWORD style, UINT id)
{
    return CWnd::Create(kClassName, "", style, rect, parent, id);
}

void ZAMHistogram::PreSubclassWindow()
{
    if (GetStyle() & WS_BORDER)
        ModifyStyleEx(0, WS_EX_CLIENTEDGE);
    CWnd::PreSubclassWindow();
}

int ZAMHistogram::OnCreate(LPCREATESTRUCT create)
{
    if (CWnd::OnCreate(create) == -1)
        return -1;
    m_titleFont.CreateFont(15, 0, 0, 0, FW_BOLD, 0, 0, 0, DEFAULT_CHARSET, 0, 0, 0, 0, "Arial");
    m_numberFont.CreateFont(14, 0, 0, 0, FW_NORMAL, 0, 0, 0, DEFAULT_CHARSET, 0, 0, 0, 0, "Arial");
    return 0;
}

void ZAMHistogram::OnDestroy()
{
    CWnd::OnDestroy();
    m_titleFont.DeleteObject();
    m_numberFont.DeleteObject();
}

void ZAMHistogram::OnSize(UINT type, int width, int height)
{
    CWnd::OnSize(type, width, height);
    Invalidate();
}

// --- items ---

int ZAMHistogram::AddItem(const HistogramItem& item)
{
    if (Count() >= kMostItems)
        return -1;
    const double value = std::isfinite(item.value) ? item.value : 0; // no column could stand for it
    m_maximum = m_items.empty() ? value : std::max(m_maximum, value);
    m_minimum = m_items.empty() ? value : std::min(m_minimum, value);
    m_items.push_back({item.name, value});
    return Count() - 1;
}

void ZAMHistogram::DeleteItem(int item)
{
    if (item >= 0 && item < Count())
        m_items.erase(m_items.begin() + item);
}

void ZAMHistogram::Clear()
{
    m_items.clear();
    m_maximum = m_minimum = 0;
    m_selected = -1;
    m_pitch = 0;
}

bool ZAMHistogram::SetSelect(int item)
{
    if (item < 0 || item >= Count())
        return false;
    m_selected = item;
    return true;
}

void ZAMHistogram::SetScale(double scale)
{
    if (scale != 0 && std::isfinite(scale))
        m_scale = scale;
}

void ZAMHistogram::SetDecimalBit(int decimals)
{
    if (decimals >= 0 && decimals <= 6)
        m_decimals = decimals;
}

void ZAMHistogram::OnLButtonDown(UINT, CPoint point)
{
    const CRect plot = GetHistogramRect();
    if (m_items.empty() || !plot.PtInRect(point))
        return;
    const int across = point.x - plot.left;
    const int column = m_pitch > 0 ? across / m_pitch : int(double(across) / plot.Width() * Count());
    if (!SetSelect(Count() - 1 - column))
        return;
    if (m_listener)
        ::PostMessage(m_listener, m_message, WPARAM(m_selected), 0);
    Invalidate();
}

// --- geometry ---

CRect ZAMHistogram::GetHistogramRect() const
{
    CRect client;
    GetClientRect(client);
    return {kLeft, kTop, client.right - kRight, client.bottom - kBottom};
}

ZAMHistogram::Spacing ZAMHistogram::FindSpacing(const CRect& plot) const
{
    constexpr int kWidest = 61, kWideGap = 6;
    if (m_items.empty() || plot.Width() <= Count())
        return {};
    Spacing spacing {plot.Width() / Count(), 1};
    if (spacing.width > kWidest)
        spacing = {kWidest, kWideGap};
    if (spacing.width > spacing.gap)
        spacing.width -= spacing.gap;
    else
        spacing.gap = 0;
    return spacing;
}

// How far a value reaches along a length; where all values are alike, all the way.
static int reach(double value, double whole, int length) { return whole != 0 ? int(value / whole * length) : length; }

// With values below 0 the ruler has 0 on it, at its top when there are no others.
int ZAMHistogram::ZeroY(const CRect& plot) const
{
    const double above = std::max(m_maximum, 0.0);
    return m_minimum < 0 ? plot.top + reach(above, above - m_minimum, plot.Height()) : plot.bottom;
}

CRect ZAMHistogram::ColumnRect(int item, const CRect& plot, const Spacing& spacing) const
{
    const int place = Count() - 1 - item, zero = ZeroY(plot);
    CRect rect(plot.left + place * spacing.Pitch() + spacing.gap, zero, 0, zero);
    if (!spacing.width)
        rect.left = plot.left + int(double(place) * plot.Width() / Count());
    rect.right = rect.left + std::max(spacing.width, 1);

    const double value = m_items[item].value, base = m_isBaseZero ? 0 : std::max(m_minimum, 0.0);
    if (value > 0)
        rect.top -= reach(value - base, m_maximum - base, zero - plot.top);
    else if (value < 0)
        rect.bottom += reach(value, m_minimum, plot.bottom - zero);
    return rect;
}

CString ZAMHistogram::Number(double value, int decimals)
{
    CString text;
    text.Format("%0.*f", decimals, value);
    return text;
}

// What is too long for the room beside the plot loses decimals, then counts in ten thousands or hundred millions.
ZAMHistogram::RulerForm ZAMHistogram::FindRulerForm(CDC* dc) const
{
    constexpr RulerForm kUnits[] = {{1, "", 0}, {1e4, "万", 2}, {1e8, "亿", 2}};
    RulerForm form {};
    const auto fits = [&](double value) { return dc->GetTextExtent(RulerFigure(value, form)).cx <= kLeft - kTick; };
    for (const RulerForm& unit : kUnits)
        for (int decimals = std::max(unit.decimals, m_decimals); decimals >= 0; --decimals) {
            form = {unit.unit, unit.name, decimals};
            if (fits(m_maximum) && fits(m_minimum))
                return form;
        }
    return form;
}

CString ZAMHistogram::RulerFigure(double value, const RulerForm& form) const
{
    return Number(value / m_scale / form.unit, form.decimals) + form.name;
}

// --- painting ---

void ZAMHistogram::OnPaint()
{
    Invalidate(FALSE); // no change has shown itself: a part alone would not fit the rest
    CPaintDC paint(this);
    CMemDC dc(&paint);
    CRect client;
    GetClientRect(client);
    const CRect plot = GetHistogramRect();
    const Spacing spacing = FindSpacing(plot);
    m_pitch = spacing.Pitch();

    const ContextScope scope(&dc);
    dc.FillSolidRect(client, m_back);
    DrawAxes(&dc, client);
    DrawTitle(&dc, HasSelection() ? CRect(0, 0, kSecondTitle - 5, kTop) : client, m_title);
    if (!m_items.empty()) {
        DrawRuler(&dc, plot);
        DrawItems(&dc, plot, spacing);
        DrawNames(&dc, plot, spacing);
        DrawSelection(&dc, plot, spacing);
    }
}

void ZAMHistogram::DrawAxes(CDC* dc, const CRect& client)
{
    CPen pen(PS_SOLID, 1, m_axes);
    const Selected line(dc, &pen), font(dc, &m_numberFont);
    dc->MoveTo(kLeft, kTop - 2);
    dc->LineTo(kLeft, client.bottom - 15);
    dc->MoveTo(kLeft, client.bottom - kBottom);
    dc->LineTo(client.right - kRight, client.bottom - kBottom);

    CString scale;
    if (m_scale >= 1)
        scale.Format("(1:%.0f)", std::floor(m_scale));
    else if (m_scale > 0)
        scale.Format("(%.0f:1)", std::floor(1 / m_scale));
    dc->SetTextColor(m_axes);
    dc->DrawText(scale, CRect(client), DT_LEFT | DT_BOTTOM | DT_SINGLELINE | DT_NOPREFIX);
}

void ZAMHistogram::DrawRuler(CDC* dc, const CRect& plot) const
{
    CPen pen(PS_SOLID, 1, m_axes);
    const Selected line(dc, &pen), font(dc, &m_numberFont);
    dc->SetTextColor(m_axes);
    const RulerForm form = FindRulerForm(dc);
    if (m_minimum < 0) {
        const int zero = ZeroY(plot);
        if (m_maximum > 0)
            DrawTick(dc, plot, plot.top, RulerFigure(m_maximum, form));
        DrawTick(dc, plot, zero, "0");
        DrawTick(dc, plot, plot.bottom, RulerFigure(m_minimum, form));
        dc->MoveTo(plot.right, zero);
        dc->LineTo(plot.left, zero);
        return;
    }
    const double base = m_isBaseZero ? 0 : m_minimum;
    for (int third = 0; third <= 3; ++third) {
        const double value = base + (m_maximum - base) * (3 - third) / 3;
        DrawTick(dc, plot, plot.top + third * plot.Height() / 3,
                 third == 3 && m_isBaseZero ? CString("0") : RulerFigure(value, form));
    }
}

void ZAMHistogram::DrawTick(CDC* dc, const CRect& plot, int y, const CString& text) const
{
    dc->MoveTo(plot.left, y);
    dc->LineTo(plot.left - kTick, y);
    dc->DrawText(text, CRect(0, y - 10, plot.left - kTick, y + 10),
                 DT_RIGHT | DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX | DT_END_ELLIPSIS);
}

void ZAMHistogram::DrawItems(CDC* dc, const CRect& plot, const Spacing& spacing) const
{
    constexpr int kRadius = 2; // of a line's points
    CPoint last;
    for (int item = Count() - 1; item >= 0; --item) {
        const CRect rect = ColumnRect(item, plot, spacing);
        const bool isAbove = m_items[item].value > 0;
        const Colours& colours = isAbove ? m_positive : m_negative;
        if (m_type == Columns) {
            DrawColumn(dc, rect, colours);
            continue;
        }
        const CPoint point(rect.left + rect.Width() / 2, isAbove ? rect.top : rect.bottom);
        CPen pen(PS_SOLID, 1, colours.edge);
        CBrush brush(colours.edge);
        const Selected line(dc, &pen), fill(dc, &brush);
        if (item < Count() - 1) {
            dc->MoveTo(last);
            dc->LineTo(point);
        }
        dc->Ellipse(point.x - kRadius, point.y - kRadius, point.x + kRadius, point.y + kRadius);
        last = point;
    }
}

// Under its column, and within the window.
CRect ZAMHistogram::NameRect(int item, const CRect& plot, const Spacing& spacing, int room) const
{
    const CRect column = ColumnRect(item, plot, spacing);
    const int width = std::max<int>(column.Width(), room);
    const int left = std::min<int>(column.left - (width - column.Width()) / 2, plot.right + kRight - width);
    return {left, plot.bottom + 6, left + width, plot.bottom + 22};
}

// As many as have room for the widest: of a code that is cut off, the rest reads like another one.
void ZAMHistogram::DrawNames(CDC* dc, const CRect& plot, const Spacing& spacing) const
{
    constexpr int kLeast = 30, kBetween = 4;
    if (!m_showsNames || !spacing.width)
        return;
    int room = kLeast;
    for (const HistogramItem& item : m_items)
        room = std::max(room, TextWidth(dc, item.name) + kBetween);
    int each = 1;
    while (each < Count() && NameRect(each, plot, spacing, room).right > NameRect(0, plot, spacing, room).left)
        ++each;
    for (int item = 0; item < Count(); item += each)
        DrawNumber(dc, NameRect(item, plot, spacing, room), m_items[item].name);
}

void ZAMHistogram::DrawSelection(CDC* dc, const CRect& plot, const Spacing& spacing) const
{
    constexpr int kHeight = 16, kNear = 2, kUnderTitle = 11; // of the number
    constexpr COLORREF kTriangle = RGB(0, 0, 127);
    if (!HasSelection())
        return;
    const HistogramItem& item = m_items[m_selected];
    const CRect column = ColumnRect(m_selected, plot, spacing);
    if (m_type == Columns)
        DrawColumn(dc, column, m_selectedColours);

    const int middle = column.left + column.Width() / 2;
    const POINT triangle[] = {{middle, plot.bottom}, {middle - 4, plot.bottom + 5}, {middle + 4, plot.bottom + 5}};
    {
        CBrush brush(kTriangle);
        CPen pen(PS_SOLID, 1, kTriangle);
        const Selected fill(dc, &brush), line(dc, &pen);
        dc->Polygon(triangle, 3);
    }

    // Its number stands at its end, or above it when the names are there.
    const CString text = Number(item.value, m_decimals);
    const bool isBelow = item.value < 0 && column.bottom + kNear + kHeight <= plot.bottom;
    const int top = isBelow ? column.bottom + kNear : std::max<int>(column.top - kNear - kHeight, kUnderTitle);
    const int width = TextWidth(dc, text);
    const int left = std::max<int>(std::min<int>(middle - width / 2, plot.right + kRight - width), plot.left + kNear);
    DrawNumber(dc, CRect(left, top, left + width, top + kHeight), text);
    DrawTitle(dc, CRect(kSecondTitle, 0, plot.right, kTop),
              item.value != 0 ? item.name + " (" + text + ")" : item.name);
}

void ZAMHistogram::DrawTitle(CDC* dc, CRect rect, const CString& text) const
{
    const Selected font(dc, &m_titleFont);
    dc->SetTextColor(m_titleColour);
    dc->DrawText(text, rect, DT_SINGLELINE | DT_NOPREFIX | DT_END_ELLIPSIS);
}

int ZAMHistogram::TextWidth(CDC* dc, const CString& text) const
{
    const Selected font(dc, &m_numberFont);
    return dc->GetTextExtent(text).cx;
}

void ZAMHistogram::DrawNumber(CDC* dc, CRect rect, const CString& text) const
{
    const Selected font(dc, &m_numberFont);
    dc->SetTextColor(m_number);
    dc->DrawText(text, rect, DT_CENTER | DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX);
}

void ZAMHistogram::DrawColumn(CDC* dc, const CRect& rect, const Colours& colours)
{
    if (rect.Width() < 2)
        dc->FillSolidRect(rect, colours.edge);
    else
        CGradient::DrawGradient(dc, rect, colours.edge, colours.middle, GRADIENT_MIRROR_HORIZONTAL);
}
