#include "pages/ScrollContainer.h"

#include "chart/ChartBarCtrl.h"
#include "controls/ColorEdit.h"
#include "controls/web/WebBrowser2.h"
#include "diagrams/HistogramList.h"
#include "reports/VList.h"
#include "windows/DeferredDeletion.h"
#include "windows/StillThere.h"

static constexpr int kMargin = 10; // at the left, and below the last window
static constexpr int kLargest = 2000;
static constexpr UINT kStatic = 65535; // the id of titles
static constexpr DWORD kShown = WS_CHILD | WS_VISIBLE;
static const CRect kNowhere(0, 0, 0, 0);

UINT ScrollContainer::s_nextControl = 11001;

BEGIN_MESSAGE_MAP(ScrollContainer, CScrollWnd)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_SIZE()
    ON_WM_ERASEBKGND()
    ON_WM_MOUSEMOVE()
    ON_WM_LBUTTONDOWN()
    ON_WM_GETDLGCODE()
    ON_WM_KEYDOWN()
    ON_WM_MOUSEWHEEL()
END_MESSAGE_MAP()

// The bar always shows, so that the lists keep their widths.
ScrollContainer::ScrollContainer(int titleHeight) : m_titleHeight(std::max(0, titleHeight))
{
    SetAlwaysShowVScroll(TRUE);
}

ScrollContainer::~ScrollContainer()
{
    DestroyWindow();
    EndAll(); // what was added to a page without a window
}

int ScrollContainer::OnCreate(LPCREATESTRUCT create)
{
    const int result = CScrollWnd::OnCreate(create);
    m_title.Create("", kShown | SS_CENTERIMAGE, kNowhere, this, kStatic);
    m_title.SetBkColor(RGB(255, 255, 255));
    return result;
}

void ScrollContainer::OnInitialUpdate() { SetScrollSizes(MM_TEXT, CSize(0, 0), CSize(0, 0), CSize(0, 0)); }

void ScrollContainer::OnDestroy()
{
    CScrollWnd::OnDestroy();
    m_title.DestroyWindow();
    EndAll();
}

void ScrollContainer::EndAll()
{
    for (const auto& [id, cell] : std::exchange(m_cells, {}))
        End(cell);
}

// --- titles ---

void ScrollContainer::SetTitleStr(LPCTSTR text)
{
    m_title.SetWindowText(text);
    m_title.Invalidate();
}

void ScrollContainer::SetTitleHigth(int height, BOOL adjust)
{
    m_titleHeight = std::max(0, height);
    if (adjust)
        AdjustAllWnd();
}

void ScrollContainer::SetWndTitleStr(int id, LPCTSTR text)
{
    WithTitle(id, [&](CColorStatic& title) {
        title.SetWindowText(text);
        title.Invalidate();
    });
}

void ScrollContainer::SetWndTitleFont(int id, CFont* font, BOOL redraw)
{
    WithTitle(id, [&](CColorStatic& title) { title.SetFont(font, redraw); });
}

void ScrollContainer::SetWndTitleFgClr(int id, COLORREF colour)
{
    WithTitle(id, [&](CColorStatic& title) { title.SetTextColor(colour); });
}

void ScrollContainer::SetWndTitleBkClr(int id, COLORREF colour)
{
    WithTitle(id, [&](CColorStatic& title) { title.SetBkColor(colour); });
}

void ScrollContainer::Set(int id, int CWndCell::*field, int value, BOOL adjust)
{
    if (CWndCell* cell = GetWndCell(id))
        cell->*field = value;
    if (adjust)
        AdjustAllWnd();
}

void ScrollContainer::SetWndTitleHigth(int id, int height, BOOL adjust)
{
    Set(id, &CWndCell::titleHeight, height, adjust);
}
void ScrollContainer::SetWndHigth(int id, int height, BOOL adjust) { Set(id, &CWndCell::height, height, adjust); }
void ScrollContainer::SetWndWidth(int id, int width, BOOL adjust) { Set(id, &CWndCell::width, width, adjust); }

// --- the windows ---

template <class Window, class Create> static std::unique_ptr<CWnd> Made(std::unique_ptr<Window> window, Create create)
{
    create(*window);
    return window;
}

