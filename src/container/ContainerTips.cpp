// Pop-up windows of the kinds grid, chart and editor that a host shows beside the pointer. They hide by themselves and
// are used again.
#include "container/Container.h"

bool CZAMContainer::IsUsableTooltipExist(ZAM_WndType kind, int& id) const
{
    id = -1;
    for (const auto& [candidate, tip] : m_mapTooltip) {
        if (!tip.m_bUsing && tip.m_eType == kind) {
            id = candidate;
            return true;
        }
    }
    return false;
}

void CZAMContainer::SaveTooltipAsMap(CWnd* window, ZAM_WndType kind, int id)
{
    DeleteTooltipFromMap(id);
    m_mapTooltip[id] = {window, kind, true};
}

bool CZAMContainer::DeleteTooltipFromMap(const int& id)
{
    const auto found = m_mapTooltip.find(id);
    if (found == m_mapTooltip.end())
        return false;
    DiscardWindow(found->second.m_pWnd);
    m_mapTooltip.erase(found);
    return true;
}

void CZAMContainer::ClearTooltipMap()
{
    while (!m_mapTooltip.empty())
        DeleteTooltipFromMap(m_mapTooltip.begin()->first);
}

void CZAMContainer::HideTooltip()
{
    for (auto& [id, tip] : m_mapTooltip) {
        if (!tip.m_bUsing)
            continue;
        tip.m_bUsing = false;
        if (IsWindow(tip.m_pWnd->m_hWnd))
            tip.m_pWnd->SetWindowPos(&wndTop, 0, 0, 0, 0, SWP_HIDEWINDOW | SWP_NOACTIVATE);
        if (const auto flush = KindOf(tip.m_eType).flush)
            (this->*flush)(id);
    }
}

bool CZAMContainer::IsTooltipUsing() const
{
    return std::any_of(m_mapTooltip.begin(), m_mapTooltip.end(), [](const auto& entry) {
        return entry.second.m_bUsing && IsWindow(entry.second.m_pWnd->m_hWnd);
    });
}

bool CZAMContainer::IsToolTipHwnd(HWND window) const
{
    return std::any_of(m_mapTooltip.begin(), m_mapTooltip.end(),
                       [window](const auto& entry) { return entry.second.m_pWnd->GetSafeHwnd() == window; });
}
