/*
 * Makes the drop markers and the drop shape as layered popup windows, then places, fades and
 * highlights them during a drag. Create builds two pane groups, a frame group and the shape as one
 * object and keeps it only if every step succeeds. Without it the marker calls do nothing, while
 * the shape is drawn on the given window instead. Each group fades its markers with one timer.
 * Showing markers and following the pointer both ask the ability manager, whose answer may end the
 * windows, so a weak pointer is checked after each question. Painting is left to the draw manager,
 * if one is set.
 */
#include "docking/DockingMarkers.h"

#include "docking/Drawing.h"
#include "windows/SteadyTimer.h"
#include "windows/WindowHelpers.h"

using namespace docking;

namespace {

using SetAttributes = decltype(&SetLayeredWindowAttributes);

// Null on a system without layered windows.
SetAttributes FindSetAttributes()
{
    // The address outlives FreeLibrary because MFC itself keeps User32 loaded; the pair here only
    // raises and lowers its count.
    const HMODULE user = LoadLibrary("User32.dll");
    const auto found = reinterpret_cast<SetAttributes>(GetProcAddress(user, "SetLayeredWindowAttributes"));
    FreeLibrary(user);
    return found;
}

class LayeredWnd : public CWnd
{
public:
    // Makes a hidden, empty popup without an owner. A layered window shows nothing until its
    // attributes are set, so SetTransparence has to follow before it is of use.
    bool Create(LPCSTR className, SetAttributes setAttributes, COLORREF mask)
    {
        m_setAttributes = setAttributes;
        m_mask = mask;
        return CreateEx(WS_EX_LAYERED | WS_EX_TOOLWINDOW, RegisterWndClass(className), "", WS_POPUP, CRect(), nullptr,
                        0);
    }
    void SetTransparence(int percent)
    {
        // Turns percent of transparence into opacity: 0 gives 255, 30 gives 178, 100 gives 0. The
        // percent has to stay within 0 to 100, or the cast to BYTE wraps. Pixels in the mask
        // colour vanish whatever the percent.
        m_setAttributes(m_hWnd, m_mask, static_cast<BYTE>((100 - percent) * 255 / 100), LWA_COLORKEY | LWA_ALPHA);
    }

protected:
    SetAttributes m_setAttributes = nullptr;
    COLORREF m_mask = 0;
};

}

// --- one marker ---

class DockingMarkers::MarkerWnd : public LayeredWnd
{
public:
    MarkerWnd(DockingMarkers* owner, DOCKMARKER which, CPoint pos, CRect area)
        : marker(which), inGroup(pos), m_area(area), m_owner(owner)
    {
    }

    // False leaves a half-made marker behind, which its owner has to drop. The bitmap may be local
    // because the image list keeps its own copy of the pictures.
    bool Create(UINT bitmapId, SetAttributes setAttributes, COLORREF mask)
    {
        CBitmap bitmap;
        BITMAP facts;
        if (!LayeredWnd::Create("MarkerWnd", setAttributes, mask) || !bitmap.LoadBitmap(bitmapId)
            || !bitmap.GetBitmap(&facts))
            return false;
        // A bitmap 96 pixels wide gives three pictures of 32, and the window gets the size of one.
        // ShowFrameMarkers later reads that size back from the window.
        const int width = facts.bmWidth / 3, height = facts.bmHeight;
        if (!m_images.Create(width, height, ILC_COLOR24, 3, 0) || m_images.Add(&bitmap, nullptr) < 0)
            return false;
        MoveWindow(0, 0, width, height, FALSE);
        return true;
    }
    void Place(CPoint screen)
    {
        // Kept for IsHit, which works from this point and does not ask the window.
        m_at = screen;
        // Each call puts the window on top of the other topmost ones, so the order in which
        // markers are placed is their stacking order. The drag keeps its activation.
        CWnd::SetWindowPos(&wndTopMost, screen.x, screen.y, 0, 0, SWP_NOSIZE | SWP_NOACTIVATE);
    }
    // Moves the area from the marker's corner to the screen: an area of 0 to 32 placed at x = 100
    // is hit from 100 to 131, as PtInRect leaves out the right and bottom edges. Visibility plays
    // no part.
    bool IsHit(CPoint screen) const { return (m_area + m_at).PtInRect(screen); }

