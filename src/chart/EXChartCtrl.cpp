/*
 * Joins a strip of tools, a chart and a check list in one window, and turns the messages of the
 * strip and the list into calls on the chart. Chart and list exist from OnCreate to OnDestroy,
 * which is why so many methods test the pointers first. Entry i of m_entries belongs to item i of
 * the list, so both must be added to and erased from together. A button arrives in OnShiftCommand
 * and a tick in OnCheckListChanged, and what they do to the series depends on the style shown at
 * the time.
 */
#include "chart/EXChartCtrl.h"

#include "windows/WindowClass.h"
#include "chart/ChartXYSerie.h"

static constexpr UINT kItemToggled = WM_USER + 20200, kPlaced = WM_USER + 2013;

IMPLEMENT_DYNAMIC(CEXChartCtrl, CWnd)

BEGIN_MESSAGE_MAP(CEXChartCtrl, CWnd)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_SIZE()
    ON_WM_SETFOCUS()
    ON_WM_ERASEBKGND()
    ON_MESSAGE(CChartShift::kPressed, OnShiftCommand)
    ON_MESSAGE(kItemToggled, OnCheckListChanged)
    ON_MESSAGE(kPlaced, OnDoPaintDone)
END_MESSAGE_MAP()

CEXChartCtrl::CEXChartCtrl()
{
    // The class must be registered before Create asks for a window of it. Failure leaves the
    // constructor as an exception, so there is no half-made control.
    if (!RegisterControlClass("EXChartCtrl"))
        AfxThrowResourceException();
}

BOOL CEXChartCtrl::Create(CWnd* parent, const RECT& rect, UINT id, DWORD style)
{
    return CWnd::Create("EXChartCtrl", "", style, rect, parent, id);
}

int CEXChartCtrl::OnCreate(LPCREATESTRUCT create)
{
    if (CWnd::OnCreate(create) == -1)
        return -1;
    // The children start without a size; OnSize gives them their places.
    const CRect nowhere(0, 0, 0, 0);
    m_tools.Create(this, nowhere, 0, WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS | WS_CLIPCHILDREN);
    m_tools.SetOwnerWnd(m_hWnd);
    m_chart = std::make_unique<CChartCtrl>();
    m_chart->Create(this, nowhere, 0, WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN | WS_TABSTOP);
    m_chart->SetNotifyWnd(m_hWnd);
    m_list = std::make_unique<CZAMCheckBoxList>();
    m_list->SetSingleMode(false);
    m_list->Create(this, nowhere, 0, WS_CHILD | WS_VISIBLE | WS_DLGFRAME);
    m_list->SetMessageHandle(m_hWnd, kItemToggled);
    // Applied again now that there is a chart: a call before the window existed could only store
    // the flag.
    SetShowChartShift(m_toolsShown);
    return 0;
}

void CEXChartCtrl::OnDestroy()
{
    // Series, style and flags go back to their start, so that the same object can get a window
    // again. m_toolsShown stays, and OnCreate applies it to the new chart.
    CWnd::OnDestroy();
    m_tools.DestroyWindow();
    m_chart.reset();
    m_list.reset();
    m_entries.clear();
    m_style = Own;
    m_labelled = m_sharesColours = false;
}

void CEXChartCtrl::OnSetFocus(CWnd*)
{
    if (m_chart)
        m_chart->SetFocus(); // it knows the keys
}

// --- the layout ---

void CEXChartCtrl::OnSize(UINT type, int width, int height)
{
    CWnd::OnSize(type, width, height);
    if (!m_chart || !m_list)
        return;
    LayOut({width, height}, m_toolsShown, m_toolsShown && HasList());
    FitBars();
}

