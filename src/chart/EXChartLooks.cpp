// How the series of a chart with tools look together: one style for all, colours, labels of values, and the axes
// around what shows.
#include "chart/EXChartCtrl.h"

#include "chart/ChartBarSerie.h"
#include "chart/ChartFixedLineSerie.h"
#include "chart/ChartLabel.h"
#include "chart/ChartPointsSerie.h"
#include "chart/ChartSurfaceSerie.h"
#include "drawing/ColorBlend.h"

// --- one style for all ---

void CEXChartCtrl::SetStyle(Style style)
{
    // ShowAs exchanges the series and fits axes anew, so it runs inside KeepPanZoom to hold on to
    // the stretch that the person is looking at.
    if (style != m_style)
        m_chart->KeepPanZoom([=, this] { ShowAs(style); });
    else if (m_labelled) // the button of a style releases those of the labels
        HideLabels();
}

void CEXChartCtrl::ShowAs(Style style)
{
    // Labels are found through the entries, so they are hidden while the old substitutes are still
    // known. The new style is stored before MakeSubstitute and CalcBarWidth, which both read it.
    HideLabels();
    RemoveSubstitutes();
    m_style = style;
    for (const Entry& entry : m_entries)
        if (CChartXYSerie* serie = Registered(entry))
            serie->SetVisible(false);
    if (style != Own) {
        // No series is visible yet, so this counts no bars: 10 points in a window 1120 wide give
        // 1000 / 10 = 100, cut to 46. The new bars get that width, and FitBars below knows them by
        // it and sets the final one, such as 20 for four visible series.
        m_barWidth = CalcBarWidth();
        for (Entry& entry : m_entries)
            MakeSubstitute(entry);
    }
    for (size_t item = 0; item < m_entries.size(); ++item)
        if (CChartXYSerie* shown = Shown(m_entries[item]))
            shown->SetVisible(m_list->IsItemSelect(static_cast<int>(item)));
    // These three look at visible series, so they come after the ticks of the list have been
    // applied.
    FitBars();
    ApplyPalette();
    FitAxes(false);
}

// Now that other series show: those that were fitted to them, and automatic ones that found none before.
void CEXChartCtrl::FitAxes(bool allVertical)
{
    for (int position = CChartCtrl::LeftAxis; position <= CChartCtrl::TopAxis; ++position) {
        CChartAxis* axis = m_chart->GetAxis(static_cast<CChartCtrl::EAxisPos>(position));
        if (!axis)
            continue;
        double min, max;
        axis->GetMinMax(min, max);
        // An axis that is neither fitted nor asked for is left alone, unless it is automatic and
        // its range is empty. Setting the mode that it already has makes it look for series again.
        if (axis->IsFittedToSeries() || (allVertical && !axis->IsHorizontal()))
            axis->FitToSeries();
        else if (min == max && axis->IsAutomatic())
            axis->SetAutomaticMode(axis->GetAutomaticMode());
    }
}

void CEXChartCtrl::RemoveSubstitutes()
{
    // The id is cleared before the series goes, so the entry at no time names a series that has
    // been removed.
    for (Entry& entry : m_entries)
        if (const unsigned id = std::exchange(entry.substitute, kNone); id != kNone)
            m_chart->RemoveSerie(id);
}

void CEXChartCtrl::MakeSubstitute(Entry& entry)
{
    const CChartXYSerie* serie = Registered(entry);
    if (!serie)
        return;
    // The substitute uses the same pair of axes, so its points appear where those of the series
    // did.
    const bool top = serie->GetSencondHorizontalAxis(), right = serie->GetSencondVerticalAxis();
    CChartXYSerie* made = nullptr;
    if (m_style == Lines) {
        if (auto line = m_chart->CreateFixedLineSerie(top, right)) {
            line->SetWidth(2);
            line->SetPointType(ChartMarker::Rectangle);
            line->SetPointSize(0, 0);
            made = line;
        }
    } else if (m_style == Bars) {
        if (auto bars = m_chart->CreateBarSerie(top, right)) {
            const auto own = dynamic_cast<const CChartBarSerie*>(serie);
            // Only a series of bars has a direction to hand on; for any other the bars are not
            // horizontal.
            bars->SetHorizontal(own && own->GetHorizontal());
            bars->SetBorderWidth(1);
            bars->SetBarWidth(m_barWidth);
            bars->SetBaseLine(true, 0);
            bars->SetStacked(false);
            bars->SetGroupId(333); // all side by side
            // This belongs to the class and not to one series, so it is not limited to the bars
            // made here.
            CChartBarSerie::SetInterSpace(0);
            bars->ShowGradient(false);
            made = bars;
        }
    } else if (m_style == Markers) {
        if (auto points = m_chart->CreatePointsSerie(top, right)) {
            points->SetPointType(ChartMarker::Triangle);
            points->SetPointSize(6, 6);
            made = points;
        }
    } else if (auto surface = m_chart->CreateSurfaceSerie(top, right)) {
        surface->SetFillStyle(CChartSurfaceSerie::Solid);
        made = surface;
    }
    if (!made)
        return;
    made->SetName(serie->GetName());
    // The id is kept instead of a pointer, and Shown looks the series up each time. The name is
    // copied but the colour is not: that comes from ApplyPalette.
    entry.substitute = made->GetSerieId();
    CopyPoints(*serie, *made);
}

