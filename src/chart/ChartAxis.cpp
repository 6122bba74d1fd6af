// Which values an axis shows, and where.
#include "chart/ChartCtrl.h"
#include "chart/ChartPointStore.h"
#include "chart/ChartSerie.h"

// GDI counts escapement in tenths of a degree, so the default slope of -20 becomes -200.
CChartAxis::CChartAxis() { m_slantedFont.SetEscapement(m_slope * 10); }

CChartAxis::~CChartAxis()
{
    // A series may outlive its axis; pointers to this one are cleared, those to another axis stay.
    for (CChartSerie* serie : m_series) {
        if (serie->m_horizontalAxis == this)
            serie->m_horizontalAxis = nullptr;
        if (serie->m_verticalAxis == this)
            serie->m_verticalAxis = nullptr;
    }
}

// --- range ---

void CChartAxis::SetMinMax(double min, double max)
{
    // Testing the difference turns away NaN and infinite ends, and finite ends too far apart as
    // well: -1e308 to 1e308 overflows to infinity.
    if (!std::isfinite(max - min))
        return;
    m_fitted.reset();
    ShowRange(min, max);
}

void CChartAxis::ShowRange(double min, double max)
{
    m_min = m_unzoomedMin = min;
    m_max = m_unzoomedMax = max;
    RefreshScrollBar();
    Refresh();
}

void CChartAxis::SetAutomaticMode(EAxisAutoModes mode)
{
    const bool hadRange = m_min || m_max;
    m_autoMode = mode;
    m_fitted.reset();
    // With all four at 0 the axis no longer counts as zoomed, so RefreshAutoAxis cannot keep the
    // former range.
    if (mode != AutoOff)
        m_min = m_max = m_unzoomedMin = m_unzoomedMax = 0;
    RefreshAutoAxis();
    if (hadRange && !m_min && !m_max) // no series gave another one
        Refresh();
}

bool CChartAxis::RefreshAutoAxis(KeepZoom keep)
{
    RefreshScrollBar();
    double min = 0, max = 0;
    if (!FindRange(min, max) || !std::isfinite(max - min))
        return false;
    // A kept zoom changes only the range it returns to. In AutoFull, zoomed to 2 to 4 out of 0 to
    // 10, a new point at 12 leaves 2 to 4 in view and makes the way back 0 to 12.
    const bool isKept = IsZoomed() && min != max && m_autoMode != AutoScreen && keep != KeepZoom::Never
                        && (keep == KeepZoom::Always || IsZoomUseful());
    if (isKept) {
        m_unzoomedMin = min; // where the way back leads
        m_unzoomedMax = max;
    } else if (min != m_min || max != m_max) {
        ShowRange(min, max);
    }
    return false;
}

bool CChartAxis::FindRange(double& min, double& max)
{
    if (m_fitted)
        return FindFit(min, max);
    if (m_autoMode == AutoFull)
        GetSeriesMinMax(min, max);
    else if (m_autoMode == AutoScreen)
        GetSeriesScreenMinMax(min, max);
    return m_autoMode != AutoOff;
}

bool CChartAxis::RefreshScreenAutoAxis()
{
    RefreshScrollBar();
    return m_autoMode == AutoScreen && RefreshAutoAxis();
}

// The first series that shows sets the range, and all widen it: when it is empty, the range keeps 0 at one end.
template <class Bounds>
static void Unite(const std::vector<CChartSerie*>& series, Bounds boundsOf, double& min, double& max)
{
    min = max = 0;
    const auto first = std::find_if(series.begin(), series.end(), std::mem_fn(&CChartSerie::IsVisible));
    if (first == series.end())
        return;
    boundsOf(*first, min, max);
    // These carry over from one series to the next, so one that writes neither repeats bounds
    // already counted and widens nothing.
    double low = min, high = max;
    for (auto serie = first; serie != series.end(); ++serie) {
        boundsOf(*serie, low, high);
        min = std::min(min, low);
        max = std::max(max, high);
    }
}

