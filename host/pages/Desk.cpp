// A trader's desk: windows as pages in panes. Drag a page by its tab to another place, move the splitters, close pages
// and open them again; the desk is the same at the next start.
#include "Page.h"

#include "desk/DayCurve.h"
#include "desk/Windows.h"
#include "docking/looks/PaneStyles.h"
#include "windows/WindowHelpers.h"

namespace {

// What the desk needs to make a page, to name its tab, and to find it again in the panes.
struct DeskPage
{
    UINT id; // by which a saved layout knows the page
    const char* title;
    std::unique_ptr<DeskWindow> (*make)();
};
// The order is that of the enum below, and the ids run on without a gap: ShowPages gets the index
// as the id less the first one, so 204 - 201 = 3 is OrderBook. A new page goes to the end of both,
// with the next id.
constexpr DeskPage kPages[] = {{201, "自选行情", MakeQuotes}, {202, "持仓盈亏", MakePositions},
                               {203, "分时走势", MakeChart},  {204, "五档盘口", MakeOrderBook},
                               {205, "成交明细", MakeTrades}, {206, "公司资讯", MakeNews},
                               {207, "便笺", MakeNotes},      {208, "日K线", MakeCandles}};
// Indexes into kPages and m_windows alike; PageCount has to stay last to be their number.
enum { Quotes, Positions, Chart, OrderBook, Trades, News, Notes, Candles, PageCount };

// A look of the terminal's own: dark to the last splitter. The tab of the pane that has the focus is blue.
class GraphiteTabs : public TabCtrlStyle_base
{
    COLORREF GetBorderColor(TabCtrl*) override { return kDeskLine; }
    COLORREF GetTabBorderColor(TabCtrl*) override { return kDeskLine; }
    COLORREF GetCtrlAreaBackColor(TabCtrl*) override { return kDeskHead; }
    COLORREF GetWndsAreaBackColor(TabCtrl*) override { return kDeskHead; }
    COLORREF GetEmptyWndsAreaBackColor(TabCtrl*) override { return kDeskHead; }
    // IsActive tells the pane with the focus from the others, whose selected tab gets the quieter
    // kDeskChosen.
    COLORREF GetTabSelectedBackColor(TabCtrl* tabs) override { return tabs->IsActive() ? kFocus : kDeskChosen; }
    // Asks for the tab's colour so that the frame of the page and its selected tab change
    // together.
    COLORREF GetChildWndBackColor(TabCtrl* tabs) override { return GetTabSelectedBackColor(tabs); }
    COLORREF GetTabTextColor(TabCtrl* tabs, _HTAB* tab) override
    {
        return tabs->GetSel() == tab ? RGB(255, 255, 255) : kDeskQuiet;
    }
    COLORREF GetButtonMarkerColor(TabCtrl*, bool hover, bool) override { return hover ? kDeskName : kDeskQuiet; }
    // A button at rest gets no frame, and the background of the tabs shows through.
    void DrawButtonFrame(TabCtrl*, CDC* dc, const CRect* rect, bool hover, bool pushed) override
    {
        if (hover || pushed)
            dc->FillSolidRect(rect, kDeskChosen);
    }
    static constexpr COLORREF kFocus = RGB(31, 100, 190);
};
// Takes the tabs from GraphiteTabs and the docking markers from the 2010 style; just the splitters
// and borders are coloured here, like those of the tabs.
class Graphite : public docking::PaneStyleWith<docking::PaneStyle<DockingMarkersDraw_VS2010>, GraphiteTabs>
{
    COLORREF GetSplitterColor(MultiPaneCtrl*) override { return kDeskLine; }
    COLORREF GetBorderColor(MultiPaneCtrl*) override { return kDeskLine; }
};

// Names under which SaveLayout writes and the next start reads. With another name the old entry is
// no longer found, and the desk falls back to its defaults.
constexpr const char *kSection = "Desk", *kPanes = "Panes", *kLook = "Look", *kBelow = "TabsBelow"; // in the profile

// The panes get this object as their notify manager, through the private base, and call it back
// for the close and menu buttons of the tabs. m_windows owns the pages and the panes show them, so
// closing a tab does not end its page.
class Desk : public PageWindow, private MultiPaneCtrlNotify
{
public:
    Desk() : PageWindow(kDeskHead) {}

private:
    // Height of the bar above the panes; OpenBar, Draw and OnSize share it.
    static constexpr int kBar = 32;
    enum Control : UINT { LookList = 300, BelowBox, OpenButton, ResetButton };

