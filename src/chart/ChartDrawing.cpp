// From the chart to the screen: the picture that is drawn when something changes, and the paints that copy it.
#include "chart/ChartBarSerie.h"
#include "chart/ChartCtrl.h"
#include "chart/PaintTools.h"
#include "drawing/MemDC.h"
#include "drawing/StaleParts.h"

// --- the picture ---

CRect CChartCtrl::ClientRect() const
{
    // Without a window this stays empty, which OpenPicture and RepaintCursors take as nothing to
    // do.
    CRect client;
    if (m_hWnd)
        GetClientRect(client);
    return client;
}

// Makes the picture once, in the client size of that moment, and then keeps it; for another size
// ClosePicture has to come first. True means there is a picture to draw on.
bool CChartCtrl::OpenPicture()
{
    const CRect client = ClientRect();
    if (m_picture.m_hDC || client.IsRectEmpty())
        return m_picture.m_hDC;
    CClientDC window(this);
    if (!m_picture.CreateCompatibleDC(&window))
        return false;
    // Made from the window's context, since a new memory context holds a monochrome bitmap and
    // would pass that format on. On failure the context goes too, so m_hDC stands for context and
    // bitmap together.
    if (!m_bitmap.CreateCompatibleBitmap(&window, client.Width(), client.Height())) {
        m_picture.DeleteDC();
        return false;
    }
    // The bitmap the context came with is kept for ClosePicture, as a bitmap cannot be deleted
    // while it is selected.
    m_emptyBitmap = ::SelectObject(m_picture.m_hDC, m_bitmap.m_hObject);
    return true;
}

void CChartCtrl::ClosePicture()
{
    if (!m_picture.m_hDC)
        return;
    // The probe has the size of the client area as well, so it goes with the picture and
    // RepaintCursors makes it anew.
    if (m_probe.m_hDC) {
        m_probe.DeleteDC();
        m_probeBitmap.DeleteObject();
    }
    m_hasNewPoints = m_isDue = false; // the next one has them all
    m_stale.SetRectEmpty();
    ::SelectObject(m_picture.m_hDC, m_emptyBitmap);
    m_bitmap.DeleteObject();
    m_picture.DeleteDC();
}

// Hands out the picture's memory context, not one of the window, with the awaited points already
// drawn in it.
CDC* CChartCtrl::GetDC()
{
    DrawNewPoints();
    return &m_picture;
}

// The space between bars is shared by all charts, so each compares it with the value of its last
// full drawing; a chart without bars does not care.
bool CChartCtrl::IsOutdated() const
{
    return m_isOutdated || (!m_barSeries.empty() && m_interSpace != CChartBarSerie::GetInterSpace());
}

void CChartCtrl::ShowSettings()
{
    if (m_hWnd && IsOutdated())
        Invalidate(FALSE);
}

void CChartCtrl::RefreshCtrl()
{
    if (!m_hWnd) // the first paint will
        return;
    // With the counter below 1 the drawing is only noted as pending, however often it is asked
    // for.
    if (m_refreshCounter < 1) {
        m_refreshPending = true;
        return;
    }
    if (!OpenPicture())
        return;
    // A full drawing shows every point and strip that was awaited, so all these marks are dropped
    // together.
    m_hasNewPoints = m_isOutdated = m_isDue = false;
    m_interSpace = CChartBarSerie::GetInterSpace();
    m_stale.SetRectEmpty();
    for (const auto& [id, serie] : m_series)
        serie->m_hasNewPoints = false;
    CRect client = ClientRect();
    DrawBackground(&m_picture, client);
    client.DeflateRect(3, 3);
    DrawChart(&m_picture, client);
    for (const auto& axis : m_axes)
        if (axis)
            axis->UpdateScrollBarPos();
    Invalidate();
    CursorsChanged();
}

void CChartCtrl::DrawBackground(CDC* dc, CRect rect)
{
    if (m_hasGradient)
        CGradient::DrawGradient(dc, rect, m_gradientColours[0], m_gradientColours[1], m_gradientType);
    else
        dc->FillSolidRect(rect, m_backColour);
    if (GetStyle() & WS_BORDER)
        dc->DrawEdge(rect, m_edgeType, BF_RECT);
}

// Title, legend and axes each take their room from what the one before left, and the series get
// the rest. The result stays in m_plot, so drawing for another size replaces the window's layout
// until the next RefreshCtrl.
void CChartCtrl::DrawChart(CDC* dc, CRect rect)
{
    m_plot = rect;
    const int titleHeight = m_title.GetSize(dc).cy;
    m_title.SetTitleRect(CRect(rect.left, rect.top, rect.right, titleHeight));
    rect.top += titleHeight;
    m_title.Draw(dc);
    m_legend.ClipArea(rect, dc);
    m_plot = rect; // also when there is no axis to keep it off them
    DrawAxes(dc, rect);
    DrawPlot(dc, &CChartSerie::DrawAll);
}

