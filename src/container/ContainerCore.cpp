#include "container/ContainerCore.h"

#include "container/ContainerSplitter.h"
#include "windows/StillThere.h"
#include "windows/WindowHelpers.h"

int ContainerCore::s_nextWndID = 1;
bool ContainerCore::s_fillingPool;

BEGIN_MESSAGE_MAP(ContainerCore, CScrollWnd)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_SIZE()
    ON_WM_ERASEBKGND()
    ON_WM_LBUTTONDOWN()
    ON_WM_SETFOCUS()
    ON_WM_GETDLGCODE()
    ON_WM_KEYDOWN()
    ON_WM_MOUSEWHEEL()
    ON_MESSAGE(kSplitterMoved, OnSplitterPos)
    ON_MESSAGE(kHandedOut, OnHandedOut)
    ON_MESSAGE(kEnteredByTab, OnEnteredByTab)
    ON_MESSAGE(kKeyLed, OnKeyLed)
END_MESSAGE_MAP()

ContainerCore::ContainerCore() = default;

// A host that deletes this while its window goes has kept OnDestroy from its end.
ContainerCore::~ContainerCore()
{
    for (const auto& [id, cell] : std::exchange(m_mapWnd, {})) {
        DiscardWindow(cell->m_pWnd);
        DiscardWindow(cell->m_pFrame);
    }
    DiscardWindow(std::exchange(m_pSplitter, nullptr));
    ClearTooltipMap();
}

void ContainerCore::RegisterContainerListener(CContainerListener* listener)
{
    if (listener)
        m_pListener = listener;
}

void ContainerCore::OnInitialUpdate() { SetScrollSizes(MM_TEXT, CSize(0, 0), CSize(0, 0), CSize(0, 0)); }

int ContainerCore::OnCreate(LPCREATESTRUCT create)
{
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    if (CScrollWnd::OnCreate(create) == -1)
        return -1;

    m_pSplitter = new CContainerSplitter(*this);
    m_pSplitter->Create(this, CRect(0, 0, 0, 0), 0, WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN);
    m_pSplitter->SetNotifyMsg(kSplitterMoved);
    SetAlwaysShowVScroll(FALSE);
    m_font.CreatePointFont(90, "宋体");
    InitWndPool(m_nInitPoolSize);
    return 0;
}

void ContainerCore::OnDestroy()
{
    const StillThere here(this);
    EndPage();
    if (here)
        CScrollWnd::OnDestroy();
    if (here)
        DiscardWindow(std::exchange(m_pSplitter, nullptr));
    if (here)
        DeleteWndPool();
    if (here)
        ClearTooltipMap();
}

void ContainerCore::OnSize(UINT type, int width, int height)
{
    const StillThere here(this);
    CScrollWnd::OnSize(type, width, height); // a scroll bar that comes or goes sizes it again
    if (here)
        HideTooltip();
    if (here)
        Tell(&CContainerListener::OnSize, type, width, height);
}

LRESULT ContainerCore::OnSplitterPos(WPARAM position, LPARAM)
{
    Tell(&CContainerListener::OnSplitterPos, static_cast<int>(position));
    return 0;
}

// It comes as late as what the window posts by way of another one.
LRESULT ContainerCore::OnHandedOut(WPARAM id, LPARAM isOnTheWay)
{
    ZAM_WNDCELL* cell = Cell(static_cast<int>(id));
    if (cell && !(isOnTheWay && PostMessage(kHandedOut, id)))
        --cell->m_nHandedOut;
    return 0;
}

bool ContainerCore::IsOfLastPage(int id) const
{
    const ZAM_WNDCELL* cell = Cell(id);
    return cell && cell->m_nHandedOut > 0;
}

// --- the windows by id ---

ContainerCore::ZAM_WNDCELL* ContainerCore::Cell(int id) const
{
    const auto found = m_mapWnd.find(id);
    return found == m_mapWnd.end() ? nullptr : found->second.get();
}

CWnd* ContainerCore::GetWnd(int id) const
{
    const ZAM_WNDCELL* cell = Cell(id);
    if (!cell)
        return nullptr;
    const Kind& kind = m_kinds[cell->m_eType];
    return kind.window ? kind.window(id) : cell->m_pWnd;
}