    // The bar has to come before the panes, because OpenPanes calls ChooseLook, which reads the
    // list of looks and the check box. The pages have to exist before RestoreLayout can put them
    // into panes.
    int OnCreate(LPCREATESTRUCT create)
    {
        if (PageWindow::OnCreate(create) == -1 || !OpenBar() || !OpenPanes())
            return -1;
        for (const DeskPage& page : kPages) {
            // Pushed in the order of kPages, so that an index from the enum finds the same page in
            // both. The id given to Open is the one the menu and the saved layout go by.
            m_windows.push_back(page.make());
            if (!m_windows.back()->Open(&m_panes, page.id))
                return -1;
        }
        RestoreLayout();
        // Set last: until then OnSize shows no values, and OnDestroy saves no layout.
        m_isComplete = true;
        return 0;
    }

    // --- the panes ---

    bool OpenPanes()
    {
        m_panes.SetDefaultSystemImageList(); // buttons
        m_panes.SetDefaultCursors();
        m_panes.SetSplitterDraggingMode(SPLITTER_DRAGGING_DYNAMIC);
        m_panes.SetMinSize(CSize(90, 60));
        m_panes.RemoveTabEnable(true); // pages can be dragged by their tabs,
        m_panes.DragTabEnable(true);   // to other panes, too
        m_panes.SetDockMarkers(MarkersLayoutC(), DockingMarkers::Params(0, true, 20), 45);
        m_panes.WatchActivityCtrl(true);
        // From here on the clicks on tab buttons arrive in this class; OnDestroy takes the pointer
        // back.
        m_panes.SetNotifyManager(this);
        m_panes.SetTabCloseButToolTipText("关闭页面");
        m_panes.SetTabMenuButToolTipText("页面列表");
        // Installs the look the bar has read from the profile, before the window of the panes is
        // created.
        ChooseLook();
        // Created without a size; OnSize gives the panes their place below the bar.
        return m_panes.Create(this, WS_CHILD | WS_VISIBLE, CRect(), 1);
    }

    // Takes an index from the enum, not an id.
    void AddPage(_HNODE* pane, int page) { m_panes.AddTab(pane, m_windows[page]->Window(), kPages[page].title, -1); }

    // Serves the reset button as well as a start without a usable saved layout. DeleteAll clears
    // the panes, while m_windows keeps the pages, so closed ones come back too: all eight are
    // added again below.
    void UsualLayout()
    {
        m_panes.DeleteAll();
        // ConvertToLine splits a pane and returns its first part, and Add appends the next. The
        // root becomes three columns this way, then each column is split in two. Afterwards left,
        // middle and right stand for whole columns, while the six names below them are the panes
        // that take tabs.
        _HNODE* const left = m_panes.ConvertToLine(m_panes.GetRoot(), true);
        _HNODE* const middle = m_panes.Add(m_panes.GetRoot());
        _HNODE* const right = m_panes.Add(m_panes.GetRoot());
        _HNODE* const quotes = m_panes.ConvertToLine(left, false);
        _HNODE* const news = m_panes.Add(left);
        _HNODE* const chart = m_panes.ConvertToLine(middle, false);
        _HNODE* const candles = m_panes.Add(middle);
        _HNODE* const book = m_panes.ConvertToLine(right, false);
        _HNODE* const trades = m_panes.Add(right);
        AddPage(quotes, Quotes);
        AddPage(quotes, Positions);
        AddPage(news, News);
        AddPage(news, Notes);
        AddPage(chart, Chart);
        AddPage(candles, Candles);
        AddPage(book, OrderBook);
        AddPage(trades, Trades);
        // Percentages, one for each part in the order they were added, with a sum of 100 in each
        // array: the left column has 43 percent of the width, and the quotes 68 percent of its
        // height.
        constexpr int columns[] = {43, 38, 19}, upper[] = {68, 32}, halves[] = {50, 50}, rest[] = {42, 58};
        m_panes.SetPortions(m_panes.GetRoot(), columns);
        m_panes.SetPortions(left, upper);
        m_panes.SetPortions(middle, halves);
        m_panes.SetPortions(right, rest);
        m_panes.Update();
    }

    // --- the layout from the last time ---

