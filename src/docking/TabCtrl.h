// Tabs above or below the page of the selected one, which the control places, shows and hides but never destroys. At
// the right end of the tabs stand buttons that close, open a menu and scroll.
//
// It paints nothing and has no buttons until it gets a look (InstallStyle) and their glyphs
// (SetDefaultSystemImageList). Setters only store; Update lays out and repaints. A handle that is no tab of this
// control is refused: nothing happens, and the answer is empty.
//
// The members stand in sources by concern: TabCtrl, TabCtrlLayout, TabCtrlPainting, TabCtrlMouse, TabCtrlOptions,
// TabCtrlState, TabCtrlService.
#pragma once

#include "docking/Notices.h"
#include "windows/HeldPress.h"
#include "windows/Hooks.h"
#include "windows/StillThere.h"
#include "docking/SharedLooks.h"
#include "docking/TabCtrlManagers.h"

class AFX_EXT_CLASS TabCtrl : public CWnd,
                              public TabCtrlUserAbility,
                              private ActivityHook::INotify,
                              private KeyboardHook::Notify
{
    DECLARE_DYNCREATE(TabCtrl)
public:
    TabCtrl();
    ~TabCtrl() override;
    bool Create(CWnd* parent, DWORD style, const RECT& rect, UINT id);
    BOOL Create(LPCSTR, LPCSTR, DWORD style, const RECT& rect, CWnd* parent, UINT id,
                CCreateContext* = nullptr) override;
    void Update(bool redraw);
    void InstallStyle(ITabCtrlStyle*); // its tool tips need to be there before Create

    // --- tabs, from left to right. Without memory for one: std::bad_alloc, and all is as before ---
    _HTAB* Add(HWND page, const char* text, int image); // image -1: none
    _HTAB* Insert(_HTAB* before, HWND page, const char* text, int image);
    void RemoveBefore(_HTAB* before, _HTAB* moved);
    void RemoveAfter(_HTAB* after, _HTAB* moved);
    void Delete(_HTAB*); // its page is hidden, if it is a child of this control
    void DeleteAll();
    void CopyTab(_HTAB* to, const TabCtrl*, _HTAB* from); // all but the page

    int GetCount() const { return static_cast<int>(m_tabs.size()); }
    _HTAB* GetTab(int index) const;
    int GetIndex(const _HTAB*) const; // -1: none of this control's
    bool IsExist(const _HTAB* tab) const { return GetIndex(tab) >= 0; }
    int CmpTabs(_HTAB* a, _HTAB* b) const; // below 0 when a comes first
    _HTAB* GetFirstEnableTab() const { return NextEnabled(-1, 1); }
    _HTAB* GetPrevEnableTab(_HTAB* tab) const { return NextEnabled(GetIndex(tab), -1); }
    _HTAB* GetNextEnableTab(_HTAB* tab) const { return NextEnabled(GetIndex(tab), 1); }
    _HTAB* GetTabWithWindowID(int id) const; // the page's

    void SetTabText(_HTAB*, const char*);
    CString GetTabText(_HTAB* tab) const { return Look(tab).text; }
    void SetTabTooltipText(_HTAB*, const char*); // empty: the tab's text, when it is cut
    CString GetTabTooltipText(_HTAB* tab) const { return Look(tab).toolTip; }
    void SetTabImage(_HTAB*, int image);
    int GetTabImage(_HTAB* tab) const { return Look(tab).image; }
    void SetTabWnd(_HTAB*, HWND page);
    HWND GetTabWnd(_HTAB* tab) const { return Look(tab).page; }
    void SetTabData(_HTAB*, __int64);
    __int64 GetTabData(_HTAB* tab) const { return Look(tab).data; }
    void Disable(_HTAB*, bool disable) const; // the next layout selects another
    bool IsDisable(_HTAB* tab) const { return Look(tab).disabled; }

    // --- selection: tells nobody ---
    void SetSel(_HTAB*);
    _HTAB* GetSel() const { return m_selected; }
    _HTAB* GetHover() const { return m_hover.tab; }
    _HTAB* GetPushed() const { return m_pushed.tab; }

    // --- scrolling, with TAB_BEHAVIOR_SCROLL; the next layout shows it ---
    void EnsureVisible(_HTAB*);
    void ScrollToBegin();
    void ScrollToEnd();
    void SetScrollingStep(int pixels) { m_scrollingStep = pixels; }
    int GetScrollingStep() const { return m_scrollingStep; }

    // --- dragging a tab along the others, and out of the control as far as the notify manager takes it ---
    void RemoveTabEnable(bool enable) { m_removeTabs = enable; } // off at first
    bool IsRemoveTabEnable() const { return m_removeTabs; }
    bool IsDragging() const { return m_mouse == Mouse::DragsTab; }
    void CancelDragging() { StopDragging(true); }

    // --- geometry, in client points, as the last layout left it ---
    void GetTabRect(_HTAB* tab, RECT* rect) const { *rect = Look(tab).rect; }
    bool IsTabVisible(_HTAB*, bool* partially) const;
    _HTAB* HitTest(CPoint client) const;
    RECT GetCtrlArea() const { return m_ctrlArea; } // of tabs and buttons
    RECT GetTabsArea() const { return m_tabsArea; }
    RECT GetWindowsArea() const { return m_windowsArea; }
    RECT GetCloseButtonRect() const { return m_buttonRects[Close]; }
    RECT GetMenuButtonRect() const { return m_buttonRects[Menu]; }
    RECT GetScrollLeftRect() const { return m_buttonRects[ScrollLeft]; }
    RECT GetScrollRightRect() const { return m_buttonRects[ScrollRight]; }
    int CalcCtrlAreaHeight() const;

    // --- what the recalc manager answers (TabCtrlManagers.h) ---
    int GetBorderWidth() const;
    CRect GetCtrlAreaPadding() const;
    CRect GetWndsAreaPadding() const;
    CRect GetTabHorzMargin() const;
    CRect GetTabPadding() const;
    int GetTabImageTextGap() const;
    int GetTabExtraWidth(_HTAB*) const;
    int GetTabMinWidth() const;
    CRect GetCloseButtonHorzMargin() const;
    CRect GetMenuButtonHorzMargin() const;
    CRect GetLeftScrollButtonHorzMargin() const;
    CRect GetRightScrollButtonHorzMargin() const;

    // --- options ---
    void SetLayout(TAB_LAYOUT layout) { m_layout = layout; }
    TAB_LAYOUT GetLayout() const { return m_layout; }
    void SetBehavior(TAB_BEHAVIOR behavior) { m_behavior = behavior; }
    TAB_BEHAVIOR GetBehavior() const { return m_behavior; }
    void ShowBorder(bool show) { m_showBorder = show; }
    bool IsShowBorder() const { return m_showBorder; }
    void EqualTabsSize(bool equal) { m_equalTabs = equal; }
    bool IsEqualTabsSize() const { return m_equalTabs; }
    void HideSingleTab(bool hide) { m_hideSingleTab = hide; }
    bool IsHideSingleTab() const { return m_hideSingleTab; }
    void ShowCloseButton(bool show) { m_showClose = show; }
    bool IsShowCloseButton() const { return m_showClose; }
    void ShowMenuButton(bool show) { m_showMenu = show; }
    bool IsShowMenuButton() const { return m_showMenu; }
    void ShowScrollButtons(bool show) { m_showScroll = show; }
    bool IsShowScrollButtons() const { return m_showScroll; }
    void ToolTipEnable(bool enable) { m_toolTips = enable; }
    bool IsToolTipEnable() const { return m_toolTips; }
    CToolTipCtrl* GetToolTip() const { return m_toolTip; }
    void SetCloseButToolTipText(const char* text) { SetButtonTip(Close, text); }
    CString GetCloseButToolTipText() const { return m_buttonTips[Close]; }
    void SetMenuButToolTipText(const char* text) { SetButtonTip(Menu, text); }
    CString GetMenuButToolTipText() const { return m_buttonTips[Menu]; }
    void SetLeftScrollButToolTipText(const char* text) { SetButtonTip(ScrollLeft, text); }
    CString GetLeftScrollButToolTipText() const { return m_buttonTips[ScrollLeft]; }
    void SetRightScrollButToolTipText(const char* text) { SetButtonTip(ScrollRight, text); }
    CString GetRightScrollButToolTipText() const { return m_buttonTips[ScrollRight]; }

    // Whether the focus is in the control, for looks that show it.
    void WatchActivityCtrl(bool watch);
    bool IsWatchActivityCtrl() const { return m_watchActivity; }
    bool IsActive() const { return m_active; }

    // --- images, glyphs, fonts and cursor: copied, or borrowed by the members that end in Ref ---
    bool SetImageLists(CImageList* normal, CImageList* disabled); // images of the tabs
    void SetImageListsRef(CImageList* normal, CImageList* disabled);
    void GetImageLists(CImageList** normal, CImageList** disabled) const;
    void GetImageSizes(CSize* normal, CSize* disabled) const;
    bool SetSystemImageList(CImageList* glyphs) { return m_glyphs.Copy(glyphs); } // of the buttons; null: no buttons
    void SetSystemImageListRef(CImageList* glyphs) { m_glyphs.Borrow(glyphs); }
    bool SetDefaultSystemImageList();
    CImageList* GetSystemImageList() const { return m_glyphs.Get(); }
    CSize GetSystemImageSize() const { return m_glyphs.ImageSize(); }
    bool SetFont(CFont* font) { return m_font.Copy(font); }
    bool SetFont(const LOGFONT* font) { return m_font.Copy(font); }
    void SetFontRef(CFont* font) { m_font.Borrow(font); }
    CFont* GetFont() const { return m_font.Get(); }
    bool SetFontSelect(CFont* font) { return m_selectFont.Copy(font); } // the selected tab's
    bool SetFontSelect(const LOGFONT* font) { return m_selectFont.Copy(font); }
    void SetFontSelectRef(CFont* font) { m_selectFont.Borrow(font); }
    CFont* GetFontSelect() const { return m_selectFont.Get(); }
    bool SetCursor(UINT id) { return m_cursor.Load(AfxGetResourceHandle(), id); } // over the tabs
    bool SetCursor(HINSTANCE module, UINT id) { return m_cursor.Load(module, module ? id : 0); }
    bool SetCursor(HICON cursor) { return m_cursor.Copy(cursor); }
    void SetCursorRef(HICON* cursor) { m_cursor.Borrow(cursor); }
    HICON GetCursor() const { return m_cursor.Get(); }

    // --- managers; null: the control itself decides, paints nothing, tells nobody ---
    void SetDrawManager(TabCtrlDraw* manager) { m_draw = manager; }
    TabCtrlDraw* GetDrawManager() const { return m_draw; }
    void SetRecalcManager(ITabCtrlRecalc*);
    ITabCtrlRecalc* GetRecalcManager() const { return m_recalc; }
    void SetBehaviorManager(ITabCtrlBehavior*);
    ITabCtrlBehavior* GetBehaviorManager() const { return m_behaviorManager; }
    void SetToolTipManager(ITabCtrlToolTip*);
    ITabCtrlToolTip* GetToolTipManager() const { return m_toolTipManager; }
    void SetAbilityManager(TabCtrlUserAbility* manager) { m_ability = manager ? manager : this; }
    TabCtrlUserAbility* GetAbilityManager() const { return m_ability; }
    void SetNotifyManager(TabCtrlNotify* manager) { m_notify = manager; }
    TabCtrlNotify* GetNotifyManager() const { return m_notify; }

    // --- the order of the tabs and which is selected, by the control ids of their pages. Loading needs an Update ---
    bool SaveState(CArchive*) const;
    bool LoadState(CArchive*); // false: damaged, or a page is missing; some tabs may have moved
    bool SaveState(CWinApp*, const char* section, const char* entry) const;
    bool LoadState(CWinApp*, const char* section, const char* entry);

    BOOL PreTranslateMessage(MSG*) override;

protected:
    BOOL OnNotify(WPARAM, LPARAM, LRESULT*) override;
    void OnDestroy();
    void OnSize(UINT type, int width, int height);
    void OnPaint();
    void OnSetFocus(CWnd*);
    void OnMouseMove(UINT keys, CPoint);
    LRESULT OnMouseLeave(WPARAM, LPARAM);
    void OnLButtonDown(UINT keys, CPoint);
    void OnLButtonDblClk(UINT keys, CPoint);
    void OnLButtonUp(UINT keys, CPoint);
    void OnRButtonDown(UINT keys, CPoint);
    void OnRButtonUp(UINT keys, CPoint);
    void OnMButtonDown(UINT keys, CPoint);
    void OnCaptureChanged(CWnd*);
    void OnTimer(UINT_PTR id);
    BOOL OnSetCursor(CWnd*, UINT hitTest, UINT message);
    DECLARE_MESSAGE_MAP()

private:
    class Service; // the managers that every control brings with it

    struct Tab : _HTAB, docking::GivenUpBefore<Tab>
    {
        HWND page = nullptr;
        int image = -1;
        CString text, toolTip;
        bool disabled = false;
        bool goes = false; // with all others that are there
        __int64 data = 0;
        CRect rect;
        int width = 0; // as wide as it would like to be
    };
    using Tabs = std::vector<std::unique_ptr<Tab>>;
    enum Button { Close, Menu, ScrollLeft, ScrollRight, ButtonCount, NoButton = ButtonCount };
    struct Item // a tab, a button, or nothing
    {
        _HTAB* tab = nullptr;
        Button button = NoButton;
        bool IsButton() const { return button != NoButton; }
        explicit operator bool() const { return tab || IsButton(); }
        bool operator==(const Item&) const = default;
    };

    // Tells the notify manager. Whether the control is still there, and its window if it had one.
    template <class... Parameters, class... Arguments>
    bool Tell(void (TabCtrlNotify::*event)(TabCtrl*, Parameters...), Arguments... arguments)
    {
        const bool hadWindow = m_hWnd;
        return !m_notify || (m_notices.Give([&] { (m_notify->*event)(this, arguments...); }) && (m_hWnd || !hadWindow));
    }

    // --- tabs ---
    const Tab& Look(const _HTAB*) const; // an empty one for a stranger
    Tab* Own(_HTAB*) const;
    _HTAB* InsertBefore(const _HTAB* before, HWND page, const char* text, int image); // null: at the end
    void Move(int from, int to);
    _HTAB* NextEnabled(int from, int step) const;
    void OnActive(bool active, HWND) override;
    // A page that comes, goes, or loses the focus is the host's code, too. Whether the control is still there.
    bool Remove(_HTAB*);
    bool SelectBeside(_HTAB*);
    bool ShowPage(bool redraw) const; // the selected tab's
    bool HidePage(HWND) const;        // unless it is the selected tab's, too
    bool HideOwnPage(HWND) const;     // one that was given to another window stays visible
    bool SetFocusInChildWnd() const;

    // --- layout ---
    bool Recalc(bool redraw); // whether the control is still there
    bool IsStripHidden() const;
    void SplitOffCtrlArea();
    _HTAB* RepairSelection();
    void LayOutStrip();
    bool HasButton(Button);
    void PlaceButton(Button, const CRect& margin);
    void CalcTabsWidth();
    int CalcTabWidth(CDC*, Tab&) const;
    int GetFullTabsWidth() const;
    void ScrollToWished();
    void PlaceTabs(const std::vector<int>& widths, int x);
    std::vector<int> NaturalWidths() const;
    std::vector<int> NarrowedWidths(int visible, int full) const;

    // --- painting and tips ---
    void PaintTabs(CDC*);
    void PaintButtons(CDC*);
    void PaintWindowsArea(CDC*);
    bool CreateToolTip();
    void PlaceToolTip() const;
    bool RestartToolTip(); // bool here, too: the owner hears of its tips
    CString TipText() const;

    // --- mouse ---
    Item ItemAt(CPoint);
    bool AssignHoverArea(CPoint); // bool here: whether the control is still there
    bool ForgetHover();
    bool LButtonDown(CPoint);
    bool PressButton();
    bool PressTab(CPoint);
    void ReleaseButton(CPoint);
    bool Step();
    void StopScrolling();
    void StartDragging(CPoint);
    void Drag(CPoint);
    bool SwapWithHovered(CPoint);
    bool StopDragging(bool cancel);
    void RestoreOrder();
    void OnKeyDown(UINT key, UINT flags) override;
    CPoint OnScreen(CPoint) const;

    void SetButtonTip(Button, const char*);
    friend class MultiPaneCtrl; // whose record holds this one
    void SaveStateInner(CArchive&) const;
    bool LoadStateInner(CArchive&);

    Tabs m_tabs;
    docking::Notices<Tab> m_notices;
    _HTAB* m_selected = nullptr;

    TAB_LAYOUT m_layout = TAB_LAYOUT_TOP;
    TAB_BEHAVIOR m_behavior = TAB_BEHAVIOR_SCALE;
    bool m_showBorder = true, m_equalTabs = false, m_hideSingleTab = false;
    bool m_showClose = true, m_showMenu = true, m_showScroll = true;
    int m_scrollingStep = 15;
    docking::HostImageList m_images, m_disabledImages, m_glyphs;
    docking::HostFont m_font, m_selectFont;
    docking::HostCursor m_cursor;

    std::unique_ptr<Service> m_service;
    TabCtrlDraw* m_draw = nullptr;
    ITabCtrlRecalc* m_recalc;
    ITabCtrlBehavior* m_behaviorManager;
    ITabCtrlToolTip* m_toolTipManager;
    TabCtrlUserAbility* m_ability = this;
    TabCtrlNotify* m_notify = nullptr;

    bool m_toolTips = true;
    CToolTipCtrl* m_toolTip = nullptr;
    CString m_tipText, m_buttonTips[ButtonCount];

    bool m_watchActivity = false, m_active = false;

    // As the last layout left it.
    CRect m_ctrlArea, m_tabsArea, m_windowsArea, m_buttonRects[ButtonCount];
    int m_scrollOffset = 0, m_maxScrollOffset = 0;
    bool m_partialView = false;      // the tabs need more room than there is
    const _HTAB* m_wished = nullptr; // to be scrolled into view by the next

    enum class Mouse { Free, HoldsButton, HoldsTab, DragsTab } m_mouse = Mouse::Free;
    Item m_hover, m_pushed; // under the pointer; shown as pressed
    Item m_clicked;         // by the last click: the second press of a double one means the same
    HeldPress m_scrolling {{1, 2, 300, 20}};
    CPoint m_pressPoint;
    bool m_removeTabs = false;
    std::vector<_HTAB*> m_savedOrder; // from before the drag
};