    const DOCKMARKER marker;
    const CPoint inGroup;
    bool disable = false, highlight = false;

protected:
    void OnPaint();
    DECLARE_MESSAGE_MAP()

private:
    const CRect m_area;
    // Outlives the marker, since the owner holds the windows and cannot be copied.
    DockingMarkers* const m_owner;
    CPoint m_at;
    CImageList m_images;
};

// The base is CWnd because LayeredWnd has no message map of its own.
BEGIN_MESSAGE_MAP(DockingMarkers::MarkerWnd, CWnd)
    ON_WM_PAINT()
END_MESSAGE_MAP()

void DockingMarkers::MarkerWnd::OnPaint()
{
    // Needed even when there is no draw manager: it validates the window, which would otherwise
    // get WM_PAINT without end.
    CPaintDC dc(this);
    CRect client;
    GetClientRect(client);
    if (DockingMarkersDraw* draw = m_owner->GetDrawManager())
        draw->DrawMarker(m_owner, &dc, &client, marker, &m_images, highlight, disable);
}

// --- markers that fade together ---

class DockingMarkers::Group : private SteadyTimer::INotify
{
public:
    explicit Group(const Params& params) : m_params(params)
    {
        m_params.animation = params.animation && params.animationStep > 0; // else a fade would never end
    }

    void Add(std::unique_ptr<MarkerWnd> marker) { m_markers.push_back(std::move(marker)); }
    const std::vector<std::unique_ptr<MarkerWnd>>& Markers() const { return m_markers; }
    // The first marker speaks for all, as they are shown and hidden together. A group that is
    // still fading out counts as visible.
    bool IsVisible() const { return !m_markers.empty() && m_markers.front()->IsWindowVisible(); }

    void Show()
    {
        // A fade in starts from fully transparent, even if the group was still partly visible. The
        // transparence is set before the window is shown, so that no marker flashes up at its
        // former one.
        m_current = m_params.animation ? 100 : m_params.transparence;
        for (const auto& marker : m_markers) {
            marker->highlight = false;
            marker->SetTransparence(m_current);
            marker->Invalidate();
            // Keeps the stacking order that Place has made.
            marker->SetWindowPos(nullptr, 0, 0, 0, 0,
                                 SWP_NOSIZE | SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE | SWP_SHOWWINDOW);
        }
        if (m_params.animation)
            m_timer.Start(this, FadeIn, kPeriod);
    }

    // Fades out from the current transparence, so a fade in that is cut short turns back from
    // where it was. The windows stay visible until the last tick.
    void Hide()
    {
        if (!IsVisible())
            return;
        for (const auto& marker : m_markers)
            if (std::exchange(marker->highlight, false))
                marker->Invalidate(FALSE);
        if (m_params.animation)
            m_timer.Start(this, FadeOut, kPeriod);
        else
            HideAll();
    }

    void Highlight(MarkerWnd& marker, bool on)
    {
        // Comes with each pointer move for every marker, so without a change nothing is set or
        // repainted.
        if (std::exchange(marker.highlight, on) == on)
            return;
        // At or below the final transparence no fade in is under way, and the marker can jump to
        // fully opaque or back at once. Above it, only the flag is set, for OnTimer to use.
        if (m_current <= m_params.transparence) // else the fade will come to it
            marker.SetTransparence(on ? 0 : m_params.transparence);
        marker.Invalidate(FALSE);
    }

private:
    enum Fade { FadeIn = 1, FadeOut };
    static constexpr int kPeriod = 40;

    void OnTimer(SteadyTimer*, int id, int) override
    {
        // With a transparence of 30 and a step of 20, a fade in goes 100, 80, 60, 40, 30 and a
        // fade out 50, 70, 90, 100. Clamping to the end makes the test for equality below certain
        // to succeed.
        const int end = id == FadeIn ? m_params.transparence : 100;
        m_current = id == FadeIn ? std::max(end, m_current - m_params.animationStep)
                                 : std::min(end, m_current + m_params.animationStep);
        const bool ends = m_current == end;
        // A highlighted marker fades in with the others and turns fully opaque only on the last
        // tick.
        for (const auto& marker : m_markers)
            marker->SetTransparence(id == FadeIn && ends && marker->highlight ? 0 : m_current);
        if (!ends)
            return;
        m_timer.Stop();
        if (id == FadeOut)
            HideAll();
    }

