/*
 * Registers the tab control and the pane container of the docking library, both filled with small
 * windows of the host. The Page keeps those windows, the listeners and the tab style, so they
 * outlive the control that uses them. Callbacks and some window messages lead to Hear(), which may
 * end the control or the whole page before the callback returns. The changes given to May
 * rearrange tabs and panes between such calls, up to saving a layout and loading it again.
 */
#include "tests/hostile/Hostile.h"

#include "docking/looks/PaneStyles.h"
#include "docking/looks/TabStyleBase.h"

// A page within the docking: the host's code too.
struct DockedPage : CWnd
{
    // The base class goes first and its answer is held in a local variable. Hear() may end the
    // Page, which owns this object, so no member may be used after it.
    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
    {
        const LRESULT answer = CWnd::WindowProc(message, wParam, lParam);
        if (message == WM_SIZE || message == WM_SHOWWINDOW || message == WM_KILLFOCUS)
            Hear();
        return answer;
    }
};
// The Page owns the C++ object, and parent has only the window. Ending a tab or the control
// therefore leaves the object in place until the Page goes, and making the control anew adds
// further ones. The window starts hidden and with an empty rectangle, because the control that
// takes it is to place and show it.
static DockedPage& NewPage(Page& page, CWnd& parent)
{
    auto& docked = *page.Keep<DockedPage>();
    docked.Create(AfxRegisterWndClass(0), "", WS_CHILD | WS_BORDER, CRect(), &parent, 9);
    return docked;
}

struct TabListener : TabCtrlNotify
{
    void OnTabPreCreate(TabCtrl*, HWND, const char*, int) override { Hear(); }
    void OnTabPostCreate(TabCtrl*, _HTAB*) override { Hear(); }
    void OnTabPreDestroy(TabCtrl*, _HTAB*) override { Hear(); }
    void OnCloseButtonClicked(TabCtrl*, const CRect*, CPoint) override { Hear(); }
    void OnMenuButtonClicked(TabCtrl*, const CRect*, CPoint) override { Hear(); }
    void OnTabSelected(TabCtrl*, _HTAB*) override { Hear(); }
    void OnLButtonDown(TabCtrl*, _HTAB*, CPoint) override { Hear(); }
    void OnLButtonDblClk(TabCtrl*, _HTAB*, CPoint) override { Hear(); }
    void OnRButtonDown(TabCtrl*, _HTAB*, CPoint) override { Hear(); }
    void OnRButtonUp(TabCtrl*, _HTAB*, CPoint) override { Hear(); }
    void OnStartDrag(TabCtrl*, _HTAB*, CPoint) override { Hear(); }
    void OnDrag(TabCtrl*, _HTAB*, CPoint, bool) override { Hear(); }
    void OnFinishDrag(TabCtrl*, _HTAB*, bool) override { Hear(); }
};

static const Joins tabs("tabs", [](Page& page) {
    // Style and listener come from Keep and not from the lambda's stack, as the tab control goes
    // on using the pointers after the lambda has returned.
    auto& look = *page.Keep<TabCtrlStyle_base>();
    auto* const listener = page.Keep<TabListener>();
    auto& tabs = page.Add<TabCtrl>();
    tabs.SetDefaultSystemImageList();
    tabs.InstallStyle(&look);
    tabs.Create(&page, kShown, kPlace, kControl);
    tabs.SetNotifyManager(listener);
    tabs.RemoveTabEnable(true);
    for (int i = 0; i < 6; ++i)
        tabs.Add(NewPage(page, tabs), "page", -1);
    // Tabs 0, 2 and 4 get a tip and the others have none, so both kinds are under the mouse.
    for (int i = 0; i < 6; i += 2)
        tabs.SetTabTooltipText(tabs.GetTab(i), "tip");
    tabs.Update(true);
    // Below is asked when the change runs, not when it is registered. Both picks may hit the same
    // tab, and after a deletion an index up to 5 may name a tab that is gone.
    page.May([&] { tabs.SetTabWnd(tabs.GetTab(Below(6)), tabs.GetTabWnd(tabs.GetTab(Below(6)))); });
    page.May([&] { tabs.Delete(tabs.GetTab(Below(6))); });
    page.May([&] { tabs.SetSel(tabs.GetTab(Below(6))); });
    page.May([&] { tabs.DeleteAll(); });
    page.May([&] { tabs.Update(true); });
});