void CEXChartCtrl::CopyPoints(const CChartXYSerie& from, CChartXYSerie& to)
{
    // Takes the stored y and not GetValue, which a derived series may override. User data is not
    // carried over, as SetPoints leaves it null.
    const unsigned count = from.GetPointsCount();
    std::vector<double> x(count), y(count);
    for (unsigned index = 0; index < count; ++index) {
        x[index] = from.GetXValue(index);
        y[index] = from.GetYPointValue(index);
    }
    to.SetPoints(x.data(), y.data(), count);
}

bool CEXChartCtrl::ChangePoints(int serieId, const std::function<void(CChartXYSerie&)>& change)
{
    CChartXYSerie* const serie = m_chart ? dynamic_cast<CChartXYSerie*>(m_chart->GetSerie(serieId)) : nullptr;
    if (!serie)
        return false;
    // The change may run twice, once on the series and once on its substitute, so it must not use
    // up what it captures or count its calls.
    change(*serie);
    const int item = m_style != Own ? EntryOf(serieId) : -1;
    CChartXYSerie* const shown = item != -1 ? Shown(m_entries[item]) : serie;
    if (shown && shown != serie) {
        change(*shown);
        const unsigned count = serie->GetPointsCount();
        const auto differsAt = [&](unsigned index) { return serie->GetXValue(index) != shown->GetXValue(index); };
        // If the series holds x as 3, 1, 2 and the substitute as 1, 2, 3, an index means different
        // points in the two, and the first one shows it. All points are then copied afresh. Only
        // the two ends are compared, which keeps frequent changes cheap.
        if (count && (differsAt(0) || differsAt(count - 1))) // it keeps them in another order
            CopyPoints(*serie, *shown);
    }
    FitBars();
    RenewLabels();
    return true;
}

void CEXChartCtrl::ShowSerie(int serieId)
{
    if (!m_chart)
        return;
    const int item = EntryOf(serieId);
    // A series that was never registered can be shown too; it is taken straight from the chart.
    if (CChartSerie* serie = item != -1 ? Shown(m_entries[item]) : m_chart->GetSerie(serieId))
        serie->SetVisible(true);
    FitAxes(false);
}

// --- looks that depend on all series ---

int CEXChartCtrl::CalcBarWidth() const
{
    CRect window;
    GetWindowRect(window);
    unsigned points = 0, bars = 0;
    for (const Entry& entry : m_entries) {
        // The longest series counts even while it is hidden, but only visible bars take up room.
        if (const CChartXYSerie* serie = Registered(entry))
            points = std::max(points, serie->GetPointsCount());
        const CChartXYSerie* shown = Shown(entry);
        bars += shown && shown->IsVisible() && (m_style == Bars || (m_style == Own && entry.kind == Bar));
    }
    // Ten points with four visible series of bars need 10 * (4 + 1) = 50 places, the extra one
    // being the gap between groups. A window 1120 wide gives (1120 - 120) / 50 = 20. Without
    // points the result is 0, and a window narrower than 120 ends at the lower limit of 2.
    const int places = static_cast<int>(points * (bars + 1));
    return places ? std::clamp((window.Width() - 120) / places, 2, 46) : 0;
}

// Those that the host has made wider or narrower stay so.
void CEXChartCtrl::FitBars()
{
    if (!HasFittedBars())
        return;
    // Bars still at the previous common width are the ones that follow. A width from the host that
    // happens to equal it counts as fitted too.
    const int before = std::exchange(m_barWidth, CalcBarWidth());
    for (const Entry& entry : m_entries)
        if (auto bars = dynamic_cast<CChartBarSerie*>(Shown(entry)); bars && bars->GetBarWidth() == before)
            bars->SetBarWidth(m_barWidth);
}

using Balloon = CChartBalloonLabel<SChartXYPoint>;

// The colour is the curve's; the text stands out from it.
static void Paint(Balloon& label, COLORREF colour)
{
    label.SetTextColor(IsDark(colour) ? RGB(255, 255, 255) : 0);
    label.SetBackgroundColor(colour);
    label.SetLineColor(colour);
    label.SetBorderColor(colour);
}

// With the labels that wear the colour of the curve.
static void Paint(CChartXYSerie& serie, COLORREF colour)
{
    // Read before the colour changes, because it tells which labels went with the curve. Labels
    // with another background keep their colours.
    const COLORREF before = serie.GetColor();
    serie.SetColor(colour);
    for (unsigned index = 0; before != colour && serie.HasLabels() && index < serie.GetPointsCount(); ++index)
        if (auto label = dynamic_cast<Balloon*>(serie.GetPointLabel(index));
            label && label->GetBackgroundColor() == before)
            Paint(*label, colour);
}