    void HideAll()
    {
        for (const auto& marker : m_markers)
            marker->ShowWindow(SW_HIDE);
    }

    Params m_params;
    int m_current = 100; // percent of transparence
    std::vector<std::unique_ptr<MarkerWnd>> m_markers;
    // Declared last and so destroyed first, while the markers its ticks act on still exist.
    SteadyTimer m_timer;
};

// --- the room that would be taken ---

class DockingMarkers::SelectWindow : public LayeredWnd
{
public:
    explicit SelectWindow(DockingMarkers* owner) : m_owner(owner) {}

    // Puts the shape directly behind the window `below`. The tab's values are stored first because
    // painting reads them.
    void Show(const CWnd* below, const CRect& rect, bool tab, bool top, int tabHeight)
    {
        m_tab = tab;
        m_top = top;
        m_tabHeight = tabHeight;
        CWnd::SetWindowPos(below, rect.left, rect.top, rect.Width(), rect.Height(),
                           SWP_NOCOPYBITS | SWP_SHOWWINDOW | SWP_NOACTIVATE);
        // Paints now, as WM_PAINT would wait until the pointer messages of the drag are dealt
        // with.
        RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_UPDATENOW);
    }

protected:
    void OnPaint();
    DECLARE_MESSAGE_MAP()

private:
    DockingMarkers* const m_owner;
    bool m_tab = false, m_top = false;
    int m_tabHeight = 0;
};

BEGIN_MESSAGE_MAP(DockingMarkers::SelectWindow, CWnd)
    ON_WM_PAINT()
END_MESSAGE_MAP()

// What is not painted over stays transparent.
void DockingMarkers::SelectWindow::OnPaint()
{
    CPaintDC paint(this);
    VirtualWindow dc(&paint, this);
    CRect client;
    GetClientRect(client);
    // The mask colour is the window's colour key, so whatever the draw manager leaves in it is not
    // seen.
    FillSolidRect(&dc, &client, m_mask);
    if (DockingMarkersDraw* draw = m_owner->GetDrawManager())
        draw->DrawSelectWindow(m_owner, &dc, &client, m_tab, m_top, m_tabHeight);
}

// --- all of them ---

struct DockingMarkers::Windows
{
    Windows(DockingMarkers* owner, const Params& params)
        : panes {Group(params), Group(params)}, frame(params), select(owner)
    {
    }

    // Two sets take turns, so that one can fade out while the other fades in at the next pane.
    Group panes[2];
    // Index of the pane set shown last; the other one is 1 - working.
    int working = 0;
    bool wanted = false; // also while the host is asked which are of use
    Group frame;
    SelectWindow select;
    CSize groupSize;

    Group& WorkingPane() { return panes[working]; }
};

DockingMarkers::DockingMarkers() = default;
DockingMarkers::~DockingMarkers() = default;

bool DockingMarkers::Create(const LayoutPane& layout, const Params& params, int selectTransparence)
{
    // The four frame markers stay empty here, and hasFrame = false keeps them from being loaded.
    return Create(LayoutFrame(layout), params, selectTransparence, false);
}

bool DockingMarkers::Create(const LayoutFrame& layout, const Params& params, int selectTransparence)
{
    return Create(layout, params, selectTransparence, true);
}