void CChartAxis::GetSeriesMinMax(double& min, double& max) const
{
    const auto bounds = m_horizontal ? &CChartSerie::GetSerieXMinMax : &CChartSerie::GetSerieYMinMax;
    Unite(m_series, std::mem_fn(bounds), min, max);
}

void CChartAxis::GetSeriesScreenMinMax(double& min, double& max) const
{
    const auto bounds = m_horizontal ? &CChartSerie::GetSerieXScreenMinMax : &CChartSerie::GetSerieYScreenMinMax;
    std::vector<CChartSerie*> inView;
    std::copy_if(m_series.begin(), m_series.end(), std::back_inserter(inView), std::mem_fn(&CChartSerie::IsInView));
    Unite(inView.empty() ? m_series : inView, std::mem_fn(bounds), min, max); // the nearest points when there are none
}

// It shows a series, or may do so again when the person who is just moving it has done.
bool CChartAxis::IsZoomUseful() const
{
    if (m_parent && m_parent->m_mouse == CChartCtrl::Mouse::Pans)
        return true;
    const auto [low, high] = std::minmax(m_min, m_max);
    return std::any_of(m_series.begin(), m_series.end(),
                       [&](const CChartSerie* serie) { return serie->IsWithin(m_horizontal, low, high); });
}

// --- fitted to its series ---

void CChartAxis::FitToSeries()
{
    if (m_parent)
        m_parent->CatchUp(); // its ticks go by its length
    m_autoMode = AutoOff;
    // NaN equals nothing, itself included, so FindFit's comparison with the former bounds fails
    // the first time and a range is worked out.
    m_fitted.emplace(NAN, NAN); // to others than there are
    RefreshAutoAxis(KeepZoom::Never);
}

bool CChartAxis::FindFit(double& min, double& max)
{
    ChartBounds bounds;
    for (const CChartSerie* serie : m_series)
        if (double low, high; m_horizontal ? serie->GetSerieXMinMax(low, high) : serie->GetSerieYMinMax(low, high))
            bounds.Widen(low, high);
    bounds.Get(min, max);
    const std::pair before = std::exchange(*m_fitted, {min, max});
    if (before == *m_fitted)
        return false;
    if (min == max)
        return true;
    // The tick distance depends on the range, so the bare bounds are put in to measure it and
    // taken out again: RefreshAutoAxis compares with the old range to notice a change. Bounds of 0
    // to 10 with ticks 2 apart give -1 to 11.
    const double from = std::exchange(m_min, min), to = std::exchange(m_max, max);
    Recalculate();
    const double spare = TicksApart() / 2;
    m_min = from;
    m_max = to;
    min -= spare;
    max += spare;
    return true;
}

void CChartAxis::SetInverted(bool inverted)
{
    m_inverted = inverted;
    RefreshScrollBar();
    Refresh();
}

// --- values and pixels ---

int CChartAxis::Near(double number)
{
    // Converting NaN or a number beyond int is undefined; this limit fits and leaves room to add
    // pixel positions.
    constexpr double kFar = 1 << 26;
    return std::isnan(number) ? 0 : static_cast<int>(std::clamp(number, -kFar, kFar));
}

double CChartAxis::RoundStep(double least)
{
    // The power of ten at or below `least`, which must be above 0. For 0.03 it is 0.01, and 5
    // times that is the first to suffice: 0.05. For 7 none does, so the result is 10.
    const double base = std::pow(10, std::floor(std::log10(least)));
    for (const int times : {1, 2, 5})
        if (times * base >= least)
            return times * base;
    return 10 * base;
}

int CChartAxis::DecimalsOfStep(double step)
{
    constexpr double kBeyond = 1 + 1e-9; // a power of ten may be a hair less
    // A step of 0.05 has a logarithm of about -1.3, rounded down to -2: two decimals. For 20 the
    // result would be -1, raised to 0.
    return std::max(0, -static_cast<int>(std::floor(std::log10(step * kBeyond))));
}