// Each axis takes its margin off the plot; then all draw around what is left.
void CChartCtrl::DrawAxes(CDC* dc, const CRect& layout)
{
    // Runs twice: in the first pass an axis is measured against a plot that later axes still
    // shrink, so the second pass sizes and recalculates it with the final plot before it draws.
    const auto each = [&](auto act) {
        for (const auto& axis : m_axes) {
            if (!axis)
                continue;
            axis->SetAxisSize(layout, m_plot);
            axis->Recalculate();
            act(*axis);
        }
    };
    m_hasTextsInPlot = false;
    each([&](CChartAxis& axis) {
        axis.ClipMargin(layout, m_plot, dc);
        m_hasTextsInPlot |= axis.m_reachesPlot;
    });
    m_plot.right = std::max(m_plot.left, m_plot.right); // they may have taken more than there was
    m_plot.bottom = std::max(m_plot.top, m_plot.bottom);
    each([&](CChartAxis& axis) { axis.Draw(dc); });
}

// The right and bottom of a rectangle are exclusive, so one is added to take in the plot's last
// column and row: a plot from 40 to 340 gives 40 to 341. An empty plot stays empty instead of
// becoming one pixel.
CRect CChartCtrl::SeriesArea() const
{
    return m_plot.IsRectEmpty() ? CRect(0, 0, 0, 0)
                                : CRect(m_plot.left, m_plot.top, m_plot.right + 1, m_plot.bottom + 1);
}

// The way a series draws itself is passed in: DrawAll for a whole picture, DrawPart when
// RedrawPart repairs a clipped piece.
void CChartCtrl::DrawPlot(CDC* dc, void (CChartSerie::*drawSerie)(CDC*))
{
    if (m_showBorder) {
        CPen pen(PS_SOLID, 0, m_borderColour);
        const ContextScope scope(dc);
        dc->SelectObject(&pen);
        DrawOutline(dc, m_plot);
    }
    CChartBarSerie::Arrange(m_barSeries);
    const CRect area = SeriesArea();
    for (const auto& [id, serie] : m_series) {
        serie->SetPlottingRect(area);
        (serie.get()->*drawSerie)(dc);
    }
    {
        // Labels come in a loop of their own after all series, so that no curve covers them, and
        // they are counted first because the room for them is prepared for the total.
        const ContextScope scope(dc, m_plot);
        unsigned labels = 0;
        for (const auto& [id, serie] : m_series)
            labels += serie->CountLabels(m_plot);
        m_labelRoom.Clear(m_plot, labels);
        for (const auto& [id, serie] : m_series)
            serie->DrawLabels(dc);
    }
    m_legend.Draw(dc);
}

// --- points that came one by one ---

bool CChartCtrl::NamesTicks(const CChartSerie& serie) const
{
    return std::any_of(std::begin(m_axes), std::end(m_axes),
                       [&](const auto& axis) { return axis && axis->TakesTextsFrom(serie); });
}

// Tells whether new points can go on top of the finished picture. They cannot if they would change
// an axis or its texts, or if axis texts lie in the plot, as those are not drawn again with a
// part. A missing axis counts as fixed.
bool CChartCtrl::FitsIntoPicture(const CChartSerie& serie) const
{
    const auto isFixed = [](const CChartAxis* axis) { return !axis || !axis->FollowsEachPoint(); };
    return !m_hasTextsInPlot && serie.DrawsNewPointsAlone() && !NamesTicks(serie) && isFixed(serie.m_horizontalAxis)
           && isFixed(serie.m_verticalAxis);
}

void CChartCtrl::AwaitNewPoints(CChartSerie& serie)
{
    if (!m_picture.m_hDC || m_refreshPending || m_isDue || !serie.IsVisible())
        return;
    // With the counter at 1 or more, a series that does not fit is still only marked;
    // DrawNewPoints then draws the whole chart once for the batch.
    if (m_refreshCounter < 1 && !FitsIntoPicture(serie)) {
        m_refreshPending = true;
        return;
    }
    serie.m_hasNewPoints = true;
    // Asks for a paint message without making any area stale, and only for the first point of a
    // batch.
    if (!std::exchange(m_hasNewPoints, true))
        RedrawWindow(nullptr, nullptr, RDW_INTERNALPAINT);
}

