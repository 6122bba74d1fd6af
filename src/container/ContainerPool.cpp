// Making a window is slow, and hosts rebuild their pages all the time: windows that are let go wait here, emptied and
// hidden, for the next of their kind.
#include "container/Container.h"

#include "container/ContainerSplitter.h"
#include "controls/SwitchEx.h"

#include <array>

static constexpr int kBasicKinds = 8, kMostFree = 5, kDefaultCap = 80;

const CZAMContainer::Kind& CZAMContainer::KindOf(int kind)
{
    static const auto kinds = [] {
        std::array<Kind, WT_None + 1> all {};
        all[WT_Title] = {&IZAMContainer::Title_AddWnd, &CZAMContainer::Title_Flush, &CZAMContainer::DeleteNavInfo};
        all[WT_Grid] = {&IZAMContainer::Grid_AddWnd, &CZAMContainer::Grid_Flush, &CZAMContainer::Grid_Forget};
        all[WT_Switch] = {&IZAMContainer::Switch_AddWnd, &CZAMContainer::Switch_Flush, &CZAMContainer::DeleteSwitchMsg};
        all[WT_Plugin] = {nullptr, &CZAMContainer::Plugin_Flush, nullptr};
        return all;
    }();
    return kinds[std::clamp<int>(kind, 0, WT_None)];
}

// --- adding ---

bool CZAMContainer::AddWnd(int kind, int x, int y, int width, int height, int& id, const std::string& text)
{
    const auto add = KindOf(kind).add;
    return add && (static_cast<IZAMContainer*>(this)->*add)(x, y, width, height, id, text);
}

bool CZAMContainer::IsUsableWndExist(ZAM_WndType kind, int& id, int pluginType) const
{
    id = -1;
    for (const auto& [candidate, cell] : m_mapWnd) {
        if (!cell->m_bUsing && cell->m_eType == kind && (kind != WT_Plugin || cell->m_nPluginType == pluginType)) {
            id = candidate;
            return true;
        }
    }
    return false;
}

CZAMContainer::ZAM_WNDCELL* CZAMContainer::TakeFree(ZAM_WndType kind, const CRect& place, int& id, int pluginType)
{
    int free;
    if (s_fillingPool || !IsUsableWndExist(kind, free, pluginType))
        return nullptr;
    id = free;
    ZAM_WNDCELL* cell = Cell(id);
    cell->m_bUsing = true;
    cell->m_nX = place.left, cell->m_nY = place.top;
    cell->m_nWidth = place.Width(), cell->m_nHeight = place.Height();
    return cell;
}

int CZAMContainer::ReserveWndID() { return s_nextWndID++; }

void CZAMContainer::ReturnWndID(int id)
{
    if (id == s_nextWndID - 1) // else a host took another one meanwhile
        s_nextWndID = id;
}

CZAMContainer::ZAM_WNDCELL& CZAMContainer::Enter(CWnd* window, ZAM_WndType kind, const CRect& place, int id)
{
    auto cell = std::make_unique<ZAM_WNDCELL>();
    cell->m_pWnd = window;
    cell->m_eType = kind;
    cell->m_nX = place.left, cell->m_nY = place.top;
    cell->m_nWidth = place.Width(), cell->m_nHeight = place.Height();
    cell->m_bUsing = !s_fillingPool;
    ZAM_WNDCELL& entered = *cell;
    SaveWndAsMap(std::move(cell), id);
    return entered;
}

void CZAMContainer::Release(const int& id)
{
    if (ZAM_WNDCELL* cell = Cell(id)) {
        cell->m_bUsing = false;
        cell->m_nX = cell->m_nY = cell->m_nWidth = cell->m_nHeight = 0;
    }
}

void CZAMContainer::Hide(CWnd* window)
{
    if (window && IsWindow(window->m_hWnd))
        window->MoveWindow(0, 0, 0, 0);
}

void CZAMContainer::LayOutAnew(CWnd* window, const CRect& rect)
{
    if (!window || !IsWindow(window->m_hWnd))
        return;
    window->MoveWindow(0, 0, 0, 0);
    window->MoveWindow(rect);
}

// --- filling and emptying ---

int CZAMContainer::GetUsableWndCount(ZAM_WndType kind) const
{
    return static_cast<int>(std::count_if(m_mapWnd.begin(), m_mapWnd.end(), [kind](const auto& entry) {
        return !entry.second->m_bUsing && entry.second->m_eType == kind;
    }));
}