bool CChartAxis::IsMultiple(double value, double step)
{
    // Division is inexact: 0.3 / 0.1 comes out just below 3 and must still count.
    const double steps = value / step;
    return std::abs(steps - std::round(steps)) < 1e-6;
}

constexpr double kRounding = 1e-6; // calculation may end just below a whole pixel or step

long CChartAxis::PixelAt(double offset) const
{
    // An offset of 41.9999999 thus gives 42. The conversion cuts towards zero, so -2.5 first
    // becomes -2 and is then lowered to -3. Screen rows count downwards, hence the opposite signs
    // for a vertical axis.
    const double exact = offset + kRounding;
    int pixels = Near(exact);
    pixels -= pixels > exact; // downwards, also below 0
    if (m_horizontal)
        return m_inverted ? m_end - pixels : m_start + pixels;
    return m_inverted ? m_end + pixels : m_start - pixels;
}

double CChartAxis::OffsetOf(long pixel) const
{
    if (m_horizontal)
        return static_cast<double>(m_inverted ? m_end - pixel : pixel - m_start);
    return static_cast<double>(m_inverted ? pixel - m_end : m_start - pixel);
}

void CChartAxis::DrawDue() const
{
    if (m_parent)
        m_parent->DrawDue();
}

long CChartAxis::ValueToScreen(double value) const
{
    DrawDue();
    // An empty range goes to the standard way even when discrete, as that one avoids dividing by
    // zero.
    return m_discrete && m_max != m_min ? ValueToScreenDiscrete(value) : ValueToScreenStandard(value);
}

long CChartAxis::ValueToScreenStandard(double value) const
{
    if (m_max == m_min) // in the middle
        return m_horizontal ? m_start + GetAxisLenght() / 2 : m_start - GetAxisLenght() / 2;
    return PixelAt(GetAxisLenght() * (value - m_min) / (m_max - m_min));
}

double CChartAxis::ScreenToValue(long pixel) const
{
    DrawDue();
    if (m_max == m_min || !GetAxisLenght())
        return m_min;
    return m_min + OffsetOf(pixel) / GetAxisLenght() * (m_max - m_min);
}

double CChartAxis::GetTickIncrement()
{
    if (m_parent)
        m_parent->CatchUp();
    return TicksApart();
}

double CChartAxis::TicksApart() const
{
    const double first = GetFirstTickValue();
    // Starting at the first tick makes the distance 0 if GetNextTickValue finds none and leaves
    // this alone.
    double next = first;
    GetNextTickValue(first, next);
    return next - first;
}

// --- zooming, panning and scrolling ---

void CChartAxis::SetZoomMinMax(double min, double max)
{
    if (!m_panZoomEnabled || m_max == m_min)
        return;
    const double least = std::min(m_zoomLimit, m_max - m_min); // a range that is smaller already stays as it is
    m_min = min;
    // The lower end holds and the upper one gives way: with a limit of 0.001, asking for 5 to
    // 5.0002 shows 5 to 5.001.
    m_max = max - min < least ? min + least : max;
    RefreshScrollBar();
}

void CChartAxis::PanAxis(long fromPixel, long toPixel)
{
    // Both values are read before the range moves. Dragging 30 to where 20 was shifts the range up
    // by 10, its width unchanged.
    const double shift = ScreenToValue(fromPixel) - ScreenToValue(toPixel);
    SetZoomMinMax(m_min + shift, m_max + shift);
}

constexpr int kStepsShown = 10; // the visible range, in steps of the scroll bar

void CChartAxis::GetScrollbarSteps(int& steps, int& current) const
{
    double min, max;
    GetSeriesMinMax(min, max);
    steps = current = 1;
    if (m_max == m_min || max == min)
        return;
    // With series from 0 to 100 and 20 to 40 in view, a step is 2, so there are 50 steps and the
    // current one is 10.
    const double step = (m_max - m_min) / kStepsShown;
    steps = Near(std::ceil((max - min) / step));
    current = Near(std::trunc(steps * (m_min - min) / (max - min) + kRounding));
}