CWnd* ContainerCore::OnPage(int id) const
{
    const ZAM_WNDCELL* cell = Cell(id);
    return cell && cell->m_pFrame ? cell->m_pFrame : GetWnd(id);
}

ZAM_WndType ContainerCore::GetWndType(int id)
{
    if (id == -1)
        return static_cast<ZAM_WndType>(-1);
    const ZAM_WNDCELL* cell = Cell(id);
    return cell ? cell->m_eType : WT_None;
}

int ContainerCore::GetWndCount() { return static_cast<int>(m_mapWnd.size()); }

std::vector<int> ContainerCore::GetAllWndID()
{
    std::vector<int> ids;
    for (const auto& [id, cell] : m_mapWnd)
        ids.push_back(id);
    return ids;
}

bool ContainerCore::IsOrHolds(const CWnd* window, ZAM_WndType kind, HWND wanted) const
{
    const HWND own = window ? window->GetSafeHwnd() : nullptr;
    return own && (own == wanted || (m_kinds[kind].hearsInside && own == ::GetParent(wanted)));
}

int ContainerCore::GetWndIDByHwnd(HWND window) const
{
    if (!window)
        return -1;
    for (const auto& [id, cell] : m_mapWnd)
        if (IsOrHolds(cell->m_pWnd, cell->m_eType, window))
            return id;
    for (const auto& [id, tip] : m_mapTooltip)
        if (IsOrHolds(tip.m_pWnd, tip.m_eType, window))
            return id;
    return -1;
}

int ContainerCore::GetWndIDByWndPtr(const CWnd* window) const
{
    if (!window)
        return -1;
    for (const auto& [id, cell] : m_mapWnd)
        if (cell->m_pWnd == window)
            return id;
    for (const auto& [id, tip] : m_mapTooltip)
        if (tip.m_pWnd == window)
            return id;
    return -1;
}

int ContainerCore::IdAround(HWND inside) const
{
    for (const auto& [id, cell] : m_mapWnd)
        if (const CWnd* window = OnPage(id); window && window->m_hWnd && IsWndInSubtree(window->m_hWnd, inside))
            return id;
    return -1;
}

int ContainerCore::LifeAt(HWND window) const
{
    const ZAM_WNDCELL* cell = Cell(IdAround(window));
    return cell ? cell->m_nLives : 0;
}

bool ContainerCore::IsCellEdited(int id) const
{
    const ZAM_WNDCELL* cell = Cell(id);
    return cell && m_kinds[cell->m_eType].isEdited && m_kinds[cell->m_eType].isEdited(id);
}

CRect ContainerCore::GetCtrlRect(int id) const
{
    const ZAM_WNDCELL* cell = Cell(id);
    return cell ? CRect(CPoint(cell->m_nX, cell->m_nY), CSize(cell->m_nWidth, cell->m_nHeight)) : CRect(0, 0, 0, 0);
}

CRect ContainerCore::ClientRect(const CRect& place) const
{
    CPoint corner = place.TopLeft();
    DocumentToClient(corner);
    return {corner, place.Size()};
}

// --- placing them ---

void ContainerCore::PlaceWnd(int id, const CRect& client, bool repaint)
{
    const Kind& kind = m_kinds[Cell(id)->m_eType];
    if (kind.move)
        return kind.move(id, client, repaint);
    CWnd* window = OnPage(id);
    if (window && IsWindow(window->m_hWnd))
        window->MoveWindow(client, repaint);
}

void ContainerCore::Hide(CWnd* window)
{
    if (window && IsWindow(window->m_hWnd))
        window->MoveWindow(0, 0, 0, 0);
}

void ContainerCore::LayOutAnew(CWnd* window, const CRect& rect)
{
    if (!window || !IsWindow(window->m_hWnd))
        return;
    window->MoveWindow(0, 0, 0, 0);
    window->MoveWindow(rect);
}

bool ContainerCore::LayOutAnew(int id)
{
    LayOutAnew(OnPage(id), ClientRect(GetCtrlRect(id)));
    return Cell(id) != nullptr;
}
