/*
 * Passes OLE drag events on to the registered grid and refuses them for any other window. Register
 * has to succeed before events arrive; after Revoke the target can be registered again.
 */
#include "grid/GridDropTarget.h"

#include "grid/GridCtrl.h"

BOOL CGridDropTarget::Register(CGridCtrl* grid)
{
    if (m_registered || m_registering || !grid || !grid->IsKindOf(RUNTIME_CLASS(CGridCtrl)))
        return FALSE;
    // Turns away a second call that comes while the first still runs.
    m_registering = TRUE;
    m_grid = grid;
    m_registered = COleDropTarget::Register(grid);
    m_registering = FALSE;
    return m_registered;
}

void CGridDropTarget::Revoke()
{
    m_registered = FALSE;
    COleDropTarget::Revoke();
}

DROPEFFECT CGridDropTarget::OnDragEnter(CWnd* window, COleDataObject* data, DWORD keys, CPoint point)
{
    return IsGrid(window) ? m_grid->OnDragEnter(data, keys, point) : DROPEFFECT_NONE;
}

DROPEFFECT CGridDropTarget::OnDragOver(CWnd* window, COleDataObject* data, DWORD keys, CPoint point)
{
    return IsGrid(window) ? m_grid->OnDragOver(data, keys, point) : DROPEFFECT_NONE;
}

BOOL CGridDropTarget::OnDrop(CWnd* window, COleDataObject* data, DROPEFFECT effect, CPoint point)
{
    return IsGrid(window) && m_grid->OnDrop(data, effect, point);
}

void CGridDropTarget::OnDragLeave(CWnd* window)
{
    if (IsGrid(window))
        m_grid->OnDragLeave();
}

DROPEFFECT CGridDropTarget::OnDragScroll(CWnd* window, DWORD keys, CPoint)
{
    if (!IsGrid(window))
        return DROPEFFECT_NONE;
    // The answer lacks DROPEFFECT_SCROLL, so MFC goes on to OnDragEnter or OnDragOver.
    return keys & MK_CONTROL ? DROPEFFECT_COPY : DROPEFFECT_MOVE;
}

// Compares handles, since different CWnd objects can stand for the same window.
bool CGridDropTarget::IsGrid(const CWnd* window) const { return window && m_grid && window->m_hWnd == m_grid->m_hWnd; }
