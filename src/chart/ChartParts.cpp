// What a chart owns: axes, series and cursors.
#include "chart/ChartBarSerie.h"
#include "chart/ChartCandlestickSerie.h"
#include "chart/ChartCtrl.h"
#include "chart/ChartDateTimeAxis.h"
#include "chart/ChartFixedLineSerie.h"
#include "chart/ChartGanttSerie.h"
#include "chart/ChartLogarithmicAxis.h"
#include "chart/ChartPointsSerie.h"
#include "chart/ChartStandardAxis.h"
#include "chart/ChartStrapSerie.h"
#include "chart/ChartSurfaceSerie.h"

// --- axes ---

template <class Axis> Axis* CChartCtrl::AttachNewAxis(EAxisPos position)
{
    const auto axis = new Axis;
    AttachCustomAxis(axis, position);
    return axis;
}

CChartStandardAxis* CChartCtrl::CreateStandardAxis(EAxisPos p) { return AttachNewAxis<CChartStandardAxis>(p); }
CChartPercentAxis* CChartCtrl::CreatePercentAxis(EAxisPos p) { return AttachNewAxis<CChartPercentAxis>(p); }
CChartLogarithmicAxis* CChartCtrl::CreateLogarithmicAxis(EAxisPos p) { return AttachNewAxis<CChartLogarithmicAxis>(p); }
CChartDateTimeAxis* CChartCtrl::CreateDateTimeAxis(EAxisPos p) { return AttachNewAxis<CChartDateTimeAxis>(p); }

// Takes ownership of the axis. Another one that stood in this place is deleted at the end, after
// its series and cursors have gone over to the new one.
void CChartCtrl::AttachCustomAxis(CChartAxis* axis, EAxisPos position)
{
    if (!axis)
        return;
    const bool isHorizontal = position == BottomAxis || position == TopAxis;
    for (auto& slot : m_axes)
        if (slot.get() == axis) { // moves
            // This comes before SetHorizontal() below, as ReplaceAxis() asks the axis for its old
            // direction to know which pointer of a series to clear.
            if (axis->IsHorizontal() != isHorizontal)
                ReplaceAxis(axis, nullptr); // nothing can be plotted along it as before
            // Given up without deletion: the same axis goes into its new slot, and two owners
            // would delete it twice.
            slot.release();
        }
    axis->SetParent(this);
    axis->SetSecondary(position == RightAxis || position == TopAxis);
    axis->SetHorizontal(isHorizontal);
    const std::unique_ptr<CChartAxis> before = std::exchange(m_axes[position & 3], std::unique_ptr<CChartAxis>(axis));
    if (before)
        ReplaceAxis(before.get(), axis);
    m_isOutdated = true;
    axis->CreateScrollBar();
}

void CChartCtrl::ReplaceAxis(CChartAxis* before, CChartAxis* now)
{
    // Taking the list out first leaves `before` without series and the loop on a list that no
    // registration changes. With null for `now`, the series have no axis in this direction
    // afterwards.
    for (CChartSerie* serie : std::exchange(before->m_series, {})) {
        (before->IsHorizontal() ? serie->m_horizontalAxis : serie->m_verticalAxis) = now;
        if (now)
            now->RegisterSeries(serie);
    }
    for (const auto& [id, cursor] : m_cursors)
        cursor->OnAxisReplaced(before, now);
}

void CChartCtrl::RemoveAllAxes()
{
    // Moving the axis out empties its slot before series and cursors hear of it; it is deleted as
    // its turn of the loop ends.
    for (auto& slot : m_axes)
        if (const std::unique_ptr<CChartAxis> axis = std::move(slot))
            ReplaceAxis(axis.get(), nullptr);
    RefreshCtrl();
}

void CChartCtrl::UndoPanZoom()
{
    const ChartBatch batch(*this);
    for (const EAxisPos position : {BottomAxis, LeftAxis, TopAxis, RightAxis})
        if (m_axes[position])
            m_axes[position]->UndoZoom();
    RefreshScreenAutoAxes();
}

void CChartCtrl::KeepPanZoom(const std::function<void()>& change)
{
    struct View
    {
        CChartAxis* axis;
        double min, max;
    };
    std::vector<View> zoomed;
    // The ranges are noted before the change, which may move them. It must leave these axes alive,
    // as bare pointers to them are used afterwards.
    for (const auto& axis : m_axes)
        if (axis && axis->IsZoomed())
            zoomed.push_back({axis.get(), axis->m_min, axis->m_max});
    change();
    for (const View& view : zoomed)
        view.axis->SetZoomMinMax(view.min, view.max);
    RefreshCtrl();
}

// --- series ---

template <class Serie> Serie* CChartCtrl::AttachNewSerie(bool secondaryHorizontal, bool secondaryVertical)
{
    // Asked before the series is made: AttachCustomSerie() would refuse it, and nothing would own
    // it.
    if (!HorizontalAxis(secondaryHorizontal) || !VerticalAxis(secondaryVertical))
        return nullptr;
    const auto serie = new Serie(this);
    AttachCustomSerie(serie, secondaryHorizontal, secondaryVertical);
    return serie;
}