void CChartCtrl::AwaitChange(CChartSerie& serie, const CRect& strip)
{
    if (m_isDue)
        return;
    if (!FitsIntoPicture(serie))
        return RefreshCtrl();
    if (!m_picture.m_hDC || m_refreshPending || strip.IsRectEmpty())
        return;
    // Strips are joined into one enclosing rectangle: 10 to 20 and 50 to 60 become 10 to 60.
    m_stale |= strip;
    if (!std::exchange(m_hasNewPoints, true))
        RedrawWindow(nullptr, nullptr, RDW_INTERNALPAINT);
}

void CChartCtrl::DrawNewPoints()
{
    DrawDue();
    if (!m_hasNewPoints || m_refreshPending)
        return;
    if (IsOutdated())
        return RefreshCtrl();
    m_hasNewPoints = false;
    CursorsChanged(); // they may show a value
    // All series are checked before the first one draws, as a single misfit means a full drawing,
    // which would make the others' work useless.
    for (const auto& [id, serie] : m_series)
        if (serie->m_hasNewPoints && !FitsIntoPicture(*serie))
            return RefreshCtrl();
    for (const auto& [id, serie] : m_series) {
        if (!std::exchange(serie->m_hasNewPoints, false))
            continue;
        // The bounds of what the series just drew are the only area to repair and to copy to the
        // window.
        const CRect changed = BoundsOf(&m_picture, [&] { serie->Draw(&m_picture); });
        if (IsCovered(*serie, changed))
            RedrawPart(changed);
        InvalidateRect(changed, FALSE);
    }
    const CRect stale = std::exchange(m_stale, CRect(0, 0, 0, 0)) & SeriesArea(); // the plot may have changed since
    if (!stale.IsRectEmpty()) {
        RedrawPart(stale);
        InvalidateRect(stale, FALSE);
    }
}

// Whether anything is drawn after this series that may lie there.
bool CChartCtrl::IsCovered(const CChartSerie& serie, const CRect& area) const
{
    // Series with a higher id are drawn later, and labels after every series. For new points in
    // series 2 of 3, series 3 counts if visible, series 1 and 2 only if they have labels too.
    // Where a series lies is not compared, so this may say yes too often.
    const auto covers = [&](const auto& each) {
        return each.second->IsVisible() && (each.first > serie.GetSerieId() || each.second->HasLabels());
    };
    return std::any_of(m_series.begin(), m_series.end(), covers) || !(m_legend.DrawnRect() & area).IsRectEmpty();
}

// The same drawing under a clip gives the same pixels.
void CChartCtrl::RedrawPart(const CRect& part)
{
    const ContextScope scope(&m_picture, part);
    DrawBackground(&m_picture, ClientRect());
    // Only the grids are repeated, not the axes, since FitsIntoPicture has ruled out axis texts
    // within the plot.
    for (const auto& axis : m_axes)
        if (axis && axis->IsVisible())
            axis->GetGrid()->Draw(&m_picture);
    DrawPlot(&m_picture, &CChartSerie::DrawPart);
}

void CChartCtrl::DrawWaiting()
{
    if (IsOutdated())
        RefreshCtrl();
    DrawNewPoints();
}

// --- painting ---

void CChartCtrl::OnPaint()
{
    DrawWaiting();
    if (!UpdateCursors())
        return;
    DrawWaiting(); // what the host changed meanwhile
    RepaintCursors();
    // Taken before CPaintDC, whose constructor begins the paint and thereby empties the window's
    // update region.
    const std::vector<CRect> parts = StaleParts(*this);
    CPaintDC paint(this);
    if (!m_picture.m_hDC) {
        DrawBackground(&paint, ClientRect());
    } else if (!HasOverlays()) {
        const CRect area = paint.m_ps.rcPaint;
        paint.BitBlt(area.left, area.top, area.Width(), area.Height(), &m_picture, area.left, area.top, SRCCOPY);
    } else {
        for (const CRect& part : parts) { // two lines across the plot, say
            // Picture and overlays are put together off the screen for each part, so the overlays
            // do not flicker.
            CMemDC dc(&paint, &part, FALSE);
            dc.BitBlt(part.left, part.top, part.Width(), part.Height(), &m_picture, part.left, part.top, SRCCOPY);
            DrawOverlays(&dc);
        }
    }
}

// Overlays are never drawn into m_picture, so a moving cursor costs a copy and not a new drawing
// of the chart.
bool CChartCtrl::HasOverlays() const { return m_mouse == Mouse::Zooms || !m_cursors.empty() || HasDoPaint(); }

void CChartCtrl::DrawOverlays(CDC* dc)
{
    if (m_zoomEnabled && m_mouse == Mouse::Zooms) {
        CPen pen(PS_SOLID, 1, m_zoomRectColour);
        const ContextScope scope(dc);
        dc->SelectObject(&pen);
        DrawOutline(dc, m_zoomRect);
    }
    DrawCursors(dc);
    DrawAllDoPaint(dc);
}

// --- cursors ---

