// Making a window is slow, and hosts rebuild their pages all the time: windows that are let go wait here, emptied and
// hidden, for the next of their kind.
#include "container/ContainerCore.h"

#include "container/ContainerSplitter.h"
#include "windows/StillThere.h"
#include "windows/WindowHelpers.h"

static constexpr int kBasicKinds = 8, kMostFree = 5, kDefaultCap = 80;

// --- adding ---

bool ContainerCore::AddWnd(int kind, int x, int y, int width, int height, int& id, const std::string& text)
{
    const auto& add = m_kinds[kind < WT_Count ? std::max(kind, 0) : WT_None].add;
    return add && add(this, x, y, width, height, id, text);
}

int ContainerCore::FindFree(ZAM_WndType kind, const Fits& fits) const
{
    for (const auto& [id, cell] : m_mapWnd)
        if (!cell->m_bUsing && cell->m_eType == kind && (!fits || fits(*cell)))
            return id;
    return -1;
}

ContainerCore::ZAM_WNDCELL* ContainerCore::TakeFree(ZAM_WndType kind, const CRect& place, int& id, const Fits& fits)
{
    const int free = s_fillingPool ? -1 : FindFree(kind, fits);
    if (free == -1)
        return nullptr;
    id = free;
    ZAM_WNDCELL* cell = Cell(id);
    cell->m_bUsing = true;
    ++cell->m_nLives;
    cell->SetPlace(place);
    PlaceWnd(id, ClientRect(place), true);
    SaveWndIDAsQueue(id);
    if (PostMessage(kHandedOut, id, m_kinds[kind].postsTwice))
        ++cell->m_nHandedOut;
    return cell;
}

int ContainerCore::ReserveWndID() { return s_nextWndID++; }

void ContainerCore::ReturnWndID(int id)
{
    if (id == s_nextWndID - 1) // else a host took another one meanwhile
        s_nextWndID = id;
}

ContainerCore::ZAM_WNDCELL& ContainerCore::Enter(CWnd* window, ZAM_WndType kind, const CRect& place, int id)
{
    auto cell = std::make_unique<ZAM_WNDCELL>();
    cell->m_pWnd = window;
    if (CWnd* parent = window ? window->GetParent() : this; parent != this)
        cell->m_pFrame = parent;
    cell->m_eType = kind;
    cell->SetPlace(place);
    cell->m_bUsing = !s_fillingPool;
    m_listWndID.reserve(m_listWndID.size() + 1); // a page that has no memory for it leaves the window to the caller
    m_vecTabList.reserve(m_vecTabList.size() + 1);
    ZAM_WNDCELL& entered = *(m_mapWnd[id] = std::move(cell));
    SaveWndIDAsQueue(id);
    return entered;
}

void ContainerCore::SaveWndIDAsQueue(int id)
{
    DeleteWndIDFromQueue(id);
    m_listWndID.push_back(id);
    std::erase(m_vecTabList, id); // one from the pool stands where the host adds it, not where it was made
    if (m_kinds[Cell(id)->m_eType].isTabStop)
        m_vecTabList.push_back(id);
}

void ContainerCore::DeleteWndIDFromQueue(int id)
{
    const auto found = std::find(m_listWndID.begin(), m_listWndID.end(), id);
    if (found != m_listWndID.end())
        m_listWndID.erase(found);
}

// --- filling and emptying ---

int ContainerCore::GetUsableWndCount(ZAM_WndType kind) const
{
    return static_cast<int>(std::count_if(m_mapWnd.begin(), m_mapWnd.end(), [kind](const auto& entry) {
        return !entry.second->m_bUsing && entry.second->m_eType == kind;
    }));
}

void ContainerCore::InitWndPool(int count)
{
    RecycleWndPool(true);
    if (count <= 0)
        return;
    count = std::min(count, kMostFree);
    s_fillingPool = true;
    for (int kind = WT_Title; kind < kBasicKinds; ++kind) {
        const int free = GetUsableWndCount(static_cast<ZAM_WndType>(kind));
        if (free > count)
            FreeRedundWnd(static_cast<ZAM_WndType>(kind), free - count);
        for (int missing = count - free, id; missing > 0; --missing)
            AddWnd(kind, 0, 0, 0, 0, id, "");
    }
    s_fillingPool = false;
}

void ContainerCore::SetWndPoolSize(int cap) { m_nWndPoolSize = cap; }