bool DockingMarkers::Create(const LayoutFrame& layout, const Params& params, int selectTransparence, bool hasFrame)
{
    // The former windows go first, so they are lost even if making the new ones fails.
    Destroy();
    const SetAttributes setAttributes = FindSetAttributes();
    if (!setAttributes)
        return false;
    // Held locally until all is made: each early return destroys whatever exists so far and leaves
    // m_windows null.
    auto windows = std::make_shared<Windows>(this, params);
    windows->groupSize = CSize(layout.width, layout.height);
    const auto add = [&](Group& group, int marker, UINT bitmapId, CPoint pos, const CRect& area) {
        auto window = std::make_unique<MarkerWnd>(this, static_cast<DOCKMARKER>(marker), pos, area);
        const bool made = window->Create(bitmapId, setAttributes, layout.clrMask);
        group.Add(std::move(window));
        return made;
    };
    // Counting up works only while this list has the order of DOCKMARKER. The center has to stay
    // last, because ShowPaneMarkers and ShowSelectBar find it with back().
    for (Group& group : windows->panes) {
        int marker = DOCKMARKER_PANE_LEFT;
        for (const MarkerPane* each : {&layout.left, &layout.top, &layout.right, &layout.bottom, &layout.center})
            if (!add(group, marker++, each->resID, each->pos, each->area))
                return false;
    }
    // Same order as in DOCKMARKER, on which the table of places in ShowFrameMarkers relies.
    // Without frame markers the group stays empty.
    int marker = DOCKMARKER_FRAME_LEFT;
    for (const MarkerFrame* each : {&layout.frameLeft, &layout.frameTop, &layout.frameRight, &layout.frameBottom})
        if (hasFrame && !add(windows->frame, marker++, each->resID, {}, each->area))
            return false;
    if (!windows->select.Create("SelectWindow", setAttributes, layout.clrMask))
        return false;
    windows->select.SetTransparence(selectTransparence);
    m_windows = std::move(windows);
    return true;
}

void DockingMarkers::Destroy() { m_windows = nullptr; }
bool DockingMarkers::WasCreated() const { return m_windows != nullptr; }

// Asks which of them are of use; false when the host has ended them instead of an answer.
bool DockingMarkers::AskFor(const Group& group)
{
    // m_windows is the only owner, so this expires as soon as the host calls Destroy or Create
    // from within its answer.
    const std::weak_ptr<Windows> asking = m_windows;
    for (const auto& marker : group.Markers()) {
        const bool enabled = m_ability->IsMarkerEnable(this, marker->marker);
        // The group and the marker are gone by now, so leave before touching either.
        if (asking.expired())
            return false;
        marker->disable = !enabled;
    }
    return true;
}

// The arrows lie above the marker in their middle, which therefore comes first.
void DockingMarkers::ShowPaneMarkers(const CRect* pane)
{
    if (!m_windows)
        return;
    // The set that is not working is prepared, while the one on show stays as it is until the
    // answers are in.
    Group &before = m_windows->WorkingPane(), &group = m_windows->panes[1 - m_windows->working];
    m_windows->wanted = true;
    // The order matters: after a false from AskFor, m_windows must not be read. The second test
    // catches a HidePaneMarkers called by the host while it was asked.
    if (!AskFor(group) || !m_windows->wanted)
        return;
    m_windows->working = 1 - m_windows->working;
    // Centres the group: a pane from 100 to 500 and a group 88 wide give (100 + 500 - 88) / 2 =
    // 256, which leaves 156 on either side.
    const CPoint corner((pane->left + pane->right - m_windows->groupSize.cx) / 2,
                        (pane->top + pane->bottom - m_windows->groupSize.cy) / 2);
    const auto& markers = group.Markers();
    markers.back()->Place(corner + markers.back()->inGroup);
    for (const auto& marker : markers)
        if (marker != markers.back())
            marker->Place(corner + marker->inGroup);
    group.Show();
    before.Hide();
}

void DockingMarkers::HidePaneMarkers()
{
    if (!m_windows)
        return;
    // Also stops a ShowPaneMarkers that is still waiting for the host's answers.
    m_windows->wanted = false;
    m_windows->WorkingPane().Hide();
}

