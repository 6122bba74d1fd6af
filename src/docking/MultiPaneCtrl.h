// Divides its area into panes, each a tab control with pages of the host's. The panes form a tree: an inner node is a
// line, which lays its nodes out side by side or one below the other, with splitters between them. The user moves the
// splitters and drags tabs from pane to pane.
//
//     MultiPaneCtrlStyle_VS2008_bars_blue look;              // docking/looks/PaneStyles.h; outlives the control
//     panes.InstallStyle(&look);                             // without one nothing is painted
//     panes.SetDefaultSystemImageList();                     // without it the tabs have no buttons
//     panes.SetDefaultCursors();
//     panes.RemoveTabEnable(true);                           // tabs can be dragged,
//     panes.DragTabEnable(true);                             // and dropped in other panes,
//     panes.SetDockMarkers(MarkersLayoutB(), DockingMarkers::Params(30, true, 14), 50); // where markers show
//     panes.Create(parent, WS_CHILD | WS_VISIBLE, area, id);
//
//     _HNODE* quotes = panes.ConvertToLine(panes.GetRoot(), true); // side by side; `quotes` is the left one
//     _HNODE* news = panes.Add(panes.GetRoot());
//     panes.AddTab(quotes, *quotesPage, "行情", -1);
//     panes.AddTab(news, *newsPage, "资讯", -1);
//     panes.Update();
//
// What a host must know:
// - Nothing but Update lays out or repaints: call it after every change.
// - Of what pages tell, only WM_NOTIFY comes on to this control's parent. For the rest put them into a window of yours.
// - Pages stay the host's windows. One whose tab or pane goes lives on, hidden, as a child of this control.
// - The close button only tells (OnTabCloseButtonClicked). To close the page, delete its tab there, then its pane when
//   no other tab is left in it:
//       tabs->Delete(tabs->GetSel());
//       if (!tabs->GetCount())
//           panes->DeleteOptimizDown(panes->GetPane(tabs));
//       panes->Update();
// - A drop makes a new tab, at first without text and data, and destroys the old one, both between OnTabStartDrag and
//   OnTabFinishDrag. What a tab's data points to must live on. Panes may go or become lines: find them by their tabs.
// - A layout is saved by the control ids of the pages, so each page needs one of its own. Pages that a saved layout
//   does not name are left to the host, which may put them into tabs of their own.
//
// A null node means the root. A node of another control, or one of the wrong kind, is refused: nothing happens, and the
// answer is null.
//
// The members stand in sources by concern: MultiPaneCtrl, PaneTree, PaneLayout, PaneSplitters, PaneDocking,
// PaneOptions, PaneState.
#pragma once

#include "docking/DockingMarkers.h"
#include "docking/MultiPaneCtrlManagers.h"
#include "docking/TabCtrl.h"

// Which neighbours give room to a new node, or take that of one that goes.
enum SPACE { SPACE_BOTH, SPACE_PREVIOUS, SPACE_NEXT };
// The panes follow a dragged splitter at its end, or at once.
enum SPLITTER_DRAGGING { SPLITTER_DRAGGING_STATIC, SPLITTER_DRAGGING_DYNAMIC };

namespace docking {
struct PaneNode;
struct PaneState;
}
class DeferWindow;