    void RestoreLayout()
    {
        MultiPaneCtrl::Tabs pages;
        // Offers all pages to the loader, the closed ones too, since which of them the saved
        // layout uses is not known here.
        for (int page = 0; page < PageCount; ++page)
            pages.Add(m_windows[page]->Window(), kPages[page].title, -1);
        // With nothing saved, or a layout that can't be loaded, the usual one takes its place.
        if (!m_panes.LoadStateAndUpdate(AfxGetApp(), kSection, kPanes, &pages, true))
            UsualLayout();
    }

    // Runs from OnDestroy, when the child windows still exist: the look and the check box are read
    // from the controls themselves.
    void SaveLayout()
    {
        m_panes.SaveState(AfxGetApp(), kSection, kPanes);
        AfxGetApp()->WriteProfileInt(kSection, kLook, m_looks.GetCurSel());
        AfxGetApp()->WriteProfileInt(kSection, kBelow, m_below.GetCheck());
    }

    // --- closing pages, and opening them again ---

    void OnTabCloseButtonClicked(MultiPaneCtrl*, TabCtrl* tabs, const CRect*, CPoint) override
    {
        // Removes the tab alone. The window stays in m_windows, where ShowPages can take it to
        // open the page again.
        tabs->Delete(tabs->GetSel());
        // A pane that has lost its last tab goes as well, or it would stay as an empty area.
        if (!tabs->GetCount())
            m_panes.DeleteOptimizDown(m_panes.GetPane(tabs));
        m_panes.Update();
    }

    void OnTabMenuButtonClicked(MultiPaneCtrl*, TabCtrl* tabs, const CRect* button, CPoint) override
    {
        // The button's place is relative to the tabs, but the menu wants screen coordinates.
        CPoint below(button->left, button->bottom);
        tabs->ClientToScreen(&below);
        ShowPages(m_panes.GetPane(tabs), below);
    }

    // The pane's pages, and those that are closed. The chosen one comes to the front there.
    void ShowPages(_HNODE* pane, CPoint at)
    {
        CMenu menu;
        menu.CreatePopupMenu();
        TabCtrl* const tabs = m_panes.GetTabCtrl(pane);
        // The open pages come in the order of their tabs. Their window ids serve as menu commands,
        // just as the ids from kPages do for the closed ones below.
        for (int i = 0; i < tabs->GetCount(); ++i)
            menu.AppendMenu(tabs->GetTab(i) == tabs->GetSel() ? MF_CHECKED : 0,
                            ::GetDlgCtrlID(tabs->GetTabWnd(tabs->GetTab(i))), tabs->GetTabText(tabs->GetTab(i)));
        bool hasClosed = false;
        for (const DeskPage& page : kPages)
            if (!m_panes.GetTabWithWindowID(page.id)) {
                // The exchange returns false for the first closed page and true from then on, so
                // one separator at most is added, and none when the pane has no tabs to separate
                // from.
                if (!std::exchange(hasClosed, true) && tabs->GetCount())
                    menu.AppendMenu(MF_SEPARATOR);
                menu.AppendMenu(0, page.id, CString("打开 ") + page.title);
            }
        // TPM_RETURNCMD hands back the chosen id instead of sending a command; 0 means that the
        // menu was left without a choice, so no page may have the id 0.
        const UINT id = ::TrackPopupMenu(menu, TPM_RETURNCMD, at.x, at.y, 0, m_hWnd, nullptr);
        if (!id)
            return;
        // A closed page opens in the pane the menu belongs to: 207 - 201 = 6 is Notes. For an open
        // page just the last step is left, bringing its tab to the front.
        if (!m_panes.GetTabWithWindowID(id))
            AddPage(pane, id - kPages[0].id);
        m_panes.Update();
        m_panes.ActivateTab(pane, m_panes.GetTabWithWindowID(id));
    }

    // --- the bar above them ---

    bool OpenBar()
    {
        // The buttons share their height and font. False ends the chain of conditions below, and
        // with it the creation of the desk.
        const auto button = [&](CButton& control, const char* text, DWORD style, int x, int width, UINT id) {
            const CRect place(x, 5, x + width, kBar - 5);
            if (!control.Create(text, style | WS_CHILD | WS_VISIBLE | WS_TABSTOP, place, this, id))
                return false;
            control.SetFont(&m_font);
            return true;
        };
        // The height of a drop-down list includes the part that drops down, so the 400 is not what
        // the closed box takes up in the bar.
        if (!m_looks.Create(CBS_DROPDOWNLIST | WS_CHILD | WS_VISIBLE | WS_VSCROLL | WS_TABSTOP, CRect(48, 6, 208, 400),
                            this, LookList)
            || !button(m_below, "标签在下方", BS_AUTOCHECKBOX, 220, 90, BelowBox)
            || !button(m_open, "打开页面...", BS_PUSHBUTTON, 322, 86, OpenButton)
            || !button(m_reset, "恢复布局", BS_PUSHBUTTON, 414, 76, ResetButton))
            return false;
        m_looks.SetFont(&m_font);
        // Added in the order of m_allLooks to a box that doesn't sort, so the selection is an
        // index into m_allLooks.
        for (const auto& [name, look] : m_allLooks)
            m_looks.AddString(name);
        m_looks.SetCurSel(AfxGetApp()->GetProfileInt(kSection, kLook, 0));
        m_below.SetCheck(AfxGetApp()->GetProfileInt(kSection, kBelow, 0));
        return true;
    }