// As the host has them now.
std::vector<COLORREF> CEXChartCtrl::Palette()
{
    std::vector<COLORREF> colours;
    for (Entry& entry : m_entries)
        if (const CChartXYSerie* serie = Registered(entry)) {
            // A colour other than the one last given here must come from the host and becomes the
            // series' own. With own red and worn blue, a blue series still counts as red; if the
            // host makes it green, green is its own from then on.
            if (serie->GetColor() != entry.worn)
                entry.own = serie->GetColor();
            colours.push_back(entry.own);
        }
    return colours;
}

// The visible series wear the first colours in the list's order, whatever stands for them.
void CEXChartCtrl::ApplyPalette()
{
    if (!m_sharesColours)
        return;
    const ChartBatch batch(*m_chart);
    m_barWidth = CalcBarWidth();
    // Collected before anything is painted: afterwards the series would have new colours that do
    // not match what they are noted to wear.
    const std::vector<COLORREF> palette = Palette();
    size_t next = 0;
    for (Entry& entry : m_entries) {
        CChartXYSerie* serie = Shown(entry);
        // A hidden series uses up no colour. With red, green and blue and the second one hidden,
        // the first is red and the third green. The palette can be shorter than the entries, as a
        // series that the host removed adds nothing to it.
        if (!serie || !serie->IsVisible() || next == palette.size())
            continue;
        const COLORREF colour = palette[next++];
        Paint(*serie, colour);
        // Palette compares this with the registered series, so the colour of a substitute must not
        // be noted here.
        if (entry.substitute == kNone)
            entry.worn = colour;
        if (auto line = dynamic_cast<CChartFixedLineSerie*>(serie)) {
            line->SetPointColor(colour);
            line->SetBorderColor(colour);
        } else if (auto points = dynamic_cast<CChartPointsSerie*>(serie)) {
            points->SetBorderColor(colour);
        } else if (auto bars = dynamic_cast<CChartBarSerie*>(serie)) {
            bars->SetBorderColor(colour);
            if (HasFittedBars())
                bars->SetBarWidth(m_barWidth);
        }
    }
}

void CEXChartCtrl::SetSerieColor(int serieId, COLORREF colour)
{
    CChartSerie* const serie = m_chart ? m_chart->GetSerie(serieId) : nullptr;
    if (!serie)
        return;
    serie->SetColor(colour);
    // The colour went to the host's series, which is hidden now; this passes it on to the
    // substitutes once colours are shared. In the own style it shows directly, and the next
    // ApplyPalette takes it as the host's.
    if (m_style != Own)
        ApplyPalette();
}

// --- labels of values ---

void CEXChartCtrl::HideLabels()
{
    m_labelled = false;
    // Both are visited, because labels may have been made in the own style and on a substitute.
    // Without a substitute they are the same series, and hiding twice does no harm.
    for (const Entry& entry : m_entries)
        for (CChartXYSerie* serie : {Registered(entry), Shown(entry)})
            for (unsigned index = 0; serie && serie->HasLabels() && index < serie->GetPointsCount(); ++index)
                if (auto label = serie->GetPointLabel(index))
                    label->SetVisible(false);
}

void CEXChartCtrl::RenewLabels()
{
    if (!m_labelled)
        return;
    const ChartBatch batch(*m_chart);
    // The button for extremes decides if it is pressed; otherwise all values are labelled.
    ShowLabels(m_tools.IsPressed(CChartShift::Extremes), true);
}

// Labels stay with their points once they are made, and show as they are wanted.
void CEXChartCtrl::ShowLabels(bool extremesOnly, bool show)
{
    m_labelled = show;
    for (const Entry& entry : m_entries) {
        CChartXYSerie* serie = Shown(entry);
        if (!serie || !serie->IsVisible() || dynamic_cast<CChartSurfaceSerie*>(serie))
            continue;
        // Only finite values count for the extremes. Of 3, 7, 7, 5 the 3 and both 7s are labelled;
        // a NaN equals neither end and gets no label among the extremes.
        ChartBounds values;
        for (unsigned index = 0; index < serie->GetPointsCount(); ++index)
            if (const double value = serie->GetValue(index); std::isfinite(value))
                values.Widen(value, value);
        for (unsigned index = 0; index < serie->GetPointsCount(); ++index) {
            const double value = serie->GetValue(index);
            const bool wanted = show && (!extremesOnly || value == values.min || value == values.max);
            auto label = serie->GetPointLabel(index);
            // A label is made only when it is first wanted. One that exists but is not wanted now
            // is hidden below and used again later.
            if (!label && wanted) {
                Balloon* const made = serie->CreateBalloonLabel(index, "");
                made->ShowValue();
                Paint(*made, serie->GetColor());
                label = made;
            }
            if (label)
                label->SetVisible(wanted);
        }
    }
}