// The list stands beside the tools; in a narrow window below them, or nobody could press its button again.
void CEXChartCtrl::LayOut(CSize size, bool withTools, bool withList)
{
    const int list = withList ? m_list->GetCheckBoxListWidth() : 0, tools = withTools ? CChartShift::kHeight : 0;
    const int width = size.cx - list;
    // In a window 300 wide with a list of 120, 180 are left. If the list's button ends at 250, the
    // strip takes the full 300 and the list starts below it. The chart is 180 wide either way.
    const bool isNarrow = withList && width < CChartShift::EndOf(CChartShift::SeriesList);
    const int top = isNarrow ? tools : 0;
    m_list->MoveWindow(width, top, list, withList ? size.cy - top : 0);
    m_tools.MoveWindow(0, 0, isNarrow ? size.cx : withTools ? width : 0, tools);
    m_chart->MoveWindow(0, tools, width, size.cy - tools);
}

// The list comes with the tools, also where the host has not asked for them.
void CEXChartCtrl::ShowList(bool show)
{
    CRect window;
    GetWindowRect(window);
    LayOut(window.Size(), true, show);
}

// --- the tools ---

void CEXChartCtrl::SetShiftIconEnable(int button, bool enable)
{
    m_tools.Enable(std::clamp<int>(button, 0, CChartShift::ButtonCount), enable);
    RepaintTools();
}

void CEXChartCtrl::SetShiftBackColor(COLORREF colour)
{
    m_tools.SetBackColor(colour);
    RepaintTools();
}

void CEXChartCtrl::RepaintTools()
{
    if (m_tools.m_hWnd)
        m_tools.Invalidate(FALSE);
}

void CEXChartCtrl::EnablePanZoom(bool on)
{
    m_chart->SetPanEnabled(on);
    m_chart->SetZoomEnabled(on);
}

void CEXChartCtrl::SetShowChartShift(bool show)
{
    m_toolsShown = show;
    // With tools, panning follows the button. Hiding the tools leaves it as it is, so whoever
    // hides them has to decide about it, as Flush does.
    if (show && m_chart)
        EnablePanZoom(m_tools.IsPressed(CChartShift::PanAndZoom));
}

LRESULT CEXChartCtrl::OnShiftCommand(WPARAM button, LPARAM strip)
{
    if (!m_chart || !m_list)
        return -1;
    // These two cases read the state of their button below. Without a strip in the message the
    // button has not moved yet, and the old state would be applied once more.
    if (!strip && (button == CChartShift::Extremes || button == CChartShift::AllValues)) {
        m_tools.Toggle(static_cast<int>(button)); // which the person has not done
        RepaintTools();
    }
    m_chart->ResetRefreshInfo();
    {
        // The block ends the batch before RefreshCtrl is called.
        const ChartBatch batch(*m_chart);
        switch (button) {
        case CChartShift::PanAndZoom:
            m_chart->CommitDoPaintEdit(); // else the button that pans would remove what is selected
            EnablePanZoom(m_tools.IsPressed(CChartShift::PanAndZoom));
            m_chart->SetZoomRectColor(RGB(0, 0, 0));
            break;
        // Pan and zoom are undone even if the own style is already on. This has to come before
        // SetStyle, which keeps the pan and zoom that it finds.
        case CChartShift::OwnStyle: m_chart->UndoPanZoom(); [[fallthrough]];
        case CChartShift::AsLines:
        case CChartShift::AsBars:
        case CChartShift::AsPoints:
        case CChartShift::AsSurfaces: SetStyle(static_cast<Style>(button)); break;
        case CChartShift::Extremes: ShowLabels(true, m_tools.IsPressed(CChartShift::Extremes)); break;
        case CChartShift::AllValues: ShowLabels(false, m_tools.IsPressed(CChartShift::AllValues)); break;
        case CChartShift::Legend: m_chart->GetLegend()->SetVisible(!m_chart->GetLegend()->IsVisible()); break;
        case CChartShift::GridLines: FlipGrids(); break;
        case CChartShift::SeriesList: ShowList(m_tools.IsPressed(CChartShift::SeriesList)); break;
        case CChartShift::AddText:
        case CChartShift::AddArrow:
        case CChartShift::AddRectangle:
        // AddText gives 1, and the buttons after it count on from there, so their order has to
        // match the kinds that StartDoPaint takes.
        case CChartShift::AddEllipse: m_chart->StartDoPaint(static_cast<int>(button) - CChartShift::AddText + 1); break;
        case CChartShift::RemoveAdded:
            m_chart->DeleteAllDoPaint();
            // The qualified name calls the handler of this base class itself, whatever a derived
            // class makes of a right click.
            m_chart->ChartDoPaintManage::OnRButtonDown(0, 0); // ends a placing that was about to begin
            break;
        }
    }
    m_chart->RefreshCtrl();
    return 0;
}