void CChartAxis::SetAxisToScrollStep(int previous, int current, bool inverted)
{
    // With 20 to 40 in view, going from step 10 to 13 moves the range by 6, to 26 to 46.
    const double by = (inverted ? previous - current : current - previous) * (m_max - m_min) / kStepsShown;
    SetZoomMinMax(m_min + by, m_max + by);
    m_parent->RefreshScreenAutoAxes();
}

// --- scroll bar ---

void CChartAxis::CreateScrollBar()
{
    m_scrollBar.reset(new CChartScrollBar(this));
    m_scrollBar->CreateScrollBar(m_parent->GetPlottingRect());
}

void CChartAxis::ReopenScrollBar()
{
    // An open window is left alone. Otherwise the same object opens a new one, which takes over
    // the enabled setting it kept.
    if (!m_scrollBar || m_scrollBar->m_hWnd)
        return;
    m_scrollBar->CreateScrollBar(m_parent->GetPlottingRect());
    EnableScrollBar(ScrollBarEnabled());
}

void CChartAxis::EnableScrollBar(bool enable)
{
    if (!m_scrollBar)
        return;
    // This must come first, since UpdateScrollBarPos does nothing for a disabled bar; it is placed
    // before it shows.
    m_scrollBar->SetEnabled(enable);
    UpdateScrollBarPos();
    m_scrollBar->ShowWindow(enable ? SW_SHOW : SW_HIDE);
}

void CChartAxis::SetAutoHideScrollBar(bool hide)
{
    if (m_scrollBar)
        m_scrollBar->SetAutoHide(hide);
}

void CChartAxis::RefreshScrollBar()
{
    if (m_scrollBar)
        m_scrollBar->Refresh();
}

// Inside the plot, at the axis's side, as thick as it is.
void CChartAxis::UpdateScrollBarPos()
{
    if (!ScrollBarEnabled() || !m_scrollBar->m_hWnd)
        return;
    CRect bar;
    m_scrollBar->GetWindowRect(bar);
    CRect place = m_parent->GetPlottingRect();
    place.DeflateRect(1, 1, 0, 0);
    const bool atStart = GetPosition() == 0;
    // One edge moves to leave the bar's thickness: from 11 to 210 with a height of 17, the bar
    // takes 11 to 28 at the top or 193 to 210 at the bottom.
    if (m_horizontal)
        (atStart ? place.bottom : place.top) = atStart ? place.top + bar.Height() : place.bottom - bar.Height();
    else
        (atStart ? place.right : place.left) = atStart ? place.left + bar.Width() : place.right - bar.Width();
    m_scrollBar->MoveWindow(place);
}

// --- parent and series ---

void CChartAxis::SetParent(CChartCtrl* parent) { m_parent = m_label.m_parent = m_grid.m_parent = parent; }

void CChartAxis::SetHorizontal(bool horizontal)
{
    m_horizontal = m_grid.m_horizontal = horizontal;
    m_label.SetHorizontal(horizontal);
}

void CChartAxis::RegisterSeries(CChartSerie* serie)
{
    // Registering a series again neither doubles it nor changes the order.
    if (std::find(m_series.begin(), m_series.end(), serie) == m_series.end())
        m_series.push_back(serie);
}

void CChartAxis::UnregisterSeries(CChartSerie* serie) { std::erase(m_series, serie); }

bool CChartAxis::SetActiveSeries(CChartSerie* serie)
{
    const bool fits = serie && serie->GetSencondHorizontalAxis() == m_secondary;
    Keep(m_activeSeries, fits ? serie : nullptr);
    return fits;
}

void CChartAxis::SetActiveSeriesNull()
{
    Keep(m_activeSeries, nullptr);
    m_customTicks = false;
}