    // Runs at the start and after a change in either control, and applies both settings each time.
    // Without a selection GetCurSel gives -1, which is clamped to 0, the graphite look; a saved
    // number beyond the list ends there too.
    void ChooseLook()
    {
        const int look = std::clamp(m_looks.GetCurSel(), 0, static_cast<int>(m_allLooks.size()) - 1);
        m_panes.InstallStyle(m_allLooks[look].second);
        m_panes.SetTabLayout(m_below.GetCheck() ? TAB_LAYOUT_BOTTOM : TAB_LAYOUT_TOP);
        m_panes.Update();
    }

    void OnOpen()
    {
        CRect button;
        m_open.GetWindowRect(button);
        // The button belongs to no pane, so the chosen page goes to the first one that has tabs.
        ShowPages(m_panes.GetFirstPaneWithTabs(), CPoint(button.left, button.bottom));
    }

    void Draw(CDC& dc, CRect) override
    {
        dc.SetTextColor(kDeskText);
        dc.DrawText("外观", CRect(12, 0, 48, kBar), DT_SINGLELINE | DT_VCENTER);
    }
    HBRUSH OnCtlColor(CDC* dc, CWnd* control, UINT kind)
    {
        // A check box asks for its colours as a static control does; the text colour is set here,
        // and the brush is left to the base class.
        if (kind == CTLCOLOR_STATIC)
            dc->SetTextColor(kDeskText);
        return PageWindow::OnCtlColor(dc, control, kind);
    }

    // --- keys: Tab goes from pane to pane and through the bar, Ctrl+C copies what a pane shows ---

    BOOL PreTranslateMessage(MSG* message) override
    {
        // A key state below zero means that the key is down. Ctrl+Tab is passed on, while Tab
        // alone and Shift+Tab end here and reach no control.
        if (message->message == WM_KEYDOWN && message->wParam == VK_TAB && GetKeyState(VK_CONTROL) >= 0) {
            MoveFocus(GetKeyState(VK_SHIFT) < 0);
            return TRUE;
        }
        return CopiesChart(*message) || PageWindow::PreTranslateMessage(message);
    }
    void MoveFocus(bool back)
    {
        // Collected anew for each key, because closing a page or changing tabs alters what is
        // visible. The pages come in the order of m_windows, then the four controls of the bar, so
        // the list is not empty and the remainder below has a divisor.
        std::vector<HWND> stops;
        for (const auto& window : m_windows)
            if (window->Window().IsWindowVisible())
                stops.push_back(window->Window().m_hWnd);
        for (const CWnd* control : std::initializer_list<const CWnd*> {&m_looks, &m_below, &m_open, &m_reset})
            stops.push_back(control->m_hWnd);
        const size_t now = std::find_if(stops.begin(), stops.end(), HoldsFocus) - stops.begin();
        // Adding the size less one steps back without going below zero: with six stops, back from
        // 0 is (0 + 5) % 6 = 5, and forward from 5 is 0. If none holds the focus, the first stop
        // gets it.
        const size_t next = now == stops.size() ? 0 : (now + (back ? stops.size() - 1 : 1)) % stops.size();
        ::SetFocus(stops[next]);
    }

    // --- values ---

    BOOL OnNotify(WPARAM id, LPARAM record, LRESULT* result) override // of the pages, too
    {
        const auto& notice = *reinterpret_cast<const GV_NOTIFY*>(record);
        // The id and code are tested before the row is read, since other notices carry other
        // records. Row 0 is passed over.
        for (const int page : {Quotes, Positions})
            if (id == kPages[page].id && notice.hdr.code == GRIDN_SELCHANGED && notice.row > 0) {
                const size_t chosen = SecurityInRow(*m_windows[page], notice.row);
                // The new choice is stored before the pages are shown, so a further notice for the
                // same security finds no change and stops here.
                if (std::exchange(m_chosen, chosen) != chosen)
                    ShowValues();
            }
        return PageWindow::OnNotify(id, record, result);
    }