class AFX_EXT_CLASS MultiPaneCtrl : public CWnd,
                                    private ActivityHook::INotify,
                                    private KeyboardHook::Notify,
                                    public IMultiPaneCtrlRecalc,
                                    public MultiPaneCtrlUserAbility,
                                    public TabCtrlUserAbility,
                                    public TabCtrlNotify,
                                    public DockingMarkersAbility
{
    DECLARE_DYNCREATE(MultiPaneCtrl)
public:
    class Tab;
    class Tabs;

    MultiPaneCtrl();
    ~MultiPaneCtrl() override;
    bool Create(CWnd* parent, DWORD style, const RECT& rect, UINT id);
    BOOL Create(LPCSTR, LPCSTR, DWORD style, const RECT& rect, CWnd* parent, UINT id,
                CCreateContext* = nullptr) override;
    void InstallStyle(IMultiPaneCtrlStyle*); // what it consists of must outlive its use here
    void Update();
    void Update(_HNODE*); // repaints only
    void UpdateAllTabs();

    // --- walking the tree: a node comes before its children ---
    _HNODE* GetRoot() const;
    using CWnd::GetParent;
    _HNODE* GetParent(_HNODE*) const;
    _HNODE* GetPane(_HNODE* line, int index) const;
    int GetIndex(_HNODE*) const;
    int GetCount(_HNODE*) const; // 0: a pane
    bool IsLine(_HNODE* node) const { return GetCount(node) > 0; }
    bool IsExist(const _HNODE*) const;
    _HNODE* GetFirstChild(_HNODE* line) const { return GetPane(line, 0); }
    _HNODE* GetLastChild(_HNODE* line) const { return GetPane(line, GetCount(line) - 1); }
    _HNODE* GetPrevChild(_HNODE* sibling) const;
    _HNODE* GetNextChild(_HNODE* sibling) const;
    _HNODE* GetFirst() const { return GetRoot(); }
    _HNODE* GetLast() const;
    _HNODE* GetPrev(_HNODE* node) const { return Neighbour(node, -1); }
    _HNODE* GetNext(_HNODE* node) const { return Neighbour(node, 1); }

    // --- building it. Without memory for a node: std::bad_alloc, and all is as before ---
    _HNODE* ConvertToLine(_HNODE* pane, bool horizontal); // the new node takes over the pane's tabs
    _HNODE* Add(_HNODE* line);                            // a pane at its end
    _HNODE* Insert(_HNODE* before, SPACE);
    void Remove(_HNODE* before, _HNODE* moved); // puts it before its sibling
    void Delete(_HNODE*, SPACE);
    void DeleteAll();                                          // leaves the root, a pane without tabs
    _HNODE* InsertIntermediate(_HNODE* line, bool horizontal); // between it and its nodes
    void DeleteIntermediate(_HNODE*);                          // an only child: its parent takes over its nodes
    void DeleteOptimizDown(_HNODE* pane); // with the lines that it alone filled, and those left with one node

    // --- nodes ---
    bool IsHorizontal(_HNODE*) const; // a line whose nodes stand side by side
    void SetOrientation(_HNODE*, bool horizontal);
    void SetData(_HNODE*, __int64);
    __int64 GetData(_HNODE*) const;
    TabCtrl* GetTabCtrl(_HNODE*) const; // null for a line

    // --- tabs: the page, whatever parent it was made with, becomes a child of the pane ---
    _HTAB* AddTab(_HNODE* pane, HWND page, LPCTSTR text, int image);
    _HTAB* AddTab(_HNODE* pane, const Tab*); // only window, text and image
    _HTAB* InsertTab(_HNODE* pane, _HTAB* before, HWND page, LPCTSTR text, int image);
    _HTAB* InsertTab(_HNODE* pane, _HTAB* before, const Tab*);
    _HNODE* GetPane(const TabCtrl*) const;
    _HNODE* GetPane(_HTAB*) const;
    _HTAB* GetTabWithWindowID(int id, _HNODE** pane = nullptr) const;
    bool IsSinglePaneWithTabs() const;
    _HNODE* GetFirstPaneWithTabs() const;
    _HNODE* HitTest(CPoint screen) const;
    void ActivateTab(_HNODE* pane); // its selected tab gets the focus and is scrolled into view
    void ActivateTab(_HNODE* pane, _HTAB*);

    // --- layout: a node's portion is its share of its line; all of them make 1 ---
    CRect GetRect(_HNODE*) const;
    CRect GetSplitterRect(_HNODE*) const;                // of the splitter behind the node
    void SetPortions(_HNODE* line, const int* percents); // one a node; nothing changes unless they make 100
    void SetPortion(_HNODE*, double portion, SPACE);
    double GetPortion(_HNODE*) const;
    void CopyPortions(_HNODE* line, const MultiPaneCtrl* from, _HNODE* fromLine);
    void SetEqualPaneSize(_HNODE* line);
    void SetEqualPaneSize();
    void SetMinSize(const CSize&);
    CSize GetMinSize() const { return m_minSize; }
    void ShowBorder(bool show);
    bool IsShowBorder() const { return m_showBorder; }

    // --- splitters ---
    void SetSplitterDraggingMode(SPLITTER_DRAGGING);
    SPLITTER_DRAGGING GetSplitterDraggingMode() const { return m_splitterMode; }
    bool IsSplitterDragging(bool* horizontal = nullptr) const;
    void CancelDragging() { StopSplitterDragging(true); }
    void ActiveSplitter(_HNODE*, bool active); // whether the user can move the one behind the node
    bool IsActiveSplitter(_HNODE*) const;

    // --- dragging tabs from pane to pane ---
    void DragTabEnable(bool enable) { m_dragTabs = enable; } // needs RemoveTabEnable, too
    bool IsDragTabEnable() const { return m_dragTabs; }
    void DropOptimization(bool optimize) { m_dropOptimization = optimize; } // lines left with one node go
    bool IsDropOptimization() const { return m_dropOptimization; }
    void SetMinSizeForDrop(const CSize& size) { m_minDropSize = size; }
    CSize GetMinSizeForDrop() const { return m_minDropSize; }
    bool SetDockMarkers(const DockingMarkers::LayoutPane&, const DockingMarkers::Params&, int selectTransparence);
    void DisableDockMarkers();
    bool IsDockMarkersEnable() const { return m_markers.WasCreated(); }
    _HNODE* GetDragDstPane(_HTAB*, CPoint screen) const; // where it may be dropped; null: nowhere

    // --- the arrangement, by the control ids of the pages ---
    bool SaveTabs(Tabs*) const; // all there are, to be handed to LoadState later
    bool SaveState(CArchive*) const;
    bool SaveState(CWinApp*, LPCTSTR section, LPCTSTR entry) const;
    // Puts the pages into panes as they were saved. A page that is not in `tabs` is skipped, or fails the load.
    bool LoadState(CArchive*, const Tabs*, bool skipMissing);
    bool LoadState(CWinApp*, LPCTSTR section, LPCTSTR entry, const Tabs*, bool skipMissing);
    bool LoadStateAndUpdate(CArchive*, const Tabs*, bool skipMissing);
    bool LoadStateAndUpdate(CWinApp*, LPCTSTR section, LPCTSTR entry, const Tabs*, bool skipMissing);

    // --- options of all tab controls, those to come too (TabCtrl.h) ---
    void SetTabLayout(TAB_LAYOUT value) { SetOption(&TabCtrl::SetLayout, value); }
    TAB_LAYOUT GetTabLayout() const { return m_template.GetLayout(); }
    void SetTabBehavior(TAB_BEHAVIOR value) { SetOption(&TabCtrl::SetBehavior, value); }
    TAB_BEHAVIOR GetTabBehavior() const { return m_template.GetBehavior(); }
    void SetTabScrollingStep(int value) { SetOption(&TabCtrl::SetScrollingStep, value); }
    int GetTabScrollingStep() const { return m_template.GetScrollingStep(); }
    void ShowTabBorder(bool value) { SetOption(&TabCtrl::ShowBorder, value); }
    bool IsShowTabBorder() const { return m_template.IsShowBorder(); }
    void EqualTabsSize(bool value) { SetOption(&TabCtrl::EqualTabsSize, value); }
    bool IsEqualTabsSize() const { return m_template.IsEqualTabsSize(); }
    void RemoveTabEnable(bool value) { SetOption(&TabCtrl::RemoveTabEnable, value); }
    bool IsRemoveTabEnable() const { return m_template.IsRemoveTabEnable(); }
    void HideSingleTab(bool value) { SetOption(&TabCtrl::HideSingleTab, value); }
    bool IsHideSingleTab() const { return m_template.IsHideSingleTab(); }
    void ShowTabCloseButton(bool value) { SetOption(&TabCtrl::ShowCloseButton, value); }
    bool IsShowTabCloseButton() const { return m_template.IsShowCloseButton(); }
    void ShowTabMenuButton(bool value) { SetOption(&TabCtrl::ShowMenuButton, value); }
    bool IsShowTabMenuButton() const { return m_template.IsShowMenuButton(); }
    void ShowTabScrollButtons(bool value) { SetOption(&TabCtrl::ShowScrollButtons, value); }
    bool IsShowTabScrollButtons() const { return m_template.IsShowScrollButtons(); }
    void TabToolTipEnable(bool value) { SetOption(&TabCtrl::ToolTipEnable, value); }
    bool IsTabToolTipEnable() const { return m_template.IsToolTipEnable(); }
    void SetTabCloseButToolTipText(LPCTSTR text) { SetOption(&TabCtrl::SetCloseButToolTipText, text); }
    CString GetTabCloseButToolTipText() const { return m_template.GetCloseButToolTipText(); }
    void SetTabMenuButToolTipText(LPCTSTR text) { SetOption(&TabCtrl::SetMenuButToolTipText, text); }
    CString GetTabMenuButToolTipText() const { return m_template.GetMenuButToolTipText(); }
    void SetTabLeftScrollButToolTipText(LPCTSTR text) { SetOption(&TabCtrl::SetLeftScrollButToolTipText, text); }
    CString GetTabLeftScrollButToolTipText() const { return m_template.GetLeftScrollButToolTipText(); }
    void SetTabRightScrollButToolTipText(LPCTSTR text) { SetOption(&TabCtrl::SetRightScrollButToolTipText, text); }
    CString GetTabRightScrollButToolTipText() const { return m_template.GetRightScrollButToolTipText(); }

    // Whether the focus is inside. While it is watched, the window that had it last gets it back with the control.
    void WatchActivityCtrl(bool watch);
    bool IsWatchActivityCtrl() const { return m_template.IsWatchActivityCtrl(); }
    bool IsActive() const { return m_active; }

    // --- images, glyphs, cursors and fonts of all tab controls: copied, or borrowed by those that end in Ref ---
    bool SetImageLists(CImageList* normal, CImageList* disabled);
    void SetImageListsRef(CImageList* normal, CImageList* disabled);
    void GetImageLists(CImageList** normal, CImageList** disabled) const;
    bool SetSystemImageList(CImageList*);
    void SetSystemImageListRef(CImageList*);
    CImageList* GetSystemImageList() const { return m_glyphs.Get(); }
    bool SetDefaultSystemImageList();
    // Over a tab, a horizontal and a vertical splitter; while a tab is dragged over the control, and outside of it.
    bool SetCursors(UINT tab, UINT horizontal, UINT vertical, UINT over, UINT outside);
    bool SetCursors(HINSTANCE, UINT tab, UINT horizontal, UINT vertical, UINT over, UINT outside);
    bool SetCursors(HCURSOR tab, HCURSOR horizontal, HCURSOR vertical, HCURSOR over, HCURSOR outside);
    void SetCursorsRef(HCURSOR* tab, HCURSOR* horizontal, HCURSOR* vertical, HCURSOR* over, HCURSOR* outside);
    void GetCursors(HCURSOR* tab, HCURSOR* horizontal, HCURSOR* vertical, HCURSOR* over, HCURSOR* outside) const;
    bool SetDefaultCursors();
    bool SetFont(CFont*);
    bool SetFont(const LOGFONT*);
    void SetFontRef(CFont*); // null: the system's font
    CFont* GetFont() const { return m_font.Get(); }
    bool SetFontSelect(CFont*); // of selected tabs
    bool SetFontSelect(const LOGFONT*);
    void SetFontSelectRef(CFont*);
    CFont* GetFontSelect() const { return m_selectFont.Get(); }

    // --- managers; null: the control itself decides, paints nothing, tells nobody ---
    void SetDrawManager(MultiPaneCtrlDraw*);
    MultiPaneCtrlDraw* GetDrawManager() const { return m_draw; }
    void SetRecalcManager(IMultiPaneCtrlRecalc* manager) { m_recalc = manager ? manager : this; }
    IMultiPaneCtrlRecalc* GetRecalcManager() const { return m_recalc; }
    void SetAbilityManager(MultiPaneCtrlUserAbility* manager) { m_ability = manager ? manager : this; }
    MultiPaneCtrlUserAbility* GetAbilityManager() const { return m_ability; }
    void SetNotifyManager(MultiPaneCtrlNotify* manager) { m_notify = manager; }
    MultiPaneCtrlNotify* GetNotifyManager() const { return m_notify; }
    int GetBorderWidth() const;
    CSize GetSplitterSize() const; // thickness: of vertical ones, of horizontal ones

protected:
    BOOL OnNotify(WPARAM, LPARAM, LRESULT*) override;
    void OnDestroy();
    void OnSize(UINT type, int width, int height);
    void OnPaint();
    void OnSetFocus(CWnd*);
    BOOL OnSetCursor(CWnd*, UINT hitTest, UINT message);
    void OnLButtonDown(UINT keys, CPoint);
    void OnLButtonDblClk(UINT keys, CPoint);
    void OnMouseMove(UINT keys, CPoint);
    void OnLButtonUp(UINT keys, CPoint);
    void OnMButtonDown(UINT keys, CPoint);
    void OnRButtonDown(UINT keys, CPoint);
    void OnCaptureChanged(CWnd*);
    DECLARE_MESSAGE_MAP()

private:
    using Node = docking::PaneNode;
    using State = docking::PaneState;

    // Tells the notify manager. Whether the control is still there.
    template <class... Parameters, class... Arguments>
    bool Tell(void (MultiPaneCtrlNotify::*event)(MultiPaneCtrl*, Parameters...), Arguments... arguments)
    {
        return m_notices.Give([&] {
            if (m_notify)
                (m_notify->*event)(this, arguments...);
        });
    }

    // Before anything changes: a splitter's drag ends, and the host, whose pages go back to their places, may have
    // ended this control or the nodes in question.
    docking::Notices<Node>::Keeper AfterDragging();

    // --- the tree ---
    std::vector<Node*> Nodes(Node* top = nullptr) const; // and all below it; null: the root
    std::vector<Node*> Panes(Node* top = nullptr) const;
    Node* Find(const _HNODE*) const; // each: null for a stranger, and for one of another kind
    Node* FindPane(const _HNODE*) const;
    Node* FindLine(const _HNODE*) const;
    Node* FindChild(const _HNODE*) const; // any but the root
    _HNODE* Neighbour(const _HNODE*, int step) const;
    void EachTabCtrl(const std::function<void(TabCtrl&)>&, Node* top = nullptr) const;
    std::unique_ptr<TabCtrl> NewTabCtrl();
    void PreCreateTabCtrl(TabCtrl&) const;
    void InstallTabStyle(TabCtrl&) const;
    Node* NewNode(Node& line, int index, bool withTabs); // null: the host has removed it at once
    bool Complete(Node&);
    void TakeRoom(Node&, SPACE);
    void GiveRoomAway(Node&, SPACE);
    bool DestroyChildren(Node&);
    bool DestroyBranch(Node&);
    bool LetPagesGo(TabCtrl&);
    void DeleteOptimizDown(Node*, bool optimize, SPACE);
    _HTAB* PutTab(_HNODE*, const std::function<_HTAB*(TabCtrl&)>& put, HWND page);

    // --- layout and splitters ---
    void Recalc(bool redraw);
    void MovePanes(const std::function<void(DeferWindow&)>& layOut);
    void LayOut(Node&, const CRect&, DeferWindow&, bool redraw);
    std::vector<int> ShareOut(const Node& line, int extent) const;
    int MinExtent(const Node& line) const;
    int RoomIn(const Node& line, int extent) const;
    int SplitterExtent(const Node& line) const;
    Node* ActiveSplitterAt(CPoint client) const;
    bool CanSplitterDrag(const Node&) const;
    void KeepSqueezed(const Node& line, State Node::*from, State Node::*to) const;
    void Divide(Node&, int first, State Node::*from, State Node::*to);
    void UpdateAdjacentPanes(Node&, Node&);
    void MoveSplitter(CSize way);
    void DrawSplitterDragRect(const CRect*);
    void StopSplitterDragging(bool cancel);

    // --- docking ---
    DOCKMARKER MarkerAt(TabCtrl&, CPoint screen);
    void TrackDrag(_HTAB*, CPoint screen);
    void ShowDropArea(const TabCtrl&);
    void ForgetDestination();
    void Drop(TabCtrl& from, _HTAB*, Node& destination, DOCKMARKER);
    _HTAB* PutDropped(TabCtrl& from, _HTAB*, Node& destination, DOCKMARKER, TabCtrl*& tabs);
    Node* InsertBeside(Node& destination, DOCKMARKER);
    void TakeBack(TabCtrl& from, _HTAB*, const TabCtrl*, DOCKMARKER);
    void DeleteSource(TabCtrl& from, _HTAB*, const Node* destination, DOCKMARKER);

    // --- the arrangement ---
    void SaveNode(CArchive&, const Node&) const;
    struct Loading;
    bool LoadNode(CArchive&, Node&, Loading&, int depth);
    bool LoadPane(CArchive&, Node&, Loading&);
    bool LoadTree(CArchive&, const Tabs&, bool skipMissing);
    bool LoadAndUpdate(const std::function<bool()>& load);

    // --- options ---
    template <class Set, class Value> void SetOption(Set set, Value value)
    {
        (m_template.*set)(value);
        EachTabCtrl([=](TabCtrl& tabs) { (tabs.*set)(value); });
    }
    bool HandOnLooks(bool done = true) const;
    void HandOnLooks(TabCtrl&) const;

    // --- what the bases ask and tell ---
    void OnActive(bool active, HWND) override;
    void OnKeyDown(UINT key, UINT flags) override;
    int GetBorderWidth(MultiPaneCtrl*, IMultiPaneCtrlRecalc*) override { return 1; }
    CSize GetSplitterSize(MultiPaneCtrl*, IMultiPaneCtrlRecalc*) override { return {4, 4}; }
    bool IsMarkerEnable(DockingMarkers*, DOCKMARKER) override;
    bool CanShowCloseButton(TabCtrl* tabs) override { return m_ability->CanShowCloseButton(this, tabs); }
    bool CanShowMenuButton(TabCtrl* tabs) override { return m_ability->CanShowMenuButton(this, tabs); }
    bool CanShowScrollButtons(TabCtrl* tabs) override { return m_ability->CanShowScrollButtons(this, tabs); }
    void OnTabPreCreate(TabCtrl*, HWND, const char*, int) override;
    void OnTabPostCreate(TabCtrl*, _HTAB*) override;
    void OnTabPreDestroy(TabCtrl*, _HTAB*) override;
    void OnCloseButtonClicked(TabCtrl*, const CRect*, CPoint) override;
    void OnMenuButtonClicked(TabCtrl*, const CRect*, CPoint) override;
    void OnTabSelected(TabCtrl*, _HTAB*) override;
    void OnLButtonDown(TabCtrl*, _HTAB*, CPoint) override;
    void OnLButtonDblClk(TabCtrl*, _HTAB*, CPoint) override;
    void OnRButtonDown(TabCtrl*, _HTAB*, CPoint) override;
    void OnRButtonUp(TabCtrl*, _HTAB*, CPoint) override;
    void OnStartDrag(TabCtrl*, _HTAB*, CPoint) override;
    void OnDrag(TabCtrl*, _HTAB*, CPoint, bool outside) override;
    void OnFinishDrag(TabCtrl*, _HTAB*, bool cancelled) override;

    std::unique_ptr<Node> m_root;
    docking::Notices<Node> m_notices;

    ITabCtrlStyle* m_tabStyle = nullptr;
    TabCtrl m_template; // never has a window: it keeps the options
    MultiPaneCtrlDraw* m_draw = nullptr;
    IMultiPaneCtrlRecalc* m_recalc = this;
    MultiPaneCtrlUserAbility* m_ability = this;
    MultiPaneCtrlNotify* m_notify = nullptr;
    docking::HostImageList m_images, m_disabledImages, m_glyphs;
    enum Cursor { OverTab, OverHorizontal, OverVertical, DragOver, DragOutside, CursorCount };
    docking::HostCursor m_cursors[CursorCount];
    docking::HostFont m_font, m_selectFont;

    CSize m_minSize {10, 10};
    bool m_showBorder = false;
    unsigned m_layouts = 0; // so far

    SPLITTER_DRAGGING m_splitterMode = SPLITTER_DRAGGING_STATIC;
    Node* m_splitter = nullptr; // the node before the one that is dragged
    CPoint m_dragStart;
    docking::DragShape m_splitterShape;

    bool m_dragTabs = false, m_dropOptimization = true;
    CSize m_minDropSize {70, 70};
    DockingMarkers m_markers;
    _HTAB* m_draggedTab = nullptr;
    Node* m_destination = nullptr; // the pane that it would be dropped at
    DOCKMARKER m_marker = DOCKMARKER_NONE;

    bool m_active = false;
    HWND m_lastFocus = nullptr; // inside the control
};

// Descriptions of pages with their tabs, found by the pages' control ids.
class AFX_EXT_CLASS MultiPaneCtrl::Tab
{
public:
    HWND GetHWND() const { return m_page; }
    CString GetText() const { return m_text; }
    int GetImage() const { return m_image; }
    CString GetToolTipText() const { return m_toolTip; }
    bool IsDisable() const { return m_disabled; }
    __int64 GetData() const { return m_data; }

private:
    friend class Tabs;
    HWND m_page = nullptr;
    CString m_text, m_toolTip;
    int m_image = -1;
    bool m_disabled = false;
    __int64 m_data = 0;
};

class AFX_EXT_CLASS MultiPaneCtrl::Tabs
{
public:
    // The index of the new entry. A second page with the same id takes the place of the first.
    int Add(HWND page, LPCTSTR text, int image) { return Add(page, text, image, "", false, 0); }
    int Add(HWND page, LPCTSTR text, int image, LPCTSTR toolTip, bool disable, __int64 data);
    const Tab* operator[](int index) const;
    int GetCount() const { return static_cast<int>(m_order.size()); }
    const Tab* Find(int id) const; // null: there is none
    void Clear();

private:
    std::map<int, Tab> m_byId;
    std::vector<int> m_order; // ids
};