void CEXChartCtrl::FlipGrids()
{
    // Each grid is flipped by itself: if the left one shows and the bottom one does not, they
    // change places. Grids that the host has excluded in m_state are left out.
    for (const auto position :
         {CChartCtrl::LeftAxis, CChartCtrl::RightAxis, CChartCtrl::BottomAxis, CChartCtrl::TopAxis})
        if (CChartAxis* axis = m_chart->GetAxis(position); axis && m_state.Grid(position))
            axis->GetGrid()->SetVisible(!axis->GetGrid()->IsVisible());
}

LRESULT CEXChartCtrl::OnDoPaintDone(WPARAM, LPARAM)
{
    for (int button = CChartShift::AddText; button <= CChartShift::AddEllipse; ++button)
        m_tools.Press(button, false);
    RepaintTools();
    return -1;
}

void CEXChartCtrl::ResetTypeButtons()
{
    // Resets only flags and buttons; series and substitutes are not touched. It does not go
    // through SetStyle, which would rebuild what is shown.
    m_style = Own;
    m_labelled = false;
    // Must be asked before the loop below releases the button.
    if (m_chart && m_tools.IsPressed(CChartShift::PanAndZoom))
        EnablePanZoom(false);
    for (int button = CChartShift::PanAndZoom; button <= CChartShift::AllValues; ++button)
        m_tools.Press(button, button == CChartShift::OwnStyle);
    RepaintTools();
}

// --- registered series ---

int CEXChartCtrl::EntryOf(int serieId) const
{
    const auto found = std::find_if(m_entries.begin(), m_entries.end(),
                                    [&](const Entry& entry) { return entry.id == static_cast<unsigned>(serieId); });
    return found != m_entries.end() ? static_cast<int>(found - m_entries.begin()) : -1;
}

CChartXYSerie* CEXChartCtrl::Registered(const Entry& entry) const
{
    // Null also for a series that does not consist of x, y points, so callers have to test the
    // result in any case.
    return dynamic_cast<CChartXYSerie*>(m_chart->GetSerie(entry.id));
}

CChartXYSerie* CEXChartCtrl::Shown(const Entry& entry) const
{
    return entry.substitute == kNone ? Registered(entry)
                                     : dynamic_cast<CChartXYSerie*>(m_chart->GetSerie(entry.substitute));
}

void CEXChartCtrl::AddSerieCheckItem(int serieId, int kind)
{
    if (!m_chart || !m_list || !m_chart->GetSerie(serieId))
        return;
    // Entry and item are appended together to keep their indexes equal. The item starts ticked and
    // without a text, which SetSeriesName supplies.
    m_entries.push_back({static_cast<unsigned>(serieId), kind});
    m_list->AddItem("");
    m_list->SelectItem(m_list->GetItemCount() - 1, true);
}

void CEXChartCtrl::SetSeriesName(int serieId, CString name)
{
    const int item = EntryOf(serieId);
    if (item == -1)
        return;
    m_list->ChangeItem(item, name);
    if (CChartXYSerie* shown = Shown(m_entries[item]))
        shown->SetName(static_cast<LPCSTR>(name));
}