std::unique_ptr<CWnd> ScrollContainer::MakeWindow(EWndType kind)
{
    const UINT id = s_nextControl;
    switch (kind) {
    case EWndType::BarChart:
        return Made(std::make_unique<CChartBarCtrl>(),
                    [&](CChartBarCtrl& chart) { chart.Create(this, kNowhere, id, kShown); });
    case EWndType::WebPage:
        return Made(std::make_unique<CWebBrowser2>(),
                    [&](CWebBrowser2& browser) { browser.Create("", "", kShown, kNowhere, this, id); });
    case EWndType::Text:
        return Made(std::make_unique<CColorEdit>(), [&](CColorEdit& edit) {
            edit.Create(kShown | ES_MULTILINE | ES_AUTOVSCROLL | ES_AUTOHSCROLL | ES_NOHIDESEL, kNowhere, this, id);
            edit.SetReadOnly(TRUE);
        });
    case EWndType::Histogram:
        return Made(std::make_unique<ZAMHistogramList>(),
                    [&](ZAMHistogramList& list) { list.Create(this, kNowhere, kShown, id); });
    default:
        return Made(std::make_unique<VList>(0, 0, 0, 0, 30, 1), [&](VList& list) {
            list.Create(kNowhere, this, id, kShown);
            list.SetSelectedNoChangeTextClr(TRUE);
            list.SetSelBKColor(RGB(255, 204, 0));
        });
    }
}

std::unique_ptr<CColorStatic> ScrollContainer::MakeTitle(LPCTSTR text)
{
    auto title = std::make_unique<CColorStatic>();
    title->Create(text, kShown | SS_CENTERIMAGE, kNowhere, this, kStatic);
    title->SetBkColor(RGB(255, 255, 255));
    return title;
}

// Null when there is no memory for it.
template <class Make> static auto Try(Make make) -> decltype(make())
{
    try {
        return make();
    } catch (CMemoryException* failure) {
        failure->Delete();
    } catch (const std::bad_alloc&) {
    }
    return nullptr;
}

CWnd* ScrollContainer::AddWnd(LPCTSTR text, EWndType kind, int& id, int titleHeight, int height, int width,
                              int insertAt)
{
    // The host hears of new windows, and the person of a shortage: either may end the page meanwhile.
    const auto isHere = [hadWindow = m_hWnd != nullptr, here = StillThere(this)] { return !hadWindow || here; };
    return Try([&]() -> CWnd* {
        std::unique_ptr<CWnd> window = MakeWindow(kind);
        std::unique_ptr<CColorStatic> title = isHere() ? MakeTitle(text) : nullptr;
        if (!isHere())
            return nullptr;
        const EWndType known = kind == EWndType::Outside ? EWndType::None : kind; // the page ends what it made
        id = InsertMap({window.get(), title.get(), titleHeight, height, width, known}, insertAt);
        ++s_nextControl;
        title.release();
        return window.release();
    });
}

CWnd* ScrollContainer::AddNormalWnd(CWnd* window, LPCTSTR text, int& id, int titleHeight, int height, int width,
                                    int insertAt)
{
    if (!window)
        return nullptr;
    for (auto& [other, cell] : m_cells) // whatever stood at this address has gone
        if (cell.window == window)
            cell.window = nullptr;
    return Try([&]() -> CWnd* {
        std::unique_ptr<CColorStatic> title = MakeTitle(text);
        id = InsertMap({window, title.get(), titleHeight, height, width, EWndType::Outside, window->m_hWnd}, insertAt);
        title.release();
        if (window->GetParent() != this)
            window->SetParent(this);
        return window;
    });
}

BOOL ScrollContainer::DeleteWnd(int id, int)
{
    CWndCell cell;
    if (!DeleteMap(id, cell))
        return FALSE;
    End(cell);
    return TRUE;
}

void ScrollContainer::End(const CWndCell& cell)
{
    DiscardWindow(cell.title);
    if (cell.kind != EWndType::Outside)
        DiscardWindow(cell.window);
}

int ScrollContainer::InsertMap(const CWndCell& cell, int at)
{
    const int count = GetWndCount();
    if (!m_cells.count(at))
        at = count;
    m_cells[count]; // the only step that can fail
    for (int id = count; id > at; --id)
        m_cells[id] = m_cells[id - 1];
    m_cells[at] = cell;
    return at;
}

BOOL ScrollContainer::DeleteMap(int id, CWndCell& out)
{
    const CWndCell* cell = GetWndCell(id);
    if (!cell)
        return FALSE;
    out = *cell;
    const int last = GetWndCount() - 1;
    for (; id < last; ++id)
        m_cells[id] = m_cells[id + 1];
    m_cells.erase(last);
    return TRUE;
}

CWndCell* ScrollContainer::GetWndCell(int id)
{
    const auto cell = m_cells.find(id);
    return cell != m_cells.end() ? &cell->second : nullptr;
}

int ScrollContainer::GetIDByWnd(CWnd* window) const
{
    for (const auto& [id, cell] : m_cells)
        if (window && cell.window == window)
            return id;
    return -1;
}