void CZAMContainer::InitWndPool(int count)
{
    if (!m_pNavigate && !CreateNavigate())
        return;
    RecycleWndPool(true);
    if (count <= 0)
        return;

    count = std::min(count, kMostFree);
    s_fillingPool = true;
    for (int kind = WT_Title; kind < kBasicKinds; ++kind) {
        const int free = GetUsableWndCount(static_cast<ZAM_WndType>(kind));
        if (free > count)
            FreeRedundWnd(static_cast<ZAM_WndType>(kind), free - count);
        for (int missing = count - free; missing > 0; --missing) {
            int id = -1;
            if (static_cast<IZAMContainer*>(this)->AddWnd(kind, 0, 0, 0, 0, id, "") && kind == WT_Title)
                static_cast<IZAMContainer*>(this)->Title_IsAppendNavigate(id, false, false);
        }
    }
    RenumberNavigate();
    for (NavInfo& entry : m_vecNavInfo)
        entry.shown = false;
    s_fillingPool = false;
}

void CZAMContainer::SetWndPoolSize(int cap) { m_nWndPoolSize = cap; }

void CZAMContainer::ForgetWnd(const int& id)
{
    if (const auto forget = KindOf(GetWndType(id)).forget)
        (this->*forget)(id);
    DeleteWndIDFromQueue(id);
    m_pTabFocusWnd = nullptr;
}

void CZAMContainer::FreeRedundWnd(ZAM_WndType kind, int count)
{
    int id;
    while (count-- > 0 && IsUsableWndExist(kind, id, -1)) {
        ForgetWnd(id);
        DeleteWndFromMap(id);
    }
}

void CZAMContainer::DeleteWnd(int id)
{
    if (!Cell(id))
        return;
    ForgetWnd(id);
    DeleteWndFromMap(id);
    const auto tab = std::find(m_vecTabList.begin(), m_vecTabList.end(), id);
    if (tab != m_vecTabList.end())
        m_vecTabList.erase(tab);
}

void CZAMContainer::RecycleWnd(int id)
{
    const ZAM_WNDCELL* cell = Cell(id);
    if (!cell)
        return;
    if (cell->m_pWnd && IsWindow(cell->m_pWnd->m_hWnd))
        cell->m_pWnd->EnableWindow();
    if (const auto flush = KindOf(cell->m_eType).flush)
        (this->*flush)(id);
}

void CZAMContainer::RecycleWndPool(bool refresh)
{
    ClearAllLine();
    ClearAllBkRegion();
    ClearAllBkText();
    CtrlDestroy();
    if (m_pSplitter)
        m_pSplitter->Reset();
    TrimPool();
    for (const int id : GetAllWndID())
        static_cast<IZAMContainer*>(this)->RecycleWnd(id);
    RenumberNavigate();
    m_rcNavigate.SetRectEmpty();
    if (m_pNavigate && IsWindow(m_pNavigate->m_hWnd)) {
        m_pNavigate->SetCurLabel(0);
        Hide(m_pNavigate);
    }
    GoHome();
    if (refresh)
        RefreshScrollWnd();
    ForgetPage();
    m_nBottomInterval = 0;
}

// Windows that are not kept for the next page.
void CZAMContainer::CtrlDestroy()
{
    for (const int id : GetAllWndID())
        if (const ZAM_WNDCELL* cell = Cell(id); cell && cell->m_bPlugin)
            DeleteWnd(id);
}

// Down to the cap, those placed longest ago first. Titles stay: the navigation bar counts on them.
void CZAMContainer::TrimPool()
{
    if (m_nWndPoolSize < 0)
        m_nWndPoolSize = kDefaultCap;
    const std::vector<int> oldestFirst = m_listWndID;
    for (const int id : oldestFirst) {
        if (GetWndCount() <= m_nWndPoolSize)
            return;
        if (GetWndType(id) != WT_Title) {
            ForgetWnd(id);
            DeleteWndFromMap(id);
        }
    }
}

void CZAMContainer::ForgetPage()
{
    m_vecGridLink.clear();
    m_vecGridHideStr.assign(1, std::string());
    m_mapGridColType.clear();
    m_vecTabList.clear();
    m_pTabFocusWnd = nullptr;
}

void CZAMContainer::DeleteWndPool()
{
    for (const int id : GetAllWndID())
        DeleteWndFromMap(id);
    m_listWndID.clear();
    m_vecNavInfo.clear();
    m_rcNavigate.SetRectEmpty();
    m_mapSwitchMsg.clear();
    const std::vector<int> tabs = m_vecTabList; // the host's order survives
    ForgetPage();
    m_vecTabList = tabs;
}