void CEXChartCtrl::SetCheckBoxSelect(int serieId, bool check)
{
    if (const int item = EntryOf(serieId); item != -1)
        m_list->SelectItem(item, check);
}

bool CEXChartCtrl::RemoveSerie(int serieId)
{
    if (!m_chart || !m_list)
        return false;
    if (const int item = EntryOf(serieId); item != -1) {
        // Read before the entry is erased, as nothing else knows the id of the substitute. The
        // registered series itself is left to the host.
        const unsigned substitute = m_entries[item].substitute;
        m_entries.erase(m_entries.begin() + item);
        m_list->DeleteItem(item);
        if (substitute != kNone)
            m_chart->RemoveSerie(substitute);
    }
    if (!m_chart->GetSeriesCount() || (m_style != Own && m_entries.empty())) // the next ones come in their own
        ResetTypeButtons();
    return true;
}

bool CEXChartCtrl::RemoveAllSeries()
{
    m_entries.clear();
    if (m_list)
        m_list->CleanItem();
    ResetTypeButtons();
    return true;
}

void CEXChartCtrl::LastUpDateCheckBoxSeries()
{
    if (!m_chart || !m_list)
        return;
    const ChartBatch batch(*m_chart);
    // Until this is set, ApplyPalette returns at once and the series keep the colours that the
    // host gave them.
    m_sharesColours = true;
    for (size_t item = 0; item < m_entries.size(); ++item)
        if (CChartXYSerie* serie = Shown(m_entries[item]))
            serie->SetVisible(m_list->IsItemSelect(static_cast<int>(item)));
    ApplyPalette();
    FitAxes(m_tools.IsEnabled(CChartShift::SeriesList));
}

LRESULT CEXChartCtrl::OnCheckListChanged(WPARAM item, LPARAM list)
{
    // An item of -1 is a huge number as WPARAM, so the range test turns it away too.
    if (!m_list || list != reinterpret_cast<LPARAM>(m_list.get()) || item >= m_entries.size())
        return -1;
    const ChartBatch batch(*m_chart);
    if (CChartXYSerie* serie = Shown(m_entries[item]))
        serie->SetVisible(m_list->IsItemSelect(static_cast<int>(item)));
    // Visibility is settled first because only visible series get a colour. Labels follow, since
    // new ones take the colour of their series.
    ApplyPalette();
    RenewLabels();
    FitAxes(m_tools.IsEnabled(CChartShift::SeriesList));
    return 0;
}

// --- for the next user ---

void CEXChartCtrl::Flush()
{
    if (!m_chart || !m_list)
        return;
    m_sharesColours = false;
    m_tools.ResetToggles();
    RemoveAllSeries();
    // The next host has to enable each button that it wants.
    for (int button = 0; button < CChartShift::ButtonCount; ++button)
        m_tools.Enable(button, false);
    SetShowChartShift(false);

    m_chart->DeleteAllDoPaint();
    m_chart->ChartDoPaintManage::OnRButtonDown(0, 0);
    m_chart->RegisterKeyListener(nullptr);
    // With the tools gone nobody can press the button for it, so the chart pans and zooms by
    // itself again.
    EnablePanZoom(true);
    // Stays off while the chart is emptied; every way out from here has to switch it on again.
    // Series go before the axes, to which they hold pointers.
    m_chart->EnableRefresh(false);
    m_chart->GetTitle()->RemoveAll();
    m_chart->GetLegend()->SetTextColor(RGB(0, 0, 0));
    m_chart->GetLegend()->SetBackColor(RGB(255, 255, 255));
    m_chart->SetBorderColor(RGB(0, 0, 0));
    m_chart->EnableShowBorder(false);
    m_chart->RemoveAllSeries();
    m_chart->RemoveAllAxes();
    m_chart->RemoveAllCursor();
    m_chart->EnableRefresh(true);
    m_chart->ResetRefreshInfo();
    MoveWindow(0, 0, 0, 0);
}