CChartPointsSerie* CChartCtrl::CreatePointsSerie(bool h, bool v) { return AttachNewSerie<CChartPointsSerie>(h, v); }
CChartLineSerie* CChartCtrl::CreateLineSerie(bool h, bool v) { return AttachNewSerie<CChartLineSerie>(h, v); }
CChartFixedLineSerie* CChartCtrl::CreateFixedLineSerie(bool h, bool v)
{
    return AttachNewSerie<CChartFixedLineSerie>(h, v);
}
CChartSurfaceSerie* CChartCtrl::CreateSurfaceSerie(bool h, bool v) { return AttachNewSerie<CChartSurfaceSerie>(h, v); }
CChartBarSerie* CChartCtrl::CreateBarSerie(bool h, bool v) { return AttachNewSerie<CChartBarSerie>(h, v); }
CChartCandlestickSerie* CChartCtrl::CreateCandlestickSerie(bool h, bool v)
{
    return AttachNewSerie<CChartCandlestickSerie>(h, v);
}
CChartGanttSerie* CChartCtrl::CreateGanttSerie(bool h, bool v) { return AttachNewSerie<CChartGanttSerie>(h, v); }
CChartStrapSerie* CChartCtrl::CreateStrapSerie(bool h, bool v) { return AttachNewSerie<CChartStrapSerie>(h, v); }

bool CChartCtrl::AttachCustomSerie(CChartSerie* serie, bool secondaryHorizontal, bool secondaryVertical)
{
    constexpr COLORREF kColours[] = {0xAD8564, 0x373A9C, 0x489E82, 0x84556A, 0xB7A45F,
                                     0x2B7ADA, 0x44A4D6, 0xA6758A, 0x7D7D9D, 0x9E897C};
    CChartAxis* const horizontal = HorizontalAxis(secondaryHorizontal);
    CChartAxis* const vertical = VerticalAxis(secondaryVertical);
    // A refused series stays with the caller; an accepted one belongs to the chart.
    if (!serie || !horizontal || !vertical)
        return false;
    // Owns a series that is new here until m_series takes it. One whose id is already known has
    // its owner and just changes its axes.
    std::unique_ptr<CChartSerie> coming(m_series.contains(serie->GetSerieId()) ? nullptr : serie);
    for (CChartAxis* axis : {vertical, horizontal}) // no memory is needed once the series names its axes
        axis->m_series.reserve(axis->m_series.size() + 1);
    const ChartBatch batch(*this);
    serie->SetPlottingRect(m_plot);
    // The number of series already there picks the colour, so the eleventh gets the first colour
    // again. A series that moves is coloured anew too.
    serie->SetColor(kColours[m_series.size() % std::size(kColours)]);
    // The axes it leaves work out their range without it before the new ones are named.
    for (CChartAxis* axis : {serie->m_verticalAxis, serie->m_horizontalAxis}) // it may move
        if (axis) {
            axis->UnregisterSeries(serie);
            axis->RefreshAutoAxis();
        }
    serie->m_verticalAxis = vertical;
    serie->m_horizontalAxis = horizontal;
    if (coming)
        m_series[serie->GetSerieId()] = std::move(coming);
    // Both axes know the series before either works out its range.
    for (CChartAxis* axis : {vertical, horizontal})
        axis->RegisterSeries(serie);
    for (CChartAxis* axis : {horizontal, vertical}) // which may follow what the first one shows
        axis->RefreshAutoAxis();
    RefreshCtrl();
    return true;
}

CChartSerie* CChartCtrl::GetSerie(unsigned id) const
{
    const auto serie = m_series.find(id);
    return serie == m_series.end() ? nullptr : serie->second.get();
}

void CChartCtrl::RemoveSerie(unsigned id)
{
    const auto found = m_series.find(id);
    if (found == m_series.end())
        return;
    // The walk of GetNextSerie() steps past the series, because erasing it would leave the
    // iterator invalid.
    if (m_nextSerie == found)
        ++m_nextSerie;
    std::unique_ptr<CChartSerie> serie = std::move(found->second);
    m_series.erase(found);
    const ChartBatch batch(*this);
    // Noted while the series can still name them. It is deleted before they work out their range
    // again, so that its points no longer count.
    CChartAxis* const axes[] = {serie->m_horizontalAxis, serie->m_verticalAxis};
    for (const auto& axis : m_axes)
        if (axis && axis->GetActiveSeries() == serie.get())
            axis->SetActiveSeriesNull();
    serie.reset(); // leaves its axes
    for (CChartAxis* axis : axes)
        if (axis)
            axis->RefreshAutoAxis();
    RefreshCtrl();
}

void CChartCtrl::RemoveAllSeries()
{
    m_series.clear();
    // Clearing made the old iterator invalid.
    m_nextSerie = m_series.end();
    for (const auto& axis : m_axes)
        if (axis)
            axis->SetActiveSeriesNull();
    RefreshCtrl();
}

CChartSerie* CChartCtrl::GetNextSerie()
{
    // Each call steps on by one; at the end it answers null and stays there.
    return m_nextSerie == m_series.end() ? nullptr : (m_nextSerie++)->second.get();
}

CChartSerie* CChartCtrl::GetLastSerie()
{
    // Goes on from where GetNextSerie() stands and uses the walk up: the answer is null if that
    // was already at the end, and GetNextSerie() answers null afterwards.
    CChartSerie* last = nullptr;
    while (CChartSerie* serie = GetNextSerie())
        last = serie;
    return last;
}

// --- cursors ---

void CChartCtrl::AttachCustomCursor(CChartCursor* cursor)
{
    if (!cursor)
        return;
    // Attaching the same cursor again must not reset its place, which would delete it. Another
    // cursor with the same id is deleted and replaced.
    if (auto& place = m_cursors[cursor->GetCursorId()]; place.get() != cursor)
        place.reset(cursor);
    CursorsChanged();
}

void CChartCtrl::RemoveCursor(unsigned id)
{
    if (m_cursors.erase(id))
        CursorsChanged();
}

void CChartCtrl::RemoveAllCursor()
{
    m_cursors.clear();
    RefreshCtrl();
}