void DockingMarkers::ShowFrameMarkers(const CRect* frame)
{
    if (!m_windows || m_windows->frame.Markers().empty() || !AskFor(m_windows->frame))
        return;
    CRect edge = *frame;
    edge.DeflateRect(12, 12);
    for (const auto& marker : m_windows->frame.Markers()) {
        // The popup has no border, so its client area is the size of one picture, and each marker
        // may have its own.
        CRect size;
        marker->GetClientRect(size);
        const int middleX = (frame->left + frame->right - size.right) / 2,
                  middleY = (frame->top + frame->bottom - size.bottom) / 2;
        // In the order of DOCKMARKER_FRAME_LEFT to BOTTOM, so the difference below is the index.
        // In a frame from 0 to 800, a marker 32 wide stands at x = 12 on the left, 384 in the
        // middle and 756 on the right.
        const CPoint places[] = {{edge.left, middleY},
                                 {middleX, edge.top},
                                 {edge.right - size.right, middleY},
                                 {middleX, edge.bottom - size.bottom}};
        marker->Place(places[marker->marker - DOCKMARKER_FRAME_LEFT]);
    }
    m_windows->frame.Show();
}

void DockingMarkers::HideFrameMarkers()
{
    if (m_windows)
        m_windows->frame.Hide();
}

// --- under the pointer ---

DOCKMARKER DockingMarkers::HitTest(CPoint point, bool pane, bool frame) const
{
    // Needs m_windows, which RelayMouseMove has checked. The first hit wins: pane markers before
    // frame markers, and arrows before the center, as they also lie above it.
    for (const Group* group : {pane ? &m_windows->WorkingPane() : nullptr, frame ? &m_windows->frame : nullptr})
        if (group)
            for (const auto& marker : group->Markers())
                if (marker->IsHit(point))
                    return marker->marker;
    return DOCKMARKER_NONE;
}

DOCKMARKER DockingMarkers::RelayMouseMove(CPoint point, bool pane, bool frame)
{
    if (!m_windows)
        return DOCKMARKER_NONE;
    DOCKMARKER under = HitTest(point, pane, frame);
    const std::weak_ptr<Windows> asking = m_windows;
    // Asks anew instead of using the marker's disable flag, so the host's present answer counts.
    if (under && !m_ability->IsMarkerEnable(this, under))
        under = DOCKMARKER_NONE;
    if (asking.expired())
        return DOCKMARKER_NONE;
    // Covers both groups whatever `pane` and `frame` say, so a highlight also goes out in a group
    // no longer asked for. No marker equals DOCKMARKER_NONE, which therefore clears them all.
    for (Group* group : {&m_windows->WorkingPane(), &m_windows->frame})
        for (const auto& marker : group->Markers())
            group->Highlight(*marker, marker->marker == under);
    return under;
}

// --- the shape ---

void DockingMarkers::ShowSelectBar(CWnd* window, const CRect* rect, bool tab, bool top, int tabHeight)
{
    if (!m_windows) {
        // The rectangle comes in screen points, but is drawn in the window's own. The tab's values
        // are kept because DrawSelectFrame reads them later, also when HideSelectBar calls it
        // without any.
        CRect client = *rect;
        window->ScreenToClient(&client);
        m_tab = tab;
        m_top = top;
        m_tabHeight = tabHeight;
        return DrawSelectFrame(window, &client);
    }
    const CWnd* above = &CWnd::wndTopMost; // the markers, if there are any, stay above it
    // The shape goes behind the marker of the group that was placed first and so lies lowest: the
    // front one of the frame, the center of a pane.
    if (m_windows->frame.IsVisible())
        above = m_windows->frame.Markers().front().get();
    else if (m_windows->WorkingPane().IsVisible())
        above = m_windows->WorkingPane().Markers().back().get();
    m_windows->select.Show(above, *rect, tab, top, tabHeight);
}

void DockingMarkers::HideSelectBar(CWnd* window)
{
    if (m_windows)
        m_windows->select.ShowWindow(SW_HIDE);
    else
        DrawSelectFrame(window, nullptr);
}

// A null `client` takes the shape away. Without a draw manager nothing is drawn or remembered.
void DockingMarkers::DrawSelectFrame(CWnd* window, const CRect* client)
{
    if (m_draw)
        m_frame.Change(window, client, [&](CDC* dc, const CRect* now, const CRect* before) {
            m_draw->DrawSelectFrame(this, dc, now, before, m_tab, m_top, m_tabHeight);
        });
}
