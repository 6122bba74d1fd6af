// The control's life, its tabs and the focus, painting, and passing on what the tab controls say.
#include "docking/MultiPaneCtrl.h"

#include "docking/BadAllocation.h"
#include "docking/Drawing.h"
#include "docking/PaneNode.h"
#include "windows/WindowHelpers.h"

using namespace docking;

IMPLEMENT_DYNCREATE(MultiPaneCtrl, CWnd)

BEGIN_MESSAGE_MAP(MultiPaneCtrl, CWnd)
    ON_WM_DESTROY()
    ON_WM_SIZE()
    ON_WM_PAINT()
    ON_WM_SETFOCUS()
    ON_WM_SETCURSOR()
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONDBLCLK()
    ON_WM_MOUSEMOVE()
    ON_WM_LBUTTONUP()
    ON_WM_MBUTTONDOWN()
    ON_WM_RBUTTONDOWN()
    ON_WM_CAPTURECHANGED()
END_MESSAGE_MAP()

MultiPaneCtrl::MultiPaneCtrl() : m_root(std::make_unique<Node>(nullptr)) { m_markers.SetAbilityManager(this); }

// Tab controls that the host is still looking at live longer.
MultiPaneCtrl::~MultiPaneCtrl()
{
    const auto forget = [](TabCtrl& tabs) {
        tabs.SetNotifyManager(nullptr);
        tabs.SetAbilityManager(nullptr);
    };
    EndWindow(*this);
    ActivityHook::Delete(this);
    KeyboardHook::Delete(this);
    const auto forgetBelow = [&](const auto& self, const Node& node) -> void {
        if (node.tabs)
            forget(*node.tabs);
        for (const auto& child : node.children)
            self(self, *child);
    };
    forgetBelow(forgetBelow, *m_root); // none is left, unless the host deletes this while its window goes
    m_notices.EachGivenUp([&](const Node& node) { forgetBelow(forgetBelow, node); });
}

BOOL MultiPaneCtrl::Create(LPCSTR, LPCSTR, DWORD style, const RECT& rect, CWnd* parent, UINT id, CCreateContext*)
{
    return Create(parent, style, rect, id);
}

bool MultiPaneCtrl::Create(CWnd* parent, DWORD style, const RECT& rect, UINT id)
{
    CFont* const usual = CFont::FromHandle(static_cast<HFONT>(GetStockObject(DEFAULT_GUI_FONT)));
    if (!GetFont())
        SetFont(usual);
    if (!GetFontSelect())
        SetFontSelect(usual);
    if (!CWnd::Create(RegisterWndClass("MultiPaneCtrl"), "", style | WS_CLIPCHILDREN | WS_CLIPSIBLINGS, rect, parent,
                      id))
        return false;
    try {
        m_root->tabs = NewTabCtrl();
    } catch (const std::bad_alloc&) {
        DestroyWindow();
        return false;
    }
    if (!Complete(*m_root))
        return false;
    if (IsWatchActivityCtrl())
        ActivityHook::Add(this, m_hWnd);
    return true;
}

void MultiPaneCtrl::OnDestroy()
{
    const StillThere here(this);
    StopSplitterDragging(true);
    DeleteAll();
    if (!here || (m_root->complete && !Tell(&MultiPaneCtrlNotify::OnPanePreDestroy, m_root.get())))
        return;
    DeleteAll(); // the host may have filled it again
    if (!here)
        return;
    ForgetDestination();
    m_notices.GiveUp(std::exchange(m_root, std::make_unique<Node>(nullptr))); // as before Create
    if (!here)
        return;
    ActivityHook::Delete(this);
    CWnd::OnDestroy();
}

void MultiPaneCtrl::InstallStyle(IMultiPaneCtrlStyle* style)
{
    ForgetDestination(); // what the old look shows, it must take away
    m_tabStyle = style->GetTabStyle();
    SetDrawManager(style->GetDrawManager());
    SetRecalcManager(style->GetRecalcManager());
    EachTabCtrl([this](TabCtrl& tabs) { InstallTabStyle(tabs); });
    m_markers.SetDrawManager(style->GetDockMarkersDraw());
}