void CChartCtrl::DrawCursors(CDC* dc)
{
    for (const auto& [id, cursor] : m_cursors)
        cursor->Draw(dc);
}

void CChartCtrl::CursorsChanged()
{
    // Without cursors there may still be parts on the screen from the last one, which have to be
    // painted over.
    if (m_hWnd && !(m_cursors.empty() && m_cursorParts.empty()) && !std::exchange(m_cursorsChanged, true))
        RedrawWindow(nullptr, nullptr, RDW_INTERNALPAINT);
}

// A copy of the ids, because UpdateCursors calls the host, which may add or remove cursors during
// the loop.
std::vector<unsigned> CChartCtrl::CursorIds() const
{
    std::vector<unsigned> ids;
    for (const auto& [id, cursor] : m_cursors)
        ids.push_back(id);
    return ids;
}

CChartCrossHairCursor* CChartCtrl::CrossHairById(unsigned id) const
{
    const auto found = m_cursors.find(id);
    return found == m_cursors.end() ? nullptr : dynamic_cast<CChartCrossHairCursor*>(found->second.get());
}

// Before the paint begins: it could not go on without the cursors, the axes or the chart.
bool CChartCtrl::UpdateCursors()
{
    if (m_updatesCursors) // and the host let the chart paint meanwhile
        return true;
    struct Asking
    {
        explicit Asking(CChartCtrl& asked) : chart(asked), here(asked) { chart.m_updatesCursors = true; }
        ~Asking()
        {
            if (here)
                chart.m_updatesCursors = false;
        }
        CChartCtrl& chart;
        const StillThere here;
    } const asking(*this);
    for (const unsigned id : CursorIds()) {
        CChartCrossHairCursor* cross = CrossHairById(id);
        // The values under a resting mouse can change with the chart, so the cursor is given its
        // last position again.
        if (cross && cross->PointsElsewhere() && m_mouse != Mouse::Pans) { // which tells with every move
            cross->OnMouseMove(*cross->m_at);
            if (!asking.here)
                return false;
            cross = CrossHairById(id); // it may be gone
        }
        if (!cross)
            continue;
        cross->m_told = cross->GetValues(); // what the host changed in answer is no news to it
        if (!cross->HasHorizontalTip())
            continue;
        std::string text = cross->m_texts->GetHorizontalText(cross->m_horizontal->ScreenToValue(cross->m_at->x));
        if (!asking.here)
            return false;
        cross = CrossHairById(id);
        if (!cross || cross->m_horizontalText == text)
            continue;
        cross->m_horizontalText = std::move(text);
        // Set directly, without asking for a paint: OnPaint goes on to RepaintCursors, which reads
        // it.
        m_cursorsChanged = true;
    }
    return true;
}

void CChartCtrl::RepaintCursors()
{
    if (!std::exchange(m_cursorsChanged, false))
        return;
    const std::vector<CRect> before = std::exchange(m_cursorParts, {});
    const CRect client = ClientRect();
    if (!m_cursors.empty() && !m_probe.m_hDC && !client.IsRectEmpty()) {
        CClientDC window(this);
        m_probe.CreateCompatibleDC(&window);
        m_probeBitmap.CreateCompatibleBitmap(&window, client.Width(), client.Height());
        m_probe.SelectObject(&m_probeBitmap);
    }
    if (!m_cursors.empty() && m_probe.m_hDC)
        FindCursorParts(client, 4);
    // The old parts are repainted to remove the cursors there, the new ones to show them.
    for (const std::vector<CRect>& parts : {before, m_cursorParts})
        for (const CRect& part : parts)
            InvalidateRect(part, FALSE);
}

// Lines across the plot touch few of its pixels: quarter by quarter, what is empty or thin is known.
void CChartCtrl::FindCursorParts(const CRect& area, int splits)
{
    constexpr int kThin = 8;
    // Example: one-pixel lines at x 100 and y 60 on 400 by 300. The upper left quarter holds the
    // crossing and is split again, the upper right and lower left hold one line each and are thin,
    // and the lower right is empty.
    const CRect touched = BoundsOf(&m_probe, [&] {
        const ContextScope scope(&m_probe, area);
        DrawCursors(&m_probe);
    });
    if (touched.IsRectEmpty())
        return;
    if (!splits || touched.Width() <= kThin || touched.Height() <= kThin) {
        m_cursorParts.push_back(touched);
        return;
    }
    const CPoint middle = touched.CenterPoint();
    for (const CRect& quarter :
         {CRect(touched.TopLeft(), middle), CRect(middle.x, touched.top, touched.right, middle.y),
          CRect(touched.left, middle.y, middle.x, touched.bottom), CRect(middle, touched.BottomRight())})
        FindCursorParts(quarter, splits - 1);
}