    // Passes the chosen security and the feed to all pages, after a trade, another choice or a new
    // size.
    void ShowValues()
    {
        for (const auto& window : m_windows)
            window->Show(*m_exchange, m_chosen);
    }

    void OnSize(UINT, int width, int height)
    {
        m_panes.MoveWindow(0, kBar, width, std::max(0, height - kBar));
        if (m_isComplete)
            ShowValues(); // as many as there is room for
    }
    void OnSetFocus(CWnd*)
    {
        CWnd& quotes = m_windows[Quotes]->Window();
        // The quotes may be closed or behind another tab; the panes take the focus then.
        quotes.IsWindowVisible() ? quotes.SetFocus() : m_panes.SetFocus();
    }
    void OnDestroy()
    {
        // A desk whose creation failed halfway must not overwrite the layout saved before.
        if (m_isComplete)
            SaveLayout();
        m_panes.SetNotifyManager(nullptr);
        PageWindow::OnDestroy();
    }
    DECLARE_MESSAGE_MAP()

    Feed m_exchange {*this, [this](const Feed::Traded&) { ShowValues(); }};
    // Starts with the first watched security. It reads m_exchange, which therefore has to be
    // declared above it.
    size_t m_chosen = m_exchange->Watched().front();
    bool m_isComplete = false; // its windows are made, and stand at their places
    std::vector<std::unique_ptr<DeskWindow>> m_windows;
    // Declared before m_panes and so destroyed after it: the panes may have this style installed.
    Graphite m_graphite;
    CComboBox m_looks;
    CButton m_below, m_open, m_reset;
    MultiPaneCtrlComplex m_panes;
    // The index is what SaveLayout stores, so a look inserted in the middle would shift the saved
    // choice; new ones belong at the end. The pointers lead to members of this object, most of
    // them inside m_panes.
    const std::vector<std::pair<const char*, IMultiPaneCtrlStyle*>> m_allLooks = {
        {"石墨", &m_graphite},
        {"系统", &m_panes.m_base},
        {"2003 文档", &m_panes.m_VS2003_client},
        {"2003 文档 平钮", &m_panes.m_VS2003_client_custom1},
        {"2003 工具", &m_panes.m_VS2003_bars},
        {"2003 工具 细框", &m_panes.m_VS2003_bars_custom1},
        {"2008 文档 经典", &m_panes.m_VS2008_client_classic},
        {"2008 文档 蓝", &m_panes.m_VS2008_client_blue},
        {"2008 文档 银", &m_panes.m_VS2008_client_silver},
        {"2008 文档 橄榄", &m_panes.m_VS2008_client_olive},
        {"2008 工具 经典", &m_panes.m_VS2008_bars_classic},
        {"2008 工具 经典 细框", &m_panes.m_VS2008_bars_classic_custom1},
        {"2008 工具 蓝", &m_panes.m_VS2008_bars_blue},
        {"2008 工具 蓝 细框", &m_panes.m_VS2008_bars_blue_custom1},
        {"2008 工具 银", &m_panes.m_VS2008_bars_silver},
        {"2008 工具 银 细框", &m_panes.m_VS2008_bars_silver_custom1},
        {"2008 工具 橄榄", &m_panes.m_VS2008_bars_olive},
        {"2008 工具 橄榄 细框", &m_panes.m_VS2008_bars_olive_custom1},
        {"2010 文档", &m_panes.m_VS2010_client},
        {"2010 工具", &m_panes.m_VS2010_bars}};
};

// Both controls of the look lead to ChooseLook, and the reset button goes straight to UsualLayout.
BEGIN_MESSAGE_MAP(Desk, PageWindow)
    ON_WM_CREATE()
    ON_WM_SIZE()
    ON_WM_CTLCOLOR()
    ON_WM_SETFOCUS()
    ON_WM_DESTROY()
    ON_CONTROL(CBN_SELCHANGE, LookList, ChooseLook)
    ON_CONTROL(BN_CLICKED, BelowBox, ChooseLook)
    ON_CONTROL(BN_CLICKED, OpenButton, OnOpen)
    ON_CONTROL(BN_CLICKED, ResetButton, UsualLayout)
END_MESSAGE_MAP()

const Page page("Desk", "交易桌面", OpenPage<Desk>);

}
