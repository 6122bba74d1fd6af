// What a host can do with a window of any kind, and with the page as a whole.
#include "container/Container.h"

#include "controls/ColorTitle.h"
#include "grid/GridCustomScrollFrame.h"

bool CZAMContainer::MoveWndRect(int id, int x, int y, int width, int height, bool repaint)
{
    ZAM_WNDCELL* cell = Cell(id);
    if (!cell)
        return false;
    cell->m_nX = x, cell->m_nY = y;
    cell->m_nWidth = width, cell->m_nHeight = height;

    const CRect rect = ClientRect(GetCtrlRect(id));
    if (cell->m_eType == WT_Plugin) {
        if (cell->m_pPlugin)
            cell->m_pPlugin->Move(rect, repaint);
        return cell->m_pPlugin != nullptr;
    }
    for (NavInfo& entry : m_vecNavInfo)
        if (entry.id == id)
            entry.x = x, entry.y = y;
    CWnd* window = IsGridWithFrame(id) ? static_cast<CWnd*>(Grid_GetFrame(id)) : cell->m_pWnd;
    if (window && IsWindow(window->m_hWnd))
        window->MoveWindow(rect, repaint);
    return true;
}

void CZAMContainer::GetWndRect(int id, int& x, int& y, int& width, int& height, bool document)
{
    const CRect rect = GetCtrlRect(id);
    CPoint corner = rect.TopLeft();
    if (!document)
        DocumentToClient(corner);
    x = corner.x, y = corner.y;
    width = rect.Width(), height = rect.Height();
}

void CZAMContainer::RefreshScrollWnd()
{
    CSize total(0, 0);
    for (const auto& [id, cell] : m_mapWnd) {
        total.cx = std::max<int>(total.cx, cell->m_nX + cell->m_nWidth);
        total.cy = std::max<int>(total.cy, cell->m_nY + cell->m_nHeight + m_nBottomInterval);
    }
    SetScrollSizes(MM_TEXT, total, CSize(100, 100), CSize(0, 0));
}

void CZAMContainer::SetBottomInterval(int height) { m_nBottomInterval = height; }

void CZAMContainer::GetContainerSize(int& width, int& height)
{
    CRect client;
    GetClientRect(client);
    width = client.Width(), height = client.Height();
}

void CZAMContainer::InvalidateRect32(int x, int y, int width, int height, bool document, bool erase)
{
    const CRect rect(CPoint(x, y), CSize(width, height));
    InvalidateRect(document ? ClientRect(rect) : rect, erase);
}

void CZAMContainer::InvalidateWnd(bool erase) { Invalidate(erase); }

bool CZAMContainer::InvalidateContainerWnd(int id, bool erase)
{
    const ZAM_WNDCELL* cell = Cell(id);
    if (!cell || !cell->m_pWnd)
        return false;
    if (IsWindow(cell->m_pWnd->m_hWnd))
        cell->m_pWnd->Invalidate(erase);
    return true;
}

void CZAMContainer::ScreenToClient32(int id, int& x, int& y)
{
    const CWnd* window = GetWnd(id);
    CPoint point(x, y);
    (window && IsWindow(window->m_hWnd) ? window : this)->ScreenToClient(&point);
    x = point.x, y = point.y;
}

void CZAMContainer::ClientToScreen32(int id, int& x, int& y)
{
    const CWnd* window = GetWnd(id);
    CPoint point(x, y);
    (window && IsWindow(window->m_hWnd) ? window : this)->ClientToScreen(&point);
    x = point.x, y = point.y;
}

void CZAMContainer::GetMousePoint(int& x, int& y)
{
    CPoint point;
    GetCursorPos(&point);
    ScreenToClient(&point);
    x = point.x, y = point.y;
}

void CZAMContainer::GetScrollPos32(int& x, int& y)
{
    const CPoint position = GetScrollPosition();
    x = position.x, y = position.y;
}

void CZAMContainer::SetScrollPos32(int x, int y) { ScrollToPosition(CPoint(x, y)); }

void CZAMContainer::SetFocusWnd(int id)
{
    CWnd* window = id == -1 ? this : GetWnd(id);
    if (!window)
        return;
    SetFocus();
    if (window != this)
        window->SetFocus();
}

void CZAMContainer::EnableContainerWindow(int id, bool enable)
{
    if (CWnd* window = GetWnd(id))
        window->EnableWindow(enable);
}

bool CZAMContainer::SetWndTabList(std::vector<int>& ids)
{
    if (ids.empty() || m_vecTabList.empty())
        return false;
    m_vecTabList = ids;
    return true;
}