// Without a style of its own a pane looks as a new one does.
void MultiPaneCtrl::InstallTabStyle(TabCtrl& tabs) const
{
    if (m_tabStyle)
        return tabs.InstallStyle(m_tabStyle);
    tabs.SetDrawManager(nullptr);
    tabs.SetRecalcManager(nullptr);
    tabs.SetBehaviorManager(nullptr);
    tabs.SetToolTipManager(nullptr);
}

// --- tabs ---

_HTAB* MultiPaneCtrl::AddTab(_HNODE* pane, HWND page, LPCTSTR text, int image)
{
    return PutTab(
        pane, [=](TabCtrl& tabs) { return tabs.Add(page, text, image); }, page);
}

_HTAB* MultiPaneCtrl::InsertTab(_HNODE* pane, _HTAB* before, HWND page, LPCTSTR text, int image)
{
    const Node* const node = FindPane(pane);
    if (!node || !node->tabs->IsExist(before))
        return nullptr;
    return PutTab(
        pane, [=](TabCtrl& tabs) { return tabs.Insert(before, page, text, image); }, page);
}

// Without memory the page stays where it was.
_HTAB* MultiPaneCtrl::PutTab(_HNODE* pane, const std::function<_HTAB*(TabCtrl&)>& put, HWND page)
{
    const Node* const node = FindPane(pane);
    if (!node)
        return nullptr;
    const StillThere here(this);
    const auto kept = m_notices.Keep();
    const HWND before = ::GetParent(page);
    ::SetParent(page, *node->tabs);
    if (!here || !FindPane(pane))
        return nullptr;
    try {
        return put(*node->tabs);
    } catch (const std::bad_alloc&) {
        ::SetParent(page, before);
        throw;
    }
}

_HTAB* MultiPaneCtrl::AddTab(_HNODE* pane, const Tab* tab)
{
    return AddTab(pane, tab->GetHWND(), tab->GetText(), tab->GetImage());
}

_HTAB* MultiPaneCtrl::InsertTab(_HNODE* pane, _HTAB* before, const Tab* tab)
{
    return InsertTab(pane, before, tab->GetHWND(), tab->GetText(), tab->GetImage());
}

_HNODE* MultiPaneCtrl::GetPane(const TabCtrl* tabs) const
{
    for (Node* pane : Panes())
        if (tabs && pane->tabs.get() == tabs)
            return pane;
    return nullptr;
}

_HNODE* MultiPaneCtrl::GetPane(_HTAB* tab) const
{
    for (Node* pane : Panes())
        if (pane->tabs->IsExist(tab))
            return pane;
    return nullptr;
}

_HTAB* MultiPaneCtrl::GetTabWithWindowID(int id, _HNODE** found) const
{
    for (Node* pane : Panes())
        if (_HTAB* tab = pane->tabs->GetTabWithWindowID(id)) {
            if (found)
                *found = pane;
            return tab;
        }
    return nullptr;
}

_HNODE* MultiPaneCtrl::HitTest(CPoint screen) const
{
    for (Node* pane : Panes()) {
        CRect rect;
        pane->tabs->GetWindowRect(rect);
        if (rect.PtInRect(screen))
            return pane;
    }
    return nullptr;
}

void MultiPaneCtrl::ActivateTab(_HNODE* pane)
{
    if (const Node* node = FindPane(pane))
        ActivateTab(pane, node->tabs->GetSel());
}

void MultiPaneCtrl::ActivateTab(_HNODE* pane, _HTAB* tab)
{
    const Node* const node = FindPane(pane);
    if (!node || !node->tabs->IsExist(tab) || node->tabs->IsDisable(tab))
        return;
    const StillThere here(this);
    const auto kept = m_notices.Keep();
    TabCtrl& tabs = *node->tabs;
    const HWND control = m_hWnd, page = tabs.GetTabWnd(tab);
    tabs.EnsureVisible(tab);
    tabs.SetSel(tab);
    if (here && GetPane(&tabs))
        tabs.Update(true);
    if (IsShownWithin(control, page) && !IsWndInSubtree(page, ::GetFocus()))
        ::SetFocus(page);
}

// --- the focus ---

void MultiPaneCtrl::OnActive(bool active, HWND window)
{
    m_active = active;
    if (!active)
        m_lastFocus = window;
}