bool ContainerCore::DeleteWndFromMap(int id)
{
    if (!Cell(id))
        return false;
    const StillThere here(this);
    if (const auto& forget = m_kinds[Cell(id)->m_eType].forget)
        forget(id);
    if (!here || !Cell(id)) // an editor that ends tells the host, who may do anything
        return true;
    DeleteWndIDFromQueue(id);
    m_pTabFocusWnd = nullptr;
    const std::unique_ptr<ZAM_WNDCELL> cell = std::move(m_mapWnd.extract(id).mapped());
    DiscardWindow(cell->m_pWnd);
    DiscardWindow(cell->m_pFrame);
    return true;
}

void ContainerCore::FreeRedundWnd(ZAM_WndType kind, int count)
{
    const StillThere here(this);
    while (here && count-- > 0)
        DeleteWndFromMap(FindFree(kind, {}));
}

void ContainerCore::DeleteWnd(int id)
{
    const StillThere here(this);
    if (!DeleteWndFromMap(id) || !here)
        return;
    const auto tab = std::find(m_vecTabList.begin(), m_vecTabList.end(), id);
    if (tab != m_vecTabList.end())
        m_vecTabList.erase(tab);
}

void ContainerCore::RecycleWnd(int id)
{
    ZAM_WNDCELL* cell = Cell(id);
    if (!cell)
        return;
    const StillThere here(this);
    if (CWnd* window = GetWnd(id); window && IsWindow(window->m_hWnd))
        window->EnableWindow();
    const auto& flush = m_kinds[cell->m_eType].flush;
    if (!flush)
        return;
    flush(id);
    cell = here ? Cell(id) : nullptr;
    if (!cell) // an editor that ends tells the host, who may do anything
        return;
    if (m_pSplitter)
        m_pSplitter->ForgetDragWnd(id); // the next to have it stands elsewhere
    cell->m_bUsing = false;
    cell->SetPlace(CRect(0, 0, 0, 0));
    PlaceWnd(id, CRect(0, 0, 0, 0), true);
    // Else an open menu and a drag would go on in what nobody sees, and so would the keys.
    CWnd* window = here ? OnPage(id) : nullptr;
    if (const StillThere there(window); there) {
        window->SendMessage(WM_CANCELMODE);
        if (there)
            window->SendMessageToDescendants(WM_CANCELMODE);
    }
    window = here ? OnPage(id) : nullptr;
    if (window && IsWndInSubtree(window->m_hWnd, ::GetCapture()))
        ReleaseCapture();
    window = here ? OnPage(id) : nullptr;
    if (window && IsWndInSubtree(window->m_hWnd, ::GetFocus()))
        SetFocus();
}

void ContainerCore::RecycleWndPool(bool refresh)
{
    ClearAllLine();
    ClearAllBkRegion();
    ClearAllBkText();
    if (m_hWnd)
        Invalidate(FALSE); // what stood behind the windows goes with them
    const StillThere here(this);
    HideTooltip(); // else it stands over the next page until the pointer moves
    if (here)
        CtrlDestroy();
    if (!here)
        return;
    if (m_pSplitter)
        m_pSplitter->Reset();
    TrimPool();
    for (const int id : here ? GetAllWndID() : std::vector<int>())
        if (here)
            RecycleWnd(id);
    if (!here)
        return;
    GoHome();
    if (refresh && here)
        RefreshScrollWnd();
    if (!here)
        return;
    ForgetPage();
    m_vecTabList.clear();
    m_pTabFocusWnd = nullptr;
    m_nBottomInterval = 0;
}

// Windows that are not kept for the next page.
void ContainerCore::CtrlDestroy()
{
    const StillThere here(this);
    for (const int id : GetAllWndID())
        if (const ZAM_WNDCELL* cell = here ? Cell(id) : nullptr; cell && m_kinds[cell->m_eType].goesWithPage)
            DeleteWnd(id);
}

// Down to the cap, those placed longest ago first.
void ContainerCore::TrimPool()
{
    if (m_nWndPoolSize < 0)
        m_nWndPoolSize = kDefaultCap;
    const std::vector<int> oldestFirst = m_listWndID;
    const StillThere here(this);
    for (const int id : oldestFirst) {
        if (!here || GetWndCount() <= m_nWndPoolSize)
            return;
        if (Cell(id) && !m_kinds[Cell(id)->m_eType].outlivesCap)
            DeleteWndFromMap(id);
    }
}

void ContainerCore::DeleteWndPool() // the host's Tab order survives
{
    const StillThere here(this); // a field that goes tells the host, who may delete all
    for (const int id : GetAllWndID())
        if (here)
            DeleteWndFromMap(id);
    if (here)
        ForgetPage();
}