// --- the layout ---

CPoint ScrollContainer::Origin() const
{
    CPoint origin(0, 0);
    DocumentToClient(origin);
    return origin;
}

// The room that a cell's window gets in a band of the page.
CSize ScrollContainer::SizeOf(const CWndCell& cell, int band, int clientHeight) const
{
    const int bar = GetSystemMetrics(SM_CXVSCROLL);
    const VList* const list = cell.kind == EWndType::List ? dynamic_cast<VList*>(cell.window) : nullptr;
    const int room = std::max(0, clientHeight - cell.titleHeight - bar - kMargin);
    const int columns = list ? list->GetVirtualWidth() : 0;

    int height = cell.height >= 0 ? cell.height : list ? std::min<int>(list->GetVirtualHeight(), room) : room;
    height = std::min(height, kLargest);
    if (list && height && columns > band)
        height += bar;

    int width = band;
    if (cell.width >= 0 && cell.width <= kLargest)
        width = cell.width;
    else if (list && columns + bar <= band)
        width = columns + bar;
    return {width, height};
}

// The host may have ended its own windows, objects and all, or made them anew.
HWND ScrollContainer::HandleOf(const CWndCell& cell) const
{
    if (cell.kind != EWndType::Outside)
        return cell.window ? cell.window->m_hWnd : nullptr;
    HWND child = cell.window ? ::GetWindow(m_hWnd, GW_CHILD) : nullptr;
    while (child && child != cell.outside && CWnd::FromHandlePermanent(child) != cell.window)
        child = ::GetWindow(child, GW_HWNDNEXT);
    return child;
}

// All places are known before the first window moves: a host that hears of it may add and delete windows.
void ScrollContainer::AdjustAllWnd()
{
    if (!m_hWnd)
        return;
    CRect client;
    GetClientRect(client);
    const CPoint origin = Origin();
    const int left = origin.x + kMargin, band = std::max(0, client.right - left);
    int y = origin.y + m_titleHeight;
    for (auto& [id, cell] : m_cells) {
        cell.titleRect.SetRect(left, y, left + band, y + cell.titleHeight);
        y += cell.titleHeight;
        if (!HandleOf(cell))
            continue;
        const CSize size = SizeOf(cell, band, client.Height());
        cell.windowRect = CRect(CPoint(left - origin.x, y - origin.y), size);
        y += size.cy;
    }
    const StillThere here(this);
    m_title.MoveWindow(CRect(left, origin.y, left + band, origin.y + m_titleHeight));
    for (int id = 0; const CWndCell* cell = GetWndCell(id); ++id) {
        if (cell->title)
            cell->title->MoveWindow(cell->titleRect);
        cell = here ? GetWndCell(id) : nullptr;
        if (const HWND window = cell ? HandleOf(*cell) : nullptr) {
            const CRect place = cell->windowRect + origin;
            ::MoveWindow(window, place.left, place.top, place.Width(), place.Height(), TRUE);
        }
        if (!here)
            return;
    }
    SetScrollSizes(MM_TEXT, CSize(0, y - origin.y + kMargin), CSize(100, 100), CSize(10, 10));
}

void ScrollContainer::OnSize(UINT type, int width, int height)
{
    const StillThere here(this);
    CScrollWnd::OnSize(type, width, height);
    if (here)
        AdjustAllWnd();
}

void ScrollContainer::ReverseAllList()
{
    for (const auto& [id, cell] : m_cells)
        if (VList* list = cell.kind == EWndType::List ? dynamic_cast<VList*>(cell.window) : nullptr)
            list->Reverse();
    AdjustAllWnd();
    Invalidate();
}

// --- the mouse ---

VList* ScrollContainer::GetList(CPoint point)
{
    ScreenToClient(&point);
    ClientToDocument(point);
    VList* found = nullptr;
    for (const auto& [id, cell] : m_cells)
        if (cell.kind == EWndType::List && cell.windowRect.PtInRect(point))
            found = dynamic_cast<VList*>(cell.window);
    return found;
}

void ScrollContainer::OnMouseMove(UINT, CPoint) { SetCursor(LoadCursor(nullptr, IDC_ARROW)); }

void ScrollContainer::OnKeyDown(UINT key, UINT, UINT)
{
    if (!ScrollByKey(key))
        Default();
}

BOOL ScrollContainer::OnMouseWheel(UINT keys, short delta, CPoint point)
{
    VList* const list = GetList(point);
    if (keys & (MK_SHIFT | MK_CONTROL) || (list && list->IsVisibleVScroll()))
        return FALSE;
    return CScrollWnd::OnMouseWheel(keys, delta, point);
}
