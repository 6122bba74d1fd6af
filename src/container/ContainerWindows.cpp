// What a host can do with a window of any kind, and with the page as a whole.
#include "container/ContainerCore.h"

#include "windows/StillThere.h"
#include "windows/WindowHelpers.h"

// Lets a host move, measure, repaint, focus and enable windows by id, whatever their kind, and ask
// the same of the page. Places are stored in document coordinates in the cells of m_mapWnd and are
// converted when a window is placed or reported in client coordinates. The focus calls share
// m_pTabFocusWnd, the window from which Tab goes on while the page itself has the focus.
bool ContainerCore::MoveWndRect(int id, int x, int y, int width, int height, bool repaint)
{
    ZAM_WNDCELL* cell = Cell(id);
    if (!cell)
        return false;
    cell->SetPlace(CRect(CPoint(x, y), CSize(width, height)));
    PlaceWnd(id, ClientRect(GetCtrlRect(id)), repaint);
    return true;
}

void ContainerCore::GetWndRect(int id, int& x, int& y, int& width, int& height, bool document)
{
    const CRect rect = GetCtrlRect(id);
    CPoint corner = rect.TopLeft();
    if (!document)
        DocumentToClient(corner);
    x = corner.x, y = corner.y;
    width = rect.Width(), height = rect.Height();
}

void ContainerCore::RefreshScrollWnd()
{
    CSize total(0, 0);
    for (const auto& [id, cell] : m_mapWnd) {
        // The interval is added below each cell: one at y 500 with a height of 200 and an interval
        // of 30 asks for a page 730 high. Without cells the size stays 0, whatever the interval.
        total.cx = std::max<int>(total.cx, cell->m_nX + cell->m_nWidth);
        total.cy = std::max<int>(total.cy, cell->m_nY + cell->m_nHeight + m_nBottomInterval);
    }
    SetScrollSizes(MM_TEXT, total, CSize(100, 100), CSize(0, 0));
}

// Stored only; the scroll range takes it in when RefreshScrollWnd runs next.
void ContainerCore::SetBottomInterval(int height) { m_nBottomInterval = height; }

void ContainerCore::GetContainerSize(int& width, int& height)
{
    CRect client;
    GetClientRect(client);
    width = client.Width(), height = client.Height();
}

void ContainerCore::InvalidateRect32(int x, int y, int width, int height, bool document, bool erase)
{
    const CRect rect(CPoint(x, y), CSize(width, height));
    InvalidateRect(document ? ClientRect(rect) : rect, erase);
}

void ContainerCore::InvalidateWnd(bool erase) { Invalidate(erase); }

bool ContainerCore::InvalidateContainerWnd(int id, bool erase)
{
    const ZAM_WNDCELL* cell = Cell(id);
    if (!cell || !cell->m_pWnd)
        return false;
    // A cell whose window has been destroyed still gives true; false means an unknown id or a cell
    // without a window object.
    if (IsWindow(cell->m_pWnd->m_hWnd))
        cell->m_pWnd->Invalidate(erase);
    return true;
}

void ContainerCore::ScreenToClient32(int id, int& x, int& y)
{
    // An id without a live window falls back to the page, so the point is then converted from the
    // screen to the page's client area.
    const CWnd* window = GetWnd(id);
    CPoint point(x, y);
    (window && IsWindow(window->m_hWnd) ? window : this)->ScreenToClient(&point);
    x = point.x, y = point.y;
}

void ContainerCore::ClientToScreen32(int id, int& x, int& y)
{
    const CWnd* window = GetWnd(id);
    CPoint point(x, y);
    (window && IsWindow(window->m_hWnd) ? window : this)->ClientToScreen(&point);
    x = point.x, y = point.y;
}

void ContainerCore::GetMousePoint(int& x, int& y)
{
    CPoint point;
    GetCursorPos(&point);
    ScreenToClient(&point);
    x = point.x, y = point.y;
}

void ContainerCore::GetScrollPos32(int& x, int& y)
{
    const CPoint position = GetScrollPosition();
    x = position.x, y = position.y;
}

void ContainerCore::SetScrollPos32(int x, int y) { ScrollToPosition(CPoint(x, y)); }

void ContainerCore::SetFocusWnd(int id)
{
    CWnd* window = id == -1 ? this : GetWnd(id);
    if (!window || (window != this && HoldsFocus(*window))) // the next key would replace what is typed there
        return;
    // Each SetFocus sends messages, and their handlers may end the page or the window; both are
    // tested before they are touched again.
    const StillThere here(this), there(window);
    SetFocus();
    if (!here || !there || window == this)
        return;
    constexpr int kLeadingHere[] = {VK_TAB, VK_RETURN, VK_PRIOR, VK_NEXT}; // from beside the page
    // A negative key state means that the key is down at this moment.
    if (std::ranges::any_of(kLeadingHere, [](int key) { return GetKeyState(key) < 0; })) {
        m_pTabFocusWnd = window;
        m_tabMark.Put(window->m_hWnd);
    }
    window->SetFocus();
}

void ContainerCore::EnableContainerWindow(int id, bool enable)
{
    if (CWnd* window = GetWnd(id))
        Enable(*window, enable);
}

// The keys stay on the page: in a disabled window they would do nothing any more until the mouse is used.
void ContainerCore::Enable(CWnd& window, bool enable)
{
    // Moving the focus away can end the window, so it is tested again before EnableWindow.
    const StillThere there(window);
    if (!enable && HoldsFocus(window) && IsChild(&window)) {
        m_pTabFocusWnd = &window; // Tab goes on from there
        SetFocus();
    }
    if (there)
        window.EnableWindow(enable);
}

bool ContainerCore::SetWndTabList(std::vector<int>& ids)
{
    const auto isPlaced = [](const auto& entry) { return entry.second->m_bUsing; };
    // An empty list, or a page with no cell in use, leaves the former tab order as it is. The ids
    // themselves are not checked.
    if (ids.empty() || std::ranges::none_of(m_mapWnd, isPlaced))
        return false;
    m_vecTabList = ids;
    return true;
}