void MultiPaneCtrl::OnSetFocus(CWnd* from)
{
    CWnd::OnSetFocus(from);
    if (m_lastFocus != m_hWnd && IsWindow(m_lastFocus) && IsWndInSubtree(m_hWnd, m_lastFocus)
        && IsShownWithin(m_hWnd, m_lastFocus))
        ::SetFocus(m_lastFocus);
    else if (const auto panes = Panes(); !panes.empty())
        panes.front()->tabs->SetFocus();
}

// --- painting ---

int MultiPaneCtrl::GetBorderWidth() const
{
    auto* const self = const_cast<MultiPaneCtrl*>(this); // what a manager is asked is the control's to change
    return m_recalc->GetBorderWidth(self, self);
}

CSize MultiPaneCtrl::GetSplitterSize() const
{
    auto* const self = const_cast<MultiPaneCtrl*>(this);
    return m_recalc->GetSplitterSize(self, self);
}

void MultiPaneCtrl::OnPaint()
{
    CPaintDC paint(this);
    if (!m_draw)
        return;
    VirtualWindow dc(&paint, this);
    m_draw->DrawBegin(this, &dc);
    for (const Node* node : Nodes())
        if (!node->now.splitter.IsRectEmpty())
            m_draw->DrawSplitter(this, &dc, !node->parent->horizontal, &node->now.splitter);
    CRect client;
    GetClientRect(client);
    if (m_showBorder && GetBorderWidth() > 0)
        m_draw->DrawBorder(this, &dc, &client);
    m_draw->DrawEnd(this, &dc);
}

// --- what the tab controls say goes on to the host ---

BOOL MultiPaneCtrl::OnNotify(WPARAM wParam, LPARAM lParam, LRESULT* result)
{
    *result = ::SendMessage(::GetParent(m_hWnd), WM_NOTIFY, wParam, lParam);
    return TRUE;
}

void MultiPaneCtrl::OnTabPreCreate(TabCtrl* tabs, HWND page, const char* text, int image)
{
    Tell(&MultiPaneCtrlNotify::OnTabPreCreate, tabs, page, text, image);
}
void MultiPaneCtrl::OnTabPostCreate(TabCtrl* tabs, _HTAB* tab)
{
    Tell(&MultiPaneCtrlNotify::OnTabPostCreate, tabs, tab);
}
void MultiPaneCtrl::OnTabPreDestroy(TabCtrl* tabs, _HTAB* tab)
{
    Tell(&MultiPaneCtrlNotify::OnTabPreDestroy, tabs, tab);
}
void MultiPaneCtrl::OnCloseButtonClicked(TabCtrl* tabs, const CRect* button, CPoint point)
{
    Tell(&MultiPaneCtrlNotify::OnTabCloseButtonClicked, tabs, button, point);
}
void MultiPaneCtrl::OnMenuButtonClicked(TabCtrl* tabs, const CRect* button, CPoint point)
{
    Tell(&MultiPaneCtrlNotify::OnTabMenuButtonClicked, tabs, button, point);
}
void MultiPaneCtrl::OnTabSelected(TabCtrl* tabs, _HTAB* tab) { Tell(&MultiPaneCtrlNotify::OnTabSelected, tabs, tab); }
void MultiPaneCtrl::OnLButtonDown(TabCtrl* tabs, _HTAB* tab, CPoint point)
{
    Tell(&MultiPaneCtrlNotify::OnTabLButtonDown, tabs, tab, point);
}
void MultiPaneCtrl::OnLButtonDblClk(TabCtrl* tabs, _HTAB* tab, CPoint point)
{
    Tell(&MultiPaneCtrlNotify::OnTabLButtonDblClk, tabs, tab, point);
}
void MultiPaneCtrl::OnRButtonDown(TabCtrl* tabs, _HTAB* tab, CPoint point)
{
    Tell(&MultiPaneCtrlNotify::OnTabRButtonDown, tabs, tab, point);
}
void MultiPaneCtrl::OnRButtonUp(TabCtrl* tabs, _HTAB* tab, CPoint point)
{
    Tell(&MultiPaneCtrlNotify::OnTabRButtonUp, tabs, tab, point);
}
void MultiPaneCtrl::OnStartDrag(TabCtrl* tabs, _HTAB* tab, CPoint point)
{
    Tell(&MultiPaneCtrlNotify::OnTabStartDrag, tabs, tab, point);
}