// One object serves as both interfaces, which is why the same pointer goes to SetNotifyManager and
// to SetAbilityManager below.
struct PaneListener : MultiPaneCtrlNotify, MultiPaneCtrlUserAbility
{
    // Hears first and then permits every drop. The host may have changed the panes by the time the
    // caller gets its true.
    bool CanDrop(MultiPaneCtrl*, _HTAB*, DOCKSIDE, _HNODE*) override { return Hear(), true; }
    void OnTabPreCreate(MultiPaneCtrl*, TabCtrl*, HWND, LPCTSTR, int) override { Hear(); }
    void OnTabPostCreate(MultiPaneCtrl*, TabCtrl*, _HTAB*) override { Hear(); }
    void OnTabPreDestroy(MultiPaneCtrl*, TabCtrl*, _HTAB*) override { Hear(); }
    void OnTabCloseButtonClicked(MultiPaneCtrl*, TabCtrl*, const CRect*, CPoint) override { Hear(); }
    void OnTabMenuButtonClicked(MultiPaneCtrl*, TabCtrl*, const CRect*, CPoint) override { Hear(); }
    void OnTabSelected(MultiPaneCtrl*, TabCtrl*, _HTAB*) override { Hear(); }
    void OnTabLButtonDown(MultiPaneCtrl*, TabCtrl*, _HTAB*, CPoint) override { Hear(); }
    void OnTabStartDrag(MultiPaneCtrl*, TabCtrl*, _HTAB*, CPoint) override { Hear(); }
    void OnTabDrag(MultiPaneCtrl*, TabCtrl*, _HTAB*, CPoint, bool) override { Hear(); }
    void OnTabFinishDrag(MultiPaneCtrl*, TabCtrl*, _HTAB*, bool) override { Hear(); }
    void OnPanePostCreate(MultiPaneCtrl*, _HNODE*) override { Hear(); }
    void OnPanePreDestroy(MultiPaneCtrl*, _HNODE*) override { Hear(); }
};

static const Joins panes("panes", [](Page& page) {
    auto* const listener = page.Keep<PaneListener>();
    auto& panes = page.Add<MultiPaneCtrlComplex>();
    panes.InstallStyle(&panes.m_VS2008_bars_blue);
    panes.SetDefaultSystemImageList();
    panes.RemoveTabEnable(true);
    panes.DragTabEnable(true);
    panes.Create(&page, kShown, kPlace, kControl);
    panes.SetNotifyManager(listener);
    panes.SetAbilityManager(listener);
    // The loop below takes panes 0 and 1 of the root and puts three pages into each, six in all,
    // so the root has to be split up first.
    panes.ConvertToLine(panes.GetRoot(), Below(2));
    panes.Add(panes.GetRoot());
    for (int pane = 0; pane < 2; ++pane)
        for (int i = 0; i < 3; ++i)
            panes.AddTab(panes.GetPane(panes.GetRoot(), pane), NewPage(page, panes), "page", -1);
    panes.Update();
    // Picks a node by walking back from the last one, by 0 to 5 steps, and stops early where there
    // is no earlier one: with two nodes and back at 3, it takes one step and answers the first. It
    // walks at each call and stores no node, because a change before may have deleted it.
    const auto some = [&panes] { // perhaps one that is just being made
        _HNODE* node = panes.GetLast();
        for (int back = Below(6); back && panes.GetPrev(node); --back)
            node = panes.GetPrev(node);
        return node;
    };
    const auto showMarkers = [&panes] {
        panes.SetDockMarkers(MarkersLayoutA(), DockingMarkers::Params(30, Below(2), 20), 50);
    };
    if (Below(2))
        showMarkers();
    page.May(showMarkers);
    page.May([&] { panes.DeleteAll(); });
    page.May([&] { panes.Update(); });
    page.May([&] { panes.SetFocus(); });
    page.May([&] { panes.SetEqualPaneSize(); });
    page.May([&] { panes.SetSplitterDraggingMode(SPLITTER_DRAGGING(Below(2))); });
    page.May([&] { panes.InstallStyle(&panes.m_VS2010_client); });
    // The lambda some is a local of this function and gone when the change runs, so it is captured
    // by copy. The panes live in the page's control and are captured by reference.
    page.May([&panes, some] { panes.DeleteOptimizDown(some()); });
    page.May([&panes, some] { panes.ConvertToLine(some(), Below(2)); });
    page.May([&panes, some] { panes.Insert(some(), SPACE(Below(3))); });
    page.May([&panes, some] { panes.Delete(some(), SPACE(Below(3))); });
    // The two picks are independent, so both may be the same node.
    page.May([&panes, some] { panes.Remove(some(), some()); });
    page.May([&panes, some] { panes.InsertIntermediate(some(), Below(2)); });
    page.May([&panes, some] { panes.DeleteIntermediate(some()); });
    page.May([&panes, some] { panes.ActivateTab(some()); });
    // The windows of the tabs go into pages and the arrangement into file, and loading needs both.
    // The file is declared before the archives, so it is still there when their destructors close
    // them, also on the early return.
    page.May([&] { // a layout that is saved and loaded
        MultiPaneCtrl::Tabs pages;
        CMemFile file;
        CArchive saved(&file, CArchive::store);
        if (!panes.SaveTabs(&pages) || !panes.SaveState(&saved))
            return;
        // An archive collects what is written in a buffer. Close() puts the rest into the file,
        // and without it the loading below could find the layout cut off.
        saved.Close();
        // Writing has left the position at the end, and loading starts from the beginning.
        file.SeekToBegin();
        CArchive archive(&file, CArchive::load);
        panes.LoadStateAndUpdate(&archive, &pages, Below(2));
    });
});
