// The record of the panes. A node is its number of nodes; a line then whether they stand side by side (a byte), the
// nodes themselves, and their portions (doubles); a pane its number of tabs, the index of the selected one if there are
// several, and the control id of each page.
#include "docking/BadAllocation.h"
#include "docking/PaneNode.h"
#include "docking/SavedRecord.h"

using namespace docking;

// --- descriptions of pages ---

int MultiPaneCtrl::Tabs::Add(HWND page, LPCTSTR text, int image, LPCTSTR toolTip, bool disable, __int64 data)
{
    return Allocating([&] {
        const int id = ::GetDlgCtrlID(page);
        Tab& tab = m_byId[id];
        tab.m_page = page;
        tab.m_text = text;
        tab.m_image = image;
        tab.m_toolTip = toolTip;
        tab.m_disabled = disable;
        tab.m_data = data;
        m_order.push_back(id);
        return GetCount() - 1;
    });
}

const MultiPaneCtrl::Tab* MultiPaneCtrl::Tabs::operator[](int index) const
{
    return index >= 0 && index < GetCount() ? Find(m_order[index]) : nullptr;
}

const MultiPaneCtrl::Tab* MultiPaneCtrl::Tabs::Find(int id) const
{
    const auto found = m_byId.find(id);
    return found != m_byId.end() ? &found->second : nullptr;
}

void MultiPaneCtrl::Tabs::Clear()
{
    m_byId.clear();
    m_order.clear();
}

bool MultiPaneCtrl::SaveTabs(Tabs* saved) const
{
    saved->Clear();
    const bool all = m_hWnd && Succeeds([&] {
                         EachTabCtrl([=](TabCtrl& tabs) {
                             for (int i = 0; i < tabs.GetCount(); ++i) {
                                 _HTAB* const tab = tabs.GetTab(i);
                                 saved->Add(tabs.GetTabWnd(tab), tabs.GetTabText(tab), tabs.GetTabImage(tab),
                                            tabs.GetTabTooltipText(tab), tabs.IsDisable(tab), tabs.GetTabData(tab));
                             }
                         });
                         return true;
                     });
    if (!all)
        saved->Clear();
    return all;
}

// --- saving ---

void MultiPaneCtrl::SaveNode(CArchive& ar, const Node& node) const
{
    ar << static_cast<int>(node.children.size());
    if (!node.IsLine()) {
        if (node.tabs)
            node.tabs->SaveStateInner(ar);
        else
            ar << 0; // it is just being made
        return;
    }
    ar << static_cast<BYTE>(node.horizontal);
    for (const auto& child : node.children)
        SaveNode(ar, *child);
    for (const auto& child : node.children)
        ar << child->now.portion;
}

bool MultiPaneCtrl::SaveState(CArchive* ar) const
{
    return m_hWnd && Succeeds([&] { return SaveNode(*ar, *m_root), true; });
}

bool MultiPaneCtrl::SaveState(CWinApp* app, LPCTSTR section, LPCTSTR entry) const
{
    return m_hWnd && SaveInProfile(app, section, entry, [this](CArchive* ar) { return SaveState(ar); });
}

// --- loading ---

// All these fail when the host ends the pane, or this control, while it is told of what comes.

struct MultiPaneCtrl::Loading
{
    const Tabs& pages;
    bool skipMissing;
    int nodes = 0;
    std::vector<Node*> emptied {}; // panes whose pages are all missing
};

