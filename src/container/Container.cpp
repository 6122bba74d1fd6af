#include "container/Container.h"

#include "container/ContainerSplitter.h"
#include "controls/ColorTitle.h"
#include "controls/SwitchEx.h"
#include "WindowClass.h"
#include "grid/GridCtrl.h"
#include "grid/GridCustomScrollFrame.h"

int CZAMContainer::s_nextWndID = 1;
int CZAMContainer::s_nextFrameID = 1;
bool CZAMContainer::s_fillingPool;

static constexpr UINT kSplitterMoved = WM_USER + 26;

IZAMContainer* CreateZAMContainerInstance(CWnd* parent, const RECT* rect, int poolSize)
{
    auto container = std::make_unique<CZAMContainer>(poolSize);
    if (!container->Create(parent, *rect, WS_CHILD | WS_VISIBLE | WS_TABSTOP, 0))
        return nullptr;
    return container.release();
}

void DeleteZAMContainerInstance(IZAMContainer* instance)
{
    DiscardWindow(dynamic_cast<CZAMContainer*>(instance));
}

CZAMContainer::CZAMContainer(int poolSize) : m_nInitPoolSize(poolSize)
{
    const auto face = reinterpret_cast<HBRUSH>(static_cast<INT_PTR>(COLOR_BTNFACE + 1));
    if (!RegisterControlClass("ZAMVessel", CS_VREDRAW | CS_HREDRAW | CS_DBLCLKS, IDC_ARROW, face))
        AfxThrowResourceException();
}

CZAMContainer::~CZAMContainer() = default;

BOOL CZAMContainer::Create(CWnd* parent, const RECT& rect, DWORD style, UINT id)
{
    return CScrollWnd::Create(parent, rect, style, id);
}

void CZAMContainer::RegisterContainerListener(CContainerListener* listener)
{
    if (listener)
        m_pListener = listener;
}

void CZAMContainer::OnInitialUpdate() { SetScrollSizes(MM_TEXT, CSize(0, 0), CSize(0, 0), CSize(0, 0)); }

int CZAMContainer::OnCreate(LPCREATESTRUCT create)
{
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    if (CScrollWnd::OnCreate(create) == -1)
        return -1;

    m_pSplitter = new CContainerSplitter(*this);
    m_pSplitter->Create(this, CRect(0, 0, 0, 0), 0, WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN | WS_TABSTOP);
    m_pSplitter->SetNotifyMsg(kSplitterMoved);

    CBitmap cellImages;
    if (cellImages.LoadBitmap(4009) && m_imgList.Create(19, 19, ILC_COLOR24 | ILC_MASK, 0, 8))
        m_imgList.Add(&cellImages, RGB(0, 0, 0));

    SetAlwaysShowVScroll(FALSE);
    static_cast<IZAMContainer*>(this)->InitWndPool(m_nInitPoolSize);
    m_font.CreatePointFont(90, "宋体");
    return 0;
}

void CZAMContainer::OnDestroy()
{
    CScrollWnd::OnDestroy();
    DiscardWindow(std::exchange(m_pSplitter, nullptr));
    Navigate_Delete();
    DeleteWndPool();
    ClearTooltipMap();
    m_imgList.DeleteImageList();
}

// --- the windows by id ---

CZAMContainer::ZAM_WNDCELL* CZAMContainer::Cell(int id) const
{
    const auto found = m_mapWnd.find(id);
    return found == m_mapWnd.end() ? nullptr : found->second.get();
}

CWnd* CZAMContainer::GetWnd(const int& id, ZAM_WndType& kind) const
{
    const ZAM_WNDCELL* cell = Cell(id);
    if (!cell)
        return nullptr;
    CWnd* window = nullptr;
    if (cell->m_eType == WT_Plugin)
        window = cell->m_pPlugin ? cell->m_pPlugin->GetWnd() : nullptr;
    else if (cell->m_eType <= WT_ListTree && cell->m_eType != WT_Reserved)
        window = cell->m_pWnd;
    kind = window ? cell->m_eType : WT_None;
    return window;
}

CWnd* CZAMContainer::GetWnd(int id) const
{
    ZAM_WndType kind = WT_None;
    CWnd* window = GetWnd(id, kind);
    return kind == WT_None ? nullptr : window;
}

ZAM_WndType CZAMContainer::GetWndType(int id)
{
    if (id == -1)
        return static_cast<ZAM_WndType>(-1);
    const ZAM_WNDCELL* cell = Cell(id);
    return cell ? cell->m_eType : WT_None;
}

int CZAMContainer::GetWndCount() { return static_cast<int>(m_mapWnd.size()); }

std::vector<int> CZAMContainer::GetAllWndID()
{
    std::vector<int> ids;
    for (const auto& [id, cell] : m_mapWnd)
        ids.push_back(id);
    return ids;
}

// Editors and charts get their messages through a window inside them.
static bool IsOrHolds(const CWnd* window, ZAM_WndType kind, HWND wanted)
{
    const HWND own = window ? window->GetSafeHwnd() : nullptr;
    return own && (own == wanted || ((kind == WT_Edit || kind == WT_Chart) && own == GetParent(wanted)));
}

int CZAMContainer::GetWndIDByHwnd(HWND window) const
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

int CZAMContainer::GetWndIDByWndPtr(const CWnd* window) const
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

CRect CZAMContainer::GetCtrlRect(int id) const
{
    const ZAM_WNDCELL* cell = Cell(id);
    return cell ? CRect(CPoint(cell->m_nX, cell->m_nY), CSize(cell->m_nWidth, cell->m_nHeight)) : CRect(0, 0, 0, 0);
}

CRect CZAMContainer::ClientRect(const CRect& place) const
{
    CPoint corner = place.TopLeft();
    DocumentToClient(corner);
    return {corner, place.Size()};
}

void CZAMContainer::SaveWndAsMap(std::unique_ptr<ZAM_WNDCELL> cell, int id)
{
    DeleteWndFromMap(id);
    m_mapWnd[id] = std::move(cell);
}

bool CZAMContainer::DeleteWndFromMap(const int& id)
{
    const auto found = m_mapWnd.find(id);
    if (found == m_mapWnd.end())
        return false;
    const std::unique_ptr<ZAM_WNDCELL> cell = std::move(found->second);
    m_mapWnd.erase(found);
    if (cell->m_eType == WT_Plugin)
        DestroyPlugin(*cell);
    if (auto grid = dynamic_cast<CGridCtrl*>(cell->m_pWnd))
        grid->SetGridNotifyMsg(nullptr); // it may outlive its report
    DiscardWindow(cell->m_pWnd);
    Grid_DeleteFrame(id);
    return true;
}

void CZAMContainer::SaveWndIDAsQueue(const int& id)
{
    DeleteWndIDFromQueue(id);
    m_listWndID.push_back(id);
    const ZAM_WNDCELL* cell = Cell(id);
    if (!cell || cell->m_eType != WT_Plugin || cell->m_nPluginType != 4)
        m_vecTabList.push_back(id);
}

void CZAMContainer::DeleteWndIDFromQueue(const int& id)
{
    const auto found = std::find(m_listWndID.begin(), m_listWndID.end(), id);
    if (found != m_listWndID.end())
        m_listWndID.erase(found);
}