bool MultiPaneCtrl::LoadPane(CArchive& ar, Node& pane, Loading& loading)
{
    const StillThere here(this);
    int count, selected = -1;
    _HTAB* toSelect = nullptr;
    ar >> count;
    if (count > 1)
        ar >> selected;
    for (int i = 0; i < count; ++i) {
        int id;
        ar >> id;
        const Tab* const page = loading.pages.Find(id);
        if (!page && !loading.skipMissing)
            return false;
        _HTAB* const tab = page ? AddTab(&pane, page) : nullptr;
        if (!here || !FindPane(&pane))
            return false;
        if (!tab)
            continue;
        pane.tabs->SetTabTooltipText(tab, page->GetToolTipText());
        pane.tabs->Disable(tab, page->IsDisable());
        pane.tabs->SetTabData(tab, page->GetData());
        if (i == selected)
            toSelect = tab;
    }
    if (count > 0 && !pane.tabs->GetCount())
        loading.emptied.push_back(&pane);
    pane.tabs->SetSel(toSelect);
    return here && FindPane(&pane);
}

bool MultiPaneCtrl::LoadNode(CArchive& ar, Node& node, Loading& loading, int depth)
{
    constexpr int kDeepest = 200, kMost = 300; // nobody has panes like that: the record is damaged
    int count;
    ar >> count;
    if (count < 1)
        return LoadPane(ar, node, loading);
    BYTE horizontal;
    ar >> horizontal;
    for (int i = 0; i < count; ++i) {
        Node* const child = static_cast<Node*>(i ? Add(&node) : ConvertToLine(&node, horizontal));
        if (!child || depth == kDeepest || ++loading.nodes > kMost || !LoadNode(ar, *child, loading, depth + 1)
            || !IsExist(&node))
            return false;
    }
    constexpr double kWhole = 1 + 1e-9; // they are sums
    for (const auto& child : node.children) {
        double portion;
        ar >> portion;
        if (!(portion >= 0 && portion <= kWhole))
            return false;
        child->now.portion = portion;
    }
    return true;
}

bool MultiPaneCtrl::LoadTree(CArchive& ar, const Tabs& pages, bool skipMissing)
{
    const StillThere here(this);
    const auto kept = m_notices.Keep();
    Loading loading {pages, skipMissing};
    if (!m_root->tabs || !LoadNode(ar, *m_root, loading, 0))
        return false;
    for (Node* pane : loading.emptied)
        if (here && FindPane(pane) && pane->parent)
            DeleteOptimizDown(pane);
    return static_cast<bool>(here);
}

// A record that ends too early leaves what it had until there.
bool MultiPaneCtrl::LoadState(CArchive* ar, const Tabs* pages, bool skipMissing)
{
    if (!m_hWnd)
        return false;
    const StillThere here(this);
    return Succeeds([&] {
        DeleteAll();
        bool loaded = false;
        try {
            loaded = here && LoadTree(*ar, *pages, skipMissing);
        } catch (const std::bad_alloc&) {
        }
        if (!loaded && here)
            DeleteAll();
        return loaded;
    });
}

bool MultiPaneCtrl::LoadState(CWinApp* app, LPCTSTR section, LPCTSTR entry, const Tabs* pages, bool skipMissing)
{
    return LoadFromProfile(app, section, entry, [=, this](CArchive* ar) { return LoadState(ar, pages, skipMissing); });
}

bool MultiPaneCtrl::LoadAndUpdate(const std::function<bool()>& load)
{
    if (!m_hWnd)
        return false;
    const StillThere here(this);
    const HWND control = m_hWnd;
    SetRedraw(FALSE);
    const bool loaded = load();
    if (here)
        Update();
    ::SendMessage(control, WM_SETREDRAW, TRUE, 0);
    ::RedrawWindow(control, nullptr, nullptr, kWholePages);
    return loaded;
}

bool MultiPaneCtrl::LoadStateAndUpdate(CArchive* ar, const Tabs* pages, bool skipMissing)
{
    return LoadAndUpdate([&] { return LoadState(ar, pages, skipMissing); });
}

bool MultiPaneCtrl::LoadStateAndUpdate(CWinApp* app, LPCTSTR section, LPCTSTR entry, const Tabs* pages,
                                       bool skipMissing)
{
    return LoadAndUpdate([&] { return LoadState(app, section, entry, pages, skipMissing); });
}
